"""The game cards' faces and backs, 174 x 270: the rarer a card, the richer its frame."""
import math
from shapes import EAGLE, area, decimal, defined, gradient

LOCK = "M18 30V22Q18 8 32 8Q46 8 46 22V30H50V56H14V30ZM25 30H39V22Q39 15 32 15Q25 15 25 22Z"
INK, GOLD, PALE = "#2b1722", "#f0cf86", "#fff6dc"
GILT = "url(#g)"  # a gradient that gradients() defines
# Six colours for each level: three of the frame (light, middle, dark), the niche's wall, the glow in the niche, and the
# card's foot, whose colour the medallion on the back shares
LEVEL_COLOURS = [
    ("#d9cfbd", "#b1a48e", "#7d6f5b", "#b9ab93", "#efe4cc", "#5d5040"),
    ("#eba868", "#bd7438", "#7a431b", "#cf8a4c", "#f9dcae", "#6b3613"),
    ("#a3c264", "#688a38", "#3b561b", "#8db057", "#eaf0bb", "#33501a"),
    ("#79b5dd", "#3a79a6", "#1c4869", "#62a1cc", "#d5edf3", "#17405f"),
    ("#b95c92", "#7c2556", "#47102f", "#a64a80", "#f4cfd6", "#4a1132"),
    ("#e8705a", "#b63529", "#6d1712", "#d4553f", "#fbd3ad", "#6d1712"),
    ("#ffeaa0", "#e2b044", "#96661a", "#8a2a5c", "#f7c98c", "#5a173c"),
    ("#ffffff", "#ced8df", "#7f919f", "#27406e", "#a9d3ea", "#1d3158"),
]
MIDDLE, TOP, FOOT, HALF = 87, 18, 150, 67  # the niche is an arch: its middle, top and foot, half its width
GLOW = 92  # how far down the middle of the light in the niche lies


def wall_point(angle):
    """Where a ray from the light's middle meets the niche's wall, found by halving the distance."""
    spring = TOP + HALF  # there the arch begins
    nearest, farthest = 0, 200
    for _ in range(30):
        distance = (nearest + farthest) / 2
        x, y = MIDDLE + distance * math.cos(angle), GLOW + distance * math.sin(angle)
        if y < FOOT and abs(x - MIDDLE) < HALF and (y > spring or math.hypot(x - MIDDLE, y - spring) < HALF):
            nearest = distance
        else:
            farthest = distance
    return f"{decimal(MIDDLE + nearest * math.cos(angle))} {decimal(GLOW + nearest * math.sin(angle))}"


def rays():
    """Sixteen wedges of light as one path."""
    path = ""
    for i in range(16):
        start = math.tau * i / 16 - math.pi / 2 - math.pi / 32
        path += f"M{MIDDLE} {GLOW}L" + "L".join(wall_point(start + math.pi / 16 * k / 6) for k in range(7)) + "Z"
    return path


def leaf(x, y, turn, size=1.0):
    return f'<path d="M0 0Q5 -6 13 0Q5 6 0 0Z" transform="translate({decimal(x)} {decimal(y)}) rotate({decimal(turn)}) scale({size})"/>'


def wreath(centre_x, centre_y, radius, pairs=9, size=1.0):
    """Two laurel branches, open at the top, each with `pairs` pairs of leaves."""
    branches = ""
    for side in (-1, 1):
        for i in range(pairs):
            angle = math.pi / 2 + side * (0.2 + i * 2.55 / pairs)
            x, y = centre_x + radius * math.cos(angle), centre_y + radius * math.sin(angle)
            along = math.degrees(angle) + side * 90
            branches += leaf(x, y, along + side * 32, size) + leaf(x, y, along - side * 32, size * 0.9)
    return branches


def gradients(light, middle, dark, wall, glow, _):
    """Fills of a level's colours: f the frame, n the niche, p the paper, g gilding."""
    return (
        gradient("f", (0, light), (0.38, middle), (0.62, middle), (1, dark), to=(0.35, 1)),
        gradient("n", (0, PALE), (0.34, glow), (1, wall), around=(87, 92, 84)),
        gradient("p", (0, "#fffaf0"), (1, "#eedfbf")),
        gradient("g", (0, "#ffeeb8"), (0.5, "#e0b254"), (1, "#a97529")),
    )


def frame():
    return (
        f'<rect x="1" y="1" width="172" height="268" rx="14" fill="{INK}"/>'
        f'<rect x="2.6" y="2.6" width="168.8" height="264.8" rx="12.5" fill="url(#f)"/>'
        f'<path d="M5 22V15Q5 5 15 5H159Q169 5 169 15V22" fill="none" stroke="#fff" stroke-width="1.4" stroke-linecap="round" stroke-opacity=".6"/>'
    )


def face(level, colours):
    _, _, dark, wall, _, foot = colours
    arch = f"M{MIDDLE - HALF} {FOOT}V{TOP + HALF}A{HALF} {HALF} 0 0 1 {MIDDLE + HALF} {TOP + HALF}V{FOOT}Z"
    sprigs = "".join(  # three leaves in each upper corner
        leaf(MIDDLE + side * 49, 35, 270 + side * (45 + turn), size)
        for side in (1, -1)
        for turn, size in ((-48, 0.8), (0, 1.15), (48, 0.8))
    )
    studs = "".join(  # as many as the card's level
        f'<circle cx="{decimal(MIDDLE + (i - (level - 1) / 2) * 11)}" cy="262" r="2.6" fill="{PALE}" stroke="{dark}" stroke-width="1"/>'
        for i in range(level)
    )
    return (
        defined(*gradients(*colours)) + frame() + f'<rect x="10" y="10" width="154" height="245" rx="7" fill="{dark}"/>'
        f'<rect x="11.5" y="11.5" width="151" height="242" rx="6" fill="url(#g)"/>'
        f'<rect x="13.5" y="13.5" width="147" height="238" rx="4.5" fill="url(#p)"/>'
        f'<g fill="{wall}" fill-opacity=".75">{sprigs}</g>'
        f'<path d="{arch}" fill="url(#n)"/><path d="{rays()}" fill="#fff" fill-opacity=".2"/>'
        f'<path d="{arch}" fill="none" stroke="{dark}" stroke-width="5.4" stroke-linejoin="round"/><path d="{arch}" fill="none" stroke="url(#g)" stroke-width="3.2" stroke-linejoin="round"/>'
        f'<rect x="14" y="146" width="146" height="8" fill="url(#g)" stroke="{dark}" stroke-width="1.1"/>'
        f'<path d="M80 12H94L91.5 26H82.5Z" fill="url(#g)" stroke="{dark}" stroke-width="1.1" stroke-linejoin="round"/>'
        f'<ellipse cx="87" cy="140" rx="46" ry="5.5" fill="{INK}" fill-opacity=".2"/><rect x="14" y="214" width="146" height="37" fill="{foot}"/><rect x="14" y="213" width="146" height="2" fill="url(#g)"/>'
        f"{studs}"
    )


def back(colours, sign):
    light, middle, dark, _, _, foot = colours
    diamonds = "".join(
        f"M{x} {y - 9}L{x + 9} {y}L{x} {y + 9}L{x - 9} {y}Z"
        for row, y in enumerate(range(27, 244, 18))
        for column, x in enumerate(range(24, 151, 18))
        if (row + column) % 2 == 0
    )
    return (
        defined(*gradients(*colours), gradient("b", (0, light), (0.45, middle), (1, dark), around=(87, 135, 140)))
        + frame()
        + f'<rect x="10" y="10" width="154" height="250" rx="7" fill="{dark}"/><rect x="11.5" y="11.5" width="151" height="247" rx="6" fill="url(#g)"/>'
        f'<rect x="14" y="14" width="146" height="242" rx="4" fill="url(#b)"/><path d="{diamonds}" fill="#fff" fill-opacity=".09"/>'
        f'<rect x="19" y="19" width="136" height="232" rx="3" fill="none" stroke="{GOLD}" stroke-width="1.2" stroke-opacity=".7"/>'
        f'<circle cx="87" cy="135" r="57" fill="url(#g)" stroke="{dark}"/><circle cx="87" cy="135" r="54.5" fill="{foot}"/>'
        f'<g fill="url(#g)" stroke="{dark}" stroke-width=".7">{wreath(87, 135, 46, pairs=9, size=1.15)}</g>'
        f'<g transform="translate(87 134) scale(.92) translate(-32 -33)" fill="url(#g)" stroke="{dark}" stroke-width="1">{area(sign, GILT)}</g>'
    )


def cards():
    """cardLvl1 to 8, cardBackLvl1 to 8; cardBackAv can be taken, cardBackUnAv is locked."""
    bodies = {"cardBackAv": back(LEVEL_COLOURS[4], EAGLE), "cardBackUnAv": back(LEVEL_COLOURS[0], LOCK)}
    for level, colours in enumerate(LEVEL_COLOURS, 1):
        bodies.update({f"cardLvl{level}": face(level, colours), f"cardBackLvl{level}": back(colours, EAGLE)})
    return {name: (174, 270, body) for name, body in bodies.items()}
