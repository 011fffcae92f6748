"""Draws the signs of the world map: the light on a tapped tile, borders of territories, the arrows of marches, flags and the way home."""
from anime_svg import BRONZE, GOLD, INK, VERMILION, gradient, save

TOP, RIGHT, BOTTOM, LEFT = (128, 0), (256, 64), (128, 128), (0, 64)
SIDES = {"LT": (LEFT, TOP), "RT": (TOP, RIGHT), "RB": (RIGHT, BOTTOM), "LB": (BOTTOM, LEFT)}
EDGES = {"T": ("LT", "RT"), "L": ("LT", "LB"), "B": ("LB", "RB"), "R": ("RT", "RB")} | {side: (side,) for side in SIDES}


def inner(p, part): return 128 + (p[0] - 128) * part, 64 + (p[1] - 64) * part


def edge(side, colour):
    """A rope of light along that side, with a bright band on the land it encloses."""
    a, b = SIDES[side]
    def band(outer, deep, opacity):
        points = inner(a, outer), inner(b, outer), inner(b, deep), inner(a, deep)
        return f'<path d="M{"L".join(f"{x:.1f} {y:.1f}" for x, y in points)}Z" fill="{colour}" fill-opacity="{opacity}"/>'
    return band(1, 0.74, 0.14) + band(1, 0.86, 0.22) + band(1, 0.945, 0.95) + band(0.985, 0.965, 0).replace(colour, "#fff").replace('"0"/>', '".55"/>')


def tile():
    """The light fades towards the front corner, where a name is written."""
    way = "M128 3L253 64L128 125L3 64Z"
    corners = "".join(f'<path d="M{x + dx} {y + dy}L{x} {y}L{x + ex} {y + ey}" fill="none" stroke="#fffbe6" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>'
                      for x, y, dx, dy, ex, ey in ((128, 5, -34, 16.6, 34, 16.6), (8, 64, 30, -14.6, 30, 14.6), (248, 64, -30, -14.6, -30, 14.6)))
    return f'<path d="{way}" fill="url(#g)" fill-opacity=".35"/><path d="{way}" fill="none" stroke="url(#g)" stroke-width="2"/>{corners}'


def flag(top, low):
    return (f'<ellipse cx="30" cy="92" rx="13" ry="4.500" fill="#000" fill-opacity=".3"/><path d="M30 92V6" stroke="{INK}" stroke-width="6" stroke-linecap="round"/><path d="M30 92V6" stroke="{BRONZE}" stroke-width="3.400" stroke-linecap="round"/>'
            f'<path d="M31 9Q38 4 45 9T59 9L54 21L59 33Q52 37 45 33T31 33Z" fill="url(#g)" stroke="{INK}" stroke-width="2.400" stroke-linejoin="round"/><path d="M34 12Q39 8 45 12T55 12" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="2"/>'
            f'<circle cx="30" cy="6" r="4.500" fill="{GOLD}" stroke="{INK}" stroke-width="1.600"/>'), gradient("g", (0, top, 1), (1, low, 1))


LINES = (("#f4f1e4", "#6a6a62"), ("#7fd08a", "#2c6a44"), ("#74b4ec", "#24507c"), ("#f06a54", "#82241a"), ("#ffd868", "#8a5f1c"))


def arrows(colour, rim):
    """A pattern that can be repeated without a visible seam."""
    chevron = "M{0} 3H{1}L{2} 10L{1} 17H{0}L{3} 10Z"
    shapes = "".join(f'<path d="{chevron.format(x, x + 9, x + 17, x + 8)}" fill="{colour}" stroke="{rim}" stroke-width="1.600" stroke-linejoin="round"/>' for x in (4, 28))
    return f'<rect y="7.500" width="48" height="5" fill="{colour}" fill-opacity=".3"/>{shapes}'


def home_arrow():
    body = "M26 10H152L172 2L206 32L172 62L152 54H26Q8 52 8 32T26 10Z"
    return (f'<path d="{body}" transform="translate(0 3)" fill="#000" fill-opacity=".3"/><path d="{body}" fill="url(#g)" stroke="{INK}" stroke-width="4" stroke-linejoin="round"/>'
            f'<path d="M27 14H153L171 7L200 32L171 57L153 50H27Q12 48 12 32T27 14Z" fill="none" stroke="{GOLD}" stroke-width="2" stroke-linejoin="round"/>'
            f'<path d="M172 20L188 32L172 44L177 32Z" fill="{GOLD}"/><path d="M28 19L41 32L28 45L15 32Z" fill="{GOLD}" stroke="{INK}" stroke-width="1.500"/><path d="M28 26L34 32L28 38L22 32Z" fill="#962a22"/>')


if __name__ == "__main__":
    save("worldmap_image_tile", 256, 128, tile(), gradient("g", (0.45, "#ffeeb0", 1), (0.75, "#ffeeb0", 0)), "")
    for number, colour in ((1, "#6fdc8a"), (2, "#f2604a")):
        for name, sides in EDGES.items(): save(f"worldmap_image_r_{number}_{name}", 256, 128, "".join(edge(side, colour) for side in sides), folder="")
    for name, top, low in (("self", "#6fb88c", "#2f6a4c"), ("friend", "#6f9fd0", "#2c4e78"), ("enemy", "#e0604e", "#8a241a")):
        shapes, defs = flag(top, low)
        save(f"worldmap_image_flag_{name}", 60, 98, shapes, defs, "")
    save("worldmap_image_head_line", 76, 12, f'<path d="M4 6H66" stroke="{INK}" stroke-width="7" stroke-linecap="round"/><path d="M4 6H66" stroke="{BRONZE}" stroke-width="4" stroke-linecap="round"/><circle cx="68" cy="6" r="4.500" fill="{GOLD}" stroke="{INK}" stroke-width="1.500"/>', folder="")
    save("worldmap_image_arrow", 210, 66, home_arrow(), gradient("g", (0, VERMILION, 1), (1, "#962a22", 1)), "")
    for number, (colour, rim) in enumerate(LINES, 1): save(f"line{number}", 48, 20, arrows(colour, rim), folder="worldmap/notPlist")
    save("range_active", 128, 14, '<rect width="128" height="14" fill="url(#g)"/><rect y="6" width="128" height="2" fill="#fff"/>', gradient("g", (0, "#fff", 0), (0.5, "#fff", 0.4), (1, "#fff", 0)), "worldmap/notPlist")
