"""The city's exit arches and the stone circles."""
import math
from book import family


@family('Arch_{}_3x3', 'AB', 'Terrain')
def exit_arch(s, which):
    """A spans a road that runs to the upper right, B one that runs to the lower right."""
    s.box(0, 0, 0, 2.96, 2.96, .012, 'paving')
    with s.at(0, 0, 0, 0 if which == 'A' else 90):
        for sx in (-1, 1):
            s.box(sx * 1.0, 0, .01, .86, 1.10, .12, 'marble', .01)
        s.vault(2.5, .86, 1.62, [(0, .92, 1.30)], 'ashlar', .10)
        s.box(0, 0, 1.72, 2.68, 1.04, .09, 'stone'); s.box(0, 0, 1.81, 2.36, .80, .36, 'cream'); s.box(0, 0, 2.17, 2.56, .98, .08, 'ashlar')
        for face in (-1, 1):
            for x in (-1.08, -.62, .62, 1.08):
                s.column(x, face * .54, .12, 1.52, .058)
            s.box(0, face * .405, 1.90, 1.5, .03, .18, 'marble')
            for k in range(9):
                s.box(-.6 + k * .15, face * .425, 1.94, .07, .02, .10, 'bronze')
            for x in (-.85, .85):
                s.box(x, face * .45, .55, .18, .04, .42, 'crimson')
        for x in (-.95, .95):
            s.statue(x, 0, .42, 2.24, 'gold')
        s.box(0, 0, 2.25, .60, .40, .06, 'marble')
        for x in (-.12, .12):                        # a team of four in gilt bronze, seen as one shape
            s.ball(x, -.05, 2.44, .10, 'gold', 1.0); s.ball(x, -.17, 2.56, .055, 'gold', 1.3); s.pole((x, -.12, 2.30), (x, -.12, 2.40), .03, 'gold')
        s.ball(0, .12, 2.46, .08, 'gold', 1.6)
    for x, y in ((-1.28, 1.28), (1.28, 1.28), (1.28, -1.28), (-1.28, -1.28)):
        s.patch(x, y, .26, .26, 'grass', .0, .04); s.cypress(x, y, 1.0)


def stones(s, greater):
    """The stones alone, so that their glow can be drawn from them."""
    ring, r = (14, 2.30) if greater else (11, 2.05)
    for k in range(ring):
        a = k * math.tau / ring + .12
        high = (1.15 if greater else .95 * s.random.uniform(.6, 1.1))
        if greater or k != 3:
            s.menhir(r * math.cos(a), r * math.sin(a), high, .46 if greater else .36, .24, math.degrees(a) + 90, 'rock')
        if greater and k % 7 not in (3,):
            b = a + math.tau / ring
            with s.at(r * math.cos((a + b) / 2), r * math.sin((a + b) / 2), high - .02, math.degrees((a + b) / 2) + 90):
                s.block(0, 0, 0, 1.02, .28, .20, 'rock', 0)
    if greater:
        for k in range(4):                           # inner horseshoe of higher gates
            a = math.radians((20, 88, 156, 224)[k])
            with s.at(1.15 * math.cos(a), 1.15 * math.sin(a), 0, math.degrees(a) + 90):
                for x in (-.25, .25):
                    s.menhir(x, 0, 1.55, .32, .24)
                s.block(0, 0, 1.52, .90, .28, .20, 'rock', 0)
    s.block(0, -.1, 0, .62, .34, .20, 'rock', 12)


@family('StandingStone_6x6_{}', (1, 2), 'Terrain')
def circle(s, which):
    s.worn(0, 0, 2.0, 1.9, 'earth', .0)
    s.worn(0, -1.9, .5, 1.9, 'earth', .0, .010)
    s.random.seed(which)                             # the glow must find the same stones
    stones(s, which == 1)
    for k in range(16):
        a, r = k * 2.4, s.random.uniform(1.6, 2.7)
        s.tuft(r * math.cos(a), r * math.sin(a), s.random.uniform(.10, .17), s.random.choice(('leaf', 'dry', 'flower') if k % 5 == 0 else ('leaf', 'dry')))
    for x, y in ((-2.5, 2.45), (2.5, 2.3), (-2.45, -2.4)):
        s.boulder(x, y, s.random.uniform(.12, .2)); s.bush(x + .25, y - .15, .13)


@family('StandingStone_6x6_{}_effect', (1, 2), 'Terrain2')
def glow(s, which):
    """Rendered as bare stones; after that draw.py hands the picture to `shine`."""
    s.random.seed(which)
    stones(s, which == 1)
    s.after = shine


def shine(pixels):
    """Stones to light: a pale blue sheen on them, a halo round them, sparks above."""
    import numpy as np
    solid = (pixels[..., 3] > 200).astype(np.float32)
    light = pixels[..., :3].mean(2) / 255 * solid
    halo = solid.copy()
    blurs = []
    for k in range(1, 25):
        step = 1 + k // 6
        for axis in (0, 1):
            halo = (np.roll(halo, step, axis) + 2 * halo + np.roll(halo, -step, axis)) / 4
        if k in (6, 24):
            blurs.append(halo.copy())
    alpha = solid * (.10 + .38 * np.clip(light * 1.5 - .45, 0, 1)) + (1 - solid) * np.clip(.75 * blurs[0] + .75 * blurs[1], 0, .62)
    random = np.random.default_rng(5)
    rows, columns = solid.nonzero()
    y, x = np.mgrid[0:solid.shape[0], 0:solid.shape[1]]
    sparks = np.zeros(solid.shape)
    for _ in range(46):
        k = random.integers(len(rows))
        away = np.hypot(x - columns[k] - random.normal(0, 4), (y - rows[k] + abs(random.normal(0, 16))))
        sparks = np.maximum(sparks, np.clip(random.uniform(1.4, 2.6) - away, 0, 1))
    mix = np.clip(sparks + blurs[0] * .6, 0, 1)[..., None]
    colour = np.array([126, 208, 255]) * (1 - mix) + np.array([240, 252, 255]) * mix
    out = np.concatenate([colour, np.clip(np.maximum(alpha, sparks * .95), 0, 1)[..., None] * 255], 2)
    return (out + .5).astype(np.uint8)
