"""Who lives on the empire map outside its cities: villages by level, towns by their goods, strongholds, sacred circles."""
import math

from towns import Town

# What a town lives on, and the goods (by number) that its picture stands for.
TRADES = {
    'farm': (20, 34, 42),                        # bread, cakes, wheat
    'garden': (14, 16, 26, 30, 33, 46),          # vegetables, oil, honey, lemons, flowers, rare plants
    'vineyard': (23,),
    'pasture': (18, 19, 41, 47),                 # meat, furs, wool, rare animals
    'fishery': (11, 12, 22),                     # water, fish, salt
    'timber': (1, 13, 31),                       # and furniture
    'quarry': (2, 5, 29),                        # stone, marble, mosaics
    'mine': (3, 8, 9, 10, 21, 27),               # metals and what is made of them
    'pottery': (4, 15, 24, 32),                  # clay, pottery, glass, tableware
    'weaver': (17, 25, 28, 38, 40, 43, 44, 45),  # cloth of every kind, dye
    'caravan': (35, 36, 37, 39, 48),             # spice, ivory, jewellery, cosmetics, amber
}


class Tribe(Town):
    def hut(self, x, y, r=.17, roof='thatch', wall='mud'):
        self.take(x, y, r * 1.3)
        self.turned(x, y, 0, [(r, 0), (r * .97, r * .75)], wall, 14, .5)
        self.box(x, y - r * .93, 0, r * .55, .05, r * .66, 'dark')
        for k in range(4):                                        # thatch in courses
            a, b = r * 1.34 * (1 - k / 4), r * 1.34 * (1 - (k + 1) / 4)
            self.turned(x, y, r * .70 + k * r * .36, [(a + .008, 0), (b + .012, r * .40)], roof, 16, self.random.uniform(.3, .7))

    def hall_(self, x, y, turn=0, w=.52, d=.28, h=.17, roof='thatch'):
        self.take(x, y, .27)
        with self.at(x, y, 0, turn):
            self.box(0, 0, 0, w, d, h, 'timber')
            self.box(0, -d / 2, 0, .08, .03, h * .8, 'dark')
            self.lid(0, 0, h, w, d, roof, 1.05, over=.045)
            for s in (-1, 1):
                for t in (-1, 1):
                    self.pole((s * (w / 2 + .05), t * (d / 2 + .04), h - .02), (s * (w / 2 + .05), -t * .06, h + d * .66), .012, 'wood')

    def stakes(self, ring, high=.20, r=.024, gap=None, name='timber'):
        """A palisade; `gap`: the side that stands open."""
        for n, ((ax, ay), (bx, by)) in enumerate(zip(ring, ring[1:] + ring[:1])):
            if n == gap:
                continue
            count = max(2, round(math.hypot(bx - ax, by - ay) / (r * 1.95)))
            for k in range(count):
                t, h = k / count, high * self.random.uniform(.9, 1.1)
                self.turned(ax + (bx - ax) * t, ay + (by - ay) * t, 0, [(r, 0), (r, h - .05), (.003, h)], name, 6)

    def watch(self, x, y, h=.42, roof='thatch'):
        self.take(x, y, .12)
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.pole((x + sx * .09, y + sy * .09, 0), (x + sx * .065, y + sy * .065, h + .14), .014, 'wood')
        self.box(x, y, h, .20, .20, .025, 'timber'); self.box(x, y - .09, h + .025, .20, .015, .06, 'timber')
        self.turned(x, y, h + .14, [(.16, 0), (.005, .16)], roof, 12, .6)

    def fire_(self, x, y, r=.05):
        self.turned(x, y, 0, [(r * 1.6, 0), (r * 1.4, .02)], 'char', 10)
        self.turned(x, y, .02, [(r, 0), (r * 1.15, r), (r * .5, r * 2.4), (.002, r * 3.6)], 'blaze', 8, .6)
        self.turned(x, y - .012, .02, [(r * .6, 0), (r * .6, r * .7), (.002, r * 2.2)], 'flame', 8, .6)

    def clan(self, ring, count, r=.16):
        """Huts wherever there is room."""
        reach = max(math.hypot(*p) for p in ring)
        for _ in range(600):
            if not count:
                break
            x, y = self.random.uniform(-reach, reach), self.random.uniform(-reach, reach)
            far = min(((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / math.hypot(bx - ax, by - ay) for (ax, ay), (bx, by) in zip(ring, ring[1:] + ring[:1]))
            size = r * self.random.uniform(.85, 1.12)
            if far > size * .9 + .02 and all(math.hypot(x - a, y - b) > out + size * 1.36 for a, b, out in self.taken):
                count -= 1
                self.hut(x, y, size)


def village(level):
    """A tribe's village of one of five levels: three huts at first, an oppidum behind a wall at last."""
    f = Tribe(level * 7 + 3)
    reach = (.42, .52, .62, .74, .86)[level]
    ring = f.ring(reach, 8)
    f.floor(ring, 'earth', .010, .98)
    f.take(0, 0, .09); f.fire_(0, -.02, .035)
    if level > 1:
        f.hall_(0, .24, 0, .44 + .05 * level)
    if level > 2:
        f.watch(reach * .55, -.12); f.take(-reach * .5, -.14, .1)
        f.banner(-reach * .5, -.14, 0, .36, 'blue')
    f.clan(ring, (3, 5, 7, 9, 12)[level], .145)
    if level == 1:
        f.fence(ring[2:] + ring[:1], 0, .09)
    elif level > 1:
        f.stakes(ring, .13 + .02 * level, gap=0 if level < 4 else None)
    if level == 4:
        f.gate((ring[0][0] + ring[1][0]) / 2, (ring[0][1] + ring[1][1]) / 2, 0, .16, 'timber')
    f.gardens(reach * 1.02, 5 + level, ('leaf', 'leaf', 'pine'))
    f.acres(reach * 1.05, 1 + (level > 1), ('dry', 'greens', 'wheat'))
    return f


def colony(trade):
    """A town of settlers and natives, with what it lives on before its doors."""
    f = Tribe(len(trade) * 5 + ord(trade[0]))
    ring = f.ring(.74, 8)
    f.floor(ring, 'earth', .010)
    f.take(.0, -.36, .34)                                         # the yard in front
    f.cottage(-.24, .30, 24, .42, .27, .24); f.take(-.24, .30, .26)
    f.cottage(.26, .26, -18, .36, .25, .20); f.take(.26, .26, .24)
    f.clan(ring, 5, .13)
    f.fence(ring[1:] + ring[:1], 0, .09)
    PROPS[trade](f)
    f.gardens(.76, 8, ('leaf', 'cypress', 'leaf'))
    return f


def farm(f):
    for i in range(3):
        for j in range(2):
            f.acre((i - 1) * .27, -.50 + j * .24, .25, .21, ('wheat', 'greens', 'wheat')[(i + j) % 3])
    for x in (-.46, .47):
        f.turned(x, -.22, 0, [(.07, 0), (.075, .07), (.005, .17)], 'straw', 10)


def garden(f):
    for i in range(4):
        for j in range(2):
            f.acre((i - 1.5) * .21, -.50 + j * .23, .19, .20, ('greens', 'vine', 'flower', 'lemon')[(i + 2 * j) % 4])
    for x in (-.50, .50, .42):
        with f.at(x, -.20, 0, 0, .2):
            f.olive(0, 0, 1)


def vineyard(f):
    for k in range(6):
        f.box(0, -.62 + k * .085, 0, .92 - .05 * abs(k - 3), .035, .07, 'vine')
        for x in range(9):
            f.ball(-.38 + x * .095, -.645 + k * .085, .05, .014, 'purple')
    for x in (-.50, .50):
        f.amphorae(x - .03, -.12, 2, 2, 0, .10, .06)


def pasture(f):
    f.floor([(-.52, -.62), (.52, -.62), (.58, -.16), (-.58, -.16)], 'grass', .016)
    f.fence([(-.52, -.64), (.52, -.64), (.58, -.15)], 0, .08)
    for k in range(13):
        f.animal(f.random.uniform(-.44, .44), f.random.uniform(-.56, -.22), ('wool', 'wool', 'hide')[k % 3], .42, f.random.uniform(0, 360), 'dark')


def fishery(f):
    f.floor([(.62 * math.cos(a / 24 * math.tau), -.40 + .24 * math.sin(a / 24 * math.tau)) for a in range(24)], 'water', .018)
    f.box(-.18, -.30, .02, .08, .34, .03, 'timber'); f.box(.22, -.28, .02, .08, .30, .03, 'timber')
    for x, y, turn in ((-.34, -.42, 30), (.04, -.46, -20), (.40, -.38, 60)):
        with f.at(x, y, .045, turn, .16):
            f.ship(0, 0, 1.5, ('canvas', 'canvas'), -.05)
    f.rail(.50, -.12, .26, ('rope', 'rope', 'fish'), .14, .09, 0)


def timber(f):
    for x, y in ((-.30, -.34), (.06, -.48), (.34, -.30)):
        with f.at(x, y, 0, 12, .62):
            f.logs(0, 0, .6, 4, .055, 0)
    for k in range(9):
        f.turned(f.random.uniform(-.55, .55), f.random.uniform(-.62, -.20), 0, [(.022, 0), (.02, .04)], 'bark', 8)


def quarry(f):
    with f.at(.02, -.36, -.01):
        f.crag(.95, .42, .24, 'marblerock', stone='marblerock', sharp=.12, step=.07)
    for x, y in ((-.36, -.62), (.04, -.66), (.36, -.60)):
        f.blocks(x, y, s=.10)
    with f.at(-.46, -.24, 0, 0, .5):
        f.derrick(0, 0, 0, .9)


def mine(f):
    with f.at(0, -.34, -.01):
        f.crag(.95, .46, .34, 'rock', stone='cliff', sharp=.16, step=.07)
    f.box(-.02, -.57, 0, .17, .08, .18, 'timber'); f.box(-.02, -.60, 0, .11, .06, .14, 'dark')
    for x, ore in ((-.34, 'ironore'), (.30, 'galena'), (.44, 'gilt')):
        f.heap(x, -.62, .10, ore, .035, 22, 0)


def pottery(f):
    for x in (-.30, .24):
        f.turned(x, -.36, 0, [(.15, 0), (.15, .08), (.12, .16), (.05, .23), (.04, .28)], 'brick', 14, .5)
        f.box(x, -.50, 0, .07, .04, .07, 'blaze')
    f.amphorae(-.18, -.56, 5, 2, 0, .12, .075)
    f.heap(.50, -.40, .09, 'rawclay', .035, 20, 0)


def weaver(f):
    for k, (y, cloths) in enumerate(((-.24, ('crimson', 'canvas', 'blue', 'gold')), (-.44, ('purple', 'linen', 'teal', 'crimson')), (-.62, ('orange', 'canvas', 'pink', 'blue')))):
        f.rail(.04 * k - .04, y, .86, cloths, .17, .13, 0)
    for x in (-.52, .52):
        f.turned(x, -.36, 0, [(.07, 0), (.07, .06)], 'stone', 12); f.turned(x, -.36, .05, [(.06, 0), (.06, .012)], 'purple', 12)


def caravan(f):
    for x, y, colours in ((-.30, -.34, ('crimson', 'canvas')), (.10, -.48, ('blue', 'canvas')), (.40, -.28, ('gold', 'canvas'))):
        f.canopy(x, y, .27, .21, .14, .10, colours, 0)
    for k, goods in enumerate(('orange', 'lemon', 'purple', 'bone', 'amber', 'gold')):
        f.open_sack(-.44 + k * .17, -.64, .035, goods, z=0)
    for x, turn in ((-.52, 20), (.50, 200)):
        f.animal(x, -.14, 'straw', .62, turn)


PROPS = dict(farm=farm, garden=garden, vineyard=vineyard, pasture=pasture, fishery=fishery, timber=timber, quarry=quarry, mine=mine, pottery=pottery, weaver=weaver, caravan=caravan)


def stronghold(state):
    """Lawless (1): fires and trophies behind high stakes. Dominated (2): breached, a Roman standard over it. Pacified (3): at peace."""
    f = Tribe(19)
    f.turned(0, 0, 0, [(1.02, 0), (.94, .09), (.84, .14)], 'grass' if state > 1 else 'soil', 30, .5)
    ring = [(x, y) for x, y in f.ring(.78, 10)]
    with f.at(0, 0, .14):
        f.floor(ring, 'earth', .006)
        f.stakes(ring, (.36, .30, .14)[state - 1], .030, (None, 0, 0)[state - 1], ('bark', 'timber', 'timber')[state - 1])
        f.hall_(0, .20, 0, .66, .38, .24, ('shingle', 'thatch', 'thatch')[state - 1])
        for x, y in ((-.50, .04), (.50, .06)):
            f.watch(x, y, .46, ('shingle', 'thatch', 'thatch')[state - 1])
        f.clan(ring, 4, .125)
        if state == 1:
            f.fire_(0, -.30, .07); f.fire_(-.50, -.30, .04); f.fire_(.50, -.28, .04)
            for x in (-.24, .24):
                with f.at(x, -.34, 0, 0, .55):
                    f.totem(0, 0, .8, 'crimson')
            f.banner(.0, .20, .40, .62, 'black')
        else:
            f.banner(-.05, -.28, 0, .72, 'crimson' if state == 2 else 'gold')
            f.turned(-.05, -.28, 0, [(.09, 0), (.09, .04), (.06, .05)], 'marble', 10)
        if state == 3:
            f.acre(.28, -.36, .26, .18, 'greens'); f.acre(-.34, -.34, .22, .18, 'wheat')
    if state == 2:
        for _ in range(16):
            with f.at(f.random.uniform(-.35, .35), -.82 + f.random.uniform(-.08, .1), .1, f.random.uniform(0, 180)):
                f.pole((-.1, 0, .02), (.1, 0, .04), .022, 'char')
    return f


def circle(is_open):
    """A sacred space: menhirs around an altar; it has a fire and flowers while somebody may come in."""
    f = Tribe(23)
    f.turned(0, 0, 0, [(.86, 0), (.80, .04), (.70, .06)], 'grass', 30, .5)
    for k in range(11):
        a = k * math.tau / 11
        with f.at(.60 * math.cos(a), .60 * math.sin(a), .05, math.degrees(a)):
            f.menhir(0, 0, f.random.uniform(.34, .48), .13, .18, 0, 'rock')
    for k in (1, 4, 7, 10):                                       # some carry lintels
        a, b = k * math.tau / 11, (k + 1) * math.tau / 11
        with f.at(.60 * (math.cos(a) + math.cos(b)) / 2, .60 * (math.sin(a) + math.sin(b)) / 2, .44, math.degrees((a + b) / 2)):
            f.box(0, 0, 0, .13, .46, .09, 'rock', .01)
    f.box(0, 0, .05, .26, .18, .12, 'stone', .02)
    if is_open:
        with f.at(0, 0, .16):
            f.fire_(0, 0, .05)
        f.flowers(0, -.30, .7, .22, .05, ('gold', 'white', 'pink'))
    for x, y in ((-.92, .30), (.94, .24), (-.70, .66), (.66, .70), (0, .96)):
        with f.at(x, y, 0, 0, .34):
            f.tree(0, 0, 1.2)
    return f


def blaze(step):
    """Houses on fire, one of four moments: flames in front of their smoke."""
    f = Tribe(40 + step)
    for k in range(9):
        t = (k + step / 4) / 9
        f.ball(.10 * math.sin(k * 2.1) + .34 * t, .05, .30 + 1.15 * t, .09 + .15 * t, 'char' if k < 4 else 'schist', .9, .3)
    for x, y, r in ((-.22, -.05, .08), (.02, -.12, .12), (.24, -.02, .07)):
        f.fire_(x, y, r * f.random.uniform(.8, 1.2))
    return f
