"""What barbarians build: a hall in twenty ranks, that of Africa in eight, producers of goods and treasure huts."""
from book import family
from geometry import around, on_circle

CLOTHS = ("crimson", "blue", "gold", "moss")  # moss is for shields alone
HUTS, LONGHOUSE, PALISADE, GREAT_HALL, STRONGHOLD = range(5)  # the stages of a hall
ROOFS = {LONGHOUSE: "thatch", PALISADE: "thatch", GREAT_HALL: "shingle", STRONGHOLD: "slate"}


@family("barbarian_3x3_{:02d}", range(1, 21), "Terrain")
def hall_with_yard(model, rank):
    """Five stages of four ranks each; the first has huts in place of the hall."""
    stage = (rank - 1) // 4
    step = (rank - 1) % 4
    cloth = CLOTHS[rank % 3]
    model.sheet("paving" if stage == STRONGHOLD else "earth", 2.84, 2.84)
    if stage == HUTS:
        huts(model, step, cloth)
        return
    hall(model, stage, step, rank)
    model.campfire(0.30, -0.72)
    if stage == LONGHOUSE:
        open_yard(model, step, cloth)
    else:
        walled_yard(model, stage, step, cloth)
        if step > 1:
            model.totem(-0.50, -1.0, 0.72 + 0.05 * stage, CLOTHS[(rank + 1) % 3])
        if stage == STRONGHOLD:
            riches(model, step, cloth)


def huts(model, step, cloth):
    top = model.round_hut(0.15, 0.35, 0.56 + 0.05 * step, h=0.44, band="rust" if step > 1 else None)
    model.mark("barbSmokePoint", 0.15, 0.35, top + 0.05)
    model.campfire(0.05, -0.85)
    if step > 0:
        model.round_hut(-0.88, -0.10, 0.34, h=0.34, door="e")
    if step > 1:
        model.round_hut(0.95, -0.55, 0.30, h=0.32)
    if step > 2:
        model.totem(-0.55, -0.95, 0.75, cloth)
    model.fence([(-1.25, -1.2), (-0.3, -1.2)])
    model.log((0.45, -1.1, 0.07), (1.0, -1.0, 0.07), 0.06)
    model.log((0.5, -1.22, 0.07), (1.05, -1.12, 0.07), 0.06)
    if step == 1:
        model.heap(-0.8, -0.8, 0.12, "bark", count=8, bit=0.05)
    else:
        model.animal(-0.75, -0.85, "soil", size=0.9, turn=30)
    model.tree(-1.1, 1.1, 1.0)
    model.tuft(1.2, -1.2, 0.15)


def hall(model, stage, step, rank):
    """The hall at the back of the plot; it leaves the front free for a yard."""
    x, y = 0.06, 0.55
    width = {LONGHOUSE: 1.55, PALISADE: 1.60, GREAT_HALL: 1.70, STRONGHOLD: 1.75}[stage] + 0.05 * step
    depth = {LONGHOUSE: 0.95, PALISADE: 0.95, GREAT_HALL: 1.05, STRONGHOLD: 1.10}[stage]
    storey = {LONGHOUSE: 0.48, PALISADE: 0.55, GREAT_HALL: 0.60, STRONGHOLD: 0.66}[stage]
    floor = {LONGHOUSE: 0, PALISADE: 0, GREAT_HALL: 0.12, STRONGHOLD: 0.26}[stage]
    wall = {LONGHOUSE: "mud", PALISADE: "mud", GREAT_HALL: "timber", STRONGHOLD: "stone"}[stage]
    roof = ROOFS[stage]
    if floor:
        model.box(x, y, 0, width + 0.35, depth + 0.35, floor, "rock")
    with model.at(0, 0, floor):
        if stage < GREAT_HALL:
            pitch = 1.0 if stage == LONGHOUSE else 0.80
            top = model.longhouse(x, y, width, depth, wall, storey, pitch, roof=roof)
        else:  # a second, higher roof in the middle
            model.longhouse(x, y, width, depth, wall, storey, pitch=0.60, roof=roof)
            top = model.longhouse(
                x,
                y + 0.05,
                width * (0.42 + 0.06 * step),
                depth * 0.62,
                wall,
                storey=storey + 0.58,
                pitch=1.0,
                gable_boards="gold" if stage == STRONGHOLD else "timber",
                roof=roof,
            )
        with model.on_wall("s", x, y, width, depth):
            shields = step + 1 + stage
            for k in range(shields):
                from_door = (k + 0.5) / shields * width - width / 2
                if abs(from_door) > 0.24:
                    model.shield(from_door, storey * 0.62, CLOTHS[(k + rank) % 4], 0.085)
        if stage > LONGHOUSE:
            porch(model, x, y - depth / 2, storey, roof)
    model.mark("barbSmokePoint", x + width * 0.22, y, top + floor + 0.02)


def porch(model, x, y, storey, roof):
    for post in (x - 0.28, x + 0.28):
        model.pole((post, y - 0.28, 0), (post, y - 0.28, storey * 0.95), 0.04, "wood")
    model.roof(
        x, y - 0.12, storey * 0.86, 0.60, 0.40, "gable", pitch=0.9, tiles=roof, gable="timber", over=0.08, ridge="y"
    )


def open_yard(model, step, cloth):
    model.round_hut(-0.95, -0.45, 0.34, h=0.34, door="e")
    if step > 0:
        model.round_hut(0.98, -0.42, 0.32, h=0.34)
    if step > 1:
        model.totem(-0.35, -0.75, 0.8, cloth)
    if step > 2:
        model.palisade((-1.3, -1.3), (-0.35, -1.3), h=0.36)
        model.palisade((0.3, -1.3), (1.3, -1.3), h=0.36)
    else:
        model.fence([(0.4, -1.25), (1.25, -1.25), (1.25, -0.8)])


def walled_yard(model, stage, step, cloth):
    """Palisades with a gate; lookouts stand at the left and the right corner, where they hide nothing."""
    height = {PALISADE: 0.32, GREAT_HALL: 0.36, STRONGHOLD: 0.34}[stage] + 0.02 * step
    roof = ROOFS[stage]
    gate = 0.28  # half its width

    def rampart(start, end):
        if stage == STRONGHOLD:
            model.wall(start, end, h=height - 0.06, surface="rock", thick=0.15, z=0, tiled=False)
            model.palisade(start, end, h=height + 0.16, r=0.035)
        else:
            model.palisade(start, end, height)

    rampart((-1.30, -1.30), (-gate, -1.30))
    rampart((gate, -1.30), (1.30, -1.30))
    if stage > PALISADE or step > 0:
        rampart((1.30, -1.22), (1.30, 0.2 if stage == PALISADE else 1.25))
    for x in (-gate, gate):
        model.pole((x, -1.31, 0), (x, -1.31, height + 0.30), 0.06, "wood", sides=8)
        model.ball(x, -1.31, height + 0.34, 0.06, "gold" if stage == STRONGHOLD else "bone")
    if stage > PALISADE:  # the gate has a roof
        model.box(0, -1.31, height + 0.20, 0.80, 0.26, 0.06, "timber")
        model.roof(
            0, -1.31, height + 0.26, 0.72, 0.22, "gable", pitch=0.8, tiles=roof, gable="timber", over=0.06, ridge="x"
        )
    growth = 0.14 * (stage - PALISADE)
    if stage == PALISADE and step == 0:
        model.round_hut(-0.98, -0.60, 0.32, h=0.34, door="e")
    else:
        model.lookout(-1.05, -1.0, 0.62 + growth + 0.05 * step, w=0.40, roof=roof)
    first_step_with_second_lookout = {PALISADE: 2, GREAT_HALL: 1, STRONGHOLD: 0}[stage]
    if step >= first_step_with_second_lookout:
        model.lookout(1.08, 1.12, 0.95 + growth + 0.04 * step, w=0.40, roof=roof)
    if stage < STRONGHOLD:
        if step % 2:
            model.round_hut(0.92, -0.72, 0.25, h=0.28)
        else:
            model.animal(0.75, -0.85, "soil", size=1.1, turn=160)
            model.heap(1.0, -0.95, 0.12, "bark", count=8, bit=0.05)
    model.totem(0.50, -1.0, 0.70 + 0.05 * stage, cloth)


def riches(model, step, cloth):
    """Banners, and gold before the hall of the highest ranks."""
    for k in range(2 + step):
        model.banner(-0.75 + k * 0.42, -0.30, 0.2, 0.75, cloth)
    if step > 1:
        heap = [(0.28, 0), (0.2, 0.08), (0.1, 0.16), (0.01, 0.18)]
        model.turned(0.85, -0.75, 0.02, heap, "gold", sides=14, shade=0.5)
    else:
        model.crate(0.85, -0.7)


@family("barbarian-africa_3x3_{:04d}", range(1, 9), "Terrain")
def kraal(model, rank):
    """Round clay houses with painted bands inside a clay wall; one house, granary or wall more for every rank."""
    model.sheet("sand" if rank < 6 else "redearth", 2.84, 2.84)
    radius = 0.50 + 0.035 * rank  # of the chief's house
    wall = "redearth" if rank > 2 else "mud"
    band = (None, "lime", "lime", "rust", "lime", "blue", "gold", "gold")[rank - 1]
    base = 0.0  # its height
    if rank > 5:
        base = 0.12
        model.turned(0.05, 0.42, 0, [(radius + 0.30, 0), (radius + 0.28, base)], wall, sides=26, shade=0.5)
    height = 0.44 + 0.035 * rank
    top = model.round_hut(0.05, 0.42, radius, wall, "thatch", h=height, pitch=1.05, band=band, z=0.02 + base)
    model.mark("barbSmokePoint", 0.05, 0.42, top + 0.05)
    small_huts = ((-0.95, -0.25, 0.34), (0.95, -0.35, 0.33), (-0.98, 0.85, 0.30), (1.05, 0.75, 0.28))
    num_small_huts = (rank + 1) // 2 if rank > 1 else 0
    for x, y, r in small_huts[:num_small_huts]:
        model.round_hut(x, y, r, wall, "thatch", h=0.36, pitch=1.1, door="se", band=band if rank > 3 else None)
    model.campfire(0.0, -0.80)
    if rank > 2:
        granary(model, 0.55, -1.0)
    coping = 0.15 + 0.014 * rank  # the height of the wall up to its rounded coping
    if rank > 3:
        for left, right in ((-1.3, -0.32), (0.32, 1.3)):
            model.box((left + right) / 2, -1.31, 0, right - left, 0.12, coping, wall)
            model.pole((left, -1.31, coping), (right, -1.31, coping), 0.07, wall, sides=10)
    if rank > 4:
        model.box(1.31, -0.2, 0, 0.12, 2.2, coping, wall)
        model.pole((1.31, -1.3, coping), (1.31, 0.9, coping), 0.07, wall, sides=10)
    if rank > 6:  # clay towers with beam ends at the gate
        for x in (-0.36, 0.36):
            model.turned(x, -1.28, 0, [(0.17, 0), (0.13, 0.70), (0.10, 0.82), (0.01, 0.98)], wall, sides=14, shade=0.5)
            for k in range(5):
                angle = -2.8 + k * 0.62
                start, end = (on_circle(r, angle, 0.50, x, -1.28) for r in (0.12, 0.22))
                model.pole(start, end, 0.016, "wood")
    model.totem(-0.45, -0.95, 0.75, ("rust", "blue", "gold")[rank % 3], skull=rank % 2 == 0)
    if rank > 5:
        model.totem(0.32, -0.55, 0.8, "crimson", skull=False)
    for k in range(min(5, rank)):
        model.amphora(-0.75 + k * 0.11, -0.72 - k % 2 * 0.1, 0.2, z=0.02, surface="clay")
    if rank % 2:
        model.umbrella_pine(-1.05, 1.12, 1.4)
    else:
        model.animal(-0.95, -1.0, "hide", size=1.1, turn=20)


def granary(model, x, y):
    """A clay vessel with a roof, on legs."""
    for foot in around(4, 0.11, x, y):
        model.pole((*foot, 0), (*foot, 0.16), 0.02, "wood")
    model.turned(x, y, 0.16, [(0.15, 0), (0.19, 0.12), (0.16, 0.26)], "mud", sides=14, shade=0.5)
    model.cone(x, y, 0.40, 0.24, 0.20, "thatch", courses=3, sides=14)


@family("barbarian_resource_bld_2x2_{}", ("shed", "farm", "trade"), "Terrain")
def producer(model, kind):
    """Room is left in front for the picture of the goods."""
    model.sheet("earth", 1.84, 1.84)
    model.mark("ResourceAttachPoint", 0.25, -0.55, 0.10)
    if kind == "shed":
        model.longhouse(-0.15, 0.38, 1.25, 0.75, "timber", storey=0.46, pitch=0.85)
        model.logs(-0.59, -0.56, 0.5, base=2, turn=-11)
        model.crate(0.75, 0.05)
        model.barrel(0.78, -0.2)
        model.pole((-0.55, -0.2, 0.02), (-0.55, -0.2, 0.12), 0.09, "timber", sides=10)
    elif kind == "farm":
        model.longhouse(-0.28, 0.45, 0.95, 0.66, "mud", storey=0.42, pitch=1.0)
        model.field(-0.50, -0.45, 0.62, 0.62, "wheat", rows=4, h=0.12)
        model.fence([(-0.86, -0.86), (0.0, -0.86)])
        model.round_hut(0.62, 0.50, 0.22, h=0.28)
        model.animal(0.62, -0.05, "wool", size=0.9, turn=200, head="dark")
        model.turned(0.82, 0.1, 0.02, [(0.14, 0), (0.15, 0.12), (0.02, 0.25)], "wheat", sides=12)
    else:
        model.longhouse(-0.10, 0.42, 1.30, 0.70, "mud", storey=0.56, pitch=0.75, gable_boards="gold")
        with model.on_wall("s", -0.10, 0.42, 1.30, 0.70):
            model.awning(-0.42, 0.50, 0.40, out=0.30, colours=("crimson", "canvas"))
            model.awning(0.42, 0.50, 0.40, out=0.30, colours=("blue", "canvas"))
        model.crate(-0.75, -0.25)
        model.crate(-0.72, -0.45, 0.15)
        model.barrel(-0.5, -0.3)
        model.amphora(0.80, 0.0)
        model.amphora(0.85, -0.15)
        model.open_sack(0.72, -0.25, 0.07, "gold")
        model.totem(-0.78, -0.72, 0.6, "gold", skull=False)


@family("barb_TreasureHut_3x3_{:02d}", (1, 2), "Terrain2")
def treasure(model, rank):
    model.sheet("earth", 2.84, 2.84)
    if rank == 1:
        model.round_hut(0.1, 0.5, 0.68, "mud", "thatch", h=0.50, pitch=1.05, band="gold")
    else:
        model.box(0, 0.55, 0, 2.3, 1.45, 0.16, "rock")
        with model.at(0, 0, 0.16):
            model.longhouse(0, 0.55, 1.9, 1.05, "timber", storey=0.60, pitch=0.95, gable_boards="gold")
            with model.on_wall("s", 0, 0.55, 1.9, 1.05):
                for x in (-0.75, -0.45, 0.45, 0.75):
                    model.shield(x, 0.36, "gold", 0.10)
    heaps = ((0.05, -0.62, 0.34), (0.62, -0.72, 0.22), (-0.5, -0.72, 0.24))  # of gold, before the door
    for x, y, r in heaps[: 1 + rank]:
        outline = [(r * 1.2, 0), (r * 0.8, r * 0.35), (r * 0.3, r * 0.62), (0.01, r * 0.68)]
        model.turned(x, y, 0.02, outline, "gold", sides=16, shade=0.5)
        model.heap(x, y, r, "gold", count=22, bit=0.045, z=0.04)
    chests = ((-0.82, -0.55, -15), (0.98, -0.45, 20))
    for x, y, turn in chests[:rank]:
        with model.at(x, y, 0.02, turn):
            model.box(0, 0, 0, 0.40, 0.26, 0.20, "wood")
            model.box(0, 0, 0.18, 0.34, 0.20, 0.05, "gold")
            model.box(0, 0.15, 0.20, 0.40, 0.05, 0.22, "wood")
            for band in (-0.15, 0.15):
                model.box(band, -0.005, 0, 0.04, 0.275, 0.205, "bronze")
    gems = ((-0.1, -0.66, "crimson"), (0.2, -0.70, "blue"), (0.0, -0.52, "glass"), (0.55, -0.76, "crimson"))
    for x, y, surface in gems:
        model.ball(x, y, 0.24, 0.04, surface, smooth=False)
    model.amphora(-1.1, -0.85, 0.3, z=0.02, surface="gold")
    model.amphora(1.15, -0.85, 0.28, z=0.02, surface="bronze")
    model.statue(1.15, 0.3, 0.42, z=0.02, surface="gold")
    model.totem(-1.15, -0.2, 0.95, "crimson")
    if rank > 1:
        model.totem(1.2, -0.1, 0.95, "crimson")
    else:
        model.boulder(-1.1, 0.9, 0.2)
    model.palisade((-1.3, -1.3), (-0.5, -1.3), h=0.34)
    model.palisade((0.5, -1.3), (1.3, -1.3), h=0.34)
