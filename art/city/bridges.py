"""Bridges: the back part carries the road and its far parapet, the overlay the near one, so that people pass between.

1 and 2 are one lane wide and two tiles long, 3 and 4 two lanes wide; odd ones run to the lower right, even ones to the
upper right.  Water pieces are coast tiles put below each tile of the bridge; their points are those tiles' corners."""
from book import family

DECK, HALF = 0.20, 0.41  # height of the road, half its width


def lane(which):
    """Centre, length along the road, width across it, and the turn of the road."""
    turn = 0 if which % 2 else 90
    return (
        ((0, 0) if which > 2 else (0, -0.5) if which == 1 else (-0.5, 0)),
        2.0,
        (2.0 if which > 2 else 1.0) - 1 + 2 * HALF,
        turn,
    )


def parapet(model, long, y, posts=5):
    model.box(0, y, DECK, long, 0.075, 0.13, 'ashlar')
    model.box(0, y, DECK + 0.13, long + 0.02, 0.11, 0.035, 'stone')
    for k in range(posts):
        x = (k / (posts - 1) - 0.5) * (long - 0.12)
        model.box(x, y, DECK, 0.12, 0.12, 0.21, 'stone')
    for x in (-long / 2 + 0.06, long / 2 - 0.06):
        model.box(x, y, DECK + 0.20, 0.15, 0.15, 0.05, 'marble')
        model.ball(x, y, DECK + 0.30, 0.05, 'marble')


def back(model, which):
    centre, long, wide, turn = lane(which)
    with model.at(*centre, 0, turn):
        a = wide / 2
        for y in (-a + 0.06, a - 0.06):  # side walls, and between them a road that rises and falls
            model.box(0, y, 0, long, 0.09, DECK - 0.01, 'ashlar')
        flat, b = long / 2 - 0.42, a - 0.09
        model.box(0, 0, 0, 2 * flat, 2 * b, DECK, 'paving')
        for x in (-1, 1):
            model.mesh(
                'paving',
                [(x * flat, -b, DECK), (x * long / 2, -b, 0.012), (x * long / 2, b, 0.012), (x * flat, b, DECK)],
                [(0, 1, 2, 3)],
                0.5,
            )
        with model.at(0, 0.015 - a):  # arches on the face that the player sees: -y here, turned or not
            for x in (-0.42, 0.42):
                model.arch(x, -0.02, 0.60, DECK - 0.02, 'stone', 'dark', 0.04)
        parapet(model, long, a - 0.06)
    corner = lambda name, x, y: model.mark(name, x + 0.5, y - 0.5)  # of the tile centred there
    if which % 2:
        tiles = {'LTL': (-0.5, -0.5), 'LBL': (0.5, -0.5), 'LTR': (-0.5, 0.5), 'LBR': (0.5, 0.5)}
    else:
        tiles = {'RBR': (-0.5, -0.5), 'RTR': (-0.5, 0.5), 'RBL': (0.5, -0.5), 'RTL': (0.5, 0.5)}
    for name, place in list(tiles.items())[: 4 if which > 2 else 2]:
        corner('bridgeAnimatedWaterPoint' + name, *place)
    model.points['BridgeFrontPoint'] = [0, 0]  # the overlay has the same canvas and pivot


def bare(pixels):
    """Without its shadow, which would fall on the water instead of the road."""
    alpha = pixels[..., 3].astype(float)
    pixels = pixels.copy()
    pixels[..., 3] = ((alpha - 150).clip(0) * 255 / 105).astype('uint8')
    return pixels


def front(model, which):
    centre, long, wide, turn = lane(which)
    with model.at(*centre, 0, turn):
        parapet(model, long, 0.06 - wide / 2)
    model.after = bare


for which in (1, 2, 3, 4):
    name = 'environment_bridge_%s_%04d' % ('2x2' if which > 2 else '1x2', which)
    family(name + '{}', ('',), 'Terrain', size=2)(lambda model, _, which=which: back(model, which))
    family(name + '{}', ('_overlay',), 'Terrain', size=2)(lambda model, _, which=which: front(model, which))
