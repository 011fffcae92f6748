"""The drawing functions for icons. A thing is drawn around (0, 0), within 42 points of it, y down, lit from the upper
left.

Shapes are plain paths with one ink outline. There are no filters, masks or texts, so that a thousand icons convert
quickly.
"""
import math
import re

from city_art import INK, dark, light

GOLD, BRONZE, SILVER, STEEL, IRON = "#eebf4a", "#c0853f", "#d5dce2", "#bccad2", "#66727f"
WOOD, LEATHER, CLOTH, PAPER, STONE = "#9a6637", "#a5683c", "#d9b97f", "#f3e6c4", "#aaa596"
RED, JADE, GREEN, BLUE, PURPLE = "#cf4434", "#6cc39a", "#5fae54", "#4a86c8", "#9a62c7"
ORANGE, WATER, SKIN, BLACK, WHITE = "#ee8f2c", "#5cb8dc", "#f0c9a0", "#3d3842", "#fbf6e8"
# By quality, from 1: the metal of a piece, its fittings, and its cloth.
METAL = [None, "#9b9a92", "#c99a55", STEEL, "#dde6ee", "#f2f4ee", "#ffd977"]
TRIM = [None, "#7d6a55", "#8c6a3c", BRONZE, GOLD, GOLD, RED]
DYE = [None, "#a89c84", "#5c9e5c", BLUE, PURPLE, ORANGE, RED]


def _lit(colour): return f"url(#c{colour[1:]})"
def solid(way, colour): return f'<path d="{way}" fill="{_lit(colour)}"/>'
def flat(way, colour): return f'<path d="{way}" fill="{colour}" stroke="none"/>'
def shade(way, opacity=0.24): return f'<path d="{way}" fill="#1d1a2c" opacity="{opacity}" stroke="none"/>'
def line(way, colour=INK, width=1.5): return f'<path d="{way}" stroke="{colour}" stroke-width="{width:g}"/>'
def shine(way, width=2.5): return f'<path d="{way}" stroke="#fffbe8" stroke-opacity=".7" stroke-width="{width:g}"/>'
def rod(way, colour, width=4): return line(way, INK, width + 3.6) + line(way, colour, width)
def oval(x, y, rx, ry, colour): return f'<ellipse cx="{x:g}" cy="{y:g}" rx="{rx:g}" ry="{ry:g}" fill="{_lit(colour)}"/>'
def ball(x, y, r, colour): return oval(x, y, r, r, colour)
def dot(x, y, r, colour=INK): return f'<circle cx="{x:g}" cy="{y:g}" r="{r:g}" fill="{colour}" stroke="none"/>'
def box(x, y, w, h, colour, r=2): return f'<rect x="{x:g}" y="{y:g}" width="{w:g}" height="{h:g}" rx="{r:g}" fill="{_lit(colour)}"/>'
def circle(x, y, r): return f"M{x - r:g} {y:g}a{r:g} {r:g} 0 1 0 {2 * r:g} 0a{r:g} {r:g} 0 1 0 {-2 * r:g} 0Z"
def ring(x, y, r, hole, colour): return f'<path d="{circle(x, y, r)}{circle(x, y, hole)}" fill="{_lit(colour)}" fill-rule="evenodd"/>'
def mirrored(shapes): return f'<g transform="scale(-1 1)">{shapes}</g>'
def both(shapes): return shapes + mirrored(shapes)
def around(count, r, start=0.0): return [(round(r * math.sin(a), 1), round(-r * math.cos(a), 1)) for a in (2 * math.pi * (i + start) / count for i in range(count))]


def at(x, y, shapes, scale=1.0, turn=0):
    """The ink line shrinks less than the thing, so that small things keep their edge."""
    moves = f"translate({x:g} {y:g})" * bool(x or y) + f" rotate({turn:g})" * bool(turn) + f" scale({scale:g})" * (scale != 1)
    edge = f' stroke-width="{2 / scale ** 0.6:.1f}"' if scale != 1 else ""
    return f'<g transform="{moves.strip()}"{edge}>{shapes}</g>' if moves else shapes


def spikes(count, outer, inner):
    return "M" + "L".join(f"{x:g} {y:g}" for pair in zip(around(count, outer), around(count, inner, 0.5)) for x, y in pair) + "Z"


def glint(x, y, r=7): return flat(f"M{x} {y - r}q0 {r} {r} {r}q{-r} 0 {-r} {r}q0 {-r} {-r} {-r}q{r} 0 {r} {-r}Z", "#fffbe0")
def rays(colour="#ffe9a0", opacity=0.4): return f'<path d="{spikes(12, 44, 22)}" fill="{colour}" opacity="{opacity}" stroke="none"/>'


def fine(shapes, quality):
    """The best things sparkle, the very best stand in rays."""
    return rays() * (quality >= 6) + shapes + (glint(-29, -28) + glint(32, 20, 5)) * (quality >= 5)


def badged(shapes, badge, colour=PAPER):
    """The lower right corner stays free for the count that the bag writes there."""
    return at(5, -2, shapes, 0.92) + f'<circle cx="-22" cy="21" r="19" fill="{colour}"/>' + line(circle(-22, 21, 17.2), BRONZE, 1.8) + at(-22, 21, badge, 0.4)


def marked(shapes, mark):
    """A subject and, large in its lower right corner, what happens to it."""
    return at(-6, -5, shapes, 0.9) + at(21, 19, mark, 0.58)


def pips(count, y=39):
    return "".join(f'<path d="M{(i - (count - 1) / 2) * 11:g} {y - 5}l5 5l-5 5l-5-5Z" fill="{GOLD}" stroke-width="1.4"/>' for i in range(count))


def _ground(colour): return f"url(#g{colour[1:]})"


def tile(shapes, colour, rim=BRONZE):
    return (f'<rect x="-46" y="-46" width="92" height="92" rx="14" fill="{_ground(colour)}"/>'
            f'<rect x="-43.5" y="-43.5" width="87" height="87" rx="11.5" stroke="{rim}" stroke-width="3"/>' + at(0, 0, shapes, 0.88))


def medal(shapes, colour, rim=GOLD):
    return f'<circle r="46" fill="{_ground(colour)}"/><circle r="43.5" stroke="{rim}" stroke-width="3"/>' + at(0, 0, shapes, 0.8)


def picture(shapes, size, reach=48):
    """reach: how far from the middle the picture's edge lies."""
    defs = ""
    for kind, rgb in sorted(set(re.findall(r"url\(#([cg])(\w{6})\)", shapes))):
        colour = "#" + rgb
        if kind == "c":
            defs += (f'<linearGradient id="c{rgb}" x2=".8" y2="1"><stop stop-color="{light(colour, 0.42)}"/><stop offset=".45" stop-color="{colour}"/>'
                     f'<stop offset="1" stop-color="{dark(colour, 0.3)}"/></linearGradient>')
        else:
            defs += f'<radialGradient id="g{rgb}" cy=".4" r=".7"><stop stop-color="{light(colour, 0.78)}"/><stop offset=".55" stop-color="{light(colour, 0.34)}"/><stop offset="1" stop-color="{dark(colour, 0.4)}"/></radialGradient>'
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size}" viewBox="{-reach} {-reach} {2 * reach} {2 * reach}"><defs>{defs}</defs>\n'
            f'<g fill="none" stroke="{INK}" stroke-width="{2 if size > 48 else 2.8}" stroke-linejoin="round" stroke-linecap="round">{shapes}</g></svg>\n')
