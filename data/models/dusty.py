"""Dusty, a farmer's pick-up with round wings."""
import math
import random

from car import *
from shape import *

PAINT = "paint_dusty"
R, FRONT, REAR, TRACK = 0.37, -1.3, 1.32, 0.70

cab = Body(
    1.66,
    [
        (flat(0), Curve((-0.9, 1.12), (-0.5, 1.42), (-0.2, 1.72), (0.1, 1.76), (0.6, 1.70))),
        (flat(0.40), Curve((-0.9, 1.11), (-0.5, 1.41), (-0.2, 1.71), (0.1, 1.75), (0.6, 1.69))),
        (flat(0.70), Curve((-0.9, 1.05), (-0.5, 1.32), (-0.2, 1.62), (0.1, 1.66), (0.6, 1.6))),
        (flat(0.80), flat(1.15)),
        (flat(0.86), flat(0.85)),
        (flat(0.84), flat(0.55)),
        (flat(0.78), flat(0.40)),
        (flat(0), flat(0.38)),
    ],
    front=(6, 7),
    rear=(5, 5),
    axis=0.95,
    middle=0.02,
)
hood = Body(
    1.75,
    [
        (flat(0), Curve((-2.1, 1.02), (-1.4, 1.12), (-0.4, 1.2))),
        (flat(0.24), Curve((-2.1, 1.01), (-1.4, 1.11), (-0.4, 1.19))),
        (flat(0.46), Curve((-2.1, 0.96), (-0.4, 1.12))),
        (Curve((-2.1, 0.5), (-0.4, 0.58)), flat(0.85)),
        (flat(0.5), flat(0.62)),
        (flat(0.46), flat(0.42)),
        (flat(0), flat(0.4)),
    ],
    front=(3.4, 3.2),
    rear=(9, 9),
    axis=0.74,
    middle=-1.12,
)


def wing(middle, length, high, front, rear):
    """A round mudguard; it stands in the middle and is moved to its side."""
    return Body(
        length,
        [
            (flat(0), flat(high)),
            (flat(0.16), flat(high - 0.01)),
            (flat(0.25), flat(high - 0.12)),
            (flat(0.27), flat(0.6)),
            (flat(0.26), flat(0.4)),
            (flat(0.2), flat(0.32)),
            (flat(0), flat(0.32)),
        ],
        front=front,
        rear=rear,
        axis=0.52,
        middle=middle,
    )


front_wing, rear_wing = wing(FRONT - 0.03, 1.3, 0.98, (2.6, 2.2), (2.8, 2.3)), wing(
    REAR, 1.15, 0.92, (2.6, 2.3), (2.6, 2.3)
)


def wing_skin(body, y):
    # The arches are notches in its outline: as holes they would leave a thread across, below the wheel.
    arch, seam = [body.side(*p) for p in over_wheel(y, R, 0.43)], 1.04  # beyond 1, so that it closes below
    half = [(1.005, seam), (arch[0][0], seam), *arch, (arch[-1][0], seam), (-1.005, seam)]
    skin = body.panel(resampled([*half, *right(half[::-1])], 0.04), PAINT, depth=0.02, lining="dark", step=0.08)
    return joined(skin, body.lip(y, R, 0.44, PAINT), body.well(over_wheel(y, R, 0.445), -0.075))


car = []
door = cab.from_side(
    rounded(
        [(-0.56, 0.52), (0.44, 0.52), (0.44, 1.5), (0.36, 1.58), (-0.2, 1.58), (-0.56, 1.22)],
        [0.1, 0.1, 0.06, 0.06, 0.12, 0.12],
    )
)
window = cab.from_side(
    rounded([(-0.44, 1.12), (0.35, 1.12), (0.33, 1.5), (-0.16, 1.5), (-0.44, 1.2)], [0.05, 0.05, 0.07, 0.1, 0.05])
)
screen = cab.from_above(rounded([(-0.64, -0.68), (0.64, -0.68), (0.56, -0.31), (-0.56, -0.31)], 0.09))


rear_window = cab.from_ahead(rounded([(-0.52, 1.2), (0.52, 1.2), (0.5, 1.52), (-0.5, 1.52)], 0.08), True)
lid = hood.from_above(rounded([(-0.38, -1.86), (0.38, -1.86), (0.42, -0.72), (-0.42, -0.72)], [0.2, 0.2, 0.07, 0.07]))
cab_skin = cab.panel(
    resampled(WHOLE, 0.04), PAINT, [door, right(door), screen, rear_window], lining="lining", depth=0.03
)
firewall = hood.s_of(-0.66)
hood_skin = hood.panel(
    resampled([(-1.005, -1.008), (firewall, -1.008), (firewall, 1.008), (-1.005, 1.008)], 0.04), PAINT, [lid], depth=0.03
)
wings = joined(wing_skin(front_wing, FRONT).moved(0.66), wing_skin(rear_wing, REAR).moved(0.72)).both()
boards = joined(
    box(0.3, 1.55, 0.05, PAINT, 0.02, 2).moved(0.78, 0.02, 0.42),
    box(0.2, 1.3, 0.012, "rubber", 0.004, 1).moved(0.8, 0.02, 0.45),
).both()
under = joined(
    box(0.9, 4.0, 0.08, "dark", 0.02, 1).moved(0, 0.15, 0.42),
    box(1.5, 0.03, 0.75, "lining", 0.01, 1).moved(0, -0.645, 0.75),
    box(0.36, 0.02, 0.32, PAINT, 0.005, 1).moved(0, 0.837, 0.97),  # closes the cab's flat end, where the skin is open
)
car.append(part("Body", piece("Cab", joined(cab_skin, hood_skin, wings, boards, under)), handle=(0.9, -0.3, 0.8)))

left = joined(
    cab.panel(door, PAINT, [window], lining="lining"),
    cab.glazed(window, "rubber"),
    door_handle().moved(*cab.at(*cab.side(0.33, 1.0))),
)
car.append(
    part(
        "Doors",
        *pair("", left, (0.82, -0.56, 0.9), (0.88, 0, 0.9), hinge=True),
        handle=(0.95, 0, 1.0),
    )
)
mascot = joined(
    ball(0.035, "chrome", 12, 1.3), tube([(0, 0, 0), (0, 0.1, 0.03), (0, 0.2, 0.01)], [0.02, 0.03, 0.004], "chrome", 8)
).moved(*hood.at(*hood.above(0, -1.8)))
car.append(
    part(
        "Bonnet",
        piece(
            "Lid",
            joined(
                hood.panel(lid, PAINT, lining="lining"),
                hood.trim([hood.above(0, y / 20) for y in range(-36, -15)], 0.01, "chrome", False),
                mascot,
            ),
            (0, -0.72, 1.18),
            hinge=True,
        ),
        handle=(0, -1.3, 1.2),
    )
)
car.append(
    part(
        "Windows",
        piece("Front", cab.glazed(screen, "rubber"), (0, -0.5, 1.4)),
        piece("Back", cab.glazed(rear_window, "rubber"), (0, 0.8, 1.35)),
        handle=(0, -0.6, 1.5),
    )
)

# The face: a chrome frame with upright bars between the lamps.
bars = [
    hood.put(box(0.022, 0.03, 0.36 - 0.1 * abs(i) / 4, "chrome", 0.01, 2), i * 0.075, 0.74, 0.4) for i in range(-4, 5)
]
ring = [
    hood.hit((0.4 * math.cos(a), -4, 0.74 + 0.23 * math.sin(a)), (0, 1, 0))[0] + (0, -0.012, 0)
    for a in [math.tau * i / 28 for i in range(28)]
]
mouth = joined(tube(ring, 0.026, "chrome", 8, True), *bars)
car.append(
    part(
        "Grille",
        piece("Bars", mouth, (0, -1.95, 0.74), nuts=[(0.3, -2.0, 0.74), (-0.3, -2.0, 0.74)]),
        handle=(0, -2.1, 0.75),
    )
)
eye = front_wing.put(headlight(0.135, PAINT).moved(0, -0.07), 0, 0.82, 0.15).moved(0.62)
blink = front_wing.put(
    round_lamp(0.04, "orange"),
    0,
    0.58,
    0.5,
).moved(0.66)
tail = (
    joined(
        lathe([(0.06, -0.03), (0.06, 0.01), (0.05, 0.02), (0, 0.03)], "red", 18),
        lathe([(0.072, -0.03), (0.072, 0.006)], "chrome", 18),
    )
    .turned(x=-90)
    .moved(0.8, 1.86, 0.66)
)
car.append(
    part(
        "Lights",
        *pair("Head", joined(eye, blink), (0.66, -1.74, 0.86)),
        *pair("Tail", tail, (0.8, 1.86, 0.66)),
        handle=(0.66, -1.9, 0.9),
    )
)
bar = lambda y, bend, z: joined(
    tube([(x / 10 * 0.92, y - bend * (1 - abs(x / 10) ** 3), z) for x in range(-10, 11)], 0.034, "chrome", 10, flat=2),
    *(
        box(0.06, 0.34, 0.06, "dark", 0.01, 1).moved(s * 0.4, y - bend + (0.18 if bend > 0 else -0.18), z)
        for s in (-1, 1)
    ),
)
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(bar(-1.98, 0.18, 0.46), number_plate().moved(0, -2.2, 0.47)),
            (0, -2.0, 0.48),
            nuts=[(0.4, -2.15, 0.48), (-0.4, -2.15, 0.48)],
        ),
        piece(
            "Rear",
            joined(bar(2.24, -0.06, 0.5), number_plate().turned(z=180).moved(0, 2.35, 0.52)),
            (0, 2.25, 0.5),
            nuts=[(0.4, 2.33, 0.5), (-0.4, 2.33, 0.5)],
        ),
        handle=(0, -2.3, 0.5),
    )
)
car.append(wheels(rims("cap", R, 0.2, 0.56, 24, "chrome", "cream"), R, TRACK, FRONT, REAR, 0.74))

# The bed: planks in a steel frame, with a tailgate that opens.
random.seed(2)
planks = joined(*(box(0.165, 1.36, 0.04, "wood", 0.012, 1).moved(-0.6 + i * 0.172, 1.52, 0.66) for i in range(8)))
side = joined(
    *(box(0.04, 1.4, 0.12, "wood", 0.014, 2).moved(0.70, 1.52, 0.78 + i * 0.15) for i in range(3)),
    *(box(0.06, 0.06, 0.5, PAINT, 0.015, 1).moved(0.735, y, 0.89) for y in (0.88, 1.5, 2.14)),
)
head = joined(*(box(1.4, 0.04, 0.12, "wood", 0.014, 2).moved(0, 0.86, 0.78 + i * 0.15) for i in range(3)))
frame = box(1.42, 1.42, 0.06, PAINT, 0.015, 1).moved(0, 1.52, 0.6)
car.append(
    part(
        "Bed",
        piece("Floor", joined(frame, planks, head), (0, 1.5, 0.66)),
        *pair("", side, (0.7, 1.52, 0.7)),
        handle=(0.75, 1.5, 1.2),
    )
)
for each in car[-1].children:
    each.shades = False  # it touches the cab and the wings: without it, dark blots would stay on their paint
gate = joined(
    box(1.42, 0.05, 0.42, PAINT, 0.02, 2).moved(0, 2.23, 0.89),
    *(box(1.2, 0.02, 0.05, PAINT, 0.01, 2).moved(0, 2.26, 0.78 + i * 0.11) for i in range(3)),
)
car.append(part("Tailgate", piece("Gate", gate, (0, 2.23, 0.68), hinge=True), handle=(0, 2.3, 1.1)))


def crate(fruit, size, count):
    """Wooden slats full of the harvest."""
    made = [
        box(0.5, 0.02, 0.07, "wood", 0.006, 1).moved(0, s * 0.19, 0.06 + i * 0.09) for s in (-1, 1) for i in range(3)
    ]
    made += [
        box(0.02, 0.38, 0.07, "wood", 0.006, 1).moved(s * 0.25, 0, 0.06 + i * 0.09) for s in (-1, 1) for i in range(3)
    ]
    made += [
        ball(size, fruit, 10).moved(
            random.uniform(-0.18, 0.18), random.uniform(-0.12, 0.12), 0.2 + random.uniform(0, 0.07)
        )
        for _ in range(count)
    ]
    return joined(*made)


pumpkin = joined(
    *(ball(0.13, "orange", 10, 1.05).scaled(0.62, 1, 1).moved(0.07).turned(z=i * 60) for i in range(6)),
    tube([(0, 0, 0.1), (0.01, 0, 0.17), (0.04, 0, 0.2)], [0.025, 0.018, 0.016], "wood", 6),
)
milk = lathe(
    [(0.13, 0), (0.14, 0.02), (0.14, 0.3), (0.08, 0.4), (0.08, 0.46), (0.1, 0.48), (0.1, 0.52), (0, 0.53)], "steel", 18
)
car.append(
    part(
        "Cargo",
        piece("Apples", crate("red", 0.055, 22).moved(-0.35, 1.2, 0.68), (-0.35, 1.2, 0.7)),
        piece(
            "Pumpkins",
            joined(
                pumpkin.moved(0.3, 1.2, 0.8),
                pumpkin.scaled(0.8).moved(0.46, 1.55, 0.78),
                pumpkin.scaled(0.7).moved(0.15, 1.48, 0.77),
            ),
            (0.3, 1.3, 0.7),
        ),
        piece("Milk", joined(milk.moved(-0.42, 1.85, 0.68), milk.moved(-0.1, 1.9, 0.68)), (-0.25, 1.85, 0.7)),
        handle=(0, 1.5, 1.3),
    )
)

car.append(part("Seats", piece("Bench", seat(1.2, 0.6).moved(0, 0.25, 0.5), (0, 0.25, 0.5)), handle=(0, 0.1, 1.1)))
dash = joined(
    box(1.3, 0.16, 0.24, PAINT, 0.05, 3).moved(0, -0.56, 1.06),
    dials(-0.48, 1.07, (0.33, 0.07), (0.16, 0.045), (0.5, 0.045)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.55, 1.05)),
        column(0.2, 0.28, 30, (0.33, -0.28, 1.08)),
        handle=(0.33, -0.28, 1.2),
    )
)
car.append(
    part(
        "Engine",
        engine_block(engine(1.25, cover="green"), (0, -1.25, 0.78), nuts=[(0.2, -1.3, 0.95), (-0.2, -1.3, 0.95)]),
        handle=(0, -1.25, 1.1),
    )
)
glass = mirror().moved(*cab.at(*cab.side(-0.5, 1.12)))
car.append(mirrors(glass, (0.8, -0.5, 1.15), handle=(0.95, -0.5, 1.25)))

if __name__ == "__main__":
    finish(
        "Dusty",
        car,
        PAINT,
        1.9,
        4.3,
        missing={
            "Mirrors": ("Right",),
            "Lights": ("HeadLeft",),
            "Cargo": ("Apples", "Pumpkins", "Milk"),
            "Bed": ("Right",),
        },
        tilted={
            "Bumpers": {"Rear": (0, -8, 0)},
            "Tailgate": {"Gate": (14, 0, 0)},
            "Doors": {"Right": (0, 0, -4)},
            "Grille": {"Bars": (0, 7, 0)},
        },
        stuck={"Grille": ("Bars",), "Engine": ("Block",), "Tailgate": ("Gate",)},
    )
