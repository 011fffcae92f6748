"""Draws the bands and beasts on the world map and the jade of He, as sheets worldmap/map_build_2 and following, with
their portraits.

A clip shows 15 frames a second. A few drawings are enough for it, because each frame only names a place in the sheet.
"""
import json
import math
import os

import world_scenery
from anime_svg import ART, BRONZE, GOLD, INK, save
from city_art import mixed, on
from city_art_parts import banner, fire, logs, tent
from figures import footman, rider
from world_beasts import ape, bird, four_legged, serpent
from world_scenery import soft

STAND = (0, 1, 2, 1)  # drawings of the quiet clip, each shown for `REST` frames
REST = 5


BEASTS = [  # what it is, its colours and marks; in the order of the levels
    (four_legged, dict(coat="#6b4a3a", belly="#b98a68", bulk=0.95, mane="#3f2c26", tusks=12, snout=1.7)),
    (four_legged, dict(coat="#a5452f", belly="#e0b890", bulk=0.9, horn=10, mane="#5a2018")),
    (ape, dict(coat="#7a6a54", belly="#d4b494", tusks=16, club=True, bulk=0.95)),
    (bird, dict(coat="#3f5f7a", belly="#c4d8dc", wings="#5f86a4", bulk=0.9)),
    (serpent, dict(coat="#4f7a4a", belly="#d0cc84", bulk=1)),
    (serpent, dict(coat="#7a3f6a", belly="#d8a8c4", heads=9, bulk=1)),
    (bird, dict(coat="#8a5a2c", belly="#ecd0a0", wings="#b98b4a", horn=12, bulk=0.92)),
    (four_legged, dict(coat="#5c5a62", belly="#b4b0ae", bulk=1, horn=12, horns=2)),
    (four_legged, dict(coat="#d9cdb0", belly="#f4ecd8", bulk=0.95, horn=12, mane="#b8322a", tusks=6)),
    (ape, dict(coat="#a5352a", belly="#ecc4a4", pale="#f1ece0", bulk=1)),
    (four_legged, dict(coat="#c9a86a", belly="#f0e0bc", bulk=0.95, horn=12, horns=2, mane="#8a6a44")),
    (bird, dict(coat="#d99a2c", belly="#4a342a", wings="#f1d58a", sting=True, bulk=0.95)),
    (four_legged, dict(coat="#c2452f", belly="#f4d0a8", bulk=1, one_horn=18, tail=5, stripes="#5a1a14")),
    (four_legged, dict(coat="#4a4a48", belly="#8f8f84", bulk=1.05, pale="#f1ece0", horn=10)),
    (four_legged, dict(coat="#d8a04a", belly="#f6e0b0", bulk=1, mane="#b8322a", snout=1.6, tusks=8)),
    (ape, dict(coat="#5f7a6a", belly="#ccd8c0", ears=2, bulk=1.04)),
    (serpent, dict(coat="#c99a3a", belly="#f4e4a8", wings="#e8c87a", legs=3, bulk=1.04)),
    (four_legged, dict(coat="#d98a34", belly="#f8ecd0", stripes="#3a241a", mane="#f1ece0", bulk=1.02)),
    (four_legged, dict(coat="#6f7d86", belly="#bcc8cc", bulk=1.1, one_horn=20)),
    (serpent, dict(coat="#3f6f8a", belly="#bcdce4", wings="#7fb0c4", bulk=1.06)),
    (serpent, dict(coat="#2f6a4c", belly="#b4cc74", heads=9, bulk=1.12)),
    (four_legged, dict(coat="#4f8a7a", belly="#d0e0b8", bulk=1.12, horn=16, mane="#c9a04a", tusks=10)),
    (four_legged, dict(coat="#7a5a8a", belly="#dcc8e0", bulk=1.08, mane="#e0d4c0", tusks=14, stripes="#3a2444", tail=2)),
    (four_legged, dict(coat="#e0a03a", belly="#faf0d0", bulk=1.06, stripes="#3a1a14", wings="#c9483a", horn=9)),
    (four_legged, dict(coat="#b8322a", belly="#ec9060", bulk=1.12, mane="#5a1a14", wings="#8a241a", tail=3)),
    (serpent, dict(coat="#c9342a", belly="#f8d064", horn=14, wings="#f0a03a", beard="#f0b43a", bulk=1.16)),
]


# ---- bands
HAIR, BLACK = "#3a2c26", "#241e20"  # a helmet of that colour is hair, with a ribbon for a plume
RAGS, BRIGANDS, SALT, RIVER = ("#d0ae78", "#a5804e", HAIR, "#c9553f"), ("#b3523e", "#8a6a4c", HAIR, "#e0a040"), ("#e0d6bc", "#7d7a74", BLACK, "#f1e6cb"), ("#4f94b4", "#4a7488", BLACK, "#e7c67a")
YIQU, DOGS, FOREST, ARCHERS = ("#c9853c", "#7a5234", HAIR, "#f1e6cb"), ("#b05448", "#84564a", BLACK, "#d8452f"), ("#6aa45c", "#5a7f50", HAIR, "#e7c67a"), ("#b8557c", "#8a4a68", BLACK, "#f1e6cb")
EAST, HUNS = ("#6a80c0", "#4f62a0", BLACK, "#e7c67a"), ("#7f6a74", "#64505a", "#a83a30", "#e7c67a")
LOOKS = [RAGS, BRIGANDS, SALT, RIVER, YIQU, DOGS, FOREST, ARCHERS, EAST, HUNS]  # of each tribe
BANDS = [  # (where it stands, what it is): the leader last. One rank of every tribe rides, so each band has a rider.
    [(-38, 10, lambda p, f: footman(RAGS, "spear", p + 0.3, f, 0)), (24, 4, lambda p, f: rider(RAGS, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-12, -12, lambda p, f: footman(RAGS, "sword", p + 0.1, f, 0))],
    [(-38, 10, lambda p, f: footman(BRIGANDS, "bow", p + 0.3, f, 0)), (24, 4, lambda p, f: rider(BRIGANDS, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-12, -12, lambda p, f: footman(BRIGANDS, "sword", p + 0.1, f, 0))],
    [(-38, 10, lambda p, f: footman(SALT, "spear", p + 0.3, f, 0)), (24, 4, lambda p, f: rider(SALT, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-12, -12, lambda p, f: footman(SALT, "sword", p + 0.1, f, 0))],
    [(-38, 10, lambda p, f: footman(RIVER, "bow", p + 0.3, f, 0)), (24, 4, lambda p, f: rider(RIVER, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-12, -12, lambda p, f: footman(RIVER, "sword", p + 0.1, f, 0))],
    [(-30, 12, lambda p, f: footman(YIQU, "bow", p, f, 0)), (16, -4, lambda p, f: rider(YIQU, "lance", p, f or None, ("#a87a4c", "#5a3a24")))],
    [(-26, 16, lambda p, f: Wolf(p, f)), (30, -6, lambda p, f: rider(DOGS, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-30, -14, lambda p, f: footman(DOGS, "sword", p + 0.1, f, 0))],
    [(-38, 10, lambda p, f: footman(FOREST, "bow", p + 0.3, f, 0)), (24, 4, lambda p, f: rider(FOREST, "lance", p, f or None, ("#7d5238", "#3a241a"))), (-12, -12, lambda p, f: footman(FOREST, "spear", p + 0.1, f, 0))],
    [(-26, -10, lambda p, f: rider(ARCHERS, "lance", p, f or None, ("#d9c9a8", "#8a7454"))), (30, 10, lambda p, f: footman(ARCHERS, "bow", p + 0.3, f, 0))],
    [(-28, -12, lambda p, f: rider(EAST, "flag", p, f or None, ("#7d5238", "#3a241a"))), (24, 10, lambda p, f: rider(EAST, "lance", p + 0.3, f or None, ("#5a4030", "#241a14")))],
    [(-30, -12, lambda p, f: rider(HUNS, "flag", p, f or None, ("#5f5048", "#3a2e2a"))), (24, 8, lambda p, f: rider(HUNS, "lance", p + 0.3, f or None, ("#6f5a50", "#3a2e2a")))],
]


class Wolf:
    """A beast that stands among people like one of them."""

    def __init__(self, phase, fights, colour="#7d7a74"): self.move, self.breath, self.colour = fights and max(0, math.sin(2 * math.pi * phase)), math.sin(2 * math.pi * phase * 8), colour
    def draw(self, degrees, size): return f'<g transform="scale({size * 0.42:g})">{four_legged(self.colour, "#d4ccbc", self.move, self.breath, snout=1.4)}</g>'


def band(members, tribe, phase, fights):
    """Everybody looks to the lower right, in front of a tent with the tribe's colours. Nearer figures are drawn
    later."""
    colour, letter = TENTS[tribe]
    out = soft(0, -6, 118, 50, "earth") + on(-44, -30, tent(23, 30, "#d8c8a4", colour)) + on(16, -50, tent(18, 24, "#ccbc98", mixed(colour, "#6b5a44", 0.3))) + on(-50, 42, banner(colour, 74, letter)) + on(52, -14, fire(0, 0, 1.2 + 0.12 * math.sin(phase * 50)) + logs(1, 8))
    for x, y, who in sorted(members, key=lambda m: m[1]):
        figure = who(phase if fights else phase * 0.12, fights)
        out += f'<g transform="translate({x * 1.3:.0f} {y + 8})"><ellipse rx="26" ry="10" fill="#000" fill-opacity=".24"/>{figure.draw(-38, 1.32)}</g>'
    return out


TENTS = [("#8a7a5c", "寇"), ("#8a3a2c", "贼"), ("#6f757a", "盐"), ("#3f6f86", "水"), ("#a5743a", "渠"), ("#7a4a44", "戎"), ("#4f7a4a", "林"), ("#8a3f5c", "楼"), ("#4a5a8a", "东"), ("#3a3434", "匈")]


# ---- sheets
def fallen(shapes, part):
    """The figure sinks into dust."""
    dust = "".join(f'<ellipse cx="{x}" cy="{y - 14 * part:.0f}" rx="{14 + 22 * part:.0f}" ry="{8 + 9 * part:.0f}" fill="#cdbf9c" fill-opacity="{0.75 * math.sin(math.pi * min(1, part * 0.8 + 0.15)):.2f}"/>' for x, y in ((-40, -4), (36, -2), (0, 4), (-14, -24), (22, -26)))
    return f'<g opacity="{1 - part:.2f}" transform="translate(0 {6 * part:.0f}) scale(1 {1 - 0.45 * part:.2f})">{shapes}</g>{dust}'


def sheet(number, prefix, cell, drawings, foot, strike=2):
    """drawings: clip -> list of shapes; the quiet clip lingers. `strike`: frames that each picture of an attack lasts."""
    width, height = cell
    flat = [shape for shapes in drawings.values() for shape in shapes]
    columns, body, frames, first = max(1, 1400 // width), "", {}, 0
    for i, shape in enumerate(flat): body += f'<svg x="{i % columns * width}" y="{i // columns * height}" width="{width}" height="{height}" viewBox="{-width / 2:g} {foot - height} {width} {height}">{shape}</svg>\n'
    for clip, shapes in drawings.items():
        order = [s for s in STAND for _ in range(REST)] if clip == "stand" else [i for i in range(len(shapes)) for _ in range(strike if clip == "attack" else 2)]
        for i, s in enumerate(order, 1):
            at = first + s
            frames[f"{prefix}{clip}_{i}.png"] = [at % columns * width, at // columns * height, width, height]
        first += len(shapes)
    name = f"map_build_{number}"
    save(name, min(columns, len(flat)) * width, (len(flat) + columns - 1) // columns * height, body, world_scenery.DEFS, "worldmap")
    with open(f"{ART}/../worldmap/{name}.json", "w") as out: out.write('{"frames": {\n' + ",\n".join(f"{json.dumps(k)}: {json.dumps(v)}" for k, v in frames.items()) + "\n}}\n")


def clips(pose):
    """pose(phase, fights) -> shapes"""
    return {"stand": [pose(p, False) for p in (0.75, 0, 0.25)], "attack": [pose(p, True) for p in (0.02, 0.14, 0.25, 0.4)], "death": [fallen(pose(0.3, False), p) for p in (0.3, 0.6, 0.9)]}


def beast_pose(level):
    kind, look = BEASTS[level - 1]
    def pose(phase, fights):
        turn = math.sin(2 * math.pi * phase)
        return f'<ellipse cx="4" cy="-4" rx="{88 * look["bulk"]:.0f}" ry="{30 * look["bulk"]:.0f}" fill="#1f2418" fill-opacity=".28"/>' + kind(**look, move=max(0, turn) if fights else 0, breath=0 if fights else turn)
    return pose


def jade(phase, strength=1.0):
    """A disc of jade that floats and shines over a stand of bronze."""
    high = -78 - 4 * math.sin(2 * math.pi * phase)
    out = f'<ellipse rx="44" ry="18" fill="#000" fill-opacity=".24"/><path d="M-34 -4L-24 -30H24L34 -4Q0 14 -34 -4Z" fill="{BRONZE}" stroke="{INK}" stroke-width="2"/><path d="M-28 -30H28L24 -38H-24Z" fill="{GOLD}" stroke="{INK}" stroke-width="2"/>'
    for r, o in ((58, 0.1), (46, 0.16), (36, 0.25)): out += f'<circle cy="{high:.1f}" r="{r * (0.9 + 0.14 * math.sin(2 * math.pi * phase)) * strength:.1f}" fill="#c9f4d0" fill-opacity="{o}"/>'
    return out + f'<circle cy="{high:.1f}" r="19" fill="none" stroke="{INK}" stroke-width="17"/><circle cy="{high:.1f}" r="19" fill="none" stroke="#7fc49a" stroke-width="13.500"/><circle cy="{high:.1f}" r="22" fill="none" stroke="#d4f0d8" stroke-width="2" stroke-dasharray="3 4"/><path d="M-20 {high - 12:.1f}A24 24 0 0 1 -4 {high - 23:.1f}" fill="none" stroke="#fff" stroke-width="3.500" stroke-linecap="round" stroke-opacity=".8"/>'


def portrait(name, shapes, box, colours=("#e8dcb8", "#8a7a50")):
    """A portrait in a round frame. `box` is the visible part of the shapes: left, top and width."""
    x, y, wide = box
    save(os.path.basename(name), 96, 96, f'<circle cx="48" cy="48" r="46" fill="url(#g)" stroke="{INK}" stroke-width="3"/><g clip-path="url(#c)"><svg width="96" height="96" viewBox="{x} {y} {wide} {wide}">{shapes}</svg></g><circle cx="48" cy="48" r="44.500" fill="none" stroke="{BRONZE}" stroke-width="2.500"/>',
         world_scenery.DEFS + f'<clipPath id="c"><circle cx="48" cy="48" r="43"/></clipPath><radialGradient id="g"><stop stop-color="{colours[0]}"/><stop offset="1" stop-color="{colours[1]}"/></radialGradient>', "map/" + os.path.dirname(name))


def faces():
    """Portraits of the bands' leaders and of the beasts, for reports, windows and the life bar."""
    for tribe, members in enumerate(BANDS):
        x, y, leader = members[-1]
        tall = 24 if "rider" in leader.__code__.co_names else 0
        ground = (mixed(TENTS[tribe][0], "#f1e6cb", 0.75), mixed(TENTS[tribe][0], "#2a1814", 0.2))
        portrait(f"mail/monster_{tribe + 1}", leader(0, False).draw(-38, 1.32), (-40, -86 - tall * 0.9, 76), ground)
        archer, horseman = footman(LOOKS[tribe], "bow", 0.5, True, 0), rider(LOOKS[tribe], "lance", 0, None, ("#a87a4c", "#5a3a24"))
        portrait(f"mail/monster_{tribe + 1}_archer", archer.draw(-38, 1.32), (-40, -96, 96), ground)
        portrait(f"mail/monster_{tribe + 1}_rider", horseman.draw(-38, 1.32), (-66, -124, 132), ground)
        save(f"{tribe + 1}", 250, 190, f'<svg width="250" height="190" viewBox="-125 -134 250 190">{band(members, tribe, 0, False)}</svg>', world_scenery.DEFS, "map/npc")
    for level in range(1, len(BEASTS) + 1):
        kind, look = BEASTS[level - 1]
        shapes, bulk = beast_pose(level)(0, False), look["bulk"]
        box = {four_legged: (22, -142, 108), serpent: (-28, -142, 96) if look.get("heads", 1) == 1 else (-64, -152, 128), bird: (2, -150, 92), ape: (-22, -172, 96)}[kind]
        for name in (f"boss/head_{level}", f"mail/boss_{level}"): portrait(name, shapes, [v * bulk for v in box])
        save(f"boss_{level}", 280, 230, f'<svg width="280" height="230" viewBox="-140 -180 280 230">{shapes}</svg>', folder="map/npc")
    guard = footman(("#b8322a", "#5a3026", "#6d4a35", "#d8452f"), "spear", 0, stride=0).draw(-38, 1.32)
    portrait("mail/guard", guard, (-40, -86, 76), ("#f1e0c0", "#8a5a4a"))
    save("guard", 140, 190, f'<svg width="140" height="190" viewBox="-36 -92 72 98">{guard}</svg>', folder="map/npc")
    portrait("mail/jade", jade(0), (-48, -126, 96), ("#e4f4dc", "#4f8a6b"))
    save("jade", 140, 190, f'<svg width="140" height="190" viewBox="-70 -138 140 190">{jade(0)}</svg>', folder="map/npc")


def write():
    for tribe, members in enumerate(BANDS, 1):
        sheet(1 + tribe, f"map/monster/{tribe}_", (250, 190), clips(lambda p, f, t=tribe - 1, m=members: band(m, t, p, f)), 56)
    for level in range(1, len(BEASTS) + 1): sheet(11 + level, f"map/boss/{level}_", (280, 230), clips(beast_pose(level)), 50, strike=3)
    sheet(12 + len(BEASTS), "map/jade/", (140, 190), {"stand": [jade(p) for p in (0.75, 0, 0.25)], "attack": [jade(p, 1.3) for p in (0.2, 0.4, 0.6, 0.8)], "death": [fallen(jade(0), p) for p in (0.3, 0.6, 0.9)]}, 52)
    faces()


if __name__ == "__main__":
    write()
