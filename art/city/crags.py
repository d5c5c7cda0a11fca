"""Rock in the landscape: low plateaus with turf (strongholds, sacred spaces) and the stone edge of the city's land."""
import math
from book import family

NUMBERS = {1: range(1, 5), 2: range(5, 9), 3: range(9, 13), 4: range(13, 17)}


def dress(s, n, height, spots, pines):
    """Plants where the crag is level, loose stones at its foot."""
    for k in range(40):
        x, y = s.random.uniform(-n / 2 + .5, n / 2 - .5), s.random.uniform(-n / 2 + .5, n / 2 - .5)
        around = [height(x + dx, y + dy) for dx, dy in ((0, 0), (.15, 0), (-.15, 0), (0, .15), (0, -.15))]
        if spots and max(around) - min(around) < .08 and min(around) > .12:
            spots, z = spots - 1, min(around) - .02
            if pines and spots % 3 == 0:
                s.umbrella_pine(x, y, s.random.uniform(1.0, 1.4), z)
            elif spots % 3 == 1:
                s.olive(x, y, s.random.uniform(.5, .8), z)
            else:
                s.bush(x, y, s.random.uniform(.09, .15), s.random.choice(('leaf', 'olive')), z)
    for k in range(n * 3):
        a = s.random.uniform(-2.4, .8)                # on the sides that the player sees
        r = n / 2 * s.random.uniform(.88, .98) / max(abs(math.cos(a)), abs(math.sin(a))) ** .45
        x, y = min(n / 2 - .1, r * math.cos(a)), max(.1 - n / 2, r * math.sin(a))
        s.boulder(x, y, s.random.uniform(.05, .11)) if k % 3 else s.tuft(x, y, .15, 'leaf')


def small(s, big):
    """A single tile: boulders leaning together, grass between them."""
    s.boulder(-.06, .10, big); s.boulder(.20, -.06, big * .62); s.boulder(-.20, -.16, big * .55); s.boulder(.06, -.28, big * .3)
    for x, y in ((.30, .18), (-.33, .05), (.26, -.26)):
        s.tuft(x, y, .14, 'leaf')
    s.bush(-.28, .26, .09)


def plateau(low):
    def describe(s, n, size=None):
        size = s.size
        if size == 1:
            return small(s, .24)
        h = (0, .42, .52, .62)[size - 1] * (.55 if low else 1)
        top = s.crag(size - .08, size - .08, h, 'grass', 0, .125 + .012 * size, 'cliff', .30, 1 if low else 2, 4.5)
        dress(s, size, top, (0, 2, 3, 5)[size - 1], True)
    return describe


def tor(s, size, h):
    """Great weathered boulders, heaped in steps; turf and bushes have settled between them."""
    layers, reach = 2 + size // 2, size / 2 - .16
    s.ball(0, 0, 0, reach * .82, 'cliff', h * .95 / (reach * .82), .12, .3, False)
    for layer in range(layers):
        t = layer / layers
        ring, r, z = reach * (1 - t) ** .85 - .16 * (layer > 0), (.20 + .075 * size) * (1 - .30 * t), h * t * .92
        count = max(1, round(math.tau * ring / (r * 1.45)))
        for k in range(count):
            a = (k + .5 * (layer % 2) + s.random.uniform(-.22, .22)) * math.tau / count
            away, big = ring - r * .55 + s.random.uniform(-.05, .05) * size, r * s.random.uniform(.78, 1.2)
            x, y = away * math.cos(a), away * math.sin(a)
            s.ball(x, y, z + big * .30, big, 'cliff', s.random.uniform(.78, 1.05), .34, s.random.uniform(.25, .95), False)
            if s.random.random() < .42:            # turf on its back
                s.ball(x + .04, y - .04, z + big * .92, big * .62, 'grass', .34, .2, .5)
                if s.random.random() < .5:
                    s.bush(x, y, s.random.uniform(.08, .13), s.random.choice(('leaf', 'olive')), z + big * 1.02)
    s.ball(0, 0, h * .90, .17 + .07 * size, 'cliff', 1.0, .30, .8, False)
    return h


def edge(low):
    def describe(s, n):
        size = s.size
        if size == 1:
            return small(s, .32)
        if low:
            top = s.crag(size - .05, size - .05, .56, 'grass', .15, .13 + .014 * size, 'cliff', .40, 2, 3.6)
            return dress(s, size, top, 4, False)
        tor(s, size, (0, .72, 1.10, 1.45)[size - 1])
        if size > 2:                               # here and there a tree at its back or its foot
            spots = [(-.31, .33), (.40, .18), (-.40, -.24), (.12, -.43), (.36, .38)]
            for x, y in s.random.sample(spots, s.random.choice((0, 1, 2, 2))):
                s.umbrella_pine(size * x, size * y, s.random.uniform(.9, 1.3)) if y > .3 else s.olive(size * x, size * y, s.random.uniform(.6, .9), .02, s.random.choice(('leaf', 'olive')))
        dress(s, size, lambda x, y: 0, 0, False)
    return describe


for size, numbers in NUMBERS.items():
    family('environment_plateau-short_%dx%d_{:04d}' % (size, size), numbers, 'Terrain')(plateau(False))
    family('environment_city-edge-stone_%dx%d_{:04d}' % (size, size), numbers, 'Terrain')(edge(False))
family('environment_plateau-short_4x4_{:04d}-flat', NUMBERS[4], 'Terrain')(plateau(True))
family('environment_city-edge-stone_4x4_{:04d}_flat', NUMBERS[4], 'Terrain')(edge(True))
