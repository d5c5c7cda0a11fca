"""Painted figurines of legions, barbarians and pirates in seven strengths, their pedestal and its band.

A figure's pivot is between its feet, the pedestal's is the middle of its foot; the pedestal's top lies 10 px higher."""
import math
from book import sprite


HAND = -0.21, -0.18  # x and y of the right hand, where a weapon is held
COS_45 = 0.7071


def figure(
    model,
    x,
    y,
    h=1.0,
    tunic="crimson",
    armour="silver",
    legs="skin",
    helmet=None,
    crest=None,
    cape=None,
    shield=None,
    holds="spear",
    hair=None,
    beard=None,
    horns=False,
):
    """One warrior of height h, facing the viewer. `holds`: what is in the right hand, a name in HELD; `shield`: "scutum"
    or the surface of a round one; `horns`: on the helmet. All others are surfaces; what has none is left out."""
    with model.at(x, y, turn=45, scale=h):
        body(model, tunic, armour, legs)
        head(model, helmet, hair, beard)
        if horns:
            for side in (-1, 1):
                model.pole((side * 0.09, 0, 0.93), (side * 0.17, 0, 0.97), 0.026, "linen")
                model.pole((side * 0.17, 0, 0.97), (side * 0.185, 0, 1.07), 0.018, "linen")
        if crest:
            for k in range(9):
                angle = math.pi * (0.12 + 0.86 * k / 8)
                model.ball(0, -math.cos(angle) * 0.10, 0.925 + math.sin(angle) * 0.11, 0.045, crest, flat=1.2)
        if cape:
            cloak(model, cape)
        if shield == "scutum":
            oblong_shield(model)
        elif shield:
            round_shield(model, shield)
        HELD[holds](model)


def body(model, tunic, armour, legs):
    for side in (-1, 1):
        model.pole((side * 0.075, 0, 0.02), (side * 0.06, 0, 0.44), 0.052, legs, sides=10)
        model.box(side * 0.075, -0.03, 0, 0.10, 0.17, 0.055, "wood", taper=0.01)
    model.turned(0, 0, 0.32, [(0.150, 0), (0.125, 0.10), (0.105, 0.18)], tunic, sides=14, shade=0.5)
    chest = [(0.112, 0), (0.108, 0.03), (0.150, 0.20), (0.135, 0.28), (0.055, 0.33)]
    model.turned(0, 0, 0.47, chest, armour or "skin", sides=16, shade=0.5)
    if armour:
        model.turned(0, 0, 0.46, [(0.118, 0), (0.118, 0.045)], "wood", sides=14, shade=0.5)
    for side in (-1, 1):
        elbow = side * 0.215, -0.05, 0.57
        model.ball(side * 0.165, 0, 0.735, 0.062, armour or "skin", flat=0.95)
        model.pole((side * 0.175, 0, 0.73), elbow, 0.040, tunic if armour else "skin", sides=8)
        model.pole(elbow, (side * 0.20, -0.16, 0.52), 0.034, "skin", sides=8)
        model.ball(side * 0.20, -0.17, 0.52, 0.042, "skin")


def head(model, helmet, hair, beard):
    model.ball(0, -0.01, 0.875, 0.085, "skin", flat=1.12)
    if helmet:
        bowl = [(0.104, 0), (0.104, 0.045), (0.08, 0.095), (0.02, 0.118)]
        model.turned(0, 0.004, 0.865, bowl, helmet, sides=14, shade=0.5)
        model.box(0, 0.09, 0.82, 0.13, 0.05, 0.05, helmet)
        for side in (-1, 1):
            model.box(side * 0.085, -0.035, 0.79, 0.022, 0.07, 0.09, helmet)
    elif hair:
        model.ball(0, 0.022, 0.905, 0.092, hair, flat=0.95, rough=0.15)
    if beard:
        model.ball(0, -0.065, 0.815, 0.060, beard, flat=1.25, rough=0.2)


def cloak(model, surface):
    model.mesh(
        surface,
        [
            (-0.15, 0.10, 0.76),
            (0.15, 0.10, 0.76),
            (0.25, 0.22, 0.16),
            (0.08, 0.26, 0.12),
            (-0.08, 0.26, 0.12),
            (-0.25, 0.22, 0.16),
        ],
        [(0, 1, 2, 3, 4, 5)],
        shade=0.5,
    )
    for side in (-1, 1):
        model.mesh(
            surface,
            [
                (side * 0.15, 0.10, 0.76),
                (side * 0.12, -0.03, 0.79),
                (side * 0.20, 0.10, 0.30),
                (side * 0.25, 0.22, 0.16),
            ],
            [(0, 1, 2, 3)],
            shade=0.4,
        )


def oblong_shield(model):
    """Curved, with a rim of gold above and below."""

    def strip(surface, low, high, r, left, right):
        """A part of a standing cylinder round the left hand, between two angles in degrees."""
        points = []
        for degrees, z in ((left, low), (right, low), (right, high), (left, high)):
            angle = math.radians(degrees)
            points.append((0.20 + r * math.sin(angle), -r * math.cos(angle), z))
        model.mesh(surface, points, [(0, 1, 2, 3)], shade=0.5)

    for k in range(6):
        left, right = -52 + k * 17.4, -52 + (k + 1) * 17.4
        strip("crimson", 0.22, 0.70, 0.21, left, right)
        for z in (0.215, 0.665):
            strip("gold", z, z + 0.04, 0.215, left, right)
    model.ball(0.20, -0.225, 0.46, 0.052, "gold")
    for z in (0.34, 0.58):
        model.ball(0.20, -0.215, z, 0.024, "gold", flat=1.6)


def round_shield(model, surface):
    model.pole((0.21, -0.19, 0.52), (0.21, -0.225, 0.52), 0.165, surface, sides=18)
    model.pole((0.21, -0.225, 0.52), (0.21, -0.235, 0.52), 0.115, "timber" if surface == "wood" else "wood", sides=16)
    model.ball(0.21, -0.235, 0.52, 0.045, "gold")


# ---------------------------------------------------------------- what the right hand holds


def spear(model):
    model.pole((*HAND, 0.02), (*HAND, 1.18), 0.016, "timber")
    model.turned(*HAND, 1.16, [(0.028, 0), (0.004, 0.12)], "silver", sides=8)


def sword(model):
    model.pole((*HAND, 0.52), (-0.26, -0.24, 0.92), 0.020, "silver")
    model.pole((-0.25, -0.14, 0.56), (-0.17, -0.22, 0.56), 0.018, "gold")


def sabre(model):
    blade = [(-0.21 - 0.13 * (k / 5) ** 2, -0.19, 0.54 + k / 5 * 0.40) for k in range(6)]
    for k, (start, end) in enumerate(zip(blade, blade[1:])):
        model.pole(start, end, 0.024 - 0.003 * k, "silver")
    model.ball(-0.21, -0.19, 0.53, 0.045, "gold")


def club(model):
    model.pole((*HAND, 0.46), (-0.25, -0.22, 0.88), 0.028, "wood")
    model.ball(-0.255, -0.225, 0.90, 0.070, "wood", flat=1.3, rough=0.2)


def axe(model):
    model.pole((*HAND, 0.20), (-0.23, -0.20, 1.02), 0.020, "wood")
    blade = [(-0.22, -0.205, 0.98), (-0.40, -0.205, 1.07), (-0.42, -0.205, 0.80), (-0.22, -0.205, 0.88)]
    model.mesh("silver", blade, [(0, 1, 2, 3)], shade=0.5)


def eagle(model):
    model.pole((*HAND, 0.02), (*HAND, 1.34), 0.018, "timber")
    model.ball(*HAND, 1.40, 0.055, "gold", flat=1.1)
    for side in (-1, 1):
        model.pole((*HAND, 1.40), (-0.21 + side * 0.15, -0.18, 1.50), 0.034, "gold")
    model.turned(-0.21, -0.20, 1.18, [(0.06, 0), (0.06, 0.02)], "gold", sides=12)


def flag(model, cloth, badge):
    model.pole((*HAND, 0.02), (*HAND, 1.44), 0.018, "timber")
    model.pole((-0.37, -0.18, 1.34), (-0.05, -0.18, 1.34), 0.014, "timber")
    model.ball(*HAND, 1.47, 0.035, "gold")
    outline = [(-0.36, 1.34), (-0.06, 1.34), (-0.06, 1.00), (-0.21, 1.06), (-0.36, 1.00)]
    model.mesh(cloth, [(x, -0.19, z) for x, z in outline], [(0, 1, 2, 3, 4)], shade=0.5)
    model.ball(-0.21, -0.195, 1.20, 0.055, badge, shade=0.5)


HELD = {
    "spear": spear,
    "sword": sword,
    "sabre": sabre,
    "club": club,
    "axe": axe,
    "eagle": eagle,
    "banner": lambda model: flag(model, "crimson", "gold"),
    "pennant": lambda model: flag(model, "black", "linen"),
}


def horse(model, x, y, h=1.0, turn=0):
    with model.at(x, y, 0, turn=45 + turn, scale=h):
        model.posts((-0.08, 0.08), (-0.24, 0.24), 0, 0.42, 0.036, "horse", sides=8)
        model.ball(0, 0.16, 0.50, 0.155, "horse")
        model.ball(0, 0, 0.50, 0.145, "horse")
        model.ball(0, -0.17, 0.51, 0.155, "horse")
        model.pole((0, -0.25, 0.55), (0, -0.40, 0.84), 0.075, "horse", sides=10)
        model.ball(0, -0.45, 0.86, 0.075, "horse")
        model.ball(0, -0.53, 0.80, 0.055, "horse", flat=0.9)
        for k in range(5):
            model.ball(0, -0.24 - k * 0.035, 0.66 + k * 0.065, 0.042, "dark")
        model.pole((0, 0.28, 0.54), (0, 0.38, 0.20), 0.036, "dark")
        model.box(0, 0, 0.56, 0.34, 0.26, 0.06, "crimson", taper=0.02)


ROMAN = dict(tunic="crimson", armour="silver", helmet="silver")
SOLDIER = dict(ROMAN, shield="scutum")
CENTURION = dict(ROMAN, armour="gold", helmet="gold", crest="crimson", cape="crimson", holds="sword")
WILD = dict(tunic="green", armour=None, legs="soil", hair="amber", beard="amber")
WARRIOR = dict(WILD, tunic="soil", armour="fur", shield="wood")
CHIEF = dict(WILD, tunic="blue", armour="fur", helmet="wrought", horns=True, cape="fur", holds="axe")
SAILOR = dict(tunic="ochre", armour=None, legs="linen", hair="crimson", holds="sabre")  # a kerchief hides the hair
MATE = dict(SAILOR, tunic="blue", hair="dark", shield="black", beard="dark")
CAPTAIN = dict(SAILOR, tunic="purple", armour="black", hair="black", cape="purple", beard="dark")

RIDER = "rider"  # a centurion on a horse, in the middle
# Seven strengths each: the figures as (position across the screen, position away from the viewer, height, dress)
GROUPS = {
    "Roman": [
        [(0, 0, 1.06, dict(tunic="linen", armour=None, hair="dark", shield="crimson"))],
        [(0, 0, 1.08, SOLDIER)],
        [(0, 0, 1.12, dict(SOLDIER, crest="crimson", cape="crimson"))],
        [(0.20, 0.12, 0.98, dict(SOLDIER, holds="banner")), (-0.17, -0.06, 1.08, CENTURION)],
        [(0.24, 0.14, 0.96, SOLDIER), (-0.24, 0.14, 0.96, SOLDIER), (0, -0.14, 1.12, CENTURION)],
        [
            (0.25, 0.14, 0.98, SOLDIER),
            (-0.25, 0.14, 1.0, dict(SOLDIER, holds="eagle")),
            (0, -0.14, 1.16, dict(CENTURION, shield="scutum")),
        ],
        [(0.27, 0.18, 0.94, dict(SOLDIER, holds="banner")), (-0.27, 0.18, 0.96, dict(SOLDIER, holds="eagle")), RIDER],
    ],
    "Barbarian": [
        [(0, 0, 1.06, dict(WILD, holds="club"))],
        [(0, 0, 1.08, dict(WARRIOR, holds="spear"))],
        [(0, 0, 1.12, dict(WARRIOR, holds="axe", cape="fur"))],
        [(0.20, 0.12, 1.0, dict(WARRIOR, holds="spear")), (-0.17, -0.06, 1.08, dict(WILD, armour="fur", holds="axe"))],
        [
            (0.24, 0.14, 0.98, dict(WARRIOR, holds="spear")),
            (-0.24, 0.14, 0.98, dict(WILD, holds="club")),
            (0, -0.14, 1.10, dict(CHIEF, cape=None)),
        ],
        [
            (0.25, 0.14, 1.0, dict(WARRIOR, holds="axe")),
            (-0.25, 0.14, 1.0, dict(WARRIOR, holds="pennant")),
            (0, -0.14, 1.16, CHIEF),
        ],
        [
            (0.27, 0.16, 1.02, dict(WARRIOR, holds="spear", helmet="wrought")),
            (-0.27, 0.16, 1.04, dict(WARRIOR, holds="pennant")),
            (0, -0.14, 1.26, dict(CHIEF, armour="gold", helmet="gold", cape="crimson")),
        ],
    ],
    "ItalianPirates": [
        [(0, 0, 1.06, dict(SAILOR, holds="club"))],
        [(0, 0, 1.08, SAILOR)],
        [(0, 0, 1.12, MATE)],
        [(0.20, 0.12, 1.0, dict(SAILOR, holds="spear")), (-0.17, -0.06, 1.08, MATE)],
        [
            (0.24, 0.14, 0.98, SAILOR),
            (-0.24, 0.14, 0.98, dict(SAILOR, tunic="green", holds="axe")),
            (0, -0.14, 1.10, dict(MATE, cape="blue")),
        ],
        [(0.25, 0.14, 1.0, MATE), (-0.25, 0.14, 1.0, dict(SAILOR, holds="pennant")), (0, -0.14, 1.16, CAPTAIN)],
        [
            (0.27, 0.16, 1.02, dict(MATE, armour="wrought")),
            (-0.27, 0.16, 1.04, dict(MATE, holds="pennant")),
            (0, -0.14, 1.26, dict(CAPTAIN, armour="gold", helmet="gold", crest="purple")),
        ],
    ],
}


def group(members):
    def describe(model):
        for member in members:
            if member == RIDER:
                horse(model, 0.12, -0.12, turn=40)
                with model.at(0, 0, 0.36):
                    figure(model, 0.12, -0.12, 0.94, **CENTURION)
            else:
                across, depth, h, dress = member
                figure(model, (across - depth) * COS_45, (across + depth) * COS_45, h, **dress)

    return describe


for people, groups in GROUPS.items():
    for strength, members in enumerate(groups):
        sprite(f"{people}Figurine_{strength:02d}", "Figurine", shadow=False)(group(members))

RADIUS, HEIGHT = 0.47, 0.255  # of the pedestal


def pedestal(model):
    outline = [
        (RADIUS, 0),
        (RADIUS, 0.035),
        (RADIUS - 0.03, 0.05),
        (RADIUS - 0.03, HEIGHT - 0.06),
        (RADIUS, HEIGHT - 0.04),
        (RADIUS, HEIGHT - 0.01),
        (RADIUS - 0.02, HEIGHT),
    ]
    model.turned(0, 0, 0, outline, "marble", sides=40, shade=0.5)
    model.turned(0, 0, HEIGHT, [(RADIUS - 0.05, 0), (RADIUS - 0.05, 0.002)], "stone", sides=40, shade=0.5)
    model.mark("PedestalBand", 0, 0, 0)


def band(model):
    """The near side of a ring round the pedestal; white, because the game tints it."""
    r, low, high = RADIUS - 0.026, 0.055, HEIGHT - 0.062
    angles = [math.radians(-135 + k * 7.5) for k in range(25)]
    rim = [(r * math.cos(angle), r * math.sin(angle)) for angle in angles]
    for left, right in zip(rim, rim[1:]):
        corners = [(*left, low), (*right, low), (*right, high), (*left, high)]
        model.mesh("white", corners, [(0, 1, 2, 3)], shade=0.5)


sprite("FigurinePedestal", "Figurine", canvas=100)(pedestal)
sprite("FigurinePedestal-band", "Figurine", canvas=100, shadow=False)(band)
