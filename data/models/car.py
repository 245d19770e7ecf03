"""What cars are made of: a smooth body that is cut into panels, and parts that every car has."""
import math

import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

from glb import Node, bake, contact_shadow, placed, tree_of, write
from shape import (
    TAU,
    Shape,
    area,
    ball,
    block,
    box,
    circle,
    fill,
    from_faces,
    inset,
    joined,
    lathe,
    oriented,
    plate,
    resampled,
    rounded,
    tube,
    unit,
)


STEPS = [-1 + 0.12 * (i / 90) ** 2 for i in range(90)] + [
    -0.88 + i / 40 for i in range(76)
]  # along a body, closer at the nose


def over_wheel(y, z, r):
    """An arc, seen from the side, from behind the wheel to its front."""
    return circle(y, z, r, 26, -0.15, math.pi + 0.15)


class Body:
    """The outer skin, from curves along the car (y): half widths and heights of its lines from the roof's middle down to
    the sill. `lines` are (width, height) pairs of Curves; `front` and `rear` tell how boxy the ends are from above and from
    the side (2 is round). `flares` bulge it around wheels: y, z, radius, how far, how wide.
    It reaches from `middle` both ways.

    A place on it is (s, v): s from -1 (nose) to 1 (tail), v from 0 (top) to 1 (sill) on the left, negative on the right.
    """

    def __init__(self, length, lines, front=(4, 3), rear=(4, 3), axis=0.55, flares=(), middle=0):
        self.half, self.middle, self.lines = length / 2, middle, lines
        self.front, self.rear, self.axis, self.flares = front, rear, axis, flares
        self.cache = {}
        around = [self.at(0, i / 40) for i in range(41)]
        self.metric = np.array(
            [1.5 * self.half, sum(math.dist(a, b) for a, b in zip(around, around[1:]))]
        )  # metres, in the middle
        count = 90
        rows = [[self.at(-1 + 2 * i / count, -1 + 2 * j / 60) for j in range(61)] for i in range(count + 1)]
        self.tree = BVHTree.FromPolygons(
            [tuple(p) for row in rows for p in row],
            [
                (i * 61 + j, i * 61 + j + 1, (i + 1) * 61 + j + 1, (i + 1) * 61 + j)
                for i in range(count)
                for j in range(60)
            ],
        )

    def at(self, s, v):
        s = max(-1, min(1, s))
        key = round(s, 6)
        if key not in self.cache:
            t = 1.5 * s - 0.5 * s**3
            y = self.middle + t * self.half
            p = self.front if s < 0 else self.rear
            across, up = (max(1 - abs(t) ** q, 0) ** (1 / q) for q in p)
            points = [
                np.array([w(y) * across, self.axis + (z(y) - self.axis) * (up if z(y) > self.axis else across)])
                for w, z in self.lines
            ]
            self.cache[key] = y, [points[1] * (-1, 1), *points, 2 * points[-1] - points[-2]]
        y, points = self.cache[key]
        spans = len(points) - 3
        at = min(abs(v), 1) * spans
        i = min(int(at), spans - 1)
        t = at - i
        weights = ((1 - t) ** 3, 3 * t**3 - 6 * t * t + 4, -3 * t**3 + 3 * t * t + 3 * t + 1, t**3)
        x, z = sum(w * p for w, p in zip(weights, points[i : i + 4])) / 6
        for fy, fz, r, out, wide in self.flares:
            d = math.hypot(y - fy, z - fz)
            x += out * math.exp(-(((d - r) / wide) ** 2)) * min(1, max(0, x / 0.4)) ** 2
        return np.array([x if v >= 0 else -x, y, z])

    def normal(self, s, v):
        e = 0.004
        a = self.at(min(s + e, 0.9999), v) - self.at(max(s - e, -0.9999), v)
        b = (
            self.at(s, v + e) - self.at(s, v - e)
            if abs(v) < 0.99
            else self.at(s, v) - self.at(s, v - math.copysign(2 * e, v))
        )
        if abs(v) >= 0.99 and v < 0:
            b = -b
        n = unit(np.cross(b, a)) * (
            1 if np.cross(b, a) @ (self.at(s, v) - np.array([0, self.at(s, v)[1], self.axis])) >= 0 else -1
        )
        flat = min(max((abs(s) - 0.97) / 0.03, 0), 1)  # the very ends, where all lines meet
        return unit(n * (1 - flat) + np.array([0, math.copysign(flat, s), 0]))

    def put(self, shape, x, z, tilt=0.6, rear=False):
        """Sets a thing that looks towards -y on the front, or on the rear, and tilts it with the skin there."""
        way = 1 if rear else -1
        at, n = self.hit((x, self.middle + way * (self.half + 1), z), (0, -way, 0))
        around = math.degrees(math.atan2(n[0], n[1] * way)) * tilt
        return shape.turned(x=-math.degrees(math.asin(n[2])) * tilt, z=180 - around if rear else around).moved(*at)

    # --- from views to places on the body ---

    def s_of(self, y):
        low, high = -1.0, 1.0
        for _ in range(30):
            s = (low + high) / 2
            low, high = (s, high) if (1.5 * s - 0.5 * s**3) * self.half < y - self.middle else (low, s)
        return s

    def side(self, y, z):
        """The place on the left side that is seen at (y, z) from there."""
        s, low, high = self.s_of(y), 0.0, 1.0
        for _ in range(26):
            v = (low + high) / 2
            low, high = (v, high) if self.at(s, v)[2] > z else (low, v)
        return s, v

    def above(self, x, y):
        """The place that is seen at (x, y) from above."""
        s = self.s_of(y)
        widest = max(range(41), key=lambda i: self.at(s, i / 40)[0]) / 40
        low, high = 0.0, widest
        for _ in range(26):
            v = (low + high) / 2
            low, high = (v, high) if self.at(s, v)[0] < abs(x) else (low, v)
        return s, math.copysign(v, x)

    def ahead(self, x, z, rear=False):
        """The place that is seen at (x, z) from the front, or from behind."""
        way = 1 if rear else -1
        at, _ = self.hit((abs(x) + 1e-4, self.middle + way * (self.half + 1), z), (0, -way, 0))
        s, v = self.side(at[1], at[2])
        # Towards the end all lines meet; by the root of the distance they do so evenly.
        p, e = np.array([max(1 - abs(s), 4e-4) ** 0.5, v]), 1e-4
        seen = lambda w, v: self.at(way * (1 - w * w), v)[[0, 2]]
        for i in range(30):
            here = seen(*p)
            slopes = np.array([(seen(p[0] + e, p[1]) - here) / e, (seen(p[0], p[1] + e) - here) / e]).T
            step = np.linalg.lstsq(slopes, np.array([abs(x), z]) - here, rcond=None)[0]
            most = 0.1 * 0.9**i
            p = np.clip(p + np.clip(step, -most, most), [0.005, 0.0001], [0.99, 0.9999])
        return way * (1 - p[0] ** 2), math.copysign(p[1], x)

    def from_ahead(self, outline, rear=False, step=0.045):
        return [self.ahead(*p, rear) for p in resampled(outline, step)]

    def from_side(self, outline, step=0.045):
        return [self.side(*p) for p in resampled(outline, step)]

    def from_above(self, outline, step=0.045):
        return [self.above(*p) for p in resampled(outline, step)]

    def hit(self, start, direction):
        """Where a line meets the skin, and which way the skin looks there."""
        for slip in (0, 1e-4, -1e-4, 3e-4):  # it may pass just between two faces
            place, normal, *_ = self.tree.ray_cast(Vector(start) + Vector((slip, 0, slip)), Vector(direction))
            if place is not None:
                break
        if place is None:
            raise ValueError(f"nothing is hit from {start} towards {direction}")
        normal = np.array(normal)
        return np.array(place), normal if normal @ np.array(direction) < 0 else -normal

    # --- pieces of the skin ---

    def chart(self, end=None):
        """Two functions, from places to a plane and back, in which pieces of the skin are cut. The body's `end`, where all
        lines meet, needs one of its own: it is "front" or "rear"."""
        if end:
            return lambda p: self.at(*p)[[0, 2]], lambda q: self.ahead(*q, end == "rear")
        return lambda p: np.array(p) * self.metric, lambda q: tuple(q / self.metric)

    def panel(
        self,
        outline,
        material,
        holes=(),
        depth=0.025,
        r=0.007,
        gap=0.004,
        lining=None,
        step=0.065,
        lift=0,
        two=None,
        end=None,
    ):
        """A sheet of the skin with round edges, a little smaller than its outline. `two`: a second material, and a function
        from s that tells down to which v it reaches. `end`: see chart."""
        to, back = self.chart(end)
        flat = lambda loop: [to(p) for p in loop]
        outline = inset(flat(outline), r + gap)
        holes = [inset(flat(hole), -r - gap) for hole in holes]
        way = -1 if end == "front" else 1
        border = (
            [flat([(s, side * two[1](s)) for s in STEPS if not end or s * way > 0.5]) for side in (-1, 1)]
            if two
            else []
        )
        ends = (
            [] if end else flat((s * t, v / 14) for s in (-1, 1) for t in (0.955, 0.98, 0.992) for v in range(-14, 15))
        )
        points, triangles = fill(outline, holes, step, border, ends)
        shape = Shape()
        places = [back(p) for p in points]

        def paint(*at):
            return two[0] if two and all(abs(v) < two[1](s) for s, v in at) else material

        skin = [(self.at(*p), self.normal(*p)) for p in places]
        uvs = [((s + 1) / 2, (v + 1) / 2) for s, v in places]
        made = [shape.add(p + n * lift, n, uv) for (p, n), uv in zip(skin, uvs)]
        for t in triangles:
            own = paint(back(sum(points[i] for i in t) / 3)) if two else material
            shape.triangles.setdefault(own, []).append(tuple(made[i] for i in t))
        if lining:
            inner, between = fill(outline[::2], [hole[::2] for hole in holes], step * 2.5)
            made = []
            for place in map(back, inner):
                n = self.normal(*place)
                made.append(shape.add(self.at(*place) + n * (lift - depth), -n))
            shape.triangles[lining] = [(made[a], made[c], made[b]) for a, b, c in between]
        for loop in [outline, *holes]:
            turn = (1 if area(loop) > 0 else -1) * (1 if loop is outline else -1)
            ring = [back(p) for p in loop]
            solid = [self.at(*p) for p in ring]
            rows = []
            for i, (p, place) in enumerate(zip(solid, ring)):
                n = self.normal(*place)
                away = np.cross(unit(solid[(i + 1) % len(ring)] - solid[i - 1]), n)
                x, y = unit(loop[(i + 1) % len(ring)] - loop[i - 1])
                if (
                    away @ (self.at(*back(loop[i] + np.array([y, -x]) * turn * 0.02)) - p) < 0
                ):  # certain only in the plane
                    away = -away
                row = []
                for angle, deep in ((0, 0), (40, 0), (80, 0), (90, depth - r)):
                    c, q = math.cos(math.radians(angle)), math.sin(math.radians(angle))
                    row.append(
                        shape.add(
                            p + n * (lift - r * (1 - c) - deep) + away * r * q,
                            n * c + away * q,
                            ((place[0] + 1) / 2, (place[1] + 1) / 2),
                        )
                    )
                rows.append(row)
            for i, row in enumerate(rows):
                after = rows[(i + 1) % len(rows)]
                side = shape.triangles.setdefault(paint(ring[i], ring[(i + 1) % len(ring)]), [])
                for k in range(len(row) - 1):
                    side += [(row[k], after[k], after[k + 1]), (row[k], after[k + 1], row[k + 1])]
        return oriented(shape)

    def pane(self, outline, material="glass", sink=0.008, step=0.09):
        """Glass in an opening."""
        flat = [np.array(p) * self.metric for p in outline]
        points, triangles = fill(flat, [], step)
        shape = Shape()
        for p in points:
            at = p / self.metric
            n = self.normal(*at)
            shape.add(self.at(*at) - n * sink, n)
        shape.triangles[material] = triangles
        return oriented(shape)

    def trim(self, outline, r, material, closed=True, lift=0.0, sides=6, flat=1):
        """A strip that follows the skin."""
        points = [self.at(*p) + self.normal(*p) * lift for p in outline]
        if material == "chrome" and r < 0.016:
            material = "trim"  # too thin to mirror a room
        return tube(points, r, material, sides, closed, flat)

    def arch(self, y, z, r, over=0.15):
        """The opening for a wheel on the left."""
        return self.from_side([*circle(y, z, r, 26, -over, math.pi + over), (y - r + 0.005, 0.1), (y + r - 0.005, 0.1)])

    def lip(self, y, z, r, material):
        """The bead around such an opening, down to where the skin turns under the car."""
        places = [self.side(*p) for p in over_wheel(y, z, r)]
        return self.trim([p for p in places if self.normal(*p)[2] > -0.7], 0.013, material, False, 0.004)

    def well(self, outline, inner):
        """The dark housing above a wheel on the left, from the skin inwards; the outline is open below."""
        rim = [self.at(*self.side(*p)) for p in outline]
        rim = [p for p in rim if p[0] > inner + 0.1]  # the others were sought below the skin
        points = [(x, *p) for outer, *p in rim for x in (inner, outer - 0.015)] + [(inner, *(rim[0] + rim[-1])[1:] / 2)]
        faces = [[2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2] for i in range(len(rim) - 1)]
        faces += [[2 * i, 2 * i + 2, len(points) - 1] for i in range(len(rim) - 1)]
        return from_faces(points, faces + [face[::-1] for face in faces], "dark", 30)  # seen from the boot too

    def wall(self, y, low, high, between=math.inf, above=0):
        """Across the cabin's end, from skin to skin; below `above` it stays `between` the wheels' wells."""
        places = (self.at(self.s_of(y), i / 80) for i in range(81))
        reach = lambda x, z: min(x - 0.02, between / 2 - 0.006 if z < above else x)
        half = [(reach(x, z), z) for x, _, z in places if low < z < high]
        face = plate(half + [(-x, z) for x, z in half[::-1]], 0.015, "lining", step=0.1).moved(0, -0.015)
        return joined(face, face.turned(z=180)).moved(0, y)

    def glazed(self, outline, seal="chrome", r=0.012):
        """A window with its seal."""
        return joined(self.pane(outline), self.trim(outline, r, seal, lift=0.001))

    def stripe(self, a, b, x, wide, material="cream"):
        """Painted on from above, from one y to another."""
        return self.pane(
            self.from_above([(x - wide, a), (x + wide, a), (x + wide, b), (x - wide, b)]), material, -0.0025, 0.06
        )


# --- parts of every car ---


def wheel(r=0.3, width=0.18, rim=0.62, tread=26, face="chrome", paint=None, style="cap"):
    """Stands on its axle's middle, its outside towards +x."""
    h, hub = width / 2, r * rim
    tyre = lathe(
        [
            (hub * 0.98, -h * 0.7),
            (hub * 1.02, -h * 0.95),
            (r * 0.86, -h * 1.02),
            (r * 0.965, -h * 0.82),
            (r, -h * 0.5),
            (r, 0),
            (r, h * 0.5),
            (r * 0.965, h * 0.82),
            (r * 0.86, h * 1.02),
            (hub * 1.02, h * 0.95),
            (hub * 0.98, h * 0.7),
        ],
        "rubber",
        36,
        50,
    )
    blocks = []
    for i in range(tread):
        for side in (-1, 1):
            lump = block(width * 0.3, r * 0.13, r * 0.06, "rubber").moved(side * width * 0.24, 0, r * 1.0)
            blocks.append(lump.turned(x=360 / tread * (i + side * 0.25)))
    # A dish with a rolled lip.
    dish = lathe(
        [
            (hub * 0.2, -h * 0.2),
            (hub * 0.72, -h * 0.15),
            (hub * 0.84, h * 0.35),
            (hub * 0.9, h * 0.75),
            (hub * 0.97, h * 0.92),
            (hub * 1.03, h * 0.9),
            (hub * 1.03, h * 0.6),
        ][::-1],
        paint or face,
        32,
        50,
    )
    back = lathe([(0, -h * 0.3), (hub * 1.0, -h * 0.3), (hub * 1.0, h * 0.5)], "dark", 20)
    parts = [tyre, oriented(dish), oriented(back)]
    if style == "cap":
        parts.append(
            lathe(
                [
                    (hub * 0.6, -h * 0.2),
                    (hub * 0.6, h * 0.35),
                    (hub * 0.56, h * 0.55),
                    (hub * 0.42, h * 0.8),
                    (hub * 0.2, h * 0.95),
                    (0, h),
                ],
                face,
                28,
                40,
            )
        )
    elif style == "spokes":
        for i in range(5):
            spoke = box(hub * 0.24, hub * 0.86, h * 0.5, face, 0.012, 2).moved(0, hub * 0.45, h * 0.25)
            parts.append(spoke.turned(z=i * 72))
        parts.append(
            lathe([(hub * 0.26, 0), (hub * 0.26, h * 0.62), (hub * 0.2, h * 0.75), (0, h * 0.78)], face, 18, 40)
        )
    elif style == "steel":
        parts.append(
            lathe([(hub * 0.3, -h * 0.2), (hub * 0.3, h * 0.3), (hub * 0.24, h * 0.5), (0, h * 0.55)], face, 20, 40)
        )
        for i in range(5):
            a = TAU * i / 5
            parts.append(
                lathe([(hub * 0.06, -h * 0.2), (hub * 0.06, h * 0.06), (0, h * 0.06)], "chrome", 6).moved(
                    hub * 0.48 * math.cos(a), hub * 0.48 * math.sin(a), 0
                )
            )
    upright = joined(*parts).turned(y=90)
    return joined(upright, *blocks)


def headlight(r=0.12, bowl="chrome", rim="chrome", glass="lamp"):
    """Looks towards -y from the origin, with a round bowl behind it."""
    back = lathe(
        [(0, -r * 1.5), (r * 0.45, -r * 1.35), (r * 0.8, -r * 0.85), (r * 0.97, -r * 0.25), (r, 0.0)], bowl, 24, 60
    )
    ring = lathe(
        [(r * 1.0, -0.012), (r * 1.06, 0), (r * 1.06, 0.016), (r * 1.0, 0.032), (r * 0.9, 0.036), (r * 0.86, 0.022)],
        rim,
        28,
        50,
    )
    lens = lathe([(r * 0.88, 0.018), (r * 0.7, 0.032), (r * 0.4, 0.044), (0, 0.049)], glass, 24, 60)
    return joined(back, ring, lens).turned(x=90)


def seat(width=0.5, height=0.56, material="leather", piping="cream"):
    """Looks towards -y; the origin is the floor below its middle."""
    parts = [
        box(width, 0.5, 0.15, material, 0.06, 3).moved(0, 0, 0.2),
        box(width * 0.94, 0.44, 0.1, "dark", 0.02, 1).moved(0, 0.02, 0.09),
    ]
    back = [box(width, 0.14, height, material, 0.06, 3).moved(0, 0, height / 2 + 0.02)]
    for i in (-1, 0, 1):  # pleats
        parts.append(box(width * 0.2, 0.36, 0.05, piping, 0.02, 2).moved(i * width * 0.235, -0.02, 0.263))
        back.append(
            box(width * 0.2, 0.05, height * 0.62, piping, 0.02, 2).moved(i * width * 0.235, -0.056, height * 0.56)
        )
    parts.append(joined(*back).turned(x=-12).moved(0, 0.2, 0.22))
    return joined(*parts)


def steering_wheel(r=0.17, material="dark", hub="chrome"):
    """Looks towards +y; tilt it."""
    ring = [(r * math.cos(a), 0, r * math.sin(a)) for a in np.linspace(0, TAU, 24, endpoint=False)]
    spokes = [
        tube([(0, 0.01, 0), (r * math.cos(a), 0, r * math.sin(a))], 0.011, hub, 6)
        for a in (math.radians(20), math.radians(160), math.radians(270))
    ]
    return joined(tube(ring, 0.016, material, 8, True), *spokes, ball(0.045, hub, 12, 0.5).turned(x=-90))


def column(r, length, tilt, at, material="dark"):
    """The piece with the steering wheel."""
    shape = joined(steering_wheel(r, material), tube([(0, 0, 0), (0, -length, 0)], 0.018, "dark", 8))
    return piece("SteeringWheel", shape.turned(x=tilt).moved(*at), at)


def dials(y, z, *places):
    """Round instruments that look at the driver, each from its x and its radius."""
    one = lambda r: joined(
        lathe([(r, 0), (r, 0.018), (r * 0.85, 0.022), (r * 0.84, 0.01)], "chrome", 20),
        lathe([(r * 0.84, 0.012), (0, 0.012)], "cream", 20),
    )
    return joined(*(one(r).turned(x=-90).moved(x, y, z) for x, r in places))


def round_lamp(r, material):
    """A small light in a ring of chrome; looks towards -y."""
    ring = lathe([(r * 1.2, -0.015), (r * 1.2, 0.008), (r, 0.012)], "chrome", 18)
    return joined(ball(r, material, 14, 0.8, 0.25), ring).turned(x=90)


def engine(scale=1.0, block="steel", cover="red"):
    """A small engine with a fan, belts and pipes, in the middle of the origin."""
    parts = [box(0.34, 0.3, 0.26, block, 0.02, 2), box(0.2, 0.34, 0.1, cover, 0.03, 2).moved(0, 0, 0.17)]
    for i in range(4):
        parts.append(box(0.4, 0.03, 0.16, block, 0.006, 1).moved(0, -0.11 + i * 0.072, 0.02))
        parts.append(
            tube(
                [(0.07, -0.11 + i * 0.072, 0.2), (0.13, -0.11 + i * 0.072, 0.22), (0.19, -0.11 + i * 0.072, 0.12)],
                0.008,
                "dark",
                6,
            )
        )
    parts.append(lathe([(0.1, 0), (0.1, 0.05), (0.085, 0.065), (0, 0.065)], "chrome", 20).turned(z=0).moved(0, 0, 0.21))
    for x, z, r in ((-0.09, -0.06, 0.07), (0.1, -0.03, 0.05), (0, 0.09, 0.04)):
        parts.append(
            lathe(
                [(r * 0.5, 0.0), (r, 0.0), (r, 0.012), (r * 0.82, 0.018), (r, 0.024), (r, 0.036), (0, 0.036)],
                "dark",
                18,
            )
            .turned(x=90)
            .moved(x, -0.155, z)
        )
    parts.append(tube([(-0.2, 0.05, 0.1), (-0.27, 0.05, 0.05), (-0.27, 0.0, -0.1)], 0.03, "chrome", 10))
    return joined(*parts).scaled(scale)


def mirror(paint="chrome"):
    """The left one; stands on the origin, leans outwards."""
    return joined(
        tube([(0, 0, 0), (0.05, -0.01, 0.05), (0.1, -0.01, 0.08)], 0.009, "chrome", 8),
        ball(0.065, paint, 18, 0.55).turned(x=90).moved(0.14, -0.01, 0.11),
        lathe([(0.055, 0), (0, 0.002)], "mirror", 18).turned(x=-90).moved(0.14, 0.028, 0.11),
    )


def door_handle():
    """On the left side, looking to +x."""
    return joined(
        tube([(0, 0.07, 0), (0.025, 0.055, 0), (0.03, 0, 0), (0.025, -0.055, 0), (0, -0.07, 0)], 0.011, "chrome", 8),
        ball(0.014, "chrome", 8).moved(0.005, -0.07),
        ball(0.014, "chrome", 8).moved(0.005, 0.07),
    )


def bumper(body, z, wrap=50, front=True, material="chrome", r=0.035, away=0.05, flat=1.25):
    """A bar around an end of the car at the height z; `wrap` tells how far it reaches around the corners, in degrees."""
    sign = -1 if front else 1
    middle = np.array([0, body.middle + sign * (body.half - 0.8), z])
    path = []
    for i in range(-12, 13):
        a = math.radians(wrap) * i / 12
        out = np.array([math.sin(a), sign * math.cos(a), 0])
        path.append(body.hit(middle + out * 3, -out)[0] + out * away)
    return tube(path, r, material, 10, flat=flat)


def number_plate(width=0.34, height=0.1):
    return joined(
        plate(
            rounded(
                [
                    (-width / 2, -height / 2),
                    (width / 2, -height / 2),
                    (width / 2, height / 2),
                    (-width / 2, height / 2),
                ],
                0.015,
                3,
            ),
            0.01,
            "cream",
        ),
        *(
            box(0.03, 0.006, height * 0.5, "dark", 0.002, 1).moved(x, -0.001)
            for x in np.linspace(-0.36, 0.36, 6) * width
        ),
    )


# --- the tree ---

OLD = {
    "chrome": "chrome_old",
    "trim": "chrome_old",
    "glass": "glass_old",
    "rubber": "rubber_old",
    "leather": "leather_old",
    "cream": "cream_old",
    "lamp": "lamp_old",
    "steel": "rust",
    "red": "red_old",
    "green": "rust",
    "blue": "rust",
    "yellow": "rust",
    "brass": "chrome_old",
    "fabric": "fabric_old",
    "wood": "wood_old",
    "mirror": "chrome_old",
    "paint_cream": "paint_cream_old",
}


def part(name, *pieces, handle):
    """Something to restore, of one or several pieces; at `handle` sits the button with which it is bought."""
    for hinge in (child for one in pieces for child in one.children if child.name == "_hinge"):
        hinge.name = name + "_hinge"
    return Node(name, children=[*pieces, Node("Buy_handle", at=handle)])


def looks(shapes, at):
    """The variants of a piece, from their names and their shapes around `at`."""
    return [Node(name + "_variant", shape, at, shades=False) for name, shape in shapes.items()]


def piece(name, shape, at=(0, 0, 0), handle=None, nuts=(), hinge=False):
    """A piece in the coordinates of the car, that turns and grows around `at`. A table of shapes gives it variants."""
    if isinstance(shape, dict):
        made = Node(name, at=at, children=looks({k: s.moved(*(-c for c in at)) for k, s in shape.items()}, at))
    else:
        made = placed(name, shape, at)
    if hinge:
        points = shape.welded().points
        middle = (np.min(points, 0) + np.max(points, 0)) / 2
        made.add(Node("_hinge", at=at, children=[Node("Knob", at=at + 1.5 * (middle - at))]))
    made.add(*(Node(f"{i + 1}_nut", at=nut) for i, nut in enumerate(nuts)))
    if handle is not None:
        made.add(Node(name + "_handle", at=handle))
    return made


def pair(name, shape, at, handle=None, nuts=(), hinge=False):
    """A piece on the left, and its mirror image: `name` + "Left" and "Right"."""
    over = lambda place: None if place is None else (-place[0], *place[1:])
    return (
        piece(name + "Left", shape, at, handle, nuts, hinge),
        piece(name + "Right", shape.mirrored(), over(at), over(handle), [over(nut) for nut in nuts], hinge),
    )


def mirrors(left, at, handle):
    """The part with both mirrors."""
    return part("Mirrors", *pair("", left, at), handle=handle)


def engine_block(shape, at, nuts):
    """The main piece of an engine, from a shape around the origin."""
    return piece("Block", shape.moved(*at), at, nuts=nuts)


def old(piece, paint, tilt, keeps):
    """The piece as it was found: rusty, and tilted by (x, y, z) degrees. It `keeps` the nodes whose names end so."""
    shape = piece.shape or piece.children[0].shape
    children = [child for child in piece.children if child.name.endswith(keeps)]
    return Node(piece.name, shape, piece.at, children, OLD | {paint: paint + "_old"}, tilt or piece.angles)


def right(loop):
    """An outline of the left side, on the right."""
    return [(s, -v) for s, v in loop]


WHOLE = [(-1.005, -1.008), (1.005, -1.008), (1.005, 1.008), (-1.005, 1.008)]  # a body's outline, all around


def wheels(shape, r, track, front, rear, rear_track=None):
    """The part with the four wheels. A table of shapes gives them variants."""

    def corner(name, x, y):
        at, has_looks = (x, y, r), isinstance(shape, dict)
        made = Node(name, None if has_looks else shape, at, angles=(0, 0, 0 if x > 0 else 180), shades=False)
        made.add(*(looks(shape, at) if has_looks else ()))
        return made.add(*(Node(f"{i + 1}_nut", at=(x + 0.09, *p)) for i, p in enumerate(circle(y, r, 0.07, 3))))

    back = rear_track or track
    return part(
        "Wheels",
        corner("FrontLeft", track, front),
        corner("RearLeft", back, rear),
        corner("RearRight", -back, rear),
        corner("FrontRight", -track, front),
        handle=(track + 0.2, front, r),
    )


def rims(first, r, width, rim, tread, face="chrome", paint=None):
    """A wheel in all its styles, for `wheels`; the `first` is what the car came with."""
    styles = [first, *(style for style in ("cap", "spokes", "steel") if style != first)]
    return {style.title(): wheel(r, width, rim, tread, face, paint, style) for style in styles}


# What stops the light of a whole car. All smaller parts would leave a dark blot on the paint when they are taken off.
LARGE = {"Body", "Doors", "Bonnet", "Boot", "Tailgate", "Roof", "Bed", "Seats"}


def finish(name, parts, paint, width, length, missing=None, tilted=None, stuck=None):
    """Bakes the light, adds each part as it was found, and writes the car. For some parts, tables name the pieces that
    were `missing`, that were `tilted`, and that are `stuck`: the player takes these off."""
    parts = sorted(parts, key=lambda one: one.name != "Wheels")  # they are offered in this order
    restored, found = Node(name, children=parts), []
    of = lambda table, one: (table or {}).get(one.name, {})
    for one in parts:
        for each in one.children:
            each.shades &= one.name in LARGE and each.name not in {*of(missing, one), *of(stuck, one)}
    tree = bake(restored, thin=("chrome", "trim", "rubber"), beads=True)
    for one in parts:
        there = [p for p in one.children if p.name != "Buy_handle" and p.name not in of(missing, one)]
        found.append(
            Node("Old" + one.name, children=[old(p, paint, of(tilted, one).get(p.name), "_hinge") for p in there])
        )
        for each in (p for p in there if p.name in of(stuck, one)):
            to_go = old(each, paint, of(tilted, one).get(each.name), "_nut")
            to_go.name = "Old" + each.name
            one.children.insert(0, to_go)
    blot = contact_shadow(
        tree_of([(ball(0.3, "rubber").scaled(0.5, 1, 1), np.eye(3), (0, 0, 0.3))]), 0.8, 1.1, 0.07, 0.5
    )
    corners = [p for one in parts if one.name == "Wheels" for p in one.children if p.name.startswith(("Front", "Rear"))]
    restored.children = found + parts
    restored.add(*(Node(f"Shadow{i + 1}_ignore", blot, (*p.at[:2], 0.002)) for i, p in enumerate(corners)))
    restored.add(Node("Shadow_ignore", contact_shadow(tree, width + 1.0, length + 0.9)))
    write(restored, "cars/" + name)
