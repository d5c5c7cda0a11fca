"""Roman building kit for the city map's sprites (Blender 3.4, Cycles on the CPU).

One tile is one unit.  The origin is the centre of the footprint; x runs to the lower right of the
screen, y to the upper right, z up.  Seen by the camera are the faces 's' (towards -y, lower left,
sunlit) and 'e' (towards +x, lower right, in soft shade).

    s = Sprite(3, seed=7)
    s.yard('earth')
    s.house(0, 0, 1.8, 1.4, wall='ochre', roof='gable')
    s.cypress(-1.1, 1.0)
    picture, entry = s.render()

More parts: town.py, land.py, works.py.  Descriptions are registered in book.py.
"""
import bpy, math, os, random, tempfile
from contextlib import contextmanager
import numpy as np
from mathutils import Matrix, Vector, noise

# ---------------------------------------------------------------- palette and surfaces

COURSED, PAVED = 'coursed', 'paved'  # masonry on walls, on the ground

# name: (sRGB colour, variation over space, variation from piece to piece[, masonry pattern, its size])
# Full sun lifts a level surface by a fifth: paint darker than the picture shall be.
SURFACES = {
    # walls
    'cream': ('#F0DDB4', 0.10, 0.05),
    'ochre': ('#E3B568', 0.12, 0.06),
    'rose': ('#DDA07C', 0.12, 0.06),
    'white': ('#EEE2CA', 0.08, 0.05),
    'red': ('#A8402C', 0.12, 0.06),
    'mud': ('#B98F5F', 0.22, 0.10),
    'brick': ('#BE8560', 0.12, 0.06, COURSED, 0.22),
    'ashlar': ('#DCC9A2', 0.10, 0.05, COURSED, 0.34),
    'fieldstone': ('#C2B293', 0.16, 0.14, COURSED, 0.26),
    'whitestone': ('#EBE1CE', 0.08, 0.06, COURSED, 0.40),
    # roofs
    'tile': ('#B56F47', 0.16, 0.36),
    'oldtile': ('#A9744C', 0.20, 0.40),
    'rosetile': ('#AD644A', 0.16, 0.36),
    'ridge': ('#BF7A50', 0.10, 0.16),
    'thatch': ('#BE9C62', 0.25, 0.26),
    'copper': ('#86B5A0', 0.14, 0.16),
    # stone
    'marble': ('#E6DCC8', 0.08, 0.07),
    'stone': ('#CDBB98', 0.14, 0.12),
    'rock': ('#A9A08E', 0.22, 0.16),
    # wood, metal, cloth, clay
    'wood': ('#8A5A34', 0.20, 0.22),
    'timber': ('#B98650', 0.18, 0.20),
    'door': ('#7A4526', 0.15, 0.15),
    'dark': ('#4A3024', 0.10, 0.05),
    'bronze': ('#8E7B45', 0.15, 0.06),
    'gold': ('#E8B23A', 0.08, 0.06),
    'crimson': ('#B8322C', 0.08, 0.06),
    'blue': ('#3F78A0', 0.08, 0.06),
    'canvas': ('#F3E3C0', 0.06, 0.05),
    'clay': ('#C9774A', 0.12, 0.22),
    # ground
    'earth': ('#C3A069', 0.16, 0.08),
    'sand': ('#DCC18A', 0.12, 0.06),
    'soil': ('#8E6A43', 0.20, 0.18),
    'grass': ('#718B40', 0.14, 0.08),
    'paving': ('#D8C6A0', 0.10, 0.05, PAVED, 0.34),
    'flags': ('#DDCFB0', 0.08, 0.05, PAVED, 0.50),
    'water': ('#4E9FA6', 0.12, 0.00),
    # plants
    'cypress': ('#3F6B38', 0.22, 0.30),
    'pine': ('#55833C', 0.20, 0.32),
    'olive': ('#8C9F62', 0.18, 0.30),
    'leaf': ('#6B9640', 0.20, 0.32),
    'vine': ('#6E8F38', 0.20, 0.30),
    'wheat': ('#D2B05A', 0.20, 0.24),
    'flower': ('#D8587A', 0.10, 0.30),
    # soldiers
    'pale': ('#D9A27A', 0.06, 0.05),
    'steel': ('#A9AEB0', 0.10, 0.10),
    'pelt': ('#6F4A30', 0.20, 0.16),
    'hair': ('#C08A3C', 0.16, 0.14),
    'ginger': ('#B4632C', 0.16, 0.14),
    'mane': ('#2F2019', 0.10, 0.05),
    'leather': ('#8F5B34', 0.12, 0.10),
    'wolf': ('#8D8578', 0.20, 0.20),
    'forest': ('#5F7A3C', 0.10, 0.08),
    'night': ('#3E3A55', 0.08, 0.06),
    'grey': ('#B9B4A8', 0.12, 0.08),
    'snow': ('#EEF0F0', 0.06, 0.06),
    'straw': ('#D9B86A', 0.14, 0.12),
    # shops and workshops
    'silver': ('#C3CBCC', 0.08, 0.10),
    'iron': ('#5E636B', 0.14, 0.12),
    'lead': ('#8D949C', 0.12, 0.12),
    'ironore': ('#9A5237', 0.20, 0.25),
    'purple': ('#7B4A8C', 0.08, 0.08),
    'pink': ('#E39AA0', 0.06, 0.10),
    'orange': ('#DE8530', 0.08, 0.15),
    'teal': ('#3E9188', 0.08, 0.08),
    'rawmarble': ('#D3C8B2', 0.16, 0.16),
    'rawstone': ('#B7A585', 0.20, 0.20),
    'rawclay': ('#B4734B', 0.20, 0.24),
    'gilt': ('#C8963A', 0.12, 0.06),
    'redrock': ('#A67A5E', 0.22, 0.16),
    'bread': ('#C98A45', 0.14, 0.20),
    'greens': ('#7FA63C', 0.14, 0.25),
    'ember': ('#E8692A', 0.10, 0.20),
    # great buildings and figures
    'wrought': ('#8C8F96', 0.12, 0.14),
    'skin': ('#D79E73', 0.06, 0.10),
    'brass': ('#B4813C', 0.12, 0.08),
    'green': ('#4F8A57', 0.08, 0.08),
    'black': ('#4B4A50', 0.10, 0.10),
    'horse': ('#8A5B3B', 0.12, 0.10),
    'fur': ('#8C6B49', 0.30, 0.25),
    'porphyry': ('#8E4A4C', 0.16, 0.08),
    'schist': ('#7E8794', 0.14, 0.10),
    'fish': ('#8FAAB4', 0.12, 0.20),
    'meat': ('#B9524A', 0.16, 0.16),
    'lemon': ('#E2C644', 0.08, 0.10),
    'glass': ('#7FC0BE', 0.10, 0.20),
    'linen': ('#EADFC2', 0.06, 0.06),
    'amber': ('#D9892B', 0.14, 0.20),
    # open country
    'shingle': ('#7E5E42', 0.20, 0.36),
    'slate': ('#7A6A58', 0.20, 0.32),
    'claybank': ('#A4734F', 0.22, 0.16),
    'claywet': ('#7E5036', 0.14, 0.08),
    'mudwater': ('#8C8C74', 0.10, 0.00),
    'marblerock': ('#BDB5A6', 0.16, 0.18),
    'rust': ('#9C5B3E', 0.20, 0.20),
    'ironrock': ('#7F6A5E', 0.20, 0.18),
    'leadrock': ('#77808A', 0.18, 0.16),
    'galena': ('#59636E', 0.14, 0.12),
    'cliff': ('#A39884', 0.20, 0.20),
    'moss': ('#7E8F4A', 0.16, 0.16),
    'dry': ('#C1AF62', 0.18, 0.22),
    'char': ('#4B433E', 0.20, 0.20),
    'reed': ('#A98E55', 0.20, 0.24),
    'bone': ('#E9DFC6', 0.08, 0.08),
    'hide': ('#A4744A', 0.18, 0.18),
    'plum': ('#77406E', 0.10, 0.08),
    'lime': ('#F1EAD6', 0.03, 0.02),
    'redearth': ('#AC7650', 0.18, 0.10),
    'bark': ('#6E4A30', 0.20, 0.22),
    'wool': ('#EDE3CE', 0.08, 0.06),
    'rope': ('#D9C08A', 0.08, 0.06),
    # fire shines by itself
    'flame': ('#FFD76A', 0, 0),
    'blaze': ('#F2772B', 0, 0),
}
GLOWING = 'flame', 'blaze'


def linear(hex_colour):
    """'#RRGGBB' as a linear colour."""
    srgb = [int(hex_colour[i : i + 2], 16) / 255 for i in (1, 3, 5)]
    return [c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4 for c in srgb]


def surface(name):
    """The material of that name: its colour, varied softly over space and from piece to piece."""
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    colour, by_noise, by_piece, *masonry = SURFACES[name]
    material = bpy.data.materials.new(name)
    material.use_nodes = True
    tree = material.node_tree
    tree.nodes.clear()

    def node(kind, **inputs):
        """Adds a node; `_0`, `_1` … name inputs by their number."""
        made = tree.nodes.new('ShaderNode' + kind)
        for key, value in inputs.items():
            socket = made.inputs[int(key[1:]) if key[0] == '_' else key]
            if isinstance(value, bpy.types.NodeSocket):
                tree.links.new(value, socket)
            else:
                socket.default_value = value
        return made

    def multiply_add(a, b, c=0.0):
        made = node('Math', _0=a, _1=b, _2=c)
        made.operation = 'MULTIPLY_ADD'
        return made.outputs[0]

    place = node('TexCoord').outputs['Object']
    cloud = node('TexNoise', Vector=place, Scale=3.1, Detail=4.0, Roughness=0.62).outputs['Fac']
    attribute = node('Attribute')
    attribute.attribute_name = 'piece'
    piece = attribute.outputs['Fac']
    value = multiply_add(piece, by_piece, multiply_add(cloud, by_noise * 2.2, 1 - by_noise * 1.1 - by_piece / 2))
    if masonry:
        pattern, size = masonry
        axes = node('SeparateXYZ', Vector=place).outputs
        along = axes['X'] if pattern == PAVED else multiply_add(axes['X'], 1.0, axes['Y'])
        across = axes['Y'] if pattern == PAVED else axes['Z']
        bricks = node(
            'TexBrick',
            Vector=node('CombineXYZ', X=along, Y=across).outputs[0],
            Scale=1.0,
            Color1=(1.04, 1.04, 1.04, 1),
            Color2=(0.92, 0.92, 0.92, 1),
            Mortar=(0.72, 0.72, 0.72, 1),
        )
        bricks.inputs['Mortar Size'].default_value = 0.018
        bricks.inputs['Brick Width'].default_value = size
        bricks.inputs['Row Height'].default_value = size * (0.7 if pattern == PAVED else 0.5)
        value = multiply_add(value, bricks.outputs['Color'])
    shade = node(
        'HueSaturation',
        Color=(*linear(colour), 1),
        Value=value,
        Hue=multiply_add(cloud, 0.03, 0.485),
        Saturation=multiply_add(piece, -by_piece * 0.7, 1 + by_piece * 0.3),
    )
    paint = (
        node('Emission', Color=(*linear(colour), 1)) if name in GLOWING else node('BsdfDiffuse', Color=shade.outputs[0])
    )
    node('OutputMaterial', Surface=paint.outputs[0])
    solid = node('OutputAOV', Value=1.0)  # tells the object from its shadow
    solid.name = 'solid'
    return material


# ---------------------------------------------------------------- the stage: camera, light, canvas

# Footprint's side in tiles: canvas in px, height of the pivot above its foot in px
CANVAS = {
    1: (128, 0),
    2: (256, 16),
    3: (256, 32),
    4: (256, 48),
    5: (384, 64),
    6: (512, 78),
    7: (512, 97),
    8: (512, 113),
    9: (768, 123),
    18: (1152, 272),
}
PX = 64 / math.sqrt(2)  # pixels per unit on the camera's plane
RIGHT = Vector((1, 1, 0)) / math.sqrt(2)
UP = Vector((-1, 1, math.sqrt(6))) / math.sqrt(8)
TOWARDS_CAMERA = Vector((1, -1, math.sqrt(2 / 3))).normalized()
TOWARDS_SUN = Vector((-0.50, -0.86, 1.25)).normalized()  # high, from the left: short shadows to the right
OVERSAMPLE, DRAFT = 2, False  # a draft is grainy and quick
SHADOW_REACH = 0.45  # tiles beyond the footprint over which a shadow fades out


def samples(size):
    """Rays to a pixel; calm() smooths the light afterwards, so great pictures need few."""
    return 8 if DRAFT else next(n for limit, n in ((3, 40), (6, 26), (9, 18), (99, 13)) if size < limit)


def stage(size):
    """An empty scene with the camera that fits the canvas of this size, the sun, the sky and the ground."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    canvas, pivot = CANVAS[size]

    def place(name, data):
        made = bpy.data.objects.new(name, data)
        scene.collection.objects.link(made)
        return made

    camera = bpy.data.cameras.new('camera')
    camera.type, camera.ortho_scale = 'ORTHO', canvas / PX
    scene.camera = place('camera', camera)
    scene.camera.rotation_euler = TOWARDS_CAMERA.to_track_quat('Z', 'Y').to_euler()
    scene.camera.location = (
        TOWARDS_CAMERA * 60 + RIGHT * (canvas / 2 - 32 * size) / PX + UP * (canvas / 2 - pivot - 16) / PX
    )

    sun = bpy.data.lights.new('sun', 'SUN')
    sun.energy, sun.angle, sun.color = 3.5, 0.05, (1, 0.90, 0.73)
    place('sun', sun).rotation_euler = TOWARDS_SUN.to_track_quat('Z', 'Y').to_euler()
    scene.world = bpy.data.worlds.new('sky')
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes['Background'].inputs
    sky[0].default_value, sky[1].default_value = (0.66, 0.76, 1, 1), 0.95

    reach = size / 2 + 2
    ground = bpy.data.meshes.new('ground')
    ground.from_pydata(
        [(-reach, -reach, 0), (reach, -reach, 0), (reach, reach, 0), (-reach, reach, 0)], [], [(0, 1, 2, 3)]
    )
    place('ground', ground).is_shadow_catcher = True

    render, cycles = scene.render, scene.cycles
    render.engine, render.film_transparent = 'CYCLES', True
    render.resolution_x = render.resolution_y = canvas * OVERSAMPLE
    cycles.samples, cycles.use_denoising = samples(size), False
    cycles.max_bounces, cycles.diffuse_bounces, cycles.sample_clamp_indirect = 3, 2, 2
    cycles.caustics_reflective = cycles.caustics_refractive = False
    cycles.pixel_filter_type, cycles.filter_width = 'BLACKMAN_HARRIS', 1.6
    bpy.context.view_layer.aovs.add().name = 'solid'
    bpy.context.view_layer.aovs['solid'].type = 'VALUE'
    bpy.context.view_layer.cycles.denoising_store_passes = True
    return scene


def shoot(scene, size):
    """Render the scene; the picture as premultiplied linear RGBA with the shadow faded out around the footprint."""
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    layers, output = tree.nodes.new('CompositorNodeRLayers'), tree.nodes.new('CompositorNodeOutputFile')
    output.base_path = folder = tempfile.mkdtemp()
    output.format.file_format, output.format.color_depth, output.format.color_mode, output.format.exr_codec = (
        'OPEN_EXR',
        '32',
        'RGBA',
        'NONE',
    )
    output.file_slots.clear()
    for name in ('Image', 'solid', 'Denoising Albedo', 'Denoising Normal'):
        output.file_slots.new(name)
        tree.links.new(layers.outputs[name], output.inputs[name])
    tree.links.new(layers.outputs['Image'], tree.nodes.new('CompositorNodeComposite').inputs[0])
    bpy.ops.render.render()

    def load(name):
        path = os.path.join(folder, name + '%04d.exr' % scene.frame_current)
        image = bpy.data.images.load(path)
        pixels = np.empty(image.size[0] * image.size[1] * 4, np.float32)
        image.pixels.foreach_get(pixels)
        os.remove(path)
        height = image.size[1]
        bpy.data.images.remove(image)
        return pixels.reshape(height, -1, 4)[::-1]

    picture, solid = load('Image'), np.clip(load('solid')[..., :1], 0, 1)
    albedo, normal = load('Denoising Albedo'), load('Denoising Normal')
    rows, columns = (solid[..., 0].any(axis).nonzero()[0] for axis in (1, 0))
    used = np.s_[rows[0] : rows[-1] + 1, columns[0] : columns[-1] + 1, :3]
    picture[used] = calm(picture[used], albedo[used], normal[used])
    os.rmdir(folder)
    canvas, pivot = CANVAS[size]
    rows, columns = np.mgrid[0 : canvas * OVERSAMPLE, 0 : canvas * OVERSAMPLE] / OVERSAMPLE
    across, down = (columns - 32 * size) / 32, (rows - (canvas - pivot - 16)) / 16
    outside = np.maximum(np.abs(across + down) / 2, np.abs(down - across) / 2) - size / 2
    fade = np.clip(1 - outside / SHADOW_REACH, 0, 1)
    fade *= np.clip(columns / 6, 0, 1) * np.clip((canvas - 1 - columns) / 10, 0, 1) * np.clip((canvas - rows) / 3, 0, 1)
    fade = (fade * fade * (3 - 2 * fade))[..., None]
    shadow = np.clip(smooth(np.clip(picture[..., 3:] - solid, 0, 1)) - 0.04, 0, 1) * (solid < 0.999)
    keep = np.concatenate([picture[..., :3], np.minimum(solid, picture[..., 3:])], 2)
    tint = np.array([0.10, 0.07, 0.14], np.float32) * 0.35  # shadows lean to violet, never to black
    alpha = shadow * fade * 0.80
    return np.concatenate([keep[..., :3] + tint * alpha, keep[..., 3:] + alpha], 2)


def calm(colour, albedo, normal, reach=3):
    """Takes the grain out of the light alone: divides the paint out, averages twice over like-facing, like-lit
    neighbours (bolder in deep shade, where the grain is) and puts the paint back, so that every texture stays crisp."""
    light = colour / (albedo + 0.01)
    for _ in range(2):
        level = np.log(smooth(light.mean(2), 1) + 0.15)
        total, weights = light * 1.0, np.ones(level.shape, np.float32)
        for dy in range(-reach, reach + 1):
            for dx in range(-reach + (dy + reach) % 2, reach + 1, 2):  # every other neighbour, like a chessboard
                shift = lambda field: np.roll(field, (dy, dx), (0, 1))
                facing = ((shift(normal) - normal) ** 2).sum(2)
                weight = np.exp(-facing * 12 - (shift(level) - level) ** 2 * 18 - (dx * dx + dy * dy) / 12)
                total += shift(light) * weight[..., None]
                weights += weight
        light = total / weights[..., None]
    return light * (albedo + 0.01)


def read_picture(path):
    """A finished picture as it was stored."""
    image = bpy.data.images.load(path)
    pixels = np.empty(image.size[0] * image.size[1] * 4, np.float32)
    image.pixels.foreach_get(pixels)
    height = image.size[1]
    bpy.data.images.remove(image)
    return (pixels.reshape(height, -1, 4)[::-1] * 255 + 0.5).astype(np.uint8)


def smooth(field, rounds=2):
    """A small binomial blur: takes the grain out of the shadow."""
    for _ in range(rounds):
        for axis in (0, 1):
            field = (np.roll(field, 1, axis) + 2 * field + np.roll(field, -1, axis)) / 4
    return field


def develop(picture):
    """Premultiplied linear RGBA at double size to a finished 8-bit sRGB picture at map size."""
    height, width = (n // OVERSAMPLE for n in picture.shape[:2])
    picture = picture.reshape(height, OVERSAMPLE, width, OVERSAMPLE, 4).mean((1, 3))
    alpha = np.clip(picture[..., 3:], 0, 1)
    colour = picture[..., :3] / np.maximum(alpha, 1e-4)
    colour = np.where(colour > 0.6, 0.6 + 0.4 * np.tanh((colour - 0.6) / 0.55), colour)  # soft shoulder
    colour = np.where(colour <= 0.0031308, colour * 12.92, 1.055 * np.maximum(colour, 1e-6) ** (1 / 2.4) - 0.055)
    grey = colour @ np.array([0.3, 0.59, 0.11], np.float32)
    colour = grey[..., None] + (colour - grey[..., None]) * 1.05
    blurred = smooth(colour * alpha, 1) / np.maximum(smooth(alpha, 1), 1e-4)
    colour = np.where(alpha > 0.98, colour + 0.45 * (colour - blurred), colour)  # crisp at 1:1
    return (np.concatenate([np.clip(colour, 0, 1), alpha], 2) * 255 + 0.5).astype(np.uint8)


# ---------------------------------------------------------------- the parts


class Sprite:
    """A picture on its footprint of size x size tiles, or (size None) a piece on a free canvas of `canvas` px, trimmed.

    A piece's pivot is given in px right of and above the ground point of the origin; no `shadow` for parts that are
    laid over others.  The methods below are its parts."""

    def __init__(self, size, seed=0, canvas=160, pivot=(0, 0), shadow=True):
        self.free, self.pivot, self.shadow = size is None, pivot, shadow
        self.size = canvas / 64 if self.free else size  # the key in CANVAS; must not equal a footprint's
        if self.free:
            CANVAS[self.size] = canvas, canvas // 4 - 16  # the origin three quarters down the middle
        self.random, self.after = random.Random(seed), None  # `after` takes the finished picture, gives a better one
        self.frame, self.faces, self.points, self.banners = Matrix(), {}, {}, []

    def render(self):
        """The finished picture and its entry for sprites.json."""
        scene = stage(self.size)
        if not self.shadow:
            bpy.data.objects.remove(bpy.data.objects['ground'])
        for name, (points, faces, pieces, smooth_faces) in self.faces.items():
            mesh = bpy.data.meshes.new(name)
            mesh.from_pydata(points, [], faces)
            mesh.materials.append(surface(name))
            mesh.attributes.new('piece', 'FLOAT', 'FACE').data.foreach_set('value', pieces)
            mesh.polygons.foreach_set('use_smooth', smooth_faces)
            scene.collection.objects.link(bpy.data.objects.new(name, mesh))
        self.border(scene)
        picture = develop(shoot(scene, self.size))
        if self.after:
            picture = self.after(picture)
        canvas, pivot = CANVAS[self.size]
        entry = {'size': 0 if self.free else self.size, 'pivot': [32, canvas - pivot]}
        if self.free:
            rows, columns = ((picture[..., 3] > 2).any(axis).nonzero()[0] for axis in (1, 0))
            left, top = int(columns[0]), int(rows[0])
            picture = np.ascontiguousarray(picture[top : rows[-1] + 1, left : columns[-1] + 1])
            entry['pivot'] = [
                round(canvas / 2 + self.pivot[0] - left),
                round(canvas - canvas // 4 - self.pivot[1] - top),
            ]
        return picture, self.attach(picture, entry)

    def attach(self, picture, entry):
        """Adds the attach points to the entry, among them banners in full view: there the game lets cloth fly."""
        kinds = {
            'crimson': lambda r, g, b: r - g > 70,
            'standard': lambda r, g, b: r - g > 40,
            'blue': lambda r, g, b: b - r > 25,
            'gold': lambda r, g, b: r - b > 90 and g > 110,
        }
        for cloth, x, y in self.banners:
            column, row = entry['pivot'][0] + x + 4, entry['pivot'][1] - y + 11  # the cloth's middle
            patch = picture[max(0, row - 4) : row + 5, max(0, column - 1) : column + 2].reshape(-1, 4).astype(int)
            if (
                cloth in kinds
                and len(patch)
                and np.mean([a > 250 and kinds[cloth](r, g, b) for r, g, b, a in patch]) > 0.8
            ):
                self.points[
                    'Banner_%s%d' % (cloth, sum(name.startswith('Banner_' + cloth) for name in self.points) % 10)
                ] = [x, y]
        if self.points:
            entry['points'] = self.points
        return entry

    def border(self, scene):
        """Renders only the part of the canvas where the sprite and its shadow can be."""
        points = np.array([p for group in self.faces.values() for p in group[0]])
        both = np.concatenate([points, points + points[:, 2:] * np.array([0.40, 0.69, -1])]) if self.shadow else points
        canvas, pivot = CANVAS[self.size]
        middle = canvas / 2 if self.free else 32 * self.size
        across = 32 * (both[:, 0] + both[:, 1]) + middle
        up = 16 * (both[:, 1] - both[:, 0]) + both[:, 2] * PX * math.sqrt(0.75) + pivot + 16
        clip = lambda n: float(min(1, max(0, n / canvas)))
        render = scene.render
        render.use_border = True
        render.border_min_x, render.border_max_x = clip(across.min() - 6), clip(across.max() + 6)
        render.border_min_y, render.border_max_y = clip(up.min() - 6), clip(up.max() + 6)

    def mark(self, name, x, y, z=0):
        """An attach point (smoke, signs, animation) in pixels from the pivot, y up."""
        self.points[name] = self.pixel(x, y, z)

    def pixel(self, x, y, z):
        x, y, z = self.frame @ Vector((x, y, z))
        across, up = 32 * (x + y), 16 * (y - x) + z * PX * math.sqrt(0.75)
        home = (-self.pivot[0], -self.pivot[1]) if self.free else (32 * self.size - 32, 16)
        return [round(across + home[0]), round(up + home[1])]

    @contextmanager
    def at(self, x, y, z=0, turn=0, scale=1):
        """Parts inside the block are placed here, turned by so many degrees."""
        before = self.frame
        self.frame = (
            before
            @ Matrix.Translation((x, y, z))
            @ Matrix.Rotation(math.radians(turn), 4, 'Z')
            @ Matrix.Scale(scale, 4)
        )
        yield
        self.frame = before

    def mesh(self, name, points, faces, piece=None, smooth=False):
        """Faces in the surface of that name; `piece` (0 to 1, else drawn by lot) shades them as one piece."""
        all_points, all_faces, pieces, smooths = self.faces.setdefault(name, ([], [], [], []))
        first, piece = len(all_points), self.random.random() if piece is None else piece
        all_points += [self.frame @ Vector(p) for p in points]
        all_faces += [[first + i for i in face] for face in faces]
        pieces += [piece] * len(faces)
        smooths += [smooth] * len(faces)

    def hair(self):
        """A hair's breadth, added to every block so that no two faces share a plane (they would render black)."""
        return self.random.uniform(0, 0.004)

    # ---- solids

    def box(self, x, y, z, w, d, h, name, taper=0, piece=None):
        """A block standing on (x, y, z); taper draws in the top on every side."""
        a, b, h = w / 2 + self.hair(), d / 2 + self.hair(), h + self.hair()
        c, e = a - taper, b - taper
        self.mesh(
            name,
            [
                (x - a, y - b, z),
                (x + a, y - b, z),
                (x + a, y + b, z),
                (x - a, y + b, z),
                (x - c, y - e, z + h),
                (x + c, y - e, z + h),
                (x + c, y + e, z + h),
                (x - c, y + e, z + h),
            ],
            [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)],
            piece,
        )

    def turned(self, x, y, z, outline, name, sides=14, piece=None):
        """A round body from (radius, height) pairs, as from a potter's wheel."""
        points = [
            (x + r * math.cos(k * math.tau / sides), y + r * math.sin(k * math.tau / sides), z + h)
            for r, h in outline
            for k in range(sides)
        ]
        faces = [
            (i * sides + k, i * sides + (k + 1) % sides, (i + 1) * sides + (k + 1) % sides, (i + 1) * sides + k)
            for i in range(len(outline) - 1)
            for k in range(sides)
        ]
        self.mesh(name, points, faces, piece, smooth=True)
        self.mesh(name, points[-sides:], [tuple(range(sides))], piece)

    def pole(self, start, end, radius, name, sides=6):
        start, end = Vector(start), Vector(end)
        turn = (end - start).to_track_quat('Z', 'Y')
        ring = [
            turn @ Vector((radius * math.cos(k * math.tau / sides), radius * math.sin(k * math.tau / sides), 0))
            for k in range(sides)
        ]
        self.mesh(
            name,
            [start + p for p in ring] + [end + p for p in ring],
            [(k, (k + 1) % sides, sides + (k + 1) % sides, sides + k) for k in range(sides)]
            + [tuple(range(sides, 2 * sides))],
        )

    BALL = None

    def ball(self, x, y, z, radius, name, flat=1.0, rough=0.0, piece=None, smooth=True):
        """A ball, flattened and roughened at will: foliage, boulders, loaves, heaps."""
        if Sprite.BALL is None:
            import bmesh

            made = bmesh.new()
            bmesh.ops.create_icosphere(made, subdivisions=2, radius=1)
            Sprite.BALL = [v.co.copy() for v in made.verts], [[v.index for v in f.verts] for f in made.faces]
        shift = Vector([self.random.uniform(0, 50) for _ in range(3)])
        points = []
        for p in Sprite.BALL[0]:
            r = radius * (1 + rough * noise.noise(p * 1.4 + shift) * 1.8)
            points.append((x + p.x * r, y + p.y * r, z + p.z * r * flat))
        self.mesh(name, points, Sprite.BALL[1], piece, smooth)

    # ---- ground

    def sheet(self, name, w, d, z=0, rise=0.02, ragged=0.05, piece=0.5):
        """A thin layer of earth or turf with cut corners and a ragged rim."""
        steps, rim = round((w + d) * 7), []
        for k in range(steps):
            side, t = divmod(k / steps * 4, 1)
            x, y = ((2 * t - 1, -1), (1, 2 * t - 1), (1 - 2 * t, 1), (-1, 1 - 2 * t))[int(side)]
            x, y = x * w / 2, y * d / 2
            cut = max(0, abs(x) + abs(y) - (w + d) / 2 + 0.28) * 0.5 + self.random.uniform(0, ragged)
            rim.append((x - math.copysign(cut, x), y - math.copysign(cut, y)))
        self.mesh(
            name,
            [(x, y, z) for x, y in rim] + [(x * 0.985, y * 0.985, z + rise) for x, y in rim],
            [(k, (k + 1) % steps, steps + (k + 1) % steps, steps + k) for k in range(steps)]
            + [tuple(range(steps, 2 * steps))],
            piece,
        )

    def yard(self, name='earth', inset=0.08, kerb=None, height=0.05):
        """The plot itself, a little smaller than the footprint: bare ground, or paving within a kerb."""
        across = self.size - 2 * inset
        if kerb:
            self.box(0, 0, 0, across, across, height, kerb, 0.01)
            self.box(0, 0, 0, across - 0.2, across - 0.2, height + 0.012, name)
        else:
            self.sheet(name, across, across)

    def patch(self, x, y, w, d, name, z=0.03, height=0.03):
        self.box(x, y, z, w, d, height, name, 0.01)

    def pool(self, x, y, w, d, z=0.05, rim='marble'):
        self.box(x, y, z, w, d, 0.09, rim, 0.01)
        self.box(x, y, z + 0.01, w - 0.14, d - 0.14, 0.085, 'water')

    # ---- roofs

    def slope(self, eave, along, rise, length, top=None, name='tile'):
        """Rows of roof tiles from the eave corner: `along` the eave, up the `rise`; `top(u)` trims hips (0 to 1)."""
        along, run = Vector(along).normalized(), Vector(rise).length
        up, eave = Vector(rise).normalized(), Vector(eave)
        out = along.cross(up)
        out = out if out.z > 0 else -out
        rib, course, bulge = (0.07, 0.34, 0.4) if name == 'thatch' else (0.145, 0.21, 1)
        ribs, courses = max(2, round(length / rib)), max(1, round(run / course))
        wide, tall = length / ribs, run / courses
        profile = [(0, 0), (0.26, 0), (0.36, 0.030), (0.64, 0.030), (0.74, 0), (1, 0)]
        for i in range(ribs):
            for j in range(courses):
                points = []
                for v, lift in ((j, 0.022), (j + 1, 0)):
                    for t, bump in profile:
                        u = (i + t) * wide
                        points.append(
                            eave
                            + along * u
                            + up * min(v * tall, run * (top(u / length) if top else 1))
                            + out * (bump * bulge + lift)
                        )
                if (points[6] - points[0]).length + (points[11] - points[5]).length > 1e-4:
                    self.mesh(name, points, [(k, k + 1, k + 7, k + 6) for k in range(5)])
        return wide

    def roof(self, x, y, z, w, d, kind='gable', pitch=0.52, name='tile', gable='cream', over=0.10, ridge=None):
        """A tiled roof over walls of w by d: gable, hip, shed (falls towards 's') or thatch on a gable."""
        cap = 'ridge' if name.endswith('tile') else name
        ridge = ridge or ('x' if w >= d else 'y')
        with self.at(x, y, z, 0 if ridge == 'x' else 90):
            w, d = (w, d) if ridge == 'x' else (d, w)
            a, b = w / 2 + over, d / 2 + over
            if kind == 'shed':
                rise = 2 * b * pitch * 0.7
                self.slope((-a, -b, 0), (1, 0, 0), (0, 2 * b, rise), 2 * a, name=name)
                inner = [
                    (-w / 2, -d / 2, 0),
                    (w / 2, -d / 2, 0),
                    (w / 2, d / 2, 0),
                    (-w / 2, d / 2, 0),
                    (-w / 2, d / 2, rise * 0.9),
                    (w / 2, d / 2, rise * 0.9),
                ]
                self.mesh(gable, inner, [(0, 3, 4), (1, 5, 2), (2, 5, 4, 3)], 0.5)
                return rise
            rise, cut = b * pitch, min(a, b) if kind == 'hip' else 0
            top = (lambda u: min(1, u * 2 * a / cut, (1 - u) * 2 * a / cut)) if cut else None
            self.slope((-a, -b, 0), (1, 0, 0), (0, b, rise), 2 * a, top, name)
            self.slope((a, b, 0), (-1, 0, 0), (0, -b, rise), 2 * a, top, name)
            if cut:
                end = lambda u: min(u, 1 - u) * 2
                self.slope((a, -b, 0), (0, 1, 0), (-cut, 0, rise), 2 * b, end, name)
                self.slope((-a, b, 0), (0, -1, 0), (cut, 0, rise), 2 * b, end, name)
                for sx in (-1, 1):
                    for sy in (-1, 1):
                        self.pole((sx * a, sy * b, 0.03), (sx * (a - cut), 0, rise + 0.03), 0.045, cap)
            else:
                for sx in (-1, 1):
                    self.mesh(
                        gable,
                        [(sx * w / 2, -d / 2, 0), (sx * w / 2, d / 2, 0), (sx * w / 2, 0, rise - 0.04)],
                        [(0, 1, 2)],
                        0.5,
                    )
                    for sy in (-1, 1):
                        self.pole((sx * a, sy * b, 0.02), (sx * a, 0, rise + 0.02), 0.035, cap)
            if a > cut:
                self.pole((-a + cut, 0, rise + 0.03), (a - cut, 0, rise + 0.03), 0.055, cap)
            return rise

    def terrace(self, x, y, z, w, d, wall='cream', floor='paving'):
        """A flat roof behind a parapet."""
        self.box(x, y, z, w + 0.06, d + 0.06, 0.05, 'stone')
        self.box(x, y, z + 0.05, w, d, 0.10, wall)
        self.box(x, y, z + 0.07, w - 0.16, d - 0.16, 0.085, floor)

    # ---- walls and what is in them

    def on_wall(self, side, x, y, w, d):
        """A frame on the wall 's' or 'e' of a w by d block: x runs along the wall, -y out of it."""
        return self.at(x, y - d / 2, 0, 0) if side == 's' else self.at(x + w / 2, y, 0, 90)

    def door(self, x, z=0.05, w=0.26, h=0.46, frame='timber', leaf='door'):
        self.box(x, 0, z, w + 0.10, 0.05, h + 0.06, frame)
        self.box(x, 0, z, w, 0.07, h, leaf)
        self.box(x, -0.05, z, w + 0.12, 0.14, 0.035, 'stone')

    def window(self, x, z, w=0.16, h=0.22, shutters=None):
        self.box(x, 0, z, w, 0.03, h, 'dark')
        self.box(x, 0, z - 0.035, w + 0.07, 0.08, 0.035, 'stone')
        self.box(x, 0, z + h, w + 0.06, 0.05, 0.03, 'timber')
        if shutters:
            for s in (-1, 1):
                self.box(x + s * (w / 2 + 0.045), 0, z, 0.08, 0.05, h, shutters)

    def arch(self, x, z, w=0.4, h=0.6, ring='stone', inside='dark', thick=0.07):
        """An arched opening with its ring of stones; h is the height of the crown."""
        r, steps = w / 2, 10
        spring = z + h - r
        curve = [(r * math.cos(k * math.pi / steps), r * math.sin(k * math.pi / steps)) for k in range(steps + 1)]
        self.mesh(
            inside,
            [(x + r, -0.02, z)] + [(x + cx, -0.02, spring + cz) for cx, cz in curve] + [(x - r, -0.02, z)],
            [tuple(range(steps + 3))],
            0.5,
        )
        outer = [(cx * (1 + thick / r), cz * (1 + thick / r)) for cx, cz in curve]
        for k in range(steps):
            (ax, az), (bx, bz), (cx, cz), (ex, ez) = curve[k], curve[k + 1], outer[k + 1], outer[k]
            flat = [(ax, az), (bx, bz), (cx, cz), (ex, ez)]
            self.mesh(
                ring,
                [(x + px, -0.045, spring + pz) for px, pz in flat] + [(x + px, 0, spring + pz) for px, pz in flat],
                [(0, 1, 2, 3), (3, 2, 6, 7), (0, 4, 5, 1)],
            )
        for s in (-1, 1):
            self.box(x + s * (r + thick / 2), -0.02, z, thick, 0.05, spring - z, ring)

    def awning(self, x, z, w=0.6, out=0.34, colours=('crimson', 'canvas')):
        """A striped cloth on two poles in front of a wall."""
        stripes = max(3, round(w / 0.11))
        for k in range(stripes):
            a, b = x - w / 2 + w * k / stripes, x - w / 2 + w * (k + 1) / stripes
            self.mesh(
                colours[k % 2],
                [
                    (a, 0, z),
                    (b, 0, z),
                    (b, -out, z - 0.13),
                    (a, -out, z - 0.13),
                    (b, -out, z - 0.19),
                    (a, -out, z - 0.19),
                ],
                [(0, 1, 2, 3), (3, 2, 4, 5)],
                0.5,
            )
        for s in (-1, 1):
            self.pole((x + s * w / 2, -out, 0.04), (x + s * w / 2, -out, z - 0.14), 0.014, 'timber')

    def house(
        self,
        x,
        y,
        w,
        d,
        floors=1,
        wall='cream',
        roof='gable',
        name='tile',
        z=0.04,
        ridge=None,
        door='s',
        windows=True,
        shutters=None,
        base='stone',
        storey=0.66,
        pitch=0.52,
    ):
        """A plain block of rooms with doors, windows and a roof; returns the height of its eaves."""
        height = storey * floors + 0.06
        self.box(x, y, z, w + 0.05, d + 0.05, 0.10, base)
        self.box(x, y, z, w, d, height, wall)
        for side, length in (('s', w), ('e', d)):
            with self.on_wall(side, x, y, w, d):
                bays = max(1, round(length / 0.52))
                for floor in range(floors):
                    if floor and windows:
                        self.box(0, 0, z + floor * storey, length + 0.05, 0.05, 0.035, 'timber')
                    for bay in range(bays):
                        place = (bay + 0.5) * length / bays - length / 2
                        if floor == 0 and side in door and bay == bays // 2:
                            self.door(place, z)
                        elif windows:
                            self.window(place, z + floor * storey + 0.25, shutters=shutters)
        if roof == 'flat':
            self.terrace(x, y, z + height, w, d, wall)
        else:
            self.roof(x, y, z + height, w, d, roof, pitch, name, wall, ridge=ridge)
        return z + height

    # ---- columns

    def column(self, x, y, z, h, r=0.065, shaft='marble'):
        self.box(x, y, z, r * 2.9, r * 2.9, 0.045, shaft)
        self.turned(
            x,
            y,
            z + 0.045,
            [
                (r * 1.25, 0),
                (r * 1.05, 0.04),
                (r, 0.06),
                (r * 0.84, h - 0.15),
                (r * 1.05, h - 0.13),
                (r * 1.3, h - 0.09),
            ],
            shaft,
            12,
            0.6,
        )
        self.box(x, y, z + h - 0.05, r * 3, r * 3, 0.05, shaft)

    def colonnade(self, start, end, z, h, count, r=0.065, beam=True, shaft='marble'):
        (ax, ay), (bx, by) = start, end
        for k in range(count):
            t = k / (count - 1)
            self.column(ax + (bx - ax) * t, ay + (by - ay) * t, z, h, r, shaft)
        if beam:
            self.box((ax + bx) / 2, (ay + by) / 2, z + h, abs(bx - ax) + r * 3, abs(by - ay) + r * 3, 0.11, 'marble')

    def steps(self, x, y, z, w, d, count=3, rise=0.07, tread=0.09, name='marble'):
        """A stepped base; returns its top."""
        for k in range(count):
            self.box(x, y, z + k * rise, w - 2 * k * tread, d - 2 * k * tread, rise, name, 0.004)
        return z + count * rise

    def temple(self, x, y, w, d, h=0.95, wall='cream', z=0.05, columns=(5, 4)):
        """Columns all round a cella under one gabled roof, its front towards 'e'."""
        top = self.steps(x, y, z, w, d)
        a, b = w / 2 - 0.30, d / 2 - 0.30
        self.box(x - 0.12, y, top, 2 * a - 0.55, 2 * b - 0.42, h, wall)
        with self.on_wall('e', x - 0.12, y, 2 * a - 0.55, d):
            self.door(0, top, 0.30, 0.62, 'marble')
        gap = 2 * b / (columns[1] - 1)
        for s in (-1, 1):
            self.colonnade((x - a, y + s * b), (x + a, y + s * b), top, h, columns[0])
            self.colonnade((x + s * a, y - b + gap), (x + s * a, y + b - gap), top, h, columns[1] - 2, beam=False)
            self.box(x + s * a, y, top + h, 0.19, 2 * b - 0.2, 0.11, 'marble')
        self.box(x, y, top + h + 0.10, 2 * a + 0.26, 2 * b + 0.26, 0.06, 'marble')
        rise = self.roof(
            x, y, top + h + 0.16, 2 * a + 0.2, 2 * b + 0.2, 'gable', 0.56, gable='marble', over=0.07, ridge='x'
        )
        self.ball(x + a + 0.14, y, top + h + 0.20 + rise, 0.07, 'gold')
        return top + h

    # ---- plants and stones

    def crown(self, x, y, z, radius, name, flat=0.8, clumps=44, lump=0.27):
        """Foliage: many small balls on a larger one."""
        self.ball(x, y, z, radius * 0.82, name, flat, 0.1, 0.05)
        for k in range(clumps):
            up = 1 - 1.55 * (k + 0.5) / clumps
            turn, ring = k * 2.39996 + self.random.random() * 0.5, math.sqrt(max(0, 1 - up * up))
            reach = radius * self.random.uniform(0.74, 0.92)
            self.ball(
                x + math.cos(turn) * ring * reach,
                y + math.sin(turn) * ring * reach,
                z + up * reach * flat,
                radius * lump * self.random.uniform(0.75, 1.25),
                name,
                0.8,
                0.5,
                0.2 + 0.6 * max(0, up) + self.random.uniform(-0.2, 0.25),
            )

    def cypress(self, x, y, h=1.5, z=0.02):
        self.pole((x, y, z), (x, y, z + 0.2), 0.035, 'wood')
        for k in range(11):
            t = k / 10
            r = 0.155 * h**0.5 * math.sin(math.pi * (0.16 + 0.80 * t)) ** 0.8
            self.ball(
                x + self.random.uniform(-0.02, 0.02),
                y + self.random.uniform(-0.02, 0.02),
                z + 0.18 + t * (h - 0.24),
                r + 0.02,
                'cypress',
                1.25,
                0.22,
                0.2 + 0.5 * t,
            )

    def olive(self, x, y, h=0.8, z=0.02, name='olive'):
        lean = self.random.uniform(-0.08, 0.08)
        self.pole((x, y, z), (x + lean, y, z + h * 0.5), 0.05, 'wood')
        self.crown(x + lean, y, z + h * 0.72, h * 0.40, name, 0.78)

    def tree(self, x, y, h=1.1, z=0.02):
        self.olive(x, y, h, z, 'leaf')

    def umbrella_pine(self, x, y, h=1.6, z=0.02):
        lean = self.random.uniform(-0.12, 0.12)
        top = (x + lean, y, z + h * 0.78)
        self.pole((x, y, z), top, 0.045, 'wood')
        for turn in range(0, 360, 90):
            self.pole(
                (x + lean * 0.7, y, z + h * 0.58),
                (top[0] + math.cos(turn) * 0.25, top[1] + math.sin(turn) * 0.25, top[2]),
                0.022,
                'wood',
            )
        self.crown(top[0], top[1], top[2] + 0.10, h * 0.34, 'pine', 0.42, 52, 0.22)

    def bush(self, x, y, r=0.15, name='leaf', z=0.02):
        self.crown(x, y, z + r * 0.6, r, name, 0.8, 14, 0.38)

    def hedge(self, start, end, z=0.04, h=0.18, name='cypress'):
        (ax, ay), (bx, by) = start, end
        count = max(2, round(math.hypot(bx - ax, by - ay) / 0.13))
        for k in range(count + 1):
            t = k / count
            self.ball(
                ax + (bx - ax) * t,
                ay + (by - ay) * t,
                z + h * 0.45,
                0.10,
                name,
                h * 6,
                0.12,
                self.random.uniform(0.35, 0.8),
            )

    def flowers(self, x, y, w, d, z=0.06, names=('flower', 'gold', 'white')):
        for _ in range(round(w * d * 60) + 3):
            self.ball(
                x + self.random.uniform(-w, w) / 2,
                y + self.random.uniform(-d, d) / 2,
                z + 0.03,
                0.035,
                self.random.choice(names + ('leaf',)),
            )

    def boulder(self, x, y, r=0.3, name='rock', z=0):
        self.ball(x, y, z + r * 0.35, r, name, 0.8, 0.42, smooth=False)

    def field(self, x, y, w, d, crop='wheat', rows=6, h=0.12):
        """Ploughed soil with rows of a crop."""
        self.patch(x, y, w, d, 'soil', 0.02)
        for k in range(rows):
            across = y - d / 2 + (k + 0.5) * d / rows
            for i in range(round(w / 0.07)):
                self.ball(
                    x - w / 2 + (i + 0.5) * 0.07,
                    across + self.random.uniform(-0.02, 0.02),
                    0.05 + h * 0.4,
                    0.046,
                    crop,
                    1.2 + h * 7,
                    0.3,
                )

    # ---- things people leave about

    def amphora(self, x, y, h=0.24, z=0.05, name='clay'):
        self.turned(
            x,
            y,
            z,
            [
                (0.02, 0),
                (0.06 * h / 0.24, h * 0.35),
                (0.068 * h / 0.24, h * 0.55),
                (0.028, h * 0.8),
                (0.024, h * 0.93),
                (0.04, h),
            ],
            name,
            10,
        )

    def crate(self, x, y, s=0.18, z=0.05, name='timber'):
        with self.at(x, y, z, self.random.uniform(-25, 25)):
            self.box(0, 0, 0, s, s, s * 0.8, name)
            self.box(0, 0, s * 0.8, s * 0.8, s * 0.8, 0.01, 'wood')

    def barrel(self, x, y, z=0.05):
        self.turned(x, y, z, [(0.06, 0), (0.08, 0.10), (0.06, 0.20)], 'wood', 10)

    def fence(self, points, z=0.03, h=0.22, name='timber'):
        for (ax, ay), (bx, by) in zip(points, points[1:]):
            count = max(1, round(math.hypot(bx - ax, by - ay) / 0.3))
            for k in range(count + 1):
                t = k / count
                self.pole(
                    (ax + (bx - ax) * t, ay + (by - ay) * t, 0),
                    (ax + (bx - ax) * t, ay + (by - ay) * t, z + h),
                    0.022,
                    name,
                )
            for high in (0.5, 0.88):
                self.pole((ax, ay, z + h * high), (bx, by, z + h * high), 0.014, name)

    def wall(self, start, end, h=0.34, name='cream', thick=0.09, z=0.03, tiled=True):
        """A garden wall along x or y with a tiled coping."""
        (ax, ay), (bx, by) = start, end
        w, d = abs(bx - ax) + thick, abs(by - ay) + thick
        self.box((ax + bx) / 2, (ay + by) / 2, z, w, d, h, name)
        self.box((ax + bx) / 2, (ay + by) / 2, z + h, w + 0.06, d + 0.06, 0.05, 'tile' if tiled else 'stone', 0.03)

    def fountain(self, x, y, r=0.34, z=0.05):
        self.turned(
            x,
            y,
            z,
            [(r, 0), (r * 1.04, 0.03), (r, 0.06), (r, 0.14), (r * 1.08, 0.17), (r * 0.88, 0.17), (r * 0.86, 0.12)],
            'marble',
            20,
            0.5,
        )
        self.turned(x, y, z, [(r * 0.88, 0), (r * 0.88, 0.135)], 'water', 20)
        self.turned(
            x,
            y,
            z,
            [(0.06, 0), (0.04, 0.1), (0.035, 0.3), (r * 0.5, 0.36), (r * 0.52, 0.39), (r * 0.42, 0.38)],
            'marble',
            14,
            0.5,
        )
        self.turned(x, y, z, [(r * 0.42, 0.3), (r * 0.42, 0.375)], 'water', 14)
        self.ball(x, y, z + 0.44, 0.05, 'white', 1.6)

    def statue(self, x, y, h=0.5, z=0.05, name='marble'):
        """A draped figure on a pedestal."""
        self.box(x, y, z, 0.24, 0.24, 0.05, 'marble')
        self.box(x, y, z + 0.05, 0.18, 0.18, 0.20, 'marble')
        self.box(x, y, z + 0.25, 0.22, 0.22, 0.03, 'marble')
        self.turned(x, y, z + 0.28, [(0.07, 0), (0.055, h * 0.35), (0.075, h * 0.68), (0.03, h * 0.78)], name, 10, 0.5)
        self.ball(x, y, z + 0.28 + h * 0.88, 0.042, name, 1.2, piece=0.5)
        self.pole((x, y, z + 0.28 + h * 0.66), (x + 0.09, y - 0.06, z + 0.28 + h * 0.95), 0.018, name)

    def banner(self, x, y, z=0.05, h=0.9, cloth='crimson'):
        self.pole((x, y, z), (x, y, z + h), 0.018, 'timber')
        self.ball(x, y, z + h + 0.03, 0.035, 'gold')
        if abs(self.frame[0][0] - 1) < 0.01:  # neither turned nor shrunk
            self.banners.append((cloth, *self.pixel(x, y, z + h)))
        self.mesh(
            cloth,
            [
                (x + 0.02, y, z + h - 0.06),
                (x + 0.22, y, z + h - 0.06),
                (x + 0.22, y, z + h - 0.42),
                (x + 0.12, y, z + h - 0.36),
                (x + 0.02, y, z + h - 0.42),
            ],
            [(0, 1, 2, 3, 4)],
            0.5,
        )

    def stall(self, x, y, w=0.62, d=0.42, colours=('crimson', 'canvas'), goods='clay', z=0.05):
        """A market stall: counter, goods and a striped cloth over it."""
        self.box(x, y, z, w, d * 0.6, 0.20, 'timber')
        for k in range(round(w / 0.11)):
            for row in (-1, 1):
                self.ball(x - w / 2 + 0.06 + k * 0.11, y + row * 0.06, z + 0.23, 0.045, goods)
        for sx in (-1, 1):
            for sy in (-1, 1):
                self.pole(
                    (x + sx * w / 2, y + sy * d / 2, z), (x + sx * w / 2, y + sy * d / 2, z + 0.52), 0.016, 'wood'
                )
        stripes = max(4, round(w / 0.11))
        for k in range(stripes):
            a, b = x - w / 2 - 0.04 + (w + 0.08) * k / stripes, x - w / 2 - 0.04 + (w + 0.08) * (k + 1) / stripes
            for s in (-1, 1):
                self.mesh(
                    colours[k % 2],
                    [
                        (a, y, z + 0.66),
                        (b, y, z + 0.66),
                        (b, y + s * (d / 2 + 0.05), z + 0.50),
                        (a, y + s * (d / 2 + 0.05), z + 0.50),
                        (b, y + s * (d / 2 + 0.05), z + 0.45),
                        (a, y + s * (d / 2 + 0.05), z + 0.45),
                    ],
                    [(0, 1, 2, 3), (3, 2, 4, 5)],
                    0.5,
                )

    def person(self, x, y, tunic='white', z=0.03):
        self.turned(x, y, z, [(0.05, 0), (0.042, 0.10), (0.052, 0.19), (0.02, 0.215)], tunic, 8, 0.5)
        self.pole((x - 0.05, y - 0.03, z + 0.19), (x + 0.04, y - 0.05, z + 0.07), 0.016, 'canvas')
        self.ball(x, y, z + 0.245, 0.033, 'mud', 1.15, piece=0.9)
        self.ball(x - 0.006, y + 0.008, z + 0.258, 0.033, 'dark', 1)

    def cart(self, x, y, load='clay', z=0.03):
        """A two-wheeled cart, drawn towards +x by an ox."""
        self.box(x, y, z + 0.10, 0.34, 0.20, 0.07, 'timber')
        for s in (-1, 1):
            self.pole((x, y + s * 0.10, z + 0.09), (x, y + s * 0.13, z + 0.09), 0.09, 'wood', 12)
        for k in range(3):
            self.ball(x - 0.10 + k * 0.10, y, z + 0.20, 0.065, load)
        self.ball(x + 0.42, y, z + 0.17, 0.085, 'soil', 0.9)
        self.ball(x + 0.32, y, z + 0.16, 0.085, 'soil', 0.9)
        self.ball(x + 0.54, y, z + 0.22, 0.045, 'soil')
        for k in (0.30, 0.46):
            for s in (-1, 1):
                self.pole((x + k, y + s * 0.04, z), (x + k, y + s * 0.04, z + 0.12), 0.016, 'soil')

    def ship(self, x, y, length=1.7, cloth=('canvas', 'crimson'), z=-0.06):
        """A round merchant ship under sail, its bow towards +x."""
        ribs, rings = 12, []
        for k in range(ribs + 1):
            t = k / ribs * 2 - 1
            wide, high = 0.26 * max(0.02, 1 - abs(t) ** 2.6), 0.20 + 0.22 * abs(t) ** 3
            at = x + t * length / 2
            rings += [
                (at, y - wide, z + high),
                (at, y - wide * 0.7, z),
                (at, y + wide * 0.7, z),
                (at, y + wide, z + high),
            ]
        self.mesh(
            'wood',
            rings,
            [(4 * k + i, 4 * k + 4 + i, 4 * k + 5 + i, 4 * k + 1 + i) for k in range(ribs) for i in range(3)],
            0.6,
        )
        deck = [(px, y + (py - y) * 0.92, pz - 0.05) for px, py, pz in rings]
        self.mesh('timber', deck, [(4 * k, 4 * k + 3, 4 * k + 7, 4 * k + 4) for k in range(ribs)], 0.6)
        for k in range(ribs):
            for i in (0, 3):
                self.pole(rings[4 * k + i], rings[4 * k + 4 + i], 0.022, 'gold' if i else 'crimson')
        self.pole((x, y, z), (x, y, z + 1.25), 0.03, 'timber')
        self.pole((x, y - 0.48, z + 1.12), (x, y + 0.48, z + 1.12), 0.02, 'timber')
        strips, sail = 6, lambda u, v: (
            x + 0.04 + 0.20 * math.sin(v * math.pi * 0.9) * (1 - 0.3 * u * u),
            y + u * 0.46,
            z + 1.11 - v * 0.72,
        )
        for i in range(strips):
            for j in range(6):
                u, v, du, dv = i / strips * 2 - 1, j / 6, 2 / strips, 1 / 6
                self.mesh(
                    cloth[i in (1, 4)],
                    [sail(u, v), sail(u + du, v), sail(u + du, v + dv), sail(u, v + dv)],
                    [(0, 1, 2, 3)],
                    0.5,
                    True,
                )
        for k in range(3):
            self.amphora(x - 0.45 + k * 0.12, y + 0.02, 0.2, z + 0.15)

    def scaffold(self, w, d, h, sides='se'):
        """Poles and planks along the near sides of a building site."""
        for side, length in (('s', w), ('e', d)):
            if side in sides:
                with self.on_wall(side, 0, 0, w, d):
                    bays = max(1, round(length / 0.7))
                    for k in range(bays + 1):
                        x = k * length / bays - length / 2
                        for out in (0, -0.22):
                            self.pole((x, out, 0), (x, out, h + 0.15), 0.022, 'timber')
                    for level in range(1, round(h / 0.6) + 1):
                        self.box(0, -0.11, level * 0.6, length + 0.1, 0.24, 0.03, 'timber')
                        self.pole(
                            (-length / 2, -0.22, level * 0.6 + 0.22),
                            (length / 2, -0.22, level * 0.6 + 0.22),
                            0.014,
                            'wood',
                        )

    def rubble(self, w, d, names=('stone', 'brick', 'tile', 'wood'), pieces=40):
        """Fallen masonry, heaped towards the middle."""
        for _ in range(pieces):
            x, y = self.random.gauss(0, w / 5), self.random.gauss(0, d / 5)
            if abs(x) < w / 2 and abs(y) < d / 2:
                with self.at(x, y, 0, self.random.uniform(0, 90)):
                    high = 0.30 * max(0, 1 - math.hypot(x / w, y / d) * 2.6)
                    self.box(
                        0,
                        0,
                        high * self.random.random(),
                        *(self.random.uniform(0.08, 0.26) for _ in range(3)),
                        self.random.choice(names),
                        0.015
                    )

    def plateau(self, w, d, h=0.55, top='grass'):
        """A rocky shelf with turf on top."""
        for side, length, depth in ((0, w, d), (90, d, w), (180, w, d), (270, d, w)):
            with self.at(0, 0, 0, side):
                count = round(length / 0.24)
                for k in range(count + 1):
                    x = (k / count - 0.5) * (length - 0.4)
                    self.ball(
                        x,
                        -depth / 2 + 0.19,
                        h * 0.36,
                        self.random.uniform(0.18, 0.25),
                        'rock',
                        h * 2.1,
                        0.5,
                        smooth=False,
                    )
        self.box(0, 0, 0, w - 0.36, d - 0.36, h - 0.02, 'rock', 0.03)
        self.sheet(top, w - 0.30, d - 0.30, h - 0.02, 0.03, 0.12)
