"""Writes an animation of moving parts: res/anime/NAME.json.

src/stage/armature_file.h describes the format. Places are points from the middle, y up; times are seconds.
"""
import json
import math
import os

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../../res/anime")
GOLD, BRONZE, PAPER, VERMILION, JADE, INDIGO, INK = "#e7c67a", "#b98b4a", "#f1e6cb", "#c9483a", "#4f8a6b", "#4a7396", "#1c1512"
EMBER, FLAME, CORE, MINT, SKY = "#c9483a", "#ef9a3c", "#ffe9a8", "#8fd0b0", "#9cc4dc"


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

    def again(self, part, start, life, **tracks):
        """One thing of a stream, in a clip that loops. It exists for `life` seconds from `start` on, also across the
        end of the loop. Keys count from 0 to 1 of its life. It must be invisible at both ends, because it jumps back
        between them."""
        length = self.data["seconds"]
        start %= length
        for channel, keys in tracks.items():
            keys = [(start + at * life, *values) for at, *values in keys]
            early = [key for key in keys if key[0] <= length]
            late = [(at - length, *values) for at, *values in keys if at > length]
            if late:
                a, b = early[-1], keys[len(early)]
                way = (length - a[0]) / (b[0] - a[0])
                edge = [x + (y - x) * way for x, y in zip(a[1:], b[1:])]
                early = [(0, *edge), *late, (*early[0], "jump"), *early[1:], (length, *edge)]
            self.move(part, **{channel: early})


def wave(seconds, low, high, beats=1):
    """Keys for a value that swings softly from `low` to `high` and back, for clips that loop."""
    return [(i * seconds / (2 * beats), high if i % 2 else low, "sineInOut") for i in range(2 * beats + 1)]


def spin(seconds, turns, start=0.0):
    return [(0, start), (seconds, start + 360 * turns)]


def circle(count, far, flat=1.0, start=0.0):
    """Points on a circle around the middle, with their angles."""
    for i in range(count):
        angle = 2 * math.pi * i / count + start
        yield i, far * math.cos(angle), far * flat * math.sin(angle), angle
