"""Engines, traps and fire towers of the battle. All shoot towards +x."""
import math
from fort import tower
from sheet import Sheet
from troops import Figure

BEAM, POST = 'timber', 'wood'


def wheel(f, x, y, r):
    """Upright along x, a disc of planks with an iron tyre."""
    with f.turned_by(90, 'X', (x, y, r)):
        for radius, thick, paint in ((r, .060, 'iron'), (r * .88, .076, BEAM), (r * .30, .110, POST), (r * .15, .140, 'bronze')):
            f.turned(x, y, r - thick / 2, [(radius, 0), (radius, thick)], paint, 20, .5)


def bundle(f, x, y, low, high, r):
    """Twisted sinew between bronze washers: the strength of every engine."""
    f.turned(x, y, low, [(r, 0), (r * .80, (high - low) * .3), (r * .80, (high - low) * .7), (r, high - low)], 'rope', 10, .4)
    for z in (low - .03, high):
        f.turned(x, y, z, [(r * 1.5, 0), (r * 1.5, .04)], 'bronze', 14, .6)


def flame(f, x, y, z, r):
    """A tall tongue of fire amid shorter, hotter ones."""
    tongues = [(0, 0, .62, 2.9, 'blaze')] + [(.50 * math.cos(k * 1.047), .50 * math.sin(k * 1.047), .40, (1.25, 1.65)[k % 2], 'flame') for k in range(6)]
    for dx, dy, wide, tall, paint in tongues + [(.78 * math.cos(k * 2.094 + .5), .78 * math.sin(k * 2.094 + .5), .26, 1.1, 'blaze') for k in range(3)]:
        outline = [(.6, 0), (1, .22), (.72, .50), (.28, .80), (.01, 1)]
        f.turned(x + dx * r, y + dy * r, z, [(wide * r * a, tall * r * b) for a, b in outline], paint, 10, .5)


def scorpio():
    f = Figure(1, 31)
    for turn in (0, 130, 230):
        a = math.radians(turn)
        f.pole((0, 0, .56), (.40 * math.cos(a), .40 * math.sin(a), 0), .036, POST, 8)
        f.ball(.40 * math.cos(a), .40 * math.sin(a), .02, .045, 'iron')
    f.turned(0, 0, .46, [(.08, 0), (.08, .12), (.05, .16)], 'bronze', 12)
    with f.turned_by(-7, 'Y', (0, 0, .62)):
        f.box(-.03, 0, .60, 1.06, .13, .09, BEAM); f.box(-.03, 0, .69, 1.0, .05, .03, POST)
        for z in (.52, .86):
            f.box(.34, 0, z, .17, .66, .06, POST)
        for side in (1, -1):
            bundle(f, .34, side * .23, .59, .85, .062)
            f.box(.34, side * .32, .54, .15, .045, .36, BEAM)
            f.pole((.34, side * .23, .73), (.10, side * .62, .73), .030, BEAM, 8)
            f.pole((.10, side * .62, .73), (-.30, 0, .75), .010, 'rope')
            f.pole((-.46, side * .03, .66), (-.50, side * .20, .70), .022, 'iron')            # the winch's handles
        f.box(.435, 0, .60, .02, .34, .25, 'bronze'); f.box(.445, 0, .66, .02, .10, .11, 'crimson')
        f.pole((-.30, 0, .755), (.60, 0, .755), .018, 'timber'); f.pole((.60, 0, .755), (.74, 0, .755), .032, 'steel')
        for side in (1, -1):
            f.box(-.20, side * .028, .75, .13, .012, .045, 'crimson')
    return f


def onager():
    f = Figure(1, 32)
    for side in (1, -1):
        f.box(0, side * .36, .20, 1.72, .14, .20, BEAM, .01)
        for x in (-.58, .60):
            wheel(f, x, side * .50, .22)
        f.pole((-.28, side * .36, .38), (.20, side * .36, 1.10), .055, POST, 8); f.pole((.72, side * .36, .38), (.24, side * .36, 1.10), .055, POST, 8)
        f.box(.22, side * .36, .40, .13, .13, .74, BEAM)
        with f.turned_by(90, 'X', (-.02, side * .46, .30)):
            f.turned(-.02, side * .46, .28, [(.13, 0), (.13, .05), (.07, .07)], 'bronze', 14, .6)
    for x in (-.80, .34, .80):
        f.box(x, 0, .22, .12, .74, .13, POST)
    f.box(.22, 0, 1.08, .18, .96, .12, POST)
    for k in range(6):                                            # the cushion that stops the arm
        f.ball(.13, -.25 + k * .10, 1.13, .095, 'hide', 1, .1)
    f.pole((-.02, -.36, .30), (-.02, .36, .30), .085, 'rope', 10)
    f.pole((-.02, 0, .30), (-.80, 0, .86), .050, BEAM, 8); f.pole((-.40, 0, .57), (-.46, 0, .61), .066, 'bronze', 10)
    with f.turned_by(-32, 'Y', (-.86, 0, .90)):
        f.turned(-.86, 0, .84, [(.05, 0), (.16, .05), (.19, .12), (.15, .11)], 'hide', 14)
    f.ball(-.88, 0, 1.00, .145, 'rock', .95, .25)
    f.pole((-.80, 0, .30), (-.80, 0, .84), .012, 'rope')
    for side in (1, -1):
        f.pole((-.80, side * .42, .34), (-.80, side * .60, .34), .028, 'iron'); f.pole((-.80, side * .58, .18), (-.80, side * .58, .50), .020, POST)
    return f


def firepot():
    f = Figure(1, 33)
    for k in range(5):
        x, y = .27 * math.cos(k * math.tau / 5 + .3), .27 * math.sin(k * math.tau / 5 + .3)
        f.turned(x, y, 0, [(.055, 0), (.135, .09), (.140, .15), (.080, .23), (.070, .25), (.095, .28)], 'clay', 14)
        f.turned(x, y, .13, [(.143, 0), (.143, .035)], 'char', 14)
        flame(f, x, y, .25, .095)
    return f


def caltrops():
    f = Figure(1, 34)
    spots = [(i, j) for i in range(5) for j in range(5)]
    for i, j in spots:
        x, y, turn = (i - 2) * .19 + f.random.uniform(-.06, .06), (j - 2) * .19 + f.random.uniform(-.06, .06), f.random.uniform(0, 2)
        for k in range(3):
            a = turn + k * math.tau / 3
            f.pole((x, y, .055), (x + .085 * math.cos(a), y + .085 * math.sin(a), 0), .013, 'iron', 5)
        f.pole((x, y, .05), (x, y, .15), .014, 'steel', 5)
        f.ball(x, y, .055, .020, 'iron')
    return f


def wreck(kind):
    """What is left of each: beams thrown down, a wheel, shards."""
    f = Figure(1, 40 + len(kind))
    if kind == 'caltrops':
        for _ in range(9):
            x, y, a = f.random.uniform(-.4, .4), f.random.uniform(-.4, .4), f.random.uniform(0, 6)
            f.pole((x, y, .015), (x + .11 * math.cos(a), y + .11 * math.sin(a), .03), .013, 'iron', 5)
        return f
    if kind == 'firepot':
        for k in range(16):
            x, y = f.random.gauss(0, .22), f.random.gauss(0, .22)
            f.ball(x, y, .02, f.random.uniform(.04, .08), ('clay', 'char')[k % 3 == 0], .5, .5, smooth=False)
        return f
    big = kind == 'onager'
    for k in range(13 if big else 8):
        x, y, a, long = f.random.gauss(0, .22), f.random.gauss(0, .22), f.random.uniform(0, 6), f.random.uniform(.18, .46 if big else .34)
        f.pole((x - long * math.cos(a), y - long * math.sin(a), .05), (x + long * math.cos(a), y + long * math.sin(a), .05 + f.random.uniform(0, .20)), (.055 if big else .032), (BEAM, POST, 'char')[k % 3], 7)
    f.turned(.25, -.35, .02, [(.21 if big else .08, 0), (.21 if big else .08, .06)], POST if big else 'bronze', 16)
    f.rubble(1.1, 1.1, ('wood', 'timber'), 16)
    return f


def firetower(level):
    """A tower whose platform carries a basket of fire in place of a roof: of wood, later of stone."""
    f = tower(1 if level == 1 else 4, top=False)
    z = 2.08 if level == 1 else 2.58
    for turn in range(0, 360, 90):
        a = math.radians(turn + 45)
        f.pole((.42 * math.cos(a), .42 * math.sin(a), z), (.26 * math.cos(a), .26 * math.sin(a), z + .42), .030, 'iron', 8)
    f.turned(0, 0, z + .28, [(.14, 0), (.36, .10), (.44, .26), (.40, .27), (.38, .22)], 'iron', 18, .5)
    for k in range(9):
        f.ball(.24 * math.cos(k * 2.4) * (k % 3) / 2, .24 * math.sin(k * 2.4) * (k % 3) / 2, z + .48, .10, ('char', 'ember')[k % 2], 1, .3)
    flame(f, 0, 0, z + .50, .30)
    return f


def engines():
    sheet = Sheet((200, 190), (100, 122))
    for make in (scorpio, onager, firepot, caltrops):
        sheet.add(make.__name__, make(), 8)
        sheet.add(make.__name__ + '_broken', wreck(make.__name__), 8)
    sheet.cells((320, 400), (160, 300))
    for level in (1, 2):
        sheet.add('firetower_%d' % level, firetower(level), 8)
        sheet.add('firetower_%d_broken' % level, tower(1 if level == 1 else 4, True), 8)
    return sheet
