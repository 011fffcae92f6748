"""Writes what stirs about the portraits of traps, which are 240 points wide: dust, sparks, splinters. Their middle is that of the portrait."""
from anime_file import CORE, FLAME, Anime, wave
from anime_parts import rising, smoke

DUST = "#d8c8a4"


def dusty(name, stones=0):
    """Heavy things that are about to fall."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 3.6, loop=True)
    smoke(anime, loop, -78, -74, 0.42, DUST, 0.5, 3, "left")
    smoke(anime, loop, 72, -80, 0.36, DUST, 0.45, 3, "right")
    for i in range(stones):
        pebble = anime.part(f"pebble_{i}", box={"fill": "#aaa99e", "bottom": "#77776f", "radius": 5, "border": 1, "borderColor": "#2a1814"}, size=[11, 10])
        side = -1 if i % 2 else 1
        loop.again(pebble, i * 3.6 / stones, 1.1, place=[(0, side * 20, 40), (0.35, side * 62, 6), (0.55, side * 80, 14), (1, side * 104, -76)],
                   turn=[(0, 0), (1, side * 400)], fade=[(0, 0), (0.1, 1), (0.85, 1), (1, 0)])
    anime.save()


def burning_fuses(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    anime.light("glow", "halo", FLAME, size=[120, 110], place=[-62, -52])
    loop.move("glow", fade=wave(2.4, 0.4, 0.85, 4))
    rising(anime, loop, "halo", 9, 90, 70, CORE, 11, -60, name="spark", life=0.9)
    smoke(anime, loop, -66, -50, 0.4, "#f1e6cb", 0.4, 3, "smoke")
    anime.save()


dusty("XianJingGunMu")
dusty("XianJingLuoShi", stones=4)
burning_fuses("XianJingHuoJian")
