"""Marlin, an open two-seater with a long nose."""
import math

from car import *
from shape import *

PAINT = "paint_marlin"
R, FRONT, REAR, TRACK = 0.33, -1.22, 1.12, 0.69

top = [(-2.0, 0.66), (-1.5, 0.80), (-0.9, 0.90), (-0.3, 0.95), (0.3, 0.93), (0.9, 0.93), (1.3, 0.88), (2.0, 0.66)]
body = Body(
    3.8,
    [
        (flat(0), Curve(*top)),
        (flat(0.30), Curve(*((y, z - 0.012) for y, z in top))),
        (flat(0.60), Curve(*((y, z - 0.075) for y, z in top))),
        (flat(0.76), Curve((-2, 0.62), (-1.2, 0.76), (0, 0.70), (1.1, 0.76), (2, 0.62))),
        (Curve((-2, 0.78), (0, 0.80), (2, 0.78)), flat(0.54)),
        (flat(0.76), flat(0.34)),
        (flat(0.70), flat(0.21)),
        (flat(0), flat(0.2)),
    ],
    front=(2.9, 2.4),
    rear=(3.0, 2.3),
    axis=0.48,
    flares=[(FRONT, R, 0.42, 0.07, 0.14), (REAR, R, 0.42, 0.08, 0.14)],
)

car = []
door = body.from_side(rounded([(-0.32, 0.34), (0.42, 0.34), (0.5, 0.865), (-0.30, 0.865)], [0.12, 0.14, 0.03, 0.03]))
cockpit = body.from_above(rounded([(-0.58, -0.26), (0.58, -0.26), (0.56, 0.78), (-0.56, 0.78)], [0.14, 0.14, 0.2, 0.2]))
bonnet = body.from_above(
    rounded([(-0.42, -1.62), (0.42, -1.62), (0.5, -0.44), (-0.5, -0.44)], [0.26, 0.26, 0.08, 0.08])
)
boot = body.from_above(rounded([(-0.42, 1.08), (0.42, 1.08), (0.36, 1.6), (-0.36, 1.6)], [0.08, 0.08, 0.2, 0.2]))
arches = [body.arch(y, R, 0.385, 0.2) for y in (FRONT, REAR)]
shell = body.panel(
    resampled(WHOLE, 0.03),
    PAINT,
    [door, right(door), cockpit, bonnet, boot, *arches, *map(right, arches)],
    lining="lining",
    depth=0.03,
)
lips = joined(*(body.lip(y, R, 0.392, PAINT) for y in (FRONT, REAR))).both()
rim = body.trim(cockpit, 0.022, "leather", lift=0.004, sides=8)
gills = joined(
    *(
        box(0.012, 0.02, 0.11, "chrome", 0.005, 1).turned(x=-18).moved(*body.at(*body.side(-0.72 + i * 0.05, 0.62)))
        for i in range(5)
    )
).both()
under = joined(
    joined(*(body.well(over_wheel(y, R, 0.40), 0.42) for y in (FRONT, REAR))).both(),
    box(1.3, 1.7, 0.05, "dark", 0.02, 1).moved(0, 0, 0.27),
    box(0.836, 3.22, 0.05, "dark", 0.02, 1).moved(0, 0, 0.31),
    body.wall(-0.42, 0.33, 0.83),
    body.wall(0.86, 0.33, 0.83, 0.84, 0.74),
)
car.append(part("Body", piece("Shell", joined(shell, lips, rim, gills, under)), handle=(0.85, 0, 0.65)))

left = joined(
    body.panel(door, PAINT, lining="leather", depth=0.05), door_handle().moved(*body.at(*body.side(0.34, 0.74)))
)
car.append(
    part(
        "Doors",
        *pair("", left, (0.78, -0.32, 0.6), (0.84, 0.1, 0.6), hinge=True),
        handle=(0.9, 0.1, 0.7),
    )
)

strap = lambda x: joined(
    body.trim([body.above(x, -1.6 + i * 0.06) for i in range(20)], 0.018, "leather", False, 0.004, 6, 0.35),
    box(0.05, 0.06, 0.012, "chrome", 0.005, 1).moved(*(body.at(*body.above(x, -1.0)) + (0, 0, 0.012))),
)
scoop = body.panel(
    body.from_above(rounded([(-0.12, -1.05), (0.12, -1.05), (0.15, -0.62), (-0.15, -0.62)], 0.06)),
    PAINT,
    depth=0.03,
    lift=0.02,
    r=0.014,
)
car.append(
    part(
        "Bonnet",
        piece(
            "Lid",
            joined(body.panel(bonnet, PAINT, lining="lining"), strap(0.24), strap(-0.24), scoop),
            (0, -0.46, 0.93),
            hinge=True,
        ),
        handle=(0, -1.0, 1.0),
    )
)
car.append(
    part(
        "Boot",
        piece(
            "Lid",
            joined(
                body.panel(boot, PAINT, lining="lining"),
                lathe([(0.045, 0), (0.045, 0.012), (0.03, 0.02), (0, 0.02)], "chrome", 18)
                .turned(x=-35)
                .moved(*body.at(*body.above(0, 1.5))),
            ),
            (0, 1.1, 0.92),
            hinge=True,
        ),
        handle=(0, 1.35, 0.95),
    )
)


# A low screen, bent around the driver.
def screen_at(i, j):
    x, up = i / 10, j / 5
    wide = 0.60 - 0.05 * up
    return (x * wide, -0.36 + 0.16 * x * x + 0.17 * up, 0.93 + 0.27 * up * (1 - 0.12 * x * x) - 0.06 * x * x)


grid = [screen_at(i, j) for j in range(6) for i in range(-10, 11)]
glass = oriented(
    from_faces(
        grid,
        [[j * 21 + i, j * 21 + i + 1, (j + 1) * 21 + i + 1, (j + 1) * 21 + i] for j in range(5) for i in range(20)],
        "glass",
        90,
    )
)
edge = (
    [screen_at(i, 0) for i in range(-10, 11)]
    + [screen_at(10, j) for j in range(1, 6)]
    + [screen_at(i, 5) for i in range(9, -11, -1)]
    + [screen_at(-10, j) for j in range(4, 0, -1)]
)
car.append(
    part(
        "Windscreen",
        piece("Screen", joined(glass, tube(edge, 0.014, "chrome", 8, True)), (0, -0.36, 0.95)),
        handle=(0, -0.3, 1.25),
    )
)

ring = [
    body.hit((0.30 * math.cos(a), -4, 0.50 + 0.115 * math.sin(a)), (0, 1, 0))[0] + (0, -0.01, 0)
    for a in [math.tau * i / 32 for i in range(32)]
]
bars = [
    body.put(box(0.013, 0.03, 0.2 * math.sqrt(1 - (i / 7.5) ** 2), "chrome", 0.005, 1), i * 0.038, 0.50, 0.5)
    for i in range(-7, 8)
]
hole = oriented(
    from_faces(
        [tuple(p) for p in ring] + [(0, min(p[1] for p in ring) + 0.01, 0.5)],
        [[i, (i + 1) % 32, 32] for i in range(32)],
        "dark",
        90,
    )
).moved(0, 0.006)
car.append(
    part(
        "Grille",
        piece("Mouth", joined(hole, tube(ring, 0.018, "chrome", 8, True), *bars), (0, -1.85, 0.5)),
        handle=(0, -2.0, 0.55),
    )
)
eye = body.put(headlight(0.115, PAINT).moved(0, -0.05), 0.52, 0.64, 0.2)
blink = body.put(
    round_lamp(0.033, "orange"),
    0.5,
    0.44,
    0.8,
)
tail = joined(
    *(
        body.put(
            joined(
                ball(r, "red", 14, 0.8, 0.25), lathe([(r * 1.2, -0.015), (r * 1.2, 0.008), (r, 0.012)], "chrome", 18)
            ).turned(x=90),
            0.52,
            z,
            0.8,
            rear=True,
        )
        for r, z in ((0.048, 0.60), (0.034, 0.49))
    )
)
car.append(
    part(
        "Lights",
        *pair("Head", joined(eye, blink), (0.52, -1.7, 0.64)),
        *pair("Tail", tail, (0.52, 1.7, 0.56)),
        handle=(0.52, -1.9, 0.65),
    )
)
half = lambda front: joined(bumper(body, 0.36, 46, front, r=0.024, flat=1.8))
tusk = lambda x, y: box(0.04, 0.06, 0.16, "chrome", 0.018, 3).moved(x, y, 0.38)
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(half(True), tusk(0.26, -1.93), tusk(-0.26, -1.93)),
            (0, -1.85, 0.36),
            nuts=[(0.2, -1.97, 0.36), (-0.2, -1.97, 0.36)],
        ),
        piece(
            "Rear",
            joined(
                half(False),
                tusk(0.26, 1.93),
                tusk(-0.26, 1.93),
                body.put(number_plate(), 0, 0.5, 0.6, True).moved(0, 0.02),
            ),
            (0, 1.85, 0.36),
            nuts=[(0.2, 1.97, 0.36), (-0.2, 1.97, 0.36)],
        ),
        handle=(0, -2.1, 0.4),
    )
)
car.append(wheels(rims("spokes", R, 0.18, 0.68, 30), R, TRACK, FRONT, REAR))

chair = seat(0.46, 0.5)
car.append(
    part(
        "Seats",
        piece("Left", chair.moved(0.28, 0.2, 0.27), (0.28, 0.2, 0.3)),
        piece("Right", chair.moved(-0.28, 0.2, 0.27), (-0.28, 0.2, 0.3)),
        handle=(0.28, 0.2, 0.8),
    )
)
dash = joined(
    box(1.08, 0.1, 0.17, "wood", 0.04, 3).moved(0, -0.3, 0.79),
    dials(-0.25, 0.80, (0.36, 0.055), (0.22, 0.055), (0.05, 0.032), (-0.05, 0.032), (-0.15, 0.032)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.3, 0.8)),
        column(0.17, 0.22, 20, (0.28, -0.08, 0.82), "wood"),
        piece(
            "GearLever",
            joined(
                tube([(0, 0, 0.3), (0, -0.02, 0.52)], 0.01, "chrome", 8), ball(0.028, "cream", 12).moved(0, -0.02, 0.54)
            ),
            (0, 0, 0.3),
        ),
        handle=(0.28, -0.1, 1.0),
    )
)
car.append(
    part(
        "Engine",
        engine_block(engine(0.85, cover="chrome"), (0, -1.0, 0.52), nuts=[(0.15, -1.0, 0.75), (-0.15, -1.0, 0.75)]),
        piece(
            "Exhaust",
            joined(tube([(0.62, -0.5, 0.25), (0.72, -0.3, 0.24), (0.74, 0.7, 0.24)], 0.035, "chrome", 12)).both(),
            (0, 0, 0.25),
        ),
        handle=(0, -1.0, 0.95),
    )
)
mast = mirror().scaled(0.85).moved(*body.at(*body.side(-0.36, 0.83)))
car.append(mirrors(mast, (0.7, -0.36, 0.85), handle=(0.85, -0.36, 0.95)))
# Racing stripes, and a number for luck.
stripe = lambda a, b, x: body.stripe(a, b, x, 0.05)
disc = body.pane(body.from_side(circle(0.08, 0.56, 0.15, 28)), "cream", -0.003, 0.06)
seven = [(-0.05, 0.07), (0.055, 0.07), (0.055, 0.045), (-0.005, -0.08), (-0.035, -0.08), (0.02, 0.042), (-0.05, 0.042)]
digit = lambda flip: body.pane(
    body.from_side([(0.08 + x * flip, 0.56 + z) for x, z in resampled(seven, 0.02)]), "dark", -0.005, 0.04
)
car.append(
    part(
        "Stripes",
        piece("Nose", joined(stripe(-1.6, -0.46, 0.08), stripe(-1.6, -0.46, -0.08)), (0, -1, 0.9)),
        piece("Tail", joined(stripe(1.1, 1.58, 0.08), stripe(1.1, 1.58, -0.08)), (0, 1.3, 0.9)),
        piece("NumberLeft", joined(disc, digit(1)), (0.8, 0.08, 0.56)),
        piece("NumberRight", joined(disc, digit(-1)).mirrored(), (-0.8, 0.08, 0.56)),
        handle=(0.9, 0.08, 0.5),
    )
)

if __name__ == "__main__":
    finish(
        "Marlin",
        car,
        PAINT,
        1.7,
        3.8,
        missing={
            "Mirrors": ("Left", "Right"),
            "Lights": ("HeadRight",),
            "Stripes": ("Nose", "Tail", "NumberLeft"),
            "Cockpit": ("GearLever",),
        },
        tilted={
            "Bumpers": {"Front": (0, -8, 0)},
            "Boot": {"Lid": (10, 0, 0)},
            "Windscreen": {"Screen": (8, 0, 0)},
            "Doors": {"Left": (0, 0, 5)},
        },
        stuck={"Windscreen": ("Screen",), "Bumpers": ("Rear",)},
    )
