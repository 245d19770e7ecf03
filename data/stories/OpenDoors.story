# Before work inside a car.
OpenHinge Doors_hinge
OpenHinge Dome_hinge
