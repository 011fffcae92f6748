"""Draws the buildings of the home city, res/art/build/*.svg. Each kind has its own look, which grows at the levels
10, 20 and 35. The main building's look also changes at each of its first ten levels.

`rank` is 0 to 3. A house covers the ground from -50 to 50 in both directions (the main building: 95), with its fronts
to the lower left and right.
"""
from city_art import (BLUE, BROWN, EARTH, GLAZED, GOLD, GREEN, INK, PAPER, RED, SLATE, STONE, TEAL, TIMBER, area, at, block, dark, house, light,
                      line, many, mixed, moved, on, path, save, shadow)
from city_art_parts import (banner, bamboo, brazier, bush, catapult, crate, crossed, disc, drawn, drum, fence, fire, flag, foot, gate_arch, hay,
                            horse, jar, lamp_post, lantern, logs, ore, pine, sack, shield, smoke, spears, stairs, target, tent, text, tree, wheel)

LEVELS = (1, 10, 20, 35)


def dress(rank, colour):
    """Roof and posts: first weathered, then tiled, painted, trimmed with gold."""
    return (dict(colour=mixed(colour, "#a08458", 0.5), posts=TIMBER, fill="#d8c6a0"), dict(colour=colour, posts="#8f4a34"),
            dict(colour=colour, trim="#c9a86a", posts=RED), dict(colour=light(colour, 0.08), trim=GOLD, posts=RED, fill="#efe3c6"))[rank]


def court(rank, half=48, colour=None):
    """The ground below the building: trodden earth, later flagstones on a raised base."""
    height = (1.5, 3, 5, 7)[rank]
    colour = colour or (EARTH, "#b8aa8c", STONE, "#c6b899")[rank]
    out = shadow(-half, -half, half, half, 8, 0.2) + block(-half, -half, half, half, 0, height, colour, edge=0.4)
    step = half * 2 / 6
    if rank:
        ways = [path([at(-half + i * step, -half, height), at(-half + i * step, half, height)], False) for i in range(1, 6)]
        ways += [path([at(-half, -half + i * step, height), at(half, -half + i * step, height)], False) for i in range(1, 6)]
        out += many(ways, dark(colour, 0.4), 0.6, 0.35)
    if rank == 3:
        rim = [at(-half, half, height), at(half, half, height), at(half, -half, height)]
        out += line(rim, GOLD, 1.4)
    return out, height


def hall(x0, y0, x1, y1, z, rank, colour, low="wdw", right="ww", height=24, step=9, floors=None, **how):
    """A house that has an upper floor from the third look on, and two in the last one."""
    look = dress(rank, colour)
    floors = floors or (1, 1, 2, 3)[rank]
    out = ""
    for i in range(floors):
        last, inner, wall = i == floors - 1, i * step, height if i == 0 else height * 0.58
        out += house(x0 + inner, y0 + inner, x1 - inner, y1 - inner, z, wall, (34 if floors == 1 else 27) if last else 16,
                     left=low if i == 0 else "www", right=right if i == 0 else "ww", **look, **how)
        z += wall + 12
    return out


# ---- inside the walls
def first_hall(level):
    """The main building up to level 9: each level adds something that is visible from afar."""
    out, h = court(int(level > 7), 88)
    look = dict(colour=mixed(TEAL, "#a08458", 0.74 - 0.06 * level), posts="#8f4a34" if level > 5 else TIMBER, fill="#e2d2ae" if level > 5 else "#d8c6a0")
    pavilion = dict(look, hip=1, lift=6)
    back, front, rise = -60 - 2 * level, 48 + 2 * level, 2 + level
    out += block(back, back, front, front, h, rise, "#c4ab80" if level == 1 else "#cdbf9f")
    z = top = h + rise
    tiers, size = (1, 1, 2, 2, 2, 2, 2, 2, 3)[level - 1], 25 if level == 1 else 31 + 1.6 * level
    for i in range(tiers):
        s, wall = size - 9.5 * i, (26, 21, 13)[i]
        out += house(-s - 10, -s - 10, s - 10, s - 10, top, wall, 38 if i == tiers - 1 else 22, left="wwdww"[:5 - i] if not i else "wwww",
                     right="wwdww" if not i else "wwww", hip=1, over=11 - i, gap=6, lift=9, **look)
        top += wall + 15
    for x, y in ((-60, 46), (46, -60))[:max(0, level - 3)]: out += house(x - 12, y - 12, x + 12, y + 12, z, 18, 24, left="dw", right="wd", **pavilion)
    for x, y in ((46, -60), (-60, 46))[:max(0, 5 - level)]: out += on(x, y, tree(0.9), h if level == 1 else z)
    if level > 6:
        for x, y in ((-34, 56), (56, -34), (44, 56), (56, 44)): out += on(x, y, bush(1.3), z)
    out += stairs(0, front, 24 + level, 3, z) + stairs(front, 0, 24 + level, 3, z, "x") if level > 1 else ""
    if level > 5:
        for x, y in ((-22, 72), (22, 72), (72, 22), (72, -22)): out += on(x, y, lion(), h)
    for x, y in ((-50, 80), (80, -50), (40, 80), (80, 40))[:1 + level // 2]: out += on(x, y, banner(RED, 36 + level), h)
    return out


def main_hall(rank):
    """The main building from level 10 on: a palace with many roofs."""
    out, h = court(rank, 88)
    look = dress(rank, TEAL if rank < 3 else GLAZED)
    rise = 8 + 3 * rank
    out += block(-78, -78, 66, 66, h, rise, "#cdbf9f")
    z = h + rise
    out += line([at(-78, 66, z), at(66, 66, z), at(66, -78, z)], ("#c9a86a" if rank == 2 else GOLD) if rank > 1 else "#a39678", 1.8)
    pavilion = dict(look, hip=1, lift=6)
    out += house(-76, -76, -50, -50, z, 34, 24, left="ww", right="ww", **pavilion)
    size, tiers = 44 + 2 * rank, 3 if rank < 3 else 4
    top = z
    for i in range(tiers):
        s, wall = size - i * (9.5 if tiers < 4 else 9), 28 - 5 * i if i < 2 else 16
        out += house(-s - 10, -s - 10, s - 10, s - 10, top, wall, 42 if i == tiers - 1 else 22, left="wwdww" if not i else "wwwww"[:5 - i],
            right="wwdww" if not i else "wwwww"[:5 - i],
                     hip=1, over=11 - i, gap=6, lift=9, **look)
        top += wall + 15
    for x, y in ((-64, 50), (50, -64)):  # side pavilions
        out += house(x - 13, y - 13, x + 13, y + 13, z, 20, 18 if rank > 1 else 26, left="dw", right="wd", **pavilion)
        if rank > 1: out += house(x - 8, y - 8, x + 8, y + 8, z + 31, 10, 22, left="w", right="w", **pavilion)
    for x, y in (-34, 56), (56, -34), (44, 56), (56, 44): out += on(x, y, pine(0.8) if rank > 1 else bush(1.3), z)
    out += stairs(0, 66, 36, 4, z) + stairs(66, 0, 36, 4, z, "x")
    for x, y in ((-24, 70), (24, 70), (70, 24), (70, -24)): out += on(x, y, brazier(0.9) if rank > 1 else lion(), h)
    for x, y in ((-50, 80), (40, 80), (80, 40), (80, -50)): out += on(x, y, banner(RED if rank < 3 else "#c9a13a", 46 + 2 * rank), h)
    return out


def lion():
    """A guardian of stone."""
    return block(-3.5, -3.5, 3.5, 3.5, 0, 4, "#a9a594") + drawn("M-4 -4Q-5 -10 -1 -10Q-1 -15 3 -14Q7 -12 4 -9L5 -4Z", "#c9c3b0")


def workshop(rank):
    out, h = court(rank)
    look = dress(rank, "#8a6a3c")
    out += hall(-46, -44, 10, 10, h, rank, "#8a6a3c", "ogo", "od", floors=(1, 1, 1, 2)[rank])
    if rank > 1: out += house(14, -44, 44, -14, h, 20, 20, left="oo", right="w", hip=1, **look)
    out += on(-30, 26, logs(2 + rank // 2), h)
    for i in range(2 + rank): out += on(8 + 13 * (i % 3), 40 - 14 * (i // 3), spikes(), h)
    out += on(34, 8, moved(0, -9, wheel(9)), h) + on(-6, 36, crate(), h)
    return out + (on(44, 44, flag(GOLD), h) if rank == 3 else "")


def spikes():
    """A trap: stakes that point everywhere."""
    return "".join(line([(-6 * w, 1), (6 * w, -9)], "#5a3c26", 2.2) + drawn(f"M{4.6 * w} -9.6l{3.6 * w} -2.6l{-1.6 * w} 4z", "#d6dcdc") for w in (1,
        -1)) + line([(0, 2), (0, -12)], "#7b5334", 2)


def infantry(rank):
    out, h = court(rank)
    look = dress(rank, "#8e4a38")
    out += hall(-46, -44, 28, 6, h, rank, "#8e4a38", "wwdww", "ww")
    if rank: out += house(30, -44, 46, -4, h, 16, 16, axis="y", left="w", right="www", **look)
    out += on(-26, 30, spears(5 + rank), h)
    for i in range(2 + rank): out += on(2 + 12 * i, 42 - 5 * i, shield(), h)
    for i, (x, y) in enumerate(((-46, 46), (46, 46), (46, 10), (-46, 12))[:rank + 1]): out += on(x, y, banner(RED, 42 + 2 * rank, "步" if i == 0 else ""), h)
    return out


def archers(rank):
    out, h = court(rank, colour=None)
    look = dress(rank, GREEN)
    out += hall(-46, -46, 4, 12, h, rank, GREEN, "wd", "www", axis="y")
    if rank: out += house(6, -46, 46, -24, h, 15, 16, left="ooo", right="o", **look)
    for i in range(3 + (rank > 1)): out += on(42 - 17 * i, 4 + 10 * i, target(0.95 + 0.1 * rank), h)
    out += line([at(-42, 40, h), at(14, 46, h)], "#8a7a52", 1, ' stroke-dasharray="3 2"')
    return out + on(-44, 42, banner("#3f7a52", 42, "弓"), h) + (on(46, 46, flag("#3f7a52", 34), h) if rank > 1 else "")


def cavalry(rank):
    out, h = court(rank)
    look = dress(rank, BROWN)
    out += house(-46, -46, -18, 34, h, 22, 26, axis="y", left="d", right="ooooo"[:4 + (rank > 1)], hip=0.4, **look)
    for i in range(3 + (rank > 1)): out += on(-15, 25 - 18 * i, horse(("#8a5a3a", "#cdbb9a", "#4a3a32", "#a8693c")[i], False), h + 6)
    if rank > 1: out += hall(-8, -46, 44, -18, h, rank, BROWN, "owo", "w", height=20, floors=rank - 1)
    out += on(20, 0, hay(), h) + on(32, -6, hay(0.8), h) + fence([(0, 46), (46, 46), (46, 2)], 9)
    out += on(14, 30, horse("#a8693c"), h)
    return out + on(-44, 46, banner("#9a6230", 42, "骑"), h) + (on(46, 46, flag(GOLD, 34), h) if rank == 3 else "")


def chariots(rank):
    out, h = court(rank)
    look = dress(rank, SLATE)
    out += hall(-46, -46, 12, -8, h, rank, SLATE, "ooo", "o", height=26, floors=(1, 1, 2, 3)[rank])
    if rank > 1: out += house(-46, -6, -22, 26, h, 20, 20, axis="y", left="o", right="ww", **look)
    out += on(8, 14, catapult(1.25 + 0.1 * rank), h)
    if rank: out += on(34, -22, catapult(0.9), h)
    for i in range(4): out += on(-22 + 8 * (i % 3), 40 - 4 * (i // 3), disc(0, -3 - 5 * (i // 3), 4, 3.6, "#96958c"), h)
    return out + on(-46, 44, banner("#4d6475", 42, "车"), h) + (on(44, 44, flag(GOLD, 34), h) if rank == 3 else "")


def granary(radius, height, rank):
    """A round storehouse."""
    out = foot(radius) + drawn(f"M{-radius} 0V{-height}H{radius}V0Q0 {radius * 0.95:g} {-radius} 0Z", "#e0cda2")
    out += drawn(f"M{radius * 0.2:g} {radius * 0.46:g}V{-height}H{radius}V0Q{radius * 0.7:g} {radius * 0.4:g} {radius * 0.2:g} {radius * 0.46:g}Z", "#a08a68",
        "")
    for z in (0.3, 0.65): out += drawn(f"M{-radius} {-height * z:g}Q0 {radius * 0.95 - height * z:g} {radius} {-height * z:g}", "none")
    colour = ("#b8944e", "#8a6a48", "#7d5b44", "#8d6543")[rank]
    r = radius + 4
    out += drawn(f"M{-r} {-height}Q{-r * 0.4:g} {-height - 6} 0 {-height - 20}Q{r * 0.4:g} {-height - 6} {r} {-height}Q0 {-height + r * 0.9:g} {-r} {-height}Z",
        colour)
    out += drawn(f"M0 {-height - 20}Q{r * 0.4:g} {-height - 6} {r} {-height}Q{r * 0.7:g} {-height + r * 0.36:g} {r * 0.3:g} {-height + r * 0.43:g}Z",
        dark(colour, 0.3), "")
    return out + disc(0, -height - 21, 2.4, 2.4, GOLD if rank > 1 else TIMBER) + drawn(f"M{-radius * 0.62:g} {radius * 0.36:g}v-11l6 2.6v11z", "#8f3a2c")


def warehouse(rank):
    out, h = court(rank)
    look = dress(rank, "#7a5a44")
    out += hall(-46, -46, 16, -2, h, rank, "#7a5a44", "dwd", "w", height=26, floors=(1, 1, 2, 3)[rank])
    for x, y, r in ((32, -28, 14), (30, 8, 15), (-30, 16, 15))[:1 + rank if rank < 3 else 3]: out += on(x, y, granary(r, 20 + 2 * rank, rank), h)
    for i in range(3 + rank): out += on(-8 + 11 * (i % 4), 40 - 9 * (i // 4), sack() if i % 2 else crate(1.1), h)
    return out + (on(-44, 44, banner("#a87a3a", 40, "仓"), h) if rank else "")


def smithy(rank):
    out, h = court(rank)
    look = dress(rank, "#4f5058")
    out += block(-46, -24, -30, -8, h, 56 + 5 * rank, "#8d7f74") + block(-48, -26, -28, -6, h + 56 + 5 * rank, 4, "#6d6058")
    out += on(-38, -16, fire(0, -58 - 5 * rank, 0.9) + moved(0, -72 - 5 * rank, smoke(26, "#6b6660")), h)
    out += hall(-26, -44, 30, 12, h, rank, "#4f5058", "gwg", "gw", floors=(1, 1, 1, 2)[rank])
    if rank > 1: out += house(34, -46, 48, -10, h, 18, 16, axis="y", left="w", right="gg", **look)
    anvil = drawn("M-7 -9H8L5 -6H3L4 -1H-4L-3 -6Q-7 -6 -7 -9Z", "#5d6670") + disc(3, -11, 3.4, 1.4, "#ffb04a", "")
    out += on(2, 34, moved(0, 0, foot(8) + anvil, 1.3), h) + on(28, 32, ore("#6d7a86", 1.1), h) + on(-26, 34, spears(3 + rank), h)
    return out + (on(-46, 46, banner("#4a4a54", 40, "铁"), h) if rank else "")


def academy(rank):
    out, h = court(rank)
    out += hall(-42, -42, 26, 26, h, rank, BLUE, "wdw", "www", height=22, hip=1)
    out += on(40, -34, pine(1.15), h) + on(-40, 40, pine(0.95), h)
    for i in range(1 + rank): out += on(2 + 12 * i, 42, moved(0, 0, stele()), h)
    if rank: out += on(40, 12, bamboo(0.9), h)
    return out + (on(46, 46, lamp_post(28), h) if rank > 1 else "")


def stele():
    """An inscribed stone."""
    return foot(5) + drawn("M-4 0V-13Q0 -17 4 -13V0Z", "#a9a594") + "".join(line([(x, -11), (x, -3)], "#5f5c50", 0.7) for x in (-2, 0, 2))


def embassy(rank):
    out, h = court(rank)
    out += hall(-46, -46, 18, 6, h, rank, "#3f7a78", "wdw", "ww")
    if rank: out += house(22, -46, 44, -14, h, 18, 18, axis="y", left="w", right="ww", **dress(rank, "#3f7a78"))
    out += on(4, 30, gate_arch(34, 30, "#3f7a78"), h)
    for i, colour in enumerate(("#c9483a", "#4a86c8", "#e7b84a", "#5c9e5c", "#9a62c7")[:2 + rank]): out += on(-44 + 3 * i, 44 - 15 * i, flag(colour, 34), h)
    return out + on(38, 22, horse("#cdbb9a"), h)


def watchtower(rank):
    out, h = court(rank, 42)
    if rank < 2:
        for y in (-16, 16):
            for x in (-16, 16): out += line([at(x * 1.2, y * 1.2, h), at(x * 0.8, y * 0.8, h + 62)], "#7b5334" if x < 0 else "#6b4630", 4)
        for z in (12, 32, 50): out += line([at(-18, 18, h + z), at(18, 18, h + z), at(18, -18, h + z)], "#8a5f38", 2.2)
        out += line([at(-18, 18, h + 12), at(17, 17, h + 32)], "#8a5f38", 1.8) + line([at(18, 18, h + 12), at(17, -17, h + 32)], "#5b4030", 1.8)
        z = h + 62
    else:
        out += block(-24, -24, 24, 24, h, 34, "#a39a8a") + block(-20, -20, 20, 20, h + 34, 26, "#aea594")
        for zz in (10, 20, 44): out += many([path([at(-24, 24, h + zz), at(24, 24, h + zz), at(24, -24, h + zz)], False)], INK, 0.6, 0.3)
        out += line([at(-6, 24, h), at(-6, 24, h + 12)], "#3a2418", 8)
        z = h + 60
        if rank == 3: out, z = out + block(-17, -17, 17, 17, z, 18, "#b5ab98") + line([at(-17, 17, z + 18), at(17, 17, z + 18), at(17, -17, z + 18)], GOLD,
            1.4), z + 18
    look = dress(rank, TEAL)
    out += block(-22, -22, 22, 22, z, 4, TIMBER) + house(-14, -14, 14, 14, z + 4, 16, 24, left="oo", right="oo", hip=1, lift=5,
        **look) + fence([(-22, 22), (22, 22), (22, -22)], 8, base=z + 4)
    out += on(32, 34, brazier(1.1), h) + on(-34, 34, drum(1.1), h)
    return out + (on(36, -34, flag(RED, 40), h) if rank else "")


def tavern(rank):
    out, h = court(rank)
    look = dress(rank, "#a8502f")
    out += hall(-42, -40, 18, 14, h, rank, "#a8502f", "owdwo"[:3 + (rank > 1) * 2], "wow", floors=(1, 2, 2, 3)[rank])
    if rank: out += house(24, -44, 46, -12, h, 18, 18, axis="y", left="w", right="ww", **look)
    for s in (-40, -12, 16): out += on(s, 18, moved(0, -24, lantern(1)), h)
    for s in (8, -30) if rank else (): out += on(22, s, moved(0, -24, lantern(1)), h)
    table = foot(8) + disc(0, -6, 8, 4, "#a87a48") + line([(0, -3), (0, 0)], "#5a3c26", 2.4) + disc(-2, -8, 1.6, 1.8, PAPER) + disc(3, -7.5, 1.5, 1.6, RED)
    out += on(2, 38, table, h) + on(34, 20, table, h)
    for i in range(3 + rank): out += on(-30 + 7 * (i % 4), 40 - 4 * (i // 4), jar(), h)
    return out + on(-46, 46, banner(RED, 48, "酒"), h)


def hospital(rank):
    out, h = court(rank)
    out += hall(-46, -46, 22, 8, h, rank, "#6f9a86", "wdw", "ww")
    if rank: out += house(26, -46, 46, -10, h, 18, 18, axis="y", left="w", right="ww", **dress(rank, "#6f9a86"))
    gourd = line([(0, 0), (0, -30), (9, -30)], TIMBER, 1.8) + disc(9, -18, 5, 5.5, "#d9a04a") + disc(9, -25, 3.2, 3.4,
        "#d9a04a") + line([(5, -21.5), (13, -21.5)], RED, 1.6)
    out += on(-42, 44, moved(0, 0, gourd, 1.25), h)
    for i in range(2 + rank):
        tray = foot(8) + area([(-9, -5), (0, -9), (9, -5), (0, -1)], "#b98b56") + "".join(disc(x, y, 1.5, 1, c, "") for x, y,
            c in ((-4, -5, "#6fa35e"), (0, -6.5, "#b4573a"), (3, -4.5, "#6fa35e"), (0, -3, "#d9b25e")))
        out += on(-16 + 19 * (i % 3), 36 - 14 * (i // 3) - 4 * (i % 3), tray, h)
    for x, y in ((40, 12), (42, 30)): out += on(x, y, bush(1.1, "#5f9a68"), h)
    return out + (on(46, 46, lamp_post(28), h) if rank == 3 else "")


def war_hall(rank):
    out, h = court(rank)
    look = dress(rank, "#5d3038")
    out += block(-46, -46, 22, 16, h, 6, "#9a8f80")
    out += hall(-42, -42, 18, 12, h + 6, rank, "#5d3038", "wdw", "www", height=24)
    out += stairs(-12, 16, 20, 2, h + 6)
    out += on(-34, 36, crossed(), h) + on(38, -20, crossed(), h)
    out += on(26, 36, drum(1.5), h)
    for x, y in ((-46, 46), (46, 46), (46, 6))[:1 + rank]: out += on(x, y, banner("#7c211b", 46, "战" if x < 0 else ""), h)
    return out + (on(6, 42, brazier(), h) if rank else "")


def mercenaries(rank):
    out, h = court(0, 48, "#a8946a")
    for x, y, r, c in ((-26, -28, 17, "#8a6a44"), (16, -32, 15, "#b8944e"), (-32, 14, 15, "#7d5b44"),
        (24, 2, 18 + rank, "#a5352a"))[1 - min(rank, 1) if rank < 1 else 0:]:
        out += on(x, y, tent(r, 21 + 2 * rank, "#e6d8b8", c if rank < 3 or r < 19 else "#b8322a"), h)
    out += on(-4, 32, fire(0, 0, 0.9) + line([(-6, 1), (6, -1)], "#5a3c26", 2.4) + line([(-6, -1), (6, 1)], "#5a3c26", 2.4), h) + on(-26, 40, spears(4), h)
    if rank: out += on(36, 32, horse("#4a3a32"), h)
    if rank > 1: out += fence([(-46, 46), (46, 46), (46, -46)], 9, "#8a6a44")
    if rank == 3: out += house(-14, -18, 8, 4, h, 16, 22, "#8a3a30", left="od", right="ww", hip=1, trim=GOLD)
    return out + on(-46, 44, banner("#4a3a32", 44, "佣"), h) + (on(46, 46, flag(GOLD, 40), h) if rank > 1 else "")


def drill_hall(rank):
    """The stand from which the troops are reviewed."""
    out, h = court(rank)
    look = dress(rank, "#8a3a30")
    out += block(-40, -40, 24, 24, h, 12 + 2 * rank, "#b3a68c")
    z = h + 12 + 2 * rank
    out += line([at(-40, 24, z), at(24, 24, z), at(24, -40, z)], GOLD if rank == 3 else "#8f8470", 1.6)
    out += house(-32, -32, 6, 6, z, 22, 30 if rank < 2 else 17, left="odo", right="oo", hip=1, **look)
    if rank > 1: out += house(-24, -24, -2, -2, z + 34, 14, 24, left="ww", right="ww", hip=1, **look)
    out += on(14, 14, drum(1.3), z) + stairs(-10, 24, 22, 4, z) + stairs(24, -10, 22, 4, z, "x")
    for x, y in ((-44, 40), (44, -40), (44, 44), (-20, 46))[:2 + (rank > 0) + (rank > 1)]: out += on(x, y, banner(RED, 50, "帅" if x == -44 else ""), h)
    return out


def market(rank):
    out, h = court(1)
    def stall(colour, goods):
        shapes = block(-13, -9, 13, 9, 0, 8, "#a87a48") + goods
        for x, y in ((-13, 9), (13, 9), (13, -9)): shapes += line([at(x, y, 0), at(x, y, 24)], TIMBER, 1.5)
        a, b, c, d = at(-16, 12, 21), at(16, 12, 21), at(16, -12, 26), at(-16, -12, 26)
        shapes += area([a, b, c, d], colour)
        for i in (1, 3): shapes += area([(a[0] + (b[0] - a[0]) * s, a[1] + (b[1] - a[1]) * s) for s in (i / 5, (i + 1) / 5)]
            + [(d[0] + (c[0] - d[0]) * s, d[1] + (c[1] - d[1]) * s) for s in ((i + 1) / 5, i / 5)], PAPER, 0)
        return shapes + line([a, b, c], dark(colour, 0.3), 1.2)
    fruit = "".join(disc(*at(x, y, 9), 2, 1.8, c, "") for x, y, c in ((-8, 4, "#d8432f"), (-3, 4, "#e7b84a"), (2, 4, "#6fa35e"), (7, 4, "#d8432f"), (-6, 0,
        "#e7b84a"), (6, 0, "#6fa35e")))
    for x, y, colour, size in ((-28, -28, "#4a86c8", 1.15), (18, -30, "#c9483a", 1.15), (-30, 16, "#5c9e5c", 1.15), (16, 12, "#d99a3a", 1.3)): out += on(x, y,
        stall(colour, fruit), h, size)
    for x, y in ((-4, 42), (6, 44), (40, 0)): out += on(x, y, jar("#7a8a94"), h)
    return out + on(-44, 46, banner("#c9a13a", 44, "市"), h) + on(44, 40, lamp_post(30), h) + on(30, 42, sack(), h)


def mill(rank):
    out, h = court(1)
    out += drawn(path([at(-50, 30, 3.2), at(-50, 46, 3.2), at(46, 46, 3.2), at(46, 30, 3.2)]), "#6fa3ad")
    out += many([path([at(-44, y, 3.2), at(38, y, 3.2)], False) for y in (34, 38, 42)], "#e6f2f2", 0.8, 0.7)
    out += block(-40, -42, 24, 26, h, 12, "#a59b88") + house(-38, -40, 22, 24, h + 12, 24, 32, "#6d7a4a", left="wdw", right="ww", trim="#c9a86a")
    out += on(-4, 36, moved(0, -14, wheel(22)), h)
    return out + on(40, -30, hay(1.1), h) + on(38, -8, sack(), h) + on(34, 4, sack("#c9b07a"), h)


def arena(rank):
    out, h = court(2)
    out += block(-34, -34, 34, 34, h, 12, "#a8442f", "#c9a070") + line([at(-34, 34, h + 12), at(34, 34, h + 12), at(34, -34, h + 12)], GOLD, 1.6)
    ring = disc(*at(0, 0, h + 12), 34, 17, "none", f'stroke="{RED}" stroke-width="2.4"') + text(*at(3, 3, h + 8), "武", 22, "#8a2c22")
    out += ring
    for x, y in ((-34, -34), (34, -34), (-34, 34), (34, 34)):
        out += on(x, y, line([(0, 0), (0, -26)], RED, 3.2) + disc(0, -27, 2.6, 2.6, GOLD), h + 12)
        if (x, y) == (-34, -34): out += line([at(-34, 34, h + 28), at(-34, -34, h + 28), at(34, -34, h + 28)], "#e6cf8e", 1.5)
    out += line([at(-34, 34, h + 28), at(34, 34, h + 28), at(34, -34, h + 28)], "#e6cf8e", 1.5) + stairs(0, 34, 18, 3, h + 12)
    return out + on(-42, 46, banner("#33506b", 46, "武"), h) + on(44, 44, moved(0, 0, spears(5)), h) + on(46, -36, banner(RED, 44), h)


def shrine(rank):
    out, h = court(3)
    look = dress(3, "#3f6a72")
    for i in range(4):
        s = 26 - 4 * i
        out += house(-s - 4, -s - 4, s - 4, s - 4, h + 27 * i, 15, 30 if i == 3 else 14, left="wdw" if not i else "ww", right="ww", hip=1, over=7, **look)
    burner = foot(10) + drawn("M-9 -8Q-9 -1 0 0Q9 -1 9 -8Z", "#8a6a3a") + line([(-9, -8), (9, -8)], GOLD, 2) + line([(-6, 0), (-7, 4)], "#8a6a3a",
        2) + line([(6, 0), (7, 4)], "#8a6a3a", 2)
    return out + on(32, 32, burner + moved(0, -8, smoke(24)), h) + on(-36, 40, pine(0.9), h) + on(42, -36, pine(0.8), h)


def observatory(rank):
    out, h = court(3)
    out += block(-38, -38, 38, 38, h, 22, "#8f9aa0") + block(-28, -28, 28, 28, h + 22, 18, "#a2adb2")
    z = h + 40
    out += line([at(-28, 28, z), at(28, 28, z), at(28, -28, z)], GOLD, 1.8) + line([at(-38, 38, h + 22), at(38, 38, h + 22), at(38, -38, h + 22)], GOLD, 1.4)
    out += stairs(0, 38, 18, 5, h + 22)
    sphere = line([(-13, 0), (0, -12), (13, 0)], "#8a5f2c", 3) + "".join(
        f'<ellipse cy="-30" rx="{rx}" ry="{ry}" fill="none" stroke="{c}" stroke-width="{w}" transform="rotate({turn} 0 -30)"/>' for rx, ry, turn, c, w in
        ((21, 21, 0, INK, 4.4), (21, 21, 0, GOLD, 3), (21, 7, -24, INK, 3.4), (21, 7, -24, "#e7c67a", 2.2), (8, 21, 18, INK, 3.2),
            (8, 21, 18, "#c9a04a", 2))) + disc(0, -30, 4.5, 4.5, "#4a86c8")
    return out + on(0, 0, sphere, z) + on(40, 44, lamp_post(30), h) + "".join(on(x, y, disc(0, 0, 1.5, 1.5, "#ffe9a8", ""), zz) for x, y,
        zz in ((-20, 0, 96), (18, -8, 104), (0, -26, 96)))


def festival(rank):
    out, h = court(2)
    out += block(-40, -40, 30, 30, h, 9, "#a8442f", "#c98a5a") + house(-34, -34, 2, 24, h + 9, 26, 28, "#c9483a", left="odo", right="owo", axis="y", trim=GOLD,
        fill="#efe3c6")
    out += on(22, 22, gate_arch(30, 34, "#c9483a", "y"), h + 9)
    for i in range(6): out += on(-44 + 16 * i, 46 - 3 * (i % 2), moved(0, -40 - 3 * (i % 3), lantern(1.1)), h)
    return out + line([at(-48, 46, h + 44), at(44, 46, h + 44)], "#7b5334", 1) + on(-48, 46, line([(0, 0), (0, -46)], TIMBER, 2), h) + on(46, 46,
        line([(0, 0), (0, -46)], TIMBER, 2), h)


KINDS = {1: main_hall, 3: workshop, 4: infantry, 5: archers, 6: cavalry, 7: chariots, 8: warehouse, 9: smithy, 10: academy, 11: embassy, 12: watchtower,
         14: tavern, 41: drill_hall, 42: hospital, 43: war_hall, 44: mercenaries, 45: market, 46: mill, 47: arena, 48: shrine, 49: observatory, 50: festival}
SINGLE = (45, 46, 47, 48, 49, 50)  # buildings with only one look
HALL = 400, 360, 110  # width, height and foot of the main building's pictures


def write():
    for level in range(1, LEVELS[1]): save(f"build/{1000 + level}", *HALL, first_hall(level))
    for kind, face in KINDS.items():
        for rank, level in enumerate(LEVELS[:1 if kind in SINGLE else 4]):
            if (kind, rank) != (1, 0): save(f"build/{kind * 1000 + level}", *(HALL if kind == 1 else (220, 200, 60)), face(rank))


if __name__ == "__main__":
    write()
