"""Draws the things around the houses of the home city: plants, goods, arms, flags. Each is drawn around the ground
point where it stands, in points."""
import math
import random

from city_art import BRONZE, GOLD, INK, PAPER, RED, STONE, TIMBER, area, at, block, dark, light, line, many, mixed, moved, path

EDGE = f'stroke="{INK}" stroke-opacity=".55" stroke-width=".7" stroke-linejoin="round"'


def disc(x, y, rx, ry, fill, more=EDGE): return f'<ellipse cx="{x:g}" cy="{y:g}" rx="{rx:g}" ry="{ry:g}" fill="{fill}" {more}/>'
def drawn(way, fill, more=EDGE): return f'<path d="{way}" fill="{fill}" {more}/>'
def foot(width, opacity=0.25): return disc(width * 0.18, 0, width, width * 0.42, "#1f1a2a", f'fill-opacity="{opacity}"')


# ---- plants
def pine(size=1.0, colour="#3f6650"):
    """Clouds of needles on a bent trunk."""
    shapes = foot(9) + line([(0, 0), (1.5, -9), (-1, -18), (1.5, -30)], "#5a4030", 2.6) + line([(0, -15), (8, -20)], "#5a4030", 1.5)
    for x, y, w in ((9, -21, 7.5), (-8, -19, 8.5), (5, -29, 8.5), (-5, -32, 7.5), (1, -39, 7)):
        shapes += disc(x, y, w, w * 0.46, colour) + disc(x - w * 0.2, y - w * 0.16, w * 0.62, w * 0.22, light(colour, 0.3), "")
    return moved(0, 0, shapes, size)


def tree(size=1.0, colour="#6c8b4c"):
    shapes = foot(10) + line([(0, 0), (0, -14)], "#5a4030", 3)
    shapes += drawn("M-12 -15Q-17 -25 -8 -29Q-5 -39 4 -36Q14 -36 13 -26Q18 -17 9 -13Q0 -8 -12 -15Z", colour)
    shapes += drawn("M-10 -20Q-12 -26 -5 -28Q-2 -35 4 -33Q-1 -28 2 -25Q-6 -24 -10 -20Z", light(colour, 0.3), "")
    return moved(0, 0, shapes, size)


def blossom(size=1.0, colour="#e7a9a6"):
    shapes = tree(1, colour)
    return moved(0, 0, shapes + "".join(disc(x, y, 1.3, 1.3, "#fff4ee", "") for x, y in ((-8, -19), (-3, -25), (3, -31), (7, -22), (10, -28), (0, -17))), size)


def willow(size=1.0, colour="#8aa55e"):
    shapes = foot(11) + line([(0, 0), (-2, -12), (1, -26)], "#5a4030", 3)
    shapes += drawn("M-15 -12Q-17 -34 0 -38Q17 -36 16 -10Q13 -20 11 -24Q11 -10 8 -6Q6 -18 4 -24Q2 -8 -1 -5Q-3 -18 -4 -24Q-7 -10 -9 -7Q-10 -18 -10 -24Q-14 -18 -15 -12Z", colour)
    return moved(0, 0, shapes + drawn("M-8 -28Q-4 -35 4 -34Q-2 -31 -4 -26Z", light(colour, 0.35), ""), size)


def bamboo(size=1.0):
    shapes = foot(8)
    for x, bend, height in ((-6, -3, 30), (-2, -1, 38), (2, 2, 34), (6, 4, 27)):
        shapes += line([(x, 0), (x + bend, -height)], "#7fa05a", 1.5)
        for i in (0.45, 0.65, 0.85, 1):
            px, py = x + bend * i, -height * i
            shapes += drawn(f"M{px:g} {py:g}q5 -1 8 3q-5 0 -8 -3q-5 -1 -8 3q4 1 8 -3z", "#5d8450", "")
    return moved(0, 0, shapes, size)


def bush(size=1.0, colour="#6f8f52"): return moved(0, 0, disc(0, -3, 7, 4.5, colour) + disc(-2, -4.5, 3.6, 2, light(colour, 0.3), ""), size)


def rock(size=1.0, colour="#9a958a"):
    return moved(0, 0, foot(8) + drawn("M-9 0L-6 -8L1 -11L8 -5L9 0L2 3Z", colour) + drawn("M1 -11L8 -5L9 0L2 3L0 -4Z", dark(colour, 0.3), "")
                 + drawn("M-6 -8L1 -11L0 -4L-5 -3Z", light(colour, 0.35), ""), size)


# ---- flags and lights
def banner(colour=RED, height=40, sign=""):
    """A long cloth beside its pole."""
    out = line([(0, 0), (0, -height)], TIMBER, 1.8) + line([(0, -height + 2), (11, -height + 2)], TIMBER, 1.2)
    low = -height + 3 + height * 0.56
    out += drawn(f"M1.5 {-height + 3:g}H10.5V{low:g}L6 {low - 4:g}L1.5 {low:g}Z", colour) + line([(2.6, -height + 4), (2.6, low - 3)], light(colour, 0.45), 0.9)
    if sign: out += text(6.2, -height + 13, sign, 8.5, PAPER)
    return out + disc(0, -height, 1.5, 1.5, GOLD)


def flag(colour=RED, height=38, way=1):
    return (line([(0, 0), (0, -height)], TIMBER, 1.5) + drawn(f"M0 {-height}q{5 * way} -3 {9 * way} 0t{9 * way} 0l{-4 * way} 5l{4 * way} 5q{-5 * way} 3 {-9 * way} 0t{-9 * way} 0Z", colour)
            + disc(0, -height, 1.4, 1.4, GOLD))


def text(x, y, sign, size, colour):
    return f'<text x="{x:g}" y="{y:g}" font-size="{size:g}" text-anchor="middle" font-family="LXGW WenKai,WenQuanYi Micro Hei" fill="{colour}">{sign}</text>'


def lantern(size=1.0):
    return moved(0, 0, disc(0, 4, 10, 10, "#ff9a4a", 'fill-opacity=".22"') + line([(0, -3), (0, 0)], INK, 0.8) + disc(0, 4, 3.9, 4.4, "#d8452f")
                 + disc(-1, 3.4, 1.5, 2.6, "#ffb070", "") + line([(-2, 0), (2, 0)], GOLD, 1.2) + line([(0, 8.6), (0, 12)], GOLD, 1), size)


def lamp_post(height=30): return line([(0, 0), (0, -height), (6, -height)], TIMBER, 1.8) + moved(6, -height + 2, lantern(0.8))


def brazier(size=1.0):
    return moved(0, 0, foot(6) + line([(-4, 0), (0, -7), (4, 0)], INK, 1.4) + drawn("M-6 -11H6L4 -6H-4Z", "#5a4a44") + fire(0, -10), size)


def fire(x=0, y=0, size=1.0):
    return moved(x, y, disc(0, -6, 11, 11, "#ff9a3a", 'fill-opacity=".25"') + drawn("M-5 0Q-8 -7 -2 -11Q-2 -7 0 -16Q7 -9 5 0Z", "#e5622c", "")
                 + drawn("M-2.6 0Q-4 -4 0 -9Q4 -4 2.6 0Z", "#ffd36a", ""), size)


def smoke(height=30, colour="#e9e4d8"):
    return "".join(disc(2 * i - 1 + (i % 2) * 2, -height * i / 4, 3 + 1.6 * i, 2.6 + 1.1 * i, colour, f'fill-opacity="{0.55 - 0.1 * i:g}"') for i in range(1,
        5))


# ---- goods
def crate(size=1.0): return moved(0, 0, block(-4, -4, 4, 4, 0, 7, "#a87a48") + line([at(-4, 4, 0), at(4, 4, 7)], "#6b4a2c", 0.9), size)


def sack(colour="#d9c49a"): return drawn("M-5 0Q-7 -7 -2 -9L-3 -11H3L2 -9Q7 -7 5 0Q0 2 -5 0Z", colour) + line([(-2, -9), (2, -9)], BRONZE, 1.2)
def jar(colour="#7a4a34"): return drawn("M-3.5 0Q-6.5 -5 -3 -9H3Q6.5 -5 3.5 0Q0 1.5 -3.5 0Z", colour) + disc(0, -9.6, 3, 1.6, RED) + disc(-2, -5, 0.9, 2,
    light(colour, 0.4), "")


def logs(count=3, length=13):
    out = ""
    for row in range(count):
        for i in range(count - row):
            x, y = (i + row / 2) * 6 - 6, -row * 4.6 + (i + row / 2) * 2.6
            out += line([(x, y - 3), (x + length, y - 3 - length * 0.4875)], INK, 6.2) + line([(x, y - 3), (x + length, y - 3 - length * 0.4875)], "#96693e", 5)
            out += disc(x, y - 3, 2.7, 2.9, "#e2bd84") + disc(x, y - 3, 1.2, 1.4, "#c4935a", "")
    return out


def hay(size=1.0): return moved(0, 0, foot(8) + drawn("M-9 0Q-9 -9 0 -13Q9 -9 9 0Q0 4 -9 0Z", "#dcb95a") + line([(-5, -3), (-3, -9)], "#b08b34", 0.8)
    + line([(1, -3), (1, -10)], "#b08b34", 0.8) + line([(5, -2), (4, -7)], "#b08b34", 0.8), size)


def ore(colour, size=1.0, glint="#ffffff"):
    out = foot(10)
    for x, y, r in ((-6, -3, 4.2), (5, -3, 4.6), (0, -1, 4.4), (-2, -7, 4), (3, -8, 3.4)):
        out += drawn(f"M{x - r:g} {y + r * 0.4:g}l{r * 0.5:g} {-r:g}l{r:g} {-r * 0.2:g}l{r * 0.6:g} {r * 0.8:g}l{-r * 0.7:g} {r * 0.7:g}z",
            colour) + disc(x - r * 0.2, y - r * 0.2, r * 0.26, r * 0.2, glint, "")
    return moved(0, 0, out, size)


def cart(colour="#9a8a6a"):
    wheels = "".join(disc(x, y, 3.2, 3.8, "#4a3424") + disc(x, y, 1.1, 1.3, BRONZE, "") for x, y in ((-5, -2), (6, 3)))
    return foot(11) + disc(7, -3.5, 3, 3.6, "#33241a") + block(-7, -5, 7, 5, 4, 5, "#8a5f38", "#4a3020") + moved(0, -8, ore(colour, 0.7)) + wheels


# ---- arms
def target(size=1.0):
    out = line([(-4, 0), (0, -12), (4, 1)], TIMBER, 1.6)
    for r, colour in ((8, "#d9b25e"), (6, PAPER), (4, RED), (1.8, PAPER)): out += disc(0, -13, r * 0.8, r, colour, EDGE if r == 8 else "")
    return moved(0, 0, out + line([(1, -13), (9, -17)], "#4a3020", 1) + line([(7.5, -18), (10.5, -16.5)], RED, 1.4), size)


def spears(count=5):
    out = line([(-11, -6), (11, 5)], TIMBER, 1.8) + line([(-11, -14), (11, -3)], TIMBER, 1.8)
    for i in range(count):
        x = -9 + 18 * i / (count - 1)
        out += line([(x, x * 0.5 + 2), (x + 1, x * 0.5 - 24)], "#7b5334", 1.2) + drawn(f"M{x - 0.6:.1f} {x * 0.5 - 24:.1f}l1.6 -6l1.6 6z", "#d6dcdc") + disc(x
            + 1, x * 0.5 - 22.5, 1.4, 1.2, RED, "")
    return out


def shield(colour=RED): return disc(0, -6, 5, 6.2, colour) + disc(0, -6, 1.7, 2.1,
    GOLD) + f'<ellipse cy="-6" rx="3.7" ry="4.7" fill="none" stroke="{GOLD}" stroke-width=".7"/>'


def catapult(size=1.0):
    out = foot(17) + block(-16, -7, 16, -4, 4, 3, TIMBER) + block(-16, 4, 16, 7, 4, 3, TIMBER)
    for x in (-11, 11):
        for y in (-8, 8):
            px, py = at(x, y, 4)
            out += disc(px, py, 3.6, 4.6, "#5a3c26") + disc(px, py, 1.2, 1.5, BRONZE, "")
    for y in (-5, 5): out += line([at(-8, y, 7), at(1, y, 22), at(9, y, 7)], "#8a5f38", 2.4)
    out += line([at(1, -6, 22), at(1, 6, 22)], BRONZE, 2.6) + line([at(-20, 0, 8), at(6, 0, 27)], "#a87a48", 2.8)
    return moved(0, 0, out + disc(*at(-20, 0, 10), 4.4, 3.6, "#8f8e85"), size)


def drum(size=1.0):
    return moved(0, 0, line([(-5, 0), (0, -6), (5, 0)], TIMBER, 1.8) + disc(0, -12, 7.5, 8.5, "#a5352a") + disc(-1.5, -12, 5.6, 6.8, "#f0dfb8")
        + disc(-1.5, -12, 2, 2.4, RED, ""), size)


def crossed():
    """Two halberds behind a shield."""
    return "".join(line([(-9 * w, 4), (9 * w, -22)], TIMBER, 1.8) + drawn(f"M{9 * w} -22l{5 * w} -1l{-1 * w} -6z", "#d6dcdc") for w in (1, -1)) + moved(0, -4,
        shield(), 1.2)


def horse(colour="#8a5a3a", whole=True):
    """A horse, standing and seen from its right side; or only its head and neck, over a bar."""
    body = ""
    if whole:
        for x, shade in ((-7, 0.3), (5, 0.3), (-10, 0), (3, 0)): body += line([(x, -9), (x + 0.5, 0)], dark(colour, shade), 2.2)
        body = foot(11) + body + line([(-12, -14), (-15, -6)], dark(colour, 0.5),
            2.2) + drawn("M-12 -12Q-13 -18 -6 -17L4 -17Q8 -16 7 -10Q2 -7 -4 -8Q-11 -7 -12 -12Z", colour)
        body += drawn("M-6 -18H2L3 -13H-6Z", "#b8322a")
    head = drawn("M0 0L-1 -9Q1 -14 5 -13L11 -8L10 -5.5L5 -7L6 0Z", colour) + drawn("M-1 -9Q0 -15 4 -15L3 -12Q1 -10 1 -4Z", dark(colour, 0.5), "") + disc(6, -10,
        0.8, 0.8, INK, "")
    return body + (moved(3, -11, head) if whole else head)


# ---- built
def fence(points, height=7, colour=TIMBER, base=0):
    """A fence along ground points."""
    out = ""
    for a, b in zip(points, points[1:]):
        steps = max(2, round(math.dist(a, b) / 9))
        posts = [(a[0] + (b[0] - a[0]) * i / steps, a[1] + (b[1] - a[1]) * i / steps) for i in range(steps + 1)]
        for z in (height * 0.45, height * 0.85): out += line([at(*a, base + z), at(*b, base + z)], light(colour, 0.15), 1.1)
        out += many([path([at(*p, base), at(*p, base + height)], False) for p in posts], dark(colour, 0.2), 1.7)
    return out


def stairs(x, y, width, steps, height, axis="y", colour=STONE):
    """Stairs down from the edge of a platform: to the left front ("y") or the right one ("x")."""
    out = ""
    for i in range(steps):
        z = height * (steps - i - 1) / steps
        deep = 3.2
        if axis == "y": out += block(x - width / 2, y + i * deep, x + width / 2, y + (i + 1) * deep, 0, z + height / steps, light(colour, 0.1))
        else: out += block(x + i * deep, y - width / 2, x + (i + 1) * deep, y + width / 2, 0, z + height / steps, light(colour, 0.1))
    return out


def tent(radius=15, height=20, colour=PAPER, trim=RED):
    """A round tent of felt."""
    r = radius
    wall = height * 0.42
    out = foot(r) + drawn(f"M{-r} {-r * 0.1:g}V{-wall:g}H{r}V{-r * 0.1:g}Q0 {r * 0.75:g} {-r} {-r * 0.1:g}Z", light(colour, 0.05))
    out += drawn(f"M{r * 0.25:g} {r * 0.3:g}Q{r} {r * 0.2:g} {r} {-r * 0.1:g}V{-wall:g}H{r * 0.3:g}Z", dark(colour, 0.22), "")
    out += drawn(f"M{-r - 1.5:g} {-wall:g}Q{-r * 0.5:g} {-wall - height * 0.3:g} 0 {-height - r * 0.3:g}Q{r * 0.5:g} {-wall - height * 0.3:g} {r + 1.5:g} {-wall:g}Q0 {-wall + r * 0.85:g} {-r - 1.5:g} {-wall:g}Z", trim)
    out += drawn(f"M0 {-height - r * 0.3:g}Q{r * 0.5:g} {-wall - height * 0.3:g} {r + 1.5:g} {-wall:g}Q{r * 0.8:g} {-wall + r * 0.3:g} {r * 0.3:g} {-wall + r * 0.4:g}Z", dark(trim, 0.25), "")
    out += drawn(f"M{-r * 0.55:g} {r * 0.24:g}V{-wall * 0.55:g}Q{-r * 0.3:g} {-wall * 0.9:g} {-r * 0.05:g} {-wall * 0.42:g}V{r * 0.33:g}Z", "#3a2418")
    return out + disc(0, -height - r * 0.3, 2, 2, GOLD)


def gate_arch(width=30, height=30, colour="#37666a", axis="x", sign=""):
    """An open gate of honour across the way."""
    half = width / 2
    def p(s, z): return at(s, 0, z) if axis == "x" else at(0, -s, z)
    out = ""
    for s in (-half, half): out += line([p(s, 0), p(s, height)], INK, 4.2) + line([p(s, 0), p(s, height)], RED, 3)
    for z in (height * 0.72, height * 0.92): out += line([p(-half - 2, z), p(half + 2, z)], INK, 3.8) + line([p(-half - 2, z), p(half + 2, z)], "#a5352a", 2.6)
    eave, top = [p(-half - 7, height + 2), p(-half, height - 0.5), p(half, height - 0.5), p(half + 7, height + 2)], [p(half - 1, height + 9),
        p(-half + 1, height + 9)]
    out += area(eave + top, colour) + line(eave, GOLD, 1.5) + line(top, GOLD, 2)
    return out


def wheel(radius=17):
    """The wheel of a water mill, seen from the left front."""
    out = f'<ellipse rx="{radius * 0.86:g}" ry="{radius}" fill="none" stroke="{INK}" stroke-width="4.6"/><ellipse rx="{radius * 0.86:g}" ry="{radius}" fill="none" stroke="#8a5f38" stroke-width="3"/>'
    for i in range(12):
        angle = math.pi * i / 6 + 0.2
        x, y = math.cos(angle) * radius * 0.86, math.sin(angle) * radius
        out += line([(0, 0), (x, y)], "#7b5334", 1.3) + line([(x * 0.9, y * 0.9), (x * 1.16 + 1, y * 1.16)], "#a87a48", 2.6)
    return out + disc(0, 0, 2.6, 3, BRONZE)


def mound(width, height, colour, seed=1, rough=0.3):
    """A rocky hill."""
    rng = random.Random(seed)
    tops = [(-width + 2 * width * i / 8, -height * math.sin(math.pi * i / 8) ** 0.7 * (1 + rng.uniform(-rough, rough / 2))) for i in range(9)]
    low = [(width * 0.5, width * 0.3), (0, width * 0.42), (-width * 0.55, width * 0.28)]
    out = foot(width * 0.95) + area(tops + low, colour)
    for i in range(1, 8):
        a, b = tops[i], tops[i + 1]
        edge = (a[0] * 0.72 + 3, a[1] * 0.35 + width * 0.1), (b[0] * 0.8 + 3, b[1] * 0.3 + width * 0.1)
        out += area([a, b, edge[1], edge[0]], light(colour, 0.28) if i < 4 else dark(colour, 0.1 + 0.05 * i), 0.25)
    return out


def adit(colour="#1b1310"):
    """The timbered mouth of a mine."""
    return drawn("M-9 2V-11Q0 -17 9 -11V6Z", colour) + line([(-9, 2), (-9, -11), (9, -9), (9, 6)], INK, 4.2) + line([(-9, 2), (-9, -11), (9, -9), (9, 6)],
        "#96693e", 2.8)


def sprinkle(seed, count, x0, y0, x1, y1, what):
    """Draws `what(rng)` at random ground points, the farthest first."""
    rng = random.Random(seed)
    points = sorted(((rng.uniform(x0, x1), rng.uniform(y0, y1)) for _ in range(count)), key=sum)
    return "".join(moved(*at(*p), what(rng)) for p in points)


def tinted(rng, colour, spread=0.2): return mixed(colour, rng.choice(("#f3e2a0", "#1f3a34")), rng.random() * spread)
