"""The column monument, a square with four houses: a hall, two libraries and the podium from which the column rises.

While it is built, the game lays the houses over the picture of the site, at GAME_POSITIONS. Their pivots are chosen so
that they stand where the finished picture has them, at HOUSE_POSITIONS."""
import math
from book import family, sprite
from centre import arches
from geometry import on_circle, sides
from civic import goddess  # the emperor on the column has the same shape
from kit import HALF_HEIGHT, HALF_WIDTH, PIXELS_PER_HEIGHT

DRUM_HEIGHT = 20 / PIXELS_PER_HEIGHT
NUM_DRUMS = 12  # in the column; six pictures take turns
RADIUS = 0.50  # of the column
DRUM_PIVOT = 1, 6  # px right of and above a drum's foot: the point by which the game stacks them on the podium
HOUSE_POSITIONS = {"N": (-2.60, 2.60), "E": (2.60, 2.60), "S": (2.56, -2.56), "W": (-2.60, -2.60)}
GAME_POSITIONS = {"N": (299, 520), "E": (451, 613), "S": (311, 666), "W": (146, 596)}  # pixels of the 9 x 9 picture
GAME_CENTRE = 288, 629  # the middle of the ground, in the same pixels
PODIUM = 1.55  # its height


def hall(model):
    """N: the basilica behind the column."""
    model.house(
        0,
        0.25,
        2.7,
        1.5,
        floors=2,
        wall="rose",
        roof="gable",
        tiles="rosetile",
        z=0.02,
        ridge="x",
        door="",
        shutters="red",
        base="marble",
        storey=0.66,
    )
    model.colonnade((-1.2, -0.85), (1.2, -0.85), 0.04, 0.80, count=8, r=0.05)
    model.roof(0, -0.70, 0.95, 2.6, 0.42, "shed", gable="marble", over=0.05)


def library(model):
    model.house(
        0,
        0,
        2.0,
        2.2,
        floors=1,
        wall="cream",
        roof="hip",
        tiles="tile",
        z=0.02,
        ridge="y",
        door="",
        windows=False,
        base="marble",
        storey=0.95,
    )
    arches(model, "s", 0, 0, 2.0, 2.2, 3, 0.06, 0.40, 0.72)
    arches(model, "e", 0, 0, 2.0, 2.2, 4, 0.06, 0.36, 0.72)
    model.ball(0, 0, 1.62, 0.09, "gold")


def podium(model):
    """S: the base of the column, with the tomb's door and trophies."""
    model.box(0, 0, 0, 2.36, 2.36, 0.08, "marble")
    model.box(0, 0, 0.08, 2.16, 2.16, 0.08, "marble")
    model.box(0, 0, 0.16, 1.96, 1.96, PODIUM - 0.30, "cream")
    model.box(0, 0, PODIUM - 0.14, 2.12, 2.12, 0.07, "marble")
    model.box(0, 0, PODIUM - 0.07, 2.0, 2.0, 0.07, "marble")
    for face in "se":
        with model.on_wall(face, 0, 0, 1.96, 1.96):
            model.door(0, 0.16, 0.36, 0.62, "marble", "bronze")
            for x in (-0.62, 0.62):
                model.pole((x, -0.02, 0.70), (x, -0.06, 0.70), 0.20, "brass", sides=18)
                model.ball(x, -0.07, 0.70, 0.06, "gold")
                model.pole((x - 0.26, -0.03, 0.45), (x + 0.26, -0.03, 0.95), 0.018, "gold")
                model.pole((x + 0.26, -0.03, 0.45), (x - 0.26, -0.03, 0.95), 0.018, "gold")
            model.box(0, 0, 1.02, 1.1, 0.05, 0.20, "gold")
    for x in (-0.82, 0.82):
        for y in (-0.82, 0.82):
            model.ball(x, y, PODIUM + 0.10, 0.11, "gold", flat=1.1)


HOUSES = {"N": hall, "E": library, "S": podium, "W": library}


def carve_band(model):
    """A rim that climbs one drum in one turn, so that it runs on from drum to drum."""
    steps = 44
    points = [on_circle(RADIUS, k * math.tau / steps, DRUM_HEIGHT * (k / steps)) for k in range(steps + 1)]
    for start, end in zip(points, points[1:]):
        model.pole(start, end, 0.030, "white")


def carve_figures(model, number):
    """Along the band: soldiers, some with shields, and now and then a tree."""
    count = 22
    for k in range(count):
        angle = (k + 0.5 + 0.15 * number) * math.tau / count
        x, y, _ = on_circle(RADIUS + 0.008, angle, 0)
        kind = (k * 7 + number * 3) % 5  # mixes the figures without chance
        is_tree = kind == 0
        has_shield = kind in (1, 3)
        band = DRUM_HEIGHT * ((angle / math.tau) % 1)
        foot_above_band = band + 0.10
        # Where the band of the drum below ends close under this drum, its figures stand on this one
        for foot in (foot_above_band, foot_above_band - DRUM_HEIGHT):
            if 0 <= foot <= DRUM_HEIGHT - 0.22:
                model.pole((x, y, foot), (x, y, foot + 0.15), 0.034, "rock" if is_tree else "stone")
                model.ball(x, y, foot + 0.20, 0.055 if is_tree else 0.030, "stone")
                if has_shield:
                    model.ball(x * 1.03, y * 1.03, foot + 0.10, 0.045, "cream", flat=1.2)


def drum(is_carved):
    def describe(model, number):
        model.turned(0, 0, 0, [(RADIUS, 0), (RADIUS, DRUM_HEIGHT)], "marble", sides=40, shade=0.25 + 0.1 * (number % 3))
        model.turned(0, 0, 0, [(RADIUS + 0.006, 0), (RADIUS + 0.006, 0.015)], "stone", sides=40, shade=0.2)
        if is_carved:
            carve_band(model)
            carve_figures(model, number)

    return describe


def base(model):
    """The building site, the ground of each house marked out with ropes."""
    model.yard("paving", inset=0.20, kerb="stone")
    for x, y in HOUSE_POSITIONS.values():
        model.patch(x, y, 2.5, 2.5, "earth", z=0.045, height=0.024)
        corners = [(x - 1.2, y - 1.2), (x + 1.2, y - 1.2), (x + 1.2, y + 1.2), (x - 1.2, y + 1.2)]
        for corner, next_corner in sides(corners):
            model.pole((*corner, 0), (*corner, 0.24), 0.022, "wood")
            model.pole((*corner, 0.20), (*next_corner, 0.20), 0.008, "canvas")
    model.patch(0, 0, 2.2, 2.2, "flags", z=0.05, height=0.03)
    model.building_site((0, 0.55), (0.05, -0.75), (-3.45, 0.30), (0.20, 3.30), (3.3, -0.10), (-0.10, -3.35), z=0.08)


def full(model):
    """Finished: everything, marble underfoot, and the emperor on top."""
    model.yard("flags", inset=0.20, kerb="marble")
    for letter, describe in HOUSES.items():
        with model.at(*HOUSE_POSITIONS[letter], 0.055):
            describe(model)
    with model.at(*HOUSE_POSITIONS["S"], PODIUM + 0.055):
        model.turned(
            0,
            0,
            0,
            [(RADIUS + 0.16, 0), (RADIUS + 0.16, 0.06), (RADIUS + 0.08, 0.10), (RADIUS, 0.12)],
            "marble",
            sides=40,
            shade=0.5,
        )
        for k in range(NUM_DRUMS):
            with model.at(0, 0, k * DRUM_HEIGHT):
                drum(is_carved=True)(model, k % 6 + 1)
        z = NUM_DRUMS * DRUM_HEIGHT
        model.turned(
            0, 0, z, [(RADIUS, 0), (RADIUS + 0.12, 0.10), (RADIUS + 0.16, 0.12)], "marble", sides=40, shade=0.5
        )
        model.box(0, 0, z + 0.12, 1.32, 1.32, 0.09, "marble")
        model.turned(0, 0, z + 0.20, [(0.34, 0), (0.34, 0.24), (0.28, 0.30)], "marble", sides=28, shade=0.5)
        goddess(model, 0, 0, z + 0.50, 1.25, "gold", "white")
    model.fountain(0, 0, 0.62, z=0.06)
    model.cypress(-0.95, 0.95, 1.5)
    model.statue(-0.35, 1.25, 0.5, z=0.06, surface="gold")
    model.cypress(0.95, 0.95, 1.5)
    model.cypress(-0.95, -0.95, 1.5)
    for offset in (-0.9, 0.9):
        model.banner(offset, -3.9, 0.05, 1.3)
        model.banner(3.9, offset, 0.05, 1.3)
    model.cypress(-0.1, 4.0, 1.4)
    model.cypress(-4.0, 0.1, 1.5)
    model.cypress(-4.0, -0.6, 1.3)
    model.cypress(4.0, 0.2, 1.4)
    model.cypress(0.0, -4.0, 1.4)


sprite("column_building_9x9_Base", "BuildingsThree")(base)
sprite("column_building_9x9_full", "BuildingsThree")(full)
for letter, describe in HOUSES.items():
    x, y = HOUSE_POSITIONS[letter]
    # Where the house belongs, in pixels of the 9 x 9 picture
    right, down = GAME_CENTRE[0] + HALF_WIDTH * (x + y), GAME_CENTRE[1] - HALF_HEIGHT * (y - x)
    game_right, game_down = GAME_POSITIONS[letter]
    sprite(
        f"column_building_{letter}",
        "BuildingsThree",
        canvas=288 if letter == "N" else 224,
        pivot=(round(game_right - right), round(down - game_down)),
    )(describe)
for kind, is_carved in (("blank", False), ("relief", True)):
    family(f"column_{kind}_{{}}", range(1, 7), "BuildingsThree", canvas=100, pivot=DRUM_PIVOT, shadow=False)(
        drum(is_carved)
    )
