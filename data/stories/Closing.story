# No car is left.
Left Mechanic
ShowSkipButton
Mechanic: Nine cars. I have never seen the hall so empty.
Baker happy: Then there is room for a party!
Captain happy: Three cheers for the garage that never says no!
MoveActorOut Captain
ShowPhone Ringing
ChangePhoneState CallInProgress
Chief: Robin? I found a barn. You won't believe what's in it…
HidePhone
Mechanic happy: Pass me the wrench!
