"""Writes the effects of the forge: its two plates, about 400 points wide, and what happens to icons of about 100 on them."""
from anime_file import BRONZE, CORE, FLAME, GOLD, Anime, circle, spin, wave
from anime_parts import orbit, ring, rising

JADE = "#8fd0b0"


def plate(name, color, signs):
    """Rings and old characters that turn slowly in the dark."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 24, loop=True)
    anime.light("glow", "halo", color, size=[470, 470])
    loop.move("glow", fade=wave(24, 0.25, 0.5, 8))
    for size in (400, 336, 200):
        loop.move(ring(anime, f"ring_{size}", size, BRONZE, 2), fade=wave(24, 0.45, 0.8, 4))
    anime.part("wheel")
    loop.move("wheel", turn=spin(24, 1))
    for i, sign in enumerate(signs):
        anime.part(f"spoke_{i}", parent="wheel", turn=360 * i / len(signs))
        loop.move(anime.part(f"sign_{i}", text=sign, letters=22, color=BRONZE, parent=f"spoke_{i}", place=[0, 184]), fade=[(0, 0.8)])
    orbit(anime, loop, 336, color, 24, turns=3)
    anime.save()


def sparks(anime, clip, start, end, near, far, color, count=14, size=30):
    """Stars that fly from `near` to `far`, measured from the middle."""
    for i, (x, y, *_) in enumerate(circle(count, 1)):
        reach = far * (1 if i % 2 else 0.72)
        spark = anime.light(f"spark_{i}", "star", color, size=[size, size])
        clip.move(spark, place=[(start, x * near, y * near), (end, x * reach, y * reach, "sineOut")],
                  fade=[(0, 0), (start, 0), (start + 0.05, 1), (end - 0.12, 1), (end, 0)])


def burst(name, color):
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.6)
    clip.move(anime.light("flash", "halo", CORE, size=[260, 260]), scale=[(0, 0.3), (0.15, 1, "sineOut")], fade=[(0, 1), (0.6, 0, "sineIn")])
    clip.move(anime.light("rays", "rays", color, size=[300, 300]), scale=[(0, 0.4), (0.6, 1.1, "sineOut")], turn=[(0, 0), (0.6, 30)], fade=[(0, 1), (0.6, 0)])
    clip.move(ring(anime, "wave", 120, color, 5), scale=[(0, 0.5), (0.6, 2, "exponentialOut")], fade=[(0, 1), (0.6, 0)])
    sparks(anime, clip, 0.02, 0.58, 20, 140, color)
    anime.save()


def hammer(name):
    """Three blows of the hammer."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.96)
    blows = [0.32 * i for i in range(3)]
    anime.part("hand", place=[62, -4])
    clip.move(anime.part("hammer", picture="anime/hammer.png", parent="hand", scale=1.2, place=[-22, 28]), fade=[(0, 1)])
    clip.move("hand", turn=[key for at in blows for key in ((at, 10), (at + 0.16, 62, "sineOut"), (at + 0.24, -24, "sineIn"))])
    clip.move(anime.light("flash", "rays", FLAME, size=[170, 170]),
              fade=[key for at in blows for key in ((at + 0.01, 0), (at + 0.23, 0), (at + 0.25, 1), (at + 0.31, 0.2))])
    anime.save()


def suck_in(name):
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.8)
    clip.move(anime.light("whirl", "spiral", FLAME, size=[440, 440]), turn=[(0, 0), (0.8, 420, "sineIn")], scale=[(0, 1), (0.8, 0.2, "sineIn")],
              fade=[(0, 0), (0.2, 1), (0.7, 1), (0.8, 0)])
    sparks(anime, clip, 0.02, 0.78, 210, 12, CORE, 18)
    anime.save()


def burn(name):
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.7)
    clip.move(anime.light("glow", "halo", FLAME, size=[200, 200]), fade=[(0, 1), (0.7, 0)])
    for i, x in enumerate((-30, 28, 0)):
        clip.move(anime.part(f"flame_{i}", picture="anime/flame.png"), place=[(0, x, -10), (0.7, x * 0.6, 40)],
                  scale=[(0, 0.6), (0.2, 1 if x else 1.3, "sineOut"), (0.7, 0.2)], fade=[(0, 1), (0.45, 1), (0.7, 0)])
    sparks(anime, clip, 0.05, 0.68, 20, 90, CORE, 8, 20)
    anime.save()


def gathering(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 3, loop=True)
    loop.move(anime.light("rays", "rays", JADE, size=[280, 280]), turn=spin(3, 1 / 6), fade=wave(3, 0.5, 0.9, 2))
    rising(anime, loop, "star", 6, 150, 120, JADE, 20, -20)
    anime.save()


def flow(name):
    """A light that runs along 190 points, from right to left."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 1.2, loop=True)
    loop.move(anime.light("beam", "halo", JADE, size=[220, 26]), fade=wave(1.2, 0.5, 0.9))
    for i in range(4):
        loop.again(anime.light(f"drop_{i}", "star", CORE, size=[26, 26]), 0.3 * i, 1.1, place=[(0, 90, 0), (1, -90, 0)], fade=[(0, 0), (0.2, 1), (0.8, 1), (1, 0)])
    anime.save()


plate("TieJiangPuChongZhu_MoRenXunHuanDi", FLAME, "子丑寅卯辰巳午未申酉戌亥")
plate("TieJiangPuHeCheng_DiGuang", "#4f8a6b", "甲乙丙丁戊己庚辛壬癸")
hammer("TieJiangPu_JinJieChuiZiEffect")
burst("TieJiangPu_JinJieBaoFaEffect", GOLD)
burst("TieJiangPuHeCheng_BaoFa", JADE)
suck_in("TieJiangPuChongZhu_XiRu")
burn("TieJiangPuChongZhu_RanJin")
gathering("TieJiangPuHeCheng_Center")
flow("TieJiangPuHeCheng_TongYongLianXian")
