"""Lays out the three battle maps: the guild war's fortress, the gates of a city, and the inside of that city. For
each it writes the table of its areas and their templates (res/worldmap/mapRes/), one ground picture, a plan for the
strategic map, and the signs on that plan. For the guild war it also writes the fogs.

The places of gates and engines come from lands_wars.py; the walls leave room for them. Rectangles are (x0, y0, x1,
y1) in tiles, both ends included.
"""
import json
import math
import os
import random

import lands_wars
from city_art import ART
from world_scenery import GRASS

RES = os.path.join(ART, "..")
SIZE, AREA = 84, 12
FIRST, LAST = 9, 74  # outside these there are hills
WOODS = ["pines_1", "pines_2", "leaves_1", "leaves_2", "hill", "autumn"]
SIGNS = {"gate": (302, 401), "ladder": (304, 403), "ram": (301, 402), "crossbow": (303, 405), "catapult": (305, 404), "base": (306,), "camp": (308,)}
FOG_MIDDLES = [(36, 70), (60, 57), (35, 48), (27, 25), (51, 25)]  # as in BattleMap.cpp


def tiles(x0, y0, x1, y1): return [(x, y) for x in range(x0, x1 + 1) for y in range(y0, y1 + 1)]
def world(name): return f"worldmap/scenery/{name}.png"
def siege(name): return f"siege/{name}.png"
def axis(rect): return "x" if rect[1] == rect[3] else "y"


class Land:
    def __init__(self, name, first, places, zones, inside, camps=(), bastions=()):
        """`places`: (x, y, element); `zones`: their rectangles; `inside`: what lies within walls, and the `bastions` before them; `camps`: more middles
        around which homes stand."""
        self.name, self.first, self.zones, self.inside, self.rng = name, first, zones, [*inside, *bastions], random.Random(name)
        self.places, self.bastions = places, bastions
        self.things, self.flat, self.walls, self.roads = {}, {}, [], []
        self.gates = [(x - 1, y - 1) for x, y, element in places if element // 100 in (302, 401)]
        self.towers = {(x, y) for x, y, element in places if element // 100 in (303, 405)}
        self.engines = [(x, y) for x, y, element in places]
        self.camps = [(x - 1, y - 1) for x, y, element in places if element // 100 == 308] + list(camps)

    def within(self, tile): return any(x0 <= tile[0] <= x1 and y0 <= tile[1] <= y1 for x0, y0, x1, y1 in self.inside)

    def is_open(self, tile):
        """Keeps the places of homes and engines free of things that take a tile."""
        return any(max(abs(tile[0] - x), abs(tile[1] - y)) <= far for spots, far in ((self.camps, 7), (self.engines, 4)) for x, y in spots)

    def put(self, tile, picture):
        if tile not in self.things and tile not in self.flat and not self.is_open(tile): self.things[tile] = picture

    def wall(self, *rect):
        self.walls.append(rect)
        for tile in tiles(*rect):
            if any(math.dist(tile, gate) < 1.5 for gate in self.gates): self.flat[tile] = None
            elif tile in self.towers or self.things.get(tile) == siege("tower"): self.things.setdefault(tile, siege("wall_" + axis(rect)))
            elif tile in (rect[:2], rect[2:]): self.things[tile] = siege("tower")
            else: self.things[tile] = siege("wall_" + axis(rect) + ("_flag" if sum(tile) % 4 == 0 else ""))

    def ring(self, *corners):
        for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]): self.wall(min(ax, bx), min(ay, by), max(ax, bx), max(ay, by))

    def road(self, *rect):
        self.roads.append(rect)
        for tile in tiles(*rect):
            if tile not in self.things: self.flat.setdefault(tile, self.paving() if self.within(tile) else siege("track_" + axis(rect)))

    def house(self): return self.rng.choice([siege(f"houses_{i}") for i in (1, 2, 3, 4, 1, 2, 3, 4)] + [siege("hall"), world("blossom")])
    def paving(self): return siege(f"paving_{self.rng.randint(1, 2)}")

    def square(self, x, y, far):
        for tile in tiles(x - far, y - far, x + far, y + far): self.flat[tile] = self.paving()

    def border(self, *rect):
        for tile in tiles(*rect):
            if tile not in self.things and tile not in self.flat: self.things[tile] = siege("stakes_" + axis(rect))

    def settle(self, houses):
        """Streets with houses inside the walls, camps and small woods outside, hills all around."""
        rng = self.rng
        for tile in tiles(0, 0, SIZE - 1, SIZE - 1):
            x, y = tile
            beyond = max(FIRST - min(tile), max(tile) - LAST)
            if beyond > 2 and x % 2 and y % 2:
                for behind in ((x - 1, y), (x, y - 1), (x - 1, y - 1)): self.things[behind] = ""
                self.things[tile] = world(rng.choice(("mountain_1", "mountain_2")))
            elif beyond > 0 and rng.random() < 0.8: self.things.setdefault(tile, world(rng.choice(WOODS)))
            elif self.within(tile):
                if x % 3 and y % 3 and random.Random(x // 3 * 99 + y // 3).random() < houses:
                    self.put(tile, self.house())
            elif rng.random() < 0.07: self.put(tile, rng.choice([siege("tents"), siege("tents"), siege("stores"), world("copse_1"), world("copse_2"), world("boulders"), world("pines_2")]))
            if tile in self.things or tile in self.flat or beyond > 0: continue
            near_wall = any(x0 - 4 <= x <= x1 + 4 and y0 - 4 <= y <= y1 + 4 for x0, y0, x1, y1 in self.walls)
            if near_wall and rng.random() < 0.16: self.flat[tile] = siege(f"litter_{rng.randint(1, 2)}")
            elif rng.random() < (0.22 if self.within(tile) else 0.5): self.flat[tile] = world(f"meadow_{rng.choice((1, 2, 7, 8, 8))}")
        return self

    # ---- files
    def template(self, ax, ay):
        def local(what): return sorted(((x - ax * AREA, y - ay * AREA, picture) for (x, y), picture in what.items() if (x // AREA, y // AREA) == (ax, ay) and picture is not None), key=lambda t: (t[0] + t[1], t[0]))
        def rows(items): return json.dumps(items, separators=(",", ":"))
        return f'{{"growth": {rows([[x + 1, y + 1, picture] for x, y, picture in local(self.flat)])},\n"layer_1": {rows(local(self.things))}}}\n'

    def save(self):
        """All three maps use the first map's outermost areas."""
        table = [[(self.first if 0 < min(x, y) and max(x, y) < 6 else 100) + y * 7 + x for x in range(7)] for y in range(7)]
        for y, row in enumerate(table):
            for x, number in enumerate(row):
                if number >= self.first: write(f"worldmap/mapRes/map_{number}.json", self.template(x, y))
        write(f"worldmap/mapRes/{self.name}.json", json.dumps(table, separators=(",", ":")) + "\n")
        write(f"art/worldmap/ground_{self.name}.svg", picture(2016, f'<rect width="168" height="84" fill="#8fa06e"/>{ON_GROUND}{self.ground()}</g>'))
        write(f"art/siege/plan_{self.name}.svg", picture(840, f"{ON_GROUND}{self.plan()}</g>"))

    def ground(self):
        rng = random.Random(self.name)
        def blots(count, tones, low, high, where): return "".join(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{rng.uniform(low, high):.1f}" fill="url(#{rng.choice(tones)})"/>' for x, y in (where() for _ in range(count)))
        def anywhere(): return rng.uniform(4, 80), rng.uniform(4, 80)
        def around(spots, far): return lambda: tuple(at + 0.5 + rng.uniform(-far, far) for at in rng.choice(spots))
        out = box((5, 5, 78, 78), GRASS) + blots(420, ("gold", "moss", "moss", "sage"), 1, 3.4, anywhere)
        out += blots(260, ("earth", "earth", "mud"), 1, 2.6, around([tile for wall in self.walls for tile in tiles(*wall)], 2.5))
        out += "".join(box(rect, "#bdb48c", ' fill-opacity=".75"') for rect in self.inside) + blots(260, ("gold", "sage", "earth"), 0.8, 2.4, anywhere)
        out += blots(22 * len(self.camps), ("earth",), 1.2, 3, around(self.camps, 4.5)) + blots(6 * len(self.engines), ("earth", "mud"), 0.8, 2, around(self.engines, 2))
        return out + blots(420, ("earth",), 0.7, 1.1, around([tile for road in self.roads for tile in tiles(*road)], 0.2))

    def plan(self):
        out = box((0, 0, 83, 83), "#6f8560") + box((FIRST, FIRST, LAST, LAST), "#b3bd8a") + "".join(box(rect, "#dccfa4") for rect in self.inside)
        out += "".join(box(rect, "#ffffff", f' fill-opacity="{0.1 + i % 2 * 0.14:.2f}" stroke="#7a6440" stroke-width=".25" stroke-dasharray="1 .7"') for i, rect in enumerate(self.zones))
        out += "".join(box(rect, "#e4dbba") for rect in self.bastions) + "".join(box(rect, "#f1e6cb") for rect in self.roads)
        for (x, y), what in self.things.items():
            if "houses" in what or "hall" in what: out += box((x, y, x, y), "#8a8f88", ' fill-opacity=".6"')
            elif "mountain" in what: out += f'<path d="M{x} {y + 1.6}L{x - 1.4} {y - 1.4}L{x + 1.6} {y}Z" fill="#4f6a58" stroke="#c9d3b8" stroke-width=".12"/>'
        out += "".join(box(rect, "#5b4a40", ' stroke="#2a1814" stroke-width=".2"') for rect in self.walls)
        out += "".join(box((x - 1, y - 1, x + 1, y + 1), "#b8322a", ' stroke="#2a1814" stroke-width=".3"') for x, y in self.gates)
        return out + '<rect x=".3" y=".3" width="83.400" height="83.400" fill="none" stroke="#7a5a2e" stroke-width=".6"/>'

    def signs(self, wide):
        """The things on a plan of that width. Gates come first, and the others leave room for them."""
        size, spots, out = 26, [], ""
        for sign, kinds in SIGNS.items():
            for x, y, element in self.places:
                if element // 100 not in kinds: continue
                spot = wide * (84 + x - y) / 168, wide * (167 - x - y) / 336
                for other in spots:
                    if (far := math.dist(spot, other)) < size: spot = [b + (a - b) * size / far for a, b in zip(spot, other)]
                spots.append(spot)
                out += (f'    <panel w="{size}" h="{size}" x="{spot[0]:.0f}" y="{spot[1]:.0f}" anchor="center" fill="lacquer" radius="{size // 2}">'
                        f'<label style="badge" text="@guild_war_sign_{sign}" at="center"/></panel>\n')
        write(f"layout/plan_{self.name}_signs.xml", "<!-- Gates and engines on their plan; written by tools/content/art/battle_land.py. -->\n"
              f'<layout w="{wide}" h="{wide // 2}">\n{out}</layout>\n')


ON_GROUND = '<g transform="matrix(1 .5 -1 .5 84 0)">'
TONES = {"gold": "#c9c07c", "moss": "#7f9a5c", "sage": "#b3c396", "earth": "#c7b483", "mud": "#ad9a6c"}


def box(rect, fill, more=""): return f'<rect x="{rect[0]}" y="{rect[1]}" width="{rect[2] - rect[0] + 1}" height="{rect[3] - rect[1] + 1}" fill="{fill}"{more}/>'
def fading(name, colour, strength): return f'<radialGradient id="{name}"><stop offset=".2" stop-color="{colour}" stop-opacity="{strength}"/><stop offset=".75" stop-color="{colour}" stop-opacity="{strength / 4:.2f}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>'


def picture(wide, body):
    defs = "".join(fading(name, colour, 0.55) for name, colour in TONES.items())
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{wide}" height="{wide // 2}" viewBox="0 0 168 84"><defs>{defs}</defs>\n{body}\n</svg>\n'


def write(name, text):
    os.makedirs(os.path.dirname(f"{RES}/{name}"), exist_ok=True)
    with open(f"{RES}/{name}", "w") as out: out.write(text)


def fog(number, zone, middle):
    """Clouds over a zone, which are thinner near its walls. The layout's origin is the middle of the zone."""
    rng, (x0, y0, x1, y1) = random.Random(number), zone
    def puff(x, y, r, tone): return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r:.1f}" fill="url(#{tone})"/>'
    body = box((x0 + 3, y0 + 3, x1 - 3, y1 - 3), "#cfd4d0", ' fill-opacity=".3"')
    body += "".join(puff(x + rng.uniform(0, 1), y + rng.uniform(0, 1), rng.uniform(2, 2.8), "a") for x in range(x0 + 2, x1 - 1, 2) for y in range(y0 + 2, y1 - 1, 2))
    body += "".join(puff(rng.uniform(x0 + 2, x1 - 1), rng.uniform(y0 + 2, y1 - 1), rng.uniform(0.8, 2), rng.choice("bbc")) for _ in range((x1 - x0) * (y1 - y0) // 3))
    left, top, wide = x0 - y1 - 1, (x0 + y0) / 2, x1 - x0 + y1 - y0 + 2
    write(f"art/worldmap/fog_{number}.svg", f'<svg xmlns="http://www.w3.org/2000/svg" width="640" height="320" viewBox="{left} {top:g} {wide} {wide / 2:g}"><defs>'
          f'{fading("a", "#d5dad6", 0.85)}{fading("b", "#f6f6ee", 0.7)}{fading("c", "#9fa9ad", 0.45)}</defs><g transform="matrix(1 .5 -1 .5 0 0)">{body}</g></svg>\n')
    x, y = (left + wide / 2 - (middle[0] - middle[1])) * 128, ((sum(middle) + 1) / 2 - top - wide / 4) * 128
    write(f"layout/fog_0{number}.xml", f'<!-- The fog over zone {number} of the guild war; written by tools/content/art/battle_land.py. -->\n<layout w="0" h="0">\n'
          f'    <image name="scale_node" path="worldmap/fog_{number}.png" w="{wide * 128}" h="{wide * 64}" x="{x:g}" y="{y:g}" anchor="center" opacity="235"/>\n</layout>\n')


def fortress():
    """The attackers gather in zones 1 and 2. Gate A or the ladder leads into 3, gate B into 4, gate C to the base."""
    zones = [(10, 59, 49, 79), (54, 41, 76, 74), (17, 41, 52, 57), (15, 13, 39, 39), (41, 13, 66, 39)]
    land = Land("guildwar", 100, [place[2:5] for place in lands_wars.guild_places()], zones, [(16, 14, 65, 40), (16, 40, 53, 58)])
    land.ring((16, 14), (65, 14), (65, 40), (16, 40))
    for rect in ((40, 14, 40, 40), (16, 40, 16, 58), (16, 58, 53, 58), (53, 40, 53, 58)): land.wall(*rect)
    for rect in ((36, 46, 36, 71), (28, 46, 52, 46), (28, 24, 28, 46), (28, 24, 54, 24), (57, 43, 57, 67), (36, 67, 57, 67)): land.road(*rect)
    land.square(54, 21, 3)
    land.border(53, 59, 53, 71)
    clouded = zones[:4] + [(43, 13, 66, 39)]  # the title of gate C lies on the far side of its wall
    for number, (zone, middle) in enumerate(zip(clouded, FOG_MIDDLES), 1): fog(number, zone, middle)
    return land.settle(0.5)


def city_places(part): return [place[4:7] for place in lands_wars.city_places() if place[2] == part]


def gates():
    """Each camp has a gate of its own to break, and beside it a bastion to climb; zone 4 is the city."""
    zones = [(10, 12, 22, 44), (23, 45, 57, 62), (58, 12, 73, 44), (24, 13, 56, 43)]
    bastions = [(19, 28, 23, 34), (29, 44, 36, 50), (57, 30, 63, 37)]
    land = Land("citybattle_1", 200, city_places(1), zones, [(23, 12, 57, 44)], [(14, 27), (40, 56), (68, 28), (40, 28)], bastions)
    land.ring((23, 12), (57, 12), (57, 30), (63, 30), (63, 37), (57, 37), (57, 44), (36, 44), (36, 50), (29, 50), (29, 44), (23, 44), (23, 34), (19, 34), (19, 28), (23, 28))
    for rect in ((10, 23, 40, 23), (40, 24, 74, 24), (41, 16, 41, 74)): land.road(*rect)
    land.square(41, 24, 2)
    for rect in ((10, 44, 22, 44), (58, 44, 74, 44)): land.border(*rect)
    return land.settle(0.75)


def streets():
    """Five squares to hold. The attackers come from the left corner, the defenders from the right one."""
    squares = [(41, 41), (28, 41), (41, 28), (54, 41), (41, 54)]
    camps = [(27, 55), (55, 27)]
    land = Land("citybattle_2", 300, city_places(2), [(x - 6, y - 6, x + 4, y + 4) for x, y in squares + camps], [(17, 17, 65, 65)], [(x - 1, y - 1) for x, y in squares + camps])
    land.is_open = lambda tile: any(x0 <= tile[0] <= x1 and y0 <= tile[1] <= y1 for x0, y0, x1, y1 in land.zones)
    land.ring((17, 17), (65, 17), (65, 65), (17, 65))
    for at in (27, 40, 54): land.road(18, at, 64, at), land.road(at, 18, at, 64)
    for x, y in squares: land.square(x - 1, y - 1, 3)
    for x0, y0, x1, y1 in land.zones:
        for tile in tiles(x0 - 1, y0 - 1, x1 + 1, y1 + 1): land.put(tile, land.house())  # a row of houses between two squares
    return land.settle(0.95)


if __name__ == "__main__":
    for plan, wide in ((fortress, 1200), (gates, 1240), (streets, 1440)):
        land = plan()
        land.save()
        land.signs(wide)
