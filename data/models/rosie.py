"""Rosie, the garage's own tow truck."""
import math

from car import *
from shape import *

PAINT = "paint_rosie"
R, FRONT, REAR, TRACK = 0.39, -1.35, 1.25, 0.74

top = [(-2.1, 1.08), (-1.6, 1.2), (-1.08, 1.26), (-0.98, 1.32), (-0.66, 1.78), (-0.3, 1.87), (0.4, 1.84)]
lower = lambda d: Curve(*((y, z - d) for y, z in top))
cab = Body(
    2.4,
    [
        (flat(0), Curve(*top)),
        (flat(0.42), lower(0.01)),
        (Curve((-2.1, 0.68), (-1.0, 0.74), (-0.6, 0.7), (0.4, 0.7)), lower(0.09)),
        (flat(0.83), Curve((-2.1, 0.94), (-1.0, 1.1), (0.4, 1.14))),
        (flat(0.89), flat(0.82)),
        (flat(0.87), flat(0.55)),
        (flat(0.8), flat(0.39)),
        (flat(0), flat(0.38)),
    ],
    front=(5, 4),
    rear=(12, 12),
    axis=0.78,
    middle=-0.87,
    flares=[(FRONT, R, 0.49, 0.06, 0.12)],
)
car = []
door = cab.from_side(
    rounded([(-0.78, 0.52), (0.12, 0.52), (0.12, 1.68), (-0.56, 1.68), (-0.8, 1.26)], [0.1, 0.1, 0.08, 0.12, 0.1])
)
window = cab.from_side(rounded([(-0.72, 1.22), (0.03, 1.22), (0.03, 1.6), (-0.51, 1.6)], [0.05, 0.05, 0.07, 0.1]))
screen = cab.from_above(rounded([(-0.62, -0.97), (0.62, -0.97), (0.55, -0.68), (-0.55, -0.68)], 0.07))
back = cab.from_ahead(rounded([(-0.48, 1.28), (0.48, 1.28), (0.46, 1.6), (-0.46, 1.6)], 0.08), True)
bonnet = cab.from_above(rounded([(-0.48, -1.86), (0.48, -1.86), (0.56, -1.12), (-0.56, -1.12)], [0.2, 0.2, 0.07, 0.07]))
arch = cab.arch(FRONT, R, 0.45, 0.05)
shell = cab.panel(
    resampled(WHOLE, 0.035), PAINT, [door, right(door), screen, bonnet, arch, right(arch)], lining="lining", depth=0.03
)
guard = (
    tube([(0.76, y, z) for y, z in circle(REAR, R, 0.48, 16, 0.1, math.pi - 0.1)], 0.025, PAINT, 10)
    .moved(-0.76)
    .scaled(7, 1, 1)
    .moved(0.76)
)
sides = joined(
    cab.lip(FRONT, R, 0.457, PAINT),
    cab.well(over_wheel(FRONT, R, 0.465), 0.45),
    guard,
    box(0.2, 0.8, 0.04, "steel", 0.015, 1).moved(0.88, -0.33, 0.4),
    *(box(0.5, 0.06, 0.04, "dark", 0.01, 1).moved(0.67, y, 0.395) for y in (-0.6, -0.06)),
)
under = joined(
    box(0.9, 4.0, 0.14, "dark", 0.02, 1).moved(0, 0.1, 0.46),
    box(1.5, 1.1, 0.05, "dark", 0.02, 1).moved(0, -0.3, 0.5),
    cab.wall(-1.04, 0.5, 1.2, 0.9, 0.76),
    box(0.8, 1.7, 0.36, "dark", 0.02, 1).moved(0, 1.2, 0.7),
    tube([(-0.7, REAR, R), (0.7, REAR, R)], 0.06, "dark", 10),
    box(0.8, 0.02, 0.7, PAINT, 0.005, 1).moved(0, 0.317, 0.88),  # closes the flat end, where the skin is open
    cab.pane(back, "dark", -0.004),
    cab.trim(back, 0.013, "chrome", lift=0.004),
)
car.append(part("Body", piece("Cab", joined(shell, sides.both(), under)), handle=(0.95, -0.9, 1.0)))

spanner = joined(
    box(0.012, 0.22, 0.035, "red", 0.005, 1),
    *(
        tube([(0, way * (0.14 - y), z) for y, z in circle(0, 0, 0.04, 8, -2.2, 2.2)], 0.014, "red", 6)
        for way in (-1, 1)
    ),
)
left = joined(
    cab.panel(door, PAINT, [window], lining="lining"),
    cab.glazed(window),
    cab.pane(cab.from_side(circle(-0.34, 0.84, 0.21, 28)), "cream", -0.003, 0.06),
    spanner.turned(x=35).moved(*cab.at(*cab.side(-0.34, 0.84))).moved(0.004),
    door_handle().moved(*cab.at(*cab.side(0.0, 1.1))),
)
car.append(
    part("Doors", *pair("", left, (0.86, -0.78, 0.95), (0.92, -0.3, 0.95), hinge=True), handle=(0.98, -0.3, 1.0))
)
ridge = cab.trim([cab.above(0, y / 20) for y in range(-36, -23)], 0.012, "chrome", False)
car.append(
    part(
        "Bonnet",
        piece("Lid", joined(cab.panel(bonnet, PAINT, lining="lining"), ridge), (0, -1.12, 1.25), hinge=True),
        handle=(0, -1.5, 1.28),
    )
)
visor = box(1.2, 0.24, 0.025, "cream", 0.012, 2).turned(x=12).moved(0, -0.72, 1.79)
car.append(
    part("Windscreen", piece("Screen", joined(cab.glazed(screen), visor), (0, -0.85, 1.5)), handle=(0, -0.95, 1.55))
)

teeth = [cab.put(box(0.72 - 0.05 * i, 0.04, 0.035, "chrome", 0.016, 2), 0, 0.9 - 0.075 * i, 0.3) for i in range(5)]
frame = cab.from_ahead(rounded([(-0.3, 0.55), (0.3, 0.55), (0.41, 0.95), (-0.41, 0.95)], 0.09))
mouth = joined(cab.trim(frame, 0.022, "chrome", lift=0.006, sides=8), *teeth)
car.append(
    part(
        "Grille",
        piece("Bars", mouth, (0, -2.05, 0.75), nuts=[(0.3, -2.09, 0.9), (-0.3, -2.09, 0.9)]),
        handle=(0, -2.2, 0.8),
    )
)
eye = joined(
    cab.put(headlight(0.13, PAINT).moved(0, -0.06), 0.6, 0.88, 0.2), cab.put(round_lamp(0.04, "orange"), 0.6, 0.66)
)
tail = joined(
    *(round_lamp(0.055, color).turned(z=180).moved(x, 2.16, 0.86) for x, color in ((0.7, "red"), (0.55, "orange")))
)
car.append(
    part(
        "Lights",
        *pair("Head", eye, (0.6, -1.95, 0.88)),
        *pair("Tail", tail, (0.62, 2.16, 0.86)),
        handle=(0.6, -2.1, 0.95),
    )
)
warning = lambda y: joined(
    *(box(0.2, 0.13, 0.17, ("yellow", "dark")[i % 2], 0.012, 1).moved(i * 0.196, y, 0.46) for i in range(-4, 5))
)
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(warning(-2.12), number_plate().moved(0, -2.2, 0.46)),
            (0, -2.12, 0.46),
            nuts=[(0.39, -2.2, 0.46), (-0.39, -2.2, 0.46)],
        ),
        piece("Rear", warning(2.15), (0, 2.15, 0.46), nuts=[(0.39, 2.23, 0.46), (-0.39, 2.23, 0.46)]),
        handle=(-0.5, -2.3, 0.46),
    )
)
car.append(wheels(rims("steel", R, 0.25, 0.58, 24, "chrome", "cream"), R, TRACK, FRONT, REAR, 0.76))
car.append(
    part("Seats", *pair("", seat(0.56, 0.58).moved(0.36, -0.2, 0.56), (0.36, -0.2, 0.8)), handle=(0.36, -0.1, 1.3))
)
dash = joined(
    box(1.36, 0.14, 0.22, PAINT, 0.05, 3).moved(0, -0.93, 1.14),
    dials(-0.86, 1.15, (0.36, 0.07), (0.2, 0.04), (0.52, 0.04)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.93, 1.14)),
        column(0.19, 0.28, 30, (0.36, -0.66, 1.17)),
        handle=(0.36, -0.7, 1.35),
    )
)
block_ = engine(1.25, cover="red").moved(0, -1.48, 0.8)
stack = joined(
    tube([(0.76, 0.42, 0.6), (0.76, 0.42, 1.9), (0.76, 0.46, 2.0), (0.76, 0.56, 2.05)], 0.04, "chrome", 12),
    tube([(0.76, 0.42, 1.1), (0.76, 0.42, 1.65)], 0.065, "steel", 12),
)
car.append(
    part(
        "Engine",
        piece("Block", block_, (0, -1.48, 0.8), nuts=[(0.2, -1.5, 0.98), (-0.2, -1.5, 0.98)]),
        piece("Exhaust", stack, (0.76, 0.42, 1.0)),
        handle=(-0.3, -1.6, 1.15),
    )
)
car.append(mirrors(mirror().scaled(1.3).moved(*cab.at(*cab.side(-0.9, 1.16))), (0.82, -0.9, 1.2), handle=(1.0, -0.9, 1.35)))

ribs = [box(1.2, 0.03, 0.012, "steel", 0.005, 1).moved(0, 0.6 + i * 0.16, 0.965) for i in range(10)]
deck = joined(
    box(1.7, 1.78, 0.08, PAINT, 0.025, 2).moved(0, 1.26, 0.92),
    box(1.7, 0.06, 0.2, PAINT, 0.02, 2).moved(0, 2.12, 0.86),
    *ribs,
)
locker = joined(
    box(0.26, 1.1, 0.3, PAINT, 0.05, 3),
    *(joined(box(0.02, 0.46, 0.2, "cream", 0.009, 2), door_handle().scaled(0.8)).moved(0.13, y) for y in (-0.26, 0.26)),
).moved(0.71, 1.15, 1.11)
car.append(
    part(
        "Bed",
        piece("Floor", deck, (0, 1.26, 0.92), nuts=[(0.5, 1.95, 0.97), (-0.5, 1.95, 0.97)]),
        handle=(0.8, 1.95, 1.0),
    )
)
car.append(part("Lockers", *pair("", locker, (0.71, 1.15, 1.0)), handle=(0.85, 1.15, 1.2)))

# The crane: a foot with its winch, and a jib that is raised.
drum = lathe(
    [(0, -0.2), (0.15, -0.2), (0.15, -0.17), (0.1, -0.17), (0.1, 0.17), (0.15, 0.17), (0.15, 0.2), (0, 0.2)],
    "steel",
    18,
).turned(y=90)
foot = joined(
    box(0.66, 0.6, 0.06, "yellow", 0.02, 1).moved(0, 0.8, 0.99),
    box(0.05, 0.36, 0.34, "yellow", 0.024, 2).moved(0.25, 0.8, 1.16).both(),
    drum.moved(0, 0.8, 1.18),
)
along = lambda t, side, up: (
    side * (0.19 - 0.13 * t),
    0.85 + 1.5 * t,
    1.2 + 0.72 * t + up * 0.16 * math.sin(math.pi * t) ** 0.6,
)
girder = joined(
    *(tube([along(i / 8, 1, up) for i in range(9)], 0.028, "yellow", 8) for up in (0, 1)),
    tube([along(i / 8, 1, i % 2) for i in range(9)], 0.015, "yellow", 6),
    *(tube([along(i / 4, 0, 0), along(i / 4, 1, 0)], 0.018, "yellow", 6) for i in range(5)),
).both()
hook = tube(
    [(0, 0, 0.16), *((0, y, z) for y, z in circle(0, 0, 0.08, 10, math.pi / 2, 2.1 * math.pi))],
    [0.024] * 10 + [0.018, 0.008],
    "red",
    8,
)
jib = joined(
    girder,
    drum.scaled(0.25, 0.7, 0.7).moved(0, 2.35, 1.92),
    tube([(0, 0.85, 1.3), (0, 2.35, 2.02), (0, 2.44, 1.94), (0, 2.44, 1.5)], 0.009, "dark", 5),
    hook.moved(0, 2.44, 1.35),
)
car.append(
    part(
        "Crane",
        piece("Foot", foot, (0, 0.8, 1.0), nuts=[(0.28, 1.05, 1.03), (-0.28, 1.05, 1.03)]),
        piece("Jib", jib, (0, 0.85, 1.2), (0, 1.5, 1.5), hinge=True),
        handle=(0, 1.7, 1.7),
    )
)
dome = joined(
    lathe([(0.11, 0), (0.11, 0.04), (0.09, 0.05)], "chrome", 18),
    lathe([(0.09, 0.05), (0.085, 0.15), (0.05, 0.2), (0, 0.21)], "orange", 18),
)
beacon = joined(
    box(1.0, 0.2, 0.05, "cream", 0.02, 2), dome.moved(0.36, 0, 0.02).both(), headlight(0.06).moved(0, -0.03, 0.09)
).moved(0, -0.25, 1.87)
# Over the domes while they are lit.
lit = lathe([(0.092, 0.05), (0.087, 0.152), (0.052, 0.203), (0, 0.213)], "beacon", 18).moved(0.36, -0.25, 1.89).both()
bar = piece("Bar", beacon, (0, -0.25, 1.87)).add(placed("Flash", lit, (0, -0.25, 2.01), shades=False))
car.append(part("Beacon", bar, handle=(0, -0.25, 2.05)))

if __name__ == "__main__":
    finish(
        "Rosie",
        car,
        PAINT,
        1.9,
        4.3,
        missing={"Mirrors": ("Right",), "Lights": ("HeadRight",), "Beacon": ("Bar",), "Lockers": ("Left",)},
        tilted={"Bumpers": {"Front": (0, -6, 0)}, "Crane": {"Jib": (-16, 0, 7)}, "Grille": {"Bars": (0, 6, 0)}},
        stuck={"Crane": ("Jib",), "Bumpers": ("Front",), "Wheels": ("FrontLeft",)},
    )
