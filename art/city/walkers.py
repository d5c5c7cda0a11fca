"""Who walks the streets: art/draw residents carriers services beasts

A picture's name has a clip, a direction and a frame: BaseMale_3_TR_0. People walk to the upper right (TR) or lower
right (BR); the game mirrors them for the other two. Residents have a class, 1 the poorest.
"""
import math
from functools import partial
from mathutils import Vector
from troops import Figure, pose_at
from sheet import CITY, Sheet

FRAMES = 6
ADULT_HEIGHT = 0.36  # tiles
FIGURE_HEIGHT = 1.06  # the same in the units of a Figure
WIDEST_STRIDE = 34  # degrees that a leg swings forward, see walking() in troops.py
STICK = "club"  # the weapon that is drawn for a walking stick
TOOL_DIRECTION = Vector((0.5, 0, 0.87))  # from the hand to the end of a stick or weapon


class Person(Figure):
    def draw_person(self, look, pose):
        """Builds a person from a look, as in MEN or DUTY: part or piece of clothing → paint. `carry` is the shape of a
        load on the shoulders, `load` its paint, `tool` a weapon or the stick."""
        with self.at(0, 0, pose.bob):
            if not look.get("robe"):
                self.legs(pose, look.get("trousers", "skin"), "skin")
            else:
                self.turned(0, 0, 0, [(0.185, 0.06), (0.16, 0.25), (0.115, 0.52)], look["robe"], sides=12, shade=0.5)
                for leg, y in zip(pose.legs, (0.05, -0.05)):  # only the feet are seen
                    self.box(0.05 + 0.05 * leg / WIDEST_STRIDE, y, 0, 0.13, 0.07, 0.05, "leather")
            with self.rotated(pose.lean * 0.5, "Y", (0, 0, 0.46)):
                self.trunk(look, bool(look.get("robe")))
                self.head(look)
                if look.get("belly"):
                    self.ball(0.05, 0, 0.58, 0.15, look["chest"], flat=1)
                if look.get("drape"):  # a toga over the left shoulder
                    self.pole((0.02, 0.12, 0.80), (0.05, -0.10, 0.52), 0.075, look["drape"], sides=8)
                    self.turned(0, 0, 0, [(0.20, 0.22), (0.15, 0.45), (0.12, 0.56)], look["drape"], sides=12, shade=0.6)
                if look.get("bun"):
                    self.ball(-0.10, 0, 1.02, 0.055, look["hair"], flat=1)
                if look.get("veil"):
                    self.ball(-0.03, 0, 0.98, 0.112, look["veil"], flat=1, shade=0.6)
                    self.ball(-0.09, 0, 0.82, 0.10, look["veil"], flat=1.2, shade=0.6)
                carries = "carry" in look
                # In degrees forward from hanging down; soldiers hold their sword in the right arm, hence pose.sword
                right_arm = 135 if carries else pose.sword - 10
                left_arm = 40 - pose.sword  # swings against the right one
                for y, angle in ((-0.15, right_arm), (0.15, left_arm)):
                    self.limb((0, y, 0.78), angle, 25, 0.145, 0.038, look.get("sleeve", look["chest"]), "skin")
                if carries:
                    self.add_load(look["carry"], look["load"])
                if look.get("tool"):  # in a third arm, which holds it still while the other two swing
                    hand = self.limb((0, -0.15, 0.78), 40, 40, 0.145, 0.030, look["chest"], "skin")
                    self.weapon(look["tool"], hand, TOOL_DIRECTION)

    def add_load(self, shape, paint):
        """Puts a load on the shoulders, behind the head."""
        x, z = -0.06, 1.10
        if shape == "jar":
            self.turned(
                x, 0, z - 0.03, [(0.05, 0), (0.11, 0.12), (0.10, 0.22), (0.05, 0.28), (0.07, 0.33)], paint, sides=10
            )
        elif shape == "sack":
            self.ball(x - 0.03, 0, z + 0.10, 0.17, paint, flat=0.75, rough=0.15)
        elif shape == "basket":
            self.turned(x, 0, z, [(0.13, 0), (0.18, 0.10)], "thatch", sides=12)
            self.ball(x, 0, z + 0.10, 0.15, paint, flat=0.55, rough=0.4)
        elif shape == "crate":
            self.box(x, 0, z, 0.30, 0.30, 0.20, paint)
        elif shape == "rolls":
            for roll in (x - 0.09, x, x + 0.09):
                self.pole((roll, -0.25, z + 0.07), (roll, 0.25, z + 0.07), 0.055, paint, sides=8)
        else:  # beams
            for y in (-0.06, 0.06):
                self.pole((x - 0.42, y, z + 0.07), (x + 0.42, y, z + 0.07), 0.05, paint, sides=8)

    def animal(self, coat, length, height, thickness, neck, time, mane=None, is_elephant=False):
        """A body on four legs. `height`: of the hips; `neck`: how far before the body and how high above it the head is;
        `time`: 0 to 1 in its walk."""
        stride = math.sin(time * math.tau) * 26  # degrees
        for x, angle in ((length * 0.42, stride), (-length * 0.42, -stride)):
            for side in (1, -1):
                hip = x, side * thickness * 0.55, height
                bend = min(0, angle * side) * 0.6  # of the knee, when the leg is behind
                self.limb(hip, angle * side, bend, height * 0.5, thickness * 0.30, coat, coat)
        body = [
            (0.02, -length * 0.62),
            (thickness, -length * 0.45),
            (thickness * 1.08, 0),
            (thickness, length * 0.42),
            (0.03, length * 0.62),
        ]
        with self.rotated(90, "Y", (0, 0, height)):
            self.turned(0, 0, height, body, coat, sides=12, shade=0.6)
        x, z = length * 0.5 + neck[0], height + neck[1]  # of the head
        self.pole((length * 0.45, 0, height + thickness * 0.2), (x, 0, z), thickness * 0.48, coat, sides=8)
        self.ball(x, 0, z, thickness * 0.62, coat)
        self.pole((x, 0, z), (x + thickness * 0.9, 0, z - thickness * 0.35), thickness * 0.36, coat, sides=8)
        if mane:
            self.ball(x - thickness * 0.35, 0, z, thickness * 0.95, mane, flat=1, rough=0.25)
        if is_elephant:  # trunk, ears and tusks
            self.pole(
                (x + thickness * 0.4, 0, z), (x + thickness * 0.8, 0, height * 0.35), thickness * 0.16, coat, sides=7
            )
            for side in (1, -1):
                self.ball(x - thickness * 0.3, side * thickness * 0.62, z, thickness * 0.5, coat, flat=1)
                start = x + thickness * 0.4, side * thickness * 0.3, z - thickness * 0.4
                end = x + thickness, side * thickness * 0.35, z - thickness * 0.6
                self.pole(start, end, thickness * 0.08, "canvas", sides=6)
        tail = (-length * 0.6, 0, height + thickness * 0.2), (-length * 0.74, 0, height * 0.5)
        self.pole(*tail, thickness * 0.12, mane or coat, sides=6)


# ---------------------------------------------------------------- residents, by class from 1

MEN = [
    dict(chest="hide", cloth="hide"),
    dict(chest="canvas", cloth="canvas"),
    dict(chest="blue", cloth="blue"),
    dict(chest="white", cloth="white", drape="crimson"),
    dict(chest="white", robe="white", drape="purple", cloth="white", belt="gold"),
]
WOMEN = [
    dict(chest="hide", robe="wood"),
    dict(chest="rose", robe="rose"),
    dict(chest="teal", robe="teal"),
    dict(chest="crimson", robe="crimson", belt="gold"),
    dict(chest="purple", robe="purple", belt="gold", veil="canvas"),
]
CLASSES = range(1, 6)


def resident(kind, social_class):
    """The look of a kind, such as OldFemale, in a class."""
    is_woman = "Female" in kind
    hair = "mane" if social_class % 2 else "ginger"
    look = dict((WOMEN if is_woman else MEN)[social_class - 1], skin="skin", hair=hair, bun=is_woman)
    look.setdefault("cloth", look["chest"])
    if kind == "Kid":
        tunic = ("canvas", "gold", "leaf", "crimson", "blue")[social_class - 1]
        look.update(size=0.66, chest=tunic, cloth=tunic, robe=None, drape=None)
    if "Heavy" in kind:
        look.update(belly=True, size=1.06)
    if "Old" in kind:
        look.update(hair="grey", beard=None if is_woman else "grey", tool=STICK, size=0.93)
    return look


# ---------------------------------------------------------------- carriers: shape of the load → commodity → its paint

LOADS = {
    "jar": dict(
        Water="blue",
        Oil="olive",
        Wine="purple",
        Honey="amber",
        Pottery="clay",
        Glassware="glass",
        Dye="crimson",
        Cosmetics="pink",
        Tableware="silver",
    ),
    "sack": dict(Wheat="wheat", Salt="white", Wool="white", Spice="orange", Clay="rawclay"),
    "basket": dict(
        Fish="fish",
        Vegetables="leaf",
        Meat="meat",
        Bread="bread",
        Lemons="lemon",
        Flowers="flower",
        Cakes="pink",
        Exotic_plants="leaf",
        Amber="amber",
        Mosaics="teal",
        Jewellery="gold",
        Exotic_Animals="orange",
        Utensils="bronze",
    ),
    "crate": dict(
        Stone="stone",
        Marble="white",
        Iron="wrought",
        Gold="gold",
        Lead="lead",
        Silver="silver",
        BasicFurniture="timber",
        FineFurniture="door",
        IvoryCarvings="bone",
        Busts="marble",
    ),
    "rolls": dict(
        Tunics="canvas",
        Togas="white",
        Furs="fur",
        Carpets="crimson",
        Dresses="pink",
        Cushions="crimson",
        Silk="gold",
        Linen="linen",
    ),
    "beam": dict(Wood="timber", Plumbing="lead"),
}

# ---------------------------------------------------------------- those on duty

TOGA = dict(chest="white", cloth="white", robe="white")
TUNIC = dict(chest="canvas", cloth="canvas", hair="mane")
DUTY = {
    "Academy": dict(TOGA, drape="blue", beard="grey", hair="grey"),
    "Baths": dict(TOGA, drape="teal", hair="mane"),
    "CityWatch": dict(chest="steel", cloth="crimson", helmet="steel", crest="crimson", tool="spear"),
    "Court": dict(TOGA, drape="crimson", hair="grey"),
    "FireDepot": dict(chest="leather", cloth="crimson", helmet="bronze", carry="jar", load="blue"),
    "Gladiator1": dict(chest="skin", cloth="crimson", helmet="gold", tool="sword"),
    "Gladiator2": dict(chest="skin", cloth="teal", helmet="steel", crest="teal", tool="spear"),
    "Grammaticus": dict(TOGA, drape="ochre", beard="grey", hair="grey", tool=STICK),
    "Healer": dict(chest="leaf", cloth="leaf", robe="leaf", hair="mane", carry="basket", load="leaf"),
    "Hospital": dict(TOGA, hair="mane", belt="crimson", carry="basket", load="crimson"),
    "LocalGov": dict(TOGA, drape="purple", hair="grey"),
    "PostOffice": dict(chest="gold", cloth="gold", hair="mane", pack=True),
    "Priestess": dict(TOGA, hair="ginger", veil="gold"),
    "Virgin": dict(TOGA, hair="mane", veil="white"),
    "Priest": dict(chest="purple", cloth="purple", robe="purple", veil="white"),
    "Shrine": dict(TOGA, drape="gold", hair="grey"),
    "SmallCourt": dict(TOGA, drape="ochre", hair="mane"),
    "Taverna": dict(TUNIC, hair="ginger", belly=True, carry="jar", load="clay"),
    "Washroom": dict(TUNIC, carry="jar", load="silver"),
    "Watchtower": dict(chest="leather", cloth="teal", helmet="bronze", tool="spear"),
    "Column": dict(TUNIC, carry="crate", load="marble"),
}


# In what follows, `time` is 0 to 1 within the clip.


def walk(look, time):
    figure = Person(seed=5)
    with figure.at(0, 0, scale=ADULT_HEIGHT / FIGURE_HEIGHT * look.get("size", 1)):
        figure.draw_person(dict(dict(skin="skin", belt="leather", cloth=look["chest"]), **look), pose_at("Walk", time))
    return figure


def add_person(model, look, time, x, y):
    with model.at(x, y):
        model.add_figure(walk(look, time))


def chariot(model, time):
    """Drawn by two horses."""
    for y, coat in ((-0.22, "grey"), (0.22, "horse")):
        with model.at(0.55, y):
            model.horse(pose_at("Walk", time), coat)
    with model.at(-0.55, 0):
        for y in (0.32, -0.32):
            with model.rotated(90, "X", (0, y, 0.26)):
                model.turned(0, y, 0.24, [(0.26, 0), (0.26, 0.05)], "crimson", sides=14)
        model.box(0, 0, 0.26, 0.50, 0.52, 0.07, "timber")
        model.box(0.24, 0, 0.30, 0.06, 0.52, 0.42, "gold")


def litter(model):
    model.box(0, 0, 0.50, 0.95, 0.52, 0.06, "timber")
    model.box(0, 0, 0.56, 0.80, 0.46, 0.50, "crimson")
    model.box(0, 0, 1.05, 0.92, 0.56, 0.07, "gold")
    for y in (-0.24, 0.24):
        model.pole((-0.95, y, 0.52), (0.95, y, 0.52), 0.03, "wood")


ANIMALS = {  # sizes are in heights of an adult
    "MuttDog": dict(coat="soil", length=0.34, height=0.20, thickness=0.09, neck=(0.08, 0.12)),
    "FamilyDog": dict(coat="timber", length=0.34, height=0.20, thickness=0.09, neck=(0.08, 0.12)),
    "PedigreeDog": dict(coat="white", length=0.34, height=0.20, thickness=0.09, neck=(0.08, 0.12)),
    "Giraffe": dict(coat="gold", length=0.75, height=1.0, thickness=0.20, neck=(0.40, 1.15)),
    "Elephant": dict(coat="grey", length=1.0, height=0.62, thickness=0.37, neck=(0.20, 0.22), is_elephant=True),
    "Donkey": dict(coat="soil", length=0.60, height=0.42, thickness=0.15, neck=(0.18, 0.30)),
    "Lion": dict(coat="ochre", length=0.70, height=0.42, thickness=0.17, neck=(0.14, 0.20), mane="hide"),
    "Tiger": dict(coat="orange", length=0.70, height=0.42, thickness=0.17, neck=(0.14, 0.16)),
}
LEADER = "WithHuman"  # ends the name of an animal that is led


def beast(kind, time):
    """An animal, alone or led, the chariot or the litter."""
    figure = Person(seed=5)
    animal = kind.replace(LEADER, "")
    with figure.at(0, 0, scale=ADULT_HEIGHT):
        if kind == "Chariot":
            chariot(figure, time)
        elif kind == "Litter":
            litter(figure)
        else:
            figure.animal(**ANIMALS[animal], time=time)
        if kind == "Donkey":  # its load
            figure.box(-0.05, 0, 0.52, 0.32, 0.44, 0.16, "canvas")
    if LEADER in kind:
        look = dict(TUNIC, tool="spear")
        add_person(figure, look, time, -0.04 if animal == "Elephant" else 0, -0.16)
    if kind == "Chariot":
        standing = 0.25  # the time of a walk at which the legs are farthest apart
        add_person(figure, dict(chest="crimson", helmet="bronze"), standing, -0.20, 0)
    if kind == "Litter":
        for x, y in ((0.30, -0.08), (0.30, 0.08), (-0.30, -0.08), (-0.30, 0.08)):
            add_person(figure, TUNIC, time, x, y)
    return figure


# ---------------------------------------------------------------- sheets


def sheet(clips, cell=(44, 48), pivot=(22, 34)):
    """`clips`: name → a function that takes the time and returns the figure."""
    drawn = Sheet(cell, pivot, columns=36, samples=16, view=CITY)
    for name, build in clips.items():
        for frame in range(FRAMES):
            figure = build(frame / FRAMES)
            for direction, turn in (("TR", 90), ("BR", 0)):
                drawn.waiting.append((f"{name}_{direction}_{frame}", figure, turn))
    return drawn


def residents():
    people = {
        f"{kind}_{social_class}": partial(walk, resident(kind, social_class))
        for kind in ("BaseMale", "BaseFemale", "Kid", "HeavyMale", "HeavyFemale", "OldMale", "OldFemale")
        for social_class in CLASSES
    }
    people.update({kind: partial(beast, kind) for kind in ("MuttDog", "FamilyDog", "PedigreeDog")})
    return sheet(people)


def carriers():
    return sheet(
        {
            f"CarryWalker_{good}": partial(walk, dict(TUNIC, carry=shape, load=paint))
            for shape, goods in LOADS.items()
            for good, paint in goods.items()
        }
    )


def services():
    return sheet({f"ServiceWalker_{name}": partial(walk, look) for name, look in DUTY.items()})


def beasts():
    """Those that need more room: the circus's, and a rich man's litter."""
    kinds = ("Giraffe", "Elephant", "ElephantWithHuman", "Donkey", "Chariot", "Lion", "LionWithHuman", "TigerWithHuman")
    clips = {f"ServiceWalker_{kind}": partial(beast, kind) for kind in kinds}
    clips["Litter"] = partial(beast, "Litter")
    return sheet(clips, cell=(92, 86), pivot=(46, 58))
