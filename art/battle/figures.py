"""What stands on the empire map at three times its size, a picture each, for panels: art/draw figures"""
import os
import country, travellers, tribes
from pictures import write_png
from sheet import BATTLE, Sheet

LARGE = BATTLE._replace(px=240)


class Figures:
    def write(self, path):
        sheet = Sheet((640, 640), (320, 440), view=LARGE)
        sheet.waiting += [('legionary', travellers.legion('RomanLegionary', 0), 225), ('barbarian', travellers.legion('MapBarbarian', 0), 315)]
        sheet.cells((990, 810), (495, 495))
        sheet.waiting += [('ship', travellers.ship(('canvas', 'crimson')), 180)]
        for name, figure in (('stronghold', tribes.stronghold(1)), ('stones', tribes.circle(True)), ('village_0', tribes.village(2)), ('mountain_0', country.mountain(60)),
                             ('wood_0', country.wood('leaf', 5)), ('wood_2', country.wood('south', 5))):
            sheet.add(name, figure)
        sheet.render()
        os.makedirs(path, exist_ok=True)
        for name, (picture, _) in sheet.pictures.items():
            seen = picture[..., 3] > 3
            (top, bottom), (left, right) = (seen.any(side).nonzero()[0][[0, -1]] for side in (1, 0))
            write_png('%s/%s.png' % (path, name), picture[top:bottom + 1, left:right + 1])
            print(name, flush=True)
