"""Where the names of provinces and seas stand on the map. A label's middle, its size (0 to 7) and its turn (in degrees,
counter-clockwise) are found by trying."""
import math

from shapely.geometry import LineString, Point, Polygon, box
from shapely.ops import unary_union
from shapely.prepared import prep

from shapes import area

# As the map draws them: a letter is 0.7 em wide and 0.8 em high
EM = 8  # map units at the scale 1
SCALES = [0.4, 0.6, 1, 1.4, 1.8, 2.2, 2.6, 3]  # of the label sizes
ARCHES = 5, 3, 1, 0, -1, -3, -5  # how high the middle of a name rises over its ends, by curve


def place_label(shape, text, middle):
    """The x, y, turn and size at which the name is largest within its country."""
    cover = prep(shape)
    x0, y0, x1, y1 = shape.bounds
    spots = [
        (x, y)
        for x in range(int(x0), int(x1) + 1, max(4, int((x1 - x0) / 26)))
        for y in range(int(y0), int(y1) + 1, max(4, int((y1 - y0) / 26)))
        if cover.contains(Point(x, y))
    ]
    spots.sort(key=lambda spot: math.dist(spot, middle))

    def fits(x, y, turn, width, height):
        cosine, sine = math.cos(math.radians(turn)), math.sin(math.radians(turn))
        frame = ((-width, -height), (width, -height), (width, height), (-width, height), (-width, -height))
        return cover.contains(LineString([(x + cosine * u - sine * v, y + sine * u + cosine * v) for u, v in frame]))

    for size in range(7, -1, -1):
        em = EM * SCALES[size]
        length, height = em * 0.7 * len(text), em * 0.8
        for part in (1,) if size else (1, 0.85, 0.7, 0.5, 0.3, 0.1):  # the smallest name may reach out of its country
            found = []
            for x, y in spots:
                for turn in (0, 8, -8, 16, -16, 25, -25, 35, -35, 46, -46, 58, -58):
                    if fits(x, y, turn, length / 2 * part, height / 2 * part):
                        found.append((math.dist((x, y), middle) / (em * 2) + abs(turn) / 22, x, y, turn))
                        break
            if found:
                _, x, y, turn = min(found)
                return x, y, turn, size
    return round(middle[0]), round(middle[1]), 0, 0


def way_up(share):
    """How much of the way up its arch a letter has come; `share`: of the name's length that lies before it. The arch begins
    a fifth of that length before the name."""
    return (share + 0.2) / 0.7 if share < 0.5 else (1.2 - share) / 0.7


def bend(shape, text, x, y, turn, size):
    """The curve (0 arches most, 3 is straight, 6 sags most) that leaves the letters the most room."""
    scale = SCALES[size]
    cosine, sine = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    best = 0, 3
    for curve, arch in enumerate(ARCHES):
        room = 99
        for k in range(len(text)):
            share = (k + 0.5) / len(text)
            way = way_up(share)
            along = (share - 0.5) * EM * scale * 0.7 * len(text)
            up = arch * (3 * way * way - 2 * way**3) * scale
            letter = Point(x + cosine * along - sine * up, y + sine * along + cosine * up)
            room = min(room, shape.exterior.distance(letter) if shape.contains(letter) else 0)
        # A gentle arch is preferred to a high one or none
        best = max(best, (round(room + (0.8 if abs(arch) in (1, 3) else 0), 1), curve))
    return best[1]


def label_at_sea(rings, text, land):
    """Beside islands that are too small for their name: the nearest open water that holds it."""
    isles = [Polygon(ring) for ring in rings if area(ring) < 0]  # without the holes
    x0, y0, x1, y1 = unary_union(isles).bounds
    size = 3
    length, height = EM * SCALES[size] * 0.7 * len(text), EM * SCALES[size]
    weight = sum(isle.area**0.5 for isle in isles)
    best = None
    for x in range(int(x0 - length * 0.6), int(x1 + length * 0.6), 4):
        for y in range(int(y0 - 30), int(y1 + 31), 4):
            frame = box(x - length / 2, y - height / 2, x + length / 2, y + height / 2)
            away = sum(min(frame.distance(isle), 60) * isle.area**0.5 for isle in isles) / weight
            if (best is None or away < best[0]) and not land.intersects(frame):
                best = away, x, y
    return (*best[1:], 0, size) if best else None


def label_sea(text, middle, land):
    """The largest size at which a sea's name is clear of the land near its given place: x, y, height of the letters."""
    x, y = middle
    for size in range(7, 0, -1):
        em = 3.2 + 3.2 * size  # with some room around the letters
        length, height = em * 1.25 * 0.7 * len(text), em * 1.6
        spots = [(math.hypot(dx, dy), x + dx, y + dy) for dx in range(-48, 49, 6) for dy in range(-36, 37, 6)]
        free = [
            (away, px, py)
            for away, px, py in spots
            if not land.intersects(box(px - length / 2, py - height / 2, px + length / 2, py + height / 2))
        ]
        if free:
            _, px, py = min(free)
            return round(px), round(py), 6 + 3 * size
    return round(x), round(y), 9
