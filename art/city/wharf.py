"""Wharves: a jetty that grows into a stone quay with warehouses (ranks in steps of five), and the goods box on them."""
from book import sprite

BOX = 0.40, -0.42  # the corner kept free for the box and its goods


def wharf(level):
    def describe(model):
        stone = level >= 5
        if stone:
            model.box(0, 0, 0, 1.86, 1.86, 0.13, 'ashlar', 0.01)
            top = 0.155
            model.box(0, 0, 0.13, 1.78, 1.78, 0.02, 'flags')
            for x in (-0.86, 0.86):
                for y in (-0.86, 0, 0.86):
                    model.turned(x, y, top, [(0.05, 0), (0.04, 0.07), (0.06, 0.09), (0.05, 0.13)], 'stone', 8)
        else:
            top = model.deck(0, 0, 1.80, 1.80, 0.13)
        model.mark('WharfBoxPoint', *BOX, top)
        model.mark('ResourceAttachPoint', *BOX, top + 0.13)
        wall, tiles = ('ochre', 'oldtile') if level < 8 else ('rose', 'tile')
        if level == 1:  # a shelter on posts
            for x in (-0.72, 0.12):
                for y in (0.25, 0.78):
                    model.pole((x, y, top), (x, y, top + 0.46), 0.03, 'wood')
            model.roof(-0.3, 0.52, top + 0.46, 0.85, 0.52, 'gable', 0.7, 'thatch', 'timber')
            model.crate(-0.3, 0.5, 0.2, top)
            model.bale(0.0, 0.5, top)
        elif level < 4:
            model.house(
                -0.25,
                0.48,
                0.95 + 0.12 * (level - 2),
                0.62,
                wall='mud' if level == 2 else 'ochre',
                name='thatch' if level == 2 else tiles,
                pitch=0.7 if level == 2 else 0.52,
                windows=level > 2,
                storey=0.5 + 0.08 * (level - 2),
                z=top,
                base='timber',
            )
        else:
            floors = 2 if level >= 7 else 1
            model.house(
                -0.18,
                0.47,
                1.30,
                0.68,
                floors,
                wall,
                'hip' if level >= 10 else 'gable',
                tiles,
                top,
                door='',
                windows=floors > 1 or level < 6,
                storey=0.60,
                shutters='blue' if level >= 8 else None,
            )
            with model.on_wall('s', -0.18, 0.47, 1.30, 0.68):
                for x in (-0.36, 0.08):
                    model.arch(x, top, 0.30, 0.46, 'stone')
                if level >= 6:
                    model.awning(
                        -0.36 if level < 10 else 0.08,
                        top + 0.52,
                        0.44,
                        0.22,
                        ('crimson' if level < 9 else 'blue', 'canvas'),
                    )
        if level >= 3:
            model.derrick(0.74, 0.18, top, 0.80 + 0.03 * min(level, 8), -65 if level < 9 else -60, 0.50)
        if level >= 8:  # a wing along the left
            model.house(-0.62, -0.30, 0.42, 0.78, 1, 'cream', 'gable', tiles, top, 'y', 'e', False, storey=0.48)
        else:
            model.amphorae(-0.76, -0.30, min(4, 1 + level // 2), 2, top)
            model.barrel(-0.70, -0.62, top)
            if level >= 2:
                model.crate(-0.42, -0.66, 0.19, top)
                model.crate(-0.18, -0.70, 0.15, top)
        if level >= 9:  # a look-out under its own roof; eighty of them stand in a row
            high = (1.34, 1.44, 1.54)[level - 9]
            model.box(0.60, 0.60, top, 0.48, 0.48, high, 'ochre')
            model.box(0.60, 0.60, top + high - 0.48, 0.53, 0.53, 0.04, 'stone')
            for side in 'se':
                with model.on_wall(side, 0.60, 0.60, 0.48, 0.48):
                    model.arch(0, top + high - 0.42, 0.24, 0.34, 'stone')
                    model.slit(0, high - 0.95)
            peak = top + high + model.roof(0.60, 0.60, top + high, 0.48, 0.48, 'hip', 0.62, tiles, over=0.08)
            if level == 11:
                model.ball(0.60, 0.60, peak + 0.06, 0.05, 'gold')
        if level >= 8:
            model.amphorae(-0.30, -0.74, 3, 1, top)
            model.barrel(0.02, -0.70, top)
        if level >= 10:
            model.banner(-0.85, 0.88, top, 1.0, 'crimson')
        if level == 11:
            model.statue(-0.80, -0.80, 0.34, top, 'bronze')

    return describe


for level in range(1, 12):
    sprite('wharf_2x2_%04d' % level, 'CityCenter', size=2)(wharf(level))


def box(model):
    """An open pallet; the goods of `ResourceTransport` stand on it."""
    for k in range(5):
        model.box(-0.24 + k * 0.12, 0, 0.03, 0.10, 0.50, 0.03, 'timber')
    for y in (-0.25, 0.25):
        model.box(0, y, 0, 0.62, 0.05, 0.11, 'wood')
    for x in (-0.30, 0.30):
        model.box(x, 0, 0.02, 0.05, 0.50, 0.10, 'wood')


sprite('wharf_box', 'CityCenter', canvas=100)(box)
