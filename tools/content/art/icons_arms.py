"""Weapons, dress, beasts, works of war, and signs for what cannot be touched. Weapons stand upright; `slanted` lays them across an icon."""
from icons_goods import script, star, tassel
from icons_ink import *


# ---- weapons: q is the quality; v tells apart weapons of one kind
def slanted(weapon): return at(0, 0, weapon, 0.98, 42)
def crossed(weapon): return both(at(0, 0, weapon, 0.9, 42))
def _jewel(y, q): return ball(0, y, 3.8, DYE[q]) * (q > 2)
def _shaft(q, top=-26): return rod(f"M0 {top}V48", (WOOD, WOOD, WOOD, "#7a3b2c", "#51324f", "#a5352a", BLACK)[q], 5) + box(-4, 44, 8, 8, TRIM[q]) + box(-4, 16, 8, 13, DYE[q])
def _plume(y, q): return solid(f"M-4 {y}H4Q14 {y + 8} 12 {y + 20}L5 {y + 14}L0 {y + 21}L-5 {y + 14}L-12 {y + 20}Q-14 {y + 8} -4 {y}Z", RED if q < 3 else DYE[q])


def _hilt(q, v):
    guard = ("M-16 18L0 21L16 18L13 27H-13Z", "M-19 12Q-10 22 0 18Q10 22 19 12Q19 28 0 28Q-19 28 -19 12Z", "M-18 27Q-14 17 0 16Q14 17 18 27Q0 23 -18 27Z")[v % 3]
    return (box(-4, 24, 8, 20, DYE[q]) + line("M-4 31l8 2M-4 37l8 2", INK, 1.1) + (ring(0, 47, 7, 3, TRIM[q]) if v % 2 else oval(0, 46, 8, 4.5, TRIM[q])) + solid(guard, TRIM[q]) + _jewel(22, q))


def sword(q=4, v=0):
    w = 7 + v % 4 // 2 * 2
    return solid(f"M0 -54L{w} -41V21H{-w}V-41Z", METAL[q]) + shade(f"M0 -53L{w} -41V21H0Z") + line("M0 -2l3 5l-3 5l-3-5ZM0 -16l3 5l-3 5l-3-5Z", TRIM[q], 1.4) * (q > 4) + _hilt(q, v)


def dagger(q, v=0): return at(0, -10, solid("M0 -34Q15 -10 7 21H-7Q-15 -10 0 -34Z", METAL[q]) + shade("M0 -33Q15 -10 7 21H0Z") + _hilt(q, v), 1.05)
def sabre(q, v=0): return solid("M-6 21Q-2 -22 -16 -52Q20 -32 8 21Z", METAL[q]) + shade("M-6 21Q-2 -22 -16 -52Q6 -26 0 21Z") + _hilt(q, v)
def glaive(q, v=0): return _shaft(q) + _plume(-6, q) + solid("M-4 -6V-26L-11 -30L-5 -34L-10 -55Q26 -38 11 -6Z", METAL[q]) + shade("M-4 -6L-9 -54Q8 -34 3 -6Z") + box(-8, -9, 20, 6, TRIM[q])


def spear(q=4, v=0):
    head = ("M0 -56Q13 -36 9 -28L3 -19H-3L-9 -28Q-13 -36 0 -56Z", "M0 -56L11 -26L3 -28V-19H-3V-28L-11 -26Z", "M0 -56Q10 -46 6 -39Q14 -30 4 -19H-4Q-14 -30 -6 -39Q-10 -46 0 -56Z")[v % 3]
    return _shaft(q) + _plume(-19, q) + solid(head, METAL[q]) + line("M0 -50V-22", dark(METAL[q], 0.45), 1.4) + box(-5, -22, 10, 6, TRIM[q])


def dagger_axe(q, v=0):
    return (_shaft(q, -46) + solid("M4 -42H17L15 -31H4Z", TRIM[q]) + solid("M4 -43H-18Q-30 -42 -37 -31Q-18 -32 -13 -28Q-8 -22 -8 -8H4Z", METAL[q]) + line("M-28 -35Q-16 -39 -4 -37", dark(METAL[q], 0.45))
            + line("M-4 -26l8 3M-4 -19l8 3", RED, 2.2) + at(9, -28, tassel(DYE[q]), 1, -30) * (v % 2))


def halberd(q, v=0):
    moon = rod("M0 -30H-12M0 -17H-12", TRIM[q], 3) + solid("M-24 -44Q2 -24 -24 -2Q-15 -24 -24 -44Z", METAL[q])
    return _shaft(q) + (both(moon) if v % 2 == 0 else moon + _plume(-12, q)) + solid("M0 -57L7 -41L3 -33V-12H-3V-33L-7 -41Z", METAL[q]) + _jewel(-23, q)


def axe(q=3, v=0): return _shaft(q, -46) + solid("M3 -36L17 -29L3 -21Z", METAL[q]) + solid("M-2 -36Q-14 -36 -22 -49Q-44 -26 -22 -4Q-14 -20 -2 -20Z", METAL[q]) + shine("M-24 -41Q-35 -26 -24 -12", 3) + box(-5, -39, 10, 22, TRIM[q]) + _jewel(-28, q)
def hammer(q=3, v=0): return at(0, 4, rod("M0 -20V42", WOOD, 7) + box(-23, -40, 46, 27, METAL[q], 4) + box(-7, -42, 14, 31, TRIM[q]) + shine("M-18 -35V-20"))
def mace(q, v=0): return _shaft(q) + at(0, -30, solid(spikes(8, 23, 15), METAL[q]) + ball(0, 0, 14, METAL[q]) + ball(0, 0, 5, TRIM[q]))
def whip(q, v=0): return "".join(box(-4 - i * 0.6, -52 + 12 * i, 8 + i * 1.2, 12, METAL[q], 4) for i in range(6)) + _hilt(q, v)
def spade(q, v=0): return _shaft(q) + solid("M-17 -14V-36Q-14 -48 0 -53Q14 -48 17 -36V-14Z", METAL[q]) + shade("M0 -53Q14 -48 17 -36V-14H0Z") + solid("M-5 -8V-26L0 -34L5 -26V-8Z", TRIM[q])
def staff(q, v=0): return _shaft(q, -48) + "".join(_plume(y, q) + ball(0, y, 4, GOLD) for y in (-14, -31, -48))
def pick(): return slanted(rod("M0 -26V42", CLOTH, 9) + solid("M-40 -8Q0 -70 40 -8Q0 -32 -40 -8Z", SILVER) + box(-7, -41, 14, 24, IRON))
def blade(): return slanted(solid("M0 -54L14 -36V16H-14V-36Z", WHITE) + shade("M0 -53L14 -36V16H0Z") + box(-6, 22, 12, 22, RED) + box(-25, 13, 50, 12, GOLD, 5) + ball(0, 45, 8, GOLD))
def arrow(q=4, v=0): return rod("M0 -34V46", CLOTH, 3) + solid("M0 -52L10 -28L0 -33L-10 -28Z", METAL[q]) + both(solid("M-2 22L-11 31V50L-2 42Z", DYE[q] if q != 4 else RED))
def arrows(q=4, v=0): return at(-13, 4, arrow(q), 0.82) + at(13, 4, arrow(q), 0.82) + arrow(q)


def bow(q=3, v=0):
    limbs = "M-46 12Q-36 12 -32 -2Q-22 -24 0 -15Q22 -24 32 -2Q36 12 46 12" if v % 2 == 0 else "M-45 12Q0 -46 45 12"
    return rod("M-41 12L0 26L41 12", PAPER, 1) + rod(limbs, (WOOD, WOOD, WOOD, "#b87a3c", "#8a4c86", "#c5402f", GOLD)[q], 6.5) + box(-8, -21, 16, 11, TRIM[q]) + at(0, -8, arrow(q), 0.8)


def crossbow(q=3, v=0):
    return (rod("M-36 -6L0 14L36 -6", PAPER, 1) + box(-6, -32, 12, 76, WOOD, 4) + rod("M-37 -6Q0 -46 37 -6", TRIM[q], 7) + box(-8, 12, 16, 13, DYE[q]) + rod("M0 12V-36", METAL[q], 2) + solid("M0 -50L7 -34H-7Z", METAL[q]))


# ---- dress
def shield(colour=RED, emblem=""):
    way = "M0 -38Q14 -28 32 -30Q36 20 0 40Q-36 20 -32 -30Q-14 -28 0 -38Z"
    return solid(way, GOLD) + at(0, 0, solid(way, colour), 0.8) + shade("M0 -30Q12 -22 26 -24Q28 16 0 32Z", 0.15) + (at(0, -1, emblem, 0.46) if emblem else ball(0, -2, 10, GOLD) + dot(-3, -5, 2.5, WHITE))


def helmet(colour=STEEL, plume=RED):
    return (solid("M-2 -26Q-8 -44 10 -42Q28 -38 27 -18Q18 -32 4 -26Z", plume) + solid("M-26 0L-35 30Q0 40 35 30L26 0Z", dark(plume, 0.25)) + flat("M-15 4H15V33H-15Z", "#2a1c1c") + both(solid("M-27 2H-13V20L-7 32Q-30 30 -27 2Z", colour))
            + solid("M-27 4Q-29 -25 0 -27Q29 -25 27 4Z", colour) + shine("M-19 -8Q-17 -18 -8 -21", 3) + solid("M-30 -2Q-12 -4 0 -12Q12 -4 30 -2V7Q10 4 0 13Q-10 4 -30 7Z", GOLD) + ball(0, 0, 4, plume))


def pauldron(colour, trim):
    plates = "".join(solid(f"M{-w} {y}H{w}L{w - 3} {y + 15}Q0 {y + 27} {3 - w} {y + 15}Z", colour) for w, y in ((19, 18), (24, 6), (29, -6)))
    return at(0, 0, plates + both(solid("M-22 -18L-33 -39L-10 -28Z", WHITE)) + solid("M-34 -2Q-32 -32 0 -32Q32 -32 34 -2Q0 16 -34 -2Z", colour) + line("M-30 -4Q0 11 30 -4", trim, 3) + ball(0, -14, 8, trim), 0.95, -22)


def armour(colour=STEEL, q=4):
    plates = "".join(f"M{x} {y}q4 7 8 0" for y in (-10, -2, 6) for x in range(-20, 20, 8))
    return (solid("M-20 14L-27 36Q0 43 27 36L20 14Z", colour) + line("M-11 20L-14 38M0 20V39M11 20L14 38M-24 29H24", dark(colour, 0.5)) + solid("M-11 -34Q0 -22 11 -34L27 -28L20 16H-20L-27 -28Z", colour)
            + line(plates, dark(colour, 0.5), 1.3) * (q > 1) + rod("M-11 -33Q0 -20 11 -33", DYE[q], 3) + both(solid("M-20 -32Q-40 -32 -41 -6L-25 -9Z", colour) + line("M-38 -12L-25 -15", TRIM[q], 3)) * (q > 2)
            + box(-23, 12, 46, 8, DYE[q]) + ball(0, 16, 5, TRIM[q]) + (ball(0, -7, 9, GOLD) + dot(0, -7, 4, DYE[q])) * (q > 3))


def robe(colour, q):
    sleeve = solid(f"M-14 -33L-30 -27L-42 {2 + 3 * q}L-22 {8 + 3 * q}L-14 -6Z", colour) + line(f"M-39 {3 * q}L-23 {5 + 3 * q}", TRIM[q], 3)
    return (both(sleeve) + solid("M-14 -34H14L17 2L25 38H-25L-17 2Z", colour) + rod("M-11 -34L2 -17M11 -34L-11 -4", WHITE, 6 if q == 4 else 3) + box(-18, -2, 36, 8, TRIM[q]) + rod("M4 6V24", TRIM[q], 3)
            + line("M-22 33H22", TRIM[q], 3) + line("M-16 24q0-8 6-6t-1 5M11 24q0-8 6-6t-1 5", GOLD, 1.8) * (q > 2))


def bracer(colour, trim): return at(0, 0, solid("M-21 -34Q0 -42 21 -34L14 34H-14Z", colour) + rod("M-20 -28H20M-14 28H14", trim, 5) + solid("M0 -16L9 0L0 16L-9 0Z", trim), 1, 30)
def skirt(colour, trim): return solid("M-12 -20V26L0 38L12 26V-20Z", trim) + both(solid("M-24 -22L-38 26L-10 32L-4 -22Z", colour) + line("M-28 -6L-6 -3M-32 8L-8 12M-35 20L-10 25", dark(colour, 0.5))) + box(-27, -32, 54, 12, trim) + ball(0, -26, 8, colour)
def boot(colour=LEATHER): return solid("M-20 -34H12L10 4Q20 16 34 12Q42 14 34 32H-23Q-18 4 -20 -34Z", colour) + box(-24, -38, 40, 11, RED) + box(-25, 29, 61, 7, PAPER) + line("M-19 8Q-4 14 10 4", dark(colour, 0.5), 2)


# ---- beasts
def horse(coat="#a8683a", mane=BLACK, q=3):
    return (solid("M-2 -34Q22 -40 28 -22L35 -20L33 -10L41 -2L36 4L42 16L37 20L40 36H20Z", mane) + solid("M-10 -28L-8 -43L1 -32Q28 -20 30 38H-14Q-12 20 -2 6Q-10 6 -16 10L-26 18Q-38 20 -40 8Q-38 2 -32 -4Z", coat)
            + shade("M-2 6Q8 2 8 -8Q14 8 -8 18Z") + solid("M-4 -33Q-20 -34 -22 -19Q-12 -26 0 -25Z", mane) + dot(-14, -14, 3) + dot(-15, -15, 1, WHITE) + dot(-34, 8, 1.8)
            + (rod("M-30 -4L-20 12M-24 5L4 -22", DYE[q], 2) + ball(-24, 5, 3, GOLD)) * (q > 1) + (rod("M-11 26Q10 32 28 18", DYE[q], 5) + ball(6, 29, 5, GOLD)) * (q > 3))


def _face(coat): return both(solid("M-16 -12Q-34 -18 -38 -6Q-28 2 -17 -2Z", coat)) + solid("M-19 -20Q0 -28 19 -20Q22 6 14 22H-14Q-22 6 -19 -20Z", coat) + both(dot(-10, -3, 3))
def ox(coat="#5f7a78"): return both(solid("M-14 -14Q-46 -16 -35 -42Q-32 -26 -12 -24Z", PAPER)) + _face(coat) + oval(0, 22, 17, 12, light(coat, 0.45)) + both(dot(-6, 21, 2.4)) + rod("M-5 27C-14 42 14 42 5 27", GOLD, 2)
def deer(): return at(0, 8, both(rod("M-9 -22Q-26 -30 -26 -48M-17 -28L-12 -44M-23 -35L-37 -40", CLOTH, 3.5)) + _face(WHITE) + oval(0, 22, 12, 9, WHITE) + oval(0, 20, 5, 3.5, BLACK))
def wing(): return solid("M-32 30Q-34 -20 38 -36Q34 -20 18 -14L30 -14Q24 0 8 2L18 5Q8 16 -6 14L2 20Q-12 30 -32 30Z", WHITE) + line("M-24 22Q-16 -8 18 -14M-14 8L8 2M-20 18L-6 14", "#8fa0b0", 2)
def skull(): return both(rod("M-32 -26L32 34", STEEL, 5)) + solid("M-14 30V18C-42 8 -32 -32 0 -32C32 -32 42 8 14 18V30Z", PAPER) + solid("M-28 -10Q-26 -35 0 -35Q26 -35 28 -10Q0 -20 -28 -10Z", RED) + both(dot(-12, 1, 7)) + line("M-5 22v8M5 22v8M0 10v4", INK, 2.4)
def man(colour=BLUE): return solid("M-30 38Q-30 6 0 6Q30 6 30 38Z", colour) + line("M-9 8L3 24M9 8L-7 32", PAPER, 3) + ball(0, -33, 7, BLACK) + ball(0, -11, 18, SKIN) + solid("M-18 -12Q-18 -31 0 -30Q18 -31 18 -12Q0 -24 -18 -12Z", BLACK) + both(dot(-7, -8, 2))
def troop(colour=RED): return both(at(-21, -12, helmet(IRON, colour), 0.6)) + at(0, 10, helmet(STEEL, colour), 0.78)


def hands():
    return (solid("M-30 -14L-6 -18L26 8Q28 16 20 16Q18 24 10 22Q6 30 -2 25L-30 8Z", SKIN) + solid("M30 -14L6 -21Q-4 -20 -14 -7Q-10 1 2 -7L24 12L31 8Z", "#dba87c") + line("M20 16L9 6M10 22L0 12")
            + box(-42, -20, 14, 33, RED) + box(28, -20, 14, 33, BLUE))


# ---- works
def wheel(colour=WOOD): return rod("".join(f"M0 0L{x} {y}" for x, y in around(8, 30)), light(colour), 4) + ring(0, 0, 38, 28, colour) + "".join(dot(x, y, 1.8, GOLD) for x, y in around(8, 33)) + ball(0, 0, 9, GOLD)
def fortune(): return "".join(at(0, 0, solid("M0 0V-35A35 35 0 0 1 24.7 -24.7Z", (RED, PAPER, BLUE, PAPER)[i % 4]), 1, 45 * i) for i in range(8)) + ring(0, 0, 39, 33, GOLD) + solid("M0 -26L7 0H-7Z", GOLD) + ball(0, 0, 8, GOLD)
def chariot(): return rod("M6 -8V-32", WOOD, 3) + solid("M-22 -26Q6 -50 34 -26Z", RED) + rod("M-14 10Q-30 12 -40 -2", WOOD, 4) + solid("M-20 -12H33L30 14H-17Z", "#a5352a") + rod("M-20 -11H33", GOLD, 3) + at(6, 18, wheel(), 0.6)
def cart(load): return at(2, -14, load, 0.62) + rod("M-26 8L-41 0", WOOD, 4) + box(-29, 2, 64, 15, WOOD) + at(3, 23, wheel(), 0.46)
def _carriage(): return box(-34, 20, 68, 8, WOOD) + both(at(-22, 29, wheel(), 0.3))
def catapult(): return rod("M-16 22L0 -8L16 22", WOOD, 6) + rod("M-30 12L26 -22", CLOTH, 5) + box(-38, 2, 17, 16, IRON) + ball(27, -29, 11, STONE) + ball(0, -7, 4, GOLD) + _carriage()
def ram(): return both(rod("M-22 22V-16", WOOD, 5)) + line("M-10 -14V4M10 -14V4", CLOTH, 2.5) + box(-30, -2, 70, 14, WOOD, 5) + solid("M-28 -5L-43 5L-28 15Z", STEEL) + solid("M-35 -12L-22 -33H22L35 -12Z", RED) + line("M-10 -32L-14 -13M10 -32L14 -13") + _carriage()
def ladder(): return at(0, -4, rod("".join(f"M-11 {y}H11" for y in range(-28, 30, 13)), CLOTH, 3.5) + both(rod("M-12 -36V32", WOOD, 4.5)), 1, 22) + _carriage()
def wall(colour=STONE): return solid("M-37 34V-26H-22V-15H-8V-26H8V-15H22V-26H37V34Z", colour) + line("M-37 -4H37M-37 9H37M-37 22H37M-20 -4V9M0 -15V-4M20 -4V9M-27 9V22M27 9V22M0 -4V9", dark(colour, 0.45)) + solid("M-12 34V18Q0 2 12 18V34Z", "#7a2c24")
def roof(colour="#45698b"): return solid("M-41 -2Q-24 -4 -17 -22H17Q24 -4 41 -2L34 6H-34Z", colour) + line("M-10 -20L-17 4M0 -20V4M10 -20L17 4", dark(colour, 0.4)) + rod("M-21 -27L-17 -22H17L21 -27", GOLD, 3)
def house(colour="#45698b"): return box(-26, -8, 52, 38, PAPER) + both(box(-27, -8, 7, 38, RED, 0)) + box(-9, 8, 18, 22, "#7a2c24") + box(-35, 29, 70, 8, STONE) + at(0, -10, roof(colour))
def tower(top=""): return solid("M-21 39L-15 -4H15L21 39Z", STONE) + solid("M-6 39V26Q0 16 6 26V39Z", BLACK) + at(0, -24, top, 0.5) * bool(top) + solid("M-23 4V-14H-13V-8H-5V-14H5V-8H13V-14H23V4Z", STONE) + (box(-13, -26, 26, 12, RED) + at(0, -25, roof(), 0.62)) * (not top)
def granary(): return box(-27, -6, 54, 42, CLOTH, 6) + line("M-27 8H27M-27 22H27", WOOD, 2) + box(-8, 12, 16, 24, "#7a2c24") + solid("M-39 -2Q-16 -16 0 -39Q16 -16 39 -2Q0 8 -39 -2Z", "#d6a640") + line("M-3 -28L-18 0M3 -28L18 0M0 -24V2", WOOD)
def tent(colour=PAPER): return rod("M0 -20V-41", WOOD, 2) + solid("M1 -41L19 -35L1 -29Z", RED) + solid("M-31 0L-38 34H38L31 0Z", colour) + solid("M0 4L-14 34H14Z", BLACK) + solid("M-36 4Q-12 -8 0 -25Q12 -8 36 4Q0 12 -36 4Z", RED)
def stakes(): return "".join(at(x, 2, solid("M-7 35V-18L0 -40L7 -18V35Z", WOOD) + solid("M-7 -18L0 -40L7 -18Z", SILVER), 1, a) for x, a in ((-19, -16), (19, 16), (0, 0))) + box(-33, 9, 66, 10, RED, 4)
def anvil(): return solid("M-41 -14H34V-2Q16 0 14 14L26 24V33H-24V24L-12 14Q-14 4 -22 2Q-36 -2 -41 -14Z", IRON) + shine("M-30 -10H28", 3)
def forge(): return at(0, 9, anvil(), 0.92) + glint(-14, -14, 9) + at(10, -21, hammer(), 0.55, -65)
def flag(colour=RED, emblem=""): return rod("M-28 40V-34", WOOD, 4.5) + ball(-28, -37, 4.5, GOLD) + solid("M-25 -31Q-8 -38 6 -31T39 -32L30 -11L39 10Q20 18 6 11T-25 12Z", colour) + (at(3, -10, emblem, 0.42) if emblem else ball(2, -10, 10, GOLD))
def flags(): return mirrored(at(11, 4, flag(BLUE), 0.72, 14)) + at(20, 4, flag(GREEN), 0.62, 14) + at(10, 2, flag(), 0.86)
def drum(colour=RED): return solid("M-31 -8Q-40 12 -29 28Q0 44 29 28Q40 12 31 -8Z", colour) + oval(0, -8, 31, 13, PAPER) + oval(0, -8, 9, 4, colour) + "".join(dot(x, y, 2.2, GOLD) for x, y in ((-27, 7), (-14, 12), (0, 13), (14, 12), (27, 7), (-22, 26), (0, 31), (22, 26))) + both(rod("M-10 -18L-34 -38", WOOD, 3.5) + ball(-10, -18, 5.5, RED))
def gong(): return both(rod("M-34 38V-34", WOOD, 5)) + rod("M-40 -32H40", RED, 6) + line("M-10 -28V-16M10 -28V-16", PAPER, 2) + ball(0, 6, 26, GOLD) + line(circle(0, 6, 18), dark(GOLD)) + ball(0, 6, 8, GOLD)
def target(): return "".join(ball(-3, 3, r, c) for r, c in ((35, PAPER), (26, RED), (17, PAPER), (8, RED))) + at(17, -17, arrow(), 0.56, 225)
def cage(): return at(0, 4, man(STONE), 0.85) + rod("".join(f"M{x} -32V34" for x in (-30, -11, 11, 30)), IRON, 3.5) + box(-37, -38, 74, 9, WOOD) + box(-37, 30, 74, 9, WOOD)
def mountains(): return ball(22, -22, 12, RED) + solid("M-6 32L18 -12L42 32Z", "#6f9a8a") + solid("M-42 32L-10 -34L22 32Z", "#4f8a6b") + shade("M-10 -34L22 32H-2L-6 6L-12 -6Z") + solid("M-10 -34L0 -13L-8 -17L-13 -9L-19 -15Z", WHITE)


# ---- signs
def up(colour="#6fd060"): return solid("M0 -38L32 0H14V34H-14V0H-32Z", colour) + shine("M-18 -6L0 -28", 4)
def down(): return at(0, 0, up("#58c0e8"), 1, 180)
def plus(colour="#6fd060"): return solid("M-11 -33H11V-11H33V11H11V33H-11V11H-33V-11H-11Z", colour)
def haste(colour="#ffd84a"): return "".join(solid(f"M{x} -30h18l24 30l-24 30h-18l22-30Z", colour) for x in (-36, -4))
def back(colour=GOLD): return solid("M-39 -10L-8 -37V-22Q42 -22 37 36Q26 2 -8 3V18Z", colour) + shine("M-28 -11L-14 -24", 3)
def bolt(colour="#ffd84a"): return solid("M12 -42L-26 6H-4L-12 42L27 -12H5Z", colour)
def fire(colour="#e8552c"): return solid("M2 -42Q6 -24 20 -14Q25 -18 25 -25Q46 14 22 32Q0 44 -22 32Q-44 12 -24 -18Q-22 -8 -16 -6Q-18 -28 2 -42Z", colour) + flat("M0 -14Q4 0 14 6Q26 30 0 34Q-24 30 -14 10L-8 14Q-10 -2 0 -14Z", light(colour, 0.5)) + flat("M0 12Q14 30 0 33Q-12 30 0 12Z", "#fff6d0")
def soul(colour=WATER): return fire(colour) + both(at(-10, 12, oval(0, 0, 3, 5.5, BLACK), 1, -14))
def wave(): return solid("M-40 32Q-38 -30 6 -33Q34 -33 36 -10Q26 -20 16 -14Q4 -4 16 10Q28 20 41 10V32Z", "#3f94cc") + solid("M-22 -18Q-10 -35 8 -34Q36 -33 36 -8Q28 -18 22 -12Q18 -22 9 -16Q4 -26 -6 -19Q-12 -25 -22 -18Z", WHITE) + line("M-28 24Q-26 0 -12 -9M-14 26Q-14 8 -4 0M2 26Q10 28 22 25", "#c8ecf8", 2.4)
def cloud(colour=WHITE): return solid("M-26 20C-46 18 -44 -8 -26 -7C-26 -32 8 -34 12 -14C34 -24 50 16 26 20Z", colour) + line("M-14 6q-2-14 11-13q10 3 5 11q-5 3-6-2M16 10q10 0 9-9", dark(colour, 0.35), 2.2)
def eye(colour=BLUE): return solid("M-41 0Q0 -42 41 0Q0 42 -41 0Z", WHITE) + ball(0, 0, 17, colour) + dot(0, 0, 8) + dot(-6, -6, 4, WHITE)
def barred(shapes): return at(0, 0, shapes, 0.85) + rod(circle(0, 0, 36) + "M-25 25L25 -25", RED, 5)
def burst(colour=ORANGE): return solid(spikes(9, 42, 23), colour) + flat(spikes(9, 26, 14), "#ffeea8")
def sun(): return solid(spikes(12, 41, 27), ORANGE) + ball(0, 0, 22, GOLD)
def meteor(): return solid("M-24 0L30 -40L20 -20L41 -28L22 -2L36 -4L0 28Z", ORANGE) + at(-14, 12, star("#ffe27a"), 0.66)
def stars(): return line("M-26 22L-4 -2L26 -22M-4 -2L24 24", "#cfe4f5", 2) + "".join(at(x, y, star("#ffe27a"), s) for x, y, s in ((-5, -4, 0.62), (-28, 24, 0.3), (27, -25, 0.34), (25, 24, 0.28)))
def rainbow(): return "".join(rod(f"M{-r} 22A{r} {r + 12} 0 0 1 {r} 22", c, 6) for r, c in ((36, WHITE), (28, "#bfe0f0")))
def encircled(shapes): return at(0, 0, shapes, 0.52) + "".join(at(x, y, up(RED), 0.34, 225 + 90 * i) for i, (x, y) in enumerate(around(4, 38, 0.5)))
def masque(colour=WHITE): return solid("M-29 -30Q0 -40 29 -30Q36 24 0 39Q-36 24 -29 -30Z", colour) + shade("M0 -35Q16 -35 29 -30Q36 24 0 39Z", 0.5) + both(flat("M-22 -10Q-12 -16 -5 -4Q-16 -1 -22 -10Z", INK) + line("M-23 -19L-6 -14", RED, 3)) + line("M-13 15Q0 27 13 15", RED, 3.5)
def moon(): return solid("M8 -36A36 36 0 1 0 36 14A28 28 0 0 1 8 -36Z", "#f0dc90") + line("M18 -24h14l-14 14h14", PAPER, 3.5)
def notice(): return box(-28, -36, 56, 72, PAPER) + script(-16, -26, 4, 36) + box(6, 16, 14, 14, RED)
