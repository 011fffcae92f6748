"""The world map, the wars, activities, the tutorial and all tips: writes their tables, texts, pictures and needs."""
import lands_events
import lands_guide
import lands_help
import lands_map
import lands_monsters
import lands_tips
import lands_wars
import rows

for part in (lands_help, lands_tips, lands_map, lands_monsters, lands_guide):
    part.write()
for part in (lands_wars, lands_events):
    part.write(lands_map.picture)
