"""Draws the unmoving things on the battle maps: walls, gates, streets, the ground below engines, and the signs of
their titles.

The moving things are in anime_siege.py. A tile is 128 long in each direction of the ground.
"""
import random

import anime_svg
import city_art
import world_scenery
from city_art import GOLD, INK, PAPER, RED, SLATE, TEAL, TIMBER, area, at, block, dark, house, light, line, many, moved, on, path, save
from city_art_parts import banner, brazier, cart, crate, disc, fire, flag, logs, rock, sack, smoke, spears, tent, tree
from world_places import GROUND, Scene, dressed, keep
from world_scenery import soft

city_art.SLOPE = 0.5  # walls continue from tile to tile
WALL, HIGH, THICK, TOWER, PLATFORM = "#a39c8e", 110, 34, 134, 112
ROOF = dressed(SLATE, RED, "#c9a86a")


class Along:
    """Draws along one direction of the ground: `a` runs with the wall, `b` across it towards the viewer."""

    def __init__(self, axis): self.axis = axis
    def xy(self, a, b): return (a, b) if self.axis == "x" else (b, a)
    def at(self, a, b, z=0.0): return at(*self.xy(a, b), z)
    def on(self, a, b, shapes, z=0.0, size=1.0): return on(*self.xy(a, b), shapes, z, size)
    def box(self, a0, b0, a1, b1): return (*self.xy(a0, b0), *self.xy(a1, b1))
    def lit(self, colour): return light(colour, 0.08) if self.axis == "x" else dark(colour, 0.25)

    def face(self, a0, a1, b, low, high, fill, edge=0.0):
        return area([self.at(a0, b, low), self.at(a1, b, low), self.at(a1, b, high), self.at(a0, b, high)], fill, edge)

    def courses(self, a0, a1, b, high):
        joints = [path([self.at(a, b, z), self.at(a, b, z + 11)], False) for row, z in enumerate(range(0, high - 10, 11)) for a in range(int(a0) + 8 + row % 2 * 16, int(a1), 32)]
        return many([path([self.at(a0, b, z), self.at(a1, b, z)], False) for z in range(11, high, 11)] + joints, dark(WALL, 0.5), 1, 0.3)

    def merlons(self, a0, a1, b, z): return "".join(block(*self.box(a + 6, b - 4, a + 26, b + 4), z, 15, WALL, edge=0.4) for a in range(a0, a1 - 25, 32))

    def wall(self, a0, a1):
        """A wall without ends, so that neighbours can be drawn in any order."""
        u, v = a0 - 0.6, a1 + 0.6
        out = area([self.at(a0, THICK), self.at(a1, THICK), self.at(a1, 62), self.at(a0, 62)], "#1f1a2a", 0, ' fill-opacity=".16"')
        out += self.face(u, v, THICK, 0, HIGH, self.lit(WALL)) + self.face(u, v, THICK, 0, 22, self.lit(dark(WALL, 0.16))) + self.courses(a0, a1, THICK, HIGH)
        out += area([self.at(u, -THICK, HIGH), self.at(v, -THICK, HIGH), self.at(v, THICK, HIGH), self.at(u, THICK, HIGH)], light(WALL, 0.4), 0)
        return out + self.merlons(a0, a1, 4 - THICK, HIGH) + self.merlons(a0, a1, THICK - 4, HIGH)


X, Y = Along("x"), Along("y")


def bastion(x, y, high, inside=""):
    """A block with battlements all round."""
    out = block(-x, -y, x, y, 0, high, WALL) + X.courses(-x, x, y, high) + Y.courses(-y, y, x, high)
    out += X.merlons(-x - 2, x + 6, 4 - y, high) + Y.merlons(-y - 2, y + 6, 4 - x, high) + inside
    return out + X.merlons(-x - 2, x + 6, y - 4, high) + Y.merlons(-y - 2, y + 6, x - 4, high)


def hall(x, y, z, roofs):
    out = ""
    for i in range(roofs):
        a, b = x - 12 * i, y - 12 * i
        out += house(-a, -b, a, b, z + 50 * i, 30, 48 if i == roofs - 1 else 24, left="wwdww", right="wwdww", axis="x" if x >= y else "y", over=13, lift=10, **ROOF)
    return out


def gate(way, broken):
    half, deep, high = 94, 110, 140
    x, y = way.xy(half, deep)
    ruin = "".join(line([at(a, b, high), at(a + 8, b, high + h)], "#2e2420", 7) for a, b, h in ((-50, -40, 50), (46, -44, 34), (-48, 44, 28), (50, 46, 44)))
    ruin += "".join(on(a, b, rock(s, "#5f5a56"), high) for a, b, s in ((-20, -20, 4), (24, 0, 3.4), (-10, 30, 3))) + moved(0, -high, smoke(50, "#4a4440"), 2.2)
    out = soft(0, 0, 340, 170, "yard") + way.wall(-192, -64) + bastion(x, y, high, ruin if broken else hall(*way.xy(70, 56), high, 2))
    arch = [way.at(a, deep, z) for a, z in ((-46, 0), (-46, 66), (-36, 88), (-18, 100), (0, 104), (18, 100), (36, 88), (46, 66), (46, 0))]
    out += line(arch, way.lit(light(WALL, 0.3)), 12) + area(arch, "#1d1310")
    if broken:
        out += area([way.at(-44, deep), way.at(-20, deep + 30), way.at(-26, deep + 26, 52), way.at(-44, deep, 70)], dark(RED, 0.35))
        out += area([way.at(4, deep + 6), way.at(44, deep + 10), way.at(50, deep + 70), way.at(10, deep + 64)], dark(RED, 0.2))
        out += "".join(way.on(a, deep + b, rock(s, WALL)) for a, b, s in ((-66, 16, 3), (64, 14, 3.6), (-40, 46, 2), (78, 44, 2.2), (-8, 30, 1.6)))
    else:
        out += area([way.at(a * 0.9, deep, z * 0.95) for a, z in ((-46, 0), (-46, 66), (-36, 88), (0, 104), (36, 88), (46, 66), (46, 0))], way.lit("#a5352a"))
        out += line([way.at(0, deep), way.at(0, deep, 98)], INK, 2) + "".join(disc(*way.at(a, deep, z), 2, 2.2, GOLD, "") for a in (-32, -21, -10, 10, 21, 32) for z in range(14, 76, 15))
        out += way.face(-26, 26, deep, 114, 132, "#2a2a30", 0.8) + "".join(way.on(a, deep + 16, brazier(2.4)) for a in (-72, 72))
        out += "".join(way.on(a, deep - 12, banner(RED, 44), high, 1.7) for a in (-82, 76))
    return out + way.wall(96, 256)


def town_gate(broken):
    """A gate between two towers, as the window of the city battle shows it."""
    return X.on(-318, 0, bastion(62, 62, TOWER)) + X.wall(-256, -192) + gate(X, broken) + X.on(318, 0, bastion(62, 62, TOWER))


def trodden(*things): return soft(0, 2, 250, 125, "yard") + "".join(on(x, y, what, size=size) for x, y, what, size in things)


def quarter(seed):
    """Houses of a city around their court."""
    rng, scene = random.Random(seed), Scene()
    for x, y, wide, deep in ((-26, -30, 30, 20), (34, -18, 18, 28), (-30, 30, 22, 22), (28, 36, 24, 17))[:3 + seed % 2]:
        look = dressed(rng.choice((SLATE, SLATE, TEAL, "#71503a")), rng.choice((RED, TIMBER)))
        scene.put(x, y, house(-wide, -deep, wide, deep, 0, rng.choice((24, 28, 40)), 26, left="wdw", right="ww", axis="x" if wide > deep else "y", over=7, lift=5, **look))
    if seed % 2 == 0: scene.put(32, 34, tree(1.7))
    return area([at(-60, -60), at(60, -60), at(60, 60), at(-60, 60)], "#c4b797", 0.15) + scene.draw()


def paving(seed):
    rng = random.Random(seed)
    return "".join(area([at(x + 1, y + 1), at(x + 31, y + 1), at(x + 31, y + 31), at(x + 1, y + 31)], light("#b9ae94", rng.uniform(0.05, 0.5)), 0.1, ' fill-opacity=".8"')
                   for x in range(-64, 64, 32) for y in range(-64, 64, 32) if rng.random() < 0.94)


def track(way, seed):
    """Ruts of carts."""
    rng = random.Random(seed)
    ruts = [path([way.at(a, b + (rng.uniform(-3, 3) if abs(a) < 64 else 0)) for a in range(-64, 65, 32)], False) for b in (-24, -12, 14, 25)]
    return area([way.at(-64, -40), way.at(64, -40), way.at(64, 40), way.at(-64, 40)], "#dccda2", 0, ' fill-opacity=".55"') + many(ruts, "#9a8558", 3, 0.45)


def stakes(way):
    """A row of crossed stakes, which marks the edge of a zone."""
    def stake(a, lean): return "".join(line([way.at(a, -16 * lean), way.at(a, 12 * lean, 58)], colour, width) for colour, width in ((INK, 7), ("#a07a4a", 4.6)))
    return soft(0, 0, 90, 40, "earth") + "".join(stake(a, -1) for a in range(-48, 64, 32)) + line([way.at(-56, 0, 33), way.at(56, 0, 33)], "#6b4a30", 7) + "".join(stake(a, 1) for a in range(-48, 64, 32))


def litter(seed):
    """The remains of earlier fights."""
    rng = random.Random(seed)
    out = soft(0, 0, 60, 28, "earth")
    for _ in range(7):
        x, y = at(rng.uniform(-40, 40), rng.uniform(-40, 40))
        tip = (x + rng.uniform(-10, 10), y - rng.uniform(18, 26))
        out += line([(x, y), tip], "#5b3f28", 1.8) + disc(*tip, 2, 3.4, PAPER, "")
    return out + on(20, -16, rock(1.5)) + (on(-24, 14, disc(0, -3, 12, 7, "#8f3a2c") + disc(0, -4, 3, 2, GOLD)) if seed % 2 else "")


def scenery():
    yield from ((f"wall_{way.axis}", way.wall(-64, 64)) for way in (X, Y))
    yield from ((f"wall_{way.axis}_flag", way.wall(-64, 64) + way.on(0, 0, flag(RED, 44), HIGH, 1.8)) for way in (X, Y))
    yield from ((f"stakes_{way.axis}", stakes(way)) for way in (X, Y))
    yield "tower", bastion(62, 62, TOWER, hall(40, 40, TOWER, 2))
    yield from ((f"houses_{i}", quarter(i)) for i in range(1, 5))
    yield "hall", keep(44, 2, dressed(TEAL, RED, "#c9a86a"), 10, 10, 30)
    yield "tents", soft(0, 0, 120, 60, "yard") + on(-24, -22, tent(28, 38)) + on(30, -12, tent(22, 30, "#e6d8b8", "#8a6a44")) + on(-20, 34, tent(22, 30)) + on(34, 36, spears(6), size=1.6)
    yield "stores", soft(0, 0, 120, 60, "yard") + "".join(on(x, y, what, size=2.2) for x, y, what in ((-24, -20, cart("#c9a55a")), (24, -16, crate()), (-20, 26, logs()), (22, 22, sack()), (36, 8, crate())))


def flat():
    yield from ((f"paving_{i}", paving(i)) for i in (1, 2))
    yield from ((f"track_{way.axis}", track(way, 3)) for way in (X, Y))
    yield from ((f"litter_{i}", litter(i)) for i in (1, 2))


def elements():
    """Name, side in tiles, height over the middle, shapes."""
    for way, name in ((X, "gate"), (Y, "gate_y")):
        yield name, 3, 340, gate(way, False)
        yield name + "_broken", 3, 340, gate(way, True)
    yield "ram", 3, 130, on(64, 64, trodden((70, 60, logs(), 2.4), (96, 20, spears(5), 1.8)))
    yield "ladder", 2, 130, trodden((-90, 90, logs(), 2), (90, -90, crate(), 2.2))
    yield "catapult", 2, 130, trodden((-90, 84, rock(1.2) + moved(12, 3, rock()) + moved(5, -6, rock()), 1.8), (90, -84, fire(), 1.8))
    yield "crossbow", 2, 150, on(64, 64, bastion(62, 62, PLATFORM))  # on the nearest of its tiles, in the wall


# ---- signs
RINGS = {"gcc": ("锤", "#e08a2e"), "yt": ("梯", "#6fb88c"), "cn": ("弩", "#74b4ec"), "tsc": ("砲", "#f06a54"), "xiufu": ("修", "#e7c67a")}
FONT = 'text-anchor="middle" font-family="LXGW WenKai,WenQuanYi Micro Hei" font-weight="bold"'


def signs():
    def sign(name, size, body, defs=""): anime_svg.save("worldmap_image_guildwar_" + name, size, size, body, defs, "")
    for name, (letter, colour) in RINGS.items():
        sign(name + "_bottom", 72, f'<circle cx="36" cy="36" r="34" fill="#1c1512" stroke="#b98b4a" stroke-width="2"/><circle cx="36" cy="36" r="28" fill="none" stroke="#4a3c32" stroke-width="8"/>'
                                   f'<text x="36" y="47" font-size="31" {FONT} fill="{PAPER}">{letter}</text>')
        sign(name + "_mid", 72, f'<circle cx="36" cy="36" r="28" fill="none" stroke="{colour}" stroke-width="8"/>')
        if name != "xiufu": sign(name + "_top", 100, '<circle cx="50" cy="50" r="50" fill="url(#g)"/>', anime_svg.round_fade("g", (0.55, 0), (0.7, 0.95), (1, 0), colour="#ffe9a8"))
    sign("no_bottom", 60, '<circle cx="30" cy="30" r="28" fill="#1c1512" fill-opacity=".85"/><path d="M14 14L46 46M30 7a23 23 0 1 0 .01 0" fill="none" stroke="#e0503c" stroke-width="7"/>')
    for name, colour, letter in (("self", "#4f9a6c", "我"), ("friend", "#4a7fb8", "友"), ("enemy", "#c9483a", "敌")):
        anime_svg.save(f"worldmap_image_flag_{name}1", 130, 200, f'<path d="M65 198V8M60 18H122" stroke="{INK}" stroke-width="7" stroke-linecap="round"/><path d="M65 198V8M60 18H122" stroke="#b98b4a" stroke-width="4"/>'
                       f'<path d="M71 20H121V96L96 82L71 96Z" fill="{colour}" stroke="{INK}" stroke-width="2.500"/><text x="96" y="63" font-size="36" {FONT} fill="{PAPER}">{letter}</text><circle cx="65" cy="8" r="6" fill="{GOLD}" stroke="{INK}"/>', folder="")
    digits = "".join(f'<text x="{36 + 72 * i}" y="84" font-size="98" text-anchor="middle" font-family="WenQuanYi Micro Hei" font-weight="bold" fill="url(#g)" stroke="#4a120c" stroke-width="10" stroke-linejoin="round" paint-order="stroke">{digit}</text>'
                     for i, digit in enumerate("-0123456789"))
    anime_svg.save("num_reduce", 396, 50, f'<g transform="scale(.5)">{digits}</g>', anime_svg.gradient("g", (0, "#fff0b0", 1), (1, "#f0603c", 1)), "tournament/num")


def write():
    defs = GROUND + world_scenery.rock_defs()
    for name, shapes in scenery(): save(f"siege/{name}", 264, 360 if name == "tower" else 270 if name[:4] in ("wall", "hall") else 180, 64, shapes, defs)
    for name, shapes in flat(): save(f"siege/{name}", 256, 128, 64, shapes, defs)
    for name, side, above, shapes in elements(): save(f"map/{name}/1", 256 * side + 8, 64 * side + above, 64 * side, shapes, defs)
    for name, broken in (("town_gate", False), ("town_breach", True)): save(f"anime/siege/{name}", 900, 600, 240, town_gate(broken), defs)
    signs()


if __name__ == "__main__":
    write()
