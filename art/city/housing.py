"""Housing: 64 levels in nine plans.  Within a plan every level keeps what the one before had and adds to it."""
from book import family

WALLS, TILES = ('ochre', 'cream', 'rose', 'white'), ('tile', 'oldtile', 'rosetile')
CLOTHS, SHUTTERS = ('crimson', 'blue', 'gold'), ('blue', 'vine', 'red')


def paint(level):
    """Neighbouring levels never share all of their paint."""
    return WALLS[level % 4], WALLS[(level + 1) % 4], TILES[level % 3], SHUTTERS[level % 3], CLOTHS[(level + 1) % 3]


# ---------------------------------------------------------------- 3 x 3: hut, farmhouse, cottage, town house

def hut(s, level):
    """1 to 5: mud and thatch, hens in the yard; then a shed, a bed of greens, plastered walls."""
    wide = (1.25, 1.35, 1.40, 1.50, 1.65)[level - 1]
    s.yard('earth')
    s.house(.20, .42, wide, wide * .74, wall='mud' if level < 5 else 'ochre', name='thatch', pitch=.8, windows=level > 2, storey=.48 + level * .02)
    s.hearth(-.30, -.52) if level < 5 else s.oven(-.80, -.38)
    s.amphora(.92, -.36); s.barrel(1.12, -.20); s.olive(1.18, 1.12, .95); s.bush(-.55, 1.18, .13); s.bush(1.25, -.05, .09)
    s.logs(-.92, .18, .42, 3, .045, turn=90)
    s.field(-.52, -1.02, 1.15, .42, 'leaf', 2 if level < 3 else 3, .08 if level < 3 else .12)
    for x, y, turn in ((.35, -.62, 20), (.62, -.80, 170), (.22, -.88, -60))[:2 + (level > 2)]:
        s.hen(x, y, 'white' if turn > 0 else 'clay', turn)
    if level == 1:
        s.bush(-1.10, .85, .12); s.bush(1.05, -1.05, .11); s.bush(.85, -1.18, .08, 'olive')
    if level >= 2:
        s.fence([(-1.25, -1.32), (.20, -1.32)]); s.line((-1.15, .88), (-.62, .55), ('canvas', 'ochre', 'canvas')) if level < 3 else None
    if level >= 3:
        s.house(-.95, .90, .62, .60, wall='mud', name='thatch', pitch=.8, windows=False, door='s', storey=.40); s.fence([(.20, -1.32), (1.25, -1.32), (1.25, -.62)])
    else:
        s.heap(1.02, -.72, .15, 'wheat', .06, 20)
    if level >= 4:
        s.beast(.88, -.95, 'canvas', 150, .065, woolly=True); s.heap(1.08, -.66, .11, 'wheat', .055, 16); s.table(-.05, -.42, .34, .18, .13)
    if level >= 5:
        s.line((-1.28, .42), (-.82, .06), ('canvas', 'crimson', 'canvas')); s.basket(-.30, -.40, 'bread')


def farmhouse(s, level):
    """6 to 10: the first tiles, over a garden that feeds the family."""
    wall, other, tiles, shutters, cloth = paint(level)
    long = (1.35, 1.45, 1.55, 1.75, 1.9)[level - 6]
    s.yard('earth')
    s.house(-.20, .55, long, 1.0, wall='mud' if level < 7 else wall, name='oldtile' if level < 8 else tiles, shutters=shutters if level > 6 else None)
    s.field(-.65, -.95, 1.2, .60, 'leaf', 4)
    s.fence([(-1.32, -1.34), (.10, -1.34), (.10, -.62)])
    s.amphora(.35, -.25); s.amphora(.47, -.33, .2); s.olive(1.12, 1.15, .9)
    if level < 8:
        s.house(1.02, -.30, .62, .70, wall='mud', name='thatch', pitch=.8, windows=False, door='s', storey=.42)
    else:
        s.house(1.00, -.10, .72, 1.05, wall=other, name=tiles, ridge='y', door='e')
    if level >= 7:
        with s.on('s', -.20, .55, long, 1.0):
            s.awning(-.42, .58, .50, .28, (cloth, 'canvas'))
    if level >= 9:
        s.pergola(.78, -1.02, .72, .42); s.table(.78, -1.02, .4, .2)
    else:
        s.barrel(.55, -.95); s.crate(.80, -1.05)
    if level >= 10:
        s.house(-1.05, .10, .60, .75, wall=other, name=tiles, ridge='y', door='s', windows=False, storey=.60)
        s.cypress(1.28, .85, 1.3)


def cottage(s, level):
    """11 to 16: two wings around a swept yard, then an upper room."""
    wall, wing, tiles, shutters, cloth = paint(level)
    s.yard('earth')
    s.house(.20, .50, 2.0, 1.15, wall=wall, name=tiles, shutters=shutters)
    s.house(-.80, -.40, .85, 1.05 if level < 13 else 1.25, 1 if level < 14 else 2, wall=wing, name=tiles, ridge='y', shutters=shutters if level >= 14 else None)
    with s.on('s', .20, .50, 2.0, 1.15):
        s.awning(.62, .58, .55, .30, (cloth, 'canvas'))
    s.jars(.05, -.42, 2, 1, .22)
    s.flowers(.75, -1.05, .7, .30, .03)
    s.cypress(1.28, 1.22, 1.5)
    if level >= 12:
        s.wall((1.32, -1.32), (.25, -1.32), .20); s.bush(1.02, -.55, .12)
    if level >= 13:
        s.wall((1.32, -1.28), (1.32, -.10), .20); s.path((.30, -1.2), (.30, -.25), .22, 'paving', .03)
    if level >= 15:
        s.pergola(.95, -.68, .55, .55)
    if level >= 16:
        s.house(.95, .55, .85, .95, 2, wall=wing, roof='hip', name=tiles, shutters=shutters, door='')
        s.cypress(-1.30, -1.28, 1.1); s.cypress(1.22, -1.18, 1.0)


def townhouse(s, level):
    """17 to 22: two storeys on a paved court, shops below, then the first columns."""
    wall, wing, tiles, shutters, cloth = paint(level)
    s.yard('paving', kerb='stone')
    s.house(-.15, .75, 2.2, .95, 2, wall=wall, name=tiles, shutters=shutters, door='')
    with s.on('s', -.15, .75, 2.2, .95):
        s.arch(-.70, .05, .36, .48); s.door(.45)
        s.awning(-.70, .62, .56, .28, (cloth, 'canvas'))
    s.jars(-.55, -.08, 2, 1, .2); s.crate(-1.15, .05)
    floors = 1 if level < 21 else 2
    if level >= 18:
        s.house(1.02, -.15, .72, 1.35, floors, wall=wing, name=tiles, ridge='y', shutters=shutters, door='e')
    else:
        s.tree(1.05, -.35, 1.0)
    if level >= 19:
        with s.on('s', -.15, .75, 2.2, .95):
            s.balcony(.30, .70, .62, cloth)
    if level >= 20:
        s.house(-1.02, -.45, .70, .95, 1, wall=wing, name=tiles, ridge='y', door='e', storey=.60)
    else:
        s.bush(-1.2, -.6)
    if level >= 22:
        s.porch('s', -.15, .75, 2.2, .95, 4, .56, length=1.15, off=.18, deep=.36, tile=tiles)
        s.fountain(.0, -.70, .24); s.wall((1.30, -1.30), (.35, -1.30), .22, 'red'); s.wall((-.35, -1.30), (-1.30, -1.30), .22, 'red')
        s.cypress(1.15, -1.08, 1.15); s.cypress(-1.15, -1.12, 1.0)
    else:
        s.parterre(.05, -.98, 1.0, .46, flowers=('flower', 'white')); s.cypress(-1.20, -1.18, 1.2)
        if level >= 19:
            s.cypress(1.20, -1.18, 1.2)


# ---------------------------------------------------------------- 4 x 4: insula, domus

def insula(s, level):
    """23 to 30: flats over shops, growing by a storey, a wing, at last a garden on the roof."""
    wall, wing, tiles, shutters, cloth = paint(level)
    step = level - 23
    m = -1 if step in (1, 4) else 1                                         # two of them lie the other way round
    s.yard('paving', kerb='stone')
    high = (2, 2, 3, 3, 3, 4, 4, 4)[step]
    s.house(-.45 * m, .80, 2.5, 1.5, high, wall, 'flat' if step == 7 else 'hip' if step % 2 else 'gable', tiles, door='', shutters=shutters)
    side = (1, 2, 2, 2, 2, 3, 3, 3)[step]
    s.house(1.10 * m, -.05, 1.1, 2.5, side, wing, 'gable', tiles, ridge='y', door='', shutters=shutters if step > 3 or m < 0 else None)
    with s.on('s', -.45 * m, .80, 2.5, 1.5):
        for x, colour in ((-.90 * m, cloth), (-.15 * m, 'gold' if cloth != 'gold' else 'blue')):
            s.arch(x, .05, .42, .50); s.awning(x, .62, .60, .30, (colour, 'canvas'))
        if step >= 2:
            s.balcony(-.55 * m, .72, .66)
        if step >= 5:
            s.balcony(-.55, 1.38, .66, 'crimson')
    with s.on('e', 1.10 * m, -.05, 1.1, 2.5):
        for x in (-.75, .0, .75):
            s.arch(x, .05, .42, .50)
        s.awning(-.75, .62, .60, .26, (cloth, 'canvas'))
        if step >= 4:
            s.balcony(.35 * m, .72, .66)
    if step >= 3:
        s.house(-1.38 * m, -.62, .80, 1.30, 1 if step < 6 else 2, wing, 'gable', tiles, ridge='y', door='e', shutters=shutters)
    else:
        s.tree(-1.45 * m, -.55, 1.05)
    if step >= 7:
        s.house(-1.10, .95, .95, .90, 1, wing, 'hip', tiles, 2.78, door='e', shutters=shutters, storey=.56)         # a room and a garden on the roof
        s.pergola(.12, .80, .95, .75, .46, 2.82); s.bush(-.40, .25, .09, z=2.82); s.bush(.68, .25, .09, z=2.82)
    s.fountain(-.25 * m, -.95, .30) if step else s.jars(-.2, -.9, 3, 2, .22)
    s.crate(.32 * m, -.42); s.barrel(.32 * m, -.20); s.jars(-.75 * m, -.15, 2, 1, .2)
    s.tree(.22 * m, -1.55, .95)
    s.bush(-1.60 * m, -1.62) if step < 5 else s.cypress(-1.62, -1.62, 1.2)
    if step >= 6:
        s.stall(-.72, -1.55, .60, .36, (cloth, 'canvas'), 'leaf')


def domus(s, level):
    """31 to 40: one family around a court with a pool, then columns, an upper floor, a garden front."""
    wall, wing, tiles, shutters, cloth = ('white', 'cream') [level % 2], ('cream', 'white', 'rose')[level % 3], TILES[(level // 2) % 3], ('red', 'blue')[level // 2 % 2], 'crimson'
    step = level - 31
    m = -1 if step in (3, 4, 5) else 1                                      # three of them lie the other way round
    s.yard('flags', kerb='stone' if step < 7 else 'marble')
    s.house(-.15 * m, 1.32, 3.2, .95, 1 if step < 3 else 2, wall, 'gable', tiles, door='', shutters=shutters, ridge='x')
    s.house(-1.35 * m, -.15, .90, 2.2, 1 if step < 8 else 2, wing, 'gable', tiles, door='' if m > 0 else 'e', ridge='y', shutters=shutters if step >= 8 or m < 0 else None)
    if step == 0:
        s.patch(.05, -.05, 1.2, .9, 'grass', .05); s.tree(.2, .1, .9); s.bush(-.3, -.2)
    else:
        s.pool(.05 * m, -.08, .95 + .04 * step, .75)
    if step >= 2:
        s.porch('s', -.15 * m, 1.32, 3.2, .95, 5 + step // 3, .60, length=2.15, off=.45 * m, deep=.40, tile=tiles, r=.045)
    else:
        with s.on('s', -.15, 1.32, 3.2, .95):
            s.door(.45); s.awning(-.1, .60, .55, .30, (cloth, 'canvas'))
    if m > 0:
        s.wall((1.60, .75), (1.60, -1.58), .32, 'red')
    else:
        s.wall((-1.65, .75), (-1.65, -1.58), .28, 'red')
    s.wall((1.58, -1.65), (.20, -1.65), .28, wall); s.wall((-.55, -1.65), (-1.65, -1.65), .28, wall)
    if step >= 4:
        s.house(1.12 * m, -1.12, .75, .75, 1, 'red' if step < 6 else wing, 'gable', tiles, door='s', windows=False, ridge='y', storey=.60)
    else:
        s.tree(1.12 * m, -1.12, .85)
    if step >= 5:
        s.gatehouse(-.18, -1.64, 's', .50, wall, tiles); s.statue(1.05 * m, -.08, .42)
    if step >= 6:
        s.parterre(-.62, -1.28, .55, .42); s.parterre(.28, -1.28, .55, .42)
    else:
        s.flowers(.2, -1.3, .7, .35); s.hedge((-.62 * m, -1.42), (-.62 * m, -.95))
    if step >= 7:
        s.house(1.22, 1.22, .85, 1.0, 3, wing, 'hip', tiles, door='', shutters=shutters)
    if step >= 9:
        s.porch('e', -1.35, -.15, .90, 2.2, 4, .56, length=1.55, off=-.25, deep=.32, tile=tiles, r=.04); s.statue(-.45, -.78, .36, name='bronze')
    s.cypress(1.32 * m, .38, 1.4); s.cypress(1.32 * m, -.40, 1.2)
    if step >= 3:
        s.cypress(-1.55 if m > 0 else 1.50, -1.45, 1.2)


# ---------------------------------------------------------------- 5 x 5: villa

def villa(s, level):
    """41 to 48: a country seat in town; wings, tower, porches, then a garden to match."""
    step = level - 41
    m = -1 if step in (2, 3) else 1
    wall, wing, tiles, shutters = ('white', 'cream', 'white', 'rose')[step % 4], ('cream', 'white')[step % 2], TILES[step % 3], ('red', 'blue')[step // 2 % 2]
    s.yard('flags', kerb='marble')
    s.house(-.25 * m, 1.60, 3.7, 1.15, 2, wall, 'gable', tiles, door='', shutters=shutters, base='marble')
    s.porch('s', -.25 * m, 1.60, 3.7, 1.15, 6 + step // 2, .72, length=2.5, off=.12 * m, deep=.48, tile=tiles, r=.052)
    s.house(-1.78 * m, -.10, 1.05, 2.1, 1 if step < 4 else 2, wing, 'gable', tiles, ridge='y', door='e', base='marble', shutters=shutters if step >= 4 or m < 0 else None)
    if step >= 1:
        s.house(1.78 * m, 1.40, 1.05, 1.5, 2 if step < 3 else 3, wing, 'hip', tiles, door='', shutters=shutters, base='marble')
    else:
        s.tree(1.85, 1.55, 1.2)
    s.pool(.10 * m, -.38, 1.5, .75)
    s.statue(1.22 * m, -.38, .5)
    if step >= 2:
        s.statue(-.95 * m, -.38, .42, name='bronze')
    if step >= 5:
        s.house(1.80, -.25, .95, 1.35, 1, wing, 'gable', tiles, ridge='y', door='s', base='marble')
        s.porch('s', 1.80, -.25, .95, 1.35, 3, .56, deep=.30, tile=tiles, r=.045)
    else:
        s.hedge((1.80 * m, -1.75), (1.80 * m, .20)); s.cypress(2.02 * m, .35, 1.5)
    if step >= 6:
        s.porch('e', -1.78, -.10, 1.05, 2.1, 5, .60, length=1.6, off=-.2, deep=.34, tile=tiles, r=.045)
    if step >= 7:
        s.hall(-1.80, 1.62, 1.10, 1.20, 3, wall, 'hip', tiles, storey=.70)
    beds = ((-.9, .1, 1.1) if step < 3 else (-1.05, -.28, .48, 1.25))
    for x in beds:
        s.parterre(x * m, -1.42, .68, .62)
    if step >= 4:
        s.fountain(.10, -1.98, .26)
    s.hedge((-1.30 * m, -1.98), (-.30 * m, -1.98)); s.hedge((.50 * m, -1.98), (1.60 * m, -1.98))
    if m > 0:
        s.wall((2.22, -2.20), (2.22, .50 if step < 5 else -1.10), .28, 'red')
    else:
        s.wall((-2.22, -2.20), (-2.22, .50), .28, 'red'); s.wall((2.22, -2.20), (2.22, -1.30), .28, 'red')
    s.wall((2.20, -2.25), (.50, -2.25), .24, 'white'); s.wall((-.20, -2.25), (-2.20, -2.25), .24, 'white')
    if step >= 3:
        s.gatehouse(.15, -2.24, 's', .56, 'white', tiles)
    for x, y, h in ((-2.02, -1.60, 1.6), (-1.60, -1.78, 1.3), (2.00, -1.92, 1.3), (2.00, -1.30, 1.2)):
        s.cypress(x * m, y, h)
    s.bush(-2.10 * m, -2.02)


# ---------------------------------------------------------------- 7 x 7: grand villa, palace

def terrace_garden(s, y, step, tiles, kind='beds'):
    """The front garden of the two largest plans, left and right of a walk: hedged beds, an orchard or two canals."""
    s.path((0, y + .35), (0, -3.05), .44, 'paving', .062)
    near = y - 1.38
    for side in (-1, 1):
        if kind == 'canals':
            s.pool(side * 1.75, y - .46, 1.80, .50, .06); s.pool(side * 1.75, near, 1.80, .50, .06)
            s.hedge((side * .95, y - .92), (side * 2.55, y - .92), .06, .14)
            for k in range(4):
                x = side * (.98 + k * .51)
                s.pole((x, y - .92, .06), (x, y - .92, .34), .022, 'wood'); s.crown(x, y - .92, .43, .13, 'leaf', .95, 16, .34)
        elif kind == 'orchard':
            s.patch(side * 1.75, y - .92, 2.0, 1.72, 'grass', .05)
            for i in range(4):
                for j in range(3):
                    s.tree(side * (1.02 + i * .49), y - .34 - j * .58, .56, .06) if (i + j) % 3 else s.olive(side * (1.02 + i * .49), y - .34 - j * .58, .54, .06)
        else:
            for x in (side * 1.22, side * 2.28):
                s.parterre(x, y - .42, .92, .86, .055)
                if step >= 2:
                    s.parterre(x, near, .92, .70, .055)
    for x in (-.46, .46):
        for k in range(4):
            s.bush(x, y + .02 - k * .50, .095, 'cypress', .06)
        s.cypress(x, -2.92, .95)
    s.wall((3.12, -3.14), (.42, -3.14), .24, 'white'); s.wall((-.42, -3.14), (-3.12, -3.14), .24, 'white'); s.wall((3.14, -3.10), (3.14, -.6), .28, 'red')
    s.gatehouse(0, -3.13, 's', .62, 'white', tiles)
    if step >= 3 and kind == 'beds':
        s.statue(-1.75, y - .9, .5); s.statue(1.75, y - .9, .5)
    for x, h in ((-3.0, 1.7), (2.98, 1.5)):
        s.cypress(x, -2.85, h); s.cypress(x, -2.25, h * .85)


def grand_villa(s, level):
    """49 to 56: a long house with two wings around a water court."""
    step = level - 49
    wall, wing, tiles, shutters = ('white', 'cream')[step % 2], ('cream', 'ochre', 'white')[step % 3], TILES[(step + 1) % 3], ('red', 'blue')[step // 2 % 2]
    s.yard('flags', .20, kerb='marble')
    s.house(0, 2.30, 5.2, 1.45, 2, wall, 'gable', tiles, door='', shutters=shutters, base='marble')
    s.porch('s', 0, 2.30, 5.2, 1.45, 9, .76, length=3.5, deep=.50, tile=tiles, r=.055)
    for side in (-1, 1):
        s.house(side * 2.35, .30, 1.25, 2.5, 1 if step < (3 if side < 0 else 5) else 2, wing, 'gable', tiles, ridge='y', door='', base='marble', shutters=shutters if step >= 3 else None)
    s.porch('e', -2.35, .30, 1.25, 2.5, 6, .60, length=2.2, off=-.1, deep=.36, tile=tiles, r=.045)
    s.pool(.15, .20, 2.1, .95); s.statue(.15, .20, .55, .10, 'bronze')
    if step >= 1:
        s.hall(2.45, 2.35, 1.2, 1.45, 3, wing, 'hip', tiles, storey=.68)
    if step >= 2:
        for x in (-1.0, 1.3):
            s.statue(x, -.62, .45)
    if step >= 4:
        s.hall(-2.45, 2.35, 1.2, 1.45, 3, wing, 'hip', tiles, storey=.68)
    if step >= 6:
        s.hall(0, 2.42, 1.7, 1.35, 3, wall, 'hip', tiles, storey=.66)
    if step >= 7:
        s.porch('s', 2.35, .30, 1.25, 2.5, 4, .62, deep=.34, tile=tiles); s.porch('s', -2.35, .30, 1.25, 2.5, 4, .62, deep=.34, tile=tiles)
    terrace_garden(s, -1.25, step, tiles, ('beds', 'beds', 'orchard', 'orchard', 'beds', 'canals', 'canals', 'beds')[step])


def palace(s, level):
    """57 to 64: marble, arcades, a temple front, at last a dome over the hall."""
    step = level - 57
    wall, wing, tiles = ('white', 'cream', 'rose')[step % 3], ('cream', 'white')[step % 2], TILES[step % 3]
    s.yard('flags', .20, kerb='marble')
    s.box(0, 1.52, .05, 6.1, 3.05, .16, 'marble', .03)
    base = .20
    s.hall(0, 2.25, 5.6, 1.45, 2, wall, 'gable', tiles, base)
    for side in (-1, 1):
        s.hall(side * 2.35, .62, 1.25, 1.9, 2 if step >= 2 else 1, wing, 'gable', tiles, base, ridge='y')
        if step >= 1:
            s.hall(side * 2.40, 2.25, 1.35, 1.55, 3, wing, 'hip', tiles, base, storey=.74)
    s.porch('e', -2.35, .62, 1.25, 1.9, 5, .68, base, length=1.7, off=-.05, deep=.36, tile=tiles, r=.05)
    count, wide = (4, 1.7) if step < 4 else (6, 2.3)                       # the front grows with the rank
    top = s.steps(0, 1.02, base, wide + .55, 1.15, 2, .05, .08)
    s.box(0, 1.40, top, wide, .5, 1.42, wall)
    with s.on('s', 0, 1.40, wide, .5):
        s.door(0, top, .30, .62, 'marble')
    s.colonnade((-wide / 2 + .08, .66), (wide / 2 - .08, .66), top, 1.22, count, .07)
    s.box(0, 1.10, top + 1.33, wide + .18, 1.10, .08, 'marble')
    s.roof(0, 1.35, top + 1.41, wide + .12, 1.60, 'gable', .52, tiles, gable='marble', over=.06, ridge='y')
    if step >= 5:
        s.rotunda(0, 2.25, .82 + .08 * (step - 5), base + 1.50, .66 + .10 * (step - 5), wall)
    for x in (-1.28, 1.28):
        s.pool(x, -.45, 1.35, .62); s.statue(x, .22, .5, base, 'marble' if step < 7 else 'gold')
    if step >= 3:
        s.fountain(0, -.48, .36)
    if step >= 6:
        for side in (-1, 1):
            s.porch('s', side * 2.35, .62, 1.25, 1.9, 4, .68, base, deep=.34, tile=tiles, r=.05)
    terrace_garden(s, -1.20, step + 1, tiles, ('orchard', 'beds', 'beds', 'orchard', 'canals', 'beds', 'beds', 'canals')[step])


for levels, plan in ((range(1, 6), hut), (range(6, 11), farmhouse), (range(11, 17), cottage), (range(17, 23), townhouse)):
    family('housing_3x3_{:04d}', levels)(plan)
family('housing_4x4_{:04d}', range(23, 31))(insula)
family('housing_4x4_{:04d}', range(31, 41))(domus)
family('housing_5x5_{:04d}', range(41, 49))(villa)
family('housing_7x7_{:04d}', range(49, 57))(grand_villa)
family('housing_7x7_{:04d}', range(57, 65))(palace)
