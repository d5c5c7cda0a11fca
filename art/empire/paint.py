#!/usr/bin/python3
"""Paints the ground of the empire map: paint.py OUT (art/draw lands)

    lands.jpg    the whole world as if all of it were dry: meadows, steppe, desert and snow by climate, with the light on its
                 hills, woods from afar, and a darker rim along the provinces' borders
    depths.jpg   the whole world as if all of it were sea: light over the shallows
    country.tsv  what stands between the places: mountains, woods, fields, quays

The first two have land and water beyond every coast, so that the program can cut them along its own, sharp one."""
import math, os, random, sys
from collections import defaultdict
from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw, ImageFilter

HERE = Path(__file__).parent
sys.path += [str(HERE / '../city')]
from ground import cloud, colour, mix, ramp

MAP = HERE.parent.parent / 'assets/empire'
WIDTH, HEIGHT = 3000, 2500  # map units
SIZE = 2048, 1707  # pixels
K = SIZE[0] / WIDTH  # pixels in a map unit
CELL = 12  # two things further apart than that never meet
GRAIN = 2048  # map units after which the noise repeats


def table(name):
    lines = open(MAP / name, encoding='utf8').read().splitlines()
    heads = lines[0].split('\t')
    return [dict(zip(heads, line.split('\t'))) for line in lines[1:]]


def points(ring):
    return [(float(x) * K, (HEIGHT - float(y)) * K) for x, y in (p.split(',') for p in ring.split())]


def blur(field, units):
    """A soft version; `units` on the map."""
    picture = Image.fromarray((np.clip(field, 0, 1) * 255).astype(np.uint8))
    return np.asarray(picture.filter(ImageFilter.GaussianBlur(units * K)), float) / 255


def drawn(paint):
    picture = Image.new('L', SIZE, 0)
    paint(ImageDraw.Draw(picture))
    return np.asarray(picture, float) / 255


def near(spots, reach):
    """1 in the middle of each spot (x, y, weight), fading out over `reach` map units; where spots meet the highest counts."""
    field = np.zeros((SIZE[1], SIZE[0]))
    r = math.ceil(reach * K)
    for px, py, weight in spots:
        x, y = px * K, (HEIGHT - py) * K
        x0, x1, y0, y1 = (
            max(0, int(x) - r),
            min(SIZE[0], int(x) + r + 1),
            max(0, int(y) - r),
            min(SIZE[1], int(y) + r + 1),
        )
        if x0 < x1 and y0 < y1:
            rows, columns = np.mgrid[y0:y1, x0:x1]
            away = np.hypot(columns - x, rows - y) / (reach * K)
            field[y0:y1, x0:x1] = np.maximum(field[y0:y1, x0:x1], weight * np.clip(1 - away, 0, 1))
    return field


class World:
    def __init__(self):
        self.shapes = table('shapes.tsv')
        self.relief = [(r['what'], float(r['x']), float(r['y']), float(r['scale'])) for r in table('relief.tsv')]
        self.y, self.x = np.mgrid[0 : SIZE[1], 0 : SIZE[0]] / K
        self.y = HEIGHT - self.y
        grounds = [s for s in self.shapes if s['of'] in ('province', 'land')]

        def land(pen):
            for s in grounds:
                pen.polygon(points(s['ring']), fill=255 if int(s['part']) >= 0 else 0)

        self.land = drawn(land)

    # ---- climate

    def warmth(self, x, y):
        """0 in the far north, 1 in the desert; seas and mountains bend it."""
        return np.clip((2250 - y) / 1950 + 0.10 * (x - 1300) / 1500 * (y < 1300), 0, 1)

    def paint(self):
        x, y = self.x, self.y
        wild = cloud(x, y, GRAIN, 14, 3, 4) - 0.5
        warm = np.clip(self.warmth(x, y) + wild * 0.26, 0, 1)
        east = ramp(x + wild * 500, 1750, 2350)
        picture = mix(colour('#9DBD7C'), colour('#A9C574'), ramp(warm, 0.05, 0.35))  # the north's cool meadows
        picture = mix(picture, colour('#B9CB76'), ramp(warm, 0.40, 0.60))  # the middle sea
        picture = mix(
            picture, colour('#D3CD86'), np.maximum(ramp(warm, 0.62, 0.76), 0.75 * east * ramp(warm, 0.15, 0.5))
        )  # steppe
        picture = mix(picture, colour('#EBD8A2'), ramp(warm, 0.78, 0.92))  # desert
        patches = cloud(x, y, GRAIN, 90, 17, 3)
        picture = picture * (1 + 0.13 * (patches - 0.5))[..., None]

        peaks = near([(px, py, scale) for what, px, py, scale in self.relief if what == 'mountain'], 20)
        woods = blur(near([(px, py, 1) for what, px, py, _ in self.relief if what == 'wood'], 10), 3)
        picture = mix(picture, colour('#8FAE66'), np.clip(woods * 1.5, 0, 0.55))
        picture = mix(picture, colour('#C6B99C'), np.clip(peaks * 0.8, 0, 0.55) * (0.7 + 0.3 * ramp(patches, 0.3, 0.6)))
        picture = mix(picture, colour('#EEF0EE'), ramp(peaks * (1.12 - warm) + wild * 0.2, 0.62, 0.92) * 0.75)

        hills = (
            0.42 * cloud(x, y, GRAIN, 50, 29, 3)
            + 0.06 * cloud(x, y, GRAIN, 240, 31, 2)
            + 1.0 * blur(peaks, 3) * (0.45 + 0.9 * cloud(x, y, GRAIN, 150, 41, 3))
        )
        slope = (np.roll(hills, -2, 1) - np.roll(hills, 2, 1)) + 0.8 * (np.roll(hills, 2, 0) - np.roll(hills, -2, 0))
        picture = picture * np.clip(1 + 0.82 * slope, 0.80, 1.20)[..., None]

        shore = blur(1 - self.land, 4)
        picture = mix(picture, colour('#EBDDAE'), ramp(shore, 0.22, 0.55) * 0.8)

        def borders(pen):
            for s in self.shapes:
                if s['of'] == 'province':
                    ring = points(s['ring'])
                    pen.line(ring + ring[:2], fill=255, width=3, joint='curve')

        rim = np.clip(blur(drawn(borders), 4.5) * 2.1 + blur(drawn(borders), 11) * 1.1, 0, 1) * (
            1 - ramp(shore, 0.05, 0.4)
        )
        return self.ended(mix(picture, colour('#6E4B2B'), rim * 0.34), '#C9C59A')

    def depths(self):
        x, y = self.x, self.y
        swell = cloud(x, y, GRAIN, 24, 61, 3)
        deep = mix(colour('#2F8093'), colour('#3D93A2'), ramp(swell, 0.3, 0.7))
        shelf = np.clip(blur(self.land, 55) * 1.6, 0, 1)
        deep = mix(deep, colour('#4EA5AC'), ramp(shelf, 0.05, 0.8) * 0.8)
        deep = mix(deep, colour('#74C2BE'), ramp(blur(self.land, 12), 0.06, 0.50) * 0.85)
        return self.ended(mix(deep, colour('#A9DDD0'), ramp(blur(self.land, 5), 0.14, 0.55) * 0.9), '#3A8D9E')

    def ended(self, picture, plain):
        """Fades to one colour at the edges, because the program repeats the outermost pixels beyond the map."""
        away = np.minimum(np.minimum(self.x, WIDTH - self.x), np.minimum(self.y, HEIGHT - self.y))
        return mix(picture, colour(plain), 1 - ramp(away, 4, 90))

    # ---- what stands there

    def country(self):
        """Rows of picture, x, y and scale, from north to south."""
        lot, taken, rows = random.Random(753), defaultdict(list), []
        dry = blur(self.land, 2.5)

        def room(x, y, r, margin=0.86):
            i, j = int((HEIGHT - y) * K), int(x * K)
            if not (0 <= i < SIZE[1] and 0 <= j < SIZE[0]) or dry[i, j] < margin:
                return False
            return all(
                math.hypot(x - a, (y - b) * 1.3) > r + other
                for dx in (-1, 0, 1)
                for dy in (-1, 0, 1)
                for a, b, other in taken[int(x // CELL) + dx, int(y // CELL) + dy]
            )

        def put(name, x, y, r, scale=1.0):
            taken[int(x // CELL), int(y // CELL)].append((x, y, r))
            rows.append((name, round(x, 1), round(y, 1), round(scale, 2)))

        def warmth(x, y):
            return float(self.warmth(x, y)) + lot.gauss(0, 0.04)

        cities = [(n['what'], float(n['x']), float(n['y'])) for n in table('nodes.tsv')]
        others = [(float(s['x']), float(s['y'])) for s in table('settlements.tsv')]
        for what, x, y in cities:
            taken[int(x // CELL), int(y // CELL)].append((x, y, 8.6 if what in ('city', 'capital') else 6))
        for x, y in others:
            taken[int(x // CELL), int(y // CELL)].append((x, y, 5))
        for river in table('rivers.tsv'):
            for p in river['course'].split():
                x, y = map(float, p.split(','))
                taken[int(x // CELL), int(y // CELL)].append((x, y, 1.2 + float(river['width']) / 2))
        for what, x, y in cities:  # harbours
            if what in ('city', 'capital'):
                found = self.shore(x, y)
                if found:
                    angle, sx, sy = found
                    put('quay_v%d' % (round(angle / 45) % 8), sx, sy, 3)
        for what, x, y, scale in self.relief:
            if what == 'mountain' and room(x, y, 0.4, 0.7):
                put(
                    'mountain_dry_%d' % lot.randrange(3) if warmth(x, y) > 0.66 else 'mountain_%d' % lot.randrange(5),
                    x,
                    y,
                    2.2,
                    scale,
                )
        for what, x, y in cities:  # fields near those who eat from them
            for _ in range({'city': 3, 'capital': 4, 'town': 1}.get(what, 0)):
                for _ in range(9):
                    a, r = lot.uniform(0, math.tau), lot.uniform(10, 22)
                    p, q = x + r * math.cos(a), y + r * 0.8 * math.sin(a)
                    if room(p, q, 2.9):
                        put(
                            'fields_%s%d' % ('dry_' if warmth(p, q) > 0.6 else '', lot.randrange(3)),
                            p,
                            q,
                            2.8,
                            lot.uniform(0.85, 1.1),
                        )
                        break

        def grow(x, y, r, scale):
            t = warmth(x, y)
            kind = (
                'fir'
                if t < 0.20 or near_peak[int((HEIGHT - y) * K), int(x * K)] > 0.3
                else 'leaf'
                if t < 0.44
                else 'south'
                if t < 0.70
                else 'palm'
            )
            put('wood_%s_%d' % (kind, lot.randrange(3)), x, y, r, scale)

        near_peak = near([(px, py, 1) for what, px, py, _ in self.relief if what == 'mountain'], 22)
        for what, x, y, scale in self.relief:
            if what != 'mountain' and room(x, y, 0.6):
                grow(x, y, 1.3, scale)
                for _ in range(3):  # a wood is more than one grove
                    a, r = lot.uniform(0, math.tau), lot.uniform(2.6, 5)
                    if room(x + r * math.cos(a), y + r * 0.7 * math.sin(a), 0.7) and lot.random() < 0.75:
                        grow(x + r * math.cos(a), y + r * 0.7 * math.sin(a), 1.2, scale * lot.uniform(0.7, 1))
        ours = (
            drawn(lambda pen: [pen.polygon(points(s['ring']), fill=255) for s in self.shapes if s['of'] == 'province'])
            > 0.5
        )
        for _ in range(26000):  # groves and hills between them, few where nobody lives
            x, y = lot.uniform(60, WIDTH - 60), lot.uniform(60, HEIGHT - 60)
            if (ours[int((HEIGHT - y) * K), int(x * K)] or lot.random() < 0.12) and room(x, y, -0.6):
                if lot.random() < 0.08:
                    put(
                        'hill_%s%d' % ('dry_' if warmth(x, y) > 0.62 else '', lot.randrange(2)),
                        x,
                        y,
                        2.4,
                        lot.uniform(0.8, 1.3),
                    )
                elif warmth(x, y) < 0.74 or lot.random() < 0.25:
                    grow(x, y, 1.5, lot.uniform(0.45, 0.95))
        return sorted(rows, key=lambda row: -row[2])

    def shore(self, x, y):
        """The nearest water within a city's reach, and where it lies from there; none for places inland."""
        for r in (5, 6, 7, 8, 9, 10, 11):
            for k in range(32):
                a = (k % 2 * 2 - 1) * (k // 2 + 1) * math.tau / 32 - math.pi / 2  # those in front of the town first
                wet = [
                    1 - self.land[int((HEIGHT - y - out * math.sin(a)) * K), int((x + out * math.cos(a)) * K)]
                    for out in (r, r + 3, r + 6, r + 10)
                ]
                if min(wet) > 0.6:
                    return math.degrees(a) % 360, x + (r + 0.4) * math.cos(a), y + (r + 0.4) * math.sin(a)


def save(picture, path, size=SIZE):
    Image.fromarray((np.clip(picture, 0, 1) * 255 + 0.5).astype(np.uint8)).resize(size, Image.LANCZOS).save(
        path, quality=88, subsampling=0, optimize=True
    )


if __name__ == '__main__':
    out = Path(sys.argv[1]) if len(sys.argv) > 1 else MAP
    world = World()
    save(world.paint(), out / 'lands.jpg', (1536, 1280))  # looks the same as a larger one
    save(world.depths(), out / 'depths.jpg', (768, 640))
    with open(out / 'country.tsv', 'w') as rows:
        rows.write('picture\tx\ty\tscale\n' + ''.join('%s\t%s\t%s\t%s\n' % row for row in world.country()))
