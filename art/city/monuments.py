"""The city's exit arches and the stone circles."""
import math
import numpy as np
from book import family
from geometry import GOLDEN_ANGLE, on_circle
from kit import smooth


@family("Arch_{}_3x3", "AB", "Terrain")
def exit_arch(model, letter):
    """A spans a road that runs to the upper right, B one that runs to the lower right."""
    model.box(0, 0, 0, 2.96, 2.96, 0.012, "paving")
    with model.at(0, 0, 0, turn=0 if letter == "A" else 90):
        for side in (-1, 1):
            model.box(side * 1.0, 0, 0.01, 0.86, 1.10, 0.12, "marble", taper=0.01)
        model.vault(2.5, 0.86, 1.62, [(0, 0.92, 1.30)], "ashlar", z=0.10)
        model.box(0, 0, 1.72, 2.68, 1.04, 0.09, "stone")
        model.box(0, 0, 1.81, 2.36, 0.80, 0.36, "cream")
        model.box(0, 0, 2.17, 2.56, 0.98, 0.08, "ashlar")
        for face in (-1, 1):
            for x in (-1.08, -0.62, 0.62, 1.08):
                model.column(x, face * 0.54, 0.12, 1.52, r=0.058)
            model.box(0, face * 0.405, 1.90, 1.5, 0.03, 0.18, "marble")
            for k in range(9):  # letters of the inscription
                model.box(-0.6 + k * 0.15, face * 0.425, 1.94, 0.07, 0.02, 0.10, "bronze")
            for x in (-0.85, 0.85):  # red panels beside the passage
                model.box(x, face * 0.45, 0.55, 0.18, 0.04, 0.42, "crimson")
        for x in (-0.95, 0.95):
            model.statue(x, 0, 0.42, z=2.24, surface="gold")
        model.box(0, 0, 2.25, 0.60, 0.40, 0.06, "marble")
        for x in (-0.12, 0.12):  # a gilded team of horses; two stand for all four
            model.ball(x, -0.05, 2.44, 0.10, "gold", flat=1.0)
            model.ball(x, -0.17, 2.56, 0.055, "gold", flat=1.3)
            model.pole((x, -0.12, 2.30), (x, -0.12, 2.40), 0.03, "gold")
        model.ball(0, 0.12, 2.46, 0.08, "gold", flat=1.6)
    for x, y in ((-1.28, 1.28), (1.28, 1.28), (1.28, -1.28), (-1.28, -1.28)):
        model.patch(x, y, 0.26, 0.26, "grass", z=0.0, height=0.04)
        model.cypress(x, y, 1.0)


def lintel(model, x, y, z, length, turn):
    with model.at(x, y, z, turn):
        model.block(0, 0, 0, length, 0.28, 0.20, "rock", turn=0)


def stones(model, is_greater):
    """The stones alone, so that their glow can be drawn from them. The greater circle has lintels and an inner ring."""
    count, r = (14, 2.30) if is_greater else (11, 2.05)
    for k in range(count):
        angle = k * math.tau / count + 0.12
        height = 1.15 if is_greater else 0.95 * model.random.uniform(0.6, 1.1)
        is_missing = k == 3 and not is_greater
        if not is_missing:
            model.menhir(
                *on_circle(r, angle, height),
                w=0.46 if is_greater else 0.36,
                d=0.24,
                turn=math.degrees(angle) + 90,
                surface="rock",
            )
        has_lintel = is_greater and k % 7 != 3  # two have fallen
        if has_lintel:
            middle = angle + math.pi / count  # between this stone and the next
            lintel(model, *on_circle(r, middle, height - 0.02), 1.02, math.degrees(middle) + 90)
    if is_greater:
        for degrees in (20, 88, 156, 224):  # an inner horseshoe of higher gates
            angle = math.radians(degrees)
            with model.at(*on_circle(1.15, angle, 0), turn=degrees + 90):
                for x in (-0.25, 0.25):
                    model.menhir(x, 0, 1.55, w=0.32, d=0.24)
                lintel(model, 0, 0, 1.52, 0.90, turn=0)
    model.block(0, -0.1, 0, 0.62, 0.34, 0.20, "rock", turn=12)  # the altar


@family("StandingStone_6x6_{}", (1, 2), "Terrain")
def circle(model, number):
    model.worn(0, 0, 2.0, 1.9, "earth", z=0.0)
    model.worn(0, -1.9, 0.5, 1.9, "earth", z=0.0, rise=0.010)
    model.random.seed(number)  # the glow must find the same stones
    stones(model, is_greater=number == 1)
    for k in range(16):
        angle, r = k * GOLDEN_ANGLE, model.random.uniform(1.6, 2.7)
        model.tuft(
            *on_circle(r, angle, model.random.uniform(0.10, 0.17)),
            model.random.choice(("leaf", "dry", "flower") if k % 5 == 0 else ("leaf", "dry")),
        )
    for x, y in ((-2.5, 2.45), (2.5, 2.3), (-2.45, -2.4)):
        model.boulder(x, y, model.random.uniform(0.12, 0.2))
        model.bush(x + 0.25, y - 0.15, 0.13)


@family("StandingStone_6x6_{}_effect", (1, 2), "Terrain2")
def glow(model, number):
    """Rendered as bare stones; `shine` turns the finished picture into light."""
    model.random.seed(number)
    stones(model, is_greater=number == 1)
    model.after = shine


def shine(pixels):
    """A pale blue sheen on the stones, a halo round them, sparks above."""
    solid = (pixels[..., 3] > 200).astype(np.float32)
    brightness = pixels[..., :3].mean(2) / 255 * solid
    blurred = solid.copy()
    halos = []  # a narrow one and a wide one
    for passes in range(1, 25):
        blurred = smooth(blurred, rounds=1, reach=1 + passes // 6)
        if passes in (6, 24):
            halos.append(blurred.copy())
    narrow, wide = halos
    sheen = 0.10 + 0.38 * np.clip(brightness * 1.5 - 0.45, 0, 1)
    alpha = solid * sheen + (1 - solid) * np.clip(0.75 * narrow + 0.75 * wide, 0, 0.62)
    random = np.random.default_rng(5)
    rows, columns = solid.nonzero()
    y, x = np.mgrid[0 : solid.shape[0], 0 : solid.shape[1]]
    sparks = np.zeros(solid.shape)
    for _ in range(46):
        pixel = random.integers(len(rows))  # a spark rises from this pixel of a stone
        distance = np.hypot(x - columns[pixel] - random.normal(0, 4), y - rows[pixel] + abs(random.normal(0, 16)))
        sparks = np.maximum(sparks, np.clip(random.uniform(1.4, 2.6) - distance, 0, 1))
    whiteness = np.clip(sparks + narrow * 0.6, 0, 1)[..., None]
    colour = np.array([126, 208, 255]) * (1 - whiteness) + np.array([240, 252, 255]) * whiteness
    alpha = np.clip(np.maximum(alpha, sparks * 0.95), 0, 1)[..., None]
    return (np.concatenate([colour, alpha * 255], 2) + 0.5).astype(np.uint8)
