"""Rubble of wood and of stone, sizes 1 to 9.  The bigger the ruin, the more walls still stand."""
import math
from book import family


def broken_wall(model, x0, y0, x1, y1, h, name, thick=0.13):
    """A wall along x or y whose top has crumbled, lower towards its ends."""
    long = math.hypot(x1 - x0, y1 - y0)
    count = max(2, round(long / 0.22))
    for k in range(count):
        t = (k + 0.5) / count
        high = h * (0.35 + 0.65 * math.sin(math.pi * t)) * model.random.uniform(0.65, 1.1)
        x, y = x0 + (x1 - x0) * t, y0 + (y1 - y0) * t
        along = abs(x1 - x0) > abs(y1 - y0)
        model.box(x, y, 0, long / count if along else thick, thick if along else long / count, high, name)
        if model.random.random() < 0.5:
            model.block(
                x + model.random.uniform(-0.2, 0.2), y - model.random.uniform(0.1, 0.3), 0, 0.12, 0.10, 0.08, name
            )


def wood(model, n):
    """Charred posts, fallen beams, thatch and planks."""
    model.worn(0, 0, n * 0.90, n * 0.90, 'earth')
    model.worn(0, 0, n * 0.58, n * 0.55, 'soil', 0.014)
    for _ in range(round(n * n * 3.2)):
        x, y, a = model.random.gauss(0, n / 5.4), model.random.gauss(0, n / 5.4), model.random.uniform(0, math.pi)
        long = model.random.uniform(0.2, 0.30 + 0.12 * min(n, 3))
        if max(abs(x), abs(y)) < n / 2 - 0.22:
            dx, dy = math.cos(a) * long / 2, math.sin(a) * long / 2
            model.pole(
                (x - dx, y - dy, 0.04),
                (x + dx, y + dy, model.random.uniform(0.05, 0.22)),
                model.random.uniform(0.02, 0.04),
                model.random.choice(('wood', 'char', 'bark', 'timber')),
                6,
            )
    for _ in range(round(n * n * 1.6)):
        x, y = model.random.gauss(0, n / 6), model.random.gauss(0, n / 6)
        with model.at(x, y, 0.02, model.random.uniform(0, 180)):
            model.box(
                0, 0, 0, model.random.uniform(0.14, 0.34), 0.08, 0.03, model.random.choice(('timber', 'wood', 'char'))
            )
    if n > 1:
        w = n / 2 - 0.35
        for k in range(n * 3):  # posts round the old floor, broken off at different heights
            t = k / (n * 3) * 4
            x, y = ((2 * (t % 1) - 1, 1), (-1, 2 * (t % 1) - 1), (1, 2 * (t % 1) - 1), (2 * (t % 1) - 1, -1))[int(t)]
            h = model.random.uniform(0.12, 0.75 if int(t) < 2 else 0.28)
            model.pole(
                (x * w, y * w, 0),
                (x * w + model.random.uniform(-0.08, 0.08), y * w, h),
                0.045,
                model.random.choice(('wood', 'char')),
                7,
            )
        model.pole((-w, w, 0.5), (w * 0.2, w * 0.5, 0.08), 0.045, 'wood')
        model.pole((-w, w * 0.1, 0.46), (-w * 0.1, -w * 0.2, 0.06), 0.04, 'char')
        for _ in range(n * 2):
            model.mound(
                model.random.gauss(0, n / 7),
                model.random.gauss(0, n / 7),
                model.random.uniform(0.14, 0.26),
                0.10,
                'reed',
                0.35,
            )
    else:
        model.mound(0.02, 0.05, 0.26, 0.15, 'reed', 0.35)
        model.pole((-0.24, 0.22, 0), (-0.2, 0.2, 0.42), 0.045, 'wood')
        model.pole((0.25, 0.1, 0), (0.1, -0.2, 0.2), 0.04, 'char')
        model.pole((-0.3, -0.1, 0.04), (0.28, -0.25, 0.09), 0.04, 'wood')
        model.pole((-0.1, -0.3, 0.04), (0.2, 0.2, 0.2), 0.035, 'timber')
    for _ in range(n * 2):
        model.tuft(
            model.random.uniform(-n / 2.4, n / 2.4),
            model.random.uniform(-n / 2.4, n / 2.4),
            model.random.uniform(0.08, 0.14),
            model.random.choice(('leaf', 'dry')),
        )


def stone(model, n):
    """Walls without a roof, heaps of brick and tile, a column or two."""
    model.worn(0, 0, n * 0.90, n * 0.90, 'earth') if n < 4 else model.sheet('earth', n - 0.2, n - 0.2)
    w, wall = n / 2 - 0.32, model.random.choice(('cream', 'brick', 'ashlar'))
    if n > 1:  # what is left of the floor, with grass coming through
        for _ in range(1 + n // 2):
            model.worn(
                model.random.uniform(-0.45, 0.35) * w,
                model.random.uniform(-0.25, 0.45) * w,
                w * model.random.uniform(0.8, 1.2),
                w * model.random.uniform(0.7, 1.1),
                'paving',
                0.016 + 0.002 * _,
            )
        for _ in range(n * 2):
            model.worn(
                model.random.uniform(-0.9, 0.9) * w,
                model.random.uniform(-0.9, 0.9) * w,
                model.random.uniform(0.2, 0.6),
                model.random.uniform(0.2, 0.5),
                'grass',
                0.034,
            )
        broken_wall(model, -w, w, w * 0.6, w, 0.40 + 0.10 * n, wall)
        broken_wall(model, -w, w, -w, -w * 0.4, 0.30 + 0.09 * n, wall)
        if n > 2:
            broken_wall(model, w, w * 0.5, w, -w * 0.6, 0.20 + 0.02 * n, wall)
            broken_wall(model, w * 0.1, w, w * 0.1, w * 0.1, 0.35 + 0.05 * n, wall)
        if n > 4:
            broken_wall(model, -w, -w * 0.1, -w * 0.3, -w * 0.1, 0.45, wall)
            broken_wall(model, -w * 0.5, -w, w * 0.5, -w, 0.24, wall)
    names = ('stone', 'brick', 'tile', 'oldtile', wall, 'stone')
    heaps = (
        [(0, 0, (0.36, 0.62, 0.90)[n - 1])]
        if n < 4
        else [
            (model.random.uniform(-w, w) * 0.8, model.random.uniform(-w, w) * 0.8, model.random.uniform(0.5, 1.1))
            for _ in range(round(n * n / 4))
        ]
    )
    if n > 3:  # a long heap where the roof came down
        heaps += [(-w * 0.5 + k * 0.6, w * 0.55 - k * 0.12, 0.7) for k in range(n - 1)]
    for cx, cy, reach in heaps:
        for _ in range(round(16 + 26 * reach)):
            r, a = reach * model.random.random() ** 0.8, model.random.uniform(0, math.tau)
            high = 0.20 * min(1, reach) * max(0, 1 - r / reach)
            model.block(
                cx + r * math.cos(a),
                cy + r * math.sin(a),
                high,
                *(model.random.uniform(0.07, 0.19) for _ in range(2)),
                model.random.uniform(0.05, 0.12),
                model.random.choice(names)
            )
        model.mound(cx, cy, reach * 0.62, 0.20 * min(1, reach), 'stone', 0.3)
    for k in range(max(0, 2 * n - 5)):  # broken columns, standing and fallen
        x, y = model.random.uniform(-w, w) * 0.75, -w * model.random.uniform(0.1, 0.75)
        if k % 2:
            model.pole((x, y, 0.09), (x + 0.55, y + model.random.uniform(-0.2, 0.2), 0.09), 0.075, 'marble', 12)
        else:
            model.box(x, y, 0.02, 0.22, 0.22, 0.05, 'marble')
            model.turned(x, y, 0.06, [(0.075, 0), (0.07, model.random.uniform(0.25, 0.7))], 'marble', 12, 0.5)
    for _ in range(n * 2):
        model.tuft(
            model.random.uniform(-w, w),
            model.random.uniform(-w, w),
            model.random.uniform(0.08, 0.15),
            model.random.choice(('leaf', 'dry')),
        )
    if n > 1:
        model.bush(w * 0.8, -w * 0.85, 0.10)
        model.bush(-w * 0.7, -w * 0.8, 0.09, 'olive')


for size, count in ((1, 4), (2, 4), (3, 4), (4, 2), (5, 1)):
    family('rubble_wood_{0}x{0}_{{:04d}}'.format(size), range(1, count + 1), 'Terrain')(
        lambda model, n, size=size: wood(model, size)
    )
for size, count in ((1, 4), (2, 4), (3, 4), (4, 1), (5, 1), (6, 1), (7, 1), (8, 1), (9, 1)):
    family('rubble_stone_{0}x{0}_{{:04d}}'.format(size), range(1, count + 1), 'Terrain')(
        lambda model, n, size=size: stone(model, size)
    )
