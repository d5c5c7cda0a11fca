"""The houses' columns on the epoch screen, each joined from a base, a shaft and a capital: art/draw pillars

A part is 112 units of the screen wide; the base is 24 to 54 high, the shaft 60 (the screen stretches it), the capital
92."""
import math
import numpy as np
from mathutils import Vector
from geometry import around, ring_faces
from gods import God
from kit import SURFACES
from pictures import write_png
from sheet import View
from still import Still

SCALE = 4  # pixels a unit of the screen
WIDE = 112  # units of the screen
# A cell of the sheet in pixels: the part stands in its middle, on the line GROUND
MARGIN = 20
GROUND = 400
RISE = 0.05  # how much higher the camera stands for each unit of distance: it looks almost level
FLAT = View(
    px=SCALE * 100,
    camera=Vector((0, -1, RISE)).normalized(),
    right=Vector((1, 0, 0)),
    sun=Vector((-0.85, -0.95, 1.0)).normalized(),
)
R = 0.400  # the shaft's radius; 1 is 100 units of the screen
DYES = dict(
    Green="#5F8B3C",
    Yellow="#D29F2C",
    Orange="#CC6E2C",
    Pink="#C66E88",
    Red="#A42C26",
    Blue="#3B76A3",
    Purple="#6E3C7C",
    Blank="#A99C86",
)
SURFACES.update({f"dye{name}": (dye, 0.04, 0) for name, dye in DYES.items()}, column=("#E9DFCB", 0.05, 0.05))


class Column(God):
    """Built from the round, fine parts that statues of gods have, too."""

    def shaft(self, low, high):
        flutes = 22
        steps = 8  # points to a flute
        sides = flutes * steps
        points = []
        for k in range(sides):
            r = R * (1 - 0.055 * abs(math.cos(k * math.pi / steps)) ** 0.7)
            angle = k * math.tau / sides
            points.append((r * math.cos(angle), r * math.sin(angle)))
        self.mesh(
            "column",
            [(x, y, z) for z in (low, high) for x, y in points],
            ring_faces(sides),
            shade=0.5,
            smooth=True,
        )

    def gold_ring(self, z, r, h):
        """A ring with a rounded rim round the shaft."""
        angles = [k * math.pi / 8 for k in range(9)]
        rim = [(r - 0.5 * h * (1 - math.sin(angle)), h * (1 - math.cos(angle)) / 2) for angle in angles]
        self.turned(0, 0, z, [(R * 0.8, 0)] + rim + [(R * 0.8, h)], "gold", sides=72, shade=0.5)


def base(rings):
    def draw(model):
        for k in range(rings):
            r = 0.545 - 0.11 * k / max(3, rings)
            outline = [(r - 0.008, 0), (r, 0.008), (r, 0.088), (r - 0.01, 0.10), (R * 0.7, 0.10)]
            model.turned(0, 0, k * 0.10, outline, "column", sides=80, shade=0.3 + 0.5 * (k % 2))
        top = rings * 0.10
        model.gold_ring(top, 0.452, 0.085)
        model.shaft(top + 0.06, top + 0.5)

    return draw


def middle(model):
    model.shaft(-1, 2)  # longer than the picture, which is cut out of it


def scroll(model, x):
    with model.rotated(90, "X", (x, 0, 0.675)):
        model.turned(x, 0, 0.24, [(0.125, 0), (0.125, 0.86)], "column", sides=48, shade=0.4)
    direction = 1 if x > 0 else -1
    spiral = []
    for k in range(22):
        r, angle = 0.112 - 0.0047 * k, 0.9 - k * 0.52
        spiral.append((x + direction * r * math.cos(angle), -0.435, 0.675 + r * math.sin(angle)))
    model.curve(spiral, (0.022, 0.012), "column")
    model.ball(x, -0.44, 0.675, 0.030, "gold")


def capital(dye):
    def draw(model):
        model.shaft(-0.5, 0.10)
        model.gold_ring(0.075, R + 0.025, 0.035)
        model.turned(0, 0, 0.11, [(R + 0.005, 0), (R + 0.005, 0.46)], f"dye{dye}", sides=80, shade=0.5)
        model.gold_ring(0.565, R + 0.025, 0.035)
        for egg in around(24, 0.425):  # under the scrolls
            model.ball(*egg, 0.640, 0.044, "column", flat=1.1, shade=0.7)
        model.turned(0, 0, 0.60, [(R, 0), (R + 0.01, 0.05), (R + 0.04, 0.12)], "column", sides=72, shade=0.4)
        model.box(0, 0, 0.70, 0.92, 0.80, 0.075, "column", taper=0, shade=0.5)
        scroll(model, 0.425)
        scroll(model, -0.425)
        model.box(0, 0, 0.775, 1.02, 0.98, 0.035, "column", taper=-0.015, shade=0.5)
        model.box(0, 0, 0.81, 1.08, 1.04, 0.055, "column", taper=0, shade=0.8)
        model.box(0, -0.525, 0.822, 1.06, 0.012, 0.022, "gold")

    return draw


class Pillars:
    """Draws all parts of the columns for art/draw."""

    def write(self, path):
        # Name → height in units of the screen, and the function that draws it
        parts = {f"PillarBase_Rings{rings:02d}": (14 + 10 * rings, base(rings)) for rings in range(1, 5)}
        parts["PillarMiddle"] = 60, middle
        parts.update({f"PillarTopTall_{dye}": (92, capital(dye)) for dye in DYES})
        wide = WIDE * SCALE
        cell = wide + 2 * MARGIN, GROUND + 40
        sheet = Still(cell, pivot=(cell[0] // 2, GROUND), samples=14, view=FLAT)
        for name, (_, draw) in parts.items():
            column = Column(seed=5)
            draw(column)
            sheet.add(name, column)
        sheet.render()
        for name, (high, _) in parts.items():
            bottom = GROUND + (11 if "Base" in name else 0)  # the front rim of the lowest ring hangs below its middle
            picture, _ = sheet.pictures[name]
            picture = picture[bottom - high * SCALE : bottom, MARGIN : MARGIN + wide]
            write_png(f"{path}/{name}.png", np.ascontiguousarray(picture))
