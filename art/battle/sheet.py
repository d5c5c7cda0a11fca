"""Renders many figures in one go, cuts them apart and packs them on one page (Blender 3.4).

The battle's and the empire map's camera looks down at 45 degrees; light comes from the left of the screen in every
view, so a sheet serves all eight turns of the camera. The city's looks down at 30 and never turns.

    sheet = Sheet(cell=(128, 112), pivot=(48, 84))
    sheet.add("legionary_idle_0", figure)             # one picture
    sheet.add("tent", figure, views=16)               # tent_v0 to tent_v15, turned all round
    sheet.add("wall_1", figure, views=16, alike=4)    # four sides look the same: wall_1_v4 is also wall_1_v0
    sheet.write("troops")                             # troops.png and troops.json
"""
import json, math
from collections import namedtuple
import bpy, numpy as np
from mathutils import Vector

import kit
from pictures import write_png

# px: pixels a unit on the camera's plane; camera, right, sun: directions towards the camera, its right and the sun
View = namedtuple("View", "px camera right sun")
BATTLE = View(
    px=80,
    camera=Vector((0, -1, 1)).normalized(),
    right=Vector((1, 0, 0)),
    sun=Vector((-0.96, -0.30, 1.30)).normalized(),
)
CITY = View(kit.PIXELS_PER_UNIT, kit.TOWARDS_CAMERA, kit.RIGHT, kit.TOWARDS_SUN)
GAP = 2  # clear pixels between neighbours on a page
MOST_PIXELS = 1.7e6  # that are rendered at a time


def pack(sizes, page_width):
    """Lays pictures out on a page of that width, highest first: the (x, y) of every (width, height), and the height of
    it all."""
    positions = [None] * len(sizes)
    x, y, row_height = GAP, GAP, 0
    for k in sorted(range(len(sizes)), key=lambda k: (-sizes[k][1], -sizes[k][0])):
        width, height = sizes[k]
        if x + width + GAP > page_width:
            x, y, row_height = GAP, y + row_height + GAP, 0
        positions[k] = x, y
        x, row_height = x + width + GAP, max(row_height, height)
    return positions, y + row_height + GAP


def visible_part(picture):
    """Where in the picture something shows: top, bottom, left, right, for slices."""
    return kit.bounds(picture[..., 3] > 3)  # of 255: fainter pixels don't show


class Sheet:
    def __init__(self, cell, pivot, columns=8, samples=12, view=BATTLE):
        self.cell, self.pivot, self.columns, self.samples, self.view = cell, pivot, columns, samples, view
        # (name, figure, degrees that it is turned by). Scripts that need only some turns append to it
        self.waiting = []
        self.pictures = {}  # name -> picture, pivot
        self.same = {}  # a picture's other names

    def add(self, name, figure, views=1, alike=1):
        """`alike`: how many sides look the same. Only a quarter of a square thing's views are
        drawn: the light turns with the viewer, so the others are the same."""
        drawn = views // alike
        for view in range(drawn):
            view_name = f"{name}_v{view}" if views > 1 else name
            self.waiting.append((view_name, figure, view * 360 / views))
            if alike > 1:
                self.same[view_name] = [f"{name}_v{other}" for other in range(view + drawn, views, drawn)]
        if len(self.waiting) * self.cell[0] * self.cell[1] > MOST_PIXELS:
            self.render()

    def set_cell(self, cell, pivot):
        """Room for the pictures that follow: a cell's size and where in it the figure stands, in pixels."""
        self.render()
        self.cell, self.pivot = cell, pivot

    def render(self):
        """Stands all waiting figures on one ground, takes one picture and cuts it up."""
        if not self.waiting:
            return
        cell_width, cell_height = self.cell
        corners = [(k % self.columns * cell_width, k // self.columns * cell_height) for k in range(len(self.waiting))]
        scene = self.stage(max(x for x, _ in corners) + cell_width, corners[-1][1] + cell_height)
        meshes = {}
        for (x, y), (_, figure, turn) in zip(corners, self.waiting):
            if figure not in meshes:
                meshes[figure] = list(figure.meshes())
            for mesh in meshes[figure]:
                placed = bpy.data.objects.new(mesh.name, mesh)
                placed.location = self.ground(x + self.pivot[0], y + self.pivot[1])
                placed.rotation_euler.z = math.radians(turn)
                scene.collection.objects.link(placed)
        picture = self.shoot(scene)
        for (x, y), (name, _, _) in zip(corners, self.waiting):
            self.pictures[name] = picture[y : y + cell_height, x : x + cell_width], self.pivot
        self.waiting = []

    def ground(self, across, down):
        """The point of the ground that is `across` px right of and `down` px below the sheet's upper left corner."""
        right = self.view.right
        towards_viewer = Vector((right.y, -right.x, 0))
        depth = down / self.view.camera.z  # ground that leads away from the camera looks shorter
        return (right * across + towards_viewer * depth) / self.view.px

    def stage(self, width, height):
        scene = kit.stage(size=1)  # any size does: the camera is set below
        camera = scene.camera
        camera.data.ortho_scale, camera.data.clip_end = max(width, height) / self.view.px, 1000
        camera.location = self.ground(width / 2, height / 2) + self.view.camera * 300
        camera.rotation_euler = self.view.camera.to_track_quat("Z", "Y").to_euler()
        bpy.data.objects["sun"].rotation_euler = self.view.sun.to_track_quat("Z", "Y").to_euler()
        bpy.data.objects.remove(bpy.data.objects["ground"])  # the game draws the shadows
        scene.render.resolution_x, scene.render.resolution_y = width * kit.OVERSAMPLE, height * kit.OVERSAMPLE
        if not kit.DRAFT:
            scene.cycles.samples = self.samples
        scene.cycles.use_adaptive_sampling, scene.cycles.adaptive_threshold = True, 0.06
        return scene

    def shoot(self, scene):
        return kit.photograph(scene)

    def write(self, path, page_width=2048):
        """Trims and packs all pictures on a page of that width. The .json file has for each picture: x, y, width and
        height on the page, and the pivot within the picture."""
        self.render()
        trimmed, pivots = [], []
        for picture, pivot in self.pictures.values():
            top, bottom, left, right = visible_part(picture)
            trimmed.append(picture[top:bottom, left:right])
            pivots.append((int(pivot[0] - left), int(pivot[1] - top)))
        positions, height = pack([(part.shape[1], part.shape[0]) for part in trimmed], page_width)
        pixels = np.zeros((height, page_width, 4), np.uint8)
        entries = {}
        for name, part, (x, y), pivot in zip(self.pictures, trimmed, positions, pivots):
            part_height, part_width = part.shape[:2]
            pixels[y : y + part_height, x : x + part_width] = part
            entries[name] = [x, y, part_width, part_height, *pivot]
        entries.update({other: entries[name] for name, others in self.same.items() for other in others})
        write_png(f"{path}.png", pixels)
        # The city's map measures in pixels, the others in units
        json.dump(
            {"pixelsPerUnit": 1 if self.view is CITY else self.view.px, "sprites": entries},
            open(f"{path}.json", "w"),
            separators=(",", ":"),
        )
        print(path, len(trimmed), "pictures on", page_width, "x", height)
