"""Writes the animations of the observatory, and those of the adviser's grade."""
import math
import random

from anime_file import CORE, EMBER, FLAME, GOLD, MINT, SKY, Anime, circle, spin, wave
from anime_parts import orbit, ring, rising


def sky(name, glow):
    """Stars over a whole page. Its middle is 62 points below that of the animation."""
    anime, chance = Anime(name), random.Random(name)
    loop = anime.clip("Animation1", 6, loop=True)
    loop.move(anime.light("glow", "halo", glow, size=[620, 620]), fade=wave(6, 0.25, 0.45))
    for i in range(54):
        size, low, high = chance.randint(9, 24), *chance.sample((0.25, 1), 2)
        star = anime.light(f"star_{i}", "star", CORE, size=[size, size], place=[chance.randint(-430, 430), chance.randint(-270, 165)])
        loop.move(star, fade=wave(6, low, high, chance.randint(1, 3)))
    anime.save()


def trigrams(name):
    """The eight signs turn round the middle."""
    anime = Anime(name)
    disc = anime.part("disc")
    anime.clip("Animation1", 48, loop=True).move(disc, turn=spin(48, 1))
    for i, (size, width) in enumerate(((296, 3), (280, 1), (176, 2))):
        anime.part(f"rim_{i}", box={"border": width, "borderColor": GOLD, "radius": size / 2}, size=[size, size], fade=0.8)
    for i, sign in enumerate((7, 6, 2, 4, 0, 1, 5, 3)):
        spoke = anime.part(f"sign_{i}", parent=disc, turn=45 * i)
        for line in range(3):
            for x, width in [(0, 52)] if sign >> line & 1 else [(-15, 22), (15, 22)]:
                anime.part(f"line_{i}_{line}_{x}", parent=spoke, box={"fill": GOLD, "radius": 1.5}, size=[width, 7], place=[x, 101 + 12 * line])
    anime.save()


def dipper(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    stars = [(-66, 26), (-38, 30), (-18, 14), (4, -2), (10, -32), (48, -36), (58, -2)]
    for i, ((x, y), (to_x, to_y)) in enumerate(zip(stars, stars[1:] + [stars[3]])):
        anime.part(f"thread_{i}", box={"fill": SKY}, size=[round(math.dist((x, y), (to_x, to_y))), 1.5], fade=0.6,
                   place=[(x + to_x) / 2, (y + to_y) / 2], turn=round(-math.degrees(math.atan2(to_y - y, to_x - x)), 1))
    for i, place in enumerate(stars):
        loop.move(anime.light(f"star_{i}", "star", CORE, size=[40, 40], place=place), scale=wave(4, *((0.7, 1.2) if i % 2 else (1.2, 0.7)), 2))
    anime.save()


def meteors(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    loop.move(anime.light("corona", "corona", FLAME, size=[190, 190]), turn=spin(4, 1), fade=wave(4, 0.6, 1, 2))
    loop.move(anime.light("heart", "star", CORE, size=[130, 130]), scale=wave(4, 0.85, 1.1, 2))
    for i, x in enumerate((-260, 140, -60, 420, 280)):
        tail = anime.light(f"meteor_{i}", "halo", CORE, size=[150, 12], turn=-45)
        loop.again(tail, i * 0.8, 1.1, place=[(0, x + 120, 190), (1, x - 180, -110)], fade=[(0, 0), (0.3, 1), (1, 0)])
    anime.save()


def dimming(name, clips, size):
    anime = Anime(name)
    shade = anime.part("shade", box={"fill": "#000000"}, size=size)
    for clip, seconds in clips.items():
        anime.clip(clip, seconds).move(shade, fade=[(0, 0), (0.25, 0.6), (seconds - 0.2, 0.6), (seconds, 0)])
    anime.save()


def gathering(name, clips, far, color):
    """Lights that fly together and burst. `clips` gives the duration and the number of lights for each clip."""
    anime = Anime(name)
    rays, flash = anime.light("rays", "rays", color, size=[420, 420]), anime.light("flash", "halo", CORE, size=[320, 320])
    shock = ring(anime, "shock", 160, color)
    for clip, (seconds, count) in clips.items():
        once, met = anime.clip(clip, seconds), seconds * 0.6
        for i, x, y, _ in circle(count, far):
            once.move(anime.light(f"{clip}_{i}", "star", CORE, size=[70, 70]), place=[(0, x, y), (met, 0, 0, "sineIn")],
                      fade=[(0, 0), (0.15, 1), (met, 1), (met + 0.05, 0)], turn=[(0, 0), (met, 180)])
        once.move(rays, fade=[(0, 0), (met, 1), (seconds, 0)], scale=[(0, 0.2), (met, 0.7), (seconds, 1.8, "sineOut")], turn=[(0, 0), (seconds, 70)])
        once.move(flash, fade=[(0, 0), (met - 0.1, 0.3), (met + 0.1, 1), (seconds, 0)], scale=[(met - 0.1, 0.4), (seconds, 2.6, "sineOut")])
        once.move(shock, fade=[(0, 0), (met, 0), (met + 0.05, 1), (seconds, 0)], scale=[(met, 0.3), (seconds, 3.4, "sineOut")])
    anime.save()


def embers(name, width, height, color):
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    loop.move(anime.light("glow", "halo", color, size=[width, height]), fade=wave(4, 0.35, 0.7, 2))
    rising(anime, loop, "star", 16, width * 0.9, height * 0.9, FLAME, size=20, low=-height / 2, life=3.2)
    anime.save()


def halo(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 8, loop=True)
    loop.move(anime.light("rays", "rays", GOLD, size=[340, 340]), turn=spin(8, 1 / 3), fade=wave(8, 0.3, 0.55, 2))
    anime.part("rim", box={"border": 2, "borderColor": GOLD, "radius": 150}, size=[300, 300], fade=0.5)
    orbit(anime, loop, 310, CORE, 8)
    anime.save()


def grade(name, fade, scale):
    anime = Anime(name)
    for i, color in enumerate((GOLD, MINT, SKY), 1):
        sign = anime.part(f"grade_{i}", text=f"@raidersGrade{i}", letters=64, color=color)
        anime.clip(f"Animation{i}", 0.5).move(sign, fade=[(0, fade[0]), (0.5, fade[1])], scale=[(0, scale[0]), (0.5, scale[1], "sineIn")])
    anime.save()


def hop(name):
    anime = Anime(name)
    anime.clip("Animation1", 1.2, loop=True).move(anime.part("arrow", text="▲", letters=22, color=EMBER),
                                                  place=[(at, 0, y, ease) for at, y, ease in wave(1.2, -3, 4)])
    anime.save()


sky("Effect_XingKong", SKY)
sky("Effect_TianYun", EMBER)
trigrams("Effect_BaGua")
dipper("Effect_XingKongUp")
meteors("Effect_TianYunUp")
dimming("Effect_ChouKaMask", {"DanChou": 1.2, "ShiLianChou": 1.6}, [900, 620])
gathering("Effect_ChouKa", {"DanChou": (1.2, 3), "ShiLianChou": (1.6, 10)}, 300, GOLD)
embers("Effect_JiTianBeiJingXunHuan", 890, 470, EMBER)
halo("Effect_ShenKuiJiaHeChengXunHuan")
dimming("Effect_ShenKuiJiaHeChengMask", {"Animation1": 1.1}, [490, 470])
gathering("Effect_ShenKuiJiaHeCheng", {"Animation1": (1.1, 6)}, 164, GOLD)
embers("Effect_NewRongLianBeiJing", 440, 400, FLAME)
gathering("Effect_NewRongLian", {"Animation1": (0.8, 6)}, 60, FLAME)
grade("Effect_PingJiaZiTiXiaoSan", (1, 0), (1, 1.6))
grade("Effect_PingJiaZiTiChuXian", (0, 1), (2.6, 1))
hop("Effect_TiaoDongShuZi")
