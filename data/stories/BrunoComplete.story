Left Mechanic
ShowSkipButton
Mechanic: Ready? One, two…
OpenHinge Motor_hinge
Singer happy: That's my Bruno! A perfect low C!
ShowPhone Ringing
HidePhone
Singer worried: They heard him. All the way down the street.
Mechanic worried: And?
Singer happy: They want an encore!
CloseHinge Motor_hinge
