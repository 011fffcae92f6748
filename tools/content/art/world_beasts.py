"""The drawing functions for the great beasts on the world map. Each is drawn around (0, 0) and looks to the right.
`move` goes from 0, at rest, to 1, the height of its blow, and `breath` from -1 to 1."""
import math

from city_art import GOLD, INK, PAPER, dark, light, mixed

EDGE = f'stroke="{INK}" stroke-width="2.6" stroke-linejoin="round" stroke-linecap="round"'
BONE, BLOOD = "#f4ead2", "#b8322a"


def shape(way, fill, edge=EDGE): return f'<path d="{way}" fill="{fill}" {edge}/>'
def soft(way, fill, opacity): return f'<path d="{way}" fill="{fill}" fill-opacity="{opacity}"/>'
def ball(x, y, r, fill, edge=EDGE): return f'<circle cx="{x:g}" cy="{y:g}" r="{r:g}" fill="{fill}" {edge}/>'
def turned(degrees, x, y, shapes): return f'<g transform="rotate({degrees:.1f} {x} {y})">{shapes}</g>'
def shifted(x, y, shapes, size=1.0): return f'<g transform="translate({x:.1f} {y:.1f}) scale({size:g})">{shapes}</g>'


def cord(way, width, colour, more=""):
    """A thick line with an ink edge."""
    return f'<path d="{way}" fill="none" stroke="{INK}" stroke-width="{width + 5:g}" stroke-linecap="round"/><path d="{way}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-linecap="round"{more}/>'


def eye(x, y, size=1.0, colour="#ffd84a"):
    return shifted(x, y, f'<path d="M-6 1Q0 -7 7 -2Q2 4 -6 1Z" fill="{colour}" stroke="{INK}" stroke-width="1.600"/><circle cx="1.500" cy="-1.200" r="1.900" fill="{INK}"/><path d="M-9 -3Q0 -11 9 -6" fill="none" stroke="{INK}" stroke-width="3" stroke-linecap="round"/>', size)


def curls(points, colour):
    """Locks like clouds, each with its own spiral."""
    out = "".join(ball(x, y, r, colour) for x, y, r in points)
    return out + "".join(f'<path d="M{x - r * 0.5:.1f} {y + r * 0.2:.1f}a{r * 0.5:.1f} {r * 0.5:.1f} 0 1 1 {r * 0.7:.1f} {r * 0.2:.1f}a{r * 0.26:.1f} {r * 0.26:.1f} 0 1 1 {-r * 0.36:.1f} {-r * 0.16:.1f}" fill="none" stroke="{dark(colour, 0.45)}" stroke-width="1.800" stroke-linecap="round"/>' for x, y, r in points)


def flame(x, y, size, colour, degrees=0):
    return f'<g transform="translate({x:g} {y:g}) rotate({degrees:g}) scale({size:g})">' + shape("M-7 4Q-16 -8 -6 -16Q-6 -10 -2 -10Q-4 -22 6 -30Q4 -20 10 -16Q14 -22 12 -28Q22 -14 12 0Q4 10 -7 4Z", colour) + soft("M-3 1Q-8 -6 -3 -10Q0 -4 4 -14Q10 -6 6 0Q2 5 -3 1Z", light(colour, 0.55), 0.8) + "</g>"


def wing(colour, beat, size=1.0, far=False):
    """A wing spread to the upper left, with three rows of feathers."""
    colour = dark(colour, 0.22) if far else colour
    out = ""
    for i in range(7): out += f'<g transform="rotate({-14 + 14 * i + beat * (10 - i)})">' + shape("M0 6C-30 14 -62 10 -92 -6C-64 -16 -28 -14 0 -8Z", mixed(colour, PAPER, 0.05 * i)) + f'<path d="M-10 0Q-46 6 -80 -4" fill="none" stroke="{dark(colour, 0.4)}" stroke-width="1.600"/></g>'
    for i in range(5): out += f'<g transform="rotate({-8 + 18 * i + beat * 8})">' + shape("M2 6C-14 11 -32 8 -46 -3C-32 -10 -12 -10 2 -7Z", light(colour, 0.3)) + "</g>"
    return f'<g transform="scale({size:g})">{out}{ball(0, 0, 10, light(colour, 0.15))}</g>'


# ---- tigers, boars, oxen
def head(coat, belly, move, snout=1.0, horn=0, horns=1, one_horn=0, tusks=0, mane=None, stripes=None, ears=True, pale=None):
    coat = pale or coat
    out = ""
    if ears: out += shape("M-16 -22Q-24 -42 -8 -40Q0 -36 0 -26Z", coat) + soft("M-13 -25Q-17 -36 -8 -35Q-4 -32 -4 -27Z", BLOOD, 0.5)
    for i in range(horns if horn else 0):
        out += shape(f"M{2 - 12 * i} -24Q{-6 - 12 * i} {-30 - horn} {-26 - 12 * i} {-34 - horn}Q{-2 - 12 * i} {-44 - horn} {12 - 12 * i} -26Z", BONE) + f'<path d="M{-4 - 12 * i} {-34 - horn * 0.4:g}l10 -2M{-8 - 12 * i} {-34 - horn * 0.8:g}l10 -4" stroke="{INK}" stroke-width="1.500"/>'
    if one_horn: out += shape(f"M10 -25Q18 {-32 - one_horn} 36 {-38 - one_horn}Q30 -34 22 -20Z", BONE)
    jaw = 5 + 11 * move
    out += turned(jaw, -4, 4, shape(f"M-8 4L{34 + 12 * snout:.0f} 8Q{38 + 12 * snout:.0f} 16 28 20Q6 24 -8 14Z", dark(coat, 0.12)) + "".join(shape(f"M{x} 9l3 -8l4 8z", BONE, f'stroke="{INK}" stroke-width="1.200"') for x in (16, 27)))
    if move > 0.2: out += soft("M0 2L38 2L32 14L4 12Z", "#6b1a14", 1)
    out += shape(f"M-20 8C-28 -14 -14 -32 8 -30C20 -29 28 -22 32 -14L{42 + 12 * snout:.0f} -8Q{50 + 12 * snout:.0f} -2 {44 + 12 * snout:.0f} 6Q20 10 6 8Q-8 16 -20 8Z", coat)
    out += soft(f"M24 -6L{42 + 12 * snout:.0f} -5Q{47 + 12 * snout:.0f} 0 {42 + 12 * snout:.0f} 4Q26 7 16 4Z", belly, 0.9) + soft("M-16 -8C-14 -22 0 -28 12 -26C2 -22 -8 -16 -12 -4Z", light(coat, 0.45), 0.6)
    out += shape(f"M{38 + 12 * snout:.0f} -9Q{50 + 12 * snout:.0f} -10 {48 + 12 * snout:.0f} -1Q{42 + 12 * snout:.0f} 0 {38 + 12 * snout:.0f} -9Z", INK, "") + eye(16, -12, 1.1)
    out += "".join(shape(f"M{x} 5l3.500 9l3.500 -9z", BONE, f'stroke="{INK}" stroke-width="1.200"') for x in (22, 34))
    if stripes: out += f'<path d="M2 -28l3 9M10 -29l1 8M-12 -12l10 3M-14 -3l9 1" stroke="{stripes}" stroke-width="3.400" stroke-linecap="round"/>'
    if tusks: out += shape(f"M24 4Q{40 + tusks * 0.5:g} 6 {40 + tusks * 0.4:g} {-10 - tusks}Q{32 + tusks * 0.2:g} -4 18 -2Z", BONE)
    return out


def four_legged(coat, belly, move=0.0, breath=0.0, bulk=1.0, mane=None, stripes=None, tail=1, wings=None, **face):
    shade = dark(coat, 0.3)
    hind = "M-62 -50C-70 -30 -62 -22 -52 -18L-60 -6Q-64 2 -54 2H-36Q-30 -2 -38 -7L-32 -20C-22 -30 -26 -50 -40 -56Z"
    fore = "M20 -54C16 -36 22 -26 24 -14L18 -5Q16 2 26 2H44Q50 -3 42 -8L44 -22C52 -34 52 -50 44 -58Z"
    body = "M-64 -46C-68 -72 -42 -82 -18 -74C0 -70 12 -92 34 -88C58 -84 64 -56 50 -38C36 -24 4 -26 -16 -27C-42 -24 -62 -26 -64 -46Z"
    claws = lambda x: "".join(f'<path d="M{x + i * 7} 1q4 -5 5 1" fill="{BONE}" stroke="{INK}" stroke-width="1.200"/>' for i in range(3))
    out = ""
    for i in range(tail):
        spread = (i - (tail - 1) / 2) * 22
        out += turned(spread + 5 * breath - 12 * move, -60, -58, cord("M-58 -58C-82 -56 -92 -74 -82 -92", 7, coat) + flame(-82, -92, 0.95, mane or light(belly, 0.1), -18))
    if wings: out += shifted(6, -78, wing(wings, breath * 1.6 + 3 * move, 0.85, True))
    out += shifted(17, -6, shape(hind, shade)) + turned(-30 * move, 40, -50, shifted(17, -6, shape(fore, shade)))
    out += shape(body, coat) + soft("M-58 -40C-40 -30 20 -34 50 -44C44 -24 4 -26 -16 -27C-42 -24 -56 -28 -58 -40Z", belly, 0.85)
    out += soft("M-56 -58C-50 -74 -32 -76 -18 -70C0 -64 14 -84 34 -82C14 -74 2 -58 -20 -62C-36 -66 -48 -62 -56 -58Z", light(coat, 0.5), 0.55)
    if stripes: out += f'<path d="M-46 -74q4 14 -2 24M-30 -76q6 14 0 26M-14 -72q6 12 2 24M4 -76q4 12 2 22M20 -86q2 12 0 20" fill="none" stroke="{stripes}" stroke-width="5" stroke-linecap="round"/>'
    out += shape(hind, coat) + claws(-56) + turned(-52 * move, 32, -50, shape(fore, coat) + claws(24)) + soft("M-58 -46C-62 -34 -56 -26 -46 -20C-50 -32 -48 -42 -42 -52Z", light(coat, 0.4), 0.5)
    if wings: out += shifted(-2, -74, wing(wings, breath * 2 + 4 * move, 0.95))
    neck = ""
    if mane: neck = curls([(30, -92, 12), (18, -80, 12), (16, -62, 13), (26, -46, 12), (42, -38, 10), (40, -100, 11)], mane)
    skull = shifted(58, -74 + 2 * breath, head(coat, belly, move, stripes=stripes, mane=mane, **face))
    out += neck + turned(12 * move, 40, -60, skull)
    if mane: out += curls([(44, -52, 9), (40, -66, 9)], light(mane, 0.14))
    return f'<g transform="translate({16 * move:.1f} {-6 * move:.1f}) rotate({-7 * move:.1f}) scale({bulk:g} {bulk * (1 + 0.008 * breath):.3f})">{out}</g>'


# ---- serpents and dragons
def snake_head(coat, belly, horn=0, move=0.0, beard=None):
    out = ""
    if beard: out += flame(-14, -4, 0.9, beard, -80) + flame(-12, 12, 0.8, beard, -110)
    if horn: out += "".join(cord(f"M{x} -14Q{x - 14} {-20 - horn} {x - 30} {-16 - horn}M{x - 12} {-20 - horn * 0.7:g}q-2 -8 -10 -12", 3.6, c) for x, c in ((4, dark(GOLD, 0.25)), (-4, GOLD)))
    out += turned(6 + 16 * move, -6, 4, shape("M-12 4L34 8Q36 14 24 16Q4 18 -12 12Z", belly))
    out += cord("M30 8Q42 8 48 16M42 9Q50 8 54 4", 1.6, BLOOD) if not horn else ""
    out += shape("M-18 8C-24 -10 -8 -20 8 -18C20 -17 24 -10 30 -8Q44 -8 42 2Q36 8 12 7Q-4 14 -18 8Z", coat) + soft("M-14 -2C-12 -12 0 -16 10 -14C2 -10 -6 -6 -10 2Z", light(coat, 0.5), 0.6)
    out += "".join(shape(f"M{x} 5l3 8l3 -8z", BONE, f'stroke="{INK}" stroke-width="1.100"') for x in (18, 29)) + eye(10, -7, 0.95) + ball(36, -3, 1.6, INK, "")
    if horn: out += cord("M38 -4C52 -14 56 4 68 -6", 1.8, GOLD) + cord("M36 2C48 10 44 20 56 24", 1.8, GOLD)
    return out


def scales(way, width, colour): return f'<path d="{way}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-dasharray="2.500 7" stroke-opacity=".55"/>'


def serpent(coat, belly, move=0.0, breath=0.0, heads=1, horn=0, wings=None, legs=0, bulk=1.0, beard=None):
    out, reach = "", 20 * move
    for way, width in (("M-96 -34C-104 -20 -84 -6 -60 -10", 9), ("M-62 -10C-20 -2 30 14 56 -4C74 -20 44 -36 6 -34", 23), ("M6 -34C-34 -36 -62 -20 -38 -4C-16 8 34 2 40 -14", 25)):
        out += cord(way, width, coat) + scales(way, width * 0.7, dark(coat, 0.6)) + f'<path d="{way}" fill="none" stroke="{belly}" stroke-width="{width * 0.3:g}" stroke-linecap="round" transform="translate(0 {width * 0.3:g})" stroke-opacity=".9"/>'
    for i in range(legs): out += cord(f"M{-44 + 36 * i} -2q-6 10 4 16", 6, belly)
    if wings: out += shifted(-10, -56, wing(wings, breath * 2 + 4 * move, 0.72))
    if heads == 1:
        neck = f"M34 -16C6 -26 -34 -44 -22 -84C-14 -108 {14 + reach:.0f} -112 {24 + reach:.0f} {-98 + 2 * breath:.0f}"
        out += "".join(flame(x, y, 0.62, beard or BLOOD, d) for x, y, d in ((-26, -58, -70), (-28, -78, -60), (-20, -98, -35))) if horn else ""
        out += cord(neck, 24, coat) + scales(neck, 17, dark(coat, 0.6)) + f'<path d="{neck}" fill="none" stroke="{belly}" stroke-width="7" stroke-linecap="round" transform="translate(7 3)" stroke-opacity=".9"/>'
        out += shifted(34 + reach, -98 + 2 * breath + 8 * move, snake_head(coat, belly, horn, move, beard), 1.3)
    else:
        order = sorted(range(heads), key=lambda i: -abs(i - (heads - 1) / 2))
        for i in order:
            side = i - (heads - 1) / 2
            x, y = side * 22 + reach * 0.7, -112 + abs(side) * 13 + 3 * breath * (-1) ** i
            neck = f"M{4 + side * 3:.0f} -26C{side * 16 - 12:.0f} -50 {x - 18:.0f} {y + 30:.0f} {x:.0f} {y:.0f}"
            shade = dark(coat, 0.05 * abs(side))
            out += cord(neck, 11, shade) + f'<path d="{neck}" fill="none" stroke="{belly}" stroke-width="3.500" stroke-linecap="round" transform="translate(3 1)"/>' + shifted(x + 4, y, snake_head(shade, belly, 0, move), 0.62 if side > -1 else -0.62 if False else 0.62)
    return f'<g transform="scale({bulk:g})">{out}</g>'


# ---- birds
def bird(coat, belly, wings, move=0.0, breath=0.0, horn=0, sting=False, bulk=1.0):
    out, beat = "", 2.4 * breath + 4 * move
    for i, (dx, dy) in enumerate(((-58, 10), (-66, -6), (-62, -24))): out += cord(f"M-22 -52Q{dx * 0.6:.0f} {-50 + dy * 0.4:.0f} {dx - 24} {-48 + dy}", 8, (wings, light(wings, 0.3), coat)[i]) + ball(dx - 26, -48 + dy, 7, BLOOD if not sting else GOLD) + ball(dx - 26, -48 + dy, 3, GOLD, "")
    if sting: out += shape("M-84 -60L-118 -64L-86 -50Z", BONE)
    out += shifted(14, -76, turned(24, 0, 0, wing(wings, beat, 0.95, True)))
    for x in (-4, 12): out += turned(-34 * move, x, -36, cord(f"M{x} -36L{x + 4} -10L{x} 0", 4, GOLD) + cord(f"M{x} 0h13M{x} 0l9 5M{x} 0l-7 3", 2.6, GOLD))
    out += shape("M-40 -50C-34 -84 6 -92 26 -82C40 -74 38 -44 18 -34C-4 -26 -34 -32 -40 -50Z", coat) + soft("M-10 -36C8 -34 28 -46 30 -66C36 -48 24 -36 14 -33C4 -30 -4 -32 -10 -36Z", belly, 0.95)
    out += f'<path d="M-22 -46q5 5 10 0M-10 -40q5 5 10 0M2 -46q5 5 10 0M-12 -52q5 5 10 0M2 -56q5 5 10 0" fill="none" stroke="{dark(coat, 0.5)}" stroke-width="1.800"/>'
    skull = cord("M16 -74Q26 -100 40 -106", 15, coat) + flame(30, -118, 0.8, BLOOD, -40) + flame(40, -122, 0.7, GOLD, -12)
    if horn: skull += shape(f"M42 -120Q44 {-134 - horn} 58 {-140 - horn}Q56 -128 52 -116Z", BONE)
    skull += ball(44, -108, 15, coat) + shape("M54 -116Q78 -114 80 -96Q74 -92 72 -98Q62 -98 54 -100Z", GOLD) + eye(48, -110, 0.9, "#ff8a4a")
    out += turned(14 * move, 16, -74, skull) + shifted(-6, -74, wing(wings, beat, 1.05))
    return f'<g transform="translate({14 * move:.1f} {-8 + 3 * breath - 10 * move:.1f}) scale({bulk:g})">{out}</g>'


# ---- apes
def ape(coat, belly, move=0.0, breath=0.0, tusks=0, pale=None, ears=1, club=False, bulk=1.0):
    shade = dark(coat, 0.28)
    fur = lambda way: f'<path d="{way}" fill="none" stroke="{dark(coat, 0.5)}" stroke-width="2" stroke-linecap="round"/>'
    arm = "M-12 -4C-26 22 -24 44 -8 62L-14 74Q-8 84 8 80Q18 74 10 62C4 46 12 26 14 6Z"
    out = shifted(46, -96, turned(-14 - 70 * move, 0, 0, shape(arm, shade)))
    out += shape("M4 -34L8 -8Q0 2 12 3H36Q42 -4 32 -9L36 -36Z", shade) + shape("M-40 -40L-40 -10Q-48 2 -36 3H-10Q-4 -4 -14 -9L-8 -36Z", coat)
    out += shape("M-46 -34C-58 -70 -46 -118 -8 -124C30 -126 52 -100 48 -64C46 -36 26 -24 0 -24C-22 -22 -40 -22 -46 -34Z", coat) + soft("M8 -34C-6 -56 2 -92 26 -98C46 -84 46 -50 32 -36Z", belly, 0.9)
    out += soft("M-42 -60C-44 -90 -28 -112 -6 -116C-20 -100 -28 -80 -28 -56Z", light(coat, 0.45), 0.55) + fur("M-34 -50l6 9M-24 -44l6 9M-38 -68l6 9M-26 -64l5 9M-30 -84l6 8M-14 -36l6 8")
    skull = "".join(ball(-16 - 7 * i, -2 - 12 * i, 9, belly) for i in range(ears)) + ball(0, -4, 25, pale or coat) + soft("M-18 -10C-14 -24 0 -28 12 -24C2 -20 -8 -12 -12 -2Z", light(pale or coat, 0.5), 0.6)
    skull += shape(f"M-2 -12Q12 -20 26 -10Q38 {2 + 4 * move:.0f} 32 {14 + 6 * move:.0f}Q14 {24 + 8 * move:.0f} 0 12Q-8 0 -2 -12Z", belly) + eye(4, -6, 0.85) + eye(21, -6, 0.75) + f'<path d="M17 0l3 4M24 1l-1 4" stroke="{INK}" stroke-width="2.400" stroke-linecap="round"/>'
    skull += shape(f"M6 9Q18 5 30 8Q28 {16 + 8 * move:.0f} 18 {15 + 9 * move:.0f}Q10 {15 + 8 * move:.0f} 6 9Z", "#6b1a14", f'stroke="{INK}" stroke-width="1.600"') + "".join(shape(f"M{x} 8l2.500 {6 + abs(tusks)}l2.500 {-6 - abs(tusks)}z", BONE, f'stroke="{INK}" stroke-width="1.200"') for x in (9, 22))
    out += shifted(24 + 5 * move, -126 + 2 * breath, skull)
    weapon = cord("M0 72L26 10", 8, "#8a5f38") + shape("M16 26L22 -26Q36 -36 48 -22L36 32Q24 38 16 26Z", "#a87a48") + "".join(ball(x, y, 3, "#d6dcdc", f'stroke="{INK}" stroke-width="1.200"') for x, y in ((27, -18), (38, -10), (26, 4), (34, 16))) if club else ""
    return f'<g transform="translate({10 * move:.1f} 0) scale({bulk:g})">{out}' + shifted(-30, -98, turned(4 * breath - 96 * move, 0, 0, weapon + shape(arm, coat) + fur("M-12 20l3 10M-10 38l4 9M2 18l1 10"))) + "</g>"
