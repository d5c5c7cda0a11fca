"""What lies and grows in the country: trees, rocks, clay, marble, ores, scrub.  Loose groups, for they overlap."""
import math
from book import family

# ---------------------------------------------------------------- trees: the eight pictures pass from broadleaf to pine

WOODS = (
    'tree tree tree',
    'tree tree bush',
    'tree cypress tree',
    'tree cypress',
    'olive tree cypress',
    'pine tree',
    'pine olive',
    'pine pine',
)


@family('environment_trees_2x2_{:04d}', range(1, 9), 'Terrain')
def trees(model, n):
    places = [(-0.34, 0.30), (0.36, 0.14), (-0.08, -0.42)]
    model.random.shuffle(places)
    for (x, y), plant in zip(places, WOODS[n - 1].split()):
        x, y = x + model.random.uniform(-0.12, 0.12), y + model.random.uniform(-0.12, 0.12)
        if plant == 'tree':
            model.tree(x, y, model.random.uniform(1.15, 1.5))
        elif plant == 'cypress':
            model.cypress(x, y, model.random.uniform(1.5, 1.9))
        elif plant == 'olive':
            model.olive(x, y, model.random.uniform(0.95, 1.15))
        elif plant == 'pine':
            model.umbrella_pine(x, y, model.random.uniform(1.5, 1.9))
        else:
            model.bush(x, y, 0.15)
    x, y = places[-1]
    model.bush(x * -0.9, y * 0.4 - 0.2, 0.09)
    model.tuft(-0.5, -0.2, 0.14, 'leaf')
    model.tuft(0.3, -0.35, 0.12, 'leaf')


# ---------------------------------------------------------------- stone, marble, clay, ores


def spread(model, count, reach=0.50, apart=0.34):
    """Places for a loose group, farthest first."""
    places = []
    for _ in range(200):
        x, y = model.random.uniform(-reach, reach), model.random.uniform(-reach, reach)
        if len(places) < count and all((x - a) ** 2 + (y - b) ** 2 > apart**2 for a, b in places):
            places.append((x, y))
    return sorted(places, key=lambda p: p[0] - p[1])


@family('environment_rocks_2x2_{:04d}', range(1, 9), 'Terrain')
def rocks(model, n):
    """From great boulders to scattered stones."""
    big = 0.44 - 0.03 * n
    for k, (x, y) in enumerate(spread(model, 3 + n // 3, 0.46, 0.40)):
        r = big * (1, 0.72, 0.5, 0.42, 0.36, 0.3)[k % 6] * model.random.uniform(0.9, 1.1)
        model.boulder(x, y, r)
        if r > 0.2:
            model.boulder(x + r * 0.9, y - r * 0.6, r * 0.34)
            model.boulder(x - r * 0.2, y - r * 1.05, r * 0.26)
    model.tuft(-0.4, -0.4, 0.13, 'leaf')
    model.bush(0.45, 0.42, 0.08)


@family('environment_marble_2x2_{:04d}', range(1, 9), 'Terrain')
def marble(model, n):
    """White ledges breaking out of the turf, some blocks already cut."""
    model.worn(0, 0, 1.2, 1.1, 'earth')
    for k, (x, y) in enumerate(spread(model, 3 + n % 3, 0.40, 0.36)):
        model.lode(
            x, y, (0.38, 0.29, 0.23, 0.18, 0.15)[k] * model.random.uniform(0.9, 1.1), 'marblerock', 'marble', 0.16, 0.78
        )
    model.block(0.40, -0.42, 0, 0.24, 0.15, 0.13, 'marble', 12)
    if n % 2:
        model.block(0.14, -0.52, 0, 0.22, 0.15, 0.12, 'marble', -20)
        model.block(0.40, -0.42, 0.13, 0.19, 0.14, 0.11, 'marble', -8)
    for _ in range(6):
        model.block(model.random.uniform(-0.6, 0.6), model.random.uniform(-0.6, 0.5), 0, 0.07, 0.06, 0.04, 'marblerock')
    model.tuft(-0.5, -0.3, 0.13, 'leaf')


@family('environment_clay_2x2_{:04d}', range(1, 9), 'Terrain')
def clay(model, n):
    """Red banks round a wet hollow."""
    model.worn(0, 0, 1.40, 1.30, 'claybank', 0.012)
    model.worn(0.05, -0.08, 0.80, 0.62, 'claywet', 0.024)
    if n % 2:
        model.worn(0.08, -0.10, 0.46, 0.30, 'water', 0.038)
    count = 8 + n % 3  # clods, higher at the back
    for k in range(count):
        a = k * math.tau / count + model.random.uniform(-0.2, 0.2)
        back = 0.5 - 0.5 * math.cos(a - math.radians(135 + 180))
        r = 0.12 + 0.15 * back * model.random.uniform(0.8, 1.15)
        model.ball(
            0.56 * math.cos(a),
            0.52 * math.sin(a),
            r * 0.28,
            r,
            'rawclay',
            0.85,
            0.38,
            model.random.uniform(0.3, 0.95),
            False,
        )
    model.tuft(0.55, -0.35, 0.15, 'reed')
    model.tuft(-0.5, 0.45, 0.16, 'leaf')
    model.tuft(-0.1, -0.55, 0.12, 'leaf')


def ore(stone, vein):
    """One picture a metal, repeated on every tile: a group without edges or straight lines."""

    def describe(model, metal):
        model.worn(0, 0, 1.2, 1.1, 'soil' if metal == 'iron' else 'earth')
        for x, y, r in (
            (-0.28, 0.22, 0.36),
            (0.30, 0.26, 0.27),
            (0.16, -0.22, 0.30),
            (-0.36, -0.30, 0.19),
            (0.52, -0.16, 0.14),
        ):
            model.lode(x, y, r, stone, vein)
        for _ in range(7):
            r = model.random.uniform(0.03, 0.055)
            model.ball(
                model.random.uniform(-0.5, 0.5),
                model.random.uniform(-0.6, -0.3),
                r * 0.5,
                r,
                model.random.choice((vein, stone)),
                0.8,
                0.4,
                smooth=False,
            )

    return describe


for metal, stone, vein in (
    ('iron', 'ironrock', 'rust'),
    ('gold', 'rock', 'gold'),
    ('lead', 'leadrock', 'galena'),
    ('silver', 'rock', 'silver'),
):
    family('environment_metal_{}_2x2_0001', (metal,), 'Terrain')(ore(stone, vein))


# ---------------------------------------------------------------- scrub: four bands, thinner to denser


@family('environment_scrub_1x1_{:04d}', range(1, 17), 'Terrain')
def scrub(model, n):
    band = (n - 1) // 4
    at = lambda reach=0.30: (model.random.uniform(-reach, reach), model.random.uniform(-reach, reach))
    for _ in range(3 + band * 2):
        model.tuft(*at(), model.random.uniform(0.14, 0.23), model.random.choice(('dry', 'leaf', 'reed')))
    for k, (x, y) in enumerate(spread(model, (1, 2, 4, 5)[band], 0.34, 0.24)):
        model.bush(x, y, model.random.uniform(0.09, 0.125) + band * 0.018, ('olive', 'leaf', 'pine')[(n + k) % 3])
    if n % 4 == 0:
        model.boulder(*at(0.2), 0.07 + band * 0.012)
    if n % 4 == 1:
        model.flowers(*at(0.15), 0.3, 0.3, 0.0, ('gold', 'white'))
    if band == 3:
        model.olive(-0.05, 0.15, 0.62) if n % 2 else model.log((-0.25, -0.12, 0.05), (0.18, -0.22, 0.05), 0.04)
