"""Parts for open country: crags, blocks, heaps, huts, palisades, vaulted walls. Measures are explained in kit.py."""
import math
from geometry import around, between, on_circle, ring_faces
from kit import Sprite
from mathutils import Vector, noise


class Land:
    # ---- stone

    def crag(self, w, d, h, top="grass", peaks=0.0, step=0.115, stone="cliff", side_width=0.30, ledges=2, square=3.4):
        """A rock massif on a w by d footprint as a faceted height field: steep sides, ledges, turf where it is level.
        `peaks` raises single summits; `side_width`: of the sides, from the rim to the top; `square`: the shape of the
        plan (2 round, 9 square). Returns the function height(x, y)."""
        columns, rows = max(4, round(w / step)), max(4, round(d / step))
        shift = Vector([self.random.uniform(0, 90) for _ in range(3)])
        points, half = [], min(w, d) / 2

        def height(x, y):
            position = Vector((x, y, 0)) + shift
            from_rim = (1 - (abs(2 * x / w) ** square + abs(2 * y / d) ** square) ** (1 / square)) * half
            climb = (
                from_rim + 0.10 * half * noise.noise(position * (1.5 / half**0.5)) + 0.05 * noise.noise(position * 4)
            ) / side_width
            climb = min(1, max(0, climb))  # 0 at the rim, 1 on top
            ledge = (
                0.40 * climb
                + 0.60 * round(climb * ledges + 0.55 * noise.noise(position * (1.6 / half**0.5))) / ledges
            )
            z = h * min(1.12, ledge) * (1 + 0.06 * noise.noise(position * 1.1))
            return max(-0.02, z * (1 + peaks * climb * max(-0.4, 1.5 * noise.noise(position * (1.1 / half**0.5)))))

        for j in range(rows + 1):
            for i in range(columns + 1):
                x, y, z = (i / columns - 0.5) * w, (j / rows - 0.5) * d, -0.02  # the rim meets the ground
                if 0 < i < columns and 0 < j < rows:
                    x, y = x + self.random.uniform(-0.3, 0.3) * step, y + self.random.uniform(-0.3, 0.3) * step
                    z = height(x, y)
                points.append(Vector((x, y, z)))
        for j in range(rows):
            for i in range(columns):
                corner = j * (columns + 1) + i
                quad = (corner, corner + 1, corner + columns + 2, corner + columns + 1)
                # Cut into triangles along one diagonal and the other in turn
                halves = (quad[:3], (quad[0],) + quad[2:]) if (i + j) % 2 else ((quad[0], quad[1], quad[3]), quad[1:])
                for face in halves:
                    p, q, r = (points[k] for k in face)
                    if max(p.z, q.z, r.z) <= 0.012:  # lies on the ground
                        continue
                    flat = (q - p).cross(r - p).normalized().z  # 1 where it is level
                    high = (p.z + q.z + r.z) / 3
                    surface = top if flat > 0.80 and high > h * 0.25 else stone
                    if surface == top:
                        shade = 0.5 + 0.4 * noise.noise((p + shift) * 0.9)
                    else:
                        shade = 0.42 + 0.5 * noise.noise((p + shift) * 2.6) + self.random.uniform(-0.16, 0.16)
                        shade = min(1, max(0, shade))
                    self.mesh(surface, [p, q, r], [(0, 1, 2)], shade)
        return height

    def block(self, x, y, z, w, d, h, surface="marble", turn=None, lean=0):
        """A hewn or broken block, a little out of true."""
        with self.at(x, y, z, self.random.uniform(-40, 40) if turn is None else turn):
            wobble = lambda: self.random.uniform(-0.06, 0.06) * min(w, d)
            low = [(sx * (w / 2), sy * (d / 2), -0.03) for sx, sy in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
            high = [(px * 0.90 + wobble() + lean, py * 0.90 + wobble(), h + wobble()) for px, py, _ in low]
            self.mesh(surface, low + high, [(4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)])

    def lode(self, x, y, r, stone="rock", vein="gold", share=0.10):
        """A boulder with ore running through it; `share` widens the vein."""
        self.boulder(x, y, r, stone)
        points, faces, shades, smooths = self.faces[stone]
        count = len(Sprite.BALL[1])  # the faces that ball() has just added, of which some turn into ore
        shift = Vector([self.random.uniform(0, 90) for _ in range(3)])
        stone_faces, vein_faces = [], []
        for face in faces[-count:]:
            middle = sum((points[k] for k in face), Vector()) / 3
            streak = abs(noise.noise(middle * (0.9 / r) + shift))
            (vein_faces if streak < share and middle.z > r * 0.1 else stone_faces).append(face)
        # mesh() will place the corners by the frame once more
        triangles = [[self.frame.inverted() @ points[k] for k in face] for face in vein_faces]
        shade = shades[-1]
        del faces[-count:], shades[-count:], smooths[-count:]
        faces += stone_faces
        shades += [shade] * len(stone_faces)
        smooths += [False] * len(stone_faces)
        for triangle in triangles:
            self.mesh(vein, triangle, [(0, 1, 2)])

    def menhir(self, x, y, h=1.0, w=0.26, d=0.18, turn=0, surface="rock", z=0):
        """A standing stone."""
        with self.at(x, y, z, turn):
            points, lean = [], self.random.uniform(-0.05, 0.05)
            plan = (-1, -0.6), (-0.6, -1), (0.6, -1), (1, -0.6), (1, 0.6), (0.6, 1), (-0.6, 1), (-1, 0.6)
            rings = (0, 1.1), (0.3, 1.05), (0.7, 0.95), (0.93, 0.78), (1, 0.5)  # shares of the height and the width
            for share, wide in rings:
                for sx, sy in plan:
                    px = sx * w / 2 * wide + lean * share + self.random.uniform(-0.012, 0.012)
                    uneven = self.random.uniform(-0.02, 0.02)
                    points.append((px, sy * d / 2 * wide, h * share + uneven if share else 0))
            sides = len(plan)
            top = tuple(range(len(points) - sides, len(points)))
            self.mesh(surface, points, ring_faces(sides, len(rings)) + [top])

    def vault(self, length, depth, h, openings, surface="ashlar", z=0, ring="marble"):
        """A wall along x with round-headed openings right through it: (centre, width, height of the crown) each."""
        half_depth, steps, left = depth / 2, 12, -length / 2
        for centre, width, crown in sorted(openings):
            r = width / 2
            spring = crown - r
            self.box((left + centre - r) / 2, 0, z, centre - r - left, depth, h, surface)
            curve = [
                (centre - r * math.cos(k * math.pi / steps), spring + r * math.sin(k * math.pi / steps))
                for k in range(steps + 1)
            ]
            for (x0, z0), (x1, z1) in zip(curve, curve[1:]):
                self.mesh(
                    surface,
                    [
                        (x0, -half_depth, z + z0),
                        (x1, -half_depth, z + z1),
                        (x1, -half_depth, z + h),
                        (x0, -half_depth, z + h),
                        (x0, half_depth, z + z0),
                        (x1, half_depth, z + z1),
                        (x1, half_depth, z + h),
                        (x0, half_depth, z + h),
                    ],
                    [(0, 1, 2, 3), (7, 6, 5, 4), (4, 5, 1, 0), (3, 2, 6, 7)],
                    shade=0.5,
                )
            thick = 0.09 * min(1, width)
            outer = [
                (centre + (px - centre) * (1 + thick / r), spring + (pz - spring) * (1 + thick / r)) for px, pz in curve
            ]
            for side in (-1, 1):
                for stone in zip(curve, curve[1:], outer[1:], outer):
                    self.mesh(
                        ring,
                        [(px, side * (half_depth + 0.03), z + pz) for px, pz in stone]
                        + [(px, side * (half_depth - 0.01), z + pz) for px, pz in stone],
                        [(0, 1, 2, 3), (3, 2, 6, 7), (0, 4, 5, 1)],
                    )
            left = centre + r
        self.box((left + length / 2) / 2, 0, z, length / 2 - left, depth, h, surface)

    # ---- ground

    def worn(self, x, y, w, d, surface="earth", z=0.0, rise=0.014):
        """A worn patch with a soft, wandering rim."""
        shift, count = Vector([self.random.uniform(0, 90) for _ in range(3)]), 40
        self.patches = getattr(self, "patches", 0) + 1
        rise += 0.0013 * (self.patches % 12)  # no two patches in one plane: they would render black
        rim = []
        for k in range(count):
            angle = k * math.tau / count
            distance = (
                1
                + 0.30 * noise.noise(Vector((math.cos(angle), math.sin(angle), 0)) * 1.6 + shift)
                + self.random.uniform(-0.03, 0.03)
            )
            # A little squarer than an ellipse
            rim.append(
                (
                    x + w / 2 * distance * math.copysign(abs(math.cos(angle)) ** 0.8, math.cos(angle)),
                    y + d / 2 * distance * math.copysign(abs(math.sin(angle)) ** 0.8, math.sin(angle)),
                )
            )
        self.mesh(
            surface,
            [(px, py, z) for px, py in rim] + [(x + (px - x) * 0.96, y + (py - y) * 0.96, z + rise) for px, py in rim],
            ring_faces(count) + [tuple(range(count, 2 * count))],
            shade=0.5,
        )

    def mound(self, x, y, r, h, surface, rough=0.2):
        self.ball(x, y, 0, r, surface, flat=h / r, rough=rough, smooth=False)

    def tuft(self, x, y, h=0.16, surface="dry", blades=7, z=0):
        """Long grass."""
        for _ in range(blades):
            angle, out = self.random.uniform(0, math.tau), self.random.uniform(0.03, 0.10) * h / 0.16
            dx, dy = math.cos(angle) * out, math.sin(angle) * out
            foot = Vector((x + dx * 0.3, y + dy * 0.3, z))
            tip = Vector((x + dx, y + dy, z + h * self.random.uniform(0.7, 1.1)))
            # Wider towards the right of the picture, so that no blade shows only its edge
            side = Vector((-math.sin(angle), math.cos(angle), 0)) * 0.016 + Vector((0.008, 0.008, 0))
            self.mesh(surface, [foot - side, foot + side, tip], [(0, 1, 2)])

    def log(self, start, end, r=0.06, surface="bark"):
        self.pole(start, end, r, surface, sides=8)
        start_point, end_point = Vector(start), Vector(end)
        out = (end_point - start_point).normalized() * 0.006
        for point, side in ((start_point, -1), (end_point, 1)):  # the cut wood at both ends
            self.pole(point, point + out * side, r * 0.82, "timber", sides=8)

    # ---- huts

    def cone(self, x, y, z, r, h, surface="thatch", courses=None, sides=22):
        """A round thatched roof in courses."""
        courses = courses or max(3, round(r / 0.17))
        for k in range(courses):
            low, high = k / courses, min(1, (k + 1.25) / courses)
            for i in range(sides):
                left, right = i * math.tau / sides, (i + 1) * math.tau / sides
                drop = self.random.uniform(0, 0.03)
                low_radius, high_radius = r * (1 - low) + 0.012, r * (1 - high) * 0.98 + 0.012
                low_z, high_z = z + h * low + 0.03 - drop, z + h * high
                self.mesh(
                    surface,
                    [
                        on_circle(low_radius, left, low_z, x, y),
                        on_circle(low_radius, right, low_z, x, y),
                        on_circle(high_radius, right, high_z, x, y),
                        on_circle(high_radius, left, high_z, x, y),
                        on_circle(low_radius * 0.9, left, low_z - 0.05, x, y),
                        on_circle(low_radius * 0.9, right, low_z - 0.05, x, y),
                    ],
                    [(0, 1, 2, 3), (1, 0, 4, 5)],
                )
        self.ball(x, y, z + h, 0.05, surface, flat=1.5)

    def round_hut(self, x, y, r=0.5, wall="mud", roof="thatch", h=0.42, pitch=1.15, door="s", band=None, z=0.02):
        """Wall, door and thatch; `band`: the surface of a stripe round the wall. Returns the height of the roof's tip."""
        self.turned(x, y, z, [(r, 0), (r * 0.97, h)], wall, sides=22, shade=0.5)
        if band:
            self.turned(
                x, y, z + h * 0.58, [(r * 0.995 + 0.01, 0), (r * 0.985 + 0.01, h * 0.20)], band, sides=22, shade=0.5
            )
        turn = {"s": 0, "e": 90, "se": 45}[door]
        with self.at(x, y, 0, turn):
            self.box(0, -r * 0.96, z, 0.30, 0.10, h * 0.86, "timber")
            self.box(0, -r * 0.985, z, 0.20, 0.10, h * 0.78, "dark")
        self.cone(x, y, z + h - 0.05, r * 1.28, r * pitch * 1.28, roof)
        return z + h + r * pitch * 1.28

    def longhouse(
        self,
        x,
        y,
        w,
        d,
        wall="mud",
        storey=0.50,
        pitch=1.0,
        ridge=None,
        door="s",
        gable_boards="timber",
        z=0.02,
        roof="thatch",
    ):
        """A timber-framed hall under steep thatch with crossed gable boards; returns the height of the ridge."""
        self.box(x, y, z, w + 0.05, d + 0.05, 0.07, "rock")
        self.box(x, y, z, w, d, storey, wall)
        ridge = ridge or ("x" if w >= d else "y")
        for side, length in (("s", w), ("e", d)):
            with self.on_wall(side, x, y, w, d):
                bays = max(2, round(length / 0.36))
                for k in range(bays + 1):
                    self.box(k * length / bays - length / 2, 0, z, 0.055, 0.06, storey, "wood")
                self.box(0, 0, z + storey * 0.55, length, 0.05, 0.045, "wood")
                if side in door:
                    self.box(0, 0, z, 0.34, 0.09, storey * 0.88, "timber")
                    self.box(0, 0, z, 0.24, 0.11, storey * 0.80, "dark")
        rise = self.roof(x, y, z + storey, w, d, "gable", pitch, roof, gable=wall, over=0.13, ridge=ridge)
        with self.at(x, y, z + storey, turn=0 if ridge == "x" else 90):
            along, across = (w, d) if ridge == "x" else (d, w)
            for sx in (-1, 1):
                for sy in (-1, 1):
                    self.pole(
                        (sx * (along / 2 + 0.14), sy * (across / 2 + 0.12), -0.02),
                        (sx * (along / 2 + 0.14), -sy * 0.16, rise + 0.16),
                        0.028,
                        gable_boards,
                    )
        return z + storey + rise

    def palisade(self, start, end, h=0.42, r=0.045, surface="timber"):
        count = max(2, round(math.dist(start, end) / (r * 1.9)))
        for k in range(count + 1):
            x, y = between(start, end, k / count)
            high = h * self.random.uniform(0.92, 1.06)
            self.turned(x, y, 0, [(r, 0), (r, high - 0.09), (0.004, high)], surface, sides=6)
        self.pole((*start, h * 0.6), (*end, h * 0.6), r * 0.9, "wood")

    def lookout(self, x, y, h=1.1, w=0.46, roof="thatch"):
        """A watch tower on four legs."""
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.pole(
                    (x + sx * w * 0.55, y + sy * w * 0.55, 0),
                    (x + sx * w * 0.42, y + sy * w * 0.42, h + 0.42),
                    0.035,
                    "wood",
                )
        for side in (-1, 1):  # crossed braces between the legs
            self.pole(
                (x - w * 0.5, y - w * 0.5, h * (0.5 - 0.4 * side)),
                (x + w * 0.5, y - w * 0.5, h * (0.5 + 0.4 * side)),
                0.018,
                "timber",
            )
            self.pole(
                (x + w * 0.5, y - w * 0.5, h * (0.5 - 0.4 * side)),
                (x + w * 0.5, y + w * 0.5, h * (0.5 + 0.4 * side)),
                0.018,
                "timber",
            )
        self.box(x, y, h, w + 0.08, w + 0.08, 0.05, "timber")
        self.box(x, y - w / 2, h + 0.05, w + 0.08, 0.03, 0.14, "timber")
        self.box(x + w / 2, y, h + 0.05, 0.03, w + 0.08, 0.14, "timber")
        with self.at(x, y, h + 0.42, turn=45):
            self.cone(0, 0, 0, w * 0.85, w * 0.8, roof, courses=3, sides=4 if roof != "thatch" else 14)

    def totem(self, x, y, h=0.8, colour="crimson", skull=True):
        self.pole((x, y, 0), (x, y, h), 0.028, "wood")
        self.pole((x - 0.12, y, h * 0.78), (x + 0.12, y, h * 0.78), 0.018, "timber")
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
            shade=0.5,
        )
        if skull:
            self.ball(x, y, h + 0.04, 0.055, "bone", flat=1.1)
            for side in (-1, 1):
                self.pole((x + side * 0.03, y, h + 0.07), (x + side * 0.14, y, h + 0.18), 0.014, "bone")

    def campfire(self, x, y, z=0.02):
        for stone in around(9, 0.13, x, y):
            self.ball(*stone, z + 0.01, 0.04, "rock")
        for k in range(4):
            angle = k * math.pi / 4
            start, end = on_circle(-0.09, angle, z + 0.01, x, y), on_circle(0.07, angle, z + 0.11, x, y)
            self.pole(start, end, 0.018, "char")
        self.turned(
            x, y, z + 0.02, [(0.05, 0), (0.06, 0.05), (0.025, 0.13), (0.003, 0.20)], "orange", sides=7, shade=0.6
        )
        self.turned(x, y - 0.01, z + 0.02, [(0.03, 0), (0.035, 0.04), (0.003, 0.13)], "lemon", sides=6, shade=0.6)

    def shield(self, x, z, colour="crimson", r=0.10):
        """A round shield, for use within on_wall()."""
        with self.at(x, -0.05, z):
            ring = [(across, 0, up) for across, up in around(12, r)]
            self.mesh(colour, [(0, -0.04, 0)] + ring, [(0, k + 1, (k + 1) % 12 + 1) for k in range(12)], shade=0.5)
            self.ball(0, -0.04, 0, 0.028, "gold")

    # ---- beasts and goods

    def animal(self, x, y, surface="hide", size=1.0, turn=0, head=None, z=0.02, legs=None):
        """Sheep, pig, ox: a body on four legs. `head`: its surface, and that of the legs unless they have their own."""
        with self.at(x, y, z, turn, size):
            self.ball(0, 0, 0.13, 0.085, surface, flat=0.85)
            self.ball(0.07, 0, 0.13, 0.078, surface, flat=0.85)
            self.ball(-0.07, 0, 0.13, 0.075, surface, flat=0.85)
            self.ball(0.17, 0, 0.18, 0.045, head or surface, flat=1)
            self.posts((-0.08, 0.08), (-0.04, 0.04), 0, 0.10, 0.016, legs or head or surface)

    def open_sack(self, x, y, r=0.08, fill=None, surface="canvas", z=0.02):
        self.turned(
            x,
            y,
            z,
            [(r * 0.9, 0), (r * 1.1, r * 0.7), (r * 0.85, r * 1.5), (r * 0.95, r * 1.7)],
            surface,
            sides=10,
            shade=0.5,
        )
        if fill:
            self.turned(x, y, z + r * 1.5, [(r * 0.85, 0), (0.005, r * 0.8)], fill, sides=10, shade=0.6)
