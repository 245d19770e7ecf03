Left Mechanic
ShowSkipButton
Baker: I brought cookies. For strength!
Mechanic worried: This one is hard as a brake pad.
Baker happy: Oh. That IS a brake pad. The cookies are on the seat.
