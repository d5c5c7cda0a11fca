#!/usr/bin/python3
"""The pictures behind the login and loading screens: a great city, as the map draws it, at four hours of the day.
    ninja -C build/release citypicture
    art/city/hours.py assets/LoginBackgrounds/dusk.jpg assets/LoadingBackgroundsExtra/{dawn,noon,night}.jpg"""
import os, subprocess, sys, tempfile
import numpy as np
from PIL import Image

HERE = os.path.dirname(os.path.abspath(__file__))
LAMP = np.array([1.0, 0.60, 0.24])


def by_day(width, height, zoom, tile):
    """The city as the map draws it, and its lamps: pixels across and down, and brightness."""
    with tempfile.TemporaryDirectory() as folder:
        picture = folder + '/city.png'
        command = [os.path.join(HERE, '../../build/release/bin/citypicture'), picture] + [
            str(n) for n in (width, height, zoom, *tile)
        ]
        screen = [] if os.environ.get('DISPLAY') else ['xvfb-run', '-a', '-s', '-screen 0 2560x1440x24']
        lamps = subprocess.run(
            screen + command, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, check=True, text=True
        ).stdout
        return np.asarray(Image.open(picture).convert('RGB')) / 255, np.array(
            [line.split() for line in lamps.splitlines()], float
        )


def blurred(plane, radius):
    height, width = plane.shape
    small = plane.reshape(height // 2, 2, width // 2, 2).mean((1, 3))
    down, across = np.fft.fftfreq(height // 2)[:, None], np.fft.rfftfreq(width // 2)[None]
    soft = np.fft.irfft2(
        np.fft.rfft2(small) * np.exp(-2 * (np.pi * radius / 2) ** 2 * (across**2 + 0.4 * down**2)), small.shape
    )
    return np.asarray(Image.fromarray(np.maximum(soft, 0).astype(np.float32)).resize((width, height), Image.BICUBIC))


def light_of(lamps, shape):
    """Each lamp is a point; its light falls off in three steps. The ground lies aslant, so pools of light are flat."""
    height, width = shape
    points = np.zeros(shape, np.float32)
    for across, down, strength in lamps:
        x, y = int(across), int(down)
        if 0 <= x < width and 0 <= y < height:
            points[y, x] += strength
    return sum(blurred(points, radius) * radius**2 * weight for radius, weight in ((6, 13), (19, 1.9), (70, 0.2)))[
        ..., None
    ]


def clouds(shape, seed):
    """Their shadows on the ground: 0 in the sun, 1 in the shade."""
    noise = np.random.default_rng(seed).standard_normal(shape).astype(np.float32)
    soft = sum(blurred(np.maximum(noise, 0), radius) * radius for radius in (90, 220))
    soft = (soft - soft.mean()) / soft.std()
    return np.clip(soft * 0.8, 0, 1)[..., None]


def vignette(across, down, most):
    return 1 - most * np.clip(np.hypot(across - 0.5, (down - 0.5) * 0.9) * 1.5 - 0.35, 0, 1)[..., None]


def faded(day, by):
    """Colours sink with the light."""
    return (day @ [0.3, 0.6, 0.1])[..., None] * by + day * (1 - by)


def dusk(day, lit, across, down):
    glow = np.clip(1.15 - np.hypot(across * 1.25, down * 1.1), 0, 1)[
        ..., None
    ]  # the sun has gone down beyond the upper left
    sky = np.array([0.075, 0.065, 0.25]) * (1 - 0.25 * down[..., None])
    ambient = sky + np.array([0.95, 0.34, 0.20]) * glow**2 * 0.95
    picture = faded(day, 0.25) * (ambient + LAMP * lit * 1.3) + LAMP * 0.035 * lit
    haze = np.array([0.55, 0.20, 0.20]) * glow**2 * 0.30
    return (picture * (1 - glow * 0.22) + haze) * vignette(across, down, 0.55)


def dawn(day, lit, across, down):
    glow = np.clip(1.2 - np.hypot((1 - across) * 1.2, down * 1.2), 0, 1)[
        ..., None
    ]  # it comes up beyond the upper right
    ambient = np.array([0.40, 0.37, 0.46]) + np.array([1.15, 0.68, 0.30]) * glow**1.3
    mist = np.clip(0.34 - down[..., None] * 0.30, 0, 1) + glow**2 * 0.20
    picture = faded(day, 0.15) * (ambient + LAMP * lit * 0.35)
    return (picture * (1 - mist) + np.array([0.95, 0.66, 0.44]) * mist * (0.35 + 0.65 * glow)) * vignette(
        across, down, 0.40
    )


def noon(day, lit, across, down):
    sun = np.array([1.06, 1.0, 0.88]) - np.array([0.44, 0.38, 0.24]) * clouds(across.shape, 5)
    return day * sun * vignette(across, down, 0.35)


def night(day, lit, across, down):
    moon = np.clip(1.1 - np.hypot((1 - across) * 1.1, down * 1.3), 0, 1)[..., None]
    ambient = np.array([0.045, 0.065, 0.16]) + np.array([0.10, 0.17, 0.32]) * moon**1.5
    return (faded(day, 0.45) * (ambient + LAMP * lit * 1.15) + LAMP * 0.03 * lit) * vignette(across, down, 0.45)


# hour: its light, width and height, zoom, the tile in the middle, quality
HOURS = {
    'dusk': (dusk, 2560, 1440, 0.92, (87, 71), 84),
    'dawn': (dawn, 1920, 1080, 0.80, (62, 92), 80),
    'noon': (noon, 1920, 1080, 1.1, (76, 84), 80),
    'night': (night, 1920, 1080, 0.72, (84, 128), 80),
}

if __name__ == '__main__':
    for out in sys.argv[1:]:
        light, width, height, zoom, tile, quality = HOURS[os.path.splitext(os.path.basename(out))[0]]
        day, lamps = by_day(width, height, zoom, tile)
        down, across = np.mgrid[0:height, 0:width] / [[[height]], [[width]]]
        picture = light(day**2.2, np.minimum(light_of(lamps, (height, width)), 2), across, down)
        os.makedirs(os.path.dirname(os.path.abspath(out)), exist_ok=True)
        picture = np.clip(picture, 0, 1) ** (1 / 2.2)
        # Not progressive: that takes three times as long to open.
        Image.fromarray((picture * 255).astype(np.uint8)).save(out, quality=quality, optimize=True)
