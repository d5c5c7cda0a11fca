"""Empty building plots, and the plots of resource villages with a sign of what can be made there."""
import math
from book import family

# ---------------------------------------------------------------- plots of the city: levelled, pegged out, marked with lime

def footing(s, x0, y0, x1, y1, laid=.6):
    """A trench along x or y with the first course of stones laid in part of it."""
    long, along = max(abs(x1 - x0), abs(y1 - y0)), abs(x1 - x0) > abs(y1 - y0)
    s.box((x0 + x1) / 2, (y0 + y1) / 2, .012, long + .14 if along else .14, .14 if along else long + .14, .010, 'soil')
    count, first = round(long / .17), s.random.random()
    for k in range(count):
        t = (k + .5) / count
        if (t + first) % 1 < laid:
            s.box(x0 + (x1 - x0) * t, y0 + (y1 - y0) * t, .015, .155 if along else .10, .10 if along else .155, s.random.uniform(.045, .065), 'stone', .008)


def site(s, w, d):
    """Bare ground pegged out with a cord, the footings of a house begun; returns half the inner size."""
    s.sheet('earth', w - .16, d - .16)
    a, b = w / 2 - .20, d / 2 - .20
    for sx in (-1, 1):
        for sy in (-1, 1):
            s.pole((sx * a, sy * b, 0), (sx * a, sy * b, .22), .022, 'wood')
    for x0, y0, x1, y1 in ((-a, -b, a, -b), (a, -b, a, b), (a, b, -a, b), (-a, b, -a, -b)):
        s.pole((x0, y0, .15), (x1, y1, .15), .007, 'rope', 4)
    if min(w, d) > 2:                                # rooms round a court, open towards the viewer
        e, f, deep = a - .26, b - .26, .42 * min(w, d) / 2
        for line in ((-e, f, e, f), (-e, f, -e, -f * .55), (e, f, e, f - deep), (-e + deep, f - deep, e, f - deep), (-e + deep, f - deep, -e + deep, -f * .55), (-e, -f * .55, -e + deep, -f * .55)):
            footing(s, *line)
        rooms = round(2 * e / 1.6)
        for k in range(1, rooms):
            x = -e + deep + (2 * e - deep) * k / rooms
            footing(s, x, f, x, f - deep, .5)
    if min(w, d) > 4:                                # grass takes back the corners that nobody works in
        for _ in range(round(w * d / 5)):
            x, y = s.random.uniform(-a, a), s.random.uniform(-b, b)
            if abs(x) < a - .4 and abs(y) < b - .4:
                s.worn(x, y, s.random.uniform(.3, .8), s.random.uniform(.3, .8), s.random.choice(('grass', 'moss')), .0, .0225)
    for _ in range(round(w * d * .8)):
        s.tuft(s.random.uniform(-a, a), s.random.uniform(-b, b), s.random.uniform(.06, .11), s.random.choice(('leaf', 'dry')), 5, .02)
    return a - .16, b - .16


def stores(s, x, y, much=1):
    """Squared stone and timber waiting for the builders."""
    for k in range(3 + much):
        s.block(x + (k % 3) * .24, y + (k // 3) * .20, .02, .21, .15, .13, 'stone', s.random.uniform(-5, 5))
    for k in range(2):
        s.block(x + .12 + k * .24, y, .15, .21, .15, .12, 'stone', s.random.uniform(-6, 6))
    for k in range(3 + much):
        s.pole((x - .05, y - .30 - k * .08, .05), (x + .62, y - .28 - k * .08, .05), .034, 'timber', 7)




def plot(s, n):
    e, f = site(s, n, n)
    if n == 1:
        s.block(.05, .08, .02, .2, .14, .11, 'stone'); s.block(-.14, -.02, .02, .17, .13, .10, 'stone')
    elif n == 2:
        footing(s, -.5, .5, .5, .5); footing(s, -.5, .5, -.5, -.1); s.pole((-.1, -.35, .05), (.5, -.38, .05), .03, 'timber'); s.pole((-.08, -.44, .05), (.52, -.46, .05), .03, 'timber')
    else:
        stores(s, e - .72, -f + .62, n // 3)
        if n > 4:
            s.worn(e * .1, -f * .45, 1.0, .7, 'sand', .02, .03); s.mound(e * .1, -f * .45, .34, .2, 'sand'); stores(s, e * .45, -f * .1, 2)
        if n > 6:
            s.cart(-e * .1, -f * .8, 'stone'); s.crate(e * .2, -f * .7); s.barrel(e * .28, -f * .75)


for size in range(1, 10):
    family('plot_{0}x{0}', (size,), 'Terrain')(plot)


@family('plot_9x{}', (18,), 'Terrain', size=18)
def race_course(s, n):
    """Nine by eighteen tiles: the left half of the square footprint; the turning posts are pegged out already."""
    with s.at(-4.5, 0):
        s.sheet('earth', 8.84, 17.84)
        turn = lambda k: (3.2 * math.cos(k * math.tau / 56), 3.2 * math.sin(k * math.tau / 56) + math.copysign(4.3, math.sin(k * math.tau / 56 + 1e-9)), .026)
        s.mesh('sand', [turn(k) for k in range(56)], [tuple(range(56))], .5)
        for k in range(56):                      # the track's rounded ends and its spine, first stones laid
            a = k * math.tau / 56
            x, y = 3.3 * math.cos(a), 3.3 * math.sin(a) + math.copysign(4.3, math.sin(a + 1e-9))
            with s.at(x, y, .02, math.degrees(a) + 90):
                s.box(0, 0, 0, .30, .14, .07, 'stone', .01)
        for x in (-3.3, 3.3):
            footing(s, x, -4.3, x, 4.3, .7)
        for x in (-.3, .3):
            footing(s, x, -4.0, x, 4.0, .8)
        for y in (-4.4, 4.4):
            s.turned(0, y, .02, [(.35, 0), (.35, .12), (.30, .12), (.30, .2)], 'stone', 20, .5); s.banner(0, y, .2, .9)
        for x, y in ((-4.2, -8.7), (4.2, -8.7), (4.2, 8.7), (-4.2, 8.7)):
            s.pole((x, y, 0), (x, y, .3), .03, 'wood')
        stores(s, 2.6, 8.0, 3); stores(s, -3.9, -7.9, 3); stores(s, 2.9, -7.9, 2); s.cart(-2.0, 2.0, 'stone'); s.mound(1.8, 1.0, .5, .3, 'sand')
        for _ in range(90):
            s.tuft(s.random.uniform(-4.2, 4.2), s.random.uniform(-8.7, 8.7), .1, s.random.choice(('leaf', 'dry')), 5, .02)


@family('plot_2x2_{}', ('wharf', 'garden'), 'Terrain')
def special(s, kind):
    if kind == 'garden':
        s.yard('grass', kerb='stone')
        s.patch(0, 0, 1.6, .26, 'sand', .04); s.patch(0, 0, .26, 1.6, 'sand', .04)
        for x in (-.45, .45):
            for y in (-.45, .45):
                s.patch(x, y, .46, .46, 'soil', .045)
        s.bush(-.45, .45, .07, 'leaf', .08); s.bush(.45, .45, .06, 'leaf', .08); s.pole((.45, -.45, .05), (.45, -.45, .38), .018, 'wood'); s.amphora(-.35, -.45, .2, .08)
        return
    s.worn(0, 0, 1.5, 1.4, 'earth')              # thirty of them lie side by side: a frame for the floor to come, and its planks
    for k in (-.62, 0, .62):
        s.box(k, 0, .02, .09, 1.36, .06, 'wood'); s.box(0, k, .05, 1.36, .09, .06, 'timber')
    for x in (-.64, .64):
        for y in (-.64, .64):
            s.pole((x, y, 0), (x, y, .30), .042, 'wood', 8)
    for k in range(4):
        s.box(.30 + s.random.uniform(-.03, .03), .20 + k * .085, .11, .58, .075, .035, 'timber')
    s.turned(-.32, -.30, .03, [(.11, 0), (.11, .06), (.06, .06), (.06, .03)], 'rope', 14)
    for x, y in ((-.78, .45), (.80, .25), (-.30, .30), (.30, -.34)):
        s.tuft(x, y, .10, s.random.choice(('leaf', 'dry')), 6)


# ---------------------------------------------------------------- plots of the resource villages

def _water(s):
    s.worn(0, 0, .9, .7, 'rock', .02); s.worn(0, 0, .74, .55, 'water', .035)
    for k in range(9):
        a = k * math.tau / 9
        s.boulder(.46 * math.cos(a), .36 * math.sin(a), s.random.uniform(.06, .11))
    s.tuft(.3, .35, .25, 'leaf'); s.amphora(.45, -.3)


def _fish(s):
    s.worn(.0, -.12, .95, .62, 'water', .025)
    for k in range(7):
        s.boulder(-.05 + .52 * math.cos(k * .9 + .4), -.12 + .36 * math.sin(k * .9 + .4), .06)
    s.rail(0, .42, .95, (), .50)
    for k in range(6):                               # fish drying in the wind
        x = -.38 + k * .15
        s.ball(x, .42, .36, .045, ('silver', 'leadrock')[k % 2], 2.1); s.mesh('leadrock', [(x, .42, .30), (x - .045, .40, .20), (x + .045, .40, .20)], [(0, 1, 2)])
    s.turned(.50, -.42, .02, [(.11, 0), (.14, .12)], 'reed', 12); s.pile(.50, -.42, .09, 'silver', 8, .05, .1)


def _cakes(s):
    for y, row in ((.22, (('white', 'flower'), ('timber', 'gold'))), (-.22, (('flower', 'white'), ('gold', 'white')))):
        top = s.trestle(0, y, .95, .32, .18)
        for k in range(4):
            under, over = row[k % 2]
            x = -.34 + k * .225
            s.turned(x, y, top, [(.095, 0), (.095, .06)], under, 14, .5); s.turned(x, y, top + .06, [(.062, 0), (.062, .05)], over, 14, .5); s.ball(x, y, top + .13, .025, 'crimson')


def _vegetables(s):
    s.field(-.05, .1, .95, .7, 'leaf', 4); s.turned(.35, -.42, .02, [(.11, 0), (.14, .12)], 'reed', 12); s.pile(.35, -.42, .09, 'leaf', 8, .05, .1); s.pile(.05, -.42, .09, 'orange', 8, .045)


def _pots(s, names, count=9, h=.26):
    for k in range(count):
        s.amphora(-.35 + k % 3 * .26 + s.random.uniform(-.03, .03), .3 - k // 3 * .25, h * s.random.uniform(.75, 1.15), .02, names[k % len(names)])


def _cloth(*colours):
    def draw(s):
        s.rail(0, .22, 1.0, colours, .46, .30); s.rail(.05, -.22, .9, colours[::-1], .42, .26)
        s.turned(.5, -.45, .02, [(.12, 0), (.15, .13)], 'reed', 12); s.pile(.5, -.45, .09, colours[0], 6, .06, .1)
    return draw


def _goods(goods, count=10, cloth=None):
    """A table of small wares."""
    def draw(s):
        for y in (.22, -.22):
            top = s.trestle(0, y, .95, .30, .18)
            for k in range(count // 2):
                x, name = -.38 + k * .76 / (count // 2 - 1), goods[k % len(goods)]
                s.turned(x, y, top, [(.03, 0), (.05, .04), (.045, .09), (.025, .10), (.04, .14)], name, 10)
            if cloth:
                s.box(0, y, top - .005, .99, .20, .01, cloth)
    return draw


def _herd(names, heads, *sizes):
    def draw(s):
        s.fence([(-.6, -.52), (.6, -.52), (.6, .5)]); s.worn(.2, .2, .4, .3, 'wheat', .02)
        for k, size in enumerate(sizes):
            s.animal((-.28, .22, -.1, .3)[k], (.25, .18, -.18, -.25)[k], names[k % len(names)], size, (20, 200, -30, 150)[k], heads[k % len(heads)])
    return draw


def _plants(draw_one, rows=3):
    def draw(s):
        s.patch(0, 0, 1.05, 1.0, 'soil', .01, .02)
        for j in range(rows):
            for i in range(rows):
                draw_one(s, -.36 + i * .72 / (rows - 1), .34 - j * .68 / (rows - 1), i + j)
    return draw


def _tree_of(fruit):
    def draw(s):
        s.tree(-.05, .2, .95)
        for k in range(16):
            a = k * 2.4
            s.ball(-.05 + .36 * math.cos(a), .2 + .36 * math.sin(a), .50 + (k % 6) * .085, .045, fruit)
        s.turned(.35, -.3, .02, [(.12, 0), (.15, .13)], 'reed', 12); s.pile(.35, -.3, .10, fruit, 10, .05, .1)
    return draw


def _bread(s):
    s.turned(-.1, .2, .02, [(.34, 0), (.34, .08), (.32, .08), (.30, .22), (.20, .36), (.02, .42)], 'brick', 18, .5); s.box(-.1, -.13, .10, .18, .08, .15, 'dark'); top = s.trestle(.2, -.38, .65, .24)
    for k in range(5):
        s.ball(-.04 + k * .12, -.38, top + .03, .055, 'timber', .7)


def _honey(s):
    for k, (x, y) in enumerate(((-.35, .25), (.05, .28), (.42, .22), (-.18, -.15), (.25, -.18))):
        s.box(x, y, .02, .26, .26, .07, 'timber'); s.turned(x, y, .09, [(.13, 0), (.14, .08), (.11, .18), (.05, .25), (.01, .27)], 'thatch', 14); s.ball(x, y - .13, .13, .022, 'dark')
    s.flowers(.05, -.42, .9, .2, .02)


def _furniture(wood, cloth):
    def draw(s):
        s.trestle(-.2, .22, .6, .34, .22, wood); s.box(.38, .2, .02, .2, .2, .16, wood); s.box(.38, .29, .18, .2, .03, .22, wood)
        s.box(-.05, -.3, .08, .75, .28, .08, wood); s.box(-.05, -.3, .16, .70, .24, .06, cloth); s.box(-.41, -.3, .16, .06, .28, .20, wood)
        for x in (-.35, .28):
            s.box(x, -.4, .01, .04, .04, .08, wood)
    return draw


def _carpets(s):
    for x, y, a, b in ((-.26, .2, 'crimson', 'gold'), (.30, .12, 'blue', 'canvas'), (-.02, -.34, 'plum', 'gold')):
        s.box(x, y, .02, .50, .36, .02, a); s.box(x, y, .035, .40, .26, .012, b); s.box(x, y, .045, .30, .17, .010, a); s.box(x, y, .052, .12, .08, .010, b)
    for k in range(3):
        s.pole((.42, -.4 + k * .1, .07), (.42 + .01, -.38 + k * .1, .07), .05, 'crimson'); s.pole((.25, -.45 + k * .10, .07), (.62, -.42 + k * .10, .07), .05, ('crimson', 'blue', 'gold')[k], 9)


def _mosaics(s):
    s.box(0, 0, .01, 1.0, .9, .04, 'marble')
    for i in range(9):
        for j in range(8):
            ring = max(abs(i - 4), abs(j - 3.5))
            s.box(-.4 + i * .1, -.35 + j * .1, .04, .09, .09, .015, ('gold', 'crimson', 'canvas', 'blue', 'glass')[int(ring) % 5])
    s.pile(.58, -.48, .08, 'blue', 8, .03); s.pile(.40, -.54, .07, 'crimson', 8, .03)


def _plumbing(s):
    for k in range(5):
        s.pole((-.5, .1 + k * .10, .07), (.35, .16 + k * .10, .07), .05, 'lead', 9)
    for k in range(4):
        s.pole((-.48, .15 + k * .10, .16), (.37, .21 + k * .10, .16), .05, 'lead', 9)
    s.turned(.25, -.3, .02, [(.20, 0), (.22, .16), (.19, .16), (.18, .10)], 'stone', 14); s.turned(.25, -.3, .02, [(.18, .0), (.18, .12)], 'water', 14); s.pole((-.2, -.35, .02), (-.2, -.35, .36), .035, 'lead'); s.pole((-.2, -.35, .34), (.12, -.32, .30), .03, 'lead')


def _salt(s):
    s.box(0, .05, .01, 1.05, .85, .04, 'stone'); s.box(0, .05, .03, .93, .73, .035, 'water')
    for x, y in ((-.25, .2), (.2, .22), (-.05, -.1), (.32, -.08)):
        s.turned(x, y, .06, [(.13, 0), (.07, .09), (.005, .16)], 'lime', 12, .5)
    s.open_sack(.5, -.45, .08, 'lime'); s.open_sack(.30, -.50, .07, 'lime')


def _spice(s):
    for k, colour in enumerate(('orange', 'crimson', 'lemon', 'rust', 'moss', 'gold', 'plum')):
        s.open_sack(-.38 + k % 4 * .26, .22 - k // 4 * .34, .11, colour)


def _ivory(s):
    for x, y, turn in ((-.3, .15, 0), (.05, .25, 25), (.25, -.05, -20), (-.1, -.25, 10)):
        with s.at(x, y, .03, turn):
            arc = [(-.22 + .44 * k / 8, .12 * math.sin(k / 8 * math.pi), .05 + .12 * (k / 8) ** 2) for k in range(9)]
            for k, (a, b) in enumerate(zip(arc, arc[1:])):
                s.pole(a, b, .046 - .0045 * k, 'bone', 8)
    s.crate(.45, -.35, .24, .02)


def _jewels(s):
    s.box(0, .12, .02, .5, .32, .2, 'wood'); s.box(0, .12, .20, .44, .26, .03, 'gold'); s.box(0, .30, .20, .5, .05, .24, 'wood')
    s.pile(0, .12, .16, 'gold', 14, .045, .2)
    for k, colour in enumerate(('crimson', 'blue', 'glass', 'crimson', 'plum')):
        s.ball(-.14 + k * .07, .06, .30, .035, colour, smooth=False)
    top = s.trestle(.0, -.34, .7, .22, .14)
    for k in range(4):
        s.turned(-.25 + k * .17, -.34, top, [(.05, 0), (.055, .02), (.035, .02)], 'gold', 12)


def _cosmetics(s):
    _goods(('flower', 'white', 'plum', 'canvas'), 10, 'canvas')(s); s.pole((.55, -.42, .02), (.55, -.42, .3), .015, 'bronze'); s.ball(.55, -.42, .38, .09, 'silver', 1)


def _cushions(s):
    for k, colour in enumerate(('crimson', 'gold', 'blue', 'plum', 'canvas', 'crimson', 'glass')):
        row, at = (0, k) if k < 4 else (1, k - 4)
        s.ball(-.33 + at * .23 + row * .1, -.05 + row * .03, .08 + row * .12, .13, colour, .55)
    s.worn(0, -.05, 1.1, .6, 'canvas', .01); s.ball(.2, -.33, .08, .14, 'plum', .5); s.ball(-.15, -.35, .08, .14, 'gold', .5)


def _wheat(s):
    s.field(-.05, .12, 1.0, .75, 'wheat', 6, .14)
    for x in (-.3, 0, .3):
        s.turned(x, -.42, .02, [(.09, 0), (.045, .12), (.10, .26)], 'wheat', 10)


def _dye(s):
    for (x, y), colour in zip(((-.33, .2), (.05, .26), (.38, .15), (-.15, -.2), (.25, -.24)), ('crimson', 'blue', 'gold', 'plum', 'glass')):
        s.turned(x, y, .02, [(.16, 0), (.17, .14), (.14, .14), (.13, .10)], 'wood', 14); s.turned(x, y, .02, [(.14, 0), (.14, .12)], colour, 14)


def _palm(s, x=0, y=0, h=.6, z=.02):
    s.pole((x, y, z), (x + .03, y, z + h), .035, 'bark')
    for k in range(9):
        a = k * math.tau / 9
        mid, tip = (x + .18 * math.cos(a), y + .18 * math.sin(a), z + h + .10), (x + .36 * math.cos(a), y + .36 * math.sin(a), z + h - .08)
        side = (-.05 * math.sin(a), .05 * math.cos(a), 0)
        p = lambda c, t: tuple(c[i] + side[i] * t for i in range(3))
        s.mesh('leaf', [(x + .03, y, z + h), p(mid, 1), tip, p(mid, -1)], [(0, 1, 2), (0, 2, 3)], k % 3 / 2)


def _exotic_plants(s):
    _palm(s, -.2, .25, .62); _palm(s, .3, .12, .42)
    for x, colour in ((-.35, 'flower'), (0, 'plum'), (.35, 'orange')):
        s.turned(x, -.34, .02, [(.08, 0), (.11, .14)], 'clay', 12); s.bush(x, -.34, .10, 'leaf', .14); s.ball(x, -.38, .28, .04, colour)


def _exotic_animals(s):
    s.animal(-.15, .15, 'leadrock', 2.0, 200); s.pole((-.52, -.02, .32), (-.58, -.05, .06), .03, 'leadrock')
    s.box(.35, .3, .02, .4, .4, .03, 'timber')
    for k in range(5):
        for x, y in ((.16 + k * .095, .11), (.54, .11 + k * .095)):
            s.pole((x, y, .04), (x, y, .38), .012, 'wood')
    s.box(.35, .3, .38, .42, .42, .03, 'timber'); s.animal(.35, .3, 'orange', .9, 180, 'orange'); s.ball(.15, -.4, .08, .06, 'blue'); s.pole((.15, -.4, .1), (.12, -.44, .2), .016, 'blue'); s.ball(.26, -.34, .08, .10, 'glass', .5)


def _amber(s):
    for x, y, r in ((-.25, .15, .2), (.2, .2, .16), (.05, -.2, .15)):
        s.lode(x, y, r, 'soil', 'amber', .2)
    s.pile(.35, -.25, .12, 'amber', 12, .055); s.pile(-.3, -.3, .09, 'amber', 8, .05)


vine = lambda s, x, y, k: (s.pole((x, y, .02), (x, y, .3), .014, 'wood'), s.bush(x, y, .10, 'vine', .10), s.ball(x + .05, y - .08, .17, .04, 'plum'))
flax = lambda s, x, y, k: (s.tuft(x, y, .3, 'leaf', 9), s.ball(x, y, .3, .035, 'blue'), s.ball(x + .06, y - .04, .26, .03, 'blue'))
PLOTS = {
    'water': _water, 'fish': _fish, 'basic-furniture': _furniture('timber', 'canvas'), 'vegetables': _vegetables, 'pottery': lambda s: _pots(s, ('clay', 'clay', 'redearth')),
    'oil': lambda s: (s.olive(-.15, .25, .95), [s.amphora(.0 + k * .17, -.32, .30, .02, 'oldtile') for k in range(4)]), 'tunics': _cloth('canvas', 'ochre', 'white'),
    'meat': _herd(('rose', 'hide'), (None,), 1.2, 1.0, 1.1, .7), 'furs': _cloth('hide', 'bark', 'hide', 'soil'), 'bread': _bread, 'utensils': _goods(('bronze', 'lead', 'timber')),
    'salt': _salt, 'wine': lambda s: (_plants(vine)(s), s.amphora(.58, -.5, .3, .02)), 'glassware': _goods(('glass', 'blue', 'water')), 'togas': _cloth('white', 'crimson', 'white', 'white'),
    'honey': _honey, 'plumbing': _plumbing, 'carpets': _carpets, 'mosaics': _mosaics, 'lemons': _tree_of('lemon'), 'fine-furniture': _furniture('wood', 'crimson'),
    'tableware': _goods(('silver', 'gold', 'silver'), 10, 'crimson'), 'flowers': _plants(lambda s, x, y, k: (s.bush(x, y, .08), [s.ball(x + dx, y + dy, .14, .04, ('flower', 'gold', 'white', 'plum')[k % 4]) for dx, dy in ((-.05, -.04), (.05, -.05), (0, .04))]), 4),
    'cakes': _cakes, 'spice': _spice, 'ivory': _ivory, 'jewellery': _jewels, 'dresses': _cloth('flower', 'glass', 'gold', 'plum'),
    'cosmetics': _cosmetics, 'cushions': _cushions, 'wool': _herd(('wool',), ('dark',), 1.2, 1.1, 1.0, .8), 'wheat': _wheat, 'silk': _cloth('gold', 'flower', 'silver', 'plum', 'glass'), 'dye': _dye,
    'linen': lambda s: (s.rail(.05, -.42, .95, ('lime', 'canvas', 'lime'), .36, .24), [flax(s, -.35 + i * .24, .34 - j * .24, 0) for i in range(4) for j in range(2)]),
    'exotic-plants': _exotic_plants, 'exotic-animals': _exotic_animals, 'amber': _amber,
}


@family('barb_resource_plot_2x2_{}', PLOTS, 'Terrain')
def village_plot(s, goods):
    s.worn(0, 0, 1.55, 1.5, 'earth')
    for a in (.8, 2.4, 3.9, 5.5):
        s.boulder(.74 * math.cos(a), .72 * math.sin(a), .07)
    PLOTS[goods](s)
