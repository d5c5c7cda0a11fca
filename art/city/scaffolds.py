"""Scaffolding round a building site: the far sides stand behind the building, the near sides before it."""
from book import sprite

SIDES = {"s": (0, -1, 0), "e": (1, 0, 90), "n": (0, 1, 180), "w": (-1, 0, -90)}  # direction in x and y, turn in degrees
NEAR_SIDES, FAR_SIDES = "se", "nw"
STOREY = 0.64
NEAR_STOREYS = (1, 1, 2, 2, 2, 3, 3, 3, 3)  # by the size of the site, from 1
FAR_STOREYS = (1, 2, 3, 3, 3, 4, 4, 4, 4)


def side(model, name, half, storeys, num_cloths):
    """Two rows of poles with planks between them; `half`: half the length of the side.

    Some bays are a storey lower, as if work went on there."""
    dx, dy, turn = SIDES[name]
    length = 2 * half
    is_near = name in NEAR_SIDES
    bays = max(1, round(length / (0.62 if half < 1.2 else 0.86)))
    bay_width = length / bays
    low_share = 0.45 if is_near else 0.2  # of the bays that are a storey lower
    # In storeys, one for each bay
    heights = [max(1, storeys - 1 if model.random.random() < low_share else storeys) for _ in range(bays)]
    if is_near and bays > 2:
        bay_at_near_corner = -1 if name == "s" else 0
        heights[bay_at_near_corner] = max(1, storeys - 2)  # so that the building is seen
    planks = (0.03, 0.10) if is_near else (0.03, 0.10, 0.17)  # their y
    with model.at(dx * half, dy * half, 0, turn):
        for k in range(bays + 1):
            x = k * bay_width - half
            height = max(heights[max(0, k - 1) : k + 1]) * STOREY  # as high as the higher one of the bays beside it
            model.pole((x, 0, 0), (x, 0, height + 0.20), 0.022, "timber")
            model.pole((x, 0.17, 0), (x, 0.17, height + 0.04), 0.019, "timber")
        for k, num_storeys in enumerate(heights):
            x = (k + 0.5) * bay_width - half
            for level in range(1, num_storeys + 1):
                z = level * STOREY
                for y in planks:
                    model.box(x, y, z - 0.03, bay_width + 0.05, 0.058, 0.022, "timber")
                model.pole((x - bay_width / 2, 0, z + 0.16), (x + bay_width / 2, 0, z + 0.16), 0.011, "wood")
            if k % 3 == 1 or bays < 3:
                model.pole((x - bay_width / 2, -0.01, 0), (x + bay_width / 2, -0.01, STOREY), 0.012, "wood")
            if k % 3 == 0:  # what the masons need
                model.box(
                    x + 0.1,
                    0.10,
                    num_storeys * STOREY - 0.005,
                    0.17,
                    0.10,
                    0.08,
                    model.random.choice(("brick", "stone", "clay")),
                )
        for k in model.random.sample(range(bays), min(num_cloths, bays)):  # sailcloth against the dust
            x, top = k * bay_width - half, heights[k] * STOREY
            model.mesh(
                model.random.choice(("canvas", "canvas", "thatch")),
                [
                    (x + 0.03, -0.026, top),
                    (x + bay_width - 0.03, -0.026, top),
                    (x + bay_width - 0.03, -0.026, top - STOREY * 0.86),
                    (x + 0.03, -0.026, top - STOREY * 0.80),
                ],
                [(0, 1, 2, 3)],
                shade=0.5,
            )
        ladder(model, (bays // 2 + 0.5) * bay_width - half)


def ladder(model, x):
    top = STOREY + 0.16
    for rail in (-0.055, 0.055):
        model.pole((x + rail, -0.16, 0), (x + rail, 0.0, top), 0.012, "timber")
    for k in range(1, 7):
        y, z = 0.16 * k / 7 - 0.16, top * k / 7
        model.pole((x - 0.055, y, z), (x + 0.055, y, z), 0.009, "timber")


def scaffold(size, is_near):
    def describe(model):
        model.shadow = False  # it would fall across the building
        half = size / 2 - (0.12 if size < 6 else 0.24)
        if is_near:
            for name in NEAR_SIDES:
                side(model, name, half, NEAR_STOREYS[size - 1], num_cloths=(size + 1) // 3)
            model.mark("AttachPointSign", half, -half, 0.25)
        else:
            for name in FAR_SIDES:
                side(model, name, half, FAR_STOREYS[size - 1], num_cloths=size // 3)
            if size > 2:
                hoist(model, -half, half, FAR_STOREYS[size - 1] * STOREY)

    return describe


def hoist(model, x, y, z):
    """A stone on its rope, in front of the corner that the hoist stands on."""
    load_x, load_y = x + 0.62, y - 0.45
    model.pole((x, y, z), (x, y, z + 0.62), 0.028, "timber")
    model.pole((x, y, z + 0.45), (load_x, load_y, z + 0.72), 0.022, "timber")
    model.pole((load_x, load_y, z + 0.72), (load_x, load_y, z + 0.25), 0.009, "canvas")
    model.box(load_x, load_y, z + 0.12, 0.16, 0.14, 0.13, "stone")


for size in range(1, 10):
    name = f"under_construction_scaffolding_{size}x{size}_"
    sprite(f"{name}back", "ScaffoldCollection")(scaffold(size, is_near=False))
    sprite(f"{name}front", "ScaffoldCollection")(scaffold(size, is_near=True))
