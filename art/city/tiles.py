"""Every flat tile by its name in the list: roads, coasts, water, meadow, grid cells.  art/draw tiles

The tables of road and coast names turn eight neighbours into a name; read backwards here, they give each name its neighbours.
"""
import os, sys
import numpy as np

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), '../kit'))
import ground as g
from pictures import store

CLOCKWISE = 'N NE E SE S SW W NW'.split()  # neighbours 0 to 7 of the table: (x, y - 1) is N on the ground
# NEIGHBOURS:CODE:ROTATION, in the table's order. Each neighbour is 0 (joined), 1 (not joined) or 2 (either)
PATTERNS = '''
00000000:111:0 12121212:108:0 12121202:107:90 02121212:107:180 12021212:107:270 12120212:107:0 12021202:110:90 02120212:110:0
12120002:106:90 02121200:106:180 00021212:106:270 12000212:106:0 12120102:104:180 02121201:104:270 01021212:104:0 12010212:104:90
12000002:105:90 02120000:105:180 00021200:105:270 00000212:105:0 12010002:102:90 02120100:102:180 00021201:102:270 01000212:102:0
12000102:103:90 02120001:103:180 01021200:103:270 00010212:103:0 12010102:101:90 02120101:101:180 01021201:101:270 01010212:101:0
01010101:100:0 01010100:99:0 00010101:99:90 01000101:99:180 01010001:99:270 01000100:109:0 00010001:109:90 01010000:98:0
00010100:98:90 00000101:98:180 01000001:98:270 01000000:97:0 00010000:97:90 00000100:97:180 00000001:97:270'''.split()
ROADS = {
    97: '06 07 08 05',
    98: '10 11 12 09',
    99: '38 39 40 37',
    100: '42 42 42 42',
    101: '17 18 19 20',
    102: '13 14 15 16',
    103: '43 44 45 46',
    104: '36 33 34 35',
    105: '01v 02v 04v 03v',
    106: '21 22 23 24',
    107: '25 26 27 28',
    108: '41 41 41 41',
    109: '30 29 29 30',
    110: '31v 32v 33v 34v',
    111: '47v 47v 47v 47v',
}
COASTS = {97: 'L C F I', 105: 'K B E H', 106: 'A D G J', 109: 'M N M N'}
VARIANTS = {105: 8, 109: 4}


def neighbours(pattern, kind):
    return frozenset(name for name, n in zip(CLOCKWISE, pattern) if n == kind)


# ---------------------------------------------------------------- pictures

ROCK, REED = g.colour('#D3C8B2'), g.colour('#7FA04A')


def shore(land, seed=0):
    """ground.coast with a shore line, pebbles and reeds of its own in the middle of every variant; the rim is common
    to all, so any variant continues any other."""
    x, y = g.grid()
    inside = g.ramp(0.5 - np.maximum(np.abs(x), np.abs(y)), 0.02, 0.26)
    line = g.cloud(x, y, 1, 3, 61, 2)
    line = line + (g.cloud(x, y, 1, 4, 161 + 7 * seed, 2) - line) * inside * 0.9
    away = g.union(x, y, [(*g.STEPS[name], 0.5, 0.5) for name in sorted(land)], round_off=0.11)
    away = away + 0.05 - 0.26 * line * g.ramp(away, -0.02, 0.25)
    colours = g.mix(g.sea(x, y, seed), g.SHALLOW, g.ramp(away, 0.85, 0.25) * 0.85)
    colours = g.mix(
        colours, g.FOAM, g.ramp(np.abs(away - 0.30), 0.035, 0.008) * 0.85 + g.ramp(np.abs(away - 0.41), 0.03, 0.0) * 0.3
    )
    sand = g.mix(g.SAND, g.WET, g.ramp(away, 0.17, 0.28)) * (1 + 0.08 * (g.cloud(x, y, 1, 16, 63) - 0.5))[..., None]
    colours = g.mix(colours, g.lit(sand, x, y, 0.035 * g.ramp(away, 0.30, 0.0)), g.ramp(away, 0.295, 0.27))
    alpha = g.ramp(away + 0.05 * (g.cloud(x, y, 1, 9, 64) - 0.5), 0.03, 0.08)
    random = np.random.default_rng(900 + seed + 31 * len(land))
    for _ in range(60):  # a few stones where sand meets water, a little grass above it
        cx, cy = random.uniform(-0.36, 0.36, 2)
        row, column = np.unravel_index(np.hypot(x - cx, y - cy).argmin(), x.shape)
        at = away[row, column]
        across, up = (x - cx) + (y - cy), (y - cy) - (x - cx)
        if 0.20 < at < 0.38 and random.random() < 0.16:
            size = random.uniform(0.035, 0.065)
            ball = 1 - (across / size) ** 2 - (up / size / 1.1) ** 2
            light = 0.80 + 0.45 * np.clip(-across / size * 0.6 + up / size * 0.7, -1, 1)
            shade = g.ramp(1 - ((across - size * 0.6) / size / 1.3) ** 2 - ((up + size * 0.7) / size) ** 2, 0, 0.5)
            colours = colours * (1 - 0.22 * shade)[..., None]
            colours = g.mix(colours, ROCK * light[..., None], g.ramp(ball, 0, 0.25))
        elif 0.06 < at < 0.17 and random.random() < 0.22:
            for k in range(5):  # blades
                lean, foot = (k - 2) * 0.28, (k - 2) * 0.016
                blade = (
                    g.ramp(np.abs(across - foot - lean * up * 0.5), 0.018, 0.006)
                    * g.ramp(up, -0.01, 0.02)
                    * g.ramp(up, 0.17 - abs(k - 2) * 0.03, 0.12 - abs(k - 2) * 0.03)
                )
                colours, alpha = g.mix(colours, REED * (0.8 + 0.1 * k), blade), np.maximum(alpha, blade)
    return g.develop(colours, alpha)


def canal(land, seed):
    """Water between walls of cut stone: too narrow for a beach."""
    x, y = g.grid()
    away = g.union(x, y, [(*g.STEPS[name], 0.5, 0.5) for name in sorted(land)])
    shade = g.union(
        x, y, [(g.STEPS[name][0] + 0.05, g.STEPS[name][1] + 0.09, 0.5, 0.5) for name in sorted(land)]
    )  # the walls' shadow
    colours = g.sea(x, y, seed) * (1 - 0.28 * g.ramp(shade, 0.15, 0.10))[..., None]
    colours = g.mix(colours, g.FOAM, g.ramp(np.abs(away - 0.135), 0.016, 0.0) * 0.35)
    joints = np.minimum(g.ramp(np.abs(((x + y) * 3) % 1 - 0.5), 0.45, 0.485), g.ramp(away, 0.01, 0.03))
    stone = g.mix(g.KERB, g.ROAD_WARM, 0.35 * g.cloud(x, y, 1, 6, 5)) * (1 - 0.20 * joints)[..., None]
    stone = g.mix(stone, g.JOINT * 0.85, g.ramp(away, 0.085, 0.105))  # its wet face
    return g.develop(g.mix(colours, stone, g.ramp(away, 0.130, 0.120)))


def cell(rim):
    """A white cell to be tinted: filled, or an outline of so many px."""
    x, y = g.grid()
    inner = (0.5 - np.maximum(np.abs(x), np.abs(y))) * 2 * 32 / np.hypot(1, 2)  # px from the edge of the diamond
    alpha = (inner > 0.4) * (np.ones(x.shape) if rim is None else g.ramp(inner, rim + 0.9, rim))
    return g.develop(np.ones(x.shape + (3,)), alpha)


def cloth(dry, wild):
    """The ground under everything, as a picture that repeats every 1,024 x 512 px; the bottom corner of tile (0, 0)
    of the map lies at its top left corner."""
    x, y = g.grid(1024, 512, 0, 0, fine=2)
    y = y - 0.5
    x = x + 0.5
    colours = g.meadow(x, y)
    worn = g.ramp(g.cloud(x, y, 16, 9, 71, 3), 0.68 - dry * 0.3, 0.92 - dry * 0.3)
    colours = g.mix(
        colours, g.colour('#C9B57A') * (1 + 0.10 * (g.cloud(x, y, 16, 200, 73) - 0.5))[..., None], worn * dry
    )
    return g.develop(g.mix(colours, colours * g.colour('#D4DCC0'), np.full(x.shape, wild)), cut=False, fine=2)


# ---------------------------------------------------------------- names


def pictures():
    """Name -> function that draws it."""
    made = {}
    for pattern, code, rotation in (entry.split(':') for entry in PATTERNS):
        code, turn = int(code), int(rotation) // 90
        joined, land = neighbours(pattern, '0'), neighbours(pattern, '1')
        for suffix in {ROADS[code].split()[turn]} | ({ROADS[110].split()[turn + 2]} if code == 110 else set()):
            for v in range(1, 5) if suffix[-1] == 'v' else (0,):  # 33v and 34v: straight roads turned half round
                made[
                    'environment_road-set_1x1_' + suffix + ('%02d' % v if v else '')
                ] = lambda joined=joined, v=v: g.road(joined, v)
        if code in COASTS:
            for v in range(VARIANTS.get(code, 1)):
                kind = 'terrain' if code == 109 else 'dock'
                name = 'environment_%s_coast_%s_1x1_%04d' % (kind, COASTS[code].split()[turn], v + 1)
                made[name] = lambda land=land, v=v, code=code, turn=turn: shore(land, v + 8 * turn + code)
        elif land and code != 111:  # water too narrow for a coast of its own kind: a canal between its banks
            made['environment_canal_1x1_%d_%d' % (code, turn)] = lambda land=land, v=code + turn, narrow=code in (
                104,
                107,
                108,
                110,
            ): (canal if narrow else shore)(land, v)
    for v in range(4):
        made['environment_terrain_water_1x1_%04d' % (v + 1)] = lambda v=v: g.water(v)
    for name, rim in (('Filled', None), ('Thin', 2.6), ('Thinner', 1.6), ('Thinnerer', 0.8)):
        made['playerRegionGrid' + name] = lambda rim=rim: cell(rim)
    return made


if __name__ == '__main__':
    out, words = sys.argv[1], sys.argv[2:]  # only names with one of these words, if there are any
    for name, draw in pictures().items():
        if words and not any(word in name for word in words):
            continue
        pixels = np.zeros((g.WIDTH, g.WIDTH, 4), np.uint8)  # square canvas, the tile at its foot
        pixels[-g.HEIGHT :] = draw()
        store(out + '/Terrain', name, pixels, {'size': 1, 'pivot': [g.WIDTH // 2, g.WIDTH - g.BLEED], 'kind': 'tile'})
    for name, dry, wild in (
        () if words else (('meadow_city', 0, 0), ('meadow_village', 0.55, 0.25), ('meadow_barbarian', 0.30, 0.45))
    ):
        store(out + '/Ground', name, cloth(dry, wild), {'size': 0, 'pivot': [0, 512], 'kind': 'cloth'})
