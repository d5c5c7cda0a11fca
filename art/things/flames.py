"""The fire that counts a house's rounds, painted tongue by tongue: art/draw flames"""
import os, sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, '../kit'))
import numpy as np
from pictures import write_png

SIDE = 256
HEAT = [(0, '#a52a18'), (0.16, '#cf4420'), (0.34, '#ea7428'), (0.55, '#f7a63c'), (0.78, '#fcd268'), (1, '#fff0b4')]
# Each tongue: where it leans, its half width, its height, how far it bends; all rise from one bed of embers
TONGUES = {
    1: [(0, 0.62, 1.0, 0.13), (-0.26, 0.34, 0.66, -0.10), (0.28, 0.32, 0.58, 0.12)],
    2: [(0, 0.64, 1.0, 0.13), (-0.36, 0.40, 0.76, -0.12), (0.38, 0.38, 0.68, 0.14)],
    3: [
        (0, 0.64, 1.0, 0.14),
        (-0.40, 0.42, 0.82, -0.14),
        (0.42, 0.40, 0.74, 0.16),
        (-0.66, 0.28, 0.52, -0.14),
        (0.68, 0.26, 0.46, 0.14),
    ],
    4: [
        (0, 0.66, 1.0, 0.14),
        (-0.42, 0.46, 0.88, -0.12),
        (0.44, 0.44, 0.80, 0.16),
        (-0.70, 0.34, 0.64, -0.16),
        (0.72, 0.32, 0.58, 0.18),
    ],
}


def flame(size):
    n = SIDE * 3
    rows, columns = np.mgrid[0:n, 0:n] / n
    x, t = (columns - 0.5) * 2.1, np.clip((0.975 - rows) / 0.96, -0.05, 1.05)  # t: height above the embers
    heat = np.zeros((n, n))
    for k, (at, wide, high, bend) in enumerate(TONGUES[size]):
        u = np.clip(t / high, 0, 1)
        middle = at * (0.40 + 0.75 * u) + bend * np.sin(u * 4.2 + 0.4) * u * 1.3
        half = wide * np.sqrt(1 - np.exp(-4.2 * u)) * (1 - u) ** 0.95 * 1.08 + 1e-4
        inside = (1 - np.abs(x - middle) / half) * (t < high) * (t > 0)
        heat = np.maximum(heat, np.clip(inside, 0, 1) * (1 - 0.07 * k))
    glow = np.clip(heat * (1.55 - 1.0 * t), 0, 1)
    step = np.floor(glow * 5) / 5  # tongues within the fire, their edges soft
    glow = 0.55 * glow + 0.45 * (step + np.clip((glow - step) * 5 * 1.6, 0, 1) / 5)
    stops = np.array([stop for stop, _ in HEAT])
    colours = np.array([[int(c[i : i + 2], 16) for i in (1, 3, 5)] for _, c in HEAT], float)
    picture = np.stack(
        [np.interp(glow, stops, colours[:, i]) for i in range(3)] + [np.clip(heat / 0.05, 0, 1) * 255], 2
    )
    picture[..., :3] *= picture[..., 3:] / 255
    picture = picture.reshape(SIDE, 3, SIDE, 3, 4).mean((1, 3))
    picture[..., :3] /= np.maximum(picture[..., 3:] / 255, 1e-3)
    return np.clip(picture + 0.5, 0, 255).astype(np.uint8)


if __name__ == '__main__':
    os.makedirs(sys.argv[1], exist_ok=True)
    for size in TONGUES:
        write_png('%s/Flame%d.png' % (sys.argv[1], size), flame(size))
