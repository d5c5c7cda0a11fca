"""The rank pillar beside a forum: segments of 7 px in twelve styles, tops, bases and the statues on top.

The game stacks the pieces at one point, 98 px right of and 92.5 px above the forum's pivot, in front of the forum's N
corner and behind its E corner.  So the pillar stands at the end of the path between these two, 59 px below that point:
every piece has its pivot 59 px above its foot.  The world statues are moved by (-32, -39) once more; their pivots undo it.
"""
import math
from book import sprite

PIECE = 7 / 39.19  # height of a segment in units
AWAY = 0, 59
R = 0.235

# style: (shaft, its second tone, ornament)
STYLES = {
    1: ('timber', 'wood', 'logs'),
    2: ('stone', 'ashlar', 'rough'),
    3: ('stone', 'ashlar', 'plain'),
    4: ('brick', 'rose', 'plain'),
    5: ('ochre', 'cream', 'ring'),
    6: ('cream', 'rose', 'flute'),
    7: ('marble', 'white', 'flute'),
    8: ('marble', 'bronze', 'ring'),
    9: ('porphyry', 'marble', 'ring'),
    10: ('schist', 'silver', 'ring'),
    11: ('porphyry', 'gold', 'relief'),
    12: ('white', 'gold', 'relief'),
}


def logs(model, z, r, h, bound):
    """Upright trunks in a ring, here and there bound with a rope."""
    model.turned(0, 0, z, [(r - 0.03, 0), (r - 0.03, h)], 'wood', sides=20, piece=0.3)
    for k in range(13):
        a = k * math.tau / 13
        model.pole(
            ((r - 0.025) * math.cos(a), (r - 0.025) * math.sin(a), z),
            ((r - 0.025) * math.cos(a), (r - 0.025) * math.sin(a), z + h),
            0.056,
            ('timber', 'bark', 'timber')[k % 3],
            sides=9,
        )
    if bound:
        model.turned(
            0,
            0,
            z + 0.05,
            [(r + 0.02, 0), (r + 0.045, 0.02), (r + 0.045, 0.05), (r + 0.02, 0.07)],
            'rope',
            sides=28,
            piece=0.5,
        )


def garland(model, z, r):
    """Laurel in bows with red ribbons: an honour, be it ever so small."""
    for k in range(40):
        a = k * math.tau / 40
        model.ball(
            r * math.cos(a), r * math.sin(a), z - 0.035 * abs(math.sin(a * 2.5)), 0.034, 'leaf', flat=0.9, rough=0.25
        )
    for k in range(5):
        a = k * math.tau / 5
        model.ball((r + 0.02) * math.cos(a), (r + 0.02) * math.sin(a), z + 0.012, 0.036, 'crimson')


def drum(model, z, style, other=False, third=False):
    """One segment; `other` is the B of a pattern, `third` the C."""
    shaft, trim, ornament = STYLES[style]
    if ornament == 'logs':
        return logs(model, z, R, PIECE, other)
    r, name = R, trim if other and ornament in ('plain', 'rough') else shaft
    model.turned(0, 0, z, [(r, 0), (r, PIECE)], name, sides=32, piece=0.5 + 0.25 * other)
    if ornament == 'rough':
        for k in range(9):
            a = k * 0.7 + other * 0.35
            model.box(r * 0.93 * math.cos(a), r * 0.93 * math.sin(a), z + 0.02, 0.10, 0.10, PIECE - 0.04, shaft)
    elif ornament == 'plain':
        model.turned(0, 0, z, [(r + 0.008, 0), (r + 0.008, 0.016)], 'stone', sides=32, piece=0.2)
    elif ornament == 'ring' and style > 8:
        model.turned(
            0, 0, z + 0.06, [(r, 0), (r + 0.016, 0.01), (r + 0.016, 0.05), (r, 0.06)], trim, sides=32, piece=0.5
        )
    elif ornament == 'ring' and other:
        model.turned(0, 0, z + 0.04, [(r, 0), (r + 0.03, 0.02), (r + 0.03, 0.08), (r, 0.10)], trim, sides=32, piece=0.5)
    elif ornament == 'flute':
        for k in range(18):
            a = k * math.tau / 18
            model.pole(
                (r * math.cos(a), r * math.sin(a), z),
                (r * math.cos(a), r * math.sin(a), z + PIECE),
                0.024,
                trim if other else shaft,
                sides=8,
            )
    elif ornament == 'relief':
        if third:
            model.turned(
                0,
                0,
                z + 0.015,
                [(r, 0), (r + 0.03, 0.015), (r + 0.03, PIECE - 0.045), (r, PIECE - 0.03)],
                'gold',
                sides=32,
                piece=0.5,
            )
        for k in range(10):  # little figures, or leaves
            a = k * math.tau / 10 + (0.31 if other else 0)
            x, y = (r + 0.012) * math.cos(a), (r + 0.012) * math.sin(a)
            model.ball(x, y, z + 0.07, 0.040, 'porphyry' if third and style == 12 else trim, flat=1.3)
            model.ball(x, y, z + 0.13, 0.024, trim)
        model.turned(0, 0, z, [(r + 0.012, 0), (r + 0.012, 0.018)], trim, sides=32, piece=0.5)


def stack(style, pattern):
    return lambda model: [
        drum(model, k * PIECE, style, letter == 'B', letter == 'C') for k, letter in enumerate(pattern)
    ]


def foot(style):
    def describe(model):
        shaft, trim, ornament = STYLES[style]
        if style == 1:
            return model.turned(
                0, 0, 0, [(R + 0.11, 0), (R + 0.11, 0.05), (R + 0.05, 0.055)], 'stone', sides=32, piece=0.5
            ) or logs(model, 0.05, R, PIECE - 0.05, True)
        model.turned(
            0,
            0,
            0,
            [(R + 0.085, 0), (R + 0.085, 0.06), (R + 0.055, 0.075), (R + 0.055, 0.11), (R + 0.015, 0.14), (R, PIECE)],
            trim if style > 4 else shaft,
            sides=32,
            piece=0.5,
        )

    return describe


def top(style):
    def describe(model):
        shaft, trim, ornament = STYLES[style]
        if style <= 4:
            shaft = ('linen', 'marble', 'marble', 'marble')[style - 1]
            model.turned(
                0,
                0,
                0,
                [(R - 0.02, 0), (R + 0.02, 0.05), (R + 0.03, 0.12), (R + 0.07, 0.15)],
                STYLES[style][0],
                sides=32,
                piece=0.5,
            )
            model.turned(
                0,
                0,
                0.15,
                [(R + 0.09, 0), (R + 0.105, 0.01), (R + 0.105, 0.045), (R + 0.09, 0.055)],
                shaft,
                sides=32,
                piece=0.7,
            )
            return garland(model, 0.185, R + 0.100)
        model.turned(
            0,
            0,
            0,
            [(R, 0), (R + 0.03, 0.03), (R + 0.02, 0.06), (R + 0.07, 0.13), (R + 0.10, 0.15)],
            shaft,
            sides=32,
            piece=0.5,
        )
        if style > 4:
            for k in range(12):
                a = k * math.tau / 12
                model.ball((R + 0.05) * math.cos(a), (R + 0.05) * math.sin(a), 0.09, 0.045, trim, flat=1.3)
        model.turned(
            0,
            0,
            0.15,
            [(R + 0.10, 0), (R + 0.115, 0.01), (R + 0.115, 0.045), (R + 0.10, 0.055)],
            trim if style > 7 else shaft,
            sides=32,
            piece=0.7,
        )

    return describe


for style in range(1, 13):
    name = 'forum-pillar_v%d_' % style
    for word, describe in (('middle-A', stack(style, 'A')), ('top', top(style))):
        sprite(name + word, 'ForumRankPillar', pivot=AWAY, shadow=False)(describe)
    if style not in (9, 10, 11):
        sprite(name + 'base', 'ForumRankPillar', pivot=AWAY, shadow=False)(foot(style))
    if style <= 8:
        sprite(name + 'middle-ABAB', 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(style, 'ABAB'))
        sprite(name + 'middle-ABABABAB', 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(style, 'ABABABAB'))
for letter in 'BC':
    sprite('forum-pillar_v12_middle-' + letter, 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(12, letter))

# ---------------------------------------------------------------- statues: twelve shapes and ten worlds, in four metals

FOOT = 0.205  # they stand on the top piece
METALS = dict(Stone='stone', Bronze='brass', Silver='silver', Gold='gold')


def letters(model, m, strokes):
    """A letter of thick strokes, facing the viewer; points in a unit square."""
    for a, b in strokes:
        model.pole(
            ((a[0] - 0.5) * 0.42, 0, 0.14 + a[1] * 0.56),
            ((b[0] - 0.5) * 0.42, 0, 0.14 + b[1] * 0.56),
            0.055,
            m,
            sides=8,
        )
        for p in (a, b):
            model.ball((p[0] - 0.5) * 0.42, 0, 0.14 + p[1] * 0.56, 0.055, m)


def alpha(model, m):
    letters(model, m, [((0, 0), (0.5, 1)), ((0.5, 1), (1, 0)), ((0.2, 0.4), (0.8, 0.4))])


def beta(model, m):
    letters(
        model,
        m,
        [
            ((0.1, 0), (0.1, 1)),
            ((0.1, 1), (0.7, 0.95)),
            ((0.7, 0.95), (0.85, 0.75)),
            ((0.85, 0.75), (0.7, 0.55)),
            ((0.7, 0.55), (0.1, 0.5)),
            ((0.7, 0.5), (0.95, 0.25)),
            ((0.95, 0.25), (0.75, 0.02)),
            ((0.75, 0.02), (0.1, 0)),
        ],
    )


def helmet(model, m):
    model.turned(
        0, 0, 0.18, [(0.21, 0), (0.21, 0.14), (0.185, 0.26), (0.11, 0.36), (0.02, 0.40)], m, sides=20, piece=0.5
    )
    model.turned(0, 0, 0.16, [(0.225, 0), (0.225, 0.05)], m, sides=20, piece=0.8)
    for side in (-1, 1):
        model.pole((side * 0.17, 0, 0.40), (side * 0.32, 0, 0.48), 0.045, m, sides=8)
        model.ball(side * 0.32, 0, 0.48, 0.045, m)
        model.pole((side * 0.32, 0, 0.48), (side * 0.36, 0, 0.68), 0.032, m, sides=8)
    model.box(0, -0.20, 0.10, 0.045, 0.05, 0.22, m)


def shield(model, m):
    model.pole((0, 0.03, 0.42), (0, -0.03, 0.42), 0.29, m, sides=28)
    model.pole(
        (0, -0.03, 0.42),
        (0, -0.045, 0.42),
        0.21,
        'crimson' if m == 'gold' else 'dark' if m == 'silver' else 'rock',
        sides=26,
    )
    for k in range(8):
        a = k * math.tau / 8
        model.pole((0, -0.05, 0.42), (0.20 * math.cos(a), -0.05, 0.42 + 0.20 * math.sin(a)), 0.020, m)
    model.ball(0, -0.06, 0.42, 0.075, m)
    model.box(0, 0, 0.05, 0.20, 0.14, 0.12, m)


def fox(model, m):
    model.ball(0, 0.06, 0.30, 0.145, m, flat=1.35)
    model.ball(0, -0.03, 0.48, 0.10, m, flat=1.1)
    model.ball(0, -0.08, 0.62, 0.105, m, flat=0.95)
    model.pole((0, -0.10, 0.60), (0, -0.26, 0.55), 0.045, m, sides=8)
    for side in (-1, 1):
        model.turned(side * 0.065, -0.05, 0.67, [(0.045, 0), (0.004, 0.12)], m, sides=6)
        model.pole((side * 0.07, -0.10, 0.42), (side * 0.07, -0.14, 0.10), 0.035, m, sides=8)
    for k in range(6):
        model.ball(0.10 + 0.045 * k, 0.14, 0.16 + 0.05 * k, 0.055 + 0.012 * (k < 4), m)


def triangle(model, m):
    a, b, c = (-0.27, 0, 0.14), (0.27, 0, 0.14), (0, 0, 0.64)
    for p, q in ((a, b), (b, c), (c, a)):
        model.pole(p, q, 0.06, m, sides=8)
        model.ball(*p, 0.06, m)


def figure_of(prop):
    """A draped figure; its attribute tells the world."""

    def describe(model, m):
        model.turned(
            0,
            0,
            0.10,
            [(0.13, 0), (0.10, 0.22), (0.075, 0.34), (0.10, 0.44), (0.09, 0.49), (0.03, 0.53)],
            m,
            sides=16,
            piece=0.5,
        )
        model.ball(0, 0, 0.69, 0.065, m, flat=1.15)
        model.pole((-0.09, 0, 0.57), (-0.19, -0.05, 0.50), 0.03, m, sides=8)
        model.pole((0.09, 0, 0.57), (0.17, -0.04, 0.46), 0.03, m, sides=8)
        prop(model, m)

    return describe


def world(number):
    """Ten worlds: orb, laurel, eagle, horse, ship, wolf, trident, torch, sun, crown."""

    def orb(model, m):
        model.ball(0, 0, 0.40, 0.22, m)
        model.turned(0, 0, 0.385, [(0.226, 0), (0.226, 0.03)], 'brass' if m != 'brass' else 'gold', sides=24, piece=0.5)
        model.pole((0, 0, 0.60), (0, 0, 0.78), 0.022, m)
        model.pole((-0.06, 0, 0.71), (0.06, 0, 0.71), 0.022, m)

    def laurel(model, m):
        for k in range(15):
            a = math.radians(-70 + k * 22.8) + math.pi / 2 + 0.6
            model.ball(0.23 * math.cos(a), 0, 0.42 + 0.23 * math.sin(a), 0.055, m, flat=1.2)
        model.ball(0, 0, 0.42, 0.09, m)
        model.box(0, 0, 0.10, 0.12, 0.10, 0.10, m)

    def eagle(model, m):
        model.ball(0, 0, 0.36, 0.12, m, flat=1.45)
        model.ball(0, -0.05, 0.58, 0.075, m)
        model.pole((0, -0.10, 0.58), (0, -0.17, 0.54), 0.026, m)
        model.ball(0, 0, 0.14, 0.10, m, flat=0.6)
        for side in (-1, 1):
            for k in range(5):
                model.pole(
                    (side * 0.08, 0.02, 0.46 - k * 0.035),
                    (side * (0.40 - k * 0.03), 0.04, 0.72 - k * 0.10),
                    0.036,
                    m,
                    sides=8,
                )

    def steed(model, m):
        model.ball(-0.10, 0, 0.34, 0.12, m)
        model.ball(0.06, 0, 0.36, 0.12, m)
        model.pole((0.10, 0, 0.40), (0.20, 0, 0.62), 0.06, m, sides=8)
        model.ball(0.23, 0, 0.64, 0.06, m)
        model.ball(0.29, 0, 0.60, 0.045, m)
        for x in (-0.15, -0.06, 0.06):
            model.pole((x, 0, 0.30), (x, 0, 0.10), 0.032, m, sides=8)
        model.pole((0.12, 0, 0.32), (0.24, 0, 0.28), 0.03, m, sides=8)
        model.pole((-0.20, 0, 0.38), (-0.28, 0, 0.20), 0.035, m, sides=8)

    def ship(model, m):
        for k in range(9):
            t = k / 4 - 1
            model.ball(t * 0.28, 0, 0.20 + 0.13 * t * t, 0.075 - 0.02 * abs(t), m, flat=0.9)
        model.pole((0, 0, 0.2), (0, 0, 0.74), 0.022, m)
        model.mesh(
            m,
            [(-0.20, -0.03, 0.68), (0.20, -0.03, 0.68), (0.17, -0.07, 0.34), (-0.17, -0.07, 0.34)],
            [(0, 1, 2, 3)],
            piece=0.7,
        )

    def wolf(model, m):
        model.ball(-0.11, 0, 0.36, 0.105, m)
        model.ball(0.05, 0, 0.37, 0.11, m)
        model.ball(0.19, 0, 0.47, 0.085, m)
        model.pole((0.20, 0, 0.46), (0.33, 0, 0.42), 0.042, m, sides=8)
        for x in (0.16, 0.21):
            model.turned(x, 0, 0.53, [(0.028, 0), (0.004, 0.08)], m, sides=6)
        for x in (-0.17, -0.08, 0.03, 0.11):
            model.pole((x, 0, 0.32), (x, 0, 0.10), 0.030, m, sides=8)
        model.pole((-0.20, 0, 0.38), (-0.32, 0, 0.28), 0.03, m, sides=8)

    def trident(model, m):
        model.pole((-0.21, -0.06, 0.10), (-0.21, -0.06, 0.86), 0.018, m)
        for dx in (-0.07, 0, 0.07):
            model.pole((-0.21 + dx, -0.06, 0.76), (-0.21 + dx, -0.06, 0.92), 0.018, m)
        model.pole((-0.28, -0.06, 0.76), (-0.14, -0.06, 0.76), 0.018, m)

    def torch(model, m):
        model.pole((-0.19, -0.05, 0.50), (-0.22, -0.06, 0.80), 0.026, m)
        model.ball(-0.22, -0.06, 0.88, 0.06, 'amber', flat=1.5)

    def sun(model, m):
        model.ball(0, 0, 0.42, 0.15, m)
        for k in range(12):
            a = k * math.tau / 12
            model.pole(
                (0.15 * math.cos(a), 0, 0.42 + 0.15 * math.sin(a)),
                (0.31 * math.cos(a), 0, 0.42 + 0.31 * math.sin(a)),
                0.028,
                m,
            )

    def crown(model, m):
        model.ball(0, 0, 0.34, 0.19, 'crimson', flat=0.95)
        model.turned(0, 0, 0.22, [(0.21, 0), (0.225, 0.02), (0.225, 0.13), (0.21, 0.15)], m, sides=24, piece=0.5)
        for k in range(8):
            a = (k + 0.5) * math.tau / 8
            model.turned(0.205 * math.cos(a), 0.205 * math.sin(a), 0.35, [(0.058, 0), (0.005, 0.13)], m, sides=8)
            model.ball(0.205 * math.cos(a), 0.205 * math.sin(a), 0.49, 0.030, m)
        model.turned(0, 0, 0.10, [(0.12, 0), (0.16, 0.12)], m, sides=20, piece=0.5)

    return (orb, laurel, eagle, steed, ship, wolf, figure_of(trident), figure_of(torch), sun, crown)[number - 1]


def statue(shape, metal):
    def describe(model):
        model.turned(
            0,
            0,
            FOOT,
            [(0.17, 0), (0.17, 0.05), (0.13, 0.07), (0.13, 0.11)],
            metal if metal != 'gold' else 'marble',
            sides=20,
            piece=0.6,
        )
        with model.at(0, 0, FOOT, turn=45, scale=1.0):
            shape(model, metal)

    return describe


def topper(name, shape, metal, pivot=AWAY):
    sprite(name, 'ForumRankPillar', pivot=pivot, shadow=False)(statue(shape, metal))


for word, metal in (('alpha1_stone', 'stone'), ('alpha1_bronze', 'brass'), ('A_Silver', 'silver'), ('A_gold', 'gold')):
    topper('forum-pillar_statue_' + word, alpha, metal)
for metal, surface in METALS.items():
    for word, shape in (('BarbHelm-', helmet), ('Shield-', shield), ('Fox-', fox), ('B_', beta)):
        topper('forum-pillar_statue_%s%s' % (word, metal), shape, surface)
    for number in range(1, 11):
        topper(
            'Forum-Pillar_Topper_World_%s_%02d' % (metal, number), world(number), surface, (AWAY[0] - 32, AWAY[1] - 39)
        )
topper('forum-pillar_statue_Triangle_Purple', triangle, 'purple')
