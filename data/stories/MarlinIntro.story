Left Mechanic
ShowSkipButton
ShowProp Seaweed
ShowProp MoreSeaweed
Captain: Ahoy, garage! Permission to dock?
Mechanic: Permission granted. Why is there seaweed in your roadster?
Captain worried: I may have parked her at low tide.
Mechanic worried: And then?
Captain worried: Then it was no longer low tide.
Captain: In forty years, Marlin is the only ship I've sunk. And she's a car.
Mechanic happy: Then let's raise her!
HideProp Seaweed
HideProp MoreSeaweed
