Left Mechanic
ShowSkipButton
CloseAllHinges
Baker happy: Pip! You look just as you did in Grandma's wedding photo!
Mechanic: New wheels, new heart, same old charm.
ShowPhone Ringing
HidePhone
Baker: It was the mayor. He'd like a cake. Delivered.
Mechanic happy: Tell him to wear a helmet.
ShowProp Cake
Baker happy: The first slice is yours, Robin. Come on, Pip, the town is waiting!
Baker: Three, two, one…
Mechanic worried: I hardly dare to look!
HideProp Cake
