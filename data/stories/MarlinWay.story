Left Mechanic
ShowSkipButton
Captain: Which side is port on a car?
Mechanic: The left one. We call it "left".
Captain happy: Left! Brilliant. I'll tell the crew.
