"""Engines, traps and fire towers of the battle. All shoot towards +x."""
import itertools, math
from geometry import GOLDEN_ANGLE, around, on_circle
from fort import ASHLAR, LOGS, TOWER_HEIGHT, tower
from sheet import Sheet
from troops import Figure

BEAM, POST = "timber", "wood"  # surfaces of an engine's frame


def wheel(model, x, y, r):
    """A wheel that rolls along x: a disc of planks with an iron tyre."""
    with model.rotated(90, "X", (x, y, r)):
        for radius, thick, surface in (
            (r, 0.060, "iron"),
            (r * 0.88, 0.076, BEAM),
            (r * 0.30, 0.110, POST),
            (r * 0.15, 0.140, "bronze"),
        ):
            model.turned(x, y, r - thick / 2, [(radius, 0), (radius, thick)], surface, sides=20, shade=0.5)


def spring(model, x, y, low, high, r):
    """Twisted sinew between bronze washers, which gives every engine its force; from height `low` to `high`."""
    model.turned(
        x,
        y,
        low,
        [(r, 0), (r * 0.80, (high - low) * 0.3), (r * 0.80, (high - low) * 0.7), (r, high - low)],
        "rope",
        sides=10,
        shade=0.4,
    )
    for z in (low - 0.03, high):
        model.turned(x, y, z, [(r * 1.5, 0), (r * 1.5, 0.04)], "bronze", sides=14, shade=0.6)


def flame(model, x, y, z, r):
    """A tall tongue of fire amid shorter, hotter ones."""
    # Distance from the middle, angle, radius, height, surface; all lengths in units of r
    tongues = [(0, 0, 0.62, 2.9, "blaze")]
    tongues += [(0.50, k * math.tau / 6, 0.40, (1.25, 1.65)[k % 2], "flame") for k in range(6)]
    tongues += [(0.78, k * math.tau / 3 + 0.5, 0.26, 1.1, "blaze") for k in range(3)]
    outline = [(0.6, 0), (1, 0.22), (0.72, 0.50), (0.28, 0.80), (0.01, 1)]
    for distance, angle, radius, height, surface in tongues:
        model.turned(
            *on_circle(distance * r, angle, z, x, y),
            [(radius * r * width_share, height * r * height_share) for width_share, height_share in outline],
            surface,
            sides=10,
            shade=0.5,
        )


def scorpio():
    model = Figure(seed=31)
    for turn in (0, 130, 230):  # its three legs
        x, y = 0.40 * math.cos(math.radians(turn)), 0.40 * math.sin(math.radians(turn))
        model.pole((0, 0, 0.56), (x, y, 0), 0.036, POST, sides=8)
        model.ball(x, y, 0.02, 0.045, "iron")
    model.turned(0, 0, 0.46, [(0.08, 0), (0.08, 0.12), (0.05, 0.16)], "bronze", sides=12)
    with model.rotated(-7, "Y", (0, 0, 0.62)):
        model.box(-0.03, 0, 0.60, 1.06, 0.13, 0.09, BEAM)
        model.box(-0.03, 0, 0.69, 1.0, 0.05, 0.03, POST)
        for z in (0.52, 0.86):
            model.box(0.34, 0, z, 0.17, 0.66, 0.06, POST)
        for side in (1, -1):
            spring(model, 0.34, side * 0.23, 0.59, 0.85, 0.062)
            model.box(0.34, side * 0.32, 0.54, 0.15, 0.045, 0.36, BEAM)
            model.pole((0.34, side * 0.23, 0.73), (0.10, side * 0.62, 0.73), 0.030, BEAM, sides=8)
            model.pole((0.10, side * 0.62, 0.73), (-0.30, 0, 0.75), 0.010, "rope")
            model.pole((-0.46, side * 0.03, 0.66), (-0.50, side * 0.20, 0.70), 0.022, "iron")  # the winch's handles
        model.box(0.435, 0, 0.60, 0.02, 0.34, 0.25, "bronze")
        model.box(0.445, 0, 0.66, 0.02, 0.10, 0.11, "crimson")
        model.pole((-0.30, 0, 0.755), (0.60, 0, 0.755), 0.018, "timber")
        model.pole((0.60, 0, 0.755), (0.74, 0, 0.755), 0.032, "steel")
        for side in (1, -1):
            model.box(-0.20, side * 0.028, 0.75, 0.13, 0.012, 0.045, "crimson")
    return model


def onager():
    model = Figure(seed=32)
    for side in (1, -1):
        model.box(0, side * 0.36, 0.20, 1.72, 0.14, 0.20, BEAM, taper=0.01)
        for x in (-0.58, 0.60):
            wheel(model, x, side * 0.50, 0.22)
        model.pole((-0.28, side * 0.36, 0.38), (0.20, side * 0.36, 1.10), 0.055, POST, sides=8)
        model.pole((0.72, side * 0.36, 0.38), (0.24, side * 0.36, 1.10), 0.055, POST, sides=8)
        model.box(0.22, side * 0.36, 0.40, 0.13, 0.13, 0.74, BEAM)
        with model.rotated(90, "X", (-0.02, side * 0.46, 0.30)):
            model.turned(
                -0.02, side * 0.46, 0.28, [(0.13, 0), (0.13, 0.05), (0.07, 0.07)], "bronze", sides=14, shade=0.6
            )
    for x in (-0.80, 0.34, 0.80):
        model.box(x, 0, 0.22, 0.12, 0.74, 0.13, POST)
    model.box(0.22, 0, 1.08, 0.18, 0.96, 0.12, POST)
    for k in range(6):  # the cushion that stops the arm
        model.ball(0.13, -0.25 + k * 0.10, 1.13, 0.095, "hide", flat=1, rough=0.1)
    model.pole((-0.02, -0.36, 0.30), (-0.02, 0.36, 0.30), 0.085, "rope", sides=10)
    model.pole((-0.02, 0, 0.30), (-0.80, 0, 0.86), 0.050, BEAM, sides=8)
    model.pole((-0.40, 0, 0.57), (-0.46, 0, 0.61), 0.066, "bronze", sides=10)
    with model.rotated(-32, "Y", (-0.86, 0, 0.90)):
        model.turned(-0.86, 0, 0.84, [(0.05, 0), (0.16, 0.05), (0.19, 0.12), (0.15, 0.11)], "hide", sides=14)
    model.ball(-0.88, 0, 1.00, 0.145, "rock", flat=0.95, rough=0.25)
    model.pole((-0.80, 0, 0.30), (-0.80, 0, 0.84), 0.012, "rope")
    for side in (1, -1):
        model.pole((-0.80, side * 0.42, 0.34), (-0.80, side * 0.60, 0.34), 0.028, "iron")
        model.pole((-0.80, side * 0.58, 0.18), (-0.80, side * 0.58, 0.50), 0.020, POST)
    return model


def firepot():
    model = Figure(seed=33)
    for x, y in around(5, 0.27, start=0.3):
        model.turned(
            x,
            y,
            0,
            [(0.055, 0), (0.135, 0.09), (0.140, 0.15), (0.080, 0.23), (0.070, 0.25), (0.095, 0.28)],
            "clay",
            sides=14,
        )
        model.turned(x, y, 0.13, [(0.143, 0), (0.143, 0.035)], "char", sides=14)
        flame(model, x, y, 0.25, 0.095)
    return model


def caltrops():
    model = Figure(seed=34)
    for column, row in itertools.product(range(-2, 3), repeat=2):
        x = column * 0.19 + model.random.uniform(-0.06, 0.06)
        y = row * 0.19 + model.random.uniform(-0.06, 0.06)
        turn = model.random.uniform(0, 2)
        for k in range(3):
            angle = turn + k * math.tau / 3
            model.pole((x, y, 0.055), on_circle(0.085, angle, 0, x, y), 0.013, "iron", sides=5)
        model.pole((x, y, 0.05), (x, y, 0.15), 0.014, "steel", sides=5)
        model.ball(x, y, 0.055, 0.020, "iron")
    return model


def wreck(kind):
    """What is left of an engine: beams thrown down, a wheel, shards."""
    # Scorpio and firepot may share a seed: their wrecks have no piece in common
    model = Figure(seed={"scorpio": 47, "onager": 46, "firepot": 47, "caltrops": 48}[kind])
    if kind == "caltrops":
        for _ in range(9):
            x, y, angle = model.random.uniform(-0.4, 0.4), model.random.uniform(-0.4, 0.4), model.random.uniform(0, 6)
            model.pole((x, y, 0.015), on_circle(0.11, angle, 0.03, x, y), 0.013, "iron", sides=5)
        return model
    if kind == "firepot":
        for k in range(16):
            x, y = model.random.gauss(0, 0.22), model.random.gauss(0, 0.22)
            surface = "clay" if k % 3 else "char"
            model.ball(x, y, 0.02, model.random.uniform(0.04, 0.08), surface, flat=0.5, rough=0.5, smooth=False)
        return model
    is_large = kind == "onager"
    for k in range(13 if is_large else 8):
        x, y, angle = model.random.gauss(0, 0.22), model.random.gauss(0, 0.22), model.random.uniform(0, 6)
        half = model.random.uniform(0.18, 0.46 if is_large else 0.34)
        dx, dy = half * math.cos(angle), half * math.sin(angle)
        model.pole(
            (x - dx, y - dy, 0.05),
            (x + dx, y + dy, 0.05 + model.random.uniform(0, 0.20)),
            0.055 if is_large else 0.032,
            (BEAM, POST, "char")[k % 3],
            sides=7,
        )
    r, surface = (0.21, POST) if is_large else (0.08, "bronze")  # a wheel or a washer
    model.turned(0.25, -0.35, 0.02, [(r, 0), (r, 0.06)], surface, sides=16)
    model.rubble(1.1, 1.1, ("wood", "timber"), pieces=16)
    return model


FIRE_TOWERS = {1: LOGS, 2: ASHLAR}  # level -> what it is built of


def firetower(level):
    """A tower whose platform carries a basket of fire in place of a roof."""
    model = tower(FIRE_TOWERS[level], has_top=False)
    z = TOWER_HEIGHT[FIRE_TOWERS[level]] + 0.08
    for turn in range(0, 360, 90):
        angle = math.radians(turn + 45)
        model.pole(
            on_circle(0.42, angle, z),
            on_circle(0.26, angle, z + 0.42),
            0.030,
            "iron",
            sides=8,
        )
    model.turned(
        0, 0, z + 0.28, [(0.14, 0), (0.36, 0.10), (0.44, 0.26), (0.40, 0.27), (0.38, 0.22)], "iron", sides=18, shade=0.5
    )
    for k in range(9):  # coals in the middle and on two rings round it
        model.ball(
            *on_circle(0.12 * (k % 3), k * GOLDEN_ANGLE, z + 0.48),
            0.10,
            ("char", "ember")[k % 2],
            flat=1,
            rough=0.3,
        )
    flame(model, 0, 0, z + 0.50, 0.30)
    return model


def engines():
    sheet = Sheet(cell=(200, 190), pivot=(100, 122))
    for make in (scorpio, onager, firepot, caltrops):
        sheet.add(make.__name__, make(), views=8)
        sheet.add(f"{make.__name__}_broken", wreck(make.__name__), views=8)
    sheet.set_cell(cell=(320, 400), pivot=(160, 300))
    for level, band in FIRE_TOWERS.items():
        sheet.add(f"firetower_{level}", firetower(level), views=8)
        sheet.add(f"firetower_{level}_broken", tower(band, broken=True), views=8)
    return sheet
