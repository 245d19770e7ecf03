"""What the player works on the cars with.
Tools have their tip at the origin and point ahead."""
import math

from glb import Node, bake, write
from shape import ball, box, joined, lathe, tube


def ahead(profile, material, sides=24):
    """Turned about the line ahead: (radius, place behind the tip) from the tip backwards."""
    return lathe([(r, -y) for r, y in reversed(profile)], material, sides).turned(x=90)


def grip(y, z, length, width=0.034):
    """A handle that goes down and a little back, with a trigger before it."""
    handle = tube([(0, y + 0.12 * t * length, z - length * t) for t in (0, 0.25, 0.5, 0.75, 1)], [width * s for s in (1.05, 1, 0.92, 0.95, 1.1)], "dark", 14, flat=1.35)
    trigger = box(0.02, 0.028, 0.045, "red", 0.008, 2).moved(0, y - 0.048, z - 0.045)
    return joined(handle, trigger)


# A cordless driver with a socket for nuts.
drill = joined(
    ahead([(0.0, 0.012), (0.017, 0.012), (0.017, 0), (0.025, 0), (0.028, 0.004), (0.028, 0.05), (0.02, 0.056), (0.02, 0.075)], "steel"),
    ahead([(0.02, 0.07), (0.034, 0.076), (0.042, 0.1), (0.044, 0.125), (0.044, 0.135)], "dark"),
    ahead([(0.044, 0.13), (0.056, 0.134), (0.06, 0.15), (0.06, 0.24), (0.054, 0.29), (0.036, 0.312), (0, 0.316)], "orange"),
    *(ahead([(0.061, y), (0.0625, y + 0.002), (0.0625, y + 0.01), (0.061, y + 0.012)], "dark") for y in (0.255, 0.272)),
    grip(0.215, -0.03, 0.17), box(0.085, 0.13, 0.06, "dark", 0.014, 3).moved(0, 0.235, -0.225), box(0.088, 0.1, 0.02, "orange", 0.008, 2).moved(0, 0.235, -0.2))

# A paint gun with its cup on top.
gun = joined(
    ahead([(0, 0), (0.012, 0), (0.016, 0.012), (0.03, 0.016), (0.033, 0.024), (0.033, 0.045), (0.022, 0.055), (0.022, 0.075)], "chrome"),
    *(box(0.014, 0.03, 0.014, "orange", 0.004, 2).moved(s * 0.03, 0.008, 0) for s in (-1, 1)),
    ahead([(0.022, 0.07), (0.028, 0.08), (0.028, 0.2), (0.02, 0.215), (0, 0.217)], "chrome"),
    lathe([(0.012, 0.0), (0.012, 0.045), (0.02, 0.055), (0.055, 0.085), (0.058, 0.095), (0.058, 0.17), (0.05, 0.178), (0.018, 0.184), (0.018, 0.196), (0, 0.198)], "cream").moved(0, 0.11, 0.015),
    lathe([(0.0595, 0.118), (0.0605, 0.12), (0.0605, 0.15), (0.0595, 0.152)], "orange").moved(0, 0.11, 0.015),
    grip(0.175, -0.012, 0.13, 0.026), tube([(0, 0.19, -0.135), (0, 0.2, -0.19), (0.01, 0.25, -0.24), (0.03, 0.34, -0.27)], 0.012, "red", 10))

# A sand blaster: a stout nozzle on a thick hose.
blaster = joined(
    ahead([(0.014, 0.012), (0.014, 0), (0.024, 0), (0.027, 0.006), (0.036, 0.07), (0.042, 0.08), (0.042, 0.1)], "steel"),
    ahead([(0.042, 0.095), (0.052, 0.1), (0.052, 0.2), (0.045, 0.212), (0.034, 0.214)], "orange"),
    *(ahead([(0.0525, y), (0.056, y + 0.003), (0.056, y + 0.011), (0.0525, y + 0.014)], "dark") for y in (0.115, 0.14, 0.165)),
    grip(0.16, -0.03, 0.13, 0.03),
    tube([(0, 0.2, 0), (0, 0.27, 0), (0.005, 0.33, -0.02), (0.02, 0.38, -0.07), (0.04, 0.41, -0.14)], 0.032, "dark", 14))

# A bolt whose head looks ahead; the origin is where the head lies on.
nut = joined(
    lathe([(0, -0.05), (0.009, -0.05), (0.011, -0.046), (0.011, 0)], "steel", 12), lathe([(0.011, 0), (0.028, 0), (0.028, 0.004), (0.018, 0.006)], "steel", 20),
    lathe([(0.021, 0.005), (0.021, 0.022), (0.018, 0.026), (0, 0.027)], "chrome", 6, 20)).turned(x=90)

for name, shape in {"Drill": drill, "PaintGun": gun, "SandBlaster": blaster, "Nut": nut}.items():
    tool = Node(name).add(Node("Body", shape))
    bake(tool, reach=0.15, floor=False)
    write(tool, "tools/" + name)
