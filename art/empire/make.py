#!/usr/bin/python3
"""Makes the empire: reads source/ (places, rivers, coast) and writes assets/empire/, both described in README.md. The same input gives the same map.
Needs python3-numpy, python3-shapely and python3-pil; one core, a minute."""
import math, random, sys
from collections import Counter, defaultdict
from pathlib import Path

HERE = Path(__file__).parent
MAP = HERE.parent.parent / 'assets/empire'
sys.path.insert(0, str(HERE / 'source'))

import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from shapely.geometry import LineString, Point, Polygon, box
from shapely.geometry.polygon import orient
from shapely.ops import polygonize, unary_union
from shapely.prepared import prep

import names
from cells import AROUND, COUNT, Ground, cell_at, crossings, flow, middle
from chart import HEIGHT, WIDTH, project, read_lines
from shapes import area, noded, outline, triangles, whole

rng = random.Random(753)
ISLAND = 48  # the newcomers' province
HIGHEST = 2315  # the camera looks no further north
ROOM = {0: 99, 1: 26, 2: 36, 3: 44, 4: 50, 5: 18}  # how far land may lie from a place before another is founded there
REACH = 74  # and how far the empire reaches beyond its last place
NEAR = 13  # least distance between two places
# Of a province's places, by its level: player cities, resource towns, settlements, sacred spaces, strongholds.
SHARES = {
    1: (0.30, 0.36, 0.32, 0.02, 0),
    2: (0.25, 0.34, 0.31, 0.03, 0.07),
    3: (0.21, 0.33, 0.31, 0.04, 0.11),
    4: (0.17, 0.31, 0.33, 0.04, 0.15),
    5: (0.5, 0.25, 0.25, 0, 0),
}
KINDS = {'city': 1, 'town': 3, 'stronghold': 4, 'capital': 7, 'sacred': 13}
COMMODITIES = [*range(1, 6), *range(8, 49)]
BASICS = {1, 2, 3, 4, 5, 8, 9, 10, 12, 14, 16, 18, 20, 41, 42}


class Place:
    def __init__(self, name, x, y, province, order=99, mark='', made=False):
        self.name, self.x, self.y, self.province, self.order, self.mark, self.made = (
            name,
            x,
            y,
            province,
            order,
            mark,
            made,
        )
        self.kind, self.commodity = None, 0

    at = property(lambda self: (self.x, self.y))


def read_gazetteer():
    provinces, places, province = {}, [], None
    for line in open(HERE / 'source/gazetteer.txt', encoding='utf8'):
        if line.startswith('='):
            head, goods = line[1:].split(':')
            number, level, culture, name = head.strip().split(' ', 3)
            province = int(number)
            provinces[province] = dict(
                name=name, level=int(level), culture=culture, goods=[int(g) for g in goods.split()]
            )
        elif line.strip() and not line.startswith('#'):
            later = (
                0.5 if any(p.province == province for p in places) else 0
            )  # a second country of the province: its chief place ranks after the capital
            for order, entry in enumerate(line.split(';')):
                words = entry.split()
                mark = '' if '.' in words[-1] else words.pop()
                places.append(
                    Place(
                        ' '.join(words[:-2]),
                        *project(float(words[-2]), float(words[-1])),
                        province,
                        order + later,
                        mark,
                    )
                )
    return provinces, places


def read_land():
    pieces = []
    for line in open(HERE / 'source/coast.txt'):
        kind, *points = line.split()
        ring = [tuple(map(float, p.split(','))) for p in points]
        if kind == 'land':
            pieces.append([ring, []])
        else:
            pieces[-1][1].append(ring)
    return [Polygon(*piece).buffer(0) for piece in pieces]


def newcomers_island():
    """No such land exists, so it lies where the sea has room for it."""
    hx, hy = (round(v) for v in project(11.95, 40.45))
    spots = [
        ('Insula Tironum', hx, hy),
        ('Vicus Piscatorum', hx - 15, hy - 5),
        ('Vicus Figulorum', hx + 11, hy - 13),
        ('Vicus Pastorum', hx + 12, hy + 10),
    ]
    ring = []
    for k in range(30):
        angle = k * math.tau / 30
        reach = 25 + 3.2 * math.sin(2 * angle + 1) + 2.4 * math.sin(5 * angle) + rng.uniform(-1.4, 1.4)
        ring.append((hx - 1 + reach * 1.15 * math.cos(angle), hy - 1 + reach * 0.95 * math.sin(angle)))
    return Polygon(ring), [Place(name, x, y, ISLAND, order) for order, (name, x, y) in enumerate(spots)]


def islands_worth_drawing(land, places):
    """Large land as it is; of the small islands those with a place, and these large enough for it."""
    kept = [piece for piece in land if piece.area >= 70]
    main = prep(unary_union(kept))
    width = lambda piece: 2 * piece.area / piece.length
    kept = [
        piece.buffer((9 - width(piece)) * 0.4)
        if piece.area < 1500
        and width(piece) < 9
        and all(piece.distance(other) > 4.5 for other in kept if other is not piece)
        else piece
        for piece in kept
    ]
    for piece in land:
        if piece.area < 70 and any(piece.distance(Point(p.at)) < 5 and not main.contains(Point(p.at)) for p in places):
            while piece.area < 90:
                piece = piece.buffer(1)
            kept.append(piece)
    united = unary_union(kept).intersection(box(0, 0, WIDTH, HEIGHT))
    return sorted((piece.simplify(0.9) for piece in united.geoms), key=lambda piece: -piece.area)


def settle_apart(places, ground):
    """Moves places off the water and out of each other's way."""

    def is_inland(x, y, margin=3.5):
        return all(
            ground.on(x + dx * margin, y + dy * margin)
            for dx, dy in ((0, 0), (1, 0), (-1, 0), (0, 1), (0, -1), (0.7, 0.7), (-0.7, 0.7), (0.7, -0.7), (-0.7, -0.7))
        )

    for turn in range(80):
        grid = defaultdict(list)
        for p in places:
            grid[int(p.x // 16), int(p.y // 16)].append(p)
        is_quiet = True
        for a in places:
            if a.province == ISLAND:
                continue
            gx, gy = int(a.x // 16), int(a.y // 16)
            for b in [b for dx in (-1, 0, 1) for dy in (-1, 0, 1) for b in grid.get((gx + dx, gy + dy), ())]:
                away = math.dist(a.at, b.at)
                if a is not b and away < NEAR:
                    push = (NEAR + 0.8 - away) / 2 / max(away, 0.1)
                    a.x, a.y, is_quiet = (
                        a.x + (a.x - b.x) * push + rng.uniform(-0.1, 0.1),
                        a.y + (a.y - b.y) * push + rng.uniform(-0.1, 0.1),
                        False,
                    )
            if not is_inland(a.x, a.y):
                spots = [
                    (math.hypot(dx, dy) + (0 if is_inland(a.x + dx, a.y + dy) else 9), dx, dy)
                    for dx in range(-16, 17, 2)
                    for dy in range(-16, 17, 2)
                    if ground.on(a.x + dx, a.y + dy)
                ]
                if spots:
                    _, dx, dy = min(spots)
                    a.x, a.y = a.x + dx, a.y + dy
        if is_quiet:
            break


def divide(places, provinces, ground, wild, land):
    """Which place, or which wild country (-2 and below), each cell belongs to. Founds places where there is too much room."""
    taken = {p.name for p in places}
    for k, piece in enumerate(land):  # islands that nobody has named
        spot = piece.representative_point()
        if not any(ground.on(*p.at) == k + 1 for p in places) and not any(ground.on(*at) == k + 1 for _, at in wild):
            near = min(places, key=lambda p: spot.distance(Point(p.at)))
            if piece.area < 1500 and spot.y < HIGHEST and piece.distance(Point(near.at)) < 55:
                places.append(
                    Place(
                        names.name(provinces[near.province]['culture'], rng, taken),
                        spot.x,
                        spot.y,
                        near.province,
                        made=True,
                    )
                )
            elif piece.area > 150:
                wild.append(('', (spot.x, spot.y)))
    seeds = [(k, cell_at(*p.at)) for k, p in enumerate(places)]
    owner, cost = ground.spread(seeds)
    lands, far = ground.spread([(-2 - k, cell_at(*at)) for k, (_, at) in enumerate(wild)])
    frontier = Image.new('L', (WIDTH // 4 + 1, HEIGHT // 4 + 1), 0)
    for p in places:
        ImageDraw.Draw(frontier).ellipse([(v + side * REACH) / 4 for side in (-1, 1) for v in p.at], fill=255)
    frontier = np.array(frontier.filter(ImageFilter.GaussianBlur(11)))

    def is_ours(cell):
        x, y = middle(cell)
        return (
            30 < x < WIDTH - 30
            and 30 < y < HEIGHT - 20
            and frontier[round(y / 4), round(x / 4)] > 128
            and cost[cell] < 2 * REACH
            and cost[cell] < far[cell]
        )

    inside = [bool(ground.piece[c]) and is_ours(c) for c in range(COUNT)]
    for turn in range(5):
        inside = [
            i
            and sum(inside[o] for o in AROUND[c]) > 2
            or not i
            and bool(ground.piece[c])
            and owner[c] >= 0
            and sum(inside[o] for o in AROUND[c]) > 3
            for c, i in enumerate(inside)
        ]
    for p in places:
        inside[cell_at(*p.at)] = True
    seen = set()
    for start in range(COUNT):  # small wild pockets are taken in
        if ground.piece[start] and not inside[start] and start not in seen:
            pocket, rest = [], [start]
            seen.add(start)
            while rest:
                cell = rest.pop()
                pocket.append(cell)
                for other in AROUND[cell]:
                    if other not in seen and not inside[other] and ground.piece[other] == ground.piece[start]:
                        seen.add(other), rest.append(other)
            if len(pocket) < 420 and min(far[c] for c in pocket) > 0 and any(owner[c] >= 0 for c in pocket):
                for cell in pocket:
                    inside[cell] = True
    owner, cost = ground.spread(seeds, within=inside)
    for turn in range(3):
        for cell in sorted((c for c in range(COUNT) if owner[c] >= 0), key=lambda c: (-cost[c], c)):
            province = places[owner[cell]].province
            if (
                ground.dry[cell]
                and middle(cell)[1] < HIGHEST
                and cost[cell] > ROOM[provinces[province]['level']]
                and all(math.dist(middle(cell), p.at) > 17 for p in places)
            ):
                places.append(
                    Place(names.name(provinces[province]['culture'], rng, taken), *middle(cell), province, made=True)
                )
                ground.spread([(len(places) - 1, cell)], owner, cost, inside)
        for again in range(2):  # relax: what was founded moves to the middle of its land
            sums = defaultdict(lambda: [0, 0, 0])
            for cell in range(COUNT):
                if owner[cell] >= 0 and places[owner[cell]].made and ground.dry[cell]:
                    total, (x, y) = sums[owner[cell]], middle(cell)
                    total[0] += x
                    total[1] += y
                    total[2] += 1
            for k, (x, y, n) in sums.items():
                if ground.on(x / n, y / n) == ground.piece[cell_at(*places[k].at)]:
                    places[k].x, places[k].y = x / n, min(y / n, HIGHEST)
            owner, cost = ground.spread([(k, cell_at(*p.at)) for k, p in enumerate(places)], within=inside)
    size = Counter(owner[c] for c in range(COUNT) if ground.dry[c])
    places[:] = [
        p
        for k, p in enumerate(places)
        if not p.made
        or size[k] > 7
        or ground.dry[cell_at(*p.at)] not in {ground.dry[cell_at(*q.at)] for q in places if q is not p}
    ]
    owner, cost = ground.spread([(k, cell_at(*p.at)) for k, p in enumerate(places)], within=inside)
    return [owner[c] if inside[c] else lands[c] if lands[c] < -1 else -1 for c in range(COUNT)]


def draw_zones(places, owner, ground, land):
    """Cuts the land along the borders. Gives the pieces of each owner, as clockwise rings on whole units that share their corners."""
    coast = [whole(ring) for piece in land for ring in [piece.exterior, *piece.interiors]]
    pieces = noded([line for line in [*map(whole, ground.borders(owner)), *coast] if line])
    dry = prep(unary_union(land))
    faces = [orient(face, -1) for face in polygonize(pieces)]
    rings = [
        [[(int(x), int(y)) for x, y in list(ring.coords)[:-1]] for ring in [face.exterior, *face.interiors]]
        for face in faces
    ]
    beside = defaultdict(list)
    for k in range(len(faces)):
        for ring in rings[k]:
            for a, b in zip(ring, ring[1:] + ring[:1]):
                beside[min(a, b), max(a, b)].append(k)
    is_open = [False] * len(faces)  # water that reaches the sea; a lagoon that the coast closes off becomes land
    wet = [not dry.contains(face.representative_point()) for face in faces]
    rest = [both[0] for both in beside.values() if len(both) == 1 and wet[both[0]]]
    shores = defaultdict(set)
    for both in beside.values():
        if len(both) == 2 and wet[both[0]] and wet[both[1]]:
            shores[both[0]].add(both[1]), shores[both[1]].add(both[0])
    while rest:
        k = rest.pop()
        if not is_open[k]:
            is_open[k] = True
            rest += shores[k]
    for k, face in enumerate(faces):
        if wet[k] and not is_open[k] and face.area > 150:
            print('closed water filled:', [round(v) for v in face.representative_point().coords[0]], face.area)
    kept = [k for k in range(len(faces)) if not is_open[k]]
    number = {k: n for n, k in enumerate(kept)}
    faces, rings = [faces[k] for k in kept], [rings[k] for k in kept]
    beside = {edge: [number[k] for k in both if k in number] for edge, both in beside.items()}
    holder = [None] * len(faces)
    raster = Image.new('I', (WIDTH + 1, HEIGHT + 1), 0)
    draw = ImageDraw.Draw(raster)
    for k in sorted(range(len(faces)), key=lambda k: -faces[k].area):
        draw.polygon(rings[k][0], fill=k + 1)
    raster, count = np.array(raster), defaultdict(int)
    for cell in range(COUNT):
        x, y = middle(cell)
        if x <= WIDTH and y <= HEIGHT and (k := int(raster[round(y), round(x)])) and owner[cell] != -1:
            count[k - 1, owner[cell]] += 1
    for (k, who), n in sorted(count.items(), key=lambda item: (item[1], item[0])):
        holder[k] = who  # the last one has the most cells
    main_face = {
        holder[k]: k for (k, who), n in sorted(count.items(), key=lambda item: (item[1], item[0])) if holder[k] == who
    }
    for k, face in enumerate(faces):  # what is cut off from its place joins a neighbour instead
        if holder[k] is not None and main_face[holder[k]] != k and (holder[k] >= 0 or face.area < 60):
            holder[k] = None
    for number, p in enumerate(places):
        if number not in main_face:
            print(f'no land for {p.name} at {p.at}')
    while True:  # slivers go to the neighbour with the longest common border
        common = defaultdict(float)
        for (a, b), both in beside.items():
            if len(both) == 2:
                for k, other in (both, both[::-1]):
                    if holder[k] is None and holder[other] is not None:
                        common[k, other] += math.dist(a, b)
        if not common:
            break
        done = set()
        for (k, other), length in sorted(common.items(), key=lambda item: (-item[1], item[0])):
            if k not in done:
                holder[k] = holder[other]
                done.add(k)
    lost = sum(faces[k].area for k in range(len(faces)) if holder[k] is None)
    parts = defaultdict(list)
    for k, who in enumerate(holder):
        if who is not None:
            parts[who] += rings[k]
    print(f'{len(faces)} faces, {lost:.0f} square units of islets left out')
    return {who: outline(parts[who]) for who in sorted(parts)}


def neighbours(places, zones):
    """Length of the common border of each two places, and the borders themselves."""
    beside, lengths = defaultdict(list), defaultdict(float)
    for k in range(len(places)):
        for ring in zones[k]:
            for a, b in zip(ring, ring[1:] + ring[:1]):
                beside[min(a, b), max(a, b)].append(k)
    for (a, b), both in beside.items():
        if len(both) == 2:
            lengths[tuple(sorted(both))] += math.dist(a, b)
    return lengths, beside


def round_off(places, zones):
    """Places without a history join the province that surrounds them; others only when they are cut off from their own."""
    lengths, _ = neighbours(places, zones)
    around = defaultdict(list)
    for (a, b), length in sorted(lengths.items()):
        around[a].append((b, length)), around[b].append((a, length))
    for turn in range(4):
        for k, p in enumerate(places):
            if p.order and around[k]:
                share = defaultdict(float)
                for other, length in around[k]:
                    share[places[other].province] += length
                best = max(sorted(share), key=lambda n: share[n])
                if share[best] > 1.15 * share[p.province] and (p.made or not share[p.province]):
                    p.province = best


def take_middle(places, zones):
    """A place stands on a whole unit, well inside its zone."""
    for k, p in enumerate(places):
        ring = max(zones[k], key=lambda ring: -area(ring))
        zone = Polygon(ring)
        cover, edge = prep(zone), zone.exterior
        x0, y0, x1, y1 = (round(v) for v in zone.bounds)
        px, py = round(p.x), round(p.y)
        for reach, pull in ((18, 0.55), (999, 0)):  # near its true place, or where a narrow zone is widest
            step = 1 if zone.area < 500 else 2
            spots = [
                (edge.distance(Point(x, y)), x, y)
                for x in range(max(x0, px - reach), min(x1, px + reach) + 1, step)
                for y in range(max(y0, py - reach), min(y1, py + reach) + 1, step)
                if cover.contains(Point(x, y))
            ]
            best = max(
                ((min(room, 5.5) * 2 - math.dist((x, y), p.at) * pull, -x, -y, room) for room, x, y in spots),
                default=(0, 0, 0, 0),
            )
            if best[3] > 2.2:
                break
        if p.province != ISLAND or not cover.contains(Point(px, py)):
            px, py = -best[1], -best[2]
        p.x, p.y = px, py


def share_out(places, provinces):
    """Decides what each place is."""
    for number, province in provinces.items():
        here = sorted((p for p in places if p.province == number), key=lambda p: (p.order, p.name))
        if number == ISLAND:
            for k, p in enumerate(here):
                p.kind = 'settlement' if k else 'city'
            continue
        here[0].kind = 'capital'
        want = dict(
            zip(
                ('city', 'town', 'settlement', 'sacred', 'stronghold'),
                (round(share * len(here)) for share in SHARES[province['level']]),
            )
        )
        if province['level'] < 5 and number % 2:
            want['sacred'] = max(1, want['sacred'])
        for p in here[1:]:
            p.kind = {'z': 'sacred', 'f': 'stronghold', 'c': 'city', '': None}.get(p.mark, 'town')
            if p.kind == 'town':
                p.commodity = int(p.mark)
            if p.kind:
                want[p.kind] -= 1
        free = [p for p in here if not p.kind]
        for p in [p for p in free if not p.made][: max(0, want['city'])]:
            p.kind = 'city'
        free = [p for p in free if not p.kind][::-1]
        for kind in ('sacred', 'stronghold'):  # apart from others of their kind
            for _ in range(max(0, want[kind])):
                if free:
                    rivals = [p.at for p in places if p.kind == kind]
                    p = max(
                        (p for p in free),
                        key=lambda p: (
                            min([math.dist(p.at, q) for q in rivals], default=0) * (1.5 if p.made else 1),
                            p.name,
                        ),
                    )
                    p.kind = kind
                    free.remove(p)
        rest = max(1, max(0, want['town']) + max(0, want['settlement']))
        for k, p in enumerate(free):  # towns and settlements in turn, in their proportion
            ratio = max(0, want['town']) / rest
            p.kind = 'town' if int((k + 1) * ratio + 0.5) > int(k * ratio + 0.5) else 'settlement'


def stock(places, provinces):
    """Gives every town its commodity, and every settlement its first: what is furthest from there, the province's own goods before others."""
    sources = defaultdict(list)
    for p in places:
        if p.commodity:
            sources[p.commodity].append(p.at)
    for kind in ('town', 'settlement'):
        open_ = [p for p in places if p.kind == kind and not p.commodity]
        for p in sorted(open_, key=lambda p: (provinces[p.province]['level'] % 5 or 9, math.dist(p.at, places[0].at))):
            goods = provinces[p.province].get('goods', ())

            def want(c):
                gap = min([math.dist(p.at, q) for q in sources[c]], default=900)
                weight = 0.3 if provinces[p.province]['level'] in (0, 1) else 1  # newcomers need every kind near
                return min(gap, 900) * (1 + 0.5 * weight * (c in BASICS)) * (1 + 0.6 * weight * (c in goods)), -c

            p.commodity = max(COMMODITIES, key=want)
            sources[p.commodity].append(p.at)


def bring_near(places, provinces):
    """Newcomers need every commodity near: while it helps, the one furthest from a first city replaces one that is common there."""
    homes = [p.at for p in places if p.kind == 'city' and provinces[p.province]['level'] == 1]
    shops = [p for p in places if p.commodity and provinces[p.province]['level'] in (1, 2)]

    def worst(c):
        spots = [p.at for p in shops if p.commodity == c]
        return max((min((math.dist(home, spot) for spot in spots), default=9999), home) for home in homes)

    far = {c: worst(c) for c in COMMODITIES}
    for turn in range(400):
        c = max(COMMODITIES, key=lambda c: (far[c], -c))
        limit, home = far[c]
        for p in sorted(
            (p for p in shops if not p.mark.isdigit() and math.dist(p.at, home) < limit * 0.7),
            key=lambda p: math.dist(p.at, home),
        ):
            old, p.commodity = p.commodity, c
            if (lost := worst(old))[0] < limit - 1:
                far[old], far[c] = lost, worst(c)
                break
            p.commodity = old
        else:
            break


def link(places, zones, ground):
    """Land links between zones with a common border, sea links over straits, to islands and between ports."""
    borders, beside = neighbours(places, zones)
    wild = {
        (min(a, b), max(a, b))
        for who, rings in zones.items()
        if who < 0
        for ring in rings
        for a, b in zip(ring, ring[1:] + ring[:1])
    }
    coastal = {both[0] for edge, both in beside.items() if len(both) == 1 and edge not in wild}
    links = {pair: 'land' for pair, length in sorted(borders.items()) if length >= 2.5}
    group = list(range(len(places)))

    def head(k):
        while group[k] != k:
            group[k] = k = group[group[k]]
        return k

    for a, b in links:
        group[head(a)] = head(b)

    def wet(a, b):  # share of the way that is water
        n = 24
        return sum(not ground.on(a.x + (b.x - a.x) * t / n, a.y + (b.y - a.y) * t / n) for t in range(1, n)) / (n - 1)

    ports = [k for k in sorted(coastal) if places[k].province != ISLAND]
    ways = sorted(
        (math.dist(places[a].at, places[b].at), a, b)
        for a in ports
        for b in ports
        if a < b and math.dist(places[a].at, places[b].at) < 420 and (a, b) not in links
    )
    busy = defaultdict(int)
    for away, a, b in ways:  # what no road reaches, by the shortest way
        if head(a) != head(b):
            group[head(a)] = head(b)
            links[a, b] = 'sea'
            busy[a] += 1
            busy[b] += 1
    for away, a, b in ways:  # straits
        if away < 46 and busy[a] < 2 and busy[b] < 2 and (a, b) not in links and wet(places[a], places[b]) > 0.3:
            links[a, b] = 'sea'
            busy[a] += 1
            busy[b] += 1
    lanes = defaultdict(int)
    for away, a, b in ways:  # the great ports
        ranks = [
            2 if p.kind == 'capital' else 1 if p.kind == 'city' and (p.order < 3 or p.mark == 'c') else 0
            for p in (places[a], places[b])
        ]
        if (
            70 < away < 330
            and places[a].province != places[b].province
            and lanes[a] < ranks[0]
            and lanes[b] < ranks[1]
            and (a, b) not in links
            and wet(places[a], places[b]) > 0.93
        ):
            links[a, b] = 'sea'
            lanes[a] += 1
            lanes[b] += 1
    isle = [k for k, p in enumerate(places) if p.province == ISLAND]
    for k in isle[1:]:
        links.setdefault((isle[0], k), 'land')
    return links


def place_label(shape, text, middle_of):
    """The largest size, and the turn, at which the name fits into its country. Sizes and the letters' height as the map draws them."""
    heights = [0.4, 0.6, 1, 1.4, 1.8, 2.2, 2.6, 3]
    cover = prep(shape)
    x0, y0, x1, y1 = shape.bounds
    spots = [
        (x, y)
        for x in range(int(x0), int(x1) + 1, max(4, int((x1 - x0) / 26)))
        for y in range(int(y0), int(y1) + 1, max(4, int((y1 - y0) / 26)))
        if cover.contains(Point(x, y))
    ]
    spots.sort(key=lambda s: math.dist(s, middle_of))
    for size in range(7, -1, -1):
        em = 8 * heights[size]
        length, high = em * 0.7 * len(text), em * 0.8
        for slack in (1,) if size else (1, 0.85, 0.7, 0.5, 0.3, 0.1):
            fits = []
            for x, y in spots:
                for turn in (0, 8, -8, 16, -16, 25, -25, 35, -35, 46, -46, 58, -58):
                    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
                    w, h = length / 2 * slack, high / 2 * slack
                    if cover.contains(
                        LineString(
                            [
                                (x + c * u - s * v, y + s * u + c * v)
                                for u, v in ((-w, -h), (w, -h), (w, h), (-w, h), (-w, -h))
                            ]
                        )
                    ):
                        fits.append((math.dist((x, y), middle_of) / (em * 2) + abs(turn) / 22, x, y, turn))
                        break
            if fits:
                _, x, y, turn = min(fits)
                return x, y, turn, size
    return round(middle_of[0]), round(middle_of[1]), 0, 0


def bend(shape, text, x, y, turn, size):
    """The curve (0 arches most, 3 is straight, 6 sags most) that leaves the letters the most room."""
    scale, c, s = 0.4 if not size else 0.2 + 0.4 * size, math.cos(math.radians(turn)), math.sin(math.radians(turn))
    best = None
    for curve, top in enumerate((5, 3, 1, 0, -1, -3, -5)):
        room = 99
        for k in range(len(text)):
            t = (k + 0.5) / len(text)
            u = (t + 0.2) / 0.7 if t < 0.5 else (1.2 - t) / 0.7
            along, up = (t - 0.5) * 8 * scale * 0.7 * len(text), top * (3 * u * u - 2 * u**3) * scale
            p = Point(x + c * along - s * up, y + s * along + c * up)
            room = min(room, shape.exterior.distance(p) if shape.contains(p) else 0)
        best = max(best or (0, 3), (round(room + (0.8 if abs(top) in (1, 3) else 0), 1), curve))
    return best[1]


def label_at_sea(rings, text, land):
    """Beside islands that are too small for their name: the nearest open water that holds it."""
    isles = [Polygon(ring) for ring in rings if area(ring) < 0]
    x0, y0, x1, y1 = unary_union(isles).bounds
    length, high = 8 * 1.4 * 0.7 * len(text), 8 * 1.4
    best = None
    for x in range(int(x0 - length * 0.6), int(x1 + length * 0.6), 4):
        for y in range(int(y0 - 30), int(y1 + 31), 4):
            frame = box(x - length / 2, y - high / 2, x + length / 2, y + high / 2)
            away = sum(min(frame.distance(isle), 60) * isle.area**0.5 for isle in isles) / sum(
                isle.area**0.5 for isle in isles
            )
            if (best is None or away < best[0]) and not land.intersects(frame):
                best = away, x, y
    return (*best[1:], 0, 3) if best else None


def label_sea(text, at, land):
    """The largest size, up to 7, at which a sea's name is clear of the land near its given place."""
    for size in range(7, 0, -1):
        length, high = (3.2 + 3.2 * size) * 1.25 * 0.7 * len(text), (3.2 + 3.2 * size) * 1.6
        spots = [(math.hypot(dx, dy), at[0] + dx, at[1] + dy) for dx in range(-48, 49, 6) for dy in range(-36, 37, 6)]
        free = [
            spot
            for spot in spots
            if not land.intersects(
                box(spot[1] - length / 2, spot[2] - high / 2, spot[1] + length / 2, spot[2] + high / 2)
            )
        ]
        if free:
            return *(round(v) for v in min(free)[1:]), size
    return *(round(v) for v in at), 1


def relief(ridges, places, ground, provinces, owner):
    """Mountains along the ridges and woods where the climate lets them grow, clear of the places."""
    taken = defaultdict(list)
    for p in places:
        taken[int(p.x // 12), int(p.y // 12)].append((*p.at, 7.5))
    for (gx, gy), points in list(ground.rivers.items()):
        for x, y in points[::3]:
            taken[int(x // 12), int(y // 12)].append((x, y, 3.5))
    rows = []

    def put(what, x, y, frame, scale, room):
        if ground.on(x, y) and all(
            math.dist((x, y), q[:2]) > q[2] + room
            for dx in (-1, 0, 1)
            for dy in (-1, 0, 1)
            for q in taken.get((int(x // 12) + dx, int(y // 12) + dy), ())
        ):
            taken[int(x // 12), int(y // 12)].append((x, y, room))
            rows.append((what, round(x, 1), round(y, 1), frame, rng.randrange(2), round(scale, 2), 1))

    for name, course in ridges.items():
        line = LineString(course)
        for k in range(int(line.length / 6)):
            p = line.interpolate(k * 6)
            put(
                'mountain',
                p.x + rng.gauss(0, 4.5),
                p.y + rng.gauss(0, 4.5),
                rng.randrange(5),
                rng.uniform(0.8, 1.25),
                2.4,
            )
    field = [[rng.random() for _ in range(64)] for _ in range(64)]

    def cloud(x, y, period):
        i, j, s, t = int(x / period), int(y / period), x / period % 1, y / period % 1
        s, t = s * s * (3 - 2 * s), t * t * (3 - 2 * t)
        at = lambda a, b: field[a % 64][b % 64]
        return (at(i, j) * (1 - s) + at(i + 1, j) * s) * (1 - t) + (at(i, j + 1) * (1 - s) + at(i + 1, j + 1) * s) * t

    climate = dict(
        celtic=0.60,
        german=0.70,
        thracian=0.52,
        illyrian=0.55,
        italic=0.42,
        iberian=0.36,
        greek=0.32,
        anatolian=0.36,
        punic=0.22,
        syrian=0.16,
        egyptian=0.1,
    )
    for cell in range(0, COUNT):
        if owner[cell] >= 0 and ground.dry[cell]:
            x, y = middle(cell)
            province = provinces[places[owner[cell]].province]
            grown = climate[province['culture']] - (
                0.2 if province['name'] in ('Cyrenaica', 'Aegyptus', 'Thebais', 'Arabia') else 0
            )
            if cloud(x, y, 46) * 0.65 + cloud(x + 999, y, 19) * 0.35 > 1 - grown * 0.76 and rng.random() < 0.4:
                put(
                    'palm' if province['culture'] in ('egyptian', 'syrian', 'punic') else 'wood',
                    x + rng.uniform(-2, 2),
                    y + rng.uniform(-2, 2),
                    rng.randrange(3),
                    rng.uniform(0.8, 1.2),
                    1.6,
                )
    return sorted(rows, key=lambda row: -row[2])


def table(name, heads, rows):
    with open(MAP / name, 'w', encoding='utf8') as out:
        out.write('\t'.join(heads) + '\n')
        for row in rows:
            out.write('\t'.join(str(v) for v in row) + '\n')


def settlement_level(x, y, level):
    k = (y >> 3) ^ (x >> 2)
    return {0: 1, 1: k % 4 + 3, 2: k % 5 + 6, 3: k % 6 + 10}.get(level, k % 6 + 15)


def main():
    provinces, places = read_gazetteer()
    isle, settlers = newcomers_island()
    provinces[ISLAND] = dict(name='Insula Tironum', level=0, culture='italic', goods=[1, 2, 4, 42])
    land = islands_worth_drawing([*read_land(), isle], places + settlers)
    places += settlers
    ground = Ground(land, rng)
    courses = {name: flow(points, rng) for name, points in read_lines('river')}
    ridges = {name: flow(points, rng, 14, 3) for name, points in read_lines('ridge')}
    for course in ridges.values():
        crossings(course, 22, ground.walls)
    for course in courses.values():
        ground.add_river(course)
    settle_apart(places, ground)
    wild = [(name, project(*points[0])) for name, points in read_lines('wild')]
    wild = [(name, at) for name, at in wild if 0 < at[0] < WIDTH and 0 < at[1] < HEIGHT]
    owner = divide(places, provinces, ground, wild, land)
    zones = draw_zones(places, owner, ground, land)
    round_off(places, zones)
    take_middle(places, zones)
    share_out(places, provinces)
    stock(places, provinces)
    bring_near(places, provinces)
    links = link(places, zones, ground)

    level = lambda p: provinces[p.province]['level']
    capital = {p.province: p for p in places if p.kind == 'capital'}
    capital[ISLAND] = min(capital.values(), key=lambda c: math.dist(c.at, settlers[0].at))
    nodes = [k for k, p in enumerate(places) if p.kind != 'settlement']
    settlements = [k for k, p in enumerate(places) if p.kind == 'settlement']
    ordinal = {k: n for n, k in enumerate(settlements)}
    table(
        'nodes.tsv',
        'x y what kind province level provinceLevel commodity tradeX tradeY name'.split(),
        [
            (
                p.x,
                p.y,
                p.kind,
                KINDS[p.kind],
                p.province,
                5 if p.kind == 'capital' else 1 if p.made else 4 if p.order < 3 else 3 if p.order < 8 else 2,
                level(p),
                p.commodity,
                capital[p.province].x,
                capital[p.province].y,
                p.name,
            )
            for p in map(places.__getitem__, nodes)
        ],
    )
    table(
        'settlements.tsv',
        'ordinal x y level province provinceLevel commodity name'.split(),
        [
            (n, p.x, p.y, settlement_level(p.x, p.y, level(p)), p.province, level(p), p.commodity, p.name)
            for n, p in enumerate(map(places.__getitem__, settlements))
        ],
    )
    table(
        'links.tsv',
        'x1 y1 x2 y2 by'.split(),
        [(*places[a].at, *places[b].at, by) for (a, b), by in sorted(links.items())],
    )

    shapes, bodies = [], {}
    for number in sorted(provinces):
        rings = sorted(
            outline([ring for k, p in enumerate(places) if p.province == number for ring in zones[k]]), key=area
        )
        bodies[number] = rings
        shapes += [('province', number, part, ring) for part, ring in enumerate(rings)]
    for k, p in enumerate(places):
        for part, ring in enumerate(sorted(zones[k], key=area)):
            shapes.append(
                ('settlement', ordinal[k], part, ring) if k in ordinal else ('node', p.x + p.y * 65536, part, ring)
            )
    for k, (name, at) in enumerate(wild):
        for part, ring in enumerate(sorted(zones.get(-2 - k, []), key=area)):
            shapes.append(('land', k, part, ring))
    if any(area(ring) > 0 for *_, ring in shapes):
        raise SystemExit('a shape has a hole, which the definition file cannot hold')
    table(
        'shapes.tsv',
        'of id part ring triangles'.split(),
        [
            (
                of,
                number,
                part,
                ' '.join(f'{x},{y}' for x, y in ring),
                ' '.join(f'{a},{b},{c}' for a, b, c in triangles(ring)),
            )
            for of, number, part, ring in shapes
        ],
    )

    edges = defaultdict(set)
    for number, rings in bodies.items():
        for ring in rings:
            for a, b in zip(ring, ring[1:] + ring[:1]):
                edges[min(a, b), max(a, b)].add(number)
    beside = defaultdict(set)
    for both in edges.values():
        for a in both:
            beside[a] |= both - {a}
    rome = capital[1].at
    order = sorted(
        (n for n in provinces if n != ISLAND),
        key=lambda n: (provinces[n]['level'] % 5 or 9, math.dist(capital[n].at, rome)),
    )
    homes = [n for n in order if provinces[n]['level'] == 1]
    rows, dry = [], prep(unary_union(land))
    for number in sorted(provinces):
        province, rings = provinces[number], bodies[number]
        shape = Polygon(rings[0])
        x, y, turn, size = place_label(shape, province['name'], shape.centroid.coords[0])
        if size < 3 and not beside[number]:
            x, y, turn, size = label_at_sea(rings, province['name'], dry) or (x, y, turn, size)
        curve = bend(shape, province['name'], x, y, turn, size)
        rows.append(
            (
                number,
                province['name'],
                settlers[0].name if number == ISLAND else capital[number].name,
                province['level'],
                x,
                y,
                -turn,
                size,
                curve,
                int(number in (70, 71, 72, 74)),
                order.index(number) if number in order else -1,
                homes.index(number) if number in homes else -1,
                ' '.join(map(str, sorted(beside[number]))),
            )
        )
    table(
        'provinces.tsv',
        'id name capital level x y rotation size curve backup openOrder feedinOrder neighbours'.split(),
        rows,
    )

    rows = []
    for line in open(HERE / 'source/markers.txt', encoding='utf8'):
        if not line.startswith('#'):
            number, lon, lat, ground_kind, name = line.split()
            x, y = (round(v) for v in project(float(lon), float(lat)))
            near = sorted(
                (Polygon(bodies[n][0]).distance(Point(x, y)), n) for n in provinces if 2 <= provinces[n]['level'] <= 4
            )
            rows.append(
                (
                    number,
                    x,
                    y,
                    0,
                    3,
                    2,
                    int(ground_kind == 'land'),
                    ' '.join(str(n) for away, n in near[:4] if away < near[0][0] + 120),
                    name,
                )
            )
    table('markers.tsv', 'id x y rotation size curve isOnLand targets name'.split(), rows)
    table(
        'relief.tsv',
        'what x y frame facing scale zoomTrigger'.split(),
        relief(ridges, places, ground, provinces, owner),
    )

    cities = [p.at for p in places if p.kind == 'city']
    furthest = int(max(math.dist(a, b) for a in cities for b in cities))
    home, *villages = settlers
    table(
        'head.tsv',
        ['key', 'value'],
        [
            ('version', 12),
            ('width', WIDTH),
            ('height', HEIGHT),
            ('feedInProvinceID', ISLAND),
            ('feedInHomeX', home.x),
            ('feedInHomeY', home.y),
            *[
                (f'feedInVillage{n + 1}{axis}', v)
                for n, p in enumerate(villages)
                for axis, v in (('X', p.x), ('Y', p.y))
            ],
            ('furthestDistanceBetweenTwoPlayerCities', furthest),
        ],
    )
    lakes = {name: flow(points, rng, 5, 0.8) for name, points in read_lines('lake')}
    table(
        'rivers.tsv',
        ['name', 'width', 'course'],
        [
            (name, width, ' '.join(f'{x:.1f},{y:.1f}' for x, y in course))
            for width, lines in ((1.3, courses), (6, lakes))
            for name, course in lines.items()
        ],
    )
    table(
        'seas.tsv',
        'name x y size'.split(),
        [(name, *label_sea(name, project(*points[0]), dry)) for name, points in read_lines('sea')],
    )
    table(
        'wild.tsv',
        'land name x y'.split(),
        [(k, name, round(at[0]), round(at[1])) for k, (name, at) in enumerate(wild) if -2 - k in zones],
    )
    print(len(places), 'places,', len(links), 'links,', len(shapes), 'shapes,', furthest, 'between the furthest cities')


if __name__ == '__main__':
    main()
