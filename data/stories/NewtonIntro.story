Left Mechanic
ShowSkipButton
ShowProp Cake
Professor happy: Behold! The car of the year 2000!
Mechanic: That year has been and gone, Professor.
Professor worried: Has it? I must have been in the cellar.
Mechanic worried: And why is there a cake on it?
Professor: I asked him for a brake. Newton is a little deaf.
HideProp Cake
