"""Wharves, and the box for their goods. A jetty grows into a stone quay with warehouses, a level every five upgrades."""
from book import family, sprite

BOX_POSITION = 0.40, -0.42  # in the corner that is kept free for the box with its goods
HIGHEST_LEVEL = 11


def quay(model, level):
    """A wooden deck, or stone with bollards; returns its height."""
    if level < 5:
        return model.deck(0, 0, 1.80, 1.80, z=0.13)
    top = 0.155
    model.box(0, 0, 0, 1.86, 1.86, 0.13, "ashlar", taper=0.01)
    model.box(0, 0, 0.13, 1.78, 1.78, 0.02, "flags")
    for x in (-0.86, 0.86):
        for y in (-0.86, 0, 0.86):
            model.turned(x, y, top, [(0.05, 0), (0.04, 0.07), (0.06, 0.09), (0.05, 0.13)], "stone", sides=8)
    return top


def shelter(model, top):
    model.posts((-0.72, 0.12), (0.25, 0.78), top, top + 0.46, 0.03, "wood")
    model.roof(-0.3, 0.52, top + 0.46, 0.85, 0.52, "gable", pitch=0.7, tiles="thatch", gable="timber")
    model.crate(-0.3, 0.5, 0.2, top)
    model.bale(0.0, 0.5, top)


def shed(model, level, top):
    """Levels 2 and 3: of clay and thatch, then of ochre and tiles."""
    is_poor = level == 2
    model.house(
        -0.25,
        0.48,
        0.95 if is_poor else 1.07,
        0.62,
        wall="mud" if is_poor else "ochre",
        tiles="thatch" if is_poor else "oldtile",
        pitch=0.7 if is_poor else 0.52,
        windows=not is_poor,
        storey=0.5 if is_poor else 0.58,
        z=top,
        base="timber",
    )


def warehouse(model, level, top, wall, tiles):
    floors = 2 if level >= 7 else 1
    model.house(
        -0.18,
        0.47,
        1.30,
        0.68,
        floors=floors,
        wall=wall,
        roof="hip" if level >= 10 else "gable",
        tiles=tiles,
        z=top,
        door="",
        windows=level != 6,  # an awning takes their place, until there is an upper floor
        storey=0.60,
        shutters="blue" if level >= 8 else None,
    )
    with model.on_wall("s", -0.18, 0.47, 1.30, 0.68):
        for x in (-0.36, 0.08):
            model.arch(x, top, 0.30, 0.46, "stone")
        if level >= 6:
            x = -0.36 if level < 10 else 0.08  # over one of the two arches
            cloth = "crimson" if level < 9 else "blue"
            model.awning(x, top + 0.52, 0.44, out=0.22, colours=(cloth, "canvas"))


def lookout(model, level, top, tiles):
    """A tower under its own roof. Wharves stand side by side, so it is slender."""
    height = {9: 1.34, 10: 1.44, 11: 1.54}[level]
    model.box(0.60, 0.60, top, 0.48, 0.48, height, "ochre")
    model.box(0.60, 0.60, top + height - 0.48, 0.53, 0.53, 0.04, "stone")
    for side in "se":
        with model.on_wall(side, 0.60, 0.60, 0.48, 0.48):
            model.arch(0, top + height - 0.42, 0.24, 0.34, "stone")
            model.slit(0, height - 0.95)
    roof = model.roof(0.60, 0.60, top + height, 0.48, 0.48, "hip", pitch=0.62, tiles=tiles, over=0.08)
    if level == HIGHEST_LEVEL:
        model.ball(0.60, 0.60, top + height + roof + 0.06, 0.05, "gold")


@family("wharf_2x2_{:04d}", range(1, HIGHEST_LEVEL + 1), "CityCenter")
def wharf(model, level):
    top = quay(model, level)
    model.mark("WharfBoxPoint", *BOX_POSITION, top)
    model.mark("ResourceAttachPoint", *BOX_POSITION, top + 0.13)
    wall, tiles = ("ochre", "oldtile") if level < 8 else ("rose", "tile")
    if level == 1:
        shelter(model, top)
    elif level < 4:
        shed(model, level, top)
    else:
        warehouse(model, level, top, wall, tiles)
    if level >= 3:
        model.derrick(0.74, 0.18, top, h=0.80 + 0.03 * min(level, 8), turn=-65 if level < 9 else -60, reach=0.50)
    if level >= 8:  # a wing along the left
        model.house(
            -0.62,
            -0.30,
            0.42,
            0.78,
            floors=1,
            wall="cream",
            roof="gable",
            tiles=tiles,
            z=top,
            ridge="y",
            door="e",
            windows=False,
            storey=0.48,
        )
    else:
        model.jars(-0.76 + 0.03 * level, -0.36, columns=1 + level // 2, rows=2, z=top)
        model.barrel(-0.70, -0.62, top)
        if level >= 2:
            model.crate(-0.42, -0.66, 0.19, top)
            model.crate(-0.18, -0.70, 0.15, top)
    if level >= 9:
        lookout(model, level, top, tiles)
    if level >= 8:
        model.jars(-0.18, -0.74, columns=3, rows=1, z=top)
        model.barrel(0.02, -0.70, top)
    if level >= 10:
        model.banner(-0.85, 0.88, top, 1.0, "crimson")
    if level == HIGHEST_LEVEL:
        model.statue(-0.80, -0.80, 0.34, top, "bronze")


def box(model):
    """The goods box: an open one of planks, on which the game puts the loads of transport.py."""
    for k in range(5):
        model.box(-0.24 + k * 0.12, 0, 0.03, 0.10, 0.50, 0.03, "timber")
    for y in (-0.25, 0.25):
        model.box(0, y, 0, 0.62, 0.05, 0.11, "wood")
    for x in (-0.30, 0.30):
        model.box(x, 0, 0.02, 0.05, 0.50, 0.10, "wood")


sprite("wharf_box", "CityCenter", canvas=100)(box)
