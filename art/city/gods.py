"""The seven gods of the senate's houses, busts on a round socle, for tall panels: art/draw gods"""
import math
import numpy as np
import kit, people
from geometry import GOLDEN_ANGLE, around, on_circle, ring_faces
from mathutils import Vector
from pictures import write_png
from sheet import Sheet, View
from walkers import Person

CELL, FOOT = (520, 720), (260, 626)  # a picture's size, and where in it the socle stands
BUST, CORNER = 470, (25, 174)  # a bust's width and height in the picture, and its upper left corner
RISE = 0.20  # how much higher the camera stands for each unit of distance
FRONT = View(
    px=450,
    camera=Vector((0, -1, RISE)).normalized(),
    right=Vector((1, 0, 0)),
    sun=Vector((-0.80, -1.0, 1.15)).normalized(),
)


class God(Person):
    """A figure seen from near, so every part is rounder than in the streets. It looks along +x."""

    def pole(self, start, end, radius, surface, sides=6):
        super().pole(start, end, radius, surface, max(sides, 20))

    def turned(self, x, y, z, outline, surface, sides=14, shade=None):
        super().turned(x, y, z, outline, surface, max(sides, 40), shade)

    def curve(self, points, radius, surface):
        """A soft rope through the points. The radius may be a pair: at the first and at the last point."""
        first, last = radius if isinstance(radius, tuple) else (radius, radius)
        points = [Vector(point) for point in points]
        for k, (start, end) in enumerate(zip(points, points[1:])):
            r = first + (last - first) * k / max(1, len(points) - 2)
            self.pole(start, end, r, surface)
            self.ball(*end, r, surface, shade=0.5)

    def robe(self, outline, surface, folds=13, depth=0.055):
        """A round body from (radius, height) pairs, in folds that get flatter towards its top."""
        sides, points = 78, []
        for k, (r, z) in enumerate(outline):
            loose = depth * (1 - k / (len(outline) - 1)) ** 0.7
            for side in range(sides):
                angle = side * math.tau / sides
                folded = r * (1 + loose * math.cos(angle * folds + z * 2))
                points.append((folded * math.cos(angle), folded * 0.86 * math.sin(angle), z))
        self.mesh(surface, points, ring_faces(sides, len(outline)), shade=0.55, smooth=True)

    def face(self, hair, beard=None, long=False):
        """Neck, head, hair and perhaps a beard; long hair falls on the neck."""
        self.turned(0, 0, 0, [(0.044, 0.80), (0.040, 0.90)], "skin")  # the neck
        self.ball(0.010, 0, 0.962, 0.082, "skin", flat=1.14, shade=0.5)
        self.ball(0.030, 0, 0.925, 0.062, "skin", flat=0.95, shade=0.5)  # the jaw
        self.curve([(0.088, 0, 0.975), (0.104, 0, 0.945)], 0.0095, "skin")  # the nose
        for side in (1, -1):  # eye, eyebrow and ear
            self.ball(0.083, side * 0.030, 0.972, 0.0115, "white", flat=0.8, shade=0.9)
            self.ball(0.0925, side * 0.030, 0.971, 0.0062, "dark", flat=1.1)
            self.curve(
                [(0.090, side * 0.014, 0.990), (0.086, side * 0.032, 0.995), (0.074, side * 0.048, 0.988)],
                0.0050,
                beard or hair,
            )
            self.ball(0.005, side * 0.082, 0.955, 0.016, "skin", flat=1.3)
        self.curve([(0.0925, 0.014, 0.918), (0.0945, 0, 0.916), (0.0925, -0.014, 0.918)], 0.0042, "rose")  # the mouth
        for k in range(46):  # locks over the crown and down the neck
            turn, z = k * GOLDEN_ANGLE, 1 - 1.05 * k / 46
            radius = math.sqrt(max(0, 1 - z * z))
            x, y, _ = on_circle(radius, turn, z)
            is_on_face = x > 0.42 and z < 0.62
            is_below_ear = x > -0.2 and z < -0.02
            if not is_on_face and not is_below_ear:
                self.ball(0.002 + x * 0.080, y * 0.082, 0.972 + z * 0.090, 0.026, hair, rough=0.25)
        if long:
            for k in range(14):
                row, angle = k // 7, math.pi / 2 + math.pi * (k % 7) / 6
                x, y = 0.070 * math.cos(angle), 0.088 * math.sin(angle)
                self.ball(x, y, 0.93 - 0.055 * row, 0.029, hair, flat=1.5, rough=0.2)
        if beard:
            for k in range(26):
                row, angle = k // 9, (k % 9 - 4) * 0.30
                x, y = 0.012 + (0.078 - 0.010 * row) * math.cos(angle), (0.078 - 0.016 * row) * math.sin(angle)
                z = 0.908 - 0.030 * row + 0.018 * abs(math.sin(angle))
                self.ball(x, y, z, 0.021, beard, flat=1.15, rough=0.25)

    def body(self, robe=None, bare=False, cloak=None, left=(18, 62), right=(18, 62), sash=None):
        """Everything but the head: with a `robe` to the feet, `bare` above the belt, or both. Arms are (shoulder, elbow)
        in degrees and held out to the sides. Returns the right and the left hand."""
        if cloak:
            self.cloak(cloak)
        if robe:
            self.robe([(0.205, 0.015), (0.188, 0.16), (0.158, 0.34), (0.126, 0.50), (0.112, 0.55)], robe)
            for side in (1, -1):
                self.ball(0.185, side * 0.07, 0.02, 0.045, "leather", flat=0.6)
        else:
            self.bare_legs()
        paint = "skin" if bare else robe  # of the chest and the upper arms
        chest = [(0.098, 0.48), (0.100, 0.55), (0.124, 0.68), (0.130, 0.74), (0.112, 0.80), (0.052, 0.845)]
        self.turned(0, 0, 0, chest, paint, sides=40, shade=0.6)
        self.turned(0, 0, 0, [(0.112, 0.525), (0.113, 0.555)], "gold")  # the belt
        if bare:
            for side in (1, -1):
                self.ball(0.070, side * 0.055, 0.735, 0.058, "skin", flat=0.75, shade=0.6)
        if sash:
            self.sash(sash)
        hands = []  # in the scene's coordinates, for each arm is drawn in a turned frame
        for side, (shoulder, elbow) in ((-1, right), (1, left)):
            with self.rotated(side * 58, "Z", (0, side * 0.145, 0)):
                self.ball(0, side * 0.140, 0.775, 0.058, paint, flat=0.95)
                joint = 0, side * 0.145, 0.78
                if not bare:
                    angle = math.radians(shoulder)
                    end = math.sin(angle) * 0.11, side * 0.145, 0.78 - math.cos(angle) * 0.11
                    self.pole(joint, end, 0.054, paint)
                hand = self.limb(joint, shoulder, elbow, 0.160, 0.034, "skin", "skin")
                self.ball(*hand, 0.036, "skin")
                hands.append(self.frame @ hand)
        return [self.frame.inverted() @ hand for hand in hands]

    def bare_legs(self):
        """In sandals."""
        for side in (1, -1):
            knee, ankle = (0.01, side * 0.072, 0.27), (0, side * 0.078, 0.05)
            self.pole((0, side * 0.062, 0.48), knee, 0.060, "skin")
            self.ball(0.012, side * 0.072, 0.27, 0.052, "skin")
            self.pole(knee, ankle, 0.044, "skin")
            self.box(0.025, side * 0.078, 0.010, 0.135, 0.070, 0.045, "leather", taper=0.01)
            self.turned(*ankle, [(0.052, 0), (0.047, 0.09)], "leather")

    def sash(self, surface):
        """From the left shoulder to the right hip, in three strips of different brightness."""

        def point(angle, z, above):
            r = 0.142 - 0.10 * max(0, z - 0.74)
            return on_circle(r, angle, z + above)

        line = [(math.radians(88 - 165 * k / 16), 0.815 - 0.285 * k / 16) for k in range(17)]
        for start, end in zip(line, line[1:]):
            for low, high, shade in ((-0.045, -0.015, 0.3), (-0.015, 0.015, 0.7), (0.015, 0.045, 0.45)):
                corners = [point(*start, low), point(*end, low), point(*end, high), point(*start, high)]
                self.mesh(surface, corners, [(0, 1, 2, 3)], shade=shade, smooth=True)

    def cloak(self, surface):
        """Down the back in folds, seen beside the body, with a golden pin at each shoulder."""
        low = [(0.150, 0.02), (0.185, 0.10), (0.205, 0.30), (0.190, 0.50)]
        outline = low + [(0.165, 0.68), (0.150, 0.78), (0.085, 0.845)]
        steps, points = 48, []
        for r, z in outline:
            for k in range(steps + 1):
                angle = math.radians(62 + 236 * k / steps)
                folded = r * (1 + 0.05 * math.cos(angle * 15))
                points.append(on_circle(folded, angle, z))
        width = steps + 1
        faces = [
            (row + k, row + k + 1, row + width + k + 1, row + width + k)
            for row in range(0, (len(outline) - 1) * width, width)
            for k in range(steps)
        ]
        self.mesh(surface, points, faces, shade=0.5, smooth=True)
        for side in (1, -1):
            self.ball(0.045, side * 0.105, 0.815, 0.030, "gold", flat=0.8)

    def wreath(self, paint, z=1.005, berries=None):
        """Leaves round the head; every fourth is a berry if `berries` names a paint for them."""
        for k in range(24):
            angle = k * math.tau / 24
            x, y = 0.006 + 0.090 * math.cos(angle), 0.092 * math.sin(angle)
            surface = berries if berries and k % 4 == 0 else paint
            self.ball(x, y, z + 0.012 * (k % 2), 0.0155, surface, flat=0.8, rough=0.2)


def neptune(model):
    """A whole figure with trident and dolphin, for toppers.py."""
    right, left = model.body("teal", bare=True, cloak="blue", right=(22, 84), left=(16, 74))
    model.face("grey", beard="grey", long=True)
    model.wreath("glass", 1.012, berries="white")
    x, y, top = right.x, right.y, 1.13
    model.pole((x, y, 0.02), (x, y, top), 0.012, "gold")
    model.pole((x, y - 0.085, top), (x, y + 0.085, top), 0.011, "gold")
    for dy, length in ((-0.085, 0.12), (0, 0.15), (0.085, 0.12)):
        model.pole((x, y + dy, top), (x, y + dy, top + length), 0.010, "gold")
        model.turned(x, y + dy, top + length - 0.01, [(0.019, 0), (0.002, 0.055)], "gold")
    dolphin(model, left)


def dolphin(model, hand):
    """Lies on the hand, its head towards -y."""
    at_hand = lambda *points: [hand + Vector(point) for point in points]
    back = (0.02, 0.10, -0.05), (0.03, 0.05, 0.01), (0.03, -0.01, 0.035), (0.03, -0.07, 0.02), (0.03, -0.115, -0.03)
    model.curve(at_hand(*back), 0.034, "schist")
    model.ball(*(hand + Vector((0.035, -0.120, -0.035))), 0.036, "schist")
    model.pole(*at_hand((0.04, -0.14, -0.045), (0.045, -0.175, -0.060)), 0.014, "schist")
    fin = at_hand((0.03, 0, 0.06), (0.03, 0.05, 0.105), (0.03, 0.045, 0.03))
    model.mesh("schist", fin, [(0, 1, 2)])
    tail = at_hand((0.02, 0.09, -0.05), (0.02, 0.17, 0.00), (0.02, 0.13, -0.05), (0.02, 0.16, -0.11))
    model.mesh("schist", tail, [(0, 1, 2, 3)])


def empty_plinth(model):
    """For players without a house: no god, but an unlit altar lamp and a laurel."""
    foot, head = [(0.16, 0), (0.16, 0.03), (0.12, 0.06), (0.105, 0.10)], [(0.15, 0.60), (0.15, 0.64)]
    model.turned(0, 0, 0, foot + [(0.095, 0.52), (0.105, 0.56)] + head, "marble")
    model.turned(0, 0, 0.64, [(0.045, 0), (0.030, 0.03), (0.120, 0.09), (0.130, 0.13), (0.112, 0.125)], "bronze")
    for k, (x, y) in enumerate(around(34, 0.122)):
        surface = "gold" if k % 5 == 0 else "leaf"
        model.ball(x, y, 0.34 + 0.020 * (k % 2), 0.021, surface, flat=0.8, rough=0.2)


def over(front, back):
    """One picture laid over another of the same size, both with straight alpha."""
    front_alpha, back_alpha = (picture[..., 3:].astype(np.float32) / 255 for picture in (front, back))
    alpha = front_alpha + back_alpha * (1 - front_alpha)
    colour = front[..., :3] * front_alpha + back[..., :3] * back_alpha * (1 - front_alpha)
    return np.concatenate([colour / np.maximum(alpha, 1e-4), alpha * 255], 2).round().astype(np.uint8)


class Portraits:
    """What art/draw writes for "gods": a picture for each god, and one for those without a house."""

    def write(self, path):
        kit.Sprite.BALL = kit.sphere(subdivisions=4)
        sheet = Sheet(CELL, FOOT, samples=48, view=FRONT)
        profile = [(0.285, 0), (0.285, 0.035), (0.255, 0.045), (0.250, 0.095)]
        profile += [(0.275, 0.105), (0.275, 0.130), (0.262, 0.134)]
        for name in ("socle", "Houseless"):
            figure = God(seed=7)
            figure.turned(0, 0, -0.135, profile, "marble", sides=60, shade=0.5)
            figure.turned(0, 0, -0.072, [(0.2525, 0), (0.2525, 0.022)], "gold", sides=60, shade=0.5)
            if name == "Houseless":
                with figure.at(0, 0, 0, turn=-90):
                    empty_plinth(figure)
            sheet.add(name, figure)
        sheet.render()
        socle = sheet.pictures["socle"][0]
        write_png(f"{path}/Houseless.png", sheet.pictures["Houseless"][0])
        for name in ("Ceres", "Mercury", "Vulcan", "Venus", "Mars", "Neptune", "Jupiter"):
            bust, (x, y) = np.zeros_like(socle), CORNER
            _, _, make_bust = people.PEOPLE[name]
            bust[y : y + BUST, x : x + BUST] = make_bust().render(BUST)
            write_png(f"{path}/{name}.png", over(bust, socle))
            print(name, flush=True)
