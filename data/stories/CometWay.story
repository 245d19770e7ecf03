Left Mechanic
ShowSkipButton
Racer worried: My crew changes four wheels in two seconds.
Mechanic: And how long do they stay on?
Racer happy: Nearly as long!
