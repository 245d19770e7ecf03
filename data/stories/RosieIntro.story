Left Mechanic
ShowSkipButton
Chief: One more customer, Robin. She has waited the longest.
Mechanic worried: Rosie! Dad's old tow truck!
Chief happy: She brought every car in the valley here. Today the valley pushed her.
ShowProp Cake
Baker happy: And I brought the cake!
MoveActorOut Baker
Mechanic happy: Hold on, old girl. Now it's your turn.
HideProp Cake
