"""Empty building plots, and the plots of towns with a sign of what can be made there."""
import math
from book import family, sprite
from geometry import GOLDEN_ANGLE, between, on_circle, sides
from trades import vat

# ---------------------------------------------------------------- plots of the city: levelled and pegged out


def footing(model, start, end, laid=0.6):
    """A trench along x or y. `laid`: the share of it that has its first course of stones."""
    length, is_along_x = math.dist(start, end), start[1] == end[1]
    w, d = (length + 0.14, 0.14) if is_along_x else (0.14, length + 0.14)
    model.box(*between(start, end, 0.5), 0.012, w, d, 0.010, "soil")
    count, shift = round(length / 0.17), model.random.random()
    w, d = (0.155, 0.10) if is_along_x else (0.10, 0.155)
    for k in range(count):
        t = (k + 0.5) / count
        if (t + shift) % 1 < laid:
            height = model.random.uniform(0.045, 0.065)
            model.box(*between(start, end, t), 0.015, w, d, height, "stone", taper=0.008)


def site(model, size):
    """Bare ground pegged out with a cord, a house begun. Returns how far from the middle there is room."""
    model.sheet("earth", size - 0.16, size - 0.16)
    peg = size / 2 - 0.20
    model.posts((-peg, peg), (-peg, peg), 0, 0.22, 0.022, "wood")
    corners = (-peg, -peg), (peg, -peg), (peg, peg), (-peg, peg)
    for start, end in sides(corners):
        model.pole((*start, 0.15), (*end, 0.15), 0.007, "rope", sides=4)
    if size > 2:
        house_footings(model, wall=peg - 0.26, deep=0.42 * size / 2)
    if size > 4:  # grass takes back what the builders don't use
        for _ in range(round(size * size / 5)):
            x, y = model.random.uniform(-peg, peg), model.random.uniform(-peg, peg)
            if abs(x) < peg - 0.4 and abs(y) < peg - 0.4:
                w, d = model.random.uniform(0.3, 0.8), model.random.uniform(0.3, 0.8)
                model.worn(x, y, w, d, model.random.choice(("grass", "moss")), 0.0, 0.0225)
    tufts(model, round(size * size * 0.8), peg, peg, 0.06, 0.11)
    return peg - 0.16


def tufts(model, count, across, deep, low, high):
    """Grass strewn over the ground: at most `across` and `deep` from the middle, between `low` and `high` tall."""
    for _ in range(count):
        x, y = model.random.uniform(-across, across), model.random.uniform(-deep, deep)
        # No random number for a fixed height: drawing one would change the tufts that follow
        height = model.random.uniform(low, high) if low < high else low
        model.tuft(x, y, height, model.random.choice(("leaf", "dry")), blades=5, z=0.02)


def house_footings(model, wall, deep):
    """Rooms behind and left of a court that is open towards the viewer. `deep` is their depth, `wall` how far from the
    middle the outer walls stand."""
    front, inner_x, inner_y = -wall * 0.55, -wall + deep, wall - deep
    footing(model, (-wall, wall), (wall, wall))
    footing(model, (-wall, wall), (-wall, front))
    footing(model, (wall, wall), (wall, inner_y))
    footing(model, (inner_x, inner_y), (wall, inner_y))
    footing(model, (inner_x, inner_y), (inner_x, front))
    footing(model, (-wall, front), (inner_x, front))
    rooms = round(2 * wall / 1.6)
    for k in range(1, rooms):
        x = inner_x + (2 * wall - deep) * k / rooms
        footing(model, (x, wall), (x, inner_y), laid=0.5)


def stores(model, x, y, extra):
    """Squared stone and timber waiting for the builders: five stones, three beams, and `extra` more of each."""
    for k in range(3 + extra):
        turn = model.random.uniform(-5, 5)
        model.block(x + (k % 3) * 0.24, y + (k // 3) * 0.20, 0.02, 0.21, 0.15, 0.13, "stone", turn=turn)
    for k in range(2):
        model.block(x + 0.12 + k * 0.24, y, 0.15, 0.21, 0.15, 0.12, "stone", turn=model.random.uniform(-6, 6))
    for k in range(3 + extra):
        left, right = (x - 0.05, y - 0.30 - k * 0.08, 0.05), (x + 0.62, y - 0.28 - k * 0.08, 0.05)
        model.pole(left, right, 0.034, "timber", sides=7)


def plot(model, size):
    room = site(model, size)
    if size == 1:
        model.block(0.05, 0.08, 0.02, 0.2, 0.14, 0.11, "stone")
        model.block(-0.14, -0.02, 0.02, 0.17, 0.13, 0.10, "stone")
    elif size == 2:
        footing(model, (-0.5, 0.5), (0.5, 0.5))
        footing(model, (-0.5, 0.5), (-0.5, -0.1))
        model.pole((-0.1, -0.35, 0.05), (0.5, -0.38, 0.05), 0.03, "timber")
        model.pole((-0.08, -0.44, 0.05), (0.52, -0.46, 0.05), 0.03, "timber")
    else:
        stores(model, room - 0.72, -room + 0.62, size // 3)
    if size > 4:
        model.worn(room * 0.1, -room * 0.45, 1.0, 0.7, "sand", 0.02, 0.03)
        model.mound(room * 0.1, -room * 0.45, 0.34, 0.2, "sand")
        stores(model, room * 0.45, -room * 0.1, 2)
    if size > 6:
        model.cart(-room * 0.1, -room * 0.8, "stone")
        model.crate(room * 0.2, -room * 0.7)
        model.barrel(room * 0.28, -room * 0.75)


family("plot_{0}x{0}", range(1, 10), "Terrain")(plot)


def race_track(angle, radius):
    """A point on two half circles whose middles lie 8.6 apart."""
    half = math.copysign(4.3, math.sin(angle + 1e-9))  # the tiny angle puts 0 and pi on different halves
    return radius * math.cos(angle), radius * math.sin(angle) + half


@sprite("plot_9x18", "Terrain", size=18)
def race_course(model):
    """Nine by eighteen tiles: the left half of the square footprint; the turning posts are pegged out already."""
    with model.at(-4.5, 0):
        model.sheet("earth", 8.84, 17.84)
        angles = [k * math.tau / 56 for k in range(56)]
        model.mesh("sand", [(*race_track(angle, 3.2), 0.026) for angle in angles], [tuple(range(56))], shade=0.5)
        for angle in angles:  # the track's rounded ends and its spine, first stones laid
            with model.at(*race_track(angle, 3.3), 0.02, turn=math.degrees(angle) + 90):
                model.box(0, 0, 0, 0.30, 0.14, 0.07, "stone", taper=0.01)
        for x in (-3.3, 3.3):
            footing(model, (x, -4.3), (x, 4.3), laid=0.7)
        for x in (-0.3, 0.3):
            footing(model, (x, -4.0), (x, 4.0), laid=0.8)
        for y in (-4.4, 4.4):
            model.turned(0, y, 0.02, [(0.35, 0), (0.35, 0.12), (0.30, 0.12), (0.30, 0.2)], "stone", sides=20, shade=0.5)
            model.banner(0, y, 0.2, 0.9)
        for x, y in ((-4.2, -8.7), (4.2, -8.7), (4.2, 8.7), (-4.2, 8.7)):
            model.pole((x, y, 0), (x, y, 0.3), 0.03, "wood")
        stores(model, 2.6, 8.0, 3)
        stores(model, -3.9, -7.9, 3)
        stores(model, 2.9, -7.9, 2)
        model.cart(-2.0, 2.0, "stone")
        model.mound(1.8, 1.0, 0.5, 0.3, "sand")
        tufts(model, 90, 4.2, 8.7, 0.1, 0.1)


@sprite("plot_2x2_garden", "Terrain")
def garden(model):
    model.yard("grass", kerb="stone")
    model.patch(0, 0, 1.6, 0.26, "sand", 0.04)
    model.patch(0, 0, 0.26, 1.6, "sand", 0.04)
    for x in (-0.45, 0.45):
        for y in (-0.45, 0.45):
            model.patch(x, y, 0.46, 0.46, "soil", 0.045)
    model.bush(-0.45, 0.45, 0.07, "leaf", 0.08)
    model.bush(0.45, 0.45, 0.06, "leaf", 0.08)
    model.pole((0.45, -0.45, 0.05), (0.45, -0.45, 0.38), 0.018, "wood")
    model.amphora(-0.35, -0.45, 0.2, 0.08)


@sprite("plot_2x2_wharf", "Terrain")
def wharf(model):
    """A frame for the floor to come, and its planks. Thirty such plots lie side by side."""
    model.worn(0, 0, 1.5, 1.4, "earth")
    for beam in (-0.62, 0, 0.62):
        model.box(beam, 0, 0.02, 0.09, 1.36, 0.06, "wood")
        model.box(0, beam, 0.05, 1.36, 0.09, 0.06, "timber")
    model.posts((-0.64, 0.64), (-0.64, 0.64), 0, 0.30, 0.042, "wood", sides=8)
    for k in range(4):
        model.box(0.30 + model.random.uniform(-0.03, 0.03), 0.20 + k * 0.085, 0.11, 0.58, 0.075, 0.035, "timber")
    model.turned(-0.32, -0.30, 0.03, [(0.11, 0), (0.11, 0.06), (0.06, 0.06), (0.06, 0.03)], "rope")
    for x, y in ((-0.78, 0.45), (0.80, 0.25), (-0.30, 0.30), (0.30, -0.34)):
        model.tuft(x, y, 0.10, model.random.choice(("leaf", "dry")), blades=6)


# ---------------------------------------------------------------- plots of the towns


def water(model):
    """A spring among stones."""
    model.worn(0, 0, 0.9, 0.7, "rock", 0.02)
    model.worn(0, 0, 0.74, 0.55, "water", 0.035)
    for k in range(9):
        angle = k * math.tau / 9
        model.boulder(0.46 * math.cos(angle), 0.36 * math.sin(angle), model.random.uniform(0.06, 0.11))
    model.tuft(0.3, 0.35, 0.25, "leaf")
    model.amphora(0.45, -0.3)


def fish(model):
    """A pond, fish on a rack and in a basket."""
    model.worn(0.0, -0.12, 0.95, 0.62, "water", 0.025)
    for k in range(7):
        model.boulder(-0.05 + 0.52 * math.cos(k * 0.9 + 0.4), -0.12 + 0.36 * math.sin(k * 0.9 + 0.4), 0.06)
    model.washing_line((-0.48, 0.42), (0.48, 0.42), h=0.48)
    for k in range(6):  # fish drying in the wind
        model.fish(-0.38 + k * 0.15, 0.42, 0.40, hang=True)
    model.basket(0.50, -0.42, "silver", r=0.14)


def cakes(model):
    """Two tables of cakes, each cake in two tiers of different colours."""
    for y, table in (
        (0.22, (("white", "flower"), ("timber", "gold"))),
        (-0.22, (("flower", "white"), ("gold", "white"))),
    ):
        top = model.table(0, y, 0.95, 0.32, 0.16)
        for k in range(4):
            under, over = table[k % 2]
            x = -0.34 + k * 0.225
            model.turned(x, y, top, [(0.095, 0), (0.095, 0.06)], under, shade=0.5)
            model.turned(x, y, top + 0.06, [(0.062, 0), (0.062, 0.05)], over, shade=0.5)
            model.ball(x, y, top + 0.13, 0.025, "crimson")


def vegetables(model):
    """A bed, and the harvest before it."""
    model.field(-0.05, 0.1, 0.95, 0.7, "leaf", rows=4)
    model.basket(0.35, -0.42, "leaf", r=0.14)
    model.heap(0.05, -0.42, 0.09, "orange", count=8, bit=0.045)


def pots(model):
    for k in range(9):
        x, y = -0.35 + k % 3 * 0.26 + model.random.uniform(-0.03, 0.03), 0.3 - k // 3 * 0.25
        height = 0.26 * model.random.uniform(0.75, 1.15)
        model.amphora(x, y, height, 0.02, ("clay", "clay", "redearth")[k % 3])


def cloth(*colours):
    """Two rails full of cloth, and a basket."""

    def draw(model):
        model.washing_line((-0.5, 0.22), (0.5, 0.22), colours, 0.44, 0.30)
        model.washing_line((-0.4, -0.22), (0.5, -0.22), colours[::-1], 0.40, 0.26)
        model.basket(0.5, -0.45, colours[0], r=0.14)

    return draw


def wares(*surfaces, runner=None):
    """Two tables of little vessels, with a cloth under them or not."""

    def draw(model):
        vessel = [(0.03, 0), (0.05, 0.04), (0.045, 0.09), (0.025, 0.10), (0.04, 0.14)]
        for y in (0.22, -0.22):
            top = model.table(0, y, 0.95, 0.30, 0.16)
            for k in range(5):
                model.turned(-0.38 + k * 0.76 / 4, y, top, vessel, surfaces[k % len(surfaces)], sides=10)
            if runner:
                model.box(0, y, top - 0.005, 0.99, 0.20, 0.01, runner)

    return draw


def herd(coats, sizes, head=None):
    """Four animals within a fence."""

    def draw(model):
        model.fence([(-0.6, -0.52), (0.6, -0.52), (0.6, 0.5)])
        model.worn(0.2, 0.2, 0.4, 0.3, "wheat", 0.02)
        positions = (-0.28, 0.25, 20), (0.22, 0.18, 200), (-0.1, -0.18, -30), (0.3, -0.25, 150)
        for k, (x, y, turn) in enumerate(positions):
            model.animal(x, y, coats[k % len(coats)], sizes[k], turn=turn, head=head)

    return draw


def plants(plant, rows=3):
    """A square bed of `rows` rows. `plant` draws a single plant; the number that it gets can choose the colour."""

    def draw(model):
        model.patch(0, 0, 1.05, 1.0, "soil", 0.01, 0.02)
        for row in range(rows):
            for k in range(rows):
                plant(model, -0.36 + k * 0.72 / (rows - 1), 0.34 - row * 0.68 / (rows - 1), k + row)

    return draw


def lemons(model):
    model.tree(-0.05, 0.2, 0.95)
    for k in range(16):
        model.ball(*on_circle(0.36, k * GOLDEN_ANGLE, 0.50 + (k % 6) * 0.085, -0.05, 0.2), 0.045, "lemon")
    model.basket(0.35, -0.3, "lemon", r=0.14)


def bread(model):
    """An oven, and loaves on a table."""
    model.oven(-0.1, 0.2, 0.32)
    top = model.table(0.2, -0.38, 0.65, 0.24, 0.15)
    for k in range(5):
        model.ball(-0.04 + k * 0.12, -0.38, top + 0.03, 0.055, "timber", flat=0.7)


def honey(model):
    """Beehives of straw."""
    for x, y in ((-0.35, 0.25), (0.05, 0.28), (0.42, 0.22), (-0.18, -0.15), (0.25, -0.18)):
        model.box(x, y, 0.02, 0.26, 0.26, 0.07, "timber")
        model.turned(x, y, 0.09, [(0.13, 0), (0.14, 0.08), (0.11, 0.18), (0.05, 0.25), (0.01, 0.27)], "thatch")
        model.ball(x, y - 0.13, 0.13, 0.022, "dark")
    model.flowers(0.05, -0.42, 0.9, 0.2, 0.02)


def furniture(wood, cloth):
    """A table, a chair and a couch."""

    def draw(model):
        model.table(-0.2, 0.22, 0.6, 0.34, top=wood)
        with model.at(-0.05, -0.3, scale=1.5):
            model.chair(0.28, 0.32, wood=wood, seat=wood)
            model.couch(0, 0, cloth=cloth)

    return draw


def carpets(model):
    """Three spread out, three rolled up."""
    for x, y, ground, pattern in (
        (-0.26, 0.2, "crimson", "gold"),
        (0.30, 0.12, "blue", "canvas"),
        (-0.02, -0.34, "plum", "gold"),
    ):
        model.rug(x, y, 0.50, 0.36, (ground, pattern, ground), z=0.04)
    for k, colour in enumerate(("crimson", "blue", "gold")):
        # A red edge behind each rolled-up carpet
        model.pole((0.42, -0.4 + k * 0.1, 0.07), (0.43, -0.38 + k * 0.1, 0.07), 0.05, "crimson")
        model.pole((0.25, -0.45 + k * 0.10, 0.07), (0.62, -0.42 + k * 0.10, 0.07), 0.05, colour, sides=9)


def mosaics(model):
    """A floor of little stones in rings of one colour each."""
    model.box(0, 0, 0.01, 1.0, 0.9, 0.04, "marble")
    for column in range(9):
        for row in range(8):
            ring = int(max(abs(column - 4), abs(row - 3.5)))
            colour = ("gold", "crimson", "canvas", "blue", "glass")[ring]
            model.box(-0.4 + column * 0.1, -0.35 + row * 0.1, 0.04, 0.09, 0.09, 0.015, colour)
    model.heap(0.58, -0.48, 0.08, "blue", count=8, bit=0.03)
    model.heap(0.40, -0.54, 0.07, "crimson", count=8, bit=0.03)


def plumbing(model):
    """Lead pipes, and a basin with its spout."""
    for k in range(5):
        model.pole((-0.5, 0.1 + k * 0.10, 0.07), (0.35, 0.16 + k * 0.10, 0.07), 0.05, "lead", sides=9)
    for k in range(4):
        model.pole((-0.48, 0.15 + k * 0.10, 0.16), (0.37, 0.21 + k * 0.10, 0.16), 0.05, "lead", sides=9)
    model.turned(0.25, -0.3, 0.02, [(0.20, 0), (0.22, 0.16), (0.19, 0.16), (0.18, 0.10)], "stone")
    model.turned(0.25, -0.3, 0.02, [(0.18, 0.0), (0.18, 0.12)], "water")
    model.pole((-0.2, -0.35, 0.02), (-0.2, -0.35, 0.36), 0.035, "lead")
    model.pole((-0.2, -0.35, 0.34), (0.12, -0.32, 0.30), 0.03, "lead")


def salt(model):
    """A pan of brine with heaps of salt, and two sacks."""
    model.box(0, 0.05, 0.01, 1.05, 0.85, 0.04, "stone")
    model.box(0, 0.05, 0.03, 0.93, 0.73, 0.035, "water")
    for x, y in ((-0.25, 0.2), (0.2, 0.22), (-0.05, -0.1), (0.32, -0.08)):
        model.turned(x, y, 0.06, [(0.13, 0), (0.07, 0.09), (0.005, 0.16)], "lime", sides=12, shade=0.5)
    model.open_sack(0.5, -0.45, 0.08, fill="lime")
    model.open_sack(0.30, -0.50, 0.07, fill="lime")


def spice(model):
    for k, colour in enumerate(("orange", "crimson", "lemon", "rust", "moss", "gold", "plum")):
        model.open_sack(-0.38 + k % 4 * 0.26, 0.22 - k // 4 * 0.34, 0.11, fill=colour)


def ivory(model):
    """Tusks, thinner towards the tip."""
    for x, y, turn in ((-0.3, 0.15, 0), (0.05, 0.25, 25), (0.25, -0.05, -20), (-0.1, -0.25, 10)):
        with model.at(x, y, 0.03, turn=turn):
            shares = [k / 8 for k in range(9)]
            curve = [(-0.22 + 0.44 * t, 0.12 * math.sin(t * math.pi), 0.05 + 0.12 * t**2) for t in shares]
            for k, (start, end) in enumerate(zip(curve, curve[1:])):
                model.pole(start, end, 0.046 - 0.0045 * k, "bone", sides=8)
    model.crate(0.45, -0.35, 0.24, 0.02)


def jewels(model):
    """An open chest of gold and gems, and bracelets on a table."""
    model.box(0, 0.12, 0.02, 0.5, 0.32, 0.2, "wood")
    model.box(0, 0.12, 0.20, 0.44, 0.26, 0.03, "gold")
    model.box(0, 0.30, 0.20, 0.5, 0.05, 0.24, "wood")
    model.heap(0, 0.12, 0.16, "gold", count=14, bit=0.045, z=0.2)
    for k, colour in enumerate(("crimson", "blue", "glass", "crimson", "plum")):
        model.ball(-0.14 + k * 0.07, 0.06, 0.30, 0.035, colour, smooth=False)
    top = model.table(0.0, -0.34, 0.7, 0.22, 0.12)
    for k in range(4):
        model.turned(-0.25 + k * 0.17, -0.34, top, [(0.05, 0), (0.055, 0.02), (0.035, 0.02)], "gold", sides=12)


def cosmetics(model):
    wares("flower", "white", "plum", "canvas", runner="canvas")(model)
    model.pole((0.55, -0.42, 0.02), (0.55, -0.42, 0.3), 0.015, "bronze")  # a mirror
    model.ball(0.55, -0.42, 0.38, 0.09, "silver")


def cushions(model):
    """Four in a row, three on top of them, two in front."""
    for row, colours in enumerate((("crimson", "gold", "blue", "plum"), ("canvas", "crimson", "glass"))):
        for k, colour in enumerate(colours):
            x = -0.33 + k * 0.23 + row * 0.1
            model.ball(x, -0.05 + row * 0.03, 0.08 + row * 0.12, 0.13, colour, flat=0.55)
    model.worn(0, -0.05, 1.1, 0.6, "canvas", 0.01)
    model.ball(0.2, -0.33, 0.08, 0.14, "plum", flat=0.5)
    model.ball(-0.15, -0.35, 0.08, 0.14, "gold", flat=0.5)


def wheat(model):
    """A field and three sheaves."""
    model.field(-0.05, 0.12, 1.0, 0.75, "wheat", h=0.14)
    for x in (-0.3, 0, 0.3):
        model.turned(x, -0.42, 0.02, [(0.09, 0), (0.045, 0.12), (0.10, 0.26)], "wheat", sides=10)


def dye(model):
    """Five vats."""
    for x, y, colour in (
        (-0.33, 0.2, "crimson"),
        (0.05, 0.26, "blue"),
        (0.38, 0.15, "gold"),
        (-0.15, -0.2, "plum"),
        (0.25, -0.24, "glass"),
    ):
        vat(model, x, y, colour)


def palm(model, x, y, height):
    crown = x + 0.03, y, 0.02 + height
    model.pole((x, y, 0.02), crown, 0.035, "bark")
    for k in range(9):
        angle = k * math.tau / 9
        across, deep = math.cos(angle), math.sin(angle)
        tip = x + 0.36 * across, y + 0.36 * deep, 0.02 + height - 0.08
        left, right = (  # the leaf's edges, half way to its tip
            (x + 0.18 * across - side * 0.05 * deep, y + 0.18 * deep + side * 0.05 * across, 0.02 + height + 0.10)
            for side in (1, -1)
        )
        model.mesh("leaf", [crown, left, tip, right], [(0, 1, 2), (0, 2, 3)], shade=k % 3 / 2)


def exotic_plants(model):
    palm(model, -0.2, 0.25, 0.62)
    palm(model, 0.3, 0.12, 0.42)
    for x, colour in ((-0.35, "flower"), (0, "plum"), (0.35, "orange")):
        model.turned(x, -0.34, 0.02, [(0.08, 0), (0.11, 0.14)], "clay", sides=12)
        model.bush(x, -0.34, 0.10, "leaf", 0.14)
        model.ball(x, -0.38, 0.28, 0.04, colour)


def exotic_animals(model):
    """An elephant, a caged tiger and a peacock."""
    model.animal(-0.15, 0.15, "leadrock", 2.0, turn=200)
    model.pole((-0.52, -0.02, 0.32), (-0.58, -0.05, 0.06), 0.03, "leadrock")
    model.box(0.35, 0.3, 0.02, 0.4, 0.4, 0.03, "timber")
    for k in range(5):
        for x, y in ((0.16 + k * 0.095, 0.11), (0.54, 0.11 + k * 0.095)):
            model.pole((x, y, 0.04), (x, y, 0.38), 0.012, "wood")
    model.box(0.35, 0.3, 0.38, 0.42, 0.42, 0.03, "timber")
    model.animal(0.35, 0.3, "orange", 0.9, turn=180, head="orange")
    model.ball(0.15, -0.4, 0.08, 0.06, "blue")
    model.pole((0.15, -0.4, 0.1), (0.12, -0.44, 0.2), 0.016, "blue")
    model.ball(0.26, -0.34, 0.08, 0.10, "glass", flat=0.5)


def amber(model):
    for x, y, r in ((-0.25, 0.15, 0.2), (0.2, 0.2, 0.16), (0.05, -0.2, 0.15)):
        model.lode(x, y, r, "soil", "amber", share=0.2)
    model.heap(0.35, -0.25, 0.12, "amber", count=12, bit=0.055)
    model.heap(-0.3, -0.3, 0.09, "amber", count=8, bit=0.05)


def oil(model):
    model.olive(-0.15, 0.25, 0.95)
    for k in range(4):
        model.amphora(k * 0.17, -0.32, 0.30, 0.02, "oldtile")


def vine(model, x, y, number):
    model.pole((x, y, 0.02), (x, y, 0.3), 0.014, "wood")
    model.bush(x, y, 0.10, "vine", 0.10)
    model.ball(x + 0.05, y - 0.08, 0.17, 0.04, "plum")


def wine(model):
    plants(vine)(model)
    model.amphora(0.58, -0.5, 0.3, 0.02)


def flower(model, x, y, number):
    model.bush(x, y, 0.08)
    for dx, dy in ((-0.05, -0.04), (0.05, -0.05), (0, 0.04)):
        model.ball(x + dx, y + dy, 0.14, 0.04, ("flower", "gold", "white", "plum")[number % 4])


def linen(model):
    """Flax in flower, and cloth drying before it."""
    model.washing_line((-0.42, -0.42), (0.52, -0.42), ("lime", "canvas", "lime"), 0.34)
    for column in range(4):
        for row in range(2):
            x, y = -0.35 + column * 0.24, 0.34 - row * 0.24
            model.tuft(x, y, 0.3, "leaf", blades=9)
            model.ball(x, y, 0.3, 0.035, "blue")
            model.ball(x + 0.06, y - 0.04, 0.26, 0.03, "blue")


PLOTS = {
    "water": water,
    "fish": fish,
    "basic-furniture": furniture("timber", "canvas"),
    "vegetables": vegetables,
    "pottery": pots,
    "oil": oil,
    "tunics": cloth("canvas", "ochre", "white"),
    "meat": herd(("rose", "hide"), sizes=(1.2, 1.0, 1.1, 0.7)),
    "furs": cloth("hide", "bark", "hide", "soil"),
    "bread": bread,
    "utensils": wares("bronze", "lead", "timber"),
    "salt": salt,
    "wine": wine,
    "glassware": wares("glass", "blue", "water"),
    "togas": cloth("white", "crimson", "white", "white"),
    "honey": honey,
    "plumbing": plumbing,
    "carpets": carpets,
    "mosaics": mosaics,
    "lemons": lemons,
    "fine-furniture": furniture("wood", "crimson"),
    "tableware": wares("silver", "gold", "silver", runner="crimson"),
    "flowers": plants(flower, rows=4),
    "cakes": cakes,
    "spice": spice,
    "ivory": ivory,
    "jewellery": jewels,
    "dresses": cloth("flower", "glass", "gold", "plum"),
    "cosmetics": cosmetics,
    "cushions": cushions,
    "wool": herd(("wool",), sizes=(1.2, 1.1, 1.0, 0.8), head="dark"),
    "wheat": wheat,
    "silk": cloth("gold", "flower", "silver", "plum", "glass"),
    "dye": dye,
    "linen": linen,
    "exotic-plants": exotic_plants,
    "exotic-animals": exotic_animals,
    "amber": amber,
}


@family("barb_resource_plot_2x2_{}", PLOTS, "Terrain")
def town_plot(model, goods):
    """A plot of a town, though the sprite's name begins with barb."""
    model.worn(0, 0, 1.55, 1.5, "earth")
    for angle in (0.8, 2.4, 3.9, 5.5):  # a stone at each corner
        model.boulder(0.74 * math.cos(angle), 0.72 * math.sin(angle), 0.07)
    PLOTS[goods](model)
