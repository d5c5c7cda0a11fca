"""Coliseum and circus in their stages, and the pieces of a building site that the game lays over them.

The tables of the game point 11 px above the ground of a piece; statues and scaffolds fit the walls drawn here."""
import math
from book import sprite
from figurines import horse
from pillar import figure_of

SITE = 0, 11  # the pivot of site pieces
STOREY = 0.86
ARENA = 1.90


def ring(model, inner, outer, z, name, span=(0, 360), sides=72, lift=0, stretch=0, aisle=None):
    """A flat ring (or with `lift` a slope) of single stones round the origin; `stretch` pulls its +y half away."""
    for k in range(sides):
        a, b = (math.radians(span[0] + (span[1] - span[0]) * t / sides) for t in (k, k + 1))
        at = lambda r, t, up: (r * math.cos(t), r * math.sin(t) + (stretch if math.sin((a + b) / 2) > 0 else 0), z + up)
        model.mesh(
            aisle if aisle and k % 9 == 0 else name,
            [at(outer, a, lift), at(outer, b, lift), at(inner, b, 0), at(inner, a, 0)],
            [(0, 1, 2, 3)],
        )


def drumwall(model, r, z, h, name, span=(0, 360), sides=72):
    """A standing ring."""
    for k in range(sides):
        a, b = (math.radians(span[0] + (span[1] - span[0]) * t / sides) for t in (k, k + 1))
        model.mesh(
            name,
            [
                (r * math.cos(a), r * math.sin(a), z),
                (r * math.cos(b), r * math.sin(b), z),
                (r * math.cos(b), r * math.sin(b), z + h),
                (r * math.cos(a), r * math.sin(a), z + h),
            ],
            [(0, 1, 2, 3)],
            piece=0.5,
        )


def seats(model, inner, low, outer, high, span=(0, 360), sides=72, names=('cream', 'stone')):
    """Rows of seats rising outwards."""
    rows = max(2, round((outer - inner) / 0.15))
    for k in range(rows):
        r, q = inner + (outer - inner) * k / rows, inner + (outer - inner) * (k + 1) / rows
        z = low + (high - low) * (k + 1) / rows
        drumwall(
            model, r, z - (high - low) / rows, (high - low) / rows, 'ochre' if k % 5 == 4 else 'marble', span, sides
        )
        ring(model, r, q, z, names[k % 2], span, sides)
    for k in range(16):  # stairs between the wedges
        with model.at(0, 0, 0, turn=11 + k * 22.5):
            for i in range(rows * 2):
                t, d = (i + 0.5) / rows / 2, (outer - inner) / rows / 2
                model.box(
                    0,
                    -(inner + (outer - inner) * t),
                    low,
                    0.13,
                    d,
                    (high - low) * (i + 1) / rows / 2 + 0.015,
                    'stone',
                    piece=0.8,
                )


def arcade(model, r, z, h, wall, step=9, span=(-52, 142), windows=False):
    """One storey of arches round the near side; 45 looks at the viewer."""
    drumwall(model, r, z, h, wall)
    count = round((span[1] - span[0]) / step)
    for k in range(count):
        with model.at(0, 0, 0, turn=span[0] + (k + 0.5) * step):
            with model.at(0, -r):
                if windows:
                    model.window(0, z + h * 0.32, 0.20, 0.26)
                else:
                    model.arch(0, z + 0.06, 0.36, h * 0.76, 'marble', thick=0.055)
        with model.at(0, 0, 0, turn=span[0] + k * step):
            model.box(0, -r, z, 0.09, 0.10, h, 'marble')
    drumwall(model, r + 0.09, z + h - 0.05, 0.09, 'marble')
    ring(model, r - 0.05, r + 0.09, z + h + 0.04, 'marble')


def coliseum(stage):
    """1 the foundations; 2 to 5 one storey each; 6 finished."""

    def describe(model):
        model.yard(
            'earth' if stage < 3 else 'paving' if stage < 5 else 'flags',
            inset=0.20,
            kerb=None if stage < 3 else 'stone' if stage < 6 else 'marble',
        )
        R, floors = 4.04, min(stage - 1, 4)
        ring(model, 0, ARENA - 0.05, 0.070, 'sand', sides=48)
        if stage == 1:
            for r, z, name in ((ARENA, 0.16, 'stone'), (2.95, 0.13, 'stone'), (R, 0.22, 'ashlar')):
                drumwall(model, r + 0.11, 0, z, name)
                drumwall(model, r - 0.11, 0, z, name)
                ring(model, r - 0.11, r + 0.11, z, 'stone')
            for k in range(24):
                with model.at(0, 0, 0, turn=k * 15):
                    model.box(0, -(ARENA + R) / 2, 0, 0.10, R - ARENA - 0.2, 0.11, 'stone')
            return
        top = 0.10 + floors * STOREY
        for floor in range(floors):
            arcade(
                model,
                R - 0.03 * floor,
                0.10 + floor * STOREY,
                STOREY,
                ('cream', 'cream', 'cream', 'ochre')[floor],
                windows=floor == 3,
            )
        edge, high = ARENA + 0.06 + (3.34 - ARENA) * min(floors, 3) / 3, top - 0.28 if floors < 4 else top - 1.02
        drumwall(model, ARENA, 0.05, 0.32, 'crimson' if stage > 4 else 'stone')
        ring(model, ARENA - 0.03, ARENA + 0.10, 0.37, 'marble')
        seats(model, ARENA + 0.06, 0.37, edge, high)
        if floors < 4:  # bare vaults wait for the next rows
            ring(model, edge, R - 0.1, high, 'stone')
            drumwall(model, R - 0.16, high - 0.02, 0.32, 'stone')
            ring(model, R - 0.18, R, top + 0.03, 'stone')
            for k in range(36):
                with model.at(0, 0, 0, turn=k * 10):
                    model.box(0, -(edge + R - 0.2) / 2, high - 0.02, 0.10, R - edge - 0.25, 0.14, 'ashlar')
        else:  # the gallery under the top
            ring(model, edge, R - 0.1, high, 'marble')
            drumwall(model, R - 0.22, high, top - high, 'rose')
            ring(model, R - 0.24, R + 0.02, top + 0.05, 'marble')
            drumwall(model, edge + 0.10, top - 0.14, 0.12, 'marble')
            ring(model, edge + 0.08, R - 0.2, top - 0.02, 'tile', sides=120, lift=0.07)
            for k in range(48):
                with model.at(0, 0, 0, turn=k * 7.5):
                    model.pole((0, -edge - 0.14, high), (0, -edge - 0.14, top - 0.10), 0.038, 'marble')
        if stage == 6:
            for k in range(30):  # masts and the awning
                with model.at(0, 0, 0, turn=k * 12 + 3):
                    model.pole((0, -R + 0.02, top), (0, -R + 0.02, top + 0.62), 0.026, 'timber')
                    model.ball(0, -R + 0.02, top + 0.64, 0.04, 'gold')
            for k in range(60):
                a, b = (math.radians(3 - 90 + t * 6) for t in (k, k + 1))
                if -60 < math.degrees(a) - 135 < 60:  # drawn out over the far seats
                    p = lambda r, t, z: (r * math.cos(t), r * math.sin(t), z)
                    model.mesh(
                        ('crimson', 'canvas')[k % 2],
                        [
                            p(R - 0.02, a, top + 0.56),
                            p(R - 0.02, b, top + 0.56),
                            p(R - 1.15, b, top + 0.30),
                            p(R - 1.15, a, top + 0.30),
                        ],
                        [(0, 1, 2, 3)],
                        piece=0.5,
                    )
            for k in range(5):
                a = k * math.tau / 5
                model.person(
                    0.9 * math.cos(a), 0.9 * math.sin(a), ('crimson', 'blue', 'white', 'ochre', 'crimson')[k], 0.08
                )
            for turn in (0, 90):  # the gates
                with model.at(0, 0, 0, turn=turn):
                    model.box(0, -R - 0.06, 0.05, 1.05, 0.30, 1.25, 'marble')
                    model.box(0, -R - 0.06, 1.30, 1.2, 0.42, 0.09, 'marble')
                    with model.at(0, -R - 0.21):
                        model.arch(0, 0.05, 0.60, 1.0, 'cream')
                    for x in (-0.42, 0.42):
                        model.statue(x, -R - 0.05, 0.35, 1.38, 'gold')
            for x, y in ((4.05, -4.05), (-4.05, -4.05), (4.05, 4.05), (-4.05, 4.05)):
                model.cypress(x, y, 1.7)
                model.bush(x * 0.94, y, 0.13)
                model.bush(x, y * 0.94, 0.13)
        elif stage == 5:
            for x, y in ((4.05, -4.05), (-4.05, -4.05)):
                model.cypress(x, y, 1.5)

    return describe


for stage in (6, 1, 2, 3, 4, 5):
    sprite('Coliseum_9x9_%04d' % stage, 'BuildingsThree', size=9)(coliseum(stage))

# ---------------------------------------------------------------- circus: 9 x 18 tiles, its round end at -y


STRAIGHT, BEND = 11.9, math.pi * 3.6  # lengths of the U's parts
LENGTH = 2 * STRAIGHT + BEND


def hairpin(t, r):
    """A point of the U at distance r from the middle line: t from 0 (far end, right side) to 1 (far end, left)."""
    at = t * LENGTH
    if at < STRAIGHT:
        return r, 7.2 - at
    if at < STRAIGHT + BEND:
        a = -(at - STRAIGHT) / BEND * math.pi
        return r * math.cos(a), -4.7 + r * math.sin(a)
    return -r, -4.7 + at - STRAIGHT - BEND


def bands(model, rows, name, steps=70, aisle=None):
    """Surfaces along the U between (distance, height) pairs."""
    for (r, z), (q, h) in zip(rows, rows[1:]):
        for k in range(steps):
            a, b, c, d = (
                hairpin(k / steps, r),
                hairpin((k + 1) / steps, r),
                hairpin((k + 1) / steps, q),
                hairpin(k / steps, q),
            )
            model.mesh(aisle if aisle and k % 7 == 0 else name, [(*a, z), (*b, z), (*c, h), (*d, h)], [(0, 1, 2, 3)])


def chariot(model, colour):
    """Two horses and their driver, racing towards -y."""
    for x in (-0.10, 0.10):
        horse(model, x, -0.34, 0.55, -45)
    model.box(0, 0.10, 0.08, 0.20, 0.18, 0.13, colour)
    for x in (-0.12, 0.12):
        model.pole((x, 0.12, 0.085), (x * 1.25, 0.12, 0.085), 0.085, 'wood', sides=12)
    model.pole((0, 0.0, 0.12), (0, -0.40, 0.20), 0.014, 'timber')
    model.person(0, 0.10, colour, 0.10)


def circus(stage):
    """1 the track; 2 the lower storey; 3 the upper; 4 the gates and the spine; 5 finished."""

    def describe(model):
        model.box(0, 0, 0, 8.6, 17.6, 0.05, 'earth' if stage < 3 else 'stone', taper=0.01)
        model.box(0, 0, 0, 8.4, 17.4, 0.06, 'earth' if stage < 2 else 'paving')
        model.box(0, 1.6, 0.03, 4.9, 12.8, 0.045, 'sand')
        model.turned(0, -4.7, 0.03, [(2.45, 0), (2.45, 0.043)], 'sand', sides=40, piece=0.5)
        floors = (0, 0, 1, 2, 2, 2)[stage]
        R = 4.05
        if stage == 1:
            bands(model, ((2.62, 0.06), (2.62, 0.20), (2.50, 0.20), (2.50, 0.06)), 'stone')
            bands(model, ((R, 0.06), (R, 0.18), (R - 0.22, 0.18), (R - 0.22, 0.06)), 'ashlar')
            model.box(0, 0.6, 0.06, 0.60, 9.4, 0.10, 'stone')
            for k in range(25):
                a, b = hairpin(k / 24, R), hairpin(k / 24, 2.62)
                model.pole((*a, 0.08), (*b, 0.08), 0.05, 'stone')
            model.building_site(
                (1.45, 5.2),
                (-1.4, 3.6),
                (1.5, 1.3),
                (-1.5, -0.4),
                (1.4, -2.7),
                (-1.2, -4.6),
                (-1.5, 6.9),
                (0.4, -5.9),
                (1.3, 7.3),
                z=0.08,
            )
        else:
            if stage == 2:
                model.building_site(
                    (-1.4, 5.6), (1.3, 3.3), (-1.5, 1.0), (1.4, -1.6), (-1.2, -3.9), (0.5, -5.6), (1.4, 7.2), z=0.08
                )
            elif stage == 3:
                model.building_site((1.4, 4.0), (-1.4, 1.5), (1.2, -3.2), z=0.08)
            top = 0.06 + floors * 0.98
            bands(model, ((2.50, 0.05), (2.50, 0.32), (2.62, 0.34)), 'crimson' if stage > 3 else 'stone')
            count = 5 if floors == 1 else 7
            high, edge = top - 0.22, 3.02 if floors == 1 else 3.28
            for k in range(count):
                r, q, z, top_z = (
                    2.62 + (edge - 2.62) * k / count,
                    2.62 + (edge - 2.62) * (k + 1) / count,
                    0.34 + (high - 0.34) * k / count,
                    0.34 + (high - 0.34) * (k + 1) / count,
                )
                bands(model, ((r, z), (r, top_z)), 'marble')
                bands(model, ((r, top_z), (q, top_z)), ('cream', 'stone')[k % 2], aisle='stone')
            bands(model, ((edge, high), (R - 0.02, high)), 'stone' if floors == 1 else 'marble')
            bands(model, ((R, 0.05), (R, top)), 'cream')
            bands(
                model,
                ((R + 0.08, top - 0.04), (R + 0.08, top + 0.06), (R - 0.20, top + 0.06), (R - 0.20, high)),
                'marble',
            )
            if floors == 2:
                bands(model, ((R + 0.07, 0.98), (R + 0.07, 1.08), (R, 1.08)), 'marble')
            for k in range(70):  # arches on the near sides
                t = (k + 0.5) / 70
                x, y = hairpin(t, R)
                if t * LENGTH < STRAIGHT:
                    turn = 90
                elif t < 0.68:
                    turn = 90 - (t * LENGTH - STRAIGHT) / BEND * 180
                else:
                    continue
                with model.at(x, y, 0, turn=turn):
                    for floor in range(floors):
                        model.arch(0, 0.08 + floor * 0.98, 0.30, 0.72, 'marble', thick=0.045)
            model.box(0, 0.6, 0.05, 0.66, 9.6, 0.26 if stage > 2 else 0.14, 'marble' if stage > 2 else 'stone')
        if stage >= 3:  # the starting gates, between their towers
            h = 1.05 if stage == 3 else 1.45
            model.box(-0.35, 8.35, 0.05, 7.0, 0.62, h, 'rose')
            model.box(-0.35, 8.35, 0.05 + h, 7.15, 0.75, 0.08, 'marble')
            with model.at(-0.35, 8.04):
                for k in range(11):
                    model.arch((k - 5) * 0.62, 0.06, 0.40, 0.80, 'marble', thick=0.05)
            for x in (-3.97, 3.28):
                tall = 1.5 if stage == 3 else 3.10
                model.box(x, 8.42, 0, 0.86, 0.78, tall, 'cream')
                model.box(x, 8.42, tall, 0.98, 0.90, 0.08, 'marble')
                for face in 'se':
                    with model.on_wall(face, x, 8.42, 0.86, 0.78):
                        model.arch(0, tall - 0.95, 0.36, 0.66, 'marble')
            if stage > 3:
                model.roof(-0.35, 8.35, 0.13 + h, 6.3, 0.62, 'gable', pitch=0.5, over=0.06, ridge='x')
        if stage >= 4:  # the spine
            for y, make in (
                (-4.0, 'cone'),
                (5.2, 'cone'),
                (0.6, 'obelisk'),
                (-2.2, 'statue'),
                (3.4, 'statue'),
                (-0.9, 'lap'),
                (2.0, 'lap'),
            ):
                if make == 'cone':
                    for dx in (-0.18, 0, 0.18):
                        model.turned(dx, y, 0.30, [(0.09, 0), (0.07, 0.25), (0.02, 0.60)], 'gold', sides=12)
                elif make == 'obelisk':
                    model.box(0, y, 0.30, 0.44, 0.44, 0.20, 'marble')
                    model.box(0, y, 0.50, 0.24, 0.24, 2.0, 'rose', taper=0.05)
                    model.turned(0, y, 2.50, [(0.10, 0), (0.01, 0.22)], 'gold', sides=8)
                elif make == 'statue':
                    model.statue(0, y, 0.60, 0.30, 'gold')
                else:
                    for x in (-0.2, 0.2):
                        model.column(x, y, 0.30, 0.62, 0.04)
                    model.box(0, y, 0.92, 0.60, 0.22, 0.06, 'marble')
                    for k in range(4):
                        model.ball(-0.21 + k * 0.14, y, 1.03, 0.055, 'white' if k % 2 else 'copper')
        if stage == 5:
            for k in range(29):  # statues on the wall, as the game set them one stage before
                x, y = hairpin((k + 0.5) / 29, 3.66)
                with model.at(x, y, 2.06, turn=45, scale=0.92):
                    model.turned(
                        0,
                        0,
                        0,
                        [(0.13, 0), (0.13, 0.08), (0.09, 0.10), (0.065, 0.36), (0.085, 0.50), (0.03, 0.58)],
                        'marble',
                        sides=12,
                        piece=0.5,
                    )
                    model.ball(0, 0, 0.64, 0.055, 'marble')
            for x in (-3.97, 3.28):
                model.statue(x, 8.42, 0.85, 3.18, 'gold')
            for k in range(14):
                x, y = hairpin((k + 0.5) / 14, R - 0.05)
                model.banner(x, y, 2.05, 0.75, ('crimson', 'gold')[k % 2])
            for x, y, turn, colour in (
                (1.55, -3.2, 180, 'crimson'),
                (1.15, -1.2, 180, 'blue'),
                (-1.55, 3.4, 0, 'white'),
                (-1.15, 1.5, 0, 'leaf'),
            ):
                with model.at(x, y, 0.075, turn=turn, scale=1.15):
                    chariot(model, colour)

    return describe


for stage in (5, 1, 2, 3, 4):
    sprite('circus_bld_%d' % stage, 'BuildingsThree', canvas=1024, pivot=(-400, -88))(circus(stage))

# ---------------------------------------------------------------- site pieces


def stones(model):
    """A stack of squared blocks, some still lying about."""
    for k in range(7):
        layer, place = divmod(k, 4)
        with model.at(
            (place % 2 - 0.5) * 0.30 + model.random.uniform(-0.03, 0.03),
            (place // 2 - 0.5) * 0.26,
            layer * 0.19,
            turn=model.random.uniform(-9, 9),
        ):
            model.box(
                0,
                0,
                0,
                model.random.uniform(0.22, 0.29),
                model.random.uniform(0.18, 0.23),
                0.185,
                'ashlar' if model.random.random() < 0.5 else 'stone',
            )
    for _ in range(2):
        a = model.random.uniform(0, 360)
        with model.at(0.38 * math.cos(a), 0.34 * math.sin(a), 0, turn=a):
            model.box(0, 0, 0, 0.20, 0.15, 0.13, 'stone')


def timber(model):
    """Beams and planks."""
    turn = model.random.choice((0, 90)) + model.random.uniform(-12, 12)
    with model.at(0, 0, 0, turn=turn):
        for x in (-0.05, 0.25, -0.3):
            model.box(x, 0, 0, 0.07, 0.42, 0.05, 'wood')
        for layer, count in enumerate((5, 4, 2)):
            for k in range(count):
                model.box(
                    model.random.uniform(-0.04, 0.04),
                    (k - (count - 1) / 2) * 0.085,
                    0.05 + layer * 0.075,
                    model.random.uniform(0.72, 0.86),
                    0.072,
                    0.068,
                    'timber' if model.random.random() < 0.7 else 'wood',
                )


def bench(turn):
    """Three rows of wooden seats."""

    def describe(model):
        with model.at(0, 0, 0, turn=turn):
            for k in range(3):
                model.box(0, -0.24 + k * 0.22, 0.12 + k * 0.13, 1.45, 0.19, 0.045, 'timber')
                for x in (-0.62, 0, 0.62):
                    model.box(x, -0.24 + k * 0.22, 0, 0.05, 0.16, 0.13 + k * 0.13, 'wood')
            for x in (-0.66, 0.66):
                model.pole((x, -0.34, 0.06), (x, 0.26, 0.44), 0.022, 'wood')
            if model.random.random() < 0.6:
                model.person(
                    model.random.uniform(-0.5, 0.5), -0.02, model.random.choice(('crimson', 'blue', 'white')), 0.29
                )

    return describe


def scaffold(level, direction):
    """A straight piece along the wall, one storey high; the planks and what stands on them differ by level."""

    def describe(model):
        length, depth, high = 2.62, 0.34, 0.84
        with model.at(0, 0, 0, turn=135 - 36 * (direction - 1) + 90):
            for k in range(5):
                x = (k / 4 - 0.5) * length
                for y in (-depth / 2, depth / 2):
                    model.pole((x, y, 0), (x, y, high + 0.06), 0.024, 'timber')
                model.pole((x, -depth / 2, high - 0.05), (x, depth / 2, high - 0.05), 0.018, 'wood')
            for k in range(3):
                model.box(0, (k - 1) * 0.105, high - 0.03, length + 0.08, 0.095, 0.032, 'timber')
            for y in (-depth / 2, depth / 2):
                model.pole((-length / 2, y, high * 0.5), (length / 2, y, high * 0.5), 0.014, 'wood')
            for a, b in (((-0.5, 0), (-0.25, 1)), ((0.25, 1), (0.5, 0)), ((0, 0), (0.25, 1)))[: 2 + level % 2]:
                model.pole(
                    (a[0] * length, -depth / 2, a[1] * high), (b[0] * length, -depth / 2, b[1] * high), 0.014, 'wood'
                )
            for k in range(1 + level % 3):
                x = model.random.uniform(-1.0, 1.0)
                model.box(x, 0, high, 0.18, 0.15, 0.10, 'ashlar') if k % 2 == 0 else model.person(x, 0, 'ochre', high)
            if level % 2 == 0:
                for x in (0.85, 0.95):  # a ladder
                    model.pole((x, -depth / 2 - 0.12, 0), (x, -depth / 2, high + 0.05), 0.012, 'wood')

    return describe


def hero(number):
    """The statues on the top of the coliseum, 15 in turn."""

    def describe(model):
        m = ('marble', 'brass', 'marble', 'stone', 'gold')[number % 5]

        def prop(model, m):
            kind = number % 4
            if kind == 0:
                model.pole((-0.20, -0.06, 0.10), (-0.20, -0.06, 0.92), 0.018, 'gold')
            elif kind == 1:
                model.pole((0.17, -0.10, 0.36), (0.17, -0.13, 0.36), 0.12, 'brass', sides=14)
            elif kind == 2:
                model.pole((-0.19, -0.05, 0.50), (-0.24, -0.08, 0.78), 0.030, m, sides=8)
                model.ball(-0.24, -0.08, 0.82, 0.045, 'gold')
            else:
                model.ball(0.18, -0.08, 0.50, 0.060, 'gold')

        model.box(0, 0, 0, 0.30, 0.30, 0.08, 'marble')
        with model.at(0, 0, 0.0, turn=45 + (number % 3 - 1) * 22):
            figure_of(prop)(model, m)

    return describe


def laurelled(h, m):
    def describe(model):
        model.box(0, 0, 0, 0.30 * h, 0.30 * h, 0.10 * h, 'marble')
        with model.at(0, 0, 0, turn=45, scale=h):
            figure_of(lambda model, m: model.pole((-0.20, -0.06, 0.10), (-0.20, -0.06, 0.96), 0.018, 'gold'))(model, m)

    return describe


for number in range(1, 11):
    sprite('Coliseum_stone_blocks-%d' % number, 'BuildingsThree', canvas=100, pivot=SITE)(stones)
    sprite('building-wood_%d' % number, 'BuildingsThree', canvas=100, pivot=SITE)(timber)
for number in range(1, 6):
    sprite('bench-se_%d' % number, 'BuildingsThree', canvas=160, pivot=SITE)(bench(90))
    sprite('bench-nw_%d' % number, 'BuildingsThree', canvas=160, pivot=SITE)(bench(-90))
for number in range(1, 16):
    sprite('Coliseum_statues_%d' % number, 'BuildingsThree', canvas=100, pivot=(0, 15), shadow=False)(hero(number))
sprite('statue-small', 'BuildingsThree', canvas=100, pivot=(0, 15), shadow=False)(laurelled(0.95, 'marble'))
sprite('statue-large', 'BuildingsThree', canvas=160, pivot=(0, 24), shadow=False)(laurelled(1.6, 'gold'))
for level in range(1, 5):
    for direction in range(1, 6):
        sprite(
            'Coliseum_Scaffolding_lvl_%02d_dir_%02d' % (level, direction),
            'BuildingsThree',
            canvas=224,
            pivot=SITE,
            shadow=level == 1,
        )(scaffold(level, direction))
