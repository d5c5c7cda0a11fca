"""The statues of the hall of conquests, seen from near: art/draw toppers. Each shape is cast once, then coloured in four metals."""
import math, os
import numpy as np
from mathutils import Vector
import clay, gods, kit, pillar
from gear import eagle, wreath
from pictures import write_png
from still import NEAR, SIDE, Still, Thing, round_balls

METAL = 'silver'


def clay_of(f, field, low, high, step=.013):
    points, quads = clay.skin_of(field, low, high, step)
    f.mesh(METAL, [Vector(p) for p in points.astype(float)], quads.tolist(), .5, True)


def beast(f, parts, legs, k=.07, low=(-.55, -.3, .08), high=(.6, .3, 1.05)):
    """Soft solids that melt into one body: (points, radii) of ropes; legs melt less."""
    def field(p):
        body = clay.tube(p, clay.bend(parts[0][0], 9), parts[0][1])
        for points, radii in parts[1:]:
            body = clay.join(body, clay.tube(p, clay.bend(points, 8), radii), k)
        for points, radii in legs:
            body = clay.join(body, clay.tube(p, clay.bend(points, 8), radii), k * .6)
        return body
    clay_of(f, field, low, high)


def mirrored(*limbs):
    return [([(x, side * y, z) for x, y, z in points], radii) for points, radii in limbs for side in (1, -1)]


def horse(f):
    """It rears."""
    with f.at(0, 0, 0, 160):
        beast(f, [([(-.20, 0, .40), (-.08, 0, .46), (.08, 0, .60)], [.135, .125, .12]), ([(.08, 0, .62), (.17, 0, .80), (.24, 0, .90)], [.11, .075, .062]), ([(.24, 0, .91), (.33, 0, .85), (.39, 0, .79)], [.060, .045, .036]),
                  ([(-.30, 0, .42), (-.42, 0, .36), (-.46, 0, .18)], [.04, .05, .02]), ([(.25, .03, .95), (.25, .035, 1.0)], [.018, .006]), ([(.25, -.03, .95), (.25, -.035, 1.0)], [.018, .006]), ([(.02, 0, .74), (.08, 0, .86), (.19, 0, .96)], [.03, .04, .03])],
              mirrored(([(-.22, .07, .36), (-.14, .08, .24), (-.24, .08, .10)], [.085, .045, .034]), ([(.12, .07, .58), (.27, .075, .60), (.25, .075, .46)], [.06, .034, .028])))


def wolf(f):
    with f.at(0, 0, 0, 155):
        beast(f, [([(-.30, 0, .44), (-.05, 0, .43), (.20, 0, .46)], [.105, .095, .125]), ([(.20, 0, .50), (.32, 0, .60)], [.10, .085]), ([(.33, 0, .61), (.44, 0, .58), (.52, 0, .56)], [.085, .048, .032]), ([(-.36, 0, .44), (-.46, 0, .36), (-.50, 0, .20)], [.035, .045, .015]),
                  ([(.31, .05, .67), (.29, .06, .76)], [.030, .006]), ([(.31, -.05, .67), (.29, -.06, .76)], [.030, .006])],
              mirrored(([(-.30, .06, .40), (-.26, .07, .26), (-.32, .07, .10)], [.075, .038, .030]), ([(.20, .065, .42), (.21, .07, .26), (.22, .07, .10)], [.065, .036, .030])), .06, (-.62, -.25, .06), (.62, .25, .84))


def fox(f):
    """It sits, its brush about its feet."""
    with f.at(0, 0, 0, -60):
        beast(f, [([(-.10, 0, .24), (-.02, 0, .38), (.06, 0, .54)], [.165, .135, .085]), ([(.08, 0, .64), (.17, 0, .62), (.27, 0, .58)], [.105, .055, .022]), ([(.05, .065, .70), (.03, .085, .83)], [.042, .006]), ([(.05, -.065, .70), (.03, -.085, .83)], [.042, .006]),
                  ([(-.22, .02, .16), (-.20, .22, .15), (.02, .28, .15), (.22, .20, .15)], [.05, .085, .075, .012])],
              mirrored(([(.07, .06, .44), (.13, .065, .24), (.15, .065, .11)], [.06, .036, .034]), ([(-.06, .11, .20), (.06, .13, .13)], [.085, .04])), .05, (-.42, -.34, .06), (.42, .40, .90))


def eagle_(f): eagle(f, 0, 0, .24, .82, METAL); f.ball(0, 0, .14, .12, METAL, .8)


def laurel(f):
    with f.at(0, 0, .58):
        wreath(f, .36, METAL, 11, 1.25, .5)
    f.box(0, 0, .10, .16, .12, .10, METAL)


def ship(f):
    with f.at(0, 0, .18, -24, .52):
        f.ship(0, 0)


def helmet(f):
    f.turned(0, 0, .20, [(.27, 0), (.28, .05), (.27, .18), (.21, .32), (.10, .42), (.004, .46)], METAL, 60, .5); f.turned(0, 0, .19, [(.295, 0), (.30, .03), (.295, .065)], METAL, 60); f.box(0, -.27, .10, .06, .06, .26, METAL, .008)
    for side in (1, -1):
        f.curve([(side * .25, 0, .42), (side * .37, 0, .44), (side * .45, 0, .54), (side * .46, 0, .68), (side * .42, 0, .80)], (.062, .012), METAL)
        with f.turned_by(side * 10, 'X'):
            f.box(side * .20, -.14, .02, .10, .05, .22, METAL, .015)


def shield(f):
    with f.turned_by(80, 'X', (0, 0, .50)):
        f.turned(0, 0, .47, [(.36, 0), (.375, .02), (.375, .05), (.33, .06), (.32, .045), (.16, .085), (.14, .12), (.08, .17), (.004, .185)], METAL, 64, .5)
        for k in range(12):
            a = k * math.tau / 12
            f.ball(.35 * math.cos(a), .35 * math.sin(a), .53, .020, METAL)
        for k in range(6):
            a = k * math.tau / 6 + .2
            f.curve([(.17 * math.cos(a), .17 * math.sin(a), .555), (.25 * math.cos(a + .25), .25 * math.sin(a + .25), .54), (.30 * math.cos(a + .10), .30 * math.sin(a + .10), .53)], (.018, .010), METAL)
    f.box(0, .02, .10, .22, .14, .10, METAL)


def letter(strokes):
    """Cut from a thick plate, with serifs."""
    def draw(f):
        at = lambda p: ((p[0] - .5) * .56, 0, .16 + p[1] * .66)
        for a, b in strokes:
            f.pole(at(a), at(b), .058, METAL, 24); f.ball(*at(a), .058, METAL); f.ball(*at(b), .058, METAL)
    return draw


def sea_god(f):
    with f.at(0, 0, .10, -90, .82):
        gods.Neptune(f)


def torch_bearer(f):
    with f.at(0, 0, .10, -90, .82):
        right, left = f.body('white', cloak='white', sash='white', right=(60, 112), left=(16, 60)); f.face('hair', long=True)
        f.pole(right - Vector((0, 0, .10)), right + Vector((0, 0, .14)), .018, 'wood'); f.turned(right.x, right.y, right.z + .13, [(.02, 0), (.045, .04), (.03, .05)], 'gold')
        f.turned(right.x, right.y, right.z + .17, [(.030, 0), (.042, .04), (.022, .10), (.002, .17)], 'silver')


bow = lambda x, low, high, out: [((x, low), (x + out * .72, low + .03)), ((x + out * .72, low + .03), (x + out, (low + high) / 2 - .08)), ((x + out, (low + high) / 2 - .08), (x + out, (low + high) / 2 + .08)), ((x + out, (low + high) / 2 + .08), (x + out * .72, high - .03)), ((x + out * .72, high - .03), (x, high))]
SHAPES = {'forum-pillar_statue_A_{}': letter([((0, 0), (.5, 1)), ((.5, 1), (1, 0)), ((.2, .38), (.8, .38)), ((-.12, 0), (.12, 0)), ((.88, 0), (1.12, 0))]),
          'forum-pillar_statue_B_{}': letter([((.12, 0), (.12, 1)), *bow(.12, .52, 1, .62), *bow(.12, 0, .52, .74)]),
          'forum-pillar_statue_BarbHelm-{}': helmet, 'forum-pillar_statue_Shield-{}': shield, 'forum-pillar_statue_Fox-{}': fox, 'forum-pillar_statue_Triangle_{}': lambda f: pillar.triangle(f, METAL),
          **{'Forum-Pillar_Topper_World_{}_%02d' % (k + 1): shape or (lambda f, cast_=pillar.world(k + 1): cast_(f, METAL)) for k, shape in enumerate((None, laurel, eagle_, horse, ship, wolf, sea_god, torch_bearer, None, None))}}
METALS = {'Stone': ('#5F5646', '#B3A690', '#F0E8D8'), 'Bronze': ('#41230F', '#A8622C', '#F3BE86'), 'Silver': ('#434C56', '#A6B1BB', '#F6F9FB'), 'Gold': ('#63400E', '#D99E2E', '#FFEFB2'), 'Purple': ('#33102F', '#83407F', '#E3A6DA')}


def cast(picture, metal):
    """From its darkest hollow to its brightest edge."""
    light = picture[..., :3].astype(np.float32) @ np.array([.3, .59, .11], np.float32) / 255
    stops = np.array([[int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in METALS[metal]], np.float32)
    colour = np.stack([np.interp(light, (.22, .62, .95), stops[:, i]) for i in range(3)], 2)
    return np.concatenate([colour, picture[..., 3:]], 2).astype(np.uint8)


class Toppers:
    def write(self, path):
        round_balls()
        kit.OVERSAMPLE, before = 1, kit.OVERSAMPLE
        sheet = Still((SIDE, SIDE), (SIDE // 2, SIDE // 2), samples=14, view=NEAR)
        for name, shape in SHAPES.items():
            f = Thing(1, 3)
            f.turned(0, 0, 0, [(.24, 0), (.24, .035), (.20, .05), (.19, .085), (.22, .10), (.22, .125), (.17, .13)], 'silver', 56, .5)
            with f.at(0, 0, .04, -14):
                shape(f)
            sheet.add(name, f.of_one(METAL).fitted())
        sheet.render()
        kit.OVERSAMPLE = before
        os.makedirs(path, exist_ok=True)
        for name in SHAPES:
            for metal in ('Purple',) if 'Triangle' in name else list(METALS)[:4]:
                write_png('%s/%s.png' % (path, name.format(metal)), cast(sheet.pictures[name][0], metal), later=True)
