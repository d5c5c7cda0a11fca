"""Empty building plots, and the plots of resource villages with a sign of what can be made there."""
import math
from book import family

# ---------------------------------------------------------------- plots of the city: levelled, pegged out, marked with lime


def footing(model, x0, y0, x1, y1, laid=0.6):
    """A trench along x or y with the first course of stones laid in part of it."""
    long, along = max(abs(x1 - x0), abs(y1 - y0)), abs(x1 - x0) > abs(y1 - y0)
    model.box(
        (x0 + x1) / 2,
        (y0 + y1) / 2,
        0.012,
        long + 0.14 if along else 0.14,
        0.14 if along else long + 0.14,
        0.010,
        'soil',
    )
    count, first = round(long / 0.17), model.random.random()
    for k in range(count):
        t = (k + 0.5) / count
        if (t + first) % 1 < laid:
            model.box(
                x0 + (x1 - x0) * t,
                y0 + (y1 - y0) * t,
                0.015,
                0.155 if along else 0.10,
                0.10 if along else 0.155,
                model.random.uniform(0.045, 0.065),
                'stone',
                taper=0.008,
            )


def site(model, w, d):
    """Bare ground pegged out with a cord, the footings of a house begun; returns half the inner size."""
    model.sheet('earth', w - 0.16, d - 0.16)
    a, b = w / 2 - 0.20, d / 2 - 0.20
    for sx in (-1, 1):
        for sy in (-1, 1):
            model.pole((sx * a, sy * b, 0), (sx * a, sy * b, 0.22), 0.022, 'wood')
    for x0, y0, x1, y1 in ((-a, -b, a, -b), (a, -b, a, b), (a, b, -a, b), (-a, b, -a, -b)):
        model.pole((x0, y0, 0.15), (x1, y1, 0.15), 0.007, 'rope', sides=4)
    if min(w, d) > 2:  # rooms round a court, open towards the viewer
        e, f, deep = a - 0.26, b - 0.26, 0.42 * min(w, d) / 2
        for line in (
            (-e, f, e, f),
            (-e, f, -e, -f * 0.55),
            (e, f, e, f - deep),
            (-e + deep, f - deep, e, f - deep),
            (-e + deep, f - deep, -e + deep, -f * 0.55),
            (-e, -f * 0.55, -e + deep, -f * 0.55),
        ):
            footing(model, *line)
        rooms = round(2 * e / 1.6)
        for k in range(1, rooms):
            x = -e + deep + (2 * e - deep) * k / rooms
            footing(model, x, f, x, f - deep, 0.5)
    if min(w, d) > 4:  # grass takes back the corners that nobody works in
        for _ in range(round(w * d / 5)):
            x, y = model.random.uniform(-a, a), model.random.uniform(-b, b)
            if abs(x) < a - 0.4 and abs(y) < b - 0.4:
                model.worn(
                    x,
                    y,
                    model.random.uniform(0.3, 0.8),
                    model.random.uniform(0.3, 0.8),
                    model.random.choice(('grass', 'moss')),
                    0.0,
                    0.0225,
                )
    for _ in range(round(w * d * 0.8)):
        model.tuft(
            model.random.uniform(-a, a),
            model.random.uniform(-b, b),
            model.random.uniform(0.06, 0.11),
            model.random.choice(('leaf', 'dry')),
            blades=5,
            z=0.02,
        )
    return a - 0.16, b - 0.16


def stores(model, x, y, much=1):
    """Squared stone and timber waiting for the builders."""
    for k in range(3 + much):
        model.block(
            x + (k % 3) * 0.24, y + (k // 3) * 0.20, 0.02, 0.21, 0.15, 0.13, 'stone', turn=model.random.uniform(-5, 5)
        )
    for k in range(2):
        model.block(x + 0.12 + k * 0.24, y, 0.15, 0.21, 0.15, 0.12, 'stone', turn=model.random.uniform(-6, 6))
    for k in range(3 + much):
        model.pole(
            (x - 0.05, y - 0.30 - k * 0.08, 0.05), (x + 0.62, y - 0.28 - k * 0.08, 0.05), 0.034, 'timber', sides=7
        )


def plot(model, n):
    e, f = site(model, n, n)
    if n == 1:
        model.block(0.05, 0.08, 0.02, 0.2, 0.14, 0.11, 'stone')
        model.block(-0.14, -0.02, 0.02, 0.17, 0.13, 0.10, 'stone')
    elif n == 2:
        footing(model, -0.5, 0.5, 0.5, 0.5)
        footing(model, -0.5, 0.5, -0.5, -0.1)
        model.pole((-0.1, -0.35, 0.05), (0.5, -0.38, 0.05), 0.03, 'timber')
        model.pole((-0.08, -0.44, 0.05), (0.52, -0.46, 0.05), 0.03, 'timber')
    else:
        stores(model, e - 0.72, -f + 0.62, n // 3)
        if n > 4:
            model.worn(e * 0.1, -f * 0.45, 1.0, 0.7, 'sand', 0.02, 0.03)
            model.mound(e * 0.1, -f * 0.45, 0.34, 0.2, 'sand')
            stores(model, e * 0.45, -f * 0.1, 2)
        if n > 6:
            model.cart(-e * 0.1, -f * 0.8, 'stone')
            model.crate(e * 0.2, -f * 0.7)
            model.barrel(e * 0.28, -f * 0.75)


for size in range(1, 10):
    family('plot_{0}x{0}', (size,), 'Terrain')(plot)


@family('plot_9x{}', (18,), 'Terrain', size=18)
def race_course(model, n):
    """Nine by eighteen tiles: the left half of the square footprint; the turning posts are pegged out already."""
    with model.at(-4.5, 0):
        model.sheet('earth', 8.84, 17.84)
        turn = lambda k: (
            3.2 * math.cos(k * math.tau / 56),
            3.2 * math.sin(k * math.tau / 56) + math.copysign(4.3, math.sin(k * math.tau / 56 + 1e-9)),
            0.026,
        )
        model.mesh('sand', [turn(k) for k in range(56)], [tuple(range(56))], piece=0.5)
        for k in range(56):  # the track's rounded ends and its spine, first stones laid
            a = k * math.tau / 56
            x, y = 3.3 * math.cos(a), 3.3 * math.sin(a) + math.copysign(4.3, math.sin(a + 1e-9))
            with model.at(x, y, 0.02, turn=math.degrees(a) + 90):
                model.box(0, 0, 0, 0.30, 0.14, 0.07, 'stone', taper=0.01)
        for x in (-3.3, 3.3):
            footing(model, x, -4.3, x, 4.3, 0.7)
        for x in (-0.3, 0.3):
            footing(model, x, -4.0, x, 4.0, 0.8)
        for y in (-4.4, 4.4):
            model.turned(0, y, 0.02, [(0.35, 0), (0.35, 0.12), (0.30, 0.12), (0.30, 0.2)], 'stone', sides=20, piece=0.5)
            model.banner(0, y, 0.2, 0.9)
        for x, y in ((-4.2, -8.7), (4.2, -8.7), (4.2, 8.7), (-4.2, 8.7)):
            model.pole((x, y, 0), (x, y, 0.3), 0.03, 'wood')
        stores(model, 2.6, 8.0, 3)
        stores(model, -3.9, -7.9, 3)
        stores(model, 2.9, -7.9, 2)
        model.cart(-2.0, 2.0, 'stone')
        model.mound(1.8, 1.0, 0.5, 0.3, 'sand')
        for _ in range(90):
            model.tuft(
                model.random.uniform(-4.2, 4.2),
                model.random.uniform(-8.7, 8.7),
                0.1,
                model.random.choice(('leaf', 'dry')),
                blades=5,
                z=0.02,
            )


@family('plot_2x2_{}', ('wharf', 'garden'), 'Terrain')
def special(model, kind):
    if kind == 'garden':
        model.yard('grass', kerb='stone')
        model.patch(0, 0, 1.6, 0.26, 'sand', 0.04)
        model.patch(0, 0, 0.26, 1.6, 'sand', 0.04)
        for x in (-0.45, 0.45):
            for y in (-0.45, 0.45):
                model.patch(x, y, 0.46, 0.46, 'soil', 0.045)
        model.bush(-0.45, 0.45, 0.07, 'leaf', 0.08)
        model.bush(0.45, 0.45, 0.06, 'leaf', 0.08)
        model.pole((0.45, -0.45, 0.05), (0.45, -0.45, 0.38), 0.018, 'wood')
        model.amphora(-0.35, -0.45, 0.2, 0.08)
        return
    model.worn(
        0, 0, 1.5, 1.4, 'earth'
    )  # thirty of them lie side by side: a frame for the floor to come, and its planks
    for k in (-0.62, 0, 0.62):
        model.box(k, 0, 0.02, 0.09, 1.36, 0.06, 'wood')
        model.box(0, k, 0.05, 1.36, 0.09, 0.06, 'timber')
    for x in (-0.64, 0.64):
        for y in (-0.64, 0.64):
            model.pole((x, y, 0), (x, y, 0.30), 0.042, 'wood', sides=8)
    for k in range(4):
        model.box(0.30 + model.random.uniform(-0.03, 0.03), 0.20 + k * 0.085, 0.11, 0.58, 0.075, 0.035, 'timber')
    model.turned(-0.32, -0.30, 0.03, [(0.11, 0), (0.11, 0.06), (0.06, 0.06), (0.06, 0.03)], 'rope')
    for x, y in ((-0.78, 0.45), (0.80, 0.25), (-0.30, 0.30), (0.30, -0.34)):
        model.tuft(x, y, 0.10, model.random.choice(('leaf', 'dry')), blades=6)


# ---------------------------------------------------------------- plots of the resource villages


def _water(model):
    model.worn(0, 0, 0.9, 0.7, 'rock', 0.02)
    model.worn(0, 0, 0.74, 0.55, 'water', 0.035)
    for k in range(9):
        a = k * math.tau / 9
        model.boulder(0.46 * math.cos(a), 0.36 * math.sin(a), model.random.uniform(0.06, 0.11))
    model.tuft(0.3, 0.35, 0.25, 'leaf')
    model.amphora(0.45, -0.3)


def _fish(model):
    model.worn(0.0, -0.12, 0.95, 0.62, 'water', 0.025)
    for k in range(7):
        model.boulder(-0.05 + 0.52 * math.cos(k * 0.9 + 0.4), -0.12 + 0.36 * math.sin(k * 0.9 + 0.4), 0.06)
    model.rail(0, 0.42, 0.95, (), 0.50)
    for k in range(6):  # fish drying in the wind
        x = -0.38 + k * 0.15
        model.ball(x, 0.42, 0.36, 0.045, ('silver', 'leadrock')[k % 2], flat=2.1)
        model.mesh('leadrock', [(x, 0.42, 0.30), (x - 0.045, 0.40, 0.20), (x + 0.045, 0.40, 0.20)], [(0, 1, 2)])
    model.turned(0.50, -0.42, 0.02, [(0.11, 0), (0.14, 0.12)], 'reed', sides=12)
    model.pile(0.50, -0.42, 0.09, 'silver', count=8, size=0.05, z=0.1)


def _cakes(model):
    for y, row in (
        (0.22, (('white', 'flower'), ('timber', 'gold'))),
        (-0.22, (('flower', 'white'), ('gold', 'white'))),
    ):
        top = model.trestle(0, y, 0.95, 0.32, 0.18)
        for k in range(4):
            under, over = row[k % 2]
            x = -0.34 + k * 0.225
            model.turned(x, y, top, [(0.095, 0), (0.095, 0.06)], under, piece=0.5)
            model.turned(x, y, top + 0.06, [(0.062, 0), (0.062, 0.05)], over, piece=0.5)
            model.ball(x, y, top + 0.13, 0.025, 'crimson')


def _vegetables(model):
    model.field(-0.05, 0.1, 0.95, 0.7, 'leaf', rows=4)
    model.turned(0.35, -0.42, 0.02, [(0.11, 0), (0.14, 0.12)], 'reed', sides=12)
    model.pile(0.35, -0.42, 0.09, 'leaf', count=8, size=0.05, z=0.1)
    model.pile(0.05, -0.42, 0.09, 'orange', count=8, size=0.045)


def _pots(model, names, count=9, h=0.26):
    for k in range(count):
        model.amphora(
            -0.35 + k % 3 * 0.26 + model.random.uniform(-0.03, 0.03),
            0.3 - k // 3 * 0.25,
            h * model.random.uniform(0.75, 1.15),
            0.02,
            names[k % len(names)],
        )


def _cloth(*colours):
    def draw(model):
        model.rail(0, 0.22, 1.0, colours, 0.46, 0.30)
        model.rail(0.05, -0.22, 0.9, colours[::-1], 0.42, 0.26)
        model.turned(0.5, -0.45, 0.02, [(0.12, 0), (0.15, 0.13)], 'reed', sides=12)
        model.pile(0.5, -0.45, 0.09, colours[0], count=6, size=0.06, z=0.1)

    return draw


def _goods(goods, count=10, cloth=None):
    """A table of small wares."""

    def draw(model):
        for y in (0.22, -0.22):
            top = model.trestle(0, y, 0.95, 0.30, 0.18)
            for k in range(count // 2):
                x, name = -0.38 + k * 0.76 / (count // 2 - 1), goods[k % len(goods)]
                model.turned(
                    x, y, top, [(0.03, 0), (0.05, 0.04), (0.045, 0.09), (0.025, 0.10), (0.04, 0.14)], name, sides=10
                )
            if cloth:
                model.box(0, y, top - 0.005, 0.99, 0.20, 0.01, cloth)

    return draw


def _herd(names, heads, *sizes):
    def draw(model):
        model.fence([(-0.6, -0.52), (0.6, -0.52), (0.6, 0.5)])
        model.worn(0.2, 0.2, 0.4, 0.3, 'wheat', 0.02)
        for k, size in enumerate(sizes):
            model.animal(
                (-0.28, 0.22, -0.1, 0.3)[k],
                (0.25, 0.18, -0.18, -0.25)[k],
                names[k % len(names)],
                size,
                turn=(20, 200, -30, 150)[k],
                head=heads[k % len(heads)],
            )

    return draw


def _plants(draw_one, rows=3):
    def draw(model):
        model.patch(0, 0, 1.05, 1.0, 'soil', 0.01, 0.02)
        for j in range(rows):
            for i in range(rows):
                draw_one(model, -0.36 + i * 0.72 / (rows - 1), 0.34 - j * 0.68 / (rows - 1), i + j)

    return draw


def _tree_of(fruit):
    def draw(model):
        model.tree(-0.05, 0.2, 0.95)
        for k in range(16):
            a = k * 2.4
            model.ball(-0.05 + 0.36 * math.cos(a), 0.2 + 0.36 * math.sin(a), 0.50 + (k % 6) * 0.085, 0.045, fruit)
        model.turned(0.35, -0.3, 0.02, [(0.12, 0), (0.15, 0.13)], 'reed', sides=12)
        model.pile(0.35, -0.3, 0.10, fruit, count=10, size=0.05, z=0.1)

    return draw


def _bread(model):
    model.turned(
        -0.1,
        0.2,
        0.02,
        [(0.34, 0), (0.34, 0.08), (0.32, 0.08), (0.30, 0.22), (0.20, 0.36), (0.02, 0.42)],
        'brick',
        sides=18,
        piece=0.5,
    )
    model.box(-0.1, -0.13, 0.10, 0.18, 0.08, 0.15, 'dark')
    top = model.trestle(0.2, -0.38, 0.65, 0.24)
    for k in range(5):
        model.ball(-0.04 + k * 0.12, -0.38, top + 0.03, 0.055, 'timber', flat=0.7)


def _honey(model):
    for k, (x, y) in enumerate(((-0.35, 0.25), (0.05, 0.28), (0.42, 0.22), (-0.18, -0.15), (0.25, -0.18))):
        model.box(x, y, 0.02, 0.26, 0.26, 0.07, 'timber')
        model.turned(x, y, 0.09, [(0.13, 0), (0.14, 0.08), (0.11, 0.18), (0.05, 0.25), (0.01, 0.27)], 'thatch')
        model.ball(x, y - 0.13, 0.13, 0.022, 'dark')
    model.flowers(0.05, -0.42, 0.9, 0.2, 0.02)


def _furniture(wood, cloth):
    def draw(model):
        model.trestle(-0.2, 0.22, 0.6, 0.34, 0.22, wood)
        model.box(0.38, 0.2, 0.02, 0.2, 0.2, 0.16, wood)
        model.box(0.38, 0.29, 0.18, 0.2, 0.03, 0.22, wood)
        model.box(-0.05, -0.3, 0.08, 0.75, 0.28, 0.08, wood)
        model.box(-0.05, -0.3, 0.16, 0.70, 0.24, 0.06, cloth)
        model.box(-0.41, -0.3, 0.16, 0.06, 0.28, 0.20, wood)
        for x in (-0.35, 0.28):
            model.box(x, -0.4, 0.01, 0.04, 0.04, 0.08, wood)

    return draw


def _carpets(model):
    for x, y, a, b in ((-0.26, 0.2, 'crimson', 'gold'), (0.30, 0.12, 'blue', 'canvas'), (-0.02, -0.34, 'plum', 'gold')):
        model.box(x, y, 0.02, 0.50, 0.36, 0.02, a)
        model.box(x, y, 0.035, 0.40, 0.26, 0.012, b)
        model.box(x, y, 0.045, 0.30, 0.17, 0.010, a)
        model.box(x, y, 0.052, 0.12, 0.08, 0.010, b)
    for k in range(3):
        model.pole((0.42, -0.4 + k * 0.1, 0.07), (0.42 + 0.01, -0.38 + k * 0.1, 0.07), 0.05, 'crimson')
        model.pole(
            (0.25, -0.45 + k * 0.10, 0.07),
            (0.62, -0.42 + k * 0.10, 0.07),
            0.05,
            ('crimson', 'blue', 'gold')[k],
            sides=9,
        )


def _mosaics(model):
    model.box(0, 0, 0.01, 1.0, 0.9, 0.04, 'marble')
    for i in range(9):
        for j in range(8):
            ring = max(abs(i - 4), abs(j - 3.5))
            model.box(
                -0.4 + i * 0.1,
                -0.35 + j * 0.1,
                0.04,
                0.09,
                0.09,
                0.015,
                ('gold', 'crimson', 'canvas', 'blue', 'glass')[int(ring) % 5],
            )
    model.pile(0.58, -0.48, 0.08, 'blue', count=8, size=0.03)
    model.pile(0.40, -0.54, 0.07, 'crimson', count=8, size=0.03)


def _plumbing(model):
    for k in range(5):
        model.pole((-0.5, 0.1 + k * 0.10, 0.07), (0.35, 0.16 + k * 0.10, 0.07), 0.05, 'lead', sides=9)
    for k in range(4):
        model.pole((-0.48, 0.15 + k * 0.10, 0.16), (0.37, 0.21 + k * 0.10, 0.16), 0.05, 'lead', sides=9)
    model.turned(0.25, -0.3, 0.02, [(0.20, 0), (0.22, 0.16), (0.19, 0.16), (0.18, 0.10)], 'stone')
    model.turned(0.25, -0.3, 0.02, [(0.18, 0.0), (0.18, 0.12)], 'water')
    model.pole((-0.2, -0.35, 0.02), (-0.2, -0.35, 0.36), 0.035, 'lead')
    model.pole((-0.2, -0.35, 0.34), (0.12, -0.32, 0.30), 0.03, 'lead')


def _salt(model):
    model.box(0, 0.05, 0.01, 1.05, 0.85, 0.04, 'stone')
    model.box(0, 0.05, 0.03, 0.93, 0.73, 0.035, 'water')
    for x, y in ((-0.25, 0.2), (0.2, 0.22), (-0.05, -0.1), (0.32, -0.08)):
        model.turned(x, y, 0.06, [(0.13, 0), (0.07, 0.09), (0.005, 0.16)], 'lime', sides=12, piece=0.5)
    model.open_sack(0.5, -0.45, 0.08, fill='lime')
    model.open_sack(0.30, -0.50, 0.07, fill='lime')


def _spice(model):
    for k, colour in enumerate(('orange', 'crimson', 'lemon', 'rust', 'moss', 'gold', 'plum')):
        model.open_sack(-0.38 + k % 4 * 0.26, 0.22 - k // 4 * 0.34, 0.11, fill=colour)


def _ivory(model):
    for x, y, turn in ((-0.3, 0.15, 0), (0.05, 0.25, 25), (0.25, -0.05, -20), (-0.1, -0.25, 10)):
        with model.at(x, y, 0.03, turn=turn):
            arc = [
                (-0.22 + 0.44 * k / 8, 0.12 * math.sin(k / 8 * math.pi), 0.05 + 0.12 * (k / 8) ** 2) for k in range(9)
            ]
            for k, (a, b) in enumerate(zip(arc, arc[1:])):
                model.pole(a, b, 0.046 - 0.0045 * k, 'bone', sides=8)
    model.crate(0.45, -0.35, 0.24, 0.02)


def _jewels(model):
    model.box(0, 0.12, 0.02, 0.5, 0.32, 0.2, 'wood')
    model.box(0, 0.12, 0.20, 0.44, 0.26, 0.03, 'gold')
    model.box(0, 0.30, 0.20, 0.5, 0.05, 0.24, 'wood')
    model.pile(0, 0.12, 0.16, 'gold', count=14, size=0.045, z=0.2)
    for k, colour in enumerate(('crimson', 'blue', 'glass', 'crimson', 'plum')):
        model.ball(-0.14 + k * 0.07, 0.06, 0.30, 0.035, colour, smooth=False)
    top = model.trestle(0.0, -0.34, 0.7, 0.22, 0.14)
    for k in range(4):
        model.turned(-0.25 + k * 0.17, -0.34, top, [(0.05, 0), (0.055, 0.02), (0.035, 0.02)], 'gold', sides=12)


def _cosmetics(model):
    _goods(('flower', 'white', 'plum', 'canvas'), 10, 'canvas')(model)
    model.pole((0.55, -0.42, 0.02), (0.55, -0.42, 0.3), 0.015, 'bronze')
    model.ball(0.55, -0.42, 0.38, 0.09, 'silver')


def _cushions(model):
    for k, colour in enumerate(('crimson', 'gold', 'blue', 'plum', 'canvas', 'crimson', 'glass')):
        row, at = (0, k) if k < 4 else (1, k - 4)
        model.ball(-0.33 + at * 0.23 + row * 0.1, -0.05 + row * 0.03, 0.08 + row * 0.12, 0.13, colour, flat=0.55)
    model.worn(0, -0.05, 1.1, 0.6, 'canvas', 0.01)
    model.ball(0.2, -0.33, 0.08, 0.14, 'plum', flat=0.5)
    model.ball(-0.15, -0.35, 0.08, 0.14, 'gold', flat=0.5)


def _wheat(model):
    model.field(-0.05, 0.12, 1.0, 0.75, 'wheat', h=0.14)
    for x in (-0.3, 0, 0.3):
        model.turned(x, -0.42, 0.02, [(0.09, 0), (0.045, 0.12), (0.10, 0.26)], 'wheat', sides=10)


def _dye(model):
    for (x, y), colour in zip(
        ((-0.33, 0.2), (0.05, 0.26), (0.38, 0.15), (-0.15, -0.2), (0.25, -0.24)),
        ('crimson', 'blue', 'gold', 'plum', 'glass'),
    ):
        model.turned(x, y, 0.02, [(0.16, 0), (0.17, 0.14), (0.14, 0.14), (0.13, 0.10)], 'wood')
        model.turned(x, y, 0.02, [(0.14, 0), (0.14, 0.12)], colour)


def _palm(model, x=0, y=0, h=0.6, z=0.02):
    model.pole((x, y, z), (x + 0.03, y, z + h), 0.035, 'bark')
    for k in range(9):
        a = k * math.tau / 9
        mid, tip = (x + 0.18 * math.cos(a), y + 0.18 * math.sin(a), z + h + 0.10), (
            x + 0.36 * math.cos(a),
            y + 0.36 * math.sin(a),
            z + h - 0.08,
        )
        side = (-0.05 * math.sin(a), 0.05 * math.cos(a), 0)
        p = lambda c, t: tuple(c[i] + side[i] * t for i in range(3))
        model.mesh('leaf', [(x + 0.03, y, z + h), p(mid, 1), tip, p(mid, -1)], [(0, 1, 2), (0, 2, 3)], piece=k % 3 / 2)


def _exotic_plants(model):
    _palm(model, -0.2, 0.25, 0.62)
    _palm(model, 0.3, 0.12, 0.42)
    for x, colour in ((-0.35, 'flower'), (0, 'plum'), (0.35, 'orange')):
        model.turned(x, -0.34, 0.02, [(0.08, 0), (0.11, 0.14)], 'clay', sides=12)
        model.bush(x, -0.34, 0.10, 'leaf', 0.14)
        model.ball(x, -0.38, 0.28, 0.04, colour)


def _exotic_animals(model):
    model.animal(-0.15, 0.15, 'leadrock', 2.0, turn=200)
    model.pole((-0.52, -0.02, 0.32), (-0.58, -0.05, 0.06), 0.03, 'leadrock')
    model.box(0.35, 0.3, 0.02, 0.4, 0.4, 0.03, 'timber')
    for k in range(5):
        for x, y in ((0.16 + k * 0.095, 0.11), (0.54, 0.11 + k * 0.095)):
            model.pole((x, y, 0.04), (x, y, 0.38), 0.012, 'wood')
    model.box(0.35, 0.3, 0.38, 0.42, 0.42, 0.03, 'timber')
    model.animal(0.35, 0.3, 'orange', 0.9, turn=180, head='orange')
    model.ball(0.15, -0.4, 0.08, 0.06, 'blue')
    model.pole((0.15, -0.4, 0.1), (0.12, -0.44, 0.2), 0.016, 'blue')
    model.ball(0.26, -0.34, 0.08, 0.10, 'glass', flat=0.5)


def _amber(model):
    for x, y, r in ((-0.25, 0.15, 0.2), (0.2, 0.2, 0.16), (0.05, -0.2, 0.15)):
        model.lode(x, y, r, 'soil', 'amber', share=0.2)
    model.pile(0.35, -0.25, 0.12, 'amber', count=12, size=0.055)
    model.pile(-0.3, -0.3, 0.09, 'amber', count=8, size=0.05)


vine = lambda model, x, y, k: (
    model.pole((x, y, 0.02), (x, y, 0.3), 0.014, 'wood'),
    model.bush(x, y, 0.10, 'vine', 0.10),
    model.ball(x + 0.05, y - 0.08, 0.17, 0.04, 'plum'),
)
flax = lambda model, x, y, k: (
    model.tuft(x, y, 0.3, 'leaf', blades=9),
    model.ball(x, y, 0.3, 0.035, 'blue'),
    model.ball(x + 0.06, y - 0.04, 0.26, 0.03, 'blue'),
)
PLOTS = {
    'water': _water,
    'fish': _fish,
    'basic-furniture': _furniture('timber', 'canvas'),
    'vegetables': _vegetables,
    'pottery': lambda model: _pots(model, ('clay', 'clay', 'redearth')),
    'oil': lambda model: (
        model.olive(-0.15, 0.25, 0.95),
        [model.amphora(0.0 + k * 0.17, -0.32, 0.30, 0.02, 'oldtile') for k in range(4)],
    ),
    'tunics': _cloth('canvas', 'ochre', 'white'),
    'meat': _herd(('rose', 'hide'), (None,), 1.2, 1.0, 1.1, 0.7),
    'furs': _cloth('hide', 'bark', 'hide', 'soil'),
    'bread': _bread,
    'utensils': _goods(('bronze', 'lead', 'timber')),
    'salt': _salt,
    'wine': lambda model: (_plants(vine)(model), model.amphora(0.58, -0.5, 0.3, 0.02)),
    'glassware': _goods(('glass', 'blue', 'water')),
    'togas': _cloth('white', 'crimson', 'white', 'white'),
    'honey': _honey,
    'plumbing': _plumbing,
    'carpets': _carpets,
    'mosaics': _mosaics,
    'lemons': _tree_of('lemon'),
    'fine-furniture': _furniture('wood', 'crimson'),
    'tableware': _goods(('silver', 'gold', 'silver'), 10, 'crimson'),
    'flowers': _plants(
        lambda model, x, y, k: (
            model.bush(x, y, 0.08),
            [
                model.ball(x + dx, y + dy, 0.14, 0.04, ('flower', 'gold', 'white', 'plum')[k % 4])
                for dx, dy in ((-0.05, -0.04), (0.05, -0.05), (0, 0.04))
            ],
        ),
        4,
    ),
    'cakes': _cakes,
    'spice': _spice,
    'ivory': _ivory,
    'jewellery': _jewels,
    'dresses': _cloth('flower', 'glass', 'gold', 'plum'),
    'cosmetics': _cosmetics,
    'cushions': _cushions,
    'wool': _herd(('wool',), ('dark',), 1.2, 1.1, 1.0, 0.8),
    'wheat': _wheat,
    'silk': _cloth('gold', 'flower', 'silver', 'plum', 'glass'),
    'dye': _dye,
    'linen': lambda model: (
        model.rail(0.05, -0.42, 0.95, ('lime', 'canvas', 'lime'), 0.36, 0.24),
        [flax(model, -0.35 + i * 0.24, 0.34 - j * 0.24, 0) for i in range(4) for j in range(2)],
    ),
    'exotic-plants': _exotic_plants,
    'exotic-animals': _exotic_animals,
    'amber': _amber,
}


@family('barb_resource_plot_2x2_{}', PLOTS, 'Terrain')
def village_plot(model, goods):
    model.worn(0, 0, 1.55, 1.5, 'earth')
    for a in (0.8, 2.4, 3.9, 5.5):
        model.boulder(0.74 * math.cos(a), 0.72 * math.sin(a), 0.07)
    PLOTS[goods](model)
