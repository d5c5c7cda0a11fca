"""Walls with their ballista, towers, the camp, trees and rocks of the battlefield."""
from geometry import around
from sheet import Sheet
from troops import Figure


# A band is ten levels of a fort. Every band has better walls and towers: of logs, of logs on a stone foot, of rubble
# bound with brick, of ashlar, of white stone with tiles
LOGS, STONE_FOOT, RUBBLE, ASHLAR, WHITE = BANDS = range(1, 6)
MASONRY = {RUBBLE: "fieldstone", ASHLAR: "ashlar", WHITE: "whitestone"}
TRIM = {LOGS: "wood", STONE_FOOT: "wood", RUBBLE: "brick", ASHLAR: "stone", WHITE: "stone"}
TOWER_HEIGHT = {LOGS: 2.0, STONE_FOOT: 2.2, RUBBLE: 2.4, ASHLAR: 2.5, WHITE: 2.7}


def log_wall(model, foot):
    """Pointed logs around planks; `foot`: the height of the stone under them."""
    model.box(0, 0, foot, 0.92, 0.92, 0.84 - foot, "timber")
    for side in range(4):
        with model.at(0, 0, 0, turn=side * 90):
            for k in range(7):
                x, h = k * 0.1429 - 0.4286, 0.90 + 0.03 * (k % 2)
                if k in (0, 1, 5, 6):  # merlons at the corners
                    h = 1.16 + 0.05 * (k % 2)
                    model.pole((x, -0.44, h - 0.03), (x, -0.44, h + 0.12), 0.040, "timber", sides=7)
                model.pole((x, -0.44, foot * 0.8), (x, -0.44, h), 0.068, "timber", sides=7)
    for k in range(6):
        model.box(k * 0.16 - 0.40, 0, 0.84, 0.15, 0.96, 0.05, "wood")


def broken_log_wall(model, foot):
    """Logs broken off or fallen outwards, around earth."""
    model.box(0, 0, foot, 0.92, 0.92, 0.36 - foot / 2, "earth", taper=0.10)
    for side in range(4):
        with model.at(0, 0, 0, turn=side * 90):
            for k in range(7):
                x, h = k * 0.1429 - 0.4286, model.random.uniform(foot + 0.1, 0.75)
                if model.random.random() < 0.4:
                    model.pole((x, -0.5, foot + 0.1), (x + model.random.uniform(-0.3, 0.3), -0.95, 0.04), 0.06, "wood")
                else:
                    model.pole((x, -0.44, foot * 0.8), (x, -0.44, h), 0.068, "timber", sides=7)


def wall(band, broken=False):
    """One cell of wall."""
    model = Figure(seed=3 + band)
    if band == STONE_FOOT:
        model.box(0, 0, 0, 1.0, 1.0, 0.44, "fieldstone", taper=0.02)
        model.box(0, 0, 0.44, 1.0, 1.0, 0.05, "stone")
    if band in (LOGS, STONE_FOOT):
        foot = 0.48 if band == STONE_FOOT else 0
        if broken:
            broken_log_wall(model, foot)
        else:
            log_wall(model, foot)
        return model
    stone, trim = MASONRY[band], TRIM[band]
    if broken:
        model.box(-0.12, 0.12, 0, 0.66, 0.64, 0.52, stone, taper=0.03)
        model.box(-0.26, 0.22, 0.50, 0.32, 0.34, 0.30, stone, taper=0.04)
        model.rubble(1.7, 1.7, (stone, "tile" if band == WHITE else trim, stone), pieces=60)
        return model
    model.box(0, 0, 0, 1.0, 1.0, 0.14, "stone")
    model.box(0, 0, 0, 0.97, 0.97, 1.12, stone)
    for z in {RUBBLE: (0.38, 0.74), WHITE: (0.80,)}.get(band, ()):  # courses of brick or a red stripe
        model.box(0, 0, z, 0.985, 0.985, 0.085, "brick" if band == RUBBLE else "crimson")
    model.box(0, 0, 1.08, 1.0, 1.0, 0.08, trim)
    for x in (-0.375, 0.375):
        for y in (-0.375, 0.375):
            model.box(x, y, 1.14, 0.25, 0.25, 0.25, stone)
            if band == WHITE:
                model.box(x, y, 1.385, 0.29, 0.29, 0.11, "tile", taper=0.12)
            else:
                model.box(x, y, 1.385, 0.28, 0.28, 0.05, trim)
    return model


def tower(band, broken=False, has_top=True):
    """A tower of two cells by two; without its top it ends with the bare platform."""
    model = Figure(seed=6 + band)
    surface, trim, h = MASONRY.get(band, "timber"), TRIM[band], TOWER_HEIGHT[band]
    if broken:
        model.box(-0.15, 0.15, 0, 1.3, 1.3, 0.8, "fieldstone" if band == STONE_FOOT else surface, taper=0.05)
        model.box(-0.45, 0.35, 0.75, 0.6, 0.8, 0.65, surface, taper=0.06)
        model.rubble(3.2, 3.2, (surface, trim, "tile" if band in MASONRY else "wood", surface), pieces=130)
        return model
    model.box(0, 0, 0, 1.84, 1.84, 0.16, "stone")
    if band == STONE_FOOT:
        model.box(0, 0, 0, 1.76, 1.76, 0.95, "fieldstone", taper=0.03)
        model.box(0, 0, 0.95, 1.74, 1.74, 0.07, "stone")
    model.box(0, 0, 0, 1.66, 1.66, h, surface, taper=0.05)
    for z in {RUBBLE: (0.62, 1.22, 1.82), WHITE: (1.45,)}.get(band, ()):  # courses of brick or a red stripe
        model.box(0, 0, z, 1.66, 1.66, 0.10, "brick" if band == RUBBLE else "crimson")
    for side in range(4):
        with model.at(0, 0, 0, turn=side * 90):
            if band not in MASONRY:  # beams
                foot = 0 if band == LOGS else 1.0
                for x in (-0.74, 0, 0.74):
                    model.box(x, -0.80, foot, 0.10, 0.10, h - foot, "wood")
                crossbeams = (0.7, 1.4) if band == LOGS else (1.55,)  # their heights
                for z in crossbeams:
                    model.box(0, -0.81, z, 1.6, 0.07, 0.09, "wood")
            for x in (-0.36, 0.36):
                model.box(x, -0.805, h - 0.95, 0.12, 0.06, 0.38, "dark")
            model.door(0, 0.08, 0.40, 0.62)
            model.box(0, -0.93, h + 0.02, 1.96, 0.12, 0.30, surface)
            for x in (-0.84, -0.28, 0.28, 0.84):
                model.box(x, -0.93, h + 0.32, 0.26, 0.12, 0.20, surface)
                if band == WHITE:
                    model.box(x, -0.93, h + 0.52, 0.30, 0.16, 0.06, "tile", taper=0.03)
    model.box(0, 0, h - 0.02, 1.94, 1.94, 0.10, trim)
    if has_top:
        tower_top(model, band, h)
    return model


def tower_top(model, band, h):
    """A pennant, and under it a roof, which towers of logs lack; `h`: the platform's height."""
    if band == LOGS:
        top = h
    else:
        model.posts((-0.72, 0.72), (-0.72, 0.72), h, h + 0.95, 0.05, "marble" if band == WHITE else "timber")
        model.roof(
            0,
            0,
            h + 0.92,
            1.7,
            1.7,
            "hip",
            pitch=0.55,
            tiles={STONE_FOOT: "thatch", RUBBLE: "oldtile", ASHLAR: "tile", WHITE: "rosetile"}[band],
            over=0.16,
        )
        top = h + 1.35
    model.pole((0, 0, top), (0, 0, top + 0.95), 0.03, "timber")
    if band == WHITE:
        model.ball(0, 0, top + 0.12, 0.10, "gold")
        model.ball(0, 0, top + 0.97, 0.06, "gold")
    # The pennant's two faces
    model.mesh(
        "crimson", [(0.02, 0, top + 0.92), (0.55, 0.02, top + 0.80), (0.02, 0, top + 0.58)], [(0, 1, 2)], shade=0.5
    )
    model.mesh(
        "crimson",
        [(0.02, 0.01, top + 0.92), (0.55, 0.03, top + 0.80), (0.02, 0.01, top + 0.58)],
        [(2, 1, 0)],
        shade=0.5,
    )


def ballista(broken=False):
    """The engine that stands on a wall."""
    model = Figure(seed=8)
    with model.rotated(14 if broken else 0, "X"), model.at(0, 0, 0, turn=0, scale=1.25):
        for side in (1, -1):
            model.pole((0.22, side * 0.26, 0.0), (0.05, 0, 0.44), 0.035, "timber")
            with model.rotated(90, "X", (-0.22, side * 0.22, 0.17)):
                model.turned(-0.22, side * 0.22, 0.15, [(0.17, 0), (0.17, 0.05)], "wood", sides=14)
        model.box(0, 0, 0.40, 0.7 if broken else 1.15, 0.12, 0.09, "timber")
        model.box(0.34, 0, 0.36, 0.12, 0.52, 0.26, "wood")
        if broken:
            model.rubble(1.1, 1.1, ("wood", "timber"), pieces=22)
        else:
            for side in (1, -1):
                model.pole((0.36, side * 0.20, 0.50), (0.20, side * 0.64, 0.50), 0.032, "timber")
                model.pole((0.20, side * 0.64, 0.50), (-0.30, 0, 0.52), 0.009, "canvas")
                model.turned(0.36, side * 0.19, 0.36, [(0.055, 0), (0.055, 0.30)], "bronze", sides=10)
            model.pole((-0.30, 0, 0.52), (0.62, 0, 0.52), 0.018, "steel")
    return model


def tent():
    model = Figure(seed=9)
    half, h = 0.85, 0.95
    for side in (1, -1):
        corners = (0, 1, 2, 3) if side < 0 else (3, 2, 1, 0)  # so that the cloth looks outwards
        model.mesh(
            "canvas",
            [(-1, side * half, 0.02), (1, side * half, 0.02), (1, 0, h), (-1, 0, h)],
            [corners],
            shade=0.5,
        )
        model.mesh(
            "crimson",
            [
                (-1, side * half * 1.01, 0.03),
                (1, side * half * 1.01, 0.03),
                (1, side * half * 0.86, 0.17),
                (-1, side * half * 0.86, 0.17),
            ],
            [corners],
            shade=0.5,
        )
    model.mesh("canvas", [(1, -half, 0.02), (1, half, 0.02), (1, 0, h)], [(0, 1, 2)], shade=0.2)
    model.mesh("dark", [(1.01, -0.22, 0.02), (1.01, 0.22, 0.02), (1.01, 0, 0.68)], [(0, 1, 2)], shade=0.5)
    model.pole((-1.1, 0, h), (1.1, 0, h), 0.03, "wood")
    return model


def stakes():
    """A piece of the camp's palisade."""
    model = Figure(seed=10)
    for k in range(7):
        x = (k - 3) * 0.29
        model.pole((x, 0.12, 0), (x + 0.03, -0.30, 0.55), 0.035, "timber")
        model.pole((x + 0.14, -0.20, 0), (x + 0.12, 0.12, 0.45), 0.03, "wood")
    model.pole((-1, -0.06, 0.26), (1, -0.06, 0.26), 0.032, "wood")
    return model


def plant(kind, seed):
    model = Figure(seed=seed)
    if kind in ("tree", "oak", "olive"):  # finer leaves than the city's small trees have
        h, surface = {"tree": (1.9, "leaf"), "oak": (2.4, "leaf"), "olive": (1.5, "olive")}[kind]
        lean = model.random.uniform(-0.15, 0.15)
        model.pole((0, 0, 0), (lean, 0, h * 0.55), 0.085, "wood")
        for k in range(3):
            x, y, r = (
                model.random.uniform(-0.30, 0.30),
                model.random.uniform(-0.2, 0.2),
                model.random.uniform(0.26, 0.32) * h,
            )
            model.crown(lean + x, y, h * (0.68 + 0.10 * k), r, surface, flat=0.78, clumps=90, lump=0.19)
    elif kind == "pine":
        model.umbrella_pine(0, 0, 2.6)
    elif kind == "cypress":
        model.cypress(0, 0, 2.6)
    else:
        model.crown(0, 0, 0.18, 0.30, "leaf", flat=0.7, clumps=40, lump=0.24)
    return model


def rocks(size, seed):
    """Boulders among bushes: a few (size 1) or more and larger ones (2)."""
    model = Figure(seed=seed)
    for _ in range(2 + size * 2):
        r = model.random.uniform(0.16, 0.34) * (1 + size * 0.35)
        model.boulder(model.random.gauss(0, 0.24 * size), model.random.gauss(0, 0.24 * size), r)
    for _ in range(3):
        model.bush(model.random.gauss(0, 0.4 * size), model.random.gauss(-0.1, 0.4 * size), 0.11)
    return model


def camp_fire():
    model = Figure(seed=11)
    for stone, log in zip(around(7, 0.30), around(7, 0.24)):
        model.boulder(*stone, 0.08)
        model.pole((*log, 0.02), (0, 0, 0.22), 0.035, "char")
    return model


def walls():
    """Long straight edges need sixteen views, twice as many as a soldier: with eight they would jump visibly when the
    camera turns."""
    sheet = Sheet(cell=(176, 180), pivot=(88, 120))
    for band in BANDS:
        sheet.add(f"wall_{band}", wall(band), views=16, alike=4)
    sheet.add("ballista", ballista(), views=16)
    sheet.set_cell(cell=(224, 200), pivot=(112, 120))
    for band in BANDS:
        sheet.add(f"wall_{band}_broken", wall(band, broken=True), views=16, alike=4)
    sheet.add("ballista_broken", ballista(broken=True), views=8)
    return sheet


def camp():
    sheet = Sheet(cell=(248, 230), pivot=(124, 150))
    sheet.add("tent", tent(), views=16)
    sheet.add("stakes", stakes(), views=16)
    for k in range(6):
        sheet.add(f"rock_{k}", rocks(size=1 + k // 3, seed=k + 40))
    sheet.add("campfire", camp_fire())
    sheet.set_cell(cell=(260, 300), pivot=(130, 230))
    for k, kind in enumerate(("tree", "tree", "oak", "oak", "cypress", "pine", "olive", "bush")):
        sheet.add(f"{kind}_{k}", plant(kind, k + 20))
    return sheet


def towers():
    sheet = Sheet(cell=(264, 470), pivot=(132, 372))
    for band in BANDS:
        sheet.add(f"tower_{band}", tower(band), views=16, alike=4)
    sheet.set_cell(cell=(340, 290), pivot=(170, 170))
    for band in BANDS:
        sheet.add(f"tower_{band}_broken", tower(band, broken=True), views=16, alike=4)
    return sheet
