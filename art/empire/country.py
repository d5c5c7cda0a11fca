"""What grows and rises between the places of the empire map: mountains, hills, woods by climate, fields, quays."""
import math

from mathutils import Vector, noise

from geometry import on_circle
from towns import MapPiece


NO_SNOW = 2  # for `snow`: above any height


class Country(MapPiece):
    def massif(self, w, d, h, snow=0.66, step=0.075, foot="moss", stone="cliff", sharp=1.0, bare=0.0):
        """A mountain as a height field: meadows at its foot, rock above, snow from the share `snow` of its height on. What
        is lower than the share `bare` is left out."""
        shift = Vector([self.random.uniform(0, 90) for _ in range(3)])
        count = max(2, round(w * 1.5))
        peaks = []  # x, y, share of the height
        for k in range(count):
            x = (k + 0.5 + self.random.uniform(-0.25, 0.25)) / count * 0.76 * w - 0.38 * w
            peaks.append((x, self.random.uniform(-0.20, 0.20) * d, self.random.uniform(0.55, 1)))
        columns, rows = round(w / step), round(d / step)

        def height(x, y):
            edge = max(0, 1 - (abs(2 * x / w) ** 2.3 + abs(2 * y / d) ** 2.3))
            position = Vector((x, y, 0)) + shift
            ridge = 1 - abs(noise.noise(position * 2.6)) * 2.2
            top = 0
            for px, py, high in peaks:
                uneven = 1 + 0.35 * noise.noise(position * 3.1 + Vector((px * 9, 0, 0)))
                away = math.hypot((x - px) / (w * 0.27), (y - py) / (d * 0.47)) * uneven
                top = max(top, high * max(0, 1 - away) ** (1.15 * sharp))
            boulders = 0.07 * noise.noise(position * 6) * edge * top
            return h * (edge**0.4) * (top * (0.60 + 0.48 * ridge) + 0.06 * edge) + boulders

        points = []
        for row in range(rows + 1):
            for column in range(columns + 1):
                x = (column / columns - 0.5) * w + self.random.uniform(-0.2, 0.2) * step
                points.append(Vector((x, (row / rows - 0.5) * d + self.random.uniform(-0.2, 0.2) * step, 0)))
        for point in points:
            point.z = max(-0.03, height(point.x, point.y) - 0.03)
        for row in range(rows):
            for column in range(columns):
                corner = row * (columns + 1) + column
                opposite = corner + columns + 2
                for face in ((corner, corner + 1, opposite), (corner, opposite, opposite - 1)):
                    p, q, r = (points[k] for k in face)
                    if min(p.z, q.z, r.z) < bare * h:
                        continue
                    flat = (q - p).cross(r - p).normalized().z  # 1 where it is level
                    high = (p.z + q.z + r.z) / 3 / h + 0.10 * noise.noise((p + shift) * 3)
                    surface = stone
                    if high > snow and flat > 0.22:
                        surface = "snow"
                    elif high < 0.16 and flat > 0.5:
                        surface = foot
                    shade = 0.5 + 0.45 * noise.noise((p + shift) * 2.4) + self.random.uniform(-0.10, 0.10)
                    self.mesh(surface, [p, q, r], [(0, 1, 2)], min(1, max(0, shade)))

    def grove(self, count, spread_x, spread_y, kinds, scale=0.30):
        """Trees of these kinds, denser in the middle."""
        spots = []
        for _ in range(count * 30):  # tries
            x, y = self.random.gauss(0, spread_x), self.random.gauss(0, spread_y)
            is_free = all(math.hypot(x - px, (y - py) * 1.2) > 0.115 for px, py in spots)
            if len(spots) < count and is_free and math.hypot(x / spread_x, y / spread_y) < 2.3:
                spots.append((x, y))
        for x, y in spots:
            kind = self.random.choice(kinds)
            with self.at(x, y, 0, turn=self.random.uniform(0, 360), scale=scale * self.random.uniform(0.85, 1.2)):
                TREES[kind](self)

    def broadleaf(self):
        self.pole((0, 0, 0), (0, 0, 0.5), 0.05, "wood")
        self.crown(0, 0, 0.72, 0.36, "leaf", flat=0.86, clumps=22, lump=0.34)

    def oak(self):
        self.pole((0, 0, 0), (0, 0, 0.4), 0.06, "wood")
        self.crown(0, 0, 0.62, 0.42, "pine", flat=0.76, clumps=24, lump=0.32)

    def fir(self):
        self.pole((0, 0, 0), (0, 0, 0.2), 0.05, "bark")
        for k in range(4):
            self.turned(
                0,
                0,
                0.14 + k * 0.24,
                [(0.32 - k * 0.07, 0), (0.30 - k * 0.07, 0.03), (0.02, 0.40)],
                "cypress",
                sides=9,
                shade=self.random.uniform(0.2, 0.8),
            )

    def slender(self):
        self.cypress(0, 0, 1.3)

    def grey(self):
        self.pole((0, 0, 0), (0, 0, 0.4), 0.05, "wood")
        self.crown(0, 0, 0.55, 0.32, "olive", flat=0.8, clumps=18, lump=0.36)

    def parasol(self):
        self.umbrella_pine(0, 0, 1.25)

    def palm(self):
        lean = self.random.uniform(-0.12, 0.12)
        self.pole((0, 0, 0), (lean, 0, 0.85), 0.035, "bark")
        for k in range(9):
            angle = k * math.tau / 9
            leaf = [
                Vector(on_circle(r, angle, 0.88 + z, lean))
                for r, z in ((0, 0), (0.20, 0.10), (0.36, 0.04), (0.46, -0.12))
            ]
            side = Vector((-math.sin(angle), math.cos(angle), 0)) * 0.055
            for start, end in zip(leaf, leaf[1:]):
                corners = [start - side, start + side, end + side * 0.8, end - side * 0.8]
                self.mesh("greens", corners, [(0, 1, 2, 3)], shade=self.random.uniform(0.2, 0.8))


# `slender` and `parasol` are the kit's cypress and umbrella pine in the size that woods need; `grey` is an olive tree
TREES = dict(
    broadleaf=Country.broadleaf,
    oak=Country.oak,
    fir=Country.fir,
    slender=Country.slender,
    grey=Country.grey,
    parasol=Country.parasol,
    palm=Country.palm,
)
WOODS = {  # the trees that grow in each climate; a kind that stands twice is twice as common
    "leaf": ("broadleaf", "broadleaf", "oak"),
    "fir": ("fir", "fir", "fir", "oak"),
    "south": ("parasol", "grey", "slender", "oak", "grey"),
    "palm": ("palm", "palm", "palm", "grey"),
}


def mountain(seed, snow=0.50, dry=False):
    model = Country(seed)
    model.massif(
        model.random.uniform(2.2, 2.8),
        model.random.uniform(1.3, 1.6),
        model.random.uniform(1.25, 1.6),
        snow,
        step=0.062,
        foot="dry" if dry else "moss",
        stone="redrock" if dry else "cliff",
        bare=0.045,
    )
    if not dry:
        for _ in range(12):
            angle = model.random.uniform(math.pi * 1.05, math.pi * 1.95)  # on the near side
            with model.at(1.02 * math.cos(angle), 0.62 * math.sin(angle), 0, scale=0.24):
                model.fir()
    return model


def hill(seed, dry=False):
    model = Country(seed)
    model.massif(
        model.random.uniform(1.4, 1.9),
        model.random.uniform(0.9, 1.1),
        model.random.uniform(0.26, 0.36),
        snow=NO_SNOW,
        step=0.09,
        foot="sand" if dry else "grass",
        stone="sand" if dry else "moss",
        sharp=0.5,
    )
    return model


def wood(kind, seed):
    model = Country(seed)
    trees = {"palm": 11, "south": 20}.get(kind, 26)
    model.grove(trees, 0.36, 0.23, WOODS[kind])
    return model


def fields(seed, crops):
    """A farm among its fields."""
    model = Country(seed)
    with model.at(0, 0, 0, turn=model.random.choice((-24, -12, 14, 28))):
        for i in range(4):
            for j in range(3):
                if model.random.random() < 0.84 and (i, j) != (1, 1):  # there stands the farm
                    model.acre((i - 1.5) * 0.33, (j - 1) * 0.27, 0.30, 0.24, model.random.choice(crops))
        model.cottage(-0.16, 0.02, turn=0, w=0.22, d=0.15, h=0.11)
        with model.at(-0.30, 0.06, 0, scale=0.24):
            model.cypress(0, 0, 1.2)
        with model.at(0.02, 0.09, 0, scale=0.24):
            model.olive(0, 0, 1)
    return model


def quay():
    """A harbour that reaches into the water towards +x."""
    model = Country(seed=41)
    model.box(-0.30, 0, -0.02, 0.44, 1.0, 0.10, "flags")
    model.box(0.10, -0.34, -0.04, 0.62, 0.14, 0.11, "ashlar")
    model.box(0.10, 0.34, -0.04, 0.62, 0.14, 0.11, "ashlar")
    model.box(-0.36, 0.16, 0.08, 0.22, 0.40, 0.16, "cream")
    with model.at(-0.36, 0.16, 0, turn=90):
        model.lid(0, 0, 0.24, 0.40, 0.22)  # the roof of the store
    with model.at(-0.12, -0.20, 0.08, turn=10, scale=0.42):
        model.derrick(0, 0, 0, 0.9)
    model.jars(-0.18, -0.13, columns=3, rows=2, h=0.10, gap=0.06, z=0.08)
    model.tower(0.46, 0.34, high=0.30, r=0.055, stone="white")
    model.ball(0.46, 0.34, 0.41, 0.035, "blaze")
    for x, y, turn in ((0.16, 0.02, 178), (0.40, -0.10, 90)):
        with model.at(x, y, 0.02, turn, scale=0.30):
            model.ship(0, 0, 1.6, ("canvas", "crimson"), -0.05)
    return model
