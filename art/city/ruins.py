"""Rubble of wood, sizes 1 to 5, and of stone, sizes 1 to 9.  The bigger the ruin, the more walls still stand."""
import math
from book import family
from geometry import between, on_circle


def broken_wall(model, start, end, h, surface, thick=0.13):
    """A wall along x or y whose top has crumbled, lower towards its ends."""
    length = math.dist(start, end)
    runs_along_x = start[1] == end[1]
    count = max(2, round(length / 0.22))
    for k in range(count):
        share = (k + 0.5) / count  # of the way
        height = h * (0.35 + 0.65 * math.sin(math.pi * share)) * model.random.uniform(0.65, 1.1)
        x, y = between(start, end, share)
        w, d = (length / count, thick) if runs_along_x else (thick, length / count)
        model.box(x, y, 0, w, d, height, surface)
        if model.random.random() < 0.5:  # a fallen block
            block_x = x + model.random.uniform(-0.2, 0.2)
            block_y = y - model.random.uniform(0.1, 0.3)
            model.block(block_x, block_y, 0, 0.12, 0.10, 0.08, surface)


def wood(model, size):
    """Charred posts, fallen beams, thatch and planks on size x size tiles."""
    model.worn(0, 0, size * 0.90, size * 0.90, "earth")
    model.worn(0, 0, size * 0.58, size * 0.55, "soil", z=0.014)
    for _ in range(round(size * size * 3.2)):  # beams
        x = model.random.gauss(0, size / 5.4)
        y = model.random.gauss(0, size / 5.4)
        angle = model.random.uniform(0, math.pi)
        length = model.random.uniform(0.2, 0.30 + 0.12 * min(size, 3))
        if max(abs(x), abs(y)) < size / 2 - 0.22:
            dx, dy = math.cos(angle) * length / 2, math.sin(angle) * length / 2
            model.pole(
                (x - dx, y - dy, 0.04),
                (x + dx, y + dy, model.random.uniform(0.05, 0.22)),
                model.random.uniform(0.02, 0.04),
                model.random.choice(("wood", "char", "bark", "timber")),
                sides=6,
            )
    for _ in range(round(size * size * 1.6)):  # planks
        x, y = model.random.gauss(0, size / 6), model.random.gauss(0, size / 6)
        with model.at(x, y, 0.02, turn=model.random.uniform(0, 180)):
            length = model.random.uniform(0.14, 0.34)
            model.box(0, 0, 0, length, 0.08, 0.03, model.random.choice(("timber", "wood", "char")))
    if size > 1:
        edge = size / 2 - 0.35  # from the middle to the old walls
        posts = size * 3
        for k in range(posts):  # round the old floor, broken off at different heights
            # One of the four sides, the far ones first, and how far along it
            side, along = divmod(k / posts * 4, 1)
            along = (2 * along - 1) * edge
            x, y = ((along, edge), (-edge, along), (edge, along), (along, -edge))[int(side)]
            is_far = side < 2
            h = model.random.uniform(0.12, 0.75 if is_far else 0.28)
            top = (x + model.random.uniform(-0.08, 0.08), y, h)
            model.pole((x, y, 0), top, 0.045, model.random.choice(("wood", "char")), sides=7)
        model.pole((-edge, edge, 0.5), (edge * 0.2, edge * 0.5, 0.08), 0.045, "wood")
        model.pole((-edge, edge * 0.1, 0.46), (-edge * 0.1, -edge * 0.2, 0.06), 0.04, "char")
        for _ in range(size * 2):  # thatch
            model.mound(
                model.random.gauss(0, size / 7),
                model.random.gauss(0, size / 7),
                model.random.uniform(0.14, 0.26),
                0.10,
                "reed",
                rough=0.35,
            )
    else:
        model.mound(0.02, 0.05, 0.26, 0.15, "reed", rough=0.35)
        model.pole((-0.24, 0.22, 0), (-0.2, 0.2, 0.42), 0.045, "wood")
        model.pole((0.25, 0.1, 0), (0.1, -0.2, 0.2), 0.04, "char")
        model.pole((-0.3, -0.1, 0.04), (0.28, -0.25, 0.09), 0.04, "wood")
        model.pole((-0.1, -0.3, 0.04), (0.2, 0.2, 0.2), 0.035, "timber")
    for _ in range(size * 2):
        model.tuft(
            model.random.uniform(-size / 2.4, size / 2.4),
            model.random.uniform(-size / 2.4, size / 2.4),
            model.random.uniform(0.08, 0.14),
            model.random.choice(("leaf", "dry")),
        )


def heap_of_blocks(model, x, y, radius, surfaces):
    height = 0.20 * min(1, radius)
    for _ in range(round(16 + 26 * radius)):
        r = radius * model.random.random() ** 0.8
        angle = model.random.uniform(0, math.tau)
        model.block(
            *on_circle(r, angle, height * max(0, 1 - r / radius), x, y),
            model.random.uniform(0.07, 0.19),
            model.random.uniform(0.07, 0.19),
            model.random.uniform(0.05, 0.12),
            model.random.choice(surfaces),
        )
    model.mound(x, y, radius * 0.62, height, "stone", rough=0.3)


def broken_floor(model, size, edge):
    """What is left of the paving, with grass coming through."""
    for layer in range(1 + size // 2):
        model.worn(
            model.random.uniform(-0.45, 0.35) * edge,
            model.random.uniform(-0.25, 0.45) * edge,
            edge * model.random.uniform(0.8, 1.2),
            edge * model.random.uniform(0.7, 1.1),
            "paving",
            z=0.016 + 0.002 * layer,
        )
    for _ in range(size * 2):
        model.worn(
            model.random.uniform(-0.9, 0.9) * edge,
            model.random.uniform(-0.9, 0.9) * edge,
            model.random.uniform(0.2, 0.6),
            model.random.uniform(0.2, 0.5),
            "grass",
            z=0.034,
        )


def broken_walls(model, size, edge, surface):
    """The outer walls, and from size 3 on inner ones."""
    broken_wall(model, (-edge, edge), (edge * 0.6, edge), 0.40 + 0.10 * size, surface)
    broken_wall(model, (-edge, edge), (-edge, -edge * 0.4), 0.30 + 0.09 * size, surface)
    if size > 2:
        broken_wall(model, (edge, edge * 0.5), (edge, -edge * 0.6), 0.20 + 0.02 * size, surface)
        broken_wall(model, (edge * 0.1, edge), (edge * 0.1, edge * 0.1), 0.35 + 0.05 * size, surface)
    if size > 4:
        broken_wall(model, (-edge, -edge * 0.1), (-edge * 0.3, -edge * 0.1), 0.45, surface)
        broken_wall(model, (-edge * 0.5, -edge), (edge * 0.5, -edge), 0.24, surface)


def broken_columns(model, count, edge):
    """Standing and fallen ones take turns."""
    for k in range(count):
        x, y = model.random.uniform(-edge, edge) * 0.75, -edge * model.random.uniform(0.1, 0.75)
        if k % 2:
            model.pole((x, y, 0.09), (x + 0.55, y + model.random.uniform(-0.2, 0.2), 0.09), 0.075, "marble", sides=12)
        else:
            model.box(x, y, 0.02, 0.22, 0.22, 0.05, "marble")
            shaft = [(0.075, 0), (0.07, model.random.uniform(0.25, 0.7))]
            model.turned(x, y, 0.06, shaft, "marble", sides=12, shade=0.5)


def stone(model, size):
    """Walls without a roof, heaps of brick and tile, a column or two on size x size tiles."""
    if size < 4:
        model.worn(0, 0, size * 0.90, size * 0.90, "earth")
    else:
        model.sheet("earth", size - 0.2, size - 0.2)
    edge = size / 2 - 0.32  # from the middle to the walls
    wall = model.random.choice(("cream", "brick", "ashlar"))
    if size > 1:
        broken_floor(model, size, edge)
        broken_walls(model, size, edge, wall)
    heaps = []  # x, y, radius
    if size < 4:
        heaps.append((0, 0, {1: 0.36, 2: 0.62, 3: 0.90}[size]))
    else:
        for _ in range(round(size * size / 4)):
            x, y = model.random.uniform(-edge, edge) * 0.8, model.random.uniform(-edge, edge) * 0.8
            heaps.append((x, y, model.random.uniform(0.5, 1.1)))
        for k in range(size - 1):  # where the roof came down
            heaps.append((-edge * 0.5 + k * 0.6, edge * 0.55 - k * 0.12, 0.7))
    for x, y, radius in heaps:
        heap_of_blocks(model, x, y, radius, ("stone", "brick", "tile", "oldtile", wall, "stone"))
    broken_columns(model, max(0, 2 * size - 5), edge)
    for _ in range(size * 2):
        model.tuft(
            model.random.uniform(-edge, edge),
            model.random.uniform(-edge, edge),
            model.random.uniform(0.08, 0.15),
            model.random.choice(("leaf", "dry")),
        )
    if size > 1:
        model.bush(edge * 0.8, -edge * 0.85, 0.10)
        model.bush(-edge * 0.7, -edge * 0.8, 0.09, "olive")


for size, count in ((1, 4), (2, 4), (3, 4), (4, 2), (5, 1)):
    family(f"rubble_wood_{size}x{size}_{{:04d}}", range(1, count + 1), "Terrain")(
        lambda model, _, size=size: wood(model, size)
    )
for size, count in ((1, 4), (2, 4), (3, 4), (4, 1), (5, 1), (6, 1), (7, 1), (8, 1), (9, 1)):
    family(f"rubble_stone_{size}x{size}_{{:04d}}", range(1, count + 1), "Terrain")(
        lambda model, _, size=size: stone(model, size)
    )
