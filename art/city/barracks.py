"""Barracks and forts.

The fort stands on the rear 2 x 2 tiles and is drawn over the two halves, which fill the front: the left half
runs along 's' and holds the front corner, the right half along 'e'.  Hence the halves stay low towards the fort."""
import math
from book import sprite


def tent(model, x, y, w=0.42, d=0.36, h=0.34, cloth='canvas', z=0.03):
    a, b = w / 2, d / 2
    model.mesh(
        cloth,
        [
            (x - a, y - b, z),
            (x + a, y - b, z),
            (x + a, y, z + h),
            (x - a, y, z + h),
            (x + a, y + b, z),
            (x - a, y + b, z),
        ],
        [(0, 1, 2, 3), (3, 2, 4, 5), (1, 4, 2), (0, 3, 5)],
        0.5,
    )
    model.mesh(
        'dark',
        [(x + a + 0.004, y - b * 0.35, z), (x + a + 0.004, y + b * 0.35, z), (x + a + 0.004, y, z + h * 0.72)],
        [(0, 1, 2)],
        0.5,
    )
    model.mesh(
        'dark',
        [(x - a - 0.004, y - b * 0.35, z), (x - a - 0.004, y + b * 0.35, z), (x - a - 0.004, y, z + h * 0.72)],
        [(0, 1, 2)],
        0.5,
    )
    model.pole((x - a - 0.03, y, z + h), (x + a + 0.03, y, z + h), 0.014, 'wood')


def palisade(model, start, end, h=0.30, z=0.0, name='wood'):
    (ax, ay), (bx, by) = start, end
    count = round(math.hypot(bx - ax, by - ay) / 0.075)
    for k in range(count + 1):
        t, top = k / count, z + h + model.random.uniform(-0.02, 0.03)
        x, y = ax + (bx - ax) * t, ay + (by - ay) * t
        model.turned(x, y, 0, [(0.034, 0), (0.034, top - 0.05), (0.004, top)], name, 6)


def rampart(model, start, end, h=0.5, thick=0.16, harm=0, name='ashlar', z=0):
    """A battlemented wall along x or y; harm 0 to 1 breaks it down."""
    (ax, ay), (bx, by) = start, end
    length = math.hypot(bx - ax, by - ay)
    count = max(2, round(length / 0.2))
    for k in range(count):
        t = (k + 0.5) / count
        x, y = ax + (bx - ax) * t, ay + (by - ay) * t
        w, d = (length / count, thick) if ay == by else (thick, length / count)
        broken = model.random.random() < harm
        high = h * (model.random.uniform(0.25, 0.85) if broken else 1)
        model.box(x, y, z, w, d, high, name, 0, 0.5)
        if not broken:
            model.box(x, y, z + high, w + 0.01, d + 0.05, 0.035, 'stone', 0, 0.5)
            if k % 2 == 0:
                model.box(
                    x,
                    y,
                    z + high + 0.035,
                    w * 0.8 if ay == by else thick,
                    d * 0.8 if ay != by else thick,
                    0.10,
                    name,
                    0,
                    0.5,
                )
        else:
            for _ in range(3):
                model.boulder(
                    x + model.random.uniform(-0.16, 0.16),
                    y + model.random.uniform(-0.22, 0.22),
                    model.random.uniform(0.04, 0.08),
                    'stone',
                )


def fort(harm, banner):
    """0 sound, 1 damaged, 2 in ruins."""

    def describe(model):
        model.yard('sand', 0.06)
        r = 0.74
        torn = (0, 0.35, 0.72)[harm]
        rampart(model, (-r, r), (r, r), 0.50, harm=torn)
        rampart(model, (-r, -r), (-r, r), 0.50, harm=torn)
        if harm < 2:  # the keep
            if harm == 0:
                model.house(-0.14, 0.16, 0.78, 0.58, 2, 'cream', 'gable', 'rosetile', door='s', storey=0.52)
            else:  # half of it has lost its roof
                model.house(-0.34, 0.16, 0.40, 0.58, 2, 'cream', 'gable', 'rosetile', door='', storey=0.50, ridge='x')
                for x, y, w, d, h in (
                    (0.06, 0.42, 0.42, 0.07, 0.85),
                    (0.06, -0.10, 0.42, 0.07, 0.48),
                    (0.25, 0.16, 0.07, 0.56, 0.62),
                ):
                    model.box(x, y, 0, w, d, h, 'cream')
                for k in range(3):
                    model.pole((-0.12, 0.0 + k * 0.16, 0.98), (0.26, 0.02 + k * 0.16, 0.60), 0.02, 'dark')
                model.rubble(1.0, 0.9, ('stone', 'tile', 'wood'), 26)
        else:
            model.box(-0.30, 0.36, 0, 0.60, 0.10, 0.55, 'cream')
            model.box(-0.52, 0.16, 0, 0.10, 0.46, 0.38, 'cream')
            model.rubble(1.3, 1.3, ('stone', 'tile', 'wood', 'dark'), 60)
            for k in range(3):
                model.pole((-0.3 + k * 0.22, 0.3, 0.1), (-0.15 + k * 0.25, -0.05, 0.50), 0.022, 'dark')
        rampart(model, (r, -r), (r, r), 0.44, harm=torn)
        for a, b in ((-r, -0.24), (0.24, r)):
            rampart(model, (a, -r), (b, -r), 0.44, harm=torn)
        towers = [(-r, r), (r, r), (-r, -r), (r, -r)]
        for k, (x, y) in enumerate(towers):
            high = 0.86 if harm == 0 or (k + harm) % 3 else (0.5, 0.3)[harm - 1]
            model.box(x, y, 0, 0.32, 0.32, high, 'ashlar')
            if high > 0.8:
                model.battlements(x, y, high, 0.28, 0.28, size=0.10)
            else:
                for _ in range(7):
                    model.boulder(
                        x + model.random.uniform(-0.22, 0.22),
                        y + model.random.uniform(-0.22, 0.22),
                        model.random.uniform(0.05, 0.10),
                        'stone',
                        model.random.choice((0, 0, high - 0.03)),
                    )
        for x in (-0.22, 0.22):  # the gate
            if harm < 2 or x < 0:
                model.box(x, -r, 0, 0.16, 0.24, 0.66, 'ashlar')
        if harm < 2:
            model.box(0, -r, 0.46, 0.46, 0.22, 0.20, 'ashlar')
            model.battlements(0, -r, 0.66, 0.56, 0.20, size=0.09)
            with model.on_wall('s', 0, -r, 0.5, 0.25):
                model.arch(0, 0, 0.26, 0.42, 'stone', thick=0.04)
        model.mark('SmokePoint', -0.14, 0.16, 0.95 if harm == 0 else 0.6)
        if banner:
            model.pole((0.36, -0.1, 0.03), (0.36, -0.1, 1.45), 0.022, 'timber')
            model.ball(0.36, -0.1, 1.49, 0.045, 'gold')
            model.mesh(
                'crimson',
                [(0.38, -0.1, 1.42), (0.78, -0.1, 1.38), (0.70, -0.1, 1.22), (0.78, -0.1, 1.04), (0.38, -0.1, 1.06)],
                [(0, 1, 2, 3, 4)],
                0.5,
            )
            model.ball(0.54, -0.115, 1.23, 0.05, 'gold', 1, piece=0.5)
            model.banners.append(('standard', *model.pixel(0.36, -0.1, 1.46)))

    return describe


for harm in (1, 2, 3):
    for word, banner in (('with', True), ('without', False)):
        sprite('Fort_%02d_%s_banner' % (harm, word), 'BuildingsThree', size=2)(fort(harm - 1, banner))


def half(level, right):
    """One wing: x along it, the street side towards -y; 1.9 long, 0.9 deep."""

    def describe(model):
        ground = 'earth' if level < 4 else 'sand' if level < 7 else 'flags'
        with model.at(*((0.97, 0.52, 0, 90) if right else (-0.52, -0.97, 0, 0))):
            model.patch(0, 0.05, 1.92, 1.0, ground, 0, 0.03)
            if not right:  # the front corner belongs to the left half
                model.patch(1.45, 0.05, 1.0, 1.0, ground, 0, 0.03)
            long = (0, 0.0, 0.0, 1.15, 1.45, 1.70, 1.70, 1.76, 1.80)[level]
            if level <= 2:
                for k in range(2 + level):
                    tent(
                        model, -0.68 + k * (1.30 / (1 + level)), -0.10, 0.34, 0.40, 0.32, 'canvas' if k % 2 else 'linen'
                    )
            else:  # the row of barrack rooms
                wall = ('mud', 'ochre', 'cream', 'cream', 'rose', 'white')[level - 3]
                tiles = 'thatch' if level == 3 else 'oldtile' if level < 6 else 'rosetile' if level == 7 else 'tile'
                model.box(0, -0.06, 0.02, long + 0.04, 0.48, 0.07, 'stone')
                model.box(0, -0.06, 0.02, long, 0.44, 0.42, wall)
                model.roof(0, -0.06, 0.44, long, 0.44, 'gable', 0.55, tiles, wall, 0.06)
                with model.on_wall('s', 0, -0.06, long, 0.44):
                    rooms = max(2, round(long / 0.42))
                    for k in range(rooms):
                        x = (k + 0.5) * long / rooms - long / 2
                        model.door(x, 0.04, 0.14, 0.28) if k % 2 == 0 else model.window(
                            x, 0.20, 0.12, 0.14, 'red' if level > 5 else None
                        )
            edge = -0.40
            if level == 2 or level == 3:
                palisade(model, (-0.92, edge), (0.90, edge), 0.20)
            if level >= 4:
                model.box(0, edge, 0, 1.88, 0.08, 0.15 if level < 6 else 0.20, 'stone' if level < 7 else 'marble')
            if level >= 6:  # corner tower, away from the gate
                side = 0.78 if right else -0.78
                high = 0.80 + 0.10 * (level - 6)
                model.box(side, -0.14, 0, 0.34, 0.34, high, 'ashlar')
                if level < 8:
                    model.battlements(side, -0.14, high, 0.30, 0.30, size=0.10)
                else:
                    model.roof(side, -0.14, high, 0.34, 0.34, 'hip', 0.8, 'tile', over=0.07)
                    model.ball(side, -0.14, high + 0.30, 0.04, 'gold')
            if level >= 5:
                for x in (-0.25, 0.45):
                    model.banner(x, edge + 0.03, 0.05, 0.58 if level < 7 else 0.66)
            for k in range(min(level, 4)):  # arms along the wall
                x = -0.85 + k * 0.13
                model.pole((x, -0.34, 0.04), (x + 0.03, -0.30, 0.34), 0.010, 'timber')
            if not right:  # the drill ground at the corner
                for k in range(1 + level // 3):
                    x = 1.14 + k * 0.24
                    model.pole((x, 0.22, 0.03), (x, 0.22, 0.34), 0.045, 'thatch')
                    model.pole((x - 0.09, 0.22, 0.26), (x + 0.09, 0.22, 0.26), 0.016, 'wood')
                model.turned(1.72, -0.18, 0.03, [(0.02, 0), (0.11, 0.02), (0.11, 0.05), (0.02, 0.06)], 'crimson', 12)
                if level >= 3:
                    model.barrel(1.08, -0.30)
                    model.crate(0.98, -0.12, 0.14)
                if level >= 7:
                    model.statue(1.45, -0.20, 0.20, 0.04, 'gold')

    return describe


for level in range(1, 9):
    for letter, right in (('L', False), ('R', True)):
        sprite('Barracks_%02d_%s' % (level, letter), 'BuildingsThree', size=3)(half(level, right))


def ground(model):
    model.yard('sand', 0.06)
    model.mark('SmokePoint', -0.6, 0.6, 0.95)


sprite('Barracks_ground', 'BuildingsThree', size=3)(ground)
