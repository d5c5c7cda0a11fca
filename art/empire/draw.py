#!/usr/bin/python3
"""Draws the map in assets/empire/ as a picture, to look at it: draw.py [levels], or for a part of the map
draw.py [levels] x y width height scale file.png (map units, y to the north). With `levels` the provinces are coloured by
their level."""
import math, sys
from pathlib import Path
from PIL import Image, ImageDraw, ImageFilter, ImageFont

HERE = Path(__file__).parent
sys.path += [str(HERE / folder) for folder in ("source", "../kit")]
from chart import node_id, table
from labels import ARCHES, EM, SCALES, way_up
from pictures import channels

FONT = "/usr/share/fonts/truetype/dejavu/DejaVuSerif-Bold.ttf"
SLANTED = "/usr/share/fonts/truetype/dejavu/DejaVuSerifCondensed-BoldItalic.ttf"
WATER, INK = "#43969f", "#3b2417"
TINTS = "#dcb765", "#c98560", "#a3b06b", "#d9a68c", "#93a9a0", "#b99a73", "#b296a6", "#cfc08a"
LEVEL_TINTS = "#ffffff", "#d7e096", "#95b473", "#719ab0", "#a95554", "#a71dcc"
PLACES = {  # colour and radius of each kind
    "capital": ("#d0402f", 3.2),
    "city": ("#b5532f", 2.4),
    "town": ("#e8cf7a", 1.8),
    "stronghold": ("#5a3a20", 2.2),
    "sacred": ("#e8e8e0", 2.0),
    "settlement": ("#8c7a4a", 1.3),
}
OVERSAMPLE = 2


def tints_by_neighbour(provinces):
    """A colour for each province that differs from its neighbours'."""
    tint = {}
    for number in sorted(provinces, key=int):
        used = {tint.get(neighbour) for neighbour in provinces[number]["neighbours"].split()}
        free = [colour for colour in TINTS if colour not in used] or [TINTS[0]]
        tint[number] = free[int(number) * 5 % len(free)]
    return tint


def shaded(colour, number):
    """The colour a little lighter or darker, so that the zones of a province can be told apart."""
    shade = 1 + (number * 7 % 5 - 2) * 0.012
    return tuple(min(255, round(channel * shade)) for channel in channels(colour))


class Chart:
    """A part of the map; lengths are given in map units."""

    def __init__(self, x, y, width, height, scale, by_level=False):
        self.x, self.y, self.width, self.height, self.scale = x, y, width, height, scale
        self.pixels = scale * OVERSAMPLE  # to a map unit
        self.size = round(width * self.pixels), round(height * self.pixels)
        self.picture = Image.new("RGB", self.size, WATER)
        self.pen = ImageDraw.Draw(self.picture)
        self.shapes = [
            (shape, [tuple(map(int, point.split(","))) for point in shape["ring"].split()])
            for shape in table("shapes.tsv")
        ]
        self.provinces = {province["id"]: province for province in table("provinces.tsv")}
        if by_level:
            self.tint = {number: LEVEL_TINTS[int(p["level"])] for number, p in self.provinces.items()}
        else:
            self.tint = tints_by_neighbour(self.provinces)

    def position(self, x, y):
        return (x - self.x) * self.pixels, (self.y + self.height - y) * self.pixels

    def line_width(self, width):
        return max(1, round(width * self.pixels))

    def outline(self, ring, colour, width):
        """A closed line; two points beyond its end give it a round corner there."""
        points = [self.position(*point) for point in ring + ring[:2]]
        self.pen.line(points, fill=colour, width=self.line_width(width), joint="curve")

    def draw(self):
        self.draw_shores()
        self.draw_land()
        self.draw_rivers()
        for shape, ring in self.shapes:
            if shape["of"] == "province":
                self.outline(ring, "#5b3a26", 1.1)
        self.draw_relief()
        self.draw_province_names()
        if self.scale >= 1.5:
            self.draw_places()
        else:
            self.draw_capitals()
        for sea in table("seas.tsv"):
            font = ImageFont.truetype(SLANTED, round(int(sea["height"]) * self.pixels))
            position = self.position(int(sea["x"]), int(sea["y"]))
            self.pen.text(position, sea["name"].upper(), font=font, fill="#c9ebe6", anchor="mm")

    def draw_shores(self):
        """Two bands of shallow water around the land."""
        for reach, colour in ((15, "#57a8ae"), (7, "#7dc0bf")):
            for shape, ring in self.shapes:
                if shape["of"] in ("province", "land"):
                    self.outline(ring, colour, reach * min(1, 0.5 + 0.5 / self.scale))

    def draw_land(self):
        """Wild countries in grey, the places' zones in the colours of their provinces."""
        for shape, ring in self.shapes:
            if shape["of"] == "land":
                points = [self.position(*point) for point in ring]
                self.pen.polygon(points, fill="#9d9c88")
                self.pen.line(points + points[:1], fill="#84836f", width=self.line_width(0.8))
        # The shapes name a settlement by its ordinal
        province_of = {
            **{("node", str(node_id(int(n["x"]), int(n["y"])))): n["province"] for n in table("nodes.tsv")},
            **{("settlement", s["ordinal"]): s["province"] for s in table("settlements.tsv")},
        }
        for shape, ring in self.shapes:
            if shape["of"] in ("node", "settlement"):
                colour = shaded(self.tint[province_of[shape["of"], shape["id"]]], int(shape["id"]))
                points = [self.position(*point) for point in ring]
                self.pen.polygon(points, fill=colour)
                darker = tuple(round(channel * 0.86) for channel in colour)
                self.pen.line(points + points[:1], fill=darker, width=self.line_width(0.5))

    def draw_rivers(self):
        """Rivers and lakes, as far as there is land under them."""
        land, rivers, nothing = (Image.new("L", self.size, 0) for _ in range(3))
        land_pen, river_pen = ImageDraw.Draw(land), ImageDraw.Draw(rivers)
        for shape, ring in self.shapes:
            if shape["of"] in ("province", "land"):
                land_pen.polygon([self.position(*point) for point in ring], fill=255)
        for river in table("rivers.tsv"):
            course = [self.position(*map(float, point.split(","))) for point in river["course"].split()]
            width = float(river["width"])
            if width > 3:  # a lake's ends are round
                radius = width * self.pixels / 2
                for x, y in course:
                    river_pen.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)
            river_pen.line(course, fill=255, width=self.line_width(width), joint="curve")
        self.picture.paste(Image.new("RGB", self.size, WATER), mask=Image.composite(rivers, nothing, land))

    def draw_relief(self):
        for row in table("relief.tsv"):
            x, y = self.position(float(row["x"]), float(row["y"]))
            unit = self.pixels * float(row["scale"])
            if row["what"] == "mountain":
                left, top, right, foot = x - 4 * unit, y - 4 * unit, x + 4 * unit, y + 2 * unit
                self.pen.polygon([(left, foot), (x, top), (right, foot)], fill="#a9a49c")
                self.pen.polygon([(x, top), (right, foot), (x + unit, foot)], fill="#7d776f")
                continue
            colour = "#6f9a45" if row["what"] == "wood" else "#93a656"
            for offset in (-1.6, 0, 1.6):  # three trees
                tree_x, top = x + offset * unit, y - 1.5 * unit + abs(offset) * 0.5 * unit
                self.pen.ellipse((tree_x - 1.5 * unit, top, tree_x + 1.5 * unit, y + 1.5 * unit), fill=colour)

    def draw_province_names(self):
        names = Image.new("L", self.size, 0)
        for province in self.provinces.values():
            self.draw_bent_name(names, province)
        glow = names.filter(ImageFilter.GaussianBlur(1.2 * self.pixels)).point(lambda value: min(150, value))
        self.picture.paste(Image.new("RGB", self.size, "#fff4d6"), mask=glow)
        self.picture.paste(Image.new("RGB", self.size, INK), mask=names)

    def draw_bent_name(self, names, province):
        """Letter by letter along the label's curve, as bend() in source/labels.py measures it."""
        text, em = province["name"].upper(), EM * SCALES[int(province["size"])]
        length = em * 0.7 * len(text)
        font = ImageFont.truetype(FONT, max(4, round(em * 0.8 * self.pixels)))
        turn = -math.radians(int(province["rotation"]))
        arch = ARCHES[int(province["curve"])] * em / EM
        for k, letter in enumerate(text):
            share = (k + 0.5) / len(text)
            way = way_up(share)
            along, up = (share - 0.5) * length, arch * (3 * way * way - 2 * way**3)
            slope = arch * (6 * way - 6 * way * way) / 0.7 * (1 if share < 0.5 else -1) / length
            x, y = self.position(
                int(province["x"]) + math.cos(turn) * along - math.sin(turn) * up,
                int(province["y"]) + math.sin(turn) * along + math.cos(turn) * up,
            )
            side = round(em * 1.6 * self.pixels) + 6
            patch = Image.new("L", (side, side), 0)
            ImageDraw.Draw(patch).text((side / 2, side / 2), letter, font=font, fill=235, anchor="mm")
            patch = patch.rotate(math.degrees(turn + math.atan(slope)), resample=Image.BICUBIC)
            names.paste(255, (round(x - side / 2), round(y - side / 2)), patch)

    def dot(self, x, y, radius, colour, outline):
        """A place; x and y in pixels."""
        radius *= self.pixels
        box = x - radius, y - radius, x + radius, y + radius
        self.pen.ellipse(box, fill=colour, outline=INK, width=self.line_width(outline))

    def draw_capitals(self):
        for node in table("nodes.tsv"):
            if node["what"] == "capital":
                self.dot(*self.position(int(node["x"]), int(node["y"])), 5, PLACES["capital"][0], 1)

    def draw_places(self):
        """All places; from a scale of 2 on with sea links, from 3 on with every name."""
        if self.scale >= 2:
            for link in table("links.tsv"):
                if link["by"] == "sea":
                    ends = [self.position(int(link[f"x{end}"]), int(link[f"y{end}"])) for end in "12"]
                    self.pen.line(ends, fill="#c9ebe6", width=self.line_width(0.4))
        large, small = (ImageFont.truetype(FONT, round(size * self.pixels)) for size in (5.2, 3.6))
        for place in [*table("settlements.tsv"), *table("nodes.tsv")]:
            kind = place.get("what", "settlement")
            colour, radius = PLACES[kind]
            x, y = self.position(int(place["x"]), int(place["y"]))
            if not (0 < x < self.size[0] and 0 < y < self.size[1]):
                continue
            self.dot(x, y, radius, colour, 0.3)
            if kind in ("capital", "city") or self.scale >= 3:
                self.pen.text(
                    (x, y + radius * self.pixels),
                    place["name"],
                    font=large if kind == "capital" else small,
                    fill="#fff8e6",
                    stroke_width=round(0.6 * self.pixels),
                    stroke_fill="#301a14",
                    anchor="ma",
                )

    def save(self, path):
        size = round(self.width * self.scale), round(self.height * self.scale)
        self.picture.resize(size, Image.LANCZOS).save(path)


def main(words):
    by_level = "levels" in words
    words = [word for word in words if word != "levels"]
    parts = [(0, 0, 3000, 2400, 0.65, HERE / "empire.png"), (960, 880, 620, 600, 2.6, HERE / "italy.png")]
    if words:
        *numbers, path = words
        parts = [(*map(float, numbers), path)]
    for *part, path in parts:
        chart = Chart(*part, by_level=by_level)
        chart.draw()
        chart.save(path)


if __name__ == "__main__":
    main(sys.argv[1:])
