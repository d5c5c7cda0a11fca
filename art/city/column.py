"""The column monument: a square with a hall and two libraries; the column rises from the roof of the fourth house.

Where the game puts a piece, and the ground it stands on here, give the pivots; twelve drums of 20 px are stacked."""
import math
from book import sprite
from centre import arches
from civic import goddess              # she lends the emperor her stance

DRUM, R = 20 / 39.19, .50
SPOT = {'N': (-2.60, 2.60), 'E': (2.60, 2.60), 'S': (2.56, -2.56), 'W': (-2.60, -2.60)}
TABLE = {'N': (299, 520), 'E': (451, 613), 'S': (311, 666), 'W': (146, 596)}                # pixels of the 9 x 9 picture
PODIUM = 1.55


def hall(s):
    """N: the basilica behind the column."""
    s.house(0, .25, 2.7, 1.5, 2, 'rose', 'gable', 'rosetile', .02, 'x', '', shutters='red', base='marble', storey=.66)
    s.colonnade((-1.2, -.85), (1.2, -.85), .04, .80, 8, .05); s.roof(0, -.70, .95, 2.6, .42, 'shed', gable='marble', over=.05)


def library(s):
    s.house(0, 0, 2.0, 2.2, 1, 'cream', 'hip', 'tile', .02, 'y', '', False, base='marble', storey=.95)
    arches(s, 's', 0, 0, 2.0, 2.2, 3, .06, .40, .72); arches(s, 'e', 0, 0, 2.0, 2.2, 4, .06, .36, .72)
    s.ball(0, 0, 1.62, .09, 'gold')


def podium(s):
    """S: the base of the column, with the tomb's door and trophies."""
    s.box(0, 0, 0, 2.36, 2.36, .08, 'marble'); s.box(0, 0, .08, 2.16, 2.16, .08, 'marble'); s.box(0, 0, .16, 1.96, 1.96, PODIUM - .30, 'cream')
    s.box(0, 0, PODIUM - .14, 2.12, 2.12, .07, 'marble'); s.box(0, 0, PODIUM - .07, 2.0, 2.0, .07, 'marble')
    for face in 'se':
        with s.on(face, 0, 0, 1.96, 1.96):
            s.door(0, .16, .36, .62, 'marble', 'bronze')
            for x in (-.62, .62):
                s.pole((x, -.02, .70), (x, -.06, .70), .20, 'brass', 18); s.ball(x, -.07, .70, .06, 'gold'); s.pole((x - .26, -.03, .45), (x + .26, -.03, .95), .018, 'gold'); s.pole((x + .26, -.03, .45), (x - .26, -.03, .95), .018, 'gold')
            s.box(0, 0, 1.02, 1.1, .05, .20, 'gold')
    for x in (-.82, .82):
        for y in (-.82, .82):
            s.ball(x, y, PODIUM + .10, .11, 'gold', 1.1)


HOUSES = {'N': hall, 'E': library, 'S': podium, 'W': library}


def drum(number, carved):
    def describe(s):
        s.turned(0, 0, 0, [(R, 0), (R, DRUM)], 'marble', 40, .25 + .1 * (number % 3)); s.turned(0, 0, 0, [(R + .006, 0), (R + .006, .015)], 'stone', 40, .2)
        if carved:
            steps = 44                                          # the band climbs one drum in one turn
            for k in range(steps):
                a, b = k * math.tau / steps, (k + 1) * math.tau / steps
                za, zb = DRUM * (k / steps), DRUM * ((k + 1) / steps)
                s.pole((R * math.cos(a), R * math.sin(a), za), (R * math.cos(b), R * math.sin(b), zb), .030, 'white')
            for k in range(22):                                 # the story: soldiers, shields, a tree now and then
                a = (k + .5 + .15 * number) * math.tau / 22
                z = DRUM * ((a / math.tau) % 1)
                for up in (.10, .10 - DRUM):
                    if .0 <= z + up <= DRUM - .22:
                        x, y = (R + .008) * math.cos(a), (R + .008) * math.sin(a)
                        kind = (k * 7 + number * 3) % 5
                        s.pole((x, y, z + up), (x, y, z + up + .15), .034, 'stone' if kind else 'rock'); s.ball(x, y, z + up + .20, .030 if kind else .055, 'stone')
                        if kind in (1, 3):
                            s.ball(x * 1.03, y * 1.03, z + up + .10, .045, 'cream', 1.2)
    return describe


def base(s):
    """The building site."""
    s.yard('paving', .20, kerb='stone')
    for letter, (x, y) in SPOT.items():
        s.patch(x, y, 2.5, 2.5, 'earth', .045, .024)
        for a, b in (((-1.2, -1.2), (1.2, -1.2)), ((1.2, -1.2), (1.2, 1.2)), ((1.2, 1.2), (-1.2, 1.2)), ((-1.2, 1.2), (-1.2, -1.2))):
            s.pole((x + a[0], y + a[1], 0), (x + a[0], y + a[1], .24), .022, 'wood'); s.pole((x + a[0], y + a[1], .20), (x + b[0], y + b[1], .20), .008, 'canvas')
    s.patch(0, 0, 2.2, 2.2, 'flags', .05, .03)
    s.building_site((0, .55), (.05, -.75), (-3.45, .30), (.20, 3.30), (3.3, -.10), (-.10, -3.35), z=.08)


def full(s):
    """Finished: everything, marble underfoot, and the emperor on top."""
    s.yard('flags', .20, kerb='marble')
    for letter, describe in HOUSES.items():
        with s.at(*SPOT[letter], .055):
            describe(s)
    x, y = SPOT['S']
    with s.at(x, y, PODIUM + .055):
        s.turned(0, 0, 0, [(R + .16, 0), (R + .16, .06), (R + .08, .10), (R, .12)], 'marble', 40, .5)
        for k in range(12):
            with s.at(0, 0, k * DRUM):
                drum(k % 6 + 1, True)(s)
        z = 12 * DRUM
        s.turned(0, 0, z, [(R, 0), (R + .12, .10), (R + .16, .12)], 'marble', 40, .5); s.box(0, 0, z + .12, 1.32, 1.32, .09, 'marble'); s.turned(0, 0, z + .20, [(.34, 0), (.34, .24), (.28, .30)], 'marble', 28, .5)
        goddess(s, 0, 0, z + .50, 1.25, 'gold', 'white')
    s.fountain(0, 0, .62, .06)
    for a, b in ((-1, 1), (1, 1), (-1, -1)):
        s.cypress(a * .95, b * .95, 1.5); s.statue(a * .35, b * 1.25, .5, .06, 'gold') if a != b else None
    for k in (-.9, .9):
        s.banner(k, -3.9, .05, 1.3); s.banner(3.9, k, .05, 1.3)
    s.cypress(-.1, 4.0, 1.4); s.cypress(-4.0, .1, 1.5); s.cypress(-4.0, -.6, 1.3); s.cypress(4.0, .2, 1.4); s.cypress(.0, -4.0, 1.4)


sprite('column_building_9x9_Base', 'BuildingsThree', size=9)(base)
sprite('column_building_9x9_full', 'BuildingsThree', size=9)(full)
for letter, describe in HOUSES.items():
    x, y = SPOT[letter]
    right, down = 288 + 32 * (x + y), 629 - 16 * (y - x)
    sprite('column_building_' + letter, 'BuildingsThree', canvas=224 + 64 * (letter == 'N'), pivot=(round(TABLE[letter][0] - right), round(down - TABLE[letter][1])))(describe)
for number in range(1, 7):
    sprite('column_blank_%d' % number, 'BuildingsThree', canvas=100, pivot=(1, 6), shadow=False)(drum(number, False))
    sprite('column_relief_%d' % number, 'BuildingsThree', canvas=100, pivot=(1, 6), shadow=False)(drum(number, True))
