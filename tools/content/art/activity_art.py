"""Draws the activities' banners, the wheel, the chests and the god of wealth's treasury: res/art/activity/."""
import math
import random

from anime_svg import BRONZE, GOLD, INK, PAPER, VERMILION, gradient, round_fade, save

RED, BLUE, GREEN, PLUM, AMBER = ("#4a1512", "#b23a2c"), ("#16222f", "#3f6688"), ("#14281f", "#44805f"), ("#261630", "#7a4a86"), ("#3a2110", "#b3762e")
LINE = f'stroke="{INK}" stroke-width="2" stroke-linejoin="round"'
SHINE = gradient("gold", (0, "#fbe9a8", 1), (1, "#cf9a38", 1))


def at(x, y, scale, body, turn=0):
    return f'<g transform="translate({x:.1f} {y:.1f}) rotate({turn}) scale({scale})">{body}</g>'


def word(letter, size, colour=INK, y=0):
    return f'<text y="{y + size * 0.36:.1f}" font-size="{size}" text-anchor="middle" font-family="LXGW WenKai" fill="{colour}">{letter}</text>'


# ---- things, each about 90 wide round its middle

def ingot():
    return (f'<ellipse cy="-8" rx="19" ry="17" fill="url(#gold)" {LINE}/>'
            f'<path d="M-44-16Q0 10 44-16Q36 24 0 24T-44-16Z" fill="url(#gold)" {LINE}/><path d="M-28 2Q0 16 28 2" fill="none" stroke="#fff" opacity=".5" stroke-width="2"/>')


def hoard():
    return at(-30, 20, 0.7, ingot()) + at(30, 20, 0.7, ingot()) + at(0, -8, 0.9, ingot())


def coin():
    return f'<circle r="20" fill="url(#gold)" {LINE}/><circle r="15" fill="none" stroke="{BRONZE}"/><rect x="-6" y="-6" width="12" height="12" fill="{INK}"/>'


def chest(opened=False):
    lid = (f'<path d="M-36-4L-42-38H42L36-4Z" fill="#5e1a15" {LINE}/><path d="M-38-34H38" stroke="{GOLD}" stroke-width="4"/><path d="M-38 2L-34-8H34L38 2Z" fill="{INK}"/>' if opened else
           f'<path d="M-40 0V-12Q-40-30-20-30H20Q40-30 40-12V0Z" fill="{VERMILION}" {LINE}/><path d="M-24-29V0M24-29V0" stroke="{GOLD}" stroke-width="7"/>')
    return (lid + f'<rect x="-40" width="80" height="36" rx="3" fill="#962a22" {LINE}/><path d="M-24 1V35M24 1V35M-39 3H39" stroke="{GOLD}" stroke-width="6"/>'
            f'<circle cy="6" r="9" fill="url(#gold)" {LINE}/><path d="M0 2V11" {LINE}/>')


def leaf(letter):
    return (f'<rect x="-34" y="-38" width="68" height="80" rx="6" fill="{PAPER}" {LINE}/><path d="M-34-18V-32Q-34-38-28-38H28Q34-38 34-32V-18Z" fill="{VERMILION}" {LINE}/>'
            f'<path d="M-16-44V-30M16-44V-30" stroke="{GOLD}" stroke-width="5" stroke-linecap="round"/>' + word(letter, 46, "#962a22", 11))


def lantern(letter):
    return (f'<path d="M0-70V52" stroke="{GOLD}" stroke-width="3"/><rect x="-16" y="-38" width="32" height="76" rx="3" fill="url(#gold)" {LINE}/>'
            f'<ellipse rx="42" ry="32" fill="#d8523f" {LINE}/><ellipse rx="26" ry="32" fill="#e8704f" stroke="#962a22"/>' + word(letter, 36, "#fff3c8"))


def cauldron():
    return (f'<path d="M-12-14Q-22-32-4-50Q-4-36 6-40Q22-28 12-14Z" fill="#ef9a3c"/><path d="M-24 22L-30 46M24 22L30 46M0 26V46M-30-14V-28H-20V-14M30-14V-28H20V-14" fill="none" stroke="{BRONZE}" stroke-width="7"/>'
            f'<path d="M-38-14H38Q38 30 0 30T-38-14Z" fill="url(#gold)" {LINE}/><path d="M-28 6v-9h10v9h9v-9h18v9h9v-9h10v9" fill="none" stroke="#6d5230" stroke-width="2.5"/>')


def butt():
    rings = "".join(f'<circle r="{r}" fill="{fill}" {LINE}/>' for r, fill in ((42, PAPER), (31, VERMILION), (20, PAPER), (9, VERMILION)))
    return rings + f'<path d="M0 0L50-34" stroke="{INK}" stroke-width="4"/><path d="M38-26l4-14 14-8-4 13 13 2-14 9z" fill="{GOLD}" {LINE}/>'


def wedge(radius, slot):
    a, b = (math.radians(36 * slot + side) for side in (-18, 18))
    return f"M0 0L{radius * math.sin(a):.1f} {-radius * math.cos(a):.1f}A{radius} {radius} 0 0 1 {radius * math.sin(b):.1f} {-radius * math.cos(b):.1f}Z"


def wheel():
    wedges = "".join(f'<path d="{wedge(208, slot)}" fill="{"#b83a2e" if slot % 2 else "#f4e4bc"}" stroke="{BRONZE}" stroke-width="2"/>' for slot in range(10))
    studs = "".join(at(0, 0, 1, f'<circle cy="-222" r="6" fill="url(#gold)"/>', 18 * i) for i in range(20))
    return (f'<circle r="236" fill="#4a1a16" stroke="url(#gold)" stroke-width="6"/>{wedges}<circle r="208" fill="none" stroke="url(#gold)" stroke-width="5"/>{studs}'
            f'<circle r="96" fill="#4a2a22" stroke="{BRONZE}" stroke-width="3"/>')


def ridge(rng, width, foot, height, colour, opacity):
    x, path = -40, f"M-40 {foot + 200}V{foot}"
    while x < width:
        step = rng.uniform(70, 150)
        path += f"q{step * 0.3:.0f} -4 {step * 0.5:.0f} {-(peak := rng.uniform(0.4, 1) * height):.0f}q{step * 0.15:.0f} {peak * 0.8:.0f} {step * 0.5:.0f} {peak:.0f}"
        x += step
    return f'<path d="{path}v200Z" fill="{colour}" opacity="{opacity}"/>'


def rays(count, length):
    return "".join(at(0, 0, 1, f'<path d="M0 0L-{length * 0.07:.0f} -{length}h{length * 0.14:.0f}Z" fill="{GOLD}" opacity=".1"/>', 360 * i // count) for i in range(count))


def framed(name, width, height, colours, body, across=True):
    dark, light = colours
    sky = gradient("sky", (0, dark, 1), (0.7, light, 1), (1, dark, 1), across=across)
    edge = f'x="1" y="1" width="{width - 2}" height="{height - 2}" rx="9"'
    save(name, width, height, f'<g clip-path="url(#edge)"><rect {edge} fill="url(#sky)"/>{body}</g><rect {edge} fill="none" stroke="{BRONZE}" stroke-width="2"/>',
         sky + SHINE + round_fade("glow", (0, 0.7), (1, 0), colour=GOLD) + f'<clipPath id="edge"><rect {edge}/></clipPath>', "activity")


def banner(activity, colours, thing):
    """A banner. The text is on its dark left side, the countdown at its right end."""
    rng = random.Random(activity)
    land = ridge(rng, 890, 96, 62, colours[0], 0.3) + ridge(rng, 890, 112, 40, colours[0], 0.6)
    sparks = "".join(f'<circle cx="{rng.uniform(420, 860):.0f}" cy="{rng.uniform(8, 80):.0f}" r="{rng.uniform(1, 2.4):.1f}" fill="{GOLD}" opacity=".6"/>' for _ in range(16))
    framed(f"banner_{activity}", 890, 110, colours, at(620, 56, 1, rays(18, 300) + '<circle r="110" fill="url(#glow)"/>') + land + sparks + at(620, 56, 1, thing))


def treasury():
    rng = random.Random(8)
    heaps = "".join(at(445 + side * (410 - 62 * i - 30 * row), 352 - 40 * row, 0.85, ingot(), rng.randint(-9, 9))
                    for side in (-1, 1) for row in (2, 1, 0) for i in range(4 - row))
    coins = "".join(at(445 + side * rng.uniform(170, 420), rng.uniform(215, 260), round(rng.uniform(0.4, 0.7), 2), coin()) for side in (-1, 1) for _ in range(4))
    framed("treasury", 890, 370, RED, at(445, 120, 1, rays(24, 620) + '<ellipse rx="420" ry="170" fill="url(#glow)"/>') + coins + heaps +
           at(72, 70, 1.05, lantern("招")) + at(818, 70, 1.05, lantern("财")), across=False)


BANNERS = {1007: (BLUE, leaf("七")), 1008: (RED, hoard()), 1010: (GREEN, hoard()), 1016: (BLUE, lantern("享")), 1017: (GREEN, leaf("到")), 1018: (AMBER, hoard()),
           1019: (BLUE, chest()), 1022: (PLUM, at(-26, 14, 1.2, coin()) + at(28, 16, 1.1, coin()) + at(2, -14, 1.4, coin())), 1023: (RED, at(0, 0, 0.2, wheel())),
           1026: (GREEN, at(-22, -4, 0.8, chest()) + at(34, 22, 0.7, ingot())), 1027: (RED, lantern("抢")), 1028: (PLUM, cauldron()), 1030: (AMBER, lantern("礼")),
           1025: (BLUE, lantern("盟")), 1029: (RED, lantern("城")),
           1032: (BLUE, butt()), 2001: (RED, leaf("礼")), 2002: (AMBER, chest()), 2003: (PLUM, hoard())}

for activity, (colours, thing) in BANNERS.items():
    banner(activity, colours, thing)
for number, (colours, thing) in enumerate(((GREEN, hoard()), (AMBER, lantern("营")), (BLUE, butt()), (RED, lantern("战"))), 1):  # the contests'
    framed(f"match_{number}", 296, 296, colours, at(148, 140, 1, rays(18, 240) + '<circle r="150" fill="url(#glow)"/>') +
           ridge(random.Random(number), 296, 280, 70, colours[0], 0.6) + at(148, 140, 2.1, thing), across=False)
treasury()
save("wheel", 480, 480, at(240, 240, 1, wheel()), SHINE, "activity")
save("wheel_selector", 480, 480, at(240, 240, 1, f'<path d="{wedge(206, 0)}" fill="#ffd75e" fill-opacity=".55" stroke="#fff3c8" stroke-width="4" stroke-linejoin="round"/>'
                                                 f'<path d="M-24-44L0-116L24-44Z" fill="url(#gold)" {LINE}/><circle r="58" fill="url(#gold)" {LINE}/>'
                                                 f'<circle r="46" fill="{VERMILION}" {LINE}/>' + at(0, 0, 1.4, coin())), SHINE, "activity")
for name, opened in (("chest_closed", False), ("chest_open", True)):
    save(name, 180, 180, at(90, 90, 2, chest(opened)), SHINE, "activity")
save("arrow", 64, 28, '<path d="M2 9H40V2L62 14L40 26V19H2Z" fill="url(#gold)" stroke="#6d5230" stroke-width="1.5" stroke-linejoin="round"/>', SHINE, "activity")
