"""Writes the animations on voice messages in the chat, which are about 28 points wide."""
from anime_file import GOLD, Anime, circle, wave

waiting = Anime("Effect_YuYinLoading")
loop = waiting.clip("Animation1", 0.96, loop=True)
for i, (x, y, *_) in enumerate(circle(8, 11)):
    dot = waiting.part(f"dot_{i}", box={"fill": GOLD, "radius": 3}, size=[6, 6], place=[round(x, 1), round(y, 1)])
    loop.again(dot, 0.12 * i, 0.9, fade=[(0, 0), (0.1, 1), (1, 0)])
waiting.save()

playing = Anime("Effect_YuYinBoFang")
for name, side in (("Animation1", 1), ("Animation2", -1)):
    waves = playing.part(f"waves_{name}", picture="mark/speaker.png", color=GOLD)
    playing.clip(name, 0.7, loop=True).move(waves, fade=wave(0.7, 0.35, 1), scale=[(at, side * size, size, ease) for at, size, ease in wave(0.7, 0.85, 1.1)])
playing.save()
