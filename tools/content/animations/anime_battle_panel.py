"""Writes the animations of the panel over the battle maps and of its windows."""
from anime_file import CORE, FLAME, GOLD, INDIGO, INK, PAPER, VERMILION, Anime, circle, wave


def sweep(name, width, height):
    """A light that runs once along a button."""
    anime = Anime(name)
    clip = anime.clip("Animation1", 0.9)
    anime.part("rim", box={"border": 3, "borderColor": GOLD, "radius": 10}, size=[width, height], light=True)
    clip.move("rim", fade=[(0, 0), (0.15, 1), (0.9, 0)])
    anime.light("gleam", "halo", CORE, size=[90, height * 1.8])
    clip.move("gleam", place=[(0, -width / 2, 0), (0.8, width / 2, 0, "sineInOut")], fade=[(0, 0), (0.15, 0.9), (0.65, 0.9), (0.85, 0)])
    anime.save()


def streak(name):
    """The player's winning streak. The part "Number" shows its length."""
    anime, end = Anime(name), 1.8
    clip = anime.clip("Animation1", end)
    anime.light("halo", "halo", VERMILION, size=[520, 260])
    clip.move("halo", fade=[(0, 0), (0.15, 1), (1.4, 0.7), (end, 0)])
    for i, x, y, _ in circle(12, 230, 0.5):
        spark = anime.light(f"spark_{i}", "star", FLAME, size=[44, 44])
        clip.move(spark, place=[(0.2, 0, 0), (0.8, x, y, "exponentialOut")], fade=[(0, 0), (0.2, 1, "jump"), (1, 0)])
    anime.part("Number", size=[120, 100], place=[-88, 0])
    anime.part("words", text="@anime_streak", letters=84, outline=4, outlineColor=INK, color=PAPER, place=[56, 0])
    for part, start in (("Number", 0), ("words", 0.12)):
        clip.move(part, scale=[(start, 2.8), (start + 0.2, 0.94, "sineIn"), (start + 0.3, 1)], fade=[(start, 0), (start + 0.1, 1), (1.45, 1), (end, 0)])
    anime.save()


def zone_tip(name, width, height):
    """An effect around the sign of a zone: rings that close in on it, and a softly pulsing rim."""
    anime = Anime(name)
    point, breathe = anime.clip("Animation1", 1.5), anime.clip("Animation2", 1.4, loop=True)
    for part in ("ring", "rim"):
        anime.part(part, box={"border": 4, "borderColor": VERMILION, "radius": 14}, size=[width + 12, height + 12])
    point.move("ring", scale=[key for i in range(3) for key in ((i / 2, 2.4, "jump"), (i / 2 + 0.45, 1, "sineOut"))],
               fade=[key for i in range(3) for key in ((i / 2, 0, "jump"), (i / 2 + 0.3, 1))])
    breathe.move("rim", scale=wave(1.4, 1, 1.1), fade=wave(1.4, 1, 0.45))
    anime.save()


def stamps(name, clips):
    """A seal that is stamped on a report and stays there; one clip for each word."""
    anime = Anime(name)
    for clip_name, (words, color, shines) in clips.items():
        clip = anime.clip(clip_name, 1.2)
        if shines:
            rays = anime.light(f"rays_{clip_name}", "rays", GOLD, size=[300, 300])
            clip.move(rays, turn=[(0, 0), (1.2, 40, "sineOut")], scale=[(0.3, 0.3), (0.7, 1, "sineOut")], fade=[(0, 0), (0.3, 0), (0.5, 0.9)])
        seal = anime.part(f"seal_{clip_name}", box={"fill": color, "radius": 16, "border": 5, "borderColor": GOLD, "shadow": 12, "shadowColor": "#00000070"}, size=[156, 88], turn=-8)
        word = anime.part(f"word_{clip_name}", text=words, letters=58, color=PAPER, turn=-8)
        for part in (seal, word):
            clip.move(part, scale=[(0, 3.4), (0.3, 0.92, "sineIn"), (0.42, 1.04), (0.52, 1)], fade=[(0, 0), (0.2, 1)])
    anime.save()


if __name__ == "__main__":
    sweep("Effect_ZhuXianRenWuZiTiQieHuan", 260, 42)
    streak("Effect_KuaFuPoText")
    zone_tip("Effect_ZhanLueTuTiShi", 104, 40)
    stamps("Effect_KuaFuYinZhang", {"JiPo": ("@anime_broke_through", VERMILION, True), "ShiJianOver": ("@anime_time_over", INDIGO, False)})
    stamps("Effect_KuaFuZhanChangHuiHeShengLiShiBai", {"ShengLi": ("@anime_battle_won", VERMILION, True), "ShiBai": ("@anime_battle_lost", INDIGO, False)})
