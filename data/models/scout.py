"""Scout, a ranger's off-roader with a canvas roof."""
import math

from car import *
from shape import *

PAINT = "paint_scout"
R, FRONT, REAR, TRACK = 0.40, -1.12, 1.08, 0.74

tub = Body(
    3.5,
    [  # the open body, up to its shoulders
        (flat(0), Curve((-1.8, 1.08), (-0.6, 1.14), (1.8, 1.14))),
        (flat(0.45), Curve((-1.8, 1.08), (-0.6, 1.14), (1.8, 1.14))),
        (flat(0.70), Curve((-1.8, 1.07), (-0.6, 1.13), (1.8, 1.13))),
        (flat(0.80), Curve((-1.8, 1.03), (-0.6, 1.09), (1.8, 1.09))),
        (flat(0.80), flat(0.85)),
        (flat(0.80), flat(0.65)),
        (flat(0.79), flat(0.50)),
        (flat(0.66), flat(0.42)),
        (flat(0), flat(0.42)),
    ],
    front=(12, 11),
    rear=(12, 11),
    axis=0.78,
)

car = []
door = tub.from_side(rounded([(-0.42, 0.56), (0.42, 0.56), (0.42, 1.055), (-0.42, 1.055)], [0.1, 0.1, 0.02, 0.02]))
cabin = tub.from_above(rounded([(-0.68, -0.46), (0.68, -0.46), (0.68, 1.64), (-0.68, 1.64)], 0.09))
bonnet = tub.from_above(rounded([(-0.62, -1.62), (0.62, -1.62), (0.62, -0.60), (-0.62, -0.60)], 0.07))
# The wheels stand in angular openings.
arches = [
    tub.from_side(
        rounded(
            [
                (y - 0.50, 0.2),
                (y - 0.46, 0.72),
                (y - 0.26, 0.885),
                (y + 0.26, 0.885),
                (y + 0.46, 0.72),
                (y + 0.50, 0.2),
            ],
            [0, 0.08, 0.08, 0.08, 0.08, 0],
        )
    )
    for y in (FRONT, REAR)
]
shell = tub.panel(
    resampled(WHOLE, 0.035),
    PAINT,
    [door, right(door), cabin, bonnet, *arches, *map(right, arches)],
    lining="lining",
    depth=0.035,
    step=0.1,
)


def fender(y):
    """A flat rubber wing that follows the opening, on the left."""
    line = rounded(
        [(y - 0.52, 0.64), (y - 0.49, 0.73), (y - 0.28, 0.91), (y + 0.28, 0.91), (y + 0.49, 0.73), (y + 0.52, 0.64)],
        [0, 0.05, 0.08, 0.08, 0.05, 0],
    )
    inner, outer = [(0.78, *p) for p in line], [(0.97, p[0], p[1] - 0.015) for p in line]
    rows = [inner, outer, [(0.97, p[0], p[1] - 0.055) for p in line], [(0.78, p[0], p[1] - 0.04) for p in line]]
    count = len(line)
    points = [p for row in rows for p in row]
    faces = [
        [r * count + i, r * count + i + 1, (r + 1) % 4 * count + i + 1, (r + 1) % 4 * count + i]
        for r in range(4)
        for i in range(count - 1)
    ]
    faces += [[r * count for r in range(4)], [r * count + count - 1 for r in range(4)][::-1]]
    shape = from_faces(points, faces, "rubber", 40)
    up = max(range(len(shape.points)), key=lambda i: shape.points[i][2])
    return shape if shape.normals[up][2] > 0 else from_faces(points, [f[::-1] for f in faces], "rubber", 40)


def housing(y):
    sides = [(0.51, 0.53), (0.47, 0.73), (0.27, 0.9)]
    return tub.well([(y + a, z) for a, z in sides] + [(y - a, z) for a, z in sides[::-1]], 0.48)


under = joined(
    housing(FRONT).both(),
    housing(REAR).both(),
    box(1.4, 1.1, 0.05, "dark", 0.02, 1).moved(0, 0, 0.5),
    box(0.9, 3.1, 0.08, "dark", 0.02, 1).moved(0, 0, 0.5),
    box(1.5, 0.04, 0.5, "lining", 0.01, 1).moved(0, -0.52, 0.85),
    *(tube([(-0.72, y, R), (0.72, y, R)], 0.045, "dark", 10) for y in (FRONT, REAR)),
)
step = joined(
    tube([(0.74, -0.5, 0.5), (0.92, -0.42, 0.44), (0.92, 0.42, 0.44), (0.74, 0.5, 0.5)], 0.03, "dark", 10)
).both()
ribs = tub.trim([tub.side(0.52 + i * 0.02, 0.98) for i in range(52)], 0.008, PAINT, False, 0.001).both()
car.append(
    part(
        "Body",
        piece("Tub", joined(shell, fender(FRONT).both(), fender(REAR).both(), under, step, ribs)),
        handle=(0.95, 0, 0.8),
    )
)

left = joined(
    tub.panel(door, PAINT, lining="lining", depth=0.05),
    door_handle().moved(*tub.at(*tub.side(0.3, 0.92))),
    *(lathe([(0.022, -0.05), (0.022, 0.05), (0, 0.05)], "dark", 10).moved(0.81, -0.42, z) for z in (0.66, 0.96)),
)
car.append(
    part(
        "Doors",
        *pair("", left, (0.81, -0.42, 0.8), (0.88, 0, 0.8), hinge=True),
        handle=(0.95, 0, 0.9),
    )
)
latches = joined(*(box(0.03, 0.09, 0.03, "dark", 0.008, 1).moved(x, -1.56, 1.105) for x in (-0.5, 0.5)))
car.append(
    part(
        "Bonnet",
        piece(
            "Lid",
            joined(
                tub.panel(bonnet, PAINT, lining="lining"),
                latches,
                box(0.8, 0.6, 0.02, PAINT, 0.009, 2).turned(x=1.5).moved(0, -1.08, 1.125),
            ),
            (0, -0.6, 1.14),
            hinge=True,
        ),
        handle=(0, -1.1, 1.2),
    )
)

outline = [(-0.72, 0), (0.72, 0), (0.70, 0.50), (-0.70, 0.50)]
frame, pane = rounded(outline, [0.02, 0.02, 0.09, 0.09]), rounded(
    [(-0.65, 0.07), (0.65, 0.07), (0.63, 0.44), (-0.63, 0.44)], 0.05
)
wiper = lambda x: tube([(x, -0.03, 0.05), (x + 0.1, -0.03, 0.2), (x + 0.22, -0.03, 0.32)], 0.008, "dark", 6)
screen = (
    joined(
        plate(frame, 0.04, PAINT, 0.012, [pane]),
        plate(pane, 0.008, "glass", 0.002).moved(0, 0.012),
        wiper(-0.45),
        wiper(0.15),
    )
    .turned(x=-14)
    .moved(0, -0.52, 1.13)
)
car.append(part("Windscreen", piece("Frame", screen, (0, -0.52, 1.13), hinge=True), handle=(0, -0.5, 1.6)))


def cover():
    """Canvas over hoops, open in front."""
    rows = []
    for i in range(15):
        y = -0.38 + i * 2.06 / 14
        sag = 0.018 * math.sin(i / 14 * math.pi * 4) ** 2
        back = max(0, (y - 1.5) / 0.18)
        high = 1.70 - sag - 0.05 * back**2
        line = rounded([(-0.77, 1.13), (-0.72, high), (0.72, high), (0.77, 1.13)], [0, 0.13, 0.13, 0], 4)
        rows.append([(x, y, z) for x, z in resampled(line, 0.3, False)])
    count = len(rows[0])
    points = [p for row in rows for p in row]
    faces = [
        [i * count + j, i * count + j + 1, (i + 1) * count + j + 1, (i + 1) * count + j]
        for i in range(14)
        for j in range(count - 1)
    ]
    outer = from_faces(points, faces, "fabric", 60)
    top = max(range(len(outer.points)), key=lambda i: outer.points[i][2])
    if outer.normals[top][2] < 0:
        faces = [f[::-1] for f in faces]
        outer = from_faces(points, faces, "fabric", 60)
    inner = from_faces([(x * 0.985, y, z - 0.012) for x, y, z in points], [f[::-1] for f in faces], "fabric", 60)
    end = [(x, z) for x, _, z in rows[-1]]
    flap = [(-0.5, 1.26), (0.5, 1.26), (0.47, 1.56), (-0.47, 1.56)]
    back = (
        joined(
            plate(end, 0.012, "fabric", 0.004, [rounded(flap, 0.07)]), plate(rounded(flap, 0.07), 0.004, "glass", 0.001)
        )
        .turned(z=180)
        .moved(0, 1.69)
    )
    hoops = [
        tube([(x * 0.97, y, z - 0.03) for x, _, z in rows[i]], 0.018, "dark", 8)
        for i, y in ((1, rows[1][0][1]), (7, rows[7][0][1]), (13, rows[13][0][1]))
    ]
    return joined(outer, inner, back, *hoops)


car.append(part("Roof", piece("Canvas", cover(), (0, 0.6, 1.3)), handle=(0, 0.6, 1.8)))
# The face: slots in a light frame.
slots = [tub.put(box(0.62 - 0.05 * i, 0.014, 0.03, "dark", 0.012, 2), 0, 0.98 - i * 0.062, 0) for i in range(5)]
border = tub.from_ahead(rounded([(-0.38, 0.68), (0.38, 0.68), (0.42, 1.02), (-0.42, 1.02)], 0.06))
car.append(
    part(
        "Grille",
        piece(
            "Slots",
            joined(
                tub.pane(border, "cream", -0.006),
                tub.trim(border, 0.012, "dark", lift=0.006),
                *(s.moved(0, -0.008) for s in slots),
            ),
            (0, -1.75, 0.85),
        ),
        handle=(0, -1.9, 0.9),
    )
)
eye = tub.put(headlight(0.115, "dark").moved(0, -0.03), 0.58, 0.86, 0.1)
blink = tub.put(joined(box(0.1, 0.03, 0.05, "orange", 0.016, 2)), 0.58, 0.68, 0.1)
tail = (
    joined(box(0.09, 0.04, 0.16, "red", 0.02, 2), box(0.11, 0.03, 0.18, "dark", 0.014, 1).moved(0, 0.012))
    .turned(z=180)
    .moved(0.66, 1.76, 0.84)
)
car.append(
    part(
        "Lights",
        *pair("Head", joined(eye, blink), (0.58, -1.75, 0.86)),
        *pair("Tail", tail, (0.66, 1.76, 0.84)),
        handle=(0.58, -1.9, 0.9),
    )
)
winch = joined(
    lathe(
        [
            (0.05, -0.14),
            (0.085, -0.14),
            (0.085, -0.12),
            (0.05, -0.12),
            (0.055, 0),
            (0.05, 0.12),
            (0.085, 0.12),
            (0.085, 0.14),
            (0.05, 0.14),
        ],
        "steel",
        18,
        40,
    ).turned(y=90),
    *(
        tube([(x, math.cos(t) * 0.058, math.sin(t) * 0.058) for t in [i * 0.8 for i in range(9)]], 0.007, "orange", 5)
        for x in (-0.08, -0.04, 0, 0.04, 0.08)
    ),
    tube(
        [(0, -0.05, -0.03), (0.0, -0.14, -0.07), (0.03, -0.16, -0.1), (0, -0.17, -0.13), (-0.03, -0.15, -0.11)],
        0.012,
        "red",
        8,
    ),
)
bull = joined(
    tube([(-0.42, 0, 0), (-0.40, -0.03, 0.32), (0.40, -0.03, 0.32), (0.42, 0, 0)], 0.027, "dark", 10),
    *(headlight(0.065, "dark").moved(x, -0.07, 0.34) for x in (-0.2, 0.2)),
)
brackets = box(0.08, 0.16, 0.08, "dark", 0.01, 1).moved(0.4, 0, 0.57).both()
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(
                box(1.62, 0.16, 0.15, "dark", 0.03, 2).moved(0, -1.93, 0.58),
                winch.moved(0, -1.98, 0.72),
                bull.moved(0, -1.97, 0.64),
                number_plate().moved(0.42, -2.02, 0.58),
                brackets.moved(0, -1.8),
            ),
            (0, -1.9, 0.58),
            nuts=[(0.55, -2.02, 0.58), (-0.55, -2.02, 0.58)],
        ),
        piece(
            "Rear",
            joined(
                box(1.62, 0.14, 0.13, "dark", 0.03, 2).moved(0, 1.9, 0.56),
                number_plate().turned(z=180).moved(-0.45, 1.98, 0.56),
                brackets.moved(0, 1.8),
            ),
            (0, 1.9, 0.56),
            nuts=[(0.55, 1.98, 0.56), (-0.55, 1.98, 0.56)],
        ),
        handle=(0, -2.1, 0.6),
    )
)
styles = rims("steel", R, 0.27, 0.52, 22, "cream")
car.append(wheels(styles, R, TRACK, FRONT, REAR))
car.append(
    part(
        "SpareWheel",
        piece(
            "Wheel",
            {name: one.turned(z=90).moved(0.1, 1.885, 1.0) for name, one in styles.items()},
            (0.1, 1.9, 1.0),
            nuts=[(0.1, 2.005, 1.06), (0.04, 2.005, 0.96), (0.16, 2.005, 0.96)],
        ),
        handle=(0.1, 2.15, 1.0),
    )
)
chair = seat(0.5, 0.55)
car.append(
    part(
        "Seats",
        piece("Left", chair.moved(0.36, 0.1, 0.55), (0.36, 0.1, 0.55)),
        piece("Right", chair.moved(-0.36, 0.1, 0.55), (-0.36, 0.1, 0.55)),
        piece("Bench", seat(0.94, 0.42).moved(0, 1.1, 0.6), (0, 1.1, 0.6)),
        handle=(0.36, 0.1, 1.1),
    )
)
dash = joined(
    box(1.34, 0.12, 0.22, PAINT, 0.03, 2).moved(0, -0.42, 1.03),
    dials(-0.36, 1.05, (0.36, 0.065), (0.2, 0.035), (0.5, 0.035)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.42, 1.03)),
        column(0.19, 0.22, 35, (0.36, -0.2, 1.08)),
        piece(
            "GearLever",
            joined(
                *(
                    joined(
                        tube([(x, 0, 0.52), (x, -0.03, 0.84)], 0.011, "dark", 8),
                        ball(0.028, "red", 10).moved(x, -0.03, 0.86),
                    )
                    for x in (-0.03, 0.05)
                )
            ),
            (0, 0, 0.55),
        ),
        handle=(0.36, -0.2, 1.25),
    )
)
car.append(
    part(
        "Engine",
        engine_block(engine(1.15, cover="blue"), (0, -1.08, 0.78), nuts=[(0.2, -1.1, 0.95), (-0.2, -1.1, 0.95)]),
        piece(
            "Snorkel",
            joined(
                tube(
                    [
                        (0.70, -0.80, 0.95),
                        (0.84, -0.78, 1.0),
                        (0.85, -0.66, 1.12),
                        (0.83, -0.46, 1.6),
                        (0.83, -0.44, 1.72),
                    ],
                    0.032,
                    "dark",
                    10,
                ),
                lathe([(0.05, 0), (0.05, 0.1), (0.03, 0.13), (0, 0.13)], "dark", 14).moved(0.83, -0.44, 1.71),
            ),
            (0.83, -0.6, 1.1),
        ),
        handle=(0, -1.1, 1.1),
    )
)
rail = joined(
    tube([(-0.66, -0.2, 1.84), (0.66, -0.2, 1.84), (0.66, 1.45, 1.84), (-0.66, 1.45, 1.84)], 0.017, "dark", 8, True),
    *(tube([(-0.66, y, 1.79), (0.66, y, 1.79)], 0.012, "dark", 6) for y in (-0.2, 0.2, 0.62, 1.04, 1.45)),
    *(
        tube([(s * 0.78, y, 1.14), (s * 0.75, y, 1.7), (s * 0.66, y, 1.84)], 0.015, "dark", 8)
        for s in (-1, 1)
        for y in (-0.2, 1.45)
    ),
)
lamps = joined(*(headlight(0.07, "dark").moved(x, -0.25, 1.92) for x in (-0.45, -0.15, 0.15, 0.45)))
canister = joined(
    box(0.34, 0.16, 0.42, "green", 0.035, 2),
    tube([(-0.1, 0, 0.21), (-0.09, 0, 0.26), (0.09, 0, 0.26), (0.1, 0, 0.21)], 0.014, "green", 8),
    lathe([(0.03, 0), (0.03, 0.05), (0, 0.05)], "dark", 10).moved(0.13, 0, 0.2),
)
tent = joined(
    lathe([(0, -0.45), (0.12, -0.45), (0.13, -0.4), (0.13, 0.4), (0.12, 0.45), (0, 0.45)], "orange", 16).turned(y=90),
    *(lathe([(0.135, -0.02), (0.135, 0.02)], "leather", 16).turned(y=90).moved(x) for x in (-0.25, 0.25)),
)
canoe = joined(
    ball(0.2, "red", 16).scaled(1, 6.5, 0.8), ball(0.15, "dark", 12, 0.2).scaled(1, 2.2, 1).moved(0, 0, 0.14)
)
log = lambda x, z: tube([(-0.5, x, z), (0.5, x, z)], 0.08, "wood", 10)
logs = joined(log(-0.17, 0), log(0, 0), log(0.17, 0), log(-0.085, 0.14), log(0.085, 0.14))
car.append(
    part(
        "RoofRack",
        piece("Rack", joined(rail, lamps), (0, 0.6, 1.8), nuts=[(0.66, -0.2, 1.86), (-0.66, -0.2, 1.86)]),
        piece(
            "Canisters",
            joined(canister.turned(x=90).moved(-0.35, 0.25, 1.88), canister.turned(x=90).moved(0.1, 0.25, 1.88)),
            (-0.1, 0.3, 1.85),
        ),
        piece(
            "Load",
            {"Tent": tent.moved(0, 1.1, 1.93), "Canoe": canoe.moved(0.42, 0.7, 1.98), "Logs": logs.moved(0, 1.1, 1.88)},
            (0, 1.1, 1.9),
        ),
        handle=(0, 0.6, 2.05),
    )
)

if __name__ == "__main__":
    finish(
        "Scout",
        car,
        PAINT,
        1.9,
        3.9,
        missing={
            "Lights": ("HeadLeft",),
            "RoofRack": ("Rack", "Canisters", "Load"),
            "SpareWheel": ("Wheel",),
            "Cockpit": ("GearLever",),
        },
        tilted={
            "Bumpers": {"Front": (0, 5, 0)},
            "Bonnet": {"Lid": (6, 0, 0)},
            "Doors": {"Left": (0, 0, 5)},
            "Grille": {"Slots": (0, 5, 0)},
        },
        stuck={"Grille": ("Slots",), "Wheels": ("RearLeft",)},
    )
