"""Draws the cars' pictures for cards, ../art/car/card_<name>.svg, with Cycles: `-- cards pip dusty …`"""
import base64
import importlib
import json
import math
import sys
from pathlib import Path

import bpy
import numpy as np
from mathutils import Vector
from PIL import Image

from glb import Node, walk

HERE = Path(__file__).resolve().parent

WIDTH, HEIGHT = 640, 400


def material(name):
    """A material of the game, as Cycles knows it."""
    values = json.loads((HERE.parent / f"materials/{name}.json").read_text())["values"]
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    shader = made.node_tree.nodes["Principled BSDF"]
    tint = values["base"].lstrip("#")
    shader.inputs["Base Color"].default_value = (*((int(tint[i : i + 2], 16) / 255) ** 2.2 for i in (0, 2, 4)), 1)
    shader.inputs["Metallic"].default_value = values.get("metal", 0)
    shader.inputs["Roughness"].default_value = max(values.get("rough", 0.1), 0.08)
    shader.inputs["Clearcoat"].default_value = values.get("coat", 0)
    if name.startswith("glass"):
        shader.inputs["Alpha"].default_value = 0.3
    return made


def light(kind, energy, at, size, tint=(1, 1, 1)):
    data = bpy.data.lights.new(kind, "AREA")
    data.energy, data.size, data.color = energy, size, tint
    made = bpy.data.objects.new(kind, data)
    made.location = at
    made.rotation_euler = (Vector((0, 0, 0.6)) - made.location).to_track_quat("-Z", "Y").to_euler()
    bpy.context.scene.collection.objects.link(made)


def draw(name):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene, materials, reach = bpy.context.scene, {}, []
    car = Node(name, children=importlib.import_module(name).car)
    other_looks = [look for node, *_ in walk(car) for look in node.children[1:] if look.name.endswith("_variant")]
    for node, turn, at in walk(car):
        if not node.shape or node in other_looks:
            continue
        shape = node.shape.welded()
        mesh = bpy.data.meshes.new(node.name)
        points = np.array(shape.points) @ turn.T + at
        reach.append((points.min(0), points.max(0)))
        triangles = [(t, m) for m, list_ in shape.triangles.items() for t in list_]
        mesh.from_pydata(points.tolist(), [], [t for t, _ in triangles])
        names = list(shape.triangles)
        for m in names:
            materials[m] = materials.get(m) or material(m)
            mesh.materials.append(materials[m])
        mesh.polygons.foreach_set("material_index", [names.index(m) for _, m in triangles])
        mesh.polygons.foreach_set("use_smooth", [True] * len(triangles))
        mesh.use_auto_smooth = True
        mesh.normals_split_custom_set_from_vertices((np.array(shape.normals) @ turn.T).tolist())
        scene.collection.objects.link(bpy.data.objects.new(node.name, mesh))
    low, high = np.min([r[0] for r in reach], 0), np.max([r[1] for r in reach], 0)

    bpy.ops.mesh.primitive_plane_add(size=40)
    bpy.context.object.is_shadow_catcher = True
    light("Key", 520, (-3.5, -5, 6), 6, (1, 0.95, 0.86))
    light("Fill", 160, (5, -3, 3), 4, (0.8, 0.9, 1))
    light("Back", 220, (1, 6, 5), 3)
    scene.world = bpy.data.worlds.new("World")
    scene.world.use_nodes = True
    scene.world.node_tree.nodes["Background"].inputs[0].default_value = (0.85, 0.88, 1, 1)
    scene.world.node_tree.nodes["Background"].inputs[1].default_value = 0.75

    camera = bpy.data.objects.new("Camera", bpy.data.cameras.new("Camera"))
    camera.data.angle = math.radians(20)
    middle, size = (low + high) / 2, float(np.linalg.norm(high - low))
    away = np.array([0.62, -0.78, 0.2])  # seen from ahead, on the left side of the car
    camera.location = middle + away * size * 2.9
    camera.rotation_euler = (Vector(middle) - camera.location).to_track_quat("-Z", "Y").to_euler()
    scene.collection.objects.link(camera)
    scene.camera = camera
    scene.render.engine, scene.cycles.samples, scene.cycles.use_denoising = "CYCLES", 32, False
    scene.cycles.max_bounces, scene.cycles.sample_clamp_indirect = 6, 3
    scene.render.film_transparent, scene.view_settings.view_transform = True, "Standard"
    scene.render.resolution_x, scene.render.resolution_y = (
        WIDTH * 2,
        HEIGHT * 2,
    )  # made small again, which calms the grain
    scene.render.filepath = "/tmp/wrenchvale_card.png"
    bpy.ops.render.render(write_still=True)

    picture = Image.open(scene.render.filepath).convert("RGBA").resize((WIDTH, HEIGHT), Image.LANCZOS)
    x, y = (np.minimum(np.arange(n), np.arange(n)[::-1]) / 34 for n in (WIDTH, HEIGHT))
    edge = np.clip(np.minimum(x[None, :], y[:, None]), 0, 1)  # the shadow runs out before the picture does
    alpha = np.clip((np.array(picture.getchannel("A")) / 255 * edge - 0.34) / 0.66, 0, 1)
    picture.putalpha(Image.fromarray(np.round(alpha * 255).astype("u1")))
    picture.save("/tmp/wrenchvale_card.png", optimize=True)
    data = base64.b64encode(Path("/tmp/wrenchvale_card.png").read_bytes()).decode()
    (HERE.parent / f"art/car/card_{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {WIDTH} {HEIGHT}" scale="1">\n'
        f'  <image width="{WIDTH}" height="{HEIGHT}" xlink:href="data:image/png;base64,{data}"/>\n</svg>\n'
    )


for name in sys.argv[sys.argv.index("--") + 1 :]:
    draw(name)
