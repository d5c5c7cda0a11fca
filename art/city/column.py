"""The column monument: a square with a hall and two libraries; the column rises from the roof of the fourth house.

Where the game puts a piece, and the ground it stands on here, give the pivots; twelve drums of 20 px are stacked."""
import math
from book import sprite
from centre import arches
from civic import goddess  # she lends the emperor her stance

DRUM, R = 20 / 39.19, 0.50
SPOT = {'N': (-2.60, 2.60), 'E': (2.60, 2.60), 'S': (2.56, -2.56), 'W': (-2.60, -2.60)}
TABLE = {'N': (299, 520), 'E': (451, 613), 'S': (311, 666), 'W': (146, 596)}  # pixels of the 9 x 9 picture
PODIUM = 1.55


def hall(model):
    """N: the basilica behind the column."""
    model.house(
        0, 0.25, 2.7, 1.5, 2, 'rose', 'gable', 'rosetile', 0.02, 'x', '', shutters='red', base='marble', storey=0.66
    )
    model.colonnade((-1.2, -0.85), (1.2, -0.85), 0.04, 0.80, 8, 0.05)
    model.roof(0, -0.70, 0.95, 2.6, 0.42, 'shed', gable='marble', over=0.05)


def library(model):
    model.house(0, 0, 2.0, 2.2, 1, 'cream', 'hip', 'tile', 0.02, 'y', '', False, base='marble', storey=0.95)
    arches(model, 's', 0, 0, 2.0, 2.2, 3, 0.06, 0.40, 0.72)
    arches(model, 'e', 0, 0, 2.0, 2.2, 4, 0.06, 0.36, 0.72)
    model.ball(0, 0, 1.62, 0.09, 'gold')


def podium(model):
    """S: the base of the column, with the tomb's door and trophies."""
    model.box(0, 0, 0, 2.36, 2.36, 0.08, 'marble')
    model.box(0, 0, 0.08, 2.16, 2.16, 0.08, 'marble')
    model.box(0, 0, 0.16, 1.96, 1.96, PODIUM - 0.30, 'cream')
    model.box(0, 0, PODIUM - 0.14, 2.12, 2.12, 0.07, 'marble')
    model.box(0, 0, PODIUM - 0.07, 2.0, 2.0, 0.07, 'marble')
    for face in 'se':
        with model.on_wall(face, 0, 0, 1.96, 1.96):
            model.door(0, 0.16, 0.36, 0.62, 'marble', 'bronze')
            for x in (-0.62, 0.62):
                model.pole((x, -0.02, 0.70), (x, -0.06, 0.70), 0.20, 'brass', 18)
                model.ball(x, -0.07, 0.70, 0.06, 'gold')
                model.pole((x - 0.26, -0.03, 0.45), (x + 0.26, -0.03, 0.95), 0.018, 'gold')
                model.pole((x + 0.26, -0.03, 0.45), (x - 0.26, -0.03, 0.95), 0.018, 'gold')
            model.box(0, 0, 1.02, 1.1, 0.05, 0.20, 'gold')
    for x in (-0.82, 0.82):
        for y in (-0.82, 0.82):
            model.ball(x, y, PODIUM + 0.10, 0.11, 'gold', 1.1)


HOUSES = {'N': hall, 'E': library, 'S': podium, 'W': library}


def drum(number, carved):
    def describe(model):
        model.turned(0, 0, 0, [(R, 0), (R, DRUM)], 'marble', 40, 0.25 + 0.1 * (number % 3))
        model.turned(0, 0, 0, [(R + 0.006, 0), (R + 0.006, 0.015)], 'stone', 40, 0.2)
        if carved:
            steps = 44  # the band climbs one drum in one turn
            for k in range(steps):
                a, b = k * math.tau / steps, (k + 1) * math.tau / steps
                za, zb = DRUM * (k / steps), DRUM * ((k + 1) / steps)
                model.pole(
                    (R * math.cos(a), R * math.sin(a), za), (R * math.cos(b), R * math.sin(b), zb), 0.030, 'white'
                )
            for k in range(22):  # the story: soldiers, shields, a tree now and then
                a = (k + 0.5 + 0.15 * number) * math.tau / 22
                z = DRUM * ((a / math.tau) % 1)
                for up in (0.10, 0.10 - DRUM):
                    if 0.0 <= z + up <= DRUM - 0.22:
                        x, y = (R + 0.008) * math.cos(a), (R + 0.008) * math.sin(a)
                        kind = (k * 7 + number * 3) % 5
                        model.pole((x, y, z + up), (x, y, z + up + 0.15), 0.034, 'stone' if kind else 'rock')
                        model.ball(x, y, z + up + 0.20, 0.030 if kind else 0.055, 'stone')
                        if kind in (1, 3):
                            model.ball(x * 1.03, y * 1.03, z + up + 0.10, 0.045, 'cream', 1.2)

    return describe


def base(model):
    """The building site."""
    model.yard('paving', 0.20, kerb='stone')
    for letter, (x, y) in SPOT.items():
        model.patch(x, y, 2.5, 2.5, 'earth', 0.045, 0.024)
        for a, b in (
            ((-1.2, -1.2), (1.2, -1.2)),
            ((1.2, -1.2), (1.2, 1.2)),
            ((1.2, 1.2), (-1.2, 1.2)),
            ((-1.2, 1.2), (-1.2, -1.2)),
        ):
            model.pole((x + a[0], y + a[1], 0), (x + a[0], y + a[1], 0.24), 0.022, 'wood')
            model.pole((x + a[0], y + a[1], 0.20), (x + b[0], y + b[1], 0.20), 0.008, 'canvas')
    model.patch(0, 0, 2.2, 2.2, 'flags', 0.05, 0.03)
    model.building_site((0, 0.55), (0.05, -0.75), (-3.45, 0.30), (0.20, 3.30), (3.3, -0.10), (-0.10, -3.35), z=0.08)


def full(model):
    """Finished: everything, marble underfoot, and the emperor on top."""
    model.yard('flags', 0.20, kerb='marble')
    for letter, describe in HOUSES.items():
        with model.at(*SPOT[letter], 0.055):
            describe(model)
    x, y = SPOT['S']
    with model.at(x, y, PODIUM + 0.055):
        model.turned(0, 0, 0, [(R + 0.16, 0), (R + 0.16, 0.06), (R + 0.08, 0.10), (R, 0.12)], 'marble', 40, 0.5)
        for k in range(12):
            with model.at(0, 0, k * DRUM):
                drum(k % 6 + 1, True)(model)
        z = 12 * DRUM
        model.turned(0, 0, z, [(R, 0), (R + 0.12, 0.10), (R + 0.16, 0.12)], 'marble', 40, 0.5)
        model.box(0, 0, z + 0.12, 1.32, 1.32, 0.09, 'marble')
        model.turned(0, 0, z + 0.20, [(0.34, 0), (0.34, 0.24), (0.28, 0.30)], 'marble', 28, 0.5)
        goddess(model, 0, 0, z + 0.50, 1.25, 'gold', 'white')
    model.fountain(0, 0, 0.62, 0.06)
    for a, b in ((-1, 1), (1, 1), (-1, -1)):
        model.cypress(a * 0.95, b * 0.95, 1.5)
        model.statue(a * 0.35, b * 1.25, 0.5, 0.06, 'gold') if a != b else None
    for k in (-0.9, 0.9):
        model.banner(k, -3.9, 0.05, 1.3)
        model.banner(3.9, k, 0.05, 1.3)
    model.cypress(-0.1, 4.0, 1.4)
    model.cypress(-4.0, 0.1, 1.5)
    model.cypress(-4.0, -0.6, 1.3)
    model.cypress(4.0, 0.2, 1.4)
    model.cypress(0.0, -4.0, 1.4)


sprite('column_building_9x9_Base', 'BuildingsThree', size=9)(base)
sprite('column_building_9x9_full', 'BuildingsThree', size=9)(full)
for letter, describe in HOUSES.items():
    x, y = SPOT[letter]
    right, down = 288 + 32 * (x + y), 629 - 16 * (y - x)
    sprite(
        'column_building_' + letter,
        'BuildingsThree',
        canvas=224 + 64 * (letter == 'N'),
        pivot=(round(TABLE[letter][0] - right), round(down - TABLE[letter][1])),
    )(describe)
for number in range(1, 7):
    sprite('column_blank_%d' % number, 'BuildingsThree', canvas=100, pivot=(1, 6), shadow=False)(drum(number, False))
    sprite('column_relief_%d' % number, 'BuildingsThree', canvas=100, pivot=(1, 6), shadow=False)(drum(number, True))
