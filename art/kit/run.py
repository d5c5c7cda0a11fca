"""What art/draw runs within Blender: OUT PART/PARTS [--draft] [--list] WORD …"""
import os, sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [
    HERE,
    os.path.join(HERE, '../battle'),
    os.path.join(HERE, '../people'),
    os.path.join(HERE, '../things'),
    os.path.join(HERE, '../empire'),
]
import book, kit

out, part, *words = sys.argv[sys.argv.index('--') + 1 :]
flags, words = [w for w in words if w[:2] == '--'], [w for w in words if w[:2] != '--']
kit.DRAFT = '--draft' in flags
kit.OVERSAMPLE = 1 if '--plain' in flags else kit.OVERSAMPLE
sprites = book.load()
import sheets  # the battle's and the empire's sheets: many figures to a picture

wanted = []
for name, (_, _, _, file) in sprites.items():
    if words == ['all'] or any(word == file or word in name for word in words):
        wanted.append(name)
exact = [name for name in wanted if name in words]
wanted = exact if len(exact) == len(words) else wanted
drawn = [
    name
    for name in sheets.SHEETS
    if words == ['all']
    and name.split('/')[0] not in ('Things', 'Figures')
    or name in words
    or name.split('/')[0] in words
]  # these are in their families
if not wanted and not drawn:
    sys.exit('Nothing is called ' + ' or '.join(words))
drawn.sort(
    key=lambda name: next((k for k, word in enumerate(words) if word in (name, name.split('/')[0])), 0)
)  # what is asked for first comes first
share, shares = map(int, part.split('/'))
if '--list' in flags:
    print('\n'.join(wanted + drawn))
elif '--points' in flags:
    book.points(wanted[share::shares], out)
else:
    book.draw(wanted[share::shares], out)
    for name in drawn[share::shares]:
        sheets.draw(name, out)
