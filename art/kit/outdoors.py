"""Plants, stones, and things people leave about. Measures are explained in kit.py."""
import math
from geometry import GOLDEN_ANGLE, between, on_circle


class Outdoors:
    # ---- plants and stones

    def crown(self, x, y, z, radius, surface, flat=0.8, clumps=44, lump=0.27):
        """Foliage: `clumps` small balls, `lump` times as large, spread over a larger one."""
        self.ball(x, y, z, radius * 0.82, surface, flat, rough=0.1, shade=0.05)
        for k in range(clumps):
            up = 1 - 1.55 * (k + 0.5) / clumps  # from the top to a little below the middle
            angle, ring = k * GOLDEN_ANGLE + self.random.random() * 0.5, math.sqrt(max(0, 1 - up * up))
            reach = radius * self.random.uniform(0.74, 0.92)
            self.ball(
                *on_circle(ring * reach, angle, z + up * reach * flat, x, y),
                radius * lump * self.random.uniform(0.75, 1.25),
                surface,
                flat=0.8,
                rough=0.5,
                shade=0.2 + 0.6 * max(0, up) + self.random.uniform(-0.2, 0.25),
            )

    def cypress(self, x, y, h=1.5, z=0.02):
        self.pole((x, y, z), (x, y, z + 0.2), 0.035, "wood")
        for k in range(11):
            share = k / 10
            radius = 0.155 * h**0.5 * math.sin(math.pi * (0.16 + 0.80 * share)) ** 0.8
            self.ball(
                x + self.random.uniform(-0.02, 0.02),
                y + self.random.uniform(-0.02, 0.02),
                z + 0.18 + share * (h - 0.24),
                radius + 0.02,
                "cypress",
                flat=1.25,
                rough=0.22,
                shade=0.2 + 0.5 * share,
            )

    def olive(self, x, y, h=0.8, z=0.02, surface="olive"):
        lean = self.random.uniform(-0.08, 0.08)
        self.pole((x, y, z), (x + lean, y, z + h * 0.5), 0.05, "wood")
        self.crown(x + lean, y, z + h * 0.72, h * 0.40, surface, flat=0.78)

    def tree(self, x, y, h=1.1, z=0.02):
        self.olive(x, y, h, z, "leaf")

    def umbrella_pine(self, x, y, h=1.6, z=0.02):
        lean = self.random.uniform(-0.12, 0.12)
        top = (x + lean, y, z + h * 0.78)
        self.pole((x, y, z), top, 0.045, "wood")
        for angle in (0, 90, 180, 270):  # radians, so the boughs point to 0°, 117°, 233° and 350°: uneven, as grown
            self.pole(
                (x + lean * 0.7, y, z + h * 0.58),
                on_circle(0.25, angle, top[2], *top[:2]),
                0.022,
                "wood",
            )
        self.crown(top[0], top[1], top[2] + 0.10, h * 0.34, "pine", flat=0.42, clumps=52, lump=0.22)

    def bush(self, x, y, r=0.15, surface="leaf", z=0.02):
        self.crown(x, y, z + r * 0.6, r, surface, flat=0.8, clumps=14, lump=0.38)

    def hedge(self, start, end, z=0.04, h=0.18, surface="cypress"):
        """From one (x, y) to another."""
        count = max(2, round(math.dist(start, end) / 0.13))
        for k in range(count + 1):
            self.ball(
                *between(start, end, k / count),
                z + h * 0.45,
                0.10,
                surface,
                flat=h * 6,
                rough=0.12,
                shade=self.random.uniform(0.35, 0.8),
            )

    def flowers(self, x, y, w, d, z=0.06, surfaces=("flower", "gold", "white")):
        for _ in range(round(w * d * 60) + 3):
            self.ball(
                x + self.random.uniform(-w, w) / 2,
                y + self.random.uniform(-d, d) / 2,
                z + 0.03,
                0.035,
                self.random.choice(surfaces + ("leaf",)),
            )

    def boulder(self, x, y, r=0.3, surface="rock", z=0):
        self.ball(x, y, z + r * 0.35, r, surface, flat=0.8, rough=0.42, smooth=False)

    def field(self, x, y, w, d, crop="wheat", rows=6, h=0.12):
        """Ploughed soil with rows of a crop."""
        self.patch(x, y, w, d, "soil", 0.02)
        for k in range(rows):
            row_y = y - d / 2 + (k + 0.5) * d / rows
            for i in range(round(w / 0.07)):
                self.ball(
                    x - w / 2 + (i + 0.5) * 0.07,
                    row_y + self.random.uniform(-0.02, 0.02),
                    0.05 + h * 0.4,
                    0.046,
                    crop,
                    flat=1.2 + h * 7,
                    rough=0.3,
                )

    # ---- things people leave about

    def amphora(self, x, y, h=0.24, z=0.05, surface="clay"):
        self.turned(
            x,
            y,
            z,
            [
                (0.02, 0),
                (0.06 * h / 0.24, h * 0.35),
                (0.068 * h / 0.24, h * 0.55),
                (0.028, h * 0.8),
                (0.024, h * 0.93),
                (0.04, h),
            ],
            surface,
            sides=10,
        )

    def crate(self, x, y, s=0.18, z=0.05, surface="timber"):
        with self.at(x, y, z, turn=self.random.uniform(-25, 25)):
            self.box(0, 0, 0, s, s, s * 0.8, surface)
            self.box(0, 0, s * 0.8, s * 0.8, s * 0.8, 0.01, "wood")

    def barrel(self, x, y, z=0.05):
        self.turned(x, y, z, [(0.06, 0), (0.08, 0.10), (0.06, 0.20)], "wood", sides=10)

    def fence(self, points, z=0.03, h=0.22, surface="timber"):
        """Posts and two rails along the line through the points (x, y)."""
        for start, end in zip(points, points[1:]):
            count = max(1, round(math.dist(start, end) / 0.3))
            for k in range(count + 1):
                post = between(start, end, k / count)
                self.pole((*post, 0), (*post, z + h), 0.022, surface)
            for share in (0.5, 0.88):
                self.pole((*start, z + h * share), (*end, z + h * share), 0.014, surface)

    def wall(self, start, end, h=0.34, surface="cream", thick=0.09, z=0.03, tiled=True):
        """A garden wall along x or y with a tiled coping."""
        (ax, ay), (bx, by) = start, end
        w, d = abs(bx - ax) + thick, abs(by - ay) + thick
        self.box(*between(start, end, 0.5), z, w, d, h, surface)
        self.box(*between(start, end, 0.5), z + h, w + 0.06, d + 0.06, 0.05, "tile" if tiled else "stone", taper=0.03)

    def fountain(self, x, y, r=0.34, z=0.05):
        self.turned(
            x,
            y,
            z,
            [(r, 0), (r * 1.04, 0.03), (r, 0.06), (r, 0.14), (r * 1.08, 0.17), (r * 0.88, 0.17), (r * 0.86, 0.12)],
            "marble",
            sides=20,
            shade=0.5,
        )
        self.turned(x, y, z, [(r * 0.88, 0), (r * 0.88, 0.135)], "water", sides=20)
        self.turned(
            x,
            y,
            z,
            [(0.06, 0), (0.04, 0.1), (0.035, 0.3), (r * 0.5, 0.36), (r * 0.52, 0.39), (r * 0.42, 0.38)],
            "marble",
            sides=14,
            shade=0.5,
        )
        self.turned(x, y, z, [(r * 0.42, 0.3), (r * 0.42, 0.375)], "water", sides=14)
        self.ball(x, y, z + 0.44, 0.05, "white", flat=1.6)

    def statue(self, x, y, h=0.5, z=0.05, surface="marble"):
        """A draped figure on a pedestal."""
        self.box(x, y, z, 0.24, 0.24, 0.05, "marble")
        self.box(x, y, z + 0.05, 0.18, 0.18, 0.20, "marble")
        self.box(x, y, z + 0.25, 0.22, 0.22, 0.03, "marble")
        self.turned(
            x,
            y,
            z + 0.28,
            [(0.07, 0), (0.055, h * 0.35), (0.075, h * 0.68), (0.03, h * 0.78)],
            surface,
            sides=10,
            shade=0.5,
        )
        self.ball(x, y, z + 0.28 + h * 0.88, 0.042, surface, flat=1.2, shade=0.5)
        self.pole((x, y, z + 0.28 + h * 0.66), (x + 0.09, y - 0.06, z + 0.28 + h * 0.95), 0.018, surface)

    def banner(self, x, y, z=0.05, h=0.9, cloth="crimson"):
        self.pole((x, y, z), (x, y, z + h), 0.018, "timber")
        self.ball(x, y, z + h + 0.03, 0.035, "gold")
        is_turned_or_scaled = abs(self.frame[0][0] - 1) >= 0.01
        if not is_turned_or_scaled:  # else the flying cloth that the game lays over this one wouldn't fit
            self.banners.append((cloth, *self.pixel(x, y, z + h)))
        self.mesh(
            cloth,
            [
                (x + 0.02, y, z + h - 0.06),
                (x + 0.22, y, z + h - 0.06),
                (x + 0.22, y, z + h - 0.42),
                (x + 0.12, y, z + h - 0.36),
                (x + 0.02, y, z + h - 0.42),
            ],
            [(0, 1, 2, 3, 4)],
            shade=0.5,
        )

    def stall(self, x, y, w=0.62, d=0.42, colours=("crimson", "canvas"), goods="clay", z=0.05):
        """A market stall: counter, goods and a striped cloth over it."""
        self.box(x, y, z, w, d * 0.6, 0.20, "timber")
        for k in range(round(w / 0.11)):
            for row in (-1, 1):
                self.ball(x - w / 2 + 0.06 + k * 0.11, y + row * 0.06, z + 0.23, 0.045, goods)
        self.posts((x - w / 2, x + w / 2), (y - d / 2, y + d / 2), z, z + 0.52, 0.016, "wood")
        stripes = max(4, round(w / 0.11))
        for k in range(stripes):
            left, right = x - w / 2 - 0.04 + (w + 0.08) * k / stripes, x - w / 2 - 0.04 + (w + 0.08) * (k + 1) / stripes
            for side in (-1, 1):
                self.mesh(
                    colours[k % 2],
                    [
                        (left, y, z + 0.66),
                        (right, y, z + 0.66),
                        (right, y + side * (d / 2 + 0.05), z + 0.50),
                        (left, y + side * (d / 2 + 0.05), z + 0.50),
                        (right, y + side * (d / 2 + 0.05), z + 0.45),
                        (left, y + side * (d / 2 + 0.05), z + 0.45),
                    ],
                    [(0, 1, 2, 3), (3, 2, 4, 5)],
                    shade=0.5,
                )

    def person(self, x, y, tunic="white", z=0.03):
        self.turned(x, y, z, [(0.05, 0), (0.042, 0.10), (0.052, 0.19), (0.02, 0.215)], tunic, sides=8, shade=0.5)
        self.pole((x - 0.05, y - 0.03, z + 0.19), (x + 0.04, y - 0.05, z + 0.07), 0.016, "canvas")  # a sash
        self.ball(x, y, z + 0.245, 0.033, "mud", flat=1.15, shade=0.9)  # the face
        self.ball(x - 0.006, y + 0.008, z + 0.258, 0.033, "dark", flat=1)  # the hair

    def cart(self, x, y, load="clay", z=0.03):
        """A two-wheeled cart, drawn towards +x by an ox."""
        self.box(x, y, z + 0.10, 0.34, 0.20, 0.07, "timber")
        for side in (-1, 1):
            self.pole((x, y + side * 0.10, z + 0.09), (x, y + side * 0.13, z + 0.09), 0.09, "wood", sides=12)
        for k in range(3):
            self.ball(x - 0.10 + k * 0.10, y, z + 0.20, 0.065, load)
        self.ball(x + 0.42, y, z + 0.17, 0.085, "soil", flat=0.9)
        self.ball(x + 0.32, y, z + 0.16, 0.085, "soil", flat=0.9)
        self.ball(x + 0.54, y, z + 0.22, 0.045, "soil")
        for leg in (0.30, 0.46):
            for side in (-1, 1):
                self.pole((x + leg, y + side * 0.04, z), (x + leg, y + side * 0.04, z + 0.12), 0.016, "soil")

    def ship(self, x, y, length=1.7, cloths=("canvas", "crimson"), z=-0.06):
        """A round merchant ship, its bow towards +x; `cloths`: of the sail and of its stripes."""
        sections, hull = 12, []  # the hull's points: at each section rail, keel, keel, rail
        for k in range(sections + 1):
            along = k / sections * 2 - 1
            wide, high = 0.26 * max(0.02, 1 - abs(along) ** 2.6), 0.20 + 0.22 * abs(along) ** 3
            section_x = x + along * length / 2
            hull += [
                (section_x, y - wide, z + high),
                (section_x, y - wide * 0.7, z),
                (section_x, y + wide * 0.7, z),
                (section_x, y + wide, z + high),
            ]
        self.mesh(
            "wood",
            hull,
            [(4 * k + i, 4 * k + 4 + i, 4 * k + 5 + i, 4 * k + 1 + i) for k in range(sections) for i in range(3)],
            shade=0.6,
        )
        deck = [(px, y + (py - y) * 0.92, pz - 0.05) for px, py, pz in hull]
        self.mesh("timber", deck, [(4 * k, 4 * k + 3, 4 * k + 7, 4 * k + 4) for k in range(sections)], shade=0.6)
        for k in range(sections):
            for rail, paint in ((0, "crimson"), (3, "gold")):
                self.pole(hull[4 * k + rail], hull[4 * k + 4 + rail], 0.022, paint)
        self.pole((x, y, z), (x, y, z + 1.25), 0.03, "timber")
        self.pole((x, y - 0.48, z + 1.12), (x, y + 0.48, z + 1.12), 0.02, "timber")
        self.sail(x, y, z, *cloths)
        for k in range(3):
            self.amphora(x - 0.45 + k * 0.12, y + 0.02, 0.2, z + 0.15)

    def sail(self, x, y, z, cloth, stripe):
        """A full sail with two stripes, for ship()."""

        def point(across, down):  # across from -1 to 1, down from 0 to 1
            belly = 0.20 * math.sin(down * math.pi * 0.9) * (1 - 0.3 * across * across)
            return x + 0.04 + belly, y + across * 0.46, z + 1.11 - down * 0.72

        columns = 6
        for column in range(columns):
            paint = stripe if column in (1, 4) else cloth
            left, right = column / columns * 2 - 1, column / columns * 2 - 1 + 2 / columns
            for row in range(6):
                top, foot = row / 6, row / 6 + 1 / 6
                corners = [point(left, top), point(right, top), point(right, foot), point(left, foot)]
                self.mesh(paint, corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)

    def rubble(self, w, d, surfaces=("stone", "brick", "tile", "wood"), pieces=40):
        """Fallen masonry, heaped towards the middle."""
        for _ in range(pieces):
            x, y = self.random.gauss(0, w / 5), self.random.gauss(0, d / 5)
            if abs(x) < w / 2 and abs(y) < d / 2:
                with self.at(x, y, 0, turn=self.random.uniform(0, 90)):
                    height = 0.30 * max(0, 1 - math.hypot(x / w, y / d) * 2.6)
                    self.box(
                        0,
                        0,
                        height * self.random.random(),
                        *(self.random.uniform(0.08, 0.26) for _ in range(3)),
                        self.random.choice(surfaces),
                        0.015,
                    )
