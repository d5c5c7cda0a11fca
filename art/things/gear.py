"""Arms, engines, tools and tokens: what cards, studies and quests are about."""
import math
import engines, fort, troops
from still import thing


def borrowed(f, other):
    """A figure of the battlefield, seen from near."""
    for name, (points, faces, pieces, smooth) in other.faces.items():
        mine = f.faces.setdefault(name, ([], [], [], []))
        first = len(mine[0])
        mine[0].extend(f.frame @ p for p in points)
        mine[1].extend([first + i for i in face] for face in faces)
        mine[2].extend(pieces); mine[3].extend(smooth)


def engine(name, make, turn):
    def draw(f):
        with f.at(0, 0, 0, turn):
            borrowed(f, make())
    draw.__name__ = name
    return thing(draw)


engine('ballista', fort.ballista, -38)
engine('scorpio', engines.scorpio, -38)
engine('onager', engines.onager, -150)
engine('firepot', engines.firepot, 0)
engine('fire_tower', lambda: engines.firetower(2), 28)
engine('arrow_tower', lambda: fort.tower(4), 28)


def eagle(f, x, y, z, s, name='gold'):
    """The legion's eagle, its wings raised."""
    with f.at(x, y, z, 0, s):
        f.ball(0, 0, .20, .13, name, 1.45, piece=.5); f.ball(0, -.03, .44, .075, name, 1.05, piece=.6); f.pole((0, -.09, .44), (.03, -.17, .41), .022, 'brass')
        for side in (1, -1):
            for k in range(7):
                a = math.radians(78 - k * 17)
                f.curve([(side * .07, .02, .26), (side * (.10 + .26 * math.cos(a)), .03, .28 + .26 * math.sin(a)), (side * (.12 + .50 * math.cos(a)), .05, .26 + .50 * math.sin(a))], (.050, .026), name)
            f.pole((side * .05, 0, .08), (side * .06, -.02, -.02), .025, name)
        for k in (-1, 0, 1):
            f.pole((0, .05, .10), (k * .08, .08, -.10), .030, name)


def wreath(f, r, name='gold', leaves=13, size=1.0, gap=.30):
    """Two sprays of laurel that meet below, in the plane of the picture."""
    for side in (1, -1):
        f.curve([(side * r * math.sin(a), 0, -r * math.cos(a)) for a in (k * (math.pi - gap) / 12 for k in range(13))], .016 * size, 'brass')
        for k in range(leaves):
            a = .12 + (math.pi - gap - .1) * k / (leaves - 1)
            for out, lean in ((.046, .55), (-.046, -.55)):
                x, z, along = side * (r + out * size) * math.sin(a), -(r + out * size) * math.cos(a), a + lean
                with f.turned_by(math.degrees(-side * along) + 90 * (1 + side), 'Y', (x, -.02, z)):
                    f.ball(x, -.02, z, .034 * size, name, 1, piece=.3 + .4 * (k % 2)); f.ball(x + .045 * size, -.02, z, .036 * size, name, .85, piece=.3 + .4 * (k % 2)); f.ball(x + .088 * size, -.02, z, .020 * size, name, .8, piece=.3 + .4 * (k % 2))


def cloth(f, w, h, z, name, trim='gold', sway=.05, tails=3):
    """A banner that hangs from its bar and sways a little."""
    steps = 18
    wave = lambda u, v: (u * w - w / 2, sway * math.sin(u * 7 + v * 1.5) * v - .04, z - v * h - (.10 * h * abs(math.sin(u * math.pi * tails)) if v == 1 else 0))
    for i in range(steps):
        for j, paint in ((0, name), (1, name), (2, name), (3, name), (4, trim)):
            a, b, low, high = i / steps, (i + 1) / steps, (j * .225, (j + 1) * .225 if j < 4 else 1)[0], (j + 1) * .225 if j < 4 else 1
            f.mesh(paint, [wave(a, high), wave(b, high), wave(b, low), wave(a, low)], [(0, 1, 2, 3)], .5, True)


@thing
def standard(f):
    with f.at(0, 0, 0, 14):
        f.pole((0, 0, 0), (0, 0, 1.28), .026, 'timber'); f.pole((-.34, -.03, 1.16), (.34, -.03, 1.16), .024, 'wood')
        for side in (1, -1):
            f.ball(side * .35, -.03, 1.16, .042, 'gold')
        cloth(f, .58, .66, 1.14, 'crimson')
        with f.at(0, -.085, .80, 0, .26):
            wreath(f, .50, 'gold', 9, 2.0, .5)
        f.turned(0, 0, 1.26, [(.05, 0), (.085, .03), (.085, .06), (.03, .07)], 'gold')
        eagle(f, 0, 0, 1.36, .52)


@thing
def imperial(f):
    f.pole((0, 0, -.75), (0, 0, .02), .034, 'timber'); f.turned(0, 0, -.32, [(.05, 0), (.07, .03), (.05, .06)], 'gold')
    f.box(0, -.02, -.20, .46, .07, .17, 'tyrian'); f.box(0, -.03, -.18, .40, .07, .13, 'gold'); f.turned(0, 0, -.02, [(.06, 0), (.13, .03), (.13, .06), (.05, .08)], 'gold')
    eagle(f, 0, 0, .09, 1.0)


def gladius(f, x, z, turn, length=1.0):
    with f.turned_by(turn, 'Y', (x, 0, z)):
        blade = [(-.065, 0), (-.052, .30), (-.066, .56), (0, .78), (.066, .56), (.052, .30), (.065, 0)]
        for lift, side in ((-.024, 1), (.024, -1)):
            ridge = [(0, 0), (0, .76)]
            for k in range(6):
                (ax, az), (bx, bz) = blade[k], blade[k + 1]
                f.mesh('steel', [(x + ax, 0, z + az), (x + bx, 0, z + bz), (x, lift, z + min(.72, max(az, bz))), (x, lift, z + min(.72, min(az, bz)))][::side], [(0, 1, 2, 3)], .5 + .3 * (k < 3))
        f.box(x, 0, z - .05, .24, .09, .055, 'gold'); f.pole((x, 0, z - .05), (x, 0, z - .25), .034, 'timber')
        for k in range(3):
            f.turned(x, 0, z - .10 - k * .055, [(.042, 0), (.042, .022)], 'leather')
        f.ball(x, 0, z - .28, .062, 'gold')


@thing
def swords(f):
    gladius(f, -.24, -.24, 42)
    with f.at(0, -.06):
        gladius(f, .24, -.24, -42)


@thing
def tactics(f):
    """The legion's board: curved, painted, with its boss."""
    with f.at(0, 0, 0, 20):
        def face(u, v, out=0):
            a = u * .85
            return .52 * math.sin(a), .34 - (.56 + out) * math.cos(a) + .3, v * .62
        def board(name, u0, u1, v0, v1, out, steps=12):
            for k in range(steps):
                a, b = u0 + (u1 - u0) * k / steps, u0 + (u1 - u0) * (k + 1) / steps
                f.mesh(name, [face(a, v0, out), face(b, v0, out), face(b, v1, out), face(a, v1, out)], [(0, 1, 2, 3)], .5, True)
        board('crimson', -1, 1, -1, 1, 0)
        for v in (-1, .95):
            board('gold', -1, 1, v, v + .05, .02)
        for u in (-1, .93):
            board('gold', u, u + .07, -1, 1, .02, 2)
        for u, v in ((-.62, .62), (.62, .62), (-.62, -.62), (.62, -.62)):
            f.curve([face(u * .35, v * .45, .02), face(u * .8, v * .75, .02), face(u * 1.1, v * 1.12, .02)], (.030, .014), 'gold')
        for v in (.52, -.52):
            f.curve([face(k * .12 - .36, v + .16 * (1 - abs(k - 3) / 3) * (1 if v > 0 else -1), .02) for k in range(7)], .018, 'gold')
        x, y, z = face(0, 0, .02)
        with f.turned_by(90, 'X', (x, y, z)):
            f.turned(x, y, z - .02, [(.17, 0), (.165, .03), (.11, .04), (.10, .09), (.05, .14), (.004, .155)], 'gold')


@thing
def helmet(f):
    with f.at(0, 0, 0, -52):
        f.turned(0, 0, 0, [(.36, .02), (.37, .12), (.35, .26), (.28, .40), (.16, .49), (.004, .52)], 'steel', 60, .5)
        f.turned(0, 0, 0, [(.385, .03), (.385, .075)], 'gold', 60, .5)
        with f.turned_by(12, 'Y', (.36, 0, .10)):
            f.box(.40, 0, .075, .16, .56, .035, 'gold', .015)
        with f.turned_by(-18, 'Y', (-.36, 0, .04)):
            f.box(-.44, 0, .0, .24, .60, .035, 'steel', .02)
        for side in (1, -1):
            with f.turned_by(side * 8, 'X', (0, side * .35, .05)):
                f.box(.12, side * .345, -.34, .28, .035, .42, 'steel', .03); f.box(.12, side * .365, -.29, .20, .012, .30, 'gold', .03); f.ball(.12, side * .372, -.15, .035, 'steel')
        for k in range(26):
            a = math.radians(8 + k * 6.4)
            for lift, r in ((.475, .050), (.56, .056), (.64, .050)):
                f.ball(.010 + (lift - .02) * math.cos(a) * .98, 0, .08 + lift * math.sin(a), r, 'crimson', 1, .12, .3 + .4 * (k % 2))


@thing
def horn(f):
    """The curved trumpet that calls the cohorts."""
    ring = [(.50 * math.cos(a), 0, .50 * math.sin(a)) for a in (math.radians(-60 - k * 13) for k in range(23))]
    for k, (a, b) in enumerate(zip(ring, ring[1:])):
        f.pole(a, b, .024 + .0022 * k, 'brass'); f.ball(*b, .0245 + .0022 * k, 'brass', piece=.5)
    (x, _, z), tip = ring[-1], (ring[-1][0] + .17, 0, ring[-1][2] - .10)
    with f.turned_by(128, 'Y', (x, 0, z)):
        f.turned(x, 0, z, [(.070, 0), (.078, .10), (.105, .18), (.165, .25), (.215, .275), (.205, .28), (.10, .20)], 'gold')
    f.pole((.36, -.03, -.42), (-.34, -.03, .40), .030, 'timber')
    f.turned(ring[0][0], 0, ring[0][2] - .03, [(.03, 0), (.055, .03), (.03, .05)], 'gold')


@thing
def tools(f):
    """Hammer and chisel crossed over a dressed stone."""
    f.box(0, .16, -.62, .92, .40, .36, 'ashlar', .012); f.box(0, .16, -.27, .92, .40, .02, 'stone', .02)
    with f.turned_by(38, 'Y', (0, -.06, 0)):
        f.pole((0, -.10, -.62), (0, -.10, .52), .046, 'timber'); f.box(0, -.10, .40, .56, .20, .21, 'iron', .012)
        for side in (1, -1):
            f.box(side * .27, -.10, .385, .07, .23, .24, 'steel', .01)
        for k in range(4):
            f.turned(0, -.10, -.58 + k * .06, [(.054, 0), (.054, .03)], 'leather')
    with f.turned_by(-42, 'Y', (0, .02, 0)):
        f.pole((0, .06, -.52), (0, .06, -.10), .042, 'wood'); f.turned(0, .06, -.12, [(.052, 0), (.052, .05)], 'gold'); f.box(0, .06, -.08, .085, .06, .50, 'steel', .004); f.box(0, .06, .40, .17, .05, .16, 'steel', -.02)


@thing
def house(f):
    with f.at(0, 0, 0, -52):
        f.box(0, 0, 0, 2.0, 2.0, .05, 'flags', .01)
        f.house(-.12, .14, 1.25, .95, floors=2, wall='cream', shutters='blue'); f.house(.35, -.45, .7, .5, wall='ochre', door='e', name='oldtile')
        f.cypress(-.72, -.42, 1.2); f.bush(-.38, -.72, .16); f.bush(-.12, -.80, .13, 'flower'); f.bush(.80, .10, .14)


@thing
def palace(f):
    with f.at(0, 0, 0, -55):
        f.box(0, 0, 0, 2.3, 2.0, .05, 'flags', .01)
        f.temple(0, .05, 1.75, 1.45, h=1.05, wall='white'); f.cypress(-.98, -.75, .95); f.cypress(.98, -.78, .95)


@thing
def hut(f):
    with f.at(0, 0, 0, -45):
        f.sheet('earth', 2.0, 1.9, 0, .05); f.round_hut(0, .1, .62); f.campfire(.60, -.55); f.totem(-.72, -.35, .95); f.bush(.78, .30, .18); f.logs(-.35, -.76, .5, 3, .06, .05)


@thing
def fort_(f):
    """A fort's gate between its towers."""
    with f.at(0, 0, 0, -28):
        for x in (-.62, .62):
            f.box(x, 0, 0, .62, .62, 1.35, 'ashlar', .02); f.box(x, 0, 1.35, .70, .70, .08, 'stone'); f.box(x, -.32, .70, .08, .03, .30, 'dark'); f.box(x + .32, 0, .70, .03, .08, .30, 'dark')
            for dx in (-.27, 0, .27):
                for dy in (-.27, 0, .27):
                    if dx or dy:
                        f.box(x + dx, dy, 1.43, .15, .15, .16, 'ashlar')
        f.box(0, .05, 0, .72, .40, 1.00, 'ashlar')
        for dx in (-.22, 0, .22):
            f.box(dx, -.10, 1.0, .13, .10, .13, 'ashlar')
        with f.at(0, -.16):
            f.arch(0, 0, .46, .74, 'stone', 'door')
        f.pole((.62, 0, 1.4), (.62, 0, 2.05), .022, 'timber'); f.mesh('crimson', [(.64, 0, 2.02), (1.05, -.03, 1.92), (.98, -.02, 1.80), (.64, 0, 1.72)], [(0, 1, 2, 3)], .5)


@thing
def walls(f):
    with f.at(0, 0, 0, -30):
        for k in range(3):
            with f.at(k - 1, 0):
                borrowed(f, fort.wall(4))


@thing
def palisade(f):
    with f.at(0, 0, 0, -30):
        for k in range(2):
            with f.at(k - .5, 0):
                borrowed(f, fort.wall(1))


@thing
def tent(f):
    with f.at(0, 0, 0, -58):
        borrowed(f, fort.tent())


@thing
def boat(f):
    with f.at(0, 0, 0, -30):
        f.ship(0, 0)
        for k in range(3):
            f.crate(.25 + .17 * k, .02, .15, .16)


def chest_of(f, inside, wood='wood', band='gold'):
    """An open chest."""
    f.box(0, 0, 0, 1.0, .62, .46, wood, -.02)
    for x in (-.40, 0, .40):
        f.box(x, 0, -.004, .09, .66, .475, band, -.02)
    f.box(0, -.335, .24, .17, .04, .20, band); f.box(0, -.36, .29, .045, .03, .08, 'dark')
    with f.turned_by(-62, 'X', (0, .33, .48)):
        rows = [(math.cos(a), math.sin(a)) for a in (k * math.pi / 10 for k in range(11))]
        for k in range(10):
            for x0, x1, paint, out in [(-.52, .52, wood, 0)] + [(x - .045, x + .045, band, .012) for x in (-.40, 0, .40)]:
                r = .32 + out
                f.mesh(paint, [(x0, rows[k][0] * r, .48 + rows[k][1] * r * .7), (x1, rows[k][0] * r, .48 + rows[k][1] * r * .7), (x1, rows[k + 1][0] * r, .48 + rows[k + 1][1] * r * .7), (x0, rows[k + 1][0] * r, .48 + rows[k + 1][1] * r * .7)], [(0, 1, 2, 3)], .5, True)
        for x in (-.52, .52):
            f.mesh(wood, [(x, c * .32, .48 + s * .32 * .7) for c, s in rows], [tuple(range(11))], .4)
    inside(f)


def coins(f, x, y, z, count, spread, name='gold', r=.085, tall=.024):
    """Coins poured out."""
    for k in range(count):
        a, q = k * 2.4, math.sqrt((k + .5) / count)
        px, py, pz = x + spread * q * math.cos(a), y + spread * .62 * q * math.sin(a), z + (1 - q * q) * spread * .42
        with f.turned_by(f.random.uniform(-32, 32), 'X', (px, py, pz)), f.turned_by(f.random.uniform(-32, 32), 'Y', (px, py, pz)):
            f.turned(px, py, pz, [(r, 0), (r, tall), (r * .84, tall), (r * .80, tall * .7)], name, 24); f.turned(px, py, pz + tall * .7, [(r * .45, 0), (r * .2, tall * .4)], name, 12)


@thing
def chest(f):
    with f.at(0, 0, 0, -24):
        chest_of(f, lambda f: (f.box(0, 0, .30, .92, .54, .12, 'gold'), coins(f, 0, 0, .42, 34, .42)), 'tyrian')


def case(f, x, y, z, s=1.0, turn=0, name='timber'):
    """A wooden case as ships carry them."""
    with f.at(x, y, z, turn, s):
        f.box(0, 0, .01, .92, .92, .90, name)
        for k in range(5):
            for side in range(4):
                with f.at(0, 0, 0, side * 90):
                    f.box(0, -.465, .02 + k * .178, .90, .03, .165, name)
        for side in range(4):
            with f.at(0, 0, 0, side * 90):
                for x_ in (-.43, .43):
                    f.box(x_, -.49, 0, .13, .05, .94, 'wood')
                for z_ in (0, .81):
                    f.box(0, -.49, z_, .78, .05, .13, 'wood')
                with f.turned_by(45, 'Y', (0, 0, .47)):
                    f.box(0, -.485, .41, .98, .03, .12, 'wood')
        f.box(0, 0, .90, .98, .98, .05, 'wood'); f.box(0, 0, .93, .74, .74, .03, name)


@thing
def crate(f): case(f, 0, 0, 0, 1, -30)


@thing
def crates(f):
    case(f, -.56, 0, 0, 1, -24); case(f, .52, .1, 0, 1, -38); case(f, -.02, .05, .95, .92, -30)


@thing
def crates_and_chest(f):
    case(f, -.45, .62, 0, 1, -26); case(f, .60, .70, 0, .95, -34); case(f, .05, .72, .95, .85, -20)
    with f.at(.10, -.42, 0, -18, 1.05):
        chest_of(f, lambda f: (f.box(0, 0, .30, .92, .54, .12, 'gold'), coins(f, 0, 0, .42, 30, .42)), 'tyrian')


@thing
def bag(f):
    """A bag of coins, tied up."""
    f.turned(0, 0, 0, [(.26, 0), (.42, .08), (.46, .24), (.40, .44), (.24, .60), (.13, .67), (.12, .70), (.20, .80), (.26, .86), (.20, .85), (.08, .72)], 'hide', 40, .6)
    f.turned(0, 0, .655, [(.135, 0), (.155, .025), (.135, .05)], 'crimson'); f.curve([(.10, -.12, .68), (.22, -.22, .60), (.20, -.27, .46)], (.022, .014), 'crimson'); f.curve([(.08, -.13, .68), (.08, -.26, .58), (.03, -.36, .50)], (.022, .014), 'crimson')
    coins(f, -.42, -.36, 0, 7, .22); coins(f, .42, -.40, 0, 6, .20)


@thing
def coin(f):
    for k in range(5):
        f.turned(.34 + .02 * (k % 2), .25, k * .075, [(.30, 0), (.31, .015), (.31, .055), (.30, .07)], 'gold', 48)
    for k in range(3):
        f.turned(-.42 - .02 * (k % 2), .12, k * .075, [(.30, 0), (.31, .015), (.31, .055), (.30, .07)], 'gold', 48)
    with f.turned_by(72, 'X', (0, -.2, .36)):
        f.turned(0, -.2, .33, [(.37, 0), (.385, .02), (.385, .06), (.37, .08), (.32, .08), (.315, .062)], 'gold', 64, .6)
        with f.at(0, -.2, .405), f.turned_by(-90, 'X'):
            wreath(f, .21, 'gold', 9, .72, .5); eagle(f, 0, 0, -.11, .30)


@thing
def research(f):
    """A scroll held open, a pen and an ink pot."""
    with f.at(0, 0, 0, -10), f.turned_by(44, 'X'):
        rise = lambda u: .10 * math.cos(u * 3.0) ** 2
        for k in range(16):
            a, b = k / 8 - 1, (k + 1) / 8 - 1
            f.mesh('parchment', [(.62 * a, -.50, rise(a)), (.62 * b, -.50, rise(b)), (.62 * b, .54, rise(b)), (.62 * a, .54, rise(a))], [(0, 1, 2, 3)], .6, True)
        for x in (-.66, .66):
            f.pole((x, -.54, .06), (x, .58, .06), .095, 'parchment')
            for y, out in ((-.54, -1), (.58, 1)):
                f.pole((x, y, .06), (x, y + out * .08, .06), .045, 'wood'); f.ball(x, y + out * .12, .06, .065, 'gold')
        for row in range(5):
            for k in range(5 - (row == 4) * 2):
                x = -.40 + k * .20
                f.box(x, .36 - row * .19, rise(x / .62) + .004, .15, .055, .008, 'ink')
    f.turned(.46, -.62, -.52, [(.12, 0), (.19, .06), (.20, .15), (.11, .22), (.13, .25), (.08, .25)], 'clay'); f.curve([(.47, -.62, -.32), (.55, -.60, .05), (.74, -.58, .48)], (.018, .040), 'white')
    for k in range(7):
        f.curve([(.54 + .030 * k, -.62, .02 + .070 * k), (.66 + .030 * k, -.64, .10 + .075 * k)], (.034, .012), 'white')


@thing
def prestige(f):
    """A star of gold on purple ribbon."""
    star = lambda r, k: (r * math.sin(k * math.pi / 5), r * math.cos(k * math.pi / 5))
    f.box(-.13, .05, .30, .26, .03, .56, 'tyrian'); f.box(.13, .055, .30, .26, .03, .56, 'purple'); f.box(0, .02, .80, .64, .09, .10, 'gold', .01)
    points = [star(.62 if k % 2 == 0 else .27, k) for k in range(10)]
    for k in range(10):
        (ax, az), (bx, bz) = points[k], points[(k + 1) % 10]
        f.mesh('gold', [(ax, 0, az), (0, -.17, 0), (bx, 0, bz)], [(0, 1, 2)], .5)
    with f.turned_by(90, 'X', (0, -.10, 0)):
        f.turned(0, -.10, -.0, [(.15, 0), (.15, .06), (.12, .08)], 'brass'); f.turned(0, -.10, .05, [(.11, 0), (.10, .04), (.05, .07), (.003, .08)], 'garnet')


@thing
def glory(f):
    wreath(f, .56, 'gold', 13, 1.5, .42)
    f.curve([(-.10, -.06, -.58), (0, -.09, -.54), (.10, -.06, -.58)], .045, 'crimson')
    for side in (1, -1):
        f.curve([(0, -.08, -.56), (side * .14, -.08, -.74), (side * .20, -.05, -.86)], (.050, .035), 'crimson')


@thing
def senate(f):
    """The hall's front within green laurel."""
    wreath(f, .66, 'leaf', 13, 1.5, .42)
    f.box(0, .05, -.34, .92, .2, .08, 'marble'); f.box(0, .06, -.27, .82, .2, .05, 'marble')
    for k in range(5):
        f.column(-.33 + k * .165, .03, -.22, .44, .042)
    f.box(0, .12, -.22, .70, .05, .44, 'rose'); f.box(0, .04, .22, .86, .20, .06, 'marble')
    f.mesh('marble', [(-.46, -.07, .28), (.46, -.07, .28), (0, -.07, .50)], [(0, 1, 2)], .6); f.mesh('tile', [(-.46, -.07, .28), (0, -.07, .50), (0, .14, .50), (-.46, .14, .28)], [(3, 2, 1, 0)], .5); f.mesh('tile', [(.46, -.07, .28), (0, -.07, .50), (0, .14, .50), (.46, .14, .28)], [(0, 1, 2, 3)], .5)
    f.ball(0, -.09, .36, .055, 'gold')


@thing
def relocation(f):
    """A house with an arrow up: the city grows."""
    f.box(0, .10, -.50, .92, .62, .50, 'cream'); f.box(0, .10, -.56, 1.04, .74, .07, 'stone')
    f.mesh('cream', [(-.46, -.21, 0), (.46, -.21, 0), (0, -.21, .42)], [(0, 1, 2)], .6)
    for side in (1, -1):
        eaves, ridge = (side * .70, -.12), (0, .52)
        for k in range(7):                          # rows of tiles, each over the one below
            (ax, az), (bx, bz) = (tuple(a + (b - a) * t for a, b in zip(eaves, ridge)) for t in (k / 7, (k + 1.25) / 7 if k < 6 else 1))
            f.mesh('tile', [(ax, -.34, az + .05), (bx, -.34, bz), (bx, .48, bz), (ax, .48, az + .05)], [(0, 1, 2, 3)[::side]], .3 + .4 * (k % 2))
            f.pole((ax, -.345, az + .02), (bx, -.345, bz), .045, 'tile')
    f.pole((0, -.40, .54), (0, .50, .54), .060, 'tile'); f.ball(0, -.40, .545, .078, 'tile')
    f.box(0, -.28, -.46, .22, .07, .34, 'green', .01)
    f.mesh('green', [(-.32, -.33, -.13), (.32, -.33, -.13), (0, -.33, .25), (-.32, -.24, -.13), (.32, -.24, -.13), (0, -.24, .25)], [(0, 1, 2), (0, 3, 4, 1), (1, 4, 5, 2), (2, 5, 3, 0)], .6)


def card(f, x, y, z, lean, name='tyrian', back=0):
    """A game card standing up."""
    with f.turned_by(lean, 'Y', (x, y, z)):
        f.box(x, y, z, .62, .018, .94, 'parchment'); f.box(x, y - .012, z + .03, .56, .012, .88, 'gold'); f.box(x, y - .019, z + .05, .52, .012, .84, name)
        with f.turned_by(90, 'X', (x, y - .03, z + .48)):
            f.turned(x, y - .03, z + .47, [(.18, 0), (.18, .012), (.16, .016)], 'gold', 40); f.turned(x, y - .03, z + .475, [(.15, 0), (.15, .014)], name, 40)
        eagle(f, x, y - .06, z + .40, .22)


@thing
def card_points(f):
    card(f, -.10, .05, 0, -13, 'sky'); card(f, .10, -.06, 0, 9, 'tyrian')


@thing
def basket(f):
    f.turned(0, 0, 0, [(.36, 0), (.42, .10), (.47, .24), (.50, .36), (.47, .37), (.40, .30)], 'thatch', 44, .5)
    for k in range(6):
        f.turned(0, 0, .03 + k * .058, [(.375 + k * .022, 0), (.390 + k * .022, .02), (.380 + k * .022, .04)], 'reed', 44, .3 + .4 * (k % 2))
    f.curve([(-.47, 0, .34), (-.42, 0, .66), (-.22, 0, .88), (0, 0, .95), (.22, 0, .88), (.42, 0, .66), (.47, 0, .34)], .030, 'reed')
    for k, (x, y, name) in enumerate(((-.24, -.16, 'crimson'), (.02, -.24, 'lemon'), (.26, -.12, 'crimson'), (-.12, .14, 'carrot'), (.16, .14, 'lemon'), (0, -.03, 'crimson'))):
        f.ball(x, y, .42 + .06 * (k == 5), .155, name, .95, .03); f.pole((x, y, .56 + .06 * (k == 5)), (x + .02, y, .61 + .06 * (k == 5)), .012, 'wood')
    for x, y in ((.30, .10), (-.34, .04)):
        f.ball(x, y, .42, .11, 'leaf', .4, .1)


@thing
def storehouse(f):
    with f.at(0, 0, 0, -50):
        f.box(0, 0, 0, 2.1, 1.8, .05, 'flags', .01); f.house(0, .15, 1.6, 1.15, wall='ochre', storey=.85, door='', windows=False)
        with f.on('s', 0, .15, 1.6, 1.15):
            f.arch(-.35, .05, .52, .72, 'stone', 'door'); f.arch(.38, .05, .52, .72, 'stone', 'dark')
        with f.on('e', 0, .15, 1.6, 1.15):
            f.window(0, .45, .22, .26)
        f.crate(.45, -.62, .24, .05); f.crate(.72, -.55, .22, .05); f.barrel(.16, -.70, .05); f.sack(-.72, -.62, .05); f.amphorae(-.45, -.70, 2, 1, h=.3)


@thing
def cog(f):
    """A mill's wheel and pinion: work that goes on by itself."""
    def wheel(x, z, r, teeth, turn, paint):
        with f.turned_by(90, 'X', (x, 0, z)):
            f.turned(x, 0, z - .07, [(r * .86, 0), (r * .86, .14), (r * .62, .14), (r * .60, .10), (r * .30, .10), (r * .28, .16), (r * .14, .16)], paint, 48, .5); f.turned(x, 0, z + .05, [(r * .13, 0), (r * .13, .08), (r * .05, .10)], 'iron', 20)
        for k in range(teeth):
            with f.turned_by(turn + k * 360 / teeth, 'Y', (x, 0, z)):
                f.box(x, 0, z + r * .80, r * .24, .13, r * .24, paint, r * .03)
    wheel(-.14, .10, .50, 12, 0, 'brass'); wheel(.46, -.36, .28, 8, 10, 'gold')


@thing
def caltrops(f):
    """Whichever way they fall, one point looks up."""
    for x, y, turn, s in ((-.42, .10, 20, 1), (.44, .16, 75, .95), (.04, -.38, -10, 1.1)):
        with f.at(x, y, 0, turn, s):
            for k in range(4):
                a = k * math.tau / 3
                tip = (.34 * math.cos(a), .34 * math.sin(a), .02) if k < 3 else (0, 0, .60)
                middle = tuple(.62 * t + .38 * m for t, m in zip(tip, (0, 0, .20)))
                f.pole((0, 0, .20), middle, .042, 'iron'); f.curve([middle, tuple((a + b) / 2 for a, b in zip(middle, tip)), tip], (.040, .008), 'steel')
            f.ball(0, 0, .20, .062, 'iron')


@thing
def horse(f):
    with f.at(0, 0, 0, -145):
        pose = troops.Pose()
        pose.legs, pose.knees = (24, -14), (30, 0)
        f.horse(pose)
