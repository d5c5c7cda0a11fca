"""The rank pillar beside a forum: drums of 7 px in twelve styles, tops, bases and the statues on top.

The pillar stands at the end of the path between the forum's N and E corners, and is drawn in front of the N corner and
behind the E corner.  The game stacks the pieces from a point 98 px right of and 92.5 px above the forum's pivot.  The
pillar's foot is 59 px below that point, so every piece has its pivot 59 px above its own foot.  Ten of
the statues stand for the game's worlds.  The game moves these ten by (-32, -39) more; their pivots undo it.
"""
import math
from book import sprite
from geometry import around, on_circle
from kit import PIXELS_PER_HEIGHT

DRUM_HEIGHT = 7 / PIXELS_PER_HEIGHT
PIVOT, WORLD_PIVOT = (0, 59), (-32, 20)
RADIUS = 0.235  # of the shaft

# Style: (surface of the shaft, of its trim, ornament). "ring on B": drums of the kind A stay plain, see drum()
STYLES = {
    1: ("timber", "wood", "logs"),
    2: ("stone", "ashlar", "rough"),
    3: ("stone", "ashlar", "plain"),
    4: ("brick", "rose", "plain"),
    5: ("ochre", "cream", "ring on B"),
    6: ("cream", "rose", "flute"),
    7: ("marble", "white", "flute"),
    8: ("marble", "bronze", "ring on B"),
    9: ("porphyry", "marble", "ring"),
    10: ("schist", "silver", "ring"),
    11: ("porphyry", "gold", "relief"),
    12: ("white", "gold", "relief"),
}


def logs(model, z, height, is_bound):
    """Upright trunks in a ring, bound with a rope or not."""
    model.turned(0, 0, z, [(RADIUS - 0.03, 0), (RADIUS - 0.03, height)], "wood", sides=20, shade=0.3)
    for k, (x, y) in enumerate(around(13, RADIUS - 0.025)):
        model.pole((x, y, z), (x, y, z + height), 0.056, ("timber", "bark", "timber")[k % 3], sides=9)
    if is_bound:
        rope = [(RADIUS + 0.02, 0), (RADIUS + 0.045, 0.02), (RADIUS + 0.045, 0.05), (RADIUS + 0.02, 0.07)]
        model.turned(0, 0, z + 0.05, rope, "rope", sides=28, shade=0.5)


def garland(model, z, radius):
    """Laurel in five bows, tied with red ribbons."""
    for k, (x, y) in enumerate(around(40, radius)):
        sag = 0.035 * abs(math.sin(k * math.tau / 40 * 2.5))
        model.ball(x, y, z - sag, 0.034, "leaf", flat=0.9, rough=0.25)
    for x, y in around(5, radius + 0.02):
        model.ball(x, y, z + 0.012, 0.036, "crimson")


def drum(model, z, style, letter):
    """One drum of the kind `letter`: A and B take turns where drums are stacked; the last style also has a C."""
    shaft, trim, ornament = STYLES[style]
    is_b = letter == "B"
    if ornament == "logs":
        logs(model, z, DRUM_HEIGHT, is_bound=is_b)
        return
    surface = trim if is_b and ornament in ("plain", "rough") else shaft
    model.turned(0, 0, z, [(RADIUS, 0), (RADIUS, DRUM_HEIGHT)], surface, sides=32, shade=0.75 if is_b else 0.5)
    if ornament == "rough":
        for k in range(9):
            angle = k * 0.7 + (0.35 if is_b else 0)
            model.box(*on_circle(RADIUS * 0.93, angle, z + 0.02), 0.10, 0.10, DRUM_HEIGHT - 0.04, shaft)
    elif ornament == "plain":
        model.turned(0, 0, z, [(RADIUS + 0.008, 0), (RADIUS + 0.008, 0.016)], "stone", sides=32, shade=0.2)
    elif ornament == "ring":
        ring = [(RADIUS, 0), (RADIUS + 0.016, 0.01), (RADIUS + 0.016, 0.05), (RADIUS, 0.06)]
        model.turned(0, 0, z + 0.06, ring, trim, sides=32, shade=0.5)
    elif ornament == "ring on B" and is_b:
        ring = [(RADIUS, 0), (RADIUS + 0.03, 0.02), (RADIUS + 0.03, 0.08), (RADIUS, 0.10)]
        model.turned(0, 0, z + 0.04, ring, trim, sides=32, shade=0.5)
    elif ornament == "flute":
        for x, y in around(18, RADIUS):
            model.pole((x, y, z), (x, y, z + DRUM_HEIGHT), 0.024, trim if is_b else shaft, sides=8)
    elif ornament == "relief":
        if letter == "C":
            plate = [
                (RADIUS, 0),
                (RADIUS + 0.03, 0.015),
                (RADIUS + 0.03, DRUM_HEIGHT - 0.045),
                (RADIUS, DRUM_HEIGHT - 0.03),
            ]
            model.turned(0, 0, z + 0.015, plate, "gold", sides=32, shade=0.5)
        for x, y in around(10, RADIUS + 0.012, start=0.31 if is_b else 0):  # little figures
            model.ball(x, y, z + 0.07, 0.040, "porphyry" if letter == "C" else trim, flat=1.3)
            model.ball(x, y, z + 0.13, 0.024, trim)
        model.turned(0, 0, z, [(RADIUS + 0.012, 0), (RADIUS + 0.012, 0.018)], trim, sides=32, shade=0.5)


def stack(style, pattern):
    """Drums from the lowest up, one for each letter."""

    def describe(model):
        for k, letter in enumerate(pattern):
            drum(model, k * DRUM_HEIGHT, style, letter)

    return describe


def base(style):
    def describe(model):
        shaft, trim, _ = STYLES[style]
        if style == 1:
            plinth = [(RADIUS + 0.11, 0), (RADIUS + 0.11, 0.05), (RADIUS + 0.05, 0.055)]
            model.turned(0, 0, 0, plinth, "stone", sides=32, shade=0.5)
            logs(model, 0.05, DRUM_HEIGHT - 0.05, is_bound=True)
        else:
            plinth = [
                (RADIUS + 0.085, 0),
                (RADIUS + 0.085, 0.06),
                (RADIUS + 0.055, 0.075),
                (RADIUS + 0.055, 0.11),
                (RADIUS + 0.015, 0.14),
            ]
            model.turned(0, 0, 0, plinth + [(RADIUS, DRUM_HEIGHT)], trim if style > 4 else shaft, sides=32, shade=0.5)

    return describe


def top(style):
    """A capital: the first four styles have a garland round it, the others a ring of leaves."""

    def describe(model):
        shaft, trim, _ = STYLES[style]
        if style <= 4:
            capital = [(RADIUS - 0.02, 0), (RADIUS + 0.02, 0.05), (RADIUS + 0.03, 0.12), (RADIUS + 0.07, 0.15)]
            slab = [(RADIUS + 0.09, 0), (RADIUS + 0.105, 0.01), (RADIUS + 0.105, 0.045), (RADIUS + 0.09, 0.055)]
            model.turned(0, 0, 0, capital, shaft, sides=32, shade=0.5)
            model.turned(0, 0, 0.15, slab, "linen" if style == 1 else "marble", sides=32, shade=0.7)
            garland(model, 0.185, RADIUS + 0.100)
        else:
            capital = [
                (RADIUS, 0),
                (RADIUS + 0.03, 0.03),
                (RADIUS + 0.02, 0.06),
                (RADIUS + 0.07, 0.13),
                (RADIUS + 0.10, 0.15),
            ]
            slab = [(RADIUS + 0.10, 0), (RADIUS + 0.115, 0.01), (RADIUS + 0.115, 0.045), (RADIUS + 0.10, 0.055)]
            model.turned(0, 0, 0, capital, shaft, sides=32, shade=0.5)
            for x, y in around(12, RADIUS + 0.05):
                model.ball(x, y, 0.09, 0.045, trim, flat=1.3)
            model.turned(0, 0, 0.15, slab, trim if style > 7 else shaft, sides=32, shade=0.7)

    return describe


def piece(name, describe, pivot=PIVOT):
    sprite(name, "ForumRankPillar", pivot=pivot, shadow=False)(describe)


for style in range(1, 13):
    name = f"forum-pillar_v{style}_"
    piece(f"{name}middle-A", stack(style, "A"))
    piece(f"{name}top", top(style))
    if style not in (9, 10, 11):  # pillars of styles 9 to 11 stand on the base of style 8
        piece(f"{name}base", base(style))
    if style <= 8:
        piece(f"{name}middle-ABAB", stack(style, "ABAB"))
        piece(f"{name}middle-ABABABAB", stack(style, "ABABABAB"))
for letter in "BC":
    piece(f"forum-pillar_v12_middle-{letter}", stack(12, letter))

# ---------------------------------------------------------------- statues: six shapes and ten worlds, in four metals

TOP = 0.205  # height of the top piece, on which the statues stand
# Word in a picture's name: surface. Bronze statues are "brass", which is brighter than the surface "bronze"
METALS = dict(Stone="stone", Bronze="brass", Silver="silver", Gold="gold")


def draw_letter(model, metal, strokes):
    """A letter of thick strokes, facing the viewer; points in a unit square."""
    for stroke in strokes:
        ends = [((across - 0.5) * 0.42, 0, 0.14 + up * 0.56) for across, up in stroke]
        model.pole(*ends, 0.055, metal, sides=8)
        for end in ends:
            model.ball(*end, 0.055, metal)


def alpha(model, metal):
    draw_letter(model, metal, [((0, 0), (0.5, 1)), ((0.5, 1), (1, 0)), ((0.2, 0.4), (0.8, 0.4))])


def beta(model, metal):
    draw_letter(
        model,
        metal,
        [
            ((0.1, 0), (0.1, 1)),
            ((0.1, 1), (0.7, 0.95)),
            ((0.7, 0.95), (0.85, 0.75)),
            ((0.85, 0.75), (0.7, 0.55)),
            ((0.7, 0.55), (0.1, 0.5)),
            ((0.7, 0.5), (0.95, 0.25)),
            ((0.95, 0.25), (0.75, 0.02)),
            ((0.75, 0.02), (0.1, 0)),
        ],
    )


def helmet(model, metal):
    """A barbarian's, with horns."""
    bowl = [(0.21, 0), (0.21, 0.14), (0.185, 0.26), (0.11, 0.36), (0.02, 0.40)]
    model.turned(0, 0, 0.18, bowl, metal, sides=20, shade=0.5)
    model.turned(0, 0, 0.16, [(0.225, 0), (0.225, 0.05)], metal, sides=20, shade=0.8)
    for side in (-1, 1):
        model.pole((side * 0.17, 0, 0.40), (side * 0.32, 0, 0.48), 0.045, metal, sides=8)
        model.ball(side * 0.32, 0, 0.48, 0.045, metal)
        model.pole((side * 0.32, 0, 0.48), (side * 0.36, 0, 0.68), 0.032, metal, sides=8)
    model.box(0, -0.20, 0.10, 0.045, 0.05, 0.22, metal)


def shield(model, metal):
    field = {"gold": "crimson", "silver": "dark"}.get(metal, "rock")
    model.pole((0, 0.03, 0.42), (0, -0.03, 0.42), 0.29, metal, sides=28)
    model.pole((0, -0.03, 0.42), (0, -0.045, 0.42), 0.21, field, sides=26)
    for x, z in around(8, 0.20):
        model.pole((0, -0.05, 0.42), (x, -0.05, 0.42 + z), 0.020, metal)
    model.ball(0, -0.06, 0.42, 0.075, metal)
    model.box(0, 0, 0.05, 0.20, 0.14, 0.12, metal)


def fox(model, metal):
    model.ball(0, 0.06, 0.30, 0.145, metal, flat=1.35)
    model.ball(0, -0.03, 0.48, 0.10, metal, flat=1.1)
    model.ball(0, -0.08, 0.62, 0.105, metal, flat=0.95)
    model.pole((0, -0.10, 0.60), (0, -0.26, 0.55), 0.045, metal, sides=8)
    for side in (-1, 1):
        model.turned(side * 0.065, -0.05, 0.67, [(0.045, 0), (0.004, 0.12)], metal, sides=6)
        model.pole((side * 0.07, -0.10, 0.42), (side * 0.07, -0.14, 0.10), 0.035, metal, sides=8)
    for k in range(6):  # the tail
        model.ball(0.10 + 0.045 * k, 0.14, 0.16 + 0.05 * k, 0.067 if k < 4 else 0.055, metal)


def triangle(model, metal):
    left, right, top = (-0.27, 0, 0.14), (0.27, 0, 0.14), (0, 0, 0.64)
    for start, end in ((left, right), (right, top), (top, left)):
        model.pole(start, end, 0.06, metal, sides=8)
        model.ball(*start, 0.06, metal)


def figure_with(attribute):
    """A draped figure; `attribute` draws what it holds."""

    def describe(model, metal):
        robe = [(0.13, 0), (0.10, 0.22), (0.075, 0.34), (0.10, 0.44), (0.09, 0.49), (0.03, 0.53)]
        model.turned(0, 0, 0.10, robe, metal, sides=16, shade=0.5)
        model.ball(0, 0, 0.69, 0.065, metal, flat=1.15)
        model.pole((-0.09, 0, 0.57), (-0.19, -0.05, 0.50), 0.03, metal, sides=8)
        model.pole((0.09, 0, 0.57), (0.17, -0.04, 0.46), 0.03, metal, sides=8)
        attribute(model, metal)

    return describe


def orb(model, metal):
    model.ball(0, 0, 0.40, 0.22, metal)
    band = "brass" if metal != "brass" else "gold"
    model.turned(0, 0, 0.385, [(0.226, 0), (0.226, 0.03)], band, sides=24, shade=0.5)
    model.pole((0, 0, 0.60), (0, 0, 0.78), 0.022, metal)
    model.pole((-0.06, 0, 0.71), (0.06, 0, 0.71), 0.022, metal)


def laurel(model, metal):
    """A wreath with a gap at the upper right."""
    for k in range(15):  # from 54 to 374 degrees
        angle = math.radians(-70 + k * 22.8) + math.pi / 2 + 0.6
        model.ball(0.23 * math.cos(angle), 0, 0.42 + 0.23 * math.sin(angle), 0.055, metal, flat=1.2)
    model.ball(0, 0, 0.42, 0.09, metal)
    model.box(0, 0, 0.10, 0.12, 0.10, 0.10, metal)


def eagle(model, metal):
    model.ball(0, 0, 0.36, 0.12, metal, flat=1.45)
    model.ball(0, -0.05, 0.58, 0.075, metal)
    model.pole((0, -0.10, 0.58), (0, -0.17, 0.54), 0.026, metal)
    model.ball(0, 0, 0.14, 0.10, metal, flat=0.6)
    for side in (-1, 1):
        for feather in range(5):
            model.pole(
                (side * 0.08, 0.02, 0.46 - feather * 0.035),
                (side * (0.40 - feather * 0.03), 0.04, 0.72 - feather * 0.10),
                0.036,
                metal,
                sides=8,
            )


def horse(model, metal):
    """Trotting, one foreleg lifted."""
    model.ball(-0.10, 0, 0.34, 0.12, metal)
    model.ball(0.06, 0, 0.36, 0.12, metal)
    model.pole((0.10, 0, 0.40), (0.20, 0, 0.62), 0.06, metal, sides=8)
    model.ball(0.23, 0, 0.64, 0.06, metal)
    model.ball(0.29, 0, 0.60, 0.045, metal)
    for x in (-0.15, -0.06, 0.06):
        model.pole((x, 0, 0.30), (x, 0, 0.10), 0.032, metal, sides=8)
    model.pole((0.12, 0, 0.32), (0.24, 0, 0.28), 0.03, metal, sides=8)
    model.pole((-0.20, 0, 0.38), (-0.28, 0, 0.20), 0.035, metal, sides=8)


def ship(model, metal):
    for k in range(9):
        t = k / 4 - 1  # -1 at the stern, 1 at the bow
        model.ball(t * 0.28, 0, 0.20 + 0.13 * t * t, 0.075 - 0.02 * abs(t), metal, flat=0.9)
    model.pole((0, 0, 0.2), (0, 0, 0.74), 0.022, metal)
    sail = [(-0.20, -0.03, 0.68), (0.20, -0.03, 0.68), (0.17, -0.07, 0.34), (-0.17, -0.07, 0.34)]
    model.mesh(metal, sail, [(0, 1, 2, 3)], shade=0.7)


def wolf(model, metal):
    model.ball(-0.11, 0, 0.36, 0.105, metal)
    model.ball(0.05, 0, 0.37, 0.11, metal)
    model.ball(0.19, 0, 0.47, 0.085, metal)
    model.pole((0.20, 0, 0.46), (0.33, 0, 0.42), 0.042, metal, sides=8)
    for x in (0.16, 0.21):
        model.turned(x, 0, 0.53, [(0.028, 0), (0.004, 0.08)], metal, sides=6)
    for x in (-0.17, -0.08, 0.03, 0.11):
        model.pole((x, 0, 0.32), (x, 0, 0.10), 0.030, metal, sides=8)
    model.pole((-0.20, 0, 0.38), (-0.32, 0, 0.28), 0.03, metal, sides=8)


def trident(model, metal):
    model.pole((-0.21, -0.06, 0.10), (-0.21, -0.06, 0.86), 0.018, metal)
    for dx in (-0.07, 0, 0.07):
        model.pole((-0.21 + dx, -0.06, 0.76), (-0.21 + dx, -0.06, 0.92), 0.018, metal)
    model.pole((-0.28, -0.06, 0.76), (-0.14, -0.06, 0.76), 0.018, metal)


def torch(model, metal):
    model.pole((-0.19, -0.05, 0.50), (-0.22, -0.06, 0.80), 0.026, metal)
    model.ball(-0.22, -0.06, 0.88, 0.06, "amber", flat=1.5)


def sun(model, metal):
    model.ball(0, 0, 0.42, 0.15, metal)
    for (x0, z0), (x1, z1) in zip(around(12, 0.15), around(12, 0.31)):
        model.pole((x0, 0, 0.42 + z0), (x1, 0, 0.42 + z1), 0.028, metal)


def crown(model, metal):
    model.ball(0, 0, 0.34, 0.19, "crimson", flat=0.95)
    model.turned(0, 0, 0.22, [(0.21, 0), (0.225, 0.02), (0.225, 0.13), (0.21, 0.15)], metal, sides=24, shade=0.5)
    for x, y in around(8, 0.205, start=math.tau / 16):
        model.turned(x, y, 0.35, [(0.058, 0), (0.005, 0.13)], metal, sides=8)
        model.ball(x, y, 0.49, 0.030, metal)
    model.turned(0, 0, 0.10, [(0.12, 0), (0.16, 0.12)], metal, sides=20, shade=0.5)


WORLDS = orb, laurel, eagle, horse, ship, wolf, figure_with(trident), figure_with(torch), sun, crown


def world(number):
    """The shape that stands for a world, from 1 on."""
    return WORLDS[number - 1]


def statue(shape, metal):
    """The shape on its round plinth."""

    def describe(model):
        plinth = [(0.17, 0), (0.17, 0.05), (0.13, 0.07), (0.13, 0.11)]
        model.turned(0, 0, TOP, plinth, metal if metal != "gold" else "marble", sides=20, shade=0.6)
        with model.at(0, 0, TOP, turn=45):
            shape(model, metal)

    return describe


for word, metal in (("alpha1_stone", "stone"), ("alpha1_bronze", "brass"), ("A_Silver", "silver"), ("A_gold", "gold")):
    piece(f"forum-pillar_statue_{word}", statue(alpha, metal))
for word, metal in METALS.items():
    for shape_word, shape in (("BarbHelm-", helmet), ("Shield-", shield), ("Fox-", fox), ("B_", beta)):
        piece(f"forum-pillar_statue_{shape_word}{word}", statue(shape, metal))
    for number in range(1, 11):
        piece(f"Forum-Pillar_Topper_World_{word}_{number:02d}", statue(world(number), metal), WORLD_PIVOT)
piece("forum-pillar_statue_Triangle_Purple", statue(triangle, "purple"))
