# Introduces the season battle.
Chief: Psst, Robin! There's a duel tonight, out in the desert.
Mechanic: A duel? With wrenches?
Chief: With cars! You match the pieces, and your car does the rest.
Racer happy: I've beaten everybody there. Come and try!
