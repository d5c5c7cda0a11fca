"""What goes on at a building now and then, and the banners over it: art/draw idle

A picture's name contains the type of the building, for some also its level, and the frame: Bakers_3, Baths4_0. The
picture stands on the building's AnimPoint; the first frame is also how the building looks at rest. The eight frames are
one stroke of work, which the game repeats.

Each function draws a scene at the time t of that stroke, from 0 to 1.
"""
import math
import troops
from geometry import on_circle
from mathutils import Vector
from sheet import CITY, Sheet
from walkers import ADULT_HEIGHT, TOGA, TUNIC, Person

FRAMES = 8


def tunic(paint, **look):
    """The look of someone dressed in that colour."""
    return dict(TUNIC, chest=paint, cloth=paint, **look)


def wave(t, shift=0.0):
    """Swings from -1 to 1 once in a stroke."""
    return math.sin((t + shift) * math.tau)


class Scene(Person):
    """People are a little taller than 1 unit here; idle() shrinks them and their tools to the city's measure."""

    def man(self, look, right=(20, 30), left=(20, 30), lean=0, legs=(12, -12), tool=None, aim=0):
        """Someone at work. Arms are (shoulder, elbow) in degrees, as is the angle at which the tool is held. Returns
        where the hands are, the right one first.

        Tools are weapons of troops.py: a pick serves as a hoe, too, and a club as a hammer."""
        look = dict(skin="skin", belt="leather") | look
        pose = troops.Pose()
        pose.legs = legs
        if look.get("robe"):
            self.turned(0, 0, 0, [(0.185, 0.04), (0.16, 0.25), (0.115, 0.52)], look["robe"], sides=12, shade=0.5)
        else:
            self.legs(pose, "skin", "skin")
        with self.rotated(lean, "Y", (0, 0, 0.46)):
            self.trunk(look, seated="robe" in look)  # a robe hides the skirt, which `seated` leaves out
            self.head(look)
            if look.get("drape"):
                self.pole((0.02, 0.12, 0.80), (0.05, -0.10, 0.52), 0.075, look["drape"], sides=8)
            hands = [
                self.limb((0, side, 0.78), *arm, 0.150, 0.036, look.get("sleeve", look["chest"]), "skin")
                for side, arm in ((-0.15, right), (0.15, left))
            ]
            if tool:
                angle = math.radians(aim)
                self.weapon(tool, hands[0], Vector((math.sin(angle), 0, -math.cos(angle))))
        return hands


def swing(scene, t, look, tool, low=62):
    """Lifts the tool slowly, strikes fast; `low` is the angle of the arms at the end of a blow."""
    peak_time = 0.69  # when the tool is highest: 1 / 1.45
    lift = math.sin(min(1, t * 1.45) * math.pi / 2) if t < peak_time else max(0, 1 - (t - peak_time) * 6.5)
    arm = low + 92 * lift
    scene.man(
        look,
        right=(arm, 15),
        left=(arm - 6, 22),
        lean=20 - 26 * lift,
        legs=(20, -20),
        tool=tool,
        aim=arm + 62 * lift + 8,
    )


def pick(scene, t):
    swing(scene, t, tunic("hide"), "pick")
    for k in range(4):
        scene.boulder(0.62 + 0.10 * (k % 2), -0.18 + 0.12 * k, 0.09, "rawstone")


def hoe(scene, t):
    swing(scene, t, tunic("leaf", band="thatch"), "pick", low=40)


def forge(scene, t):
    swing(scene, t, tunic("leather"), "club", low=55)
    scene.box(0.48, 0, 0, 0.20, 0.20, 0.26, "wood")
    scene.box(0.48, 0, 0.26, 0.34, 0.16, 0.12, "iron")
    scene.box(0.50, 0, 0.38, 0.22, 0.06, 0.05, "blaze")
    if 0.80 < t < 0.95:  # sparks
        for k in range(5):
            angle = k * 1.3
            scene.ball(0.48 + 0.14 * math.cos(angle), 0.16 * math.sin(angle), 0.46 + 0.05 * k, 0.035, "flame")


def chisel(scene, t):
    """Small work on a bench."""
    blow = max(0, wave(t * 2))
    scene.man(tunic("blue"), (48 + 34 * blow, 55), (38, 48), lean=16, tool="club", aim=120 + 30 * blow)
    scene.box(0.42, 0, 0, 0.26, 0.46, 0.40, "timber")
    scene.ball(0.42, 0.05, 0.45, 0.07, "gold")


def saw(scene, t):
    """A beam on two trestles."""
    push = wave(t)
    scene.man(
        dict(TUNIC, cloth="hide"),
        (42 + 20 * push, 30 - 12 * push),
        (30, 20),
        lean=24 + 6 * push,
        legs=(26, -24),
    )
    for x in (0.25, 0.80):
        scene.pole((x, -0.16, 0), (x, 0.10, 0.40), 0.03, "wood")
        scene.pole((x, 0.16, 0), (x, -0.10, 0.40), 0.03, "wood")
    scene.pole((0.10, 0, 0.38), (0.98, 0, 0.38), 0.085, "timber", sides=9)
    scene.box(0.48 + 0.10 * push, -0.02, 0.40, 0.52, 0.018, 0.10, "steel")


def peel(scene, t):
    """Bread or cakes on a long shovel."""
    reach = 0.5 + 0.5 * wave(t)
    hand, _ = scene.man(tunic("white", band="white"), (30 + 34 * reach, 30), (44 + 28 * reach, 20), lean=8 + 10 * reach)
    x = hand.x + 0.12 + 0.14 * reach
    scene.pole((x - 0.42, -0.10, 0.50), (x + 0.40, -0.10, 0.56), 0.022, "timber")
    scene.box(x + 0.48, -0.10, 0.55, 0.24, 0.20, 0.025, "timber")
    for k in (-1, 1):
        scene.ball(x + 0.48 + 0.05 * k, -0.10 + 0.05 * k, 0.60, 0.055, "bread", flat=0.7)


def cloth(border, middle):
    """Cloth of two colours, shaken out between two hands."""

    def draw(scene, t):
        lift = wave(t)
        arm = 74 + 24 * lift, 16
        right_hand, _ = scene.man(tunic(middle), arm, arm, lean=4 - 5 * lift)
        rows = 6

        def edge(row):
            """x and z of a row's upper edge."""
            x = right_hand.x + 0.03 + 0.10 * row / rows + 0.075 * (row / rows) * wave(t, -0.11 * row)
            return x, right_hand.z + 0.02 - 0.50 * row / rows

        for row in range(rows):
            (x0, z0), (x1, z1) = edge(row), edge(row + 1)
            shade = 0.4 + 0.2 * wave(t, -0.11 * row)
            for y0, y1, paint in ((-0.24, -0.08, border), (-0.08, 0.08, middle), (0.08, 0.24, border)):
                corners = [(x0, y0, z0), (x0, y1, z0), (x1, y1, z1), (x1, y0, z1)]
                scene.mesh(paint, corners, [(0, 1, 2, 3)], shade=shade, smooth=True)

    return draw


def pour(paint, stream):
    """A jar tipped over; the person wears `paint`, and `stream` flows out."""

    def draw(scene, t):
        tip = 0.5 - 0.5 * math.cos(t * math.tau)
        arm = 52 + 14 * tip, 50
        hand, _ = scene.man(tunic(paint), arm, arm, lean=6 * tip)
        with scene.rotated(20 + 70 * tip, "Y", (hand.x + 0.08, 0, hand.z + 0.06)):
            jar = [(0.03, 0), (0.10, 0.10), (0.10, 0.18), (0.05, 0.26), (0.07, 0.30)]
            scene.turned(hand.x + 0.08, 0, hand.z - 0.08, jar, "clay", sides=10)
        if tip > 0.5:
            scene.pole((hand.x + 0.30, 0, hand.z + 0.02), (hand.x + 0.36, 0, 0.04), 0.022, stream)
            scene.ball(hand.x + 0.36, 0, 0.03, 0.08, stream, flat=0.35)

    return draw


def knead(scene, t):
    """Both hands circle over a bowl: whatever is ground, kneaded or mixed."""
    right, left = 32 + 12 * wave(t), 34 + 12 * wave(t, 0.25)
    scene.man(tunic("leaf", robe="leaf"), (right, 44), (left, 44), lean=18)
    scene.box(0.42, 0, 0, 0.28, 0.50, 0.34, "timber")
    scene.turned(0.42, 0, 0.34, [(0.06, 0), (0.13, 0.07), (0.14, 0.12), (0.11, 0.11)], "marble", sides=12)
    scene.pole((0.42 + 0.05 * wave(t), 0.05 * wave(t, 0.25), 0.40), (0.36, 0, 0.62), 0.022, "wood")


def tread(scene, t):
    """Grapes under bare feet."""
    scene.turned(0, 0, 0, [(0.40, 0), (0.44, 0.26), (0.40, 0.26), (0.38, 0.18)], "wood", sides=18)
    scene.turned(0, 0, 0.02, [(0.39, 0), (0.39, 0.17)], "plum", sides=18)
    step = wave(t)
    with scene.at(0, 0, 0.12 + 0.05 * abs(step)):
        look = dict(TUNIC, chest="purple", cloth="canvas")
        scene.man(look, (60 + 20 * step, 30), (60 - 20 * step, 30), lean=6, legs=(28 * step, -28 * step))
    for k in range(3):
        angle = k * 2.1 + t * 6  # three grapes that go round the tub
        scene.ball(*on_circle(0.22, angle, 0.21), 0.05, "plum")


def speak(drape, is_old=True):
    """A speaker in a toga, with one arm raised."""
    hair = dict(beard="grey", hair="grey") if is_old else dict(hair="mane")

    def draw(scene, t):
        arm = 70 + 44 * wave(t), 24 - 16 * wave(t)
        scene.man(TOGA | hair | dict(drape=drape), arm, (30, 70), lean=3 * wave(t))

    return draw


def signal(scene, t):
    """Waves a flag from the top of a tower."""
    scene.man(tunic("crimson", helmet="bronze"), (130, 10), (120, 14))
    with scene.rotated(42 * wave(t), "X", (0.10, 0, 0.95)):
        scene.pole((0.10, 0, 0.80), (0.10, 0, 1.75), 0.022, "timber")
        for strip in range(4):
            x0, x1 = (0.10 + 0.07 * wave(t, 0.5 - 0.16 * k) for k in (strip, strip + 1))
            y0, y1 = 0.13 * strip, 0.13 * (strip + 1)
            corners = [(x0, y0, 1.72), (x1, y1, 1.72), (x1, y1, 1.34), (x0, y0, 1.34)]
            scene.mesh("gold", corners, [(0, 1, 2, 3)], shade=0.5, smooth=True)


def drill(scene, t):
    """A soldier fights a man of straw."""
    with scene.at(0, 0, scale=1 / troops.SIZE):  # soldiers are drawn SIZE times as tall as the people of a scene
        scene.add_figure(troops.figure("RomanLightInfantry", "Fight", t))
    scene.pole((0.85, 0, 0), (0.85, 0, 0.80), 0.05, "wood")
    scene.pole((0.85, -0.26, 0.58), (0.85, 0.26, 0.58), 0.035, "wood")
    scene.ball(0.85, 0, 0.90, 0.10, "thatch")


def draw_water(scene, t):
    """The bucket of a well."""
    z = 0.62 * (0.5 - 0.5 * math.cos(t * math.tau))
    scene.pole((0, 0, z + 0.26), (0, 0, 1.05), 0.018, "rope")
    if z > 0.04:
        scene.turned(0, 0, z, [(0.09, 0), (0.13, 0.22), (0.11, 0.21)], "timber", sides=12)
        scene.turned(0, 0, z, [(0.11, 0.19), (0.10, 0.20)], "water", sides=12)


def bathe(scene, t):
    """A swimmer and the rings on the water behind."""
    x = 0.9 * wave(t, -0.25)
    ahead = 1 if math.cos((t - 0.25) * math.tau) >= 0 else -1  # the direction in x
    scene.ball(x, 0, 0.06, 0.10, "skin")
    scene.ball(x - 0.03 * ahead, 0, 0.10, 0.10, "mane")
    scene.pole((x, 0.10, 0.02), (x + 0.24 * ahead, 0.16, 0.14 + 0.10 * wave(t * 2)), 0.036, "skin")
    scene.pole((x, -0.10, 0.02), (x - 0.16 * ahead, -0.18, 0.03), 0.036, "skin")
    for k in range(1, 4):
        r = 0.045 * k
        ring = [(r, 0), (r + 0.02, 0.004), (r + 0.03, 0)]
        scene.turned(x - ahead * 0.20 * k, 0, 0.004 * k, ring, "glass", sides=18, shade=0.9)


def graze(scene, t):
    """Two sheep that lower their heads in turn."""
    standing = 0.5  # the time of a walk at which all legs are straight
    for x, y, turn, shift in ((0, 0, 0, 0), (-0.62, 0.42, 25, 0.4)):
        with scene.at(x, y, 0, turn=turn):
            neck = 0.10, -0.16 + 0.13 * (1 + wave(t, shift))
            scene.animal("wool", length=0.48, height=0.25, thickness=0.15, neck=neck, time=standing)


def scout(scene, t):
    """Looks round, a hand over the eyes."""
    with scene.rotated(34 * wave(t), "Z"):
        look = dict(TUNIC, chest="blue", cloth="leather", hood="hide", pack=True)
        scene.man(look, (118, 100), (26, 30), lean=2)
    scene.pole((0.10, 0.24, 0), (0.16, 0.26, 1.15), 0.022, "timber")


def fire(size):
    """One high flame among five small ones, and a spark that rises."""
    flames = [(0, 0, 0.62, 2.5, "blaze")]  # x, y, radius and height, all times `size`; surface
    for k in range(5):
        angle = k * math.tau / 5
        flames.append((0.5 * math.cos(angle), 0.5 * math.sin(angle), 0.40, 1.5, "flame" if k % 2 else "blaze"))
    # Each flame's sections from below: share of its radius, share of its height at either end
    sections = (0.75, 0, 0.25), (1, 0.25, 0.5), (0.62, 0.5, 0.75), (0.25, 0.75, 1)

    def draw(scene, t):
        for x, y, radius, height, paint in flames:
            lick = 1 + 0.38 * wave(t, x * 3 + y * 5 + radius)
            sway = 0.25 * wave(t, 0.3 + x)
            for share, low, high in sections:
                start, end = (
                    ((x + sway * up * up) * size, (y - sway * up * up) * size, up * height * lick * size)
                    for up in (low, high)
                )
                scene.pole(start, end, radius * size * share, paint, sides=8)
        scene.ball(0.3 * size * wave(t), 0, size * (2.6 + 1.6 * t), size * 0.16, "flame")

    return draw


def banner(paint, length=0.255, emblem=None):
    """Moving cloth that the game lays over the banner in a building's picture. It is a little longer, so that it hides
    that banner. With an emblem it is a standard: its lower edge is straight, others are notched."""

    def draw(scene, t):
        strips = 8

        def edge(strip):
            """The point above the beginning of a strip, from which the cloth hangs."""
            return (
                0.012 + length * strip / strips,
                0.10 * length * (strip / strips) * wave(t, -0.13 * strip),
                0.07 * length * (strip / strips) * wave(t, 0.25 - 0.13 * strip),
            )

        notch = lambda strip: 0 if emblem else 0.045 * (1 - abs(strip / strips * 2 - 1))
        for strip in range(strips):
            (x0, y0, z0), (x1, y1, z1) = edge(strip), edge(strip + 1)
            scene.mesh(
                paint,
                [
                    (x0, y0, z0 - 0.045),
                    (x1, y1, z1 - 0.045),
                    (x1, y1, z1 - 0.435 + notch(strip + 1)),
                    (x0, y0, z0 - 0.435 + notch(strip)),
                ],
                [(0, 1, 2, 3)],
                shade=0.5 + 0.42 * wave(t, -0.13 * strip),
            )
        if emblem:
            x, y, z = edge(strips // 2)
            scene.ball(x, y - 0.02, z - 0.24, 0.055, emblem, shade=0.5)

    return draw


CLIPS = {
    "Bakers": peel,
    "UtensilsMaker": forge,
    "Jeweller": chisel,
    "FurnitureMakers": saw,
    "VegFarm": hoe,
    "Stone_Quarry": pick,
    "WineMaker": tread,
    "TogaMaker": cloth("purple", "canvas"),
    "Carpets": cloth("crimson", "gold"),
    "TunicMaker": cloth("white", "ochre"),
    "DressMaker": cloth("teal", "purple"),
    "OilFarm": pour("olive", "gold"),
    "FlowerFarm": pour("pink", "glass"),
    "Washrooms": pour("white", "glass"),
    "Taverna": pour("crimson", "plum"),
    "Healer": knead,
    "Court1": speak("crimson"),
    "Academy1": speak("blue"),
    "SenateChamber": speak("purple", is_old=False),
    "PostOffice": signal,
    "CityWatch": drill,
    "Well": draw_water,
    "Baths4": bathe,
    "MeatFarm": graze,
    "ExplorersCamp1": scout,
    "Shrine1": fire(0.30),
    "Pantheon": fire(0.36),
}
SAME = {  # the same pictures under other names
    "Bakers": "CakeMaker",
    "Jeweller": "MosaicsMaker TablewareMaker Plumber",
    "FurnitureMakers": "FineFurnitureMakers TimberYard",
    "Stone_Quarry": "IronMine SilverMine ClayPit Vavurod_column",
    "Carpets": "CushionsMaker",
    "OilFarm": "PotsFarm FishFarm",
    "Healer": "Hospital",
    "Court1": "Court2 Court3 Court4 Court5 SmallCourt",
    "Academy1": "Academy2 Academy3 Academy4 Academy5 Grammaticus",
    "Baths4": "Baths5",
    "ExplorersCamp1": "ExplorersCamp2 ExplorersCamp3 ExplorersCamp4",
    "Shrine1": "Shrine2 Shrine3 Shrine4",
}


def idle():
    """The sheet of all scenes and banners."""
    sheet = Sheet((76, 76), (38, 52), columns=24, samples=24, view=CITY)
    banners = {f"Banner_{paint}": banner(paint) for paint in ("crimson", "blue", "gold")}
    banners["Banner_standard"] = banner("crimson", length=0.45, emblem="gold")
    for name, draw in {**CLIPS, **banners}.items():
        for frame in range(FRAMES):
            scene = Scene(seed=5)
            with scene.at(0, 0, 0, scale=1 if name in banners else ADULT_HEIGHT):
                draw(scene, frame / FRAMES)
            sheet.add(f"{name}_{frame}", scene)
    for name, others in SAME.items():
        for frame in range(FRAMES):
            sheet.same[f"{name}_{frame}"] = [f"{other}_{frame}" for other in others.split()]
    return sheet
