"""Writes res/anime/*.json, the animations of moving parts. This file has those of dialogs and of the whole screen;
anime_buttons.py has those of buttons and bars, anime_city.py those of the maps. Each function makes a family of
effects, and the end of each file lists the animations that use it."""
import math
import random

from anime_file import BRONZE, GOLD, INK, PAPER, VERMILION, Anime, wave
from anime_parts import cloth, pole


def shine(name, color=GOLD, size=1.0, clip="Animation1"):
    """Light behind a thing: two wheels of rays that turn against each other without end."""
    anime = Anime(name)
    anime.light("halo", "halo", color, size=[300 * size, 300 * size])
    for wheel, width in (("rays", 380), ("rays_2", 300)):
        anime.light(wheel, "rays", color, size=[width * size, width * size])
    loop = anime.clip(clip, 8, loop=True)
    loop.move("halo", scale=[(0, 0.94), (2, 1.06, "sineInOut"), (4, 0.94, "sineInOut"), (6, 1.06, "sineInOut"), (8, 0.94, "sineInOut")])
    loop.move("rays", turn=[(0, 0), (8, 120)])
    loop.move("rays_2", turn=[(0, 15), (8, -105)])
    anime.save()


def fireworks(name, clips):
    """Bursts of sparks that fly out, sink and go out; one clip for each pair of colours."""
    anime = Anime(name)
    rng = random.Random(name)
    for number, (clip_name, colors) in enumerate(clips.items()):
        clip = anime.clip(clip_name, 1.9)
        flash = anime.light(f"flash_{number}", "halo", colors[0], size=[260, 260])
        clip.move(flash, scale=[(0, 0.1), (0.12, 1, "sineOut"), (0.6, 1.2)], fade=[(0, 0), (0.05, 1), (0.6, 0, "sineOut")])
        for ring, (count, reach, start) in enumerate(((20, 170, 0.04), (12, 100, 0.1))):
            for i in range(count):
                angle = 2 * math.pi * (i + ring / 2) / count + rng.uniform(-0.08, 0.08)
                far, end = reach * rng.uniform(0.86, 1.1), rng.uniform(1.3, 1.9)
                x, y = far * math.cos(angle), far * math.sin(angle)
                spark = anime.light(f"spark_{number}_{ring}_{i}", "streak" if ring == 0 else "star", colors[ring],
                                    size=[12, 74] if ring == 0 else [38, 38], turn=round(90 - math.degrees(angle), 1))
                clip.move(spark, place=[(start, 0, 0), (start + 0.55, x, y, "exponentialOut"), (end, x * 1.06, y - 46, "sineIn")],
                          scale=[(start, 0.5), (start + 0.2, 1), (end, 0.35)],
                          fade=[(0, 0), (start, 1, "jump"), (end - 0.6, 0.95), (end, 0, "sineIn")])
    anime.save()


def countdown(name, words, clip="Animation1"):
    """Large characters that fall into place on a ring of light, one each second."""
    anime = Anime(name)
    count = anime.clip(clip, len(words) + 0.3)
    anime.light("halo", "halo", VERMILION, size=[420, 420])
    anime.part("ring", box={"border": 5, "borderColor": GOLD, "radius": 110}, size=[220, 220], light=True)
    pulses = range(len(words))
    count.move("halo", fade=[key for i in pulses for key in ((i, 0), (i + 0.16, 0.9), (i + 0.95, 0.1, "sineOut"))])
    count.move("ring", scale=[key for i in pulses for key in ((i, 0.6, "jump"), (i + 0.9, 1.7, "exponentialOut"))],
               fade=[key for i in pulses for key in ((i, 1, "jump"), (i + 0.9, 0))])
    for i, word in enumerate(words):
        part = anime.part(f"word_{i}", text=word, letters=170 if len(word) == 1 else 120, outline=4, outlineColor=INK, color=PAPER)
        count.move(part, scale=[(i, 2.6), (i + 0.22, 0.94, "sineIn"), (i + 0.3, 1), (i + 0.95, 0.92)],
                   fade=[(0, 0), (i, 0), (i + 0.12, 1), (i + 0.8, 1), (i + 1, 0)])
    anime.save()


def signal(name, clip="Animation1"):
    """The sign for a poor network: arcs light up one after the other, but never all at once."""
    anime = Anime(name)
    anime.part("plate", box={"fill": "#4a2a22", "bottom": "#1c1512", "radius": 20, "border": 2, "borderColor": BRONZE, "shadow": 18, "shadowColor": "#00000080"}, size=[150, 150])
    dot = anime.part("dot", box={"fill": "#ffffff", "radius": 9}, size=[18, 18], place=[0, -40], color=GOLD)
    loop = anime.clip(clip, 2, loop=True)
    loop.move(dot, fade=[(0, 1), (1.7, 1), (2, 0.6)])
    for i, y in enumerate((-11, 12, 35), 1):
        bow = anime.part(f"bow_{i}", picture=f"anime/bow_{i}.png", place=[0, y], color=GOLD)
        loop.move(bow, fade=[(0, 0.16), (0.3 * i, 0.16), (0.3 * i + 0.15, 1), (1.6, 1), (1.8, 0.16)])
    anime.save()


def clouds(name, closing, opening):
    """Banks of cloud that come in from both sides until they cover everything, and part again."""
    anime = Anime(name)
    shut, part = anime.clip(closing, 0.8), anime.clip(opening, 0.75)
    anime.part("sheet", box={"fill": "#f1ead8", "bottom": "#d3d3c6"}, size=[1700, 1000])
    shut.move("sheet", fade=[(0, 0), (0.35, 0), (0.7, 1)])
    part.move("sheet", fade=[(0, 1), (0.3, 0)])
    banks = ((-40, 290, 1), (-380, 190, 1), (400, 150, 1.05), (-300, -30, 1), (330, -70, 1), (-430, -250, 1.1), (420, -290, 1.1), (-60, -330, 1))
    for i, (x, y, size) in enumerate(banks):
        side = -1 if x < 0 else 1  # the picture's left edge is the complete one, so it is mirrored on the right side
        bank = anime.part(f"bank_{i}", picture=f"anime/bank_{1 + i % 2}.png")
        late, away = 0.03 * i, x + side * 1150
        shut.move(bank, place=[(late, away, y - 30), (late + 0.57, x, y, "sineOut")], scale=[(0, -side * size, size)])
        part.move(bank, place=[(0.2 - late, x, y), (0.75 - late / 2, away, y - 40, "sineIn")], scale=[(0, -side * size, size)])
    for i, (x, y) in enumerate(((-260, 120), (210, -60), (40, 230), (-120, -190))):
        wisp = anime.part(f"wisp_{i}", picture="anime/wisp.png")
        side = -1 if x < 0 else 1
        shut.move(wisp, place=[(0, x + side * 1000, y), (0.8, x, y, "sineOut")])
        part.move(wisp, place=[(0, x, y), (0.75, x + side * 1000, y, "sineIn")])
    anime.save()


def title_page(name, title):
    """The first screen: a general looks out over the land. The second clip adds the game's name above, which stays."""
    anime, length = Anime(name), 16
    scene = anime.clip("Animation1", length, loop=True)
    anime.part("sky", box={"fill": "#b9c6c4", "bottom": "#f3e2c0"}, size=[1600, 740])
    scene.move("sky", fade=[(0, 1)])
    anime.part("sun_glow", picture="anime/halo.png", color="#ffd9a0", size=[620, 620], place=[-150, 60])
    scene.move("sun_glow", fade=wave(length, 0.6, 0.9, 3))
    anime.part("sun", box={"fill": "#d8563f", "bottom": "#c9483a", "radius": 70}, size=[140, 140], place=[-150, 60])
    scene.move("sun", fade=[(0, 0.92)])
    for ridge, y, drift in (("ridge_far", -20, 12), ("ridge_middle", -90, 26), ("ridge_near", -250, 44)):
        anime.part(ridge, picture=f"anime/{ridge}.png", scale=1.1)
        scene.move(ridge, place=[(at, x, y, ease) for at, x, ease in wave(length, -drift, drift)])
        mist = anime.part(f"mist_{ridge}", picture="anime/mist.png", scale=[1.7, 1.3])
        scene.again(mist, drift / 4, length * 0.95, place=[(0, -700, y - 40), (1, 620, y - 30)], fade=[(0, 0), (0.2, 0.9), (0.8, 0.9), (1, 0)])
    birds = anime.part("birds", picture="anime/birds.png", scale=0.9)
    scene.again(birds, 1, length * 0.8, place=[(0, 420, 60), (1, -560, 190)], fade=[(0, 0), (0.1, 0.8), (0.85, 0.8), (1, 0)])
    pole(anime, "banner", 226, 20, 330)
    scene.move("banner_pole", fade=[(0, 1)])
    scene.move("banner_knob", fade=[(0, 1)])
    cloth(anime, scene, 229, 118, 128, 112, "#b8322a", "#6e1d17", "@anime_banner", 66, "banner_cloth", 9, beats=8)
    anime.part("cliff", picture="anime/cliff.png", scale=[-1.05, 1.05], place=[400, -232])
    scene.move("cliff", fade=[(0, 1)])
    anime.part("shoulder", place=[352, 62])
    scene.move("shoulder", turn=[(at, angle, ease) for at, angle, ease in wave(length, -3, 9, 6)], scale=[(at, size, 0.8, ease) for at, size, ease in wave(length, 0.78, 0.94, 7)])
    anime.part("cape", picture="anime/cape.png", parent="shoulder", place=[-50, -112])
    scene.move("cape", fade=[(0, 1)])
    anime.part("general", picture="anime/general.png", scale=0.8, place=[362, -28])
    scene.move("general", fade=[(0, 1)])

    writing = anime.clip("Animation2", 2.4)
    for i, character in enumerate(title):
        x, at = -410 + i * 148, 0.2 + i * 0.28
        part = anime.part(f"title_{i}", text=character, letters=138, color=INK, outline=1.5, outlineColor="#ffffff", place=[x, 226 - 12 * (i % 2)])
        writing.move(part, fade=[(0, 0), (at, 0), (at + 0.25, 1)], scale=[(at, 1.7), (at + 0.3, 0.96, "sineIn"), (at + 0.4, 1)])
    anime.part("stamp", box={"fill": VERMILION, "bottom": "#962a22", "radius": 6, "border": 2, "borderColor": "#f0c8a8"}, size=[52, 52], place=[146, 184])
    anime.part("stamp_text", text=title[0], letters=34, color=PAPER, parent="stamp")
    writing.move("stamp", fade=[(0, 0), (1.6, 0), (1.72, 1)], scale=[(1.6, 2.2), (1.8, 1, "sineIn")], turn=[(0, -6)])
    writing.move("stamp_text", fade=[(0, 1)])
    anime.save()


def opening(name, title, clip="dz"):
    """The cut-scene for new players: dawn over the mountains, and an army on the march."""
    anime, length = Anime(name), 14
    scene = anime.clip(clip, length)
    anime.part("sky", box={"fill": "#c3cdc9", "bottom": "#ece3cc"}, size=[1600, 720])
    anime.part("dusk", box={"fill": "#7a2a20", "bottom": "#d98a4a"}, size=[1600, 720])
    scene.move("dusk", fade=[(0, 0), (8, 0), (12, 0.85, "sineInOut")])
    anime.part("sun", box={"fill": VERMILION, "radius": 62, "shadow": 40, "shadowColor": "#c9483a60"}, size=[124, 124])
    scene.move("sun", place=[(0, 210, -15), (6, 250, 190, "sineOut"), (length, 262, 205)])
    dusk = [(0, "#ffffff"), (8, "#ffffff"), (12, "#c98f7c")]
    for ridge, y, drift in (("ridge_far", 10, 30), ("ridge_middle", -60, 70)):
        anime.part(ridge, picture=f"anime/{ridge}.png")
        scene.move(ridge, place=[(0, drift, y), (length, -drift, y)], color=dusk)
    anime.part("birds", picture="anime/birds.png")
    scene.move("birds", place=[(0, -420, 120), (length, 160, 230)], scale=[(0, 1), (length, 0.6)])
    anime.part("mist", picture="anime/mist.png")
    scene.move("mist", place=[(0, -260, -60), (length, 120, -50)])
    anime.part("ridge_near", picture="anime/ridge_near.png")
    scene.move("ridge_near", place=[(0, 110, -200), (length, -110, -200)], color=dusk)
    anime.part("mist_2", picture="anime/mist.png", scale=[2, 2.4])
    scene.move("mist_2", place=[(0, 300, -170), (length, -200, -180)])
    anime.part("army", picture="anime/army.png", scale=1.15)
    step = 0.25
    marching = [(3 + i * step, -1150 + 1000 * i * step / 9, -130 + (5 if i % 2 else 0), "sineInOut") for i in range(int(10.5 / step))]
    scene.move("army", place=marching)
    anime.part("mist_3", picture="anime/mist.png", scale=[2, 1])
    scene.move("mist_3", place=[(0, -300, -260), (length, 100, -260)])
    for i, character in enumerate(title):
        part = anime.part(f"title_{i}", text=character, letters=78, color=INK, place=[-470, 268 - i * 82])
        at = 0.9 + i * 0.35
        scene.move(part, fade=[(0, 0), (at, 0), (at + 0.5, 1), (7, 1), (8, 0)], scale=[(at, 1.5), (at + 0.5, 1, "sineOut")])
    anime.part("ink", box={"fill": INK}, size=[1600, 720])
    scene.move("ink", fade=[(0, 1), (1.2, 0, "sineOut"), (length - 1, 0), (length, 1)])
    for time, event in ((2.8, "talk_1"), (6.6, "talk_2"), (10.6, "talk_3")):
        scene.event(time, event)
    anime.save()


TITLE = [f"@anime_title_{i}" for i in range(1, 5)]  # one for each character
signal("WiFi")
clouds("ZhenChaGuoChangDongHuaHeJi", closing="ZhenChaGuoChangDongHuaKai", opening="ZhenChaGuoChangDongHuaGuan")
title_page("Effect_RenWuLoading", TITLE)
opening("anim_cg", TITLE)
shine("Effect_LingQuTuBiaoBeiGuang")
fireworks("Effect_YanHua", {"Effect_YanHuaOne": (GOLD, VERMILION), "Effect_YanHuaTwo": ("#8fd0b0", GOLD)})
fireworks("Effect_QuanPingYanHua", {"Animation1": (GOLD, VERMILION)})
countdown("Effect_DaoJiShi", ["五", "四", "三", "二", "一", "@anime_battle"])
