"""The register of the city's sprites. One function can describe a family, whose members differ by number and seed.

    @sprite("well_2x2_")                                         # the footprint stands in the name, or size=2
    def well(model): …                                           # model: a Piece, which knows every part of the kit

    @family("environment_clay_2x2_{:04d}", range(1, 9), "Terrain")
    def clay(model, number): …

    sprite("wharf_box", "CityCenter", canvas=100)(box)           # no footprint: a piece on a free canvas, trimmed
"""
import importlib, json, re, sys, time, traceback, zlib
from pathlib import Path
import kit
from land import Land
from pictures import store, write_entry
from town import Town
from works import Works

# name → (collection, description, options of a Piece, module of the description). The description is a function that
# builds the piece, or the name of another sprite with the same picture.
SPRITES = {}


class Piece(Town, Land, Works, kit.Sprite):
    pass


def sprite(name, collection="Buildings", size=None, **options):
    """Registers the function below it."""
    footprint = re.search(r"(\d+)x\d+", name)
    if size is None and footprint and "canvas" not in options:
        size = int(footprint.group(1))

    def register(describe):
        SPRITES[name] = collection, describe, dict(options, size=size), describe.__module__
        return describe

    return register


def family(pattern, members, collection="Buildings", **options):
    """Registers a sprite for each member; the function below it is given the member as well."""

    def register(describe):
        for member in members:
            describe_member = lambda model, member=member: describe(model, member)  # each keeps its own member
            describe_member.__module__ = describe.__module__  # art/draw finds a sprite by the file that describes it
            sprite(pattern.format(member), collection, **options)(describe_member)
        return describe

    return register


def same(name, other, collection="Buildings"):
    """Registers `name` for the picture of `other`."""
    SPRITES[name] = collection, other, {}, ""


def load():
    """Reads every description in art/city."""
    folder = Path(__file__).parent / "../city"
    sys.path.append(str(folder))
    for path in sorted(folder.glob("*.py")):
        # The other files there describe no sprites
        if re.search(r"^from book import", path.read_text(), re.M):
            importlib.import_module(path.stem)
    return SPRITES


def describe_piece(name):
    """A Piece as its description leaves it. The seed comes from the name, so that a sprite always looks the same."""
    _, describe, options, _ = SPRITES[name]
    piece = Piece(seed=zlib.crc32(name.encode()), **options)
    describe(piece)
    return piece


def update_points(names, out):
    """Updates the attach points of pictures that exist already, without rendering them again, and prints what changed."""
    for name in names:
        collection, description, _, _ = SPRITES[name]
        folder = Path(out, "sprites", collection)
        path = folder / f"{name}.png"
        if isinstance(description, str) or not path.exists():
            continue
        entry = json.loads((folder / "sprites.json").read_text())[name]
        before = entry.pop("points", {})
        describe_piece(name).attach(kit.read_picture(str(path)), entry)
        if entry.get("points", {}) != before:
            write_entry(folder, name, entry)
            print(name, flush=True)


def draw(names, out):
    """Renders these sprites into OUT/sprites/COLLECTION."""
    # Sprites whose pictures others show, too: these are rendered once and kept
    shared = {description for _, description, _, _ in SPRITES.values() if isinstance(description, str)}
    kept = {}
    for name in names:
        original = name
        while isinstance(SPRITES[original][1], str):
            original = SPRITES[original][1]
        began = time.time()
        try:  # one broken description must not stop a night's run
            rendered = kept.get(original) or describe_piece(original).render()
            if original in shared:
                kept[original] = rendered
            store(f"{out}/sprites/{SPRITES[name][0]}", name, *rendered)
        except Exception:
            traceback.print_exc()
            print("FAULT", name, flush=True)
            continue
        print(f"{name:<46} {time.time() - began:5.1f} s", flush=True)
