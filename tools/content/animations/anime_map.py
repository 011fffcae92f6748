"""Writes the animations of the world map: over castles and strongholds, at bosses, below troops. Their middle is that
of the element. A castle is about 400 points wide."""
import math
import random

from anime_file import CORE, GOLD, INK, MINT, PAPER, Anime, circle, spin, wave
from anime_parts import cloth, ground, pole, ring, rising, smoke, twinkles

ABOVE = 128  # height of titles above the middle: over the roofs of a castle


def plate(anime, clip_name, text, fill, bottom, border, letters=PAPER):
    """A title on a tablet that floats slightly."""
    anime.part(f"{clip_name}_plate", box={"fill": fill, "bottom": bottom, "radius": 7, "border": 2, "borderColor": border, "shadow": 10, "shadowColor": "#00000070"}, size=[128, 38])
    anime.part(f"{clip_name}_text", text=text, letters=25, color=letters, parent=f"{clip_name}_plate")
    return f"{clip_name}_plate"


def hover(clip, part, y, seconds=4, reach=4, **moves):
    clip.move(part, place=[(0, 0, y - reach), (seconds / 2, 0, y + reach, "sineInOut"), (seconds, 0, y - reach, "sineInOut")], **moves)


def king(name, text):
    anime = Anime(name)
    loop = anime.clip("Animation1", 8, loop=True)
    anime.light("rays", "rays", GOLD, size=[330, 330], place=[0, ABOVE + 20])
    loop.move("rays", turn=spin(8, 0.25), fade=wave(8, 0.5, 0.9, 3))
    anime.light("halo", "halo", GOLD, size=[240, 200], place=[0, ABOVE + 20])
    loop.move("halo", fade=wave(8, 0.4, 0.75, 3))
    hover(loop, anime.part("crown", picture="anime/crown.png"), ABOVE + 58, 8, 5)
    hover(loop, plate(anime, "king", text, "#7c211b", "#3c1410", GOLD, "#f6dd96"), ABOVE, 8, 4)
    twinkles(anime, loop, [(-70, ABOVE + 30), (66, ABOVE + 54), (-44, ABOVE + 88), (76, ABOVE - 6), (0, ABOVE + 104)], CORE, 28)
    anime.save()


def offices(name, sign, titles, fill, bottom, border, mote):
    """One clip for each office: its title under the sign of its kind."""
    anime = Anime(name)
    for clip_name, text in titles.items():
        clip = anime.clip(clip_name, 4, loop=True)
        glow = anime.light(f"{clip_name}_glow", "halo", border, size=[210, 150], place=[0, ABOVE + 20])
        clip.move(glow, fade=wave(4, 0.3, 0.7, 2))
        hover(clip, anime.part(f"{clip_name}_sign", picture=f"anime/{sign}.png", size=[70, 70] if sign == "swords" else [62, 51]), ABOVE + 40, 4, 5)
        hover(clip, plate(anime, clip_name, text, fill, bottom, border), ABOVE, 4, 4)
        rising(anime, clip, "star", 5, 120, 60, mote, 20, ABOVE - 6, name=f"{clip_name}_mote")
    anime.save()


def disgrace(name, titles):
    """Punishments: a crooked board under a dark cloud."""
    anime = Anime(name)
    for clip_name, text in titles.items():
        clip = anime.clip(clip_name, 4, loop=True)
        smoke(anime, clip, -22, ABOVE + 6, 0.6, INK, 0.6, 4, f"{clip_name}_smoke")
        smoke(anime, clip, 26, ABOVE + 2, 0.5, INK, 0.6, 4, f"{clip_name}_smoke_2")
        board = plate(anime, clip_name, text, "#6d675e", "#46413a", "#2b2722", "#e2dccd")
        clip.move(board, place=[(0, 0, ABOVE)], turn=[(0, -5), (2, 3, "sineInOut"), (4, -5, "sineInOut")])
    anime.save()


def shield(name):
    """A dome of light over a castle that is protected from attacks."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    anime.light("dome", "dome", "#9fd0e6", size=[400, 270], place=[0, 34])
    loop.move("dome", fade=wave(6, 0.6, 0.95, 2))
    anime.part("ground", place=[0, -64], scale=[1, 0.19])  # as flat as the dome's foot
    for i in range(2):
        ripple = ring(anime, f"ripple_{i}", 390, "#cfe8f2", 3, parent="ground")
        loop.again(ripple, i * 3, 2.8, scale=[(0, 0.96), (1, 1.14)], fade=[(0, 0), (0.2, 0.7), (1, 0)])
    rng = random.Random(6)
    for i in range(9):
        angle, far = rng.uniform(0.2, 2.9), rng.uniform(0.5, 0.96)
        glint = anime.light(f"glint_{i}", "star", "#e6f6ff", size=[26, 26], place=[round(190 * far * math.cos(angle)), round(-62 + 190 * far * math.sin(angle))])
        loop.again(glint, i * 6 / 9, 1.1, fade=[(0, 0), (0.4, 1), (1, 0)], scale=[(0, 0.3), (0.4, 1), (1, 0.4)])
    anime.save()


def jade(name):
    """The owner of the jade is visible to all: the jade floats over the castle in its own light. The part "Layer2"
    shows it."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 4, loop=True)
    anime.light("column", "beam", MINT, size=[110, 210], place=[0, 40])
    loop.move("column", fade=wave(4, 0.3, 0.6, 2))
    smoke(anime, loop, -30, -30, 0.8, "#b9e0c8", 0.6, 4)
    smoke(anime, loop, 34, -36, 0.7, "#b9e0c8", 0.6, 4, "smoke_2")
    anime.light("halo", "halo", MINT, size=[190, 190], place=[0, ABOVE])
    loop.move("halo", fade=wave(4, 0.6, 1, 2))
    hover(loop, anime.part("Layer2"), ABOVE, 4, 6)
    rising(anime, loop, "star", 7, 130, 130, "#dff5e4", 22, 20)
    anime.save()


def stronghold(name):
    """A white flag, which flies beside the owner's flag."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    pole(anime, "flag", 50, 92, 130)
    cloth(anime, loop, 52, 124, 78, 50, "#f6efdd", "#b9ad92", "@anime_stronghold", 32, swing=6, ink="#5a4630")
    anime.save()


def arrival(name):
    """A castle lands on its new place."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 2)
    ground(anime, "ground", place=[0, -50])
    anime.light("glow", "halo", GOLD, size=[620, 620], parent="ground")
    clip.move("glow", fade=[(0, 0), (0.45, 0.9, "sineIn"), (1.7, 0)])
    anime.light("beam", "beam", GOLD, size=[330, 520], place=[0, 190])
    clip.move("beam", fade=[(0, 0), (0.3, 1), (0.8, 0.8), (1.6, 0)], scale=[(0, 0.3, 1), (0.4, 1, 1, "sineOut"), (1.6, 0.7, 1)])
    for i in range(2):
        wave_ = ring(anime, f"ring_{i}", 420, CORE, 5, parent="ground")
        begin = 0.4 + i * 0.25
        clip.move(wave_, scale=[(begin, 0.4), (begin + 1, 1.5, "sineOut")], fade=[(0, 0), (begin, 0), (begin + 0.05, 1), (begin + 1, 0)])
    for i, x, y, _ in circle(12, 1, 0.5):
        puff = anime.part(f"dust_{i}", picture="anime/smoke.png", size=[120, 120], color="#dccfae")
        clip.move(puff, place=[(0.4, x * 110, -60 + y * 110), (1.8, x * 270, -50 + y * 240, "sineOut")], scale=[(0.4, 0.4), (1.8, 1.3, "sineOut")],
                  fade=[(0, 0), (0.4, 0), (0.5, 0.8), (1.8, 0)])
    anime.save()


def blows(name, clips):
    """Two strokes that hit a boss from the side of the attackers."""
    anime = Anime(name)
    for clip_name, degrees in clips.items():
        clip = anime.clip(clip_name, 0.9, loop=True)
        dx, dy = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
        for i, (tilt, begin) in enumerate(((-28, 0), (30, 0.35))):
            stroke = anime.light(f"{clip_name}_{i}", "slash", CORE if i else "#ffd0a0", size=[210, 84])
            turn = 180 - degrees + tilt  # the stroke runs away from the attackers
            clip.move(stroke, place=[(begin, dx * 70, dy * 70), (begin + 0.2, -dx * 10, -dy * 10, "sineOut")], turn=[(0, turn)],
                      scale=[(begin, 0.3, 1), (begin + 0.18, 1, 1, "sineOut")], fade=[(0, 0), (begin, 0), (begin + 0.04, 1), (begin + 0.2, 1), (begin + 0.4, 0)])
            flash = anime.light(f"{clip_name}_flash_{i}", "halo", "#ffb070", size=[150, 150])
            clip.move(flash, fade=[(0, 0), (begin + 0.1, 0), (begin + 0.16, 1), (begin + 0.45, 0)], scale=[(begin + 0.1, 0.4), (begin + 0.45, 1.1)])
        for i in range(7):
            angle = math.radians(degrees + 180 + (i - 3) * 22)
            spark = anime.light(f"{clip_name}_spark_{i}", "streak", GOLD, size=[8, 38], turn=round(90 - math.degrees(angle), 1))
            clip.move(spark, place=[(0.14, 0, 0), (0.6, 110 * math.cos(angle), 110 * math.sin(angle), "exponentialOut")], fade=[(0, 0), (0.14, 0), (0.16, 1), (0.65, 0)])
    anime.save()


king("Effect_HuangDi", "@280001")
offices("Effect_GuoWangZhanWenGuangXuLie", "swords", {"ChengXiang": "@280002", "SiTu": "@280003", "SiKong": "@280004", "SiMa": "@280005"}, "#a3382d", "#5e1a15", GOLD, "#ffb070")
offices("Effect_GuoWangZhanWuJiangXuLie", "slips", {"DaJiangJun": "@280006", "BiaoQiJiangJun": "@280007", "CheQiJiangJun": "@280008", "WeiJiangJun": "@280009"},
        "#3f735a", "#244636", GOLD, MINT)
disgrace("Effect_DeBuffTongYong", {"MaFu": "@280010", "ShanZei": "@280011", "PingMing": "@280012", "TaoBin": "@280013", "LuanDang": "@280014", "QiuFan": "@280015"})
shield("Effect_ZhuChengHuZhao")
jade("Effect_WorldMapBuildYuXiSmoken")
stronghold("Effect_WuRenZhanLin")
arrival("Effect_WorldMapBuildReborn")
blows("WJQF", {"Ce": 0, "Bei45": 45, "Bei": 90, "Zheng45": -45, "Zheng": -90})
