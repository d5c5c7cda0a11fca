"""The great buildings of the city centre, five stages each on 6 x 6 tiles: every stage adds to the one before."""
import math
from book import sprite

KERB = (None, None, 'stone', 'stone', 'marble', 'marble')


def plot(model, level, floor='flags'):
    """Sand, then paving within a kerb, then marble."""
    model.yard('sand' if level == 1 else 'paving' if level == 2 else floor, inset=0.20, kerb=KERB[level])
    model.mark('AnimPoint', 0, -1.6, 0.06)


def bed(model, x, y, w, d, flowers=True):
    """Turf within a hedge."""
    model.patch(x, y, w, d, 'grass', 0.05)
    for a, b in (((-1, -1), (1, -1)), ((1, -1), (1, 1))):
        model.hedge((x + a[0] * w / 2, y + a[1] * d / 2), (x + b[0] * w / 2, y + b[1] * d / 2), 0.05, 0.14)
    if flowers:
        model.flowers(x, y, w * 0.7, d * 0.6, 0.08)


def porch(model, x, y, w, d, h=1.0, count=6, z=0.05, steps=2, name='tile', pitch=0.5, r=0.065, rows=2):
    """Columns on steps under a pediment that looks towards 's'; returns the height of its ridge."""
    top = model.steps(x, y, z, w + 0.42, d + 0.42, count=steps)
    for row in range(rows):
        model.colonnade(
            (x - w / 2, y - d / 2 + row * 0.48),
            (x + w / 2, y - d / 2 + row * 0.48),
            top,
            h,
            count=count if row == 0 else 2,
            r=r,
            beam=False,
        )
    model.box(x, y, top + h, w + 0.22, d + 0.22, 0.13, 'marble')
    return (
        top
        + h
        + 0.13
        + model.roof(
            x,
            y,
            top + h + 0.13,
            w + 0.12,
            d + 0.12,
            'gable',
            pitch=pitch,
            name=name,
            gable='marble',
            over=0.08,
            ridge='y',
        )
    )


def dome(model, x, y, z, r, h, name='copper', ribs=16):
    curve = [(r * math.cos(t * math.pi / 20), h * math.sin(t * math.pi / 20)) for t in range(9)]
    model.turned(x, y, z, curve, name, sides=40, piece=0.6)
    for k in range(ribs):
        a = k * math.tau / ribs
        for (p, g), (q, e) in zip(curve, curve[1:]):
            model.pole(
                (x + p * math.cos(a), y + p * math.sin(a), z + g + 0.01),
                (x + q * math.cos(a), y + q * math.sin(a), z + e + 0.01),
                0.022,
                name,
            )
    return z + curve[-1][1], curve[-1][0]


def arches(model, side, x, y, w, d, count, z=0.06, wide=0.42, high=0.66, ring='marble'):
    length = w if side == 's' else d
    with model.on_wall(side, x, y, w, d):
        for k in range(count):
            model.arch((k + 0.5) * length / count - length / 2, z, wide, high, ring)


def rotunda(model, x, y, z, r, h, wall='cream', niches=True):  # its niches look at the viewer
    model.turned(
        x,
        y,
        z,
        [(r + 0.08, 0), (r + 0.08, 0.12), (r, 0.12), (r, h), (r + 0.10, h), (r + 0.10, h + 0.12), (r - 0.03, h + 0.12)],
        wall,
        sides=44,
        piece=0.5,
    )
    if niches:
        for k in range(11):
            with model.at(x, y, 0, turn=-100 + k * 20):
                with model.at(0, -r):
                    model.arch(0, z + 0.30, 0.26, min(0.8, h - 0.45), 'marble', thick=0.045)


# ---------------------------------------------------------------- the six


def academy(level):
    """Lecture halls round a garden; the library rises last."""

    def describe(model):
        plot(model, level)
        w = (0, 2.4, 3.2, 4.4, 4.6, 4.6)[level]
        model.house(
            -0.1 if level > 2 else -0.6,
            1.75,
            w,
            1.30,
            floors=2 if level > 3 else 1,
            door='',
            windows=level > 3,
            base='marble' if level > 3 else 'stone',
            storey=0.74,
            shutters='blue',
        )
        arches(model, 's', -0.1 if level > 2 else -0.6, 1.75, w, 1.30, round(w / 0.62), high=0.58, wide=0.36)
        if level >= 2:  # wings, left then right
            model.house(-2.0, -0.20, 1.05, 2.2, wall='ochre', ridge='y', door='', windows=False, storey=0.70)
            arches(model, 'e', -2.0, -0.20, 1.05, 2.2, 4, wide=0.34, high=0.54)
            model.colonnade(
                (-1.15 if level > 2 else -1.3, 0.92), (1.35 if level > 2 else 0.9, 0.92), 0.06, 0.70, count=7, r=0.045
            )
            model.roof(0.1 if level > 2 else -0.2, 1.02, 0.87, 2.6 if level > 2 else 2.3, 0.42, 'shed', over=0.05)
        if level >= 3:
            model.house(2.0, -0.20, 1.05, 2.2, wall='ochre', ridge='y', door='', windows=False, storey=0.70)
            arches(model, 'e', 2.0, -0.20, 1.05, 2.2, 4, wide=0.34, high=0.54)
            arches(model, 's', 2.0, -0.20, 1.05, 2.2, 1, wide=0.44, high=0.60)
            model.pool(0, -0.30, 1.3, 0.75)
        else:
            bed(model, 0.1, -0.25, 1.5, 1.0)
            model.tree(0.1, -0.2, 1.15)
        if level == 5:  # the library
            model.box(-0.1, 1.70, 1.5, 1.9, 1.5, 0.95, 'white')
            arches(model, 's', -0.1, 1.70, 1.9, 1.5, 3, 1.70, 0.34, 0.60)
            arches(model, 'e', -0.1, 1.70, 1.9, 1.5, 2, 1.70, 0.34, 0.60)
            model.box(-0.1, 1.70, 2.45, 2.0, 1.6, 0.08, 'marble')
            top = model.roof(-0.1, 1.70, 2.53, 1.95, 1.55, 'hip', name='rosetile')
            model.ball(-0.1, 1.70, 2.60 + top, 0.10, 'gold')
        if level >= 4:
            model.statue(0, -1.15, 0.75, 0.05, 'gold')
            for x in (-1.35, 1.35):
                model.wall((x - 0.9, -2.55), (x + 0.9, -2.55), 0.24, 'white')
        for x in (-1.25, 1.25):
            if level >= 2 or x > 0:
                bed(model, x, -1.85, 1.2, 0.85)
        for k, (x, y, h) in enumerate(
            ((2.3, -2.2, 1.5), (-2.35, -2.2, 1.6), (2.45, 1.9, 1.7), (-2.45, 2.3, 1.5), (0.0, -2.35, 0.8))
        ):
            if k < level + 1 and k < 4:
                model.cypress(x, y, h)
        if level == 1:
            model.olive(1.7, 1.2, 1.1)
            model.tree(-2.0, 0.2, 1.2)
            model.fence([(-2.5, -2.5), (-0.4, -2.5)])
            model.fence([(0.4, -2.5), (2.5, -2.5), (2.5, -0.5)])
            for k in range(3):
                model.box(1.3 + k * 0.35, 0.35, 0.03, 0.10, 0.5, 0.14, 'stone')

    return describe


def baths(level):
    """Halls and a cold pool; then wings, the portico and the great dome."""

    def describe(model):
        plot(model, level)
        w = (0, 2.6, 3.6, 4.9, 4.9, 4.9)[level]
        model.house(
            0,
            1.85,
            w,
            1.40,
            floors=2 if level > 2 else 1,
            wall='rose',
            door='',
            windows=False,
            base='marble' if level > 3 else 'stone',
            storey=0.72,
        )
        arches(model, 'e', 0, 1.85, w, 1.40, 2, 0.10, 0.40, 0.60 if level < 3 else 1.0)
        if level < 4:
            arches(model, 's', 0, 1.85, w, 1.40, 4 + level, 0.06, 0.36, 0.56 if level < 3 else 0.95)
        for x in ((), (), (-1.9,), (-2.05, 2.05), (-2.05, 2.05), (-2.05, 2.05))[level]:
            model.house(
                x,
                -0.05,
                1.20,
                2.4,
                ridge='y',
                door='',
                windows=False,
                base='marble' if level > 3 else 'stone',
                storey=0.82,
            )
            arches(model, 'e', x, -0.05, 1.20, 2.4, 3, 0.05, 0.46, 0.66)
            arches(model, 's', x, -0.05, 1.20, 2.4, 1, 0.05, 0.46, 0.66)
        if level == 4:  # the hot room, first under tiles
            rotunda(model, 0, 0.45, 0.05, 1.10, 1.15, 'white')
            model.tiled_cone(0, 0.45, 1.30, 1.26, 0.60, 'rosetile')
            model.ball(0, 0.45, 1.96, 0.09, 'gold')
        elif level == 5:
            rotunda(model, 0, 0.45, 0.05, 1.14, 1.50, 'white')
            model.turned(0, 0.45, 1.60, [(1.12, 0), (1.12, 0.20)], 'white', sides=40, piece=0.5)
            z, r = dome(model, 0, 0.45, 1.80, 1.14, 0.82)
            model.turned(
                0, 0.45, z - 0.05, [(r + 0.03, 0), (r + 0.03, 0.14), (0.24, 0.14)], 'marble', sides=20, piece=0.5
            )
            model.ball(0, 0.45, z + 0.18, 0.11, 'gold')
        else:
            model.turned(
                0,
                0.2,
                0.05,
                [(0.62, 0), (0.62, 0.30), (0.68, 0.30), (0.68, 0.36), (0.57, 0.36), (0.57, 0.20)],
                'white',
                sides=30,
                piece=0.5,
            )
            model.turned(0, 0.2, 0.10, [(0.58, 0), (0.58, 0.29)], 'water', sides=30)
        if level >= 3:
            model.colonnade((-1.25, -1.05), (1.25, -1.05), 0.05, 0.80, count=8, r=0.055)
            model.roof(0, -0.90, 0.97, 2.6, 0.42, 'shed', gable='marble', over=0.06)
        model.pool(
            0,
            -1.85 if level > 2 else -1.35,
            (0, 1.5, 1.9, 2.3, 2.5, 2.5)[level],
            0.85,
            rim='marble' if level > 2 else 'stone',
        )
        if level >= 4:
            for x in (-1.65, 1.65):
                model.statue(x, -1.85, 0.6)
        for x in (-2.2, 2.2):
            bed(model, x, -1.95, 0.70, 1.0)
            model.cypress(x * 1.13, -1.5, 1.5)
            model.cypress(x * 1.13, -2.35, 1.2 + 0.1 * level)
        if level < 3:
            model.amphorae(1.6, 0.1, columns=4, rows=2)
            model.barrel(1.4, -0.4)
            model.tree(2.2, 0.8, 1.2)
            model.olive(-2.2 if level == 1 else 2.35, 2.1, 1.0)
            model.stall(1.65, -0.75, 0.62, 0.4, ('blue', 'canvas'), 'linen')
        else:
            model.hedge((-1.3, -2.55), (-0.3, -2.55))
            model.hedge((0.3, -2.55), (1.3, -2.55))

    return describe


def court(level):
    """A basilica: the nave rises above its aisles; justice stands before it."""

    def describe(model):
        plot(model, level)
        w = (0, 2.6, 3.4, 4.2, 4.6, 4.8)[level]
        z = 0.05 if level < 3 else model.steps(0, 0.75, 0.05, w + 0.5, 3.1, count=2)
        nave = (0, 0.80, 1.0, 1.55, 1.65, 2.0)[level]
        model.box(0, 0.95, z, w - 0.3, 1.35, nave, 'cream' if level < 5 else 'white')
        model.box(0, 0.95, z + nave, w - 0.2, 1.45, 0.06, 'marble' if level > 2 else 'stone')
        model.roof(0, 0.95, z + nave + 0.06, w - 0.25, 1.38, 'gable', pitch=0.50, name='rosetile', ridge='x')
        if level >= 3:  # aisles with arcades, clerestory above
            for y, turn in ((-0.02, 0), (1.92, 180)):
                with model.at(0, y, z, turn=turn):
                    model.box(0, 0, 0, w - 0.1, 0.62, 0.86, 'rose')
                    model.roof(0, 0, 0.86, w - 0.1, 0.62, 'shed', pitch=0.50, name='rosetile', gable='rose', over=0.07)
            arches(model, 's', 0, -0.02, w - 0.1, 0.62, round(w / 0.56), z, 0.36, 0.62)
            with model.on_wall('s', 0, 0.95, w - 0.3, 1.35):
                for k in range(round(w / 0.5)):
                    model.window((k + 0.5) * (w - 0.3) / round(w / 0.5) - (w - 0.3) / 2, z + nave - 0.30, 0.20, 0.22)
            arches(model, 'e', 0, 0.95, w - 0.3, 1.35, 1, z, 0.54, nave - 0.45)
        else:
            arches(model, 's', 0, 0.95, w - 0.3, 1.35, 3 + level, z, 0.36, 0.58, 'stone')
            arches(model, 'e', 0, 0.95, w - 0.3, 1.35, 1, z, 0.46, 0.62, 'stone')
        if level == 2:
            model.colonnade((-1.5, -0.05), (1.5, -0.05), 0.05, 0.72, count=8, r=0.05)
            model.roof(0, 0.10, 0.88, 3.1, 0.45, 'shed', over=0.05)
        if level >= 4:
            porch(model, 0, -0.75, 1.7, 0.75, 1.0 if level == 4 else 1.25, 4, 0.05, 3, 'rosetile')
        y = -1.45 if level < 4 else -2.05
        model.box(0, y, 0.05, 0.9, 0.6, 0.10, 'marble' if level > 2 else 'stone')
        model.statue(0, y, 0.5 + 0.08 * level, 0.15, 'gold' if level > 3 else 'bronze' if level > 1 else 'marble')
        for x in (-1.7, 1.7):
            bed(model, x, -1.95, 1.25, 0.85)
            if level >= 3:
                model.banner(x * 0.60, -1.75, 0.05, 1.1, 'blue')
            if level == 5:
                model.column(x * 1.35, -1.0, 0.05, 1.5, 0.10)
                model.ball(x * 1.35, -1.0, 1.64, 0.11, 'gold')
        for x, y, h in ((2.45, -2.35, 1.5), (-2.45, -2.35, 1.5), (-2.5, 2.3, 1.4)):
            model.cypress(x, y, h)
        if level < 3:
            model.tree(2.1, 1.9, 1.2)
            model.olive(-2.2, 0.6, 1.0)
            model.olive(2.2, 0.1, 1.0)
            for k in range(4):
                model.box(-0.9 + k * 0.6, -1.0, 0.04, 0.42, 0.12, 0.12, 'timber')

    return describe


def hospital(level):
    """White wards round a garden of herbs; the healer's shrine closes the court."""

    def describe(model):
        plot(model, level)
        floors = 2 if level == 5 else 1
        style = dict(
            wall='white',
            roof='gable',
            name='oldtile',
            shutters='blue',
            door='',
            base='marble' if level > 3 else 'stone',
            storey=0.68,
        )
        model.house(-0.2, 2.0, (0, 2.8, 4.4, 4.6, 4.6, 4.6)[level], 1.05, floors=floors, ridge='x', **style)
        with model.on_wall('s', -0.2, 2.0, 1, 1.05):
            model.door(0, 0.05, 0.30, 0.50)
        if level >= 2:
            model.house(-2.05, 0.10, 1.0, 2.5, floors=1, ridge='y', **style)
        if level >= 3:
            model.house(2.05, 0.10, 1.0, 2.5, floors=1, ridge='y', **style)
            model.colonnade((-1.35, 1.22), (1.35, 1.22), 0.05, 0.62, count=8, r=0.042)
            model.roof(0, 1.34, 0.80, 2.8, 0.36, 'shed', gable='white', over=0.04, name='oldtile')
        for x in (-0.62, 0.62):  # herbs
            for y in ((-0.55,), (-0.55,), (-0.75, 0.35), (-0.75, 0.35), (-0.75, 0.35), (-0.75, 0.35))[level]:
                model.patch(x, y, 0.95, 0.80, 'soil', 0.05)
                for row in range(4):
                    model.hedge(
                        (x - 0.38, y - 0.27 + row * 0.18),
                        (x + 0.38, y - 0.27 + row * 0.18),
                        0.06,
                        0.08,
                        ('leaf', 'olive', 'vine', 'leaf')[row],
                    )
        if level > 1:
            model.fountain(0, -0.2, 0.24 + 0.02 * level)
        else:  # a well
            curb = [(0.25, 0), (0.25, 0.2), (0.29, 0.2), (0.29, 0.25), (0.18, 0.25), (0.18, 0.12)]
            model.turned(0, 0.4, 0.05, curb, 'stone')
        if level >= 4:  # the healer's shrine, with his staff
            top = porch(
                model, 0, 2.0 if level == 5 else 1.65, 1.5, 1.0, 1.05 if level == 4 else 1.55, 4, 0.05, 2, 'tile'
            )
            model.ball(0, 1.30, top + 0.06, 0.09, 'gold')
            model.pole((0, -1.62, 0.05), (0, -1.62, 1.25), 0.035, 'gold')
            model.box(0, -1.62, 0.05, 0.34, 0.34, 0.22, 'marble')
            for k in range(16):
                a = k * 0.85
                model.ball(0.085 * math.cos(a), -1.62 + 0.085 * math.sin(a), 0.35 + k * 0.052, 0.040, 'copper')
        for x in (-1.55, 1.55):
            bed(model, x, -1.95, 1.4, 0.75)
            model.cypress(x * 1.58, -2.35, 1.4)
            if level >= 3:
                model.wall((x - 0.95, -2.55), (x + 0.95, -2.55), 0.20, 'white')
        if level < 4:
            model.stall(1.5 if level < 3 else 0.0, -1.55 if level > 2 else 0.9, 0.62, 0.4, ('blue', 'canvas'), 'leaf')
        if level < 3:
            model.tree(2.0, 0.5, 1.2)
            model.olive(1.9, 2.0, 1.1)
            model.amphorae(1.2, 0.2, columns=3, rows=2)
        if level == 1:
            model.olive(-2.0, 0.4, 1.1)
            model.tree(-2.2, 1.8, 1.1)
            model.fence([(-2.5, -1.2), (-2.5, 1.4)])

    return describe


def temple(level):
    """The temple of all gods: an altar, a round cella, its porch, at last the dome."""

    def describe(model):
        plot(model, level)
        x, y, r = 0, 0.70, (0, 0.95, 1.35, 1.65, 1.75, 1.90)[level]
        h = (0, 0.80, 1.05, 1.35, 1.55, 1.75)[level]
        model.turned(
            x,
            y,
            0.05,
            [(r + 0.40, 0), (r + 0.40, 0.08), (r + 0.27, 0.08), (r + 0.27, 0.16), (r + 0.14, 0.16), (r + 0.14, 0.22)],
            'marble' if level > 1 else 'stone',
            sides=48,
            piece=0.5,
        )
        rotunda(model, x, y, 0.22, r, h, ('cream', 'cream', 'rose', 'rose', 'rose', 'white')[level], level > 1)
        top = 0.34 + h
        if level > 3:  # a second cornice gives the great drum its scale
            for share in (0.72, 0.90):
                model.turned(
                    x,
                    y,
                    0.22 + h * share,
                    [(r, 0), (r + 0.07, 0.03), (r + 0.07, 0.08), (r, 0.10)],
                    'marble',
                    sides=48,
                    piece=0.5,
                )
        if level < 4:  # tiles
            model.tiled_cone(x, y, top, r + 0.17, 0.34 + 0.28 * r, 'rosetile')
            model.ball(x, y, top + 0.42 + 0.28 * r, 0.09, 'gold')
        else:
            model.turned(
                x,
                y,
                top,
                [(r - 0.04, 0), (r - 0.04, 0.16), (r - 0.14, 0.16), (r - 0.14, 0.26)],
                'marble',
                sides=48,
                piece=0.5,
            )
            z, q = dome(model, x, y, top + 0.22, r - 0.14, r * 0.62, 'copper' if level == 5 else 'stone', 18)
            model.turned(
                x,
                y,
                z - 0.04,
                [(q + 0.04, 0), (q + 0.04, 0.08), (q - 0.09, 0.08), (q - 0.09, 0.02)],
                'gold' if level == 5 else 'marble',
                sides=28,
                piece=0.5,
            )
            model.turned(
                x, y, z - 0.02, [(q - 0.09, 0), (q - 0.09, 0.012)], 'dark', sides=28, piece=0.5
            )  # open to the sky
        if level == 2:
            porch(model, x, -0.95, 1.25, 0.70, 0.80, 4, 0.05, 2)
        elif level >= 3:
            porch(
                model,
                x,
                (0, 0, 0, -1.22, -1.35, -1.40)[level],
                (0, 0, 0, 1.7, 2.1, 2.4)[level],
                1.1,
                (0, 0, 0, 1.0, 1.15, 1.3)[level],
                (0, 0, 0, 4, 6, 6)[level],
                0.05,
                3,
                rows=3,
            )
        else:
            with model.at(x, y, 0, turn=0):
                with model.on_wall('s', 0, 0, 0, 2 * r):
                    model.arch(0, 0.24, 0.40, 0.60, 'marble')
            model.box(0, -1.3, 0.04, 0.50, 0.40, 0.34, 'stone')
            model.ball(0, -1.3, 0.44, 0.10, 'amber', flat=1.3)
            model.ball(0, -1.3, 0.56, 0.055, 'lemon', flat=1.5)
        for sx in (-1, 1):
            if level >= 4:
                model.statue(sx * 1.65, -2.25, 0.70, 0.05, 'gold' if level == 5 else 'marble')
            bed(model, sx * 2.15, -1.30, 0.80, 1.1)
            for k, (cx, cy) in enumerate(((2.45, -2.4), (2.45, 2.35), (2.45, -0.35))):
                if k < 2 or level > 1:
                    model.cypress(sx * cx, cy, 1.3 + 0.1 * level)
        if level == 1:
            model.olive(1.9, 1.1, 1.1)
            model.olive(-1.9, 1.2, 1.0)
            model.flowers(0, -2.0, 1.2, 0.4)

    return describe


def senate(level):
    """The senate house on its podium, with wings for the archives."""

    def describe(model):
        plot(model, level)
        w, d = (0, 1.9, 2.2, 2.5, 2.8, 3.0)[level], (0, 1.9, 2.1, 2.3, 2.5, 2.6)[level]
        z = model.steps(
            0,
            0.75,
            0.05,
            w + 1.0,
            d + 1.3,
            count=(0, 2, 3, 4, 5, 6)[level],
            rise=0.075,
            tread=0.10,
            name='marble' if level > 1 else 'stone',
        )
        h = (0, 1.15, 1.30, 1.50, 1.70, 1.95)[level]
        model.box(0, 1.10, z, w, d - 0.2, h, ('cream', 'cream', 'rose', 'rose', 'rose', 'white')[level])
        model.box(0, 1.10, z + h, w + 0.1, d - 0.1, 0.10, 'marble')
        with model.on_wall('e', 0, 1.10, w, d - 0.2):
            for k in range(3):
                model.window((k - 1) * 0.62, z + h - 0.52, 0.24, 0.34)
        with model.on_wall('s', 0, 1.10, w, d - 0.2):
            model.door(0, z, 0.42, 0.80, 'marble', 'bronze')
        front = 1.10 - d / 2 - 0.42
        count = (0, 4, 4, 6, 6, 8)[level]
        model.colonnade((-w / 2 + 0.1, front), (w / 2 - 0.1, front), z, h - 0.05, count=count, r=0.075)
        if level >= 3:
            model.colonnade((-w / 2 + 0.1, front + 0.36), (w / 2 - 0.1, front + 0.36), z, h - 0.05, count=2, r=0.075)
        model.box(0, front + 0.25, z + h, w + 0.1, 0.85, 0.10, 'marble')
        rise = model.roof(0, 1.10 - 0.30, z + h + 0.10, w, d + 0.45, 'gable', pitch=0.50, gable='marble', ridge='y')
        model.ball(0, front - 0.12, z + h + 0.20 + rise, 0.10, 'gold')
        if level >= 3:
            for x in (-w / 2, w / 2):
                model.ball(x, front - 0.10, z + h + 0.22, 0.07, 'gold')
        if level >= 2:  # archives
            for x in ((-2.15,), (-2.15, 2.15))[level > 2]:
                model.house(
                    x,
                    0.60,
                    0.95,
                    2.6 if level > 3 else 2.0,
                    floors=2 if level == 5 else 1,
                    ridge='y',
                    door='',
                    base='marble',
                    shutters='red',
                    storey=0.70,
                )
        model.statue(0, -2.15, 0.55 + 0.07 * level, 0.05, 'gold' if level > 3 else 'bronze')
        for x in (-1, 1):
            model.banner(x * 0.95, -1.95, 0.05, 0.95 + 0.1 * level)
            if level >= 4:
                model.banner(x * 1.45, -1.95, 0.05, 1.2)
                model.fountain(x * 2.05, -1.35, 0.26)
            bed(model, x * 1.95, -2.15, 1.0, 0.60)
            model.cypress(x * 2.50, -2.45, 1.3)
        if level < 3:
            model.tree(2.1, 1.4, 1.2)
            model.olive(2.2, 0.2, 1.0)
            model.cypress(1.9, 2.3, 1.5)
        if level == 1:
            model.olive(-2.1, 0.5, 1.1)
            model.tree(-2.1, 1.8, 1.2)

    return describe


for level in (5, 1, 2, 3, 4):
    sprite('Senate_6x6_%d' % level, 'CityCenter', size=6)(senate(level))
    for word, describe in (
        ('temple_6x6_set', temple),
        ('baths_6x6_set', baths),
        ('academy_6x6', academy),
        ('court_6x6_set', court),
        ('hospital_6x6_set', hospital),
    ):
        sprite('%s_%04d' % (word, level), 'CityCenter', size=6)(describe(level))
