"""Walls, towers, engines, trees and rocks of the battlefield."""
import math
from sheet import Sheet
from troops import Figure


def palisade(broken=False):
    """One cell of wall, level 1: logs around an earth core, planks on top, a pointed breastwork at the corners."""
    f = Figure(1, 3)
    f.box(0, 0, 0, .96, .96, .40 if broken else .84, 'earth' if broken else 'timber', .05 if broken else 0)
    for side in range(4):
        with f.at(0, 0, 0, side * 90):
            for k in range(7):
                x, h = k * .1429 - .4286, .90 if not broken else f.random.uniform(.15, .75)
                if broken and f.random.random() < .4:
                    f.pole((x, -.5, .1), (x + f.random.uniform(-.3, .3), -.95, .04), .06, 'wood')
                    continue
                if not broken and k in (0, 1, 5, 6):
                    h = 1.16 + .05 * (k % 2)
                    f.pole((x, -.44, h - .03), (x, -.44, h + .12), .040, 'timber', 7)
                f.pole((x, -.44, 0), (x, -.44, h), .068, 'timber', 7)
    if not broken:
        for k in range(6):
            f.box(k * .16 - .40, 0, .84, .15, .96, .05, 'wood')
    return f


def rampart(broken=False):
    """One cell of wall, level 2: ashlar with battlements; neighbours close up without a seam."""
    f = Figure(1, 4)
    if broken:
        f.box(-.12, .12, 0, .66, .64, .52, 'ashlar', .03)
        f.box(-.26, .22, .50, .32, .34, .30, 'ashlar', .04)
        f.rubble(1.7, 1.7, ('ashlar', 'stone', 'ashlar'), 60)
        return f
    f.box(0, 0, 0, 1.0, 1.0, .12, 'stone')
    f.box(0, 0, 0, .96, .96, 1.12, 'ashlar')
    f.box(0, 0, 1.08, 1.0, 1.0, .08, 'stone')
    for x in (-.375, .375):
        for y in (-.375, .375):
            f.box(x, y, 1.14, .25, .25, .25, 'ashlar')
            f.box(x, y, 1.385, .28, .28, .05, 'stone')
    return f


def tower(level, broken=False, top=True):
    """Without its `top`: the bare platform."""
    f = Figure(2, 6)
    wall, h = ('timber', 2.0) if level == 1 else ('ashlar', 2.5)
    if broken:
        f.box(-.15, .15, 0, 1.3, 1.3, .8, wall, .05)
        f.box(-.45, .35, .75, .6, .8, .65, wall, .06)
        f.rubble(3.2, 3.2, (wall, 'stone' if level > 1 else 'wood', 'tile', wall), 130)
        return f
    f.box(0, 0, 0, 1.84, 1.84, .16, 'stone')
    f.box(0, 0, 0, 1.66, 1.66, h, wall, .05)
    for side in range(4):
        with f.at(0, 0, 0, side * 90):
            if level == 1:
                for x in (-.74, 0, .74):
                    f.box(x, -.80, 0, .10, .10, h, 'wood')
                for z in (.7, 1.4):
                    f.box(0, -.81, z, 1.6, .07, .09, 'wood')
            for x in (-.36, .36):
                f.box(x, -.805, h - .95, .12, .06, .38, 'dark')
            if side == 0:
                f.door(0, .08, .40, .62)
            f.box(0, -.93, h + .02, 1.96, .12, .30, wall)
            for x in (-.84, -.28, .28, .84):
                f.box(x, -.93, h + .32, .26, .12, .20, wall)
    f.box(0, 0, h - .02, 1.94, 1.94, .10, 'stone' if level > 1 else 'wood')
    if not top:
        return f
    if level > 1:
        for x in (-.72, .72):
            for y in (-.72, .72):
                f.pole((x, y, h), (x, y, h + .95), .05, 'timber')
        f.roof(0, 0, h + .92, 1.7, 1.7, 'hip', .55, over=.16)
        top = h + 1.35
    else:
        top = h
    f.pole((0, 0, top), (0, 0, top + .95), .03, 'timber')
    f.mesh('crimson', [(.02, 0, top + .92), (.55, .02, top + .80), (.02, 0, top + .58)], [(0, 1, 2)], .5)
    f.mesh('crimson', [(.02, .01, top + .92), (.55, .03, top + .80), (.02, .01, top + .58)], [(2, 1, 0)], .5)
    return f


def ballista(broken=False):
    f = Figure(1, 8)
    with f.turned_by(14 if broken else 0, 'X'), f.at(0, 0, 0, 0, 1.25):
        for side in (1, -1):
            f.pole((.22, side * .26, .0), (.05, 0, .44), .035, 'timber')
            with f.turned_by(90, 'X', (-.22, side * .22, .17)):
                f.turned(-.22, side * .22, .15, [(.17, 0), (.17, .05)], 'wood', 14)
        f.box(0, 0, .40, 1.15 if not broken else .7, .12, .09, 'timber')
        f.box(.34, 0, .36, .12, .52, .26, 'wood')
        if not broken:
            for side in (1, -1):
                f.pole((.36, side * .20, .50), (.20, side * .64, .50), .032, 'timber')
                f.pole((.20, side * .64, .50), (-.30, 0, .52), .009, 'canvas')
                f.turned(.36, side * .19, .36, [(.055, 0), (.055, .30)], 'bronze', 10)
            f.pole((-.30, 0, .52), (.62, 0, .52), .018, 'steel')
        else:
            f.rubble(1.1, 1.1, ('wood', 'timber'), 22)
    return f


def tent():
    f = Figure(2, 9)
    a, h = .85, .95
    for s in (1, -1):
        f.mesh('canvas', [(-1, s * a, .02), (1, s * a, .02), (1, 0, h), (-1, 0, h)], [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], .5)
        f.mesh('crimson', [(-1, s * a * 1.01, .03), (1, s * a * 1.01, .03), (1, s * a * .86, .17), (-1, s * a * .86, .17)], [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], .5)
    f.mesh('canvas', [(1, -a, .02), (1, a, .02), (1, 0, h)], [(0, 1, 2)], .2)
    f.mesh('dark', [(1.01, -.22, .02), (1.01, .22, .02), (1.01, 0, .68)], [(0, 1, 2)], .5)
    f.pole((-1.1, 0, h), (1.1, 0, h), .03, 'wood')
    return f


def stakes():
    f = Figure(2, 10)
    for k in range(7):
        x = (k - 3) * .29
        f.pole((x, .12, 0), (x + .03, -.30, .55), .035, 'timber')
        f.pole((x + .14, -.20, 0), (x + .12, .12, .45), .03, 'wood')
    f.pole((-1, -.06, .26), (1, -.06, .26), .032, 'wood')
    return f


def plant(kind, seed):
    f = Figure(1, seed)
    if kind in ('tree', 'oak', 'olive'):                          # finer leaves than the city's small trees have
        h, paint = {'tree': (1.9, 'leaf'), 'oak': (2.4, 'leaf'), 'olive': (1.5, 'olive')}[kind]
        lean = f.random.uniform(-.15, .15)
        f.pole((0, 0, 0), (lean, 0, h * .55), .085, 'wood')
        for k in range(3):
            x, y, r = f.random.uniform(-.30, .30), f.random.uniform(-.2, .2), f.random.uniform(.26, .32) * h
            f.crown(lean + x, y, h * (.68 + .10 * k), r, paint, .78, 90, .19)
    elif kind == 'pine':
        f.umbrella_pine(0, 0, 2.6)
    elif kind == 'cypress':
        f.cypress(0, 0, 2.6)
    else:
        f.crown(0, 0, .18, .30, 'leaf', .7, 40, .24)
    return f


def rocks(size, seed):
    f = Figure(1, seed)
    for _ in range(2 + size * 2):
        r = f.random.uniform(.16, .34) * (1 + size * .35)
        f.boulder(f.random.gauss(0, .24 * size), f.random.gauss(0, .24 * size), r)
    for _ in range(3):
        f.bush(f.random.gauss(0, .4 * size), f.random.gauss(-.1, .4 * size), .11)
    return f


def camp_fire():
    f = Figure(1, 11)
    for k in range(7):
        a = k * math.tau / 7
        f.boulder(.30 * math.cos(a), .30 * math.sin(a), .08)
        f.pole((.24 * math.cos(a), .24 * math.sin(a), .02), (0, 0, .22), .035, 'char')
    return f


def walls():
    sheet = Sheet((176, 180), (88, 120))
    for name, make in (('wall_1', palisade), ('wall_2', rampart), ('ballista', ballista)):
        sheet.add(name, make(), 16)                               # twice as many as soldiers: walls show every step of a turn
        sheet.add(name + '_broken', make(True), 16)
    return sheet


def camp():
    sheet = Sheet((248, 230), (124, 150))
    sheet.add('tent', tent(), 16)
    sheet.add('stakes', stakes(), 16)
    for k in range(6):
        sheet.add('rock_%d' % k, rocks(1 + k // 3, k + 40))
    sheet.add('campfire', camp_fire())
    sheet.cells((260, 300), (130, 230))
    for k, kind in enumerate(('tree', 'tree', 'oak', 'oak', 'cypress', 'pine', 'olive', 'bush')):
        sheet.add('%s_%d' % (kind, k), plant(kind, k + 20))
    return sheet


def towers():
    sheet = Sheet((264, 400), (132, 300))
    for level in (1, 2):
        sheet.add('tower_%d' % level, tower(level), 8)
        sheet.add('tower_%d_broken' % level, tower(level, True), 8)
    return sheet
