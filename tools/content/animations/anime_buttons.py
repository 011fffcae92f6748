"""Writes the animations on buttons, icons and bars of the interface. Each has the size of the control below it."""
import math
import random

from anime_file import CORE, FLAME, GOLD, INK, MINT, PAPER, SKY, VERMILION, Anime, circle, spin, wave
from anime_parts import fire, orbit, ring, rising, twinkles


# ---- round buttons
def glowing_button(name, size, color, spark=CORE):
    """A round button that should be tapped: a soft glow behind it, two lights around its rim, some sparkles."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 4.8, loop=True)
    anime.light("halo", "corona", color, size=[size * 1.9, size * 1.9])
    loop.move("halo", fade=wave(4.8, 0.3, 0.75, 3), scale=wave(4.8, 0.94, 1.04, 3))
    ring(anime, "rim", size, color, 2)
    loop.move("rim", fade=wave(4.8, 0.35, 0.8, 3))
    orbit(anime, loop, size, color, 4.8, turns=2)
    twinkles(anime, loop, [(x, y) for _, x, y, _ in circle(4, size * 0.5, start=0.7)], spark)
    anime.save()


def tapped(name, size):
    """The effect of a tap: the rim bursts outwards and a few sparks fly."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.6)
    anime.light("flash", "halo", CORE, size=[size * 2, size * 2])
    clip.move("flash", fade=[(0, 1), (0.4, 0, "sineOut")], scale=[(0, 0.4), (0.4, 1.1, "sineOut")])
    for i in range(2):
        rim = ring(anime, f"rim_{i}", size, GOLD, 4 - i * 2)
        clip.move(rim, scale=[(0.08 * i, 0.7), (0.5, 1.5 + 0.3 * i, "sineOut")], fade=[(0.08 * i, 1), (0.5, 0)])
    for i, x, y, angle in circle(8, 1):
        spark = anime.light(f"spark_{i}", "streak", GOLD, size=[7, 34], turn=round(90 - math.degrees(angle), 1))
        clip.move(spark, place=[(0, x * size * 0.4, y * size * 0.4), (0.5, x * size * 0.95, y * size * 0.95, "exponentialOut")], fade=[(0.2, 1), (0.6, 0)])
    anime.save()


def errands(name, size, clips):
    """The state of a job on its button: running, waiting for help, done."""
    anime = Anime(name)
    for clip_name, (color, state) in clips.items():
        clip = anime.clip(clip_name, 3, loop=True)
        if state == "running":
            rim = ring(anime, "still", size, color, 2)
            clip.move(rim, fade=[(0, 0.3)])
            orbit(anime, clip, size, color, 3, lights=1, turns=2, name="hand")
        elif state == "asking":
            for i in range(3):
                ripple = ring(anime, f"ripple_{i}", size, color, 3)
                clip.again(ripple, i, 1.8, scale=[(0, 0.9), (1, 1.45)], fade=[(0, 0), (0.12, 0.9), (1, 0)])
        else:
            anime.light("halo", "corona", color, size=[size * 1.8, size * 1.8])
            clip.move("halo", fade=wave(3, 0.4, 0.9, 2))
            rim = ring(anime, "done", size, color, 3)
            clip.move(rim, fade=wave(3, 0.7, 1, 2))
            twinkles(anime, clip, [(x, y) for _, x, y, _ in circle(3, size * 0.5, start=0.9)], CORE, 24)
    anime.save()


def calling(name, size, color):
    """Ripples of an alarm round a button, one after the other."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    anime.light("halo", "corona", color, size=[size * 1.8, size * 1.8])
    loop.move("halo", fade=wave(2.4, 0.35, 0.9, 2))
    for i in range(2):
        ripple = ring(anime, f"ripple_{i}", size, color, 4)
        loop.again(ripple, i * 1.2, 1.5, scale=[(0, 0.94), (1, 1.5)], fade=[(0, 0), (0.12, 1), (1, 0)])
    ring(anime, "rim", size, GOLD, 2)
    orbit(anime, loop, size, GOLD, 2.4)
    anime.save()


def pointing_ring(name, size):
    """Rings that close in on the button to tap next."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 1.8, loop=True)
    ring(anime, "rim", size, GOLD, 4)
    loop.move("rim", scale=wave(1.8, 1, 1.06, 2), fade=wave(1.8, 0.8, 1, 2))
    for i in range(2):
        closing = ring(anime, f"closing_{i}", size, GOLD, 3)
        loop.again(closing, i * 0.9, 1.2, scale=[(0, 1.6), (0.8, 1.04), (1, 1.02)], fade=[(0, 0), (0.3, 0.7), (0.8, 0.9), (1, 0)])
    anime.save()


def round_icon(name, size):
    """Rays that turn round an icon, and sparkles on it."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    anime.light("halo", "corona", GOLD, size=[size * 1.8, size * 1.8])
    loop.move("halo", fade=wave(6, 0.25, 0.55, 3))
    for wheel, width, way in (("rays", 2, 1), ("rays_2", 1.8, -1)):
        anime.light(wheel, "spokes", GOLD, size=[size * width, size * width])
        loop.move(wheel, turn=spin(6, way / 4, 10 * way), fade=[(0, 0.4)])
    twinkles(anime, loop, [(-0.36 * size, 0.3 * size), (0.38 * size, -0.2 * size), (0.3 * size, 0.38 * size), (-0.3 * size, -0.36 * size)], CORE, 24)
    anime.save()


def whirl(name, size, color, second):
    """An active skill: arms of light that wind inwards."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    anime.light("halo", "halo", color, size=[size * 1.3, size * 1.3])
    loop.move("halo", fade=wave(4, 0.2, 0.5, 2))
    for arms, width, turns, shade in (("arms", 1.15, 2, color), ("arms_2", 0.85, 1, second)):
        anime.light(arms, "spiral", shade, size=[size * width, size * width])
        loop.move(arms, turn=spin(4, turns), fade=[(0, 0.6)])
    twinkles(anime, loop, [(x, y) for _, x, y, _ in circle(4, size * 0.42, start=0.4)], PAPER, 18)
    anime.save()


# ---- frames
def rim_of(width, height, radius):
    """Points along a rounded rectangle, clockwise, each with its part of the way round, from 0 to 1."""
    points, w, h = [], width / 2 - radius, height / 2 - radius
    for corner, (x, y) in enumerate(((w, h), (w, -h), (-w, -h), (-w, h))):
        for i in range(4):
            angle = math.radians(90 - corner * 90 - i * 30)
            points.append((x + radius * math.cos(angle), y + radius * math.sin(angle)))
    points.append(points[0])
    far, at = 0, [0]
    for a, b in zip(points, points[1:]):
        far += math.dist(a, b)
        at.append(far)
    return [(way / far, *point) for way, point in zip(at, points)]


def lap(rim, seconds, start):
    """Keys for one way round, which begins at `start`."""
    def place(way):
        for (a, ax, ay), (b, bx, by) in zip(rim, rim[1:]):
            if a <= way <= b:
                part = (way - a) / (b - a)
                return ax + (bx - ax) * part, ay + (by - ay) * part
        return rim[-1][1:]

    start %= 1
    between = sorted(((way - start) % 1, x, y) for way, x, y in rim[:-1])
    between = [key for key in between if 0 < key[0] < 1]
    return [(round(way * seconds, 3), round(x, 1), round(y, 1)) for way, x, y in [(0, *place(start)), *between, (1, *place(start))]]


def chase(anime, clip, width, height, radius, color, seconds, runners=2, reach=0.13, name="run"):
    """Lights with long tails that run round a frame."""
    rim, beads = rim_of(width, height, radius), 12
    for runner in range(runners):
        for i in range(beads):
            size = 20 - 1.2 * i
            bead = anime.light(f"{name}_{runner}_{i}", "halo", color if i else CORE, size=[round(size, 1), round(size, 1)])
            clip.move(bead, place=lap(rim, seconds, runner / runners - reach * i / beads), fade=[(0, round(1 - 0.075 * i, 2))])


def running_frame(name, width, height, radius, color, seconds=3.0, clip="Animation1", runners=2, glow=True):
    anime = Anime(name)
    loop = anime.clip(clip, seconds, loop=True)
    if glow:
        anime.part("rim", box={"border": 2, "borderColor": color, "radius": radius}, size=[width, height], light=True)
        loop.move("rim", fade=wave(seconds, 0.35, 0.8, 2))
    chase(anime, loop, width - 2, height - 2, radius, color, seconds, runners, min(0.13, 40 / width))
    anime.save()


def quiet_frame(name, size, color):
    """A softly pulsing edge for a button that is always useful but has nothing new."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    anime.part("rim", box={"border": 2, "borderColor": color, "radius": 10}, size=[size, size])
    loop.move("rim", fade=wave(6, 0.25, 0.55, 1))
    anime.save()


def studying(name, size):
    """The icon of a running research: lights run round it, and thoughts rise from it."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 3.6, loop=True)
    anime.part("rim", box={"border": 2, "borderColor": SKY, "radius": 10}, size=[size, size], light=True)
    loop.move("rim", fade=wave(3.6, 0.4, 0.9, 2))
    chase(anime, loop, size - 2, size - 2, 10, SKY, 3.6)
    rising(anime, loop, "star", 6, size * 0.8, size * 0.8, CORE, 18, -size * 0.3)
    anime.save()


def insight(name, size):
    """A research begins or ends: its icon flashes, and rays open around it."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 1.1)
    anime.light("rays", "rays", SKY, size=[size * 2.4, size * 2.4])
    clip.move("rays", fade=[(0, 0), (0.2, 0.9), (1.1, 0, "sineIn")], scale=[(0, 0.4), (0.5, 1, "sineOut")], turn=[(0, 0), (1.1, 40)])
    anime.part("flash", box={"fill": CORE, "radius": 10}, size=[size, size], light=True)
    clip.move("flash", fade=[(0, 0), (0.1, 0.8), (0.5, 0, "sineOut")])
    anime.part("rim", box={"border": 3, "borderColor": CORE, "radius": 10}, size=[size, size], light=True)
    clip.move("rim", fade=[(0, 0), (0.1, 1), (0.8, 0)], scale=[(0.1, 1), (0.8, 1.5, "sineOut")])
    anime.save()


def offer_frame(name, size, clips):
    """The icon of something on offer: lights run round it, in a colour for each kind of offer."""
    anime = Anime(name)
    for clip_name, color in clips.items():
        clip = anime.clip(clip_name, 2.4, loop=True)
        anime.part(f"rim_{clip_name}", box={"border": 2.5, "borderColor": color, "radius": 9}, size=[size, size], light=True)
        clip.move(f"rim_{clip_name}", fade=wave(2.4, 0.45, 1, 2))
        chase(anime, clip, size - 2, size - 2, 9, color, 2.4, name=f"run_{clip_name}")
    anime.save()


def shimmering_frame(name, width, height, radius, color, clip="Animation1", embers=0):
    """A softly pulsing frame, crossed by a gleam now and then."""
    anime = Anime(name)
    loop = anime.clip(clip, 3, loop=True)
    anime.part("glow", box={"fill": color + "30", "bottom": color + "08", "border": 2.5, "borderColor": color, "radius": radius}, size=[width, height], light=True)
    loop.move("glow", fade=wave(3, 0.3, 1, 2))
    reach = width / 2 - 45
    anime.light("gleam", "sweep", PAPER, size=[90, height - 6])
    loop.move("gleam", place=[(0, -reach, 0), (0.4, -reach, 0), (1.5, reach, 0, "sineInOut")], fade=[(0, 0), (0.4, 0), (0.7, 0.75), (1.2, 0.75), (1.5, 0)])
    rng = random.Random(name)
    for i in range(embers):
        ember = anime.light(f"ember_{i}", "star", color, size=[16, 16])
        x = rng.uniform(-0.44, 0.44) * width
        loop.again(ember, i * 3 / embers, 1.3, place=[(0, x, -height * 0.3), (1, x + rng.uniform(-8, 8), height * 0.75)], fade=[(0, 0), (0.3, 1), (1, 0)])
    anime.save()


# ---- single effects
def petals(name, size):
    """A quiet light behind a portrait, and blossoms that drift past."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    anime.light("halo", "halo", "#f3c9b0", size=[size * 1.6, size * 1.6])
    loop.move("halo", fade=wave(6, 0.5, 0.9, 2))
    rng = random.Random(4)
    for i in range(9):
        petal = anime.part(f"petal_{i}", picture="anime/petal.png", size=[13, 13], color=rng.choice(("#eeb4a8", "#f4d3c6", "#e58f86")))
        x = rng.uniform(-0.35, 0.6) * size
        loop.again(petal, i * 6 / 9, rng.uniform(3.2, 4.4), place=[(0, x, size * 0.6), (0.35, x - 10, size * 0.2), (0.7, x - 34, -size * 0.2), (1, x - 44, -size * 0.58)],
                   turn=[(0, 0), (1, rng.uniform(200, 420))], fade=[(0, 0), (0.15, 1), (0.8, 1), (1, 0)])
    anime.save()


def falling_star(name, clips):
    """A star that flies up to the left, with its tail behind it."""
    anime = Anime(name)
    for clip_name, color in clips.items():
        clip = anime.clip(clip_name, 0.8, loop=True)
        tail = anime.light(f"tail_{clip_name}", "streak", color, size=[34, 210], turn=-56, place=[80, -54])
        clip.move(tail, scale=wave(0.8, 1, 1.12, 2))
        glow = anime.light(f"glow_{clip_name}", "halo", color, size=[110, 110])
        clip.move(glow, scale=wave(0.8, 0.9, 1.1, 2))
        star = anime.light(f"star_{clip_name}", "star", CORE, size=[64, 64])
        clip.move(star, turn=spin(0.8, 0.25))
        rng = random.Random(3)
        for i in range(7):
            dust = anime.light(f"dust_{clip_name}_{i}", "star", color, size=[18, 18])
            side = rng.uniform(-16, 16)
            clip.again(dust, i * 0.8 / 7, 0.7, place=[(0, 14 + side * 0.5, -10 + side * 0.8), (1, 150 + side * 0.5, -101 + side * 1.3)], fade=[(0, 0), (0.15, 1), (1, 0)])
    anime.save()


def idle(name):
    """The sign for an idle worker: over a building it dozes; on a free place of the queue it is a hammer."""
    anime = Anime(name)
    doze = anime.clip("Animation1", 3.6, loop=True)
    for i in range(3):
        letter = anime.part(f"doze_{i}", text="z", letters=34, outline=3, outlineColor=INK, color=PAPER)
        doze.again(letter, i * 1.2, 2.6, place=[(0, 0, 0), (0.35, 12, 20), (0.7, 10, 42), (1, 26, 66)], scale=[(0, 0.4), (1, 1.15)],
                   turn=[(0, -14), (0.5, 10), (1, -4)], fade=[(0, 0), (0.15, 1), (0.7, 1), (1, 0)])
    take = anime.clip("Animation2", 2.4, loop=True)
    anime.light("halo", "halo", GOLD, size=[110, 110])
    take.move("halo", fade=wave(2.4, 0.3, 0.8, 2))
    hammer = anime.part("hammer", picture="anime/hammer.png", size=[50, 50])
    take.move(hammer, turn=[(0, 0), (0.35, 26, "sineOut"), (0.5, -16, "sineIn"), (0.7, 20, "sineOut"), (0.85, -16, "sineIn"), (1.15, 0, "sineOut"), (2.4, 0)])
    for i, at in enumerate((0.5, 0.85)):
        spark = anime.light(f"spark_{i}", "star", CORE, size=[34, 34], place=[-22, 8])
        take.move(spark, fade=[(0, 0), (at - 0.02, 0), (at, 1), (at + 0.25, 0)], scale=[(at, 0.4), (at + 0.25, 1.2)])
    anime.save()


def beacon(name):
    """The fire on the beacon tower, which warns of an attack."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 3, loop=True)
    fire(anime, loop, 0, -4, 0.72)
    anime.save()


def voice(name, width, height):
    """Bars that rise and fall while a voice message plays."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    rng, count = random.Random(name), 9
    for i in range(count):
        loud = 1 - abs(i - count // 2) / count * 1.3
        bar = anime.part(f"bar_{i}", box={"fill": GOLD, "radius": 3}, size=[6, height], place=[round((i - count // 2) * width / count, 1), 0])
        keys = [(round(beat * 0.3, 2), 1, round(loud * rng.uniform(0.25, 1), 2), "sineInOut") for beat in range(8)]
        loop.move(bar, scale=[*keys, (2.4, *keys[0][1:])])
    anime.save()


glowing_button("Effect_AnNiuXunHuanOne", 84, GOLD)
tapped("Effect_AnNiuXunHuanOneDianJi", 84)
errands("Effect_ShiJianTiaoHeJi", 66, {"Effect_ShiJianTiaoLoading": (SKY, "running"), "Effect_ShiJianTiaoHelp": (GOLD, "asking"), "Effect_ShiJianTiaoOver": (MINT, "done")})
calling("Effect_JiJieAnNiu", 76, VERMILION)
beacon("Effect_FengHuoTai")
pointing_ring("Effect_XinShouYuanKuangXunHuan", 84)
pointing_ring("Effect_XinShouDianJiTiShi", 100)
round_icon("Effect_ZaiXianJiangLiTuBiao", 72)
glowing_button("Effect_StarKuang", 24, GOLD)
running_frame("Effect_JinDuTiao", 654, 26, 8, GOLD)
whirl("Effect_ZhuDongJiNengXuanWo", 96, "#7fb0d6", GOLD)
glowing_button("Effect_VipTuBiaoJiHuo", 70, GOLD)
offer_frame("Effect_112PxWaiKuangXuanZhuan", 103, {"Golden": GOLD, "Blue": "#6cb4ff", "Violet": "#c38cff"})
quiet_frame("Effect_ShangChengTuBiaoBianKuangXunHuan", 72, GOLD)
whirl("YanJiouSuo_KeJiXuanWo", 84, VERMILION, GOLD)
studying("YanJiouSuo_KeJiShengJiZhong", 72)
insight("YanJiouSuo_KeJiKaiQi", 72)
running_frame("Effect_ZhuGongTouXiangBianKuangJiHuo", 103, 103, 10, GOLD, 4)
running_frame("Effect_ZhuChengZengYiKuang", 88, 88, 10, GOLD)
running_frame("Effect_ShiJianTiaoBianKuangXunHuan", 84, 344, 12, GOLD, 1.6)
running_frame("Effect_ChangKuangLiouGuang", 420, 56, 8, GOLD, 3.2, clip="Effect_ChangKuangLiouGuang", glow=False)
shimmering_frame("Effect_ChangKuangShanGuang", 420, 56, 8, GOLD)
shimmering_frame("Effect_ZhuYeZhanDouLiAnNiu", 190, 40, 8, FLAME, clip="Effect_ZhuYeZhanDouLiAnNiuXunHuan", embers=6)
petals("Effect_MeiZiXunHuan", 130)
falling_star("Effect_StarTuoWei", {"RedTuoWei": "#ff8a5c", "BlueTuoWei": "#8cc8ff"})
idle("Effect_JianZhuKongXian")
voice("Effect_YuYinTuBiaoLoop", 110, 56)
