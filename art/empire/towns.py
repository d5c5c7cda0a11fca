"""The empire map's cities, level by level, with the ground that belongs to them.

Each level adds one thing that is seen from afar: a wall, a temple, a theatre, baths, an aqueduct, an arena, a dome."""
import math

import land, town, works
from geometry import around, between, sides
from troops import Figure

LEVELS = 10  # pictures; each serves four levels of the city
REACH = (0.78, 0.84, 0.92, 1.00, 1.10, 1.20, 1.31, 1.43, 1.56, 1.70)  # from the middle to the wall
# Paints of houses; one that stands twice is used twice as often
WALLS = ("cream", "ochre", "rose", "white", "cream")
ROOFS = ("tile", "oldtile", "rosetile", "tile")
ASPECT = 0.94  # a city's extent from north to south, as a share of that from east to west


def depth_in(ring, x, y):
    """How far (x, y) lies from the nearest side of the ring; less than 0 outside of it."""
    return min(
        ((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / math.hypot(bx - ax, by - ay)
        for (ax, ay), (bx, by) in sides(ring)
    )


class MapPiece(Figure, town.Town, land.Land, works.Works):
    """A picture of the empire map, with parts as small as it needs them."""

    def __init__(self, seed, turn=38):
        super().__init__(seed)
        self.turn = math.radians(turn)  # of the streets
        self.taken = []  # circles of ground (x, y, r) that houses and trees keep off
        self.homes = []  # the circles that houses stand on

    def take(self, x, y, r):
        """Keeps houses and trees off a circle of ground and returns its middle."""
        self.taken.append((x, y, r))
        return x, y

    def ring(self, reach, corners=9):
        """The corners of an uneven wall, about `reach` away from the middle."""
        ring = []
        for k in range(corners):
            angle = (k + 0.5) * math.tau / corners - math.pi / 2
            x = reach * self.random.uniform(0.93, 1.05) * math.cos(angle)
            ring.append((x, reach * self.random.uniform(0.93, 1.05) * ASPECT * math.sin(angle)))
        return ring

    def floor(self, ring, surface, z, grow=1.0, shade=0.5):
        """Ground within the ring, made larger by `grow`."""
        self.mesh(surface, [(x * grow, y * grow, z) for x, y in ring], [tuple(range(len(ring)))], shade)

    def wall_piece(self, a, b, high, thick, stone):
        """A piece of the city's wall from a to b, with its merlons."""
        (ax, ay), (bx, by) = a, b
        length = math.dist(a, b)
        with self.at(*between(a, b, 0.5), 0, turn=math.degrees(math.atan2(by - ay, bx - ax))):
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
            sides=12,
            shade=0.5,
        )
        if roof:
            self.turned(x, y, high + 0.08, [(r * 1.22, 0), (0.01, r * 1.3)], roof, sides=12, shade=0.6)
        else:
            for merlon in around(7, r, x, y):
                self.box(*merlon, high + 0.08, 0.05, 0.05, 0.05, stone)

    def gate(self, x, y, turn, high, stone):
        with self.at(x, y, 0, turn):
            for side in (-1, 1):
                self.box(side * 0.13, 0, 0, 0.13, 0.17, high * 1.35, stone)
                self.lid(side * 0.13, 0, high * 1.35, 0.17, 0.13, "rosetile", pitch=0.9, hip=True)
            self.box(0, 0, high * 0.6, 0.16, 0.13, high * 0.55, stone)
            self.box(0, -0.05, 0, 0.13, 0.06, high * 0.62, "dark")

    def wall(self, ring, high, stone="ashlar", roofs=None):
        """The city's wall with towers at its corners and a gate in the side that faces the camera."""
        for a, b in sides(ring):
            self.wall_piece(a, b, high, thick=0.09, stone=stone)
        for x, y in ring:
            self.tower(x, y, high * 1.35, 0.10, stone, roofs)
        (ax, ay), (bx, by) = min(sides(ring), key=lambda side: side[0][1])
        turn = math.degrees(math.atan2(by - ay, bx - ax))
        self.gate((ax + bx) / 2, (ay + by) / 2 - 0.02, turn, high, stone)

    def lid(self, x, y, z, w, d, tiles="tile", pitch=0.62, hip=False, over=0.022):
        """A roof for a house that is a few pixels wide: clean slopes in ribs, no loose tiles."""
        a, b = w / 2 + over, d / 2 + over  # from the middle to the eaves
        rise = b * pitch
        hip_length = b if hip else 0
        # How high the slope rises at `off` from the house's middle, as a share of `rise`: less towards a hipped end
        top = lambda off: min(1, (a - abs(off)) / hip_length) if hip else 1
        for side in (-1, 1):
            ribs = max(3, round(2 * a / 0.055))
            for k in range(ribs):
                left, right = -a + 2 * a * k / ribs, -a + 2 * a * (k + 1) / ribs
                self.mesh(
                    tiles,
                    [
                        (x + left, y + side * b, z),
                        (x + right, y + side * b, z),
                        (x + right, y + side * b * (1 - top(right)), z + rise * top(right)),
                        (x + left, y + side * b * (1 - top(left)), z + rise * top(left)),
                    ],
                    [(0, 1, 2, 3)],
                    shade=self.random.uniform(0.25, 0.75),
                )
            if hip:
                end = [(x + side * a, y - b, z), (x + side * a, y + b, z), (x + side * (a - hip_length), y, z + rise)]
                self.mesh(tiles, end, [(0, 1, 2)], shade=0.5)
            else:
                wall = x + side * w / 2
                gable = [(wall, y - d / 2, z), (wall, y + d / 2, z), (wall, y, z + rise * 0.9)]
                self.mesh("cream", gable, [(0, 1, 2)], shade=0.5)
        self.pole((x - a + hip_length, y, z + rise), (x + a - hip_length, y, z + rise), 0.011, "ridge", sides=5)

    def cottage(self, x, y, turn, w, d, h):
        with self.at(x, y, 0, turn):
            self.box(0, 0, 0, w, d, h, self.random.choice(WALLS))
            for length, side in ((w, "s"), (d, "e")):
                windows = max(1, round(length / 0.10))
                with self.on_wall(side, 0, 0, w, d):
                    for k in range(windows):
                        self.box((k + 0.5) * length / windows - length / 2, 0, h * 0.42, 0.034, 0.014, h * 0.30, "dark")
            if w >= d:
                self.lid(0, 0, h, w, d, self.random.choice(ROOFS), hip=self.random.random() < 0.3)
            else:
                with self.at(0, 0, 0, turn=90):
                    self.lid(0, 0, h, d, w, self.random.choice(ROOFS), hip=self.random.random() < 0.3)

    def houses(self, ring, gap=0.315, margin=0.15, share=1.0, high=(0.13, 0.25)):
        """Streets of houses within the ring; two broad streets cross in the middle. `share` of the plots are built on.
        `high`: the least and greatest height of a house at the ring; in the middle 0.10 are added."""
        reach = max(math.hypot(*corner) for corner in ring)
        cosine, sine = math.cos(self.turn), math.sin(self.turn)
        rows = math.ceil(reach / gap) + 1
        # A broad street runs between the rows -1 and 0
        along = lambda row: (row + 0.5) * gap + 0.045 * (1 if row >= 0 else -1)
        for i in range(-rows, rows):
            for j in range(-rows, rows):
                x, y = along(i) * cosine - along(j) * sine, along(i) * sine + along(j) * cosine
                is_taken = any(math.hypot(x - px, y - py) < r + 0.10 for px, py, r in self.taken)
                if depth_in(ring, x, y) < margin or is_taken or self.random.random() > share:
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

    def plant_gaps(self, ring, count, margin=0.16):
        """Trees in the gaps that the houses leave; call it after them."""
        reach = max(math.hypot(*corner) for corner in ring)
        self.taken += self.homes
        planted = 0
        for _ in range(count * 12):
            x, y = self.random.uniform(-reach, reach), self.random.uniform(-reach, reach)
            is_free = all(math.hypot(x - px, y - py) > r + 0.05 for px, py, r in self.taken)
            if planted < count and is_free and depth_in(ring, x, y) > margin:
                planted += 1
                self.take(x, y, 0.06)
                with self.at(x, y, 0, scale=0.20):
                    tree = self.cypress if self.random.random() < 0.6 else self.tree
                    tree(0, 0, 1.15)

    # ---- what a level adds

    def forum(self, r, paved="paving"):
        """An open place in the middle with a column and, if it is large enough, a colonnade behind it."""
        self.take(0, 0, r)
        with self.at(0, 0, 0, math.degrees(self.turn)):
            self.patch(0, 0, r * 1.7, r * 1.7, paved, 0.012, 0.012)
            if r > 0.24:
                self.box(0, r * 0.78, 0.02, r * 1.6, 0.09, 0.15, "marble")
                self.lid(0, r * 0.78, 0.17, r * 1.6, 0.10, "tile")
                self.turned(
                    -r * 0.3,
                    -r * 0.3,
                    0.02,
                    [(0.05, 0), (0.045, 0.03), (0.018, 0.04), (0.016, 0.20), (0.03, 0.21)],
                    "marble",
                    sides=8,
                )
                self.ball(-r * 0.3, -r * 0.3, 0.26, 0.03, "gold")

    def shrine(self, x, y, scale, turn=0):
        self.take(x, y, 1.0 * scale)
        with self.at(x, y, 0.01, turn, scale):
            self.temple(0, 0, 2.0, 1.4, columns=(5, 4))

    def bowl(self, x, y, rx, ry, high, half=False, turn=0, surface="ashlar"):
        """Rows of seats around an oval of sand with the radii rx and ry; half of it is a theatre."""
        self.take(x, y, max(rx, ry) * (0.86 if half else 1))
        steps = 40
        span = range(steps // 2 + 1) if half else range(steps)
        around = lambda k, radius: (
            rx * radius * math.cos(k * math.tau / steps),
            ry * radius * math.sin(k * math.tau / steps),
        )
        outline = [  # from the foot of the outer wall over the seats to the sand: shares of the radii and the height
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
            points = [(*around(k, radius), high * height) for radius, height in outline for k in span]
            count = len(span)
            faces = count - 1 if half else count
            for band in range(len(outline) - 1):
                row, next_row = band * count, (band + 1) * count  # their first points
                is_wall = band < 4  # the outer wall, its top and the highest row of seats
                self.mesh(
                    surface if is_wall else ("marble", "stone")[band % 2],
                    points,
                    [(row + k, row + (k + 1) % count, next_row + (k + 1) % count, next_row + k) for k in range(faces)],
                    shade=0.5,
                )
            self.mesh("sand", [(*around(k, 0.57), 0.02) for k in span], [tuple(range(count))], shade=0.5)
            if half:
                self.box(0, -0.05, 0, rx * 1.5, 0.09, high * 0.95, "cream")
                self.lid(0, -0.05, high * 0.95, rx * 1.5, 0.09)
            else:
                self.arcades(rx, ry, high, steps, math.radians(turn))

    def arcades(self, rx, ry, high, count, turn):
        """Two rows of arches around an arena, where they can be seen."""
        width = math.tau * (rx + ry) / 2 / count * 0.5
        for k in range(count):
            angle = (k + 0.5) * math.tau / count
            if math.sin(angle + turn) < 0.35:
                outwards = math.degrees(math.atan2(rx * math.sin(angle), ry * math.cos(angle))) + 90
                with self.at(rx * math.cos(angle), ry * math.sin(angle), 0, outwards):
                    for z in (high * 0.10, high * 0.52):
                        self.box(0, -0.006, z, width, 0.02, high * 0.28, "dark")

    def baths(self, x, y, scale, turn=0):
        self.take(x, y, 0.95 * scale)
        with self.at(x, y, 0.01, turn, scale):
            self.box(0, 0, 0, 1.7, 1.2, 0.42, "white")
            self.roof(-0.45, 0, 0.42, 0.8, 1.2, "gable", pitch=0.5, tiles="tile")
            self.dome(0.42, 0, 0.50, 0.44, "copper", high=0.7, ribs=12, lantern=False)
            self.turned(0.42, 0, 0.40, [(0.50, 0), (0.50, 0.10)], "white", sides=20)

    def aqueduct(self, start, end, high=0.26):
        (ax, ay), (bx, by) = start, end
        length = math.dist(start, end)
        with self.at(*between(start, end, 0.5), 0, turn=math.degrees(math.atan2(by - ay, bx - ax))):
            count = round(length / 0.12)
            for k in range(count + 1):
                self.box((k / count - 0.5) * length, 0, 0, 0.045, 0.06, high, "ashlar")
            self.box(0, 0, high - 0.045, length + 0.04, 0.07, 0.035, "ashlar")
            self.box(0, 0, high, length + 0.04, 0.055, 0.04, "cream")

    def gardens(self, reach, count, kinds=("cypress", "pine", "leaf")):
        """Trees outside the walls, where they hide nothing."""
        for _ in range(count):
            right, left = self.random.uniform(-0.5, 0.75), self.random.uniform(math.pi - 0.75, math.pi + 0.5)
            behind = self.random.uniform(0.4, 2.7)
            angle = self.random.choice((right, left, behind))
            distance = reach * self.random.uniform(1.14, 1.34)
            x, y = distance * math.cos(angle), distance * ASPECT * math.sin(angle)
            if any(math.hypot(x - px, y - py) < r for px, py, r in self.taken):
                continue
            kind = self.random.choice(kinds)
            with self.at(x, y, 0, scale=0.27):
                if kind == "cypress":
                    self.cypress(0, 0, self.random.uniform(1.1, 1.5))
                elif kind == "pine":
                    self.umbrella_pine(0, 0, 1.3)
                else:
                    self.tree(0, 0, self.random.uniform(0.9, 1.2))

    def acres(self, reach, count, crops=("wheat", "vine", "greens", "wheat", "dry")):
        """Fields outside the walls, three or four side by side."""
        for k in range(count):
            angle = (-0.50, math.pi + 0.46, 0.02, math.pi - 0.06, 0.52, math.pi - 0.58)[k % 6]  # right and left in turn
            angle += self.random.uniform(-0.05, 0.05)
            x, y = reach * 1.30 * math.cos(angle), reach * 1.30 * math.sin(angle)
            self.take(x, y, 0.34)
            with self.at(x, y, 0, turn=self.random.uniform(15, 40) * (1 if x > 0 else -1)):
                for i in range(2):
                    for j in range(2):
                        if i + j < 2 or self.random.random() < 0.5:
                            self.acre((i - 0.5) * 0.30, (j - 0.5) * 0.25, 0.275, 0.225, self.random.choice(crops))

    def acre(self, x, y, w, d, crop):
        """One field in six rows."""
        self.box(x, y, -0.02, w, d, 0.03, crop if crop in ("wheat", "dry") else "soil", taper=0.008)
        for row in range(6):
            self.box(x, y + (row - 2.5) * d / 6.3, 0.008, w * 0.93, d / 11, 0.028, crop)


def city(level, capital=False):
    """A player city of one of ten levels; a capital stands in marble under a golden dome."""
    model = MapPiece(seed=level * 13 + (65 if capital else 5))
    reach = REACH[level] * (1.04 if capital else 1)
    ring = model.ring(reach, 8 + level // 3)
    stone = "marble" if capital else "ashlar"
    model.floor(ring, "earth" if level < 2 else "flags", 0.010)
    walled = level >= 1 or capital
    if walled:
        model.wall(ring, high=0.13 + 0.018 * level, stone=stone, roofs="rosetile" if level > 5 or capital else None)
    model.forum(0.15 + 0.022 * level)
    position = lambda turn, distance: (  # as seen from the middle, `turn` degrees from the main street
        distance * math.cos(model.turn + math.radians(turn)),
        distance * math.sin(model.turn + math.radians(turn)),
    )
    if level >= 2:
        model.shrine(*position(62, 0.30 + 0.05 * level), 0.15 + 0.016 * level, math.degrees(model.turn))
    if level >= 4:
        model.bowl(*position(205, reach * 0.60), 0.23, 0.23, 0.17, half=True, turn=math.degrees(model.turn) - 20)
    if level >= 5:
        model.baths(*position(-48, reach * 0.60), 0.25, math.degrees(model.turn))
    if level >= 7:
        model.bowl(*position(-100, reach * 0.62), 0.34, 0.25, 0.25, turn=math.degrees(model.turn) - 30)
    if level >= 8:
        model.shrine(*position(150, reach * 0.62), 0.20, math.degrees(model.turn) + 90)
    if level >= 9 or capital:
        r = 0.24 + 0.012 * level
        x, y = model.take(*position(20, 0.50), r * 1.15)
        with model.at(x, y, 0.01, scale=r / 0.9):
            model.rotunda(0, 0, 0.9, z=0, h=0.8, wall="marble", windows=False, surface="gilt" if capital else "copper")
    model.houses(ring, margin=0.17 if walled else 0.12, share=1 if level else 0.8)
    model.plant_gaps(ring, count=3 + 2 * level)
    if level >= 6:
        model.aqueduct(position(75, reach * 1.02), position(75, reach * 1.42))
    model.acres(reach, count=2 + level // 2)
    model.gardens(reach, count=10 + 2 * level)
    if not walled:
        model.fence([(x * 1.04, y * 1.04) for x, y in ring + ring[:1]], 0, 0.09, "timber")
    return model


def ruins():
    """Where a lost city stood: bare walls and charred beams."""
    model = MapPiece(seed=31)
    ring = model.ring(0.95, 9)
    model.floor(ring, "earth", 0.010)
    for k, (start, end) in enumerate(sides(ring)):
        if k % 3 != 1:  # two pieces of wall stand, the third is gone
            model.wall_piece(
                start, between(start, end, 0.7), high=model.random.uniform(0.08, 0.17), thick=0.09, stone="stone"
            )
    for _ in range(26):
        x, y = model.random.gauss(0, 0.42), model.random.gauss(0, 0.40)
        with model.at(x, y, 0, math.degrees(model.turn)):
            w, d, h = (
                model.random.uniform(0.18, 0.26),
                model.random.uniform(0.16, 0.22),
                model.random.uniform(0.05, 0.16),
            )
            for side in (-1, 1):
                model.box(side * w / 2, 0, 0, 0.03, d, h * model.random.uniform(0.5, 1), "cream")
                model.box(0, side * d / 2, 0, w, 0.03, h * model.random.uniform(0.4, 1), "cream")
            if model.random.random() < 0.4:
                model.pole((-w / 2, 0, h * 0.4), (w / 2, d / 3, h), 0.014, "char")
    model.gardens(0.95, 5, ("cypress",))
    return model


def site():
    """Ground for a new city: surveyors' poles, ropes and a tent."""
    model = MapPiece(seed=37)
    ring = model.ring(0.85, 8)
    model.floor(ring, "earth", 0.010, shade=0.7)
    for a, b in sides(ring):
        model.pole((*a, 0), (*a, 0.22), 0.016, "timber")
        model.pole((*a, 0.17), (*b, 0.17), 0.006, "rope")
    with model.at(0, 0, 0, math.degrees(model.turn)):
        for street in (-0.22, 0.22):
            model.path((-0.62, street), (0.62, street), 0.05, "sand", 0.03)
            model.path((street, -0.62), (street, 0.62), 0.05, "sand", 0.03)
        model.canopy(0.0, 0.0, 0.34, 0.26, 0.17, rise=0.12)
    for x, y in ((0.36, -0.18), (-0.38, 0.12), (-0.10, -0.46)):
        model.blocks(x, y, s=0.09)
    model.banner(0.05, 0.18, 0.2, 0.55, "crimson")
    return model
