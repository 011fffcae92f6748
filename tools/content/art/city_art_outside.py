"""Draws the city's wall, the fields and mines before it, the empty plots and the plates that tell a building's level: res/art/build/."""
import os

from city_art import ART, GOLD, INK, RED, SLATE, TEAL, TIMBER, area, at, block, dark, house, light, line, many, on, path, save, shadow
from city_art_buildings import LEVELS, dress
from city_art_parts import (adit, banner, bush, cart, disc, drawn, flag, foot, hay, logs, mound, moved, ore, pine, rock, sack, smoke, sprinkle,
                            tinted, tree)
from city_map import GATE, WALL_PICTURES, wall_foot

HALF = 46


def field(colour, half=HALF):
    """Open ground with a border of grass."""
    return shadow(-half, -half, half, half, 4, 0.14) + area([at(-half, -half), at(half, -half), at(half, half), at(-half, half)], colour, 0.35)


def shed(x, y, rank, colour, size=13, **how):
    look = dress(rank, colour)
    return house(x - size, y - size, x + size, y + size, 0, 13 + rank, 15 + 2 * rank, over=4, lift=3, **(dict(left="d", right="w") | look | how))


# ---- fields and mines
def wood(rank):
    out = field("#8f9a62")
    out += sprinkle(rank + 3, 9, -44, -44, 40, -14, lambda rng: pine(0.62 + 0.22 * rng.random(), tinted(rng, "#47704f")) if rng.random() < 0.6 else tree(0.6,
        tinted(rng, "#6c8b4c")))
    if rank: out += sprinkle(8, 4, -44, -10, -34, 26, lambda rng: pine(0.6, tinted(rng, "#47704f")))
    for x, y in ((-14, 24), (-4, 40), (-34, 38)): out += on(x, y, foot(5) + disc(0, -3, 3.4, 2, "#e2bd84")
        + drawn("M-3.4 -3V0Q0 2 3.4 0V-3Q0 -1 -3.4 -3Z", "#96693e"))
    out += shed(8, 0, rank, "#7a5a3c", 13 + rank, left="oo", right="o")
    for i in range(1 + (rank > 0) + (rank > 2)): out += on(30 - 2 * i, 24 - 22 * i, logs(2 + (rank > 1), 12))
    return out + (on(40, 42, flag(GOLD, 26)) if rank == 3 else "")


def food(rank):
    out = field("#9c9a58")
    crops = (("#b8b45e", "#8ea04a"), ("#d3b856", "#a8b052"), ("#dfbb50", "#b4b850"), ("#ecc650", "#d9b848"))[rank]
    for i, (x, y) in enumerate(((-24, -24), (22, -24), (-24, 22), (22, 22))):
        s, colour = 19.5, crops[i % 3 == 0]
        if i == 1 and rank < 3: colour = "#7fa9a4"
        out += area([at(x - s, y - s), at(x + s, y - s), at(x + s, y + s), at(x - s, y + s)], colour, 0.3)
        rows = [path([at(x - s + 2, y - s + 5 * k), at(x + s - 2, y - s + 5 * k)], False) for k in range(1, 8)]
        out += many(rows, dark(colour, 0.3), 2.2, 0.55) + many([f"M{p[0]:.1f} {p[1]:.1f}v-4" for k in range(1,
            8) for p in (at(x - s + 4 + 5.2 * j, y - s + 5 * k) for j in range(7))], light(colour, 0.35), 1.5, 0.95)
    out += shed(-22, -24, rank, "#8a6a44", 13 + rank)
    scarecrow = line([(0, 0), (0, -17)], TIMBER, 1.4) + line([(-6, -11), (6, -12)], TIMBER, 1.4) + drawn("M-3.5 -13H3.5L5 -4H-5Z", "#b4573a") + disc(0, -15,
        2.4, 2.6, "#e8d3a4") + drawn("M-5 -16Q0 -22 5 -16Z", "#c9a04a")
    out += on(22, 16, scarecrow)
    for i in range(rank + 1): out += on(-2, 34 - 12 * i, hay(0.55) if i % 2 else sack())
    return out


def stone(rank):
    out = field("#a59c84") + on(-18, -20, mound(40, 34 + 5 * rank, "#9d9a90", 3))
    for i, (x, y, s, z) in enumerate(((8, -34, 11, 12), (26, -22, 10, 9), (4, -8, 12, 10), (28, 4, 9, 7), (-24, 20, 10, 8))[:3 + (rank > 0) + (rank > 1)]):
        out += block(x - s, y - s, x + s, y + s, 0, z + 2 * rank, ("#b3b0a4", "#a8a598", "#bcb8aa")[i % 3])
    crane = line([(0, 0), (2, -34)], TIMBER, 2.6) + line([(-8, 2), (1, -20)], TIMBER, 1.8) + line([(-10, -24), (20, -38)], "#8a5f38",
        2.4) + line([(20, -38), (20, -20)], INK, 0.8) + moved(20, -14, block(-4, -4, 4, 4, 0, 6, "#c4c0b2"))
    out += on(-4, 32, crane)
    for i in range(2 + rank): out += on(36 - 13 * (i % 4), 40 - 5 * (i // 4), moved(0, 0, block(-4, -4, 4, 4, 0, 6, "#c4c0b2")))
    return out + (shed(30, -34, rank, SLATE, 11) if rank > 2 else "")


def mine(rank, ground, hill, colour, glint):
    """A hill with a tunnel, from which carts come."""
    out = field(ground) + on(-14, -14, mound(46, 42 + 4 * rank, hill, 5))
    for x, y in ((-22, -30), (-2, -38), (14, -24), (-34, -14), (24, -12))[:3 + min(rank, 2)]: out += moved(x - 2, y, ore(colour, 0.62 + 0.06 * rank, glint))
    if rank > 1: out += moved(-36, 6, ore(colour, 0.7, glint))
    out += on(12, 10, adit()) + line([at(14, 14), at(40, 30)], "#5a4838", 1.2) + line([at(10, 18), at(36, 36)], "#5a4838", 1.2)
    out += on(28, 27, cart(colour))
    for i in range(1 + rank): out += on(-30 + 13 * i, 40, ore(colour, 0.75 + 0.05 * rank, glint))
    if rank: out += shed(34, -22, rank, "#6d5a48", 11, left="o")
    return out + (on(44, 42, flag(GOLD if rank == 3 else RED, 26)) if rank > 1 else "")


def gold(rank): return mine(rank, "#a6935c", "#a08258", "#e8b93c", "#fff3b0")


def iron(rank):
    out = mine(rank, "#8f8a78", "#74706c", "#7d94a3", "#e4eef2")
    return out + (on(-36, 22, block(-6, -6, 6, 6, 0, 18, "#8d6f60") + moved(0, -20, smoke(18, "#6b6660") + disc(0, 0, 3, 1.6, "#ff9a3a"))) if rank else "")


# ---- the wall: along it runs y, from the upper right end (-) to the lower left one; its foot lies at x = 0
BRICK = ("#b3986a", "#9c9587", "#a39c8e", "#b0a793")
RISE = (66, 78, 84, 90)


def bricks(y0, y1, x, height, colour):
    """Courses of bricks on the outer side."""
    ways = [path([at(x, y0, z), at(x, y1, z)], False) for z in range(9, int(height), 9)]
    ways += [path([at(x, y, z), at(x, y, z + 9)], False) for row, z in enumerate(range(0, int(height) - 9, 9)) for y in range(int(y0) + 6 + row % 2 * 9,
        int(y1), 18)]
    return many(ways, dark(colour, 0.45), 0.7, 0.4)


def stretch(y0, y1, rank, x=0, back=-26, extra=0):
    """A piece of wall with battlements."""
    colour, height = BRICK[rank], RISE[rank] + extra
    out = block(back, y0, x, y1, 0, height, colour, light(colour, 0.35), 0.25) + area([at(x, y1, 0), at(x, y0, 0), at(x, y0, height), at(x, y1, height)],
        light(colour, 0.06), 0.3)
    out += bricks(y0, y1, x, height, colour) if rank else many([path([at(x, y0, z), at(x, y1, z)], False) for z in (14, 28, 42, 56)], dark(colour, 0.4), 1,
        0.35)
    out += area([at(x, y1, 0), at(x, y0, 0), at(x, y0, 12), at(x, y1, 12)], dark(colour, 0.35), 0, ' fill-opacity=".5"')
    if rank == 3: out += line([at(x, y0, height - 5), at(x, y1, height - 5)], GOLD, 1.4)
    for edge in (back + 2, x):
        if rank:
            steps = max(1, round((y1 - y0) / 13))
            for i in range(steps):
                y = y0 + (y1 - y0) * i / steps
                out += block(edge - 3, y, edge, y + 7.5, height, 8, colour, edge=0.3)
        else:
            for i in range(int((y1 - y0) / 7)): out += line([at(edge - 1, y0 + 7 * i + 2, height - 2), at(edge - 1, y0 + 7 * i + 2, height + 11)],
                "#8a6a44" if i % 2 else "#7a5a38", 4)
    return out


def bastion(y, rank, corner=False):
    """A tower in the wall. At a corner it is larger and has a pavilion."""
    size = 34 if corner else 19
    out = stretch(y - size, y + size, rank, 15, -30 if corner else -26, 12 if corner else 4)
    top = RISE[rank] + (12 if corner else 4)
    if corner:
        look = dress(rank, TEAL)
        out += house(-25, y - 18, 9, y + 18, top, 20, 20 if rank > 1 else 28, left="ww", right="wdw", hip=1, **look)
        if rank > 1: out += house(-18, y - 11, 2, y + 11, top + 32, 13, 24, left="w", right="ww", hip=1, **look)
    elif rank: out += on(-8, y, banner(RED, 44), top)
    return out


def wall_part(name, rank):
    if name == "Image_diji_1":  # ends at the lower left corner
        out = "".join(stretch(a, b, rank) + bastion(b + 19, rank) for a, b in ((118, 236), (274, 392), (430, 548)))
        return out + stretch(586, 650, rank) + bastion(684, rank, True)
    if name == "Image_diji_2": return bastion(-418, rank, True) + stretch(-384, -270, rank) + bastion(-251, rank) + stretch(-232, -118, rank)
    colour, height, look = BRICK[rank], RISE[rank] + 10, dress(rank, TEAL if rank < 3 else "#d29a3c")
    out = stretch(-118, -58, rank) + stretch(-58, 58, rank, 22, -34, 10)
    for width, shade in ((26, dark(colour, 0.5)), (21, "#1a1210")):  # the arch
        arch = [at(22, width, 0)] + [at(22, width * c, height * 0.36 + width * s * 1.05) for c, s in ((1, 0), (0.87, 0.5), (0.5, 0.87), (0, 1), (-0.5, 0.87),
            (-0.87, 0.5), (-1, 0))] + [at(22, -width, 0)]
        out += area(arch, shade)
    out += area([at(22, 20, 0), at(40, 30, 0), at(40, 30, 46), at(22, 20, 44)], "#8f3a2c") + area([at(22, -20, 0), at(40, -30, 0), at(40, -30, 46), at(22, -20,
        44)], "#a8442f")
    out += area([at(22, 20, height - 21), at(22, -20, height - 21), at(22, -20, height - 8), at(22, 20, height - 8)],
        "#33241c") + line([at(22, 14, height - 14), at(22, -14, height - 14)], GOLD, 2)
    z = height
    for i in range(1 if rank < 2 else 2):
        s, last = 44 - 12 * i, i == (0 if rank < 2 else 1)
        out += house(-28 + 7 * i, -s, 16 - 7 * i, s, z, 24 - 6 * i, 32 if last else 17, axis="y", left="ww", right="wwdww", **look)
        z += 36 - 4 * i
    for y in (-52, 52): out += on(18, y, banner(RED, 50 + 4 * rank), height)
    return out + stretch(58, 118, rank)


def save_wall():
    for rank, level in enumerate(LEVELS):
        for name, ending in (("Image_diji_1", "_1"), ("Image_diji", ""), ("Image_diji_2", "_2")):
            left, width, height = WALL_PICTURES[name]
            top = wall_foot(left) - 30 + height - GATE[1]
            with open(f"{ART}/build/{2000 + level}{ending}.svg", "w") as out:
                out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{left - GATE[0]} {-top:.1f} {width} {height}">\n{wall_part(name, rank)}\n</svg>\n')


# ---- plots and plates
def plot(half, colour):
    """A plot marked with stakes, and a board that asks for a builder."""
    out = area([at(-half, -half), at(half, -half), at(half, half), at(-half, half)], colour, 0.3)
    inner = half - 5
    corners = [(-inner, -inner), (inner, -inner), (inner, inner), (-inner, inner)]
    rope = [at(*c, 7) for c in corners + corners[:1]]
    out += area([at(*c) for c in corners], light(colour, 0.14), 0.25)
    out += sprinkle(4, 9, -inner + 6, -inner + 6, inner - 6, inner - 6, lambda rng: bush(0.4, "#8f9a5e") if rng.random() < 0.6 else rock(0.35))
    out += line(rope, "#e6cf8e", 1.1)
    for c in corners: out += on(*c, line([(0, 1), (0, -9)], INK, 3.4) + line([(0, 1), (0, -9)], "#a87a48", 2.2))
    return out


def hammer():
    return line([(-7, 8), (5, -6)], INK, 5) + line([(-7, 8), (5, -6)], "#b98b56", 3.2) + drawn("M-3 -9L4 -14L13 -5L7 1Z", "#aab4b8")


PLATES = {1: ("#7b6a52", "#57483a", "#b79b66"), 10: ("#4f8a6b", "#2f5a45", "#c9d9b0"), 20: ("#45698b", "#2c4660", "#cfe0ea"),
    35: ("#c9483a", "#962a22", "#ffe9a8")}


def save_plates():
    os.makedirs(f"{ART}/build/badge", exist_ok=True)
    for level, (top, bottom, rim) in PLATES.items():
        gradient = f'<linearGradient id="g" x2="0" y2="1"><stop stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'
        way = "M-13 -10Q-7 -10 0 -15Q7 -10 13 -10V4Q12 11 0 15Q-12 11 -13 4Z"
        save(f"build/badge/{level}", 32, 32, 16, f'<path d="{way}" fill="url(#g)" stroke="{INK}" stroke-width="2.6"/><path d="{way}" fill="none" stroke="{rim}" stroke-width="1.3"/>', gradient)


FIELDS = {16: gold, 21: wood, 26: food, 31: stone, 36: iron}


def write():
    for kind, face in FIELDS.items():
        for rank, level in enumerate(LEVELS): save(f"build/{kind * 1000 + level}", 200, 130, 52, face(rank))
    save_wall()
    save_plates()
    save("build/site/inside", 220, 200, 60, plot(46, "#bda878") + on(0, 0, foot(12) + line([(-8, 2), (-8, -14)], TIMBER, 2) + line([(8, 2), (8, -14)], TIMBER,
        2) + drawn("M-16 -30H16V-10H-16Z", "#8a5f38") + moved(-1, -19, hammer(), 0.75)))
    save("build/site/outside", 200, 130, 52, plot(42, "#a6a068"))


if __name__ == "__main__":
    write()
