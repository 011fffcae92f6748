"""Draws the lands of the three camps: their map, its seven cities, and the view of each contested one, res/art/camp/."""
import math
import random

import world_scenery
from city_art import moved, save
from city_art_parts import blossom, pine, tent, tree, willow
from world_places import GROUND, castle
from world_scenery import peak

W, H = 1280, 720
DEFS = GROUND + world_scenery.rock_defs()
# The place of each city in CityBattle_panel_03.xml, y up, and the look of its castle.
CITIES = {1001: (1060, 540, 5), 1002: (780, 120, 6), 1003: (190, 350, 7), 2001: (1010, 300, 4), 2002: (450, 170, 3), 2003: (630, 560, 3), 2004: (690, 345, 5)}
ROADS = [(1001, 2001), (1001, 2003), (1002, 2001), (1002, 2002), (1003, 2002), (1003, 2003), (2001, 2002), (2001, 2003), (2002, 2003), (2004, 2001), (2004, 2002), (2004, 2003)]
CAMPS = {1001: "#33506b", 1002: "#b8322a", 1003: "#2a2a30"}


def whole(name, top, bottom, shapes, defs=""):
    land = f'<linearGradient id="land" x2="0" y2="1"><stop stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'
    save(f"camp/{name}", W, H, H, moved(-W / 2, 0, f'<rect width="{W}" height="{H}" fill="url(#land)"/>{shapes}'), DEFS + land + defs)


def stroke(way, colour, width, more=""): return f'<path d="{way}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" {more}/>'
def river(way, width): return stroke(way, "#d9d2a8", width + 10) + stroke(way, "#7fa9ad", width) + stroke(way, "#a9cbc8", width / 3)
def back_to_front(things): return "".join(shapes for _, shapes in sorted(things, key=lambda thing: thing[0]))


def camp_map():
    rng = random.Random(7)
    spots = {city: (x, H - y + 28) for city, (x, y, _) in CITIES.items()}
    out = "".join(f'<ellipse cx="{spots[city][0]}" cy="{spots[city][1]}" rx="330" ry="230" fill="url(#camp{city})"/>' for city in CAMPS)
    out += river("M-20 560C160 600 260 470 400 420S520 290 700 290S900 360 1060 310S1240 330 1300 300", 18) + river("M1300 520C1140 560 1000 520 930 600S900 700 860 740", 13)
    taken = list(spots.values())
    for a, b in ROADS:
        (x0, y0), (x1, y1) = spots[a], spots[b]
        way = f"M{x0} {y0}L{x1} {y1}"
        out += stroke(way, "#f1e6cb", 9, 'opacity=".75"') + stroke(way, "#8a6a44", 2.5, 'stroke-dasharray="9 9"')
        taken += [(x0 + (x1 - x0) * i / 8, y0 + (y1 - y0) * i / 8) for i in range(9)]
    things = []
    for seed in range(420):
        x, y = rng.randrange(W), rng.randrange(40, H + 30)
        room = min(math.hypot(x - a, y - b) for a, b in taken)
        if room > 135 and seed % 2: things.append((y, peak(seed, x, y, rng.randint(50, 80), rng.randint(50, 90), rng.choice(("blue", "green")), trees=False)))
        elif room > 70: things.append((y, moved(x, y, rng.choice((pine, tree))(0.7))))
    tints = "".join(f'<radialGradient id="camp{city}"><stop stop-color="{colour}" stop-opacity=".4"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>' for city, colour in CAMPS.items())
    whole("map", "#cfc89c", "#bcc08a", out + back_to_front(things), tints)


def view(city, top, bottom, plant, water):
    rng = random.Random(city)
    out = river(water, 44) if water else ""
    out += stroke("M470 520Q380 600 240 740", "#e3d6ac", 30, 'opacity=".8"')
    things = [(470, moved(570, 470, castle(CITIES[city][2]), 1.05))]
    things += [(y, peak(city + x, x, y, rng.randint(110, 160), rng.randint(110, 170), "blue")) for x in range(0, W + 1, 120) for y in [rng.randint(170, 230)]]
    for _ in range(110):
        x, y = rng.randrange(W), rng.randrange(250, H)
        if abs(x - 570) / 2 + abs(y - 470) > 175: things.append((y, moved(x, y, rng.choice((plant, plant, pine))(1.3))))
    things += [(y, moved(x, y, tent(), 1.5)) for x, y in ((850, 520), (905, 548), (800, 566))]
    whole(f"scene_{city}", top, bottom, out + back_to_front(things))


if __name__ == "__main__":
    camp_map()
    for city, (_, _, step) in CITIES.items(): save(f"camp/city_{city}", 220, 170, 54, moved(0, 0, castle(step), 0.42), DEFS)
    view(2001, "#c9d2b4", "#a9b87c", willow, "M1300 300C1000 320 1060 560 860 740")
    view(2002, "#d2d6ae", "#9fb573", blossom, "")
    view(2003, "#cfcab0", "#b9ad7c", pine, "")
    view(2004, "#cdd5b8", "#b0ba7e", tree, "M-20 300C300 260 700 250 1300 420")
