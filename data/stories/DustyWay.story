Left Mechanic
ShowSkipButton
Farmer: I found the old manual! Well, the half that the goat left.
Mechanic: What does it say?
Farmer happy: "…and that is why you must never do it."
Mechanic worried: Do what?
Farmer: Ask the goat.
