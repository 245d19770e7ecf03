"""Triangles made by rule: what every model here is built of.

Coordinates are metres: x to the left of who looks ahead, y backwards, z up; a car's nose points to -y.
A Shape is a list of corners with normals and places in the texture, and triangles sorted by material.
"""
import math

import numpy as np
from mathutils import Vector
from mathutils.geometry import delaunay_2d_cdt

TAU = math.tau


class Shape:
    def __init__(self):
        self.points, self.normals, self.uvs, self.triangles = [], [], [], {}

    def add(self, point, normal, uv=(0, 0)):
        self.points.append(tuple(point))
        self.normals.append(tuple(normal))
        self.uvs.append(tuple(uv))
        return len(self.points) - 1

    def join(self, *others):
        for other in others:
            first = len(self.points)
            self.points += other.points
            self.normals += other.normals
            self.uvs += other.uvs
            for material, triangles in other.triangles.items():
                self.triangles.setdefault(material, []).extend(
                    (a + first, b + first, c + first) for a, b, c in triangles
                )
        return self

    def changed(self, matrix):
        """A copy, moved by a 3x3 matrix (numpy) that may mirror."""
        made = Shape()
        if not self.points:
            return made
        turn = np.linalg.inv(matrix).T
        normals = np.array(self.normals) @ turn.T
        normals /= np.maximum(np.linalg.norm(normals, axis=1, keepdims=True), 1e-9)
        made.points = [tuple(p) for p in np.array(self.points) @ matrix.T]
        made.normals = [tuple(n) for n in normals]
        made.uvs = list(self.uvs)
        flip = np.linalg.det(matrix) < 0
        made.triangles = {m: [(a, c, b) for a, b, c in t] if flip else list(t) for m, t in self.triangles.items()}
        return made

    def moved(self, x=0, y=0, z=0):
        made = self.changed(np.eye(3))
        made.points = [(px + x, py + y, pz + z) for px, py, pz in made.points]
        return made

    def scaled(self, x, y=None, z=None):
        return self.changed(np.diag([x, x if y is None else y, x if z is None else z]).astype(float))

    def turned(self, x=0, y=0, z=0):
        """By degrees, about x, then y, then z."""
        return self.changed(turning(x, y, z))

    def mirrored(self):
        return self.scaled(-1, 1, 1)

    def both(self):
        """This and its mirror image on the car's other side."""
        return Shape().join(self, self.mirrored())

    def of(self, materials):
        """The same triangles of other materials: one name for all, or a table."""
        made = self.changed(np.eye(3))
        made.triangles = {}
        for material, triangles in self.triangles.items():
            name = materials if isinstance(materials, str) else materials.get(material, material)
            made.triangles.setdefault(name, []).extend(triangles)
        return made

    def without(self, materials):
        """The same without the triangles of these materials."""
        made = self.changed(np.eye(3))
        made.triangles = {m: t for m, t in self.triangles.items() if m not in materials}
        return made

    def split(self, longest):
        """The same with no side longer than that, for light to fall on."""
        made = self.changed(np.eye(3))
        middles = {}

        def middle(a, b):
            key = min(a, b), max(a, b)
            if key not in middles:
                mix = lambda list_: (np.array(list_[a]) + np.array(list_[b])) / 2
                middles[key] = made.add(mix(made.points), unit(mix(made.normals)), mix(made.uvs))
            return middles[key]

        for material, triangles in made.triangles.items():
            done, waiting = [], list(triangles)
            while waiting:
                t = waiting.pop()
                sides = [math.dist(made.points[t[i]], made.points[t[(i + 1) % 3]]) for i in range(3)]
                i = sides.index(max(sides))
                if sides[i] <= longest:
                    done.append(t)
                    continue
                a, b, c = t[i], t[(i + 1) % 3], t[(i + 2) % 3]
                m = middle(a, b)
                waiting += [(a, m, c), (m, b, c)]
            made.triangles[material] = done
        return made

    def welded(self):
        """Without corners that are there twice or in no triangle, and without triangles that lost their area."""
        if not self.points:
            return self
        rows = np.concatenate([np.round(self.points, 4), np.round(self.normals, 2), np.round(self.uvs, 4)], 1) + 0.0
        _, first, to = np.unique(rows, axis=0, return_index=True, return_inverse=True)
        made, kept = Shape(), {}
        for material, triangles in self.triangles.items():
            new = to.reshape(-1)[np.array(triangles, int).reshape(-1, 3)]
            kept[material] = new[(new[:, 0] != new[:, 1]) & (new[:, 1] != new[:, 2]) & (new[:, 2] != new[:, 0])]
        used, places = np.unique(np.concatenate([t.reshape(-1) for t in kept.values()]), return_inverse=True)
        for list_ in ("points", "normals", "uvs"):
            own = getattr(self, list_)
            setattr(made, list_, [own[first[i]] for i in used])
        places = iter(places.reshape(-1, 3).tolist())
        made.triangles = {material: [tuple(next(places)) for _ in t] for material, t in kept.items()}
        return made


def turning(x=0, y=0, z=0):
    x, y, z = (math.radians(a) for a in (x, y, z))
    about_x = np.array([[1, 0, 0], [0, math.cos(x), -math.sin(x)], [0, math.sin(x), math.cos(x)]])
    about_y = np.array([[math.cos(y), 0, math.sin(y)], [0, 1, 0], [-math.sin(y), 0, math.cos(y)]])
    about_z = np.array([[math.cos(z), -math.sin(z), 0], [math.sin(z), math.cos(z), 0], [0, 0, 1]])
    return about_z @ about_y @ about_x


def joined(*shapes):
    return Shape().join(*shapes)


def unit(v):
    v = np.asarray(v, float)
    return v / max(np.linalg.norm(v), 1e-12)


def from_faces(points, faces, material, sharp=35, uvs=None):
    """Faces of three or more corners; edges bent by more than `sharp` degrees stay edges."""
    points = np.asarray(points, float)
    normals = []
    for face in faces:
        a, b, c = points[face[0]], points[face[1]], points[face[2]]
        n = np.cross(b - a, c - a)
        if len(face) > 3:
            n = n + np.cross(c - a, points[face[3]] - a)
        normals.append(n)
    around = {}
    key = [tuple(np.round(p, 5)) for p in points]
    for i, face in enumerate(faces):
        for corner in face:
            around.setdefault(key[corner], []).append(i)
    units = [unit(n) for n in normals]
    limit = math.cos(math.radians(sharp))
    shape, made = Shape(), {}
    out = shape.triangles.setdefault(material, [])
    for i, face in enumerate(faces):
        if np.linalg.norm(normals[i]) < 1e-12:
            continue
        corners = []
        for corner in face:
            normal = unit(sum(normals[j] for j in around[key[corner]] if units[i] @ units[j] > limit))
            name = (corner, tuple(np.round(normal, 2)))
            if name not in made:
                made[name] = shape.add(points[corner], normal, uvs[corner] if uvs is not None else (0, 0))
            corners.append(made[name])
        for k in range(1, len(corners) - 1):
            if len({corners[0], corners[k], corners[k + 1]}) == 3:
                out.append((corners[0], corners[k], corners[k + 1]))
    return shape


def box(x, y, z, material, r=0.02, steps=2):
    """A box with round edges around the origin."""
    half = np.array([x, y, z]) / 2
    r = min(r, *half)
    inner = half - r
    bends = [math.tan(math.pi / 4 * i / steps) for i in range(steps + 1)]
    shape = Shape()
    out = shape.triangles.setdefault(material, [])
    for axis in range(3):
        for sign in (-1, 1):
            a, b = (axis + 1) % 3, (axis + 2) % 3
            lines = [[-inner[c] - r * t for t in reversed(bends)] + [inner[c] + r * t for t in bends] for c in (a, b)]
            grid = []
            for p in lines[0]:
                row = []
                for q in lines[1]:
                    at = np.zeros(3)
                    at[axis], at[a], at[b] = sign * half[axis], p, q
                    core = np.clip(at, -inner, inner)
                    normal = unit(at - core)
                    row.append(shape.add(core + normal * r, normal))
                grid.append(row)
            for i in range(len(grid) - 1):
                for j in range(len(grid[0]) - 1):
                    quad = [grid[i][j], grid[i + 1][j], grid[i + 1][j + 1], grid[i][j + 1]]
                    if sign < 0:
                        quad.reverse()
                    out += [(quad[0], quad[1], quad[2]), (quad[0], quad[2], quad[3])]
    return shape


def block(x, y, z, material):
    """A box with sharp edges and no underside: for small things in great number."""
    a, b, c = x / 2, y / 2, z / 2
    corners = [(-a, -b, -c), (a, -b, -c), (a, b, -c), (-a, b, -c), (-a, -b, c), (a, -b, c), (a, b, c), (-a, b, c)]
    return from_faces(corners, [[4, 5, 6, 7], [0, 1, 5, 4], [1, 2, 6, 5], [2, 3, 7, 6], [3, 0, 4, 7]], material)


def lathe(profile, material, sides=24, sharp=35, part=TAU):
    """Turns (radius, height) points about the z axis; going up the outside."""
    whole = part >= TAU - 1e-6
    columns = sides if whole else sides + 1
    points = [
        (r * math.cos(part * i / sides), r * math.sin(part * i / sides), h) for r, h in profile for i in range(columns)
    ]
    faces = []
    for row in range(len(profile) - 1):
        for i in range(sides):
            j = (i + 1) % columns
            a, b, c, d = row * columns + i, row * columns + j, (row + 1) * columns + j, (row + 1) * columns + i
            if profile[row][0] < 1e-6:
                faces.append([a, c, d])
            elif profile[row + 1][0] < 1e-6:
                faces.append([a, b, d])
            else:
                faces.append([a, b, c, d])
    return from_faces(points, faces, material, sharp)


def ball(r, material, sides=16, squash=1, part=0.5):
    """`part` 0.5 is a whole ball, 0.25 its upper half."""
    steps = max(int(sides * part), 3)
    start = -math.pi / 2 if part >= 0.5 else 0
    angles = [start + (math.pi / 2 - start) * i / steps for i in range(steps + 1)]
    return lathe([(r * max(math.cos(a), 0), r * squash * math.sin(a)) for a in angles], material, sides)


def tube(path, r, material, sides=8, closed=False, flat=1, sharp=80):
    """Round along a path; `flat` squeezes it upwards. `r` may be a list."""
    path = [np.asarray(p, float) for p in path]
    count = len(path)
    radii = r if isinstance(r, (list, tuple)) else [r] * count
    points, up = [], None
    for i, at in enumerate(path):
        before = path[i - 1] if i or closed else path[0]
        after = path[(i + 1) % count] if i + 1 < count or closed else path[-1]
        along = unit(after - before)
        if up is None:
            up = np.array([0, 0, 1.0]) if abs(along[2]) < 0.9 else np.array([0, 1.0, 0])
        up = unit(up - along * (up @ along))
        side = np.cross(along, up)
        points += [
            at + (side * math.cos(TAU * k / sides) + up * flat * math.sin(TAU * k / sides)) * radii[i]
            for k in range(sides)
        ]
    faces = []
    for i in range(count if closed else count - 1):
        j = (i + 1) % count
        for k in range(sides):
            l = (k + 1) % sides
            faces.append([i * sides + k, j * sides + k, j * sides + l, i * sides + l])
    if not closed:
        faces += [list(range(sides)), [(count - 1) * sides + k for k in range(sides)][::-1]]
    return oriented(from_faces(points, faces, material, sharp))


def oriented(shape):
    """Turns triangles whose order contradicts their normals."""
    points, normals = np.array(shape.points), np.array(shape.normals)
    for material, triangles in shape.triangles.items():
        fixed = []
        for a, b, c in triangles:
            n = np.cross(points[b] - points[a], points[c] - points[a])
            fixed.append((a, b, c) if n @ (normals[a] + normals[b] + normals[c]) >= 0 else (a, c, b))
        shape.triangles[material] = fixed
    return shape


# --- flat outlines ---


def rounded(corners, r, steps=5):
    """A polygon with round corners; `r` one radius or one for each."""
    corners = [np.asarray(c, float) for c in corners]
    out = []
    for i, at in enumerate(corners):
        radius = r[i] if isinstance(r, (list, tuple)) else r
        to_before, to_after = corners[i - 1] - at, corners[(i + 1) % len(corners)] - at
        reach = min(np.linalg.norm(to_before), np.linalg.norm(to_after)) * 0.49
        a, b = unit(to_before), unit(to_after)
        half = math.acos(max(-1, min(1, float(a @ b)))) / 2
        if radius <= 0 or half > math.pi / 2 - 0.02:
            out.append(at)
            continue
        length = min(radius / math.tan(half), reach)
        for k in range(steps + 1):
            t = k / steps
            out.append(at + a * length * (1 - t) ** 2 + b * length * t**2)
    return out


def resampled(outline, step, closed=True):
    """Points at most `step` apart; corners stay."""
    out = []
    pairs = zip(outline, outline[1:] + outline[:1]) if closed else zip(outline, outline[1:])
    for a, b in pairs:
        a, b = np.asarray(a, float), np.asarray(b, float)
        parts = max(1, math.ceil(np.linalg.norm(b - a) / step))
        out += [a + (b - a) * k / parts for k in range(parts)]
    if not closed:
        out.append(np.asarray(outline[-1], float))
    return out


def area(outline):
    return sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(outline, outline[1:] + outline[:1])) / 2


def inset(outline, distance):
    """Moves the sides of a polygon inwards."""
    turn = 1 if area(outline) > 0 else -1
    out = []
    for i, at in enumerate(outline):
        at = np.asarray(at, float)
        a, b = unit(at - outline[i - 1]), unit(np.asarray(outline[(i + 1) % len(outline)], float) - at)
        na, nb = np.array([-a[1], a[0]]) * turn, np.array([-b[1], b[0]]) * turn
        middle = unit(na + nb)
        out.append(at + middle * distance / max(float(middle @ na), 0.4))
    return out


def circle(x, y, r, sides=24, start=0, end=TAU):
    whole = abs(end - start) >= TAU - 1e-6
    return [
        np.array(
            [x + r * math.cos(start + (end - start) * i / sides), y + r * math.sin(start + (end - start) * i / sides)]
        )
        for i in range(sides if whole else sides + 1)
    ]


def inside(point, outline):
    x, y = point
    hit = False
    for (ax, ay), (bx, by) in zip(outline, outline[1:] + outline[:1]):
        if (ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax:
            hit = not hit
    return hit


def fill(outline, holes, step, lines=(), more=()):
    """Triangles over a polygon with holes, with further points on a grid and at `more` places; none crosses the `lines`.
    Answers points and triangles."""
    loops = [[tuple(map(float, p)) for p in loop] for loop in [outline, *holes]]
    points, edges = [], []
    for loop in loops:
        first = len(points)
        points += loop
        edges += [(first + i, first + (i + 1) % len(loop)) for i in range(len(loop))]
    for line in lines:
        first = len(points)
        points += [tuple(map(float, p)) for p in line]
        edges += [(first + i, first + i + 1) for i in range(len(line) - 1)]
    if step:
        ring = np.array(points)
        low, high = ring.min(0), ring.max(0)
        counts = np.maximum(np.ceil((high - low) / step).astype(int), 1)
        for i in range(1, counts[0]):
            for j in range(1, counts[1]):
                p = low + (high - low) * np.array([i, j]) / counts
                if inside(p, loops[0]) and not any(inside(p, hole) for hole in loops[1:]):
                    if np.min(np.sum((ring - p) ** 2, 1)) > (step * 0.45) ** 2:
                        points.append(tuple(p))
        within = lambda p: inside(p, loops[0]) and not any(inside(p, hole) for hole in loops[1:])
        points += [tuple(p) for p in more if within(p) and np.min(np.sum((ring - p) ** 2, 1)) > 0.01**2]
    made, _, faces, *_ = delaunay_2d_cdt([Vector(p) for p in points], edges, [], 0, 1e-6)
    kept = []
    for a, b, c in faces:
        middle = ((made[a].x + made[b].x + made[c].x) / 3, (made[a].y + made[b].y + made[c].y) / 3)
        if inside(middle, loops[0]) and not any(inside(middle, hole) for hole in loops[1:]):
            kept.append((a, b, c))
    return [np.array([p.x, p.y]) for p in made], kept


def plate(outline, thick, material, r=0.004, holes=(), edge=None, step=0):
    """An outline (x, z) as a plate that faces -y, with round edges; the origin is its front. A `step` sets corners inside
    it, for light to fall on."""
    shape = Shape()
    points, triangles = fill(outline, holes, step)
    out = shape.triangles.setdefault(material, [])
    made = [shape.add((p[0], 0, p[1]), (0, -1, 0), (p[0], p[1])) for p in points]
    out += [(made[a], made[b], made[c]) for a, b, c in triangles]
    for loop, sign in [(outline, 1), *((hole, -1) for hole in holes)]:
        turn = sign * (1 if area(loop) > 0 else -1)
        rings = []
        for i, at in enumerate(loop):
            along = unit(np.asarray(loop[(i + 1) % len(loop)], float) - loop[i - 1])
            away = np.array([along[1], -along[0]]) * turn
            ring = []
            for angle, depth in ((0, 0), (45, 0), (90, 0), (90, thick - r)):
                c, s = math.cos(math.radians(angle)), math.sin(math.radians(angle))
                p = at + away * r * s
                ring.append(shape.add((p[0], r * (1 - c) + depth, p[1]), (away[0] * s, -c, away[1] * s)))
            rings.append(ring)
        side = shape.triangles.setdefault(edge or material, [])
        for i, ring in enumerate(rings):
            after = rings[(i + 1) % len(rings)]
            for k in range(len(ring) - 1):
                side += [(ring[k], after[k], after[k + 1]), (ring[k], after[k + 1], ring[k + 1])]
    return oriented(shape)


class Curve:
    """A smooth line through (place, value) points, without overshoot."""

    def __init__(self, *keys):
        self.at, self.values = [k[0] for k in keys], [k[1] for k in keys]
        steps = [(b - a) / max(q - p, 1e-9) for p, q, a, b in zip(self.at, self.at[1:], self.values, self.values[1:])]
        self.slopes = [0.0] * len(keys)
        for i in range(1, len(keys) - 1):
            a, b = steps[i - 1], steps[i]
            self.slopes[i] = 0 if a * b <= 0 else 2 * a * b / (a + b)
        if steps:
            self.slopes[0], self.slopes[-1] = steps[0], steps[-1]

    def __call__(self, x):
        if x <= self.at[0]:
            return self.values[0]
        if x >= self.at[-1]:
            return self.values[-1]
        i = max(k for k in range(len(self.at)) if self.at[k] <= x)
        width = self.at[i + 1] - self.at[i]
        t = (x - self.at[i]) / width
        a, b, p, q = self.values[i], self.values[i + 1], self.slopes[i] * width, self.slopes[i + 1] * width
        return a * (1 + 2 * t) * (1 - t) ** 2 + p * t * (1 - t) ** 2 + b * t * t * (3 - 2 * t) + q * t * t * (t - 1)


def flat(value):
    """A line that stays the same."""
    return Curve((0, value))
