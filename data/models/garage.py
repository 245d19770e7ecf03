"""The garage around the car, with its light painted on by Cycles, which takes a few minutes.
Writes garage/Room.glb, ../materials/garage_light.jpg and ../materials/garage_around.png.

Materials are colours of data/palette.json, or "#rrggbb". The car stands in the middle of the floor, nose to -y."""
import json
import math
import random
import sys
from pathlib import Path

import shape
from shape import TAU, Shape, ball, circle, from_faces, inset, joined, lathe, oriented, plate, resampled, rounded, tube

PALETTE = json.loads((Path(__file__).resolve().parent.parent / "palette.json").read_text())
WIDE, BACK, FRONT, HIGH = 6.2, 5.2, -7.0, 4.1  # half the width; the wall with the door; the wall across; the ceiling
DOOR, LINTEL = 2.9, 3.05  # half the door's width, and its height

# What shows between boards, lit as they are: as dark as gaps are, thin lines would break into dashes.
SEAMS = ("#a9713f", "#9a5c34")

random.seed(4)


def box(x, y, z, name, r=0.02, steps=1):
    """Seen from afar, one bevel does."""
    return shape.box(x, y, z, name, r, 1)


def beam(x, y, z, name):
    """A long box that lies along x, with corners on its way for light to fall on, and open ends."""
    count = math.ceil(x / 0.8)
    ring = [(-y / 2, -z / 2), (y / 2, -z / 2), (y / 2, z / 2), (-y / 2, z / 2)]
    points = [(x * (i / count - 0.5), *p) for i in range(count + 1) for p in ring]
    faces = [
        [4 * i + k, 4 * i + (k + 1) % 4, 4 * i + 4 + (k + 1) % 4, 4 * i + 4 + k] for i in range(count) for k in range(4)
    ]
    return from_faces(points, faces, name)


def color(name):
    """From 0 to 1, as files hold it."""
    text = PALETTE.get(name, name).lstrip("#")
    return tuple(int(text[i : i + 2], 16) / 255 for i in (0, 2, 4))


def near(name, spread):
    """The colour a little lighter or darker, by chance."""
    r, g, b = color(name)
    k = 1 + (random.random() * 2 - 1) * spread
    return "#" + "".join(f"{min(255, max(0, round(c * k * 255))):02x}" for c in (r, g, b))


def boards(length, height, count, name, spread=0.07, gap=0.012):
    """A wall of upright boards in the plane y = 0 that faces -y, from x = 0 on, on the floor."""
    made, wide = [], length / count
    for i in range(count):
        a, b = i * wide + gap / 2, (i + 1) * wide - gap / 2
        made.append(
            from_faces([(a, 0, 0), (b, 0, 0), (b, 0, height), (a, 0, height)], [[0, 1, 2, 3]], near(name, spread))
        )
    made.append(
        from_faces(
            [(0, 0.01, 0), (length, 0.01, 0), (length, 0.01, height), (0, 0.01, height)], [[0, 1, 2, 3]], SEAMS[0]
        )
    )
    return joined(*made)


def floor():
    made, wide = [], 0.31
    y, row = FRONT, 0
    while y < BACK:
        x = -WIDE - random.random() * 2
        while x < WIDE:
            end = x + 1.9 + random.random() * 1.2
            a, b, c, d = max(x, -WIDE) + 0.005, min(end, WIDE) - 0.005, y + 0.005, min(y + wide, BACK) - 0.005
            if b > a:
                made.append(
                    from_faces([(a, c, 0), (b, c, 0), (b, d, 0), (a, d, 0)], [[0, 1, 2, 3]], near("#d69a66", 0.07))
                )
            x = end
        y += wide
    made.append(
        from_faces(
            [(-WIDE, FRONT, -0.01), (WIDE, FRONT, -0.01), (WIDE, BACK, -0.01), (-WIDE, BACK, -0.01)],
            [[0, 1, 2, 3]],
            SEAMS[1],
        )
    )
    return joined(*made)


def turntable(r=2.75):
    """The round stage below the car, with a warning border."""
    made = [
        oriented(lathe([(r - 0.2, 0.02), (0, 0.02)], "#8c8fa3", 64)),
        oriented(lathe([(r, 0.0), (r - 0.02, 0.022), (r - 0.2, 0.02)], "#3b2a34", 64)),
    ]
    for i in range(32):
        a, b = TAU * i / 32, TAU * (i + 0.5) / 32
        ring = [(q * math.cos(t), q * math.sin(t), 0.024) for t in (a, (a + b) / 2, b) for q in (r - 0.04, r - 0.17)]
        made.append(oriented(from_faces(ring, [[0, 2, 3, 1], [2, 4, 5, 3]], "gold")))
    return joined(*made)


def can(name, r=0.13, h=0.26):
    return joined(
        lathe([(r, 0), (r, h), (r * 0.92, h + 0.012), (0, h + 0.012)], name, 18),
        lathe([(r * 1.04, h * 0.96), (r * 1.04, h * 1.03)], "steel", 18),
        lathe([(r * 1.01, h * 0.25), (r * 1.01, h * 0.7)], "cream", 18),
    )


def tyre(r=0.36, w=0.22):
    return lathe(
        [
            (r * 0.6, -w / 2),
            (r * 0.92, -w / 2),
            (r, -w * 0.3),
            (r, w * 0.3),
            (r * 0.92, w / 2),
            (r * 0.6, w / 2),
            (r * 0.56, 0),
            (r * 0.6, -w / 2),
        ],
        "#38323f",
        24,
        50,
    )


def drawers(x, z, depth, name, count):
    made = [box(x, depth, z, name + ".dark", 0.03, 2).moved(0, 0, z / 2)]
    for i in range(count):
        h = z / count
        made += [
            box(x * 0.9, 0.04, h * 0.82, name, 0.02, 2).moved(0, -depth / 2 - 0.01, h * (i + 0.5)),
            box(x * 0.34, 0.05, 0.045, "cream", 0.02, 2).moved(0, -depth / 2 - 0.05, h * (i + 0.62)),
        ]
    return joined(*made)


def wrench(length, name="steel.light"):
    """In one outline: where plates overlapped, they would flicker."""
    s = length
    outline = [
        *circle(0, s * 0.5, s * 0.13, 7, 2.1, 4.36),  # the jaw's left half
        *circle(0, -s * 0.5, s * 0.09, 14, 2.1, 7.32),  # the foot, with the shaft on both its sides
        *circle(0, s * 0.5, s * 0.13, 7, 5.07, 7.3),
        (0, s * 0.5),
    ]
    return plate(resampled(outline, 0.08), 0.03, name, step=0.06)


def hammer():
    return joined(
        plate(rounded([(-0.025, -0.3), (0.025, -0.3), (0.02, 0.2), (-0.02, 0.2)], 0.01), 0.04, "red"),
        box(0.26, 0.09, 0.09, "steel.light", 0.02, 2).moved(0, 0.02, 0.22),
    )


def screwdriver(name):
    return joined(
        box(0.06, 0.06, 0.2, name, 0.025, 2).moved(0, 0.02, -0.1),
        box(0.02, 0.02, 0.24, "steel", 0.008, 1).moved(0, 0.02, 0.12),
    )


def pegboard(width=2.6, height=1.5):
    outline = rounded(
        [(-width / 2, -height / 2), (width / 2, -height / 2), (width / 2, height / 2), (-width / 2, height / 2)], 0.08
    )
    frame = rounded(
        [
            (-width / 2 - 0.08, -height / 2 - 0.08),
            (width / 2 + 0.08, -height / 2 - 0.08),
            (width / 2 + 0.08, height / 2 + 0.08),
            (-width / 2 - 0.08, height / 2 + 0.08),
        ],
        0.14,
    )
    made = [
        plate(frame, 0.05, "wood.dark", 0.02, [outline]).moved(0, -0.05),
        plate(inset(outline, -0.06), 0.02, "blue", step=0.13).moved(0, -0.02),
    ]
    for i in range(17):
        for j in range(9):
            x, z = (i - 8) * 0.148, (j - 4) * 0.158
            made.append(
                from_faces(
                    [
                        (x - 0.011, -0.022, z - 0.011),
                        (x + 0.011, -0.022, z - 0.011),
                        (x + 0.011, -0.022, z + 0.011),
                        (x - 0.011, -0.022, z + 0.011),
                    ],
                    [[0, 1, 2, 3]],
                    "blue.dark",
                )
            )
    for i, size in enumerate((0.72, 0.6, 0.48, 0.38)):
        made.append(wrench(size).moved(-1.02 + i * 0.27, -0.07, 0.42 - size / 2))
    made += [
        hammer().moved(0.28, -0.07, 0.1),
        screwdriver("red").moved(0.62, -0.07, 0.2),
        screwdriver("gold").moved(0.8, -0.07, 0.2),
        screwdriver("green").moved(0.98, -0.07, 0.2),
    ]
    return joined(*made)


def bench(width=3.2):
    made = [
        box(width, 0.85, 0.1, "wood", 0.04, 2).moved(0, 0, 0.98),
        box(width - 0.2, 0.7, 0.06, "wood.dark", 0.02, 1).moved(0, 0, 0.25),
    ]
    for x in (-1, 1):
        for y in (-1, 1):
            made.append(box(0.12, 0.12, 0.95, "wood.dark", 0.02, 1).moved(x * (width / 2 - 0.14), y * 0.32, 0.47))
    made += [
        drawers(0.8, 0.6, 0.62, "red", 2).moved(-width / 2 + 0.65, 0, 0.3),
        drawers(0.8, 0.6, 0.62, "blue", 2).moved(width / 2 - 0.65, 0, 0.3),
    ]
    vice = joined(
        box(0.22, 0.3, 0.12, "blue.dark", 0.03, 2),
        box(0.24, 0.07, 0.14, "steel", 0.02, 2).moved(0, -0.2, 0.06),
        box(0.24, 0.07, 0.14, "steel", 0.02, 2).moved(0, -0.08, 0.06),
        tube([(-0.14, -0.36, 0.02), (0.14, -0.36, 0.02)], 0.013, "steel.light", 8),
        tube([(0, -0.36, 0.02), (0, -0.1, 0.02)], 0.02, "steel.light", 8),
    )
    chest = joined(
        box(0.6, 0.3, 0.28, "red", 0.05, 2).moved(0, 0, 0.14),
        box(0.62, 0.32, 0.05, "red.dark", 0.02, 1).moved(0, 0, 0.2),
        box(0.09, 0.03, 0.09, "gold", 0.02, 2).moved(0, -0.16, 0.19),
        tube([(-0.14, 0, 0.28), (-0.13, 0, 0.37), (0.13, 0, 0.37), (0.14, 0, 0.28)], 0.022, "red.deep", 8),
    )
    return joined(
        *made,
        vice.moved(0.35, -0.15, 1.1),
        chest.moved(-1.1, 0, 1.03),
        can("green", 0.1, 0.2).moved(-0.45, 0.1, 1.03),
        can("purple", 0.1, 0.2).moved(-0.2, 0.12, 1.03),
    )


def shelf(width=2.7):
    made = [box(width, 0.42, 0.07, "wood", 0.025, 2)]
    for x in (-1, 1):
        made.append(
            plate([(0, 0), (0.3, 0), (0, -0.26)][::-1], 0.05, "wood.dark")
            .turned(z=90)
            .moved(x * width * 0.38, -0.02 + 0.22, -0.03)
            .turned(z=0)
        )
    return joined(*made)


def trophy():
    return joined(
        lathe(
            [
                (0.1, 0),
                (0.1, 0.08),
                (0.03, 0.1),
                (0.03, 0.16),
                (0.1, 0.2),
                (0.14, 0.3),
                (0.15, 0.42),
                (0.13, 0.42),
                (0, 0.3),
            ],
            "gold",
            20,
        ),
        *(
            tube(
                [(s * 0.14, 0, 0.38), (s * 0.21, 0, 0.37), (s * 0.2, 0, 0.27), (s * 0.12, 0, 0.24)],
                0.016,
                "gold.dark",
                8,
            )
            for s in (-1, 1)
        ),
        box(0.22, 0.22, 0.06, "wood.deep", 0.015, 1),
    )


def radio():
    return joined(
        box(0.56, 0.2, 0.32, "#2fc3bd", 0.06, 3).moved(0, 0, 0.16),
        lathe([(0.1, 0), (0.1, 0.03), (0.075, 0.035), (0, 0.03)], "cream", 20).turned(x=90).moved(-0.14, -0.1, 0.16),
        lathe([(0.05, 0), (0, 0.006)], "#3b2a34", 16).turned(x=90).moved(-0.14, -0.13, 0.16),
        box(0.2, 0.03, 0.1, "cream", 0.015, 1).moved(0.13, -0.1, 0.21),
        *(ball(0.025, "gold", 10).moved(0.06 + i * 0.07, -0.11, 0.1) for i in range(3)),
        tube([(0.2, 0.05, 0.3), (0.34, 0.06, 0.6)], 0.007, "steel.dark", 6),
    )


def books():
    made, x = [], 0
    for name, w, h in (
        ("red", 0.06, 0.3),
        ("gold", 0.05, 0.26),
        ("blue", 0.07, 0.31),
        ("green", 0.05, 0.27),
        ("purple", 0.06, 0.29),
    ):
        made.append(box(w, 0.22, h, name, 0.008, 1).moved(x + w / 2, 0, h / 2))
        x += w + 0.006
    return joined(*made)


def plant():
    made = [lathe([(0.14, 0), (0.19, 0.3), (0.22, 0.3), (0.22, 0.36), (0.17, 0.36), (0, 0.34)], "orange.dark", 20)]
    for i in range(11):
        a, lean, size = i * 2.4, 0.25 + 0.5 * (i % 4) / 4, 0.4 + 0.22 * (i % 3)
        path = [
            (
                math.cos(a) * lean * t * t * size * 1.6,
                math.sin(a) * lean * t * t * size * 1.6,
                0.34 + size * t * (1.5 - 0.4 * t),
            )
            for t in (0, 0.25, 0.5, 0.75, 1)
        ]
        made.append(tube(path, [0.02, 0.06, 0.075, 0.05, 0.005], near("#4fae3a", 0.2), 6, flat=0.35))
    return joined(*made)


def window(width=1.5, height=1.2):
    """A painted view with a frame; faces -y."""
    half = lambda w, h: [(-w / 2, -h / 2), (w / 2, -h / 2), (w / 2, h / 2), (-w / 2, h / 2)]
    outer, inner = rounded(half(width + 0.24, height + 0.24), 0.08), rounded(half(width, height), 0.05)
    return joined(
        plate(outer, 0.09, "wood.dark", 0.02, [inner]).moved(0, -0.08),
        plate(inner, 0.01, "!#bfeaff").moved(0, -0.01),
        box(0.06, 0.05, height, "wood.dark", 0.015, 1).moved(0, -0.03),
        box(width, 0.05, 0.06, "wood.dark", 0.015, 1).moved(0, -0.03),
        box(width + 0.34, 0.2, 0.06, "wood", 0.02, 2).moved(0, -0.12, -height / 2 - 0.14),
    )


def house_door():
    return joined(
        box(1.24, 0.12, 2.3, "wood.dark", 0.03, 1).moved(0, -0.03, 1.15),
        box(1.0, 0.1, 2.14, "green", 0.03, 2).moved(0, -0.06, 1.07),
        box(0.6, 0.04, 0.6, "!#bfeaff", 0.02, 1).moved(0, -0.11, 1.6),
        *(box(0.36, 0.04, 0.7, "green.dark", 0.03, 2).moved(x, -0.1, 0.65) for x in (-0.22, 0.22)),
        ball(0.05, "gold", 12).moved(0.4, -0.15, 1.02),
    )


def blueprint():
    """A car drawn in white on blue paper."""
    half = rounded([(-0.95, -0.6), (0.95, -0.6), (0.95, 0.6), (-0.95, 0.6)], 0.03)
    line = lambda points: tube([(x, -0.05, z) for x, z in points], 0.012, "white", 4)
    body_line = [
        (-0.75, -0.2),
        (-0.74, 0.02),
        (-0.45, 0.08),
        (-0.22, 0.32),
        (0.25, 0.33),
        (0.5, 0.08),
        (0.74, 0.0),
        (0.76, -0.2),
    ]
    wheel_at = lambda x, r: line(
        [(x + r * math.cos(a), -0.2 + r * math.sin(a)) for a in [TAU * i / 14 for i in range(15)]]
    )
    return joined(
        plate(half, 0.03, "royal.dark", step=0.3).moved(0, -0.03),
        line(body_line),
        line([(-0.75, -0.2), (0.76, -0.2)]),
        line([(-0.35, 0.08), (-0.17, 0.27), (0.2, 0.28), (0.36, 0.08), (-0.35, 0.08)]),
        *(wheel_at(x, r) for x in (-0.45, 0.45) for r in (0.15, 0.07)),
        *(line([(x, z), (x + 0.5, z)]) for x, z in ((-0.85, 0.48), (-0.85, 0.42), (0.3, -0.5))),
        *(ball(0.035, "red", 8).moved(x, -0.05, z) for x in (-0.88, 0.88) for z in (-0.53, 0.53)),
    )


def clock():
    hand = lambda a, r: box(0.03, 0.02, r, "#3b2a34", 0.005, 1).moved(0, -0.1, r / 2).turned(y=a)
    return joined(
        lathe([(0.36, 0), (0.36, 0.08), (0.31, 0.1), (0.3, 0.07)], "red", 28).turned(x=90),
        lathe([(0.31, 0.07), (0.25, 0.07), (0.14, 0.07), (0.05, 0.07), (0, 0.07)], "cream.light", 28).turned(x=90),
        hand(40, 0.17),
        hand(-70, 0.25),
        *(box(0.025, 0.02, 0.05, "#3b2a34", 0.004, 1).moved(0, -0.08, 0.25).turned(y=i * 30) for i in range(12)),
    )


def ladder():
    return joined(
        *(box(0.07, 0.05, 2.9, "wood", 0.015, 1).moved(x, 0, 1.45) for x in (-0.24, 0.24)),
        *(tube([(-0.24, 0, 0.3 + i * 0.32), (0.24, 0, 0.3 + i * 0.32)], 0.022, "wood.light", 6) for i in range(8)),
    ).turned(x=-6)


def overalls():
    """Work clothes on a hook."""
    trousers = [
        (-0.24, -0.95),
        (-0.04, -0.95),
        (0, -0.45),
        (0.04, -0.95),
        (0.24, -0.95),
        (0.24, 0.0),
        (0.15, 0.06),
        (0.14, 0.34),
        (-0.14, 0.34),
        (-0.15, 0.06),
        (-0.24, 0.0),
    ]
    return joined(
        box(0.7, 0.05, 0.12, "wood.dark", 0.02, 1).moved(0, -0.02, 0.62),
        ball(0.035, "gold", 10).moved(0, -0.1, 0.62),
        plate(rounded(trousers, 0.03, 2), 0.09, "blue", 0.03).moved(0, -0.13),
        *(
            tube([(s * 0.1, -0.1, 0.32), (s * 0.05, -0.12, 0.5), (0, -0.1, 0.63)], 0.022, "blue.dark", 6)
            for s in (-1, 1)
        ),
        box(0.16, 0.03, 0.13, "blue.dark", 0.01, 1).moved(0, -0.15, 0.18),
        ball(0.02, "gold", 8).moved(0.1, -0.15, 0.3),
        ball(0.02, "gold", 8).moved(-0.1, -0.15, 0.3),
    )


def bulbs():
    """Lamps on a string from wall to wall, close to the ceiling: the camera looks at the car from right below them."""
    made = []
    for y in (-3.4, 0.6, 3.6):
        path = [
            (x, y, HIGH - 0.02 - 0.04 * math.cos(x / WIDE * math.pi * 1.5) ** 2)
            for x in [WIDE * (i / 14 - 1) for i in range(29)]
        ]
        made.append(tube(path, 0.012, "wood.deep", 5))
        for x, _, z in path[2:-1:3]:
            made += [
                lathe([(0.03, 0), (0.035, 0.07), (0, 0.08)], "#3b2a34", 10).moved(x, y, z - 0.08),
                ball(0.062, "!#fff0b8", 12).moved(x, y, z - 0.13),
            ]
    return joined(*made)


def view():
    """What lies outside: sky, hills, trees and houses, painted without light."""
    made = []
    y = BACK + 9
    bands = [(-3, "!#d8f2ff"), (2.5, "!#c4ecff"), (5, "!#96daff"), (8, "!#6cc4f7"), (12, "!#4fb0ee")]
    for (a, name), (b, _) in zip(bands, bands[1:]):
        made.append(
            from_faces([(-22, y + 8, a), (22, y + 8, a), (22, y + 8, b), (-22, y + 8, b)], [[0, 1, 2, 3]], name)
        )
    for far, high, name, k, shift in (
        (7, 3.0, "!#a7dc7c", 0.3, 0.4),
        (4.5, 1.9, "!#86cf57", 0.4, 2.0),
        (2, 0.75, "!#6dbf43", 0.35, 4.0),
    ):
        line = [(x, high + math.sin(x * k + shift) * high * 0.32) for x in [i - 20 for i in range(41)]]
        outline = [(-20, -3), (20, -3), *line[::-1]]
        made.append(plate(outline, 0.02, name).moved(0, y + far - 2))
    made.append(
        from_faces(
            [(-20, BACK + 0.1, -0.06), (20, BACK + 0.1, -0.06), (20, y + 1, -0.06), (-20, y + 1, -0.06)],
            [[0, 1, 2, 3]],
            "!#7cc94c",
        )
    )
    made.append(
        from_faces(
            [(-2.2, BACK + 0.1, -0.05), (2.2, BACK + 0.1, -0.05), (1.2, y + 1, -0.05), (-0.6, y + 1, -0.05)],
            [[0, 1, 2, 3]],
            "!#e9c993",
        )
    )
    made.append(oriented(lathe([(1.15, 0), (0, 0.01)], "!#fff3b0", 32)).turned(x=90).moved(4.2, y + 7.9, 6.3))
    for x, z, s in ((-5, 6.1, 1), (1.2, 7.2, 0.7), (7.6, 4.9, 0.8), (-10, 4.6, 0.8)):
        for dx, dz, r in ((-0.9, 0, 0.5), (-0.2, 0.28, 0.72), (0.6, 0.1, 0.55), (1.1, -0.05, 0.36)):
            made.append(
                oriented(lathe([(r * s, 0), (0, 0.01)], "!#ffffff", 20))
                .turned(x=90)
                .moved(x + dx * s, y + 7.7 - r * 0.1, z + dz * s)
            )
    for x, far, s in ((-6, 3, 1.1), (-7.6, 4, 1.3), (5.4, 3, 1.2), (7.2, 4, 1.0), (3.0, 6, 0.7), (-2.6, 6, 0.7)):
        made += [
            box(0.16 * s, 0.16 * s, 1.2 * s, "!#9a6a3c", 0.02, 1).moved(x, BACK + far + 1, 0.5 * s),
            ball(0.75 * s, "!#4fae3a", 14).moved(x, BACK + far + 1, 1.6 * s),
            ball(0.5 * s, "!#67c24a", 12).moved(x - 0.25 * s, BACK + far + 0.6, 1.85 * s),
        ]
    for x, name in ((-3.9, "!#f4503c"), (4.6, "!#35a7f0")):
        made += [
            box(1.3, 1, 1, "!#fff1d3", 0.02, 1).moved(x, y + 0.2, 1.2),
            box(0.26, 0.1, 0.5, "!#9a572a", 0.02, 1).moved(x, y - 0.32, 0.95),
            box(0.26, 0.1, 0.26, "!#9be4ff", 0.02, 1).moved(x + 0.4, y - 0.32, 1.35),
            plate([(-0.85, 0), (0.85, 0), (0, 0.75)], 1.2, name).moved(x, y - 0.4, 1.68),
        ]
    for i in range(34):
        x = -8.4 + i * 0.5
        if abs(x) > 2.2:
            made.append(
                plate([(-0.11, 0), (0.11, 0), (0.11, 0.78), (0, 0.92), (-0.11, 0.78)], 0.04, "!#fffbef").moved(
                    x, BACK + 2.4
                )
            )
    made += [
        box(6.2, 0.04, 0.1, "!#f3e4c8", 0.01, 1).moved(s * 5.4, BACK + 2.46, z) for s in (-1, 1) for z in (0.25, 0.6)
    ]
    return joined(*made)


def shutter():
    """The rolled door, a third down, and the frame around the opening."""
    made = []
    for i in range(5):
        made.append(
            tube(
                [(x, 0, LINTEL - 0.05 - i * 0.15) for x in (-DOOR, 0.08 - DOOR, 0, DOOR - 0.08, DOOR)],
                0.085,
                "red" if i % 2 else "red.light",
                8,
                flat=1,
            )
        )
    made.append(tube([(x, 0, LINTEL - 0.78) for x in (-DOOR, 0.08 - DOOR, 0, DOOR - 0.08, DOOR)], 0.06, "gold", 8))
    for s in (-1, 1):
        made.append(box(0.26, 0.34, LINTEL + 0.2, "wood", 0.07, 3).moved(s * (DOOR + 0.12), -0.02, LINTEL / 2 + 0.05))
    made.append(box(DOOR * 2 + 0.5, 0.36, 0.3, "wood", 0.08, 3).moved(0, -0.02, LINTEL + 0.13))
    return joined(*made).moved(0, BACK - 0.02)


def room():
    wall = "#f0c68c"
    side = WIDE - DOOR
    back = [
        boards(side, HIGH, 9, wall).moved(-WIDE, BACK),
        boards(side, HIGH, 9, wall).moved(DOOR, BACK),
        boards(DOOR * 2, HIGH - LINTEL, 16, wall).moved(-DOOR, BACK, LINTEL),
    ]
    long = BACK - FRONT
    left = boards(long, HIGH, 34, wall).turned(z=90)  # faces +x, from FRONT backwards
    right = boards(long, HIGH, 34, wall).turned(z=-90)
    made = [
        floor(),
        turntable(),
        *back,
        right.moved(WIDE, BACK),
        left.moved(-WIDE, FRONT),
        boards(WIDE * 2, HIGH, 34, wall).turned(z=180).moved(WIDE, FRONT),
    ]
    made.append(
        from_faces(
            [(-WIDE, FRONT, HIGH), (-WIDE, BACK, HIGH), (WIDE, BACK, HIGH), (WIDE, FRONT, HIGH)],
            [[0, 1, 2, 3]],
            "#d8a268",
        )
    )
    return joined(*made)


def trims():
    """Beams, corner posts and skirting boards."""
    side, long = WIDE - DOOR, BACK - FRONT
    post = beam(HIGH, 0.2, 0.2, "wood").turned(y=90)
    made = [post.moved(x, y, HIGH / 2) for x in (-WIDE, WIDE) for y in (FRONT, BACK)]
    for i in range(6):
        made.append(beam(WIDE * 2, 0.24, 0.3, "#a86c3f").moved(0, FRONT + (i + 0.6) * long / 6, HIGH - 0.12))
    for x, y, turn, length in (
        (0, FRONT, 180, WIDE * 2),
        (-WIDE, (BACK + FRONT) / 2, 90, long),
        (WIDE, (BACK + FRONT) / 2, -90, long),
    ):
        made.append(beam(length, 0.08, 0.22, "wood.dark").moved(0, -0.04, 0.11).turned(z=turn).moved(x, y))
    for s in (-1, 1):
        made.append(beam(side - 0.2, 0.08, 0.22, "wood.dark").moved(s * (DOOR + side / 2 + 0.1), BACK - 0.04, 0.11))
    return joined(*made)


def props():
    at_left = lambda shape, y, z=0: shape.turned(z=90).moved(-WIDE, y, z)  # against the wall at -x, facing the room
    at_right = lambda shape, y, z=0: shape.turned(z=-90).moved(WIDE, y, z)
    made = [
        at_left(bench().split(0.6).moved(0, -0.45), 1.2),
        at_left(pegboard(), 1.2, 2.2),
        at_left(plant().moved(0, -0.4), 3.5),
        at_left(window(), -3.4, 2.2),
        at_left(drawers(1.1, 1.25, 0.7, "blue", 4).moved(0, -0.4), -1.6),
        at_left(can("red").moved(-0.2, -0.4), -1.6, 1.25),
        at_left(can("gold").moved(0.15, -0.35), -1.6, 1.25),
        at_right(drawers(1.15, 1.3, 0.75, "red", 3).moved(0, -0.42), 1.9),
        at_right(radio().moved(0, -0.4), 1.9, 1.3),
        at_right(window(), -3.4, 2.2),
        at_right(plant().moved(0, -0.45), 4.4),
    ]
    for z, things in (
        (2.1, [(trophy(), -0.95), (can("red"), -0.45), (can("blue"), -0.1), (can("gold"), 0.25), (books(), 0.6)]),
        (
            2.85,
            [
                (books(), -1.1),
                (box(0.5, 0.36, 0.34, "#d9a86a", 0.02, 1).moved(0, 0, 0.17), -0.3),
                (can("green"), 0.3),
                (trophy(), 0.8),
            ],
        ),
    ):
        made.append(at_right(joined(shelf(), *(t.moved(x, 0, 0.035) for t, x in things)).moved(0, -0.22), 0.3, z))
    for x, y, count in ((WIDE - 0.55, -0.2, 4), (WIDE - 0.6, -1.1, 3), (-DOOR - 1.1, BACK - 0.6, 3)):
        for i in range(count):
            made.append(tyre().moved(x + random.uniform(-0.03, 0.03), y + random.uniform(-0.03, 0.03), 0.11 + i * 0.22))
    at_front = lambda shape, x, z=0: shape.turned(z=180).moved(x, FRONT, z)
    made += [
        at_front(house_door(), -3.6),
        at_front(blueprint(), 0.2, 2.15),
        at_front(clock(), -1.9, 2.75),
        at_front(ladder().moved(0, -0.3), 4.9),
        at_front(overalls(), 2.3, 2.0),
        at_front(drawers(1.3, 1.0, 0.7, "gold", 3).moved(0, -0.4), 3.5),
        at_front(trophy().moved(-0.3, -0.17), 3.5, 1.0),
        at_front(can("blue").moved(0.2, -0.15), 3.5, 1.0),
    ]
    for i, (x, y, turn) in enumerate(((0.5, 0.38, 8), (-0.25, 0.42, -12), (0.15, 0.38, 4))):
        made.append(
            at_front(
                box(0.7, 0.6, 0.5, near("#c98f52", 0.1), 0.03, 1).turned(z=turn).moved(x, -y),
                -0.2,
                0.25 + (0.5 if i == 2 else 0),
            )
        )
    made.append(tyre().turned(x=78).moved(DOOR + 0.9, BACK - 0.45, 0.36))
    barrel = lathe(
        [
            (0.3, 0),
            (0.3, 0.3),
            (0.32, 0.32),
            (0.3, 0.34),
            (0.3, 0.6),
            (0.32, 0.62),
            (0.3, 0.64),
            (0.3, 0.92),
            (0.27, 0.92),
            (0, 0.9),
        ],
        "green.dark",
        24,
    )
    made += [barrel.moved(DOOR + 2.2, BACK - 0.6), barrel.of("orange").moved(DOOR + 2.75, BACK - 1.1)]
    sign = joined(
        plate(rounded([(-1.25, -0.3), (1.25, -0.3), (1.25, 0.3), (-1.25, 0.3)], 0.16), 0.08, "wood.deep", 0.02),
        plate(rounded([(-1.18, -0.23), (1.18, -0.23), (1.18, 0.23), (-1.18, 0.23)], 0.12), 0.03, "blue").moved(
            0, -0.02
        ),
    )
    made.append(sign.moved(0, BACK - 0.24, LINTEL + 0.55))
    made.append(wrench(1.5, "cream").turned(y=90).moved(0, BACK - 0.3, LINTEL + 0.55))
    return joined(*made)


# --- the light ---


def flats():
    """Floor, walls and ceiling: name, origin, its two sides, and its place in the picture of light."""
    long = BACK - FRONT
    return [
        ((-WIDE, FRONT, 0), (WIDE * 2, 0, 0), (0, long, 0), (0.0, 0.0, 0.62, 0.62)),
        ((-WIDE, FRONT, HIGH), (WIDE * 2, 0, 0), (0, long, 0), (0.64, 0.64, 0.17, 0.17)),
        ((-3, -3, 0.02), (6, 0, 0), (0, 6, 0), (0.82, 0.64, 0.17, 0.17)),
        ((-WIDE, BACK, 0), (WIDE * 2, 0, 0), (0, 0, HIGH), (0.0, 0.64, 0.62, 0.17)),
        ((-WIDE, FRONT, 0), (WIDE * 2, 0, 0), (0, 0, HIGH), (0.0, 0.83, 0.62, 0.17)),
        ((-WIDE, FRONT, 0), (0, long, 0), (0, 0, HIGH), (0.64, 0.0, 0.17, 0.62)),
        ((WIDE, FRONT, 0), (0, long, 0), (0, 0, HIGH), (0.83, 0.0, 0.17, 0.62)),
    ]


def light_place(point, normal, away_most=0.004):
    """Where a corner of a large flat finds its light; none when it is on no flat."""
    import numpy as np

    for origin, a, b, (u, v, w, h) in flats():
        a, b, away = np.array(a, float), np.array(b, float), np.array(point) - np.array(origin)
        n = np.cross(a, b)
        n /= np.linalg.norm(n)
        if abs(away @ n) < away_most and abs(np.array(normal) @ n) > 0.99:
            s, t = away @ a / (a @ a), away @ b / (b @ b)
            if -0.01 <= s <= 1.01 and -0.01 <= t <= 1.01:
                s, t = min(max(s, 0.004), 0.996), min(max(t, 0.004), 0.996)
                return (u + s * w, v + t * h) if w >= h or h < 0.3 else (u + t * w, v + s * h)
    return None


def main():
    import bpy
    import numpy as np
    from mathutils import Vector

    from glb import Node, write
    from noise import save_png

    draft = "draft" in sys.argv
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine = "CYCLES"
    scene.cycles.max_bounces = 6
    scene.cycles.sample_clamp_indirect = 4

    def material(name):
        made = bpy.data.materials.new(name)
        made.use_nodes = True
        nodes, links = made.node_tree.nodes, made.node_tree.links
        nodes.clear()
        r, g, b = (c**2.2 for c in color(name.lstrip("!")))
        shader = nodes.new("ShaderNodeEmission" if name[0] == "!" else "ShaderNodeBsdfDiffuse")
        shader.inputs[0].default_value = (r, g, b, 1)
        if name == "!#fff0b8":
            shader.inputs[1].default_value = 14
        links.new(shader.outputs[0], nodes.new("ShaderNodeOutputMaterial").inputs[0])
        return made

    materials = {}

    def put(name, shape):
        mesh = bpy.data.meshes.new(name)
        triangles, numbers, names = [], [], []
        for m, list_ in shape.triangles.items():
            names.append(m)
            triangles += list_
            numbers += [len(names) - 1] * len(list_)
        mesh.from_pydata(shape.points, [], triangles)
        for m in names:
            materials[m] = materials.get(m) or material(m)
            mesh.materials.append(materials[m])
        mesh.polygons.foreach_set("material_index", numbers)
        mesh.polygons.foreach_set("use_smooth", [True] * len(triangles))
        made = bpy.data.objects.new(name, mesh)
        scene.collection.objects.link(made)
        return made

    def whole(*shapes):
        """One shape; corners of different colours stay apart."""
        made = joined(*shapes)
        for number, list_ in enumerate(made.triangles.values()):
            for t in list_:
                for c in t:
                    made.uvs[c] = (number / 100, 0)
        return made.welded()

    solid, outside = whole(room(), trims(), joined(props(), shutter()).split(1.3)), whole(view(), bulbs())
    walls = put("Solid", solid)
    put("Outside", outside)

    # Sun through the door, the sky's blue, and the lamps' warmth from the ceiling.
    def lamp(kind, energy, tint, at, to, **more):
        data = bpy.data.lights.new(kind, kind)
        data.energy, data.color = energy, tint
        for key, value in more.items():
            setattr(data, key, value)
        made = bpy.data.objects.new(kind, data)
        made.location = at
        made.rotation_euler = (Vector(to) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
        scene.collection.objects.link(made)

    lamp("SUN", 3.2, (1, 0.9, 0.74), (2.2, BACK + 5, 5.2), (0, 1.5, 0), angle=0.03)
    lamp("AREA", 260, (0.72, 0.88, 1), (0, BACK + 0.4, 1.3), (0, 0, 0.9), shape="RECTANGLE", size=DOOR * 2, size_y=2.3)
    for y in (-4.4, -0.9, 2.6):
        lamp("AREA", 215, (1, 0.92, 0.8), (0, y, HIGH - 0.5), (0, y, 0), shape="RECTANGLE", size=6, size_y=1.6)
    scene.world = bpy.data.worlds.new("World")
    scene.world.use_nodes = True
    scene.world.node_tree.nodes["Background"].inputs[0].default_value = (0.5, 0.42, 0.36, 1)
    scene.world.node_tree.nodes["Background"].inputs[1].default_value = 0.35

    # What cars mirror: all directions from the middle of the room.
    camera = bpy.data.cameras.new("Camera")
    camera.type, camera.cycles.panorama_type = "PANO", "EQUIRECTANGULAR"
    looking = bpy.data.objects.new("Camera", camera)
    looking.location, looking.rotation_euler = (0, 0, 1), (math.pi / 2, 0, 0)  # towards +y
    scene.collection.objects.link(looking)
    scene.camera = looking
    scene.render.resolution_x, scene.render.resolution_y = 512, 256
    scene.cycles.samples = 24 if draft else 100
    scene.cycles.use_denoising = False
    scene.render.image_settings.file_format = "OPEN_EXR"
    scene.render.filepath = "/tmp/wrenchvale_around.exr"
    boxes = put(
        "Softboxes", joined(*(box(1.6, 5.5, 0.04, "!#ffffff", 0.01, 1).moved(x, -0.5, HIGH - 0.5) for x in (-2.6, 2.6)))
    )
    materials["!#ffffff"].node_tree.nodes["Emission"].inputs[1].default_value = 3
    bpy.ops.render.render(write_still=True)
    bpy.data.objects.remove(boxes)
    materials["!#ffffff"].node_tree.nodes["Emission"].inputs[1].default_value = 1
    image = bpy.data.images.load(scene.render.filepath)
    around = np.array(image.pixels[:], float).reshape(256, 512, 4)[:, :, :3]  # the lowest row first
    size = 256
    v, u = (np.mgrid[0:size, 0:size] + 0.5) / size * 2 - 1
    up = abs(u) + abs(v) <= 1
    x = np.where(up, u, (1 - abs(v)) * np.where(u < 0, -1, 1))
    z = np.where(up, v, (1 - abs(u)) * np.where(v < 0, -1, 1))
    y = 1 - abs(u) - abs(v)
    # The game's x is -x here, its z is -y. The panorama's middle looks along +y, its right side along +x.
    angle, rise = np.arctan2(-x, -z), np.arctan2(y, np.hypot(x, z))
    seen = around[
        np.clip(((rise / math.pi + 0.5) * 256).astype(int), 0, 255), ((angle / math.tau + 0.5) * 512).astype(int) % 512
    ]
    grey = seen @ np.array([0.3, 0.5, 0.2])
    seen = seen * 0.55 + grey[:, :, None] * 0.5  # chrome shall look like chrome, also in a wooden room
    save_png(Path(__file__).resolve().parent.parent / "materials/garage_around.png", np.sqrt(np.clip(seen / 3, 0, 1)))

    # Light on the large flats goes into a picture, on everything else into the corners.
    places = [light_place(p, n) for p, n in zip(solid.points, solid.normals)]
    triangles = [t for list_ in solid.triangles.values() for t in list_]
    while mixed := [t for t in triangles if 0 < sum(places[c] is None for c in t) < 3]:
        for t in mixed:
            for c in t:
                places[c] = None
    layer = walls.data.uv_layers.new(name="Light")
    corners = np.zeros(len(walls.data.loops), int)
    walls.data.loops.foreach_get("vertex_index", corners)
    layer.data.foreach_set("uv", np.array([places[c] or (2.0, 2.0) for c in corners], float).reshape(-1))
    size = 512 if draft else 1024
    picture = bpy.data.images.new("Light", size, size, float_buffer=True)
    for m in walls.data.materials:
        node = m.node_tree.nodes.new("ShaderNodeTexImage")
        node.image = picture
        m.node_tree.nodes.active = node
    bpy.context.view_layer.objects.active = walls
    walls.select_set(True)
    scene.cycles.samples = 16 if draft else 64
    options = dict(type="DIFFUSE", pass_filter={"DIRECT", "INDIRECT"}, margin=6)
    bpy.ops.object.bake(target="IMAGE_TEXTURES", **options)
    light = np.array(picture.pixels[:], float).reshape(size, size, 4)[:, :, :3]
    for _ in range(3 if draft else 2):  # calms the grain
        soft = light.copy()
        for axis in (0, 1):
            soft = (np.roll(soft, 1, axis) + 2 * soft + np.roll(soft, -1, axis)) / 4
        light = soft
    attribute = walls.data.color_attributes.new("Corner", "FLOAT_COLOR", "POINT")
    walls.data.color_attributes.active_color = attribute
    scene.cycles.samples = 32 if draft else 200
    bpy.ops.object.bake(target="VERTEX_COLORS", **options)
    lit = np.zeros(len(solid.points) * 4)
    attribute.data.foreach_get("color", lit)
    lit = lit.reshape(-1, 4)[:, :3]

    # The picture holds the square root of half the light; where the corners hold it all, they look at a spot of light 1.
    spot = 0.63
    light[
        int((spot - 0.008) * size) : int((spot + 0.008) * size), int((spot - 0.008) * size) : int((spot + 0.008) * size)
    ] = 1
    saved = bpy.data.images.new("Saved", size, size)
    saved.pixels.foreach_set(
        np.concatenate([np.sqrt(np.clip(light / 2, 0, 1)), np.ones((size, size, 1))], 2).reshape(-1).astype("f")
    )
    saved.file_format = "JPEG"
    saved.save(filepath=str(Path(__file__).resolve().parent.parent / "materials/garage_light.jpg"), quality=92)
    made = Shape()
    tints = []
    for shape, lighted in ((solid, True), (outside, False)):
        first = len(made.points)
        of = {}
        for m, list_ in shape.triangles.items():
            for t in list_:
                for c in t:
                    of.setdefault(c, m)
        for i, (p, n) in enumerate(zip(shape.points, shape.normals)):
            base = np.array(color(of.get(i, "white").lstrip("!")))
            place = places[i] if lighted else None
            if of.get(i) in SEAMS:
                place = light_place(p, n, 0.012)
            if lighted and not place and not of.get(i, "")[:1] == "!":
                base = base * np.sqrt(np.clip(lit[i], 0, 2))
            made.points.append(p)
            made.normals.append(n)
            made.uvs.append((place[0], 1 - place[1]) if place else (spot, 1 - spot))
            tints.append(np.clip(base, 0, 1))
        made.triangles.setdefault("room", []).extend(
            (a + first, b + first, c + first) for list_ in shape.triangles.values() for a, b, c in list_
        )
    made.tints = np.array(tints)
    root = Node("Garage", children=[Node("Room", made, (0, 0, -0.022))])
    write(root, "garage/Room")


if __name__ == "__main__":
    main()
