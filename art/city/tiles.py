"""Every flat tile by its name: roads, coasts, water, meadow, grid cells.  art/draw tiles

The game finds a tile's name from its eight neighbours; here the same tables give the neighbours for a name.
"""
import sys
from functools import partial
from pathlib import Path
import numpy as np

sys.path.append(str(Path(__file__).parent / "../kit"))
import ground
from ground import cloud, colour, mix, ramp, union
from pictures import store

CLOCKWISE = "N NE E SE S SW W NW".split()  # the order of the neighbours in a pattern, named as in ground.py
# A neighbour in a pattern: JOINED if it is a road (or water) like the tile itself; 2 stands for either
JOINED, NOT_JOINED = "0", "1"
# NEIGHBOURS:CODE:ROTATION in degrees. The code names a shape in any of its four rotations
PATTERNS = """
00000000:111:0 12121212:108:0 12121202:107:90 02121212:107:180 12021212:107:270 12120212:107:0 12021202:110:90 02120212:110:0
12120002:106:90 02121200:106:180 00021212:106:270 12000212:106:0 12120102:104:180 02121201:104:270 01021212:104:0 12010212:104:90
12000002:105:90 02120000:105:180 00021200:105:270 00000212:105:0 12010002:102:90 02120100:102:180 00021201:102:270 01000212:102:0
12000102:103:90 02120001:103:180 01021200:103:270 00010212:103:0 12010102:101:90 02120101:101:180 01021201:101:270 01010212:101:0
01010101:100:0 01010100:99:0 00010101:99:90 01000101:99:180 01010001:99:270 01000100:109:0 00010001:109:90 01010000:98:0
00010100:98:90 00000101:98:180 01000001:98:270 01000000:97:0 00010000:97:90 00000100:97:180 00000001:97:270""".split()
STRAIGHT, OPEN = 110, 111  # joined to two opposite sides; to all neighbours
TWO_CORNERS = 109  # land at two opposite corners only
ONE_TILE_WIDE = (104, 107, 108, STRAIGHT)  # codes of water without room for a beach
# Code: the end of the name in each rotation; v: there are four variants
ROADS = {
    97: "06 07 08 05",
    98: "10 11 12 09",
    99: "38 39 40 37",
    100: "42 42 42 42",
    101: "17 18 19 20",
    102: "13 14 15 16",
    103: "43 44 45 46",
    104: "36 33 34 35",
    105: "01v 02v 04v 03v",
    106: "21 22 23 24",
    107: "25 26 27 28",
    108: "41 41 41 41",
    109: "30 29 29 30",
    110: "31v 32v 33v 34v",
    111: "47v 47v 47v 47v",
}
# Code: the letter in the name of the coast in each rotation
COASTS = {97: "L C F I", 105: "K B E H", 106: "A D G J", TWO_CORNERS: "M N M N"}
COAST_VARIANTS = {105: 8, TWO_CORNERS: 4}  # code: how many; other coasts have one


def neighbours(pattern, kind):
    """The names of the neighbours that are JOINED or NOT_JOINED."""
    return frozenset(name for name, neighbour in zip(CLOCKWISE, pattern) if neighbour == kind)


# ---------------------------------------------------------------- pictures

CLOTH_SIZE = 1024, 512  # px after which the meadow repeats

ROCK = colour("#D3C8B2")
REED = colour("#7FA04A")


def tiles_at(land, shift=(0, 0)):
    """The neighbours of these names as boxes for ground.union."""
    dx, dy = shift
    return [(ground.STEPS[name][0] + dx, ground.STEPS[name][1] + dy, 0.5, 0.5) for name in sorted(land)]


def beach(x, y, distance, seed):
    """Sand, its wet rim, two lines of foam, shallows and open water, by the distance from the land in tiles."""
    foam = ramp(np.abs(distance - 0.30), 0.035, 0.008) * 0.85 + ramp(np.abs(distance - 0.41), 0.03, 0.0) * 0.3
    water = mix(ground.sea(x, y, seed), ground.SHALLOW, ramp(distance, 0.85, 0.25) * 0.85)
    sand = mix(ground.SAND, ground.WET, ramp(distance, 0.17, 0.28))
    sand = sand * (1 + 0.08 * (cloud(x, y, 1, cells=16, seed=63) - 0.5))[..., None]
    sand = ground.lit(sand, height=0.035 * ramp(distance, 0.30, 0.0))
    return mix(mix(water, ground.FOAM, foam), sand, ramp(distance, 0.295, 0.27))


def shore(land, seed):
    """Water with a beach towards the land. Shore line, stones and reeds differ in the middle of every variant; the rim
    is common to all, so that any two fit side by side."""
    x, y = ground.grid()
    inside = ramp(0.5 - np.maximum(np.abs(x), np.abs(y)), 0.02, 0.26)
    bends = cloud(x, y, 1, cells=3, seed=61, octaves=2)  # of the shore line
    bends = bends + (cloud(x, y, 1, cells=4, seed=161 + 7 * seed, octaves=2) - bends) * inside * 0.9
    distance = union(x, y, tiles_at(land), round_off=0.11)
    distance = distance + 0.05 - 0.26 * bends * ramp(distance, -0.02, 0.25)
    colours = beach(x, y, distance, seed)
    alpha = ramp(distance + 0.05 * (cloud(x, y, 1, cells=9, seed=64) - 0.5), 0.03, 0.08)
    random = np.random.default_rng(900 + seed + 31 * len(land))
    for _ in range(60):  # a few stones where sand meets water, a little grass above it
        spot_x, spot_y = random.uniform(-0.36, 0.36, 2)
        dx, dy = x - spot_x, y - spot_y
        to_land = distance.flat[np.hypot(dx, dy).argmin()]
        across, up = dx + dy, dy - dx  # on the screen
        if 0.20 < to_land < 0.38 and random.random() < 0.16:
            colours = add_stone(colours, across, up, size=random.uniform(0.035, 0.065))
        elif 0.06 < to_land < 0.17 and random.random() < 0.22:
            colours, alpha = add_reeds(colours, alpha, across, up)
    return ground.develop(colours, alpha)


def add_stone(colours, across, up, size):
    """A stone and its shadow; `across` and `up`: the samples' distance from it on the screen."""
    stone = 1 - (across / size) ** 2 - (up / size / 1.1) ** 2
    shadow = 1 - ((across - size * 0.6) / size / 1.3) ** 2 - ((up + size * 0.7) / size) ** 2
    light = 0.80 + 0.45 * np.clip(-across / size * 0.6 + up / size * 0.7, -1, 1)
    colours = colours * (1 - 0.22 * ramp(shadow, 0, 0.5))[..., None]
    return mix(colours, ROCK * light[..., None], ramp(stone, 0, 0.25))


def add_reeds(colours, alpha, across, up):
    for k in range(5):
        from_middle = k - 2
        stem = np.abs(across - from_middle * 0.016 - from_middle * 0.14 * up)
        top = 0.17 - abs(from_middle) * 0.03
        blade = ramp(stem, 0.018, 0.006) * ramp(up, -0.01, 0.02) * ramp(up, top, top - 0.05)
        colours = mix(colours, REED * (0.8 + 0.1 * k), blade)
        alpha = np.maximum(alpha, blade)
    return colours, alpha


def canal(land, seed):
    """Water between walls of cut stone: too narrow for a beach."""
    x, y = ground.grid()
    distance = union(x, y, tiles_at(land))
    shadow = union(x, y, tiles_at(land, shift=(0.05, 0.09)))  # of the walls
    colours = ground.sea(x, y, seed) * (1 - 0.28 * ramp(shadow, 0.15, 0.10))[..., None]
    colours = mix(colours, ground.FOAM, ramp(np.abs(distance - 0.135), 0.016, 0.0) * 0.35)
    joints = np.minimum(ramp(np.abs(((x + y) * 3) % 1 - 0.5), 0.45, 0.485), ramp(distance, 0.01, 0.03))
    stone = mix(ground.KERB, ground.ROAD_WARM, 0.35 * cloud(x, y, 1, cells=6, seed=5)) * (1 - 0.20 * joints)[..., None]
    stone = mix(stone, ground.JOINT * 0.85, ramp(distance, 0.085, 0.105))  # the wet face of the wall
    return ground.develop(mix(colours, stone, ramp(distance, 0.130, 0.120)))


def grid_cell(rim):
    """A white cell to be tinted: an outline `rim` px wide, or filled if `rim` is None."""
    x, y = ground.grid()
    inner = (0.5 - np.maximum(np.abs(x), np.abs(y))) * 2 * 32 / np.hypot(1, 2)  # px from the edge of the diamond
    alpha = (inner > 0.4) * (np.ones(x.shape) if rim is None else ramp(inner, rim + 0.9, rim))
    return ground.develop(np.ones(x.shape + (3,)), alpha)


def cloth(dry, wild):
    """The ground under everything, as a picture that repeats every 1,024 x 512 px. The top left corner of the picture
    lies at the bottom corner of the map's tile (0, 0).

    `dry`: how much bare earth shows, `wild`: how dull the green is; both from 0 to 1."""
    x, y = ground.grid(*CLOTH_SIZE, left=0, top=0, fine=2)
    x = x + 0.5  # that corner is the point (0.5, -0.5)
    y = y - 0.5
    colours = ground.meadow(x, y)
    worn = ramp(cloud(x, y, ground.GRASS_PERIOD, cells=9, seed=71, octaves=3), 0.68 - dry * 0.3, 0.92 - dry * 0.3)
    earth = colour("#C9B57A") * (1 + 0.10 * (cloud(x, y, ground.GRASS_PERIOD, cells=200, seed=73) - 0.5))[..., None]
    colours = mix(colours, earth, worn * dry)
    colours = mix(colours, colours * colour("#D4DCC0"), np.full(x.shape, wild))
    return ground.develop(colours, cut=False, fine=2)


# ---------------------------------------------------------------- names


def roads(code, turn, joined):
    """Name -> function that draws it."""
    suffixes = [ROADS[code].split()[turn]]
    if code == STRAIGHT:  # its patterns have two of the four rotations; the others look the same
        suffixes.append(ROADS[code].split()[turn + 2])
    made = {}
    for suffix in suffixes:
        name = f"environment_road-set_1x1_{suffix}"
        if suffix[-1] == "v":
            for variant in range(1, 5):
                made[f"{name}{variant:02d}"] = partial(ground.road, joined, variant)
        else:
            made[name] = partial(ground.road, joined)
    return made


def waters(code, turn, land):
    """Name -> function that draws it."""
    if code in COASTS:
        name = f"environment_{'terrain' if code == TWO_CORNERS else 'dock'}_coast_{COASTS[code].split()[turn]}_1x1_"
        return {
            f"{name}{variant + 1:04d}": partial(shore, land, seed=variant + 8 * turn + code)
            for variant in range(COAST_VARIANTS.get(code, 1))
        }
    if code == OPEN:  # pictures() has the open water
        return {}
    draw = canal if code in ONE_TILE_WIDE else shore
    return {f"environment_canal_1x1_{code}_{turn}": partial(draw, land, seed=code + turn)}


def pictures():
    """Name -> function that draws it."""
    made = {}
    for pattern, code, rotation in (entry.split(":") for entry in PATTERNS):
        code = int(code)
        turn = int(rotation) // 90
        made.update(roads(code, turn, neighbours(pattern, JOINED)))
        made.update(waters(code, turn, neighbours(pattern, NOT_JOINED)))
    for variant in range(4):
        made[f"environment_terrain_water_1x1_{variant + 1:04d}"] = partial(ground.water, variant)
    for name, rim in (("Filled", None), ("Thin", 2.6), ("Thinner", 1.6), ("Thinnerer", 0.8)):
        made[f"playerRegionGrid{name}"] = partial(grid_cell, rim)
    return made


def main(out, words):
    """Draws the tiles with one of these words in their names; without words all of them and the meadows."""
    width, height = ground.WIDTH, ground.HEIGHT
    for name, draw in pictures().items():
        if not words or any(word in name for word in words):
            pixels = np.zeros((width, width, 4), np.uint8)  # square canvas, the tile at its foot
            pixels[-height:] = draw()
            entry = {"size": 1, "pivot": [width // 2, width - ground.BLEED], "kind": "tile"}
            store(f"{out}/Terrain", name, pixels, entry)
    if not words:
        for name, dry, wild in (("city", 0, 0), ("village", 0.55, 0.25), ("barbarian", 0.30, 0.45)):
            entry = {"size": 0, "pivot": [0, CLOTH_SIZE[1]], "kind": "cloth"}
            store(f"{out}/Ground", f"meadow_{name}", cloth(dry, wild), entry)


if __name__ == "__main__":
    main(sys.argv[1], sys.argv[2:])
