"""What each place is, which commodity it has, and which places are linked."""
import math
from collections import defaultdict

from gazetteer import ISLAND
from zones import edges_of, neighbours

# Of a province's places, by its level: player cities, resource towns, settlements, sacred spaces, strongholds
SHARES = {
    1: (0.30, 0.36, 0.32, 0.02, 0),
    2: (0.25, 0.34, 0.31, 0.03, 0.07),
    3: (0.21, 0.33, 0.31, 0.04, 0.11),
    4: (0.17, 0.31, 0.33, 0.04, 0.15),
    5: (0.5, 0.25, 0.25, 0, 0),
}
COMMODITIES = [*range(1, 6), *range(8, 49)]
BASICS = {1, 2, 3, 4, 5, 8, 9, 10, 12, 14, 16, 18, 20, 41, 42}  # of these every region needs more


def opening_rank(level):
    """Provinces are settled by level, from 1 on; Latium (5) and the newcomers' island (0) come last."""
    return level % 5 or 9


def assign_kinds(places, provinces):
    """Decides what each place is: as the gazetteer says, the others by the shares of their province's level."""
    for number, province in provinces.items():
        own = sorted((place for place in places if place.province == number), key=lambda p: (p.order, p.name))
        if number == ISLAND:
            for k, place in enumerate(own):
                place.kind = "settlement" if k else "city"
            continue
        own[0].kind = "capital"
        kinds = "city", "town", "settlement", "sacred", "stronghold"
        missing = {kind: round(share * len(own)) for kind, share in zip(kinds, SHARES[province["level"]])}
        if province["level"] < 5 and number % 2:  # provinces with odd numbers have at least one
            missing["sacred"] = max(1, missing["sacred"])
        for place in own[1:]:
            # The marks are listed at the head of gazetteer.txt
            place.kind = {"z": "sacred", "f": "stronghold", "c": "city", "": None}.get(place.mark, "town")
            if place.kind == "town":
                place.commodity = int(place.mark)
            if place.kind:
                missing[place.kind] -= 1
        missing = {kind: max(0, count) for kind, count in missing.items()}
        for place in [place for place in own if not place.kind and not place.is_invented][: missing["city"]]:
            place.kind = "city"
        free = [place for place in own if not place.kind][::-1]  # the least important first
        for kind in ("sacred", "stronghold"):
            for _ in range(missing[kind]):
                if free:
                    place = farthest_from_kind(free, kind, places)
                    place.kind = kind
                    free.remove(place)
        town_share = missing["town"] / max(1, missing["town"] + missing["settlement"])
        for k, place in enumerate(free):  # towns and settlements in turn, in their proportion
            is_town = int((k + 1) * town_share + 0.5) > int(k * town_share + 0.5)
            place.kind = "town" if is_town else "settlement"


def farthest_from_kind(free, kind, places):
    """Of the free places the one farthest from all of that kind; invented ones rather than others."""
    rivals = [place.position for place in places if place.kind == kind]

    def merit(place):
        away = min([math.dist(place.position, rival) for rival in rivals], default=0)
        return away * (1.5 if place.is_invented else 1), place.name

    return max(free, key=merit)


def assign_commodities(places, provinces):
    """Gives every town the commodity that it makes and every settlement that of its first cargo: the one whose nearest
    source is farthest away, with a preference for the province's own goods."""
    sources = defaultdict(list)  # commodity -> where it is found
    for place in places:
        if place.commodity:
            sources[place.commodity].append(place.position)
    level = lambda place: provinces[place.province]["level"]
    rome = places[0].position
    for kind in ("town", "settlement"):
        waiting = [place for place in places if place.kind == kind and not place.commodity]
        for place in sorted(waiting, key=lambda p: (opening_rank(level(p)), math.dist(p.position, rome))):
            goods = provinces[place.province].get("goods", ())

            def demand(commodity):
                away = min([math.dist(place.position, source) for source in sources[commodity]], default=900)
                preference = 0.3 if level(place) in (0, 1) else 1  # weak near newcomers, who need every kind
                basic = 1 + 0.5 * preference if commodity in BASICS else 1
                own = 1 + 0.6 * preference if commodity in goods else 1
                return min(away, 900) * basic * own, -commodity

            place.commodity = max(COMMODITIES, key=demand)
            sources[place.commodity].append(place.position)


def supply_newcomers(places, provinces):
    """Newcomers need every commodity near. So, as long as it helps, a source near a first city changes to the commodity
    that this city has farthest."""
    homes = [place.position for place in places if place.kind == "city" and provinces[place.province]["level"] == 1]
    suppliers = [place for place in places if place.commodity and provinces[place.province]["level"] in (1, 2)]

    def worst(commodity):
        """The way from the first city that has it farthest, and that city."""
        sources = [supplier.position for supplier in suppliers if supplier.commodity == commodity]
        return max((min((math.dist(home, source) for source in sources), default=9999), home) for home in homes)

    def replace_near(home, commodity):
        """Gives the commodity to a supplier near that home, unless this makes the supplier's old commodity as rare.
        Returns whether there was such a supplier."""
        limit = far[commodity][0]
        # The gazetteer's own towns keep their commodity
        near = [s for s in suppliers if not s.mark.isdigit() and math.dist(s.position, home) < limit * 0.7]
        for supplier in sorted(near, key=lambda supplier: math.dist(supplier.position, home)):
            old, supplier.commodity = supplier.commodity, commodity
            lost = worst(old)
            if lost[0] < limit - 1:
                far[old], far[commodity] = lost, worst(commodity)
                return True
            supplier.commodity = old
        return False

    far = {commodity: worst(commodity) for commodity in COMMODITIES}
    for _ in range(400):
        rarest = max(COMMODITIES, key=lambda commodity: (far[commodity], -commodity))
        if not replace_near(far[rarest][1], rarest):
            break


def link(places, zones, ground):
    """Land links between zones with a common border, sea links over straits, to islands and between ports."""
    borders, beside = neighbours(places, zones)
    links = {pair: "land" for pair, length in sorted(borders.items()) if length >= 2.5}
    # Linked places form a group. From each of them this leads, in one or more steps, to the group's head
    towards_head = list(range(len(places)))

    def head(k):
        """The place that stands for the group of place k."""
        while towards_head[k] != k:
            towards_head[k] = towards_head[towards_head[k]]
            k = towards_head[k]
        return k

    for a, b in links:
        towards_head[head(a)] = head(b)

    def water_share(a, b):
        """How much of the straight line between two places is water."""
        steps = 24
        points = [(a.x + (b.x - a.x) * k / steps, a.y + (b.y - a.y) * k / steps) for k in range(1, steps)]
        return sum(not ground.piece_at(*point) for point in points) / (steps - 1)

    ports = [k for k in coastal_places(zones, beside) if places[k].province != ISLAND]
    ways = sorted(
        (math.dist(places[a].position, places[b].position), a, b)
        for a in ports
        for b in ports
        if a < b and math.dist(places[a].position, places[b].position) < 420 and (a, b) not in links
    )
    crossings = defaultdict(int)
    for _, a, b in ways:  # what no road reaches, by the shortest way
        if head(a) != head(b):
            towards_head[head(a)] = head(b)
            links[a, b] = "sea"
            crossings[a] += 1
            crossings[b] += 1
    for away, a, b in ways:  # straits
        is_free = crossings[a] < 2 and crossings[b] < 2 and (a, b) not in links
        if away < 46 and is_free and water_share(places[a], places[b]) > 0.3:
            links[a, b] = "sea"
            crossings[a] += 1
            crossings[b] += 1
    lanes = defaultdict(int)
    for away, a, b in ways:  # the great ports of different provinces
        is_free = lanes[a] < most_lanes(places[a]) and lanes[b] < most_lanes(places[b]) and (a, b) not in links
        is_abroad = 70 < away < 330 and places[a].province != places[b].province
        if is_abroad and is_free and water_share(places[a], places[b]) > 0.93:
            links[a, b] = "sea"
            lanes[a] += 1
            lanes[b] += 1
    home, *villages = (k for k, place in enumerate(places) if place.province == ISLAND)
    for village in villages:
        links.setdefault((home, village), "land")
    return links


def coastal_places(zones, beside):
    """The places whose zone has an edge with nothing beyond it, neither another zone nor wild country."""
    wild = {edge for owner, rings in zones.items() if owner < 0 for edge in edges_of(rings)}
    return sorted({both[0] for edge, both in beside.items() if len(both) == 1 and edge not in wild})


def most_lanes(place):
    """How many distant ports a place may be linked to."""
    if place.kind == "capital":
        return 2
    return 1 if place.kind == "city" and (place.order < 3 or place.mark == "c") else 0
