"""Makers and sellers (2 x 2), mines, pits and yards (2 x 2): one hall each, the goods in front tell the trade."""
from book import sprite


def shop(model, plan='back', wall='cream', tiles='tile', cloth='crimson', roof='gable', ground='paving', arches=2):
    """The hall of a trade, in one of eight plans; all leave the front free for the goods."""
    model.yard(ground, kerb='stone') if ground != 'earth' else model.yard('earth')
    x, y, w, d = -0.05, 0.52, 1.55, 0.66
    model.mark('AnimPoint', 0.35, -0.05)
    if plan == 'side':  # down the left side
        x, y, w, d = -0.46, 0.12, 0.74, 1.40
        model.house(x, y, w, d, wall=wall, roof=roof, name=tiles, ridge='y', door='', windows=False)
        with model.on_wall('s', x, y, w, d):
            model.door(0)
        with model.on_wall('e', x, y, w, d):
            for k in range(arches):
                model.arch((k + 0.5) * d / arches - d / 2, 0.05, 0.38, 0.50)
            model.awning(d / 4 if arches > 1 else 0, 0.62, 0.62, 0.26, (cloth, 'canvas'))
    elif plan == 'open':  # a roof on posts before a wall
        model.box(x, 0.80, 0.03, w, 0.09, 0.72, wall)
        model.box(x - w / 2 + 0.04, 0.52, 0.03, 0.09, 0.60, 0.72, wall)
        for k in range(4):
            model.pole(
                (x - w / 2 + 0.06 + k * (w - 0.12) / 3, 0.20, 0.03),
                (x - w / 2 + 0.06 + k * (w - 0.12) / 3, 0.20, 0.74),
                0.028,
                'wood',
            )
        model.roof(x, 0.50, 0.74, w, 0.68, roof, 0.52, tiles, gable=wall)
    elif plan == 'flat':  # a white cube whose roof is used
        model.house(x, y, w, d, wall=wall, roof='flat', door='', windows=False)
        with model.on_wall('s', x, y, w, d):
            for k in range(arches):
                model.arch((k + 0.5) * w / arches - w / 2, 0.05, 0.38, 0.50)
        with model.on_wall('e', x, y, w, d):
            model.door(0)
    elif plan == 'tall':  # two storeys and a lean-to
        model.house(-0.40, 0.44, 0.84, 0.82, 2, wall, roof, tiles, door='', shutters=cloth, storey=0.60)
        model.house(0.42, 0.56, 0.74, 0.56, 1, wall, 'gable', tiles, door='', windows=False, storey=0.56)
        with model.on_wall('s', -0.40, 0.44, 0.84, 0.82):
            model.arch(0.0, 0.05, 0.40, 0.48)
            model.awning(0.0, 0.58, 0.66, 0.26, (cloth, 'canvas'))
        with model.on_wall('s', 0.42, 0.56, 0.74, 0.56):
            model.arch(0, 0.05, 0.36, 0.44)
    elif plan == 'round':  # a drum under a round roof
        model.turned(-0.15, 0.34, 0.05, [(0.50, 0), (0.50, 0.08), (0.47, 0.08), (0.47, 0.70)], wall, 28, 0.5)
        model.cone_roof(-0.15, 0.34, 0.74, 0.60, name=tiles)
        model.ball(-0.15, 0.34, 1.16, 0.06, 'gold')
        for turn in (-12, 45, 100):
            with model.at(-0.15, 0.34, 0, turn):
                with model.at(0, -0.475):
                    model.arch(0, 0.06, 0.30, 0.48, 'stone') if turn == 45 else model.window(0, 0.36)
    elif plan == 'tent':
        model.canopy(x, 0.42, 1.50, 0.80, 0.66, 0.36, (cloth, 'canvas'))
    elif plan == 'porch':  # columns before the door
        model.house(
            x, 0.60, w, 0.52, wall=wall, roof=roof, name=tiles, door='', windows=False, base='marble', storey=0.74
        )
        with model.on_wall('s', x, 0.60, w, 0.52):
            for k in (-0.45, 0.45):
                model.arch(k, 0.05, 0.36, 0.52)
        model.porch('s', x, 0.60, w, 0.52, 5, 0.52, deep=0.30, tile=tiles, r=0.04)
    else:
        model.house(x, y, w, d, wall=wall, roof=roof, name=tiles, door='', windows=False)
        with model.on_wall('s', x, y, w, d):
            for k in range(arches):
                model.arch((k + 0.5) * w / arches - w / 2, 0.05, 0.38, 0.50)
            model.awning(-w / 4 if arches > 1 else 0, 0.62, 0.66, 0.28, (cloth, 'canvas'))
        with model.on_wall('e', x, y, w, d):
            model.window(0, 0.32)


@sprite('market_2x2_0001_fish')
def _(model):
    model.yard('paving', kerb='stone')
    model.house(-0.30, 0.52, 1.05, 0.66, wall='white', name='oldtile', door='s', shutters='blue')
    with model.on_wall('s', -0.30, 0.52, 1.05, 0.66):
        model.awning(0.0, 0.62, 0.95, 0.30, ('blue', 'canvas'))
    top = model.table(-0.25, -0.30, 0.95, 0.34, 0.17, top='blue')
    for k in range(7):
        model.fish(-0.62 + k * 0.125, -0.30, top + 0.035, 70)
    for k in range(4):
        model.fish(0.50 + k * 0.11, 0.38 - k * 0.0, 0.46, 0, True)
    model.pole((0.42, 0.38, 0.04), (0.42, 0.38, 0.62), 0.018, 'wood')
    model.pole((0.90, 0.38, 0.04), (0.90, 0.38, 0.62), 0.018, 'wood')
    model.pole((0.42, 0.38, 0.60), (0.90, 0.38, 0.60), 0.014, 'wood')
    model.basket(0.45, -0.62, 'silver', r=0.12)
    model.basket(0.72, -0.48, 'silver', r=0.12)
    model.barrel(0.72, -0.05)
    model.barrel(-0.78, -0.70)
    model.mark('AnimPoint', -0.25, -0.55)


@sprite('market_2x2_0002_furniture')
def _(model):
    shop(model, 'open', 'timber', 'oldtile', ground='earth')
    model.logs(0.35, 0.62, 0.62, 3, 0.05)
    model.box(-0.40, 0.62, 0.04, 0.50, 0.20, 0.24, 'wood')
    model.table(-0.40, -0.32, 0.42, 0.24, 0.18)
    model.chair(-0.72, -0.30, 90)
    model.chair(-0.10, -0.36, -70)
    model.chair(-0.42, -0.66, 160)
    model.box(0.62, -0.12, 0.04, 0.30, 0.20, 0.42, 'wood')
    model.box(0.62, -0.22, 0.08, 0.25, 0.02, 0.34, 'timber')
    model.box(0.62, -0.235, 0.08, 0.015, 0.02, 0.34, 'dark')
    for k in range(4):
        model.box(0.45, -0.68, 0.04 + k * 0.045, 0.70 - k * 0.03, 0.20, 0.04, 'timber')
    model.crate(0.80, 0.20, 0.14)


@sprite('market_2x2_0003_vegetables')
def _(model):
    model.yard('earth')
    model.house(-0.42, 0.58, 0.85, 0.60, wall='ochre', name='tile', door='s', shutters='vine')
    with model.on_wall('s', -0.42, 0.58, 0.85, 0.60):
        model.awning(0.20, 0.60, 0.55, 0.26, ('vine', 'canvas'))
    model.patch(0.48, 0.42, 0.78, 0.86, 'soil', 0.02)
    for i in range(5):
        for j in range(5):
            model.ball(0.18 + i * 0.15, 0.08 + j * 0.17, 0.075, 0.062, 'greens', 0.85, 0.3)
    for k, goods in enumerate(('orange', 'greens', 'crimson', 'gold', 'purple')):
        model.basket(-0.76 + k * 0.27, -0.36 - (k % 2) * 0.04, goods, r=0.125)
    for k, goods in enumerate(('greens', 'orange', 'bread')):
        model.basket(-0.62 + k * 0.27, -0.66, goods, r=0.125)
    model.heap(0.52, -0.62, 0.17, 'orange', 0.062, 20)
    model.crate(0.80, -0.40, 0.14)
    model.mark('AnimPoint', 0.45, 0.30)


@sprite('market_2x2_0004_pots')
def _(model):
    shop(model, 'side', 'rose', 'rosetile', 'crimson', ground='earth')
    model.oven(0.50, 0.50, 0.37)
    model.jars(0.28, -0.55, 4, 3, 0.30, 'clay', 0.155)
    model.jars(-0.45, -0.78, 4, 1, 0.20, 'rose', 0.14)
    model.jars(0.76, -0.05, 1, 3, 0.34, 'clay', 0.17)
    model.turned(
        0.36, 0.02, 0.04, [(0.11, 0), (0.11, 0.04), (0.03, 0.05), (0.03, 0.14), (0.13, 0.15), (0.13, 0.18)], 'wood', 14
    )
    model.amphora(0.36, 0.02, 0.16, 0.22)


@sprite('market_2x2_0005_oil')
def _(model):
    shop(model, 'back', 'white', 'oldtile', 'vine', 'hip')
    model.turned(-0.35, -0.38, 0.04, [(0.33, 0), (0.33, 0.13), (0.27, 0.13), (0.27, 0.08)], 'stone', 20, 0.5)
    model.turned(-0.35, -0.38, 0.04, [(0.26, 0), (0.26, 0.095)], 'olive', 20)
    model.pole((-0.35, -0.38, 0.05), (-0.35, -0.38, 0.42), 0.028, 'wood')
    model.pole((-0.50, -0.38, 0.26), (-0.42, -0.38, 0.26), 0.15, 'stone', 18)
    model.pole((-0.35, -0.38, 0.27), (0.14, -0.50, 0.30), 0.02, 'timber')
    model.jars(0.55, -0.45, 3, 3, 0.32, 'clay', 0.165)
    model.olive(0.80, 0.05, 0.72)
    model.basket(-0.78, -0.05, 'olive', r=0.10)


@sprite('market_2x2_0006_tunic')
def _(model):
    shop(model, 'flat', 'white')
    model.line((-0.72, 0.40), (0.62, 0.40), ('ochre', 'canvas', 'crimson', 'canvas', 'vine', 'ochre'), 0.38, 0.25, 0.86)
    model.line(
        (-0.72, 0.70), (0.62, 0.70), ('canvas', 'crimson', 'ochre', 'canvas', 'canvas', 'vine'), 0.38, 0.25, 0.86
    )
    for x, colour in ((-0.60, 'crimson'), (-0.20, 'gold'), (0.20, 'vine')):
        model.turned(x, -0.36, 0.04, [(0.15, 0), (0.17, 0.17), (0.14, 0.17), (0.135, 0.13)], 'stone', 16, 0.5)
        model.turned(x, -0.36, 0.04, [(0.138, 0), (0.138, 0.145)], colour, 16)
    model.robe(0.62, -0.50, 'ochre', 'canvas', 0.44)
    model.basket(-0.42, -0.74, 'canvas', r=0.12)
    model.basket(-0.10, -0.76, 'crimson', r=0.12)


@sprite('market_2x2_0007_baker')
def _(model):
    shop(model, 'back', 'ochre', 'tile', 'gold')
    model.oven(-0.62, -0.30, 0.27)
    model.box(0.45, 0.66, 0.7, 0.18, 0.18, 0.62, 'brick', 0.015)
    model.box(0.45, 0.66, 1.30, 0.22, 0.22, 0.05, 'stone')
    top = model.table(0.20, -0.38, 0.78, 0.32, 0.17)
    for i in range(5):
        for j in range(2):
            model.ball(-0.10 + i * 0.15, -0.45 + j * 0.14, top + 0.03, 0.062, 'bread', 0.65, 0.05)
    model.sack(0.82, 0.05)
    model.sack(0.70, 0.12)
    model.sack(0.84, 0.20)
    model.basket(0.05, -0.76, 'bread', r=0.12)
    model.basket(0.36, -0.76, 'bread', r=0.12)
    model.logs(-0.62, -0.78, 0.28, 3, 0.035)


@sprite('market_2x2_0008_utensil')
def _(model):
    shop(model, 'side', 'brick', 'oldtile', 'crimson', ground='earth')
    model.box(0.55, 0.55, 0.04, 0.42, 0.36, 0.24, 'stone')
    model.box(0.55, 0.50, 0.26, 0.30, 0.26, 0.04, 'ember')
    model.box(0.55, 0.70, 0.04, 0.30, 0.12, 0.75, 'brick', 0.03)
    model.anvil(0.30, 0.05)
    model.pole((0.60, -0.15, 0.04), (0.60, -0.15, 0.50), 0.016, 'wood')
    model.pole((0.60, -0.72, 0.04), (0.60, -0.72, 0.50), 0.016, 'wood')
    model.pole((0.60, -0.15, 0.48), (0.60, -0.72, 0.48), 0.014, 'wood')
    for k in range(4):
        model.pole(
            (0.60, -0.22 - k * 0.14, 0.36), (0.63, -0.22 - k * 0.14, 0.36), 0.062, 'bronze' if k % 2 else 'gold', 14
        )
        model.pole((0.60, -0.22 - k * 0.14, 0.36), (0.60, -0.22 - k * 0.14, 0.48), 0.01, 'iron')
    for k in range(3):
        model.turned(
            0.0 + k * 0.20, -0.62, 0.04, [(0.06, 0), (0.085, 0.06), (0.085, 0.12), (0.07, 0.12)], 'bronze', 12, 0.5
        )
    model.mark('AnimPoint', 0.30, 0.05, 0.1)


@sprite('market_2x2_0009_wine')
def _(model):
    shop(model, 'tall', 'rose', 'rosetile', 'purple')
    model.pergola(-0.42, -0.36, 0.86, 0.48, 0.50, vine='vine')
    for k in range(3):
        model.pole((0.30 + k * 0.20, -0.34, 0.15), (0.30 + k * 0.20, 0.0, 0.15), 0.10, 'wood', 14)
    for k in range(2):
        model.pole((0.40 + k * 0.20, -0.34, 0.32), (0.40 + k * 0.20, 0.0, 0.32), 0.10, 'wood', 14)
    model.jars(0.40, -0.66, 4, 1, 0.28, 'clay', 0.15)
    model.basket(-0.20, -0.78, 'purple', r=0.12)
    model.basket(-0.50, -0.78, 'purple', r=0.12)
    model.table(-0.42, -0.36, 0.4, 0.2, 0.15)


@sprite('market_2x2_0010_toga')
def _(model):
    shop(model, 'porch', 'white', 'tile')
    for x, colour in ((-0.62, 'purple'), (-0.22, 'canvas')):
        model.turned(x, -0.30, 0.04, [(0.15, 0), (0.17, 0.17), (0.14, 0.17), (0.135, 0.13)], 'stone', 16, 0.5)
        model.turned(x, -0.30, 0.04, [(0.138, 0), (0.138, 0.145)], colour, 16)
    model.line((-0.72, -0.70), (0.08, -0.70), ('white', 'purple', 'white', 'white', 'purple'), 0.50, 0.34)
    model.robe(0.44, -0.70, 'purple', 'gold', 0.48)
    model.robe(0.76, -0.36, 'purple', 'white', 0.48)
    model.basket(0.28, -0.30, 'purple', r=0.12)


@sprite('market_2x2_0011_plumber')
def _(model):
    """Water on a pier, lead pipes below."""
    model.yard('paving', kerb='stone')
    model.house(-0.42, 0.50, 0.80, 0.70, wall='cream', name='oldtile', door='s')
    for x in (0.18, 0.74):
        model.box(x, 0.56, 0.03, 0.18, 0.30, 0.92, 'brick')
    model.box(0.46, 0.56, 0.78, 0.74, 0.32, 0.14, 'brick')
    model.box(0.46, 0.56, 0.94, 0.80, 0.42, 0.22, 'lead')
    model.box(0.46, 0.56, 1.14, 0.70, 0.32, 0.025, 'water')
    model.pole((0.46, 0.38, 0.96), (0.46, 0.38, 0.22), 0.035, 'lead', 10)
    model.pool(0.46, 0.14, 0.66, 0.44)
    model.ball(0.46, 0.22, 0.18, 0.04, 'white', 1.5)
    for row in range(3):
        for k in range(4 - row):
            model.pole(
                (-0.72, -0.78 + k * 0.125 + row * 0.062, 0.12 + row * 0.105),
                (0.06, -0.78 + k * 0.125 + row * 0.062, 0.12 + row * 0.105),
                0.058,
                'lead',
                12,
            )
    model.pole((0.36, -0.62, 0.11), (0.70, -0.62, 0.11), 0.055, 'lead', 12)
    model.pole((0.70, -0.62, 0.11), (0.70, -0.36, 0.11), 0.055, 'lead', 12)
    model.crate(0.40, -0.34, 0.15)
    model.mark('AnimPoint', 0.46, 0.22, 0.2)


@sprite('market_2x2_0011_plumber')
def _(model):
    shop(model, 'side', 'cream', 'oldtile', 'blue')
    for row in range(3):
        for k in range(4 - row):
            model.pole(
                (0.10, -0.70 + k * 0.125 + row * 0.062, 0.10 + row * 0.105),
                (0.82, -0.70 + k * 0.125 + row * 0.062, 0.10 + row * 0.105),
                0.058,
                'lead',
                12,
            )
    model.pool(0.48, 0.36, 0.66, 0.46)
    model.pole((0.48, 0.62, 0.04), (0.48, 0.62, 0.42), 0.04, 'lead', 10)
    model.pole((0.48, 0.62, 0.40), (0.48, 0.46, 0.40), 0.035, 'lead', 10)
    model.ball(0.48, 0.42, 0.32, 0.03, 'white', 3)
    model.crate(-0.50, -0.76, 0.15)


@sprite('market_2x2_0012_carpet')
def _(model):
    shop(model, 'flat', 'ochre')
    with model.on_wall('s', -0.05, 0.52, 1.62, 0.73):
        for k, colour in enumerate(('crimson', 'teal', 'gold')):
            model.box(-0.62 + k * 0.62, -0.012, 0.34 if k == 1 else 0.44, 0.30, 0.02, 0.54 if k == 1 else 0.44, colour)
            model.box(-0.62 + k * 0.62, -0.024, 0.50, 0.17, 0.02, 0.30, ('gold', 'canvas', 'crimson')[k])
    model.rug(-0.30, 0.52, 0.56, 0.36, ('blue', 'canvas', 'crimson'), 0.93)
    model.rug(0.40, 0.52, 0.44, 0.36, ('crimson', 'gold', 'blue'), 0.93)
    model.rug(-0.42, -0.64, 0.62, 0.34)
    model.rug(0.48, -0.30, 0.50, 0.52, ('blue', 'canvas', 'crimson'))
    for k, colour in enumerate(('crimson', 'teal', 'gold', 'purple')):
        model.pole((0.26 + k * 0.14, -0.86, 0.125), (0.26 + k * 0.14, -0.62, 0.125), 0.064, colour, 12)


@sprite('market_2x2_0013_mosaicmaker')
def _(model):
    shop(model, 'side', 'cream', 'tile', 'teal', 'hip')
    model.box(0.42, -0.12, 0.04, 0.92, 0.92, 0.03, 'marble')
    for i in range(9):
        for j in range(9):
            ring = max(abs(i - 4), abs(j - 4))
            colour = ('gold', 'crimson', 'white', 'blue', 'white')[ring] if (i + j) % 2 or ring in (1, 3) else 'canvas'
            model.box(0.06 + i * 0.09, -0.48 + j * 0.09, 0.07, 0.082, 0.082, 0.008, colour)
    for k, colour in enumerate(('blue', 'crimson', 'gold')):
        model.heap(-0.62 + k * 0.30, -0.78, 0.10, colour, 0.034, 18)
    model.crate(0.78, 0.68, 0.15)
    model.heap(0.42, 0.66, 0.12, 'white', 0.034, 18)


@sprite('market_2x2_0014_finefurniture')
def _(model):
    shop(model, 'back', 'white', 'rosetile', 'crimson', 'hip')
    model.rug(-0.34, -0.42, 0.98, 0.74, ('crimson', 'canvas', 'crimson'))
    model.couch(-0.52, -0.28, 0, 'blue')
    model.couch(-0.55, -0.64, 0, 'purple')
    model.table(-0.02, -0.46, 0.20, 0.28, 0.14, 0.06, 'marble')
    model.cup(-0.02, -0.46, 0.24)
    model.chair(0.46, -0.40, -50, 'gold', 'crimson')
    model.chair(0.46, -0.74, -120, 'gold', 'crimson')
    model.box(0.78, -0.05, 0.04, 0.22, 0.26, 0.40, 'wood')
    model.box(0.78, -0.05, 0.44, 0.26, 0.30, 0.03, 'gold')
    model.turned(0.78, -0.50, 0.06, [(0.05, 0), (0.09, 0.12), (0.05, 0.26), (0.08, 0.30)], 'teal', 14, 0.5)


@sprite('market_2x2_0015_tableware')
def _(model):
    shop(model, 'porch', 'cream', 'rosetile')
    for y in (-0.28, -0.64):
        top = model.table(-0.20, y, 1.10, 0.26, 0.17, top='crimson')
        for k in range(6):
            x = -0.64 + k * 0.175
            model.plate(x, y, top, 0.072, 'silver') if (k + (y < -0.5)) % 2 else model.cup(x, y, top, 'gold', 0.13)
    model.turned(
        0.66, -0.35, 0.04, [(0.05, 0), (0.11, 0.12), (0.12, 0.20), (0.05, 0.30), (0.08, 0.36)], 'silver', 14, 0.5
    )
    model.turned(
        0.70, -0.68, 0.04, [(0.05, 0), (0.10, 0.10), (0.10, 0.16), (0.04, 0.24), (0.06, 0.28)], 'gold', 14, 0.5
    )


@sprite('market_2x2_0016_flower')
def _(model):
    model.yard('paving', kerb='stone')
    model.house(-0.45, 0.55, 0.80, 0.60, wall='white', name='rosetile', door='s', shutters='vine')
    with model.on_wall('s', -0.45, 0.55, 0.80, 0.60):
        model.awning(0.18, 0.60, 0.50, 0.26, ('pink', 'canvas'))
    for k, colour in enumerate(('flower', 'gold', 'purple', 'white')):
        model.patch(0.20 + k * 0.20, 0.42, 0.17, 0.88, 'soil', 0.05)
        for j in range(9):
            model.ball(
                0.20 + k * 0.20 + model.random.uniform(-0.03, 0.03), 0.04 + j * 0.095, 0.10, 0.045, 'leaf', 1, 0.2
            )
            model.ball(0.20 + k * 0.20 + model.random.uniform(-0.03, 0.03), 0.05 + j * 0.095, 0.15, 0.05, colour)
    for k, colour in enumerate(('crimson', 'gold', 'white', 'purple', 'flower', 'orange')):
        x, y = -0.74 + k * 0.28, -0.40 - 0.0 * k
        model.turned(x, y, 0.05, [(0.06, 0), (0.09, 0.13)], 'clay', 12, 0.5)
        model.heap(x, y, 0.10, colour, 0.05, 14, 0.17)
    for k, colour in enumerate(('white', 'flower', 'gold', 'crimson')):
        x, y = -0.60 + k * 0.30, -0.74
        model.turned(x, y, 0.05, [(0.06, 0), (0.08, 0.10)], 'clay', 12, 0.5)
        model.heap(x, y, 0.09, colour, 0.05, 12, 0.14)
    model.mark('AnimPoint', 0.10, -0.10)


@sprite('market_2x2_0017_cake')
def _(model):
    shop(model, 'round', 'pink', 'rosetile')
    top = model.table(-0.15, -0.38, 1.20, 0.36, 0.17, top='canvas')
    for k, (low, high) in enumerate((('pink', 'white'), ('bread', 'gold'), ('white', 'crimson'), ('gold', 'pink'))):
        x = -0.60 + k * 0.30
        model.turned(x, -0.38, top, [(0.115, 0), (0.115, 0.07)], low, 16, 0.5)
        model.turned(x, -0.38, top + 0.07, [(0.075, 0), (0.075, 0.06)], high, 16, 0.5)
        model.ball(x, -0.38, top + 0.15, 0.03, 'crimson')
    model.basket(-0.55, -0.78, 'bread', r=0.11)
    model.basket(-0.20, -0.78, 'pink', r=0.11)
    model.oven(0.70, -0.62, 0.19)
    model.sack(0.84, 0.05)


@sprite('market_2x2_0018_jeweller')
def _(model):
    model.yard('flags', kerb='marble')
    model.house(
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
    with model.on_wall('s', -0.15, 0.42, 1.20, 0.80):
        model.arch(-0.28, 0.05, 0.42, 0.58, 'marble')
        model.awning(-0.28, 0.70, 0.62, 0.26, ('blue', 'gold'))
        model.window(0.32, 0.36, 0.2, 0.24, 'gold')
    with model.on_wall('e', -0.15, 0.42, 1.20, 0.80):
        model.window(0, 0.36, 0.2, 0.24, 'gold')
    top = model.table(-0.20, -0.40, 1.0, 0.32, 0.19, top='blue')
    for k in range(5):
        x = -0.60 + k * 0.20
        if k % 2:
            model.ball(x, -0.40, top + 0.04, 0.05, ('crimson', 'teal')[k // 2])
        else:
            model.turned(x, -0.40, top, [(0.062, 0), (0.075, 0.03), (0.062, 0.06), (0.045, 0.03)], 'gold', 14, 0.5)
    model.box(0.62, -0.30, 0.05, 0.30, 0.22, 0.15, 'wood')
    model.heap(0.62, -0.30, 0.11, 'gold', 0.045, 18, 0.19)
    model.box(0.62, -0.18, 0.20, 0.30, 0.03, 0.16, 'wood')
    model.statue(0.62, -0.74, 0.3, name='gold')
    model.cypress(0.80, 0.72, 0.9)
    model.mark('AnimPoint', 0.2, -0.1)


@sprite('market_2x2_0019_dressmaker')
def _(model):
    shop(model, 'tall', 'cream', 'rosetile', 'purple')
    for x, y, colour, trim in (
        (0.04, -0.76, 'crimson', 'gold'),
        (0.38, -0.46, 'teal', 'gold'),
        (0.72, -0.16, 'purple', 'gold'),
    ):
        model.robe(x, y, colour, trim, 0.46)
    model.basket(0.62, -0.74, 'pink')
    model.basket(0.80, -0.56, 'blue')
    top = model.table(-0.46, -0.30, 0.60, 0.26, 0.17)
    for k, colour in enumerate(('crimson', 'blue', 'gold', 'pink')):
        model.pole((-0.67 + k * 0.14, -0.42, top + 0.05), (-0.67 + k * 0.14, -0.18, top + 0.05), 0.05, colour, 10)


@sprite('market_2x2_0020_cushion')
def _(model):
    shop(model, 'tent', cloth='teal')
    top = model.table(-0.05, 0.50, 1.2, 0.36, 0.17)
    for k, colour in enumerate(('crimson', 'gold', 'purple', 'blue', 'pink')):
        model.cushion(-0.55 + k * 0.25, 0.48, top, colour, 0.11)
        model.cushion(-0.55 + k * 0.25, 0.48, top + 0.062, ('teal', 'canvas')[k % 2], 0.10)
    model.rug(-0.15, -0.48, 1.35, 0.66, ('ochre', 'canvas'))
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
            model.cushion(x, y, 0.06 + k * 0.062, colour, 0.115, model.random.uniform(-20, 20))
    model.basket(0.72, -0.35, 'white', r=0.15)
    model.sack(0.74, -0.70)
    model.sack(0.58, -0.62)


# ---------------------------------------------------------------- mines, pits, quarries, yards


def mine(ore, rock, tool):
    """A timbered way into the hill, ore on the heap, and the one tool that tells the metals apart."""

    def describe(model):
        model.yard('earth')
        model.knoll(-0.12, 0.40, 1.60, 1.00, 1.15, rock)
        model.adit(-0.28, -0.06, 0.40, 0.46)
        model.rails((-0.28, -0.10), (-0.28, -0.82))
        model.tub(-0.28, -0.50, ore, 90)
        model.heap(-0.70, -0.50, 0.19, ore, 0.080, 26, vein=rock)
        model.heap(0.14, -0.68, 0.15, ore, 0.070, 18, vein=rock)
        model.pole((0.06, -0.26, 0.03), (0.06, -0.26, 0.32), 0.018, 'wood')
        model.ball(0.06, -0.26, 0.34, 0.032, 'ember')
        tool(model)
        model.mark('AnimPoint', -0.28, -0.62)
        model.mark('ResourceAttachPoint', -0.10, 0.42, 1.2)

    return describe


def sluice(model):
    for k in range(3):
        x = 0.40 + k * 0.22
        for y in (-0.40, -0.24):
            model.pole((x, y, 0.03), (x, y, 0.40 - k * 0.12), 0.016, 'wood')
        model.box(x, -0.32, 0.36 - k * 0.12, 0.25, 0.19, 0.05, 'timber')
        model.box(x, -0.32, 0.40 - k * 0.12, 0.25, 0.12, 0.02, 'water')
    model.pool(0.62, -0.70, 0.42, 0.28, 0.03, 'timber')
    model.olive(0.72, 0.20, 0.7)


def windlass(model):
    for y in (-0.48, -0.12):
        model.pole((0.38, y, 0.03), (0.56, y, 0.62), 0.028, 'timber')
        model.pole((0.74, y, 0.03), (0.56, y, 0.62), 0.028, 'timber')
    model.pole((0.56, -0.40, 0.58), (0.56, -0.20, 0.58), 0.20, 'wood', 18)
    model.pole((0.56, -0.52, 0.58), (0.56, -0.08, 0.58), 0.035, 'timber')
    model.pole((0.56, -0.30, 0.56), (0.56, -0.30, 0.05), 0.012, 'canvas')
    model.turned(0.56, -0.30, 0.03, [(0.17, 0), (0.17, 0.08), (0.12, 0.08)], 'timber', 14)
    model.crate(0.76, -0.72, 0.15)
    model.barrel(0.50, -0.76)


def furnace(model):
    model.box(0.62, -0.12, 0.03, 0.40, 0.36, 0.34, 'brick', 0.03)
    model.box(0.66, -0.02, 0.36, 0.18, 0.18, 0.56, 'brick', 0.025)
    with model.on_wall('s', 0.62, -0.12, 0.40, 0.36):
        model.arch(0, 0.05, 0.20, 0.22, 'stone', 'ember', 0.04)
    for k in range(6):
        model.box(0.46 + k % 3 * 0.16, -0.66 - k // 3 * 0.13, 0.03, 0.14, 0.10, 0.05, 'lead')
    model.box(0.54, -0.72, 0.085, 0.14, 0.10, 0.05, 'lead')
    model.logs(0.82, -0.44, 0.24, 2, 0.035, turn=90)


def smithy(model):
    for x in (0.36, 0.86):
        for y in (-0.36, 0.14):
            model.pole((x, y, 0.03), (x, y, 0.52), 0.022, 'wood')
    model.roof(0.61, -0.11, 0.52, 0.50, 0.50, 'shed', 0.5, 'oldtile', gable='timber', over=0.06)
    model.box(0.70, 0.0, 0.03, 0.26, 0.22, 0.20, 'stone')
    model.box(0.70, -0.02, 0.23, 0.18, 0.14, 0.03, 'ember')
    model.anvil(0.50, -0.42)
    for k in range(4):
        model.pole((0.44 + k * 0.10, -0.80, 0.06), (0.44 + k * 0.10, -0.62, 0.06), 0.035, 'iron', 8)


sprite('resource_2x2_0006_gold_mine')(mine('gold', 'stone', sluice))
sprite('resource_2x2_0005_silver-mine')(mine('silver', 'rock', windlass))
sprite('resource_2x2_0004_lead-mine')(mine('lead', 'rock', furnace))
sprite('resource_2x2_0003_iron-mine')(mine('ironore', 'redrock', smithy))


def quarry(stone, rough, m):
    """Benches cut into the rock, a hoist and dressed blocks."""

    def describe(model):
        model.yard('sand' if rough == 'marble' else 'earth')
        for k in range(9):  # the hill, then the benches cut into it
            x = -0.72 + k * 0.18
            model.ball(
                m * x,
                0.74 + model.random.uniform(-0.03, 0.05),
                0.34 + 0.22 * (x < 0.1),
                model.random.uniform(0.22, 0.30),
                stone,
                1.25,
                0.5,
                smooth=False,
            )
        for x in (-0.60, -0.20, 0.30):
            model.bush(m * x, 0.82, 0.10, z=0.80 if x < 0 else 0.52)
        for y, left, count, rows in ((0.46, -0.84, 7, 3), (0.22, -0.84, 4, 2), (0.0, -0.84, 2, 1)):
            for k in range(count):
                for row in range(rows - (k > 4) - (model.random.random() < 0.25 and rows > 1)):
                    model.box(
                        m * (left + k * 0.225 + 0.05),
                        y + model.random.uniform(-0.02, 0.02),
                        0.02 + row * 0.19,
                        0.218,
                        0.235,
                        0.187,
                        stone,
                    )
        for x, y, r in ((-0.92, 0.26, 0.10), (0.90, 0.42, 0.13), (0.84, 0.74, 0.15)):
            model.boulder(m * x * 0.95, y, r, rough)
        hook = model.lift(-0.05, -0.30, 1.0, 0.50)
        model.box(hook[0], hook[1], hook[2] - 0.15, 0.22, 0.20, 0.15, stone)
        model.blocks(-0.72, -0.56, stone, ((0, 0, 0), (0.25, 0.02, 0), (0.12, 0, 1), (0.02, -0.24, 0)))
        model.blocks(0.20, -0.76, stone, ((0, 0, 0), (0.25, 0, 0), (0.12, 0, 1)))
        model.tub(0.74, -0.30, rough, 90)
        model.mark('AnimPoint', -0.10, -0.30)
        model.mark('ResourceAttachPoint', 0, 0.5, 1.2)

    return describe


sprite('resource_2x2_0008_marble-quarry')(quarry('rawmarble', 'marble', 1))
sprite('resource_2x2_0011_stone_quarry')(quarry('rawstone', 'rock', -1))


@sprite('resource_2x2_0009_clay-pit')
def _(model):
    model.yard('earth')
    model.sheet('rawclay', 1.15, 0.95, 0.02, 0.03, 0.10)  # the floor lies between banks left standing
    for k in range(17):
        t = k / 16
        x, y = (-0.80, -0.30 + t * 2.4) if t < 0.42 else (-0.80 + (t - 0.42) * 2.2, 0.72)
        model.ball(
            x + model.random.uniform(-0.05, 0.05),
            y + model.random.uniform(-0.05, 0.05),
            0.10,
            model.random.uniform(0.15, 0.22),
            'rawclay',
            1.15,
            0.45,
            smooth=False,
        )
    for k in range(7):
        model.ball(-0.60 + k * 0.14, 0.48 - abs(k - 3) * 0.02, 0.06, 0.13, 'rawclay', 0.8, 0.45, smooth=False)
    model.turned(-0.22, 0.05, 0.045, [(0.23, 0), (0.21, 0.012)], 'water', 16)
    model.pole((-0.10, 0.15, 0.05), (0.04, 0.60, 0.42), 0.014, 'wood')
    model.pole((0.0, 0.13, 0.05), (0.14, 0.58, 0.42), 0.014, 'wood')
    model.oven(0.62, 0.40, 0.30)
    for row in range(3):
        for k in range(5):
            for j in range(2):
                model.box(0.22 + k * 0.13, -0.68 + j * 0.15, 0.03 + row * 0.055, 0.115, 0.135, 0.05, 'rawclay')
    model.heap(-0.62, -0.66, 0.17, 'rawclay', 0.075, 18)
    model.tub(-0.18, -0.62, 'rawclay', 20)
    model.jars(0.72, -0.10, 2, 2, 0.22)
    model.basket(0.42, -0.20, 'rawclay')
    model.mark('AnimPoint', -0.30, 0.10)
    model.mark('ResourceAttachPoint', 0, 0.4, 1.0)


@sprite('resource_2x2_0010_timber-yard')
def _(model):
    model.yard('earth')
    for x in (-0.80, -0.10):
        for y in (0.35, 0.85):
            model.pole((x, y, 0.03), (x, y, 0.66 + (y - 0.35) * 0.0), 0.032, 'wood')
    model.roof(-0.45, 0.60, 0.66, 0.80, 0.58, 'gable', 0.5, 'thatch', gable='timber', over=0.08, ridge='x')
    model.logs(-0.45, 0.60, 0.62, 3, 0.06)
    model.logs(-0.35, -0.20, 0.85, 4, 0.066)
    model.logs(0.52, 0.45, 0.74, 3, 0.066, turn=90)
    for k in range(5):
        for j in range(3):
            model.box(
                -0.40 + model.random.uniform(-0.03, 0.03),
                -0.77 + j * 0.09,
                0.03 + k * 0.05,
                0.80,
                0.08,
                0.038,
                'timber',
            )
    for x in (0.32, 0.72):
        model.pole((x, -0.62, 0.03), (x + 0.10, -0.42, 0.24), 0.02, 'wood')
        model.pole((x, -0.42, 0.03), (x + 0.10, -0.62, 0.24), 0.02, 'wood')
    model.pole((0.18, -0.52, 0.24), (0.92, -0.52, 0.24), 0.055, 'timber', 10)
    model.box(0.55, -0.52, 0.26, 0.02, 0.30, 0.14, 'iron')
    model.heap(0.55, -0.80, 0.10, 'wheat', 0.03, 16)
    model.mark('AnimPoint', 0.55, -0.52, 0.2)
    model.mark('ResourceAttachPoint', 0, 0.4, 1.0)
