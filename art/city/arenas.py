"""Coliseum and circus in their stages, and the pieces of a building site that the game lays over them.

The pivot of a piece, by which the game places it, lies some pixels above the ground. The game's positions for scaffolds
and statues, in client/city/MonumentLooks.cpp, fit the walls drawn here: if a wall moves, they have to change, too."""
import math
from book import family, sprite
from figurines import horse
from geometry import around, on_circle
from pillar import figure_with

# Pivots: pixels right of and above the ground under a piece
SITE, STATUE, LARGE_STATUE = (0, 11), (0, 15), (0, 24)

# ---------------------------------------------------------------- coliseum: 9 x 9 tiles

OUTER, ARENA = 4.04, 1.90  # radius of the outer wall, of the arena
BASE, STOREY = 0.10, 0.86  # height of the lowest floor, of a storey


def ring(model, inner, outer, z, surface, stones=72, rise=0, shade=None):
    """A flat ring of single stones round the origin; with a `rise` its outer rim lies higher."""
    for k in range(stones):
        start, end = math.radians(360 * k / stones), math.radians(360 * (k + 1) / stones)
        model.mesh(
            surface,
            [
                on_circle(outer, start, z + rise),
                on_circle(outer, end, z + rise),
                on_circle(inner, end, z),
                on_circle(inner, start, z),
            ],
            [(0, 1, 2, 3)],
            shade,
        )


def round_wall(model, radius, z, height, surface):
    """A wall round the origin, without thickness."""
    ring(model, radius, radius, z, surface, rise=height, shade=0.5)


def seats(model, inner, low, outer, high):
    """Rows of seats that rise from the height `low` at the inner radius to `high` at the outer one."""
    rows = max(2, round((outer - inner) / 0.15))
    rise = (high - low) / rows
    for row in range(rows):
        front, back = inner + (outer - inner) * row / rows, inner + (outer - inner) * (row + 1) / rows
        top = low + (high - low) * (row + 1) / rows
        round_wall(model, front, top - rise, rise, "ochre" if row % 5 == 4 else "marble")
        ring(model, front, back, top, ("cream", "stone")[row % 2])
    steps = rows * 2
    for stair in range(16):
        with model.at(0, 0, 0, turn=11 + stair * 22.5):
            for step in range(steps):
                distance = inner + (outer - inner) * ((step + 0.5) / steps)
                height = (high - low) * (step + 1) / steps + 0.015
                model.box(0, -distance, low, 0.13, (outer - inner) / steps, height, "stone", shade=0.8)


def arcade(model, radius, z, wall, windows=False):
    """One storey of the outer wall, with arches or windows on the side that the viewer sees."""
    round_wall(model, radius, z, STOREY, wall)
    first_bay = -52  # in degrees; the viewer stands at 45, about the middle of the row
    for k in range(22):  # bays of 9 degrees
        with model.at(0, 0, 0, turn=first_bay + (k + 0.5) * 9):
            with model.at(0, -radius):
                if windows:
                    model.window(0, z + STOREY * 0.32, 0.20, 0.26)
                else:
                    model.arch(0, z + 0.06, 0.36, STOREY * 0.76, "marble", thick=0.055)
        with model.at(0, 0, 0, turn=first_bay + k * 9):
            model.box(0, -radius, z, 0.09, 0.10, STOREY, "marble")
    round_wall(model, radius + 0.09, z + STOREY - 0.05, 0.09, "marble")
    ring(model, radius - 0.05, radius + 0.09, z + STOREY + 0.04, "marble")


def foundations(model):
    """Three round footings, joined by walls like spokes."""
    for radius, height, surface in ((ARENA, 0.16, "stone"), (2.95, 0.13, "stone"), (OUTER, 0.22, "ashlar")):
        round_wall(model, radius + 0.11, 0, height, surface)
        round_wall(model, radius - 0.11, 0, height, surface)
        ring(model, radius - 0.11, radius + 0.11, height, "stone")
    for k in range(24):
        with model.at(0, 0, 0, turn=k * 15):
            model.box(0, -(ARENA + OUTER) / 2, 0, 0.10, OUTER - ARENA - 0.2, 0.11, "stone")


def stands(model, floors, is_painted):
    """The outer wall up to its fourth storey, and the seats behind it."""
    top = BASE + floors * STOREY
    for floor in range(floors):
        arcade(
            model,
            OUTER - 0.03 * floor,
            BASE + floor * STOREY,
            "ochre" if floor == 3 else "cream",
            windows=floor == 3,
        )
    last_row = ARENA + 0.06 + (3.34 - ARENA) * min(floors, 3) / 3  # its radius
    last_row_height = top - 0.28 if floors < 4 else top - 1.02
    round_wall(model, ARENA, 0.05, 0.32, "crimson" if is_painted else "stone")
    ring(model, ARENA - 0.03, ARENA + 0.10, 0.37, "marble")
    seats(model, ARENA + 0.06, 0.37, last_row, last_row_height)
    if floors < 4:  # bare vaults wait for the next rows
        ring(model, last_row, OUTER - 0.1, last_row_height, "stone")
        round_wall(model, OUTER - 0.16, last_row_height - 0.02, 0.32, "stone")
        ring(model, OUTER - 0.18, OUTER, top + 0.03, "stone")
        for k in range(36):
            with model.at(0, 0, 0, turn=k * 10):
                model.box(
                    0,
                    -(last_row + OUTER - 0.2) / 2,
                    last_row_height - 0.02,
                    0.10,
                    OUTER - last_row - 0.25,
                    0.14,
                    "ashlar",
                )
    else:  # the gallery under the top
        ring(model, last_row, OUTER - 0.1, last_row_height, "marble")
        round_wall(model, OUTER - 0.22, last_row_height, top - last_row_height, "rose")
        ring(model, OUTER - 0.24, OUTER + 0.02, top + 0.05, "marble")
        round_wall(model, last_row + 0.10, top - 0.14, 0.12, "marble")
        ring(model, last_row + 0.08, OUTER - 0.2, top - 0.02, "tile", stones=120, rise=0.07)
        for k in range(48):
            with model.at(0, 0, 0, turn=k * 7.5):
                model.pole((0, -last_row - 0.14, last_row_height), (0, -last_row - 0.14, top - 0.10), 0.038, "marble")


def awning(model):
    """Masts all round the wall, and striped cloth drawn out over the far seats, lower than the statues behind it."""
    top = BASE + 4 * STOREY
    for k in range(30):
        with model.at(0, 0, 0, turn=k * 12 + 3):
            model.pole((0, -OUTER + 0.02, top), (0, -OUTER + 0.02, top + 0.62), 0.026, "timber")
            model.ball(0, -OUTER + 0.02, top + 0.64, 0.04, "gold")
    for k in range(19):
        start, end = math.radians(81 + k * 6), math.radians(87 + k * 6)
        model.mesh(
            ("crimson", "canvas")[k % 2],
            [
                on_circle(OUTER - 0.26, start, top + 0.32),
                on_circle(OUTER - 0.26, end, top + 0.32),
                on_circle(OUTER - 1.15, end, top + 0.16),
                on_circle(OUTER - 1.15, start, top + 0.16),
            ],
            [(0, 1, 2, 3)],
            shade=0.5,
        )


def gate(model):
    """Before the outer wall's side towards -y."""
    model.box(0, -OUTER - 0.06, 0.05, 1.05, 0.30, 1.25, "marble")
    model.box(0, -OUTER - 0.06, 1.30, 1.2, 0.42, 0.09, "marble")
    with model.at(0, -OUTER - 0.21):
        model.arch(0, 0.05, 0.60, 1.0, "cream")
    for x in (-0.42, 0.42):
        model.statue(x, -OUTER - 0.05, 0.35, 1.38, "gold")


@family("Coliseum_9x9_{:04d}", range(1, 7), "BuildingsThree")
def coliseum(model, stage):
    """1 the foundations; 2 to 5 one storey each; 6 finished."""
    ground = ("earth", "earth", "paving", "paving", "flags", "flags")[stage - 1]
    kerb = (None, None, "stone", "stone", "stone", "marble")[stage - 1]
    model.yard(ground, inset=0.20, kerb=kerb)
    ring(model, 0, ARENA - 0.05, 0.070, "sand", stones=48)
    if stage == 1:
        foundations(model)
    else:
        stands(model, floors=min(stage - 1, 4), is_painted=stage > 4)
    if stage == 5:
        for x, y in ((4.05, -4.05), (-4.05, -4.05)):
            model.cypress(x, y, 1.5)
    elif stage == 6:
        awning(model)
        gladiators = "crimson", "blue", "white", "ochre", "crimson"
        for position, tunic in zip(around(5, 0.9), gladiators):
            model.person(*position, tunic, 0.08)
        for turn in (0, 90):
            with model.at(0, 0, 0, turn=turn):
                gate(model)
        for x, y in ((4.05, -4.05), (-4.05, -4.05), (4.05, 4.05), (-4.05, 4.05)):
            model.cypress(x, y, 1.7)
            model.bush(x * 0.94, y, 0.13)
            model.bush(x, y * 0.94, 0.13)
        places = around(15, OUTER - 0.1, start=math.radians(147))  # where the game lays them before, between the masts
        for number, (x, y) in enumerate(reversed(places), 1):
            with model.at(x, y, BASE + 4 * STOREY + 0.05):
                hero(model, number)


# ---------------------------------------------------------------- circus: 9 x 18 tiles, its round end at -y

# The track is a U round its spine: down the right side, round the bend, up the left side. Distances are measured from
# the spine: from the line x = 0 along the straights, from the point (0, BEND_Y) in the bend.
START_Y, BEND_Y = 7.2, -4.7
STRAIGHT, BEND = START_Y - BEND_Y, math.pi * 3.6  # lengths, that of the bend at a distance of 3.6
LENGTH = 2 * STRAIGHT + BEND
SECTIONS = 70  # of the walls along the U

# Distances of the wall beside the track, the lowest seats and the outer wall
INNER_WALL, FIRST_ROW, WALL = 2.50, 2.62, 4.05
CIRCUS_STOREY = 0.98
TOWERS = -3.97, 3.28  # x of the towers at the starting gates, where the game lays "statue-large"


def along_track(share, distance):
    """The point (x, y) at this distance from the spine; `share`: of the U's length, 0 at its start and 1 at its end."""
    along = share * LENGTH
    if along < STRAIGHT:
        return distance, START_Y - along
    if along < STRAIGHT + BEND:
        angle = -(along - STRAIGHT) / BEND * math.pi
        return distance * math.cos(angle), BEND_Y + distance * math.sin(angle)
    return -distance, BEND_Y + along - STRAIGHT - BEND


def band(model, profile, surface, aisle=None):
    """Draws a profile of (distance, height) points along the U; `aisle`: the surface of every seventh section, if it
    has one of its own."""
    for (near, low), (far, high) in zip(profile, profile[1:]):
        for k in range(SECTIONS):
            start, end = k / SECTIONS, (k + 1) / SECTIONS
            model.mesh(
                aisle if aisle and k % 7 == 0 else surface,
                [
                    (*along_track(start, near), low),
                    (*along_track(end, near), low),
                    (*along_track(end, far), high),
                    (*along_track(start, far), high),
                ],
                [(0, 1, 2, 3)],
            )


def chariot(model, colour):
    """Two horses and their driver, racing towards -y."""
    for x in (-0.10, 0.10):
        horse(model, x, -0.34, h=0.55, turn=-45)
    model.box(0, 0.10, 0.08, 0.20, 0.18, 0.13, colour)
    for x in (-0.12, 0.12):
        model.pole((x, 0.12, 0.085), (x * 1.25, 0.12, 0.085), 0.085, "wood", sides=12)
    model.pole((0, 0.0, 0.12), (0, -0.40, 0.20), 0.014, "timber")
    model.person(0, 0.10, colour, 0.10)


def track_footings(model):
    band(model, ((FIRST_ROW, 0.06), (FIRST_ROW, 0.20), (INNER_WALL, 0.20), (INNER_WALL, 0.06)), "stone")
    band(model, ((WALL, 0.06), (WALL, 0.18), (WALL - 0.22, 0.18), (WALL - 0.22, 0.06)), "ashlar")
    model.box(0, 0.6, 0.06, 0.60, 9.4, 0.10, "stone")
    for k in range(25):
        outside, inside = along_track(k / 24, WALL), along_track(k / 24, FIRST_ROW)
        model.pole((*outside, 0.08), (*inside, 0.08), 0.05, "stone")


def track_stands(model, floors, is_painted):
    """Seats and the outer wall along the U, one or two storeys high."""
    top = 0.06 + floors * CIRCUS_STOREY
    band(model, ((INNER_WALL, 0.05), (INNER_WALL, 0.32), (FIRST_ROW, 0.34)), "crimson" if is_painted else "stone")
    rows = 5 if floors == 1 else 7
    last_row, last_row_height = 3.02 if floors == 1 else 3.28, top - 0.22
    for row in range(rows):
        front, back = (FIRST_ROW + (last_row - FIRST_ROW) * k / rows for k in (row, row + 1))
        foot, seat = (0.34 + (last_row_height - 0.34) * k / rows for k in (row, row + 1))
        band(model, ((front, foot), (front, seat)), "marble")
        band(model, ((front, seat), (back, seat)), ("cream", "stone")[row % 2], aisle="stone")
    band(model, ((last_row, last_row_height), (WALL - 0.02, last_row_height)), "stone" if floors == 1 else "marble")
    band(model, ((WALL, 0.05), (WALL, top)), "cream")
    band(
        model,
        (
            (WALL + 0.08, top - 0.04),
            (WALL + 0.08, top + 0.06),
            (WALL - 0.20, top + 0.06),
            (WALL - 0.20, last_row_height),
        ),
        "marble",
    )
    if floors == 2:
        band(model, ((WALL + 0.07, 0.98), (WALL + 0.07, 1.08), (WALL, 1.08)), "marble")
    for k in range(48):  # arches; the sections after these face away from the viewer
        share = (k + 0.5) / SECTIONS
        x, y = along_track(share, WALL)
        bend_share = max(0, share * LENGTH - STRAIGHT) / BEND  # how much of the bend lies behind
        with model.at(x, y, 0, turn=90 - bend_share * 180):
            for floor in range(floors):
                model.arch(0, 0.08 + floor * CIRCUS_STOREY, 0.30, 0.72, "marble", thick=0.045)


def starting_gates(model, is_complete):
    """A row of gates between two towers at the open end of the U."""
    height, tower_height = (1.45, 3.10) if is_complete else (1.05, 1.5)
    model.box(-0.35, 8.35, 0.05, 7.0, 0.62, height, "rose")
    model.box(-0.35, 8.35, 0.05 + height, 7.15, 0.75, 0.08, "marble")
    with model.at(-0.35, 8.04):
        for k in range(11):
            model.arch((k - 5) * 0.62, 0.06, 0.40, 0.80, "marble", thick=0.05)
    for x in TOWERS:
        model.box(x, 8.42, 0, 0.86, 0.78, tower_height, "cream")
        model.box(x, 8.42, tower_height, 0.98, 0.90, 0.08, "marble")
        for face in "se":
            with model.on_wall(face, x, 8.42, 0.86, 0.78):
                model.arch(0, tower_height - 0.95, 0.36, 0.66, "marble")
    if is_complete:
        model.roof(-0.35, 8.35, 0.13 + height, 6.3, 0.62, "gable", pitch=0.5, over=0.06, ridge="x")


def turning_posts(model, y):
    for x in (-0.18, 0, 0.18):
        model.turned(x, y, 0.30, [(0.09, 0), (0.07, 0.25), (0.02, 0.60)], "gold", sides=12)


def obelisk(model, y):
    model.box(0, y, 0.30, 0.44, 0.44, 0.20, "marble")
    model.box(0, y, 0.50, 0.24, 0.24, 2.0, "rose", taper=0.05)
    model.turned(0, y, 2.50, [(0.10, 0), (0.01, 0.22)], "gold", sides=8)


def golden_statue(model, y):
    model.statue(0, y, 0.60, 0.30, "gold")


def lap_counter(model, y):
    """Four balls on a beam; one is turned after every lap."""
    for x in (-0.2, 0.2):
        model.column(x, y, 0.30, 0.62, 0.04)
    model.box(0, y, 0.92, 0.60, 0.22, 0.06, "marble")
    for k in range(4):
        model.ball(-0.21 + k * 0.14, y, 1.03, 0.055, "white" if k % 2 else "copper")


def race_day(model):
    """Statues and banners on the walls, four chariots on the track."""
    for k in range(29):  # where the game lays "statue-small" while the last stage is being built
        x, y = along_track((k + 0.5) / 29, 3.66)
        with model.at(x, y, 2.06):
            emperor(0.95, "marble")(model)
    for x in TOWERS:
        with model.at(x, 8.42, 3.18):
            emperor(1.6, "gold")(model)
    for k in range(14):
        x, y = along_track((k + 0.5) / 14, WALL - 0.05)
        model.banner(x, y, 2.05, 0.75, ("crimson", "gold")[k % 2])
    for x, y, turn, colour in (
        (1.55, -3.2, 180, "crimson"),
        (1.15, -1.2, 180, "blue"),
        (-1.55, 3.4, 0, "white"),
        (-1.15, 1.5, 0, "leaf"),
    ):
        with model.at(x, y, 0.075, turn=turn, scale=1.15):
            chariot(model, colour)


# By stage: where cranes, carts, stones and builders stand on the unfinished track
WORKPLACES = {
    1: [
        (1.45, 5.2),
        (-1.4, 3.6),
        (1.5, 1.3),
        (-1.5, -0.4),
        (1.4, -2.7),
        (-1.2, -4.6),
        (-1.5, 6.9),
        (0.4, -5.9),
        (1.3, 7.3),
    ],
    2: [(-1.4, 5.6), (1.3, 3.3), (-1.5, 1.0), (1.4, -1.6), (-1.2, -3.9), (0.5, -5.6), (1.4, 7.2)],
    3: [(1.4, 4.0), (-1.4, 1.5), (1.2, -3.2)],
}


# The game places the circus by the lowest corner of its leftmost tile, 400 px left of and 88 px below the middle
@family("circus_bld_{}", range(1, 6), "BuildingsThree", canvas=1024, pivot=(-400, -88))
def circus(model, stage):
    """1 footings; 2 the lower storey and the spine; 3 the upper storey and low gates; 4 finished gates, ornaments on the
    spine; 5 a day of races."""
    model.box(0, 0, 0, 8.6, 17.6, 0.05, "earth" if stage < 3 else "stone", taper=0.01)
    model.box(0, 0, 0, 8.4, 17.4, 0.06, "earth" if stage < 2 else "paving")
    model.box(0, 1.6, 0.03, 4.9, 12.8, 0.045, "sand")
    model.turned(0, BEND_Y, 0.03, [(2.45, 0), (2.45, 0.043)], "sand", sides=40, shade=0.5)
    if stage == 1:
        track_footings(model)
    if stage in WORKPLACES:
        model.building_site(*WORKPLACES[stage], z=0.08)
    if stage >= 2:
        track_stands(model, floors=1 if stage == 2 else 2, is_painted=stage > 3)
        height, surface = (0.14, "stone") if stage == 2 else (0.26, "marble")
        model.box(0, 0.6, 0.05, 0.66, 9.6, height, surface)  # the spine
    if stage >= 3:
        starting_gates(model, is_complete=stage > 3)
    if stage >= 4:
        for y, ornament in (
            (-4.0, turning_posts),
            (5.2, turning_posts),
            (0.6, obelisk),
            (-2.2, golden_statue),
            (3.4, golden_statue),
            (-0.9, lap_counter),
            (2.0, lap_counter),
        ):
            ornament(model, y)
    if stage == 5:
        race_day(model)


# ---------------------------------------------------------------- site pieces


def stones(model):
    """Seven squared blocks in two layers, two more lying about."""
    for k in range(7):
        layer, spot = divmod(k, 4)
        with model.at(
            (spot % 2 - 0.5) * 0.30 + model.random.uniform(-0.03, 0.03),
            (spot // 2 - 0.5) * 0.26,
            layer * 0.19,
            turn=model.random.uniform(-9, 9),
        ):
            model.box(
                0,
                0,
                0,
                model.random.uniform(0.22, 0.29),
                model.random.uniform(0.18, 0.23),
                0.185,
                "ashlar" if model.random.random() < 0.5 else "stone",
            )
    for _ in range(2):
        # One random number for two angles: in radians for the place, in degrees for the turn
        turn = model.random.uniform(0, 360)
        with model.at(0.38 * math.cos(turn), 0.34 * math.sin(turn), 0, turn=turn):
            model.box(0, 0, 0, 0.20, 0.15, 0.13, "stone")


def timber(model):
    """Beams and planks."""
    turn = model.random.choice((0, 90)) + model.random.uniform(-12, 12)
    with model.at(0, 0, 0, turn=turn):
        for x in (-0.05, 0.25, -0.3):
            model.box(x, 0, 0, 0.07, 0.42, 0.05, "wood")
        for layer, count in enumerate((5, 4, 2)):
            for k in range(count):
                model.box(
                    model.random.uniform(-0.04, 0.04),
                    (k - (count - 1) / 2) * 0.085,
                    0.05 + layer * 0.075,
                    model.random.uniform(0.72, 0.86),
                    0.072,
                    0.068,
                    "timber" if model.random.random() < 0.7 else "wood",
                )


def bench(turn):
    """Three rows of wooden seats."""

    def describe(model):
        with model.at(0, 0, 0, turn=turn):
            for row in range(3):
                y, height = -0.24 + row * 0.22, row * 0.13
                model.box(0, y, 0.12 + height, 1.45, 0.19, 0.045, "timber")
                for x in (-0.62, 0, 0.62):
                    model.box(x, y, 0, 0.05, 0.16, 0.13 + height, "wood")
            for x in (-0.66, 0.66):
                model.pole((x, -0.34, 0.06), (x, 0.26, 0.44), 0.022, "wood")
            if model.random.random() < 0.6:
                x, tunic = model.random.uniform(-0.5, 0.5), model.random.choice(("crimson", "blue", "white"))
                model.person(x, -0.02, tunic, 0.29)

    return describe


def scaffold(level, direction):
    """A straight piece along the wall, one storey high; the planks and what stands on them differ by level."""

    def describe(model):
        length, depth, height = 2.62, 0.34, 0.84
        with model.at(0, 0, 0, turn=225 - 36 * (direction - 1)):  # five directions, spread over half a turn
            for k in range(5):
                x = (k / 4 - 0.5) * length
                for y in (-depth / 2, depth / 2):
                    model.pole((x, y, 0), (x, y, height + 0.06), 0.024, "timber")
                model.pole((x, -depth / 2, height - 0.05), (x, depth / 2, height - 0.05), 0.018, "wood")
            for k in range(3):
                model.box(0, (k - 1) * 0.105, height - 0.03, length + 0.08, 0.095, 0.032, "timber")
            for y in (-depth / 2, depth / 2):
                model.pole((-length / 2, y, height * 0.5), (length / 2, y, height * 0.5), 0.014, "wood")
            # Braces: shares of length and height where each one starts and ends
            braces = ((-0.5, 0), (-0.25, 1)), ((0.25, 1), (0.5, 0)), ((0, 0), (0.25, 1))
            if level % 2 == 0:  # these levels have a ladder in place of the third brace
                braces = braces[:2]
            for (x0, z0), (x1, z1) in braces:
                model.pole(
                    (x0 * length, -depth / 2, z0 * height), (x1 * length, -depth / 2, z1 * height), 0.014, "wood"
                )
            for k in range(1 + level % 3):
                x = model.random.uniform(-1.0, 1.0)
                if k % 2 == 0:
                    model.box(x, 0, height, 0.18, 0.15, 0.10, "ashlar")
                else:
                    model.person(x, 0, "ochre", height)
            if level % 2 == 0:
                for x in (0.85, 0.95):  # a ladder
                    model.pole((x, -depth / 2 - 0.12, 0), (x, -depth / 2, height + 0.05), 0.012, "wood")

    return describe


# What the statues hold, for figure_with(). `metal`: of the statue and its torch; the other things are always of gold
# or brass.


def spear(model, metal):
    model.pole((-0.20, -0.06, 0.10), (-0.20, -0.06, 0.92), 0.018, "gold")


def round_shield(model, metal):
    model.pole((0.17, -0.10, 0.36), (0.17, -0.13, 0.36), 0.12, "brass", sides=14)


def torch(model, metal):
    model.pole((-0.19, -0.05, 0.50), (-0.24, -0.08, 0.78), 0.030, metal, sides=8)
    model.ball(-0.24, -0.08, 0.82, 0.045, "gold")


def orb(model, metal):
    model.ball(0.18, -0.08, 0.50, 0.060, "gold")


def sceptre(model, metal):
    model.pole((-0.20, -0.06, 0.10), (-0.20, -0.06, 0.96), 0.018, "gold")


@family("Coliseum_statues_{}", range(1, 16), "BuildingsThree", canvas=100, pivot=STATUE, shadow=False)
def hero(model, number):
    """One of the 15 statues on the top of the coliseum."""
    metal = ("marble", "brass", "marble", "stone", "gold")[number % 5]
    attribute = (spear, round_shield, torch, orb)[number % 4]
    model.box(0, 0, 0, 0.30, 0.30, 0.08, "marble")
    with model.at(0, 0, 0.0, turn=45 + (number % 3 - 1) * 22):
        figure_with(attribute)(model, metal)


def emperor(size, metal):
    """A statue for the walls and towers of the circus."""

    def describe(model):
        model.box(0, 0, 0, 0.30 * size, 0.30 * size, 0.10 * size, "marble")
        with model.at(0, 0, 0, turn=45, scale=size):
            figure_with(sceptre)(model, metal)

    return describe


for number in range(1, 11):
    sprite(f"Coliseum_stone_blocks-{number}", "BuildingsThree", canvas=100, pivot=SITE)(stones)
    sprite(f"building-wood_{number}", "BuildingsThree", canvas=100, pivot=SITE)(timber)
for number in range(1, 6):
    sprite(f"bench-se_{number}", "BuildingsThree", canvas=160, pivot=SITE)(bench(turn=90))
    sprite(f"bench-nw_{number}", "BuildingsThree", canvas=160, pivot=SITE)(bench(turn=-90))
sprite("statue-small", "BuildingsThree", canvas=100, pivot=STATUE, shadow=False)(emperor(0.95, "marble"))
sprite("statue-large", "BuildingsThree", canvas=160, pivot=LARGE_STATUE, shadow=False)(emperor(1.6, "gold"))
for level in range(1, 5):
    for direction in range(1, 6):
        sprite(
            f"Coliseum_Scaffolding_lvl_{level:02d}_dir_{direction:02d}",
            "BuildingsThree",
            canvas=224,
            pivot=SITE,
            shadow=level == 1,  # the upper levels stand on others
        )(scaffold(level, direction))
