"""The shape of the land around the home city: river, terrace and streets, and the places for cottages and trees
between the buildings. Points are those of the map, y upwards."""
import math
import random

from city_art import house, mixed, path, spot
from city_art_parts import bamboo, blossom, bush, cart, hay, jar, lamp_post, pine, rock, sack, tree, willow
from city_map import DRILL, FIELDS, GATE, HEIGHT, INSIDE, MAIN, SLOPE, WALL, wall_foot

rng = random.Random(11)


def m(x, y): return x, HEIGHT - y


def smooth(points, close=False):
    """A soft line through map points."""
    p = [m(*point) for point in points]
    n = len(p)
    way = "M" + spot(p[0])
    for i in range(n if close else n - 1):
        a, b, c, d = (p[(i + k) % n] if close else p[min(max(i + k, 0), n - 1)] for k in (-1, 0, 1, 2))
        way += "C" + " ".join(spot(q) for q in ((b[0] + (c[0] - a[0]) / 6, b[1] + (c[1] - a[1]) / 6), (c[0] - (d[0] - b[0]) / 6, c[1] - (d[1] - b[1]) / 6), c))
    return way + "Z" * close


def ribbon(points, begin, end):
    """Water that grows on its way, as an outline."""
    line_points = []
    for i in range(len(points) - 1):
        a, b, c, d = (points[min(max(i + k, 0), len(points) - 1)] for k in (-1, 0, 1, 2))
        for t in (0, 0.2, 0.4, 0.6, 0.8):
            line_points.append(tuple(0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t
                + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    line_points.append(points[-1])
    left, right = [], []
    for i, (x, y) in enumerate(line_points):
        (ax, ay), (bx, by) = line_points[max(i - 1, 0)], line_points[min(i + 1, len(line_points) - 1)]
        long = math.hypot(bx - ax, by - ay)
        wide = (begin + (end - begin) * i / (len(line_points) - 1)) / 2 * (1 + 0.16 * math.sin(i * 1.3))
        left.append((x - (by - ay) / long * wide, y + (bx - ax) / long * wide * 0.8))
        right.append((x + (by - ay) / long * wide, y - (bx - ax) / long * wide * 0.8))
    return path([m(*p) for p in left + right[::-1]])


def flat(points): return path([m(*p) for p in points])
def fill(way, colour, more=""): return f'<path d="{way}" fill="{colour}"{more}/>'
def stroke(way, colour, width, more=""): return f'<path d="{way}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-linecap="round" stroke-linejoin="round"{more}/>'


# ---- the lie of the land
LEFT_BANK = [(3420, 1345), (3330, 1322), (3250, 1290), (3205, 1240), (3130, 1170), (3094, 1080), (3088, 980), (3082, 860), (3050, 770), (3042, 690),
    (3040, 600), (2985, 520), (2965, 430), (2990, 320), (2960, 200), (2890, 90), (2830, -40)]
RIGHT_BANK = [(3450, 1345), (3385, 1318), (3330, 1280), (3340, 1225), (3440, 1160), (3490, 1080), (3480, 960), (3440, 840), (3450, 700), (3500, 560),
    (3480, 420), (3440, 280), (3470, 140), (3520, -40)]
RIVER = LEFT_BANK + RIGHT_BANK[::-1]
BROOK = [(2700, 1262), (2668, 1200), (2590, 1120), (2528, 1020), (2530, 920), (2580, 835), (2580, 790)]
STREAM = [(2580, 590), (2640, 548), (2760, 524), (2880, 478), (2990, 440)]
MOAT = [[(2580, 585), (2500, 640), (2420, 700), (2330, 738), (1140, wall_foot(1140) - 48), (1120, 160)], [(1120, 160), (1080, 730 - SLOPE * 1080), (-20, 740)]]
CORNER = (128, 784)  # the left one of the terrace
TERRACE = 75  # its height over the fields
EDGE = [CORNER, (1150, 286)]
CLIFF = [(2296, 858), (2380, 852), (2460, 835), (2520, 812), (2580, 785), (2660, 742), (2760, 694), (2840, 655), (2890, 636)]
CLIFF_FOOT = [(2890, 628), (2820, 612), (2740, 606), (2650, 598), (2580, 588), (2520, 620), (2480, 680), (2400, 735), (2300, 772)]
CITY = [CORNER, (1150, 286), (GATE[0], GATE[1] + 50), (2300, 850), (2180, 960), (1960, 1195), (1500, 1290), (1170, 1290)]


def up(k, x): return k + SLOPE * x      # streets that run to the upper right
def down(k, x): return k - SLOPE * x    # and to the lower right


def street(points, width): return points, width


AVENUE = street([(1100, down(1462, 1100)), (1880, down(1462, 1880))], 62)
STREETS = [
    street([(905, up(-42, 905)), (1545, up(-42, 1545))], 34), street([(676, up(210, 676)), (1690, up(210, 1690))], 34),
        street([(962, up(350, 962)), (1605, up(350, 1605))], 36),
    street([(408, up(470, 408)), (826, up(470, 826)), (962, up(350, 962))], 34), street([(640, down(1014, 640)), (1070, down(1014, 1070))], 30),
        street([(1380, down(1705, 1380)), (1790, down(1705, 1790))], 40),
    street([(1605, down(1915, 1605)), (2060, down(1915, 2060)), (2200, 885), (2330, 880), (2460, 862)], 36),
        street([(2250, 1210), (2235, 1080), (2225, 960), (2240, 890)], 30),
    street([(2440, 872), (2560, 905), (2700, 872), (2896, 884)], 28)]
RAMP = street([(2440, 872), (2858, 673)], 30)
ROADS = [street([(1884, 528), (2200, 312), (2250, 300)], 44), street([(2060, 405), (1860, 468), (1560, 330), (1250, 178), (1120, 90), (900, -40)], 26),
    street([(2330, 390), (2480, 470), (2560, 500), (2600, 470), (2640, 400)], 26),
         street([(-40, 700), (700, 350), (1000, 205), (1120, 90)], 24), street([(2590, 330), (2760, 290), (2900, 330), (2960, 400)], 24),
             street([(2240, 540), (2160, 470), (2080, 400)], 24)]


def inside(point, polygon):
    x, y = point
    hit = False
    for (ax, ay), (bx, by) in zip(polygon, polygon[1:] + polygon[:1]):
        if (ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax: hit = not hit
    return hit


def distance(point, way):
    """The distance to a line on the ground. Vertical distances count double, because the ground is seen from above at
    an angle."""
    best = 9e9
    px, py = point[0], point[1] * 2
    for (ax, ay), (bx, by) in zip(way, way[1:]):
        dx, dy = bx - ax, 2 * (by - ay)
        t = min(1, max(0, ((px - ax) * dx + (py - 2 * ay) * dy) / (dx * dx + dy * dy)))
        best = min(best, math.hypot(px - ax - t * dx, py - 2 * ay - t * dy))
    return best


PLOTS = [(x, y - 70, 182, 90) if place == MAIN else (x, y - 40, 104, 52) for place, (x, y) in INSIDE.items() if place != WALL]
PLOTS += [(x, y - 13, 98, 49) for x, y in FIELDS.values()] + [(*DRILL, 322, 157)]
GARDENS = [(1275, 1165), (268, 800), (2010, 1000)]
PLOTS += [(x, y, 70, 36) for x, y in GARDENS]


def free(x, y, width, height, room=6):
    """Whether a thing of that size has room there: not on a plot, a street or water, and not hidden by things that the
    game draws in front."""
    for cx, cy, half, deep in PLOTS:
        beside = abs(x - cx) - width
        if beside >= half + room: continue
        reach = deep * (1 - max(0, beside) / (half + room)) + room / 2
        if cy - reach - height < y < cy + reach: return False
    if any(distance((x, y), points) < wide / 2 + width * 0.8 + 3 for points, wide in [AVENUE, RAMP, *STREETS, *ROADS]): return False
    if 1095 - width < x < 2330 + width and wall_foot(x) - height - 40 < y < wall_foot(x) + 118: return False
    if inside((x, y), RIVER) or min(distance((x, y), BROOK), distance((x, y), STREAM)) < 30 + width or distance((x, y),
        LEFT_BANK) < 14 + width / 2: return False
    if distance((x, y), EDGE) < 10 + width or (x < 1160 and down(847 - TERRACE, x) - 34 < y < down(847, x)
        + 6) or (x < 1160 and down(847 - TERRACE, x) - height < y < down(847 - TERRACE, x)): return False
    if min(distance((x, y), way) for way in MOAT) < 22 + width: return False
    if 2290 < x < 2900:
        low = min(y for px, y in CLIFF_FOOT if abs(px - x) < 90)
        high = max(y for px, y in CLIFF if abs(px - x) < 90)
        if low - height < y < high + 10: return False
    return True


# ---- things on the land, drawn once and used often
def cottage(colour, axis, left=" w", right="w "):
    half = (17, 13) if axis == "x" else (13, 17)
    return house(-half[0], -half[1], half[0], half[1], 0, 12, 16, mixed(colour, "#b8b48c", 0.3), fill="#cdc09c", posts="#8f7a5c", left=left, right=right,
        axis=axis, over=4, lift=3)


ROOFS = ("#74726a", "#7f6d58", "#6a7a74", "#8a6f55", "#66706f")
SHAPES = {f"c{i}": cottage(colour, axis) for i, (colour, axis) in enumerate([(c, a) for c in ROOFS for a in "xy"])}
SHAPES |= {f"p{i}": pine(1, c) for i, c in enumerate(("#3f6650", "#4b7358", "#35594a"))} | {f"t{i}": tree(1, c) for i,
    c in enumerate(("#6c8b4c", "#7d9a52", "#5f8050", "#b59a4a"))}
SHAPES |= {"w": willow(), "b": bamboo(), "f0": blossom(), "f1": blossom(1, "#efc4b8"), "s0": bush(), "s1": bush(1, "#87a05c"), "r": rock(), "h": hay(),
    "l": lamp_post(26), "k": sack(), "j": jar(), "v": cart("#c9a55a")}
SIZES = {"c": (24, 34), "p": (11, 40), "t": (13, 36), "w": (15, 38), "b": (11, 36), "f": (13, 36), "s": (7, 8), "r": (9, 12), "h": (9, 13), "l": (4, 26),
    "k": (5, 10), "j": (5, 10), "v": (10, 14)}

things = []  # (y, x, shape, size)


def stand(x, y, shape, size=1.0, gap=0.9):
    """Puts the thing there if there is room."""
    width, height = (v * size for v in SIZES[shape[0]])
    if not free(x, y, width, height): return False
    for oy, ox, other, osize in things:
        if abs(ox - x) < (width + SIZES[other[0]][0] * osize) * gap and abs(oy - y) * 2 < (width + SIZES[other[0]][0] * osize) * gap: return False
    things.append((y, x, shape, size))
    return True


def scatter(count, polygon, shapes, sizes=(0.8, 1.2), gap=0.9, where=lambda x, y: True):
    xs, ys = [p[0] for p in polygon], [p[1] for p in polygon]
    for _ in range(count):
        x, y = rng.uniform(min(xs), max(xs)), rng.uniform(min(ys), max(ys))
        if inside((x, y), polygon) and where(x, y): stand(x, y, rng.choice(shapes), rng.uniform(*sizes), gap)


HILLS = [(0, 800), (128, 800), (1170, 1300), (1500, 1300), (1960, 1200), (2200, 1180), (2640, 1140), (3080, 1100), (3210, 1330), (0, 1330)]
LOWLAND = [(0, 0), (2880, 0), (2950, 430), (2880, 610), (2300, 770), (1858, 545), (1150, 205), (0, 770)]
FAR_BANK = [(3600, 0), (3520, 0), (3470, 140), (3440, 280), (3480, 420), (3500, 560), (3450, 700), (3440, 840), (3470, 960), (3490, 1080), (3440, 1160),
    (3350, 1230), (3400, 1310), (3600, 1330)]


def settle():
    """Cottages along the streets, then gardens, then woods and single trees."""
    for points, wide in [AVENUE, *STREETS]:
        for (ax, ay), (bx, by) in zip(points, points[1:]):
            steps = int(abs(bx - ax) / 17)
            for i in range(steps + 1):
                x, y = ax + (bx - ax) * i / max(1, steps), ay + (by - ay) * i / max(1, steps)
                for side in (1, -1):
                    if rng.random() < 0.5: stand(x + rng.uniform(-3, 3), y + side * (wide * 0.56 + 19), f"c{rng.randrange(10)}", rng.uniform(0.9, 1.08), 0.98)
    for i in range(0, 23):
        x = 1130 + i * 33
        for side in (1, -1): stand(x, down(1462, x) + side * 40, "l" if i % 2 else rng.choice(("f0", "f1", "w")), 0.75, 0.6)
    scatter(160, CITY, ["c0", "c3", "c5", "c6", "c8"], (0.85, 1), 1.15)
    scatter(1500, CITY, ["t0", "t1", "t1", "t0", "f0", "f1", "p1", "w", "b", "s0", "s1", "s1"], (0.6, 0.95))
    scatter(60, LOWLAND, ["c1", "c2", "c7", "c4"], (0.85, 1), 1.4)
    groves = [(rng.uniform(20, 2900), rng.uniform(0, 600)) for _ in range(16)]
    scatter(2600, LOWLAND, ["p0", "t0", "t1", "t2", "p1", "b"], (0.7, 1.05), 0.6, lambda x, y: any(math.hypot(x - a, 2 * (y - b)) < 105 for a, b in groves))
    scatter(420, LOWLAND, ["t1", "w", "s0", "s1", "r", "h", "t3", "s0"], (0.6, 1))
    scatter(4200, HILLS, ["p0", "p1", "p2", "t2", "p0"], (0.6, 0.95), 0.55, lambda x, y: y < 1270 + 50 * math.sin(x / 130)
        + 30 * math.sin(x / 47) and rng.random() < (0.7 if y > 1150 + 60 * math.sin(x / 170) else 0.14))
    scatter(300, [(2180, 900), (2400, 880), (3080, 700), (3080, 1100), (2500, 1150), (2000, 1200)], ["t1", "f0", "f1", "s0", "s1", "r", "b", "t0"], (0.65, 1))
    scatter(800, FAR_BANK, ["p0", "p1", "p2", "t2", "t0", "r"], (0.8, 1.15), 0.6)
    scatter(900, [(2700, -20), (3600, -20), (3600, 1300), (3060, 1300)], ["w", "r", "s1", "s0", "b"], (0.6, 0.95), 0.8, lambda x,
        y: distance((x, y), LEFT_BANK) < 60 or distance((x, y), RIGHT_BANK) < 50)
