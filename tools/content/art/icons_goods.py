"""Goods, vessels, writings and treasures."""
from icons_ink import *


# ---- resources and money
def ingot(colour="#f2a93b"):
    return (oval(0, -6, 33, 11, dark(colour, 0.22)) + oval(0, -9, 17, 17, colour) + shine("M-10 -14Q-8 -21 -1 -22", 3)
            + solid("M-41 -17Q-22 4 0 3Q22 4 41 -17Q39 8 24 23Q0 32 -24 23Q-39 8 -41 -17Z", colour) + shine("M-31 0Q-27 10 -18 15", 3) + shade("M39 -10Q36 9 23 22Q8 28 -8 26Q26 20 39 -10Z"))


def cake():
    return (solid("M-25 -2V9Q-25 23 0 23T25 9V-2Z", dark(GOLD, 0.2)) + oval(0, -2, 25, 14, "#f4cd5e") + line("M-13 -3Q-10 5 2 5T15 -2", dark(GOLD, 0.35), 2)
            + shine("M-17 -6Q-10 -12 0 -12", 3))


def cakes(): return at(-17, 13, cake(), 0.9) + at(18, 15, cake(), 0.9) + at(1, -13, cake(), 0.95)


def bar(colour):
    return (solid("M-30 -4L14 -20L31 -11L-13 6Z", light(colour, 0.3)) + solid("M-13 6L31 -11L37 6L-13 26Z", colour) + solid("M-30 -4L-13 6V26L-37 12Z", dark(colour, 0.12))
            + shine("M-20 -4L12 -15", 2))


def bars(colour): return at(-15, 10, bar(colour), 0.72) + at(14, 19, bar(colour), 0.72) + at(0, -11, bar(colour), 0.78)


def ear():
    """One outline around all grains, so that the heap still looks golden when it is small."""
    return (rod("M0 44V8", "#e0bc4a", 4) + solid("M0 12Q-16 8 -14 -6L-10 -5Q-17 -12 -13 -21L-9 -19Q-14 -27 -9 -34L-6 -31Q-6 -39 0 -45Q6 -39 6 -31L9 -34Q14 -27 9 -19L13 -21Q17 -12 10 -5L14 -6Q16 8 0 12Z", "#ffd95e")
            + line("M-10 -5L0 3L10 -5M-9 -19L0 -10L9 -19M-6 -31L0 -23L6 -31M0 -23V10", "#a8741e", 1.6))


def grain(): return both(solid("M0 34Q-28 38 -39 14Q-14 12 0 34Z", "#7cc860") + at(-15, 3, ear(), 0.86, -32)) + at(0, 0, ear(), 0.94) + box(-9, 19, 18, 9, RED)
def log(): return solid("M-25 -6L20 -27Q36 -26 33 -5L-11 19Z", WOOD) + line("M0 -9L20 -19M4 3L25 -8", dark(WOOD, 0.45)) + ball(-18, 7, 14, "#ecc98a") + line(circle(-18, 7, 8) + circle(-18, 7, 2.5), WOOD)
def timber(): return at(13, 19, log(), 0.85) + at(-11, 15, log(), 0.85) + at(2, -7, log(), 0.85)
def block(colour=STONE): return solid("M-21 -10L0 -20L21 -10L0 0Z", light(colour, 0.45)) + solid("M-21 -10L0 0V23L-21 12Z", colour) + solid("M21 -10L0 0V23L21 12Z", dark(colour, 0.3)) + line("M-13 -5l2 7l-4 4M10 16l2-7", INK, 1)
def stones(): return at(-20, 13, block()) + at(20, 15, block()) + at(0, -15, block())


# Gold was cast in round cakes; the ingots in the shape of a boat are the money that players buy.
GOODS = dict(gold=cakes(), food=grain(), wood=timber(), stone=stones(), iron=bars("#7f93a8"))


def ore(colour, vein):
    return (solid("M-36 16L-27 -14L-4 -30L22 -21L37 6L27 28L-14 31Z", colour) + flat("M-25 -13L-4 -28L20 -20L4 -4Z", light(colour, 0.35)) + shade("M4 -4L22 -21L37 6L27 28L-2 30Z")
            + "".join(at(x, y, solid("M-8 0L-3 -8L7 -6L9 3L0 8Z", vein), s) for x, y, s in ((-16, 8, 1.2), (15, 5, 1), (-2, -15, 0.8), (3, 20, 0.7))))


def yuanbao(): return ingot() + glint(22, -28, 9) + glint(-30, -26, 6)


def coin(colour=BRONZE):
    return ball(0, 0, 36, colour) + line(circle(0, 0, 29), dark(colour), 2) + box(-9, -9, 18, 18, "#3a211b", 1) + line("M-5 -19H5M-5 19H5M-19 -5V5M19 -5V5", dark(colour, 0.45), 3.5) + shine("M-29 -14Q-24 -26 -12 -30")


def coins(): return at(14, -12, coin(), 0.72) + at(-11, 10, coin(GOLD), 0.8)
def comma(colour=JADE): return solid("M2 -36C36 -36 42 14 10 33Q-8 42 -26 32Q2 28 0 10C-32 8 -30 -36 2 -36Z", colour) + ball(0, -15, 6, "#2c4a3c") + shine("M-16 -18Q-14 -29 -2 -30", 3)
def heart(colour=RED): return solid("M0 36C-52 2 -38 -34 -17 -32Q-5 -31 0 -18Q5 -31 17 -32C38 -34 52 2 0 36Z", colour) + shine("M-29 -10Q-29 -23 -18 -24", 4)
def star(colour=GOLD): return at(0, 3, solid(spikes(5, 41, 19), colour) + shade("M0 0V-41L11 -15ZM0 0L39 -13L18 6ZM0 0L24 33L0 19ZM0 0L-24 33L-18 6Z", 0.18))
def tassel(colour=RED): return solid("M-3 0H3L7 20H-7Z", colour) + line("M-2 8L-3 19M2 8L3 19", dark(colour), 1) + ball(0, 0, 3.6, GOLD)
def award(emblem, colour): return both(solid("M-18 8L-28 40L-16 35L-9 43L0 12Z", colour)) + at(0, -9, solid(spikes(14, 33, 27), GOLD) + ball(0, 0, 22, colour) + at(0, 0, emblem, 0.46))


# ---- containers
def sack(colour=CLOTH, cord=RED):
    return (solid("M-11 -20L-20 -36Q-10 -32 -6 -38Q0 -32 7 -38Q11 -32 20 -35L11 -20Z", colour) + solid("M-11 -20C-38 -4 -44 35 -18 36H18C44 35 38 -4 11 -20Z", colour)
            + shade("M14 -16C36 0 42 34 18 35H0C28 28 26 2 14 -16Z", 0.18) + line("M-6 -16L-13 -6M6 -16L12 -7", dark(colour), 1.5) + rod("M-12 -20H12M9 -19L20 -10", cord, 3.5))


def open_sack(colour=CLOTH): return solid("M-27 2C-38 18 -36 37 -20 37H20C36 37 38 18 27 2Z", colour) + box(-32, -3, 64, 11, light(colour), 5.5) + line("M-17 14Q-21 22 -19 29M17 14Q21 22 19 29", dark(colour))
def crate(colour, trim): return box(-37, 19, 74, 22, colour) + line("M-36 30H36", dark(colour, 0.45)) + both(box(-39, 17, 10, 25, trim) + dot(-34, 23, 1.6) + dot(-34, 36, 1.6))


def chest(colour=WOOD, trim=GOLD, grade=1):
    """A vessel. From grade 3 on it has feet, from 4 a jewel, at 5 horns."""
    return (both(solid("M-33 28V37H-23L-19 28Z", trim)) * (grade > 2) + both(solid("M-32 -16Q-42 -24 -38 -35Q-32 -26 -20 -25Z", trim)) * (grade > 4) + box(-35, -2, 70, 33, dark(colour, 0.12))
            + solid("M-36 0V-10Q-35 -27 -20 -27H20Q35 -27 36 -10V0Z", colour) + shine("M-14 -21H12") + both(solid("M-28 31V-10Q-28 -23 -24 -27H-17Q-20 -21 -20 -10V31Z", trim))
            + box(-38, -3, 76, 7, trim) + solid("M-9 -8H9V9L0 16L-9 9Z", trim) + (ball(0, 2, 5, JADE) if grade > 3 else dot(0, 1, 2.8) + line("M0 2V8", INK, 2.4)))


def casket(colour):
    return (both(solid("M-31 24V34H-22L-17 24Z", colour)) + box(-33, -2, 66, 29, colour) + solid("M-37 -2V-9L-25 -23H25L37 -9V-2Z", colour) + line("M-37 -9H37M-26 7h10v11h-6v-5M26 7h-10v11h6v-5", dark(colour, 0.5), 2)
            + rod("M-9 -24Q0 -38 9 -24", colour, 3) + ball(0, 2, 7, RED))


def gift(colour=RED): return box(-29, -8, 58, 43, colour) + box(-34, -18, 68, 14, colour) + box(-6, -18, 12, 53, GOLD, 0) + both(solid("M0 -19C-10 -44 -34 -34 -22 -21Z", GOLD)) + ball(0, -20, 5, GOLD)
def bowl(): return solid("M-31 0Q-30 -26 0 -27Q30 -26 31 0Z", WHITE) + rod("M4 -14L34 -36M10 -10L39 -28", WOOD, 2.4) + box(-13, 26, 26, 9, BLUE) + solid("M-38 -3H38Q36 29 0 30Q-36 29 -38 -3Z", "#e4ecec") + line("M-33 7H33M-14 17q5-6 9 0t9 0t9 0", BLUE, 2.6)
def gourd(colour="#e0a444"): return box(-4, -41, 8, 10, WOOD) + ball(0, 15, 24, colour) + ball(0, -19, 15, colour) + shine("M-17 13Q-16 3 -8 -1M-9 -20Q-8 -27 -3 -28", 3) + rod("M-11 -6H11M9 -6Q24 -6 27 6", RED, 3.4) + flat("M-4 6h8v7h7v8h-7v7h-8v-7h-7v-8h7Z", "#3f8a54")
def jar(colour="#8a4a34"): return solid("M-13 -24C-42 -16 -38 22 -18 37H18C38 22 42 -16 13 -24Z", colour) + solid("M-14 -24L-20 -36Q0 -42 20 -36L14 -24Z", RED) + rod("M-14 -24H14", GOLD, 2.5) + solid("M0 -10L16 7L0 24L-16 7Z", RED) + shine("M-25 2Q-25 -10 -16 -15", 3)
def pill(): return oval(0, 26, 34, 11, JADE) + ball(0, -2, 27, ORANGE) + line("M-14 4q0-14 14-12q12 3 8 13q-5 7-11 2q-2-5 3-6", "#fff0b0", 3) + shine("M-20 -10Q-16 -21 -6 -23", 3)
def hide(colour=LEATHER): return solid("M-9 -36H9Q13 -24 29 -32L37 -19Q20 -4 27 10L38 23L27 35Q12 24 0 39Q-12 24 -27 35L-38 23L-27 10Q-20 -4 -37 -19L-29 -32Q-13 -24 -9 -36Z", colour) + flat("M0 -22Q18 0 0 24Q-18 0 0 -22Z", light(colour, 0.3))
def spool(colour=PAPER): return box(-24, 26, 48, 9, WOOD) + box(-20, -27, 40, 54, colour, 7) + line("".join(f"M-19 {y}l38 6" for y in range(-21, 20, 8)), dark(colour, 0.4)) + box(-24, -35, 48, 9, WOOD) + rod("M20 8Q38 10 34 30", colour, 2)
def beans(): return "".join(at(x, y, oval(0, 0, 10, 7.5, "#c9c85a") + line("M-3 1h5"), 1, x * 3) for x, y in ((0, -27), (-11, -17), (11, -17), (-20, -6), (20, -6), (0, -7))) + open_sack("#a98452")
def paint(): return rod("M4 -8L26 -38", CLOTH, 5) + solid("M-29 -8Q-36 34 -16 35H16Q36 34 29 -8Z", BLACK) + oval(0, -8, 30, 10, RED) + solid("M-20 -1V14q4 6 8 0V8q4 5 8 0V2Z", RED) + rod("M5 -9L12 -19", CLOTH, 5)
def saddle(colour=RED): return solid("M-28 -6H28V18Q0 30 -28 18Z", colour) + line("M-23 14Q0 24 23 14", GOLD, 2.5) + solid("M-38 -28Q-26 -30 -20 -16Q0 -6 18 -18Q26 -34 36 -26L31 -3Q0 14 -33 -3Z", LEATHER) + rod("M0 2V24", WOOD, 4) + rod("M0 24Q-13 37 0 37Q13 37 0 24", GOLD, 3)
def shard(emblem): return solid("M-30 -24L-6 -38L4 -28L26 -34L37 -4L28 4L32 24L2 38L-8 29L-30 31L-27 10L-38 0Z", "#8c2f36") + at(0, 0, emblem, 0.66) + glint(24, -24)


def hourglass(sand=GOLD, frame=WOOD):
    return (solid("M-20 -31H20Q21 -9 4 0Q21 9 20 31H-20Q-21 9 -4 0Q-21 -9 -20 -31Z", "#d7ecee") + flat("M-16 -18H16Q12 -7 1 -2V14Q14 18 17 30H-17Q-14 18 -1 14V-2Q-12 -7 -16 -18Z", sand)
            + shine("M-15 -27L-14 -21") + both(rod("M-25 -31V31", frame, 3)) + box(-30, -39, 60, 9, frame, 3) + box(-30, 30, 60, 9, frame, 3))


# ---- writings and tokens
def script(x, y, columns, height, colour="#6b5432"): return line("".join(f"M{x + 9 * i} {y}v{height * 0.35:g}m0 5v{height * (0.5 - i % 2 * 0.2):g}" for i in range(columns)), colour, 2.4)
def scroll(emblem="", colour=RED): return box(-30, -26, 60, 52, PAPER) + (at(0, 0, emblem, 0.54) if emblem else script(-14, -16, 4, 32)) + both(rod("M-33 -35V35", GOLD, 3) + box(-39, -29, 12, 58, colour, 4))


def slips(colour="#e6cf94", cord=RED):
    """A book of bamboo, half unrolled."""
    leaves = "".join(box(-37 + 12 * i, -29, 12, 58, colour, 1) + line(f"M{-34 + 12 * i} -11h6m-3-3v7m-3 4l6 3m-6 5h6m-3 0v4", INK, 1.5) for i in range(4))
    roll = solid("M9 -31V30Q23 40 37 30V-31Z", dark(colour, 0.12)) + line("M17 -26V33M28 -26V33", dark(colour, 0.5)) + oval(23, -31, 14, 6, colour) + line("M17 -31q6-4 11 0q-4 3-6 0", INK, 1.2)
    return at(0, 0, leaves + line("M-37 -21H9M-37 21H9", cord, 2.5) + roll + rod("M9 0Q23 7 37 0", cord, 4), 0.96, -10)


def book(colour=BLUE, emblem=""):
    return at(0, 0, box(-25, -30, 56, 66, PAPER) + line("M-20 32H27V-25", "#a8946a", 1) + box(-30, -35, 55, 64, colour) + line("M-21 -35V29M-30 -24h9M-30 -9h9M-30 6h9M-30 20h9", PAPER, 1.6)
              + (at(2, -3, emblem, 0.46) if emblem else box(5, -29, 13, 38, PAPER, 1) + script(11.5, -24, 1, 27, INK)), 1, -7)


def tablet(colour=WOOD, emblem=""):
    return (rod("M0 -34Q14 -48 28 -34V-24", RED, 2) + at(29, -22, tassel()) + solid("M-23 -22Q-22 -30 -12 -30Q0 -44 12 -30Q22 -30 23 -22V32L0 40L-23 32Z", colour) + line("M-18 -21H18V28L0 34L-18 28Z", GOLD, 1.6) + dot(0, -30, 2.6)
            + (at(0, 4, emblem, 0.47) if emblem else script(-4, -12, 2, 36, INK)))


def lot(emblem, colour): return at(0, 0, solid("M-18 -28L0 -42L18 -28V40L0 32L-18 40Z", colour) + line("M-13 -25L0 -35L13 -25V31", GOLD, 1.6) + at(0, -8, emblem, 0.42) + line("M-6 14H6M-6 21H6", PAPER, 2.4), 1, 22)
def brush(): return at(0, 0, rod("M0 -40V14", WOOD, 6) + solid("M-5 14Q-12 28 0 44Q12 28 5 14Z", WHITE) + flat("M-7 28Q-5 36 0 43Q5 36 7 28Z", INK) + box(-5, 10, 10, 6, GOLD), 1, 35)
def chart(): return solid("M-38 -26L-13 -33L13 -26L38 -33V27L13 34L-13 27L-38 34Z", PAPER) + shade("M-13 -33L13 -26V34L-13 27Z", 0.12) + line("M-32 4Q-14 -4 -4 10T32 16", WATER, 4) + solid("M-30 -8L-21 -22L-14 -12L-8 -19L0 -8Z", GREEN) + line("M16 -17l12 12m0-12l-12 12", RED, 4)


def signet(colour=GOLD, cord=RED):
    return (rod("M14 -14Q38 -18 35 10", cord, 3) + solid("M-20 0Q-24 -14 -16 -19Q-28 -22 -25 -32Q-16 -42 -6 -32Q-3 -24 8 -24Q24 -22 20 0H10Q2 -12 -8 0Z", colour) + dot(-17, -30, 1.8)
            + solid("M-30 6L-23 -2H23L30 6Z", light(colour)) + box(-30, 6, 60, 25, colour) + box(-30, 29, 60, 6, RED, 1) + line("M-21 23V13h10v6h-4M21 23V13h-10v6h4M0 13v10", dark(colour, 0.45), 2))


def tiger(colour=BRONZE):
    return (rod("M29 -2Q44 -10 34 -24", colour, 4) + solid("M-41 -6L-36 -17L-28 -19L-25 -27L-18 -18Q0 -8 16 -13Q36 -14 35 10L38 22H16L19 14Q4 12 -10 13L-12 22H-35L-25 12L-26 5L-39 4L-32 -2Z", colour)
            + dot(-30, -11, 2) + line("M-13 -13q4 8 0 15M-3 -10q4 7 0 14M8 -10q4 7 0 14M20 -10q5 6 2 14", dark(colour, 0.6), 2.6))


def fan(colour=WHITE): return "".join(at(0, 22, solid("M0 0C-13 -20 -12 -48 0 -62C12 -48 13 -20 0 0Z", colour) + line("M0 -4V-50", dark(colour), 1), 1 - abs(a) / 220, a) for a in (-42, 42, -21, 21, 0)) + rod("M0 22V40", WOOD, 6) + ball(0, 18, 8, GOLD) + dot(0, 18, 3.5, RED)


# ---- jewellery and treasures
def disc(colour=JADE): return ring(0, 0, 36, 11, colour) + line(circle(0, 0, 31) + circle(0, 0, 16), dark(colour), 1.2) + "".join(dot(x, y, 2.2, dark(colour, 0.35)) for x, y in around(12, 23.5)) + shine("M-30 -14Q-24 -28 -10 -32")
def bangle(colour): return ring(0, 0, 33, 21, colour) + shine("M-26 -8Q-22 -22 -8 -26", 3) + box(-7, -36, 14, 18, dark(colour, 0.15))
def thumb_ring(colour): return solid("M-25 -18V20Q0 38 38 22Q26 8 25 -18Z", colour) + oval(0, -18, 25, 12, colour) + oval(0, -18, 17, 7, dark(colour, 0.6)) + line("M-16 10q2-9 9-5t-2 8M2 12q2-9 9-5t-2 8", dark(colour, 0.45), 2)
def buckle(colour, stone): return at(0, 0, solid("M-42 0Q-40 -15 -20 -15Q6 -12 28 -4Q36 -4 33 -12L24 -14Q24 -24 35 -22Q48 -14 41 2Q36 8 24 6Q0 14 -20 15Q-40 15 -42 0Z", colour) + ball(-23, 0, 8, stone) + ball(-3, 0, 5, stone) + dot(33, -18, 1.6), 1, -30)
def inkstone(): return box(-30, -30, 54, 66, BLACK, 9) + box(-23, -22, 40, 50, "#22202a", 12) + shine("M-16 -10Q-15 -16 -8 -16") + line("M-27 -20V26", RED, 2) + at(12, 0, brush(), 0.9)
def pouch(colour=RED): return rod("M-6 -24Q0 -50 6 -24", GOLD, 2) + at(0, 21, tassel(GOLD)) + solid("M-10 -18L-15 -28H15L10 -18C44 -10 30 20 0 22C-30 20 -44 -10 -10 -18Z", colour) + rod("M-11 -18H11", GOLD, 2.5) + "".join(dot(x, y + 2, 4.2, PAPER) for x, y in around(5, 7)) + dot(0, 2, 3, GOLD)
def hairpin(colour, stone): return at(0, 0, solid("M-4 -20H4L0 48Z", colour) + "".join(ball(x, y - 28, 8, colour) for x, y in around(5, 10)) + ball(0, -28, 6, stone), 1, 40) + line("M28 -10V10") + ball(28, 3, 3, stone) + ball(28, 13, 4.5, stone)
def pendant(colour=JADE): return rod("M0 -42V24", RED, 2) + at(0, 22, tassel()) + both(solid("M-2 16C-44 20 -44 -30 -16 -32Q-4 -32 -3 -20L-11 -21C-26 -14 -18 2 -2 2Z", colour) + dot(-14, -26, 1.8) + line("M-30 -10Q-28 6 -12 9", dark(colour))) + ball(0, -10, 6, GOLD)
def rods(): return "".join(at(0, 0, box(-3.5, -39, 7, 78, c), 1, a) for a, c in ((-24, CLOTH), (24, CLOTH), (-8, RED), (8, PAPER))) + box(-11, -4, 22, 9, BLUE)
def ruler(colour=BRONZE): return at(0, 0, box(-9, -44, 18, 88, colour) + line("".join(f"M-9 {y}h{6 + y % 16 // 2}" for y in range(-32, 40, 8))), 1, 42)
def bell(colour=BRONZE): return rod("M-6 -28Q0 -48 6 -28", colour, 4) + solid("M-18 -28H18Q27 0 31 36Q0 18 -31 36Q-27 0 -18 -28Z", colour) + line("M-25 9H25M-5 -28V9M5 -28V9", dark(colour, 0.5)) + both("".join(dot(x - y / 8, y, 2.3, dark(colour, 0.5)) for x in (11, 18) for y in (-1,)) + "".join(dot(x, y, 2.3, dark(colour, 0.5)) for x in (10, 16) for y in (-19, -10)))
def mask(colour): return both(line("M-3 10V-3h-9M-22 8q-6-12 4-13M-10 14h-9", dark(colour, 0.55), 2) + dot(-12, 4, 3, dark(colour, 0.55)))
def cauldron(colour="#5f9c84"): return both(rod("M-23 -20V-35H-11V-20", colour, 4) + solid("M-27 12L-27 39H-19L-13 18Z", colour)) + solid("M-5 18L-3 35H3L5 18Z", dark(colour)) + solid("M-32 -16Q-38 24 0 24Q38 24 32 -16Z", colour) + box(-37, -22, 74, 8, colour) + at(0, -3, mask(colour))
def tureen(colour): return both(rod("M-26 -8C-48 -14 -44 18 -24 14", colour, 4)) + solid("M-16 20L-23 34H23L16 20Z", colour) + solid("M-29 -12Q-34 24 0 24Q34 24 29 -12Z", colour) + solid("M-31 -12Q-24 -27 -6 -27L-9 -35H9L6 -27Q24 -27 31 -12Z", colour) + mask(colour)
def libation(colour=BRONZE): return both(solid("M-14 10L-24 40L-4 16Z", colour) + rod("M-7 -22V-33", colour, 2.5) + ball(-7, -35, 3.5, colour)) + rod("M14 -10C34 -10 32 12 14 10", colour, 3.5) + solid("M-41 -31Q-8 -16 38 -28Q16 -16 16 -4Q20 20 0 20Q-20 20 -16 -4Q-18 -16 -41 -31Z", colour) + line("M-16 -2H16M-16 7H16", dark(colour, 0.5), 2)
def vase(colour, flare=12): return solid(f"M{-flare} -38H{flare}Q7 -26 11 -17C38 -6 32 22 14 29L19 38H-19L-14 29C-32 22 -38 -6 -11 -17Q-7 -26 {-flare} -38Z", colour) + line("M-24 -5H24M-24 18H24M-20 11q0-11 8-9t0 7M-3 11q0-11 8-9t0 7M13 11q0-11 8-9", GOLD, 2.2) + shine("M-20 -7L-12 -12")
def goblet(colour): return solid("M-4 8V26L-19 37H19L4 26V8Z", colour) + solid("M-25 -30Q-28 12 0 12Q28 12 25 -30Z", colour) + oval(0, -30, 25, 7, "#8c2f4a") + shine("M-18 -16Q-17 -2 -9 3", 3)
def dish(): return solid("M-5 6V26L-21 37H21L5 26V6Z", BLACK) + solid("M-36 -10Q-32 12 0 12Q32 12 36 -10Z", BLACK) + solid("M-36 -10Q-28 -29 -5 -29L-9 -38H9L5 -29Q28 -29 36 -10Z", RED) + line("M-22 -16q8-11 14-3t14 0t14 2M-22 -2q8 9 14 3t14 0t14-2M-12 33H12", GOLD, 2.2)
def mirror(colour=BRONZE): return ball(0, 0, 37, colour) + line(circle(0, 0, 30) + spikes(8, 28, 19), dark(colour, 0.5), 1.8) + ball(0, 0, 9, GOLD) + shine("M-30 -16Q-24 -28 -12 -32")
def crescent(colour=JADE): return rod("M-29 -8L0 -38L29 -8", RED, 1.6) + solid("M-41 -8L-20 -14Q0 20 20 -14L41 -8Q32 32 0 32Q-32 32 -41 -8Z", colour) + "".join(dot(x, y, 2.3, dark(colour, 0.4)) for x, y in around(14, 25)[4:11]) + ball(0, -35, 4, GOLD)
def horn(colour=PAPER): return solid("M-40 14Q-6 22 10 -30L38 -14Q22 46 -40 22Z", colour) + at(24, -22, oval(0, 0, 17, 7, dark(colour, 0.55)), 1, 30) + rod("M5 -13L30 2M-16 14L-13 26", GOLD, 3.5)
def screen(): return "".join(solid(f"M{x} {-30 + d}l20 {-2 * d}v62l-20 {2 * d}Z", c) + line(f"M{x + 5} 14q10-8 4-16t5-16", GOLD, 2) for x, d, c in ((-40, 4, RED), (-20, -4, BLACK), (0, 4, RED), (20, -4, BLACK)))
def tube(colour=JADE): return box(-16, -37, 32, 74, colour, 5) + "".join(both(box(-26, y, 22, 18, colour) + line(f"M-22 {y + 5}h14") + dot(-15, y + 12, 2, dark(colour, 0.5))) for y in (-28, -9, 10))
def sceptre(colour): return at(0, 0, solid("M-13 40V-24L0 -42L13 -24V40Z", colour) + line("M0 -34V8M-13 16H13M-13 21H13", GOLD, 2) + dot(0, 30, 3.4) + shine("M-8 -22V6"), 1, 24)
def tusk(): return at(0, 0, solid("M-13 41Q-4 0 -9 -36Q0 -45 10 -36Q18 0 13 41Z", WHITE) + script(3, -24, 1, 44) + at(-6, 22, tassel()), 1, 28)
def censer(colour=GOLD): return line("M-14 -24q-10-6-4-12t-4-8M16 -22q10-6 4-12", PAPER, 2.5) + solid("M-4 16V28L-22 38H22L4 28V16Z", colour) + solid("M-26 0Q-22 20 0 20Q22 20 26 0Z", colour) + solid("M-26 0L-20 -17L-14 -12L-9 -28L-5 -24L0 -38L7 -23L11 -27L15 -12L20 -17L26 0Z", colour) + line("M-14 -2l6-10l7 9l7-12l8 13", dark(colour, 0.5))
def links(): return "".join(rod(circle(x, y, 14), c, 5) for x, y, c in ((-21, -18, JADE), (0, -18, WHITE), (21, -18, JADE), (-11, 2, WHITE), (11, 2, JADE), (0, 22, GOLD)))
def pearl(colour="#d9ecf5"): return solid("M-12 24L-22 38H22L12 24Z", GOLD) + ball(0, -7, 29, colour) + shine("M-20 -12Q-18 -26 -5 -29", 4) + both(solid("M0 28Q-30 28 -34 2Q-14 6 0 28Z", GOLD)) + solid("M0 29Q-14 16 0 5Q14 16 0 29Z", GOLD)


def crown(colour=GOLD):
    """A king's cap: a board with strings of beads before and behind."""
    beads = "".join(line(f"M{x} {top}v34", GOLD, 1.2) + "".join(ball(x, top + 11 * i, 3.8, (WHITE, JADE)[i % 2]) for i in (1, 2, 3)) for x, top in ((-37, -18), (-28, -17), (28, -23), (37, -24)))
    return (solid("M-12 -20H12L20 28H-20Z", RED) + solid("M-21 14L-11 20L0 8L11 20L21 14V32Q0 41 -21 32Z", colour) + ball(0, 26, 5, JADE) + beads
            + solid("M-41 -20L-27 -33L30 -38L41 -27V-21L-41 -14Z", colour) + line("M-41 -20L41 -27"))
def cap(colour=BLACK): return both(solid("M-18 12Q-44 0 -42 14Q-42 26 -18 19Z", colour)) + solid("M-16 0Q-20 -36 2 -35Q20 -34 16 0Z", colour) + solid("M-24 28Q-27 -8 0 -8Q27 -8 24 28Q0 20 -24 28Z", colour) + line("M-23 20Q0 12 23 20M-6 -30V-12M4 -30V-12", GOLD, 2.4) + ball(0, 6, 6, JADE)
def cup(colour=GOLD): return both(rod("M-22 -26C-46 -30 -40 2 -16 0", colour, 4)) + solid("M-4 8V22L-14 28H14L4 22V8Z", colour) + box(-21, 28, 42, 10, WOOD) + solid("M-25 -35H25Q26 12 0 12Q-26 12 -25 -35Z", colour) + at(0, -15, star(RED), 0.32)
def lantern(): return rod("M0 -42V22", GOLD, 2) + at(0, 23, tassel(GOLD)) + box(-13, -34, 26, 56, GOLD) + oval(0, -6, 32, 23, RED) + line("M-6 -28Q-28 -6 -6 16M6 -28Q28 -6 6 16M0 -28V16", "#f5b070", 1.6)
def calendar(emblem): return box(-31, -31, 62, 67, PAPER, 5) + box(-31, -31, 62, 16, RED, 4) + both(rod("M-16 -38V-25", GOLD, 4)) + at(0, 10, emblem, 0.55)
def key(colour=BRONZE): return at(0, 0, rod("M0 -12V40M0 37H14M0 25H11", colour, 6) + ring(0, -25, 17, 8, colour), 1, 40)
def bone(): return at(0, 0, solid("M-6 -24C-26 -30 -10 -50 0 -37C10 -50 26 -30 6 -24V24C26 30 10 50 0 37C-10 50 -26 30 -6 24Z", GOLD), 1, 45)
def zither(): return at(0, 0, solid("M-44 -7L-10 -9L0 -16H42V16H0L-10 9L-44 7Z", WOOD) + line("M-40 -4L37 -10M-40 0H37M-40 4L37 10", PAPER, 1.2) + box(30, -14, 5, 28, GOLD), 1, -35)
