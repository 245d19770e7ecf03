Left Mechanic
ShowSkipButton
Surfer happy: Whoa. Sunny, you glow!
Mechanic: Dry roof, warm kitchen, and she purrs like a cat.
Surfer: I wrote her a song. It goes "La la, new clutch".
Mechanic happy: A summer hit! Now go, waves don't wait.
ShowProp Crab
Surfer happy: They do if you ask nicely. Hop in, crab!
HideProp Crab
