"""The ground of each place: grown cell by cell, cut along the coast, and given to the provinces."""
import math
from collections import Counter, defaultdict

import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from shapely.geometry import Point, Polygon
from shapely.geometry.polygon import orient
from shapely.ops import polygonize, unary_union
from shapely.prepared import prep

import names
from cells import AROUND, COUNT, cell_at, middle
from chart import HEIGHT, WIDTH
from gazetteer import ISLAND, Place
from geometry import sides
from shapes import area, noded, outline, whole

NORTHERNMOST = 2315  # the greatest y of a place that is founded; the camera looks 10 units further north
# How far land may lie from a place before another is founded, by the province's level (0: the newcomers' island)
ROOM = {0: 99, 1: 26, 2: 36, 3: 44, 4: 50, 5: 18}
FOUNDING_DISTANCE = 17  # how far such a founded place must lie from all others
REACH = 74  # how far the empire reaches beyond its last place


def owner_of_wild(number):
    """The owner that stands for a wild country. Owners from 0 on are places, and -1 is none."""
    return -2 - number


def divide(places, provinces, ground, wild, land, rng):
    """Returns the owner of each cell: a place, a wild country or none, see owner_of_wild(). Founds places where there
    is too much room."""
    taken = {place.name for place in places}

    def add_place(x, y, province):
        name = names.name(provinces[province]["culture"], rng, taken)
        places.append(Place(name, x, y, province, is_invented=True))

    settle_islands(places, ground, wild, land, add_place)
    seeds = [(k, cell_at(*place.position)) for k, place in enumerate(places)]
    wild_owner, wild_cost = ground.spread(
        [(owner_of_wild(k), cell_at(*position)) for k, (_, position) in enumerate(wild)]
    )
    inside = empire_cells(places, ground, seeds, wild_cost)
    owner, cost = ground.spread(seeds, within=inside)
    for _ in range(3):
        for cell in sorted((cell for cell in range(COUNT) if owner[cell] >= 0), key=lambda cell: (-cost[cell], cell)):
            province = places[owner[cell]].province
            if (
                ground.dry[cell]
                and middle(cell)[1] < NORTHERNMOST
                and cost[cell] > ROOM[provinces[province]["level"]]
                and all(math.dist(middle(cell), place.position) > FOUNDING_DISTANCE for place in places)
            ):
                add_place(*middle(cell), province)
                ground.spread([(len(places) - 1, cell)], owner, cost, inside)  # changes owner and cost
        for _ in range(2):
            centre_invented(places, owner, ground)
            owner, cost = ground.spread(
                [(k, cell_at(*place.position)) for k, place in enumerate(places)], within=inside
            )
    drop_tiny(places, owner, ground)
    owner, cost = ground.spread([(k, cell_at(*place.position)) for k, place in enumerate(places)], within=inside)
    return [owner[cell] if inside[cell] else wild_owner[cell] for cell in range(COUNT)]


def settle_islands(places, ground, wild, land, add_place):
    """Islands without a place: near ones are given one, large ones far away become wild country."""
    for number, piece in enumerate(land, 1):
        position = piece.representative_point()
        if any(ground.piece_at(*place.position) == number for place in places):
            continue
        if any(ground.piece_at(*wild_position) == number for _, wild_position in wild):
            continue
        nearest = min(places, key=lambda place: position.distance(Point(place.position)))
        if piece.area < 1500 and position.y < NORTHERNMOST and piece.distance(Point(nearest.position)) < 55:
            add_place(position.x, position.y, nearest.province)
        elif piece.area > 150:
            wild.append(("", (position.x, position.y)))


def empire_cells(places, ground, seeds, wild_cost):
    """For each cell whether it belongs to the empire: what lies near a place and not nearer to the wild, with a smooth
    border and without holes."""
    owner, cost = ground.spread(seeds)
    shrink = 4  # map units to a pixel
    reached = Image.new("L", (WIDTH // shrink + 1, HEIGHT // shrink + 1), 0)
    for place in places:
        corners = [(value + side * REACH) / shrink for side in (-1, 1) for value in place.position]
        ImageDraw.Draw(reached).ellipse(corners, fill=255)
    reached = np.array(reached.filter(ImageFilter.GaussianBlur(11)))

    def is_within_reach(cell):
        x, y = middle(cell)
        return (
            30 < x < WIDTH - 30
            and 30 < y < HEIGHT - 20
            and reached[round(y / shrink), round(x / shrink)] > 128
            and cost[cell] < 2 * REACH
            and cost[cell] < wild_cost[cell]
        )

    inside = [bool(ground.piece[cell]) and is_within_reach(cell) for cell in range(COUNT)]

    def stays_or_joins(cell):
        """Smooths the border: a cell inside stays with three neighbours there, one outside joins with four."""
        count = sum(inside[other] for other in AROUND[cell])
        if inside[cell]:
            return count >= 3
        return count >= 4 and bool(ground.piece[cell]) and owner[cell] >= 0

    for _ in range(5):
        inside = [stays_or_joins(cell) for cell in range(COUNT)]
    for place in places:
        inside[cell_at(*place.position)] = True
    seen = set()
    for start in range(COUNT):  # small wild pockets are taken in
        if ground.piece[start] and not inside[start] and start not in seen:
            pocket = pocket_around(start, inside, ground)
            seen.update(pocket)
            is_reached = any(owner[cell] >= 0 for cell in pocket)
            has_wild_country = any(wild_cost[cell] == 0 for cell in pocket)  # it spreads from where the cost is 0
            if len(pocket) < 420 and is_reached and not has_wild_country:
                for cell in pocket:
                    inside[cell] = True
    return inside


def pocket_around(start, inside, ground):
    """The connected cells outside of the empire, on the same piece of land."""
    pocket, waiting = {start}, [start]
    while waiting:
        for other in AROUND[waiting.pop()]:
            if other not in pocket and not inside[other] and ground.piece[other] == ground.piece[start]:
                pocket.add(other)
                waiting.append(other)
    return pocket


def centre_invented(places, owner, ground):
    """Moves invented places to the middle of their land."""
    cells = defaultdict(list)
    for cell in range(COUNT):
        if owner[cell] >= 0 and places[owner[cell]].is_invented and ground.dry[cell]:
            cells[owner[cell]].append(middle(cell))
    for k, positions in cells.items():
        x, y = (sum(values) / len(positions) for values in zip(*positions))
        if ground.piece_at(x, y) == ground.piece[cell_at(*places[k].position)]:
            places[k].x, places[k].y = x, min(y, NORTHERNMOST)


def drop_tiny(places, owner, ground):
    """Takes away invented places with hardly any land, unless no other place stands on the same piece of land."""
    size = Counter(owner[cell] for cell in range(COUNT) if ground.dry[cell])
    land_under = lambda place: ground.dry[cell_at(*place.position)]  # `dry` holds the number of the piece of land
    places[:] = [
        place
        for k, place in enumerate(places)
        if not place.is_invented
        or size[k] > 7
        or land_under(place) not in {land_under(other) for other in places if other is not place}
    ]


def edges_of(rings):
    """The sides of rings, each as (its lesser end, its greater end), so that neighbours name a common side alike."""
    return [(min(a, b), max(a, b)) for ring in rings for a, b in sides(ring)]


def draw_zones(places, owner, ground, land):
    """Cuts the land along the borders. Gives the pieces of each owner, as clockwise rings on whole units that share their
    corners."""
    coast = [whole(ring) for piece in land for ring in [piece.exterior, *piece.interiors]]
    pieces = noded([line for line in [*map(whole, ground.borders(owner)), *coast] if line])
    faces = [orient(face, -1) for face in polygonize(pieces)]
    rings = [
        [[(int(x), int(y)) for x, y in list(ring.coords)[:-1]] for ring in [face.exterior, *face.interiors]]
        for face in faces
    ]
    beside = defaultdict(list)  # edge -> the one or two faces along it
    for k, face_rings in enumerate(rings):
        for edge in edges_of(face_rings):
            beside[edge].append(k)
    is_open = open_water(faces, beside, land)
    kept = [k for k in range(len(faces)) if not is_open[k]]
    new_number = {k: new for new, k in enumerate(kept)}
    faces, rings = [faces[k] for k in kept], [rings[k] for k in kept]
    beside = {edge: [new_number[k] for k in along if k in new_number] for edge, along in beside.items()}
    face_owner = owners_of_faces(places, owner, faces, rings)
    share_slivers(face_owner, beside)
    lost = sum(face.area for face, number in zip(faces, face_owner) if number is None)
    parts = defaultdict(list)
    for number, face_rings in zip(face_owner, rings):
        if number is not None:
            parts[number] += face_rings
    print(f"{len(faces)} faces, {lost:.0f} square units of islets left out")
    return {number: outline(parts[number]) for number in sorted(parts)}


def open_water(faces, beside, land):
    """For each face whether it is water that reaches the sea; a lagoon that the coast closes off becomes land."""
    dry = prep(unary_union(land))
    is_wet = [not dry.contains(face.representative_point()) for face in faces]
    is_open = [False] * len(faces)
    waiting = [along[0] for along in beside.values() if len(along) == 1 and is_wet[along[0]]]  # at the map's edge
    joined = defaultdict(set)
    for along in beside.values():
        if len(along) == 2 and is_wet[along[0]] and is_wet[along[1]]:
            joined[along[0]].add(along[1])
            joined[along[1]].add(along[0])
    while waiting:
        k = waiting.pop()
        if not is_open[k]:
            is_open[k] = True
            waiting += joined[k]
    for k, face in enumerate(faces):
        if is_wet[k] and not is_open[k] and face.area > 150:
            print("closed water filled:", [round(v) for v in face.representative_point().coords[0]], face.area)
    return is_open


def owners_of_faces(places, owner, faces, rings):
    """The owner of each face: the one with the most cells on it. None for what is cut off from its place."""
    raster = Image.new("I", (WIDTH + 1, HEIGHT + 1), 0)
    draw = ImageDraw.Draw(raster)
    for k in sorted(range(len(faces)), key=lambda k: -faces[k].area):  # a small face may lie in a large one's hole
        draw.polygon(rings[k][0], fill=k + 1)
    raster, count = np.array(raster), defaultdict(int)
    for cell in range(COUNT):
        x, y = middle(cell)
        if x <= WIDTH and y <= HEIGHT and owner[cell] != -1:
            face_number = int(raster[round(y), round(x)])
            if face_number:
                count[face_number - 1, owner[cell]] += 1
    face_owner = [None] * len(faces)
    by_count = [pair for pair, _ in sorted(count.items(), key=lambda item: (item[1], item[0]))]
    for k, number in by_count:
        face_owner[k] = number  # the last one has the most cells
    # Of the faces that an owner was given, the one with the most of its cells
    main_face = {number: k for k, number in by_count if face_owner[k] == number}
    # A place keeps only that face; a wild country keeps others, too, unless they are tiny
    for k, face in enumerate(faces):
        number = face_owner[k]
        if number is not None and main_face[number] != k and (number >= 0 or face.area < 60):
            face_owner[k] = None
    for k, place in enumerate(places):
        if k not in main_face:
            print(f"no land for {place.name} at {place.position}")
    return face_owner


def share_slivers(face_owner, beside):
    """Gives faces without an owner to the neighbour with the longest common border, until none has one."""
    while True:
        common = defaultdict(float)
        for (a, b), along in beside.items():
            if len(along) == 2:
                for k, other in (along, along[::-1]):
                    if face_owner[k] is None and face_owner[other] is not None:
                        common[k, other] += math.dist(a, b)
        if not common:
            return
        done = set()
        for (k, other), _ in sorted(common.items(), key=lambda item: (-item[1], item[0])):
            if k not in done:
                face_owner[k] = face_owner[other]
                done.add(k)


def neighbours(places, zones):
    """Length of the common border of each two places, and for each edge the places along it."""
    beside, lengths = defaultdict(list), defaultdict(float)
    for k in range(len(places)):
        for edge in edges_of(zones[k]):
            beside[edge].append(k)
    for (a, b), along in beside.items():
        if len(along) == 2:
            lengths[tuple(sorted(along))] += math.dist(a, b)
    return lengths, beside


def join_surrounding_provinces(places, zones):
    """Invented places join the province that surrounds them; others only when they are cut off from their own."""
    lengths, _ = neighbours(places, zones)
    around = defaultdict(list)
    for (a, b), length in sorted(lengths.items()):
        around[a].append((b, length))
        around[b].append((a, length))
    for _ in range(4):
        for k, place in enumerate(places):
            if place.order and around[k]:  # capitals, of order 0, stay in their province
                border = defaultdict(float)  # its length to each province
                for other, length in around[k]:
                    border[places[other].province] += length
                longest = max(sorted(border), key=lambda number: border[number])
                is_free = place.is_invented or not border[place.province]
                if border[longest] > 1.15 * border[place.province] and is_free:
                    place.province = longest


def move_inside_zones(places, zones):
    """Moves each place to a whole unit well inside its zone."""
    for k, place in enumerate(places):
        zone = Polygon(max(zones[k], key=lambda ring: -area(ring)))
        cover, edge = prep(zone), zone.exterior
        x0, y0, x1, y1 = (round(value) for value in zone.bounds)
        px, py = round(place.x), round(place.y)
        step = 1 if zone.area < 500 else 2
        # First near its true place; if the zone is too narrow there, wherever it is widest
        for reach, pull in ((18, 0.55), (999, 0)):
            spots = [
                (edge.distance(Point(x, y)), x, y)
                for x in range(max(x0, px - reach), min(x1, px + reach) + 1, step)
                for y in range(max(y0, py - reach), min(y1, py + reach) + 1, step)
                if cover.contains(Point(x, y))
            ]

            def merit(spot):
                room, x, y = spot
                score = min(room, 5.5) * 2 - math.dist((x, y), place.position) * pull
                return score, -x, -y  # of equal spots the one farthest west, then south

            room, x, y = max(spots, key=merit, default=(0, 0, 0))
            if room > 2.2:
                break
        # The newcomers' places stay where they are if that lies in their zone
        stays = place.province == ISLAND and cover.contains(Point(px, py))
        place.x, place.y = (px, py) if stays else (x, y)
