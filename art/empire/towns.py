"""The empire map's cities, level by level, with the ground that belongs to them.

Each level adds one thing that is seen from afar: a wall, a temple, a theatre, baths, an aqueduct, an arena, a dome."""
import math

import land
import town
import works
from troops import Figure

LEVELS = 10  # of four city bands each
REACH = (0.78, 0.84, 0.92, 1.00, 1.10, 1.20, 1.31, 1.43, 1.56, 1.70)  # from the middle to the wall
WALLS = ('cream', 'ochre', 'rose', 'white', 'cream')
ROOFS = ('tile', 'oldtile', 'rosetile', 'tile')


class Town(Figure, town.Town, land.Land, works.Works):
    """Parts as small as the map needs them. Houses keep off what `taken` holds: circles of ground."""

    def __init__(self, seed, turn=38):
        super().__init__(2, seed)
        self.turn, self.taken, self.homes = math.radians(turn), [], []

    def take(self, x, y, r):
        self.taken.append((x, y, r))
        return x, y

    def ring(self, reach, corners=9):
        """The corners of a wall that follows its ground."""
        return [
            (
                (reach * self.random.uniform(0.93, 1.05)) * math.cos(a),
                (reach * self.random.uniform(0.93, 1.05)) * 0.94 * math.sin(a),
            )
            for a in ((k + 0.5) * math.tau / corners - math.pi / 2 for k in range(corners))
        ]

    def floor(self, ring, name, z, grow=1.0, piece=0.5):
        self.mesh(name, [(x * grow, y * grow, z) for x, y in ring], [tuple(range(len(ring)))], piece)

    def side(self, a, b, high, thick, stone):
        """A piece of the town's wall with its merlons, a tower at its beginning."""
        (ax, ay), (bx, by) = a, b
        length = math.hypot(bx - ax, by - ay)
        with self.at((ax + bx) / 2, (ay + by) / 2, 0, math.degrees(math.atan2(by - ay, bx - ax))):
            self.box(0, 0, 0, length, thick, high, stone)
            for k in range(round(length / 0.085)):
                self.box(-length / 2 + 0.045 + k * 0.085, -thick * 0.36, high, 0.045, thick * 0.3, 0.045, stone)

    def tower(self, x, y, high, r, stone, roof=None):
        self.turned(
            x,
            y,
            0,
            [(r * 1.1, 0), (r, 0.06), (r, high), (r * 1.16, high + 0.02), (r * 1.16, high + 0.08)],
            stone,
            12,
            0.5,
        )
        if roof:
            self.turned(x, y, high + 0.08, [(r * 1.22, 0), (0.01, r * 1.3)], roof, 12, 0.6)
        else:
            for k in range(7):
                a = k * math.tau / 7
                self.box(x + r * math.cos(a), y + r * math.sin(a), high + 0.08, 0.05, 0.05, 0.05, stone)

    def gate(self, x, y, turn, high, stone):
        with self.at(x, y, 0, turn):
            for s in (-1, 1):
                self.box(s * 0.13, 0, 0, 0.13, 0.17, high * 1.35, stone)
                self.lid(s * 0.13, 0, high * 1.35, 0.17, 0.13, 'rosetile', 0.9, True)
            self.box(0, 0, high * 0.6, 0.16, 0.13, high * 0.55, stone)
            self.box(0, -0.05, 0, 0.13, 0.06, high * 0.62, 'dark')

    def wall(self, ring, high, stone='ashlar', roofs=None):
        for a, b in zip(ring, ring[1:] + ring[:1]):
            self.side(a, b, high, 0.09, stone)
        for x, y in ring:
            self.tower(x, y, high * 1.35, 0.10, stone, roofs)
        low = min(ring, key=lambda p: p[1])  # the gate that looks at us
        nxt = ring[(ring.index(low) + 1) % len(ring)]
        self.gate(
            (low[0] + nxt[0]) / 2,
            (low[1] + nxt[1]) / 2 - 0.02,
            math.degrees(math.atan2(nxt[1] - low[1], nxt[0] - low[0])),
            high,
            stone,
        )

    def lid(self, x, y, z, w, d, name='tile', pitch=0.62, hip=False, over=0.022):
        """A roof for a house that is a few pixels wide: clean slopes in ribs, no loose tiles."""
        a, b = w / 2 + over, d / 2 + over
        rise, cut = b * pitch, b if hip else 0
        for s in (-1, 1):
            ribs = max(3, round(2 * a / 0.055))
            for k in range(ribs):
                p, q = -a + 2 * a * k / ribs, -a + 2 * a * (k + 1) / ribs
                top = lambda u: min(1, (a - abs(u)) / cut) if cut else 1
                self.mesh(
                    name,
                    [
                        (x + p, y + s * b, z),
                        (x + q, y + s * b, z),
                        (x + q, y + s * b * (1 - top(q)), z + rise * top(q)),
                        (x + p, y + s * b * (1 - top(p)), z + rise * top(p)),
                    ],
                    [(0, 1, 2, 3)],
                    self.random.uniform(0.25, 0.75),
                )
            if cut:
                self.mesh(
                    name,
                    [(x + s * a, y - b, z), (x + s * a, y + b, z), (x + s * (a - cut), y, z + rise)],
                    [(0, 1, 2)],
                    0.5,
                )
            else:
                self.mesh(
                    'cream',
                    [(x + s * w / 2, y - d / 2, z), (x + s * w / 2, y + d / 2, z), (x + s * w / 2, y, z + rise * 0.9)],
                    [(0, 1, 2)],
                    0.5,
                )
        self.pole((x - a + cut, y, z + rise), (x + a - cut, y, z + rise), 0.011, 'ridge', 5)

    def cottage(self, x, y, turn, w, d, h):
        with self.at(x, y, 0, turn):
            self.box(0, 0, 0, w, d, h, self.random.choice(WALLS))
            for length, side in ((w, 's'), (d, 'e')):
                with self.on_wall(side, 0, 0, w, d):
                    for k in range(max(1, round(length / 0.10))):
                        self.box(
                            (k + 0.5) * length / max(1, round(length / 0.10)) - length / 2,
                            0,
                            h * 0.42,
                            0.034,
                            0.014,
                            h * 0.30,
                            'dark',
                        )
            if w >= d:
                self.lid(0, 0, h, w, d, self.random.choice(ROOFS), hip=self.random.random() < 0.3)
            else:
                with self.at(0, 0, 0, 90):
                    self.lid(0, 0, h, d, w, self.random.choice(ROOFS), hip=self.random.random() < 0.3)

    def houses(self, ring, gap=0.315, margin=0.15, share=1.0, high=(0.13, 0.25)):
        """Streets of houses within the ring; two broad ones cross in the middle."""
        reach = max(math.hypot(*p) for p in ring)
        c, s = math.cos(self.turn), math.sin(self.turn)
        n = math.ceil(reach / gap) + 1
        for i in range(-n, n):
            for j in range(-n, n):
                u, v = (i + 0.5) * gap + 0.045 * (1 if i >= 0 else -1), (j + 0.5) * gap + 0.045 * (1 if j >= 0 else -1)
                x, y = u * c - v * s, u * s + v * c
                far = min(
                    ((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / math.hypot(bx - ax, by - ay)
                    for (ax, ay), (bx, by) in zip(ring, ring[1:] + ring[:1])
                )
                if (
                    far < margin
                    or any(math.hypot(x - a, y - b) < r + 0.10 for a, b, r in self.taken)
                    or self.random.random() > share
                ):
                    continue
                self.homes.append((x, y, 0.13))
                w, d = self.random.uniform(0.235, 0.29), self.random.uniform(0.18, 0.235)
                self.cottage(
                    x,
                    y,
                    math.degrees(self.turn) + (0 if self.random.random() < 0.6 else 90),
                    w,
                    d,
                    self.random.uniform(*high) + 0.10 * max(0, 1 - math.hypot(x, y) / reach),
                )

    def green(self, ring, count, margin=0.16):
        """Trees in the gaps that the houses leave; call it after them."""
        reach = max(math.hypot(*p) for p in ring)
        self.taken += self.homes
        for _ in range(count * 12):
            x, y = self.random.uniform(-reach, reach), self.random.uniform(-reach, reach)
            far = min(
                ((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / math.hypot(bx - ax, by - ay)
                for (ax, ay), (bx, by) in zip(ring, ring[1:] + ring[:1])
            )
            if far > margin and count and all(math.hypot(x - a, y - b) > r + 0.05 for a, b, r in self.taken):
                count -= 1
                self.take(x, y, 0.06)
                with self.at(x, y, 0, 0, 0.20):
                    (self.cypress if self.random.random() < 0.6 else self.tree)(0, 0, 1.15)

    # ---- what a level adds

    def forum(self, r, paved='paving'):
        """An open place in the middle with a colonnade behind it."""
        self.take(0, 0, r)
        with self.at(0, 0, 0, math.degrees(self.turn)):
            self.patch(0, 0, r * 1.7, r * 1.7, paved, 0.012, 0.012)
            if r > 0.24:
                self.box(0, r * 0.78, 0.02, r * 1.6, 0.09, 0.15, 'marble')
                self.lid(0, r * 0.78, 0.17, r * 1.6, 0.10, 'tile')
                self.turned(
                    -r * 0.3,
                    -r * 0.3,
                    0.02,
                    [(0.05, 0), (0.045, 0.03), (0.018, 0.04), (0.016, 0.20), (0.03, 0.21)],
                    'marble',
                    8,
                )
                self.ball(-r * 0.3, -r * 0.3, 0.26, 0.03, 'gold')

    def shrine(self, x, y, scale, turn=0):
        self.take(x, y, 1.0 * scale)
        with self.at(x, y, 0.01, turn, scale):
            self.temple(0, 0, 2.0, 1.4, columns=(5, 4))

    def bowl(self, x, y, rx, ry, high, half=False, turn=0, name='ashlar'):
        """Rows of seats around an oval of sand; half of it is a theatre."""
        self.take(x, y, max(rx, ry) * (0.86 if half else 1))
        n = 40
        span = range(n // 2 + 1) if half else range(n)
        outline = [
            (1, 0),
            (1, 0.92),
            (0.985, 1),
            (0.93, 1),
            (0.86, 0.78),
            (0.78, 0.60),
            (0.70, 0.42),
            (0.62, 0.26),
            (0.56, 0.10),
        ]
        with self.at(x, y, 0.01, turn):
            points = [
                (rx * r * math.cos(k * math.tau / n), ry * r * math.sin(k * math.tau / n), high * h)
                for r, h in outline
                for k in span
            ]
            m = len(span)
            wrap = m - 1 if half else m
            for i in range(len(outline) - 1):
                self.mesh(
                    name if i < 4 else ('marble', 'stone')[i % 2],
                    points,
                    [(i * m + k, i * m + (k + 1) % m, (i + 1) * m + (k + 1) % m, (i + 1) * m + k) for k in range(wrap)],
                    0.5,
                )
            self.mesh(
                'sand',
                [(rx * 0.57 * math.cos(k * math.tau / n), ry * 0.57 * math.sin(k * math.tau / n), 0.02) for k in span],
                [tuple(range(m))],
                0.5,
            )
            for k in span:  # arches, in two rows
                a = (k + 0.5) * math.tau / n
                if math.sin(a + math.radians(turn)) < 0.35 and not half:
                    with self.at(
                        rx * math.cos(a),
                        ry * math.sin(a),
                        0,
                        math.degrees(math.atan2(rx * math.sin(a), ry * math.cos(a))) + 90,
                    ):
                        for h in (0.10, 0.52):
                            self.box(0, -0.006, high * h, math.tau * (rx + ry) / 2 / n * 0.5, 0.02, high * 0.28, 'dark')
            if half:
                self.box(0, -0.05, 0, rx * 1.5, 0.09, high * 0.95, 'cream')
                self.lid(0, -0.05, high * 0.95, rx * 1.5, 0.09)

    def baths(self, x, y, scale, turn=0):
        self.take(x, y, 0.95 * scale)
        with self.at(x, y, 0.01, turn, scale):
            self.box(0, 0, 0, 1.7, 1.2, 0.42, 'white')
            self.roof(-0.45, 0, 0.42, 0.8, 1.2, 'gable', 0.5, 'tile')
            self.dome(0.42, 0, 0.50, 0.44, 'copper', 0.7, 12, False)
            self.turned(0.42, 0, 0.40, [(0.50, 0), (0.50, 0.10)], 'white', 20)

    def aqueduct(self, start, end, high=0.26):
        (ax, ay), (bx, by) = start, end
        length = math.hypot(bx - ax, by - ay)
        with self.at((ax + bx) / 2, (ay + by) / 2, 0, math.degrees(math.atan2(by - ay, bx - ax))):
            count = round(length / 0.12)
            for k in range(count + 1):
                self.box((k / count - 0.5) * length, 0, 0, 0.045, 0.06, high, 'ashlar')
            self.box(0, 0, high - 0.045, length + 0.04, 0.07, 0.035, 'ashlar')
            self.box(0, 0, high, length + 0.04, 0.055, 0.04, 'cream')

    def gardens(self, reach, count, kinds=('cypress', 'pine', 'leaf')):
        """Trees outside the walls, where they hide nothing."""
        for _ in range(count):
            a = self.random.choice(
                (
                    self.random.uniform(-0.5, 0.75),
                    self.random.uniform(math.pi - 0.75, math.pi + 0.5),
                    self.random.uniform(0.4, 2.7),
                )
            )
            r = reach * self.random.uniform(1.14, 1.34)
            x, y = r * math.cos(a), r * 0.94 * math.sin(a)
            if any(math.hypot(x - p, y - q) < away for p, q, away in self.taken):
                continue
            kind = self.random.choice(kinds)
            with self.at(x, y, 0, 0, 0.27):
                if kind == 'cypress':
                    self.cypress(0, 0, self.random.uniform(1.1, 1.5))
                elif kind == 'pine':
                    self.umbrella_pine(0, 0, 1.3)
                else:
                    self.tree(0, 0, self.random.uniform(0.9, 1.2))

    def acres(self, reach, count, crops=('wheat', 'vine', 'greens', 'wheat', 'dry')):
        """Fields outside the walls, three or four side by side."""
        for k in range(count):
            a = (-0.50, math.pi + 0.46, 0.02, math.pi - 0.06, 0.52, math.pi - 0.58)[k % 6] + self.random.uniform(
                -0.05, 0.05
            )
            x, y = reach * 1.30 * math.cos(a), reach * 1.30 * math.sin(a)
            self.take(x, y, 0.34)
            with self.at(x, y, 0, self.random.uniform(15, 40) * (1 if math.cos(a) > 0 else -1)):
                for i in range(2):
                    for j in range(2):
                        if i + j < 2 or self.random.random() < 0.5:
                            self.acre((i - 0.5) * 0.30, (j - 0.5) * 0.25, 0.275, 0.225, self.random.choice(crops))

    def acre(self, x, y, w, d, crop):
        self.box(x, y, -0.02, w, d, 0.03, 'soil' if crop not in ('wheat', 'dry') else crop, 0.008)
        for row in range(6):
            self.box(x, y + (row - 2.5) * d / 6.3, 0.008, w * 0.93, d / 11, 0.028, crop)


def city(level, capital=False):
    """A player city of one of ten levels; a capital stands in marble under a golden dome."""
    f = Town(level * 13 + 5 + 60 * capital)
    reach = REACH[level] * (1.04 if capital else 1)
    ring = f.ring(reach, 8 + level // 3)
    stone = 'marble' if capital else 'ashlar'
    f.floor(ring, 'earth' if level < 2 else 'flags', 0.010)
    walled = level >= 1 or capital
    if walled:
        f.wall(ring, 0.13 + 0.018 * level, stone, 'rosetile' if level > 5 or capital else None)
    f.forum(0.15 + 0.022 * level)
    spot = lambda turn, r: (r * math.cos(f.turn + math.radians(turn)), r * math.sin(f.turn + math.radians(turn)))
    if level >= 2:
        f.shrine(*spot(62, 0.30 + 0.05 * level), 0.15 + 0.016 * level, math.degrees(f.turn))
    if level >= 4:
        f.bowl(*spot(205, reach * 0.60), 0.23, 0.23, 0.17, True, math.degrees(f.turn) - 20)
    if level >= 5:
        f.baths(*spot(-48, reach * 0.60), 0.25, math.degrees(f.turn))
    if level >= 7:
        f.bowl(*spot(-100, reach * 0.62), 0.34, 0.25, 0.25, turn=math.degrees(f.turn) - 30)
    if level >= 8:
        f.shrine(*spot(150, reach * 0.62), 0.20, math.degrees(f.turn) + 90)
    if level >= 9 or capital:
        r = 0.24 + 0.012 * level
        x, y = f.take(*spot(20, 0.50), r * 1.15)
        with f.at(x, y, 0.01, 0, r / 0.9):
            f.rotunda(0, 0, 0.9, 0, 0.8, 'marble', False, 'gilt' if capital else 'copper')
    f.houses(ring, margin=0.17 if walled else 0.12, share=1 if level else 0.8)
    f.green(ring, 3 + 2 * level)
    if level >= 6:
        f.aqueduct(spot(75, reach * 1.02), spot(75, reach * 1.42))
    f.acres(reach, 2 + level // 2)
    f.gardens(reach, 10 + 2 * level)
    if not walled:
        f.fence([(x * 1.04, y * 1.04) for x, y in ring + ring[:1]], 0, 0.09, 'timber')
    return f


def ruins():
    """Where a lost city stood: bare walls and charred beams."""
    f = Town(31)
    ring = f.ring(0.95, 9)
    f.floor(ring, 'earth', 0.010)
    for k, (a, b) in enumerate(zip(ring, ring[1:] + ring[:1])):
        if k % 3 != 1:
            f.side(a, tuple(p + (q - p) * 0.7 for p, q in zip(a, b)), f.random.uniform(0.08, 0.17), 0.09, 'stone')
    for _ in range(26):
        x, y = f.random.gauss(0, 0.42), f.random.gauss(0, 0.40)
        with f.at(x, y, 0, math.degrees(f.turn)):
            w, d, h = f.random.uniform(0.18, 0.26), f.random.uniform(0.16, 0.22), f.random.uniform(0.05, 0.16)
            for s in (-1, 1):
                f.box(s * w / 2, 0, 0, 0.03, d, h * f.random.uniform(0.5, 1), 'cream')
                f.box(0, s * d / 2, 0, w, 0.03, h * f.random.uniform(0.4, 1), 'cream')
            if f.random.random() < 0.4:
                f.pole((-w / 2, 0, h * 0.4), (w / 2, d / 3, h), 0.014, 'char')
    f.gardens(0.95, 5, ('cypress',))
    return f


def site():
    """Ground for a city that nobody has founded: surveyors' poles, ropes and a tent."""
    f = Town(37)
    ring = f.ring(0.85, 8)
    f.floor(ring, 'earth', 0.010, piece=0.7)
    for a, b in zip(ring, ring[1:] + ring[:1]):
        f.pole((*a, 0), (*a, 0.22), 0.016, 'timber')
        f.pole((*a, 0.17), (*b, 0.17), 0.006, 'rope')
    with f.at(0, 0, 0, math.degrees(f.turn)):
        for k in (-1, 1):
            f.path((-0.62, k * 0.22), (0.62, k * 0.22), 0.05, 'sand', 0.03)
            f.path((k * 0.22, -0.62), (k * 0.22, 0.62), 0.05, 'sand', 0.03)
        f.canopy(0.0, 0.0, 0.34, 0.26, 0.17, 0.12)
    for x, y in ((0.36, -0.18), (-0.38, 0.12), (-0.10, -0.46)):
        f.blocks(x, y, s=0.09)
    f.banner(0.05, 0.18, 0.2, 0.55, 'crimson')
    return f
