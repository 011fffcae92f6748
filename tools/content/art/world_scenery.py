"""Draws the scenery of the world map, res/art/worldmap/scenery/*.svg: mountains, woods, water, farmland, hamlets,
ruins. Each picture covers one tile, a square of 128 on the ground, or several. Its lower middle is the lower corner
of the nearest tile."""
import math
import random

import city_art

city_art.SLOPE = 0.5  # tiles are twice as wide as high
from city_art import (INK, PLASTER, RED, STONE, TIMBER, area, at, block, dark, house, light, line, many, mixed, moved, on, path, save, shadow)
from city_art_parts import (EDGE, bamboo, banner, blossom, brazier, bush, cart, disc, drawn, fence, flag, foot, gate_arch, hay, lamp_post, pine, rock, sack, smoke, tent, tinted, tree, willow)

GRASS, SHORE, WATER = "#a3b37c", "#c4ba8e", "#7fabb2"


def fade(name, *stops, box="", across=False):
    """Colours from the top down: (place, colour, opacity)."""
    marks = "".join(f'<stop offset="{at}" stop-color="{colour}" stop-opacity="{opacity}"/>' for at, colour, opacity in stops)
    return f'<linearGradient id="{name}" x1="0" y1="0" x2="{int(across)}" y2="{int(not across)}"{box}>{marks}</linearGradient>'


def glow(name, colour, strength, core=0.0):
    """Fades from the core to the rim without a visible edge."""
    marks = "".join(f'<stop offset="{core + (1 - core) * t:.2f}" stop-color="{colour}" stop-opacity="{strength * part:.3f}"/>' for t, part in ((0, 1), (0.25, 0.84), (0.5, 0.5), (0.75, 0.16), (1, 0)))
    return f'<radialGradient id="{name}">{marks}</radialGradient>'


def soft(x, y, rx, ry, name): return f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{rx:.0f}" ry="{ry:.0f}" fill="url(#{name})"/>'


DEFS = glow("mist", "#f1f2e8", 0.85) + glow("moss", "#5f7d4c", 0.8, 0.2) + glow("shade", "#1f2a2a", 0.3, 0.2) + glow("earth", "#b9a670", 0.8, 0.4)


def ground_points(seed, count, half, gap, where=lambda x, y: True):
    """Random points on the ground that keep a distance from each other, the farthest first."""
    rng, points = random.Random(seed), []
    for _ in range(count * 30):
        p = rng.uniform(-half, half), rng.uniform(-half, half)
        if len(points) < count and where(*p) and all(math.dist(p, q) > gap for q in points): points.append(p)
    return sorted(points, key=sum)


# ---- mountains, in blue and green like on old scrolls
ROCKS = {"blue": ("#4d7a86", "#6f9a86", "#a9b283"), "green": ("#57806a", "#7f9f6c", "#aeb47c"), "grey": ("#6d7b7c", "#97a08c", "#b7b48a"), "far": ("#8fa9ab", "#b3c2b4", "#d5dac6")}


def rock_defs():
    out = ""
    for name, (top, middle, low) in ROCKS.items():
        out += fade("r" + name, (0, top, 1), (0.5, middle, 1), (0.84, low, 1), (1, low, 0))
    return out + fade("dark", (0, "#1f3a44", 0.42), (0.6, "#27443e", 0.3), (1, "#27443e", 0))


def peak(seed, x, y, width, height, look="blue", steep=1.25, trees=True):
    """One mountain with its foot on that point: lit from the left, with folds painted by a dry brush."""
    rng = random.Random(seed)
    steps = 13

    def side(way):
        bumps, out = [rng.uniform(-1, 1) for _ in range(steps + 1)], []
        for i in range(steps + 1):
            t = i / steps
            wide = width * (0.05 + 0.95 * t ** steep) * (1 + 0.16 * bumps[i] * (0.3 + t * (1 - t) * 3))
            out.append((x + way * wide, y - height * (1 - t) ** 0.92 + (4 * bumps[i - 1] if 0 < i < steps else 0)))
        return out

    def curve(points, first="M"):
        way = first + city_art.spot(points[0])
        for (ax, ay), (bx, by) in zip(points, points[1:]): way += f"Q{ax + (bx - ax) * 0.25:.1f} {ay + (by - ay) * 0.62:.1f} {bx:.1f} {by:.1f}"
        return way

    left, right = side(-1), side(1)
    top = (x, y - height - 3)
    ridge, rx = [top], x
    for i in range(1, 9):
        rx += rng.uniform(-0.5, 1.0) * width * 0.11
        ridge.append((rx, y - height * (1 - i / 8)))
    out = f'<path d="{curve([top] + left)}{curve(right[::-1] + [top], "L")}Z" fill="url(#r{look})"/>'
    out += f'<path d="{curve(ridge)}{curve(right[::-1] + [top], "L")}Z" fill="url(#dark)"/>'
    ink = "#6a8286" if look == "far" else "#24393c"
    strength = 0.35 if look == "far" else 0.6
    out += f'<path d="{curve([top] + left[:10])}" fill="none" stroke="{ink}" stroke-width="1.6" stroke-opacity="{strength}" stroke-linecap="round"/>'
    out += f'<path d="{curve([top] + right[:10])}" fill="none" stroke="{ink}" stroke-width="2" stroke-opacity="{strength}" stroke-linecap="round"/>'
    folds, bright = [], []
    for i in range(int(width / 4.2)):
        t = rng.uniform(0.08, 0.72)
        at_x = rng.uniform(-0.78, 0.78)
        px = x + at_x * width * (0.05 + 0.95 * t ** steep)
        py = y - height * (1 - t) ** 0.92 + 3
        down, out_x = height * rng.uniform(0.07, 0.2), (at_x + rng.uniform(-0.12, 0.12)) * width * 0.16
        way = f"M{px:.1f} {py:.1f}q{out_x * 0.2:.1f} {down * 0.5:.1f} {out_x:.1f} {down:.1f}"
        (bright if at_x < -0.1 and rng.random() < 0.5 else folds).append(way)
    out += many(folds, ink, 1.3, 0.38 if look != "far" else 0.2) + many(bright, "#eef2dc", 1.5, 0.4)
    if trees:
        for _ in range(int(width / 13)):
            t = rng.uniform(0.3, 0.86)
            px = x + rng.uniform(-0.85, 0.8) * width * (0.05 + 0.95 * t ** steep)
            out += moved(px, y - height * (1 - t) ** 0.92 + 6, clump(rng))
    return out


def clump(rng):
    """A far wood: a few dots of ink."""
    colour = rng.choice(("#3c5f4c", "#4a6f50", "#345447"))
    return "".join(disc(x + rng.uniform(-1, 1), y, r, r * 0.85, colour, f'stroke="{INK}" stroke-opacity=".3" stroke-width=".6"') for x, y, r in ((-4, -2, 2.9), (4, -2.4, 3.1), (0, -4.6, 3.4)))


def range_of(seed, half, peaks, look="blue", trees=14, mist=True):
    """Mountains on a square of the ground: peaks are (x, y, width, height), points of the ground."""
    rng = random.Random(seed)
    out = soft(0, 0, half * 1.66, half * 0.83, "moss" if look != "far" else "mist")
    for i, (px, py, width, height) in enumerate(sorted(peaks, key=lambda p: p[0] + p[1])):
        x, y = at(px, py)
        if look != "far": out += soft(x + width * 0.25, y - 2, width * 1.15, width * 0.34, "shade")
        out += peak(seed * 31 + i, x, y + 8, width, height, look, trees=look != "far")
        if mist and rng.random() < 0.75: out += soft(x + rng.uniform(-0.5, 0.5) * width, y - height * 0.12, width * 1.1, 9 + height * 0.06, "mist")
    for px, py in ground_points(seed, trees, half * 0.86, 15, lambda a, b: a + b > half * 0.5 or abs(a - b) > half * 1.1):
        out += on(px, py, pine(rng.uniform(0.7, 1.05), tinted(rng, "#3f6650")) if rng.random() < 0.75 else rock(rng.uniform(0.9, 1.5), "#a09c8c"))
    return out


def pillars(seed):
    """Steep rocks that rise from the mist."""
    rng = random.Random(seed)
    out = soft(0, 4, 118, 56, "moss")
    for i, (px, py, width, height) in enumerate(((-34, -30, 25, 128), (14, -34, 21, 104), (-36, 22, 22, 92), (6, 6, 29, 150), (34, 14, 18, 74))):
        x, y = at(px, py)
        out += soft(x + 8, y, width * 1.7, width * 0.6, "shade") + peak(seed * 7 + i, x, y + 5, width, height, "green", 0.62)
        for s in (-0.5, 0.1, 0.5): out += moved(x + s * width * 0.7, y - height * (0.95 - abs(s) * 0.3), pine(0.4, "#3f6650"))
        out += soft(x + rng.uniform(-14, 14), y - 8, 56, 11, "mist")
    for px, py in ground_points(seed, 8, 50, 18, lambda a, b: a + b > 30): out += on(px, py, tree(0.75, tinted(rng, "#6c8b4c")) if rng.random() < 0.6 else rock(1.2))
    return out


# ---- woods
def wood(seed, kinds, count=26, gap=17, half=54, floor="moss"):
    rng = random.Random(seed)
    out = soft(0, 0, 106, 53, floor)
    for px, py in ground_points(seed, count, half, gap): out += on(px, py, rng.choice(kinds)(rng))
    return out


def pines(rng): return pine(rng.uniform(0.95, 1.35), tinted(rng, rng.choice(("#3f6650", "#4b7358", "#35594a")), 0.25))
def leaves(rng): return tree(rng.uniform(0.9, 1.25), tinted(rng, rng.choice(("#6c8b4c", "#7d9a52", "#5f8050")), 0.25))
def autumn(rng): return tree(rng.uniform(0.9, 1.2), rng.choice(("#c98a3e", "#b96a3a", "#d0a548", "#a9553a")))
def flowers(rng): return blossom(rng.uniform(0.9, 1.2), rng.choice(("#e7a9a6", "#efc4b8", "#dd8f96")))
def canes(rng): return bamboo(rng.uniform(0.95, 1.25))
def bushes(rng): return bush(rng.uniform(0.9, 1.5), rng.choice(("#6f8f52", "#87a05c", "#5f8050")))
def stones(rng): return rock(rng.uniform(0.9, 1.8), rng.choice(("#9a958a", "#a8a294", "#8f8c84")))


def copse(seed, kinds, count, half=40):
    """A few trees on open ground."""
    rng = random.Random(seed)
    return "".join(on(*p, rng.choice(kinds)(rng)) for p in ground_points(seed, count, half, 24))


# ---- water: the river itself belongs to the ground
def ripples(seed, count, half):
    rng = random.Random(seed)
    ways = []
    for px, py in ground_points(seed, count, half, 17):
        (x, y), size = at(px, py), rng.uniform(6, 13)
        ways.append(f"M{x - size:.0f} {y:.0f}q{size / 2:.0f} -3 {size:.0f} 0t{size:.0f} 0")
    return many(ways, "#eef6f4", 1.7, 0.65)


def reeds(size=1.0):
    ways = [f"M{x} 0q{b} -9 {b * 2.4:g} {-h}" for x, b, h in ((-6, -1, 15), (-3, -0.5, 21), (0, 0.6, 18), (3, 0.8, 23), (6, 1.6, 14))]
    return moved(0, 0, many(ways, "#6f8a4a", 1.5) + "".join(disc(x, -h - 2, 1.1, 3, "#8a5f38", "") for x, h in ((-4, 20), (4.8, 21))), size)


def lotus(rng):
    out = "".join(disc(x, y, r, r * 0.48, c) for x, y, r, c in ((-9, -1, 6, "#6f9a5c"), (1, 3, 7, "#7fa866"), (8, -3, 5, "#5f8d54")))
    return out + drawn("M1 2Q-4 -2 -2 -6Q0 -3 1 -8Q2 -3 5 -6Q6 -2 1 2Z", rng.choice(("#eab1b4", "#f4e2dc")))


def boat(way=1):
    out = disc(2, 3, 26, 5, "#3d6874", 'fill-opacity=".5"') + drawn("M-25 -5Q0 4 25 -6L19 4Q0 8 -19 4Z", "#7b5334") + drawn("M-12 -3V-12Q-2 -19 8 -12V-2Z", "#cdb27c")
    out += line([(0, -14), (0, -40)], TIMBER, 1.8) + drawn("M2 -38Q17 -30 14 -15L2 -14Z", "#ead9ae") + many([f"M2 {z}h{13 - abs(z + 24) / 3:.0f}" for z in (-32, -26, -20)], "#8a6a44", 0.9)
    return f'<g transform="scale({way} 1)">{out}</g>'


def pond(seed, half):
    rng = random.Random(seed)
    turns = [i * math.pi / 8 for i in range(16)]
    rim = [at(half * 0.84 * (1 + rng.uniform(-0.12, 0.1)) * math.cos(a), half * 0.84 * (1 + rng.uniform(-0.12, 0.1)) * math.sin(a)) for a in turns]

    def closed(size):
        p = [(x * size, y * size) for x, y in rim]
        return "M" + city_art.spot(((p[-1][0] + p[0][0]) / 2, (p[-1][1] + p[0][1]) / 2)) + "".join(
            f"Q{city_art.spot(a)} {city_art.spot(((a[0] + b[0]) / 2, (a[1] + b[1]) / 2))}" for a, b in zip(p, p[1:] + p[:1])) + "Z"
    out = f'<path d="{closed(1.06)}" fill="{SHORE}" fill-opacity=".8"/><path d="{closed(1)}" fill="#6e7f5a"/><path d="{closed(0.96)}" fill="{WATER}"/><path d="{closed(0.62)}" fill="#a9cbcc" fill-opacity=".6"/>'
    out += ripples(seed, int(half / 7), half * 0.55)
    for px, py in ground_points(seed + 1, int(half / 20), half * 0.45, 24): out += on(px, py, lotus(rng))
    for i, (x, y) in sorted(enumerate(rim), key=lambda p: p[1][1]):
        if i % 2: out += moved(x * 1.02, y * 1.02 + 3, willow(rng.uniform(0.8, 1.1)) if i % 4 == 1 else reeds(rng.uniform(0.8, 1.1)) if i % 8 == 3 else rock(rng.uniform(0.8, 1.2)))
    return out


def bridge():
    """A bridge for the road, which runs along y, over the river."""
    half, reach = 15, 60

    def p(x, t, z=0.0): return at(x, -reach + 2 * reach * t, z + 15 * math.sin(math.pi * t))
    steps = [i / 14 for i in range(15)]
    out = area([p(half, t) for t in steps] + [at(half, -reach + 2 * reach * t, -4) for t in steps[::-1]], "#a2967e", 0.6)
    for t in (0.34, 0.66):
        x, y = p(half, t)
        out += f'<path d="M{x - 10:.0f} {y + 23:.0f}v-8q10 -20 20 -10v8z" fill="#3d5a60"/>'
    out += area([p(half, t) for t in steps] + [p(-half, t) for t in steps[::-1]], "#d8ccac", 0.6) + many([path([p(half, t), p(-half, t)], False) for t in steps[1:-1]], "#8f846c", 1, 0.6)
    for x in (-half, half):
        out += "".join(line([p(x, t), p(x, t, 10)], "#a89a7c", 3.2) for t in steps[::2])
        out += line([p(x, t, 10) for t in steps], INK, 4.2, ' stroke-opacity=".6"') + line([p(x, t, 10) for t in steps], "#e6dbbd", 2.8)
    return ripples(5, 6, 44) + out


# ---- farmland and people
CROPS = ("#b9b865", "#a3b05c", "#c9b45c", "#8fa65a", "#93b3a8", "#d0bd6a")


def farmland(seed, half=60):
    """Beds and paddies that join those of the next tile."""
    rng, out = random.Random(seed), ""
    out += area([at(-half, -half), at(half, -half), at(half, half), at(-half, half)], "#a9ac6c", 0)
    cuts = [-half, -half + rng.uniform(34, 46), half - rng.uniform(34, 46), half]
    for i in range(3):
        other = [-half, rng.uniform(-22, 22), half] if rng.random() < 0.6 else cuts
        for j in range(len(other) - 1):
            x0, x1, y0, y1 = cuts[i] + 2, cuts[i + 1] - 2, other[j] + 2, other[j + 1] - 2
            colour, wet = rng.choice(CROPS), False
            wet = colour == "#93b3a8"
            out += area([at(x0, y0), at(x1, y0), at(x1, y1), at(x0, y1)], colour, 0.4)
            rows = [path([at(x0 + 2, y), at(x1 - 2, y)], False) for y in range(int(y0) + 4, int(y1) - 1, 6)] if (i + j) % 2 else [path([at(x, y0 + 2), at(x, y1 - 2)], False) for x in range(int(x0) + 4, int(x1) - 1, 6)]
            out += many(rows, dark(colour, 0.32) if not wet else "#e4efe6", 1.8, 0.5 if not wet else 0.7)
            if not wet and rng.random() < 0.7:
                tufts = [f"M{p[0]:.1f} {p[1]:.1f}v-4" for x in range(int(x0) + 5, int(x1) - 2, 6) for y in range(int(y0) + 5, int(y1) - 2, 7) for p in [at(x, y)]]
                out += many(tufts, light(colour, 0.4), 1.5, 0.9)
    if seed % 3 == 0: out += on(rng.uniform(-20, 30), rng.uniform(-20, 30), hay(1.1)) + on(40, 44, hay(0.8))
    if seed % 3 == 1: out += on(-50, 8, willow(0.9)) + on(50, 50, bush(1.1))
    return out


ROOFS = ("#74726a", "#7f6d58", "#6a7a74", "#8a6f55", "#66706f")


def cottage(colour, axis="x", size=1.0):
    wide, deep = (19, 14) if axis == "x" else (14, 19)
    shapes = shadow(-wide, -deep, wide, deep, 8, 0.2) + house(-wide, -deep, wide, deep, 0, 13, 17, mixed(colour, "#b8b48c", 0.2), fill="#d3c6a2", posts="#8f7a5c",
                                                             left=" dw", right="w ", axis=axis, over=5, lift=3)
    return moved(0, 0, shapes, size)


def yard(seed, houses, more=""):
    """Cottages around a trodden place: (x, y, axis)."""
    rng = random.Random(seed)
    out = soft(0, 0, 112, 56, "earth")
    things = [(x + y, on(x, y, cottage(rng.choice(ROOFS), axis))) for x, y, axis in houses]
    for px, py in ground_points(seed, 9, 56, 18, lambda a, b: all(abs(a - x) > 25 or abs(b - y) > 25 for x, y, _ in houses)):
        things.append((px + py, on(px, py, rng.choice((leaves, leaves, bushes, flowers, lambda r: hay(0.9), lambda r: sack()))(rng))))
    return out + "".join(shape for _, shape in sorted(things, key=lambda t: t[0])) + more


def tower():
    """A beacon on a hill."""
    out = soft(0, 4, 112, 54, "moss") + peak(77, 0, 24, 92, 50, "green", 0.9, False)
    z = 24
    out += block(-15, -15, 15, 15, z, 48, "#b3a184") + many([path([at(-15, 15, z + h), at(15, 15, z + h), at(15, -15, z + h)], False) for h in (10, 20, 30, 40)], INK, 0.7, 0.35)
    for x, y in ((-15, 15), (0, 15), (15, 15), (15, 0), (15, -15)): out += block(x - 3, y - 3, x + 3, y + 3, z + 48, 7, "#bfae90")
    out += on(0, 0, brazier(1.1), z + 50) + moved(0, -z - 68, smoke(30)) + on(-8, 15, banner(RED, 34), z)
    for x, y in ((-50, 26), (-30, 44), (44, 20), (52, -16)): out += on(x, y, pine(0.95))
    return out


def pagoda():
    out = soft(0, 4, 112, 54, "moss") + block(-34, -34, 34, 34, 0, 6, STONE)
    for i in range(5):
        s = 22 - 2.6 * i
        out += house(-s, -s, s, s, 6 + 25 * i, 14, 28 if i == 4 else 13, "#5f7a78" if i < 4 else "#56707a", left="wdw" if not i else "ww", right="ww", hip=1, over=8, lift=6, posts="#9a4a3a")
    for x, y in ((-48, 20), (-26, 46), (20, 48), (48, 22), (50, -30)): out += on(x, y, pine(1.05) if x < 30 else blossom(1))
    return out


def ruin():
    """The ruins of a town."""
    rng = random.Random(4)
    out = soft(0, 0, 112, 56, "earth")
    def wall(x0, y0, x1, y1, heights):
        shapes, n = "", len(heights)
        for i, h in enumerate(heights):
            a, b = (x0 + (x1 - x0) * i / n, y0 + (y1 - y0) * i / n), (x0 + (x1 - x0) * (i + 1) / n, y0 + (y1 - y0) * (i + 1) / n)
            if h: shapes += block(min(a[0], b[0]) - 3, min(a[1], b[1]) - 3, max(a[0], b[0]) + 3, max(a[1], b[1]) + 3, 0, h, rng.choice(("#a79c86", "#9c917c", "#b1a68f")))
        return shapes
    out += wall(-44, -40, 40, -40, (30, 34, 22, 8, 0, 14, 26)) + wall(-44, -36, -44, 36, (26, 18, 0, 6, 16, 24))
    for x, y, h in ((-14, -10, 30), (14, -10, 14), (-14, 18, 20)): out += on(x, y, line([(0, 0), (0, -h)], INK, 6.4) + line([(0, 0), (0, -h)], "#a5604a", 5) + disc(0, -h, 2.4, 1.3, "#c98a72"))
    out += wall(8, 42, 44, 42, (10, 18, 8)) + on(30, 8, rock(1.6, "#a79c86")) + on(4, 30, rock(1, "#b1a68f"))
    for x, y in ((-30, 44), (46, -12), (30, 30), (-20, 4)): out += on(x, y, bush(1.2))
    return out + on(50, 24, tree(0.95, "#8a8a52"))


def shrine():
    out = soft(0, 0, 112, 56, "moss") + block(-30, -30, 22, 22, 0, 6, STONE) + house(-24, -24, 14, 14, 6, 20, 26, "#7a5044", left="wdw", right="ww", hip=0.9, over=8, lift=7, posts="#9a4a3a")
    out += on(4, 40, gate_arch(34, 32, "#7a5044"))
    for x, y in ((-52, 10), (-46, 40), (46, -40), (48, -6), (50, 40)): out += on(x, y, pine(1.15))
    return out + on(-16, 46, lamp_post(24)) + on(26, 46, lamp_post(24))


def camp_site():
    """Traders rest beside the way."""
    out = soft(0, 0, 108, 54, "earth") + on(-26, -20, tent(17, 20, "#e6d8b8", "#a87a4a")) + on(18, -26, tent(14, 18, "#ddd0b0", "#7d8a6a")) + on(22, 16, cart("#c9a55a")) + on(-14, 26, cart("#a98a6a"))
    return out + on(-40, 14, sack()) + on(40, 40, hay(0.9)) + on(-46, 40, tree(1.1)) + on(50, -20, leaves(random.Random(2))) + on(4, 4, flag("#c98a3a", 32))


def clouds(seed, wide):
    rng = random.Random(seed)
    return "".join(soft(rng.uniform(-wide, wide) * 0.55, -64 + rng.uniform(-24, 24), wide * rng.uniform(0.3, 0.5), rng.uniform(16, 30), "mist") for _ in range(9))


# ---- patches of meadow, which take no tile
def tuft(colour): return many([f"M{x} 0q{b} -4 {b * 2:g} {-h}" for x, b, h in ((-5, -1.4, 7), (-2, -0.5, 10), (1, 0.6, 9), (4, 1.5, 7))], colour, 1.5)


def flower(colour, rng):
    return tuft("#7f9a56") + "".join(disc(x + rng.uniform(-1, 1), y, 2, 1.8, colour, f'stroke="{INK}" stroke-opacity=".35" stroke-width=".5"') for x, y in ((-6, -7), (1, -10), (7, -6), (3, -2)))


def patch(seed, kinds, count=15):
    """Plants on a piece of open land."""
    rng, out = random.Random(seed), ""
    for px, py in ground_points(seed, count, 52, 15):
        kind = rng.choice(kinds)
        out += on(px, py, tuft(rng.choice(("#7f9a56", "#8ea45c", "#6f8f50", "#a5a95e"))) if kind == "grass" else flower(kind, rng) if kind[0] == "#" else rock(rng.uniform(0.35, 0.8), "#a8a294") if kind == "stone"
                  else bush(rng.uniform(0.6, 1), rng.choice(("#6f8f52", "#87a05c", "#93a95e"))) if kind == "bush" else reeds(rng.uniform(0.7, 1)), size=rng.uniform(0.85, 1.2))
    return out


MEADOW = ("grass",) * 6
PATCHES = {
    "meadow_1": patch(41, MEADOW + ("bush",)), "meadow_2": patch(42, MEADOW + ("stone",)), "meadow_3": patch(43, MEADOW + ("#f4ead0", "#f4ead0"), 18),
    "meadow_4": patch(44, ("grass", "grass", "#e08a78"), 17), "meadow_5": patch(45, ("grass", "grass", "#ecc85e"), 17), "meadow_6": patch(46, ("grass", "#b49ad0", "#f4ead0"), 16),
    "meadow_7": patch(47, ("grass", "stone", "bush", "stone"), 11), "meadow_8": patch(48, MEADOW, 9),
}
SMALL = {
    "wayside_1": rock(0.5, "#aaa594") + moved(9, 3, tuft("#8ea45c")), "wayside_2": rock(0.7, "#9a958a") + moved(10, 3, rock(0.4, "#b3ad9c")), "wayside_3": bush(0.8, "#87a05c") + moved(9, 2, tuft("#7f9a56")),
    "bank_1": reeds(0.9) + moved(10, 2, tuft("#7f9a56")), "bank_2": rock(0.9, "#a8a294") + moved(11, 3, rock(0.55)), "bank_3": reeds(0.7) + moved(-9, 3, rock(0.5)), "bank_4": bush(1, "#6f8f52") + moved(9, 2, reeds(0.6)),
}

ONE = {  # on a single tile: height of the picture above its lower edge, shapes
    "pines_1": (190, wood(1, (pines,), 30, 15)), "pines_2": (190, wood(2, (pines, pines, pines, leaves), 28, 16)),
    "leaves_1": (180, wood(3, (leaves,), 27, 17)), "leaves_2": (180, wood(4, (leaves, leaves, pines, bushes), 27, 17)),
    "autumn": (180, wood(5, (autumn, autumn, leaves), 24, 18)), "blossom": (180, wood(6, (flowers, flowers, flowers, leaves), 22, 19)),
    "bamboo": (190, wood(7, (canes,), 34, 14)), "copse_1": (170, copse(8, (leaves, leaves, pines, bushes), 7)), "copse_2": (170, copse(9, (pines, pines, stones, bushes), 7)), "copse_3": (170, copse(28, (leaves, leaves, leaves, flowers), 9)), "copse_4": (170, copse(29, (pines, leaves, autumn), 9)),
    "shore_1": (160, copse(18, (lambda r: willow(1.15), lambda r: reeds(1), bushes), 4, 22)), "shore_2": (160, copse(20, (stones, lambda r: reeds(1.1), lambda r: willow(0.9)), 4, 22)),
    "boulders": (160, copse(10, (stones, stones, stones, bushes), 10)),
    "hill": (230, range_of(11, 62, ((-22, -22, 74, 96), (14, -30, 52, 66), (-10, 18, 62, 58)), "green", 9)),
    "pillars": (290, pillars(12)),
    "pond": (170, pond(13, 60)),
    "lotus": (150, on(-10, 4, lotus(random.Random(1))) + on(12, -4, lotus(random.Random(2)))), "boat": (150, ripples(16, 5, 24) + on(0, 4, boat())), "rapids": (150, ripples(17, 4, 24) + on(-6, 4, rock(1.6) + moved(14, 3, rock(1.1)))),
    "bridge": (150, bridge()),
    "farm_1": (150, farmland(1)), "farm_2": (150, farmland(2)), "farm_3": (150, farmland(3)), "farm_4": (150, farmland(4)),
    "hamlet_1": (170, yard(1, ((-30, -30, "x"), (26, -26, "y"), (-28, 22, "y"), (22, 26, "x")))), "hamlet_2": (170, yard(2, ((-6, -34, "x"), (-34, 10, "y"), (28, 14, "y")))),
    "tower": (230, tower()), "pagoda": (270, pagoda()), "shrine": (180, shrine()), "ruin": (170, ruin()), "traders": (170, camp_site()),
}
FOUR = {  # on 2 x 2 tiles
    "mountain_1": (420, range_of(21, 126, ((-50, -50, 132, 236), (36, -78, 100, 176), (-84, 30, 100, 150), (56, 6, 110, 158), (4, 40, 104, 118), (80, 62, 74, 70)), "blue", 24)),
    "mountain_2": (400, range_of(22, 126, ((0, -84, 112, 180), (-76, -14, 124, 204), (62, -14, 96, 138), (-34, 56, 104, 122), (44, 50, 100, 96)), "green", 26)),
    "mountain_3": (420, range_of(25, 126, ((-40, -60, 140, 220), (50, -70, 110, 170), (-80, 40, 120, 160), (50, 20, 120, 120)), "far", 0)),
    "lake": (290, pond(23, 124)),
}
MIST = {"mist_1": (300, clouds(31, 280)), "mist_2": (300, clouds(32, 280))}


def write():
    defs = DEFS + rock_defs()
    for name, (height, shapes) in ONE.items(): save(f"worldmap/scenery/{name}", 264, height, 64, shapes, defs)
    for name, (height, shapes) in FOUR.items(): save(f"worldmap/scenery/{name}", 528, height, 128, shapes, defs)
    for name, (height, shapes) in MIST.items(): save(f"worldmap/scenery/{name}", 560, height, 64, shapes, defs)
    for name, shapes in PATCHES.items(): save(f"worldmap/scenery/{name}", 236, 132, 62, shapes)
    for name, shapes in SMALL.items(): save(f"worldmap/scenery/{name}", 40, 32, 8, shapes)


if __name__ == "__main__":
    write()
