"""The places of the empire as its sources tell them: the gazetteer, the coast, and the newcomers' island."""
import math
from collections import defaultdict
from pathlib import Path

from shapely.geometry import Point, Polygon, box
from shapely.ops import unary_union
from shapely.prepared import prep

from chart import HEIGHT, WIDTH, project

HERE = Path(__file__).parent
ISLAND = 48  # the newcomers' province
LEAST_DISTANCE = 13  # between two places


class Place:
    def __init__(self, name, x, y, province, order=99, mark="", is_invented=False):
        self.name, self.x, self.y, self.province = name, x, y, province
        self.order = order  # its rank within the province, from 0 for the capital; 99 for invented places
        self.mark = mark  # what the gazetteer says that it is, see the head of gazetteer.txt
        self.is_invented = is_invented  # founded by zones.divide() where the known places leave too much room
        self.kind = None  # a key of KINDS in make.py, or "settlement"
        self.commodity = 0

    @property
    def position(self):
        return self.x, self.y


def read_gazetteer():
    """The provinces by number, and their places."""
    provinces, places, province = {}, [], None
    for line in open(HERE / "gazetteer.txt", encoding="utf8"):
        if line.startswith("="):
            head, goods = line[1:].split(":")
            number, level, culture, name = head.strip().split(" ", 3)
            province = int(number)
            provinces[province] = dict(
                name=name, level=int(level), culture=culture, goods=[int(commodity) for commodity in goods.split()]
            )
        elif line.strip() and not line.startswith("#"):
            # The places in a province's second line rank between those in its first
            shift = 0.5 if any(place.province == province for place in places) else 0
            for order, entry in enumerate(line.split(";")):
                words = entry.split()
                mark = "" if "." in words[-1] else words.pop()  # only coordinates have a point
                *name, longitude, latitude = words
                x, y = project(float(longitude), float(latitude))
                places.append(Place(" ".join(name), x, y, province, order + shift, mark))
    return provinces, places


def read_land():
    pieces = []  # [the ring of the coast, the rings of the lakes] of each piece of land
    for line in open(HERE / "coast.txt"):
        kind, *points = line.split()
        ring = [tuple(map(float, point.split(","))) for point in points]
        if kind == "land":
            pieces.append([ring, []])
        else:
            pieces[-1][1].append(ring)
    return [Polygon(coast, lakes).buffer(0) for coast, lakes in pieces]


def newcomers_island(rng):
    """The newcomers' island is invented and lies where the sea has room for it. Returns its shape and its places, the home
    first."""
    x, y = (round(value) for value in project(11.95, 40.45))
    places = [
        ("Insula Tironum", x, y),
        ("Vicus Piscatorum", x - 15, y - 5),
        ("Vicus Aquariorum", x + 11, y - 13),
        ("Vicus Lignariorum", x + 12, y + 10),
    ]
    ring = []
    for k in range(30):
        angle = k * math.tau / 30
        reach = 25 + 3.2 * math.sin(2 * angle + 1) + 2.4 * math.sin(5 * angle) + rng.uniform(-1.4, 1.4)
        ring.append((x - 1 + reach * 1.15 * math.cos(angle), y - 1 + reach * 0.95 * math.sin(angle)))
    return Polygon(ring), [Place(name, px, py, ISLAND, order) for order, (name, px, py) in enumerate(places)]


def islands_worth_drawing(land, places):
    """Returns large pieces of land as they are, narrow islands a little wider, and of the small islands only those with a
    place, made large enough for it."""
    large = [piece for piece in land if piece.area >= 70]
    mainland = prep(unary_union(large))

    def widened(piece):
        width = 2 * piece.area / piece.length
        is_alone = all(piece.distance(other) > 4.5 for other in large if other is not piece)
        return piece.buffer((9 - width) * 0.4) if piece.area < 1500 and width < 9 and is_alone else piece

    kept = [widened(piece) for piece in large]
    for piece in land:
        if piece.area < 70 and any(
            piece.distance(Point(place.position)) < 5 and not mainland.contains(Point(place.position))
            for place in places
        ):
            while piece.area < 90:
                piece = piece.buffer(1)
            kept.append(piece)
    united = unary_union(kept).intersection(box(0, 0, WIDTH, HEIGHT))
    return sorted((piece.simplify(0.9) for piece in united.geoms), key=lambda piece: -piece.area)


def settle_apart(places, ground, rng):
    """Moves places off the water and out of each other's way."""

    def is_inland(x, y, margin=3.5):
        return all(
            ground.piece_at(x + dx * margin, y + dy * margin)
            for dx, dy in ((0, 0), (1, 0), (-1, 0), (0, 1), (0, -1), (0.7, 0.7), (-0.7, 0.7), (0.7, -0.7), (-0.7, -0.7))
        )

    def move_ashore(place):
        """To the nearest spot that is inland, or else to the nearest on land."""
        spots = [
            (math.hypot(dx, dy) + (0 if is_inland(place.x + dx, place.y + dy) else 9), dx, dy)
            for dx in range(-16, 17, 2)
            for dy in range(-16, 17, 2)
            if ground.piece_at(place.x + dx, place.y + dy)
        ]
        if spots:
            _, dx, dy = min(spots)
            place.x, place.y = place.x + dx, place.y + dy

    cell = 16  # map units
    for _ in range(80):
        grid = defaultdict(list)
        for place in places:
            grid[int(place.x // cell), int(place.y // cell)].append(place)
        has_pushed = False
        for place in places:
            if place.province == ISLAND:
                continue
            column, row = int(place.x // cell), int(place.y // cell)
            around = [(column + dx, row + dy) for dx in (-1, 0, 1) for dy in (-1, 0, 1)]
            for other in [other for key in around for other in grid.get(key, ())]:
                away = math.dist(place.position, other.position)
                if place is not other and away < LEAST_DISTANCE:
                    push = (LEAST_DISTANCE + 0.8 - away) / 2 / max(away, 0.1)
                    place.x, place.y = (
                        place.x + (place.x - other.x) * push + rng.uniform(-0.1, 0.1),
                        place.y + (place.y - other.y) * push + rng.uniform(-0.1, 0.1),
                    )
                    has_pushed = True
            if not is_inland(place.x, place.y):
                move_ashore(place)
        if not has_pushed:
            break
