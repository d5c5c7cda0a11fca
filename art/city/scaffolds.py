"""Scaffolding round a building site: the far sides stand behind the building, the near sides before it."""
from book import sprite

SIDES = {'s': (0, -1, 0), 'e': (1, 0, 90), 'n': (0, 1, 180), 'w': (-1, 0, -90)}
STEP = 0.64  # a storey


def side(model, which, half, levels, cloths=0):
    """Two rows of poles and planks between them; the top runs unevenly, as work does."""
    dx, dy, turn = SIDES[which]
    length, near = 2 * half, which in 'se'
    bays = max(1, round(length / (0.62 if half < 1.2 else 0.86)))
    wide = length / bays
    tops = [max(1, levels - (model.random.random() < (0.45 if near else 0.2))) for _ in range(bays)]
    if near and bays > 2:
        tops[-1 if which == 's' else 0] = max(1, levels - 2)  # low at the near corner, to see the work
    with model.at(dx * half, dy * half, 0, turn):
        for k in range(bays + 1):
            x, high = k * wide - half, max(tops[max(0, k - 1) : k + 1]) * STEP
            model.pole((x, 0, 0), (x, 0, high + 0.20), 0.022, 'timber')
            model.pole((x, 0.17, 0), (x, 0.17, high + 0.04), 0.019, 'timber')
        for k, top in enumerate(tops):
            x = (k + 0.5) * wide - half
            for level in range(1, top + 1):
                z = level * STEP
                for row in (0.03, 0.10, 0.17)[: 2 if near else 3]:
                    model.box(x, row, z - 0.03, wide + 0.05, 0.058, 0.022, 'timber')
                model.pole((x - wide / 2, 0, z + 0.16), (x + wide / 2, 0, z + 0.16), 0.011, 'wood')
            if k % 3 == 1 or bays < 3:
                model.pole((x - wide / 2, -0.01, 0), (x + wide / 2, -0.01, STEP), 0.012, 'wood')
            if k % 3 == 0:  # what the masons need
                model.box(
                    x + 0.1, 0.10, top * STEP - 0.005, 0.17, 0.10, 0.08, model.random.choice(('brick', 'stone', 'clay'))
                )
        for k in model.random.sample(range(bays), min(cloths, bays)):  # sailcloth against the dust
            x, top = k * wide - half, tops[k] * STEP
            model.mesh(
                model.random.choice(('canvas', 'canvas', 'thatch')),
                [
                    (x + 0.03, -0.026, top),
                    (x + wide - 0.03, -0.026, top),
                    (x + wide - 0.03, -0.026, top - STEP * 0.86),
                    (x + 0.03, -0.026, top - STEP * 0.80),
                ],
                [(0, 1, 2, 3)],
                0.5,
            )
        at = (bays // 2 + 0.5) * wide - half
        for rail in (-0.055, 0.055):
            model.pole((at + rail, -0.16, 0), (at + rail, 0.0, STEP + 0.16), 0.012, 'timber')
        for k in range(1, 7):
            model.pole(
                (at - 0.055, -0.16 + 0.16 * k / 7, (STEP + 0.16) * k / 7),
                (at + 0.055, -0.16 + 0.16 * k / 7, (STEP + 0.16) * k / 7),
                0.009,
                'timber',
            )


def scaffold(size, near):
    def describe(model):
        model.shadow = False  # it would fall across the building
        half = size / 2 - (0.12 if size < 6 else 0.24)
        if near:
            for which in 'se':
                side(model, which, half, (1, 1, 2, 2, 2, 3, 3, 3, 3)[size - 1], cloths=(size + 1) // 3)
            model.mark('AttachPointSign', half, -half, 0.25)
        else:
            for which in 'nw':
                side(model, which, half, (1, 2, 3, 3, 3, 4, 4, 4, 4)[size - 1], cloths=size // 3)
            if size > 2:  # a hoist over the far corner
                high = (0, 0, 3, 3, 3, 4, 4, 4, 4)[size - 1] * STEP
                model.pole((-half, half, high), (-half, half, high + 0.62), 0.028, 'timber')
                model.pole((-half, half, high + 0.45), (-half + 0.62, half - 0.45, high + 0.72), 0.022, 'timber')
                model.pole(
                    (-half + 0.62, half - 0.45, high + 0.72), (-half + 0.62, half - 0.45, high + 0.25), 0.009, 'canvas'
                )
                model.box(-half + 0.62, half - 0.45, high + 0.12, 0.16, 0.14, 0.13, 'stone')

    return describe


for size in range(1, 10):
    sprite('under_construction_scaffolding_%dx%d_back' % (size, size), 'ScaffoldCollection')(scaffold(size, False))
    sprite('under_construction_scaffolding_%dx%d_front' % (size, size), 'ScaffoldCollection')(scaffold(size, True))
