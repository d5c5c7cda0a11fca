"""Who travels on the empire map: legions, war bands, collectors with their cart, ships."""
import troops
from towns import Town
from troops import figure

troops.LOOKS['MapBarbarian'] = {
    **{key: look for key, look in troops.LOOKS['GermanHeavy'].items() if key != 'helmet'},
    'chest': 'pale',
    'face': 'timber',
}


def stand(model, man, x, y, turn=0, scale=1):
    """Puts a finished figure into another."""
    for paint, (points, faces, pieces, smooth) in man.faces.items():
        with model.at(x, y, 0, turn, scale):
            all_points, all_faces, all_pieces, smooths = model.faces.setdefault(paint, ([], [], [], []))
            first = len(all_points)
            all_points += [model.frame @ p for p in points]
            all_faces += [[first + i for i in face] for face in faces]
            all_pieces += pieces
            smooths += smooth


def legion(kind, t):
    """Six men and their standard on the march."""
    f = Town(7)
    for k in range(6):
        stand(f, figure(kind, 'Walk', (t + k * 0.37) % 1), (k % 3 - 1) * 0.52 - 0.1, (k // 3 - 0.5) * 0.62)
    f.pole((0.75, 0, 0), (0.75, 0, 1.95), 0.03, 'timber')
    f.box(0.75, 0, 1.40, 0.03, 0.46, 0.42, 'crimson' if kind == 'RomanLegionary' else 'blue')
    f.pole((0.75, -0.27, 1.84), (0.75, 0.27, 1.84), 0.025, 'gold')
    f.ball(0.75, 0, 2.0, 0.08, 'gold')
    return f


def collectors(t):
    """An ox draws the cart, two men walk beside it."""
    f = Town(9)
    with f.at(-0.15, 0, 0, 0, 2.5):
        f.cart(0, 0, 'canvas', 0)
    for x, y, off in ((0.30, -0.62, 0), (-0.55, 0.62, 0.5)):
        stand(f, figure('RomanSapper', 'Walk', (t + off) % 1), x, y, 0, 0.92)
    return f


def ship(cloth, size=1.0):
    f = Town(12)
    with f.at(0, 0, 0, 0, size):
        f.ship(0, 0, 1.7, cloth)
    return f
