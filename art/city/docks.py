"""The dock: its ground with attach points, quays for every corner and side, warehouses, covered goods, cranes.

Directions are the screen's: N is the top corner of the plot, E the right one.  A dock that looks N has quays at N, E
and W and along NE and NW, and its warehouse at S."""
import math
from book import same, sprite

CORNER = {'N': (-1, 1), 'E': (1, 1), 'S': (1, -1), 'W': (-1, -1)}
SIDE = {'NE': (0, 1, 180), 'NW': (-1, 0, 270), 'SE': (1, 0, 90), 'SW': (0, -1, 0)}          # and the turn of a strip whose water lies at -y


def base(s):
    s.yard('paving', .20, kerb='marble', height=.06)
    for turn in (0, 90, 180, 270):                         # bands of brick divide the square, gutters run along them
        with s.at(0, 0, 0, turn):
            s.box(2.45, 0, .06, 2.35, .10, .018, 'brick'); s.box(1.22, .55, .06, .10, 1.30, .019, 'brick'); s.box(1.22, -.55, .06, .10, 1.30, .020, 'brick')
            s.box(3.62, 0, .06, .10, 7.0, .017, 'brick')
            for x, y, w, d in ((2.42, 1.85, 1.7, 2.5), (1.5, 2.55, .14, 1.1)):
                s.box(x, y, .06, w, d, .014, 'flags')
    s.patch(0, 0, 2.3, 2.3, 'flags', .05, .036)
    s.turned(0, 0, .088, [(.66, 0), (.66, .010)], 'marble', 32, .5)                         # a compass rose in the paving
    for k in range(8):
        with s.at(0, 0, 0, k * 45):
            r, z = (.58, .112) if k % 2 == 0 else (.42, .105)
            s.mesh('crimson' if k % 2 == 0 else 'schist', [(0, 0, z), (.10, -.10, z), (r, 0, z), (.10, .10, z)], [(0, 1, 2, 3)], .5)
    s.points['Anchor'] = [0, 0]
    for letter, (x, y) in CORNER.items():
        s.mark('Edge_' + letter, x * 3.18, y * 3.18, .06); s.mark('Edge_%s1' % letter, x * 3.18, y * 3.18, .06); s.mark('Crane_' + letter, x * 3.05, y * 3.05, .20)
    for letters, (x, y, _) in SIDE.items():
        s.mark('Edge_' + letters, x * 3.28, y * 3.28, .06)
    for letter, (x, y) in {'N': (-1.60, 1.65), 'E': (1.55, 1.65), 'S': (1.55, -1.50), 'W': (-1.55, -1.50)}.items():     # clear of the piles
        s.mark('Building_' + letter, x, y, .07)


sprite('dock_8x8_base', 'CityCenter', size=8)(base)


def quay(s, w, d, level, bollards):
    """A strip of quay with its water side at -y (and at the ends of a corner)."""
    if level < 2:
        top = s.deck(0, 0, w, d, .13 + .05 * level, 'x' if w > d else 'y', posts=False)
        count = max(2, round(w / .62))
        for k in range(count + 1):
            x = (k / count - .5) * (w - .06)
            s.pole((x, -d / 2, -.02), (x, -d / 2, top + (.10 if level else .04)), .04, 'wood')
    else:
        s.box(0, 0, 0, w, d, .22, 'ashlar', .008); s.box(0, 0, .22, w + .02, d + .02, .035, 'stone'); s.box(0, 0, .225, w - .16, d - .16, .035, 'flags'); top = .26
        for x, y in bollards:
            s.turned(x, y, top, [(.06, 0), (.045, .08), (.07, .11), (.055, .15)], 'stone', 10)
    return top


def corner(letter, level):
    def describe(s):
        side = (.95, 1.15, 1.22)[level]
        top = quay(s, side, side, level, [(a * .46, b * .46) for a in (-1, 1) for b in (-1, 1)])
        x, y = CORNER[letter]
        if level == 0:
            s.crate(-.2 * x, .1, .17, top); s.barrel(.2, -.2 * y, top)
        else:
            s.box(-.02, 0, top, .62, .62, .05, 'timber' if level == 1 else 'stone')         # the crane stands here
    return describe


def side(letters, level):
    def describe(s):
        with s.at(0, 0, 0, SIDE[letters][2]):
            top = quay(s, 5.25, 1.0, level, [(-2.4 + k * .96, -.38) for k in range(6)])
            for k in range(3):                                  # things left on the quay
                x = -1.75 + k * 1.7 + s.random.uniform(-.2, .2)
                s.crate(x, .18, .19, top); s.crate(x + .24, .22, .15, top)
                s.amphorae(x + .42, .25, 2 + k % 2, 2, top) if k != 1 else s.barrel(x + .48, .2, top)
            if level == 2:
                for x in (-1.0, 1.0):
                    s.turned(x, .05, top, [(.10, 0), (.13, .03), (.10, .06), (.05, .06), (.05, .02)], 'linen', 12)
    return describe


for level in (0, 1, 2):
    for letter in 'NESW':
        sprite('dock_edge-L%d_%s' % (level, letter), 'CityCenter', canvas=224)(corner(letter, level))
    for letters in ('NE', 'NW', 'SE', 'SW') if level else ():
        sprite('dock_edge-L%d_%s' % (level, letters), 'CityCenter', canvas=416)(side(letters, level))


def warehouse(level):
    """From a shed to the great store with its clock of gates and tower; within 3.4 x 3.4."""
    def describe(s):
        if level == 1:
            s.house(0, .1, 1.7, 1.1, 1, 'mud', 'gable', 'thatch', .02, windows=False, pitch=.65, storey=.62); s.crate(-.5, -.75); s.crate(-.25, -.8, .15); s.amphorae(.3, -.7, 3, 2); s.barrel(.9, -.3)
            return
        s.patch(0, 0, 3.3, 3.2, 'paving' if level < 4 else 'flags', 0, .04)
        wall, tiles = (('ochre', 'oldtile'), ('ochre', 'oldtile'), ('cream', 'tile'), ('rose', 'tile'), ('rose', 'rosetile'))[level - 2]
        w, floors = (2.3, 2.7, 2.9, 3.0, 3.0)[level - 2], 2 if level >= 4 else 1
        s.house(-.05, .78, w, 1.25, floors, wall, 'gable', tiles, door='', windows=floors > 1, storey=.72, shutters='blue' if level > 4 else None, ridge='x')
        with s.on('s', -.05, .78, w, 1.25):
            for k in range(round(w / .68)):
                s.arch((k + .5) * w / round(w / .68) - w / 2, .04, .42, .56, 'stone')
            if level >= 3:
                s.awning(-w / 4, .66, .7, .32, ('crimson', 'canvas')); s.awning(w / 4, .66, .7, .32, ('blue', 'canvas'))
        with s.on('e', -.05, .78, w, 1.25):
            s.arch(0, .04, .48, .60, 'stone')
        if level >= 3:                                          # the wing
            s.house(-1.05, -.72, .95, 1.5, 1 if level < 6 else 2, 'cream', 'gable', tiles, door='e', ridge='y', storey=.66, windows=level > 5)
        if level >= 5:
            s.house(1.12, -.80, .85, 1.25, 1, 'cream', 'gable', tiles, door='', ridge='y', storey=.66, windows=False)
            for face in 'se':
                with s.on(face, 1.12, -.80, .85, 1.25):
                    s.arch(0, .04, .44, .54, 'stone')
        if level == 6:                                          # the harbour master's tower
            s.box(.95, .95, 1.3, .80, .80, 1.15, 'white'); s.box(.95, .95, 2.45, .90, .90, .07, 'marble')
            for face in 'se':
                with s.on(face, .95, .95, .80, .80):
                    s.arch(0, 1.88, .34, .46, 'marble')
            s.ball(.95, .95, 2.58 + s.roof(.95, .95, 2.52, .80, .80, 'hip', .75, 'rosetile'), .08, 'gold')
        s.crate(.1, -.55, .22); s.crate(.38, -.6, .18); s.amphorae(-.1, -1.05, 4, 2); s.barrel(.55, -.95); s.barrel(.38, -1.1)
    return describe


for level in range(1, 7):
    sprite('dock_building-L%d' % level, 'CityCenter', canvas=288)(warehouse(level))


def pile(number):
    """Goods under a cloth, roped down; the pivot is 8 px above the ground, where the pile tables point."""
    def describe(s):
        cloth, goods = ('canvas', 'ochre', 'canvas', 'blue', 'linen', 'crimson', 'canvas', 'ochre')[number - 1], ('clay', 'timber')[number % 2]
        w, d, h = .78 + .05 * (number % 3), .66, .34 + .05 * (number % 4)
        s.box(0, 0, 0, w + .06, d + .06, .05, 'wood')
        rows = []
        for k, (z, inset) in enumerate(((.07, -.03), (.16, .0), (h * .8, .035), (h, .11), (h + .03, .22))):
            a, b, ring = w / 2 - inset, d / 2 - inset, []
            for i in range(24):
                t = i / 24 * math.tau
                c, e = math.cos(t), math.sin(t)
                stretch = (abs(c) ** 5 + abs(e) ** 5) ** -.2
                fold = 1 + (.025 * math.sin(i * 2.9 + number) if k < 2 else 0)
                ring.append((a * c * stretch * fold, b * e * stretch * fold, z + .012 * math.sin(i * 1.7 + k)))
            rows.append(ring)
        for low, high in zip(rows, rows[1:]):
            s.mesh(cloth, low + high, [(i, (i + 1) % 24, 24 + (i + 1) % 24, 24 + i) for i in range(24)], .5, True)
        s.mesh(cloth, rows[-1], [tuple(range(24))], .5)
        for x in (-w * .2, w * .2):
            for (ay, az), (by, bz) in (((-d / 2 - .02, .07), (-d / 2 + .03, h * .82)), ((-d / 2 + .03, h * .82), (-d / 2 + .2, h + .04)), ((-d / 2 + .2, h + .04), (d / 2 - .2, h + .04)), ((d / 2 - .2, h + .04), (d / 2, .07))):
                s.pole((x, ay, az), (x, by, bz), .013, 'wood')
        if number % 2:
            s.crate(w / 2 + .06, -d / 2 + .05, .17, 0)
        else:
            s.amphorae(-w / 2 + .05, -d / 2 - .08, 2, 1, 0)
    return describe


for number in range(1, 9):
    sprite('dock_pile-_covered-%d' % number, 'CityCenter', canvas=100, pivot=(0, 8))(pile(number))


def crane(load, t):
    """A treadwheel crane, standing on a corner of the quay. In the course of its clip (t from 0 to 1) it swings to the
    ship and back; what hangs from it goes down at either end."""
    swing, reach = -20 - 62 * math.cos(t * math.tau), abs(math.cos(t * math.tau)) ** 3
    low = (1.25 if load else 1.50) - .55 * reach

    def describe(s):
        s.box(0, 0, 0, .60, .60, .07, 'wood')
        with s.at(0, 0, .07, swing):
            for y in (-.17, .17):
                s.pole((-.24, y, 0), (.10, y * .35, 1.45), .040, 'timber'); s.pole((.26, y, 0), (.06, y * .35, 1.40), .034, 'timber')
            s.pole((-.05, 0, .95), (.98, 0, 2.05), .042, 'timber'); s.pole((.06, 0, 1.42), (.98, 0, 2.03), .010, 'canvas'); s.pole((-.34, 0, .42), (.06, 0, 1.42), .010, 'canvas')
            for k in range(12):                                 # the treadwheel goes with the rope
                a = k * math.tau / 12 - reach * 2.4
                b = a + math.tau / 12
                for y in (-.26, .26):
                    s.pole((-.24 + .34 * math.cos(a), y, .42 + .34 * math.sin(a)), (-.24 + .34 * math.cos(b), y, .42 + .34 * math.sin(b)), .024, 'wood')
                s.pole((-.24 + .34 * math.cos(a), -.26, .42 + .34 * math.sin(a)), (-.24 + .34 * math.cos(a), .26, .42 + .34 * math.sin(a)), .014, 'timber')
                if k % 3 == 0:
                    for y in (-.26, .26):
                        s.pole((-.24, y, .42), (-.24 + .34 * math.cos(a), y, .42 + .34 * math.sin(a)), .014, 'timber')
            s.pole((-.24, -.32, .42), (-.24, .32, .42), .026, 'wrought')
            s.pole((.98, 0, 2.04), (.98, 0, low), .010, 'canvas'); s.ball(.98, 0, 2.05, .045, 'wrought')
            if load:
                s.box(.98, 0, low - .34, .30, .30, .24, 'timber'); s.box(.98, 0, low - .27, .32, .32, .03, 'wood'); s.box(.98, 0, low - .17, .32, .32, .03, 'wood')
                for dx in (-.13, .13):
                    s.pole((.98 + dx, 0, low - .10), (.98, 0, low + .06), .008, 'canvas')
            else:
                s.ball(.98, 0, low - .03, .045, 'wrought', 1.4)
    return describe


FRAMES = 59
for word, load in (('dock_crane_', False), ('dock_crane_box_', True)):
    for number in range(FRAMES):                                # its way back looks like its way there
        there = min(number, FRAMES - number)
        if number == there:
            sprite('%s%04d' % (word, number), 'DockCrane', canvas=224)(crane(load, number / FRAMES))
        else:
            same('%s%04d' % (word, number), '%s%04d' % (word, there), 'DockCrane')
