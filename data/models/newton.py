"""Newton, a professor's car of the future, as it was dreamed of long ago."""
import math

from car import *
from shape import *

PAINT = "paint_newton"
R, FRONT, REAR, TRACK = 0.31, -1.12, 1.08, 0.69

top = [(-1.9, 0.66), (-1.3, 0.84), (-0.6, 0.92), (0.6, 0.93), (1.3, 0.88), (1.9, 0.72)]
body = Body(
    3.7,
    [
        (flat(0), Curve(*top)),
        (flat(0.34), Curve(*((y, z - 0.01) for y, z in top))),
        (flat(0.66), Curve(*((y, z - 0.05) for y, z in top))),
        (flat(0.82), Curve((-2, 0.62), (-1.1, 0.75), (1.1, 0.77), (2, 0.64))),
        (flat(0.88), flat(0.56)),
        (flat(0.80), flat(0.36)),
        (flat(0.70), flat(0.22)),
        (flat(0), flat(0.2)),
    ],
    front=(3.2, 2.3),
    rear=(3.4, 2.4),
    axis=0.52,
)
car = []
well_of_cabin = body.from_above([(0.6 * x, 0.02 + 0.72 * y) for x, y in circle(0, 0, 1, 40)])
bonnet = body.from_above(
    rounded([(-0.34, -1.56), (0.34, -1.56), (0.46, -0.86), (-0.46, -0.86)], [0.24, 0.24, 0.08, 0.08])
)
lid = body.from_above(rounded([(-0.38, 0.88), (0.38, 0.88), (0.34, 1.54), (-0.34, 1.54)], [0.08, 0.08, 0.2, 0.2]))
arches = [body.arch(y, R, 0.365, 0.2) for y in (FRONT, REAR)]
shell = body.panel(
    resampled(WHOLE, 0.03),
    PAINT,
    [well_of_cabin, bonnet, lid, *arches, *map(right, arches)],
    lining="lining",
    depth=0.03,
)
rivets = [ball(0.016, "brass", 6).moved(*body.at(*body.side(-0.66 + i * 0.11, 0.74))) for i in range(13)]
portholes = [round_lamp(0.05, "lamp").turned(z=90).moved(*body.at(*body.side(y, 0.55))) for y in (-0.3, 0, 0.3)]
sides = joined(
    *(body.lip(y, R, 0.372, "brass") for y in (FRONT, REAR)),
    *(body.well(over_wheel(y, R, 0.38), 0.42) for y in (FRONT, REAR)),
    *rivets,
    *portholes,
)
under = joined(
    box(1.3, 1.4, 0.05, "dark", 0.02, 1).moved(0, 0, 0.27),
    box(0.836, 3.0, 0.05, "dark", 0.02, 1).moved(0, 0, 0.31),
    *(body.wall(y, 0.33, 0.83, 0.84, 0.7) for y in (-0.76, 0.8)),
)
collar = body.trim(well_of_cabin, 0.028, "brass", lift=0.004, sides=8)
car.append(part("Body", piece("Shell", joined(shell, collar, sides.both(), under)), handle=(0.9, 0, 0.65)))


def on_dome(along, down):
    """The left half of the dome: from its front to its back, and from its spine to the body; both from 0 to 1."""
    a, b = math.pi * along, math.pi / 2 * down
    return 0.62 * math.sin(a) * math.sin(b), 0.02 - 0.74 * math.cos(a), 0.9 + 0.62 * math.sin(a) ** 0.8 * math.cos(b)


# The halves of the dome open upwards, like wings.
grid = [on_dome(i / 20, j / 8) for i in range(21) for j in range(9)]
faces = [[i * 9 + j, i * 9 + j + 1, (i + 1) * 9 + j + 1, (i + 1) * 9 + j] for i in range(20) for j in range(8)]
half = joined(
    from_faces(grid, faces, "glass", 90),
    *(tube([on_dome(i / 20, down) for i in range(21)], 0.016, "brass", 8) for down in (0.03, 0.98)),
    *(tube([on_dome(along, j / 8) for j in range(9)], 0.012, "brass", 6) for along in (0.3, 0.7)),
)
car.append(part("Dome", *pair("", half, (0.02, 0.02, 1.52), (0.5, 0, 1.2), hinge=True), handle=(0.45, 0, 1.4)))

atom = joined(
    ball(0.03, "red", 10),
    *(
        tube([(0.11 * x, 0.04 * y, 0) for x, y in circle(0, 0, 1, 18)], 0.007, "brass", 6, True).turned(z=60 * i)
        for i in range(3)
    ),
)
front_lid = joined(
    body.panel(bonnet, PAINT, lining="lining"), atom.turned(x=14).moved(*body.at(*body.above(0, -1.25))).moved(z=0.01)
)
car.append(part("Bonnet", piece("Lid", front_lid, (0, -0.86, 0.89), hinge=True), handle=(0, -1.2, 0.95)))
vents = [
    lathe([(0.06, -0.02), (0.06, 0.03), (0.045, 0.03), (0, 0.01)], "brass", 16).moved(*body.at(*body.above(x, 1.36)))
    for x in (-0.17, 0, 0.17)
]
car.append(
    part(
        "EngineLid",
        piece("Lid", joined(body.panel(lid, PAINT, lining="lining"), *vents), (0, 0.88, 0.91), hinge=True),
        handle=(0, 1.25, 0.98),
    )
)

coil = joined(
    lathe([(0.05, 0), (0.05, 0.22), (0, 0.22)], "cream", 12),
    tube(
        [(0.06 * math.cos(i * 0.7), 0.06 * math.sin(i * 0.7), 0.02 + i * 0.0032) for i in range(56)], 0.008, "brass", 5
    ),
    ball(0.055, "lamp", 12).moved(0, 0, 0.25),
)
machine = joined(
    box(0.56, 0.46, 0.16, "blue", 0.04, 2),
    *(coil.moved(x, y, 0.06).scaled(1, 1, 0.85) for x in (-0.17, 0.17) for y in (-0.11, 0.11)),
)
nozzle = joined(
    lathe([(0.07, 0), (0.08, 0.12), (0.12, 0.24), (0.1, 0.24)], "brass", 20),
    lathe([(0.1, 0.235), (0, 0.18)], "orange", 20),
)
car.append(
    part(
        "Engine",
        piece("Block", machine.moved(0, 1.18, 0.5), (0, 1.18, 0.56), nuts=[(0, 1.08, 0.6), (0, 1.3, 0.6)]),
        piece("Exhaust", nozzle.turned(x=-90).moved(0, 1.76, 0.55), (0, 1.85, 0.55)),
        handle=(0, 1.5, 0.8),
    )
)

blade = plate(
    rounded([(0.7, 0.8), (1.75, 0.62), (1.98, 1.34), (1.7, 1.3)], [0.02, 0.05, 0.06, 0.3]), 0.03, PAINT, 0.014
)
fin = (
    joined(
        blade, blade.scaled(1, -1, 1).moved(0, 0.05), ball(0.04, "red", 12).scaled(2.4, 1, 1).moved(1.9, 0.025, 1.33)
    )
    .turned(z=90)
    .moved(0.58)
)
car.append(
    part("Fins", *pair("", fin, (0.56, 1.4, 0.9), nuts=[(0.6, 1.3, 0.92), (0.6, 1.55, 0.92)]), handle=(0.6, 1.7, 1.2))
)

eye = joined(
    body.put(headlight(0.12, PAINT, "brass").moved(0, -0.06), 0.48, 0.64, 0.2),
    body.put(round_lamp(0.035, "orange"), 0.24, 0.56),
)
tail = joined(*(body.put(round_lamp(0.05, "red"), x, 0.57, 0.8, True) for x in (0.32, 0.48)))
car.append(
    part(
        "Lights",
        *pair("Head", eye, (0.48, -1.65, 0.64)),
        *pair("Tail", tail, (0.4, 1.75, 0.57)),
        handle=(0.48, -1.85, 0.68),
    )
)
spring = lambda x, way: tube(
    [(x + 0.04 * math.cos(i * 0.8), way * (1.76 + i * 0.004), 0.39 + 0.04 * math.sin(i * 0.8)) for i in range(40)],
    0.008,
    "brass",
    5,
)
bar = lambda way: joined(bumper(body, 0.39, 44, way < 0, r=0.03, away=0.13), spring(0.25, way).both())
car.append(
    part(
        "Bumpers",
        piece("Front", bar(-1), (0, -1.9, 0.39), nuts=[(0.25, -1.97, 0.39), (-0.25, -1.97, 0.39)]),
        piece("Rear", bar(1), (0, 1.9, 0.39), nuts=[(0.25, 1.97, 0.39), (-0.25, 1.97, 0.39)]),
        handle=(-0.3, -2.05, 0.4),
    )
)
car.append(wheels(rims("cap", R, 0.18, 0.7, 28, "brass", "cream"), R, TRACK, FRONT, REAR))
car.append(
    part("Seats", *pair("", seat(0.44, 0.56).moved(0.25, 0.14, 0.36), (0.25, 0.14, 0.6)), handle=(0.25, 0.3, 1.0))
)
valves = [
    joined(
        ball(0.028, "lamp", 8, 2).moved(x, -0.48, 0.98),
        lathe([(0.03, 0), (0.03, 0.03)], "brass", 8).moved(x, -0.48, 0.91),
    )
    for x in (-0.24, -0.16, -0.08)
]
dash = joined(
    box(0.8, 0.14, 0.18, "wood", 0.04, 3).moved(0, -0.48, 0.83),
    dials(-0.41, 0.84, (0.26, 0.06), (0.1, 0.04), (-0.02, 0.04), (-0.14, 0.04), (-0.26, 0.04)),
    *valves,
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.48, 0.83)),
        column(0.15, 0.26, 35, (0.25, -0.22, 0.9), "wood"),
        handle=(0.25, -0.35, 1.05),
    )
)
car.append(mirrors(mirror("brass").moved(*body.at(*body.above(0.62, -0.62))), (0.65, -0.62, 0.9), handle=(0.8, -0.62, 1.0)))

# What turns on the mast is the professor's latest invention.
mast = joined(lathe([(0.07, -0.03), (0.05, 0.04), (0.016, 0.08), (0.014, 0.62), (0, 0.62)], "brass", 12)).moved(
    -0.42, 0.8, 0.88
)
bowl = lathe([(0, 0), (0.12, 0.02), (0.22, 0.07), (0.26, 0.11), (0.25, 0.115), (0.12, 0.035), (0, 0.015)], "cream", 24)
dish = joined(bowl, tube([(0, 0, 0), (0, 0, 0.22)], 0.008, "brass", 6), ball(0.025, "red", 8).moved(0, 0, 0.23)).turned(
    x=55
)
propeller = joined(
    ball(0.05, "brass", 12),
    *(ball(0.06, "red", 10).scaled(2.8, 1, 0.2).turned(x=20).moved(0.19).turned(z=120 * i) for i in range(3)),
)
planets = joined(
    ball(0.09, "yellow", 14).moved(z=0.05),
    *(
        joined(
            tube([(0, 0, 0), (far, 0, 0), (far, 0, 0.08)], 0.006, "brass", 5), ball(r, color, 10).moved(far, 0, 0.1)
        ).turned(z=125 * i)
        for i, (far, r, color) in enumerate(((0.17, 0.035, "red"), (0.25, 0.05, "blue"), (0.32, 0.042, "green")))
    ),
)
heads = {
    name: shape.moved(-0.42, 0.8, 1.52)
    for name, shape in (("Dish", dish), ("Propeller", propeller), ("Planets", planets))
}
car.append(
    part(
        "Invention",
        piece("Mast", mast, (-0.42, 0.8, 0.9)),
        piece("Head", heads, (-0.42, 0.8, 1.52)),
        handle=(-0.42, 0.8, 1.5),
    )
)

if __name__ == "__main__":
    finish(
        "Newton",
        car,
        PAINT,
        1.8,
        3.7,
        missing={"Mirrors": ("Right",), "Fins": ("Right",), "Invention": ("Mast", "Head"), "Lights": ("HeadLeft",)},
        tilted={"Bumpers": {"Front": (0, 8, 0)}, "Fins": {"Left": (0, 24, 0)}, "Bonnet": {"Lid": (-7, 2, 0)}},
        stuck={"Fins": ("Left",), "Engine": ("Block",)},
    )
