"""Bridges: the back part carries the road and its far parapet, the overlay the near one, so that people pass between.

1 and 2 are one lane wide and two tiles long, 3 and 4 two lanes wide; odd ones run to the lower right, even ones to the
upper right.  The game draws a coast tile under each tile of the bridge, at an attach point for each."""
from book import sprite

DECK_HEIGHT = 0.20  # of the road
ROAD_MARGIN = 0.18  # by how much a bridge is narrower than its tiles
LENGTH = 2.0
FULL_ALPHA = 255
SHADOW_ALPHA = 150  # no shadow is more opaque


def is_wide(number):
    return number > 2


def runs_to_lower_right(number):
    return number % 2 == 1


def layout(number):
    """The centre of the bridge, its width across the road, and the road's turn in degrees."""
    turn = 0 if runs_to_lower_right(number) else 90
    if is_wide(number):
        return (0, 0), 2 - ROAD_MARGIN, turn
    centre = (0, -0.5) if runs_to_lower_right(number) else (-0.5, 0)
    return centre, 1 - ROAD_MARGIN, turn


def parapet(model, y, posts=5):
    model.box(0, y, DECK_HEIGHT, LENGTH, 0.075, 0.13, "ashlar")
    model.box(0, y, DECK_HEIGHT + 0.13, LENGTH + 0.02, 0.11, 0.035, "stone")
    for k in range(posts):
        x = (k / (posts - 1) - 0.5) * (LENGTH - 0.12)
        model.box(x, y, DECK_HEIGHT, 0.12, 0.12, 0.21, "stone")
    for x in (-LENGTH / 2 + 0.06, LENGTH / 2 - 0.06):
        model.box(x, y, DECK_HEIGHT + 0.20, 0.15, 0.15, 0.05, "marble")
        model.ball(x, y, DECK_HEIGHT + 0.30, 0.05, "marble")


def back(model, number):
    centre, width, turn = layout(number)
    half_length = LENGTH / 2
    half_width = width / 2
    with model.at(*centre, 0, turn):
        for y in (-half_width + 0.06, half_width - 0.06):  # side walls
            model.box(0, y, 0, LENGTH, 0.09, DECK_HEIGHT - 0.01, "ashlar")
        level_end = half_length - 0.42  # x where the level part ends; beyond it the road slopes down to the ground
        kerb = half_width - 0.09
        model.box(0, 0, 0, 2 * level_end, 2 * kerb, DECK_HEIGHT, "paving")
        for side in (-1, 1):
            top, foot = side * level_end, side * half_length
            model.mesh(
                "paving",
                [(top, -kerb, DECK_HEIGHT), (foot, -kerb, 0.012), (foot, kerb, 0.012), (top, kerb, DECK_HEIGHT)],
                [(0, 1, 2, 3)],
                shade=0.5,
            )
        with model.at(0, 0.015 - half_width):  # arches on the face that the player sees: -y here, turned or not
            for x in (-0.42, 0.42):
                model.arch(x, -0.02, 0.60, DECK_HEIGHT - 0.02, "stone", "dark", thick=0.04)
        parapet(model, half_width - 0.06)
    # Middles of the tiles under the bridge. The game's letters are L or R for the road's direction, T or B for its upper
    # or lower end, and L or R for the lane. A narrow bridge has the first two.
    if runs_to_lower_right(number):
        tiles = {"LTL": (-0.5, -0.5), "LBL": (0.5, -0.5), "LTR": (-0.5, 0.5), "LBR": (0.5, 0.5)}
    else:
        tiles = {"RBR": (-0.5, -0.5), "RTR": (-0.5, 0.5), "RBL": (0.5, -0.5), "RTL": (0.5, 0.5)}
    num_tiles = 4 if is_wide(number) else 2
    for name, (x, y) in list(tiles.items())[:num_tiles]:
        model.mark(f"bridgeAnimatedWaterPoint{name}", x + 0.5, y - 0.5)  # the tile's lowest corner on the screen
    model.points["BridgeFrontPoint"] = [0, 0]  # the overlay has the same canvas and pivot


def without_shadow(pixels):
    """The overlay's shadow would fall on the water instead of the road."""
    alpha = pixels[..., 3].astype(float)
    pixels = pixels.copy()
    pixels[..., 3] = ((alpha - SHADOW_ALPHA).clip(0) * FULL_ALPHA / (FULL_ALPHA - SHADOW_ALPHA)).astype("uint8")
    return pixels


def front(model, number):
    centre, width, turn = layout(number)
    with model.at(*centre, 0, turn):
        parapet(model, 0.06 - width / 2)
    model.after = without_shadow


for number in (1, 2, 3, 4):
    name = f"environment_bridge_{'2x2' if is_wide(number) else '1x2'}_{number:04d}"
    sprite(name, "Terrain", size=2)(lambda model, number=number: back(model, number))
    sprite(f"{name}_overlay", "Terrain", size=2)(lambda model, number=number: front(model, number))
