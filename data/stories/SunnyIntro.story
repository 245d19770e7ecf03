Left Mechanic
ShowSkipButton
OpenHinge Doors_hinge
Surfer: Hey hey! Easy with that door, it's also my kitchen.
Mechanic: And this shelf?
Surfer: The bedroom. My office is on the roof.
Mechanic worried: Your office is covered in rust.
Surfer happy: That's not rust, that's a tan!
Surfer worried: But Sunny won't start, and the wave of the year comes on Sunday.
Mechanic happy: Then we'd better paddle!
CloseAllHinges
