#!/usr/bin/python3
"""The pictures behind the login and loading screens: a great city, as the map draws it, at four hours of the day.
    ninja -C build/release citypicture
    art/city/hours.py assets/LoginBackgrounds/dusk.jpg assets/LoadingBackgroundsExtra/{dawn,noon,night}.jpg"""
import os, subprocess, sys, tempfile
from pathlib import Path
import numpy as np
from PIL import Image

HERE = Path(__file__).parent
LAMP = np.array([1.0, 0.60, 0.24])  # colour of its light
GAMMA = 2.2  # light is added up in linear values


def city_by_day(width, height, zoom, tile):
    """The city as the map draws it round `tile`, and for each lamp: pixels from the left, from the top, brightness."""
    with tempfile.TemporaryDirectory() as folder:
        path = f"{folder}/city.png"
        command = [HERE / "../../build/release/bin/citypicture", path]
        command += map(str, (width, height, zoom, *tile))
        if "DISPLAY" not in os.environ:
            command = ["xvfb-run", "-a", "-s", "-screen 0 2560x1440x24"] + command
        run = subprocess.run(command, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, check=True, text=True)
        picture = np.asarray(Image.open(path).convert("RGB")) / 255
        lamps = np.array([line.split() for line in run.stdout.splitlines()], float)
        return picture, lamps


def blurred(plane, radius):
    """Blurs at half size, for speed; less from top to bottom, for the ground is seen aslant."""
    height, width = plane.shape
    small = plane.reshape(height // 2, 2, width // 2, 2).mean((1, 3))
    down, across = np.fft.fftfreq(height // 2)[:, None], np.fft.rfftfreq(width // 2)[None]
    gauss = np.exp(-2 * (np.pi * radius / 2) ** 2 * (across**2 + 0.4 * down**2))
    soft = np.fft.irfft2(np.fft.rfft2(small) * gauss, small.shape)
    return np.asarray(Image.fromarray(np.maximum(soft, 0).astype(np.float32)).resize((width, height), Image.BICUBIC))


def light_of(lamps, shape):
    """Each lamp is a point; its light is the sum of a small, a middle and a wide glow."""
    height, width = shape
    points = np.zeros(shape, np.float32)
    for across, down, strength in lamps:
        x, y = int(across), int(down)
        if 0 <= x < width and 0 <= y < height:
            points[y, x] += strength
    glows = ((6, 13), (19, 1.9), (70, 0.2))  # radius in px, weight
    # Blurring spreads a point over an area that grows with radius**2; the factor keeps its middle as bright
    return sum(blurred(points, radius) * radius**2 * weight for radius, weight in glows)[..., None]


def cloud_shadows(shape, seed):
    """0 in the sun, 1 in the shade."""
    noise = np.random.default_rng(seed).standard_normal(shape).astype(np.float32)
    # The wider noise is blurred, the flatter it gets; the factor keeps large clouds as strong as small ones
    soft = sum(blurred(np.maximum(noise, 0), radius) * radius for radius in (90, 220))
    soft = (soft - soft.mean()) / soft.std()
    return np.clip(soft * 0.8, 0, 1)[..., None]


def vignette(across, down, darkness):
    """Darkens the corners; `darkness`: 0 to 1."""
    from_middle = np.hypot(across - 0.5, (down - 0.5) * 0.9)
    return 1 - darkness * np.clip(from_middle * 1.5 - 0.35, 0, 1)[..., None]


def faded(day, share):
    """Takes that share of the colour away, because colours look weaker in dim light."""
    grey = (day @ [0.3, 0.6, 0.1])[..., None]
    return grey * share + day * (1 - share)


# ---------------------------------------------------------------- the hours
# `day`: the city in linear colours, `lamps`: their light on the ground, `across`, `down`: 0 to 1 over the picture


def dusk(day, lamps, across, down):
    """The sun has gone down beyond the upper left."""
    glow = np.clip(1.15 - np.hypot(across * 1.25, down * 1.1), 0, 1)[..., None]
    sky = np.array([0.075, 0.065, 0.25]) * (1 - 0.25 * down[..., None])
    ambient = sky + np.array([0.95, 0.34, 0.20]) * glow**2 * 0.95
    picture = faded(day, 0.25) * (ambient + LAMP * lamps * 1.3) + LAMP * 0.035 * lamps
    haze = np.array([0.55, 0.20, 0.20]) * glow**2 * 0.30
    return (picture * (1 - glow * 0.22) + haze) * vignette(across, down, 0.55)


def dawn(day, lamps, across, down):
    """The sun comes up beyond the upper right."""
    glow = np.clip(1.2 - np.hypot((1 - across) * 1.2, down * 1.2), 0, 1)[..., None]
    ambient = np.array([0.40, 0.37, 0.46]) + np.array([1.15, 0.68, 0.30]) * glow**1.3
    mist = np.clip(0.34 - down[..., None] * 0.30, 0, 1) + glow**2 * 0.20
    picture = faded(day, 0.15) * (ambient + LAMP * lamps * 0.35)
    picture = picture * (1 - mist) + np.array([0.95, 0.66, 0.44]) * mist * (0.35 + 0.65 * glow)
    return picture * vignette(across, down, 0.40)


def noon(day, _, across, down):
    sun = np.array([1.06, 1.0, 0.88]) - np.array([0.44, 0.38, 0.24]) * cloud_shadows(across.shape, seed=5)
    return day * sun * vignette(across, down, 0.35)


def night(day, lamps, across, down):
    """Moonlight from the upper right."""
    moon = np.clip(1.1 - np.hypot((1 - across) * 1.1, down * 1.3), 0, 1)[..., None]
    ambient = np.array([0.045, 0.065, 0.16]) + np.array([0.10, 0.17, 0.32]) * moon**1.5
    picture = faded(day, 0.45) * (ambient + LAMP * lamps * 1.15) + LAMP * 0.03 * lamps
    return picture * vignette(across, down, 0.45)


# Name of the picture: the function that lights it, width, height, zoom, the tile in the middle, quality of the JPEG
HOURS = {
    "dusk": (dusk, 2560, 1440, 0.92, (87, 71), 84),
    "dawn": (dawn, 1920, 1080, 0.80, (62, 92), 80),
    "noon": (noon, 1920, 1080, 1.1, (76, 84), 80),
    "night": (night, 1920, 1080, 0.72, (84, 128), 80),
}


def draw(path):
    name = Path(path).stem
    light_up, width, height, zoom, tile, quality = HOURS[name]
    day, lamps = city_by_day(width, height, zoom, tile)
    down, across = np.mgrid[0:height, 0:width]
    lamplight = np.minimum(light_of(lamps, (height, width)), 2)
    picture = np.clip(light_up(day**GAMMA, lamplight, across / width, down / height), 0, 1) ** (1 / GAMMA)
    Path(path).parent.mkdir(parents=True, exist_ok=True)
    # Not progressive: that takes three times as long to open.
    Image.fromarray((picture * 255).astype(np.uint8)).save(path, quality=quality, optimize=True)


if __name__ == "__main__":
    for path in sys.argv[1:]:
        draw(path)
