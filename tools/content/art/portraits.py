"""Draws the portraits of all persons: res/art/general/bust/NNN.svg. The build cuts the heads out of them
(general/head, general/small).

A line of the register describes a person as history does: name, age, dress, hat, beard and other known features. The
rest of a face is derived from the number. Number 200+n is the god form of general n: the same person in golden light.
`portraits.py 61 93` draws only these.
"""
import os
import random
import sys

from city_art import ART, BRONZE, GOLD, RED, mixed
from generals import GENERALS
from portraits_dress import weapon
from portraits_face import Face
from portraits_ink import QUALITY, Brush
from portraits_people import glow, halo, person

REGISTER = """
1 old armour feathers long cape          2 man armour general short               3 grey armour helmet full
4 man armour helmet short                5 man armour general droop               6 man robe scholar three stern
7 grey robe crown goat fat               8 man robe cloth thin                    9 grey pelt scholar full
10 young armour plumed none              11 man armour cloth full                 12 man armour brush thin
13 man armour cloth goat                 14 old armour general full red           15 young armour helmet stub
16 grey armour cloth droop               17 man armour plumed short cape          18 man robe crown three
19 man pelt crown short fat              20 man robe scholar goat gaunt           21 grey court king long
22 young armour band none                23 man court king droop stern            24 man robe queen none woman
25 young armour fur thin                 26 man armour cloth stub fat             27 man armour general goat
28 child robe buns none                  29 man hemp straw three tan              30 man hemp band full giant tan
31 man robe tall three gaunt sad pale    32 grey armour helmet full cape stern    33 man pelt tall goat
34 man armour helmet long                35 man armour band short                 36 man armour brush droop
37 grey armour cloth full                38 man armour feathers short tan         39 young armour helmet stub
40 old robe tall long                    41 grey robe tall full fat               42 man robe cloth thin gaunt
43 old robe crown long gaunt             44 young robe tall none pale             45 man court king thin fat
46 young robe side none woman            47 young robe crown thin gaunt           48 grey hemp cloth goat tan
49 man hemp knot short tan stern         50 man armour feathers three cape        51 man hemp band full dark gaunt
52 man armour bald stub tan              53 man robe crown goat                   54 grey armour helmet full
55 old armour general long               56 young armour plumed none pale         57 man armour fur droop
58 man robe scholar three                59 man pelt fur short tan                60 young pelt crown none pale
61 grey robe scholar three               62 man robe cloth short stern            63 grey armour brush long
64 man armour brush droop cape stern     65 young hemp band stub stern            66 young pelt crown thin
67 man hemp cloth full giant fat         68 old hemp cloth long                   69 man robe scholar thin gaunt
70 young robe crown goat gaunt           71 man armour brush full tan             72 man robe knot droop gaunt
73 man armour general three              74 grey armour cloth short               75 old robe scholar long
76 old armour helmet long                77 grey armour brush full                78 young armour fur short
79 young robe crown none sad             80 man armour cloth stub tan             81 man hemp straw three
82 man hemp loose full dark gaunt stern  83 old robe scholar short fat            84 old pelt crown long
85 man armour crown thin                 86 man hemp loose none blind             87 man armour plumed droop fat
88 young hemp plain none woman           89 man armour helmet short cape stern    90 young armour band none
91 young robe high none woman            92 man robe bald short                   93 young robe band stub stern pale
94 man armour helmet full                95 man armour general droop              96 man pelt crown goat pale
97 man armour brush thin cape            98 man armour cloth short                99 man robe scholar three pale
100 man hemp cloth thin tan              101 man armour crown three cape          102 man armour fur short tan
103 young robe knot goat                 104 man armour plain none woman tan stern
105 young armour feathers short cape     106 old armour helmet long cape giant    107 young hemp straw goat
108 man armour general short             109 grey robe scholar droop              110 man robe cloth thin pale chair
111 old hemp loose long gaunt            112 man armour helmet short              113 young armour cloth stub
114 man armour band droop                115 man robe scholar thin                116 young armour helmet none
117 man hemp cloth short tan             118 grey robe scholar goat               119 man armour fur full
120 young robe knot thin                 121 man hemp straw full tan              122 old hemp cloth long
123 young hemp plain none woman          124 man armour brush droop               125 man armour cloth full fat
126 grey hemp knot three                 127 grey pelt crown short                128 young robe side none woman
129 man armour general goat              130 man hemp band stub tan               131 man robe cloth goat
132 grey armour cloth full               133 young armour band thin               134 man robe tall short
135 old robe knot goat gaunt             136 man armour plumed three              137 young hemp cloth none tan
138 man hemp bald full tan fat           139 young robe queen none woman          140 man pelt fur droop
141 young armour general none            142 man robe crown thin                  143 young armour crown none cape lord
"""
COUNTRY = {  # robes, then trimmings
    1: (["#35313b", "#4a3036", "#3d3a4a", "#54433a"], [RED, "#a5462f", "#8f8a86", "#c08a3e"]),
    2: (["#a83a2f", "#8e2f3a", "#b9603a", "#7a3a4f"], ["#2d2730", "#e0b45c", "#3f5f58", "#efdcb4"]),
    3: (["#37666a", "#4a7355", "#3f5f78", "#6f7f4f"], ["#e8d9b4", "#b98b4a", "#7c3b34", "#2f3d46"]),
    4: (["#6a4f86", "#7d4a6a", "#44618c", "#59708a"], ["#f0e2c4", "#d9a94c", "#35405c", "#a34a3c"]),
    0: (["#7b6a4f", "#5d6b62", "#7a5648", "#56606e"], ["#d8c7a0", "#3d3a3a", "#8e3d30", "#b98b4a"]),
}
SKIN = {"pale": "#f6dcc0", "tan": "#d9a577", "dark": "#b98560", "red": "#e8ac88"}
METAL = {1: ["#4d5057", "#5f5048", "#6b6f78"], 2: ["#8a6a3c", "#7d3f34", "#6a665f"], 3: ["#6b7a80", "#55696a", "#8a7350"], 4: ["#7d8a96", "#57617c", "#8d7d66"], 0: ["#6a665f", "#7a5c45"]}


def chair(brush):
    for x in (-112, 112): brush.cord(f"M{x} 194L{x} 54", 9, "#7b5334")
    brush.cord("M-124 60Q0 34 124 60", 10, "#8f6440")


def portrait(number):
    n, god = number % 200, number > 200
    _, age, dress, hat, whiskers, *known = PEOPLE[n]
    look = random.Random(n * 7919)
    entry = GENERALS.get(n)
    country, quality = (entry.country, 6 if god else entry.quality) if entry else (0, 5 if "lord" in known else 2)
    robes, trims = COUNTRY[country]
    colour, trim = look.choice(robes), look.choice(trims)
    if "lord" in known: colour, trim = "#33506b", RED
    if quality <= 2: colour = mixed(colour, "#8b7c66", 0.3)
    fine = 2 if quality >= 5 else 1 if quality >= 3 else 0
    woman = "woman" in known
    brow = next((b for word, b in (("stern", "sword"), ("sad", "sad"), ("old", "bushy")) if word in known or word == age), None)
    skin = next((SKIN[word] for word in known if word in SKIN), None)
    face = Face(look, age, woman, 1.0 if "fat" in known else 0, skin, "blind" if "blind" in known else "calm", brow, "gaunt" in known)

    iron = look.choice(METAL[country])
    metal = mixed(iron, GOLD, 0.5 if god else 0.12)
    clothes = (dress, colour, trim, fine)
    if dress == "armour":
        clothes += mixed(iron, GOLD, 0.45) if god else iron, mixed(colour, RED, 0.35) if "cape" in known else None, look.choice(("plates", "scales", "strips"))
    worn = {"helmet": metal, "plumed": metal, "brush": metal, "cloth": mixed(colour, look.choice(["#2b2a33", "#8a6a4a", "#e8dcc0"]), 0.45), "band": trim,
            "fur": colour, "knot": colour, "crown": colour, "buns": colour}.get(hat, trim if woman else mixed("#2b2a33", colour, 0.12 if country == 1 else 0.5))
    edge = {"knot": BRONZE, "crown": GOLD if quality >= 4 else "#b9c4b4", "plain": BRONZE}.get(hat, trim if trim not in ("#2d2730", "#2f3d46", "#35405c") else BRONZE)

    brush = Brush(look.choice((1, 1, -1)))
    if god: halo(brush)
    else: glow(brush)
    if "chair" in known: chair(brush)
    if dress == "armour" and entry and quality > 2 and hat not in ("feathers", "plumed"):
        brush.shapes.append('<g class="weapon">')
        weapon(brush, entry.arm)
        brush.shapes.append("</g>")
    giant = "giant" in known
    if giant: brush.shapes.append('<g transform="scale(.9)">')  # makes room for the broad shoulders
    person(brush, look, face, clothes, (hat, worn, GOLD if god and hat != "helmet" else edge), whiskers,
           0.84 if woman or age == "child" else 1.12 if giant else 1)
    if giant: brush.shapes.append("</g>")
    return brush.picture(QUALITY[quality - 1])


PEOPLE = {}
for _line in REGISTER.split("\n"):
    _words = []
    for _word in [*_line.split(), "0"]:
        if _word.isdigit():
            if _words: PEOPLE[int(_words[0])] = _words
            _words = []
        _words.append(_word)
assert list(PEOPLE) == list(range(1, 144))


if __name__ == "__main__":
    wanted = [int(n) for n in sys.argv[1:]] or [*PEOPLE, *(200 + n for n, general in GENERALS.items() if general.quality == 5)]
    os.makedirs(f"{ART}/general/bust", exist_ok=True)
    for number in wanted:
        with open(f"{ART}/general/bust/{number:03}.svg", "w") as out: out.write(portrait(number))
