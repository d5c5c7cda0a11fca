"""Gardens of three sizes: single trees, beds and fountains, then walks and hedges."""
from book import sprite


def bed(s, colour, second):
    s.yard('grass', .06, kerb='stone')
    for x in (-.24, 0, .24):
        for y in (-.24, 0, .24):
            s.ball(x, y, .10, .085, 'leaf', .8, .2)
            for _ in range(5):
                s.ball(x + s.random.uniform(-.09, .09), y + s.random.uniform(-.09, .09), .17 + s.random.uniform(-.02, .03), .036, colour if s.random.random() < .8 else second)


sprite('Garden_1x1_Flower_Purple_01')(lambda s: bed(s, 'purple', 'pink'))
sprite('Garden_1x1_Flower_White_01')(lambda s: bed(s, 'white', 'gold'))


@sprite('Garden_1x1_Cypress_tree_05')
def _(s):
    s.yard('grass', .06, kerb='stone'); s.cypress(0, .04, 1.45, .05); s.flowers(0, 0, .62, .62)


@sprite('Garden_1x1_Cypress_tree_06')
def _(s):
    s.yard('grass', .06, kerb='stone'); s.cypress(-.16, .16, 1.25, .05); s.cypress(.18, -.10, .95, .05); s.bush(-.20, -.22, .08); s.bush(.24, .24, .07)


@sprite('Garden_1x1_Fountain_01')
def _(s):
    s.yard('flags', .06, kerb='stone'); s.fountain(0, 0, .32)


@sprite('Garden_1x1_Fountain_02')
def _(s):
    s.yard('flags', .06, kerb='marble'); s.pool(0, 0, .76, .76); s.turned(0, 0, .10, [(.10, 0), (.07, .10), (.06, .26), (.17, .32), (.18, .35), (.14, .34)], 'marble', 16, .5)
    s.turned(0, 0, .10, [(.14, .3), (.14, .335)], 'water', 14); s.ball(0, 0, .50, .045, 'gold')
    for x, y in ((-.22, -.22), (.22, -.22), (.22, .22)):
        s.ball(x, y, .16, .022, 'white', 2.2)


@sprite('Garden_2x2_set_01')
def _(s):
    """Four beds about a fountain."""
    s.yard('grass', kerb='stone'); s.path((0, -.84), (0, .84), .26, 'flags', .068); s.path((-.84, 0), (.84, 0), .26, 'flags', .068); s.fountain(0, 0, .34, .06)
    for x in (-1, 1):
        for y in (-1, 1):
            s.parterre(x * .50, y * .50, .66, .66, .065)
    s.cypress(-.78, .78, 1.1)


@sprite('Garden_2x2_set_02')
def _(s):
    """An arbour over a bench, roses before it."""
    s.yard('grass', kerb='stone'); s.path((-.20, -.84), (-.20, .30), .28, 'flags', .068)
    s.pergola(-.20, .46, 1.10, .50, .58, .06); s.box(-.20, .52, .06, .62, .14, .11, 'marble')
    for k in range(4):
        for x, colour in ((.20, 'flower'), (.52, 'crimson'), (-.62, 'white')):
            s.bush(x, -.66 + k * .26, .085, z=.06)
            for _ in range(5):
                s.ball(x + s.random.uniform(-.07, .07), -.66 + k * .26 + s.random.uniform(-.07, .07), .19, .032, colour)
    s.cypress(.78, .76, 1.2, .05); s.hedge((.84, -.80), (.84, .45), .06, .13)


@sprite('Garden_2x2_set_03')
def _(s):
    """Olives and lavender round an urn."""
    s.yard('grass', kerb='stone')
    s.turned(0, -.05, .05, [(.40, 0), (.40, .025)], 'flags', 28, .5); s.box(0, -.05, .07, .24, .24, .16, 'marble'); s.turned(0, -.05, .23, [(.05, 0), (.03, .04), (.13, .18), (.10, .25), (.14, .28)], 'marble', 16, .5); s.heap(0, -.05, .12, 'flower', .05, 16, .50)
    for x, y, h in ((-.58, .55, .95), (.60, .50, .85), (-.62, -.48, .75)):
        s.olive(x, y, h, .05)
    for k in range(8):
        s.ball(-.30 + k * .15, -.72, .12, .065, 'purple', 1.2, .2); s.ball(.72, -.60 + k * .11, .12, .06, 'purple', 1.2, .2)


@sprite('Garden_2x2_set_04')
def _(s):
    """A long pool between clipped trees."""
    s.yard('flags', kerb='marble'); s.pool(0, 0, .46, 1.30); s.statue(0, .74, .40, .05, 'bronze')
    for x in (-.58, .58):
        s.patch(x, 0, .40, 1.56, 'grass', .05)
        for k in range(4):
            y = -.60 + k * .40
            s.pole((x, y, .06), (x, y, .30), .022, 'wood'); s.crown(x, y, .40, .14, 'leaf', .95, 18, .34)
        s.hedge((x - .15 if x < 0 else x + .15, -.74), (x - .15 if x < 0 else x + .15, .74), .07, .10)


@sprite('Garden_3x3_BushAndHedge_01')
def _(s):
    """A small maze of box."""
    s.yard('grass', kerb='stone'); s.path((0, -1.3), (0, -.4), .26, 'flags', .068)
    for r, gap in ((1.20, 0), (.86, 1), (.52, 0)):
        for a, b in (((-r, r), (r, r)), ((-r, -r), (-r, r)), ((r, -r), (r, r))):
            s.hedge(a, b, .06, .17)
        s.hedge((-r, -r), (-.20, -r), .06, .17); s.hedge((.20, -r), (r, -r), .06, .17)
    s.turned(0, 0, .05, [(.36, 0), (.36, .03)], 'flags', 24, .5); s.statue(0, 0, .52, .07)
    for x in (-.69, .69):
        for y in (-.35, .35):
            s.flowers(x, y, .14, .5, .06)
    for x in (-1.2, 1.2):
        for y in (-1.2, 1.2):
            s.ball(x, y, .30, .13, 'cypress', 1, .1)


@sprite('Garden_3x3_BushAndHedge_02')
def _(s):
    """Hedged beds with clipped balls, flowers between them."""
    s.yard('grass', kerb='stone')
    for i in (-1, 0, 1):
        for j in (-1, 0, 1):
            x, y = i * .86, j * .86
            if (i, j) == (0, 0):
                s.turned(0, 0, .05, [(.42, 0), (.42, .03)], 'flags', 24, .5); s.fountain(0, 0, .32, .06)
            elif (i + j) % 2:
                s.parterre(x, y, .70, .70, .06, ('purple', 'pink', 'white') if i else ('gold', 'orange', 'crimson'))
            else:
                s.parterre(x, y, .70, .70, .06, ('leaf',)); s.pole((x, y, .06), (x, y, .28), .022, 'wood'); s.crown(x, y, .38, .17, 'leaf', .95, 22, .3)


@sprite('Garden_3x3_Path_01')
def _(s):
    """Crossing walks under cypresses."""
    s.yard('grass', kerb='stone'); s.path((0, -1.28), (0, 1.28), .34, 'flags', .068); s.path((-1.28, 0), (1.28, 0), .34, 'flags', .068); s.turned(0, 0, .05, [(.48, 0), (.48, .035)], 'flags', 28, .5); s.fountain(0, 0, .34, .07)
    for x in (-1, 1):
        for y in (-1, 1):
            s.parterre(x * .78, y * .78, .84, .84, .06); s.cypress(x * .30, y * .56, .85 + .3 * (y > 0), .06)
            s.cypress(x * .78, y * .78, 1.0 + .35 * (y > 0), .06) if y > 0 else s.statue(x * .78, y * .78, .40, .07)


@sprite('Garden_3x3_Path_02')
def _(s):
    """A winding walk past a pond, a bench and a pine."""
    import math
    s.yard('grass', kerb='stone')
    for k in range(30):
        t = k / 29
        s.turned(-1.20 + 2.4 * t, -.20 + .50 * math.sin(t * 4 + 3.6), .05, [(.17, 0), (.165, .022 + .0004 * k)], 'sand', 14, .5)
    s.turned(.66, -.80, .05, [(.46, 0), (.46, .06), (.39, .06), (.38, .02)], 'stone', 20, .6); s.turned(.66, -.80, .05, [(.385, 0), (.385, .045)], 'water', 20)
    for x, y in ((.50, -.70), (.74, -.88), (.66, -.62)):
        s.plate(x, y, .095, .05, 'leaf'); s.ball(x, y, .125, .022, 'pink')
    s.umbrella_pine(-.72, .85, 1.6, .05); s.tree(.55, .90, 1.0, .05); s.olive(1.08, .82, .75, .05); s.bush(-1.05, -.95, .13); s.bush(-.80, -1.08, .10)
    s.box(-.15, .62, .06, .46, .14, .11, 'marble'); s.flowers(-.55, -.85, .7, .4, .06); s.flowers(.1, 1.1, .8, .2, .06); s.cypress(-1.18, .28, 1.0, .05)
