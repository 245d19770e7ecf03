Left Mechanic
ShowSkipButton
Captain happy: Shiver my spark plugs! She sails!
Mechanic: She drives, Captain. On roads. Dry ones.
ShowPhone NewMessage
HidePhone
Captain: My wife asks if she has two seats.
Captain happy: Two seats, Martha! And the sunset is at eight!
Mechanic happy: Belts on, Captain. And mind the tide!
