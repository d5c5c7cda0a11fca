"""What people carry: tools and arms beside the shoulder and on the back. Each takes a bust and adds the thing.

Positions are the picture's: x to the right, y away from us, z up."""
import numpy as np
from bust import paint_of
from clay import ball, bend, both, join, skin_of, tube


def carry(bust, name, kind, paint, field, box, step=0.014):
    """Adds a part as Bust.add does, but from a field in the picture's space."""
    to_body = np.stack([bust.from_picture(x=1, z=0), bust.from_picture(x=0, z=0, y=1), bust.from_picture(x=0, z=1)])
    points, quads = skin_of(field, *box, step)
    bust.parts.append((name, kind, points @ to_body, quads, paint_of(paint)))
    bust.outline.append(points @ to_body)


def hammer(bust, head="steel"):
    x, y, top = -1.42, 0.35, -0.25
    handle = lambda points: tube(points, [(x + 0.22, y, -2.6), (x, y, top)], 0.062)

    def block(points):
        """The distance from a box with rounded edges."""
        outside = np.abs(points - (x - 0.02, y, top - 0.05)) - (0.30, 0.15, 0.155)
        return np.sqrt((np.maximum(outside, 0) ** 2).sum(1)) + np.minimum(outside.max(1), 0) - 0.035

    carry(bust, "handle", "cloth", "timber", handle, ((x - 0.3, y - 0.3, -2.5), (x + 0.6, y + 0.3, top + 0.3)))
    carry(bust, "hammer", "metal", head, block, ((x - 0.5, y - 0.35, top - 0.4), (x + 0.5, y + 0.35, top + 0.3)))


def staff(bust, x=-1.45, y=0.4, top=1.0, paint="gold", thick=0.045):
    lean = 0.12
    kind = "metal" if paint == "gold" else "cloth"
    field = lambda points: tube(points, [(x + lean, y, -2.6), (x, y, top)], thick)
    carry(bust, "staff", kind, paint, field, ((x - 0.2, y - 0.2, -2.5), (x + lean + 0.2, y + 0.2, top + 0.1)))


def trident(bust):
    x, y = -1.42, 0.4
    staff(bust, x, y, top=0.45)

    def fork(points):
        curve = [(x - 0.27, y, 0.95), (x - 0.25, y, 0.60), (x, y, 0.42), (x + 0.25, y, 0.60), (x + 0.27, y, 0.95)]
        solid = tube(points, bend(curve, 15), 0.045)
        solid = np.minimum(solid, tube(points, [(x, y, 0.4), (x, y, 1.05)], 0.045))
        for dx, z in ((-0.27, 0.92), (0, 1.04), (0.27, 0.92)):
            solid = join(solid, tube(points, [(x + dx, y, z), (x + dx, y, z + 0.24)], [0.095, 0.004]), 0.02)
        return solid

    carry(bust, "fork", "metal", "gold", fork, ((x - 0.5, y - 0.2, 0.2), (x + 0.5, y + 0.2, 1.45)))


def spear(bust, top=0.85):
    x, y = -1.42, 0.4
    staff(bust, x, y, top, "timber")

    def spearhead(points):
        path = [(x, y, top - 0.05), (x, y, top + 0.12), (x - 0.01, y, top + 0.50)]
        return tube(points, path, [0.05, 0.115, 0.004], flat=((0, 1, 0), 2))

    carry(bust, "point", "metal", "silver", spearhead, ((x - 0.3, y - 0.2, top - 0.2), (x + 0.3, y + 0.2, top + 0.6)))


def thunderbolt(bust):
    x, y, z = -1.38, 0.3, -0.35
    zigzag = [
        (x + 0.20, y, z + 0.95),
        (x - 0.06, y, z + 0.28),
        (x + 0.14, y, z + 0.24),
        (x - 0.14, y, z - 0.34),
        (x + 0.06, y, z - 0.38),
        (x - 0.16, y, z - 1.0),
    ]
    field = lambda points: tube(points, zigzag, [0.01, 0.07, 0.085, 0.085, 0.07, 0.01])
    carry(bust, "bolt", "metal", "gold", field, ((x - 0.5, y - 0.3, z - 1.2), (x + 0.5, y + 0.3, z + 1.2)))


def sword(bust, grip="wood", metal="gold"):
    """A sword in its scabbard on the back."""
    x, y, z = -1.06, 0.40, -1.22
    scabbard = lambda points: tube(points, [(x + 0.60, y + 0.1, z - 1.4), (x, y, z)], [0.08, 0.10])
    handle = lambda points: tube(points, [(x, y, z), (x - 0.26, y, z + 0.62)], [0.065, 0.060])

    def guard_and_pommel(points):
        guard = tube(points, [(x - 0.20, y, z - 0.02), (x + 0.22, y, z + 0.16)], 0.062)
        return np.minimum(guard, ball(points, (x - 0.29, y, z + 0.70), 0.115))

    carry(bust, "scabbard", "cloth", grip, scabbard, ((x - 0.3, y - 0.3, z - 1.1), (x + 0.8, y + 0.4, z + 0.2)))
    carry(bust, "grip", "cloth", grip, handle, ((x - 0.6, y - 0.3, z - 0.2), (x + 0.3, y + 0.3, z + 0.9)))
    box = (x - 0.6, y - 0.3, z - 0.2), (x + 0.4, y + 0.3, z + 0.9)
    carry(bust, "guard", "metal", metal, guard_and_pommel, box)


def quiver(bust, leather="leather", feather="crimson"):
    x, y, z = -1.12, 0.48, -0.62
    ends = [(x - 0.34 + 0.15 * k, y - 0.06 + 0.05 * (k % 2), z + 0.62 + 0.10 * (k % 2)) for k in range(4)]
    case = lambda points: tube(points, [(x + 0.40, y, z - 1.2), (x, y, z)], [0.20, 0.23])
    shafts = lambda points: np.min([tube(points, [(x, y, z), end], 0.020) for end in ends], 0)

    def feathers(points):
        paths = [[np.add(end, (0.06, 0, -0.26)), np.add(end, (0.03, 0, -0.12)), end] for end in ends]
        return np.min([tube(points, path, [0.02, 0.075, 0.05], flat=((0, 1, 0), 2.5)) for path in paths], 0)

    carry(bust, "quiver", "cloth", leather, case, ((x - 0.4, y - 0.4, z - 1.2), (x + 0.8, y + 0.4, z + 0.4)))
    carry(bust, "shafts", "cloth", "timber", shafts, ((x - 0.6, y - 0.4, z - 0.1), (x + 0.4, y + 0.4, z + 0.9)), 0.010)
    carry(bust, "feathers", "cloth", feather, feathers, ((x - 0.7, y - 0.4, z), (x + 0.5, y + 0.4, z + 1)), 0.012)


def axe(bust):
    x, y, top = -1.44, 0.35, 0.30
    staff(bust, x, y, top, "timber", thick=0.055)

    def blade(points):
        from_shaft, up = points[:, 0] - x, points[:, 2] - top + 0.26
        flare = 0.12 + 0.42 * np.clip(0.12 - from_shaft, 0, 1) ** 1.2  # half its height, growing towards the edge
        sides = np.maximum(-0.40 - from_shaft + 0.5 * up**2, from_shaft - 0.10)
        thick = np.abs(points[:, 1] - y) - 0.055 * np.clip((from_shaft + 0.46) / 0.4, 0.15, 1)
        return both(both(sides, (np.abs(up) - flare) * 0.8, 0.03), thick, 0.02)

    carry(bust, "blade", "metal", "steel", blade, ((x - 0.6, y - 0.2, top - 0.8), (x + 0.3, y + 0.2, top + 0.3)), 0.012)


def club(bust):
    x, y, top = -1.40, 0.35, 0.25

    def field(points):
        grain = 0.012 * np.cos(points[:, 0] * 40 + 2 * np.sin(points[:, 2] * 5))
        return tube(points, [(x + 0.24, y, -2.6), (x + 0.12, y, -1.1), (x, y, top)], [0.07, 0.10, 0.21]) + grain

    carry(bust, "club", "hair", "wood", field, ((x - 0.35, y - 0.35, -2.5), (x + 0.6, y + 0.35, top + 0.4)))
