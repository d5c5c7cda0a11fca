"""The goods of the empire that aren't eaten (see food.py), as cards, studies, reports and rewards show them."""
import math
from geometry import GOLDEN_ANGLE, on_circle, ring_faces
from parts import hoop, jar, leaf
from still import thing


def folded(model, x, y, z, w, d, h, surface, trim=None, layers=3):
    """Cloth folded and laid down, its fold to the front; `trim`: a stripe across."""
    thick = h / layers
    front = y - d / 2
    for k in range(layers):
        low = z + k * thick
        middle = low + thick * 0.47
        model.box(x, y + 0.02, low, w, d, thick * 0.94, surface, taper=0.008)
        model.pole((x - w / 2, front + 0.01, middle), (x + w / 2, front + 0.01, middle), thick * 0.47, surface)
        if trim:
            start, end = (x + w * 0.30, front - 0.003, middle), (x + w * 0.38, front - 0.003, middle)
            model.pole(start, end, thick * 0.49, trim)
            model.box(x + w * 0.34, y + 0.02, low + thick * 0.945, w * 0.08, d, 0.006, trim)


def bars(model, surface, has_top=True):
    """Four cast bars and one on top."""
    with model.at(0, 0, 0, turn=-24):
        for x in (-0.34, 0.34):
            for y in (-0.20, 0.22):
                model.box(x, y, 0, 0.60, 0.36, 0.20, surface, taper=0.055)
        if has_top:
            model.box(0, 0, 0.205, 0.60, 0.36, 0.20, surface, taper=0.055)


def garment(model, outline, surface, trim, stripes, sash, sash_height):
    """A garment laid out flat. `outline`: points (x, z) of its right half from the hem up; `stripes`: start and end of
    each stripe on that half, in the paint `trim`. The left half mirrors both."""
    depth = 0.07
    hem = outline[0][1]
    with model.rotated(-12, "X"):
        whole = outline + [(-x, z) for x, z in reversed(outline)]
        count = len(whole)
        front = tuple(range(count))[::-1]
        points = [(x, -depth, z) for x, z in whole] + [(x, depth, z) for x, z in whole]
        model.mesh(surface, points, [front] + ring_faces(count), shade=0.5)
        for x, lean in ((-0.12, -0.05), (0.05, 0.03), (0.20, 0.09)):  # folds
            model.curve([(x, -depth, hem + 0.42), (x + lean, -depth - 0.004, hem + 0.04)], (0.006, 0.022), surface)
        for (start_x, start_z), (end_x, end_z) in stripes:
            for side in (1, -1):
                model.pole((side * start_x, -depth, start_z), (side * end_x, -depth, end_z), 0.028, trim)
        belt = [
            (-0.24, -depth - 0.02, sash_height),
            (0, -depth - 0.04, sash_height - 0.02),
            (0.24, -depth - 0.02, sash_height),
        ]
        model.curve(belt, 0.035, sash)


@thing
def wood(model):
    """Logs with their rings."""
    rings = (  # radius, how far it stands out, paint
        (0.150, 0.006, "timber"),
        (0.105, 0.010, "wood"),
        (0.092, 0.013, "timber"),
        (0.05, 0.016, "wood"),
        (0.038, 0.019, "timber"),
    )
    with model.at(0, 0, 0, turn=-118):
        for layer, count in enumerate((3, 2, 1)):
            for k in range(count):
                y, z = (k - (count - 1) / 2) * 0.34, 0.17 + layer * 0.29
                model.pole((-0.62, y, z), (0.62, y, z), 0.165, "bark", sides=18)
                for end in (-0.62, 0.62):
                    # rotated() rotates what its block builds; turned() makes a round body.
                    with model.rotated(90, "Y", (end, y, z)):
                        for r, out, surface in rings:
                            model.turned(end, y, z - out, [(r, 0), (r, 2 * out)], surface, sides=30, shade=0.6)


@thing
def stone(model):
    with model.at(0, 0, 0, turn=-32):
        model.box(-0.34, 0, 0, 0.62, 0.56, 0.40, "rawstone", taper=0.015)
        model.box(0.36, 0.02, 0, 0.60, 0.54, 0.38, "stone", taper=0.015)
        model.box(-0.02, 0.02, 0.40, 0.62, 0.52, 0.37, "rawstone", taper=0.015)
        model.boulder(0.42, -0.46, 0.10, "rawstone")
        model.boulder(0.18, -0.50, 0.07, "stone")


@thing
def marble(model):
    with model.at(0, 0, 0, turn=-30):
        model.box(0, 0.12, 0, 1.15, 0.66, 0.34, "marble", taper=0.01)
        model.box(-0.18, 0.14, 0.35, 0.66, 0.52, 0.30, "marble", taper=0.01)
    with model.rotated(90, "Y", (0.10, -0.50, 0.17)):
        outline = [(0.20, 0), (0.20, 0.06), (0.155, 0.08), (0.150, 0.60), (0.18, 0.63), (0.18, 0.68)]
        model.turned(0.10, -0.50, -0.32, outline, "marble", sides=40, shade=0.5)


@thing
def clay(model):
    with model.at(0, 0, 0, turn=-28):
        for x, y, z in (
            (-0.40, -0.17, 0),
            (0.18, -0.17, 0),
            (-0.40, 0.19, 0),
            (0.18, 0.19, 0),
            (-0.12, -0.17, 0.23),
            (-0.12, 0.19, 0.23),
            (0.42, 0.02, 0.23),
            (0.08, 0.02, 0.46),
        ):
            model.box(x, y, z, 0.54, 0.32, 0.21, "clay", taper=0.012)


@thing
def iron(model):
    bars(model, "iron")


@thing
def gold(model):
    bars(model, "gold")


@thing
def lead(model):
    bars(model, "lead", has_top=False)
    model.turned(
        0, -0.02, 0.22, [(0.20, 0), (0.24, 0.05), (0.24, 0.14), (0.15, 0.30), (0.05, 0.34)], "lead", sides=40, shade=0.6
    )
    with model.rotated(90, "X", (0, -0.02, 0.62)):
        hoop(model, 0.09, 0.62, 0.022, "iron", y=-0.02, steps=12)


@thing
def silver(model):
    for x, y, count in ((-0.36, 0.08, 4), (0.36, 0.12, 5), (0, -0.26, 3)):
        for k in range(count):
            outline = [(0.28, 0), (0.29, 0.015), (0.29, 0.075), (0.28, 0.09)]
            model.turned(x + 0.015 * (k % 2), y, k * 0.098, outline, "silver", sides=44)


def bench(model, h):
    """A bench or a table."""
    for x in (-0.48, 0.48):
        for y in (-0.20, 0.20):
            model.pole((x * 1.08, y * 1.1, 0), (x, y, h), 0.045, "wood")
        model.pole((x * 1.04, -0.2, 0.15), (x * 1.04, 0.2, 0.15), 0.026, "wood")
    model.box(0, 0, h, 1.24, 0.58, 0.075, "timber", taper=0.01)


@thing
def basic_furniture(model):
    with model.at(0, 0, 0, turn=-24):
        bench(model, 0.56)
        with model.at(0.25, -0.62, 0, turn=12, scale=0.62):
            bench(model, 0.36)
        model.turned(-0.22, 0.02, 0.64, [(0.10, 0), (0.17, 0.05), (0.19, 0.12), (0.17, 0.12)], "clay", sides=36)


@thing
def fine_furniture(model):
    """A dining couch with gilded legs."""
    with model.at(0, 0, 0, turn=-26):
        leg = [(0.035, 0), (0.06, 0.04), (0.03, 0.10), (0.055, 0.20), (0.03, 0.28), (0.05, 0.36)]
        for x in (-0.60, 0.60):
            for y in (-0.24, 0.24):
                model.turned(x, y, 0, leg, "gold", sides=24)
        model.box(0, 0, 0.34, 1.36, 0.60, 0.07, "wood")
        model.box(0, -0.30, 0.355, 1.30, 0.02, 0.04, "gold")
        model.box(0.02, 0, 0.41, 1.22, 0.54, 0.12, "tyrian", taper=0.025)
        for y in (-0.24, 0.24):  # the curved back
            model.curve([(-0.62, y, 0.42), (-0.70, y, 0.62), (-0.82, y, 0.74), (-0.90, y, 0.70)], 0.04, "gold")
        back = [(-0.62 - 0.045 * k - (0.018 if k > 3 else 0), 0.46 + 0.055 * k) for k in range(7)]  # x and z
        for (low_x, low_z), (high_x, high_z) in zip(back, back[1:]):
            corners = [(low_x, -0.24, low_z), (low_x, 0.24, low_z), (high_x, 0.24, high_z), (high_x, -0.24, high_z)]
            model.mesh("wood", corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)
        with model.rotated(90, "X", (-0.44, 0, 0.64)):
            model.turned(
                -0.44, 0, 0.40, [(0.09, 0), (0.125, 0.04), (0.125, 0.44), (0.09, 0.48)], "rose", sides=36, shade=0.5
            )
            for z in (0.43, 0.83):
                model.turned(-0.44, 0, z, [(0.13, 0), (0.13, 0.03)], "gold", sides=36)


@thing
def pottery(model):
    jar(model, -0.20, 0.10, 0, size=1.0, surface="clay", band="ink")
    jar(model, 0.42, -0.16, 0, size=0.62, surface="redearth", band="canvas")
    model.turned(-0.02, -0.52, 0, [(0.12, 0), (0.13, 0.02), (0.24, 0.10), (0.26, 0.15), (0.23, 0.14)], "clay", sides=40)


@thing
def tunics(model):
    garment(
        model,
        [(0.36, -0.62), (0.34, 0), (0.32, 0.28), (0.58, 0.10), (0.72, 0.34), (0.40, 0.62), (0.15, 0.66), (0.07, 0.58)],
        "white",
        trim="crimson",
        stripes=[((0.17, 0.62), (0.20, -0.60)), ((0.57, 0.13), (0.70, 0.36)), ((0.0, -0.60), (0.35, -0.60))],
        sash="leather",
        sash_height=-0.04,
    )


@thing
def dresses(model):
    garment(
        model,
        [(0.52, -0.78), (0.34, -0.20), (0.22, 0.14), (0.30, 0.44), (0.26, 0.68), (0.17, 0.70), (0.10, 0.48)],
        "teal",
        trim="gold",
        stripes=[
            ((0, -0.75), (0.50, -0.75)),
            ((0.22, 0.14), (0, 0.12)),
            ((0.17, 0.68), (0.10, 0.48)),
            ((0, 0.47), (0.10, 0.48)),
        ],
        sash="gold",
        sash_height=0.13,
    )


@thing
def togas(model):
    model.turned(0, 0, 0, [(0.20, 0), (0.22, 0.03), (0.06, 0.05), (0.045, 0.12)], "wood", sides=30)
    outline = [(0.30, 0.10), (0.27, 0.34), (0.22, 0.62), (0.24, 0.84), (0.25, 0.98), (0.15, 1.08), (0.07, 1.11)]
    model.turned(0, 0, 0, outline, "white", sides=50, shade=0.5)
    for k in range(9):
        angle = math.radians(200 + k * 18)
        fold = [(0.25, angle, 0.90 - 0.015 * k), (0.27, angle + 0.25, 0.52), (0.31, angle + 0.30, 0.11)]
        model.curve([on_circle(*point) for point in fold], (0.018, 0.036), "white")
    drape = [(-0.14, -0.16, 1.07), (-0.02, -0.25, 0.93), (0.14, -0.27, 0.76), (0.25, -0.20, 0.60), (0.30, -0.02, 0.52)]
    for k in range(4):
        model.curve([(x - 0.035 * k, y - 0.012 * k, z - 0.055 * k) for x, y, z in drape], 0.040, "white")
    model.curve([(x - 0.12, y - 0.030, z - 0.20) for x, y, z in drape], 0.030, "tyrian")
    model.curve([(x + 0.03, y - 0.010, z + 0.045) for x, y, z in drape], 0.024, "tyrian")
    model.ball(0, 0, 1.17, 0.07, "timber")


@thing
def furs(model):
    """A hide with its four legs spread; long hair on it."""
    outline = [  # of its right half
        (0, 0.70),
        (0.13, 0.62),
        (0.18, 0.44),
        (0.46, 0.56),
        (0.58, 0.44),
        (0.40, 0.26),
        (0.34, 0.02),
        (0.38, -0.22),
        (0.60, -0.44),
        (0.46, -0.56),
        (0.22, -0.42),
        (0.08, -0.50),
        (0.05, -0.74),
    ]
    whole = outline + [(-x, z) for x, z in reversed(outline)]
    with model.rotated(-18, "X"):
        model.mesh("pelt", [(x, 0, z) for x, z in whole], [tuple(range(len(whole)))[::-1]], shade=0.5)
        for _ in range(330):
            x, z = model.random.uniform(-0.44, 0.44), model.random.uniform(-0.50, 0.62)
            from_middle = abs(x)
            is_on_body = from_middle <= (0.34 if abs(z) < 0.3 else 0.22)
            is_on_leg = from_middle > 0.25 and abs(z) > 0.38
            if is_on_body or is_on_leg:
                surface = "fur" if from_middle < 0.12 else "pelt"
                model.pole((x, -0.02, z), (x * 1.1, -0.05, z - 0.10), 0.026, surface, sides=5)
        for x, z in outline[1:]:
            for side in (1, -1):
                model.ball(side * x * 0.95, -0.01, z * 0.96, 0.055, "pelt", flat=1, rough=0.3)
        model.ball(0, -0.05, 0.60, 0.11, "fur", flat=1.1, rough=0.1)
        for side in (1, -1):
            model.ball(side * 0.08, -0.04, 0.70, 0.045, "pelt")


@thing
def utensils(model):
    """A wooden spoon and a knife."""
    with model.rotated(34, "Y"):
        model.pole((0, 0, -0.72), (0, 0, 0.14), 0.040, "timber")
        model.ball(0, 0.04, 0.36, 0.21, "timber", flat=1.25, shade=0.6)
        model.ball(0, -0.09, 0.37, 0.165, "wood", flat=1.3, shade=0.4)
    with model.rotated(-34, "Y"):
        model.pole((0, -0.16, -0.72), (0, -0.16, -0.22), 0.050, "wood")
        model.turned(0, -0.16, -0.23, [(0.055, 0), (0.055, 0.05)], "gold")
        blade = [(-0.055, -0.18), (0.085, -0.18), (0.10, 0.25), (0.02, 0.62), (-0.05, 0.40)]
        model.mesh("steel", [(x, -0.17, z) for x, z in blade], [(0, 1, 2, 3, 4)], shade=0.7)
        edge = [(0.085, -0.17, -0.18), (0.10, -0.17, 0.25), (0.02, -0.17, 0.62), (0.04, -0.13, 0.25)]
        model.mesh("steel", edge, [(0, 1, 2, 3)], shade=0.3)


@thing
def glassware(model):
    outline = [
        (0.20, 0),
        (0.22, 0.02),
        (0.36, 0.16),
        (0.40, 0.34),
        (0.33, 0.52),
        (0.13, 0.68),
        (0.095, 0.86),
        (0.17, 0.96),
        (0.18, 1.0),
        (0.13, 0.99),
    ]
    model.turned(-0.18, 0.1, 0, outline, "glass", sides=56, shade=0.5)
    model.curve([(-0.06, 0.1, 0.92), (0.14, 0.1, 0.92), (0.24, 0.1, 0.74), (0.20, 0.1, 0.50)], 0.036, "sky")
    model.turned(-0.18, 0.1, 0.30, [(0.405, 0), (0.405, 0.025)], "sky", sides=56)
    outline = [
        (0.15, 0),
        (0.15, 0.02),
        (0.03, 0.05),
        (0.03, 0.20),
        (0.14, 0.27),
        (0.17, 0.38),
        (0.16, 0.52),
        (0.145, 0.51),
    ]
    model.turned(0.44, -0.22, 0, outline, "glass", sides=48, shade=0.8)
    model.turned(0.44, -0.22, 0.40, [(0.155, 0), (0.155, 0.01)], "wine", sides=40)


@thing
def plumbing(model):
    """A lead pipe with its bronze tap."""
    model.curve([(-0.70, 0, 0.30), (-0.30, 0, 0.30)], 0.15, "lead")
    model.turned(-0.02, 0, 0.12, [(0.18, 0), (0.20, 0.03), (0.20, 0.34), (0.18, 0.37)], "bronze", sides=40)
    for x in (-0.62, -0.30):
        with model.rotated(90, "Y", (x, 0, 0.30)):
            model.turned(x, 0, 0.26, [(0.19, 0), (0.19, 0.08)], "bronze", sides=36)
    model.curve([(0.10, 0, 0.30), (0.30, 0, 0.30), (0.42, 0, 0.26), (0.48, 0, 0.14), (0.48, 0, 0.02)], 0.095, "bronze")
    model.turned(0.48, 0, -0.04, [(0.12, 0), (0.12, 0.06)], "gold", sides=36)
    model.pole((-0.02, 0, 0.48), (-0.02, 0, 0.62), 0.05, "bronze")
    model.curve([(-0.20, 0, 0.64), (-0.02, 0, 0.63), (0.16, 0, 0.64)], 0.045, "gold")
    model.ball(0.48, 0, -0.24, 0.075, "sky")
    model.turned(0.48, 0, -0.205, [(0.062, 0), (0.03, 0.06), (0.003, 0.11)], "sky", sides=24)


@thing
def carpets(model):
    with model.at(0, 0, 0, turn=-24):
        model.box(0.10, -0.10, 0, 1.15, 0.80, 0.03, "crimson")
        for z, w, d, surface in (
            (0.026, 1.02, 0.68, "gold"),
            (0.031, 0.95, 0.62, "crimson"),
            (0.036, 0.62, 0.36, "blue"),
            (0.041, 0.54, 0.28, "gold"),
            (0.046, 0.30, 0.14, "crimson"),
        ):
            model.box(0.10, -0.10, z, w, d, 0.008, surface)
        for k in range(15):  # the fringe
            y = -0.46 + k * 0.052
            model.pole((0.68, y, 0.015), (0.75, y - 0.005, 0.01), 0.012, "canvas")
        model.pole((-0.48, -0.50, 0.16), (-0.48, 0.30, 0.16), 0.16, "crimson")
        for y in (-0.50, 0.30):
            with model.rotated(90, "X", (-0.48, y, 0.16)):
                for r, surface in ((0.13, "gold"), (0.10, "crimson"), (0.07, "gold"), (0.04, "crimson")):
                    thick = 0.028 + r * 0.1
                    model.turned(-0.48, y, 0.16 - thick / 2, [(r, 0), (r, thick)], surface, sides=30)
        for y in (-0.40, 0.20):
            model.pole((-0.48, y, 0.16), (-0.48, y + 0.05, 0.16), 0.165, "gold")


@thing
def Mosaic(model):
    paints = {"t": "clay", "y": "cream2", "g": "teal", "d": "ink", "o": "gold", "b": "sky"}
    picture = [
        "ddddddddd",
        "dyyytyyyd",
        "dyggtggyd",
        "dygotogyd",
        "dttobottd",
        "dygotogyd",
        "dyggtggyd",
        "dyyytyyyd",
        "ddddddddd",
    ]
    with model.at(0, 0, 0, turn=-20), model.rotated(34, "X"):
        model.box(0, 0, 0, 1.28, 1.28, 0.10, "stone", taper=0.01)
        for row, letters in enumerate(picture):
            for column, letter in enumerate(letters):
                x, y = (column - 4) * 0.134, (4 - row) * 0.134
                h = 0.03 + model.random.uniform(0, 0.008)
                model.box(x, y, 0.10, 0.118, 0.118, h, paints[letter], taper=0.008)


@thing
def tableware(model):
    with model.rotated(62, "X", (-0.10, 0.25, 0.42)):
        outline = [(0.30, 0), (0.50, 0.05), (0.54, 0.075), (0.49, 0.075), (0.33, 0.03), (0.32, 0.035), (0.004, 0.035)]
        model.turned(-0.10, 0.25, 0.42, outline, "silver", sides=64, shade=0.5)
        model.turned(-0.10, 0.25, 0.455, [(0.34, 0), (0.335, 0.012)], "gold", sides=60)
    outline = [
        (0.19, 0),
        (0.19, 0.025),
        (0.05, 0.06),
        (0.035, 0.14),
        (0.055, 0.20),
        (0.035, 0.26),
        (0.16, 0.36),
        (0.20, 0.48),
        (0.19, 0.64),
        (0.17, 0.63),
    ]
    model.turned(0.36, -0.26, 0, outline, "gold", sides=48, shade=0.5)
    model.turned(0.36, -0.26, 0.44, [(0.200, 0), (0.203, 0.05)], "garnet", sides=48)
    model.turned(
        -0.40, -0.34, 0, [(0.12, 0), (0.13, 0.02), (0.24, 0.11), (0.26, 0.16), (0.23, 0.15)], "silver", sides=44
    )


def blossom(model, x, y, z, size, surface, heart):
    """Seven petals round a heart, seen half from above."""
    with model.rotated(62, "X", (x, y, z)):
        for k in range(7):
            petal = on_circle(0.15 * size, k * math.tau / 7, z, x, y)
            model.ball(*petal, 0.098 * size, surface, flat=0.38, rough=0.05, shade=0.3 + 0.4 * (k % 2))
        model.ball(x, y, z + 0.04 * size, 0.085 * size, heart, flat=0.6)


@thing
def flowers(model):
    for x, z, size, surface, heart in (
        (-0.30, 0.66, 1.15, "white", "honey"),
        (0.10, 0.86, 1.3, "flower", "honey"),
        (0.38, 0.56, 1.1, "gold", "wood"),
        (0.02, 0.46, 1.1, "purple", "honey"),
    ):
        model.curve([(0.01, 0, -0.42), (x * 0.4, -0.02, 0.1), (x, -0.06, z)], 0.020, "leaf")
        blossom(model, x, -0.12, z, size, surface, heart)
    for turn, z in ((10, 0.0), (170, 0.05), (40, 0.16), (140, 0.20), (-20, 0.28), (200, 0.25)):
        leaf(model, 0, -0.03, z, 0.42, turn, lift=30, surface="leaf", wide=0.30)
    model.turned(0, 0, -0.22, [(0.075, 0), (0.085, 0.05), (0.075, 0.10)], "crimson")
    model.curve([(0.06, -0.08, -0.18), (0.20, -0.16, -0.26), (0.22, -0.14, -0.40)], (0.03, 0.018), "crimson")


@thing
def ivory_carvings(model):
    """Two tusks, the ends bound with gold."""
    for side, y in ((1, 0), (-1, -0.16)):
        tusk = []
        for k in range(17):
            along = k / 16
            z = -0.30 + 1.05 * along**2.1 + 0.10 * math.sin(along * 3)
            tusk.append((side * (0.62 - 1.10 * along), y, z))
        model.curve(tusk, (0.125, 0.016), "pearl")
        x, _, z = tusk[0]
        model.curve([(x + side * 0.03, y, z - 0.004), (x - side * 0.04, y, z + 0.012)], 0.137, "gold")
        model.curve(tusk[5:7], 0.118, "gold")


@thing
def jewellery(model):
    """A ring with its stone."""
    with model.rotated(76, "X", (0, 0, 0.30)):
        hoop(model, 0.40, 0.30, 0.062, "gold")
    model.turned(0, -0.02, 0.70, [(0.10, 0), (0.17, 0.06), (0.20, 0.14), (0.17, 0.15)], "gold", sides=6)
    gem = [(0.004, 0), (0.214, 0.20), (0.174, 0.30), (0.094, 0.34)]
    model.turned(0, -0.02, 0.74, gem, "garnet", sides=8, shade=0.5)
    for side in (1, -1):
        model.ball(side * 0.25, -0.04, 0.70, 0.060, "pearl")


@thing
def cosmetics(model):
    """A hand mirror and a jar of salve."""
    with model.rotated(-16, "Y"), model.rotated(76, "X", (0, 0.10, 0.62)):
        model.turned(0, 0.10, 0.60, [(0.36, 0), (0.38, 0.02), (0.38, 0.05), (0.34, 0.07)], "gold", sides=56)
        model.turned(0, 0.10, 0.672, [(0.33, 0), (0.32, 0.012)], "silver", sides=56)
    with model.rotated(-16, "Y"):
        model.pole((0, 0.10, -0.20), (0, 0.10, 0.28), 0.045, "gold")
        model.ball(0, 0.10, -0.22, 0.070, "garnet")
        model.ball(0, 0.08, 0.25, 0.070, "gold")
    outline = [(0.14, 0), (0.20, 0.04), (0.22, 0.14), (0.18, 0.24), (0.15, 0.25)]
    model.turned(0.40, -0.24, -0.26, outline, "rose", sides=40, shade=0.5)
    model.turned(
        0.40, -0.24, -0.01, [(0.18, 0), (0.18, 0.04), (0.05, 0.08), (0.04, 0.11), (0.003, 0.13)], "gold", sides=40
    )


@thing
def cushions(model):
    with model.at(0, 0, 0, turn=-28):
        cushion(model, "tyrian")
    with model.at(0, 0, 0.38, turn=-12, scale=0.86):
        cushion(model, "crimson")


def cushion(model, surface):
    """Two bulging halves, sewn together along a golden seam, with tassels at the corners."""
    steps = 22

    def point(u, v, half):
        """u, v: -1 to 1 over the cushion, whose sides draw in between the corners; half: 1 above, -1 below, 0 seam."""
        x, y = 0.62 * u * (1 - 0.10 * (1 - v * v)), 0.62 * v * (1 - 0.10 * (1 - u * u))
        return x, y, half * 0.20 * ((1 - u**4) * (1 - v**4)) ** 0.5

    lines = [k / steps * 2 - 1 for k in range(steps + 1)]
    for half, face in ((1, (0, 1, 2, 3)), (-1, (3, 2, 1, 0))):
        for v, next_v in zip(lines, lines[1:]):
            for u, next_u in zip(lines, lines[1:]):
                corners = [(u, v), (next_u, v), (next_u, next_v), (u, next_v)]
                model.mesh(surface, [point(*corner, half) for corner in corners], [face], shade=0.5, smooth=True)
    seam = [k / 6 - 1 for k in range(13)]
    model.curve([point(u, -1, 0) for u in seam], 0.022, "gold")
    model.curve([point(1, v, 0) for v in seam], 0.022, "gold")
    model.curve([point(-u, 1, 0) for u in seam], 0.022, "gold")
    model.curve([point(-1, -v, 0) for v in seam], 0.022, "gold")
    for x in (-1, 1):
        for y in (-1, 1):
            model.ball(0.64 * x, 0.64 * y, 0, 0.055, "gold")
            model.pole((0.66 * x, 0.66 * y, 0), (0.76 * x, 0.76 * y, -0.05), 0.035, "gold")


@thing
def wool(model):
    """A sheep, for its fleece."""
    with model.at(0, 0, 0, turn=-28):
        model.posts((-0.30, 0.26), (-0.13, 0.13), 0, 0.30, 0.050, "bark")
        for k in range(130):  # curls, spread evenly over the body
            up = 1 - 2 * (k + 0.5) / 130
            x, y, _ = on_circle(math.sqrt(1 - up * up), k * GOLDEN_ANGLE, up)
            model.ball(0.46 * x, 0.29 * y, 0.50 + 0.28 * up, 0.098, "wool", rough=0.22, shade=0.3 + 0.5 * (k % 2))
        model.ball(0.56, -0.02, 0.64, 0.145, "bark", flat=1.05)
        model.ball(0.66, -0.04, 0.57, 0.095, "bark", flat=0.9)
        for y in (-0.13, 0.13):
            model.pole((0.52, y, 0.70), (0.50, y * 2.0, 0.62), 0.045, "bark")
            model.ball(0.665, y * 0.62 - 0.02, 0.69, 0.022, "white")
        for k in range(7):
            model.ball(0.50 + 0.03 * math.cos(k), 0.08 * math.sin(k * 2.1), 0.80, 0.070, "wool", flat=1, rough=0.2)


def bolt_of(model, x, y, z, length, r, surface):
    """A bolt of cloth on its rod; its ends show golden rings."""
    half = length / 2
    with model.at(x, y, z, turn=-20):
        model.pole((-half, 0, r), (half, 0, r), r, surface)
        model.pole((-half - 0.08, 0, r), (half + 0.08, 0, r), 0.04, "wood")
        for end in (half, -half):
            with model.rotated(90, "Y", (end, 0, r)):
                for outer in (0.78, 0.52):
                    inner = outer - 0.12
                    ring = [(r * outer, 0), (r * outer, 0.024)]
                    model.turned(end, 0, r - 0.012 + 0.004 * outer, ring, "gold", sides=30)
                    model.turned(end, 0, r - 0.014, [(r * inner, 0), (r * inner, 0.028)], surface, sides=30)


@thing
def silk(model):
    """Two bolts, one partly unrolled."""
    bolt_of(model, -0.02, 0.16, 0, 1.1, 0.19, "silk")
    bolt_of(model, 0.04, 0.10, 0.34, 1.0, 0.17, "tyrian")
    wave = []  # y and z of the cloth, from the bolt to its end
    for k in range(15):
        along = k / 14
        z = 0.17 + 0.10 * math.sin(along * 9) * along + 0.17 * (1 - along) ** 3 - 0.14 * along
        wave.append((-0.05 - 0.62 * along, z))
    with model.at(0, 0, 0, turn=-20):
        for (y, z), (next_y, next_z) in zip(wave, wave[1:]):
            for surface, left, right, lift in (
                ("silk", -0.34, 0.34, 0),
                ("gold", -0.34, -0.31, 0.006),
                ("gold", 0.31, 0.34, 0.006),
            ):
                corners = [
                    (left, y, z + lift),
                    (right, y, z + lift),
                    (right, next_y, next_z + lift),
                    (left, next_y, next_z + lift),
                ]
                model.mesh(surface, corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)


@thing
def linen(model):
    with model.at(0, 0, 0, turn=-24):
        folded(model, 0, 0, 0, 1.10, 0.74, 0.24, "linen", "blue", layers=2)
        folded(model, 0.02, 0.01, 0.25, 1.04, 0.70, 0.22, "canvas", "crimson", layers=2)
        folded(model, -0.02, 0, 0.48, 0.98, 0.68, 0.20, "linen", "blue", layers=2)


@thing
def dye(model):
    outline = [(0.34, 0), (0.37, 0.03), (0.54, 0.22), (0.60, 0.42), (0.62, 0.46), (0.57, 0.47), (0.55, 0.42)]
    model.turned(0, 0, 0, outline, "clay", sides=56, shade=0.5)
    model.turned(0, 0, 0.40, [(0.56, 0), (0.56, 0.03)], "purple", sides=50)
    for k in range(9):  # it has run over
        drop = ((0.58, 0.47), (0.62, 0.40 - 0.05 * (k % 3)), (0.595, 0.36 - 0.08 * (k % 3)))
        model.curve([on_circle(r, k * math.tau / 9, z) for r, z in drop], (0.030, 0.026), "purple")
    with model.rotated(-30, "Y", (0.1, 0, 0.4)):
        model.pole((0.1, 0, 0.38), (0.1, 0, 1.0), 0.035, "timber")
    for x, y, size in ((0.62, -0.46, 1.0), (-0.58, -0.50, 0.8)):  # the snails that give the colour
        model.ball(x, y, 0.11 * size, 0.14 * size, "pearl", flat=0.8)
        shell = [(0.10 * size, 0), (0.05 * size, 0.09 * size), (0.004, 0.16 * size)]
        model.turned(x + 0.02, y - 0.04, 0.16 * size, shell, "rose", sides=24)


@thing
def exotic_plants(model):
    """A palm in its pot."""
    outline = [(0.22, 0), (0.30, 0.28), (0.34, 0.34), (0.34, 0.40), (0.28, 0.40), (0.28, 0.36)]
    model.turned(0, 0, -0.78, outline, "clay", sides=44, shade=0.5)
    model.turned(0, 0, -0.44, [(0.28, 0), (0.28, 0.02)], "soil", sides=30)
    model.turned(0, 0, -0.62, [(0.275, 0), (0.292, 0.07)], "gold", sides=44)
    for k in range(8):
        model.turned(0.01 * k, 0, -0.42 + k * 0.085, [(0.060, 0), (0.078, 0.05), (0.060, 0.09)], "bark", sides=20)
    for k in range(11):
        high, surface = (0.58, "greens") if k % 2 else (0.42, "leaf")
        frond(model, k * math.tau / 11 + 0.2, high, surface)


def frond(model, angle, high, surface):
    """A palm leaf that grows from the stem in the direction `angle`, in radians."""
    dx, dy = math.cos(angle), math.sin(angle)
    rib = []
    for k in range(10):
        along = k / 9
        rib.append((0.08 + dx * 0.66 * along, dy * 0.55 * along, 0.26 + high * math.sin(along * 2.5) - 0.10 * along))
    model.curve(rib, (0.026, 0.008), "leaf")
    for x, y, z in rib[2:]:
        for side in (0.15, -0.15):
            tip = x - side * dy + dx * 0.08, y + side * dx + dy * 0.08, z - 0.07
            model.mesh(surface, [(x, y, z), tip, (x + dx * 0.06, y + dy * 0.06, z - 0.008)], [(0, 1, 2)], shade=0.5)


@thing
def exotic_animals(model):
    """A lion's head."""
    for ring, y, count, r, surface in (  # the mane
        (0.56, 0.16, 20, 0.15, "pelt"),
        (0.46, 0.16, 18, 0.15, "ginger"),
        (0.36, 0.06, 15, 0.14, "hair"),
    ):
        for k in range(count):
            angle = k * math.tau / count
            x, z = ring * math.cos(angle), 0.04 + ring * math.sin(angle) * 1.04
            model.ball(x, y, z, r, surface, flat=1.05, rough=0.25, shade=0.3 + 0.4 * (k % 2))
    model.ball(0, -0.02, 0.04, 0.36, "wheat", flat=1.08, shade=0.5)
    model.ball(0, -0.32, -0.13, 0.165, "cream2", flat=0.85, shade=0.6)
    for side in (1, -1):
        model.ball(side * 0.085, -0.40, -0.17, 0.092, "cream2", flat=0.9, shade=0.6)
        model.ball(side * 0.33, -0.02, 0.40, 0.095, "wheat", flat=1)
        model.ball(side * 0.33, -0.07, 0.40, 0.055, "rose")
        model.ball(side * 0.145, -0.315, 0.105, 0.058, "white", flat=1)
        model.ball(side * 0.140, -0.355, 0.10, 0.036, "ink", flat=1.1)
        model.ball(side * 0.132, -0.386, 0.116, 0.010, "white")
        model.curve(
            [(side * 0.07, -0.33, 0.20), (side * 0.15, -0.335, 0.205), (side * 0.23, -0.28, 0.16)],
            (0.026, 0.016),
            "ginger",
        )
        model.curve([(0, -0.475, -0.20), (side * 0.06, -0.475, -0.255), (side * 0.13, -0.44, -0.235)], 0.012, "ink")
    model.ball(0, -0.455, -0.055, 0.064, "ink", flat=0.72)
    model.ball(0, -0.38, -0.30, 0.075, "cream2", flat=0.7)
    model.curve([(0, -0.33, 0.14), (0, -0.42, -0.02)], (0.07, 0.06), "wheat")


@thing
def amber(model):
    """Lumps; the largest holds an ant."""
    model.ball(0, 0, 0.36, 0.44, "amber", flat=0.92, rough=0.14)
    model.ball(0.42, -0.26, 0.14, 0.17, "amber", flat=0.9, rough=0.16)
    model.ball(-0.44, -0.22, 0.11, 0.13, "honey", flat=0.9, rough=0.16)
    model.ball(-0.10, -0.385, 0.50, 0.075, "honey", flat=0.8)
    model.ball(0.04, -0.43, 0.36, 0.034, "ink", flat=1.2)
    model.ball(0.04, -0.435, 0.42, 0.022, "ink")
    model.ball(0.04, -0.425, 0.29, 0.028, "ink", flat=1.3)
    for z in (0.32, 0.36, 0.40):
        for side in (1, -1):
            model.pole((0.04, -0.43, z), (0.04 + side * 0.075, -0.425, z - 0.03), 0.006, "ink")
