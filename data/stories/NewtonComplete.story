Left Mechanic
ShowSkipButton
OpenHinge Dome_hinge
Professor happy: Wings! I always said he would fly!
Mechanic worried: Those are the doors. Please don't try.
CloseAllHinges
Professor: Then I shall travel into the future by road. One second per second!
