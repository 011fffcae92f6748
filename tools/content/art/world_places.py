"""Draws the buildings on the world map: castles, fields, the alliances' buildings, the king's castle, camps,
res/art/map/**.

A building on several tiles is drawn as a whole in the piece of its nearest tile. Its other pieces are empty frames of
the sheet worldmap/map_build_1.
"""
import json
import math
import os
import random

import world_scenery
from city_art import (ART, BLUE, BROWN, GLAZED, GOLD, GREEN, INK, PAPER, RED, SLATE, STONE, TEAL, TIMBER, area, at, block, dark, house, light, line, many, mixed, moved, on, path, save, shadow)
from city_art_outside import FIELDS
from city_art_parts import (banner, brazier, bush, catapult, cart, crate, disc, drawn, fence, fire, flag, foot, horse, logs, pine, rock, sack, smoke, spears, stairs, tent, text, tree)
from world_scenery import DEFS, glow, soft

GROUND = DEFS + glow("yard", "#b3a67a", 0.95, 0.45)


class Scene:
    """Shapes at points of the ground. They are drawn from the farthest to the nearest."""

    def __init__(self): self.shapes = []

    def put(self, x, y, shapes, z=0.0, size=1.0): self.shapes.append((x + y, on(x, y, shapes, z, size)))
    def add(self, x, y, shapes): self.shapes.append((x + y, shapes))  # drawn where it stands already
    def draw(self): return "".join(shapes for _, shapes in sorted(self.shapes, key=lambda s: s[0]))


# ---- walls around a place
def palisade(x0, y0, x1, y1, height, colour="#8a6a44"):
    steps = max(2, round(math.dist((x0, y0), (x1, y1)) / 6.5))
    stakes = [at(x0 + (x1 - x0) * i / steps, y0 + (y1 - y0) * i / steps) for i in range(steps + 1)]
    out = "".join(line([(x, y), (x, y - height + i % 2 * 2)], INK, 6, ' stroke-opacity=".7"') + line([(x, y), (x, y - height + i % 2 * 2)], mixed(colour, "#5c4028", 0.3 * (i % 3) / 2), 4.6) for i, (x, y) in enumerate(stakes))
    return out + line([(x, y - height * 0.6) for x, y in (stakes[0], stakes[-1])], "#5b3f28", 1.8)


def rampart(x0, y0, x1, y1, height, colour, thick=12, trim=None):
    """A wall with battlements along one of the ground's directions."""
    along_x = abs(x1 - x0) > abs(y1 - y0)
    a, b = (x0, y0 - thick / 2) if along_x else (x0 - thick / 2, y0), (x1, y1 + thick / 2) if along_x else (x1 + thick / 2, y1)
    out = block(*a, *b, 0, height, colour, light(colour, 0.35), 0.3)
    near = [at(a[0], b[1]), at(b[0], b[1])] if along_x else [at(b[0], b[1]), at(b[0], a[1])]
    out += many([path([(x, y - z) for x, y in near], False) for z in range(7, int(height), 7)], dark(colour, 0.45), 0.8, 0.35)
    if trim: out += line([(x, y - height + 4) for x, y in near], trim, 1.6)
    length = (x1 - x0) if along_x else (y1 - y0)
    for edge in (-1, 1):
        for i in range(int(length / 12)):
            u, v = 3 + i * 12, edge * (thick / 2 - 1.5)
            x, y = (x0 + u, y0 + v) if along_x else (x0 + v, y0 + u)
            out += block(x - (0 if along_x else 1.5), y - (1.5 if along_x else 0), x + (7 if along_x else 1.5), y + (1.5 if along_x else 7), height, 6, colour, edge=0.3)
    return out


def corner(size, height, colour, roofs, look, trim=None):
    """A tower with a roof for each floor."""
    out = block(-size, -size, size, size, 0, height, colour, edge=0.45)
    out += many([path([at(-size, size, z), at(size, size, z), at(size, -size, z)], False) for z in range(8, int(height), 8)], dark(colour, 0.45), 0.8, 0.35)
    if trim: out += line([at(-size, size, height - 3), at(size, size, height - 3), at(size, -size, height - 3)], trim, 1.6)
    z = height
    for i in range(roofs):
        s, last = size - 2 - 3 * i, i == roofs - 1
        out += house(-s, -s, s, s, z, 12, 22 if last else 11, left="ww", right="ww", hip=1, over=6, lift=5, **look)
        z += 23
    return out


def gatehouse(half, height, colour, roofs, look, side="left", trim=None):
    """A gatehouse that opens to the lower left or right."""
    deep = 13
    x0, y0, x1, y1 = (-half, -deep, half, deep) if side == "left" else (-deep, -half, deep, half)
    out = block(x0, y0, x1, y1, 0, height, colour, edge=0.45)
    p = (lambda s, z: at(s, deep, z)) if side == "left" else (lambda s, z: at(deep, -s, z))
    w = half * 0.42
    arch = [p(-w, 0), p(-w, height * 0.45)] + [p(w * c, height * (0.45 + 0.25 * s)) for c, s in ((-0.8, 0.6), (-0.4, 0.92), (0, 1), (0.4, 0.92), (0.8, 0.6))] + [p(w, height * 0.45), p(w, 0)]
    out += area(arch, "#1d1310") + area([p(-w, 0), p(-w * 0.2, 0), p(-w * 0.2, height * 0.52), p(-w, height * 0.43)], "#8f3a2c") + area([p(w, 0), p(w * 0.2, 0), p(w * 0.2, height * 0.52), p(w, height * 0.43)], "#8f3a2c")
    if trim: out += line([p(-half, height - 3), p(half, height - 3)], trim, 1.6)
    z = height
    for i in range(roofs):
        last, s, t = i == roofs - 1, 3 + 4 * i, 2 + 3 * i
        inset = (s, t) if side == "left" else (t, s)
        out += house(x0 + inset[0], y0 + inset[1], x1 - inset[0], y1 - inset[1], z, 13, 22 if last else 11, left="wwdww" if side == "left" else "ww", right="ww" if side == "left" else "wwdww", axis="x" if side == "left" else "y", over=6, lift=5, **look)
        z += 24
    return out


def keep(size, tiers, look, base=8, step=9, wall=22):
    """A hall of several roofs on a terrace."""
    out = block(-size - 12, -size - 12, size + 12, size + 12, 0, base, "#cdbf9f") + stairs(0, size + 12, size * 0.7, 3, base) + stairs(size + 12, 0, size * 0.7, 3, base, "x")
    z = base
    for i in range(tiers):
        s, high = size - i * step, wall - 4 * min(i, 2)
        out += house(-s, -s, s, s, z, high, max(24, s * 1.15) if i == tiers - 1 else 19, left="wwdww"[i:5 - i] or "w", right="wwdww"[i:5 - i] or "w", hip=1, over=10, lift=8, gap=6, **look)
        z += high + 14
    return out


def dressed(colour, posts=RED, trim=None, fill="#e6d8b8"): return dict(colour=colour, posts=posts, fill=fill) | ({"trim": trim} if trim else {})


THATCH = dressed("#a88a52", TIMBER, fill="#cdb88c")
STEPS = [  # wall: height and colour; keep: size, tiers; towers: half, roofs; look; houses inside
    dict(wall=0, keep=(22, 1), look=THATCH, small=5, half=86),
    dict(wall=18, stakes=True, keep=(26, 1), look=dressed("#8a6f4e", TIMBER, fill="#d8c6a0"), small=7, half=92),
    dict(wall=22, colour="#b3986a", tower=(13, 0), keep=(28, 2), look=dressed(SLATE, "#8f4a34"), small=7, half=96),
    dict(wall=28, colour="#9c9587", tower=(14, 1), keep=(32, 2), look=dressed(SLATE, RED), small=8, half=101),
    dict(wall=32, colour="#a39c8e", tower=(15, 1), keep=(36, 3), look=dressed(TEAL, RED, "#c9a86a"), small=8, half=105),
    dict(wall=36, colour="#a7a194", tower=(16, 2), keep=(40, 3), look=dressed(BLUE, RED, "#d9bb72"), small=8, half=109),
    dict(wall=40, colour="#b0a793", tower=(17, 2), keep=(43, 4), look=dressed("#3f7a5c", RED, GOLD, "#efe3c6"), small=8, half=112),
    dict(wall=44, colour="#bdb199", tower=(18, 3), keep=(46, 4), look=dressed(GLAZED, RED, "#f3dd9a", "#efe3c6"), small=8, half=115),
]


def castle(step):
    plan, scene = STEPS[step], Scene()
    half, wall, look = plan["half"], plan["wall"], plan["look"]
    colour, trim = plan.get("colour"), GOLD if step == 7 else None
    rng = random.Random(step)
    out = soft(4, 4, half * 2.3, half * 1.16, "yard") + shadow(-half, -half, half, half, 10 + wall / 3, 0.2)
    out += area([at(-half, -half), at(half, -half), at(half, half), at(-half, half)], mixed("#b6a372", "#c9bb98", step / 7), 0.2)
    scene.put(0, 0, keep(*plan["keep"], look, 4 + 2 * step))
    ring = [(-62, -62), (-20, -66), (26, -66), (-66, -20), (-66, 26), (62, -34), (-34, 62), (60, 58)][:plan["small"]]
    for i, (x, y) in enumerate(ring):
        x, y = x * half / 100, y * half / 100
        wide, deep = (15, 11) if i % 2 else (11, 15)
        scene.put(x, y, house(-wide, -deep, wide, deep, 0, 12, 15, left="dw", right="w", axis="x" if i % 2 else "y", over=5, lift=3, **(look if step > 3 else look | {"colour": mixed(look["colour"], "#8a7a5c", 0.3)})))
    for x, y in ((-44, -48), (44, -58), (-58, 48), (30, 66), (66, 16)): scene.put(x * half / 100, y * half / 100, rng.choice((pine, tree))(0.8))
    for x, y in ((-16, 70), (16, 70), (70, 16), (70, -16)): scene.put(x * half / 104, y * half / 104, banner(RED if step < 7 else "#c9a13a", 34 + 2 * step) if step > 1 else bush(1.1))
    if step == 0:
        for a, b in (((-half, -half), (half, -half)), ((-half, -half), (-half, half))): scene.add(-300, 0, fence([a, b], 10))
        for a, b in (((-half, half), (-16, half)), ((16, half), (half, half)), ((half, half), (half, 16)), ((half, -16), (half, -half))): scene.add(300, 0, fence([a, b], 10))
        scene.put(-60, 60, world_scenery.hay(1.2)) or scene.put(64, 40, cart("#c9a55a"))
        return out + scene.draw()
    runs = [((-half, -half), (half, -half), -400), ((-half, -half), (-half, half), -399), ((-half, half), (half, half), 400), ((half, -half), (half, half), 401)]
    for a, b, depth in runs: scene.add(depth, 0, palisade(*a, *b, wall) if plan.get("stakes") else rampart(*a, *b, wall, colour, trim=trim))
    if plan.get("stakes"):
        for x, y, depth in ((-half, -half, -398), (-half, half, 402), (half, -half, 403), (half, half, 404)):
            scene.add(depth, 0, on(x, y, block(-9, -9, 9, 9, 0, wall + 12, "#8a6a44", "#b08a5a") + fence([(-9, 9), (9, 9), (9, -9)], 8, base=wall + 12) + flag(RED, wall + 34)))
        gate = block(-18, -7, 18, 7, 0, 30, "#7b5334") + area([at(-9, 7), at(9, 7), at(9, 7, 20), at(-9, 7, 20)], "#1d1310") + house(-18, -7, 18, 7, 30, 5, 14, colour=look["colour"], fill="#a98a5c", posts=TIMBER, left=" ", right=" ", over=5, lift=3)
        scene.add(405, 0, on(0, half, gate))
        return out + scene.draw()
    size, roofs = plan["tower"]
    for x, y, depth in ((-half, -half, -398), (-half, half, 402), (half, -half, 403), (half, half, 406)): scene.add(depth, 0, on(x, y, corner(size, wall + 8, colour, roofs, look, trim) + ("" if roofs else banner(RED, wall + 34))))
    scene.add(404, 0, on(0, half, gatehouse(26 + step, wall + 8, colour, 1 + (step > 4), look, "left", trim)))
    if step > 3: scene.add(405, 0, on(half, 0, gatehouse(26 + step, wall + 8, colour, 1 + (step > 4), look, "right", trim)))
    return out + scene.draw()


# ---- fields: those of the city, somewhat larger, with the sign of what they give
SIGNS = {"gold": ("金", "#b8862c"), "wood": ("木", "#5f7a3a"), "food": ("粮", "#a98a2c"), "stone": ("石", "#6f757a"), "iron": ("铁", "#4a5a68")}
KINDS = dict(zip(("gold", "wood", "food", "stone", "iron"), FIELDS.values()))


def field(kind, rank):
    letter, colour = SIGNS[kind]
    return soft(0, 2, 126, 62, "yard") + moved(0, 0, KINDS[kind](rank), 1.22) + on(-56, 54, banner(colour, 46, letter))


def guild_field(kind):
    """A field on four tiles, fenced and under the alliance's flag."""
    letter, colour = SIGNS[kind]
    scene, half = Scene(), 112
    out = soft(0, 2, 256, 128, "yard")
    for x, y, rank, size in ((-50, -50, 3, 1.05), (50, -50, 2, 1), (-50, 50, 2, 1), (50, 50, 1, 0.95)): scene.put(x, y, KINDS[kind](rank), size=size)
    front = fence([(-half, half), (-14, half)], 12) + fence([(14, half), (half, half), (half, -half)], 12)
    back = fence([(-half, half), (-half, -half), (half, -half)], 12)
    for s, (x, y) in enumerate(((-half, half), (half, half), (half, -half))): front += on(x, y, banner("#33506b", 60, "盟" if s == 1 else ""))
    return out + back + scene.draw() + front + on(-18, half, banner(colour, 52, letter)) + on(18, half, banner(colour, 52))


# ---- the alliances' other buildings
def fort(broken=False):
    scene, half, colour = Scene(), 108, "#8f8d8a" if not broken else "#857a72"
    look = dressed("#33506b" if not broken else "#4a4a4c", RED if not broken else "#6b4a42", "#d9bb72" if not broken else None, "#e6d8b8" if not broken else "#a89a84")
    out = soft(4, 4, half * 2.3, half * 1.16, "yard") + shadow(-half, -half, half, half, 20, 0.2) + area([at(-half, -half), at(half, -half), at(half, half), at(-half, half)], "#a89c82", 0.2)
    for a, b, depth in (((-half, -half), (half, -half), -400), ((-half, -half), (-half, half), -399), ((-half, half), (half, half), 400), ((half, -half), (half, half), 401)):
        if broken and depth > 0:
            mid = (a[0] + (b[0] - a[0]) * 0.3, a[1] + (b[1] - a[1]) * 0.3), (a[0] + (b[0] - a[0]) * 0.62, a[1] + (b[1] - a[1]) * 0.62)
            scene.add(depth, 0, rampart(*a, *mid[0], 26, colour, 18) + rampart(*mid[1], *b, 34, colour, 18) + on(*[(mid[0][i] + mid[1][i]) / 2 for i in (0, 1)], rock(2, colour) + moved(14, 4, rock(1.4, colour))))
        else: scene.add(depth, 0, rampart(*a, *b, 40 if not broken else 30, colour, 18, None if broken else "#33506b"))
    for x, y, depth in ((-half, -half, -398), (-half, half, 402), (half, -half, 403), (half, half, 406)):
        scene.add(depth, 0, on(x, y, corner(22, 58 if not broken else 34 + 4 * (x > 0), colour, 0 if broken else 1, look) + (moved(0, -40, smoke(34, "#5a544e")) if broken else "")))
    if not broken: scene.add(404, 0, on(0, half, gatehouse(32, 50, colour, 1, look)))
    scene.put(0, 0, keep(40, 1 if broken else 3, look, 14, 10) + moved(0, -170 if not broken else -70, banner("#33506b", 52, "盟") if not broken else fire(0, 0, 2.2) + smoke(50, "#5a544e")))
    for x, y in ((-64, -20), (-20, -64), (60, 50), (-50, 62)): scene.put(x, y, catapult(1) if not broken and x < 0 else fire(0, 0, 1.2) if broken else spears(6))
    return out + scene.draw()


def arrow_tower():
    out = soft(0, 2, 120, 60, "yard") + block(-34, -34, 34, 34, 0, 10, "#a39a8a") + moved(0, -10, corner(20, 74, "#97948c", 2, dressed("#33506b", RED, "#d9bb72"), "#33506b"))
    for x, y in ((-48, 40), (-20, 50), (48, 40)): out += on(x, y, banner("#33506b", 50, "塔" if x == -48 else "") if x != -20 else spears(5))
    return out + on(44, -16, brazier(1.2))


def cache():
    scene = Scene()
    look = dressed("#7a5a44", RED, "#c9a86a")
    out = soft(0, 2, 256, 128, "yard") + block(-100, -100, 100, 100, 0, 6, "#b8ab8e") + fence([(-100, 100), (-100, -100), (100, -100)], 12, base=6)
    for x, y in ((-56, -50), (20, -50), (-56, 30)): scene.put(x, y, house(-32, -26, 32, 26, 6, 30, 36, left="wdw", right="ww", over=9, lift=6, **look))
    for i in range(12): scene.put(10 + 16 * (i % 4), 24 + 18 * (i // 4), (crate(1.4), sack(), logs(2), sack("#c9b07a"))[i % 4], 6)
    scene.put(84, -60, cart("#c9a55a"), 6)
    front = fence([(-100, 100), (-16, 100)], 12, base=6) + fence([(16, 100), (100, 100), (100, -100)], 12, base=6)
    return out + scene.draw() + front + on(-18, 100, banner("#a87a3a", 60, "仓"), 6) + on(18, 100, banner("#33506b", 60, "盟"), 6)


# ---- the king's castle, on 4 x 4 tiles
def king():
    scene, half, wall = Scene(), 232, 62
    look, colour = dressed(GLAZED, RED, "#f7e3a4", "#efe3c6"), "#a5453a"
    out = soft(6, 6, half * 2.3, half * 1.16, "yard") + area([at(-252, -252), at(252, -252), at(252, 252), at(-252, 252)], "#6f9fa9", 0.4) + area([at(-half - 6, -half - 6), at(half + 6, -half - 6), at(half + 6, half + 6), at(-half - 6, half + 6)], "#cdbf9f", 0.4)
    out += many([path([at(-half + 29 * i, -half), at(-half + 29 * i, half)], False) for i in range(1, 16)] + [path([at(-half, -half + 29 * i), at(half, -half + 29 * i)], False) for i in range(1, 16)], "#8f8062", 1, 0.3)
    out += area([at(-22, 252), at(22, 252), at(22, 60), at(-22, 60)], "#e2d5b0", 0.4) + area([at(252, -22), at(252, 22), at(60, 22), at(60, -22)], "#e2d5b0", 0.4)
    for a, b, depth in (((-half, -half), (half, -half), -900), ((-half, -half), (-half, half), -899), ((-half, half), (half, half), 900), ((half, -half), (half, half), 901)): scene.add(depth, 0, rampart(*a, *b, wall, colour, 22, GOLD))
    for x, y, depth in ((-half, -half, -898), (-half, half, 902), (half, -half, 903), (half, half, 906)): scene.add(depth, 0, on(x, y, corner(32, wall + 18, colour, 3, look, GOLD)))
    scene.add(904, 0, on(0, half, gatehouse(56, wall + 22, colour, 2, look, "left", GOLD)))
    scene.add(905, 0, on(half, 0, gatehouse(56, wall + 22, colour, 2, look, "right", GOLD)))
    scene.put(-30, -30, moved(0, 0, keep(78, 4, look, 30, 15, 34), 1.25))
    for x, y in ((-150, -150), (90, -160), (-160, 90), (-150, -40), (-40, -160), (150, -90), (-90, 150)): scene.put(x, y, keep(32, 2, look, 10, 9))
    for x, y in ((130, 120), (120, 40), (40, 130)): scene.put(x, y, world_scenery.blossom(1.5))
    for s in range(4):
        for u in (-34, 34): scene.put(u, 96 + 32 * s, banner("#c9a13a", 58)) or scene.put(96 + 32 * s, u, banner("#c9a13a", 58))
    for x, y in ((-195, -80), (-80, -195), (170, 170), (195, 80), (80, 195), (-195, 20), (20, -195), (165, -165)): scene.put(x, y, pine(1.3))
    return out + scene.draw()


# ---- camps and strongholds
def camp(colour, letter, great=False, tower=False):
    scene, half = Scene(), 98
    out = soft(0, 2, 250, 125, "yard") + palisade(-half, -half, half, -half, 20) + palisade(-half, -half, -half, half, 20)
    scene.put(-8, -8, tent(34 if great else 27, 44 if great else 34, PAPER, colour) + moved(0, -68 if great else -54, flag(colour, 34)))
    for x, y, r in ((-62, -50, 18), (-10, -68, 17), (50, -62, 18), (-66, 14, 17), (-50, 64, 18), (62, 6, 17), (8, 62, 15)): scene.put(x, y, tent(r, r * 1.25, "#e6d8b8", mixed(colour, "#8a6a44", 0.25)))
    scene.put(44, 44, fire(0, 0, 1.2) + logs(1, 8)) or scene.put(70, 64, spears(6)) or scene.put(76, -30, horse("#8a5a3a")) or scene.put(-30, 82, cart("#a98a6a"))
    front = palisade(-half, half, -20, half, 20) + palisade(20, half, half, half, 20) + palisade(half, half, half, -half, 20)
    for x, y in ((-half, half), (half, half), (half, -half)):
        front += on(x, y, block(-10, -10, 10, 10, 0, 40 if tower else 24, "#8a6a44", "#b08a5a") + (moved(0, -40, house(-9, -9, 9, 9, 0, 9, 15, "#8a6f4e", fill="#a98a5c", posts=TIMBER, left="o", right="o", hip=1, over=5, lift=3)) if tower else "") + moved(0, 0, flag(colour, 68 if tower else 48)))
    return out + scene.draw() + front + on(-20, half, banner(colour, 62, letter)) + on(20, half, banner(colour, 62))


def stronghold():
    """A stronghold on a rock that rises from the plain."""
    scene, rng = Scene(), random.Random(8)
    look = dressed("#7c3a34", "#4a2a22", "#c9a86a", "#cdb88c")
    out, top, half = soft(0, 4, 256, 128, "yard"), 46, 66
    turns = [(math.cos(i * math.pi / 10), math.sin(i * math.pi / 10)) for i in range(20)]
    low = [at(c * 112 * (1 + rng.uniform(-0.05, 0.05)), s * 112 * (1 + rng.uniform(-0.05, 0.05))) for c, s in turns]
    high = [at(c * 92, s * 92, top) for c, s in turns]
    for i in sorted(range(20), key=lambda i: low[i][1]):
        j = (i + 1) % 20
        if low[i][1] + low[j][1] > -20: out += area([high[i], high[j], low[j], low[i]], light("#9a9482", 0.2 - 0.02 * (i % 3)) if low[i][0] < 10 else dark("#9a9482", 0.2 + 0.04 * (i % 3)), 0.4)
    out += area(high, "#a9ab78", 0.4)
    walls = moved(0, -top, palisade(-half, -half, half, -half, 18) + palisade(-half, -half, -half, half, 18) + keep(34, 2, look, 8, 8) + palisade(-half, half, half, half, 18) + palisade(half, half, half, -half, 18)
                  + "".join(on(x, y, corner(11, 32, "#8a6a44", 1, look)) for x, y in ((-half, half), (half, -half), (half, half))))
    for x, y in ((-108, 30), (-84, 80), (20, 112), (84, 84), (112, 16), (100, -50)): scene.put(x, y, pine(1.15) if x % 20 else rock(1.8))
    return out + walls + scene.draw() + on(-30, 110, banner("#7c3a34", 60, "据")) + on(110, -20, banner("#7c3a34", 60, "点"))


# ---- sights on a single tile
def old_tree():
    crown = "".join(disc(x, y, r, r * 0.72, c) + disc(x - r * 0.2, y - r * 0.2, r * 0.6, r * 0.32, light(c, 0.25), "") for x, y, r, c in
                    ((-38, -62, 26, "#5f8050"), (36, -60, 27, "#6c8b4c"), (0, -56, 30, "#5b7a4a"), (-18, -88, 28, "#6c8b4c"), (22, -90, 27, "#7d9a52"), (2, -108, 22, "#86a257")))
    return soft(0, 2, 120, 60, "moss") + foot(34) + drawn("M-14 4Q-8 -20 -16 -50L-4 -44L2 -60L8 -44L20 -52Q10 -22 16 4Q0 10 -14 4Z", "#6b4a30") + crown + line([(-13, -24), (14, -22)], RED, 3.4) + on(30, 44, rock(1.1))


def strange_rock(): return soft(0, 2, 120, 60, "moss") + foot(30) + drawn("M-26 4L-34 -22L-20 -40L-26 -70L-4 -96L18 -84L12 -58L30 -38L24 -12L32 4Q0 16 -26 4Z", "#a5a498") + drawn("M-4 -96L18 -84L12 -58L30 -38L24 -12L32 4L8 8L2 -30L-6 -62Z", "#6f7474", "") + disc(-8, -30, 7, 10, "#6b8b6a") + on(40, 30, rock(1.4)) + on(-44, 30, bush(1.4))
def tumulus(): return soft(0, 2, 120, 60, "moss") + world_scenery.peak(95, 0, 20, 78, 54, "green", 0.7, False) + on(20, 48, drawn("M-9 0V-30Q0 -38 9 -30V0Z", "#a9a594") + many(["M-3 -25v18", "M3 -25v18"], "#5f5c50", 1.2)) + on(-48, 10, pine(1)) + on(48, 0, pine(0.9, "#6b6a50"))
def stele(): return soft(0, 2, 120, 60, "earth") + block(-16, -12, 16, 12, 0, 8, "#8f8b7c") + drawn("M-15 -8L-13 -66L2 -72L6 -62L14 -58L15 -8Z", "#b0ac9c") + drawn("M6 -62L14 -58L15 -8L7 -6Z", "#7d796c", "") + many([f"M{x} -56v{h}" for x, h in ((-8, 40), (-3, 44), (2, 38))], "#5f5c50", 1.5) + on(24, 40, rock(1.3)) + on(-34, 34, bush(1.3)) + on(40, -10, world_scenery.reeds(1))
def well(): return soft(0, 2, 120, 60, "earth") + block(-20, -20, 20, 20, 0, 15, "#a39a8a", "#1d1a1a") + "".join(line([at(x, 0), at(x, 0, 50)], "#6b4a30", 4) for x in (-18, 18)) + house(-20, -10, 20, 10, 46, 1, 16, "#8a6f4e", fill=TIMBER, posts=None, left=" ", right=" ", over=5, lift=3) + on(40, 24, bush(1.2)) + on(-40, 36, tree(1, "#8a8a52"))


# ---- engines and walls of the sieges
def ram():
    out = soft(0, 2, 230, 115, "yard") + shadow(-70, -34, 70, 34, 10, 0.25)
    for x in (-48, 48):
        for y in (-30, 30): out += on(x, y, disc(0, -12, 11, 14, "#5a3c26") + disc(0, -12, 3, 4, GOLD))
    return out + line([at(-92, 0, 34), at(96, 0, 34)], INK, 17) + line([at(-92, 0, 34), at(96, 0, 34)], "#8a5f38", 14) + on(96, 0, disc(0, -2, 10, 11, "#5d6670"), 30) + house(-66, -32, 66, 32, 20, 30, 36, "#7a4a3a", fill="#96693e", posts=TIMBER, left="   ", right="o", over=6, lift=3) + on(-80, 60, flag(RED, 60))


def great_gate():
    look = dressed(SLATE, RED, "#c9a86a")
    out = soft(0, 4, 380, 190, "yard") + rampart(-180, 0, 180, 0, 84, "#9c9587", 60)
    return out + on(0, 26, gatehouse(70, 110, "#a39c8e", 2, look)) + on(-150, 10, corner(32, 104, "#9c9587", 1, look)) + on(150, 10, corner(32, 104, "#9c9587", 1, look))


def crossbow():
    out = soft(0, 2, 118, 58, "yard") + block(-32, -14, 32, 14, 6, 8, "#8a5f38") + line([at(-40, 0, 22), at(40, 0, 26)], INK, 8) + line([at(-40, 0, 22), at(40, 0, 26)], "#a87a48", 6)
    return out + line([at(4, -44, 26), at(24, -24, 28), at(28, 0, 28), at(24, 24, 28), at(4, 44, 26)], INK, 7) + line([at(4, -44, 26), at(24, -24, 28), at(28, 0, 28), at(24, 24, 28), at(4, 44, 26)], "#c98a3e", 4.6) + line([at(4, -44, 26), at(-26, 0, 24), at(4, 44, 26)], PAPER, 1.4) + on(-44, 40, flag(RED, 46)) + on(30, 44, spears(5))


def ladder():
    out = soft(0, 2, 230, 115, "yard") + block(-60, -30, 60, 30, 14, 12, "#8a5f38")
    for x in (-44, 44): out += on(x, 30, disc(0, -12, 11, 14, "#5a3c26") + disc(0, -12, 3, 4, GOLD))
    for y in (-14, 14): out += line([at(-70, y, 26), at(70, y, 170)], INK, 8) + line([at(-70, y, 26), at(70, y, 170)], "#a87a48", 5.6)
    return out + many([path([at(-70 + 140 * i / 12, -14, 26 + 12 * i), at(-70 + 140 * i / 12, 14, 26 + 12 * i)], False) for i in range(13)], "#6b4a30", 4) + on(-80, 60, flag(RED, 60))


def camp_of(colour): return moved(0, 0, camp(colour, "营", True, True), 1.45)
def thrower(): return soft(0, 2, 230, 115, "yard") + moved(0, 20, catapult(3.6)) + on(-80, 60, flag(RED, 60)) + on(60, 70, rock(1.6) + moved(16, 4, rock(1.3)))


# ---- all of them: side in tiles, height of the picture over the footprint's middle, shapes
def places():
    yield from ((f"castle/@_{step + 1}", 2, 190 + 14 * step, castle(step)) for step in range(8))
    yield from ((f"field/{kind}_{look}", 1, 130, field(kind, rank)) for kind in KINDS for look, rank in ((1, 0), (2, 1), (3, 3)))
    yield from ((f"guild_{kind}/@", 2, 230, guild_field(kind)) for kind in KINDS)
    yield "fort/@", 2, 290, fort()
    yield "fort_broken/@", 2, 230, fort(True)
    yield "tower/@", 1, 210, arrow_tower()
    yield "cache/@", 2, 230, cache()
    yield "king/@", 4, 560, king()
    yield "camp_own/@", 2, 230, camp("#4f8a6b", "我")
    yield "camp_enemy/@", 2, 230, camp("#a5352a", "敌")
    yield "camp_middle/@", 2, 240, camp("#8a2c22", "帅", True, True)
    yield "camp_low/@", 2, 230, camp("#a9772c", "营")
    yield "stronghold/@", 2, 250, stronghold()
    yield from ((f"scenery/{i + 1}", 1, 140, shapes()) for i, shapes in enumerate((old_tree, strange_rock, tumulus, stele, well)))
    yield "ram/@", 2, 200, ram()
    yield "gate/@", 3, 330, great_gate()
    yield "crossbow/@", 1, 120, crossbow()
    yield "ladder/@", 2, 280, ladder()
    yield "catapult/@", 2, 220, thrower()
    yield "base/@", 3, 320, camp_of("#c9a13a")  # neither side's colour: the base is ours in one round and the foe's in the other
    yield "respawn/@", 3, 320, camp_of("#4f8a6b")
    yield "wall/@", 1, 170, rampart(-62, 0, 62, 0, 84, "#9c9587", 60)


BESIEGED = {"ram/@", "gate/@", "crossbow/@", "ladder/@", "catapult/@"}  # only their likenesses: battle_art.py draws them for the maps
LIKENESS = {"castle/@_5": "castle", "field/gold_3": "gold", "field/food_3": "food", "field/wood_3": "wood", "field/stone_3": "stone", "field/iron_3": "iron"}  # whose picture stands for its kind


def likeness(name, side, above, shapes, defs):
    """The small pictures for reports and windows: in a round frame, and alone."""
    kind = LIKENESS.get(name, name.removesuffix("/@"))
    if "/" in kind: return
    wide = max(256 * side, 64 * side + above) * 0.92
    view = f'<svg width="96" height="96" viewBox="{-wide / 2:g} {64 * side - wide * 0.94:g} {wide:g} {wide:g}">{shapes}</svg>'
    frame = f'<clipPath id="c"><circle r="43"/></clipPath><radialGradient id="g"><stop stop-color="#c9d0a0"/><stop offset="1" stop-color="#8f9f68"/></radialGradient>'
    save(f"map/mail/{kind}", 96, 96, 48, f'<circle r="46" fill="url(#g)" stroke="{INK}" stroke-width="3"/><g clip-path="url(#c)"><g transform="translate(-48 -48)">{view}</g></g><circle r="44.500" fill="none" stroke="#b98b4a" stroke-width="2.500"/>', defs + frame)
    if kind in ("fort", "tower", "cache") or kind.startswith("guild_"): save(f"map/guild/{kind}", 128, 128, 64, f'<g transform="translate(-64 -64) scale(1.333)">{view}</g>', defs)
    if kind in SIGNS or kind == "stronghold": save(f"map/help/{kind}", 128, 128, 64, f'<g transform="translate(-64 -64) scale(1.333)">{view}</g>', defs)


def write():
    empty = {}
    defs = GROUND + world_scenery.rock_defs()
    for name, side, above, shapes in places():
        likeness(name, side, above, shapes, defs)
        if name not in BESIEGED: save("map/" + name.replace("@", "1"), 256 * side + (8 if side == 1 else 40), 64 * side + above, 64 * side, shapes, defs)
        for piece in range(2, side * side + 1): empty["map/" + name.replace("@", str(piece)) + ".png"] = [0, 0, 2, 2]
    save("map/help/collect", 128, 128, 44, on(0, 0, cart("#c9a55a"), size=2.6) + on(-14, 26, sack(), size=1.8) + on(8, 34, sack("#c9b07a"), size=1.8), defs)
    save("map/help/hold", 128, 128, 36, moved(0, 0, palisade(-26, 0, 26, 0, 26) + on(0, -6, banner(RED, 70, "守")), 1.2), defs)
    with open(f"{ART}/worldmap/map_build_1.svg", "w") as out: out.write('<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"/>\n')
    with open(f"{ART}/../worldmap/map_build_1.json", "w") as out: out.write('{"frames": {\n' + ",\n".join(f"{json.dumps(k)}: {json.dumps(v)}" for k, v in empty.items()) + "\n}}\n")


if __name__ == "__main__":
    write()
