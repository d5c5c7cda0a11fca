"""Mines, quarries, the clay pit and the timber yard (2 x 2)."""
from book import sprite


def mine(ore, rock, workplace):
    """A timbered way into the hill, ore on the heap, and the one workplace that tells the metals apart."""

    def describe(model):
        model.yard("earth")
        model.knoll(-0.12, 0.40, 1.60, 1.00, 1.15, rock)
        model.adit(-0.28, -0.06, 0.40, 0.46)
        model.rails((-0.28, -0.10), (-0.28, -0.82))
        model.tub(-0.28, -0.50, ore, turn=90)
        model.heap(-0.70, -0.50, 0.19, ore, bit=0.080, count=26, vein=rock)
        model.heap(0.14, -0.68, 0.15, ore, bit=0.070, count=18, vein=rock)
        model.pole((0.06, -0.26, 0.03), (0.06, -0.26, 0.32), 0.018, "wood")
        model.ball(0.06, -0.26, 0.34, 0.032, "ember")
        workplace(model)
        model.mark("AnimPoint", -0.28, -0.62)
        model.mark("ResourceAttachPoint", -0.10, 0.42, 1.2)

    return describe


def sluice(model):
    """Three steps of wooden troughs."""
    for x, top in ((0.40, 0.40), (0.62, 0.28), (0.84, 0.16)):
        for y in (-0.40, -0.24):
            model.pole((x, y, 0.03), (x, y, top), 0.016, "wood")
        model.box(x, -0.32, top - 0.04, 0.25, 0.19, 0.05, "timber")
        model.box(x, -0.32, top, 0.25, 0.12, 0.02, "water")
    model.pool(0.62, -0.70, 0.42, 0.28, z=0.03, rim="timber")
    model.olive(0.72, 0.20, 0.7)


def windlass(model):
    for y in (-0.48, -0.12):
        model.pole((0.38, y, 0.03), (0.56, y, 0.62), 0.028, "timber")
        model.pole((0.74, y, 0.03), (0.56, y, 0.62), 0.028, "timber")
    model.pole((0.56, -0.40, 0.58), (0.56, -0.20, 0.58), 0.20, "wood", sides=18)
    model.pole((0.56, -0.52, 0.58), (0.56, -0.08, 0.58), 0.035, "timber")
    model.pole((0.56, -0.30, 0.56), (0.56, -0.30, 0.05), 0.012, "canvas")
    model.turned(0.56, -0.30, 0.03, [(0.17, 0), (0.17, 0.08), (0.12, 0.08)], "timber", sides=14)
    model.crate(0.76, -0.72, 0.15)
    model.barrel(0.50, -0.76)


def furnace(model):
    model.box(0.62, -0.12, 0.03, 0.40, 0.36, 0.34, "brick", taper=0.03)
    model.box(0.66, -0.02, 0.36, 0.18, 0.18, 0.56, "brick", taper=0.025)
    with model.on_wall("s", 0.62, -0.12, 0.40, 0.36):
        model.arch(0, 0.05, 0.20, 0.22, "stone", "ember", thick=0.04)
    for k in range(6):  # ingots
        model.box(0.46 + k % 3 * 0.16, -0.66 - k // 3 * 0.13, 0.03, 0.14, 0.10, 0.05, "lead")
    model.box(0.54, -0.72, 0.085, 0.14, 0.10, 0.05, "lead")
    model.logs(0.82, -0.44, 0.24, base=2, r=0.035, turn=90)


def smithy(model):
    model.posts((0.36, 0.86), (-0.36, 0.14), 0.03, 0.52, 0.022, "wood")
    model.roof(0.61, -0.11, 0.52, 0.50, 0.50, "shed", pitch=0.5, tiles="oldtile", gable="timber", over=0.06)
    model.box(0.70, 0.0, 0.03, 0.26, 0.22, 0.20, "stone")
    model.box(0.70, -0.02, 0.23, 0.18, 0.14, 0.03, "ember")
    model.anvil(0.50, -0.42)
    for k in range(4):  # bars
        model.pole((0.44 + k * 0.10, -0.80, 0.06), (0.44 + k * 0.10, -0.62, 0.06), 0.035, "iron", sides=8)


sprite("resource_2x2_0006_gold_mine")(mine("gold", "stone", sluice))
sprite("resource_2x2_0005_silver-mine")(mine("silver", "rock", windlass))
sprite("resource_2x2_0004_lead-mine")(mine("lead", "rock", furnace))
sprite("resource_2x2_0003_iron-mine")(mine("ironore", "redrock", smithy))


def quarry(stone, rubble, ground, high_side):
    """Benches cut into the rock, a hoist and dressed blocks; `high_side`: -1 if the hill is higher on the left, 1 if
    on the right."""

    def describe(model):
        model.yard(ground)
        for k in range(9):  # the hill
            offset = 0.72 - k * 0.18  # from the middle towards the high side
            model.ball(
                high_side * offset,
                0.74 + model.random.uniform(-0.03, 0.05),
                0.56 if offset > -0.1 else 0.34,
                model.random.uniform(0.22, 0.30),
                stone,
                flat=1.25,
                rough=0.5,
                smooth=False,
            )
        for offset, z in ((0.60, 0.80), (0.20, 0.80), (-0.30, 0.52)):
            model.bush(high_side * offset, 0.82, 0.10, z=z)
        for y, columns, layers in ((0.46, 7, 3), (0.22, 4, 2), (0.0, 2, 1)):
            bench(model, y, columns, layers, stone, high_side)
        for offset, y, r in ((0.874, 0.26, 0.10), (-0.855, 0.42, 0.13), (-0.798, 0.74, 0.15)):
            model.boulder(high_side * offset, y, r, rubble)
        model.derrick(-0.05, -0.30, 0.03, 1.0, reach=0.50, load=stone)
        model.blocks(-0.72, -0.56, stone, ((0, 0, 0), (0.25, 0.02, 0), (0.12, 0, 1), (0.02, -0.24, 0)))
        model.blocks(0.20, -0.76, stone, ((0, 0, 0), (0.25, 0, 0), (0.12, 0, 1)))
        model.tub(0.74, -0.30, rubble, turn=90)
        model.mark("AnimPoint", -0.10, -0.30)
        model.mark("ResourceAttachPoint", 0, 0.5, 1.2)

    return describe


def bench(model, y, columns, layers, stone, high_side):
    """Blocks not yet broken out; some columns have lost their topmost."""
    for k in range(columns):
        is_cut = model.random.random() < 0.25 and layers > 1
        is_at_low_end = k > 4  # where the hill falls away
        count = layers - (1 if is_at_low_end else 0) - (1 if is_cut else 0)
        for layer in range(count):
            x = high_side * (0.79 - k * 0.225)
            model.box(x, y + model.random.uniform(-0.02, 0.02), 0.02 + layer * 0.19, 0.218, 0.235, 0.187, stone)


sprite("resource_2x2_0008_marble-quarry")(quarry("rawmarble", "marble", "sand", high_side=-1))
sprite("resource_2x2_0011_stone_quarry")(quarry("rawstone", "rock", "earth", high_side=1))


@sprite("resource_2x2_0009_clay-pit")
def clay_pit(model):
    model.yard("earth")
    model.sheet("rawclay", 1.15, 0.95, z=0.02, rise=0.03, ragged=0.10)  # the floor lies between banks left standing
    for k in range(17):
        share = k / 16  # of the way along the left bank, then along the rear one
        x, y = (-0.80, -0.30 + share * 2.4) if share < 0.42 else (-0.80 + (share - 0.42) * 2.2, 0.72)
        model.ball(
            x + model.random.uniform(-0.05, 0.05),
            y + model.random.uniform(-0.05, 0.05),
            0.10,
            model.random.uniform(0.15, 0.22),
            "rawclay",
            flat=1.15,
            rough=0.45,
            smooth=False,
        )
    for k in range(7):  # a lower step before the rear bank
        x, y = -0.60 + k * 0.14, 0.48 - abs(k - 3) * 0.02
        model.ball(x, y, 0.06, 0.13, "rawclay", flat=0.8, rough=0.45, smooth=False)
    model.turned(-0.22, 0.05, 0.045, [(0.23, 0), (0.21, 0.012)], "water", sides=16)
    model.pole((-0.10, 0.15, 0.05), (0.04, 0.60, 0.42), 0.014, "wood")  # a ladder
    model.pole((0.0, 0.13, 0.05), (0.14, 0.58, 0.42), 0.014, "wood")
    model.oven(0.62, 0.40, 0.30)
    for layer in range(3):  # bricks, laid out to dry
        for k in range(5):
            for j in range(2):
                model.box(0.22 + k * 0.13, -0.68 + j * 0.15, 0.03 + layer * 0.055, 0.115, 0.135, 0.05, "rawclay")
    model.heap(-0.62, -0.66, 0.17, "rawclay", bit=0.075, count=18)
    model.tub(-0.18, -0.62, "rawclay", turn=20)
    model.jars(0.72, -0.10, columns=2, rows=2, h=0.22)
    model.basket(0.42, -0.20, "rawclay")
    model.mark("AnimPoint", -0.30, 0.10)
    model.mark("ResourceAttachPoint", 0, 0.4, 1.0)


@sprite("resource_2x2_0010_timber-yard")
def timber_yard(model):
    model.yard("earth")
    model.posts((-0.80, -0.10), (0.35, 0.85), 0.03, 0.66, 0.032, "wood")
    model.roof(-0.45, 0.60, 0.66, 0.80, 0.58, "gable", pitch=0.5, tiles="thatch", gable="timber", over=0.08, ridge="x")
    model.logs(-0.45, 0.60, 0.62, base=3, r=0.06)
    model.logs(-0.35, -0.20, 0.85, base=4, r=0.066)
    model.logs(0.52, 0.45, 0.74, base=3, r=0.066, turn=90)
    for layer in range(5):  # planks
        for k in range(3):
            x = -0.40 + model.random.uniform(-0.03, 0.03)
            model.box(x, -0.77 + k * 0.09, 0.03 + layer * 0.05, 0.80, 0.08, 0.038, "timber")
    for x in (0.32, 0.72):  # a trestle, a beam on it and the saw
        model.pole((x, -0.62, 0.03), (x + 0.10, -0.42, 0.24), 0.02, "wood")
        model.pole((x, -0.42, 0.03), (x + 0.10, -0.62, 0.24), 0.02, "wood")
    model.pole((0.18, -0.52, 0.24), (0.92, -0.52, 0.24), 0.055, "timber", sides=10)
    model.box(0.55, -0.52, 0.26, 0.02, 0.30, 0.14, "iron")
    model.heap(0.55, -0.80, 0.10, "wheat", bit=0.03, count=16)
    model.mark("AnimPoint", 0.55, -0.52, 0.2)
    model.mark("ResourceAttachPoint", 0, 0.4, 1.0)
