"""Beasts to the shoulders, as clay.py's fields. They look along -y, as people do."""
import numpy as np
from clay import ball, bend, cut, join, tube


SIZE, DOWN = 1.28, .22


def large(field):
    """Heads fill the picture as people's do."""
    return lambda p: field((p + (0, 0, DOWN)).astype(np.float32) / SIZE) * SIZE


def mirrored(p):
    m = p.copy()
    m[:, 0] = np.abs(m[:, 0])
    return m


def eye(m, d, at, r):
    """A ball between two heavy lids."""
    at = np.asarray(at, np.float32)
    d = cut(d, ball(m, at + (.05, -.06, 0), r * 1.15), .05)
    d = join(d, ball(m, at, r), .015)
    lid = bend([at + (-.06, -r * 1.15, -.01), at + (.05, -r * .95, r * .75), at + (r * .95, r * .55, .02)], 9)
    return join(d, tube(m, lid, [.02, .055, .02]), .03)


@large
def bull(p):
    m = mirrored(p)
    d = join(ball(m, (0, .05, .25), (.60, .66, .58)), tube(m, [(0, -.30, .12), (0, -.78, -.30), (0, -1.05, -.62)], [.50, .38, .35]), .25)
    d = join(d, ball(m, (0, -1.12, -.72), (.42, .27, .28)), .12)                                    # muzzle
    d = join(d, tube(m, [(.36, -.30, .42), (.50, -.16, .40)], [.16, .13]), .14)                      # brow
    d = join(d, tube(m, [(.32, -.02, -.20), (.22, -.60, -.62)], [.30, .20]), .15)                    # jaw
    d = cut(d, ball(m, (.19, -1.40, -.62), (.085, .10, .060)), .05)
    d = cut(d, tube(m, bend([(0, -1.36, -.86), (.24, -1.20, -.88), (.34, -.88, -.74)], 9), [.014, .020, .008]), .04)
    d = eye(m, d, (.46, -.42, .17), .140)
    neck = tube(m, [(0, .35, .15), (0, .42, -1.0), (0, .20, -2.9)], [.56, .78, 1.15])
    neck = join(neck, tube(m, bend([(0, -.30, -.85), (0, -.52, -1.45), (0, -.75, -2.5)], 9), [.10, .17, .24]), .25)
    neck = neck + .010 * np.cos(m[:, 2] * 13 + 5 * m[:, 0] ** 2) * np.clip((-.6 - m[:, 2]) / .5, 0, 1)  # folds
    d = join(d, neck, .20)
    for k in range(14):                                                                             # curls between the horns
        a, ring = k * 2.4, .10 + .030 * k
        at = np.array([ring * np.cos(a), -.46 - .10 * np.cos(a * .5) + .25 * ring, .72 + ring * .55 * np.sin(a)], np.float32)
        d = join(d, ball(p, at, .115), .035)
    ear = cut(tube(m, [(.52, .10, .40), (.86, .06, .36), (1.16, 0, .24)], [.10, .17, .02], ((0, 1, 0), 1.7)), ball(m, (.88, -.13, .36), (.22, .10, .09)), .03)
    horn = tube(m, bend([(.36, .02, .72), (.82, .0, .86), (1.08, -.16, 1.18), (1.00, -.30, 1.58)], 13), [.185, .165, .120, .012])
    return join(join(d, ear, .06), horn, .04)


@large
def wolf(p):
    m = mirrored(p)
    d = join(ball(m, (0, .08, .30), (.62, .66, .56)), tube(m, [(0, -.35, .10), (0, -.80, -.08), (0, -1.18, -.16)], [.36, .25, .19]), .22)
    d = join(d, tube(m, [(0, -.30, -.25), (0, -1.02, -.36)], [.28, .12]), .08)                       # lower jaw
    d = join(d, ball(m, (0, -1.34, -.07), (.115, .085, .085)), .03)
    d = cut(d, tube(m, bend([(0, -1.38, -.26), (.16, -1.12, -.27), (.27, -.66, -.20), (.34, -.50, -.10)], 11), [.014, .020, .010]), .035)
    d = join(d, tube(m, [(.12, -.58, .40), (.34, -.48, .40)], [.10, .09]), .12)
    d = eye(m, d, (.29, -.54, .205), .120)
    ear = cut(tube(m, [(.36, .08, .66), (.44, .06, .98), (.50, .02, 1.36)], [.25, .19, .015], ((0, 1, 0), 1.6)), ball(m, (.42, -.17, .92), (.13, .13, .28)), .04)
    d = join(d, ear, .07)
    for k, (z, out, low) in enumerate([(.06, .98, -.22), (-.16, .98, -.52), (-.40, .86, -.84)]):         # tufts of the cheeks
        d = join(d, tube(m, bend([(.42, -.10, z), (.74, -.06 + .05 * k, z - .12), (out, .06 * k, low)], 9), [.20, .13, .012]), .06)
    neck = tube(m, [(0, .30, .1), (0, .36, -1.0), (0, .25, -2.9)], [.52, .74, 1.10])
    fall = m[:, 2] * 3.4 + .9 * np.cos(np.arctan2(m[:, 0], -m[:, 1] + .3) * 9)                          # the mane in rows of locks
    neck = neck - .075 * (1 - np.mod(fall, 1)) * np.clip((-.35 - m[:, 2]) / .35, 0, 1)
    return join(d, neck, .14)
