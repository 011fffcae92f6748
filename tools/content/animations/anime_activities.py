"""Writes the animations of the activities' pages and of a draw's result."""
from anime_file import CORE, FLAME, GOLD, Anime, circle, spin, wave
from anime_parts import orbit, ring, rising, twinkles


def glory(name, size, carried=None):
    """Rays behind a precious thing. A part that is `carried` floats in front of them."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    loop.move(anime.light("halo", "halo", FLAME, size=[size, size]), fade=wave(6, 0.5, 0.9, 3))
    loop.move(anime.light("rays", "rays", GOLD, size=[size, size]), turn=spin(6, 1 / 3))
    if carried:
        loop.move(anime.part(carried), place=[(at, 0, y, ease) for at, y, ease in wave(6, -4, 4, 2)])
    anime.save()


def frame(name, width, height):
    """A shining edge round a card or an icon."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    edge = anime.part("edge", box={"border": 4, "borderColor": FLAME, "radius": 9}, size=[width + 4, height + 4])
    loop.move(edge, fade=wave(2.4, 0.45, 1, 2))
    twinkles(anime, loop, [(x * width / 2, y * height / 2) for x, y in ((-1, 1), (1, -1), (1, 1), (-1, -1))], size=40)
    anime.save()


def gleam(name, width, height):
    """A light that runs across, again and again."""
    anime = Anime(name)
    way = (width - height) / 2
    anime.clip("Animation1", 2.4, loop=True).move(anime.light("sweep", "sweep", CORE, size=[height, height]), place=[(0, -way, 0), (1, way, 0)],
                                                  fade=[(0, 0), (0.3, 0.6), (0.7, 0.6), (1, 0), (2.4, 0)])
    anime.save()


def motes(name, clip, width, height, count):
    anime = Anime(name)
    rising(anime, anime.clip(clip, 4, loop=True), "star", count, width, height, CORE, size=22, low=-height / 2, life=3.2)
    anime.save()


def sparkle(name, clip, far):
    anime = Anime(name)
    loop = anime.clip(clip, 1.2, loop=True)
    loop.move(anime.light("halo", "halo", GOLD, size=[far * 4, far * 4]), fade=wave(1.2, 0.25, 0.7))
    twinkles(anime, loop, [(x, y) for _, x, y, _ in circle(5, far, start=0.5)], size=30)
    anime.save()


def counter(name):
    """A digit that rolls, and the final one. The page fills "Layer2"."""
    anime, step = Anime(name), 100
    roll, land = anime.clip("XunHuan", 0.4, loop=True), anime.clip("ChuXian", 0.25)
    strip = anime.part("strip")
    roll.move(strip, place=[(0, 0, 0), (0.4, 0, -5 * step)])
    for i, digit in enumerate("6183961"):
        roll.move(anime.part(f"digit_{i}", text=digit, letters=76, color=GOLD, parent=strip, place=[0, i * step]), fade=[(0, 0.75)])
    land.move(anime.part("Layer2"), place=[(0, 0, 90), (0.16, 0, -12, "sineOut"), (0.25, 0, 0)])
    land.move(anime.light("flash", "halo", CORE, size=[150, 150]), fade=[(0, 0), (0.15, 0.8), (0.25, 0)])
    anime.save()


def lamps(name):
    """The lamps on the wheel's rim: first slow, then fast, then all flash once."""
    anime = Anime(name)
    slow, fast, flash = anime.clip("Man", 1.6, loop=True), anime.clip("Kuai", 0.3, loop=True), anime.clip("HuoJian", 1.2)
    for i, x, y, _ in circle(20, 222):
        lamp = anime.light(f"lamp_{i}", "halo", CORE, size=[40, 40], place=[round(x, 1), round(y, 1)])
        low, high = (0.1, 1) if i % 2 else (1, 0.1)
        slow.move(lamp, fade=wave(1.6, low, high))
        fast.move(lamp, fade=wave(0.3, low, high))
        flash.move(lamp, fade=[(0, 1), (1.2, 0.6)], scale=[(0, 2), (1.2, 1, "sineOut")])
    anime.save()


def chase(name, size, seconds):
    anime = Anime(name)
    orbit(anime, anime.clip("Animation1", seconds, loop=True), size, CORE, seconds)
    anime.save()


def burst(name, clip):
    anime = Anime(name)
    once = anime.clip(clip, 0.9)
    once.move(anime.light("flash", "corona", CORE, size=[200, 200]), fade=[(0, 0), (0.3, 1), (0.9, 0)], scale=[(0, 0.4), (0.9, 2.2, "sineOut")])
    once.move(ring(anime, "ring", 120, GOLD), fade=[(0, 0), (0.3, 1), (0.9, 0)], scale=[(0.3, 1), (0.9, 2.6, "sineOut")])
    anime.save()


glory("Effect_XianShiJiangLiXunHuan", 300, carried="Layer15")
glory("Effect_WuJianBeiHouGuang", 220)
frame("Effect_QianDaoBianKuang", 192, 188)
frame("Effect_ChouKaKaPai", 100, 100)
gleam("Effect_AnNiuSaoGuangOne", 156, 52)
gleam("Effect_ChouKa_HuoDeTextSaoGuang", 460, 64)
motes("Effect_ChengZhangJiJing", "Effect_ChengZhangJiJingBeiJingFX", 840, 84, 10)
motes("Effect_XiYingCaiShenBeiJing", "Animation1", 840, 330, 20)
sparkle("Effect_ChengZhangJiJingBaoXiang", "Animation1", 24)
sparkle("Effect_RenWUTuoWei", "Effect_RenWUTuoWei", 18)
counter("Effect_XiYingCaiShenNum")
lamps("Effect_NewDaZhuanPan_XuanZhuan")
chase("Effect_NewDaZhuanPan_Mask", 420, 0.6)
chase("Effect_NewDaZhuanPanXunHuan", 108, 3)
burst("Effect_ChouKaShenWuJianChuXian", "Effect_JiuGuanZhaoMuYinXiongRight")
