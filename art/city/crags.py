"""Rock in the landscape: low plateaus with turf (strongholds, sacred spaces) and the stone edge of the city's land."""
import math
from book import family

NUMBERS = {1: range(1, 5), 2: range(5, 9), 3: range(9, 13), 4: range(13, 17)}


def dress(model, size, height, spots, pines):
    """Plants where the crag is level, up to `spots` of them, and loose stones at its foot."""
    for k in range(40):
        x, y = model.random.uniform(-size / 2 + 0.5, size / 2 - 0.5), model.random.uniform(
            -size / 2 + 0.5, size / 2 - 0.5
        )
        around = [height(x + dx, y + dy) for dx, dy in ((0, 0), (0.15, 0), (-0.15, 0), (0, 0.15), (0, -0.15))]
        if spots and max(around) - min(around) < 0.08 and min(around) > 0.12:
            spots, z = spots - 1, min(around) - 0.02
            if pines and spots % 3 == 0:
                model.umbrella_pine(x, y, model.random.uniform(1.0, 1.4), z)
            elif spots % 3 == 1:
                model.olive(x, y, model.random.uniform(0.5, 0.8), z)
            else:
                model.bush(x, y, model.random.uniform(0.09, 0.15), model.random.choice(('leaf', 'olive')), z)
    for k in range(size * 3):
        a = model.random.uniform(-2.4, 0.8)  # on the sides that the player sees
        r = size / 2 * model.random.uniform(0.88, 0.98) / max(abs(math.cos(a)), abs(math.sin(a))) ** 0.45
        x, y = min(size / 2 - 0.1, r * math.cos(a)), max(0.1 - size / 2, r * math.sin(a))
        model.boulder(x, y, model.random.uniform(0.05, 0.11)) if k % 3 else model.tuft(x, y, 0.15, 'leaf')


def small(model, big):
    """A single tile: boulders leaning together, grass between them."""
    model.boulder(-0.06, 0.10, big)
    model.boulder(0.20, -0.06, big * 0.62)
    model.boulder(-0.20, -0.16, big * 0.55)
    model.boulder(0.06, -0.28, big * 0.3)
    for x, y in ((0.30, 0.18), (-0.33, 0.05), (0.26, -0.26)):
        model.tuft(x, y, 0.14, 'leaf')
    model.bush(-0.28, 0.26, 0.09)


def plateau(low):
    def describe(model, n):
        size = model.size
        if size == 1:
            return small(model, 0.24)
        h = (0, 0.42, 0.52, 0.62)[size - 1] * (0.55 if low else 1)
        top = model.crag(
            size - 0.08, size - 0.08, h, 'grass', 0, 0.125 + 0.012 * size, 'cliff', 0.30, 1 if low else 2, 4.5
        )
        dress(model, size, top, (0, 2, 3, 5)[size - 1], True)

    return describe


def tor(model, size, h):
    """Great weathered boulders, heaped in steps; turf and bushes have settled between them."""
    layers, reach = 2 + size // 2, size / 2 - 0.16
    model.ball(0, 0, 0, reach * 0.82, 'cliff', h * 0.95 / (reach * 0.82), 0.12, 0.3, False)
    for layer in range(layers):
        t = layer / layers
        ring, r, z = reach * (1 - t) ** 0.85 - 0.16 * (layer > 0), (0.20 + 0.075 * size) * (1 - 0.30 * t), h * t * 0.92
        count = max(1, round(math.tau * ring / (r * 1.45)))
        for k in range(count):
            a = (k + 0.5 * (layer % 2) + model.random.uniform(-0.22, 0.22)) * math.tau / count
            away, big = ring - r * 0.55 + model.random.uniform(-0.05, 0.05) * size, r * model.random.uniform(0.78, 1.2)
            x, y = away * math.cos(a), away * math.sin(a)
            model.ball(
                x,
                y,
                z + big * 0.30,
                big,
                'cliff',
                model.random.uniform(0.78, 1.05),
                0.34,
                model.random.uniform(0.25, 0.95),
                False,
            )
            if model.random.random() < 0.42:  # turf on its back
                model.ball(x + 0.04, y - 0.04, z + big * 0.92, big * 0.62, 'grass', 0.34, 0.2, 0.5)
                if model.random.random() < 0.5:
                    model.bush(
                        x, y, model.random.uniform(0.08, 0.13), model.random.choice(('leaf', 'olive')), z + big * 1.02
                    )
    model.ball(0, 0, h * 0.90, 0.17 + 0.07 * size, 'cliff', 1.0, 0.30, 0.8, False)
    return h


def edge(low):
    def describe(model, n):
        size = model.size
        if size == 1:
            return small(model, 0.32)
        if low:
            top = model.crag(size - 0.05, size - 0.05, 0.56, 'grass', 0.15, 0.13 + 0.014 * size, 'cliff', 0.40, 2, 3.6)
            return dress(model, size, top, 4, False)
        tor(model, size, (0, 0.72, 1.10, 1.45)[size - 1])
        if size > 2:  # here and there a tree at its back or its foot
            spots = [(-0.31, 0.33), (0.40, 0.18), (-0.40, -0.24), (0.12, -0.43), (0.36, 0.38)]
            for x, y in model.random.sample(spots, model.random.choice((0, 1, 2, 2))):
                model.umbrella_pine(size * x, size * y, model.random.uniform(0.9, 1.3)) if y > 0.3 else model.olive(
                    size * x, size * y, model.random.uniform(0.6, 0.9), 0.02, model.random.choice(('leaf', 'olive'))
                )
        dress(model, size, lambda x, y: 0, 0, False)

    return describe


for size, numbers in NUMBERS.items():
    family('environment_plateau-short_%dx%d_{:04d}' % (size, size), numbers, 'Terrain')(plateau(False))
    family('environment_city-edge-stone_%dx%d_{:04d}' % (size, size), numbers, 'Terrain')(edge(False))
family('environment_plateau-short_4x4_{:04d}-flat', NUMBERS[4], 'Terrain')(plateau(True))
family('environment_city-edge-stone_4x4_{:04d}_flat', NUMBERS[4], 'Terrain')(edge(True))
