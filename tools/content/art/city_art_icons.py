"""Draws the small pictures of the home city: bubbles over buildings, signs for running jobs, the buttons of the ring
menu, the pointing finger. An icon is drawn around (0, 0) and is 48 points large."""
import os

import icons_goods
import icons_ink
from city_art import ART, GOLD, INK, PAPER, RED, dark, light, line
from city_art_parts import catapult, disc, drawn, fire, horse, jar, moved, shield

STEEL, WOOD, JADE, BLUE = "#d3dadb", "#96693e", "#4f8a6b", "#45698b"
BOLD = f'stroke="{INK}" stroke-width="1.6" stroke-linejoin="round"'


def bold(way, fill): return drawn(way, fill, BOLD)
def bar(points, colour, width): return line(points, INK, width + 3) + line(points, colour, width)
def coin(x, y, r, fill): return disc(x, y, r, r, fill, BOLD)


def as_counted(shapes):
    """Shapes of icons_goods.py, 48 x 48 around the origin."""
    return moved(-24, -24, icons_ink.picture(shapes, 48, 50).strip())


def goods(kind): return as_counted(icons_goods.GOODS[kind.lower()])
def yuanbao(): return moved(0, 2, as_counted(icons_goods.yuanbao()), 0.92)


def sword(way=1):
    return (bar([(-13 * way, 13), (-8 * way, 8)], WOOD, 4) + bold(f"M{-9 * way} 7L{15 * way} -20L{20 * way} -20L{19 * way} -15L{-6 * way} 10Z", STEEL)
            + bar([(-13 * way, 4), (-4 * way, 13)], GOLD, 3))


def swords(): return sword(1) + sword(-1)


def helmet(plume=RED):
    return (bold("M-2 -17Q-4 -25 6 -23Q14 -20 10 -10Q6 -16 2 -14Z", plume) + bold("M-16 6Q-17 -15 0 -16Q17 -15 16 6L11 17L6 8H-6L-11 17Z", "#a9b4b8")
            + bold("M-16 4Q0 -4 16 4V8Q0 1 -16 8Z", GOLD) + coin(0, -8, 3, RED))


def hourglass():
    return (bold("M-11 -17H11Q11 -5 3 0Q11 5 11 17H-11Q-11 5 -3 0Q-11 -5 -11 -17Z", "#dbeaea") + drawn("M-7 -9H7Q5 -4 0 0Q-5 -4 -7 -9Z", "#d9a441", "")
        + drawn("M-9 15Q-6 6 0 6Q6 6 9 15Z", "#d9a441", "")
            + bar([(-13, -18), (13, -18)], WOOD, 4) + bar([(-13, 18), (13, 18)], WOOD, 4))


def upwards(colour="#62b36f"): return bold("M0 -20L15 -3H7V18H-7V-3H-15Z", colour) + drawn("M0 -15L8 -6H3V14H0Z", light(colour, 0.5), "")
def small_up(shapes): return moved(-4, 3, shapes, 0.88) + moved(14, -9, upwards(), 0.62)
def small_time(shapes): return moved(-4, 3, shapes, 0.88) + moved(14, -8, hourglass(), 0.6)


def hammer():
    return bar([(-15, 17), (6, -6)], WOOD, 5) + bold("M-6 -12L5 -21L21 -5L11 5Z", "#a9b4b8") + drawn("M-2 -11L5 -17L9 -13L2 -7Z", "#e6eded", "")


def anvil(): return bold("M-20 -5H17Q14 3 7 4L8 11H13V17H-13V11H-8L-7 4Q-18 4 -20 -5Z", "#77848c") + drawn("M-15 -3H13L11 0H-12Z", "#c3ced3", "")
def forge(): return moved(0, 4, anvil()) + fire(0, -1, 1.1) + moved(11, -10, hammer(), 0.55)
def scroll(): return bold("M-13 -16H13V14H-13Z", PAPER) + bar([(-17, -16), (17, -16)], RED, 4) + bar([(-17, 16), (17, 16)], RED,
    4) + "".join(line([(-8, y), (8 - (y > 4) * 6, y)], "#7a6440", 1.8) for y in (-8, -2, 4, 9))


def book():
    return (bold("M0 -12Q-10 -18 -20 -13V13Q-10 8 0 14Q10 8 20 13V-13Q10 -18 0 -12Z", PAPER) + line([(0, -12), (0, 14)], INK, 1.6)
        + "".join(line([(w * 5, y - 1), (w * 15, y - 3)], "#7a6440", 1.6) for w in (1, -1) for y in (-6, 0, 6))
            + bar([(6, 8), (18, -16)], WOOD, 2.6) + bold("M5 6L9 8L3 16Z", INK))


def gourd():
    return bar([(0, -16), (3, -21)], JADE, 2) + coin(0, 7, 12.5, "#dca04a") + coin(0, -9, 8, "#dca04a") + disc(-4, 3, 3, 5, "#f6d890",
        "") + bar([(-7, -2), (7, -2)], RED, 2.6)


def tower():
    return bold("M-14 18V-4H-18V-16H-11V-11H-4V-16H4V-11H11V-16H18V-4H14V18Z", "#b8ae9a") + drawn("M-5 18V8Q0 1 5 8V18Z", "#33241c",
        "") + line([(-13, -4), (13, -4)], INK, 1.2) + "".join(line([(x, y), (x + 6, y)], "#7f735c", 1.2) for x, y in ((-11, 2), (5, 2), (-12, 8), (7, 10)))


def traps(): return "".join(bar([(-15 * w, 14), (13 * w, -12)], WOOD, 4) + bold(f"M{10 * w} -13L{19 * w} -19L{15 * w} -8Z", STEEL) for w in (1, -1)) + bar([(0,
    17), (0, -14)], "#7b5334", 4) + bold("M-4 -13L0 -23L4 -13Z", STEEL)
def bow(): return f'<path d="M-10 -19Q17 -10 -6 19" fill="none" stroke="{INK}" stroke-width="6.5"/><path d="M-10 -19Q17 -10 -6 19" fill="none" stroke="{WOOD}" stroke-width="3.6"/>' + line([(-10, -19), (-15, 1), (-6, 19)], PAPER, 1.4) + bar([(-17, 1), (14, -2)], "#cdb27c", 2) + bold("M13 -6L21 -3L14 2Z", STEEL)
def rider(): return moved(-8, 17, horse("#8a5a3a", False), 2.3)
def thrower(): return moved(1, 12, catapult(), 1.12)
def foot_soldier(): return moved(-7, 4, sword(), 0.86) + moved(8, 22, shield(), 2.2)
def flags(): return "".join(bar([(x, 18), (x, -18 + abs(x) / 2)], WOOD, 2.2)
    + bold(f"M{x} {-18 + abs(x) / 2}H{x + 13}L{x + 9} {-13 + abs(x) / 2}L{x + 13} {-8 + abs(x) / 2}H{x}Z", c) for x, c in ((-16, BLUE), (8, JADE), (-4, RED)))
def horn(): return bold("M-19 10Q-6 14 4 2L15 -18L21 -12Q16 10 -2 17Q-14 21 -19 10Z", "#e3c58a") + bold("M14 -19L22 -11L18 -9L12 -15Z",
    GOLD) + "".join(line([(a, b), (c, d)], PAPER, 2) for a, b, c, d in ((-4, -12, -8, -18), (2, -14, 2, -20), (-9, -6, -15, -10)))
def eye(): return bold("M-21 0Q0 -20 21 0Q0 20 -21 0Z", PAPER) + coin(0, 0, 8, BLUE) + disc(0, 0, 3.4, 3.4, INK, "") + disc(-3, -3, 2, 2, "#fff", "")


def hands():
    """Two clasped hands."""
    return (bold("M-22 -8L-14 -13L2 -6L8 2Q10 8 4 8L-12 5L-22 8Z", "#f0c9a0") + bold("M22 -8L14 -13L0 -8L-7 -1Q-7 4 -2 3L4 0L14 9Q20 8 22 6Z", "#dba87c")
        + bold("M-24 -11H-17V11H-24Z", RED) + bold("M17 -11H24V11H17Z", BLUE)
            + "".join(line([(x, 9), (x + 3, 13)], INK, 1.4) for x in (-6, 0, 6)))


def wine(): return moved(0, 18, jar("#8a4a34"), 3.1) + '<text x="0" y="9" font-size="15" text-anchor="middle" font-family="LXGW WenKai" fill="#f6e2b4">酒</text>'
def armour(): return bold("M-9 -18Q0 -11 9 -18L19 -12L15 -1L12 0L13 17Q0 22 -13 17L-12 0L-15 -1L-19 -12Z", "#a9b4b8") + drawn("M-8 -4H8M-9 3H9M-10 10H10",
    "none", f'stroke="{INK}" stroke-width="1.4"') + coin(0, -6, 4.2, GOLD) + line([(-13, 15), (13, 15)], RED, 2.4)
def star(size=1.0, colour="#f3cf62"): return moved(0, 0, bold("M0 -19L5.5 -7L19 -5.5L9 3.5L12 17L0 10L-12 17L-9 3.5L-19 -5.5L-5.5 -7Z", colour)
    + drawn("M0 -14L3 -5L0 5L-8 -4Z", light(colour, 0.6), ""), size)
def stars(): return coin(0, 0, 19, "#2c3f63") + moved(-5, 4, star(), 0.5) + moved(8, -7, star(), 0.32) + disc(9, 7, 1.4, 1.4, PAPER, "") + disc(-8, -9, 1.4,
    1.4, PAPER, "") + line([(-5, 4), (8, -7), (9, 7)], "#a9c9e0", 0.9)
def chest(): return bold("M-18 -3Q-18 -14 -9 -14H9Q18 -14 18 -3V15H-18Z", WOOD) + bar([(-18, -2), (18, -2)], GOLD, 2.6) + coin(0, 1, 4,
    GOLD) + "".join(line([(x, -12), (x, 14)], GOLD, 2) for x in (-12, 12))
def wall(): return "".join(bold(f"M{x} {y}h{w}v9h{-w}z", c) for x, y, w, c in ((-20, 8, 17, "#b8ae9a"), (-2, 8, 21, "#a59b86"), (-20, -2, 10, "#a59b86"), (-9,
    -2, 17, "#c6bda8"), (9, -2, 10, "#b0a690"), (-20, -12, 9, "#c6bda8"), (-4, -12, 9, "#b8ae9a"), (11, -12, 8, "#a59b86")))
def asleep(): return moved(-4, 3, helmet(BLUE), 0.9) + "".join(f'<text x="{x}" y="{y}" font-size="{s}" font-weight="bold" text-anchor="middle" font-family="WenQuanYi Micro Hei" fill="{PAPER}" stroke="{INK}" stroke-width="2.6" paint-order="stroke">z</text>' for x, y, s in ((13, -4, 17), (20, -14, 13)))
def god(): return "".join(line([(x * 0.7, y * 0.7), (x, y)], "#f3a94a", 3) for x, y in ((0, -24), (17, -17), (-17, -17), (24, 0), (-24, 0), (17, 17), (-17, 17),
    (0, 24))) + coin(0, 0, 16.5, "#f0d48a") + '<text y="8" font-size="23" text-anchor="middle" font-family="LXGW WenKai" fill="#a5352a">神</text>'
def mill(): return disc(0, 10, 19, 9, "#8f8c80", BOLD) + disc(0, 3, 19, 9, "#bdb9aa", BOLD) + disc(0, -3, 12, 6, "#9f9b8c", BOLD) + disc(0, -8, 12, 6,
    "#d0ccbc", BOLD) + bar([(9, -8), (20, -14)], WOOD, 3) + bar([(0, -9), (0, -16)], WOOD, 3)
def resolve(): return moved(0, 20, shield(), 3.1) + moved(0, 7, fire(), 1.25)
def burning(): return moved(0, 6, wall(), 0.85) + moved(-7, 4, fire(), 1.2) + moved(8, 0, fire(), 1.5)
def repair(): return moved(-2, 5, wall(), 0.85) + moved(6, -6, hammer(), 0.8)
def token(): return bold("M-10 -15L0 -21L10 -15V14L0 19L-10 14Z",
    "#d9a441") + '<text y="6" font-size="17" text-anchor="middle" font-family="LXGW WenKai" fill="#5e2a16">将</text>' + line([(0, -21), (0, -24)], RED, 2)


def back(): return bold("M-20 -1L-4 -16V-8Q19 -8 19 16Q12 4 -4 6V14Z", "#e9b94a") + drawn("M-15 -1L-7 -9V-5Q8 -5 14 4Q5 0 -15 -1Z", light("#e9b94a", 0.5), "")
def banner_of_land(): return bar([(-10, 20), (-10, -20)], WOOD, 3) + bold("M-9 -19H17L11 -10L17 -1H-9Z", RED) + disc(-8, 19, 14, 4, "#8fa65a", BOLD)
def in_and_out(colour, turn): return moved(0, 6, chest(), 0.82) + f'<g transform="translate(0 -10) rotate({turn}) scale(.62)">{upwards(colour)}</g>'


# ---- backgrounds of the icons
def bubble(icon, colour="#f4ead0", rim="#b98b4a"):
    """A bubble of parchment with its tip over the building, 68 x 78. The icon is in its round part."""
    way = "M34 76L25 63.5A30 30 0 1 1 43 63.5Z"
    return (f'<defs><linearGradient id="u" x2="0" y2="1"><stop stop-color="{light(colour, 0.4)}"/><stop offset="1" stop-color="{dark(colour, 0.12)}"/></linearGradient></defs>'
            f'<path d="{way}" fill="url(#u)" stroke="{INK}" stroke-width="4" stroke-linejoin="round"/><path d="{way}" fill="none" stroke="{rim}" stroke-width="2" stroke-linejoin="round"/>'
            f'<circle cx="34" cy="35" r="25.5" fill="none" stroke="{rim}" stroke-opacity=".45"/>' + moved(34, 35, icon, 0.94))


def button(icon):
    """A button of lacquer in a golden ring, 76 x 76."""
    return ('<defs><radialGradient id="u" cy=".3" r=".8"><stop stop-color="#7c4a38"/><stop offset=".6" stop-color="#4a2a22"/><stop offset="1" stop-color="#25130f"/></radialGradient>'
            '<linearGradient id="v" x2="0" y2="1"><stop stop-color="#f6dc96"/><stop offset="1" stop-color="#96682f"/></linearGradient></defs>'
            f'<circle cx="38" cy="39" r="36" fill="{INK}" fill-opacity=".5"/><circle cx="38" cy="38" r="35" fill="url(#u)" stroke="{INK}" stroke-width="2"/><circle cx="38" cy="38" r="32.5" fill="none" stroke="url(#v)" stroke-width="3.4"/>'
            + moved(38, 38, icon, 1.02))


def job(icon): return f'<circle cx="18" cy="18" r="16.5" fill="#2b1f19" stroke="{GOLD}" stroke-width="2"/>' + moved(18, 18, icon, 0.56)


def tile(icon):
    """A plate of lacquer with a golden rim, 48 x 48, for the lord's buffs."""
    return ('<defs><linearGradient id="u" x2="0" y2="1"><stop stop-color="#6d4033"/><stop offset="1" stop-color="#2a1814"/></linearGradient></defs>'
            f'<rect x="1" y="1" width="46" height="46" rx="9" fill="url(#u)" stroke="{INK}" stroke-width="1.5"/><rect x="3" y="3" width="42" height="42" rx="7" fill="none" stroke="{GOLD}" stroke-width="1.8"/>'
            + moved(24, 24, icon, 0.78))


GREEN_BUBBLE, RED_BUBBLE, BLUE_BUBBLE = ("#cfe3c2", "#4f8a6b"), ("#d9604a", "#f0cf86"), ("#cfdfe8", "#45698b")
BUBBLES = {
    **{f"air_{kind}": (goods(kind),) for kind in ("Gold", "Food", "Wood", "Stone", "Iron")}, "air_Workshop": (traps(),), "air_Barracks": (swords(),),
        "air_Hospital": (gourd(),),
    "mill_Gain": (mill(),), "air_Help": (hands(), *GREEN_BUBBLE), "air_Free": ("", *RED_BUBBLE), "air_HelpAll": (hands(), *BLUE_BUBBLE),
    "hospital_Help": (moved(-3, 2, gourd(), 0.8) + moved(11, 11, hands(), 0.5), *GREEN_BUBBLE),
    "study_Help": (moved(0, -5, book(), 0.8) + moved(9, 13, hands(), 0.5), *GREEN_BUBBLE), "air_Repair": (repair(),), "air_Fire": (burning(), *RED_BUBBLE),
    "wanqiangbuff": (resolve(), *BLUE_BUBBLE),
    "general": (token(),), "jiuguanstar": (moved(0, 4, chest(), 0.85) + moved(0, -11, star(), 0.62),), "equip": (armour(),),
    "army_leisure": (asleep(), *BLUE_BUBBLE), "huashen": (god(),), "zhanxing": (stars(),),
    "dueldrop": (moved(0, -5, swords(), 0.8) + moved(0, 8, chest(), 0.66),)}
JOBS = {"build": hammer(), "infantry": foot_soldier(), "archer": bow(), "cavalry": rider(), "thrower": thrower(), "trap": traps(), "cure": gourd(),
    "science": book(), "mill": mill()}
BUTTONS = {
    37: scroll(), 38: upwards("#e9b94a"), 39: moved(-5, 0, helmet(), 0.95) + moved(13, 20, shield(), 1.5), 40: hourglass(), 41: small_time(yuanbao()),
        42: moved(0, 2, traps(), 0.9), 43: swords(), 44: small_up(anvil()),
    45: forge(), 46: book(), 47: hands(), 48: moved(-6, 2, helmet(BLUE), 0.85) + moved(12, -4, flags(), 0.7), 49: moved(0, 6, book(), 0.86)
        + moved(0, -13, star(), 0.5), 50: wine(), 51: flags(), 52: gourd(), 53: eye(), 54: helmet(), 55: tower(),
    56: small_up(goods("Gold")), 57: moved(-6, 2, yuanbao(), 0.92) + moved(14, -9, upwards("#e9b94a"), 0.62), 58: goods("Gold"), 59: goods("Food"),
        60: goods("Wood"), 61: goods("Stone"), 62: goods("Iron"), 63: small_time(upwards()), 64: horn(),
    66: small_up(goods("Food")), 67: small_up(goods("Wood")), 68: small_up(goods("Stone")), 69: small_up(goods("Iron"))}

PRIVILEGES = {
    "buff/1010078": hourglass(), "buff/1010079": small_up(goods("Food")), "buff/1010080": small_up(hammer()), "buff/1010081": small_time(chest()),
    "vip/5": small_up(foot_soldier()), "vip/6": small_up(book()), "vip/7": small_up(gourd()), "vip/8": swords(), "vip/9": armour(), "vip/10": small_up(helmet()),
    "vip/11": flags()}

# For the world map and the battle maps.
SCROLL, HAMMER, HELMET, RESOURCES = scroll(), hammer(), helmet(GOLD), [goods(kind) for kind in ("Gold", "Food", "Wood", "Stone", "Iron")]
MAP_BUTTONS = [SCROLL, *RESOURCES, HAMMER, eye(), foot_soldier(), banner_of_land(), BUTTONS[39], HELMET, eye(), swords(), horn(), HELMET, upwards("#e9b94a"), tower(),
    BUTTONS[48], *RESOURCES, back(), HAMMER,
               in_and_out("#62b36f", 180), in_and_out("#e9b94a", 0), SCROLL, SCROLL, wall(), SCROLL, small_up(tower()), back(), token(), hourglass()]

HAND = ("M14 6Q19 2 24 7L45 31L49 27Q54 24 58 28L61 31Q66 28 70 33L72 36Q77 34 80 39Q88 52 84 66L78 78L58 92L52 84Q34 82 22 68Q17 61 23 57Q28 54 33 60L38 63L13 15Q10 10 14 6Z")
FINGER = (f'<path d="{HAND}" fill="#1c1512" fill-opacity=".35" transform="translate(3 4)"/><path d="{HAND}" fill="#f6d8b4" stroke="{INK}" stroke-width="3" stroke-linejoin="round"/>'
          f'<path d="M45 31L53 42M58 29L65 41M70 34L75 43" fill="none" stroke="{INK}" stroke-width="2" stroke-linecap="round"/><path d="M16 10L34 38" stroke="#fff3e0" stroke-width="3" stroke-linecap="round"/>'
          f'<path d="M56 94L84 72L94 86L68 106Z" fill="{RED}" stroke="{INK}" stroke-width="3" stroke-linejoin="round"/><path d="M61 99L88 78" stroke="{GOLD}" stroke-width="3"/>')


def ring_base():
    """The background of the ring menu: a shadow with two golden lines, which fades towards the open top."""
    shade = "".join(f'<path d="M70 128A210 134 0 0 0 490 128" fill="none" stroke="#000" stroke-opacity=".11" stroke-width="{width}"/>' for width in range(28, 89, 10))
    return ('<defs><linearGradient id="e" gradientUnits="userSpaceOnUse" x1="0" y1="128" x2="0" y2="236"><stop stop-color="#000"/><stop offset="1" stop-color="#fff"/></linearGradient>'
            '<mask id="m" maskUnits="userSpaceOnUse" x="0" y="0" width="560" height="330"><rect width="560" height="330" fill="url(#e)"/></mask></defs>'
            f'<g mask="url(#m)">{shade}<path d="M30 128A250 172 0 0 0 530 128M110 128A170 96 0 0 0 450 128" fill="none" stroke="{GOLD}" stroke-width="1.6"/></g>')


def write(name, width, height, shapes):
    os.makedirs(os.path.dirname(f"{ART}/{name}"), exist_ok=True)
    with open(f"{ART}/{name}.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}">\n{shapes}\n</svg>\n')


if __name__ == "__main__":
    for name, what in BUBBLES.items(): write(f"homeImage_{name}", 68, 78, bubble(*what))
    for name, icon in JOBS.items(): write(f"homeImage_type_{name}", 36, 36, job(icon))
    for number, icon in [*enumerate(MAP_BUTTONS, 1), *BUTTONS.items()]: write(f"menu/{number}", 76, 76, button(icon))
    for name, icon in PRIVILEGES.items(): write(name, 48, 48, tile(icon))
    write("homeImage_guide_finger", 100, 112, FINGER)
    write("homeImage/ring_base", 560, 330, ring_base())
