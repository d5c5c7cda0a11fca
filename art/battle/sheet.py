"""Renders many figures in one go, cuts them apart and packs them on one page (Blender 3.4).

The battle's and the empire map's camera looks down at 45 degrees; light comes from the left of the screen in every
view, so a sheet serves all eight turns of the camera. The city's looks down at 30 and never turns.

    sheet = Sheet(cell=(128, 112), pivot=(48, 84))
    sheet.add('legionary_idle_0', figure)             # one picture, or with views=8: ..._v0 to ..._v7; alike=4: four sides look the same
    sheet.write('troops')                             # troops.png and troops.json
"""
import json, math, os, tempfile
from collections import namedtuple
import bpy, numpy as np
from mathutils import Vector

import kit
from pictures import write_png

# Pixels a unit on the camera's plane, the camera's direction and its right hand, the sun's direction, and how much
# shorter a unit of ground looks that leads away from us
View = namedtuple('View', 'px camera right sun deep')
BATTLE = View(
    80, Vector((0, -1, 1)).normalized(), Vector((1, 0, 0)), Vector((-0.96, -0.30, 1.30)).normalized(), math.sqrt(2)
)
CITY = View(kit.PX, kit.TOWARDS_CAMERA, kit.RIGHT, kit.TOWARDS_SUN, 2)
GAP = 2  # clear pixels between neighbours on a page


def pack(sizes, page):
    """Rows of falling height: the place of every (width, height), and the height of it all."""
    places, x, y, row = [None] * len(sizes), GAP, GAP, 0
    for k in sorted(range(len(sizes)), key=lambda k: (-sizes[k][1], -sizes[k][0])):
        width, height = sizes[k]
        if x + width + GAP > page:
            x, y, row = GAP, y + row + GAP, 0
        places[k], x, row = (x, y), x + width + GAP, max(row, height)
    return places, y + row + GAP


class Sheet:
    def __init__(self, cell, pivot, columns=8, samples=12, view=BATTLE):
        self.view = view
        self.cell, self.pivot, self.columns, self.samples = cell, pivot, columns, samples
        self.waiting, self.pictures, self.same = [], {}, {}  # same: a picture's other names

    def add(self, name, figure, views=1, alike=1):
        seen = views // alike  # light turns with the viewer: a square thing needs a quarter of the turn
        self.waiting += [(name + ('_v%d' % v if views > 1 else ''), figure, v * 360 / views) for v in range(seen)]
        if alike > 1:
            self.same.update(
                {'%s_v%d' % (name, v): ['%s_v%d' % (name, v + seen * k) for k in range(1, alike)] for v in range(seen)}
            )
        if len(self.waiting) * self.cell[0] * self.cell[1] > 1.7e6:
            self.render()

    def cells(self, cell, pivot):
        """Room for the pictures that follow: a cell's size and where in it the figure stands, in pixels."""
        self.render()
        self.cell, self.pivot = cell, pivot

    def render(self):
        """Stands all waiting figures on one ground, takes one picture and cuts it up."""
        if not self.waiting:
            return
        (wide, high), (across, down) = self.cell, self.pivot
        rows = -(-len(self.waiting) // self.columns)
        width, height = wide * min(self.columns, len(self.waiting)), high * rows
        scene, meshes = self.stage(width, height), {}
        for k, (_, figure, turn) in enumerate(self.waiting):
            if figure not in meshes:
                meshes[figure] = list(build(figure))
            for mesh in meshes[figure]:
                placed = bpy.data.objects.new(mesh.name, mesh)
                placed.location = self.ground(k % self.columns * wide + across, k // self.columns * high + down)
                placed.rotation_euler.z = math.radians(turn)
                scene.collection.objects.link(placed)
        picture = self.shoot(scene)
        for k, (name, _, _) in enumerate(self.waiting):
            x, y = k % self.columns * wide, k // self.columns * high
            self.pictures[name] = picture[y : y + high, x : x + wide], self.pivot
        self.waiting = []

    def ground(self, across, down):
        """The point of the ground so many pixels right of and below the sheet's corner."""
        right = self.view.right
        return (right * across + Vector((right.y, -right.x, 0)) * down * self.view.deep) / self.view.px

    def stage(self, width, height):
        scene = kit.stage(1)
        camera = scene.camera
        camera.data.ortho_scale, camera.data.clip_end = max(width, height) / self.view.px, 1000
        camera.location = self.ground(width / 2, height / 2) + self.view.camera * 300
        camera.rotation_euler = self.view.camera.to_track_quat('Z', 'Y').to_euler()
        bpy.data.objects['sun'].rotation_euler = self.view.sun.to_track_quat('Z', 'Y').to_euler()
        bpy.data.objects.remove(bpy.data.objects['ground'])  # shadows are drawn by the program
        scene.render.resolution_x, scene.render.resolution_y = width * kit.OVERSAMPLE, height * kit.OVERSAMPLE
        scene.cycles.samples, scene.cycles.use_adaptive_sampling, scene.cycles.adaptive_threshold = (
            8 if kit.DRAFT else self.samples,
            True,
            0.06,
        )
        return scene

    def shoot(self, scene):
        layers = passes(scene, 'Image', 'Denoising Albedo', 'Denoising Normal')
        picture = layers['Image'].copy()
        picture[..., :3] = kit.calm(
            picture[..., :3], layers['Denoising Albedo'][..., :3], layers['Denoising Normal'][..., :3], 2
        )
        return kit.develop(picture)

    def write(self, path, page=2048):
        """Trims and packs all pictures; the list gives for each its place on the page and its pivot in that part."""
        self.render()
        parts, entries = [], {}
        for name, (picture, pivot) in self.pictures.items():
            seen = picture[..., 3] > 3
            top, bottom = seen.any(1).nonzero()[0][[0, -1]]
            left, right = seen.any(0).nonzero()[0][[0, -1]]
            parts.append(picture[top : bottom + 1, left : right + 1])
            entries[name] = [
                0,
                0,
                int(right - left + 1),
                int(bottom - top + 1),
                int(pivot[0] - left),
                int(pivot[1] - top),
            ]
        places, height = pack([(p.shape[1], p.shape[0]) for p in parts], page)
        pixels = np.zeros((height, page, 4), np.uint8)
        for entry, part, (x, y) in zip(entries.values(), parts, places):
            pixels[y : y + part.shape[0], x : x + part.shape[1]] = part
            entry[:2] = x, y
        entries.update({other: entries[name] for name, others in self.same.items() for other in others})
        write_png(path + '.png', pixels)
        json.dump(
            {'pixelsPerUnit': 1 if self.view is CITY else self.view.px, 'sprites': entries},
            open(path + '.json', 'w'),
            separators=(',', ':'),
        )
        print(path, len(parts), 'pictures on', page, 'x', height)


def build(figure):
    """The figure's parts as meshes, one to a paint."""
    for name, (points, faces, pieces, smooth) in figure.faces.items():
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(points, [], faces)
        mesh.materials.append(kit.surface(name))
        mesh.attributes.new('piece', 'FLOAT', 'FACE').data.foreach_set('value', pieces)
        mesh.polygons.foreach_set('use_smooth', smooth)
        yield mesh


def passes(scene, *names):
    """Renders; the named passes as arrays, top row first."""
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    layers, output = tree.nodes.new('CompositorNodeRLayers'), tree.nodes.new('CompositorNodeOutputFile')
    output.format.file_format, output.format.color_depth, output.format.color_mode, output.format.exr_codec = (
        'OPEN_EXR',
        '32',
        'RGBA',
        'NONE',
    )
    output.file_slots.clear()
    found = {}
    with tempfile.TemporaryDirectory() as folder:
        output.base_path = folder
        for name in names:
            output.file_slots.new(name)
            tree.links.new(layers.outputs[name], output.inputs[name])
        tree.links.new(layers.outputs['Image'], tree.nodes.new('CompositorNodeComposite').inputs[0])
        bpy.ops.render.render()
        for name in names:
            image = bpy.data.images.load(os.path.join(folder, name + '%04d.exr' % scene.frame_current))
            pixels = np.empty(image.size[0] * image.size[1] * 4, np.float32)
            image.pixels.foreach_get(pixels)
            found[name] = pixels.reshape(image.size[1], -1, 4)[::-1]
            bpy.data.images.remove(image)
    return found
