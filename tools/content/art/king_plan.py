"""Draws the land around the throne (res/art/king/plan.svg). The window of the king war shows the palace and its four
towns on it.

It shows the land of the world map from afar: a tile is 72 wide. The palace is at (0, 0), with a town seven tiles away
at the end of each road.
"""
import math
import random

from battle_art import X, Y, paving, track
from world_scenery import DEFS, FOUR, GRASS, ONE, PATCHES, glow, on, rock_defs, save, soft

WIDE, HIGH, FOOT, SIZE = 748, 520, 245, 72 / 256
SHEET = f'x="{-WIDE / 2:g}" y="{FOOT - HIGH}" width="{WIDE}" height="{HIGH}"'
TOWNS = [(-7, 0), (7, 0), (0, -7), (0, 7)]
MOUNTAINS = [(-5, 4), (5, -4), (4, -6), (5, 7), (7, 5)]
FIELDS = [(2, -4), (3, -4), (-4, 2), (-3, 2), (4, 2), (4, 3), (-2, -4), (-4, -3), (-4, -2)]
WILD = ["copse_1", "copse_2", "copse_3", "leaves_1", "pines_2", "boulders"]


def clear(x, y):
    """Whether the tile is free: no road, no town and nothing else."""
    return min(abs(x), abs(y)) > 1 and all(math.dist((x, y), spot) > far for spots, far in (([(0, 0)], 3), (TOWNS, 2.4), (MOUNTAINS, 1.5)) for spot in spots)


def scenery():
    """The kind of thing on each tile."""
    rng = random.Random("throne")
    things = {spot: ("mountain_1", "mountain_2")[i % 2] for i, spot in enumerate(MOUNTAINS)} | {spot: f"farm_{1 + i % 4}" for i, spot in enumerate(FIELDS)}
    things |= {(-2, 3): "hamlet_2", (2, 4): "hamlet_2", (-3, -4): "hamlet_1", (3, -2): "pond"}
    for x in range(-14, 15):
        for y in range(-14, 15):
            if abs(x - y) < 12 and abs(x + y) < 16 and clear(x, y) and rng.random() < 0.8:
                things.setdefault((x, y), rng.choice(WILD if rng.random() < 0.45 else list(PATCHES)))
    return things


def ground():
    rng = random.Random("meadows")
    out = f'<rect {SHEET} fill="{GRASS}"/>'
    for _ in range(90): out += soft(rng.uniform(-380, 380), rng.uniform(-280, 250), rng.uniform(40, 130), rng.uniform(20, 60), rng.choice(("gold", "sage", "moss", "earth")))
    return out + soft(0, 0, 190, 95, "earth") + "".join(soft((x - y) * 36, (x + y) * 18, 110, 55, "earth") for x, y in TOWNS)


def write():
    things = scenery()
    shapes = {name: picture for name, (_, picture) in (ONE | FOUR).items()} | PATCHES
    defs = f'<clipPath id="sheet"><rect {SHEET} rx="8"/></clipPath>' + DEFS + rock_defs() + glow("gold", "#c9c07c", 0.5) + glow("sage", "#b3c396", 0.6) + glow("yard", "#c2ab78", 0.8)
    defs += "".join(f'<g id="{name}">{shapes[name]}</g>' for name in sorted(set(things.values())))
    roads = "".join(on(128 * i, 0, track(X, i)) + on(0, 128 * i, track(Y, i)) for i in range(-7, 8) if abs(i) > 1)
    roads += "".join(on(128 * x, 128 * y, paving(x + 5 * y)) for x in range(-2, 3) for y in range(-2, 3))
    standing = "".join(on(128 * x, 128 * y, f'<use href="#{name}"/>') for (x, y), name in sorted(things.items(), key=lambda thing: (sum(thing[0]), thing[0])))
    save("king/plan", WIDE, HIGH, FOOT, f'<g clip-path="url(#sheet)">{ground()}<g transform="scale({SIZE})">{roads}{standing}</g></g>', defs)


if __name__ == "__main__":
    write()
