"""What stories speak of, and the owners at the wheels of their cars."""
import math

from shape import ball, box, circle, joined, lathe, tube

from glb import Node, bake, write


def eyes(x, y, z, r):
    return ball(r, "dark", 8).moved(x, y, z).both()


def cake():
    tiers = [
        lathe([(r, z), (r, z + 0.11), (r - 0.02, z + 0.13), (0, z + 0.13)], color, 24)
        for r, z, color in ((0.26, 0.02, "pink"), (0.19, 0.15, "cream"), (0.12, 0.28, "pink"))
    ]
    berries = [
        ball(0.024, "red", 8).moved(x, y, z)
        for r, z in ((0.225, 0.16), (0.155, 0.29), (0.03, 0.42))
        for x, y in circle(0, 0, r, 3 + int(r * 40))
    ]
    return joined(lathe([(0.28, 0), (0.32, 0.025), (0, 0.02)], "chrome", 24), *tiers, *berries)


def goose():
    return joined(
        ball(0.15, "white", 14).scaled(1, 1.5, 0.95).moved(0, 0, 0.26),
        tube([(0, 0.14, 0.28), (0, 0.33, 0.39)], [0.09, 0.01], "white", 8),
        tube([(0, -0.13, 0.3), (0, -0.2, 0.42), (0, -0.18, 0.6)], [0.07, 0.042, 0.038], "white", 10),
        ball(0.06, "white", 12).moved(0, -0.2, 0.62),
        tube([(0, -0.24, 0.615), (0, -0.35, 0.6)], [0.032, 0.008], "orange", 8),
        joined(
            tube([(0.06, 0, 0), (0.06, 0, 0.15)], 0.012, "orange", 6),
            ball(0.05, "orange", 8, 0.2).moved(0.06, -0.03, 0.01),
        ).both(),
        eyes(0.045, -0.23, 0.64, 0.011),
    )


def seaweed():
    """Hangs over an edge that runs along y."""
    strand = lambda i: [
        (
            0.2 * math.sin(min(k * 0.4, 1.4)) + 0.012 * k - 0.1,
            i * 0.09 + 0.03 * math.sin(k * 1.7 + i),
            0.02 - 0.009 * k * k,
        )
        for k in range(6 + i % 3)
    ]
    star = joined(*(tube([(0, 0, 0), (0.11, 0, 0)], [0.035, 0.01], "orange", 6).turned(z=72 * i) for i in range(5)))
    return joined(*(tube(strand(i), 0.028, "green", 6, flat=0.4) for i in range(-3, 4)), star.moved(-0.2, 0, 0.05))


def crab():
    legs = [
        tube([(0.09, y, 0.07), (0.18, y * 1.5, 0.1), (0.23, y * 2, 0)], 0.012, "red", 6) for y in (-0.02, 0.03, 0.07)
    ]
    claw = joined(
        tube([(0.08, -0.05, 0.08), (0.17, -0.1, 0.13), (0.16, -0.13, 0.2)], 0.015, "red", 6),
        ball(0.045, "red", 10, 1.3).moved(0.16, -0.13, 0.24),
    )
    stalk = joined(
        tube([(0.04, -0.05, 0.1), (0.045, -0.06, 0.18)], 0.008, "red", 6),
        ball(0.025, "white", 8).moved(0.045, -0.06, 0.19),
    )
    return joined(
        ball(0.12, "red", 14, 0.5).scaled(1, 0.8, 1).moved(0, 0, 0.08),
        joined(*legs, claw, stalk).both(),
        eyes(0.045, -0.08, 0.19, 0.011),
    )


def potato():
    return joined(ball(0.07, "wood", 12).scaled(0.9, 1.4, 0.85), ball(0.05, "wood", 10).moved(0.015, 0.06, 0.015))


def tree():
    crown = [
        lathe([(0, z), (r, z), (r * 0.3, z + 0.3), (0, z + 0.42)], "green", 12)
        for r, z in ((0.36, 0.45), (0.28, 0.7), (0.19, 0.93))
    ]
    return joined(
        lathe([(0.14, 0), (0.19, 0.24), (0.16, 0.24), (0, 0.2)], "leather", 16),
        tube([(0, 0, 0.2), (0, 0, 0.5)], 0.04, "wood", 8),
        *crown
    )


def cup():
    ear = tube([(0.1 + x, 0, 0.3 + z) for x, z in circle(0, 0, 0.08, 10, -1.9, 1.9)], 0.012, "brass", 6).both()
    bowl = lathe(
        [(0.09, 0.06), (0.025, 0.1), (0.025, 0.18), (0.1, 0.26), (0.13, 0.42), (0.115, 0.42), (0, 0.25)],
        "brass",
        20,
        50,
    )
    return joined(box(0.22, 0.22, 0.07, "wood", 0.01, 1).moved(0, 0, 0.035), bowl, ear)


# Hats, around the middle of a head.
cap = lambda color: joined(
    ball(0.128, color, 14, 0.8, 0.25).moved(0, 0, 0.03), ball(0.1, color, 10, 0.12).moved(0, -0.12, 0.04)
)
brimmed = lambda color: lathe([(0, 0.05), (0.2, 0.05), (0.2, 0.06), (0.115, 0.07), (0.1, 0.15), (0, 0.16)], color, 18)
curls = lambda color: joined(
    *(ball(0.065, color, 8).moved(x, y + 0.02, 0.05) for x, y in circle(0, 0, 0.1, 6, -0.2, math.pi + 0.2)),
    ball(0.1, color, 10, 0.7).moved(0, 0.01, 0.07)
)
toque = joined(lathe([(0.115, 0.05), (0.115, 0.11)], "white", 14), ball(0.135, "white", 14, 0.45).moved(0, 0, 0.13))
helmet = joined(
    ball(0.14, "yellow", 16, 1, 0.25).moved(0, 0.01, 0.02), box(0.2, 0.04, 0.05, "blue", 0.02, 2).moved(0, -0.115, 0.06)
)

OWNERS = {
    "Baker": ("pink", "skin", joined(curls("leather"), toque)),
    "Farmer": ("blue", "skin", brimmed("yellow")),
    "Captain": ("blue", "skin", joined(cap("white"), ball(0.085, "white", 10).moved(0, -0.05, -0.08))),
    "Surfer": ("orange", "skin_brown", curls("yellow")),
    "Singer": ("red", "skin_brown", curls("dark")),
    "Ranger": ("green", "skin", brimmed("wood")),
    "Professor": ("white", "skin_brown", curls("white")),
    "Racer": ("red", "skin_brown", helmet),
    "Mechanic": ("blue", "skin", joined(curls("leather"), cap("red"))),
}


def driver(shirt, skin, hat):
    """Sits on the origin, with both hands ahead."""
    arm = joined(
        tube([(0.15, 0.03, 0.36), (0.19, -0.1, 0.26), (0.15, -0.27, 0.3)], 0.045, shirt, 8),
        ball(0.045, skin, 8).moved(0.145, -0.3, 0.31),
    )
    leg = tube([(0.08, 0, 0.05), (0.09, -0.3, 0.07), (0.09, -0.45, -0.1)], 0.06, "dark", 8)
    smile = tube([(x, -0.116 + 4 * x * x, -0.045 + 9 * x * x) for x in (-0.04, -0.02, 0, 0.02, 0.04)], 0.006, "dark", 5)
    head = joined(
        ball(0.12, skin, 16), ball(0.022, skin, 8).moved(0, -0.12, -0.005), eyes(0.045, -0.105, 0.02, 0.014), smile, hat
    )
    return joined(
        box(0.31, 0.2, 0.42, shirt, 0.09, 3).moved(0, 0.03, 0.21), joined(arm, leg).both(), head.moved(0, 0.02, 0.53)
    )


if __name__ == "__main__":
    things = {make.__name__.title(): make() for make in (cake, goose, seaweed, crab, potato, tree, cup)}
    for name, shape in (things | {name: driver(*looks) for name, looks in OWNERS.items()}).items():
        root = Node("Root", children=[Node("Shape", shape)])
        bake(root, reach=0.2, floor=False)
        write(root, "props/" + name)
