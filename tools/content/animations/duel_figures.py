"""Makes the generals of the duel: res/anime/tournament/role/*.json, with their heads, trunks and weapons in
res/art/duel/figure/.

As in figures.py, a body is defined in space (x forwards, y to its left, z up) and turned to five views. Each view has
its own parts in its own order of depth. A clip consists of a few poses; the limbs follow the hands and feet.
"""
import math
import os
from collections import namedtuple

from anime_file import OUT, Anime
from anime_svg import GOLD, INK, save
from figures import BRONZE, CLOTH, LEATHER, SKIN, STEEL, WOOD

VIEWS = {"chemian": -12, "beiche": 45, "beimian": 90, "zhengche": -45, "zhengmian": -90}
SIDES = {"red": ("#c9483a", "#8c2a22"), "blue": ("#4a7fb5", "#2c4a70")}
# The dress and the fighting style of each figure.
KINDS = {"sword": ("helmet", "cut"), "spear": ("winged", "thrust"), "halberd": ("horned", "cut"), "bow": ("hood", "shoot"),
         "strategist": ("cap", "cast"), "heroine": ("buns", "cut"), "axe": ("wild", "cut"), "rider": ("winged", "thrust")}
HAIR, IRON, HIDE = "#2b2024", "#6f7880", "#a9713f"
SADDLE = 26


class Shape(namedtuple("Shape", "name width height body")):
    """A part that is drawn around its middle."""

    def drawing(self, place):
        return f'<g transform="{place}" stroke="{INK}" stroke-width="1.4" stroke-linejoin="round" stroke-linecap="round">{self.body}</g>'

    def picture(self):
        """Saves the picture at twice its size."""
        save(self.name, self.width * 2, self.height * 2, self.drawing(f"translate({self.width} {self.height}) scale(2)"), folder="duel/figure")
        return {"picture": f"duel/figure/{self.name}.png", "size": [self.width, self.height]}


def path(d, fill, more=""): return f'<path d="{d}" fill="{fill}" {more}/>'
def disc(x, y, r, fill, more=""): return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r}" fill="{fill}" {more}/>'


def head(wear, view):
    c, s = math.cos(math.radians(VIEWS[view])), math.sin(math.radians(VIEWS[view]))
    shell = {"helmet": BRONZE, "winged": STEEL, "horned": IRON, "hood": LEATHER}.get(wear, HAIR)
    body = path("M-19-2Q-23 12-20 19H20Q23 12 19-2Z", shell) if wear not in ("cap", "wild") else ""
    body += disc(0, 0, 18.5, shell)
    if s < 0:
        body += f'<ellipse cx="{c * 5:.1f}" cy="5" rx="{15.5 - 2.5 * c:.1f}" ry="14" fill="{SKIN}"/>'
        x = c * 9.5
        for eye in (x - 6.5 + 3 * c, x + 6.5 - 2 * c):
            slant = 1 if eye < x else -1
            body += f'<ellipse cx="{eye:.1f}" cy="5.5" rx="1.8" ry="2.7" fill="{INK}" stroke="none"/>' + path(f"M{eye - 3 * slant:.1f} 0l{5.5 * slant} 2", "none")
        beard = {"wild": "m-11 0q11 4 22 0q-2 14-11 15q-9-1-11-15", "cap": "m-3 4h6l-3 12z", "horned": "m-7 3q7-5 14 0q-7-1-14 0"}
        body += path(f"M{x - c:.1f} 10{beard[wear]}", HAIR) if wear in beard else path(f"M{x - 2:.1f} 13h4", "none", 'stroke="#a8483a"')
    body += path("M-19.5-2Q-19-20 0-20T19.5-2Q0-8-19.5-2Z", shell) + path("M-12-11Q-8-16-2-16.5", "none", 'stroke="#fff" opacity=".45"')
    mirrored = lambda d, fill: path(d, fill) + path(d, fill, 'transform="scale(-1 1)"')
    band = path("M-20-1Q0-8 20-1V-5Q0-12-20-5Z", GOLD)
    body += {"helmet": band + path("M-3-19L0-27 3-19Z", GOLD), "winged": band + mirrored("M15-5Q27-9 26-24Q21-15 13-14Z", CLOTH),
             "horned": band + mirrored("M4-9Q17-13 15-30Q11-19 2-15Z", GOLD), "hood": path("M-21 0Q0-7 21 0V-7Q0-14-21-7Z", CLOTH),
             "cap": path("M-7-17L-9-31Q2-35 9-28L7-17Z", IRON) + path("M-15-21H15", "none", f'stroke="{GOLD}" stroke-width="2"'),
             "buns": disc(-15, -17, 7, HAIR) + disc(15, -17, 7, HAIR) + disc(11, -12, 3.2, "#f2a0a8"),
             "wild": disc(0, -23, 6, HAIR) + path("M-19-3Q0-9 19-3V-7Q0-13-19-7Z", CLOTH)}[wear]
    return Shape(f"head_{wear}_{view}", 60, 72, body)


def trunk(robed, side, back):
    coat, dark = SIDES[side]
    if robed:
        body = path("M-12-20H12L21 30Q0 35-21 30Z", coat) + path("M-20 25Q0 30 20 25L21 30Q0 35-21 30Z", CLOTH)
        body += ("" if back else path("M-9-20L3-2M9-20L0-8", "none", f'stroke="{CLOTH}" stroke-width="3.5"')) + path("M-15-1H15L16 5H-16Z", dark)
    else:
        body = path("M-14 2H14L19 20Q0 25-19 20Z", coat) + path("M-15-20H15L14 5H-14Z", IRON)
        body += path("M-14-12H14M-14-5H14M-7-19V3M0-19V3M7-19V3M-6 8L-8 22M6 8L8 22", "none", 'stroke-width=".7" opacity=".6"') + path("M-15 2H15V8H-15Z", LEATHER)
        body += path("M-14-20H14Q22 4 21 27Q0 21-21 27Q-22 4-14-20Z", coat) + path("M-6-10L-9 20M6-10L9 20", "none", f'stroke="{dark}"') if back else disc(0, -7, 6, GOLD)
    return Shape(f"{'robe' if robed else 'armour'}_{side}_{'back' if back else 'front'}", 48, 72, body)


def weapon(kind):
    """A weapon. The grip is in the middle, and the point is on the right."""
    shaft = path("M-34-1.6H48V1.6H-34Z", WOOD)
    point = path("M46 0L53-5 70 0 53 5Z", STEEL) + path("M46 0L38-6 40 0 38 7Z", "#d8402f")
    blade = path("M6-3H42L50 0 42 3H6Z", STEEL) + path("M-8-2H4V2H-8Z", LEATHER) + path("M3-7H7V7H3Z", GOLD)
    return Shape(f"weapon_{kind}", 144, 72, {
        "sword": blade, "heroine": blade, "spear": shaft + point, "rider": shaft + point,
        "halberd": shaft + path("M46 0L52-4 68 0 52 4Z", STEEL) + path("M38 2V7L29 6Q41 24 55 6L45 7V2Z", STEEL),
        "axe": path("M-14-2H42V2H-14Z", WOOD) + path("M29-8H39L38 3Q43 9 50 15Q34 27 18 15Q26 9 30 3Z", STEEL),
        "bow": path("M-10-31V31", "none", f'stroke="{CLOTH}" stroke-width="1"') + path("M-11-33Q-3-28 2-16Q5 0 2 16Q-3 28-11 33Q-4 20-2 0Q-4-20-11-33Z", WOOD),
        "strategist": path("M-4-1.5H10V1.5H-4Z", WOOD) + path("M8 0Q14-17 30-14Q40 0 30 14Q14 17 8 0Z", "#fbf5e6") + path("M9 0L30-8M9 0H34M9 0L30 8", "none", 'stroke-width=".6"'),
    }[kind])


# ---- poses: lean of the body, position of the weapon hand, direction of the weapon (degrees above forwards), position
# of the other hand, stride
def pose(base, **changed): return {"x": 0, "z": 0, "lean": 0, "stride": 5, "fall": 0} | base | changed


STYLES = {  # at rest, drawn back, struck
    "cut": ({"hand": (15, -17, 44), "aim": 55, "free": (9, 17, 42)}, {"hand": (-8, -19, 74), "aim": 150, "free": (16, 15, 50)},
            {"hand": (30, -8, 42), "aim": -22, "free": (-10, 17, 46)}),
    "thrust": ({"hand": (12, -18, 40), "aim": 24, "free": (12, 14, 44)}, {"hand": (-16, -17, 48), "aim": 8, "free": (14, 4, 50)},
               {"hand": (30, -9, 50), "aim": 0, "free": (-4, 16, 46)}),
    "shoot": ({"hand": (18, -14, 44), "aim": -20, "free": (4, 17, 40)}, {"hand": (30, -6, 58), "aim": 6, "free": (-4, 4, 60)},
              {"hand": (33, -6, 58), "aim": 0, "free": (-16, 12, 62)}),
    "cast": ({"hand": (19, -12, 40), "aim": 50, "free": (-6, 15, 40)}, {"hand": (0, -22, 76), "aim": 115, "free": (12, 12, 54)},
             {"hand": (31, -9, 58), "aim": 10, "free": (-10, 18, 48)}),
}


def clips(style):
    """Name: (whether it loops, time of the hit, poses by time)."""
    rest, back, struck = STYLES[style]
    lunge = 16 if style in ("cut", "thrust") else 2
    return {
        "daiji": (True, None, [(0, pose(rest)), (0.8, pose(rest, z=-2, aim=rest["aim"] - 4)), (1.6, pose(rest))]),
        "zou": (True, None, [(i * 0.14, pose(rest, lean=5, z=3 * (i % 2), stride=(15, 0, -15, 0, 15)[i])) for i in range(5)]),
        "gongji": (False, 0.4, [(0, pose(rest)), (0.28, pose(back, x=-5, lean=-5)), (0.4, pose(struck, x=lunge, lean=8, z=-4, stride=17)),
                                (0.6, pose(struck, x=lunge, lean=6, z=-3, stride=17)), (0.85, pose(rest))]),
        "jineng": (False, 0.8, [(0, pose(rest)), (0.25, pose(rest, z=-8, lean=4, stride=12)), (0.62, pose(back, z=34, lean=-7, stride=-9)),
                                (0.8, pose(struck, x=lunge * 1.5, lean=11, z=-7, stride=20)), (1.1, pose(struck, x=lunge * 1.5, lean=9, z=-5, stride=20)), (1.4, pose(rest))]),
        "shouji": (False, None, [(0, pose(rest)), (0.08, pose(rest, x=-14, lean=-11, aim=rest["aim"] + 35, free=(2, 24, 62))), (0.25, pose(rest, x=-12, lean=-6)), (0.5, pose(rest))]),
        "siwang": (False, None, [(0, pose(rest)), (0.3, pose(rest, z=-8, lean=7, aim=-10)), (0.7, pose(back, fall=88)), (0.82, pose(back, fall=79)), (1.1, pose(back, fall=88))]),
    }


def skeleton(kind, p):
    """Part: its point, or its two ends."""
    mounted = kind == "rider"
    up, hip = p["z"] + SADDLE * mounted, 26

    def body(x, y, z): return p["x"] + x + p["lean"] * (z - hip) / 40, y, z + up

    def held(hand, aim): return hand, (hand[0] + 40 * math.cos(math.radians(aim)), hand[1], hand[2] + 40 * math.sin(math.radians(aim)))

    hand, free = body(*p["hand"]), body(*p["free"])
    parts = {"trunk": body(0, 0, 43), "head": body(1, 0, 80), "plume": (body(0, 0, 103), body(-12, 0, 101)), "weapon": held(hand, p["aim"]), "hand": hand, "free": free,
             "arm": (body(0, -14, 57), hand), "arm2": (body(0, 14, 57), free), "pad": body(0, -15, 58), "pad2": body(0, 15, 58)}
    if kind == "heroine": parts["weapon2"] = held(free, p["aim"] + 30)
    for name, side in (("leg", -1), ("leg2", 1)):
        parts[name] = (body(0, side * 11, hip), body(6, side * 15, 6)) if mounted else (body(0, side * 7, hip), (p["x"] * 0.7 - side * p["stride"], side * 8, 4 + max(p["z"] - 3, 0)))
    if mounted:
        def horse(x, y, z): return p["x"] + x, y, z + p["z"]
        parts |= {"horse": (horse(-20, 0, 36), horse(20, 0, 37)), "neck": (horse(25, 0, 42), horse(36, 0, 64)), "muzzle": (horse(38, 0, 68), horse(53, 0, 58)),
                  "mane": (horse(20, 0, 54), horse(31, 0, 75)), "tail": (horse(-35, 0, 42), horse(-44, 0, 20))}
        for i, (x, y) in enumerate(((22, -8), (22, 8), (-22, 8), (-22, -8))):
            parts[f"hoof{i}"] = horse(x, y, 28), horse(x + p["stride"] * (0.8 if i % 2 else -0.8), y, 4 - min(p["z"], 0))
    return parts


class Look:
    """One of the figures, seen from one side."""

    def __init__(self, kind, side, view):
        self.kind, self.side, self.view = kind, side, view
        self.wear, self.style = KINDS[kind]
        self.robed = kind in ("strategist", "heroine")
        self.c, self.s = math.cos(math.radians(VIEWS[view])), math.sin(math.radians(VIEWS[view]))
        coat, dark = SIDES[side]
        self.limbs = {"arm": (10, coat), "leg": (10, "#4a3428"), "plume": (8, coat), "horse": (30, HIDE), "neck": (17, HIDE), "muzzle": (14, HIDE), "mane": (7, HAIR),
                      "tail": (8, HAIR), "hoof": (8, "#7d5230"), "hand": (9, SKIN), "free": (9, SKIN), "pad": (13, dark if self.robed else BRONZE)}

    def seen(self, at): return at[0] * self.c - at[1] * self.s, at[2] + (at[0] * self.s + at[1] * self.c) * 0.42

    def ends(self, shape): return map(self.seen, both(shape))

    def from_afar(self, parts):
        """The names of the parts, the farthest first."""
        def depth(name):
            a, b = both(parts[name])
            nearer = {"head": 9, "plume": 6, "hand": 9, "free": 9, "pad": 5, "weapon": 5, "leg": -9 if self.kind != "rider" else 0, "horse": -2}.get(name.rstrip("0123"), 0)
            return ((a[0] + b[0]) * self.s + (a[1] + b[1]) * self.c) / 2 - nearer
        plumed = self.wear in ("helmet", "winged", "hood")
        return sorted((name for name in parts if plumed or name != "plume"), key=depth, reverse=True)

    def shape(self, what):
        return head(self.wear, self.view) if what == "head" else trunk(self.robed, self.side, self.s > 0) if what == "trunk" else weapon(self.kind)

    def turned(self, name, p, a, b):
        return round(p["lean"] * self.c * 1.2) if name in ("trunk", "head") else -round(math.degrees(math.atan2(b[1] - a[1], b[0] - a[0])))


def both(shape): return shape if isinstance(shape[0], tuple) else (shape, shape)


def still(kind, side, action="daiji", moment=0):
    """One pose of a clip as a drawing, seen from the figure's right. The figure stands on the origin."""
    look = Look(kind, side, "chemian")
    p = clips(look.style)[action][2][moment][1]
    parts = skeleton(kind, p)
    body = '<ellipse rx="50" ry="17" fill="#000" opacity=".25"/>'
    for name in look.from_afar(parts):
        what = name.rstrip("0123")
        a, b = look.ends(parts[name])
        if what in look.limbs:
            width, colour = look.limbs[what]
            line = f'<path d="M{a[0]:.1f} {-a[1]:.1f}L{b[0] + 0.01:.2f} {-b[1]:.1f}" stroke-linecap="round" '
            body += f'{line}stroke="{INK}" stroke-width="{width}"/>{line}stroke="{colour}" stroke-width="{width - 2.6}"/>'
        else:
            x, y = a if what == "weapon" else ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2)
            body += look.shape(what).drawing(f"translate({x:.1f} {-y:.1f}) rotate({look.turned(name, p, a, b)})")
    return body


def figure(kind, side):
    anime, moves = Anime(f"tournament/role/{kind}_{side}"), clips(KINDS[kind][1])
    anime.part("shadow", picture="anime/halo.png", color="#000000", size=[150 if kind == "rider" else 100, 44], fade=0.75)
    for view in VIEWS:
        seen = Look(kind, side, view)
        rest = skeleton(kind, moves["daiji"][2][0][1])
        names = seen.from_afar(rest)
        anime.part(view)
        lengths = {}
        for name in names:
            what = name.rstrip("0123")
            if what in seen.limbs:
                width, colour = seen.limbs[what]
                lengths[name] = math.dist(*seen.ends(rest[name])) + width
                look = {"box": {"fill": colour, "radius": width / 2, "border": 1.3, "borderColor": INK}, "size": [round(lengths[name], 1), width]}
            else:
                look = seen.shape(what).picture()
            anime.part(f"{view}_{name}", parent=view, **look)

        for action, (loops, blow, poses) in moves.items():
            clip = anime.clip(f"{view}_{action}", round(poses[-1][0], 2), loops)
            if blow: clip.event(blow, "123")
            clip.move(view, turn=thinned([(at, -p["fall"]) for at, p in poses]), place=thinned([(at, 0, p["fall"] // 8) for at, p in poses]))
            for name in (name for name in rest if name in names):
                place, turn, scale = [], [], []
                for at, p in poses:
                    a, b = seen.ends(skeleton(kind, p)[name])
                    gripped = name.startswith("weapon")
                    place.append((at, *(round(u if gripped else (u + v) / 2) for u, v in zip(a, b))))
                    angle = seen.turned(name, p, a, b)
                    turn.append((at, angle + 360 * round((turn[-1][1] - angle) / 360) if turn else angle))
                    stretch = max(math.dist(a, b) / 40, 0.6) if gripped else (math.dist(a, b) + seen.limbs[name.rstrip("0123")][0]) / lengths[name] if name in lengths else 1
                    scale.append((at, round(stretch, 1), 1))
                tracks = {"place": thinned(place), "turn": thinned(turn), "scale": thinned(scale)}
                clip.move(f"{view}_{name}", **{channel: keys for channel, keys in tracks.items() if channel == "place" or keys not in ([(0, 0)], [(0, 1, 1)])})
    anime.save()


def thinned(keys): return keys[:1] if all(key[1:] == keys[0][1:] for key in keys) else keys


if __name__ == "__main__":
    os.makedirs(f"{OUT}/tournament/role", exist_ok=True)
    for kind in KINDS:
        for side in SIDES: figure(kind, side)
