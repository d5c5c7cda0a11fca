"""Packs of cards, aurei, the city's services, and things that stand for deeds."""
import math
import engines, kit
from geometry import around
from parts import card, case, chest_of, eagle, heap, hoop, jar, leaf, wreath
from still import thing

kit.SURFACES.update(
    packWhite=("#EDE4D2", 0.05, 0.05),
    packRed=("#B5342C", 0.06, 0.05),
    packPurple=("#7A2656", 0.06, 0.05),
    packBlue=("#3D6FA5", 0.06, 0.05),
    packOrange=("#DD8030", 0.06, 0.05),
    packBlack=("#3E3634", 0.08, 0.05),
    amethyst=("#A44B86", 0.05, 0.12),
)


# ---------------------------------------------------------------- packs


def pack(model, colour):
    """A wallet with two cards that look out, closed by a seal."""
    # Cards and seal have other colours than the wallet
    card(model, -0.10, 0.09, 0.30, lean=-8, surface="packOrange" if colour == "packBlue" else "packBlue")
    card(model, 0.12, 0.05, 0.28, lean=7, surface="leaf" if colour == "packPurple" else "tyrian")
    model.box(0, 0, 0, 1.08, 0.15, 0.86, colour, taper=0.012)
    for x, z, w, h in ((0, 0.01, 1.10, 0.045), (-0.53, 0.01, 0.045, 0.86), (0.53, 0.01, 0.045, 0.86)):
        model.box(x, 0, z, w, 0.175, h, "gold")
    flap = [(-0.53, 0.86), (0.53, 0.86), (0.40, 0.62), (0.14, 0.40), (0, 0.34), (-0.14, 0.40), (-0.40, 0.62)]
    model.mesh(colour, [(x, -0.098, z) for x, z in flap], [tuple(range(7))[::-1]], shade=0.95)
    for (start_x, start_z), (end_x, end_z) in zip(flap[1:], flap[2:] + flap[:1]):
        model.pole((start_x, -0.10, start_z), (end_x, -0.10, end_z), 0.020, "gold")
    with model.rotated(90, "X", (0, -0.10, 0.38)):
        model.turned(0, -0.10, 0.37, [(0.155, 0), (0.165, 0.02), (0.16, 0.05), (0.13, 0.055)], "gold", sides=40)
        seal = "packRed" if colour == "packPurple" else "tyrian"
        model.turned(0, -0.10, 0.40, [(0.125, 0), (0.125, 0.02)], seal, sides=40)
    eagle(model, 0, -0.165, 0.315, size=0.19)


for colour in ("White", "Red", "Purple", "Blue", "Orange", "Black"):

    def straight(model, colour=colour):
        pack(model, f"pack{colour}")

    def angled(model, colour=colour):
        with model.rotated(10, "Y"), model.at(0, 0, 0, turn=-24):
            pack(model, f"pack{colour}")

    straight.__name__ = f"cardPack{colour}"
    angled.__name__ = f"cardPackAngle{colour}"
    thing(straight)
    thing(angled)


# ---------------------------------------------------------------- aurei, called vevovo in the pictures' names


def aureus(model, x, y, z, r=0.20, lean=0, turn=0):
    """Silver with a purple stone."""
    with model.rotated(lean, "X", (x, y, z)), model.rotated(turn, "Y", (x, y, z)):
        outline = [
            (r * 0.96, 0),
            (r, r * 0.06),
            (r, r * 0.22),
            (r * 0.96, r * 0.28),
            (r * 0.80, r * 0.28),
            (r * 0.78, r * 0.22),
        ]
        model.turned(x, y, z, outline, "silver", sides=44, shade=0.6)
        outline = [(r * 0.46, 0), (r * 0.48, r * 0.10), (r * 0.30, r * 0.22), (r * 0.28, r * 0.22)]
        model.turned(x, y, z + r * 0.2, outline, "amethyst", sides=6, shade=0.6)


def heap_of_aurei(model, x, y, z, count, spread, r):
    """A heap of radius `spread` of coins of radius r."""
    for middle in heap(x, y, z, count, spread, depth=0.66, height=0.52, start=0.5, first=0.4):
        aureus(model, *middle, r, lean=model.random.uniform(-10, 48), turn=model.random.uniform(-34, 34))


def aurei_filling(count):
    """For chest_of: fills the chest with `count` coins."""

    def fill(model):
        model.box(0, 0, 0.30, 0.92, 0.54, 0.10, "silver")
        heap_of_aurei(model, 0, 0, 0.40, count, spread=0.38, r=0.12)

    return fill


@thing
def vevovo_tiny_pile(model):
    aureus(model, 0.30, 0.10, 0, r=0.34)
    aureus(model, -0.24, -0.12, 0.34, r=0.38, lean=68)


@thing
def vevovo_small_pile(model):
    aureus(model, -0.32, 0.12, 0, r=0.32)
    aureus(model, 0.36, 0.12, 0, r=0.32)
    aureus(model, 0.34, 0.13, 0.09, r=0.32)
    aureus(model, 0, -0.16, 0.32, r=0.36, lean=68)


@thing
def vevovo_medium_pile(model):
    heap_of_aurei(model, 0, 0, 0, count=22, spread=0.56, r=0.19)


@thing
def vevovo_helmet(model):
    with model.rotated(180, "X", (0, 0, 0.26)):
        outline = [(0.46, 0.02), (0.47, 0.12), (0.45, 0.26), (0.36, 0.40), (0.20, 0.50), (0.004, 0.53)]
        model.turned(0, 0, 0, outline, "steel", sides=60, shade=0.5)
        model.turned(0, 0, 0, [(0.49, 0.0), (0.50, 0.03), (0.49, 0.075)], "gold", sides=60)
    heap_of_aurei(model, 0, 0, 0.46, count=20, spread=0.40, r=0.15)
    aureus(model, -0.60, -0.30, 0, r=0.15)
    aureus(model, 0.56, -0.36, 0, r=0.15)


@thing
def vevovo_urn(model):
    jar(model, 0, 0.05, 0, size=1.0, surface="packWhite", band="tyrian")
    heap_of_aurei(model, 0, 0.05, 1.0, count=8, spread=0.16, r=0.10)
    aureus(model, 0.42, -0.36, 0, r=0.15)
    aureus(model, 0.24, -0.50, 0, r=0.15)


@thing
def vevovo_urns(model):
    jar(model, 0.36, 0.30, 0, size=1.0, surface="packWhite", band="tyrian")
    jar(model, -0.34, -0.02, 0, size=0.92, surface="clay", band="gold")
    heap_of_aurei(model, 0.36, 0.30, 1.0, count=8, spread=0.16, r=0.10)
    heap_of_aurei(model, -0.34, -0.02, 0.92, count=7, spread=0.15, r=0.10)
    heap_of_aurei(model, 0.36, -0.42, 0, count=8, spread=0.26, r=0.13)


@thing
def vevovo_chest(model):
    with model.at(0, 0, 0, turn=-24):
        chest_of(model, aurei_filling(26), "tyrian")


@thing
def vevovo_chests(model):
    for x, y, wood in ((0.44, 0.52, "wood"), (-0.30, -0.20, "tyrian")):
        with model.at(x, y, 0, turn=-24):
            chest_of(model, aurei_filling(22), wood)
    heap_of_aurei(model, 0.55, -0.42, 0, count=7, spread=0.22, r=0.12)


@thing
def vevovo_cart(model):
    with model.at(0, 0, 0, turn=-26):
        model.box(0, 0, 0.26, 1.15, 0.66, 0.06, "timber")
        for side in (1, -1):
            model.box(0, side * 0.34, 0.30, 1.18, 0.045, 0.30, "wood")
            model.box(0, side * 0.345, 0.56, 1.20, 0.055, 0.04, "gold")
            for x in (-0.34, 0.36):
                engines.wheel(model, x, side * 0.43, 0.25)
        for x in (-0.58, 0.58):
            model.box(x, 0, 0.30, 0.045, 0.66, 0.30, "wood")
        model.pole((0.58, 0, 0.28), (1.02, 0, 0.16), 0.03, "wood")
        model.box(0, 0, 0.32, 1.1, 0.62, 0.20, "silver")
        heap_of_aurei(model, -0.05, 0, 0.50, count=40, spread=0.50, r=0.12)


# ---------------------------------------------------------------- services


@thing
def entertainment(model):
    """The two masks of the stage: one laughs, one weeps."""
    for side, surface, is_laughing in ((-1, "cream2", True), (1, "rose", False)):
        smile = 1 if is_laughing else -1
        with model.at(side * 0.30, 0.10 * side, 0.06 * side), model.rotated(side * 10, "Y"):
            model.ball(0, 0, 0, 0.40, surface, flat=1.16, shade=0.5)
            model.ball(0, -0.12, 0.10, 0.33, surface, flat=1.0, shade=0.5)
            for eye in (1, -1):
                model.ball(eye * 0.15, -0.37, 0.12, 0.075, "ink", flat=0.62)
                inner, outer = (0.22, 0.24) if is_laughing else (0.27, 0.20)  # heights of the brow's ends
                brow = [(eye * 0.06, -0.43, inner), (eye * 0.16, -0.42, 0.26), (eye * 0.26, -0.33, outer)]
                model.curve(brow, 0.024, "leather")
            for k in range(21):  # the mouth, from corner to corner
                x = k / 10 - 1
                z = -0.19 + smile * 0.13 * (x * x - 0.4)
                r = 0.030 + 0.050 * (1 - x * x)
                model.ball(0.21 * x, -0.405 + 0.06 * x * x, z, r, "ink", flat=0.9, shade=0.5)
            model.ball(0, -0.46, 0.0, 0.052, surface, flat=1.3)
            for k in range(11):
                angle = math.radians(10 + k * 16)
                x, z = 0.40 * math.cos(angle), 0.06 + 0.43 * math.sin(angle)
                model.ball(x, -0.02, z, 0.075, "gold" if is_laughing else "ginger", rough=0.1)


@thing
def religion(model):
    model.box(0, 0, 0, 0.92, 0.62, 0.10, "marble", taper=0.01)
    model.box(0, 0, 0.10, 0.70, 0.46, 0.50, "marble", taper=0.03)
    model.box(0, 0, 0.60, 0.90, 0.60, 0.11, "marble", taper=-0.01)
    for side in (1, -1):
        model.pole((side * 0.42, -0.31, 0.73), (side * 0.42, 0.31, 0.73), 0.075, "marble")
        model.pole((side * 0.42, -0.32, 0.73), (side * 0.42, -0.30, 0.73), 0.04, "gold")
    with model.at(0, -0.26, 0.36, scale=0.34):
        wreath(model, 0.46, leaves=9, size=1.6, gap=0.5)
    model.turned(0, 0, 0.70, [(0.12, 0), (0.24, 0.07), (0.27, 0.12), (0.22, 0.12)], "bronze", sides=40)
    engines.flame(model, 0, 0, 0.80, 0.185)


@thing
def medicine(model):
    """The healer's staff with its snake."""
    model.pole((0, 0, -0.80), (0, 0, 0.72), 0.038, "timber")
    model.ball(0, 0, 0.74, 0.07, "gold")
    snake = []
    for k in range(27):
        angle = k * 0.525
        snake.append((0.17 * math.sin(angle) * (1.12 - 0.02 * k), -0.15 * math.cos(angle), -0.66 + k * 0.049))
    model.curve(snake, (0.026, 0.052), "leaf")
    x, y, z = snake[-1]  # its head
    model.ball(x + 0.05, y - 0.03, z + 0.035, 0.080, "leaf", flat=0.72)
    model.ball(x + 0.12, y - 0.05, z + 0.028, 0.048, "leaf", flat=0.7)
    model.ball(x + 0.07, y - 0.10, z + 0.055, 0.016, "ink")
    model.curve([(x + 0.16, y - 0.06, z + 0.02), (x + 0.24, y - 0.07, z + 0.035)], 0.008, "crimson")
    for side in (1, -1):
        leaf(model, side * 0.02, 0.02, -0.62, 0.30, turn=0 if side > 0 else 180, lift=32, surface="olive", wide=0.3)


def roll(model, surface="parchment"):
    """An edict between its rods."""
    wave = [(0.04 * math.sin(k * 0.32) - 0.02, 0.50 - k * 0.10) for k in range(11)]  # y and z
    for upper, lower in zip(wave, wave[1:]):
        corners = [(-0.40, *upper), (0.40, *upper), (0.40, *lower), (-0.40, *lower)]
        model.mesh(surface, corners, [(3, 2, 1, 0)], shade=0.6, smooth=True)
    for z in (0.54, -0.54):
        model.pole((-0.43, 0, z), (0.43, 0, z), 0.085, surface)
        for side in (1, -1):
            model.pole((side * 0.43, 0, z), (side * 0.54, 0, z), 0.036, "wood")
            model.ball(side * 0.56, 0, z, 0.055, "gold")


@thing
def administration(model):
    roll(model)
    for line in range(6):
        x, length = (0, 0.54) if line < 5 else (-0.02, 0.32)  # the last line is shorter
        model.box(x, -0.07, 0.34 - line * 0.115, length, 0.02, 0.026, "ink")
    with model.rotated(90, "X", (0.27, -0.09, -0.36)):
        model.turned(0.27, -0.09, -0.38, [(0.14, 0), (0.15, 0.02), (0.14, 0.06), (0.09, 0.065)], "crimson", sides=30)
    for x in (0.20, 0.34):
        model.box(x, -0.09, -0.72, 0.085, 0.016, 0.28, "crimson", taper=0.01)


@thing
def sanitation(model):
    """A steaming basin with towels."""
    outline = [
        (0.28, 0),
        (0.30, 0.05),
        (0.14, 0.12),
        (0.13, 0.26),
        (0.34, 0.38),
        (0.58, 0.52),
        (0.64, 0.62),
        (0.57, 0.63),
        (0.54, 0.57),
    ]
    model.turned(0, 0, 0, outline, "marble", sides=60, shade=0.5)
    model.turned(0, 0, 0.55, [(0.56, 0), (0.56, 0.025)], "water", sides=56)
    for k, x in enumerate((-0.24, 0, 0.24)):
        steam = [(x + 0.055 * math.sin(j * 1.1 + k), -0.05, 0.68 + j * 0.075) for j in range(7)]
        model.curve(steam, (0.038, 0.014), "white")
    model.box(0.40, -0.42, 0.52, 0.03, 0.03, 0.01, "white")
    model.curve([(0.40, -0.45, 0.64), (0.44, -0.56, 0.62), (0.44, -0.58, 0.30)], 0.05, "blue")
    model.curve([(0.50, -0.38, 0.64), (0.55, -0.49, 0.62), (0.55, -0.51, 0.34)], 0.05, "canvas")


@thing
def beauty(model):
    with model.at(0, 0, 0, turn=-40):
        model.box(0, 0, 0, 1.7, 1.7, 0.06, "flags", taper=0.01)
        model.box(0, 0, 0.05, 1.5, 1.5, 0.05, "grass")
        model.fountain(0, 0, 0.40, z=0.08)
        for x, y in ((-0.58, 0.58), (0.58, 0.58), (-0.58, -0.58)):
            model.cypress(x, y, 1.15)
        model.bush(0.58, -0.58, 0.16, "flower")
        model.flowers(0, -0.60, 0.5, 0.16, z=0.10)
        model.flowers(0.60, 0, 0.16, 0.5, z=0.10)


@thing
def education(model):
    """A wax tablet and its pen."""
    with model.rotated(-8, "Y"):
        model.box(0, 0, -0.50, 0.92, 0.08, 1.16, "wood", taper=0.01)
        model.box(0, -0.030, -0.42, 0.76, 0.06, 1.00, "cream2")
        lines = ((0, 0.56), (0, 0.42), (0, 0.56), (0, 0.42), (-0.06, 0.44))  # x of the middle, and length
        for k, (x, length) in enumerate(lines):
            model.box(x, -0.064, 0.38 - k * 0.17, length, 0.012, 0.035, "leather")
    with model.rotated(34, "Y", (0.28, -0.16, 0)):
        model.pole((0.28, -0.16, -0.44), (0.28, -0.16, 0.48), 0.034, "gold")
        model.turned(0.28, -0.16, -0.62, [(0.004, 0), (0.034, 0.18)], "steel", sides=24)
        model.box(0.28, -0.16, 0.46, 0.12, 0.03, 0.14, "gold", taper=-0.01)


@thing
def justice(model):
    """A pair of scales."""
    outline = [
        (0.30, 0),
        (0.32, 0.04),
        (0.10, 0.10),
        (0.05, 0.18),
        (0.035, 0.40),
        (0.035, 1.24),
        (0.07, 1.27),
        (0.05, 1.32),
    ]
    model.turned(0, 0, -0.72, outline, "gold", sides=44)
    model.ball(0, 0, 0.66, 0.075, "gold")
    model.curve([(-0.56, 0, 0.42), (-0.28, 0, 0.53), (0, 0, 0.52), (0.28, 0, 0.53), (0.56, 0, 0.52)], 0.030, "gold")
    for x, z in ((-0.56, 0.42), (0.56, 0.52)):
        for rim in around(3, 0.20, x, start=-0.5):
            model.pole((x, 0, z), (*rim, z - 0.60), 0.009, "brass")
        model.turned(x, 0, z - 0.70, [(0.05, 0), (0.18, 0.04), (0.24, 0.10), (0.21, 0.10)], "gold", sides=44)


# ---------------------------------------------------------------- deeds


@thing
def torch(model):
    with model.rotated(12, "Y"):
        model.turned(0, 0, -0.80, [(0.045, 0), (0.075, 0.70), (0.10, 0.78)], "wood", sides=30)
        model.turned(0, 0, -0.06, [(0.12, 0), (0.16, 0.08), (0.17, 0.14), (0.13, 0.14)], "iron", sides=36)
        for k in range(3):
            model.turned(0, 0, -0.62 + k * 0.10, [(0.075, 0), (0.075, 0.03)], "leather")
        engines.flame(model, 0, 0, 0.04, 0.19)


@thing
def volley(model):
    """Three arrows that come down."""
    for x, y, z in ((-0.34, 0, -0.10), (0, -0.1, 0.10), (0.32, 0, -0.02)):
        with model.rotated(32, "Y", (x, y, z)):
            model.pole((x, y, z - 0.42), (x, y, z + 0.52), 0.020, "timber")
            model.turned(x, y, z - 0.68, [(0.004, 0), (0.075, 0.20), (0.03, 0.27)], "steel", sides=4)
            for edge in around(3, 0.10, x, y, start=0.6):
                feather = [(x, y, z + 0.28), (*edge, z + 0.36), (*edge, z + 0.60), (x, y, z + 0.52)]
                model.mesh("crimson", feather, [(0, 1, 2, 3)], shade=0.5)


@thing
def catapult(model):
    """Stones, still burning, that fall from the sky."""
    for x, z, r in ((-0.30, 0.28, 0.20), (0.26, -0.02, 0.25), (-0.22, -0.42, 0.17)):
        model.ball(x, 0, z, r, "rock", flat=1, rough=0.22, smooth=False)
        for k, surface in enumerate(("blaze", "flame", "blaze")):
            tail = [
                (x + r * 0.55 + 0.06 * k - 0.05, 0.05, z + r * 0.62 - 0.09 * k + 0.06),
                (x + r * 1.1 + 0.12, 0.05, z + r * 1.3 + 0.06 - 0.08 * k),
                (x + r * 1.6 + 0.26, 0.05, z + r * 2.0 + 0.06 - 0.07 * k),
            ]
            model.curve(tail, (0.070, 0.008), surface)


@thing
def heal(model):
    """A bottle of medicine with the healer's snake, a bowl and herbs."""
    outline = [
        (0.28, 0),
        (0.36, 0.08),
        (0.42, 0.30),
        (0.34, 0.54),
        (0.18, 0.64),
        (0.16, 0.74),
        (0.22, 0.78),
        (0.17, 0.79),
    ]
    model.turned(0, 0.08, -0.52, outline, "white", sides=48, shade=0.5)
    model.turned(0, 0.08, 0.25, [(0.15, 0), (0.15, 0.14), (0.10, 0.17)], "timber", sides=30)
    model.pole((0, -0.36, -0.42), (0, -0.40, 0.02), 0.020, "timber")
    snake = [(0.11 * math.sin(k * 0.7), -0.36 - 0.012 * min(k, 9), -0.40 + k * 0.024) for k in range(16)]
    model.curve(snake, (0.018, 0.040), "leaf")
    x, y, z = snake[-1]
    model.ball(x, y - 0.02, z + 0.03, 0.062, "leaf", flat=0.8)
    model.turned(0.46, -0.34, -0.52, [(0.10, 0), (0.20, 0.10), (0.22, 0.18), (0.19, 0.18)], "bronze", sides=36)
    model.ball(0.46, -0.34, -0.38, 0.17, "greens", flat=0.6, rough=0.3)
    leaf(model, -0.38, -0.34, -0.50, 0.38, turn=200, lift=14, surface="leaf")
    leaf(model, -0.34, -0.36, -0.50, 0.34, turn=150, lift=20, surface="olive")


@thing
def letter(model):
    with model.rotated(-7, "Y"):
        model.box(0, 0, -0.38, 1.16, 0.05, 0.78, "parchment", taper=0.004)
        for side in (1, -1):
            model.mesh(
                "cream2",
                [(side * 0.58, -0.03, 0.40), (0, -0.05, -0.02), (side * 0.58, -0.03, -0.38)],
                [(0, 1, 2) if side < 0 else (2, 1, 0)],
                shade=0.4,
            )
        model.mesh(
            "cream2", [(-0.58, -0.045, 0.405), (0.58, -0.045, 0.405), (0, -0.085, -0.08)], [(2, 1, 0)], shade=0.95
        )
        with model.rotated(90, "X", (0, -0.09, -0.06)):
            model.turned(0, -0.09, -0.07, [(0.17, 0), (0.185, 0.02), (0.16, 0.05), (0.12, 0.05)], "crimson", sides=26)
        eagle(model, 0, -0.15, -0.115, size=0.17, surface="packRed")


@thing
def map_(model):
    with model.rotated(34, "X"):
        folds = [(-0.75 + k * 0.3, 0.05 * (k % 2)) for k in range(6)]  # x and z
        for k, ((left, left_z), (right, right_z)) in enumerate(zip(folds, folds[1:])):
            sheet = [(left, -0.46, left_z), (right, -0.46, right_z), (right, 0.46, right_z), (left, 0.46, left_z)]
            model.mesh("parchment", sheet, [(0, 1, 2, 3)], shade=0.35 + 0.3 * (k % 2))
        model.ball(-0.42, 0.12, 0.035, 0.22, "leaf", flat=0.10, rough=0.25)
        model.ball(0.02, -0.14, 0.035, 0.26, "greens", flat=0.10, rough=0.3)
        model.ball(0.48, 0.16, 0.035, 0.20, "leaf", flat=0.10, rough=0.25)
        model.ball(-0.45, -0.28, 0.03, 0.12, "sky", flat=0.12, rough=0.2)
        model.curve(
            [(-0.48, 0.05, 0.075), (-0.25, -0.12, 0.085), (0, -0.10, 0.085), (0.22, 0.10, 0.085), (0.44, 0.14, 0.075)],
            0.016,
            "crimson",
        )
        model.pole((0.46, 0.15, 0.05), (0.46, 0.15, 0.38), 0.018, "timber")
        model.mesh("crimson", [(0.47, 0.15, 0.37), (0.70, 0.15, 0.30), (0.47, 0.15, 0.22)], [(0, 1, 2)], shade=0.6)


@thing
def rings(model):
    """Two hands' rings, joined: an alliance."""
    for side in (1, -1):
        x = side * 0.26
        with model.rotated(side * 24, "Z", (x, 0, 0)), model.rotated(84, "X", (x, 0, 0)):
            hoop(model, 0.40, 0, 0.070, "gold" if side > 0 else "silver", x, steps=44)


@thing
def urn(model):
    """Where votes are cast."""
    jar(model, 0, 0, 0, size=1.0, surface="clay", band="ink")
    with model.rotated(14, "Y", (0.02, 0, 1.0)):
        model.box(0.02, 0, 0.94, 0.20, 0.02, 0.32, "packWhite")
        model.ball(0.02, -0.02, 1.14, 0.05, "crimson", flat=1, shade=0.5)


@thing
def lantern(model):
    model.turned(0, 0, 0, [(0.34, 0), (0.36, 0.03), (0.36, 0.08), (0.30, 0.11)], "bronze", sides=40)
    model.turned(0, 0, 0.70, [(0.32, 0), (0.34, 0.03), (0.22, 0.13), (0.08, 0.20), (0.07, 0.24)], "bronze", sides=40)
    for x, y in around(6, 0.30, start=0.3):
        model.pole((x, y, 0.08), (x, y, 0.72), 0.022, "bronze")
    model.turned(0, 0, 0.10, [(0.10, 0), (0.10, 0.12)], "cream2", sides=24)
    engines.flame(model, 0, 0, 0.21, 0.125)
    angles = [k * math.pi / 10 for k in range(11)]
    model.curve([(0.20 * math.cos(angle), 0, 0.92 + 0.20 * math.sin(angle)) for angle in angles], 0.024, "bronze")


@thing
def speech(model):
    """The speaker's platform, hung with the beaks of ships."""
    with model.at(0, 0, 0, turn=-22):
        model.box(0, 0, 0, 1.20, 0.70, 0.10, "stone", taper=0.01)
        model.box(0, 0, 0.10, 1.08, 0.60, 0.46, "marble", taper=0.01)
        model.box(0, 0, 0.56, 1.18, 0.68, 0.07, "marble")
        for x in (-0.32, 0, 0.32):
            model.pole((x, -0.30, 0.32), (x, -0.52, 0.30), 0.045, "bronze")
            model.pole((x, -0.52, 0.30), (x, -0.60, 0.33), 0.025, "bronze")
        model.turned(0.05, 0.05, 0.63, [(0.17, 0), (0.14, 0.20), (0.16, 0.42), (0.05, 0.50)], "white", sides=30)
        model.ball(0.05, 0.05, 1.20, 0.095, "skin")
        model.ball(0.05, 0.08, 1.225, 0.095, "wood")
        model.pole((-0.08, 0.02, 1.02), (-0.28, -0.10, 1.22), 0.035, "skin")
        model.curve([(0.15, -0.10, 1.10), (0.02, -0.14, 0.92), (-0.10, -0.10, 0.72)], 0.035, "tyrian")
        for x in (-0.52, 0.52):
            model.pole((x, 0.26, 0.63), (x, 0.26, 0.78), 0.02, "gold")


@thing
def eye(model):
    """A seer's glass: a look at what others do."""
    with model.rotated(28, "Y"), model.rotated(76, "X", (0, 0, 0.25)):
        hoop(model, 0.42, 0.25, 0.065, "gold")
        model.turned(0, 0, 0.24, [(0.40, 0), (0.36, 0.05), (0.20, 0.085), (0.004, 0.10)], "glass", sides=50)
    with model.rotated(28, "Y"):
        model.pole((0, 0, -0.18), (0, 0, -0.28), 0.045, "gold")
        model.pole((0, 0, -0.28), (0, 0, -0.76), 0.062, "wood")
        model.ball(0, 0, -0.78, 0.07, "gold")


@thing
def gem(model):
    model.turned(0, 0, 0, [(0.004, 0), (0.50, 0.56), (0.52, 0.60), (0.34, 0.80)], "amethyst", sides=8, shade=0.6)


@thing
def exports(model):
    case(model, -0.24, 0.10, 0, size=0.92, turn=-30)
    with model.at(0.52, -0.24, 0, scale=2.6):
        model.sack(0, 0, 0, "canvas")
