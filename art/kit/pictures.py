"""Pictures as arrays of rows of RGBA bytes: written small, and entered in their collection's list."""
import fcntl, json, os, shutil, struct, subprocess, zlib
from pathlib import Path
import numpy as np


def channels(hex_colour):
    """The three numbers up to 255 of "#RRGGBB"."""
    return [int(hex_colour[i : i + 2], 16) for i in (1, 3, 5)]


def to_bytes(picture):
    """A picture whose values go from 0 to 1, as write_png() needs it."""
    return (np.clip(picture, 0, 1) * 255 + 0.5).astype(np.uint8)


def write_png(path, pixels, exact=False):
    """Writes a PNG file and makes it small: 256 colours take a third of the bytes, and at map size nobody sees it.
    `exact` keeps every colour, for tiles and the meadow's cloth, which must meet without a seam."""
    Path(path).parent.mkdir(parents=True, exist_ok=True)
    height, width = pixels.shape[:2]
    unfiltered = np.zeros((height, 1), np.uint8)  # each row begins with the number of its filter
    rows = np.concatenate([unfiltered, pixels.reshape(height, -1)], 1).tobytes()
    chunk = lambda kind, data: struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    depth, rgba = 8, 6  # bits a channel, and the number of this colour type
    usual = 0, 0, 0  # compression, filters and order of the rows
    with open(path, "wb") as out:
        out.write(
            b"\x89PNG\r\n\x1a\n"
            + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, depth, rgba, *usual))
            + chunk(b"IDAT", zlib.compress(rows))
            + chunk(b"IEND", b"")
        )
    shrink(path, exact)


def shrink(path, exact):
    """Makes a PNG file smaller, as far as the tools for it are installed."""
    if not exact and shutil.which("pngquant"):
        subprocess.run(  # without check=True: it also fails when the file wouldn't become smaller
            ["pngquant", "--force", "--skip-if-larger", "--speed", "3", "--strip", "--output", path, "256", path]
        )
    if shutil.which("optipng"):
        subprocess.run(["optipng", "-quiet", "-o1", "-strip", "all", path], check=True)


def store(folder, name, pixels, entry):
    """Writes a picture and its entry in the folder's sprites.json; several processes may do so at once."""
    write_png(f"{folder}/{name}.png", pixels, exact=entry.get("kind") in ("tile", "cloth"))
    write_entry(folder, name, entry)


def write_entry(folder, name, entry):
    """Adds or changes one entry of the folder's sprites.json, one line to a sprite."""
    list_path = Path(folder, "sprites.json")
    with open(f"/tmp/art-{os.getuid()}.lock", "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        entries = json.loads(list_path.read_text()) if list_path.exists() else {}
        entries[name] = entry
        lines = [f"{json.dumps(key)}: {json.dumps(value)}" for key, value in sorted(entries.items())]
        list_path.write_text("{\n" + ",\n".join(lines) + "\n}\n")
