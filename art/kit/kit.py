"""Roman building kit for the city map's sprites (Blender 3.4, Cycles on the CPU).

One tile is one unit.  The origin is the centre of the footprint; x runs to the lower right of the
screen, y to the upper right, z up.  Seen by the camera are the faces "s" (towards -y, lower left,
sunlit) and "e" (towards +x, lower right, in soft shade).

    model = Sprite(3, seed=7)
    model.yard("earth")
    model.house(0, 0, 1.8, 1.4, wall="ochre", roof="gable")
    model.cypress(-1.1, 1.0)
    picture, entry = model.render()

Every part takes x, y, z, where it stands; w, d, h, its width along x, depth along y and height; r, a radius; all in
tiles.  `surface`, `wall`, `tiles` … are names in SURFACES and say what is made of it.  Angles are degrees unless they go
into sin() and cos().  Loops over sx, sy in (-1, 1) draw the same thing at all four corners.

More parts: buildings.py, outdoors.py, town.py, land.py, works.py.  Descriptions are registered in book.py.
"""
import bmesh, bpy, math, random, tempfile
from contextlib import contextmanager
import numpy as np
from mathutils import Matrix, Vector, noise
from buildings import Buildings
from geometry import SUN, on_circle, ring_faces
from outdoors import Outdoors
from pictures import to_bytes
from surfaces import SURFACES, linear, material_of  # SURFACES and linear for the other folders

# ---------------------------------------------------------------- the stage: camera, light, canvas

# Footprint's side in tiles: (side of the square canvas, height of the pivot above the canvas' lower edge), in px.
# The pivot is the lowest corner of the footprint's leftmost tile; the game places pictures by it.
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
HALF_WIDTH, HALF_HEIGHT = 32, 16  # of a tile on the screen, in pixels
PIXELS_PER_UNIT = 64 / math.sqrt(2)  # on the camera's plane: a tile is 64 px wide from corner to corner
PIXELS_PER_HEIGHT = PIXELS_PER_UNIT * math.sqrt(0.75)  # a unit of height, foreshortened
# Directions of the screen, as they lie in the scene
RIGHT = Vector((1, 1, 0)) / math.sqrt(2)
UP = Vector((-1, 1, math.sqrt(6))) / math.sqrt(8)
TOWARDS_CAMERA = Vector((1, -1, math.sqrt(2 / 3))).normalized()
TOWARDS_SUN = Vector(SUN).normalized()
OVERSAMPLE = 2  # rendered pixels to one of the picture, each way
DRAFT = False  # a draft is grainy and quick
SHADOW_REACH = 0.45  # tiles beyond the footprint over which a shadow fades out


def samples(size):
    """Rays to a pixel. Large pictures get fewer, as remove_grain() smooths them afterwards."""
    if DRAFT:
        return 8
    for limit, rays in ((3, 40), (6, 26), (9, 18)):
        if size < limit:
            return rays
    return 13


def add_sun(scene, name, towards_sun, energy, angle, colour):
    """Light from far away; `angle`: how large the sun looks, in radians, which softens shadows."""
    sun = bpy.data.lights.new(name, "SUN")
    sun.energy, sun.angle, sun.color = energy, angle, colour
    placed = bpy.data.objects.new(name, sun)
    placed.rotation_euler = Vector(towards_sun).to_track_quat("Z", "Y").to_euler()
    scene.collection.objects.link(placed)


def stage(size):
    """An empty scene with the camera that fits the canvas of this size, the sun, the sky and the ground."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    canvas, pivot = CANVAS[size]

    def add_object(name, data):
        made = bpy.data.objects.new(name, data)
        scene.collection.objects.link(made)
        return made

    camera = bpy.data.cameras.new("camera")
    camera.type, camera.ortho_scale = "ORTHO", canvas / PIXELS_PER_UNIT
    scene.camera = add_object("camera", camera)
    scene.camera.rotation_euler = TOWARDS_CAMERA.to_track_quat("Z", "Y").to_euler()
    scene.camera.location = (  # where it looks at the middle of the canvas
        TOWARDS_CAMERA * 60
        + RIGHT * (canvas / 2 - HALF_WIDTH * size) / PIXELS_PER_UNIT
        + UP * (canvas / 2 - pivot - HALF_HEIGHT) / PIXELS_PER_UNIT
    )

    add_sun(scene, "sun", TOWARDS_SUN, 3.5, 0.05, (1, 0.90, 0.73))
    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes["Background"].inputs
    sky["Color"].default_value = 0.66, 0.76, 1, 1
    sky["Strength"].default_value = 0.95

    reach = size / 2 + 2
    ground = bpy.data.meshes.new("ground")
    ground.from_pydata(
        [(-reach, -reach, 0), (reach, -reach, 0), (reach, reach, 0), (-reach, reach, 0)], [], [(0, 1, 2, 3)]
    )
    add_object("ground", ground).is_shadow_catcher = True

    render, cycles = scene.render, scene.cycles
    render.engine, render.film_transparent = "CYCLES", True
    render.resolution_x = render.resolution_y = canvas * OVERSAMPLE
    cycles.samples, cycles.use_denoising = samples(size), False
    cycles.max_bounces, cycles.diffuse_bounces, cycles.sample_clamp_indirect = 3, 2, 2
    cycles.caustics_reflective = cycles.caustics_refractive = False
    cycles.pixel_filter_type, cycles.filter_width = "BLACKMAN_HARRIS", 1.6
    bpy.context.view_layer.aovs.add().name = "solid"  # 1 on every surface, 0 on the ground with the shadow
    bpy.context.view_layer.aovs["solid"].type = "VALUE"
    bpy.context.view_layer.cycles.denoising_store_passes = True  # for remove_grain()
    return scene


def passes(scene, *names):
    """Renders the scene and returns the named passes as arrays, top row first."""
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    layers, output = tree.nodes.new("CompositorNodeRLayers"), tree.nodes.new("CompositorNodeOutputFile")
    output.format.file_format, output.format.exr_codec = "OPEN_EXR", "NONE"
    output.format.color_mode, output.format.color_depth = "RGBA", "32"
    output.file_slots.clear()
    for name in names:
        output.file_slots.new(name)
        tree.links.new(layers.outputs[name], output.inputs[name])
    tree.links.new(layers.outputs["Image"], tree.nodes.new("CompositorNodeComposite").inputs[0])
    with tempfile.TemporaryDirectory() as folder:
        output.base_path = folder
        bpy.ops.render.render()
        return [load_pixels(f"{folder}/{name}{scene.frame_current:04d}.exr") for name in names]


def photograph(scene):
    """The finished picture of a scene without a ground."""
    picture, albedo, normal = passes(scene, "Image", "Denoising Albedo", "Denoising Normal")
    picture[..., :3] = remove_grain(picture[..., :3], albedo[..., :3], normal[..., :3], reach=2)
    return develop(picture)


def load_pixels(path):
    """A picture file as an array of rows of RGBA, from 0 to 1, top row first."""
    image = bpy.data.images.load(path)
    width, height = image.size
    pixels = np.empty(width * height * 4, np.float32)
    image.pixels.foreach_get(pixels)
    bpy.data.images.remove(image)
    return pixels.reshape(height, width, 4)[::-1]


def shadow_strength(size):
    """How much of a shadow remains at each rendered pixel: it fades around the footprint and at the canvas' rim."""
    canvas, pivot = CANVAS[size]
    rows, columns = np.mgrid[0 : canvas * OVERSAMPLE, 0 : canvas * OVERSAMPLE] / OVERSAMPLE
    across, down = (columns - HALF_WIDTH * size) / HALF_WIDTH, (rows - (canvas - pivot - HALF_HEIGHT)) / HALF_HEIGHT
    outside = np.maximum(np.abs(across + down) / 2, np.abs(down - across) / 2) - size / 2  # tiles from the footprint
    fade = np.clip(1 - outside / SHADOW_REACH, 0, 1)
    fade *= np.clip(columns / 6, 0, 1) * np.clip((canvas - 1 - columns) / 10, 0, 1) * np.clip((canvas - rows) / 3, 0, 1)
    return (fade * fade * (3 - 2 * fade))[..., None]


def shoot(scene, size):
    """Renders the scene and returns premultiplied linear RGBA, its shadow faded out around the footprint."""
    picture, solid, albedo, normal = passes(scene, "Image", "solid", "Denoising Albedo", "Denoising Normal")
    solid = np.clip(solid[..., :1], 0, 1)
    top, bottom, left, right = bounds(solid[..., 0])
    used = np.s_[top:bottom, left:right, :3]
    picture[used] = remove_grain(picture[used], albedo[used], normal[used])
    # What is fainter than 0.04 is grain, not shadow
    shadow = np.clip(smooth(np.clip(picture[..., 3:] - solid, 0, 1)) - 0.04, 0, 1) * (solid < 0.999)
    alpha = shadow * shadow_strength(size) * 0.80
    tint = np.array([0.10, 0.07, 0.14], np.float32) * 0.35  # shadows lean to violet, never to black
    return np.concatenate([picture[..., :3] + tint * alpha, np.minimum(solid, picture[..., 3:]) + alpha], 2)


def bounds(mask):
    """The part of a picture where the mask is set: top, bottom, left, right, for slices."""
    rows, columns = mask.any(1).nonzero()[0], mask.any(0).nonzero()[0]
    return int(rows[0]), int(rows[-1]) + 1, int(columns[0]), int(columns[-1]) + 1


def remove_grain(colour, albedo, normal, reach=3):
    """Takes the grain out of the light, but leaves every texture crisp: divides the surfaces' colours out, averages the
    light twice over neighbours that face the same way and are as bright, and multiplies the colours in again."""
    light = colour / (albedo + 0.01)
    for _ in range(2):
        level = np.log(smooth(light.mean(2), 1) + 0.15)  # 0.15: smooths more in deep shade, where the grain is
        total, weights = light.copy(), np.ones(level.shape, np.float32)
        for dy in range(-reach, reach + 1):
            for dx in range(-reach + (dy + reach) % 2, reach + 1, 2):  # every other neighbour, like a chessboard
                shift = lambda field: np.roll(field, (dy, dx), (0, 1))  # each pixel has its neighbour's value
                facing = ((shift(normal) - normal) ** 2).sum(2)
                weight = np.exp(-facing * 12 - (shift(level) - level) ** 2 * 18 - (dx * dx + dy * dy) / 12)
                total += shift(light) * weight[..., None]
                weights += weight
        light = total / weights[..., None]
    return light * (albedo + 0.01)


def read_picture(path):
    """The bytes of a stored picture, as render() returned them."""
    return to_bytes(load_pixels(path))


def smooth(field, rounds=2, reach=1):
    """A small binomial blur: takes the grain out of the shadow."""
    for _ in range(rounds):
        for axis in (0, 1):
            field = (np.roll(field, reach, axis) + 2 * field + np.roll(field, -reach, axis)) / 4
    return field


def develop(picture):
    """Turns a rendered picture, in premultiplied linear RGBA, into a finished one: 8-bit sRGB at map size."""
    height, width = (n // OVERSAMPLE for n in picture.shape[:2])
    picture = picture.reshape(height, OVERSAMPLE, width, OVERSAMPLE, 4).mean((1, 3))
    alpha = np.clip(picture[..., 3:], 0, 1)
    colour = picture[..., :3] / np.maximum(alpha, 1e-4)
    colour = np.where(colour > 0.6, 0.6 + 0.4 * np.tanh((colour - 0.6) / 0.55), colour)  # keeps bright parts below 1
    # From linear light to sRGB
    colour = np.where(colour <= 0.0031308, colour * 12.92, 1.055 * np.maximum(colour, 1e-6) ** (1 / 2.4) - 0.055)
    grey = colour @ np.array([0.3, 0.59, 0.11], np.float32)
    colour = grey[..., None] + (colour - grey[..., None]) * 1.05  # a little more saturated
    blurred = smooth(colour * alpha, 1) / np.maximum(smooth(alpha, 1), 1e-4)
    colour = np.where(alpha > 0.98, colour + 0.45 * (colour - blurred), colour)  # crisp at 1:1
    return to_bytes(np.concatenate([colour, alpha], 2))


# ---------------------------------------------------------------- the parts


def sphere(subdivisions):
    """Its corners and faces: the more subdivisions, the rounder."""
    ball = bmesh.new()
    bmesh.ops.create_icosphere(ball, subdivisions=subdivisions, radius=1)
    return [corner.co.copy() for corner in ball.verts], [[corner.index for corner in face.verts] for face in ball.faces]


class Sprite(Buildings, Outdoors):
    """A picture on its footprint of size x size tiles, or (size None) a piece on a free canvas of `canvas` px, trimmed.

    `pivot`: where a piece has its pivot, in px right of and above the origin.  `shadow`: False for pieces that the game
    lays over others.
    The methods below draw solids, of which all other parts are made."""

    def __init__(self, size, seed=0, canvas=160, pivot=(0, 0), shadow=True):
        self.is_free, self.pivot, self.shadow = size is None, pivot, shadow
        # The key in CANVAS. For a free canvas it is the width in tiles of 64 px, which mustn't be a footprint's size: the
        # canvas would replace that footprint's entry.
        self.size = canvas / 64 if self.is_free else size
        if self.is_free:
            CANVAS[self.size] = canvas, canvas // 4 - HALF_HEIGHT  # puts the origin in the middle, three quarters down
        self.random = random.Random(seed)
        self.after = None  # a function that changes the finished picture: it takes and returns the pixels
        self.frame = Matrix()  # where parts are placed, see at()
        # surface -> (corners, faces, the `shade` of each face, whether each face is smooth), see mesh()
        self.faces = {}
        self.points = {}  # attach points, in pixels from the pivot
        self.banners = []  # (surface, x, y) of the cloths' upper corners, in pixels too

    def meshes(self):
        """The parts as meshes, one to a surface."""
        for surface, (corners, faces, shades, smooth_faces) in self.faces.items():
            mesh = bpy.data.meshes.new(surface)
            mesh.from_pydata(corners, [], faces)
            mesh.materials.append(material_of(surface))
            mesh.attributes.new("shade", "FLOAT", "FACE").data.foreach_set("value", shades)
            mesh.polygons.foreach_set("use_smooth", smooth_faces)
            yield mesh

    def render(self):
        """The finished picture and its entry for sprites.json."""
        scene = stage(self.size)
        if not self.shadow:
            bpy.data.objects.remove(bpy.data.objects["ground"])
        for mesh in self.meshes():
            scene.collection.objects.link(bpy.data.objects.new(mesh.name, mesh))
        self.limit_render(scene)
        picture = develop(shoot(scene, self.size))
        if self.after:
            picture = self.after(picture)
        canvas, pivot = CANVAS[self.size]
        entry = {"size": 0 if self.is_free else self.size, "pivot": [HALF_WIDTH, canvas - pivot]}
        if self.is_free:
            top, bottom, left, right = bounds(picture[..., 3] > 2)
            picture = np.ascontiguousarray(picture[top:bottom, left:right])
            entry["pivot"] = [
                round(canvas / 2 + self.pivot[0] - left),
                round(canvas - canvas // 4 - self.pivot[1] - top),
            ]
        return picture, self.attach(picture, entry)

    def attach(self, picture, entry):
        """Adds the attach points to the entry, among them banners in full view: there the game lets cloth fly."""
        has_colour = {
            "crimson": lambda red, green, blue: red - green > 70,
            "standard": lambda red, green, blue: red - green > 40,
            "blue": lambda red, green, blue: blue - red > 25,
            "gold": lambda red, green, blue: red - blue > 90 and green > 110,
        }
        for cloth, x, y in self.banners:
            if cloth not in has_colour:
                continue
            column, row = entry["pivot"][0] + x + 4, entry["pivot"][1] - y + 11  # in the middle of the cloth
            patch = picture[max(0, row - 4) : row + 5, max(0, column - 1) : column + 2].reshape(-1, 4).astype(int)
            seen = [alpha > 250 and has_colour[cloth](*colour) for *colour, alpha in patch]
            if seen and np.mean(seen) > 0.8:
                count = sum(name.startswith(f"Banner_{cloth}") for name in self.points)
                self.points[f"Banner_{cloth}{count % 10}"] = [x, y]  # one digit: the eleventh replaces the first
        if self.points:
            entry["points"] = self.points
        return entry

    def limit_render(self, scene):
        """Leaves out the parts of the canvas where neither the sprite nor its shadow can be."""
        points = np.array([corner for corners, *_ in self.faces.values() for corner in corners])
        if self.shadow:  # each point's shadow lies on the ground, away from TOWARDS_SUN
            shadows = points + points[:, 2:] * np.array([0.40, 0.69, -1])
            points = np.concatenate([points, shadows])
        x, y, z = points.T
        canvas, pivot = CANVAS[self.size]
        middle = canvas / 2 if self.is_free else HALF_WIDTH * self.size
        across = HALF_WIDTH * (x + y) + middle
        up = HALF_HEIGHT * (y - x) + z * PIXELS_PER_HEIGHT + pivot + HALF_HEIGHT
        margin = 6
        share = lambda pixels: float(min(1, max(0, pixels / canvas)))
        render = scene.render
        render.use_border = True
        render.border_min_x, render.border_max_x = share(across.min() - margin), share(across.max() + margin)
        render.border_min_y, render.border_max_y = share(up.min() - margin), share(up.max() + margin)

    def mark(self, name, x, y, z=0):
        """Makes this place an attach point, where the game shows smoke, a sign or an animation."""
        self.points[name] = self.pixel(x, y, z)

    def pixel(self, x, y, z):
        """Where a point lies in the picture: pixels right of and above the pivot."""
        x, y, z = self.frame @ Vector((x, y, z))
        across, up = HALF_WIDTH * (x + y), HALF_HEIGHT * (y - x) + z * PIXELS_PER_HEIGHT
        if self.is_free:
            return [round(across - self.pivot[0]), round(up - self.pivot[1])]
        return [round(across + HALF_WIDTH * (self.size - 1)), round(up + HALF_HEIGHT)]

    @contextmanager
    def at(self, x, y, z=0, turn=0, scale=1):
        """Parts inside the `with` block have their origin here. `turn`: in degrees."""
        outer_frame = self.frame
        self.frame = (
            outer_frame
            @ Matrix.Translation((x, y, z))
            @ Matrix.Rotation(math.radians(turn), 4, "Z")
            @ Matrix.Scale(scale, 4)
        )
        yield
        self.frame = outer_frame

    def mesh(self, surface, points, faces, shade=None, smooth=False):
        """Adds faces of one surface. All get the same `shade`, from 0 (dark) to 1; without one it is random."""
        shade = self.random.random() if shade is None else shade
        placed = [self.frame @ Vector(point) for point in points]
        self.add_faces(surface, placed, faces, [shade] * len(faces), [smooth] * len(faces))

    def add_figure(self, figure):
        """Adds all faces of a finished figure, placed as at() says."""
        for surface, (points, *faces) in figure.faces.items():
            self.add_faces(surface, [self.frame @ point for point in points], *faces)

    def add_faces(self, surface, points, faces, shades, smooths):
        """Adds faces whose points are placed already; `shades` and `smooths` have a value for each face."""
        all_points, all_faces, all_shades, all_smooths = self.faces.setdefault(surface, ([], [], [], []))
        first = len(all_points)
        all_points += points
        all_faces += [[first + i for i in face] for face in faces]
        all_shades += shades
        all_smooths += smooths

    def tiny_offset(self):
        """Added to every block, so that no two faces share a plane: they would render black."""
        return self.random.uniform(0, 0.004)

    # ---- solids

    def box(self, x, y, z, w, d, h, surface, taper=0, shade=None):
        """A block standing on (x, y, z); taper draws in the top on every side."""
        half_width, half_depth = w / 2 + self.tiny_offset(), d / 2 + self.tiny_offset()
        h += self.tiny_offset()
        half_top_width, half_top_depth = half_width - taper, half_depth - taper
        self.mesh(
            surface,
            [
                (x - half_width, y - half_depth, z),
                (x + half_width, y - half_depth, z),
                (x + half_width, y + half_depth, z),
                (x - half_width, y + half_depth, z),
                (x - half_top_width, y - half_top_depth, z + h),
                (x + half_top_width, y - half_top_depth, z + h),
                (x + half_top_width, y + half_top_depth, z + h),
                (x - half_top_width, y + half_top_depth, z + h),
            ],
            [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)],
            shade,
        )

    def turned(self, x, y, z, outline, surface, sides=14, shade=None):
        """A round body from (radius, height) pairs, as from a potter's wheel."""
        points = [on_circle(r, k * math.tau / sides, z + h, x, y) for r, h in outline for k in range(sides)]
        self.mesh(surface, points, ring_faces(sides, len(outline)), shade, smooth=True)
        self.mesh(surface, points[-sides:], [tuple(range(sides))], shade)

    def pole(self, start, end, radius, surface, sides=6):
        """A round beam between two points, open at its start."""
        start, end = Vector(start), Vector(end)
        turn = (end - start).to_track_quat("Z", "Y")
        ring = [turn @ Vector(on_circle(radius, k * math.tau / sides, 0)) for k in range(sides)]
        self.mesh(
            surface,
            [start + p for p in ring] + [end + p for p in ring],
            ring_faces(sides) + [tuple(range(sides, 2 * sides))],
        )

    def posts(self, xs, ys, z, top, radius, surface, sides=6):
        """Upright poles, one at every x and y: posts under a roof, a beast's legs."""
        for x in xs:
            for y in ys:
                self.pole((x, y, z), (x, y, top), radius, surface, sides)

    BALL = sphere(subdivisions=2)  # large pictures replace it by a rounder one

    def ball(self, x, y, z, radius, surface, flat=1.0, rough=0.0, shade=None, smooth=True):
        """Foliage, boulders, loaves: `flat` is the height as a share of the width, `rough` makes the ball uneven."""
        shift = Vector([self.random.uniform(0, 50) for _ in range(3)])
        points = []
        for point in Sprite.BALL[0]:
            distance = radius * (1 + rough * noise.noise(point * 1.4 + shift) * 1.8)
            points.append((x + point.x * distance, y + point.y * distance, z + point.z * distance * flat))
        self.mesh(surface, points, Sprite.BALL[1], shade, smooth)

    # ---- ground

    def sheet(self, surface, w, d, z=0, rise=0.02, ragged=0.05, shade=0.5):
        """A thin layer of earth or turf with cut corners and a ragged rim."""
        steps, rim = round((w + d) * 7), []
        for k in range(steps):
            side, share = divmod(k / steps * 4, 1)
            forth, back = 2 * share - 1, 1 - 2 * share
            x, y = ((forth, -1), (1, forth), (back, 1), (-1, back))[int(side)]  # once around, between -1 and 1
            x, y = x * w / 2, y * d / 2
            cut = max(0, abs(x) + abs(y) - (w + d) / 2 + 0.28) * 0.5 + self.random.uniform(0, ragged)
            rim.append((x - math.copysign(cut, x), y - math.copysign(cut, y)))
        self.mesh(
            surface,
            [(x, y, z) for x, y in rim] + [(x * 0.985, y * 0.985, z + rise) for x, y in rim],
            ring_faces(steps) + [tuple(range(steps, 2 * steps))],
            shade,
        )

    def yard(self, surface="earth", inset=0.08, kerb=None, height=0.05):
        """The plot itself, a little smaller than the footprint: bare ground, or paving within a kerb."""
        across = self.size - 2 * inset
        if kerb:
            self.box(0, 0, 0, across, across, height, kerb, taper=0.01)
            self.box(0, 0, 0, across - 0.2, across - 0.2, height + 0.012, surface)
        else:
            self.sheet(surface, across, across)

    def patch(self, x, y, w, d, surface, z=0.03, height=0.03):
        self.box(x, y, z, w, d, height, surface, taper=0.01)

    def pool(self, x, y, w, d, z=0.05, rim="marble"):
        self.box(x, y, z, w, d, 0.09, rim, taper=0.01)
        self.box(x, y, z + 0.01, w - 0.14, d - 0.14, 0.085, "water")
