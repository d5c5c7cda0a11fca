"""Parts for open country: crags, blocks, heaps, huts, palisades, vaulted walls."""
import math
from kit import Sprite
from mathutils import Vector, noise


class Land:
    # ---- stone

    def crag(self, w, d, h, top='grass', peaks=0.0, step=0.115, stone='cliff', sharp=0.30, ledges=2, square=3.4):
        """A rock massif on a w by d footprint as a faceted height field: steep sides, ledges, turf where it is level.
        `sharp` is how far in the sides reach, `square` the shape of the plan (2 round, 9 square); returns height(x, y).
        """
        nx, ny = max(4, round(w / step)), max(4, round(d / step))
        shift = Vector([self.random.uniform(0, 90) for _ in range(3)])
        points, half = [], min(w, d) / 2

        def height(x, y):
            place = Vector((x, y, 0)) + shift
            edge = (1 - (abs(2 * x / w) ** square + abs(2 * y / d) ** square) ** (1 / square)) * half
            t = (edge + 0.10 * half * noise.noise(place * (1.5 / half**0.5)) + 0.05 * noise.noise(place * 4)) / sharp
            t = min(1, max(0, t))
            ledge = 0.40 * t + 0.60 * round(t * ledges + 0.55 * noise.noise(place * (1.6 / half**0.5))) / ledges
            z = h * min(1.12, ledge) * (1 + 0.06 * noise.noise(place * 1.1))
            return max(-0.02, z * (1 + peaks * t * max(-0.4, 1.5 * noise.noise(place * (1.1 / half**0.5)))))

        for j in range(ny + 1):
            for i in range(nx + 1):
                x, y, inner = (i / nx - 0.5) * w, (j / ny - 0.5) * d, 0 < i < nx and 0 < j < ny
                if inner:
                    x, y = x + self.random.uniform(-0.3, 0.3) * step, y + self.random.uniform(-0.3, 0.3) * step
                points.append(Vector((x, y, height(x, y) if inner else -0.02)))  # the rim meets the ground
        for j in range(ny):
            for i in range(nx):
                a = j * (nx + 1) + i
                quad = (a, a + 1, a + nx + 2, a + nx + 1)
                for face in (
                    (quad[:3], (quad[0],) + quad[2:]) if (i + j) % 2 else ((quad[0], quad[1], quad[3]), quad[1:])
                ):
                    p, q, r = (points[k] for k in face)
                    if max(p.z, q.z, r.z) <= 0.012:
                        continue
                    flat = (q - p).cross(r - p).normalized().z
                    high = (p.z + q.z + r.z) / 3
                    name = top if top != stone and flat > 0.80 and high > h * 0.25 else stone
                    piece = (
                        0.5 + 0.4 * noise.noise((p + shift) * 0.9)
                        if name == top
                        else min(
                            1, max(0, 0.42 + 0.5 * noise.noise((p + shift) * 2.6) + self.random.uniform(-0.16, 0.16))
                        )
                    )
                    self.mesh(name, [p, q, r], [(0, 1, 2)], piece)
        return height

    def block(self, x, y, z, w, d, h, name='marble', turn=None, lean=0):
        """A hewn or broken block, a little out of true."""
        with self.at(x, y, z, self.random.uniform(-40, 40) if turn is None else turn):
            a, b = w / 2, d / 2
            wob = lambda: self.random.uniform(-0.06, 0.06) * min(w, d)
            low = [(sx * a, sy * b, -0.03) for sx, sy in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
            high = [(px * 0.90 + wob() + lean, py * 0.90 + wob(), h + wob()) for px, py, _ in low]
            self.mesh(name, low + high, [(4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)])

    def lode(self, x, y, r, stone='rock', vein='gold', share=0.10, flat=0.8):
        """A boulder with ore running through it."""
        self.ball(x, y, r * 0.35, r, stone, flat, 0.42, smooth=False)
        points, faces, pieces, smooths = self.faces[stone]
        count = len(Sprite.BALL[1])
        shift = Vector([self.random.uniform(0, 90) for _ in range(3)])
        mine, theirs = [], []
        for face in faces[-count:]:
            middle = sum((points[k] for k in face), Vector()) / 3
            streak = abs(noise.noise(Vector((middle.x, middle.y, middle.z)) * (0.9 / r) + shift))
            (theirs if streak < share and middle.z > r * 0.1 else mine).append(face)
        corners = [[self.frame.inverted() @ points[k] for k in face] for face in theirs]
        piece = pieces[-1]
        del faces[-count:], pieces[-count:], smooths[-count:]
        faces += mine
        pieces += [piece] * len(mine)
        smooths += [False] * len(mine)
        for corner in corners:
            self.mesh(vein, corner, [(0, 1, 2)])

    def menhir(self, x, y, h=1.0, w=0.26, d=0.18, turn=0, name='rock', z=0):
        """A standing stone."""
        with self.at(x, y, z, turn):
            rings, lean = [], self.random.uniform(-0.05, 0.05)
            for k, (t, wide) in enumerate(((0, 1.1), (0.3, 1.05), (0.7, 0.95), (0.93, 0.78), (1, 0.5))):
                for sx, sy in ((-1, -0.6), (-0.6, -1), (0.6, -1), (1, -0.6), (1, 0.6), (0.6, 1), (-0.6, 1), (-1, 0.6)):
                    rings.append(
                        (
                            sx * w / 2 * wide + lean * t + self.random.uniform(-0.012, 0.012),
                            sy * d / 2 * wide,
                            h * t + self.random.uniform(-0.02, 0.02) * (k > 0),
                        )
                    )
            faces = [
                (8 * k + i, 8 * k + (i + 1) % 8, 8 * k + 8 + (i + 1) % 8, 8 * k + 8 + i)
                for k in range(4)
                for i in range(8)
            ]
            self.mesh(name, rings, faces + [tuple(range(32, 40))])

    def vault(self, length, depth, h, openings, name='ashlar', z=0, ring='marble'):
        """A wall along x with round-headed openings right through it: (centre, width, height of the crown) each."""
        a, steps, left = depth / 2, 12, -length / 2
        for centre, width, crown in sorted(openings):
            r = width / 2
            spring = crown - r
            self.box((left + centre - r) / 2, 0, z, centre - r - left, depth, h, name)
            curve = [
                (centre - r * math.cos(k * math.pi / steps), spring + r * math.sin(k * math.pi / steps))
                for k in range(steps + 1)
            ]
            for (x0, z0), (x1, z1) in zip(curve, curve[1:]):
                self.mesh(
                    name,
                    [
                        (x0, -a, z + z0),
                        (x1, -a, z + z1),
                        (x1, -a, z + h),
                        (x0, -a, z + h),
                        (x0, a, z + z0),
                        (x1, a, z + z1),
                        (x1, a, z + h),
                        (x0, a, z + h),
                    ],
                    [(0, 1, 2, 3), (7, 6, 5, 4), (4, 5, 1, 0), (3, 2, 6, 7)],
                    0.5,
                )
            thick = 0.09 * min(1, width)
            outer = [
                (centre + (px - centre) * (1 + thick / r), spring + (pz - spring) * (1 + thick / r)) for px, pz in curve
            ]
            for s in (-1, 1):
                for k in range(steps):
                    flat = [curve[k], curve[k + 1], outer[k + 1], outer[k]]
                    self.mesh(
                        ring,
                        [(px, s * (a + 0.03), z + pz) for px, pz in flat]
                        + [(px, s * (a - 0.01), z + pz) for px, pz in flat],
                        [(0, 1, 2, 3), (3, 2, 6, 7), (0, 4, 5, 1)],
                    )
            left = centre + r
        self.box((left + length / 2) / 2, 0, z, length / 2 - left, depth, h, name)

    # ---- ground

    def worn(self, x, y, w, d, name='earth', z=0.0, rise=0.014):
        """A worn patch with a soft, wandering rim."""
        shift, count = Vector([self.random.uniform(0, 90) for _ in range(3)]), 40
        self.patches = getattr(self, 'patches', 0) + 1  # no two patches in one plane: that renders black
        rise += 0.0013 * (self.patches % 12)
        rim = []
        for k in range(count):
            a = k * math.tau / count
            r = (
                1
                + 0.30 * noise.noise(Vector((math.cos(a), math.sin(a), 0)) * 1.6 + shift)
                + self.random.uniform(-0.03, 0.03)
            )
            rim.append(
                (
                    x + w / 2 * r * math.copysign(abs(math.cos(a)) ** 0.8, math.cos(a)),
                    y + d / 2 * r * math.copysign(abs(math.sin(a)) ** 0.8, math.sin(a)),
                )
            )
        self.mesh(
            name,
            [(px, py, z) for px, py in rim] + [(x + (px - x) * 0.96, y + (py - y) * 0.96, z + rise) for px, py in rim],
            [(k, (k + 1) % count, count + (k + 1) % count, count + k) for k in range(count)]
            + [tuple(range(count, 2 * count))],
            0.5,
        )

    def mound(self, x, y, r, h, name, rough=0.2):
        self.ball(x, y, 0, r, name, h / r, rough, smooth=False)

    def tuft(self, x, y, h=0.16, name='dry', blades=7, z=0):
        """Long grass."""
        for _ in range(blades):
            a, out = self.random.uniform(0, math.tau), self.random.uniform(0.03, 0.10) * h / 0.16
            foot, tip = Vector((x + math.cos(a) * out * 0.3, y + math.sin(a) * out * 0.3, z)), Vector(
                (x + math.cos(a) * out, y + math.sin(a) * out, z + h * self.random.uniform(0.7, 1.1))
            )
            side = Vector((-math.sin(a), math.cos(a), 0)) * 0.016 + Vector((0.008, 0.008, 0))
            self.mesh(name, [foot - side, foot + side, tip], [(0, 1, 2)])

    def log(self, start, end, r=0.06, name='bark'):
        self.pole(start, end, r, name, 8)
        a, b = Vector(start), Vector(end)
        out = (b - a).normalized() * 0.006
        for p, s in ((a, -1), (b, 1)):
            self.pole(p, p + out * s, r * 0.82, 'timber', 8)

    # ---- huts

    def cone(self, x, y, z, r, h, name='thatch', courses=None, sides=22):
        """A round thatched roof in courses."""
        courses = courses or max(3, round(r / 0.17))
        for k in range(courses):
            lo, hi = k / courses, min(1, (k + 1.25) / courses)
            for i in range(sides):
                a, b = i * math.tau / sides, (i + 1) * math.tau / sides
                drop = self.random.uniform(0, 0.03)
                ra, rb = r * (1 - lo) + 0.012, r * (1 - hi) * 0.98 + 0.012
                za, zb = z + h * lo + 0.03 - drop, z + h * hi
                self.mesh(
                    name,
                    [
                        (x + ra * math.cos(a), y + ra * math.sin(a), za),
                        (x + ra * math.cos(b), y + ra * math.sin(b), za),
                        (x + rb * math.cos(b), y + rb * math.sin(b), zb),
                        (x + rb * math.cos(a), y + rb * math.sin(a), zb),
                        (x + ra * 0.9 * math.cos(a), y + ra * 0.9 * math.sin(a), za - 0.05),
                        (x + ra * 0.9 * math.cos(b), y + ra * 0.9 * math.sin(b), za - 0.05),
                    ],
                    [(0, 1, 2, 3), (1, 0, 4, 5)],
                )
        self.ball(x, y, z + h, 0.05, name, 1.5)

    def round_hut(self, x, y, r=0.5, wall='mud', name='thatch', h=0.42, pitch=1.15, door='s', band=None, z=0.02):
        """Wall, door and thatch; returns the height of the roof's tip."""
        self.turned(x, y, z, [(r, 0), (r * 0.97, h)], wall, 22, 0.5)
        if band:
            self.turned(x, y, z + h * 0.58, [(r * 0.995 + 0.01, 0), (r * 0.985 + 0.01, h * 0.20)], band, 22, 0.5)
        turn = {'s': 0, 'e': 90, 'se': 45}[door]
        with self.at(x, y, 0, turn):
            self.box(0, -r * 0.96, z, 0.30, 0.10, h * 0.86, 'timber')
            self.box(0, -r * 0.985, z, 0.20, 0.10, h * 0.78, 'dark')
        self.cone(x, y, z + h - 0.05, r * 1.28, r * pitch * 1.28, name)
        return z + h + r * pitch * 1.28

    def longhouse(
        self,
        x,
        y,
        w,
        d,
        wall='mud',
        storey=0.50,
        pitch=1.0,
        ridge=None,
        door='s',
        horns='timber',
        z=0.02,
        roof='thatch',
    ):
        """A timber-framed hall under steep thatch with crossed gable boards; returns the height of the ridge."""
        self.box(x, y, z, w + 0.05, d + 0.05, 0.07, 'rock')
        self.box(x, y, z, w, d, storey, wall)
        ridge = ridge or ('x' if w >= d else 'y')
        for side, length in (('s', w), ('e', d)):
            with self.on_wall(side, x, y, w, d):
                bays = max(2, round(length / 0.36))
                for k in range(bays + 1):
                    self.box(k * length / bays - length / 2, 0, z, 0.055, 0.06, storey, 'wood')
                self.box(0, 0, z + storey * 0.55, length, 0.05, 0.045, 'wood')
                if side in door:
                    self.box(0, 0, z, 0.34, 0.09, storey * 0.88, 'timber')
                    self.box(0, 0, z, 0.24, 0.11, storey * 0.80, 'dark')
        rise = self.roof(x, y, z + storey, w, d, 'gable', pitch, roof, gable=wall, over=0.13, ridge=ridge)
        with self.at(x, y, z + storey, 0 if ridge == 'x' else 90):
            a, b = (w, d) if ridge == 'x' else (d, w)
            for s in (-1, 1):
                for t in (-1, 1):
                    self.pole(
                        (s * (a / 2 + 0.14), t * (b / 2 + 0.12), -0.02),
                        (s * (a / 2 + 0.14), -t * 0.16, rise + 0.16),
                        0.028,
                        horns,
                    )
        return z + storey + rise

    def palisade(self, start, end, h=0.42, r=0.045, name='timber'):
        (ax, ay), (bx, by) = start, end
        count = max(2, round(math.hypot(bx - ax, by - ay) / (r * 1.9)))
        for k in range(count + 1):
            t, high = k / count, h * self.random.uniform(0.92, 1.06)
            self.turned(ax + (bx - ax) * t, ay + (by - ay) * t, 0, [(r, 0), (r, high - 0.09), (0.004, high)], name, 6)
        self.pole((ax, ay - 0.0, h * 0.6), (bx, by, h * 0.6), r * 0.9, 'wood')

    def lookout(self, x, y, h=1.1, w=0.46, roof='thatch'):
        """A watch tower on four legs."""
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.pole(
                    (x + sx * w * 0.55, y + sy * w * 0.55, 0),
                    (x + sx * w * 0.42, y + sy * w * 0.42, h + 0.42),
                    0.035,
                    'wood',
                )
        for s in (-1, 1):
            self.pole(
                (x - w * 0.5, y - w * 0.5, h * (0.5 - 0.4 * s)),
                (x + w * 0.5, y - w * 0.5, h * (0.5 + 0.4 * s)),
                0.018,
                'timber',
            )
            self.pole(
                (x + w * 0.5, y - w * 0.5, h * (0.5 - 0.4 * s)),
                (x + w * 0.5, y + w * 0.5, h * (0.5 + 0.4 * s)),
                0.018,
                'timber',
            )
        self.box(x, y, h, w + 0.08, w + 0.08, 0.05, 'timber')
        self.box(x, y - w / 2, h + 0.05, w + 0.08, 0.03, 0.14, 'timber')
        self.box(x + w / 2, y, h + 0.05, 0.03, w + 0.08, 0.14, 'timber')
        with self.at(x, y, h + 0.42, 45):
            self.cone(0, 0, 0, w * 0.85, w * 0.8, roof, 3, 4 if roof != 'thatch' else 14)

    def totem(self, x, y, h=0.8, colour='crimson', skull=True):
        self.pole((x, y, 0), (x, y, h), 0.028, 'wood')
        self.pole((x - 0.12, y, h * 0.78), (x + 0.12, y, h * 0.78), 0.018, 'timber')
        self.mesh(
            colour,
            [
                (x - 0.10, y - 0.03, h * 0.76),
                (x + 0.10, y - 0.03, h * 0.76),
                (x + 0.07, y - 0.03, h * 0.36),
                (x, y - 0.03, h * 0.28),
                (x - 0.07, y - 0.03, h * 0.36),
            ],
            [(0, 1, 2, 3, 4)],
            0.5,
        )
        if skull:
            self.ball(x, y, h + 0.04, 0.055, 'bone', 1.1)
            for s in (-1, 1):
                self.pole((x + s * 0.03, y, h + 0.07), (x + s * 0.14, y, h + 0.18), 0.014, 'bone')

    def campfire(self, x, y, z=0.02):
        for k in range(9):
            a = k * math.tau / 9
            self.ball(x + 0.13 * math.cos(a), y + 0.13 * math.sin(a), z + 0.01, 0.04, 'rock')
        for k in range(4):
            a = k * math.pi / 4
            self.pole(
                (x - 0.09 * math.cos(a), y - 0.09 * math.sin(a), z + 0.01),
                (x + 0.07 * math.cos(a), y + 0.07 * math.sin(a), z + 0.11),
                0.018,
                'char',
            )
        self.turned(x, y, z + 0.02, [(0.05, 0), (0.06, 0.05), (0.025, 0.13), (0.003, 0.20)], 'orange', 7, 0.6)
        self.turned(x, y - 0.01, z + 0.02, [(0.03, 0), (0.035, 0.04), (0.003, 0.13)], 'lemon', 6, 0.6)

    def shield(self, x, z, colour='crimson', r=0.10):
        """On a wall, in its frame."""
        with self.at(x, -0.05, z):
            ring = [(r * math.cos(k * math.tau / 12), 0, r * math.sin(k * math.tau / 12)) for k in range(12)]
            self.mesh(colour, [(0, -0.04, 0)] + ring, [(0, k + 1, (k + 1) % 12 + 1) for k in range(12)], 0.5)
            self.ball(0, -0.04, 0, 0.028, 'gold')

    # ---- beasts and goods

    def animal(self, x, y, name='hide', size=1.0, turn=0, head=None, z=0.02, legs=None):
        """Sheep, pig, ox: a body on four legs."""
        with self.at(x, y, z, turn, size):
            self.ball(0, 0, 0.13, 0.085, name, 0.85)
            self.ball(0.07, 0, 0.13, 0.078, name, 0.85)
            self.ball(-0.07, 0, 0.13, 0.075, name, 0.85)
            self.ball(0.17, 0, 0.18, 0.045, head or name, 1)
            for sx in (-0.08, 0.08):
                for sy in (-0.04, 0.04):
                    self.pole((sx, sy, 0), (sx, sy, 0.10), 0.016, legs or head or name)

    def open_sack(self, x, y, r=0.08, fill=None, name='canvas', z=0.02):
        self.turned(
            x, y, z, [(r * 0.9, 0), (r * 1.1, r * 0.7), (r * 0.85, r * 1.5), (r * 0.95, r * 1.7)], name, 10, 0.5
        )
        if fill:
            self.turned(x, y, z + r * 1.5, [(r * 0.85, 0), (0.005, r * 0.8)], fill, 10, 0.6)

    def trestle(self, x, y, w=0.5, d=0.28, h=0.17, name='timber', z=0.02):
        self.box(x, y, z + h, w, d, 0.03, name)
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.box(x + sx * (w / 2 - 0.04), y + sy * (d / 2 - 0.04), z, 0.035, 0.035, h, 'wood')
        return z + h + 0.03

    def rail(self, x, y, w=0.9, cloths=('canvas', 'white', 'canvas'), h=0.42, drop=0.26, z=0.02):
        """Cloths hanging from a rail along x."""
        for s in (-1, 1):
            self.pole((x + s * w / 2, y, z), (x + s * w / 2, y, z + h + 0.04), 0.02, 'wood')
        self.pole((x - w / 2, y, z + h), (x + w / 2, y, z + h), 0.012, 'timber')
        wide = w / max(1, len(cloths))
        for k, cloth in enumerate(cloths):
            a = x - w / 2 + (k + 0.1) * wide
            self.box(a + wide * 0.4, y, z + h - drop, wide * 0.8, 0.03, drop + 0.015, cloth)

    def pile(self, x, y, r, name, count=14, size=0.05, z=0.02):
        """Small round things piled up."""
        for k in range(count):
            t = 1 - k / count
            a, out = k * 2.4, r * t**0.5
            self.ball(
                x + out * math.cos(a),
                y + out * math.sin(a),
                z + size * 0.6 + (1 - t) * r * 0.7,
                size * self.random.uniform(0.85, 1.15),
                name,
            )
