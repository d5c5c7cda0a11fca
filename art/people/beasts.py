"""Beasts to the shoulders, as clay.py's fields. They look along -y, as people do."""
import numpy as np
from geometry import GOLDEN_ANGLE
from clay import ball, bend, cut, join, mirrored, tube

# A beast is enlarged and lowered, so that its head fills the picture as a person's does
SCALE = 1.28
SUNK = 0.22


def enlarged(field):
    return lambda points: field((points + (0, 0, SUNK)).astype(np.float32) / SCALE) * SCALE


def add_eye(head, half, middle, r):
    """A ball between two heavy lids."""
    middle = np.asarray(middle, np.float32)
    head = cut(head, ball(half, middle + (0.05, -0.06, 0), r * 1.15), 0.05)
    head = join(head, ball(half, middle, r), 0.015)
    lid = [
        middle + (-0.06, -r * 1.15, -0.01),
        middle + (0.05, -r * 0.95, r * 0.75),
        middle + (r * 0.95, r * 0.55, 0.02),
    ]
    return join(head, tube(half, bend(lid, 9), [0.02, 0.055, 0.02]), 0.03)


@enlarged
def bull(points):
    half = mirrored(points)
    face = tube(half, [(0, -0.30, 0.12), (0, -0.78, -0.30), (0, -1.05, -0.62)], [0.50, 0.38, 0.35])
    head = join(ball(half, (0, 0.05, 0.25), (0.60, 0.66, 0.58)), face, 0.25)
    head = join(head, ball(half, (0, -1.12, -0.72), (0.42, 0.27, 0.28)), 0.12)  # muzzle
    head = join(head, tube(half, [(0.36, -0.30, 0.42), (0.50, -0.16, 0.40)], [0.16, 0.13]), 0.14)  # brow
    head = join(head, tube(half, [(0.32, -0.02, -0.20), (0.22, -0.60, -0.62)], [0.30, 0.20]), 0.15)  # jaw
    head = cut(head, ball(half, (0.19, -1.40, -0.62), (0.085, 0.10, 0.060)), 0.05)  # nostrils
    mouth = bend([(0, -1.36, -0.86), (0.24, -1.20, -0.88), (0.34, -0.88, -0.74)], 9)
    head = cut(head, tube(half, mouth, [0.014, 0.020, 0.008]), 0.04)
    head = add_eye(head, half, (0.46, -0.42, 0.17), 0.140)
    neck = tube(half, [(0, 0.35, 0.15), (0, 0.42, -1.0), (0, 0.20, -2.9)], [0.56, 0.78, 1.15])
    dewlap = bend([(0, -0.30, -0.85), (0, -0.52, -1.45), (0, -0.75, -2.5)], 9)
    neck = join(neck, tube(half, dewlap, [0.10, 0.17, 0.24]), 0.25)
    folds = 0.010 * np.cos(half[:, 2] * 13 + 5 * half[:, 0] ** 2) * np.clip((-0.6 - half[:, 2]) / 0.5, 0, 1)
    head = join(head, neck + folds, 0.20)
    for k in range(14):  # curls between the horns
        angle = k * GOLDEN_ANGLE
        r = 0.10 + 0.030 * k
        y = -0.46 - 0.10 * np.cos(angle * 0.5) + 0.25 * r
        curl = np.array([r * np.cos(angle), y, 0.72 + r * 0.55 * np.sin(angle)], np.float32)
        head = join(head, ball(points, curl, 0.115), 0.035)
    ear = [(0.52, 0.10, 0.40), (0.86, 0.06, 0.36), (1.16, 0, 0.24)]
    ear = tube(half, ear, [0.10, 0.17, 0.02], flat=((0, 1, 0), 1.7))
    ear = cut(ear, ball(half, (0.88, -0.13, 0.36), (0.22, 0.10, 0.09)), 0.03)
    horn = bend([(0.36, 0.02, 0.72), (0.82, 0.0, 0.86), (1.08, -0.16, 1.18), (1.00, -0.30, 1.58)], 13)
    return join(join(head, ear, 0.06), tube(half, horn, [0.185, 0.165, 0.120, 0.012]), 0.04)


@enlarged
def wolf(points):
    half = mirrored(points)
    muzzle = tube(half, [(0, -0.35, 0.10), (0, -0.80, -0.08), (0, -1.18, -0.16)], [0.36, 0.25, 0.19])
    head = join(ball(half, (0, 0.08, 0.30), (0.62, 0.66, 0.56)), muzzle, 0.22)
    head = join(head, tube(half, [(0, -0.30, -0.25), (0, -1.02, -0.36)], [0.28, 0.12]), 0.08)  # lower jaw
    head = join(head, ball(half, (0, -1.34, -0.07), (0.115, 0.085, 0.085)), 0.03)  # nose
    mouth = bend([(0, -1.38, -0.26), (0.16, -1.12, -0.27), (0.27, -0.66, -0.20), (0.34, -0.50, -0.10)], 11)
    head = cut(head, tube(half, mouth, [0.014, 0.020, 0.010]), 0.035)
    head = join(head, tube(half, [(0.12, -0.58, 0.40), (0.34, -0.48, 0.40)], [0.10, 0.09]), 0.12)  # brows
    head = add_eye(head, half, (0.29, -0.54, 0.205), 0.120)
    ear = [(0.36, 0.08, 0.66), (0.44, 0.06, 0.98), (0.50, 0.02, 1.36)]
    ear = tube(half, ear, [0.25, 0.19, 0.015], flat=((0, 1, 0), 1.6))
    ear = cut(ear, ball(half, (0.42, -0.17, 0.92), (0.13, 0.13, 0.28)), 0.04)
    head = join(head, ear, 0.07)
    # Tufts on the cheek: the height of the root, then where the tip is
    for k, (root_z, x, z) in enumerate(((0.06, 0.98, -0.22), (-0.16, 0.98, -0.52), (-0.40, 0.86, -0.84))):
        tuft = [(0.42, -0.10, root_z), (0.74, -0.06 + 0.05 * k, root_z - 0.12), (x, 0.06 * k, z)]
        head = join(head, tube(half, bend(tuft, 9), [0.20, 0.13, 0.012]), 0.06)
    neck = tube(half, [(0, 0.30, 0.1), (0, 0.36, -1.0), (0, 0.25, -2.9)], [0.52, 0.74, 1.10])
    rows = half[:, 2] * 3.4 + 0.9 * np.cos(np.arctan2(half[:, 0], -half[:, 1] + 0.3) * 9)  # of locks in the mane
    neck = neck - 0.075 * (1 - np.mod(rows, 1)) * np.clip((-0.35 - half[:, 2]) / 0.35, 0, 1)
    return join(head, neck, 0.14)
