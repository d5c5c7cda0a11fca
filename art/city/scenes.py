"""Pictures for panels, twice the map's size: the four ancient forums, where a legion enters, and the gods themselves."""
import math
from mathutils import Vector
from book import sprite
from walkers import Person


# ---------------------------------------------------------------- ancient forums

@sprite('ancient1', 'AncientForumPanelImages', size=5, large=True)
def settlers(s):
    """The oldest stones: a low hall, and huts whose doors look at it."""
    s.worn(0, 0, 3.9, 3.7, 'earth'); s.worn(-.1, -.5, 1.8, 1.5, 'sand')
    s.longhouse(.15, .95, 1.9, 1.05, 'rock', .56, .8, 'x', 's')
    for x, y, r in ((-1.45, .35, .42), (1.55, -.15, .42), (-.95, 1.75, .34)):
        s.round_hut(x, y, r, 'mud')
    for k in range(6):
        a = math.radians(200 + k * 28)
        s.menhir(1.05 * math.cos(a) - .1, 1.0 * math.sin(a) - .55, .42 + .08 * (k % 3), .17, .13, math.degrees(a))
    s.campfire(-.1, -.6); s.table(.75, -1.15); s.amphora(.65, -1.15, .2, .24); s.basket(.9, -1.15, 'white', .24); s.sack(1.15, -1.0); s.beast(-1.5, -.75, 'white', 30, .07, .03, True)
    s.person(.2, -.9, 'blue'); s.person(-.45, -.85, 'white'); s.person(.45, .1, 'crimson')
    s.tree(1.7, 1.6, 1.5); s.olive(-1.9, -.4, .9); s.bush(1.9, -.9); s.bush(-.9, -1.75)


@sprite('ancient2', 'AncientForumPanelImages', size=5, large=True)
def legion(s):
    """Columns that a legion marched past, and its eagle that came home alone."""
    s.yard('flags', .25, 'stone')
    for row, y in enumerate((1.55, .95)):
        for k in range(7):
            x = -1.65 + k * .52
            broken = (k * 5 + row * 3) % 7 in (1, 4)
            s.column(x, y, .05, .55 if broken else 1.35, .075, 'stone')
    s.box(-.35, 1.55, 1.40, 1.75, .17, .13, 'stone'); s.steps(-.1, .45, .05, 3.7, .4, 3, .05, .1, 'stone')
    s.box(0, -.75, .05, .85, .85, .18, 'marble'); s.box(0, -.75, .23, .60, .60, .50, 'marble')
    s.pole((0, -.75, .70), (0, -.75, 1.75), .030, 'timber'); s.box(0, -.75, 1.35, .34, .03, .26, 'crimson'); s.ball(0, -.75, 1.82, .085, 'gold')
    for side in (1, -1):
        s.mesh('gold', [(0, -.75, 1.80), (side * .30, -.72, 2.02), (side * .22, -.74, 1.82)], [(0, 1, 2)], .5); s.mesh('gold', [(0, -.74, 1.80), (side * .30, -.71, 2.02), (side * .22, -.73, 1.82)], [(2, 1, 0)], .5)
    for x, y, turn in ((1.5, -.2, 20), (-1.4, -.1, 70)):
        with s.at(x, y, .05, turn):
            s.pole((-.3, 0, .09), (.35, 0, .09), .085, 'stone', 12)
    for x, y in ((-.75, -1.35), (.75, -1.35)):
        s.turned(x, y, .05, [(.10, 0), (.14, .10), (.06, .16)], 'bronze', 12); s.ball(x, y, .24, .06, 'ember')
    s.person(.5, -.2, 'white'); s.person(-.6, -.45, 'crimson')
    s.cypress(-2.0, .2, 1.9); s.cypress(2.0, .6, 1.8); s.cypress(-2.0, -1.0, 1.5); s.bush(1.8, -1.5); s.bush(-1.2, 1.9)


@sprite('ancient3', 'AncientForumPanelImages', size=5, large=True)
def judges(s):
    """A court older than the city's wall: worn plaster, a mended roof, benches for those who wait."""
    s.yard('paving', .25, 'stone')
    s.house(.1, .85, 2.9, 1.5, 2, 'ochre', 'gable', 'oldtile', .05, 'x', '', False, base='stone')
    with s.on('s', .1, .85, 2.9, 1.5):
        for k in range(5):
            s.arch((k - 2) * .54, .06, .36, .68, 'stone')
    s.porch('s', .1, .85, 2.9, 1.5, 6, .66, .05, 2.7, 0, .5, 'oldtile', .05, 'stone')
    for k in range(3):
        s.box(-.1, -.85 - k * .28, .05, 1.7 - k * .2, .13, .10, 'stone')
    s.box(1.45, -.95, .05, .55, .45, .16, 'stone'); s.box(1.45, -.85, .21, .30, .12, .34, 'marble'); s.person(1.45, -.98, 'purple', .21)
    s.person(.1, -.68, 'white', .1); s.person(-.4, -.70, 'blue', .1); s.person(.85, -1.35, 'crimson')
    s.statue(-1.7, -.6, .62, .05, 'stone')
    s.umbrella_pine(-1.85, .9, 2.0); s.olive(1.95, -1.75, .8); s.bush(1.95, .3); s.bush(-1.9, -1.75)
    for _ in range(16):
        s.ball(s.random.uniform(-1.2, 1.5), s.random.uniform(.55, 1.4), 1.9 + s.random.uniform(-.1, .1), .05, 'moss', .6, .3)


@sprite('ancient4', 'AncientForumPanelImages', size=5, large=True)
def augurs(s):
    """A terrace above the roofs, a round temple, and birds that saw no reason to leave."""
    s.crag(4.3, 4.3, .55, 'grass', square=5, sharp=.4)
    s.box(.1, .3, .45, 2.7, 2.5, .16, 'stone'); s.box(.1, .3, .61, 2.6, 2.4, .04, 'flags')
    with s.at(.25, .65, .62):
        s.turned(0, 0, 0, [(.92, 0), (.92, .08), (.84, .08), (.84, .15), (.0, .15)], 'marble', 32, .5)
        s.turned(0, 0, .15, [(.46, 0), (.46, .95)], 'white', 28, .5)
        for k in range(12):
            a = k * math.tau / 12
            s.column(.72 * math.cos(a), .72 * math.sin(a), .15, .95, .05)
        s.turned(0, 0, 1.12, [(.80, 0), (.82, .10), (.78, .12)], 'marble', 32, .5); s.cone_roof(0, 0, 1.22, .86, 5, .5)
    s.steps(.1, -1.25, .05, 1.1, .7, 6, .10, .11, 'stone')
    s.box(-.75, -.55, .65, .34, .34, .26, 'marble'); s.ball(-.75, -.55, .95, .06, 'ember')
    s.person(-.35, -.65, 'white', .65); s.person(.75, -.65, 'purple', .65)
    for x, y, z in ((-1.3, .4, 1.9), (-.9, .1, 2.25), (-1.7, -.1, 2.15), (-1.15, -.5, 1.75), (-.5, .6, 2.5)):
        for side in (1, -1):
            for face in ((0, 1, 2), (2, 1, 0)):
                s.mesh('white', [(x, y + .004 * face[0], z), (x + side * .13, y + side * .09, z + .08), (x + side * .05, y - .05, z + .01)], [face], .5)
    s.cypress(1.55, 1.3, 1.5, .5); s.cypress(-1.4, 1.4, 1.3, .5); s.olive(-1.5, -.9, .7, .45)


# ---------------------------------------------------------------- where a legion enters

@sprite('BarbTown', 'CityEntryPointBGs', size=7, large=True)
def barbarian_town(s):
    s.worn(0, 0, 6.0, 6.0, 'earth'); s.worn(.2, -.2, 4.2, 1.1, 'sand'); s.worn(-.2, .2, 1.0, 4.4, 'sand')
    places = ((-1.7, 1.7), (.1, 2.1), (1.8, 1.6), (-2.1, .1), (2.2, -.1), (-1.6, -1.6), (1.7, -1.8), (.95, .75), (-.95, .85))
    for k, (x, y) in enumerate(places):
        if k % 3 == 0:
            s.longhouse(x, y, 1.0, .66, 'mud', .40, .95, 'xy'[k % 2])
        else:
            s.round_hut(x, y, .38 + .05 * (k % 2), 'mud')
    for a, b in (((-2.9, 2.9), (2.9, 2.9)), ((-2.9, -2.9), (-2.9, 2.9)), ((2.9, 2.9), (2.9, .6)), ((2.9, -.6), (2.9, -2.9)), ((-2.9, -2.9), (-.5, -2.9)), ((.5, -2.9), (2.9, -2.9))):
        s.palisade(a, b, .5, .055)
    s.lookout(-.8, -2.6, 1.0, .4); s.lookout(2.55, .95, 1.0, .4); s.campfire(0, -.2); s.totem(.5, -.9, .9)
    for x, y in ((.3, -.3), (-.35, -.1), (.0, -1.6), (1.2, -.4)):
        s.person(x, y, 'hide')
    s.tree(-2.5, -2.3, 1.2); s.tree(2.4, 2.4, 1.3); s.bush(-2.4, 2.3)


@sprite('BarbStronghold', 'CityEntryPointBGs', size=7, large=True)
def stronghold(s):
    s.crag(6.2, 6.2, .9, 'grass', square=3.2, sharp=.8, ledges=2)
    with s.at(0, 0, .86):
        s.worn(0, 0, 3.4, 3.2, 'earth')
        for k in range(4):
            with s.at(0, 0, 0, k * 90):
                s.palisade((-1.7, -1.7), (-.35, -1.7), .6, .06); s.palisade((.35, -1.7), (1.7, -1.7), .6, .06)
                s.pole((-.38, -1.7, 0), (-.38, -1.7, .85), .06, 'wood'); s.pole((.38, -1.7, 0), (.38, -1.7, .85), .06, 'wood'); s.pole((-.45, -1.7, .78), (.45, -1.7, .78), .05, 'wood')
        for x, y in ((-1.55, -1.55), (1.55, -1.55), (1.55, 1.55), (-1.55, 1.55)):
            s.lookout(x, y, 1.05, .42)
        s.longhouse(0, .45, 1.7, .9, 'timber', .60, 1.0, 'x'); s.round_hut(-.95, -.75, .36); s.round_hut(1.0, -.65, .34); s.campfire(0, -.65); s.totem(.45, -.95, 1.0, 'blue')
        for x, y in ((.2, -1.0), (-.3, -.45), (.55, -.35)):
            s.person(x, y, 'hide')
    for x, y in ((-2.7, -.8), (-2.4, 2.2), (2.6, -2.1), (1.2, -2.8), (2.7, 1.3)):
        s.tree(x, y, 1.2)


# ---------------------------------------------------------------- the gods

STONE = dict(skin='marble', sleeve='marble', chest='marble', cloth='white', robe='white', hair='stone', belt='gold')
GODS = {
    'Jupiter': dict(STONE, drape='purple', beard='stone', hair='stone'), 'Neptune': dict(STONE, drape='teal', beard='stone'), 'Venus': dict(STONE, robe='pink', cloth='pink', bun=True),
    'Mars': dict(STONE, chest='gold', cloth='crimson', robe=None, hair=None, helmet='gold', crest='crimson', cape='crimson', shoulder='gold'), 'Ceres': dict(STONE, drape='leaf', bun=True),
    'Mercury': dict(STONE, cloth='ochre', robe=None, cape='ochre'), 'Vulcan': dict(STONE, chest='marble', cloth='orange', robe=None, beard='stone', belly=True),
}


def god(s, name):
    """On a marble drum, looking at us, with what he is known by in his hand."""
    look = {key: value for key, value in GODS[name].items() if value}
    s.turned(0, 0, 0, [(.92, 0), (.92, .12), (.80, .16), (.80, .40), (.88, .46), (.88, .54), (.0, .54)], 'marble', 40, .5)
    s.turned(0, 0, .20, [(.82, 0), (.82, .12)], 'gold', 40, .5)
    f = Person(1, 3)
    with f.at(0, 0, .54, -45, 2.6):
        stance = type('Stance', (), dict(legs=(7, -9), knees=(0, 4), sword=20, lean=0, bob=0))
        f.stand(look, stance)
        hand = Vector((.20, -.26, .62))
        f.limb((0, -.15, .78), 55, 45, .15, .040, 'marble', 'marble')
        f.ball(.118, 0, .945, .020, 'marble', 1.5)
        for side in (1, -1):
            f.ball(.098, side * .038, .968, .014, 'stone', .7)
        top = lambda z, dx=0, dy=0: Vector((.24 + dx, -.24 + dy, z))
        if name == 'Jupiter':
            for a, b in ((top(.98, .02), top(.80, -.06)), (top(.80, -.06), top(.72, .07)), (top(.72, .07), top(.46, -.02))):
                f.pole(a, b, .028, 'gold')
        elif name == 'Neptune':
            f.pole(top(0), top(1.15), .018, 'gold')
            f.pole(top(1.12, 0, -.10), top(1.12, 0, .10), .016, 'gold')
            for dy in (-.10, 0, .10):
                f.pole(top(1.12, 0, dy), top(1.32, 0, dy), .016, 'gold')
        elif name == 'Mars':
            f.pole(top(0), top(1.25), .016, 'timber'); f.pole(top(1.25), top(1.42), .032, 'steel')
            with f.turned_by(-84, 'Y', (.14, .26, .52)):
                f.turned(.14, .26, .50, [(.22, 0), (.22, .02), (.07, .05), (.05, .08)], 'crimson', 24, .5)
        elif name == 'Mercury':
            f.pole(top(.42), top(1.02), .015, 'gold'); f.ball(*top(1.05), .035, 'gold')
            for k in range(10):
                f.ball(*top(.62 + k * .04, 0, .05 * math.sin(k * .9)), .018, 'leaf'); f.ball(*top(.62 + k * .04, 0, -.05 * math.sin(k * .9)), .018, 'leaf')
            f.ball(-.01, 0, 1.03, .115, 'gold', .55); f.turned(-.01, 0, 1.00, [(.17, 0), (.17, .015)], 'gold', 20)
            for side in (1, -1):
                f.mesh('white', [(-.02, side * .11, 1.02), (-.16, side * .22, 1.18), (-.10, side * .12, 1.00)], [(0, 1, 2) if side < 0 else (2, 1, 0)], .5); f.mesh('white', [(-.02, side * .11, 1.02), (-.16, side * .22, 1.18), (-.10, side * .12, 1.00)], [(2, 1, 0) if side < 0 else (0, 1, 2)], .5)
        elif name == 'Vulcan':
            f.pole(top(.50), top(.98), .020, 'wood'); f.box(.24, -.24, .94, .10, .22, .11, 'steel')
            f.box(.30, .24, 0, .16, .16, .30, 'wood'); f.box(.30, .24, .30, .20, .34, .10, 'steel')
        elif name == 'Venus':
            f.turned(.24, -.24, .62, [(.01, 0), (.015, .10)], 'gold', 10); f.ball(.24, -.24, .80, .085, 'silver', 1.15)
            for k in range(7):
                a = k * math.tau / 7
                f.ball(.07 * math.cos(a) - .02, .10 * math.sin(a), 1.05, .028, ('flower', 'white')[k % 2])
        else:
            for k in range(9):
                f.pole(top(.48, 0, 0), top(.92 + .03 * (k % 3), .06 * math.cos(k * .7), .08 * math.sin(k * .7)), .008, 'wheat'); f.ball(*top(.94 + .03 * (k % 3), .065 * math.cos(k * .7), .085 * math.sin(k * .7)), .024, 'wheat', 2)
            for k in range(9):
                a = k * math.tau / 9
                f.ball(.09 * math.cos(a) - .02, .10 * math.sin(a), 1.02, .024, 'wheat')
    for paint, (points, faces, pieces, smooth) in f.faces.items():
        s.mesh(paint, points, faces, .5, True)


for name in GODS:
    sprite(name, 'GodsVertical', canvas=288, shadow=False, large=True)(lambda s, name=name: god(s, name))
