"""Arms, engines, tools and tokens: what cards, studies and quests are about."""
import math
import engines, fort, troops
from still import thing


def borrowed(model, other):
    """A figure of the battlefield, seen from near."""
    for name, (points, faces, pieces, smooth) in other.faces.items():
        mine = model.faces.setdefault(name, ([], [], [], []))
        first = len(mine[0])
        mine[0].extend(model.frame @ p for p in points)
        mine[1].extend([first + i for i in face] for face in faces)
        mine[2].extend(pieces)
        mine[3].extend(smooth)


def engine(name, make, turn):
    def draw(model):
        with model.at(0, 0, 0, turn):
            borrowed(model, make())

    draw.__name__ = name
    return thing(draw)


engine('ballista', fort.ballista, -38)
engine('scorpio', engines.scorpio, -38)
engine('onager', engines.onager, -150)
engine('firepot', engines.firepot, 0)
engine('fire_tower', lambda: engines.firetower(2), 28)
engine('arrow_tower', lambda: fort.tower(4), 28)


def eagle(model, x, y, z, size, name='gold'):
    """The legion's eagle, its wings raised."""
    with model.at(x, y, z, 0, size):
        model.ball(0, 0, 0.20, 0.13, name, 1.45, piece=0.5)
        model.ball(0, -0.03, 0.44, 0.075, name, 1.05, piece=0.6)
        model.pole((0, -0.09, 0.44), (0.03, -0.17, 0.41), 0.022, 'brass')
        for side in (1, -1):
            for k in range(7):
                a = math.radians(78 - k * 17)
                model.curve(
                    [
                        (side * 0.07, 0.02, 0.26),
                        (side * (0.10 + 0.26 * math.cos(a)), 0.03, 0.28 + 0.26 * math.sin(a)),
                        (side * (0.12 + 0.50 * math.cos(a)), 0.05, 0.26 + 0.50 * math.sin(a)),
                    ],
                    (0.050, 0.026),
                    name,
                )
            model.pole((side * 0.05, 0, 0.08), (side * 0.06, -0.02, -0.02), 0.025, name)
        for k in (-1, 0, 1):
            model.pole((0, 0.05, 0.10), (k * 0.08, 0.08, -0.10), 0.030, name)


def wreath(model, r, name='gold', leaves=13, size=1.0, gap=0.30):
    """Two sprays of laurel that meet below, in the plane of the picture."""
    for side in (1, -1):
        model.curve(
            [(side * r * math.sin(a), 0, -r * math.cos(a)) for a in (k * (math.pi - gap) / 12 for k in range(13))],
            0.016 * size,
            'brass',
        )
        for k in range(leaves):
            a = 0.12 + (math.pi - gap - 0.1) * k / (leaves - 1)
            for out, lean in ((0.046, 0.55), (-0.046, -0.55)):
                x, z, along = side * (r + out * size) * math.sin(a), -(r + out * size) * math.cos(a), a + lean
                with model.turned_by(math.degrees(-side * along) + 90 * (1 + side), 'Y', (x, -0.02, z)):
                    model.ball(x, -0.02, z, 0.034 * size, name, 1, piece=0.3 + 0.4 * (k % 2))
                    model.ball(x + 0.045 * size, -0.02, z, 0.036 * size, name, 0.85, piece=0.3 + 0.4 * (k % 2))
                    model.ball(x + 0.088 * size, -0.02, z, 0.020 * size, name, 0.8, piece=0.3 + 0.4 * (k % 2))


def cloth(model, w, h, z, name, trim='gold', sway=0.05, tails=3):
    """A banner that hangs from its bar and sways a little."""
    steps = 18
    wave = lambda u, v: (
        u * w - w / 2,
        sway * math.sin(u * 7 + v * 1.5) * v - 0.04,
        z - v * h - (0.10 * h * abs(math.sin(u * math.pi * tails)) if v == 1 else 0),
    )
    for i in range(steps):
        for j, paint in ((0, name), (1, name), (2, name), (3, name), (4, trim)):
            a, b, low, high = (
                i / steps,
                (i + 1) / steps,
                (j * 0.225, (j + 1) * 0.225 if j < 4 else 1)[0],
                (j + 1) * 0.225 if j < 4 else 1,
            )
            model.mesh(paint, [wave(a, high), wave(b, high), wave(b, low), wave(a, low)], [(0, 1, 2, 3)], 0.5, True)


@thing
def standard(model):
    with model.at(0, 0, 0, 14):
        model.pole((0, 0, 0), (0, 0, 1.28), 0.026, 'timber')
        model.pole((-0.34, -0.03, 1.16), (0.34, -0.03, 1.16), 0.024, 'wood')
        for side in (1, -1):
            model.ball(side * 0.35, -0.03, 1.16, 0.042, 'gold')
        cloth(model, 0.58, 0.66, 1.14, 'crimson')
        with model.at(0, -0.085, 0.80, 0, 0.26):
            wreath(model, 0.50, 'gold', 9, 2.0, 0.5)
        model.turned(0, 0, 1.26, [(0.05, 0), (0.085, 0.03), (0.085, 0.06), (0.03, 0.07)], 'gold')
        eagle(model, 0, 0, 1.36, 0.52)


@thing
def imperial(model):
    model.pole((0, 0, -0.75), (0, 0, 0.02), 0.034, 'timber')
    model.turned(0, 0, -0.32, [(0.05, 0), (0.07, 0.03), (0.05, 0.06)], 'gold')
    model.box(0, -0.02, -0.20, 0.46, 0.07, 0.17, 'tyrian')
    model.box(0, -0.03, -0.18, 0.40, 0.07, 0.13, 'gold')
    model.turned(0, 0, -0.02, [(0.06, 0), (0.13, 0.03), (0.13, 0.06), (0.05, 0.08)], 'gold')
    eagle(model, 0, 0, 0.09, 1.0)


def gladius(model, x, z, turn, length=1.0):
    with model.turned_by(turn, 'Y', (x, 0, z)):
        blade = [(-0.065, 0), (-0.052, 0.30), (-0.066, 0.56), (0, 0.78), (0.066, 0.56), (0.052, 0.30), (0.065, 0)]
        for lift, side in ((-0.024, 1), (0.024, -1)):
            ridge = [(0, 0), (0, 0.76)]
            for k in range(6):
                (ax, az), (bx, bz) = blade[k], blade[k + 1]
                model.mesh(
                    'steel',
                    [
                        (x + ax, 0, z + az),
                        (x + bx, 0, z + bz),
                        (x, lift, z + min(0.72, max(az, bz))),
                        (x, lift, z + min(0.72, min(az, bz))),
                    ][::side],
                    [(0, 1, 2, 3)],
                    0.5 + 0.3 * (k < 3),
                )
        model.box(x, 0, z - 0.05, 0.24, 0.09, 0.055, 'gold')
        model.pole((x, 0, z - 0.05), (x, 0, z - 0.25), 0.034, 'timber')
        for k in range(3):
            model.turned(x, 0, z - 0.10 - k * 0.055, [(0.042, 0), (0.042, 0.022)], 'leather')
        model.ball(x, 0, z - 0.28, 0.062, 'gold')


@thing
def swords(model):
    gladius(model, -0.24, -0.24, 42)
    with model.at(0, -0.06):
        gladius(model, 0.24, -0.24, -42)


@thing
def tactics(model):
    """The legion's board: curved, painted, with its boss."""
    with model.at(0, 0, 0, 20):

        def face(u, v, out=0):
            a = u * 0.85
            return 0.52 * math.sin(a), 0.34 - (0.56 + out) * math.cos(a) + 0.3, v * 0.62

        def board(name, u0, u1, v0, v1, out, steps=12):
            for k in range(steps):
                a, b = u0 + (u1 - u0) * k / steps, u0 + (u1 - u0) * (k + 1) / steps
                model.mesh(
                    name,
                    [face(a, v0, out), face(b, v0, out), face(b, v1, out), face(a, v1, out)],
                    [(0, 1, 2, 3)],
                    0.5,
                    True,
                )

        board('crimson', -1, 1, -1, 1, 0)
        for v in (-1, 0.95):
            board('gold', -1, 1, v, v + 0.05, 0.02)
        for u in (-1, 0.93):
            board('gold', u, u + 0.07, -1, 1, 0.02, 2)
        for u, v in ((-0.62, 0.62), (0.62, 0.62), (-0.62, -0.62), (0.62, -0.62)):
            model.curve(
                [face(u * 0.35, v * 0.45, 0.02), face(u * 0.8, v * 0.75, 0.02), face(u * 1.1, v * 1.12, 0.02)],
                (0.030, 0.014),
                'gold',
            )
        for v in (0.52, -0.52):
            model.curve(
                [face(k * 0.12 - 0.36, v + 0.16 * (1 - abs(k - 3) / 3) * (1 if v > 0 else -1), 0.02) for k in range(7)],
                0.018,
                'gold',
            )
        x, y, z = face(0, 0, 0.02)
        with model.turned_by(90, 'X', (x, y, z)):
            model.turned(
                x,
                y,
                z - 0.02,
                [(0.17, 0), (0.165, 0.03), (0.11, 0.04), (0.10, 0.09), (0.05, 0.14), (0.004, 0.155)],
                'gold',
            )


@thing
def helmet(model):
    with model.at(0, 0, 0, -52):
        model.turned(
            0,
            0,
            0,
            [(0.36, 0.02), (0.37, 0.12), (0.35, 0.26), (0.28, 0.40), (0.16, 0.49), (0.004, 0.52)],
            'steel',
            60,
            0.5,
        )
        model.turned(0, 0, 0, [(0.385, 0.03), (0.385, 0.075)], 'gold', 60, 0.5)
        with model.turned_by(12, 'Y', (0.36, 0, 0.10)):
            model.box(0.40, 0, 0.075, 0.16, 0.56, 0.035, 'gold', 0.015)
        with model.turned_by(-18, 'Y', (-0.36, 0, 0.04)):
            model.box(-0.44, 0, 0.0, 0.24, 0.60, 0.035, 'steel', 0.02)
        for side in (1, -1):
            with model.turned_by(side * 8, 'X', (0, side * 0.35, 0.05)):
                model.box(0.12, side * 0.345, -0.34, 0.28, 0.035, 0.42, 'steel', 0.03)
                model.box(0.12, side * 0.365, -0.29, 0.20, 0.012, 0.30, 'gold', 0.03)
                model.ball(0.12, side * 0.372, -0.15, 0.035, 'steel')
        for k in range(26):
            a = math.radians(8 + k * 6.4)
            for lift, r in ((0.475, 0.050), (0.56, 0.056), (0.64, 0.050)):
                model.ball(
                    0.010 + (lift - 0.02) * math.cos(a) * 0.98,
                    0,
                    0.08 + lift * math.sin(a),
                    r,
                    'crimson',
                    1,
                    0.12,
                    0.3 + 0.4 * (k % 2),
                )


@thing
def horn(model):
    """The curved trumpet that calls the cohorts."""
    ring = [(0.50 * math.cos(a), 0, 0.50 * math.sin(a)) for a in (math.radians(-60 - k * 13) for k in range(23))]
    for k, (a, b) in enumerate(zip(ring, ring[1:])):
        model.pole(a, b, 0.024 + 0.0022 * k, 'brass')
        model.ball(*b, 0.0245 + 0.0022 * k, 'brass', piece=0.5)
    (x, _, z), tip = ring[-1], (ring[-1][0] + 0.17, 0, ring[-1][2] - 0.10)
    with model.turned_by(128, 'Y', (x, 0, z)):
        model.turned(
            x,
            0,
            z,
            [(0.070, 0), (0.078, 0.10), (0.105, 0.18), (0.165, 0.25), (0.215, 0.275), (0.205, 0.28), (0.10, 0.20)],
            'gold',
        )
    model.pole((0.36, -0.03, -0.42), (-0.34, -0.03, 0.40), 0.030, 'timber')
    model.turned(ring[0][0], 0, ring[0][2] - 0.03, [(0.03, 0), (0.055, 0.03), (0.03, 0.05)], 'gold')


@thing
def tools(model):
    """Hammer and chisel crossed over a dressed stone."""
    model.box(0, 0.16, -0.62, 0.92, 0.40, 0.36, 'ashlar', 0.012)
    model.box(0, 0.16, -0.27, 0.92, 0.40, 0.02, 'stone', 0.02)
    with model.turned_by(38, 'Y', (0, -0.06, 0)):
        model.pole((0, -0.10, -0.62), (0, -0.10, 0.52), 0.046, 'timber')
        model.box(0, -0.10, 0.40, 0.56, 0.20, 0.21, 'iron', 0.012)
        for side in (1, -1):
            model.box(side * 0.27, -0.10, 0.385, 0.07, 0.23, 0.24, 'steel', 0.01)
        for k in range(4):
            model.turned(0, -0.10, -0.58 + k * 0.06, [(0.054, 0), (0.054, 0.03)], 'leather')
    with model.turned_by(-42, 'Y', (0, 0.02, 0)):
        model.pole((0, 0.06, -0.52), (0, 0.06, -0.10), 0.042, 'wood')
        model.turned(0, 0.06, -0.12, [(0.052, 0), (0.052, 0.05)], 'gold')
        model.box(0, 0.06, -0.08, 0.085, 0.06, 0.50, 'steel', 0.004)
        model.box(0, 0.06, 0.40, 0.17, 0.05, 0.16, 'steel', -0.02)


@thing
def house(model):
    with model.at(0, 0, 0, -52):
        model.box(0, 0, 0, 2.0, 2.0, 0.05, 'flags', 0.01)
        model.house(-0.12, 0.14, 1.25, 0.95, floors=2, wall='cream', shutters='blue')
        model.house(0.35, -0.45, 0.7, 0.5, wall='ochre', door='e', name='oldtile')
        model.cypress(-0.72, -0.42, 1.2)
        model.bush(-0.38, -0.72, 0.16)
        model.bush(-0.12, -0.80, 0.13, 'flower')
        model.bush(0.80, 0.10, 0.14)


@thing
def palace(model):
    with model.at(0, 0, 0, -55):
        model.box(0, 0, 0, 2.3, 2.0, 0.05, 'flags', 0.01)
        model.temple(0, 0.05, 1.75, 1.45, h=1.05, wall='white')
        model.cypress(-0.98, -0.75, 0.95)
        model.cypress(0.98, -0.78, 0.95)


@thing
def hut(model):
    with model.at(0, 0, 0, -45):
        model.sheet('earth', 2.0, 1.9, 0, 0.05)
        model.round_hut(0, 0.1, 0.62)
        model.campfire(0.60, -0.55)
        model.totem(-0.72, -0.35, 0.95)
        model.bush(0.78, 0.30, 0.18)
        model.logs(-0.35, -0.76, 0.5, 3, 0.06, 0.05)


@thing
def fort_(model):
    """A fort's gate between its towers."""
    with model.at(0, 0, 0, -28):
        for x in (-0.62, 0.62):
            model.box(x, 0, 0, 0.62, 0.62, 1.35, 'ashlar', 0.02)
            model.box(x, 0, 1.35, 0.70, 0.70, 0.08, 'stone')
            model.box(x, -0.32, 0.70, 0.08, 0.03, 0.30, 'dark')
            model.box(x + 0.32, 0, 0.70, 0.03, 0.08, 0.30, 'dark')
            for dx in (-0.27, 0, 0.27):
                for dy in (-0.27, 0, 0.27):
                    if dx or dy:
                        model.box(x + dx, dy, 1.43, 0.15, 0.15, 0.16, 'ashlar')
        model.box(0, 0.05, 0, 0.72, 0.40, 1.00, 'ashlar')
        for dx in (-0.22, 0, 0.22):
            model.box(dx, -0.10, 1.0, 0.13, 0.10, 0.13, 'ashlar')
        with model.at(0, -0.16):
            model.arch(0, 0, 0.46, 0.74, 'stone', 'door')
        model.pole((0.62, 0, 1.4), (0.62, 0, 2.05), 0.022, 'timber')
        model.mesh(
            'crimson', [(0.64, 0, 2.02), (1.05, -0.03, 1.92), (0.98, -0.02, 1.80), (0.64, 0, 1.72)], [(0, 1, 2, 3)], 0.5
        )


@thing
def walls(model):
    with model.at(0, 0, 0, -30):
        for k in range(3):
            with model.at(k - 1, 0):
                borrowed(model, fort.wall(4))


@thing
def palisade(model):
    with model.at(0, 0, 0, -30):
        for k in range(2):
            with model.at(k - 0.5, 0):
                borrowed(model, fort.wall(1))


@thing
def tent(model):
    with model.at(0, 0, 0, -58):
        borrowed(model, fort.tent())


@thing
def boat(model):
    with model.at(0, 0, 0, -30):
        model.ship(0, 0)
        for k in range(3):
            model.crate(0.25 + 0.17 * k, 0.02, 0.15, 0.16)


def chest_of(model, inside, wood='wood', band='gold'):
    """An open chest."""
    model.box(0, 0, 0, 1.0, 0.62, 0.46, wood, -0.02)
    for x in (-0.40, 0, 0.40):
        model.box(x, 0, -0.004, 0.09, 0.66, 0.475, band, -0.02)
    model.box(0, -0.335, 0.24, 0.17, 0.04, 0.20, band)
    model.box(0, -0.36, 0.29, 0.045, 0.03, 0.08, 'dark')
    with model.turned_by(-62, 'X', (0, 0.33, 0.48)):
        rows = [(math.cos(a), math.sin(a)) for a in (k * math.pi / 10 for k in range(11))]
        for k in range(10):
            for x0, x1, paint, out in [(-0.52, 0.52, wood, 0)] + [
                (x - 0.045, x + 0.045, band, 0.012) for x in (-0.40, 0, 0.40)
            ]:
                r = 0.32 + out
                model.mesh(
                    paint,
                    [
                        (x0, rows[k][0] * r, 0.48 + rows[k][1] * r * 0.7),
                        (x1, rows[k][0] * r, 0.48 + rows[k][1] * r * 0.7),
                        (x1, rows[k + 1][0] * r, 0.48 + rows[k + 1][1] * r * 0.7),
                        (x0, rows[k + 1][0] * r, 0.48 + rows[k + 1][1] * r * 0.7),
                    ],
                    [(0, 1, 2, 3)],
                    0.5,
                    True,
                )
        for x in (-0.52, 0.52):
            model.mesh(wood, [(x, c * 0.32, 0.48 + s * 0.32 * 0.7) for c, s in rows], [tuple(range(11))], 0.4)
    inside(model)


def coins(model, x, y, z, count, spread, name='gold', r=0.085, tall=0.024):
    """Coins poured out."""
    for k in range(count):
        a, q = k * 2.4, math.sqrt((k + 0.5) / count)
        px, py, pz = x + spread * q * math.cos(a), y + spread * 0.62 * q * math.sin(a), z + (1 - q * q) * spread * 0.42
        with model.turned_by(model.random.uniform(-32, 32), 'X', (px, py, pz)), model.turned_by(
            model.random.uniform(-32, 32), 'Y', (px, py, pz)
        ):
            model.turned(px, py, pz, [(r, 0), (r, tall), (r * 0.84, tall), (r * 0.80, tall * 0.7)], name, 24)
            model.turned(px, py, pz + tall * 0.7, [(r * 0.45, 0), (r * 0.2, tall * 0.4)], name, 12)


@thing
def chest(model):
    with model.at(0, 0, 0, -24):
        chest_of(
            model,
            lambda model: (model.box(0, 0, 0.30, 0.92, 0.54, 0.12, 'gold'), coins(model, 0, 0, 0.42, 34, 0.42)),
            'tyrian',
        )


def case(model, x, y, z, size=1.0, turn=0, name='timber'):
    """A wooden case as ships carry them."""
    with model.at(x, y, z, turn, size):
        model.box(0, 0, 0.01, 0.92, 0.92, 0.90, name)
        for k in range(5):
            for side in range(4):
                with model.at(0, 0, 0, side * 90):
                    model.box(0, -0.465, 0.02 + k * 0.178, 0.90, 0.03, 0.165, name)
        for side in range(4):
            with model.at(0, 0, 0, side * 90):
                for x_ in (-0.43, 0.43):
                    model.box(x_, -0.49, 0, 0.13, 0.05, 0.94, 'wood')
                for z_ in (0, 0.81):
                    model.box(0, -0.49, z_, 0.78, 0.05, 0.13, 'wood')
                with model.turned_by(45, 'Y', (0, 0, 0.47)):
                    model.box(0, -0.485, 0.41, 0.98, 0.03, 0.12, 'wood')
        model.box(0, 0, 0.90, 0.98, 0.98, 0.05, 'wood')
        model.box(0, 0, 0.93, 0.74, 0.74, 0.03, name)


@thing
def crate(model):
    case(model, 0, 0, 0, 1, -30)


@thing
def crates(model):
    case(model, -0.56, 0, 0, 1, -24)
    case(model, 0.52, 0.1, 0, 1, -38)
    case(model, -0.02, 0.05, 0.95, 0.92, -30)


@thing
def crates_and_chest(model):
    case(model, -0.45, 0.62, 0, 1, -26)
    case(model, 0.60, 0.70, 0, 0.95, -34)
    case(model, 0.05, 0.72, 0.95, 0.85, -20)
    with model.at(0.10, -0.42, 0, -18, 1.05):
        chest_of(
            model,
            lambda model: (model.box(0, 0, 0.30, 0.92, 0.54, 0.12, 'gold'), coins(model, 0, 0, 0.42, 30, 0.42)),
            'tyrian',
        )


@thing
def bag(model):
    """A bag of coins, tied up."""
    model.turned(
        0,
        0,
        0,
        [
            (0.26, 0),
            (0.42, 0.08),
            (0.46, 0.24),
            (0.40, 0.44),
            (0.24, 0.60),
            (0.13, 0.67),
            (0.12, 0.70),
            (0.20, 0.80),
            (0.26, 0.86),
            (0.20, 0.85),
            (0.08, 0.72),
        ],
        'hide',
        40,
        0.6,
    )
    model.turned(0, 0, 0.655, [(0.135, 0), (0.155, 0.025), (0.135, 0.05)], 'crimson')
    model.curve([(0.10, -0.12, 0.68), (0.22, -0.22, 0.60), (0.20, -0.27, 0.46)], (0.022, 0.014), 'crimson')
    model.curve([(0.08, -0.13, 0.68), (0.08, -0.26, 0.58), (0.03, -0.36, 0.50)], (0.022, 0.014), 'crimson')
    coins(model, -0.42, -0.36, 0, 7, 0.22)
    coins(model, 0.42, -0.40, 0, 6, 0.20)


@thing
def coin(model):
    for k in range(5):
        model.turned(
            0.34 + 0.02 * (k % 2), 0.25, k * 0.075, [(0.30, 0), (0.31, 0.015), (0.31, 0.055), (0.30, 0.07)], 'gold', 48
        )
    for k in range(3):
        model.turned(
            -0.42 - 0.02 * (k % 2), 0.12, k * 0.075, [(0.30, 0), (0.31, 0.015), (0.31, 0.055), (0.30, 0.07)], 'gold', 48
        )
    with model.turned_by(72, 'X', (0, -0.2, 0.36)):
        model.turned(
            0,
            -0.2,
            0.33,
            [(0.37, 0), (0.385, 0.02), (0.385, 0.06), (0.37, 0.08), (0.32, 0.08), (0.315, 0.062)],
            'gold',
            64,
            0.6,
        )
        with model.at(0, -0.2, 0.405), model.turned_by(-90, 'X'):
            wreath(model, 0.21, 'gold', 9, 0.72, 0.5)
            eagle(model, 0, 0, -0.11, 0.30)


@thing
def research(model):
    """A scroll held open, a pen and an ink pot."""
    with model.at(0, 0, 0, -10), model.turned_by(44, 'X'):
        rise = lambda u: 0.10 * math.cos(u * 3.0) ** 2
        for k in range(16):
            a, b = k / 8 - 1, (k + 1) / 8 - 1
            model.mesh(
                'parchment',
                [
                    (0.62 * a, -0.50, rise(a)),
                    (0.62 * b, -0.50, rise(b)),
                    (0.62 * b, 0.54, rise(b)),
                    (0.62 * a, 0.54, rise(a)),
                ],
                [(0, 1, 2, 3)],
                0.6,
                True,
            )
        for x in (-0.66, 0.66):
            model.pole((x, -0.54, 0.06), (x, 0.58, 0.06), 0.095, 'parchment')
            for y, out in ((-0.54, -1), (0.58, 1)):
                model.pole((x, y, 0.06), (x, y + out * 0.08, 0.06), 0.045, 'wood')
                model.ball(x, y + out * 0.12, 0.06, 0.065, 'gold')
        for row in range(5):
            for k in range(5 - (row == 4) * 2):
                x = -0.40 + k * 0.20
                model.box(x, 0.36 - row * 0.19, rise(x / 0.62) + 0.004, 0.15, 0.055, 0.008, 'ink')
    model.turned(
        0.46, -0.62, -0.52, [(0.12, 0), (0.19, 0.06), (0.20, 0.15), (0.11, 0.22), (0.13, 0.25), (0.08, 0.25)], 'clay'
    )
    model.curve([(0.47, -0.62, -0.32), (0.55, -0.60, 0.05), (0.74, -0.58, 0.48)], (0.018, 0.040), 'white')
    for k in range(7):
        model.curve(
            [(0.54 + 0.030 * k, -0.62, 0.02 + 0.070 * k), (0.66 + 0.030 * k, -0.64, 0.10 + 0.075 * k)],
            (0.034, 0.012),
            'white',
        )


@thing
def prestige(model):
    """A star of gold on purple ribbon."""
    star = lambda r, k: (r * math.sin(k * math.pi / 5), r * math.cos(k * math.pi / 5))
    model.box(-0.13, 0.05, 0.30, 0.26, 0.03, 0.56, 'tyrian')
    model.box(0.13, 0.055, 0.30, 0.26, 0.03, 0.56, 'purple')
    model.box(0, 0.02, 0.80, 0.64, 0.09, 0.10, 'gold', 0.01)
    points = [star(0.62 if k % 2 == 0 else 0.27, k) for k in range(10)]
    for k in range(10):
        (ax, az), (bx, bz) = points[k], points[(k + 1) % 10]
        model.mesh('gold', [(ax, 0, az), (0, -0.17, 0), (bx, 0, bz)], [(0, 1, 2)], 0.5)
    with model.turned_by(90, 'X', (0, -0.10, 0)):
        model.turned(0, -0.10, -0.0, [(0.15, 0), (0.15, 0.06), (0.12, 0.08)], 'brass')
        model.turned(0, -0.10, 0.05, [(0.11, 0), (0.10, 0.04), (0.05, 0.07), (0.003, 0.08)], 'garnet')


@thing
def glory(model):
    wreath(model, 0.56, 'gold', 13, 1.5, 0.42)
    model.curve([(-0.10, -0.06, -0.58), (0, -0.09, -0.54), (0.10, -0.06, -0.58)], 0.045, 'crimson')
    for side in (1, -1):
        model.curve(
            [(0, -0.08, -0.56), (side * 0.14, -0.08, -0.74), (side * 0.20, -0.05, -0.86)], (0.050, 0.035), 'crimson'
        )


@thing
def senate(model):
    """The hall's front within green laurel."""
    wreath(model, 0.66, 'leaf', 13, 1.5, 0.42)
    model.box(0, 0.05, -0.34, 0.92, 0.2, 0.08, 'marble')
    model.box(0, 0.06, -0.27, 0.82, 0.2, 0.05, 'marble')
    for k in range(5):
        model.column(-0.33 + k * 0.165, 0.03, -0.22, 0.44, 0.042)
    model.box(0, 0.12, -0.22, 0.70, 0.05, 0.44, 'rose')
    model.box(0, 0.04, 0.22, 0.86, 0.20, 0.06, 'marble')
    model.mesh('marble', [(-0.46, -0.07, 0.28), (0.46, -0.07, 0.28), (0, -0.07, 0.50)], [(0, 1, 2)], 0.6)
    model.mesh(
        'tile', [(-0.46, -0.07, 0.28), (0, -0.07, 0.50), (0, 0.14, 0.50), (-0.46, 0.14, 0.28)], [(3, 2, 1, 0)], 0.5
    )
    model.mesh(
        'tile', [(0.46, -0.07, 0.28), (0, -0.07, 0.50), (0, 0.14, 0.50), (0.46, 0.14, 0.28)], [(0, 1, 2, 3)], 0.5
    )
    model.ball(0, -0.09, 0.36, 0.055, 'gold')


@thing
def relocation(model):
    """A house with an arrow up: the city grows."""
    model.box(0, 0.10, -0.50, 0.92, 0.62, 0.50, 'cream')
    model.box(0, 0.10, -0.56, 1.04, 0.74, 0.07, 'stone')
    model.mesh('cream', [(-0.46, -0.21, 0), (0.46, -0.21, 0), (0, -0.21, 0.42)], [(0, 1, 2)], 0.6)
    for side in (1, -1):
        eaves, ridge = (side * 0.70, -0.12), (0, 0.52)
        for k in range(7):  # rows of tiles, each over the one below
            (ax, az), (bx, bz) = (
                tuple(a + (b - a) * t for a, b in zip(eaves, ridge)) for t in (k / 7, (k + 1.25) / 7 if k < 6 else 1)
            )
            model.mesh(
                'tile',
                [(ax, -0.34, az + 0.05), (bx, -0.34, bz), (bx, 0.48, bz), (ax, 0.48, az + 0.05)],
                [(0, 1, 2, 3)[::side]],
                0.3 + 0.4 * (k % 2),
            )
            model.pole((ax, -0.345, az + 0.02), (bx, -0.345, bz), 0.045, 'tile')
    model.pole((0, -0.40, 0.54), (0, 0.50, 0.54), 0.060, 'tile')
    model.ball(0, -0.40, 0.545, 0.078, 'tile')
    model.box(0, -0.28, -0.46, 0.22, 0.07, 0.34, 'green', 0.01)
    model.mesh(
        'green',
        [
            (-0.32, -0.33, -0.13),
            (0.32, -0.33, -0.13),
            (0, -0.33, 0.25),
            (-0.32, -0.24, -0.13),
            (0.32, -0.24, -0.13),
            (0, -0.24, 0.25),
        ],
        [(0, 1, 2), (0, 3, 4, 1), (1, 4, 5, 2), (2, 5, 3, 0)],
        0.6,
    )


def card(model, x, y, z, lean, name='tyrian', back=0):
    """A game card standing up."""
    with model.turned_by(lean, 'Y', (x, y, z)):
        model.box(x, y, z, 0.62, 0.018, 0.94, 'parchment')
        model.box(x, y - 0.012, z + 0.03, 0.56, 0.012, 0.88, 'gold')
        model.box(x, y - 0.019, z + 0.05, 0.52, 0.012, 0.84, name)
        with model.turned_by(90, 'X', (x, y - 0.03, z + 0.48)):
            model.turned(x, y - 0.03, z + 0.47, [(0.18, 0), (0.18, 0.012), (0.16, 0.016)], 'gold', 40)
            model.turned(x, y - 0.03, z + 0.475, [(0.15, 0), (0.15, 0.014)], name, 40)
        eagle(model, x, y - 0.06, z + 0.40, 0.22)


@thing
def card_points(model):
    card(model, -0.10, 0.05, 0, -13, 'sky')
    card(model, 0.10, -0.06, 0, 9, 'tyrian')


@thing
def basket(model):
    model.turned(
        0, 0, 0, [(0.36, 0), (0.42, 0.10), (0.47, 0.24), (0.50, 0.36), (0.47, 0.37), (0.40, 0.30)], 'thatch', 44, 0.5
    )
    for k in range(6):
        model.turned(
            0,
            0,
            0.03 + k * 0.058,
            [(0.375 + k * 0.022, 0), (0.390 + k * 0.022, 0.02), (0.380 + k * 0.022, 0.04)],
            'reed',
            44,
            0.3 + 0.4 * (k % 2),
        )
    model.curve(
        [
            (-0.47, 0, 0.34),
            (-0.42, 0, 0.66),
            (-0.22, 0, 0.88),
            (0, 0, 0.95),
            (0.22, 0, 0.88),
            (0.42, 0, 0.66),
            (0.47, 0, 0.34),
        ],
        0.030,
        'reed',
    )
    for k, (x, y, name) in enumerate(
        (
            (-0.24, -0.16, 'crimson'),
            (0.02, -0.24, 'lemon'),
            (0.26, -0.12, 'crimson'),
            (-0.12, 0.14, 'carrot'),
            (0.16, 0.14, 'lemon'),
            (0, -0.03, 'crimson'),
        )
    ):
        model.ball(x, y, 0.42 + 0.06 * (k == 5), 0.155, name, 0.95, 0.03)
        model.pole((x, y, 0.56 + 0.06 * (k == 5)), (x + 0.02, y, 0.61 + 0.06 * (k == 5)), 0.012, 'wood')
    for x, y in ((0.30, 0.10), (-0.34, 0.04)):
        model.ball(x, y, 0.42, 0.11, 'leaf', 0.4, 0.1)


@thing
def storehouse(model):
    with model.at(0, 0, 0, -50):
        model.box(0, 0, 0, 2.1, 1.8, 0.05, 'flags', 0.01)
        model.house(0, 0.15, 1.6, 1.15, wall='ochre', storey=0.85, door='', windows=False)
        with model.on_wall('s', 0, 0.15, 1.6, 1.15):
            model.arch(-0.35, 0.05, 0.52, 0.72, 'stone', 'door')
            model.arch(0.38, 0.05, 0.52, 0.72, 'stone', 'dark')
        with model.on_wall('e', 0, 0.15, 1.6, 1.15):
            model.window(0, 0.45, 0.22, 0.26)
        model.crate(0.45, -0.62, 0.24, 0.05)
        model.crate(0.72, -0.55, 0.22, 0.05)
        model.barrel(0.16, -0.70, 0.05)
        model.sack(-0.72, -0.62, 0.05)
        model.amphorae(-0.45, -0.70, 2, 1, h=0.3)


@thing
def cog(model):
    """A mill's wheel and pinion: work that goes on by itself."""

    def wheel(x, z, r, teeth, turn, paint):
        with model.turned_by(90, 'X', (x, 0, z)):
            model.turned(
                x,
                0,
                z - 0.07,
                [
                    (r * 0.86, 0),
                    (r * 0.86, 0.14),
                    (r * 0.62, 0.14),
                    (r * 0.60, 0.10),
                    (r * 0.30, 0.10),
                    (r * 0.28, 0.16),
                    (r * 0.14, 0.16),
                ],
                paint,
                48,
                0.5,
            )
            model.turned(x, 0, z + 0.05, [(r * 0.13, 0), (r * 0.13, 0.08), (r * 0.05, 0.10)], 'iron', 20)
        for k in range(teeth):
            with model.turned_by(turn + k * 360 / teeth, 'Y', (x, 0, z)):
                model.box(x, 0, z + r * 0.80, r * 0.24, 0.13, r * 0.24, paint, r * 0.03)

    wheel(-0.14, 0.10, 0.50, 12, 0, 'brass')
    wheel(0.46, -0.36, 0.28, 8, 10, 'gold')


@thing
def caltrops(model):
    """Whichever way they fall, one point looks up."""
    for x, y, turn, s in ((-0.42, 0.10, 20, 1), (0.44, 0.16, 75, 0.95), (0.04, -0.38, -10, 1.1)):
        with model.at(x, y, 0, turn, s):
            for k in range(4):
                a = k * math.tau / 3
                tip = (0.34 * math.cos(a), 0.34 * math.sin(a), 0.02) if k < 3 else (0, 0, 0.60)
                middle = tuple(0.62 * t + 0.38 * m for t, m in zip(tip, (0, 0, 0.20)))
                model.pole((0, 0, 0.20), middle, 0.042, 'iron')
                model.curve([middle, tuple((a + b) / 2 for a, b in zip(middle, tip)), tip], (0.040, 0.008), 'steel')
            model.ball(0, 0, 0.20, 0.062, 'iron')


@thing
def horse(model):
    with model.at(0, 0, 0, -145):
        pose = troops.Pose()
        pose.legs, pose.knees = (24, -14), (30, 0)
        model.horse(pose)
