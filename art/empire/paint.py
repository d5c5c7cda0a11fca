#!/usr/bin/python3
"""Paints the ground of the empire map: paint.py OUT (art/draw lands)

    lands.jpg    the whole world as if all of it were dry: meadows, steppe, desert and snow by climate, with the light on its
                 hills, woods from afar, and a darker rim along the provinces' borders
    depths.jpg   the whole world as if all of it were sea: light over the shallows
    country.tsv  what stands between the places: mountains, woods, fields, quays

The program cuts the two pictures along the coast, whose course it knows more exactly than their pixels could show."""
import math, random, sys
from collections import defaultdict
from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw, ImageFilter

HERE = Path(__file__).parent
sys.path += [str(HERE / folder) for folder in ("source", "../kit", "../city")]
from chart import HEIGHT, MAP, WIDTH, table
from ground import cloud, colour, mix, ramp
from pictures import to_bytes

SIZE = 2048, 1707  # pixels
PIXELS = SIZE[0] / WIDTH  # to a map unit
SQUARE = 12  # map units; things further apart than this never overlap, so only neighbouring squares are searched
GRAIN = 2048  # map units after which the noise repeats


def pixel(x, y):
    """Row and column of a position in the pictures."""
    return int((HEIGHT - y) * PIXELS), int(x * PIXELS)


def points(ring):
    """A ring of the tables as points of a picture."""
    return [(float(x) * PIXELS, (HEIGHT - float(y)) * PIXELS) for x, y in (point.split(",") for point in ring.split())]


def blur(field, units):
    """A soft version; `units` on the map."""
    picture = Image.fromarray(to_bytes(field))
    return np.asarray(picture.filter(ImageFilter.GaussianBlur(units * PIXELS)), float) / 255


def drawn(paint):
    """What `paint` draws with the pen that it is given, as an array from 0 to 1."""
    picture = Image.new("L", SIZE, 0)
    paint(ImageDraw.Draw(picture))
    return np.asarray(picture, float) / 255


def closeness(spots, reach):
    """1 in the middle of each spot (x, y, weight), fading out over `reach` map units; where spots meet the highest
    counts."""
    field = np.zeros((SIZE[1], SIZE[0]))
    radius = math.ceil(reach * PIXELS)
    for map_x, map_y, weight in spots:
        x, y = map_x * PIXELS, (HEIGHT - map_y) * PIXELS
        x0, x1 = max(0, int(x) - radius), min(SIZE[0], int(x) + radius + 1)
        y0, y1 = max(0, int(y) - radius), min(SIZE[1], int(y) + radius + 1)
        if x0 < x1 and y0 < y1:
            rows, columns = np.mgrid[y0:y1, x0:x1]
            away = np.hypot(columns - x, rows - y) / (reach * PIXELS)
            field[y0:y1, x0:x1] = np.maximum(field[y0:y1, x0:x1], weight * np.clip(1 - away, 0, 1))
    return field


class World:
    """The map's tables, and for each pixel its position and whether there is land."""

    def __init__(self):
        self.shapes = table("shapes.tsv")
        self.relief = [
            (row["what"], float(row["x"]), float(row["y"]), float(row["scale"])) for row in table("relief.tsv")
        ]
        self.y, self.x = np.mgrid[0 : SIZE[1], 0 : SIZE[0]] / PIXELS
        self.y = HEIGHT - self.y
        grounds = [shape for shape in self.shapes if shape["of"] in ("province", "land")]

        def land(pen):
            for shape in grounds:
                pen.polygon(points(shape["ring"]), fill=255)

        self.land = drawn(land)

    # ---- climate

    def warmth(self, x, y):
        """0 in the far north, 1 in the desert; the south is warmer towards the east."""
        eastern_warmth = np.where(y < 1300, 0.10 * (x - 1300) / 1500, 0)
        return np.clip((2250 - y) / 1950 + eastern_warmth, 0, 1)

    def paint(self):
        x, y = self.x, self.y
        noise = cloud(x, y, GRAIN, cells=14, seed=3, octaves=4) - 0.5
        warm = np.clip(self.warmth(x, y) + noise * 0.26, 0, 1)
        east = ramp(x + noise * 500, 1750, 2350)
        picture = mix(colour("#9DBD7C"), colour("#A9C574"), ramp(warm, 0.05, 0.35))  # the north's cool meadows
        picture = mix(picture, colour("#B9CB76"), ramp(warm, 0.40, 0.60))  # the Mediterranean's shores
        steppe = np.maximum(ramp(warm, 0.62, 0.76), 0.75 * east * ramp(warm, 0.15, 0.5))
        picture = mix(picture, colour("#D3CD86"), steppe)
        picture = mix(picture, colour("#EBD8A2"), ramp(warm, 0.78, 0.92))  # desert
        patches = cloud(x, y, GRAIN, cells=90, seed=17, octaves=3)
        picture = picture * (1 + 0.13 * (patches - 0.5))[..., None]

        peaks = closeness([(px, py, scale) for what, px, py, scale in self.relief if what == "mountain"], 20)
        woods = blur(closeness([(px, py, 1) for what, px, py, _ in self.relief if what == "wood"], 10), 3)
        picture = mix(picture, colour("#8FAE66"), np.clip(woods * 1.5, 0, 0.55))
        picture = mix(picture, colour("#C6B99C"), np.clip(peaks * 0.8, 0, 0.55) * (0.7 + 0.3 * ramp(patches, 0.3, 0.6)))
        picture = mix(picture, colour("#EEF0EE"), ramp(peaks * (1.12 - warm) + noise * 0.2, 0.62, 0.92) * 0.75)  # snow

        hills = (
            0.42 * cloud(x, y, GRAIN, cells=50, seed=29, octaves=3)
            + 0.06 * cloud(x, y, GRAIN, cells=240, seed=31, octaves=2)
            + 1.0 * blur(peaks, 3) * (0.45 + 0.9 * cloud(x, y, GRAIN, cells=150, seed=41, octaves=3))
        )
        slope = (np.roll(hills, -2, 1) - np.roll(hills, 2, 1)) + 0.8 * (np.roll(hills, 2, 0) - np.roll(hills, -2, 0))
        picture = picture * np.clip(1 + 0.82 * slope, 0.80, 1.20)[..., None]

        shore = blur(1 - self.land, 4)
        picture = mix(picture, colour("#EBDDAE"), ramp(shore, 0.22, 0.55) * 0.8)

        def borders(pen):
            for shape in self.shapes:
                if shape["of"] == "province":
                    ring = points(shape["ring"])
                    pen.line(ring + ring[:2], fill=255, width=3, joint="curve")

        rim = np.clip(blur(drawn(borders), 4.5) * 2.1 + blur(drawn(borders), 11) * 1.1, 0, 1)
        rim *= 1 - ramp(shore, 0.05, 0.4)
        return self.fade_out(mix(picture, colour("#6E4B2B"), rim * 0.34), "#C9C59A")

    def depths(self):
        x, y = self.x, self.y
        swell = cloud(x, y, GRAIN, cells=24, seed=61, octaves=3)
        deep = mix(colour("#2F8093"), colour("#3D93A2"), ramp(swell, 0.3, 0.7))
        shelf = np.clip(blur(self.land, 55) * 1.6, 0, 1)
        deep = mix(deep, colour("#4EA5AC"), ramp(shelf, 0.05, 0.8) * 0.8)
        deep = mix(deep, colour("#74C2BE"), ramp(blur(self.land, 12), 0.06, 0.50) * 0.85)
        return self.fade_out(mix(deep, colour("#A9DDD0"), ramp(blur(self.land, 5), 0.14, 0.55) * 0.9), "#3A8D9E")

    def fade_out(self, picture, plain):
        """Fades to the colour `plain` at the edges, because the program repeats the outermost pixels beyond the map."""
        away = np.minimum(np.minimum(self.x, WIDTH - self.x), np.minimum(self.y, HEIGHT - self.y))
        return mix(picture, colour(plain), 1 - ramp(away, 4, 90))


class Country:
    """What stands between the places: `rows` of picture, x, y and scale."""

    def __init__(self, world):
        self.world = world
        self.random = random.Random(753)
        self.land = blur(world.land, 2.5)
        self.near_peak = closeness([(x, y, 1) for what, x, y, _ in world.relief if what == "mountain"], 22)
        self.rows = []
        self.taken = defaultdict(list)  # x, y, radius of what stands in each square
        self.nodes = [(node["what"], float(node["x"]), float(node["y"])) for node in table("nodes.tsv")]
        for what, x, y in self.nodes:
            self.take(x, y, 8.6 if what in ("city", "capital") else 6)
        for settlement in table("settlements.tsv"):
            self.take(float(settlement["x"]), float(settlement["y"]), 5)
        for river in table("rivers.tsv"):
            for point in river["course"].split():
                self.take(*map(float, point.split(",")), 1.2 + float(river["width"]) / 2)

    def take(self, x, y, radius):
        self.taken[int(x // SQUARE), int(y // SQUARE)].append((x, y, radius))

    def has_room(self, x, y, radius, least_land=0.86):
        """Whether a thing of that radius can stand here: on land and clear of the others. The radius may be
        smaller than what the thing then takes by put(), and below 0 to let it overlap others."""
        row, column = pixel(x, y)
        if not (0 <= row < SIZE[1] and 0 <= column < SIZE[0]) or self.land[row, column] < least_land:
            return False
        return all(
            math.hypot(x - px, (y - py) * 1.3) > radius + other
            for dx in (-1, 0, 1)
            for dy in (-1, 0, 1)
            for px, py, other in self.taken[int(x // SQUARE) + dx, int(y // SQUARE) + dy]
        )

    def put(self, name, x, y, radius, scale=1.0):
        self.take(x, y, radius)
        self.rows.append((name, round(x, 1), round(y, 1), round(scale, 2)))

    def warmth(self, x, y):
        return float(self.world.warmth(x, y)) + self.random.gauss(0, 0.04)

    def fill(self):
        """Returns the rows, from north to south."""
        self.put_quays()
        self.put_mountains()
        self.put_fields()
        self.put_woods()
        self.put_groves_and_hills()
        return sorted(self.rows, key=lambda row: -row[2])

    def put_quays(self):
        for what, x, y in self.nodes:
            if what in ("city", "capital"):
                shore = self.shore(x, y)
                if shore:
                    angle, shore_x, shore_y = shore
                    self.put(f"quay_v{round(angle / 45) % 8}", shore_x, shore_y, 3)

    def shore(self, x, y):
        """Returns the direction of the nearest water within a city's reach (degrees, counter-clockwise from the east)
        and the point of its shore, or None for a city inland."""
        for distance in (5, 6, 7, 8, 9, 10, 11):
            for k in range(32):
                side = -1 if k % 2 == 0 else 1
                angle = side * (k // 2 + 1) * math.tau / 32 - math.pi / 2  # south of the city first
                dx, dy = math.cos(angle), math.sin(angle)
                water = [
                    1 - self.world.land[pixel(x + out * dx, y + out * dy)]
                    for out in (distance, distance + 3, distance + 6, distance + 10)
                ]
                if min(water) > 0.6:
                    return math.degrees(angle) % 360, x + (distance + 0.4) * dx, y + (distance + 0.4) * dy

    def put_mountains(self):
        for what, x, y, scale in self.world.relief:
            if what == "mountain" and self.has_room(x, y, 0.4, least_land=0.7):
                is_dry = self.warmth(x, y) > 0.66
                name = f"mountain_dry_{self.random.randrange(3)}" if is_dry else f"mountain_{self.random.randrange(5)}"
                self.put(name, x, y, 2.2, scale)

    def put_fields(self):
        """Around cities, capitals and towns."""
        for what, x, y in self.nodes:
            for _ in range({"city": 3, "capital": 4, "town": 1}.get(what, 0)):
                for _ in range(9):  # tries
                    angle, distance = self.random.uniform(0, math.tau), self.random.uniform(10, 22)
                    field_x, field_y = x + distance * math.cos(angle), y + distance * 0.8 * math.sin(angle)
                    if self.has_room(field_x, field_y, 2.9):
                        dry = "dry_" if self.warmth(field_x, field_y) > 0.6 else ""
                        name = f"fields_{dry}{self.random.randrange(3)}"
                        self.put(name, field_x, field_y, 2.8, self.random.uniform(0.85, 1.1))
                        break

    def put_grove(self, x, y, radius, scale):
        """Adds a grove of the trees that grow in this climate."""
        warmth = self.warmth(x, y)
        if warmth < 0.20 or self.near_peak[pixel(x, y)] > 0.3:
            kind = "fir"
        elif warmth < 0.44:
            kind = "leaf"
        else:
            kind = "south" if warmth < 0.70 else "palm"
        self.put(f"wood_{kind}_{self.random.randrange(3)}", x, y, radius, scale)

    def put_woods(self):
        for what, x, y, scale in self.world.relief:
            if what != "mountain" and self.has_room(x, y, 0.6):
                self.put_grove(x, y, 1.3, scale)
                for _ in range(3):  # a wood is more than one grove
                    angle, distance = self.random.uniform(0, math.tau), self.random.uniform(2.6, 5)
                    grove_x, grove_y = x + distance * math.cos(angle), y + distance * 0.7 * math.sin(angle)
                    if self.has_room(grove_x, grove_y, 0.7) and self.random.random() < 0.75:
                        self.put_grove(grove_x, grove_y, 1.2, scale * self.random.uniform(0.7, 1))

    def put_groves_and_hills(self):
        """Fills the land between the woods, sparsely outside of the provinces."""

        def provinces(pen):
            for shape in self.world.shapes:
                if shape["of"] == "province":
                    pen.polygon(points(shape["ring"]), fill=255)

        is_province = drawn(provinces) > 0.5
        for _ in range(26000):  # tries
            x, y = self.random.uniform(60, WIDTH - 60), self.random.uniform(60, HEIGHT - 60)
            if (is_province[pixel(x, y)] or self.random.random() < 0.12) and self.has_room(x, y, -0.6):
                if self.random.random() < 0.08:
                    dry = "dry_" if self.warmth(x, y) > 0.62 else ""
                    name = f"hill_{dry}{self.random.randrange(2)}"
                    self.put(name, x, y, 2.4, self.random.uniform(0.8, 1.3))
                elif self.warmth(x, y) < 0.74 or self.random.random() < 0.25:
                    self.put_grove(x, y, 1.5, self.random.uniform(0.45, 0.95))


def save(picture, path, size=SIZE):
    picture = Image.fromarray(to_bytes(picture)).resize(size, Image.LANCZOS)
    picture.save(path, quality=88, subsampling=0, optimize=True)


if __name__ == "__main__":
    out = Path(sys.argv[1]) if len(sys.argv) > 1 else MAP
    world = World()
    save(world.paint(), out / "lands.jpg", (1536, 1280))  # looks the same as a larger one
    save(world.depths(), out / "depths.jpg", (768, 640))
    with open(out / "country.tsv", "w") as rows:
        rows.write("picture\tx\ty\tscale\n" + "".join("{}\t{}\t{}\t{}\n".format(*row) for row in Country(world).fill()))
