"""Pictures of any size with soft colours, (width, height, body): pointers, lights, and ornaments of panels."""
from evening import evening
from shapes import *


def pointers():
    """The guide's hand and arrow, whose tips touch what they mean, and a letter's seal."""
    arrow = "M8 25H34V9L65 36L34 63V47H8Z"
    pen = dict(stroke=INK, stroke_linejoin="round", stroke_linecap="round")
    hand = (
        area("M30 72H64V90Q47 95 30 90Z", TYRIAN)
        + line("M30 84Q47 89 64 84", GOLD_LIGHT, 3)
        + area(
            "M26 44V11Q26 4 32 4Q38 4 38 11V33Q38 28 43 28Q48 28 48 33V36Q48 31 53 31Q58 31 58 36V40Q58 36 62.500 36Q67 36 67 41V56Q67 66 62 74H33Q30 67 24 60L13 47Q9 41 13 38Q18 34 23 40Z",
            "#eebd93",
        )
        + line("M38 33V45M48 36V46M58 40V47", INK, 2.4)
        + line("M30 12V24", "#fbe0c6", 2.4)
    )
    wax = (
        defined(gradient("w", (0, "#d8563f"), (0.55, "#b23427"), (1, "#7e1e1a"), around=(52, 44, 76)))
        + area("M44 92L30 156L46 144L56 158L62 96Z", TYRIAN)
        + area("M84 92L98 156L82 144L72 158L66 96Z", "#5d1a3f")
        + area(
            "M64 6Q84 2 94 14Q112 18 114 36Q126 50 118 66Q122 86 106 94Q98 112 78 108Q64 120 48 110Q30 114 22 98Q4 92 10 72Q0 56 12 42Q12 22 30 18Q42 2 64 6Z",
            "url(#w)",
            stroke="#6b1714",
            stroke_width=2,
        )
        + circle(64, 58, 37, "#a32d22", stroke="#7e1e1a", stroke_width=3)
        + line("M31 44A36 36 0 0 1 64 23", "#f08d74", 3, opacity=0.8)
    )
    return {
        "TutorialHand": (80, 96, f'<g{attributes({**pen, "stroke_width": 3})}>{hand}</g>'),
        "PointingArrow": (
            72,
            72,
            defined(gradient("g", (0, "#fff3c4"), (0.5, "#f6cf6c"), (1, "#d99a32")))
            + area(arrow, INK, **pen, stroke_width=8)
            + area(arrow, "url(#g)", **{**pen, "stroke": "#fff9e4"}, stroke_width=2),
        ),
        "WaxSeal": (128, 160, wax),
    }


def ornaments():
    """Light behind what matters, the gods' cloths, the shop's awning."""
    cream, shadow, gilt = "#fffaf0", "#200a10", [(0, "#f8e6b4"), (0.5, "#d9ac5a"), (1, "#8a6230")]
    cloth = "M3 5H52V59L27.500 75L3 59Z"
    beams = "".join(
        f"M128 128L{polar(128, 128, 126, k * 22.5 - 5.8)}L{polar(128, 128, 126, k * 22.5 + 5.8)}Z" for k in range(16)
    )
    return {
        "light": (
            128,
            128,
            defined(gradient("l", (0, cream, 0.95), (0.45, cream, 0.5), (1, cream, 0), around=(64, 64, 64)))
            + circle(64, 64, 64, "url(#l)"),
        ),
        "rays": (
            256,
            256,
            defined(
                gradient("r", (0, "#f0c45a", 0.75), (0.55, "#f0c45a", 0.42), (1, "#f0c45a", 0), around=(128, 128, 126)),
                gradient("c", (0, "#fff6d8"), (1, "#fff6d8", 0), around=(128, 128, 92)),
            )
            + f'<path d="{beams}" fill="url(#r)"/>'
            + circle(128, 128, 92, "url(#c)"),
        ),
        "petal": (
            64,
            64,
            defined(gradient("p", (0, "#f6b3c0"), (0.5, "#d0436a"), (1, "#8a1f4a")))
            + area("M32 4C52 14 60 34 46 52C40 60 24 60 18 52C4 34 12 14 32 4Z", "url(#p)")
            + line("M32 10C34 24 33 40 31 54", "#fff", 2, opacity=0.25),
        ),
        "empty": (  # a ring of fourteen dashes, where a player's seal is missing
            100,
            100,
            circle(
                50,
                50,
                46,
                BRONZE,
                fill_opacity=0.12,
                stroke=BRONZE,
                stroke_width=4,
                stroke_linecap="round",
                stroke_dasharray="10.4 10.246",
            ),
        ),
        "cloth": (
            55,
            79,
            defined(
                gradient(
                    "f",
                    (0, shadow, 0.26),
                    (0.13, "#fff", 0.3),
                    (0.3, "#fff", 0),
                    (0.44, shadow, 0.13),
                    (0.6, "#fff", 0.24),
                    (0.78, shadow, 0.04),
                    (1, shadow, 0.3),
                    to=(1, 0),
                ),
                gradient("v", (0, shadow, 0.42), (0.16, shadow, 0), (0.7, shadow, 0), (1, shadow, 0.2)),
            )
            + area(cloth, "url(#f)")
            + area(cloth, "url(#v)", stroke="#5b3e20", stroke_width=1.2, stroke_linejoin="round"),
        ),
        "frill": (
            55,
            79,
            defined(gradient("g", *gilt))
            + f'<g{attributes(dict(stroke="#5b3e20", stroke_width=1, stroke_linejoin="round"))}>'
            + area("M3 54.500V60.500L27.500 76.500L52 60.500V54.500L27.500 70.500Z", "url(#g)")
            + rectangle(1.5, 2, 52, 6, "url(#g)", rx=3)
            + circle(3, 5, 3, "url(#g)")
            + circle(52, 5, 3, "url(#g)")
            + "</g>",
        ),
        "awning": (
            120,
            64,
            defined(
                gradient("a", (0, "#5a173c"), (0.5, "#8a2a5f"), (1, "#72204f")),
                gradient("b", (0, "#d8c8a6"), (0.5, cream), (1, "#eadcbd")),
            )
            + area("M0 0H60V40A30 22 0 0 1 0 40Z", "url(#a)")
            + area("M60 0H120V40A30 22 0 0 1 60 40Z", "url(#b)")
            + area("M0 38A30 22 0 0 0 60 38A30 22 0 0 0 120 38", "none", stroke=BRONZE, stroke_width=3),
        ),
        "evening": (1920, 1080, evening()),
    }
