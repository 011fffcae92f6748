"""Everything of the home city: buildings, prices, research, the lord, soldiers, equipment, items and buffs."""
import city_buffs
import city_buildings
import city_economy
import city_equipment
import city_items
import city_lord
import city_research
import city_troops
import rows

for part in (city_buffs, city_buildings, city_economy, city_research, city_lord, city_troops): part.write()
city_items.write(returned=city_equipment.write())
