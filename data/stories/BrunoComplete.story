Mechanic: Ready? One, two…
Singer happy: That's my Bruno! A perfect low C!
ShowPhone Ringing The neighbours
HidePhone
Singer worried: They heard him. All the way down the street.
Mechanic worried: And?
Singer happy: They want an encore!
