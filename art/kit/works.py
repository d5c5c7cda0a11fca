"""Parts of great buildings and harbours: decks, derricks, round roofs, battlements."""
import math


class Works:
    def deck(self, x, y, w, d, z=0.12, along='x', name='timber', posts=True):
        """Planks on posts; returns its top."""
        count = max(3, round((d if along == 'x' else w) / 0.13))
        for k in range(count):
            t = (k + 0.5) / count - 0.5
            if along == 'x':
                self.box(x, y + t * d, z - 0.04, w + self.random.uniform(-0.05, 0.02), d / count * 0.93, 0.045, name)
            else:
                self.box(x + t * w, y, z - 0.04, w / count * 0.93, d + self.random.uniform(-0.05, 0.02), 0.045, name)
        self.box(x, y, z - 0.09, w - 0.06, d - 0.06, 0.05, 'wood')
        if posts:
            for sx in (-1, 1):
                for sy in (-1, 0, 1):
                    self.pole(
                        (x + sx * (w / 2 - 0.02), y + sy * (d / 2 - 0.05), -0.02),
                        (x + sx * (w / 2 - 0.02), y + sy * (d / 2 - 0.05), z + 0.10),
                        0.035,
                        'wood',
                    )
        return z + 0.005

    def derrick(self, x, y, z=0.12, h=0.95, turn=0, reach=0.62, load=True):
        """A small wooden crane with its load."""
        with self.at(x, y, z, turn):
            self.box(0, 0, 0, 0.16, 0.16, 0.08, 'wood')
            self.pole((0, 0, 0), (0, 0, h), 0.038, 'wood')
            self.pole((-0.12, 0, 0), (0, 0, h * 0.6), 0.022, 'timber')
            self.pole((-0.10, 0, h * 0.70), (reach, 0, h * 1.12), 0.03, 'timber')
            self.pole((0, 0, h * 0.98), (reach * 0.95, 0, h * 1.10), 0.008, 'canvas')
            self.pole((reach, 0, h * 1.12), (reach, 0, h * 0.45), 0.008, 'canvas')
            if load:
                self.box(reach, 0, h * 0.45 - 0.15, 0.17, 0.17, 0.15, 'timber')

    def bale(self, x, y, z=0.05, r=0.08, name='linen'):
        self.ball(x, y, z + r * 0.8, r, name, 0.95, 0.18)
        self.ball(x, y, z + r * 1.75, r * 0.35, name, 0.9)

    def amphorae(self, x, y, columns, rows=2, z=0.05, h=0.22, gap=0.115):
        for i in range(columns):
            for j in range(rows):
                self.amphora(x + i * gap, y - j * gap * 1.1, h, z)

    def tiled_cone(self, x, y, z, r, rise, name='tile', hole=0):
        """A round tiled roof, in rings of single tiles."""
        rings = max(2, round((r - hole) / 0.19))
        for k in range(rings):
            a, b = r + (hole - r) * k / rings, r + (hole - r) * (k + 1) / rings
            low, high, count = z + rise * k / rings, z + rise * (k + 1) / rings, max(8, round(math.tau * a / 0.15))
            for i in range(count):
                points = []
                for t, bump in ((0, 0), (0.22, 0), (0.34, 0.026), (0.66, 0.026), (0.78, 0), (1, 0)):
                    turn = (i + t) * math.tau / count
                    points += [
                        (x + a * math.cos(turn), y + a * math.sin(turn), low + 0.026 + bump),
                        (x + b * math.cos(turn), y + b * math.sin(turn), high + bump),
                    ]
                self.mesh(name, points, [(2 * j, 2 * j + 2, 2 * j + 3, 2 * j + 1) for j in range(5)])
        return rise

    def slit(self, x, z, w=0.07, h=0.20):
        self.box(x, 0, z, w, 0.03, h, 'dark')

    def battlements(self, x, y, z, w, d, name='ashlar', size=0.13):
        self.box(x, y, z, w + 0.09, d + 0.09, 0.06, 'stone')
        for length, wide, place in (
            (w, d, lambda t, s: (x + t, y + s * d / 2)),
            (d, w, lambda t, s: (x + s * w / 2, y + t)),
        ):
            count = max(2, round(length / (size * 2)))
            for s in (-1, 1):
                for k in range(count + 1):
                    px, py = place((k / count - 0.5) * length, s)
                    self.box(px, py, z + 0.06, size, size, 0.12, name)

    def building_site(self, *places, z=0.06):
        """What stands about while men build: at each place the next of cranes, stone, timber, a mason's tent, a cart, men."""
        for k, (x, y) in enumerate(places):
            turn = (20, 200, 110, 290)[k % 4]
            if k % 6 == 0:
                self.derrick(x, y, z, 1.15, turn, 0.70)
                self.person(x + 0.34, y - 0.30, 'blue', z)
                self.person(x - 0.22, y - 0.34, 'canvas', z)
            elif k % 6 == 1:
                for i in range(9):
                    self.box(
                        x + i % 3 * 0.26 - 0.26,
                        y + i // 3 % 2 * 0.24 - 0.12,
                        z + i // 6 * 0.15,
                        0.22,
                        0.20,
                        0.15,
                        ('marble', 'ashlar')[i % 2],
                    )
                self.person(x + 0.10, y - 0.44, 'white', z)
            elif k % 6 == 2:
                self.logs(x, y, 0.9, 4, 0.055, z, turn + 40)
                self.person(x + 0.35, y - 0.35, 'crimson', z)
            elif k % 6 == 3:
                self.canopy(x, y, 0.62, 0.50, 0.46, 0.24, ('canvas', 'crimson'), z)
                self.table(x, y, 0.40, 0.22, 0.17, z)
                self.person(x - 0.12, y - 0.22, 'gold', z)
            elif k % 6 == 4:
                self.cart(x, y, 'stone', z)
                self.person(x - 0.30, y - 0.16, 'canvas', z)
            else:
                self.heap(x, y, 0.26, 'sand', 0.07, 30, z)
                self.heap(x + 0.48, y - 0.10, 0.20, 'rawstone', 0.06, 22, z)
                self.person(x + 0.22, y - 0.30, 'blue', z)
