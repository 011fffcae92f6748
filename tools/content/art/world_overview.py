"""Draws the whole world on one page, as an old map, with the marks that stand on it; and the mask under what is being placed."""
import math
import random

from anime_svg import BRONZE, GOLD, INK, VERMILION, gradient, round_fade, save

W, H = 1200, 600
PEN = "#5a4630"
RIVERS = (((200, 170), (380, 250), (470, 150), (600, 205), (730, 260), (800, 170), (1020, 190)),
          ((120, 390), (330, 330), (420, 450), (580, 410), (740, 370), (830, 450), (1070, 370)))
RANGES = ((140, 300, 300, 265), (470, 110, 680, 85), (820, 285, 1060, 305), (470, 490, 700, 520), (380, 300, 450, 335), (720, 150, 790, 135))
WOODS = ((330, 390), (560, 150), (740, 320), (640, 460), (880, 240), (300, 225), (790, 450), (520, 365))


def diamond(part):
    x, y = W / 2 * part, H / 2 * part
    return f"M{W / 2} {H / 2 - y:.1f}l{x:.1f} {y:.1f}l{-x:.1f} {y:.1f}l{-x:.1f} {-y:.1f}Z"


def mountain(x, y, size):
    way = f"M{x - size:.0f} {y:.0f}Q{x - size * .4:.0f} {y - size * .5:.0f} {x:.0f} {y - size * 1.25:.0f}Q{x + size * .35:.0f} {y - size * .5:.0f} {x + size:.0f} {y:.0f}"
    return f'<path d="{way}" fill="url(#hill)" stroke="{PEN}" stroke-width="1.400" stroke-linejoin="round" stroke-linecap="round"/>'


def tree(x, y):
    return f'<path d="M{x:.0f} {y:.0f}v-5" stroke="{PEN}" stroke-width="1.200"/><ellipse cx="{x:.0f}" cy="{y - 8:.0f}" rx="4.500" ry="5" fill="#6f9468" stroke="#46603f"/>'


def river(points):
    way = "M{} {}C{} {} {} {} {} {}C{} {} {} {} {} {}".format(*(n for point in points for n in point))
    return "".join(f'<path d="{way}" fill="none" stroke="{colour}" stroke-width="{width}"/>' for colour, width in (("#5f8496", 9), ("#a9c6cc", 6.5)))


def land():
    rng = random.Random("overview")
    washes = "".join(f'<ellipse cx="{rng.uniform(100, 1100):.0f}" cy="{rng.uniform(60, 540):.0f}" rx="{rng.uniform(90, 200):.0f}" ry="{rng.uniform(45, 90):.0f}" '
                     f'fill="url(#{rng.choice(("green", "green", "sand"))})"/>' for _ in range(46))
    grid = "".join(f'<path d="M{W / 2 + side * W / 2 * i / 12:.0f} {H / 2 * i / 12:.0f}l{-side * W / 2} {H / 2}" stroke="{PEN}" stroke-opacity=".13"/>'
                   for i in range(1, 12) for side in (-1, 1))
    things = []
    for x0, y0, x1, y1 in RANGES:
        count = round(math.dist((x0, y0), (x1, y1)) / 13)
        for i in range(count):
            x, y = x0 + (x1 - x0) * i / count + rng.uniform(-6, 6), y0 + (y1 - y0) * i / count + rng.uniform(-13, 13)
            things.append((y, mountain(x, y, rng.uniform(13, 25))))
    for x0, y0 in WOODS:
        for _ in range(16):
            x, y = rng.gauss(x0, 20), rng.gauss(y0, 8)
            things.append((y, tree(x, y)))
    inside = f'<rect width="{W}" height="{H}" fill="#d9d2a0"/>{washes}{grid}{"".join(map(river, RIVERS))}{"".join(shape for _, shape in sorted(things))}'
    rim = f'<path d="{diamond(.993)}" fill="none" stroke="{PEN}" stroke-width="3.500"/><path d="{diamond(.972)}" fill="none" stroke="{PEN}" stroke-opacity=".55"/>'
    defs = (f'<clipPath id="c"><path d="{diamond(.993)}"/></clipPath>' + round_fade("green", (0, .5), (1, 0), colour="#8fae78")
            + round_fade("sand", (0, .6), (1, 0), colour="#e6cf96") + gradient("hill", (0, "#5f8578", 1), (.6, "#a9b78c", 1), (1, "#cfcf9c", 1)))
    return f'<g clip-path="url(#c)">{inside}</g>{rim}', defs


def paper():
    """What lies around the land: a sea of small waves, in a frame."""
    waves = "".join(f'<path d="M{x + y // 36 % 2 * 40} {y}q8 -8 16 0t16 0" fill="none" stroke="#7d98a0" stroke-opacity=".3" stroke-width="1.400"/>'
                    for y in range(36, 700, 36) for x in range(24, 1200, 80))
    return (f'<rect width="1280" height="720" fill="#e9dcba"/>{waves}<rect width="1280" height="720" fill="url(#g)"/>'
            f'<rect x="5" y="5" width="1270" height="710" fill="none" stroke="#4a2a22" stroke-width="10"/><rect x="13" y="13" width="1254" height="694" fill="none" stroke="{BRONZE}" stroke-width="2"/>')


def zones():
    """The nearer the middle, the richer the fields."""
    return "".join(f'<path d="{diamond(part)}" fill="#c9702a" fill-opacity=".13" stroke="#8a3f1c" stroke-opacity=".7" stroke-width="1.500" stroke-dasharray="7 5"/>'
                   for part in (.99, .84, .69, .54, .39, .24))


def pin(colour, sign):
    return f'<path d="M22 58C15 44 3 35 3 22A19 19 0 0 1 41 22C41 35 29 44 22 58Z" fill="{colour}" stroke="{INK}" stroke-width="3.500" stroke-linejoin="round"/><path d="{sign}" fill="#fff7e0"/>'


def palace():
    def roof(y, half): return f'<path d="M{64 - half} {y}Q{64 - half * .6:.0f} {y} {64 - half * .45:.0f} {y - 18}H{64 + half * .45:.0f}Q{64 + half * .6:.0f} {y} {64 + half} {y}L{56 + half} {y + 6}H{72 - half}Z" fill="{GOLD}"/>'
    return (f'<g stroke="{INK}" stroke-width="3" stroke-linejoin="round"><path d="M10 108L16 80H112L118 108Z" fill="#b9ad96"/><path d="M54 108V98A10 10 0 0 1 74 98V108Z" fill="{INK}"/>'
            f'<path d="M30 58H98V80H30ZM44 26H84V44H44Z" fill="{VERMILION}"/><path d="M48 62V80M64 62V80M80 62V80"/>{roof(56, 54)}{roof(24, 38)}</g>')


def view_ring():
    shape = "M52 14A38 38 0 1 0 52.010 14M52 3V24M52 80V101M3 52H24M80 52H101"
    return "".join(f'<path d="{shape}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>' for colour, width in ((INK, 7), ("#fff7e0", 4)))


PINS = {"castle": ("#8e4fc0", "M22 9L35 21H31V32H13V21H9Z"), "leader": ("#e0a030", "M11 31L9 14L17 21L22 10L27 21L35 14L33 31Z"),
        "member": ("#4a86c8", "M22 14A8 8 0 1 0 22.010 14Z"), "fort": ("#4f8a6b", "M12 32V12H16V16H20V12H24V16H28V12H32V32Z")}

if __name__ == "__main__":
    save("overview", W, H, *land(), "worldmap")
    save("overview_paper", 1280, 720, paper(), round_fade("g", (.6, 0), (1, .3), colour="#8a6a3a"), "worldmap")
    save("overview_zones", W, H, zones(), folder="worldmap")
    for name, (colour, sign) in PINS.items(): save(f"mark_{name}", 44, 60, pin(colour, sign), folder="worldmap")
    save("Imperialpalace", 128, 112, palace(), folder="freeImage")
    save("stoppos", 104, 104, view_ring(), folder="freeImage")
    save("worldmap_image_input_mask", 256, 128, '<path d="M128 3L250 64L128 125L6 64Z" fill="#fff" fill-opacity=".42" stroke="#fff" stroke-opacity=".9" stroke-width="3" stroke-linejoin="round"/>', folder="")
