"""Beasts to the shoulders, as clay.py's fields. They look along -y, as people do."""
import numpy as np
from clay import ball, bend, cut, join, tube


SIZE, DOWN = 1.28, 0.22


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
    d = cut(d, ball(m, at + (0.05, -0.06, 0), r * 1.15), 0.05)
    d = join(d, ball(m, at, r), 0.015)
    lid = bend([at + (-0.06, -r * 1.15, -0.01), at + (0.05, -r * 0.95, r * 0.75), at + (r * 0.95, r * 0.55, 0.02)], 9)
    return join(d, tube(m, lid, [0.02, 0.055, 0.02]), 0.03)


@large
def bull(p):
    m = mirrored(p)
    d = join(
        ball(m, (0, 0.05, 0.25), (0.60, 0.66, 0.58)),
        tube(m, [(0, -0.30, 0.12), (0, -0.78, -0.30), (0, -1.05, -0.62)], [0.50, 0.38, 0.35]),
        0.25,
    )
    d = join(d, ball(m, (0, -1.12, -0.72), (0.42, 0.27, 0.28)), 0.12)  # muzzle
    d = join(d, tube(m, [(0.36, -0.30, 0.42), (0.50, -0.16, 0.40)], [0.16, 0.13]), 0.14)  # brow
    d = join(d, tube(m, [(0.32, -0.02, -0.20), (0.22, -0.60, -0.62)], [0.30, 0.20]), 0.15)  # jaw
    d = cut(d, ball(m, (0.19, -1.40, -0.62), (0.085, 0.10, 0.060)), 0.05)
    d = cut(
        d,
        tube(m, bend([(0, -1.36, -0.86), (0.24, -1.20, -0.88), (0.34, -0.88, -0.74)], 9), [0.014, 0.020, 0.008]),
        0.04,
    )
    d = eye(m, d, (0.46, -0.42, 0.17), 0.140)
    neck = tube(m, [(0, 0.35, 0.15), (0, 0.42, -1.0), (0, 0.20, -2.9)], [0.56, 0.78, 1.15])
    neck = join(
        neck, tube(m, bend([(0, -0.30, -0.85), (0, -0.52, -1.45), (0, -0.75, -2.5)], 9), [0.10, 0.17, 0.24]), 0.25
    )
    neck = neck + 0.010 * np.cos(m[:, 2] * 13 + 5 * m[:, 0] ** 2) * np.clip((-0.6 - m[:, 2]) / 0.5, 0, 1)  # folds
    d = join(d, neck, 0.20)
    for k in range(14):  # curls between the horns
        a, ring = k * 2.4, 0.10 + 0.030 * k
        at = np.array(
            [ring * np.cos(a), -0.46 - 0.10 * np.cos(a * 0.5) + 0.25 * ring, 0.72 + ring * 0.55 * np.sin(a)], np.float32
        )
        d = join(d, ball(p, at, 0.115), 0.035)
    ear = cut(
        tube(m, [(0.52, 0.10, 0.40), (0.86, 0.06, 0.36), (1.16, 0, 0.24)], [0.10, 0.17, 0.02], ((0, 1, 0), 1.7)),
        ball(m, (0.88, -0.13, 0.36), (0.22, 0.10, 0.09)),
        0.03,
    )
    horn = tube(
        m,
        bend([(0.36, 0.02, 0.72), (0.82, 0.0, 0.86), (1.08, -0.16, 1.18), (1.00, -0.30, 1.58)], 13),
        [0.185, 0.165, 0.120, 0.012],
    )
    return join(join(d, ear, 0.06), horn, 0.04)


@large
def wolf(p):
    m = mirrored(p)
    d = join(
        ball(m, (0, 0.08, 0.30), (0.62, 0.66, 0.56)),
        tube(m, [(0, -0.35, 0.10), (0, -0.80, -0.08), (0, -1.18, -0.16)], [0.36, 0.25, 0.19]),
        0.22,
    )
    d = join(d, tube(m, [(0, -0.30, -0.25), (0, -1.02, -0.36)], [0.28, 0.12]), 0.08)  # lower jaw
    d = join(d, ball(m, (0, -1.34, -0.07), (0.115, 0.085, 0.085)), 0.03)
    d = cut(
        d,
        tube(
            m,
            bend([(0, -1.38, -0.26), (0.16, -1.12, -0.27), (0.27, -0.66, -0.20), (0.34, -0.50, -0.10)], 11),
            [0.014, 0.020, 0.010],
        ),
        0.035,
    )
    d = join(d, tube(m, [(0.12, -0.58, 0.40), (0.34, -0.48, 0.40)], [0.10, 0.09]), 0.12)
    d = eye(m, d, (0.29, -0.54, 0.205), 0.120)
    ear = cut(
        tube(m, [(0.36, 0.08, 0.66), (0.44, 0.06, 0.98), (0.50, 0.02, 1.36)], [0.25, 0.19, 0.015], ((0, 1, 0), 1.6)),
        ball(m, (0.42, -0.17, 0.92), (0.13, 0.13, 0.28)),
        0.04,
    )
    d = join(d, ear, 0.07)
    for k, (z, out, low) in enumerate(
        [(0.06, 0.98, -0.22), (-0.16, 0.98, -0.52), (-0.40, 0.86, -0.84)]
    ):  # tufts of the cheeks
        d = join(
            d,
            tube(
                m,
                bend([(0.42, -0.10, z), (0.74, -0.06 + 0.05 * k, z - 0.12), (out, 0.06 * k, low)], 9),
                [0.20, 0.13, 0.012],
            ),
            0.06,
        )
    neck = tube(m, [(0, 0.30, 0.1), (0, 0.36, -1.0), (0, 0.25, -2.9)], [0.52, 0.74, 1.10])
    fall = m[:, 2] * 3.4 + 0.9 * np.cos(np.arctan2(m[:, 0], -m[:, 1] + 0.3) * 9)  # the mane in rows of locks
    neck = neck - 0.075 * (1 - np.mod(fall, 1)) * np.clip((-0.35 - m[:, 2]) / 0.35, 0, 1)
    return join(d, neck, 0.14)
