"""Loads of every commodity, as carts, barges and wharves carry them, and the barges themselves."""
import math
from book import sprite

# ---------------------------------------------------------------- ways to load goods, all on .54 x .42 around the origin


def blocks(name, w=0.17, h=0.12, rows=(6, 2)):
    """Blocks or ingots, stacked."""

    def load(model):
        for layer, count in enumerate(rows):
            for k in range(count):
                across = 3 if count > 3 else count
                with model.at(
                    (k % across - (across - 1) / 2) * (w + 0.015),
                    (k // across - (count // across - 1) / 2) * 0.19,
                    layer * (h + 0.004),
                    model.random.uniform(-5, 5),
                ):
                    model.box(0, 0, 0, w, 0.17, h, name, 0.012)

    return load


def bars(name, r=0.05, length=0.52, rows=(5, 4, 3)):
    """Logs, pipes or rolls of cloth, lying; `name` may be several."""
    names = name if isinstance(name, tuple) else (name,)

    def load(model):
        for layer, count in enumerate(rows):
            for k in range(count):
                y, long = (k - (count - 1) / 2) * r * 2.05, length + model.random.uniform(-0.03, 0.02)
                model.pole(
                    (-long / 2, y, r + layer * r * 1.75),
                    (long / 2, y, r + layer * r * 1.75),
                    r,
                    names[(k + layer) % len(names)],
                    10,
                )
                model.pole(
                    (long / 2, y, r + layer * r * 1.75),
                    (long / 2 + 0.004, y, r + layer * r * 1.75),
                    r * 0.62,
                    'timber' if name == 'wood' else 'dark' if len(names) == 1 else 'canvas',
                    8,
                )

    return load


def basket(*names, r=0.058, flat=0.9, holder='timber'):
    """A shallow open crate heaped with small things."""

    def load(model):
        model.box(0, 0, 0, 0.54, 0.42, 0.13, holder)
        for x in (-0.18, 0, 0.18):
            model.box(x, 0, 0.02, 0.03, 0.436, 0.12, 'wood')
        for layer, (w, d, z) in enumerate(((0.46, 0.34, 0.14), (0.32, 0.22, 0.21), (0.15, 0.08, 0.27))):
            for i in range(max(1, round(w / (r * 1.7)))):
                for j in range(max(1, round(d / (r * 1.7)))):
                    model.ball(
                        (i + 0.5) * r * 1.7 - w / 2,
                        (j + 0.5) * r * 1.7 - d / 2,
                        z,
                        r,
                        model.random.choice(names),
                        flat,
                        0.12,
                    )

    return load


def jars(name, top=None, h=0.34, wide=1.0):
    """Vessels, standing; `top` is what they hold."""

    def load(model):
        for i in range(4):
            for j in range(3):
                x, y = -0.20 + i * 0.133, -0.13 + j * 0.13
                r = 0.060 * wide
                model.turned(
                    x,
                    y,
                    0,
                    [
                        (r * 0.5, 0),
                        (r, h * 0.32),
                        (r * 1.05, h * 0.55),
                        (r * 0.55, h * 0.82),
                        (r * 0.62, h * 0.9),
                        (r * 0.75, h),
                    ],
                    name,
                    10,
                )
                if top:
                    model.turned(x, y, h * 0.96, [(r * 0.62, 0), (r * 0.5, 0.035)], top, 8)

    return load


def sacks(cloth, heap=None):
    """Full sacks; an open `heap` shows what is in them."""

    def load(model):
        for k, (x, y) in enumerate(
            ((-0.16, 0.10), (0.02, 0.11), (0.19, 0.09), (-0.17, -0.09), (0.01, -0.10), (0.18, -0.09))
        ):
            model.turned(x, y, 0, [(0.075, 0), (0.092, 0.06), (0.088, 0.14), (0.07, 0.18)], cloth, 10)
            model.ball(x, y, 0.18, 0.068, heap[k % len(heap)] if heap else cloth, 0.75)

    return load


def folded(*names, edge=None):
    """Folded cloth in piles."""

    def load(model):
        for k, (x, y) in enumerate(((-0.16, 0.10), (0.14, 0.10), (-0.16, -0.11), (0.14, -0.11))):
            for layer in range(4 - k // 2):
                name = names[(k + layer) % len(names)]
                model.box(x, y, layer * 0.058, 0.26, 0.19, 0.052, name, 0.012)
                if edge:
                    model.box(x, y - 0.085, layer * 0.058 + 0.012, 0.262, 0.022, 0.03, edge)

    return load


def furniture(cloth):
    def load(model):
        model.box(0, 0.05, 0.16, 0.50, 0.28, 0.045, 'timber')
        for x in (-0.21, 0.21):
            for y in (-0.05, 0.15):
                model.pole((x, y, 0), (x, y, 0.17), 0.024, 'wood')
        if cloth:
            model.box(0, 0.05, 0.20, 0.46, 0.25, 0.06, cloth, 0.02)
            model.ball(-0.17, 0.05, 0.29, 0.07, 'canvas', 0.6)
            model.box(0.22, 0.05, 0.18, 0.05, 0.28, 0.17, 'gold')
        else:
            for x in (-0.12, 0.12):
                model.box(x, 0.05, 0.22, 0.15, 0.15, 0.03, 'wood')
                model.box(x, 0.12, 0.25, 0.15, 0.025, 0.15, 'wood')

    return load


def pots_of_plants(model):
    for x, y in ((-0.15, 0.06), (0.14, 0.08), (0, -0.11)):
        model.turned(x, y, 0, [(0.06, 0), (0.085, 0.13), (0.09, 0.14)], 'clay', 10)
        model.pole((x, y, 0.13), (x, y, 0.30), 0.018, 'wood')
        for k in range(7):
            a = k * math.tau / 7 + x
            model.pole((x, y, 0.30), (x + 0.11 * math.cos(a), y + 0.11 * math.sin(a), 0.33), 0.022, 'leaf')
            model.ball(x + 0.12 * math.cos(a), y + 0.12 * math.sin(a), 0.30, 0.036, 'vine')
        model.ball(x, y, 0.33, 0.035, 'flower')


def caged_beast(model):
    """A lion behind bars."""
    model.box(0, 0, 0, 0.56, 0.42, 0.06, 'wood')
    model.ball(-0.09, 0.02, 0.20, 0.115, 'wheat', 0.95)
    model.ball(0.05, 0.0, 0.21, 0.105, 'wheat')
    model.ball(0.13, -0.02, 0.28, 0.120, 'soil', 1.0, 0.12)
    model.ball(0.175, -0.055, 0.285, 0.075, 'wheat')
    for x in (-0.13, 0.07):
        model.pole((x, -0.06, 0.05), (x, -0.06, 0.18), 0.035, 'wheat')
    corners = (-0.26, -0.19), (0.26, -0.19), (0.26, 0.19), (-0.26, 0.19)
    for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]):
        model.pole((ax, ay, 0.43), (bx, by, 0.43), 0.022, 'wood')
        for k in range(5 if ay == by else 3):
            t = k / (5 if ay == by else 3)
            model.pole(
                (ax + (bx - ax) * t, ay + (by - ay) * t, 0.05),
                (ax + (bx - ax) * t, ay + (by - ay) * t, 0.43),
                0.011,
                'timber',
            )


def fish(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.12, 'timber')
    model.box(0, 0, 0.02, 0.56, 0.44, 0.03, 'wood')
    for k in range(14):
        x, y, turn = model.random.uniform(-0.16, 0.16), model.random.uniform(-0.12, 0.12), model.random.uniform(-35, 35)
        with model.at(x, y, 0.13 + k * 0.006, turn):
            for i, r in enumerate((0.02, 0.036, 0.042, 0.036, 0.022)):
                model.ball(-0.07 + i * 0.035, 0, 0, r, 'fish', 0.7, piece=0.3 + 0.05 * (k % 9))
            model.mesh('fish', [(-0.08, 0, 0), (-0.13, 0.04, 0.01), (-0.13, -0.04, 0.01)], [(0, 1, 2)], 0.2)


def sheaves(model):
    for k in range(6):
        x, y = -0.17 + k % 3 * 0.17, 0.09 - k // 3 * 0.18
        model.turned(x, y, 0, [(0.07, 0), (0.045, 0.14), (0.055, 0.18), (0.10, 0.31)], 'wheat', 9)
        model.turned(x, y, 0.12, [(0.052, 0), (0.052, 0.03)], 'wood', 9)
        for i in range(6):
            model.ball(x + 0.06 * math.cos(i), y + 0.06 * math.sin(i), 0.32, 0.036, 'wheat', 1.3)


def chest(model):
    model.box(0, 0, 0, 0.44, 0.30, 0.17, 'wood')
    model.box(0, -0.152, 0.03, 0.05, 0.012, 0.12, 'gold')
    for x in (-0.17, 0.17):
        model.box(x, 0, 0.005, 0.035, 0.312, 0.175, 'gold')
    model.mesh(
        'wood', [(-0.22, 0.15, 0.17), (0.22, 0.15, 0.17), (0.22, 0.22, 0.40), (-0.22, 0.22, 0.40)], [(0, 1, 2, 3)], 0.8
    )
    for k in range(20):
        model.ball(
            model.random.uniform(-0.17, 0.17),
            model.random.uniform(-0.11, 0.11),
            0.185 + model.random.uniform(0, 0.035),
            0.034,
            model.random.choice(('gold', 'gold', 'gold', 'crimson', 'blue', 'white')),
        )


def tusks(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, 'timber')
    for k, y in enumerate((-0.13, -0.02, 0.09)):
        for i in range(8):
            a, b = (math.radians(200 - t * 17) for t in (i, i + 1))
            model.pole(
                (0.02 + 0.24 * math.cos(a), y + 0.02 * k, 0.12 + 0.24 * math.sin(a) + 0.06),
                (0.02 + 0.24 * math.cos(b), y + 0.02 * k, 0.12 + 0.24 * math.sin(b) + 0.06),
                0.048 - 0.005 * i,
                'linen',
                10,
            )
    model.turned(0.17, -0.10, 0.05, [(0.06, 0), (0.045, 0.03), (0.03, 0.12), (0.05, 0.16), (0.02, 0.19)], 'white', 12)
    model.ball(0.17, -0.10, 0.27, 0.042, 'white')


def utensils(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.06, 'timber')
    for x, y, r, name in (
        (-0.14, 0.08, 0.10, 'wrought'),
        (0.12, 0.10, 0.09, 'bronze'),
        (0.02, -0.10, 0.085, 'wrought'),
        (-0.19, -0.12, 0.06, 'bronze'),
    ):
        model.turned(
            x, y, 0.06, [(r * 0.6, 0), (r, 0.07), (r * 0.95, 0.13), (r * 1.08, 0.15), (r * 0.9, 0.15)], name, 14
        )
        model.turned(x, y, 0.15, [(r * 0.88, 0), (r * 0.88, 0.01)], 'dark', 12)
    for k in range(3):
        model.pole((0.12 + k * 0.04, -0.17, 0.08), (0.22 + k * 0.02, -0.02, 0.27), 0.013, 'wrought')
        model.ball(0.22 + k * 0.02, -0.02, 0.28, 0.03, 'wrought')


def tableware(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, 'timber')
    for x, y, n in ((-0.14, 0.08, 5), (0.13, 0.09, 3)):
        for k in range(n):
            model.turned(x, y, 0.05 + k * 0.028, [(0.05, 0), (0.115, 0.02), (0.12, 0.028), (0.10, 0.028)], 'silver', 16)
    for x, y in ((-0.17, -0.12), (-0.04, -0.13), (0.09, -0.12), (0.21, -0.11)):
        model.turned(x, y, 0.05, [(0.04, 0), (0.012, 0.03), (0.012, 0.09), (0.05, 0.14), (0.052, 0.19)], 'gold', 10)


def cakes(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, 'timber')
    for x, y, icing in ((-0.15, 0.08, 'pink'), (0.13, 0.09, 'linen'), (-0.01, -0.11, 'bread')):
        model.turned(x, y, 0.05, [(0.115, 0), (0.115, 0.08), (0.10, 0.09)], 'bread', 16)
        model.turned(x, y, 0.13, [(0.11, 0), (0.10, 0.025)], icing, 16)
        for k in range(5):
            model.ball(x + 0.06 * math.cos(k * 1.257), y + 0.06 * math.sin(k * 1.257), 0.165, 0.020, 'crimson')


def cushions(model):
    for k, (x, y, z, name) in enumerate(
        (
            (-0.13, 0.08, 0, 'crimson'),
            (0.14, 0.08, 0, 'blue'),
            (0, -0.10, 0, 'gold'),
            (-0.10, 0.06, 0.11, 'purple'),
            (0.12, 0.02, 0.11, 'pink'),
            (0.01, 0.0, 0.22, 'crimson'),
        )
    ):
        model.ball(x, y, z + 0.06, 0.135, name, 0.46)
        model.ball(x, y, z + 0.122, 0.022, 'gold')


def pelts(model):
    """Hides, laid flat on one another with their legs hanging out."""
    model.box(0, 0, 0, 0.50, 0.38, 0.08, 'timber')
    for k, name in enumerate(('horse', 'fur', 'soil', 'linen', 'bread')):
        with model.at(0, 0, 0.08 + k * 0.034, (-9, 8, -4, 11, 0)[k], 1 - 0.04 * k):
            model.ball(-0.09, 0, 0.02, 0.185, name, 0.14)
            model.ball(0.09, 0, 0.02, 0.185, name, 0.14)
            if k == 4:
                for x in (-0.19, 0.19):
                    for y in (-1, 1):
                        model.pole((x * 0.8, y * 0.10, 0.03), (x * 1.3, y * 0.20, 0.0), 0.036, name, 8)
                model.ball(0.29, 0, 0.03, 0.062, name, 0.7)
                model.ball(0, 0, 0.035, 0.11, 'horse', 0.12)


def fleece(model):
    for x, y, z in (
        (-0.15, 0.09, 0.09),
        (0.03, 0.10, 0.10),
        (0.18, 0.08, 0.09),
        (-0.15, -0.09, 0.09),
        (0.03, -0.10, 0.09),
        (0.19, -0.09, 0.08),
        (-0.05, 0, 0.21),
        (0.11, 0, 0.21),
    ):
        model.crown(x, y, z, 0.10, 'white', 0.85, 14, 0.42)


def marble_tesserae(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.10, 'timber')
    model.box(0, 0, 0.10, 0.48, 0.36, 0.02, 'white')
    for i in range(8):
        for j in range(6):
            far = math.hypot((i - 3.5) / 4, (j - 2.5) / 3)
            model.box(
                -0.206 + i * 0.059,
                -0.147 + j * 0.059,
                0.12,
                0.050,
                0.050,
                0.022,
                'crimson' if far < 0.35 else 'lemon' if far < 0.62 else 'blue' if far < 0.95 else 'white',
            )


LOADS = {
    'wood': bars('wood'),
    'stone': blocks('stone'),
    'iron': blocks('black', 0.16, 0.08, (6, 6, 2)),
    'clay': basket('clay', r=0.075),
    'marble': blocks('white', 0.25, 0.19, (4, 1)),
    'gold': blocks('gold', 0.15, 0.08, (6, 3, 1)),
    'lead': blocks('schist', 0.16, 0.08, (6, 6, 2)),
    'silver': blocks('silver', 0.15, 0.08, (6, 3, 1)),
    'water': jars('stone', 'water', 0.30, 1.1),
    'fish': fish,
    'basic_furniture': furniture(None),
    'vegetables': basket('leaf', 'vine', 'leaf', 'amber', 'crimson'),
    'pottery': jars('clay', None, 0.26, 1.12),
    'oil': jars('olive', 'lemon', 0.36, 0.95),
    'tunics': folded('linen', 'blue', 'ochre'),
    'meat': basket('meat', 'pink', 'meat', r=0.078),
    'furs': pelts,
    'bread': basket('bread', r=0.07, flat=0.7),
    'utensils': utensils,
    'salt': sacks('canvas', ('white',)),
    'wine': jars('porphyry', 'purple', 0.37, 0.95),
    'glassware': jars('glass', None, 0.28, 0.95),
    'togas': folded('white', edge='purple'),
    'honey': jars('amber', 'lemon', 0.22, 1.12),
    'plumbing': bars('schist', 0.048),
    'carpets': bars(('crimson', 'blue', 'gold'), 0.066, 0.52, (3, 2)),
    'Mosaic': marble_tesserae,
    'lemons': basket('lemon', r=0.06),
    'fine_furniture': furniture('crimson'),
    'tableware': tableware,
    'flowers': basket('flower', 'white', 'lemon', 'leaf', 'purple', r=0.055),
    'cakes': cakes,
    'spice': sacks('timber', ('crimson', 'lemon', 'amber')),
    'ivory_carvings': tusks,
    'jewellery': chest,
    'dresses': folded('pink', 'purple', 'green'),
    'cosmetics': jars('pink', 'white', 0.17, 1.05),
    'cushions': cushions,
    'wool': fleece,
    'wheat': sheaves,
    'silk': bars(('pink', 'lemon', 'glass'), 0.060, 0.50, (4, 3)),
    'dye': jars('linen', 'purple', 0.20, 1.15),
    'linen': bars(('linen', 'white'), 0.062, 0.50, (4, 3)),
    'exotic_plants': pots_of_plants,
    'exotic_animals': caged_beast,
    'amber': basket('amber', 'lemon', 'amber', r=0.062, flat=0.8),
}
for name, load in LOADS.items():
    sprite('resource_carts_' + name, 'ResourceTransport', canvas=100)(load)

# ---------------------------------------------------------------- barges: D1 west, D2 north, D3 east, D4 south


def barge(turn, sailing):
    def describe(model):
        with model.at(0, 0, -0.05, turn):
            length, ribs, rings = 1.95, 14, []
            for k in range(ribs + 1):
                t = k / ribs * 2 - 1
                wide, high = 0.36 * max(0.04, 1 - abs(t) ** 3.4), 0.24 + (0.30 if t > 0 else 0.22) * abs(t) ** 3.5
                rings += [
                    (t * length / 2, -wide, high),
                    (t * length / 2 * 0.93, -wide * 0.66, 0),
                    (t * length / 2 * 0.93, wide * 0.66, 0),
                    (t * length / 2, wide, high),
                ]
            model.mesh(
                'wood',
                rings,
                [(4 * k + i, 4 * k + 4 + i, 4 * k + 5 + i, 4 * k + 1 + i) for k in range(ribs) for i in range(3)],
                0.7,
                True,
            )
            deck = [(x * 0.97, y * 0.90, 0.20) for x, y, z in rings]
            model.mesh('timber', deck, [(4 * k, 4 * k + 3, 4 * k + 7, 4 * k + 4) for k in range(ribs)], 0.6)
            for k in range(ribs):
                for i in (0, 3):
                    model.pole(rings[4 * k + i], rings[4 * k + 4 + i], 0.026, 'timber')
                    a, b = rings[4 * k + i], rings[4 * k + 4 + i]
                    model.pole((a[0], a[1] * 1.01, a[2] - 0.07), (b[0], b[1] * 1.01, b[2] - 0.07), 0.018, 'crimson')
            model.ball(length / 2 + 0.01, 0, 0.58, 0.055, 'gold', 1.3)  # stem and steering oars
            for y in (-0.26, 0.26):
                model.pole((-0.72, y, 0.42), (-0.98, y * 1.35, 0.02), 0.020, 'timber')
            for k, x in enumerate((-0.58, -0.10, 0.52)):
                model.mark('Load%d' % (k + 1), x, 0, 0.20)
            mast, top = 0.24, 1.42
            model.pole((mast, 0, 0.1), (mast, 0, top), 0.032, 'timber')
            model.ball(mast, 0, top + 0.03, 0.035, 'gold')
            for x in (-0.86, 0.92):
                model.pole((mast, 0, top - 0.04), (x, 0, 0.42), 0.006, 'canvas')
            if sailing:
                model.pole((mast + 0.02, -0.56, top - 0.10), (mast + 0.02, 0.56, top - 0.10), 0.024, 'timber')
                sail = lambda u, v: (
                    mast + 0.05 + 0.20 * math.sin(v * math.pi * 0.85) * (1 - 0.35 * u * u),
                    u * 0.53,
                    top - 0.12 - v * 0.74,
                )
                for i in range(7):
                    for j in range(7):
                        u, v, du, dv = i / 7 * 2 - 1, j / 7, 2 / 7, 1 / 7
                        model.mesh(
                            ('canvas', 'crimson')[i % 2],
                            [sail(u, v), sail(u + du, v), sail(u + du, v + dv), sail(u, v + dv)],
                            [(0, 1, 2, 3)],
                            0.5,
                            True,
                        )
            else:
                low = 0.98
                model.pole((mast + 0.02, -0.56, low), (mast + 0.02, 0.56, low), 0.024, 'timber')
                for k in range(9):
                    model.ball(mast + 0.03, -0.48 + k * 0.12, low - 0.055, 0.072, ('canvas', 'crimson')[k % 2], 0.9)

    return describe


for code, turn in (('D1', 180), ('D2', 90), ('D3', 0), ('D4', -90)):
    for word in ('up', 'down'):
        sprite('barge_%s_%s' % (code, word), 'ResourceTransport', canvas=224)(barge(turn, word == 'up'))
