"""Makers and sellers (2 x 2), mines, pits and yards (2 x 2): one hall each, the goods in front tell the trade."""
from book import sprite


def shop(s, plan='back', wall='cream', tiles='tile', cloth='crimson', roof='gable', ground='paving', arches=2):
    """The hall of a trade, in one of eight plans; all leave the front free for the goods."""
    s.yard(ground, kerb='stone') if ground != 'earth' else s.yard('earth')
    x, y, w, d = -.05, .52, 1.55, .66
    s.mark('AnimPoint', .35, -.05)
    if plan == 'side':                                    # down the left side
        x, y, w, d = -.46, .12, .74, 1.40
        s.house(x, y, w, d, wall=wall, roof=roof, name=tiles, ridge='y', door='', windows=False)
        with s.on('s', x, y, w, d):
            s.door(0)
        with s.on('e', x, y, w, d):
            for k in range(arches):
                s.arch((k + .5) * d / arches - d / 2, .05, .38, .50)
            s.awning(d / 4 if arches > 1 else 0, .62, .62, .26, (cloth, 'canvas'))
    elif plan == 'open':                                  # a roof on posts before a wall
        s.box(x, .80, .03, w, .09, .72, wall); s.box(x - w / 2 + .04, .52, .03, .09, .60, .72, wall)
        for k in range(4):
            s.pole((x - w / 2 + .06 + k * (w - .12) / 3, .20, .03), (x - w / 2 + .06 + k * (w - .12) / 3, .20, .74), .028, 'wood')
        s.roof(x, .50, .74, w, .68, roof, .52, tiles, gable=wall)
    elif plan == 'flat':                                  # a white cube whose roof is used
        s.house(x, y, w, d, wall=wall, roof='flat', door='', windows=False)
        with s.on('s', x, y, w, d):
            for k in range(arches):
                s.arch((k + .5) * w / arches - w / 2, .05, .38, .50)
        with s.on('e', x, y, w, d):
            s.door(0)
    elif plan == 'tall':                                  # two storeys and a lean-to
        s.house(-.40, .44, .84, .82, 2, wall, roof, tiles, door='', shutters=cloth, storey=.60)
        s.house(.42, .56, .74, .56, 1, wall, 'gable', tiles, door='', windows=False, storey=.56)
        with s.on('s', -.40, .44, .84, .82):
            s.arch(.0, .05, .40, .48); s.awning(.0, .58, .66, .26, (cloth, 'canvas'))
        with s.on('s', .42, .56, .74, .56):
            s.arch(0, .05, .36, .44)
    elif plan == 'round':                                 # a drum under a round roof
        s.turned(-.15, .34, .05, [(.50, 0), (.50, .08), (.47, .08), (.47, .70)], wall, 28, .5); s.cone_roof(-.15, .34, .74, .60, name=tiles); s.ball(-.15, .34, 1.16, .06, 'gold')
        for turn in (-12, 45, 100):
            with s.at(-.15, .34, 0, turn):
                with s.at(0, -.475):
                    s.arch(0, .06, .30, .48, 'stone') if turn == 45 else s.window(0, .36)
    elif plan == 'tent':
        s.canopy(x, .42, 1.50, .80, .66, .36, (cloth, 'canvas'))
    elif plan == 'porch':                                 # columns before the door
        s.house(x, .60, w, .52, wall=wall, roof=roof, name=tiles, door='', windows=False, base='marble', storey=.74)
        with s.on('s', x, .60, w, .52):
            for k in (-.45, .45):
                s.arch(k, .05, .36, .52)
        s.porch('s', x, .60, w, .52, 5, .52, deep=.30, tile=tiles, r=.04)
    else:
        s.house(x, y, w, d, wall=wall, roof=roof, name=tiles, door='', windows=False)
        with s.on('s', x, y, w, d):
            for k in range(arches):
                s.arch((k + .5) * w / arches - w / 2, .05, .38, .50)
            s.awning(-w / 4 if arches > 1 else 0, .62, .66, .28, (cloth, 'canvas'))
        with s.on('e', x, y, w, d):
            s.window(0, .32)


@sprite('market_2x2_0001_fish')
def _(s):
    s.yard('paving', kerb='stone')
    s.house(-.30, .52, 1.05, .66, wall='white', name='oldtile', door='s', shutters='blue')
    with s.on('s', -.30, .52, 1.05, .66):
        s.awning(.0, .62, .95, .30, ('blue', 'canvas'))
    top = s.table(-.25, -.30, .95, .34, .17, top='blue')
    for k in range(7):
        s.fish(-.62 + k * .125, -.30, top + .035, 70)
    for k in range(4):
        s.fish(.50 + k * .11, .38 - k * .0, .46, 0, True)
    s.pole((.42, .38, .04), (.42, .38, .62), .018, 'wood'); s.pole((.90, .38, .04), (.90, .38, .62), .018, 'wood'); s.pole((.42, .38, .60), (.90, .38, .60), .014, 'wood')
    s.basket(.45, -.62, 'silver', r=.12); s.basket(.72, -.48, 'silver', r=.12); s.barrel(.72, -.05); s.barrel(-.78, -.70)
    s.mark('AnimPoint', -.25, -.55)


@sprite('market_2x2_0002_furniture')
def _(s):
    shop(s, 'open', 'timber', 'oldtile', ground='earth')
    s.logs(.35, .62, .62, 3, .05); s.box(-.40, .62, .04, .50, .20, .24, 'wood'); s.table(-.40, -.32, .42, .24, .18); s.chair(-.72, -.30, 90); s.chair(-.10, -.36, -70); s.chair(-.42, -.66, 160)
    s.box(.62, -.12, .04, .30, .20, .42, 'wood'); s.box(.62, -.22, .08, .25, .02, .34, 'timber'); s.box(.62, -.235, .08, .015, .02, .34, 'dark')
    for k in range(4):
        s.box(.45, -.68, .04 + k * .045, .70 - k * .03, .20, .04, 'timber')
    s.crate(.80, .20, .14)


@sprite('market_2x2_0003_vegetables')
def _(s):
    s.yard('earth')
    s.house(-.42, .58, .85, .60, wall='ochre', name='tile', door='s', shutters='vine')
    with s.on('s', -.42, .58, .85, .60):
        s.awning(.20, .60, .55, .26, ('vine', 'canvas'))
    s.patch(.48, .42, .78, .86, 'soil', .02)
    for i in range(5):
        for j in range(5):
            s.ball(.18 + i * .15, .08 + j * .17, .075, .062, 'greens', .85, .3)
    for k, goods in enumerate(('orange', 'greens', 'crimson', 'gold', 'purple')):
        s.basket(-.76 + k * .27, -.36 - (k % 2) * .04, goods, r=.125)
    for k, goods in enumerate(('greens', 'orange', 'bread')):
        s.basket(-.62 + k * .27, -.66, goods, r=.125)
    s.heap(.52, -.62, .17, 'orange', .062, 20); s.crate(.80, -.40, .14)
    s.mark('AnimPoint', .45, .30)


@sprite('market_2x2_0004_pots')
def _(s):
    shop(s, 'side', 'rose', 'rosetile', 'crimson', ground='earth')
    s.oven(.50, .50, .37)
    s.jars(.28, -.55, 4, 3, .30, 'clay', .155); s.jars(-.45, -.78, 4, 1, .20, 'rose', .14)
    s.jars(.76, -.05, 1, 3, .34, 'clay', .17); s.turned(.36, .02, .04, [(.11, 0), (.11, .04), (.03, .05), (.03, .14), (.13, .15), (.13, .18)], 'wood', 14); s.amphora(.36, .02, .16, .22)


@sprite('market_2x2_0005_oil')
def _(s):
    shop(s, 'back', 'white', 'oldtile', 'vine', 'hip')
    s.turned(-.35, -.38, .04, [(.33, 0), (.33, .13), (.27, .13), (.27, .08)], 'stone', 20, .5); s.turned(-.35, -.38, .04, [(.26, 0), (.26, .095)], 'olive', 20)
    s.pole((-.35, -.38, .05), (-.35, -.38, .42), .028, 'wood'); s.pole((-.50, -.38, .26), (-.42, -.38, .26), .15, 'stone', 18); s.pole((-.35, -.38, .27), (.14, -.50, .30), .02, 'timber')
    s.jars(.55, -.45, 3, 3, .32, 'clay', .165); s.olive(.80, .05, .72); s.basket(-.78, -.05, 'olive', r=.10)


@sprite('market_2x2_0006_tunic')
def _(s):
    shop(s, 'flat', 'white')
    s.line((-.72, .40), (.62, .40), ('ochre', 'canvas', 'crimson', 'canvas', 'vine', 'ochre'), .38, .25, .86); s.line((-.72, .70), (.62, .70), ('canvas', 'crimson', 'ochre', 'canvas', 'canvas', 'vine'), .38, .25, .86)
    for x, colour in ((-.60, 'crimson'), (-.20, 'gold'), (.20, 'vine')):
        s.turned(x, -.36, .04, [(.15, 0), (.17, .17), (.14, .17), (.135, .13)], 'stone', 16, .5); s.turned(x, -.36, .04, [(.138, 0), (.138, .145)], colour, 16)
    s.robe(.62, -.50, 'ochre', 'canvas', .44); s.basket(-.42, -.74, 'canvas', r=.12); s.basket(-.10, -.76, 'crimson', r=.12)


@sprite('market_2x2_0007_baker')
def _(s):
    shop(s, 'back', 'ochre', 'tile', 'gold')
    s.oven(-.62, -.30, .27); s.box(.45, .66, .7, .18, .18, .62, 'brick', .015); s.box(.45, .66, 1.30, .22, .22, .05, 'stone')
    top = s.table(.20, -.38, .78, .32, .17)
    for i in range(5):
        for j in range(2):
            s.ball(-.10 + i * .15, -.45 + j * .14, top + .03, .062, 'bread', .65, .05)
    s.sack(.82, .05); s.sack(.70, .12); s.sack(.84, .20); s.basket(.05, -.76, 'bread', r=.12); s.basket(.36, -.76, 'bread', r=.12); s.logs(-.62, -.78, .28, 3, .035)


@sprite('market_2x2_0008_utensil')
def _(s):
    shop(s, 'side', 'brick', 'oldtile', 'crimson', ground='earth')
    s.box(.55, .55, .04, .42, .36, .24, 'stone'); s.box(.55, .50, .26, .30, .26, .04, 'ember'); s.box(.55, .70, .04, .30, .12, .75, 'brick', .03)
    s.anvil(.30, .05); s.pole((.60, -.15, .04), (.60, -.15, .50), .016, 'wood'); s.pole((.60, -.72, .04), (.60, -.72, .50), .016, 'wood'); s.pole((.60, -.15, .48), (.60, -.72, .48), .014, 'wood')
    for k in range(4):
        s.pole((.60, -.22 - k * .14, .36), (.63, -.22 - k * .14, .36), .062, 'bronze' if k % 2 else 'gold', 14); s.pole((.60, -.22 - k * .14, .36), (.60, -.22 - k * .14, .48), .01, 'iron')
    for k in range(3):
        s.turned(.0 + k * .20, -.62, .04, [(.06, 0), (.085, .06), (.085, .12), (.07, .12)], 'bronze', 12, .5)
    s.mark('AnimPoint', .30, .05, .1)


@sprite('market_2x2_0009_wine')
def _(s):
    shop(s, 'tall', 'rose', 'rosetile', 'purple')
    s.pergola(-.42, -.36, .86, .48, .50, vine='vine')
    for k in range(3):
        s.pole((.30 + k * .20, -.34, .15), (.30 + k * .20, .0, .15), .10, 'wood', 14)
    for k in range(2):
        s.pole((.40 + k * .20, -.34, .32), (.40 + k * .20, .0, .32), .10, 'wood', 14)
    s.jars(.40, -.66, 4, 1, .28, 'clay', .15); s.basket(-.20, -.78, 'purple', r=.12); s.basket(-.50, -.78, 'purple', r=.12); s.table(-.42, -.36, .4, .2, .15)


@sprite('market_2x2_0010_toga')
def _(s):
    shop(s, 'porch', 'white', 'tile')
    for x, colour in ((-.62, 'purple'), (-.22, 'canvas')):
        s.turned(x, -.30, .04, [(.15, 0), (.17, .17), (.14, .17), (.135, .13)], 'stone', 16, .5); s.turned(x, -.30, .04, [(.138, 0), (.138, .145)], colour, 16)
    s.line((-.72, -.70), (.08, -.70), ('white', 'purple', 'white', 'white', 'purple'), .50, .34)
    s.robe(.44, -.70, 'purple', 'gold', .48); s.robe(.76, -.36, 'purple', 'white', .48); s.basket(.28, -.30, 'purple', r=.12)


@sprite('market_2x2_0011_plumber')
def _(s):
    """Water on a pier, lead pipes below."""
    s.yard('paving', kerb='stone')
    s.house(-.42, .50, .80, .70, wall='cream', name='oldtile', door='s')
    for x in (.18, .74):
        s.box(x, .56, .03, .18, .30, .92, 'brick')
    s.box(.46, .56, .78, .74, .32, .14, 'brick'); s.box(.46, .56, .94, .80, .42, .22, 'lead'); s.box(.46, .56, 1.14, .70, .32, .025, 'water')
    s.pole((.46, .38, .96), (.46, .38, .22), .035, 'lead', 10); s.pool(.46, .14, .66, .44); s.ball(.46, .22, .18, .04, 'white', 1.5)
    for row in range(3):
        for k in range(4 - row):
            s.pole((-.72, -.78 + k * .125 + row * .062, .12 + row * .105), (.06, -.78 + k * .125 + row * .062, .12 + row * .105), .058, 'lead', 12)
    s.pole((.36, -.62, .11), (.70, -.62, .11), .055, 'lead', 12); s.pole((.70, -.62, .11), (.70, -.36, .11), .055, 'lead', 12); s.crate(.40, -.34, .15)
    s.mark('AnimPoint', .46, .22, .2)


@sprite('market_2x2_0011_plumber')
def _(s):
    shop(s, 'side', 'cream', 'oldtile', 'blue')
    for row in range(3):
        for k in range(4 - row):
            s.pole((.10, -.70 + k * .125 + row * .062, .10 + row * .105), (.82, -.70 + k * .125 + row * .062, .10 + row * .105), .058, 'lead', 12)
    s.pool(.48, .36, .66, .46); s.pole((.48, .62, .04), (.48, .62, .42), .04, 'lead', 10); s.pole((.48, .62, .40), (.48, .46, .40), .035, 'lead', 10); s.ball(.48, .42, .32, .03, 'white', 3)
    s.crate(-.50, -.76, .15)


@sprite('market_2x2_0012_carpet')
def _(s):
    shop(s, 'flat', 'ochre')
    with s.on('s', -.05, .52, 1.62, .73):
        for k, colour in enumerate(('crimson', 'teal', 'gold')):
            s.box(-.62 + k * .62, -.012, .34 if k == 1 else .44, .30, .02, .54 if k == 1 else .44, colour); s.box(-.62 + k * .62, -.024, .50, .17, .02, .30, ('gold', 'canvas', 'crimson')[k])
    s.rug(-.30, .52, .56, .36, ('blue', 'canvas', 'crimson'), .93); s.rug(.40, .52, .44, .36, ('crimson', 'gold', 'blue'), .93)
    s.rug(-.42, -.64, .62, .34); s.rug(.48, -.30, .50, .52, ('blue', 'canvas', 'crimson'))
    for k, colour in enumerate(('crimson', 'teal', 'gold', 'purple')):
        s.pole((.26 + k * .14, -.86, .125), (.26 + k * .14, -.62, .125), .064, colour, 12)


@sprite('market_2x2_0013_mosaicmaker')
def _(s):
    shop(s, 'side', 'cream', 'tile', 'teal', 'hip')
    s.box(.42, -.12, .04, .92, .92, .03, 'marble')
    for i in range(9):
        for j in range(9):
            ring = max(abs(i - 4), abs(j - 4))
            colour = ('gold', 'crimson', 'white', 'blue', 'white')[ring] if (i + j) % 2 or ring in (1, 3) else 'canvas'
            s.box(.06 + i * .09, -.48 + j * .09, .07, .082, .082, .008, colour)
    for k, colour in enumerate(('blue', 'crimson', 'gold')):
        s.heap(-.62 + k * .30, -.78, .10, colour, .034, 18)
    s.crate(.78, .68, .15); s.heap(.42, .66, .12, 'white', .034, 18)


@sprite('market_2x2_0014_finefurniture')
def _(s):
    shop(s, 'back', 'white', 'rosetile', 'crimson', 'hip')
    s.rug(-.34, -.42, .98, .74, ('crimson', 'canvas', 'crimson'))
    s.couch(-.52, -.28, 0, 'blue'); s.couch(-.55, -.64, 0, 'purple'); s.table(-.02, -.46, .20, .28, .14, .06, 'marble'); s.cup(-.02, -.46, .24)
    s.chair(.46, -.40, -50, 'gold', 'crimson'); s.chair(.46, -.74, -120, 'gold', 'crimson'); s.box(.78, -.05, .04, .22, .26, .40, 'wood'); s.box(.78, -.05, .44, .26, .30, .03, 'gold'); s.turned(.78, -.50, .06, [(.05, 0), (.09, .12), (.05, .26), (.08, .30)], 'teal', 14, .5)


@sprite('market_2x2_0015_tableware')
def _(s):
    shop(s, 'porch', 'cream', 'rosetile')
    for y in (-.28, -.64):
        top = s.table(-.20, y, 1.10, .26, .17, top='crimson')
        for k in range(6):
            x = -.64 + k * .175
            s.plate(x, y, top, .072, 'silver') if (k + (y < -.5)) % 2 else s.cup(x, y, top, 'gold', .13)
    s.turned(.66, -.35, .04, [(.05, 0), (.11, .12), (.12, .20), (.05, .30), (.08, .36)], 'silver', 14, .5); s.turned(.70, -.68, .04, [(.05, 0), (.10, .10), (.10, .16), (.04, .24), (.06, .28)], 'gold', 14, .5)


@sprite('market_2x2_0016_flower')
def _(s):
    s.yard('paving', kerb='stone')
    s.house(-.45, .55, .80, .60, wall='white', name='rosetile', door='s', shutters='vine')
    with s.on('s', -.45, .55, .80, .60):
        s.awning(.18, .60, .50, .26, ('pink', 'canvas'))
    for k, colour in enumerate(('flower', 'gold', 'purple', 'white')):
        s.patch(.20 + k * .20, .42, .17, .88, 'soil', .05)
        for j in range(9):
            s.ball(.20 + k * .20 + s.random.uniform(-.03, .03), .04 + j * .095, .10, .045, 'leaf', 1, .2); s.ball(.20 + k * .20 + s.random.uniform(-.03, .03), .05 + j * .095, .15, .05, colour)
    for k, colour in enumerate(('crimson', 'gold', 'white', 'purple', 'flower', 'orange')):
        x, y = -.74 + k * .28, -.40 - .0 * k
        s.turned(x, y, .05, [(.06, 0), (.09, .13)], 'clay', 12, .5); s.heap(x, y, .10, colour, .05, 14, .17)
    for k, colour in enumerate(('white', 'flower', 'gold', 'crimson')):
        x, y = -.60 + k * .30, -.74
        s.turned(x, y, .05, [(.06, 0), (.08, .10)], 'clay', 12, .5); s.heap(x, y, .09, colour, .05, 12, .14)
    s.mark('AnimPoint', .10, -.10)


@sprite('market_2x2_0017_cake')
def _(s):
    shop(s, 'round', 'pink', 'rosetile')
    top = s.table(-.15, -.38, 1.20, .36, .17, top='canvas')
    for k, (low, high) in enumerate((('pink', 'white'), ('bread', 'gold'), ('white', 'crimson'), ('gold', 'pink'))):
        x = -.60 + k * .30
        s.turned(x, -.38, top, [(.115, 0), (.115, .07)], low, 16, .5); s.turned(x, -.38, top + .07, [(.075, 0), (.075, .06)], high, 16, .5); s.ball(x, -.38, top + .15, .03, 'crimson')
    s.basket(-.55, -.78, 'bread', r=.11); s.basket(-.20, -.78, 'pink', r=.11); s.oven(.70, -.62, .19); s.sack(.84, .05)


@sprite('market_2x2_0018_jeweller')
def _(s):
    s.yard('flags', kerb='marble')
    s.house(-.15, .42, 1.20, .80, wall='white', roof='hip', name='tile', base='marble', door='', windows=False, storey=.74)
    with s.on('s', -.15, .42, 1.20, .80):
        s.arch(-.28, .05, .42, .58, 'marble'); s.awning(-.28, .70, .62, .26, ('blue', 'gold')); s.window(.32, .36, .2, .24, 'gold')
    with s.on('e', -.15, .42, 1.20, .80):
        s.window(0, .36, .2, .24, 'gold')
    top = s.table(-.20, -.40, 1.0, .32, .19, top='blue')
    for k in range(5):
        x = -.60 + k * .20
        if k % 2:
            s.ball(x, -.40, top + .04, .05, ('crimson', 'teal')[k // 2])
        else:
            s.turned(x, -.40, top, [(.062, 0), (.075, .03), (.062, .06), (.045, .03)], 'gold', 14, .5)
    s.box(.62, -.30, .05, .30, .22, .15, 'wood'); s.heap(.62, -.30, .11, 'gold', .045, 18, .19); s.box(.62, -.18, .20, .30, .03, .16, 'wood')
    s.statue(.62, -.74, .3, name='gold'); s.cypress(.80, .72, .9); s.mark('AnimPoint', .2, -.1)


@sprite('market_2x2_0019_dressmaker')
def _(s):
    shop(s, 'tall', 'cream', 'rosetile', 'purple')
    for x, y, colour, trim in ((.04, -.76, 'crimson', 'gold'), (.38, -.46, 'teal', 'gold'), (.72, -.16, 'purple', 'gold')):
        s.robe(x, y, colour, trim, .46)
    s.basket(.62, -.74, 'pink'); s.basket(.80, -.56, 'blue')
    top = s.table(-.46, -.30, .60, .26, .17)
    for k, colour in enumerate(('crimson', 'blue', 'gold', 'pink')):
        s.pole((-.67 + k * .14, -.42, top + .05), (-.67 + k * .14, -.18, top + .05), .05, colour, 10)


@sprite('market_2x2_0020_cushion')
def _(s):
    shop(s, 'tent', cloth='teal')
    top = s.table(-.05, .50, 1.2, .36, .17)
    for k, colour in enumerate(('crimson', 'gold', 'purple', 'blue', 'pink')):
        s.cushion(-.55 + k * .25, .48, top, colour, .11); s.cushion(-.55 + k * .25, .48, top + .062, ('teal', 'canvas')[k % 2], .10)
    s.rug(-.15, -.48, 1.35, .66, ('ochre', 'canvas'))
    for x, y, colours in ((-.62, -.34, ('crimson', 'gold', 'blue', 'canvas')), (-.34, -.40, ('purple', 'teal', 'crimson')), (-.05, -.32, ('gold', 'crimson', 'purple', 'teal')), (.24, -.42, ('blue', 'pink')), (-.50, -.66, ('teal', 'gold')), (-.16, -.68, ('pink',)), (.14, -.70, ('crimson', 'gold'))):
        for k, colour in enumerate(colours):
            s.cushion(x, y, .06 + k * .062, colour, .115, s.random.uniform(-20, 20))
    s.basket(.72, -.35, 'white', r=.15); s.sack(.74, -.70); s.sack(.58, -.62)


# ---------------------------------------------------------------- mines, pits, quarries, yards

def mine(ore, rock, tool):
    """A timbered way into the hill, ore on the heap, and the one tool that tells the metals apart."""
    def describe(s):
        s.yard('earth')
        s.knoll(-.12, .40, 1.60, 1.00, 1.15, rock)
        s.adit(-.28, -.06, .40, .46)
        s.rails((-.28, -.10), (-.28, -.82)); s.tub(-.28, -.50, ore, 90)
        s.heap(-.70, -.50, .19, ore, .080, 26, vein=rock); s.heap(.14, -.68, .15, ore, .070, 18, vein=rock)
        s.pole((.06, -.26, .03), (.06, -.26, .32), .018, 'wood'); s.ball(.06, -.26, .34, .032, 'ember')
        tool(s)
        s.mark('AnimPoint', -.28, -.62); s.mark('ResourceAttachPoint', -.10, .42, 1.2)
    return describe


def sluice(s):
    for k in range(3):
        x = .40 + k * .22
        for y in (-.40, -.24):
            s.pole((x, y, .03), (x, y, .40 - k * .12), .016, 'wood')
        s.box(x, -.32, .36 - k * .12, .25, .19, .05, 'timber'); s.box(x, -.32, .40 - k * .12, .25, .12, .02, 'water')
    s.pool(.62, -.70, .42, .28, .03, 'timber'); s.olive(.72, .20, .7)


def windlass(s):
    for y in (-.48, -.12):
        s.pole((.38, y, .03), (.56, y, .62), .028, 'timber'); s.pole((.74, y, .03), (.56, y, .62), .028, 'timber')
    s.pole((.56, -.40, .58), (.56, -.20, .58), .20, 'wood', 18); s.pole((.56, -.52, .58), (.56, -.08, .58), .035, 'timber'); s.pole((.56, -.30, .56), (.56, -.30, .05), .012, 'canvas')
    s.turned(.56, -.30, .03, [(.17, 0), (.17, .08), (.12, .08)], 'timber', 14); s.crate(.76, -.72, .15); s.barrel(.50, -.76)


def furnace(s):
    s.box(.62, -.12, .03, .40, .36, .34, 'brick', .03); s.box(.66, -.02, .36, .18, .18, .56, 'brick', .025)
    with s.on('s', .62, -.12, .40, .36):
        s.arch(0, .05, .20, .22, 'stone', 'ember', .04)
    for k in range(6):
        s.box(.46 + k % 3 * .16, -.66 - k // 3 * .13, .03, .14, .10, .05, 'lead')
    s.box(.54, -.72, .085, .14, .10, .05, 'lead'); s.logs(.82, -.44, .24, 2, .035, turn=90)


def smithy(s):
    for x in (.36, .86):
        for y in (-.36, .14):
            s.pole((x, y, .03), (x, y, .52), .022, 'wood')
    s.roof(.61, -.11, .52, .50, .50, 'shed', .5, 'oldtile', gable='timber', over=.06)
    s.box(.70, .0, .03, .26, .22, .20, 'stone'); s.box(.70, -.02, .23, .18, .14, .03, 'ember'); s.anvil(.50, -.42)
    for k in range(4):
        s.pole((.44 + k * .10, -.80, .06), (.44 + k * .10, -.62, .06), .035, 'iron', 8)


sprite('resource_2x2_0006_gold_mine')(mine('gold', 'stone', sluice))
sprite('resource_2x2_0005_silver-mine')(mine('silver', 'rock', windlass))
sprite('resource_2x2_0004_lead-mine')(mine('lead', 'rock', furnace))
sprite('resource_2x2_0003_iron-mine')(mine('ironore', 'redrock', smithy))


def quarry(stone, rough, m):
    """Benches cut into the rock, a hoist and dressed blocks."""
    def describe(s):
        s.yard('sand' if rough == 'marble' else 'earth')
        for k in range(9):                                                  # the hill, then the benches cut into it
            x = -.72 + k * .18
            s.ball(m * x, .74 + s.random.uniform(-.03, .05), .34 + .22 * (x < .1), s.random.uniform(.22, .30), stone, 1.25, .5, smooth=False)
        for x in (-.60, -.20, .30):
            s.bush(m * x, .82, .10, z=.80 if x < 0 else .52)
        for y, left, count, rows in ((.46, -.84, 7, 3), (.22, -.84, 4, 2), (.0, -.84, 2, 1)):
            for k in range(count):
                for row in range(rows - (k > 4) - (s.random.random() < .25 and rows > 1)):
                    s.box(m * (left + k * .225 + .05), y + s.random.uniform(-.02, .02), .02 + row * .19, .218, .235, .187, stone)
        for x, y, r in ((-.92, .26, .10), (.90, .42, .13), (.84, .74, .15)):
            s.boulder(m * x * .95, y, r, rough)
        hook = s.lift(-.05, -.30, 1.0, .50); s.box(hook[0], hook[1], hook[2] - .15, .22, .20, .15, stone)
        s.blocks(-.72, -.56, stone, ((0, 0, 0), (.25, .02, 0), (.12, 0, 1), (.02, -.24, 0))); s.blocks(.20, -.76, stone, ((0, 0, 0), (.25, 0, 0), (.12, 0, 1)))
        s.tub(.74, -.30, rough, 90); s.mark('AnimPoint', -.10, -.30); s.mark('ResourceAttachPoint', 0, .5, 1.2)
    return describe


sprite('resource_2x2_0008_marble-quarry')(quarry('rawmarble', 'marble', 1))
sprite('resource_2x2_0011_stone_quarry')(quarry('rawstone', 'rock', -1))


@sprite('resource_2x2_0009_clay-pit')
def _(s):
    s.yard('earth')
    s.sheet('rawclay', 1.15, .95, .02, .03, .10)                             # the floor lies between banks left standing
    for k in range(17):
        t = k / 16
        x, y = (-.80, -.30 + t * 2.4) if t < .42 else (-.80 + (t - .42) * 2.2, .72)
        s.ball(x + s.random.uniform(-.05, .05), y + s.random.uniform(-.05, .05), .10, s.random.uniform(.15, .22), 'rawclay', 1.15, .45, smooth=False)
    for k in range(7):
        s.ball(-.60 + k * .14, .48 - abs(k - 3) * .02, .06, .13, 'rawclay', .8, .45, smooth=False)
    s.turned(-.22, .05, .045, [(.23, 0), (.21, .012)], 'water', 16); s.pole((-.10, .15, .05), (.04, .60, .42), .014, 'wood'); s.pole((.0, .13, .05), (.14, .58, .42), .014, 'wood')
    s.oven(.62, .40, .30)
    for row in range(3):
        for k in range(5):
            for j in range(2):
                s.box(.22 + k * .13, -.68 + j * .15, .03 + row * .055, .115, .135, .05, 'rawclay')
    s.heap(-.62, -.66, .17, 'rawclay', .075, 18); s.tub(-.18, -.62, 'rawclay', 20); s.jars(.72, -.10, 2, 2, .22); s.basket(.42, -.20, 'rawclay')
    s.mark('AnimPoint', -.30, .10); s.mark('ResourceAttachPoint', 0, .4, 1.0)


@sprite('resource_2x2_0010_timber-yard')
def _(s):
    s.yard('earth')
    for x in (-.80, -.10):
        for y in (.35, .85):
            s.pole((x, y, .03), (x, y, .66 + (y - .35) * .0), .032, 'wood')
    s.roof(-.45, .60, .66, .80, .58, 'gable', .5, 'thatch', gable='timber', over=.08, ridge='x'); s.logs(-.45, .60, .62, 3, .06)
    s.logs(-.35, -.20, .85, 4, .066); s.logs(.52, .45, .74, 3, .066, turn=90)
    for k in range(5):
        for j in range(3):
            s.box(-.40 + s.random.uniform(-.03, .03), -.77 + j * .09, .03 + k * .05, .80, .08, .038, 'timber')
    for x in (.32, .72):
        s.pole((x, -.62, .03), (x + .10, -.42, .24), .02, 'wood'); s.pole((x, -.42, .03), (x + .10, -.62, .24), .02, 'wood')
    s.pole((.18, -.52, .24), (.92, -.52, .24), .055, 'timber', 10); s.box(.55, -.52, .26, .02, .30, .14, 'iron'); s.heap(.55, -.80, .10, 'wheat', .03, 16)
    s.mark('AnimPoint', .55, -.52, .2); s.mark('ResourceAttachPoint', 0, .4, 1.0)
