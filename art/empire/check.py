#!/usr/bin/python3
"""Checks assets/empire/ against everything the definition file and the game need of it. Prints each fault, and
exits with 1 if there is any."""
import math, sys
from collections import Counter, defaultdict
from pathlib import Path
from shapely.geometry import Point, Polygon
from shapely.ops import unary_union

HERE = Path(__file__).parent
sys.path += [str(HERE / folder) for folder in ("source", "../kit")]
import chart
from chart import node_id
from shapes import area

faults = []
NORTH_END = 2325  # the camera looks no further north
NUM_PEOPLES = 38  # in the enumeration EmpireEnemyTypes; each has at most one marker
NEAR, FAR = 150, 350  # map units; a newcomer needs some commodities within the first and every one within the second


def check(is_sound, *message):
    if not is_sound:
        faults.append(" ".join(map(str, message)))


def table(name):
    """The rows of a table. What looks like a whole number becomes one, even a list with a single entry."""
    return [
        {key: int(text) if text.lstrip("-").isdigit() else text for key, text in row.items()}
        for row in chart.table(name)
    ]


head = {row["key"]: row["value"] for row in table("head.tsv")}
provinces = {province["id"]: province for province in table("provinces.tsv")}
nodes, settlements = table("nodes.tsv"), table("settlements.tsv")
links, markers = table("links.tsv"), table("markers.tsv")
places = {(place["x"], place["y"]): place for place in [*nodes, *settlements]}
island = head["feedInProvinceID"]

# Places
check(len(places) == len(nodes) + len(settlements), "two places share a spot")
for name, count in Counter(place["name"] for place in places.values()).items():
    check(count == 1, name, "stands", count, "times")
# Each kind of node, numbered as KINDS in make.py, and the levels of the provinces that may have it
LEVELS_OF_KIND = {1: range(0, 6), 3: range(0, 6), 4: range(2, 5), 7: range(1, 6), 13: range(1, 5)}
TOWN = 3  # a kind
goods = {*range(1, 6), *range(8, 49)}  # the numbers 6 and 7 aren't used
capitals = {(node["x"], node["y"]) for node in nodes if node["what"] == "capital"}
for place in places.values():
    check(
        20 <= place["x"] <= head["width"] - 20 and 0 <= place["y"] <= NORTH_END,
        place["name"],
        "lies where the camera doesn't look",
    )
    check(
        place["provinceLevel"] == provinces[place["province"]]["level"],
        place["name"],
        "has another level than its province",
    )
    if "kind" in place:  # a node; settlements have none
        check(place["level"] in range(1, 6), place["name"], "has level", place["level"])
        check(
            place["provinceLevel"] in LEVELS_OF_KIND[place["kind"]],
            place["name"],
            "is a",
            place["what"],
            "in level",
            place["provinceLevel"],
        )
        check(
            (place["commodity"] in goods) == (place["kind"] == TOWN), place["name"], "has commodity", place["commodity"]
        )
        check((place["tradeX"], place["tradeY"]) in capitals, place["name"], "has no trade node")
    else:
        check(place["commodity"] in goods, place["name"], "has commodity", place["commodity"])
check(
    [settlement["ordinal"] for settlement in settlements] == list(range(len(settlements))),
    "settlements aren't in order",
)
for name in ("Home", "Village1", "Village2", "Village3"):
    place = places.get((head[f"feedIn{name}X"], head[f"feedIn{name}Y"]))
    is_sound = place and place["province"] == island and ("kind" in place) == (name == "Home")
    check(is_sound, f"the newcomers lack feedIn{name}")
from_west = sorted(places)
for k, a in enumerate(from_west):
    for b in from_west[k + 1 : k + 60]:  # the next ones to the east; any others are further than 9 units away
        check(math.dist(a, b) >= 9, places[a]["name"], "and", places[b]["name"], "stand too close:", math.dist(a, b))
# See mapCoordFixup() in model/rules/MapDistance.h
check((1312, 1184) not in places, "the client would move the settlement at (1312, 1184)")

# Provinces
for province in provinces.values():
    # Clients may keep a list of 200 provinces, or one as long as that of the places, with the id as index
    check(0 < province["id"] < min(200, len(places)), province["name"], "has an id out of range")
    check(
        0 <= province["size"] <= 7 and 0 <= province["curve"] <= 6 and abs(province["rotation"]) <= 90,
        province["name"],
        "has a bad label",
    )
    near = [int(number) for number in str(province["neighbours"]).split()]
    check(
        all(province["id"] in map(int, str(provinces[number]["neighbours"]).split()) for number in near),
        province["name"],
        "has one-sided neighbours",
    )
    if province["level"] == 1:
        check(
            all(provinces[number]["level"] in (1, 2, 5) for number in near),  # 5: Latium, around Rome
            province["name"],
            "borders on ground too hard for newcomers",
        )
    if province["id"] != island:
        check(
            sum(node["province"] == province["id"] and node["what"] == "capital" for node in nodes) == 1,
            province["name"],
            "has not one capital",
        )
        check(
            any(node["province"] == province["id"] and node["what"] == "city" for node in nodes),
            province["name"],
            "has no city to live in",
        )

# Links
graph, seen = defaultdict(set), set()
for link in links:
    a, b = (link["x1"], link["y1"]), (link["x2"], link["y2"])
    check(a in places and b in places and a != b, "a link leads nowhere:", a, b)
    check((min(a, b), max(a, b)) not in seen, "a link stands twice:", a, b)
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
    is_island = {places[position]["province"] for position in reached} == {island}
    names = [places[position]["name"] for position in reached]
    check(len(reached) > len(places) / 2 or is_island, "cut off:", names[:5])
    waiting -= reached

# Shapes
rings = defaultdict(list)  # (kind of owner, the owner's id) -> polygons
total = defaultdict(float)  # area by kind of owner
# The table names a settlement by its ordinal
position_of = {("node", node_id(node["x"], node["y"])): (node["x"], node["y"]) for node in nodes}
position_of.update(
    {("settlement", settlement["ordinal"]): (settlement["x"], settlement["y"]) for settlement in settlements}
)
for row in table("shapes.tsv"):
    ring = [tuple(map(int, point.split(","))) for point in row["ring"].split()]
    shape = Polygon(ring)
    owner = row["of"], row["id"]
    check(len(set(ring)) == len(ring) >= 3 and shape.is_valid and area(ring) < 0, *owner, "is no simple clockwise ring")
    check(all(0 <= x <= head["width"] and 0 <= y <= head["height"] for x, y in ring), *owner, "leaves the map")
    triangles = [[ring[int(corner)] for corner in triangle.split(",")] for triangle in row["triangles"].split()]
    fills = all(area(triangle) > 0 for triangle in triangles) and sum(map(area, triangles)) == -area(ring)
    check(fills, *owner, "isn't filled by its triangles")
    rings[owner].append(shape)
    total[row["of"]] += shape.area
for owner, position in position_of.items():
    point = Point(position)
    is_inside = rings[owner] and rings[owner][0].contains(point) and rings[owner][0].exterior.distance(point) >= 1.5
    check(is_inside, places[position]["name"], "doesn't stand inside its zone")
zones = [shape for (of, _), shapes in rings.items() if of in ("node", "settlement", "land") for shape in shapes]
check(unary_union(zones).area == sum(z.area for z in zones), "zones overlap")
check(total["province"] == total["node"] + total["settlement"], "provinces and their zones differ")

# Invasions
check(
    len({marker["id"] for marker in markers}) == len(markers)
    and all(0 <= marker["id"] < NUM_PEOPLES for marker in markers),
    "marker ids",
)
ground = unary_union(zones).buffer(0)
for marker in markers:
    check(
        ground.contains(Point(marker["x"], marker["y"])) == bool(marker["isOnLand"]),
        marker["name"],
        "marker: land or sea?",
        marker["x"],
        marker["y"],
    )
    check(
        marker["targets"] != "" and all(int(number) in provinces for number in str(marker["targets"]).split()),
        marker["name"],
        "marker has no targets",
    )

# What a newcomer finds around the first city
farthest, fewest = 0, 999  # way to a commodity, number of commodities near
for city in [node for node in nodes if node["what"] == "city" and node["provinceLevel"] == 1]:
    distance = defaultdict(lambda: 9999)  # commodity -> to its nearest source
    for place in places.values():
        if place["commodity"] and place["provinceLevel"] in (1, 2):
            away = math.dist((place["x"], place["y"]), (city["x"], city["y"]))
            distance[place["commodity"]] = min(distance[place["commodity"]], away)
    farthest = max(farthest, *(distance[commodity] for commodity in goods))
    fewest = min(fewest, sum(away < NEAR for away in distance.values()))
check(farthest <= FAR and fewest >= 10, "newcomers lack commodities:", round(farthest), fewest)

sizes = sorted((rings[owner][0].area, places[position]["name"]) for owner, position in position_of.items())
check(sizes[0][0] >= 60, "too small a zone:", *sizes[0])
levels = Counter((place["provinceLevel"], place.get("what", "settlement")) for place in places.values())
print(
    len(provinces),
    "provinces,",
    len(places),
    "places,",
    len(links),
    "links;",
    len(zones),
    "zones of",
    round(total["node"] + total["settlement"]),
    "square units",
)
for level in range(6):
    print("level", level, {kind: count for (of, kind), count in sorted(levels.items()) if of == level})
print(f"from any first city: every commodity within {farthest:.0f} units, at least {fewest} kinds within {NEAR}")
print(
    "smallest zones:",
    ", ".join(f"{name} {size:.0f}" for size, name in sizes[:6]),
    "; half are above",
    round(sizes[len(sizes) // 2][0]),
)
print("\n".join(faults) or "no fault")
sys.exit(bool(faults))
