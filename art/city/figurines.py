"""Painted figurines of legions, barbarians and pirates in seven strengths, their pedestal and its band.

A figure's pivot is between its feet, the pedestal's is the middle of its foot; the top lies 10 px higher."""
import math
from book import sprite


def figure(
    model,
    x,
    y,
    h=1.0,
    tunic='crimson',
    armour='silver',
    legs='skin',
    helmet=None,
    crest=None,
    cape=None,
    shield=None,
    arm='spear',
    hair=None,
    beard=None,
    horns=False,
    turn=0,
):
    """One warrior of height h, facing the viewer."""
    with model.at(x, y, 0, 45 + turn, h):
        for side in (-1, 1):
            model.pole((side * 0.075, 0, 0.02), (side * 0.06, 0, 0.44), 0.052, legs, 10)
            model.box(side * 0.075, -0.03, 0, 0.10, 0.17, 0.055, 'wood', 0.01)
        model.turned(0, 0, 0.32, [(0.150, 0), (0.125, 0.10), (0.105, 0.18)], tunic, 14, 0.5)
        model.turned(
            0,
            0,
            0.47,
            [(0.112, 0), (0.108, 0.03), (0.150, 0.20), (0.135, 0.28), (0.055, 0.33)],
            armour or 'skin',
            16,
            0.5,
        )
        if armour:
            model.turned(0, 0, 0.46, [(0.118, 0), (0.118, 0.045)], 'wood', 14, 0.5)
        for side in (-1, 1):
            model.ball(side * 0.165, 0, 0.735, 0.062, armour or 'skin', 0.95)
            model.pole((side * 0.175, 0, 0.73), (side * 0.215, -0.05, 0.57), 0.040, tunic if armour else 'skin', 8)
            model.pole((side * 0.215, -0.05, 0.57), (side * 0.20, -0.16, 0.52), 0.034, 'skin', 8)
            model.ball(side * 0.20, -0.17, 0.52, 0.042, 'skin')
        model.ball(0, -0.01, 0.875, 0.085, 'skin', 1.12)
        if helmet:
            model.turned(0, 0.004, 0.865, [(0.104, 0), (0.104, 0.045), (0.08, 0.095), (0.02, 0.118)], helmet, 14, 0.5)
            model.box(0, 0.09, 0.82, 0.13, 0.05, 0.05, helmet)
            for side in (-1, 1):
                model.box(side * 0.085, -0.035, 0.79, 0.022, 0.07, 0.09, helmet)
        elif hair:
            model.ball(0, 0.022, 0.905, 0.092, hair, 0.95, 0.15)
        if beard:
            model.ball(0, -0.065, 0.815, 0.060, beard, 1.25, 0.2)
        if horns:
            for side in (-1, 1):
                model.pole((side * 0.09, 0, 0.93), (side * 0.17, 0, 0.97), 0.026, 'linen')
                model.pole((side * 0.17, 0, 0.97), (side * 0.185, 0, 1.07), 0.018, 'linen')
        if crest:
            for k in range(9):
                a = math.pi * (0.12 + 0.86 * k / 8)
                model.ball(0, -math.cos(a) * 0.10, 0.925 + math.sin(a) * 0.11, 0.045, crest, 1.2)
        if cape:
            model.mesh(
                cape,
                [
                    (-0.15, 0.10, 0.76),
                    (0.15, 0.10, 0.76),
                    (0.25, 0.22, 0.16),
                    (0.08, 0.26, 0.12),
                    (-0.08, 0.26, 0.12),
                    (-0.25, 0.22, 0.16),
                ],
                [(0, 1, 2, 3, 4, 5)],
                0.5,
            )
            for side in (-1, 1):
                model.mesh(
                    cape,
                    [
                        (side * 0.15, 0.10, 0.76),
                        (side * 0.12, -0.03, 0.79),
                        (side * 0.20, 0.10, 0.30),
                        (side * 0.25, 0.22, 0.16),
                    ],
                    [(0, 1, 2, 3)],
                    0.4,
                )
        if shield == 'scutum':
            for k in range(6):  # a curved oblong shield
                a, b = (-52 + k * 17.4), (-52 + (k + 1) * 17.4)
                p = lambda t, z, r=0.21: (0.20 + r * math.sin(math.radians(t)), 0.0 - r * math.cos(math.radians(t)), z)
                model.mesh('crimson', [p(a, 0.22), p(b, 0.22), p(b, 0.70), p(a, 0.70)], [(0, 1, 2, 3)], 0.5)
                for z in (0.215, 0.665):
                    model.mesh(
                        'gold',
                        [p(a, z, 0.215), p(b, z, 0.215), p(b, z + 0.04, 0.215), p(a, z + 0.04, 0.215)],
                        [(0, 1, 2, 3)],
                        0.5,
                    )
            model.ball(0.20, -0.225, 0.46, 0.052, 'gold')
            for z in (0.34, 0.58):
                model.ball(0.20, -0.215, z, 0.024, 'gold', 1.6)
        elif shield:
            model.pole((0.21, -0.19, 0.52), (0.21, -0.225, 0.52), 0.165, shield, 18)
            model.pole((0.21, -0.225, 0.52), (0.21, -0.235, 0.52), 0.115, 'wood' if shield != 'wood' else 'timber', 16)
            model.ball(0.21, -0.235, 0.52, 0.045, 'gold')
        if arm == 'spear':
            model.pole((-0.21, -0.18, 0.02), (-0.21, -0.18, 1.18), 0.016, 'timber')
            model.turned(-0.21, -0.18, 1.16, [(0.028, 0), (0.004, 0.12)], 'silver', 8)
        elif arm == 'sword':
            model.pole((-0.21, -0.18, 0.52), (-0.26, -0.24, 0.92), 0.020, 'silver')
            model.pole((-0.25, -0.14, 0.56), (-0.17, -0.22, 0.56), 0.018, 'gold')
        elif arm == 'sabre':
            for k in range(5):
                a, b = k / 5, (k + 1) / 5
                model.pole(
                    (-0.21 - 0.13 * a * a, -0.19, 0.54 + a * 0.40),
                    (-0.21 - 0.13 * b * b, -0.19, 0.54 + b * 0.40),
                    0.024 - 0.003 * k,
                    'silver',
                )
            model.ball(-0.21, -0.19, 0.53, 0.045, 'gold')
        elif arm == 'club':
            model.pole((-0.21, -0.18, 0.46), (-0.25, -0.22, 0.88), 0.028, 'wood')
            model.ball(-0.255, -0.225, 0.90, 0.070, 'wood', 1.3, 0.2)
        elif arm == 'axe':
            model.pole((-0.21, -0.18, 0.20), (-0.23, -0.20, 1.02), 0.020, 'wood')
            model.mesh(
                'silver',
                [(-0.22, -0.205, 0.98), (-0.40, -0.205, 1.07), (-0.42, -0.205, 0.80), (-0.22, -0.205, 0.88)],
                [(0, 1, 2, 3)],
                0.5,
            )
        elif arm == 'eagle':
            model.pole((-0.21, -0.18, 0.02), (-0.21, -0.18, 1.34), 0.018, 'timber')
            model.ball(-0.21, -0.18, 1.40, 0.055, 'gold', 1.1)
            for side in (-1, 1):
                model.pole((-0.21, -0.18, 1.40), (-0.21 + side * 0.15, -0.18, 1.50), 0.034, 'gold')
            model.turned(-0.21, -0.20, 1.18, [(0.06, 0), (0.06, 0.02)], 'gold', 12)
        elif arm in ('banner', 'pennant'):
            cloth = 'crimson' if arm == 'banner' else 'black'
            model.pole((-0.21, -0.18, 0.02), (-0.21, -0.18, 1.44), 0.018, 'timber')
            model.pole((-0.37, -0.18, 1.34), (-0.05, -0.18, 1.34), 0.014, 'timber')
            model.ball(-0.21, -0.18, 1.47, 0.035, 'gold')
            model.mesh(
                cloth,
                [
                    (-0.36, -0.19, 1.34),
                    (-0.06, -0.19, 1.34),
                    (-0.06, -0.19, 1.00),
                    (-0.21, -0.19, 1.06),
                    (-0.36, -0.19, 1.00),
                ],
                [(0, 1, 2, 3, 4)],
                0.5,
            )
            model.ball(-0.21, -0.195, 1.20, 0.055, 'gold' if arm == 'banner' else 'linen', 1, piece=0.5)


def horse(model, x, y, h=1.0, turn=0):
    with model.at(x, y, 0, 45 + turn, h):
        for px in (-0.08, 0.08):
            for py in (-0.24, 0.24):
                model.pole((px, py, 0), (px, py, 0.42), 0.036, 'horse', 8)
        model.ball(0, 0.16, 0.50, 0.155, 'horse')
        model.ball(0, 0, 0.50, 0.145, 'horse')
        model.ball(0, -0.17, 0.51, 0.155, 'horse')
        model.pole((0, -0.25, 0.55), (0, -0.40, 0.84), 0.075, 'horse', 10)
        model.ball(0, -0.45, 0.86, 0.075, 'horse')
        model.ball(0, -0.53, 0.80, 0.055, 'horse', 0.9)
        for k in range(5):
            model.ball(0, -0.24 - k * 0.035, 0.66 + k * 0.065, 0.042, 'dark')
        model.pole((0, 0.28, 0.54), (0, 0.38, 0.20), 0.036, 'dark')
        model.box(0, 0, 0.56, 0.34, 0.26, 0.06, 'crimson', 0.02)


ROMAN = dict(tunic='crimson', armour='silver', helmet='silver')
SOLDIER, CENTURION = dict(ROMAN, shield='scutum'), dict(
    ROMAN, armour='gold', helmet='gold', crest='crimson', cape='crimson', arm='sword'
)
WILD = dict(tunic='green', armour=None, legs='soil', hair='amber', beard='amber')
WARRIOR, CHIEF = dict(WILD, tunic='soil', armour='fur', shield='wood'), dict(
    WILD, tunic='blue', armour='fur', helmet='wrought', horns=True, cape='fur', arm='axe'
)
SAILOR = dict(tunic='ochre', armour=None, legs='linen', hair='crimson', arm='sabre')
MATE, CAPTAIN = dict(SAILOR, tunic='blue', hair='dark', shield='black', beard='dark'), dict(
    SAILOR, tunic='purple', armour='black', hair='black', cape='purple', beard='dark'
)

# seven strengths each: the figures from back to front as (x, y across the pedestal, height, dress)
BANDS = {
    'Roman': [
        [(0, 0, 1.06, dict(tunic='linen', armour=None, hair='dark', shield='crimson'))],
        [(0, 0, 1.08, SOLDIER)],
        [(0, 0, 1.12, dict(SOLDIER, crest='crimson', cape='crimson'))],
        [(0.20, 0.12, 0.98, dict(SOLDIER, arm='banner')), (-0.17, -0.06, 1.08, CENTURION)],
        [(0.24, 0.14, 0.96, SOLDIER), (-0.24, 0.14, 0.96, SOLDIER), (0, -0.14, 1.12, CENTURION)],
        [
            (0.25, 0.14, 0.98, SOLDIER),
            (-0.25, 0.14, 1.0, dict(SOLDIER, arm='eagle')),
            (0, -0.14, 1.16, dict(CENTURION, shield='scutum')),
        ],
        [(0.27, 0.18, 0.94, dict(SOLDIER, arm='banner')), (-0.27, 0.18, 0.96, dict(SOLDIER, arm='eagle')), 'rider'],
    ],
    'Barbarian': [
        [(0, 0, 1.06, dict(WILD, arm='club'))],
        [(0, 0, 1.08, dict(WARRIOR, arm='spear'))],
        [(0, 0, 1.12, dict(WARRIOR, arm='axe', cape='fur'))],
        [(0.20, 0.12, 1.0, dict(WARRIOR, arm='spear')), (-0.17, -0.06, 1.08, dict(WILD, armour='fur', arm='axe'))],
        [
            (0.24, 0.14, 0.98, dict(WARRIOR, arm='spear')),
            (-0.24, 0.14, 0.98, dict(WILD, arm='club')),
            (0, -0.14, 1.10, dict(CHIEF, cape=None)),
        ],
        [
            (0.25, 0.14, 1.0, dict(WARRIOR, arm='axe')),
            (-0.25, 0.14, 1.0, dict(WARRIOR, arm='pennant')),
            (0, -0.14, 1.16, CHIEF),
        ],
        [
            (0.27, 0.16, 1.02, dict(WARRIOR, arm='spear', helmet='wrought')),
            (-0.27, 0.16, 1.04, dict(WARRIOR, arm='pennant')),
            (0, -0.14, 1.26, dict(CHIEF, armour='gold', helmet='gold', cape='crimson')),
        ],
    ],
    'ItalianPirates': [
        [(0, 0, 1.06, dict(SAILOR, arm='club'))],
        [(0, 0, 1.08, SAILOR)],
        [(0, 0, 1.12, MATE)],
        [(0.20, 0.12, 1.0, dict(SAILOR, arm='spear')), (-0.17, -0.06, 1.08, MATE)],
        [
            (0.24, 0.14, 0.98, SAILOR),
            (-0.24, 0.14, 0.98, dict(SAILOR, tunic='green', arm='axe')),
            (0, -0.14, 1.10, dict(MATE, cape='blue')),
        ],
        [(0.25, 0.14, 1.0, MATE), (-0.25, 0.14, 1.0, dict(SAILOR, arm='pennant')), (0, -0.14, 1.16, CAPTAIN)],
        [
            (0.27, 0.16, 1.02, dict(MATE, armour='wrought')),
            (-0.27, 0.16, 1.04, dict(MATE, arm='pennant')),
            (0, -0.14, 1.26, dict(CAPTAIN, armour='gold', helmet='gold', crest='purple')),
        ],
    ],
}


def group(members):
    def describe(model):
        for member in members:
            if member == 'rider':
                with model.at(0.12, -0.12):
                    horse(model, 0, 0, 1.0, 40)
                    with model.at(0, 0, 0.36):
                        figure(model, 0, 0, 0.94, **dict(CENTURION, legs='skin'))
            else:
                across, depth, h, dress = member  # across the screen and away from the viewer
                figure(model, (across - depth) * 0.7071, (across + depth) * 0.7071, h, **dress)

    return describe


for kind, bands in BANDS.items():
    for band, members in enumerate(bands):
        sprite('%sFigurine_%02d' % (kind, band), 'Figurine', shadow=False)(group(members))

R, H = 0.47, 0.255


def pedestal(model):
    model.turned(
        0,
        0,
        0,
        [(R, 0), (R, 0.035), (R - 0.03, 0.05), (R - 0.03, H - 0.06), (R, H - 0.04), (R, H - 0.01), (R - 0.02, H)],
        'marble',
        40,
        0.5,
    )
    model.turned(0, 0, H, [(R - 0.05, 0), (R - 0.05, 0.002)], 'stone', 40, 0.5)
    model.mark('PedestalBand', 0, 0, 0)


def band(model):
    """The near side of a ring round the pedestal, white for the tint."""
    r, low, high = R - 0.026, 0.055, H - 0.062
    for k in range(24):
        a, b = (math.radians(-135 + k * 7.5), math.radians(-135 + (k + 1) * 7.5))
        model.mesh(
            'white',
            [
                (r * math.cos(a), r * math.sin(a), low),
                (r * math.cos(b), r * math.sin(b), low),
                (r * math.cos(b), r * math.sin(b), high),
                (r * math.cos(a), r * math.sin(a), high),
            ],
            [(0, 1, 2, 3)],
            0.5,
        )


sprite('FigurinePedestal', 'Figurine', canvas=100)(pedestal)
sprite('FigurinePedestal-band', 'Figurine', canvas=100, shadow=False)(band)
