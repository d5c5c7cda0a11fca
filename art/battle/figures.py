"""What stands on the empire map at three times its size, a picture each, for panels: art/draw figures"""
import os
import places, troops
from pictures import write_png
from sheet import BATTLE, Sheet

LARGE = BATTLE._replace(px=240)
BARBARIAN = {**{key: look for key, look in troops.LOOKS['GermanHeavy'].items() if key != 'helmet'}, 'chest': 'pale', 'face': 'timber'}


class Figures:
    def write(self, path):
        troops.LOOKS['MapBarbarian'] = BARBARIAN
        sheet = Sheet((640, 640), (320, 440), view=LARGE)
        sheet.waiting += [('legionary', places.legion('RomanLegionary', 0), 225), ('barbarian', places.legion('MapBarbarian', 0), 315)]
        sheet.cells((990, 810), (495, 495))
        sheet.waiting += [('ship', places.ship(('canvas', 'crimson')), 180)]
        for name, figure in (('stronghold', places.stronghold(2)), ('stones', places.stones(2)), ('village_0', places.village(3)), ('mountain_0', places.mountain(60)),
                             ('wood_0', places.wood(70, 'leaf')), ('wood_2', places.wood(72, 'pine'))):
            sheet.add(name, figure)
        sheet.render()
        os.makedirs(path, exist_ok=True)
        for name, (picture, _) in sheet.pictures.items():
            seen = picture[..., 3] > 3
            (top, bottom), (left, right) = (seen.any(side).nonzero()[0][[0, -1]] for side in (1, 0))
            write_png('%s/%s.png' % (path, name), picture[top:bottom + 1, left:right + 1])
            print(name, flush=True)
