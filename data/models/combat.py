"""What the duel and the desert chase add to the cars: gun, bullet, driver and finish gate."""

from glb import Node, bake, placed, write
from road import painted
from shape import ball, box, joined, lathe, tube


def along(profile, material, sides=16):
    """Turned about the line ahead: (radius, how far ahead) from the back to the tip."""
    return lathe(profile, material, sides).turned(x=90)


def gun():
    """A toy of a gun; its barrel turns on a post whose foot is the origin."""
    post = joined(lathe([(0.24, -0.03), (0.24, 0.03), (0.2, 0.06), (0.08, 0.09), (0.07, 0.24)], "dark", 18))
    barrel = joined(
        box(0.3, 0.5, 0.26, "orange", 0.07, 3).moved(0, 0.06, 0),
        along([(0.11, 0.15), (0.11, 0.3), (0.075, 0.33), (0.075, 0.62)], "steel"),
        along([(0.075, 0.6), (0.12, 0.62), (0.12, 0.76), (0.07, 0.78), (0.07, 0.7), (0, 0.7)], "dark"),
        lathe([(0, -0.07), (0.15, -0.07), (0.17, -0.04), (0.17, 0.04), (0.15, 0.07), (0, 0.07)], "red", 16).turned(y=90).moved(0.21, 0.08, 0),
        box(0.05, 0.12, 0.08, "dark", 0.02, 2).moved(0, -0.05, 0.16))
    return Node("Root", children=[Node("Post", post), Node("Barrel", barrel, (0, 0, 0.34))])


def bullet():
    return Node("Root", children=[Node("Shell", along([(0, -0.9), (0.05, -0.3), (0.11, 0), (0.09, 0.1), (0, 0.18)], "bullet_yellow", 10))])


def driver():
    """Sits with the hips at the origin; each limb has its joint at its own."""
    torso = tube([(0, 0, 0), (0, 0, 0.1), (0, -0.01, 0.3), (0, -0.01, 0.38)], [0.15, 0.17, 0.18, 0.08], "orange", 12)
    helmet = joined(ball(0.17, "cream", 16), ball(0.135, "dark", 14, 0.62).moved(0, -0.07, 0),
                    tube([(0, -0.1, 0.135), (0, 0, 0.17), (0, 0.12, 0.12), (0, 0.17, 0)], 0.03, "red", 6))
    arms = [placed(name, joined(tube([(side * 0.17, 0, 0.3), (side * 0.23, -0.18, 0.2), (side * 0.14, -0.38, 0.28)], 0.05, "orange", 8),
                                ball(0.06, "dark", 8).moved(side * 0.14, -0.4, 0.28)), (side * 0.17, 0, 0.3))
            for name, side in (("ArmLeft", 1), ("ArmRight", -1))]
    head = placed("Head", helmet.moved(0, -0.02, 0.52), (0, -0.01, 0.38))
    return Node("Root", children=[Node("Torso", torso, children=[head, *arms])])


def gate():
    """A chequered banner over the road, and two barriers that turn about their posts."""
    half = 9.6
    made = []
    for side in (-1, 1):
        made += [box(1.1, 1.1, 1.1, "#f4503c" if i % 2 else "#fff8ea", 0.1, 1).moved(side * half, 0, 0.55 + i * 1.1) for i in range(7)]
        made.append(ball(0.75, "#ffc42e", 12).moved(side * half, 0, 8.2))
    for i in range(18):
        for row in range(2):
            color = "#2b2740" if (i + row) % 2 else "#ffffff"
            made.append(box(1.0, 0.3, 0.9, color, 0.01, 1).moved(i - 8.5, 0, 6.2 + row * 0.9))
            made.append(box(1.0, 1.0, 0.02, color, 0.005, 1).moved(i - 8.5, row - 0.5, 0.02))
    barriers = [Node(name, painted(joined(*[box(1.1, 0.25, 0.45, "#f4503c" if i % 2 else "#fff8ea", 0.05, 1).moved(-side * (0.55 + i * 1.1), 0, 0)
                                            for i in range(8)])), (side * (half - 0.6), 0.8, 1.3))
                for name, side in (("Left", 1), ("Right", -1))]
    return Node("Root", children=[Node("Arch", painted(joined(*made))), *barriers])


for name, root in (("Gun", gun()), ("Driver", driver())):
    bake(root, floor=False, reach=0.25)
    write(root, "combat/" + name)
write(bullet(), "combat/Bullet")
write(gate(), "combat/Gate")
