"""Wharves: a jetty that grows into a stone quay with warehouses (ranks in steps of five), and the goods box on them."""
from book import sprite

BOX = .40, -.42                       # the corner kept free for the box and its goods


def wharf(level):
    def describe(s):
        stone = level >= 5
        if stone:
            s.box(0, 0, 0, 1.86, 1.86, .13, 'ashlar', .01); top = .155
            s.box(0, 0, .13, 1.78, 1.78, .02, 'flags')
            for x in (-.86, .86):
                for y in (-.86, 0, .86):
                    s.turned(x, y, top, [(.05, 0), (.04, .07), (.06, .09), (.05, .13)], 'stone', 8)
        else:
            top = s.deck(0, 0, 1.80, 1.80, .13)
        s.mark('WharfBoxPoint', *BOX, top); s.mark('ResourceAttachPoint', *BOX, top + .13)
        wall, tiles = ('ochre', 'oldtile') if level < 8 else ('rose', 'tile')
        if level == 1:                                          # a shelter on posts
            for x in (-.72, .12):
                for y in (.25, .78):
                    s.pole((x, y, top), (x, y, top + .46), .03, 'wood')
            s.roof(-.3, .52, top + .46, .85, .52, 'gable', .7, 'thatch', 'timber')
            s.crate(-.3, .5, .2, top); s.bale(.0, .5, top)
        elif level < 4:
            s.house(-.25, .48, .95 + .12 * (level - 2), .62, wall='mud' if level == 2 else 'ochre', name='thatch' if level == 2 else tiles,
                    pitch=.7 if level == 2 else .52, windows=level > 2, storey=.5 + .08 * (level - 2), z=top, base='timber')
        else:
            floors = 2 if level >= 7 else 1
            s.house(-.18, .47, 1.30, .68, floors, wall, 'hip' if level >= 10 else 'gable', tiles, top, door='', windows=floors > 1 or level < 6, storey=.60, shutters='blue' if level >= 8 else None)
            with s.on('s', -.18, .47, 1.30, .68):
                for x in (-.36, .08):
                    s.arch(x, top, .30, .46, 'stone')
                if level >= 6:
                    s.awning(-.36 if level < 10 else .08, top + .52, .44, .22, ('crimson' if level < 9 else 'blue', 'canvas'))
        if level >= 3:
            s.derrick(.74, .18, top, .80 + .03 * min(level, 8), -65 if level < 9 else -60, .50)
        if level >= 8:                                          # a wing along the left
            s.house(-.62, -.30, .42, .78, 1, 'cream', 'gable', tiles, top, 'y', 'e', False, storey=.48)
        else:
            s.amphorae(-.76, -.30, min(4, 1 + level // 2), 2, top); s.barrel(-.70, -.62, top)
            if level >= 2:
                s.crate(-.42, -.66, .19, top); s.crate(-.18, -.70, .15, top)
        if level >= 9:                                          # a look-out under its own roof; eighty of them stand in a row
            high = (1.34, 1.44, 1.54)[level - 9]
            s.box(.60, .60, top, .48, .48, high, 'ochre'); s.box(.60, .60, top + high - .48, .53, .53, .04, 'stone')
            for side in 'se':
                with s.on(side, .60, .60, .48, .48):
                    s.arch(0, top + high - .42, .24, .34, 'stone'); s.slit(0, high - .95)
            peak = top + high + s.roof(.60, .60, top + high, .48, .48, 'hip', .62, tiles, over=.08)
            if level == 11:
                s.ball(.60, .60, peak + .06, .05, 'gold')
        if level >= 8:
            s.amphorae(-.30, -.74, 3, 1, top); s.barrel(.02, -.70, top)
        if level >= 10:
            s.banner(-.85, .88, top, 1.0, 'crimson')
        if level == 11:
            s.statue(-.80, -.80, .34, top, 'bronze')
    return describe


for level in range(1, 12):
    sprite('wharf_2x2_%04d' % level, 'CityCenter', size=2)(wharf(level))


def box(s):
    """An open pallet; the goods of `ResourceTransport` stand on it."""
    for k in range(5):
        s.box(-.24 + k * .12, 0, .03, .10, .50, .03, 'timber')
    for y in (-.25, .25):
        s.box(0, y, 0, .62, .05, .11, 'wood')
    for x in (-.30, .30):
        s.box(x, 0, .02, .05, .50, .10, 'wood')


sprite('wharf_box', 'CityCenter', canvas=100)(box)
