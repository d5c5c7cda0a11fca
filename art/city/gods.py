"""The seven gods of the senate's houses, busts on a round socle, for tall panels: art/draw gods"""
import math, os
import bmesh
import numpy as np
import kit, people, troops
from mathutils import Vector
from pictures import write_png
from sheet import Sheet, View
from walkers import Person

CELL, FOOT, PX = (520, 720), (260, 626), 450
BUST, CORNER = 470, (25, 174)                       # a bust's width and height in the picture, and where it begins
FRONT = View(PX, Vector((0, -1, .20)).normalized(), Vector((1, 0, 0)), Vector((-.80, -1.0, 1.15)).normalized(), math.hypot(1, .20) / .20)


class God(Person):
    """Seen from near, so every part is rounder than in the streets. It faces the viewer."""

    def pole(self, start, end, radius, name, sides=6):
        super().pole(start, end, radius, name, max(sides, 20))

    def turned(self, x, y, z, outline, name, sides=14, piece=None):
        super().turned(x, y, z, outline, name, max(sides, 40), piece)

    def curve(self, points, radius, name):
        """A soft rope through the points, thinner towards both ends if radius is a pair."""
        thick, thin = radius if isinstance(radius, tuple) else (radius, radius)
        points = [Vector(p) for p in points]
        for k, (a, b) in enumerate(zip(points, points[1:])):
            r = thick + (thin - thick) * k / max(1, len(points) - 2)
            self.pole(a, b, r, name); self.ball(*b, r, name, piece=.5)

    def robe(self, outline, name, folds=13, depth=.055):
        """A lathe's body in folds that run down the cloth."""
        sides, points = 78, []
        for k, (r, z) in enumerate(outline):
            loose = depth * (1 - k / (len(outline) - 1)) ** .7
            points += [(r * (1 + loose * math.cos(a * folds + z * 2)) * math.cos(a), r * .86 * (1 + loose * math.cos(a * folds + z * 2)) * math.sin(a), z) for a in (i * math.tau / sides for i in range(sides))]
        self.mesh(name, points, [(i * sides + k, i * sides + (k + 1) % sides, (i + 1) * sides + (k + 1) % sides, (i + 1) * sides + k) for i in range(len(outline) - 1) for k in range(sides)], .55, True)

    def face(self, hair, beard=None, long=False):
        """Looks along +x."""
        self.turned(0, 0, 0, [(.044, .80), (.040, .90)], 'skin')
        self.ball(.010, 0, .962, .082, 'skin', 1.14, piece=.5); self.ball(.030, 0, .925, .062, 'skin', .95, piece=.5)
        self.curve([(.088, 0, .975), (.104, 0, .945)], .0095, 'skin')
        for side in (1, -1):
            self.ball(.083, side * .030, .972, .0115, 'white', .8, piece=.9); self.ball(.0925, side * .030, .971, .0062, 'dark', 1.1)
            self.curve([(.090, side * .014, .990), (.086, side * .032, .995), (.074, side * .048, .988)], .0050, beard or hair); self.ball(.005, side * .082, .955, .016, 'skin', 1.3)
        self.curve([(.0925, .014, .918), (.0945, 0, .916), (.0925, -.014, .918)], .0042, 'rose')
        for k in range(46):                        # locks over the crown and down the neck
            up, turn = 1 - 1.05 * k / 46, k * 2.399
            ring = math.sqrt(max(0, 1 - up * up))
            x, y, z = ring * math.cos(turn), ring * math.sin(turn), up
            if x > .42 and z < .62 or z < -.02 and x > -.2:
                continue
            self.ball(.002 + x * .080, y * .082, .972 + z * .090, .026, hair, 1, .25)
        for k in range(14 if long else 0):
            a = math.pi / 2 + math.pi * (k % 7) / 6
            self.ball(.070 * math.cos(a), .088 * math.sin(a), .93 - .055 * (k // 7), .029, hair, 1.5, .2)
        for k in range(26 if beard else 0):
            a, row = (k % 9 - 4) * .30, k // 9
            self.ball(.012 + (.078 - .010 * row) * math.cos(a), (.078 - .016 * row) * math.sin(a), .908 - .030 * row + .018 * abs(math.sin(a)), .021, beard, 1.15, .25)

    def body(self, robe=None, bare=False, cloak=None, belt='gold', armour=None, left=(18, 62), right=(18, 62), sash=None):
        """Arms as (shoulder, elbow), both held out to the sides; the answer: right and left hand."""
        if cloak:                                  # down the back, seen beside the body
            self.drape([(.150, .02), (.185, .10), (.205, .30), (.190, .50), (.165, .68), (.150, .78), (.085, .845)], cloak, 62, 298)
            for side in (1, -1):
                self.ball(.045, side * .105, .815, .030, 'gold', .8)
        if robe:
            self.robe([(.205, .015), (.188, .16), (.158, .34), (.126, .50), (.112, .55)], robe)
            for side in (1, -1):
                self.ball(.185, side * .07, .02, .045, 'leather', .6)
        else:
            for side in (1, -1):
                self.pole((0, side * .062, .48), (.01, side * .072, .27), .060, 'skin'); self.ball(.012, side * .072, .27, .052, 'skin'); self.pole((.01, side * .072, .27), (0, side * .078, .05), .044, 'skin')
                self.box(.025, side * .078, .010, .135, .070, .045, 'leather', .01); self.turned(0, side * .078, .05, [(.052, 0), (.047, .09)], 'leather')
        chest = 'skin' if bare else armour or robe
        self.turned(0, 0, 0, [(.098, .48), (.100, .55), (.124, .68), (.130, .74), (.112, .80), (.052, .845)], chest, 40, .6)
        self.turned(0, 0, 0, [(.112, .525), (.113, .555)], belt)
        if bare:
            for side in (1, -1):
                self.ball(.070, side * .055, .735, .058, 'skin', .75, piece=.6)
        if sash:                                   # from the left shoulder to the right hip
            rows = [(math.radians(88 - 165 * k / 16), .815 - .285 * k / 16) for k in range(17)]
            edge = lambda a, z, wide: (math.cos(a) * (.142 - .10 * max(0, z - .74)), math.sin(a) * (.142 - .10 * max(0, z - .74)), z + wide)
            for (a0, z0), (a1, z1) in zip(rows, rows[1:]):
                for low, high, tone in ((-.045, -.015, .3), (-.015, .015, .7), (.015, .045, .45)):
                    self.mesh(sash, [edge(a0, z0, low), edge(a1, z1, low), edge(a1, z1, high), edge(a0, z0, high)], [(0, 1, 2, 3)], tone, True)
        hands = []
        for side, arm in ((-1, right), (1, left)):
            with self.turned_by(side * 58, 'Z', (0, side * .145, 0)):
                self.ball(0, side * .140, .775, .058, 'skin' if bare else armour or robe, .95)
                if not bare:
                    a = math.radians(arm[0])
                    self.pole((0, side * .145, .78), (math.sin(a) * .11, side * .145, .78 - math.cos(a) * .11), .054, armour or robe)
                hand = self.limb((0, side * .145, .78), *arm, .160, .034, 'skin', 'skin')
                self.ball(*hand, .036, 'skin')
                hands.append(self.frame @ hand)
        return [self.frame.inverted() @ hand for hand in hands]

    def drape(self, outline, name, start, end):
        """Part of a lathe's body in folds: a cape."""
        steps, points = 48, []
        for r, z in outline:
            for k in range(steps + 1):
                a = math.radians(start + (end - start) * k / steps)
                points.append((r * (1 + .05 * math.cos(a * 15)) * math.cos(a), r * (1 + .05 * math.cos(a * 15)) * math.sin(a), z))
        self.mesh(name, points, [(i * (steps + 1) + k, i * (steps + 1) + k + 1, (i + 1) * (steps + 1) + k + 1, (i + 1) * (steps + 1) + k) for i in range(len(outline) - 1) for k in range(steps)], .5, True)

    def staff(self, hand, low, high, paint, thick=.0125):
        self.pole((hand.x, hand.y, low), (hand.x, hand.y, high), thick, paint); return Vector((hand.x, hand.y, high))

    def wreath(self, paint, z=1.005, berries=None):
        for k in range(24):
            a = k * math.tau / 24
            self.ball(.006 + .090 * math.cos(a), .092 * math.sin(a), z + .012 * (k % 2), .0155, berries if berries and k % 4 == 0 else paint, .8, .2)


def Neptune(f):
    right, left = f.body('teal', True, 'blue', right=(22, 84), left=(16, 74)); f.face('grey', 'grey', long=True); f.wreath('glass', 1.012, 'white')
    top = f.staff(right, .02, 1.13, 'gold', .012); f.pole((top.x, top.y - .085, top.z), (top.x, top.y + .085, top.z), .011, 'gold')
    for k in (-.085, 0, .085):
        f.pole((top.x, top.y + k, top.z), (top.x, top.y + k, top.z + .12 + .03 * (k == 0)), .010, 'gold'); f.turned(top.x, top.y + k, top.z + .11 + .03 * (k == 0), [(.019, 0), (.002, .055)], 'gold')
    f.curve([left + Vector(p) for p in ((.02, .10, -.05), (.03, .05, .01), (.03, -.01, .035), (.03, -.07, .02), (.03, -.115, -.03))], .034, 'schist')   # a dolphin in his hand
    f.ball(*(left + Vector((.035, -.120, -.035))), .036, 'schist'); f.pole(left + Vector((.04, -.14, -.045)), left + Vector((.045, -.175, -.060)), .014, 'schist'); f.mesh('schist', [left + Vector(p) for p in ((.03, 0, .06), (.03, .05, .105), (.03, .045, .03))], [(0, 1, 2)]); f.mesh('schist', [left + Vector(p) for p in ((.02, .09, -.05), (.02, .17, .00), (.02, .13, -.05), (.02, .16, -.11))], [(0, 1, 2, 3)])


def Houseless(f):
    """An empty place: a plinth with an unlit altar lamp and a laurel."""
    f.turned(0, 0, 0, [(.16, 0), (.16, .03), (.12, .06), (.105, .10), (.095, .52), (.105, .56), (.15, .60), (.15, .64)], 'marble'); f.turned(0, 0, .64, [(.045, 0), (.030, .03), (.120, .09), (.130, .13), (.112, .125)], 'bronze')
    for k in range(34):
        a = k * math.tau / 34
        f.ball(.122 * math.cos(a), .122 * math.sin(a), .34 + .020 * (k % 2), .021, 'leaf' if k % 5 else 'gold', .8, .2)


def over(front, back):
    """One picture laid over another of the same size, both with straight alpha."""
    a, b = (picture[..., 3:].astype(np.float32) / 255 for picture in (front, back))
    alpha = a + b * (1 - a)
    colour = (front[..., :3] * a + back[..., :3] * b * (1 - a)) / np.maximum(alpha, 1e-4)
    return np.concatenate([colour, alpha * 255], 2).round().astype(np.uint8)


class Portraits:
    def write(self, path):
        made = bmesh.new()
        bmesh.ops.create_icosphere(made, subdivisions=4, radius=1)
        kit.Sprite.BALL = [v.co.copy() for v in made.verts], [[v.index for v in face.verts] for face in made.faces]
        os.makedirs(path, exist_ok=True)
        sheet = Sheet(CELL, FOOT, samples=48, view=FRONT)
        for name, make in (('socle', None), ('Houseless', Houseless)):
            f = God(1, 7)
            f.turned(0, 0, -.135, [(.285, 0), (.285, .035), (.255, .045), (.250, .095), (.275, .105), (.275, .130), (.262, .134)], 'marble', 60, .5); f.turned(0, 0, -.072, [(.2525, 0), (.2525, .022)], 'gold', 60, .5)
            if make:
                with f.at(0, 0, 0, -90):
                    make(f)
            sheet.add(name, f)
        sheet.render()
        socle = sheet.pictures['socle'][0]
        write_png(path + '/Houseless.png', sheet.pictures['Houseless'][0])
        for name in ('Ceres', 'Mercury', 'Vulcan', 'Venus', 'Mars', 'Neptune', 'Jupiter'):
            bust, (x, y) = np.zeros_like(socle), CORNER
            bust[y:y + BUST, x:x + BUST] = people.PEOPLE[name][2]().render(BUST, samples=8 if kit.DRAFT else 40)
            write_png('%s/%s.png' % (path, name), over(bust, socle))
            print(name, flush=True)
