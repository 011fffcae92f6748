"""Paints the land of the home city, res/art/home/ground_left.svg and ground_right.svg: a walled terrace above a
river, fields in front, hills behind. The places of buildings have little detail; between them are streets, cottages,
gardens and woods. Points are those of the map, y upwards."""
import math
import random

from city_art import ART, INK, RED, TIMBER, area, at, dark, house, light, line, many, path, spot
from city_art_parts import banner, bush, crate, disc, drawn, fence, gate_arch, lamp_post, moved, pine, rock, spears, target, willow
from city_art_ground import (AVENUE, BROOK, CITY, CLIFF, CLIFF_FOOT, CORNER, EDGE, GARDENS, LEFT_BANK, LOWLAND, MOAT, PLOTS, RAMP, RIGHT_BANK, RIVER,
                             ROADS, SHAPES, STREAM, STREETS, TERRACE, distance, down, fill, flat, free, inside, m, ribbon, rng, settle, smooth,
                             stroke, things, up)
from city_map import DRILL, HEIGHT, INSIDE, SLOPE, WIDTH


# ---- layers
def ridge(base, height, colour, seed, strength, low=110, begin=0, end=WIDTH):
    """Mountains that fade into the mist at their feet."""
    r = random.Random(seed)
    waves = [(r.uniform(0.4, 1) / k ** 0.9, k * r.uniform(0.8, 1.2), r.uniform(0, 7)) for k in range(2, 15)]
    raw = [(x, sum(s * math.sin(2 * math.pi * pace * x / 2600 + shift) for s, pace, shift in waves)) for x in range(begin, end + 1, 24)]
    top = max(v for _, v in raw)
    points = [(x, base + height * v / top * (1 if v > 0 else 0.3)) for x, v in raw]
    way = "M" + "L".join(spot(m(*p)) for p in points)
    name = f"m{seed}"
    defs.append(f'<linearGradient id="{name}" x1="0" x2="0" y1="0" y2="1"><stop stop-color="{colour}" stop-opacity="{strength}"/><stop offset=".55" stop-color="{colour}" stop-opacity="{strength * 0.75:g}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></linearGradient>')
    out = fill(f"{way}L{spot(m(end, base - low))}L{spot(m(begin, base - low))}Z", f"url(#{name})") + stroke(way, dark(colour, 0.3), 1.6,
        f' stroke-opacity="{strength * 0.5:g}"')
    folds = []
    for i in range(2, len(points) - 2):  # strokes of the brush down the slopes
        if points[i][1] > points[i - 2][1] and points[i][1] > points[i + 2][1] or r.random() < 0.2:
            x, y = m(*points[i])
            for side in (-1, 1): folds.append(f"M{x:.0f} {y + 5:.0f}q{side * r.uniform(4, 10):.0f} {height * 0.12:.0f} {side * r.uniform(8, 22):.0f} {height * r.uniform(0.2, 0.45):.0f}")
    return out + many(folds, dark(colour, 0.4), 2.2, strength * 0.3)


defs = []


def distance_layers():
    out = '<rect width="3600" height="420" fill="url(#sky)"/>' + f'<circle cx="2870" cy="86" r="44" fill="#c9483a" fill-opacity=".42"/>'
    out += ridge(1360, 125, "#9db0b4", 5, 0.5, 130) + ridge(1330, 120, "#8aa2a6", 21, 0.55, 130) + ridge(1290, 125, "#7f9a98", 9, 0.65, 130) + ridge(1245, 110,
        "#7c9684", 33, 0.9, 130)
    cranes = [f"M{x} {y}q7 -8 13 -1q7 -7 13 2" for x, y in ((420, 60), (456, 78), (496, 70), (1480, 52), (1512, 70), (2420, 84), (2462, 70), (2496, 92),
        (3120, 60))]
    out += many(cranes, "#4f5a5c", 2.6, 0.7)
    for _ in range(26):
        x, y = rng.uniform(0, WIDTH), rng.uniform(1180, 1400)
        out += f'<ellipse cx="{x:.0f}" cy="{HEIGHT - y:.0f}" rx="{rng.uniform(160, 420):.0f}" ry="{rng.uniform(10, 30):.0f}" fill="url(#mist)"/>'
    return out


def ground():
    out = fill(smooth([(-60, -60), (-60, 1180), (500, 1250), (1200, 1270), (1900, 1235), (2500, 1220), (3100, 1240), (3700, 1225), (3700, -60)], True),
        "url(#land)")
    for _ in range(150):
        x, y = rng.uniform(0, WIDTH), rng.uniform(0, 1230)
        out += f'<ellipse cx="{x:.0f}" cy="{HEIGHT - y:.0f}" rx="{rng.uniform(90, 260):.0f}" ry="{rng.uniform(40, 110):.0f}" fill="url(#{rng.choice(("gold", "moss", "sage"))})"/>'
    return out


def water():
    way = smooth(LEFT_BANK) + smooth(RIGHT_BANK[::-1]).replace("M", "L", 1) + "Z"
    out = ""
    for points, begin, end in ((BROOK, 3, 30), (STREAM, 30, 46)):
        shore = ribbon(points, begin, end)
        out += stroke(shore, "#6e7f5a", 7) + fill(shore, "#7dabb2") + fill(ribbon(points, begin * 0.3, end * 0.3), "#b3d0d1", ' fill-opacity=".7"')
    out += stroke(way, "#c9bd94", 16) + stroke(way, "#6e7f5a", 5) + fill(way, "url(#river)")
    ripples = []
    for _ in range(260):
        x, y = rng.uniform(2850, 3520), rng.uniform(0, 1330)
        if not inside((x, y), RIVER) or distance((x, y), LEFT_BANK) < 30 or distance((x, y), RIGHT_BANK) < 30: continue
        size = rng.uniform(6, 20) * (1.1 - y / 2200)
        ripples.append(f"M{x:.0f} {HEIGHT - y:.0f}q{size:.0f} -4 {2 * size:.0f} 0t{2 * size:.0f} 0")
    return out + many(ripples, "#e4eff0", 1.7, 0.5) + stroke(smooth(LEFT_BANK), "#e9f2ee", 2.4, ' stroke-opacity=".7"') + stroke(smooth(RIGHT_BANK), "#e9f2ee",
        2.4, ' stroke-opacity=".7"')


def moat():
    """Before wall and terrace, from the pool to the left edge of the map."""
    points = MOAT[0] + MOAT[1][1:]
    way = path([m(*p) for p in points], False)
    return (stroke(way, "#8b8468", 34) + stroke(way, "#6b9aa4", 26) + stroke(path([(x, y - 5) for x, y in (m(*p) for p in points)], False), "#a9c9cc", 5,
        ' stroke-opacity=".5"'))


def paved(points, wide, colour="#d3c49e", edge="#9c8c69"):
    way = smooth(points) if len(points) > 2 else path([m(*p) for p in points], False)
    return stroke(way, edge, wide + 5, ' stroke-opacity=".8"'), stroke(way, colour, wide) + stroke(way, light(colour, 0.35), wide * 0.5,
        ' stroke-opacity=".35"')


def terrace():
    """The city's ground, its wall towards the fields and the cliff at its other end."""
    out = "".join(stroke(flat(CITY[4:]).replace("Z", ""), "#b9b388", wide, ' stroke-opacity=".17"') for wide in range(20, 161, 20)) + fill(flat(CITY),
        "url(#town)")
    face = [*EDGE, (1150, 286 - TERRACE), (CORNER[0], CORNER[1] - TERRACE)]
    out += fill(flat(face), "#b4a78a") + fill(flat(face), "url(#foot)")
    courses = [path([m(x, y - z) for x, y in EDGE], False) for z in range(10, TERRACE, 10)]
    courses += [f"M{x:.0f} {HEIGHT - down(847, x) + z + 1:.0f}v9" for z in range(0, TERRACE - 10, 10) for x in range(CORNER[0] + 8 + z % 20, 1150, 22)]
    out += many(courses, "#6f6450", 0.9, 0.4)
    for x in range(230, 1130, 130):  # buttresses
        y = down(847, x)
        out += area([m(x, y), m(x + 16, y - 8), m(x + 20, y - 12 - TERRACE), m(x - 6, y - TERRACE)], "#c2b596",
            0.4) + area([m(x + 16, y - 8), m(x + 24, y - 4), m(x + 27, y - 8 - TERRACE), m(x + 20, y - 12 - TERRACE)], "#93876d", 0.4)
    out += stroke(path([m(x, y + 2) for x, y in EDGE], False), INK, 6, ' stroke-opacity=".5"') + stroke(path([m(x, y + 3) for x, y in EDGE], False), "#d9ccab",
        4)
    return out + cliff()


def between(way, x):
    """The height of a line that runs from left to right."""
    for (ax, ay), (bx, by) in zip(way, way[1:]):
        if ax <= x <= bx: return ay + (by - ay) * (x - ax) / (bx - ax)
    return way[-1][1] if x > way[-1][0] else way[0][1]


def cliff():
    foot_line, out, x = CLIFF_FOOT[::-1], fill(flat(CLIFF + CLIFF_FOOT), "#8b8474"), CLIFF[0][0]
    while x < 2880:  # pillars of rock, each with a bright and a dark side and ledges
        wide = rng.uniform(14, 34)
        high, low = between(CLIFF, x + wide / 2), between(foot_line, x + wide / 2)
        turn, colour, levels = rng.uniform(0.3, 0.6), rng.choice(("#a39b88", "#98917f", "#ada591")), max(1, round((high - low) / 60))
        top = high
        for i in range(levels):
            bottom = low if i == levels - 1 else top - (high - low) / levels * rng.uniform(0.8, 1.1)
            jut = 5 * i
            a, b, c = m(x - jut * 0.3, top), m(x + wide * turn, top - 5), m(x + wide + 2, top)
            d, e, f = m(x + wide + 3, bottom - 2), m(x + wide * turn + rng.uniform(-3, 3), bottom - 9), m(x - 2 - jut * 0.3, bottom)
            out += area([a, b, e, f], light(colour, 0.25 - 0.05 * i), 0.35) + area([b, c, d, e], dark(colour, 0.28 + 0.05 * i), 0.35)
            if rng.random() < 0.45: out += moved(*b, bush(rng.uniform(0.6, 1), rng.choice(("#6f8f52", "#87a05c", "#5f8050"))))
            top = bottom
        x += wide
    out += stroke(smooth(CLIFF), "#7f9358", 8)
    for px in range(2320, 2880, 26): out += moved(*m(px, between(foot_line, px) - 4), rock(rng.uniform(0.6,
        1.1)) if rng.random() < 0.6 else bush(rng.uniform(0.8, 1.1)))
    pool = "".join(f'<ellipse cx="2580" cy="{HEIGHT - 572}" rx="{rx}" ry="{ry}" fill="{c}"/>' for rx, ry,
        c in ((78, 27, "#6e7f5a"), (72, 23, "#79a6ae"), (48, 14, "#b9d5d6"), (28, 8, "#e9f4f2")))
    return out + pool


def fields():
    """Paddies and beds between the lowland's plots, like a quilt."""
    colours = ("#b9b865", "#a3b05c", "#c9b45c", "#8fa65a", "#93b3a8", "#d0bd6a", "#a8ad66")
    cells, rows = {c: [] for c in colours}, []
    step = 30
    for i in range(-70, 130):
        for j in range(-70, 130):
            x, y = (i - j) * step + 40, 20 + (i + j) * step * SLOPE
            if not inside((x, y), LOWLAND) or not (x < 1150 or (y < 330 and x < 2080) or (2640 < x < 2950 and y < 330)): continue
            if math.sin(i * 1.7) + math.sin(j * 2.3 + 1) + math.sin((i + j) * 0.6) < -0.35 or not free(x, y, 31, 2, 2): continue
            colour = colours[(i // 2 * 3 + j // 3 * 5) % len(colours)]
            half = 13.2
            corners = [m(x + a - b, y - (a + b) * SLOPE) for a, b in ((-half, -half), (half, -half), (half, half), (-half, half))]
            cells[colour].append(path(corners))
            for k in range(1, 5):
                t = k / 5
                a, b = [(corners[p][0] + (corners[q][0] - corners[p][0]) * t, corners[p][1] + (corners[q][1] - corners[p][1]) * t) for p,
                    q in ((0, 1), (3, 2))] if i // 2 % 2 else [(corners[p][0] + (corners[q][0] - corners[p][0]) * t, corners[p][1]
                        + (corners[q][1] - corners[p][1]) * t) for p, q in ((0, 3), (1, 2))]
                rows.append(path([a, b], False))
            taken.append((x, y))
    return "".join(fill("".join(ways), colour, ' fill-opacity=".85" stroke="#74743f" stroke-opacity=".5" stroke-width="1.4"') for colour,
        ways in cells.items()) + many(rows, "#6b7a3a", 1.5, 0.45)


taken = []


def drill_ground():
    x, y = m(*DRILL)
    def p(a, b, z=0): return tuple(u + v for u, v in zip((x, y), at(a, b, z)))
    big = 155
    out = area([p(-big, -big), p(big, -big), p(big, big), p(-big, big)], "#8f8160", 0.5) + area([p(-149, -149), p(149, -149), p(149, 149), p(-149, 149)],
        "#d2bd8c", 0.3)
    ways = [path([p(72 * i, -149), p(72 * i, 149)], False) for i in range(-2, 3)] + [path([p(-149, 56 * i), p(149, 56 * i)], False) for i in range(-2, 3)]
    out += many(ways, "#f3e6c2", 2, 0.6)
    out += moved(x, y, fence([(-150, -20), (-150, -150), (150, -150), (150, 150), (-150, 150), (-150, 60)], 9))
    for a, b, what in ((-140, -148, banner(RED, 46)), (-60, -146, spears(6)), (0, -146, spears(6)), (60, -146, spears(6)), (146, -146, banner(RED, 46)),
        (-146, -110, target(1.2)), (-146, -70, target(1.2)), (148, -80, target(1.2)), (148, 0, target(1.2)), (148, 148, banner(RED, 46)),
            (-146, 146, banner(RED, 46))):
        out += moved(*p(a, b), what)
    return out


def garden(x, y):
    """A pond with a pavilion on its bank and a bridge to it."""
    x, y = m(x, y)
    out = f'<ellipse cx="{x}" cy="{y}" rx="62" ry="28" fill="#8d9a66"/><ellipse cx="{x}" cy="{y}" rx="56" ry="24" fill="#7fabb0"/><ellipse cx="{x - 10}" cy="{y - 4}" rx="34" ry="11" fill="#a9c9cc" fill-opacity=".6"/>'
    out += "".join(disc(x + a, y + b, 4.5, 2.2, "#6f9a5c") + disc(x + a + 1, y + b - 1.5, 1.6, 1.4, "#e7a9a6", "") for a,
        b in ((-34, 4), (-24, 11), (18, 14), (30, 8), (-6, 16)))
    out += moved(x + 18, y - 6, house(-10, -10, 10, 10, 0, 14, 18, "#8a5a48", left="o", right="o", hip=1, over=5, lift=4, posts="#9a4a3a"))
    out += line([(x - 40, y + 2), (x - 20, y - 8), (x + 4, y - 4)], INK, 6, ' stroke-opacity=".5"') + line([(x - 40, y + 2), (x - 20, y - 8), (x + 4, y - 4)],
        "#d3c49e", 4.5)
    return out + moved(x - 52, y + 6, willow(0.9)) + moved(x + 52, y + 4, willow(0.85)) + moved(x + 2, y + 28, rock(0.8))


def stairway(x):
    """From the terrace down to the fields, and over the water."""
    top, foot_at = m(x, down(847, x)), m(x - 62, down(847, x) - 32 - TERRACE)
    over = foot_at[0] - 70, foot_at[1] + 34
    out = area([top, (top[0] + 30, top[1] + 14.6), (foot_at[0] + 30, foot_at[1] + 14.6), foot_at], "#cbbd9a",
        0.6) + area([(top[0] + 30, top[1] + 14.6), (foot_at[0] + 30, foot_at[1] + 14.6), (top[0] + 30, top[1] + 14.6 + TERRACE)], "#9a8d72", 0.5)
    steps = [path([(top[0] + (foot_at[0] - top[0]) * t, top[1] + (foot_at[1] - top[1]) * t), (top[0] + 30 + (foot_at[0] - top[0]) * t, top[1] + 14.6
        + (foot_at[1] - top[1]) * t)], False) for t in [i / 16 for i in range(1, 16)]]
    out += many(steps, "#6f6450", 1.3, 0.7)
    out += area([foot_at, (foot_at[0] + 30, foot_at[1] + 14.6), (over[0] + 30, over[1] + 14.6), over], "#bfae88", 0.6)
    for dx, dy in ((0, 0), (30, 14.6)): out += line([(foot_at[0] + dx, foot_at[1] + dy - 8), (over[0] + dx, over[1] + dy - 8)], "#7b5334", 2.4)
    return out


def island(x, y):
    x, y = m(x, y)
    out = f'<ellipse cx="{x}" cy="{y + 6}" rx="92" ry="30" fill="#4f8190" fill-opacity=".5"/><ellipse cx="{x}" cy="{y}" rx="84" ry="26" fill="#c9bd94"/><ellipse cx="{x}" cy="{y - 4}" rx="76" ry="21" fill="#93a56c"/>'
    for a, b, tall in ((-48, -10, 1), (52, -8, 0.9), (-26, -16, 0.8)): out += moved(x + a, y + b, pine(tall))
    for i in range(3): out += moved(x + 8, y - 4, house(-14 + 3 * i, -14 + 3 * i, 14 - 3 * i, 14 - 3 * i, 21 * i, 11, 22 if i == 2 else 11, "#a8623f",
        left="wdw" if not i else "w", right="w", hip=1, over=5, lift=4, posts="#9a4a3a"))
    return out + moved(x - 56, y + 6, rock()) + moved(x + 44, y + 10, willow(0.8)) + moved(x - 20, y + 13, bush())


def back_wall():
    """A low wall with a tiled top, between the city and the mines."""
    out = ""
    for a, b in ((175, 560), (620, 900), (960, 1190)):
        pa, pb = (a, up(722, a)), (b, up(722, b))
        out += area([m(*pa), m(*pb), m(pb[0], pb[1] + 20), m(pa[0], pa[1] + 20)], "#c9bb98", 0.4) + stroke(path([m(pa[0] - 2, pa[1] + 22), m(pb[0] + 2, pb[1]
            + 22)], False), INK, 9, ' stroke-opacity=".6"')
        out += stroke(path([m(pa[0] - 2, pa[1] + 23), m(pb[0] + 2, pb[1] + 23)], False), "#6b7a78", 6.5)
    return out


BOATS = (3370, 990, 0.8, 1), (3160, 1130, 0.6, -1), (3410, 560, 0.9, -1), (3060, 110, 1.1, 1), (3300, 70, 1, -1), (3270, 1235, 0.4, 1)
PIERS = (3034, 566, 74), (3052, 800, 66), (2975, 372, 60)


def boats():
    out = ""
    for x, y, size, way in BOATS:
        boat = disc(2, 3, 26, 5, "#3d6874", 'fill-opacity=".5"') + drawn("M-25 -5Q0 4 25 -6L19 4Q0 8 -19 4Z", "#7b5334") + drawn("M-12 -3V-12Q-2 -19 8 -12V-2Z",
            "#cdb27c") + line([(0, -14), (0, -40)], TIMBER, 1.8)
        boat += drawn("M2 -38Q17 -30 14 -15L2 -14Z", "#ead9ae") + many([f"M2 {z}h{13 - abs(z + 24) / 3:.0f}" for z in (-32, -26, -20)], "#8a6a44", 0.9)
        out += moved(*m(x, y), boat, size, ' scale(-1 1)' if way < 0 else "")
    return out


def harbour():
    """Piers below the market."""
    out = ""
    for x, y, length in PIERS:
        px, py = m(x, y)
        for i in range(0, length, 18): out += line([(px + i + 6, py + i * SLOPE), (px + i + 6, py + i * SLOPE + 13)], "#4a3424", 3.4)
        out += area([(px - 12, py), (px, py - 6), (px + length, py - 6 + length * SLOPE), (px + length - 12, py + length * SLOPE)], "#a37a4c", 0.6)
        out += many([f"M{px - 12 + i} {py + i * SLOPE:.1f}l12 -6" for i in range(6, length, 7)], "#5b3f28", 0.9, 0.7) + moved(px + length * 0.45, py - 3
            + length * 0.45 * SLOPE, crate(0.9)) + moved(px + 8, py + 1, lamp_post(24))
    return out


def gate_bridge():
    a, b = m(1868, 552), m(1955, 498)
    out = area([(a[0] - 20, a[1] + 10), (a[0] + 26, a[1] - 12), (b[0] + 26, b[1] - 12), (b[0] - 20, b[1] + 10)], "#cdbf9e", 0.5)
    out += many([path([(a[0] - 20 + (b[0] - a[0]) * t, a[1] + 10 + (b[1] - a[1]) * t), (a[0] + 26 + (b[0] - a[0]) * t, a[1] - 12 + (b[1] - a[1]) * t)],
        False) for t in [i / 9 for i in range(1, 9)]], "#7f725a", 1, 0.6)
    for dx, dy in ((26, -12), (-20, 10)):
        rail = [(a[0] + dx, a[1] + dy - 9), (b[0] + dx, b[1] + dy - 9)]
        for t in range(6): out += line([(a[0] + dx + (b[0] - a[0]) * t / 5, a[1] + dy + (b[1] - a[1]) * t / 5 + z) for z in (0, -10)], "#a89a7c", 3)
        out += line(rail, INK, 4, ' stroke-opacity=".5"') + line(rail, "#ddd0b0", 2.6)
    return out


def crossing(points, wide, arch):
    """A stone bridge along the street between these two points, seen from its lower side; `arch` is its opening."""
    a, b = points
    across = wide / 2 * 0.9
    low = [(a[0], a[1] + across), (b[0], b[1] + across)]
    high = [(a[0], a[1] - across), (b[0], b[1] - across)]
    def along(side, t, z=0.0): return side[0][0] + (side[1][0] - side[0][0]) * t, side[0][1] + (side[1][1] - side[0][1]) * t - z - 12 * math.sin(math.pi * t)
    steps = [i / 10 for i in range(11)]
    out = area([along(low, t) for t in steps] + [(x, y + 20 + 16 * math.sin(math.pi * t)) for t in steps[::-1] for x, y in [along(low, t)]], "#a59a84", 0.6)
    middle, slant = along(low, 0.5), (b[1] - a[1]) / (b[0] - a[0])
    out += f'<path d="M{middle[0] - arch:.0f} {middle[1] + 35 - arch * slant:.0f}v-8q{arch} {arch * slant - 24:.0f} {2 * arch} {2 * arch * slant:.0f}v8z" fill="#3d5a60"/>'
    out += area([along(low, t) for t in steps] + [along(high, t) for t in steps[::-1]], "#d3c7a8", 0.6)
    out += many([path([along(low, t), along(high, t)], False) for t in steps[1:-1]], "#8f846c", 1, 0.6)
    for side in (high, low):
        out += "".join(line([along(side, t), along(side, t, 10)], "#a89a7c", 3.4) for t in steps[::2])
        out += line([along(side, t, 10) for t in steps], INK, 4.4, ' stroke-opacity=".6"') + line([along(side, t, 10) for t in steps], "#e2d6b8", 3)
    return out


def wave():
    """The part of the river that moves, as it lies around that point of the map."""
    width, height, x, y = 520, 640, 3134, 468
    left, top = x - width // 2, HEIGHT - y - height // 2
    bed = smooth(LEFT_BANK) + smooth(RIGHT_BANK[::-1]).replace("M", "L", 1) + "Z"
    kept = "".join(f'<path d="M{px} {HEIGHT - py - 4}l{length} {length * SLOPE:.0f}" stroke="#000" stroke-width="62"/>' for px, py, length in PIERS)
    kept += "".join(f'<circle cx="{px}" cy="{HEIGHT - py - 12}" r="46"/>' for px, py, _, _ in BOATS)
    place = f'x="{left}" y="{top}" width="{width}" height="{height}"'
    masks = (f'<filter id="b" filterUnits="userSpaceOnUse" {place}><feGaussianBlur stdDeviation="9"/></filter><mask id="r" maskUnits="userSpaceOnUse" {place}><g filter="url(#b)"><path d="{bed}" fill="#fff" stroke="#000" stroke-width="30"/>{kept}</g></mask>'
             '<radialGradient id="s" r=".5"><stop offset=".7" stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>'
             f'<mask id="m" maskUnits="userSpaceOnUse" {place}><rect {place} fill="url(#s)"/></mask>')
    r = random.Random(7)
    ripples = [f"M{left + r.uniform(0, 480):.0f} {top + r.uniform(10, 630):.0f}q{w:.0f} -4 {2 * w:.0f} 0t{2 * w:.0f} 0" for w in (r.uniform(7,
        20) for _ in range(80))]
    with open(f"{ART}/freeImage/wave.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{left} {top} {width} {height}"><defs>{masks}{RIVER_COLOUR}</defs>\n'
                  f'<g mask="url(#m)"><g mask="url(#r)"><rect {place} fill="url(#river)"/>{many(ripples, "#e4eff0", 1.8, 0.45)}</g></g>\n</svg>\n')


RIVER_COLOUR = '<linearGradient id="river" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="150" y2="1500"><stop stop-color="#a9c6c6"/><stop offset="1" stop-color="#5f93a0"/></linearGradient>'
BRIDGE = (2500, 872, 170, 130)  # left, upper edge, width, height: where the ramp crosses the waterfall's lip; the game puts it over the water


def save_bridge():
    left, top, width, height = BRIDGE
    ends = [m(x, RAMP[0][0][1] + (RAMP[0][1][1] - RAMP[0][0][1]) * (x - RAMP[0][0][0]) / (RAMP[0][1][0] - RAMP[0][0][0])) for x in (2520, 2644)]
    with open(f"{ART}/home/bridge.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{left} {HEIGHT - top} {width} {height}">\n{crossing(ends, 34, 40)}\n</svg>\n')


def picture():
    base = distance_layers() + ground() + water() + moat()
    roads = [paved(*road, "#cbb88a", "#948257") for road in ROADS]
    streets = [paved(*road) for road in (*STREETS, RAMP, AVENUE)]
    quilt = fields()
    base += quilt + "".join(edge for edge, _ in roads) + "".join(way for _, way in roads) + terrace() + "".join(edge for edge,
        _ in streets) + "".join(way for _, way in streets)
    for cx, cy, half, deep in PLOTS[:len(INSIDE) - 1]:
        x, y = m(cx, cy)
        base += f'<path d="M{x - half - 9} {y}L{x} {y - deep - 4}L{x + half + 9} {y}L{x} {y + deep + 4}Z" fill="#cdbd95" fill-opacity=".75"/>'
    base += back_wall() + drill_ground() + harbour() + boats() + gate_bridge() + island(3300, 1075)
    base += crossing([m(2500, 893), m(2568, 905)], 30, 20)
    base += moved(*m(2250, 1205), gate_arch(40, 36, "#8a5a48")) + "".join(garden(*at) for at in GARDENS) + "".join(stairway(x) for x in (390, 662, 890))
    settle()
    crowd = []
    for y, x, shape, size in sorted(things, reverse=True):
        if shape[0] not in "c" and any(abs(x - a) < 27 and abs(y - b) < 13 for a, b in taken) and rng.random() < 0.8: continue
        crowd.append((x, f'<use href="#{shape}" transform="translate({x:.0f} {HEIGHT - y:.0f}) scale({size:.2f})"/>'))
    return base, crowd


def write():
    base, crowd = picture()
    glow = "".join(f'<radialGradient id="{name}"><stop stop-color="{colour}" stop-opacity="{strength}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>'
                   for name, colour, strength in (("mist", "#eef0e6", 0.8), ("gold", "#c9bd78", 0.4), ("moss", "#7f9a5e", 0.4), ("sage", "#a3b58c", 0.45)))
    down_ways = "".join(f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="{a}" y2="{b}"><stop stop-color="{c}"/><stop offset="1" stop-color="{d}"/></linearGradient>' for name, a, b, c, d in
                        (("sky", 0, 420, "#e3e0cc", "#c6d2c6"), ("land", 230, 1500, "#a9b790", "#98a86c"), ("town", 200, 1250, "#b3b388", "#bdb083")))
    extra = '<linearGradient id="haze" x1="0" x2="0" y1="0" y2="1"><stop stop-color="#e6e8dc" stop-opacity="0"/><stop offset=".45" stop-color="#e3e7da" stop-opacity=".62"/><stop offset="1" stop-color="#d5dccb" stop-opacity="0"/></linearGradient>'
    extra += '<linearGradient id="foot" x1="0" x2="0" y1="0" y2="1"><stop offset=".4" stop-color="#3a3424" stop-opacity="0"/><stop offset="1" stop-color="#3a3424" stop-opacity=".35"/></linearGradient>'
    grain = ('<filter id="paper" x="0" y="0" width="1" height="1"><feTurbulence type="fractalNoise" baseFrequency=".035 .05" numOctaves="3" seed="4"/>'
             '<feColorMatrix values="0 0 0 0 .24  0 0 0 0 .2  0 0 0 0 .12  0 0 0 .55 -.2"/></filter>')
    shapes = "".join(f'<g id="{name}">{shape}</g>' for name, shape in SHAPES.items())
    for name, left in (("ground_left", 0), ("ground_right", WIDTH // 2)):
        seen = "".join(use for x, use in crowd if left - 40 < x < left + WIDTH // 2 + 40)
        with open(f"{ART}/home/{name}.svg", "w") as out:
            out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH // 2}" height="{HEIGHT}" viewBox="{left} 0 {WIDTH // 2} {HEIGHT}"><defs>{"".join(defs)}{glow}{down_ways}{RIVER_COLOUR}{extra}{grain}{shapes}</defs>\n'
                      f'{base}\n{seen}\n<rect x="{left}" y="20" width="{WIDTH // 2}" height="340" fill="url(#haze)"/>\n<rect x="{left}" width="{WIDTH // 2}" height="{HEIGHT}" filter="url(#paper)" opacity=".36"/>\n</svg>\n')


if __name__ == "__main__":
    write()
    save_bridge()
    wave()
