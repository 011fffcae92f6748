"""Writes the guild war's four plans: armies that move over its strategic map, drawn 1200 x 600."""
import math

import lands_wars
from anime_file import FLAME, GOLD, INDIGO, PAPER, VERMILION, Anime

SPOTS = {element: (round((x - y) * 50 / 7), round(300 - (x + y + 1) * 25 / 7)) for _, _, x, y, element, _ in lands_wars.guild_places()}
STEP = 3.5
GATE_1, GATE_2, GATE_3, LADDER, BASE, STONES, *CAMPS = (SPOTS[place] for place in (30201, 30202, 30203, 30401, 30601, 30503, 30801, 30802, 30803, 30804, 30805))
WEST, SOUTH, YARD, COURT, INSIDE = CAMPS
# A plan's colour, and for each of its four steps where an army goes from and to.
PLANS = {"JingGongA": (VERMILION, [(WEST, GATE_1), (GATE_1, GATE_2), (GATE_2, GATE_3), (GATE_3, BASE)]),
         "JingGongB": (VERMILION, [(SOUTH, LADDER), (LADDER, YARD), (WEST, GATE_1), (YARD, GATE_2)]),
         "FangShouA": (INDIGO, [(YARD, GATE_1), (BASE, LADDER), (YARD, STONES), (INSIDE, BASE)]),
         "FangShouB": (INDIGO, [(GATE_1, YARD), (YARD, GATE_2), (COURT, GATE_3), (GATE_3, BASE)])}

anime = Anime("Effect_ZhanLvTuZhiYingDongHua")
clips = {name: anime.clip(name, 4 * STEP + 0.5) for name in PLANS}
for name, (colour, steps) in PLANS.items():
    clip = clips[name]
    for i, (start, end) in enumerate(steps):
        begin, arrival = i * STEP + 0.2, i * STEP + 2
        dots = round(math.dist(start, end) / 16)
        for n in range(dots):
            dot = anime.part(f"{name}_{i}_{n}", box={"fill": colour, "radius": 5}, size=[10, 10], place=[round(a + (b - a) * n / dots) for a, b in zip(start, end)])
            clip.move(dot, fade=[(0, 0), (begin + (arrival - begin) * n / dots, 1, "jump")])
        clash = anime.light(f"{name}_{i}_clash", "star", FLAME, size=[120, 120], place=list(end))
        clip.move(clash, fade=[(0, 0), (arrival, 1, "jump"), (arrival + 1, 0)], scale=[(arrival, 0.4), (arrival + 1, 1.4, "sineOut")])
        army = anime.part(f"{name}_{i}", box={"fill": colour, "radius": 19, "border": 3, "borderColor": GOLD}, size=[38, 38])
        word = anime.part(f"{name}_{i}_word", text="@guild_war_badge_" + ("attack" if colour == VERMILION else "defend"), letters=22, color=PAPER)
        for part in (army, word):
            clip.move(part, place=[(begin, *start), (arrival, *end)], fade=[(0, 0), (begin, 1, "jump"), ((i + 1) * STEP, 1), ((i + 1) * STEP + 0.3, 0)])
        clip.event(begin, f"QiPao0{i + 1}ChuXian", "QiPao")
        clip.event((i + 1) * STEP, f"QiPao0{i + 1}XiaoShi", "QiPao")
anime.part("QiPao", size=[760, 72], place=[0, -224])
for clip in clips.values():
    clip.move("QiPao", fade=[(0, 0)] + [key for i in range(4) for key in ((i * STEP + 0.2, 0), (i * STEP + 0.5, 1), ((i + 1) * STEP - 0.2, 1), ((i + 1) * STEP, 0))])
anime.save()
