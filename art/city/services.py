"""Well, school, tavern, washrooms, post, camp, fire depot, stock farm and the other services."""
from book import sprite


@sprite('well_2x2_')
def _(s):
    s.yard('paving', .12, kerb='stone')
    s.turned(0, 0, .05, [(.36, 0), (.36, .26), (.40, .26), (.40, .32), (.27, .32), (.27, .2)], 'stone', 16, .6); s.turned(0, 0, .05, [(.27, 0), (.27, .22)], 'water', 16)
    for x in (-.42, .42):
        s.box(x, 0, .05, .09, .09, .80, 'wood')
    s.pole((-.42, 0, .70), (.42, 0, .70), .035, 'timber'); s.pole((0, 0, .68), (0, 0, .42), .01, 'canvas'); s.barrel(0, 0, .30)
    s.roof(0, 0, .84, .95, .55, 'gable', .7, gable='timber', over=.08)
    s.jars(.66, -.42, 2, 2, .26); s.amphora(-.6, -.6, .24); s.bush(-.72, .62); s.flowers(.65, .65, .3, .25)
    s.person(-.15, -.56, 'crimson', .06); s.person(.12, -.68, 'ochre', .06); s.person(.56, .12, 'white', .06)
    s.mark('AnimPoint', 0, 0, .4)


@sprite('market_2x2_smallcourt')
def _(s):
    """A court in little: a columned front over steps, and the scales before it."""
    s.yard('flags', kerb='marble')
    top = s.steps(-.08, .38, .06, 1.55, 1.00, 2, .06, .08)
    s.box(-.08, .52, top, 1.20, .55, .78, 'rose')
    with s.on('s', -.08, .52, 1.20, .55):
        s.door(0, top, .26, .50, 'marble')
    s.colonnade((-.62, .08), (.46, .08), top, .74, 5, .048)
    s.roof(-.08, .36, top + .85, 1.25, .82, 'gable', .55, 'tile', gable='marble', over=.06, ridge='y')
    s.box(.05, -.55, .06, .24, .24, .16, 'marble'); s.pole((.05, -.55, .2), (.05, -.55, .62), .02, 'gold')
    s.pole((-.10, -.70, .60), (.20, -.40, .60), .014, 'gold')
    for x, y in ((-.10, -.70), (.20, -.40)):
        s.pole((x, y, .60), (x, y, .48), .008, 'gold'); s.plate(x, y, .45, .065, 'gold')
    s.person(-.55, -.45, 'white', .06); s.person(-.42, -.58, 'crimson', .06); s.cypress(.80, -.72, .85); s.bush(-.78, -.78, .1)
    s.mark('AnimPoint', -.45, -.50)


@sprite('market_2x2_0021_healer')
def _(s):
    s.yard('flags', kerb='stone')
    s.house(-.30, .48, 1.05, .72, wall='white', roof='hip', name='rosetile', door='', shutters='vine')
    with s.on('s', -.30, .48, 1.05, .72):
        s.door(.0)
    s.porch('s', -.30, .48, 1.05, .72, 4, .48, deep=.30, tile='rosetile', r=.035)
    for k, colour in enumerate(('leaf', 'purple', 'olive', 'white')):
        s.patch(.58, .58 - k * .24, .58, .19, 'soil', .05)
        for j in range(7):
            s.ball(.36 + j * .074, .58 - k * .24, .11, .045, 'leaf' if colour in ('purple', 'white') else colour, 1, .2)
            if colour in ('purple', 'white'):
                s.ball(.36 + j * .074, .58 - k * .24, .155, .026, colour)
    top = s.table(-.42, -.48, .60, .26, .17, .06)
    for k, colour in enumerate(('vine', 'blue', 'crimson', 'gold')):
        s.turned(-.64 + k * .145, -.48, top, [(.035, 0), (.045, .05), (.018, .08), (.026, .10)], colour, 10, .5)
    s.pole((.18, -.72, .06), (.18, -.72, .78), .02, 'timber'); s.ball(.18, -.72, .80, .04, 'gold')      # the staff with its snake
    for k in range(14):
        import math
        s.ball(.18 + .045 * math.cos(k * .9), -.72 + .045 * math.sin(k * .9), .22 + k * .035, .022, 'vine')
    s.olive(.76, -.70, .62); s.mark('AnimPoint', -.42, -.70)


@sprite('taverna_2x2_0001')
def _(s):
    s.yard('paving', kerb='stone')
    s.house(-.42, .42, .90, .90, 2, 'ochre', 'gable', 'rosetile', ridge='y', door='s', shutters='vine', storey=.60)
    s.house(.42, .58, .75, .56, 1, 'rose', 'gable', 'rosetile', door='', windows=False, storey=.62)
    with s.on('s', .42, .58, .75, .56):
        s.arch(0, .05, .40, .48); s.awning(0, .60, .66, .30, ('crimson', 'canvas'))
    s.pergola(.45, -.35, .74, .58, .50, .05)
    for x, y in ((.28, -.35), (.62, -.35), (-.42, -.50)):
        top = s.table(x, y, .22, .20, .14, .05); s.cup(x, y, top, 'bronze', .07)
    for x, y, tunic in ((.45, -.62, 'crimson'), (-.22, -.52, 'white'), (-.62, -.56, 'blue'), (.14, -.16, 'ochre')):
        s.person(x, y, tunic, .06)
    s.jars(-.72, -.30, 1, 2, .26); s.barrel(-.80, -.76); s.barrel(-.64, -.80); s.pole((.80, .10, .15), (.80, .32, .15), .10, 'wood', 14)
    with s.on('s', -.42, .42, .90, .90):
        s.sign(.30, .62, 'gold')
    s.mark('AnimPoint', .45, -.30)


@sprite('market_2x2_postoffice')
def _(s):
    """A relay: the lookout with its beacon, a stable, a saddled horse."""
    s.yard('earth')
    s.box(-.42, .42, .02, .66, .66, 1.45, 'ashlar', .02)
    for side in 'se':
        with s.on(side, -.42, .42, .64, .64):
            s.window(0, .52, .11, .2); s.window(0, 1.02, .11, .2)
    with s.on('s', -.42, .42, .66, .66):
        s.door(0)
    s.box(-.42, .42, 1.45, .84, .84, .06, 'timber')
    for x in (-.78, -.06):
        for y in (.06, .78):
            s.pole((x, y, 1.5), (x, y, 1.86), .024, 'wood')
    s.pole((-.78, .06, 1.66), (-.06, .06, 1.66), .016, 'wood'); s.pole((-.06, .06, 1.66), (-.06, .78, 1.66), .016, 'wood')
    s.roof(-.42, .42, 1.86, .76, .76, 'hip', .6, 'tile', over=.08); s.turned(-.42, .30, 1.5, [(.05, 0), (.09, .12)], 'bronze', 10); s.ball(-.42, .30, 1.66, .07, 'ember', 1.3)
    s.house(.48, .52, .80, .62, 1, 'cream', 'gable', 'oldtile', door='', windows=False, storey=.52)
    with s.on('s', .48, .52, .80, .62):
        s.arch(-.18, .05, .30, .40); s.arch(.20, .05, .30, .40)
    s.horse(.30, -.20, -25, 'wood'); s.horse(.20, -.62, 160, 'canvas'); s.fence([(.88, -.86), (.88, .05)]); s.fence([(.10, -.88), (.88, -.88)])
    s.heap(.72, -.05, .12, 'wheat', .05, 18); s.sack(-.70, -.30); s.crate(-.62, -.55, .16); s.banner(-.25, -.62, .03, .75, 'blue')
    s.mark('AnimPoint', -.42, .30, 1.7)


@sprite('Grammaticus_3x3_0001')
def _(s):
    """A school: pupils on benches under the open sky, a columned hall behind."""
    s.yard('flags', kerb='stone')
    s.house(-.10, .92, 2.35, .72, 1, 'cream', 'gable', 'tile', door='', windows=False, storey=.80)
    with s.on('s', -.10, .92, 2.35, .72):
        for x in (-.80, .0, .80):
            s.arch(x, .05, .40, .56)
    s.porch('s', -.10, .92, 2.35, .72, 7, .58, deep=.42, tile='tile')
    s.house(1.00, .25, .68, 1.05, 2, 'rose', 'hip', 'tile', door='', shutters='blue')
    for i in range(3):
        y = -.28 - i * .30
        s.box(-.45, y, .05, .95, .11, .10, 'timber')
        for k in range(4):
            s.person(-.78 + k * .22, y + .02, ('white', 'ochre', 'blue', 'crimson')[(i * 2 + k) % 4], .10)
    s.box(.42, -.58, .05, .40, .70, .09, 'marble'); s.person(.42, -.55, 'crimson', .14); s.box(.50, -.80, .14, .14, .14, .16, 'wood'); s.pole((.44, -.80, .33), (.56, -.80, .33), .03, 'canvas', 8)
    s.box(.68, -.32, .14, .03, .40, .32, 'wood'); s.box(.665, -.32, .17, .03, .34, .26, 'canvas')
    s.statue(1.08, -.90, .46, name='bronze'); s.cypress(-1.22, -.30, 1.2); s.cypress(1.22, -1.24, 1.0); s.olive(-1.15, -1.15, .8); s.hedge((-.80, -1.30), (.80, -1.30), .05, .12)
    s.mark('AnimPoint', .42, -.55, .3)


@sprite('Washrooms_3x3_0001')
def _(s):
    """Public washrooms: a vaulted hall, a long basin, linen on the line."""
    s.yard('flags', kerb='stone')
    s.house(-.30, .80, 2.0, .95, 1, 'rose', 'gable', 'rosetile', door='', windows=False, storey=.86)
    with s.on('s', -.30, .80, 2.0, .95):
        for x in (-.62, .0, .62):
            s.arch(x, .05, .42, .62, 'marble')
    s.rotunda(1.00, .72, .44, .05, .80, 'cream', high=.66)
    s.pool(-.25, -.20, 1.55, .52); s.box(.62, -.20, .05, .12, .30, .34, 'marble'); s.ball(.50, -.20, .26, .035, 'white', 2.4)
    for k, tunic in enumerate(('ochre', 'blue', 'crimson')):
        s.person(-.82 + k * .45, -.60, tunic, .06)
    s.line((-1.15, -1.08), (.10, -1.08), ('white', 'blue', 'white', 'ochre', 'white'), .50, .30)
    s.basket(.35, -1.05, 'white', .05, .12); s.basket(.62, -1.12, 'blue', .05, .12); s.jars(1.10, -.05, 1, 3, .24)
    s.cypress(1.22, -1.18, 1.1); s.cypress(-1.24, .05, 1.2); s.bush(1.10, -.62)
    s.mark('AnimPoint', -.25, -.20, .15)


def tent(s, x, y, w, d, h, cloth, turn=0, trim='crimson'):
    with s.at(x, y, 0, turn):
        a, b = w / 2, d / 2
        for k in range(6):
            p, q = -a + w * k / 6, -a + w * (k + 1) / 6
            for side in (-1, 1):
                s.mesh(trim if k in (0, 5) else cloth, [(p, side * b, .03), (q, side * b, .03), (q, 0, h), (p, 0, h)], [(0, 1, 2, 3)], .5)
        s.mesh('dark', [(a - .01, -b * .96, .03), (a - .01, b * .96, .03), (a - .01, 0, h * .97)], [(0, 1, 2)], .5)
        for side in (-1, 1):
            s.mesh(cloth, [(a + .005, side * b, .03), (a + .005, side * b * .38, .03), (a + .005, 0, h)], [(0, 1, 2)], .5)
        s.pole((-a - .04, 0, h), (a + .06, 0, h), .018, 'timber')
        for side in (-1, 1):
            s.pole((a + .22, side * b * .5, .03), (a, 0, h), .007, 'canvas')


@sprite('explorers-camp_set_3x3')
def _(s):
    s.yard('earth')
    tent(s, -.50, .70, 1.15, .95, .92, 'canvas', -90); tent(s, .78, .62, .85, .72, .70, 'ochre', -90, 'blue'); tent(s, -.95, -.45, .72, .60, .60, 'canvas', 0, 'blue')
    s.hearth(.05, -.42); s.ball(.05, -.42, .10, .05, 'ember', 1.5)
    for x, y in ((-.20, -.62), (.32, -.55), (.18, -.12)):
        s.pole((x - .10, y, .07), (x + .10, y, .07), .045, 'wood', 8)
    top = s.table(.80, -.42, .56, .40, .18); s.box(.80, -.42, top, .46, .32, .008, 'canvas'); s.box(.74, -.40, top + .01, .20, .14, .006, 'greens'); s.box(.92, -.46, top + .01, .10, .12, .006, 'water')
    s.person(1.12, -.30, 'crimson'); s.person(.72, -.80, 'blue'); s.person(-.22, -.30, 'ochre')
    s.cart(-.35, -1.08, 'canvas'); s.crate(.52, -1.12, .18); s.crate(.74, -1.16, .15); s.sack(1.00, -1.05); s.sack(1.12, -.95); s.barrel(.60, -.95)
    s.banner(.20, .35, h=1.15); s.banner(-1.25, .10, h=.85, cloth='blue'); s.olive(1.25, 1.22, .85); s.bush(-1.20, 1.2)
    s.mark('AnimPoint', .05, -.42, .1)


@sprite('FireDepot_4x4_0001')
def _(s):
    """The watch against fire: wagon gates, a hose tower, a tank and a row of buckets."""
    s.yard('paving', kerb='stone')
    s.house(-.35, 1.05, 2.6, 1.15, 2, 'rose', 'gable', 'tile', door='', shutters='red')
    with s.on('s', -.35, 1.05, 2.6, 1.15):
        for x in (-.80, .0, .80):
            s.arch(x, .05, .54, .60, 'stone', 'door', .09)
    s.box(1.32, 1.12, .02, .78, .78, 2.35, 'brick', .02); s.roof(1.32, 1.12, 2.37, .78, .78, 'hip', .65, 'tile')
    for side in 'se':
        with s.on(side, 1.32, 1.12, .76, .76):
            for z in (.55, 1.15):
                s.window(0, z, .13, .24)
            s.arch(0, 1.68, .36, .50)
    s.house(-1.30, -.20, .85, 1.25, 1, 'cream', 'gable', 'tile', ridge='y', door='e')
    s.pool(.95, -.10, 1.05, .82)
    for x, y in ((.0, -.85), (.95, -1.12)):                                # the engines
        s.box(x, y, .13, .56, .28, .08, 'crimson'); s.turned(x - .08, y, .20, [(.12, 0), (.12, .20), (.09, .20)], 'bronze', 14, .5); s.pole((x - .28, y, .46), (x + .14, y, .40), .018, 'timber'); s.pole((x + .14, y, .20), (x + .14, y, .42), .02, 'wood')
        for sx in (-.18, .18):
            for sy in (-1, 1):
                s.pole((x + sx, y + sy * .15, .10), (x + sx, y + sy * .19, .10), .095, 'wood', 14)
    for k in range(7):
        s.turned(-1.60 + k * .17, -1.62, .05, [(.045, 0), (.06, .10), (.05, .10)], 'timber', 10)
    for x, y in ((-.45, -.30), (-.30, -.45), (.45, -.95)):
        s.person(x, y, 'crimson', .06)
    s.banner(-.65, -1.10, .05, 1.0); s.cypress(1.62, -1.62, 1.2); s.tree(-1.55, -1.10, .85); s.crate(1.60, .45); s.pole((1.45, -.75, .05), (1.75, .05, .62), .018, 'timber'); s.pole((1.55, -.78, .05), (1.85, .02, .62), .018, 'timber')
    s.mark('AnimPoint', .95, -.10, .2); s.mark('SmokePoint', 1.32, 1.12, 2.6)


@sprite('meat-farm_4x4_0001')
def _(s):
    s.yard('earth')
    s.house(-.70, 1.15, 1.7, .95, 1, 'ochre', 'gable', 'oldtile', shutters='vine')
    s.house(.95, 1.05, 1.35, 1.05, 1, 'brick', 'gable', 'thatch', door='', windows=False, storey=.74, pitch=.7, ridge='y')
    with s.on('s', .95, 1.05, 1.35, 1.05):
        s.arch(0, .05, .55, .62, 'timber')
    s.patch(.62, -.75, 2.05, 1.55, 'grass', .02); s.fence([(-.42, .02), (1.66, .02), (1.66, -1.54), (-.42, -1.54), (-.42, .02)])
    for x, y, coat, turn, r in ((.10, -.35, 'soil', 20, .105), (.85, -.40, 'canvas', -160, .105), (1.30, -.85, 'wood', 100, .105), (.55, -1.10, 'soil', -30, .105)):
        s.beast(x, y, coat, turn, r, .05)
    s.patch(-1.15, -.80, .98, 1.10, 'soil', .02); s.fence([(-1.66, -.22), (-.64, -.22), (-.64, -1.38), (-1.66, -1.38), (-1.66, -.22)], h=.17)
    for x, y, turn in ((-1.35, -.50, 10), (-.98, -.72, 130), (-1.30, -1.05, -60), (-.95, -1.12, 30)):
        s.beast(x, y, 'pink', turn, .070, .05)
    s.box(.62, -1.36, .04, .50, .14, .08, 'wood'); s.box(.62, -1.36, .11, .44, .08, .02, 'water')
    s.heap(1.42, .28, .20, 'wheat', .085, 26); s.heap(-.10, .38, .13, 'wheat', .07, 16); s.jars(-.30, .48, 1, 1); s.barrel(.10, .55)
    s.tree(-1.62, .30, 1.0); s.olive(1.52, 1.72, .8); s.person(-.62, .25, 'ochre'); s.logs(-1.30, -1.62, .6, 3, .045)
    s.mark('AnimPoint', .62, -.75)
