"""Pictures for panels, put together from the city's sprites as the map does: art/draw vignettes"""
import json, os, sys
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, '../kit'))
import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from pictures import write_png

ASSETS = os.path.join(HERE, '../../assets/sprites/')
# Each: width and height in pixels, then COLLECTION/SPRITE with the tile of its leftmost corner, x to the lower right, y to the lower left
SCENES = {
    'AncientForumPanelImages/ancient1': (620, 400, [
        ('Terrain/StandingStone_6x6_2', 0, 0), ('Terrain/barbarian_3x3_03', 5, -2), ('Terrain/barbarian_3x3_02', -2, 4), ('Buildings/well_2x2_', 6, 3), ('Terrain/environment_trees_2x2_0004', 3, -1),
        ('Terrain/environment_trees_2x2_0006', 7, 6), ('Terrain/environment_scrub_1x1_0011', 3, 8)]),
    'AncientForumPanelImages/ancient2': (620, 400, [
        ('Terrain/Arch_A_3x3', 3, 0), ('Buildings/statue_1x1_0020', 3, 4), ('Buildings/statue_1x1_0012', 5, 4), ('Buildings/shrine_3x3_0005', 0, 4), ('Terrain/rubble_stone_3x3_0002', 6, 2),
        ('Terrain/environment_trees_2x2_0002', 1, 1), ('Terrain/environment_trees_2x2_0005', 7, 6), ('Buildings/Garden_1x1_Cypress_tree_05', 4, 6), ('Buildings/Garden_1x1_Cypress_tree_06', 6, 6)]),
    'AncientForumPanelImages/ancient3': (620, 400, [
        ('CityCenter/court_6x6_set_0003', 1, 1), ('Terrain/environment_trees_2x2_0001', 0, 7), ('Terrain/environment_trees_2x2_0004', 7, 0), ('Terrain/environment_trees_2x2_0007', 7, 5),
        ('Terrain/environment_scrub_1x1_0009', 3, 8), ('Terrain/environment_scrub_1x1_0012', 5, 8), ('Buildings/statue_1x1_0003', 7, 3)]),
    'AncientForumPanelImages/ancient4': (620, 400, [
        ('Buildings/shrine_3x3_0002', 3, 1), ('Buildings/Garden_3x3_Path_02', 0, 4), ('Terrain/environment_city-edge-stone_3x3_0010', 7, -1), ('Terrain/environment_plateau-short_3x3_0011', 6, 4),
        ('Terrain/environment_trees_2x2_0007', 1, 1), ('Terrain/environment_trees_2x2_0003', 3, 7), ('Buildings/statue_1x1_0007', 4, 5)]),
    'CityEntryPointBGs/BarbStronghold': (760, 520, [
        ('Terrain/barbarian_3x3_20', 4, 4), ('Terrain/barbarian_3x3_14', 7, 4), ('Terrain/barbarian_3x3_13', 4, 7), ('Terrain/barbarian_3x3_12', 4, 1), ('Terrain/barbarian_3x3_15', 1, 4),
        ('Terrain/environment_city-edge-stone_3x3_0009', 0, 2), ('Terrain/environment_city-edge-stone_3x3_0012', 9, 0), ('Terrain/environment_city-edge-stone_2x2_0006', 1, 8),
        ('Terrain/environment_trees_2x2_0002', 6, 0), ('Terrain/environment_trees_2x2_0005', 11, 6), ('Terrain/environment_trees_2x2_0001', 5, 11), ('Terrain/environment_rocks_2x2_0003', 10, 9), ('Terrain/environment_trees_2x2_0008', 0, 6)]),
    'CityEntryPointBGs/BarbTown': (760, 520, [
        ('Terrain/barbarian_3x3_12', 4, 4), ('Terrain/barbarian_3x3_07', 1, 1), ('Terrain/barbarian_3x3_04', 5, 0), ('Terrain/barbarian_3x3_08', 0, 5), ('Terrain/barbarian_3x3_03', 8, 3), ('Terrain/barbarian_3x3_05', 3, 8),
        ('Terrain/barbarian_3x3_06', 8, 7), ('Terrain2/barb_TreasureHut_3x3_01', 7, 10), ('Terrain/barbarian_resource_bld_2x2_farm', 9, 1), ('Terrain/barbarian_resource_bld_2x2_shed', 1, 9),
        ('Terrain/environment_trees_2x2_0002', 11, 5), ('Terrain/environment_trees_2x2_0006', 5, 12), ('Terrain/environment_trees_2x2_0003', 0, 3), ('Terrain/environment_trees_2x2_0008', 3, -1)]),
}
lists = {}


def note(name):
    collection, sprite = name.split('/')
    if collection not in lists:
        lists[collection] = json.load(open(ASSETS + collection + '/sprites.json'))
    return lists[collection][sprite]


def scene(width, height, sprites):
    """The sprites on a patch of meadow whose rim fades away."""
    meadow = Image.open(ASSETS + 'Ground/meadow_barbarian.png').convert('RGBA').crop((0, 0, width, height))
    fade = Image.new('L', (width, height), 0)
    ImageDraw.Draw(fade).ellipse((26, height * .16, width - 26, height - 40), fill=255)
    meadow.putalpha(fade.filter(ImageFilter.GaussianBlur(12)))
    # Tile (x, y) lies 32 (x - y) right of and 16 (x + y) below the first; the sprites are centred on the picture
    middles = [(32 * (x - y), 16 * (x + y + note(name)['size'])) for name, x, y in sprites]
    left = width / 2 - (min(m[0] for m in middles) + max(m[0] for m in middles)) / 2
    top = height * .58 - (min(m[1] for m in middles) + max(m[1] for m in middles)) / 2
    for name, x, y in sorted(sprites, key=lambda each: each[1] + each[2] + note(each[0])['size']):
        entry, picture = note(name), Image.open(ASSETS + name + '.png').convert('RGBA')
        # A pivot is the lowest corner of a sprite's leftmost tile
        size = entry['size']
        across, down = left + 32 * (x - y) - 32 * (size - 1), top + 16 * (x + y + size - 1) + 16
        layer = Image.new('RGBA', meadow.size)
        layer.paste(picture, (round(across - entry['pivot'][0]), round(down - entry['pivot'][1])))
        meadow = Image.alpha_composite(meadow, layer)
    return np.asarray(meadow)


if __name__ == '__main__':
    for path, (width, height, sprites) in SCENES.items():
        target = '%s/icons/%s.png' % (sys.argv[1], path)
        os.makedirs(os.path.dirname(target), exist_ok=True)
        write_png(target, scene(width, height, sprites))
        print(path)
