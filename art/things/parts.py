"""What several still lifes are made of."""
import math
from geometry import GOLDEN_ANGLE, on_circle


def leaf(model, x, y, z, length, turn, lift=25, surface="leaf", wide=0.42):
    """One leaf, folded along its middle. `turn`, `lift`: degrees; `wide`: half its width as a share of its length."""
    steps = 8
    with model.at(x, y, z, turn), model.rotated(-lift, "Y"):
        for side in (1, -1):
            edge, middle = [], []
            for k in range(steps + 1):
                along = length * k / steps
                curve = math.sin(math.pi * k / steps)  # 0 at the stalk and at the tip
                edge.append((along, side * length * wide * curve**0.8, 0.06 * length * curve))
                middle.append((along, 0, -0.03 * length * curve))
            for corners in zip(middle, middle[1:], edge[1:], edge):
                model.mesh(surface, corners, [(0, 1, 2, 3)], shade=0.35 if side > 0 else 0.65, smooth=True)


def jar(model, x, y, z, size, surface, band=None, fill=None):
    """A bellied jar with two ears; `band` is painted round it, `fill` is seen in its mouth."""
    with model.at(x, y, z, scale=size):
        outline = [
            (0.15, 0),
            (0.17, 0.03),
            (0.30, 0.20),
            (0.38, 0.42),
            (0.36, 0.60),
            (0.25, 0.76),
            (0.16, 0.84),
            (0.15, 0.94),
            (0.23, 0.99),
            (0.23, 1.03),
            (0.16, 1.02),
            (0.14, 0.96),
        ]
        model.turned(0, 0, 0, outline, surface, sides=48, shade=0.5)
        if band:
            model.turned(0, 0, 0.40, [(0.385, 0), (0.388, 0.06), (0.383, 0.11)], band, sides=48)
            model.turned(0, 0, 0.56, [(0.375, 0), (0.366, 0.03)], band, sides=48)
        if fill:
            model.turned(0, 0, 0.93, [(0.14, 0), (0.14, 0.05)], fill, sides=30)
        for side in (1, -1):
            ear = ((0.16, 0.93), (0.30, 0.95), (0.38, 0.84), (0.37, 0.70), (0.33, 0.60))
            model.curve([(side * x, 0, z) for x, z in ear], 0.034, surface)


def eagle(model, x, y, z, size, surface="gold"):
    """The legion's eagle, its wings raised."""
    with model.at(x, y, z, scale=size):
        model.ball(0, 0, 0.20, 0.13, surface, flat=1.45, shade=0.5)
        model.ball(0, -0.03, 0.44, 0.075, surface, flat=1.05, shade=0.6)
        model.pole((0, -0.09, 0.44), (0.03, -0.17, 0.41), 0.022, "brass")
        for side in (1, -1):
            for k in range(7):
                angle = math.radians(78 - k * 17)
                out, up = math.cos(angle), math.sin(angle)
                feather = (
                    (0.07, 0.02, 0.26),
                    (0.10 + 0.26 * out, 0.03, 0.28 + 0.26 * up),
                    (0.12 + 0.50 * out, 0.05, 0.26 + 0.50 * up),
                )
                model.curve([(side * x, y, z) for x, y, z in feather], (0.050, 0.026), surface)
            model.pole((side * 0.05, 0, 0.08), (side * 0.06, -0.02, -0.02), 0.025, surface)
        for x in (-0.08, 0, 0.08):  # the tail
            model.pole((0, 0.05, 0.10), (x, 0.08, -0.10), 0.030, surface)


def wreath(model, r, surface="gold", leaves=13, size=1.0, gap=0.30):
    """Two sprays of laurel that meet below, in the plane of the picture. `r`: the wreath's radius; `size`: that of its
    leaves; `gap`: the angle in radians from the top to each spray's tip."""
    for side in (1, -1):
        stem = []
        for k in range(13):
            angle = k * (math.pi - gap) / 12
            stem.append((side * r * math.sin(angle), 0, -r * math.cos(angle)))
        model.curve(stem, 0.016 * size, "brass")
        for k in range(leaves):
            angle = 0.12 + (math.pi - gap - 0.1) * k / (leaves - 1)
            shade = 0.3 + 0.4 * (k % 2)
            for off_stem, lean in ((0.046, 0.55), (-0.046, -0.55)):
                x = side * (r + off_stem * size) * math.sin(angle)
                z = -(r + off_stem * size) * math.cos(angle)
                turn = -side * math.degrees(angle + lean) + (180 if side == 1 else 0)
                with model.rotated(turn, "Y", (x, -0.02, z)):
                    model.ball(x, -0.02, z, 0.034 * size, surface, flat=1, shade=shade)
                    model.ball(x + 0.045 * size, -0.02, z, 0.036 * size, surface, flat=0.85, shade=shade)
                    model.ball(x + 0.088 * size, -0.02, z, 0.020 * size, surface, flat=0.8, shade=shade)


def chest_of(model, fill, wood="wood", band="gold"):
    """An open chest; `fill`: a function that puts something into it."""
    model.box(0, 0, 0, 1.0, 0.62, 0.46, wood, taper=-0.02)
    for x in (-0.40, 0, 0.40):
        model.box(x, 0, -0.004, 0.09, 0.66, 0.475, band, taper=-0.02)
    model.box(0, -0.335, 0.24, 0.17, 0.04, 0.20, band)
    model.box(0, -0.36, 0.29, 0.045, 0.03, 0.08, "dark")
    with model.rotated(-62, "X", (0, 0.33, 0.48)):
        chest_lid(model, wood, band)
    fill(model)


def chest_lid(model, wood, band):
    """Half a barrel with three bands."""

    def arc(r):
        """Points (y, z) of the lid's round outline."""
        angles = [k * math.pi / 10 for k in range(11)]
        return [(r * math.cos(angle), 0.48 + r * math.sin(angle) * 0.7) for angle in angles]

    strips = [(-0.52, 0.52, wood, arc(0.32))]
    strips += [(x - 0.045, x + 0.045, band, arc(0.332)) for x in (-0.40, 0, 0.40)]
    for left, right, surface, points in strips:
        for start, end in zip(points, points[1:]):
            corners = [(left, *start), (right, *start), (right, *end), (left, *end)]
            model.mesh(surface, corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)
    for x in (-0.52, 0.52):
        model.mesh(wood, [(x, *point) for point in arc(0.32)], [tuple(range(11))], shade=0.4)


def hoop(model, r, z, thickness, surface, x=0, y=0, steps=40):
    """A lying ring of metal round (x, y)."""
    circle = [on_circle(r, k * math.tau / steps, z, x, y) for k in range(steps + 1)]
    model.curve(circle, thickness, surface)


def heap(x, y, z, count, spread, depth, height, start=0, first=0.5):
    """`count` points in a heap of radius `spread`. `depth`, `height`: shares of it; `start`: the first point's angle;
    `first`: 0 puts that point in the middle."""
    for k in range(count):
        from_middle = math.sqrt((k + first) / count)  # 1 at the heap's rim
        heap_x, heap_y, _ = on_circle(spread * from_middle, k * GOLDEN_ANGLE + start, z)
        yield x + heap_x, y + heap_y * depth, z + (1 - from_middle * from_middle) * spread * height


def coins(model, x, y, z, count, spread):
    """Coins poured out: a heap of radius `spread`."""
    r, thick = 0.085, 0.024
    rim = [(r, 0), (r, thick), (r * 0.84, thick), (r * 0.80, thick * 0.7)]
    for coin_x, coin_y, coin_z in heap(x, y, z, count, spread, depth=0.62, height=0.42):
        middle = coin_x, coin_y, coin_z
        tilt_x = model.rotated(model.random.uniform(-32, 32), "X", middle)
        tilt_y = model.rotated(model.random.uniform(-32, 32), "Y", middle)
        with tilt_x, tilt_y:
            model.turned(*middle, rim, "gold", sides=24)
            model.turned(
                coin_x, coin_y, coin_z + thick * 0.7, [(r * 0.45, 0), (r * 0.2, thick * 0.4)], "gold", sides=12
            )


def gold_filling(count):
    """For chest_of: fills the chest with `count` coins."""

    def fill(model):
        model.box(0, 0, 0.30, 0.92, 0.54, 0.12, "gold")
        coins(model, 0, 0, 0.42, count, spread=0.42)

    return fill


def case(model, x, y, z, size=1.0, turn=0, surface="timber"):
    """A wooden case as ships carry them."""
    with model.at(x, y, z, turn, size):
        model.box(0, 0, 0.01, 0.92, 0.92, 0.90, surface)
        for k in range(5):
            for side in range(4):
                with model.at(0, 0, 0, turn=side * 90):
                    model.box(0, -0.465, 0.02 + k * 0.178, 0.90, 0.03, 0.165, surface)
        for side in range(4):
            with model.at(0, 0, 0, turn=side * 90):
                for post in (-0.43, 0.43):
                    model.box(post, -0.49, 0, 0.13, 0.05, 0.94, "wood")
                for beam in (0, 0.81):
                    model.box(0, -0.49, beam, 0.78, 0.05, 0.13, "wood")
                with model.rotated(45, "Y", (0, 0, 0.47)):
                    model.box(0, -0.485, 0.41, 0.98, 0.03, 0.12, "wood")
        model.box(0, 0, 0.90, 0.98, 0.98, 0.05, "wood")
        model.box(0, 0, 0.93, 0.74, 0.74, 0.03, surface)


def card(model, x, y, z, lean, surface="tyrian"):
    """A game card standing up."""
    with model.rotated(lean, "Y", (x, y, z)):
        model.box(x, y, z, 0.62, 0.018, 0.94, "parchment")
        model.box(x, y - 0.012, z + 0.03, 0.56, 0.012, 0.88, "gold")
        model.box(x, y - 0.019, z + 0.05, 0.52, 0.012, 0.84, surface)
        with model.rotated(90, "X", (x, y - 0.03, z + 0.48)):
            model.turned(x, y - 0.03, z + 0.47, [(0.18, 0), (0.18, 0.012), (0.16, 0.016)], "gold", sides=40)
            model.turned(x, y - 0.03, z + 0.475, [(0.15, 0), (0.15, 0.014)], surface, sides=40)
        eagle(model, x, y - 0.06, z + 0.40, size=0.22)
