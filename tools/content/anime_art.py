#!/usr/bin/env python3
"""Draws the pictures that animations are put together from: res/art/anime/*.svg. What is white takes its colour later."""
import math
import os
import random

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../res/art/anime")
INK = "#2a1814"


def save(name, width, height, body, defs=""):
    os.makedirs(OUT, exist_ok=True)
    with open(f"{OUT}/{name}.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}">'
                  f"{'<defs>' + defs + '</defs>' if defs else ''}\n{body}\n</svg>\n")


def round_fade(name, *stops):
    marks = "".join(f'<stop offset="{at}" stop-color="#fff" stop-opacity="{opacity}"/>' for at, opacity in stops)
    return f'<radialGradient id="{name}">{marks}</radialGradient>'


def down_fade(name, colour, begin, bottom=0):
    """Whole down to `begin`, from 0 to 1, then fading."""
    return (f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="{begin}" stop-color="{colour}"/>'
            f'<stop offset="1" stop-color="{colour}" stop-opacity="{bottom}"/></linearGradient>')


# ---- light
save("halo", 256, 256, '<circle cx="128" cy="128" r="128" fill="url(#f)"/>', round_fade("f", (0, 0.85), (0.25, 0.5), (0.6, 0.14), (1, 0)))

wedges = ""
for i in range(12):
    middle, half = math.radians(i * 30), math.radians(6 if i % 2 else 3.5)
    a, b = ((192 + 192 * math.cos(middle + side), 192 + 192 * math.sin(middle + side)) for side in (-half, half))
    wedges += f"M192 192L{a[0]:.1f} {a[1]:.1f}L{b[0]:.1f} {b[1]:.1f}Z"
save("rays", 384, 384, f'<path d="{wedges}" fill="url(#f)"/>', round_fade("f", (0, 0), (0.18, 0.6), (0.4, 0.3), (0.7, 0.1), (0.98, 0)))

save("star", 64, 64, '<circle cx="32" cy="32" r="20" fill="url(#f)"/>'
     '<path d="M32 1C33.5 27 37 30.500 63 32C37 33.500 33.500 37 32 63C30.500 37 27 33.500 1 32C27 30.500 30.500 27 32 1Z" fill="#fff"/>',
     round_fade("f", (0, 0.7), (1, 0)))
save("streak", 16, 96, '<path d="M8 0C15 10 13 40 8 96C3 40 1 10 8 0Z" fill="url(#f)"/>', down_fade("f", "#fff", 0))

# ---- the signal of a poor network: three bows above a dot
for i, radius in enumerate((34, 60, 86), 1):
    reach = radius * math.sin(math.radians(45))
    width, height = 2 * reach + 16, radius - reach + 16
    save(f"bow_{i}", round(width), round(height),
         f'<path d="M8 {height - 8:.1f}A{radius} {radius} 0 0 1 {width - 8:.1f} {height - 8:.1f}" fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round"/>')


# ---- a landscape in ink
def ridge(name, seed, height, colour, roughness, bottom=0):
    rng = random.Random(seed)
    waves = [(rng.uniform(0.5, 1) / k ** roughness, k * rng.uniform(0.8, 1.2), rng.uniform(0, 7)) for k in range(1, 9)]
    points = [(x, sum(size * math.sin(2 * math.pi * pace * x / 1600 + shift) for size, pace, shift in waves)) for x in range(0, 1601, 20)]
    low, high = min(y for _, y in points), max(y for _, y in points)
    path = "".join(f"L{x} {8 + (high - y) / (high - low) * min(height * 0.55, 170):.1f}" for x, y in points)
    save(name, 1600, height, f'<path d="M0 {height}{path}L1600 {height}Z" fill="url(#f)"/>', down_fade("f", colour, 0.5, bottom))


ridge("ridge_far", 4, 300, "#a9b6b3", 0.9)
ridge("ridge_middle", 11, 330, "#7b8d89", 1.1)
ridge("ridge_near", 23, 400, "#46564f", 1.3, 0.5)
save("mist", 900, 120, '<ellipse cx="450" cy="60" rx="450" ry="60" fill="url(#f)"/>', round_fade("f", (0, 0.85), (0.5, 0.45), (1, 0)))


def soldier(x, y, size):
    return (f'<g transform="translate({x:.0f} {y:.0f}) scale({size:.2f})"><circle cy="-50" r="6.500"/><path d="M-5 -56L0 -66L5 -56Z"/>'
            '<path d="M-7 -44Q0 -47 7 -44L12 -14L8 -13L8 0H2L0 -12L-3 0H-9L-8 -13L-12 -14Z"/><path d="M13 2L17 -82L19 -92L21 -82L15 2Z"/></g>')


def flag(x, y, size, colour):
    return (f'<g transform="translate({x:.0f} {y:.0f}) scale({size:.2f})"><path d="M0 0V-150H3V0Z"/>'
            f'<path fill="{colour}" d="M3 -148Q22 -154 40 -147T74 -149L66 -124L72 -98Q52 -92 38 -98T3 -98Z"/></g>')


rng = random.Random(7)
army = ""
for row, (count, size) in enumerate(((15, 0.85), (13, 1.0))):
    for i in range(count):
        x, y = 40 + i * 840 / (count - 1) + rng.uniform(-9, 9), 166 + row * 28 + rng.uniform(-3, 3)
        army += flag(x, y, size, "#b8322a") if i % 5 == 2 + row else soldier(x, y, size)
save("army", 960, 200, f'<g fill="{INK}">{army}</g>')
save("birds", 160, 60, f'<g fill="none" stroke="{INK}" stroke-width="2.500" stroke-linecap="round">'
     + "".join(f'<path d="M{x} {y}q{s} -{s * 0.7:.1f} {s * 1.6:.1f} 0q{s * 0.6:.1f} -{s * 0.7:.1f} {s * 1.6:.1f} 0"/>'
               for x, y, s in ((10, 40, 9), (52, 22, 11), (96, 34, 8), (126, 14, 7))) + "</g>")
