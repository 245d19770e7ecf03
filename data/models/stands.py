"""Four stands that hold a car while its wheels are off, 0.2 high."""
import math

from glb import Node, bake, write
from shape import TAU, box, joined, lathe, tube

legs = [
    tube(
        [(0.1 * math.cos(a), 0.1 * math.sin(a), 0.008), (0.02 * math.cos(a), 0.02 * math.sin(a), 0.13)], 0.012, "red", 6
    )
    for a in [TAU * (i + 0.5) / 4 for i in range(4)]
]
stand = joined(
    *legs,
    box(0.17, 0.17, 0.012, "red", 0.005, 1).moved(0, 0, 0.006),
    lathe([(0.024, 0.1), (0.024, 0.185), (0.05, 0.188), (0.05, 0.2), (0, 0.2)], "steel", 14),
)
stands = Node(
    "Stands",
    children=[
        Node(f"Stand{i + 1}", stand, (x, y, 0))
        for i, (x, y) in enumerate(((0.5, -0.42), (-0.5, -0.42), (0.5, 0.42), (-0.5, 0.42)))
    ],
)
if __name__ == "__main__":
    bake(stands)
    write(stands, "garage/Stands")
