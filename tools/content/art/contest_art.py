"""Draws the archery range, the board with its die and cards, and the contests' banners: res/art/contest/."""
import math
import random

from activity_art import AMBER, LINE, RED, SHINE, at, banner, chest, coin, lantern, rays, ridge, word
from anime_svg import BRONZE, GOLD, INK, PAPER, VERMILION, gradient, save


def keep(name, width, height, body, defs=""):
    save(name, width, height, body, SHINE + defs, "contest")


def scene(name, width, height, top, bottom, body):
    edge = f'x="1" y="1" width="{width - 2}" height="{height - 2}" rx="9"'
    keep(name, width, height, f'<g clip-path="url(#edge)"><rect {edge} fill="url(#sky)"/>{body}</g><rect {edge} fill="none" stroke="{BRONZE}" stroke-width="2"/>',
         gradient("sky", (0, top, 1), (1, bottom, 1)) + f'<clipPath id="edge"><rect {edge}/></clipPath>')


def target(flat=1.0):
    return "".join(f'<ellipse rx="{r * flat}" ry="{r}" fill="{fill}" {LINE}/>' for r, fill in ((60, "#d9b56a"), (50, PAPER), (37, VERMILION), (24, PAPER), (11, VERMILION)))


def arrow():
    return (f'<path d="M-72 0H60" stroke="#6d4526" stroke-width="4"/><path d="M56-7L78 0L56 7Z" fill="#c8d0d6" {LINE}/>'
            f'<path d="M-78-9H-58L-48 0L-58 9H-78L-70 0Z" fill="{VERMILION}" {LINE}/>')


def pennant(letter, colour, ink=PAPER):
    return f'<path d="M0 60V-70" stroke="#6d4526" stroke-width="4"/><path d="M2-66H58L48-42L58-18H2Z" fill="{colour}" {LINE}/>' + at(26, -42, 1, word(letter, 30, ink))


def archery_range():
    rng = random.Random(3)
    fence = "".join(f'<path d="M{x} 246V214" stroke="#8a6238" stroke-width="5"/>' for x in range(12, 660, 36)) + '<path d="M0 224H660M0 238H660" stroke="#8a6238" stroke-width="3"/>'
    scene("range", 660, 330, "#a9c6cf", "#f3e6c4",
          '<circle cx="110" cy="62" r="30" fill="#fff7e0" opacity=".8"/>' + ridge(rng, 660, 200, 120, "#6f8f96", 0.45) + ridge(rng, 660, 226, 70, "#5c806c", 0.6) +
          '<path d="M0 240H660V330H0Z" fill="#a5ad6c"/><path d="M0 276Q330 262 660 280V312Q330 296 0 316Z" fill="#d5bf8a"/>' + fence +
          at(330, 196, 0.8, pennant("射", VERMILION)) + at(430, 196, 0.8, pennant("礼", "#33506b")) +
          '<ellipse cx="572" cy="294" rx="56" ry="9" opacity=".18"/><path d="M566 190L536 292M574 190L608 292M548 256H596" stroke="#6d4526" stroke-width="8" stroke-linecap="round"/>' +
          at(570, 170, 1.1, target(0.62)))


def board():
    """The road runs below the squares of the layout turntable_main3."""
    rng = random.Random(5)
    road = "M76 68H604V422H76ZM340 68V422"
    marks = "".join(at(x, y, 1, f'<path d="M-5-9L6 0L-5 9" fill="none" stroke="#962a22" stroke-width="4" stroke-linecap="round"/>', turn) for x, y, turn in
                    [(142 + 132 * i, y, turn) for i in range(4) for y, turn in ((68, 0), (422, 180))] +
                    [(x, 127 + 118 * i, turn) for i in range(3) for x, turn in ((76, -90), (340, 90), (604, 90))])
    scene("board", 680, 490, "#5d9070", "#35604a", ridge(rng, 680, 250, 110, "#1f4032", 0.25) + ridge(rng, 680, 380, 90, "#1f4032", 0.3) +
          f'<path d="{road}" fill="none" stroke="#6d5230" stroke-width="46" stroke-linejoin="round"/><path d="{road}" fill="none" stroke="#e2c990" stroke-width="40" stroke-linejoin="round"/>' +
          marks + f'<circle cx="208" cy="245" r="70" fill="#1f4032" opacity=".6" stroke="{GOLD}" stroke-width="3"/>' +
          at(472, 200, 0.8, lantern("宝")) + at(472, 304, 0.9, chest(True)) + at(436, 336, 0.6, coin()) + at(512, 338, 0.5, coin()))


def die(pips):
    places = [(0, 0)] * (pips % 2) + [(side * x, side * y) for x, y in ((1, -1), (1, 1), (1, 0))[:pips // 2] for side in (-1, 1)]
    dots = "".join(f'<circle cx="{x * 22}" cy="{y * 22}" r="{14 if pips == 1 else 8}" fill="{VERMILION if pips in (1, 4) else INK}"/>' for x, y in places)
    return f'<rect x="-43" y="-40" width="86" height="86" rx="16" fill="#cdb98c" {LINE}/><rect x="-43" y="-45" width="86" height="84" rx="16" fill="#fffaf0" {LINE}/>' + at(0, -3, 1, dots)


def dial():
    def point(angle, radius):
        return f"{radius * math.sin(math.radians(angle)):.1f} {-radius * math.cos(math.radians(angle)):.1f}"
    return "".join(f'<path d="M{point(-wide, 66)}A66 66 0 0 1 {point(wide, 66)}" fill="none" stroke="{colour}" stroke-width="{thick}"/>'
                   for wide, colour, thick in ((77, INK, 23), (75, "#4f8a6b", 19), (42, "#dcae5c", 19), (14, VERMILION, 19)))


for activity, colours, thing in ((1002, AMBER, lantern("赛")), (1003, RED, lantern("盟"))):
    banner(activity, colours, thing)
archery_range()
board()
scene("table", 680, 490, "#7c241d", "#42120f", at(340, 245, 1, rays(24, 520)) + f'<rect x="9" y="9" width="662" height="472" rx="6" fill="none" stroke="{GOLD}" opacity=".4"/>' +
      at(56, 150, 0.85, lantern("吉")) + at(624, 150, 0.85, lantern("祥")))
keep("target", 130, 130, at(65, 65, 1, target()))
keep("arrow", 160, 24, at(80, 12, 1, arrow()))
keep("arrows_1", 160, 160, at(80, 80, 1.2, arrow(), -45))
keep("arrows_10", 160, 160, "".join(at(80, 80, 1, arrow(), turn) for turn in range(-75, -14, 12)) + at(80, 80, 1, f'<rect x="-9" y="-14" width="18" height="28" rx="4" fill="url(#gold)" {LINE}/>', -45))
keep("bow", 80, 220, at(20, 110, 1, f'<path d="M-8-104Q-2-84 22-62Q44-36 34 0Q44 36 22 62Q-2 84-8 104" fill="none" stroke="{INK}" stroke-width="11" stroke-linecap="round"/>'
                                    '<path d="M-8-104Q-2-84 22-62Q44-36 34 0Q44 36 22 62Q-2 84-8 104" fill="none" stroke="#a5482e" stroke-width="7" stroke-linecap="round"/>'
                                    f'<rect x="28" y="-16" width="14" height="32" rx="4" fill="url(#gold)" {LINE}/>'))
keep("power", 380, 34, f'<rect x="2" y="4" width="376" height="26" rx="13" fill="url(#heat)" {LINE}/>' + "".join(f'<path d="M{x} 22V30" stroke="{INK}"/>' for x in range(38, 380, 38)),
     gradient("heat", (0, "#4f8a6b", 1), (0.6, "#dcae5c", 1), (0.9, VERMILION, 1), across=True))
keep("dial", 170, 170, at(85, 85, 1, dial()))
keep("needle", 20, 150, f'<path d="M10 3L15 75H5Z" fill="{PAPER}" {LINE}/><circle cx="10" cy="75" r="8" fill="url(#gold)" {LINE}/>')
keep("medal", 96, 96, f'<path d="M26 4H44L54 40H36ZM70 4H52L42 40H60Z" fill="{VERMILION}" {LINE}/><circle cx="48" cy="60" r="32" fill="url(#gold)" {LINE}/>' + at(48, 60, 1, word("射", 40, "#7a2a1c")))
keep("rebels", 200, 200, at(50, 108, 1.3, pennant("戎", "#e3b93c", INK), -12) + at(112, 108, 1.3, pennant("狄", "#e3b93c", INK), 6))
keep("card_back", 132, 144, f'<rect x="1" y="1" width="130" height="142" rx="8" fill="#2c4660" {LINE}/><rect x="8" y="8" width="116" height="128" rx="5" fill="none" stroke="{GOLD}" stroke-width="2"/>' +
     at(66, 72, 1, f'<rect x="-34" y="-34" width="68" height="68" rx="6" fill="#1d3044" stroke="url(#gold)" stroke-width="3"/>', 45) + at(66, 72, 1, word("宝", 44, GOLD)))
for pips in range(1, 7):
    keep(f"die_{pips}", 96, 96, at(48, 48, 1, die(pips)))
