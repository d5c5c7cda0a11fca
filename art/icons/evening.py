"""The sky over Rome's hills at evening, 1920 x 1080: the background of the gods' pillars on the epoch screen."""
import math
from random import Random
from shapes import defined, gradient


# A range of hills: how far down its middle lies, and its waves (height, length, phase from 0 to 1)
FAR = 770, ((26, 900, 0.1), (14, 370, 0.3))
NEAR = 835, ((30, 1300, 0.55), (12, 430, 0.1))
FRONT = 900, ((16, 1500, 0.2), (8, 520, 0.6))


def skyline(x, hills):
    """How far down the top of the hills lies at x."""
    middle, waves = hills
    return middle - sum(height * math.sin(math.tau * (x / length + phase)) for height, length, phase in waves)


def ridge(hills, colour):
    points = " ".join(f"{x},{skyline(x, hills):.0f}" for x in range(0, 1941, 20))
    return f'<polygon points="0,1080 {points} 1940,1080" fill="{colour}"/>'


# What stands on the hills. A tree's x and y are the middle of its foot, a temple's the left end of its floor


def cypress(x, y, height, colour):
    left, right, bend = x - height * 0.17, x + height * 0.17, y - height * 0.3
    return f'<path d="M{x} {y + 6:.0f}Q{left:.0f} {bend:.0f} {x} {y - height:.0f}Q{right:.0f} {bend:.0f} {x} {y + 6:.0f}Z" fill="{colour}"/>'


def pine(x, y, height, colour):
    return (
        f'<path d="M{x - 2} {y + 6:.0f}L{x - 1} {y - height * .6:.0f}H{x + 2}L{x + 3} {y + 6:.0f}Z" fill="{colour}"/>'
        f'<ellipse cx="{x}" cy="{y - height * .72:.0f}" rx="{height * .42:.0f}" ry="{height * .2:.0f}" fill="{colour}"/>'
    )


def temple(x, y, width, colour):
    height = width * 0.42
    columns = "".join(
        f'<rect x="{x + width * (.06 + i * .88 / 6) - 2:.1f}" y="{y - height:.0f}" width="{width * .05:.1f}" height="{height:.0f}"/>'
        for i in range(7)
    )
    eaves = y - height - 10
    return (
        f'<g fill="{colour}">{columns}<rect x="{x - 6}" y="{y - 6:.0f}" width="{width + 12}" height="16"/><rect x="{x - 4}" y="{eaves:.0f}" width="{width + 8}" height="11"/>'
        f'<path d="M{x - 8} {eaves:.0f}L{x + width / 2} {eaves - width * .2:.0f}L{x + width + 8} {eaves:.0f}Z"/></g>'
    )


def cloud(x, y, width, opacity):
    return "".join(
        f'<ellipse cx="{x + width * dx:.0f}" cy="{y + dy:.0f}" rx="{width * rx:.0f}" ry="{ry}" fill="#ffe9c4" fill-opacity="{opacity}"/>'
        for dx, dy, rx, ry in ((0, 0, 0.5, 7), (-0.2, -8, 0.26, 9), (0.16, -11, 0.22, 11), (0.3, 5, 0.36, 5))
    )


def evening():
    chance = Random(7)
    picture = (
        defined(
            gradient("s", (0, "#43264f"), (0.25, "#83436a"), (0.48, "#cf7564"), (0.66, "#f5b16c"), (0.8, "#ffdf9d")),
            gradient("u", (0, "#fff3cc", 0.95), (0.3, "#ffe09a", 0.5), (1, "#ffc978", 0), around=(960, 620, 760)),
        )
        + '<rect width="1920" height="1080" fill="url(#s)"/><rect width="1920" height="1080" fill="url(#u)"/>'
    )
    for x, y, width, opacity in (
        (250, 330, 420, 0.16),
        (1640, 280, 480, 0.15),
        (640, 210, 300, 0.1),
        (1290, 410, 360, 0.18),
        (90, 520, 380, 0.2),
        (1800, 540, 330, 0.2),
    ):
        picture += cloud(x, y, width, opacity)
    picture += ridge(FAR, "#c97f6d")
    for x, width in ((300, 120), (1510, 150)):
        picture += temple(x, skyline(x + width / 2, FAR) + 2, width, "#b56c64")
    picture += ridge(NEAR, "#94525f")
    picture += temple(840, skyline(960, NEAR) + 4, 240, "#834656")
    for _ in range(46):
        x = chance.randrange(0, 1920)
        if not 800 < x < 1120:  # the temple stands there
            tree = cypress if chance.random() < 0.6 else pine
            picture += tree(x, skyline(x, NEAR), chance.randrange(36, 70), "#824657")
    picture += ridge(FRONT, "#5f3350")
    for _ in range(34):
        x = chance.randrange(0, 1920)
        tree = cypress if chance.random() < 0.7 else pine
        picture += tree(x, skyline(x, FRONT), chance.randrange(50, 100), "#54294a")
    return picture
