#!/usr/bin/env python3
"""Writes res/anime/*.json, the animations of moving parts. Families of effects are functions; the end of this file lists who uses them.

src/stage/armature_file.h tells what stands in such a file. Places are points from the middle, y up; times are seconds.
"""
import json
import math
import os
import random

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../res/anime")
GOLD, BRONZE, PAPER, VERMILION, JADE, INDIGO, INK = "#e7c67a", "#b98b4a", "#f1e6cb", "#c9483a", "#4f8a6b", "#4a7396", "#1c1512"


class Anime:
    def __init__(self, name):
        self.name, self.parts, self.clips = name, [], {}

    def part(self, name, **look):
        self.parts.append({"name": name, **look})
        return name

    def light(self, name, picture, color=GOLD, **look):
        return self.part(name, picture=f"anime/{picture}.png", color=color, light=True, **look)

    def clip(self, name, seconds, loop=False):
        self.clips[name] = {"seconds": seconds, **({"loop": True} if loop else {}), "moves": {}, "events": []}
        return Clip(self.clips[name])

    def save(self):
        def line(value):
            return json.dumps(value, ensure_ascii=False, separators=(",", ":"))

        clips = []
        for name, clip in self.clips.items():
            moves = ",\n".join(f"  {line(part)}:{line(tracks)}" for part, tracks in clip["moves"].items())
            head = "".join(f"{line(key)}:{line(value)}," for key, value in clip.items() if key not in ("moves", "events"))
            events = f',"events":{line(clip["events"])}' if clip["events"] else ""
            clips.append(f' {line(name)}:{{{head}"moves":{{\n{moves}}}{events}}}')
        os.makedirs(OUT, exist_ok=True)
        with open(f"{OUT}/{self.name}.json", "w") as out:
            out.write('{"parts":[\n' + ",\n".join(" " + line(part) for part in self.parts) + '],\n"clips":{\n' + ",\n".join(clips) + "}}\n")


class Clip:
    def __init__(self, data):
        self.data = data

    def move(self, part, **tracks):
        """move("ring", fade=[(0, 0), (0.3, 1, "sineOut")])"""
        self.data["moves"].setdefault(part, {}).update(
            {channel: [[round(value, 3) if isinstance(value, float) else value for value in key] for key in keys]
             for channel, keys in tracks.items()})

    def event(self, time, name, *part):
        self.data["events"].append([time, name, *part])


def shine(name, color=GOLD, size=1.0, clip="Animation1"):
    """Light that stands behind something: two wheels of rays that turn against each other, for ever."""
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
    """Big characters that fall into place, one a second, on a ring of light."""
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
    """Bows that light up one after the other and never all stay: the network is poor."""
    anime = Anime(name)
    anime.part("plate", box={"fill": "#4a2a22", "bottom": "#1c1512", "radius": 20, "border": 2, "borderColor": BRONZE, "shadow": 18, "shadowColor": "#00000080"}, size=[150, 150])
    dot = anime.part("dot", box={"fill": "#ffffff", "radius": 9}, size=[18, 18], place=[0, -40], color=GOLD)
    loop = anime.clip(clip, 2, loop=True)
    loop.move(dot, fade=[(0, 1), (1.7, 1), (2, 0.6)])
    for i, y in enumerate((-11, 12, 35), 1):
        bow = anime.part(f"bow_{i}", picture=f"anime/bow_{i}.png", place=[0, y], color=GOLD)
        loop.move(bow, fade=[(0, 0.16), (0.3 * i, 0.16), (0.3 * i + 0.15, 1), (1.6, 1), (1.8, 0.16)])
    anime.save()


def opening(name, title, clip="dz"):
    """The cut-scene for new players: dawn over the mountains, and an army on the march."""
    anime, length = Anime(name), 14
    scene = anime.clip(clip, length)
    anime.part("sky", box={"fill": "#c3cdc9", "bottom": "#ece3cc"}, size=[1600, 720])
    anime.part("dusk", box={"fill": "#7a2a20", "bottom": "#d98a4a"}, size=[1600, 720])
    scene.move("dusk", fade=[(0, 0), (8, 0), (12, 0.85, "sineInOut")])
    anime.part("sun", box={"fill": VERMILION, "radius": 62, "shadow": 40, "shadowColor": "#c9483a60"}, size=[124, 124])
    scene.move("sun", place=[(0, 210, -60), (6, 250, 190, "sineOut"), (length, 262, 205)])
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
        part = anime.part(f"title_{i}", text=character, letters=84, color=INK, place=[-470, 230 - i * 92])
        at = 0.9 + i * 0.35
        scene.move(part, fade=[(0, 0), (at, 0), (at + 0.5, 1), (7, 1), (8, 0)], scale=[(at, 1.5), (at + 0.5, 1, "sineOut")])
    anime.part("ink", box={"fill": INK}, size=[1600, 720])
    scene.move("ink", fade=[(0, 1), (1.2, 0, "sineOut"), (length - 1, 0), (length, 1)])
    for time, event in ((2.8, "talk_1"), (6.6, "talk_2"), (10.6, "talk_3")):
        scene.event(time, event)
    anime.save()


signal("WiFi")
opening("anim_cg", "烽烟四起")
shine("Effect_LingQuTuBiaoBeiGuang")
fireworks("Effect_YanHua", {"Effect_YanHuaOne": (GOLD, VERMILION), "Effect_YanHuaTwo": ("#8fd0b0", GOLD)})
countdown("Effect_DaoJiShi", ["五", "四", "三", "二", "一", "开战"])
