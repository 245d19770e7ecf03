Left Mechanic
ShowSkipButton
OpenHinge Motor_hinge
Racer happy: Listen to that! Comet is fast even standing still!
Mechanic: The pedal in the middle is new. It's called a brake.
CloseAllHinges
Racer happy: Lawnmower, here I come!
