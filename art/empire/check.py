#!/usr/bin/python3
"""Checks assets/empire/ against everything the definition file and the game need of it. Prints each fault; ends with 1 when there is one."""
import math, sys
from collections import Counter, defaultdict
from pathlib import Path
from shapely.geometry import Point, Polygon
from shapely.ops import unary_union

HERE = Path(__file__).parent
MAP = HERE.parent.parent / 'assets/empire'
faults = []


def check(is_sound, *what):
    if not is_sound:
        faults.append(' '.join(map(str, what)))


def table(name):
    lines = open(MAP / name, encoding='utf8').read().splitlines()
    heads = lines[0].split('\t')
    rows = [dict(zip(heads, line.split('\t'))) for line in lines[1:]]
    check(all(line.count('\t') == len(heads) - 1 for line in lines), name, 'has rows of another width')
    return [{k: int(v) if v.lstrip('-').isdigit() else v for k, v in row.items()} for row in rows]


def area(ring):
    return sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(ring, ring[1:] + ring[:1])) / 2


head = {row['key']: row['value'] for row in table('head.tsv')}
provinces = {p['id']: p for p in table('provinces.tsv')}
nodes, settlements, links, markers = (
    table('nodes.tsv'),
    table('settlements.tsv'),
    table('links.tsv'),
    table('markers.tsv'),
)
places = {(p['x'], p['y']): p for p in [*nodes, *settlements]}
island = head['feedInProvinceID']

# Places
check(len(places) == len(nodes) + len(settlements), 'two places share a spot')
for name, count in Counter(p['name'] for p in places.values()).items():
    check(count == 1, name, 'stands', count, 'times')
kinds = {
    1: range(0, 6),
    3: range(0, 6),
    4: range(2, 5),
    7: range(1, 6),
    13: range(1, 5),
}  # levels at which a kind has a type of its own
goods = {*range(1, 6), *range(8, 49)}
capitals = {(n['x'], n['y']) for n in nodes if n['what'] == 'capital'}
for p in places.values():
    check(20 <= p['x'] <= head['width'] - 20 and 0 <= p['y'] <= 2325, p['name'], 'lies where the camera does not look')
    check(p['provinceLevel'] == provinces[p['province']]['level'], p['name'], 'has another level than its province')
    if 'kind' in p:
        check(p['level'] in range(1, 6), p['name'], 'has level', p['level'])
        check(p['provinceLevel'] in kinds[p['kind']], p['name'], 'is a', p['what'], 'in level', p['provinceLevel'])
        check((p['commodity'] in goods) == (p['kind'] == 3), p['name'], 'has commodity', p['commodity'])
        check((p['tradeX'], p['tradeY']) in capitals, p['name'], 'has no trade node')
    else:
        check(p['commodity'] in goods, p['name'], 'has commodity', p['commodity'])
        low, high = {0: (1, 1), 1: (3, 6), 2: (6, 10), 3: (10, 15)}.get(p['provinceLevel'], (15, 20))
        check(low <= p['level'] <= high, p['name'], 'has settlement level', p['level'])
check([s['ordinal'] for s in settlements] == list(range(len(settlements))), 'settlements are not in order')
for n in range(4):
    spot = (
        (head['feedInHomeX'], head['feedInHomeY'])
        if not n
        else (head[f'feedInVillage{n}X'], head[f'feedInVillage{n}Y'])
    )
    check(
        spot in places and places[spot]['province'] == island and ('kind' in places[spot]) == (not n),
        'the newcomers lack place',
        n,
    )
crowd = sorted(places)
for n, a in enumerate(crowd):
    for b in crowd[n + 1 : n + 60]:
        check(math.dist(a, b) >= 9, places[a]['name'], 'and', places[b]['name'], 'stand too close:', math.dist(a, b))
check((1312, 1184) not in places, 'the client would move the settlement at (1312, 1184)')

# Provinces
for p in provinces.values():
    check(0 < p['id'] < min(200, len(places)), p['name'], 'has an id out of range')
    check(0 <= p['size'] <= 7 and 0 <= p['curve'] <= 6 and abs(p['rotation']) <= 90, p['name'], 'has a bad label')
    near = [int(n) for n in str(p['neighbours']).split()]
    check(
        all(p['id'] in map(int, str(provinces[n]['neighbours']).split()) for n in near),
        p['name'],
        'has one-sided neighbours',
    )
    if p['level'] == 1:
        check(
            all(provinces[n]['level'] in (1, 2, 5) for n in near), p['name'], 'borders on ground too hard for newcomers'
        )
    if p['id'] != island:
        check(
            sum(n['province'] == p['id'] and n['what'] == 'capital' for n in nodes) == 1,
            p['name'],
            'has not one capital',
        )
        check(any(n['province'] == p['id'] and n['what'] == 'city' for n in nodes), p['name'], 'has no city to live in')

# Links
graph, seen = defaultdict(set), set()
for l in links:
    a, b = (l['x1'], l['y1']), (l['x2'], l['y2'])
    check(a in places and b in places and a != b, 'a link leads nowhere:', a, b)
    check((min(a, b), max(a, b)) not in seen, 'a link stands twice:', a, b)
    seen.add((min(a, b), max(a, b)))
    if a in places and b in places:
        graph[a].add(b), graph[b].add(a)
rest, start = set(places), next(spot for spot in capitals)
while rest:
    reached, queue = {start}, [start]
    while queue:
        for other in graph[queue.pop()] - reached:
            reached.add(other), queue.append(other)
    apart = {places[spot]['province'] for spot in reached}
    check(
        len(reached) > len(places) / 2 or apart == {island}, 'cut off:', [places[spot]['name'] for spot in reached][:5]
    )
    rest -= reached
    start = next(iter(rest), None)

# Shapes
rings, total = defaultdict(list), defaultdict(float)
spots = {n['x'] + n['y'] * 65536: (n['x'], n['y']) for n in nodes}
villages = {s['ordinal']: (s['x'], s['y']) for s in settlements}
for s in table('shapes.tsv'):
    ring = [tuple(map(int, p.split(','))) for p in s['ring'].split()]
    shape = Polygon(ring)
    who = s['of'], s['id']
    check(len(set(ring)) == len(ring) >= 3 and shape.is_valid and area(ring) < 0, *who, 'is no simple clockwise ring')
    check(all(0 <= x <= head['width'] and 0 <= y <= head['height'] for x, y in ring), *who, 'leaves the map')
    cut = [[ring[int(n)] for n in t.split(',')] for t in s['triangles'].split()]
    check(all(area(t) > 0 for t in cut) and sum(map(area, cut)) == -area(ring), *who, 'is not filled by its triangles')
    rings[who].append(shape)
    total[s['of']] += shape.area
for who in [*(('node', k) for k in spots), *(('settlement', k) for k in villages)]:
    spot = (spots if who[0] == 'node' else villages)[who[1]]
    check(
        rings[who] and rings[who][0].contains(Point(spot)) and rings[who][0].exterior.distance(Point(spot)) >= 1.5,
        places[spot]['name'],
        'does not stand inside its zone',
    )
zones = [shape for (of, _), shapes in rings.items() if of in ('node', 'settlement', 'land') for shape in shapes]
check(unary_union(zones).area == sum(z.area for z in zones), 'zones overlap')
check(total['province'] == total['node'] + total['settlement'], 'provinces and their zones differ')

# Invasions
check(len({m['id'] for m in markers}) == len(markers) and all(0 <= m['id'] < 38 for m in markers), 'marker ids')
ground = unary_union(zones).buffer(0)
for m in markers:
    check(
        ground.contains(Point(m['x'], m['y'])) == bool(m['isOnLand']), m['name'], 'marker: land or sea?', m['x'], m['y']
    )
    check(
        m['targets'] != '' and all(int(t) in provinces for t in str(m['targets']).split()),
        m['name'],
        'marker has no targets',
    )

# What a newcomer finds around the first city
worst, choice = 0, 999
for city in [n for n in nodes if n['what'] == 'city' and n['provinceLevel'] == 1]:
    near = defaultdict(lambda: 9999)
    for p in places.values():
        if p['commodity'] and p['provinceLevel'] in (1, 2):
            near[p['commodity']] = min(near[p['commodity']], math.dist((p['x'], p['y']), (city['x'], city['y'])))
    worst = max(worst, *(near[c] for c in goods))
    choice = min(choice, sum(away < 150 for away in near.values()))
check(worst <= 350 and choice >= 10, 'newcomers lack commodities:', round(worst), choice)

small = sorted(
    (rings[who][0].area, places[(spots if who[0] == 'node' else villages)[who[1]]]['name'])
    for who in rings
    if who[0] in ('node', 'settlement')
)
check(small[0][0] >= 60, 'too small a zone:', *small[0])
levels = Counter((p['provinceLevel'], p.get('what', 'settlement')) for p in places.values())
print(
    len(provinces),
    'provinces,',
    len(places),
    'places,',
    len(links),
    'links;',
    len(zones),
    'zones of',
    round(total['node'] + total['settlement']),
    'square units',
)
for level in range(6):
    print('level', level, {kind: n for (l, kind), n in sorted(levels.items()) if l == level})
print(f'from any first city: every commodity within {worst:.0f} units, at least {choice} kinds within 150')
print(
    'smallest zones:',
    ', '.join(f'{name} {size:.0f}' for size, name in small[:6]),
    '; half are above',
    round(small[len(small) // 2][0]),
)
print('\n'.join(faults) or 'no fault')
sys.exit(bool(faults))
