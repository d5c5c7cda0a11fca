"""Gardens of three sizes: single trees, beds and fountains, then walks and hedges."""
import math
from book import sprite


def flower_bed(model, colour, second_colour):
    """Nine plants of five blossoms each, a fifth of them in the second colour."""
    model.yard("grass", inset=0.06, kerb="stone")
    for x in (-0.24, 0, 0.24):
        for y in (-0.24, 0, 0.24):
            model.ball(x, y, 0.10, 0.085, "leaf", flat=0.8, rough=0.2)
            for _ in range(5):
                model.ball(
                    x + model.random.uniform(-0.09, 0.09),
                    y + model.random.uniform(-0.09, 0.09),
                    0.17 + model.random.uniform(-0.02, 0.03),
                    0.036,
                    colour if model.random.random() < 0.8 else second_colour,
                )


def clipped_tree(model, x, y, trunk_height, radius, clumps, lump):
    """A ball of leaves on a trunk; `clumps` and `lump` shape it as in crown()."""
    model.pole((x, y, 0.06), (x, y, trunk_height), 0.022, "wood")
    model.crown(x, y, trunk_height + 0.10, radius, "leaf", flat=0.95, clumps=clumps, lump=lump)


sprite("Garden_1x1_Flower_Purple_01")(lambda model: flower_bed(model, "purple", "pink"))
sprite("Garden_1x1_Flower_White_01")(lambda model: flower_bed(model, "white", "gold"))


@sprite("Garden_1x1_Cypress_tree_05")
def cypress(model):
    model.yard("grass", inset=0.06, kerb="stone")
    model.cypress(0, 0.04, 1.45, 0.05)
    model.flowers(0, 0, 0.62, 0.62)


@sprite("Garden_1x1_Cypress_tree_06")
def two_cypresses(model):
    model.yard("grass", inset=0.06, kerb="stone")
    model.cypress(-0.16, 0.16, 1.25, 0.05)
    model.cypress(0.18, -0.10, 0.95, 0.05)
    model.bush(-0.20, -0.22, 0.08)
    model.bush(0.24, 0.24, 0.07)


@sprite("Garden_1x1_Fountain_01")
def fountain(model):
    model.yard("flags", inset=0.06, kerb="stone")
    model.fountain(0, 0, 0.32)


@sprite("Garden_1x1_Fountain_02")
def pool(model):
    model.yard("flags", inset=0.06, kerb="marble")
    model.pool(0, 0, 0.76, 0.76)
    bowl = [(0.10, 0), (0.07, 0.10), (0.06, 0.26), (0.17, 0.32), (0.18, 0.35), (0.14, 0.34)]
    model.turned(0, 0, 0.10, bowl, "marble", sides=16, shade=0.5)
    model.turned(0, 0, 0.10, [(0.14, 0.3), (0.14, 0.335)], "water")
    model.ball(0, 0, 0.50, 0.045, "gold")
    for x, y in ((-0.22, -0.22), (0.22, -0.22), (0.22, 0.22)):  # jets of water; the bowl would hide a fourth
        model.ball(x, y, 0.16, 0.022, "white", flat=2.2)


@sprite("Garden_2x2_set_01")
def four_beds(model):
    """Four beds about a fountain."""
    model.yard("grass", kerb="stone")
    model.path((0, -0.84), (0, 0.84), 0.26, "flags", 0.068)
    model.path((-0.84, 0), (0.84, 0), 0.26, "flags", 0.068)
    model.fountain(0, 0, 0.34, 0.06)
    for x in (-1, 1):
        for y in (-1, 1):
            model.parterre(x * 0.50, y * 0.50, 0.66, 0.66, 0.065)
    model.cypress(-0.78, 0.78, 1.1)


@sprite("Garden_2x2_set_02")
def arbour(model):
    """An arbour over a bench, roses before it."""
    model.yard("grass", kerb="stone")
    model.path((-0.20, -0.84), (-0.20, 0.30), 0.28, "flags", 0.068)
    model.pergola(-0.20, 0.46, 1.10, 0.50, 0.58, 0.06)
    model.box(-0.20, 0.52, 0.06, 0.62, 0.14, 0.11, "marble")
    for k in range(4):
        y = -0.66 + k * 0.26
        for x, colour in ((0.20, "flower"), (0.52, "crimson"), (-0.62, "white")):
            model.bush(x, y, 0.085, z=0.06)
            for _ in range(5):
                model.ball(
                    x + model.random.uniform(-0.07, 0.07),
                    y + model.random.uniform(-0.07, 0.07),
                    0.19,
                    0.032,
                    colour,
                )
    model.cypress(0.78, 0.76, 1.2, 0.05)
    model.hedge((0.84, -0.80), (0.84, 0.45), 0.06, 0.13)


@sprite("Garden_2x2_set_03")
def urn(model):
    """Olives and lavender round an urn."""
    model.yard("grass", kerb="stone")
    model.turned(0, -0.05, 0.05, [(0.40, 0), (0.40, 0.025)], "flags", sides=28, shade=0.5)
    model.box(0, -0.05, 0.07, 0.24, 0.24, 0.16, "marble")
    vase = [(0.05, 0), (0.03, 0.04), (0.13, 0.18), (0.10, 0.25), (0.14, 0.28)]
    model.turned(0, -0.05, 0.23, vase, "marble", sides=16, shade=0.5)
    model.heap(0, -0.05, 0.12, "flower", bit=0.05, count=16, z=0.50)
    for x, y, h in ((-0.58, 0.55, 0.95), (0.60, 0.50, 0.85), (-0.62, -0.48, 0.75)):
        model.olive(x, y, h, 0.05)
    for k in range(8):
        model.ball(-0.30 + k * 0.15, -0.72, 0.12, 0.065, "purple", flat=1.2, rough=0.2)
        model.ball(0.72, -0.60 + k * 0.11, 0.12, 0.06, "purple", flat=1.2, rough=0.2)


@sprite("Garden_2x2_set_04")
def long_pool(model):
    """A long pool between clipped trees."""
    model.yard("flags", kerb="marble")
    model.pool(0, 0, 0.46, 1.30)
    model.statue(0, 0.74, 0.40, 0.05, "bronze")
    for x in (-0.58, 0.58):
        model.patch(x, 0, 0.40, 1.56, "grass", 0.05)
        for k in range(4):
            y = -0.60 + k * 0.40
            clipped_tree(model, x, y, 0.30, 0.14, clumps=18, lump=0.34)
        edge = x - 0.15 if x < 0 else x + 0.15
        model.hedge((edge, -0.74), (edge, 0.74), 0.07, 0.10)


@sprite("Garden_3x3_BushAndHedge_01")
def maze(model):
    """A small maze of hedges."""
    model.yard("grass", kerb="stone")
    model.path((0, -1.3), (0, -0.4), 0.26, "flags", 0.068)
    for half in (1.20, 0.86, 0.52):  # half the side of each square; all have a gap in front
        for start, end in (
            ((-half, half), (half, half)),
            ((-half, -half), (-half, half)),
            ((half, -half), (half, half)),
            ((-half, -half), (-0.20, -half)),
            ((0.20, -half), (half, -half)),
        ):
            model.hedge(start, end, 0.06, 0.17)
    model.turned(0, 0, 0.05, [(0.36, 0), (0.36, 0.03)], "flags", sides=24, shade=0.5)
    model.statue(0, 0, 0.52, 0.07)
    for x in (-0.69, 0.69):
        for y in (-0.35, 0.35):
            model.flowers(x, y, 0.14, 0.5, 0.06)
    for x in (-1.2, 1.2):
        for y in (-1.2, 1.2):
            model.ball(x, y, 0.30, 0.13, "cypress", rough=0.1)


@sprite("Garden_3x3_BushAndHedge_02")
def clipped_balls(model):
    """Hedged beds with clipped balls, flowers between them."""
    model.yard("grass", kerb="stone")
    for column in (-1, 0, 1):
        for row in (-1, 0, 1):
            x, y = column * 0.86, row * 0.86
            if column == row == 0:
                model.turned(0, 0, 0.05, [(0.42, 0), (0.42, 0.03)], "flags", sides=24, shade=0.5)
                model.fountain(0, 0, 0.32, 0.06)
            elif column == 0:
                model.parterre(x, y, 0.70, 0.70, 0.06, ("gold", "orange", "crimson"))
            elif row == 0:
                model.parterre(x, y, 0.70, 0.70, 0.06, ("purple", "pink", "white"))
            else:
                model.parterre(x, y, 0.70, 0.70, 0.06, ("leaf",))
                clipped_tree(model, x, y, 0.28, 0.17, clumps=22, lump=0.3)


@sprite("Garden_3x3_Path_01")
def crossing_walks(model):
    """Crossing walks under cypresses."""
    model.yard("grass", kerb="stone")
    model.path((0, -1.28), (0, 1.28), 0.34, "flags", 0.068)
    model.path((-1.28, 0), (1.28, 0), 0.34, "flags", 0.068)
    model.turned(0, 0, 0.05, [(0.48, 0), (0.48, 0.035)], "flags", sides=28, shade=0.5)
    model.fountain(0, 0, 0.34, 0.07)
    for x in (-0.78, 0.78):
        inner_x = -0.30 if x < 0 else 0.30
        model.parterre(x, -0.78, 0.84, 0.84, 0.06)
        model.cypress(inner_x, -0.56, 0.85, 0.06)
        model.statue(x, -0.78, 0.40, 0.07)
        model.parterre(x, 0.78, 0.84, 0.84, 0.06)
        model.cypress(inner_x, 0.56, 1.15, 0.06)
        model.cypress(x, 0.78, 1.35, 0.06)


@sprite("Garden_3x3_Path_02")
def winding_walk(model):
    """A winding walk past a pond, a bench and a pine."""
    model.yard("grass", kerb="stone")
    for k in range(30):  # overlapping discs of sand, each a hair higher so that no two lie in one plane
        t = k / 29
        x, y = -1.20 + 2.4 * t, -0.20 + 0.50 * math.sin(t * 4 + 3.6)
        model.turned(x, y, 0.05, [(0.17, 0), (0.165, 0.022 + 0.0004 * k)], "sand", shade=0.5)
    model.turned(0.66, -0.80, 0.05, [(0.46, 0), (0.46, 0.06), (0.39, 0.06), (0.38, 0.02)], "stone", sides=20, shade=0.6)
    model.turned(0.66, -0.80, 0.05, [(0.385, 0), (0.385, 0.045)], "water", sides=20)
    for x, y in ((0.50, -0.70), (0.74, -0.88), (0.66, -0.62)):
        model.plate(x, y, 0.095, 0.05, "leaf")
        model.ball(x, y, 0.125, 0.022, "pink")
    model.umbrella_pine(-0.72, 0.85, 1.6, 0.05)
    model.tree(0.55, 0.90, 1.0, 0.05)
    model.olive(1.08, 0.82, 0.75, 0.05)
    model.bush(-1.05, -0.95, 0.13)
    model.bush(-0.80, -1.08, 0.10)
    model.box(-0.15, 0.62, 0.06, 0.46, 0.14, 0.11, "marble")
    model.flowers(-0.55, -0.85, 0.7, 0.4, 0.06)
    model.flowers(0.1, 1.1, 0.8, 0.2, 0.06)
    model.cypress(-1.18, 0.28, 1.0, 0.05)
