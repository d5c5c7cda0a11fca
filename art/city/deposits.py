"""What lies and grows in the country: trees, rocks, clay, marble, ores, scrub.  Loose groups without a rim, as
neighbouring pictures overlap."""
import math
from book import family

FRONT = math.radians(-45)  # the direction towards the viewer

# ---------------------------------------------------------------- trees: the eight pictures pass from broadleaf to pine

WOODS = (
    "tree tree tree",
    "tree tree bush",
    "tree cypress tree",
    "tree cypress",
    "olive tree cypress",
    "pine tree",
    "pine olive",
    "pine pine",
)


@family("environment_trees_2x2_{:04d}", range(1, 9), "Terrain")
def trees(model, number):
    positions = [(-0.34, 0.30), (0.36, 0.14), (-0.08, -0.42)]
    model.random.shuffle(positions)
    for (x, y), plant in zip(positions, WOODS[number - 1].split()):
        x, y = x + model.random.uniform(-0.12, 0.12), y + model.random.uniform(-0.12, 0.12)
        if plant == "tree":
            model.tree(x, y, model.random.uniform(1.15, 1.5))
        elif plant == "cypress":
            model.cypress(x, y, model.random.uniform(1.5, 1.9))
        elif plant == "olive":
            model.olive(x, y, model.random.uniform(0.95, 1.15))
        elif plant == "pine":
            model.umbrella_pine(x, y, model.random.uniform(1.5, 1.9))
        else:
            model.bush(x, y, 0.15)
    x, y = positions[-1]
    model.bush(x * -0.9, y * 0.4 - 0.2, 0.09)
    model.tuft(-0.5, -0.2, 0.14, "leaf")
    model.tuft(0.3, -0.35, 0.12, "leaf")


# ---------------------------------------------------------------- stone, marble, clay, ores


def spread(model, count, reach=0.50, apart=0.34):
    """Up to `count` positions for a loose group, farthest from the viewer first."""
    positions = []
    for _ in range(200):  # tries
        x, y = model.random.uniform(-reach, reach), model.random.uniform(-reach, reach)
        if len(positions) < count and all(math.dist((x, y), position) > apart for position in positions):
            positions.append((x, y))
    return sorted(positions, key=lambda position: position[0] - position[1])


@family("environment_rocks_2x2_{:04d}", range(1, 9), "Terrain")
def rocks(model, number):
    """From great boulders to scattered stones."""
    largest = 0.44 - 0.03 * number
    positions = spread(model, 3 + number // 3, reach=0.46, apart=0.40)
    for (x, y), size in zip(positions, (1, 0.72, 0.5, 0.42, 0.36)):
        r = largest * size * model.random.uniform(0.9, 1.1)
        model.boulder(x, y, r)
        if r > 0.2:
            model.boulder(x + r * 0.9, y - r * 0.6, r * 0.34)
            model.boulder(x - r * 0.2, y - r * 1.05, r * 0.26)
    model.tuft(-0.4, -0.4, 0.13, "leaf")
    model.bush(0.45, 0.42, 0.08)


@family("environment_marble_2x2_{:04d}", range(1, 9), "Terrain")
def marble(model, number):
    """White ledges breaking out of the turf, some blocks already cut."""
    model.worn(0, 0, 1.2, 1.1, "earth")
    positions = spread(model, 3 + number % 3, reach=0.40, apart=0.36)
    for (x, y), size in zip(positions, (0.38, 0.29, 0.23, 0.18, 0.15)):
        r = size * model.random.uniform(0.9, 1.1)
        model.lode(x, y, r, "marblerock", "marble", share=0.16)
    model.block(0.40, -0.42, 0, 0.24, 0.15, 0.13, "marble", turn=12)
    if number % 2:
        model.block(0.14, -0.52, 0, 0.22, 0.15, 0.12, "marble", turn=-20)
        model.block(0.40, -0.42, 0.13, 0.19, 0.14, 0.11, "marble", turn=-8)
    for _ in range(6):
        model.block(model.random.uniform(-0.6, 0.6), model.random.uniform(-0.6, 0.5), 0, 0.07, 0.06, 0.04, "marblerock")
    model.tuft(-0.5, -0.3, 0.13, "leaf")


@family("environment_clay_2x2_{:04d}", range(1, 9), "Terrain")
def clay(model, number):
    """Red banks round a wet hollow."""
    model.worn(0, 0, 1.40, 1.30, "claybank", z=0.012)
    model.worn(0.05, -0.08, 0.80, 0.62, "claywet", z=0.024)
    if number % 2:
        model.worn(0.08, -0.10, 0.46, 0.30, "water", z=0.038)
    count = 8 + number % 3
    for k in range(count):  # clods round the hollow
        angle = k * math.tau / count + model.random.uniform(-0.2, 0.2)
        farness = 0.5 - 0.5 * math.cos(angle - FRONT)  # 0 at the front, 1 at the back, where the clods are larger
        r = 0.12 + 0.15 * farness * model.random.uniform(0.8, 1.15)
        model.ball(
            0.56 * math.cos(angle),
            0.52 * math.sin(angle),
            r * 0.28,
            r,
            "rawclay",
            flat=0.85,
            rough=0.38,
            shade=model.random.uniform(0.3, 0.95),
            smooth=False,
        )
    model.tuft(0.55, -0.35, 0.15, "reed")
    model.tuft(-0.5, 0.45, 0.16, "leaf")
    model.tuft(-0.1, -0.55, 0.12, "leaf")


def ore(stone, vein):
    """One picture a metal, repeated on every tile: a group without edges or straight lines."""

    def describe(model, metal):
        model.worn(0, 0, 1.2, 1.1, "soil" if metal == "iron" else "earth")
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
                flat=0.8,
                rough=0.4,
                smooth=False,
            )

    return describe


for metal, stone, vein in (
    ("iron", "ironrock", "rust"),
    ("gold", "rock", "gold"),
    ("lead", "leadrock", "galena"),
    ("silver", "rock", "silver"),
):
    family("environment_metal_{}_2x2_0001", (metal,), "Terrain")(ore(stone, vein))


# ---------------------------------------------------------------- scrub in four bands, from thin to dense


@family("environment_scrub_1x1_{:04d}", range(1, 17), "Terrain")
def scrub(model, number):
    band = (number - 1) // 4
    random_position = lambda reach: (model.random.uniform(-reach, reach), model.random.uniform(-reach, reach))
    for _ in range(3 + band * 2):
        model.tuft(
            *random_position(0.30), model.random.uniform(0.14, 0.23), model.random.choice(("dry", "leaf", "reed"))
        )
    for k, (x, y) in enumerate(spread(model, (1, 2, 4, 5)[band], reach=0.34, apart=0.24)):
        r = model.random.uniform(0.09, 0.125) + band * 0.018
        model.bush(x, y, r, ("olive", "leaf", "pine")[(number + k) % 3])
    if number % 4 == 0:
        model.boulder(*random_position(0.2), 0.07 + band * 0.012)
    if number % 4 == 1:
        model.flowers(*random_position(0.15), 0.3, 0.3, z=0.0, surfaces=("gold", "white"))
    if band == 3:
        if number % 2:
            model.olive(-0.05, 0.15, 0.62)
        else:
            model.log((-0.25, -0.12, 0.05), (0.18, -0.22, 0.05), 0.04)
