Left Mechanic
ShowSkipButton
ShowProp Gander
Farmer: Morning! Mind the door, it bites.
Mechanic: Doors don't bite.
OpenHinge Doors_hinge
ShowProp Goose
Farmer: The goose behind it does.
Mechanic worried: You keep geese in your pick-up?
Farmer happy: I keep a pick-up under my geese! Dusty has been in the barn for thirty harvests.
Farmer worried: My granddaughter wants to ride him to the county fair. Can you get him going?
Mechanic happy: Dusty, yes. The geese I leave to you.
HideProp Goose
HideProp Gander
CloseAllHinges
