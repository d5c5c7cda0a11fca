"""Well, school, tavern, washrooms, post, camp, fire depot, stock farm and the other services."""
from book import sprite
from geometry import on_circle


@sprite("well_2x2_")
def well(model):
    model.yard("paving", inset=0.12, kerb="stone")
    curb = [(0.36, 0), (0.36, 0.26), (0.40, 0.26), (0.40, 0.32), (0.27, 0.32), (0.27, 0.2)]
    model.turned(0, 0, 0.05, curb, "stone", sides=16, shade=0.6)
    model.turned(0, 0, 0.05, [(0.27, 0), (0.27, 0.22)], "water", sides=16)
    for x in (-0.42, 0.42):
        model.box(x, 0, 0.05, 0.09, 0.09, 0.80, "wood")
    model.pole((-0.42, 0, 0.70), (0.42, 0, 0.70), 0.035, "timber")
    model.pole((0, 0, 0.68), (0, 0, 0.42), 0.01, "canvas")  # the bucket on its rope
    model.barrel(0, 0, 0.30)
    model.roof(0, 0, 0.84, 0.95, 0.55, "gable", pitch=0.7, gable="timber", over=0.08)
    model.jars(0.66, -0.42, columns=2, rows=2, h=0.26)
    model.amphora(-0.6, -0.6, 0.24)
    model.bush(-0.72, 0.62)
    model.flowers(0.65, 0.65, 0.3, 0.25)
    model.person(-0.15, -0.56, "crimson", 0.06)
    model.person(0.12, -0.68, "ochre", 0.06)
    model.person(0.56, 0.12, "white", 0.06)
    model.mark("AnimPoint", 0, 0, 0.4)


@sprite("market_2x2_smallcourt")
def small_court(model):
    """A small court of law: a columned front over steps, and the scales before it."""
    model.yard("flags", kerb="marble")
    top = model.steps(-0.08, 0.38, 0.06, 1.55, 1.00, count=2, rise=0.06, tread=0.08)
    model.box(-0.08, 0.52, top, 1.20, 0.55, 0.78, "rose")
    with model.on_wall("s", -0.08, 0.52, 1.20, 0.55):
        model.door(0, top, 0.26, 0.50, "marble")
    model.colonnade((-0.62, 0.08), (0.46, 0.08), top, 0.74, count=5, r=0.048)
    model.roof(-0.08, 0.36, top + 0.85, 1.25, 0.82, "gable", pitch=0.55, gable="marble", over=0.06, ridge="y")
    model.box(0.05, -0.55, 0.06, 0.24, 0.24, 0.16, "marble")  # the scales
    model.pole((0.05, -0.55, 0.2), (0.05, -0.55, 0.62), 0.02, "gold")
    model.pole((-0.10, -0.70, 0.60), (0.20, -0.40, 0.60), 0.014, "gold")
    for x, y in ((-0.10, -0.70), (0.20, -0.40)):
        model.pole((x, y, 0.60), (x, y, 0.48), 0.008, "gold")
        model.plate(x, y, 0.45, 0.065, "gold")
    model.person(-0.55, -0.45, "white", 0.06)
    model.person(-0.42, -0.58, "crimson", 0.06)
    model.cypress(0.80, -0.72, 0.85)
    model.bush(-0.78, -0.78, 0.1)
    model.mark("AnimPoint", -0.45, -0.50)


@sprite("market_2x2_0021_healer")
def healer(model):
    """A consulting room beside beds of herbs."""
    model.yard("flags", kerb="stone")
    model.house(-0.30, 0.48, 1.05, 0.72, wall="white", roof="hip", tiles="rosetile", door="", shutters="vine")
    with model.on_wall("s", -0.30, 0.48, 1.05, 0.72):
        model.door(0.0)
    model.porch("s", -0.30, 0.48, 1.05, 0.72, count=4, h=0.48, deep=0.30, tiles="rosetile", r=0.035)
    for row, (leaf, blossom) in enumerate((("leaf", None), ("leaf", "purple"), ("olive", None), ("leaf", "white"))):
        y = 0.58 - row * 0.24
        model.patch(0.58, y, 0.58, 0.19, "soil", 0.05)
        for k in range(7):
            x = 0.36 + k * 0.074
            model.ball(x, y, 0.11, 0.045, leaf, rough=0.2)
            if blossom:
                model.ball(x, y, 0.155, 0.026, blossom)
    top = model.table(-0.42, -0.48, 0.60, 0.26, 0.17, 0.06)
    flask = [(0.035, 0), (0.045, 0.05), (0.018, 0.08), (0.026, 0.10)]
    for k, colour in enumerate(("vine", "blue", "crimson", "gold")):
        model.turned(-0.64 + k * 0.145, -0.48, top, flask, colour, sides=10, shade=0.5)
    x, y = 0.18, -0.72  # the staff with its snake
    model.pole((x, y, 0.06), (x, y, 0.78), 0.02, "timber")
    model.ball(x, y, 0.80, 0.04, "gold")
    for k in range(14):
        angle = k * 0.9
        model.ball(*on_circle(0.045, angle, 0.22 + k * 0.035, x, y), 0.022, "vine")
    model.olive(0.76, -0.70, 0.62)
    model.mark("AnimPoint", -0.42, -0.70)


@sprite("taverna_2x2_0001")
def taverna(model):
    """An inn; guests sit under the vines."""
    model.yard("paving", kerb="stone")
    model.house(
        -0.42, 0.42, 0.90, 0.90, floors=2, wall="ochre", tiles="rosetile", ridge="y", shutters="vine", storey=0.60
    )
    model.house(0.42, 0.58, 0.75, 0.56, wall="rose", tiles="rosetile", door="", windows=False, storey=0.62)
    with model.on_wall("s", 0.42, 0.58, 0.75, 0.56):
        model.arch(0, 0.05, 0.40, 0.48)
        model.awning(0, 0.60, 0.66, 0.30, ("crimson", "canvas"))
    model.pergola(0.45, -0.35, 0.74, 0.58, 0.50, 0.05)
    for x, y in ((0.28, -0.35), (0.62, -0.35), (-0.42, -0.50)):
        top = model.table(x, y, 0.22, 0.20, 0.14, 0.05)
        model.cup(x, y, top, "bronze", 0.07)
    for x, y, tunic in (
        (0.45, -0.62, "crimson"),
        (-0.22, -0.52, "white"),
        (-0.62, -0.56, "blue"),
        (0.14, -0.16, "ochre"),
    ):
        model.person(x, y, tunic, 0.06)
    model.jars(-0.72, -0.30, columns=1, rows=2, h=0.26)
    model.barrel(-0.80, -0.76)
    model.barrel(-0.64, -0.80)
    model.pole((0.80, 0.10, 0.15), (0.80, 0.32, 0.15), 0.10, "wood", sides=14)  # a cask
    with model.on_wall("s", -0.42, 0.42, 0.90, 0.90):
        model.sign(0.30, 0.62, "gold")
    model.mark("AnimPoint", 0.45, -0.30)


@sprite("market_2x2_postoffice")
def post_office(model):
    """A relay: the lookout with its beacon, a stable, a saddled horse."""
    model.yard("earth")
    x, y = -0.42, 0.42  # the lookout
    model.box(x, y, 0.02, 0.66, 0.66, 1.45, "ashlar", taper=0.02)
    for side in "se":
        with model.on_wall(side, x, y, 0.64, 0.64):  # less than the 0.66 at the foot, for the walls lean inwards
            model.window(0, 0.52, 0.11, 0.2)
            model.window(0, 1.02, 0.11, 0.2)
    with model.on_wall("s", x, y, 0.66, 0.66):
        model.door(0)
    model.box(x, y, 1.45, 0.84, 0.84, 0.06, "timber")
    model.posts((-0.78, -0.06), (0.06, 0.78), 1.5, 1.86, 0.024, "wood")
    model.pole((-0.78, 0.06, 1.66), (-0.06, 0.06, 1.66), 0.016, "wood")
    model.pole((-0.06, 0.06, 1.66), (-0.06, 0.78, 1.66), 0.016, "wood")
    model.roof(x, y, 1.86, 0.76, 0.76, "hip", pitch=0.6, over=0.08)
    model.turned(-0.42, 0.30, 1.5, [(0.05, 0), (0.09, 0.12)], "bronze", sides=10)  # the beacon
    model.ball(-0.42, 0.30, 1.66, 0.07, "ember", flat=1.3)
    model.house(0.48, 0.52, 0.80, 0.62, tiles="oldtile", door="", windows=False, storey=0.52)
    with model.on_wall("s", 0.48, 0.52, 0.80, 0.62):
        model.arch(-0.18, 0.05, 0.30, 0.40)
        model.arch(0.20, 0.05, 0.30, 0.40)
    model.horse(0.30, -0.20, -25, "wood")
    model.horse(0.20, -0.62, 160, "canvas")
    model.fence([(0.88, -0.86), (0.88, 0.05)])
    model.fence([(0.10, -0.88), (0.88, -0.88)])
    model.heap(0.72, -0.05, 0.12, "wheat", bit=0.05, count=18)
    model.sack(-0.70, -0.30)
    model.crate(-0.62, -0.55, 0.16)
    model.banner(-0.25, -0.62, 0.03, 0.75, "blue")
    model.mark("AnimPoint", -0.42, 0.30, 1.7)


@sprite("Grammaticus_3x3_0001")
def school(model):
    """A school: pupils on benches under the open sky, a columned hall behind."""
    model.yard("flags", kerb="stone")
    model.house(-0.10, 0.92, 2.35, 0.72, door="", windows=False, storey=0.80)
    with model.on_wall("s", -0.10, 0.92, 2.35, 0.72):
        for x in (-0.80, 0.0, 0.80):
            model.arch(x, 0.05, 0.40, 0.56)
    model.porch("s", -0.10, 0.92, 2.35, 0.72, count=7, h=0.58, deep=0.42)
    model.house(1.00, 0.25, 0.68, 1.05, floors=2, wall="rose", roof="hip", door="", shutters="blue")
    for row in range(3):
        y = -0.28 - row * 0.30
        model.box(-0.45, y, 0.05, 0.95, 0.11, 0.10, "timber")
        for k in range(4):
            tunic = ("white", "ochre", "blue", "crimson")[(row * 2 + k) % 4]
            model.person(-0.78 + k * 0.22, y + 0.02, tunic, 0.10)
    model.box(0.42, -0.58, 0.05, 0.40, 0.70, 0.09, "marble")  # the teacher's platform, with a desk and a board
    model.person(0.42, -0.55, "crimson", 0.14)
    model.box(0.50, -0.80, 0.14, 0.14, 0.14, 0.16, "wood")
    model.pole((0.44, -0.80, 0.33), (0.56, -0.80, 0.33), 0.03, "canvas", sides=8)
    model.box(0.68, -0.32, 0.14, 0.03, 0.40, 0.32, "wood")
    model.box(0.665, -0.32, 0.17, 0.03, 0.34, 0.26, "canvas")
    model.statue(1.08, -0.90, 0.46, surface="bronze")
    model.cypress(-1.22, -0.30, 1.2)
    model.cypress(1.22, -1.24, 1.0)
    model.olive(-1.15, -1.15, 0.8)
    model.hedge((-0.80, -1.30), (0.80, -1.30), 0.05, 0.12)
    model.mark("AnimPoint", 0.42, -0.55, 0.3)


@sprite("Washrooms_3x3_0001")
def washrooms(model):
    """Public washrooms: a vaulted hall, a long basin, linen on the line."""
    model.yard("flags", kerb="stone")
    model.house(-0.30, 0.80, 2.0, 0.95, wall="rose", tiles="rosetile", door="", windows=False, storey=0.86)
    with model.on_wall("s", -0.30, 0.80, 2.0, 0.95):
        for x in (-0.62, 0.0, 0.62):
            model.arch(x, 0.05, 0.42, 0.62, "marble")
    model.rotunda(1.00, 0.72, 0.44, 0.05, 0.80, "cream", dome_height=0.66)
    model.pool(-0.25, -0.20, 1.55, 0.52)
    model.box(0.62, -0.20, 0.05, 0.12, 0.30, 0.34, "marble")  # the spout
    model.ball(0.50, -0.20, 0.26, 0.035, "white", flat=2.4)  # water from the spout
    for k, tunic in enumerate(("ochre", "blue", "crimson")):
        model.person(-0.82 + k * 0.45, -0.60, tunic, 0.06)
    model.washing_line((-1.15, -1.08), (0.10, -1.08), ("white", "blue", "white", "ochre", "white"), 0.50, 0.30)
    model.basket(0.35, -1.05, "white", 0.05, 0.12)
    model.basket(0.62, -1.12, "blue", 0.05, 0.12)
    model.jars(1.10, -0.05, columns=1, rows=3, h=0.24)
    model.cypress(1.22, -1.18, 1.1)
    model.cypress(-1.24, 0.05, 1.2)
    model.bush(1.10, -0.62)
    model.mark("AnimPoint", -0.25, -0.20, 0.15)


def tent(model, x, y, w, d, height, cloth, turn=0, trim="crimson"):
    """A ridge tent, open towards +x; `trim` colours both ends of the roof."""
    with model.at(x, y, 0, turn=turn):
        end, half = w / 2, d / 2
        for k in range(6):
            back, front = -end + w * k / 6, -end + w * (k + 1) / 6
            for side in (-1, 1):
                model.mesh(
                    trim if k in (0, 5) else cloth,
                    [(back, side * half, 0.03), (front, side * half, 0.03), (front, 0, height), (back, 0, height)],
                    [(0, 1, 2, 3)],
                    shade=0.5,
                )
        inside = end - 0.01
        entrance = [(inside, -half * 0.96, 0.03), (inside, half * 0.96, 0.03), (inside, 0, height * 0.97)]
        model.mesh("dark", entrance, [(0, 1, 2)], shade=0.5)
        outside = end + 0.005
        for side in (-1, 1):
            flap = [(outside, side * half, 0.03), (outside, side * half * 0.38, 0.03), (outside, 0, height)]
            model.mesh(cloth, flap, [(0, 1, 2)], shade=0.5)
        model.pole((-end - 0.04, 0, height), (end + 0.06, 0, height), 0.018, "timber")
        for side in (-1, 1):
            model.pole((end + 0.22, side * half * 0.5, 0.03), (end, 0, height), 0.007, "canvas")


@sprite("explorers-camp_set_3x3")
def collectors_camp(model):
    """Tents round a fire, a map on the table, a loaded cart."""
    model.yard("earth")
    tent(model, -0.50, 0.70, 1.15, 0.95, 0.92, "canvas", turn=-90)
    tent(model, 0.78, 0.62, 0.85, 0.72, 0.70, "ochre", turn=-90, trim="blue")
    tent(model, -0.95, -0.45, 0.72, 0.60, 0.60, "canvas", trim="blue")
    model.hearth(0.05, -0.42)
    model.ball(0.05, -0.42, 0.10, 0.05, "ember", flat=1.5)
    for x, y in ((-0.20, -0.62), (0.32, -0.55), (0.18, -0.12)):  # logs to sit on
        model.pole((x - 0.10, y, 0.07), (x + 0.10, y, 0.07), 0.045, "wood", sides=8)
    top = model.table(0.80, -0.42, 0.56, 0.40, 0.18)
    model.box(0.80, -0.42, top, 0.46, 0.32, 0.008, "canvas")  # the map, with land and sea
    model.box(0.74, -0.40, top + 0.01, 0.20, 0.14, 0.006, "greens")
    model.box(0.92, -0.46, top + 0.01, 0.10, 0.12, 0.006, "water")
    model.person(1.12, -0.30, "crimson")
    model.person(0.72, -0.80, "blue")
    model.person(-0.22, -0.30, "ochre")
    model.cart(-0.35, -1.08, "canvas")
    model.crate(0.52, -1.12, 0.18)
    model.crate(0.74, -1.16, 0.15)
    model.sack(1.00, -1.05)
    model.sack(1.12, -0.95)
    model.barrel(0.60, -0.95)
    model.banner(0.20, 0.35, h=1.15)
    model.banner(-1.25, 0.10, h=0.85, cloth="blue")
    model.olive(1.25, 1.22, 0.85)
    model.bush(-1.20, 1.2)
    model.mark("AnimPoint", 0.05, -0.42, 0.1)


@sprite("FireDepot_4x4_0001")
def fire_depot(model):
    """The watch against fire: wagon gates, a hose tower, a tank and a row of buckets."""
    model.yard("paving", kerb="stone")
    model.house(-0.35, 1.05, 2.6, 1.15, floors=2, wall="rose", door="", shutters="red")
    with model.on_wall("s", -0.35, 1.05, 2.6, 1.15):
        for x in (-0.80, 0.0, 0.80):
            model.arch(x, 0.05, 0.54, 0.60, "stone", inside="door", thick=0.09)
    model.box(1.32, 1.12, 0.02, 0.78, 0.78, 2.35, "brick", taper=0.02)
    model.roof(1.32, 1.12, 2.37, 0.78, 0.78, "hip", pitch=0.65)
    for side in "se":
        with model.on_wall(side, 1.32, 1.12, 0.76, 0.76):  # less than the 0.78 at the foot, for the walls lean inwards
            for z in (0.55, 1.15):
                model.window(0, z, 0.13, 0.24)
            model.arch(0, 1.68, 0.36, 0.50)
    model.house(-1.30, -0.20, 0.85, 1.25, ridge="y", door="e")
    model.pool(0.95, -0.10, 1.05, 0.82)
    for x, y in ((0.0, -0.85), (0.95, -1.12)):  # the engines
        model.box(x, y, 0.13, 0.56, 0.28, 0.08, "crimson")
        model.turned(x - 0.08, y, 0.20, [(0.12, 0), (0.12, 0.20), (0.09, 0.20)], "bronze", shade=0.5)
        model.pole((x - 0.28, y, 0.46), (x + 0.14, y, 0.40), 0.018, "timber")
        model.pole((x + 0.14, y, 0.20), (x + 0.14, y, 0.42), 0.02, "wood")
        for wheel_x in (x - 0.18, x + 0.18):
            for side in (-1, 1):
                hub, rim = (wheel_x, y + side * 0.15, 0.10), (wheel_x, y + side * 0.19, 0.10)
                model.pole(hub, rim, 0.095, "wood", sides=14)
    for k in range(7):  # buckets
        model.turned(-1.60 + k * 0.17, -1.62, 0.05, [(0.045, 0), (0.06, 0.10), (0.05, 0.10)], "timber", sides=10)
    for x, y in ((-0.45, -0.30), (-0.30, -0.45), (0.45, -0.95)):
        model.person(x, y, "crimson", 0.06)
    model.banner(-0.65, -1.10, 0.05, 1.0)
    model.cypress(1.62, -1.62, 1.2)
    model.tree(-1.55, -1.10, 0.85)
    model.crate(1.60, 0.45)
    model.pole((1.45, -0.75, 0.05), (1.75, 0.05, 0.62), 0.018, "timber")  # a ladder
    model.pole((1.55, -0.78, 0.05), (1.85, 0.02, 0.62), 0.018, "timber")
    model.mark("AnimPoint", 0.95, -0.10, 0.2)
    model.mark("SmokePoint", 1.32, 1.12, 2.6)


@sprite("meat-farm_4x4_0001")
def stock_farm(model):
    """A barn, cattle on the meadow, pigs in their sty."""
    model.yard("earth")
    model.house(-0.70, 1.15, 1.7, 0.95, wall="ochre", tiles="oldtile", shutters="vine")
    model.house(
        0.95, 1.05, 1.35, 1.05, wall="brick", tiles="thatch", door="", windows=False, storey=0.74, pitch=0.7, ridge="y"
    )
    with model.on_wall("s", 0.95, 1.05, 1.35, 1.05):
        model.arch(0, 0.05, 0.55, 0.62, "timber")
    model.patch(0.62, -0.75, 2.05, 1.55, "grass", 0.02)
    model.fence([(-0.42, 0.02), (1.66, 0.02), (1.66, -1.54), (-0.42, -1.54), (-0.42, 0.02)])
    for x, y, coat, turn in (
        (0.10, -0.35, "soil", 20),
        (0.85, -0.40, "canvas", -160),
        (1.30, -0.85, "wood", 100),
        (0.55, -1.10, "soil", -30),
    ):
        model.animal(x, y, coat, 1.2, turn, z=0.05)
    model.patch(-1.15, -0.80, 0.98, 1.10, "soil", 0.02)
    model.fence([(-1.66, -0.22), (-0.64, -0.22), (-0.64, -1.38), (-1.66, -1.38), (-1.66, -0.22)], h=0.17)
    for x, y, turn in ((-1.35, -0.50, 10), (-0.98, -0.72, 130), (-1.30, -1.05, -60), (-0.95, -1.12, 30)):
        model.animal(x, y, "pink", 0.8, turn, z=0.05)
    model.box(0.62, -1.36, 0.04, 0.50, 0.14, 0.08, "wood")  # a trough
    model.box(0.62, -1.36, 0.11, 0.44, 0.08, 0.02, "water")
    model.heap(1.42, 0.28, 0.20, "wheat", bit=0.085, count=26)
    model.heap(-0.10, 0.38, 0.13, "wheat", bit=0.07, count=16)
    model.jars(-0.30, 0.48, columns=1, rows=1)
    model.barrel(0.10, 0.55)
    model.tree(-1.62, 0.30, 1.0)
    model.olive(1.52, 1.72, 0.8)
    model.person(-0.62, 0.25, "ochre")
    model.logs(-1.30, -1.62, length=0.6, base=3, r=0.045)
    model.mark("AnimPoint", 0.62, -0.75)
