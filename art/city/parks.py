"""The park in its sixteen steps, and the finished one (step 17), which the game calls 0."""
import math
from book import family, sprite
from geometry import around

FINISHED = 17
BEDS = (-0.52, 0.52), (0.52, 0.52), (-0.52, -0.52), (0.52, -0.52)  # their middles, the rear ones first
STATUE_BED = 0.52, -0.52  # no tree may hide the statue that comes with step 9
BLOSSOMS = ("flower", "white"), ("gold", "white"), ("flower", "purple", "white")


def add_trees(model, step):
    """Young ones stand in the beds, later cypresses along the rim."""
    if step < 7:
        plants = (model.tree, model.olive, model.tree, model.tree)
        for k, plant in enumerate(plants[: 1 + (step + 1) // 2]):
            x, y = BEDS[(k + step) % 4] if step > 1 else (-0.2, 0.3)  # step 1 has no beds
            if (x, y) != STATUE_BED:
                plant(x * 0.95, y * 0.95, 0.92 + 0.02 * step)
        return
    if step < 13:  # later the arbour stands there
        model.tree(-0.55, 0.58, 1.35)
    cypresses = (
        (0.82, 0.82, 1.25),
        (-0.82, 0.82, 1.15),
        (-0.84, -0.12, 0.85),
        (0.12, 0.84, 0.95),
        (-0.82, -0.82, 0.75),
    )
    for x, y, h in cypresses[: 2 + (step - 7) // 3]:
        model.cypress(x, y, h + 0.01 * step)


def arbour(model, z):
    """Vines over the rear walk."""
    model.posts((-0.78, -0.52, -0.26), (0.42, 0.70), z, z + 0.52, 0.025, "marble")
    for y, lift in ((0.44, 0.47), (0.57, 0.49), (0.70, 0.47)):
        model.hedge((-0.82, y), (-0.22, y), z=z + lift, h=0.09, surface="vine")


def pavilion(model, z, step):
    """A round one in the middle, with an egg of stone, later of gold, in it."""
    model.turned(0, 0, z, [(0.44, 0), (0.44, 0.05), (0.37, 0.05), (0.37, 0.10)], "marble", sides=28, shade=0.5)
    for x, y in around(8, 0.29, start=0.39):
        model.column(x, y, z + 0.10, 0.52, r=0.030)
    model.turned(0, 0, z + 0.62, [(0.36, 0), (0.36, 0.06), (0.33, 0.08)], "marble", sides=28, shade=0.5)
    model.tiled_cone(0, 0, z + 0.68, 0.39, 0.24, "tile" if step < 16 else "copper")
    model.ball(0, 0, z + 0.97, 0.055, "gold")
    model.ball(0, 0, z + 0.30, 0.07, "gold" if step > 15 else "white", flat=1.8)


@family("park_2x2_{:04d}", range(1, FINISHED), "CityCenter")
def park(model, step):
    if step > 3:
        model.yard("grass", kerb="stone" if step < 12 else "marble")
    else:
        model.sheet("grass", 1.8, 1.8, z=0, rise=0.006)
    ground = 0.03 if step < 4 else 0.055  # its height
    paving = "earth" if step < 6 else "flags"
    if step >= 3:
        model.patch(0, 0, 1.75, 0.26, paving, z=ground - 0.01)
        model.patch(0, 0, 0.26, 1.75, paving, z=ground - 0.008)
    for k, (x, y) in enumerate(BEDS):
        if step >= 2 + k // 2:
            model.flowers(x, y, 0.45, 0.45, z=ground + 0.01, surfaces=BLOSSOMS[(step + k) % 3])
        if step >= 6:
            corner = math.copysign(0.80, x), math.copysign(0.80, y)
            model.hedge((math.copysign(0.25, x), corner[1]), corner)
            model.hedge((corner[0], math.copysign(0.25, y)), corner)
    add_trees(model, step)
    if step >= 4:  # benches
        for x, y, w, d in ((0.33, -0.62, 0.08, 0.34), (-0.62, 0.28, 0.34, 0.08)):
            model.box(x, y, ground + 0.07, w, d, 0.03, "timber" if step < 10 else "marble")
            model.box(x, y, ground, w * 0.8, d * 0.8, 0.08, "stone")
    if step == 5:  # a basin, then a fountain
        model.turned(0, 0, ground, [(0.28, 0), (0.28, 0.05), (0.22, 0.05)], "stone", sides=18, shade=0.5)
        model.turned(0, 0, ground, [(0.22, 0), (0.22, 0.06)], "water", sides=18)
    elif 6 <= step < 14:
        model.fountain(0, 0, 0.22 + 0.015 * step, z=ground + 0.01)
    if step >= 9:
        surface = "marble"
        if step >= 12:
            surface = "gold" if step >= 15 else "bronze"
        model.statue(*STATUE_BED, 0.34, ground, surface)
    if step >= 11:
        model.statue(-0.52, -0.50, 0.34, ground, "marble" if step < 15 else "gold")
    if step >= 13:
        arbour(model, ground)
    if step >= 14:
        pavilion(model, ground, step)
    if step == FINISHED:
        model.pool(0.52, 0.50, 0.42, 0.42, ground)
        model.banner(-0.84, -0.30, ground, 0.8, "blue")


sprite("park_2x2_0000", "CityCenter")(lambda model: park(model, FINISHED))
