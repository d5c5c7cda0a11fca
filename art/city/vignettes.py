"""Pictures for panels, put together from the city's sprites as the map does: art/draw vignettes"""
import json, sys
from functools import lru_cache
from pathlib import Path

HERE = Path(__file__).parent
sys.path.append(str(HERE / "../kit"))
import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from pictures import write_png

SPRITES = HERE / "../../assets/sprites"
MEADOW = SPRITES / "Ground/meadow_barbarian.png"
# Each scene: width and height in pixels, then its sprites. Here and in the tables below a sprite is COLLECTION/NAME,
# then x and y of its uppermost tile; x runs to the lower right, y to the lower left
SCENES = {
    "AncientForumPanelImages/ancient1": (
        620,
        400,
        [
            ("Terrain/StandingStone_6x6_2", 0, 0),
            ("Terrain/barbarian_3x3_03", 5, -2),
            ("Terrain/barbarian_3x3_02", -2, 4),
            ("Buildings/well_2x2_", 6, 3),
            ("Terrain/environment_trees_2x2_0004", 3, -1),
            ("Terrain/environment_trees_2x2_0006", 7, 6),
            ("Terrain/environment_scrub_1x1_0011", 3, 8),
        ],
    ),
    "AncientForumPanelImages/ancient2": (
        620,
        400,
        [
            ("Terrain/Arch_A_3x3", 3, 0),
            ("Buildings/statue_1x1_0020", 3, 4),
            ("Buildings/statue_1x1_0012", 5, 4),
            ("Buildings/shrine_3x3_0005", 0, 4),
            ("Terrain/rubble_stone_3x3_0002", 6, 2),
            ("Terrain/environment_trees_2x2_0002", 1, 1),
            ("Terrain/environment_trees_2x2_0005", 7, 6),
            ("Buildings/Garden_1x1_Cypress_tree_05", 4, 6),
            ("Buildings/Garden_1x1_Cypress_tree_06", 6, 6),
        ],
    ),
    "AncientForumPanelImages/ancient3": (
        620,
        400,
        [
            ("CityCenter/court_6x6_set_0003", 1, 1),
            ("Terrain/environment_trees_2x2_0001", 0, 7),
            ("Terrain/environment_trees_2x2_0004", 7, 0),
            ("Terrain/environment_trees_2x2_0007", 7, 5),
            ("Terrain/environment_scrub_1x1_0009", 3, 8),
            ("Terrain/environment_scrub_1x1_0012", 5, 8),
            ("Buildings/statue_1x1_0003", 7, 3),
        ],
    ),
    "AncientForumPanelImages/ancient4": (
        620,
        400,
        [
            ("Buildings/shrine_3x3_0002", 3, 1),
            ("Buildings/Garden_3x3_Path_02", 0, 4),
            ("Terrain/environment_city-edge-stone_3x3_0010", 7, -1),
            ("Terrain/environment_plateau-short_3x3_0011", 6, 4),
            ("Terrain/environment_trees_2x2_0007", 1, 1),
            ("Terrain/environment_trees_2x2_0003", 3, 7),
            ("Buildings/statue_1x1_0007", 4, 5),
        ],
    ),
    "CityEntryPointBGs/BarbStronghold": (
        760,
        520,
        [
            ("Terrain/barbarian_3x3_20", 4, 4),
            ("Terrain/barbarian_3x3_14", 7, 4),
            ("Terrain/barbarian_3x3_13", 4, 7),
            ("Terrain/barbarian_3x3_12", 4, 1),
            ("Terrain/barbarian_3x3_15", 1, 4),
            ("Terrain/environment_city-edge-stone_3x3_0009", 0, 2),
            ("Terrain/environment_city-edge-stone_3x3_0012", 9, 0),
            ("Terrain/environment_city-edge-stone_2x2_0006", 1, 8),
            ("Terrain/environment_trees_2x2_0002", 6, 0),
            ("Terrain/environment_trees_2x2_0005", 11, 6),
            ("Terrain/environment_trees_2x2_0001", 5, 11),
            ("Terrain/environment_rocks_2x2_0003", 10, 9),
            ("Terrain/environment_trees_2x2_0008", 0, 6),
        ],
    ),
    "CityEntryPointBGs/BarbTown": (
        760,
        520,
        [
            ("Terrain/barbarian_3x3_12", 4, 4),
            ("Terrain/barbarian_3x3_07", 1, 1),
            ("Terrain/barbarian_3x3_04", 5, 0),
            ("Terrain/barbarian_3x3_08", 0, 5),
            ("Terrain/barbarian_3x3_03", 8, 3),
            ("Terrain/barbarian_3x3_05", 3, 8),
            ("Terrain/barbarian_3x3_06", 8, 7),
            ("Terrain2/barb_TreasureHut_3x3_01", 7, 10),
            ("Terrain/barbarian_resource_bld_2x2_farm", 9, 1),
            ("Terrain/barbarian_resource_bld_2x2_shed", 1, 9),
            ("Terrain/environment_trees_2x2_0002", 11, 5),
            ("Terrain/environment_trees_2x2_0006", 5, 12),
            ("Terrain/environment_trees_2x2_0003", 0, 3),
            ("Terrain/environment_trees_2x2_0008", 3, -1),
        ],
    ),
}
# Behind a report's heading, a scene for each section
REPORTS = {
    "Defences": [
        ("BuildingsThree/Fort_01_with_banner", 2, 1),
        ("Terrain/environment_trees_2x2_0004", 5, -2),
        ("Terrain/environment_trees_2x2_0006", 0, 3),
        ("Figurine/RomanFigurine_04", 3, 4),
        ("Figurine/RomanFigurine_02", 5, 3),
        ("Figurine/BarbarianFigurine_03", 7, 4),
        ("Figurine/BarbarianFigurine_02", 8, 2),
        ("Buildings/housing_3x3_0012", -2, -2),
        ("Buildings/housing_3x3_0010", 2, -3),
    ],
    "Attacks": [
        ("Terrain/barbarian_3x3_14", 3, -1),
        ("Terrain/barbarian_3x3_06", 7, -1),
        ("Terrain/environment_trees_2x2_0002", 1, -3),
        ("Figurine/RomanFigurine_05", 3, 3),
        ("Figurine/RomanFigurine_06", 4, 4),
        ("Figurine/BarbarianFigurine_04", 5, 3),
        ("Terrain/environment_rocks_2x2_0003", 7, 3),
        ("Terrain/environment_trees_2x2_0005", 9, 2),
        ("Terrain/environment_trees_2x2_0008", -1, 2),
    ],
    "Senate": [
        ("CityCenter/Senate_6x6_5", 1, -1),
        ("Buildings/Garden_1x1_Cypress_tree_05", 8, 0),
        ("Buildings/Garden_1x1_Cypress_tree_06", 8, 2),
        ("Buildings/Garden_1x1_Cypress_tree_05", 1, 6),
        ("Terrain/environment_trees_2x2_0004", 8, -3),
        ("Terrain/environment_trees_2x2_0002", -2, 4),
    ],
    "Cards": [
        ("CityCenter/temple_6x6_set_0004", 1, -1),
        ("Terrain/environment_trees_2x2_0004", 8, -3),
        ("Terrain/environment_trees_2x2_0006", -2, 4),
        ("Buildings/Garden_1x1_Cypress_tree_05", 8, 1),
        ("Buildings/Garden_1x1_Cypress_tree_06", 2, 6),
    ],
    "Research": [
        ("CityCenter/academy_6x6_0005", 1, -1),
        ("Terrain/environment_trees_2x2_0002", 8, -3),
        ("Terrain/environment_trees_2x2_0007", -2, 4),
        ("Terrain/environment_trees_2x2_0003", 8, 2),
    ],
    "CityAttacks": [
        ("Terrain/Arch_A_3x3", 3, 0),
        ("Buildings/housing_3x3_0016", 0, -2),
        ("Buildings/housing_3x3_0017", 4, -4),
        ("Buildings/housing_3x3_0014", 7, -3),
        ("Terrain/rubble_stone_3x3_0002", 7, 1),
        ("Figurine/RomanFigurine_06", 3, 4),
        ("Figurine/RomanFigurine_05", 5, 4),
        ("Figurine/RomanFigurine_04", 1, 4),
        ("Terrain/environment_trees_2x2_0005", -2, 3),
    ],
    "City": [
        ("CityCenter/court_6x6_set_0005", 1, -1),
        ("Buildings/housing_3x3_0018", 7, -3),
        ("Terrain/environment_trees_2x2_0004", 8, 1),
        ("Terrain/environment_trees_2x2_0006", -2, 4),
        ("Buildings/housing_3x3_0015", -3, 0),
    ],
    "Alliances": [
        ("Terrain/Arch_B_3x3", 3, 0),
        ("Buildings/statue_1x1_0020", 2, 4),
        ("Buildings/statue_1x1_0012", 6, 1),
        ("Buildings/shrine_3x3_0005", 6, -3),
        ("Buildings/shrine_3x3_0002", 0, -1),
        ("Buildings/Garden_1x1_Cypress_tree_05", 7, 1),
        ("Buildings/Garden_1x1_Cypress_tree_06", 2, 5),
        ("Terrain/environment_trees_2x2_0004", -2, 3),
        ("Figurine/RomanFigurine_05", 4, 4),
        ("Figurine/RomanFigurine_06", 6, 3),
    ],
    "BarbBuildingAttacks": [
        ("Buildings/housing_3x3_0009", 1, -2),
        ("Terrain/rubble_wood_3x3_0002", 4, 0),
        ("Buildings/housing_3x3_0010", 5, -4),
        ("Figurine/BarbarianFigurine_05", 3, 4),
        ("Figurine/BarbarianFigurine_04", 6, 3),
        ("Figurine/BarbarianFigurine_03", 5, 4),
        ("Terrain/environment_trees_2x2_0002", 8, -2),
        ("Terrain/environment_trees_2x2_0005", -2, 3),
    ],
    "TaxCollectors": [
        ("Buildings/explorers-camp_set_3x3", 2, -1),
        ("Buildings/market_2x2_0009_wine", 6, -2),
        ("Buildings/market_2x2_0003_vegetables", 1, 3),
        ("ResourceTransport/resource_carts_wine", 5, 3),
        ("ResourceTransport/resource_carts_wood", 6, 2),
        ("Terrain/environment_trees_2x2_0004", 5, -4),
        ("Terrain/environment_trees_2x2_0007", -1, 1),
        ("Buildings/market_2x2_0004_pots", 8, 0),
    ],
}
# Behind the name of a place on the empire map, a picture for each kind
PLACES = {
    "capital": [
        ("CityCenter/Senate_6x6_5", -2, 1),
        ("CityCenter/temple_6x6_set_0005", 4, -4),
        ("Buildings/housing_3x3_0018", 4, 3),
        ("Buildings/housing_3x3_0016", 8, 1),
        ("Buildings/Garden_1x1_Cypress_tree_05", 4, 2),
        ("Buildings/housing_3x3_0014", -1, 7),
    ],
    "city": [
        ("Buildings/housing_4x4_0030", -1, 0),
        ("Buildings/housing_3x3_0016", 4, -2),
        ("Buildings/housing_3x3_0014", 3, 2),
        ("Buildings/housing_3x3_0018", 7, -4),
        ("Buildings/taverna_2x2_0001", 0, 5),
        ("Buildings/shrine_3x3_0005", 7, 0),
        ("Buildings/Garden_1x1_Cypress_tree_06", 6, 3),
    ],
    "townsAndVillages": [
        ("Terrain/barbarian_3x3_04", 0, 0),
        ("Terrain/barbarian_resource_bld_2x2_farm", 4, 0),
        ("Terrain/barbarian_3x3_02", 6, -3),
        ("Terrain/barbarian_resource_bld_2x2_shed", 1, 4),
        ("Terrain/barb_resource_plot_2x2_wheat", 4, 3),
        ("Terrain/barb_resource_plot_2x2_wine", 7, 1),
        ("Terrain/environment_trees_2x2_0004", 3, -3),
    ],
    "stronghold": [
        ("Terrain/barbarian_3x3_20", 1, 0),
        ("Terrain/barbarian_3x3_15", 5, -3),
        ("Terrain/barbarian_3x3_13", 5, 1),
        ("Terrain/environment_city-edge-stone_3x3_0010", 8, -5),
        ("Terrain/environment_city-edge-stone_2x2_0006", 9, 0),
        ("Figurine/BarbarianFigurine_05", 3, 4),
        ("Figurine/BarbarianFigurine_06", 4, 4),
        ("Terrain/environment_trees_2x2_0005", -1, 4),
    ],
    "sacredSpaces": [
        ("Terrain/StandingStone_6x6_2", 0, -1),
        ("Terrain/environment_trees_2x2_0002", 7, -3),
        ("Terrain/environment_trees_2x2_0005", 7, 1),
        ("Terrain/environment_trees_2x2_0007", 1, 6),
        ("Terrain/environment_trees_2x2_0004", 4, -4),
        ("Terrain/environment_rocks_2x2_0003", 9, -1),
    ],
    "invasionMarker": [
        ("Figurine/ItalianPiratesFigurine_06", 3, 3),
        ("Figurine/ItalianPiratesFigurine_05", 4, 4),
        ("Figurine/BarbarianFigurine_06", 5, 2),
        ("Figurine/BarbarianFigurine_05", 6, 3),
        ("Figurine/BarbarianFigurine_04", 4, 1),
        ("Terrain/environment_trees_2x2_0002", 7, -3),
        ("Terrain/environment_rocks_2x2_0003", 1, 2),
        ("Terrain/barbarian_3x3_14", 4, -3),
        ("Terrain/environment_trees_2x2_0005", 8, 0),
    ],
}
# Around the scenes of reports
COUNTRY = [
    ("Terrain/environment_trees_2x2_0002", -4, 7),
    ("Terrain/environment_trees_2x2_0005", -6, 4),
    ("Terrain/environment_rocks_2x2_0005", -3, 9),
    ("Terrain/environment_trees_2x2_0004", -7, 7),
    ("Terrain/environment_trees_2x2_0007", 12, -5),
    ("Terrain/environment_trees_2x2_0002", 9, -7),
    ("Terrain/environment_trees_2x2_0008", 12, -8),
    ("Buildings/housing_3x3_0012", -7, 0),
    ("Buildings/housing_3x3_0011", 11, -2),
    ("Terrain/environment_trees_2x2_0006", -4, 2),
]
# Around the scenes of places
GROVE = [
    ("Terrain/environment_trees_2x2_0004", -4, 6),
    ("Terrain/environment_trees_2x2_0006", -5, 3),
    ("Terrain/environment_trees_2x2_0002", 11, -6),
]


@lru_cache(maxsize=None)
def entries(collection):
    """Sprite → size and pivot."""
    return json.loads((SPRITES / collection / "sprites.json").read_text())


def entry_of(name):
    collection, sprite = name.split("/")
    return entries(collection)[sprite]


def open_meadow(width, height):
    return Image.open(MEADOW).convert("RGBA").crop((0, 0, width, height))


def scene(width, height, sprites):
    """The sprites on a patch of meadow whose rim fades away."""
    meadow = open_meadow(width, height)
    fade = Image.new("L", (width, height), 0)
    ImageDraw.Draw(fade).ellipse((26, height * 0.16, width - 26, height - 40), fill=255)
    meadow.putalpha(fade.filter(ImageFilter.GaussianBlur(12)))
    return np.asarray(with_sprites(meadow, sprites, width / 2, height * 0.58))


def report_scene(sprites, width=960, height=220):
    """The sprites in open country, as wide as a report; below, where the text begins, the picture fades."""
    meadow = open_meadow(width, height)
    picture = np.array(with_sprites(meadow, sprites + COUNTRY, width / 2, height * 0.52))
    picture[..., 3] = 255 * np.clip((1 - np.arange(height) / height) / 0.34, 0, 1)[:, None]
    return picture


def backdrop(sprites, width=960, height=280):
    """The sprites to the right, faded: the place's own picture and name are drawn over the left part."""
    meadow = open_meadow(width, height)
    picture = np.array(with_sprites(meadow, sprites + GROVE, width * 0.79, height * 0.56))
    picture[..., 3] = 235 * np.clip((np.arange(width) / width - 0.42) / 0.42, 0, 1) ** 1.3
    return picture


def open_land(width=960, height=600):
    """Open land with woods and mountains far off; its middle is free for an army or a town."""
    large_meadow = Image.open(MEADOW).convert("RGB").resize((2048, 1024))
    meadow = np.array(large_meadow.crop((200, 100, 200 + width, 100 + height)), np.float32)
    haze = np.clip(1 - np.arange(height) / height / 0.55, 0, 1)[:, None, None] ** 1.4 * 0.78
    ground = meadow * (1 - haze) + np.array([222, 231, 208], np.float32) * haze
    picture = Image.fromarray(ground.astype(np.uint8)).convert("RGBA")

    def add(path, across, down, part_width, paleness=0.0):
        """`across` and `down`: the middle of its foot in px; `paleness`: how transparent it is, 0 to 1, as if far off."""
        part = Image.open(path).convert("RGBA")
        part = part.crop(part.getbbox())
        part = part.resize((round(part_width), round(part_width * part.height / part.width)), Image.LANCZOS)
        part.putalpha(part.getchannel("A").point(lambda alpha: round(alpha * (1 - paleness))))
        layer = Image.new("RGBA", picture.size)
        layer.paste(part, (round(across - part_width / 2), round(down - part.height)))
        picture.alpha_composite(layer)

    for name, across, down, part_width, paleness in (
        ("mountain_0", 470, 108, 170, 0.62),
        ("mountain_0", 800, 138, 230, 0.5),
        ("mountain_0", 150, 150, 270, 0.42),
        ("wood_0", 420, 130, 100, 0.5),
        ("wood_2", 300, 152, 140, 0.35),
        ("wood_0", 630, 148, 140, 0.35),
        ("wood_0", 40, 186, 160, 0.22),
        ("wood_2", 915, 184, 160, 0.22),
    ):
        add(SPRITES / f"../icons/Figures/{name}.png", across, down, part_width, paleness)
    for number, across, down, part_width in (
        (2, 60, 262, 118),
        (5, 905, 250, 112),
        (4, 130, 226, 92),
        (7, 830, 214, 88),
        (6, 24, 372, 142),
        (8, 935, 372, 142),
        (4, 70, 520, 168),
        (2, 900, 524, 168),
        (7, 180, 590, 150),
        (5, 790, 594, 150),
    ):
        add(SPRITES / f"Terrain/environment_trees_2x2_{number:04d}.png", across, down, part_width)
    for name, across, down, part_width in (
        ("environment_rocks_2x2_0003", 150, 420, 84),
        ("environment_rocks_2x2_0005", 838, 446, 84),
        ("environment_scrub_1x1_0011", 300, 560, 50),
        ("environment_scrub_1x1_0009", 640, 572, 50),
    ):
        add(SPRITES / f"Terrain/{name}.png", across, down, part_width)
    return np.array(picture)


def with_sprites(meadow, sprites, middle_across, middle_down):
    """Lays the sprites on the ground around that point, the farthest first."""

    def nearness(placed):
        """x + y in the middle of the tiles that the sprite covers."""
        name, x, y = placed
        return x + y + entry_of(name)["size"]

    # Tile (x, y) lies 32 (x - y) right of and 16 (x + y) below tile (0, 0)
    across = [32 * (x - y) for _, x, y in sprites]
    down = [16 * nearness(placed) for placed in sprites]
    left = middle_across - (min(across) + max(across)) / 2
    top = middle_down - (min(down) + max(down)) / 2
    for name, x, y in sorted(sprites, key=nearness):
        picture = Image.open(SPRITES / f"{name}.png").convert("RGBA")
        size = entry_of(name)["size"]
        pivot_across, pivot_down = entry_of(name)["pivot"]  # the lowest corner of the sprite's leftmost tile
        leftmost_y = y + size - 1
        corner = left + 32 * (x - leftmost_y), top + 16 * (x + leftmost_y) + 16
        layer = Image.new("RGBA", meadow.size)
        layer.paste(picture, (round(corner[0] - pivot_across), round(corner[1] - pivot_down)))
        meadow = Image.alpha_composite(meadow, layer)
    return meadow


def save(name, picture):
    path = f"{sys.argv[1]}/icons/{name}.png"
    write_png(path, picture)
    print(path)


if __name__ == "__main__":
    for name, (width, height, sprites) in SCENES.items():
        save(name, scene(width, height, sprites))
    for name, sprites in REPORTS.items():
        save(f"ReportScenes/{name}", report_scene(sprites))
    save("Figures/country", open_land())
    for name, sprites in PLACES.items():
        save(f"EmpireCityPanelBanners/{name}", backdrop(sprites))
