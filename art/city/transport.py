"""Loads of every commodity, as carts, barges and wharves carry them, and the barges themselves."""
import math
from book import sprite
from geometry import between, on_circle, sides

# ---------------------------------------------------------------- ways to load goods, all on .54 x .42 around the origin
# `layers`: how many pieces lie in each layer, from below


def blocks(surface, w=0.17, h=0.12, layers=(6, 2)):
    """Blocks or ingots, stacked."""

    def load(model):
        for layer, count in enumerate(layers):
            columns = min(count, 3)
            rows = count // columns
            for k in range(count):
                x = (k % columns - (columns - 1) / 2) * (w + 0.015)
                y = (k // columns - (rows - 1) / 2) * 0.19
                with model.at(x, y, layer * (h + 0.004), turn=model.random.uniform(-5, 5)):
                    model.box(0, 0, 0, w, 0.17, h, surface, taper=0.012)

    return load


def bars(*surfaces, core, r=0.05, length=0.52, layers=(5, 4, 3)):
    """Logs, pipes or rolls of cloth, lying; `core`: what is seen in the middle of their ends."""

    def load(model):
        for layer, count in enumerate(layers):
            z = r + layer * r * 1.75
            for k in range(count):
                y = (k - (count - 1) / 2) * r * 2.05
                end = (length + model.random.uniform(-0.03, 0.02)) / 2
                model.pole((-end, y, z), (end, y, z), r, surfaces[(k + layer) % len(surfaces)], sides=10)
                model.pole((end, y, z), (end + 0.004, y, z), r * 0.62, core, sides=8)

    return load


def crate(*surfaces, r=0.058, flat=0.9, holder="timber"):
    """A shallow open crate heaped with small things."""

    def load(model):
        model.box(0, 0, 0, 0.54, 0.42, 0.13, holder)
        for x in (-0.18, 0, 0.18):
            model.box(x, 0, 0.02, 0.03, 0.436, 0.12, "wood")
        apart = r * 1.7
        for w, d, z in ((0.46, 0.34, 0.14), (0.32, 0.22, 0.21), (0.15, 0.08, 0.27)):  # three layers
            for i in range(max(1, round(w / apart))):
                for j in range(max(1, round(d / apart))):
                    x, y = (i + 0.5) * apart - w / 2, (j + 0.5) * apart - d / 2
                    model.ball(x, y, z, r, model.random.choice(surfaces), flat, rough=0.12)

    return load


def jars(surface, top=None, h=0.34, wide=1.0):
    """Vessels, standing; `top` is what they hold, `wide` multiplies their usual width."""
    r = 0.060 * wide
    outline = [
        (r * 0.5, 0),
        (r, h * 0.32),
        (r * 1.05, h * 0.55),
        (r * 0.55, h * 0.82),
        (r * 0.62, h * 0.9),
        (r * 0.75, h),
    ]

    def load(model):
        for i in range(4):
            for j in range(3):
                x, y = -0.20 + i * 0.133, -0.13 + j * 0.13
                model.turned(x, y, 0, outline, surface, sides=10)
                if top:
                    model.turned(x, y, h * 0.96, [(r * 0.62, 0), (r * 0.5, 0.035)], top, sides=8)

    return load


def sacks(cloth, heap=None):
    """Full sacks: closed, or open when `heap` has the paints of what is in them."""

    def load(model):
        for k, (x, y) in enumerate(
            ((-0.16, 0.10), (0.02, 0.11), (0.19, 0.09), (-0.17, -0.09), (0.01, -0.10), (0.18, -0.09))
        ):
            model.turned(x, y, 0, [(0.075, 0), (0.092, 0.06), (0.088, 0.14), (0.07, 0.18)], cloth, sides=10)
            model.ball(x, y, 0.18, 0.068, heap[k % len(heap)] if heap else cloth, flat=0.75)

    return load


def folded(*surfaces, edge=None):
    """Folded cloth in piles."""

    def load(model):
        for k, (x, y) in enumerate(((-0.16, 0.10), (0.14, 0.10), (-0.16, -0.11), (0.14, -0.11))):
            for layer in range(4 - k // 2):
                surface = surfaces[(k + layer) % len(surfaces)]
                model.box(x, y, layer * 0.058, 0.26, 0.19, 0.052, surface, taper=0.012)
                if edge:
                    model.box(x, y - 0.085, layer * 0.058 + 0.012, 0.262, 0.022, 0.03, edge)

    return load


def furniture(cloth):
    """A couch with that cloth, or without one a table with two chairs on it."""

    def load(model):
        model.box(0, 0.05, 0.16, 0.50, 0.28, 0.045, "timber")
        model.posts((-0.21, 0.21), (-0.05, 0.15), 0, 0.17, 0.024, "wood")
        if cloth:
            model.box(0, 0.05, 0.20, 0.46, 0.25, 0.06, cloth, taper=0.02)
            model.ball(-0.17, 0.05, 0.29, 0.07, "canvas", flat=0.6)
            model.box(0.22, 0.05, 0.18, 0.05, 0.28, 0.17, "gold")
        else:
            for x in (-0.12, 0.12):
                model.box(x, 0.05, 0.22, 0.15, 0.15, 0.03, "wood")
                model.box(x, 0.12, 0.25, 0.15, 0.025, 0.15, "wood")

    return load


def pots_of_plants(model):
    for x, y in ((-0.15, 0.06), (0.14, 0.08), (0, -0.11)):
        model.turned(x, y, 0, [(0.06, 0), (0.085, 0.13), (0.09, 0.14)], "clay", sides=10)
        model.pole((x, y, 0.13), (x, y, 0.30), 0.018, "wood")
        for k in range(7):
            angle = k * math.tau / 7 + x  # each plant is turned a little differently
            model.pole((x, y, 0.30), on_circle(0.11, angle, 0.33, x, y), 0.022, "leaf")
            model.ball(*on_circle(0.12, angle, 0.30, x, y), 0.036, "vine")
        model.ball(x, y, 0.33, 0.035, "flower")


def caged_beast(model):
    """A lion behind bars."""
    model.box(0, 0, 0, 0.56, 0.42, 0.06, "wood")
    model.ball(-0.09, 0.02, 0.20, 0.115, "wheat", flat=0.95)
    model.ball(0.05, 0.0, 0.21, 0.105, "wheat")
    model.ball(0.13, -0.02, 0.28, 0.120, "soil", flat=1.0, rough=0.12)
    model.ball(0.175, -0.055, 0.285, 0.075, "wheat")
    for x in (-0.13, 0.07):
        model.pole((x, -0.06, 0.05), (x, -0.06, 0.18), 0.035, "wheat")
    corners = (-0.26, -0.19), (0.26, -0.19), (0.26, 0.19), (-0.26, 0.19)
    for (start_x, start_y), (end_x, end_y) in sides(corners):
        model.pole((start_x, start_y, 0.43), (end_x, end_y, 0.43), 0.022, "wood")
        is_long_side = start_y == end_y
        bars_here = 5 if is_long_side else 3
        for k in range(bars_here):
            x, y = between((start_x, start_y), (end_x, end_y), k / bars_here)
            model.pole((x, y, 0.05), (x, y, 0.43), 0.011, "timber")


def fish(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.12, "timber")
    model.box(0, 0, 0.02, 0.56, 0.44, 0.03, "wood")
    for k in range(14):
        x = model.random.uniform(-0.16, 0.16)
        y = model.random.uniform(-0.12, 0.12)
        turn = model.random.uniform(-35, 35)
        with model.at(x, y, 0.13 + k * 0.006, turn):
            for i, r in enumerate((0.02, 0.036, 0.042, 0.036, 0.022)):
                model.ball(-0.07 + i * 0.035, 0, 0, r, "fish", flat=0.7, shade=0.3 + 0.05 * (k % 9))
            model.mesh("fish", [(-0.08, 0, 0), (-0.13, 0.04, 0.01), (-0.13, -0.04, 0.01)], [(0, 1, 2)], shade=0.2)


def sheaves(model):
    for k in range(6):
        x, y = -0.17 + k % 3 * 0.17, 0.09 - k // 3 * 0.18
        model.turned(x, y, 0, [(0.07, 0), (0.045, 0.14), (0.055, 0.18), (0.10, 0.31)], "wheat", sides=9)
        model.turned(x, y, 0.12, [(0.052, 0), (0.052, 0.03)], "wood", sides=9)
        for i in range(6):
            model.ball(*on_circle(0.06, i, 0.32, x, y), 0.036, "wheat", flat=1.3)


def chest(model):
    model.box(0, 0, 0, 0.44, 0.30, 0.17, "wood")
    model.box(0, -0.152, 0.03, 0.05, 0.012, 0.12, "gold")
    for x in (-0.17, 0.17):
        model.box(x, 0, 0.005, 0.035, 0.312, 0.175, "gold")
    model.mesh(
        "wood",
        [(-0.22, 0.15, 0.17), (0.22, 0.15, 0.17), (0.22, 0.22, 0.40), (-0.22, 0.22, 0.40)],
        [(0, 1, 2, 3)],
        shade=0.8,
    )
    for k in range(20):
        model.ball(
            model.random.uniform(-0.17, 0.17),
            model.random.uniform(-0.11, 0.11),
            0.185 + model.random.uniform(0, 0.035),
            0.034,
            model.random.choice(("gold", "gold", "gold", "crimson", "blue", "white")),
        )


def tusks(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, "timber")
    for y in (-0.13, 0.0, 0.13):
        curve = []
        for k in range(9):
            angle = math.radians(200 - k * 17)
            curve.append((0.02 + 0.24 * math.cos(angle), y, 0.18 + 0.24 * math.sin(angle)))
        for k, (start, end) in enumerate(zip(curve, curve[1:])):
            model.pole(start, end, 0.048 - 0.005 * k, "linen", sides=10)
    # A carved figure
    model.turned(
        0.17, -0.10, 0.05, [(0.06, 0), (0.045, 0.03), (0.03, 0.12), (0.05, 0.16), (0.02, 0.19)], "white", sides=12
    )
    model.ball(0.17, -0.10, 0.27, 0.042, "white")


def utensils(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.06, "timber")
    for x, y, r, surface in (
        (-0.14, 0.08, 0.10, "wrought"),
        (0.12, 0.10, 0.09, "bronze"),
        (0.02, -0.10, 0.085, "wrought"),
        (-0.19, -0.12, 0.06, "bronze"),
    ):
        model.turned(
            x,
            y,
            0.06,
            [(r * 0.6, 0), (r, 0.07), (r * 0.95, 0.13), (r * 1.08, 0.15), (r * 0.9, 0.15)],
            surface,
            sides=14,
        )
        model.turned(x, y, 0.15, [(r * 0.88, 0), (r * 0.88, 0.01)], "dark", sides=12)
    for k in range(3):
        model.pole((0.12 + k * 0.04, -0.17, 0.08), (0.22 + k * 0.02, -0.02, 0.27), 0.013, "wrought")
        model.ball(0.22 + k * 0.02, -0.02, 0.28, 0.03, "wrought")


def tableware(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, "timber")
    plate = [(0.05, 0), (0.115, 0.02), (0.12, 0.028), (0.10, 0.028)]
    for x, y, count in ((-0.14, 0.08, 5), (0.13, 0.09, 3)):
        for k in range(count):
            model.turned(x, y, 0.05 + k * 0.028, plate, "silver", sides=16)
    cup = [(0.04, 0), (0.012, 0.03), (0.012, 0.09), (0.05, 0.14), (0.052, 0.19)]
    for x, y in ((-0.17, -0.12), (-0.04, -0.13), (0.09, -0.12), (0.21, -0.11)):
        model.turned(x, y, 0.05, cup, "gold", sides=10)


def cakes(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.05, "timber")
    for x, y, icing in ((-0.15, 0.08, "pink"), (0.13, 0.09, "linen"), (-0.01, -0.11, "bread")):
        model.turned(x, y, 0.05, [(0.115, 0), (0.115, 0.08), (0.10, 0.09)], "bread", sides=16)
        model.turned(x, y, 0.13, [(0.11, 0), (0.10, 0.025)], icing, sides=16)
        for k in range(5):
            angle = k * math.tau / 5
            model.ball(*on_circle(0.06, angle, 0.165, x, y), 0.020, "crimson")


def cushions(model):
    for x, y, z, surface in (
        (-0.13, 0.08, 0, "crimson"),
        (0.14, 0.08, 0, "blue"),
        (0, -0.10, 0, "gold"),
        (-0.10, 0.06, 0.11, "purple"),
        (0.12, 0.02, 0.11, "pink"),
        (0.01, 0.0, 0.22, "crimson"),
    ):
        model.ball(x, y, z + 0.06, 0.135, surface, flat=0.46)
        model.ball(x, y, z + 0.122, 0.022, "gold")


def pelts(model):
    """Hides, laid flat on one another."""
    model.box(0, 0, 0, 0.50, 0.38, 0.08, "timber")
    for k, (surface, turn) in enumerate((("horse", -9), ("fur", 8), ("soil", -4), ("linen", 11), ("bread", 0))):
        with model.at(0, 0, 0.08 + k * 0.034, turn, scale=1 - 0.04 * k):
            model.ball(-0.09, 0, 0.02, 0.185, surface, flat=0.14)
            model.ball(0.09, 0, 0.02, 0.185, surface, flat=0.14)
            if k == 4:  # the topmost shows its legs and head
                for x in (-0.19, 0.19):
                    for y in (-0.1, 0.1):
                        model.pole((x * 0.8, y, 0.03), (x * 1.3, y * 2, 0.0), 0.036, surface, sides=8)
                model.ball(0.29, 0, 0.03, 0.062, surface, flat=0.7)
                model.ball(0, 0, 0.035, 0.11, "horse", flat=0.12)


def fleece(model):
    for x, y, z in (
        (-0.15, 0.09, 0.09),
        (0.03, 0.10, 0.10),
        (0.18, 0.08, 0.09),
        (-0.15, -0.09, 0.09),
        (0.03, -0.10, 0.09),
        (0.19, -0.09, 0.08),
        (-0.05, 0, 0.21),
        (0.11, 0, 0.21),
    ):
        model.crown(x, y, z, 0.10, "white", flat=0.85, clumps=14, lump=0.42)


def marble_tesserae(model):
    model.box(0, 0, 0, 0.54, 0.42, 0.10, "timber")
    model.box(0, 0, 0.10, 0.48, 0.36, 0.02, "white")
    for i in range(8):
        for j in range(6):
            from_middle = math.hypot((i - 3.5) / 4, (j - 2.5) / 3)
            rings = (("crimson", 0.35), ("lemon", 0.62), ("blue", 0.95), ("white", math.inf))  # colour, outer radius
            surface = next(colour for colour, radius in rings if from_middle < radius)
            model.box(-0.206 + i * 0.059, -0.147 + j * 0.059, 0.12, 0.050, 0.050, 0.022, surface)


LOADS = {
    "wood": bars("wood", core="timber"),
    "stone": blocks("stone"),
    "iron": blocks("black", 0.16, 0.08, layers=(6, 6, 2)),
    "clay": crate("clay", r=0.075),
    "marble": blocks("white", 0.25, 0.19, layers=(4, 1)),
    "gold": blocks("gold", 0.15, 0.08, layers=(6, 3, 1)),
    "lead": blocks("schist", 0.16, 0.08, layers=(6, 6, 2)),
    "silver": blocks("silver", 0.15, 0.08, layers=(6, 3, 1)),
    "water": jars("stone", "water", h=0.30, wide=1.1),
    "fish": fish,
    "basic_furniture": furniture(None),
    "vegetables": crate("leaf", "vine", "leaf", "amber", "crimson"),
    "pottery": jars("clay", h=0.26, wide=1.12),
    "oil": jars("olive", "lemon", h=0.36, wide=0.95),
    "tunics": folded("linen", "blue", "ochre"),
    "meat": crate("meat", "pink", "meat", r=0.078),
    "furs": pelts,
    "bread": crate("bread", r=0.07, flat=0.7),
    "utensils": utensils,
    "salt": sacks("canvas", heap=("white",)),
    "wine": jars("porphyry", "purple", h=0.37, wide=0.95),
    "glassware": jars("glass", h=0.28, wide=0.95),
    "togas": folded("white", edge="purple"),
    "honey": jars("amber", "lemon", h=0.22, wide=1.12),
    "plumbing": bars("schist", core="dark", r=0.048),
    "carpets": bars("crimson", "blue", "gold", core="canvas", r=0.066, layers=(3, 2)),
    "Mosaic": marble_tesserae,
    "lemons": crate("lemon", r=0.06),
    "fine_furniture": furniture("crimson"),
    "tableware": tableware,
    "flowers": crate("flower", "white", "lemon", "leaf", "purple", r=0.055),
    "cakes": cakes,
    "spice": sacks("timber", heap=("crimson", "lemon", "amber")),
    "ivory_carvings": tusks,
    "jewellery": chest,
    "dresses": folded("pink", "purple", "green"),
    "cosmetics": jars("pink", "white", h=0.17, wide=1.05),
    "cushions": cushions,
    "wool": fleece,
    "wheat": sheaves,
    "silk": bars("pink", "lemon", "glass", core="canvas", r=0.060, length=0.50, layers=(4, 3)),
    "dye": jars("linen", "purple", h=0.20, wide=1.15),
    "linen": bars("linen", "white", core="canvas", r=0.062, length=0.50, layers=(4, 3)),
    "exotic_plants": pots_of_plants,
    "exotic_animals": caged_beast,
    "amber": crate("amber", "lemon", "amber", r=0.062, flat=0.8),
}
for name, load in LOADS.items():
    sprite(f"resource_carts_{name}", "ResourceTransport", canvas=100)(load)

# ---------------------------------------------------------------- barges

BARGE_LENGTH = 1.95
MAST = 0.24  # its x
MAST_TOP = 1.42
STRIPES = ("canvas", "crimson")


def hull(model):
    """Ribs of four points each: rim, bottom, bottom, rim; planks between them, a deck, and a rail with a red band."""
    ribs = []
    for k in range(15):
        along = k / 7 - 1  # -1 at the stern, 1 at the bow
        half_width = 0.36 * max(0.04, 1 - abs(along) ** 3.4)
        rim_height = 0.24 + (0.30 if along > 0 else 0.22) * abs(along) ** 3.5
        rim_x = along * BARGE_LENGTH / 2
        bottom_x = rim_x * 0.93
        ribs.append(
            [
                (rim_x, -half_width, rim_height),
                (bottom_x, -half_width * 0.66, 0),
                (bottom_x, half_width * 0.66, 0),
                (rim_x, half_width, rim_height),
            ]
        )
    pairs = list(zip(ribs, ribs[1:]))
    points = [point for rib in ribs for point in rib]  # point i of rib k has the number 4 * k + i
    planks = [(4 * k + i, 4 * k + 4 + i, 4 * k + 5 + i, 4 * k + 1 + i) for k in range(len(pairs)) for i in range(3)]
    model.mesh("wood", points, planks, shade=0.7, smooth=True)
    deck = [(x * 0.97, y * 0.90, 0.20) for rib in ribs for x, y, _ in rib]
    model.mesh("timber", deck, [(4 * k, 4 * k + 3, 4 * k + 7, 4 * k + 4) for k in range(len(pairs))], shade=0.6)
    for rib, next_rib in pairs:
        for start, end in ((rib[0], next_rib[0]), (rib[3], next_rib[3])):
            model.pole(start, end, 0.026, "timber")
            band = [(x, y * 1.01, z - 0.07) for x, y, z in (start, end)]
            model.pole(*band, 0.018, "crimson")


def sail(model):
    """Full of wind, in stripes."""
    steps = 7

    def point(i, j):
        """i: from side to side, j: from above."""
        across, down = i / steps * 2 - 1, j / steps
        bulge = 0.20 * math.sin(down * math.pi * 0.85) * (1 - 0.35 * across * across)
        return MAST + 0.05 + bulge, across * 0.53, MAST_TOP - 0.12 - down * 0.74

    for i in range(steps):
        for j in range(steps):
            corners = [point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)]
            model.mesh(STRIPES[i % 2], corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)


def barge(turn, is_sailing):
    def describe(model):
        with model.at(0, 0, -0.05, turn):
            hull(model)
            model.ball(BARGE_LENGTH / 2 + 0.01, 0, 0.58, 0.055, "gold", flat=1.3)  # on the stem
            for y in (-0.26, 0.26):  # steering oars
                model.pole((-0.72, y, 0.42), (-0.98, y * 1.35, 0.02), 0.020, "timber")
            for number, x in enumerate((-0.58, -0.10, 0.52), 1):
                model.mark(f"Load{number}", x, 0, 0.20)
            model.pole((MAST, 0, 0.1), (MAST, 0, MAST_TOP), 0.032, "timber")
            model.ball(MAST, 0, MAST_TOP + 0.03, 0.035, "gold")
            for x in (-0.86, 0.92):  # ropes from the mast to the stern and the bow
                model.pole((MAST, 0, MAST_TOP - 0.04), (x, 0, 0.42), 0.006, "canvas")
            spar_z = MAST_TOP - 0.10 if is_sailing else 0.98  # the sail hangs from the spar
            model.pole((MAST + 0.02, -0.56, spar_z), (MAST + 0.02, 0.56, spar_z), 0.024, "timber")
            if is_sailing:
                sail(model)
            else:  # the sail is furled
                for k in range(9):
                    model.ball(MAST + 0.03, -0.48 + k * 0.12, spar_z - 0.055, 0.072, STRIPES[k % 2], flat=0.9)

    return describe


for direction, turn in (("D1", 180), ("D2", 90), ("D3", 0), ("D4", -90)):  # west, north, east, south
    sprite(f"barge_{direction}_up", "ResourceTransport", canvas=224)(barge(turn, is_sailing=True))
    sprite(f"barge_{direction}_down", "ResourceTransport", canvas=224)(barge(turn, is_sailing=False))
