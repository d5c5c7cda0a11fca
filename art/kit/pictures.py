"""Pictures as arrays of rows of RGBA bytes: written small, entered in their collection's list, laid over each other."""
import fcntl, json, os, shutil, struct, subprocess, zlib
import numpy as np


def write_png(path, pixels, exact=False, later=False):
    """256 colours with alpha tell no difference at map size and weigh a third; `exact` keeps every colour, as tiles
    that meet without a seam need; `later` leaves it to art/draw to make the file small, outside Blender."""
    height, width = pixels.shape[:2]
    rows = np.concatenate([np.zeros((height, 1), np.uint8), pixels.reshape(height, -1)], 1).tobytes()
    chunk = lambda kind, data: struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
    with open(path, 'wb') as out:
        out.write(
            b'\x89PNG\r\n\x1a\n'
            + chunk(b'IHDR', struct.pack('>IIBBBBB', width, height, 8, 6, 0, 0, 0))
            + chunk(b'IDAT', zlib.compress(rows, 1 if later else 6))
            + chunk(b'IEND', b'')
        )
    if later:
        print('shrink', path, flush=True)
    else:
        shrink(path, exact)


def shrink(path, exact=False):
    if not exact and shutil.which('pngquant'):
        subprocess.run(
            ['pngquant', '--force', '--skip-if-larger', '--speed', '3', '--strip', '--output', path, '256', path]
        )
    if shutil.which('optipng'):
        subprocess.run(['optipng', '-quiet', '-o1', '-strip', 'all', path], check=True)


def store(folder, name, pixels, entry):
    """Writes a picture and its entry in the folder's sprites.json; several processes may do so at once."""
    os.makedirs(folder, exist_ok=True)
    write_png(os.path.join(folder, name + '.png'), pixels, entry.get('kind') in ('tile', 'cloth'))
    enter(folder, name, entry)


def enter(folder, name, entry):
    listed = os.path.join(folder, 'sprites.json')
    with open(os.path.join('/tmp', 'art-%d.lock' % os.getuid()), 'w') as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        entries = json.load(open(listed)) if os.path.exists(listed) else {}
        entries[name] = entry
        with open(listed, 'w') as file:
            file.write(
                '{\n'
                + ',\n'.join('%s: %s' % (json.dumps(k), json.dumps(v)) for k, v in sorted(entries.items()))
                + '\n}\n'
            )
