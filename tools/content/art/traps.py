"""Draws the traps of the city wall: res/art/trap/full/*.svg. Their small pictures are made of them at build time, on a ground of their own colour."""
import math

from anime_svg import save
from city_troops import TRAP_LEVELS
from figures import CLOTH, STEEL, WOOD, Figure

ARMOUR = ["#a58a62", "#8a6a4a", "#7a4f38", "#5a3a2e", "#6f7274", "#848c90", "#9fb0b4", "#a37b3a", "#c49a45", "#e0bd5e"]


def logs(level):
    trap = Figure()
    for i in range(min(2 + level // 3, 5)):
        row, x = (0, -22 + 15 * i) if i < 3 else (1, -14 + 15 * (i - 3))
        trap.limb((x, -22, 8 + 12 * row), (x, 22, 8 + 12 * row), 14, "#b98654" if i % 2 else WOOD)
        for y in (-17, 17):
            trap.limb((x - 1, y, 8.2 + 12 * row), (x + 1, y, 8.2 + 12 * row), 14.5, ARMOUR[level - 1], 0.5)
    return trap


def rockets(level):
    trap = Figure()
    trap.limb((-10, -16, 4), (-2, -16, 30), 4, WOOD)
    trap.limb((-10, 16, 4), (-2, 16, 30), 4, WOOD)
    trap.limb((-2, -18, 30), (-2, 18, 30), 5, ARMOUR[level - 1])
    for i in range(min(3 + level // 3, 6)):
        y = -15 + 30 * i / (min(3 + level // 3, 6) - 1)
        trap.limb((-22, y, 16), (20, y, 44), 2.4, WOOD)
        trap.limb((21, y, 45), (26, y, 48), 4, STEEL)
        trap.limb((6, y, 35), (13, y, 39.5), 6, "#c9483a")
        trap.limb((-24, y, 14), (-20, y, 17), 5, CLOTH)
    return trap


def rocks(level):
    trap = Figure()
    heap = [(-18, -10, 9, 11), (4, -14, 8, 10), (20, -2, 8, 10), (-8, 8, 10, 12), (14, 13, 8, 9), (0, -1, 24, 12), (-14, 2, 24, 9), (10, 3, 26, 8), (0, 3, 40, 9)]
    for i, (x, y, z, radius) in enumerate(heap[:5 + min(level // 2, 4)]):
        trap.ball((x, y, z), radius, ("#9b9a90", "#8a8a82", "#aaa99e")[i % 3])
    for i in range(level // 3):
        turn = math.pi * (0.2 + 0.6 * i)
        trap.limb((-20 + 18 * i, -18, 12), (-14 + 18 * i + 4 * math.cos(turn), -18, 24), 3, ARMOUR[level - 1], 6)
    return trap


def portrait(name, figure, ground, degrees=-38):
    """Draws the trap on its shadow, as large as fits into 240 x 240."""
    c, t = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    spots = [(p[0] * c - p[1] * t, -(p[2] * 0.9 + (p[0] * t + p[1] * c) * 0.42), (width if kind == "limb" else 2) / 2 + 1)
             for kind, points, width, _, _ in figure.shapes for p in points]
    left, right = min(x - r for x, _, r in spots), max(x + r for x, _, r in spots)
    top, bottom = min(y - r for _, y, r in spots), max(y + r for _, y, r in spots)
    size = min(208 / (right - left), 212 / (bottom - top))
    x, y = 120 - size * (left + right) / 2, 120 - size * (top + bottom) / 2
    foot, wide = y + size * bottom - 8, size * (right - left) * 0.42
    body = (f'<rect class="ground" display="none" width="240" height="240" fill="{ground}"/>'
            f'<ellipse cx="120" cy="{foot:.0f}" rx="{wide:.0f}" ry="{wide * 0.2:.0f}" fill="#000" fill-opacity=".25"/>'
            f'<g transform="translate({x:.1f} {y:.1f})">{figure.draw(degrees, size)}</g>')
    save(name, 240, 240, body, folder="trap/full")


def write():
    for i in range(len(TRAP_LEVELS)):
        trap, degrees = ((logs, -38), (rockets, 24), (rocks, -38))[i % 3]
        portrait(10001 + i, trap(i // 3 + 1), "#5a5048", degrees)


if __name__ == "__main__":
    write()
