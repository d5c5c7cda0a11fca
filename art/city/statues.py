"""Twenty-four statues (1 x 1): twelve subjects in stone, then again in bronze or gold on a richer base."""
import math
from book import family


def figure(model, z, name, h=0.62, arm=None, prop=None, wings=False, turn=45):
    """A standing figure; `arm` raised or held out, `prop` in the hand."""
    with model.at(0, 0, z, turn):
        model.turned(
            0,
            0,
            0,
            [(0.105, 0), (0.080, h * 0.30), (0.072, h * 0.46), (0.096, h * 0.70), (0.035, h * 0.80)],
            name,
            12,
            0.5,
        )
        model.ball(0, 0, h * 0.90, h * 0.085, name, 1.25, piece=0.5)
        model.pole((0.05, -0.06, h * 0.12), (-0.07, -0.07, h * 0.72), 0.026, name)  # the fold of the cloak
        hands = {'up': (0.17, -0.10, h * 1.08), 'out': (0.22, -0.10, h * 0.66), None: (0.11, -0.08, h * 0.36)}
        hand = hands[arm]
        model.pole((0.085, -0.01, h * 0.72), hand, 0.026, name)
        model.pole((-0.085, -0.02, h * 0.72), (-0.12, -0.06, h * 0.38), 0.026, name)
        if prop == 'spear':
            model.pole((hand[0] + 0.02, hand[1], 0), (hand[0] + 0.02, hand[1], h * 1.32), 0.014, name)
            model.ball(hand[0] + 0.02, hand[1], h * 1.36, 0.026, name, 2)
        if prop == 'shield':
            model.pole((-0.15, -0.08, h * 0.36), (-0.17, -0.11, h * 0.36), 0.125, name, 16)
        if prop == 'torch':
            model.pole(hand, (hand[0] + 0.01, hand[1], hand[2] + 0.10), 0.018, name)
            model.ball(hand[0] + 0.01, hand[1], hand[2] + 0.14, 0.042, 'ember' if name == 'gilt' else name, 1.5)
        if prop == 'globe':
            model.ball(hand[0], hand[1], hand[2] + 0.06, 0.065, name)
        if prop == 'trident':
            model.pole((hand[0], hand[1], 0), (hand[0], hand[1], h * 1.25), 0.014, name)
            model.pole((hand[0] - 0.06, hand[1], h * 1.25), (hand[0] + 0.06, hand[1], h * 1.25), 0.012, name)
            for k in (-0.06, 0, 0.06):
                model.pole((hand[0] + k, hand[1], h * 1.25), (hand[0] + k, hand[1], h * 1.42), 0.012, name)
        if prop == 'jar':
            model.amphora(hand[0], hand[1], 0.20, hand[2] - 0.08, name)
        if wings:
            for m in (-1, 1):
                model.mesh(
                    name,
                    [
                        (m * 0.03, 0.07, h * 0.74),
                        (m * 0.24, 0.10, h * 1.10),
                        (m * 0.30, 0.10, h * 0.80),
                        (m * 0.20, 0.09, h * 0.34),
                    ],
                    [(0, 1, 2, 3)],
                    0.6 if m > 0 else 0.4,
                )


def rider(model, z, name):
    with model.at(0, 0, z, 12):
        for k in (-1, 0, 1):
            model.ball(k * 0.085, 0, 0.27, 0.098, name, 1, piece=0.5)
        model.pole((0.13, 0, 0.30), (0.25, 0, 0.50), 0.056, name, 8)
        model.ball(0.29, 0, 0.50, 0.060, name, 0.85, piece=0.5)
        model.ball(0.35, 0, 0.46, 0.040, name, 0.85, piece=0.5)
        for k, lift in ((-0.12, 0), (0.10, 0.0)):
            for m in (-1, 1):
                model.pole(
                    (k, m * 0.05, 0.22),
                    (k + (0.10 if k > 0 and m < 0 else 0), m * 0.05, 0.12 if k > 0 and m < 0 else 0),
                    0.024,
                    name,
                )
        model.pole((-0.17, 0, 0.32), (-0.24, 0, 0.12), 0.026, name)
        model.turned(0, 0, 0.32, [(0.07, 0), (0.075, 0.15), (0.03, 0.20)], name, 10, 0.5)
        model.ball(0, 0, 0.57, 0.048, name, 1.2, piece=0.5)
        model.pole((0.04, -0.05, 0.48), (0.20, -0.10, 0.60), 0.022, name)


def lion(model, z, name):
    with model.at(0, 0, z, 12):
        for k in (-1, 0, 1):
            model.ball(k * 0.085, 0, 0.17, 0.092, name, 0.95, piece=0.5)
        model.ball(0.17, 0, 0.27, 0.115, name, 1, 0.35, 0.35)
        model.ball(0.24, 0, 0.28, 0.068, name, 0.9, piece=0.7)
        model.pole((-0.16, 0, 0.20), (-0.26, 0, 0.34), 0.018, name)
        for k in (-0.12, 0.13):
            for m in (-1, 1):
                model.pole((k, m * 0.06, 0), (k, m * 0.06, 0.16), 0.032, name)


def eagle(model, z, name):
    model.column(0, 0, z, 0.62, 0.075, 'marble')
    model.ball(0, 0, z + 0.74, 0.075, name, 1.5, piece=0.5)
    model.ball(0.02, -0.02, z + 0.88, 0.042, name, piece=0.5)
    for m in (-1, 1):
        model.mesh(
            name,
            [
                (m * 0.02, m * 0.02, z + 0.80),
                (m * 0.12, m * 0.12, z + 0.98),
                (m * 0.25, m * 0.25, z + 1.04),
                (m * 0.21, m * 0.21, z + 0.84),
                (m * 0.08, m * 0.08, z + 0.66),
            ],
            [(0, 1, 2, 3, 4)],
            0.6 if m > 0 else 0.4,
        )


def obelisk(model, z, name):
    model.box(0, 0, z, 0.22, 0.22, 0.95, name if name != 'marble' else 'stone', 0.045)
    model.box(0, 0, z + 0.95, 0.13, 0.13, 0.10, 'gold', 0.062)


def wolf(model, z, name):
    lion(model, z, name)
    for x, y in ((0.0, -0.12), (-0.10, -0.10)):
        model.ball(x, y, z + 0.05, 0.042, 'marble' if name != 'marble' else 'stone', 1.3)
        model.ball(x, y, z + 0.12, 0.026, 'marble' if name != 'marble' else 'stone')


SUBJECTS = (
    lambda model, z, name: figure(model, z, name, arm='out'),
    lambda model, z, name: figure(model, z, name, prop='spear', arm='out'),
    lambda model, z, name: figure(model, z, name, arm='up', prop='torch'),
    lambda model, z, name: figure(model, z, name, prop='jar', arm='out'),
    lion,
    lambda model, z, name: figure(model, z, name, prop='shield', arm='up'),
    obelisk,
    lambda model, z, name: figure(model, z, name, prop='trident', arm='out'),
    rider,
    lambda model, z, name: figure(model, z, name, arm='up', wings=True),
    eagle,
    lambda model, z, name: figure(model, z, name, prop='globe', arm='out'),
)


def statue(model, number):
    rich, subject = divmod(number - 1, 12)
    name = ('marble', 'stone')[subject % 2] if not rich else ('bronze', 'gilt')[subject % 2]
    model.yard('grass' if not rich else 'flags', 0.07, kerb='stone' if not rich else 'marble')
    if rich:
        top = model.steps(0, 0, 0.05, 0.62, 0.62, 2, 0.05, 0.07, 'marble')
        for x in (-0.33, 0.33):
            for y in (-0.33, 0.33):
                model.ball(x, y, 0.12, 0.07, 'cypress', 1, 0.1)
    else:
        top = 0.05
        model.flowers(0, 0, 0.66, 0.66)
    if subject in (6, 10):
        model.box(0, 0, top, 0.36, 0.36, 0.09, 'marble')
        top += 0.09
    else:
        long = 0.46 if subject in (4, 8) else 0.30
        model.box(0, 0, top, long, 0.34, 0.05, 'stone')
        model.box(0, 0, top + 0.05, long - 0.06, 0.28, 0.20, ('stone', 'rose', 'marble')[subject % 3])
        model.box(0, 0, top + 0.25, long, 0.34, 0.04, 'marble')
        top += 0.29
    SUBJECTS[subject](model, top, name)


family('statue_1x1_{:04d}', range(1, 25))(statue)
