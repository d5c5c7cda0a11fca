"""Food and drink, as cards, studies, reports and rewards show them."""
import math
from geometry import GOLDEN_ANGLE, on_circle
from parts import jar, leaf
from still import thing


def bowl(model, r, surface, filling, count, bit_radius, rough, steepness):
    """A bowl in the paint `surface`, heaped with `count` bits in the paint `filling`; `steepness`: of the heap."""
    outline = [
        (r * 0.42, 0),
        (r * 0.45, 0.05),
        (r * 0.80, 0.16),
        (r, 0.34),
        (r * 1.03, 0.38),
        (r * 0.97, 0.39),
        (r * 0.9, 0.33),
    ]
    model.turned(0, 0, 0, outline, surface, sides=56, shade=0.5)
    model.ball(0, 0, 0.32, r * 0.93, filling, flat=steepness * 0.62, rough=0.02)
    for k in range(count):
        from_middle = math.sqrt((k + 0.5) / count)  # 1 at the rim
        z = 0.33 + r * steepness * 0.60 * (1 - from_middle * from_middle) ** 0.6
        model.ball(
            *on_circle(r * 0.93 * from_middle, k * GOLDEN_ANGLE, z),
            bit_radius * model.random.uniform(0.8, 1.2),
            filling,
            rough=rough,
        )


@thing
def water(model):
    jar(model, 0, 0.06, 0, size=1.0, surface="clay", band="sky", fill="water")
    model.turned(0.44, -0.42, 0, [(0.18, 0), (0.26, 0.10), (0.28, 0.20), (0.25, 0.20), (0.25, 0.175)], "clay", sides=40)
    model.turned(0.44, -0.42, 0.16, [(0.25, 0), (0.25, 0.02)], "water", sides=40)
    for x, y, z, r in ((-0.42, -0.40, 0.10, 0.095), (-0.60, -0.28, 0.06, 0.055)):  # drops
        model.ball(x, y, z, r, "sky")
        model.turned(x, y, z + r * 0.5, [(r * 0.84, 0), (r * 0.4, r * 0.7), (0.004, r * 1.3)], "sky", sides=24)


@thing
def fish(model):
    with model.at(0, 0, 0.30), model.rotated(18, "Y"):
        one_fish(model, 1.0)
    with model.at(0.04, -0.12, -0.14), model.rotated(-8, "Y"):
        one_fish(model, 0.92)


def one_fish(model, s):
    """A fish that looks to the left; `s`: its size."""
    fish_body(model, s)
    fins = (
        [(0.38 * s, 0, 0), (0.66 * s, 0.01, 0.24 * s), (0.56 * s, 0, 0), (0.66 * s, 0.01, -0.24 * s)],
        [(-0.20 * s, 0, 0.19 * s), (0.02 * s, 0, 0.33 * s), (0.18 * s, 0, 0.15 * s)],
        [(-0.10 * s, -0.09, -0.07), (0.10 * s, -0.15, -0.15 * s), (0.04 * s, -0.10, -0.02)],
    )
    for fin in fins:
        model.mesh("schist", fin, [tuple(range(len(fin)))], shade=0.5)
    model.ball(-0.50 * s, -0.072 * s, 0.045 * s, 0.034 * s, "white")
    model.ball(-0.505 * s, -0.094 * s, 0.045 * s, 0.020 * s, "ink")
    gill = [(-0.385 * s, -0.105 * s, 0.11 * s), (-0.355 * s, -0.118 * s, 0.0), (-0.385 * s, -0.105 * s, -0.10 * s)]
    model.curve(gill, 0.009, "schist")


def fish_body(model, s):
    """Rings from mouth to tail with a dark back."""
    ribs, sides = 26, 20
    points = []
    for rib in range(ribs + 1):
        along = rib / ribs
        r = 0.215 * s * math.sin(math.pi * min(1, along * 0.97 + 0.03)) ** 0.75 * (1 - 0.32 * along) + 0.012
        for k in range(sides):
            angle = k * math.tau / sides  # from the top
            points.append((-0.62 * s + 1.05 * s * along, 0.55 * r * math.sin(angle), r * math.cos(angle)))
    back, flanks = [], []
    for rib in range(ribs):
        first = rib * sides
        for k in range(sides):
            following = (k + 1) % sides
            face = (first + k, first + following, first + sides + following, first + sides + k)
            (back if k < 3 or k >= sides - 3 else flanks).append(face)
    model.mesh("fish", points, flanks, shade=0.6, smooth=True)
    model.mesh("schist", points, back, shade=0.5, smooth=True)


@thing
def vegetables(model):
    """Three carrots."""
    for x, y, turn, length in ((-0.18, 0, 22, 0.95), (0.012, -0.10, 4, 1.05), (0.192, 0, -20, 0.92)):
        with model.at(x, y, 0), model.rotated(turn, "Y", (0, 0, 0.5)):
            carrot(model, length)


def carrot(model, length):
    outline = ((0.010, 0), (0.055, 0.14), (0.105, 0.38), (0.150, 0.66), (0.158, 0.80), (0.11, 0.88), (0.04, 0.90))
    outline = [(r, z * length) for r, z in outline]
    model.turned(0, 0, -0.46 * length, outline, "carrot", sides=32, shade=0.5)
    for z in (0.10, 0.26, 0.40, 0.03):  # short furrows here and there, on the side that is seen
        r = 0.158 * (0.52 + z)
        angles = [z * 40 + bend for bend in (0, 0.4, 0.8)]
        furrow = [(r * math.cos(angle), -r * abs(math.sin(angle)) - 0.012, z * length) for angle in angles]
        model.curve(furrow, 0.006, "spice")
    for k in range(7):
        x = (k - 3) * 0.075  # how far the stalk leans to the side
        y = k % 3 - 1  # -1 to the front, 1 to the back
        stalk = [(0, 0, 0.42 * length), (x * 0.8, 0.02 * y, 0.66 * length), (x * 1.7, 0.05 * y, 0.86 * length)]
        model.curve(stalk, (0.022, 0.012), "leaf")
        for pair in range(4):
            for side in (0.045, -0.045):
                leaf_x, leaf_z = x * (1 + 0.25 * pair) + side, (0.60 + 0.085 * pair) * length
                model.ball(leaf_x, 0.03 * y, leaf_z, 0.046, "greens", flat=0.8, rough=0.3)


@thing
def oil(model):
    jar(model, -0.14, 0.12, 0, size=0.98, surface="canvas", band="olives", fill="olives")
    twig = [(0.04, -0.42, 0.03), (0.30, -0.40, 0.10), (0.58, -0.36, 0.20), (0.80, -0.30, 0.36)]
    model.curve(twig, (0.020, 0.010), "wood")
    for x, z, turn in (
        (0.18, 0.10, 65),
        (0.34, 0.14, -40),
        (0.46, 0.18, 70),
        (0.60, 0.25, -30),
        (0.74, 0.33, 40),
        (0.10, 0.06, -70),
    ):
        leaf(model, x, -0.41, z, 0.27, turn, lift=20, surface="olive", wide=0.22)
    for x, y, z in ((0.24, -0.52, 0.075), (0.42, -0.54, 0.085), (0.58, -0.48, 0.12), (0.10, -0.56, 0.07)):
        model.ball(x, y, z, 0.078, "olives", flat=1.25)


@thing
def meat(model):
    with model.rotated(-38, "Y"):
        outline = [(0.06, 0), (0.24, 0.06), (0.34, 0.22), (0.33, 0.42), (0.22, 0.64), (0.11, 0.80), (0.075, 0.86)]
        model.turned(0, 0, -0.55, outline, "meat", sides=44, shade=0.6)
        model.turned(0, 0, -0.555, [(0.02, 0), (0.20, 0.012), (0.23, 0.05)], "pearl", sides=44)
        model.pole((0, 0, 0.28), (0, 0, 0.58), 0.048, "bone")
        for side in (1, -1):
            model.ball(side * 0.055, 0, 0.60, 0.070, "bone")
        for k in range(4):
            angle = math.radians(225 + k * 30)
            vein = [(0.33, angle, -0.30), (0.32, angle + 0.2, -0.13), (0.22, angle + 0.2, 0.06)]
            model.curve([on_circle(*point) for point in vein], 0.014, "pearl")


@thing
def bread(model):
    with model.rotated(18, "X"):
        outline = [(0.40, 0), (0.56, 0.07), (0.60, 0.18), (0.54, 0.29), (0.36, 0.37), (0.004, 0.40)]
        model.turned(0, 0, 0, outline, "bread", sides=60, shade=0.5)
        for k in range(8):
            angle = k * math.tau / 8 + 0.2
            cut = [on_circle(r, angle, z) for r, z in ((0.05, 0.405), (0.30, 0.385), (0.50, 0.315), (0.59, 0.20))]
            model.curve(cut, 0.017, "wood")
        for k in range(40):  # seeds
            r = 0.53 * math.sqrt((k + 0.5) / 40)
            model.ball(*on_circle(r, k * GOLDEN_ANGLE, 0.405 - 0.30 * r * r), 0.013, "cream2")


@thing
def salt(model):
    bowl(model, 0.58, "timber", "salt", count=90, bit_radius=0.05, rough=0.25, steepness=1.05)


@thing
def spice(model):
    bowl(model, 0.58, "gold", "spice", count=120, bit_radius=0.034, rough=0.2, steepness=1.15)


@thing
def wine(model):
    outline = [
        (0.05, 0),
        (0.12, 0.10),
        (0.27, 0.40),
        (0.31, 0.62),
        (0.26, 0.82),
        (0.12, 0.96),
        (0.095, 1.16),
        (0.15, 1.20),
        (0.15, 1.24),
        (0.10, 1.24),
    ]
    model.turned(-0.20, 0.14, 0, outline, "clay", sides=48, shade=0.5)
    model.turned(-0.20, 0.14, 0.52, [(0.306, 0), (0.316, 0.05), (0.316, 0.12), (0.308, 0.16)], "tyrian", sides=48)
    for side in (1, -1):
        handle = ((0.10, 1.12), (0.27, 1.12), (0.33, 0.98), (0.27, 0.82))
        model.curve([(-0.20 + side * x, 0.14, z) for x, z in handle], 0.034, "clay")
    grapes = ((1, 0.06), (3, 0.15), (4, 0.25), (5, 0.35), (4, 0.45))  # how many in each layer, and its height
    for layer, (count, z) in enumerate(grapes):
        for k in range(count):
            angle = k * math.tau / count + layer
            r = 0 if count == 1 else 0.10 + 0.015 * count
            model.ball(0.36 + r * math.cos(angle), -0.24 + r * 0.8 * math.sin(angle), z, 0.080, "wine")
    model.curve([(0.36, -0.24, 0.48), (0.37, -0.22, 0.60), (0.44, -0.20, 0.68)], 0.018, "wood")
    leaf(model, 0.38, -0.26, 0.54, 0.30, turn=-35, lift=12, surface="vine", wide=0.5)
    leaf(model, 0.33, -0.20, 0.55, 0.26, turn=150, lift=14, surface="vine", wide=0.5)


@thing
def honey(model):
    outline = [
        (0.30, 0),
        (0.40, 0.08),
        (0.46, 0.28),
        (0.44, 0.48),
        (0.34, 0.62),
        (0.30, 0.68),
        (0.35, 0.74),
        (0.35, 0.79),
        (0.28, 0.79),
        (0.28, 0.74),
    ]
    model.turned(0, 0, 0, outline, "clay", sides=52, shade=0.5)
    model.turned(0, 0, 0.72, [(0.29, 0), (0.29, 0.055)], "honey", sides=40)
    for degrees, length in ((250, 0.20), (275, 0.36), (300, 0.26), (325, 0.12), (228, 0.12)):  # honey runs over the rim
        drop = ((0.30, 0.79), (0.37, 0.78), (0.375, 0.70), (0.40, 0.66 - length * 0.5), (0.475, 0.62 - length))
        drop = [on_circle(r, math.radians(degrees), z) for r, z in drop]
        model.curve(drop, (0.050, 0.060), "honey")
    with model.rotated(24, "Y", (0.05, 0, 0.8)):
        model.pole((0.05, 0, 0.72), (0.05, 0, 1.30), 0.030, "timber")
        for k, surface in enumerate(("honey", "honey", "timber", "timber")):  # the dipper's rings
            outline = [(0.05, 0), (0.085, 0.015), (0.05, 0.035)]
            model.turned(0.05, 0, 0.80 + k * 0.055, outline, surface, sides=30)


@thing
def lemons(model):
    for x, y, z, turn in ((-0.30, 0.05, 0.22, 30), (0.28, 0.10, 0.22, -50), (0.02, -0.30, 0.20, 80)):
        with model.at(x, y, z, turn), model.rotated(90, "Y"):
            outline = [
                (0.004, 0),
                (0.045, 0.03),
                (0.075, 0.07),
                (0.19, 0.18),
                (0.235, 0.33),
                (0.19, 0.48),
                (0.07, 0.60),
                (0.05, 0.64),
                (0.004, 0.67),
            ]
            model.turned(0, 0, -0.33, outline, "lemon", sides=40, shade=0.5)
    leaf(model, -0.18, 0.12, 0.42, 0.38, turn=160, lift=28, surface="leaf", wide=0.36)
    leaf(model, -0.12, 0.12, 0.42, 0.34, turn=60, lift=40, surface="leaf", wide=0.36)
    leaf(model, 0.30, 0.14, 0.42, 0.30, turn=10, lift=25, surface="leaf", wide=0.36)


@thing
def cakes(model):
    model.turned(0, 0, 0, [(0.62, 0), (0.66, 0.03), (0.62, 0.04)], "silver", sides=60)
    model.turned(0, 0, 0.04, [(0.50, 0), (0.52, 0.02), (0.52, 0.26), (0.50, 0.29)], "bread", sides=60, shade=0.5)
    model.turned(0, 0, 0.27, [(0.54, 0), (0.555, 0.05), (0.50, 0.11), (0.004, 0.12)], "cream2", sides=60, shade=0.5)
    for k in range(14):  # the icing runs down, here more, there less
        angle = k * math.tau / 14
        end = (0.18 if k % 3 == 0 else 0.25) - 0.03 * (k % 2)
        model.curve([on_circle(0.53, angle, 0.31), on_circle(0.545, angle, end)], (0.050, 0.044), "cream2")
    for k in range(7):
        model.ball(*on_circle(0.36, k * math.tau / 7 + 0.3, 0.43), 0.068, "garnet")
    model.ball(0, 0, 0.44, 0.10, "garnet")
    leaf(model, 0.05, 0, 0.50, 0.18, turn=20, lift=30)
    leaf(model, -0.05, 0, 0.50, 0.18, turn=160, lift=30)


@thing
def wheat(model):
    """A sheaf, tied with a ribbon."""
    for k in range(17):
        lean = (k - 8) / 8  # from -1, the leftmost stalk, to 1
        x, y = lean * 0.50, -0.05 + 0.10 * ((k * 5) % 3 - 1)
        top = 0.62 - 0.18 * lean * lean + 0.05 * ((k * 7) % 3 - 1)
        stalk = [(-lean * 0.22, y * 0.5, -0.70), (lean * 0.05, y * 0.5, -0.12), (x * 0.8, y, top - 0.20), (x, y, top)]
        model.curve(stalk, 0.014, "straw")
        for pair in range(6):  # grains
            for side in (0.032, -0.032):
                grain_x, grain_z = x + side + lean * 0.020 * pair, top + pair * 0.050
                model.ball(grain_x, y - 0.015, grain_z, 0.036, "wheat", flat=1.5, rough=0.05)
        model.ball(x + lean * 0.14, y - 0.01, top + 0.32, 0.026, "wheat", flat=1.9)
        for side in (-0.05, 0, 0.05):  # awns
            tip = x + lean * 0.20 + side, y, top + 0.46
            model.pole((x + lean * 0.13, y, top + 0.30), tip, 0.006, "straw")
    model.turned(0, 0, -0.18, [(0.135, 0), (0.15, 0.04), (0.135, 0.08)], "crimson", sides=30)
    model.curve([(0.08, -0.13, -0.14), (0.22, -0.2, -0.20), (0.26, -0.18, -0.34)], (0.03, 0.018), "crimson")
