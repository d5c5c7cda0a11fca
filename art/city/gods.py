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
BUST, CORNER = 470, (25, 174)  # a bust's width and height in the picture, and where it begins
FRONT = View(
    PX,
    Vector((0, -1, 0.20)).normalized(),
    Vector((1, 0, 0)),
    Vector((-0.80, -1.0, 1.15)).normalized(),
    math.hypot(1, 0.20) / 0.20,
)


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
            self.pole(a, b, r, name)
            self.ball(*b, r, name, piece=0.5)

    def robe(self, outline, name, folds=13, depth=0.055):
        """A lathe's body in folds that run down the cloth."""
        sides, points = 78, []
        for k, (r, z) in enumerate(outline):
            loose = depth * (1 - k / (len(outline) - 1)) ** 0.7
            points += [
                (
                    r * (1 + loose * math.cos(a * folds + z * 2)) * math.cos(a),
                    r * 0.86 * (1 + loose * math.cos(a * folds + z * 2)) * math.sin(a),
                    z,
                )
                for a in (i * math.tau / sides for i in range(sides))
            ]
        self.mesh(
            name,
            points,
            [
                (i * sides + k, i * sides + (k + 1) % sides, (i + 1) * sides + (k + 1) % sides, (i + 1) * sides + k)
                for i in range(len(outline) - 1)
                for k in range(sides)
            ],
            piece=0.55,
            smooth=True,
        )

    def face(self, hair, beard=None, long=False):
        """Looks along +x."""
        self.turned(0, 0, 0, [(0.044, 0.80), (0.040, 0.90)], 'skin')
        self.ball(0.010, 0, 0.962, 0.082, 'skin', flat=1.14, piece=0.5)
        self.ball(0.030, 0, 0.925, 0.062, 'skin', flat=0.95, piece=0.5)
        self.curve([(0.088, 0, 0.975), (0.104, 0, 0.945)], 0.0095, 'skin')
        for side in (1, -1):
            self.ball(0.083, side * 0.030, 0.972, 0.0115, 'white', flat=0.8, piece=0.9)
            self.ball(0.0925, side * 0.030, 0.971, 0.0062, 'dark', flat=1.1)
            self.curve(
                [(0.090, side * 0.014, 0.990), (0.086, side * 0.032, 0.995), (0.074, side * 0.048, 0.988)],
                0.0050,
                beard or hair,
            )
            self.ball(0.005, side * 0.082, 0.955, 0.016, 'skin', flat=1.3)
        self.curve([(0.0925, 0.014, 0.918), (0.0945, 0, 0.916), (0.0925, -0.014, 0.918)], 0.0042, 'rose')
        for k in range(46):  # locks over the crown and down the neck
            up, turn = 1 - 1.05 * k / 46, k * 2.399
            ring = math.sqrt(max(0, 1 - up * up))
            x, y, z = ring * math.cos(turn), ring * math.sin(turn), up
            if x > 0.42 and z < 0.62 or z < -0.02 and x > -0.2:
                continue
            self.ball(0.002 + x * 0.080, y * 0.082, 0.972 + z * 0.090, 0.026, hair, rough=0.25)
        for k in range(14 if long else 0):
            a = math.pi / 2 + math.pi * (k % 7) / 6
            self.ball(
                0.070 * math.cos(a), 0.088 * math.sin(a), 0.93 - 0.055 * (k // 7), 0.029, hair, flat=1.5, rough=0.2
            )
        for k in range(26 if beard else 0):
            a, row = (k % 9 - 4) * 0.30, k // 9
            self.ball(
                0.012 + (0.078 - 0.010 * row) * math.cos(a),
                (0.078 - 0.016 * row) * math.sin(a),
                0.908 - 0.030 * row + 0.018 * abs(math.sin(a)),
                0.021,
                beard,
                flat=1.15,
                rough=0.25,
            )

    def body(
        self, robe=None, bare=False, cloak=None, belt='gold', armour=None, left=(18, 62), right=(18, 62), sash=None
    ):
        """Arms as (shoulder, elbow), both held out to the sides; the answer: right and left hand."""
        if cloak:  # down the back, seen beside the body
            self.drape(
                [
                    (0.150, 0.02),
                    (0.185, 0.10),
                    (0.205, 0.30),
                    (0.190, 0.50),
                    (0.165, 0.68),
                    (0.150, 0.78),
                    (0.085, 0.845),
                ],
                cloak,
                62,
                298,
            )
            for side in (1, -1):
                self.ball(0.045, side * 0.105, 0.815, 0.030, 'gold', flat=0.8)
        if robe:
            self.robe([(0.205, 0.015), (0.188, 0.16), (0.158, 0.34), (0.126, 0.50), (0.112, 0.55)], robe)
            for side in (1, -1):
                self.ball(0.185, side * 0.07, 0.02, 0.045, 'leather', flat=0.6)
        else:
            for side in (1, -1):
                self.pole((0, side * 0.062, 0.48), (0.01, side * 0.072, 0.27), 0.060, 'skin')
                self.ball(0.012, side * 0.072, 0.27, 0.052, 'skin')
                self.pole((0.01, side * 0.072, 0.27), (0, side * 0.078, 0.05), 0.044, 'skin')
                self.box(0.025, side * 0.078, 0.010, 0.135, 0.070, 0.045, 'leather', taper=0.01)
                self.turned(0, side * 0.078, 0.05, [(0.052, 0), (0.047, 0.09)], 'leather')
        chest = 'skin' if bare else armour or robe
        self.turned(
            0,
            0,
            0,
            [(0.098, 0.48), (0.100, 0.55), (0.124, 0.68), (0.130, 0.74), (0.112, 0.80), (0.052, 0.845)],
            chest,
            sides=40,
            piece=0.6,
        )
        self.turned(0, 0, 0, [(0.112, 0.525), (0.113, 0.555)], belt)
        if bare:
            for side in (1, -1):
                self.ball(0.070, side * 0.055, 0.735, 0.058, 'skin', flat=0.75, piece=0.6)
        if sash:  # from the left shoulder to the right hip
            rows = [(math.radians(88 - 165 * k / 16), 0.815 - 0.285 * k / 16) for k in range(17)]
            edge = lambda a, z, wide: (
                math.cos(a) * (0.142 - 0.10 * max(0, z - 0.74)),
                math.sin(a) * (0.142 - 0.10 * max(0, z - 0.74)),
                z + wide,
            )
            for (a0, z0), (a1, z1) in zip(rows, rows[1:]):
                for low, high, tone in ((-0.045, -0.015, 0.3), (-0.015, 0.015, 0.7), (0.015, 0.045, 0.45)):
                    self.mesh(
                        sash,
                        [edge(a0, z0, low), edge(a1, z1, low), edge(a1, z1, high), edge(a0, z0, high)],
                        [(0, 1, 2, 3)],
                        piece=tone,
                        smooth=True,
                    )
        hands = []
        for side, arm in ((-1, right), (1, left)):
            with self.turned_by(side * 58, 'Z', (0, side * 0.145, 0)):
                self.ball(0, side * 0.140, 0.775, 0.058, 'skin' if bare else armour or robe, flat=0.95)
                if not bare:
                    a = math.radians(arm[0])
                    self.pole(
                        (0, side * 0.145, 0.78),
                        (math.sin(a) * 0.11, side * 0.145, 0.78 - math.cos(a) * 0.11),
                        0.054,
                        armour or robe,
                    )
                hand = self.limb((0, side * 0.145, 0.78), *arm, 0.160, 0.034, 'skin', 'skin')
                self.ball(*hand, 0.036, 'skin')
                hands.append(self.frame @ hand)
        return [self.frame.inverted() @ hand for hand in hands]

    def drape(self, outline, name, start, end):
        """Part of a lathe's body in folds: a cape."""
        steps, points = 48, []
        for r, z in outline:
            for k in range(steps + 1):
                a = math.radians(start + (end - start) * k / steps)
                points.append(
                    (
                        r * (1 + 0.05 * math.cos(a * 15)) * math.cos(a),
                        r * (1 + 0.05 * math.cos(a * 15)) * math.sin(a),
                        z,
                    )
                )
        self.mesh(
            name,
            points,
            [
                (i * (steps + 1) + k, i * (steps + 1) + k + 1, (i + 1) * (steps + 1) + k + 1, (i + 1) * (steps + 1) + k)
                for i in range(len(outline) - 1)
                for k in range(steps)
            ],
            piece=0.5,
            smooth=True,
        )

    def staff(self, hand, low, high, paint, thick=0.0125):
        self.pole((hand.x, hand.y, low), (hand.x, hand.y, high), thick, paint)
        return Vector((hand.x, hand.y, high))

    def wreath(self, paint, z=1.005, berries=None):
        for k in range(24):
            a = k * math.tau / 24
            self.ball(
                0.006 + 0.090 * math.cos(a),
                0.092 * math.sin(a),
                z + 0.012 * (k % 2),
                0.0155,
                berries if berries and k % 4 == 0 else paint,
                flat=0.8,
                rough=0.2,
            )


def Neptune(model):
    right, left = model.body('teal', True, 'blue', right=(22, 84), left=(16, 74))
    model.face('grey', 'grey', long=True)
    model.wreath('glass', 1.012, 'white')
    top = model.staff(right, 0.02, 1.13, 'gold', 0.012)
    model.pole((top.x, top.y - 0.085, top.z), (top.x, top.y + 0.085, top.z), 0.011, 'gold')
    for k in (-0.085, 0, 0.085):
        model.pole((top.x, top.y + k, top.z), (top.x, top.y + k, top.z + 0.12 + 0.03 * (k == 0)), 0.010, 'gold')
        model.turned(top.x, top.y + k, top.z + 0.11 + 0.03 * (k == 0), [(0.019, 0), (0.002, 0.055)], 'gold')
    model.curve(
        [
            left + Vector(p)
            for p in (
                (0.02, 0.10, -0.05),
                (0.03, 0.05, 0.01),
                (0.03, -0.01, 0.035),
                (0.03, -0.07, 0.02),
                (0.03, -0.115, -0.03),
            )
        ],
        0.034,
        'schist',
    )  # a dolphin in his hand
    model.ball(*(left + Vector((0.035, -0.120, -0.035))), 0.036, 'schist')
    model.pole(left + Vector((0.04, -0.14, -0.045)), left + Vector((0.045, -0.175, -0.060)), 0.014, 'schist')
    model.mesh(
        'schist', [left + Vector(p) for p in ((0.03, 0, 0.06), (0.03, 0.05, 0.105), (0.03, 0.045, 0.03))], [(0, 1, 2)]
    )
    model.mesh(
        'schist',
        [left + Vector(p) for p in ((0.02, 0.09, -0.05), (0.02, 0.17, 0.00), (0.02, 0.13, -0.05), (0.02, 0.16, -0.11))],
        [(0, 1, 2, 3)],
    )


def Houseless(model):
    """An empty place: a plinth with an unlit altar lamp and a laurel."""
    model.turned(
        0,
        0,
        0,
        [
            (0.16, 0),
            (0.16, 0.03),
            (0.12, 0.06),
            (0.105, 0.10),
            (0.095, 0.52),
            (0.105, 0.56),
            (0.15, 0.60),
            (0.15, 0.64),
        ],
        'marble',
    )
    model.turned(0, 0, 0.64, [(0.045, 0), (0.030, 0.03), (0.120, 0.09), (0.130, 0.13), (0.112, 0.125)], 'bronze')
    for k in range(34):
        a = k * math.tau / 34
        model.ball(
            0.122 * math.cos(a),
            0.122 * math.sin(a),
            0.34 + 0.020 * (k % 2),
            0.021,
            'leaf' if k % 5 else 'gold',
            flat=0.8,
            rough=0.2,
        )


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
            f.turned(
                0,
                0,
                -0.135,
                [
                    (0.285, 0),
                    (0.285, 0.035),
                    (0.255, 0.045),
                    (0.250, 0.095),
                    (0.275, 0.105),
                    (0.275, 0.130),
                    (0.262, 0.134),
                ],
                'marble',
                sides=60,
                piece=0.5,
            )
            f.turned(0, 0, -0.072, [(0.2525, 0), (0.2525, 0.022)], 'gold', sides=60, piece=0.5)
            if make:
                with f.at(0, 0, 0, turn=-90):
                    make(f)
            sheet.add(name, f)
        sheet.render()
        socle = sheet.pictures['socle'][0]
        write_png(path + '/Houseless.png', sheet.pictures['Houseless'][0])
        for name in ('Ceres', 'Mercury', 'Vulcan', 'Venus', 'Mars', 'Neptune', 'Jupiter'):
            bust, (x, y) = np.zeros_like(socle), CORNER
            bust[y : y + BUST, x : x + BUST] = people.PEOPLE[name][2]().render(BUST, samples=8 if kit.DRAFT else 40)
            write_png('%s/%s.png' % (path, name), over(bust, socle))
            print(name, flush=True)
