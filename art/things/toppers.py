"""The statues of the hall of conquests, seen from near: art/draw toppers.

Each shape is rendered once, all in PAINT, whatever paints it names; cast() gives its picture a metal's colours."""
import math
import numpy as np
from mathutils import Vector
import clay, gods, kit, pillar
from geometry import on_circle
from parts import eagle, wreath
from pictures import channels, write_png
from still import NEAR, SIDE, Still, Thing

PAINT = "silver"
STEM = 0.12  # x of the stem of the letter B


def beast(model, trunk, parts, legs, melt=0.07, low=(-0.55, -0.3, 0.08), high=(0.6, 0.3, 1.05)):
    """Soft tubes, each (points, radii), that melt into one body, the legs less than the other parts; `low` and `high`:
    opposite corners of the room that the beast needs."""

    def field(samples):
        points, radii = trunk
        body = clay.tube(samples, clay.bend(points, 9), radii)
        for points, radii in parts:
            body = clay.join(body, clay.tube(samples, clay.bend(points, 8), radii), melt)
        for points, radii in legs:
            body = clay.join(body, clay.tube(samples, clay.bend(points, 8), radii), melt * 0.6)
        return body

    points, quads = clay.skin_of(field, low, high, 0.013)
    model.mesh(PAINT, [Vector(point) for point in points.astype(float)], quads.tolist(), shade=0.5, smooth=True)


def both_sides(*limbs):
    return [([(x, side * y, z) for x, y, z in points], radii) for points, radii in limbs for side in (1, -1)]


def horse(model):
    """A rearing horse."""
    with model.at(0, 0, 0, turn=160):
        beast(
            model,
            ([(-0.20, 0, 0.40), (-0.08, 0, 0.46), (0.08, 0, 0.60)], [0.135, 0.125, 0.12]),
            [  # neck, head, tail, ears, mane
                ([(0.08, 0, 0.62), (0.17, 0, 0.80), (0.24, 0, 0.90)], [0.11, 0.075, 0.062]),
                ([(0.24, 0, 0.91), (0.33, 0, 0.85), (0.39, 0, 0.79)], [0.060, 0.045, 0.036]),
                ([(-0.30, 0, 0.42), (-0.42, 0, 0.36), (-0.46, 0, 0.18)], [0.04, 0.05, 0.02]),
                ([(0.25, 0.03, 0.95), (0.25, 0.035, 1.0)], [0.018, 0.006]),
                ([(0.25, -0.03, 0.95), (0.25, -0.035, 1.0)], [0.018, 0.006]),
                ([(0.02, 0, 0.74), (0.08, 0, 0.86), (0.19, 0, 0.96)], [0.03, 0.04, 0.03]),
            ],
            both_sides(
                ([(-0.22, 0.07, 0.36), (-0.14, 0.08, 0.24), (-0.24, 0.08, 0.10)], [0.085, 0.045, 0.034]),
                ([(0.12, 0.07, 0.58), (0.27, 0.075, 0.60), (0.25, 0.075, 0.46)], [0.06, 0.034, 0.028]),
            ),
        )


def wolf(model):
    with model.at(0, 0, 0, turn=155):
        beast(
            model,
            ([(-0.30, 0, 0.44), (-0.05, 0, 0.43), (0.20, 0, 0.46)], [0.105, 0.095, 0.125]),
            [  # neck, head, tail, ears
                ([(0.20, 0, 0.50), (0.32, 0, 0.60)], [0.10, 0.085]),
                ([(0.33, 0, 0.61), (0.44, 0, 0.58), (0.52, 0, 0.56)], [0.085, 0.048, 0.032]),
                ([(-0.36, 0, 0.44), (-0.46, 0, 0.36), (-0.50, 0, 0.20)], [0.035, 0.045, 0.015]),
                ([(0.31, 0.05, 0.67), (0.29, 0.06, 0.76)], [0.030, 0.006]),
                ([(0.31, -0.05, 0.67), (0.29, -0.06, 0.76)], [0.030, 0.006]),
            ],
            both_sides(
                ([(-0.30, 0.06, 0.40), (-0.26, 0.07, 0.26), (-0.32, 0.07, 0.10)], [0.075, 0.038, 0.030]),
                ([(0.20, 0.065, 0.42), (0.21, 0.07, 0.26), (0.22, 0.07, 0.10)], [0.065, 0.036, 0.030]),
            ),
            melt=0.06,
            low=(-0.62, -0.25, 0.06),
            high=(0.62, 0.25, 0.84),
        )


def fox(model):
    """A sitting fox with its tail around its feet."""
    with model.at(0, 0, 0, turn=-60):
        beast(
            model,
            ([(-0.10, 0, 0.24), (-0.02, 0, 0.38), (0.06, 0, 0.54)], [0.165, 0.135, 0.085]),
            [  # head, ears, tail
                ([(0.08, 0, 0.64), (0.17, 0, 0.62), (0.27, 0, 0.58)], [0.105, 0.055, 0.022]),
                ([(0.05, 0.065, 0.70), (0.03, 0.085, 0.83)], [0.042, 0.006]),
                ([(0.05, -0.065, 0.70), (0.03, -0.085, 0.83)], [0.042, 0.006]),
                (
                    [(-0.22, 0.02, 0.16), (-0.20, 0.22, 0.15), (0.02, 0.28, 0.15), (0.22, 0.20, 0.15)],
                    [0.05, 0.085, 0.075, 0.012],
                ),
            ],
            both_sides(
                ([(0.07, 0.06, 0.44), (0.13, 0.065, 0.24), (0.15, 0.065, 0.11)], [0.06, 0.036, 0.034]),
                ([(-0.06, 0.11, 0.20), (0.06, 0.13, 0.13)], [0.085, 0.04]),
            ),
            melt=0.05,
            low=(-0.42, -0.34, 0.06),
            high=(0.42, 0.40, 0.90),
        )


def eagle_on_ball(model):
    eagle(model, 0, 0, 0.24, size=0.82, surface=PAINT)
    model.ball(0, 0, 0.14, 0.12, PAINT, flat=0.8)


def laurel(model):
    with model.at(0, 0, 0.58):
        wreath(model, 0.36, PAINT, leaves=11, size=1.25, gap=0.5)
    model.box(0, 0, 0.10, 0.16, 0.12, 0.10, PAINT)


def ship(model):
    with model.at(0, 0, 0.18, turn=-24, scale=0.52):
        model.ship(0, 0)


def helmet(model):
    outline = [(0.27, 0), (0.28, 0.05), (0.27, 0.18), (0.21, 0.32), (0.10, 0.42), (0.004, 0.46)]
    model.turned(0, 0, 0.20, outline, PAINT, sides=60, shade=0.5)
    model.turned(0, 0, 0.19, [(0.295, 0), (0.30, 0.03), (0.295, 0.065)], PAINT, sides=60)
    model.box(0, -0.27, 0.10, 0.06, 0.06, 0.26, PAINT, taper=0.008)
    horn = ((0.25, 0.42), (0.37, 0.44), (0.45, 0.54), (0.46, 0.68), (0.42, 0.80))  # x and z
    for side in (1, -1):
        model.curve([(side * x, 0, z) for x, z in horn], (0.062, 0.012), PAINT)
        with model.rotated(side * 10, "X"):
            model.box(side * 0.20, -0.14, 0.02, 0.10, 0.05, 0.22, PAINT, taper=0.015)


def shield(model):
    with model.rotated(80, "X", (0, 0, 0.50)):
        outline = [
            (0.36, 0),
            (0.375, 0.02),
            (0.375, 0.05),
            (0.33, 0.06),
            (0.32, 0.045),
            (0.16, 0.085),
            (0.14, 0.12),
            (0.08, 0.17),
            (0.004, 0.185),
        ]
        model.turned(0, 0, 0.47, outline, PAINT, sides=64, shade=0.5)
        for k in range(12):
            model.ball(*on_circle(0.35, k * math.tau / 12, 0.53), 0.020, PAINT)
        for k in range(6):
            angle = k * math.tau / 6 + 0.2
            whirl = ((0.17, angle, 0.555), (0.25, angle + 0.25, 0.54), (0.30, angle + 0.10, 0.53))
            model.curve([on_circle(*point) for point in whirl], (0.018, 0.010), PAINT)
    model.box(0, 0.02, 0.10, 0.22, 0.14, 0.10, PAINT)


def letter(*strokes):
    """A letter of round bars. Each stroke leads from (x, z) to (x, z), both from 0 to 1 over its width and height."""

    def draw(model):
        for stroke in strokes:
            start, end = (((x - 0.5) * 0.56, 0, 0.16 + z * 0.66) for x, z in stroke)
            model.pole(start, end, 0.058, PAINT, sides=24)
            model.ball(*start, 0.058, PAINT)
            model.ball(*end, 0.058, PAINT)

    return draw


def bow(low, high, wide):
    """The strokes of a letter's belly, right of its stem."""
    middle = (low + high) / 2
    points = [
        (STEM, low),
        (STEM + wide * 0.72, low + 0.03),
        (STEM + wide, middle - 0.08),
        (STEM + wide, middle + 0.08),
        (STEM + wide * 0.72, high - 0.03),
        (STEM, high),
    ]
    return zip(points, points[1:])


def sea_god(model):
    with model.at(0, 0, 0.10, turn=-90, scale=0.82):
        gods.neptune(model)


def torch_bearer(model):
    with model.at(0, 0, 0.10, turn=-90, scale=0.82):
        right_hand, _ = model.body("white", cloak="white", sash="white", right=(60, 112), left=(16, 60))
        model.face("hair", long=True)
        model.pole(right_hand - Vector((0, 0, 0.10)), right_hand + Vector((0, 0, 0.14)), 0.018, "wood")
        x, y, z = right_hand
        model.turned(x, y, z + 0.13, [(0.02, 0), (0.045, 0.04), (0.03, 0.05)], "gold")
        flame = [(0.030, 0), (0.042, 0.04), (0.022, 0.10), (0.002, 0.17)]
        model.turned(x, y, z + 0.17, flame, "silver")


def as_on_map(describe):
    """The shape that pillar.py draws for the city's map."""
    return lambda model: describe(model, PAINT)


# Name of the picture, with {} in place of the metal → function that makes the shape
SHAPES = {
    "forum-pillar_statue_A_{}": letter(
        ((0, 0), (0.5, 1)),
        ((0.5, 1), (1, 0)),
        ((0.2, 0.38), (0.8, 0.38)),
        ((-0.12, 0), (0.12, 0)),
        ((0.88, 0), (1.12, 0)),
    ),
    "forum-pillar_statue_B_{}": letter(((STEM, 0), (STEM, 1)), *bow(0.52, 1, 0.62), *bow(0, 0.52, 0.74)),
    "forum-pillar_statue_BarbHelm-{}": helmet,
    "forum-pillar_statue_Shield-{}": shield,
    "forum-pillar_statue_Fox-{}": fox,
    "forum-pillar_statue_Triangle_{}": as_on_map(pillar.triangle),
    "Forum-Pillar_Topper_World_{}_01": as_on_map(pillar.world(1)),
    "Forum-Pillar_Topper_World_{}_02": laurel,
    "Forum-Pillar_Topper_World_{}_03": eagle_on_ball,
    "Forum-Pillar_Topper_World_{}_04": horse,
    "Forum-Pillar_Topper_World_{}_05": ship,
    "Forum-Pillar_Topper_World_{}_06": wolf,
    "Forum-Pillar_Topper_World_{}_07": sea_god,
    "Forum-Pillar_Topper_World_{}_08": torch_bearer,
    "Forum-Pillar_Topper_World_{}_09": as_on_map(pillar.world(9)),
    "Forum-Pillar_Topper_World_{}_10": as_on_map(pillar.world(10)),
}
# Colours of the darkest hollow, of the surface and of the brightest edge
TONES = {
    "Stone": ("#5F5646", "#B3A690", "#F0E8D8"),
    "Bronze": ("#41230F", "#A8622C", "#F3BE86"),
    "Silver": ("#434C56", "#A6B1BB", "#F6F9FB"),
    "Gold": ("#63400E", "#D99E2E", "#FFEFB2"),
    "Purple": ("#33102F", "#83407F", "#E3A6DA"),
}


def metals_of(name):
    return ["Purple"] if "Triangle" in name else ["Stone", "Bronze", "Silver", "Gold"]


def cast(picture, metal):
    """The picture in the colours of that metal."""
    light = picture[..., :3].astype(np.float32) @ np.array([0.3, 0.59, 0.11], np.float32) / 255
    tones = np.array([channels(colour) for colour in TONES[metal]], np.float32).T
    hollow, plain, edge = 0.22, 0.62, 0.95  # how bright they are rendered
    colour = np.stack([np.interp(light, (hollow, plain, edge), tone) for tone in tones], 2)
    return np.concatenate([colour, picture[..., 3:]], 2).astype(np.uint8)


class Toppers:
    """Draws all statues for art/draw."""

    def write(self, path):
        kit.Sprite.BALL = kit.sphere(subdivisions=3)
        sheet = Still(cell=(SIDE, SIDE), pivot=(SIDE // 2, SIDE // 2), samples=14, view=NEAR)
        pedestal = [(0.24, 0), (0.24, 0.035), (0.20, 0.05), (0.19, 0.085), (0.22, 0.10), (0.22, 0.125), (0.17, 0.13)]
        for name, shape in SHAPES.items():
            statue = Thing(seed=3)
            statue.turned(0, 0, 0, pedestal, "silver", sides=56, shade=0.5)
            with statue.at(0, 0, 0.04, turn=-14):
                shape(statue)
            sheet.add(name, statue.in_one_surface(PAINT).fitted())
        sheet.render()
        for name in SHAPES:
            for metal in metals_of(name):
                write_png(f"{path}/{name.format(metal)}.png", cast(sheet.pictures[name][0], metal))
