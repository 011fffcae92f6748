"""Draws the soldiers' portraits: res/art/soldier/full/ID.svg, with the same brush as the generals. What they fight with stands behind the shoulder."""
import os
import random

from city_art import ART, GOLD, PAPER, RED, dark, mixed
from portraits_dress import weapon
from portraits_face import Face
from portraits_ink import Brush
from portraits_people import glow, person

COLOUR = {1: "#33506b", 2: "#8a5a34", 3: "#4f8a6b", 4: "#962a22"}  # infantry, cavalry, archers, chariots: the ground of their heads too
STEEL, WOOD, HIDE = "#c3cbcb", "#8a5a34", ["#8a5a3a", "#5c4233", "#a9794c", "#4b4644"]
HATS = ["cloth", "band", "cloth", "band", "helmet", "helmet", "brush", "brush", "plumed", "plumed"]
METAL = ["#7a5c45"] * 4 + ["#6f767a"] * 2 + ["#565b63"] * 2 + ["#8f7d52", "#a58a4c"]


def sword(brush, level):
    brush.cord("M50 120L86 14", 7, mixed(WOOD, RED, 0.4))
    brush.cord("M76 18L98 26", 5, GOLD, 1.5)
    brush.cord("M88 12L95 -12", 4.5, "#3d3a3a", 1.6)
    brush.line("M96 -15C86 -24 96 -38 104 -30C110 -24 104 -14 96 -15", 4.5, GOLD)


def halberd(brush, level): near(brush, 1)


def near(brush, arm):
    """Close enough to the face to be visible in the picture of the head."""
    brush.shapes.append(f'<g transform="translate({-24 * brush.side} 0)">')
    weapon(brush, arm)
    brush.shapes.append("</g>")


def horse(brush, level):
    hide = HIDE[level % 4]
    brush.area("M44 130C46 60 54 16 70 -10L71 -34L84 -14C98 -8 108 10 117 28C124 42 137 50 140 62C142 74 132 82 121 78C110 76 102 68 93 63C92 84 98 104 108 130Z", hide)
    brush.area("M40 126C40 50 48 6 66 -18Q78 -22 84 -10Q74 -4 72 8C60 40 58 80 62 126Z", dark(hide, 0.5))
    brush.area("M88 10Q95 4 101 12Q95 17 88 10Z", "#1d1411", 0)
    brush.line("M131 62L133 65M139 70Q130 72 124 68", 2.2, dark(hide, 0.6))
    brush.cord("M82 -6L94 62M112 22L104 70M94 24L116 26", 3, RED, 1.2)


def armoured_horse(brush, level):
    horse(brush, level)
    brush.area("M82 -12C98 -8 110 10 119 28L128 44L112 50C100 34 86 20 78 4Z", METAL[level - 1])
    brush.line("M88 2L98 -4M96 16L108 8M106 32L119 26", 1.6, dark(METAL[level - 1], 0.5))
    near(brush, 2)


def bow(brush, level):
    near(brush, 3)
    if level < 3: return
    brush.line("M-62 100L-86 20M-74 100L-98 30", 3)
    brush.area("M-82 34L-94 28L-96 6L-84 12ZM-94 44L-106 38L-108 16L-96 22Z", PAPER, 1.4)


def crossbow(brush, level):
    brush.line("M48 -20L97 16L138 -24", 1.8, PAPER)
    brush.cord("M104 130L92 -56", 9, WOOD)
    brush.cord("M46 -20Q90 -64 140 -24", 6, "#5b2f22")
    brush.cord("M88 18L108 16", 6, GOLD, 1.4)


def wheel(brush, level):
    x, y, r = 76, 52, 64
    brush.dot(x, y, r, "none", 13)
    brush.dot(x, y, r, "none", 9.5, f' stroke="{mixed(WOOD, RED, 0.25)}"')
    brush.line("".join(f"M{x} {y}L{x + dx * r * .93} {y + dy * r * .93}" for dx, dy in ((0, -1), (.5, -.866), (.866, -.5), (1, 0), (.866, .5), (-.5, -.866))), 4.5, WOOD)
    brush.dot(x, y, 13, GOLD)


def catapult(brush, level):
    brush.cord("M60 130L96 18L130 130", 8, dark(WOOD, 0.15))
    brush.cord("M120 124L74 -74", 8, WOOD)
    brush.dot(72, -86, 15 + level / 3, "#8f8d88" if level < 5 else "#c9592f")
    brush.area("M54 -78Q74 -62 90 -82L86 -66Q74 -56 60 -64Z", "#6b4630")
    brush.cord("M88 26L106 22", 6, PAPER, 1.4)


GEAR = [sword, halberd, horse, armoured_horse, bow, crossbow, wheel, catapult]


def soldier(arm, number):
    level, line = (number + 1) // 2, (number - 1) % 2
    look = random.Random(arm * 100 + number)
    colour = mixed(COLOUR[arm], "#8b7c66", 0.35 if level < 4 else 0.1)
    trim = look.choice([RED, "#d9a94c", "#e8d9b4"]) if arm != 4 else look.choice(["#d9a94c", "#2f3d46"])
    face = Face(look, look.choice(("young", "man")), skin=look.choice(("#e3b88d", "#d9a577", "#eac49c")))
    hat = "fur" if arm == 2 and level in (1, 3, 4) else HATS[level - 1]
    fine = 0 if level < 7 else 1 if level < 9 else 2
    brush = Brush()
    glow(brush)
    GEAR[arm * 2 - 2 + line](brush, level)
    metal = mixed(METAL[level - 1], COLOUR[arm], 0.28)
    clothes = ("hemp", colour, trim) if level < 3 else ("armour", colour, trim, fine, metal, RED if level == 10 else None, ("strips", "plates", "scales")[min(2, level // 4)])
    worn = metal if hat in ("helmet", "brush", "plumed") else trim if hat == "band" else dark(colour, 0.15)
    person(brush, look, face, clothes, (hat, worn, trim), look.choice(("none", "stub", "thin", "short", "goat") if face.age == "man" else ("none", "stub")))
    return brush.picture(COLOUR[arm], 240)


if __name__ == "__main__":
    os.makedirs(f"{ART}/soldier/full", exist_ok=True)
    for arm in COLOUR:
        for number in range(1, 21):
            with open(f"{ART}/soldier/full/{arm}{number:04}.svg", "w") as out: out.write(soldier(arm, number))
