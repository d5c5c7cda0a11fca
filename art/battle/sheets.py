"""The sheets: name → folder of assets/ and the function that stands its figures up."""
import os
import engines, figures, food, fort, gear, gods, goods, idle, people, pillars, places, still, tokens, toppers, troops, walkers

SHEETS = {troop: ('battle', lambda troop=troop: troops.sheet(troop)) for troop in troops.LOOKS}
SHEETS.update(
    walls=('battle', fort.walls),
    towers=('battle', fort.towers),
    engines=('battle', engines.engines),
    camp=('battle', fort.camp),
    places=('empire', places.places),
)
SHEETS.update(
    {name: ('sprites/Walkers', getattr(walkers, name)) for name in ('residents', 'carriers', 'services', 'beasts')},
    idle=('sprites/Idle', idle.idle),
    gods=('icons', gods.Portraits),
    figures=('icons', figures.Figures),
    pillars=('icons', pillars.Pillars),
    toppers=('icons', toppers.Toppers),
)

SHEETS.update({'Things/' + name: ('icons', lambda name=name: still.Things(name)) for name in still.THINGS})
SHEETS.update(
    {
        file: (
            'icons',
            lambda file=file: still.Things(*(name for name, make in still.THINGS.items() if make.__module__ == file)),
        )
        for file in ('gear', 'food', 'goods', 'tokens')
    }
)
SHEETS.update(
    {
        folder + '/' + name: ('icons', lambda name=name: people.Portrait(name))
        for name, (folder, _, _) in people.PEOPLE.items()
    }
)

SHEETS.update(
    {
        'Figures/' + name: ('icons', lambda name=name: figures.Figures(name))
        for name in (*figures.STANDING, *figures.MOVING)
    }
)


def draw(name, out):
    folder, make = SHEETS[name]
    os.makedirs(os.path.join(out, folder), exist_ok=True)
    make().write(
        os.path.join(
            out,
            folder,
            {
                'gods': 'GodsVertical',
                'figures': 'Figures',
                'pillars': 'HouseGloryScreen',
                'toppers': 'ToppersSpriteSheet',
            }.get(name, name),
        )
    )
