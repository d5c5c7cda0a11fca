"""Parts of houses, gardens and workshops; goods, tools, beasts, statues. Their measures are explained in kit.py."""
import math
from geometry import GOLDEN_ANGLE, around, between, on_circle


class Town:
    # ---- parts of houses

    def porch(
        self,
        side,
        x,
        y,
        w,
        d,
        count=5,
        h=0.62,
        z=0.05,
        length=None,
        off=0,
        deep=0.42,
        tiles="tile",
        r=0.045,
        shaft="marble",
    ):
        """Columns and a lean-to roof along the "s" or "e" wall of a w by d block. `off`: how far from the wall's middle,
        `deep`: how far in front of the wall."""
        length = length or (w if side == "s" else d) - 0.1
        with self.on_wall(side, x, y, w, d):
            self.colonnade(
                (off - length / 2 + 0.07, -deep), (off + length / 2 - 0.07, -deep), z, h, count, r, shaft=shaft
            )
            self.roof(off, -deep / 2, z + h + 0.11, length, deep, "shed", tiles=tiles, gable="white", over=0.05)

    def hall(
        self,
        x,
        y,
        w,
        d,
        floors=2,
        wall="white",
        roof="gable",
        tiles="tile",
        z=0.04,
        ridge=None,
        storey=0.76,
        sides="se",
        bay=0.50,
        arches=True,
    ):
        """A stately block: pilasters, arches below, tall windows above, a marble band at every floor. `bay`: about how
        far the pilasters are apart. Returns the height of its eaves."""
        height = storey * floors + 0.06
        self.box(x, y, z, w + 0.08, d + 0.08, 0.12, "marble")
        self.box(x, y, z, w, d, height, wall)
        for floor in range(1, floors + 1):
            self.box(x, y, z + floor * storey - 0.01, w + 0.07, d + 0.07, 0.05, "marble")
        for side, length in (("s", w), ("e", d)):
            if side in sides:
                with self.on_wall(side, x, y, w, d):
                    bays = max(1, round(length / bay))
                    for k in range(bays + 1):
                        self.box(k * (length - 0.06) / bays - length / 2 + 0.03, 0, z, 0.055, 0.05, height, "marble")
                    for k in range(bays):
                        middle = (k + 0.5) * length / bays - length / 2
                        for floor in range(floors):
                            if floor == 0 and arches:
                                self.arch(middle, z + 0.10, length / bays * 0.56, storey * 0.70, "marble", thick=0.035)
                            else:
                                self.arch(
                                    middle,
                                    z + floor * storey + 0.22,
                                    length / bays * 0.36,
                                    storey * 0.54,
                                    "marble",
                                    thick=0.03,
                                )
        if roof:
            self.roof(x, y, z + height, w, d, roof, pitch=0.52, tiles=tiles, gable=wall, ridge=ridge)
        return z + height

    def balcony(self, x, z, w=0.6, cloth=None):
        """A timber balcony, for use within on_wall(); `cloth` hangs over the rail."""
        self.box(x, -0.10, z, w, 0.20, 0.04, "timber")
        self.box(x, -0.19, z + 0.16, w, 0.025, 0.03, "wood")
        gaps = round(w / 0.1)
        for k in range(gaps + 1):
            self.box(x - w / 2 + 0.015 + k * (w - 0.03) / gaps, -0.19, z + 0.04, 0.02, 0.02, 0.13, "wood")
        if cloth:
            self.box(x + w * 0.12, -0.205, z + 0.03, w * 0.36, 0.015, 0.16, cloth)

    def pergola(self, x, y, w, d, h=0.52, z=0.04, vine="vine"):
        """Posts and beams under a roof of leaves."""
        self.posts((x - w / 2, x + w / 2), (y - d / 2, y + d / 2), z, z + h, 0.022, "wood")
        gaps = round(w / 0.16)
        for k in range(gaps + 1):
            beam = x - w / 2 + k * w / gaps
            self.pole((beam, y - d / 2 - 0.06, z + h), (beam, y + d / 2 + 0.06, z + h), 0.016, "timber")
        for _ in range(round(w * d * 70)):
            self.ball(
                x + self.random.uniform(-w, w) / 2,
                y + self.random.uniform(-d, d) / 2,
                z + h + 0.03,
                self.random.uniform(0.05, 0.09),
                vine,
                flat=0.7,
                rough=0.3,
            )
        for _ in range(round(w * d * 12)):  # grapes
            self.ball(x + self.random.uniform(-w, w) / 2, y - d / 2 - 0.02, z + h - 0.05, 0.03, "crimson", flat=1.3)

    def parterre(self, x, y, w, d, z=0.05, flowers=("flower", "gold", "white"), hedge=True):
        """A bed of turf with flowers within a clipped hedge."""
        self.patch(x, y, w, d, "grass", z - 0.01, 0.03)
        for _ in range(round((w - 0.2) * (d - 0.2) * 130)):
            self.ball(
                x + self.random.uniform(-1, 1) * (w / 2 - 0.13),
                y + self.random.uniform(-1, 1) * (d / 2 - 0.13),
                z + 0.04,
                0.036,
                self.random.choice(flowers + ("leaf",)),
            )
        if hedge:
            half_width, half_depth = w / 2 - 0.06, d / 2 - 0.06
            for start, end in (
                ((-half_width, half_depth), (half_width, half_depth)),
                ((-half_width, -half_depth), (-half_width, half_depth)),
                ((-half_width, -half_depth), (half_width, -half_depth)),
                ((half_width, -half_depth), (half_width, half_depth)),
            ):
                self.hedge((x + start[0], y + start[1]), (x + end[0], y + end[1]), z, 0.13)

    def dome(self, x, y, z, r, surface="copper", high=0.72, ribs=16, lantern=True):
        """A ribbed dome on its cornice; `high` is its height as a share of the radius."""
        steps = 8
        # The curve ends a little before the top, under the lantern
        curve = [
            (r * math.cos(step * math.pi / 2 / (steps + 0.6)), r * high * math.sin(step * math.pi / 2 / (steps + 0.6)))
            for step in range(steps + 1)
        ]
        self.turned(x, y, z - 0.10, [(r * 1.08, 0), (r * 1.08, 0.06), (r * 1.0, 0.10)], "marble", sides=32, shade=0.5)
        self.turned(x, y, z, curve, surface, sides=32, shade=0.6)
        self.ribs(x, y, z, curve, ribs, 0.018, surface)
        if lantern:
            self.turned(
                x, y, z + curve[-1][1], [(r * 0.2, 0), (r * 0.2, 0.08), (r * 0.12, 0.10)], "marble", sides=16, shade=0.5
            )
            self.ball(x, y, z + curve[-1][1] + 0.15, 0.07, "gold")

    def ribs(self, x, y, z, curve, count, radius, surface):
        """The ribs of a dome, along its curve of (radius, height) pairs."""
        for k in range(count):
            points = [on_circle(out, k * math.tau / count, z + up, x, y) for out, up in curve]
            for start, end in zip(points, points[1:]):
                self.pole(start, end, radius, surface, sides=5)

    def rotunda(self, x, y, r, z=0.05, h=1.0, wall="white", windows=True, surface="copper", dome_height=0.72):
        """A round hall; `h` is the height of its wall, `dome_height` that of the dome as a share of its radius."""
        self.turned(
            x,
            y,
            z,
            [(r, 0), (r, 0.08), (r * 0.94, 0.08), (r * 0.94, h), (r * 1.04, h), (r * 1.04, h + 0.08)],
            wall,
            sides=32,
            shade=0.5,
        )
        if windows:
            for k in range(9):  # all that face the camera
                with self.at(x, y, 0, turn=-35 + k * 20):
                    with self.at(0, -r * 0.94):
                        self.arch(0, z + h * 0.34, r * 0.2, h * 0.46, "marble", thick=0.035)
        self.dome(x, y, z + h + 0.14, r * 0.96, surface, dome_height)

    def canopy(self, x, y, w, d, h=0.62, rise=0.34, colours=("crimson", "canvas"), z=0.05):
        """A striped cloth roof on poles, with a valance."""
        self.posts((x - w / 2, x + w / 2), (y - d / 2, y + d / 2), z, z + h, 0.020, "wood")
        half_width, half_depth, count = w / 2 + 0.06, d / 2 + 0.06, max(6, round(w / 0.13))
        for k in range(count):
            stripe_start = x - half_width + 2 * half_width * k / count
            stripe_end = x - half_width + 2 * half_width * (k + 1) / count
            # Where a stripe's edge meets the ridge. The ridge is shorter than the roof: edges beyond it run to its end.
            on_ridge = lambda edge: x + max(-half_width + half_depth, min(half_width - half_depth, edge - x))
            for side in (-1, 1):
                self.mesh(
                    colours[k % 2],
                    [
                        (stripe_start, y + side * half_depth, z + h),
                        (stripe_end, y + side * half_depth, z + h),
                        (on_ridge(stripe_end), y, z + h + rise),
                        (on_ridge(stripe_start), y, z + h + rise),
                    ],
                    [(0, 1, 2, 3)],
                    shade=0.5,
                )
                self.mesh(
                    colours[k % 2],
                    [
                        (stripe_start, y + side * half_depth, z + h),
                        (stripe_end, y + side * half_depth, z + h),
                        (stripe_end, y + side * half_depth, z + h - 0.08),
                        ((stripe_start + stripe_end) / 2, y + side * half_depth, z + h - 0.11),
                        (stripe_start, y + side * half_depth, z + h - 0.08),
                    ],
                    [(0, 1, 2, 3, 4)],
                    shade=0.5,
                )
        count = max(4, round(d / 0.13))
        for k in range(count):
            stripe_start = y - half_depth + 2 * half_depth * k / count
            stripe_end = y - half_depth + 2 * half_depth * (k + 1) / count
            for side in (-1, 1):
                self.mesh(
                    colours[k % 2],
                    [
                        (x + side * half_width, stripe_start, z + h),
                        (x + side * half_width, stripe_end, z + h),
                        (x + side * (half_width - half_depth), y, z + h + rise),
                    ],
                    [(0, 1, 2)],
                    shade=0.5,
                )
                self.mesh(
                    colours[k % 2],
                    [
                        (x + side * half_width, stripe_start, z + h),
                        (x + side * half_width, stripe_end, z + h),
                        (x + side * half_width, stripe_end, z + h - 0.08),
                        (x + side * half_width, (stripe_start + stripe_end) / 2, z + h - 0.11),
                        (x + side * half_width, stripe_start, z + h - 0.08),
                    ],
                    [(0, 1, 2, 3, 4)],
                    shade=0.5,
                )
        self.ball(x, y, z + h + rise + 0.02, 0.035, "gold")

    def gatehouse(self, x, y, side="s", w=0.5, wall="white", tiles="tile"):
        """A small gate with a roof of its own in a garden wall."""
        turn = 0 if side == "s" else 90
        with self.at(x, y, 0, turn):
            for pillar in (-1, 1):
                self.box(pillar * w / 2, 0, 0.03, 0.14, 0.20, 0.58, wall)
            self.box(0, 0, 0.50, w + 0.1, 0.18, 0.12, wall)
            self.roof(0, 0, 0.62, w + 0.12, 0.22, "gable", pitch=0.6, tiles=tiles, gable=wall, over=0.05, ridge="x")

    def path(self, start, end, wide=0.26, surface="flags", z=0.05):
        (ax, ay), (bx, by) = start, end
        self.patch(*between(start, end, 0.5), abs(bx - ax) + wide, abs(by - ay) + wide, surface, z - 0.012, 0.022)

    # ---- household and workshop things

    def hearth(self, x, y, z=0.03):
        for stone in around(7, 0.11, x, y):
            self.ball(*stone, z + 0.02, 0.038, "rock", flat=0.8)
        self.pole((x - 0.07, y - 0.04, z + 0.03), (x + 0.07, y + 0.04, z + 0.05), 0.02, "wood")
        self.pole((x - 0.05, y + 0.06, z + 0.03), (x + 0.05, y - 0.06, z + 0.06), 0.02, "wood")
        self.turned(x, y, z + 0.07, [(0.035, 0), (0.06, 0.04), (0.055, 0.09), (0.065, 0.10)], "dark", sides=10)

    def oven(self, x, y, r=0.22, z=0.03, surface="brick"):
        """A domed oven whose mouth looks to the lower left."""
        self.turned(
            x,
            y,
            z,
            [(r, 0), (r, 0.10), (r * 0.94, 0.18), (r * 0.68, 0.29), (r * 0.2, 0.35)],
            surface,
            sides=16,
            shade=0.5,
        )
        with self.at(x, y - r * 0.96):
            self.arch(0, z + 0.04, r * 0.8, 0.15, "stone", thick=0.03)
        self.pole((x, y + r * 0.5, z + 0.2), (x, y + r * 0.5, z + 0.52), 0.045, surface, sides=8)

    def table(self, x, y, w=0.5, d=0.24, h=0.2, z=0.04, top="timber"):
        half_width, half_depth = w / 2 - 0.03, d / 2 - 0.03
        self.posts((x - half_width, x + half_width), (y - half_depth, y + half_depth), z, z + h, 0.018, "wood")
        self.box(x, y, z + h, w, d, 0.03, top)
        return z + h + 0.03

    def heap(self, x, y, r, surface, bit=0.05, count=26, z=0.04, vein=None):
        """Small things of size `bit`: fruit, bread, clay; with a `vein` it is broken ore, edged and of two colours."""
        for k in range(count):
            distance = math.sqrt((k + 0.5) / count)
            high = z + (1 - distance) * r * 0.8 + bit * 0.5  # highest in the middle
            self.ball(
                *on_circle(distance * r, k * GOLDEN_ANGLE, high, x, y),
                bit * self.random.uniform(0.75, 1.25),
                vein if vein and self.random.random() < 0.45 else surface,
                flat=0.85,
                rough=0.5 if vein else 0.15,
                smooth=not vein
            )

    def basket(self, x, y, goods, z=0.04, r=0.095):
        self.turned(x, y, z, [(r * 0.75, 0), (r, 0.09), (r * 0.85, 0.09)], "thatch", sides=12, shade=0.5)
        self.heap(x, y, r * 0.75, goods, bit=0.034, count=9, z=z + 0.07)

    def jars(self, x, y, columns, rows, h=0.24, surface="clay", gap=0.12, z=0.04):
        """Rows of amphorae round (x, y)."""
        for i in range(columns):
            for j in range(rows):
                self.amphora(x + (i - (columns - 1) / 2) * gap, y + (j - (rows - 1) / 2) * gap, h, z, surface)

    def sack(self, x, y, z=0.04, surface="canvas"):
        self.turned(x, y, z, [(0.06, 0), (0.075, 0.06), (0.06, 0.13), (0.025, 0.16), (0.035, 0.19)], surface, sides=10)

    def logs(self, x, y, length=0.7, base=4, r=0.055, z=0.03, turn=0, surface="timber"):
        """Stacked logs, `base` of them in the lowest row; `surface` is that of the sawn ends."""
        with self.at(x, y, z, turn):
            for row in range(base):
                for k in range(base - row):
                    across = (k - (base - row - 1) / 2) * r * 2.02
                    self.pole(
                        (-length / 2, across, r + row * r * 1.75),
                        (length / 2 + self.random.uniform(-0.03, 0.03), across, r + row * r * 1.75),
                        r,
                        "wood",
                        sides=10,
                    )
                    for side in (-1, 1):
                        self.ball(side * length / 2, across, r + row * r * 1.75, r * 0.86, surface, flat=1, shade=0.8)

    def blocks(self, x, y, surface="marble", positions=((0, 0, 0), (0.24, 0.02, 0), (0.10, 0, 1)), s=0.21, z=0.03):
        """Dressed stone, stacked: (dx, dy, layer) of each block."""
        for dx, dy, layer in positions:
            self.box(x + dx, y + dy, z + layer * s * 0.72, s, s * 0.9, s * 0.7, surface)

    def washing_line(self, start, end, cloths=(), h=0.52, drop=0.24, z=0.04):
        """A line between posts at two points (x, y), with cloths hung up to dry."""
        for foot in (start, end):
            self.pole((*foot, z), (*foot, z + h), 0.018, "wood")
        self.pole((*start, z + h), (*end, z + h), 0.01, "wood")
        for k, cloth in enumerate(cloths):
            left, right = (between(start, end, (k + side) / len(cloths)) for side in (0.12, 0.88))
            self.mesh(
                cloth,
                [(*left, z + h), (*right, z + h), (*right, z + h - drop), (*left, z + h - drop)],
                [(0, 1, 2, 3)],
                shade=0.5,
            )

    def rug(self, x, y, w, d, colours=("crimson", "gold", "blue"), z=0.068):
        for k, colour in enumerate(colours):
            self.box(x, y, z + k * 0.007, w * (1 - k * 0.3), d * (1 - k * 0.34), 0.006, colour)

    def sign(self, x, z, colour="crimson", out=0.2):
        """A hanging board, for use within on_wall()."""
        self.pole((x, 0, z + 0.17), (x, -out, z + 0.17), 0.012, "wood")
        self.box(x, -out * 0.6, z, 0.02, out * 0.7, 0.14, colour)

    # ---- goods, beasts, tools: a little larger than life, so that they read at map size

    def fish(self, x, y, z, turn=0, hang=False):
        with self.at(x, y, z, turn):
            for k, r in enumerate((0.022, 0.036, 0.042, 0.036, 0.020)):
                along = (k - 2) * 0.038
                self.ball(0 if hang else along, 0, -along if hang else 0, r, "silver", flat=1, shade=0.5)
            tail = 0.105
            self.mesh(
                "silver",
                [(0, 0, -tail + 0.02), (0.04, 0, -tail - 0.035), (-0.04, 0, -tail - 0.035)]
                if hang
                else [(tail - 0.03, 0, 0.01), (tail + 0.03, 0.045, 0.01), (tail + 0.03, -0.045, 0.01)],
                [(0, 1, 2)],
                shade=0.4,
            )

    def hen(self, x, y, coat="white", turn=0, z=0.03):
        with self.at(x, y, z, turn):
            self.ball(0, 0, 0.05, 0.042, coat, flat=0.9)
            self.ball(0.045, 0, 0.095, 0.022, coat)
            self.ball(0.05, 0, 0.118, 0.012, "crimson")
            self.ball(-0.045, 0, 0.075, 0.022, coat, flat=1.3)

    def horse(self, x, y, turn=0, coat="wood"):
        with self.at(x, y, 0.03, turn):
            for k in (-1, 0, 1):
                self.ball(k * 0.065, 0, 0.24, 0.075, coat, flat=1, shade=0.5)
            self.pole((0.09, 0, 0.25), (0.18, 0, 0.40), 0.042, coat, sides=8)
            self.ball(0.21, 0, 0.40, 0.045, coat, flat=0.9, shade=0.5)
            self.ball(0.26, 0, 0.37, 0.032, coat, flat=0.9, shade=0.5)
            self.pole((-0.12, 0, 0.28), (-0.17, 0, 0.12), 0.02, "dark")
            for k in (-0.09, 0.09):
                for side in (-1, 1):
                    self.pole((k, side * 0.04, 0), (k, side * 0.04, 0.2), 0.018, coat)
            self.box(0, 0, 0.30, 0.12, 0.15, 0.02, "crimson")

    def chair(self, x, y, turn=0, wood="timber", seat="timber", z=0.04):
        with self.at(x, y, z, turn):
            for sx in (-1, 1):
                for sy in (-1, 1):
                    self.pole((sx * 0.06, sy * 0.06, 0), (sx * 0.06, sy * 0.06, 0.30 if sy > 0 else 0.13), 0.014, wood)
            self.box(0, 0, 0.12, 0.15, 0.15, 0.025, seat)
            self.box(0, 0.06, 0.20, 0.15, 0.02, 0.10, wood)

    def couch(self, x, y, turn=0, cloth="crimson", z=0.04):
        with self.at(x, y, z, turn):
            self.box(0, 0, 0.02, 0.44, 0.20, 0.09, "wood")
            self.box(0, 0, 0.11, 0.42, 0.18, 0.05, cloth)
            self.box(-0.19, 0, 0.10, 0.05, 0.20, 0.15, "gold")
            self.ball(-0.11, 0, 0.19, 0.05, "canvas", flat=0.7)

    def cushion(self, x, y, z, colour, r=0.085, turn=0):
        with self.at(x, y, z, turn):
            self.box(0, 0, 0.004, r * 1.7, r * 1.7, r * 0.30, colour, taper=-0.006)
            self.box(0, 0, r * 0.30, r * 1.7, r * 1.7, r * 0.34, colour, taper=0.028)

    def robe(self, x, y, colour, trim="gold", h=0.40, z=0.06):
        """A dress spread on its stand, seen from the front."""
        self.pole((x + 0.03, y + 0.03, z), (x + 0.03, y + 0.03, z + h + 0.05), 0.016, "wood")
        # An (across, up) outline in the upright plane that faces the camera, moved towards it by `out`
        upright = lambda outline, out: [
            (x + across * 0.72 * h + out, y + across * 0.72 * h - out, z + 0.04 + up * h) for across, up in outline
        ]
        self.mesh(
            colour,
            upright(
                [
                    (-0.34, 0),
                    (0.34, 0),
                    (0.15, 0.60),
                    (0.17, 0.74),
                    (0.46, 0.62),
                    (0.50, 0.78),
                    (0.16, 1),
                    (-0.16, 1),
                    (-0.50, 0.78),
                    (-0.46, 0.62),
                    (-0.17, 0.74),
                    (-0.15, 0.60),
                ],
                0,
            ),
            [tuple(range(12))],
            shade=0.5,
        )
        for low, high, foot, top in ((0, 0.09, 0.34, 0.31), (0.56, 0.65, 0.17, 0.17)):  # hem and belt
            self.mesh(
                trim, upright([(-foot, low), (foot, low), (top, high), (-top, high)], 0.01), [(0, 1, 2, 3)], shade=0.5
            )

    def anvil(self, x, y, z=0.04):
        self.turned(x, y, z, [(0.07, 0), (0.07, 0.12)], "wood", sides=10)
        self.box(x, y, z + 0.12, 0.17, 0.08, 0.06, "iron")

    def plate(self, x, y, z, r=0.05, surface="silver"):
        self.turned(x, y, z, [(r * 0.5, 0), (r, 0.014), (r * 0.8, 0.016)], surface, sides=12, shade=0.5)

    def cup(self, x, y, z, surface="gold", h=0.085):
        self.turned(
            x,
            y,
            z,
            [(0.026, 0), (0.01, h * 0.25), (0.012, h * 0.45), (0.034, h * 0.7), (0.032, h)],
            surface,
            sides=10,
            shade=0.5,
        )

    def knoll(self, x, y, w, d, h, surface="rock", green=True):
        """A rocky knoll, its foot within w by d; bushes grow on a green one."""
        for k in range(round(w * d * 16) + 4):
            px, py = self.random.uniform(-0.5, 0.5), self.random.uniform(-0.5, 0.5)
            height_share = max(0, 1 - (px * px + py * py) * 3.4)
            self.ball(
                x + px * (w - 0.3),
                y + py * (d - 0.3),
                h * height_share * self.random.uniform(0.35, 0.62),
                self.random.uniform(0.17, 0.26),
                surface,
                flat=1.0,
                rough=0.5,
                smooth=False,
            )
        self.ball(x, y, h * 0.40, min(w, d) * 0.40, surface, flat=h / min(w, d) * 1.3, rough=0.3, smooth=False)
        if green:
            for _ in range(3):
                self.bush(
                    x + self.random.uniform(-0.3, 0.3) * w,
                    y + self.random.uniform(0.0, 0.35) * d,
                    0.085,
                    "leaf",
                    h * self.random.uniform(0.5, 0.75),
                )

    def adit(self, x, y, w=0.42, h=0.46, z=0.03):
        """A timbered way into the rock, looking to the lower left."""
        self.box(x, y + 0.10, z, w, 0.3, h, "dark")
        for side in (-1, 1):
            self.box(x + side * w / 2, y - 0.06, z, 0.075, 0.10, h + 0.02, "timber")
        self.box(x, y - 0.06, z + h, w + 0.22, 0.12, 0.08, "timber")

    def tub(self, x, y, ore, turn=0, z=0.03):
        """A mine cart with its load."""
        with self.at(x, y, z, turn):
            for sx in (-1, 1):
                for sy in (-1, 1):
                    self.pole((sx * 0.08, sy * 0.08, 0.045), (sx * 0.08, sy * 0.105, 0.045), 0.045, "dark", sides=10)
            self.box(0, 0, 0.06, 0.22, 0.16, 0.12, "wood", taper=-0.02)
            self.heap(0, 0, 0.085, ore, bit=0.045, count=10, z=0.15, vein="rock")

    def rails(self, start, end, z=0.03):
        (ax, ay), (bx, by) = start, end
        length = math.dist(start, end)
        with self.at(ax, ay, z, turn=math.degrees(math.atan2(by - ay, bx - ax))):
            for k in range(round(length / 0.13)):
                self.box(0.06 + k * 0.13, 0, 0, 0.05, 0.24, 0.016, "wood")
            for side in (-1, 1):
                self.box(length / 2, side * 0.07, 0.016, length, 0.02, 0.018, "iron")
