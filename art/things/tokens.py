"""Packs of cards, the premium coins, the city's services, and things that stand for deeds."""
import math
import engines
from gear import card, case, chest_of, eagle, wreath
from goods import jar, leafy
from still import kit, thing

kit.SURFACES.update(
    packWhite=('#EDE4D2', 0.05, 0.05),
    packRed=('#B5342C', 0.06, 0.05),
    packPurple=('#7A2656', 0.06, 0.05),
    packBlue=('#3D6FA5', 0.06, 0.05),
    packOrange=('#DD8030', 0.06, 0.05),
    packBlack=('#3E3634', 0.08, 0.05),
    amethyst=('#A44B86', 0.05, 0.12),
)


# ---------------------------------------------------------------- packs


def pack(model, colour):
    """A wallet with two cards that look out, closed by a seal."""
    card(model, -0.10, 0.09, 0.30, -8, 'packBlue' if colour != 'packBlue' else 'packOrange')
    card(model, 0.12, 0.05, 0.28, 7, 'tyrian' if colour != 'packPurple' else 'leaf')
    model.box(0, 0, 0, 1.08, 0.15, 0.86, colour, 0.012)
    for x, z, w, h in ((0, 0.01, 1.10, 0.045), (-0.53, 0.01, 0.045, 0.86), (0.53, 0.01, 0.045, 0.86)):
        model.box(x, 0, z, w, 0.175, h, 'gold')
    flap = [(-0.53, 0.86), (0.53, 0.86), (0.40, 0.62), (0.14, 0.40), (0, 0.34), (-0.14, 0.40), (-0.40, 0.62)]
    model.mesh(colour, [(x, -0.098, z) for x, z in flap], [tuple(range(7))[::-1]], 0.95)
    for a, b in zip(flap[1:], flap[2:] + flap[:1]):
        model.pole((a[0], -0.10, a[1]), (b[0], -0.10, b[1]), 0.020, 'gold')
    with model.turned_by(90, 'X', (0, -0.10, 0.38)):
        model.turned(0, -0.10, 0.37, [(0.155, 0), (0.165, 0.02), (0.16, 0.05), (0.13, 0.055)], 'gold', 40)
        model.turned(0, -0.10, 0.40, [(0.125, 0), (0.125, 0.02)], 'tyrian' if colour != 'packPurple' else 'packRed', 40)
    eagle(model, 0, -0.165, 0.315, 0.19)


for colour in ('White', 'Red', 'Purple', 'Blue', 'Orange', 'Black'):

    def straight(model, colour=colour):
        pack(model, 'pack' + colour)

    def angled(model, colour=colour):
        with model.turned_by(10, 'Y'), model.at(0, 0, 0, -24):
            pack(model, 'pack' + colour)

    straight.__name__, angled.__name__ = 'cardPack' + colour, 'cardPackAngle' + colour
    thing(straight)
    thing(angled)


# ---------------------------------------------------------------- premium coins


def aureus(model, x, y, z, r=0.20, lean=0, turn=0):
    """Silver with a purple stone."""
    with model.turned_by(lean, 'X', (x, y, z)), model.turned_by(turn, 'Y', (x, y, z)):
        model.turned(
            x,
            y,
            z,
            [
                (r * 0.96, 0),
                (r, r * 0.06),
                (r, r * 0.22),
                (r * 0.96, r * 0.28),
                (r * 0.80, r * 0.28),
                (r * 0.78, r * 0.22),
            ],
            'silver',
            44,
            0.6,
        )
        model.turned(
            x,
            y,
            z + r * 0.2,
            [(r * 0.46, 0), (r * 0.48, r * 0.10), (r * 0.30, r * 0.22), (r * 0.28, r * 0.22)],
            'amethyst',
            6,
            0.6,
        )


def heap_of(model, x, y, z, count, spread, r=0.17):
    for k in range(count):
        a, q = k * 2.4 + 0.5, math.sqrt((k + 0.4) / count)
        aureus(
            model,
            x + spread * q * math.cos(a),
            y + spread * 0.66 * q * math.sin(a),
            z + (1 - q * q) * spread * 0.52,
            r,
            model.random.uniform(-10, 48),
            model.random.uniform(-34, 34),
        )


@thing
def vevovo_tiny_pile(model):
    aureus(model, 0.30, 0.10, 0, 0.34)
    aureus(model, -0.24, -0.12, 0.34, 0.38, 68)


@thing
def vevovo_small_pile(model):
    aureus(model, -0.32, 0.12, 0, 0.32)
    aureus(model, 0.36, 0.12, 0, 0.32)
    aureus(model, 0.34, 0.13, 0.09, 0.32)
    aureus(model, 0, -0.16, 0.32, 0.36, 68)


@thing
def vevovo_medium_pile(model):
    heap_of(model, 0, 0, 0, 22, 0.56, 0.19)


@thing
def vevovo_helmet(model):
    with model.turned_by(180, 'X', (0, 0, 0.26)):
        model.turned(
            0,
            0,
            0,
            [(0.46, 0.02), (0.47, 0.12), (0.45, 0.26), (0.36, 0.40), (0.20, 0.50), (0.004, 0.53)],
            'steel',
            60,
            0.5,
        )
        model.turned(0, 0, 0, [(0.49, 0.0), (0.50, 0.03), (0.49, 0.075)], 'gold', 60)
    heap_of(model, 0, 0, 0.46, 20, 0.40, 0.15)
    aureus(model, -0.60, -0.30, 0, 0.15)
    aureus(model, 0.56, -0.36, 0, 0.15)


@thing
def vevovo_urn(model):
    jar(model, 0, 0.05, 0, 1.0, 'packWhite', 'tyrian')
    heap_of(model, 0, 0.05, 1.0, 8, 0.16, 0.10)
    aureus(model, 0.42, -0.36, 0, 0.15)
    aureus(model, 0.24, -0.50, 0, 0.15)


@thing
def vevovo_urns(model):
    jar(model, 0.36, 0.30, 0, 1.0, 'packWhite', 'tyrian')
    jar(model, -0.34, -0.02, 0, 0.92, 'clay', 'gold')
    heap_of(model, 0.36, 0.30, 1.0, 8, 0.16, 0.10)
    heap_of(model, -0.34, -0.02, 0.92, 7, 0.15, 0.10)
    heap_of(model, 0.36, -0.42, 0, 8, 0.26, 0.13)


@thing
def vevovo_chest(model):
    with model.at(0, 0, 0, -24):
        chest_of(
            model,
            lambda model: (
                model.box(0, 0, 0.30, 0.92, 0.54, 0.10, 'silver'),
                heap_of(model, 0, 0, 0.40, 26, 0.38, 0.12),
            ),
            'tyrian',
        )


@thing
def vevovo_chests(model):
    for x, y, wood in ((0.44, 0.52, 'wood'), (-0.30, -0.20, 'tyrian')):
        with model.at(x, y, 0, -24):
            chest_of(
                model,
                lambda model: (
                    model.box(0, 0, 0.30, 0.92, 0.54, 0.10, 'silver'),
                    heap_of(model, 0, 0, 0.40, 22, 0.38, 0.12),
                ),
                wood,
            )
    heap_of(model, 0.55, -0.42, 0, 7, 0.22, 0.12)


@thing
def vevovo_cart(model):
    with model.at(0, 0, 0, -26):
        model.box(0, 0, 0.26, 1.15, 0.66, 0.06, 'timber')
        for side in (1, -1):
            model.box(0, side * 0.34, 0.30, 1.18, 0.045, 0.30, 'wood')
            model.box(0, side * 0.345, 0.56, 1.20, 0.055, 0.04, 'gold')
            for x in (-0.34, 0.36):
                engines.wheel(model, x, side * 0.43, 0.25)
        for x in (-0.58, 0.58):
            model.box(x, 0, 0.30, 0.045, 0.66, 0.30, 'wood')
        model.pole((0.58, 0, 0.28), (1.02, 0, 0.16), 0.03, 'wood')
        model.box(0, 0, 0.32, 1.1, 0.62, 0.20, 'silver')
        heap_of(model, -0.05, 0, 0.50, 40, 0.50, 0.12)


# ---------------------------------------------------------------- services


@thing
def entertainment(model):
    """The two masks of the stage."""
    for side, name, mood in ((-1, 'cream2', 1), (1, 'rose', -1)):
        with model.at(side * 0.30, 0.10 * side, 0.06 * side), model.turned_by(side * 10, 'Y'):
            model.ball(0, 0, 0, 0.40, name, 1.16, piece=0.5)
            model.ball(0, -0.12, 0.10, 0.33, name, 1.0, piece=0.5)
            for eye in (1, -1):
                model.ball(eye * 0.15, -0.37, 0.12, 0.075, 'ink', 0.62)
                model.curve(
                    [
                        (eye * 0.06, -0.43, 0.22 + 0.05 * (mood < 0)),
                        (eye * 0.16, -0.42, 0.26),
                        (eye * 0.26, -0.33, 0.20 + 0.04 * (mood > 0)),
                    ],
                    0.024,
                    'leather',
                )
            for k in range(21):  # one laughs, one weeps
                u = k / 10 - 1
                model.ball(
                    0.21 * u,
                    -0.405 + 0.06 * u * u,
                    -0.19 + mood * 0.13 * (u * u - 0.4),
                    0.030 + 0.050 * (1 - u * u),
                    'ink',
                    0.9,
                    piece=0.5,
                )
            model.ball(0, -0.46, 0.0, 0.052, name, 1.3)
            for k in range(11):
                a = math.radians(10 + k * 16)
                model.ball(
                    0.40 * math.cos(a),
                    -0.02,
                    0.06 + 0.43 * math.sin(a),
                    0.075,
                    'gold' if mood > 0 else 'ginger',
                    1,
                    0.1,
                )


@thing
def religion(model):
    model.box(0, 0, 0, 0.92, 0.62, 0.10, 'marble', 0.01)
    model.box(0, 0, 0.10, 0.70, 0.46, 0.50, 'marble', 0.03)
    model.box(0, 0, 0.60, 0.90, 0.60, 0.11, 'marble', -0.01)
    for side in (1, -1):
        model.pole((side * 0.42, -0.31, 0.73), (side * 0.42, 0.31, 0.73), 0.075, 'marble')
        model.pole((side * 0.42, -0.32, 0.73), (side * 0.42, -0.30, 0.73), 0.04, 'gold')
    with model.at(0, -0.26, 0.36, 0, 0.34):
        wreath(model, 0.46, 'gold', 9, 1.6, 0.5)
    model.turned(0, 0, 0.70, [(0.12, 0), (0.24, 0.07), (0.27, 0.12), (0.22, 0.12)], 'bronze', 40)
    engines.flame(model, 0, 0, 0.80, 0.185)


@thing
def medicine(model):
    """The healer's staff."""
    model.pole((0, 0, -0.80), (0, 0, 0.72), 0.038, 'timber')
    model.ball(0, 0, 0.74, 0.07, 'gold')
    path = [
        (0.17 * math.sin(t * 1.05) * (1.12 - 0.04 * t), -0.15 * math.cos(t * 1.05), -0.66 + t * 0.098)
        for t in (k * 0.5 for k in range(27))
    ]
    model.curve(path, (0.026, 0.052), 'leaf')
    x, y, z = path[-1]
    model.ball(x + 0.05, y - 0.03, z + 0.035, 0.080, 'leaf', 0.72)
    model.ball(x + 0.12, y - 0.05, z + 0.028, 0.048, 'leaf', 0.7)
    model.ball(x + 0.07, y - 0.10, z + 0.055, 0.016, 'ink')
    model.curve([(x + 0.16, y - 0.06, z + 0.02), (x + 0.24, y - 0.07, z + 0.035)], 0.008, 'crimson')
    for side in (1, -1):
        leafy(model, side * 0.02, 0.02, -0.62, 0.30, 0 if side > 0 else 180, 32, 'olive', 0.3)


def roll(model, name='parchment'):
    """An edict between its rods."""
    for k in range(10):
        wave = lambda t: 0.04 * math.sin(t * 3.2)
        model.mesh(
            name,
            [
                (-0.40, wave(k / 10) - 0.02, 0.50 - k * 0.10),
                (0.40, wave(k / 10) - 0.02, 0.50 - k * 0.10),
                (0.40, wave(k / 10 + 0.1) - 0.02, 0.40 - k * 0.10),
                (-0.40, wave(k / 10 + 0.1) - 0.02, 0.40 - k * 0.10),
            ],
            [(3, 2, 1, 0)],
            0.6,
            True,
        )
    for z in (0.54, -0.54):
        model.pole((-0.43, 0, z), (0.43, 0, z), 0.085, name)
        for side in (1, -1):
            model.pole((side * 0.43, 0, z), (side * 0.54, 0, z), 0.036, 'wood')
            model.ball(side * 0.56, 0, z, 0.055, 'gold')


@thing
def administration(model):
    roll(model)
    for row in range(6):
        model.box(-0.02 * (row == 5), -0.07, 0.34 - row * 0.115, 0.54 - 0.22 * (row == 5), 0.02, 0.026, 'ink')
    with model.turned_by(90, 'X', (0.27, -0.09, -0.36)):
        model.turned(0.27, -0.09, -0.38, [(0.14, 0), (0.15, 0.02), (0.14, 0.06), (0.09, 0.065)], 'crimson', 30)
    for x in (0.20, 0.34):
        model.box(x, -0.09, -0.72, 0.085, 0.016, 0.28, 'crimson', 0.01)


@thing
def sanitation(model):
    model.turned(
        0,
        0,
        0,
        [
            (0.28, 0),
            (0.30, 0.05),
            (0.14, 0.12),
            (0.13, 0.26),
            (0.34, 0.38),
            (0.58, 0.52),
            (0.64, 0.62),
            (0.57, 0.63),
            (0.54, 0.57),
        ],
        'marble',
        60,
        0.5,
    )
    model.turned(0, 0, 0.55, [(0.56, 0), (0.56, 0.025)], 'water', 56)
    for k in range(3):
        x = (k - 1) * 0.24
        model.curve(
            [(x + 0.055 * math.sin(t * 1.1 + k), -0.05, 0.68 + t * 0.075) for t in range(7)], (0.038, 0.014), 'white'
        )
    model.box(0.40, -0.42, 0.52, 0.03, 0.03, 0.01, 'white')
    model.curve([(0.40, -0.45, 0.64), (0.44, -0.56, 0.62), (0.44, -0.58, 0.30)], 0.05, 'blue')
    model.curve([(0.50, -0.38, 0.64), (0.55, -0.49, 0.62), (0.55, -0.51, 0.34)], 0.05, 'canvas')


@thing
def beauty(model):
    with model.at(0, 0, 0, -40):
        model.box(0, 0, 0, 1.7, 1.7, 0.06, 'flags', 0.01)
        model.box(0, 0, 0.05, 1.5, 1.5, 0.05, 'grass')
        model.fountain(0, 0, 0.40, 0.08)
        for x, y in ((-0.58, 0.58), (0.58, 0.58), (-0.58, -0.58)):
            model.cypress(x, y, 1.15)
        model.bush(0.58, -0.58, 0.16, 'flower')
        model.flowers(0, -0.60, 0.5, 0.16, 0.10)
        model.flowers(0.60, 0, 0.16, 0.5, 0.10)


@thing
def education(model):
    """A wax tablet and its pen."""
    with model.turned_by(-8, 'Y'):
        model.box(0, 0, -0.50, 0.92, 0.08, 1.16, 'wood', 0.01)
        model.box(0, -0.030, -0.42, 0.76, 0.06, 1.00, 'cream2')
        for row in range(5):
            model.box(
                -0.06 * (row == 4),
                -0.064,
                0.38 - row * 0.17,
                0.56 - 0.14 * (row % 2) - 0.12 * (row == 4),
                0.012,
                0.035,
                'leather',
            )
    with model.turned_by(34, 'Y', (0.28, -0.16, 0)):
        model.pole((0.28, -0.16, -0.44), (0.28, -0.16, 0.48), 0.034, 'gold')
        model.turned(0.28, -0.16, -0.62, [(0.004, 0), (0.034, 0.18)], 'steel', 24)
        model.box(0.28, -0.16, 0.46, 0.12, 0.03, 0.14, 'gold', -0.01)


@thing
def justice(model):
    model.turned(
        0,
        0,
        -0.72,
        [(0.30, 0), (0.32, 0.04), (0.10, 0.10), (0.05, 0.18), (0.035, 0.40), (0.035, 1.24), (0.07, 1.27), (0.05, 1.32)],
        'gold',
        44,
    )
    model.ball(0, 0, 0.66, 0.075, 'gold')
    model.curve([(-0.56, 0, 0.42), (-0.28, 0, 0.53), (0, 0, 0.52), (0.28, 0, 0.53), (0.56, 0, 0.52)], 0.030, 'gold')
    for side, z in ((-1, 0.42), (1, 0.52)):
        for k in range(3):
            a = k * math.tau / 3 - 0.5
            model.pole(
                (side * 0.56, 0, z), (side * 0.56 + 0.20 * math.cos(a), 0.20 * math.sin(a), z - 0.60), 0.009, 'brass'
            )
        model.turned(side * 0.56, 0, z - 0.70, [(0.05, 0), (0.18, 0.04), (0.24, 0.10), (0.21, 0.10)], 'gold', 44)


# ---------------------------------------------------------------- deeds


@thing
def torch(model):
    with model.turned_by(12, 'Y'):
        model.turned(0, 0, -0.80, [(0.045, 0), (0.075, 0.70), (0.10, 0.78)], 'wood', 30)
        model.turned(0, 0, -0.06, [(0.12, 0), (0.16, 0.08), (0.17, 0.14), (0.13, 0.14)], 'iron', 36)
        for k in range(3):
            model.turned(0, 0, -0.62 + k * 0.10, [(0.075, 0), (0.075, 0.03)], 'leather')
        engines.flame(model, 0, 0, 0.04, 0.19)


@thing
def volley(model):
    """Three arrows that come down."""
    for x, z, y in ((-0.34, -0.10, 0), (0, 0.10, -0.1), (0.32, -0.02, 0)):
        with model.turned_by(32, 'Y', (x, y, z)):
            model.pole((x, y, z - 0.42), (x, y, z + 0.52), 0.020, 'timber')
            model.turned(x, y, z - 0.68, [(0.004, 0), (0.075, 0.20), (0.03, 0.27)], 'steel', 4)
            for k in range(3):
                a = k * math.tau / 3 + 0.6
                model.mesh(
                    'crimson',
                    [
                        (x, y, z + 0.28),
                        (x + 0.10 * math.cos(a), y + 0.10 * math.sin(a), z + 0.36),
                        (x + 0.10 * math.cos(a), y + 0.10 * math.sin(a), z + 0.60),
                        (x, y, z + 0.52),
                    ],
                    [(0, 1, 2, 3)],
                    0.5,
                )


@thing
def catapult(model):
    """Stones, still burning, that fall from the sky."""
    for x, z, r in ((-0.30, 0.28, 0.20), (0.26, -0.02, 0.25), (-0.22, -0.42, 0.17)):
        model.ball(x, 0, z, r, 'rock', 1, 0.22, smooth=False)
        for k in range(3):
            model.curve(
                [
                    (x + r * 0.55 + 0.06 * k - 0.05, 0.05, z + r * 0.62 - 0.09 * k + 0.06),
                    (x + r * 1.1 + 0.12, 0.05, z + r * 1.3 + 0.06 - 0.08 * k),
                    (x + r * 1.6 + 0.26, 0.05, z + r * 2.0 + 0.06 - 0.07 * k),
                ],
                (0.070, 0.008),
                'blaze' if k != 1 else 'flame',
            )


@thing
def heal(model):
    model.turned(
        0,
        0.08,
        -0.52,
        [(0.28, 0), (0.36, 0.08), (0.42, 0.30), (0.34, 0.54), (0.18, 0.64), (0.16, 0.74), (0.22, 0.78), (0.17, 0.79)],
        'white',
        48,
        0.5,
    )
    model.turned(0, 0.08, 0.25, [(0.15, 0), (0.15, 0.14), (0.10, 0.17)], 'timber', 30)
    model.box(0, -0.355, -0.36, 0.13, 0.05, 0.36, 'crimson')
    model.box(0, -0.36, -0.245, 0.36, 0.05, 0.13, 'crimson')
    model.turned(0.46, -0.34, -0.52, [(0.10, 0), (0.20, 0.10), (0.22, 0.18), (0.19, 0.18)], 'bronze', 36)
    model.ball(0.46, -0.34, -0.38, 0.17, 'greens', 0.6, 0.3)
    leafy(model, -0.38, -0.34, -0.50, 0.38, 200, 14, 'leaf')
    leafy(model, -0.34, -0.36, -0.50, 0.34, 150, 20, 'olive')


@thing
def letter(model):
    with model.turned_by(-7, 'Y'):
        model.box(0, 0, -0.38, 1.16, 0.05, 0.78, 'parchment', 0.004)
        for side in (1, -1):
            model.mesh(
                'cream2',
                [(side * 0.58, -0.03, 0.40), (0, -0.05, -0.02), (side * 0.58, -0.03, -0.38)],
                [(0, 1, 2) if side < 0 else (2, 1, 0)],
                0.4,
            )
        model.mesh('cream2', [(-0.58, -0.045, 0.405), (0.58, -0.045, 0.405), (0, -0.085, -0.08)], [(2, 1, 0)], 0.95)
        with model.turned_by(90, 'X', (0, -0.09, -0.06)):
            model.turned(0, -0.09, -0.07, [(0.17, 0), (0.185, 0.02), (0.16, 0.05), (0.12, 0.05)], 'crimson', 26)
        eagle(model, 0, -0.15, -0.115, 0.17, 'packRed')


@thing
def map_(model):
    with model.turned_by(34, 'X'):
        for k in range(5):
            x0, x1, y0, y1 = -0.75 + k * 0.3, -0.45 + k * 0.3, (k % 2) * 0.05, ((k + 1) % 2) * 0.05
            model.mesh(
                'parchment',
                [(x0, -0.46, y0), (x1, -0.46, y1), (x1, 0.46, y1), (x0, 0.46, y0)],
                [(0, 1, 2, 3)],
                0.35 + 0.3 * (k % 2),
            )
        model.ball(-0.42, 0.12, 0.035, 0.22, 'leaf', 0.10, 0.25)
        model.ball(0.02, -0.14, 0.035, 0.26, 'greens', 0.10, 0.3)
        model.ball(0.48, 0.16, 0.035, 0.20, 'leaf', 0.10, 0.25)
        model.ball(-0.45, -0.28, 0.03, 0.12, 'sky', 0.12, 0.2)
        model.curve(
            [(-0.48, 0.05, 0.075), (-0.25, -0.12, 0.085), (0, -0.10, 0.085), (0.22, 0.10, 0.085), (0.44, 0.14, 0.075)],
            0.016,
            'crimson',
        )
        model.pole((0.46, 0.15, 0.05), (0.46, 0.15, 0.38), 0.018, 'timber')
        model.mesh('crimson', [(0.47, 0.15, 0.37), (0.70, 0.15, 0.30), (0.47, 0.15, 0.22)], [(0, 1, 2)], 0.6)


@thing
def rings(model):
    """Two hands' rings, joined: an alliance."""
    for side in (1, -1):
        with model.turned_by(side * 24, 'Z', (side * 0.26, 0, 0)), model.turned_by(84, 'X', (side * 0.26, 0, 0)):
            model.curve(
                [
                    (side * 0.26 + 0.40 * math.cos(k * math.tau / 44), 0.40 * math.sin(k * math.tau / 44), 0)
                    for k in range(45)
                ],
                0.070,
                'gold' if side > 0 else 'silver',
            )


@thing
def urn(model):
    """Where votes are cast."""
    jar(model, 0, 0, 0, 1.0, 'clay', 'ink')
    with model.turned_by(14, 'Y', (0.02, 0, 1.0)):
        model.box(0.02, 0, 0.94, 0.20, 0.02, 0.32, 'packWhite')
        model.ball(0.02, -0.02, 1.14, 0.05, 'crimson', 1, piece=0.5)


@thing
def lantern(model):
    model.turned(0, 0, 0, [(0.34, 0), (0.36, 0.03), (0.36, 0.08), (0.30, 0.11)], 'bronze', 40)
    model.turned(0, 0, 0.70, [(0.32, 0), (0.34, 0.03), (0.22, 0.13), (0.08, 0.20), (0.07, 0.24)], 'bronze', 40)
    for k in range(6):
        a = k * math.tau / 6 + 0.3
        model.pole(
            (0.30 * math.cos(a), 0.30 * math.sin(a), 0.08),
            (0.30 * math.cos(a), 0.30 * math.sin(a), 0.72),
            0.022,
            'bronze',
        )
    model.turned(0, 0, 0.10, [(0.10, 0), (0.10, 0.12)], 'cream2', 24)
    engines.flame(model, 0, 0, 0.21, 0.125)
    model.curve(
        [(0.20 * math.cos(a), 0, 0.92 + 0.20 * math.sin(a)) for a in (k * math.pi / 10 for k in range(11))],
        0.024,
        'bronze',
    )


@thing
def speech(model):
    """The speaker's platform, hung with the beaks of ships."""
    with model.at(0, 0, 0, -22):
        model.box(0, 0, 0, 1.20, 0.70, 0.10, 'stone', 0.01)
        model.box(0, 0, 0.10, 1.08, 0.60, 0.46, 'marble', 0.01)
        model.box(0, 0, 0.56, 1.18, 0.68, 0.07, 'marble')
        for x in (-0.32, 0, 0.32):
            model.pole((x, -0.30, 0.32), (x, -0.52, 0.30), 0.045, 'bronze')
            model.pole((x, -0.52, 0.30), (x, -0.60, 0.33), 0.025, 'bronze')
        model.turned(0.05, 0.05, 0.63, [(0.17, 0), (0.14, 0.20), (0.16, 0.42), (0.05, 0.50)], 'white', 30)
        model.ball(0.05, 0.05, 1.20, 0.095, 'skin')
        model.ball(0.05, 0.08, 1.225, 0.095, 'wood')
        model.pole((-0.08, 0.02, 1.02), (-0.28, -0.10, 1.22), 0.035, 'skin')
        model.curve([(0.15, -0.10, 1.10), (0.02, -0.14, 0.92), (-0.10, -0.10, 0.72)], 0.035, 'tyrian')
        for x in (-0.52, 0.52):
            model.pole((x, 0.26, 0.63), (x, 0.26, 0.78), 0.02, 'gold')


@thing
def eye(model):
    """A seer's glass: a look at what others do."""
    with model.turned_by(28, 'Y'), model.turned_by(76, 'X', (0, 0, 0.25)):
        model.curve(
            [(0.42 * math.cos(k * math.tau / 40), 0.42 * math.sin(k * math.tau / 40), 0.25) for k in range(41)],
            0.065,
            'gold',
        )
        model.turned(0, 0, 0.24, [(0.40, 0), (0.36, 0.05), (0.20, 0.085), (0.004, 0.10)], 'glass', 50)
    with model.turned_by(28, 'Y'):
        model.pole((0, 0, -0.18), (0, 0, -0.28), 0.045, 'gold')
        model.pole((0, 0, -0.28), (0, 0, -0.76), 0.062, 'wood')
        model.ball(0, 0, -0.78, 0.07, 'gold')


@thing
def gem(model):
    model.turned(0, 0, 0, [(0.004, 0), (0.50, 0.56), (0.52, 0.60), (0.34, 0.80)], 'amethyst', 8, 0.6)


@thing
def exports(model):
    case(model, -0.24, 0.10, 0, 0.92, -30)
    with model.at(0.52, -0.24, 0, 0, 2.6):
        model.sack(0, 0, 0, 'canvas')
