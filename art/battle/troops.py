"""Soldiers for the battle, one sheet a troop: `art/draw RomanArcher`.

A figure faces +x, stands on (0, 0) and is described by a look and a pose. A new troop is a line in LOOKS, named as
`SBattles::getTroopName` names it; its pictures are called TROOP_CLIP_FRAME_vSIDE, with eight sides.
"""
import math
from contextlib import contextmanager
from mathutils import Matrix, Vector
import kit
from sheet import Sheet

# Frames of each clip; for a clip that a troop lacks the game plays Idle, Walk or Fight
FRAMES = {"Idle": 4, "Walk": 8, "Fight": 6, "Death": 6}
SHOOTING = {"IdleRangedFight": 1, "RangedFight": 6}
SHIELDED = {"ShieldWalk": 8, "RaiseShield": 3}
SIZE = 1.22  # a man's height in cells: larger than life, so that troops are easy to tell apart


class Pose:
    """Angles in degrees: legs forward, knees back, arms forward from hanging, elbows forward."""

    legs = 8, -8
    knees = 0, 0
    sword = 20  # the right arm
    elbow = 60  # of the right arm
    shield = 25  # the left arm
    lean = 0
    bob = 0  # how far the body is lifted
    fall = 0  # from 0 (stands) to 1 (lies)
    draw = 0  # of the bow, 0 to 1
    cover = 0  # the shield held up, 0 to 1
    aim = None  # the weapon's angle for throwing; None: it follows the arm
    thrown = False  # the weapon has left the hand


def walking(pose, t):
    """Sets legs, body and right arm as at time t (0 to 1) of a stride with both legs."""
    wave = math.sin(t * math.tau)
    pose.legs = 34 * wave, -34 * wave
    pose.knees = [max(0, 46 * math.cos(t * math.tau + phase)) for phase in (0, math.pi)]
    pose.bob, pose.sword, pose.lean = -0.02 * abs(wave), 14 - 30 * wave, 7


def pose_at(clip, t, weapon="sword"):
    """The pose at time t (0 to 1) of a clip."""
    pose, wave = Pose(), math.sin(t * math.tau)
    if clip == "Idle":
        pose.bob, pose.sword, pose.lean = 0.008 * wave, 20 + 4 * wave, 1.5 * wave
    elif clip == "Walk":
        walking(pose, t)
    elif clip == "ShieldWalk":
        walking(pose, t)
        pose.cover, pose.lean = 1, 12
    elif clip == "RaiseShield":  # the first frame shows the shield a quarter up
        pose.cover = (t + 0.34) / 1.34
        pose.legs, pose.knees, pose.lean = (26, -22), (24, 0), 8
    elif weapon == "bow" and clip != "Death":
        pose.legs, pose.lean = (22, -22), -4
        if clip == "IdleRangedFight":
            pose.draw = 0.15
        elif t < 0.75:  # afterwards the arrow has left the bow
            pose.draw = min(1, t * 1.7)
    elif clip == "IdleRangedFight":
        pose.sword, pose.elbow, pose.aim = 70, 80, 95
        pose.legs, pose.lean = (18, -20), -3
    elif clip == "RangedFight":  # reach back, throw, follow through
        frame = round(t * 6) % 6
        pose.sword = (95, 140, 190, 120, 60, 40)[frame]
        pose.elbow = (80, 70, 40, 20, 20, 40)[frame]
        pose.aim = (95, 100, 105, 90, 70, 80)[frame]
        pose.lean = (-4, -12, -16, 14, 20, 8)[frame]
        pose.thrown = frame > 2
        pose.legs, pose.knees = (26, -26), (14, 0)
    elif clip == "Fight":
        swing = (0, 0.55, 1, 0.1, -0.5, -0.3)[round(t * 6) % 6]  # lift, strike, recover
        pose.legs, pose.knees = (30 - 10 * swing, -26), (18, 0)
        pose.sword, pose.elbow = 75 + 75 * swing, 25 + 45 * max(0, swing)
        pose.lean, pose.shield = 10 - 16 * swing, 40
    elif clip == "Death":
        pose.fall = min(1, t * 1.25) ** 1.6
        pose.legs, pose.knees = (14, -20), (30 * t, 50 * t)
        pose.sword, pose.shield = 40 + 90 * t, 30 + 60 * t
        pose.bob = -0.10 * min(1, t * 2) * (1 - t)
    return pose


class Figure(kit.Sprite):
    """A model for a Sheet, with the parts of a soldier."""

    def __init__(self, seed):
        super().__init__(size=1, seed=seed)  # any size does: only the city's map has footprints

    @contextmanager
    def rotated(self, degrees, axis="Y", around=(0, 0, 0)):
        """Parts inside the `with` block are turned on an axis through that point."""
        outer_frame = self.frame
        self.frame = (
            outer_frame
            @ Matrix.Translation(around)
            @ Matrix.Rotation(math.radians(degrees), 4, axis)
            @ Matrix.Translation(-Vector(around))
        )
        yield
        self.frame = outer_frame

    def limb(self, start, angle, bend, length, radius, upper, lower):
        """Two bones of that length in the x-z plane: the first `angle` forward from hanging, the second bent from there.
        Returns the far end."""
        along = lambda degrees: Vector((math.sin(math.radians(degrees)), 0, -math.cos(math.radians(degrees))))
        start = Vector(start)
        joint = start + along(angle) * length
        end = joint + along(angle + bend) * length
        self.pole(start, joint, radius, upper, sides=8)
        self.ball(*joint, radius * 1.02, upper)
        self.pole(joint, end, radius * 0.82, lower, sides=8)
        self.ball(*end, radius * 1.05, lower)
        return end

    def legs(self, pose, cloth, shin, shoe="leather"):
        for side, angle, knee in zip((1, -1), pose.legs, pose.knees):
            foot = self.limb((0, side * 0.062, 0.46), angle, -knee, 0.215, 0.050, cloth, shin)
            self.box(foot.x + 0.03, foot.y, max(0, foot.z - 0.03), 0.13, 0.07, 0.05, shoe)

    def head(self, look):
        self.ball(0.02, 0, 0.950, 0.095, look["skin"], flat=1.1, shade=0.5)
        helmet, hair, crest = look.get("helmet"), look.get("hair"), look.get("crest")
        if hair:
            self.ball(-0.03, 0, 0.965, 0.098, hair, flat=1.0, rough=0.35)
        if look.get("beard"):
            self.ball(0.055, 0, 0.885, 0.055, look["beard"], flat=1.2, rough=0.35)
        if look.get("hide"):  # a wolf's head, worn like a hood
            self.ball(-0.015, 0, 1.005, 0.112, look["hide"], flat=0.95, rough=0.2, shade=0.6)
            self.ball(0.085, 0, 1.035, 0.050, look["hide"], flat=0.8, rough=0.1, shade=0.7)
            for side in (1, -1):
                self.pole((-0.01, side * 0.055, 1.08), (-0.03, side * 0.075, 1.17), 0.028, look["hide"], sides=5)
        elif look.get("hood"):
            self.ball(-0.025, 0, 0.985, 0.115, look["hood"], flat=1.05, rough=0.08, shade=0.5)
            self.ball(-0.11, 0, 0.99, 0.06, look["hood"], flat=1.0, rough=0.1, shade=0.5)
        elif look.get("band"):  # a kerchief, knotted behind
            self.ball(-0.012, 0, 0.998, 0.104, look["band"], flat=0.86, shade=0.5)
            for side in (1, -1):
                self.pole((-0.10, 0, 0.99), (-0.18, side * 0.05, 0.90), 0.022, look["band"], sides=6)
        elif helmet:
            self.ball(-0.012, 0, 0.995, 0.108, helmet, flat=0.90, shade=0.6)
            self.box(-0.095, 0, 0.905, 0.07, 0.16, 0.03, helmet)
            self.box(0.055, 0, 0.995, 0.10, 0.18, 0.020, helmet)
            if look.get("horns"):
                for side in (1, -1):
                    horn = [(0, 0.10, 1.03), (0.01, 0.17, 1.06), (0.03, 0.20, 1.13), (0.05, 0.19, 1.21)]
                    horn = [(x, side * y, z) for x, y, z in horn]
                    for k, (start, end) in enumerate(zip(horn, horn[1:])):
                        self.pole(start, end, 0.030 - 0.008 * k, "canvas", sides=7)
            if crest:
                is_across = look.get("across")  # from ear to ear
                for k in range(9):
                    angle = math.radians(k * 22.5 - (0 if is_across else 25))
                    x = -0.012 if is_across else 0.120 * math.cos(angle) - 0.012
                    y = 0.124 * math.cos(angle) if is_across else 0
                    self.ball(x, y, 1.010 + 0.124 * math.sin(angle), 0.038, crest, flat=1, shade=0.5)

    def trunk(self, look, seated=False):
        if not seated:
            self.turned(0, 0, 0, [(0.150, 0.33), (0.135, 0.40), (0.105, 0.52)], look["cloth"], sides=12, shade=0.5)
        self.turned(
            0,
            0,
            0,
            [(0.100, 0.46), (0.108, 0.54), (0.130, 0.70), (0.122, 0.79), (0.06, 0.85)],
            look["chest"],
            sides=12,
            shade=0.6,
        )
        self.turned(0, 0, 0, [(0.112, 0.48), (0.114, 0.53)], look.get("belt", "leather"), sides=12, shade=0.5)
        for side in (1, -1):
            self.ball(0, side * 0.135, 0.785, 0.062, look.get("shoulder", look["chest"]), flat=0.9, shade=0.7)
        if look.get("cape"):
            for k in range(5):
                self.ball(
                    -0.095 - 0.012 * k,
                    0,
                    0.80 - k * 0.085,
                    0.105 + 0.006 * k,
                    look["cape"],
                    flat=0.75,
                    rough=0.35 if look["cape"] == "fur" else 0,
                    shade=0.3 + 0.1 * (k % 2),
                )
        if look.get("pack"):
            self.box(-0.15, 0, 0.56, 0.13, 0.22, 0.24, "canvas", taper=0.03)
            self.pole((-0.15, -0.20, 0.80), (-0.15, 0.20, 0.84), 0.035, "timber", sides=8)

    def blade(self, middle, along, reach, out, surface="steel"):
        """An axe's blade on a shaft that points `along`, seen from both sides. `reach`: half the length of its edge;
        `out`: how far the edge lies beside the shaft."""
        side = Vector((along.z, 0, -along.x))
        corners = [
            middle - along * reach * 0.5,
            middle + along * reach * 0.5,
            middle + along * reach + side * out,
            middle - along * reach + side * out,
        ]
        self.mesh(surface, corners, [(0, 1, 2, 3)], shade=0.8)
        self.mesh(surface, [corner + Vector((0, 0.012, 0)) for corner in corners], [(3, 2, 1, 0)], shade=0.8)

    def weapon(self, kind, hand, along):
        """A weapon in the hand that points `along`."""
        side = Vector((along.z, 0, -along.x))
        if kind == "axe":
            self.pole(hand - along * 0.10, hand + along * 0.34, 0.015, "wood")
            self.blade(hand + along * 0.30, along, reach=0.10, out=0.13)
        elif kind == "great axe":
            self.pole(hand - along * 0.20, hand + along * 0.46, 0.018, "wood")
            self.blade(hand + along * 0.38, along, reach=0.14, out=0.16)
            self.blade(hand + along * 0.38, along, reach=0.14, out=-0.16)
        elif kind == "spear":
            self.pole(hand - along * 0.30, hand + along * 0.50, 0.013, "timber")
            self.pole(hand + along * 0.50, hand + along * 0.62, 0.024, "steel")
        elif kind == "club":
            self.pole(hand - along * 0.05, hand + along * 0.16, 0.018, "wood")
            self.pole(hand + along * 0.14, hand + along * 0.36, 0.040, "wood", sides=7)
        elif kind == "pick":
            self.pole(hand - along * 0.10, hand + along * 0.36, 0.017, "timber")
            self.pole(hand + along * 0.34 - side * 0.17 - along * 0.04, hand + along * 0.36, 0.018, "steel")
            self.pole(hand + along * 0.34 + side * 0.17 - along * 0.04, hand + along * 0.36, 0.018, "steel")
        elif kind == "sabre":
            blade = [
                hand,
                hand + along * 0.14 + side * 0.012,
                hand + along * 0.27 + side * 0.005,
                hand + along * 0.37 - side * 0.035,
            ]
            for k, (start, end) in enumerate(zip(blade, blade[1:])):
                self.pole(start, end, 0.017 + 0.004 * k, "steel")
            self.ball(*hand, 0.040, "gold")
        else:  # sword, knife
            self.pole(hand - along * 0.03, hand + along * (0.30 if kind == "sword" else 0.20), 0.017, "steel")
            self.ball(*hand, 0.034, "gold" if kind == "sword" else "leather")

    def shield_arm(self, pose, look):
        """The left arm with its shield, before the body or held up against arrows."""
        up = pose.cover
        grip = self.limb(
            (0, 0.15, 0.78),
            pose.shield + (95 - pose.shield) * up,
            45,
            0.13,
            0.038,
            look.get("sleeve", look["cloth"]),
            look["skin"],
        )
        shape, face, rim = look["shield"], look["face"], look.get("rim", "gold")
        with self.rotated(-38 * up, "Y", tuple(grip)), self.at(0.03 * up, -0.05 * up, 0.04 * up):
            if shape == "knife":  # a second one in place of a shield
                self.weapon("knife", grip, Vector((0.9, 0, 0.44)))
            elif shape == "round":
                with self.rotated(-84, "Y", (grip.x + 0.05, 0.15, grip.z)):
                    self.turned(
                        grip.x + 0.05,
                        0.15,
                        grip.z,
                        [(0.185, 0), (0.185, 0.02), (0.06, 0.045), (0.05, 0.075)],
                        face,
                        sides=16,
                        shade=0.5,
                    )
                    self.turned(
                        grip.x + 0.05,
                        0.15,
                        grip.z + 0.03,
                        [(0.055, 0), (0.05, 0.04), (0.01, 0.06)],
                        "bronze",
                        sides=10,
                        shade=0.5,
                    )
            elif shape == "oval":
                for strip in range(-3, 4):
                    tall = 0.43 * math.sqrt(1 - (strip / 3.7) ** 2)
                    x, y = grip.x + 0.07 - strip**2 * 0.006, 0.12 + strip * 0.052
                    self.box(x, y, grip.z - tall / 2, 0.022, 0.054, tall, face, shade=0.5)
                self.box(grip.x + 0.085, 0.12, grip.z - 0.17, 0.018, 0.022, 0.34, rim, shade=0.5)
                self.ball(grip.x + 0.09, 0.12, grip.z, 0.040, "bronze")
            else:  # a curved board in five strips
                x, z = grip.x + 0.06, grip.z - 0.20
                for strip in range(-2, 3):
                    with self.rotated(strip * 17, "Z", (x - 0.20, 0.12, 0)):
                        self.box(x, 0.12, z, 0.022, 0.070, 0.45, face, shade=0.5)
                        for edge in (0, 0.435):
                            self.box(x, 0.12, z + edge, 0.030, 0.070, 0.022, rim, shade=0.5)
                self.box(x + 0.008, 0.12, z + 0.06, 0.024, 0.022, 0.33, rim, shade=0.5)
                self.ball(x + 0.02, 0.12, z + 0.225, 0.042, "bronze")

    def arms(self, pose, look):
        """Weapon in the right hand, shield or bow in the left."""
        if look["weapon"] == "bow":
            return self.bow(pose, look)
        sleeve, skin = look.get("sleeve", look["cloth"]), look["skin"]
        hand = self.limb((0, -0.15, 0.78), pose.sword, pose.elbow, 0.145, 0.038, sleeve, skin)
        is_throwing = pose.aim is not None
        forearm = pose.sword + pose.elbow
        angle = math.radians(pose.aim if is_throwing else forearm + 62)  # of the weapon
        missile = look.get("throws")
        if is_throwing and missile == "rock":  # in place of the weapon
            if not pose.thrown:
                self.ball(hand.x, hand.y, hand.z + 0.04, 0.055, "rock", flat=1, rough=0.2)
        elif not (pose.thrown and missile == look["weapon"]):
            self.weapon(look["weapon"], hand, Vector((math.sin(angle), 0, -math.cos(angle))))
        if look.get("shield"):
            self.shield_arm(pose, look)
        else:
            self.limb((0, 0.15, 0.78), pose.shield, 40, 0.14, 0.038, sleeve, skin)

    def bow(self, pose, look):
        """Both arms, the bow in the left hand, and a quiver."""
        sleeve, skin = look.get("sleeve", look["cloth"]), look["skin"]
        hand = self.limb((0, 0.14, 0.78), 88 if pose.draw else 40, 0, 0.145, 0.036, sleeve, skin)
        right_arm = 80 - 120 * pose.draw if pose.draw else 25
        self.limb((0, -0.14, 0.78), right_arm, 20 + 95 * pose.draw, 0.14, 0.036, sleeve, skin)
        stave = [
            Vector((hand.x + 0.10 * math.cos(angle) - 0.055, hand.y, hand.z + 0.30 * math.sin(angle)))
            for angle in (-1.35, -0.9, -0.45, 0, 0.45, 0.9, 1.35)
        ]
        for start, end in zip(stave, stave[1:]):
            self.pole(start, end, 0.014, "wood")
        nock = Vector((hand.x - 0.03 - pose.draw * 0.21, hand.y - 0.02, hand.z))
        for end in (stave[0], stave[-1]):
            self.pole(end, nock, 0.004, "canvas")
        if pose.draw:
            self.pole(nock, nock + Vector((0.36, 0, 0)), 0.008, "timber")
        self.pole((-0.15, -0.06, 0.58), (-0.11, 0.05, 0.90), 0.045, "leather", sides=8)

    def horse(self, pose, coat="horse", cloth="crimson", armour=None):
        # pose.legs[0] moves both legs on the left, pose.legs[1] those on the right. When the two angles are equal, all
        # four legs are drawn on the left: at this size nobody notices
        for x, leg in ((0.25, 0), (0.25, 1), (-0.27, 1), (-0.27, 0)):
            angle, knee = pose.legs[leg], pose.knees[leg]
            y = 0.075 if angle == pose.legs[0] else -0.075
            self.limb((x, y, 0.47), angle * 0.8, -knee * (1 if x > 0 else 0.7), 0.215, 0.040, coat, "mane")
        with self.rotated(90, "Y", (0, 0, 0.54)):
            self.turned(
                0,
                0,
                0.54,
                [(0.03, -0.42), (0.125, -0.36), (0.155, -0.22), (0.145, 0), (0.155, 0.20), (0.12, 0.33), (0.04, 0.40)],
                coat,
                sides=14,
                shade=0.6,
            )
            if armour:
                self.turned(
                    0, 0, 0.54, [(0.130, 0.14), (0.168, 0.20), (0.135, 0.32), (0.06, 0.40)], armour, sides=14, shade=0.6
                )
        self.pole((0.30, 0, 0.58), (0.50, 0, 0.90), 0.082, coat, sides=10)
        self.ball(0.49, 0, 0.90, 0.085, coat, flat=1, shade=0.6)
        self.pole((0.49, 0, 0.91), (0.66, 0, 0.79), 0.060, armour or coat, sides=10)
        self.ball(0.66, 0, 0.79, 0.058, coat, flat=1, shade=0.4)
        for k in range(6):
            self.ball(0.24 + k * 0.042, 0, 0.67 + k * 0.062, 0.042, "mane", flat=1.2)
        self.pole((-0.40, 0, 0.58), (-0.52, 0, 0.30), 0.040, "mane", sides=8)
        for side in (1, -1):
            self.pole((0.47, side * 0.035, 0.95), (0.46, side * 0.045, 1.02), 0.018, coat)
        self.box(-0.02, 0, 0.665, 0.30, 0.27, 0.045, cloth, taper=0.02, shade=0.5)
        self.box(-0.16, 0, 0.50, 0.26, 0.315, 0.15, cloth, taper=0.03, shade=0.5)


# A look names surfaces of the kit, above all skin, shin, cloth (from the belt to the knees) and chest. Also:
# weapon; throws (if the troop fights from afar): the weapon or "rock"; shield: its shape, with face and rim
# helmet with crest (from ear to ear if `across`) and horns; or hide, hood or band: other things to wear on the head
# horse, with its saddle and armour, for riders; size: the height, where other troops have 1
MAN = dict(skin="skin", shin="skin")
RIDER = dict(MAN, horse="horse", weapon="spear", shield="round")
GERMAN = dict(
    skin="pale", sleeve="pale", chest="pale", hair="hair", beard="hair", trousers="blue", shin="blue", cloth="pelt"
)
PIRATE = dict(skin="skin", sleeve="skin", hair="black", trousers="canvas", shin="skin", cloth="canvas")
LOOKS = {
    "RomanRabble": dict(MAN, cloth="canvas", chest="canvas", hair="mane", weapon="club", throws="rock"),
    "RomanLightInfantry": dict(
        MAN,
        cloth="canvas",
        chest="leather",
        helmet="bronze",
        weapon="sword",
        shield="oval",
        face="crimson",
        rim="canvas",
    ),
    "RomanLegionary": dict(
        MAN,
        cloth="crimson",
        chest="steel",
        helmet="steel",
        crest="crimson",
        weapon="sword",
        shield="board",
        face="crimson",
    ),
    "RomanLightCavalry": dict(RIDER, cloth="canvas", chest="leather", helmet="bronze", face="crimson", saddle="canvas"),
    "RomanHeavyCavalry": dict(
        RIDER,
        cloth="crimson",
        chest="steel",
        helmet="steel",
        crest="crimson",
        cape="crimson",
        face="blue",
        horse="grey",
        armour="bronze",
    ),
    "RomanArcher": dict(MAN, cloth="teal", chest="leather", shoulder="canvas", helmet="bronze", weapon="bow"),
    "RomanLegate": dict(
        MAN,
        cloth="canvas",
        chest="gold",
        helmet="gold",
        crest="crimson",
        across=True,
        cape="crimson",
        weapon="sword",
        throws="sword",
        size=1.14,
    ),
    "RomanVelite": dict(
        MAN,
        cloth="canvas",
        chest="canvas",
        hide="wolf",
        cape="wolf",
        weapon="spear",
        shield="round",
        face="crimson",
    ),
    "RomanPraetorian": dict(
        MAN,
        cloth="purple",
        chest="steel",
        shoulder="gold",
        helmet="gold",
        crest="purple",
        cape="purple",
        weapon="sword",
        shield="board",
        face="purple",
        size=1.04,
    ),
    "RomanSapper": dict(MAN, cloth="leather", chest="canvas", helmet="bronze", weapon="pick", pack=True),
    "GermanRabble": dict(GERMAN, trousers="pelt", shin="pale", weapon="club", throws="rock"),
    "GermanLightInfantry": dict(GERMAN, chest="forest", cloth="forest", weapon="spear", shield="round", face="timber"),
    "GermanHeavy": dict(GERMAN, cape="fur", helmet="steel", chest="pelt", weapon="axe", shield="round", face="crimson"),
    "GermanArcher": dict(
        GERMAN, hood="forest", chest="pelt", cloth="forest", trousers="pelt", shin="leather", weapon="bow"
    ),
    "GermanChief": dict(
        GERMAN,
        hair="ginger",
        beard="ginger",
        helmet="bronze",
        horns=True,
        cape="fur",
        belt="gold",
        weapon="great axe",
        throws="rock",
        size=1.2,
    ),
    "PirateChief": dict(
        PIRATE,
        band="crimson",
        beard="black",
        chest="night",
        sleeve="night",
        cloth="crimson",
        belt="gold",
        cape="night",
        weapon="sabre",
        throws="sabre",
        size=1.16,
    ),
    "PirateHeavy": dict(
        PIRATE, band="teal", beard="black", chest="skin", belt="crimson", weapon="great axe", size=1.06
    ),
    "PirateSpearman": dict(
        PIRATE, band="canvas", chest="teal", cloth="teal", weapon="spear", throws="spear", shield="round", face="teal"
    ),
    "PirateKnifeman": dict(
        PIRATE, band="black", chest="crimson", cloth="black", weapon="knife", shield="knife", face="black"
    ),
}


def clips(troop):
    """The clips that the troop has: name → number of frames."""
    look, frames = LOOKS[troop], dict(FRAMES)
    if look["weapon"] == "bow" or "throws" in look:
        frames.update(SHOOTING)
    if troop in ("RomanLightInfantry", "RomanLegionary"):
        frames.update(SHIELDED)
    return frames


def figure(troop, clip, t):
    """The troop's figure at time t (0 to 1) of a clip."""
    look = LOOKS[troop]
    pose = pose_at(clip, t, look["weapon"])
    model = Figure(seed=5)
    with model.at(0, 0, 0, turn=0, scale=SIZE * look.get("size", 1)):
        if "horse" in look:
            with model.at(0, pose.fall * 0.35), model.rotated(pose.fall * 82, "X", (0, 0.16, 0.05)), model.at(
                0, 0, pose.bob
            ):
                model.horse(pose, look["horse"], look.get("saddle", "crimson"), look.get("armour"))
                with model.rotated(pose.lean * 0.5, "Y", (0, 0, 0.68)), model.at(-0.02, 0, 0.25):
                    for side in (1, -1):
                        model.pole((0, side * 0.10, 0.46), (0.10, side * 0.17, 0.30), 0.050, look["cloth"], sides=8)
                        model.pole((0.10, side * 0.17, 0.30), (0.04, side * 0.18, 0.10), 0.040, look["skin"], sides=8)
                    model.trunk(look, seated=True)
                    model.head(look)
                    model.arms(pose, look)
        else:
            with model.at(pose.fall * 0.45, 0), model.rotated(-pose.fall * 84, "Y", (-0.06, 0, 0.07)), model.at(
                0, 0, pose.bob
            ):
                model.legs(pose, look.get("trousers", look["skin"]), look["shin"])
                with model.rotated(pose.lean, "Y", (0, 0, 0.46)):
                    model.trunk(look)
                    model.head(look)
                    model.arms(pose, look)
    return model


def sheet(troop):
    look = LOOKS[troop]
    # A cell's size and where in it the figure stands. It must hold raised weapons, or their tips appear in the
    # next cell
    if "horse" in look:
        drawn = Sheet(cell=(184, 176), pivot=(92, 126))
    elif look["weapon"] in ("spear", "great axe"):
        drawn = Sheet(cell=(190, 190), pivot=(95, 136))
    else:
        drawn = Sheet(cell=(140, 154), pivot=(70, 108))
    for clip, count in clips(troop).items():
        is_repeated = clip not in ("Death", "RaiseShield")  # these two stop in their last pose
        steps = count if is_repeated else count - 1
        for frame in range(count):
            drawn.add(f"{troop}_{clip}_{frame}", figure(troop, clip, frame / steps), views=8)
    return drawn
