"""The goods of the empire, as cards, studies, reports and rewards show them."""
import math
from still import thing


def leafy(f, x, y, z, length, turn, lift=25, name='leaf', wide=.42):
    """One leaf, folded along its middle."""
    with f.at(x, y, z, turn), f.turned_by(-lift, 'Y'):
        for side in (1, -1):
            edge = [(length * t, side * length * wide * math.sin(math.pi * t) ** .8, .06 * length * math.sin(math.pi * t)) for t in (k / 8 for k in range(9))]
            middle = [(length * t, 0, -.03 * length * math.sin(math.pi * t)) for t in (k / 8 for k in range(9))]
            for k in range(8):
                f.mesh(name, [middle[k], middle[k + 1], edge[k + 1], edge[k]], [(0, 1, 2, 3)], .35 if side > 0 else .65, True)


def jar(f, x, y, z, s, name, band=None, fill=None, ears=True):
    """A bellied jar with two ears."""
    with f.at(x, y, z, 0, s):
        f.turned(0, 0, 0, [(.15, 0), (.17, .03), (.30, .20), (.38, .42), (.36, .60), (.25, .76), (.16, .84), (.15, .94), (.23, .99), (.23, 1.03), (.16, 1.02), (.14, .96)], name, 48, .5)
        if band:
            f.turned(0, 0, .40, [(.385, 0), (.388, .06), (.383, .11)], band, 48); f.turned(0, 0, .56, [(.375, 0), (.366, .03)], band, 48)
        if fill:
            f.turned(0, 0, .93, [(.14, 0), (.14, .05)], fill, 30)
        for side in (1, -1) if ears else ():
            f.curve([(side * .16, 0, .93), (side * .30, 0, .95), (side * .38, 0, .84), (side * .37, 0, .70), (side * .33, 0, .60)], .034, name)


def bowl(f, r, name, heap, count=70, bit=.05, rough=.1, high=.7):
    """A bowl with something heaped up in it."""
    f.turned(0, 0, 0, [(r * .42, 0), (r * .45, .05), (r * .80, .16), (r, .34), (r * 1.03, .38), (r * .97, .39), (r * .9, .33)], name, 56, .5)
    f.ball(0, 0, .32, r * .93, heap, high * .62, .02)
    for k in range(count):
        a, q = k * 2.4, math.sqrt((k + .5) / count)
        f.ball(r * .93 * q * math.cos(a), r * .93 * q * math.sin(a), .33 + r * high * .60 * (1 - q * q) ** .6, bit * f.random.uniform(.8, 1.2), heap, 1, rough)


def folded(f, x, y, z, w, d, h, name, trim=None, layers=3):
    """Cloth folded and laid down."""
    for k in range(layers):
        low = z + k * h / layers
        f.box(x, y + .02, low, w, d, h / layers * .94, name, .008)
        f.pole((x - w / 2, y - d / 2 + .01, low + h / layers * .47), (x + w / 2, y - d / 2 + .01, low + h / layers * .47), h / layers * .47, name)
        if trim:
            f.pole((x + w * .30, y - d / 2 - .003, low + h / layers * .47), (x + w * .38, y - d / 2 - .003, low + h / layers * .47), h / layers * .49, trim)
            f.box(x + w * .34, y + .02, low + h / layers * .945, w * .08, d, .006, trim)


def bars(f, name, rows=((-.34, 0), (.34, 0), (0, 1))):
    """Cast bars, stacked."""
    with f.at(0, 0, 0, -24):
        for x, row in rows:
            for y in (-.20, .22) if not row else (0,):
                f.box(x, y, row * .205, .60, .36, .20, name, .055)


def dress(f, outline, name, trim, sash=None, depth=.07):
    """A garment laid out flat: half its outline, mirrored."""
    with f.turned_by(-12, 'X'):
        whole = outline + [(-x, z) for x, z in reversed(outline)]
        f.mesh(name, [(x, -depth, z) for x, z in whole] + [(x, depth, z) for x, z in whole],
               [tuple(range(len(whole)))[::-1]] + [(k, (k + 1) % len(whole), len(whole) + (k + 1) % len(whole), len(whole) + k) for k in range(len(whole))], .5)
        for x, lean in ((-.12, -.05), (.05, .03), (.20, .09)):
            f.curve([(x, -depth, outline[0][1] + .42), (x + lean, -depth - .004, outline[0][1] + .04)], (.006, .022), name)
        for (x, z), (u, v) in trim[1:]:
            for side in (1, -1):
                f.pole((side * x, -depth, z), (side * u, -depth, v), .028, trim[0])
        if sash:
            f.curve([(-.24, -depth - .02, sash[1]), (0, -depth - .04, sash[1] - .02), (.24, -depth - .02, sash[1])], .035, sash[0])


@thing
def wood(f):
    with f.at(0, 0, 0, -118):
        for row, count in enumerate((3, 2, 1)):
            for k in range(count):
                y, z = (k - (count - 1) / 2) * .34, .17 + row * .29
                f.pole((-.62, y, z), (.62, y, z), .165, 'bark', 18)
                for s in (-1, 1):
                    with f.turned_by(90, 'Y', (s * .62, y, z)):
                        for r, lift, name in ((.150, .006, 'timber'), (.105, .010, 'wood'), (.092, .013, 'timber'), (.05, .016, 'wood'), (.038, .019, 'timber')):
                            f.turned(s * .62, y, z - lift, [(r, 0), (r, 2 * lift)], name, 30, .6)


@thing
def stone(f):
    with f.at(0, 0, 0, -32):
        f.box(-.34, 0, 0, .62, .56, .40, 'rawstone', .015); f.box(.36, .02, 0, .60, .54, .38, 'stone', .015); f.box(-.02, .02, .40, .62, .52, .37, 'rawstone', .015)
        f.boulder(.42, -.46, .10, 'rawstone'); f.boulder(.18, -.50, .07, 'stone')


@thing
def marble(f):
    with f.at(0, 0, 0, -30):
        f.box(0, .12, 0, 1.15, .66, .34, 'marble', .01); f.box(-.18, .14, .35, .66, .52, .30, 'marble', .01)
    with f.turned_by(90, 'Y', (.10, -.50, .17)):
        f.turned(.10, -.50, -.32, [(.20, 0), (.20, .06), (.155, .08), (.150, .60), (.18, .63), (.18, .68)], 'marble', 40, .5)


@thing
def clay(f):
    with f.at(0, 0, 0, -28):
        for x, y, z in ((-.40, -.17, 0), (.18, -.17, 0), (-.40, .19, 0), (.18, .19, 0), (-.12, -.17, .23), (-.12, .19, .23), (.42, .02, .23), (.08, .02, .46)):
            f.box(x, y, z, .54, .32, .21, 'clay', .012)


@thing
def iron(f): bars(f, 'iron')


@thing
def gold(f): bars(f, 'gold')


@thing
def lead(f):
    bars(f, 'lead', ((-.34, 0), (.34, 0)))
    f.turned(0, -.02, .22, [(.20, 0), (.24, .05), (.24, .14), (.15, .30), (.05, .34)], 'lead', 40, .6)
    with f.turned_by(90, 'X', (0, -.02, .62)):
        f.curve([(.09 * math.cos(k * .5236), -.02 + .09 * math.sin(k * .5236), .62) for k in range(13)], .022, 'iron')


@thing
def silver(f):
    for x, y, count in ((-.36, .08, 4), (.36, .12, 5), (0, -.26, 3)):
        for k in range(count):
            f.turned(x + .015 * (k % 2), y, k * .098, [(.28, 0), (.29, .015), (.29, .075), (.28, .09)], 'silver', 44)


@thing
def water(f):
    jar(f, 0, .06, 0, 1.0, 'clay', 'sky', 'water')
    f.turned(.44, -.42, 0, [(.18, 0), (.26, .10), (.28, .20), (.25, .20), (.25, .175)], 'clay', 40); f.turned(.44, -.42, .16, [(.25, 0), (.25, .02)], 'water', 40)
    for x, y, z, r in ((-.42, -.40, .10, .095), (-.60, -.28, .06, .055)):
        f.ball(x, y, z, r, 'sky'); f.turned(x, y, z + r * .5, [(r * .84, 0), (r * .4, r * .7), (.004, r * 1.3)], 'sky', 24)


@thing
def fish(f):
    for k, (turn, z, s) in enumerate(((18, .30, 1.0), (-8, -.14, .92))):
        with f.at(.04 * k, -.12 * k, z), f.turned_by(turn, 'Y'):
            ribs = 26
            shape = lambda t: (.215 * s * math.sin(math.pi * min(1, t * .97 + .03)) ** .75 * (1 - .32 * t) + .012)
            points, sides = [], 20
            for j in range(ribs + 1):
                t, r = j / ribs, shape(j / ribs)
                points += [(-.62 * s + 1.05 * s * t, .55 * r * math.sin(a), r * math.cos(a)) for a in (i * math.tau / sides for i in range(sides))]
            dark = [j for j in range(ribs * sides) if (j % sides) in (17, 18, 19, 0, 1, 2)]
            faces = [(i * sides + k2, i * sides + (k2 + 1) % sides, (i + 1) * sides + (k2 + 1) % sides, (i + 1) * sides + k2) for i in range(ribs) for k2 in range(sides)]
            f.mesh('fish', points, [q for i, q in enumerate(faces) if i not in dark], .6, True); f.mesh('schist', points, [faces[i] for i in dark], .5, True)
            f.mesh('schist', [(.38 * s, 0, 0), (.66 * s, .01, .24 * s), (.56 * s, 0, 0), (.66 * s, .01, -.24 * s)], [(0, 1, 2, 3)], .5)
            f.mesh('schist', [(-.20 * s, 0, .19 * s), (.02 * s, 0, .33 * s), (.18 * s, 0, .15 * s)], [(0, 1, 2)], .5); f.mesh('schist', [(-.10 * s, -.09, -.07), (.10 * s, -.15, -.15 * s), (.04 * s, -.10, -.02)], [(0, 1, 2)], .5)
            f.ball(-.50 * s, -.072 * s, .045 * s, .034 * s, 'white'); f.ball(-.505 * s, -.094 * s, .045 * s, .020 * s, 'ink')
            f.curve([(-.385 * s, -.105 * s, .11 * s), (-.355 * s, -.118 * s, .0), (-.385 * s, -.105 * s, -.10 * s)], .009, 'schist')


def bench(f, wood_, top, h=.42):
    for x in (-.48, .48):
        for y in (-.20, .20):
            f.pole((x * 1.08, y * 1.1, 0), (x, y, h), .045, wood_)
        f.pole((x * 1.04, -.2, .15), (x * 1.04, .2, .15), .026, wood_)
    f.box(0, 0, h, 1.24, .58, .075, top, .01)


@thing
def basic_furniture(f):
    with f.at(0, 0, 0, -24):
        bench(f, 'wood', 'timber', .56)
        with f.at(.25, -.62, 0, 12, .62):
            bench(f, 'wood', 'timber', .36)
        f.turned(-.22, .02, .64, [(.10, 0), (.17, .05), (.19, .12), (.17, .12)], 'clay', 36)


@thing
def fine_furniture(f):
    """A dining couch with gilded legs."""
    with f.at(0, 0, 0, -26):
        for x in (-.60, .60):
            for y in (-.24, .24):
                f.turned(x, y, 0, [(.035, 0), (.06, .04), (.03, .10), (.055, .20), (.03, .28), (.05, .36)], 'gold', 24)
        f.box(0, 0, .34, 1.36, .60, .07, 'wood'); f.box(0, -.30, .355, 1.30, .02, .04, 'gold'); f.box(.02, 0, .41, 1.22, .54, .12, 'tyrian', .025)
        f.curve([(-.62, -.24, .42), (-.70, -.24, .62), (-.82, -.24, .74), (-.90, -.24, .70)], .04, 'gold'); f.curve([(-.62, .24, .42), (-.70, .24, .62), (-.82, .24, .74), (-.90, .24, .70)], .04, 'gold')
        for k in range(6):
            a, b = [(-.62 - .045 * j - .018 * (j > 3), .46 + .055 * j) for j in (k, k + 1)]
            f.mesh('wood', [(a[0], -.24, a[1]), (a[0], .24, a[1]), (b[0], .24, b[1]), (b[0], -.24, b[1])], [(0, 1, 2, 3)], .5, True)
        with f.turned_by(90, 'X', (-.44, 0, .64)):
            f.turned(-.44, 0, .40, [(.09, 0), (.125, .04), (.125, .44), (.09, .48)], 'rose', 36, .5)
            for z in (.43, .83):
                f.turned(-.44, 0, z, [(.13, 0), (.13, .03)], 'gold', 36)


@thing
def vegetables(f):
    for k, (x, turn, s) in enumerate(((-.30, 22, .95), (.02, 4, 1.05), (.32, -20, .92))):
        with f.at(x * .6, -.10 * (k == 1), 0), f.turned_by(turn, 'Y', (0, 0, .5)):
            f.turned(0, 0, -.46 * s, [(.010, 0), (.055, .14 * s), (.105, .38 * s), (.150, .66 * s), (.158, .80 * s), (.11, .88 * s), (.04, .90 * s)], 'carrot', 32, .5)
            for z in (.10, .26, .40, .03):
                a = z * 40
                f.curve([(.158 * math.cos(a + t) * (.52 + z), -.158 * (.52 + z) * abs(math.sin(a + t)) - .012, z * s) for t in (0, .4, .8)], .006, 'spice')
            for j in range(7):
                lean = (j - 3) * .075
                f.curve([(0, 0, .42 * s), (lean * .8, .02 * (j % 3 - 1), .66 * s), (lean * 1.7, .05 * (j % 3 - 1), .86 * s)], (.022, .012), 'leaf')
                for t in range(4):
                    for side in (1, -1):
                        f.ball(lean * (1 + .25 * t) + side * .045, .03 * (j % 3 - 1), (.60 + .085 * t) * s, .046, 'greens', .8, .3)


@thing
def pottery(f):
    jar(f, -.20, .10, 0, 1.0, 'clay', 'ink'); jar(f, .42, -.16, 0, .62, 'redearth', 'canvas')
    f.turned(-.02, -.52, 0, [(.12, 0), (.13, .02), (.24, .10), (.26, .15), (.23, .14)], 'clay', 40)


@thing
def oil(f):
    jar(f, -.14, .12, 0, .98, 'canvas', 'olives', 'olives')
    f.curve([(.04, -.42, .03), (.30, -.40, .10), (.58, -.36, .20), (.80, -.30, .36)], (.020, .010), 'wood')
    for x, z, turn in ((.18, .10, 65), (.34, .14, -40), (.46, .18, 70), (.60, .25, -30), (.74, .33, 40), (.10, .06, -70)):
        leafy(f, x, -.41, z, .27, turn, 20, 'olive', .22)
    for x, y, z in ((.24, -.52, .075), (.42, -.54, .085), (.58, -.48, .12), (.10, -.56, .07)):
        f.ball(x, y, z, .078, 'olives', 1.25)


@thing
def tunics(f):
    dress(f, [(.36, -.62), (.34, 0), (.32, .28), (.58, .10), (.72, .34), (.40, .62), (.15, .66), (.07, .58)], 'white', ['crimson', ((.17, .62), (.20, -.60)), ((.57, .13), (.70, .36)), ((.0, -.60), (.35, -.60))], ('leather', -.04))


@thing
def dresses(f):
    dress(f, [(.52, -.78), (.34, -.20), (.22, .14), (.30, .44), (.26, .68), (.17, .70), (.10, .48)], 'teal', ['gold', ((0, -.75), (.50, -.75)), ((.22, .14), (0, .12)), ((.17, .68), (.10, .48)), ((0, .47), (.10, .48))], ('gold', .13))


@thing
def togas(f):
    f.turned(0, 0, 0, [(.20, 0), (.22, .03), (.06, .05), (.045, .12)], 'wood', 30)
    f.turned(0, 0, 0, [(.30, .10), (.27, .34), (.22, .62), (.24, .84), (.25, .98), (.15, 1.08), (.07, 1.11)], 'white', 50, .5)
    for k in range(9):
        a = math.radians(200 + k * 18)
        f.curve([(.25 * math.cos(a), .25 * math.sin(a), .90 - .05 * k * .3), (.27 * math.cos(a + .25), .27 * math.sin(a + .25), .52), (.31 * math.cos(a + .30), .31 * math.sin(a + .30), .11)], (.018, .036), 'white')
    drape = [(-.14, -.16, 1.07), (-.02, -.25, .93), (.14, -.27, .76), (.25, -.20, .60), (.30, -.02, .52)]
    for k in range(4):
        f.curve([(x - .035 * k, y - .012 * k, z - .055 * k) for x, y, z in drape], .040, 'white')
    f.curve([(x - .12, y - .030, z - .20) for x, y, z in drape], .030, 'tyrian'); f.curve([(x + .03, y - .010, z + .045) for x, y, z in drape], .024, 'tyrian')
    f.ball(0, 0, 1.17, .07, 'timber')


@thing
def meat(f):
    with f.turned_by(-38, 'Y'):
        f.turned(0, 0, -.55, [(.06, 0), (.24, .06), (.34, .22), (.33, .42), (.22, .64), (.11, .80), (.075, .86)], 'meat', 44, .6)
        f.turned(0, 0, -.555, [(.02, 0), (.20, .012), (.23, .05)], 'pearl', 44); f.pole((0, 0, .28), (0, 0, .58), .048, 'bone')
        for side in (1, -1):
            f.ball(side * .055, 0, .60, .070, 'bone')
        for k in range(4):
            a = math.radians(225 + k * 30)
            f.curve([(.33 * math.cos(a), .33 * math.sin(a), -.30), (.32 * math.cos(a + .2), .32 * math.sin(a + .2), -.13), (.22 * math.cos(a + .2), .22 * math.sin(a + .2), .06)], .014, 'pearl')


@thing
def furs(f):
    outline = [(0, .70), (.13, .62), (.18, .44), (.46, .56), (.58, .44), (.40, .26), (.34, .02), (.38, -.22), (.60, -.44), (.46, -.56), (.22, -.42), (.08, -.50), (.05, -.74)]
    whole = outline + [(-x, z) for x, z in reversed(outline)]
    with f.turned_by(-18, 'X'):
        f.mesh('pelt', [(x, 0, z) for x, z in whole], [tuple(range(len(whole)))[::-1]], .5)
        for k in range(330):
            x, z = f.random.uniform(-.44, .44), f.random.uniform(-.50, .62)
            if abs(x) > (.34 if -.3 < z < .3 else .46 if abs(z) > .38 and abs(x) > .25 else .22):
                continue
            f.pole((x, -.02, z), (x * 1.1, -.05, z - .10), .026, 'fur' if abs(x) < .12 else 'pelt', 5)
        for x, z in outline[1:]:
            for side in (1, -1):
                f.ball(side * x * .95, -.01, z * .96, .055, 'pelt', 1, .3)
        f.ball(0, -.05, .60, .11, 'fur', 1.1, .1)
        for side in (1, -1):
            f.ball(side * .08, -.04, .70, .045, 'pelt')


@thing
def bread(f):
    with f.turned_by(18, 'X'):
        f.turned(0, 0, 0, [(.40, 0), (.56, .07), (.60, .18), (.54, .29), (.36, .37), (.004, .40)], 'bread', 60, .5)
        for k in range(8):
            a = k * math.tau / 8 + .2
            f.curve([(.05 * math.cos(a), .05 * math.sin(a), .405), (.30 * math.cos(a), .30 * math.sin(a), .385), (.50 * math.cos(a), .50 * math.sin(a), .315), (.59 * math.cos(a), .59 * math.sin(a), .20)], .017, 'wood')
        for k in range(40):
            a, r = k * 2.4, .53 * math.sqrt((k + .5) / 40)
            f.ball(r * math.cos(a), r * math.sin(a), .405 - .30 * r * r, .013, 'cream2')


@thing
def utensils(f):
    with f.turned_by(34, 'Y'):
        f.pole((0, 0, -.72), (0, 0, .14), .040, 'timber'); f.ball(0, .04, .36, .21, 'timber', 1.25, piece=.6); f.ball(0, -.09, .37, .165, 'wood', 1.3, piece=.4)
    with f.turned_by(-34, 'Y'):
        f.pole((0, -.16, -.72), (0, -.16, -.22), .050, 'wood'); f.turned(0, -.16, -.23, [(.055, 0), (.055, .05)], 'gold')
        f.mesh('steel', [(-.055, -.17, -.18), (.085, -.17, -.18), (.10, -.17, .25), (.02, -.17, .62), (-.05, -.17, .40)], [(0, 1, 2, 3, 4)], .7)
        f.mesh('steel', [(.085, -.17, -.18), (.10, -.17, .25), (.02, -.17, .62), (.04, -.13, .25)], [(0, 1, 2, 3)], .3)


@thing
def salt(f): bowl(f, .58, 'timber', 'salt', 90, .05, .25, 1.05)


@thing
def spice(f): bowl(f, .58, 'gold', 'spice', 120, .034, .2, 1.15)


@thing
def wine(f):
    f.turned(-.20, .14, 0, [(.05, 0), (.12, .10), (.27, .40), (.31, .62), (.26, .82), (.12, .96), (.095, 1.16), (.15, 1.20), (.15, 1.24), (.10, 1.24)], 'clay', 48, .5)
    f.turned(-.20, .14, .52, [(.306, 0), (.316, .05), (.316, .12), (.308, .16)], 'tyrian', 48)
    for side in (1, -1):
        f.curve([(-.20 + side * .10, .14, 1.12), (-.20 + side * .27, .14, 1.12), (-.20 + side * .33, .14, .98), (-.20 + side * .27, .14, .82)], .034, 'clay')
    for row, (count, z) in enumerate(((1, .06), (3, .15), (4, .25), (5, .35), (4, .45))):
        for k in range(count):
            a = k * math.tau / count + row
            r = 0 if count == 1 else .10 + .015 * count
            f.ball(.36 + r * math.cos(a), -.24 + r * .8 * math.sin(a), z, .080, 'wine')
    f.curve([(.36, -.24, .48), (.37, -.22, .60), (.44, -.20, .68)], .018, 'wood'); leafy(f, .38, -.26, .54, .30, -35, 12, 'vine', .5); leafy(f, .33, -.20, .55, .26, 150, 14, 'vine', .5)


@thing
def glassware(f):
    f.turned(-.18, .1, 0, [(.20, 0), (.22, .02), (.36, .16), (.40, .34), (.33, .52), (.13, .68), (.095, .86), (.17, .96), (.18, 1.0), (.13, .99)], 'glass', 56, .5)
    f.curve([(-.06, .1, .92), (.14, .1, .92), (.24, .1, .74), (.20, .1, .50)], .036, 'sky'); f.turned(-.18, .1, .30, [(.405, 0), (.405, .025)], 'sky', 56)
    f.turned(.44, -.22, 0, [(.15, 0), (.15, .02), (.03, .05), (.03, .20), (.14, .27), (.17, .38), (.16, .52), (.145, .51)], 'glass', 48, .8); f.turned(.44, -.22, .40, [(.155, 0), (.155, .01)], 'wine', 40)


@thing
def honey(f):
    f.turned(0, 0, 0, [(.30, 0), (.40, .08), (.46, .28), (.44, .48), (.34, .62), (.30, .68), (.35, .74), (.35, .79), (.28, .79), (.28, .74)], 'clay', 52, .5)
    f.turned(0, 0, .72, [(.29, 0), (.29, .055)], 'honey', 40)
    for a, long in ((250, .20), (275, .36), (300, .26), (325, .12), (228, .12)):
        x, y = math.cos(math.radians(a)), math.sin(math.radians(a))
        f.curve([(.30 * x, .30 * y, .79), (.37 * x, .37 * y, .78), (.375 * x, .375 * y, .70), (.40 * x, .40 * y, .66 - long * .5), (.475 * x, .475 * y, .62 - long)], (.050, .060), 'honey')
    with f.turned_by(24, 'Y', (.05, 0, .8)):
        f.pole((.05, 0, .72), (.05, 0, 1.30), .030, 'timber')
        for k in range(4):
            f.turned(.05, 0, .80 + k * .055, [(.05, 0), (.085, .015), (.05, .035)], 'honey' if k < 2 else 'timber', 30)


@thing
def plumbing(f):
    """A lead pipe with its bronze tap."""
    f.curve([(-.70, 0, .30), (-.30, 0, .30)], .15, 'lead'); f.turned(-.02, 0, .12, [(.18, 0), (.20, .03), (.20, .34), (.18, .37)], 'bronze', 40)
    for x in (-.62, -.30):
        with f.turned_by(90, 'Y', (x, 0, .30)):
            f.turned(x, 0, .26, [(.19, 0), (.19, .08)], 'bronze', 36)
    f.curve([(.10, 0, .30), (.30, 0, .30), (.42, 0, .26), (.48, 0, .14), (.48, 0, .02)], .095, 'bronze'); f.turned(.48, 0, -.04, [(.12, 0), (.12, .06)], 'gold', 36)
    f.pole((-.02, 0, .48), (-.02, 0, .62), .05, 'bronze'); f.curve([(-.20, 0, .64), (-.02, 0, .63), (.16, 0, .64)], .045, 'gold')
    f.ball(.48, 0, -.24, .075, 'sky'); f.turned(.48, 0, -.205, [(.062, 0), (.03, .06), (.003, .11)], 'sky', 24)


@thing
def carpets(f):
    with f.at(0, 0, 0, -24):
        f.box(.10, -.10, 0, 1.15, .80, .03, 'crimson')
        for k, (w, d, name) in enumerate(((1.02, .68, 'gold'), (.95, .62, 'crimson'), (.62, .36, 'blue'), (.54, .28, 'gold'), (.30, .14, 'crimson'))):
            f.box(.10, -.10, .026 + k * .005, w, d, .008, name)
        for k in range(15):
            f.pole((.68, -.46 + k * .052, .015), (.75, -.465 + k * .052, .01), .012, 'canvas')
        f.pole((-.48, -.50, .16), (-.48, .30, .16), .16, 'crimson')
        for y in (-.50, .30):
            with f.turned_by(90, 'X', (-.48, y, .16)):
                for r, name in ((.13, 'gold'), (.10, 'crimson'), (.07, 'gold'), (.04, 'crimson')):
                    f.turned(-.48, y, .16 - .014 + r * -.05, [(r, 0), (r, .028 + r * .1)], name, 30)
        for y in (-.40, .20):
            f.pole((-.48, y, .16), (-.48, y + .05, .16), .165, 'gold')


@thing
def Mosaic(f):
    paint = {'t': 'clay', 'y': 'cream2', 'g': 'teal', 'd': 'ink', 'o': 'gold', 'b': 'sky'}
    picture = ['ddddddddd', 'dyyytyyyd', 'dyggtggyd', 'dygotogyd', 'dttobottd', 'dygotogyd', 'dyggtggyd', 'dyyytyyyd', 'ddddddddd']
    with f.at(0, 0, 0, -20), f.turned_by(34, 'X'):
        f.box(0, 0, 0, 1.28, 1.28, .10, 'stone', .01)
        for j, row in enumerate(picture):
            for i, key in enumerate(row):
                f.box((i - 4) * .134, (4 - j) * .134, .10, .118, .118, .03 + f.random.uniform(0, .008), paint[key], .008)


@thing
def lemons(f):
    for x, y, z, turn in ((-.30, .05, .22, 30), (.28, .10, .22, -50), (.02, -.30, .20, 80)):
        with f.at(x, y, z, turn), f.turned_by(90, 'Y'):
            f.turned(0, 0, -.33, [(.004, 0), (.045, .03), (.075, .07), (.19, .18), (.235, .33), (.19, .48), (.07, .60), (.05, .64), (.004, .67)], 'lemon', 40, .5)
    leafy(f, -.18, .12, .42, .38, 160, 28, 'leaf', .36); leafy(f, -.12, .12, .42, .34, 60, 40, 'leaf', .36); leafy(f, .30, .14, .42, .30, 10, 25, 'leaf', .36)


@thing
def tableware(f):
    with f.turned_by(62, 'X', (-.10, .25, .42)):
        f.turned(-.10, .25, .42, [(.30, 0), (.50, .05), (.54, .075), (.49, .075), (.33, .03), (.32, .035), (.004, .035)], 'silver', 64, .5); f.turned(-.10, .25, .455, [(.34, 0), (.335, .012)], 'gold', 60)
    f.turned(.36, -.26, 0, [(.19, 0), (.19, .025), (.05, .06), (.035, .14), (.055, .20), (.035, .26), (.16, .36), (.20, .48), (.19, .64), (.17, .63)], 'gold', 48, .5); f.turned(.36, -.26, .44, [(.200, 0), (.203, .05)], 'garnet', 48)
    f.turned(-.40, -.34, 0, [(.12, 0), (.13, .02), (.24, .11), (.26, .16), (.23, .15)], 'silver', 44)


def blossom(f, x, y, z, s, name, heart='gold', lean=62):
    with f.turned_by(lean, 'X', (x, y, z)):
        for k in range(7):
            a = k * math.tau / 7
            f.ball(x + .15 * s * math.cos(a), y + .15 * s * math.sin(a), z, .098 * s, name, .38, .05, .3 + .4 * (k % 2))
        f.ball(x, y, z + .04 * s, .085 * s, heart, .6)


@thing
def flowers(f):
    for x, z, s, name in ((-.30, .66, 1.15, 'white'), (.10, .86, 1.3, 'flower'), (.38, .56, 1.1, 'gold'), (.02, .46, 1.1, 'purple')):
        f.curve([(.01, 0, -.42), (x * .4, -.02, .1), (x, -.06, z)], .020, 'leaf')
        blossom(f, x, -.12, z, s, name, 'honey' if name != 'gold' else 'wood')
    for turn, z in ((10, .0), (170, .05), (40, .16), (140, .20), (-20, .28), (200, .25)):
        leafy(f, 0, -.03, z, .42, turn, 30, 'leaf', .30)
    f.turned(0, 0, -.22, [(.075, 0), (.085, .05), (.075, .10)], 'crimson'); f.curve([(.06, -.08, -.18), (.20, -.16, -.26), (.22, -.14, -.40)], (.03, .018), 'crimson')


@thing
def cakes(f):
    f.turned(0, 0, 0, [(.62, 0), (.66, .03), (.62, .04)], 'silver', 60); f.turned(0, 0, .04, [(.50, 0), (.52, .02), (.52, .26), (.50, .29)], 'bread', 60, .5)
    f.turned(0, 0, .27, [(.54, 0), (.555, .05), (.50, .11), (.004, .12)], 'cream2', 60, .5)
    for k in range(14):
        a = k * math.tau / 14
        f.curve([(.53 * math.cos(a), .53 * math.sin(a), .31), (.545 * math.cos(a), .545 * math.sin(a), .25 - .07 * (k % 3 == 0) - .03 * (k % 2))], (.050, .044), 'cream2')
    for k in range(7):
        a = k * math.tau / 7 + .3
        f.ball(.36 * math.cos(a), .36 * math.sin(a), .43, .068, 'garnet')
    f.ball(0, 0, .44, .10, 'garnet'); leafy(f, .05, 0, .50, .18, 20, 30); leafy(f, -.05, 0, .50, .18, 160, 30)


@thing
def ivory_carvings(f):
    """Two tusks, the ends bound with gold."""
    for side, y in ((1, 0), (-1, -.16)):
        path = [(side * (.62 - 1.10 * t), y, -.30 + 1.05 * t ** 2.1 + .10 * math.sin(t * 3)) for t in (k / 16 for k in range(17))]
        f.curve(path, (.125, .016), 'pearl')
        (x, _, z) = path[0]
        f.curve([(x + side * .03, y, z - .004), (x - side * .04, y, z + .012)], .137, 'gold'); f.curve([path[5], path[6]], .118, 'gold')


@thing
def jewellery(f):
    with f.turned_by(76, 'X', (0, 0, .30)):
        ring = [(.40 * math.cos(k * math.tau / 40), .40 * math.sin(k * math.tau / 40), .30) for k in range(41)]
        f.curve(ring, .062, 'gold')
    f.turned(0, -.02, .70, [(.10, 0), (.17, .06), (.20, .14), (.17, .15)], 'gold', 6)
    gem = [(0, .0), (.21, .20), (.17, .30), (.09, .34)]
    f.turned(0, -.02, .74, [(.004 + r, z) for r, z in gem], 'garnet', 8, .5)
    for side in (1, -1):
        f.ball(side * .25, -.04, .70, .060, 'pearl')


@thing
def cosmetics(f):
    """A hand mirror and a jar of salve."""
    with f.turned_by(-16, 'Y'), f.turned_by(76, 'X', (0, .10, .62)):
        f.turned(0, .10, .60, [(.36, 0), (.38, .02), (.38, .05), (.34, .07)], 'gold', 56); f.turned(0, .10, .672, [(.33, 0), (.32, .012)], 'silver', 56)
    with f.turned_by(-16, 'Y'):
        f.pole((0, .10, -.20), (0, .10, .28), .045, 'gold'); f.ball(0, .10, -.22, .070, 'garnet'); f.ball(0, .08, .25, .070, 'gold')
    f.turned(.40, -.24, -.26, [(.14, 0), (.20, .04), (.22, .14), (.18, .24), (.15, .25)], 'rose', 40, .5); f.turned(.40, -.24, -.01, [(.18, 0), (.18, .04), (.05, .08), (.04, .11), (.003, .13)], 'gold', 40)


@thing
def cushions(f):
    def cushion(z, turn, name, s):
        with f.at(0, 0, z, turn, s):
            n = 22
            grid = [[((i / n * 2 - 1), (j / n * 2 - 1)) for i in range(n + 1)] for j in range(n + 1)]
            high = lambda u, v: .20 * ((1 - u ** 4) * (1 - v ** 4)) ** .5
            pull = lambda u, v: (.62 * u * (1 - .10 * (1 - v * v)), .62 * v * (1 - .10 * (1 - u * u)))
            for sign in (1, -1):
                for j in range(n):
                    for i in range(n):
                        q = [grid[j][i], grid[j][i + 1], grid[j + 1][i + 1], grid[j + 1][i]]
                        f.mesh(name, [(*pull(u, v), sign * high(u, v)) for u, v in q], [(0, 1, 2, 3) if sign > 0 else (3, 2, 1, 0)], .5, True)
            for a, b in (((-1, -1), (1, -1)), ((1, -1), (1, 1)), ((1, 1), (-1, 1)), ((-1, 1), (-1, -1))):
                f.curve([pull(a[0] + (b[0] - a[0]) * t / 12, a[1] + (b[1] - a[1]) * t / 12) + (0,) for t in range(13)], .022, 'gold')
            for x in (-1, 1):
                for y in (-1, 1):
                    f.ball(.64 * x, .64 * y, 0, .055, 'gold'); f.pole((.66 * x, .66 * y, 0), (.76 * x, .76 * y, -.05), .035, 'gold')
    cushion(0, -28, 'tyrian', 1); cushion(.38, -12, 'crimson', .86)


@thing
def wool(f):
    """A sheep, for its fleece."""
    with f.at(0, 0, 0, -28):
        for x in (-.30, .26):
            for y in (-.13, .13):
                f.pole((x, y, 0), (x, y, .30), .050, 'bark')
        for k in range(130):
            up = 1 - 2 * (k + .5) / 130
            a, ring = k * 2.4, math.sqrt(1 - up * up)
            f.ball(.46 * ring * math.cos(a), .29 * ring * math.sin(a), .50 + .28 * up, .098, 'wool', 1, .22, .3 + .5 * (k % 2))
        f.ball(.56, -.02, .64, .145, 'bark', 1.05); f.ball(.66, -.04, .57, .095, 'bark', .9)
        for y in (-.13, .13):
            f.pole((.52, y, .70), (.50, y * 2.0, .62), .045, 'bark'); f.ball(.665, y * .62 - .02, .69, .022, 'white')
        for k in range(7):
            f.ball(.50 + .03 * math.cos(k), .08 * math.sin(k * 2.1), .80, .070, 'wool', 1, .2)


@thing
def wheat(f):
    for k in range(17):
        u = (k - 8) / 8
        x, y = u * .50, -.05 + .10 * ((k * 5) % 3 - 1)
        top = .62 - .18 * u * u + .05 * ((k * 7) % 3 - 1)
        f.curve([(-u * .22, y * .5, -.70), (u * .05, y * .5, -.12), (x * .8, y, top - .20), (x, y, top)], .014, 'straw')
        for j in range(6):
            for side in (1, -1):
                f.ball(x + side * .032 + u * .020 * j, y - .015, top + j * .050, .036, 'wheat', 1.5, .05)
        f.ball(x + u * .14, y - .01, top + .32, .026, 'wheat', 1.9)
        for side in (-1, 0, 1):
            f.pole((x + u * .13, y, top + .30), (x + u * .20 + side * .05, y, top + .46), .006, 'straw')
    f.turned(0, 0, -.18, [(.135, 0), (.15, .04), (.135, .08)], 'crimson', 30); f.curve([(.08, -.13, -.14), (.22, -.2, -.20), (.26, -.18, -.34)], (.03, .018), 'crimson')


def bolt_of(f, x, y, z, long, r, name, end='canvas', turn=0):
    """A bolt of cloth on its rod."""
    with f.at(x, y, z, turn):
        f.pole((-long / 2, 0, r), (long / 2, 0, r), r, name)
        f.pole((-long / 2 - .08, 0, r), (long / 2 + .08, 0, r), .04, 'wood')
        for side in (1, -1):
            with f.turned_by(90, 'Y', (side * long / 2, 0, r)):
                for q in (.78, .52):
                    f.turned(side * long / 2, 0, r - .012 + .004 * q, [(r * q, 0), (r * q, .024)], end, 30); f.turned(side * long / 2, 0, r - .014, [(r * (q - .12), 0), (r * (q - .12), .028)], name, 30)


@thing
def silk(f):
    bolt_of(f, -.02, .16, 0, 1.1, .19, 'silk', 'gold', -20); bolt_of(f, .04, .10, .34, 1.0, .17, 'tyrian', 'gold', -20)
    with f.at(0, 0, 0, -20):
        for k in range(14):
            wave = lambda t: (-.05 - .62 * t, .17 + .10 * math.sin(t * 9) * t + .17 * (1 - t) ** 3 - .14 * t)
            (a, ha), (b, hb) = wave(k / 14), wave((k + 1) / 14)
            f.mesh('silk', [(-.34, a, ha), (.34, a, ha), (.34, b, hb), (-.34, b, hb)], [(0, 1, 2, 3)], .5, True)
            for x in (-.34, .31):
                f.mesh('gold', [(x, a, ha + .006), (x + .03, a, ha + .006), (x + .03, b, hb + .006), (x, b, hb + .006)], [(0, 1, 2, 3)], .5, True)


@thing
def linen(f):
    with f.at(0, 0, 0, -24):
        folded(f, 0, 0, 0, 1.10, .74, .24, 'linen', 'blue', 2); folded(f, .02, .01, .25, 1.04, .70, .22, 'canvas', 'crimson', 2); folded(f, -.02, 0, .48, .98, .68, .20, 'linen', 'blue', 2)


@thing
def dye(f):
    f.turned(0, 0, 0, [(.34, 0), (.37, .03), (.54, .22), (.60, .42), (.62, .46), (.57, .47), (.55, .42)], 'clay', 56, .5); f.turned(0, 0, .40, [(.56, 0), (.56, .03)], 'purple', 50)
    for k in range(9):
        a = k * math.tau / 9
        f.curve([(.58 * math.cos(a), .58 * math.sin(a), .47), (.62 * math.cos(a), .62 * math.sin(a), .40 - .05 * (k % 3)), (.595 * math.cos(a), .595 * math.sin(a), .36 - .08 * (k % 3))], (.030, .026), 'purple')
    with f.turned_by(-30, 'Y', (.1, 0, .4)):
        f.pole((.1, 0, .38), (.1, 0, 1.0), .035, 'timber')
    for x, y, s in ((.62, -.46, 1.0), (-.58, -.50, .8)):                       # the snails that give the colour
        f.ball(x, y, .11 * s, .14 * s, 'pearl', .8); f.turned(x + .02, y - .04, .16 * s, [(.10 * s, 0), (.05 * s, .09 * s), (.004, .16 * s)], 'rose', 24)


@thing
def exotic_plants(f):
    f.turned(0, 0, -.78, [(.22, 0), (.30, .28), (.34, .34), (.34, .40), (.28, .40), (.28, .36)], 'clay', 44, .5); f.turned(0, 0, -.44, [(.28, 0), (.28, .02)], 'soil', 30); f.turned(0, 0, -.62, [(.275, 0), (.292, .07)], 'gold', 44)
    for k in range(8):
        f.turned(.01 * k, 0, -.42 + k * .085, [(.060, 0), (.078, .05), (.060, .09)], 'bark', 20)
    for k in range(11):
        a, high = k * math.tau / 11 + .2, .42 + .16 * (k % 2)
        path = [(.08 + math.cos(a) * .66 * t, math.sin(a) * .55 * t, .26 + high * math.sin(t * 2.5) - .10 * t) for t in (j / 9 for j in range(10))]
        f.curve(path, (.026, .008), 'leaf')
        for j in range(2, 10):
            x, y, z = path[j]
            for side in (1, -1):
                f.mesh('greens' if k % 2 else 'leaf', [(x, y, z), (x - side * math.sin(a) * .15 + math.cos(a) * .08, y + side * math.cos(a) * .15 + math.sin(a) * .08, z - .07), (x + math.cos(a) * .06, y + math.sin(a) * .06, z - .008)], [(0, 1, 2)], .5)


@thing
def exotic_animals(f):
    """A lion's head."""
    for ring, count, r, name in ((.56, 20, .15, 'pelt'), (.46, 18, .15, 'ginger'), (.36, 15, .14, 'hair')):
        for k in range(count):
            a = k * math.tau / count
            f.ball(ring * math.cos(a), .16 - .1 * (name == 'hair'), .04 + ring * math.sin(a) * 1.04, r, name, 1.05, .25, .3 + .4 * (k % 2))
    f.ball(0, -.02, .04, .36, 'wheat', 1.08, piece=.5); f.ball(0, -.32, -.13, .165, 'cream2', .85, piece=.6)
    for side in (1, -1):
        f.ball(side * .085, -.40, -.17, .092, 'cream2', .9, piece=.6); f.ball(side * .33, -.02, .40, .095, 'wheat', 1); f.ball(side * .33, -.07, .40, .055, 'rose')
        f.ball(side * .145, -.315, .105, .058, 'white', 1); f.ball(side * .140, -.355, .10, .036, 'ink', 1.1); f.ball(side * .132, -.386, .116, .010, 'white')
        f.curve([(side * .07, -.33, .20), (side * .15, -.335, .205), (side * .23, -.28, .16)], (.026, .016), 'ginger')
        f.curve([(0, -.475, -.20), (side * .06, -.475, -.255), (side * .13, -.44, -.235)], .012, 'ink')
    f.ball(0, -.455, -.055, .064, 'ink', .72); f.ball(0, -.38, -.30, .075, 'cream2', .7); f.curve([(0, -.33, .14), (0, -.42, -.02)], (.07, .06), 'wheat')


@thing
def amber(f):
    f.ball(0, 0, .36, .44, 'amber', .92, .14); f.ball(.42, -.26, .14, .17, 'amber', .9, .16); f.ball(-.44, -.22, .11, .13, 'honey', .9, .16)
    f.ball(-.10, -.385, .50, .075, 'honey', .8)
    f.ball(.04, -.43, .36, .034, 'ink', 1.2); f.ball(.04, -.435, .42, .022, 'ink')                             # an ant, caught long ago
    f.ball(.04, -.425, .29, .028, 'ink', 1.3)
    for z in (.32, .36, .40):
        for side in (1, -1):
            f.pole((.04, -.43, z), (.04 + side * .075, -.425, z - .03), .006, 'ink')
