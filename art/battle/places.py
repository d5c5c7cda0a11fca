"""What stands on the empire map."""
import math
from sheet import Sheet
from troops import Figure, figure

WALLS = ('cream', 'ochre', 'rose', 'white')


def town(level, seed):
    """A walled town; every level adds houses, then a temple, then a dome."""
    f = Figure(2, seed)
    r = .62 + .17 * level
    with f.at(0, 0, 0, 45):
        f.sheet('earth', r * 2.2, r * 2.2)
        for k in range(4):
            with f.at(0, 0, 0, k * 90):
                f.box(0, -r, 0, 2 * r, .13, .30, 'ashlar')
                for x in range(round(r * 12)):
                    f.box(-r + .08 + x * .17, -r, .30, .09, .13, .07, 'ashlar')
                f.box(-r, -r, 0, .30, .30, .52, 'ashlar')
                f.roof(-r, -r, .52, .28, .28, 'hip', .7, 'rosetile', over=.05)
        f.box(0, -r - .03, 0, .34, .2, .46, 'stone')
        f.box(0, -r - .10, 0, .17, .1, .27, 'dark')
        n = 2 + level
        for i in range(n):
            for j in range(n):
                x, y = ((k + .5) * 1.75 * r / n - r * .875 for k in (i, j))
                if level > 1 and abs(x) < .34 and abs(y) < .34:
                    continue
                w, d = f.random.uniform(.30, .38), f.random.uniform(.26, .34)
                h = f.random.uniform(.26, .48)
                f.box(x, y, 0, w, d, h, f.random.choice(WALLS))
                for k in (-.08, .08):
                    f.box(x + k, y - d / 2, h * .5, .045, .02, .08, 'dark')
                f.roof(x, y, h, w, d, 'gable', .6, f.random.choice(('tile', 'oldtile', 'rosetile')), over=.05, ridge=f.random.choice('xy'))
    if level == 2:
        with f.at(0, 0, .02, 20, .42):
            f.temple(0, 0, 2.0, 1.5)
    if level == 3:
        with f.at(0, 0, .02, 0, .5):
            f.turned(0, 0, 0, [(.95, 0), (.95, .9), (1.02, .92), (1.02, 1.0), (.9, 1.0)], 'marble', 24)
            f.turned(0, 0, 1.0, [(.92, 0), (.86, .3), (.66, .6), (.36, .80), (.1, .88)], 'copper', 24)
            f.ball(0, 0, 1.95, .12, 'gold')
    for k in range(5):
        a = f.random.uniform(0, math.tau)
        with f.at(0, 0, 0, 0, .55):
            f.cypress(2.1 * r * math.cos(a) * 1.25, 2.1 * r * math.sin(a) * 1.25, 1.2)
    return f


def village(seed):
    f = Figure(1, seed)
    f.sheet('earth', 1.5, 1.3)
    for k in range(5):
        a = k * math.tau / 5 + .3
        x, y = .46 * math.cos(a), .42 * math.sin(a)
        f.turned(x, y, 0, [(.16, 0), (.16, .16)], 'mud', 10)
        f.turned(x, y, .14, [(.23, 0), (.12, .18), (.01, .34)], 'thatch', 12)
    f.fence([(-.75, -.5), (0, -.68), (.75, -.5)], 0, .2)
    f.ball(0, 0, .08, .1, 'straw', .9)
    return f


def stronghold(seed):
    f = Figure(1, seed)
    f.ball(0, 0, -.10, .95, 'grass', .45, .1)
    for k in range(26):
        a = k * math.tau / 26
        f.pole((.70 * math.cos(a), .70 * math.sin(a), .15), (.70 * math.cos(a), .70 * math.sin(a), .62), .055, 'timber')
    f.box(0, 0, .25, .56, .42, .36, 'timber')
    f.roof(0, 0, .60, .56, .42, 'gable', 1.1, 'thatch', 'wood')
    f.banner(.42, .1, .3, .85, 'blue')
    return f


def stones(seed):
    f = Figure(1, seed)
    f.sheet('grass', 1.2, 1.2)
    for k in range(8):
        with f.at(0, 0, 0, k * 45):
            f.box(.46, 0, 0, .10, .15, f.random.uniform(.34, .50), 'rock', .015)
    f.box(0, 0, 0, .26, .2, .12, 'rock', .02)
    return f


def mountain(seed):
    f = Figure(2, seed)
    for k in range(5):
        x, y, h = f.random.uniform(-.9, .9), f.random.uniform(-.3, .3), f.random.uniform(.7, 1.25)
        sides, rings = 11, 5
        shape = [f.random.uniform(.75, 1.25) for _ in range(sides)]
        points = []
        for i in range(rings + 1):
            t = i / rings
            for j in range(sides):
                a = j * math.tau / sides
                r = (1 - t) ** 1.15 * .62 * shape[j] * f.random.uniform(.86, 1.14) + .01
                points.append((x + r * math.cos(a), y + r * math.sin(a) * .8, h * t))
        for i in range(rings):
            paint = ('stone', 'rock', 'rock', 'rock', 'snow')[i]
            f.mesh(paint, points, [(i * sides + j, i * sides + (j + 1) % sides, (i + 1) * sides + (j + 1) % sides, (i + 1) * sides + j) for j in range(sides)], f.random.random())
    return f


def wood(seed, kind):
    f = Figure(1, seed)
    for k in range(15):
        x, y = f.random.gauss(0, .46), f.random.gauss(0, .30)
        with f.at(x, y, 0, 0, .36):
            (f.tree if kind == 'leaf' else f.cypress)(0, 0, f.random.uniform(1.0, 1.5))
    return f


def legion(kind, t):
    """Six men and their standard on the march."""
    f = Figure(2, 7)
    for k in range(6):
        man = figure(kind, 'Walk', (t + k * .37) % 1)
        x, y = (k % 3 - 1) * .52 - .1, (k // 3 - .5) * .62
        for paint, (points, faces, pieces, smooth) in man.faces.items():
            with f.at(x, y):
                all_points, all_faces, all_pieces, smooths = f.faces.setdefault(paint, ([], [], [], []))
                first = len(all_points)
                all_points += [f.frame @ p for p in points]
                all_faces += [[first + i for i in face] for face in faces]
                all_pieces += pieces
                smooths += smooth
    f.pole((.75, 0, 0), (.75, 0, 1.95), .03, 'timber')
    f.box(.75, 0, 1.40, .03, .46, .42, 'crimson' if kind == 'RomanLegionary' else 'blue')
    f.pole((.75, -.27, 1.84), (.75, .27, 1.84), .025, 'gold')
    f.ball(.75, 0, 2.0, .08, 'gold')
    return f


def ship(cloth):
    f = Figure(2, 12)
    f.ship(0, 0, 1.7, cloth)
    return f


def places():
    sheet = Sheet((330, 270), (165, 165), samples=16)
    for level in (1, 2, 3):
        for k in range(2):
            sheet.add('city_%d_%d' % (level, k), town(level, level * 7 + k))
    for k in range(2):
        sheet.add('village_%d' % k, village(k + 3))
    sheet.add('stronghold', stronghold(2))
    sheet.add('stones', stones(2))
    for k in range(5):
        sheet.add('mountain_%d' % k, mountain(k + 60))
    for k in range(3):
        sheet.add('wood_%d' % k, wood(k + 70, 'leaf' if k < 2 else 'pine'))
    sheet.add('ship', ship(('canvas', 'crimson')), 8)
    sheet.cells((200, 200), (100, 136))
    for kind in ('RomanLegionary', 'GermanHeavy'):
        for k in range(4):
            sheet.add('%s_march_%d' % (kind, k), legion(kind, k / 4), 8)
    return sheet
