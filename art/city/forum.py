"""The forum grows in pieces: one in each corner of the square (N is the far corner, S the near one), one in the
middle, and the ground under them.  All share the 3 x 3 canvas; the last ground is the whole forum in one picture."""
from book import family


def north(s, level):
    """The council's house: from a thatched hut to a domed hall."""
    x, y = -.84, .84
    if level == 1:
        s.house(x, y, .95, .78, wall='mud', name='thatch', pitch=.8, storey=.50, windows=False)
    elif level <= 4:
        wall, tiles = (('ochre', 'oldtile'), ('rose', 'tile'), ('cream', 'tile'))[level - 2]
        s.house(x, y, 1.0, .84, 1 if level < 4 else 2, wall, name=tiles, shutters='red' if level > 2 else None, storey=.62)
        if level > 2:
            with s.on('s', x, y, 1.0, .84):
                s.awning(.28, .58, .42, .24, ('crimson', 'canvas'))
    elif level <= 7:
        s.hall(x, y + .06, 1.04, .78, 1 if level == 5 else 2, 'cream' if level < 7 else 'white', 'gable' if level < 7 else 'hip', 'tile', .05, storey=.70)
        s.porch('s', x, y + .06, 1.04, .78, 4, .54, .06, deep=.26, tile='tile', r=.04)
    else:
        if level >= 10:
            s.rotunda(x - .02, y + .04, .52 if level == 10 else .56, .05, 1.16 if level == 10 else 1.32, 'cream' if level == 10 else 'white', high=.80)
        wide = .92 if level < 10 else .82
        top = s.steps(x, y - .06, .05, 1.10, 1.08, 2, .06, .06)
        if level < 10:
            s.box(x, y + .10, top, wide, .66, .92, 'rose' if level == 8 else 'white')
        for k in range(4):
            s.column(x - wide / 2 + .05 + k * (wide - .1) / 3, y - .46, top, .84, .05)
        s.box(x, y - .24, top + .84, wide + .06, .54, .10, 'marble')
        s.roof(x, y if level < 10 else y - .25, top + .94, wide + .04, 1.02 if level < 10 else .50, 'gable', .58, 'tile', gable='marble', over=.05, ridge='y')
        if level in (9, 11):
            s.ball(x, y - .52, top + 1.24, .06, 'gold')
        if level >= 9:
            for k in (-1, 1):
                s.statue(x + k * .44, y - .60, .30, .05, 'bronze' if level < 11 else 'gold')


def east(s, level):
    """Trade: from a stall to an arcaded exchange."""
    x, y = .84, .84
    if level == 1:
        s.stall(x, y - .1, .72, .44, ('blue', 'canvas'), 'orange'); s.jars(x + .25, y - .46, 2, 1, .2); s.crate(x - .3, y - .42)
    elif level <= 4:
        wall, tiles = (('cream', 'oldtile'), ('ochre', 'rosetile'), ('rose', 'rosetile'))[level - 2]
        s.house(x, y + .08, .95, .74, 1 if level < 4 else 2, wall, 'hip', tiles, door='', windows=level > 3, shutters='blue' if level > 3 else None, storey=.62)
        with s.on('s', x, y + .08, .95, .74):
            s.arch(-.22, .05, .32, .46); s.arch(.22, .05, .32, .46); s.awning(-.22, .58, .44, .26, ('blue', 'canvas'))
        if level > 2:
            s.basket(x + .15, y - .46, 'orange'); s.basket(x + .38, y - .46, 'greens')
    else:
        floors = 1 if level == 5 else 2
        size = .96 if level < 8 else 1.04
        s.hall(x, y, size, size - .06, floors, 'ochre' if level < 7 else 'cream' if level < 9 else 'white', 'hip', 'rosetile' if level < 9 else 'tile', .05, storey=.66, bay=.36)
        if level >= 10:
            s.hall(x, y, .52, .50, 1, 'cream', 'hip', 'tile', 1.52, storey=.40, bay=.26, arches=False)      # a lantern on the roof
        if level >= 7:
            with s.on('s', x, y, size, size - .06):
                s.awning(.0, .60, .62, .24, ('blue', 'canvas'))
        if level >= 9:
            s.banner(x - .50, y - .52, .05, .95, 'blue')
        if level == 11:
            s.ball(x, y, 2.24, .07, 'gold'); s.banner(x + .36, y - .54, .05, .95, 'blue')


def west(s, level):
    """Records and learning: from the well to a columned basilica."""
    x, y = -.84, -.84
    if level == 1:
        s.turned(x, y, .05, [(.22, 0), (.22, .17), (.25, .17), (.25, .21), (.17, .21)], 'stone', 16, .6); s.turned(x, y, .05, [(.17, 0), (.17, .16)], 'water', 14)
        s.jars(x - .34, y, 1, 2, .22); s.olive(x + .10, y + .42, .65); s.bush(x + .34, y - .30, .09)
    elif level <= 4:
        wall, tiles = (('rose', 'oldtile'), ('cream', 'oldtile'), ('white', 'oldtile'))[level - 2]
        s.house(x - .06, y, .72, .95, 1, wall, 'gable', tiles, ridge='y', door='s', shutters='vine' if level > 2 else None, storey=.58)
        if level > 2:
            s.porch('e', x - .06, y, .72, .95, 4, .42, .05, deep=.24, tile=tiles, r=.032, shaft='timber' if level == 3 else 'marble')
    else:
        floors = 1 if level < 8 else 2
        s.hall(x - .06, y, .78, 1.04, floors, ('rose', 'cream', 'ochre', 'rose', 'white', 'cream', 'white')[level - 5], 'gable', 'oldtile' if level < 9 else 'tile', .05, ridge='y', storey=.64 if level < 10 else .68, bay=.35)
        if level >= 6:
            s.porch('e', x - .06, y, .78, 1.04, 5, .48, .05, deep=.26, tile='oldtile' if level < 9 else 'tile', r=.036)
        if level in (7, 9, 10, 11):
            s.statue(x + .50, y - .42, .34, .05, 'bronze' if level < 11 else 'gold')
        if level >= 10:
            s.porch('s', x - .06, y, .78, 1.04, 4, .48, .05, deep=.20, tile='tile', r=.036)


def south(s, level):
    """The near corner stays low: stalls, then a garden, then columns that hide nothing."""
    x, y = .84, -.84
    if level == 1:
        s.tree(x + .1, y + .1, .72); s.jars(x - .30, y - .2, 2, 1, .2); s.crate(x - .1, y - .36, .14)
    elif level <= 3:
        s.stall(x, y + .16, .66, .38, ('crimson', 'canvas'), 'greens')
        if level == 3:
            s.stall(x - .02, y - .34, .66, .36, ('gold', 'canvas'), 'bread')
    else:
        s.parterre(x, y, 1.0, 1.0, .06)
        if level == 5:
            s.statue(x, y, .36, .08)
        if level >= 6:
            s.fountain(x, y, .24 if level < 8 else .30, .08)
        if level == 7:
            s.cypress(x + .36, y - .36, .7); s.cypress(x - .36, y - .36, .7)
        if level >= 8:
            for k in range(4):
                t = -.42 + k * .28
                s.column(x + .46, y + t, .05, .50, .036); s.column(x + t, y - .46, .05, .50, .036)
            s.box(x + .46, y, .55, .10, 1.0, .06, 'marble'); s.box(x, y - .46, .55, 1.0, .10, .06, 'marble')
        if level >= 9:
            for k in (-.42, .0, .42):
                s.ball(x + .46, y + k, .66, .05, 'bronze' if level < 10 else 'gold'); s.ball(x + k, y - .46, .66, .05, 'bronze' if level < 10 else 'gold')


def middle(s, level):
    top = s.steps(.0, .0, .05, .50 + .10 * level, .50 + .10 * level, 1 + level, .05, .06)
    s.statue(0, 0, .42 + .12 * level, top - .02, 'bronze' if level == 1 else 'gold')


def ground(s, level):
    if level == 1:
        s.yard('earth'); s.patch(0, 0, 1.5, 1.5, 'paving', .01); s.path((0, -1.36), (0, 1.36), .30, 'paving', .022); s.path((-1.36, 0), (1.36, 0), .30, 'paving', .022)
        top = s.steps(0, .04, .05, .78, .62, 2, .07, .08, 'stone')                                            # the speakers' platform
        s.person(.04, .0, 'white', top); s.banner(-.28, .22, .10, .85); s.banner(.14, .26, .10, .85, 'gold')
        for x, y, tunic in ((-.18, -.52, 'ochre'), (.08, -.58, 'crimson'), (.46, -.30, 'blue'), (.52, -.06, 'white'), (.30, -.50, 'canvas')):
            s.person(x, y, tunic, .05)
        for sx in (-1, 1):                                                                                    # plots pegged out for what will come
            for sy in (-1, 1):
                x, y, r = sx * .84, sy * .84, .42
                s.patch(x, y, 2 * r, 2 * r, 'grass', .01, .03)
                for k in (-1, 1):
                    s.box(x + k * r, y, .03, .05, 2 * r, .045, 'stone'); s.box(x, y + k * r, .03, 2 * r, .05, .045, 'stone')
                    for j in (-1, 1):
                        s.pole((x + k * r, y + j * r, .03), (x + k * r, y + j * r, .16), .018, 'wood')
        s.blocks(-.95, -.80, 'stone'); s.logs(.84, .92, .50, 3, .05); s.heap(-.84, .92, .16, 'earth', .07, 18); s.flowers(.84, -.84, .5, .5, .05)
        return
    s.yard('paving' if level == 2 else 'flags', kerb='stone' if level == 2 else 'marble')
    if level in (3, 4, 5):
        for a, b in (((0, -1.3), (0, 1.3)), ((-1.3, 0), (1.3, 0))):
            s.path(a, b, .34, 'paving' if level == 3 else 'marble', .066)
    if level == 4:
        s.box(0, 0, .07, .92, .92, .02, 'marble')
    if level == 5:
        for r, name, z in ((.44, 'marble', .085), (.38, 'crimson', .092), (.33, 'marble', .098), (.22, 'blue', .104), (.17, 'gold', .110)):
            s.turned(0, 0, .03, [(r, 0), (r, z - .03)], name, 28, .5)
    if level == 6:
        whole(s)


def whole(s):
    """The forum at its height: the great dome, two arcaded halls, gold before them."""
    s.rotunda(-.50, .62, .76, .05, 1.50, 'white', high=.80)
    top = s.steps(-.42, -.06, .05, 1.36, .62, 3, .05, .05)
    for k in range(6):
        s.column(-.94 + k * .208, -.20, top, 1.06, .046)
    s.box(-.42, -.02, top + 1.06, 1.18, .50, .10, 'marble'); s.roof(-.42, .10, top + 1.16, 1.14, .74, 'gable', .56, 'tile', gable='marble', over=.05, ridge='y'); s.ball(-.42, -.30, top + 1.52, .065, 'gold')
    s.hall(.88, .90, .98, .90, 2, 'cream', 'hip', 'tile', .05, storey=.68, bay=.33)
    s.hall(.88, .90, .50, .46, 1, 'cream', 'hip', 'tile', 1.60, storey=.40, bay=.25, arches=False); s.ball(.88, .90, 2.28, .06, 'gold')
    s.porch('s', .88, .90, .98, .90, 5, .52, .05, deep=.24, tile='tile', r=.036)
    s.hall(-.97, -.88, .72, .88, 2, 'cream', 'gable', 'tile', .05, ridge='y', storey=.62, bay=.31)
    s.porch('e', -.97, -.88, .72, .88, 5, .46, .05, deep=.22, tile='tile', r=.034)
    s.pool(.12, -.92, .56, .50)
    s.box(.62, -.14, .05, .30, .30, .10, 'marble'); s.column(.62, -.14, .15, .86, .08); s.statue(.62, -.14, .34, .92, 'gilt')
    s.parterre(.90, -.92, .78, .78, .06); s.fountain(.90, -.92, .26, .08)
    for x, y in ((1.34, -.48), (.48, -1.34)):
        s.statue(x, y, .30, .05, 'gilt')
    s.banner(.14, -.46, .05, .85, 'crimson'); s.cypress(1.30, .06, .95)


for letter, count, describe in (('N', 11, north), ('E', 11, east), ('S', 10, south), ('W', 11, west), ('middles', 2, middle), ('ground', 6, ground)):
    family('forum_3x3_bit_' + letter + '_{:d}', range(1, count + 1))(describe)
