"""Cistern, statue of peace, city watch and colony."""
import math
from book import sprite
from barracks import palisade, rampart, tent
from centre import arches, bed, porch

# ---------------------------------------------------------------- cistern: the pit, its walls, water; then roof, aqueduct, nymphaeum


def cistern(stage):
    """0 to 4: under construction; 5 to 9: the five finished sizes."""

    def describe(model):
        done = stage - 4
        model.yard(
            'earth' if stage < 4 else 'sand' if stage < 6 else 'flags',
            inset=0.10,
            kerb=None if stage < 6 else 'stone' if stage < 8 else 'marble',
        )
        half, wall = 1.18, (0.06, 0.14, 0.26, 0.40, 0.42, 0.46, 0.50, 0.54, 0.58, 0.62)[stage]
        name = 'ashlar' if stage < 8 else 'marble'
        if stage == 0:
            model.box(-0.1, 0.15, 0.0, 2.3, 2.3, 0.035, 'soil')
            for k in range(4):
                a, b = ((-1.35, -1.1), (1.15, -1.1), (1.15, 1.4), (-1.35, 1.4))[k], (
                    (1.15, -1.1),
                    (1.15, 1.4),
                    (-1.35, 1.4),
                    (-1.35, -1.1),
                )[k]
                model.pole((*a, 0), (*a, 0.34), 0.025, 'wood')
                model.pole((*a, 0.28), (*b, 0.28), 0.010, 'canvas')
        else:
            for x, y, w, d in (
                (-0.1, 0.15 + half, 2 * half + 0.2, 0.2),
                (-0.1, 0.15 - half, 2 * half + 0.2, 0.2),
                (-0.1 - half, 0.15, 0.2, 2 * half + 0.2),
                (-0.1 + half, 0.15, 0.2, 2 * half + 0.2),
            )[:: 2 if stage == 1 else 1]:
                model.box(x, y, 0, w, d, wall, name, piece=0.5)
                model.box(x, y, wall, w + 0.05, d + 0.05, 0.05, 'stone' if stage < 8 else 'marble', piece=0.5)
            model.box(
                -0.1,
                0.15,
                0.0,
                2 * half,
                2 * half,
                0.045 if stage < 4 else wall - 0.10,
                'soil' if stage < 3 else 'stone' if stage < 4 else 'water',
            )
        if 0 < stage < 4:
            model.person(0.2, -1.42, 'blue')
            model.person(0.55, -1.5, 'canvas')
            model.person(-0.5, 0.3, 'white', 0.045) if stage < 3 else None
            model.logs(-1.55, 0.6, length=0.8, base=3, r=0.05, z=0, turn=90)
            model.heap(1.45, -0.2, 0.2, 'rawstone', bit=0.07, count=20, z=0.02)
            model.derrick(1.35, 0.9, 0.02, 1.0, turn=200, reach=0.62)
            for k in range(6 - stage):
                model.box(-1.5 + k % 3 * 0.28, -1.5 + k // 3 * 0.2, 0, 0.22, 0.15, 0.13, 'ashlar')
        if stage == 0:
            model.box(-0.1, 0.15, 0.012, 1.9, 1.9, 0.030, 'dark')
            model.box(-0.1, 0.15, 0.020, 1.86, 1.86, 0.030, 'claybank')
            for x, y in ((-0.75, 0.85), (0.45, 0.95), (0.55, -0.30), (-0.80, -0.35)):
                model.heap(x, y, 0.20, 'soil', bit=0.07, count=20, z=0.04)
            model.person(-0.2, 0.4, 'canvas')
            model.person(0.05, -0.2, 'blue')
            model.person(-0.6, 0.2, 'white')
            model.logs(1.35, 0.7, length=0.8, base=3, r=0.05, z=0, turn=90)
            model.cart(0.9, -1.45, 'soil')
            model.heap(-1.3, -1.45, 0.30, 'soil', bit=0.09, count=30, z=0.02)
            model.derrick(1.25, 1.45, 0.02, 0.95, turn=200, reach=0.6)
        if stage >= 3:
            for i in (-0.55, 0.35):
                for j in (-0.3, 0.6):
                    model.column(
                        i, j, wall - 0.12, 0.50 if stage > 3 else 0.3, 0.055, 'stone' if stage < 8 else 'marble'
                    )
        if done >= 2:  # pump house
            model.house(1.30, -1.30, 0.72, 0.62, roof='hip', windows=False, storey=0.55)
            model.pole((0.95, -1.25, 0.42), (0.6, -1.0, 0.50), 0.05, 'schist')
        if done >= 3:  # a hall over the rear half of the water
            model.box(-0.1, 0.92, wall, 2.35, 0.12, 0.62, 'rose' if done < 5 else 'white')
            model.colonnade((-1.2, 0.12), (1.0, 0.12), wall + 0.02, 0.60, count=6, r=0.055)
            for x in (-1.2, 1.0):
                model.box(x, 0.55, wall, 0.14, 0.85, 0.62, 'rose' if done < 5 else 'white')
            model.roof(-0.1, 0.55, wall + 0.72, 2.25, 0.95, 'gable', pitch=0.5, over=0.09, ridge='x')
        if done >= 4:  # the aqueduct arrives
            for k in range(5):
                x = -1.55 + k * 0.66
                model.box(x, 1.62, 0, 0.18, 0.26, 1.55, 'ashlar')
                if k < 4:
                    with model.at(x + 0.33, 1.50):
                        model.arch(0, 0.9, 0.46, 0.58, 'stone', inside='dark', thick=0.06)
            model.box(-0.23, 1.62, 1.50, 2.9, 0.30, 0.22, 'ashlar')
            model.box(-0.23, 1.62, 1.70, 2.95, 0.34, 0.05, 'stone')
            model.box(-0.23, 1.62, 1.72, 2.85, 0.16, 0.05, 'water')
        if done >= 1:
            model.amphorae(-1.5, -1.45, columns=1 + min(done, 4), rows=1)
            model.barrel(0.3, -1.45) if done < 5 else None
            model.cypress(-1.62, 1.1 if done < 4 else 0.9, 1.2)
            model.bush(1.55, 0.55) if done < 3 else model.cypress(1.52, 0.2, 1.2)
        if done == 5:  # the castle of waters
            model.turned(
                1.42,
                1.42,
                0,
                [(0.36, 0), (0.36, 0.10), (0.31, 0.12), (0.31, 1.95), (0.37, 1.97), (0.37, 2.05)],
                'white',
                sides=28,
                piece=0.5,
            )
            model.tiled_cone(1.42, 1.42, 2.05, 0.42, 0.34, 'rosetile')
            model.ball(1.42, 1.42, 2.44, 0.07, 'gold')
            for k in range(5):
                model.ball(-1.55 + k * 0.60, 1.62, 1.82, 0.06, 'gold')
            model.fountain(-0.1, -1.42, 0.28)
            model.statue(-1.0, -1.45, 0.5, 0.05, 'gold')
            model.statue(0.65, -1.45, 0.5, 0.05, 'gold')

    return describe


for k, word in enumerate(
    ('0000', '0000_lv1', '0000_lv2', '0000_lv3', '0000_lv4', '0001', '0002', '0003', '0004', '0005')
):
    sprite('cistern_4x4_' + word, 'CityCenter', size=4)(cistern(k))

# ---------------------------------------------------------------- the goddess of peace


def goddess(model, x, y, z, h, name='marble', trim='gold'):
    """A draped woman with olive branch and sceptre, looking at the viewer."""
    with model.at(x, y, z, turn=45, scale=h):
        model.turned(
            0,
            0,
            0,
            [
                (0.175, 0),
                (0.165, 0.05),
                (0.125, 0.34),
                (0.112, 0.47),
                (0.085, 0.56),
                (0.118, 0.68),
                (0.112, 0.75),
                (0.045, 0.80),
                (0.038, 0.84),
            ],
            name,
            sides=24,
            piece=0.5,
        )
        for k in range(15):
            a = k * math.tau / 15
            model.pole(
                (0.165 * math.cos(a), 0.165 * math.sin(a), 0.0),
                (0.108 * math.cos(a), 0.108 * math.sin(a), 0.47),
                0.020,
                name,
            )
        model.pole((0.11, -0.04, 0.76), (-0.10, -0.09, 0.50), 0.042, name, sides=10)
        model.pole((-0.10, -0.09, 0.50), (-0.13, -0.06, 0.22), 0.036, name, sides=10)  # the mantle
        for px, py, pz in ((0.11, -0.04, 0.76), (-0.10, -0.09, 0.50), (-0.20, -0.08, 0.62), (0.20, -0.05, 0.60)):
            model.ball(px, py, pz, 0.043 if pz in (0.76, 0.50) else 0.034, name)
        model.ball(0, -0.008, 0.885, 0.062, name, flat=1.2)
        model.ball(0, 0.030, 0.905, 0.062, name)
        model.turned(0, 0, 0.915, [(0.066, 0), (0.060, 0.025)], trim, sides=16, piece=0.5)
        model.pole((-0.115, 0, 0.73), (-0.20, -0.08, 0.62), 0.034, name, sides=8)
        model.pole((-0.20, -0.08, 0.62), (-0.22, -0.17, 0.78), 0.028, name, sides=8)
        model.pole((-0.22, -0.17, 0.74), (-0.24, -0.20, 0.98), 0.010, trim)
        for k in range(8):
            model.ball(
                -0.225 - 0.006 * k + 0.03 * (-1) ** k,
                -0.19,
                0.80 + k * 0.024,
                0.020,
                'leaf' if trim != name else trim,
                flat=1.5,
            )
        model.pole((0.115, 0, 0.73), (0.20, -0.05, 0.60), 0.034, name, sides=8)
        model.pole((0.20, -0.05, 0.60), (0.215, -0.14, 0.64), 0.028, name, sides=8)
        model.pole((0.215, -0.15, 0.0), (0.215, -0.15, 1.02), 0.014, trim)
        model.ball(0.215, -0.15, 1.04, 0.032, trim)


def peace(band):
    def describe(model):
        model.yard(
            'grass' if band < 3 else 'paving' if band < 5 else 'flags',
            inset=0.20,
            kerb=None if band < 3 else 'stone' if band < 6 else 'marble',
        )
        if band < 3:
            model.patch(0, -1.4, 0.8, 2.5, 'flags', 0.02)
            model.patch(0, 0, 2.1, 2.1, 'flags', 0.02)
        y = 0.45
        top = model.steps(
            0,
            y,
            0.05,
            1.5 + 0.14 * band,
            1.5 + 0.14 * band,
            count=1 + band // 2,
            rise=0.085,
            tread=0.12,
            name='stone' if band < 4 else 'marble',
        )
        w, h = 0.62 + 0.05 * band, 0.35 + 0.085 * band
        model.box(0, y, top, w + 0.14, w + 0.14, 0.07, 'marble')
        model.box(0, y, top + 0.07, w, w, h, 'stone' if band < 4 else 'marble')
        model.box(0, y, top + 0.07 + h, w + 0.12, w + 0.12, 0.07, 'marble')
        with model.on_wall('s', 0, y, w, w):
            model.box(0, 0, top + 0.16, w * 0.62, 0.03, h * 0.55, 'bronze' if band < 8 else 'gold')
        with model.on_wall('e', 0, y, w, w):
            model.box(0, 0, top + 0.16, w * 0.62, 0.03, h * 0.55, 'bronze' if band < 8 else 'gold')
        goddess(
            model,
            0,
            y,
            top + h + 0.14,
            1.25 + 0.175 * band,
            'stone' if band < 3 else 'bronze' if band < 5 else 'marble' if band < 10 else 'gold',
            'gold' if band < 10 else 'white',
        )
        for sx in (-1, 1):
            if band >= 2:
                bed(model, sx * 1.75, -1.85, 1.3, 0.95)
            if band >= 4:
                model.pool(sx * 1.85, 0.1, 0.75, 1.6, rim='stone' if band < 6 else 'marble')
            if band >= 5:
                for py in (-1.05, 1.6):
                    model.column(sx * 1.25, py, 0.05, 0.95 + 0.05 * band, 0.075)
                    model.ball(sx * 1.25, py, 1.10 + 0.05 * band, 0.085, 'gold')
            if band >= 7:
                model.fountain(sx * 1.85, 0.1, 0.26, 0.10)
            if band >= 9:
                model.statue(sx * 0.70, -2.25, 0.55, 0.05, 'gold')
            for k, (px, py) in enumerate(((2.45, -2.45), (2.45, 1.3), (2.45, -1.15))):
                if k <= band // 3:
                    model.cypress(sx * px, py, 1.25 + 0.04 * band)
        if band >= 6:  # the colonnade behind her
            model.colonnade((-2.3, 2.35), (2.3, 2.35), 0.05, 0.95, count=11, r=0.06)
            if band >= 8:
                model.box(0, 2.62, 0.05, 4.75, 0.12, 0.95, 'rose')
                model.roof(0, 2.45, 1.12, 4.7, 0.50, 'gable', pitch=0.5, over=0.07, ridge='x')
        elif band < 4:
            for px, py in ((-2.1, 1.9), (2.1, 1.9), (-2.3, 0.2), (2.3, 0.3)):
                model.olive(px, py, 1.0)
        if band == 10:
            model.turned(
                0, -1.45, 0.05, [(0.30, 0), (0.30, 0.12), (0.36, 0.14), (0.36, 0.18)], 'marble', sides=20, piece=0.5
            )
            model.ball(0, -1.45, 0.30, 0.13, 'amber', flat=1.3)
            model.ball(0, -1.45, 0.46, 0.07, 'lemon', flat=1.5)

    return describe


for band in (10, 5, 1, 3, 7, 2, 4, 6, 8, 9):
    sprite('Statue_6x6_Pax-GoddessOfPeace_%02d' % band, 'CityCenter', size=6)(peace(band))

# ---------------------------------------------------------------- watch and colony


def watch(model):
    """A walled yard with the watchmen's rooms, buckets and a lookout."""
    model.yard('sand', inset=0.12, kerb='stone')
    model.mark('AnimPoint', 0.2, -0.6, 0.06)
    model.house(-0.25, 1.25, 2.6, 0.85, floors=2, wall='rose', shutters='red', storey=0.60)
    model.house(-1.30, -0.05, 0.80, 1.6, ridge='y', door='e', storey=0.62)
    rampart(model, (1.68, -1.62), (1.68, 0.75), 0.42, 0.13)
    rampart(model, (-1.65, -1.65), (-0.35, -1.65), 0.36, 0.13)
    rampart(model, (0.45, -1.65), (1.65, -1.65), 0.36, 0.13)
    model.box(1.30, 1.28, 0, 0.74, 0.74, 1.95, 'ashlar')
    for side in 'se':
        with model.on_wall(side, 1.30, 1.28, 0.74, 0.74):
            model.slit(0, 0.75)
            model.slit(0, 1.35)
    model.box(1.30, 1.28, 1.95, 0.90, 0.90, 0.07, 'timber')
    for x in (-0.36, 0.36):
        for y in (-0.36, 0.36):
            model.pole((1.30 + x, 1.28 + y, 2.0), (1.30 + x, 1.28 + y, 2.44), 0.03, 'wood')
    model.turned(1.30, 1.28, 2.12, [(0.13, 0), (0.10, 0.08), (0.06, 0.18), (0.02, 0.20)], 'bronze')
    model.roof(1.30, 1.28, 2.44, 0.80, 0.80, 'hip', pitch=0.62, over=0.08)
    for x in (-0.30, 0.42):
        model.box(x, -1.62, 0, 0.26, 0.28, 0.70, 'ashlar')
        model.battlements(x, -1.62, 0.70, 0.22, 0.24, size=0.09)
        model.banner(x, -1.80, 0.6, 0.62, 'blue')
    model.turned(
        0.35,
        -0.05,
        0.05,
        [(0.30, 0), (0.30, 0.22), (0.35, 0.22), (0.35, 0.28), (0.24, 0.28), (0.24, 0.12)],
        'stone',
        sides=18,
    )
    model.turned(0.35, -0.05, 0.05, [(0.25, 0), (0.25, 0.20)], 'water', sides=18)
    for k in range(6):
        model.turned(-0.55 + k * 0.16, -1.05, 0.05, [(0.045, 0), (0.065, 0.11)], 'wood', sides=10)
    for k in range(3):  # ladders on a rack
        model.pole((1.35, -0.9 + k * 0.07, 0.05), (1.35, 0.35 + k * 0.07, 0.42), 0.018, 'timber')
    model.barrel(1.3, -1.25)
    model.barrel(1.1, -1.35)


sprite('watch_4x4_0001', 'CityCenter', size=4)(watch)


def outpost(model):
    """The first houses of a colony within a palisade."""
    model.yard('earth', inset=0.20)
    r = 3.05
    palisade(model, (-r, r), (r, r), 0.52)
    palisade(model, (-r, -r), (-r, r), 0.52)
    model.house(-0.5, 1.75, 2.6, 1.2, floors=2, shutters='red')
    model.banner(-0.5, 0.85, 0.05, 1.8)
    for x, y, wall, ridge in (
        (-2.2, 0.9, 'mud', 'y'),
        (-2.2, -0.8, 'ochre', 'y'),
        (2.0, 1.6, 'ochre', 'x'),
        (2.1, 0.1, 'mud', 'y'),
    ):
        model.house(
            x,
            y,
            1.15 if ridge == 'x' else 0.85,
            0.85 if ridge == 'x' else 1.15,
            wall=wall,
            name='thatch' if wall == 'mud' else 'oldtile',
            ridge=ridge,
            pitch=0.7 if wall == 'mud' else 0.52,
            door='e' if ridge == 'y' else 's',
        )
    for k in range(3):
        tent(model, 0.6 + k * 0.62, -1.2, 0.44, 0.5, 0.42)
    model.field(-1.7, -2.25, 1.6, 0.9, 'wheat')
    model.fence([(-2.55, -1.7), (-0.85, -1.7), (-0.85, -2.7)])
    model.turned(
        -0.3, -0.35, 0.03, [(0.26, 0), (0.26, 0.22), (0.30, 0.22), (0.30, 0.28), (0.2, 0.28), (0.2, 0.12)], 'stone'
    )
    model.turned(-0.3, -0.35, 0.03, [(0.21, 0), (0.21, 0.19)], 'water')
    model.cart(1.3, -2.3, 'wood')
    model.stall(0.1, -2.2, 0.62, 0.42)
    palisade(model, (r, -r), (r, r), 0.46)
    for a, b in ((-r, -0.45), (0.45, r)):
        palisade(model, (a, -r), (b, -r), 0.46)
    for x, y in ((-r, r), (r, r), (-r, -r), (r, -r)):
        for dx in (-0.22, 0.22):
            for dy in (-0.22, 0.22):
                model.pole((x + dx, y + dy, 0), (x + dx * 0.9, y + dy * 0.9, 1.15), 0.04, 'wood')
        model.deck(x, y, 0.60, 0.60, 0.95, posts=False)
        model.roof(x, y, 1.32, 0.52, 0.52, 'hip', pitch=0.7, name='thatch', over=0.08)
        for dx in (-0.2, 0.2):
            for dy in (-0.2, 0.2):
                model.pole((x + dx, y + dy, 0.95), (x + dx, y + dy, 1.34), 0.025, 'timber')
    for x in (-0.45, 0.45):
        model.pole((x, -r, 0), (x, -r, 1.0), 0.07, 'wood', sides=8)
        model.banner(x, -r - 0.08, 0.4, 0.75)
    model.box(0, -r, 0.86, 1.1, 0.12, 0.10, 'wood')
    model.olive(2.4, -1.7, 1.1)
    model.tree(-2.5, 2.4, 1.2)


sprite('outpost_barbarian-shard_7x7', 'CityCenter', size=7)(outpost)
