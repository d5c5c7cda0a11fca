#!/usr/bin/python3
"""Makes the empire: reads source/ (places, rivers, coast) and writes assets/empire/, both described in README.md. The
same input gives the same map. Needs python3-numpy, python3-shapely and python3-pil; one core, a minute."""
import math, random, sys
from collections import defaultdict
from pathlib import Path

HERE = Path(__file__).parent
sys.path += [str(HERE / folder) for folder in ("source", "../kit")]

from shapely.geometry import LineString, Point, Polygon
from shapely.ops import unary_union
from shapely.prepared import prep

from cells import COUNT, Ground, flow, middle
from chart import HEIGHT, MAP, WIDTH, node_id, project, read_lines
from gazetteer import ISLAND, islands_worth_drawing, newcomers_island, read_gazetteer, read_land, settle_apart
from labels import bend, label_at_sea, label_sea, place_label
from roles import assign_commodities, assign_kinds, link, opening_rank, supply_newcomers
from shapes import area, outline, triangles
from zones import divide, draw_zones, edges_of, join_surrounding_provinces, move_inside_zones, owner_of_wild

rng = random.Random(753)
KINDS = {"city": 1, "town": 3, "stronghold": 4, "capital": 7, "sacred": 13}  # the game's numbers
WOODED = dict(  # share of the land, by the province's culture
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
DESERTS = "Cyrenaica", "Aegyptus", "Thebais", "Arabia"
BACKUP = 70, 71, 72, 74  # provinces in reserve: they look like wild land until they open


def cloud_field():
    """Noise from 0 to 1: a function of x, y and the size of its clouds."""
    size = 64
    field = [[rng.random() for _ in range(size)] for _ in range(size)]

    def cloud(x, y, period):
        column, row, across, up = int(x / period), int(y / period), x / period % 1, y / period % 1
        across, up = across * across * (3 - 2 * across), up * up * (3 - 2 * up)  # without kinks between the clouds
        value = lambda dx, dy: field[(column + dx) % size][(row + dy) % size]
        low = value(0, 0) * (1 - across) + value(1, 0) * across
        high = value(0, 1) * (1 - across) + value(1, 1) * across
        return low * (1 - up) + high * up

    return cloud


def relief(ridges, places, ground, provinces, owner):
    """The rows of relief.tsv: mountains along the ridges and woods by climate, clear of the places."""
    square = 12  # map units; things further apart than this never overlap, so only neighbouring squares are searched
    taken = defaultdict(list)  # x, y, radius of what stands in each square
    for place in places:
        taken[int(place.x // square), int(place.y // square)].append((*place.position, 7.5))
    for points in ground.rivers.values():
        for x, y in points[::3]:
            taken[int(x // square), int(y // square)].append((x, y, 3.5))
    rows = []

    def put(what, x, y, frame, scale, room):
        """Adds a thing unless another one stands within `room` of it."""
        column, row = int(x // square), int(y // square)
        around = [(column + dx, row + dy) for dx in (-1, 0, 1) for dy in (-1, 0, 1)]
        if ground.piece_at(x, y) and all(
            math.dist((x, y), (px, py)) > radius + room for key in around for px, py, radius in taken.get(key, ())
        ):
            taken[column, row].append((x, y, room))
            facing, zoom_trigger = rng.randrange(2), 1
            rows.append((what, round(x, 1), round(y, 1), frame, facing, round(scale, 2), zoom_trigger))

    for course in ridges.values():
        line = LineString(course)
        for k in range(int(line.length / 6)):
            point = line.interpolate(k * 6)
            x, y = point.x + rng.gauss(0, 4.5), point.y + rng.gauss(0, 4.5)
            put("mountain", x, y, rng.randrange(5), rng.uniform(0.8, 1.25), 2.4)
    cloud = cloud_field()
    for cell_number in range(COUNT):
        if owner[cell_number] >= 0 and ground.dry[cell_number]:
            x, y = middle(cell_number)
            province = provinces[places[owner[cell_number]].province]
            wooded = WOODED[province["culture"]] - (0.2 if province["name"] in DESERTS else 0)
            growth = cloud(x, y, 46) * 0.65 + cloud(x + 999, y, 19) * 0.35
            if growth > 1 - wooded * 0.76 and rng.random() < 0.4:
                what = "palm" if province["culture"] in ("egyptian", "syrian", "punic") else "wood"
                x, y = x + rng.uniform(-2, 2), y + rng.uniform(-2, 2)
                put(what, x, y, rng.randrange(3), rng.uniform(0.8, 1.2), 1.6)
    return sorted(rows, key=lambda row: -row[2])  # from north to south


def write_table(name, heads, rows):
    with open(MAP / name, "w", encoding="utf8") as out:
        out.write("\t".join(heads.split()) + "\n")
        for row in rows:
            out.write("\t".join(str(value) for value in row) + "\n")


def node_level(place):
    """A place's weight: 5 for a capital, 1 for an invented place, between them by its rank in the gazetteer."""
    if place.kind == "capital":
        return 5
    if place.is_invented:
        return 1
    if place.order < 3:
        return 4
    return 3 if place.order < 8 else 2


def write_places(places, provinces, capital, links):
    level = lambda place: provinces[place.province]["level"]
    write_table(
        "nodes.tsv",
        "x y what kind province level provinceLevel commodity tradeX tradeY name",
        [
            (
                *place.position,
                place.kind,
                KINDS[place.kind],
                place.province,
                node_level(place),
                level(place),
                place.commodity,
                *capital[place.province].position,
                place.name,
            )
            for place in places
            if place.kind != "settlement"
        ],
    )
    settlements = [place for place in places if place.kind == "settlement"]
    write_table(
        "settlements.tsv",
        "ordinal x y province provinceLevel commodity name",
        [
            (
                ordinal,
                *place.position,
                place.province,
                level(place),
                place.commodity,
                place.name,
            )
            for ordinal, place in enumerate(settlements)
        ],
    )
    write_table(
        "links.tsv",
        "x1 y1 x2 y2 by",
        [(*places[a].position, *places[b].position, by) for (a, b), by in sorted(links.items())],
    )


def write_shapes(places, zones, outlines, wild):
    """The ground of provinces, places and wild countries. Returns how many shapes there are."""
    # area() is below 0 for an outline and above 0 for a hole, so rings sorted by it begin with the largest
    shapes = [("province", number, part, ring) for number, rings in outlines.items() for part, ring in enumerate(rings)]
    ordinal = 0
    for k, place in enumerate(places):
        if place.kind == "settlement":
            of, number = "settlement", ordinal
            ordinal += 1
        else:
            of, number = "node", node_id(place.x, place.y)
        shapes += [(of, number, part, ring) for part, ring in enumerate(sorted(zones[k], key=area))]
    for k in range(len(wild)):
        rings = sorted(zones.get(owner_of_wild(k), []), key=area)
        shapes += [("land", k, part, ring) for part, ring in enumerate(rings)]
    if any(area(ring) > 0 for *_, ring in shapes):
        raise SystemExit("a shape has a hole, which the definition file can't hold")
    write_table(
        "shapes.tsv",
        "of id part ring triangles",
        [
            (
                of,
                number,
                part,
                " ".join(f"{x},{y}" for x, y in ring),
                " ".join(f"{a},{b},{c}" for a, b, c in triangles(ring)),
            )
            for of, number, part, ring in shapes
        ],
    )
    return len(shapes)


def province_neighbours(outlines):
    """For each province the others that share an edge with it."""
    provinces_at = defaultdict(set)
    for number, rings in outlines.items():
        for edge in edges_of(rings):
            provinces_at[edge].add(number)
    beside = defaultdict(set)
    for both in provinces_at.values():
        for number in both:
            beside[number] |= both - {number}
    return beside


def write_provinces(provinces, outlines, capital, home, land):
    beside = province_neighbours(outlines)
    rome = capital[1].position
    order = sorted(
        (number for number in provinces if number != ISLAND),
        key=lambda number: (opening_rank(provinces[number]["level"]), math.dist(capital[number].position, rome)),
    )
    homeland = [number for number in order if provinces[number]["level"] == 1]
    rank_in = lambda numbers, number: numbers.index(number) if number in numbers else -1
    rows = []
    for number in sorted(provinces):
        province, rings = provinces[number], outlines[number]
        shape = Polygon(rings[0])
        x, y, turn, size = place_label(shape, province["name"], shape.centroid.coords[0])
        if size < 3 and not beside[number]:  # an island that is too small for its name
            x, y, turn, size = label_at_sea(rings, province["name"], land) or (x, y, turn, size)
        if number == ISLAND:  # below the island, clear of what the guide shows there
            x, y = home.x, home.y - 32
        rows.append(
            (
                number,
                province["name"],
                home.name if number == ISLAND else capital[number].name,
                province["level"],
                x,
                y,
                -turn,  # the table counts it clockwise
                size,
                bend(shape, province["name"], x, y, turn, size),
                int(number in BACKUP),
                rank_in(order, number),
                rank_in(homeland, number),
                " ".join(map(str, sorted(beside[number]))),
            )
        )
    write_table(
        "provinces.tsv",
        "id name capital level x y rotation size curve backup openOrder feedinOrder neighbours",
        rows,
    )


def write_markers(provinces, outlines):
    """Where invasions set out, each with the provinces that it aims at: up to four near ones, and those that markers.txt
    names."""
    rows = []
    for line in open(HERE / "source/markers.txt", encoding="utf8"):
        if line.startswith("#"):
            continue
        number, longitude, latitude, ground_kind, name, *more = line.split()
        x, y = (round(value) for value in project(float(longitude), float(latitude)))
        near = sorted(
            (Polygon(outlines[province_number][0]).distance(Point(x, y)), province_number)
            for province_number, province in provinces.items()
            if 2 <= province["level"] <= 4  # neither newcomers' provinces nor Latium
        )
        nearest = near[0][0]
        targets = [str(target) for away, target in near[:4] if away < nearest + 120] + more
        rotation, size, curve = 0, 3, 2  # of the label
        is_on_land = int(ground_kind == "land")
        rows.append((number, x, y, rotation, size, curve, is_on_land, " ".join(targets), name))
    write_table("markers.tsv", "id x y rotation size curve isOnLand targets name", rows)


def write_head(places, home, villages):
    """Returns the distance between the two cities that lie farthest apart."""
    cities = [place.position for place in places if place.kind == "city"]
    farthest = int(max(math.dist(a, b) for a in cities for b in cities))
    rows = [
        ("version", 12),
        ("width", WIDTH),
        ("height", HEIGHT),
        ("feedInProvinceID", ISLAND),
        ("feedInHomeX", home.x),
        ("feedInHomeY", home.y),
    ]
    for number, village in enumerate(villages, 1):
        rows += [(f"feedInVillage{number}X", village.x), (f"feedInVillage{number}Y", village.y)]
    write_table("head.tsv", "key value", rows + [("furthestDistanceBetweenTwoPlayerCities", farthest)])
    return farthest


def write_waters(courses, wild, zones, land):
    """Rivers and lakes, and the names of seas and wild countries."""
    lakes = {name: flow(points, rng, step=5, sway=0.8) for name, points in read_lines("lake")}
    write_table(
        "rivers.tsv",
        "name width course",
        [
            (name, width, " ".join(f"{x:.1f},{y:.1f}" for x, y in course))
            for width, lines in ((1.3, courses), (6, lakes))
            for name, course in lines.items()
        ],
    )
    write_table(
        "seas.tsv",
        "name x y height",
        [(name, *label_sea(name, project(*points[0]), land)) for name, points in read_lines("sea")],
    )
    write_table(
        "wild.tsv",
        "land name x y",
        [(k, name, round(x), round(y)) for k, (name, (x, y)) in enumerate(wild) if owner_of_wild(k) in zones],
    )


def main():
    provinces, places = read_gazetteer()
    island, settlers = newcomers_island(rng)
    home, *villages = settlers
    wood, stone, clay, wheat = 1, 2, 4, 42
    provinces[ISLAND] = dict(name="Insula Tironum", level=0, culture="italic", goods=[wood, stone, clay, wheat])
    land = islands_worth_drawing([*read_land(), island], places + settlers)
    places += settlers
    ground = Ground(land, rng)
    courses = {name: flow(points, rng) for name, points in read_lines("river")}
    ridges = {name: flow(points, rng, step=14, sway=3) for name, points in read_lines("ridge")}
    for course in ridges.values():
        ground.add_ridge(course)
    for course in courses.values():
        ground.add_river(course)
    settle_apart(places, ground, rng)
    wild = [(name, project(*points[0])) for name, points in read_lines("wild")]
    wild = [(name, (x, y)) for name, (x, y) in wild if 0 < x < WIDTH and 0 < y < HEIGHT]
    owner = divide(places, provinces, ground, wild, land, rng)
    zones = draw_zones(places, owner, ground, land)
    join_surrounding_provinces(places, zones)
    move_inside_zones(places, zones)
    assign_kinds(places, provinces)
    assign_commodities(places, provinces)
    supply_newcomers(places, provinces)
    links = link(places, zones, ground)

    capital = {place.province: place for place in places if place.kind == "capital"}
    capital[ISLAND] = min(capital.values(), key=lambda place: math.dist(place.position, home.position))
    outlines = {
        number: sorted(
            outline([ring for k, place in enumerate(places) if place.province == number for ring in zones[k]]), key=area
        )
        for number in sorted(provinces)
    }
    dry = prep(unary_union(land))
    write_places(places, provinces, capital, links)
    shapes = write_shapes(places, zones, outlines, wild)
    write_provinces(provinces, outlines, capital, home, dry)
    write_markers(provinces, outlines)
    write_table(
        "relief.tsv",
        "what x y frame facing scale zoomTrigger",
        relief(ridges, places, ground, provinces, owner),
    )
    farthest = write_head(places, home, villages)
    write_waters(courses, wild, zones, dry)
    print(len(places), "places,", len(links), "links,", shapes, "shapes,", farthest, "between the farthest cities")


if __name__ == "__main__":
    main()
