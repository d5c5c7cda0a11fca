#!/usr/bin/python3
"""The picture behind the login screen: a great city at dusk, with its lamps lit.
    ninja -C build/release citypicture && art/city/dusk.py assets/LoginBackgrounds/dusk.jpg"""
import os, subprocess, sys, tempfile
import numpy as np
from PIL import Image

HERE = os.path.dirname(os.path.abspath(__file__))
WIDTH, HEIGHT, ZOOM, TILE = 2560, 1440, .92, (87, 71)   # TILE in the middle
LAMP = np.array([1.0, .60, .24])


def by_day():
    """The city as the map draws it, and its lamps: pixels across and down, and brightness."""
    with tempfile.TemporaryDirectory() as folder:
        picture = folder + '/city.png'
        command = [os.path.join(HERE, '../../build/release/bin/citypicture'), picture] + [str(n) for n in (WIDTH, HEIGHT, ZOOM, *TILE)]
        screen = [] if os.environ.get('DISPLAY') else ['xvfb-run', '-a', '-s', '-screen 0 2560x1440x24']
        lamps = subprocess.run(screen + command, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, check=True, text=True).stdout
        return np.asarray(Image.open(picture).convert('RGB')) / 255, np.array([line.split() for line in lamps.splitlines()], float)


def blurred(plane, radius):
    small = plane.reshape(HEIGHT // 2, 2, WIDTH // 2, 2).mean((1, 3))
    down, across = np.fft.fftfreq(HEIGHT // 2)[:, None], np.fft.rfftfreq(WIDTH // 2)[None]
    soft = np.fft.irfft2(np.fft.rfft2(small) * np.exp(-2 * (np.pi * radius / 2) ** 2 * (across ** 2 + .4 * down ** 2)), small.shape)
    return np.asarray(Image.fromarray(np.maximum(soft, 0).astype(np.float32)).resize((WIDTH, HEIGHT), Image.BICUBIC))


def light_of(lamps):
    """Each lamp is a point; its light falls off in three steps. The ground lies aslant, so pools of light are flat."""
    points = np.zeros((HEIGHT, WIDTH), np.float32)
    for across, down, strength in lamps:
        x, y = int(across), int(down)
        if 0 <= x < WIDTH and 0 <= y < HEIGHT:
            points[y, x] += strength
    return sum(blurred(points, radius) * radius ** 2 * weight for radius, weight in ((6, 13), (19, 1.9), (70, .2)))


def at_dusk(day, lamps):
    down, across = np.mgrid[0:HEIGHT, 0:WIDTH] / [[[HEIGHT]], [[WIDTH]]]
    day = day ** 2.2
    grey = day @ [.3, .6, .1]
    day = grey[..., None] * .25 + day * .75                                   # colours sink with the light
    glow = np.clip(1.15 - np.hypot(across * 1.25, down * 1.1), 0, 1)[..., None]   # the sun has gone down beyond the upper left
    sky = np.array([.075, .065, .25]) * (1 - .25 * down[..., None])
    ambient = sky + np.array([.95, .34, .20]) * glow ** 2 * .95
    lit = light_of(lamps)[..., None]
    picture = day * (ambient + LAMP * np.minimum(lit, 2) * 1.3) + LAMP * .035 * np.minimum(lit, 2)
    haze = np.array([.55, .20, .20]) * glow ** 2 * .30
    picture = picture * (1 - glow * .22) + haze
    edge = np.clip(np.hypot(across - .5, (down - .5) * .9) * 1.5 - .35, 0, 1)[..., None]
    return np.clip(picture * (1 - .55 * edge), 0, 1) ** (1 / 2.2)


if __name__ == '__main__':
    day, lamps = by_day()
    os.makedirs(os.path.dirname(os.path.abspath(sys.argv[1])), exist_ok=True)
    Image.fromarray((at_dusk(day, lamps) * 255).astype(np.uint8)).save(sys.argv[1], quality=84, optimize=True, progressive=True)
