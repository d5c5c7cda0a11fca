"""The sky over Rome's hills at evening, 1920 x 1080: what the houses' pillars stand before."""
from math import pi, sin
from random import Random


def hill(base, waves, colour):
    pts = " ".join(
        f"{x},{base - sum(h * sin(2 * pi * (x / w + p)) for h, w, p in waves):.0f}" for x in range(0, 1941, 20)
    )
    return f'<polygon points="0,1080 {pts} 1940,1080" fill="{colour}"/>'


def height(x, base, waves):
    return base - sum(h * sin(2 * pi * (x / w + p)) for h, w, p in waves)


def cypress(x, y, h, colour):
    return f'<path d="M{x} {y + 6:.0f}Q{x - h * .17:.0f} {y - h * .3:.0f} {x} {y - h:.0f}Q{x + h * .17:.0f} {y - h * .3:.0f} {x} {y + 6:.0f}Z" fill="{colour}"/>'


def pine(x, y, h, colour):
    return (
        f'<path d="M{x - 2} {y + 6:.0f}L{x - 1} {y - h * .6:.0f}H{x + 2}L{x + 3} {y + 6:.0f}Z" fill="{colour}"/>'
        f'<ellipse cx="{x}" cy="{y - h * .72:.0f}" rx="{h * .42:.0f}" ry="{h * .2:.0f}" fill="{colour}"/>'
    )


def temple(x, y, w, colour):
    h = w * 0.42
    columns = "".join(
        f'<rect x="{x + w * (.06 + i * .88 / 6) - 2:.1f}" y="{y - h:.0f}" width="{w * .05:.1f}" height="{h:.0f}"/>'
        for i in range(7)
    )
    return (
        f'<g fill="{colour}">{columns}<rect x="{x - 6}" y="{y - 6:.0f}" width="{w + 12}" height="16"/><rect x="{x - 4}" y="{y - h - 10:.0f}" width="{w + 8}" height="11"/>'
        f'<path d="M{x - 8} {y - h - 10:.0f}L{x + w / 2} {y - h - 10 - w * .2:.0f}L{x + w + 8} {y - h - 10:.0f}Z"/></g>'
    )


def cloud(x, y, w, alpha):
    return "".join(
        f'<ellipse cx="{x + w * dx:.0f}" cy="{y + dy:.0f}" rx="{w * rx:.0f}" ry="{ry}" fill="#ffe9c4" fill-opacity="{alpha}"/>'
        for dx, dy, rx, ry in ((0, 0, 0.5, 7), (-0.2, -8, 0.26, 9), (0.16, -11, 0.22, 11), (0.3, 5, 0.36, 5))
    )


def evening():
    far = (26, 900, 0.1), (14, 370, 0.3)
    near = (30, 1300, 0.55), (12, 430, 0.1)
    front = (16, 1500, 0.2), (8, 520, 0.6)
    rnd = Random(7)
    out = (
        '<defs>'
        '<linearGradient id="s" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#43264f"/><stop offset=".25" stop-color="#83436a"/><stop offset=".48" stop-color="#cf7564"/><stop offset=".66" stop-color="#f5b16c"/><stop offset=".8" stop-color="#ffdf9d"/></linearGradient>'
        '<radialGradient id="u" gradientUnits="userSpaceOnUse" cx="960" cy="620" r="760"><stop offset="0" stop-color="#fff3cc" stop-opacity=".95"/><stop offset=".3" stop-color="#ffe09a" stop-opacity=".5"/><stop offset="1" stop-color="#ffc978" stop-opacity="0"/></radialGradient></defs>'
        '<rect width="1920" height="1080" fill="url(#s)"/><rect width="1920" height="1080" fill="url(#u)"/>'
    )
    for x, y, w, a in (
        (250, 330, 420, 0.16),
        (1640, 280, 480, 0.15),
        (640, 210, 300, 0.1),
        (1290, 410, 360, 0.18),
        (90, 520, 380, 0.2),
        (1800, 540, 330, 0.2),
    ):
        out += cloud(x, y, w, a)
    out += hill(770, far, "#c97f6d")
    for x, w in ((300, 120), (1510, 150)):
        out += temple(x, height(x + w / 2, 770, far) + 2, w, "#b56c64")
    out += hill(835, near, "#94525f")
    out += temple(840, height(960, 835, near) + 4, 240, "#834656")
    for i in range(46):
        x = rnd.randrange(0, 1920)
        if not 800 < x < 1120:
            out += (cypress if rnd.random() < 0.6 else pine)(x, height(x, 835, near), rnd.randrange(36, 70), "#824657")
    out += hill(900, front, "#5f3350")
    for i in range(34):
        x = rnd.randrange(0, 1920)
        out += (cypress if rnd.random() < 0.7 else pine)(x, height(x, 900, front), rnd.randrange(50, 100), "#54294a")
    return out
