"""Parts of great buildings and harbours: decks, derricks, round roofs, battlements. Measures are explained in kit.py."""
import math
from geometry import on_circle


class Works:
    def deck(self, x, y, w, d, z=0.12, along="x", surface="timber", posts=True):
        """Planks that run along "x" or "y", on posts; returns its top."""
        count = max(3, round((d if along == "x" else w) / 0.13))
        for k in range(count):
            off = (k + 0.5) / count - 0.5  # from the middle, as a share of the deck
            if along == "x":
                self.box(
                    x, y + off * d, z - 0.04, w + self.random.uniform(-0.05, 0.02), d / count * 0.93, 0.045, surface
                )
            else:
                self.box(
                    x + off * w, y, z - 0.04, w / count * 0.93, d + self.random.uniform(-0.05, 0.02), 0.045, surface
                )
        self.box(x, y, z - 0.09, w - 0.06, d - 0.06, 0.05, "wood")
        if posts:
            for sx in (-1, 1):
                for sy in (-1, 0, 1):
                    px, py = x + sx * (w / 2 - 0.02), y + sy * (d / 2 - 0.05)
                    self.pole((px, py, -0.02), (px, py, z + 0.10), 0.035, "wood")
        return z + 0.005

    def derrick(self, x, y, z=0.12, h=0.95, turn=0, reach=0.62, load="timber"):
        """A small wooden crane with its load."""
        with self.at(x, y, z, turn):
            self.box(0, 0, 0, 0.16, 0.16, 0.08, "wood")
            self.pole((0, 0, 0), (0, 0, h), 0.038, "wood")
            self.pole((-0.12, 0, 0), (0, 0, h * 0.6), 0.022, "timber")
            self.pole((-0.10, 0, h * 0.70), (reach, 0, h * 1.12), 0.03, "timber")
            self.pole((0, 0, h * 0.98), (reach * 0.95, 0, h * 1.10), 0.008, "canvas")  # a rope
            self.pole((reach, 0, h * 1.12), (reach, 0, h * 0.45), 0.008, "canvas")
            self.box(reach, 0, h * 0.45 - 0.15, 0.17, 0.17, 0.15, load)

    def bale(self, x, y, z=0.05, r=0.08, surface="linen"):
        self.ball(x, y, z + r * 0.8, r, surface, flat=0.95, rough=0.18)
        self.ball(x, y, z + r * 1.75, r * 0.35, surface, flat=0.9)

    def tiled_cone(self, x, y, z, r, rise, tiles="tile", hole=0):
        """A round tiled roof, in rings of single tiles; `hole` is the radius of an opening at its top."""
        rings = max(2, round((r - hole) / 0.19))
        for ring in range(rings):
            outer, inner = r + (hole - r) * ring / rings, r + (hole - r) * (ring + 1) / rings
            low, high = z + rise * ring / rings, z + rise * (ring + 1) / rings
            count = max(8, round(math.tau * outer / 0.15))
            for tile in range(count):
                points = []
                for across, bump in ((0, 0), (0.22, 0), (0.34, 0.026), (0.66, 0.026), (0.78, 0), (1, 0)):
                    angle = (tile + across) * math.tau / count
                    points += [
                        on_circle(outer, angle, low + 0.026 + bump, x, y),
                        on_circle(inner, angle, high + bump, x, y),
                    ]
                self.mesh(tiles, points, [(2 * j, 2 * j + 2, 2 * j + 3, 2 * j + 1) for j in range(5)])

    def slit(self, x, z, w=0.07, h=0.20):
        """An arrow slit, for use within on_wall()."""
        self.box(x, 0, z, w, 0.03, h, "dark")

    def battlements(self, x, y, z, w, d, surface="ashlar", size=0.13):
        """A ledge around the top of a w by d block, with merlons `size` wide."""
        self.box(x, y, z, w + 0.09, d + 0.09, 0.06, "stone")
        merlon = lambda px, py: self.box(px, py, z + 0.06, size, size, 0.12, surface)
        count = max(2, round(w / (size * 2)))
        for side in (-1, 1):
            for k in range(count + 1):
                merlon(x + (k / count - 0.5) * w, y + side * d / 2)
        count = max(2, round(d / (size * 2)))
        for side in (-1, 1):
            for k in range(count + 1):
                merlon(x + side * w / 2, y + (k / count - 0.5) * d)

    def building_site(self, *places, z=0.06):
        """What stands about while men build. The places (x, y) get in turn a crane, blocks, logs, a mason's tent, a cart
        and heaps, each with its workers."""
        kinds = "crane", "blocks", "logs", "tent", "cart", "heaps"
        for k, (x, y) in enumerate(places):
            kind, turn = kinds[k % 6], (20, 200, 110, 290)[k % 4]
            if kind == "crane":
                self.derrick(x, y, z, 1.15, turn, reach=0.70)
                self.person(x + 0.34, y - 0.30, "blue", z)
                self.person(x - 0.22, y - 0.34, "canvas", z)
            elif kind == "blocks":
                for i in range(9):  # two rows of three, and three on top
                    column, row, layer = i % 3, i // 3 % 2, i // 6
                    stone = ("marble", "ashlar")[i % 2]
                    self.box(x + column * 0.26 - 0.26, y + row * 0.24 - 0.12, z + layer * 0.15, 0.22, 0.20, 0.15, stone)
                self.person(x + 0.10, y - 0.44, "white", z)
            elif kind == "logs":
                self.logs(x, y, 0.9, 4, 0.055, z, turn + 40)
                self.person(x + 0.35, y - 0.35, "crimson", z)
            elif kind == "tent":
                self.canopy(x, y, 0.62, 0.50, 0.46, rise=0.24, colours=("canvas", "crimson"), z=z)
                self.table(x, y, 0.40, 0.22, 0.17, z)
                self.person(x - 0.12, y - 0.22, "gold", z)
            elif kind == "cart":
                self.cart(x, y, load="stone", z=z)
                self.person(x - 0.30, y - 0.16, "canvas", z)
            else:
                self.heap(x, y, 0.26, "sand", bit=0.07, count=30, z=z)
                self.heap(x + 0.48, y - 0.10, 0.20, "rawstone", bit=0.06, count=22, z=z)
                self.person(x + 0.22, y - 0.30, "blue", z)
