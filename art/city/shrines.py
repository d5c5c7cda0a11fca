"""Shrines (3 x 3): four kinds by god, then the four steps of a temple's favour."""
from book import sprite


def altar(s, x, y, z=.05, flame=True):
    s.box(x, y, z, .34, .28, .06, 'marble'); s.box(x, y, z + .06, .26, .20, .20, 'marble'); s.box(x, y, z + .26, .34, .28, .05, 'marble')
    if flame:
        s.turned(x, y, z + .31, [(.05, 0), (.10, .05)], 'bronze', 12, .5); s.ball(x, y, z + .39, .06, 'ember', 1.5)
    s.mark('AnimPoint', x, y, z + .4)


@sprite('shrine_3x3_0001')
def _(s):
    """A sacred grove: an altar and a niche among the trees."""
    s.yard('grass', kerb='stone'); s.path((.15, -1.28), (.15, .20), .34, 'flags', .068); s.turned(.15, -.20, .05, [(.55, 0), (.55, .03)], 'flags', 28, .5)
    top = s.steps(.15, .62, .05, .90, .66, 2, .06, .07)
    s.box(.15, .70, top, .60, .36, .66, 'white')
    with s.on('s', .15, .70, .60, .36):
        s.arch(0, top + .06, .34, .50, 'marble', 'blue')
    s.statue(.15, .50, .26, top - .24, 'gold'); s.roof(.15, .68, top + .66, .66, .44, 'gable', .6, 'tile', gable='marble', over=.07, ridge='y')
    altar(s, .15, -.25)
    for x, y, h in ((-.85, .95, 1.7), (-.55, .35, 1.3), (1.05, .90, 1.5), (1.15, .15, 1.1)):
        s.cypress(x, y, h, .05)
    s.olive(-.95, -.45, .85, .05); s.olive(1.00, -.75, .72, .05); s.flowers(-.70, -1.05, .7, .35, .06); s.bush(-.40, -.85, .1)


@sprite('shrine_3x3_0002')
def _(s):
    """A spring under a round roof."""
    import math
    s.yard('flags', kerb='marble')
    s.turned(0, .10, .05, [(1.08, 0), (1.08, .07), (.96, .07), (.96, .14), (.84, .14), (.84, .20)], 'marble', 32, .5); s.turned(0, .10, .20, [(.46, 0), (.46, .10), (.40, .10), (.38, .05)], 'marble', 24, .5); s.turned(0, .10, .2, [(.39, 0), (.39, .075)], 'water', 24)
    s.statue(0, .10, .34, .20, 'bronze')
    for k in range(8):
        s.column(.70 * math.cos(k * math.tau / 8 + .39), .10 + .70 * math.sin(k * math.tau / 8 + .39), .25, .92, .055)
    s.turned(0, .10, 1.16, [(.80, 0), (.80, .14), (.84, .14), (.84, .18)], 'marble', 32, .5)
    for k in range(6):
        a, b = .90 * (1 - k / 6), .90 * (1 - (k + 1) / 6)
        s.turned(0, .10, 1.33 + k * .085, [(a, .02), (b + .015, .085)], ('tile', 'ridge')[k % 2], 32)
    s.ball(0, .10, 1.90, .08, 'gold', 1.2); altar(s, .95, -1.0)
    s.parterre(-.85, -1.05, .62, .46, .06); s.cypress(-1.20, 1.15, 1.5, .05); s.cypress(1.20, 1.18, 1.4, .05); s.cypress(-1.22, -.30, 1.1, .05)


@sprite('shrine_3x3_0003')
def _(s):
    """A small temple, its front to the lower left."""
    s.yard('flags', kerb='stone')
    top = s.steps(-.15, .35, .05, 1.75, 1.85, 3, .06, .09)
    s.box(-.15, .62, top, 1.10, 1.00, .98, 'ochre')
    with s.on('s', -.15, .62, 1.10, 1.00):
        s.door(0, top, .28, .60, 'marble')
    for k in range(4):
        s.column(-.68 + k * .353, -.26, top, .94, .062)
    s.box(-.15, -.08, top + .94, 1.26, .52, .10, 'marble'); s.roof(-.15, .38, top + 1.02, 1.24, 1.46, 'gable', .56, 'rosetile', gable='marble', over=.07, ridge='y')
    s.ball(-.15, -.42, top + 1.42, .065, 'gold'); altar(s, .05, -1.05)
    s.banner(-.95, -.85, .05, 1.0, 'crimson'); s.banner(.75, -.85, .05, 1.0, 'crimson'); s.cypress(1.18, .95, 1.5, .05); s.cypress(1.18, .10, 1.2, .05); s.cypress(-1.25, -1.22, .9, .05); s.bush(1.15, -1.12, .12)


@sprite('shrine_3x3_0004')
def _(s):
    """An open altar court: a great altar on steps within a colonnade."""
    s.yard('flags', kerb='marble')
    s.colonnade((-1.18, 1.16), (1.18, 1.16), .05, .86, 9, .05); s.colonnade((-1.18, -.50), (-1.18, .88), .05, .86, 5, .05)
    s.box(0, 1.30, .05, 2.5, .10, .95, 'rose'); s.box(-1.32, .40, .05, .10, 1.9, .95, 'rose')
    s.roof(.0, 1.22, 1.02, 2.5, .30, 'shed', name='tile', gable='white', over=.05)
    with s.at(-1.24, .34, 0, 90):
        s.roof(0, 0, 1.02, 1.75, .30, 'shed', name='tile', gable='white', over=.05)
    top = s.steps(.20, .05, .05, 1.45, 1.25, 5, .07, .09); s.box(.20, .05, top, .52, .36, .26, 'marble'); s.box(.20, .05, top + .26, .62, .46, .06, 'marble'); s.turned(.20, .05, top + .32, [(.08, 0), (.17, .08)], 'bronze', 14, .5); s.ball(.20, .05, top + .46, .10, 'ember', 1.6); s.mark('AnimPoint', .20, .05, top + .45)
    s.statue(-.62, -.98, .50, .05, 'bronze'); s.statue(1.02, -.98, .50, .05, 'bronze'); s.cypress(1.22, .70, 1.2, .05); s.cypress(1.22, -.20, 1.0, .05); s.parterre(.20, -1.08, .80, .40, .06)


def favoured(level):
    """A temple with columns all round that grows with the god's favour; 8 is the great dome."""
    def describe(s):
        step = level - 5
        s.yard(('paving', 'flags', 'flags')[step], kerb=('stone', 'marble', 'marble')[step])
        x, y = ((.10, .30), (-.02, .26), (-.10, .22))[step]
        wide, deep, high = (1.75, 2.10, 2.40)[step], (1.45, 1.65, 1.90)[step], (.78, .92, 1.10)[step]
        s.temple(x, y, wide, deep, high, ('ochre', 'rose', 'white')[step], columns=((4, 4), (5, 4), (6, 4))[step])
        altar(s, 1.18, -1.02)
        if step == 0:
            s.olive(-1.02, .80, .95, .05); s.olive(-1.05, -.20, .85, .05); s.parterre(-.45, -1.02, .95, .46, .06); s.cypress(1.24, 1.20, 1.2, .05); s.bush(.45, -1.10, .11, z=.05)
        if step == 1:
            s.statue(.50, -1.10, .46); s.statue(-.50, -1.10, .46); s.cypress(-1.22, -1.20, 1.2, .05); s.cypress(-1.24, -.55, 1.4, .05); s.banner(1.25, -.45, .05, .95, 'crimson')
        if step == 2:
            s.pool(0, -1.14, .62, .34); s.statue(.58, -1.14, .46, .05, 'bronze'); s.statue(-.58, -1.14, .46, .05, 'bronze')
            for k in range(5):
                s.ball(x - .98 + k * .49, y, .26 + high + .16 + .53, .055, 'gold')
            s.banner(1.27, -.50, .05, 1.0, 'crimson'); s.banner(1.27, .95, .05, 1.0, 'crimson'); s.cypress(-1.24, -1.20, 1.2, .05)
    return describe


@sprite('shrine_3x3_0008')
def _(s):
    """The god at home: a domed hall behind a columned front."""
    s.yard('flags', kerb='marble')
    s.rotunda(-.05, .42, .96, .05, 1.30, 'white')
    top = s.steps(-.05, -.52, .05, 1.62, .95, 3, .06, .08)
    s.box(-.05, -.25, top, 1.16, .40, 1.02, 'rose')
    with s.on('s', -.05, -.25, 1.16, .40):
        s.door(0, top, .30, .62, 'marble')
    for k in range(5):
        s.column(-.63 + k * .29, -.78, top, 1.0, .058)
    s.box(-.05, -.52, top + 1.0, 1.34, .72, .10, 'marble'); s.roof(-.05, -.45, top + 1.09, 1.30, .86, 'gable', .54, 'tile', gable='marble', over=.06, ridge='y'); s.ball(-.05, -.92, top + 1.50, .07, 'gold')
    for x, y in ((-1.05, -.95), (.98, -.95)):
        s.statue(x, y, .46, .05, 'gilt')
    altar(s, .98, -.30); s.cypress(-1.24, -.30, 1.2, .05); s.cypress(1.24, 1.22, 1.5, .05); s.cypress(-1.24, 1.22, 1.5, .05); s.banner(.62, -1.22, .05, .85, 'crimson'); s.banner(-.85, -1.22, .05, .85, 'crimson')


for level in range(5, 8):
    sprite('shrine_3x3_%04d' % level)(favoured(level))
