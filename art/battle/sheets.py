"""The register of sheets, pages that hold many figures: which there are, where they go, how one is drawn."""
import engines, figures, fort, gods, idle, people, pillars, places, still, toppers, troops, walkers
import food, gear, goods, tokens  # importing them fills still.THINGS

# name, as art/draw takes it -> the folder of assets/ and a function that makes the sheet, which has a write(path)
SHEETS = {troop: ("battle", lambda troop=troop: troops.sheet(troop)) for troop in troops.LOOKS}
SHEETS.update(
    walls=("battle", fort.walls),
    towers=("battle", fort.towers),
    engines=("battle", engines.engines),
    camp=("battle", fort.camp),
    places=("empire", places.places),
)
SHEETS.update(
    {name: ("sprites/Walkers", getattr(walkers, name)) for name in ("residents", "carriers", "services", "beasts")},
    idle=("sprites/Idle", idle.idle),
    gods=("icons", gods.Portraits),
    figures=("icons", figures.Figures),
    pillars=("icons", pillars.Pillars),
    toppers=("icons", toppers.Toppers),
)

# Still lifes: a sheet for each, and one for all of a file in art/things
SHEETS.update({f"Things/{name}": ("icons", lambda name=name: still.Things(name)) for name in still.THINGS})
SHEETS.update(
    {
        file: (
            "icons",
            lambda file=file: still.Things(*(name for name, make in still.THINGS.items() if make.__module__ == file)),
        )
        for file in ("gear", "food", "goods", "tokens")
    }
)
SHEETS.update(
    {
        folder + f"/{name}": ("icons", lambda name=name: people.Portrait(name))
        for name, (folder, _, _) in people.PEOPLE.items()
    }
)

SHEETS.update(
    {
        f"Figures/{name}": ("icons", lambda name=name: figures.Figures(name))
        for name in (*figures.STANDING, *figures.MOVING)
    }
)


# Sheets whose pictures are stored under another name
STORED_AS = {
    "gods": "GodsVertical",
    "figures": "Figures",
    "pillars": "HouseGloryScreen",
    "toppers": "ToppersSpriteSheet",
}


def draw(name, out):
    folder, make = SHEETS[name]
    make().write(f"{out}/{folder}/{STORED_AS.get(name, name)}")
