"""The dock: its ground with attach points, quays for every corner and side, warehouses, covered goods, cranes.

Directions are the screen's: N is the top corner of the plot, E the right one.  A dock that looks N has quays at N, E
and W and along NE and NW, and its warehouse at S."""
import math
from book import family, same, sprite
from geometry import around, ring_faces

CORNERS = {"N": (-1, 1), "E": (1, 1), "S": (1, -1), "W": (-1, -1)}
SIDES = {"NE": (0, 1), "NW": (-1, 0), "SE": (1, 0), "SW": (0, -1)}
TURNS = {"NE": 180, "NW": 270, "SE": 90, "SW": 0}  # of a quay, built with its water at -y


def base(model):
    model.yard("paving", inset=0.20, kerb="marble", height=0.06)
    for turn in (0, 90, 180, 270):  # flagstones between bands of brick; no two bands that cross are equally high
        with model.at(0, 0, 0, turn):
            model.box(2.45, 0, 0.06, 2.35, 0.10, 0.018, "brick")
            model.box(1.22, 0.55, 0.06, 0.10, 1.30, 0.019, "brick")
            model.box(1.22, -0.55, 0.06, 0.10, 1.30, 0.020, "brick")
            model.box(3.62, 0, 0.06, 0.10, 7.0, 0.017, "brick")
            for x, y, w, d in ((2.42, 1.85, 1.7, 2.5), (1.5, 2.55, 0.14, 1.1)):
                model.box(x, y, 0.06, w, d, 0.014, "flags")
    model.patch(0, 0, 2.3, 2.3, "flags", z=0.05, height=0.036)
    # A compass rose on a round slab
    model.turned(0, 0, 0.088, [(0.66, 0), (0.66, 0.010)], "marble", sides=32, shade=0.5)
    for turn in range(0, 360, 45):
        with model.at(0, 0, 0, turn):
            r, z, surface = (0.58, 0.112, "crimson") if turn % 90 == 0 else (0.42, 0.105, "schist")
            model.mesh(surface, [(0, 0, z), (0.10, -0.10, z), (r, 0, z), (0.10, 0.10, z)], [(0, 1, 2, 3)], shade=0.5)
    model.points["Anchor"] = [0, 0]
    for letter, (x, y) in CORNERS.items():
        model.mark(f"Edge_{letter}", x * 3.18, y * 3.18, 0.06)
        model.mark(f"Edge_{letter}1", x * 3.18, y * 3.18, 0.06)  # asked for by quays from level 1 on
        model.mark(f"Crane_{letter}", x * 3.05, y * 3.05, 0.20)
    for side, (x, y) in SIDES.items():
        model.mark(f"Edge_{side}", x * 3.28, y * 3.28, 0.06)
    # The warehouses leave room for the piles of goods
    warehouses = {"N": (-1.60, 1.65), "E": (1.55, 1.65), "S": (1.55, -1.50), "W": (-1.55, -1.50)}
    for letter, (x, y) in warehouses.items():
        model.mark(f"Building_{letter}", x, y, 0.07)


sprite("dock_8x8_base", "CityCenter")(base)


def quay(model, w, d, level, bollards):
    """A strip of quay with its water side at -y; returns its height. `bollards`: where they stand on a quay
    of stone."""
    if level < 2:
        top = model.deck(0, 0, w, d, z=0.13 + 0.05 * level, along="x" if w > d else "y", posts=False)
        count = max(2, round(w / 0.62))
        for k in range(count + 1):
            x = (k / count - 0.5) * (w - 0.06)
            model.pole((x, -d / 2, -0.02), (x, -d / 2, top + (0.10 if level else 0.04)), 0.04, "wood")
    else:
        model.box(0, 0, 0, w, d, 0.22, "ashlar", taper=0.008)
        model.box(0, 0, 0.22, w + 0.02, d + 0.02, 0.035, "stone")
        model.box(0, 0, 0.225, w - 0.16, d - 0.16, 0.035, "flags")
        top = 0.26
        for x, y in bollards:
            model.turned(x, y, top, [(0.06, 0), (0.045, 0.08), (0.07, 0.11), (0.055, 0.15)], "stone", sides=10)
    return top


def corner(letter, level):
    def describe(model):
        size = (0.95, 1.15, 1.22)[level]
        top = quay(model, size, size, level, [(x, y) for x in (-0.46, 0.46) for y in (-0.46, 0.46)])
        x, y = CORNERS[letter]
        if level == 0:
            model.crate(-0.2 * x, 0.1, 0.17, top)
            model.barrel(0.2, -0.2 * y, top)
        else:
            model.box(-0.02, 0, top, 0.62, 0.62, 0.05, "timber" if level == 1 else "stone")  # the crane stands here

    return describe


def strip(side, level):
    def describe(model):
        with model.at(0, 0, 0, turn=TURNS[side]):
            top = quay(model, 5.25, 1.0, level, [(-2.4 + k * 0.96, -0.38) for k in range(6)])
            for k in range(3):  # things left on the quay
                x = -1.75 + k * 1.7 + model.random.uniform(-0.2, 0.2)
                model.crate(x, 0.18, 0.19, top)
                model.crate(x + 0.24, 0.22, 0.15, top)
                if k != 1:
                    model.jars(x + 0.48, 0.19, columns=2, rows=2, z=top)
                else:
                    model.barrel(x + 0.48, 0.2, top)
            if level == 2:
                for x in (-1.0, 1.0):  # coils of rope
                    outline = [(0.10, 0), (0.13, 0.03), (0.10, 0.06), (0.05, 0.06), (0.05, 0.02)]
                    model.turned(x, 0.05, top, outline, "linen", sides=12)

    return describe


for level in (0, 1, 2):
    for letter in "NESW":
        sprite(f"dock_edge-L{level}_{letter}", "CityCenter", canvas=224)(corner(letter, level))
    sides = SIDES if level > 0 else ()  # at first only the corners have quays
    for side in sides:
        sprite(f"dock_edge-L{level}_{side}", "CityCenter", canvas=416)(strip(side, level))


def shed(model):
    model.house(0, 0.1, 1.7, 1.1, wall="mud", tiles="thatch", z=0.02, windows=False, pitch=0.65, storey=0.62)
    model.crate(-0.5, -0.75)
    model.crate(-0.25, -0.8, 0.15)
    model.jars(0.42, -0.76, columns=3, rows=2)
    model.barrel(0.9, -0.3)


def store(model, level, wall, tiles):
    """The hall at the back, with gates all along its front."""
    hall = -0.05, 0.78, {2: 2.3, 3: 2.7, 4: 2.9, 5: 3.0, 6: 3.0}[level], 1.25
    floors = 2 if level >= 4 else 1
    shutters = "blue" if level > 4 else None
    model.house(
        *hall, floors, wall, tiles=tiles, door="", windows=floors > 1, storey=0.72, shutters=shutters, ridge="x"
    )
    w = hall[2]
    with model.on_wall("s", *hall):
        gates = round(w / 0.68)
        for k in range(gates):
            model.arch((k + 0.5) * w / gates - w / 2, 0.04, 0.42, 0.56, "stone")
        if level >= 3:
            model.awning(-w / 4, 0.66, 0.7, out=0.32, colours=("crimson", "canvas"))
            model.awning(w / 4, 0.66, 0.7, out=0.32, colours=("blue", "canvas"))
    with model.on_wall("e", *hall):
        model.arch(0, 0.04, 0.48, 0.60, "stone")


def left_wing(model, level, tiles):
    floors = 1 if level < 6 else 2
    model.house(-1.05, -0.72, 0.95, 1.5, floors, tiles=tiles, door="e", ridge="y", windows=floors > 1)


def right_wing(model, tiles):
    wing = 1.12, -0.80, 0.85, 1.25
    model.house(*wing, tiles=tiles, door="", ridge="y", windows=False)
    for face in "se":
        with model.on_wall(face, *wing):
            model.arch(0, 0.04, 0.44, 0.54, "stone")


def harbour_masters_tower(model):
    """Rises from the hall's roof."""
    x, y, size = 0.95, 0.95, 0.80
    model.box(x, y, 1.3, size, size, 1.15, "white")
    model.box(x, y, 2.45, 0.90, 0.90, 0.07, "marble")
    for face in "se":
        with model.on_wall(face, x, y, size, size):
            model.arch(0, 1.88, 0.34, 0.46, "marble")
    roof = model.roof(x, y, 2.52, size, size, "hip", pitch=0.75, tiles="rosetile")
    model.ball(x, y, 2.58 + roof, 0.08, "gold")


@family("dock_building-L{}", range(1, 7), "CityCenter", canvas=288)
def warehouse(model, level):
    """From a shed to the great store with its gates and tower; within 3.4 x 3.4 tiles."""
    if level == 1:
        shed(model)
        return
    wall = {2: "ochre", 3: "ochre", 4: "cream", 5: "rose", 6: "rose"}[level]
    tiles = {2: "oldtile", 3: "oldtile", 4: "tile", 5: "tile", 6: "rosetile"}[level]
    model.patch(0, 0, 3.3, 3.2, "paving" if level < 4 else "flags", z=0, height=0.04)
    store(model, level, wall, tiles)
    if level >= 3:
        left_wing(model, level, tiles)
    if level >= 5:
        right_wing(model, tiles)
    if level == 6:
        harbour_masters_tower(model)
    model.crate(0.1, -0.55, 0.22)
    model.crate(0.38, -0.6, 0.18)
    model.jars(0.08, -1.11, columns=4, rows=2)
    model.barrel(0.55, -0.95)
    model.barrel(0.38, -1.1)


def cover(model, w, d, h, surface, number):
    """Cloth over a block of w by d by h: rounded rectangles, one above the other; its folds differ by number."""
    sides = 24
    rings = []
    for k, (z, inset) in enumerate(((0.07, -0.03), (0.16, 0.0), (h * 0.8, 0.035), (h, 0.11), (h + 0.03, 0.22))):
        ring = []
        for i in range(sides):
            angle = i / sides * math.tau
            x, y = math.cos(angle), math.sin(angle)
            r = (abs(x) ** 5 + abs(y) ** 5) ** -0.2  # a circle would have 1
            if k < 2:
                r *= 1 + 0.025 * math.sin(i * 2.9 + number)  # the hem falls in folds
            ring.append(((w / 2 - inset) * x * r, (d / 2 - inset) * y * r, z + 0.012 * math.sin(i * 1.7 + k)))
        rings.append(ring)
    for lower, upper in zip(rings, rings[1:]):
        model.mesh(surface, lower + upper, ring_faces(sides), shade=0.5, smooth=True)
    model.mesh(surface, rings[-1], [tuple(range(sides))], shade=0.5)


@family("dock_pile-_covered-{}", range(1, 9), "CityCenter", canvas=100, pivot=(0, 8))
def pile(model, number):
    """Goods under a cloth, roped down. The game places piles by points 8 px above the ground, hence their pivot."""
    cloth = ("canvas", "ochre", "canvas", "blue", "linen", "crimson", "canvas", "ochre")[number - 1]
    w, d, h = 0.78 + 0.05 * (number % 3), 0.66, 0.34 + 0.05 * (number % 4)
    model.box(0, 0, 0, w + 0.06, d + 0.06, 0.05, "wood")
    cover(model, w, d, h, cloth, number)
    rope = (  # y and z of its bends
        (-d / 2 - 0.02, 0.07),
        (-d / 2 + 0.03, h * 0.82),
        (-d / 2 + 0.2, h + 0.04),
        (d / 2 - 0.2, h + 0.04),
        (d / 2, 0.07),
    )
    for x in (-w * 0.2, w * 0.2):
        for start, end in zip(rope, rope[1:]):
            model.pole((x, *start), (x, *end), 0.013, "wood")
    if number % 2:
        model.crate(w / 2 + 0.06, -d / 2 + 0.05, 0.17, z=0)
    else:
        model.jars(-w / 2 + 0.11, -d / 2 - 0.08, columns=2, rows=1, z=0)


def treadwheel(model, x, z, rotation):
    """Two rims with treads between them, standing along x."""
    r, half_width, count = 0.34, 0.26, 12
    points = around(count, r, x, z, start=-rotation)  # of the rim, as x and z
    for k in range(count):
        (rim_x, rim_z), (next_x, next_z) = points[k], points[(k + 1) % count]
        for y in (-half_width, half_width):
            model.pole((rim_x, y, rim_z), (next_x, y, next_z), 0.024, "wood")
        model.pole((rim_x, -half_width, rim_z), (rim_x, half_width, rim_z), 0.014, "timber")
        if k % 3 == 0:
            for y in (-half_width, half_width):
                model.pole((x, y, z), (rim_x, y, rim_z), 0.014, "timber")
    model.pole((x, -0.32, z), (x, 0.32, z), 0.026, "wrought")


def crane(has_load, time):
    """A treadwheel crane, standing on a corner of the quay. In the course of its clip (time from 0 to 1) it swings to
    the ship and back; the rope goes down at either end."""
    swing = -20 - 62 * math.cos(time * math.tau)
    lowered = abs(math.cos(time * math.tau)) ** 3  # 0: the rope is up, 1: it is down
    hook = (1.25 if has_load else 1.50) - 0.55 * lowered

    def describe(model):
        model.box(0, 0, 0, 0.60, 0.60, 0.07, "wood")
        with model.at(0, 0, 0.07, swing):
            for y in (-0.17, 0.17):
                model.pole((-0.24, y, 0), (0.10, y * 0.35, 1.45), 0.040, "timber")
                model.pole((0.26, y, 0), (0.06, y * 0.35, 1.40), 0.034, "timber")
            model.pole((-0.05, 0, 0.95), (0.98, 0, 2.05), 0.042, "timber")
            model.pole((0.06, 0, 1.42), (0.98, 0, 2.03), 0.010, "canvas")
            model.pole((-0.34, 0, 0.42), (0.06, 0, 1.42), 0.010, "canvas")
            treadwheel(model, -0.24, 0.42, rotation=lowered * 2.4)
            model.pole((0.98, 0, 2.04), (0.98, 0, hook), 0.010, "canvas")
            model.ball(0.98, 0, 2.05, 0.045, "wrought")
            if has_load:
                model.box(0.98, 0, hook - 0.34, 0.30, 0.30, 0.24, "timber")
                model.box(0.98, 0, hook - 0.27, 0.32, 0.32, 0.03, "wood")
                model.box(0.98, 0, hook - 0.17, 0.32, 0.32, 0.03, "wood")
                for dx in (-0.13, 0.13):
                    model.pole((0.98 + dx, 0, hook - 0.10), (0.98, 0, hook + 0.06), 0.008, "canvas")
            else:
                model.ball(0.98, 0, hook - 0.03, 0.045, "wrought", flat=1.4)

    return describe


FRAMES = 59
for prefix, has_load in (("dock_crane_", False), ("dock_crane_box_", True)):
    for number in range(FRAMES):
        name = f"{prefix}{number:04d}"
        mirrored = FRAMES - number
        if number < mirrored:
            sprite(name, "DockCrane", canvas=224)(crane(has_load, number / FRAMES))
        else:  # on its way back the crane shows the same pictures
            same(name, f"{prefix}{mirrored:04d}", "DockCrane")
