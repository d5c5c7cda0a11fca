"""Loads of every commodity, as carts, barges and wharves carry them, and the barges themselves."""
import math
from book import sprite

# ---------------------------------------------------------------- ways to load goods, all on .54 x .42 around the origin


def blocks(name, w=.17, h=.12, rows=(6, 2)):
    """Blocks or ingots, stacked."""
    def load(s):
        for layer, count in enumerate(rows):
            for k in range(count):
                across = 3 if count > 3 else count
                with s.at((k % across - (across - 1) / 2) * (w + .015), (k // across - (count // across - 1) / 2) * .19, layer * (h + .004), s.random.uniform(-5, 5)):
                    s.box(0, 0, 0, w, .17, h, name, .012)
    return load


def bars(name, r=.05, length=.52, rows=(5, 4, 3)):
    """Logs, pipes or rolls of cloth, lying; `name` may be several."""
    names = name if isinstance(name, tuple) else (name,)

    def load(s):
        for layer, count in enumerate(rows):
            for k in range(count):
                y, long = (k - (count - 1) / 2) * r * 2.05, length + s.random.uniform(-.03, .02)
                s.pole((-long / 2, y, r + layer * r * 1.75), (long / 2, y, r + layer * r * 1.75), r, names[(k + layer) % len(names)], 10)
                s.pole((long / 2, y, r + layer * r * 1.75), (long / 2 + .004, y, r + layer * r * 1.75), r * .62, 'timber' if name == 'wood' else 'dark' if len(names) == 1 else 'canvas', 8)
    return load


def basket(*names, r=.058, flat=.9, holder='timber'):
    """A shallow open crate heaped with small things."""
    def load(s):
        s.box(0, 0, 0, .54, .42, .13, holder)
        for x in (-.18, 0, .18):
            s.box(x, 0, .02, .03, .436, .12, 'wood')
        for layer, (w, d, z) in enumerate(((.46, .34, .14), (.32, .22, .21), (.15, .08, .27))):
            for i in range(max(1, round(w / (r * 1.7)))):
                for j in range(max(1, round(d / (r * 1.7)))):
                    s.ball((i + .5) * r * 1.7 - w / 2, (j + .5) * r * 1.7 - d / 2, z, r, s.random.choice(names), flat, .12)
    return load


def jars(name, top=None, h=.34, wide=1.0):
    """Vessels, standing; `top` is what they hold."""
    def load(s):
        for i in range(4):
            for j in range(3):
                x, y = -.20 + i * .133, -.13 + j * .13
                r = .060 * wide
                s.turned(x, y, 0, [(r * .5, 0), (r, h * .32), (r * 1.05, h * .55), (r * .55, h * .82), (r * .62, h * .9), (r * .75, h)], name, 10)
                if top:
                    s.turned(x, y, h * .96, [(r * .62, 0), (r * .5, .035)], top, 8)
    return load


def sacks(cloth, heap=None):
    """Full sacks; an open `heap` shows what is in them."""
    def load(s):
        for k, (x, y) in enumerate(((-.16, .10), (.02, .11), (.19, .09), (-.17, -.09), (.01, -.10), (.18, -.09))):
            s.turned(x, y, 0, [(.075, 0), (.092, .06), (.088, .14), (.07, .18)], cloth, 10)
            s.ball(x, y, .18, .068, heap[k % len(heap)] if heap else cloth, .75)
    return load


def folded(*names, edge=None):
    """Folded cloth in piles."""
    def load(s):
        for k, (x, y) in enumerate(((-.16, .10), (.14, .10), (-.16, -.11), (.14, -.11))):
            for layer in range(4 - k // 2):
                name = names[(k + layer) % len(names)]
                s.box(x, y, layer * .058, .26, .19, .052, name, .012)
                if edge:
                    s.box(x, y - .085, layer * .058 + .012, .262, .022, .03, edge)
    return load


def furniture(cloth):
    def load(s):
        s.box(0, .05, .16, .50, .28, .045, 'timber')
        for x in (-.21, .21):
            for y in (-.05, .15):
                s.pole((x, y, 0), (x, y, .17), .024, 'wood')
        if cloth:
            s.box(0, .05, .20, .46, .25, .06, cloth, .02); s.ball(-.17, .05, .29, .07, 'canvas', .6); s.box(.22, .05, .18, .05, .28, .17, 'gold')
        else:
            for x in (-.12, .12):
                s.box(x, .05, .22, .15, .15, .03, 'wood'); s.box(x, .12, .25, .15, .025, .15, 'wood')
    return load


def pots_of_plants(s):
    for x, y in ((-.15, .06), (.14, .08), (0, -.11)):
        s.turned(x, y, 0, [(.06, 0), (.085, .13), (.09, .14)], 'clay', 10); s.pole((x, y, .13), (x, y, .30), .018, 'wood')
        for k in range(7):
            a = k * math.tau / 7 + x
            s.pole((x, y, .30), (x + .11 * math.cos(a), y + .11 * math.sin(a), .33), .022, 'leaf'); s.ball(x + .12 * math.cos(a), y + .12 * math.sin(a), .30, .036, 'vine')
        s.ball(x, y, .33, .035, 'flower')


def caged_beast(s):
    """A lion behind bars."""
    s.box(0, 0, 0, .56, .42, .06, 'wood')
    s.ball(-.09, .02, .20, .115, 'wheat', .95); s.ball(.05, .0, .21, .105, 'wheat'); s.ball(.13, -.02, .28, .120, 'soil', 1.0, .12); s.ball(.175, -.055, .285, .075, 'wheat')
    for x in (-.13, .07):
        s.pole((x, -.06, .05), (x, -.06, .18), .035, 'wheat')
    corners = (-.26, -.19), (.26, -.19), (.26, .19), (-.26, .19)
    for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]):
        s.pole((ax, ay, .43), (bx, by, .43), .022, 'wood')
        for k in range(5 if ay == by else 3):
            t = k / (5 if ay == by else 3)
            s.pole((ax + (bx - ax) * t, ay + (by - ay) * t, .05), (ax + (bx - ax) * t, ay + (by - ay) * t, .43), .011, 'timber')


def fish(s):
    s.box(0, 0, 0, .54, .42, .12, 'timber'); s.box(0, 0, .02, .56, .44, .03, 'wood')
    for k in range(14):
        x, y, turn = s.random.uniform(-.16, .16), s.random.uniform(-.12, .12), s.random.uniform(-35, 35)
        with s.at(x, y, .13 + k * .006, turn):
            for i, r in enumerate((.02, .036, .042, .036, .022)):
                s.ball(-.07 + i * .035, 0, 0, r, 'fish', .7, piece=.3 + .05 * (k % 9))
            s.mesh('fish', [(-.08, 0, 0), (-.13, .04, .01), (-.13, -.04, .01)], [(0, 1, 2)], .2)


def sheaves(s):
    for k in range(6):
        x, y = -.17 + k % 3 * .17, .09 - k // 3 * .18
        s.turned(x, y, 0, [(.07, 0), (.045, .14), (.055, .18), (.10, .31)], 'wheat', 9); s.turned(x, y, .12, [(.052, 0), (.052, .03)], 'wood', 9)
        for i in range(6):
            s.ball(x + .06 * math.cos(i), y + .06 * math.sin(i), .32, .036, 'wheat', 1.3)


def chest(s):
    s.box(0, 0, 0, .44, .30, .17, 'wood'); s.box(0, -.152, .03, .05, .012, .12, 'gold')
    for x in (-.17, .17):
        s.box(x, 0, .005, .035, .312, .175, 'gold')
    s.mesh('wood', [(-.22, .15, .17), (.22, .15, .17), (.22, .22, .40), (-.22, .22, .40)], [(0, 1, 2, 3)], .8)
    for k in range(20):
        s.ball(s.random.uniform(-.17, .17), s.random.uniform(-.11, .11), .185 + s.random.uniform(0, .035), .034, s.random.choice(('gold', 'gold', 'gold', 'crimson', 'blue', 'white')))


def tusks(s):
    s.box(0, 0, 0, .54, .42, .05, 'timber')
    for k, y in enumerate((-.13, -.02, .09)):
        for i in range(8):
            a, b = (math.radians(200 - t * 17) for t in (i, i + 1))
            s.pole((.02 + .24 * math.cos(a), y + .02 * k, .12 + .24 * math.sin(a) + .06), (.02 + .24 * math.cos(b), y + .02 * k, .12 + .24 * math.sin(b) + .06), .048 - .005 * i, 'linen', 10)
    s.turned(.17, -.10, .05, [(.06, 0), (.045, .03), (.03, .12), (.05, .16), (.02, .19)], 'white', 12); s.ball(.17, -.10, .27, .042, 'white')


def utensils(s):
    s.box(0, 0, 0, .54, .42, .06, 'timber')
    for x, y, r, name in ((-.14, .08, .10, 'wrought'), (.12, .10, .09, 'bronze'), (.02, -.10, .085, 'wrought'), (-.19, -.12, .06, 'bronze')):
        s.turned(x, y, .06, [(r * .6, 0), (r, .07), (r * .95, .13), (r * 1.08, .15), (r * .9, .15)], name, 14); s.turned(x, y, .15, [(r * .88, 0), (r * .88, .01)], 'dark', 12)
    for k in range(3):
        s.pole((.12 + k * .04, -.17, .08), (.22 + k * .02, -.02, .27), .013, 'wrought'); s.ball(.22 + k * .02, -.02, .28, .03, 'wrought')


def tableware(s):
    s.box(0, 0, 0, .54, .42, .05, 'timber')
    for x, y, n in ((-.14, .08, 5), (.13, .09, 3)):
        for k in range(n):
            s.turned(x, y, .05 + k * .028, [(.05, 0), (.115, .02), (.12, .028), (.10, .028)], 'silver', 16)
    for x, y in ((-.17, -.12), (-.04, -.13), (.09, -.12), (.21, -.11)):
        s.turned(x, y, .05, [(.04, 0), (.012, .03), (.012, .09), (.05, .14), (.052, .19)], 'gold', 10)


def cakes(s):
    s.box(0, 0, 0, .54, .42, .05, 'timber')
    for x, y, icing in ((-.15, .08, 'pink'), (.13, .09, 'linen'), (-.01, -.11, 'bread')):
        s.turned(x, y, .05, [(.115, 0), (.115, .08), (.10, .09)], 'bread', 16); s.turned(x, y, .13, [(.11, 0), (.10, .025)], icing, 16)
        for k in range(5):
            s.ball(x + .06 * math.cos(k * 1.257), y + .06 * math.sin(k * 1.257), .165, .020, 'crimson')


def cushions(s):
    for k, (x, y, z, name) in enumerate(((-.13, .08, 0, 'crimson'), (.14, .08, 0, 'blue'), (0, -.10, 0, 'gold'), (-.10, .06, .11, 'purple'), (.12, .02, .11, 'pink'), (.01, .0, .22, 'crimson'))):
        s.ball(x, y, z + .06, .135, name, .46); s.ball(x, y, z + .122, .022, 'gold')


def pelts(s):
    """Hides, laid flat on one another with their legs hanging out."""
    s.box(0, 0, 0, .50, .38, .08, 'timber')
    for k, name in enumerate(('horse', 'fur', 'soil', 'linen', 'bread')):
        with s.at(0, 0, .08 + k * .034, (-9, 8, -4, 11, 0)[k], 1 - .04 * k):
            s.ball(-.09, 0, .02, .185, name, .14); s.ball(.09, 0, .02, .185, name, .14)
            if k == 4:
                for x in (-.19, .19):
                    for y in (-1, 1):
                        s.pole((x * .8, y * .10, .03), (x * 1.3, y * .20, .0), .036, name, 8)
                s.ball(.29, 0, .03, .062, name, .7); s.ball(0, 0, .035, .11, 'horse', .12)


def fleece(s):
    for x, y, z in ((-.15, .09, .09), (.03, .10, .10), (.18, .08, .09), (-.15, -.09, .09), (.03, -.10, .09), (.19, -.09, .08), (-.05, 0, .21), (.11, 0, .21)):
        s.crown(x, y, z, .10, 'white', .85, 14, .42)


def marble_tesserae(s):
    s.box(0, 0, 0, .54, .42, .10, 'timber'); s.box(0, 0, .10, .48, .36, .02, 'white')
    for i in range(8):
        for j in range(6):
            far = math.hypot((i - 3.5) / 4, (j - 2.5) / 3)
            s.box(-.206 + i * .059, -.147 + j * .059, .12, .050, .050, .022, 'crimson' if far < .35 else 'lemon' if far < .62 else 'blue' if far < .95 else 'white')


LOADS = {
    'wood': bars('wood'), 'stone': blocks('stone'), 'iron': blocks('black', .16, .08, (6, 6, 2)), 'clay': basket('clay', r=.075),
    'marble': blocks('white', .25, .19, (4, 1)), 'gold': blocks('gold', .15, .08, (6, 3, 1)), 'lead': blocks('schist', .16, .08, (6, 6, 2)),
    'silver': blocks('silver', .15, .08, (6, 3, 1)), 'water': jars('stone', 'water', .30, 1.1), 'fish': fish, 'basic_furniture': furniture(None),
    'vegetables': basket('leaf', 'vine', 'leaf', 'amber', 'crimson'), 'pottery': jars('clay', None, .26, 1.12), 'oil': jars('olive', 'lemon', .36, .95),
    'tunics': folded('linen', 'blue', 'ochre'), 'meat': basket('meat', 'pink', 'meat', r=.078), 'furs': pelts, 'bread': basket('bread', r=.07, flat=.7),
    'utensils': utensils, 'salt': sacks('canvas', ('white',)), 'wine': jars('porphyry', 'purple', .37, .95), 'glassware': jars('glass', None, .28, .95),
    'togas': folded('white', edge='purple'), 'honey': jars('amber', 'lemon', .22, 1.12), 'plumbing': bars('schist', .048), 'carpets': bars(('crimson', 'blue', 'gold'), .066, .52, (3, 2)),
    'Mosaic': marble_tesserae, 'lemons': basket('lemon', r=.06), 'fine_furniture': furniture('crimson'), 'tableware': tableware,
    'flowers': basket('flower', 'white', 'lemon', 'leaf', 'purple', r=.055), 'cakes': cakes, 'spice': sacks('timber', ('crimson', 'lemon', 'amber')), 'ivory_carvings': tusks,
    'jewellery': chest, 'dresses': folded('pink', 'purple', 'green'), 'cosmetics': jars('pink', 'white', .17, 1.05), 'cushions': cushions, 'wool': fleece, 'wheat': sheaves,
    'silk': bars(('pink', 'lemon', 'glass'), .060, .50, (4, 3)), 'dye': jars('linen', 'purple', .20, 1.15), 'linen': bars(('linen', 'white'), .062, .50, (4, 3)), 'exotic_plants': pots_of_plants,
    'exotic_animals': caged_beast, 'amber': basket('amber', 'lemon', 'amber', r=.062, flat=.8),
}
for name, load in LOADS.items():
    sprite('resource_carts_' + name, 'ResourceTransport', canvas=100)(load)

# ---------------------------------------------------------------- barges: D1 west, D2 north, D3 east, D4 south


def barge(turn, sailing):
    def describe(s):
        with s.at(0, 0, -.05, turn):
            length, ribs, rings = 1.95, 14, []
            for k in range(ribs + 1):
                t = k / ribs * 2 - 1
                wide, high = .36 * max(.04, 1 - abs(t) ** 3.4), .24 + (.30 if t > 0 else .22) * abs(t) ** 3.5
                rings += [(t * length / 2, -wide, high), (t * length / 2 * .93, -wide * .66, 0), (t * length / 2 * .93, wide * .66, 0), (t * length / 2, wide, high)]
            s.mesh('wood', rings, [(4 * k + i, 4 * k + 4 + i, 4 * k + 5 + i, 4 * k + 1 + i) for k in range(ribs) for i in range(3)], .7, True)
            deck = [(x * .97, y * .90, .20) for x, y, z in rings]
            s.mesh('timber', deck, [(4 * k, 4 * k + 3, 4 * k + 7, 4 * k + 4) for k in range(ribs)], .6)
            for k in range(ribs):
                for i in (0, 3):
                    s.pole(rings[4 * k + i], rings[4 * k + 4 + i], .026, 'timber'); a, b = rings[4 * k + i], rings[4 * k + 4 + i]
                    s.pole((a[0], a[1] * 1.01, a[2] - .07), (b[0], b[1] * 1.01, b[2] - .07), .018, 'crimson')
            s.ball(length / 2 + .01, 0, .58, .055, 'gold', 1.3)                      # stem and steering oars
            for y in (-.26, .26):
                s.pole((-.72, y, .42), (-.98, y * 1.35, .02), .020, 'timber')
            for k, x in enumerate((-.58, -.10, .52)):
                s.mark('Load%d' % (k + 1), x, 0, .20)
            mast, top = .24, 1.42
            s.pole((mast, 0, .1), (mast, 0, top), .032, 'timber'); s.ball(mast, 0, top + .03, .035, 'gold')
            for x in (-.86, .92):
                s.pole((mast, 0, top - .04), (x, 0, .42), .006, 'canvas')
            if sailing:
                s.pole((mast + .02, -.56, top - .10), (mast + .02, .56, top - .10), .024, 'timber')
                sail = lambda u, v: (mast + .05 + .20 * math.sin(v * math.pi * .85) * (1 - .35 * u * u), u * .53, top - .12 - v * .74)
                for i in range(7):
                    for j in range(7):
                        u, v, du, dv = i / 7 * 2 - 1, j / 7, 2 / 7, 1 / 7
                        s.mesh(('canvas', 'crimson')[i % 2], [sail(u, v), sail(u + du, v), sail(u + du, v + dv), sail(u, v + dv)], [(0, 1, 2, 3)], .5, True)
            else:
                low = .98
                s.pole((mast + .02, -.56, low), (mast + .02, .56, low), .024, 'timber')
                for k in range(9):
                    s.ball(mast + .03, -.48 + k * .12, low - .055, .072, ('canvas', 'crimson')[k % 2], .9)
    return describe


for code, turn in (('D1', 180), ('D2', 90), ('D3', 0), ('D4', -90)):
    for word in ('up', 'down'):
        sprite('barge_%s_%s' % (code, word), 'ResourceTransport', canvas=224)(barge(turn, word == 'up'))
