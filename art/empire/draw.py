#!/usr/bin/python3
"""Draws assets/empire/ for the eye: draw.py, or draw.py x y width height scale file.png for a part (map units, y to the north)."""
import math, sys
from pathlib import Path
from PIL import Image, ImageDraw, ImageFilter, ImageFont

HERE = Path(__file__).parent
MAP = HERE.parent.parent / 'assets/empire'
FONT = '/usr/share/fonts/truetype/dejavu/DejaVuSerif-Bold.ttf'
TINTS = ['#dcb765', '#c98560', '#a3b06b', '#d9a68c', '#93a9a0', '#b99a73', '#b296a6', '#cfc08a']
SIZES = [0.4, 0.6, 1, 1.4, 1.8, 2.2, 2.6, 3]


def table(name):
    lines = open(MAP / name, encoding='utf8').read().splitlines()
    heads = lines[0].split('\t')
    return [dict(zip(heads, line.split('\t'))) for line in lines[1:]]


def draw(x0, y0, width, height, scale, target):
    over = 2
    k = scale * over
    at = lambda x, y: ((x - x0) * k, (y0 + height - y) * k)
    size = (round(width * k), round(height * k))
    picture = Image.new('RGB', size, '#43969f')
    pen = ImageDraw.Draw(picture)
    shapes = [(s, [tuple(map(int, p.split(','))) for p in s['ring'].split()]) for s in table('shapes.tsv')]
    provinces = {p['id']: p for p in table('provinces.tsv')}
    tint = {}
    for number in sorted(provinces, key=int):  # neighbours differ
        used = {tint.get(n) for n in provinces[number]['neighbours'].split()}
        free = [t for t in range(len(TINTS)) if t not in used] or [0]
        tint[number] = free[int(number) * 5 % len(free)]
    if LEVELS:
        TINTS[:] = ['#ffffff', '#d7e096', '#95b473', '#719ab0', '#a95554', '#a71dcc']
        tint = {n: int(p['level']) for n, p in provinces.items()}
    owner = {str(int(n['x']) + int(n['y']) * 65536): n['province'] for n in table('nodes.tsv')}
    villages = {s['ordinal']: s['province'] for s in table('settlements.tsv')}
    for reach, colour in ((15, '#57a8ae'), (7, '#7dc0bf')):
        for s, ring in shapes:
            if s['of'] in ('province', 'land') and int(s['part']) >= 0:
                pen.line(
                    [at(*p) for p in ring + ring[:2]],
                    fill=colour,
                    width=max(1, round(reach * min(1, 0.5 + 0.5 / scale) * k)),
                    joint='curve',
                )
    for s, ring in shapes:
        if s['of'] == 'land':
            pen.polygon([at(*p) for p in ring], fill='#9d9c88' if int(s['part']) >= 0 else None)
            pen.line([at(*p) for p in ring + ring[:1]], fill='#84836f', width=max(1, round(0.8 * k)))
    for s, ring in shapes:
        if s['of'] in ('node', 'settlement') and int(s['part']) >= 0:
            number = owner[s['id']] if s['of'] == 'node' else villages[s['id']]
            base = TINTS[tint[number]]
            shade = 1 + (int(s['id']) * 7 % 5 - 2) * 0.012
            fill = tuple(min(255, round(int(base[n : n + 2], 16) * shade)) for n in (1, 3, 5))
            pen.polygon([at(*p) for p in ring], fill=fill)
            pen.line(
                [at(*p) for p in ring + ring[:1]],
                fill=tuple(round(c * 0.86) for c in fill),
                width=max(1, round(0.5 * k)),
            )
    land = Image.new('L', size, 0)
    mask = ImageDraw.Draw(land)
    for s, ring in shapes:
        if s['of'] in ('province', 'land'):
            mask.polygon([at(*p) for p in ring], fill=255 if int(s['part']) >= 0 else 0)
    water = Image.new('RGB', size, '#43969f')
    rivers = Image.new('L', size, 0)
    for river in table('rivers.tsv'):
        course = [at(*map(float, p.split(','))) for p in river['course'].split()]
        r = float(river['width']) * k / 2
        for x, y in course if r > 3 * k / 2 else ():
            ImageDraw.Draw(rivers).ellipse((x - r, y - r, x + r, y + r), fill=255)
        ImageDraw.Draw(rivers).line(course, fill=255, width=max(1, round(float(river['width']) * k)), joint='curve')
    picture.paste(water, mask=Image.composite(rivers, Image.new('L', size, 0), land))
    for s, ring in shapes:
        if s['of'] == 'province':
            pen.line([at(*p) for p in ring + ring[:2]], fill='#5b3a26', width=max(1, round(1.1 * k)), joint='curve')
    for r in table('relief.tsv'):
        x, y = at(float(r['x']), float(r['y']))
        h = k * float(r['scale'])
        if r['what'] == 'mountain':
            pen.polygon([(x - 4 * h, y + 2 * h), (x, y - 4 * h), (x + 4 * h, y + 2 * h)], fill='#a9a49c')
            pen.polygon([(x, y - 4 * h), (x + 4 * h, y + 2 * h), (x + h, y + 2 * h)], fill='#7d776f')
        else:
            for dx in (-1.6, 0, 1.6):
                pen.ellipse(
                    (x + dx * h - 1.5 * h, y - 1.5 * h + abs(dx) * 0.5 * h, x + dx * h + 1.5 * h, y + 1.5 * h),
                    fill='#6f9a45' if r['what'] == 'wood' else '#93a656',
                )
    names = Image.new('L', size, 0)
    for p in provinces.values():
        em = 8 * SIZES[int(p['size'])]
        text = p['name'].upper()
        font = ImageFont.truetype(FONT, max(4, round(em * 0.8 * k)))
        turn = -math.radians(int(p['rotation']))
        for n, letter in enumerate(text):
            t = (n + 0.5) / len(text)
            u = (t + 0.2) / 0.7 if t < 0.5 else (1.2 - t) / 0.7
            top = (5, 3, 1, 0, -1, -3, -5)[int(p['curve'])] * em / 8
            along, up = (t - 0.5) * em * 0.7 * len(text), top * (3 * u * u - 2 * u**3)
            slope = top * (6 * u - 6 * u * u) / 0.7 * (1 if t < 0.5 else -1) / (em * 0.7 * len(text))
            px, py = at(
                int(p['x']) + math.cos(turn) * along - math.sin(turn) * up,
                int(p['y']) + math.sin(turn) * along + math.cos(turn) * up,
            )
            side = round(em * 1.6 * k) + 6
            patch = Image.new('L', (side, side), 0)
            ImageDraw.Draw(patch).text((side / 2, side / 2), letter, font=font, fill=235, anchor='mm')
            patch = patch.rotate(math.degrees(turn + math.atan(slope)), resample=Image.BICUBIC)
            names.paste(255, (round(px - side / 2), round(py - side / 2)), patch)
    picture.paste(
        Image.new('RGB', size, '#fff4d6'),
        mask=names.filter(ImageFilter.GaussianBlur(1.2 * k)).point(lambda v: min(150, v)),
    )
    picture.paste(Image.new('RGB', size, '#3b2417'), mask=names)
    pen = ImageDraw.Draw(picture)
    if scale >= 1.5:
        looks = {
            'capital': ('#d0402f', 3.2),
            'city': ('#b5532f', 2.4),
            'town': ('#e8cf7a', 1.8),
            'stronghold': ('#5a3a20', 2.2),
            'sacred': ('#e8e8e0', 2.0),
            'settlement': ('#8c7a4a', 1.3),
        }
        font, small = ImageFont.truetype(FONT, round(5.2 * k)), ImageFont.truetype(FONT, round(3.6 * k))
        if scale >= 2:
            for l in table('links.tsv'):
                if l['by'] == 'sea':
                    pen.line(
                        [at(int(l['x1']), int(l['y1'])), at(int(l['x2']), int(l['y2']))],
                        fill='#c9ebe6',
                        width=max(1, round(0.4 * k)),
                    )
        for n in [*table('settlements.tsv'), *table('nodes.tsv')]:
            colour, r = looks[n.get('what', 'settlement')]
            x, y = at(int(n['x']), int(n['y']))
            if 0 < x < size[0] and 0 < y < size[1]:
                pen.ellipse(
                    (x - r * k, y - r * k, x + r * k, y + r * k),
                    fill=colour,
                    outline='#3b2417',
                    width=max(1, round(0.3 * k)),
                )
                if n.get('what') in ('capital', 'city') or scale >= 3:
                    pen.text(
                        (x, y + r * k),
                        n['name'],
                        font=font if n.get('what') == 'capital' else small,
                        fill='#fff8e6',
                        stroke_width=round(0.6 * k),
                        stroke_fill='#301a14',
                        anchor='ma',
                    )
    else:
        for n in table('nodes.tsv'):
            if n['what'] == 'capital':
                x, y = at(int(n['x']), int(n['y']))
                r = 5 * k
                pen.ellipse((x - r, y - r, x + r, y + r), fill='#d0402f', outline='#3b2417', width=max(1, round(k)))
    for s in table('seas.tsv'):
        wave = ImageFont.truetype(
            '/usr/share/fonts/truetype/dejavu/DejaVuSerifCondensed-BoldItalic.ttf',
            round((3.2 + 3.2 * int(s['size'])) * k),
        )
        pen.text(at(int(s['x']), int(s['y'])), s['name'].upper(), font=wave, fill='#c9ebe6', anchor='mm')
    picture.resize((round(width * scale), round(height * scale)), Image.LANCZOS).save(target)


LEVELS = 'levels' in sys.argv and not sys.argv.remove('levels')  # coloured by province level
if len(sys.argv) > 6:
    draw(*map(float, sys.argv[1:6]), sys.argv[6])
else:
    draw(0, 0, 3000, 2400, 0.65, HERE / 'empire.png')
    draw(960, 880, 620, 600, 2.6, HERE / 'italy.png')
