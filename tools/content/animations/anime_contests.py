"""Writes the animations of the contests: bow and gauges, the die, the cards."""
from anime_activities import burst, frame, motes
from anime_file import CORE, GOLD, INK, PAPER, VERMILION, Anime, wave
from anime_parts import ring, twinkles

# The value of a gauge at each of its frames 1 to 24, as in activityArrowShootView.cpp.
POWER = [1, 2, 3, 6, 10, 14, 19, 19, 29, 35, 37, 37, 36, 35, 29, 19, 19, 14, 10, 6, 3, 2, 1, 1]
ANGLE = [1, 59, 119, 181, 246, 299, 369, 299, 246, 181, 119, 59, 1, 59, 119, 181, 246, 299, 369, 295, 220, 145, 71, 1]


def thing(anime, name, picture, width, height, **look):
    return anime.part(name, picture=f"contest/{picture}.png", size=[width, height], **look)


def gauge(anime, name, **tracks):
    """A gauge that reports each of its frames to the window."""
    clip = anime.clip(name, 24 / 60, loop=True)
    clip.move("needle", **{channel: [(at / 60, *values[at - 1]) for at in range(25)] for channel, values in tracks.items()})
    for at in range(24):
        clip.event(round((at + 0.1) / 60, 4), "frame")
    anime.save()


def power():
    anime = Anime("archery_match_1")
    thing(anime, "scale", "power", 380, 34, place=[0, -14])
    anime.part("needle", box={"fill": PAPER, "border": 2, "borderColor": INK, "radius": 4}, size=[10, 48])
    gauge(anime, "lidu", place=[(-178 + 350 * value / max(POWER), -14) for value in POWER])


def angle():
    """The best angle is straight up. The needle swings past it and back."""
    anime = Anime("archery_match_2")
    thing(anime, "scale", "dial", 170, 170, place=[16, -38])
    thing(anime, "needle", "needle", 20, 150, place=[16, -38])
    gauge(anime, "fengxiang", turn=[((1 if 6 < i < 18 else -1) * 72 * (1 - value / max(ANGLE)),) for i, value in enumerate(ANGLE)])


def bow():
    anime = Anime("archery_match")
    whole = anime.part("whole")
    for side in (1, -1):
        tip = anime.part(f"tip_{side}", parent=whole, place=[-8, side * 102])
        anime.part(f"string_{side}", box={"fill": INK}, size=[2, 102], parent=tip, place=[0, -side * 51])
    thing(anime, "bow", "bow", 80, 220, parent=whole, place=[20, 0])
    thing(anime, "arrow", "arrow", 160, 24, parent=whole)

    def pull(clip, keys):
        """keys: (time, how far the string is drawn, from 0 to 1)"""
        for side in (1, -1):
            clip.move(f"tip_{side}", turn=[(at, side * 33.0 * far) for at, far in keys], scale=[(at, 1 + 0.19 * far * far) for at, far in keys])
        clip.move("arrow", place=[(at, 66 - 66.0 * far, 0) for at, far in keys])
        clip.move(whole, turn=[(0, 0)])

    # The window stops "la" at frame 26, where the arrow is on the string and the string still slack.
    pull(anime.clip("la", 0.9), [(0, 0), (0.44, 0), (0.65, 0.6), (0.9, 1)])
    aim, shoot = anime.clip("zhunbei", 1.2, loop=True), anime.clip("she", 1)
    pull(aim, [(0, 1)])
    aim.move(whole, turn=wave(1.2, -5, 3))
    pull(shoot, [(0, 1), (0.06, -0.2), (0.12, 0.12), (0.18, -0.06), (0.24, 0)])
    shoot.move("arrow", place=[(0, 0, 0), (0.2, 190, 22), (0.4, 360, 0)], turn=[(0, -6), (0.4, 6), (0.48, -2), (0.56, 3), (0.64, 1)])
    shoot.move(anime.light("hit", "corona", CORE, size=[150, 150], place=[432, 0]), fade=[(0, 0), (0.39, 0), (0.45, 1), (1, 0)])
    shoot.move(ring(anime, "ring", 60, VERMILION, place=[432, 0]), fade=[(0, 0), (0.39, 0), (0.42, 1), (1, 0)], scale=[(0.4, 0.4), (1, 2.6, "sineOut")])
    anime.save()


def die():
    """A clip for each number: the die tumbles in, bounces, and stops with that number up."""
    anime = Anime("anim_ssz_001")
    cube = anime.part("cube")
    faces = [thing(anime, f"face_{pips}", f"die_{pips}", 88, 88, parent=cube) for pips in range(1, 7)]
    turns = (0, 0.08, 0.16, 0.25, 0.35, 0.47, 0.6, 0.75)
    for pips in range(1, 7):
        clip = anime.clip(str(pips), 1.15)
        clip.move(cube, place=[(0, -230, -110), (0.2, -130, 70, "sineOut"), (0.4, -50, 0, "sineIn"), (0.55, -22, 40, "sineOut"), (0.7, -6, 0, "sineIn"),
                               (0.8, -2, 12, "sineOut"), (0.9, 0, 0, "sineIn")], turn=[(0, -720), (0.9, 0, "sineOut")], scale=[(0, 0.7), (0.2, 1.3), (0.4, 1), (0.9, 1), (1, 1.15), (1.15, 1)])
        shown = [(pips - 1 + (len(turns) - 1 - i) * 5) % 6 for i in range(len(turns))]
        for number, face in enumerate(faces):
            clip.move(face, fade=[(at, int(up == number), "jump") for at, up in zip(turns, shown)])
    anime.save()


def card_back():
    anime = Anime("Effect_DaZhuanPanBaoXiangDiPaiXunHuan")
    thing(anime, "back", "card_back", 132, 144)
    loop = anime.clip("Animation1", 2.4, loop=True)
    loop.move(anime.light("halo", "halo", GOLD, size=[130, 130]), fade=wave(2.4, 0.05, 0.4))
    twinkles(anime, loop, [(-40, 44), (42, -46)])
    anime.save()


def shuffle():
    """The nine cards are gathered, shuffled and dealt to their places in the layout turntable_cards."""
    anime = Anime("Effect_DaZhuanPanBaoXiangXiPai")
    clip = anime.clip("Animation1", 1.8)
    for i in range(9):
        x, y, side, dealt = 156 * (i % 3 - 1), 154 * (1 - i // 3), 1 if i % 2 else -1, 1.1 + 0.05 * i
        clip.move(thing(anime, f"card_{i}", "card_back", 132, 144),
                  place=[(0, x, y), (0.35, 0, 0, "backIn"), (0.5, side * (70 + 6 * i), 0), (0.65, 0, 0), (0.8, -side * (70 + 6 * i), 0), (0.95, 0, 0), (dealt, 0, 0), (dealt + 0.25, x, y, "backOut")],
                  turn=[(0.35, 0), (0.5, side * (6 + i)), (0.65, 0), (0.8, -side * (6 + i)), (0.95, 0)])
    anime.save()


def turn_over():
    anime = Anime("Effecy_DaZhuanPanBaoXiangDianKai")
    clip = anime.clip("Animation1", 0.8)
    clip.move(thing(anime, "back", "card_back", 132, 144), scale=[(0, 1, 1), (0.22, 0, 1.15, "sineIn")])
    clip.move(anime.light("flash", "corona", CORE, size=[220, 220]), fade=[(0, 0), (0.25, 1), (0.8, 0)], scale=[(0, 0.5), (0.8, 1.5, "sineOut")])
    anime.save()


power()
angle()
bow()
die()
card_back()
shuffle()
turn_over()
frame("Effecy_DaZhuanPanBaoXiangXunHuan", 132, 144)
burst("Effect_DaZhuanPanBaoXiangXiPaiBaoZha", "Animation1")
motes("Effect_FaZhanKeJiZaoJianZhuLiZiTuoWei", "Animation1", 840, 220, 16)
