"""Cistern, statue of peace, city watch and colony."""
import math
from book import sprite
from barracks import palisade, rampart, tent
from centre import arches, bed, porch

# ---------------------------------------------------------------- cistern: the pit, its walls, water; then roof, aqueduct, nymphaeum


def cistern(stage):
    """0 to 4: under construction; 5 to 9: the five finished sizes."""
    def describe(s):
        done = stage - 4
        s.yard('earth' if stage < 4 else 'sand' if stage < 6 else 'flags', .10, kerb=None if stage < 6 else 'stone' if stage < 8 else 'marble')
        half, wall = 1.18, (.06, .14, .26, .40, .42, .46, .50, .54, .58, .62)[stage]
        name = 'ashlar' if stage < 8 else 'marble'
        if stage == 0:
            s.box(-.1, .15, .0, 2.3, 2.3, .035, 'soil')
            for k in range(4):
                a, b = ((-1.35, -1.1), (1.15, -1.1), (1.15, 1.4), (-1.35, 1.4))[k], ((1.15, -1.1), (1.15, 1.4), (-1.35, 1.4), (-1.35, -1.1))[k]
                s.pole((*a, 0), (*a, .34), .025, 'wood'); s.pole((*a, .28), (*b, .28), .010, 'canvas')
        else:
            for x, y, w, d in ((-.1, .15 + half, 2 * half + .2, .2), (-.1, .15 - half, 2 * half + .2, .2), (-.1 - half, .15, .2, 2 * half + .2), (-.1 + half, .15, .2, 2 * half + .2))[::2 if stage == 1 else 1]:
                s.box(x, y, 0, w, d, wall, name, 0, .5); s.box(x, y, wall, w + .05, d + .05, .05, 'stone' if stage < 8 else 'marble', 0, .5)
            s.box(-.1, .15, .0, 2 * half, 2 * half, .045 if stage < 4 else wall - .10, 'soil' if stage < 3 else 'stone' if stage < 4 else 'water')
        if 0 < stage < 4:
            s.person(.2, -1.42, 'blue'); s.person(.55, -1.5, 'canvas'); s.person(-.5, .3, 'white', .045) if stage < 3 else None
            s.logs(-1.55, .6, .8, 3, .05, 0, 90); s.heap(1.45, -.2, .2, 'rawstone', .07, 20, .02)
            s.derrick(1.35, .9, .02, 1.0, 200, .62)
            for k in range(6 - stage):
                s.box(-1.5 + k % 3 * .28, -1.5 + k // 3 * .2, 0, .22, .15, .13, 'ashlar')
        if stage == 0:
            s.box(-.1, .15, .012, 1.9, 1.9, .030, 'dark'); s.box(-.1, .15, .020, 1.86, 1.86, .030, 'claybank')
            for x, y in ((-.75, .85), (.45, .95), (.55, -.30), (-.80, -.35)):
                s.heap(x, y, .20, 'soil', .07, 20, .04)
            s.person(-.2, .4, 'canvas'); s.person(.05, -.2, 'blue'); s.person(-.6, .2, 'white'); s.logs(1.35, .7, .8, 3, .05, 0, 90)
            s.cart(.9, -1.45, 'soil'); s.heap(-1.3, -1.45, .30, 'soil', .09, 30, .02); s.derrick(1.25, 1.45, .02, .95, 200, .6)
        if stage >= 3:
            for i in (-.55, .35):
                for j in (-.3, .6):
                    s.column(i, j, wall - .12, .50 if stage > 3 else .3, .055, 'stone' if stage < 8 else 'marble')
        if done >= 2:                                           # pump house
            s.house(1.30, -1.30, .72, .62, 1, 'cream', 'hip', 'tile', door='s', windows=False, storey=.55)
            s.pole((.95, -1.25, .42), (.6, -1.0, .50), .05, 'schist')
        if done >= 3:                                           # a hall over the rear half of the water
            s.box(-.1, .92, wall, 2.35, .12, .62, 'rose' if done < 5 else 'white'); s.colonnade((-1.2, .12), (1.0, .12), wall + .02, .60, 6, .055)
            for x in (-1.2, 1.0):
                s.box(x, .55, wall, .14, .85, .62, 'rose' if done < 5 else 'white')
            s.roof(-.1, .55, wall + .72, 2.25, .95, 'gable', .5, 'tile', 'cream', .09, 'x')
        if done >= 4:                                           # the aqueduct arrives
            for k in range(5):
                x = -1.55 + k * .66
                s.box(x, 1.62, 0, .18, .26, 1.55, 'ashlar')
                if k < 4:
                    with s.at(x + .33, 1.50):
                        s.arch(0, .9, .46, .58, 'stone', 'dark', .06)
            s.box(-.23, 1.62, 1.50, 2.9, .30, .22, 'ashlar'); s.box(-.23, 1.62, 1.70, 2.95, .34, .05, 'stone'); s.box(-.23, 1.62, 1.72, 2.85, .16, .05, 'water')
        if done >= 1:
            s.amphorae(-1.5, -1.45, 1 + min(done, 4), 1); s.barrel(.3, -1.45) if done < 5 else None
            s.cypress(-1.62, 1.1 if done < 4 else .9, 1.2); s.bush(1.55, .55) if done < 3 else s.cypress(1.52, .2, 1.2)
        if done == 5:                                           # the castle of waters
            s.turned(1.42, 1.42, 0, [(.36, 0), (.36, .10), (.31, .12), (.31, 1.95), (.37, 1.97), (.37, 2.05)], 'white', 28, .5); s.tiled_cone(1.42, 1.42, 2.05, .42, .34, 'rosetile'); s.ball(1.42, 1.42, 2.44, .07, 'gold')
            for k in range(5):
                s.ball(-1.55 + k * .60, 1.62, 1.82, .06, 'gold')
            s.fountain(-.1, -1.42, .28); s.statue(-1.0, -1.45, .5, .05, 'gold'); s.statue(.65, -1.45, .5, .05, 'gold')
    return describe


for k, word in enumerate(('0000', '0000_lv1', '0000_lv2', '0000_lv3', '0000_lv4', '0001', '0002', '0003', '0004', '0005')):
    sprite('cistern_4x4_' + word, 'CityCenter', size=4)(cistern(k))

# ---------------------------------------------------------------- the goddess of peace


def goddess(s, x, y, z, h, name='marble', trim='gold'):
    """A draped woman with olive branch and sceptre, looking at the viewer."""
    with s.at(x, y, z, 45, h):
        s.turned(0, 0, 0, [(.175, 0), (.165, .05), (.125, .34), (.112, .47), (.085, .56), (.118, .68), (.112, .75), (.045, .80), (.038, .84)], name, 24, .5)
        for k in range(15):
            a = k * math.tau / 15
            s.pole((.165 * math.cos(a), .165 * math.sin(a), .0), (.108 * math.cos(a), .108 * math.sin(a), .47), .020, name)
        s.pole((.11, -.04, .76), (-.10, -.09, .50), .042, name, 10); s.pole((-.10, -.09, .50), (-.13, -.06, .22), .036, name, 10)      # the mantle
        for px, py, pz in ((.11, -.04, .76), (-.10, -.09, .50), (-.20, -.08, .62), (.20, -.05, .60)):
            s.ball(px, py, pz, .043 if pz in (.76, .50) else .034, name)
        s.ball(0, -.008, .885, .062, name, 1.2); s.ball(0, .030, .905, .062, name, 1.0); s.turned(0, 0, .915, [(.066, 0), (.060, .025)], trim, 16, .5)
        s.pole((-.115, 0, .73), (-.20, -.08, .62), .034, name, 8); s.pole((-.20, -.08, .62), (-.22, -.17, .78), .028, name, 8)
        s.pole((-.22, -.17, .74), (-.24, -.20, .98), .010, trim)
        for k in range(8):
            s.ball(-.225 - .006 * k + .03 * (-1) ** k, -.19, .80 + k * .024, .020, 'leaf' if trim != name else trim, 1.5)
        s.pole((.115, 0, .73), (.20, -.05, .60), .034, name, 8); s.pole((.20, -.05, .60), (.215, -.14, .64), .028, name, 8)
        s.pole((.215, -.15, .0), (.215, -.15, 1.02), .014, trim); s.ball(.215, -.15, 1.04, .032, trim)


def peace(band):
    def describe(s):
        s.yard('grass' if band < 3 else 'paving' if band < 5 else 'flags', .20, kerb=None if band < 3 else 'stone' if band < 6 else 'marble')
        if band < 3:
            s.patch(0, -1.4, .8, 2.5, 'flags', .02); s.patch(0, 0, 2.1, 2.1, 'flags', .02)
        y = .45
        top = s.steps(0, y, .05, 1.5 + .14 * band, 1.5 + .14 * band, 1 + band // 2, .085, .12, 'stone' if band < 4 else 'marble')
        w, h = .62 + .05 * band, .35 + .085 * band
        s.box(0, y, top, w + .14, w + .14, .07, 'marble'); s.box(0, y, top + .07, w, w, h, 'stone' if band < 4 else 'marble'); s.box(0, y, top + .07 + h, w + .12, w + .12, .07, 'marble')
        with s.on('s', 0, y, w, w):
            s.box(0, 0, top + .16, w * .62, .03, h * .55, 'bronze' if band < 8 else 'gold')
        with s.on('e', 0, y, w, w):
            s.box(0, 0, top + .16, w * .62, .03, h * .55, 'bronze' if band < 8 else 'gold')
        goddess(s, 0, y, top + h + .14, 1.25 + .175 * band, 'stone' if band < 3 else 'bronze' if band < 5 else 'marble' if band < 10 else 'gold', 'gold' if band < 10 else 'white')
        for sx in (-1, 1):
            if band >= 2:
                bed(s, sx * 1.75, -1.85, 1.3, .95)
            if band >= 4:
                s.pool(sx * 1.85, .1, .75, 1.6, rim='stone' if band < 6 else 'marble')
            if band >= 5:
                for py in (-1.05, 1.6):
                    s.column(sx * 1.25, py, .05, .95 + .05 * band, .075); s.ball(sx * 1.25, py, 1.10 + .05 * band, .085, 'gold')
            if band >= 7:
                s.fountain(sx * 1.85, .1, .26, .10)
            if band >= 9:
                s.statue(sx * .70, -2.25, .55, .05, 'gold')
            for k, (px, py) in enumerate(((2.45, -2.45), (2.45, 1.3), (2.45, -1.15))):
                if k <= band // 3:
                    s.cypress(sx * px, py, 1.25 + .04 * band)
        if band >= 6:                                           # the colonnade behind her
            s.colonnade((-2.3, 2.35), (2.3, 2.35), .05, .95, 11, .06)
            if band >= 8:
                s.box(0, 2.62, .05, 4.75, .12, .95, 'rose'); s.roof(0, 2.45, 1.12, 4.7, .50, 'gable', .5, 'tile', 'cream', .07, 'x')
        elif band < 4:
            for px, py in ((-2.1, 1.9), (2.1, 1.9), (-2.3, .2), (2.3, .3)):
                s.olive(px, py, 1.0)
        if band == 10:
            s.turned(0, -1.45, .05, [(.30, 0), (.30, .12), (.36, .14), (.36, .18)], 'marble', 20, .5); s.ball(0, -1.45, .30, .13, 'amber', 1.3); s.ball(0, -1.45, .46, .07, 'lemon', 1.5)
    return describe


for band in (10, 5, 1, 3, 7, 2, 4, 6, 8, 9):
    sprite('Statue_6x6_Pax-GoddessOfPeace_%02d' % band, 'CityCenter', size=6)(peace(band))

# ---------------------------------------------------------------- watch and colony


def watch(s):
    """A walled yard with the watchmen's rooms, buckets and a lookout."""
    s.yard('sand', .12, kerb='stone'); s.mark('AnimPoint', .2, -.6, .06)
    s.house(-.25, 1.25, 2.6, .85, 2, 'rose', 'gable', 'tile', door='s', shutters='red', storey=.60); s.house(-1.30, -.05, .80, 1.6, 1, 'cream', 'gable', 'tile', ridge='y', door='e', storey=.62)
    rampart(s, (1.68, -1.62), (1.68, .75), .42, .13); rampart(s, (-1.65, -1.65), (-.35, -1.65), .36, .13); rampart(s, (.45, -1.65), (1.65, -1.65), .36, .13)
    s.box(1.30, 1.28, 0, .74, .74, 1.95, 'ashlar')
    for side in 'se':
        with s.on(side, 1.30, 1.28, .74, .74):
            s.slit(0, .75); s.slit(0, 1.35)
    s.box(1.30, 1.28, 1.95, .90, .90, .07, 'timber')
    for x in (-.36, .36):
        for y in (-.36, .36):
            s.pole((1.30 + x, 1.28 + y, 2.0), (1.30 + x, 1.28 + y, 2.44), .03, 'wood')
    s.turned(1.30, 1.28, 2.12, [(.13, 0), (.10, .08), (.06, .18), (.02, .20)], 'bronze', 14); s.roof(1.30, 1.28, 2.44, .80, .80, 'hip', .62, 'tile', over=.08)
    for x in (-.30, .42):
        s.box(x, -1.62, 0, .26, .28, .70, 'ashlar'); s.battlements(x, -1.62, .70, .22, .24, size=.09); s.banner(x, -1.80, .6, .62, 'blue')
    s.turned(.35, -.05, .05, [(.30, 0), (.30, .22), (.35, .22), (.35, .28), (.24, .28), (.24, .12)], 'stone', 18); s.turned(.35, -.05, .05, [(.25, 0), (.25, .20)], 'water', 18)
    for k in range(6):
        s.turned(-.55 + k * .16, -1.05, .05, [(.045, 0), (.065, .11)], 'wood', 10)
    for k in range(3):                                          # ladders on a rack
        s.pole((1.35, -.9 + k * .07, .05), (1.35, .35 + k * .07, .42), .018, 'timber')
    s.barrel(1.3, -1.25); s.barrel(1.1, -1.35)


sprite('watch_4x4_0001', 'CityCenter', size=4)(watch)


def outpost(s):
    """The first houses of a colony within a palisade."""
    s.yard('earth', .20); r = 3.05
    palisade(s, (-r, r), (r, r), .52); palisade(s, (-r, -r), (-r, r), .52)
    s.house(-.5, 1.75, 2.6, 1.2, 2, 'cream', 'gable', 'tile', door='s', shutters='red'); s.banner(-.5, .85, .05, 1.8)
    for x, y, wall, ridge in ((-2.2, .9, 'mud', 'y'), (-2.2, -.8, 'ochre', 'y'), (2.0, 1.6, 'ochre', 'x'), (2.1, .1, 'mud', 'y')):
        s.house(x, y, 1.15 if ridge == 'x' else .85, .85 if ridge == 'x' else 1.15, 1, wall, 'gable', 'thatch' if wall == 'mud' else 'oldtile', ridge=ridge, pitch=.7 if wall == 'mud' else .52, door='e' if ridge == 'y' else 's')
    for k in range(3):
        tent(s, .6 + k * .62, -1.2, .44, .5, .42)
    s.field(-1.7, -2.25, 1.6, .9, 'wheat', 6); s.fence([(-2.55, -1.7), (-.85, -1.7), (-.85, -2.7)])
    s.turned(-.3, -.35, .03, [(.26, 0), (.26, .22), (.30, .22), (.30, .28), (.2, .28), (.2, .12)], 'stone', 14); s.turned(-.3, -.35, .03, [(.21, 0), (.21, .19)], 'water', 14); s.cart(1.3, -2.3, 'wood'); s.stall(.1, -2.2, .62, .42)
    palisade(s, (r, -r), (r, r), .46)
    for a, b in ((-r, -.45), (.45, r)):
        palisade(s, (a, -r), (b, -r), .46)
    for x, y in ((-r, r), (r, r), (-r, -r), (r, -r)):
        for dx in (-.22, .22):
            for dy in (-.22, .22):
                s.pole((x + dx, y + dy, 0), (x + dx * .9, y + dy * .9, 1.15), .04, 'wood')
        s.deck(x, y, .60, .60, .95, posts=False); s.roof(x, y, 1.32, .52, .52, 'hip', .7, 'thatch', over=.08)
        for dx in (-.2, .2):
            for dy in (-.2, .2):
                s.pole((x + dx, y + dy, .95), (x + dx, y + dy, 1.34), .025, 'timber')
    for x in (-.45, .45):
        s.pole((x, -r, 0), (x, -r, 1.0), .07, 'wood', 8); s.banner(x, -r - .08, .4, .75)
    s.box(0, -r, .86, 1.1, .12, .10, 'wood'); s.olive(2.4, -1.7, 1.1); s.tree(-2.5, 2.4, 1.2)


sprite('outpost_barbarian-shard_7x7', 'CityCenter', size=7)(outpost)
