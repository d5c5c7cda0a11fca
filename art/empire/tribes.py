"""Who lives on the empire map outside its cities: villages by level, towns by their goods, strongholds, sacred circles."""
import math

from geometry import between, on_circle, sides
from towns import MapPiece, depth_in

# What a town lives on, and the goods (by number) that its picture stands for.
TRADES = {
    "farm": (20, 34, 42),  # bread, cakes, wheat
    "garden": (14, 16, 26, 30, 33, 46),  # vegetables, oil, honey, lemons, flowers, rare plants
    "vineyard": (23,),
    "pasture": (18, 19, 41, 47),  # meat, furs, wool, rare animals
    "fishery": (11, 12, 22),  # water, fish, salt
    "timber": (1, 13, 31),  # wood, furniture
    "quarry": (2, 5, 29),  # stone, marble, mosaics
    "mine": (3, 8, 9, 10, 21, 27),  # metals and what is made of them
    "pottery": (4, 15, 24, 32),  # clay, pottery, glass, tableware
    "weaver": (17, 25, 28, 38, 40, 43, 44, 45),  # cloth of every kind, dye
    "caravan": (35, 36, 37, 39, 48),  # spice, ivory, jewellery, cosmetics, amber
}


class Tribe(MapPiece):
    def hut(self, x, y, r=0.17, roof="thatch", wall="mud"):
        self.take(x, y, r * 1.3)
        self.turned(x, y, 0, [(r, 0), (r * 0.97, r * 0.75)], wall, sides=14, shade=0.5)
        self.box(x, y - r * 0.93, 0, r * 0.55, 0.05, r * 0.66, "dark")
        for k in range(4):  # thatch in courses
            lower_radius, upper_radius = r * 1.34 * (1 - k / 4), r * 1.34 * (1 - (k + 1) / 4)
            self.turned(
                x,
                y,
                r * 0.70 + k * r * 0.36,
                [(lower_radius + 0.008, 0), (upper_radius + 0.012, r * 0.40)],
                roof,
                sides=16,
                shade=self.random.uniform(0.3, 0.7),
            )

    def tribal_hall(self, x, y, turn=0, w=0.52, d=0.28, h=0.17, roof="thatch"):
        self.take(x, y, 0.27)
        with self.at(x, y, 0, turn):
            self.box(0, 0, 0, w, d, h, "timber")
            self.box(0, -d / 2, 0, 0.08, 0.03, h * 0.8, "dark")
            self.lid(0, 0, h, w, d, roof, pitch=1.05, over=0.045)
            for sx in (-1, 1):  # crossed boards at both gables
                for sy in (-1, 1):
                    self.pole(
                        (sx * (w / 2 + 0.05), sy * (d / 2 + 0.04), h - 0.02),
                        (sx * (w / 2 + 0.05), -sy * 0.06, h + d * 0.66),
                        0.012,
                        "wood",
                    )

    def stakes(self, ring, high=0.20, r=0.024, open_side=None, surface="timber"):
        """A palisade around the ring; `open_side` is the number of a side without stakes."""
        for number, (start, end) in enumerate(sides(ring)):
            if number == open_side:
                continue
            count = max(2, round(math.dist(start, end) / (r * 1.95)))
            for k in range(count):
                h = high * self.random.uniform(0.9, 1.1)
                self.turned(*between(start, end, k / count), 0, [(r, 0), (r, h - 0.05), (0.003, h)], surface, sides=6)

    def watchtower(self, x, y, h=0.42, roof="thatch"):
        self.take(x, y, 0.12)
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.pole((x + sx * 0.09, y + sy * 0.09, 0), (x + sx * 0.065, y + sy * 0.065, h + 0.14), 0.014, "wood")
        self.box(x, y, h, 0.20, 0.20, 0.025, "timber")
        self.box(x, y - 0.09, h + 0.025, 0.20, 0.015, 0.06, "timber")
        self.turned(x, y, h + 0.14, [(0.16, 0), (0.005, 0.16)], roof, sides=12, shade=0.6)

    def bonfire(self, x, y, r=0.05):
        self.turned(x, y, 0, [(r * 1.6, 0), (r * 1.4, 0.02)], "char", sides=10)
        self.turned(
            x, y, 0.02, [(r, 0), (r * 1.15, r), (r * 0.5, r * 2.4), (0.002, r * 3.6)], "blaze", sides=8, shade=0.6
        )
        self.turned(
            x, y - 0.012, 0.02, [(r * 0.6, 0), (r * 0.6, r * 0.7), (0.002, r * 2.2)], "flame", sides=8, shade=0.6
        )

    def huts(self, ring, count, r=0.16):
        """Huts wherever there is room."""
        reach = max(math.hypot(*corner) for corner in ring)
        built = 0
        for _ in range(600):  # tries
            if built == count:
                break
            x, y = self.random.uniform(-reach, reach), self.random.uniform(-reach, reach)
            size = r * self.random.uniform(0.85, 1.12)
            is_free = all(math.hypot(x - px, y - py) > taken + size * 1.36 for px, py, taken in self.taken)
            if is_free and depth_in(ring, x, y) > size * 0.9 + 0.02:
                built += 1
                self.hut(x, y, size)


def village(level):
    """A tribe's village of one of five levels: three huts at first, an oppidum behind a wall at last."""
    model = Tribe(seed=level * 7 + 3)
    reach = (0.42, 0.52, 0.62, 0.74, 0.86)[level]
    ring = model.ring(reach, 8)
    model.floor(ring, "earth", 0.010, grow=0.98)
    model.take(0, 0, 0.09)
    model.bonfire(0, -0.02, 0.035)
    if level > 1:
        model.tribal_hall(0, 0.24, turn=0, w=0.44 + 0.05 * level)
    if level > 2:
        model.watchtower(reach * 0.55, -0.12)
        model.take(-reach * 0.5, -0.14, 0.1)
        model.banner(-reach * 0.5, -0.14, 0, 0.36, "blue")
    model.huts(ring, count=(3, 5, 7, 9, 12)[level], r=0.145)
    if level == 1:
        model.fence(ring[2:] + ring[:1], 0, 0.09)  # two sides stay open
    elif level > 1:
        model.stakes(ring, high=0.13 + 0.02 * level, open_side=0 if level < 4 else None)
    if level == 4:
        model.gate(*between(ring[0], ring[1], 0.5), turn=0, high=0.16, stone="timber")
    model.gardens(reach * 1.02, count=5 + level, kinds=("leaf", "leaf", "pine"))
    model.acres(reach * 1.05, count=2 if level > 1 else 1, crops=("dry", "greens", "wheat"))
    return model


def town(trade):
    """A town of settlers and natives, with what it lives on before its doors."""
    model = Tribe(seed=len(trade) * 5 + ord(trade[0]))  # pasture and pottery have the same, all others their own
    ring = model.ring(0.74, 8)
    model.floor(ring, "earth", 0.010)
    model.take(0.0, -0.36, 0.34)  # the yard in front
    model.cottage(-0.24, 0.30, turn=24, w=0.42, d=0.27, h=0.24)
    model.take(-0.24, 0.30, 0.26)
    model.cottage(0.26, 0.26, turn=-18, w=0.36, d=0.25, h=0.20)
    model.take(0.26, 0.26, 0.24)
    model.huts(ring, count=5, r=0.13)
    model.fence(ring[1:] + ring[:1], 0, 0.09)  # one side stays open
    PROPS[trade](model)
    model.gardens(0.76, 8, ("leaf", "cypress", "leaf"))
    return model


def farm(model):
    for i in range(3):
        for j in range(2):
            model.acre((i - 1) * 0.27, -0.50 + j * 0.24, 0.25, 0.21, ("wheat", "greens", "wheat")[(i + j) % 3])
    for x in (-0.46, 0.47):
        model.turned(x, -0.22, 0, [(0.07, 0), (0.075, 0.07), (0.005, 0.17)], "straw", sides=10)


def garden(model):
    for i in range(4):
        for j in range(2):
            model.acre(
                (i - 1.5) * 0.21, -0.50 + j * 0.23, 0.19, 0.20, ("greens", "vine", "flower", "lemon")[(i + 2 * j) % 4]
            )
    for x in (-0.50, 0.50, 0.42):
        with model.at(x, -0.20, 0, scale=0.2):
            model.olive(0, 0, 1)


def vineyard(model):
    for k in range(6):
        model.box(0, -0.62 + k * 0.085, 0, 0.92 - 0.05 * abs(k - 3), 0.035, 0.07, "vine")
        for x in range(9):
            model.ball(-0.38 + x * 0.095, -0.645 + k * 0.085, 0.05, 0.014, "purple")
    for x in (-0.50, 0.50):
        model.jars(x, -0.15, columns=2, rows=2, h=0.10, gap=0.06, z=0)


def pasture(model):
    model.floor([(-0.52, -0.62), (0.52, -0.62), (0.58, -0.16), (-0.58, -0.16)], "grass", 0.016)
    model.fence([(-0.52, -0.64), (0.52, -0.64), (0.58, -0.15)], 0, 0.08)
    for k in range(13):
        model.animal(
            model.random.uniform(-0.44, 0.44),
            model.random.uniform(-0.56, -0.22),
            ("wool", "wool", "hide")[k % 3],
            size=0.42,
            turn=model.random.uniform(0, 360),
            head="dark",
        )


def fishery(model):
    model.floor(
        [(0.62 * math.cos(k / 24 * math.tau), -0.40 + 0.24 * math.sin(k / 24 * math.tau)) for k in range(24)],
        "water",
        0.018,
    )
    model.box(-0.18, -0.30, 0.02, 0.08, 0.34, 0.03, "timber")
    model.box(0.22, -0.28, 0.02, 0.08, 0.30, 0.03, "timber")
    for x, y, turn in ((-0.34, -0.42, 30), (0.04, -0.46, -20), (0.40, -0.38, 60)):
        with model.at(x, y, 0.045, turn, scale=0.16):
            model.ship(0, 0, 1.5, ("canvas", "canvas"), -0.05)
    model.washing_line((0.37, -0.12), (0.63, -0.12), ("rope", "rope", "fish"), 0.14, 0.09, z=0)


def timber(model):
    for x, y in ((-0.30, -0.34), (0.06, -0.48), (0.34, -0.30)):
        with model.at(x, y, 0, turn=12, scale=0.62):
            model.logs(0, 0, 0.6, 4, 0.055, 0)
    for k in range(9):
        model.turned(
            model.random.uniform(-0.55, 0.55),
            model.random.uniform(-0.62, -0.20),
            0,
            [(0.022, 0), (0.02, 0.04)],
            "bark",
            sides=8,
        )


def quarry(model):
    with model.at(0.02, -0.36, -0.01):
        model.crag(0.95, 0.42, 0.24, "marblerock", stone="marblerock", side_width=0.12, step=0.07)
    for x, y in ((-0.36, -0.62), (0.04, -0.66), (0.36, -0.60)):
        model.blocks(x, y, s=0.10)
    with model.at(-0.46, -0.24, 0, scale=0.5):
        model.derrick(0, 0, 0, 0.9)


def mine(model):
    with model.at(0, -0.34, -0.01):
        model.crag(0.95, 0.46, 0.34, "rock", stone="cliff", side_width=0.16, step=0.07)
    model.box(-0.02, -0.57, 0, 0.17, 0.08, 0.18, "timber")
    model.box(-0.02, -0.60, 0, 0.11, 0.06, 0.14, "dark")
    for x, ore in ((-0.34, "ironore"), (0.30, "galena"), (0.44, "gilt")):
        model.heap(x, -0.62, 0.10, ore, bit=0.035, count=22, z=0)


def pottery(model):
    for x in (-0.30, 0.24):
        model.turned(
            x,
            -0.36,
            0,
            [(0.15, 0), (0.15, 0.08), (0.12, 0.16), (0.05, 0.23), (0.04, 0.28)],
            "brick",
            sides=14,
            shade=0.5,
        )
        model.box(x, -0.50, 0, 0.07, 0.04, 0.07, "blaze")
    model.jars(-0.03, -0.60, columns=5, rows=2, h=0.12, gap=0.075, z=0)
    model.heap(0.50, -0.40, 0.09, "rawclay", bit=0.035, count=20, z=0)


def weaver(model):
    for x, y, cloths in (
        (-0.04, -0.24, ("crimson", "canvas", "blue", "gold")),
        (0.0, -0.44, ("purple", "linen", "teal", "crimson")),
        (0.04, -0.62, ("orange", "canvas", "pink", "blue")),
    ):
        model.washing_line((x - 0.43, y), (x + 0.43, y), cloths, 0.17, 0.13, z=0)
    for x in (-0.52, 0.52):
        model.turned(x, -0.36, 0, [(0.07, 0), (0.07, 0.06)], "stone", sides=12)
        model.turned(x, -0.36, 0.05, [(0.06, 0), (0.06, 0.012)], "purple", sides=12)


def caravan(model):
    for x, y, colours in (
        (-0.30, -0.34, ("crimson", "canvas")),
        (0.10, -0.48, ("blue", "canvas")),
        (0.40, -0.28, ("gold", "canvas")),
    ):
        model.canopy(x, y, 0.27, 0.21, 0.14, rise=0.10, colours=colours, z=0)
    for k, goods in enumerate(("orange", "lemon", "purple", "bone", "amber", "gold")):
        model.open_sack(-0.44 + k * 0.17, -0.64, 0.035, goods, z=0)
    for x, turn in ((-0.52, 20), (0.50, 200)):
        model.animal(x, -0.14, "straw", size=0.62, turn=turn)


PROPS = dict(  # what is drawn before the doors of a town, by its trade
    farm=farm,
    garden=garden,
    vineyard=vineyard,
    pasture=pasture,
    fishery=fishery,
    timber=timber,
    quarry=quarry,
    mine=mine,
    pottery=pottery,
    weaver=weaver,
    caravan=caravan,
)


def stronghold(state):
    """Lawless: fires and trophies behind high stakes. Dominated: breached, a Roman standard over it. Pacified: at peace."""
    model = Tribe(seed=19)
    is_lawless = state == "lawless"
    model.turned(
        0, 0, 0, [(1.02, 0), (0.94, 0.09), (0.84, 0.14)], "soil" if is_lawless else "grass", sides=30, shade=0.5
    )
    roof = "shingle" if is_lawless else "thatch"
    ring = model.ring(0.78, 10)
    with model.at(0, 0, 0.14):
        model.floor(ring, "earth", 0.006)
        high = {"lawless": 0.36, "dominated": 0.30, "pacified": 0.14}[state]
        model.stakes(ring, high, 0.030, open_side=None if is_lawless else 0, surface="bark" if is_lawless else "timber")
        model.tribal_hall(0, 0.20, turn=0, w=0.66, d=0.38, h=0.24, roof=roof)
        for x, y in ((-0.50, 0.04), (0.50, 0.06)):
            model.watchtower(x, y, 0.46, roof)
        model.huts(ring, count=4, r=0.125)
        if is_lawless:
            model.bonfire(0, -0.30, 0.07)
            model.bonfire(-0.50, -0.30, 0.04)
            model.bonfire(0.50, -0.28, 0.04)
            for x in (-0.24, 0.24):
                with model.at(x, -0.34, 0, scale=0.55):
                    model.totem(0, 0, 0.8, "crimson")
            model.banner(0.0, 0.20, 0.40, 0.62, "black")
        else:
            model.banner(-0.05, -0.28, 0, 0.72, "crimson" if state == "dominated" else "gold")
            model.turned(-0.05, -0.28, 0, [(0.09, 0), (0.09, 0.04), (0.06, 0.05)], "marble", sides=10)
        if state == "pacified":
            model.acre(0.28, -0.36, 0.26, 0.18, "greens")
            model.acre(-0.34, -0.34, 0.22, 0.18, "wheat")
    if state == "dominated":  # the breach
        for _ in range(16):
            with model.at(
                model.random.uniform(-0.35, 0.35),
                -0.82 + model.random.uniform(-0.08, 0.1),
                0.1,
                turn=model.random.uniform(0, 180),
            ):
                model.pole((-0.1, 0, 0.02), (0.1, 0, 0.04), 0.022, "char")
    return model


def circle(is_open):
    """A sacred space: menhirs around an altar, with a fire and flowers while it is open."""
    model = Tribe(seed=23)
    model.turned(0, 0, 0, [(0.86, 0), (0.80, 0.04), (0.70, 0.06)], "grass", sides=30, shade=0.5)
    menhirs = 11
    for k in range(menhirs):
        angle = k * math.tau / menhirs
        with model.at(*on_circle(0.60, angle, 0.05), turn=math.degrees(angle)):
            model.menhir(0, 0, model.random.uniform(0.34, 0.48), 0.13, 0.18, turn=0, surface="rock")
    for k in (1, 4, 7, 10):  # some carry lintels
        a, b = k * math.tau / menhirs, (k + 1) * math.tau / menhirs  # the angles of the two that it lies on
        with model.at(
            0.60 * (math.cos(a) + math.cos(b)) / 2,
            0.60 * (math.sin(a) + math.sin(b)) / 2,
            0.44,
            turn=math.degrees((a + b) / 2),
        ):
            model.box(0, 0, 0, 0.13, 0.46, 0.09, "rock", taper=0.01)
    model.box(0, 0, 0.05, 0.26, 0.18, 0.12, "stone", taper=0.02)
    if is_open:
        with model.at(0, 0, 0.16):
            model.bonfire(0, 0, 0.05)
        model.flowers(0, -0.30, 0.7, 0.22, 0.05, ("gold", "white", "pink"))
    for x, y in ((-0.92, 0.30), (0.94, 0.24), (-0.70, 0.66), (0.66, 0.70), (0, 0.96)):
        with model.at(x, y, 0, scale=0.34):
            model.tree(0, 0, 1.2)
    return model


def blaze(step):
    """Houses on fire: flames in front of their smoke. `step`: which of four frames, from 0 on."""
    model = Tribe(seed=40 + step)
    for k in range(9):
        risen = (k + step / 4) / 9  # from 0 at the roofs to 1, where the smoke ends
        model.ball(
            0.10 * math.sin(k * 2.1) + 0.34 * risen,
            0.05,
            0.30 + 1.15 * risen,
            0.09 + 0.15 * risen,
            "char" if k < 4 else "schist",
            flat=0.9,
            rough=0.3,
        )
    for x, y, r in ((-0.22, -0.05, 0.08), (0.02, -0.12, 0.12), (0.24, -0.02, 0.07)):
        model.bonfire(x, y, r * model.random.uniform(0.8, 1.2))
    return model
