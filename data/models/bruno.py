"""Bruno, a muscular coupé."""

from car import *
from shape import *

PAINT = "paint_bruno"
R, FRONT, REAR, TRACK = 0.35, -1.42, 1.28, 0.80

top = [
    (-2.4, 0.78),
    (-2.0, 0.87),
    (-1.2, 0.93),
    (-0.62, 0.985),
    (-0.48, 1.02),
    (-0.02, 1.30),
    (0.3, 1.345),
    (0.7, 1.30),
    (1.5, 1.02),
    (2.0, 0.94),
    (2.4, 0.90),
]
lower = lambda d: Curve(*((y, z - d) for y, z in top))
body = Body(
    4.6,
    [
        (flat(0), Curve(*top)),
        (Curve((-2.3, 0.5), (-0.6, 0.5), (-0.1, 0.40), (0.7, 0.40), (1.6, 0.5)), lower(0.008)),
        (Curve((-2.3, 0.82), (-0.7, 0.80), (-0.05, 0.61), (0.7, 0.60), (1.6, 0.78), (2.3, 0.82)), lower(0.05)),
        (
            Curve((-2.3, 0.90), (-0.6, 0.87), (0.4, 0.84), (1.3, 0.89), (2.3, 0.89)),
            Curve((-2.3, 0.76), (-0.5, 0.85), (0.6, 0.85), (1.4, 0.92), (2.3, 0.86)),
        ),
        (Curve((-2.3, 0.93), (0, 0.92), (2.3, 0.93)), Curve((-2.3, 0.62), (0, 0.70), (2.3, 0.70))),
        (Curve((-2.3, 0.93), (0, 0.89), (2.3, 0.93)), flat(0.5)),
        (flat(0.86), flat(0.28)),
        (flat(0.80), flat(0.21)),
        (flat(0), flat(0.21)),
    ],
    front=(7, 5),
    rear=(7, 5),
    axis=0.56,
    flares=[(FRONT, R, 0.43, 0.025, 0.1), (REAR, R, 0.43, 0.05, 0.14)],
)

car = []
door = body.from_side(
    rounded(
        [
            (-0.68, 0.33),
            (0.50, 0.33),
            (0.56, 0.90),
            (0.44, 1.235),
            (0.02, 1.215),
            (-0.15, 1.12),
            (-0.3, 1.03),
            (-0.46, 0.96),
            (-0.66, 0.93),
        ],
        [0.08, 0.08, 0.05, 0.06, 0.06, 0.04, 0.04, 0.04, 0.05],
    )
)
window = body.from_side(rounded([(-0.36, 0.955), (0.46, 0.955), (0.38, 1.18), (0.06, 1.175)], [0.04, 0.04, 0.05, 0.08]))
quarter = body.from_side(rounded([(0.66, 0.965), (1.16, 0.975), (0.62, 1.18)], [0.04, 0.04, 0.04]))
screen = body.from_above(rounded([(-0.68, -0.46), (0.68, -0.46), (0.53, 0.0), (-0.53, 0.0)], 0.07))
back = body.from_above(rounded([(-0.50, 0.80), (0.50, 0.80), (0.60, 1.42), (-0.60, 1.42)], 0.09))
bonnet = body.from_above(
    rounded([(-0.70, -2.12), (0.70, -2.12), (0.72, -0.60), (-0.72, -0.60)], [0.08, 0.08, 0.07, 0.07])
)
boot = body.from_above(rounded([(-0.66, 1.56), (0.66, 1.56), (0.66, 2.16), (-0.66, 2.16)], 0.07))
arches = [body.arch(y, R, 0.41) for y in (FRONT, REAR)]
sides = [door, quarter, *arches]
shell = body.panel(
    resampled(WHOLE, 0.035),
    PAINT,
    [*sides, *map(right, sides), screen, back, bonnet, boot],
    lining="lining",
    depth=0.03,
    step=0.08,
)
lips = joined(*(body.lip(y, R, 0.416, "chrome") for y in (FRONT, REAR))).both()
sill = joined(body.trim([body.side(-0.96 + i * 0.09, 0.27) for i in range(20)], 0.018, "chrome", False, 0.0)).both()
under = joined(
    joined(*(body.well(over_wheel(y, R, 0.425), 0.5) for y in (FRONT, REAR))).both(),
    box(1.6, 1.9, 0.05, "dark", 0.02, 1).moved(0, -0.05, 0.26),
    box(0.996, 3.9, 0.05, "dark", 0.02, 1).moved(0, 0, 0.32),
    body.wall(-0.62, 0.325, 0.875),
    body.wall(1.3, 0.35, 0.85, 1.0, 0.78),
)
car.append(part("Body", piece("Shell", joined(shell, lips, sill, under)), handle=(1.0, 0, 0.7)))

left = joined(
    body.panel(door, PAINT, [window], lining="lining"),
    body.glazed(window),
    door_handle().moved(*body.at(*body.side(0.38, 0.82))),
)
car.append(
    part(
        "Doors",
        *pair("", left, (0.88, -0.66, 0.7), (0.95, 0, 0.7), hinge=True),
        handle=(1.0, 0, 0.8),
    )
)
scoop = joined(
    box(0.5, 0.62, 0.12, PAINT, 0.045, 3).turned(x=4).moved(0, -1.25, 0.96),
    box(0.4, 0.02, 0.05, "dark", 0.01, 1).moved(0, -1.56, 0.945),
)
pins = [
    lathe([(0.03, 0), (0.03, 0.01), (0.012, 0.014), (0.012, 0.035), (0, 0.036)], "chrome", 12).moved(
        *body.at(*body.above(x, -2.02))
    )
    for x in (-0.5, 0.5)
]
car.append(
    part(
        "Bonnet",
        piece("Lid", joined(body.panel(bonnet, PAINT, lining="lining"), scoop, *pins), (0, -0.62, 0.98), hinge=True),
        handle=(0, -1.3, 1.05),
    )
)
stand = plate([(2.02, 0.853), (2.13, 0.818), (2.13, 1.052), (2.02, 1.043)], 0.025, PAINT, 0.01)  # as the lid slopes
wing = joined(
    box(1.62, 0.2, 0.03, PAINT, 0.013, 2).turned(x=6).moved(0, 2.1, 1.06),
    joined(stand, stand.scaled(1, -1, 1).moved(0, 0.05)).split(0.06).turned(z=90).moved(0.585).both(),
)
car.append(
    part(
        "Boot",
        piece("Lid", joined(body.panel(boot, PAINT, lining="lining"), wing), (0, 1.56, 1.0), hinge=True),
        handle=(0, 1.9, 1.1),
    )
)
car.append(
    part(
        "Windows",
        piece("Front", body.glazed(screen), (0, -0.3, 1.15)),
        piece("Back", body.glazed(back), (0, 1.1, 1.15)),
        *pair("", body.glazed(quarter), (0.7, 0.85, 1.05)),
        handle=(0, -0.3, 1.25),
    )
)

# A wide dark mouth with four round lamps.
frame = body.from_ahead(rounded([(-0.80, 0.50), (0.80, 0.50), (0.80, 0.73), (-0.80, 0.73)], 0.07))
mouth = [body.pane(frame, "dark", -0.004), body.trim(frame, 0.015, "chrome", lift=0.006)]
mouth += [body.put(box(0.62, 0.012, 0.01, "steel", 0.004, 1), 0, 0.54 + i * 0.03, 0) for i in range(6)]
mouth.append(
    body.put(
        joined(
            lathe([(0.045, 0), (0.045, 0.024), (0, 0.026)], "red", 20),
            lathe([(0.062, 0), (0.062, 0.014), (0.05, 0.02)], "chrome", 20),
        ).turned(x=90),
        0,
        0.615,
        0,
    )
)
car.append(part("Grille", piece("Mouth", joined(*mouth), (0, -2.28, 0.6)), handle=(0, -2.5, 0.65)))
lamps = joined(
    *(body.put(headlight(0.088, "dark").moved(0, -0.02), x, 0.615, 0.3) for x in (0.44, 0.665)),
    body.put(
        joined(box(0.2, 0.03, 0.05, "orange", 0.014, 2), box(0.22, 0.02, 0.065, "chrome", 0.01, 1).moved(0, 0.01)),
        0.6,
        0.43,
        0.5,
    ),
)
tail = joined(
    *(
        body.put(
            joined(box(0.17, 0.04, 0.1, "red", 0.016, 2), box(0.19, 0.03, 0.12, "chrome", 0.014, 1).moved(0, 0.012)),
            x,
            0.72,
            0.4,
            True,
        )
        for x in (0.28, 0.49, 0.70)
    )
)
car.append(
    part(
        "Lights",
        *pair("Head", lamps, (0.55, -2.25, 0.6)),
        *pair("Tail", tail, (0.5, 2.25, 0.72)),
        handle=(0.55, -2.5, 0.65),
    )
)
bar = lambda front: joined(bumper(body, 0.41 if front else 0.52, 56, front, r=0.03, away=0.055, flat=1.9))
pipes = joined(
    tube([(0.5, 1.9, 0.27), (0.5, 2.42, 0.26)], 0.042, "chrome", 14),
    oriented(lathe([(0.036, 0), (0, 0.001)], "dark", 14)).turned(x=-90).moved(0.5, 2.422, 0.26),
).both()
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(bar(True), number_plate().moved(0, -2.41, 0.39)),
            (0, -2.3, 0.41),
            nuts=[(0.4, -2.4, 0.41), (-0.4, -2.4, 0.41)],
        ),
        piece(
            "Rear",
            joined(bar(False), number_plate().turned(z=180).moved(0, 2.41, 0.52), pipes),
            (0, 2.3, 0.5),
            nuts=[(0.4, 2.4, 0.52), (-0.4, 2.4, 0.52)],
        ),
        handle=(0, -2.6, 0.45),
    )
)
car.append(wheels(rims("spokes", R, 0.25, 0.66, 30), R, TRACK, FRONT, REAR))

chair = seat(0.54, 0.56, "dark", "red")
car.append(
    part(
        "Seats",
        piece("Left", chair.moved(0.36, 0.15, 0.28), (0.36, 0.15, 0.3)),
        piece("Right", chair.moved(-0.36, 0.15, 0.28), (-0.36, 0.15, 0.3)),
        piece("Bench", seat(0.98, 0.42, "dark", "red").moved(0, 0.86, 0.28), (0, 0.86, 0.3)),
        handle=(0.36, 0.1, 0.85),
    )
)
dash = joined(
    box(1.4, 0.2, 0.17, "dark", 0.05, 3).moved(0, -0.44, 0.83),
    dials(-0.34, 0.84, (0.45, 0.055), (0.30, 0.055), (0.0, 0.035), (-0.1, 0.035)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.44, 0.83)),
        column(0.18, 0.24, 25, (0.37, -0.17, 0.86), "wood"),
        piece(
            "GearLever",
            joined(
                box(0.2, 0.7, 0.2, "dark", 0.04, 2).moved(0, 0.1, 0.38),
                tube([(0, 0, 0.46), (0, -0.02, 0.62)], 0.01, "chrome", 8),
                ball(0.03, "red", 12).moved(0, -0.02, 0.64),
            ),
            (0, 0, 0.4),
        ),
        handle=(0.37, -0.2, 1.05),
    )
)
big = joined(
    engine(1.15, cover="red"),
    *(
        tube(
            [(s * 0.2, -0.15 + i * 0.1, 0.1), (s * 0.36, -0.15 + i * 0.1, 0.06), (s * 0.38, -0.1 + i * 0.1, -0.12)],
            0.026,
            "chrome",
            8,
        )
        for s in (-1, 1)
        for i in range(4)
    ),
)
car.append(
    part(
        "Engine",
        piece(
            "Block",
            big.scaled(1, 1.1, 0.8).moved(0, -1.35, 0.56),
            (0, -1.35, 0.56),
            nuts=[(0.2, -1.3, 0.72), (-0.2, -1.3, 0.72)],
        ),
        handle=(0, -1.35, 1.0),
    )
)
ear = mirror(PAINT).moved(*body.at(*body.side(-0.52, 0.92)))
car.append(mirrors(ear, (0.8, -0.52, 0.95), handle=(0.95, -0.52, 1.05)))
stripe = lambda a, b, x: body.stripe(a, b, x, 0.11)
car.append(
    part(
        "Stripes",
        piece(
            "Nose",
            joined(
                stripe(-2.1, -1.6, 0.2),
                stripe(-2.1, -1.6, -0.2),
                stripe(-0.92, -0.62, 0.2),
                stripe(-0.92, -0.62, -0.2),
                *(box(0.14, 0.54, 0.006, "cream", 0.002, 1).turned(x=4).moved(x, -1.25, 1.022) for x in (-0.16, 0.16)),
            ),
            (0, -1.3, 1.0),
        ),
        piece("Roof", joined(stripe(0.05, 0.76, 0.2), stripe(0.05, 0.76, -0.2)), (0, 0.4, 1.34)),
        piece("Tail", joined(stripe(1.58, 2.0, 0.2), stripe(1.58, 2.0, -0.2)), (0, 1.8, 0.98)),
        handle=(0, 0.4, 1.4),
    )
)

if __name__ == "__main__":
    finish(
        "Bruno",
        car,
        PAINT,
        1.9,
        4.6,
        missing={
            "Mirrors": ("Left",),
            "Lights": ("HeadRight",),
            "Stripes": ("Nose", "Roof", "Tail"),
            "Cockpit": ("GearLever",),
        },
        tilted={
            "Bumpers": {"Front": (0, 6, 0)},
            "Bonnet": {"Lid": (5, 1, 0)},
            "Boot": {"Lid": (-6, 0, 0)},
            "Doors": {"Right": (0, 0, -4)},
        },
        stuck={"Engine": ("Block",), "Boot": ("Lid",)},
    )
