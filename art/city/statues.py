"""Twenty-four statues (1 x 1): twelve subjects in stone, then again in bronze or gold on a richer base."""
import math
from book import family


def figure(s, z, name, h=.62, arm=None, prop=None, wings=False, turn=45):
    """A standing figure; `arm` raised or held out, `prop` in the hand."""
    with s.at(0, 0, z, turn):
        s.turned(0, 0, 0, [(.105, 0), (.080, h * .30), (.072, h * .46), (.096, h * .70), (.035, h * .80)], name, 12, .5)
        s.ball(0, 0, h * .90, h * .085, name, 1.25, piece=.5)
        s.pole((.05, -.06, h * .12), (-.07, -.07, h * .72), .026, name)                             # the fold of the cloak
        hands = {'up': (.17, -.10, h * 1.08), 'out': (.22, -.10, h * .66), None: (.11, -.08, h * .36)}
        hand = hands[arm]
        s.pole((.085, -.01, h * .72), hand, .026, name); s.pole((-.085, -.02, h * .72), (-.12, -.06, h * .38), .026, name)
        if prop == 'spear':
            s.pole((hand[0] + .02, hand[1], 0), (hand[0] + .02, hand[1], h * 1.32), .014, name); s.ball(hand[0] + .02, hand[1], h * 1.36, .026, name, 2)
        if prop == 'shield':
            s.pole((-.15, -.08, h * .36), (-.17, -.11, h * .36), .125, name, 16)
        if prop == 'torch':
            s.pole(hand, (hand[0] + .01, hand[1], hand[2] + .10), .018, name); s.ball(hand[0] + .01, hand[1], hand[2] + .14, .042, 'ember' if name == 'gilt' else name, 1.5)
        if prop == 'globe':
            s.ball(hand[0], hand[1], hand[2] + .06, .065, name)
        if prop == 'trident':
            s.pole((hand[0], hand[1], 0), (hand[0], hand[1], h * 1.25), .014, name); s.pole((hand[0] - .06, hand[1], h * 1.25), (hand[0] + .06, hand[1], h * 1.25), .012, name)
            for k in (-.06, 0, .06):
                s.pole((hand[0] + k, hand[1], h * 1.25), (hand[0] + k, hand[1], h * 1.42), .012, name)
        if prop == 'jar':
            s.amphora(hand[0], hand[1], .20, hand[2] - .08, name)
        if wings:
            for m in (-1, 1):
                s.mesh(name, [(m * .03, .07, h * .74), (m * .24, .10, h * 1.10), (m * .30, .10, h * .80), (m * .20, .09, h * .34)], [(0, 1, 2, 3)], .6 if m > 0 else .4)


def rider(s, z, name):
    with s.at(0, 0, z, 12):
        for k in (-1, 0, 1):
            s.ball(k * .085, 0, .27, .098, name, 1, piece=.5)
        s.pole((.13, 0, .30), (.25, 0, .50), .056, name, 8); s.ball(.29, 0, .50, .060, name, .85, piece=.5); s.ball(.35, 0, .46, .040, name, .85, piece=.5)
        for k, lift in ((-.12, 0), (.10, .0)):
            for m in (-1, 1):
                s.pole((k, m * .05, .22), (k + (.10 if k > 0 and m < 0 else 0), m * .05, .12 if k > 0 and m < 0 else 0), .024, name)
        s.pole((-.17, 0, .32), (-.24, 0, .12), .026, name); s.turned(0, 0, .32, [(.07, 0), (.075, .15), (.03, .20)], name, 10, .5); s.ball(0, 0, .57, .048, name, 1.2, piece=.5); s.pole((.04, -.05, .48), (.20, -.10, .60), .022, name)


def lion(s, z, name):
    with s.at(0, 0, z, 12):
        for k in (-1, 0, 1):
            s.ball(k * .085, 0, .17, .092, name, .95, piece=.5)
        s.ball(.17, 0, .27, .115, name, 1, .35, .35); s.ball(.24, 0, .28, .068, name, .9, piece=.7); s.pole((-.16, 0, .20), (-.26, 0, .34), .018, name)
        for k in (-.12, .13):
            for m in (-1, 1):
                s.pole((k, m * .06, 0), (k, m * .06, .16), .032, name)


def eagle(s, z, name):
    s.column(0, 0, z, .62, .075, 'marble')
    s.ball(0, 0, z + .74, .075, name, 1.5, piece=.5); s.ball(.02, -.02, z + .88, .042, name, piece=.5)
    for m in (-1, 1):
        s.mesh(name, [(m * .02, m * .02, z + .80), (m * .12, m * .12, z + .98), (m * .25, m * .25, z + 1.04), (m * .21, m * .21, z + .84), (m * .08, m * .08, z + .66)], [(0, 1, 2, 3, 4)], .6 if m > 0 else .4)


def obelisk(s, z, name):
    s.box(0, 0, z, .22, .22, .95, name if name != 'marble' else 'stone', .045); s.box(0, 0, z + .95, .13, .13, .10, 'gold', .062)


def wolf(s, z, name):
    lion(s, z, name)
    for x, y in ((.0, -.12), (-.10, -.10)):
        s.ball(x, y, z + .05, .042, 'marble' if name != 'marble' else 'stone', 1.3); s.ball(x, y, z + .12, .026, 'marble' if name != 'marble' else 'stone')


SUBJECTS = (
    lambda s, z, name: figure(s, z, name, arm='out'),
    lambda s, z, name: figure(s, z, name, prop='spear', arm='out'),
    lambda s, z, name: figure(s, z, name, arm='up', prop='torch'),
    lambda s, z, name: figure(s, z, name, prop='jar', arm='out'),
    lion,
    lambda s, z, name: figure(s, z, name, prop='shield', arm='up'),
    obelisk,
    lambda s, z, name: figure(s, z, name, prop='trident', arm='out'),
    rider,
    lambda s, z, name: figure(s, z, name, arm='up', wings=True),
    eagle,
    lambda s, z, name: figure(s, z, name, prop='globe', arm='out'),
)


def statue(s, number):
    rich, subject = divmod(number - 1, 12)
    name = ('marble', 'stone')[subject % 2] if not rich else ('bronze', 'gilt')[subject % 2]
    s.yard('grass' if not rich else 'flags', .07, kerb='stone' if not rich else 'marble')
    if rich:
        top = s.steps(0, 0, .05, .62, .62, 2, .05, .07, 'marble')
        for x in (-.33, .33):
            for y in (-.33, .33):
                s.ball(x, y, .12, .07, 'cypress', 1, .1)
    else:
        top = .05; s.flowers(0, 0, .66, .66)
    if subject in (6, 10):
        s.box(0, 0, top, .36, .36, .09, 'marble'); top += .09
    else:
        long = .46 if subject in (4, 8) else .30
        s.box(0, 0, top, long, .34, .05, 'stone'); s.box(0, 0, top + .05, long - .06, .28, .20, ('stone', 'rose', 'marble')[subject % 3]); s.box(0, 0, top + .25, long, .34, .04, 'marble'); top += .29
    SUBJECTS[subject](s, top, name)


family('statue_1x1_{:04d}', range(1, 25))(statue)
