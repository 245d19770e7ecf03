Left Mechanic
ShowSkipButton
Farmer worried: That can't be my Dusty. I can see my face in him!
Mechanic: That's called paint.
Farmer happy: He shines so much that the rooster salutes him!
Mechanic: And the geese?
Farmer: Moved into the tractor. I'll bring it on Monday.
Mechanic happy: Of course you will. Off to the fair, you two!
