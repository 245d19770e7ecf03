"""Writes trees of shapes as .glb files, with the light that reaches each corner baked into its colour."""
import json
import math
import random
import struct
import sys
from pathlib import Path

import numpy as np
from mathutils.bvhtree import BVHTree

from shape import Shape, unit

HERE = Path(__file__).resolve().parent


class Node:
    """A named thing. `at` is its place in the whole model, `shape` is modelled around that place; several nodes may share
    a shape, each with other materials."""

    def __init__(self, name, shape=None, at=(0, 0, 0), children=(), materials=None, angles=(0, 0, 0), shades=True):
        self.name, self.shape, self.at, self.angles = name, shape, tuple(at), angles
        self.children, self.materials, self.shades = list(children), materials or {}, shades

    def add(self, *children):
        self.children += children
        return self


def placed(name, shape, at=(0, 0, 0), **more):
    """A node whose shape is given in the coordinates of the whole model."""
    return Node(name, shape.moved(*(-c for c in at)), at, **more)


def matrix(angles):
    from shape import turning

    return turning(*angles)


def walk(node, turn=np.eye(3), shift=np.zeros(3), origin=np.zeros(3)):
    """Every node with where it stands, turned parents included."""
    at = shift + turn @ (np.array(node.at, float) - origin)
    own = turn @ matrix(node.angles)
    yield node, own, at
    for child in node.children:
        yield from walk(child, own, at, np.array(node.at, float))


def directions(count):
    """Evenly spread over the upper half, more of them straight up."""
    out = []
    for i in range(count):
        r, a = math.sqrt((i + 0.5) / count), i * 2.399963
        out.append((r * math.cos(a), r * math.sin(a), math.sqrt(max(0, 1 - r * r))))
    return np.array(out)


def openness(tree, points, normals, rays, reach, off=0.012, beads=False):
    """How much of the surroundings each corner sees, from 0 to 1."""
    fan = directions(rays)
    random.seed(1)
    out = []
    for p, n in zip(points, normals):
        side = unit(np.cross(n, (0.3, 0.5, 0.8) if abs(n[2]) > 0.7 else (0, 0, 1)))
        other, spin = np.cross(n, side), random.random() * math.tau
        c, s = math.cos(spin), math.sin(spin)
        basis = np.array([side * c + other * s, other * c - side * s, n])
        start = tuple(p + n * off)
        over, facing, *_ = tree.ray_cast(start, tuple(n), 0.04) if beads else (None, None)
        if over is not None and np.dot(facing, n) > 0.25:  # inside a bead, whose surroundings it must not darken
            start = tuple(np.array(over) + n * off)
        seen = 0
        for d in fan @ basis:
            hit = tree.ray_cast(start, tuple(d), reach)[3]
            seen += 1 if hit is None else (hit / reach) ** 0.7 * 0.8
        out.append(seen / rays)
    return np.array(out)


def tree_of(placed_shapes, floor=False):
    """What stops the light, from shapes with how they are turned and where they stand."""
    points, triangles = (
        ([(-9, -9, 0), (9, -9, 0), (9, 9, 0), (-9, 9, 0)], [(0, 1, 2), (0, 2, 3)]) if floor else ([], [])
    )
    for shape, turn, at in placed_shapes:
        first = len(points)
        points += [tuple(p) for p in np.array(shape.points) @ turn.T + at]
        for material, list_ in shape.triangles.items():
            if not material.startswith("glass"):
                triangles += [(a + first, b + first, c + first) for a, b, c in list_]
    return BVHTree.FromPolygons(points, triangles)


def bake(root, rays=40, reach=0.9, floor=True, thin=(), beads=False):
    """Gives every shape its `light`; one that `shades` nothing still shades itself, and what is `thin`, of these materials,
    shades nothing else. With `beads`, no corner is dark only for being hidden in one. Answers what stops the light."""
    welded = {}
    for node, *_ in walk(root):
        if node.shape:
            node.shape = welded.setdefault(id(node.shape), (node.shape, node.shape.welded()))[1]
    solid = [(node, (node.shape, turn, at)) for node, turn, at in walk(root) if node.shape and node.shape.points]
    steady = [(shape.without(thin), turn, at) for node, (shape, turn, at) in solid if node.shades]
    common = tree_of(steady, floor)
    for node, (shape, turn, at) in {id(node.shape): (node, there) for node, there in reversed(solid)}.values():
        tree = common if node.shades else tree_of([*steady, (shape, turn, at)], floor)
        world, normals = np.array(shape.points) @ turn.T + at, np.array(shape.normals) @ turn.T
        places = {}  # corners that share a place and a direction share their light
        keys = [(tuple(np.round(p, 3)), tuple(np.round(n, 1))) for p, n in zip(world, normals)]
        for i, key in enumerate(keys):
            places.setdefault(key, i)
        chosen = list(places.values())
        light = dict(zip(places, openness(tree, world[chosen], normals[chosen], rays, reach, beads=beads)))
        shape.light = [light[key] for key in keys]
    return common


def contact_shadow(tree, width, length, step=0.11, reach=0.8, dark=1.0):
    """A sheet for the floor that is dark where little light gets below the car."""
    shape = Shape()
    nx, ny = round(width / step), round(length / step)
    grid = [
        [shape.add(((i / nx - 0.5) * width, (j / ny - 0.5) * length, 0.004), (0, 0, 1)) for i in range(nx + 1)]
        for j in range(ny + 1)
    ]
    out = shape.triangles.setdefault("shadow", [])
    for j in range(ny):
        for i in range(nx):
            a, b, c, d = grid[j][i], grid[j][i + 1], grid[j + 1][i + 1], grid[j + 1][i]
            out += [(a, b, c), (a, c, d)] if (i < nx / 2) == (j < ny / 2) else [(a, b, d), (b, c, d)]
    seen = openness(tree, np.array(shape.points), np.array(shape.normals), 64, reach)
    shape.alpha = []
    for (x, y, _), s in zip(shape.points, seen):
        edge = min(1, (0.5 - abs(x / width)) * 6, (0.5 - abs(y / length)) * 8)
        shape.alpha.append(max(0, edge) * dark * min(1, (1 - s) * 1.45) ** 1.2)
    shape.light = [0] * len(shape.points)
    return shape


class Writer:
    def __init__(self):
        self.bytes = bytearray()
        self.json = {
            "asset": {"version": "2.0"},
            "scene": 0,
            "scenes": [{"nodes": [0]}],
            "nodes": [],
            "meshes": [],
            "materials": [],
            "accessors": [],
            "bufferViews": [],
        }
        self.arrays, self.meshes, self.names = {}, {}, {}

    def accessor(self, array, kind, component, normalized=False, stride=None, **more):
        while len(self.bytes) % 4:
            self.bytes.append(0)
        data = array.tobytes()
        view = {"buffer": 0, "byteOffset": len(self.bytes), "byteLength": len(data)}
        if stride:
            view["byteStride"] = stride
        self.bytes += data
        self.json["bufferViews"].append(view)
        self.json["accessors"].append(
            {
                "bufferView": len(self.json["bufferViews"]) - 1,
                "componentType": component,
                "count": len(array),
                "type": kind,
                **({"normalized": True} if normalized else {}),
                **more,
            }
        )
        return len(self.json["accessors"]) - 1

    def shape(self, shape):
        if id(shape) in self.arrays:
            return self.arrays[id(shape)]
        turn = np.array([[1, 0, 0], [0, 0, 1], [0, -1, 0]])
        points = (np.array(shape.points) @ turn.T).astype("<f4")
        normals = np.array(shape.normals) @ turn.T
        normals = np.concatenate([np.round(normals * 127), np.zeros((len(normals), 1))], 1).astype("i1")
        light = np.clip(np.array(getattr(shape, "light", [1] * len(points))), 0, 1)
        alpha = np.array(getattr(shape, "alpha", [1] * len(points)))
        tints = getattr(shape, "tints", np.stack([light, light, light], 1))  # colours of its own instead of light
        colors = np.round(np.concatenate([tints, alpha[:, None]], 1) * 255).astype("u1")
        attributes = {
            "POSITION": self.accessor(points, "VEC3", 5126, min=points.min(0).tolist(), max=points.max(0).tolist()),
            "NORMAL": self.accessor(normals, "VEC3", 5120, True, 4),
            "COLOR_0": self.accessor(colors, "VEC4", 5121, True),
        }
        uvs = np.array(shape.uvs, float)
        if np.any(uvs):
            attributes["TEXCOORD_0"] = self.accessor(
                np.round(np.clip(uvs, 0, 1) * 65535).astype("<u2"), "VEC2", 5123, True
            )
        small = len(points) < 65536
        triangles = {
            m: self.accessor(
                np.array(t).reshape(-1).astype("<u2" if small else "<u4"), "SCALAR", 5123 if small else 5125
            )
            for m, t in shape.triangles.items()
            if t
        }
        self.arrays[id(shape)] = attributes, triangles
        return self.arrays[id(shape)]

    def material(self, name):
        if name not in self.names:
            self.names[name] = len(self.names)
            self.json["materials"].append({"name": name})
        return self.names[name]

    def node(self, node, parent=(0, 0, 0)):
        made = {"name": node.name}
        index = len(self.json["nodes"])
        self.json["nodes"].append(made)
        x, y, z = (round(float(a - b), 5) for a, b in zip(node.at, parent))
        if x or y or z:
            made["translation"] = [x, z, -y]
        if any(node.angles):
            from mathutils import Matrix

            q = Matrix(matrix(node.angles).tolist()).to_quaternion()
            made["rotation"] = [q.x, q.z, -q.y, q.w]
        if node.shape and node.shape.points:
            key = id(node.shape), tuple(sorted(node.materials.items()))
            if key not in self.meshes:
                self.meshes[key] = len(self.json["meshes"])
                attributes, triangles = self.shape(node.shape)
                self.json["meshes"].append(
                    {
                        "primitives": [
                            {
                                "attributes": attributes,
                                "indices": i,
                                "material": self.material(node.materials.get(m, m)),
                            }
                            for m, i in triangles.items()
                        ]
                    }
                )
            made["mesh"] = self.meshes[key]
        if node.children:
            made["children"] = [self.node(child, node.at) for child in node.children]
        return index


def write(root, name):
    """`root` itself is not written: its children stand at the top of the file."""
    writer = Writer()
    writer.json["scenes"][0]["nodes"] = [writer.node(child) for child in root.children]
    while len(writer.bytes) % 4:
        writer.bytes.append(0)
    writer.json["buffers"] = [{"byteLength": len(writer.bytes)}]
    text = json.dumps(writer.json, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    total = 12 + 8 + len(text) + 8 + len(writer.bytes)
    path = HERE / (name + ".glb")
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(
        struct.pack("<4sII", b"glTF", 2, total)
        + struct.pack("<II", len(text), 0x4E4F534A)
        + text
        + struct.pack("<II", len(writer.bytes), 0x004E4942)
        + writer.bytes
    )
    corners = sum(len(s.shape.points) for s in {id(n.shape): n for n, *_ in walk(root) if n.shape}.values())
    print(f"{path.name}: {total // 1024} KB, {corners} corners", file=sys.stderr)
