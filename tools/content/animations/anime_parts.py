"""Parts that several animations share. Each function adds its parts and moves them in one clip that loops."""
import math
import random

from anime_file import BRONZE, CORE, EMBER, FLAME, GOLD, INK, PAPER, spin, wave


def ring(anime, name, size, color, width=3, **look):
    return anime.part(name, box={"border": width, "borderColor": color, "radius": size / 2}, size=[size, size], light=True, **look)


def twinkles(anime, clip, places, color=CORE, size=26, name="star"):
    """Small stars that flash one after the other."""
    seconds = clip.data["seconds"]
    for i, (x, y) in enumerate(places):
        star = anime.light(f"{name}_{i}", "star", color, size=[size, size], place=[round(x, 1), round(y, 1)])
        start = i * seconds / len(places)
        clip.again(star, start, 0.9, fade=[(0, 0), (0.4, 1), (1, 0)], scale=[(0, 0.2), (0.4, 1), (1, 0.3)], turn=[(0, 0), (1, 50)])


def orbit(anime, clip, size, color, seconds, lights=2, turns=1, name="arc"):
    """Lights that chase each other round a ring."""
    width = size * 200 / 172
    for i in range(lights):
        arc = anime.light(f"{name}_{i}", "arc", color, size=[width, width])
        clip.move(arc, turn=spin(seconds, turns, 360 * i / lights))


def ground(anime, name, **look):
    """A joint whose children lie flat on the ground, seen from above at an angle."""
    return anime.part(name, scale=[1, 0.5], **look)


def rising(anime, clip, picture, count, width, height, color, size=20, low=0.0, light=True, name="rise", life=1.8):
    """Small things that rise and fade."""
    rng, seconds = random.Random(name + picture), clip.data["seconds"]
    for i in range(count):
        x, scale = rng.uniform(-0.5, 0.5) * width, rng.uniform(0.6, 1.1)
        look = {"size": [round(size * scale), round(size * scale)]} if picture != "leaf" else {"size": [round(size * scale * 0.55), round(size * scale)]}
        mote = anime.part(f"{name}_{i}", picture=f"anime/{picture}.png", color=color, light=light, **look)
        clip.again(mote, i * seconds / count, min(life * rng.uniform(0.85, 1.15), seconds), place=[(0, x, low), (0.5, x + rng.uniform(-10, 10), low + height * 0.5), (1, x, low + height)],
                   turn=[(0, 0), (1, rng.uniform(-90, 90))], fade=[(0, 0), (0.25, 1), (0.6, 0.9), (1, 0)])


def smoke(anime, clip, x, y, size, color=INK, thick=0.5, count=4, name="smoke"):
    seconds = clip.data["seconds"]
    for i in range(count):
        puff = anime.part(f"{name}_{i}", picture="anime/smoke.png", size=[90 * size, 90 * size], color=color)
        lean = (i % 3 - 1) * 9 * size
        clip.again(puff, i * seconds / count, seconds * 0.9, place=[(0, x, y), (0.5, x + lean, y + 55 * size), (1, x + lean * 2 + 16 * size, y + 125 * size)],
                   scale=[(0, 0.35), (1, 1.25)], turn=[(0, 0), (1, 60)], fade=[(0, 0), (0.2, thick), (0.6, thick * 0.6), (1, 0)])


def fire(anime, clip, x, y, size, name="fire"):
    """Flames with their glow, embers and smoke. (x, y) is their foot."""
    seconds, rng = clip.data["seconds"], random.Random(name)
    smoke(anime, clip, x, y + 60 * size, size, name=f"{name}_smoke")
    glow = anime.light(f"{name}_glow", "halo", EMBER, size=[190 * size, 170 * size], place=[x, y + 34 * size])
    clip.move(glow, fade=wave(seconds, 0.55, 0.9, 4))
    for i, (picture, color, side, width, height) in enumerate((("tongue", EMBER, -20, 36, 84), ("tongue", EMBER, 20, 34, 76), ("flame", EMBER, 0, 62, 104),
                                                              ("tongue", FLAME, 8, 28, 74), ("flame", FLAME, -2, 42, 72), ("flame", CORE, 0, 24, 42))):
        flame = anime.part(f"{name}_{i}", picture=f"anime/{picture}.png", color=color, size=[round(width * size, 1), round(height * size, 1)])
        beats = 3 + i % 3
        keys = []
        for k in range(2 * beats + 1):  # the foot stays in place while the flame stretches
            tall = 1 if k in (0, 2 * beats) else rng.uniform(0.82, 1.2)
            keys.append((k * seconds / (2 * beats), tall))
        clip.move(flame, scale=[(at, (2.1 - tall) / 1.1, tall, "sineInOut") for at, tall in keys], turn=wave(seconds, -5, 5, beats),
                  place=[(at, x + side * size, y + height * size * tall / 2, "sineInOut") for at, tall in keys])
    for i in range(5):
        ember = anime.light(f"{name}_ember_{i}", "halo", FLAME, size=[round(11 * size, 1), round(11 * size, 1)])
        way = rng.uniform(-30, 30) * size
        clip.again(ember, i * seconds / 5, 1.3, place=[(0, x + way * 0.4, y + 40 * size), (0.5, x + way, y + 95 * size), (1, x + way * 0.5, y + 150 * size)], fade=[(0, 0), (0.1, 1), (0.7, 0.8), (1, 0)])


def cloth(anime, clip, x, y, width, height, color, dark, text=None, letters=30, name="flag", swing=7, ink=PAPER, beats=2):
    """A banner that waves `beats` times in a clip. (x, y) is the middle of the edge at the pole."""
    seconds, strips, steps = clip.data["seconds"], 12, 8 * beats

    def lift(i, k):
        return swing * max(i / strips, 0) ** 0.8 * math.sin(2 * math.pi * (beats * k / steps - i / strips * 1.1))

    def slope(i, k):
        return math.degrees(math.atan((lift(i + 0.5, k) - lift(i - 0.5, k)) / (width / strips)))

    for i in range(strips):
        wide = width / strips
        strip = anime.part(f"{name}_{i}", box={"fill": "#ffffff", "bottom": "#dedede"}, size=[round(wide + 0.8, 2), height], color=color)
        light, shade = ([int(c[k:k + 2], 16) for k in (1, 3, 5)] for c in (color, dark))
        colors = []
        for k in range(steps + 1):
            part = min(max(0.4 - slope(i + 0.5, k) / 45, 0), 1)
            colors.append((round(k * seconds / steps, 3), "#" + "".join(f"{round(a + (b - a) * part):02x}" for a, b in zip(light, shade))))
        times = [(k, round(k * seconds / steps, 3)) for k in range(steps + 1)]
        clip.move(strip, place=[(at, round(x + (i + 0.5) * wide, 1), round(y + lift(i + 0.5, k), 2)) for k, at in times], color=colors,
                  lean=[(at, round(slope(i + 0.5, k), 1)) for k, at in times])
    if text:
        sign = anime.part(f"{name}_text", text=text, letters=letters, color=ink)
        clip.move(sign, place=[(k * seconds / steps, round(x + width / 2, 1), round(y + lift(strips / 2, k), 2)) for k in range(steps + 1)],
                  lean=[(k * seconds / steps, round(slope(strips / 2, k) * 0.7, 1)) for k in range(steps + 1)])


def pole(anime, name, x, y, height):
    anime.part(f"{name}_pole", box={"fill": BRONZE, "bottom": "#5b3a1e", "radius": 2}, size=[5, height], place=[x, y])
    anime.part(f"{name}_knob", box={"fill": GOLD, "radius": 5}, size=[10, 10], place=[x, y + height / 2 + 2])
