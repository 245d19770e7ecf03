Left Mechanic
ShowSkipButton
Surfer: There's sand in the glove box. And a crab.
ShowProp Crab
Mechanic worried: A crab?
Surfer happy: He says he always paid his rent.
HideProp Crab
