"""Engines and traps of the battle, painted from rods and balls, eight sides each: art/draw engines

Seen as the sheets of sheet.py are: from 45 degrees, 80 pixels a cell, light from the left. Parts are
(from, to, thickness, colour) for rods and (at, radius, colour) for balls, in cells, z up, the shot flying towards +x.
"""
import json, math, os, random, sys
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, '../kit'))
import numpy as np
from PIL import Image, ImageDraw
from pictures import read_png, write_png

PX, FINE, GAP = 80, 4, 2
TIMBER, WOOD, STEEL, ROPE, CLAY, ROCK, BRONZE = '#C08A52', '#8F5F38', '#B9C0C4', '#EADFC2', '#C9774A', '#B5AD9C', '#A58A4A'
FIRE = '#D9582B', '#F08A35', '#F8D267'


def circle(x, y, z, r, thick, colour, axis='y', steps=18):
    """A wheel's rim, standing across `axis`."""
    at = [(x + r * math.cos(k * math.tau / steps), y, z + r * math.sin(k * math.tau / steps)) for k in range(steps + 1)]
    return [(a, b, thick, colour) for a, b in zip(at, at[1:])]


def wheel(x, y, r):
    spokes = [((x - r * math.cos(a), y, r - r * math.sin(a)), (x + r * math.cos(a), y, r + r * math.sin(a)), .035, WOOD) for a in (.4, 1.45, 2.5)]
    return spokes + circle(x, y, r, r, .055, WOOD) + [((x, y, r), .05, BRONZE)]


def scorpio():
    legs = [((0, 0, .60), (.34 * math.cos(a), .34 * math.sin(a), 0), .05, TIMBER) for a in (0, 2.1, 4.2)]
    bow = [part for s in (1, -1) for part in (((.30, s * .06, .70), (.30, s * .20, .72), .10, BRONZE), ((.30, s * .18, .72), (.12, s * .50, .72), .045, TIMBER), ((.12, s * .50, .72), (-.26, 0, .72), .014, ROPE))]
    return legs + [((-.42, 0, .64), (.44, 0, .64), .09, TIMBER)] + bow + [((-.26, 0, .74), (.62, 0, .74), .025, STEEL)]


def onager():
    frame = [part for s in (1, -1) for part in (((-.80, s * .34, .26), (.82, s * .34, .26), .13, TIMBER), ((-.20, s * .34, .28), (.16, s * .34, 1.02), .09, WOOD), ((.66, s * .34, .28), (.16, s * .34, 1.02), .09, WOOD))]
    frame += [((x, -.34, .26), (x, .34, .26), .09, WOOD) for x in (-.76, .05, .78)] + [((.16, -.36, 1.02), (.16, .36, 1.02), .12, '#A9623A')]
    for x in (-.55, .58):
        for s in (1, -1):
            frame += wheel(x, s * .48, .19)
    return frame + [((.08, 0, .30), (-.86, 0, .90), .09, TIMBER), ((-.92, 0, .94), .14, '#A9623A'), ((-.94, 0, 1.03), .13, ROCK)]


def flame(x, y, z, r):
    """Red without, yellow within, drawn to a point; later parts lie over earlier ones."""
    tongues = [(dx, high, FIRE[k]) for k in range(3) for dx, high in ((0, 1), (-.55, .62), (.55, .74))]
    return [((x + dx * r * (1 - i / 9), y - .02 * k, z + r * (.25 * k + i * .36 * high * (1 - .22 * (k // 3)))), r * (1 - i / 9) * (.78 - .20 * (k // 3)), colour)
            for k, (dx, high, colour) in enumerate(tongues) for i in range(8)]


def firepot():
    parts = []
    for k in range(5):
        x, y = .25 * math.cos(k * math.tau / 5), .25 * math.sin(k * math.tau / 5)
        parts += [((x, y, .12), .125, CLAY), ((x, y, .20), (x, y, .30), .10, CLAY)]
        parts += flame(x, y, .32, .085)
    return parts


def caltrops():
    chance, parts = random.Random(21), []
    for _ in range(24):
        x, y, turn = chance.uniform(-.44, .44), chance.uniform(-.44, .44), chance.uniform(0, 6)
        parts += [((x, y, .06), (x + .09 * math.cos(turn + k * 2.1), y + .09 * math.sin(turn + k * 2.1), 0), .028, STEEL) for k in range(3)] + [((x, y, .05), (x, y, .17), .028, STEEL)]
    return parts


def wreck(parts, seed=3):
    """What is left: the longer rods, thrown down."""
    chance, left = random.Random(seed), []
    for part in parts:
        if len(part) == 4 and chance.random() < .45 and math.dist(part[0], part[1]) > .08:
            x, y, turn, long = chance.uniform(-.4, .4), chance.uniform(-.4, .4), chance.uniform(0, 6), math.dist(part[0], part[1]) * .35
            left.append(((x - long * math.cos(turn), y - long * math.sin(turn), .04), (x + long * math.cos(turn), y + long * math.sin(turn), .04 + chance.uniform(0, .16)), part[2], part[3]))
    return left


def tone(colour, light):
    return tuple(min(255, round(int(colour[k:k + 2], 16) * light)) for k in (1, 3, 5)) + (255,)


def paint(parts, side, size=(216, 216), foot=(108, 136), under=None):
    """The parts as seen from one of eight sides, the far ones first."""
    picture = Image.new('RGBA', (size[0] * FINE, size[1] * FINE))
    if under is not None:
        picture.paste(under.resize((under.width * FINE, under.height * FINE), Image.LANCZOS), (0, 0))
    draw, c, s = ImageDraw.Draw(picture), math.cos(side * math.tau / 8), math.sin(side * math.tau / 8)

    def seen(point):
        x, y, z = point[0] * c - point[1] * s, point[0] * s + point[1] * c, point[2]
        return (foot[0] + x * PX) * FINE, (foot[1] - (y + z) * PX / math.sqrt(2)) * FINE, z - y

    def blob(x, y, r, fill):
        draw.ellipse((x - r, y - r, x + r, y + r), fill=fill)

    def nearness(part):
        return min(seen(part[0])[2], seen(part[1])[2]) if len(part) == 4 else seen(part[0])[2]

    for part in sorted(parts, key=nearness):
        if len(part) == 3:
            (x, y, _), r = seen(part[0]), part[1] * PX * FINE
            for step, light in ((0, 1),) if part[2] in FIRE else ((0, .62), (.14, .80), (.28, .98), (.46, 1.12)):  # flames have no dark side
                blob(x - r * step * .7, y - r * step * .8, r * (1 - step), tone(part[2], light))
            continue
        (x0, y0, _), (x1, y1, _), r = seen(part[0]), seen(part[1]), part[2] * PX * FINE / 2
        for shift, wide, light in ((0, 1, .60), (.16, .80, .86), (.34, .46, 1.10)):
            a, b = (x0 - r * shift, y0 - r * shift), (x1 - r * shift, y1 - r * shift)
            draw.line((*a, *b), fill=tone(part[3], light), width=max(1, round(2 * r * wide)))
            blob(*a, r * wide, tone(part[3], light)); blob(*b, r * wide, tone(part[3], light))
    return picture.resize(size, Image.BOX)


def burning_towers(folder):
    """The towers of their sheet with a brazier on the platform."""
    sheet, page = json.load(open(folder + 'towers.json'))['sprites'], Image.fromarray(read_png(folder + 'towers.png'))
    for level, top in ((1, 2.05), (2, 3.30)):
        bowl = [((0, 0, top), (0, 0, top + .22), .10, BRONZE), ((0, 0, top + .34), .30, BRONZE)]
        bowl += flame(0, 0, top + .50, .26)
        for side in range(8):
            for end in ('', '_broken'):
                x, y, width, height, px, py = sheet['tower_%d%s_v%d' % (level, end, side)]
                room = Image.new('RGBA', (264, 420))
                room.paste(page.crop((x, y, x + width, y + height)), (132 - px, 320 - py))
                yield 'firetower_%d%s_v%d' % (level, end, side), room if end else paint(bowl, side, room.size, (132, 320), room), (132, 320)


if __name__ == '__main__':
    folder, pictures = sys.argv[1] + '/battle/', []
    for make in (scorpio, onager, firepot, caltrops):
        for side in range(8):
            pictures.append(('%s_v%d' % (make.__name__, side), paint(make(), side), (108, 136)))
            pictures.append(('%s_broken_v%d' % (make.__name__, side), paint(wreck(make()), side), (108, 136)))
    pictures += burning_towers(folder)
    entries, x, y, row, page = {}, GAP, GAP, 0, Image.new('RGBA', (2048, 2048))
    for name, picture, foot in sorted(pictures, key=lambda each: -each[1].getbbox()[3] + each[1].getbbox()[1]):
        left, top, right, bottom = picture.getbbox()
        if x + right - left + GAP > page.width:
            x, y, row = GAP, y + row + GAP, 0
        page.paste(picture.crop((left, top, right, bottom)), (x, y))
        entries[name] = [x, y, right - left, bottom - top, foot[0] - left, foot[1] - top]
        x, row = x + right - left + GAP, max(row, bottom - top)
    write_png(folder + 'engines.png', np.asarray(page.crop((0, 0, page.width, y + row + GAP))))
    json.dump({'pixelsPerUnit': PX, 'sprites': entries}, open(folder + 'engines.json', 'w'), separators=(',', ':'))
    print(len(entries), 'pictures')
