Surfer: There's sand in the glove box. And a crab.
Mechanic worried: A crab?
Surfer happy: He says he always paid his rent.
