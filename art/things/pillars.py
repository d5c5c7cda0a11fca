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

SCALE, WIDE = 4, 112                                # pixels to a unit of the screen's
FLAT = View(SCALE * 100, Vector((0, -1, .05)).normalized(), Vector((1, 0, 0)), Vector((-.85, -.95, 1.0)).normalized(), math.hypot(1, .05) / .05)
R = .400                                            # the shaft's radius
DYES = dict(Green='#5F8B3C', Yellow='#D29F2C', Orange='#CC6E2C', Pink='#C66E88', Red='#A42C26', Blue='#3B76A3', Purple='#6E3C7C', Blank='#A99C86')
SURFACES.update({'dye' + name: (dye, .04, 0) for name, dye in DYES.items()}, column=('#E9DFCB', .05, .05))


class Column(God):
    def shaft(self, low, high, r=R, name='column', flutes=22):
        sides = flutes * 8
        ring = [(r * (1 - .055 * abs(math.cos(k * math.pi / 8)) ** .7) * math.cos(k * math.tau / sides), r * (1 - .055 * abs(math.cos(k * math.pi / 8)) ** .7) * math.sin(k * math.tau / sides)) for k in range(sides)]
        self.mesh(name, [(x, y, z) for z in (low, high) for x, y in ring], [(k, (k + 1) % sides, sides + (k + 1) % sides, sides + k) for k in range(sides)], .5, True)

    def ring_(self, z, r, h, name='column', bulge=.5):
        steps = [(r - bulge * h * (1 - math.sin(a)) , h * (1 - math.cos(a)) / 2) for a in (k * math.pi / 8 for k in range(9))]
        self.turned(0, 0, z, [(R * .8, 0)] + steps + [(R * .8, h)], name, 72, .5)


def foot(rings):
    def make(f):
        for k in range(rings):
            out = .545 - .11 * k / max(3, rings)
            f.turned(0, 0, k * .10, [(out - .008, 0), (out, .008), (out, .088), (out - .01, .10), (R * .7, .10)], 'column', 80, .3 + .5 * (k % 2))
        f.ring_(rings * .10, .452, .085, 'gold'); f.shaft(rings * .10 + .06, rings * .10 + .5)
    return make


def middle(f): f.shaft(-1, 2)


def capital(dye):
    def make(f):
        f.shaft(-.5, .10); f.ring_(.075, R + .025, .035, 'gold')
        f.turned(0, 0, .11, [(R + .005, 0), (R + .005, .46)], 'dye' + dye, 80, .5); f.ring_(.565, R + .025, .035, 'gold')
        for k in range(24):                                        # eggs under the scrolls
            a = k * math.tau / 24
            f.ball(.425 * math.cos(a), .425 * math.sin(a), .640, .044, 'column', 1.1, piece=.7)
        f.turned(0, 0, .60, [(R, 0), (R + .01, .05), (R + .04, .12)], 'column', 72, .4)
        f.box(0, 0, .70, .92, .80, .075, 'column', 0, .5)
        for side in (1, -1):                                       # the scrolls
            with f.turned_by(90, 'X', (side * .425, 0, .675)):
                f.turned(side * .425, 0, .24, [(.125, 0), (.125, .86)], 'column', 48, .4)
            spiral = [(side * (.425 + (.112 - .0047 * k) * math.cos(.9 - k * .52 if side > 0 else .9 - k * .52)), -.435, .675 + (.112 - .0047 * k) * math.sin(.9 - k * .52)) for k in range(22)]
            f.curve(spiral, (.022, .012), 'column'); f.ball(side * .425, -.44, .675, .030, 'gold')
        f.box(0, 0, .775, 1.02, .98, .035, 'column', -.015, .5); f.box(0, 0, .81, 1.08, 1.04, .055, 'column', 0, .8); f.box(0, -.525, .822, 1.06, .012, .022, 'gold')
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
            low = 400 + (11 if 'Base' in name else 0)              # the front rim of the lowest ring hangs below its middle
            write_png('%s/%s.png' % (path, name), np.ascontiguousarray(sheet.pictures[name][0][low - high * SCALE:low, 20:20 + WIDE * SCALE]), later=True)
