"""The epoch's banner and the layers of the rank emblem: pictures of any size, (width, height, body)."""
from sets import *


# Where the epoch's banner has holes, one more in each state
HOLES = (60, 220), (176, 180), (44, 126), (186, 244), (120, 236), (186, 100)


def worn_banner(state):
    """The epoch's banner in black, which takes the interface's tint: whole at first (state 1), in tatters at last (7)."""
    hem = []
    for k in range(11):
        torn = (k * 37 % 11) * 1.1 if k % 3 else 1  # how much each state shortens the cloth there, irregularly
        hem.append((20 + k * 20, 236 + (14 if k % 2 else 0) - (state - 1) * torn))
    polyline = lambda points: "L".join(f"{decimal(x)} {decimal(y)}" for x, y in points)
    cloth = area(
        "M20 14H220V" + decimal(hem[-1][1]) + "L" + polyline(reversed(hem)) + "Z",
        stroke=EDGE,
        stroke_width=2.4,
        stroke_linejoin="round",
    )
    folds = "".join(
        f'<path d="M{20 + 40 * k} 14H{60 + 40 * k}V{decimal(hem[2 * k + 2][1])}L{polyline(reversed(hem[2 * k:2 * k + 3]))}Z" fill="url(#f)"/>'
        for k in range(5)
    )
    shade = defined(
        gradient("f", (0, "#fff", 0.05), (0.32, "#fff", 0.26), (0.62, "#1a0d08", 0.02), (1, "#1a0d08", 0.26), to=(1, 0))
    )

    def hem_at(place):
        """How far down the cloth reaches there."""
        (left, top), (right, bottom) = next(pair for pair in zip(hem, hem[1:]) if place <= pair[1][0])
        return top + (bottom - top) * (place - left) / (right - left)

    # The seam has gaps where the cloth under it is torn away
    border = "".join(f"M{x} 18V{decimal(min(214, hem_at(x) - 4))}" for x in (33, 207))
    is_sewn = False
    for x in range(33, 208, 3):
        y = 230 - abs(x - 120) * 16 / 87
        has_cloth = hem_at(x) > y + 3
        if has_cloth:
            border += f"{'L' if is_sewn else 'M'}{x} {decimal(y)}"
        is_sewn = has_cloth
    holes = "".join(
        area(
            f"M{x} {decimal(min(y, hem_at(x), hem_at(x + 11 + state)) - 30)}l{6 + state} -5l5 {9 + state}l-9 7Z",
            EDGE,
            fill_opacity=0.55,
        )
        for x, y in HOLES[: state - 1]
    )
    rod = (
        rectangle(6, 4, 228, 14, GOLD_DARK, rx=7, stroke=EDGE, stroke_width=2)
        + rectangle(10, 6, 220, 5, GOLD_LIGHT, rx=2.5, fill_opacity=0.75)
        + "".join(
            circle(x, 11, 9, GOLD, stroke=EDGE, stroke_width=2) + circle(x - 2, 8.5, 3, GOLD_LIGHT) for x in (9, 231)
        )
    )
    return (
        240,
        260,
        shade
        + cloth
        + folds
        + line(border, EDGE, 5.4, stroke_opacity=0.5)
        + line(border, GOLD, 3.6)
        + line(border, GOLD_LIGHT, 1.2)
        + holes
        + rod
        + f'<g transform="translate(88 31)" stroke="{EDGE}" stroke-width="1.4">{laurel(GOLD, leaves=6, tie=False)}</g>',
    )


# ---------------------------------------------------------------- ranks: six metals, nine steps each

METALS_OF_RANK = [  # dark, light
    ("#a79b88", "#d8cdb8"),
    ("#9a6234", "#cf9257"),
    ("#6f8f4c", "#a5c279"),
    ("#8f979d", "#dfe4e6"),
    ("#b98a2b", "#f0c95a"),
    ("#6f3f80", "#b283c2"),
]
STEPS = 9
LEVELS = 52
FIRST_STAR = 46  # from this level on the emblem has a star
LEAVES = 5, 8, 11  # of a laurel branch, in steps 1 to 3, 4 to 6 and 7 to 9


def channels(hex_colour):
    return [int(hex_colour[i : i + 2], 16) for i in (1, 3, 5)]


def mix(a, b, share):
    return "#" + "".join(f"{round(x * (1 - share) + y * share):02x}" for x, y in zip(channels(a), channels(b)))


def metal(dark, light, body):
    """The body in polished metal, with edges of the metal's own colour in place of an outline.

    The body names its colours so: url(#m) is bright above and dark below, url(#w) dark above and bright below, url(#d)
    dark all over; RIM is the colour of edges, SHINE that of highlights."""
    edge, bright = mix(dark, "#1c0f0a", 0.62), mix(light, "#ffffff", 0.62)

    polished = lambda name, *stops: gradient(name, *stops, to=(0.25, 1))
    picture = (
        defined(
            polished("m", (0, bright), (0.30, light), (0.62, mix(dark, light, 0.45)), (1, dark)),
            polished("w", (0, dark), (0.5, mix(dark, light, 0.5)), (1, light)),
            polished("d", (0, mix(dark, light, 0.3)), (1, mix(dark, edge, 0.45))),
        )
        + f'<g stroke="{edge}" stroke-width="1.5" stroke-linejoin="round" stroke-linecap="round">{body}</g>'
    )
    return picture.replace("RIM", edge).replace("SHINE", bright)


def branch(dark, light, leaves):
    """The left half of a laurel wreath around a seal of radius 98. The game calls it an arc and mirrors it for
    the right."""
    on_seal = lambda angle: polar(130, 100, 98, angle - 90)  # the angle in degrees above the left end
    stem = "M84 188A98 98 0 0 1 " + on_seal(48)
    twig = line(stem, "RIM", 5.4) + line(stem, mix(dark, light, 0.5), 2.8)
    size = 1.04 if leaves < 10 else 0.92
    for k in range(leaves):
        angle = -58 + 108 * (k + 0.4) / leaves
        for side, fill in ((1, "url(#d)"), (-1, "url(#m)")):
            twig += (
                f'<g transform="translate({on_seal(angle)}) rotate({decimal(angle - 90 + side * 34)}) scale({size})"><path d="M0 0Q10 -14 32 -5Q18 10 0 0Z" fill="{fill}"/>'
                '<path d="M3 -1Q14 -5 27 -4.500" fill="none" stroke="SHINE" stroke-width="1.1" stroke-opacity=".75"/></g>'
            )
    return 96, 200, metal(dark, light, twig)


def ranks():
    """The layers, and for each level its colour and the layers that it is put together from."""
    layers, levels = {}, []
    for metal_number, (dark, light) in enumerate(METALS_OF_RANK, 1):
        layers[f"name{metal_number}"] = (
            168,
            44,
            metal(
                dark,
                light,
                area("M4 12H28V41H4L13 26.500ZM164 12H140V41H164L155 26.500Z", "url(#d)")
                + area("M18 33L28 41V33ZM150 33L140 41V33Z", "RIM")
                + rectangle(18, 3, 132, 32, "url(#m)", rx=4)
                + rectangle(22.5, 7, 123, 24, "url(#w)", rx=3, stroke_width=1)
                + rectangle(24, 8.5, 120, 21, mix(light, "#fffaf0", 0.55), rx=2, stroke="none"),
            ),
        )
        for leaves in LEAVES:
            layers[f"arc{metal_number}_{leaves}"] = branch(dark, light, leaves)
        for step, numeral_text in enumerate(ROMAN[:STEPS], 1):
            size = 15 if len(numeral_text) < 4 else 12
            layers[f"rank{metal_number}_{step}"] = (
                64,
                44,
                metal(
                    dark,
                    light,
                    area("M5 3H59V28L32 42L5 28Z", "url(#m)")
                    + area("M9.500 7H54.500V25.500L32 37L9.500 25.500Z", "url(#d)", stroke_width=1)
                    + number(numeral_text, size, "RIM", width=4.4, y=18)
                    + number(numeral_text, size, "SHINE", width=2.5, y=17.5),
                ),
            )
    for star_number in range(1, LEVELS - FIRST_STAR + 2):
        points = 4 + star_number
        layers[f"star{star_number}"] = (
            64,
            64,
            metal(
                GOLD_DARK,
                GOLD_LIGHT,
                area(star(points, 32, 32, outer=30, inner=13), "url(#m)")
                + area(star(points, 32, 32, outer=19, inner=8), "url(#w)", stroke_width=0.8)
                + circle(32, 32, 5.5, TYRIAN_LIGHT),
            ),
        )
    # A rim around the shield of the rank
    layers["rankOnlyOverlay"] = 72, 52, area("M3 3H69V34L36 50L3 34Z", "none", stroke=GOLD_LIGHT, stroke_width=3)
    for level in range(1, LEVELS + 1):
        metal_number, step = (level - 1) // STEPS + 1, (level - 1) % STEPS + 1
        arc = f"arc{metal_number}_{LEAVES[(step - 1) // 3]}"
        levels.append(
            (
                METALS_OF_RANK[metal_number - 1][1],
                [
                    ("imgName", f"name{metal_number}"),
                    ("imgRank", f"rank{metal_number}_{step}"),
                    ("imgLeftArc", arc),
                    ("imgRightArc", arc),
                ]
                + ([("imgStar", f"star{level - FIRST_STAR + 1}")] if level >= FIRST_STAR else []),
            )
        )
    return layers, levels


def rank_table(levels):
    """The emblem's data file."""
    rows = []
    for level, (colour, elements) in enumerate(levels, 1):
        red, green, blue = (f"{channel / 255:.3f}" for channel in channels(colour))
        rows.append(
            f'  <Icon level="{level}" color="RGBA({red}, {green}, {blue}, 1.000)"><Elements>'
            + "".join(f'<Element sprite_tag="{tag}" sprite_name="{name}"/>' for tag, name in elements)
            + "</Elements></Icon>"
        )
    return "<RankIcons>\n" + "\n".join(rows) + "\n</RankIcons>\n"
