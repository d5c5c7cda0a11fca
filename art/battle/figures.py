"""What stands on the empire map, in large pictures for panels: art/draw figures"""
from pathlib import Path
import country, towns, travellers, tribes
from pictures import write_png
from sheet import BATTLE, Sheet, visible_part

LARGE = BATTLE._replace(px=3 * BATTLE.px)  # three times as large as on the map

STANDING = {
    "city": lambda: towns.city(level=5),
    "stronghold": lambda: tribes.stronghold("lawless"),
    "stones": lambda: tribes.circle(is_open=True),
    "village_0": lambda: tribes.village(level=2),
    "mountain_0": lambda: country.mountain(seed=60),
    "wood_0": lambda: country.wood("leaf", seed=5),
    "wood_2": lambda: country.wood("south", seed=5),
}
MOVING = {  # the figure, and by how many degrees it is turned
    "legionary": (lambda: travellers.legion("RomanLegionary", 0), 225),
    "barbarian": (lambda: travellers.legion("MapBarbarian", 0), 315),
    "ship": (lambda: travellers.ship(("canvas", "crimson")), 180),
}


class Figures:
    """The pictures of all figures, or of those that are named."""

    def __init__(self, *names):
        self.names = names or (*MOVING, *STANDING)

    def write(self, path):
        """`path`: the folder for all pictures; for a single one the path of its file, without .png."""
        folder = Path(path).parent if len(self.names) == 1 else path
        sheet = Sheet(cell=(640, 640), pivot=(320, 440), view=LARGE)
        for name in self.names:
            if name == "city":
                sheet.set_cell(cell=(1300, 1000), pivot=(650, 600))
            elif name == "ship" or name in STANDING:
                sheet.set_cell(cell=(990, 810), pivot=(495, 495))
            if name in MOVING:
                make, turn = MOVING[name]
                sheet.waiting.append((name, make(), turn))
            else:
                sheet.add(name, STANDING[name]())
        sheet.render()
        for name, (picture, _) in sheet.pictures.items():
            top, bottom, left, right = visible_part(picture)
            write_png(f"{folder}/{name}.png", picture[top:bottom, left:right])
            print(name, flush=True)
