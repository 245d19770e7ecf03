Left Mechanic
ShowSkipButton
OpenHinge Crane_hinge
Chief happy: Look at that, she's waving!
Mechanic worried: I have something in my eye. Probably oil.
CloseAllHinges
Chief: Take the wheel, Robin. She's yours.
