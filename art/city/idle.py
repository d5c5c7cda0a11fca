"""What goes on at a building now and then, and the banners over it: art/draw idle

A clip is a name of the game's list and a frame: Bakers_3. It stands on the building's AnimPoint; its first frame is also
how the place looks at rest. One stroke of work, and the game repeats it.
"""
import math
import troops
from mathutils import Vector
from sheet import CITY, Sheet
from walkers import TALL, Person

FRAMES = 8
TUNIC = dict(chest='canvas', cloth='canvas', hair='mane')
TOGA = dict(chest='white', cloth='white', robe='white', hair='grey')


def wave(t, shift=0.0):
    return math.sin((t + shift) * math.tau)


class Scene(Person):
    """Someone at work, a head taller than 1 unit; everything shrinks to the city's measure at the end."""

    def man(self, look, right=(20, 30), left=(20, 30), lean=0, legs=(12, -12), tool=None, aim=0):
        """Arms as (shoulder, elbow) in degrees. Returns where the hands are, the right one first."""
        look = dict(dict(skin='skin', belt='leather'), **look)
        pose = troops.Pose()
        pose.legs = legs
        if look.get('robe'):
            self.turned(0, 0, 0, [(0.185, 0.04), (0.16, 0.25), (0.115, 0.52)], look['robe'], sides=12, piece=0.5)
        else:
            self.legs(pose, 'skin', 'skin')
        with self.turned_by(lean, 'Y', (0, 0, 0.46)):
            self.trunk(look, 'robe' in look)
            self.head(look)
            if look.get('drape'):
                self.pole((0.02, 0.12, 0.80), (0.05, -0.10, 0.52), 0.075, look['drape'], sides=8)
            hands = [
                self.limb((0, side, 0.78), *arm, 0.150, 0.036, look.get('sleeve', look['chest']), 'skin')
                for side, arm in ((-0.15, right), (0.15, left))
            ]
            if tool:
                a = math.radians(aim)
                self.weapon(tool, hands[0], Vector((math.sin(a), 0, -math.cos(a))))
        return hands


def swing(scene, t, look, tool, low=62):
    """Lifts slowly, strikes fast."""
    up = math.sin(min(1, t * 1.45) * math.pi / 2) if t < 0.69 else max(0, 1 - (t - 0.69) * 6.5)
    arm = low + 92 * up
    scene.man(look, (arm, 15), (arm - 6, 22), 20 - 26 * up, (20, -20), tool, arm + 62 * up + 8)


def pick(scene, t):
    swing(scene, t, dict(TUNIC, chest='hide', cloth='hide'), 'pick')
    for k in range(4):
        scene.boulder(0.62 + 0.10 * (k % 2), -0.18 + 0.12 * k, 0.09, 'rawstone')


def hoe(scene, t):
    swing(scene, t, dict(TUNIC, chest='leaf', cloth='leaf', band='thatch'), 'pick', 40)


def forge(scene, t):
    swing(scene, t, dict(TUNIC, chest='leather', cloth='leather'), 'club', 55)
    scene.box(0.48, 0, 0, 0.20, 0.20, 0.26, 'wood')
    scene.box(0.48, 0, 0.26, 0.34, 0.16, 0.12, 'iron')
    scene.box(0.50, 0, 0.38, 0.22, 0.06, 0.05, 'blaze')
    for k in range(5) if 0.80 < t < 0.95 else ():
        scene.ball(0.48 + 0.14 * math.cos(k * 1.3), 0.16 * math.sin(k * 1.3), 0.46 + 0.05 * k, 0.035, 'flame')


def chisel(scene, t):
    """Small work on a bench."""
    blow = max(0, wave(t * 2))
    scene.man(
        dict(TUNIC, chest='blue', cloth='blue'), (48 + 34 * blow, 55), (38, 48), 16, tool='club', aim=120 + 30 * blow
    )
    scene.box(0.42, 0, 0, 0.26, 0.46, 0.40, 'timber')
    scene.ball(0.42, 0.05, 0.45, 0.07, 'gold')


def saw(scene, t):
    push = wave(t)
    scene.man(
        dict(TUNIC, chest='canvas', cloth='hide'), (42 + 20 * push, 30 - 12 * push), (30, 20), 24 + 6 * push, (26, -24)
    )
    for x in (0.25, 0.80):
        scene.pole((x, -0.16, 0), (x, 0.10, 0.40), 0.03, 'wood')
        scene.pole((x, 0.16, 0), (x, -0.10, 0.40), 0.03, 'wood')
    scene.pole((0.10, 0, 0.38), (0.98, 0, 0.38), 0.085, 'timber', sides=9)
    scene.box(0.48 + 0.10 * push, -0.02, 0.40, 0.52, 0.018, 0.10, 'steel')


def peel(scene, t):
    """Bread or cakes on a long shovel."""
    reach = 0.5 + 0.5 * wave(t)
    hand, _ = scene.man(
        dict(TUNIC, chest='white', cloth='white', band='white'),
        (30 + 34 * reach, 30),
        (44 + 28 * reach, 20),
        8 + 10 * reach,
    )
    x = hand.x + 0.12 + 0.14 * reach
    scene.pole((x - 0.42, -0.10, 0.50), (x + 0.40, -0.10, 0.56), 0.022, 'timber')
    scene.box(x + 0.48, -0.10, 0.55, 0.24, 0.20, 0.025, 'timber')
    for k in (-1, 1):
        scene.ball(x + 0.48 + 0.05 * k, -0.10 + 0.05 * k, 0.60, 0.055, 'bread', flat=0.7)


def cloth(paint, other):
    """Shaken out between two hands."""

    def draw(scene, t):
        lift = wave(t)
        hands = scene.man(
            dict(TUNIC, chest=other, cloth=other), (74 + 24 * lift, 16), (74 + 24 * lift, 16), 4 - 5 * lift
        )
        top, rows = hands[0].z + 0.02, 6
        line = lambda k: (
            hands[0].x + 0.03 + 0.10 * k / rows + 0.075 * (k / rows) * wave(t, -0.11 * k),
            top - 0.50 * k / rows,
        )
        for k in range(rows):
            (x0, z0), (x1, z1) = line(k), line(k + 1)
            for s, (a, b) in enumerate(((-0.24, -0.08), (-0.08, 0.08), (0.08, 0.24))):
                scene.mesh(
                    paint if s != 1 else other,
                    [(x0, a, z0), (x0, b, z0), (x1, b, z1), (x1, a, z1)],
                    [(0, 1, 2, 3)],
                    piece=0.4 + 0.2 * wave(t, -0.11 * k),
                    smooth=True,
                )

    return draw


def pour(paint, stream):
    def draw(scene, t):
        tip = 0.5 - 0.5 * math.cos(t * math.tau)
        hand, _ = scene.man(dict(TUNIC, chest=paint, cloth=paint), (52 + 14 * tip, 50), (52 + 14 * tip, 50), 6 * tip)
        with scene.turned_by(20 + 70 * tip, 'Y', (hand.x + 0.08, 0, hand.z + 0.06)):
            scene.turned(
                hand.x + 0.08,
                0,
                hand.z - 0.08,
                [(0.03, 0), (0.10, 0.10), (0.10, 0.18), (0.05, 0.26), (0.07, 0.30)],
                'clay',
                sides=10,
            )
        if tip > 0.5:
            scene.pole((hand.x + 0.30, 0, hand.z + 0.02), (hand.x + 0.36, 0, 0.04), 0.022, stream)
            scene.ball(hand.x + 0.36, 0, 0.03, 0.08, stream, flat=0.35)

    return draw


def knead(scene, t):
    """A mortar, a dough, a polishing cloth."""
    turn = (32 + 12 * wave(t), 34 + 12 * wave(t, 0.25))
    scene.man(dict(TUNIC, chest='leaf', cloth='leaf', robe='leaf'), (turn[0], 44), (turn[1], 44), 18)
    scene.box(0.42, 0, 0, 0.28, 0.50, 0.34, 'timber')
    scene.turned(0.42, 0, 0.34, [(0.06, 0), (0.13, 0.07), (0.14, 0.12), (0.11, 0.11)], 'marble', sides=12)
    scene.pole((0.42 + 0.05 * wave(t), 0.05 * wave(t, 0.25), 0.40), (0.36, 0, 0.62), 0.022, 'wood')


def tread(scene, t):
    """Grapes under bare feet."""
    scene.turned(0, 0, 0, [(0.40, 0), (0.44, 0.26), (0.40, 0.26), (0.38, 0.18)], 'wood', sides=18)
    scene.turned(0, 0, 0.02, [(0.39, 0), (0.39, 0.17)], 'plum', sides=18)
    with scene.at(0, 0, 0.12 + 0.05 * abs(wave(t))):
        scene.man(
            dict(TUNIC, chest='purple', cloth='canvas'),
            (60 + 20 * wave(t), 30),
            (60 - 20 * wave(t), 30),
            6,
            (28 * wave(t), -28 * wave(t)),
        )
    for k in range(3):
        scene.ball(0.22 * math.cos(k * 2.1 + t * 6), 0.22 * math.sin(k * 2.1 + t * 6), 0.21, 0.05, 'plum')


def speak(drape, beard=True):
    def draw(scene, t):
        scene.man(
            dict(TOGA, drape=drape, beard='grey' if beard else None, hair='grey' if beard else 'mane'),
            (70 + 44 * wave(t), 24 - 16 * wave(t)),
            (30, 70),
            3 * wave(t),
        )

    return draw


def signal(scene, t):
    """From the top of a tower."""
    scene.man(dict(TUNIC, chest='crimson', cloth='crimson', helmet='bronze'), (130, 10), (120, 14), 0)
    with scene.turned_by(42 * wave(t), 'X', (0.10, 0, 0.95)):
        scene.pole((0.10, 0, 0.80), (0.10, 0, 1.75), 0.022, 'timber')
        for k in range(4):
            bend = lambda i: 0.07 * wave(t, 0.5 - 0.16 * i)
            scene.mesh(
                'gold',
                [
                    (0.10 + bend(k), 0.13 * k, 1.72),
                    (0.10 + bend(k + 1), 0.13 * (k + 1), 1.72),
                    (0.10 + bend(k + 1), 0.13 * (k + 1), 1.34),
                    (0.10 + bend(k), 0.13 * k, 1.34),
                ],
                [(0, 1, 2, 3)],
                piece=0.5,
                smooth=True,
            )


def drill(scene, t):
    for paint, (points, faces, pieces, smooth) in troops.figure('RomanLightInfantry', 'Fight', t).faces.items():
        scene.mesh(paint, [p / troops.SIZE for p in points], faces, piece=0.5, smooth=True)
    scene.pole((0.85, 0, 0), (0.85, 0, 0.80), 0.05, 'wood')
    scene.pole((0.85, -0.26, 0.58), (0.85, 0.26, 0.58), 0.035, 'wood')
    scene.ball(0.85, 0, 0.90, 0.10, 'thatch')  # a man of straw


def draw_water(scene, t):
    """The bucket of a well."""
    z = 0.62 * (0.5 - 0.5 * math.cos(t * math.tau))
    scene.pole((0, 0, z + 0.26), (0, 0, 1.05), 0.018, 'rope')
    if z > 0.04:
        scene.turned(0, 0, z, [(0.09, 0), (0.13, 0.22), (0.11, 0.21)], 'timber', sides=12)
        scene.turned(0, 0, z, [(0.11, 0.19), (0.10, 0.20)], 'water', sides=12)


def bathe(scene, t):
    """A swimmer and his wake."""
    x, way = 0.9 * wave(t, -0.25), 1 if math.cos((t - 0.25) * math.tau) >= 0 else -1
    scene.ball(x, 0, 0.06, 0.10, 'skin')
    scene.ball(x - 0.03 * way, 0, 0.10, 0.10, 'mane')
    scene.pole((x, 0.10, 0.02), (x + 0.24 * way, 0.16, 0.14 + 0.10 * wave(t * 2)), 0.036, 'skin')
    scene.pole((x, -0.10, 0.02), (x - 0.16 * way, -0.18, 0.03), 0.036, 'skin')
    for k in range(1, 4):
        scene.turned(
            x - way * 0.20 * k,
            0,
            0.004 * k,
            [(0.045 * k, 0), (0.045 * k + 0.02, 0.004), (0.045 * k + 0.03, 0)],
            'glass',
            sides=18,
            piece=0.9,
        )


def graze(scene, t):
    for x, y, coat, shift in ((0, 0, 'wool', 0), (-0.62, 0.42, 'wool', 0.4)):
        with scene.at(x, y, 0, turn=25 * (x < 0)):
            scene.animal(coat, 0.48, 0.25, 0.15, (0.10, -0.16 + 0.13 * (1 + wave(t, shift))), 0.5)


def scout(scene, t):
    """Looks out over his map, a hand over his eyes."""
    with scene.turned_by(34 * wave(t), 'Z'):
        scene.man(
            dict(TUNIC, chest='blue', cloth='leather', hood='hide', pack=True), (118, 100), (26, 30), 2, tool=None
        )
    scene.pole((0.10, 0.24, 0), (0.16, 0.26, 1.15), 0.022, 'timber')


def fire(size):
    def draw(scene, t):
        for dx, dy, wide, tall, paint in [(0, 0, 0.62, 2.5, 'blaze')] + [
            (0.5 * math.cos(k * 1.257), 0.5 * math.sin(k * 1.257), 0.40, 1.5, 'flame' if k % 2 else 'blaze')
            for k in range(5)
        ]:
            lick = 1 + 0.38 * wave(t, dx * 3 + dy * 5 + wide)
            sway = 0.25 * wave(t, 0.3 + dx)
            for k, (a, b, c) in enumerate(((0.75, 0, 0.25), (1, 0.25, 0.5), (0.62, 0.5, 0.75), (0.25, 0.75, 1))):
                scene.pole(
                    ((dx + sway * b * b) * size, (dy - sway * b * b) * size, b * tall * lick * size),
                    ((dx + sway * c * c) * size, (dy - sway * c * c) * size, c * tall * lick * size),
                    wide * size * a,
                    paint,
                    sides=8,
                )
        scene.ball(0.3 * size * wave(t), 0, size * (2.6 + 1.6 * t), size * 0.16, 'flame')

    return draw


def banner(paint, long=0.255, emblem=None):
    """Over the one that a building's picture shows, and a little longer."""

    def draw(scene, t):
        strips = 8
        at = lambda k: (
            0.012 + long * k / strips,
            0.10 * long * (k / strips) * wave(t, -0.13 * k),
            0.07 * long * (k / strips) * wave(t, 0.25 - 0.13 * k),
        )
        for k in range(strips):
            (x0, y0, z0), (x1, y1, z1) = at(k), at(k + 1)
            notch = lambda i: 0.045 * (1 - abs(i / strips * 2 - 1)) if not emblem else 0
            scene.mesh(
                paint,
                [
                    (x0, y0, z0 - 0.045),
                    (x1, y1, z1 - 0.045),
                    (x1, y1, z1 - 0.435 + notch(k + 1)),
                    (x0, y0, z0 - 0.435 + notch(k)),
                ],
                [(0, 1, 2, 3)],
                piece=0.5 + 0.42 * wave(t, -0.13 * k),
                smooth=False,
            )
        if emblem:
            x, y, z = at(strips // 2)
            scene.ball(x, y - 0.02, z - 0.24, 0.055, emblem, piece=0.5)

    return draw


CLIPS = {
    'Bakers': peel,
    'UtensilsMaker': forge,
    'Jeweller': chisel,
    'FurnitureMakers': saw,
    'VegFarm': hoe,
    'Stone_Quarry': pick,
    'WineMaker': tread,
    'TogaMaker': cloth('purple', 'canvas'),
    'Carpets': cloth('crimson', 'gold'),
    'TunicMaker': cloth('white', 'ochre'),
    'DressMaker': cloth('teal', 'purple'),
    'OilFarm': pour('olive', 'gold'),
    'FlowerFarm': pour('pink', 'glass'),
    'Washrooms': pour('white', 'glass'),
    'Taverna': pour('crimson', 'plum'),
    'Healer': knead,
    'Court1': speak('crimson'),
    'Academy1': speak('blue'),
    'SenateChamber': speak('purple', False),
    'PostOffice': signal,
    'CityWatch': drill,
    'Well': draw_water,
    'Baths4': bathe,
    'MeatFarm': graze,
    'ExplorersCamp1': scout,
    'Shrine1': fire(0.30),
    'Pantheon': fire(0.36),
}
SAME = {  # the same work elsewhere
    'Bakers': 'CakeMaker',
    'Jeweller': 'MosaicsMaker TablewareMaker Plumber',
    'FurnitureMakers': 'FineFurnitureMakers TimberYard',
    'Stone_Quarry': 'IronMine SilverMine ClayPit Vavurod_column',
    'Carpets': 'CushionsMaker',
    'OilFarm': 'PotsFarm FishFarm',
    'Healer': 'Hospital',
    'Court1': 'Court2 Court3 Court4 Court5 SmallCourt',
    'Academy1': 'Academy2 Academy3 Academy4 Academy5 Grammaticus',
    'Baths4': 'Baths5',
    'ExplorersCamp1': 'ExplorersCamp2 ExplorersCamp3 ExplorersCamp4',
    'Shrine1': 'Shrine2 Shrine3 Shrine4',
}


def idle():
    drawn = Sheet((76, 76), (38, 52), columns=24, samples=24, view=CITY)
    banners = {'Banner_' + paint: banner(paint) for paint in ('crimson', 'blue', 'gold')}
    banners['Banner_standard'] = banner('crimson', 0.45, 'gold')
    for name, describe in {**CLIPS, **banners}.items():
        for k in range(FRAMES):
            f = Scene(1, 5)
            with f.at(0, 0, 0, turn=0, scale=1 if name in banners else TALL):
                describe(f, k / FRAMES)
            drawn.waiting.append(('%s_%d' % (name, k), f, 0))
    for name, others in SAME.items():
        for k in range(FRAMES):
            drawn.same['%s_%d' % (name, k)] = ['%s_%d' % (other, k) for other in others.split()]
    return drawn
