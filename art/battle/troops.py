"""Soldiers for the battle, one sheet a troop: `art/draw RomanArcher`.

A figure faces +x, stands on (0, 0) and is described by a look and a pose. A new troop is a line in LOOKS, named as
`SBattles::getTroopName` names it; its pictures are called TROOP_CLIP_FRAME_vSIDE, with eight sides.
"""
import math
from contextlib import contextmanager
from mathutils import Matrix, Vector
import kit
from sheet import Sheet

FRAMES = {'Idle': 4, 'Walk': 8, 'Fight': 6, 'Death': 6}
SHOOTING = {'IdleRangedFight': 1, 'RangedFight': 6}
SHIELDED = {'ShieldWalk': 8, 'RaiseShield': 3}
SIZE = 1.22                                                       # a man's height in cells: larger than life, to be read


class Pose:
    """Angles in degrees: legs forward, knees back, arms forward from hanging, elbows forward."""
    legs, knees, sword, elbow, shield, lean, bob, fall, draw = (8, -8), (0, 0), 20, 60, 25, 0, 0, 0, 0
    cover, aim, thrown = 0, None, False                           # shield held up (0 to 1); the weapon's own angle; it has left the hand


def walking(p, t):
    wave = math.sin(t * math.tau)
    p.legs, p.knees = (34 * wave, -34 * wave), [max(0, 46 * math.cos(t * math.tau + turn)) for turn in (0, math.pi)]
    p.bob, p.sword, p.lean = -.02 * abs(wave), 14 - 30 * wave, 7


def pose(clip, t, arms='sword'):
    """The pose at time t (0 to 1) of a clip."""
    p, wave = Pose(), math.sin(t * math.tau)
    if clip == 'Idle':
        p.bob, p.sword, p.lean = .008 * wave, 20 + 4 * wave, 1.5 * wave
    elif clip == 'Walk':
        walking(p, t)
    elif clip == 'ShieldWalk':
        walking(p, t)
        p.cover, p.lean = 1, 12
    elif clip == 'RaiseShield':
        p.cover, p.legs, p.knees, p.lean = (t + .34) / 1.34, (26, -22), (24, 0), 8
    elif arms == 'bow' and clip != 'Death':
        p.legs, p.draw, p.lean = (22, -22), .15 if clip == 'IdleRangedFight' else min(1, t * 1.7) if t < .75 else 0, -4
    elif clip == 'IdleRangedFight':
        p.sword, p.elbow, p.aim, p.lean, p.legs = 70, 80, 95, -3, (18, -20)
    elif clip == 'RangedFight':                                   # reach back, throw, follow through
        k = round(t * 6) % 6
        p.sword, p.elbow, p.aim = (95, 140, 190, 120, 60, 40)[k], (80, 70, 40, 20, 20, 40)[k], (95, 100, 105, 90, 70, 80)[k]
        p.lean, p.thrown, p.legs, p.knees = (-4, -12, -16, 14, 20, 8)[k], k > 2, (26, -26), (14, 0)
    elif clip == 'Fight':
        swing = (0, .55, 1, .1, -.5, -.3)[round(t * 6) % 6]       # lift, strike, recover
        p.legs, p.knees, p.sword, p.elbow = (30 - 10 * swing, -26), (18, 0), 75 + 75 * swing, 25 + 45 * max(0, swing)
        p.lean, p.shield = 10 - 16 * swing, 40
    elif clip == 'Death':
        p.fall, p.legs, p.knees = min(1, t * 1.25) ** 1.6, (14, -20), (30 * t, 50 * t)
        p.sword, p.shield, p.bob = 40 + 90 * t, 30 + 60 * t, -.10 * min(1, t * 2) * (1 - t)
    return p


class Figure(kit.Sprite):
    @contextmanager
    def turned_by(self, degrees, axis='Y', at=(0, 0, 0)):
        before = self.frame
        self.frame = before @ Matrix.Translation(at) @ Matrix.Rotation(math.radians(degrees), 4, axis) @ Matrix.Translation(-Vector(at))
        yield
        self.frame = before

    def limb(self, start, angle, bend, length, radius, upper, lower):
        """Two bones in the x-z plane, `angle` forward from hanging; returns the far end."""
        start, a, b = Vector(start), math.radians(angle), math.radians(angle + bend)
        joint = start + Vector((math.sin(a), 0, -math.cos(a))) * length
        end = joint + Vector((math.sin(b), 0, -math.cos(b))) * length
        self.pole(start, joint, radius, upper, 8)
        self.ball(*joint, radius * 1.02, upper)
        self.pole(joint, end, radius * .82, lower, 8)
        self.ball(*end, radius * 1.05, lower)
        return end

    def legs(self, p, cloth, shin, shoe='leather'):
        for side, angle, knee in zip((1, -1), p.legs, p.knees):
            foot = self.limb((0, side * .062, .46), angle, -knee, .215, .050, cloth, shin)
            self.box(foot.x + .03, foot.y, max(0, foot.z - .03), .13, .07, .05, shoe)

    def head(self, look):
        self.ball(.02, 0, .950, .095, look['skin'], 1.1, piece=.5)
        helmet, hair, crest = look.get('helmet'), look.get('hair'), look.get('crest')
        if hair:
            self.ball(-.03, 0, .965, .098, hair, 1.0, .35)
        if look.get('beard'):
            self.ball(.055, 0, .885, .055, look['beard'], 1.2, .35)
        if look.get('hide'):                                      # a wolf's head over the cap, its skin down the back
            self.ball(-.015, 0, 1.005, .112, look['hide'], .95, .2, .6)
            self.ball(.085, 0, 1.035, .050, look['hide'], .8, .1, .7)
            for side in (1, -1):
                self.pole((-.01, side * .055, 1.08), (-.03, side * .075, 1.17), .028, look['hide'], 5)
        elif look.get('hood'):
            self.ball(-.025, 0, .985, .115, look['hood'], 1.05, .08, .5)
            self.ball(-.11, 0, .99, .06, look['hood'], 1.0, .1, .5)
        elif look.get('band'):                                    # a kerchief, knotted behind
            self.ball(-.012, 0, .998, .104, look['band'], .86, piece=.5)
            for side in (1, -1):
                self.pole((-.10, 0, .99), (-.18, side * .05, .90), .022, look['band'], 6)
        elif helmet:
            self.ball(-.012, 0, .995, .108, helmet, .90, piece=.6)
            self.box(-.095, 0, .905, .07, .16, .03, helmet)
            self.box(.055, 0, .995, .10, .18, .020, helmet)
            for side in (1, -1) if look.get('horns') else ():
                bend = [(0, .10, 1.03), (.01, .17, 1.06), (.03, .20, 1.13), (.05, .19, 1.21)]
                for k, (a, b) in enumerate(zip(bend, bend[1:])):
                    self.pole((a[0], side * a[1], a[2]), (b[0], side * b[1], b[2]), .030 - .008 * k, 'canvas', 7)
            for k in range(9) if crest else ():
                a = math.radians((-25, 0)[bool(look.get('across'))] + k * 22.5)
                place = (-.012, .124 * math.cos(a)) if look.get('across') else (.120 * math.cos(a) - .012, 0)
                self.ball(*place, 1.010 + .124 * math.sin(a), .038, crest, 1, piece=.5)

    def trunk(self, look, seated=False):
        if not seated:
            self.turned(0, 0, 0, [(.150, .33), (.135, .40), (.105, .52)], look['cloth'], 12, .5)
        self.turned(0, 0, 0, [(.100, .46), (.108, .54), (.130, .70), (.122, .79), (.06, .85)], look['chest'], 12, .6)
        self.turned(0, 0, 0, [(.112, .48), (.114, .53)], look.get('belt', 'leather'), 12, .5)
        for side in (1, -1):
            self.ball(0, side * .135, .785, .062, look.get('shoulder', look['chest']), .9, piece=.7)
        if look.get('cape'):
            for k in range(5):
                self.ball(-.095 - .012 * k, 0, .80 - k * .085, .105 + .006 * k, look['cape'], .75, .35 if look['cape'] == 'fur' else 0, .3 + .1 * (k % 2))
        if look.get('pack'):
            self.box(-.15, 0, .56, .13, .22, .24, 'canvas', .03)
            self.pole((-.15, -.20, .80), (-.15, .20, .84), .035, 'timber', 8)

    def blade(self, at, along, reach, out, paint='steel'):
        """An edge beside a shaft, seen from both sides."""
        side = Vector((along.z, 0, -along.x))
        flat = [at - along * reach * .5, at + along * reach * .5, at + along * reach + side * out, at - along * reach + side * out]
        self.mesh(paint, flat, [(0, 1, 2, 3)], .8)
        self.mesh(paint, [p + Vector((0, .012, 0)) for p in flat], [(3, 2, 1, 0)], .8)

    def weapon(self, kind, hand, along):
        if kind == 'axe':
            self.pole(hand - along * .10, hand + along * .34, .015, 'wood')
            self.blade(hand + along * .30, along, .10, .13)
        elif kind == 'great axe':
            self.pole(hand - along * .20, hand + along * .46, .018, 'wood')
            self.blade(hand + along * .38, along, .14, .16); self.blade(hand + along * .38, along, .14, -.16)
        elif kind == 'spear':
            self.pole(hand - along * .30, hand + along * .50, .013, 'timber')
            self.pole(hand + along * .50, hand + along * .62, .024, 'steel')
        elif kind == 'club':
            self.pole(hand - along * .05, hand + along * .16, .018, 'wood')
            self.pole(hand + along * .14, hand + along * .36, .040, 'wood', 7)
        elif kind == 'pick':
            self.pole(hand - along * .10, hand + along * .36, .017, 'timber')
            side = Vector((along.z, 0, -along.x))
            self.pole(hand + along * .34 - side * .17 - along * .04, hand + along * .36, .018, 'steel')
            self.pole(hand + along * .34 + side * .17 - along * .04, hand + along * .36, .018, 'steel')
        elif kind == 'sabre':
            side = Vector((along.z, 0, -along.x))
            bend = [hand, hand + along * .14 + side * .012, hand + along * .27 + side * .005, hand + along * .37 - side * .035]
            for k, (a, b) in enumerate(zip(bend, bend[1:])):
                self.pole(a, b, .017 + .004 * k, 'steel')
            self.ball(*hand, .040, 'gold')
        else:                                                     # sword, knife
            self.pole(hand - along * .03, hand + along * (.30 if kind == 'sword' else .20), .017, 'steel')
            self.ball(*hand, .034, 'gold' if kind == 'sword' else 'leather')

    def guard(self, p, look):
        """The shield, before the body or held up against arrows."""
        up = p.cover
        grip = self.limb((0, .15, .78), p.shield + (95 - p.shield) * up, 45, .13, .038, look.get('sleeve', look['cloth']), look['skin'])
        shape, face, rim = look['shield'], look['face'], look.get('rim', 'gold')
        with self.turned_by(-38 * up, 'Y', tuple(grip)), self.at(.03 * up, -.05 * up, .04 * up):
            if shape == 'knife':
                self.weapon('knife', grip, Vector((.9, 0, .44)))
            elif shape == 'round':
                with self.turned_by(-84, 'Y', (grip.x + .05, .15, grip.z)):
                    self.turned(grip.x + .05, .15, grip.z, [(.185, 0), (.185, .02), (.06, .045), (.05, .075)], face, 16, .5)
                    self.turned(grip.x + .05, .15, grip.z + .03, [(.055, 0), (.05, .04), (.01, .06)], 'bronze', 10, .5)
            elif shape == 'oval':
                for k in range(7):
                    y, tall = (k - 3) * .052, .43 * math.sqrt(1 - ((k - 3) / 3.7) ** 2)
                    x = grip.x + .07 - abs(k - 3) ** 2 * .006
                    self.box(x, .12 + y, grip.z - tall / 2, .022, .054, tall, face, piece=.5)
                self.box(grip.x + .085, .12, grip.z - .17, .018, .022, .34, rim, piece=.5)
                self.ball(grip.x + .09, .12, grip.z, .040, 'bronze')
            else:
                x, z = grip.x + .06, grip.z - .20
                for k in range(5):                                # a curved board in five strips
                    with self.turned_by((k - 2) * 17, 'Z', (x - .20, .12, 0)):
                        self.box(x, .12, z, .022, .070, .45, face, piece=.5)
                        for edge in (0, .435):
                            self.box(x, .12, z + edge, .030, .070, .022, rim, piece=.5)
                self.box(x + .008, .12, z + .06, .024, .022, .33, rim, piece=.5)
                self.ball(x + .02, .12, z + .225, .042, 'bronze')

    def arms(self, p, look):
        """Weapon in the right hand, shield or bow in the left."""
        sleeve, skin = look.get('sleeve', look['cloth']), look['skin']
        if look['arms'] == 'bow':
            hold = self.limb((0, .14, .78), 88 if p.draw else 40, 0, .145, .036, sleeve, skin)
            back = p.draw * .21
            self.limb((0, -.14, .78), 80 - 120 * p.draw if p.draw else 25, 20 + 95 * p.draw, .14, .036, sleeve, skin)
            ring = [Vector((hold.x + .10 * math.cos(a) - .055, hold.y, hold.z + .30 * math.sin(a))) for a in (-1.35, -.9, -.45, 0, .45, .9, 1.35)]
            for a, b in zip(ring, ring[1:]):
                self.pole(a, b, .014, 'wood')
            nock = Vector((hold.x - .03 - back, hold.y - .02, hold.z))
            for end in (ring[0], ring[-1]):
                self.pole(end, nock, .004, 'canvas')
            if p.draw:
                self.pole(nock, nock + Vector((.36, 0, 0)), .008, 'timber')
            self.pole((-.15, -.06, .58), (-.11, .05, .90), .045, 'leather', 8)
            return
        hand = self.limb((0, -.15, .78), p.sword, p.elbow, .145, .038, sleeve, skin)
        a = math.radians(p.sword + p.elbow + 62 if p.aim is None else p.aim)
        missile = look.get('throws')
        if p.aim is not None and missile == 'rock':
            if not p.thrown:
                self.ball(hand.x, hand.y, hand.z + .04, .055, 'rock', 1, .2)
        elif not (p.thrown and missile == look['arms']):
            self.weapon(look['arms'], hand, Vector((math.sin(a), 0, -math.cos(a))))
        if look.get('shield'):
            self.guard(p, look)
        else:
            self.limb((0, .15, .78), p.shield, 40, .14, .038, sleeve, skin)

    def horse(self, p, coat='horse', cloth='crimson', armour=None):
        for front, angle, knee in ((.25, p.legs[0], p.knees[0]), (.25, p.legs[1], p.knees[1]), (-.27, p.legs[1], p.knees[1]), (-.27, p.legs[0], p.knees[0])):
            side = .075 if angle == p.legs[0] else -.075
            self.limb((front, side, .47), angle * .8, -knee * (1 if front > 0 else .7), .215, .040, coat, 'mane')
        with self.turned_by(90, 'Y', (0, 0, .54)):
            self.turned(0, 0, .54, [(.03, -.42), (.125, -.36), (.155, -.22), (.145, 0), (.155, .20), (.12, .33), (.04, .40)], coat, 14, .6)
            if armour:
                self.turned(0, 0, .54, [(.130, .14), (.168, .20), (.135, .32), (.06, .40)], armour, 14, .6)
        self.pole((.30, 0, .58), (.50, 0, .90), .082, coat, 10)
        self.ball(.49, 0, .90, .085, coat, 1, piece=.6)
        self.pole((.49, 0, .91), (.66, 0, .79), .060, armour or coat, 10)
        self.ball(.66, 0, .79, .058, coat, 1, piece=.4)
        for k in range(6):
            self.ball(.24 + k * .042, 0, .67 + k * .062, .042, 'mane', 1.2)
        self.pole((-.40, 0, .58), (-.52, 0, .30), .040, 'mane', 8)
        for side in (1, -1):
            self.pole((.47, side * .035, .95), (.46, side * .045, 1.02), .018, coat)
        self.box(-.02, 0, .665, .30, .27, .045, cloth, .02, .5)
        self.box(-.16, 0, .50, .26, .315, .15, cloth, .03, .5)


MAN = dict(skin='skin', shin='skin')
RIDER = dict(MAN, horse='horse', arms='spear', shield='round')
GERMAN = dict(skin='pale', sleeve='pale', chest='pale', hair='hair', beard='hair', trousers='blue', shin='blue', cloth='pelt')
PIRATE = dict(skin='skin', sleeve='skin', hair='black', trousers='canvas', shin='skin', cloth='canvas')
LOOKS = {
    'RomanRabble': dict(MAN, cloth='canvas', chest='canvas', hair='mane', arms='club', throws='rock'),
    'RomanLightInfantry': dict(MAN, cloth='canvas', chest='leather', helmet='bronze', arms='sword', shield='oval', face='crimson', rim='canvas'),
    'RomanLegionary': dict(MAN, cloth='crimson', chest='steel', helmet='steel', crest='crimson', arms='sword', shield='board', face='crimson'),
    'RomanLightCavalry': dict(RIDER, cloth='canvas', chest='leather', helmet='bronze', face='crimson', saddle='canvas'),
    'RomanHeavyCavalry': dict(RIDER, cloth='crimson', chest='steel', helmet='steel', crest='crimson', cape='crimson', face='blue', horse='grey', armour='bronze'),
    'RomanArcher': dict(MAN, cloth='teal', chest='leather', shoulder='canvas', helmet='bronze', arms='bow'),
    'RomanLegate': dict(MAN, cloth='canvas', chest='gold', helmet='gold', crest='crimson', across=True, cape='crimson', arms='sword', throws='sword', size=1.14),
    'RomanVelite': dict(MAN, cloth='canvas', chest='canvas', hide='wolf', cape='wolf', arms='spear', throws='spear', shield='round', face='crimson'),
    'RomanPraetorian': dict(MAN, cloth='purple', chest='steel', shoulder='gold', helmet='gold', crest='purple', cape='purple', arms='sword', shield='board', face='purple', size=1.04),
    'RomanSapper': dict(MAN, cloth='leather', chest='canvas', helmet='bronze', arms='pick', pack=True),
    'GermanRabble': dict(GERMAN, trousers='pelt', shin='pale', arms='club', throws='rock'),
    'GermanLightInfantry': dict(GERMAN, chest='forest', cloth='forest', arms='spear', shield='round', face='timber'),
    'GermanHeavy': dict(GERMAN, cape='fur', helmet='steel', chest='pelt', arms='axe', shield='round', face='crimson'),
    'GermanArcher': dict(GERMAN, hood='forest', chest='pelt', cloth='forest', trousers='pelt', shin='leather', arms='bow'),
    'GermanChief': dict(GERMAN, hair='ginger', beard='ginger', helmet='bronze', horns=True, cape='fur', belt='gold', arms='great axe', throws='rock', size=1.2),
    'PirateChief': dict(PIRATE, band='crimson', beard='black', chest='night', sleeve='night', cloth='crimson', belt='gold', cape='night', arms='sabre', throws='sabre', size=1.16),
    'PirateHeavy': dict(PIRATE, band='teal', beard='black', chest='skin', belt='crimson', arms='great axe', size=1.06),
    'PirateSpearman': dict(PIRATE, band='canvas', chest='teal', cloth='teal', arms='spear', throws='spear', shield='round', face='teal'),
    'PirateKnifeman': dict(PIRATE, band='black', chest='crimson', cloth='black', arms='knife', shield='knife', face='black'),
}


def clips(troop):
    """Clip → number of frames."""
    look = LOOKS[troop]
    return {**FRAMES, **(SHOOTING if look['arms'] == 'bow' or 'throws' in look and troop != 'RomanVelite' else {}),
            **(SHIELDED if troop in ('RomanLightInfantry', 'RomanLegionary') else {})}


def figure(troop, clip, t):
    look = LOOKS[troop]
    p = pose(clip, t, look['arms'])
    f = Figure(1, 5)
    with f.at(0, 0, 0, 0, SIZE * look.get('size', 1)):
        if 'horse' in look:
            with f.at(0, p.fall * .35), f.turned_by(p.fall * 82, 'X', (0, .16, .05)), f.at(0, 0, p.bob):
                f.horse(p, look['horse'], look.get('saddle', 'crimson'), look.get('armour'))
                with f.turned_by(p.lean * .5, 'Y', (0, 0, .68)), f.at(-.02, 0, .25):
                    for side in (1, -1):
                        f.pole((0, side * .10, .46), (.10, side * .17, .30), .050, look['cloth'], 8)
                        f.pole((.10, side * .17, .30), (.04, side * .18, .10), .040, look['skin'], 8)
                    f.trunk(look, True); f.head(look); f.arms(p, look)
        else:
            with f.at(p.fall * .45, 0), f.turned_by(-p.fall * 84, 'Y', (-.06, 0, .07)), f.at(0, 0, p.bob):
                f.legs(p, look.get('trousers', look['skin']), look['shin'])
                with f.turned_by(p.lean, 'Y', (0, 0, .46)):
                    f.trunk(look); f.head(look); f.arms(p, look)
    return f


def sheet(troop):
    look = LOOKS[troop]                                           # cells must hold raised weapons, or crumbs show up next door
    drawn = Sheet(*(((184, 176), (92, 126)) if 'horse' in look else ((190, 190), (95, 136)) if look['arms'] in ('spear', 'great axe') else ((140, 154), (70, 108))))
    for clip, count in clips(troop).items():
        for k in range(count):
            once = clip in ('Death', 'RaiseShield')               # ends in its last pose, the others go round
            drawn.add('%s_%s_%d' % (troop, clip, k), figure(troop, clip, k / max(1, count - once)), views=8)
    return drawn
