"""The city's exit arches and the stone circles."""
import math
from book import family


@family('Arch_{}_3x3', 'AB', 'Terrain')
def exit_arch(model, which):
    """A spans a road that runs to the upper right, B one that runs to the lower right."""
    model.box(0, 0, 0, 2.96, 2.96, 0.012, 'paving')
    with model.at(0, 0, 0, 0 if which == 'A' else 90):
        for sx in (-1, 1):
            model.box(sx * 1.0, 0, 0.01, 0.86, 1.10, 0.12, 'marble', 0.01)
        model.vault(2.5, 0.86, 1.62, [(0, 0.92, 1.30)], 'ashlar', 0.10)
        model.box(0, 0, 1.72, 2.68, 1.04, 0.09, 'stone')
        model.box(0, 0, 1.81, 2.36, 0.80, 0.36, 'cream')
        model.box(0, 0, 2.17, 2.56, 0.98, 0.08, 'ashlar')
        for face in (-1, 1):
            for x in (-1.08, -0.62, 0.62, 1.08):
                model.column(x, face * 0.54, 0.12, 1.52, 0.058)
            model.box(0, face * 0.405, 1.90, 1.5, 0.03, 0.18, 'marble')
            for k in range(9):
                model.box(-0.6 + k * 0.15, face * 0.425, 1.94, 0.07, 0.02, 0.10, 'bronze')
            for x in (-0.85, 0.85):
                model.box(x, face * 0.45, 0.55, 0.18, 0.04, 0.42, 'crimson')
        for x in (-0.95, 0.95):
            model.statue(x, 0, 0.42, 2.24, 'gold')
        model.box(0, 0, 2.25, 0.60, 0.40, 0.06, 'marble')
        for x in (-0.12, 0.12):  # a team of four in gilt bronze, seen as one shape
            model.ball(x, -0.05, 2.44, 0.10, 'gold', 1.0)
            model.ball(x, -0.17, 2.56, 0.055, 'gold', 1.3)
            model.pole((x, -0.12, 2.30), (x, -0.12, 2.40), 0.03, 'gold')
        model.ball(0, 0.12, 2.46, 0.08, 'gold', 1.6)
    for x, y in ((-1.28, 1.28), (1.28, 1.28), (1.28, -1.28), (-1.28, -1.28)):
        model.patch(x, y, 0.26, 0.26, 'grass', 0.0, 0.04)
        model.cypress(x, y, 1.0)


def stones(model, greater):
    """The stones alone, so that their glow can be drawn from them."""
    ring, r = (14, 2.30) if greater else (11, 2.05)
    for k in range(ring):
        a = k * math.tau / ring + 0.12
        high = 1.15 if greater else 0.95 * model.random.uniform(0.6, 1.1)
        if greater or k != 3:
            model.menhir(
                r * math.cos(a), r * math.sin(a), high, 0.46 if greater else 0.36, 0.24, math.degrees(a) + 90, 'rock'
            )
        if greater and k % 7 not in (3,):
            b = a + math.tau / ring
            with model.at(
                r * math.cos((a + b) / 2), r * math.sin((a + b) / 2), high - 0.02, math.degrees((a + b) / 2) + 90
            ):
                model.block(0, 0, 0, 1.02, 0.28, 0.20, 'rock', 0)
    if greater:
        for k in range(4):  # inner horseshoe of higher gates
            a = math.radians((20, 88, 156, 224)[k])
            with model.at(1.15 * math.cos(a), 1.15 * math.sin(a), 0, math.degrees(a) + 90):
                for x in (-0.25, 0.25):
                    model.menhir(x, 0, 1.55, 0.32, 0.24)
                model.block(0, 0, 1.52, 0.90, 0.28, 0.20, 'rock', 0)
    model.block(0, -0.1, 0, 0.62, 0.34, 0.20, 'rock', 12)


@family('StandingStone_6x6_{}', (1, 2), 'Terrain')
def circle(model, which):
    model.worn(0, 0, 2.0, 1.9, 'earth', 0.0)
    model.worn(0, -1.9, 0.5, 1.9, 'earth', 0.0, 0.010)
    model.random.seed(which)  # the glow must find the same stones
    stones(model, which == 1)
    for k in range(16):
        a, r = k * 2.4, model.random.uniform(1.6, 2.7)
        model.tuft(
            r * math.cos(a),
            r * math.sin(a),
            model.random.uniform(0.10, 0.17),
            model.random.choice(('leaf', 'dry', 'flower') if k % 5 == 0 else ('leaf', 'dry')),
        )
    for x, y in ((-2.5, 2.45), (2.5, 2.3), (-2.45, -2.4)):
        model.boulder(x, y, model.random.uniform(0.12, 0.2))
        model.bush(x + 0.25, y - 0.15, 0.13)


@family('StandingStone_6x6_{}_effect', (1, 2), 'Terrain2')
def glow(model, which):
    """Rendered as bare stones; after that draw.py hands the picture to `shine`."""
    model.random.seed(which)
    stones(model, which == 1)
    model.after = shine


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
    alpha = solid * (0.10 + 0.38 * np.clip(light * 1.5 - 0.45, 0, 1)) + (1 - solid) * np.clip(
        0.75 * blurs[0] + 0.75 * blurs[1], 0, 0.62
    )
    random = np.random.default_rng(5)
    rows, columns = solid.nonzero()
    y, x = np.mgrid[0 : solid.shape[0], 0 : solid.shape[1]]
    sparks = np.zeros(solid.shape)
    for _ in range(46):
        k = random.integers(len(rows))
        away = np.hypot(x - columns[k] - random.normal(0, 4), (y - rows[k] + abs(random.normal(0, 16))))
        sparks = np.maximum(sparks, np.clip(random.uniform(1.4, 2.6) - away, 0, 1))
    mix = np.clip(sparks + blurs[0] * 0.6, 0, 1)[..., None]
    colour = np.array([126, 208, 255]) * (1 - mix) + np.array([240, 252, 255]) * mix
    out = np.concatenate([colour, np.clip(np.maximum(alpha, sparks * 0.95), 0, 1)[..., None] * 255], 2)
    return (out + 0.5).astype(np.uint8)
