"""Still lifes: single things as panels show them large, on cards, in studies, quests and rewards.

    art/draw gear goods     art/draw Things/wine

    @thing
    def wine(model):                # x to the right, y away from us, z up; any size: it is fitted into its picture
        model.amphora(0, 0, 1.0)

What is shiny in life is shiny here, too: metal, glass, glazed clay."""
import zlib
from pathlib import Path
import bpy, numpy as np
from mathutils import Vector
import gods, kit, land, town, works
from pictures import write_png
from sheet import Sheet, View

SIDE = 256  # of a picture, in pixels
MARGIN = 5  # its clear rim
PX = 240  # pixels a unit
RISE = 0.46  # how much higher the camera stands for each unit of distance
NEAR = View(
    px=PX,
    camera=Vector((0, -1, RISE)).normalized(),
    right=Vector((1, 0, 0)),
    sun=Vector((-0.85, -0.95, 1.25)).normalized(),
)
# Paints that shine, and their roughness: 0 is a mirror
METALS = dict(
    gold=0.26,
    gilt=0.34,
    brass=0.34,
    bronze=0.36,
    silver=0.24,
    steel=0.28,
    iron=0.42,
    lead=0.46,
    wrought=0.36,
    ironore=0.5,
)
GLAZED = dict(
    glass=0.08,
    clay=0.38,
    water=0.06,
    amber=0.12,
    silk=0.3,
    purple=0.34,
    lemon=0.4,
    marble=0.3,
    pearl=0.2,
    fish=0.22,
    plum=0.2,
    crimson=0.5,
    porphyry=0.2,
    leather=0.42,
    wine=0.1,
    honey=0.12,
    garnet=0.1,
)
kit.SURFACES.update(
    pearl=("#F4EADF", 0.04, 0.06),
    honey=("#E39A22", 0.08, 0.06),
    wine=("#6E1E3C", 0.08, 0.08),
    garnet=("#A8264C", 0.06, 0.16),
    carrot=("#E27A28", 0.10, 0.10),
    olives=("#7E8B34", 0.12, 0.22),
    silk=("#D9628C", 0.05, 0.06),
    salt=("#F7F3EA", 0.05, 0.06),
    spice=("#D9642A", 0.12, 0.14),
    cream2=("#FFF1D6", 0.04, 0.04),
    tyrian=("#7A2656", 0.06, 0.08),
    sky=("#5C93B8", 0.05, 0.06),
    parchment=("#EFDDB2", 0.10, 0.06),
    ink=("#3A2418", 0, 0),
)
THINGS = {}  # name → function


def thing(draw):
    """Registers a function under its name, which is the picture's name, too. A _ at its end is left out: it only keeps
    the function apart from other names in the file."""
    THINGS[draw.__name__.strip("_")] = draw
    return draw


class Thing(gods.God, town.Town, land.Land, works.Works):
    """A figure made of the kit's parts, but with rounder balls than on the map."""

    def in_one_surface(self, surface):
        """Gives everything the same surface."""
        parts, self.faces = self.faces, {}
        for part in parts.values():
            self.add_faces(surface, *part)
        return self

    def fitted(self):
        """Moves and scales everything so that it fills its picture."""
        points = np.array([point for group in self.faces.values() for point in group[0]])
        right, up = np.array(NEAR.right), np.array(NEAR.camera.cross(NEAR.right))
        across, high = points @ right, points @ up
        scale = (SIDE - 2 * MARGIN) / PX / max(np.ptp(across), np.ptp(high))
        middle = Vector(right * (across.max() + across.min()) / 2 + up * (high.max() + high.min()) / 2)
        for surface, (points, faces, shades, smooth) in self.faces.items():
            self.faces[surface] = [(point - middle) * scale for point in points], faces, shades, smooth
        return self


class Still(Sheet):
    """A sheet whose metals and glazes shine in two more lights."""

    def render(self):
        usual_oversample, kit.OVERSAMPLE = kit.OVERSAMPLE, 1  # is enough: panels show these pictures at half their size
        super().render()
        kit.OVERSAMPLE = usual_oversample

    def stage(self, width, height):
        scene = super().stage(width, height)
        kit.add_sun(scene, "back", (1.0, 0.8, 0.5), 1.5, 0.5, (1, 0.86, 0.68))
        kit.add_sun(scene, "front", (0.5, -1, 0.1), 0.45, 0.5, (1, 0.84, 0.7))
        bpy.data.lights["sun"].angle = 0.2
        return scene

    def shoot(self, scene):
        """Replaces the matt shaders of METALS and GLAZED before the picture is taken."""
        for material in bpy.data.materials:
            roughness = METALS.get(material.name) or GLAZED.get(material.name)
            if roughness:
                tree = material.node_tree
                matt = next(node for node in tree.nodes if node.type == "BSDF_DIFFUSE")
                shiny = tree.nodes.new("ShaderNodeBsdfPrincipled")
                shiny.inputs["Roughness"].default_value = roughness
                shiny.inputs["Specular"].default_value = 0.5
                shiny.inputs["Metallic"].default_value = 0.62 if material.name in METALS else 0
                tree.links.new(matt.inputs["Color"].links[0].from_socket, shiny.inputs["Base Color"])
                tree.links.new(shiny.outputs[0], matt.outputs[0].links[0].to_socket)
        return super().shoot(scene)


def contoured(picture):
    """Darkens the rim a little, so that even small white things stand out on a light panel."""
    blurred = kit.smooth(picture[..., 3:].astype(np.float32) / 255, 50)
    inner = np.clip((blurred - 0.45) / 0.5, 0, 1)  # 0 at the rim
    shade = 0.55 * (1 - inner) ** 1.3
    colour = picture[..., :3] * (1 - shade + shade * np.array([0.50, 0.34, 0.28], np.float32))
    return np.concatenate([colour.astype(np.uint8), picture[..., 3:]], 2)


class Things:
    """Draws the named things for art/draw, all on one sheet."""

    def __init__(self, *names):
        self.names = names

    def write(self, path):
        kit.Sprite.BALL = kit.sphere(subdivisions=3)
        # `path` ends in icons/gear for a whole family, in icons/Things/wine for a single thing
        folder = Path(path).parent
        folder = folder if folder.name == "Things" else folder / "Things"
        sheet = Still(cell=(SIDE, SIDE), pivot=(SIDE // 2, SIDE // 2), samples=12, view=NEAR)
        for name in self.names:
            figure = Thing(seed=zlib.crc32(name.encode()))
            THINGS[name](figure)
            sheet.add(name, figure.fitted())
        sheet.render()
        for name in self.names:
            write_png(f"{folder}/{name}.png", contoured(sheet.pictures[name][0]))
