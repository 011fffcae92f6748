"""The drawing functions for the home city's pictures. The ground is seen from above at an angle: x runs to the lower
right, y to the lower left, z up. Light comes from the left. Every function returns SVG text around the ground point
(0, 0). Nearer things are drawn later."""
import math
import os

from city_map import SLOPE

ART = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../../res/art")
INK, GOLD, BRONZE, PAPER, RED = "#2a1814", "#e7c67a", "#b98b4a", "#f1e6cb", "#b8322a"
STONE, TIMBER, PLASTER, EARTH = "#b7aa92", "#7b5334", "#e6d8b8", "#b39c6f"
SLATE, TEAL, BLUE, GREEN, BROWN, GLAZED = "#56666c", "#37666a", "#3d5f80", "#477355", "#71503a", "#d29a3c"


def mixed(colour, other, part):
    pairs = zip(*([int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (colour, other)))
    return "#" + "".join(f"{round(a + (b - a) * part):02x}" for a, b in pairs)


def light(colour, part=0.22): return mixed(colour, "#fff3d0", part)
def dark(colour, part=0.3): return mixed(colour, "#1d1a2c", part)


def at(x, y, z=0.0): return x - y, (x + y) * SLOPE - z


def spot(p): return f"{round(p[0], 1):g} {round(p[1], 1):g}"


def path(points, close=True): return "M" + "L".join(map(spot, points)) + "Z" * close


def area(points, fill, line=0.55, more=""):
    """A surface with a fine ink line around it."""
    edge = f' stroke="{INK}" stroke-opacity="{line}" stroke-width=".7" stroke-linejoin="round"' if line else ""
    return f'<path d="{path(points)}" fill="{fill}"{edge}{more}/>'


def line(points, colour, width, more=""):
    return (f'<path d="{path(points, False)}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-linecap="round" '
            f'stroke-linejoin="round"{more}/>')


def many(ways, colour, width, opacity=1.0):
    """Many fine lines in one."""
    return f'<path d="{"".join(ways)}" fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-opacity="{opacity:g}"/>'


def moved(x, y, shapes, size=1.0, turn=""):
    size = f" scale({size:g})" if size != 1 else ""
    return f'<g transform="translate({x:.1f} {y:.1f}){size}{turn}">{shapes}</g>'


def on(x, y, shapes, z=0.0, size=1.0):
    """A thing that stands on that point of the ground."""
    return moved(*at(x, y, z), shapes, size)


def shadow(x0, y0, x1, y1, reach=14, opacity=0.28):
    """The shadow on the ground, to the right of a thing on that rectangle."""
    points = [at(x0, y0), at(x1, y0 - reach), at(x1 + reach, y0 - reach), at(x1 + reach, y1 - reach / 2), at(x1, y1), at(x0, y1)]
    return f'<path d="{path(points)}" fill="#1f1a2a" fill-opacity="{opacity}" stroke="#1f1a2a" stroke-opacity="{opacity / 2:g}" stroke-width="5" stroke-linejoin="round"/>'


def block(x0, y0, x1, y1, z, height, colour, top=None, edge=0.5):
    """A plain body: stone, crate, beam."""
    up = z + height
    return (area([at(x0, y1, z), at(x1, y1, z), at(x1, y1, up), at(x0, y1, up)], light(colour, 0.08), edge)
            + area([at(x1, y1, z), at(x1, y0, z), at(x1, y0, up), at(x1, y1, up)], dark(colour, 0.25), edge)
            + area([at(x0, y0, up), at(x1, y0, up), at(x1, y1, up), at(x0, y1, up)], top or light(colour, 0.3), edge))


# ---- walls
def face(side, x0, y0, x1, y1, z):
    """The left or the right front of a body: along it from 0 to 1, from the left, and up in points."""
    if side == "left": return lambda s, h: at(x0 + (x1 - x0) * s, y1, z + h)
    return lambda s, h: at(x1, y1 + (y0 - y1) * s, z + h)


def panel(spot_at, a, b, low, high, fill, edge=0.5): return area([spot_at(a, low), spot_at(b, low), spot_at(b, high), spot_at(a, high)], fill, edge)


def bay(spot_at, a, b, height, what, shade):
    """The panel between two posts: (d)oor, (w)indow, (o)pen, lit (g)low or plain wall."""
    inner, gap = (b - a), (b - a) * 0.16
    if what == "o": return panel(spot_at, a, b, 0, height, "#241813", 0)
    if what == "g": return panel(spot_at, a, b, 0, height, "#3a1c10", 0) + panel(spot_at, a + gap, b - gap, 0, height * 0.6, "#f08a34", 0) + panel(
        spot_at, a + 2 * gap, b - 2 * gap, 0, height * 0.36, "#ffd884", 0)
    if what == "d":
        colour = shade(RED)
        return (panel(spot_at, a + gap, b - gap, 0, height * 0.8, colour) + line([spot_at(a + inner / 2, 0), spot_at(a + inner / 2, height * 0.8)], INK, 0.7)
                + "".join(f'<circle cx="{p[0]:.1f}" cy="{p[1]:.1f}" r=".9" fill="{GOLD}"/>' for p in
                          (spot_at(a + inner / 2 + i * inner * 0.1, height * 0.42) for i in (-1, 1))))
    if what == "w":
        low, high = height * 0.3, height * 0.78
        ways = [path([spot_at(a + gap + (inner - 2 * gap) * i / 3, low), spot_at(a + gap + (inner - 2 * gap) * i / 3, high)], False) for i in (1, 2)]
        ways.append(path([spot_at(a + gap, (low + high) / 2), spot_at(b - gap, (low + high) / 2)], False))
        return panel(spot_at, a + gap, b - gap, low, high, shade("#f0c878")) + many(ways, "#5b2a1c", 0.8)
    return ""


def walls(x0, y0, x1, y1, z, height, fill=PLASTER, posts=RED, left="wdw", right="ww"):
    """Both fronts of a house, a letter for each bay."""
    out = ""
    for side, bays in (("left", left), ("right", right)):
        shade = (lambda c: light(c, 0.04)) if side == "left" else (lambda c: dark(c, 0.3))
        spot_at = face(side, x0, y0, x1, y1, z)
        out += panel(spot_at, 0, 1, 0, height, shade(fill))
        for i, what in enumerate(bays): out += bay(spot_at, i / len(bays), (i + 1) / len(bays), height, what, shade)
        if posts:
            width = 2.6 if height > 16 else 1.8
            out += panel(spot_at, 0, 1, height * 0.84, height, shade(mixed(posts, TIMBER, 0.4)), 0.3)
            for i in range(len(bays) + 1):
                out += line([spot_at(i / len(bays), 0.5), spot_at(i / len(bays), height)], shade(posts), width)
        out += panel(spot_at, 0, 1, height * 0.66, height, "#1d1420", 0).replace("/>", ' fill-opacity=".3"/>')  # the eaves' shadow
    return out


# ---- roofs
class Slope:
    """One side of a roof: `length` along its eave, `depth` to the ridge, `inset` of the ridge at both ends. Its corner at the back, which
    `flat` names by its end, isn't bent up: it would peep over the ridge."""

    def __init__(self, start, way, length, depth, inset, z, height, lift, flat=None):
        self.start, self.way, self.length, self.depth, self.inset, self.z, self.height, self.lift = start, way, length, depth, inset, z, height, lift
        self.flat_start, self.flat_end = flat == "start", flat == "end"

    def point(self, u, t):
        near, far = u - self.inset * t, self.length - self.inset * t - u
        bend = max(0, 1 - min(near, far) / (0.32 * self.length + 4)) ** 2 * (1 - t) ** 2
        if self.flat_end if far < near else self.flat_start: bend = 0
        (wx, wy), (ix, iy) = self.way, (self.way[1], -self.way[0])
        along, inwards = u + (self.lift * 0.5 * bend) * (1 if far < near else -1), self.depth * t - self.lift * 0.5 * bend
        return at(self.start[0] + wx * along + ix * inwards, self.start[1] + wy * along + iy * inwards,
                  self.z + self.height * (0.5 * t + 0.5 * t * t) + self.lift * bend)

    def eave(self): return [self.point(self.length * s, 0) for s in (0, 0.06, 0.13, 0.22, 0.35, 0.5, 0.65, 0.78, 0.87, 0.94, 1)]

    def hip(self, end):
        steps = (0, 0.1, 0.25, 0.5, 0.75, 1)
        return [self.point(self.length - self.inset * t if end else self.inset * t, t) for t in steps]

    def outline(self): return self.eave() + self.hip(1)[1:] + self.hip(0)[:0:-1]

    def tiles(self, gap):
        """The lines of tiles, from the eave up."""
        ways, count = [], max(3, round(self.length / gap))
        for i in range(1, count):
            u = self.length * i / count
            top = min(1, min(u, self.length - u) / self.inset) if self.inset > 0 else 1
            a, m, b = (self.point(u, top * t) for t in (0, 0.5, 1))
            ways.append(f"M{spot(a)}Q{spot((2 * m[0] - (a[0] + b[0]) / 2, 2 * m[1] - (a[1] + b[1]) / 2))} {spot(b)}")
        return ways


def roof(x0, y0, x1, y1, z, height, colour=SLATE, trim=None, axis="x", hip=0.8, over=7, lift=6, gap=5):
    """A roof over that rectangle. axis: direction of the ridge; hip: distance of its ends from the edge. 0 gives
    gables, 1 on a square base a point."""
    trim = trim or light(colour, 0.35)
    x0, y0, x1, y1 = x0 - over, y0 - over, x1 + over, y1 + over
    wide, deep = x1 - x0, y1 - y0
    half = (deep if axis == "x" else wide) / 2
    inset = min(hip * half, (wide if axis == "x" else deep) / 2)
    sides = {}  # the eave runs so that the roof lies to its left
    for name, start, way, flat in (("back right", (x1, y0), (-1, 0), "end"), ("back left", (x0, y0), (0, 1), "start"),
                                   ("left", (x0, y1), (1, 0), None), ("right", (x1, y1), (0, -1), None)):
        along = "x" if way[0] else "y"
        sides[name] = Slope(start, way, wide if along == "x" else deep, *((half, inset) if along == axis else (inset, half)), z, height, lift, flat)
    out = ""
    for name, shade in (("back right", dark(colour, 0.12)), ("back left", light(colour, 0.12)), ("right", dark(colour, 0.3)), ("left", light(colour, 0.06))):
        slope = sides[name]
        if slope.depth < 0.5:  # a gable
            if name in ("left", "right"):
                corners = slope.point(0, 0), slope.point(slope.length, 0), slope.point(slope.length / 2, 1)
                middle = [sum(p[i] for p in corners) / 3 for i in (0, 1)]
                out += area(corners, dark(TIMBER, 0.45 if name == "right" else 0.25))
                out += area([(p[0] + (middle[0] - p[0]) * 0.24, p[1] + (middle[1] - p[1]) * 0.24) for p in corners],
                    dark(PLASTER, 0.35 if name == "right" else 0.1))
            continue
        out += area(slope.outline(), shade, 0.6)
        if name in ("left", "right"):
            out += many(slope.tiles(gap), dark(colour, 0.55), 0.8, 0.55)
            eave = slope.eave()
            out += area(eave + [(x, y + 2.6) for x, y in reversed(eave)], dark(trim, 0.35 if name == "right" else 0.1), 0.6)
    ridge = [sides["left"].point(sides["left"].inset if axis == "x" else sides["left"].length / 2, 1),
             sides["left"].point(sides["left"].length - sides["left"].inset,
                 1) if axis == "x" else sides["right"].point(sides["right"].length - sides["right"].inset, 1)]
    hips = [sides["left"].hip(0), sides["left"].hip(1), sides["right"].hip(1)]
    for points in hips: out += line(points, INK, 3, ' stroke-opacity=".75"') + line(points, trim, 1.7)
    if math.dist(*ridge) > 3:
        ends = [ridge[0][0] - 1, ridge[0][1] - 4], [ridge[1][0] + 1, ridge[1][1] - 4]
        out += line([ends[0], *ridge, ends[1]], INK, 4.2, ' stroke-opacity=".8"') + line([ends[0], *ridge, ends[1]], trim, 2.6)
    else:
        x, y = ridge[0]
        out += f'<path d="M{x - 2.5:.1f} {y:.1f}h5l-1.5 -4h-2z" fill="{trim}" stroke="{INK}" stroke-width=".7"/><circle cx="{x:.1f}" cy="{y - 6:.1f}" r="2.8" fill="{GOLD}" stroke="{INK}" stroke-width=".7"/>'
    return out


def house(x0, y0, x1, y1, z, height, top, colour=SLATE, fill=PLASTER, posts=RED, left="wdw", right="ww", **how):
    return walls(x0, y0, x1, y1, z, height, fill, posts, left, right) + roof(x0, y0, x1, y1, z + height, top, colour, **how)


def save(name, width, height, foot, shapes, defs=""):
    """A picture whose ground point is in the middle, `foot` above the lower edge."""
    os.makedirs(os.path.dirname(f"{ART}/{name}"), exist_ok=True)
    with open(f"{ART}/{name}.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{-width / 2:g} {foot - height:g} {width} {height}">'
                  f"{'<defs>' + defs + '</defs>' if defs else ''}\n{shapes}\n</svg>\n")
