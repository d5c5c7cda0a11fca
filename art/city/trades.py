"""Makers and sellers (2 x 2), mines, pits and yards (2 x 2): one hall each, the goods in front tell the trade."""
from book import sprite


def shop(s, plan='back', wall='cream', tiles='tile', cloth='crimson', roof='gable', ground='paving', arches=2):
    """The hall of a trade, in one of eight plans; all leave the front free for the goods."""
    s.yard(ground, kerb='stone') if ground != 'earth' else s.yard('earth')
    x, y, w, d = -0.05, 0.52, 1.55, 0.66
    s.mark('AnimPoint', 0.35, -0.05)
    if plan == 'side':  # down the left side
        x, y, w, d = -0.46, 0.12, 0.74, 1.40
        s.house(x, y, w, d, wall=wall, roof=roof, name=tiles, ridge='y', door='', windows=False)
        with s.on('s', x, y, w, d):
            s.door(0)
        with s.on('e', x, y, w, d):
            for k in range(arches):
                s.arch((k + 0.5) * d / arches - d / 2, 0.05, 0.38, 0.50)
            s.awning(d / 4 if arches > 1 else 0, 0.62, 0.62, 0.26, (cloth, 'canvas'))
    elif plan == 'open':  # a roof on posts before a wall
        s.box(x, 0.80, 0.03, w, 0.09, 0.72, wall)
        s.box(x - w / 2 + 0.04, 0.52, 0.03, 0.09, 0.60, 0.72, wall)
        for k in range(4):
            s.pole(
                (x - w / 2 + 0.06 + k * (w - 0.12) / 3, 0.20, 0.03),
                (x - w / 2 + 0.06 + k * (w - 0.12) / 3, 0.20, 0.74),
                0.028,
                'wood',
            )
        s.roof(x, 0.50, 0.74, w, 0.68, roof, 0.52, tiles, gable=wall)
    elif plan == 'flat':  # a white cube whose roof is used
        s.house(x, y, w, d, wall=wall, roof='flat', door='', windows=False)
        with s.on('s', x, y, w, d):
            for k in range(arches):
                s.arch((k + 0.5) * w / arches - w / 2, 0.05, 0.38, 0.50)
        with s.on('e', x, y, w, d):
            s.door(0)
    elif plan == 'tall':  # two storeys and a lean-to
        s.house(-0.40, 0.44, 0.84, 0.82, 2, wall, roof, tiles, door='', shutters=cloth, storey=0.60)
        s.house(0.42, 0.56, 0.74, 0.56, 1, wall, 'gable', tiles, door='', windows=False, storey=0.56)
        with s.on('s', -0.40, 0.44, 0.84, 0.82):
            s.arch(0.0, 0.05, 0.40, 0.48)
            s.awning(0.0, 0.58, 0.66, 0.26, (cloth, 'canvas'))
        with s.on('s', 0.42, 0.56, 0.74, 0.56):
            s.arch(0, 0.05, 0.36, 0.44)
    elif plan == 'round':  # a drum under a round roof
        s.turned(-0.15, 0.34, 0.05, [(0.50, 0), (0.50, 0.08), (0.47, 0.08), (0.47, 0.70)], wall, 28, 0.5)
        s.cone_roof(-0.15, 0.34, 0.74, 0.60, name=tiles)
        s.ball(-0.15, 0.34, 1.16, 0.06, 'gold')
        for turn in (-12, 45, 100):
            with s.at(-0.15, 0.34, 0, turn):
                with s.at(0, -0.475):
                    s.arch(0, 0.06, 0.30, 0.48, 'stone') if turn == 45 else s.window(0, 0.36)
    elif plan == 'tent':
        s.canopy(x, 0.42, 1.50, 0.80, 0.66, 0.36, (cloth, 'canvas'))
    elif plan == 'porch':  # columns before the door
        s.house(x, 0.60, w, 0.52, wall=wall, roof=roof, name=tiles, door='', windows=False, base='marble', storey=0.74)
        with s.on('s', x, 0.60, w, 0.52):
            for k in (-0.45, 0.45):
                s.arch(k, 0.05, 0.36, 0.52)
        s.porch('s', x, 0.60, w, 0.52, 5, 0.52, deep=0.30, tile=tiles, r=0.04)
    else:
        s.house(x, y, w, d, wall=wall, roof=roof, name=tiles, door='', windows=False)
        with s.on('s', x, y, w, d):
            for k in range(arches):
                s.arch((k + 0.5) * w / arches - w / 2, 0.05, 0.38, 0.50)
            s.awning(-w / 4 if arches > 1 else 0, 0.62, 0.66, 0.28, (cloth, 'canvas'))
        with s.on('e', x, y, w, d):
            s.window(0, 0.32)


@sprite('market_2x2_0001_fish')
def _(s):
    s.yard('paving', kerb='stone')
    s.house(-0.30, 0.52, 1.05, 0.66, wall='white', name='oldtile', door='s', shutters='blue')
    with s.on('s', -0.30, 0.52, 1.05, 0.66):
        s.awning(0.0, 0.62, 0.95, 0.30, ('blue', 'canvas'))
    top = s.table(-0.25, -0.30, 0.95, 0.34, 0.17, top='blue')
    for k in range(7):
        s.fish(-0.62 + k * 0.125, -0.30, top + 0.035, 70)
    for k in range(4):
        s.fish(0.50 + k * 0.11, 0.38 - k * 0.0, 0.46, 0, True)
    s.pole((0.42, 0.38, 0.04), (0.42, 0.38, 0.62), 0.018, 'wood')
    s.pole((0.90, 0.38, 0.04), (0.90, 0.38, 0.62), 0.018, 'wood')
    s.pole((0.42, 0.38, 0.60), (0.90, 0.38, 0.60), 0.014, 'wood')
    s.basket(0.45, -0.62, 'silver', r=0.12)
    s.basket(0.72, -0.48, 'silver', r=0.12)
    s.barrel(0.72, -0.05)
    s.barrel(-0.78, -0.70)
    s.mark('AnimPoint', -0.25, -0.55)


@sprite('market_2x2_0002_furniture')
def _(s):
    shop(s, 'open', 'timber', 'oldtile', ground='earth')
    s.logs(0.35, 0.62, 0.62, 3, 0.05)
    s.box(-0.40, 0.62, 0.04, 0.50, 0.20, 0.24, 'wood')
    s.table(-0.40, -0.32, 0.42, 0.24, 0.18)
    s.chair(-0.72, -0.30, 90)
    s.chair(-0.10, -0.36, -70)
    s.chair(-0.42, -0.66, 160)
    s.box(0.62, -0.12, 0.04, 0.30, 0.20, 0.42, 'wood')
    s.box(0.62, -0.22, 0.08, 0.25, 0.02, 0.34, 'timber')
    s.box(0.62, -0.235, 0.08, 0.015, 0.02, 0.34, 'dark')
    for k in range(4):
        s.box(0.45, -0.68, 0.04 + k * 0.045, 0.70 - k * 0.03, 0.20, 0.04, 'timber')
    s.crate(0.80, 0.20, 0.14)


@sprite('market_2x2_0003_vegetables')
def _(s):
    s.yard('earth')
    s.house(-0.42, 0.58, 0.85, 0.60, wall='ochre', name='tile', door='s', shutters='vine')
    with s.on('s', -0.42, 0.58, 0.85, 0.60):
        s.awning(0.20, 0.60, 0.55, 0.26, ('vine', 'canvas'))
    s.patch(0.48, 0.42, 0.78, 0.86, 'soil', 0.02)
    for i in range(5):
        for j in range(5):
            s.ball(0.18 + i * 0.15, 0.08 + j * 0.17, 0.075, 0.062, 'greens', 0.85, 0.3)
    for k, goods in enumerate(('orange', 'greens', 'crimson', 'gold', 'purple')):
        s.basket(-0.76 + k * 0.27, -0.36 - (k % 2) * 0.04, goods, r=0.125)
    for k, goods in enumerate(('greens', 'orange', 'bread')):
        s.basket(-0.62 + k * 0.27, -0.66, goods, r=0.125)
    s.heap(0.52, -0.62, 0.17, 'orange', 0.062, 20)
    s.crate(0.80, -0.40, 0.14)
    s.mark('AnimPoint', 0.45, 0.30)


@sprite('market_2x2_0004_pots')
def _(s):
    shop(s, 'side', 'rose', 'rosetile', 'crimson', ground='earth')
    s.oven(0.50, 0.50, 0.37)
    s.jars(0.28, -0.55, 4, 3, 0.30, 'clay', 0.155)
    s.jars(-0.45, -0.78, 4, 1, 0.20, 'rose', 0.14)
    s.jars(0.76, -0.05, 1, 3, 0.34, 'clay', 0.17)
    s.turned(
        0.36, 0.02, 0.04, [(0.11, 0), (0.11, 0.04), (0.03, 0.05), (0.03, 0.14), (0.13, 0.15), (0.13, 0.18)], 'wood', 14
    )
    s.amphora(0.36, 0.02, 0.16, 0.22)


@sprite('market_2x2_0005_oil')
def _(s):
    shop(s, 'back', 'white', 'oldtile', 'vine', 'hip')
    s.turned(-0.35, -0.38, 0.04, [(0.33, 0), (0.33, 0.13), (0.27, 0.13), (0.27, 0.08)], 'stone', 20, 0.5)
    s.turned(-0.35, -0.38, 0.04, [(0.26, 0), (0.26, 0.095)], 'olive', 20)
    s.pole((-0.35, -0.38, 0.05), (-0.35, -0.38, 0.42), 0.028, 'wood')
    s.pole((-0.50, -0.38, 0.26), (-0.42, -0.38, 0.26), 0.15, 'stone', 18)
    s.pole((-0.35, -0.38, 0.27), (0.14, -0.50, 0.30), 0.02, 'timber')
    s.jars(0.55, -0.45, 3, 3, 0.32, 'clay', 0.165)
    s.olive(0.80, 0.05, 0.72)
    s.basket(-0.78, -0.05, 'olive', r=0.10)


@sprite('market_2x2_0006_tunic')
def _(s):
    shop(s, 'flat', 'white')
    s.line((-0.72, 0.40), (0.62, 0.40), ('ochre', 'canvas', 'crimson', 'canvas', 'vine', 'ochre'), 0.38, 0.25, 0.86)
    s.line((-0.72, 0.70), (0.62, 0.70), ('canvas', 'crimson', 'ochre', 'canvas', 'canvas', 'vine'), 0.38, 0.25, 0.86)
    for x, colour in ((-0.60, 'crimson'), (-0.20, 'gold'), (0.20, 'vine')):
        s.turned(x, -0.36, 0.04, [(0.15, 0), (0.17, 0.17), (0.14, 0.17), (0.135, 0.13)], 'stone', 16, 0.5)
        s.turned(x, -0.36, 0.04, [(0.138, 0), (0.138, 0.145)], colour, 16)
    s.robe(0.62, -0.50, 'ochre', 'canvas', 0.44)
    s.basket(-0.42, -0.74, 'canvas', r=0.12)
    s.basket(-0.10, -0.76, 'crimson', r=0.12)


@sprite('market_2x2_0007_baker')
def _(s):
    shop(s, 'back', 'ochre', 'tile', 'gold')
    s.oven(-0.62, -0.30, 0.27)
    s.box(0.45, 0.66, 0.7, 0.18, 0.18, 0.62, 'brick', 0.015)
    s.box(0.45, 0.66, 1.30, 0.22, 0.22, 0.05, 'stone')
    top = s.table(0.20, -0.38, 0.78, 0.32, 0.17)
    for i in range(5):
        for j in range(2):
            s.ball(-0.10 + i * 0.15, -0.45 + j * 0.14, top + 0.03, 0.062, 'bread', 0.65, 0.05)
    s.sack(0.82, 0.05)
    s.sack(0.70, 0.12)
    s.sack(0.84, 0.20)
    s.basket(0.05, -0.76, 'bread', r=0.12)
    s.basket(0.36, -0.76, 'bread', r=0.12)
    s.logs(-0.62, -0.78, 0.28, 3, 0.035)


@sprite('market_2x2_0008_utensil')
def _(s):
    shop(s, 'side', 'brick', 'oldtile', 'crimson', ground='earth')
    s.box(0.55, 0.55, 0.04, 0.42, 0.36, 0.24, 'stone')
    s.box(0.55, 0.50, 0.26, 0.30, 0.26, 0.04, 'ember')
    s.box(0.55, 0.70, 0.04, 0.30, 0.12, 0.75, 'brick', 0.03)
    s.anvil(0.30, 0.05)
    s.pole((0.60, -0.15, 0.04), (0.60, -0.15, 0.50), 0.016, 'wood')
    s.pole((0.60, -0.72, 0.04), (0.60, -0.72, 0.50), 0.016, 'wood')
    s.pole((0.60, -0.15, 0.48), (0.60, -0.72, 0.48), 0.014, 'wood')
    for k in range(4):
        s.pole((0.60, -0.22 - k * 0.14, 0.36), (0.63, -0.22 - k * 0.14, 0.36), 0.062, 'bronze' if k % 2 else 'gold', 14)
        s.pole((0.60, -0.22 - k * 0.14, 0.36), (0.60, -0.22 - k * 0.14, 0.48), 0.01, 'iron')
    for k in range(3):
        s.turned(
            0.0 + k * 0.20, -0.62, 0.04, [(0.06, 0), (0.085, 0.06), (0.085, 0.12), (0.07, 0.12)], 'bronze', 12, 0.5
        )
    s.mark('AnimPoint', 0.30, 0.05, 0.1)


@sprite('market_2x2_0009_wine')
def _(s):
    shop(s, 'tall', 'rose', 'rosetile', 'purple')
    s.pergola(-0.42, -0.36, 0.86, 0.48, 0.50, vine='vine')
    for k in range(3):
        s.pole((0.30 + k * 0.20, -0.34, 0.15), (0.30 + k * 0.20, 0.0, 0.15), 0.10, 'wood', 14)
    for k in range(2):
        s.pole((0.40 + k * 0.20, -0.34, 0.32), (0.40 + k * 0.20, 0.0, 0.32), 0.10, 'wood', 14)
    s.jars(0.40, -0.66, 4, 1, 0.28, 'clay', 0.15)
    s.basket(-0.20, -0.78, 'purple', r=0.12)
    s.basket(-0.50, -0.78, 'purple', r=0.12)
    s.table(-0.42, -0.36, 0.4, 0.2, 0.15)


@sprite('market_2x2_0010_toga')
def _(s):
    shop(s, 'porch', 'white', 'tile')
    for x, colour in ((-0.62, 'purple'), (-0.22, 'canvas')):
        s.turned(x, -0.30, 0.04, [(0.15, 0), (0.17, 0.17), (0.14, 0.17), (0.135, 0.13)], 'stone', 16, 0.5)
        s.turned(x, -0.30, 0.04, [(0.138, 0), (0.138, 0.145)], colour, 16)
    s.line((-0.72, -0.70), (0.08, -0.70), ('white', 'purple', 'white', 'white', 'purple'), 0.50, 0.34)
    s.robe(0.44, -0.70, 'purple', 'gold', 0.48)
    s.robe(0.76, -0.36, 'purple', 'white', 0.48)
    s.basket(0.28, -0.30, 'purple', r=0.12)


@sprite('market_2x2_0011_plumber')
def _(s):
    """Water on a pier, lead pipes below."""
    s.yard('paving', kerb='stone')
    s.house(-0.42, 0.50, 0.80, 0.70, wall='cream', name='oldtile', door='s')
    for x in (0.18, 0.74):
        s.box(x, 0.56, 0.03, 0.18, 0.30, 0.92, 'brick')
    s.box(0.46, 0.56, 0.78, 0.74, 0.32, 0.14, 'brick')
    s.box(0.46, 0.56, 0.94, 0.80, 0.42, 0.22, 'lead')
    s.box(0.46, 0.56, 1.14, 0.70, 0.32, 0.025, 'water')
    s.pole((0.46, 0.38, 0.96), (0.46, 0.38, 0.22), 0.035, 'lead', 10)
    s.pool(0.46, 0.14, 0.66, 0.44)
    s.ball(0.46, 0.22, 0.18, 0.04, 'white', 1.5)
    for row in range(3):
        for k in range(4 - row):
            s.pole(
                (-0.72, -0.78 + k * 0.125 + row * 0.062, 0.12 + row * 0.105),
                (0.06, -0.78 + k * 0.125 + row * 0.062, 0.12 + row * 0.105),
                0.058,
                'lead',
                12,
            )
    s.pole((0.36, -0.62, 0.11), (0.70, -0.62, 0.11), 0.055, 'lead', 12)
    s.pole((0.70, -0.62, 0.11), (0.70, -0.36, 0.11), 0.055, 'lead', 12)
    s.crate(0.40, -0.34, 0.15)
    s.mark('AnimPoint', 0.46, 0.22, 0.2)


@sprite('market_2x2_0011_plumber')
def _(s):
    shop(s, 'side', 'cream', 'oldtile', 'blue')
    for row in range(3):
        for k in range(4 - row):
            s.pole(
                (0.10, -0.70 + k * 0.125 + row * 0.062, 0.10 + row * 0.105),
                (0.82, -0.70 + k * 0.125 + row * 0.062, 0.10 + row * 0.105),
                0.058,
                'lead',
                12,
            )
    s.pool(0.48, 0.36, 0.66, 0.46)
    s.pole((0.48, 0.62, 0.04), (0.48, 0.62, 0.42), 0.04, 'lead', 10)
    s.pole((0.48, 0.62, 0.40), (0.48, 0.46, 0.40), 0.035, 'lead', 10)
    s.ball(0.48, 0.42, 0.32, 0.03, 'white', 3)
    s.crate(-0.50, -0.76, 0.15)


@sprite('market_2x2_0012_carpet')
def _(s):
    shop(s, 'flat', 'ochre')
    with s.on('s', -0.05, 0.52, 1.62, 0.73):
        for k, colour in enumerate(('crimson', 'teal', 'gold')):
            s.box(-0.62 + k * 0.62, -0.012, 0.34 if k == 1 else 0.44, 0.30, 0.02, 0.54 if k == 1 else 0.44, colour)
            s.box(-0.62 + k * 0.62, -0.024, 0.50, 0.17, 0.02, 0.30, ('gold', 'canvas', 'crimson')[k])
    s.rug(-0.30, 0.52, 0.56, 0.36, ('blue', 'canvas', 'crimson'), 0.93)
    s.rug(0.40, 0.52, 0.44, 0.36, ('crimson', 'gold', 'blue'), 0.93)
    s.rug(-0.42, -0.64, 0.62, 0.34)
    s.rug(0.48, -0.30, 0.50, 0.52, ('blue', 'canvas', 'crimson'))
    for k, colour in enumerate(('crimson', 'teal', 'gold', 'purple')):
        s.pole((0.26 + k * 0.14, -0.86, 0.125), (0.26 + k * 0.14, -0.62, 0.125), 0.064, colour, 12)


@sprite('market_2x2_0013_mosaicmaker')
def _(s):
    shop(s, 'side', 'cream', 'tile', 'teal', 'hip')
    s.box(0.42, -0.12, 0.04, 0.92, 0.92, 0.03, 'marble')
    for i in range(9):
        for j in range(9):
            ring = max(abs(i - 4), abs(j - 4))
            colour = ('gold', 'crimson', 'white', 'blue', 'white')[ring] if (i + j) % 2 or ring in (1, 3) else 'canvas'
            s.box(0.06 + i * 0.09, -0.48 + j * 0.09, 0.07, 0.082, 0.082, 0.008, colour)
    for k, colour in enumerate(('blue', 'crimson', 'gold')):
        s.heap(-0.62 + k * 0.30, -0.78, 0.10, colour, 0.034, 18)
    s.crate(0.78, 0.68, 0.15)
    s.heap(0.42, 0.66, 0.12, 'white', 0.034, 18)


@sprite('market_2x2_0014_finefurniture')
def _(s):
    shop(s, 'back', 'white', 'rosetile', 'crimson', 'hip')
    s.rug(-0.34, -0.42, 0.98, 0.74, ('crimson', 'canvas', 'crimson'))
    s.couch(-0.52, -0.28, 0, 'blue')
    s.couch(-0.55, -0.64, 0, 'purple')
    s.table(-0.02, -0.46, 0.20, 0.28, 0.14, 0.06, 'marble')
    s.cup(-0.02, -0.46, 0.24)
    s.chair(0.46, -0.40, -50, 'gold', 'crimson')
    s.chair(0.46, -0.74, -120, 'gold', 'crimson')
    s.box(0.78, -0.05, 0.04, 0.22, 0.26, 0.40, 'wood')
    s.box(0.78, -0.05, 0.44, 0.26, 0.30, 0.03, 'gold')
    s.turned(0.78, -0.50, 0.06, [(0.05, 0), (0.09, 0.12), (0.05, 0.26), (0.08, 0.30)], 'teal', 14, 0.5)


@sprite('market_2x2_0015_tableware')
def _(s):
    shop(s, 'porch', 'cream', 'rosetile')
    for y in (-0.28, -0.64):
        top = s.table(-0.20, y, 1.10, 0.26, 0.17, top='crimson')
        for k in range(6):
            x = -0.64 + k * 0.175
            s.plate(x, y, top, 0.072, 'silver') if (k + (y < -0.5)) % 2 else s.cup(x, y, top, 'gold', 0.13)
    s.turned(0.66, -0.35, 0.04, [(0.05, 0), (0.11, 0.12), (0.12, 0.20), (0.05, 0.30), (0.08, 0.36)], 'silver', 14, 0.5)
    s.turned(0.70, -0.68, 0.04, [(0.05, 0), (0.10, 0.10), (0.10, 0.16), (0.04, 0.24), (0.06, 0.28)], 'gold', 14, 0.5)


@sprite('market_2x2_0016_flower')
def _(s):
    s.yard('paving', kerb='stone')
    s.house(-0.45, 0.55, 0.80, 0.60, wall='white', name='rosetile', door='s', shutters='vine')
    with s.on('s', -0.45, 0.55, 0.80, 0.60):
        s.awning(0.18, 0.60, 0.50, 0.26, ('pink', 'canvas'))
    for k, colour in enumerate(('flower', 'gold', 'purple', 'white')):
        s.patch(0.20 + k * 0.20, 0.42, 0.17, 0.88, 'soil', 0.05)
        for j in range(9):
            s.ball(0.20 + k * 0.20 + s.random.uniform(-0.03, 0.03), 0.04 + j * 0.095, 0.10, 0.045, 'leaf', 1, 0.2)
            s.ball(0.20 + k * 0.20 + s.random.uniform(-0.03, 0.03), 0.05 + j * 0.095, 0.15, 0.05, colour)
    for k, colour in enumerate(('crimson', 'gold', 'white', 'purple', 'flower', 'orange')):
        x, y = -0.74 + k * 0.28, -0.40 - 0.0 * k
        s.turned(x, y, 0.05, [(0.06, 0), (0.09, 0.13)], 'clay', 12, 0.5)
        s.heap(x, y, 0.10, colour, 0.05, 14, 0.17)
    for k, colour in enumerate(('white', 'flower', 'gold', 'crimson')):
        x, y = -0.60 + k * 0.30, -0.74
        s.turned(x, y, 0.05, [(0.06, 0), (0.08, 0.10)], 'clay', 12, 0.5)
        s.heap(x, y, 0.09, colour, 0.05, 12, 0.14)
    s.mark('AnimPoint', 0.10, -0.10)


@sprite('market_2x2_0017_cake')
def _(s):
    shop(s, 'round', 'pink', 'rosetile')
    top = s.table(-0.15, -0.38, 1.20, 0.36, 0.17, top='canvas')
    for k, (low, high) in enumerate((('pink', 'white'), ('bread', 'gold'), ('white', 'crimson'), ('gold', 'pink'))):
        x = -0.60 + k * 0.30
        s.turned(x, -0.38, top, [(0.115, 0), (0.115, 0.07)], low, 16, 0.5)
        s.turned(x, -0.38, top + 0.07, [(0.075, 0), (0.075, 0.06)], high, 16, 0.5)
        s.ball(x, -0.38, top + 0.15, 0.03, 'crimson')
    s.basket(-0.55, -0.78, 'bread', r=0.11)
    s.basket(-0.20, -0.78, 'pink', r=0.11)
    s.oven(0.70, -0.62, 0.19)
    s.sack(0.84, 0.05)


@sprite('market_2x2_0018_jeweller')
def _(s):
    s.yard('flags', kerb='marble')
    s.house(
        -0.15,
        0.42,
        1.20,
        0.80,
        wall='white',
        roof='hip',
        name='tile',
        base='marble',
        door='',
        windows=False,
        storey=0.74,
    )
    with s.on('s', -0.15, 0.42, 1.20, 0.80):
        s.arch(-0.28, 0.05, 0.42, 0.58, 'marble')
        s.awning(-0.28, 0.70, 0.62, 0.26, ('blue', 'gold'))
        s.window(0.32, 0.36, 0.2, 0.24, 'gold')
    with s.on('e', -0.15, 0.42, 1.20, 0.80):
        s.window(0, 0.36, 0.2, 0.24, 'gold')
    top = s.table(-0.20, -0.40, 1.0, 0.32, 0.19, top='blue')
    for k in range(5):
        x = -0.60 + k * 0.20
        if k % 2:
            s.ball(x, -0.40, top + 0.04, 0.05, ('crimson', 'teal')[k // 2])
        else:
            s.turned(x, -0.40, top, [(0.062, 0), (0.075, 0.03), (0.062, 0.06), (0.045, 0.03)], 'gold', 14, 0.5)
    s.box(0.62, -0.30, 0.05, 0.30, 0.22, 0.15, 'wood')
    s.heap(0.62, -0.30, 0.11, 'gold', 0.045, 18, 0.19)
    s.box(0.62, -0.18, 0.20, 0.30, 0.03, 0.16, 'wood')
    s.statue(0.62, -0.74, 0.3, name='gold')
    s.cypress(0.80, 0.72, 0.9)
    s.mark('AnimPoint', 0.2, -0.1)


@sprite('market_2x2_0019_dressmaker')
def _(s):
    shop(s, 'tall', 'cream', 'rosetile', 'purple')
    for x, y, colour, trim in (
        (0.04, -0.76, 'crimson', 'gold'),
        (0.38, -0.46, 'teal', 'gold'),
        (0.72, -0.16, 'purple', 'gold'),
    ):
        s.robe(x, y, colour, trim, 0.46)
    s.basket(0.62, -0.74, 'pink')
    s.basket(0.80, -0.56, 'blue')
    top = s.table(-0.46, -0.30, 0.60, 0.26, 0.17)
    for k, colour in enumerate(('crimson', 'blue', 'gold', 'pink')):
        s.pole((-0.67 + k * 0.14, -0.42, top + 0.05), (-0.67 + k * 0.14, -0.18, top + 0.05), 0.05, colour, 10)


@sprite('market_2x2_0020_cushion')
def _(s):
    shop(s, 'tent', cloth='teal')
    top = s.table(-0.05, 0.50, 1.2, 0.36, 0.17)
    for k, colour in enumerate(('crimson', 'gold', 'purple', 'blue', 'pink')):
        s.cushion(-0.55 + k * 0.25, 0.48, top, colour, 0.11)
        s.cushion(-0.55 + k * 0.25, 0.48, top + 0.062, ('teal', 'canvas')[k % 2], 0.10)
    s.rug(-0.15, -0.48, 1.35, 0.66, ('ochre', 'canvas'))
    for x, y, colours in (
        (-0.62, -0.34, ('crimson', 'gold', 'blue', 'canvas')),
        (-0.34, -0.40, ('purple', 'teal', 'crimson')),
        (-0.05, -0.32, ('gold', 'crimson', 'purple', 'teal')),
        (0.24, -0.42, ('blue', 'pink')),
        (-0.50, -0.66, ('teal', 'gold')),
        (-0.16, -0.68, ('pink',)),
        (0.14, -0.70, ('crimson', 'gold')),
    ):
        for k, colour in enumerate(colours):
            s.cushion(x, y, 0.06 + k * 0.062, colour, 0.115, s.random.uniform(-20, 20))
    s.basket(0.72, -0.35, 'white', r=0.15)
    s.sack(0.74, -0.70)
    s.sack(0.58, -0.62)


# ---------------------------------------------------------------- mines, pits, quarries, yards


def mine(ore, rock, tool):
    """A timbered way into the hill, ore on the heap, and the one tool that tells the metals apart."""

    def describe(s):
        s.yard('earth')
        s.knoll(-0.12, 0.40, 1.60, 1.00, 1.15, rock)
        s.adit(-0.28, -0.06, 0.40, 0.46)
        s.rails((-0.28, -0.10), (-0.28, -0.82))
        s.tub(-0.28, -0.50, ore, 90)
        s.heap(-0.70, -0.50, 0.19, ore, 0.080, 26, vein=rock)
        s.heap(0.14, -0.68, 0.15, ore, 0.070, 18, vein=rock)
        s.pole((0.06, -0.26, 0.03), (0.06, -0.26, 0.32), 0.018, 'wood')
        s.ball(0.06, -0.26, 0.34, 0.032, 'ember')
        tool(s)
        s.mark('AnimPoint', -0.28, -0.62)
        s.mark('ResourceAttachPoint', -0.10, 0.42, 1.2)

    return describe


def sluice(s):
    for k in range(3):
        x = 0.40 + k * 0.22
        for y in (-0.40, -0.24):
            s.pole((x, y, 0.03), (x, y, 0.40 - k * 0.12), 0.016, 'wood')
        s.box(x, -0.32, 0.36 - k * 0.12, 0.25, 0.19, 0.05, 'timber')
        s.box(x, -0.32, 0.40 - k * 0.12, 0.25, 0.12, 0.02, 'water')
    s.pool(0.62, -0.70, 0.42, 0.28, 0.03, 'timber')
    s.olive(0.72, 0.20, 0.7)


def windlass(s):
    for y in (-0.48, -0.12):
        s.pole((0.38, y, 0.03), (0.56, y, 0.62), 0.028, 'timber')
        s.pole((0.74, y, 0.03), (0.56, y, 0.62), 0.028, 'timber')
    s.pole((0.56, -0.40, 0.58), (0.56, -0.20, 0.58), 0.20, 'wood', 18)
    s.pole((0.56, -0.52, 0.58), (0.56, -0.08, 0.58), 0.035, 'timber')
    s.pole((0.56, -0.30, 0.56), (0.56, -0.30, 0.05), 0.012, 'canvas')
    s.turned(0.56, -0.30, 0.03, [(0.17, 0), (0.17, 0.08), (0.12, 0.08)], 'timber', 14)
    s.crate(0.76, -0.72, 0.15)
    s.barrel(0.50, -0.76)


def furnace(s):
    s.box(0.62, -0.12, 0.03, 0.40, 0.36, 0.34, 'brick', 0.03)
    s.box(0.66, -0.02, 0.36, 0.18, 0.18, 0.56, 'brick', 0.025)
    with s.on('s', 0.62, -0.12, 0.40, 0.36):
        s.arch(0, 0.05, 0.20, 0.22, 'stone', 'ember', 0.04)
    for k in range(6):
        s.box(0.46 + k % 3 * 0.16, -0.66 - k // 3 * 0.13, 0.03, 0.14, 0.10, 0.05, 'lead')
    s.box(0.54, -0.72, 0.085, 0.14, 0.10, 0.05, 'lead')
    s.logs(0.82, -0.44, 0.24, 2, 0.035, turn=90)


def smithy(s):
    for x in (0.36, 0.86):
        for y in (-0.36, 0.14):
            s.pole((x, y, 0.03), (x, y, 0.52), 0.022, 'wood')
    s.roof(0.61, -0.11, 0.52, 0.50, 0.50, 'shed', 0.5, 'oldtile', gable='timber', over=0.06)
    s.box(0.70, 0.0, 0.03, 0.26, 0.22, 0.20, 'stone')
    s.box(0.70, -0.02, 0.23, 0.18, 0.14, 0.03, 'ember')
    s.anvil(0.50, -0.42)
    for k in range(4):
        s.pole((0.44 + k * 0.10, -0.80, 0.06), (0.44 + k * 0.10, -0.62, 0.06), 0.035, 'iron', 8)


sprite('resource_2x2_0006_gold_mine')(mine('gold', 'stone', sluice))
sprite('resource_2x2_0005_silver-mine')(mine('silver', 'rock', windlass))
sprite('resource_2x2_0004_lead-mine')(mine('lead', 'rock', furnace))
sprite('resource_2x2_0003_iron-mine')(mine('ironore', 'redrock', smithy))


def quarry(stone, rough, m):
    """Benches cut into the rock, a hoist and dressed blocks."""

    def describe(s):
        s.yard('sand' if rough == 'marble' else 'earth')
        for k in range(9):  # the hill, then the benches cut into it
            x = -0.72 + k * 0.18
            s.ball(
                m * x,
                0.74 + s.random.uniform(-0.03, 0.05),
                0.34 + 0.22 * (x < 0.1),
                s.random.uniform(0.22, 0.30),
                stone,
                1.25,
                0.5,
                smooth=False,
            )
        for x in (-0.60, -0.20, 0.30):
            s.bush(m * x, 0.82, 0.10, z=0.80 if x < 0 else 0.52)
        for y, left, count, rows in ((0.46, -0.84, 7, 3), (0.22, -0.84, 4, 2), (0.0, -0.84, 2, 1)):
            for k in range(count):
                for row in range(rows - (k > 4) - (s.random.random() < 0.25 and rows > 1)):
                    s.box(
                        m * (left + k * 0.225 + 0.05),
                        y + s.random.uniform(-0.02, 0.02),
                        0.02 + row * 0.19,
                        0.218,
                        0.235,
                        0.187,
                        stone,
                    )
        for x, y, r in ((-0.92, 0.26, 0.10), (0.90, 0.42, 0.13), (0.84, 0.74, 0.15)):
            s.boulder(m * x * 0.95, y, r, rough)
        hook = s.lift(-0.05, -0.30, 1.0, 0.50)
        s.box(hook[0], hook[1], hook[2] - 0.15, 0.22, 0.20, 0.15, stone)
        s.blocks(-0.72, -0.56, stone, ((0, 0, 0), (0.25, 0.02, 0), (0.12, 0, 1), (0.02, -0.24, 0)))
        s.blocks(0.20, -0.76, stone, ((0, 0, 0), (0.25, 0, 0), (0.12, 0, 1)))
        s.tub(0.74, -0.30, rough, 90)
        s.mark('AnimPoint', -0.10, -0.30)
        s.mark('ResourceAttachPoint', 0, 0.5, 1.2)

    return describe


sprite('resource_2x2_0008_marble-quarry')(quarry('rawmarble', 'marble', 1))
sprite('resource_2x2_0011_stone_quarry')(quarry('rawstone', 'rock', -1))


@sprite('resource_2x2_0009_clay-pit')
def _(s):
    s.yard('earth')
    s.sheet('rawclay', 1.15, 0.95, 0.02, 0.03, 0.10)  # the floor lies between banks left standing
    for k in range(17):
        t = k / 16
        x, y = (-0.80, -0.30 + t * 2.4) if t < 0.42 else (-0.80 + (t - 0.42) * 2.2, 0.72)
        s.ball(
            x + s.random.uniform(-0.05, 0.05),
            y + s.random.uniform(-0.05, 0.05),
            0.10,
            s.random.uniform(0.15, 0.22),
            'rawclay',
            1.15,
            0.45,
            smooth=False,
        )
    for k in range(7):
        s.ball(-0.60 + k * 0.14, 0.48 - abs(k - 3) * 0.02, 0.06, 0.13, 'rawclay', 0.8, 0.45, smooth=False)
    s.turned(-0.22, 0.05, 0.045, [(0.23, 0), (0.21, 0.012)], 'water', 16)
    s.pole((-0.10, 0.15, 0.05), (0.04, 0.60, 0.42), 0.014, 'wood')
    s.pole((0.0, 0.13, 0.05), (0.14, 0.58, 0.42), 0.014, 'wood')
    s.oven(0.62, 0.40, 0.30)
    for row in range(3):
        for k in range(5):
            for j in range(2):
                s.box(0.22 + k * 0.13, -0.68 + j * 0.15, 0.03 + row * 0.055, 0.115, 0.135, 0.05, 'rawclay')
    s.heap(-0.62, -0.66, 0.17, 'rawclay', 0.075, 18)
    s.tub(-0.18, -0.62, 'rawclay', 20)
    s.jars(0.72, -0.10, 2, 2, 0.22)
    s.basket(0.42, -0.20, 'rawclay')
    s.mark('AnimPoint', -0.30, 0.10)
    s.mark('ResourceAttachPoint', 0, 0.4, 1.0)


@sprite('resource_2x2_0010_timber-yard')
def _(s):
    s.yard('earth')
    for x in (-0.80, -0.10):
        for y in (0.35, 0.85):
            s.pole((x, y, 0.03), (x, y, 0.66 + (y - 0.35) * 0.0), 0.032, 'wood')
    s.roof(-0.45, 0.60, 0.66, 0.80, 0.58, 'gable', 0.5, 'thatch', gable='timber', over=0.08, ridge='x')
    s.logs(-0.45, 0.60, 0.62, 3, 0.06)
    s.logs(-0.35, -0.20, 0.85, 4, 0.066)
    s.logs(0.52, 0.45, 0.74, 3, 0.066, turn=90)
    for k in range(5):
        for j in range(3):
            s.box(-0.40 + s.random.uniform(-0.03, 0.03), -0.77 + j * 0.09, 0.03 + k * 0.05, 0.80, 0.08, 0.038, 'timber')
    for x in (0.32, 0.72):
        s.pole((x, -0.62, 0.03), (x + 0.10, -0.42, 0.24), 0.02, 'wood')
        s.pole((x, -0.42, 0.03), (x + 0.10, -0.62, 0.24), 0.02, 'wood')
    s.pole((0.18, -0.52, 0.24), (0.92, -0.52, 0.24), 0.055, 'timber', 10)
    s.box(0.55, -0.52, 0.26, 0.02, 0.30, 0.14, 'iron')
    s.heap(0.55, -0.80, 0.10, 'wheat', 0.03, 16)
    s.mark('AnimPoint', 0.55, -0.52, 0.2)
    s.mark('ResourceAttachPoint', 0, 0.4, 1.0)
