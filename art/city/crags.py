"""Rock in the landscape: low plateaus with turf (strongholds, sacred spaces) and the stone edge of the city's land."""
import math
from book import family
from geometry import on_circle

NUMBERS = {1: range(1, 5), 2: range(5, 9), 3: range(9, 13), 4: range(13, 17)}  # of the pictures, by size


def add_plants(model, size, height, count, with_pines):
    """Up to `count` plants where the crag is level; `height`: a function of x and y."""
    for _ in range(40):  # tries
        x = model.random.uniform(-size / 2 + 0.5, size / 2 - 0.5)
        y = model.random.uniform(-size / 2 + 0.5, size / 2 - 0.5)
        around = [height(x + dx, y + dy) for dx, dy in ((0, 0), (0.15, 0), (-0.15, 0), (0, 0.15), (0, -0.15))]
        is_level = max(around) - min(around) < 0.08
        is_on_top = min(around) > 0.12
        if count and is_level and is_on_top:
            count -= 1
            z = min(around) - 0.02
            if with_pines and count % 3 == 0:
                model.umbrella_pine(x, y, model.random.uniform(1.0, 1.4), z)
            elif count % 3 == 1:
                model.olive(x, y, model.random.uniform(0.5, 0.8), z)
            else:
                model.bush(x, y, model.random.uniform(0.09, 0.15), model.random.choice(("leaf", "olive")), z)


def add_loose_stones(model, size):
    """Stones and tufts at the foot of the crag."""
    for k in range(size * 3):
        angle = model.random.uniform(-2.4, 0.8)  # on the sides that the player sees
        # Along a square with rounded corners
        r = size / 2 * model.random.uniform(0.88, 0.98) / max(abs(math.cos(angle)), abs(math.sin(angle))) ** 0.45
        x, y = min(size / 2 - 0.1, r * math.cos(angle)), max(0.1 - size / 2, r * math.sin(angle))
        if k % 3:
            model.boulder(x, y, model.random.uniform(0.05, 0.11))
        else:
            model.tuft(x, y, 0.15, "leaf")


def boulders(model, r):
    """A single tile: boulders leaning together, grass between them; `r`: the radius of the largest."""
    model.boulder(-0.06, 0.10, r)
    model.boulder(0.20, -0.06, r * 0.62)
    model.boulder(-0.20, -0.16, r * 0.55)
    model.boulder(0.06, -0.28, r * 0.3)
    for x, y in ((0.30, 0.18), (-0.33, 0.05), (0.26, -0.26)):
        model.tuft(x, y, 0.14, "leaf")
    model.bush(-0.28, 0.26, 0.09)


def plateau(is_flat):
    def describe(model, _):
        size = model.size
        if size == 1:
            boulders(model, 0.24)
            return
        height = model.crag(
            size - 0.08,
            size - 0.08,
            {2: 0.42, 3: 0.52, 4: 0.62}[size] * (0.55 if is_flat else 1),
            "grass",
            peaks=0,
            step=0.125 + 0.012 * size,
            stone="cliff",
            side_width=0.30,
            ledges=1 if is_flat else 2,
            square=4.5,
        )
        add_plants(model, size, height, {2: 2, 3: 3, 4: 5}[size], with_pines=True)
        add_loose_stones(model, size)

    return describe


def tor(model, size, h):
    """Great weathered boulders, heaped in steps; turf and bushes have settled between them."""
    layers = 2 + size // 2
    reach = size / 2 - 0.16
    model.ball(0, 0, 0, reach * 0.82, "cliff", flat=h * 0.95 / (reach * 0.82), rough=0.12, shade=0.3, smooth=False)
    for layer in range(layers):
        share = layer / layers  # of the height
        layer_radius = reach * (1 - share) ** 0.85 - (0.16 if layer else 0)
        r = (0.20 + 0.075 * size) * (1 - 0.30 * share)
        z = h * share * 0.92
        count = max(1, round(math.tau * layer_radius / (r * 1.45)))
        for k in range(count):
            angle = (k + 0.5 * (layer % 2) + model.random.uniform(-0.22, 0.22)) * math.tau / count
            distance = layer_radius - r * 0.55 + model.random.uniform(-0.05, 0.05) * size
            boulder_radius = r * model.random.uniform(0.78, 1.2)
            x, y, boulder_z = on_circle(distance, angle, z + boulder_radius * 0.30)
            model.ball(
                x,
                y,
                boulder_z,
                boulder_radius,
                "cliff",
                flat=model.random.uniform(0.78, 1.05),
                rough=0.34,
                shade=model.random.uniform(0.25, 0.95),
                smooth=False,
            )
            if model.random.random() < 0.42:  # turf on its back
                turf_z = z + boulder_radius * 0.92
                model.ball(x + 0.04, y - 0.04, turf_z, boulder_radius * 0.62, "grass", flat=0.34, rough=0.2, shade=0.5)
                if model.random.random() < 0.5:
                    bush_radius = model.random.uniform(0.08, 0.13)
                    model.bush(x, y, bush_radius, model.random.choice(("leaf", "olive")), z=z + boulder_radius * 1.02)
    model.ball(0, 0, h * 0.90, 0.17 + 0.07 * size, "cliff", flat=1.0, rough=0.30, shade=0.8, smooth=False)


def edge(is_flat):
    def describe(model, _):
        size = model.size
        if size == 1:
            boulders(model, 0.32)
            return
        if is_flat:
            height = model.crag(
                size - 0.05,
                size - 0.05,
                0.56,
                "grass",
                peaks=0.15,
                step=0.13 + 0.014 * size,
                stone="cliff",
                side_width=0.40,
                ledges=2,
                square=3.6,
            )
            add_plants(model, size, height, 4, with_pines=False)
            add_loose_stones(model, size)
            return
        tor(model, size, {2: 0.72, 3: 1.10, 4: 1.45}[size])
        if size > 2:  # here and there a tree at its back or its foot
            spots = [(-0.31, 0.33), (0.40, 0.18), (-0.40, -0.24), (0.12, -0.43), (0.36, 0.38)]
            for x, y in model.random.sample(spots, model.random.choice((0, 1, 2, 2))):
                if y > 0.3:
                    model.umbrella_pine(size * x, size * y, model.random.uniform(0.9, 1.3))
                else:
                    model.olive(
                        size * x,
                        size * y,
                        model.random.uniform(0.6, 0.9),
                        z=0.02,
                        surface=model.random.choice(("leaf", "olive")),
                    )
        for _ in range(80):  # skips random numbers, so that the stones stay as they are in the finished pictures
            model.random.random()
        add_loose_stones(model, size)

    return describe


for size, numbers in NUMBERS.items():
    family(f"environment_plateau-short_{size}x{size}_{{:04d}}", numbers, "Terrain")(plateau(is_flat=False))
    family(f"environment_city-edge-stone_{size}x{size}_{{:04d}}", numbers, "Terrain")(edge(is_flat=False))
family("environment_plateau-short_4x4_{:04d}-flat", NUMBERS[4], "Terrain")(plateau(is_flat=True))
family("environment_city-edge-stone_4x4_{:04d}_flat", NUMBERS[4], "Terrain")(edge(is_flat=True))
