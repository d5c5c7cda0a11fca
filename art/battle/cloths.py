"""Cloths, which are ground textures that repeat, for battles and the empire map: art/draw cloths

One picture covers 16 x 16 cells of the map, seen from straight above; the camera foreshortens it."""
import sys
from pathlib import Path
import numpy as np

ART = Path(__file__).parent.parent
sys.path += [str(ART / "kit"), str(ART / "city")]
import ground
from ground import cloud, colour, mix, ramp
from pictures import to_bytes, write_png

SIDE = 1024  # pixels
PERIOD = 16  # cells of the map along a side; the noise repeats after them, so that copies meet without a seam


def save(path, picture, opacity=None):
    opacity = np.ones(picture.shape[:2]) if opacity is None else opacity
    write_png(path, to_bytes(np.dstack([picture, opacity])), exact=True)


def relief(height, strength):
    """How bright a height field is, 1 where it is level. Light comes from the picture's left and, half as strong, from its
    lower edge."""
    rise_across = np.roll(height, -2, 1) - np.roll(height, 2, 1)
    rise_up = np.roll(height, 2, 0) - np.roll(height, -2, 0)
    return 1 + strength * (rise_across + 0.5 * rise_up)


def earth(x, y):
    """Trodden ground: clods, pebbles, dry grass."""
    clods, fine = cloud(x, y, PERIOD, cells=40, seed=31, octaves=3), cloud(x, y, PERIOD, cells=220, seed=37, octaves=2)
    paint = mix(
        mix(colour("#B58F5E"), colour("#CDAA74"), ramp(clods, 0.3, 0.7)),
        colour("#93734A"),
        ramp(cloud(x, y, PERIOD, cells=9, seed=33, octaves=2), 0.55, 0.8) * 0.6,
    )
    pebbles = ramp(cloud(x, y, PERIOD, cells=150, seed=35), 0.84, 0.93)
    return mix(paint * relief(clods + 0.35 * fine, 0.42)[..., None], colour("#D8CBB0"), pebbles * 0.7)


def grass(x, y):
    """Colour and opacity of what a meadow, a field or a steppe has in common: tufts, bare spots, and their light."""
    tufts, spots = cloud(x, y, PERIOD, cells=190, seed=51, octaves=2), cloud(x, y, PERIOD, cells=26, seed=55, octaves=3)
    light = (relief(tufts, 0.5) - 1) * ramp(spots, 0.35, 0.6) + 0.30 * (spots - 0.5)
    return np.where(light[..., None] > 0, colour("#FFF6CF"), colour("#3E4A1E")), np.clip(np.abs(light) * 0.3, 0, 0.16)


def waves(x, y):
    """Colour and opacity of short strokes of foam on clear water, and of the swell's shade."""
    swell, strokes = cloud(x, y, PERIOD, cells=7, seed=61, octaves=3), cloud(x, y * 4, PERIOD, cells=44, seed=67)
    crest = ramp(strokes, 0.84, 0.92) * ramp(cloud(x, y, PERIOD, cells=22, seed=69), 0.52, 0.75)
    shade = np.broadcast_to(colour("#1E6F86"), x.shape + (3,))
    opacity = np.maximum(crest * 0.34, 0.14 * ramp(swell, 0.45, 0.75))
    return mix(shade, colour("#E4FAF4"), crest > 0.02), opacity


if __name__ == "__main__":
    rows, columns = (np.mgrid[0:SIDE, 0:SIDE] + 0.5) / SIDE * PERIOD
    for name, draw in (
        ("battle/meadow", ground.meadow),
        ("battle/earth", earth),
        ("empire/grass", grass),
        ("empire/waves", waves),
    ):
        painted = draw(columns, -rows)  # rows count down the picture, y points up
        picture, opacity = painted if isinstance(painted, tuple) else (painted, None)
        save(f"{sys.argv[1]}/{name}.png", picture, opacity)
