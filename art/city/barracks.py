"""Barracks and forts.

Of a barracks' 3 x 3 tiles the fort takes the rear 2 x 2, the left wing the three along side "s", the right wing the
other two along side "e". The fort's picture lies over those of the wings, which therefore stay low beside it."""
import math
from book import family, sprite
from geometry import between


def tent(model, x, y, w=0.42, d=0.36, h=0.34, cloth="canvas", z=0.03):
    left, right, front, back = x - w / 2, x + w / 2, y - d / 2, y + d / 2
    model.mesh(
        cloth,
        [(left, front, z), (right, front, z), (right, y, z + h), (left, y, z + h), (right, back, z), (left, back, z)],
        [(0, 1, 2, 3), (3, 2, 4, 5), (1, 4, 2), (0, 3, 5)],
        shade=0.5,
    )
    for end in (right + 0.004, left - 0.004):  # the openings
        opening = [(end, y - d / 2 * 0.35, z), (end, y + d / 2 * 0.35, z), (end, y, z + h * 0.72)]
        model.mesh("dark", opening, [(0, 1, 2)], shade=0.5)
    model.pole((left - 0.03, y, z + h), (right + 0.03, y, z + h), 0.014, "wood")


def rampart(model, start, end, h=0.5, thick=0.16, harm=0, surface="ashlar"):
    """A battlemented wall along x or y; `harm`: the share of it that is broken."""
    length = math.dist(start, end)
    count = max(2, round(length / 0.2))
    part = length / count
    runs_along_x = start[1] == end[1]
    for k in range(count):
        x, y = between(start, end, (k + 0.5) / count)
        w, d = (part, thick) if runs_along_x else (thick, part)
        is_broken = model.random.random() < harm
        height = h * (model.random.uniform(0.25, 0.85) if is_broken else 1)
        model.box(x, y, 0, w, d, height, surface, shade=0.5)
        if not is_broken:
            model.box(x, y, height, w + 0.01, d + 0.05, 0.035, "stone", shade=0.5)
            if k % 2 == 0:  # a battlement
                w, d = (part * 0.8, thick) if runs_along_x else (thick, part * 0.8)
                model.box(x, y, height + 0.035, w, d, 0.10, surface, shade=0.5)
        else:
            for _ in range(3):
                model.boulder(
                    x + model.random.uniform(-0.16, 0.16),
                    y + model.random.uniform(-0.22, 0.22),
                    model.random.uniform(0.04, 0.08),
                    "stone",
                )


SOUND, DAMAGED, RUINED = range(3)
WALL = 0.74  # distance of the walls from the middle of a fort


def keep(model, state):
    if state == SOUND:
        model.house(
            -0.14, 0.16, 0.78, 0.58, floors=2, wall="cream", roof="gable", tiles="rosetile", door="s", storey=0.52
        )
    elif state == DAMAGED:  # half of it has lost its roof
        model.house(-0.34, 0.16, 0.40, 0.58, floors=2, wall="cream", tiles="rosetile", door="", storey=0.50, ridge="x")
        for x, y, w, d, h in (
            (0.06, 0.42, 0.42, 0.07, 0.85),
            (0.06, -0.10, 0.42, 0.07, 0.48),
            (0.25, 0.16, 0.07, 0.56, 0.62),
        ):
            model.box(x, y, 0, w, d, h, "cream")
        for k in range(3):
            model.pole((-0.12, 0.0 + k * 0.16, 0.98), (0.26, 0.02 + k * 0.16, 0.60), 0.02, "dark")
        model.rubble(1.0, 0.9, ("stone", "tile", "wood"), pieces=26)
    else:
        model.box(-0.30, 0.36, 0, 0.60, 0.10, 0.55, "cream")
        model.box(-0.52, 0.16, 0, 0.10, 0.46, 0.38, "cream")
        model.rubble(1.3, 1.3, ("stone", "tile", "wood", "dark"), pieces=60)
        for k in range(3):
            model.pole((-0.3 + k * 0.22, 0.3, 0.1), (-0.15 + k * 0.25, -0.05, 0.50), 0.022, "dark")


def towers(model, state):
    broken_tower = {SOUND: None, DAMAGED: 2, RUINED: 1}[state]  # which of the four
    for k, (x, y) in enumerate(((-WALL, WALL), (WALL, WALL), (-WALL, -WALL), (WALL, -WALL))):
        is_broken = k == broken_tower
        height = 0.86
        if is_broken:
            height = 0.5 if state == DAMAGED else 0.3
        model.box(x, y, 0, 0.32, 0.32, height, "ashlar")
        if not is_broken:
            model.battlements(x, y, height, 0.28, 0.28, size=0.10)
            continue
        for _ in range(7):
            model.boulder(
                x + model.random.uniform(-0.22, 0.22),
                y + model.random.uniform(-0.22, 0.22),
                model.random.uniform(0.05, 0.10),
                "stone",
                z=model.random.choice((0, 0, height - 0.03)),  # a third of them lies on top
            )


def gate(model, state):
    """Two posts and an arch between them; a ruined gate has only the left post."""
    posts = (-0.22,) if state == RUINED else (-0.22, 0.22)
    for x in posts:
        model.box(x, -WALL, 0, 0.16, 0.24, 0.66, "ashlar")
    if state != RUINED:
        model.box(0, -WALL, 0.46, 0.46, 0.22, 0.20, "ashlar")
        model.battlements(0, -WALL, 0.66, 0.56, 0.20, size=0.09)
        with model.on_wall("s", 0, -WALL, 0.5, 0.25):
            model.arch(0, 0, 0.26, 0.42, "stone", thick=0.04)


def standard(model, x, y):
    """A swallow-tailed flag with a gold boss, larger than model.banner."""
    model.pole((x, y, 0.03), (x, y, 1.45), 0.022, "timber")
    model.ball(x, y, 1.49, 0.045, "gold")
    model.mesh(
        "crimson",
        [(x + 0.02, y, 1.42), (x + 0.42, y, 1.38), (x + 0.34, y, 1.22), (x + 0.42, y, 1.04), (x + 0.02, y, 1.06)],
        [(0, 1, 2, 3, 4)],
        shade=0.5,
    )
    model.ball(x + 0.18, y - 0.015, 1.23, 0.05, "gold", shade=0.5)
    model.banners.append(("standard", *model.pixel(x, y, 1.46)))  # here the game lets a moving cloth fly


def fort(state, has_banner):
    def describe(model):
        model.yard("sand", inset=0.06)
        harm = {SOUND: 0, DAMAGED: 0.35, RUINED: 0.72}[state]
        rampart(model, (-WALL, WALL), (WALL, WALL), 0.50, harm=harm)
        rampart(model, (-WALL, -WALL), (-WALL, WALL), 0.50, harm=harm)
        keep(model, state)
        rampart(model, (WALL, -WALL), (WALL, WALL), 0.44, harm=harm)
        rampart(model, (-WALL, -WALL), (-0.24, -WALL), 0.44, harm=harm)
        rampart(model, (0.24, -WALL), (WALL, -WALL), 0.44, harm=harm)
        towers(model, state)
        gate(model, state)
        model.mark("SmokePoint", -0.14, 0.16, 0.95 if state == SOUND else 0.6)
        if has_banner:
            standard(model, 0.36, -0.1)

    return describe


for state in (SOUND, DAMAGED, RUINED):
    sprite(f"Fort_{state + 1:02d}_with_banner", "BuildingsThree", size=2)(fort(state, has_banner=True))
    sprite(f"Fort_{state + 1:02d}_without_banner", "BuildingsThree", size=2)(fort(state, has_banner=False))


def barrack_rooms(model, level):
    """A row of rooms under one roof."""
    length = {3: 1.15, 4: 1.45, 5: 1.70, 6: 1.70, 7: 1.76, 8: 1.80}[level]
    wall = {3: "mud", 4: "ochre", 5: "cream", 6: "cream", 7: "rose", 8: "white"}[level]
    roof = {3: "thatch", 4: "oldtile", 5: "oldtile", 6: "tile", 7: "rosetile", 8: "tile"}[level]
    model.box(0, -0.06, 0.02, length + 0.04, 0.48, 0.07, "stone")
    model.box(0, -0.06, 0.02, length, 0.44, 0.42, wall)
    model.roof(0, -0.06, 0.44, length, 0.44, "gable", pitch=0.55, tiles=roof, gable=wall, over=0.06)
    with model.on_wall("s", 0, -0.06, length, 0.44):
        count = max(2, round(length / 0.42))
        for k in range(count):
            x = (k + 0.5) * length / count - length / 2
            if k % 2 == 0:
                model.door(x, 0.04, 0.14, 0.28)
            else:
                model.window(x, 0.20, 0.12, 0.14, shutters="red" if level > 5 else None)


def drill_ground(model, level):
    """Straw men, a shield and, later, stores and a statue at the front corner."""
    for k in range(1 + level // 3):
        x = 1.14 + k * 0.24
        model.pole((x, 0.22, 0.03), (x, 0.22, 0.34), 0.045, "thatch")
        model.pole((x - 0.09, 0.22, 0.26), (x + 0.09, 0.22, 0.26), 0.016, "wood")
    model.turned(1.72, -0.18, 0.03, [(0.02, 0), (0.11, 0.02), (0.11, 0.05), (0.02, 0.06)], "crimson", sides=12)
    if level >= 3:
        model.barrel(1.08, -0.30)
        model.crate(0.98, -0.12, 0.14)
    if level >= 7:
        model.statue(1.45, -0.20, 0.20, z=0.04, surface="gold")


def wing(is_left):
    """x runs along the wing, the street side lies towards -y; 1.9 long, 0.9 deep."""

    def describe(model, level):
        ground = ("earth", "earth", "earth", "sand", "sand", "sand", "flags", "flags")[level - 1]
        with model.at(-0.52, -0.97) if is_left else model.at(0.97, 0.52, turn=90):
            model.patch(0, 0.05, 1.92, 1.0, ground, z=0, height=0.03)
            if is_left:  # the front corner belongs to this wing
                model.patch(1.45, 0.05, 1.0, 1.0, ground, z=0, height=0.03)
            if level <= 2:
                for k in range(2 + level):
                    x = -0.68 + k * (1.30 / (1 + level))
                    tent(model, x, -0.10, 0.34, 0.40, 0.32, "canvas" if k % 2 else "linen")
            else:
                barrack_rooms(model, level)
            edge = -0.40  # y of the fence or wall on the street side
            if level in (2, 3):
                model.palisade((-0.92, edge), (0.90, edge), 0.20, 0.034, "wood")
            if level >= 4:
                model.box(0, edge, 0, 1.88, 0.08, 0.15 if level < 6 else 0.20, "stone" if level < 7 else "marble")
            if level >= 6:  # corner tower, away from the gate
                x = -0.78 if is_left else 0.78
                height = 0.80 + 0.10 * (level - 6)
                model.box(x, -0.14, 0, 0.34, 0.34, height, "ashlar")
                if level < 8:
                    model.battlements(x, -0.14, height, 0.30, 0.30, size=0.10)
                else:
                    model.roof(x, -0.14, height, 0.34, 0.34, "hip", pitch=0.8, tiles="tile", over=0.07)
                    model.ball(x, -0.14, height + 0.30, 0.04, "gold")
            if level >= 5:
                for x in (-0.25, 0.45):
                    model.banner(x, edge + 0.03, 0.05, 0.58 if level < 7 else 0.66)
            for k in range(min(level, 4)):  # spears that lean on the wall
                x = -0.85 + k * 0.13
                model.pole((x, -0.34, 0.04), (x + 0.03, -0.30, 0.34), 0.010, "timber")
            if is_left:
                drill_ground(model, level)

    return describe


family("Barracks_{:02d}_L", range(1, 9), "BuildingsThree", size=3)(wing(is_left=True))
family("Barracks_{:02d}_R", range(1, 9), "BuildingsThree", size=3)(wing(is_left=False))


def ground(model):
    model.yard("sand", inset=0.06)
    model.mark("SmokePoint", -0.6, 0.6, 0.95)  # on the fort, whose picture lies over this one


sprite("Barracks_ground", "BuildingsThree", size=3)(ground)
