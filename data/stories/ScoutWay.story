Left Mechanic
ShowSkipButton
Ranger: A bear looked into the engine once.
Mechanic: Did he find anything?
Ranger happy: My lunch.
