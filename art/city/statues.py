"""Twenty-four statues (1 x 1): twelve subjects in stone, then again in bronze or gold on a richer base."""
from book import family


FIGURE_HEIGHT = 0.62
# Where the right arm ends
HANDS = {"up": (0.17, -0.10, FIGURE_HEIGHT * 1.08), "out": (0.22, -0.10, FIGURE_HEIGHT * 0.66)}


def figure(model, z, surface, arm, prop=None, has_wings=False):
    """A standing figure whose right arm points "up" or "out". The prop is in that hand, but a shield in the left one."""
    h = FIGURE_HEIGHT
    hand = HANDS[arm]
    hand_x, hand_y, hand_z = hand
    with model.at(0, 0, z, turn=45):
        outline = [(0.105, 0), (0.080, h * 0.30), (0.072, h * 0.46), (0.096, h * 0.70), (0.035, h * 0.80)]
        model.turned(0, 0, 0, outline, surface, sides=12, shade=0.5)
        model.ball(0, 0, h * 0.90, h * 0.085, surface, flat=1.25, shade=0.5)
        model.pole((0.05, -0.06, h * 0.12), (-0.07, -0.07, h * 0.72), 0.026, surface)  # the fold of the cloak
        model.pole((0.085, -0.01, h * 0.72), hand, 0.026, surface)
        model.pole((-0.085, -0.02, h * 0.72), (-0.12, -0.06, h * 0.38), 0.026, surface)
        if prop == "spear":
            model.pole((hand_x + 0.02, hand_y, 0), (hand_x + 0.02, hand_y, h * 1.32), 0.014, surface)
            model.ball(hand_x + 0.02, hand_y, h * 1.36, 0.026, surface, flat=2)
        if prop == "shield":
            model.pole((-0.15, -0.08, h * 0.36), (-0.17, -0.11, h * 0.36), 0.125, surface, sides=16)
        if prop == "torch":
            model.pole(hand, (hand_x + 0.01, hand_y, hand_z + 0.10), 0.018, surface)
            model.ball(hand_x + 0.01, hand_y, hand_z + 0.14, 0.042, "ember" if surface == "gilt" else surface, flat=1.5)
        if prop == "globe":
            model.ball(hand_x, hand_y, hand_z + 0.06, 0.065, surface)
        if prop == "trident":
            model.pole((hand_x, hand_y, 0), (hand_x, hand_y, h * 1.25), 0.014, surface)
            model.pole((hand_x - 0.06, hand_y, h * 1.25), (hand_x + 0.06, hand_y, h * 1.25), 0.012, surface)
            for prong in (-0.06, 0, 0.06):
                model.pole((hand_x + prong, hand_y, h * 1.25), (hand_x + prong, hand_y, h * 1.42), 0.012, surface)
        if prop == "jar":
            model.amphora(hand_x, hand_y, 0.20, z=hand_z - 0.08, surface=surface)
        if has_wings:
            for side in (-1, 1):
                model.mesh(
                    surface,
                    [
                        (side * 0.03, 0.07, h * 0.74),
                        (side * 0.24, 0.10, h * 1.10),
                        (side * 0.30, 0.10, h * 0.80),
                        (side * 0.20, 0.09, h * 0.34),
                    ],
                    [(0, 1, 2, 3)],
                    shade=0.6 if side > 0 else 0.4,
                )


def rider(model, z, surface):
    with model.at(0, 0, z, turn=12):
        for k in (-1, 0, 1):
            model.ball(k * 0.085, 0, 0.27, 0.098, surface, flat=1, shade=0.5)
        model.pole((0.13, 0, 0.30), (0.25, 0, 0.50), 0.056, surface, sides=8)
        model.ball(0.29, 0, 0.50, 0.060, surface, flat=0.85, shade=0.5)
        model.ball(0.35, 0, 0.46, 0.040, surface, flat=0.85, shade=0.5)
        for y in (-0.05, 0.05):
            model.pole((-0.12, y, 0.22), (-0.12, y, 0), 0.024, surface)
        model.pole((0.10, -0.05, 0.22), (0.20, -0.05, 0.12), 0.024, surface)  # the raised foreleg
        model.pole((0.10, 0.05, 0.22), (0.10, 0.05, 0), 0.024, surface)
        model.pole((-0.17, 0, 0.32), (-0.24, 0, 0.12), 0.026, surface)
        model.turned(0, 0, 0.32, [(0.07, 0), (0.075, 0.15), (0.03, 0.20)], surface, sides=10, shade=0.5)
        model.ball(0, 0, 0.57, 0.048, surface, flat=1.2, shade=0.5)
        model.pole((0.04, -0.05, 0.48), (0.20, -0.10, 0.60), 0.022, surface)


def lion(model, z, surface):
    with model.at(0, 0, z, turn=12):
        for k in (-1, 0, 1):
            model.ball(k * 0.085, 0, 0.17, 0.092, surface, flat=0.95, shade=0.5)
        model.ball(0.17, 0, 0.27, 0.115, surface, flat=1, rough=0.35, shade=0.35)
        model.ball(0.24, 0, 0.28, 0.068, surface, flat=0.9, shade=0.7)
        model.pole((-0.16, 0, 0.20), (-0.26, 0, 0.34), 0.018, surface)
        model.posts((-0.12, 0.13), (-0.06, 0.06), 0, 0.16, 0.032, surface)


def eagle(model, z, surface):
    model.column(0, 0, z, 0.62, r=0.075, surface="marble")
    model.ball(0, 0, z + 0.74, 0.075, surface, flat=1.5, shade=0.5)
    model.ball(0.02, -0.02, z + 0.88, 0.042, surface, shade=0.5)
    wing = ((0.02, 0.80), (0.12, 0.98), (0.25, 1.04), (0.21, 0.84), (0.08, 0.66))  # how far to the side, and up
    for side, shade in ((-1, 0.4), (1, 0.6)):
        points = [(side * out, side * out, z + up) for out, up in wing]
        model.mesh(surface, points, [(0, 1, 2, 3, 4)], shade=shade)


def obelisk(model, z, surface):
    shaft = "stone" if surface == "marble" else surface  # so that it stands out from its marble foot
    model.box(0, 0, z, 0.22, 0.22, 0.95, shaft, taper=0.045)
    model.box(0, 0, z + 0.95, 0.13, 0.13, 0.10, "gold", taper=0.062)


SUBJECTS = (
    lambda model, z, surface: figure(model, z, surface, arm="out"),
    lambda model, z, surface: figure(model, z, surface, prop="spear", arm="out"),
    lambda model, z, surface: figure(model, z, surface, arm="up", prop="torch"),
    lambda model, z, surface: figure(model, z, surface, prop="jar", arm="out"),
    lion,
    lambda model, z, surface: figure(model, z, surface, prop="shield", arm="up"),
    obelisk,
    lambda model, z, surface: figure(model, z, surface, prop="trident", arm="out"),
    rider,
    lambda model, z, surface: figure(model, z, surface, arm="up", has_wings=True),
    eagle,
    lambda model, z, surface: figure(model, z, surface, prop="globe", arm="out"),
)


def statue(model, number):
    is_rich = number > len(SUBJECTS)
    index = (number - 1) % len(SUBJECTS)
    subject = SUBJECTS[index]
    if is_rich:
        surface = ("bronze", "gilt")[index % 2]
        model.yard("flags", inset=0.07, kerb="marble")
        top = model.steps(0, 0, 0.05, 0.62, 0.62, count=2, rise=0.05, tread=0.07, surface="marble")
        for x in (-0.33, 0.33):
            for y in (-0.33, 0.33):
                model.ball(x, y, 0.12, 0.07, "cypress", flat=1, rough=0.1)
    else:
        surface = ("marble", "stone")[index % 2]
        model.yard("grass", inset=0.07, kerb="stone")
        top = 0.05
        model.flowers(0, 0, 0.66, 0.66)
    if subject in (obelisk, eagle):  # high enough without a pedestal
        model.box(0, 0, top, 0.36, 0.36, 0.09, "marble")
        top += 0.09
    else:
        length = 0.46 if subject in (lion, rider) else 0.30
        model.box(0, 0, top, length, 0.34, 0.05, "stone")
        model.box(0, 0, top + 0.05, length - 0.06, 0.28, 0.20, ("stone", "rose", "marble")[index % 3])
        model.box(0, 0, top + 0.25, length, 0.34, 0.04, "marble")
        top += 0.29
    subject(model, top, surface)


family("statue_1x1_{:04d}", range(1, 25))(statue)
