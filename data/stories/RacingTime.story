# Introduces the racing event.
Racer: Hey, Robin! One road, one flag, and a lot of cars. Are you in?
Mechanic: What do I have to do?
Racer: What you do best: win levels. Every one brings your car closer to the flag.
Racer happy: The fastest three get a prize. I'll wave when I overtake you!
