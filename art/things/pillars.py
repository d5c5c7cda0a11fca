"""The houses' columns of the epoch screen, in three parts that grow together: art/draw pillars

A part is 112 wide, as the screen reckons: the base 24 to 54 high, the shaft 60 (it is stretched), the capital 92."""
import math, os
import numpy as np
from mathutils import Vector
from gods import God
from kit import SURFACES
import kit
from pictures import write_png
from sheet import View
from still import Still

SCALE, WIDE = 4, 112  # pixels to a unit of the screen's
FLAT = View(
    SCALE * 100,
    Vector((0, -1, 0.05)).normalized(),
    Vector((1, 0, 0)),
    Vector((-0.85, -0.95, 1.0)).normalized(),
    math.hypot(1, 0.05) / 0.05,
)
R = 0.400  # the shaft's radius
DYES = dict(
    Green='#5F8B3C',
    Yellow='#D29F2C',
    Orange='#CC6E2C',
    Pink='#C66E88',
    Red='#A42C26',
    Blue='#3B76A3',
    Purple='#6E3C7C',
    Blank='#A99C86',
)
SURFACES.update({'dye' + name: (dye, 0.04, 0) for name, dye in DYES.items()}, column=('#E9DFCB', 0.05, 0.05))


class Column(God):
    def shaft(self, low, high, r=R, name='column', flutes=22):
        sides = flutes * 8
        ring = [
            (
                r * (1 - 0.055 * abs(math.cos(k * math.pi / 8)) ** 0.7) * math.cos(k * math.tau / sides),
                r * (1 - 0.055 * abs(math.cos(k * math.pi / 8)) ** 0.7) * math.sin(k * math.tau / sides),
            )
            for k in range(sides)
        ]
        self.mesh(
            name,
            [(x, y, z) for z in (low, high) for x, y in ring],
            [(k, (k + 1) % sides, sides + (k + 1) % sides, sides + k) for k in range(sides)],
            0.5,
            True,
        )

    def ring_(self, z, r, h, name='column', bulge=0.5):
        steps = [
            (r - bulge * h * (1 - math.sin(a)), h * (1 - math.cos(a)) / 2) for a in (k * math.pi / 8 for k in range(9))
        ]
        self.turned(0, 0, z, [(R * 0.8, 0)] + steps + [(R * 0.8, h)], name, 72, 0.5)


def foot(rings):
    def make(model):
        for k in range(rings):
            out = 0.545 - 0.11 * k / max(3, rings)
            model.turned(
                0,
                0,
                k * 0.10,
                [(out - 0.008, 0), (out, 0.008), (out, 0.088), (out - 0.01, 0.10), (R * 0.7, 0.10)],
                'column',
                80,
                0.3 + 0.5 * (k % 2),
            )
        model.ring_(rings * 0.10, 0.452, 0.085, 'gold')
        model.shaft(rings * 0.10 + 0.06, rings * 0.10 + 0.5)

    return make


def middle(model):
    model.shaft(-1, 2)


def capital(dye):
    def make(model):
        model.shaft(-0.5, 0.10)
        model.ring_(0.075, R + 0.025, 0.035, 'gold')
        model.turned(0, 0, 0.11, [(R + 0.005, 0), (R + 0.005, 0.46)], 'dye' + dye, 80, 0.5)
        model.ring_(0.565, R + 0.025, 0.035, 'gold')
        for k in range(24):  # eggs under the scrolls
            a = k * math.tau / 24
            model.ball(0.425 * math.cos(a), 0.425 * math.sin(a), 0.640, 0.044, 'column', 1.1, piece=0.7)
        model.turned(0, 0, 0.60, [(R, 0), (R + 0.01, 0.05), (R + 0.04, 0.12)], 'column', 72, 0.4)
        model.box(0, 0, 0.70, 0.92, 0.80, 0.075, 'column', 0, 0.5)
        for side in (1, -1):  # the scrolls
            with model.turned_by(90, 'X', (side * 0.425, 0, 0.675)):
                model.turned(side * 0.425, 0, 0.24, [(0.125, 0), (0.125, 0.86)], 'column', 48, 0.4)
            spiral = [
                (
                    side * (0.425 + (0.112 - 0.0047 * k) * math.cos(0.9 - k * 0.52 if side > 0 else 0.9 - k * 0.52)),
                    -0.435,
                    0.675 + (0.112 - 0.0047 * k) * math.sin(0.9 - k * 0.52),
                )
                for k in range(22)
            ]
            model.curve(spiral, (0.022, 0.012), 'column')
            model.ball(side * 0.425, -0.44, 0.675, 0.030, 'gold')
        model.box(0, 0, 0.775, 1.02, 0.98, 0.035, 'column', -0.015, 0.5)
        model.box(0, 0, 0.81, 1.08, 1.04, 0.055, 'column', 0, 0.8)
        model.box(0, -0.525, 0.822, 1.06, 0.012, 0.022, 'gold')

    return make


class Pillars:
    def write(self, path):
        parts = {'PillarBase_Rings%02d' % n: (14 + 10 * n, foot(n)) for n in range(1, 5)}
        parts['PillarMiddle'] = 60, middle
        parts.update({'PillarTopTall_' + dye: (92, capital(dye)) for dye in DYES})
        kit.OVERSAMPLE, before = 1, kit.OVERSAMPLE
        sheet = Still((SCALE * WIDE + 40, 440), (SCALE * WIDE // 2 + 20, 400), samples=14, view=FLAT)
        for name, (_, make) in parts.items():
            figure = Column(1, 5)
            make(figure)
            sheet.add(name, figure)
        sheet.render()
        kit.OVERSAMPLE = before
        os.makedirs(path, exist_ok=True)
        for name, (high, _) in parts.items():
            low = 400 + (11 if 'Base' in name else 0)  # the front rim of the lowest ring hangs below its middle
            write_png(
                '%s/%s.png' % (path, name),
                np.ascontiguousarray(sheet.pictures[name][0][low - high * SCALE : low, 20 : 20 + WIDE * SCALE]),
                later=True,
            )
