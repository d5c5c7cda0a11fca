"""What art/draw runs within Blender: OUT PART/PARTS WORD …, and the flags of art/draw.

PART/PARTS: which share of the pictures this Blender draws, 0/2 and 1/2 for two of them."""
import sys
from pathlib import Path

ART = Path(__file__).parent.parent
sys.path[:0] = [str(ART / folder) for folder in ("kit", "battle", "people", "things", "empire")]
import book, kit

out, share, *words = sys.argv[sys.argv.index("--") + 1 :]
flags = [word for word in words if word.startswith("--")]
words = [word for word in words if not word.startswith("--")]
kit.DRAFT = "--draft" in flags
if "--plain" in flags:
    kit.OVERSAMPLE = 1
sprites = book.load()
import sheets  # pages of many figures; after book.load(), which adds art/city to the path


def wanted_sprites():
    """The sprites whose name contains one of the words, and all of a file that a word names, such as "mines". If every
    word is a sprite's full name, only these sprites."""
    if words == ["all"]:
        return list(sprites)
    exact = [name for name in sprites if name in words]
    if len(exact) == len(words):
        return exact
    return [name for name, (*_, module) in sprites.items() if any(word == module or word in name for word in words)]


def wanted_sheets():
    """The sheets that a word names, by the full name or the folder before its /, in the words' order and each once."""
    if words == ["all"]:  # the sheets "gear", "food", "figures" … hold all things and figures already
        return [name for name in sheets.SHEETS if name.split("/")[0] not in ("Things", "Figures")]
    found = []
    for word in words:
        found += [name for name in sheets.SHEETS if word in (name, name.split("/")[0]) and name not in found]
    return found


sprite_names, sheet_names = wanted_sprites(), wanted_sheets()
if not sprite_names and not sheet_names:
    sys.exit("Nothing is called " + " or ".join(words))
part, parts = map(int, share.split("/"))
if "--list" in flags:
    print("\n".join(sprite_names + sheet_names))
elif "--points" in flags:
    book.update_points(sprite_names[part::parts], out)
else:
    book.draw(sprite_names[part::parts], out)
    for name in sheet_names[part::parts]:
        sheets.draw(name, out)
