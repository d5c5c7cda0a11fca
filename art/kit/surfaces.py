"""The paints of all sprites: what colour each surface has and how it varies."""
import bpy
from pictures import channels

COURSED, PAVED = "coursed", "paved"  # masonry on walls, on the ground

# name: (sRGB colour, variation over space, variation from part to part[, masonry pattern, its size])
# Full sun makes a level surface a fifth brighter: choose a colour that is darker than the picture shall be.
SURFACES = {
    # walls
    "cream": ("#F0DDB4", 0.10, 0.05),
    "ochre": ("#E3B568", 0.12, 0.06),
    "rose": ("#DDA07C", 0.12, 0.06),
    "white": ("#EEE2CA", 0.08, 0.05),
    "red": ("#A8402C", 0.12, 0.06),
    "mud": ("#B98F5F", 0.22, 0.10),
    "brick": ("#BE8560", 0.12, 0.06, COURSED, 0.22),
    "ashlar": ("#DCC9A2", 0.10, 0.05, COURSED, 0.34),
    "fieldstone": ("#C2B293", 0.16, 0.14, COURSED, 0.26),
    "whitestone": ("#EBE1CE", 0.08, 0.06, COURSED, 0.40),
    # roofs
    "tile": ("#B56F47", 0.16, 0.36),
    "oldtile": ("#A9744C", 0.20, 0.40),
    "rosetile": ("#AD644A", 0.16, 0.36),
    "ridge": ("#BF7A50", 0.10, 0.16),
    "thatch": ("#BE9C62", 0.25, 0.26),
    "copper": ("#86B5A0", 0.14, 0.16),
    # stone
    "marble": ("#E6DCC8", 0.08, 0.07),
    "stone": ("#CDBB98", 0.14, 0.12),
    "rock": ("#A9A08E", 0.22, 0.16),
    # wood, metal, cloth, clay
    "wood": ("#8A5A34", 0.20, 0.22),
    "timber": ("#B98650", 0.18, 0.20),
    "door": ("#7A4526", 0.15, 0.15),
    "dark": ("#4A3024", 0.10, 0.05),
    "bronze": ("#8E7B45", 0.15, 0.06),
    "gold": ("#E8B23A", 0.08, 0.06),
    "crimson": ("#B8322C", 0.08, 0.06),
    "blue": ("#3F78A0", 0.08, 0.06),
    "canvas": ("#F3E3C0", 0.06, 0.05),
    "clay": ("#C9774A", 0.12, 0.22),
    # ground
    "earth": ("#C3A069", 0.16, 0.08),
    "sand": ("#DCC18A", 0.12, 0.06),
    "soil": ("#8E6A43", 0.20, 0.18),
    "grass": ("#718B40", 0.14, 0.08),
    "paving": ("#D8C6A0", 0.10, 0.05, PAVED, 0.34),
    "flags": ("#DDCFB0", 0.08, 0.05, PAVED, 0.50),
    "water": ("#4E9FA6", 0.12, 0.00),
    # plants
    "cypress": ("#3F6B38", 0.22, 0.30),
    "pine": ("#55833C", 0.20, 0.32),
    "olive": ("#8C9F62", 0.18, 0.30),
    "leaf": ("#6B9640", 0.20, 0.32),
    "vine": ("#6E8F38", 0.20, 0.30),
    "wheat": ("#D2B05A", 0.20, 0.24),
    "flower": ("#D8587A", 0.10, 0.30),
    # soldiers: skin, steel, furs, hair and cloth
    "pale": ("#D9A27A", 0.06, 0.05),
    "steel": ("#A9AEB0", 0.10, 0.10),
    "pelt": ("#6F4A30", 0.20, 0.16),
    "hair": ("#C08A3C", 0.16, 0.14),
    "ginger": ("#B4632C", 0.16, 0.14),
    "mane": ("#2F2019", 0.10, 0.05),
    "leather": ("#8F5B34", 0.12, 0.10),
    "wolf": ("#8D8578", 0.20, 0.20),
    "forest": ("#5F7A3C", 0.10, 0.08),
    "night": ("#3E3A55", 0.08, 0.06),
    "grey": ("#B9B4A8", 0.12, 0.08),
    "snow": ("#EEF0F0", 0.06, 0.06),
    "straw": ("#D9B86A", 0.14, 0.12),
    # shops and workshops
    "silver": ("#C3CBCC", 0.08, 0.10),
    "iron": ("#5E636B", 0.14, 0.12),
    "lead": ("#8D949C", 0.12, 0.12),
    "ironore": ("#9A5237", 0.20, 0.25),
    "purple": ("#7B4A8C", 0.08, 0.08),
    "pink": ("#E39AA0", 0.06, 0.10),
    "orange": ("#DE8530", 0.08, 0.15),
    "teal": ("#3E9188", 0.08, 0.08),
    "rawmarble": ("#D3C8B2", 0.16, 0.16),
    "rawstone": ("#B7A585", 0.20, 0.20),
    "rawclay": ("#B4734B", 0.20, 0.24),
    "gilt": ("#C8963A", 0.12, 0.06),  # old gold, darker than "gold"
    "redrock": ("#A67A5E", 0.22, 0.16),
    "bread": ("#C98A45", 0.14, 0.20),
    "greens": ("#7FA63C", 0.14, 0.25),
    "ember": ("#E8692A", 0.10, 0.20),
    # great buildings and figures
    "wrought": ("#8C8F96", 0.12, 0.14),
    "skin": ("#D79E73", 0.06, 0.10),
    "brass": ("#B4813C", 0.12, 0.08),
    "green": ("#4F8A57", 0.08, 0.08),
    "black": ("#4B4A50", 0.10, 0.10),
    "horse": ("#8A5B3B", 0.12, 0.10),
    "fur": ("#8C6B49", 0.30, 0.25),
    "porphyry": ("#8E4A4C", 0.16, 0.08),
    "schist": ("#7E8794", 0.14, 0.10),
    "fish": ("#8FAAB4", 0.12, 0.20),
    "meat": ("#B9524A", 0.16, 0.16),
    "lemon": ("#E2C644", 0.08, 0.10),
    "glass": ("#7FC0BE", 0.10, 0.20),
    "linen": ("#EADFC2", 0.06, 0.06),
    "amber": ("#D9892B", 0.14, 0.20),
    # open country
    "shingle": ("#7E5E42", 0.20, 0.36),
    "slate": ("#7A6A58", 0.20, 0.32),
    "claybank": ("#A4734F", 0.22, 0.16),
    "claywet": ("#7E5036", 0.14, 0.08),
    "mudwater": ("#8C8C74", 0.10, 0.00),
    "marblerock": ("#BDB5A6", 0.16, 0.18),
    "rust": ("#9C5B3E", 0.20, 0.20),
    "ironrock": ("#7F6A5E", 0.20, 0.18),
    "leadrock": ("#77808A", 0.18, 0.16),
    "galena": ("#59636E", 0.14, 0.12),
    "cliff": ("#A39884", 0.20, 0.20),
    "moss": ("#7E8F4A", 0.16, 0.16),
    "dry": ("#C1AF62", 0.18, 0.22),
    "char": ("#4B433E", 0.20, 0.20),
    "reed": ("#A98E55", 0.20, 0.24),
    "bone": ("#E9DFC6", 0.08, 0.08),
    "hide": ("#A4744A", 0.18, 0.18),
    "plum": ("#77406E", 0.10, 0.08),
    "lime": ("#F1EAD6", 0.03, 0.02),
    "redearth": ("#AC7650", 0.18, 0.10),
    "bark": ("#6E4A30", 0.20, 0.22),
    "wool": ("#EDE3CE", 0.08, 0.06),
    "rope": ("#D9C08A", 0.08, 0.06),
    # fire shines by itself
    "flame": ("#FFD76A", 0, 0),
    "blaze": ("#F2772B", 0, 0),
}
GLOWING = "flame", "blaze"


def linear(hex_colour):
    """The linear colour of "#RRGGBB"."""
    values = [value / 255 for value in channels(hex_colour)]
    return [value / 12.92 if value <= 0.04045 else ((value + 0.055) / 1.055) ** 2.4 for value in values]  # sRGB


def material_of(surface):
    """The material of a surface: its colour, varied softly over space and with the shade of each part."""
    if surface in bpy.data.materials:
        return bpy.data.materials[surface]
    colour, by_noise, by_shade, *masonry = SURFACES[surface]
    material = bpy.data.materials.new(surface)
    material.use_nodes = True
    tree = material.node_tree
    tree.nodes.clear()

    def node(kind, **inputs):
        """Adds a node. Its inputs are given by name, or as `_0`, `_1` … by their number."""
        added = tree.nodes.new(f"ShaderNode{kind}")
        for key, value in inputs.items():
            socket = added.inputs[int(key[1:]) if key[0] == "_" else key]
            if isinstance(value, bpy.types.NodeSocket):
                tree.links.new(value, socket)
            else:
                socket.default_value = value
        return added

    def multiply_add(value, factor, summand=0.0):
        added = node("Math", _0=value, _1=factor, _2=summand)
        added.operation = "MULTIPLY_ADD"
        return added.outputs[0]

    position = node("TexCoord").outputs["Object"]
    noise_value = node("TexNoise", Vector=position, Scale=3.1, Detail=4.0, Roughness=0.62).outputs["Fac"]
    attribute = node("Attribute")
    attribute.attribute_name = "shade"
    shade = attribute.outputs["Fac"]
    # 1 on average, as noise and shade are 0.5 on average
    brightness = multiply_add(
        shade, by_shade, multiply_add(noise_value, by_noise * 2.2, 1 - by_noise * 1.1 - by_shade / 2)
    )
    if masonry:
        pattern, size = masonry
        axes = node("SeparateXYZ", Vector=position).outputs
        # A wall runs along X or Y, and the other one stays the same: their sum is the place along any wall
        along = axes["X"] if pattern == PAVED else multiply_add(axes["X"], 1.0, axes["Y"])
        across = axes["Y"] if pattern == PAVED else axes["Z"]
        bricks = node(
            "TexBrick",
            Vector=node("CombineXYZ", X=along, Y=across).outputs[0],
            Scale=1.0,
            Color1=(1.04, 1.04, 1.04, 1),
            Color2=(0.92, 0.92, 0.92, 1),
            Mortar=(0.72, 0.72, 0.72, 1),
        )
        bricks.inputs["Mortar Size"].default_value = 0.018
        bricks.inputs["Brick Width"].default_value = size
        bricks.inputs["Row Height"].default_value = size * (0.7 if pattern == PAVED else 0.5)
        brightness = multiply_add(brightness, bricks.outputs["Color"])
    varied_colour = node(
        "HueSaturation",
        Color=(*linear(colour), 1),
        Value=brightness,
        Hue=multiply_add(noise_value, 0.03, 0.485),
        Saturation=multiply_add(shade, -by_shade * 0.7, 1 + by_shade * 0.3),
    )
    paint = (
        node("Emission", Color=(*linear(colour), 1))
        if surface in GLOWING
        else node("BsdfDiffuse", Color=varied_colour.outputs[0])
    )
    node("OutputMaterial", Surface=paint.outputs[0])
    solid = node("OutputAOV", Value=1.0)  # lets kit.shoot() tell an object from its shadow
    solid.name = "solid"
    return material
