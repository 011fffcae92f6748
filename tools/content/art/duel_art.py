"""The pictures of the duel and the arena: floor, move ellipse, missiles, badges, the names of skills, the lessons."""
import math
import random

from anime_svg import BRONZE, GOLD, INK, PAPER, VERMILION, gradient, round_fade, save
from duel_figures import still
from heroes_gods import GODS

FLOOR = ((130, 688), (50, 126), (1244, 121), (1164, 689))  # as in Duel_map_para
RED, BLUE = VERMILION, "#4a7fb5"


def text(x, y, size, words, fill=GOLD, edge=0):
    common = f'x="{x}" y="{y + size * 0.35:.0f}" font-family="LXGW WenKai" font-weight="bold" font-size="{size}" text-anchor="middle"'
    return (f'<text {common} stroke="{INK}" stroke-width="{edge}" stroke-linejoin="round">{words}</text>' if edge else "") + f'<text {common} fill="{fill}">{words}</text>'


def polygon(points, fill, more=""): return f'<path d="M{"L".join(f"{x:.0f} {y:.0f}" for x, y in points)}Z" fill="{fill}" {more}/>'
def rect(x, y, w, h, fill, more=""): return f'<rect x="{x:.0f}" y="{y:.0f}" width="{w}" height="{h}" fill="{fill}" {more}/>'
def oval(x, y, rx, ry, fill, more=""): return f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{rx}" ry="{ry}" fill="{fill}" {more}/>'


def on_floor(across, down):
    """From 0 to 1, counted from the far left corner. The rim is outside this range."""
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = FLOOR
    left, right = ax + (bx - ax) * down, dx + (cx - dx) * down
    return left + (right - left) * across, 960 - (ay + (by - ay) * down)


def brazier(x, y, size=1):
    return (f'<g transform="translate({x} {y}) scale({size})">{oval(0, -62, 70, 70, "url(#glow)")}'
            f'<path d="M-13-22L-20 0M13-22L20 0M0-20V3" stroke="{INK}" stroke-width="6" stroke-linecap="round"/>'
            '<path d="M-18-44Q-24-66-6-78Q-6-66 2-92Q26-66 18-44Z" fill="#ef8a34"/><path d="M-9-44Q-11-58 2-70Q14-56 9-44Z" fill="#ffe9a8"/>'
            f'<path d="M-27-46H27Q25-18 0-18T-27-46Z" fill="#8a6a3a" stroke="{INK}" stroke-width="2"/></g>')


def stage():
    rng, edge = random.Random(4), f'stroke="{INK}" stroke-width="2"'
    body = rect(0, 0, 1280, 960, "#4a4034") + rect(0, 0, 1280, 150, "url(#sky)")
    body += '<path d="M0 110Q120 30 260 90T520 70T820 85T1080 55T1280 90V150H0Z" fill="#7d7f78" opacity=".6"/>'
    body += rect(0, 120, 1280, 130, "#6e2a22") + "".join(rect(x, 120, 14, 130, "#4a1c18") for x in range(34, 1280, 120))
    body += polygon(((0, 128), (0, 96), (1280, 96), (1280, 128)), "#35383c", edge) + "".join(rect(x, 96, 3, 32, "#22242a") for x in range(0, 1280, 16))
    for row, y in enumerate((204, 222)):  # spectators
        for x in range(10 + 13 * row, 1280, 27):
            top = y + rng.randint(-3, 3)
            body += oval(x, top + 22, 13, 18, rng.choice(("#8c2a22", "#a8483a") if x < 640 else ("#2c4a70", "#41648c"))) + oval(x, top, 8, 8, "#d9b48c") + oval(x, top - 5, 8.5, 5, "#2b2024")
    corners = lambda a, b, c, d: [on_floor(a, c), on_floor(b, c), on_floor(b, d), on_floor(a, d)]
    body += polygon(corners(-0.045, 1.045, -0.06, 1.13), "#3a3028") + polygon(corners(-0.04, 1.04, -0.06, 1.06), "#7d6f5c", edge)
    rows = [(i / 9) ** 1.15 for i in range(10)]
    for row, (far, near) in enumerate(zip(rows, rows[1:])):
        for column in range(-1, 12):
            shade, left = rng.randint(-7, 7), (column + row % 2 / 2) / 12
            if left + 1 / 12 > 0:
                body += polygon(corners(max(left, 0), min(left + 1 / 12, 1), far, near), f"rgb({150 + shade},{136 + shade},{113 + shade})", 'stroke="#70634f" stroke-width="1.5"')
    for _ in range(22):
        x, y = on_floor(rng.uniform(0.04, 0.94), rng.uniform(0.04, 0.94))
        body += f'<path d="M{x:.0f} {y:.0f}l{rng.randint(6, 16)} {rng.randint(-5, 5)}l{rng.randint(4, 14)} {rng.randint(2, 8)}" fill="none" stroke="#6d604e" opacity=".5"/>'
    body += polygon(corners(0, 1, 0, 1), "none", f'stroke="{BRONZE}" stroke-width="5"')
    rays = "".join(f'<path d="M{252 * math.cos(a):.0f} {252 * math.sin(a):.0f}L{288 * math.cos(a + 0.08):.0f} {288 * math.sin(a + 0.08):.0f}"/>' for a in (i * math.pi / 24 for i in range(48)))
    body += (f'<g transform="translate(650 540) scale(1 .52)" opacity=".42"><g fill="none" stroke="#8c2a22" stroke-width="7">{oval(0, 0, 300, 300, "none")}{oval(0, 0, 240, 240, "none")}{rays}</g>'
             f'<text x="-165" y="118" font-family="LXGW WenKai" font-size="330" fill="#8c2a22">武</text></g>')
    body += rect(96, 232, 1104, 7, "#8c2a22", edge) + "".join(rect(x, 222, 10, 34, "#a8382c", edge) for x in range(96, 1200, 91))
    for x, colour in ((36, RED), (1244, BLUE)):
        body += rect(x - 3, 250, 6, 210, "#5b3a1e") + polygon(((x - 26, 262), (x + 26, 262), (x + 26, 390), (x, 372), (x - 26, 390)), colour, edge) + text(x, 312, 38, "武", PAPER)
    body += brazier(112, 300, 0.85) + brazier(1184, 300, 0.85) + rect(0, 0, 1280, 960, "url(#dusk)")
    glow = round_fade("glow", (0, 0.55), (1, 0), colour="#ffb050")
    save("stage", 1280, 960, body, gradient("sky", (0, "#d9a86c", 1), (1, "#e9d3a6", 1)) + glow + round_fade("dusk", (0.6, 0), (1, 0.3), colour=INK), "duel")
    front = rect(20, 862, 1250, 10, "#8c2a22", edge) + "".join(rect(x, 848, 14, 56, "#a8382c", edge) for x in range(20, 1280, 104))
    save("stage_front", 1280, 960, front + brazier(26, 800, 1.1) + brazier(1262, 800, 1.1), glow, "duel")
    save("score", 1280, 720, polygon(((0, 170), (690, 170), (590, 510), (0, 510)), "url(#red)") + polygon(((1280, 170), (690, 170), (590, 510), (1280, 510)), "url(#blue)")
         + rect(0, 167, 1280, 3, BRONZE) + rect(0, 510, 1280, 3, BRONZE), gradient("red", (0, RED, 0.1), (1, "#8c2a22", 1), across=True) + gradient("blue", (0, "#2c4a70", 1), (1, BLUE, 0.1), across=True), "duel")


def badges():
    metals = (("#c3c7cb", "#6f7880"), ("#d9a878", "#8a5a30"), ("#8fc89a", "#3f7550"), ("#8fb8e0", "#34608f"), ("#c3a0e0", "#6a4094"), ("#f2b868", "#b0641e"), ("#f08a78", "#9c2a22"), ("#ffe9a8", "#b98b2a"))
    for rank, (sign, (light, dark)) in enumerate(zip("卒伍百尉裨将帅君", metals), 1):
        edge = f'stroke="{INK}" stroke-width="3" stroke-linejoin="round"'
        wing = "".join(f'<path d="M168 {150 - i * 18}Q{205 + i * 2} {146 - i * 22} {206 + i * 3} {112 - i * 24}Q190 {124 - i * 20} 168 {124 - i * 18}Z" fill="{GOLD}" {edge}/>' for i in range(rank // 2))
        body = wing + f'<g transform="translate(224 0) scale(-1 1)">{wing}</g>'
        body += f'<path d="M112 14Q146 36 180 34V116Q178 172 112 204Q46 172 44 116V34Q78 36 112 14Z" fill="url(#metal)" {edge}/>'
        body += f'<path d="M112 31Q140 48 166 48V116Q164 162 112 188Q60 162 58 116V48Q84 48 112 31Z" fill="{dark}" stroke="{GOLD}" stroke-width="2.5"/>'
        save(str(rank), 224, 224, body + text(112, 100, 80, sign, PAPER, 6), gradient("metal", (0, light, 1), (1, dark, 1)), "duel/rank")
    for step, sign in enumerate("一二三四五", 1):
        save(str(step), 72, 72, oval(36, 36, 32, 32, "#4a2a22", f'stroke="{GOLD}" stroke-width="4"') + text(36, 36, 42, sign), folder="duel/step")
    for folder in ("left", "right"):
        for digit in range(4): save(str(digit), 150, 150, text(75, 75, 170, digit, "#fbeecb", 10), folder=f"digit/{folder}")


def general(kind, x, y, side="red", ahead=1, size=1.15, faint=False, action="daiji", moment=0):
    """One of the duel's own figures; `ahead` is 1 for one who looks to the right, -1 to the left."""
    return f'<g transform="translate({x} {y}) scale({ahead * size} {size})" opacity="{0.4 if faint else 1}">{still(kind, side, action, moment)}</g>'


def sector(x, y, near, far, half, colour):
    arc = lambda r, way: [(x + r * math.cos(math.radians(a)), y + r * math.sin(math.radians(a))) for a in range(-half, half + 1, 5)[::way]]
    return polygon(arc(far, 1) + arc(near, -1), colour, f'fill-opacity=".35" stroke="{colour}" stroke-width="3"')


def lessons():
    struck = {"action": "gongji", "moment": 2}
    arrow = f'<path d="M212 262H268m-16-13l16 13-16 13" fill="none" stroke="{PAPER}" stroke-width="7" stroke-linecap="round"/>'
    pairs = (("sword", "spear", "第一局"), ("strategist", "axe", "第二局"), ("heroine", "halberd", "第三局"))
    pages = {
        11: "".join(general(ours, 180, 124 + 126 * i, size=0.95) + general(theirs, 468, 124 + 126 * i, "blue", -1, 0.95) + text(324, 84 + 126 * i, 36, word, GOLD, 6)
                    for i, (ours, theirs, word) in enumerate(pairs)),
        12: oval(170, 270, 160, 80, "#7fe0a055", 'stroke="#9ff0b8" stroke-width="3"') + sector(330, 270, 0, 150, 45, "#fffc00") + general("sword", 160, 270, faint=True) + arrow
            + general("sword", 330, 270) + general("spear", 560, 270, "blue", -1),
        13: sector(130, 260, 0, 250, 35, "#fffc00") + general("sword", 130, 260, **struck) + general("spear", 320, 270, "blue", -1, action="shouji", moment=1)
            + text(330, 110, 44, "中", "#ff6a4a", 6) + general("spear", 540, 270, "blue", -1, faint=True),
        21: sector(120, 260, 0, 360, 22, "#00ffff") + general("halberd", 120, 260, action="jineng", moment=2) + general("axe", 400, 270, "blue", -1, action="shouji", moment=1)
            + rect(530, 292, 96, 96, "#4a2a22", f'rx="12" stroke="{GOLD}" stroke-width="5"') + text(578, 340, 60, "怒"),
        31: sector(90, 250, 170, 500, 15, "#fffc00") + general("bow", 90, 250, "blue", **struck) + general("sword", 205, 290, ahead=-1, **struck) + general("sword", 480, 270, ahead=-1, faint=True),
        32: general("heroine", 190, 330, size=1.6, **struck) + general("rider", 470, 330, "blue", -1, 1.6) + text(324, 110, 110, "战", GOLD, 10),
    }
    rows = (0, 44, 104, 180, 276, 408)  # of paving stones, the nearer the larger
    joints = "".join(f"M0 {far}H648" + "".join(f"M{x} {far}V{near}" for x in range(50 + 60 * (row % 2), 648, 120)) for row, (far, near) in enumerate(zip(rows, rows[1:])))
    paving = rect(0, 0, 648, 408, "#96886d", 'rx="8"') + f'<path d="{joints}" stroke="#7f7259" stroke-width="2"/>'
    for name, body in pages.items(): save(str(name), 648, 408, paving + body, folder="duel/guide")


def small_things():
    save("move_range", 400, 200, oval(200, 100, 198, 98.5, "url(#in)", 'stroke="#b8ffd0" stroke-width="2.5"'), round_fade("in", (0.5, 0.12), (1, 0.5), colour="#50e090"), "tournament")
    edge = f'stroke="{INK}" stroke-width="1.5" stroke-linejoin="round"'
    save("arrow", 96, 20, rect(6, 8, 72, 4, "#c89a5c", edge) + polygon(((74, 3), (95, 10), (74, 17)), "#dfe6e6", edge) + polygon(((1, 2), (16, 2), (26, 10), (16, 18), (1, 18), (9, 10)), PAPER, edge), folder="duel")
    save("stone", 64, 64, polygon(((6, 24), (24, 4), (50, 9), (61, 36), (44, 60), (13, 54)), "#8d8a82", edge) + polygon(((10, 25), (25, 8), (47, 12), (34, 30)), "#b4b0a6"), folder="duel")
    save("talisman", 36, 72, rect(2, 2, 32, 68, "#f2d060", edge) + text(18, 22, 24, "敕", RED) + text(18, 50, 24, "令", RED), folder="duel")
    save("bolt", 110, 420, '<path d="M60 4L30 110 72 130 26 250 66 268 52 416" fill="none" stroke="#fff" stroke-width="9" stroke-linejoin="bevel"/><path d="M70 130L102 190M28 250L6 310" stroke="#fff" stroke-width="4"/>', folder="duel")
    save("crescent", 160, 220, '<path d="M20 6Q156 30 154 110T20 214Q112 170 112 110T20 6Z" fill="url(#edge)"/>', gradient("edge", (0, "#fff", 0), (1, "#fff", 1), across=True), "duel")
    save("hand", 64, 80, f'<path d="M16 10Q22 0 28 10V32Q56 28 58 44Q60 66 48 76H24L4 48Q8 38 16 48Z" fill="#fbeecb" stroke="{INK}" stroke-width="3" stroke-linejoin="round"/>', folder="duel")
    for number, god in GODS.items():
        save(f"{number:03}", 320, 80, oval(160, 40, 158, 36, "url(#ink)") + text(160, 40, 52, god.skill, "#ffe08a", 7), round_fade("ink", (0.4, 0.8), (1, 0), colour="#6e1a14"), "skill/word")


if __name__ == "__main__":
    stage()
    badges()
    lessons()
    small_things()
