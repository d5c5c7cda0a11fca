"""Barracks and forts.

The fort stands on the rear 2 x 2 tiles and is drawn over the two halves, which fill the front: the left half
runs along 's' and holds the front corner, the right half along 'e'.  Hence the halves stay low towards the fort."""
import math
from book import sprite


def tent(s, x, y, w=.42, d=.36, h=.34, cloth='canvas', z=.03):
    a, b = w / 2, d / 2
    s.mesh(cloth, [(x - a, y - b, z), (x + a, y - b, z), (x + a, y, z + h), (x - a, y, z + h), (x + a, y + b, z), (x - a, y + b, z)],
           [(0, 1, 2, 3), (3, 2, 4, 5), (1, 4, 2), (0, 3, 5)], .5)
    s.mesh('dark', [(x + a + .004, y - b * .35, z), (x + a + .004, y + b * .35, z), (x + a + .004, y, z + h * .72)], [(0, 1, 2)], .5)
    s.mesh('dark', [(x - a - .004, y - b * .35, z), (x - a - .004, y + b * .35, z), (x - a - .004, y, z + h * .72)], [(0, 1, 2)], .5)
    s.pole((x - a - .03, y, z + h), (x + a + .03, y, z + h), .014, 'wood')


def palisade(s, start, end, h=.30, z=.0, name='wood'):
    (ax, ay), (bx, by) = start, end
    count = round(math.hypot(bx - ax, by - ay) / .075)
    for k in range(count + 1):
        t, top = k / count, z + h + s.random.uniform(-.02, .03)
        x, y = ax + (bx - ax) * t, ay + (by - ay) * t
        s.turned(x, y, 0, [(.034, 0), (.034, top - .05), (.004, top)], name, 6)


def rampart(s, start, end, h=.5, thick=.16, harm=0, name='ashlar', z=0):
    """A battlemented wall along x or y; harm 0 to 1 breaks it down."""
    (ax, ay), (bx, by) = start, end
    length = math.hypot(bx - ax, by - ay)
    count = max(2, round(length / .2))
    for k in range(count):
        t = (k + .5) / count
        x, y = ax + (bx - ax) * t, ay + (by - ay) * t
        w, d = (length / count, thick) if ay == by else (thick, length / count)
        broken = s.random.random() < harm
        high = h * (s.random.uniform(.25, .85) if broken else 1)
        s.box(x, y, z, w, d, high, name, 0, .5)
        if not broken:
            s.box(x, y, z + high, w + .01, d + .05, .035, 'stone', 0, .5)
            if k % 2 == 0:
                s.box(x, y, z + high + .035, w * .8 if ay == by else thick, d * .8 if ay != by else thick, .10, name, 0, .5)
        else:
            for _ in range(3):
                s.boulder(x + s.random.uniform(-.16, .16), y + s.random.uniform(-.22, .22), s.random.uniform(.04, .08), 'stone')


def fort(harm, banner):
    """0 sound, 1 damaged, 2 in ruins."""
    def describe(s):
        s.yard('sand', .06); r = .74
        torn = (0, .35, .72)[harm]
        rampart(s, (-r, r), (r, r), .50, harm=torn); rampart(s, (-r, -r), (-r, r), .50, harm=torn)
        if harm < 2:                                            # the keep
            if harm == 0:
                s.house(-.14, .16, .78, .58, 2, 'cream', 'gable', 'rosetile', door='s', storey=.52)
            else:                                               # half of it has lost its roof
                s.house(-.34, .16, .40, .58, 2, 'cream', 'gable', 'rosetile', door='', storey=.50, ridge='x')
                for x, y, w, d, h in ((.06, .42, .42, .07, .85), (.06, -.10, .42, .07, .48), (.25, .16, .07, .56, .62)):
                    s.box(x, y, 0, w, d, h, 'cream')
                for k in range(3):
                    s.pole((-.12, .0 + k * .16, .98), (.26, .02 + k * .16, .60), .02, 'dark')
                s.rubble(1.0, .9, ('stone', 'tile', 'wood'), 26)
        else:
            s.box(-.30, .36, 0, .60, .10, .55, 'cream'); s.box(-.52, .16, 0, .10, .46, .38, 'cream'); s.rubble(1.3, 1.3, ('stone', 'tile', 'wood', 'dark'), 60)
            for k in range(3):
                s.pole((-.3 + k * .22, .3, .1), (-.15 + k * .25, -.05, .50), .022, 'dark')
        rampart(s, (r, -r), (r, r), .44, harm=torn)
        for a, b in ((-r, -.24), (.24, r)):
            rampart(s, (a, -r), (b, -r), .44, harm=torn)
        towers = [(-r, r), (r, r), (-r, -r), (r, -r)]
        for k, (x, y) in enumerate(towers):
            high = .86 if harm == 0 or (k + harm) % 3 else (.5, .3)[harm - 1]
            s.box(x, y, 0, .32, .32, high, 'ashlar')
            if high > .8:
                s.battlements(x, y, high, .28, .28, size=.10)
            else:
                for _ in range(7):
                    s.boulder(x + s.random.uniform(-.22, .22), y + s.random.uniform(-.22, .22), s.random.uniform(.05, .10), 'stone', s.random.choice((0, 0, high - .03)))
        for x in (-.22, .22):                                   # the gate
            if harm < 2 or x < 0:
                s.box(x, -r, 0, .16, .24, .66, 'ashlar')
        if harm < 2:
            s.box(0, -r, .46, .46, .22, .20, 'ashlar'); s.battlements(0, -r, .66, .56, .20, size=.09)
            with s.on('s', 0, -r, .5, .25):
                s.arch(0, 0, .26, .42, 'stone', thick=.04)
        s.mark('SmokePoint', -.14, .16, .95 if harm == 0 else .6)
        if banner:
            s.pole((.36, -.1, .03), (.36, -.1, 1.45), .022, 'timber'); s.ball(.36, -.1, 1.49, .045, 'gold')
            s.mesh('crimson', [(.38, -.1, 1.42), (.78, -.1, 1.38), (.70, -.1, 1.22), (.78, -.1, 1.04), (.38, -.1, 1.06)], [(0, 1, 2, 3, 4)], .5)
            s.ball(.54, -.115, 1.23, .05, 'gold', 1, piece=.5); s.banners.append(('standard', *s.pixel(.36, -.1, 1.46)))
    return describe


for harm in (1, 2, 3):
    for word, banner in (('with', True), ('without', False)):
        sprite('Fort_%02d_%s_banner' % (harm, word), 'BuildingsThree', size=2)(fort(harm - 1, banner))


def half(level, right):
    """One wing: x along it, the street side towards -y; 1.9 long, 0.9 deep."""
    def describe(s):
        ground = 'earth' if level < 4 else 'sand' if level < 7 else 'flags'
        with s.at(*((.97, .52, 0, 90) if right else (-.52, -.97, 0, 0))):
            s.patch(0, .05, 1.92, 1.0, ground, 0, .03)
            if not right:                                       # the front corner belongs to the left half
                s.patch(1.45, .05, 1.0, 1.0, ground, 0, .03)
            long = (0, .0, .0, 1.15, 1.45, 1.70, 1.70, 1.76, 1.80)[level]
            if level <= 2:
                for k in range(2 + level):
                    tent(s, -.68 + k * (1.30 / (1 + level)), -.10, .34, .40, .32, 'canvas' if k % 2 else 'linen')
            else:                                               # the row of barrack rooms
                wall = ('mud', 'ochre', 'cream', 'cream', 'rose', 'white')[level - 3]
                tiles = 'thatch' if level == 3 else 'oldtile' if level < 6 else 'rosetile' if level == 7 else 'tile'
                s.box(0, -.06, .02, long + .04, .48, .07, 'stone'); s.box(0, -.06, .02, long, .44, .42, wall)
                s.roof(0, -.06, .44, long, .44, 'gable', .55, tiles, wall, .06)
                with s.on('s', 0, -.06, long, .44):
                    rooms = max(2, round(long / .42))
                    for k in range(rooms):
                        x = (k + .5) * long / rooms - long / 2
                        s.door(x, .04, .14, .28) if k % 2 == 0 else s.window(x, .20, .12, .14, 'red' if level > 5 else None)
            edge = -.40
            if level == 2 or level == 3:
                palisade(s, (-.92, edge), (.90, edge), .20)
            if level >= 4:
                s.box(0, edge, 0, 1.88, .08, .15 if level < 6 else .20, 'stone' if level < 7 else 'marble')
            if level >= 6:                                      # corner tower, away from the gate
                side = .78 if right else -.78
                high = .80 + .10 * (level - 6)
                s.box(side, -.14, 0, .34, .34, high, 'ashlar')
                if level < 8:
                    s.battlements(side, -.14, high, .30, .30, size=.10)
                else:
                    s.roof(side, -.14, high, .34, .34, 'hip', .8, 'tile', over=.07); s.ball(side, -.14, high + .30, .04, 'gold')
            if level >= 5:
                for x in (-.25, .45):
                    s.banner(x, edge + .03, .05, .58 if level < 7 else .66)
            for k in range(min(level, 4)):                      # arms along the wall
                x = -.85 + k * .13
                s.pole((x, -.34, .04), (x + .03, -.30, .34), .010, 'timber')
            if not right:                                       # the drill ground at the corner
                for k in range(1 + level // 3):
                    x = 1.14 + k * .24
                    s.pole((x, .22, .03), (x, .22, .34), .045, 'thatch'); s.pole((x - .09, .22, .26), (x + .09, .22, .26), .016, 'wood')
                s.turned(1.72, -.18, .03, [(.02, 0), (.11, .02), (.11, .05), (.02, .06)], 'crimson', 12)
                if level >= 3:
                    s.barrel(1.08, -.30); s.crate(.98, -.12, .14)
                if level >= 7:
                    s.statue(1.45, -.20, .20, .04, 'gold')
    return describe


for level in range(1, 9):
    for letter, right in (('L', False), ('R', True)):
        sprite('Barracks_%02d_%s' % (level, letter), 'BuildingsThree', size=3)(half(level, right))


def ground(s):
    s.yard('sand', .06); s.mark('SmokePoint', -.6, .6, .95)


sprite('Barracks_ground', 'BuildingsThree', size=3)(ground)
