"""The people beyond the border: halls of twenty and of eight ranks, producers, treasure huts."""
import math
from book import family

CLOTHS = ('crimson', 'blue', 'gold', 'moss')


@family('barbarian_3x3_{:02d}', range(1, 21), 'Terrain')
def hall(s, rank):
    """Ranks 1-4 huts, 5-8 a longhouse, 9-12 palisade and lookout, 13-16 a great hall, 17-20 a stronghold."""
    band, step = (rank - 1) // 4, (rank - 1) % 4
    cloth = CLOTHS[rank % 3]
    s.sheet('earth' if band < 4 else 'paving', 2.84, 2.84)
    if band == 0:
        top = s.round_hut(.15, .35, .56 + .05 * step, h=.44, band=(None, None, 'rust', 'rust')[step])
        s.mark('barbSmokePoint', .15, .35, top + .05)
        s.campfire(.05, -.85)
        if step > 0:
            s.round_hut(-.88, -.10, .34, h=.34, door='e')
        if step > 1:
            s.round_hut(.95, -.55, .30, h=.32)
        if step > 2:
            s.totem(-.55, -.95, .75, cloth)
        s.fence([(-1.25, -1.2), (-.3, -1.2)]); s.log((.45, -1.1, .07), (1.0, -1.0, .07), .06); s.log((.5, -1.22, .07), (1.05, -1.12, .07), .06)
        s.animal(-.75, -.85, 'soil', .9, 30) if step != 1 else s.pile(-.8, -.8, .12, 'bark', 8, .05)
        s.tree(-1.1, 1.1, 1.0); s.tuft(1.2, -1.2, .15)
        return
    # from here on a hall at the back, its yard in front; towers stand at the left and right corners, beside the view
    wide = (1.55, 1.60, 1.70, 1.75)[band - 1] + .05 * step
    deep = (.95, .95, 1.05, 1.10)[band - 1]
    x, y, wall = .06, .55, ('mud', 'mud', 'timber', 'stone')[band - 1]
    roof = ('thatch', 'thatch', 'shingle', 'slate')[band - 1]
    storey, floor = (.48, .55, .60, .66)[band - 1], (0, 0, .12, .26)[band - 1]
    if floor:
        s.box(x, y, 0, wide + .35, deep + .35, floor, 'rock')
    with s.at(0, 0, floor):
        if band < 3:
            top = s.longhouse(x, y, wide, deep, wall, storey, (1.0, .80)[band - 1], roof=roof)
        else:                                        # a hall with a second, higher roof
            s.longhouse(x, y, wide, deep, wall, storey, .60, roof=roof)
            top = s.longhouse(x, y + .05, wide * (.42 + .06 * step), deep * .62, wall, storey + .58, 1.0, horns='gold' if band > 3 else 'timber', roof=roof)
        with s.on('s', x, y, wide, deep):
            for k in range(step + 1 + band):
                place = (k + .5) / (step + 1 + band) * wide - wide / 2
                if abs(place) > .24:
                    s.shield(place, storey * .62, CLOTHS[(k + rank) % 4], .085)
        if band > 1:                                 # a porch
            for px in (-.28, .28):
                s.pole((x + px, y - deep / 2 - .28, 0), (x + px, y - deep / 2 - .28, storey * .95), .04, 'wood')
            s.roof(x, y - deep / 2 - .12, storey * .86, .60, .40, 'gable', .9, roof, gable='timber', over=.08, ridge='y')
    s.mark('barbSmokePoint', x + wide * .22, y, top + floor + .02)
    s.campfire(.30, -.72)
    if band == 1:
        s.round_hut(-.95, -.45, .34, h=.34, door='e')
        if step > 0:
            s.round_hut(.98, -.42, .32, h=.34)
        if step > 1:
            s.totem(-.35, -.75, .8, cloth)
        if step > 2:
            s.palisade((-1.3, -1.3), (-.35, -1.3), .36)
        s.fence([(.4, -1.25), (1.25, -1.25), (1.25, -.8)]) if step < 3 else s.palisade((.3, -1.3), (1.3, -1.3), .36)
        return
    high, gate = (.32, .36, .34)[band - 2] + .02 * step, .28
    rampart = (lambda p, q: s.palisade(p, q, high)) if band < 4 else lambda p, q: (s.wall(p, q, high - .06, 'rock', .15, 0, False), s.palisade(p, q, high + .16, .035))
    rampart((-1.30, -1.30), (-gate, -1.30)); rampart((gate, -1.30), (1.30, -1.30))
    if step > 0 or band > 2:
        rampart((1.30, -1.22), (1.30, .2 if band < 3 else 1.25))
    for px in (-gate, gate):
        s.pole((px, -1.31, 0), (px, -1.31, high + .30), .06, 'wood', 8); s.ball(px, -1.31, high + .34, .06, 'bone' if band < 4 else 'gold')
    if band > 2:                                     # a gate with a roof
        s.box(0, -1.31, high + .20, .80, .26, .06, 'timber'); s.roof(0, -1.31, high + .26, .72, .22, 'gable', .8, roof, gable='timber', over=.06, ridge='x')
    if band == 2 and step < 1:
        s.round_hut(-.98, -.60, .32, h=.34, door='e')
    else:
        s.lookout(-1.05, -1.0, .62 + .14 * (band - 2) + .05 * step, .40, roof)
    if band == 2 and step > 1 or band == 3 and step > 0 or band > 3:
        s.lookout(1.08, 1.12, .95 + .14 * (band - 2) + .04 * step, .40, roof)
    if band < 4 and step % 2:
        s.round_hut(.92, -.72, .25, h=.28)
    elif band < 4:
        s.animal(.75, -.85, 'soil', 1.1, 160); s.pile(1.0, -.95, .12, 'bark', 8, .05)
    s.totem(.50, -1.0, .70 + .05 * band, cloth)
    if step > 1:
        s.totem(-.50, -1.0, .72 + .05 * band, CLOTHS[(rank + 1) % 3])
    if band > 3:
        for k in range(2 + step):
            s.banner(-.75 + k * .42, -.30, .2, .75, cloth)
        s.turned(.85, -.75, .02, [(.28, 0), (.2, .08), (.1, .16), (.01, .18)], 'gold', 14, .5) if step > 1 else s.crate(.85, -.7)


@family('barbarian-africa_3x3_{:04d}', range(1, 9), 'Terrain')
def kraal(s, rank):
    """Round clay houses with painted bands inside a clay wall; one house, granary or wall more for every rank."""
    s.sheet('sand' if rank < 6 else 'redearth', 2.84, 2.84)
    big, wall = .50 + .035 * rank, 'redearth' if rank > 2 else 'mud'
    band = (None, 'lime', 'lime', 'rust', 'lime', 'blue', 'gold', 'gold')[rank - 1]
    lift = .0
    if rank > 5:                                     # the chief's house stands on a step
        s.turned(.05, .42, 0, [(big + .30, 0), (big + .28, .12)], wall, 26, .5); lift = .12
    top = s.round_hut(.05, .42, big, wall, 'thatch', .44 + .035 * rank, 1.05, band=band, z=.02 + lift)
    s.mark('barbSmokePoint', .05, .42, top + .05)
    places = ((-.95, -.25, .34), (.95, -.35, .33), (-.98, .85, .30), (1.05, .75, .28))
    for x, y, r in places[:(0, 1, 2, 2, 3, 3, 4, 4)[rank - 1]]:
        s.round_hut(x, y, r, wall, 'thatch', .36, 1.1, 'se', band if rank > 3 else None)
    s.campfire(.0, -.80)
    if rank > 2:                                     # granary on legs
        for a in range(4):
            s.pole((.55 + .11 * math.cos(a * 1.57), -1.0 + .11 * math.sin(a * 1.57), 0), (.55 + .11 * math.cos(a * 1.57), -1.0 + .11 * math.sin(a * 1.57), .16), .02, 'wood')
        s.turned(.55, -1.0, .16, [(.15, 0), (.19, .12), (.16, .26)], 'mud', 14, .5); s.cone(.55, -1.0, .40, .24, .20, 'thatch', 3, 14)
    if rank > 3:                                     # wall with rounded coping
        for x0, x1 in ((-1.3, -.32), (.32, 1.3)):
            s.box((x0 + x1) / 2, -1.31, 0, x1 - x0, .12, .15 + .014 * rank, wall)
            s.pole((x0, -1.31, .15 + .014 * rank), (x1, -1.31, .15 + .014 * rank), .07, wall, 10)
    if rank > 4:
        s.box(1.31, -.2, 0, .12, 2.2, .15 + .014 * rank, wall); s.pole((1.31, -1.3, .15 + .014 * rank), (1.31, .9, .15 + .014 * rank), .07, wall, 10)
    if rank > 6:                                     # clay towers with beam ends at the gate
        for x in (-.36, .36):
            s.turned(x, -1.28, 0, [(.17, 0), (.13, .70), (.10, .82), (.01, .98)], wall, 14, .5)
            for k in range(5):
                a = -2.8 + k * .62
                s.pole((x + .12 * math.cos(a), -1.28 + .12 * math.sin(a), .50), (x + .22 * math.cos(a), -1.28 + .22 * math.sin(a), .50), .016, 'wood')
    s.totem(-.45, -.95, .75, ('rust', 'blue', 'gold')[rank % 3], rank % 2 == 0)
    if rank > 5:
        s.totem(.32, -.55, .8, 'crimson', False)
    for k in range(min(5, rank)):
        s.amphora(-.75 + k * .11, -.72 - k % 2 * .1, .2, .02, 'clay')
    s.umbrella_pine(-1.05, 1.12, 1.4) if rank % 2 else s.animal(-.95, -1.0, 'hide', 1.1, 20)


@family('barbarian_resource_bld_2x2_{}', ('shed', 'farm', 'trade'), 'Terrain')
def producer(s, kind):
    """Room is left in front for the picture of the goods."""
    s.sheet('earth', 1.84, 1.84)
    s.mark('ResourceAttachPoint', .25, -.55, .10)
    if kind == 'shed':
        s.longhouse(-.15, .38, 1.25, .75, 'timber', .46, .85); s.log((-.85, -.45, .06), (-.35, -.55, .06), .055); s.log((-.82, -.57, .06), (-.32, -.67, .06), .055); s.log((-.84, -.50, .15), (-.34, -.60, .15), .055)
        s.crate(.75, .05); s.barrel(.78, -.2); s.pole((-.55, -.2, .02), (-.55, -.2, .12), .09, 'timber', 10)
    elif kind == 'farm':
        s.longhouse(-.28, .45, .95, .66, 'mud', .42, 1.0); s.field(-.50, -.45, .62, .62, 'wheat', 4, .12); s.fence([(-.86, -.86), (.0, -.86)]); s.round_hut(.62, .50, .22, h=.28); s.animal(.62, -.05, 'wool', .9, 200, 'dark'); s.turned(.82, .1, .02, [(.14, 0), (.15, .12), (.02, .25)], 'wheat', 12)
    else:
        s.longhouse(-.10, .42, 1.30, .70, 'mud', .56, .75, horns='gold')
        with s.on('s', -.10, .42, 1.30, .70):
            s.awning(-.42, .50, .40, .30, ('crimson', 'canvas')); s.awning(.42, .50, .40, .30, ('blue', 'canvas'))
        s.crate(-.75, -.25); s.crate(-.72, -.45, .15); s.barrel(-.5, -.3); s.amphora(.80, .0); s.amphora(.85, -.15); s.open_sack(.72, -.25, .07, 'gold'); s.totem(-.78, -.72, .6, 'gold', False)


@family('barb_TreasureHut_3x3_{:02d}', (1, 2), 'Terrain2')
def treasure(s, rank):
    s.sheet('earth', 2.84, 2.84)
    if rank == 1:
        s.round_hut(.1, .5, .68, 'mud', 'thatch', .50, 1.05, band='gold')
    else:
        s.box(0, .55, 0, 2.3, 1.45, .16, 'rock')
        with s.at(0, 0, .16):
            s.longhouse(0, .55, 1.9, 1.05, 'timber', .60, .95, horns='gold')
            with s.on('s', 0, .55, 1.9, 1.05):
                for k in (-.75, -.45, .45, .75):
                    s.shield(k, .36, 'gold', .10)
    for x, y, r in ((.05, -.62, .34), (.62, -.72, .22), (-.5, -.72, .24))[:1 + rank]:      # treasure before the door
        s.turned(x, y, .02, [(r * 1.2, 0), (r * .8, r * .35), (r * .3, r * .62), (.01, r * .68)], 'gold', 16, .5)
        s.pile(x, y, r * 1.0, 'gold', 22, .045, .04)
    for x, y, turn in ((-.82, -.55, -15), (.98, -.45, 20))[:rank]:
        with s.at(x, y, .02, turn):
            s.box(0, 0, 0, .40, .26, .20, 'wood'); s.box(0, 0, .18, .34, .20, .05, 'gold'); s.box(0, .15, .20, .40, .05, .22, 'wood')
            for k in (-.15, .15):
                s.box(k, -.005, 0, .04, .275, .205, 'bronze')
    for x, y, c in ((-.1, -.66, 'crimson'), (.2, -.70, 'blue'), (.0, -.52, 'glass'), (.55, -.76, 'crimson')):
        s.ball(x, y, .24, .04, c, smooth=False)
    s.amphora(-1.1, -.85, .3, .02, 'gold'); s.amphora(1.15, -.85, .28, .02, 'bronze'); s.statue(1.15, .3, .42, .02, 'gold')
    s.totem(-1.15, -.2, .95, 'crimson'); s.totem(1.2, -.1, .95, 'crimson') if rank > 1 else s.boulder(-1.1, .9, .2)
    s.palisade((-1.3, -1.3), (-.5, -1.3), .34); s.palisade((.5, -1.3), (1.3, -1.3), .34)
