# Poppy brings Pip, who carried cakes all his life. The first repair follows at once.
Left Mechanic
ShowSkipButton
ShowAnimation Arrival
Baker worried: Hello? Is this the garage that never says no?
Mechanic happy: We say "yes, but" a lot. I'm Robin. And who is this?
Baker: This is Pip. He carried my grandma's cakes for forty years.
Baker worried: This morning he carried one downhill. Without me.
Mechanic worried: Did the cake survive?
ShowProp Cake
Baker happy: It did! It landed on the mayor.
Mechanic happy: Then Pip deserves a second life.
HideProp Cake
MoveActorOut Baker
Mechanic: Those old wheels go first. Pass me the wrench!
