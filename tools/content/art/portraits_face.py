"""Faces, hair and beards."""
from portraits_ink import dark, light, mixed

HAIR = {"child": "#2b2322", "young": "#2b2322", "man": "#2e2624", "grey": "#7d766f", "old": "#ddd8cc"}

EYES = (-24, -1, .88), (13, 1, 1.05)  # position, side of the outer corner, size


class Face:
    """The measures of a head. `look` draws the numbers that aren't set."""

    def __init__(self, look, age="man", woman=False, fat=0.0, skin=None, eyes="calm", brow=None, gaunt=False):
        draw = look.uniform
        self.age, self.woman, self.eyes, self.gaunt = age, woman, eyes, gaunt
        self.wide = (38.5 if woman else draw(39.5, 44.5)) + 5 * fat + 2 * (age == "child") - 2 * gaunt
        self.jaw = (0.62 if woman else draw(0.70, 0.92)) + 0.14 * fat - 0.08 * gaunt
        self.chin = (53 if woman else 48 if age == "child" else draw(55, 63)) + 2 * fat
        self.eye_high = draw(7, 8.2) if woman or age == "child" else draw(5.4, 7.2) - 0.7 * (age == "old")
        self.eye_wide = draw(10, 11.4) + 0.8 * woman
        self.tilt = draw(1, 4.5) if age != "old" else draw(-1, 1.5)
        self.brow = brow or ("thin" if woman else "soft" if age == "child" else look.choice(["sword", "straight", "arched", "heavy"]))
        self.brow_lift = draw(-1.5, 1.5)
        self.nose, self.nose_wide = draw(19, 24), draw(0, 3.5) + 2 * fat
        self.mouth = draw(9.5, 12.5) if not woman else 8
        self.skin = skin or ("#f6dcc2" if woman else look.choice(["#efcfa9", "#eac49c", "#e3b88d", "#f1d3b2"]))
        self.hair = HAIR[age]


def ear(brush, face):
    w = face.wide
    brush.area(f"M{w * .94} -8C{w * 1.2} -19 {w * 1.3} 2 {w * 1.16} 17C{w * 1.12} 27 {w * .96} 27 {w * .92} 14Z", dark(face.skin, 0.12))
    brush.line(f"M{w * 1.12} -5C{w * 1.16} 4 {w * 1.08} 8 {w * 1.06} 14", 1.4, dark(face.skin, 0.5))


def outline(face):
    w, jaw, chin = face.wide, face.wide * face.jaw, face.chin
    hollow = 3 if face.gaunt else 0
    return (f"M{-w * .9} -34C{-w} -20 {-w * .93} -8 {-w * .95} 4C{-w * .97 + hollow} 20 {-jaw * 1.12 + hollow} 32 {-jaw * .86 - 3} {chin * .72}"
            f"C{-jaw * .7 - 3} {chin * .92} -16 {chin} -5 {chin}C9 {chin} {jaw * .6} {chin * .94} {jaw * .9} {chin * .68}"
            f"C{jaw * 1.12 - hollow} {chin * .5} {w - hollow} 22 {w} 0C{w} -20 {w * .96} -30 {w * .86} -42C{w * .5} -64 {-w * .5} -64 {-w * .9} -34Z")


def _eyes(brush, face):
    high, tilt = face.eye_high, face.tilt
    whites = lids = creases = bags = ""
    for x, side, size in EYES:
        half = face.eye_wide * size
        inner, outer = x - side * half, x + side * half
        if face.eyes == "blind":
            lids += f"M{inner} 1Q{x} 6 {outer} {1 - tilt * .4}"
            continue
        top = f"M{inner} 2.5C{inner + side * half * .5} {-high} {outer - side * half * .7} {-high} {outer} {.5 - tilt}"
        whites += f"{top}Q{x + side * 2} {high * .95} {inner} 2.5Z"
        lids += f"{top}L{outer + side * 2.5} {-.8 - tilt * 1.3}"
        creases += f"M{inner + side * 2} {-high * .8 - 2}Q{x} {-high - 4.5} {outer} {-high * .6 - 3 - tilt}"
        bags += f"M{inner + side * 3} {high + 3}Q{x} {high + 6} {outer} {high + 1}"
    if whites:
        brush.area(whites, "#fbf3e4", 0)
        iris, tall = 3.8 + 0.9 * (face.woman or face.age == "child"), high * .66
        ball = "".join(f"M{x - .6} {-high * .18 - tilt * .2 - tall}Q{x - .6 + iris * 1.9} {-high * .18 - tilt * .2} {x - .6} {-high * .18 - tilt * .2 + tall}Q{x - .6 - iris * 1.9} {-high * .18 - tilt * .2} {x - .6} {-high * .18 - tilt * .2 - tall}Z" for x, *_ in EYES)
        brush.area(ball, "#2a1a14", 0)
        brush.line("".join(f"M{x - 1.7} {-high * .36}L{x - 1.6} {-high * .36}" for x, *_ in EYES), 2.3, "#fff")
    brush.line(lids, 2.5)
    if face.woman or face.age in ("young", "child"): brush.line(creases, 1, dark(face.skin, 0.45))
    if face.age in ("grey", "old"): brush.line(bags, 1.2, dark(face.skin, 0.35))


def _brows(brush, face):
    shapes = {"sword": (1, -5, -6.5, 4.6), "straight": (0, -2.5, -1.5, 4.2), "arched": (1, -7, -1, 3.6), "heavy": (1.5, -5.5, -3, 6.4), "thin": (0, -5.5, -1, 2.2),
              "soft": (0, -4, 0, 2.8), "bushy": (1, -6, 5, 8), "sad": (-4, -4, 2, 4)}
    inner, peak, tail, thick = shapes[face.brow]
    hairs, y = "", -14.5 + face.brow_lift
    for x, side, size in EYES:
        half = face.eye_wide * size
        a, m, b = x - side * (half + .5), x + side * half * .4, x + side * (half * 1.45 + 1)
        hairs += f"M{a} {y + inner}Q{m} {y + peak} {b} {y + tail}Q{m} {y + peak + thick * 1.5} {a + side} {y + inner + thick}Z"
    brush.area(hairs, face.hair, 1 if face.age == "old" else 0)


def features(brush, face):
    skin, line = face.skin, dark(face.skin, 0.62)
    if face.woman or face.age in ("child", "young"):
        for x in (-26, 20): brush.dot(x, 18, 8, "#d9705c", 0, f' fill-opacity="{.16 if face.woman or face.age == "child" else .08}"')
    n, wing = face.nose, 1 + face.nose_wide
    brush.shade(f"M-5 -8C-6 4 -9 {n - 6} -10 {n}L-8 {n + 5}Q{wing + 4} {n + 4} {wing + 1} {n - 4}Q-3 {n - 8} -5 -8Z", 0.3, dark(skin, 0.35))
    brush.line(f"M-13 -5C-13 4 -16 {n - 8} -17.5 {n - 1}C-18 {n + 4} -12 {n + 5} -8.5 {n + 4}", 1.8, line)
    brush.line(f"M{wing} {n - 5}C{wing + 4} {n - 1} {wing + 2} {n + 4} {wing - 3} {n + 3}", 1.8, line)
    _eyes(brush, face)
    _brows(brush, face)
    if face.age == "old" or face.age == "grey":
        brush.line(f"M-22 {n + 3}Q-28 {n + 9} -27 {n + 16}M{wing + 6} {n + 2}Q{wing + 14} {n + 8} {wing + 13} {n + 17}", 1.4, dark(skin, 0.4))
        if face.age == "old": brush.line("M-24 -31Q-6 -35 16 -31M-18 -37Q-4 -40 12 -37", 1.1, dark(skin, 0.35))
    if face.gaunt: brush.line(f"M-29 24Q-25 34 -22 38M{face.wide * .7} 22Q{face.wide * .62} 34 {face.wide * .45} 40", 1.6, dark(skin, 0.35))


def mouth(brush, face):
    half, y = face.mouth, face.nose + (14 if face.age != "child" else 11)
    red = "#c2463c" if face.woman else mixed(face.skin, "#a8452f", 0.55)
    left, right = -7.5 - half * .9, -7.5 + half * 1.1
    brush.area(f"M{left} {y}Q-12 {y - 4.5} -8 {y - 2.5}Q-4 {y - 4.5} {right} {y}Q-7 {y + (7.5 if face.woman else 6.5)} {left} {y}Z", red, 0)
    brush.line(f"M{left - 1} {y - .3}Q-12 {y + .6} -8 {y}Q-3 {y + 1} {right + 1} {y - 1}", 1.7, "#5b2418")


def hair(brush, face, parted=False):
    """The hair on the skull, with the hairline."""
    w = face.wide
    if parted:
        brush.area(f"M{-w * 1.02} 16C{-w * 1.32} -34 {-w * .86} -72 0 -73C{w * .95} -72 {w * 1.42} -34 {w * 1.16} 22L{w * .95} 24C{w * .98} -8 {w * .74} -26 -6 -47"
                   f"C{-w * .62} -34 {-w * .9} -12 {-w * .92} 14Z", face.hair)
        brush.line(f"M-5 -47Q-2 -60 2 -72M{-w * .96} -14Q{-w * .84} -44 -14 -58M{w * 1.06} -10Q{w * .9} -44 10 -60", 1.3, light(face.hair, 0.22))
        return
    brush.area(f"M{-w * .94} -4C{-w * 1.14} -42 {-w * .72} -69 0 -69C{w * .82} -69 {w * 1.2} -42 {w * 1.07} -2L{w * .94} 9C{w * .94} -12 {w * .84} -24 {w * .7} -33"
               f"C{w * .3} -46 {-w * .4} -47 {-w * .72} -34C{-w * .84} -24 {-w * .9} -14 {-w * .94} -4Z", face.hair)
    brush.line(f"M{-w * .8} -36Q{-w * .5} -56 -4 -65M-12 -45Q-8 -56 0 -66M{w * .3} -43Q{w * .26} -56 8 -66M{w * .82} -30Q{w * .72} -54 12 -66", 1.2,
               light(face.hair, 0.22) if face.age not in ("old", "grey") else dark(face.hair, 0.25))


def _tips(look, left, right, low, high, count):
    """The lower edge of a beard: tufts between two points, longest in the middle."""
    out, step = "", (right - left) / count
    for i in range(count):
        x, part = left + step * (i + 1), abs((i + 1) / count * 2 - 1)
        y = high + (low - high) * (1 - part ** 2.2)
        tip = y + look.uniform(3, 7) * (1 - part * .6)
        out += f"Q{x - step * .55} {tip + 2} {x - step * .3} {tip}Q{x - step * .1} {y} {x} {y - 3}"
    return out


def beard(brush, face, kind, look):
    w, jaw, chin, m = face.wide, face.wide * face.jaw, face.chin, face.nose + 8
    hair_colour = face.hair
    strand = dark(hair_colour, 0.3) if face.age in ("old", "grey") else light(hair_colour, 0.25)
    thin = 1.4
    if kind in ("full", "long", "short"):
        low = chin + {"short": 9, "full": 28, "long": 66}[kind] + look.uniform(-3, 3)
        top = chin + (2 if kind == "short" else 8)
        half = jaw * {"short": .8, "full": .95, "long": .62}[kind]
        brush.area(f"M{-w * .95} 6C{-w * .86} 24 -24 {m + 4} -9 {m}C6 {m + 4} {w * .7} 26 {w * .95} 2C{w * 1.08} 26 {half * 1.5} {chin * .8} {half} {top}"
                   + _tips(look, half, -half - 4, low, top, 7) + f"C{-half * 1.3 - 6} {chin * .8} {-w * 1.0} 26 {-w * .95} 6Z", hair_colour)
        ways = "".join(f"M{x} {chin - 8}Q{x * 1.1 - 1} {(chin + low) / 2} {x * .8 - 1} {low - 8}" for x in (-16, -6, 5, 16))
        if kind != "short": brush.line(ways, 1.3, strand)
        brush.area(f"M-18 {m + 10}Q-8 {m + 6} 4 {m + 10}Q-7 {m + 15} -18 {m + 10}Z", mixed(face.skin, "#a8452f", 0.6), 0)
        brush.line(f"M-19 {m + 9}Q-8 {m + 7} 5 {m + 9}", 1.8, "#3d1a12")
        return
    if kind == "three":
        brush.area(f"M-17 {chin - 9}C-18 {chin + 14} -12 {chin + 34} -5 {chin + 48}C1 {chin + 32} 8 {chin + 14} 6 {chin - 10}Q-6 {chin - 5} -17 {chin - 9}Z", hair_colour, thin)
        brush.line(f"M-9 {chin}Q-8 {chin + 18} -5 {chin + 34}M0 {chin - 1}Q0 {chin + 14} -3 {chin + 30}", 1.2, strand)
    if kind == "goat":
        brush.area(f"M-15 {chin - 8}C-16 {chin + 6} -11 {chin + 17} -4 {chin + 24}C1 {chin + 14} 6 {chin + 4} 4 {chin - 9}Q-6 {chin - 4} -15 {chin - 8}Z", hair_colour, thin)
    if kind == "stub":
        brush.shade(f"M{-w * .94} 12C{-w * .8} 26 -24 {m + 2} -8 {m}C8 {m + 2} {w * .7} 28 {w * .98} 8C{w} 26 {jaw} {chin * .6} {jaw * .88} {chin * .7}C{jaw * .6} {chin * .94} 9 {chin} -5 {chin}"
                    f"C-16 {chin} {-jaw * .7 - 3} {chin * .92} {-jaw * .86 - 3} {chin * .72}C{-jaw * 1.1} 32 {-w * .97} 22 {-w * .94} 12Z", 0.13, "#2b2a30")
        return
    drop = {"thin": 5, "goat": 7, "three": 26, "droop": 24}[kind]
    for side, reach in ((-1, 15), (1, 19)):
        x = -8 + side * reach
        brush.area(f"M{-8 + side} {m}C{-8 + side * 8} {m - 1} {x - side * 3} {m + 3} {x + side * (2 if drop > 10 else 5)} {m + 5 + drop}C{x - side * 5} {m + 10} {-8 + side * 9} {m + 6} {-8 + side} {m + 4.5}Z",
                   hair_colour, 1 if face.age in ("old", "grey") else 0.6)
