"""Shrines (3 x 3): four kinds by god, then the four steps of a temple's favour."""
from book import sprite


def altar(s, x, y, z=0.05, flame=True):
    s.box(x, y, z, 0.34, 0.28, 0.06, 'marble')
    s.box(x, y, z + 0.06, 0.26, 0.20, 0.20, 'marble')
    s.box(x, y, z + 0.26, 0.34, 0.28, 0.05, 'marble')
    if flame:
        s.turned(x, y, z + 0.31, [(0.05, 0), (0.10, 0.05)], 'bronze', 12, 0.5)
        s.ball(x, y, z + 0.39, 0.06, 'ember', 1.5)
    s.mark('AnimPoint', x, y, z + 0.4)


@sprite('shrine_3x3_0001')
def _(s):
    """A sacred grove: an altar and a niche among the trees."""
    s.yard('grass', kerb='stone')
    s.path((0.15, -1.28), (0.15, 0.20), 0.34, 'flags', 0.068)
    s.turned(0.15, -0.20, 0.05, [(0.55, 0), (0.55, 0.03)], 'flags', 28, 0.5)
    top = s.steps(0.15, 0.62, 0.05, 0.90, 0.66, 2, 0.06, 0.07)
    s.box(0.15, 0.70, top, 0.60, 0.36, 0.66, 'white')
    with s.on('s', 0.15, 0.70, 0.60, 0.36):
        s.arch(0, top + 0.06, 0.34, 0.50, 'marble', 'blue')
    s.statue(0.15, 0.50, 0.26, top - 0.24, 'gold')
    s.roof(0.15, 0.68, top + 0.66, 0.66, 0.44, 'gable', 0.6, 'tile', gable='marble', over=0.07, ridge='y')
    altar(s, 0.15, -0.25)
    for x, y, h in ((-0.85, 0.95, 1.7), (-0.55, 0.35, 1.3), (1.05, 0.90, 1.5), (1.15, 0.15, 1.1)):
        s.cypress(x, y, h, 0.05)
    s.olive(-0.95, -0.45, 0.85, 0.05)
    s.olive(1.00, -0.75, 0.72, 0.05)
    s.flowers(-0.70, -1.05, 0.7, 0.35, 0.06)
    s.bush(-0.40, -0.85, 0.1)


@sprite('shrine_3x3_0002')
def _(s):
    """A spring under a round roof."""
    import math

    s.yard('flags', kerb='marble')
    s.turned(
        0,
        0.10,
        0.05,
        [(1.08, 0), (1.08, 0.07), (0.96, 0.07), (0.96, 0.14), (0.84, 0.14), (0.84, 0.20)],
        'marble',
        32,
        0.5,
    )
    s.turned(0, 0.10, 0.20, [(0.46, 0), (0.46, 0.10), (0.40, 0.10), (0.38, 0.05)], 'marble', 24, 0.5)
    s.turned(0, 0.10, 0.2, [(0.39, 0), (0.39, 0.075)], 'water', 24)
    s.statue(0, 0.10, 0.34, 0.20, 'bronze')
    for k in range(8):
        s.column(
            0.70 * math.cos(k * math.tau / 8 + 0.39), 0.10 + 0.70 * math.sin(k * math.tau / 8 + 0.39), 0.25, 0.92, 0.055
        )
    s.turned(0, 0.10, 1.16, [(0.80, 0), (0.80, 0.14), (0.84, 0.14), (0.84, 0.18)], 'marble', 32, 0.5)
    for k in range(6):
        a, b = 0.90 * (1 - k / 6), 0.90 * (1 - (k + 1) / 6)
        s.turned(0, 0.10, 1.33 + k * 0.085, [(a, 0.02), (b + 0.015, 0.085)], ('tile', 'ridge')[k % 2], 32)
    s.ball(0, 0.10, 1.90, 0.08, 'gold', 1.2)
    altar(s, 0.95, -1.0)
    s.parterre(-0.85, -1.05, 0.62, 0.46, 0.06)
    s.cypress(-1.20, 1.15, 1.5, 0.05)
    s.cypress(1.20, 1.18, 1.4, 0.05)
    s.cypress(-1.22, -0.30, 1.1, 0.05)


@sprite('shrine_3x3_0003')
def _(s):
    """A small temple, its front to the lower left."""
    s.yard('flags', kerb='stone')
    top = s.steps(-0.15, 0.35, 0.05, 1.75, 1.85, 3, 0.06, 0.09)
    s.box(-0.15, 0.62, top, 1.10, 1.00, 0.98, 'ochre')
    with s.on('s', -0.15, 0.62, 1.10, 1.00):
        s.door(0, top, 0.28, 0.60, 'marble')
    for k in range(4):
        s.column(-0.68 + k * 0.353, -0.26, top, 0.94, 0.062)
    s.box(-0.15, -0.08, top + 0.94, 1.26, 0.52, 0.10, 'marble')
    s.roof(-0.15, 0.38, top + 1.02, 1.24, 1.46, 'gable', 0.56, 'rosetile', gable='marble', over=0.07, ridge='y')
    s.ball(-0.15, -0.42, top + 1.42, 0.065, 'gold')
    altar(s, 0.05, -1.05)
    s.banner(-0.95, -0.85, 0.05, 1.0, 'crimson')
    s.banner(0.75, -0.85, 0.05, 1.0, 'crimson')
    s.cypress(1.18, 0.95, 1.5, 0.05)
    s.cypress(1.18, 0.10, 1.2, 0.05)
    s.cypress(-1.25, -1.22, 0.9, 0.05)
    s.bush(1.15, -1.12, 0.12)


@sprite('shrine_3x3_0004')
def _(s):
    """An open altar court: a great altar on steps within a colonnade."""
    s.yard('flags', kerb='marble')
    s.colonnade((-1.18, 1.16), (1.18, 1.16), 0.05, 0.86, 9, 0.05)
    s.colonnade((-1.18, -0.50), (-1.18, 0.88), 0.05, 0.86, 5, 0.05)
    s.box(0, 1.30, 0.05, 2.5, 0.10, 0.95, 'rose')
    s.box(-1.32, 0.40, 0.05, 0.10, 1.9, 0.95, 'rose')
    s.roof(0.0, 1.22, 1.02, 2.5, 0.30, 'shed', name='tile', gable='white', over=0.05)
    with s.at(-1.24, 0.34, 0, 90):
        s.roof(0, 0, 1.02, 1.75, 0.30, 'shed', name='tile', gable='white', over=0.05)
    top = s.steps(0.20, 0.05, 0.05, 1.45, 1.25, 5, 0.07, 0.09)
    s.box(0.20, 0.05, top, 0.52, 0.36, 0.26, 'marble')
    s.box(0.20, 0.05, top + 0.26, 0.62, 0.46, 0.06, 'marble')
    s.turned(0.20, 0.05, top + 0.32, [(0.08, 0), (0.17, 0.08)], 'bronze', 14, 0.5)
    s.ball(0.20, 0.05, top + 0.46, 0.10, 'ember', 1.6)
    s.mark('AnimPoint', 0.20, 0.05, top + 0.45)
    s.statue(-0.62, -0.98, 0.50, 0.05, 'bronze')
    s.statue(1.02, -0.98, 0.50, 0.05, 'bronze')
    s.cypress(1.22, 0.70, 1.2, 0.05)
    s.cypress(1.22, -0.20, 1.0, 0.05)
    s.parterre(0.20, -1.08, 0.80, 0.40, 0.06)


def favoured(level):
    """A temple with columns all round that grows with the god's favour; 8 is the great dome."""

    def describe(s):
        step = level - 5
        s.yard(('paving', 'flags', 'flags')[step], kerb=('stone', 'marble', 'marble')[step])
        x, y = ((0.10, 0.30), (-0.02, 0.26), (-0.10, 0.22))[step]
        wide, deep, high = (1.75, 2.10, 2.40)[step], (1.45, 1.65, 1.90)[step], (0.78, 0.92, 1.10)[step]
        s.temple(x, y, wide, deep, high, ('ochre', 'rose', 'white')[step], columns=((4, 4), (5, 4), (6, 4))[step])
        altar(s, 1.18, -1.02)
        if step == 0:
            s.olive(-1.02, 0.80, 0.95, 0.05)
            s.olive(-1.05, -0.20, 0.85, 0.05)
            s.parterre(-0.45, -1.02, 0.95, 0.46, 0.06)
            s.cypress(1.24, 1.20, 1.2, 0.05)
            s.bush(0.45, -1.10, 0.11, z=0.05)
        if step == 1:
            s.statue(0.50, -1.10, 0.46)
            s.statue(-0.50, -1.10, 0.46)
            s.cypress(-1.22, -1.20, 1.2, 0.05)
            s.cypress(-1.24, -0.55, 1.4, 0.05)
            s.banner(1.25, -0.45, 0.05, 0.95, 'crimson')
        if step == 2:
            s.pool(0, -1.14, 0.62, 0.34)
            s.statue(0.58, -1.14, 0.46, 0.05, 'bronze')
            s.statue(-0.58, -1.14, 0.46, 0.05, 'bronze')
            for k in range(5):
                s.ball(x - 0.98 + k * 0.49, y, 0.26 + high + 0.16 + 0.53, 0.055, 'gold')
            s.banner(1.27, -0.50, 0.05, 1.0, 'crimson')
            s.banner(1.27, 0.95, 0.05, 1.0, 'crimson')
            s.cypress(-1.24, -1.20, 1.2, 0.05)

    return describe


@sprite('shrine_3x3_0008')
def _(s):
    """The god at home: a domed hall behind a columned front."""
    s.yard('flags', kerb='marble')
    s.rotunda(-0.05, 0.42, 0.96, 0.05, 1.30, 'white')
    top = s.steps(-0.05, -0.52, 0.05, 1.62, 0.95, 3, 0.06, 0.08)
    s.box(-0.05, -0.25, top, 1.16, 0.40, 1.02, 'rose')
    with s.on('s', -0.05, -0.25, 1.16, 0.40):
        s.door(0, top, 0.30, 0.62, 'marble')
    for k in range(5):
        s.column(-0.63 + k * 0.29, -0.78, top, 1.0, 0.058)
    s.box(-0.05, -0.52, top + 1.0, 1.34, 0.72, 0.10, 'marble')
    s.roof(-0.05, -0.45, top + 1.09, 1.30, 0.86, 'gable', 0.54, 'tile', gable='marble', over=0.06, ridge='y')
    s.ball(-0.05, -0.92, top + 1.50, 0.07, 'gold')
    for x, y in ((-1.05, -0.95), (0.98, -0.95)):
        s.statue(x, y, 0.46, 0.05, 'gilt')
    altar(s, 0.98, -0.30)
    s.cypress(-1.24, -0.30, 1.2, 0.05)
    s.cypress(1.24, 1.22, 1.5, 0.05)
    s.cypress(-1.24, 1.22, 1.5, 0.05)
    s.banner(0.62, -1.22, 0.05, 0.85, 'crimson')
    s.banner(-0.85, -1.22, 0.05, 0.85, 'crimson')


for level in range(5, 8):
    sprite('shrine_3x3_%04d' % level)(favoured(level))
