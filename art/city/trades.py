"""Makers and sellers (2 x 2): one hall each, the goods in front tell the trade."""
from book import sprite


# ---------------------------------------------------------------- the halls of the trades
# All leave the front of the plot free for the goods. shop() calls each with the same arguments, needed or not.

HALL = -0.05, 0.52, 1.55, 0.66  # x, y, width and depth of a usual hall


def two_arches(model, length):
    """Along a wall of that length."""
    for x in (-length / 4, length / 4):
        model.arch(x, 0.05, 0.38, 0.50)


def hall_at_back(model, wall, tiles, cloth, roof):
    w = HALL[2]
    model.house(*HALL, wall=wall, roof=roof, tiles=tiles, door="", windows=False)
    with model.on_wall("s", *HALL):
        two_arches(model, w)
        model.awning(-w / 4, 0.62, 0.66, out=0.28, colours=(cloth, "canvas"))
    with model.on_wall("e", *HALL):
        model.window(0, 0.32)


def hall_at_side(model, wall, tiles, cloth, roof):
    hall = -0.46, 0.12, 0.74, 1.40
    d = hall[3]
    model.house(*hall, wall=wall, roof=roof, tiles=tiles, ridge="y", door="", windows=False)
    with model.on_wall("s", *hall):
        model.door(0)
    with model.on_wall("e", *hall):
        two_arches(model, d)
        model.awning(d / 4, 0.62, 0.62, out=0.26, colours=(cloth, "canvas"))


def open_hall(model, wall, tiles, cloth, roof):
    """A roof on posts before a wall."""
    x, w = HALL[0], HALL[2]
    left = x - w / 2
    model.box(x, 0.80, 0.03, w, 0.09, 0.72, wall)
    model.box(left + 0.04, 0.52, 0.03, 0.09, 0.60, 0.72, wall)
    for k in range(4):
        post = left + 0.06 + k * (w - 0.12) / 3
        model.pole((post, 0.20, 0.03), (post, 0.20, 0.74), 0.028, "wood")
    model.roof(x, 0.50, 0.74, w, 0.68, roof, tiles=tiles, gable=wall)


def flat_hall(model, wall, tiles, cloth, roof):
    """A white cube whose roof is used."""
    model.house(*HALL, wall=wall, roof="flat", door="", windows=False)
    with model.on_wall("s", *HALL):
        two_arches(model, HALL[2])
    with model.on_wall("e", *HALL):
        model.door(0)


def tall_hall(model, wall, tiles, cloth, roof):
    """Two storeys and a lean-to."""
    hall = -0.40, 0.44, 0.84, 0.82
    lean_to = 0.42, 0.56, 0.74, 0.56
    model.house(*hall, floors=2, wall=wall, roof=roof, tiles=tiles, door="", shutters=cloth, storey=0.60)
    model.house(*lean_to, wall=wall, tiles=tiles, door="", windows=False, storey=0.56)
    with model.on_wall("s", *hall):
        model.arch(0.0, 0.05, 0.40, 0.48)
        model.awning(0.0, 0.58, 0.66, out=0.26, colours=(cloth, "canvas"))
    with model.on_wall("s", *lean_to):
        model.arch(0, 0.05, 0.36, 0.44)


def round_hall(model, wall, tiles, cloth, roof):
    x, y = -0.15, 0.34
    model.turned(x, y, 0.05, [(0.50, 0), (0.50, 0.08), (0.47, 0.08), (0.47, 0.70)], wall, sides=28, shade=0.5)
    model.tiled_cone(x, y, 0.74, 0.60, 0.39, tiles)
    model.ball(x, y, 1.16, 0.06, "gold")
    for turn, is_gate in ((-12, False), (45, True), (100, False)):
        with model.at(x, y, 0, turn), model.at(0, -0.475):
            if is_gate:
                model.arch(0, 0.06, 0.30, 0.48, "stone")
            else:
                model.window(0, 0.36)


def tent(model, wall, tiles, cloth, roof):
    model.canopy(HALL[0], 0.42, 1.50, 0.80, h=0.66, rise=0.36, colours=(cloth, "canvas"))


def hall_with_porch(model, wall, tiles, cloth, roof):
    """Columns stand before the door."""
    hall = -0.05, 0.60, 1.55, 0.52
    model.house(*hall, wall=wall, roof=roof, tiles=tiles, door="", windows=False, base="marble", storey=0.74)
    with model.on_wall("s", *hall):
        for x in (-0.45, 0.45):
            model.arch(x, 0.05, 0.36, 0.52)
    model.porch("s", *hall, count=5, h=0.52, deep=0.30, tiles=tiles, r=0.04)


def shop(model, build_hall, wall="cream", tiles="tile", cloth="crimson", roof="gable", ground="paving"):
    """The yard and one of the halls above."""
    model.yard(ground, kerb=None if ground == "earth" else "stone")
    model.mark("AnimPoint", 0.35, -0.05)
    build_hall(model, wall, tiles, cloth, roof)


# ---------------------------------------------------------------- the trades


@sprite("market_2x2_0001_fish")
def fishmonger(model):
    model.yard("paving", kerb="stone")
    model.house(-0.30, 0.52, 1.05, 0.66, wall="white", tiles="oldtile", door="s", shutters="blue")
    with model.on_wall("s", -0.30, 0.52, 1.05, 0.66):
        model.awning(0.0, 0.62, 0.95, out=0.30, colours=("blue", "canvas"))
    top = model.table(-0.25, -0.30, 0.95, 0.34, h=0.17, top="blue")
    for k in range(7):
        model.fish(-0.62 + k * 0.125, -0.30, top + 0.035, turn=70)
    for k in range(4):
        model.fish(0.50 + k * 0.11, 0.38, 0.46, turn=0, hang=True)  # on the rack that follows
    model.washing_line((0.42, 0.38), (0.90, 0.38), h=0.57)
    model.basket(0.45, -0.62, "silver", r=0.12)
    model.basket(0.72, -0.48, "silver", r=0.12)
    model.barrel(0.72, -0.05)
    model.barrel(-0.78, -0.70)
    model.mark("AnimPoint", -0.25, -0.55)


@sprite("market_2x2_0002_furniture")
def joiner(model):
    shop(model, open_hall, "timber", "oldtile", ground="earth")
    model.logs(0.35, 0.62, 0.62, base=3, r=0.05)
    model.box(-0.40, 0.62, 0.04, 0.50, 0.20, 0.24, "wood")  # a workbench
    model.table(-0.40, -0.32, 0.42, 0.24, h=0.18)
    model.chair(-0.72, -0.30, turn=90)
    model.chair(-0.10, -0.36, turn=-70)
    model.chair(-0.42, -0.66, turn=160)
    model.box(0.62, -0.12, 0.04, 0.30, 0.20, 0.42, "wood")  # a cupboard with two doors
    model.box(0.62, -0.22, 0.08, 0.25, 0.02, 0.34, "timber")
    model.box(0.62, -0.235, 0.08, 0.015, 0.02, 0.34, "dark")
    for k in range(4):
        model.box(0.45, -0.68, 0.04 + k * 0.045, 0.70 - k * 0.03, 0.20, 0.04, "timber")  # planks
    model.crate(0.80, 0.20, 0.14)


@sprite("market_2x2_0003_vegetables")
def greengrocer(model):
    model.yard("earth")
    model.house(-0.42, 0.58, 0.85, 0.60, wall="ochre", tiles="tile", door="s", shutters="vine")
    with model.on_wall("s", -0.42, 0.58, 0.85, 0.60):
        model.awning(0.20, 0.60, 0.55, out=0.26, colours=("vine", "canvas"))
    model.patch(0.48, 0.42, 0.78, 0.86, "soil", z=0.02)
    for i in range(5):
        for j in range(5):
            model.ball(0.18 + i * 0.15, 0.08 + j * 0.17, 0.075, 0.062, "greens", flat=0.85, rough=0.3)
    for k, goods in enumerate(("orange", "greens", "crimson", "gold", "purple")):
        model.basket(-0.76 + k * 0.27, -0.36 - (k % 2) * 0.04, goods, r=0.125)
    for k, goods in enumerate(("greens", "orange", "bread")):
        model.basket(-0.62 + k * 0.27, -0.66, goods, r=0.125)
    model.heap(0.52, -0.62, 0.17, "orange", bit=0.062, count=20)
    model.crate(0.80, -0.40, 0.14)
    model.mark("AnimPoint", 0.45, 0.30)


@sprite("market_2x2_0004_pots")
def potter(model):
    shop(model, hall_at_side, "rose", "rosetile", "crimson", ground="earth")
    model.oven(0.50, 0.50, 0.37)
    model.jars(0.28, -0.55, columns=4, rows=3, h=0.30, surface="clay", gap=0.155)
    model.jars(-0.45, -0.78, columns=4, rows=1, h=0.20, surface="rose", gap=0.14)
    model.jars(0.76, -0.05, columns=1, rows=3, h=0.34, surface="clay", gap=0.17)
    outline = [(0.11, 0), (0.11, 0.04), (0.03, 0.05), (0.03, 0.14), (0.13, 0.15), (0.13, 0.18)]  # the potter's wheel
    model.turned(0.36, 0.02, 0.04, outline, "wood", sides=14)
    model.amphora(0.36, 0.02, 0.16, z=0.22)


@sprite("market_2x2_0005_oil")
def oil_press(model):
    shop(model, hall_at_back, "white", "oldtile", "vine", "hip")
    # The mill: a basin full of olives, its axle, the millstone
    model.turned(
        -0.35, -0.38, 0.04, [(0.33, 0), (0.33, 0.13), (0.27, 0.13), (0.27, 0.08)], "stone", sides=20, shade=0.5
    )
    model.turned(-0.35, -0.38, 0.04, [(0.26, 0), (0.26, 0.095)], "olive", sides=20)
    model.pole((-0.35, -0.38, 0.05), (-0.35, -0.38, 0.42), 0.028, "wood")
    model.pole((-0.50, -0.38, 0.26), (-0.42, -0.38, 0.26), 0.15, "stone", sides=18)
    model.pole((-0.35, -0.38, 0.27), (0.14, -0.50, 0.30), 0.02, "timber")  # the beam that turns the millstone
    model.jars(0.55, -0.45, columns=3, rows=3, h=0.32, surface="clay", gap=0.165)
    model.olive(0.80, 0.05, 0.72)
    model.basket(-0.78, -0.05, "olive", r=0.10)


def vat(model, x, y, colour):
    """A dyer's."""
    model.turned(x, y, 0.04, [(0.15, 0), (0.17, 0.17), (0.14, 0.17), (0.135, 0.13)], "stone", sides=16, shade=0.5)
    model.turned(x, y, 0.04, [(0.138, 0), (0.138, 0.145)], colour, sides=16)


@sprite("market_2x2_0006_tunic")
def tunic_maker(model):
    shop(model, flat_hall, "white")
    model.washing_line(
        (-0.72, 0.40),
        (0.62, 0.40),
        ("ochre", "canvas", "crimson", "canvas", "vine", "ochre"),
        h=0.38,
        drop=0.25,
        z=0.86,
    )
    model.washing_line(
        (-0.72, 0.70),
        (0.62, 0.70),
        ("canvas", "crimson", "ochre", "canvas", "canvas", "vine"),
        h=0.38,
        drop=0.25,
        z=0.86,
    )
    for x, colour in ((-0.60, "crimson"), (-0.20, "gold"), (0.20, "vine")):
        vat(model, x, -0.36, colour)
    model.robe(0.62, -0.50, "ochre", "canvas", h=0.44)
    model.basket(-0.42, -0.74, "canvas", r=0.12)
    model.basket(-0.10, -0.76, "crimson", r=0.12)


@sprite("market_2x2_0007_baker")
def baker(model):
    shop(model, hall_at_back, "ochre", "tile", "gold")
    model.oven(-0.62, -0.30, 0.27)
    model.box(0.45, 0.66, 0.7, 0.18, 0.18, 0.62, "brick", taper=0.015)  # the chimney
    model.box(0.45, 0.66, 1.30, 0.22, 0.22, 0.05, "stone")
    top = model.table(0.20, -0.38, 0.78, 0.32, h=0.17)
    for i in range(5):
        for j in range(2):
            model.ball(-0.10 + i * 0.15, -0.45 + j * 0.14, top + 0.03, 0.062, "bread", flat=0.65, rough=0.05)
    model.sack(0.82, 0.05)
    model.sack(0.70, 0.12)
    model.sack(0.84, 0.20)
    model.basket(0.05, -0.76, "bread", r=0.12)
    model.basket(0.36, -0.76, "bread", r=0.12)
    model.logs(-0.62, -0.78, 0.28, base=3, r=0.035)


@sprite("market_2x2_0008_utensil")
def smith(model):
    shop(model, hall_at_side, "brick", "oldtile", "crimson", ground="earth")
    model.box(0.55, 0.55, 0.04, 0.42, 0.36, 0.24, "stone")  # the forge
    model.box(0.55, 0.50, 0.26, 0.30, 0.26, 0.04, "ember")
    model.box(0.55, 0.70, 0.04, 0.30, 0.12, 0.75, "brick", taper=0.03)
    model.anvil(0.30, 0.05)
    model.washing_line((0.60, -0.15), (0.60, -0.72), h=0.45)
    for k, surface in enumerate(("gold", "bronze", "gold", "bronze")):  # pans hang from the line
        y = -0.22 - k * 0.14
        model.pole((0.60, y, 0.36), (0.63, y, 0.36), 0.062, surface, sides=14)
        model.pole((0.60, y, 0.36), (0.60, y, 0.48), 0.01, "iron")
    for k in range(3):
        outline = [(0.06, 0), (0.085, 0.06), (0.085, 0.12), (0.07, 0.12)]
        model.turned(0.0 + k * 0.20, -0.62, 0.04, outline, "bronze", sides=12, shade=0.5)
    model.mark("AnimPoint", 0.30, 0.05, 0.1)  # at the anvil, instead of where shop() put it


@sprite("market_2x2_0009_wine")
def wine_seller(model):
    shop(model, tall_hall, "rose", "rosetile", "purple")
    model.pergola(-0.42, -0.36, 0.86, 0.48, h=0.50, vine="vine")
    for x, z in ((0.30, 0.15), (0.50, 0.15), (0.70, 0.15), (0.40, 0.32), (0.60, 0.32)):  # casks
        model.pole((x, -0.34, z), (x, 0.0, z), 0.10, "wood", sides=14)
    model.jars(0.40, -0.66, columns=4, rows=1, h=0.28, surface="clay", gap=0.15)
    model.basket(-0.20, -0.78, "purple", r=0.12)
    model.basket(-0.50, -0.78, "purple", r=0.12)
    model.table(-0.42, -0.36, 0.4, 0.2, h=0.15)


@sprite("market_2x2_0010_toga")
def toga_maker(model):
    shop(model, hall_with_porch, "white", "tile")
    for x, colour in ((-0.62, "purple"), (-0.22, "canvas")):
        vat(model, x, -0.30, colour)
    model.washing_line(
        (-0.72, -0.70), (0.08, -0.70), ("white", "purple", "white", "white", "purple"), h=0.50, drop=0.34
    )
    model.robe(0.44, -0.70, "purple", "gold", h=0.48)
    model.robe(0.76, -0.36, "purple", "white", h=0.48)
    model.basket(0.28, -0.30, "purple", r=0.12)


@sprite("market_2x2_0011_plumber")
def plumber(model):
    shop(model, hall_at_side, "cream", "oldtile", "blue")
    for layer in range(3):  # a stack of pipes
        for k in range(4 - layer):
            y, z = -0.70 + k * 0.125 + layer * 0.062, 0.10 + layer * 0.105
            model.pole((0.10, y, z), (0.82, y, z), 0.058, "lead", sides=12)
    model.pool(0.48, 0.36, 0.66, 0.46)
    model.pole((0.48, 0.62, 0.04), (0.48, 0.62, 0.42), 0.04, "lead", sides=10)  # the basin's spout
    model.pole((0.48, 0.62, 0.40), (0.48, 0.46, 0.40), 0.035, "lead", sides=10)
    model.ball(0.48, 0.42, 0.32, 0.03, "white", flat=3)
    model.crate(-0.50, -0.76, 0.15)


@sprite("market_2x2_0012_carpet")
def carpet_seller(model):
    shop(model, flat_hall, "ochre")
    with model.on_wall("s", -0.05, 0.52, 1.62, 0.73):  # a little in front of the hall's wall
        for x, z, h, colour, inner in (
            (-0.62, 0.44, 0.44, "crimson", "gold"),
            (0, 0.34, 0.54, "teal", "canvas"),
            (0.62, 0.44, 0.44, "gold", "crimson"),
        ):
            model.box(x, -0.012, z, 0.30, 0.02, h, colour)
            model.box(x, -0.024, 0.50, 0.17, 0.02, 0.30, inner)
    model.rug(-0.30, 0.52, 0.56, 0.36, ("blue", "canvas", "crimson"), z=0.93)
    model.rug(0.40, 0.52, 0.44, 0.36, ("crimson", "gold", "blue"), z=0.93)
    model.rug(-0.42, -0.64, 0.62, 0.34)
    model.rug(0.48, -0.30, 0.50, 0.52, ("blue", "canvas", "crimson"))
    for k, colour in enumerate(("crimson", "teal", "gold", "purple")):
        x = 0.26 + k * 0.14
        model.pole((x, -0.86, 0.125), (x, -0.62, 0.125), 0.064, colour, sides=12)  # rolled up


@sprite("market_2x2_0013_mosaicmaker")
def mosaic_maker(model):
    shop(model, hall_at_side, "cream", "tile", "teal", "hip")
    model.box(0.42, -0.12, 0.04, 0.92, 0.92, 0.03, "marble")
    for i in range(9):
        for j in range(9):
            ring = max(abs(i - 4), abs(j - 4))  # 0 in the middle
            colour = ("canvas", "crimson", "white", "blue", "white")[ring]
            if colour == "white" and (i + j) % 2 == 0:  # white rings are chequered
                colour = "canvas"
            model.box(0.06 + i * 0.09, -0.48 + j * 0.09, 0.07, 0.082, 0.082, 0.008, colour)
    for k, colour in enumerate(("blue", "crimson", "gold")):
        model.heap(-0.62 + k * 0.30, -0.78, 0.10, colour, bit=0.034, count=18)
    model.crate(0.78, 0.68, 0.15)
    model.heap(0.42, 0.66, 0.12, "white", bit=0.034, count=18)


@sprite("market_2x2_0014_finefurniture")
def cabinet_maker(model):
    shop(model, hall_at_back, "white", "rosetile", "crimson", "hip")
    model.rug(-0.34, -0.42, 0.98, 0.74, ("crimson", "canvas", "crimson"))
    model.couch(-0.52, -0.28, turn=0, cloth="blue")
    model.couch(-0.55, -0.64, turn=0, cloth="purple")
    model.table(-0.02, -0.46, 0.20, 0.28, h=0.14, z=0.06, top="marble")
    model.cup(-0.02, -0.46, 0.24)
    model.chair(0.46, -0.40, turn=-50, wood="gold", seat="crimson")
    model.chair(0.46, -0.74, turn=-120, wood="gold", seat="crimson")
    model.box(0.78, -0.05, 0.04, 0.22, 0.26, 0.40, "wood")  # a cupboard
    model.box(0.78, -0.05, 0.44, 0.26, 0.30, 0.03, "gold")
    vase = [(0.05, 0), (0.09, 0.12), (0.05, 0.26), (0.08, 0.30)]
    model.turned(0.78, -0.50, 0.06, vase, "teal", sides=14, shade=0.5)


@sprite("market_2x2_0015_tableware")
def silversmith(model):
    shop(model, hall_with_porch, "cream", "rosetile")
    for y, first_plate in ((-0.28, 1), (-0.64, 0)):  # plates and cups take turns
        top = model.table(-0.20, y, 1.10, 0.26, h=0.17, top="crimson")
        for k in range(6):
            x = -0.64 + k * 0.175
            if k % 2 == first_plate:
                model.plate(x, y, top, 0.072, "silver")
            else:
                model.cup(x, y, top, "gold", h=0.13)
    outline = [(0.05, 0), (0.11, 0.12), (0.12, 0.20), (0.05, 0.30), (0.08, 0.36)]
    model.turned(0.66, -0.35, 0.04, outline, "silver", sides=14, shade=0.5)
    outline = [(0.05, 0), (0.10, 0.10), (0.10, 0.16), (0.04, 0.24), (0.06, 0.28)]
    model.turned(0.70, -0.68, 0.04, outline, "gold", sides=14, shade=0.5)


@sprite("market_2x2_0016_flower")
def florist(model):
    model.yard("paving", kerb="stone")
    model.house(-0.45, 0.55, 0.80, 0.60, wall="white", tiles="rosetile", door="s", shutters="vine")
    with model.on_wall("s", -0.45, 0.55, 0.80, 0.60):
        model.awning(0.18, 0.60, 0.50, out=0.26, colours=("pink", "canvas"))
    for k, colour in enumerate(("flower", "gold", "purple", "white")):
        bed = 0.20 + k * 0.20
        model.patch(bed, 0.42, 0.17, 0.88, "soil", z=0.05)
        for j in range(9):
            x, y = bed + model.random.uniform(-0.03, 0.03), 0.04 + j * 0.095
            model.ball(x, y, 0.10, 0.045, "leaf", rough=0.2)
            x, y = bed + model.random.uniform(-0.03, 0.03), 0.05 + j * 0.095
            model.ball(x, y, 0.15, 0.05, colour)
    for k, colour in enumerate(("crimson", "gold", "white", "purple", "flower", "orange")):  # pots of cut flowers
        x = -0.74 + k * 0.28
        model.turned(x, -0.40, 0.05, [(0.06, 0), (0.09, 0.13)], "clay", sides=12, shade=0.5)
        model.heap(x, -0.40, 0.10, colour, bit=0.05, count=14, z=0.17)
    for k, colour in enumerate(("white", "flower", "gold", "crimson")):
        x = -0.60 + k * 0.30
        model.turned(x, -0.74, 0.05, [(0.06, 0), (0.08, 0.10)], "clay", sides=12, shade=0.5)
        model.heap(x, -0.74, 0.09, colour, bit=0.05, count=12, z=0.14)
    model.mark("AnimPoint", 0.10, -0.10)


@sprite("market_2x2_0017_cake")
def confectioner(model):
    shop(model, round_hall, "pink", "rosetile")
    top = model.table(-0.15, -0.38, 1.20, 0.36, h=0.17, top="canvas")
    for k, (lower, upper) in enumerate((("pink", "white"), ("bread", "gold"), ("white", "crimson"), ("gold", "pink"))):
        x = -0.60 + k * 0.30
        model.turned(x, -0.38, top, [(0.115, 0), (0.115, 0.07)], lower, sides=16, shade=0.5)
        model.turned(x, -0.38, top + 0.07, [(0.075, 0), (0.075, 0.06)], upper, sides=16, shade=0.5)
        model.ball(x, -0.38, top + 0.15, 0.03, "crimson")
    model.basket(-0.55, -0.78, "bread", r=0.11)
    model.basket(-0.20, -0.78, "pink", r=0.11)
    model.oven(0.70, -0.62, 0.19)
    model.sack(0.84, 0.05)


@sprite("market_2x2_0018_jeweller")
def jeweller(model):
    model.yard("flags", kerb="marble")
    model.house(
        -0.15,
        0.42,
        1.20,
        0.80,
        wall="white",
        roof="hip",
        tiles="tile",
        base="marble",
        door="",
        windows=False,
        storey=0.74,
    )
    with model.on_wall("s", -0.15, 0.42, 1.20, 0.80):
        model.arch(-0.28, 0.05, 0.42, 0.58, "marble")
        model.awning(-0.28, 0.70, 0.62, out=0.26, colours=("blue", "gold"))
        model.window(0.32, 0.36, 0.2, 0.24, "gold")
    with model.on_wall("e", -0.15, 0.42, 1.20, 0.80):
        model.window(0, 0.36, 0.2, 0.24, "gold")
    top = model.table(-0.20, -0.40, 1.0, 0.32, h=0.19, top="blue")
    ring = [(0.062, 0), (0.075, 0.03), (0.062, 0.06), (0.045, 0.03)]
    for x, gem in ((-0.60, None), (-0.40, "crimson"), (-0.20, None), (0.0, "teal"), (0.20, None)):
        if gem:
            model.ball(x, -0.40, top + 0.04, 0.05, gem)
        else:
            model.turned(x, -0.40, top, ring, "gold", sides=14, shade=0.5)
    model.box(0.62, -0.30, 0.05, 0.30, 0.22, 0.15, "wood")  # an open chest of gold
    model.heap(0.62, -0.30, 0.11, "gold", bit=0.045, count=18, z=0.19)
    model.box(0.62, -0.18, 0.20, 0.30, 0.03, 0.16, "wood")
    model.statue(0.62, -0.74, 0.3, surface="gold")
    model.cypress(0.80, 0.72, 0.9)
    model.mark("AnimPoint", 0.2, -0.1)


@sprite("market_2x2_0019_dressmaker")
def dressmaker(model):
    shop(model, tall_hall, "cream", "rosetile", "purple")
    for x, y, colour, trim in (
        (0.04, -0.76, "crimson", "gold"),
        (0.38, -0.46, "teal", "gold"),
        (0.72, -0.16, "purple", "gold"),
    ):
        model.robe(x, y, colour, trim, h=0.46)
    model.basket(0.62, -0.74, "pink")
    model.basket(0.80, -0.56, "blue")
    top = model.table(-0.46, -0.30, 0.60, 0.26, h=0.17)
    for k, colour in enumerate(("crimson", "blue", "gold", "pink")):
        x, z = -0.67 + k * 0.14, top + 0.05
        model.pole((x, -0.42, z), (x, -0.18, z), 0.05, colour, sides=10)  # a roll of cloth


@sprite("market_2x2_0020_cushion")
def cushion_maker(model):
    shop(model, tent, cloth="teal")
    top = model.table(-0.05, 0.50, 1.2, 0.36, h=0.17)
    for k, colour in enumerate(("crimson", "gold", "purple", "blue", "pink")):
        x = -0.55 + k * 0.25
        model.cushion(x, 0.48, top, colour, r=0.11)
        model.cushion(x, 0.48, top + 0.062, ("teal", "canvas")[k % 2], r=0.10)
    model.rug(-0.15, -0.48, 1.35, 0.66, ("ochre", "canvas"))
    for x, y, colours in (
        (-0.62, -0.34, ("crimson", "gold", "blue", "canvas")),
        (-0.34, -0.40, ("purple", "teal", "crimson")),
        (-0.05, -0.32, ("gold", "crimson", "purple", "teal")),
        (0.24, -0.42, ("blue", "pink")),
        (-0.50, -0.66, ("teal", "gold")),
        (-0.16, -0.68, ("pink",)),
        (0.14, -0.70, ("crimson", "gold")),
    ):
        for k, colour in enumerate(colours):
            model.cushion(x, y, 0.06 + k * 0.062, colour, r=0.115, turn=model.random.uniform(-20, 20))
    model.basket(0.72, -0.35, "white", r=0.15)
    model.sack(0.74, -0.70)
    model.sack(0.58, -0.62)
