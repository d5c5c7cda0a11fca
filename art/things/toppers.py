"""The statues of the hall of conquests, seen from near: art/draw toppers. Each shape is cast once, then coloured in four metals."""
import math, os
import numpy as np
from mathutils import Vector
import clay, gods, kit, pillar
from gear import eagle, wreath
from pictures import write_png
from still import NEAR, SIDE, Still, Thing, round_balls

METAL = 'silver'


def clay_of(model, field, low, high, step=0.013):
    points, quads = clay.skin_of(field, low, high, step)
    model.mesh(METAL, [Vector(p) for p in points.astype(float)], quads.tolist(), 0.5, True)


def beast(model, parts, legs, k=0.07, low=(-0.55, -0.3, 0.08), high=(0.6, 0.3, 1.05)):
    """Soft solids that melt into one body: (points, radii) of ropes; legs melt less."""

    def field(p):
        body = clay.tube(p, clay.bend(parts[0][0], 9), parts[0][1])
        for points, radii in parts[1:]:
            body = clay.join(body, clay.tube(p, clay.bend(points, 8), radii), k)
        for points, radii in legs:
            body = clay.join(body, clay.tube(p, clay.bend(points, 8), radii), k * 0.6)
        return body

    clay_of(model, field, low, high)


def mirrored(*limbs):
    return [([(x, side * y, z) for x, y, z in points], radii) for points, radii in limbs for side in (1, -1)]


def horse(model):
    """It rears."""
    with model.at(0, 0, 0, 160):
        beast(
            model,
            [
                ([(-0.20, 0, 0.40), (-0.08, 0, 0.46), (0.08, 0, 0.60)], [0.135, 0.125, 0.12]),
                ([(0.08, 0, 0.62), (0.17, 0, 0.80), (0.24, 0, 0.90)], [0.11, 0.075, 0.062]),
                ([(0.24, 0, 0.91), (0.33, 0, 0.85), (0.39, 0, 0.79)], [0.060, 0.045, 0.036]),
                ([(-0.30, 0, 0.42), (-0.42, 0, 0.36), (-0.46, 0, 0.18)], [0.04, 0.05, 0.02]),
                ([(0.25, 0.03, 0.95), (0.25, 0.035, 1.0)], [0.018, 0.006]),
                ([(0.25, -0.03, 0.95), (0.25, -0.035, 1.0)], [0.018, 0.006]),
                ([(0.02, 0, 0.74), (0.08, 0, 0.86), (0.19, 0, 0.96)], [0.03, 0.04, 0.03]),
            ],
            mirrored(
                ([(-0.22, 0.07, 0.36), (-0.14, 0.08, 0.24), (-0.24, 0.08, 0.10)], [0.085, 0.045, 0.034]),
                ([(0.12, 0.07, 0.58), (0.27, 0.075, 0.60), (0.25, 0.075, 0.46)], [0.06, 0.034, 0.028]),
            ),
        )


def wolf(model):
    with model.at(0, 0, 0, 155):
        beast(
            model,
            [
                ([(-0.30, 0, 0.44), (-0.05, 0, 0.43), (0.20, 0, 0.46)], [0.105, 0.095, 0.125]),
                ([(0.20, 0, 0.50), (0.32, 0, 0.60)], [0.10, 0.085]),
                ([(0.33, 0, 0.61), (0.44, 0, 0.58), (0.52, 0, 0.56)], [0.085, 0.048, 0.032]),
                ([(-0.36, 0, 0.44), (-0.46, 0, 0.36), (-0.50, 0, 0.20)], [0.035, 0.045, 0.015]),
                ([(0.31, 0.05, 0.67), (0.29, 0.06, 0.76)], [0.030, 0.006]),
                ([(0.31, -0.05, 0.67), (0.29, -0.06, 0.76)], [0.030, 0.006]),
            ],
            mirrored(
                ([(-0.30, 0.06, 0.40), (-0.26, 0.07, 0.26), (-0.32, 0.07, 0.10)], [0.075, 0.038, 0.030]),
                ([(0.20, 0.065, 0.42), (0.21, 0.07, 0.26), (0.22, 0.07, 0.10)], [0.065, 0.036, 0.030]),
            ),
            0.06,
            (-0.62, -0.25, 0.06),
            (0.62, 0.25, 0.84),
        )


def fox(model):
    """It sits, its brush about its feet."""
    with model.at(0, 0, 0, -60):
        beast(
            model,
            [
                ([(-0.10, 0, 0.24), (-0.02, 0, 0.38), (0.06, 0, 0.54)], [0.165, 0.135, 0.085]),
                ([(0.08, 0, 0.64), (0.17, 0, 0.62), (0.27, 0, 0.58)], [0.105, 0.055, 0.022]),
                ([(0.05, 0.065, 0.70), (0.03, 0.085, 0.83)], [0.042, 0.006]),
                ([(0.05, -0.065, 0.70), (0.03, -0.085, 0.83)], [0.042, 0.006]),
                (
                    [(-0.22, 0.02, 0.16), (-0.20, 0.22, 0.15), (0.02, 0.28, 0.15), (0.22, 0.20, 0.15)],
                    [0.05, 0.085, 0.075, 0.012],
                ),
            ],
            mirrored(
                ([(0.07, 0.06, 0.44), (0.13, 0.065, 0.24), (0.15, 0.065, 0.11)], [0.06, 0.036, 0.034]),
                ([(-0.06, 0.11, 0.20), (0.06, 0.13, 0.13)], [0.085, 0.04]),
            ),
            0.05,
            (-0.42, -0.34, 0.06),
            (0.42, 0.40, 0.90),
        )


def eagle_(model):
    eagle(model, 0, 0, 0.24, 0.82, METAL)
    model.ball(0, 0, 0.14, 0.12, METAL, 0.8)


def laurel(model):
    with model.at(0, 0, 0.58):
        wreath(model, 0.36, METAL, 11, 1.25, 0.5)
    model.box(0, 0, 0.10, 0.16, 0.12, 0.10, METAL)


def ship(model):
    with model.at(0, 0, 0.18, -24, 0.52):
        model.ship(0, 0)


def helmet(model):
    model.turned(
        0, 0, 0.20, [(0.27, 0), (0.28, 0.05), (0.27, 0.18), (0.21, 0.32), (0.10, 0.42), (0.004, 0.46)], METAL, 60, 0.5
    )
    model.turned(0, 0, 0.19, [(0.295, 0), (0.30, 0.03), (0.295, 0.065)], METAL, 60)
    model.box(0, -0.27, 0.10, 0.06, 0.06, 0.26, METAL, 0.008)
    for side in (1, -1):
        model.curve(
            [
                (side * 0.25, 0, 0.42),
                (side * 0.37, 0, 0.44),
                (side * 0.45, 0, 0.54),
                (side * 0.46, 0, 0.68),
                (side * 0.42, 0, 0.80),
            ],
            (0.062, 0.012),
            METAL,
        )
        with model.turned_by(side * 10, 'X'):
            model.box(side * 0.20, -0.14, 0.02, 0.10, 0.05, 0.22, METAL, 0.015)


def shield(model):
    with model.turned_by(80, 'X', (0, 0, 0.50)):
        model.turned(
            0,
            0,
            0.47,
            [
                (0.36, 0),
                (0.375, 0.02),
                (0.375, 0.05),
                (0.33, 0.06),
                (0.32, 0.045),
                (0.16, 0.085),
                (0.14, 0.12),
                (0.08, 0.17),
                (0.004, 0.185),
            ],
            METAL,
            64,
            0.5,
        )
        for k in range(12):
            a = k * math.tau / 12
            model.ball(0.35 * math.cos(a), 0.35 * math.sin(a), 0.53, 0.020, METAL)
        for k in range(6):
            a = k * math.tau / 6 + 0.2
            model.curve(
                [
                    (0.17 * math.cos(a), 0.17 * math.sin(a), 0.555),
                    (0.25 * math.cos(a + 0.25), 0.25 * math.sin(a + 0.25), 0.54),
                    (0.30 * math.cos(a + 0.10), 0.30 * math.sin(a + 0.10), 0.53),
                ],
                (0.018, 0.010),
                METAL,
            )
    model.box(0, 0.02, 0.10, 0.22, 0.14, 0.10, METAL)


def letter(strokes):
    """Cut from a thick plate, with serifs."""

    def draw(model):
        at = lambda p: ((p[0] - 0.5) * 0.56, 0, 0.16 + p[1] * 0.66)
        for a, b in strokes:
            model.pole(at(a), at(b), 0.058, METAL, 24)
            model.ball(*at(a), 0.058, METAL)
            model.ball(*at(b), 0.058, METAL)

    return draw


def sea_god(model):
    with model.at(0, 0, 0.10, -90, 0.82):
        gods.Neptune(model)


def torch_bearer(model):
    with model.at(0, 0, 0.10, -90, 0.82):
        right, left = model.body('white', cloak='white', sash='white', right=(60, 112), left=(16, 60))
        model.face('hair', long=True)
        model.pole(right - Vector((0, 0, 0.10)), right + Vector((0, 0, 0.14)), 0.018, 'wood')
        model.turned(right.x, right.y, right.z + 0.13, [(0.02, 0), (0.045, 0.04), (0.03, 0.05)], 'gold')
        model.turned(
            right.x, right.y, right.z + 0.17, [(0.030, 0), (0.042, 0.04), (0.022, 0.10), (0.002, 0.17)], 'silver'
        )


bow = lambda x, low, high, out: [
    ((x, low), (x + out * 0.72, low + 0.03)),
    ((x + out * 0.72, low + 0.03), (x + out, (low + high) / 2 - 0.08)),
    ((x + out, (low + high) / 2 - 0.08), (x + out, (low + high) / 2 + 0.08)),
    ((x + out, (low + high) / 2 + 0.08), (x + out * 0.72, high - 0.03)),
    ((x + out * 0.72, high - 0.03), (x, high)),
]
SHAPES = {
    'forum-pillar_statue_A_{}': letter(
        [
            ((0, 0), (0.5, 1)),
            ((0.5, 1), (1, 0)),
            ((0.2, 0.38), (0.8, 0.38)),
            ((-0.12, 0), (0.12, 0)),
            ((0.88, 0), (1.12, 0)),
        ]
    ),
    'forum-pillar_statue_B_{}': letter([((0.12, 0), (0.12, 1)), *bow(0.12, 0.52, 1, 0.62), *bow(0.12, 0, 0.52, 0.74)]),
    'forum-pillar_statue_BarbHelm-{}': helmet,
    'forum-pillar_statue_Shield-{}': shield,
    'forum-pillar_statue_Fox-{}': fox,
    'forum-pillar_statue_Triangle_{}': lambda model: pillar.triangle(model, METAL),
    **{
        'Forum-Pillar_Topper_World_{}_%02d' % (k + 1): shape
        or (lambda model, cast_=pillar.world(k + 1): cast_(model, METAL))
        for k, shape in enumerate((None, laurel, eagle_, horse, ship, wolf, sea_god, torch_bearer, None, None))
    },
}
METALS = {
    'Stone': ('#5F5646', '#B3A690', '#F0E8D8'),
    'Bronze': ('#41230F', '#A8622C', '#F3BE86'),
    'Silver': ('#434C56', '#A6B1BB', '#F6F9FB'),
    'Gold': ('#63400E', '#D99E2E', '#FFEFB2'),
    'Purple': ('#33102F', '#83407F', '#E3A6DA'),
}


def cast(picture, metal):
    """From its darkest hollow to its brightest edge."""
    light = picture[..., :3].astype(np.float32) @ np.array([0.3, 0.59, 0.11], np.float32) / 255
    stops = np.array([[int(c[i : i + 2], 16) for i in (1, 3, 5)] for c in METALS[metal]], np.float32)
    colour = np.stack([np.interp(light, (0.22, 0.62, 0.95), stops[:, i]) for i in range(3)], 2)
    return np.concatenate([colour, picture[..., 3:]], 2).astype(np.uint8)


class Toppers:
    def write(self, path):
        round_balls()
        kit.OVERSAMPLE, before = 1, kit.OVERSAMPLE
        sheet = Still((SIDE, SIDE), (SIDE // 2, SIDE // 2), samples=14, view=NEAR)
        for name, shape in SHAPES.items():
            f = Thing(1, 3)
            f.turned(
                0,
                0,
                0,
                [(0.24, 0), (0.24, 0.035), (0.20, 0.05), (0.19, 0.085), (0.22, 0.10), (0.22, 0.125), (0.17, 0.13)],
                'silver',
                56,
                0.5,
            )
            with f.at(0, 0, 0.04, -14):
                shape(f)
            sheet.add(name, f.of_one(METAL).fitted())
        sheet.render()
        kit.OVERSAMPLE = before
        os.makedirs(path, exist_ok=True)
        for name in SHAPES:
            for metal in ('Purple',) if 'Triangle' in name else list(METALS)[:4]:
                write_png('%s/%s.png' % (path, name.format(metal)), cast(sheet.pictures[name][0], metal), later=True)
