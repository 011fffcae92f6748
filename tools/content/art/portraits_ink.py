"""The drawing functions for portraits: shapes around the point between the eyes, 320 points square, light from the
left. Heads are drawn as looking to the left; `way` mirrors them for people who look to the right."""
import re

from city_art import BRONZE, GOLD, INK, PAPER, dark, light, mixed

LEFT, TOP, WIDE, SIZE = -144, -122, 288, 320  # the ground that a picture shows, and its points
QUALITY = ["#9aa0a6", "#5c9e5c", "#4a86c8", "#9a62c7", "#e08a2e", "#cf3a33"]
_NUMBER = re.compile(r"-?\d*\.?\d+(?:e-?\d+)?")


def way(path, side=1, digits=1):
    """A path of absolute pairs, short, and turned over where `side` is -1."""
    count = iter(range(len(path)))
    path = _NUMBER.sub(lambda m: f"{round(float(m[0]) * (side if next(count) % 2 == 0 else 1), digits) + 0:g}", path)
    return path.replace(" -", "-")


class Brush:
    """Draws one after the other: the ink line is 2 points wide unless told otherwise."""

    def __init__(self, side=1): self.side, self.digits, self.shapes, self.defs = side, 0, [], []

    def area(self, path, fill, line=None, more=""):
        width = "" if line is None else ' stroke="none"' if line == 0 else f' stroke-width="{line:g}"'
        self.shapes.append(f'<path d="{way(path, self.side, self.digits)}" fill="{fill}"{width}{more}/>')

    def shade(self, path, opacity=0.2, colour="#1d1a2c"): self.area(path, colour, 0, f' fill-opacity="{opacity:g}"')

    def line(self, path, width=2.0, colour=None, more=""):
        colour = f' stroke="{colour}"' if colour else ""
        self.shapes.append(f'<path d="{way(path, self.side, self.digits)}"{colour} stroke-width="{width:g}"{more}/>')

    def cord(self, path, width, colour, edge=1.6):
        """A band with an ink line on both sides."""
        self.line(path, width + 2 * edge)
        self.line(path, width, colour)

    def dot(self, x, y, radius, fill, line=None, more=""):
        width = "" if line is None else ' stroke="none"' if line == 0 else f' stroke-width="{line:g}"'
        self.shapes.append(f'<circle cx="{x * self.side:g}" cy="{y:g}" r="{radius:g}" fill="{fill}"{width}{more}/>')

    def picture(self, ground, size=SIZE):
        """With a ground that only the cut out heads show; see heads.css."""
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size}" viewBox="{LEFT} {TOP} {WIDE} {WIDE}"><defs>'
                f'<clipPath id="cut"><rect x="-96" y="-116" width="192" height="192" rx="16"/></clipPath>'
                f'<radialGradient id="ground" cx=".3" cy=".2" r="1"><stop stop-color="{light(ground, 0.45)}"/><stop offset="1" stop-color="{dark(ground, 0.42)}"/></radialGradient>'
                f'{"".join(self.defs)}</defs>\n<g class="portrait" fill="none" stroke="{INK}" stroke-width="2" stroke-linejoin="round" stroke-linecap="round">'
                f'<path class="ground" d="M-96-116H96V76H-96Z" fill="url(#ground)" stroke="none" display="none"/>\n' + "\n".join(self.shapes) + "\n</g></svg>\n")
