"""The rank pillar beside a forum: segments of 7 px in twelve styles, tops, bases and the statues on top.

The game stacks the pieces at one point, 98 px right of and 92.5 px above the forum's pivot, in front of the forum's N
corner and behind its E corner.  So the pillar stands at the end of the path between these two, 59 px below that point:
every piece has its pivot 59 px above its foot.  The world statues are moved by (-32, -39) once more; their pivots undo it.
"""
import math
from book import sprite

PIECE = 7 / 39.19                       # height of a segment in units
AWAY = 0, 59
R = .235

# style: (shaft, its second tone, ornament)
STYLES = {1: ('timber', 'wood', 'logs'), 2: ('stone', 'ashlar', 'rough'), 3: ('stone', 'ashlar', 'plain'), 4: ('brick', 'rose', 'plain'), 5: ('ochre', 'cream', 'ring'), 6: ('cream', 'rose', 'flute'),
          7: ('marble', 'white', 'flute'), 8: ('marble', 'bronze', 'ring'), 9: ('porphyry', 'marble', 'ring'), 10: ('schist', 'silver', 'ring'), 11: ('porphyry', 'gold', 'relief'), 12: ('white', 'gold', 'relief')}


def logs(s, z, r, h, bound):
    """Upright trunks in a ring, here and there bound with a rope."""
    s.turned(0, 0, z, [(r - .03, 0), (r - .03, h)], 'wood', 20, .3)
    for k in range(13):
        a = k * math.tau / 13
        s.pole(((r - .025) * math.cos(a), (r - .025) * math.sin(a), z), ((r - .025) * math.cos(a), (r - .025) * math.sin(a), z + h), .056, ('timber', 'bark', 'timber')[k % 3], 9)
    if bound:
        s.turned(0, 0, z + .05, [(r + .02, 0), (r + .045, .02), (r + .045, .05), (r + .02, .07)], 'rope', 28, .5)


def garland(s, z, r):
    """Laurel in bows with red ribbons: an honour, be it ever so small."""
    for k in range(40):
        a = k * math.tau / 40
        s.ball(r * math.cos(a), r * math.sin(a), z - .035 * abs(math.sin(a * 2.5)), .034, 'leaf', .9, .25)
    for k in range(5):
        a = k * math.tau / 5
        s.ball((r + .02) * math.cos(a), (r + .02) * math.sin(a), z + .012, .036, 'crimson')


def drum(s, z, style, other=False, third=False):
    """One segment; `other` is the B of a pattern, `third` the C."""
    shaft, trim, ornament = STYLES[style]
    if ornament == 'logs':
        return logs(s, z, R, PIECE, other)
    r, name = R, trim if other and ornament in ('plain', 'rough') else shaft
    s.turned(0, 0, z, [(r, 0), (r, PIECE)], name, 32, .5 + .25 * other)
    if ornament == 'rough':
        for k in range(9):
            a = k * .7 + other * .35
            s.box(r * .93 * math.cos(a), r * .93 * math.sin(a), z + .02, .10, .10, PIECE - .04, shaft)
    elif ornament == 'plain':
        s.turned(0, 0, z, [(r + .008, 0), (r + .008, .016)], 'stone', 32, .2)
    elif ornament == 'ring' and style > 8:
        s.turned(0, 0, z + .06, [(r, 0), (r + .016, .01), (r + .016, .05), (r, .06)], trim, 32, .5)
    elif ornament == 'ring' and other:
        s.turned(0, 0, z + .04, [(r, 0), (r + .03, .02), (r + .03, .08), (r, .10)], trim, 32, .5)
    elif ornament == 'flute':
        for k in range(18):
            a = k * math.tau / 18
            s.pole((r * math.cos(a), r * math.sin(a), z), (r * math.cos(a), r * math.sin(a), z + PIECE), .024, trim if other else shaft, 8)
    elif ornament == 'relief':
        if third:
            s.turned(0, 0, z + .015, [(r, 0), (r + .03, .015), (r + .03, PIECE - .045), (r, PIECE - .03)], 'gold', 32, .5)
        for k in range(10):                                     # little figures, or leaves
            a = k * math.tau / 10 + (.31 if other else 0)
            x, y = (r + .012) * math.cos(a), (r + .012) * math.sin(a)
            s.ball(x, y, z + .07, .040, 'porphyry' if third and style == 12 else trim, 1.3); s.ball(x, y, z + .13, .024, trim)
        s.turned(0, 0, z, [(r + .012, 0), (r + .012, .018)], trim, 32, .5)


def stack(style, pattern):
    return lambda s: [drum(s, k * PIECE, style, letter == 'B', letter == 'C') for k, letter in enumerate(pattern)]


def foot(style):
    def describe(s):
        shaft, trim, ornament = STYLES[style]
        if style == 1:
            return s.turned(0, 0, 0, [(R + .11, 0), (R + .11, .05), (R + .05, .055)], 'stone', 32, .5) or logs(s, .05, R, PIECE - .05, True)
        s.turned(0, 0, 0, [(R + .085, 0), (R + .085, .06), (R + .055, .075), (R + .055, .11), (R + .015, .14), (R, PIECE)], trim if style > 4 else shaft, 32, .5)
    return describe


def top(style):
    def describe(s):
        shaft, trim, ornament = STYLES[style]
        if style <= 4:
            shaft = ('linen', 'marble', 'marble', 'marble')[style - 1]
            s.turned(0, 0, 0, [(R - .02, 0), (R + .02, .05), (R + .03, .12), (R + .07, .15)], STYLES[style][0], 32, .5); s.turned(0, 0, .15, [(R + .09, 0), (R + .105, .01), (R + .105, .045), (R + .09, .055)], shaft, 32, .7)
            return garland(s, .185, R + .100)
        s.turned(0, 0, 0, [(R, 0), (R + .03, .03), (R + .02, .06), (R + .07, .13), (R + .10, .15)], shaft, 32, .5)
        if style > 4:
            for k in range(12):
                a = k * math.tau / 12
                s.ball((R + .05) * math.cos(a), (R + .05) * math.sin(a), .09, .045, trim, 1.3)
        s.turned(0, 0, .15, [(R + .10, 0), (R + .115, .01), (R + .115, .045), (R + .10, .055)], trim if style > 7 else shaft, 32, .7)
    return describe


for style in range(1, 13):
    name = 'forum-pillar_v%d_' % style
    for word, describe in (('middle-A', stack(style, 'A')), ('top', top(style))):
        sprite(name + word, 'ForumRankPillar', pivot=AWAY, shadow=False)(describe)
    if style not in (9, 10, 11):
        sprite(name + 'base', 'ForumRankPillar', pivot=AWAY, shadow=False)(foot(style))
    if style <= 8:
        sprite(name + 'middle-ABAB', 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(style, 'ABAB'))
        sprite(name + 'middle-ABABABAB', 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(style, 'ABABABAB'))
for letter in 'BC':
    sprite('forum-pillar_v12_middle-' + letter, 'ForumRankPillar', pivot=AWAY, shadow=False)(stack(12, letter))

# ---------------------------------------------------------------- statues: twelve shapes and ten worlds, in four metals

FOOT = .205                             # they stand on the top piece
METALS = dict(Stone='stone', Bronze='brass', Silver='silver', Gold='gold')


def letters(s, m, strokes):
    """A letter of thick strokes, facing the viewer; points in a unit square."""
    for a, b in strokes:
        s.pole(((a[0] - .5) * .42, 0, .14 + a[1] * .56), ((b[0] - .5) * .42, 0, .14 + b[1] * .56), .055, m, 8)
        for p in (a, b):
            s.ball((p[0] - .5) * .42, 0, .14 + p[1] * .56, .055, m)


def alpha(s, m):
    letters(s, m, [((0, 0), (.5, 1)), ((.5, 1), (1, 0)), ((.2, .4), (.8, .4))])


def beta(s, m):
    letters(s, m, [((.1, 0), (.1, 1)), ((.1, 1), (.7, .95)), ((.7, .95), (.85, .75)), ((.85, .75), (.7, .55)), ((.7, .55), (.1, .5)), ((.7, .5), (.95, .25)), ((.95, .25), (.75, .02)), ((.75, .02), (.1, 0))])


def helmet(s, m):
    s.turned(0, 0, .18, [(.21, 0), (.21, .14), (.185, .26), (.11, .36), (.02, .40)], m, 20, .5); s.turned(0, 0, .16, [(.225, 0), (.225, .05)], m, 20, .8)
    for side in (-1, 1):
        s.pole((side * .17, 0, .40), (side * .32, 0, .48), .045, m, 8); s.ball(side * .32, 0, .48, .045, m); s.pole((side * .32, 0, .48), (side * .36, 0, .68), .032, m, 8)
    s.box(0, -.20, .10, .045, .05, .22, m)


def shield(s, m):
    s.pole((0, .03, .42), (0, -.03, .42), .29, m, 28); s.pole((0, -.03, .42), (0, -.045, .42), .21, 'crimson' if m == 'gold' else 'dark' if m == 'silver' else 'rock', 26)
    for k in range(8):
        a = k * math.tau / 8
        s.pole((0, -.05, .42), (.20 * math.cos(a), -.05, .42 + .20 * math.sin(a)), .020, m)
    s.ball(0, -.06, .42, .075, m); s.box(0, 0, .05, .20, .14, .12, m)


def fox(s, m):
    s.ball(0, .06, .30, .145, m, 1.35); s.ball(0, -.03, .48, .10, m, 1.1); s.ball(0, -.08, .62, .105, m, .95); s.pole((0, -.10, .60), (0, -.26, .55), .045, m, 8)
    for side in (-1, 1):
        s.turned(side * .065, -.05, .67, [(.045, 0), (.004, .12)], m, 6); s.pole((side * .07, -.10, .42), (side * .07, -.14, .10), .035, m, 8)
    for k in range(6):
        s.ball(.10 + .045 * k, .14, .16 + .05 * k, .055 + .012 * (k < 4), m)


def triangle(s, m):
    a, b, c = (-.27, 0, .14), (.27, 0, .14), (0, 0, .64)
    for p, q in ((a, b), (b, c), (c, a)):
        s.pole(p, q, .06, m, 8); s.ball(*p, .06, m)


def figure_of(prop):
    """A draped figure; its attribute tells the world."""
    def describe(s, m):
        s.turned(0, 0, .10, [(.13, 0), (.10, .22), (.075, .34), (.10, .44), (.09, .49), (.03, .53)], m, 16, .5); s.ball(0, 0, .69, .065, m, 1.15)
        s.pole((-.09, 0, .57), (-.19, -.05, .50), .03, m, 8); s.pole((.09, 0, .57), (.17, -.04, .46), .03, m, 8)
        prop(s, m)
    return describe


def world(number):
    """Ten worlds: orb, laurel, eagle, horse, ship, wolf, trident, torch, sun, crown."""
    def orb(s, m):
        s.ball(0, 0, .40, .22, m); s.turned(0, 0, .385, [(.226, 0), (.226, .03)], 'brass' if m != 'brass' else 'gold', 24, .5); s.pole((0, 0, .60), (0, 0, .78), .022, m); s.pole((-.06, 0, .71), (.06, 0, .71), .022, m)

    def laurel(s, m):
        for k in range(15):
            a = math.radians(-70 + k * 22.8) + math.pi / 2 + .6
            s.ball(.23 * math.cos(a), 0, .42 + .23 * math.sin(a), .055, m, 1.2)
        s.ball(0, 0, .42, .09, m); s.box(0, 0, .10, .12, .10, .10, m)

    def eagle(s, m):
        s.ball(0, 0, .36, .12, m, 1.45); s.ball(0, -.05, .58, .075, m); s.pole((0, -.10, .58), (0, -.17, .54), .026, m); s.ball(0, 0, .14, .10, m, .6)
        for side in (-1, 1):
            for k in range(5):
                s.pole((side * .08, .02, .46 - k * .035), (side * (.40 - k * .03), .04, .72 - k * .10), .036, m, 8)

    def steed(s, m):
        s.ball(-.10, 0, .34, .12, m); s.ball(.06, 0, .36, .12, m); s.pole((.10, 0, .40), (.20, 0, .62), .06, m, 8); s.ball(.23, 0, .64, .06, m); s.ball(.29, 0, .60, .045, m)
        for x in (-.15, -.06, .06):
            s.pole((x, 0, .30), (x, 0, .10), .032, m, 8)
        s.pole((.12, 0, .32), (.24, 0, .28), .03, m, 8); s.pole((-.20, 0, .38), (-.28, 0, .20), .035, m, 8)

    def ship(s, m):
        for k in range(9):
            t = k / 4 - 1
            s.ball(t * .28, 0, .20 + .13 * t * t, .075 - .02 * abs(t), m, .9)
        s.pole((0, 0, .2), (0, 0, .74), .022, m); s.mesh(m, [(-.20, -.03, .68), (.20, -.03, .68), (.17, -.07, .34), (-.17, -.07, .34)], [(0, 1, 2, 3)], .7)

    def wolf(s, m):
        s.ball(-.11, 0, .36, .105, m); s.ball(.05, 0, .37, .11, m); s.ball(.19, 0, .47, .085, m); s.pole((.20, 0, .46), (.33, 0, .42), .042, m, 8)
        for x in (.16, .21):
            s.turned(x, 0, .53, [(.028, 0), (.004, .08)], m, 6)
        for x in (-.17, -.08, .03, .11):
            s.pole((x, 0, .32), (x, 0, .10), .030, m, 8)
        s.pole((-.20, 0, .38), (-.32, 0, .28), .03, m, 8)

    def trident(s, m):
        s.pole((-.21, -.06, .10), (-.21, -.06, .86), .018, m)
        for dx in (-.07, 0, .07):
            s.pole((-.21 + dx, -.06, .76), (-.21 + dx, -.06, .92), .018, m)
        s.pole((-.28, -.06, .76), (-.14, -.06, .76), .018, m)

    def torch(s, m):
        s.pole((-.19, -.05, .50), (-.22, -.06, .80), .026, m); s.ball(-.22, -.06, .88, .06, 'amber', 1.5)

    def sun(s, m):
        s.ball(0, 0, .42, .15, m)
        for k in range(12):
            a = k * math.tau / 12
            s.pole((.15 * math.cos(a), 0, .42 + .15 * math.sin(a)), (.31 * math.cos(a), 0, .42 + .31 * math.sin(a)), .028, m)

    def crown(s, m):
        s.ball(0, 0, .34, .19, 'crimson', .95); s.turned(0, 0, .22, [(.21, 0), (.225, .02), (.225, .13), (.21, .15)], m, 24, .5)
        for k in range(8):
            a = (k + .5) * math.tau / 8
            s.turned(.205 * math.cos(a), .205 * math.sin(a), .35, [(.058, 0), (.005, .13)], m, 8); s.ball(.205 * math.cos(a), .205 * math.sin(a), .49, .030, m)
        s.turned(0, 0, .10, [(.12, 0), (.16, .12)], m, 20, .5)

    return (orb, laurel, eagle, steed, ship, wolf, figure_of(trident), figure_of(torch), sun, crown)[number - 1]


def statue(shape, metal):
    def describe(s):
        s.turned(0, 0, FOOT, [(.17, 0), (.17, .05), (.13, .07), (.13, .11)], metal if metal != 'gold' else 'marble', 20, .6)
        with s.at(0, 0, FOOT, 45, 1.0):
            shape(s, metal)
    return describe


def topper(name, shape, metal, pivot=AWAY):
    sprite(name, 'ForumRankPillar', pivot=pivot, shadow=False)(statue(shape, metal))


for word, metal in (('alpha1_stone', 'stone'), ('alpha1_bronze', 'brass'), ('A_Silver', 'silver'), ('A_gold', 'gold')):
    topper('forum-pillar_statue_' + word, alpha, metal)
for metal, surface in METALS.items():
    for word, shape in (('BarbHelm-', helmet), ('Shield-', shield), ('Fox-', fox), ('B_', beta)):
        topper('forum-pillar_statue_%s%s' % (word, metal), shape, surface)
    for number in range(1, 11):
        topper('Forum-Pillar_Topper_World_%s_%02d' % (metal, number), world(number), surface, (AWAY[0] - 32, AWAY[1] - 39))
topper('forum-pillar_statue_Triangle_Purple', triangle, 'purple')
