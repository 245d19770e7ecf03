Left Mechanic
ShowSkipButton
ShowProp Tree
Ranger: Sorry about the mud. And the moss. And the tree.
Mechanic worried: There's a tree on your back seat.
Ranger: That's Kevin. He grew up there.
Ranger worried: Scout pulled half the valley out of the snow. Now he can't even pull himself.
Mechanic: Everybody needs a garage some day.
Ranger happy: Kevin agrees. Look, he's nodding!
Mechanic happy: That's the draught. Let's begin with that.
HideProp Tree
