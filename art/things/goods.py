"""The goods of the empire, as cards, studies, reports and rewards show them."""
import math
from still import thing


def leafy(model, x, y, z, length, turn, lift=25, name='leaf', wide=0.42):
    """One leaf, folded along its middle."""
    with model.at(x, y, z, turn), model.turned_by(-lift, 'Y'):
        for side in (1, -1):
            edge = [
                (length * t, side * length * wide * math.sin(math.pi * t) ** 0.8, 0.06 * length * math.sin(math.pi * t))
                for t in (k / 8 for k in range(9))
            ]
            middle = [(length * t, 0, -0.03 * length * math.sin(math.pi * t)) for t in (k / 8 for k in range(9))]
            for k in range(8):
                model.mesh(
                    name,
                    [middle[k], middle[k + 1], edge[k + 1], edge[k]],
                    [(0, 1, 2, 3)],
                    0.35 if side > 0 else 0.65,
                    True,
                )


def jar(model, x, y, z, size, name, band=None, fill=None, ears=True):
    """A bellied jar with two ears."""
    with model.at(x, y, z, 0, size):
        model.turned(
            0,
            0,
            0,
            [
                (0.15, 0),
                (0.17, 0.03),
                (0.30, 0.20),
                (0.38, 0.42),
                (0.36, 0.60),
                (0.25, 0.76),
                (0.16, 0.84),
                (0.15, 0.94),
                (0.23, 0.99),
                (0.23, 1.03),
                (0.16, 1.02),
                (0.14, 0.96),
            ],
            name,
            48,
            0.5,
        )
        if band:
            model.turned(0, 0, 0.40, [(0.385, 0), (0.388, 0.06), (0.383, 0.11)], band, 48)
            model.turned(0, 0, 0.56, [(0.375, 0), (0.366, 0.03)], band, 48)
        if fill:
            model.turned(0, 0, 0.93, [(0.14, 0), (0.14, 0.05)], fill, 30)
        for side in (1, -1) if ears else ():
            model.curve(
                [
                    (side * 0.16, 0, 0.93),
                    (side * 0.30, 0, 0.95),
                    (side * 0.38, 0, 0.84),
                    (side * 0.37, 0, 0.70),
                    (side * 0.33, 0, 0.60),
                ],
                0.034,
                name,
            )


def bowl(model, r, name, heap, count=70, bit=0.05, rough=0.1, high=0.7):
    """A bowl with something heaped up in it."""
    model.turned(
        0,
        0,
        0,
        [
            (r * 0.42, 0),
            (r * 0.45, 0.05),
            (r * 0.80, 0.16),
            (r, 0.34),
            (r * 1.03, 0.38),
            (r * 0.97, 0.39),
            (r * 0.9, 0.33),
        ],
        name,
        56,
        0.5,
    )
    model.ball(0, 0, 0.32, r * 0.93, heap, high * 0.62, 0.02)
    for k in range(count):
        a, q = k * 2.4, math.sqrt((k + 0.5) / count)
        model.ball(
            r * 0.93 * q * math.cos(a),
            r * 0.93 * q * math.sin(a),
            0.33 + r * high * 0.60 * (1 - q * q) ** 0.6,
            bit * model.random.uniform(0.8, 1.2),
            heap,
            1,
            rough,
        )


def folded(model, x, y, z, w, d, h, name, trim=None, layers=3):
    """Cloth folded and laid down."""
    for k in range(layers):
        low = z + k * h / layers
        model.box(x, y + 0.02, low, w, d, h / layers * 0.94, name, 0.008)
        model.pole(
            (x - w / 2, y - d / 2 + 0.01, low + h / layers * 0.47),
            (x + w / 2, y - d / 2 + 0.01, low + h / layers * 0.47),
            h / layers * 0.47,
            name,
        )
        if trim:
            model.pole(
                (x + w * 0.30, y - d / 2 - 0.003, low + h / layers * 0.47),
                (x + w * 0.38, y - d / 2 - 0.003, low + h / layers * 0.47),
                h / layers * 0.49,
                trim,
            )
            model.box(x + w * 0.34, y + 0.02, low + h / layers * 0.945, w * 0.08, d, 0.006, trim)


def bars(model, name, rows=((-0.34, 0), (0.34, 0), (0, 1))):
    """Cast bars, stacked."""
    with model.at(0, 0, 0, -24):
        for x, row in rows:
            for y in (-0.20, 0.22) if not row else (0,):
                model.box(x, y, row * 0.205, 0.60, 0.36, 0.20, name, 0.055)


def dress(model, outline, name, trim, sash=None, depth=0.07):
    """A garment laid out flat: half its outline, mirrored."""
    with model.turned_by(-12, 'X'):
        whole = outline + [(-x, z) for x, z in reversed(outline)]
        model.mesh(
            name,
            [(x, -depth, z) for x, z in whole] + [(x, depth, z) for x, z in whole],
            [tuple(range(len(whole)))[::-1]]
            + [(k, (k + 1) % len(whole), len(whole) + (k + 1) % len(whole), len(whole) + k) for k in range(len(whole))],
            0.5,
        )
        for x, lean in ((-0.12, -0.05), (0.05, 0.03), (0.20, 0.09)):
            model.curve(
                [(x, -depth, outline[0][1] + 0.42), (x + lean, -depth - 0.004, outline[0][1] + 0.04)],
                (0.006, 0.022),
                name,
            )
        for (x, z), (u, v) in trim[1:]:
            for side in (1, -1):
                model.pole((side * x, -depth, z), (side * u, -depth, v), 0.028, trim[0])
        if sash:
            model.curve(
                [(-0.24, -depth - 0.02, sash[1]), (0, -depth - 0.04, sash[1] - 0.02), (0.24, -depth - 0.02, sash[1])],
                0.035,
                sash[0],
            )


@thing
def wood(model):
    with model.at(0, 0, 0, -118):
        for row, count in enumerate((3, 2, 1)):
            for k in range(count):
                y, z = (k - (count - 1) / 2) * 0.34, 0.17 + row * 0.29
                model.pole((-0.62, y, z), (0.62, y, z), 0.165, 'bark', 18)
                for s in (-1, 1):
                    with model.turned_by(90, 'Y', (s * 0.62, y, z)):
                        for r, lift, name in (
                            (0.150, 0.006, 'timber'),
                            (0.105, 0.010, 'wood'),
                            (0.092, 0.013, 'timber'),
                            (0.05, 0.016, 'wood'),
                            (0.038, 0.019, 'timber'),
                        ):
                            model.turned(s * 0.62, y, z - lift, [(r, 0), (r, 2 * lift)], name, 30, 0.6)


@thing
def stone(model):
    with model.at(0, 0, 0, -32):
        model.box(-0.34, 0, 0, 0.62, 0.56, 0.40, 'rawstone', 0.015)
        model.box(0.36, 0.02, 0, 0.60, 0.54, 0.38, 'stone', 0.015)
        model.box(-0.02, 0.02, 0.40, 0.62, 0.52, 0.37, 'rawstone', 0.015)
        model.boulder(0.42, -0.46, 0.10, 'rawstone')
        model.boulder(0.18, -0.50, 0.07, 'stone')


@thing
def marble(model):
    with model.at(0, 0, 0, -30):
        model.box(0, 0.12, 0, 1.15, 0.66, 0.34, 'marble', 0.01)
        model.box(-0.18, 0.14, 0.35, 0.66, 0.52, 0.30, 'marble', 0.01)
    with model.turned_by(90, 'Y', (0.10, -0.50, 0.17)):
        model.turned(
            0.10,
            -0.50,
            -0.32,
            [(0.20, 0), (0.20, 0.06), (0.155, 0.08), (0.150, 0.60), (0.18, 0.63), (0.18, 0.68)],
            'marble',
            40,
            0.5,
        )


@thing
def clay(model):
    with model.at(0, 0, 0, -28):
        for x, y, z in (
            (-0.40, -0.17, 0),
            (0.18, -0.17, 0),
            (-0.40, 0.19, 0),
            (0.18, 0.19, 0),
            (-0.12, -0.17, 0.23),
            (-0.12, 0.19, 0.23),
            (0.42, 0.02, 0.23),
            (0.08, 0.02, 0.46),
        ):
            model.box(x, y, z, 0.54, 0.32, 0.21, 'clay', 0.012)


@thing
def iron(model):
    bars(model, 'iron')


@thing
def gold(model):
    bars(model, 'gold')


@thing
def lead(model):
    bars(model, 'lead', ((-0.34, 0), (0.34, 0)))
    model.turned(0, -0.02, 0.22, [(0.20, 0), (0.24, 0.05), (0.24, 0.14), (0.15, 0.30), (0.05, 0.34)], 'lead', 40, 0.6)
    with model.turned_by(90, 'X', (0, -0.02, 0.62)):
        model.curve(
            [(0.09 * math.cos(k * 0.5236), -0.02 + 0.09 * math.sin(k * 0.5236), 0.62) for k in range(13)], 0.022, 'iron'
        )


@thing
def silver(model):
    for x, y, count in ((-0.36, 0.08, 4), (0.36, 0.12, 5), (0, -0.26, 3)):
        for k in range(count):
            model.turned(
                x + 0.015 * (k % 2), y, k * 0.098, [(0.28, 0), (0.29, 0.015), (0.29, 0.075), (0.28, 0.09)], 'silver', 44
            )


@thing
def water(model):
    jar(model, 0, 0.06, 0, 1.0, 'clay', 'sky', 'water')
    model.turned(0.44, -0.42, 0, [(0.18, 0), (0.26, 0.10), (0.28, 0.20), (0.25, 0.20), (0.25, 0.175)], 'clay', 40)
    model.turned(0.44, -0.42, 0.16, [(0.25, 0), (0.25, 0.02)], 'water', 40)
    for x, y, z, r in ((-0.42, -0.40, 0.10, 0.095), (-0.60, -0.28, 0.06, 0.055)):
        model.ball(x, y, z, r, 'sky')
        model.turned(x, y, z + r * 0.5, [(r * 0.84, 0), (r * 0.4, r * 0.7), (0.004, r * 1.3)], 'sky', 24)


@thing
def fish(model):
    for k, (turn, z, s) in enumerate(((18, 0.30, 1.0), (-8, -0.14, 0.92))):
        with model.at(0.04 * k, -0.12 * k, z), model.turned_by(turn, 'Y'):
            ribs = 26
            shape = lambda t: (0.215 * s * math.sin(math.pi * min(1, t * 0.97 + 0.03)) ** 0.75 * (1 - 0.32 * t) + 0.012)
            points, sides = [], 20
            for j in range(ribs + 1):
                t, r = j / ribs, shape(j / ribs)
                points += [
                    (-0.62 * s + 1.05 * s * t, 0.55 * r * math.sin(a), r * math.cos(a))
                    for a in (i * math.tau / sides for i in range(sides))
                ]
            dark = [j for j in range(ribs * sides) if (j % sides) in (17, 18, 19, 0, 1, 2)]
            faces = [
                (i * sides + k2, i * sides + (k2 + 1) % sides, (i + 1) * sides + (k2 + 1) % sides, (i + 1) * sides + k2)
                for i in range(ribs)
                for k2 in range(sides)
            ]
            model.mesh('fish', points, [q for i, q in enumerate(faces) if i not in dark], 0.6, True)
            model.mesh('schist', points, [faces[i] for i in dark], 0.5, True)
            model.mesh(
                'schist',
                [(0.38 * s, 0, 0), (0.66 * s, 0.01, 0.24 * s), (0.56 * s, 0, 0), (0.66 * s, 0.01, -0.24 * s)],
                [(0, 1, 2, 3)],
                0.5,
            )
            model.mesh(
                'schist', [(-0.20 * s, 0, 0.19 * s), (0.02 * s, 0, 0.33 * s), (0.18 * s, 0, 0.15 * s)], [(0, 1, 2)], 0.5
            )
            model.mesh(
                'schist',
                [(-0.10 * s, -0.09, -0.07), (0.10 * s, -0.15, -0.15 * s), (0.04 * s, -0.10, -0.02)],
                [(0, 1, 2)],
                0.5,
            )
            model.ball(-0.50 * s, -0.072 * s, 0.045 * s, 0.034 * s, 'white')
            model.ball(-0.505 * s, -0.094 * s, 0.045 * s, 0.020 * s, 'ink')
            model.curve(
                [
                    (-0.385 * s, -0.105 * s, 0.11 * s),
                    (-0.355 * s, -0.118 * s, 0.0),
                    (-0.385 * s, -0.105 * s, -0.10 * s),
                ],
                0.009,
                'schist',
            )


def bench(model, wood_, top, h=0.42):
    for x in (-0.48, 0.48):
        for y in (-0.20, 0.20):
            model.pole((x * 1.08, y * 1.1, 0), (x, y, h), 0.045, wood_)
        model.pole((x * 1.04, -0.2, 0.15), (x * 1.04, 0.2, 0.15), 0.026, wood_)
    model.box(0, 0, h, 1.24, 0.58, 0.075, top, 0.01)


@thing
def basic_furniture(model):
    with model.at(0, 0, 0, -24):
        bench(model, 'wood', 'timber', 0.56)
        with model.at(0.25, -0.62, 0, 12, 0.62):
            bench(model, 'wood', 'timber', 0.36)
        model.turned(-0.22, 0.02, 0.64, [(0.10, 0), (0.17, 0.05), (0.19, 0.12), (0.17, 0.12)], 'clay', 36)


@thing
def fine_furniture(model):
    """A dining couch with gilded legs."""
    with model.at(0, 0, 0, -26):
        for x in (-0.60, 0.60):
            for y in (-0.24, 0.24):
                model.turned(
                    x,
                    y,
                    0,
                    [(0.035, 0), (0.06, 0.04), (0.03, 0.10), (0.055, 0.20), (0.03, 0.28), (0.05, 0.36)],
                    'gold',
                    24,
                )
        model.box(0, 0, 0.34, 1.36, 0.60, 0.07, 'wood')
        model.box(0, -0.30, 0.355, 1.30, 0.02, 0.04, 'gold')
        model.box(0.02, 0, 0.41, 1.22, 0.54, 0.12, 'tyrian', 0.025)
        model.curve(
            [(-0.62, -0.24, 0.42), (-0.70, -0.24, 0.62), (-0.82, -0.24, 0.74), (-0.90, -0.24, 0.70)], 0.04, 'gold'
        )
        model.curve([(-0.62, 0.24, 0.42), (-0.70, 0.24, 0.62), (-0.82, 0.24, 0.74), (-0.90, 0.24, 0.70)], 0.04, 'gold')
        for k in range(6):
            a, b = [(-0.62 - 0.045 * j - 0.018 * (j > 3), 0.46 + 0.055 * j) for j in (k, k + 1)]
            model.mesh(
                'wood',
                [(a[0], -0.24, a[1]), (a[0], 0.24, a[1]), (b[0], 0.24, b[1]), (b[0], -0.24, b[1])],
                [(0, 1, 2, 3)],
                0.5,
                True,
            )
        with model.turned_by(90, 'X', (-0.44, 0, 0.64)):
            model.turned(-0.44, 0, 0.40, [(0.09, 0), (0.125, 0.04), (0.125, 0.44), (0.09, 0.48)], 'rose', 36, 0.5)
            for z in (0.43, 0.83):
                model.turned(-0.44, 0, z, [(0.13, 0), (0.13, 0.03)], 'gold', 36)


@thing
def vegetables(model):
    for k, (x, turn, s) in enumerate(((-0.30, 22, 0.95), (0.02, 4, 1.05), (0.32, -20, 0.92))):
        with model.at(x * 0.6, -0.10 * (k == 1), 0), model.turned_by(turn, 'Y', (0, 0, 0.5)):
            model.turned(
                0,
                0,
                -0.46 * s,
                [
                    (0.010, 0),
                    (0.055, 0.14 * s),
                    (0.105, 0.38 * s),
                    (0.150, 0.66 * s),
                    (0.158, 0.80 * s),
                    (0.11, 0.88 * s),
                    (0.04, 0.90 * s),
                ],
                'carrot',
                32,
                0.5,
            )
            for z in (0.10, 0.26, 0.40, 0.03):
                a = z * 40
                model.curve(
                    [
                        (
                            0.158 * math.cos(a + t) * (0.52 + z),
                            -0.158 * (0.52 + z) * abs(math.sin(a + t)) - 0.012,
                            z * s,
                        )
                        for t in (0, 0.4, 0.8)
                    ],
                    0.006,
                    'spice',
                )
            for j in range(7):
                lean = (j - 3) * 0.075
                model.curve(
                    [
                        (0, 0, 0.42 * s),
                        (lean * 0.8, 0.02 * (j % 3 - 1), 0.66 * s),
                        (lean * 1.7, 0.05 * (j % 3 - 1), 0.86 * s),
                    ],
                    (0.022, 0.012),
                    'leaf',
                )
                for t in range(4):
                    for side in (1, -1):
                        model.ball(
                            lean * (1 + 0.25 * t) + side * 0.045,
                            0.03 * (j % 3 - 1),
                            (0.60 + 0.085 * t) * s,
                            0.046,
                            'greens',
                            0.8,
                            0.3,
                        )


@thing
def pottery(model):
    jar(model, -0.20, 0.10, 0, 1.0, 'clay', 'ink')
    jar(model, 0.42, -0.16, 0, 0.62, 'redearth', 'canvas')
    model.turned(-0.02, -0.52, 0, [(0.12, 0), (0.13, 0.02), (0.24, 0.10), (0.26, 0.15), (0.23, 0.14)], 'clay', 40)


@thing
def oil(model):
    jar(model, -0.14, 0.12, 0, 0.98, 'canvas', 'olives', 'olives')
    model.curve(
        [(0.04, -0.42, 0.03), (0.30, -0.40, 0.10), (0.58, -0.36, 0.20), (0.80, -0.30, 0.36)], (0.020, 0.010), 'wood'
    )
    for x, z, turn in (
        (0.18, 0.10, 65),
        (0.34, 0.14, -40),
        (0.46, 0.18, 70),
        (0.60, 0.25, -30),
        (0.74, 0.33, 40),
        (0.10, 0.06, -70),
    ):
        leafy(model, x, -0.41, z, 0.27, turn, 20, 'olive', 0.22)
    for x, y, z in ((0.24, -0.52, 0.075), (0.42, -0.54, 0.085), (0.58, -0.48, 0.12), (0.10, -0.56, 0.07)):
        model.ball(x, y, z, 0.078, 'olives', 1.25)


@thing
def tunics(model):
    dress(
        model,
        [(0.36, -0.62), (0.34, 0), (0.32, 0.28), (0.58, 0.10), (0.72, 0.34), (0.40, 0.62), (0.15, 0.66), (0.07, 0.58)],
        'white',
        ['crimson', ((0.17, 0.62), (0.20, -0.60)), ((0.57, 0.13), (0.70, 0.36)), ((0.0, -0.60), (0.35, -0.60))],
        ('leather', -0.04),
    )


@thing
def dresses(model):
    dress(
        model,
        [(0.52, -0.78), (0.34, -0.20), (0.22, 0.14), (0.30, 0.44), (0.26, 0.68), (0.17, 0.70), (0.10, 0.48)],
        'teal',
        [
            'gold',
            ((0, -0.75), (0.50, -0.75)),
            ((0.22, 0.14), (0, 0.12)),
            ((0.17, 0.68), (0.10, 0.48)),
            ((0, 0.47), (0.10, 0.48)),
        ],
        ('gold', 0.13),
    )


@thing
def togas(model):
    model.turned(0, 0, 0, [(0.20, 0), (0.22, 0.03), (0.06, 0.05), (0.045, 0.12)], 'wood', 30)
    model.turned(
        0,
        0,
        0,
        [(0.30, 0.10), (0.27, 0.34), (0.22, 0.62), (0.24, 0.84), (0.25, 0.98), (0.15, 1.08), (0.07, 1.11)],
        'white',
        50,
        0.5,
    )
    for k in range(9):
        a = math.radians(200 + k * 18)
        model.curve(
            [
                (0.25 * math.cos(a), 0.25 * math.sin(a), 0.90 - 0.05 * k * 0.3),
                (0.27 * math.cos(a + 0.25), 0.27 * math.sin(a + 0.25), 0.52),
                (0.31 * math.cos(a + 0.30), 0.31 * math.sin(a + 0.30), 0.11),
            ],
            (0.018, 0.036),
            'white',
        )
    drape = [(-0.14, -0.16, 1.07), (-0.02, -0.25, 0.93), (0.14, -0.27, 0.76), (0.25, -0.20, 0.60), (0.30, -0.02, 0.52)]
    for k in range(4):
        model.curve([(x - 0.035 * k, y - 0.012 * k, z - 0.055 * k) for x, y, z in drape], 0.040, 'white')
    model.curve([(x - 0.12, y - 0.030, z - 0.20) for x, y, z in drape], 0.030, 'tyrian')
    model.curve([(x + 0.03, y - 0.010, z + 0.045) for x, y, z in drape], 0.024, 'tyrian')
    model.ball(0, 0, 1.17, 0.07, 'timber')


@thing
def meat(model):
    with model.turned_by(-38, 'Y'):
        model.turned(
            0,
            0,
            -0.55,
            [(0.06, 0), (0.24, 0.06), (0.34, 0.22), (0.33, 0.42), (0.22, 0.64), (0.11, 0.80), (0.075, 0.86)],
            'meat',
            44,
            0.6,
        )
        model.turned(0, 0, -0.555, [(0.02, 0), (0.20, 0.012), (0.23, 0.05)], 'pearl', 44)
        model.pole((0, 0, 0.28), (0, 0, 0.58), 0.048, 'bone')
        for side in (1, -1):
            model.ball(side * 0.055, 0, 0.60, 0.070, 'bone')
        for k in range(4):
            a = math.radians(225 + k * 30)
            model.curve(
                [
                    (0.33 * math.cos(a), 0.33 * math.sin(a), -0.30),
                    (0.32 * math.cos(a + 0.2), 0.32 * math.sin(a + 0.2), -0.13),
                    (0.22 * math.cos(a + 0.2), 0.22 * math.sin(a + 0.2), 0.06),
                ],
                0.014,
                'pearl',
            )


@thing
def furs(model):
    outline = [
        (0, 0.70),
        (0.13, 0.62),
        (0.18, 0.44),
        (0.46, 0.56),
        (0.58, 0.44),
        (0.40, 0.26),
        (0.34, 0.02),
        (0.38, -0.22),
        (0.60, -0.44),
        (0.46, -0.56),
        (0.22, -0.42),
        (0.08, -0.50),
        (0.05, -0.74),
    ]
    whole = outline + [(-x, z) for x, z in reversed(outline)]
    with model.turned_by(-18, 'X'):
        model.mesh('pelt', [(x, 0, z) for x, z in whole], [tuple(range(len(whole)))[::-1]], 0.5)
        for k in range(330):
            x, z = model.random.uniform(-0.44, 0.44), model.random.uniform(-0.50, 0.62)
            if abs(x) > (0.34 if -0.3 < z < 0.3 else 0.46 if abs(z) > 0.38 and abs(x) > 0.25 else 0.22):
                continue
            model.pole((x, -0.02, z), (x * 1.1, -0.05, z - 0.10), 0.026, 'fur' if abs(x) < 0.12 else 'pelt', 5)
        for x, z in outline[1:]:
            for side in (1, -1):
                model.ball(side * x * 0.95, -0.01, z * 0.96, 0.055, 'pelt', 1, 0.3)
        model.ball(0, -0.05, 0.60, 0.11, 'fur', 1.1, 0.1)
        for side in (1, -1):
            model.ball(side * 0.08, -0.04, 0.70, 0.045, 'pelt')


@thing
def bread(model):
    with model.turned_by(18, 'X'):
        model.turned(
            0,
            0,
            0,
            [(0.40, 0), (0.56, 0.07), (0.60, 0.18), (0.54, 0.29), (0.36, 0.37), (0.004, 0.40)],
            'bread',
            60,
            0.5,
        )
        for k in range(8):
            a = k * math.tau / 8 + 0.2
            model.curve(
                [
                    (0.05 * math.cos(a), 0.05 * math.sin(a), 0.405),
                    (0.30 * math.cos(a), 0.30 * math.sin(a), 0.385),
                    (0.50 * math.cos(a), 0.50 * math.sin(a), 0.315),
                    (0.59 * math.cos(a), 0.59 * math.sin(a), 0.20),
                ],
                0.017,
                'wood',
            )
        for k in range(40):
            a, r = k * 2.4, 0.53 * math.sqrt((k + 0.5) / 40)
            model.ball(r * math.cos(a), r * math.sin(a), 0.405 - 0.30 * r * r, 0.013, 'cream2')


@thing
def utensils(model):
    with model.turned_by(34, 'Y'):
        model.pole((0, 0, -0.72), (0, 0, 0.14), 0.040, 'timber')
        model.ball(0, 0.04, 0.36, 0.21, 'timber', 1.25, piece=0.6)
        model.ball(0, -0.09, 0.37, 0.165, 'wood', 1.3, piece=0.4)
    with model.turned_by(-34, 'Y'):
        model.pole((0, -0.16, -0.72), (0, -0.16, -0.22), 0.050, 'wood')
        model.turned(0, -0.16, -0.23, [(0.055, 0), (0.055, 0.05)], 'gold')
        model.mesh(
            'steel',
            [
                (-0.055, -0.17, -0.18),
                (0.085, -0.17, -0.18),
                (0.10, -0.17, 0.25),
                (0.02, -0.17, 0.62),
                (-0.05, -0.17, 0.40),
            ],
            [(0, 1, 2, 3, 4)],
            0.7,
        )
        model.mesh(
            'steel',
            [(0.085, -0.17, -0.18), (0.10, -0.17, 0.25), (0.02, -0.17, 0.62), (0.04, -0.13, 0.25)],
            [(0, 1, 2, 3)],
            0.3,
        )


@thing
def salt(model):
    bowl(model, 0.58, 'timber', 'salt', 90, 0.05, 0.25, 1.05)


@thing
def spice(model):
    bowl(model, 0.58, 'gold', 'spice', 120, 0.034, 0.2, 1.15)


@thing
def wine(model):
    model.turned(
        -0.20,
        0.14,
        0,
        [
            (0.05, 0),
            (0.12, 0.10),
            (0.27, 0.40),
            (0.31, 0.62),
            (0.26, 0.82),
            (0.12, 0.96),
            (0.095, 1.16),
            (0.15, 1.20),
            (0.15, 1.24),
            (0.10, 1.24),
        ],
        'clay',
        48,
        0.5,
    )
    model.turned(-0.20, 0.14, 0.52, [(0.306, 0), (0.316, 0.05), (0.316, 0.12), (0.308, 0.16)], 'tyrian', 48)
    for side in (1, -1):
        model.curve(
            [
                (-0.20 + side * 0.10, 0.14, 1.12),
                (-0.20 + side * 0.27, 0.14, 1.12),
                (-0.20 + side * 0.33, 0.14, 0.98),
                (-0.20 + side * 0.27, 0.14, 0.82),
            ],
            0.034,
            'clay',
        )
    for row, (count, z) in enumerate(((1, 0.06), (3, 0.15), (4, 0.25), (5, 0.35), (4, 0.45))):
        for k in range(count):
            a = k * math.tau / count + row
            r = 0 if count == 1 else 0.10 + 0.015 * count
            model.ball(0.36 + r * math.cos(a), -0.24 + r * 0.8 * math.sin(a), z, 0.080, 'wine')
    model.curve([(0.36, -0.24, 0.48), (0.37, -0.22, 0.60), (0.44, -0.20, 0.68)], 0.018, 'wood')
    leafy(model, 0.38, -0.26, 0.54, 0.30, -35, 12, 'vine', 0.5)
    leafy(model, 0.33, -0.20, 0.55, 0.26, 150, 14, 'vine', 0.5)


@thing
def glassware(model):
    model.turned(
        -0.18,
        0.1,
        0,
        [
            (0.20, 0),
            (0.22, 0.02),
            (0.36, 0.16),
            (0.40, 0.34),
            (0.33, 0.52),
            (0.13, 0.68),
            (0.095, 0.86),
            (0.17, 0.96),
            (0.18, 1.0),
            (0.13, 0.99),
        ],
        'glass',
        56,
        0.5,
    )
    model.curve([(-0.06, 0.1, 0.92), (0.14, 0.1, 0.92), (0.24, 0.1, 0.74), (0.20, 0.1, 0.50)], 0.036, 'sky')
    model.turned(-0.18, 0.1, 0.30, [(0.405, 0), (0.405, 0.025)], 'sky', 56)
    model.turned(
        0.44,
        -0.22,
        0,
        [(0.15, 0), (0.15, 0.02), (0.03, 0.05), (0.03, 0.20), (0.14, 0.27), (0.17, 0.38), (0.16, 0.52), (0.145, 0.51)],
        'glass',
        48,
        0.8,
    )
    model.turned(0.44, -0.22, 0.40, [(0.155, 0), (0.155, 0.01)], 'wine', 40)


@thing
def honey(model):
    model.turned(
        0,
        0,
        0,
        [
            (0.30, 0),
            (0.40, 0.08),
            (0.46, 0.28),
            (0.44, 0.48),
            (0.34, 0.62),
            (0.30, 0.68),
            (0.35, 0.74),
            (0.35, 0.79),
            (0.28, 0.79),
            (0.28, 0.74),
        ],
        'clay',
        52,
        0.5,
    )
    model.turned(0, 0, 0.72, [(0.29, 0), (0.29, 0.055)], 'honey', 40)
    for a, long in ((250, 0.20), (275, 0.36), (300, 0.26), (325, 0.12), (228, 0.12)):
        x, y = math.cos(math.radians(a)), math.sin(math.radians(a))
        model.curve(
            [
                (0.30 * x, 0.30 * y, 0.79),
                (0.37 * x, 0.37 * y, 0.78),
                (0.375 * x, 0.375 * y, 0.70),
                (0.40 * x, 0.40 * y, 0.66 - long * 0.5),
                (0.475 * x, 0.475 * y, 0.62 - long),
            ],
            (0.050, 0.060),
            'honey',
        )
    with model.turned_by(24, 'Y', (0.05, 0, 0.8)):
        model.pole((0.05, 0, 0.72), (0.05, 0, 1.30), 0.030, 'timber')
        for k in range(4):
            model.turned(
                0.05,
                0,
                0.80 + k * 0.055,
                [(0.05, 0), (0.085, 0.015), (0.05, 0.035)],
                'honey' if k < 2 else 'timber',
                30,
            )


@thing
def plumbing(model):
    """A lead pipe with its bronze tap."""
    model.curve([(-0.70, 0, 0.30), (-0.30, 0, 0.30)], 0.15, 'lead')
    model.turned(-0.02, 0, 0.12, [(0.18, 0), (0.20, 0.03), (0.20, 0.34), (0.18, 0.37)], 'bronze', 40)
    for x in (-0.62, -0.30):
        with model.turned_by(90, 'Y', (x, 0, 0.30)):
            model.turned(x, 0, 0.26, [(0.19, 0), (0.19, 0.08)], 'bronze', 36)
    model.curve([(0.10, 0, 0.30), (0.30, 0, 0.30), (0.42, 0, 0.26), (0.48, 0, 0.14), (0.48, 0, 0.02)], 0.095, 'bronze')
    model.turned(0.48, 0, -0.04, [(0.12, 0), (0.12, 0.06)], 'gold', 36)
    model.pole((-0.02, 0, 0.48), (-0.02, 0, 0.62), 0.05, 'bronze')
    model.curve([(-0.20, 0, 0.64), (-0.02, 0, 0.63), (0.16, 0, 0.64)], 0.045, 'gold')
    model.ball(0.48, 0, -0.24, 0.075, 'sky')
    model.turned(0.48, 0, -0.205, [(0.062, 0), (0.03, 0.06), (0.003, 0.11)], 'sky', 24)


@thing
def carpets(model):
    with model.at(0, 0, 0, -24):
        model.box(0.10, -0.10, 0, 1.15, 0.80, 0.03, 'crimson')
        for k, (w, d, name) in enumerate(
            (
                (1.02, 0.68, 'gold'),
                (0.95, 0.62, 'crimson'),
                (0.62, 0.36, 'blue'),
                (0.54, 0.28, 'gold'),
                (0.30, 0.14, 'crimson'),
            )
        ):
            model.box(0.10, -0.10, 0.026 + k * 0.005, w, d, 0.008, name)
        for k in range(15):
            model.pole((0.68, -0.46 + k * 0.052, 0.015), (0.75, -0.465 + k * 0.052, 0.01), 0.012, 'canvas')
        model.pole((-0.48, -0.50, 0.16), (-0.48, 0.30, 0.16), 0.16, 'crimson')
        for y in (-0.50, 0.30):
            with model.turned_by(90, 'X', (-0.48, y, 0.16)):
                for r, name in ((0.13, 'gold'), (0.10, 'crimson'), (0.07, 'gold'), (0.04, 'crimson')):
                    model.turned(-0.48, y, 0.16 - 0.014 + r * -0.05, [(r, 0), (r, 0.028 + r * 0.1)], name, 30)
        for y in (-0.40, 0.20):
            model.pole((-0.48, y, 0.16), (-0.48, y + 0.05, 0.16), 0.165, 'gold')


@thing
def Mosaic(model):
    paint = {'t': 'clay', 'y': 'cream2', 'g': 'teal', 'd': 'ink', 'o': 'gold', 'b': 'sky'}
    picture = [
        'ddddddddd',
        'dyyytyyyd',
        'dyggtggyd',
        'dygotogyd',
        'dttobottd',
        'dygotogyd',
        'dyggtggyd',
        'dyyytyyyd',
        'ddddddddd',
    ]
    with model.at(0, 0, 0, -20), model.turned_by(34, 'X'):
        model.box(0, 0, 0, 1.28, 1.28, 0.10, 'stone', 0.01)
        for j, row in enumerate(picture):
            for i, key in enumerate(row):
                model.box(
                    (i - 4) * 0.134,
                    (4 - j) * 0.134,
                    0.10,
                    0.118,
                    0.118,
                    0.03 + model.random.uniform(0, 0.008),
                    paint[key],
                    0.008,
                )


@thing
def lemons(model):
    for x, y, z, turn in ((-0.30, 0.05, 0.22, 30), (0.28, 0.10, 0.22, -50), (0.02, -0.30, 0.20, 80)):
        with model.at(x, y, z, turn), model.turned_by(90, 'Y'):
            model.turned(
                0,
                0,
                -0.33,
                [
                    (0.004, 0),
                    (0.045, 0.03),
                    (0.075, 0.07),
                    (0.19, 0.18),
                    (0.235, 0.33),
                    (0.19, 0.48),
                    (0.07, 0.60),
                    (0.05, 0.64),
                    (0.004, 0.67),
                ],
                'lemon',
                40,
                0.5,
            )
    leafy(model, -0.18, 0.12, 0.42, 0.38, 160, 28, 'leaf', 0.36)
    leafy(model, -0.12, 0.12, 0.42, 0.34, 60, 40, 'leaf', 0.36)
    leafy(model, 0.30, 0.14, 0.42, 0.30, 10, 25, 'leaf', 0.36)


@thing
def tableware(model):
    with model.turned_by(62, 'X', (-0.10, 0.25, 0.42)):
        model.turned(
            -0.10,
            0.25,
            0.42,
            [(0.30, 0), (0.50, 0.05), (0.54, 0.075), (0.49, 0.075), (0.33, 0.03), (0.32, 0.035), (0.004, 0.035)],
            'silver',
            64,
            0.5,
        )
        model.turned(-0.10, 0.25, 0.455, [(0.34, 0), (0.335, 0.012)], 'gold', 60)
    model.turned(
        0.36,
        -0.26,
        0,
        [
            (0.19, 0),
            (0.19, 0.025),
            (0.05, 0.06),
            (0.035, 0.14),
            (0.055, 0.20),
            (0.035, 0.26),
            (0.16, 0.36),
            (0.20, 0.48),
            (0.19, 0.64),
            (0.17, 0.63),
        ],
        'gold',
        48,
        0.5,
    )
    model.turned(0.36, -0.26, 0.44, [(0.200, 0), (0.203, 0.05)], 'garnet', 48)
    model.turned(-0.40, -0.34, 0, [(0.12, 0), (0.13, 0.02), (0.24, 0.11), (0.26, 0.16), (0.23, 0.15)], 'silver', 44)


def blossom(model, x, y, z, size, name, heart='gold', lean=62):
    with model.turned_by(lean, 'X', (x, y, z)):
        for k in range(7):
            a = k * math.tau / 7
            model.ball(
                x + 0.15 * size * math.cos(a),
                y + 0.15 * size * math.sin(a),
                z,
                0.098 * size,
                name,
                0.38,
                0.05,
                0.3 + 0.4 * (k % 2),
            )
        model.ball(x, y, z + 0.04 * size, 0.085 * size, heart, 0.6)


@thing
def flowers(model):
    for x, z, s, name in (
        (-0.30, 0.66, 1.15, 'white'),
        (0.10, 0.86, 1.3, 'flower'),
        (0.38, 0.56, 1.1, 'gold'),
        (0.02, 0.46, 1.1, 'purple'),
    ):
        model.curve([(0.01, 0, -0.42), (x * 0.4, -0.02, 0.1), (x, -0.06, z)], 0.020, 'leaf')
        blossom(model, x, -0.12, z, s, name, 'honey' if name != 'gold' else 'wood')
    for turn, z in ((10, 0.0), (170, 0.05), (40, 0.16), (140, 0.20), (-20, 0.28), (200, 0.25)):
        leafy(model, 0, -0.03, z, 0.42, turn, 30, 'leaf', 0.30)
    model.turned(0, 0, -0.22, [(0.075, 0), (0.085, 0.05), (0.075, 0.10)], 'crimson')
    model.curve([(0.06, -0.08, -0.18), (0.20, -0.16, -0.26), (0.22, -0.14, -0.40)], (0.03, 0.018), 'crimson')


@thing
def cakes(model):
    model.turned(0, 0, 0, [(0.62, 0), (0.66, 0.03), (0.62, 0.04)], 'silver', 60)
    model.turned(0, 0, 0.04, [(0.50, 0), (0.52, 0.02), (0.52, 0.26), (0.50, 0.29)], 'bread', 60, 0.5)
    model.turned(0, 0, 0.27, [(0.54, 0), (0.555, 0.05), (0.50, 0.11), (0.004, 0.12)], 'cream2', 60, 0.5)
    for k in range(14):
        a = k * math.tau / 14
        model.curve(
            [
                (0.53 * math.cos(a), 0.53 * math.sin(a), 0.31),
                (0.545 * math.cos(a), 0.545 * math.sin(a), 0.25 - 0.07 * (k % 3 == 0) - 0.03 * (k % 2)),
            ],
            (0.050, 0.044),
            'cream2',
        )
    for k in range(7):
        a = k * math.tau / 7 + 0.3
        model.ball(0.36 * math.cos(a), 0.36 * math.sin(a), 0.43, 0.068, 'garnet')
    model.ball(0, 0, 0.44, 0.10, 'garnet')
    leafy(model, 0.05, 0, 0.50, 0.18, 20, 30)
    leafy(model, -0.05, 0, 0.50, 0.18, 160, 30)


@thing
def ivory_carvings(model):
    """Two tusks, the ends bound with gold."""
    for side, y in ((1, 0), (-1, -0.16)):
        path = [
            (side * (0.62 - 1.10 * t), y, -0.30 + 1.05 * t**2.1 + 0.10 * math.sin(t * 3))
            for t in (k / 16 for k in range(17))
        ]
        model.curve(path, (0.125, 0.016), 'pearl')
        (x, _, z) = path[0]
        model.curve([(x + side * 0.03, y, z - 0.004), (x - side * 0.04, y, z + 0.012)], 0.137, 'gold')
        model.curve([path[5], path[6]], 0.118, 'gold')


@thing
def jewellery(model):
    with model.turned_by(76, 'X', (0, 0, 0.30)):
        ring = [(0.40 * math.cos(k * math.tau / 40), 0.40 * math.sin(k * math.tau / 40), 0.30) for k in range(41)]
        model.curve(ring, 0.062, 'gold')
    model.turned(0, -0.02, 0.70, [(0.10, 0), (0.17, 0.06), (0.20, 0.14), (0.17, 0.15)], 'gold', 6)
    gem = [(0, 0.0), (0.21, 0.20), (0.17, 0.30), (0.09, 0.34)]
    model.turned(0, -0.02, 0.74, [(0.004 + r, z) for r, z in gem], 'garnet', 8, 0.5)
    for side in (1, -1):
        model.ball(side * 0.25, -0.04, 0.70, 0.060, 'pearl')


@thing
def cosmetics(model):
    """A hand mirror and a jar of salve."""
    with model.turned_by(-16, 'Y'), model.turned_by(76, 'X', (0, 0.10, 0.62)):
        model.turned(0, 0.10, 0.60, [(0.36, 0), (0.38, 0.02), (0.38, 0.05), (0.34, 0.07)], 'gold', 56)
        model.turned(0, 0.10, 0.672, [(0.33, 0), (0.32, 0.012)], 'silver', 56)
    with model.turned_by(-16, 'Y'):
        model.pole((0, 0.10, -0.20), (0, 0.10, 0.28), 0.045, 'gold')
        model.ball(0, 0.10, -0.22, 0.070, 'garnet')
        model.ball(0, 0.08, 0.25, 0.070, 'gold')
    model.turned(
        0.40, -0.24, -0.26, [(0.14, 0), (0.20, 0.04), (0.22, 0.14), (0.18, 0.24), (0.15, 0.25)], 'rose', 40, 0.5
    )
    model.turned(0.40, -0.24, -0.01, [(0.18, 0), (0.18, 0.04), (0.05, 0.08), (0.04, 0.11), (0.003, 0.13)], 'gold', 40)


@thing
def cushions(model):
    def cushion(z, turn, name, size):
        with model.at(0, 0, z, turn, size):
            n = 22
            grid = [[((i / n * 2 - 1), (j / n * 2 - 1)) for i in range(n + 1)] for j in range(n + 1)]
            high = lambda u, v: 0.20 * ((1 - u**4) * (1 - v**4)) ** 0.5
            pull = lambda u, v: (0.62 * u * (1 - 0.10 * (1 - v * v)), 0.62 * v * (1 - 0.10 * (1 - u * u)))
            for sign in (1, -1):
                for j in range(n):
                    for i in range(n):
                        q = [grid[j][i], grid[j][i + 1], grid[j + 1][i + 1], grid[j + 1][i]]
                        model.mesh(
                            name,
                            [(*pull(u, v), sign * high(u, v)) for u, v in q],
                            [(0, 1, 2, 3) if sign > 0 else (3, 2, 1, 0)],
                            0.5,
                            True,
                        )
            for a, b in (((-1, -1), (1, -1)), ((1, -1), (1, 1)), ((1, 1), (-1, 1)), ((-1, 1), (-1, -1))):
                model.curve(
                    [pull(a[0] + (b[0] - a[0]) * t / 12, a[1] + (b[1] - a[1]) * t / 12) + (0,) for t in range(13)],
                    0.022,
                    'gold',
                )
            for x in (-1, 1):
                for y in (-1, 1):
                    model.ball(0.64 * x, 0.64 * y, 0, 0.055, 'gold')
                    model.pole((0.66 * x, 0.66 * y, 0), (0.76 * x, 0.76 * y, -0.05), 0.035, 'gold')

    cushion(0, -28, 'tyrian', 1)
    cushion(0.38, -12, 'crimson', 0.86)


@thing
def wool(model):
    """A sheep, for its fleece."""
    with model.at(0, 0, 0, -28):
        for x in (-0.30, 0.26):
            for y in (-0.13, 0.13):
                model.pole((x, y, 0), (x, y, 0.30), 0.050, 'bark')
        for k in range(130):
            up = 1 - 2 * (k + 0.5) / 130
            a, ring = k * 2.4, math.sqrt(1 - up * up)
            model.ball(
                0.46 * ring * math.cos(a),
                0.29 * ring * math.sin(a),
                0.50 + 0.28 * up,
                0.098,
                'wool',
                1,
                0.22,
                0.3 + 0.5 * (k % 2),
            )
        model.ball(0.56, -0.02, 0.64, 0.145, 'bark', 1.05)
        model.ball(0.66, -0.04, 0.57, 0.095, 'bark', 0.9)
        for y in (-0.13, 0.13):
            model.pole((0.52, y, 0.70), (0.50, y * 2.0, 0.62), 0.045, 'bark')
            model.ball(0.665, y * 0.62 - 0.02, 0.69, 0.022, 'white')
        for k in range(7):
            model.ball(0.50 + 0.03 * math.cos(k), 0.08 * math.sin(k * 2.1), 0.80, 0.070, 'wool', 1, 0.2)


@thing
def wheat(model):
    for k in range(17):
        u = (k - 8) / 8
        x, y = u * 0.50, -0.05 + 0.10 * ((k * 5) % 3 - 1)
        top = 0.62 - 0.18 * u * u + 0.05 * ((k * 7) % 3 - 1)
        model.curve(
            [(-u * 0.22, y * 0.5, -0.70), (u * 0.05, y * 0.5, -0.12), (x * 0.8, y, top - 0.20), (x, y, top)],
            0.014,
            'straw',
        )
        for j in range(6):
            for side in (1, -1):
                model.ball(x + side * 0.032 + u * 0.020 * j, y - 0.015, top + j * 0.050, 0.036, 'wheat', 1.5, 0.05)
        model.ball(x + u * 0.14, y - 0.01, top + 0.32, 0.026, 'wheat', 1.9)
        for side in (-1, 0, 1):
            model.pole((x + u * 0.13, y, top + 0.30), (x + u * 0.20 + side * 0.05, y, top + 0.46), 0.006, 'straw')
    model.turned(0, 0, -0.18, [(0.135, 0), (0.15, 0.04), (0.135, 0.08)], 'crimson', 30)
    model.curve([(0.08, -0.13, -0.14), (0.22, -0.2, -0.20), (0.26, -0.18, -0.34)], (0.03, 0.018), 'crimson')


def bolt_of(model, x, y, z, long, r, name, end='canvas', turn=0):
    """A bolt of cloth on its rod."""
    with model.at(x, y, z, turn):
        model.pole((-long / 2, 0, r), (long / 2, 0, r), r, name)
        model.pole((-long / 2 - 0.08, 0, r), (long / 2 + 0.08, 0, r), 0.04, 'wood')
        for side in (1, -1):
            with model.turned_by(90, 'Y', (side * long / 2, 0, r)):
                for q in (0.78, 0.52):
                    model.turned(side * long / 2, 0, r - 0.012 + 0.004 * q, [(r * q, 0), (r * q, 0.024)], end, 30)
                    model.turned(
                        side * long / 2, 0, r - 0.014, [(r * (q - 0.12), 0), (r * (q - 0.12), 0.028)], name, 30
                    )


@thing
def silk(model):
    bolt_of(model, -0.02, 0.16, 0, 1.1, 0.19, 'silk', 'gold', -20)
    bolt_of(model, 0.04, 0.10, 0.34, 1.0, 0.17, 'tyrian', 'gold', -20)
    with model.at(0, 0, 0, -20):
        for k in range(14):
            wave = lambda t: (-0.05 - 0.62 * t, 0.17 + 0.10 * math.sin(t * 9) * t + 0.17 * (1 - t) ** 3 - 0.14 * t)
            (a, ha), (b, hb) = wave(k / 14), wave((k + 1) / 14)
            model.mesh(
                'silk', [(-0.34, a, ha), (0.34, a, ha), (0.34, b, hb), (-0.34, b, hb)], [(0, 1, 2, 3)], 0.5, True
            )
            for x in (-0.34, 0.31):
                model.mesh(
                    'gold',
                    [(x, a, ha + 0.006), (x + 0.03, a, ha + 0.006), (x + 0.03, b, hb + 0.006), (x, b, hb + 0.006)],
                    [(0, 1, 2, 3)],
                    0.5,
                    True,
                )


@thing
def linen(model):
    with model.at(0, 0, 0, -24):
        folded(model, 0, 0, 0, 1.10, 0.74, 0.24, 'linen', 'blue', 2)
        folded(model, 0.02, 0.01, 0.25, 1.04, 0.70, 0.22, 'canvas', 'crimson', 2)
        folded(model, -0.02, 0, 0.48, 0.98, 0.68, 0.20, 'linen', 'blue', 2)


@thing
def dye(model):
    model.turned(
        0,
        0,
        0,
        [(0.34, 0), (0.37, 0.03), (0.54, 0.22), (0.60, 0.42), (0.62, 0.46), (0.57, 0.47), (0.55, 0.42)],
        'clay',
        56,
        0.5,
    )
    model.turned(0, 0, 0.40, [(0.56, 0), (0.56, 0.03)], 'purple', 50)
    for k in range(9):
        a = k * math.tau / 9
        model.curve(
            [
                (0.58 * math.cos(a), 0.58 * math.sin(a), 0.47),
                (0.62 * math.cos(a), 0.62 * math.sin(a), 0.40 - 0.05 * (k % 3)),
                (0.595 * math.cos(a), 0.595 * math.sin(a), 0.36 - 0.08 * (k % 3)),
            ],
            (0.030, 0.026),
            'purple',
        )
    with model.turned_by(-30, 'Y', (0.1, 0, 0.4)):
        model.pole((0.1, 0, 0.38), (0.1, 0, 1.0), 0.035, 'timber')
    for x, y, s in ((0.62, -0.46, 1.0), (-0.58, -0.50, 0.8)):  # the snails that give the colour
        model.ball(x, y, 0.11 * s, 0.14 * s, 'pearl', 0.8)
        model.turned(x + 0.02, y - 0.04, 0.16 * s, [(0.10 * s, 0), (0.05 * s, 0.09 * s), (0.004, 0.16 * s)], 'rose', 24)


@thing
def exotic_plants(model):
    model.turned(
        0, 0, -0.78, [(0.22, 0), (0.30, 0.28), (0.34, 0.34), (0.34, 0.40), (0.28, 0.40), (0.28, 0.36)], 'clay', 44, 0.5
    )
    model.turned(0, 0, -0.44, [(0.28, 0), (0.28, 0.02)], 'soil', 30)
    model.turned(0, 0, -0.62, [(0.275, 0), (0.292, 0.07)], 'gold', 44)
    for k in range(8):
        model.turned(0.01 * k, 0, -0.42 + k * 0.085, [(0.060, 0), (0.078, 0.05), (0.060, 0.09)], 'bark', 20)
    for k in range(11):
        a, high = k * math.tau / 11 + 0.2, 0.42 + 0.16 * (k % 2)
        path = [
            (0.08 + math.cos(a) * 0.66 * t, math.sin(a) * 0.55 * t, 0.26 + high * math.sin(t * 2.5) - 0.10 * t)
            for t in (j / 9 for j in range(10))
        ]
        model.curve(path, (0.026, 0.008), 'leaf')
        for j in range(2, 10):
            x, y, z = path[j]
            for side in (1, -1):
                model.mesh(
                    'greens' if k % 2 else 'leaf',
                    [
                        (x, y, z),
                        (
                            x - side * math.sin(a) * 0.15 + math.cos(a) * 0.08,
                            y + side * math.cos(a) * 0.15 + math.sin(a) * 0.08,
                            z - 0.07,
                        ),
                        (x + math.cos(a) * 0.06, y + math.sin(a) * 0.06, z - 0.008),
                    ],
                    [(0, 1, 2)],
                    0.5,
                )


@thing
def exotic_animals(model):
    """A lion's head."""
    for ring, count, r, name in ((0.56, 20, 0.15, 'pelt'), (0.46, 18, 0.15, 'ginger'), (0.36, 15, 0.14, 'hair')):
        for k in range(count):
            a = k * math.tau / count
            model.ball(
                ring * math.cos(a),
                0.16 - 0.1 * (name == 'hair'),
                0.04 + ring * math.sin(a) * 1.04,
                r,
                name,
                1.05,
                0.25,
                0.3 + 0.4 * (k % 2),
            )
    model.ball(0, -0.02, 0.04, 0.36, 'wheat', 1.08, piece=0.5)
    model.ball(0, -0.32, -0.13, 0.165, 'cream2', 0.85, piece=0.6)
    for side in (1, -1):
        model.ball(side * 0.085, -0.40, -0.17, 0.092, 'cream2', 0.9, piece=0.6)
        model.ball(side * 0.33, -0.02, 0.40, 0.095, 'wheat', 1)
        model.ball(side * 0.33, -0.07, 0.40, 0.055, 'rose')
        model.ball(side * 0.145, -0.315, 0.105, 0.058, 'white', 1)
        model.ball(side * 0.140, -0.355, 0.10, 0.036, 'ink', 1.1)
        model.ball(side * 0.132, -0.386, 0.116, 0.010, 'white')
        model.curve(
            [(side * 0.07, -0.33, 0.20), (side * 0.15, -0.335, 0.205), (side * 0.23, -0.28, 0.16)],
            (0.026, 0.016),
            'ginger',
        )
        model.curve([(0, -0.475, -0.20), (side * 0.06, -0.475, -0.255), (side * 0.13, -0.44, -0.235)], 0.012, 'ink')
    model.ball(0, -0.455, -0.055, 0.064, 'ink', 0.72)
    model.ball(0, -0.38, -0.30, 0.075, 'cream2', 0.7)
    model.curve([(0, -0.33, 0.14), (0, -0.42, -0.02)], (0.07, 0.06), 'wheat')


@thing
def amber(model):
    model.ball(0, 0, 0.36, 0.44, 'amber', 0.92, 0.14)
    model.ball(0.42, -0.26, 0.14, 0.17, 'amber', 0.9, 0.16)
    model.ball(-0.44, -0.22, 0.11, 0.13, 'honey', 0.9, 0.16)
    model.ball(-0.10, -0.385, 0.50, 0.075, 'honey', 0.8)
    model.ball(0.04, -0.43, 0.36, 0.034, 'ink', 1.2)
    model.ball(0.04, -0.435, 0.42, 0.022, 'ink')  # an ant, caught long ago
    model.ball(0.04, -0.425, 0.29, 0.028, 'ink', 1.3)
    for z in (0.32, 0.36, 0.40):
        for side in (1, -1):
            model.pole((0.04, -0.43, z), (0.04 + side * 0.075, -0.425, z - 0.03), 0.006, 'ink')
