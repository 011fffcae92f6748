"""Writes the animations of the battle maps: engines, hits, pointers, the screens on the way there, and the banner of
a round.

An engine consists of a drawn chassis, and of beams and things that move in space: `u` ahead, `v` towards the viewer,
`z` up. It faces the upper or the lower right; the map mirrors it for the other two directions.
"""
import math

import city_art
from anime_file import CORE, EMBER, FLAME, GOLD, INK, PAPER, Anime, circle, wave
from anime_parts import ground, ring
from battle_art import PLATFORM
from city_art import TIMBER, at, block, house, line, shadow
from city_art_parts import disc, flag, rock

AWAY, NEAR = (0, -1), (1, 0)
WOOD, IRON = "#a87a48", "#5d6670"


def between(t, *keys):
    """The value at that time, eased between keys of the form (time, value)."""
    for (t0, a), (t1, b) in zip(keys, keys[1:]):
        if t <= t1: return a + (b - a) * (0.5 - 0.5 * math.cos(math.pi * max(0, t - t0) / (t1 - t0)))
    return keys[-1][1]


class Engine:
    def __init__(self, name, way, seconds, origin=(0, 0, 0)):
        self.anime, self.way, self.origin = Anime(name), way, origin
        self.clip, self.times = self.anime.clip("gongji", seconds), [i / 20 for i in range(round(seconds * 20) + 1)]

    def xy(self, u, v): return u * self.way[0] - v * self.way[1], u * self.way[1] + v * self.way[0]
    def at(self, u, v, z=0.0): return at(*self.xy(u, v), z)

    def rect(self, u0, v0, u1, v1):
        (a, b), (c, d) = self.xy(u0, v0), self.xy(u1, v1)
        return min(a, c), min(b, d), max(a, c), max(b, d)

    def seen(self, point):
        x, y = self.at(*(a + b for a, b in zip(point, self.origin)))
        return round(x, 1), round(-y, 1)

    def beam(self, a, b, width, colour=WOOD): return line([self.at(*a), self.at(*b)], INK, width + 2.5) + line([self.at(*a), self.at(*b)], colour, width)

    def wheels(self, v, *places):
        def wheel(u, r): return [self.at(u + r * math.cos(i * math.pi / 8), v, 19 + r * math.sin(i * math.pi / 8)) for i in range(16)]
        return "".join(city_art.area(wheel(u, 19), "#4a3020", 0.9) + city_art.area(wheel(u, 13), "#8a5f38") + city_art.area(wheel(u, 4), GOLD) for u in places)

    def cart(self, long, wide):
        return (shadow(*self.rect(-long, -wide, long, wide), 12, 0.22) + self.wheels(-wide, 22 - long, long - 22) + block(*self.rect(-long, -wide, long, wide), 16, 14, "#8a5f38")
                + self.wheels(wide + 2, 22 - long, long - 22))

    def thing(self, name, shapes, size, where=lambda t: (0, 0, 0), **moves):
        """Adds a picture whose middle follows `where`."""
        city_art.save(f"anime/siege/{self.anime.name}_{name}", *size, size[1] // 2, shapes)
        self.anime.part(name, picture=f"anime/siege/{self.anime.name}_{name}.png")
        self.keys(name, place=lambda t: self.seen(where(t)), **moves)

    def rod(self, name, width, ends, colour=WOOD, **moves):
        """Adds a beam whose two ends follow `ends`."""
        def span(t): return [self.seen(end) for end in ends(t)]
        long = math.dist(*span(0))
        self.anime.part(name, box={"fill": colour, "radius": width / 3, "border": min(1.3, width / 6), "borderColor": INK}, size=[round(long), width])
        self.keys(name, place=lambda t: [(a + b) / 2 for a, b in zip(*span(t))], scale=lambda t: (math.dist(*span(t)) / long, 1),
                  turn=lambda t: [-((math.degrees(math.atan2(*(b - a for a, b in reversed(list(zip(*span(t))))))) + 90) % 360 - 90)], **moves)

    def keys(self, name, **channels):
        for channel, value in channels.items():
            keys = [(t, *value(t)) for t in self.times]
            self.clip.move(name, **{channel: [key for i, key in enumerate(keys) if i == 0 or any(other[1:] != key[1:] for other in keys[i - 1:i + 2])]})

    def dust(self, point, time):
        for i, x, y, _ in circle(5, 46):
            puff = self.anime.part(f"dust_{i}", picture="anime/smoke.png", size=[90, 90], color="#e2d6b8")
            px, py = self.seen(point)
            self.clip.move(puff, place=[(time, px, py), (time + 0.5, px + x, py + y, "sineOut")], fade=[(0, 0), (time, 0), (time + 0.05, 0.9), (time + 0.5, 0)], scale=[(time, 0.3), (time + 0.5, 1)])


def ram(name, way):
    """The ram stands two tiles in front of its gate, rolls up to it and back."""
    e = Engine(name, way, 1.8, (-24 if way == AWAY else 104, 0, 0))
    def rolled(t): return between(t, (0, 0), (0.75, 256), (1, 256), (1.8, 0)), 0, 0
    def log(t, end): return rolled(t)[0] + between(t, (0, 0), (0.65, -40), (0.8, 62), (0.9, 50), (1.3, 0)) + end, 0, 54
    e.thing("cart", e.cart(84, 40), (300, 190), rolled)
    e.rod("log", 22, lambda t: (log(t, -84), log(t, 112)), "#8a5f38")
    head = disc(0, 0, 16, 17, IRON) + disc(-4, -5, 7, 6, "#98a2ac", "")
    if way == AWAY: e.thing("head", head, (40, 40), lambda t: log(t, 112))
    posts = "".join(e.beam((u, v, 30), (u, v, 76), 7, TIMBER) for u, v in ((-70, 36), (0, 36), (70, 36), (-70 if way == AWAY else 70, -36)))
    e.thing("roof", posts + house(*e.rect(-72, -36, 72, 36), 70, 6, 44, "#8a4634", fill="#96693e", posts=None, left=" ", right=" ", axis="x" if way == NEAR else "y", hip=0, over=7, lift=3), (300, 340), rolled)
    if way == NEAR: e.thing("head", head, (40, 40), lambda t: log(t, 112))
    e.dust((436, 0, 54), 0.8)
    e.anime.save()


def ladder(name, way):
    """The ladder is raised by frame 34."""
    e, long = Engine(name, way, 1.2), 178
    def up(t, far, v):
        angle = math.radians(between(t, (0, 128), (0.5, 36), (0.55, 38)))
        return 22 + far * math.cos(angle), v, 34 + far * math.sin(angle)
    e.thing("cart", e.cart(84, 40) + "".join(e.beam((-66, v, 30), (-46, v, 112), 8, TIMBER) + e.beam((-10, v, 30), (-46, v, 112), 6, TIMBER) for v in (-28, 28)) + e.beam((-46, -30, 112), (-46, 30, 112), 8), (300, 340))
    e.rod("far", 10, lambda t: (up(t, 0, -22), up(t, long, -22)))
    for i in range(1, 9): e.rod(f"rung_{i}", 7, lambda t, i=i: (up(t, i * 20, -22), up(t, i * 20, 22)), "#d2a868")
    e.rod("near", 10, lambda t: (up(t, 0, 22), up(t, long, 22)))
    e.dust(up(1, long, 0), 0.5)
    e.thing("flag", city_art.moved(0, 0, flag(), 1.8), (90, 170), lambda t: up(1, long, -22), fade=lambda t: [between(t, (0, 0), (0.55, 0), (0.8, 1))])
    e.anime.save()


def crossbow(name, way):
    e = Engine(name, way, 1.0, (0, 0, PLATFORM - 64))  # its tower stands on the nearest of its tiles
    def drawn(t): return between(t, (0, 0), (0.4, 22), (0.45, -26), (0.6, -20), (1, 0))
    def flown(t): return -drawn(min(t, 0.4)) + max(0, t - 0.4) * 1300 if t < 0.8 else 0
    e.thing("stock", block(*e.rect(-26, -16, 26, 16), 0, 20, TIMBER) + e.beam((-50, 0, 28), (50, 0, 28), 12), (150, 140))
    for v in (-1, 1):
        def tip(t, v=v): return 16 - drawn(t) / 3, 62 * v, 32
        e.rod(f"string_{v}", 2.5, lambda t, tip=tip: ((-16 - drawn(t), 0, 35), tip(t)), PAPER)
        e.rod(f"tip_{v}", 7, lambda t, tip=tip, v=v: ((38, 32 * v, 32), tip(t)), "#c9483a")
    e.rod("bow", 9, lambda t: ((39, -34, 32), (39, 34, 32)), "#c9483a")
    e.rod("bolt", 6, lambda t: ((flown(t) - 18, 0, 38), (flown(t) + 76, 0, 38)), "#e8ecef", fade=lambda t: [between(t, (0, 1), (0.6, 1), (0.7, 0), (0.85, 0), (1, 1))])
    e.anime.save()


def catapult(name, way):
    e = Engine(name, way, 1.4)
    def arm(t, far):
        angle = math.radians(between(t, (0, 196), (0.35, 206), (0.6, 70), (0.75, 92), (1.4, 196)))
        return far * math.cos(angle), 0, 112 + far * math.sin(angle)
    def stone(t):
        (u, _, z), flown = arm(min(t, 0.5), 122) if t < 1 else arm(t, 122), max(0, t - 0.5) if t < 1 else 0
        return u + flown * 900, 0, z + 10 + flown * 700
    def frame(v): return "".join(e.beam((u, v, 30), (0, v, 114), 9) for u in (-52, 52)) + e.beam((-30, v, 66), (30, v, 66), 6, TIMBER)
    e.thing("cart", e.cart(76, 40) + frame(-30) + e.beam((0, -30, 112), (0, 30, 112), 8, IRON), (300, 300))
    e.rod("arm", 12, lambda t: (arm(t, -46), arm(t, 126)), "#c29056")
    e.thing("weight", block(-15, -15, 15, 15, -34, 32, IRON), (80, 110), lambda t: arm(t, -44))
    e.thing("stone", disc(0, 0, 14, 13, "#9b9a90") + disc(-4, -4, 6, 5, "#c4c2b6", ""), (34, 34), stone, fade=lambda t: [between(t, (0, 1), (0.75, 1), (0.9, 0), (1.2, 0), (1.4, 1))])
    e.thing("frame", frame(30), (220, 270))
    e.anime.save()


# ---- hits and pointers
def burst(anime, clip, time, colour, light):
    ground(anime, "ground", place=[0, -10])
    shock = ring(anime, "shock", 360, CORE, 6, parent="ground")
    clip.move(shock, scale=[(time, 0.2), (time + 0.5, 1.2, "sineOut")], fade=[(0, 0), (time, 0), (time + 0.03, 1), (time + 0.5, 0)])
    for i, x, y, _ in circle(9, 1, 0.55):
        puff = anime.part(f"puff_{i}", picture="anime/smoke.png", size=[150, 150], color=colour, light=light)
        clip.move(puff, place=[(time, 0, 0), (time + 0.55, x * 140, 30 + y * 140, "exponentialOut")], scale=[(time, 0.3), (time + 0.55, 1.1)], fade=[(0, 0), (time, 0), (time + 0.04, 0.95), (time + 0.55, 0)])


def stone_hit():
    anime = Anime("ST")
    clip = anime.clip("ST", 0.9)
    city_art.save("anime/siege/stone", 70, 60, 16, rock(3.4))
    clip.move(anime.part("stone", picture="anime/siege/stone.png"), place=[(0, -110, 520), (0.35, 0, 10, "sineIn")], turn=[(0, 0), (0.35, 160)], fade=[(0, 0), (0.08, 1), (0.35, 1), (0.4, 0)])
    burst(anime, clip, 0.35, "#cdbf9c", False)
    for i, x, y, _ in circle(7, 150, 0.5, 0.4):
        bit = anime.part(f"bit_{i}", picture="anime/siege/stone.png", size=[24, 20])
        clip.move(bit, place=[(0.35, 0, 10), (0.6, x * 0.6, y + 110, "sineOut"), (0.9, x, y, "sineIn")], fade=[(0, 0), (0.35, 0), (0.37, 1), (0.8, 1), (0.9, 0)])
    anime.save()


def fireball():
    anime = Anime("Effect_KuaFuZhanChangHuoQiu")
    clip = anime.clip("Animation1", 1.1)
    clip.move(anime.part("ball"), place=[(0, 330, 640), (0.5, 0, 10, "sineIn")], turn=[(0, 27)], fade=[(0, 0), (0.1, 1), (0.5, 1), (0.55, 0)])
    for i, (colour, size) in enumerate(((EMBER, 1), (FLAME, 0.72), (CORE, 0.42))):
        anime.part(f"flame_{i}", picture="anime/flame.png", color=colour, size=[130 * size, 270 * size], place=[0, 110 * size - 30], parent="ball")
    burst(anime, clip, 0.5, "#f07a30", False)
    clip.move(anime.light("flash", "halo", FLAME, size=[560, 420]), fade=[(0, 0), (0.5, 0), (0.55, 1), (1.1, 0)])
    anime.save()


def pointers():
    anime = Anime("Effect_ZhanCheZhiYingJianTou")
    loop = anime.clip("Animation1", 1, loop=True)
    city_art.save("anime/siege/arrow", 110, 130, 6, f'<path d="M0 0L-48 -58H-20V-116H20V-58H48Z" fill="{GOLD}" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/><path d="M0 -8L38 -54H16V-112H0Z" fill="#d29a3c"/>')
    ground(anime, "ground")
    loop.move(ring(anime, "ring", 400, GOLD, 8, parent="ground"), scale=[(0, 1.1), (1, 0.5)], fade=[(0, 0), (0.3, 1), (1, 0)])
    loop.move(anime.part("arrow", picture="anime/siege/arrow.png"), place=[(0, 0, 260), (0.5, 0, 200, "sineInOut"), (1, 0, 260, "sineInOut")])
    anime.save()

    anime = Anime("Effect_KuaFuJiaoZhanZhanDouQuYu")
    loop = anime.clip("Animation1", 2, loop=True)
    ground(anime, "ground")
    loop.move(anime.light("glow", "halo", EMBER, size=[1100, 1100], parent="ground"), fade=wave(2, 0.3, 0.7, 2))
    for i in range(2): loop.again(ring(anime, f"ring_{i}", 1000, FLAME, 10, parent="ground"), i, 1.9, scale=[(0, 0.3), (1, 1)], fade=[(0, 0), (0.2, 1), (1, 0)])
    loop.move(anime.part("swords", picture="anime/swords.png", size=[150, 150]), place=[(0, 0, 190), (1, 0, 215, "sineInOut"), (2, 0, 190, "sineInOut")])
    anime.save()


# ---- over the whole screen
def dusk(name):
    anime = Anime(name)
    anime.part("night", box={"fill": "#1c1512"}, size=[2600, 1600])
    anime.part("sky", box={"fill": "#1c1512", "bottom": "#8a3420"}, size=[2600, 500], place=[0, 320])
    anime.part("plain", box={"fill": "#4a2a1c", "bottom": "#1c1512"}, size=[2600, 500], place=[0, -180])
    anime.light("sun", "halo", FLAME, size=[1500, 700], place=[0, 60], fade=0.55)
    return anime


def scroll():
    anime = dusk("Effect_KuaFuZhanChangKaiChangXunHuan")
    anime.clip("Animation1", 2.6).move(anime.part("JuanZhou"), scale=[(0, 0.04, 1), (0.6, 1, 1, "sineOut")], fade=[(0, 0), (0.15, 1)])
    anime.save()


def banners():
    """The attackers' flags come from the left, the defenders' from the right."""
    anime = dusk("Effect_NewZhanChangChengMenZhanGuoDu")
    anime.part("gate", picture="anime/siege/town_gate.png", size=[720, 480], place=[0, -60], color="#d8bca4")
    anime.part("breach", picture="anime/siege/town_breach.png", size=[720, 480], place=[0, -60], color="#d8bca4")
    for name, scene, title in (("Animation1", "gate", "@anime_gate_battle"), ("Animation2", "breach", "@anime_city_battle")):
        clip = anime.clip(name, 2)
        clip.move(scene, scale=[(0, 0.9), (2, 1.05, "sineOut")])
        words = anime.part(f"{name}_title", text=title, letters=84, color=GOLD, place=[0, 255])
        clip.move(words, scale=[(0.3, 2), (0.6, 1, "sineIn")], fade=[(0, 0), (0.3, 0), (0.6, 1)])
        for number, (x, y) in enumerate(((-400, -210), (-520, 120), (-480, -50), (470, -20), (520, 150), (520, -190)), 1):
            pole, start = f"QiZhi0{number}", 0.2 + abs(number - 3.5) * 0.15
            if name == "Animation1": anime.part(pole)
            clip.move(pole, place=[(start, x * 2, y), (start + 0.5, x, y, "backOut")], fade=[(0, 0), (start, 0), (start + 0.2, 1)])
    anime.save()


def rounds():
    anime = Anime("Effect_KuaFuZhanChangHuiHe")
    for name, words, fill, bottom in (("HuiHe_1", "round_1", "#4a2a22", "#2a1814"), ("HuiHe_2", "round_2", "#4a2a22", "#2a1814"), ("JingGong", "attack", "#c9483a", "#7c211b"), ("FangShou", "defend", "#45698b", "#24384c")):
        clip = anime.clip(name, 1.4)
        band = anime.part(f"{name}_band", box={"fill": fill, "bottom": bottom, "radius": 12, "border": 3, "borderColor": GOLD, "shadow": 24, "shadowColor": "#00000090"}, size=[560, 120], place=[0, 90])
        sign = anime.part(f"{name}_words", text="@anime_" + words, letters=72, color="#f6dd96", place=[0, 90])
        for part in (band, sign):  # together, so that the band is never empty
            clip.move(part, scale=[(0, 0.1, 1), (0.25, 1, 1, "backOut")], fade=[(0, 0), (0.12, 1), (1.2, 1), (1.4, 0)])
    anime.save()


for make, away, near in ((ram, "chongche", "chongcheB"), (ladder, "yunche", "yuncheB"), (crossbow, "nucheB", "nuche"), (catapult, "toushicheB", "toushiche")):
    make(away, AWAY)
    make(near, NEAR)
for make in (stone_hit, fireball, pointers, scroll, banners, rounds): make()
