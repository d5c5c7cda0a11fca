"""The flames of the epoch screen, which carry the number of rounds that a house has won: art/draw flames"""
import sys
from pathlib import Path

sys.path += [str(Path(__file__).parent / folder) for folder in ("../kit", "../city")]
import numpy as np
from ground import colour, develop
from pictures import write_png

SIDE = 256  # of the picture, in pixels
# Heat from 0 to 1 and its colour
HEAT = [(0, "#a52a18"), (0.16, "#cf4420"), (0.34, "#ea7428"), (0.55, "#f7a63c"), (0.78, "#fcd268"), (1, "#fff0b4")]
# A flame's size → its tongues, which rise from one bed of embers: where each leans, its half width, its height, how far
# it bends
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
    """Painted at three times its size, then reduced."""
    fine = 3
    fine_side = SIDE * fine
    rows, columns = np.mgrid[0:fine_side, 0:fine_side] / fine_side
    x = (columns - 0.5) * 2.1  # -1 to 1 over the picture, and a little beyond
    height = np.clip((0.975 - rows) / 0.96, -0.05, 1.05)  # above the embers
    heat = np.zeros((fine_side, fine_side))
    for k, tongue in enumerate(TONGUES[size]):
        lean, wide, high, bend = tongue
        up = np.clip(height / high, 0, 1)  # 1 at the tongue's tip
        middle = lean * (0.40 + 0.75 * up) + bend * np.sin(up * 4.2 + 0.4) * up * 1.3
        half = wide * np.sqrt(1 - np.exp(-4.2 * up)) * (1 - up) ** 0.95 * 1.08 + 1e-4
        inside = (1 - np.abs(x - middle) / half) * (height < high) * (height > 0)
        heat = np.maximum(heat, np.clip(inside, 0, 1) * (1 - 0.07 * k))
    glow = np.clip(heat * (1.55 - 1.0 * height), 0, 1)
    # Five steps of heat with soft edges look like tongues within the fire
    layer = np.floor(glow * 5) / 5
    glow = 0.55 * glow + 0.45 * (layer + np.clip((glow - layer) * 5 * 1.6, 0, 1) / 5)
    stops = [stop for stop, _ in HEAT]
    colours = np.array([colour(shade) for _, shade in HEAT])
    picture = np.stack([np.interp(glow, stops, channel) for channel in colours.T], 2)
    return develop(picture, heat / 0.05, cut=False, fine=fine)


if __name__ == "__main__":
    for size in TONGUES:
        write_png(f"{sys.argv[1]}/Flame{size}.png", flame(size))
