"""Writes the animations on the maps: over, below and beside the buildings of the city and the castles of the world.
Their middle is that of the building. A building of the city is about 200 points wide, a castle of the world 400."""
import math
import random

from anime_file import BRONZE, CORE, GOLD, MINT, PAPER, VERMILION, Anime, spin, wave
from anime_parts import fire, ground, ring, rising, smoke, twinkles


# ---- buildings at work
def site(anime, clip_name, frames, hammers, width):
    """Scaffolds in front of a building, hammers that strike in turn, dust at its foot."""
    clip = anime.clip(clip_name, 2.4, loop=True)
    for i, (picture, x, y, size) in enumerate(frames):
        frame = anime.part(f"{clip_name}_frame_{i}", picture=f"anime/{picture}.png", place=[x, y], scale=size)
        clip.move(frame, fade=[(0, 1)])
    smoke(anime, clip, -width * 0.3, -62, 0.7, "#d8c8a4", 0.55, 3, f"{clip_name}_dust")
    smoke(anime, clip, width * 0.3, -66, 0.6, "#d8c8a4", 0.5, 3, f"{clip_name}_dust_2")
    for i, (x, y) in enumerate(hammers):
        way = 1 if x <= 0 else -1  # the hammers strike towards the middle
        name = f"{clip_name}_hammer_{i}"
        hammer = anime.part(name, picture="anime/hammer.png", size=[56, 56])
        strikes = [(0, 0)]
        for k in range(3):
            at = k * 0.8 + i * 0.8 / len(hammers)
            strikes += [(at + 0.01, 34 * way, "sineOut"), (at + 0.16, -30 * way, "sineIn"), (at + 0.3, -14 * way, "sineOut")]
            spark = anime.light(f"{name}_spark_{k}", "star", CORE, size=[36, 36], place=[x + 24 * way, y + 4])
            clip.move(spark, fade=[(0, 0), (at + 0.15, 0), (at + 0.17, 1), (min(at + 0.42, 2.4), 0)], scale=[(at + 0.15, 0.4), (at + 0.42, 1.2)])
        clip.move(hammer, turn=[key for key in strikes if key[0] < 2.4] + [(2.4, 0)], place=[(0, x, y)], scale=[(0, -way, 1)])


def building_sites():
    anime = Anime("anime_build")
    site(anime, "jianzhushengji", [("scaffold_long", 0, -26, 0.86)], [(-84, 24), (70, 6)], 260)
    site(anime, "jianzhushengji2", [("scaffold", 0, -24, 0.86)], [(-38, 22), (46, 0)], 170)
    anime.save()
    wall = Anime("anime_build2")
    # The wall climbs to the right of its gate; scaffolds stand along it like steps.
    steps = [("scaffold", x, x * 0.4875 - 44, 0.62) for x in (210, 105, -105, -210)]
    site(wall, "jianzhushengji", steps, [(-190, -96), (-80, -42), (130, 62)], 200)
    wall.save()


def circle_below(name, size, color, second, seconds=8, embers=0):
    """A ring of light on the ground below a building."""
    anime = Anime(name)
    loop = anime.clip("Animation1", seconds, loop=True)
    ground(anime, "ground")
    anime.light("glow", "halo", color, size=[size * 1.25, size * 1.25], parent="ground")
    loop.move("glow", fade=wave(seconds, 0.3, 0.6, 3))
    ring(anime, "rim", size, color, 3, parent="ground")
    loop.move("rim", fade=wave(seconds, 0.5, 1, 3))
    for wheel, width, turns, shade in (("arms", 0.98, 1, color), ("wheel", 1.3, -1, second)):
        anime.light(wheel, "spiral" if wheel == "arms" else "rays", shade, size=[size * width, size * width], parent="ground")
        loop.move(wheel, turn=spin(seconds, turns), fade=[(0, 0.25)])
    if embers:
        rising(anime, loop, "star", embers, size * 0.8, size * 0.55, second, 18)
    anime.save()


def welling(name, motes, glow=None):
    """Things that rise over a building without end. motes: (picture, colour, count, size, light)"""
    anime = Anime(name)
    loop = anime.clip("Animation1", 3.6, loop=True)
    if glow:
        anime.light("glow", "halo", glow, size=[220, 170], place=[0, 10])
        loop.move("glow", fade=wave(3.6, 0.25, 0.6, 2))
    for i, (picture, color, count, size, light) in enumerate(motes):
        rising(anime, loop, picture, count, 130, 120, color, size, -40, light, f"mote_{i}", 2.2)
    anime.save()


def finished(name):
    """A finished job whose result can be collected: a beam of light with rising sparks."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 3.6, loop=True)
    ground(anime, "ground", place=[0, -52])
    ring(anime, "rim", 150, GOLD, 4, parent="ground")
    loop.move("rim", fade=wave(3.6, 0.5, 1, 3), scale=wave(3.6, 0.96, 1.06, 3))
    anime.light("beam", "beam", GOLD, size=[150, 230], place=[0, 56])
    loop.move("beam", fade=wave(3.6, 0.45, 0.8, 3))
    rising(anime, loop, "star", 9, 110, 170, CORE, 24, -40)
    anime.save()


def lanterns(name):
    """A general who can be recruited in the tavern: two lanterns swing and glow."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    for i, (x, y, size) in enumerate(((-46, 40, 0.8), (46, 46, 0.68))):
        anime.light(f"glow_{i}", "halo", "#ff9a5a", size=[150 * size, 150 * size], place=[x, y - 38 * size])
        loop.move(f"glow_{i}", fade=wave(4, 0.5, 1, 2 + i))
        anime.part(f"hook_{i}", place=[x, y], scale=size)
        loop.move(f"hook_{i}", turn=[(0, 0), (1, 9 - 18 * i, "sineInOut"), (3, -9 + 18 * i, "sineInOut"), (4, 0, "sineInOut")])
        anime.part(f"lantern_{i}", picture="anime/lantern.png", parent=f"hook_{i}", place=[0, -44])
    twinkles(anime, loop, [(-20, 70), (24, 24), (0, 90), (-64, 66)], CORE, 24)
    anime.save()


def making(name):
    """A product in work, which the part "Layer2" shows. It floats in a ring of light over steam, below the bubble for
    finished products."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    smoke(anime, loop, 0, 0, 0.5, "#f1e6cb", 0.5, 4)
    anime.light("halo", "halo", MINT, size=[130, 130], place=[0, 4])
    loop.move("halo", fade=wave(4, 0.4, 0.8, 2))
    anime.part("ring_joint", place=[0, 4])
    width = 92 * 200 / 172
    for i in range(2):
        anime.light(f"arc_{i}", "arc", MINT, size=[width, width], parent="ring_joint")
        loop.move(f"arc_{i}", turn=spin(4, 2, 180 * i))
    anime.part("Layer2", place=[0, 4], scale=0.6)
    loop.move("Layer2", place=[(0, 0, 1), (2, 0, 8, "sineInOut"), (4, 0, 1, "sineInOut")])
    anime.save()


def level_up(name):
    """A building has reached a new level: light rises along it."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 1.5)
    ground(anime, "ground", place=[0, -50])
    anime.light("glow", "halo", GOLD, size=[340, 340], parent="ground")
    clip.move("glow", fade=[(0, 0), (0.15, 1), (1.2, 0, "sineIn")])
    anime.light("beam", "beam", GOLD, size=[190, 290], place=[0, 80])
    clip.move("beam", fade=[(0, 0), (0.2, 1, "sineOut"), (0.7, 0.8), (1.3, 0)], scale=[(0, 0.5, 0.3), (0.25, 1, 1, "sineOut"), (1.3, 0.8, 1.1)])
    for i in range(3):
        anime.part(f"lift_{i}", scale=[1, 0.42])
        ring(anime, f"ring_{i}", 190, CORE, 5, parent=f"lift_{i}")
        begin = 0.1 + i * 0.2
        clip.move(f"lift_{i}", place=[(begin, 0, -50), (begin + 0.8, 0, 110, "sineOut")])
        clip.move(f"ring_{i}", fade=[(0, 0), (begin, 0), (begin + 0.08, 1), (begin + 0.8, 0)], scale=[(begin, 1.1), (begin + 0.8, 0.7)])
    rng = random.Random(2)
    for i in range(14):
        star = anime.light(f"star_{i}", "star", CORE, size=[26, 26])
        x, begin = rng.uniform(-80, 80), rng.uniform(0.05, 0.5)
        clip.move(star, place=[(begin, x, -40), (begin + 0.9, x * 1.15, rng.uniform(60, 170), "sineOut")], fade=[(0, 0), (begin, 0), (begin + 0.1, 1), (begin + 0.9, 0, "sineIn")])
    anime.save()


# ---- scenery of the city
def ship(name):
    """A ship at anchor. In the second clip it has guests and is lit."""
    anime = Anime(name)
    clips = [anime.clip("Animation1", 6, loop=True), anime.clip("Animation2", 6, loop=True)]
    anime.part("deck")
    for i, (x, size) in enumerate(((-96, 0.9), (78, 0.7))):
        anime.part(f"ripple_{i}", box={"fill": "#ffffff50", "radius": 4}, size=[170 * size, 6], place=[x * 0.6, -70 - 9 * i])
    anime.part("sail_2", picture="anime/sail.png", parent="deck", place=[66, 58], scale=0.66)
    anime.part("sail", picture="anime/sail.png", parent="deck", place=[-22, 84], scale=0.96)
    anime.part("pennant", picture="anime/pennant.png", parent="deck", place=[6, 182])
    anime.part("hull", picture="anime/hull.png", parent="deck", place=[0, -20])
    for clip in clips:
        clip.move("deck", place=[(0, 0, 0), (1.5, 0, 4, "sineInOut"), (4.5, 0, -4, "sineInOut"), (6, 0, 0, "sineInOut")], turn=[(0, -1.6), (3, 1.6, "sineInOut"), (6, -1.6, "sineInOut")])
        for sail in ("sail", "sail_2"):
            size = 0.96 if sail == "sail" else 0.66
            clip.move(sail, scale=[(0, size, size), (2.2, size * 1.05, size, "sineInOut"), (4, size * 0.98, size, "sineInOut"), (6, size, size, "sineInOut")])
        clip.move("pennant", scale=[(i * 0.5, 1 - 0.14 * (i % 2), 1 - 0.3 * (i % 2), "sineInOut") for i in range(13)], turn=wave(6, -7, 7, 6))
        clip.move("hull", fade=[(0, 1)])
        for i in range(2):
            clip.move(f"ripple_{i}", scale=wave(6, 0.8, 1.15, 2 + i), fade=wave(6, 0.3, 0.8, 2 + i))
    lit = clips[1]
    for i, (x, y) in enumerate(((-88, 22), (30, 24), (112, 30))):
        anime.light(f"glow_{i}", "halo", "#ff9a5a", size=[90, 90], parent="deck", place=[x, y])
        lit.move(f"glow_{i}", fade=wave(6, 0.5, 1, 3 + i))
        anime.part(f"lantern_{i}", picture="anime/lantern.png", parent="deck", place=[x, y], scale=0.4)
        lit.move(f"lantern_{i}", turn=wave(6, -7, 7, 2))
    twinkles(anime, lit, [(-60, 150), (90, 110), (0, 40), (-110, 60), (120, 60)], CORE, 28)
    anime.save()


def waterfall(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    rng = random.Random(9)
    for i in range(7):
        anime.part(f"water_{i}", picture="anime/fall.png", size=[34, 250 - 9 * abs(i - 3)], place=[i * 15 - 45, 0], color="#bcd6dc")
    for i in range(34):
        size = rng.uniform(0.7, 1.2)
        fall = anime.part(f"fall_{i}", picture="anime/fall.png", size=[round(9 * size, 1), round(96 * size, 1)], color=rng.choice(("#ffffff", "#e6f2f2", "#c4dce2")))
        x = rng.uniform(-44, 44)
        loop.again(fall, i * 2.4 / 34, 0.95, place=[(0, x, 96), (0.5, x * 1.05, 20), (1, x * 1.12, -86)], fade=[(0, 0), (0.15, 0.8), (0.8, 0.8), (1, 0)])
    smoke(anime, loop, -26, -124, 0.75, "#ffffff", 0.75, 4, "spray")
    smoke(anime, loop, 26, -128, 0.7, "#ffffff", 0.7, 4, "spray_2")
    anime.save()


def sun_glint(name):
    """Sunlight from the corner of the screen. It grows, stays over the city for a while and fades."""
    anime = Anime(name)
    clip = anime.clip("Action0", 7)
    anime.light("sun", "halo", "#ffdf9c", size=[620, 620])
    clip.move("sun", fade=[(0, 0), (2, 0.4, "sineInOut"), (5, 0.35), (7, 0, "sineInOut")], scale=[(0, 0.8), (3.5, 1.1, "sineInOut"), (7, 0.9, "sineInOut")])
    for i, (turn, width, length) in enumerate(((-26, 90, 620), (-9, 150, 760), (8, 80, 660), (24, 130, 700), (40, 70, 560))):
        angle = math.radians(turn)
        ray = anime.light(f"ray_{i}", "beam", "#ffe7b4", size=[width, length], place=[round(-math.sin(angle) * length / 2, 1), round(-math.cos(angle) * length / 2, 1)])
        begin = 0.4 + 0.25 * i
        clip.move(ray, turn=[(0, turn + 180), (7, turn + 184)], fade=[(0, 0), (begin, 0), (begin + 1.6, 0.24, "sineInOut"), (5 - 0.2 * i, 0.18), (6.8, 0, "sineInOut")])
    for i, (far, size, color) in enumerate(((230, 60, "#ffd08a"), (330, 110, "#c9e2b8"), (450, 40, "#ffe7b4"), (560, 150, "#a9cfe0"))):
        disc = anime.part(f"disc_{i}", box={"fill": color + "40", "bottom": color + "18", "radius": size / 2}, size=[size, size], place=[0, -far], light=True)
        clip.move(disc, fade=[(0, 0), (1, 0), (2.6, 0.4, "sineInOut"), (4.8, 0.35), (6.4, 0, "sineInOut")])
    anime.save()


def rain(name):
    """Covers the whole screen from its upper edge on."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2, loop=True)
    anime.part("dusk", box={"fill": "#22323c38", "bottom": "#22323c20"}, size=[1700, 760], place=[0, -370])
    rng = random.Random(12)
    for i in range(170):
        near = rng.uniform(0.5, 1)
        drop = anime.part(f"drop_{i}", picture="anime/streak.png", size=[round(3.6 * near, 1), round(88 * near)], turn=188, color="#dbe6ea")
        x, life = rng.uniform(-720, 820), 1.25 - 0.6 * near
        loop.again(drop, i * 2 / 170, life, place=[(0, x, 50), (1, x - 116, -780)], fade=[(0, 0), (0.02, 0.4 + 0.4 * near), (0.98, 0.4 + 0.4 * near), (1, 0)])
    anime.save()


def walks(anime, clip, name, picture, begin, aside, phases=4, step=0.14):
    """The way up the road, over the bridge and through the gate."""
    road = ((0, 306, -164), (2.86, 10, 9), (4.05, -98, 98), (4.44, -138, 121), (4.9, -168, 158))
    ways = [(begin + time, x + aside, y + aside * 0.54) for time, x, y in road]
    seen = [(0, 0), (begin, 0), (begin + 0.5, 1), (begin + 4.55, 1), (begin + 4.9, 0)]
    anime.part(name)
    clip.move(name, place=ways, fade=seen)
    for phase in range(phases):
        part = anime.part(f"{name}_{phase}", picture=f"anime/{picture}_{phase}.png", size=[100, 100], parent=name, place=[0, 36])
        steps = range(round((begin + 4.9) / step))
        clip.move(part, fade=[(i * step, int(i % phases == phase), "jump") for i in steps])


def welcome(name):
    """A noble visitor comes up the road with soldiers and enters the city."""
    anime, seconds = Anime(name), 6.4
    clip = anime.clip("dz", seconds)
    anime.part("banner", scale=0.62)
    anime.part("banner_pole", box={"fill": BRONZE, "bottom": "#5b3a1e", "radius": 2}, size=[6, 230], parent="banner", place=[0, 60])
    anime.part("banner_cloth", box={"fill": VERMILION, "bottom": "#7c211b", "border": 2, "borderColor": GOLD}, size=[74, 150], parent="banner", place=[0, 84])
    anime.part("banner_bar", box={"fill": GOLD, "bottom": BRONZE, "radius": 4}, size=[92, 8], parent="banner", place=[0, 160])
    anime.part("banner_text", text="@anime_welcome", letters=54, color=PAPER, parent="banner", place=[0, 88])
    clip.move("banner", fade=[(0, 0), (0.4, 1), (5.9, 1), (seconds, 0)], place=[(0, 24, 96), (0.5, 24, 122, "backOut")])
    for i, (begin, aside) in enumerate(((0, 0), (0.6, 16), (0.75, -16), (1.1, 16), (1.25, -16))):
        walks(anime, clip, f"man_{i}", "follower" if i else "visitor", begin, aside)
    rng = random.Random(1)
    for i in range(26):
        petal = anime.part(f"petal_{i}", picture="anime/petal.png", size=[14, 14], color=rng.choice((VERMILION, GOLD, PAPER)))
        x, begin = rng.uniform(-330, 90), rng.uniform(2.6, 4)
        clip.move(petal, place=[(begin, x, 330), (begin + 2.2, x - 50, 40)], turn=[(begin, 0), (begin + 2.2, rng.uniform(200, 600))],
                  fade=[(0, 0), (begin, 0), (begin + 0.2, 1), (begin + 1.8, 1), (begin + 2.2, 0)])
    anime.save()


def fires(name):
    anime = Anime(name)
    fire(anime, anime.clip("ChengQiangHuo", 3, loop=True), 0, 0, 0.9, "wall")
    castle = anime.clip("ChengChiHuo", 3, loop=True)
    for i, (x, y, size) in enumerate(((-82, 6, 0.8), (70, 22, 0.7), (6, -30, 1))):
        fire(anime, castle, x, y, size, f"castle_{i}")
    anime.save()


building_sites()
circle_below("ZiYuanJianZhuJiaSuDi", 210, MINT, GOLD)
circle_below("Effect_ShenWuJianBuDuiBuff", 130, GOLD, "#ffb070", 4, embers=6)  # under troops
welling("ZiYuanJianZhuJiaSuQiPaoNewParticle", [("star", CORE, 7, 26, True), ("halo", MINT, 8, 24, True)], MINT)
welling("YiGuanXunHuanParticle", [("leaf", "#7fc79a", 8, 30, False), ("star", "#d8f2dc", 6, 22, True)], MINT)
finished("JianZhuHuiShou")
lanterns("Effect_JiuGuangJianZhuZhaoHuanXunHuan")
making("QiZhenGeJianZaoZhong")
level_up("LingQuTiShiOne")
ship("Effect_Ship")
waterfall("Effect_ZhuChengPuBu")
sun_glint("Effect_ZhuChengSunShanGuang")
rain("Effect_ZhuChengRain")
welcome("anim_cg_WJXL")
fires("TongYongChengNeiHuo")
