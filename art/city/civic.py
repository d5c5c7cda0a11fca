"""Cistern, statue of peace, city watch and colony."""
import math
from book import family, sprite
from barracks import rampart, tent
from centre import bed
from geometry import sides

# ---------------------------------------------------------------- cistern

# Five pictures of the site, from the pit to the first water, and the five finished sizes
CISTERNS = "0000", "0000_lv1", "0000_lv2", "0000_lv3", "0000_lv4", "0001", "0002", "0003", "0004", "0005"
HALF_SIDE = 1.18  # of the basin, whose middle is (-0.1, 0.15)


def pit(model):
    """A pegged-out hole; earth is carted away."""
    model.box(-0.1, 0.15, 0.0, 2.3, 2.3, 0.035, "soil")
    corners = (-1.35, -1.1), (1.15, -1.1), (1.15, 1.4), (-1.35, 1.4)
    for corner, following in sides(corners):
        model.pole((*corner, 0), (*corner, 0.34), 0.025, "wood")
        model.pole((*corner, 0.28), (*following, 0.28), 0.010, "canvas")
    model.box(-0.1, 0.15, 0.012, 1.9, 1.9, 0.030, "dark")
    model.box(-0.1, 0.15, 0.020, 1.86, 1.86, 0.030, "claybank")
    for x, y in ((-0.75, 0.85), (0.45, 0.95), (0.55, -0.30), (-0.80, -0.35)):
        model.heap(x, y, 0.20, "soil", bit=0.07, count=20, z=0.04)
    model.person(-0.2, 0.4, "canvas")
    model.person(0.05, -0.2, "blue")
    model.person(-0.6, 0.2, "white")
    model.logs(1.35, 0.7, length=0.8, base=3, r=0.05, z=0, turn=90)
    model.cart(0.9, -1.45, "soil")
    model.heap(-1.3, -1.45, 0.30, "soil", bit=0.09, count=30, z=0.02)
    model.derrick(1.25, 1.45, 0.02, 0.95, turn=200, reach=0.6)


def basin(model, stage, height, surface, coping):
    """Four walls, at first only two, and what lies between them: soil, the stone floor, then water."""
    back = -0.1, 0.15 + HALF_SIDE, 2 * HALF_SIDE + 0.2, 0.2
    front = -0.1, 0.15 - HALF_SIDE, 2 * HALF_SIDE + 0.2, 0.2
    left = -0.1 - HALF_SIDE, 0.15, 0.2, 2 * HALF_SIDE + 0.2
    right = -0.1 + HALF_SIDE, 0.15, 0.2, 2 * HALF_SIDE + 0.2
    walls = (back, left) if stage == 1 else (back, front, left, right)
    for x, y, w, d in walls:
        model.box(x, y, 0, w, d, height, surface, shade=0.5)
        model.box(x, y, height, w + 0.05, d + 0.05, 0.05, coping, shade=0.5)
    if stage >= 4:
        level, floor = height - 0.10, "water"
    else:
        level, floor = 0.045, "stone" if stage == 3 else "soil"
    model.box(-0.1, 0.15, 0.0, 2 * HALF_SIDE, 2 * HALF_SIDE, level, floor)


def masons(model, stage):
    """Men, timber and a crane beside the growing walls; the blocks get fewer."""
    model.person(0.2, -1.42, "blue")
    model.person(0.55, -1.5, "canvas")
    if stage < 3:
        model.person(-0.5, 0.3, "white", 0.045)
    model.logs(-1.55, 0.6, length=0.8, base=3, r=0.05, z=0, turn=90)
    model.heap(1.45, -0.2, 0.2, "rawstone", bit=0.07, count=20, z=0.02)
    model.derrick(1.35, 0.9, 0.02, 1.0, turn=200, reach=0.62)
    for k in range(6 - stage):
        model.box(-1.5 + k % 3 * 0.28, -1.5 + k // 3 * 0.2, 0, 0.22, 0.15, 0.13, "ashlar")


def aqueduct(model):
    """Along the back, with water in its channel."""
    for k in range(5):
        x = -1.55 + k * 0.66
        model.box(x, 1.62, 0, 0.18, 0.26, 1.55, "ashlar")
        if k < 4:
            with model.at(x + 0.33, 1.50):
                model.arch(0, 0.9, 0.46, 0.58, "stone", thick=0.06)
    model.box(-0.23, 1.62, 1.50, 2.9, 0.30, 0.22, "ashlar")
    model.box(-0.23, 1.62, 1.70, 2.95, 0.34, 0.05, "stone")
    model.box(-0.23, 1.62, 1.72, 2.85, 0.16, 0.05, "water")


def water_tower(model):
    """At the aqueduct's end; golden statues and a fountain in front of the basin."""
    outline = [(0.36, 0), (0.36, 0.10), (0.31, 0.12), (0.31, 1.95), (0.37, 1.97), (0.37, 2.05)]
    model.turned(1.42, 1.42, 0, outline, "white", sides=28, shade=0.5)
    model.tiled_cone(1.42, 1.42, 2.05, 0.42, 0.34, "rosetile")
    model.ball(1.42, 1.42, 2.44, 0.07, "gold")
    for k in range(5):
        model.ball(-1.55 + k * 0.60, 1.62, 1.82, 0.06, "gold")
    model.fountain(-0.1, -1.42, 0.28)
    model.statue(-1.0, -1.45, 0.5, 0.05, "gold")
    model.statue(0.65, -1.45, 0.5, 0.05, "gold")


@family("cistern_4x4_{}", CISTERNS, "CityCenter")
def cistern(model, member):
    """The pit, its walls, water; then a pump house, a hall, the aqueduct and its tower."""
    stage = CISTERNS.index(member)
    size = stage - 4  # 1 to 5 for the finished sizes, less on the site
    ground = ("earth", "earth", "earth", "earth", "sand", "sand", "flags", "flags", "flags", "flags")[stage]
    wall, coping = ("ashlar", "stone") if size < 4 else ("marble", "marble")
    model.yard(ground, inset=0.10, kerb=coping if size >= 2 else None)
    if stage == 0:
        pit(model)
        return
    height = (0.14, 0.26, 0.40, 0.42, 0.46, 0.50, 0.54, 0.58, 0.62)[stage - 1]
    basin(model, stage, height, wall, coping)
    if stage < 4:
        masons(model, stage)
    if stage >= 3:
        for x in (-0.55, 0.35):
            for y in (-0.3, 0.6):
                model.column(x, y, height - 0.12, 0.3 if stage == 3 else 0.50, 0.055, coping)
    if size >= 2:  # pump house
        model.house(1.30, -1.30, 0.72, 0.62, roof="hip", windows=False, storey=0.55)
        model.pole((0.95, -1.25, 0.42), (0.6, -1.0, 0.50), 0.05, "schist")
    if size >= 3:  # a hall over the rear half of the water
        plaster = "rose" if size < 5 else "white"
        model.box(-0.1, 0.92, height, 2.35, 0.12, 0.62, plaster)
        model.colonnade((-1.2, 0.12), (1.0, 0.12), height + 0.02, 0.60, count=6, r=0.055)
        for x in (-1.2, 1.0):
            model.box(x, 0.55, height, 0.14, 0.85, 0.62, plaster)
        model.roof(-0.1, 0.55, height + 0.72, 2.25, 0.95, "gable", pitch=0.5, over=0.09, ridge="x")
    if size >= 4:
        aqueduct(model)
    if size >= 1:
        model.jars(-1.5 + 0.06 * min(size, 4), -1.45, columns=1 + min(size, 4), rows=1)
        if size < 5:
            model.barrel(0.3, -1.45)
        model.cypress(-1.62, 1.1 if size < 4 else 0.9, 1.2)
        if size < 3:
            model.bush(1.55, 0.55)
        else:
            model.cypress(1.52, 0.2, 1.2)
    if size == 5:
        water_tower(model)


# ---------------------------------------------------------------- the goddess of peace


def goddess(model, x, y, z, size, surface="marble", trim="gold"):
    """A draped woman with olive branch and sceptre, looking at the viewer."""
    with model.at(x, y, z, turn=45, scale=size):
        skirt = [(0.175, 0), (0.165, 0.05), (0.125, 0.34), (0.112, 0.47), (0.085, 0.56)]
        chest = [(0.118, 0.68), (0.112, 0.75), (0.045, 0.80), (0.038, 0.84)]
        model.turned(0, 0, 0, skirt + chest, surface, sides=24, shade=0.5)
        for fold in range(15):
            x, y = math.cos(fold * math.tau / 15), math.sin(fold * math.tau / 15)
            model.pole((0.165 * x, 0.165 * y, 0.0), (0.108 * x, 0.108 * y, 0.47), 0.020, surface)
        shoulder, hip = (0.11, -0.04, 0.76), (-0.10, -0.09, 0.50)
        right_elbow, left_elbow = (-0.20, -0.08, 0.62), (0.20, -0.05, 0.60)
        model.pole(shoulder, hip, 0.042, surface, sides=10)  # the mantle
        model.pole(hip, (-0.13, -0.06, 0.22), 0.036, surface, sides=10)
        for joint, radius in ((shoulder, 0.043), (hip, 0.043), (right_elbow, 0.034), (left_elbow, 0.034)):
            model.ball(*joint, radius, surface)
        model.ball(0, -0.008, 0.885, 0.062, surface, flat=1.2)
        model.ball(0, 0.030, 0.905, 0.062, surface)
        model.turned(0, 0, 0.915, [(0.066, 0), (0.060, 0.025)], trim, sides=16, shade=0.5)
        model.pole((-0.115, 0, 0.73), right_elbow, 0.034, surface, sides=8)
        model.pole(right_elbow, (-0.22, -0.17, 0.78), 0.028, surface, sides=8)
        model.pole((-0.22, -0.17, 0.74), (-0.24, -0.20, 0.98), 0.010, trim)  # the olive branch
        for k in range(8):
            side = 0.03 if k % 2 == 0 else -0.03
            model.ball(-0.225 - 0.006 * k + side, -0.19, 0.80 + k * 0.024, 0.020, "leaf", flat=1.5)
        model.pole((0.115, 0, 0.73), left_elbow, 0.034, surface, sides=8)
        model.pole(left_elbow, (0.215, -0.14, 0.64), 0.028, surface, sides=8)
        model.pole((0.215, -0.15, 0.0), (0.215, -0.15, 1.02), 0.014, trim)  # the sceptre
        model.ball(0.215, -0.15, 1.04, 0.032, trim)


@family("Statue_6x6_Pax-GoddessOfPeace_{:02d}", range(1, 11), "CityCenter")
def peace(model, band):
    """A city's level decides its band, from 1 to 10; with every band the square and the statue get larger and richer."""
    ground, kerb = "flags", "marble"
    if band < 3:
        ground, kerb = "grass", None
    elif band < 5:
        ground, kerb = "paving", "stone"
    elif band == 5:
        kerb = "stone"
    model.yard(ground, inset=0.20, kerb=kerb)
    if band < 3:
        model.patch(0, -1.4, 0.8, 2.5, "flags", 0.02)
        model.patch(0, 0, 2.1, 2.1, "flags", 0.02)
    y = 0.45
    stone = "stone" if band < 4 else "marble"
    width = 1.5 + 0.14 * band
    top = model.steps(0, y, 0.05, width, width, count=1 + band // 2, rise=0.085, tread=0.12, surface=stone)
    w, h = 0.62 + 0.05 * band, 0.35 + 0.085 * band  # the pedestal
    model.box(0, y, top, w + 0.14, w + 0.14, 0.07, "marble")
    model.box(0, y, top + 0.07, w, w, h, stone)
    model.box(0, y, top + 0.07 + h, w + 0.12, w + 0.12, 0.07, "marble")
    for side in "se":
        with model.on_wall(side, 0, y, w, w):
            model.box(0, 0, top + 0.16, w * 0.62, 0.03, h * 0.55, "bronze" if band < 8 else "gold")
    surface = ("stone", "stone", "bronze", "bronze", "marble", "marble", "marble", "marble", "marble", "gold")[band - 1]
    goddess(model, 0, y, top + h + 0.14, 1.25 + 0.175 * band, surface, trim="gold" if band < 10 else "white")
    for side in (-1, 1):
        if band >= 2:
            bed(model, side * 1.75, -1.85, 1.3, 0.95)
        if band >= 4:
            model.pool(side * 1.85, 0.1, 0.75, 1.6, rim="stone" if band < 6 else "marble")
        if band >= 5:
            for y in (-1.05, 1.6):
                model.column(side * 1.25, y, 0.05, 0.95 + 0.05 * band, 0.075)
                model.ball(side * 1.25, y, 1.10 + 0.05 * band, 0.085, "gold")
        if band >= 7:
            model.fountain(side * 1.85, 0.1, 0.26, 0.10)
        if band >= 9:
            model.statue(side * 0.70, -2.25, 0.55, 0.05, "gold")
        for y in (-2.45, 1.3, -1.15)[: 1 + band // 3]:
            model.cypress(side * 2.45, y, 1.25 + 0.04 * band)
    if band < 4:
        for x, y in ((-2.1, 1.9), (2.1, 1.9), (-2.3, 0.2), (2.3, 0.3)):
            model.olive(x, y, 1.0)
    if band >= 6:  # the colonnade behind the statue
        model.colonnade((-2.3, 2.35), (2.3, 2.35), 0.05, 0.95, count=11, r=0.06)
    if band >= 8:
        model.box(0, 2.62, 0.05, 4.75, 0.12, 0.95, "rose")
        model.roof(0, 2.45, 1.12, 4.7, 0.50, "gable", pitch=0.5, over=0.07, ridge="x")
    if band == 10:  # an altar with its flame
        altar = [(0.30, 0), (0.30, 0.12), (0.36, 0.14), (0.36, 0.18)]
        model.turned(0, -1.45, 0.05, altar, "marble", sides=20, shade=0.5)
        model.ball(0, -1.45, 0.30, 0.13, "amber", flat=1.3)
        model.ball(0, -1.45, 0.46, 0.07, "lemon", flat=1.5)


# ---------------------------------------------------------------- watch and colony


@sprite("watch_4x4_0001", "CityCenter")
def watch(model):
    """A walled yard with the watchmen's rooms, buckets and a lookout."""
    model.yard("sand", inset=0.12, kerb="stone")
    model.mark("AnimPoint", 0.2, -0.6, 0.06)
    model.house(-0.25, 1.25, 2.6, 0.85, floors=2, wall="rose", shutters="red", storey=0.60)
    model.house(-1.30, -0.05, 0.80, 1.6, ridge="y", door="e", storey=0.62)
    rampart(model, (1.68, -1.62), (1.68, 0.75), 0.42, 0.13)
    rampart(model, (-1.65, -1.65), (-0.35, -1.65), 0.36, 0.13)
    rampart(model, (0.45, -1.65), (1.65, -1.65), 0.36, 0.13)
    x, y = 1.30, 1.28  # the lookout, with a bell under its roof
    model.box(x, y, 0, 0.74, 0.74, 1.95, "ashlar")
    for side in "se":
        with model.on_wall(side, x, y, 0.74, 0.74):
            model.slit(0, 0.75)
            model.slit(0, 1.35)
    model.box(x, y, 1.95, 0.90, 0.90, 0.07, "timber")
    model.posts((x - 0.36, x + 0.36), (y - 0.36, y + 0.36), 2.0, 2.44, 0.03, "wood")
    model.turned(x, y, 2.12, [(0.13, 0), (0.10, 0.08), (0.06, 0.18), (0.02, 0.20)], "bronze")
    model.roof(x, y, 2.44, 0.80, 0.80, "hip", pitch=0.62, over=0.08)
    for x in (-0.30, 0.42):  # the gate
        model.box(x, -1.62, 0, 0.26, 0.28, 0.70, "ashlar")
        model.battlements(x, -1.62, 0.70, 0.22, 0.24, size=0.09)
        model.banner(x, -1.80, 0.6, 0.62, "blue")
    basin = [(0.30, 0), (0.30, 0.22), (0.35, 0.22), (0.35, 0.28), (0.24, 0.28), (0.24, 0.12)]
    model.turned(0.35, -0.05, 0.05, basin, "stone", sides=18)
    model.turned(0.35, -0.05, 0.05, [(0.25, 0), (0.25, 0.20)], "water", sides=18)
    for k in range(6):  # buckets
        model.turned(-0.55 + k * 0.16, -1.05, 0.05, [(0.045, 0), (0.065, 0.11)], "wood", sides=10)
    for k in range(3):  # ladders on a rack
        model.pole((1.35, -0.9 + k * 0.07, 0.05), (1.35, 0.35 + k * 0.07, 0.42), 0.018, "timber")
    model.barrel(1.3, -1.25)
    model.barrel(1.1, -1.35)


@sprite("outpost_barbarian-shard_7x7", "CityCenter")
def outpost(model):
    """The first houses of a colony within a palisade."""
    model.yard("earth", inset=0.20)
    edge = 3.05  # distance of the palisade from the middle
    model.palisade((-edge, edge), (edge, edge), 0.52, surface="wood")
    model.palisade((-edge, -edge), (-edge, edge), 0.52, surface="wood")
    model.house(-0.5, 1.75, 2.6, 1.2, floors=2, shutters="red")
    model.banner(-0.5, 0.85, 0.05, 1.8)
    hut = dict(wall="mud", tiles="thatch", pitch=0.7)
    cottage = dict(wall="ochre", tiles="oldtile")
    model.house(-2.2, 0.9, 0.85, 1.15, ridge="y", door="e", **hut)
    model.house(-2.2, -0.8, 0.85, 1.15, ridge="y", door="e", **cottage)
    model.house(2.0, 1.6, 1.15, 0.85, ridge="x", **cottage)
    model.house(2.1, 0.1, 0.85, 1.15, ridge="y", door="e", **hut)
    for k in range(3):
        tent(model, 0.6 + k * 0.62, -1.2, 0.44, 0.5, 0.42)
    model.field(-1.7, -2.25, 1.6, 0.9, "wheat")
    model.fence([(-2.55, -1.7), (-0.85, -1.7), (-0.85, -2.7)])
    well = [(0.26, 0), (0.26, 0.22), (0.30, 0.22), (0.30, 0.28), (0.2, 0.28), (0.2, 0.12)]
    model.turned(-0.3, -0.35, 0.03, well, "stone")
    model.turned(-0.3, -0.35, 0.03, [(0.21, 0), (0.21, 0.19)], "water")
    model.cart(1.3, -2.3, "wood")
    model.stall(0.1, -2.2, 0.62, 0.42)
    model.palisade((edge, -edge), (edge, edge), 0.46, surface="wood")
    model.palisade((-edge, -edge), (-0.45, -edge), 0.46, surface="wood")  # the gate lies between these two
    model.palisade((0.45, -edge), (edge, -edge), 0.46, surface="wood")
    for x, y in ((-edge, edge), (edge, edge), (-edge, -edge), (edge, -edge)):
        model.lookout(x, y, 0.95, 0.52)
    for x in (-0.45, 0.45):
        model.pole((x, -edge, 0), (x, -edge, 1.0), 0.07, "wood", sides=8)
        model.banner(x, -edge - 0.08, 0.4, 0.75)
    model.box(0, -edge, 0.86, 1.1, 0.12, 0.10, "wood")
    model.olive(2.4, -1.7, 1.1)
    model.tree(-2.5, 2.4, 1.2)
