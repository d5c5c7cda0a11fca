"""The park in its sixteen steps, and one beyond."""
import math
from book import sprite


def park(step):
    def describe(s):
        s.yard('grass', kerb='stone' if step < 12 else 'marble') if step > 3 else s.sheet('grass', 1.8, 1.8, 0, .006)
        low = .03 if step < 4 else .055
        way = 'earth' if step < 6 else 'flags'
        if step >= 3:
            s.patch(0, 0, 1.75, .26, way, low - .01); s.patch(0, 0, .26, 1.75, way, low - .008)
        corners = [(-.52, .52), (.52, .52), (-.52, -.52), (.52, -.52)]
        for k, (x, y) in enumerate(corners):                    # the four beds
            if step >= 2 + k // 2:
                s.flowers(x, y, .45, .45, low + .01, (('flower', 'white'), ('gold', 'white'), ('flower', 'purple', 'white'))[(step + k) % 3])
            if step >= 6:
                sx, sy = math.copysign(1, x), math.copysign(1, y)
                s.hedge((sx * .25, sy * .80), (sx * .80, sy * .80)); s.hedge((sx * .80, sy * .25), (sx * .80, sy * .80))
        trees = [s.tree, s.olive, s.tree, s.tree]
        if step < 7:
            for k in range(min(4, 1 + (step + 1) // 2)):
                x, y = corners[(k + step) % 4] if step > 1 else (-.2, .3)
                if (x, y) != (.52, -.52):
                    trees[k](x * .95, y * .95, .92 + .02 * step)
        else:
            s.tree(-.55, .58, 1.35) if step < 13 else None
            for x, y, h in ((.82, .82, 1.25), (-.82, .82, 1.15), (-.84, -.12, .85), (.12, .84, .95), (-.82, -.82, .75))[:2 + (step - 7) // 3]:
                s.cypress(x, y, h + .01 * step)
        if step >= 4:
            for x, y, w, d in ((.33, -.62, .08, .34), (-.62, .28, .34, .08)):
                s.box(x, y, low + .07, w, d, .03, 'timber' if step < 10 else 'marble'); s.box(x, y, low, w * .8, d * .8, .08, 'stone')
        if step == 5:
            s.turned(0, 0, low, [(.28, 0), (.28, .05), (.22, .05)], 'stone', 18, .5); s.turned(0, 0, low, [(.22, 0), (.22, .06)], 'water', 18)
        elif 6 <= step < 14:
            s.fountain(0, 0, .22 + .015 * step, low + .01)
        if 9 <= step:
            s.statue(.52, -.52, .34, low, 'marble' if step < 12 else 'bronze' if step < 15 else 'gold')
        if step >= 11:
            s.statue(-.52, -.50, .34, low, 'marble' if step < 15 else 'gold')
        if step >= 13:                                          # vines over the rear walk
            for x in (-.78, -.52, -.26):
                for y in (.42, .70):
                    s.pole((x, y, low), (x, y, low + .52), .025, 'marble')
            s.hedge((-.82, .44), (-.22, .44), low + .47, .09, 'vine'); s.hedge((-.82, .57), (-.22, .57), low + .49, .09, 'vine'); s.hedge((-.82, .70), (-.22, .70), low + .47, .09, 'vine')
        if step >= 14:                                          # a round pavilion in the middle
            s.turned(0, 0, low, [(.44, 0), (.44, .05), (.37, .05), (.37, .10)], 'marble', 28, .5)
            for k in range(8):
                a = k * math.tau / 8 + .39
                s.column(.29 * math.cos(a), .29 * math.sin(a), low + .10, .52, .030)
            s.turned(0, 0, low + .62, [(.36, 0), (.36, .06), (.33, .08)], 'marble', 28, .5)
            s.tiled_cone(0, 0, low + .68, .39, .24, 'tile' if step < 16 else 'copper'); s.ball(0, 0, low + .97, .055, 'gold')
            s.ball(0, 0, low + .30, .07, 'gold' if step > 15 else 'white', 1.8)
        if step == 17:
            s.pool(.52, .50, .42, .42, low); s.banner(-.84, -.30, low, .8, 'blue')
    return describe


for step in (16, 1, 5, 10, 2, 3, 4, 6, 7, 8, 9, 11, 12, 13, 14, 15):
    sprite('park_2x2_%04d' % step, 'CityCenter', size=2)(park(step))
sprite('park_2x2_0000', 'CityCenter', size=2)(park(17))
