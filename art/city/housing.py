"""Housing: 64 levels in nine plans.  Within a plan the house grows with every level.
`step` counts the levels of a plan from 0."""
from book import family
from gardens import clipped_tree

WALLS, TILES = ("ochre", "cream", "rose", "white"), ("tile", "oldtile", "rosetile")
CLOTHS, SHUTTERS = ("crimson", "blue", "gold"), ("blue", "vine", "red")


def colours_of(level):
    """Colours of the walls, the wing, the roof, the shutters and the awning. They change with every level."""
    return WALLS[level % 4], WALLS[(level + 1) % 4], TILES[level % 3], SHUTTERS[level % 3], CLOTHS[(level + 1) % 3]


# ---------------------------------------------------------------- 3 x 3: hut, farmhouse, cottage, town house


def hut(model, level):
    """1 to 5: mud and thatch, hens in the yard; then a shed, a bed of greens, plastered walls."""
    width = (1.25, 1.35, 1.40, 1.50, 1.65)[level - 1]
    model.yard("earth")
    model.house(
        0.20,
        0.42,
        width,
        width * 0.74,
        wall="mud" if level < 5 else "ochre",
        tiles="thatch",
        pitch=0.8,
        windows=level > 2,
        storey=0.48 + level * 0.02,
    )
    if level < 5:
        model.hearth(-0.30, -0.52)
    else:
        model.oven(-0.80, -0.38)
    model.amphora(0.92, -0.36)
    model.barrel(1.12, -0.20)
    model.olive(1.18, 1.12, 0.95)
    model.bush(-0.55, 1.18, 0.13)
    model.bush(1.25, -0.05, 0.09)
    model.logs(-0.92, 0.18, length=0.42, base=3, r=0.045, turn=90)
    rows, height = (2, 0.08) if level < 3 else (3, 0.12)
    model.field(-0.52, -1.02, 1.15, 0.42, "leaf", rows=rows, h=height)
    model.hen(0.35, -0.62, "white", turn=20)
    model.hen(0.62, -0.80, "white", turn=170)
    if level > 2:
        model.hen(0.22, -0.88, "clay", turn=-60)
    if level == 1:
        model.bush(-1.10, 0.85, 0.12)
        model.bush(1.05, -1.05, 0.11)
        model.bush(0.85, -1.18, 0.08, "olive")
    if level >= 2:
        model.fence([(-1.25, -1.32), (0.20, -1.32)])
    if level == 2:
        model.washing_line((-1.15, 0.88), (-0.62, 0.55), ("canvas", "ochre", "canvas"))
    if level >= 3:
        model.house(-0.95, 0.90, 0.62, 0.60, wall="mud", tiles="thatch", pitch=0.8, windows=False, storey=0.40)
        model.fence([(0.20, -1.32), (1.25, -1.32), (1.25, -0.62)])
    else:
        model.heap(1.02, -0.72, 0.15, "wheat", bit=0.06, count=20)
    if level >= 4:
        model.animal(0.88, -0.95, "canvas", 0.8, turn=150, head="soil")
        model.heap(1.08, -0.66, 0.11, "wheat", bit=0.055, count=16)
        model.table(-0.05, -0.42, 0.34, 0.18, 0.13)
    if level >= 5:
        model.washing_line((-1.28, 0.42), (-0.82, 0.06), ("canvas", "crimson", "canvas"))
        model.basket(-0.30, -0.40, "bread")


def farmhouse(model, level):
    """6 to 10: the first tiled roof, and a garden that feeds the family."""
    wall, wing, tiles, shutters, cloth = colours_of(level)
    length = (1.35, 1.45, 1.55, 1.75, 1.9)[level - 6]
    model.yard("earth")
    model.house(
        -0.20,
        0.55,
        length,
        1.0,
        wall="mud" if level < 7 else wall,
        tiles="oldtile" if level < 8 else tiles,
        shutters=shutters if level > 6 else None,
    )
    model.field(-0.65, -0.95, 1.2, 0.60, "leaf", rows=4)
    model.fence([(-1.32, -1.34), (0.10, -1.34), (0.10, -0.62)])
    model.amphora(0.35, -0.25)
    model.amphora(0.47, -0.33, 0.2)
    model.olive(1.12, 1.15, 0.9)
    if level < 8:
        model.house(1.02, -0.30, 0.62, 0.70, wall="mud", tiles="thatch", pitch=0.8, windows=False, storey=0.42)
    else:
        model.house(1.00, -0.10, 0.72, 1.05, wall=wing, tiles=tiles, ridge="y", door="e")
    if level >= 7:
        with model.on_wall("s", -0.20, 0.55, length, 1.0):
            model.awning(-0.42, 0.58, 0.50, 0.28, (cloth, "canvas"))
    if level >= 9:
        model.pergola(0.78, -1.02, 0.72, 0.42)
        model.table(0.78, -1.02, 0.4, 0.2)
    else:
        model.barrel(0.55, -0.95)
        model.crate(0.80, -1.05)
    if level >= 10:
        model.house(-1.05, 0.10, 0.60, 0.75, wall=wing, tiles=tiles, ridge="y", windows=False, storey=0.60)
        model.cypress(1.28, 0.85, 1.3)


def cottage(model, level):
    """11 to 16: two wings around a swept yard, then an upper room."""
    wall, wing, tiles, shutters, cloth = colours_of(level)
    model.yard("earth")
    model.house(0.20, 0.50, 2.0, 1.15, wall=wall, tiles=tiles, shutters=shutters)
    model.house(
        -0.80,
        -0.40,
        0.85,
        1.05 if level < 13 else 1.25,
        floors=1 if level < 14 else 2,
        wall=wing,
        tiles=tiles,
        ridge="y",
        shutters=shutters if level >= 14 else None,
    )
    with model.on_wall("s", 0.20, 0.50, 2.0, 1.15):
        model.awning(0.62, 0.58, 0.55, 0.30, (cloth, "canvas"))
    model.jars(0.05, -0.42, columns=2, rows=1, h=0.22)
    model.flowers(0.75, -1.05, 0.7, 0.30, 0.03)
    model.cypress(1.28, 1.22, 1.5)
    if level >= 12:
        model.wall((1.32, -1.32), (0.25, -1.32), 0.20)
        model.bush(1.02, -0.55, 0.12)
    if level >= 13:
        model.wall((1.32, -1.28), (1.32, -0.10), 0.20)
        model.path((0.30, -1.2), (0.30, -0.25), 0.22, "paving", 0.03)
    if level >= 15:
        model.pergola(0.95, -0.68, 0.55, 0.55)
    if level >= 16:
        model.house(0.95, 0.55, 0.85, 0.95, floors=2, wall=wing, roof="hip", tiles=tiles, shutters=shutters, door="")
        model.cypress(-1.30, -1.28, 1.1)
        model.cypress(1.22, -1.18, 1.0)


def townhouse(model, level):
    """17 to 22: two storeys on a paved court, shops below, then the first columns."""
    wall, wing, tiles, shutters, cloth = colours_of(level)
    model.yard("paving", kerb="stone")
    model.house(-0.15, 0.75, 2.2, 0.95, floors=2, wall=wall, tiles=tiles, shutters=shutters, door="")
    with model.on_wall("s", -0.15, 0.75, 2.2, 0.95):
        model.arch(-0.70, 0.05, 0.36, 0.48)
        model.door(0.45)
        model.awning(-0.70, 0.62, 0.56, 0.28, (cloth, "canvas"))
    model.jars(-0.55, -0.08, columns=2, rows=1, h=0.2)
    model.crate(-1.15, 0.05)
    floors = 1 if level < 21 else 2
    if level >= 18:
        model.house(
            1.02, -0.15, 0.72, 1.35, floors=floors, wall=wing, tiles=tiles, ridge="y", shutters=shutters, door="e"
        )
    else:
        model.tree(1.05, -0.35, 1.0)
    if level >= 19:
        with model.on_wall("s", -0.15, 0.75, 2.2, 0.95):
            model.balcony(0.30, 0.70, 0.62, cloth)
    if level >= 20:
        model.house(-1.02, -0.45, 0.70, 0.95, wall=wing, tiles=tiles, ridge="y", door="e", storey=0.60)
    else:
        model.bush(-1.2, -0.6)
    if level >= 22:
        model.porch("s", -0.15, 0.75, 2.2, 0.95, count=4, h=0.56, length=1.15, off=0.18, deep=0.36, tiles=tiles)
        model.fountain(0.0, -0.70, 0.24)
        model.wall((1.30, -1.30), (0.35, -1.30), 0.22, "red")
        model.wall((-0.35, -1.30), (-1.30, -1.30), 0.22, "red")
        model.cypress(1.15, -1.08, 1.15)
        model.cypress(-1.15, -1.12, 1.0)
    else:
        model.parterre(0.05, -0.98, 1.0, 0.46, flowers=("flower", "white"))
        model.cypress(-1.20, -1.18, 1.2)
        if level >= 19:
            model.cypress(1.20, -1.18, 1.2)


# ---------------------------------------------------------------- 4 x 4: insula, domus


def insula(model, level):
    """23 to 30: flats over shops, growing by a storey, a wing, at last a garden on the roof."""
    wall, wing, tiles, shutters, cloth = colours_of(level)
    step = level - 23
    mirror = -1 if step in (1, 4) else 1  # two levels lie the other way round
    model.yard("paving", kerb="stone")
    model.house(
        -0.45 * mirror,
        0.80,
        2.5,
        1.5,
        floors=(2, 2, 3, 3, 3, 4, 4, 4)[step],
        wall=wall,
        roof=("gable", "hip", "gable", "hip", "gable", "hip", "gable", "flat")[step],
        tiles=tiles,
        door="",
        shutters=shutters,
    )
    model.house(
        1.10 * mirror,
        -0.05,
        1.1,
        2.5,
        floors=(1, 2, 2, 2, 2, 3, 3, 3)[step],
        wall=wing,
        tiles=tiles,
        ridge="y",
        door="",
        shutters=shutters if step > 3 or mirror < 0 else None,
    )
    with model.on_wall("s", -0.45 * mirror, 0.80, 2.5, 1.5):
        second_cloth = "gold" if cloth != "gold" else "blue"
        for x, colour in ((-0.90 * mirror, cloth), (-0.15 * mirror, second_cloth)):
            model.arch(x, 0.05, 0.42, 0.50)
            model.awning(x, 0.62, 0.60, 0.30, (colour, "canvas"))
        if step >= 2:
            model.balcony(-0.55 * mirror, 0.72, 0.66)
        if step >= 5:
            model.balcony(-0.55, 1.38, 0.66, "crimson")
    with model.on_wall("e", 1.10 * mirror, -0.05, 1.1, 2.5):
        for x in (-0.75, 0.0, 0.75):
            model.arch(x, 0.05, 0.42, 0.50)
        model.awning(-0.75, 0.62, 0.60, 0.26, (cloth, "canvas"))
        if step >= 4:
            model.balcony(0.35 * mirror, 0.72, 0.66)
    if step >= 3:
        model.house(
            -1.38 * mirror,
            -0.62,
            0.80,
            1.30,
            floors=1 if step < 6 else 2,
            wall=wing,
            tiles=tiles,
            ridge="y",
            door="e",
            shutters=shutters,
        )
    else:
        model.tree(-1.45 * mirror, -0.55, 1.05)
    if step >= 7:  # a room and a garden on the roof
        model.house(
            -1.10,
            0.95,
            0.95,
            0.90,
            wall=wing,
            roof="hip",
            tiles=tiles,
            z=2.78,
            door="e",
            shutters=shutters,
            storey=0.56,
        )
        model.pergola(0.12, 0.80, 0.95, 0.75, 0.46, 2.82)
        model.bush(-0.40, 0.25, 0.09, z=2.82)
        model.bush(0.68, 0.25, 0.09, z=2.82)
    if step == 0:
        model.jars(-0.2, -0.9, columns=3, rows=2, h=0.22)
    else:
        model.fountain(-0.25 * mirror, -0.95, 0.30)
    model.crate(0.32 * mirror, -0.42)
    model.barrel(0.32 * mirror, -0.20)
    model.jars(-0.75 * mirror, -0.15, columns=2, rows=1, h=0.2)
    model.tree(0.22 * mirror, -1.55, 0.95)
    if step < 5:
        model.bush(-1.60 * mirror, -1.62)
    else:
        model.cypress(-1.62, -1.62, 1.2)
    if step >= 6:
        model.stall(-0.72, -1.55, 0.60, 0.36, (cloth, "canvas"), "leaf")


def domus(model, level):
    """31 to 40: one family around a court with a pool, then columns, an upper floor, a garden front."""
    wall, wing = ("white", "cream")[level % 2], ("cream", "white", "rose")[level % 3]
    tiles, shutters = TILES[level // 2 % 3], ("red", "blue")[level // 2 % 2]
    step = level - 31
    mirror = -1 if step in (3, 4, 5) else 1  # three levels lie the other way round
    model.yard("flags", kerb="stone" if step < 7 else "marble")
    model.house(
        -0.15 * mirror,
        1.32,
        3.2,
        0.95,
        floors=1 if step < 3 else 2,
        wall=wall,
        tiles=tiles,
        door="",
        shutters=shutters,
        ridge="x",
    )
    model.house(
        -1.35 * mirror,
        -0.15,
        0.90,
        2.2,
        floors=1 if step < 8 else 2,
        wall=wing,
        tiles=tiles,
        door="" if mirror > 0 else "e",
        ridge="y",
        shutters=shutters if step >= 8 or mirror < 0 else None,
    )
    if step == 0:
        model.patch(0.05, -0.05, 1.2, 0.9, "grass", 0.05)
        model.tree(0.2, 0.1, 0.9)
        model.bush(-0.3, -0.2)
    else:
        model.pool(0.05 * mirror, -0.08, 0.95 + 0.04 * step, 0.75)
    if step >= 2:
        model.porch(
            "s",
            -0.15 * mirror,
            1.32,
            3.2,
            0.95,
            count=5 + step // 3,
            h=0.60,
            length=2.15,
            off=0.45 * mirror,
            deep=0.40,
            tiles=tiles,
        )
    else:
        with model.on_wall("s", -0.15, 1.32, 3.2, 0.95):
            model.door(0.45)
            model.awning(-0.1, 0.60, 0.55, 0.30, ("crimson", "canvas"))
    if mirror > 0:
        model.wall((1.60, 0.75), (1.60, -1.58), 0.32, "red")
    else:
        model.wall((-1.65, 0.75), (-1.65, -1.58), 0.28, "red")
    model.wall((1.58, -1.65), (0.20, -1.65), 0.28, wall)
    model.wall((-0.55, -1.65), (-1.65, -1.65), 0.28, wall)
    if step >= 4:
        model.house(
            1.12 * mirror,
            -1.12,
            0.75,
            0.75,
            wall="red" if step < 6 else wing,
            tiles=tiles,
            windows=False,
            ridge="y",
            storey=0.60,
        )
    else:
        model.tree(1.12 * mirror, -1.12, 0.85)
    if step >= 5:
        model.gatehouse(-0.18, -1.64, "s", 0.50, wall, tiles)
        model.statue(1.05 * mirror, -0.08, 0.42)
    if step >= 6:
        model.parterre(-0.62, -1.28, 0.55, 0.42)
        model.parterre(0.28, -1.28, 0.55, 0.42)
    else:
        model.flowers(0.2, -1.3, 0.7, 0.35)
        model.hedge((-0.62 * mirror, -1.42), (-0.62 * mirror, -0.95))
    if step >= 7:
        model.house(1.22, 1.22, 0.85, 1.0, floors=3, wall=wing, roof="hip", tiles=tiles, door="", shutters=shutters)
    if step >= 9:
        model.porch(
            "e", -1.35, -0.15, 0.90, 2.2, count=4, h=0.56, length=1.55, off=-0.25, deep=0.32, tiles=tiles, r=0.04
        )
        model.statue(-0.45, -0.78, 0.36, surface="bronze")
    model.cypress(1.32 * mirror, 0.38, 1.4)
    model.cypress(1.32 * mirror, -0.40, 1.2)
    if step >= 3:
        model.cypress(-1.55 if mirror > 0 else 1.50, -1.45, 1.2)


# ---------------------------------------------------------------- 5 x 5: villa


def villa(model, level):
    """41 to 48: a country seat in town; wings, tower, porches, then a garden to match."""
    step = level - 41
    mirror = -1 if step in (2, 3) else 1  # two levels lie the other way round
    wall, wing = ("white", "cream", "white", "rose")[step % 4], ("cream", "white")[step % 2]
    tiles, shutters = TILES[step % 3], ("red", "blue")[step // 2 % 2]
    model.yard("flags", kerb="marble")
    model.house(
        -0.25 * mirror, 1.60, 3.7, 1.15, floors=2, wall=wall, tiles=tiles, door="", shutters=shutters, base="marble"
    )
    model.porch(
        "s",
        -0.25 * mirror,
        1.60,
        3.7,
        1.15,
        count=6 + step // 2,
        h=0.72,
        length=2.5,
        off=0.12 * mirror,
        deep=0.48,
        tiles=tiles,
        r=0.052,
    )
    model.house(
        -1.78 * mirror,
        -0.10,
        1.05,
        2.1,
        floors=1 if step < 4 else 2,
        wall=wing,
        tiles=tiles,
        ridge="y",
        door="e",
        base="marble",
        shutters=shutters if step >= 4 or mirror < 0 else None,
    )
    if step >= 1:
        model.house(
            1.78 * mirror,
            1.40,
            1.05,
            1.5,
            floors=2 if step < 3 else 3,
            wall=wing,
            roof="hip",
            tiles=tiles,
            door="",
            shutters=shutters,
            base="marble",
        )
    else:
        model.tree(1.85, 1.55, 1.2)
    model.pool(0.10 * mirror, -0.38, 1.5, 0.75)
    model.statue(1.22 * mirror, -0.38, 0.5)
    if step >= 2:
        model.statue(-0.95 * mirror, -0.38, 0.42, surface="bronze")
    if step >= 5:
        model.house(1.80, -0.25, 0.95, 1.35, wall=wing, tiles=tiles, ridge="y", base="marble")
        model.porch("s", 1.80, -0.25, 0.95, 1.35, count=3, h=0.56, deep=0.30, tiles=tiles)
    else:
        model.hedge((1.80 * mirror, -1.75), (1.80 * mirror, 0.20))
        model.cypress(2.02 * mirror, 0.35, 1.5)
    if step >= 6:
        model.porch("e", -1.78, -0.10, 1.05, 2.1, h=0.60, length=1.6, off=-0.2, deep=0.34, tiles=tiles)
    if step >= 7:
        model.hall(-1.80, 1.62, 1.10, 1.20, floors=3, wall=wall, roof="hip", tiles=tiles, storey=0.70)
    parterres = (-0.9, 0.1, 1.1) if step < 3 else (-1.05, -0.28, 0.48, 1.25)  # their x
    for x in parterres:
        model.parterre(x * mirror, -1.42, 0.68, 0.62)
    if step >= 4:
        model.fountain(0.10, -1.98, 0.26)
    model.hedge((-1.30 * mirror, -1.98), (-0.30 * mirror, -1.98))
    model.hedge((0.50 * mirror, -1.98), (1.60 * mirror, -1.98))
    if mirror > 0:
        model.wall((2.22, -2.20), (2.22, 0.50 if step < 5 else -1.10), 0.28, "red")
    else:
        model.wall((-2.22, -2.20), (-2.22, 0.50), 0.28, "red")
        model.wall((2.22, -2.20), (2.22, -1.30), 0.28, "red")
    model.wall((2.20, -2.25), (0.50, -2.25), 0.24, "white")
    model.wall((-0.20, -2.25), (-2.20, -2.25), 0.24, "white")
    if step >= 3:
        model.gatehouse(0.15, -2.24, "s", 0.56, "white", tiles)
    for x, y, height in ((-2.02, -1.60, 1.6), (-1.60, -1.78, 1.3), (2.00, -1.92, 1.3), (2.00, -1.30, 1.2)):
        model.cypress(x * mirror, y, height)
    model.bush(-2.10 * mirror, -2.02)


# ---------------------------------------------------------------- 7 x 7: grand villa, palace


def terrace_garden(model, y, step, tiles, kind):
    """The front garden of the two largest plans, left and right of a walk: hedged "beds", an "orchard" or two "canals".
    It begins at y and reaches to the front wall; later steps have more in it."""
    model.path((0, y + 0.35), (0, -3.05), 0.44, "paving", 0.062)
    middle, near = y - 0.92, y - 1.38
    for side in (-1, 1):
        if kind == "canals":
            model.pool(side * 1.75, y - 0.46, 1.80, 0.50, 0.06)
            model.pool(side * 1.75, near, 1.80, 0.50, 0.06)
            model.hedge((side * 0.95, middle), (side * 2.55, middle), 0.06, 0.14)
            for k in range(4):
                clipped_tree(model, side * (0.98 + k * 0.51), middle, 0.33, 0.13, clumps=16, lump=0.34)
        elif kind == "orchard":
            model.patch(side * 1.75, middle, 2.0, 1.72, "grass", 0.05)
            for column in range(4):
                for row in range(3):
                    tree = side * (1.02 + column * 0.49), y - 0.34 - row * 0.58
                    if (column + row) % 3 == 0:
                        model.olive(*tree, 0.54, 0.06)
                    else:
                        model.tree(*tree, 0.56, 0.06)
        else:
            for x in (side * 1.22, side * 2.28):
                model.parterre(x, y - 0.42, 0.92, 0.86, 0.055)
                if step >= 2:
                    model.parterre(x, near, 0.92, 0.70, 0.055)
    for x in (-0.46, 0.46):
        for k in range(4):
            model.bush(x, y + 0.02 - k * 0.50, 0.095, "cypress", 0.06)
        model.cypress(x, -2.92, 0.95)
    model.wall((3.12, -3.14), (0.42, -3.14), 0.24, "white")
    model.wall((-0.42, -3.14), (-3.12, -3.14), 0.24, "white")
    model.wall((3.14, -3.10), (3.14, -0.6), 0.28, "red")
    model.gatehouse(0, -3.13, "s", 0.62, "white", tiles)
    if step >= 3 and kind == "beds":
        model.statue(-1.75, y - 0.9, 0.5)
        model.statue(1.75, y - 0.9, 0.5)
    for x, height in ((-3.0, 1.7), (2.98, 1.5)):
        model.cypress(x, -2.85, height)
        model.cypress(x, -2.25, height * 0.85)


def grand_villa(model, level):
    """49 to 56: a long house with two wings around a water court."""
    step = level - 49
    wall, wing = ("white", "cream")[step % 2], ("cream", "ochre", "white")[step % 3]
    tiles, shutters = TILES[(step + 1) % 3], ("red", "blue")[step // 2 % 2]
    model.yard("flags", inset=0.20, kerb="marble")
    model.house(0, 2.30, 5.2, 1.45, floors=2, wall=wall, tiles=tiles, door="", shutters=shutters, base="marble")
    model.porch("s", 0, 2.30, 5.2, 1.45, count=9, h=0.76, length=3.5, deep=0.50, tiles=tiles, r=0.055)
    for side, two_storeys_from in ((-1, 3), (1, 5)):
        model.house(
            side * 2.35,
            0.30,
            1.25,
            2.5,
            floors=1 if step < two_storeys_from else 2,
            wall=wing,
            tiles=tiles,
            ridge="y",
            door="",
            base="marble",
            shutters=shutters if step >= 3 else None,
        )
    model.porch("e", -2.35, 0.30, 1.25, 2.5, count=6, h=0.60, length=2.2, off=-0.1, deep=0.36, tiles=tiles)
    model.pool(0.15, 0.20, 2.1, 0.95)
    model.statue(0.15, 0.20, 0.55, 0.10, "bronze")
    if step >= 1:
        model.hall(2.45, 2.35, 1.2, 1.45, floors=3, wall=wing, roof="hip", tiles=tiles, storey=0.68)
    if step >= 2:
        for x in (-1.0, 1.3):
            model.statue(x, -0.62, 0.45)
    if step >= 4:
        model.hall(-2.45, 2.35, 1.2, 1.45, floors=3, wall=wing, roof="hip", tiles=tiles, storey=0.68)
    if step >= 6:
        model.hall(0, 2.42, 1.7, 1.35, floors=3, wall=wall, roof="hip", tiles=tiles, storey=0.66)
    if step >= 7:
        model.porch("s", 2.35, 0.30, 1.25, 2.5, count=4, deep=0.34, tiles=tiles)
        model.porch("s", -2.35, 0.30, 1.25, 2.5, count=4, deep=0.34, tiles=tiles)
    garden = ("beds", "beds", "orchard", "orchard", "beds", "canals", "canals", "beds")[step]
    terrace_garden(model, -1.25, step, tiles, garden)


def palace(model, level):
    """57 to 64: marble, arcades, a temple front, at last a dome over the hall."""
    step = level - 57
    wall, wing, tiles = ("white", "cream", "rose")[step % 3], ("cream", "white")[step % 2], TILES[step % 3]
    model.yard("flags", inset=0.20, kerb="marble")
    model.box(0, 1.52, 0.05, 6.1, 3.05, 0.16, "marble", taper=0.03)
    base = 0.20
    model.hall(0, 2.25, 5.6, 1.45, wall=wall, tiles=tiles, z=base)
    for side in (-1, 1):
        model.hall(
            side * 2.35, 0.62, 1.25, 1.9, floors=2 if step >= 2 else 1, wall=wing, tiles=tiles, z=base, ridge="y"
        )
        if step >= 1:
            model.hall(side * 2.40, 2.25, 1.35, 1.55, floors=3, wall=wing, roof="hip", tiles=tiles, z=base, storey=0.74)
    model.porch("e", -2.35, 0.62, 1.25, 1.9, h=0.68, z=base, length=1.7, off=-0.05, deep=0.36, tiles=tiles, r=0.05)
    columns, width = (4, 1.7) if step < 4 else (6, 2.3)  # of the temple front
    top = model.steps(0, 1.02, base, width + 0.55, 1.15, count=2, rise=0.05, tread=0.08)
    model.box(0, 1.40, top, width, 0.5, 1.42, wall)
    with model.on_wall("s", 0, 1.40, width, 0.5):
        model.door(0, top, 0.30, 0.62, "marble")
    model.colonnade((-width / 2 + 0.08, 0.66), (width / 2 - 0.08, 0.66), top, 1.22, count=columns, r=0.07)
    model.box(0, 1.10, top + 1.33, width + 0.18, 1.10, 0.08, "marble")
    model.roof(0, 1.35, top + 1.41, width + 0.12, 1.60, "gable", tiles=tiles, gable="marble", over=0.06, ridge="y")
    if step >= 5:
        growth = step - 5
        model.rotunda(0, 2.25, 0.82 + 0.08 * growth, base + 1.50, 0.66 + 0.10 * growth, wall)
    for x in (-1.28, 1.28):
        model.pool(x, -0.45, 1.35, 0.62)
        model.statue(x, 0.22, 0.5, base, "marble" if step < 7 else "gold")
    if step >= 3:
        model.fountain(0, -0.48, 0.36)
    if step >= 6:
        for side in (-1, 1):
            model.porch("s", side * 2.35, 0.62, 1.25, 1.9, count=4, h=0.68, z=base, deep=0.34, tiles=tiles, r=0.05)
    garden = ("orchard", "beds", "beds", "orchard", "canals", "beds", "beds", "canals")[step]
    terrace_garden(model, -1.20, step + 1, tiles, garden)  # a step ahead of the villas' gardens


for pattern, levels, plan in (
    ("housing_3x3_{:04d}", range(1, 6), hut),
    ("housing_3x3_{:04d}", range(6, 11), farmhouse),
    ("housing_3x3_{:04d}", range(11, 17), cottage),
    ("housing_3x3_{:04d}", range(17, 23), townhouse),
    ("housing_4x4_{:04d}", range(23, 31), insula),
    ("housing_4x4_{:04d}", range(31, 41), domus),
    ("housing_5x5_{:04d}", range(41, 49), villa),
    ("housing_7x7_{:04d}", range(49, 57), grand_villa),
    ("housing_7x7_{:04d}", range(57, 65), palace),
):
    family(pattern, levels)(plan)
