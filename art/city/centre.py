"""The great buildings of the city centre, five levels each on 6 x 6 tiles: every level adds to the one before."""
import math
from book import family
from geometry import on_circle


def plot(model, level):
    """Sand, then paving within a kerb, then flagstones."""
    ground, kerb = (
        ("sand", None),
        ("paving", "stone"),
        ("flags", "stone"),
        ("flags", "marble"),
        ("flags", "marble"),
    )[level - 1]
    model.yard(ground, inset=0.20, kerb=kerb)
    model.mark("AnimPoint", 0, -1.6, 0.06)  # where the game shows people at work


def bed(model, x, y, w, d):
    """Turf and flowers, hedged on the two near sides."""
    model.patch(x, y, w, d, "grass", 0.05)
    left, near, right = (x - w / 2, y - d / 2), (x + w / 2, y - d / 2), (x + w / 2, y + d / 2)  # corners on the screen
    model.hedge(left, near, 0.05, 0.14)
    model.hedge(near, right, 0.05, 0.14)
    model.flowers(x, y, w * 0.7, d * 0.6, 0.08)


def portico(model, x, y, w, d, h=1.0, columns=6, steps=2, tiles="tile", rows=2):
    """Rows of columns on steps, under a roof whose gable looks towards "s"; returns the height of its ridge."""
    top = model.steps(x, y, 0.05, w + 0.42, d + 0.42, count=steps)
    for row in range(rows):  # behind the first row only the outer columns show
        line = y - d / 2 + row * 0.48
        model.colonnade((x - w / 2, line), (x + w / 2, line), top, h, count=2 if row else columns, beam=False)
    model.box(x, y, top + h, w + 0.22, d + 0.22, 0.13, "marble")
    eaves = top + h + 0.13
    return eaves + model.roof(
        x, y, eaves, w + 0.12, d + 0.12, "gable", pitch=0.5, tiles=tiles, gable="marble", over=0.08, ridge="y"
    )


def great_dome(model, x, y, z, r, h, surface="copper", ribs=16):
    """A ribbed dome, open at the top; returns the height and the radius of the opening."""
    # (radius, height) pairs, up to 72 of the 90 degrees
    curve = [(r * math.cos(step * math.pi / 20), h * math.sin(step * math.pi / 20)) for step in range(9)]
    model.turned(x, y, z, curve, surface, sides=40, shade=0.6)
    model.ribs(x, y, z + 0.01, curve, ribs, 0.022, surface)
    opening, top = curve[-1]
    return z + top, opening


def arches(model, side, x, y, w, d, count, z=0.06, wide=0.42, high=0.66, ring="marble"):
    """Arches along the "s" or "e" wall of a w by d block."""
    length = w if side == "s" else d
    with model.on_wall(side, x, y, w, d):
        for k in range(count):
            model.arch((k + 0.5) * length / count - length / 2, z, wide, high, ring)


def round_hall(model, x, y, z, r, h, wall="cream", niches=True):
    """The wall and cornice of a round building, with niches on the side that the viewer sees."""
    outline = [(r + 0.08, 0), (r + 0.08, 0.12), (r, 0.12), (r, h)]
    cornice = [(r + 0.10, h), (r + 0.10, h + 0.12), (r - 0.03, h + 0.12)]
    model.turned(x, y, z, outline + cornice, wall, sides=44, shade=0.5)
    if niches:
        for k in range(11):
            with model.at(x, y, 0, turn=-100 + k * 20):
                with model.at(0, -r):
                    model.arch(0, z + 0.30, 0.26, min(0.8, h - 0.45), "marble", thick=0.045)


# ---------------------------------------------------------------- the six buildings


def academy(model, level):
    """Lecture halls round a garden; the library rises last."""
    plot(model, level)
    x, width = ((-0.6, 2.4), (-0.6, 3.2), (-0.1, 4.4), (-0.1, 4.6), (-0.1, 4.6))[level - 1]
    model.house(
        x,
        1.75,
        width,
        1.30,
        floors=2 if level > 3 else 1,
        door="",
        windows=level > 3,
        base="marble" if level > 3 else "stone",
        storey=0.74,
        shutters="blue",
    )
    arches(model, "s", x, 1.75, width, 1.30, count=round(width / 0.62), high=0.58, wide=0.36)
    if level >= 2:  # the left wing, and a portico before the hall
        model.house(-2.0, -0.20, 1.05, 2.2, wall="ochre", ridge="y", door="", windows=False, storey=0.70)
        arches(model, "e", -2.0, -0.20, 1.05, 2.2, count=4, wide=0.34, high=0.54)
        left, right = (-1.3, 0.9) if level == 2 else (-1.15, 1.35)
        model.colonnade((left, 0.92), (right, 0.92), 0.06, 0.70, count=7, r=0.045)
        x, width = (-0.2, 2.3) if level == 2 else (0.1, 2.6)
        model.roof(x, 1.02, 0.87, width, 0.42, "shed", over=0.05)
    if level >= 3:  # the right wing
        model.house(2.0, -0.20, 1.05, 2.2, wall="ochre", ridge="y", door="", windows=False, storey=0.70)
        arches(model, "e", 2.0, -0.20, 1.05, 2.2, count=4, wide=0.34, high=0.54)
        arches(model, "s", 2.0, -0.20, 1.05, 2.2, count=1, wide=0.44, high=0.60)
        model.pool(0, -0.30, 1.3, 0.75)
    else:
        bed(model, 0.1, -0.25, 1.5, 1.0)
        model.tree(0.1, -0.2, 1.15)
    if level == 5:  # the library
        model.box(-0.1, 1.70, 1.5, 1.9, 1.5, 0.95, "white")
        arches(model, "s", -0.1, 1.70, 1.9, 1.5, count=3, z=1.70, wide=0.34, high=0.60)
        arches(model, "e", -0.1, 1.70, 1.9, 1.5, count=2, z=1.70, wide=0.34, high=0.60)
        model.box(-0.1, 1.70, 2.45, 2.0, 1.6, 0.08, "marble")
        rise = model.roof(-0.1, 1.70, 2.53, 1.95, 1.55, "hip", tiles="rosetile")
        model.ball(-0.1, 1.70, 2.60 + rise, 0.10, "gold")
    if level >= 4:
        model.statue(0, -1.15, 0.75, 0.05, "gold")
        for x in (-1.35, 1.35):
            model.wall((x - 0.9, -2.55), (x + 0.9, -2.55), 0.24, "white")
    beds = (1.25,) if level == 1 else (-1.25, 1.25)  # their x
    for x in beds:
        bed(model, x, -1.85, 1.2, 0.85)
    cypresses = (2.3, -2.2, 1.5), (-2.35, -2.2, 1.6), (2.45, 1.9, 1.7), (-2.45, 2.3, 1.5)
    for x, y, height in cypresses[: level + 1]:
        model.cypress(x, y, height)
    if level == 1:
        model.olive(1.7, 1.2, 1.1)
        model.tree(-2.0, 0.2, 1.2)
        model.fence([(-2.5, -2.5), (-0.4, -2.5)])
        model.fence([(0.4, -2.5), (2.5, -2.5), (2.5, -0.5)])
        for k in range(3):  # benches
            model.box(1.3 + k * 0.35, 0.35, 0.03, 0.10, 0.5, 0.14, "stone")


def baths(model, level):
    """Halls and a cold pool; then wings, the portico and the great dome."""
    plot(model, level)
    width = (2.6, 3.6, 4.9, 4.9, 4.9)[level - 1]
    base = "marble" if level > 3 else "stone"
    model.house(
        0,
        1.85,
        width,
        1.40,
        floors=2 if level > 2 else 1,
        wall="rose",
        door="",
        windows=False,
        base=base,
        storey=0.72,
    )
    arches(model, "e", 0, 1.85, width, 1.40, count=2, z=0.10, wide=0.40, high=0.60 if level < 3 else 1.0)
    if level < 4:
        arches(model, "s", 0, 1.85, width, 1.40, count=4 + level, wide=0.36, high=0.56 if level < 3 else 0.95)
    wings = ((), (-1.9,), (-2.05, 2.05), (-2.05, 2.05), (-2.05, 2.05))[level - 1]  # their x
    for x in wings:
        model.house(x, -0.05, 1.20, 2.4, ridge="y", door="", windows=False, base=base, storey=0.82)
        arches(model, "e", x, -0.05, 1.20, 2.4, count=3, z=0.05, wide=0.46, high=0.66)
        arches(model, "s", x, -0.05, 1.20, 2.4, count=1, z=0.05, wide=0.46, high=0.66)
    if level < 4:  # a round basin
        rim = [(0.62, 0), (0.62, 0.30), (0.68, 0.30), (0.68, 0.36), (0.57, 0.36), (0.57, 0.20)]
        model.turned(0, 0.2, 0.05, rim, "white", sides=30, shade=0.5)
        model.turned(0, 0.2, 0.10, [(0.58, 0), (0.58, 0.29)], "water", sides=30)
    elif level == 4:  # the hot room, first under tiles
        round_hall(model, 0, 0.45, 0.05, 1.10, 1.15, "white")
        model.tiled_cone(0, 0.45, 1.30, 1.26, 0.60, "rosetile")
        model.ball(0, 0.45, 1.96, 0.09, "gold")
    else:
        round_hall(model, 0, 0.45, 0.05, 1.14, 1.50, "white")
        model.turned(0, 0.45, 1.60, [(1.12, 0), (1.12, 0.20)], "white", sides=40, shade=0.5)
        top, opening = great_dome(model, 0, 0.45, 1.80, 1.14, 0.82)
        lantern = [(opening + 0.03, 0), (opening + 0.03, 0.14), (0.24, 0.14)]
        model.turned(0, 0.45, top - 0.05, lantern, "marble", sides=20, shade=0.5)
        model.ball(0, 0.45, top + 0.18, 0.11, "gold")
    if level >= 3:
        model.colonnade((-1.25, -1.05), (1.25, -1.05), 0.05, 0.80, count=8, r=0.055)
        model.roof(0, -0.90, 0.97, 2.6, 0.42, "shed", gable="marble", over=0.06)
    y, rim = (-1.85, "marble") if level > 2 else (-1.35, "stone")
    model.pool(0, y, (1.5, 1.9, 2.3, 2.5, 2.5)[level - 1], 0.85, rim=rim)
    if level >= 4:
        for x in (-1.65, 1.65):
            model.statue(x, -1.85, 0.6)
    for x in (-2.2, 2.2):
        bed(model, x, -1.95, 0.70, 1.0)
        model.cypress(x * 1.13, -1.5, 1.5)
        model.cypress(x * 1.13, -2.35, 1.2 + 0.1 * level)
    if level < 3:
        model.jars(1.78, 0.04, columns=4, rows=2)
        model.barrel(1.4, -0.4)
        model.tree(2.2, 0.8, 1.2)
        model.olive(-2.2 if level == 1 else 2.35, 2.1, 1.0)
        model.stall(1.65, -0.75, 0.62, 0.4, ("blue", "canvas"), "linen")
    else:
        model.hedge((-1.3, -2.55), (-0.3, -2.55))
        model.hedge((0.3, -2.55), (1.3, -2.55))


def court(model, level):
    """A basilica: the nave rises above its aisles; a statue of justice stands in front."""
    plot(model, level)
    width = (2.6, 3.4, 4.2, 4.6, 4.8)[level - 1]
    z = 0.05 if level < 3 else model.steps(0, 0.75, 0.05, width + 0.5, 3.1, count=2)
    nave_width, nave_height = width - 0.3, (0.80, 1.0, 1.55, 1.65, 2.0)[level - 1]
    model.box(0, 0.95, z, nave_width, 1.35, nave_height, "cream" if level < 5 else "white")
    model.box(0, 0.95, z + nave_height, width - 0.2, 1.45, 0.06, "marble" if level > 2 else "stone")
    model.roof(0, 0.95, z + nave_height + 0.06, width - 0.25, 1.38, "gable", pitch=0.50, tiles="rosetile", ridge="x")
    if level >= 3:  # aisles with arcades, clerestory above
        for y, turn in ((-0.02, 0), (1.92, 180)):
            with model.at(0, y, z, turn=turn):
                model.box(0, 0, 0, width - 0.1, 0.62, 0.86, "rose")
                model.roof(0, 0, 0.86, width - 0.1, 0.62, "shed", pitch=0.50, tiles="rosetile", gable="rose", over=0.07)
        arches(model, "s", 0, -0.02, width - 0.1, 0.62, count=round(width / 0.56), z=z, wide=0.36, high=0.62)
        with model.on_wall("s", 0, 0.95, nave_width, 1.35):
            windows = round(width / 0.5)
            for k in range(windows):
                model.window((k + 0.5) * nave_width / windows - nave_width / 2, z + nave_height - 0.30, 0.20, 0.22)
        arches(model, "e", 0, 0.95, nave_width, 1.35, count=1, z=z, wide=0.54, high=nave_height - 0.45)
    else:
        arches(model, "s", 0, 0.95, nave_width, 1.35, count=3 + level, z=z, wide=0.36, high=0.58, ring="stone")
        arches(model, "e", 0, 0.95, nave_width, 1.35, count=1, z=z, wide=0.46, high=0.62, ring="stone")
    if level == 2:
        model.colonnade((-1.5, -0.05), (1.5, -0.05), 0.05, 0.72, count=8, r=0.05)
        model.roof(0, 0.10, 0.88, 3.1, 0.45, "shed", over=0.05)
    if level >= 4:
        height = 1.0 if level == 4 else 1.25
        portico(model, 0, -0.75, 1.7, 0.75, height, columns=4, steps=3, tiles="rosetile")
    y = -1.45 if level < 4 else -2.05
    model.box(0, y, 0.05, 0.9, 0.6, 0.10, "marble" if level > 2 else "stone")
    model.statue(0, y, 0.5 + 0.08 * level, 0.15, ("marble", "bronze", "bronze", "gold", "gold")[level - 1])
    for x in (-1.7, 1.7):
        bed(model, x, -1.95, 1.25, 0.85)
        if level >= 3:
            model.banner(x * 0.60, -1.75, 0.05, 1.1, "blue")
        if level == 5:
            model.column(x * 1.35, -1.0, 0.05, 1.5, 0.10)
            model.ball(x * 1.35, -1.0, 1.64, 0.11, "gold")
    for x, y, height in ((2.45, -2.35, 1.5), (-2.45, -2.35, 1.5), (-2.5, 2.3, 1.4)):
        model.cypress(x, y, height)
    if level < 3:
        model.tree(2.1, 1.9, 1.2)
        model.olive(-2.2, 0.6, 1.0)
        model.olive(2.2, 0.1, 1.0)
        for k in range(4):  # benches
            model.box(-0.9 + k * 0.6, -1.0, 0.04, 0.42, 0.12, 0.12, "timber")


def healers_staff(model, x, y):
    """Golden, on its pedestal, with a copper snake round it."""
    model.pole((x, y, 0.05), (x, y, 1.25), 0.035, "gold")
    model.box(x, y, 0.05, 0.34, 0.34, 0.22, "marble")
    for k in range(16):
        angle = k * 0.85
        model.ball(*on_circle(0.085, angle, 0.35 + k * 0.052, x, y), 0.040, "copper")


def hospital(model, level):
    """White wards round a garden of herbs; the healer's shrine closes the court."""
    plot(model, level)
    ward = dict(
        wall="white",
        tiles="oldtile",
        shutters="blue",
        door="",
        base="marble" if level > 3 else "stone",
        storey=0.68,
    )
    width = (2.8, 4.4, 4.6, 4.6, 4.6)[level - 1]
    model.house(-0.2, 2.0, width, 1.05, floors=2 if level == 5 else 1, ridge="x", **ward)
    with model.on_wall("s", -0.2, 2.0, 1, 1.05):
        model.door(0, 0.05, 0.30, 0.50)
    if level >= 2:
        model.house(-2.05, 0.10, 1.0, 2.5, ridge="y", **ward)
    if level >= 3:
        model.house(2.05, 0.10, 1.0, 2.5, ridge="y", **ward)
        model.colonnade((-1.35, 1.22), (1.35, 1.22), 0.05, 0.62, count=8, r=0.042)
        model.roof(0, 1.34, 0.80, 2.8, 0.36, "shed", gable="white", over=0.04, tiles="oldtile")
    herb_beds = (-0.55,) if level == 1 else (-0.75, 0.35)  # their y
    for x in (-0.62, 0.62):
        for y in herb_beds:
            model.patch(x, y, 0.95, 0.80, "soil", 0.05)
            for row, herb in enumerate(("leaf", "olive", "vine", "leaf")):
                row_y = y - 0.27 + row * 0.18
                model.hedge((x - 0.38, row_y), (x + 0.38, row_y), 0.06, 0.08, herb)
    if level > 1:
        model.fountain(0, -0.2, 0.24 + 0.02 * level)
    else:  # a well
        curb = [(0.25, 0), (0.25, 0.2), (0.29, 0.2), (0.29, 0.25), (0.18, 0.25), (0.18, 0.12)]
        model.turned(0, 0.4, 0.05, curb, "stone")
    if level >= 4:  # the healer's shrine
        y, height = (1.65, 1.05) if level == 4 else (2.0, 1.55)
        top = portico(model, 0, y, 1.5, 1.0, height, columns=4)
        model.ball(0, 1.30, top + 0.06, 0.09, "gold")
        healers_staff(model, 0, -1.62)
    for x in (-1.55, 1.55):
        bed(model, x, -1.95, 1.4, 0.75)
        model.cypress(x * 1.58, -2.35, 1.4)
        if level >= 3:
            model.wall((x - 0.95, -2.55), (x + 0.95, -2.55), 0.20, "white")
    if level < 4:
        x, y = (1.5, 0.9) if level < 3 else (0.0, -1.55)
        model.stall(x, y, 0.62, 0.4, ("blue", "canvas"), "leaf")
    if level < 3:
        model.tree(2.0, 0.5, 1.2)
        model.olive(1.9, 2.0, 1.1)
        model.jars(1.32, 0.14, columns=3, rows=2)
    if level == 1:
        model.olive(-2.0, 0.4, 1.1)
        model.tree(-2.2, 1.8, 1.1)
        model.fence([(-2.5, -1.2), (-2.5, 1.4)])


def temple(model, level):
    """The temple of all gods: an altar, a round cella, its porch, at last the dome."""
    plot(model, level)
    x, y = 0, 0.70
    r, height = ((0.95, 0.80), (1.35, 1.05), (1.65, 1.35), (1.75, 1.55), (1.90, 1.75))[level - 1]
    steps = [(r + 0.40, 0), (r + 0.40, 0.08), (r + 0.27, 0.08), (r + 0.27, 0.16), (r + 0.14, 0.16), (r + 0.14, 0.22)]
    model.turned(x, y, 0.05, steps, "marble" if level > 1 else "stone", sides=48, shade=0.5)
    wall = ("cream", "rose", "rose", "rose", "white")[level - 1]
    round_hall(model, x, y, 0.22, r, height, wall, niches=level > 1)
    top = 0.34 + height
    if level > 3:  # two more cornices give the great drum its scale
        for share in (0.72, 0.90):
            cornice = [(r, 0), (r + 0.07, 0.03), (r + 0.07, 0.08), (r, 0.10)]
            model.turned(x, y, 0.22 + height * share, cornice, "marble", sides=48, shade=0.5)
    if level < 4:
        model.tiled_cone(x, y, top, r + 0.17, 0.34 + 0.28 * r, "rosetile")
        model.ball(x, y, top + 0.42 + 0.28 * r, 0.09, "gold")
    else:
        foot = [(r - 0.04, 0), (r - 0.04, 0.16), (r - 0.14, 0.16), (r - 0.14, 0.26)]
        model.turned(x, y, top, foot, "marble", sides=48, shade=0.5)
        surface, trim = ("copper", "gold") if level == 5 else ("stone", "marble")
        z, opening = great_dome(model, x, y, top + 0.22, r - 0.14, r * 0.62, surface, ribs=18)
        inside = opening - 0.09
        rim = [(opening + 0.04, 0), (opening + 0.04, 0.08), (inside, 0.08), (inside, 0.02)]
        model.turned(x, y, z - 0.04, rim, trim, sides=28, shade=0.5)
        model.turned(x, y, z - 0.02, [(inside, 0), (inside, 0.012)], "dark", sides=28, shade=0.5)  # open to the sky
    if level == 1:  # a door, and the altar before it
        with model.at(x, y):
            with model.at(0, -r):
                model.arch(0, 0.24, 0.40, 0.60, "marble")
        model.box(0, -1.3, 0.04, 0.50, 0.40, 0.34, "stone")
        model.ball(0, -1.3, 0.44, 0.10, "amber", flat=1.3)
        model.ball(0, -1.3, 0.56, 0.055, "lemon", flat=1.5)
    elif level == 2:
        portico(model, x, -0.95, 1.25, 0.70, 0.80, columns=4)
    elif level == 3:
        portico(model, x, -1.22, 1.7, 1.1, 1.0, columns=4, steps=3, rows=3)
    elif level == 4:
        portico(model, x, -1.35, 2.1, 1.1, 1.15, columns=6, steps=3, rows=3)
    else:
        portico(model, x, -1.40, 2.4, 1.1, 1.3, columns=6, steps=3, rows=3)
    cypresses = (-2.4, 2.35) if level == 1 else (-2.4, 2.35, -0.35)  # their y
    for side in (-1, 1):
        if level >= 4:
            model.statue(side * 1.65, -2.25, 0.70, 0.05, "gold" if level == 5 else "marble")
        bed(model, side * 2.15, -1.30, 0.80, 1.1)
        for y in cypresses:
            model.cypress(side * 2.45, y, 1.3 + 0.1 * level)
    if level == 1:
        model.olive(1.9, 1.1, 1.1)
        model.olive(-1.9, 1.2, 1.0)
        model.flowers(0, -2.0, 1.2, 0.4)


def senate(model, level):
    """The senate house on its podium, with wings for the archives."""
    plot(model, level)
    w, d = ((1.9, 1.9), (2.2, 2.1), (2.5, 2.3), (2.8, 2.5), (3.0, 2.6))[level - 1]
    podium = "marble" if level > 1 else "stone"
    z = model.steps(0, 0.75, 0.05, w + 1.0, d + 1.3, count=1 + level, rise=0.075, tread=0.10, surface=podium)
    height = (1.15, 1.30, 1.50, 1.70, 1.95)[level - 1]
    model.box(0, 1.10, z, w, d - 0.2, height, ("cream", "rose", "rose", "rose", "white")[level - 1])
    model.box(0, 1.10, z + height, w + 0.1, d - 0.1, 0.10, "marble")
    with model.on_wall("e", 0, 1.10, w, d - 0.2):
        for k in range(3):
            model.window((k - 1) * 0.62, z + height - 0.52, 0.24, 0.34)
    with model.on_wall("s", 0, 1.10, w, d - 0.2):
        model.door(0, z, 0.42, 0.80, "marble", "bronze")
    front = 1.10 - d / 2 - 0.42
    left, right = -w / 2 + 0.1, w / 2 - 0.1
    columns = (4, 4, 6, 6, 8)[level - 1]
    model.colonnade((left, front), (right, front), z, height - 0.05, count=columns, r=0.075)
    if level >= 3:
        model.colonnade((left, front + 0.36), (right, front + 0.36), z, height - 0.05, count=2, r=0.075)
    model.box(0, front + 0.25, z + height, w + 0.1, 0.85, 0.10, "marble")
    rise = model.roof(0, 0.80, z + height + 0.10, w, d + 0.45, "gable", pitch=0.50, gable="marble", ridge="y")
    model.ball(0, front - 0.12, z + height + 0.20 + rise, 0.10, "gold")
    if level >= 3:
        for x in (-w / 2, w / 2):
            model.ball(x, front - 0.10, z + height + 0.22, 0.07, "gold")
    archives = ((), (-2.15,), (-2.15, 2.15), (-2.15, 2.15), (-2.15, 2.15))[level - 1]  # their x
    for x in archives:
        model.house(
            x,
            0.60,
            0.95,
            2.6 if level > 3 else 2.0,
            floors=2 if level == 5 else 1,
            ridge="y",
            door="",
            base="marble",
            shutters="red",
            storey=0.70,
        )
    model.statue(0, -2.15, 0.55 + 0.07 * level, 0.05, "gold" if level > 3 else "bronze")
    for side in (-1, 1):
        model.banner(side * 0.95, -1.95, 0.05, 0.95 + 0.1 * level)
        if level >= 4:
            model.banner(side * 1.45, -1.95, 0.05, 1.2)
            model.fountain(side * 2.05, -1.35, 0.26)
        bed(model, side * 1.95, -2.15, 1.0, 0.60)
        model.cypress(side * 2.50, -2.45, 1.3)
    if level < 3:
        model.tree(2.1, 1.4, 1.2)
        model.olive(2.2, 0.2, 1.0)
        model.cypress(1.9, 2.3, 1.5)
    if level == 1:
        model.olive(-2.1, 0.5, 1.1)
        model.tree(-2.1, 1.8, 1.2)


for pattern, describe in (
    ("Senate_6x6_{}", senate),
    ("temple_6x6_set_{:04d}", temple),
    ("baths_6x6_set_{:04d}", baths),
    ("academy_6x6_{:04d}", academy),
    ("court_6x6_set_{:04d}", court),
    ("hospital_6x6_set_{:04d}", hospital),
):
    family(pattern, range(1, 6), "CityCenter")(describe)
