"""Roofs, walls with what is in them, columns. Measures are explained in kit.py."""
import math
from geometry import between
from mathutils import Vector


class Buildings:
    # ---- roofs

    def slope(self, eave, along, rise, length, top=None, tiles="tile"):
        """Rows of roof tiles that begin in the corner `eave`. Two vectors: `along` points along the eave, `rise` leads from
        it up to the ridge. `top` cuts the slope off at a hip: a function from the place along the eave (0 to 1) to the share
        of `rise` that the slope reaches there (0 to 1)."""
        along, run = Vector(along).normalized(), Vector(rise).length
        up, eave = Vector(rise).normalized(), Vector(eave)
        out = along.cross(up)
        out = out if out.z > 0 else -out
        tile_width, tile_length, bulge = (0.07, 0.34, 0.4) if tiles == "thatch" else (0.145, 0.21, 1)
        columns, rows = max(2, round(length / tile_width)), max(1, round(run / tile_length))
        tile_width, tile_length = length / columns, run / rows
        # A tile's outline: places across it and their heights
        profile = [(0, 0), (0.26, 0), (0.36, 0.030), (0.64, 0.030), (0.74, 0), (1, 0)]
        count = len(profile)
        for column in range(columns):
            for row in range(rows):
                points = []
                for end, lift in ((row, 0.022), (row + 1, 0)):  # the lower end lies on the row below
                    for across, height in profile:
                        x = (column + across) * tile_width
                        points.append(
                            eave
                            + along * x
                            + up * min(end * tile_length, run * (top(x / length) if top else 1))
                            + out * (height * bulge + lift)
                        )
                left_edge, right_edge = points[count] - points[0], points[-1] - points[count - 1]
                if left_edge.length + right_edge.length > 1e-4:  # else the hip has cut the tile off
                    self.mesh(tiles, points, [(k, k + 1, k + count + 1, k + count) for k in range(count - 1)])

    def roof(self, x, y, z, w, d, kind="gable", pitch=0.52, tiles="tile", gable="cream", over=0.10, ridge=None):
        """A tiled roof over walls of w by d: gable, hip or shed (a single slope). The ridge runs along "x" or "y", by
        default along the longer side; a shed falls towards "s" or, with its ridge along "y", towards "e". The eaves stand
        out by `over`; `gable`: the surface of the wall under the roof's ends. Returns the roof's height."""
        cap = "ridge" if tiles.endswith("tile") else tiles
        ridge = ridge or ("x" if w >= d else "y")
        with self.at(x, y, z, turn=0 if ridge == "x" else 90):
            w, d = (w, d) if ridge == "x" else (d, w)
            if kind == "shed":
                return self.shed_roof(w, d, pitch, tiles, gable, over)
            a, b = w / 2 + over, d / 2 + over  # from the middle to the eaves
            rise = b * pitch
            hip = min(a, b) if kind == "hip" else 0  # from the eaves to where the ridge begins
            length = 2 * a
            # The slope reaches the ridge only between the hips
            top = (lambda share: min(1, share * length / hip, (1 - share) * length / hip)) if hip else None
            self.slope((-a, -b, 0), (1, 0, 0), (0, b, rise), length, top, tiles)
            self.slope((a, b, 0), (-1, 0, 0), (0, -b, rise), length, top, tiles)
            if hip:
                triangle = lambda share: min(share, 1 - share) * 2
                self.slope((a, -b, 0), (0, 1, 0), (-hip, 0, rise), 2 * b, triangle, tiles)
                self.slope((-a, b, 0), (0, -1, 0), (hip, 0, rise), 2 * b, triangle, tiles)
                for sx in (-1, 1):
                    for sy in (-1, 1):
                        self.pole((sx * a, sy * b, 0.03), (sx * (a - hip), 0, rise + 0.03), 0.045, cap)
            else:
                for sx in (-1, 1):
                    self.mesh(
                        gable,
                        [(sx * w / 2, -d / 2, 0), (sx * w / 2, d / 2, 0), (sx * w / 2, 0, rise - 0.04)],
                        [(0, 1, 2)],
                        shade=0.5,
                    )
                    for sy in (-1, 1):
                        self.pole((sx * a, sy * b, 0.02), (sx * a, 0, rise + 0.02), 0.035, cap)
            if a > hip:
                self.pole((-a + hip, 0, rise + 0.03), (a - hip, 0, rise + 0.03), 0.055, cap)
            return rise

    def shed_roof(self, w, d, pitch, tiles, gable, over):
        """One slope that falls towards "s", and the walls under its sides and back."""
        a, b = w / 2 + over, d / 2 + over
        rise = 2 * b * pitch * 0.7
        self.slope((-a, -b, 0), (1, 0, 0), (0, 2 * b, rise), 2 * a, tiles=tiles)
        corners = [(-w / 2, -d / 2, 0), (w / 2, -d / 2, 0), (w / 2, d / 2, 0), (-w / 2, d / 2, 0)]
        corners += [(-w / 2, d / 2, rise * 0.9), (w / 2, d / 2, rise * 0.9)]
        self.mesh(gable, corners, [(0, 3, 4), (1, 5, 2), (2, 5, 4, 3)], shade=0.5)
        return rise

    def terrace(self, x, y, z, w, d, wall="cream", floor="paving"):
        """A flat roof behind a parapet."""
        self.box(x, y, z, w + 0.06, d + 0.06, 0.05, "stone")
        self.box(x, y, z + 0.05, w, d, 0.10, wall)
        self.box(x, y, z + 0.07, w - 0.16, d - 0.16, 0.085, floor)

    # ---- walls and what is in them

    def on_wall(self, side, x, y, w, d):
        """Like at(), on the wall "s" or "e" of a w by d block: x runs along the wall, -y out of it. For door(), window(),
        arch() and whatever else hangs there."""
        return self.at(x, y - d / 2, 0, turn=0) if side == "s" else self.at(x + w / 2, y, 0, turn=90)

    def door(self, x, z=0.05, w=0.26, h=0.46, frame="timber", leaf="door"):
        self.box(x, 0, z, w + 0.10, 0.05, h + 0.06, frame)
        self.box(x, 0, z, w, 0.07, h, leaf)
        self.box(x, -0.05, z, w + 0.12, 0.14, 0.035, "stone")  # the threshold

    def window(self, x, z, w=0.16, h=0.22, shutters=None):
        self.box(x, 0, z, w, 0.03, h, "dark")
        self.box(x, 0, z - 0.035, w + 0.07, 0.08, 0.035, "stone")
        self.box(x, 0, z + h, w + 0.06, 0.05, 0.03, "timber")
        if shutters:
            for side in (-1, 1):
                self.box(x + side * (w / 2 + 0.045), 0, z, 0.08, 0.05, h, shutters)

    def arch(self, x, z, w=0.4, h=0.6, ring="stone", inside="dark", thick=0.07):
        """An arched opening with its ring of stones; h is the height of the crown."""
        r, steps = w / 2, 10
        spring = z + h - r  # where the arch begins
        curve = [(r * math.cos(k * math.pi / steps), r * math.sin(k * math.pi / steps)) for k in range(steps + 1)]
        self.mesh(
            inside,
            [(x + r, -0.02, z)] + [(x + cx, -0.02, spring + cz) for cx, cz in curve] + [(x - r, -0.02, z)],
            [tuple(range(steps + 3))],
            shade=0.5,
        )
        outer = [(cx * (1 + thick / r), cz * (1 + thick / r)) for cx, cz in curve]
        for stone in zip(curve, curve[1:], outer[1:], outer):
            self.mesh(
                ring,
                [(x + px, -0.045, spring + pz) for px, pz in stone] + [(x + px, 0, spring + pz) for px, pz in stone],
                [(0, 1, 2, 3), (3, 2, 6, 7), (0, 4, 5, 1)],
            )
        for side in (-1, 1):
            self.box(x + side * (r + thick / 2), -0.02, z, thick, 0.05, spring - z, ring)

    def awning(self, x, z, w=0.6, out=0.34, colours=("crimson", "canvas")):
        """A striped cloth on two poles in front of a wall."""
        stripes = max(3, round(w / 0.11))
        for k in range(stripes):
            left, right = x - w / 2 + w * k / stripes, x - w / 2 + w * (k + 1) / stripes
            self.mesh(
                colours[k % 2],
                [
                    (left, 0, z),
                    (right, 0, z),
                    (right, -out, z - 0.13),
                    (left, -out, z - 0.13),
                    (right, -out, z - 0.19),
                    (left, -out, z - 0.19),
                ],
                [(0, 1, 2, 3), (3, 2, 4, 5)],
                shade=0.5,
            )
        for side in (-1, 1):
            self.pole((x + side * w / 2, -out, 0.04), (x + side * w / 2, -out, z - 0.14), 0.014, "timber")

    def house(
        self,
        x,
        y,
        w,
        d,
        floors=1,
        wall="cream",
        roof="gable",
        tiles="tile",
        z=0.04,
        ridge=None,
        door="s",
        windows=True,
        shutters=None,
        base="stone",
        storey=0.66,
        pitch=0.52,
    ):
        """A plain block of rooms with windows and a roof; `door` names the walls that have one ("s", "e", "se").
        Returns the height of its eaves."""
        height = storey * floors + 0.06
        self.box(x, y, z, w + 0.05, d + 0.05, 0.10, base)
        self.box(x, y, z, w, d, height, wall)
        for side, length in (("s", w), ("e", d)):
            with self.on_wall(side, x, y, w, d):
                bays = max(1, round(length / 0.52))
                for floor in range(floors):
                    if floor and windows:
                        self.box(0, 0, z + floor * storey, length + 0.05, 0.05, 0.035, "timber")
                    for bay in range(bays):
                        middle = (bay + 0.5) * length / bays - length / 2
                        if floor == 0 and side in door and bay == bays // 2:
                            self.door(middle, z)
                        elif windows:
                            self.window(middle, z + floor * storey + 0.25, shutters=shutters)
        if roof == "flat":
            self.terrace(x, y, z + height, w, d, wall)
        else:
            self.roof(x, y, z + height, w, d, roof, pitch, tiles, wall, ridge=ridge)
        return z + height

    # ---- columns

    def column(self, x, y, z, h, r=0.065, surface="marble"):
        self.box(x, y, z, r * 2.9, r * 2.9, 0.045, surface)
        self.turned(
            x,
            y,
            z + 0.045,
            [
                (r * 1.25, 0),
                (r * 1.05, 0.04),
                (r, 0.06),
                (r * 0.84, h - 0.15),
                (r * 1.05, h - 0.13),
                (r * 1.3, h - 0.09),
            ],
            surface,
            sides=12,
            shade=0.6,
        )
        self.box(x, y, z + h - 0.05, r * 3, r * 3, 0.05, surface)

    def colonnade(self, start, end, z, h, count, r=0.065, beam=True, shaft="marble"):
        for k in range(count):
            self.column(*between(start, end, k / (count - 1)), z, h, r, shaft)
        if beam:
            (ax, ay), (bx, by) = start, end
            self.box(*between(start, end, 0.5), z + h, abs(bx - ax) + r * 3, abs(by - ay) + r * 3, 0.11, "marble")

    def steps(self, x, y, z, w, d, count=3, rise=0.07, tread=0.09, surface="marble"):
        """A stepped base; returns its top."""
        for k in range(count):
            self.box(x, y, z + k * rise, w - 2 * k * tread, d - 2 * k * tread, rise, surface, taper=0.004)
        return z + count * rise

    def temple(self, x, y, w, d, h=0.95, wall="cream", z=0.05, columns=(5, 4)):
        """Columns all round a cella under one gabled roof, its front towards "e"; `columns`: along x, along y. Returns the
        columns' upper end."""
        top = self.steps(x, y, z, w, d)
        a, b = w / 2 - 0.30, d / 2 - 0.30  # from the middle to the columns
        self.box(x - 0.12, y, top, 2 * a - 0.55, 2 * b - 0.42, h, wall)
        with self.on_wall("e", x - 0.12, y, 2 * a - 0.55, d):
            self.door(0, top, 0.30, 0.62, "marble")
        gap = 2 * b / (columns[1] - 1)
        for side in (-1, 1):
            self.colonnade((x - a, y + side * b), (x + a, y + side * b), top, h, count=columns[0])
            self.colonnade(
                (x + side * a, y - b + gap), (x + side * a, y + b - gap), top, h, count=columns[1] - 2, beam=False
            )
            self.box(x + side * a, y, top + h, 0.19, 2 * b - 0.2, 0.11, "marble")
        self.box(x, y, top + h + 0.10, 2 * a + 0.26, 2 * b + 0.26, 0.06, "marble")
        rise = self.roof(
            x, y, top + h + 0.16, 2 * a + 0.2, 2 * b + 0.2, "gable", pitch=0.56, gable="marble", over=0.07, ridge="x"
        )
        self.ball(x + a + 0.14, y, top + h + 0.20 + rise, 0.07, "gold")
        return top + h
