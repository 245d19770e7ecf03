"""Sunny, a camper van for the beach."""
import math

from car import *
from shape import *

PAINT, UPPER = "paint_sunny", "paint_cream"
R, FRONT, REAR, TRACK = 0.33, -1.18, 1.15, 0.70

body = Body(
    4.0,
    [
        (flat(0), Curve((-2, 1.86), (-1.2, 1.98), (0, 2.02), (2, 1.96))),
        (flat(0.42), Curve((-2, 1.85), (-1.2, 1.97), (0, 2.01), (2, 1.95))),
        (flat(0.72), Curve((-2, 1.74), (-1.2, 1.86), (0, 1.9), (2, 1.84))),
        (flat(0.80), flat(1.45)),
        (flat(0.86), flat(1.0)),
        (flat(0.88), flat(0.7)),
        (flat(0.84), flat(0.34)),
        (flat(0.72), flat(0.25)),
        (flat(0), flat(0.25)),
    ],
    front=(4.2, 6.5),
    rear=(5.5, 9),
    axis=0.44,
    flares=[(FRONT, R, 0.40, 0.03, 0.1), (REAR, R, 0.40, 0.03, 0.1)],
)


steps = {}


def border(s):
    """Where the two colours meet: level along the sides, in a deep V on the nose."""
    key = round(s, 4)
    if key not in steps:
        low, high = 0.0, 1.0
        for _ in range(20):
            v = (low + high) / 2
            x, y, z = body.at(s, v)
            low, high = (v, high) if z > (0.64 + 0.5 * x if y < 0 else 1.07) else (low, v)
        steps[key] = low
    return steps[key]


two = (UPPER, border)
car = []
window = lambda a, b, low=1.16, high=1.66, r=0.08: body.from_side(
    rounded([(a, low), (b, low), (b, high), (a, high)], r)
)
door = body.from_side(
    rounded([(-1.46, 0.78), (-0.78, 0.44), (-0.62, 0.44), (-0.62, 1.74), (-1.36, 1.74)], [0.08, 0.16, 0.08, 0.1, 0.12])
)
door_window = body.from_side(
    rounded([(-1.42, 1.16), (-0.72, 1.16), (-0.72, 1.66), (-1.32, 1.66)], [0.06, 0.06, 0.08, 0.1])
)
side_door = body.from_side(rounded([(-0.54, 0.40), (0.40, 0.40), (0.40, 1.74), (-0.54, 1.74)], 0.09))
side_window, back_window = window(-0.42, 0.28), window(0.62, 1.42)


panes = [body.from_ahead(rounded([(0.035, 1.22), (0.66, 1.2), (0.6, 1.66), (0.035, 1.7)], [0.04, 0.1, 0.12, 0.04]))]
panes.append(right(panes[0]))
gate = body.from_ahead(rounded([(-0.52, 0.74), (0.52, 0.74), (0.52, 1.72), (-0.52, 1.72)], 0.1), True)
gate_window = body.from_ahead(rounded([(-0.42, 1.2), (0.42, 1.2), (0.42, 1.62), (-0.42, 1.62)], 0.09), True)
arches = [body.arch(y, R, 0.385) for y in (FRONT, REAR)]
holes = [
    door,
    right(door),
    side_door,
    back_window,
    right(side_window),
    right(back_window),
    *arches,
    *map(right, arches),
]
# The skin is cut into the long middle and the two ends.
CUT = 0.70
look = dict(lining="lining", depth=0.035, two=two, step=0.085, r=0.0005, gap=0)
ring = lambda s: [(s, v / 30) for v in range(-30, 30)]
shell = joined(
    body.panel(resampled([(-CUT, -1.008), (CUT, -1.008), (CUT, 1.008), (-CUT, 1.008)], 0.035), PAINT, holes, **look),
    body.panel(ring(-CUT), PAINT, panes, end="front", **look),
    body.panel(ring(CUT), PAINT, [gate], end="rear", **look),
)
line = [(s, border(s)) for s in STEPS if border(s) > 0.001 and body.at(s, 0.5)[1] < -1.49]
trim = body.trim(line, 0.014, "chrome", False, 0.003)
under = joined(
    joined(*(body.well(over_wheel(y, R, 0.39), 0.42) for y in (FRONT, REAR))).both(),
    box(1.5, 1.5, 0.05, "dark", 0.02, 1).moved(0, 0, 0.36),
    box(0.82, 3.4, 0.06, "dark", 0.02, 1).moved(0, 0, 0.42),
)
car.append(part("Body", piece("Shell", joined(shell, trim.both(), under)), handle=(0.95, 0.5, 0.9)))

left = joined(
    body.panel(door, PAINT, [door_window], lining="lining", two=two),
    body.glazed(door_window, "rubber"),
    door_handle().moved(*body.at(*body.side(-0.74, 0.98))),
)
slide = joined(
    body.panel(side_door, PAINT, [side_window], lining="lining", two=two),
    body.glazed(side_window, "rubber"),
    door_handle().moved(*body.at(*body.side(-0.42, 0.98))),
)
car.append(
    part(
        "Doors",
        *pair("", left, (0.84, -1.42, 1.0), (0.9, -1.0, 1.0), hinge=True),
        piece("Side", slide, (0.86, 0.40, 1.0), (0.95, 0, 1.0), hinge=True),
        handle=(0.95, -1.0, 1.1),
    )
)
tailgate = joined(
    body.panel(gate, PAINT, [gate_window], lining="lining", two=two, end="rear"),
    body.glazed(gate_window, "rubber"),
    body.put(tube([(-0.07, -0.03, 0), (0.07, -0.03, 0)], 0.013, "chrome", 8), 0, 0.98, 0, True),
)
car.append(part("Tailgate", piece("Gate", tailgate, (0, 1.93, 1.72), hinge=True), handle=(0, 2.1, 1.1)))
car.append(
    part(
        "Windows",
        *(
            piece(name, body.glazed(loop, "rubber"), body.at(*loop[0]))
            for name, loop in (
                ("FrontLeft", panes[0]),
                ("FrontRight", panes[1]),
                ("SideRight", right(side_window)),
                ("BackLeft", back_window),
                ("BackRight", right(back_window)),
            )
        ),
        handle=(0, -1.9, 1.5),
    )
)

eye = body.put(headlight(0.15, PAINT).moved(0, -0.035), 0.54, 0.86, 0.25)
blink = body.put(
    round_lamp(0.045, "orange"),
    0.54,
    0.64,
    0.5,
)
tail = body.put(
    joined(box(0.09, 0.04, 0.2, "red", 0.035, 3), box(0.11, 0.03, 0.22, "chrome", 0.03, 2).moved(0, 0.01)),
    0.64,
    0.84,
    0.5,
    True,
)
car.append(
    part(
        "Lights",
        *pair("Head", joined(eye, blink), (0.54, -1.9, 0.86)),
        *pair("Tail", tail, (0.64, 1.9, 0.84)),
        handle=(0.54, -2.1, 0.9),
    )
)

# A sun where others have their maker's sign.
rays = [plate([(-0.026, 0.1), (0.026, 0.1), (0, 0.165)], 0.014, "yellow", 0.003).turned(y=i * 30) for i in range(12)]
face = lathe([(0.082, 0), (0.082, 0.014), (0.05, 0.026), (0, 0.03)], "yellow", 24)
rim = lathe([(0.098, 0), (0.098, 0.014), (0.09, 0.02), (0.082, 0.014)], "trim", 24)
sun = joined(joined(face, rim).turned(x=90), *rays)
car.append(
    part("Badge", piece("Sun", body.put(sun.moved(0, -0.015), 0, 0.98, 0.6), (0, -2.0, 0.98)), handle=(0, -2.1, 1.0))
)
blade = lambda front: bumper(body, 0.46, 50, front, "cream", 0.045, 0.05, 1.5)
strip = lambda front: bumper(body, 0.46, 48, front, "chrome", 0.014, 0.095)
car.append(
    part(
        "Bumpers",
        piece(
            "Front",
            joined(blade(True), strip(True), body.put(number_plate().moved(0, -0.02), 0, 0.6, 0.3)),
            (0, -2, 0.46),
            nuts=[(0.3, -2.1, 0.46), (-0.3, -2.1, 0.46)],
        ),
        piece(
            "Rear",
            joined(blade(False), strip(False), body.put(number_plate().moved(0, -0.02), 0, 0.62, 0.3, True)),
            (0, 2, 0.46),
            nuts=[(0.3, 2.1, 0.46), (-0.3, 2.1, 0.46)],
        ),
        handle=(0, -2.2, 0.5),
    )
)
car.append(wheels(rims("cap", R, 0.18, 0.62, 28, "chrome", "cream"), R, TRACK, FRONT, REAR))

chair = seat(0.5, 0.56)
car.append(
    part(
        "Seats",
        piece("Driver", chair.moved(0.36, -1.0, 0.62), (0.36, -1, 0.62)),
        piece("Guest", chair.moved(-0.36, -1.0, 0.62), (-0.36, -1, 0.62)),
        piece("Sofa", seat(0.83, 0.5).moved(0, 0.85, 0.45), (0, 0.85, 0.45)),
        handle=(0.36, -1, 1.2),
    )
)
car.append(
    part(
        "Cockpit",
        piece(
            "Dashboard",
            joined(
                box(1.4, 0.2, 0.2, PAINT, 0.05, 3).moved(0, -1.6, 1.06),
                lathe([(0.09, 0), (0.09, 0.02), (0.075, 0.026), (0, 0.012)], "chrome", 22)
                .turned(x=-90)
                .moved(0.36, -1.5, 1.08),
            ),
            (0, -1.6, 1.06),
        ),
        column(0.21, 0.3, 40, (0.36, -1.32, 1.14), "cream"),
        handle=(0.36, -1.3, 1.3),
    )
)
stove = joined(
    box(0.42, 0.8, 0.5, "wood", 0.03, 2).moved(0, 0, 0.25),
    box(0.44, 0.82, 0.04, "cream", 0.012, 1).moved(0, 0, 0.52),
    *(lathe([(0.08, 0), (0.08, 0.02), (0.05, 0.02)], "dark", 14).moved(0, y, 0.54) for y in (-0.18, 0.06)),
    lathe([(0.09, 0), (0.1, 0.12), (0.06, 0.15), (0, 0.16)], "red", 16).moved(0, 0.06, 0.56),
)


def behind_glass(y, z):
    place = body.side(y, z)
    return body.at(*place) - 0.085 * body.normal(*place)


curtain = lambda y0, y1: joined(
    *(
        tube(
            [behind_glass(y0 + (y1 - y0) * (i + 0.5) / 5, z) for z in (1.14, 1.45, 1.69)],
            [0.035, 0.03, 0.022],
            "fabric",
            6,
        )
        for i in range(5)
    )
)
car.append(
    part(
        "Kitchen",
        piece("Stove", stove.moved(-0.6, 0.1, 0.44), (-0.6, 0.1, 0.44)),
        piece("Curtains", joined(curtain(0.62, 0.8), curtain(1.24, 1.42)).both(), (0, 1, 1.6)),
        handle=(-0.6, 0.1, 1.1),
    )
)
rail = joined(
    *(tube([(s * 0.64, -0.9, 2.07), (s * 0.64, 1.4, 2.07)], 0.018, "chrome", 8) for s in (-1, 1)),
    *(
        tube([(-0.72, y, 1.84), (-0.66, y, 2.07), (0.66, y, 2.07), (0.72, y, 1.84)], 0.018, "chrome", 8)
        for y in (-0.9, -0.1, 0.65, 1.4)
    ),
)
outline = [
    (0.25 * math.sin(math.pi * t) ** 0.65 * (1 - 0.12 * t), -1.25 + 2.5 * t) for t in [i / 20 for i in range(21)]
]
deck = plate([*outline, *((-x, z) for x, z in outline[-2:0:-1])], 0.045, "cream", 0.018)
band = plate([(-0.05, -1.16), (0.05, -1.16), (0.05, 1.12), (-0.05, 1.12)], 0.01, "orange").moved(0, -0.004)
board = joined(deck, band).turned(x=-90)
case = joined(
    box(0.55, 0.4, 0.2, "leather", 0.04, 3),
    *(box(0.03, 0.42, 0.21, "cream", 0.01, 1).moved(x) for x in (-0.17, 0.17)),
    tube([(-0.06, -0.2, 0.02), (-0.05, -0.25, 0.02), (0.05, -0.25, 0.02), (0.06, -0.2, 0.02)], 0.012, "dark", 6),
)
car.append(
    part(
        "RoofRack",
        piece("Rack", rail, (0, 0.2, 2.1), nuts=[(0.62, -0.9, 2.14), (-0.62, -0.9, 2.14)]),
        piece("Surfboard", board.moved(0.26, 0.2, 2.132), (0.26, 0.2, 2.2)),
        piece("Case", joined(case, case.scaled(0.8).moved(0.02, 0, 0.18)).moved(-0.3, 0.9, 2.19), (-0.3, 0.9, 2.2)),
        handle=(0, 0.2, 2.35),
    )
)
car.append(
    part(
        "Engine",
        engine_block(engine(0.9, cover="green"), (0, 1.5, 0.66), nuts=[(0.15, 1.5, 0.8), (-0.15, 1.5, 0.8)]),
        handle=(0, 1.9, 0.7),
    )
)
ear = mirror().scaled(1.1).moved(*body.at(*body.side(-1.47, 1.2)))
car.append(mirrors(ear, (0.8, -1.47, 1.2), handle=(0.95, -1.47, 1.35)))

if __name__ == "__main__":
    finish(
        "Sunny",
        car,
        PAINT,
        1.8,
        4.0,
        missing={
            "Mirrors": ("Right",),
            "Lights": ("TailLeft",),
            "RoofRack": ("Rack", "Surfboard", "Case"),
            "Kitchen": ("Curtains",),
        },
        tilted={
            "Bumpers": {"Front": (0, 7, 0)},
            "Tailgate": {"Gate": (7, 0, 0)},
            "Badge": {"Sun": (0, 24, 0)},
            "Doors": {"Left": (0, 0, 3)},
        },
        stuck={"Badge": ("Sun",), "Seats": ("Driver",)},
    )
