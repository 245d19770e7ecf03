Left Mechanic
ShowSkipButton
Mechanic: What does this red button do?
ShowPhone Ringing
HidePhone
Professor happy: It makes every phone in town ring. I don't know why.
