"""Shrines (3 x 3): 1 to 4 are those that players build, 5 to 8 a temple that grows with the god's favour."""
from book import family, sprite
from geometry import around


def altar(model, x, y):
    model.box(x, y, 0.05, 0.34, 0.28, 0.06, "marble")
    model.box(x, y, 0.11, 0.26, 0.20, 0.20, "marble")
    model.box(x, y, 0.31, 0.34, 0.28, 0.05, "marble")
    model.turned(x, y, 0.36, [(0.05, 0), (0.10, 0.05)], "bronze", sides=12, shade=0.5)
    model.ball(x, y, 0.44, 0.06, "ember", flat=1.5)
    model.mark("AnimPoint", x, y, 0.45)


@sprite("shrine_3x3_0001")
def grove(model):
    """An altar and a niche among the trees."""
    model.yard("grass", kerb="stone")
    model.path((0.15, -1.28), (0.15, 0.20), wide=0.34, surface="flags", z=0.068)
    model.turned(0.15, -0.20, 0.05, [(0.55, 0), (0.55, 0.03)], "flags", sides=28, shade=0.5)
    top = model.steps(0.15, 0.62, 0.05, 0.90, 0.66, count=2, rise=0.06, tread=0.07)
    model.box(0.15, 0.70, top, 0.60, 0.36, 0.66, "white")
    with model.on_wall("s", 0.15, 0.70, 0.60, 0.36):
        model.arch(0, top + 0.06, 0.34, 0.50, "marble", "blue")
    model.statue(0.15, 0.50, 0.26, z=top - 0.24, surface="gold")  # its pedestal is sunk into the steps
    model.roof(
        0.15, 0.68, top + 0.66, 0.66, 0.44, "gable", pitch=0.6, tiles="tile", gable="marble", over=0.07, ridge="y"
    )
    altar(model, 0.15, -0.25)
    for x, y, h in ((-0.85, 0.95, 1.7), (-0.55, 0.35, 1.3), (1.05, 0.90, 1.5), (1.15, 0.15, 1.1)):
        model.cypress(x, y, h, z=0.05)
    model.olive(-0.95, -0.45, 0.85, z=0.05)
    model.olive(1.00, -0.75, 0.72, z=0.05)
    model.flowers(-0.70, -1.05, 0.7, 0.35, z=0.06)
    model.bush(-0.40, -0.85, 0.1)


@sprite("shrine_3x3_0002")
def spring(model):
    """A fountain under a round roof."""
    model.yard("flags", kerb="marble")
    outline = [(1.08, 0), (1.08, 0.07), (0.96, 0.07), (0.96, 0.14), (0.84, 0.14), (0.84, 0.20)]
    model.turned(0, 0.10, 0.05, outline, "marble", sides=32, shade=0.5)
    model.turned(0, 0.10, 0.20, [(0.46, 0), (0.46, 0.10), (0.40, 0.10), (0.38, 0.05)], "marble", sides=24, shade=0.5)
    model.turned(0, 0.10, 0.2, [(0.39, 0), (0.39, 0.075)], "water", sides=24)
    model.statue(0, 0.10, 0.34, z=0.20, surface="bronze")
    for x, y in around(8, 0.70, 0, 0.10, start=0.39):
        model.column(x, y, 0.25, 0.92, r=0.055)
    model.turned(0, 0.10, 1.16, [(0.80, 0), (0.80, 0.14), (0.84, 0.14), (0.84, 0.18)], "marble", sides=32, shade=0.5)
    for k in range(6):  # courses of tiles
        lower, upper = 0.90 * (1 - k / 6), 0.90 * (1 - (k + 1) / 6)
        ring = [(lower, 0.02), (upper + 0.015, 0.085)]
        model.turned(0, 0.10, 1.33 + k * 0.085, ring, ("tile", "ridge")[k % 2], sides=32)
    model.ball(0, 0.10, 1.90, 0.08, "gold", flat=1.2)
    altar(model, 0.95, -1.0)
    model.parterre(-0.85, -1.05, 0.62, 0.46, z=0.06)
    model.cypress(-1.20, 1.15, 1.5, z=0.05)
    model.cypress(1.20, 1.18, 1.4, z=0.05)
    model.cypress(-1.22, -0.30, 1.1, z=0.05)


@sprite("shrine_3x3_0003")
def temple(model):
    """A small temple, its front to the lower left."""
    model.yard("flags", kerb="stone")
    top = model.steps(-0.15, 0.35, 0.05, 1.75, 1.85, count=3, rise=0.06, tread=0.09)
    model.box(-0.15, 0.62, top, 1.10, 1.00, 0.98, "ochre")
    with model.on_wall("s", -0.15, 0.62, 1.10, 1.00):
        model.door(0, top, 0.28, 0.60, "marble")
    model.colonnade((-0.68, -0.26), (0.379, -0.26), top, 0.94, count=4, r=0.062, beam=False)
    model.box(-0.15, -0.08, top + 0.94, 1.26, 0.52, 0.10, "marble")
    model.roof(
        -0.15, 0.38, top + 1.02, 1.24, 1.46, "gable", pitch=0.56, tiles="rosetile", gable="marble", over=0.07, ridge="y"
    )
    model.ball(-0.15, -0.42, top + 1.42, 0.065, "gold")
    altar(model, 0.05, -1.05)
    model.banner(-0.95, -0.85, 0.05, 1.0, "crimson")
    model.banner(0.75, -0.85, 0.05, 1.0, "crimson")
    model.cypress(1.18, 0.95, 1.5, z=0.05)
    model.cypress(1.18, 0.10, 1.2, z=0.05)
    model.cypress(-1.25, -1.22, 0.9, z=0.05)
    model.bush(1.15, -1.12, 0.12)


@sprite("shrine_3x3_0004")
def court(model):
    """An open altar court: a great altar on steps within a colonnade."""
    model.yard("flags", kerb="marble")
    model.colonnade((-1.18, 1.16), (1.18, 1.16), 0.05, 0.86, count=9, r=0.05)
    model.colonnade((-1.18, -0.50), (-1.18, 0.88), 0.05, 0.86, count=5, r=0.05)
    model.box(0, 1.30, 0.05, 2.5, 0.10, 0.95, "rose")
    model.box(-1.32, 0.40, 0.05, 0.10, 1.9, 0.95, "rose")
    model.roof(0.0, 1.22, 1.02, 2.5, 0.30, "shed", tiles="tile", gable="white", over=0.05)
    with model.at(-1.24, 0.34, 0, turn=90):
        model.roof(0, 0, 1.02, 1.75, 0.30, "shed", tiles="tile", gable="white", over=0.05)
    top = model.steps(0.20, 0.05, 0.05, 1.45, 1.25, count=5, rise=0.07, tread=0.09)
    model.box(0.20, 0.05, top, 0.52, 0.36, 0.26, "marble")
    model.box(0.20, 0.05, top + 0.26, 0.62, 0.46, 0.06, "marble")
    model.turned(0.20, 0.05, top + 0.32, [(0.08, 0), (0.17, 0.08)], "bronze", sides=14, shade=0.5)
    model.ball(0.20, 0.05, top + 0.46, 0.10, "ember", flat=1.6)
    model.mark("AnimPoint", 0.20, 0.05, top + 0.45)
    model.statue(-0.62, -0.98, 0.50, z=0.05, surface="bronze")
    model.statue(1.02, -0.98, 0.50, z=0.05, surface="bronze")
    model.cypress(1.22, 0.70, 1.2, z=0.05)
    model.cypress(1.22, -0.20, 1.0, z=0.05)
    model.parterre(0.20, -1.08, 0.80, 0.40, z=0.06)


@family("shrine_3x3_{:04d}", (5, 6, 7))
def favoured(model, level):
    """Levels 5 to 7: a temple with columns all round that grows with the god's favour."""
    step = level - 5  # from 0
    model.yard(("paving", "flags", "flags")[step], kerb=("stone", "marble", "marble")[step])
    x, y = ((0.10, 0.30), (-0.02, 0.26), (-0.10, 0.22))[step]
    width = (1.75, 2.10, 2.40)[step]
    depth = (1.45, 1.65, 1.90)[step]
    height = (0.78, 0.92, 1.10)[step]
    columns_top = model.temple(
        x, y, width, depth, height, ("ochre", "rose", "white")[step], columns=((4, 4), (5, 4), (6, 4))[step]
    )
    altar(model, 1.18, -1.02)
    if step == 0:
        model.olive(-1.02, 0.80, 0.95, z=0.05)
        model.olive(-1.05, -0.20, 0.85, z=0.05)
        model.parterre(-0.45, -1.02, 0.95, 0.46, z=0.06)
        model.cypress(1.24, 1.20, 1.2, z=0.05)
        model.bush(0.45, -1.10, 0.11, z=0.05)
    if step == 1:
        model.statue(0.50, -1.10, 0.46)
        model.statue(-0.50, -1.10, 0.46)
        model.cypress(-1.22, -1.20, 1.2, z=0.05)
        model.cypress(-1.24, -0.55, 1.4, z=0.05)
        model.banner(1.25, -0.45, 0.05, 0.95, "crimson")
    if step == 2:
        model.pool(0, -1.14, 0.62, 0.34)
        model.statue(0.58, -1.14, 0.46, z=0.05, surface="bronze")
        model.statue(-0.58, -1.14, 0.46, z=0.05, surface="bronze")
        ridge = columns_top + 0.16 + 0.53  # above the columns come the beams and the roof
        for k in range(5):
            model.ball(x - 0.98 + k * 0.49, y, ridge, 0.055, "gold")
        model.banner(1.27, -0.50, 0.05, 1.0, "crimson")
        model.banner(1.27, 0.95, 0.05, 1.0, "crimson")
        model.cypress(-1.24, -1.20, 1.2, z=0.05)


@sprite("shrine_3x3_0008")
def great_temple(model):
    """The god at home: a domed hall behind a columned front."""
    model.yard("flags", kerb="marble")
    model.rotunda(-0.05, 0.42, 0.96, z=0.05, h=1.30, wall="white")
    top = model.steps(-0.05, -0.52, 0.05, 1.62, 0.95, count=3, rise=0.06, tread=0.08)
    model.box(-0.05, -0.25, top, 1.16, 0.40, 1.02, "rose")
    with model.on_wall("s", -0.05, -0.25, 1.16, 0.40):
        model.door(0, top, 0.30, 0.62, "marble")
    model.colonnade((-0.63, -0.78), (0.53, -0.78), top, 1.0, count=5, r=0.058, beam=False)
    model.box(-0.05, -0.52, top + 1.0, 1.34, 0.72, 0.10, "marble")
    model.roof(
        -0.05, -0.45, top + 1.09, 1.30, 0.86, "gable", pitch=0.54, tiles="tile", gable="marble", over=0.06, ridge="y"
    )
    model.ball(-0.05, -0.92, top + 1.50, 0.07, "gold")
    for x, y in ((-1.05, -0.95), (0.98, -0.95)):
        model.statue(x, y, 0.46, z=0.05, surface="gilt")
    altar(model, 0.98, -0.30)
    model.cypress(-1.24, -0.30, 1.2, z=0.05)
    model.cypress(1.24, 1.22, 1.5, z=0.05)
    model.cypress(-1.24, 1.22, 1.5, z=0.05)
    model.banner(0.62, -1.22, 0.05, 0.85, "crimson")
    model.banner(-0.85, -1.22, 0.05, 0.85, "crimson")
