"""Writes the effects of the shrine and the tavern: a glow for possible actions, and a burst for completed ones."""
from anime_file import CORE, FLAME, GOLD, JADE, Anime, circle, spin, wave
from anime_parts import ring, rising, twinkles


def shining_frame(name, width, height, color):
    """A glow around a button or icon that can be tapped."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2, loop=True)
    look = dict(box={"border": 3, "borderColor": color, "radius": 12}, size=[width + 4, height + 4])
    loop.move(anime.part("edge", **look), fade=wave(2, 0.5, 1, 2))
    loop.move(anime.part("echo", **look), fade=[(0, 0.9), (1.2, 0), (2, 0)], scale=[(0, 1, 1), (1.2, 1 + 20 / width, 1 + 20 / height, "sineOut")])
    twinkles(anime, loop, [(x * width / 2, y * height / 2) for x, y in ((-0.9, 1), (0.95, -1), (0.5, 1), (-0.6, -1))])
    anime.save()


def arrow(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 1, loop=True)
    loop.move(anime.part("arrow"), place=[(0, 0, -3), (0.5, 0, 4, "sineInOut"), (1, 0, -3, "sineInOut")])
    for part, size, place, turn in (("shaft", 22, [0, -1], 0), ("left", 16, [-4.5, 5], 45), ("right", 16, [4.5, 5], -45)):
        anime.part(part, parent="arrow", box={"fill": JADE, "radius": 2.5}, size=[5, size], place=place, turn=turn)
    anime.save()


def burst(anime, clip, at, size, name="burst", **look):
    """A flash, a ring and sparks that fly apart."""
    end = at + 0.7
    clip.move(anime.light(f"{name}_flash", "halo", CORE, size=[size * 1.4, size * 1.4], **look), fade=[(0, 0), (at, 0), (at + 0.08, 1), (end, 0)])
    clip.move(ring(anime, f"{name}_ring", size, GOLD, 4, **look), fade=[(0, 0), (at, 0), (at + 0.05, 1), (end, 0)], scale=[(at, 0.2), (end, 1.2, "sineOut")])
    for i, x, y, _ in circle(12, size * 0.6):
        reach = 1 if i % 2 else 0.7
        spark = anime.light(f"{name}_{i}", "star", CORE, size=[12 + size / 14] * 2, **look)
        clip.move(spark, place=[(at, 0, 0), (end, x * reach, y * reach, "sineOut")], fade=[(0, 0), (at, 0), (at + 0.1, 1), (end, 0)])


def glory(anime, size, **look):
    """Rays behind a portrait. Returns the two parts that turn."""
    anime.light("halo", "halo", FLAME, size=[size, size], fade=0.6, **look)
    return [anime.light(f"rays_{i}", "rays", GOLD, size=[size * scale] * 2, fade=0.55, **look) for i, scale in enumerate((1, 0.8))]


def backdrop(name):
    anime = Anime(name)
    loop = anime.clip("Animation1", 30, loop=True)
    for rays, turns in zip(glory(anime, 640), (1, -1)): loop.move(rays, turn=spin(30, turns))
    anime.save()


def level_up(name):
    anime = Anime(name)
    clip = anime.clip("XuLie", 1)
    burst(anime, clip, 0.01, 260)
    for i in range(7):
        x, start = (i - 3) * 38, 0.01 + i * 3 % 7 * 0.05
        streak = anime.light(f"streak_{i}", "halo", GOLD, size=[16, 170])
        clip.move(streak, place=[(start, x, -120), (start + 0.6, x, 150, "sineOut")], fade=[(0, 0), (start, 0), (start + 0.2, 1), (start + 0.6, 0)])
    anime.save()


def new_star(name):
    anime = Anime(name)
    clip = anime.clip("Animation1", 1.1)
    clip.move(anime.part("star", picture="mark/star.png", size=[22, 22]), scale=[(0, 6), (0.4, 1, "sineIn")], turn=[(0, -144), (0.4, 0)], fade=[(0, 0), (0.2, 1)])
    burst(anime, clip, 0.4, 70)
    anime.save()


def plaque(anime, name, text, y):
    anime.part(name, place=[0, y])
    anime.part(f"{name}_ground", parent=name, box={"fill": "#c9483a", "bottom": "#7c211b", "radius": 10, "border": 2, "borderColor": GOLD}, size=[230, 58])
    anime.part(f"{name}_text", parent=name, text=text, letters=40, color=CORE)
    return name


def words(name):
    anime = Anime(name)
    for i, (clip, text) in enumerate((("TiSheng", "@godWordsStarStep"), ("QiangHua", "@godWordsSkill"), ("ShengJi", "@godWordsLevel"))):
        anime.clip(f"Effect_{clip}ChengGongText", 1.4).move(
            plaque(anime, f"words_{i}", text, 90), scale=[(0, 1.8), (0.25, 1, "backOut")], fade=[(0, 0), (0.15, 1), (1, 1), (1.4, 0)], place=[(1, 0, 90), (1.4, 0, 130)])
    anime.clip("Effect_TianFuCHuXian", 0.9).move(anime.light("gleam", "halo", GOLD, size=[220, 110]), place=[(0, -200, 0), (0.9, 200, 0, "sineInOut")], fade=[(0, 0), (0.3, 1), (0.9, 0)])
    anime.save()


def top_level(glow, stars):
    anime = Anime(glow)
    anime.clip("Animation1", 3, loop=True).move(anime.light("glow", "halo", FLAME, size=[420, 70]), fade=wave(3, 0.2, 0.6))
    anime.save()
    anime = Anime(stars)
    rising(anime, anime.clip("Animation1", 3, loop=True), "star", 10, 390, 50, CORE, low=-25)
    anime.save()


def rare_card(name, color):
    """Light behind the portrait of a card, which is 250 points wide, and sparks in front of it."""
    anime = Anime(name + "Down")
    loop = anime.clip("Animation1", 12, loop=True)
    loop.move(anime.light("rays", "rays", color, size=[250, 250], fade=0.6), turn=spin(12, 1))
    anime.save()
    anime = Anime(name + "Up")
    rising(anime, anime.clip("Animation1", 3, loop=True), "star", 9, 220, 200, color, low=-110)
    anime.save()


def turning(name, masks, seconds=3.6, change=1.3):
    """The common general trembles in a growing light, and then the god stands in the same place."""
    coming_and_going = [(0, 0), (0.3, 1), (seconds - 0.35, 1), (seconds, 0)]
    for mask, clip in masks.items():
        anime = Anime(mask)
        anime.clip(clip, seconds).move(anime.part("night", box={"fill": "#120c0af0"}, size=[2600, 1600]), fade=coming_and_going)
        anime.save()

    anime = Anime(name)
    clip = anime.clip("Animation1", seconds)
    clip.move(anime.part("all"), fade=coming_and_going)
    clip.move(anime.part("glory", parent="all"), scale=[(0, 0.3), (change, 0.6), (change + 0.3, 1.2, "backOut")])
    for rays, turns in zip(glory(anime, 640, parent="glory"), (0.3, -0.2)): clip.move(rays, turn=spin(seconds, turns))
    clip.move(anime.part("Wujian", parent="all"), place=[(change * i / 20, (-1) ** i * i * 0.3, 0) for i in range(21)])
    clip.move(anime.part("ShenWuJian", parent="all", place=[0, 30]), scale=[(change, 1.35), (change + 0.4, 1.1, "sineOut")])
    for i, x, y, _ in circle(14, 420):
        start = 0.1 + i * 5 % 14 * 0.04
        clip.move(anime.light(f"mote_{i}", "star", CORE, size=[44, 44], parent="all"), place=[(start, x, y), (change, 0, 0, "sineIn")], fade=[(0, 0), (start, 0), (start + 0.2, 1), (change, 1), (change + 0.05, 0)])
    burst(anime, clip, change - 0.08, 760, parent="all")
    clip.move(plaque(anime, "words", "@godWordsTurned", -205), fade=[(0, 0), (change + 0.3, 0), (change + 0.6, 1), *coming_and_going[2:]])
    clip.event(change, "ChuXian", "ShenWuJian")
    anime.save()


def recruit(name, seconds=3):
    """The god steps into the light, then aside to make room for the description."""
    anime = Anime(name)
    anime.part("hero")
    anime.part("glory", parent="hero")
    rays = glory(anime, 640, parent="glory")
    anime.part("Layer5", parent="hero")
    first = None
    for side, x in (("Left", -380), ("Center", 0), ("Right", 380)):
        clip = anime.clip(f"Effect_JiuGuanZhaoMuYinXiong{side}", seconds)
        if first:
            clip.data["moves"].update({part: tracks for part, tracks in first.data["moves"].items() if part != "hero"})
        else:
            first = clip
            clip.move("glory", scale=[(0.4, 0), (0.9, 1, "backOut")])
            for part, turns in zip(rays, (0.25, -0.2)): clip.move(part, turn=[(0, 0), (seconds, 360 * turns, "sineOut")])
            clip.move("Layer5", scale=[(0, 0.3), (0.7, 1, "backOut")], fade=[(0, 0), (0.3, 1)])
            burst(anime, clip, 0.5, 560, parent="hero")
        clip.move("hero", place=[(0, x, 0), (0.6, 0, 0, "sineOut"), (1.9, 0, 0), (2.5, -270, 0, "sineInOut")])
    anime.save()


if __name__ == "__main__":
    shining_frame("Effect_HuaShenNewAnNiu", 220, 56, FLAME)
    shining_frame("Effect_TiShengNewAnNiu", 220, 56, FLAME)
    shining_frame("Effect_JiuGuangZhaoMuAnNiu", 220, 56, FLAME)
    shining_frame("Effect_JiuGuangRenWuKuang", 72, 72, FLAME)
    arrow("Effect_JingYanTiaoJianTou")
    backdrop("Effect_JiuGuangBeiJing")
    level_up("Effect_HuaShenKaPaiShengJi")
    new_star("Effect_StarZengJia")
    words("Effect_ShenWuJianUiText")
    top_level("Effect_ManJiPeiTaoGlow", "Effect_ManJiPeiTaoGlowStar")
    turning("Effect_WuJiangHuaShen", {"Effect_WuJiangHuaShenMask": "Animation1", "Effect_HuaShenKaPaiShengJiMask": "Mask"})
    shining_frame("Effect_HuaShenAnNiuXunHuan", 220, 56, GOLD)
    rare_card("Effect_ZiSeKaPaiBaoBian", "#d9b0ff")
    rare_card("Effect_JinSeKaPaiBaoBian", GOLD)
    recruit("Effect_JiuGuanZhaoMu")
