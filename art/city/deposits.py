"""What lies and grows in the country: trees, rocks, clay, marble, ores, scrub.  Loose groups, for they overlap."""
import math
from book import family

# ---------------------------------------------------------------- trees: the eight pictures pass from broadleaf to pine

WOODS = ('tree tree tree', 'tree tree bush', 'tree cypress tree', 'tree cypress', 'olive tree cypress', 'pine tree', 'pine olive', 'pine pine')


@family('environment_trees_2x2_{:04d}', range(1, 9), 'Terrain')
def trees(s, n):
    places = [(-.34, .30), (.36, .14), (-.08, -.42)]
    s.random.shuffle(places)
    for (x, y), plant in zip(places, WOODS[n - 1].split()):
        x, y = x + s.random.uniform(-.12, .12), y + s.random.uniform(-.12, .12)
        if plant == 'tree':
            s.tree(x, y, s.random.uniform(1.15, 1.5))
        elif plant == 'cypress':
            s.cypress(x, y, s.random.uniform(1.5, 1.9))
        elif plant == 'olive':
            s.olive(x, y, s.random.uniform(.95, 1.15))
        elif plant == 'pine':
            s.umbrella_pine(x, y, s.random.uniform(1.5, 1.9))
        else:
            s.bush(x, y, .15)
    x, y = places[-1]
    s.bush(x * -.9, y * .4 - .2, .09); s.tuft(-.5, -.2, .14, 'leaf'); s.tuft(.3, -.35, .12, 'leaf')


# ---------------------------------------------------------------- stone, marble, clay, ores

def spread(s, count, reach=.50, apart=.34):
    """Places for a loose group, farthest first."""
    places = []
    for _ in range(200):
        x, y = s.random.uniform(-reach, reach), s.random.uniform(-reach, reach)
        if len(places) < count and all((x - a) ** 2 + (y - b) ** 2 > apart ** 2 for a, b in places):
            places.append((x, y))
    return sorted(places, key=lambda p: p[0] - p[1])


@family('environment_rocks_2x2_{:04d}', range(1, 9), 'Terrain')
def rocks(s, n):
    """From great boulders to scattered stones."""
    big = .44 - .03 * n
    for k, (x, y) in enumerate(spread(s, 3 + n // 3, .46, .40)):
        r = big * (1, .72, .5, .42, .36, .3)[k % 6] * s.random.uniform(.9, 1.1)
        s.boulder(x, y, r)
        if r > .2:
            s.boulder(x + r * .9, y - r * .6, r * .34); s.boulder(x - r * .2, y - r * 1.05, r * .26)
    s.tuft(-.4, -.4, .13, 'leaf'); s.bush(.45, .42, .08)


@family('environment_marble_2x2_{:04d}', range(1, 9), 'Terrain')
def marble(s, n):
    """White ledges breaking out of the turf, some blocks already cut."""
    s.worn(0, 0, 1.2, 1.1, 'earth')
    for k, (x, y) in enumerate(spread(s, 3 + n % 3, .40, .36)):
        s.lode(x, y, (.38, .29, .23, .18, .15)[k] * s.random.uniform(.9, 1.1), 'marblerock', 'marble', .16, .78)
    s.block(.40, -.42, 0, .24, .15, .13, 'marble', 12)
    if n % 2:
        s.block(.14, -.52, 0, .22, .15, .12, 'marble', -20); s.block(.40, -.42, .13, .19, .14, .11, 'marble', -8)
    for _ in range(6):
        s.block(s.random.uniform(-.6, .6), s.random.uniform(-.6, .5), 0, .07, .06, .04, 'marblerock')
    s.tuft(-.5, -.3, .13, 'leaf')


@family('environment_clay_2x2_{:04d}', range(1, 9), 'Terrain')
def clay(s, n):
    """Red banks round a wet hollow."""
    s.worn(0, 0, 1.40, 1.30, 'claybank', .012); s.worn(.05, -.08, .80, .62, 'claywet', .024)
    if n % 2:
        s.worn(.08, -.10, .46, .30, 'water', .038)
    count = 8 + n % 3                              # clods, higher at the back
    for k in range(count):
        a = k * math.tau / count + s.random.uniform(-.2, .2)
        back = .5 - .5 * math.cos(a - math.radians(135 + 180))
        r = .12 + .15 * back * s.random.uniform(.8, 1.15)
        s.ball(.56 * math.cos(a), .52 * math.sin(a), r * .28, r, 'rawclay', .85, .38, s.random.uniform(.3, .95), False)
    s.tuft(.55, -.35, .15, 'reed'); s.tuft(-.5, .45, .16, 'leaf'); s.tuft(-.1, -.55, .12, 'leaf')


def ore(stone, vein):
    """One picture a metal, repeated on every tile: a group without edges or straight lines."""
    def describe(s, metal):
        s.worn(0, 0, 1.2, 1.1, 'soil' if metal == 'iron' else 'earth')
        for x, y, r in ((-.28, .22, .36), (.30, .26, .27), (.16, -.22, .30), (-.36, -.30, .19), (.52, -.16, .14)):
            s.lode(x, y, r, stone, vein)
        for _ in range(7):
            r = s.random.uniform(.03, .055)
            s.ball(s.random.uniform(-.5, .5), s.random.uniform(-.6, -.3), r * .5, r, s.random.choice((vein, stone)), .8, .4, smooth=False)
    return describe


for metal, stone, vein in (('iron', 'ironrock', 'rust'), ('gold', 'rock', 'gold'), ('lead', 'leadrock', 'galena'), ('silver', 'rock', 'silver')):
    family('environment_metal_{}_2x2_0001', (metal,), 'Terrain')(ore(stone, vein))


# ---------------------------------------------------------------- scrub: four bands, thinner to denser

@family('environment_scrub_1x1_{:04d}', range(1, 17), 'Terrain')
def scrub(s, n):
    band = (n - 1) // 4
    at = lambda reach=.30: (s.random.uniform(-reach, reach), s.random.uniform(-reach, reach))
    for _ in range(3 + band * 2):
        s.tuft(*at(), s.random.uniform(.14, .23), s.random.choice(('dry', 'leaf', 'reed')))
    for k, (x, y) in enumerate(spread(s, (1, 2, 4, 5)[band], .34, .24)):
        s.bush(x, y, s.random.uniform(.09, .125) + band * .018, ('olive', 'leaf', 'pine')[(n + k) % 3])
    if n % 4 == 0:
        s.boulder(*at(.2), .07 + band * .012)
    if n % 4 == 1:
        s.flowers(*at(.15), .3, .3, .0, ('gold', 'white'))
    if band == 3:
        s.olive(-.05, .15, .62) if n % 2 else s.log((-.25, -.12, .05), (.18, -.22, .05), .04)
