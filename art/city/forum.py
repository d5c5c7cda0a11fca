"""The forum grows in pieces: one in each corner of the square (N is the far corner, S the near one), one in the
middle, and the ground under them.  All share the 3 x 3 canvas; the last ground is the whole forum in one picture."""
from book import family


def north(model, level):
    """The council's house: from a thatched hut to a domed hall."""
    x, y = -0.84, 0.84
    if level == 1:
        model.house(x, y, 0.95, 0.78, wall="mud", tiles="thatch", pitch=0.8, storey=0.50, windows=False)
    elif level <= 4:
        wall, tiles = (("ochre", "oldtile"), ("rose", "tile"), ("cream", "tile"))[level - 2]
        model.house(
            x,
            y,
            1.0,
            0.84,
            floors=1 if level < 4 else 2,
            wall=wall,
            tiles=tiles,
            shutters="red" if level > 2 else None,
            storey=0.62,
        )
        if level > 2:
            with model.on_wall("s", x, y, 1.0, 0.84):
                model.awning(0.28, 0.58, 0.42, 0.24, ("crimson", "canvas"))
    elif level <= 7:
        model.hall(
            x,
            y + 0.06,
            1.04,
            0.78,
            floors=1 if level == 5 else 2,
            wall="cream" if level < 7 else "white",
            roof="gable" if level < 7 else "hip",
            z=0.05,
            storey=0.70,
        )
        model.porch("s", x, y + 0.06, 1.04, 0.78, count=4, h=0.54, z=0.06, deep=0.26, r=0.04)
    else:
        if level >= 10:
            r, height, wall = (0.52, 1.16, "cream") if level == 10 else (0.56, 1.32, "white")
            model.rotunda(x - 0.02, y + 0.04, r, 0.05, height, wall, dome_height=0.80)
        width = 0.92 if level < 10 else 0.82
        top = model.steps(x, y - 0.06, 0.05, 1.10, 1.08, count=2, rise=0.06, tread=0.06)
        if level < 10:
            model.box(x, y + 0.10, top, width, 0.66, 0.92, "rose" if level == 8 else "white")
        left, right = x - width / 2 + 0.05, x + width / 2 - 0.05
        model.colonnade((left, y - 0.46), (right, y - 0.46), top, 0.84, count=4, r=0.05, beam=False)
        model.box(x, y - 0.24, top + 0.84, width + 0.06, 0.54, 0.10, "marble")
        middle, depth = (y, 1.02) if level < 10 else (y - 0.25, 0.50)
        model.roof(
            x, middle, top + 0.94, width + 0.04, depth, "gable", pitch=0.58, gable="marble", over=0.05, ridge="y"
        )
        if level in (9, 11):
            model.ball(x, y - 0.52, top + 1.24, 0.06, "gold")
        if level >= 9:
            for dx in (-0.44, 0.44):
                model.statue(x + dx, y - 0.60, 0.30, 0.05, "bronze" if level < 11 else "gold")


def east(model, level):
    """Trade: from a stall to an arcaded exchange."""
    x, y = 0.84, 0.84
    if level == 1:
        model.stall(x, y - 0.1, 0.72, 0.44, ("blue", "canvas"), "orange")
        model.jars(x + 0.25, y - 0.46, columns=2, rows=1, h=0.2)
        model.crate(x - 0.3, y - 0.42)
    elif level <= 4:
        wall, tiles = (("cream", "oldtile"), ("ochre", "rosetile"), ("rose", "rosetile"))[level - 2]
        model.house(
            x,
            y + 0.08,
            0.95,
            0.74,
            floors=1 if level < 4 else 2,
            wall=wall,
            roof="hip",
            tiles=tiles,
            door="",
            windows=level > 3,
            shutters="blue" if level > 3 else None,
            storey=0.62,
        )
        with model.on_wall("s", x, y + 0.08, 0.95, 0.74):
            model.arch(-0.22, 0.05, 0.32, 0.46)
            model.arch(0.22, 0.05, 0.32, 0.46)
            model.awning(-0.22, 0.58, 0.44, 0.26, ("blue", "canvas"))
        if level > 2:
            model.basket(x + 0.15, y - 0.46, "orange")
            model.basket(x + 0.38, y - 0.46, "greens")
    else:
        size = 0.96 if level < 8 else 1.04
        model.hall(
            x,
            y,
            size,
            size - 0.06,
            floors=1 if level == 5 else 2,
            wall=("ochre", "ochre", "cream", "cream", "white", "white", "white")[level - 5],
            roof="hip",
            tiles="rosetile" if level < 9 else "tile",
            z=0.05,
            storey=0.66,
            bay=0.36,
        )
        if level >= 10:  # a lantern on the roof
            model.hall(
                x, y, 0.52, 0.50, floors=1, wall="cream", roof="hip", z=1.52, storey=0.40, bay=0.26, arches=False
            )
        if level >= 7:
            with model.on_wall("s", x, y, size, size - 0.06):
                model.awning(0.0, 0.60, 0.62, 0.24, ("blue", "canvas"))
        if level >= 9:
            model.banner(x - 0.50, y - 0.52, 0.05, 0.95, "blue")
        if level == 11:
            model.ball(x, y, 2.24, 0.07, "gold")
            model.banner(x + 0.36, y - 0.54, 0.05, 0.95, "blue")


def west(model, level):
    """Records and learning: from the well to a columned basilica."""
    x, y = -0.84, -0.84
    if level == 1:
        well = [(0.22, 0), (0.22, 0.17), (0.25, 0.17), (0.25, 0.21), (0.17, 0.21)]
        model.turned(x, y, 0.05, well, "stone", sides=16, shade=0.6)
        model.turned(x, y, 0.05, [(0.17, 0), (0.17, 0.16)], "water")
        model.jars(x - 0.34, y, columns=1, rows=2, h=0.22)
        model.olive(x + 0.10, y + 0.42, 0.65)
        model.bush(x + 0.34, y - 0.30, 0.09)
    elif level <= 4:
        model.house(
            x - 0.06,
            y,
            0.72,
            0.95,
            wall=("rose", "cream", "white")[level - 2],
            tiles="oldtile",
            ridge="y",
            shutters="vine" if level > 2 else None,
            storey=0.58,
        )
        if level > 2:
            model.porch(
                "e",
                x - 0.06,
                y,
                0.72,
                0.95,
                count=4,
                h=0.42,
                deep=0.24,
                tiles="oldtile",
                r=0.032,
                shaft="timber" if level == 3 else "marble",
            )
    else:
        tiles = "oldtile" if level < 9 else "tile"
        model.hall(
            x - 0.06,
            y,
            0.78,
            1.04,
            floors=1 if level < 8 else 2,
            wall=("rose", "cream", "ochre", "rose", "white", "cream", "white")[level - 5],
            tiles=tiles,
            z=0.05,
            ridge="y",
            storey=0.64 if level < 10 else 0.68,
            bay=0.35,
        )
        if level >= 6:
            model.porch("e", x - 0.06, y, 0.78, 1.04, h=0.48, deep=0.26, tiles=tiles, r=0.036)
        if level in (7, 9, 10, 11):
            model.statue(x + 0.50, y - 0.42, 0.34, 0.05, "bronze" if level < 11 else "gold")
        if level >= 10:
            model.porch("s", x - 0.06, y, 0.78, 1.04, count=4, h=0.48, deep=0.20, r=0.036)


def south(model, level):
    """The near corner stays low: stalls, then a garden, then columns that hide nothing."""
    x, y = 0.84, -0.84
    if level == 1:
        model.tree(x + 0.1, y + 0.1, 0.72)
        model.jars(x - 0.30, y - 0.2, columns=2, rows=1, h=0.2)
        model.crate(x - 0.1, y - 0.36, 0.14)
    elif level <= 3:
        model.stall(x, y + 0.16, 0.66, 0.38, ("crimson", "canvas"), "greens")
        if level == 3:
            model.stall(x - 0.02, y - 0.34, 0.66, 0.36, ("gold", "canvas"), "bread")
    else:
        model.parterre(x, y, 1.0, 1.0, 0.06)
        if level == 5:
            model.statue(x, y, 0.36, 0.08)
        if level >= 6:
            model.fountain(x, y, 0.24 if level < 8 else 0.30, 0.08)
        if level == 7:
            model.cypress(x + 0.36, y - 0.36, 0.7)
            model.cypress(x - 0.36, y - 0.36, 0.7)
        if level >= 8:
            for k in range(4):
                along = -0.42 + k * 0.28
                model.column(x + 0.46, y + along, 0.05, 0.50, 0.036)
                model.column(x + along, y - 0.46, 0.05, 0.50, 0.036)
            model.box(x + 0.46, y, 0.55, 0.10, 1.0, 0.06, "marble")
            model.box(x, y - 0.46, 0.55, 1.0, 0.10, 0.06, "marble")
        if level >= 9:
            for along in (-0.42, 0.0, 0.42):
                model.ball(x + 0.46, y + along, 0.66, 0.05, "bronze" if level < 10 else "gold")
                model.ball(x + along, y - 0.46, 0.66, 0.05, "bronze" if level < 10 else "gold")


def middle(model, level):
    """A statue on steps."""
    width = 0.50 + 0.10 * level
    top = model.steps(0.0, 0.0, 0.05, width, width, count=1 + level, rise=0.05, tread=0.06)
    model.statue(0, 0, 0.42 + 0.12 * level, top - 0.02, "bronze" if level == 1 else "gold")


def pegged_plot(model, x, y):
    """Turf within a kerb, waiting for a building."""
    half = 0.42  # of the plot's side
    model.patch(x, y, 2 * half, 2 * half, "grass", 0.01, 0.03)
    for edge in (-half, half):
        model.box(x + edge, y, 0.03, 0.05, 2 * half, 0.045, "stone")
        model.box(x, y + edge, 0.03, 2 * half, 0.05, 0.045, "stone")
        for dy in (-half, half):
            model.pole((x + edge, y + dy, 0.03), (x + edge, y + dy, 0.16), 0.018, "wood")


def first_ground(model):
    """A crossing with a speaker and the first citizens; the four corners are still empty."""
    model.yard("earth")
    model.patch(0, 0, 1.5, 1.5, "paving", 0.01)
    model.path((0, -1.36), (0, 1.36), 0.30, "paving", 0.022)
    model.path((-1.36, 0), (1.36, 0), 0.30, "paving", 0.022)
    platform = model.steps(0, 0.04, 0.05, 0.78, 0.62, count=2, tread=0.08, surface="stone")
    model.person(0.04, 0.0, "white", platform)  # the speaker
    model.banner(-0.28, 0.22, 0.10, 0.85)
    model.banner(0.14, 0.26, 0.10, 0.85, "gold")
    for x, y, tunic in (
        (-0.18, -0.52, "ochre"),
        (0.08, -0.58, "crimson"),
        (0.46, -0.30, "blue"),
        (0.52, -0.06, "white"),
        (0.30, -0.50, "canvas"),
    ):
        model.person(x, y, tunic, 0.05)
    for x in (-0.84, 0.84):
        for y in (-0.84, 0.84):
            pegged_plot(model, x, y)
    model.blocks(-0.95, -0.80, "stone")
    model.logs(0.84, 0.92, length=0.50, base=3, r=0.05)
    model.heap(-0.84, 0.92, 0.16, "earth", bit=0.07, count=18)
    model.flowers(0.84, -0.84, 0.5, 0.5, 0.05)


def ground(model, level):
    if level == 1:
        first_ground(model)
        return
    model.yard("paving" if level == 2 else "flags", kerb="stone" if level == 2 else "marble")
    if level in (3, 4, 5):
        surface = "paving" if level == 3 else "marble"
        model.path((0, -1.3), (0, 1.3), 0.34, surface, 0.066)
        model.path((-1.3, 0), (1.3, 0), 0.34, surface, 0.066)
    if level == 4:
        model.box(0, 0, 0.07, 0.92, 0.92, 0.02, "marble")
    if level == 5:  # rings of coloured stone, each lying a little higher
        for r, surface, top in (
            (0.44, "marble", 0.085),
            (0.38, "crimson", 0.092),
            (0.33, "marble", 0.098),
            (0.22, "blue", 0.104),
            (0.17, "gold", 0.110),
        ):
            model.turned(0, 0, 0.03, [(r, 0), (r, top - 0.03)], surface, sides=28, shade=0.5)
    if level == 6:
        whole(model)


def whole(model):
    """The forum at its height: the great dome, two arcaded halls, gold before them."""
    model.rotunda(-0.50, 0.62, 0.76, 0.05, 1.50, "white", dome_height=0.80)
    top = model.steps(-0.42, -0.06, 0.05, 1.36, 0.62, rise=0.05, tread=0.05)
    model.colonnade((-0.94, -0.20), (0.10, -0.20), top, 1.06, count=6, r=0.046, beam=False)
    model.box(-0.42, -0.02, top + 1.06, 1.18, 0.50, 0.10, "marble")
    model.roof(-0.42, 0.10, top + 1.16, 1.14, 0.74, "gable", pitch=0.56, gable="marble", over=0.05, ridge="y")
    model.ball(-0.42, -0.30, top + 1.52, 0.065, "gold")
    model.hall(0.88, 0.90, 0.98, 0.90, wall="cream", roof="hip", z=0.05, storey=0.68, bay=0.33)
    model.hall(0.88, 0.90, 0.50, 0.46, floors=1, wall="cream", roof="hip", z=1.60, storey=0.40, bay=0.25, arches=False)
    model.ball(0.88, 0.90, 2.28, 0.06, "gold")
    model.porch("s", 0.88, 0.90, 0.98, 0.90, h=0.52, deep=0.24, r=0.036)
    model.hall(-0.97, -0.88, 0.72, 0.88, wall="cream", z=0.05, ridge="y", storey=0.62, bay=0.31)
    model.porch("e", -0.97, -0.88, 0.72, 0.88, h=0.46, deep=0.22, r=0.034)
    model.pool(0.12, -0.92, 0.56, 0.50)
    model.box(0.62, -0.14, 0.05, 0.30, 0.30, 0.10, "marble")
    model.column(0.62, -0.14, 0.15, 0.86, 0.08)
    model.statue(0.62, -0.14, 0.34, 0.92, "gilt")
    model.parterre(0.90, -0.92, 0.78, 0.78, 0.06)
    model.fountain(0.90, -0.92, 0.26, 0.08)
    for x, y in ((1.34, -0.48), (0.48, -1.34)):
        model.statue(x, y, 0.30, 0.05, "gilt")
    model.banner(0.14, -0.46, 0.05, 0.85, "crimson")
    model.cypress(1.30, 0.06, 0.95)


for piece, count, describe in (
    ("N", 11, north),
    ("E", 11, east),
    ("S", 10, south),
    ("W", 11, west),
    ("middles", 2, middle),
    ("ground", 6, ground),
):
    family("forum_3x3_bit_" + piece + "_{}", range(1, count + 1))(describe)
