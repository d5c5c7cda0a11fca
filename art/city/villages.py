"""The people beyond the border: halls of twenty and of eight ranks, producers, treasure huts."""
import math
from book import family

CLOTHS = ('crimson', 'blue', 'gold', 'moss')


@family('barbarian_3x3_{:02d}', range(1, 21), 'Terrain')
def hall(model, rank):
    """Ranks 1-4 huts, 5-8 a longhouse, 9-12 palisade and lookout, 13-16 a great hall, 17-20 a stronghold."""
    band, step = (rank - 1) // 4, (rank - 1) % 4
    cloth = CLOTHS[rank % 3]
    model.sheet('earth' if band < 4 else 'paving', 2.84, 2.84)
    if band == 0:
        top = model.round_hut(0.15, 0.35, 0.56 + 0.05 * step, h=0.44, band=(None, None, 'rust', 'rust')[step])
        model.mark('barbSmokePoint', 0.15, 0.35, top + 0.05)
        model.campfire(0.05, -0.85)
        if step > 0:
            model.round_hut(-0.88, -0.10, 0.34, h=0.34, door='e')
        if step > 1:
            model.round_hut(0.95, -0.55, 0.30, h=0.32)
        if step > 2:
            model.totem(-0.55, -0.95, 0.75, cloth)
        model.fence([(-1.25, -1.2), (-0.3, -1.2)])
        model.log((0.45, -1.1, 0.07), (1.0, -1.0, 0.07), 0.06)
        model.log((0.5, -1.22, 0.07), (1.05, -1.12, 0.07), 0.06)
        model.animal(-0.75, -0.85, 'soil', 0.9, 30) if step != 1 else model.pile(-0.8, -0.8, 0.12, 'bark', 8, 0.05)
        model.tree(-1.1, 1.1, 1.0)
        model.tuft(1.2, -1.2, 0.15)
        return
    # from here on a hall at the back, its yard in front; towers stand at the left and right corners, beside the view
    wide = (1.55, 1.60, 1.70, 1.75)[band - 1] + 0.05 * step
    deep = (0.95, 0.95, 1.05, 1.10)[band - 1]
    x, y, wall = 0.06, 0.55, ('mud', 'mud', 'timber', 'stone')[band - 1]
    roof = ('thatch', 'thatch', 'shingle', 'slate')[band - 1]
    storey, floor = (0.48, 0.55, 0.60, 0.66)[band - 1], (0, 0, 0.12, 0.26)[band - 1]
    if floor:
        model.box(x, y, 0, wide + 0.35, deep + 0.35, floor, 'rock')
    with model.at(0, 0, floor):
        if band < 3:
            top = model.longhouse(x, y, wide, deep, wall, storey, (1.0, 0.80)[band - 1], roof=roof)
        else:  # a hall with a second, higher roof
            model.longhouse(x, y, wide, deep, wall, storey, 0.60, roof=roof)
            top = model.longhouse(
                x,
                y + 0.05,
                wide * (0.42 + 0.06 * step),
                deep * 0.62,
                wall,
                storey + 0.58,
                1.0,
                horns='gold' if band > 3 else 'timber',
                roof=roof,
            )
        with model.on_wall('s', x, y, wide, deep):
            for k in range(step + 1 + band):
                place = (k + 0.5) / (step + 1 + band) * wide - wide / 2
                if abs(place) > 0.24:
                    model.shield(place, storey * 0.62, CLOTHS[(k + rank) % 4], 0.085)
        if band > 1:  # a porch
            for px in (-0.28, 0.28):
                model.pole((x + px, y - deep / 2 - 0.28, 0), (x + px, y - deep / 2 - 0.28, storey * 0.95), 0.04, 'wood')
            model.roof(
                x,
                y - deep / 2 - 0.12,
                storey * 0.86,
                0.60,
                0.40,
                'gable',
                0.9,
                roof,
                gable='timber',
                over=0.08,
                ridge='y',
            )
    model.mark('barbSmokePoint', x + wide * 0.22, y, top + floor + 0.02)
    model.campfire(0.30, -0.72)
    if band == 1:
        model.round_hut(-0.95, -0.45, 0.34, h=0.34, door='e')
        if step > 0:
            model.round_hut(0.98, -0.42, 0.32, h=0.34)
        if step > 1:
            model.totem(-0.35, -0.75, 0.8, cloth)
        if step > 2:
            model.palisade((-1.3, -1.3), (-0.35, -1.3), 0.36)
        model.fence([(0.4, -1.25), (1.25, -1.25), (1.25, -0.8)]) if step < 3 else model.palisade(
            (0.3, -1.3), (1.3, -1.3), 0.36
        )
        return
    high, gate = (0.32, 0.36, 0.34)[band - 2] + 0.02 * step, 0.28
    rampart = (
        (lambda p, q: model.palisade(p, q, high))
        if band < 4
        else lambda p, q: (
            model.wall(p, q, high - 0.06, 'rock', 0.15, 0, False),
            model.palisade(p, q, high + 0.16, 0.035),
        )
    )
    rampart((-1.30, -1.30), (-gate, -1.30))
    rampart((gate, -1.30), (1.30, -1.30))
    if step > 0 or band > 2:
        rampart((1.30, -1.22), (1.30, 0.2 if band < 3 else 1.25))
    for px in (-gate, gate):
        model.pole((px, -1.31, 0), (px, -1.31, high + 0.30), 0.06, 'wood', 8)
        model.ball(px, -1.31, high + 0.34, 0.06, 'bone' if band < 4 else 'gold')
    if band > 2:  # a gate with a roof
        model.box(0, -1.31, high + 0.20, 0.80, 0.26, 0.06, 'timber')
        model.roof(0, -1.31, high + 0.26, 0.72, 0.22, 'gable', 0.8, roof, gable='timber', over=0.06, ridge='x')
    if band == 2 and step < 1:
        model.round_hut(-0.98, -0.60, 0.32, h=0.34, door='e')
    else:
        model.lookout(-1.05, -1.0, 0.62 + 0.14 * (band - 2) + 0.05 * step, 0.40, roof)
    if band == 2 and step > 1 or band == 3 and step > 0 or band > 3:
        model.lookout(1.08, 1.12, 0.95 + 0.14 * (band - 2) + 0.04 * step, 0.40, roof)
    if band < 4 and step % 2:
        model.round_hut(0.92, -0.72, 0.25, h=0.28)
    elif band < 4:
        model.animal(0.75, -0.85, 'soil', 1.1, 160)
        model.pile(1.0, -0.95, 0.12, 'bark', 8, 0.05)
    model.totem(0.50, -1.0, 0.70 + 0.05 * band, cloth)
    if step > 1:
        model.totem(-0.50, -1.0, 0.72 + 0.05 * band, CLOTHS[(rank + 1) % 3])
    if band > 3:
        for k in range(2 + step):
            model.banner(-0.75 + k * 0.42, -0.30, 0.2, 0.75, cloth)
        model.turned(
            0.85, -0.75, 0.02, [(0.28, 0), (0.2, 0.08), (0.1, 0.16), (0.01, 0.18)], 'gold', 14, 0.5
        ) if step > 1 else model.crate(0.85, -0.7)


@family('barbarian-africa_3x3_{:04d}', range(1, 9), 'Terrain')
def kraal(model, rank):
    """Round clay houses with painted bands inside a clay wall; one house, granary or wall more for every rank."""
    model.sheet('sand' if rank < 6 else 'redearth', 2.84, 2.84)
    big, wall = 0.50 + 0.035 * rank, 'redearth' if rank > 2 else 'mud'
    band = (None, 'lime', 'lime', 'rust', 'lime', 'blue', 'gold', 'gold')[rank - 1]
    lift = 0.0
    if rank > 5:  # the chief's house stands on a step
        model.turned(0.05, 0.42, 0, [(big + 0.30, 0), (big + 0.28, 0.12)], wall, 26, 0.5)
        lift = 0.12
    top = model.round_hut(0.05, 0.42, big, wall, 'thatch', 0.44 + 0.035 * rank, 1.05, band=band, z=0.02 + lift)
    model.mark('barbSmokePoint', 0.05, 0.42, top + 0.05)
    places = ((-0.95, -0.25, 0.34), (0.95, -0.35, 0.33), (-0.98, 0.85, 0.30), (1.05, 0.75, 0.28))
    for x, y, r in places[: (0, 1, 2, 2, 3, 3, 4, 4)[rank - 1]]:
        model.round_hut(x, y, r, wall, 'thatch', 0.36, 1.1, 'se', band if rank > 3 else None)
    model.campfire(0.0, -0.80)
    if rank > 2:  # granary on legs
        for a in range(4):
            model.pole(
                (0.55 + 0.11 * math.cos(a * 1.57), -1.0 + 0.11 * math.sin(a * 1.57), 0),
                (0.55 + 0.11 * math.cos(a * 1.57), -1.0 + 0.11 * math.sin(a * 1.57), 0.16),
                0.02,
                'wood',
            )
        model.turned(0.55, -1.0, 0.16, [(0.15, 0), (0.19, 0.12), (0.16, 0.26)], 'mud', 14, 0.5)
        model.cone(0.55, -1.0, 0.40, 0.24, 0.20, 'thatch', 3, 14)
    if rank > 3:  # wall with rounded coping
        for x0, x1 in ((-1.3, -0.32), (0.32, 1.3)):
            model.box((x0 + x1) / 2, -1.31, 0, x1 - x0, 0.12, 0.15 + 0.014 * rank, wall)
            model.pole((x0, -1.31, 0.15 + 0.014 * rank), (x1, -1.31, 0.15 + 0.014 * rank), 0.07, wall, 10)
    if rank > 4:
        model.box(1.31, -0.2, 0, 0.12, 2.2, 0.15 + 0.014 * rank, wall)
        model.pole((1.31, -1.3, 0.15 + 0.014 * rank), (1.31, 0.9, 0.15 + 0.014 * rank), 0.07, wall, 10)
    if rank > 6:  # clay towers with beam ends at the gate
        for x in (-0.36, 0.36):
            model.turned(x, -1.28, 0, [(0.17, 0), (0.13, 0.70), (0.10, 0.82), (0.01, 0.98)], wall, 14, 0.5)
            for k in range(5):
                a = -2.8 + k * 0.62
                model.pole(
                    (x + 0.12 * math.cos(a), -1.28 + 0.12 * math.sin(a), 0.50),
                    (x + 0.22 * math.cos(a), -1.28 + 0.22 * math.sin(a), 0.50),
                    0.016,
                    'wood',
                )
    model.totem(-0.45, -0.95, 0.75, ('rust', 'blue', 'gold')[rank % 3], rank % 2 == 0)
    if rank > 5:
        model.totem(0.32, -0.55, 0.8, 'crimson', False)
    for k in range(min(5, rank)):
        model.amphora(-0.75 + k * 0.11, -0.72 - k % 2 * 0.1, 0.2, 0.02, 'clay')
    model.umbrella_pine(-1.05, 1.12, 1.4) if rank % 2 else model.animal(-0.95, -1.0, 'hide', 1.1, 20)


@family('barbarian_resource_bld_2x2_{}', ('shed', 'farm', 'trade'), 'Terrain')
def producer(model, kind):
    """Room is left in front for the picture of the goods."""
    model.sheet('earth', 1.84, 1.84)
    model.mark('ResourceAttachPoint', 0.25, -0.55, 0.10)
    if kind == 'shed':
        model.longhouse(-0.15, 0.38, 1.25, 0.75, 'timber', 0.46, 0.85)
        model.log((-0.85, -0.45, 0.06), (-0.35, -0.55, 0.06), 0.055)
        model.log((-0.82, -0.57, 0.06), (-0.32, -0.67, 0.06), 0.055)
        model.log((-0.84, -0.50, 0.15), (-0.34, -0.60, 0.15), 0.055)
        model.crate(0.75, 0.05)
        model.barrel(0.78, -0.2)
        model.pole((-0.55, -0.2, 0.02), (-0.55, -0.2, 0.12), 0.09, 'timber', 10)
    elif kind == 'farm':
        model.longhouse(-0.28, 0.45, 0.95, 0.66, 'mud', 0.42, 1.0)
        model.field(-0.50, -0.45, 0.62, 0.62, 'wheat', 4, 0.12)
        model.fence([(-0.86, -0.86), (0.0, -0.86)])
        model.round_hut(0.62, 0.50, 0.22, h=0.28)
        model.animal(0.62, -0.05, 'wool', 0.9, 200, 'dark')
        model.turned(0.82, 0.1, 0.02, [(0.14, 0), (0.15, 0.12), (0.02, 0.25)], 'wheat', 12)
    else:
        model.longhouse(-0.10, 0.42, 1.30, 0.70, 'mud', 0.56, 0.75, horns='gold')
        with model.on_wall('s', -0.10, 0.42, 1.30, 0.70):
            model.awning(-0.42, 0.50, 0.40, 0.30, ('crimson', 'canvas'))
            model.awning(0.42, 0.50, 0.40, 0.30, ('blue', 'canvas'))
        model.crate(-0.75, -0.25)
        model.crate(-0.72, -0.45, 0.15)
        model.barrel(-0.5, -0.3)
        model.amphora(0.80, 0.0)
        model.amphora(0.85, -0.15)
        model.open_sack(0.72, -0.25, 0.07, 'gold')
        model.totem(-0.78, -0.72, 0.6, 'gold', False)


@family('barb_TreasureHut_3x3_{:02d}', (1, 2), 'Terrain2')
def treasure(model, rank):
    model.sheet('earth', 2.84, 2.84)
    if rank == 1:
        model.round_hut(0.1, 0.5, 0.68, 'mud', 'thatch', 0.50, 1.05, band='gold')
    else:
        model.box(0, 0.55, 0, 2.3, 1.45, 0.16, 'rock')
        with model.at(0, 0, 0.16):
            model.longhouse(0, 0.55, 1.9, 1.05, 'timber', 0.60, 0.95, horns='gold')
            with model.on_wall('s', 0, 0.55, 1.9, 1.05):
                for k in (-0.75, -0.45, 0.45, 0.75):
                    model.shield(k, 0.36, 'gold', 0.10)
    for x, y, r in ((0.05, -0.62, 0.34), (0.62, -0.72, 0.22), (-0.5, -0.72, 0.24))[
        : 1 + rank
    ]:  # treasure before the door
        model.turned(
            x, y, 0.02, [(r * 1.2, 0), (r * 0.8, r * 0.35), (r * 0.3, r * 0.62), (0.01, r * 0.68)], 'gold', 16, 0.5
        )
        model.pile(x, y, r * 1.0, 'gold', 22, 0.045, 0.04)
    for x, y, turn in ((-0.82, -0.55, -15), (0.98, -0.45, 20))[:rank]:
        with model.at(x, y, 0.02, turn):
            model.box(0, 0, 0, 0.40, 0.26, 0.20, 'wood')
            model.box(0, 0, 0.18, 0.34, 0.20, 0.05, 'gold')
            model.box(0, 0.15, 0.20, 0.40, 0.05, 0.22, 'wood')
            for k in (-0.15, 0.15):
                model.box(k, -0.005, 0, 0.04, 0.275, 0.205, 'bronze')
    for x, y, c in ((-0.1, -0.66, 'crimson'), (0.2, -0.70, 'blue'), (0.0, -0.52, 'glass'), (0.55, -0.76, 'crimson')):
        model.ball(x, y, 0.24, 0.04, c, smooth=False)
    model.amphora(-1.1, -0.85, 0.3, 0.02, 'gold')
    model.amphora(1.15, -0.85, 0.28, 0.02, 'bronze')
    model.statue(1.15, 0.3, 0.42, 0.02, 'gold')
    model.totem(-1.15, -0.2, 0.95, 'crimson')
    model.totem(1.2, -0.1, 0.95, 'crimson') if rank > 1 else model.boulder(-1.1, 0.9, 0.2)
    model.palisade((-1.3, -1.3), (-0.5, -1.3), 0.34)
    model.palisade((0.5, -1.3), (1.3, -1.3), 0.34)
