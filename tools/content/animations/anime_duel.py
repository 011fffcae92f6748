"""Writes the animations of the duel and the arena, except the figures: blows, buffs, banners, the versus screen and
new ranks.

Blows and buffs are placed at a general's feet. The event "123" is the moment of the hit.
"""
import math
import os
import random

from anime_file import CORE, EMBER, FLAME, GOLD, INK, MINT, OUT, PAPER, SKY, Anime, circle, spin, wave
from anime_parts import fire, ground, orbit, rising, twinkles

CHEST, ONLY = 60, "Animation1"
FACINGS = {"chemian": 0, "beiche": 45, "beimian": 90, "zhengche": -45, "zhengmian": -90}
RED, BLUE, VIOLET = "#c9483a", "#4a7fb5", "#c08af0"


def flash(seconds, start=0.0): return [(0, 0), (start, 0), (start + 0.04, 1), (start + seconds, 0, "sineIn")]
def words(anime, name, text, letters, color=GOLD, **look): return anime.part(name, text=text, letters=letters, color=color, outline=3, outlineColor=INK, **look)


def ring(anime, name, size, color, width, **look):
    """Uses paint instead of light, because any light turns white on the pale floor."""
    return anime.part(name, box={"border": width, "borderColor": color, "radius": size / 2}, size=[size, size], **look)


def burst(anime, clip, color, name="burst", at=(0, CHEST), far=80, count=8, start=0.0, seconds=0.4, turned=0.0):
    clip.move(anime.light(f"{name}_glow", "halo", color, size=[far * 2.2, far * 2.2], place=list(at)), fade=flash(seconds, start))
    for i, x, y, _ in circle(count, far, start=turned):
        clip.move(anime.light(f"{name}_{i}", "star", CORE, size=[far / 2.4, far / 2.4]), fade=flash(seconds, start),
                  place=[(start, *at), (start + seconds, at[0] + x, at[1] + y, "exponentialOut")])


def shockwave(anime, clip, color, size, name="wave", start=0.0, seconds=0.5, inwards=False):
    shape = ring(anime, name, size, color, 8, parent=ground(anime, f"{name}_ground"))
    clip.move(shape, fade=flash(seconds, start), scale=[(start, 1 if inwards else 0.1), (start + seconds, 0.1 if inwards else 1, "sineOut")])


# ---- blows
def effect(name, seconds, make, lands=None, loop=False):
    anime = Anime(f"tournament/skill/{name}")
    clip = anime.clip(ONLY, seconds, loop)
    make(anime, clip)
    if lands: clip.event(lands, "123")
    anime.save()


def missile(name, length, color):
    anime = Anime(f"tournament/skill/{name}")
    anime.part("flight", place=[0, CHEST])
    anime.light("trail", "halo", color, size=[length * 2, length / 3], place=[-length / 2, 0], parent="flight")
    anime.part("shaft", picture="duel/arrow.png", size=[length, length / 5], parent="flight")
    for clip, degrees in FACINGS.items(): anime.clip(clip, 0.3, True).move("flight", turn=[(0, -degrees)])
    anime.save()


def stroke():
    anime = Anime("tournament/skill/stroke")
    anime.part("axis", place=[0, CHEST - 10])
    anime.part("edge", picture="duel/crescent.png", color="#fff2c8", size=[100, 140], parent="axis")
    for name, degrees in FACINGS.items():
        clip = anime.clip(name, 0.65)
        clip.move("axis", turn=[(0, -degrees)])
        clip.move("edge", fade=flash(0.33, 0.3), place=[(0.3, 30, 0), (0.6, 110, 0, "sineOut")], turn=[(0.3, -35), (0.6, 20, "sineOut")])
        clip.event(0.4, "123")
    anime.save()


def cuts(angles, color, size):
    def make(anime, clip):
        for i, angle in enumerate(angles):
            cut = anime.light(f"cut_{i}", "halo", color, size=size, place=[0, CHEST], turn=angle)
            anime.part(f"core_{i}", box={"fill": "#ffffff", "radius": 3}, size=[size[0] * 0.7, 5], parent=cut)
            clip.move(cut, fade=flash(0.3, i * 0.08), scale=[(i * 0.08, 0.2, 1), (i * 0.08 + 0.15, 1, 1, "exponentialOut")])
    return make


def falling(picture, count, width, depth, size, turn):
    def make(anime, clip):
        rng = random.Random(picture)
        for i in range(count):
            x, y, start = rng.uniform(-width, width), rng.uniform(-depth, depth), i * 0.45 / count
            clip.move(anime.part(f"thing_{i}", picture=f"duel/{picture}.png", size=size, turn=turn), place=[(start, x - 90, y + 340), (start + 0.22, x, y + 20, "sineIn")],
                      fade=[(0, 0), (start, 0), (start + 0.05, 1), (start + 0.35, 1), (start + 0.5, 0)])
        shockwave(anime, clip, "#d9b48c", 2.6 * width, start=0.22)
    return make


def thunder(anime, clip):
    clip.move(anime.part("bolt", picture="duel/bolt.png", color="#dff0ff", place=[0, 220]), fade=[(0, 1), (0.18, 1), (0.22, 0.2), (0.28, 1), (0.5, 0)], scale=[(0, 1, 1), (0.22, -1, 1, "jump")])
    burst(anime, clip, SKY, far=110)
    shockwave(anime, clip, SKY, 280)


def blaze(anime, clip):
    first = len(anime.parts)
    anime.part("all")
    for i, x in enumerate((-36, 36, 0)): fire(anime, clip, x, -8, 1.3 if x == 0 else 0.9, f"fire_{i}")
    for part in anime.parts[first + 1:]: part["parent"] = "all"
    clip.move("all", fade=[(0, 0), (0.1, 1), (1, 1), (1.4, 0)], scale=[(0, 0.4), (0.2, 1, "backOut")])


def storm(anime, clip):
    for i in range(3): shockwave(anime, clip, SKY, 1100, f"wave_{i}", i * 0.15, 0.7)
    clip.move(anime.part("whirl", picture="anime/spiral.png", color=SKY, size=[800, 800], parent=ground(anime, "floor")), turn=spin(1, 1), fade=flash(0.95))


def gathering(color, inwards):
    def make(anime, clip):
        clip.move(anime.light("rays", "rays", color, size=[300, 300], place=[0, CHEST + 20]), fade=[(0, 0), (0.5, 0.8), (1, 0)], turn=spin(1, 0.2))
        for i in range(3): shockwave(anime, clip, color, 300, f"wave_{i}", i * 0.18, inwards=inwards)
        burst(anime, clip, color, far=120, count=10, start=0.72, seconds=0.28)
    return make


def comet(color, picture=None):
    def make(anime, clip):
        clip.move(anime.light("glow", "halo", color, size=[150, 150], place=[0, CHEST]), scale=wave(0.4, 0.85, 1.1, 2))
        body = anime.part("body", picture=picture or "anime/corona.png", color="#ffffff" if picture else FLAME, size=[36, 72] if picture else [96, 96], place=[0, CHEST])
        clip.move(body, turn=spin(0.4, 1))
        if not picture: anime.light("core", "halo", CORE, size=[70, 70], place=[0, CHEST])
    return make


def hit_spark():
    anime = Anime("WD_Skill_TongYongShouJi_Dst")
    for n in range(1, 5): burst(anime, anime.clip(f"Animation{n}", 0.42), FLAME, f"spark{n}", (n * 6 - 15, CHEST + n % 2 * 14), 55 + 6 * n, 4 + n, turned=n)
    anime.save()


# ---- buffs: kind, sign and colour. Each has its own place around the general, so that several are visible at once.
# A sign that traditional Chinese writes in another way is a text key.
BUFFS = {"attack_up": (1, "勇", FLAME), "fixed": (5, "困", "#c89a5c"), "confusion": (6, "@tournament_sign_confusion", VIOLET), "silence": (7, "封", VIOLET),
         "dizzy": (8, "@tournament_sign_dizzy", CORE), "bleeding": (9, "血", "#ff5a4a"), "hurt_less": (10, "守", GOLD), "force_less": (12, "怯", "#a8b0b8"),
         "reflect": (15, "震", SKY), "skill_less": (16, "@tournament_sign_skill_less", SKY), "guard": (17, "@tournament_sign_guard", GOLD),
         "skill_points": (18, "蓄", FLAME), "suck_blood": (20, "嗜", "#ff7a9a"), "double_hurt": (21, "破", "#ff5a4a"), "move_range": (22, "疾", MINT),
         "attack_range": (23, "@tournament_sign_attack_range", MINT), "undying": (24, "死", CORE)}
HARMFUL = {5, 6, 7, 8, 9, 12, 21}


def buff(name, kind, sign, color):
    anime = Anime(f"tournament/buff/buff_{name}")
    clip = anime.clip(ONLY, 2, True)
    if name in ("dizzy", "confusion"):
        for i in range(3):
            way = [(k / 8, 30 * math.cos(k * math.pi / 4 + i * 2.1), 122 + 9 * math.sin(k * math.pi / 4 + i * 2.1)) for k in range(17)]
            clip.move(anime.light(f"star_{i}", "star", color, size=[30, 30]), place=way)
    elif name in ("hurt_less", "reflect", "skill_less", "guard"):
        clip.move(ring(anime, "shield", 132, color, 3, place=[0, 56]), fade=wave(2, 0.35, 0.8, 2))
    else:
        clip.move(ring(anime, "ring", 96, color, 5, parent=ground(anime, "floor")), scale=wave(2, 0.9, 1.05, 2))
        rising(anime, clip, "halo", 5, 70, -70 if kind in HARMFUL else 90, color, 20, 80 if kind in HARMFUL else 0)
    x = -52 if kind in HARMFUL else 52
    tag = anime.part("tag", box={"fill": INK, "radius": 14, "border": 2, "borderColor": color}, size=[28, 28])
    anime.part("sign", text=sign, letters=18, color=color, parent=tag)
    clip.move(tag, place=[(at, x, 50 + kind % 3 * 29 + y, ease) for at, y, ease in wave(2, 0, 4)])
    anime.save()

    anime = Anime(f"tournament/buff/word_{name}")
    text = words(anime, "word", "@1442010" if name == "guard" else f"@{1442000 + kind}", 34, color)
    anime.clip(ONLY, 1.2).move(text, place=[(0, 0, 120), (1.2, 0, 175, "sineOut")], fade=[(0, 0), (0.1, 1), (0.9, 1), (1.2, 0)], scale=[(0, 0.4), (0.2, 1, "backOut")])
    anime.save()


# ---- over the whole screen
def banners(name, seconds, clips):
    anime = Anime(f"Effect_LeiTaiGuoChangText_{name}")
    for clip_name, (text, color) in clips.items():
        clip, out = anime.clip(clip_name, seconds), seconds - 0.15
        band = anime.part(f"{clip_name}_band", box={"fill": color, "bottom": INK, "border": 3, "borderColor": GOLD}, size=[2000, 140], fade=0.9)
        clip.move(band, scale=[(0, 1, 0), (0.12, 1, 1, "sineOut"), (out, 1, 1), (seconds, 1, 0)])
        clip.move(words(anime, f"{clip_name}_text", text, 84, "#fbeecb"), scale=[(0, 2.4), (0.2, 1, "backOut")], fade=[(0, 0), (0.12, 1), (out, 1), (seconds, 0)])
        burst(anime, clip, GOLD, clip_name, (0, 0), 130, start=0.15)
    anime.save()


def doors():
    anime = Anime("Effect_LeiTaiGuoChang_KaiChang")
    versus, shut, opened = anime.clip("KaiChang", 2.6), anime.clip("Guang", 1.6), anime.clip("Kai", 0.5)
    for side, color in ((-1, "#8c2a22"), (1, "#2c4a70")):
        door = anime.part(f"door_{side}", box={"fill": color, "bottom": INK, "border": 4, "borderColor": GOLD}, size=[1000, 1100])
        for clip in (versus, shut): clip.move(door, place=[(0, side * 1500, 0), (0.4, side * 500, 0, "sineIn")])
        opened.move(door, place=[(0, side * 500, 0), (0.5, side * 1500, 0, "sineIn")])
    for i in range(6):
        side, place = (-1 if i < 3 else 1), i % 3
        card, x, start = anime.part(f"Layer{5 + i}"), side * (146 + 188 * place), 0.35 + 0.15 * place
        versus.move(card, place=[(start, side * 1100, 70), (start + 0.35, x, 70, "exponentialOut")])
        if place == 1:
            shut.move(card, place=[(0, side * 1300, 0), (0.4, side * 300, 0, "sineIn")], scale=[(0, 1.3)])
            opened.move(card, place=[(0, side * 300, 0), (0.5, side * 1300, 0, "sineIn")], scale=[(0, 1.3)])
    versus.move(anime.part("DuiZhenTiao01"), place=[(0.4, 0, -700), (0.8, 0, -200, "exponentialOut")])
    seal = anime.part("Layer13", box={"fill": INK, "radius": 54, "border": 4, "borderColor": GOLD}, size=[108, 108])
    words(anime, "sign", "@peripheral_versus", 68, parent=seal)
    for clip, start, y in ((versus, 1.0, 70), (shut, 0.4, 0)):
        clip.move(seal, place=[(0, 0, y)], scale=[(start, 4), (start + 0.2, 1, "sineIn")], fade=[(0, 0), (start, 0), (start + 0.15, 1)])
        burst(anime, clip, FLAME, f"clash_{y}", (0, y), 220, 12, start + 0.2, 0.6)
    anime.save()

    anime = Anime("Effect_LeiTaiGuoChang_JieWei")
    clip = anime.clip("JieWei", 0.7)
    clip.move(anime.part("flash", box={"fill": PAPER}, size=[2000, 1100]), fade=[(0, 0), (0.2, 1), (0.7, 0, "sineOut")])
    clip.event(0.2, "covered")
    anime.save()


def final_score():
    anime = Anime("Effect_LeiTaiZuiZhongDeFen")
    clip = anime.clip(ONLY, 1.3)
    clip.move(words(anime, "title", "@peripheral_final_score", 48, place=[0, 105]), fade=[(0, 0), (0.2, 1)])
    words(anime, "colon", ":", 110, place=[0, -20])
    for bone, x, start in (("LNumber", -170, 0.2), ("RNumber", 170, 0.55)):
        clip.move(anime.part(bone, place=[x, -30]), scale=[(start, 4), (start + 0.2, 1, "sineIn")], fade=[(0, 0), (start, 0), (start + 0.15, 1)])
        burst(anime, clip, FLAME, f"{bone}_burst", (x, -30), 150, start=start + 0.2, seconds=0.5)
    anime.save()


def ranks():
    leaving, coming, staying = (Anime(f"Effect_JunXian{name}") for name in ("XiaoShi", "ChuXian", "XunHuan"))
    for bone in ("LOGO1", "LOGO2", "LOGO3"): coming.part(bone)
    for rank in range(1, 9):
        clip = leaving.clip(f"Rank_{rank}", 1)
        clip.move(leaving.part(f"old_{rank}", picture=f"duel/rank/{max(rank - 1, 1)}.png"), turn=wave(0.7, -3, 3, 5), scale=[(0.7, 1), (1, 0, "backIn")])
        clip.move(leaving.light(f"glow_{rank}", "halo", CORE, size=[460, 460]), fade=[(0, 0), (0.9, 1)])
        clip = coming.clip(str(rank), 0.9)
        clip.move("LOGO1", scale=[(0, 3), (0.3, 1, "sineIn")], fade=[(0, 0), (0.2, 1)])
        for bone, start in (("LOGO2", 0.3), ("LOGO3", 0.45)): clip.move(bone, scale=[(start, 1), (start + 0.45, 2)], fade=[(0, 0), (start, 0.5, "jump"), (start + 0.45, 0)])
        burst(coming, clip, GOLD, f"burst_{rank}", (0, 0), 260, 8 + rank, 0.3, 0.6)
        clip = staying.clip(str(rank), 6, True)
        clip.move(staying.light(f"rays_{rank}", "rays", GOLD, size=[460 + 20 * rank] * 2, fade=0.35), turn=spin(6, 1))
        twinkles(staying, clip, [(x, y) for _, x, y, _ in circle(4 + rank, 140)], size=44, name=f"star_{rank}")
    numeral = Anime("Effect_JunXianNumber")
    numeral.part("Numbei", place=[0, -78])
    numeral.clip("XiaoShi", 0.7).move("Numbei", scale=[(0.35, 1), (0.7, 0, "backIn")])
    clip = numeral.clip("ChuXian", 0.7)
    clip.move("Numbei", scale=[(0, 4), (0.25, 1, "sineIn")], fade=[(0, 0), (0.2, 1)])
    burst(numeral, clip, GOLD, at=(0, -78), far=120, start=0.25)
    numeral.clip("ChangTai", 0.3).move("Numbei", scale=wave(0.3, 1, 1.1))
    for anime in (leaving, coming, staying, numeral): anime.save()


def hints():
    anime = Anime("Effect_LeiTaiSaiZhiYin")
    anime.part("hand", picture="duel/hand.png", size=[48, 60])
    ways = {"drag": [(0, 10, 20), (0.3, 10, 20), (1.5, 140, 20, "sineInOut")], "aim": [(k * 0.25, 150 * math.cos(0.9 - k * 0.3), 150 * math.sin(0.9 - k * 0.3) - 25) for k in range(7)]}
    for n, (name, way) in enumerate(ways.items(), 1):
        clip = anime.clip(f"Animation{n}", 2, True)
        clip.move("hand", place=way, fade=[(0, 0), (0.2, 1), (1.6, 1), (2, 0)])
        clip.move(words(anime, name, f"@tournament_{name}_tip", 26, PAPER, place=[0, 150]), fade=wave(2, 0.7, 1))
    anime.save()

    def frame(anime, name, size, color): return anime.part(name, box={"border": 4, "borderColor": color, "radius": 12}, size=size, light=True)

    anime = Anime("Effect_LeiTaiSaiJiNengTuBiaoXunHuan")
    anime.clip(ONLY, 1, True).move(frame(anime, "chosen", [112, 112], "#40ffff"), fade=wave(1, 0.7, 1))
    clip = anime.clip("Animation2", 1.4, True)
    orbit(anime, clip, 130, FLAME, 1.4)
    clip.move(frame(anime, "ready", [108, 108], GOLD), fade=wave(1.4, 0.4, 1))
    anime.save()
    anime = Anime("Effect_AnNiuDianJiTiShi")
    anime.clip(ONLY, 1.2, True).move(frame(anime, "pulse", [144, 68], CORE), scale=[(0, 1), (1.2, 1.2, 1.4, "sineOut")], fade=[(0, 1), (1.2, 0)])
    anime.save()


if __name__ == "__main__":
    for folder in ("skill", "buff"): os.makedirs(f"{OUT}/tournament/{folder}", exist_ok=True)
    missile("arrow", 84, PAPER)
    missile("spear", 170, FLAME)
    stroke()
    effect("fire_ball", 0.4, comet(EMBER), loop=True)
    effect("talisman", 0.4, comet(VIOLET, "duel/talisman.png"), loop=True)
    effect("slash", 0.45, cuts((35, -35), FLAME, [240, 46]), 0.05)
    effect("stab", 0.5, cuts((8, -12, 0), SKY, [220, 36]), 0.05)
    effect("fire", 1.4, blaze, 0.1)
    effect("thunder", 0.55, thunder, 0.05)
    effect("stones", 1, falling("stone", 7, 70, 25, [56, 56], 0), 0.22)
    effect("rain_of_arrows", 1, falling("arrow", 44, 440, 200, [84, 17], 75), 0.22)
    effect("storm", 1, storm, 0.1)
    effect("battle_cry", 1, gathering(FLAME, False), 0.78)
    effect("gathering_light", 1, gathering(SKY, True), 0.78)
    hit_spark()
    for name, look in BUFFS.items(): buff(name, *look)
    # The three banners at the start of a bout must fit into the pause before its first automatic round.
    banners("HuiHe", 0.95, {f"HuiHe_{n}": (f"@peripheral_bout_{n}", "#4a2a22") for n in (1, 2, 3)} | {"WoFanHuiHe": ("@tournament_own_first", RED), "DuiFanHuiHe": ("@tournament_enemy_first", BLUE)})
    banners("ZhanDouKaiShi", 0.95, {"ZhanDouKaiShi": ("@tournament_begin", RED)})
    banners("ShengLiShiBai", 1.9, {"ZhanDouShengLi": ("@peripheral_won", RED), "ZhanDouShiBai": ("@peripheral_lost", "#4a5058"), "PingJu": ("@peripheral_drawn", "#6d5230")})
    doors()
    final_score()
    ranks()
    hints()
