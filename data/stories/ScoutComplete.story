Left Mechanic
ShowSkipButton
Ranger happy: Scout! You could climb a waterfall!
Mechanic: Please start with a hill.
Ranger worried: And Kevin?
ShowProp Kevin
Mechanic happy: He has a pot of his own. And a seat belt.
Ranger happy: The whole forest thanks you, Robin. Even the squirrels are standing up!
HideProp Kevin
