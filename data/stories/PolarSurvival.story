# Introduces the polar survival event.
Professor: There you are! My expedition sets out across the polar ice. Many cars, and very thin ice.
Mechanic worried: How thin?
Professor: Lose a level, and you'll hear it.
Professor happy: Win them all in a row, and you share the treasure with all who made it across!
