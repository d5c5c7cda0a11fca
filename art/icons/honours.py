"""The epoch screen's columns, flames and banner, and the layers of the rank emblem: pictures of any size, (width, height, body)."""
from sets import *


def column_parts():
    """A house's column: a capital in its god's colour, a fluted shaft that stretches, a base of one to four rings."""
    dyes = {"Green": "#6f9a4a", "Yellow": "#dcae3c", "Orange": "#d9803a", "Pink": "#cf7f96", "Red": "#b23a31", "Blue": "#4a82ac", "Purple": "#7a4a86", "Blank": "#b7ab97"}
    made = {}
    for k, w in enumerate((52, 82, 112, 142), 1):
        stem, a, middle = f"HouseScreen_Size{k:02}_Pillar", w * .11, w / 2
        flute = lambda y, high: "".join(r(a + (w - 2 * a) * (i + .22) / 7, y, (w - 2 * a) / 7 * .5, high, "#d9ccb2", stroke="none") for i in range(7))
        made[stem + "Middle"] = w, 64, r(a, -4, w - 2 * a, 72, MARBLE) + flute(-2, 68) + r(w - a - w * .13, -2, w * .13 - 1, 68, INK, opacity=.10, stroke="none")
        for form, high in (("Short", 76), ("Tall", 92)):
            for name, dye in dyes.items():
                top = 30 if form == "Tall" else 20
                curl = lambda x, s: c(x, 19, top * .42, MARBLE) + c(x, 19, top * .20, GOLD) if form == "Tall" else ""
                made[f"{stem}Top{form}_{name}"] = (w, high, r(a, top, w - 2 * a, high - top + 4, MARBLE) + r(a, top + 5, w - 2 * a, high - top - 16, dye) + r(a + 3, top + 9, w - 2 * a - 6, high - top - 24, "none", 3, stroke=GOLD_LIGHT, stroke_width=1.6)
                                                   + r(a, high - 9, w - 2 * a, 5, GOLD) + p(f"M{n(a)} {top}Q{n(a * .5)} {n(top * .6)} 3 9H{w - 3}Q{n(w - a * .5)} {n(top * .6)} {n(w - a)} {top}Z", MARBLE)
                                                   + curl(a + 3, 1) + curl(w - a - 3, -1) + r(1.5, 2, w - 3, 9, MARBLE) + l(f"M{n(middle - w * .16)} {top - 5}H{n(middle + w * .16)}", GOLD, 2.4))
        for rings in range(1, 5):
            high = 14 + 10 * rings
            steps = "".join(r(1.5 + a * .8 * (1 - (i + 1) / rings), 12 + i * 10, w - 3 - a * 1.6 * (1 - (i + 1) / rings), 10, (MARBLE, "#e9dfc9")[i % 2]) for i in range(rings))
            made[f"{stem}Base_Rings{rings:02}"] = w, high, r(a, -3, w - 2 * a, 10, MARBLE) + r(a * .7, 4, w - 1.4 * a, 9, GOLD, 4) + steps
    return made


def flames():
    """One to four tongues of fire behind the disc that bears the number."""
    tongue = lambda x, y, s, fill: f'<path d="{FLAME}" fill="{fill}" transform="translate({n(x)} {n(y)}) scale({s})"/>'
    made = {}
    for k in range(1, 5):
        sides = "".join(tongue(50 + side * (9 + 9 * i) - 32 * (.95 - .16 * i), 26 + 9 * i - 8, .95 - .16 * i, "#c8452c") for i in range(k - 1, 0, -1) for side in (-1, 1))
        made[f"Flame{k}"] = 100, 100, sides + tongue(50 - 32 * 1.42, 0, 1.42, "#d9582b") + tongue(50 - 32 * 1.05, 25, 1.05, ORANGE) + tongue(50 - 32 * .72, 46, .72, "#f6cf62")
    return made


def worn_banner(state):
    """The epoch's banner, in the tint: whole at first, in tatters when the epoch ends."""
    hem = [(20 + k * 20, 236 + (14 if k % 2 else 0) - (state - 1) * ((k * 37 % 11) * 1.1 if k % 3 else 1)) for k in range(11)]
    cloth = "M20 14H220V" + n(hem[-1][1]) + "L" + "L".join(f"{n(x)} {n(y)}" for x, y in reversed(hem)) + "Z"
    holes = "".join(p(f"M{x} {y}l{6 + state} {-5}l{5} {9 + state}l{-9} {7}Z", INK, stroke="none", fill_opacity=.45) for x, y in ((60, 190), (176, 150), (44, 96), (190, 214), (120, 206), (200, 70))[:state - 1])
    return (240, 260, p(cloth) + p("M32 14H208V222L120 236L32 222Z", "none", stroke=GOLD, stroke_width=3) + holes + r(6, 4, 228, 14, WOOD, 7) + c(8, 11, 8, GOLD) + c(232, 11, 8, GOLD)
            + f'<g transform="translate(88 30)">{laurel(GOLD, 6, False)}</g>')


# ---------------------------------------------------------------- ranks: six metals, nine steps each

METALS_OF_RANK = [("#a79b88", "#d8cdb8"), ("#9a6234", "#cf9257"), ("#6f8f4c", "#a5c279"), ("#8f979d", "#dfe4e6"), ("#b98a2b", "#f0c95a"), ("#6f3f80", "#b283c2")]
STEPS = 9


def branch(dark, light, leaves):
    """The left half of a laurel wreath around a seal of radius 98; the game mirrors it for the right."""
    out = l("M84 188A98 98 0 0 1 " + f"{n(130 - 98 * math.cos(math.radians(58)))} {n(100 - 98 * math.sin(math.radians(58)))}", dark, 4)
    for k in range(leaves):
        angle = -58 + 116 * (k + .4) / leaves
        x, y = 130 - 98 * math.cos(math.radians(angle)), 100 - 98 * math.sin(math.radians(angle))
        for side, tone in ((1, dark), (-1, light)):
            out += f'<path d="M0 0Q11 -13 31 -6Q17 9 0 0Z" fill="{tone}" transform="translate({n(x)} {n(y)}) rotate({n(angle - 90 + side * 34)}) scale({1 if leaves < 10 else .86})"/>'
    return 96, 200, out


def ranks():
    """The layers, and for each of 52 levels what it is put together from."""
    made, levels = {}, []
    for tier, (dark, light) in enumerate(METALS_OF_RANK, 1):
        made[f"name{tier}"] = 168, 44, p("M4 12H28V40H4L14 26ZM164 12H140V40H164L154 26Z", dark) + r(18, 3, 132, 34, light, 5) + r(23, 8, 122, 24, "none", 3, stroke=dark, stroke_width=2)
        for leaves in (5, 8, 11):
            made[f"arc{tier}_{leaves}"] = branch(dark, light, leaves)
        for step in range(1, STEPS + 1):
            made[f"rank{tier}_{step}"] = 64, 44, p("M6 4H58V28L32 41L6 28Z", dark) + p("M11 8H53V25L32 35.5L11 25Z", light) + number(ROMAN[step - 1], 15 if len(ROMAN[step - 1]) < 4 else 12, INK, 2.6, 17)
    for k in range(7):
        made[f"star{k + 1}"] = 64, 64, p(star(5 + k, 32, 32, 30, 13), GOLD) + p(star(5 + k, 32, 32, 19, 8), GOLD_LIGHT, stroke="none") + c(32, 32, 5, TYRIAN)
    made["rankOnlyOverlay"] = 72, 52, p("M3 3H69V34L36 50L3 34Z", "none", stroke=GOLD_LIGHT, stroke_width=3)
    for level in range(1, 53):
        tier, step = min(6, (level - 1) // STEPS + 1), (level - 1) % STEPS + 1
        arc = f"arc{tier}_{(5, 8, 11)[(step - 1) // 3]}"
        levels.append((METALS_OF_RANK[tier - 1][1], [("imgName", f"name{tier}"), ("imgRank", f"rank{tier}_{step}"), ("imgLeftArc", arc), ("imgRightArc", arc)] + ([("imgStar", f"star{level - 45}")] if level > 45 else [])))
    return made, levels


def rank_table(levels):
    """The emblem's data file."""
    part = lambda colour, i: f"{int(colour[i:i + 2], 16) / 255:.3f}"
    rows = []
    for colour, elements in levels:
        rows.append(f'  <Icon level="{len(rows) + 1}" color="RGBA({part(colour, 1)}, {part(colour, 3)}, {part(colour, 5)}, 1.000)"><Elements>'
                    + "".join(f'<Element sprite_tag="{tag}" sprite_name="{name}"/>' for tag, name in elements) + "</Elements></Icon>")
    return "<RankIcons>\n" + "\n".join(rows) + "\n</RankIcons>\n"
