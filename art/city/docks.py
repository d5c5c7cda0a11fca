"""The dock: its ground with attach points, quays for every corner and side, warehouses, covered goods, cranes.

Directions are the screen's: N is the top corner of the plot, E the right one.  A dock that looks N has quays at N, E
and W and along NE and NW, and its warehouse at S."""
import math
from book import same, sprite

CORNER = {'N': (-1, 1), 'E': (1, 1), 'S': (1, -1), 'W': (-1, -1)}
SIDE = {
    'NE': (0, 1, 180),
    'NW': (-1, 0, 270),
    'SE': (1, 0, 90),
    'SW': (0, -1, 0),
}  # and the turn of a strip whose water lies at -y


def base(model):
    model.yard('paving', 0.20, kerb='marble', height=0.06)
    for turn in (0, 90, 180, 270):  # bands of brick divide the square, gutters run along them
        with model.at(0, 0, 0, turn):
            model.box(2.45, 0, 0.06, 2.35, 0.10, 0.018, 'brick')
            model.box(1.22, 0.55, 0.06, 0.10, 1.30, 0.019, 'brick')
            model.box(1.22, -0.55, 0.06, 0.10, 1.30, 0.020, 'brick')
            model.box(3.62, 0, 0.06, 0.10, 7.0, 0.017, 'brick')
            for x, y, w, d in ((2.42, 1.85, 1.7, 2.5), (1.5, 2.55, 0.14, 1.1)):
                model.box(x, y, 0.06, w, d, 0.014, 'flags')
    model.patch(0, 0, 2.3, 2.3, 'flags', 0.05, 0.036)
    model.turned(0, 0, 0.088, [(0.66, 0), (0.66, 0.010)], 'marble', 32, 0.5)  # a compass rose in the paving
    for k in range(8):
        with model.at(0, 0, 0, k * 45):
            r, z = (0.58, 0.112) if k % 2 == 0 else (0.42, 0.105)
            model.mesh(
                'crimson' if k % 2 == 0 else 'schist',
                [(0, 0, z), (0.10, -0.10, z), (r, 0, z), (0.10, 0.10, z)],
                [(0, 1, 2, 3)],
                0.5,
            )
    model.points['Anchor'] = [0, 0]
    for letter, (x, y) in CORNER.items():
        model.mark('Edge_' + letter, x * 3.18, y * 3.18, 0.06)
        model.mark('Edge_%s1' % letter, x * 3.18, y * 3.18, 0.06)
        model.mark('Crane_' + letter, x * 3.05, y * 3.05, 0.20)
    for letters, (x, y, _) in SIDE.items():
        model.mark('Edge_' + letters, x * 3.28, y * 3.28, 0.06)
    for letter, (x, y) in {
        'N': (-1.60, 1.65),
        'E': (1.55, 1.65),
        'S': (1.55, -1.50),
        'W': (-1.55, -1.50),
    }.items():  # clear of the piles
        model.mark('Building_' + letter, x, y, 0.07)


sprite('dock_8x8_base', 'CityCenter', size=8)(base)


def quay(model, w, d, level, bollards):
    """A strip of quay with its water side at -y (and at the ends of a corner)."""
    if level < 2:
        top = model.deck(0, 0, w, d, 0.13 + 0.05 * level, 'x' if w > d else 'y', posts=False)
        count = max(2, round(w / 0.62))
        for k in range(count + 1):
            x = (k / count - 0.5) * (w - 0.06)
            model.pole((x, -d / 2, -0.02), (x, -d / 2, top + (0.10 if level else 0.04)), 0.04, 'wood')
    else:
        model.box(0, 0, 0, w, d, 0.22, 'ashlar', 0.008)
        model.box(0, 0, 0.22, w + 0.02, d + 0.02, 0.035, 'stone')
        model.box(0, 0, 0.225, w - 0.16, d - 0.16, 0.035, 'flags')
        top = 0.26
        for x, y in bollards:
            model.turned(x, y, top, [(0.06, 0), (0.045, 0.08), (0.07, 0.11), (0.055, 0.15)], 'stone', 10)
    return top


def corner(letter, level):
    def describe(model):
        side = (0.95, 1.15, 1.22)[level]
        top = quay(model, side, side, level, [(a * 0.46, b * 0.46) for a in (-1, 1) for b in (-1, 1)])
        x, y = CORNER[letter]
        if level == 0:
            model.crate(-0.2 * x, 0.1, 0.17, top)
            model.barrel(0.2, -0.2 * y, top)
        else:
            model.box(-0.02, 0, top, 0.62, 0.62, 0.05, 'timber' if level == 1 else 'stone')  # the crane stands here

    return describe


def side(letters, level):
    def describe(model):
        with model.at(0, 0, 0, SIDE[letters][2]):
            top = quay(model, 5.25, 1.0, level, [(-2.4 + k * 0.96, -0.38) for k in range(6)])
            for k in range(3):  # things left on the quay
                x = -1.75 + k * 1.7 + model.random.uniform(-0.2, 0.2)
                model.crate(x, 0.18, 0.19, top)
                model.crate(x + 0.24, 0.22, 0.15, top)
                model.amphorae(x + 0.42, 0.25, 2 + k % 2, 2, top) if k != 1 else model.barrel(x + 0.48, 0.2, top)
            if level == 2:
                for x in (-1.0, 1.0):
                    model.turned(
                        x, 0.05, top, [(0.10, 0), (0.13, 0.03), (0.10, 0.06), (0.05, 0.06), (0.05, 0.02)], 'linen', 12
                    )

    return describe


for level in (0, 1, 2):
    for letter in 'NESW':
        sprite('dock_edge-L%d_%s' % (level, letter), 'CityCenter', canvas=224)(corner(letter, level))
    for letters in ('NE', 'NW', 'SE', 'SW') if level else ():
        sprite('dock_edge-L%d_%s' % (level, letters), 'CityCenter', canvas=416)(side(letters, level))


def warehouse(level):
    """From a shed to the great store with its clock of gates and tower; within 3.4 x 3.4."""

    def describe(model):
        if level == 1:
            model.house(0, 0.1, 1.7, 1.1, 1, 'mud', 'gable', 'thatch', 0.02, windows=False, pitch=0.65, storey=0.62)
            model.crate(-0.5, -0.75)
            model.crate(-0.25, -0.8, 0.15)
            model.amphorae(0.3, -0.7, 3, 2)
            model.barrel(0.9, -0.3)
            return
        model.patch(0, 0, 3.3, 3.2, 'paving' if level < 4 else 'flags', 0, 0.04)
        wall, tiles = (
            ('ochre', 'oldtile'),
            ('ochre', 'oldtile'),
            ('cream', 'tile'),
            ('rose', 'tile'),
            ('rose', 'rosetile'),
        )[level - 2]
        w, floors = (2.3, 2.7, 2.9, 3.0, 3.0)[level - 2], 2 if level >= 4 else 1
        model.house(
            -0.05,
            0.78,
            w,
            1.25,
            floors,
            wall,
            'gable',
            tiles,
            door='',
            windows=floors > 1,
            storey=0.72,
            shutters='blue' if level > 4 else None,
            ridge='x',
        )
        with model.on_wall('s', -0.05, 0.78, w, 1.25):
            for k in range(round(w / 0.68)):
                model.arch((k + 0.5) * w / round(w / 0.68) - w / 2, 0.04, 0.42, 0.56, 'stone')
            if level >= 3:
                model.awning(-w / 4, 0.66, 0.7, 0.32, ('crimson', 'canvas'))
                model.awning(w / 4, 0.66, 0.7, 0.32, ('blue', 'canvas'))
        with model.on_wall('e', -0.05, 0.78, w, 1.25):
            model.arch(0, 0.04, 0.48, 0.60, 'stone')
        if level >= 3:  # the wing
            model.house(
                -1.05,
                -0.72,
                0.95,
                1.5,
                1 if level < 6 else 2,
                'cream',
                'gable',
                tiles,
                door='e',
                ridge='y',
                storey=0.66,
                windows=level > 5,
            )
        if level >= 5:
            model.house(
                1.12, -0.80, 0.85, 1.25, 1, 'cream', 'gable', tiles, door='', ridge='y', storey=0.66, windows=False
            )
            for face in 'se':
                with model.on_wall(face, 1.12, -0.80, 0.85, 1.25):
                    model.arch(0, 0.04, 0.44, 0.54, 'stone')
        if level == 6:  # the harbour master's tower
            model.box(0.95, 0.95, 1.3, 0.80, 0.80, 1.15, 'white')
            model.box(0.95, 0.95, 2.45, 0.90, 0.90, 0.07, 'marble')
            for face in 'se':
                with model.on_wall(face, 0.95, 0.95, 0.80, 0.80):
                    model.arch(0, 1.88, 0.34, 0.46, 'marble')
            model.ball(
                0.95, 0.95, 2.58 + model.roof(0.95, 0.95, 2.52, 0.80, 0.80, 'hip', 0.75, 'rosetile'), 0.08, 'gold'
            )
        model.crate(0.1, -0.55, 0.22)
        model.crate(0.38, -0.6, 0.18)
        model.amphorae(-0.1, -1.05, 4, 2)
        model.barrel(0.55, -0.95)
        model.barrel(0.38, -1.1)

    return describe


for level in range(1, 7):
    sprite('dock_building-L%d' % level, 'CityCenter', canvas=288)(warehouse(level))


def pile(number):
    """Goods under a cloth, roped down; the pivot is 8 px above the ground, where the pile tables point."""

    def describe(model):
        cloth, goods = ('canvas', 'ochre', 'canvas', 'blue', 'linen', 'crimson', 'canvas', 'ochre')[number - 1], (
            'clay',
            'timber',
        )[number % 2]
        w, d, h = 0.78 + 0.05 * (number % 3), 0.66, 0.34 + 0.05 * (number % 4)
        model.box(0, 0, 0, w + 0.06, d + 0.06, 0.05, 'wood')
        rows = []
        for k, (z, inset) in enumerate(((0.07, -0.03), (0.16, 0.0), (h * 0.8, 0.035), (h, 0.11), (h + 0.03, 0.22))):
            a, b, ring = w / 2 - inset, d / 2 - inset, []
            for i in range(24):
                t = i / 24 * math.tau
                c, e = math.cos(t), math.sin(t)
                stretch = (abs(c) ** 5 + abs(e) ** 5) ** -0.2
                fold = 1 + (0.025 * math.sin(i * 2.9 + number) if k < 2 else 0)
                ring.append((a * c * stretch * fold, b * e * stretch * fold, z + 0.012 * math.sin(i * 1.7 + k)))
            rows.append(ring)
        for low, high in zip(rows, rows[1:]):
            model.mesh(cloth, low + high, [(i, (i + 1) % 24, 24 + (i + 1) % 24, 24 + i) for i in range(24)], 0.5, True)
        model.mesh(cloth, rows[-1], [tuple(range(24))], 0.5)
        for x in (-w * 0.2, w * 0.2):
            for (ay, az), (by, bz) in (
                ((-d / 2 - 0.02, 0.07), (-d / 2 + 0.03, h * 0.82)),
                ((-d / 2 + 0.03, h * 0.82), (-d / 2 + 0.2, h + 0.04)),
                ((-d / 2 + 0.2, h + 0.04), (d / 2 - 0.2, h + 0.04)),
                ((d / 2 - 0.2, h + 0.04), (d / 2, 0.07)),
            ):
                model.pole((x, ay, az), (x, by, bz), 0.013, 'wood')
        if number % 2:
            model.crate(w / 2 + 0.06, -d / 2 + 0.05, 0.17, 0)
        else:
            model.amphorae(-w / 2 + 0.05, -d / 2 - 0.08, 2, 1, 0)

    return describe


for number in range(1, 9):
    sprite('dock_pile-_covered-%d' % number, 'CityCenter', canvas=100, pivot=(0, 8))(pile(number))


def crane(load, t):
    """A treadwheel crane, standing on a corner of the quay. In the course of its clip (t from 0 to 1) it swings to the
    ship and back; what hangs from it goes down at either end."""
    swing, reach = -20 - 62 * math.cos(t * math.tau), abs(math.cos(t * math.tau)) ** 3
    low = (1.25 if load else 1.50) - 0.55 * reach

    def describe(model):
        model.box(0, 0, 0, 0.60, 0.60, 0.07, 'wood')
        with model.at(0, 0, 0.07, swing):
            for y in (-0.17, 0.17):
                model.pole((-0.24, y, 0), (0.10, y * 0.35, 1.45), 0.040, 'timber')
                model.pole((0.26, y, 0), (0.06, y * 0.35, 1.40), 0.034, 'timber')
            model.pole((-0.05, 0, 0.95), (0.98, 0, 2.05), 0.042, 'timber')
            model.pole((0.06, 0, 1.42), (0.98, 0, 2.03), 0.010, 'canvas')
            model.pole((-0.34, 0, 0.42), (0.06, 0, 1.42), 0.010, 'canvas')
            for k in range(12):  # the treadwheel goes with the rope
                a = k * math.tau / 12 - reach * 2.4
                b = a + math.tau / 12
                for y in (-0.26, 0.26):
                    model.pole(
                        (-0.24 + 0.34 * math.cos(a), y, 0.42 + 0.34 * math.sin(a)),
                        (-0.24 + 0.34 * math.cos(b), y, 0.42 + 0.34 * math.sin(b)),
                        0.024,
                        'wood',
                    )
                model.pole(
                    (-0.24 + 0.34 * math.cos(a), -0.26, 0.42 + 0.34 * math.sin(a)),
                    (-0.24 + 0.34 * math.cos(a), 0.26, 0.42 + 0.34 * math.sin(a)),
                    0.014,
                    'timber',
                )
                if k % 3 == 0:
                    for y in (-0.26, 0.26):
                        model.pole(
                            (-0.24, y, 0.42),
                            (-0.24 + 0.34 * math.cos(a), y, 0.42 + 0.34 * math.sin(a)),
                            0.014,
                            'timber',
                        )
            model.pole((-0.24, -0.32, 0.42), (-0.24, 0.32, 0.42), 0.026, 'wrought')
            model.pole((0.98, 0, 2.04), (0.98, 0, low), 0.010, 'canvas')
            model.ball(0.98, 0, 2.05, 0.045, 'wrought')
            if load:
                model.box(0.98, 0, low - 0.34, 0.30, 0.30, 0.24, 'timber')
                model.box(0.98, 0, low - 0.27, 0.32, 0.32, 0.03, 'wood')
                model.box(0.98, 0, low - 0.17, 0.32, 0.32, 0.03, 'wood')
                for dx in (-0.13, 0.13):
                    model.pole((0.98 + dx, 0, low - 0.10), (0.98, 0, low + 0.06), 0.008, 'canvas')
            else:
                model.ball(0.98, 0, low - 0.03, 0.045, 'wrought', 1.4)

    return describe


FRAMES = 59
for word, load in (('dock_crane_', False), ('dock_crane_box_', True)):
    for number in range(FRAMES):  # its way back looks like its way there
        there = min(number, FRAMES - number)
        if number == there:
            sprite('%s%04d' % (word, number), 'DockCrane', canvas=224)(crane(load, number / FRAMES))
        else:
            same('%s%04d' % (word, number), '%s%04d' % (word, there), 'DockCrane')
