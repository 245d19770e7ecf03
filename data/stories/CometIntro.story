Left Mechanic
ShowSkipButton
ShowProp Cup
Racer happy: First! Did anybody time that?
Mechanic worried: You came in without brakes.
Racer: Brakes only slow you down. Comet won this cup without any.
Racer worried: But last week a lawnmower overtook us.
Mechanic happy: Then it's time for a pit stop!
HideProp Cup
