Left Mechanic
ShowSkipButton
Mechanic: There's a drawing in the glove box. A pink truck.
Chief happy: You were five. You said that one day you would paint her like that.
