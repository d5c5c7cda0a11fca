#!/usr/bin/python3
"""Checks assets/empire/ against everything the definition file and the game need of it. Prints each fault; ends with 1 when there is one."""
import math, sys
from collections import Counter, defaultdict
from pathlib import Path
from shapely.geometry import Point, Polygon
from shapely.ops import unary_union

HERE = Path(__file__).parent
MAP = HERE.parent.parent / 'assets/empire'
sys.path.insert(0, str(HERE / 'source'))
from shapes import area

faults = []
NEAR, FAR = 150, 350  # map units; a newcomer needs some commodities within the first and every one within the second


def check(is_sound, *message):
    if not is_sound:
        faults.append(' '.join(map(str, message)))


def table(name):
    lines = open(MAP / name, encoding='utf8').read().splitlines()
    heads = lines[0].split('\t')
    rows = [dict(zip(heads, line.split('\t'))) for line in lines[1:]]
    check(all(line.count('\t') == len(heads) - 1 for line in lines), name, 'has rows of another width')
    return [{key: int(text) if text.lstrip('-').isdigit() else text for key, text in row.items()} for row in rows]


head = {row['key']: row['value'] for row in table('head.tsv')}
provinces = {p['id']: p for p in table('provinces.tsv')}
nodes, settlements = table('nodes.tsv'), table('settlements.tsv')
links, markers = table('links.tsv'), table('markers.tsv')
places = {(p['x'], p['y']): p for p in [*nodes, *settlements]}
island = head['feedInProvinceID']

# Places
check(len(places) == len(nodes) + len(settlements), 'two places share a spot')
for name, count in Counter(p['name'] for p in places.values()).items():
    check(count == 1, name, 'stands', count, 'times')
LEVELS_OF_KIND = {1: range(0, 6), 3: range(0, 6), 4: range(2, 5), 7: range(1, 6), 13: range(1, 5)}  # of provinces
TOWN = 3  # a kind
goods = {*range(1, 6), *range(8, 49)}
capitals = {(n['x'], n['y']) for n in nodes if n['what'] == 'capital'}
for p in places.values():
    check(20 <= p['x'] <= head['width'] - 20 and 0 <= p['y'] <= 2325, p['name'], 'lies where the camera does not look')
    check(p['provinceLevel'] == provinces[p['province']]['level'], p['name'], 'has another level than its province')
    if 'kind' in p:
        check(p['level'] in range(1, 6), p['name'], 'has level', p['level'])
        check(
            p['provinceLevel'] in LEVELS_OF_KIND[p['kind']],
            p['name'],
            'is a',
            p['what'],
            'in level',
            p['provinceLevel'],
        )
        check((p['commodity'] in goods) == (p['kind'] == TOWN), p['name'], 'has commodity', p['commodity'])
        check((p['tradeX'], p['tradeY']) in capitals, p['name'], 'has no trade node')
    else:
        check(p['commodity'] in goods, p['name'], 'has commodity', p['commodity'])
        low, high = {0: (1, 1), 1: (3, 6), 2: (6, 10), 3: (10, 15)}.get(p['provinceLevel'], (15, 20))
        check(low <= p['level'] <= high, p['name'], 'has settlement level', p['level'])
check([s['ordinal'] for s in settlements] == list(range(len(settlements))), 'settlements are not in order')
for name in ('Home', 'Village1', 'Village2', 'Village3'):
    place = places.get((head[f'feedIn{name}X'], head[f'feedIn{name}Y']))
    is_sound = place and place['province'] == island and ('kind' in place) == (name == 'Home')
    check(is_sound, 'the newcomers lack feedIn' + name)
from_west = sorted(places)
for k, a in enumerate(from_west):
    for b in from_west[k + 1 : k + 60]:  # more can't lie within 9 units to the east
        check(math.dist(a, b) >= 9, places[a]['name'], 'and', places[b]['name'], 'stand too close:', math.dist(a, b))
check((1312, 1184) not in places, 'the client would move the settlement at (1312, 1184)')

# Provinces
for p in provinces.values():
    check(0 < p['id'] < min(200, len(places)), p['name'], 'has an id out of range')
    check(0 <= p['size'] <= 7 and 0 <= p['curve'] <= 6 and abs(p['rotation']) <= 90, p['name'], 'has a bad label')
    near = [int(number) for number in str(p['neighbours']).split()]
    check(
        all(p['id'] in map(int, str(provinces[number]['neighbours']).split()) for number in near),
        p['name'],
        'has one-sided neighbours',
    )
    if p['level'] == 1:
        check(
            all(provinces[number]['level'] in (1, 2, 5) for number in near),
            p['name'],
            'borders on ground too hard for newcomers',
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
for link in links:
    a, b = (link['x1'], link['y1']), (link['x2'], link['y2'])
    check(a in places and b in places and a != b, 'a link leads nowhere:', a, b)
    check((min(a, b), max(a, b)) not in seen, 'a link stands twice:', a, b)
    seen.add((min(a, b), max(a, b)))
    if a in places and b in places:
        graph[a].add(b)
        graph[b].add(a)
waiting = set(places)
while waiting:  # one group of linked places after the other: the mainland and the newcomers' island
    start = next(iter(waiting))
    reached, queue = {start}, [start]
    while queue:
        new = graph[queue.pop()] - reached
        reached |= new
        queue += new
    is_island = {places[position]['province'] for position in reached} == {island}
    names = [places[position]['name'] for position in reached]
    check(len(reached) > len(places) / 2 or is_island, 'cut off:', names[:5])
    waiting -= reached

# Shapes
rings = defaultdict(list)  # (what it is of, its id) -> polygons
total = defaultdict(float)  # area by what it is of
position_of = {('node', n['x'] + n['y'] * 65536): (n['x'], n['y']) for n in nodes}
position_of.update({('settlement', s['ordinal']): (s['x'], s['y']) for s in settlements})
for s in table('shapes.tsv'):
    ring = [tuple(map(int, point.split(','))) for point in s['ring'].split()]
    shape = Polygon(ring)
    owner = s['of'], s['id']
    check(len(set(ring)) == len(ring) >= 3 and shape.is_valid and area(ring) < 0, *owner, 'is no simple clockwise ring')
    check(all(0 <= x <= head['width'] and 0 <= y <= head['height'] for x, y in ring), *owner, 'leaves the map')
    triangles = [[ring[int(corner)] for corner in triangle.split(',')] for triangle in s['triangles'].split()]
    fills = all(area(triangle) > 0 for triangle in triangles) and sum(map(area, triangles)) == -area(ring)
    check(fills, *owner, 'is not filled by its triangles')
    rings[owner].append(shape)
    total[s['of']] += shape.area
for owner, position in position_of.items():
    point = Point(position)
    is_inside = rings[owner] and rings[owner][0].contains(point) and rings[owner][0].exterior.distance(point) >= 1.5
    check(is_inside, places[position]['name'], 'does not stand inside its zone')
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
furthest, fewest = 0, 999  # way to a commodity, number of commodities near
for city in [n for n in nodes if n['what'] == 'city' and n['provinceLevel'] == 1]:
    distance = defaultdict(lambda: 9999)  # commodity -> to its nearest source
    for p in places.values():
        if p['commodity'] and p['provinceLevel'] in (1, 2):
            away = math.dist((p['x'], p['y']), (city['x'], city['y']))
            distance[p['commodity']] = min(distance[p['commodity']], away)
    furthest = max(furthest, *(distance[commodity] for commodity in goods))
    fewest = min(fewest, sum(away < NEAR for away in distance.values()))
check(furthest <= FAR and fewest >= 10, 'newcomers lack commodities:', round(furthest), fewest)

sizes = sorted((rings[owner][0].area, places[position]['name']) for owner, position in position_of.items())
check(sizes[0][0] >= 60, 'too small a zone:', *sizes[0])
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
    print('level', level, {kind: count for (of, kind), count in sorted(levels.items()) if of == level})
print(f'from any first city: every commodity within {furthest:.0f} units, at least {fewest} kinds within {NEAR}')
print(
    'smallest zones:',
    ', '.join(f'{name} {size:.0f}' for size, name in sizes[:6]),
    '; half are above',
    round(sizes[len(sizes) // 2][0]),
)
print('\n'.join(faults) or 'no fault')
sys.exit(bool(faults))
