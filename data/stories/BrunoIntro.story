Left Mechanic
ShowSkipButton
Singer: Listen to this, darling. I turn the key, and…
Mechanic: I hear nothing.
Singer worried: Exactly! Bruno used to sing bass. The deepest voice in town!
Mechanic: When did he lose it?
ShowProp Potato
Singer worried: Last winter. Somebody put a potato in his exhaust.
Mechanic worried: Who does such a thing?
Singer: The neighbours. They took turns.
Mechanic happy: Let's get that voice back. Quietly, at first.
HideProp Potato
