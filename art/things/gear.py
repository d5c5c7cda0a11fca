"""Arms, engines, tools, buildings and emblems: what cards, studies and quests are about."""
import math
from mathutils import Vector
import engines, fort, troops
from geometry import on_circle, sides
from parts import card, case, chest_of, coins, eagle, gold_filling, wreath
from still import thing


def engine(name, build, turn):
    """Registers an engine of the battlefield as a thing."""

    def draw(model):
        with model.at(0, 0, 0, turn):
            model.add_figure(build())

    draw.__name__ = name
    thing(draw)


engine("ballista", fort.ballista, turn=-38)
engine("scorpio", engines.scorpio, turn=-38)
engine("onager", engines.onager, turn=-150)
engine("firepot", engines.firepot, turn=0)
engine("fire_tower", lambda: engines.firetower(level=2), turn=28)
engine("arrow_tower", lambda: fort.tower(fort.ASHLAR), turn=28)


def banner_cloth(model, w, h, z, surface):
    """A cloth that hangs from a bar at height z, sways a little and ends in three tails with a golden trim."""

    def point(across, down):
        """`across`, `down`: 0 to 1."""
        sway = 0.05 * math.sin(across * 7 + down * 1.5) * down
        tail = 0.10 * h * abs(math.sin(across * math.pi * 3)) if down == 1 else 0
        return across * w - w / 2, sway - 0.04, z - down * h - tail

    steps = 18
    rows = [0, 0.225, 0.45, 0.675, 0.9, 1]
    for k in range(steps):
        left, right = k / steps, (k + 1) / steps
        for top, bottom in zip(rows, rows[1:]):
            corners = [point(left, bottom), point(right, bottom), point(right, top), point(left, top)]
            model.mesh("gold" if bottom == 1 else surface, corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)


@thing
def standard(model):
    with model.at(0, 0, 0, turn=14):
        model.pole((0, 0, 0), (0, 0, 1.28), 0.026, "timber")
        model.pole((-0.34, -0.03, 1.16), (0.34, -0.03, 1.16), 0.024, "wood")
        for side in (1, -1):
            model.ball(side * 0.35, -0.03, 1.16, 0.042, "gold")
        banner_cloth(model, 0.58, 0.66, 1.14, "crimson")
        with model.at(0, -0.085, 0.80, scale=0.26):
            wreath(model, 0.50, leaves=9, size=2.0, gap=0.5)
        model.turned(0, 0, 1.26, [(0.05, 0), (0.085, 0.03), (0.085, 0.06), (0.03, 0.07)], "gold")
        eagle(model, 0, 0, 1.36, size=0.52)


@thing
def imperial(model):
    """The eagle on its staff."""
    model.pole((0, 0, -0.75), (0, 0, 0.02), 0.034, "timber")
    model.turned(0, 0, -0.32, [(0.05, 0), (0.07, 0.03), (0.05, 0.06)], "gold")
    model.box(0, -0.02, -0.20, 0.46, 0.07, 0.17, "tyrian")
    model.box(0, -0.03, -0.18, 0.40, 0.07, 0.13, "gold")
    model.turned(0, 0, -0.02, [(0.06, 0), (0.13, 0.03), (0.13, 0.06), (0.05, 0.08)], "gold")
    eagle(model, 0, 0, 0.09, size=1.0)


def gladius(model, x, z, turn):
    """A short sword; x and z: where its blade begins."""
    with model.rotated(turn, "Y", (x, 0, z)):
        blade = [(-0.065, 0), (-0.052, 0.30), (-0.066, 0.56), (0, 0.78), (0.066, 0.56), (0.052, 0.30), (0.065, 0)]
        ridge_end = 0.72  # a little below the point
        for ridge, order in ((-0.024, 1), (0.024, -1)):  # front and back; the order makes the face look outwards
            for k, ((start_x, start_z), (end_x, end_z)) in enumerate(zip(blade, blade[1:])):
                low, high = sorted((start_z, end_z))
                corners = [
                    (x + start_x, 0, z + start_z),
                    (x + end_x, 0, z + end_z),
                    (x, ridge, z + min(ridge_end, high)),
                    (x, ridge, z + min(ridge_end, low)),
                ]
                model.mesh("steel", corners[::order], [(0, 1, 2, 3)], shade=0.8 if k < 3 else 0.5)
        model.box(x, 0, z - 0.05, 0.24, 0.09, 0.055, "gold")
        model.pole((x, 0, z - 0.05), (x, 0, z - 0.25), 0.034, "timber")
        for k in range(3):
            model.turned(x, 0, z - 0.10 - k * 0.055, [(0.042, 0), (0.042, 0.022)], "leather")
        model.ball(x, 0, z - 0.28, 0.062, "gold")


@thing
def swords(model):
    gladius(model, -0.24, -0.24, turn=42)
    with model.at(0, -0.06):
        gladius(model, 0.24, -0.24, turn=-42)


@thing
def tactics(model):
    """The legion's shield: curved, painted, with its boss."""
    with model.at(0, 0, 0, turn=20):

        def on_shield(u, v, raised=0.02):
            """The point at u from side to side and v from bottom to top, both -1 to 1."""
            angle = u * 0.85
            return 0.52 * math.sin(angle), 0.34 - (0.56 + raised) * math.cos(angle) + 0.3, v * 0.62

        def panel(surface, left, right, bottom, top, raised=0.02, steps=12):
            wide = right - left
            for k in range(steps):
                u, next_u = left + wide * k / steps, left + wide * (k + 1) / steps
                corners = [(u, bottom), (next_u, bottom), (next_u, top), (u, top)]
                corners = [on_shield(*corner, raised) for corner in corners]
                model.mesh(surface, corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)

        panel("crimson", -1, 1, -1, 1, raised=0)
        for bottom in (-1, 0.95):  # the rim
            panel("gold", -1, 1, bottom, bottom + 0.05)
        for left in (-1, 0.93):
            panel("gold", left, left + 0.07, -1, 1, steps=2)
        for u, v in ((-0.62, 0.62), (0.62, 0.62), (-0.62, -0.62), (0.62, -0.62)):  # rays towards the corners
            ray = [on_shield(u * 0.35, v * 0.45), on_shield(u * 0.8, v * 0.75), on_shield(u * 1.1, v * 1.12)]
            model.curve(ray, (0.030, 0.014), "gold")
        for direction in (1, -1):  # a chevron above the boss and one below
            chevron = [on_shield(k * 0.12 - 0.36, direction * (0.52 + 0.16 * (1 - abs(k - 3) / 3))) for k in range(7)]
            model.curve(chevron, 0.018, "gold")
        x, y, z = on_shield(0, 0)
        with model.rotated(90, "X", (x, y, z)):
            boss = [(0.17, 0), (0.165, 0.03), (0.11, 0.04), (0.10, 0.09), (0.05, 0.14), (0.004, 0.155)]
            model.turned(x, y, z - 0.02, boss, "gold")


@thing
def helmet(model):
    with model.at(0, 0, 0, turn=-52):
        outline = [(0.36, 0.02), (0.37, 0.12), (0.35, 0.26), (0.28, 0.40), (0.16, 0.49), (0.004, 0.52)]
        model.turned(0, 0, 0, outline, "steel", sides=60, shade=0.5)
        model.turned(0, 0, 0, [(0.385, 0.03), (0.385, 0.075)], "gold", sides=60, shade=0.5)
        with model.rotated(12, "Y", (0.36, 0, 0.10)):
            model.box(0.40, 0, 0.075, 0.16, 0.56, 0.035, "gold", taper=0.015)
        with model.rotated(-18, "Y", (-0.36, 0, 0.04)):
            model.box(-0.44, 0, 0.0, 0.24, 0.60, 0.035, "steel", taper=0.02)
        for side in (1, -1):
            with model.rotated(side * 8, "X", (0, side * 0.35, 0.05)):
                model.box(0.12, side * 0.345, -0.34, 0.28, 0.035, 0.42, "steel", taper=0.03)
                model.box(0.12, side * 0.365, -0.29, 0.20, 0.012, 0.30, "gold", taper=0.03)
                model.ball(0.12, side * 0.372, -0.15, 0.035, "steel")
        for k in range(26):  # the crest
            angle = math.radians(8 + k * 6.4)
            for away, r in ((0.475, 0.050), (0.56, 0.056), (0.64, 0.050)):
                x, z = 0.010 + (away - 0.02) * math.cos(angle) * 0.98, 0.08 + away * math.sin(angle)
                model.ball(x, 0, z, r, "crimson", rough=0.12, shade=0.3 + 0.4 * (k % 2))


@thing
def horn(model):
    """The curved trumpet that calls the cohorts."""
    tube = []
    for k in range(23):
        angle = math.radians(-60 - k * 13)
        tube.append((0.50 * math.cos(angle), 0, 0.50 * math.sin(angle)))
    model.curve(tube, (0.024, 0.070), "brass")
    x, _, z = tube[-1]  # where the bell begins
    with model.rotated(128, "Y", (x, 0, z)):
        bell = [(0.070, 0), (0.078, 0.10), (0.105, 0.18), (0.165, 0.25), (0.215, 0.275), (0.205, 0.28), (0.10, 0.20)]
        model.turned(x, 0, z, bell, "gold")
    model.pole((0.36, -0.03, -0.42), (-0.34, -0.03, 0.40), 0.030, "timber")
    x, _, z = tube[0]
    model.turned(x, 0, z - 0.03, [(0.03, 0), (0.055, 0.03), (0.03, 0.05)], "gold")  # the mouthpiece


@thing
def tools(model):
    """Hammer and chisel crossed over a dressed stone."""
    model.box(0, 0.16, -0.62, 0.92, 0.40, 0.36, "ashlar", taper=0.012)
    model.box(0, 0.16, -0.27, 0.92, 0.40, 0.02, "stone", taper=0.02)
    with model.rotated(38, "Y", (0, -0.06, 0)):
        model.pole((0, -0.10, -0.62), (0, -0.10, 0.52), 0.046, "timber")
        model.box(0, -0.10, 0.40, 0.56, 0.20, 0.21, "iron", taper=0.012)
        for side in (1, -1):
            model.box(side * 0.27, -0.10, 0.385, 0.07, 0.23, 0.24, "steel", taper=0.01)
        for k in range(4):
            model.turned(0, -0.10, -0.58 + k * 0.06, [(0.054, 0), (0.054, 0.03)], "leather")
    with model.rotated(-42, "Y", (0, 0.02, 0)):
        model.pole((0, 0.06, -0.52), (0, 0.06, -0.10), 0.042, "wood")
        model.turned(0, 0.06, -0.12, [(0.052, 0), (0.052, 0.05)], "gold")
        model.box(0, 0.06, -0.08, 0.085, 0.06, 0.50, "steel", taper=0.004)
        model.box(0, 0.06, 0.40, 0.17, 0.05, 0.16, "steel", taper=-0.02)


@thing
def house(model):
    with model.at(0, 0, 0, turn=-52):
        model.box(0, 0, 0, 2.0, 2.0, 0.05, "flags", taper=0.01)
        model.house(-0.12, 0.14, 1.25, 0.95, floors=2, wall="cream", shutters="blue")
        model.house(0.35, -0.45, 0.7, 0.5, wall="ochre", door="e", tiles="oldtile")
        model.cypress(-0.72, -0.42, 1.2)
        model.bush(-0.38, -0.72, 0.16)
        model.bush(-0.12, -0.80, 0.13, "flower")
        model.bush(0.80, 0.10, 0.14)


@thing
def palace(model):
    with model.at(0, 0, 0, turn=-55):
        model.box(0, 0, 0, 2.3, 2.0, 0.05, "flags", taper=0.01)
        model.temple(0, 0.05, 1.75, 1.45, h=1.05, wall="white")
        model.cypress(-0.98, -0.75, 0.95)
        model.cypress(0.98, -0.78, 0.95)


@thing
def hut(model):
    with model.at(0, 0, 0, turn=-45):
        model.sheet("earth", 2.0, 1.9, z=0, rise=0.05)
        model.round_hut(0, 0.1, 0.62)
        model.campfire(0.60, -0.55)
        model.totem(-0.72, -0.35, 0.95)
        model.bush(0.78, 0.30, 0.18)
        model.logs(-0.35, -0.76, 0.5, base=3, r=0.06, z=0.05)


@thing
def fort_(model):
    """A fort's gate between its towers."""
    with model.at(0, 0, 0, turn=-28):
        for x in (-0.62, 0.62):
            model.box(x, 0, 0, 0.62, 0.62, 1.35, "ashlar", taper=0.02)
            model.battlements(x, 0, 1.35, 0.62, 0.62, size=0.15)
            model.box(x, -0.32, 0.70, 0.08, 0.03, 0.30, "dark")
            model.box(x + 0.32, 0, 0.70, 0.03, 0.08, 0.30, "dark")
        model.box(0, 0.05, 0, 0.72, 0.40, 1.00, "ashlar")
        for dx in (-0.22, 0, 0.22):
            model.box(dx, -0.10, 1.0, 0.13, 0.10, 0.13, "ashlar")
        with model.at(0, -0.16):
            model.arch(0, 0, 0.46, 0.74, "stone", "door")
        model.pole((0.62, 0, 1.4), (0.62, 0, 2.05), 0.022, "timber")
        flag = [(0.64, 0, 2.02), (1.05, -0.03, 1.92), (0.98, -0.02, 1.80), (0.64, 0, 1.72)]
        model.mesh("crimson", flag, [(0, 1, 2, 3)], shade=0.5)


@thing
def walls(model):
    with model.at(0, 0, 0, turn=-30):
        for x in (-1, 0, 1):
            with model.at(x, 0):
                model.add_figure(fort.wall(fort.ASHLAR))


@thing
def palisade(model):
    with model.at(0, 0, 0, turn=-30):
        for x in (-0.5, 0.5):
            with model.at(x, 0):
                model.add_figure(fort.wall(fort.LOGS))


@thing
def tent(model):
    with model.at(0, 0, 0, turn=-58):
        model.add_figure(fort.tent())


@thing
def boat(model):
    with model.at(0, 0, 0, turn=-30):
        model.ship(0, 0)
        for k in range(3):
            model.crate(0.25 + 0.17 * k, 0.02, 0.15, z=0.16)


@thing
def chest(model):
    with model.at(0, 0, 0, turn=-24):
        chest_of(model, gold_filling(34), "tyrian")


@thing
def crate(model):
    case(model, 0, 0, 0, turn=-30)


@thing
def crates(model):
    case(model, -0.56, 0, 0, turn=-24)
    case(model, 0.52, 0.1, 0, turn=-38)
    case(model, -0.02, 0.05, 0.95, size=0.92, turn=-30)


@thing
def crates_and_chest(model):
    case(model, -0.45, 0.62, 0, turn=-26)
    case(model, 0.60, 0.70, 0, size=0.95, turn=-34)
    case(model, 0.05, 0.72, 0.95, size=0.85, turn=-20)
    with model.at(0.10, -0.42, 0, turn=-18, scale=1.05):
        chest_of(model, gold_filling(30), "tyrian")


@thing
def bag(model):
    """A bag of coins, tied up."""
    outline = [
        (0.26, 0),
        (0.42, 0.08),
        (0.46, 0.24),
        (0.40, 0.44),
        (0.24, 0.60),
        (0.13, 0.67),
        (0.12, 0.70),
        (0.20, 0.80),
        (0.26, 0.86),
        (0.20, 0.85),
        (0.08, 0.72),
    ]
    model.turned(0, 0, 0, outline, "hide", sides=40, shade=0.6)
    model.turned(0, 0, 0.655, [(0.135, 0), (0.155, 0.025), (0.135, 0.05)], "crimson")
    model.curve([(0.10, -0.12, 0.68), (0.22, -0.22, 0.60), (0.20, -0.27, 0.46)], (0.022, 0.014), "crimson")
    model.curve([(0.08, -0.13, 0.68), (0.08, -0.26, 0.58), (0.03, -0.36, 0.50)], (0.022, 0.014), "crimson")
    coins(model, -0.42, -0.36, 0, count=7, spread=0.22)
    coins(model, 0.42, -0.40, 0, count=6, spread=0.20)


@thing
def coin(model):
    """A coin that shows an eagle, and two stacks of coins behind it."""
    rim = [(0.30, 0), (0.31, 0.015), (0.31, 0.055), (0.30, 0.07)]
    for k in range(5):
        model.turned(0.34 + 0.02 * (k % 2), 0.25, k * 0.075, rim, "gold", sides=48)
    for k in range(3):
        model.turned(-0.42 - 0.02 * (k % 2), 0.12, k * 0.075, rim, "gold", sides=48)
    with model.rotated(72, "X", (0, -0.2, 0.36)):
        outline = [(0.37, 0), (0.385, 0.02), (0.385, 0.06), (0.37, 0.08), (0.32, 0.08), (0.315, 0.062)]
        model.turned(0, -0.2, 0.33, outline, "gold", sides=64, shade=0.6)
        with model.at(0, -0.2, 0.405), model.rotated(-90, "X"):
            wreath(model, 0.21, leaves=9, size=0.72, gap=0.5)
            eagle(model, 0, 0, -0.11, size=0.30)


@thing
def research(model):
    """A scroll held open, a pen and an ink pot."""
    with model.at(0, 0, 0, turn=-10), model.rotated(44, "X"):
        height = lambda x: 0.10 * math.cos(x / 0.62 * 3.0) ** 2  # of the sheet, which lies in waves
        for k in range(16):
            left, right = 0.62 * (k / 8 - 1), 0.62 * ((k + 1) / 8 - 1)
            corners = [(left, -0.50), (right, -0.50), (right, 0.54), (left, 0.54)]
            corners = [(x, y, height(x)) for x, y in corners]
            model.mesh("parchment", corners, [(0, 1, 2, 3)], shade=0.6, smooth=True)
        for x in (-0.66, 0.66):
            model.pole((x, -0.54, 0.06), (x, 0.58, 0.06), 0.095, "parchment")
            for y, outwards in ((-0.54, -1), (0.58, 1)):
                model.pole((x, y, 0.06), (x, y + outwards * 0.08, 0.06), 0.045, "wood")
                model.ball(x, y + outwards * 0.12, 0.06, 0.065, "gold")
        for line, words in enumerate((5, 5, 5, 5, 3)):
            for k in range(words):
                x = -0.40 + k * 0.20
                model.box(x, 0.36 - line * 0.19, height(x) + 0.004, 0.15, 0.055, 0.008, "ink")
    model.turned(
        0.46, -0.62, -0.52, [(0.12, 0), (0.19, 0.06), (0.20, 0.15), (0.11, 0.22), (0.13, 0.25), (0.08, 0.25)], "clay"
    )
    model.curve([(0.47, -0.62, -0.32), (0.55, -0.60, 0.05), (0.74, -0.58, 0.48)], (0.018, 0.040), "white")
    for k in range(7):  # the feather
        barb = [(0.54 + 0.030 * k, -0.62, 0.02 + 0.070 * k), (0.66 + 0.030 * k, -0.64, 0.10 + 0.075 * k)]
        model.curve(barb, (0.034, 0.012), "white")


@thing
def prestige(model):
    """A star of gold on purple ribbon."""
    model.box(-0.13, 0.05, 0.30, 0.26, 0.03, 0.56, "tyrian")
    model.box(0.13, 0.055, 0.30, 0.26, 0.03, 0.56, "purple")
    model.box(0, 0.02, 0.80, 0.64, 0.09, 0.10, "gold", taper=0.01)
    points = []
    for k in range(10):
        r, angle = 0.62 if k % 2 == 0 else 0.27, k * math.pi / 5
        points.append((r * math.sin(angle), 0, r * math.cos(angle)))
    for start, end in sides(points):
        model.mesh("gold", [start, (0, -0.17, 0), end], [(0, 1, 2)], shade=0.5)
    with model.rotated(90, "X", (0, -0.10, 0)):
        model.turned(0, -0.10, 0, [(0.15, 0), (0.15, 0.06), (0.12, 0.08)], "brass")
        model.turned(0, -0.10, 0.05, [(0.11, 0), (0.10, 0.04), (0.05, 0.07), (0.003, 0.08)], "garnet")


@thing
def glory(model):
    wreath(model, 0.56, size=1.5, gap=0.42)
    model.curve([(-0.10, -0.06, -0.58), (0, -0.09, -0.54), (0.10, -0.06, -0.58)], 0.045, "crimson")
    for side in (1, -1):
        model.curve(
            [(0, -0.08, -0.56), (side * 0.14, -0.08, -0.74), (side * 0.20, -0.05, -0.86)], (0.050, 0.035), "crimson"
        )


@thing
def senate(model):
    """The hall's front within green laurel."""
    wreath(model, 0.66, "leaf", size=1.5, gap=0.42)
    model.box(0, 0.05, -0.34, 0.92, 0.2, 0.08, "marble")
    model.box(0, 0.06, -0.27, 0.82, 0.2, 0.05, "marble")
    model.colonnade((-0.33, 0.03), (0.33, 0.03), -0.22, 0.44, count=5, r=0.042, beam=False)
    model.box(0, 0.12, -0.22, 0.70, 0.05, 0.44, "rose")
    model.box(0, 0.04, 0.22, 0.86, 0.20, 0.06, "marble")
    model.mesh("marble", [(-0.46, -0.07, 0.28), (0.46, -0.07, 0.28), (0, -0.07, 0.50)], [(0, 1, 2)], shade=0.6)
    for eaves, face in ((-0.46, (3, 2, 1, 0)), (0.46, (0, 1, 2, 3))):  # the order makes both slopes look outwards
        slope = [(eaves, -0.07, 0.28), (0, -0.07, 0.50), (0, 0.14, 0.50), (eaves, 0.14, 0.28)]
        model.mesh("tile", slope, [face], shade=0.5)
    model.ball(0, -0.09, 0.36, 0.055, "gold")


@thing
def relocation(model):
    """A house with an arrow up: the city grows."""
    model.box(0, 0.10, -0.50, 0.92, 0.62, 0.50, "cream")
    model.box(0, 0.10, -0.56, 1.04, 0.74, 0.07, "stone")
    model.mesh("cream", [(-0.46, -0.21, 0), (0.46, -0.21, 0), (0, -0.21, 0.42)], [(0, 1, 2)], shade=0.6)
    for side in (1, -1):
        for k in range(7):  # rows of tiles, each over the one below
            low = k / 7  # from the eaves, 0, to the ridge, 1
            high = (k + 1.25) / 7 if k < 6 else 1
            low_x, low_z = side * 0.70 * (1 - low), -0.12 + 0.64 * low
            high_x, high_z = side * 0.70 * (1 - high), -0.12 + 0.64 * high
            model.mesh(
                "tile",
                [
                    (low_x, -0.34, low_z + 0.05),
                    (high_x, -0.34, high_z),
                    (high_x, 0.48, high_z),
                    (low_x, 0.48, low_z + 0.05),
                ],
                [(0, 1, 2, 3)[::side]],  # the order makes both slopes look outwards
                shade=0.3 + 0.4 * (k % 2),
            )
            model.pole((low_x, -0.345, low_z + 0.02), (high_x, -0.345, high_z), 0.045, "tile")
    model.pole((0, -0.40, 0.54), (0, 0.50, 0.54), 0.060, "tile")
    model.ball(0, -0.40, 0.545, 0.078, "tile")
    model.box(0, -0.28, -0.46, 0.22, 0.07, 0.34, "green", taper=0.01)
    arrowhead = [(x, y, z) for y in (-0.33, -0.24) for x, z in ((-0.32, -0.13), (0.32, -0.13), (0, 0.25))]
    model.mesh("green", arrowhead, [(0, 1, 2), (0, 3, 4, 1), (1, 4, 5, 2), (2, 5, 3, 0)], shade=0.6)


@thing
def card_points(model):
    card(model, -0.10, 0.05, 0, lean=-13, surface="sky")
    card(model, 0.10, -0.06, 0, lean=9, surface="tyrian")


@thing
def basket(model):
    outline = [(0.36, 0), (0.42, 0.10), (0.47, 0.24), (0.50, 0.36), (0.47, 0.37), (0.40, 0.30)]
    model.turned(0, 0, 0, outline, "thatch", sides=44, shade=0.5)
    for k in range(6):
        outline = [(0.375 + k * 0.022, 0), (0.390 + k * 0.022, 0.02), (0.380 + k * 0.022, 0.04)]
        model.turned(0, 0, 0.03 + k * 0.058, outline, "reed", sides=44, shade=0.3 + 0.4 * (k % 2))
    handle = [(-0.47, 0.34), (-0.42, 0.66), (-0.22, 0.88), (0, 0.95), (0.22, 0.88), (0.42, 0.66), (0.47, 0.34)]
    model.curve([(x, 0, z) for x, z in handle], 0.030, "reed")
    for x, y, z, surface in (
        (-0.24, -0.16, 0.42, "crimson"),
        (0.02, -0.24, 0.42, "lemon"),
        (0.26, -0.12, 0.42, "crimson"),
        (-0.12, 0.14, 0.42, "carrot"),
        (0.16, 0.14, 0.42, "lemon"),
        (0, -0.03, 0.48, "crimson"),
    ):
        model.ball(x, y, z, 0.155, surface, flat=0.95, rough=0.03)
        model.pole((x, y, z + 0.14), (x + 0.02, y, z + 0.19), 0.012, "wood")
    for x, y in ((0.30, 0.10), (-0.34, 0.04)):
        model.ball(x, y, 0.42, 0.11, "leaf", flat=0.4, rough=0.1)


@thing
def storehouse(model):
    with model.at(0, 0, 0, turn=-50):
        model.box(0, 0, 0, 2.1, 1.8, 0.05, "flags", taper=0.01)
        model.house(0, 0.15, 1.6, 1.15, wall="ochre", storey=0.85, door="", windows=False)
        with model.on_wall("s", 0, 0.15, 1.6, 1.15):
            model.arch(-0.35, 0.05, 0.52, 0.72, "stone", "door")
            model.arch(0.38, 0.05, 0.52, 0.72, "stone", "dark")
        with model.on_wall("e", 0, 0.15, 1.6, 1.15):
            model.window(0, 0.45, 0.22, 0.26)
        model.crate(0.45, -0.62, 0.24, z=0.05)
        model.crate(0.72, -0.55, 0.22, z=0.05)
        model.barrel(0.16, -0.70, z=0.05)
        model.sack(-0.72, -0.62, 0.05)
        model.jars(-0.39, -0.70, columns=2, rows=1, h=0.3)


@thing
def cog(model):
    """A mill's wheel and pinion: work that goes on by itself."""

    def wheel(x, z, r, teeth, turn, surface):
        with model.rotated(90, "X", (x, 0, z)):
            outline = [
                (r * 0.86, 0),
                (r * 0.86, 0.14),
                (r * 0.62, 0.14),
                (r * 0.60, 0.10),
                (r * 0.30, 0.10),
                (r * 0.28, 0.16),
                (r * 0.14, 0.16),
            ]
            model.turned(x, 0, z - 0.07, outline, surface, sides=48, shade=0.5)
            model.turned(x, 0, z + 0.05, [(r * 0.13, 0), (r * 0.13, 0.08), (r * 0.05, 0.10)], "iron", sides=20)
        for k in range(teeth):
            with model.rotated(turn + k * 360 / teeth, "Y", (x, 0, z)):
                model.box(x, 0, z + r * 0.80, r * 0.24, 0.13, r * 0.24, surface, taper=r * 0.03)

    wheel(-0.14, 0.10, 0.50, teeth=12, turn=0, surface="brass")
    wheel(0.46, -0.36, 0.28, teeth=8, turn=10, surface="gold")


@thing
def caltrops(model):
    """Irons of four spikes for the enemy's feet: however they fall, one spike points up."""
    centre = Vector((0, 0, 0.20))
    tips = [Vector(on_circle(0.34, angle, 0.02)) for angle in (0, math.tau / 3, math.tau * 2 / 3)]
    tips.append(Vector((0, 0, 0.60)))
    for x, y, turn, size in ((-0.42, 0.10, 20, 1), (0.44, 0.16, 75, 0.95), (0.04, -0.38, -10, 1.1)):
        with model.at(x, y, 0, turn, size):
            for tip in tips:
                bend = centre.lerp(tip, 0.62)
                model.pole(centre, bend, 0.042, "iron")
                model.curve([bend, bend.lerp(tip, 0.5), tip], (0.040, 0.008), "steel")
            model.ball(*centre, 0.062, "iron")


@thing
def horse(model):
    with model.at(0, 0, 0, turn=-145):
        pose = troops.Pose()
        pose.legs = (24, -14)
        pose.knees = (30, 0)
        model.horse(pose)
