"""Lays out the land of the world map: res/worldmap/mapRes/map_N.json with the scenery of each area, the ground below
it in res/art/worldmap/ground_N.svg, and world.json with the layout for each of the 103 x 103 areas.

An area has 12 x 12 tiles; x runs to the lower right, y to the lower left. Any two inner areas fit beside each other:
a road in each direction and a river along x meet the sides at the same places, and the meadows near the sides are the
same everywhere.
"""
import json
import math
import os
import random

import world_scenery
from city_art import ART
from world_scenery import GRASS, SHORE, WATER, glow

MAPS = os.path.join(ART, "../worldmap/mapRes")
SIZE = 12
ROAD_X, ROAD_Y, RIVER = 3.5, 6.5, 9.5  # where the road along x (its y), the road along y (its x) and the river (its y) leave an area


# ---- ways through an area
def curve(points, bends=24):
    """A soft line through these points."""
    out = []
    for i in range(len(points) - 1):
        a, b, c, d = (points[min(max(i + k, 0), len(points) - 1)] for k in (-1, 0, 1, 2))
        for s in range(bends):
            t = s / bends
            out.append(tuple(0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    return out + [points[-1]]


def way(points): return "M" + "L".join(f"{x:.2f} {y:.2f}" for x, y in points)


def distance(point, line):
    best = 99
    for (ax, ay), (bx, by) in zip(line, line[1:]):
        dx, dy = bx - ax, by - ay
        t = min(1, max(0, ((point[0] - ax) * dx + (point[1] - ay) * dy) / (dx * dx + dy * dy or 1)))
        best = min(best, math.hypot(point[0] - ax - t * dx, point[1] - ay - t * dy))
    return best


def through(rng, place, along, wild, middle=()):
    """A way from side to side, straight at both ends. `middle` is its distance from the straight line in between."""
    if not middle: middle = [(3.2, rng.uniform(-wild, wild)), (6, rng.uniform(-wild, wild)), (8.8, rng.uniform(-wild, wild))]
    ease = lambda t: (t := min(1, max(0, t))) * t * (3 - 2 * t)
    points = [(u, place + v * ease(u / 2.6) * ease((SIZE - u) / 2.6)) for u, v in curve([(-1, middle[0][1]), *middle, (SIZE + 1, middle[-1][1])])]
    return points if along == "x" else [(v, u) for u, v in points]


class Area:
    """The contents of an area: ways on the ground, and the scenery that takes tiles."""

    def __init__(self, number, edge=""):
        self.number, self.edge, self.rng = number, edge, random.Random(number * 77)
        self.things, self.taken, self.blocked = [], {}, set()
        self.roads, self.rivers, self.lakes, self.washes = [], [], [], []

    def tiles(self): return [(x, y) for x in range(SIZE) for y in range(SIZE)]

    def near(self, tile, lines): return min((distance((tile[0] + 0.5, tile[1] + 0.5), line) for line in lines), default=99)

    def put(self, x, y, what, side=1):
        """Puts a thing on that front tile and the ones behind it."""
        spots = [(x - i, y - j) for i in range(side) for j in range(side)]
        if any(s in self.taken or s in self.blocked or min(s) < 0 or max(s) >= SIZE for s in spots): return False
        for s in spots: self.taken[s] = ""
        self.taken[x, y] = self.rng.choice(("shore_1", "shore_2")) if side == 1 and self.near((x, y), self.rivers) < 1 else what
        if what in TALL and not self.edge:
            for behind in ((x - side, y - side), (x - side, y - 1), (x - 1, y - side)) if side > 1 else ((x - 1, y - 1),): self.put(*behind, self.rng.choice(PINES))
        return True

    def free(self): return [t for t in self.tiles() if t not in self.taken]

    def roomy(self, tile):
        """Whether the tile belongs to 2 x 2 free tiles. The tiles of the next area count as free."""
        return any(all((tile[0] + a + i, tile[1] + b + j) not in self.taken for i in (0, 1) for j in (0, 1)) for a in (-1, 0) for b in (-1, 0))

    def cluster(self, start, count, kinds):
        """Scenery that grows over neighbouring tiles."""
        todo, done = [start], 0
        while todo and done < count:
            tile = todo.pop(self.rng.randrange(len(todo)))
            if self.put(*tile, self.rng.choice(kinds)):
                done += 1
                todo += [(tile[0] + a, tile[1] + b) for a, b in ((1, 0), (-1, 0), (0, 1), (0, -1))]

    def water(self):
        """The river's tiles are taken by what floats on them; a bridge stands where the road crosses."""
        for tile in self.tiles():
            if self.near(tile, self.rivers) < 0.58:
                self.taken[tile] = self.rng.choice(("lotus", "rapids", "boat", "", "", "", "")) if self.near(tile, self.rivers) < 0.24 else ""
        for tile in self.tiles():
            if self.near(tile, self.roads) < 0.62: self.blocked.add(tile)

    def tidy(self, fillers):
        """Single free tiles between woods are useless, so they become woods."""
        for tile in self.free():
            if not self.roomy(tile): self.put(*tile, self.rng.choice(fillers))


# ---- the inner areas: ways, then groups of scenery (where they begin, how many tiles, of what)
PINES, LEAVES, FARMS, HAMLETS = ["pines_1", "pines_2", "pines_1", "leaves_2"], ["leaves_1", "leaves_2", "copse_1"], ["farm_1", "farm_2", "farm_3", "farm_4"], ["hamlet_1", "hamlet_2"]
TALL = {"mountain_1", "mountain_2", "pillars", "pagoda"}  # would hide things that the game puts behind them, so they only stand among woods
SINGLE = ["copse_1", "copse_2", "copse_3", "boulders", "copse_1", "copse_4"]
INNER = {
    44: dict(river=((3, 0.6), (6, -0.9), (8.8, 0.3)), big=((2, 2, "mountain_1"),), groups=(((0, 6), 7, FARMS), ((9, 1), 6, PINES), ((3, 7), 1, ["hamlet_1"]), ((10, 6), 5, LEAVES), ((4, 11), 4, PINES), ((11, 11), 2, ["hill"]))),
    45: dict(river=((3, -0.8), (6, -0.4), (8.8, 0.9)), big=((10, 2, "lake"), (2, 6, "mountain_2")), groups=(((1, 1), 7, PINES), ((9, 6), 5, ["blossom", "blossom", "copse_1"]), ((8, 0), 1, ["pagoda"]), ((5, 11), 5, LEAVES), ((11, 11), 3, FARMS))),
    46: dict(river=((3, 0.9), (6, 0.9), (8.8, -0.5)), big=((3, 1, "mountain_2"), (11, 6, "mountain_1")), groups=(((0, 5), 6, PINES), ((9, 0), 5, ["pines_2", "hill", "boulders"]), ((2, 7), 3, LEAVES), ((4, 7), 1, ["tower"]), ((10, 11), 4, PINES))),
    47: dict(river=((3, -0.5), (6, 0.7), (8.8, 0.9)), big=(), groups=(((1, 1), 8, FARMS), ((4, 1), 1, ["hamlet_2"]), ((9, 1), 6, FARMS), ((11, 2), 1, ["hamlet_1"]), ((2, 6), 6, LEAVES), ((10, 6), 5, ["bamboo", "bamboo", "copse_2"]), ((2, 11), 4, PINES), ((8, 11), 2, ["pond"]))),
    56: dict(river=((3, 0.3), (6, 0.8), (8.8, 0.2)), big=(), groups=(((1, 1), 5, ["pillars", "pillars", "pines_2"]), ((9, 1), 5, ["pillars", "hill", "pines_1"]), ((1, 6), 6, ["bamboo", "leaves_2"]), ((9, 6), 6, PINES), ((4, 7), 1, ["shrine"]), ((3, 11), 4, ["pines_1", "pillars"]))),
    57: dict(river=((3, 0.9), (6, 0.2), (8.8, -0.8)), big=((3, 6, "lake"),), groups=(((2, 1), 7, PINES), ((9, 1), 1, ["ruin"]), ((11, 1), 4, ["boulders", "copse_2"]), ((9, 6), 6, ["autumn", "autumn", "leaves_2"]), ((1, 11), 4, LEAVES), ((10, 11), 4, FARMS))),
    58: dict(river=((3, -0.9), (6, 0.5), (8.8, 0.4)), big=((10, 2, "mountain_2"),), groups=(((1, 1), 7, ["leaves_1", "blossom", "blossom"]), ((2, 6), 7, FARMS), ((4, 6), 1, ["hamlet_2"]), ((10, 6), 5, PINES), ((3, 11), 4, ["autumn", "leaves_1"]), ((11, 11), 1, ["traders"]))),
    59: dict(river=((3, 0.4), (6, -0.7), (8.8, -0.9)), big=((2, 7, "mountain_1"),), groups=(((1, 0), 6, LEAVES), ((4, 1), 1, ["traders"]), ((9, 0), 7, PINES), ((11, 4), 4, ["hill", "pines_2"]), ((4, 11), 6, FARMS), ((9, 11), 3, PINES), ((9, 5), 2, ["copse_1"]))),
    60: dict(river=((3, 0.8), (6, -0.5), (8.8, 0.7)), big=((11, 7, "mountain_2"),), groups=(((1, 1), 6, ["autumn", "pines_2", "leaves_2"]), ((9, 1), 7, FARMS), ((10, 2), 1, ["hamlet_1"]), ((1, 6), 6, PINES), ((4, 6), 1, ["pond"]), ((2, 11), 5, ["blossom", "copse_1", "leaves_1"]))),
    61: dict(river=((3, -0.6), (6, -0.9), (8.8, -0.2)), big=((2, 2, "lake"), (10, 2, "mountain_1")), groups=(((1, 6), 6, ["pines_1", "boulders", "hill"]), ((4, 6), 1, ["ruin"]), ((9, 5), 6, LEAVES), ((2, 11), 5, PINES), ((10, 11), 4, ["bamboo", "leaves_2"]), ((5, 0), 1, ["copse_2"]))),
}


def inner(number):
    area, plan = Area(number), INNER[number]
    rng = area.rng
    area.rivers = [through(rng, RIVER, "x", 0, plan["river"])]
    area.roads = [through(rng, ROAD_X, "x", 0.9), through(rng, ROAD_Y, "y", 0, ((3, rng.uniform(-0.8, 0.8)), (5.6, rng.uniform(-0.6, 0.6)), (7.4, 0), (10.6, 0)))]
    fill(area, plan)
    return area


def fill(area, plan):
    area.water()
    crossing = [t for t in area.taken if t in area.blocked and area.near(t, area.rivers) < 0.58]
    if crossing: area.taken[min(crossing, key=lambda t: min(math.hypot(t[0] + 0.5 - x, t[1] + 0.5 - y) for x, y in area.roads[-1]) + area.near(t, area.rivers))] = "bridge"
    for x, y, what in plan["big"]: any(area.put(*tile, what, 2) for tile in sorted(area.tiles(), key=lambda t: math.dist(t, (x, y))))
    for start, count, kinds in plan["groups"]: area.cluster(start, count, kinds)
    area.tidy(SINGLE)
    while len(area.free()) > 84:
        area.cluster(area.rng.choice(area.free()), area.rng.randrange(1, 4), area.rng.choice((PINES, LEAVES, SINGLE, SINGLE, plan["groups"][0][2])))
        area.tidy(SINGLE)


# ---- the edges: beyond them lie mountains and mist
CORNERS = {"x-": "0 0", "x+": "3072 1536", "y-": "3072 0", "y+": "0 1536"}  # of an area's picture, outside the map
EDGES = {34: "x-", 35: "x+", 36: "x+ y-", 37: "y-", 38: "x- y-", 39: "y+", 40: "x- y+", 41: "x+ y+"}


def depth(tile, edge):
    """The number of tiles to the edge of the world."""
    x, y = tile
    return min([{"x-": x, "x+": SIZE - 1 - x, "y-": y, "y+": SIZE - 1 - y}[side] for side in edge.split()])


def border(number):
    edge = EDGES[number]
    area = Area(number, edge)
    rng = area.rng
    if edge == "x-": area.roads, area.rivers = [curve([(13, ROAD_X), (12, ROAD_X), (11, ROAD_X), (9.8, 3.9), (8.6, 3.6)])], [curve([(13, RIVER), (12, RIVER), (11, RIVER), (9.4, 9.1), (7.6, 9.3), (6, 9)])]
    if edge == "x+": area.roads, area.rivers = [curve([(-1, ROAD_X), (0, ROAD_X), (1, ROAD_X), (2.2, 3.8), (3.4, 3.5)])], [curve([(-1, RIVER), (0, RIVER), (1, RIVER), (2.6, 9.8), (4.4, 9.4), (6, 9.6)])]
    if edge == "y-": area.roads = [curve([(ROAD_Y, 13), (ROAD_Y, 12), (ROAD_Y, 11), (6.2, 9.8), (6.5, 8.6)])]
    if edge == "y+": area.roads = [curve([(ROAD_Y, -1), (ROAD_Y, 0), (ROAD_Y, 1), (6.8, 2.2), (6.5, 3.4)])]
    area.water()
    for tile in sorted(area.tiles(), key=lambda t: -sum(t)):
        far = depth(tile, edge)
        if far < (10 if rng.random() < 0.75 else 8) and tile[0] % 2 and tile[1] % 2: area.put(*tile, "mountain_3" if far < 5 else rng.choice(("mountain_1", "mountain_2")), 2)
    for tile in area.tiles():
        far = depth(tile, edge)
        if far < 5: area.put(*tile, rng.choice(("mist_1", "mist_2", "")))
        elif far < 9 or (far == 9 and rng.random() < 0.6): area.put(*tile, rng.choice(("pines_1", "hill", "pines_2", "pillars")))
        elif far == 10 and rng.random() < 0.3: area.put(*tile, rng.choice(("pines_1", "leaves_2", "copse_2")))
    area.tidy(SINGLE)
    return area


def field_of_war():
    """Open ground for the engines and camps of the battle maps."""
    area = Area(0)
    for _ in range(12): area.cluster(area.rng.choice(area.free()), 1, SINGLE)
    return area


# ---- the ground
def washes(area):
    """Meadows of other tones. Those over the sides are the same in every area, so that they go on in the next."""
    out, common = "", random.Random(5)
    for _ in range(15):
        x, y, r, name = common.uniform(0, SIZE), common.choice((0, 0, common.uniform(-0.5, 0.5))), common.uniform(0.9, 1.7), common.choice(("gold", "moss", "sage"))
        for a, b in ((x, y), (x, y + SIZE), (x + SIZE, y), (x - SIZE, y), (x + SIZE, y + SIZE), (x - SIZE, y + SIZE)): out += blot(a, b, r, name)
        for a, b in ((y, x), (y + SIZE, x), (y, x + SIZE), (y, x - SIZE), (y + SIZE, x + SIZE), (y + SIZE, x - SIZE)): out += blot(a, b, r * 0.9, name)
    for _ in range(46):
        r = area.rng.uniform(0.8, 2.3)
        out += blot(area.rng.uniform(r + 0.1, SIZE - r - 0.1), area.rng.uniform(r + 0.1, SIZE - r - 0.1), r, area.rng.choice(("gold", "moss", "sage", "gold", "earth")))
    return out


def knolls(area):
    """Gentle hills: lit from the left, dark on the other side."""
    out, rng = "", random.Random(area.number + 500)
    for _ in range(16):
        r = rng.uniform(0.6, 1.5)
        x, y = rng.uniform(r + 0.2, SIZE - r - 0.2), rng.uniform(r + 0.2, SIZE - r - 0.2)
        out += blot(x + r * 0.22, y - r * 0.22, r, "shade") + blot(x - r * 0.16, y + r * 0.16, r * 0.8, "lit")
    return out


def seen(x, y): return 1536 + (x - y) * 128, (x + y) * 64
def blot(x, y, r, name): return world_scenery.soft(*seen(x, y), r * 181, r * 90.5, name)


def stroke(points, colour, width, opacity=1.0):
    return f'<path d="{way(points)}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-opacity="{opacity:g}" stroke-linecap="round" stroke-linejoin="round"/>'


def ground(area):
    out = f'<rect width="3072" height="1536" fill="{GRASS}"/>' + washes(area) + knolls(area) + '<g transform="matrix(128 64 -128 64 1536 0)">'
    for river in area.rivers:
        for colour, width, opacity in (("#7d9656", 1.5, 0.35), (SHORE, 1.12, 0.9), ("#6e7f5a", 0.98, 1), ("#6f9fa9", 0.9, 1), (WATER, 0.7, 1), ("#a5c8ca", 0.34, 0.7)): out += stroke(river, colour, width, opacity)
        out += ripples(area.rng, river)
    for colour, width, opacity in (("#8c9a5c", 0.42, 0.4), ("#a18e60", 0.3, 0.9), ("#d2c195", 0.24, 1), ("#e2d5b0", 0.1, 0.7)):
        for road in area.roads: out += stroke(road, colour, width, opacity)
    return out + haze(area) + "</g>"


def ripples(rng, river):
    """Plants along the stream."""
    out = ""
    for i in range(0, len(river) - 7, 3):
        (ax, ay), (bx, by) = river[i], river[i + 6]
        long, away = math.dist((ax, ay), (bx, by)) or 1, rng.uniform(-0.36, 0.36)
        dx, dy = -(by - ay) / long * away, (bx - ax) / long * away
        out += stroke([(ax + dx, ay + dy), (ax + (bx - ax) * 0.7 + dx, ay + (by - ay) * 0.7 + dy)], "#eef6f4", 0.022, 0.6)
    return out


def haze(area):
    """The end of the world fades into mist."""
    out = ""
    for side in area.edge.split(): out += f'<rect x="-12" y="-12" width="36" height="36" fill="url(#{"end" + side.replace("-", "0").replace("+", "1")})"/>'
    return out


def ends():
    out = ""
    for side, place in (("x0", 'x1="0" x2="8" y1="0" y2="0"'), ("x1", 'x1="12" x2="4" y1="0" y2="0"'), ("y0", 'x1="0" x2="0" y1="0" y2="8"'), ("y1", 'x1="0" x2="0" y1="12" y2="4"')):
        out += f'<linearGradient id="end{side}" gradientUnits="userSpaceOnUse" {place}><stop stop-color="#e4e8dc"/><stop offset=".3" stop-color="#dbe2d2" stop-opacity=".95"/><stop offset="1" stop-color="#c9d3b8" stop-opacity="0"/></linearGradient>'
    return out


def save_ground(area):
    tones = glow("gold", "#c9c07c", 0.5) + glow("moss", "#86a163", 0.5) + glow("sage", "#b3c396", 0.5) + glow("earth", "#c2b07c", 0.4) + glow("shade", "#4f6f45", 0.26, 0.2) + glow("lit", "#c6cb92", 0.55, 0.1)
    wide = 1024 if area.edge else 1536  # the edges lie in mist
    over = 7  # so that no gap shows between two areas
    beyond = {side: f"L{corner}" if side in area.edge.split() else "" for side, corner in CORNERS.items()}
    rim = f'M1536 {-over}{beyond["y-"]}L{3072 + 2 * over} 768{beyond["x+"]}L1536 {1536 + over}{beyond["y+"]}L{-2 * over} 768{beyond["x-"]}Z'
    with open(f"{ART}/worldmap/ground_{area.number}.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{wide}" height="{wide // 2}" viewBox="0 0 3072 1536"><defs>{tones}{ends()}'
                  f'<mask id="m" maskUnits="userSpaceOnUse" x="0" y="0" width="3072" height="1536"><path d="{rim}" fill="#fff"/></mask></defs>\n'
                  f'<g mask="url(#m)">{ground(area)}</g>\n</svg>\n')


# ---- what grows between, without taking a tile
def growth(area):
    """Places and pictures; a patch of meadow is as large as a tile."""
    rng, out = random.Random(area.number), []
    beds = [(rng.uniform(0, SIZE), rng.uniform(0, SIZE), rng.choice(("meadow_3", "meadow_4", "meadow_5", "meadow_6", "meadow_7"))) for _ in range(7)]
    for tile in area.free():
        x, y = tile[0] + 0.5, tile[1] + 0.5
        if min((distance((x, y), way) for way in area.roads + area.rivers), default=9) < 0.75 or (area.edge and depth(tile, area.edge) < 6): continue
        bed = min(beds, key=lambda b: math.hypot(b[0] - x, b[1] - y))
        what = bed[2] if math.hypot(bed[0] - x, bed[1] - y) < 1.5 else rng.choice(("meadow_1", "meadow_2", "meadow_8", "meadow_8", ""))
        if what: out.append([x + 0.48, y + 0.48, what])
    for ways, kinds, gap, low, high in ((area.roads, 3, 0.5, 0.2, 0.3), (area.rivers, 4, 0.26, 0.53, 0.66)):
        for way in ways:
            for a, b in zip(way, way[1:]):
                long = math.dist(a, b)
                for side in (-1, 1):
                    if not long or rng.random() > long / gap: continue
                    away = rng.uniform(low, high) * side
                    x, y = a[0] - (b[1] - a[1]) / long * away, a[1] + (b[0] - a[0]) / long * away
                    if not (0.1 < x < SIZE and 0.1 < y < SIZE) or min(distance((x, y), w) / r for ws, r in ((area.roads, 0.19), (area.rivers, 0.52)) for w in ws) < 1: continue
                    out.append([round(x, 2), round(y, 2), f"{'wayside' if kinds == 3 else 'bank'}_{rng.randint(1, kinds)}"])
    return [[x, y, f"worldmap/scenery/{what}.png"] for x, y, what in sorted(out, key=lambda g: g[0] + g[1])]


def save(area):
    save_ground(area)
    things = sorted(((x, y, what) for (x, y), what in area.taken.items()), key=lambda t: (t[0] + t[1], t[0]))
    with open(f"{MAPS}/map_{area.number}.json", "w") as out:
        rows = lambda items: "[\n" + ",\n".join(json.dumps(i, separators=(",", ":")) for i in items) + "]"
        out.write(f'{{"ground": "worldmap/ground_{area.number}.png",\n"growth": {rows(growth(area))},\n'
                  f'"layer_1": {rows([x, y, what and f"worldmap/scenery/{what}.png"] for x, y, what in things)}}}\n')
    return len(area.free())


# ---- which area uses what
KNOWN = {1: ([57, 59, 44, 57, 58, 59, 44, 58, 59, 60, 58], [60, 56, 58]), 2: ([47, 56, 47, 56, 61, 57, 45, 46, 61, 57, 46], [45, 46, 59]),
         3: ([44, 57, 61, 60, 47, 44, 59, 58, 44, 60, 59], [58, 57, 60])}
# By column and row: land that is open where the towns around the royal city stand, and beside one another land than there.
TOWNS = {(50, 50): 56, (52, 50): 45, (53, 50): 44, (50, 52): 46, (52, 52): 44}


def world():
    rng, kinds = random.Random(103), list(INNER)
    rows = [[38] + [37] * 101 + [36]]
    for y in range(1, 102):
        begin, end = KNOWN.get(y, ([], []))
        row = [34] + begin
        while len(row) < 102 - len(end):
            around = {row[-1], rows[-1][len(row)], rows[-1][len(row) - 1], rows[-1][len(row) + 1]}
            row.append(rng.choice([k for k in kinds if k not in around]))
        rows.append(row + end + [35])
    rows.append([40] + [39] * 101 + [41])
    for (x, y), kind in TOWNS.items(): rows[y][x] = kind
    assert len(rows) == 103 and all(len(row) == 103 for row in rows)
    with open(f"{MAPS}/world.json", "w") as out: out.write("[" + ",\n".join(json.dumps(row, separators=(",", ":")) for row in rows) + "]\n")


if __name__ == "__main__":
    world_scenery.write()
    for number in INNER: print(number, save(inner(number)), "free")
    for number in EDGES: print(number, save(border(number)), "free")
    print(0, save(field_of_war()), "free")
    world()
