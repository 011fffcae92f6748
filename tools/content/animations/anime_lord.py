"""Writes the animations for a new level of the lord. The middle of all four is the middle of the screen."""
from anime_file import BRONZE, CORE, FLAME, GOLD, INK, Anime, circle, spin, wave
from anime_parts import twinkles

MEDAL, RIBBON = 176, 62  # heights above the middle


def celebration(name):
    """A board unrolls under a ribbon and a medal, and gains and gifts appear on it one after the other. The window
    fills the "Layer" parts."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 1.6)

    def appear(part, at):
        clip.move(part, fade=[(0, 0), (at, 0), (at + 0.12, 1)], scale=[(at, 1.5), (at + 0.2, 1, "sineOut")])

    board = anime.part("board", box="lacquer", size=[760, 290], place=[0, RIBBON - 145])
    clip.move(board, place=[(0.15, 0, RIBBON), (0.5, 0, RIBBON - 145, "sineOut")], scale=[(0.15, 1, 0), (0.5, 1, 1, "sineOut")])
    ribbon = anime.part("ribbon", box={"fill": "#c9483a", "bottom": "#8a261f", "radius": 10, "border": 2, "borderColor": GOLD, "shadow": 14, "shadowColor": "#00000080"},
                        size=[820, 66], place=[0, RIBBON])
    clip.move(ribbon, scale=[(0, 0, 1), (0.3, 1, 1, "sineOut")])
    medal = anime.part("medal", box={"fill": "#4a2a22", "bottom": INK, "radius": 76, "border": 5, "borderColor": GOLD, "shadow": 16, "shadowColor": "#00000090"},
                       size=[152, 152], place=[0, MEDAL])
    anime.part("medal_line", box={"radius": 64, "border": 1.5, "borderColor": BRONZE}, size=[128, 128], parent=medal)
    clip.move(medal, scale=[(0.1, 0), (0.34, 1.12, "sineOut"), (0.44, 1)])

    for i, (x, what, gain) in enumerate(((-170, "Layer9", "Layer19"), (170, "Layer10", "Layer20"))):
        line = anime.part(f"gain_{i}", box="counter", size=[300, 50], place=[x, -22])
        anime.part(what, parent=line, place=[-62, 0])
        anime.part(gain, parent=line, place=[74, 0])
        appear(line, 0.55 + 0.12 * i)
    anime.part("gifts", place=[0, -140], scale=0.84)
    for i, part in enumerate(("Layer5", "Layer29", "Layer30", "Layer32", "Layer33", "Layer39", "Layer40", "Layer41")):
        appear(anime.part(part, parent="gifts", place=[(i - 3.5) * 109, 0]), 0.85 + 0.07 * i)
    for time, event in ((0.25, "ShengJiDongHuaQiuXunHuanChuXian"), (0.4, "ShengJiTextChuXian"), (1.0, "ShengJiDongLiuGuangXunHuanChuXian")):
        clip.event(time, event)
    anime.save()


def words(name):
    """The text on the ribbon, and the level on the medal."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.8)
    clip.move(anime.part("words", text="@anime_lordLevelUp", letters=42, color=CORE, place=[0, RIBBON]), fade=[(0, 0), (0.25, 1)])
    clip.move(anime.part("Layer2", place=[0, MEDAL]), fade=[(0, 0), (0.12, 1)], scale=[(0, 2.6), (0.22, 0.92, "sineIn"), (0.32, 1)])
    flash = anime.light("flash", "corona", CORE, size=[280, 280], place=[0, MEDAL])
    clip.move(flash, fade=[(0, 0), (0.2, 0), (0.24, 1), (0.8, 0)], scale=[(0.2, 1), (0.8, 2, "sineOut")])
    anime.save()


def glory(name):
    """Light behind the medal while it is shown."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 8, loop=True)
    loop.move(anime.light("halo", "halo", FLAME, size=[520, 520], place=[0, MEDAL]), fade=wave(8, 0.6, 0.9, 3))
    for i, (size, turns) in enumerate(((640, 1 / 3), (480, -1 / 3))):
        loop.move(anime.light(f"rays_{i}", "rays", GOLD, size=[size, size], place=[0, MEDAL]), turn=spin(8, turns, 15 * i))
    twinkles(anime, loop, [(x, MEDAL + 30 + y) for i, x, y, _ in circle(7, 190, 0.55, 0.4)], size=38)
    anime.save()


def gleam(name):
    """A light runs once along the ribbon."""
    anime = Anime(name)
    sweep = anime.light("sweep", "sweep", CORE, size=[130, 62])
    anime.clip("Animation1", 1.1).move(sweep, place=[(0, -345, RIBBON), (1.1, 345, RIBBON, "sineInOut")], fade=[(0, 0), (0.25, 0.7), (0.85, 0.7), (1.1, 0)])
    anime.save()


celebration("Effect_ShengJiDongHuaZon")
words("Effect_ShengJiDongShengJiText")
glory("Effect_ShengJiDongHuaQiuXunHuan")
gleam("Effect_ShengJiDongLiuGuangXunHuan")
