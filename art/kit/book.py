"""The register of the city's sprites: one description a family, its members told apart by number and seed.

    @sprite('well_2x2_')                                         # the footprint stands in the name, or size=2
    def well(s): …                                               # s: a Piece, which knows every part of the kit

    @family('environment_clay_2x2_{:04d}', range(1, 9), 'Terrain')
    def clay(s, number): …

    sprite('wharf_box', 'CityCenter', canvas=100)(box)           # no footprint: a piece on a free canvas, trimmed
"""
import glob, importlib, json, os, re, sys, time, traceback, zlib
import kit
from land import Land
from pictures import enter, store
from town import Town
from works import Works

HERE = os.path.dirname(os.path.abspath(__file__))
SPRITES = {}  # name → (collection, describe or another's name, options of a Piece, file)


class Piece(Town, Land, Works, kit.Sprite):
    pass


def sprite(name, collection='Buildings', size=None, **options):
    footprint = re.search(r'(\d+)x\d+', name)
    if size is None and footprint and 'canvas' not in options:
        size = int(footprint.group(1))

    def register(describe):
        SPRITES[name] = collection, describe, dict(options, size=size), describe.__module__
        return describe

    return register


def family(pattern, members, collection='Buildings', **options):
    def register(describe):
        for member in members:
            draw_member = lambda model, member=member: describe(model, member)
            draw_member.__module__ = describe.__module__  # art/draw finds a sprite by the file that describes it
            sprite(pattern.format(member), collection, **options)(draw_member)
        return describe

    return register


def same(name, other, collection='Buildings'):
    """One picture under two names."""
    SPRITES[name] = collection, other, {}, ''


def load():
    """Reads every description in art/city."""
    folder = os.path.join(HERE, '../city')
    sys.path.append(folder)
    for path in sorted(glob.glob(folder + '/*.py')):
        if re.search(r'^from book import', open(path).read(), re.M):
            importlib.import_module(os.path.basename(path)[:-3])
    return SPRITES


def points(names, out):
    """Updates the attach points of pictures that exist already, without rendering them again."""
    for name in names:
        collection, describe, options, _ = SPRITES[name]
        folder = os.path.join(out, 'sprites', collection)
        path = os.path.join(folder, name + '.png')
        if isinstance(describe, str) or not os.path.exists(path):
            continue
        s = Piece(seed=zlib.crc32(name.encode()), **options)
        describe(s)
        entry = json.load(open(os.path.join(folder, 'sprites.json')))[name]
        before = entry.pop('points', {})
        if s.attach(kit.read_picture(path), entry).get('points', {}) != before:
            enter(folder, name, entry)
            print(name, flush=True)


def draw(names, out):
    """Renders these sprites into OUT/sprites/COLLECTION."""
    shared = {describe: None for _, describe, _, _ in SPRITES.values() if isinstance(describe, str)}
    for name in names:
        collection, describe, options, _ = SPRITES[name]
        drawn = name
        while isinstance(describe, str):
            drawn = describe
            _, describe, options, _ = SPRITES[drawn]
        began = time.time()
        try:  # one broken description must not stop a night's run
            rendered = shared.get(drawn)
            if not rendered:
                s = Piece(seed=zlib.crc32(drawn.encode()), **options)
                describe(s)
                rendered = s.render()
            if drawn in shared:
                shared[drawn] = rendered
            store(os.path.join(out, 'sprites', collection), name, *rendered)
        except Exception:
            traceback.print_exc()
            print('FAULT', name, flush=True)
            continue
        print('%-46s %5.1f s' % (name, time.time() - began), flush=True)
