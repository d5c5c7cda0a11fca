"""Parts of great buildings and harbours: decks, derricks, round roofs, battlements."""
import math


class Works:
    def deck(self, x, y, w, d, z=.12, along='x', name='timber', posts=True):
        """Planks on posts; returns its top."""
        count = max(3, round((d if along == 'x' else w) / .13))
        for k in range(count):
            t = (k + .5) / count - .5
            if along == 'x':
                self.box(x, y + t * d, z - .04, w + self.random.uniform(-.05, .02), d / count * .93, .045, name)
            else:
                self.box(x + t * w, y, z - .04, w / count * .93, d + self.random.uniform(-.05, .02), .045, name)
        self.box(x, y, z - .09, w - .06, d - .06, .05, 'wood')
        if posts:
            for sx in (-1, 1):
                for sy in (-1, 0, 1):
                    self.pole((x + sx * (w / 2 - .02), y + sy * (d / 2 - .05), -.02), (x + sx * (w / 2 - .02), y + sy * (d / 2 - .05), z + .10), .035, 'wood')
        return z + .005

    def derrick(self, x, y, z=.12, h=.95, turn=0, reach=.62, load=True):
        """A small wooden crane with its load."""
        with self.at(x, y, z, turn):
            self.box(0, 0, 0, .16, .16, .08, 'wood')
            self.pole((0, 0, 0), (0, 0, h), .038, 'wood'); self.pole((-.12, 0, 0), (0, 0, h * .6), .022, 'timber')
            self.pole((-.10, 0, h * .70), (reach, 0, h * 1.12), .03, 'timber')
            self.pole((0, 0, h * .98), (reach * .95, 0, h * 1.10), .008, 'canvas'); self.pole((reach, 0, h * 1.12), (reach, 0, h * .45), .008, 'canvas')
            if load:
                self.box(reach, 0, h * .45 - .15, .17, .17, .15, 'timber')

    def bale(self, x, y, z=.05, r=.08, name='linen'):
        self.ball(x, y, z + r * .8, r, name, .95, .18); self.ball(x, y, z + r * 1.75, r * .35, name, .9)

    def amphorae(self, x, y, columns, rows=2, z=.05, h=.22, gap=.115):
        for i in range(columns):
            for j in range(rows):
                self.amphora(x + i * gap, y - j * gap * 1.1, h, z)

    def tiled_cone(self, x, y, z, r, rise, name='tile', hole=0):
        """A round tiled roof, in rings of single tiles."""
        rings = max(2, round((r - hole) / .19))
        for k in range(rings):
            a, b = r + (hole - r) * k / rings, r + (hole - r) * (k + 1) / rings
            low, high, count = z + rise * k / rings, z + rise * (k + 1) / rings, max(8, round(math.tau * a / .15))
            for i in range(count):
                points = []
                for t, bump in ((0, 0), (.22, 0), (.34, .026), (.66, .026), (.78, 0), (1, 0)):
                    turn = (i + t) * math.tau / count
                    points += [(x + a * math.cos(turn), y + a * math.sin(turn), low + .026 + bump), (x + b * math.cos(turn), y + b * math.sin(turn), high + bump)]
                self.mesh(name, points, [(2 * j, 2 * j + 2, 2 * j + 3, 2 * j + 1) for j in range(5)])
        return rise

    def slit(self, x, z, w=.07, h=.20):
        self.box(x, 0, z, w, .03, h, 'dark')

    def battlements(self, x, y, z, w, d, name='ashlar', size=.13):
        self.box(x, y, z, w + .09, d + .09, .06, 'stone')
        for length, wide, place in ((w, d, lambda t, s: (x + t, y + s * d / 2)), (d, w, lambda t, s: (x + s * w / 2, y + t))):
            count = max(2, round(length / (size * 2)))
            for s in (-1, 1):
                for k in range(count + 1):
                    px, py = place((k / count - .5) * length, s)
                    self.box(px, py, z + .06, size, size, .12, name)

    def building_site(self, *places, z=.06):
        """What stands about while men build: at each place the next of cranes, stone, timber, a mason's tent, a cart, men."""
        for k, (x, y) in enumerate(places):
            turn = (20, 200, 110, 290)[k % 4]
            if k % 6 == 0:
                self.derrick(x, y, z, 1.15, turn, .70); self.person(x + .34, y - .30, 'blue', z); self.person(x - .22, y - .34, 'canvas', z)
            elif k % 6 == 1:
                for i in range(9):
                    self.box(x + i % 3 * .26 - .26, y + i // 3 % 2 * .24 - .12, z + i // 6 * .15, .22, .20, .15, ('marble', 'ashlar')[i % 2])
                self.person(x + .10, y - .44, 'white', z)
            elif k % 6 == 2:
                self.logs(x, y, .9, 4, .055, z, turn + 40); self.person(x + .35, y - .35, 'crimson', z)
            elif k % 6 == 3:
                self.canopy(x, y, .62, .50, .46, .24, ('canvas', 'crimson'), z); self.table(x, y, .40, .22, .17, z); self.person(x - .12, y - .22, 'gold', z)
            elif k % 6 == 4:
                self.cart(x, y, 'stone', z); self.person(x - .30, y - .16, 'canvas', z)
            else:
                self.heap(x, y, .26, 'sand', .07, 30, z); self.heap(x + .48, y - .10, .20, 'rawstone', .06, 22, z); self.person(x + .22, y - .30, 'blue', z)
