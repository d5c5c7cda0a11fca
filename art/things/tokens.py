"""Packs of cards, the premium coins, the city's services, and things that stand for deeds."""
import math
import engines
from gear import card, case, chest_of, eagle, wreath
from goods import jar, leafy
from still import kit, thing

kit.SURFACES.update(packWhite=('#EDE4D2', .05, .05), packRed=('#B5342C', .06, .05), packPurple=('#7A2656', .06, .05), packBlue=('#3D6FA5', .06, .05), packOrange=('#DD8030', .06, .05), packBlack=('#3E3634', .08, .05), amethyst=('#A44B86', .05, .12))


# ---------------------------------------------------------------- packs

def pack(f, colour):
    """A wallet with two cards that look out, closed by a seal."""
    card(f, -.10, .09, .30, -8, 'packBlue' if colour != 'packBlue' else 'packOrange'); card(f, .12, .05, .28, 7, 'tyrian' if colour != 'packPurple' else 'leaf')
    f.box(0, 0, 0, 1.08, .15, .86, colour, .012)
    for x, z, w, h in ((0, .01, 1.10, .045), (-.53, .01, .045, .86), (.53, .01, .045, .86)):
        f.box(x, 0, z, w, .175, h, 'gold')
    flap = [(-.53, .86), (.53, .86), (.40, .62), (.14, .40), (0, .34), (-.14, .40), (-.40, .62)]
    f.mesh(colour, [(x, -.098, z) for x, z in flap], [tuple(range(7))[::-1]], .95)
    for a, b in zip(flap[1:], flap[2:] + flap[:1]):
        f.pole((a[0], -.10, a[1]), (b[0], -.10, b[1]), .020, 'gold')
    with f.turned_by(90, 'X', (0, -.10, .38)):
        f.turned(0, -.10, .37, [(.155, 0), (.165, .02), (.16, .05), (.13, .055)], 'gold', 40); f.turned(0, -.10, .40, [(.125, 0), (.125, .02)], 'tyrian' if colour != 'packPurple' else 'packRed', 40)
    eagle(f, 0, -.165, .315, .19)


for colour in ('White', 'Red', 'Purple', 'Blue', 'Orange', 'Black'):
    def straight(f, colour=colour): pack(f, 'pack' + colour)
    def angled(f, colour=colour):
        with f.turned_by(10, 'Y'), f.at(0, 0, 0, -24):
            pack(f, 'pack' + colour)
    straight.__name__, angled.__name__ = 'cardPack' + colour, 'cardPackAngle' + colour
    thing(straight); thing(angled)


# ---------------------------------------------------------------- premium coins

def aureus(f, x, y, z, r=.20, lean=0, turn=0):
    """Silver with a purple stone."""
    with f.turned_by(lean, 'X', (x, y, z)), f.turned_by(turn, 'Y', (x, y, z)):
        f.turned(x, y, z, [(r * .96, 0), (r, r * .06), (r, r * .22), (r * .96, r * .28), (r * .80, r * .28), (r * .78, r * .22)], 'silver', 44, .6)
        f.turned(x, y, z + r * .2, [(r * .46, 0), (r * .48, r * .10), (r * .30, r * .22), (r * .28, r * .22)], 'amethyst', 6, .6)


def heap_of(f, x, y, z, count, spread, r=.17):
    for k in range(count):
        a, q = k * 2.4 + .5, math.sqrt((k + .4) / count)
        aureus(f, x + spread * q * math.cos(a), y + spread * .66 * q * math.sin(a), z + (1 - q * q) * spread * .52, r, f.random.uniform(-10, 48), f.random.uniform(-34, 34))


@thing
def vevovo_tiny_pile(f): aureus(f, .30, .10, 0, .34); aureus(f, -.24, -.12, .34, .38, 68)


@thing
def vevovo_small_pile(f): aureus(f, -.32, .12, 0, .32); aureus(f, .36, .12, 0, .32); aureus(f, .34, .13, .09, .32); aureus(f, 0, -.16, .32, .36, 68)


@thing
def vevovo_medium_pile(f): heap_of(f, 0, 0, 0, 22, .56, .19)


@thing
def vevovo_helmet(f):
    with f.turned_by(180, 'X', (0, 0, .26)):
        f.turned(0, 0, 0, [(.46, .02), (.47, .12), (.45, .26), (.36, .40), (.20, .50), (.004, .53)], 'steel', 60, .5); f.turned(0, 0, 0, [(.49, .0), (.50, .03), (.49, .075)], 'gold', 60)
    heap_of(f, 0, 0, .46, 20, .40, .15); aureus(f, -.60, -.30, 0, .15); aureus(f, .56, -.36, 0, .15)


@thing
def vevovo_urn(f):
    jar(f, 0, .05, 0, 1.0, 'packWhite', 'tyrian'); heap_of(f, 0, .05, 1.0, 8, .16, .10); aureus(f, .42, -.36, 0, .15); aureus(f, .24, -.50, 0, .15)


@thing
def vevovo_urns(f):
    jar(f, .36, .30, 0, 1.0, 'packWhite', 'tyrian'); jar(f, -.34, -.02, 0, .92, 'clay', 'gold'); heap_of(f, .36, .30, 1.0, 8, .16, .10); heap_of(f, -.34, -.02, .92, 7, .15, .10); heap_of(f, .36, -.42, 0, 8, .26, .13)


@thing
def vevovo_chest(f):
    with f.at(0, 0, 0, -24):
        chest_of(f, lambda f: (f.box(0, 0, .30, .92, .54, .10, 'silver'), heap_of(f, 0, 0, .40, 26, .38, .12)), 'tyrian')


@thing
def vevovo_chests(f):
    for x, y, wood in ((.44, .52, 'wood'), (-.30, -.20, 'tyrian')):
        with f.at(x, y, 0, -24):
            chest_of(f, lambda f: (f.box(0, 0, .30, .92, .54, .10, 'silver'), heap_of(f, 0, 0, .40, 22, .38, .12)), wood)
    heap_of(f, .55, -.42, 0, 7, .22, .12)


@thing
def vevovo_cart(f):
    with f.at(0, 0, 0, -26):
        f.box(0, 0, .26, 1.15, .66, .06, 'timber')
        for side in (1, -1):
            f.box(0, side * .34, .30, 1.18, .045, .30, 'wood'); f.box(0, side * .345, .56, 1.20, .055, .04, 'gold')
            for x in (-.34, .36):
                engines.wheel(f, x, side * .43, .25)
        for x in (-.58, .58):
            f.box(x, 0, .30, .045, .66, .30, 'wood')
        f.pole((.58, 0, .28), (1.02, 0, .16), .03, 'wood'); f.box(0, 0, .32, 1.1, .62, .20, 'silver'); heap_of(f, -.05, 0, .50, 40, .50, .12)


# ---------------------------------------------------------------- services

@thing
def entertainment(f):
    """The two masks of the stage."""
    for side, name, mood in ((-1, 'cream2', 1), (1, 'rose', -1)):
        with f.at(side * .30, .10 * side, .06 * side), f.turned_by(side * 10, 'Y'):
            f.ball(0, 0, 0, .40, name, 1.16, piece=.5); f.ball(0, -.12, .10, .33, name, 1.0, piece=.5)
            for eye in (1, -1):
                f.ball(eye * .15, -.37, .12, .075, 'ink', .62); f.curve([(eye * .06, -.43, .22 + .05 * (mood < 0)), (eye * .16, -.42, .26), (eye * .26, -.33, .20 + .04 * (mood > 0))], .024, 'leather')
            for k in range(21):                                    # one laughs, one weeps
                u = k / 10 - 1
                f.ball(.21 * u, -.405 + .06 * u * u, -.19 + mood * .13 * (u * u - .4), .030 + .050 * (1 - u * u), 'ink', .9, piece=.5)
            f.ball(0, -.46, .0, .052, name, 1.3)
            for k in range(11):
                a = math.radians(10 + k * 16)
                f.ball(.40 * math.cos(a), -.02, .06 + .43 * math.sin(a), .075, 'gold' if mood > 0 else 'ginger', 1, .1)


@thing
def religion(f):
    f.box(0, 0, 0, .92, .62, .10, 'marble', .01); f.box(0, 0, .10, .70, .46, .50, 'marble', .03); f.box(0, 0, .60, .90, .60, .11, 'marble', -.01)
    for side in (1, -1):
        f.pole((side * .42, -.31, .73), (side * .42, .31, .73), .075, 'marble'); f.pole((side * .42, -.32, .73), (side * .42, -.30, .73), .04, 'gold')
    with f.at(0, -.26, .36, 0, .34):
        wreath(f, .46, 'gold', 9, 1.6, .5)
    f.turned(0, 0, .70, [(.12, 0), (.24, .07), (.27, .12), (.22, .12)], 'bronze', 40)
    engines.flame(f, 0, 0, .80, .185)


@thing
def medicine(f):
    """The healer's staff."""
    f.pole((0, 0, -.80), (0, 0, .72), .038, 'timber'); f.ball(0, 0, .74, .07, 'gold')
    path = [(.17 * math.sin(t * 1.05) * (1.12 - .04 * t), -.15 * math.cos(t * 1.05), -.66 + t * .098) for t in (k * .5 for k in range(27))]
    f.curve(path, (.026, .052), 'leaf'); x, y, z = path[-1]
    f.ball(x + .05, y - .03, z + .035, .080, 'leaf', .72); f.ball(x + .12, y - .05, z + .028, .048, 'leaf', .7); f.ball(x + .07, y - .10, z + .055, .016, 'ink'); f.curve([(x + .16, y - .06, z + .02), (x + .24, y - .07, z + .035)], .008, 'crimson')
    for side in (1, -1):
        leafy(f, side * .02, .02, -.62, .30, 0 if side > 0 else 180, 32, 'olive', .3)


def roll(f, name='parchment'):
    """An edict between its rods."""
    for k in range(10):
        wave = lambda t: .04 * math.sin(t * 3.2)
        f.mesh(name, [(-.40, wave(k / 10) - .02, .50 - k * .10), (.40, wave(k / 10) - .02, .50 - k * .10), (.40, wave(k / 10 + .1) - .02, .40 - k * .10), (-.40, wave(k / 10 + .1) - .02, .40 - k * .10)], [(3, 2, 1, 0)], .6, True)
    for z in (.54, -.54):
        f.pole((-.43, 0, z), (.43, 0, z), .085, name)
        for side in (1, -1):
            f.pole((side * .43, 0, z), (side * .54, 0, z), .036, 'wood'); f.ball(side * .56, 0, z, .055, 'gold')


@thing
def administration(f):
    roll(f)
    for row in range(6):
        f.box(-.02 * (row == 5), -.07, .34 - row * .115, .54 - .22 * (row == 5), .02, .026, 'ink')
    with f.turned_by(90, 'X', (.27, -.09, -.36)):
        f.turned(.27, -.09, -.38, [(.14, 0), (.15, .02), (.14, .06), (.09, .065)], 'crimson', 30)
    for x in (.20, .34):
        f.box(x, -.09, -.72, .085, .016, .28, 'crimson', .01)


@thing
def sanitation(f):
    f.turned(0, 0, 0, [(.28, 0), (.30, .05), (.14, .12), (.13, .26), (.34, .38), (.58, .52), (.64, .62), (.57, .63), (.54, .57)], 'marble', 60, .5); f.turned(0, 0, .55, [(.56, 0), (.56, .025)], 'water', 56)
    for k in range(3):
        x = (k - 1) * .24
        f.curve([(x + .055 * math.sin(t * 1.1 + k), -.05, .68 + t * .075) for t in range(7)], (.038, .014), 'white')
    f.box(.40, -.42, .52, .03, .03, .01, 'white'); f.curve([(.40, -.45, .64), (.44, -.56, .62), (.44, -.58, .30)], .05, 'blue'); f.curve([(.50, -.38, .64), (.55, -.49, .62), (.55, -.51, .34)], .05, 'canvas')


@thing
def beauty(f):
    with f.at(0, 0, 0, -40):
        f.box(0, 0, 0, 1.7, 1.7, .06, 'flags', .01); f.box(0, 0, .05, 1.5, 1.5, .05, 'grass'); f.fountain(0, 0, .40, .08)
        for x, y in ((-.58, .58), (.58, .58), (-.58, -.58)):
            f.cypress(x, y, 1.15)
        f.bush(.58, -.58, .16, 'flower'); f.flowers(0, -.60, .5, .16, .10); f.flowers(.60, 0, .16, .5, .10)


@thing
def education(f):
    """A wax tablet and its pen."""
    with f.turned_by(-8, 'Y'):
        f.box(0, 0, -.50, .92, .08, 1.16, 'wood', .01); f.box(0, -.030, -.42, .76, .06, 1.00, 'cream2')
        for row in range(5):
            f.box(-.06 * (row == 4), -.064, .38 - row * .17, .56 - .14 * (row % 2) - .12 * (row == 4), .012, .035, 'leather')
    with f.turned_by(34, 'Y', (.28, -.16, 0)):
        f.pole((.28, -.16, -.44), (.28, -.16, .48), .034, 'gold'); f.turned(.28, -.16, -.62, [(.004, 0), (.034, .18)], 'steel', 24); f.box(.28, -.16, .46, .12, .03, .14, 'gold', -.01)


@thing
def justice(f):
    f.turned(0, 0, -.72, [(.30, 0), (.32, .04), (.10, .10), (.05, .18), (.035, .40), (.035, 1.24), (.07, 1.27), (.05, 1.32)], 'gold', 44); f.ball(0, 0, .66, .075, 'gold')
    f.curve([(-.56, 0, .42), (-.28, 0, .53), (0, 0, .52), (.28, 0, .53), (.56, 0, .52)], .030, 'gold')
    for side, z in ((-1, .42), (1, .52)):
        for k in range(3):
            a = k * math.tau / 3 - .5
            f.pole((side * .56, 0, z), (side * .56 + .20 * math.cos(a), .20 * math.sin(a), z - .60), .009, 'brass')
        f.turned(side * .56, 0, z - .70, [(.05, 0), (.18, .04), (.24, .10), (.21, .10)], 'gold', 44)


# ---------------------------------------------------------------- deeds

@thing
def torch(f):
    with f.turned_by(12, 'Y'):
        f.turned(0, 0, -.80, [(.045, 0), (.075, .70), (.10, .78)], 'wood', 30); f.turned(0, 0, -.06, [(.12, 0), (.16, .08), (.17, .14), (.13, .14)], 'iron', 36)
        for k in range(3):
            f.turned(0, 0, -.62 + k * .10, [(.075, 0), (.075, .03)], 'leather')
        engines.flame(f, 0, 0, .04, .19)


@thing
def volley(f):
    """Three arrows that come down."""
    for x, z, y in ((-.34, -.10, 0), (0, .10, -.1), (.32, -.02, 0)):
        with f.turned_by(32, 'Y', (x, y, z)):
            f.pole((x, y, z - .42), (x, y, z + .52), .020, 'timber'); f.turned(x, y, z - .68, [(.004, 0), (.075, .20), (.03, .27)], 'steel', 4)
            for k in range(3):
                a = k * math.tau / 3 + .6
                f.mesh('crimson', [(x, y, z + .28), (x + .10 * math.cos(a), y + .10 * math.sin(a), z + .36), (x + .10 * math.cos(a), y + .10 * math.sin(a), z + .60), (x, y, z + .52)], [(0, 1, 2, 3)], .5)


@thing
def catapult(f):
    """Stones, still burning, that fall from the sky."""
    for x, z, r in ((-.30, .28, .20), (.26, -.02, .25), (-.22, -.42, .17)):
        f.ball(x, 0, z, r, 'rock', 1, .22, smooth=False)
        for k in range(3):
            f.curve([(x + r * .55 + .06 * k - .05, .05, z + r * .62 - .09 * k + .06), (x + r * 1.1 + .12, .05, z + r * 1.3 + .06 - .08 * k), (x + r * 1.6 + .26, .05, z + r * 2.0 + .06 - .07 * k)], (.070, .008), 'blaze' if k != 1 else 'flame')


@thing
def heal(f):
    f.turned(0, .08, -.52, [(.28, 0), (.36, .08), (.42, .30), (.34, .54), (.18, .64), (.16, .74), (.22, .78), (.17, .79)], 'white', 48, .5); f.turned(0, .08, .25, [(.15, 0), (.15, .14), (.10, .17)], 'timber', 30)
    f.box(0, -.355, -.36, .13, .05, .36, 'crimson'); f.box(0, -.36, -.245, .36, .05, .13, 'crimson')
    f.turned(.46, -.34, -.52, [(.10, 0), (.20, .10), (.22, .18), (.19, .18)], 'bronze', 36); f.ball(.46, -.34, -.38, .17, 'greens', .6, .3); leafy(f, -.38, -.34, -.50, .38, 200, 14, 'leaf'); leafy(f, -.34, -.36, -.50, .34, 150, 20, 'olive')


@thing
def letter(f):
    with f.turned_by(-7, 'Y'):
        f.box(0, 0, -.38, 1.16, .05, .78, 'parchment', .004)
        for side in (1, -1):
            f.mesh('cream2', [(side * .58, -.03, .40), (0, -.05, -.02), (side * .58, -.03, -.38)], [(0, 1, 2) if side < 0 else (2, 1, 0)], .4)
        f.mesh('cream2', [(-.58, -.045, .405), (.58, -.045, .405), (0, -.085, -.08)], [(2, 1, 0)], .95)
        with f.turned_by(90, 'X', (0, -.09, -.06)):
            f.turned(0, -.09, -.07, [(.17, 0), (.185, .02), (.16, .05), (.12, .05)], 'crimson', 26)
        eagle(f, 0, -.15, -.115, .17, 'packRed')


@thing
def map_(f):
    with f.turned_by(34, 'X'):
        for k in range(5):
            x0, x1, y0, y1 = -.75 + k * .3, -.45 + k * .3, (k % 2) * .05, ((k + 1) % 2) * .05
            f.mesh('parchment', [(x0, -.46, y0), (x1, -.46, y1), (x1, .46, y1), (x0, .46, y0)], [(0, 1, 2, 3)], .35 + .3 * (k % 2))
        f.ball(-.42, .12, .035, .22, 'leaf', .10, .25); f.ball(.02, -.14, .035, .26, 'greens', .10, .3); f.ball(.48, .16, .035, .20, 'leaf', .10, .25); f.ball(-.45, -.28, .03, .12, 'sky', .12, .2)
        f.curve([(-.48, .05, .075), (-.25, -.12, .085), (0, -.10, .085), (.22, .10, .085), (.44, .14, .075)], .016, 'crimson')
        f.pole((.46, .15, .05), (.46, .15, .38), .018, 'timber'); f.mesh('crimson', [(.47, .15, .37), (.70, .15, .30), (.47, .15, .22)], [(0, 1, 2)], .6)


@thing
def rings(f):
    """Two hands' rings, joined: an alliance."""
    for side in (1, -1):
        with f.turned_by(side * 24, 'Z', (side * .26, 0, 0)), f.turned_by(84, 'X', (side * .26, 0, 0)):
            f.curve([(side * .26 + .40 * math.cos(k * math.tau / 44), .40 * math.sin(k * math.tau / 44), 0) for k in range(45)], .070, 'gold' if side > 0 else 'silver')


@thing
def urn(f):
    """Where votes are cast."""
    jar(f, 0, 0, 0, 1.0, 'clay', 'ink')
    with f.turned_by(14, 'Y', (.02, 0, 1.0)):
        f.box(.02, 0, .94, .20, .02, .32, 'packWhite'); f.ball(.02, -.02, 1.14, .05, 'crimson', 1, piece=.5)


@thing
def lantern(f):
    f.turned(0, 0, 0, [(.34, 0), (.36, .03), (.36, .08), (.30, .11)], 'bronze', 40); f.turned(0, 0, .70, [(.32, 0), (.34, .03), (.22, .13), (.08, .20), (.07, .24)], 'bronze', 40)
    for k in range(6):
        a = k * math.tau / 6 + .3
        f.pole((.30 * math.cos(a), .30 * math.sin(a), .08), (.30 * math.cos(a), .30 * math.sin(a), .72), .022, 'bronze')
    f.turned(0, 0, .10, [(.10, 0), (.10, .12)], 'cream2', 24); engines.flame(f, 0, 0, .21, .125)
    f.curve([(.20 * math.cos(a), 0, .92 + .20 * math.sin(a)) for a in (k * math.pi / 10 for k in range(11))], .024, 'bronze')


@thing
def speech(f):
    """The speaker's platform, hung with the beaks of ships."""
    with f.at(0, 0, 0, -22):
        f.box(0, 0, 0, 1.20, .70, .10, 'stone', .01); f.box(0, 0, .10, 1.08, .60, .46, 'marble', .01); f.box(0, 0, .56, 1.18, .68, .07, 'marble')
        for x in (-.32, 0, .32):
            f.pole((x, -.30, .32), (x, -.52, .30), .045, 'bronze'); f.pole((x, -.52, .30), (x, -.60, .33), .025, 'bronze')
        f.turned(.05, .05, .63, [(.17, 0), (.14, .20), (.16, .42), (.05, .50)], 'white', 30); f.ball(.05, .05, 1.20, .095, 'skin'); f.ball(.05, .08, 1.225, .095, 'wood'); f.pole((-.08, .02, 1.02), (-.28, -.10, 1.22), .035, 'skin'); f.curve([(.15, -.10, 1.10), (.02, -.14, .92), (-.10, -.10, .72)], .035, 'tyrian')
        for x in (-.52, .52):
            f.pole((x, .26, .63), (x, .26, .78), .02, 'gold')


@thing
def eye(f):
    """A seer's glass: a look at what others do."""
    with f.turned_by(28, 'Y'), f.turned_by(76, 'X', (0, 0, .25)):
        f.curve([(.42 * math.cos(k * math.tau / 40), .42 * math.sin(k * math.tau / 40), .25) for k in range(41)], .065, 'gold'); f.turned(0, 0, .24, [(.40, 0), (.36, .05), (.20, .085), (.004, .10)], 'glass', 50)
    with f.turned_by(28, 'Y'):
        f.pole((0, 0, -.18), (0, 0, -.28), .045, 'gold'); f.pole((0, 0, -.28), (0, 0, -.76), .062, 'wood'); f.ball(0, 0, -.78, .07, 'gold')


@thing
def gem(f):
    f.turned(0, 0, 0, [(.004, 0), (.50, .56), (.52, .60), (.34, .80)], 'amethyst', 8, .6)


@thing
def exports(f):
    case(f, -.24, .10, 0, .92, -30)
    with f.at(.52, -.24, 0, 0, 2.6):
        f.sack(0, 0, 0, 'canvas')
