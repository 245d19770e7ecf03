"""Comet, a single-seater with open wheels."""
import math

from car import *
from shape import *

PAINT = "paint_comet"
R, FRONT, REAR, TRACK = 0.35, -1.25, 1.15, 0.76

top = Curve((-2.0, 0.56), (-1.2, 0.72), (-0.4, 0.84), (0.5, 0.86), (0.9, 0.9), (1.8, 0.72))
wide = lambda part_: Curve(
    *((y, w * part_) for y, w in ((-2.0, 0.3), (-1.0, 0.4), (0, 0.47), (1.0, 0.46), (1.8, 0.36)))
)
below = lambda d: Curve(*((y, z - d) for y, z in zip(top.at, top.values)))
body = Body(
    3.7,
    [
        (flat(0), top),
        (wide(0.45), below(0.01)),
        (wide(0.88), below(0.09)),
        (wide(1.04), flat(0.46)),
        (wide(0.95), flat(0.28)),
        (wide(0.7), flat(0.2)),
        (flat(0), flat(0.2)),
    ],
    front=(5, 4),
    rear=(3.4, 2.8),
    axis=0.42,
    middle=-0.1,
)
car = []
opening = body.from_above(rounded([(-0.27, -0.42), (0.27, -0.42), (0.31, 0.5), (-0.31, 0.5)], [0.2, 0.2, 0.14, 0.14]))
lid = body.from_above(rounded([(-0.32, 0.76), (0.32, 0.76), (0.24, 1.46), (-0.24, 1.46)], [0.06, 0.06, 0.14, 0.14]))
shell = body.panel(resampled(WHOLE, 0.035), PAINT, [opening, lid], lining="lining", depth=0.03)
pod = joined(box(0.32, 1.3, 0.32, PAINT, 0.13, 5), box(0.18, 0.04, 0.16, "dark", 0.02, 2).moved(0, -0.635)).moved(
    0.52, 0, 0.37
)
under = joined(
    box(0.6, 2.2, 0.04, "dark", 0.02, 1).moved(0, 0.3, 0.27),
    box(0.7, 0.03, 0.46, "lining", 0.01, 1).moved(0, 0.62, 0.52),
)
car.append(
    part(
        "Body",
        piece("Shell", joined(shell, body.trim(opening, 0.024, "leather", sides=8), pod.both(), under)),
        handle=(0.7, 0.3, 0.55),
    )
)

louvres = [box(0.3, 0.022, 0.014, "dark", 0.006, 1).moved(*body.at(*body.above(0, 1.16 + i * 0.06))) for i in range(4)]
scoop = joined(
    box(0.26, 0.3, 0.14, PAINT, 0.06, 3), box(0.18, 0.02, 0.05, "dark", 0.01, 1).moved(0, -0.146, 0.01)
).moved(0, 0.95, 0.93)
car.append(
    part(
        "EngineLid",
        piece("Lid", joined(body.panel(lid, PAINT, lining="lining"), scoop, *louvres), (0, 0.76, 0.89), hinge=True),
        handle=(0, 1.1, 1.0),
    )
)
block_ = engine(0.85).moved(0, 1.08, 0.55)
car.append(
    part(
        "Engine",
        piece("Block", block_, (0, 1.08, 0.55), nuts=[(0.13, 1.0, 0.68), (-0.13, 1.0, 0.68)]),
        handle=(-0.2, 1.45, 0.8),
    )
)
pipes = joined(
    *(
        tube([(0.4, y, 0.66), (0.5, y + 0.04, 0.72), (0.5, y + 0.2, 0.76)], 0.022, "chrome", 8)
        for y in (0.55, 0.68, 0.81)
    ),
    tube(
        [(0.5, 0.72, 0.76), (0.48, 1.3, 0.78), (0.36, 1.7, 0.8), (0.34, 1.95, 0.84)],
        [0.03, 0.036, 0.042, 0.06],
        "chrome",
        12,
    ),
)
car.append(part("Pipes", *pair("", pipes, (0.48, 1.0, 0.76), nuts=[(0.53, 0.8, 0.76)]), handle=(0.5, 1.6, 0.85)))


def axle(y):
    """Wishbones, springs and brakes on both sides."""
    arms = [
        tube(
            [
                (0.34, y + way * 0.22, z),
                (TRACK - 0.1, y, z),
            ],
            0.016,
            "chrome",
            8,
        )
        for way in (-1, 1)
        for z in (0.27, 0.45)
    ]
    spring = tube(
        [(0.04 * math.cos(i * 0.8), 0.04 * math.sin(i * 0.8), i * 0.007) for i in range(56)], 0.01, "yellow", 5
    )
    brake = lathe([(0, -0.02), (0.16, -0.02), (0.16, 0.01), (0.05, 0.01), (0.04, 0.08), (0, 0.08)], "steel", 20).turned(
        y=90
    )
    return joined(*arms, spring.turned(y=-42).moved(TRACK - 0.14, y, 0.3), brake.moved(TRACK - 0.1, y, R)).both()


car.append(
    part(
        "Axles",
        *(
            piece(name, axle(y), (0, y, R), (TRACK - 0.1, y, R), [(TRACK - 0.2, y, 0.47)])
            for name, y in (("Front", FRONT), ("Rear", REAR))
        ),
        handle=(0.5, REAR, 0.5),
    )
)
car.append(wheels(rims("spokes", R, 0.28, 0.6, 30), R, TRACK, FRONT, REAR))
car.append(
    part("Seats", piece("Bucket", seat(0.48, 0.56).moved(0, 0.12, 0.2), (0, 0.15, 0.55)), handle=(0, 0.35, 0.95))
)
dash = joined(
    box(0.46, 0.08, 0.15, "steel", 0.04, 3).moved(0, -0.34, 0.74),
    dials(-0.3, 0.75, (0, 0.06), (0.14, 0.035), (-0.14, 0.035)),
)
car.append(
    part(
        "Cockpit",
        piece("Dashboard", dash, (0, -0.34, 0.74)),
        column(0.14, 0.16, 15, (0, -0.16, 0.76), "leather"),
        handle=(0, -0.2, 0.95),
    )
)

screen_at = lambda i, up: (
    0.3 * math.sin(i * 0.15) * (1 - 0.1 * up),
    -0.22 - 0.3 * math.cos(i * 0.15) + 0.14 * up,
    0.82 - 0.0004 * i * i + up * (0.2 - 0.001 * i * i),
)
glass = from_faces(
    [screen_at(i, up) for up in (0, 1) for i in range(-10, 11)],
    [[i, i + 1, i + 22, i + 21] for i in range(20)],
    "glass",
    90,
)
edges = [tube([screen_at(i, up) for i in range(-10, 11)], 0.009, "chrome", 6) for up in (0, 1)]
car.append(part("Windscreen", piece("Screen", joined(glass, *edges), (0, -0.45, 0.85)), handle=(0, -0.55, 1.0)))
hoop = joined(
    tube(
        [(0.24, 0.6, 0.75), *((x, 0.6, z) for x, z in circle(0, 1.02, 0.22, 12, 0, math.pi)), (-0.24, 0.6, 0.75)],
        0.026,
        "chrome",
        10,
    ),
    box(0.4, 0.08, 0.16, "leather", 0.035, 3).moved(0, 0.56, 1.0),
)
car.append(
    part(
        "RollBar",
        piece("Hoop", hoop, (0, 0.6, 0.9), nuts=[(0.24, 0.6, 0.84), (-0.24, 0.6, 0.84)]),
        handle=(0, 0.6, 1.3),
    )
)
mouth = [(0.17 * x, 0.42 + 0.075 * z) for x, z in circle(0, 0, 1, 24)]
grille = joined(
    plate(mouth, 0.06, "dark"),
    tube([(x, 0, z) for x, z in mouth], 0.016, "chrome", 8, True),
    *(box(0.01, 0.012, 0.14 - 0.006 * i * i, "chrome", 0.004, 1).moved(i * 0.04, -0.004, 0.42) for i in range(-3, 4)),
).moved(0, -1.96)
car.append(part("Grille", piece("Mouth", grille, (0, -1.95, 0.42)), handle=(0, -2.1, 0.5)))
car.append(mirrors(mirror(PAINT).scaled(0.9).moved(*body.at(*body.above(0.36, -0.4))), (0.38, -0.4, 0.8), handle=(0.55, -0.4, 0.92)))


def foil(width, y, z, chord=0.3):
    """A wing across the car, between two plates."""
    end = box(0.02, chord + 0.08, 0.18, "cream", 0.009, 2).moved(width / 2).both()
    return joined(box(width, chord, 0.035, PAINT, 0.017, 3).turned(x=10), end).moved(0, y, z)


car.append(
    part(
        "Spoiler",
        piece("Blade", foil(1.5, -1.82, 0.22), (0, -1.85, 0.24), nuts=[(0.45, -1.85, 0.25), (-0.45, -1.85, 0.25)]),
        handle=(0.6, -1.85, 0.3),
    )
)
struts = lambda high: box(0.025, 0.12, high - 0.55, "dark", 0.01, 1).moved(0.14, 1.6, (high + 0.55) / 2).both()
wings = {
    "Low": joined(foil(1.2, 1.66, 1.0), struts(1.0)),
    "High": joined(foil(1.6, 1.64, 1.42, 0.38), struts(1.42)),
    "Double": joined(foil(1.3, 1.64, 1.04), foil(1.3, 1.7, 1.24), struts(1.24)),
}
car.append(part("Wing", piece("Foil", wings, (0, 1.62, 1.0)), handle=(0, 1.7, 1.2)))
disc = body.pane(body.from_side(circle(-0.85, 0.53, 0.115, 24)), "cream", -0.003, 0.05)
one = body.pane(
    body.from_side(resampled([(-0.868, 0.46), (-0.832, 0.46), (-0.832, 0.6), (-0.868, 0.6)], 0.02)),
    "dark",
    -0.006,
    0.04,
)
car.append(
    part(
        "Stripes",
        piece(
            "Nose",
            joined(body.stripe(-1.8, -0.56, 0.075, 0.045), body.stripe(-1.8, -0.56, -0.075, 0.045)),
            (0, -1.1, 0.75),
        ),
        *pair("Number", joined(disc, one), (0.42, -0.85, 0.53)),
        handle=(0, -1.2, 0.8),
    )
)

if __name__ == "__main__":
    finish(
        "Comet",
        car,
        PAINT,
        1.6,
        3.9,
        missing={"Mirrors": ("Left",), "Wing": ("Foil",), "Pipes": ("Right",), "Stripes": ("Nose", "NumberRight")},
        tilted={"Spoiler": {"Blade": (0, 6, 9)}, "RollBar": {"Hoop": (-14, 0, 0)}, "Windscreen": {"Screen": (0, 7, 0)}},
        stuck={"Spoiler": ("Blade",), "Pipes": ("Left",), "RollBar": ("Hoop",)},
    )
