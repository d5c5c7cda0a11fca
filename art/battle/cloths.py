"""Grounds that repeat, of the battle and of the empire map: art/draw cloths

One picture covers 16 x 16 cells seen from straight above; the camera foreshortens it."""
import os, sys
import numpy as np
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [os.path.join(HERE, '../kit'), os.path.join(HERE, '../city')]
import ground
from ground import cloud, colour, mix, ramp
from pictures import write_png

SIDE, CELLS = 1024, 16


def save(path, picture, alpha=None):
    solid = np.ones(picture.shape[:2]) if alpha is None else alpha
    write_png(path, (np.clip(np.dstack([picture, solid]), 0, 1) * 255 + .5).astype(np.uint8), exact=True)


def relief(height, strength):
    """Light from the left on a height field."""
    return 1 + strength * (np.roll(height, -2, 1) - np.roll(height, 2, 1) + .5 * (np.roll(height, 2, 0) - np.roll(height, -2, 0)))


def earth(x, y):
    """Trodden ground: clods, pebbles, dry grass."""
    clods, fine = cloud(x, y, 16, 40, 31, 3), cloud(x, y, 16, 220, 37, 2)
    paint = mix(mix(colour('#B58F5E'), colour('#CDAA74'), ramp(clods, .3, .7)), colour('#93734A'), ramp(cloud(x, y, 16, 9, 33, 2), .55, .8) * .6)
    pebbles = ramp(cloud(x, y, 16, 150, 35), .84, .93)
    return mix(paint * relief(clods + .35 * fine, .42)[..., None], colour('#D8CBB0'), pebbles * .7)


def land(x, y):
    """A bright grain that province colours are laid on: hills, brush strokes."""
    hills = cloud(x, y, 16, 22, 51, 3)
    return np.repeat((relief(hills, .42) * .95 + .05 * (cloud(x, y, 16, 200, 57, 1) - .5))[..., None], 3, 2)


def sea(x, y):
    """Calm water with short strokes of foam."""
    swell, waves = cloud(x, y, 16, 5, 61, 2), cloud(x, y * 4, 16, 44, 67)
    paint = mix(colour('#3F95A3'), colour('#489FAB'), ramp(swell, .3, .75))
    crest = ramp(waves, .86, .93) * ramp(cloud(x, y, 16, 22, 69), .55, .75)
    return mix(paint, colour('#A8D8D6'), crest * .38)


if __name__ == '__main__':
    rows, columns = (np.mgrid[0:SIDE, 0:SIDE] + .5) / SIDE * CELLS
    for name, paint in (('battle/meadow', ground.meadow), ('battle/earth', earth), ('empire/land', land), ('empire/sea', sea)):
        save(os.path.join(sys.argv[1], name + '.png'), paint(columns, -rows))
