"""Stretches of road, through the desert and through the country, made to follow on themselves.
Its colours are painted on the corners; nothing lights it."""
import random

import numpy as np

from glb import Node, write
from shape import ball, box, from_faces, joined, lathe, oriented, tube

LONG, HALF = 24.0, 5.2
SHADE = "#6fb544"  # on grass
SUN = np.array([-0.45, -0.35, 0.82])


def flat(x0, x1, y0, y1, z, color, steps=1):
    made = []
    for i in range(steps):
        a, b = y0 + (y1 - y0) * i / steps, y0 + (y1 - y0) * (i + 1) / steps
        made.append(from_faces([(x0, a, z), (x1, a, z), (x1, b, z), (x0, b, z)], [[0, 1, 2, 3]], color))
    return joined(*made)


def block(x, y, z, color):
    """A box with sharp edges: a quarter of the corners of a round one, and from the road nobody sees the difference."""
    corners = [(a * x / 2, b * y / 2, c * z / 2) for a in (-1, 1) for b in (-1, 1) for c in (-1, 1)]
    sides = [[0, 1, 3, 2], [4, 6, 7, 5], [0, 4, 5, 1], [2, 3, 7, 6], [0, 2, 6, 4], [1, 5, 7, 3]]
    return joined(*(from_faces([corners[i] for i in side], [[0, 1, 2, 3]], color) for side in sides))


def cactus(size):
    arm = tube([(0, 0, 0.9), (0.45, 0, 0.95), (0.5, 0, 1.5)], 0.14, "#4fa04a", 8)
    return joined(
        lathe([(0.2, 0), (0.22, 1.0), (0.2, 1.9), (0.12, 2.1), (0, 2.15)], "#5cb356", 10), arm, arm.scaled(-1, 1, 0.8)
    ).scaled(size)


def rock(size):
    return ball(1, "#c98a5a", 7, 0.6, 0.25).scaled(size * 1.3, size, size)


def bush(size):
    return joined(ball(0.5, "#8faa4b", 8, 0.8, 0.25), ball(0.35, "#a3bb58", 8, 0.9, 0.25).moved(0.45, 0.1, 0)).scaled(
        size
    )


def tree(size):
    crown = joined(
        ball(1.15, "#5fb83c", 12, 0.95).moved(0, 0, 2.5), ball(0.85, "#74cb48", 12, 0.95).moved(0.4, -0.2, 3.2)
    )
    return joined(lathe([(0.24, 0), (0.17, 1.2), (0.15, 1.8)], "#9a572a", 10), crown).scaled(size)


def flowers(size):
    return joined(
        *[
            ball(0.09, random.choice(("#ff6fae", "#ffc42e", "#fff8ea")), 5).moved(
                random.uniform(-1, 1), random.uniform(-1, 1), 0.1
            )
            for _ in range(14)
        ]
    ).scaled(size)


def hill(side):
    return (
        ball(1, random.choice(("#9bdc5f", "#a9e070", "#86cd4c")), 20, 1, 0.25)
        .scaled(13, 15, random.uniform(5, 9))
        .moved(side * random.uniform(50, 56), random.uniform(-8, 8), 0)
    )


def house(size):
    """A cottage with eaves, shutters, a porch and a hedge; its door looks along x."""
    wall, roof, trim = random.choice(
        (("#fff1d3", "#f4503c", "#3f9b6a"), ("#ffe0b0", "#35a7f0", "#c9502f"), ("#ffffff", "#e88d0e", "#3d7fd0"))
    )
    gable = from_faces([(-1.8, -2.2, 2.4), (1.8, -2.2, 2.4), (0, -2.2, 3.85)], [[0, 1, 2]], wall)
    slope = joined(
        *(block(0.62, 5.0, 0.1, roof).turned(y=32).moved(0.22 + 0.46 * i, 0, 3.84 - 0.37 * i) for i in range(5))
    )
    window = joined(
        block(0.08, 0.86, 0.96, "#ffffff"),
        *(block(0.1, 0.33, 0.38, "#5fc3f5").moved(0, y, z) for y in (-0.19, 0.19) for z in (-0.22, 0.22)),
        *(block(0.08, 0.24, 0.96, trim).moved(0, y) for y in (-0.57, 0.57)),
        block(0.26, 0.9, 0.16, "#9a572a").moved(0.1, 0, -0.56),
        *(ball(0.12, "#ff6fae", 6).moved(0.12, y, -0.44) for y in (-0.3, 0, 0.3)),
    )
    side = joined(slope, *(window.moved(1.8, y, 1.5) for y in (-1.35, 1.35)))
    end = joined(
        gable,
        window.turned(z=-90).moved(0, -2.2, 1.5),
        ball(0.28, "#5fc3f5", 10).scaled(1, 0.15, 1).moved(0, -2.2, 2.95),
    )
    porch = joined(
        block(0.12, 0.8, 1.6, trim).moved(1.8, 0, 0.95),
        block(0.7, 1.2, 0.09, roof).turned(y=18).moved(2.1, 0, 1.95),
        block(0.7, 1.1, 0.18, "#c9bfb2").moved(2.1, 0, 0.09),
        *(box(0.5, 1.7, 0.6, "#4fa838", 0.22, 2).moved(3.1, y, 0.28) for y in (-1.5, 1.5)),
    )
    walls = joined(
        block(3.6, 4.4, 2.5, wall).moved(0, 0, 1.25), block(3.7, 4.5, 0.35, "#c9bfb2").moved(0, 0, 0.17)
    )
    chimney = joined(
        block(0.5, 0.5, 1.2, "#c96a48"), block(0.62, 0.62, 0.12, "#8a4a34").moved(0, 0, 0.6)
    ).moved(-0.7, 1.1, 3.7)
    return joined(walls, side.both(), end, end.turned(z=180), porch, chimney).scaled(size)


# What grows and stands beside a road, with the colours of the ground, of its edge and of the way itself.
DESERT = (cactus, rock, rock, bush, bush), "#eab676", "#d89a5c", "#6a6379"
COUNTRY = (tree, tree, tree, flowers, flowers), "#8fd44e", "#c9a86a", "#7d7690"


def blot(x, y, color, wide, long=None, z=-0.025):
    """A flat oval on the ground."""
    return lathe([(1, 0), (0, 0)], color, 14).scaled(wide, long or wide, 1).moved(x, y, z)


def painted(shape):
    """The colours in the names of the materials, shaded by the sun."""
    tints = np.ones((len(shape.points), 3))
    for color, triangles in shape.triangles.items():
        own = np.array([int(color[i : i + 2], 16) / 255 for i in (1, 3, 5)])
        for triangle in triangles:
            for corner in triangle:
                tints[corner] = own * (0.72 + 0.36 * max(0, float(np.dot(shape.normals[corner], SUN))))
    shape.tints = np.clip(tints, 0, 1)
    shape.triangles = {"painted": [t for list_ in shape.triangles.values() for t in list_]}
    return shape


def stretch(seed, land=DESERT):
    things, ground, edge, way = land
    random.seed(seed)
    made = [
        flat(-60, 60, -LONG / 2, LONG / 2, -0.03, ground),
        flat(-HALF - 0.9, HALF + 0.9, -LONG / 2, LONG / 2, -0.02, edge),
        flat(-HALF, HALF, -LONG / 2, LONG / 2, -0.01, way),
    ]
    for side in (-1, 1):
        made.append(flat(side * (HALF - 0.35) - 0.09, side * (HALF - 0.35) + 0.09, -LONG / 2, LONG / 2, 0, "#fff1d3"))
        for i in range(4):
            made.append(
                box(0.16, 0.16, 0.9, "#fff1d3", 0.04, 1).moved(side * (HALF + 0.7), -LONG / 2 + 3 + i * 6, 0.42)
            )
            made.append(
                box(0.18, 0.18, 0.22, "#f4503c", 0.04, 1).moved(side * (HALF + 0.7), -LONG / 2 + 3 + i * 6, 0.72)
            )
    for i in range(4):
        made.append(flat(-0.1, 0.1, -LONG / 2 + i * 6 + 1, -LONG / 2 + i * 6 + 4, 0, "#ffc42e"))
    for _ in range(26):
        x = random.choice((-1, 1)) * random.uniform(
            *((8, 46) if land is DESERT else random.choice(((7, 8.5), (17, 46))))
        )
        kind, size = random.choice(things), random.uniform(0.6, 1.5) * (1 + abs(x) / 40)
        thing, y = kind(size).turned(z=random.uniform(0, 360)), random.uniform(-LONG / 2, LONG / 2)
        made.append(thing.moved(x, y, 0))
        if kind is tree:
            made.append(blot(x + 0.3 * size, y + 0.25 * size, SHADE, 1.15 * size))
    if land is COUNTRY:
        for side in (-1, 1):
            made += [hill(side), *roadside(side)]
    return painted(joined(*made))


def roadside(side):
    """A cottage in its shade behind a fence, tufts of grass, and the tracks that tyres have left."""
    y = random.uniform(-7, 7)
    picket = lathe([(0.08, 0), (0.08, 0.65), (0, 0.78)], "#ffffff", 4, 100)
    blade = lathe([(0.05, 0), (0, 0.3)], "#6cbf3c", 3, 130)
    tuft = joined(blade, blade.turned(x=28), blade.turned(x=-28))
    made = [
        house(1.15).turned(z=90 + 90 * side).moved(side * 13, y, 0),
        blot(side * 13 + 0.5, y + 0.4, SHADE, 3.6, 4),
        block(0.04, 8.4, 0.09, "#ffffff").moved(side * 8.9, y, 0.5),
        *(picket.moved(side * 8.85, y + 0.4 * i, 0) for i in range(-10, 11)),
    ]
    for _ in range(30):
        made.append(tuft.moved(side * random.uniform(6.1, 8.6), random.uniform(-LONG / 2, LONG / 2), -0.03))
    for track in (1.75, 3.45):
        made.append(flat(side * track - 0.28, side * track + 0.28, -LONG / 2, LONG / 2, -0.005, "#77708a"))
    return made


def cloud():
    puffs = [(0, 0, 9), (10, -1.5, 6.5), (-9, -2, 6), (17, -3.5, 4), (-15, -3.5, 3.5)]
    return joined(*(ball(r, "#ffffff", 14, 0.75).moved(0, along, up) for along, up, r in puffs))


def horizon():
    """What does not pass by: meadows up to far hills that hide the road's ends, and the sky with its clouds."""
    random.seed(5)
    hills = [blot(0, 0, COUNTRY[1], 190, z=-0.3)]
    for reach, colors, heights in ((125, ("#a5dc74", "#97d368"), (7, 13)), (165, ("#9ed6b0", "#aadcc0"), (18, 30))):
        for angle in range(0, 360, 20):
            mound = ball(1, random.choice(colors), 20, 1, 0.25).scaled(18, reach / 3.4, random.uniform(*heights))
            hills.append(mound.moved(reach, 0, -0.3).turned(z=angle + random.uniform(-5, 5)))

    clouds = joined(
        *(
            cloud().scaled(random.uniform(0.7, 1.3)).moved(200, 0, random.uniform(38, 75)).turned(z=angle)
            for angle in range(10, 360, 28)
        )
    )
    under = np.clip(0.4 - np.array(clouds.normals)[:, 2:], 0, 1)
    clouds.tints = 1 - under * np.array([0.14, 0.08, 0])

    dome = lathe([(260 * np.cos(a), 260 * np.sin(a)) for a in np.linspace(np.pi / 2, -0.05, 14)], "#ffffff", 24)
    high = np.clip(np.array(dome.points)[:, 2:] / 110, 0, 1)
    dome.tints = (1 - high) * np.array([0.85, 0.95, 1]) + high * np.array([0.33, 0.68, 0.98])
    for shape in (clouds, dome):
        shape.triangles = {"painted": shape.triangles["#ffffff"]}
    return [Node("Hills", painted(joined(*hills))), Node("Clouds", clouds), Node("Sky", dome)]


if __name__ == "__main__":
    write(Node("Root", children=[Node("Stretch", stretch(1))]), "road/Desert1")
    write(Node("Root", children=[Node("Stretch", stretch(2))]), "road/Desert2")
    write(Node("Root", children=[Node("Stretch", stretch(3, COUNTRY))]), "road/Country1")
    write(Node("Root", children=[Node("Stretch", stretch(4, COUNTRY))]), "road/Country2")
    write(Node("Root", children=horizon()), "road/Horizon")
