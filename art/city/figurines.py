"""Painted figurines of legions, barbarians and pirates in seven strengths, their pedestal and its band.

A figure's pivot is between its feet, the pedestal's is the middle of its foot; the top lies 10 px higher."""
import math
from book import sprite


def figure(s, x, y, h=1.0, tunic='crimson', armour='silver', legs='skin', helmet=None, crest=None, cape=None, shield=None, arm='spear',
           hair=None, beard=None, horns=False, turn=0):
    """One warrior of height h, facing the viewer."""
    with s.at(x, y, 0, 45 + turn, h):
        for side in (-1, 1):
            s.pole((side * .075, 0, .02), (side * .06, 0, .44), .052, legs, 10); s.box(side * .075, -.03, 0, .10, .17, .055, 'wood', .01)
        s.turned(0, 0, .32, [(.150, 0), (.125, .10), (.105, .18)], tunic, 14, .5)
        s.turned(0, 0, .47, [(.112, 0), (.108, .03), (.150, .20), (.135, .28), (.055, .33)], armour or 'skin', 16, .5)
        if armour:
            s.turned(0, 0, .46, [(.118, 0), (.118, .045)], 'wood', 14, .5)
        for side in (-1, 1):
            s.ball(side * .165, 0, .735, .062, armour or 'skin', .95)
            s.pole((side * .175, 0, .73), (side * .215, -.05, .57), .040, tunic if armour else 'skin', 8)
            s.pole((side * .215, -.05, .57), (side * .20, -.16, .52), .034, 'skin', 8); s.ball(side * .20, -.17, .52, .042, 'skin')
        s.ball(0, -.01, .875, .085, 'skin', 1.12)
        if helmet:
            s.turned(0, .004, .865, [(.104, 0), (.104, .045), (.08, .095), (.02, .118)], helmet, 14, .5); s.box(0, .09, .82, .13, .05, .05, helmet)
            for side in (-1, 1):
                s.box(side * .085, -.035, .79, .022, .07, .09, helmet)
        elif hair:
            s.ball(0, .022, .905, .092, hair, .95, .15)
        if beard:
            s.ball(0, -.065, .815, .060, beard, 1.25, .2)
        if horns:
            for side in (-1, 1):
                s.pole((side * .09, 0, .93), (side * .17, 0, .97), .026, 'linen'); s.pole((side * .17, 0, .97), (side * .185, 0, 1.07), .018, 'linen')
        if crest:
            for k in range(9):
                a = math.pi * (.12 + .86 * k / 8)
                s.ball(0, -math.cos(a) * .10, .925 + math.sin(a) * .11, .045, crest, 1.2)
        if cape:
            s.mesh(cape, [(-.15, .10, .76), (.15, .10, .76), (.25, .22, .16), (.08, .26, .12), (-.08, .26, .12), (-.25, .22, .16)], [(0, 1, 2, 3, 4, 5)], .5)
            for side in (-1, 1):
                s.mesh(cape, [(side * .15, .10, .76), (side * .12, -.03, .79), (side * .20, .10, .30), (side * .25, .22, .16)], [(0, 1, 2, 3)], .4)
        if shield == 'scutum':
            for k in range(6):                                  # a curved oblong shield
                a, b = (-52 + k * 17.4), (-52 + (k + 1) * 17.4)
                p = lambda t, z, r=.21: (.20 + r * math.sin(math.radians(t)), .0 - r * math.cos(math.radians(t)), z)
                s.mesh('crimson', [p(a, .22), p(b, .22), p(b, .70), p(a, .70)], [(0, 1, 2, 3)], .5)
                for z in (.215, .665):
                    s.mesh('gold', [p(a, z, .215), p(b, z, .215), p(b, z + .04, .215), p(a, z + .04, .215)], [(0, 1, 2, 3)], .5)
            s.ball(.20, -.225, .46, .052, 'gold')
            for z in (.34, .58):
                s.ball(.20, -.215, z, .024, 'gold', 1.6)
        elif shield:
            s.pole((.21, -.19, .52), (.21, -.225, .52), .165, shield, 18); s.pole((.21, -.225, .52), (.21, -.235, .52), .115, 'wood' if shield != 'wood' else 'timber', 16)
            s.ball(.21, -.235, .52, .045, 'gold')
        if arm == 'spear':
            s.pole((-.21, -.18, .02), (-.21, -.18, 1.18), .016, 'timber'); s.turned(-.21, -.18, 1.16, [(.028, 0), (.004, .12)], 'silver', 8)
        elif arm == 'sword':
            s.pole((-.21, -.18, .52), (-.26, -.24, .92), .020, 'silver'); s.pole((-.25, -.14, .56), (-.17, -.22, .56), .018, 'gold')
        elif arm == 'sabre':
            for k in range(5):
                a, b = k / 5, (k + 1) / 5
                s.pole((-.21 - .13 * a * a, -.19, .54 + a * .40), (-.21 - .13 * b * b, -.19, .54 + b * .40), .024 - .003 * k, 'silver')
            s.ball(-.21, -.19, .53, .045, 'gold')
        elif arm == 'club':
            s.pole((-.21, -.18, .46), (-.25, -.22, .88), .028, 'wood'); s.ball(-.255, -.225, .90, .070, 'wood', 1.3, .2)
        elif arm == 'axe':
            s.pole((-.21, -.18, .20), (-.23, -.20, 1.02), .020, 'wood')
            s.mesh('silver', [(-.22, -.205, .98), (-.40, -.205, 1.07), (-.42, -.205, .80), (-.22, -.205, .88)], [(0, 1, 2, 3)], .5)
        elif arm == 'eagle':
            s.pole((-.21, -.18, .02), (-.21, -.18, 1.34), .018, 'timber'); s.ball(-.21, -.18, 1.40, .055, 'gold', 1.1)
            for side in (-1, 1):
                s.pole((-.21, -.18, 1.40), (-.21 + side * .15, -.18, 1.50), .034, 'gold')
            s.turned(-.21, -.20, 1.18, [(.06, 0), (.06, .02)], 'gold', 12)
        elif arm in ('banner', 'pennant'):
            cloth = 'crimson' if arm == 'banner' else 'black'
            s.pole((-.21, -.18, .02), (-.21, -.18, 1.44), .018, 'timber'); s.pole((-.37, -.18, 1.34), (-.05, -.18, 1.34), .014, 'timber'); s.ball(-.21, -.18, 1.47, .035, 'gold')
            s.mesh(cloth, [(-.36, -.19, 1.34), (-.06, -.19, 1.34), (-.06, -.19, 1.00), (-.21, -.19, 1.06), (-.36, -.19, 1.00)], [(0, 1, 2, 3, 4)], .5)
            s.ball(-.21, -.195, 1.20, .055, 'gold' if arm == 'banner' else 'linen', 1, piece=.5)


def horse(s, x, y, h=1.0, turn=0):
    with s.at(x, y, 0, 45 + turn, h):
        for px in (-.08, .08):
            for py in (-.24, .24):
                s.pole((px, py, 0), (px, py, .42), .036, 'horse', 8)
        s.ball(0, .16, .50, .155, 'horse'); s.ball(0, 0, .50, .145, 'horse'); s.ball(0, -.17, .51, .155, 'horse')
        s.pole((0, -.25, .55), (0, -.40, .84), .075, 'horse', 10); s.ball(0, -.45, .86, .075, 'horse'); s.ball(0, -.53, .80, .055, 'horse', .9)
        for k in range(5):
            s.ball(0, -.24 - k * .035, .66 + k * .065, .042, 'dark')
        s.pole((0, .28, .54), (0, .38, .20), .036, 'dark'); s.box(0, 0, .56, .34, .26, .06, 'crimson', .02)


ROMAN = dict(tunic='crimson', armour='silver', helmet='silver')
SOLDIER, CENTURION = dict(ROMAN, shield='scutum'), dict(ROMAN, armour='gold', helmet='gold', crest='crimson', cape='crimson', arm='sword')
WILD = dict(tunic='green', armour=None, legs='soil', hair='amber', beard='amber')
WARRIOR, CHIEF = dict(WILD, tunic='soil', armour='fur', shield='wood'), dict(WILD, tunic='blue', armour='fur', helmet='wrought', horns=True, cape='fur', arm='axe')
SAILOR = dict(tunic='ochre', armour=None, legs='linen', hair='crimson', arm='sabre')
MATE, CAPTAIN = dict(SAILOR, tunic='blue', hair='dark', shield='black', beard='dark'), dict(SAILOR, tunic='purple', armour='black', hair='black', cape='purple', beard='dark')

# seven strengths each: the figures from back to front as (x, y across the pedestal, height, dress)
BANDS = {
    'Roman': [
        [(0, 0, 1.06, dict(tunic='linen', armour=None, hair='dark', shield='crimson'))],
        [(0, 0, 1.08, SOLDIER)],
        [(0, 0, 1.12, dict(SOLDIER, crest='crimson', cape='crimson'))],
        [(.20, .12, .98, dict(SOLDIER, arm='banner')), (-.17, -.06, 1.08, CENTURION)],
        [(.24, .14, .96, SOLDIER), (-.24, .14, .96, SOLDIER), (0, -.14, 1.12, CENTURION)],
        [(.25, .14, .98, SOLDIER), (-.25, .14, 1.0, dict(SOLDIER, arm='eagle')), (0, -.14, 1.16, dict(CENTURION, shield='scutum'))],
        [(.27, .18, .94, dict(SOLDIER, arm='banner')), (-.27, .18, .96, dict(SOLDIER, arm='eagle')), 'rider'],
    ],
    'Barbarian': [
        [(0, 0, 1.06, dict(WILD, arm='club'))],
        [(0, 0, 1.08, dict(WARRIOR, arm='spear'))],
        [(0, 0, 1.12, dict(WARRIOR, arm='axe', cape='fur'))],
        [(.20, .12, 1.0, dict(WARRIOR, arm='spear')), (-.17, -.06, 1.08, dict(WILD, armour='fur', arm='axe'))],
        [(.24, .14, .98, dict(WARRIOR, arm='spear')), (-.24, .14, .98, dict(WILD, arm='club')), (0, -.14, 1.10, dict(CHIEF, cape=None))],
        [(.25, .14, 1.0, dict(WARRIOR, arm='axe')), (-.25, .14, 1.0, dict(WARRIOR, arm='pennant')), (0, -.14, 1.16, CHIEF)],
        [(.27, .16, 1.02, dict(WARRIOR, arm='spear', helmet='wrought')), (-.27, .16, 1.04, dict(WARRIOR, arm='pennant')), (0, -.14, 1.26, dict(CHIEF, armour='gold', helmet='gold', cape='crimson'))],
    ],
    'ItalianPirates': [
        [(0, 0, 1.06, dict(SAILOR, arm='club'))],
        [(0, 0, 1.08, SAILOR)],
        [(0, 0, 1.12, MATE)],
        [(.20, .12, 1.0, dict(SAILOR, arm='spear')), (-.17, -.06, 1.08, MATE)],
        [(.24, .14, .98, SAILOR), (-.24, .14, .98, dict(SAILOR, tunic='green', arm='axe')), (0, -.14, 1.10, dict(MATE, cape='blue'))],
        [(.25, .14, 1.0, MATE), (-.25, .14, 1.0, dict(SAILOR, arm='pennant')), (0, -.14, 1.16, CAPTAIN)],
        [(.27, .16, 1.02, dict(MATE, armour='wrought')), (-.27, .16, 1.04, dict(MATE, arm='pennant')), (0, -.14, 1.26, dict(CAPTAIN, armour='gold', helmet='gold', crest='purple'))],
    ],
}


def group(members):
    def describe(s):
        for member in members:
            if member == 'rider':
                with s.at(.12, -.12):
                    horse(s, 0, 0, 1.0, 40)
                    with s.at(0, 0, .36):
                        figure(s, 0, 0, .94, **dict(CENTURION, legs='skin'))
            else:
                across, depth, h, dress = member                # across the screen and away from the viewer
                figure(s, (across - depth) * .7071, (across + depth) * .7071, h, **dress)
    return describe


for kind, bands in BANDS.items():
    for band, members in enumerate(bands):
        sprite('%sFigurine_%02d' % (kind, band), 'Figurine', shadow=False)(group(members))

R, H = .47, .255


def pedestal(s):
    s.turned(0, 0, 0, [(R, 0), (R, .035), (R - .03, .05), (R - .03, H - .06), (R, H - .04), (R, H - .01), (R - .02, H)], 'marble', 40, .5)
    s.turned(0, 0, H, [(R - .05, 0), (R - .05, .002)], 'stone', 40, .5)
    s.mark('PedestalBand', 0, 0, 0)


def band(s):
    """The near side of a ring round the pedestal, white for the tint."""
    r, low, high = R - .026, .055, H - .062
    for k in range(24):
        a, b = (math.radians(-135 + k * 7.5), math.radians(-135 + (k + 1) * 7.5))
        s.mesh('white', [(r * math.cos(a), r * math.sin(a), low), (r * math.cos(b), r * math.sin(b), low), (r * math.cos(b), r * math.sin(b), high), (r * math.cos(a), r * math.sin(a), high)], [(0, 1, 2, 3)], .5)


sprite('FigurinePedestal', 'Figurine', canvas=100)(pedestal)
sprite('FigurinePedestal-band', 'Figurine', canvas=100, shadow=False)(band)
