"""Draws the pictures that animations consist of: lights, things and landscapes."""
import math
import random

from anime_svg import INK, down_fade, gradient, round_fade, save
from figures import BLUE, GREEN, RED, footman, rider

# ---- light
save("halo", 256, 256, '<circle cx="128" cy="128" r="128" fill="url(#f)"/>', round_fade("f", (0, 0.85), (0.25, 0.5), (0.6, 0.14), (1, 0)))

# The same with a hole in the middle, for effects on icons.
save("corona", 256, 256, '<circle cx="128" cy="128" r="128" fill="url(#f)"/>', round_fade("f", (0, 0), (0.4, 0.06), (0.54, 0.75), (0.64, 0.4), (1, 0)))

wedges = ""
for i in range(12):
    middle, half = math.radians(i * 30), math.radians(6 if i % 2 else 3.5)
    a, b = ((192 + 192 * math.cos(middle + side), 192 + 192 * math.sin(middle + side)) for side in (-half, half))
    wedges += f"M192 192L{a[0]:.1f} {a[1]:.1f}L{b[0]:.1f} {b[1]:.1f}Z"
save("rays", 384, 384, f'<path d="{wedges}" fill="url(#f)"/>', round_fade("f", (0, 0), (0.18, 0.6), (0.4, 0.3), (0.7, 0.1), (0.98, 0)))
save("spokes", 384, 384, f'<path d="{wedges}" fill="url(#f)"/>', round_fade("f", (0, 0), (0.38, 0.05), (0.54, 0.8), (0.75, 0.3), (0.98, 0)))

save("star", 64, 64, '<circle cx="32" cy="32" r="20" fill="url(#f)"/>'
     '<path d="M32 1C33.5 27 37 30.500 63 32C37 33.500 33.500 37 32 63C30.500 37 27 33.500 1 32C27 30.500 30.500 27 32 1Z" fill="#fff"/>',
     round_fade("f", (0, 0.7), (1, 0)))
save("streak", 16, 96, '<path d="M8 0C15 10 13 40 8 96C3 40 1 10 8 0Z" fill="url(#f)"/>', down_fade("f", "#fff", 0))



def arc(name, size, radius, reach, width):
    """A light that runs clockwise around a ring. Its tail fades in, and its head is on the right."""
    middle, steps, body = size / 2, 30, ""
    for i in range(steps):
        a, b = (math.radians(-reach * (1 - k / steps)) for k in (i, i + 1.15))
        far, half = radius, width / 2 * ((i + 1) / steps) ** 0.7
        corners = [(far + side, angle) for side, angle in ((-half, a), (half, a), (half, b), (-half, b))]
        path = "L".join(f"{middle + r * math.cos(angle):.1f} {middle + r * math.sin(angle):.1f}" for r, angle in corners)
        body += f'<path d="M{path}Z" fill-opacity="{((i + 1) / steps) ** 1.6:.3f}"/>'
    body += f'<circle cx="{middle + radius}" cy="{middle}" r="{width * 1.5}" fill="url(#f)"/>'
    save(name, size, size, f'<g fill="#fff">{body}</g>', round_fade("f", (0, 1), (0.35, 0.7), (1, 0)))


arc("arc", 200, 86, 150, 9)

# Three arms that wind inwards.
arms = ""
for arm in range(3):
    outer, inner = [], []
    for i in range(25):
        way = i / 24
        angle, far, half = math.radians(arm * 120 + 230 * way), 14 + 82 * way, 9 * math.sin(math.pi * way) ** 0.8 + 0.3
        outer.append(f"{100 + (far + half) * math.cos(angle):.1f} {100 + (far + half) * math.sin(angle):.1f}")
        inner.append(f"{100 + (far - half) * math.cos(angle):.1f} {100 + (far - half) * math.sin(angle):.1f}")
    arms += f"M{'L'.join(outer + inner[::-1])}Z"
save("spiral", 200, 200, f'<path d="{arms}" fill="url(#f)"/>', round_fade("f", (0, 0.9), (0.6, 0.75), (1, 0.1)))

save("flame", 64, 100, '<path d="M32 99C10 99 1 82 5 62C8 47 19 42 20 24C27 31 31 36 31 45C38 32 36 16 30 1C50 15 64 42 60 66C57 88 49 99 32 99Z" fill="url(#f)"/>',
     gradient("f", (0, "#fff", 0.55), (0.35, "#fff", 1), (0.82, "#fff", 0.95), (1, "#fff", 0)))
save("tongue", 48, 120, '<path d="M24 119C10 112 6 92 12 70C16 52 22 40 20 2C36 30 44 58 42 84C40 104 34 115 24 119Z" fill="url(#f)"/>',
     gradient("f", (0, "#fff", 0.2), (0.4, "#fff", 0.9), (0.8, "#fff", 0.9), (1, "#fff", 0)))
lobes = ((64, 70, 46), (42, 58, 32), (86, 56, 34), (62, 42, 34), (82, 84, 32), (44, 82, 30))
save("smoke", 128, 128, "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="url(#f)"/>' for x, y, r in lobes), round_fade("f", (0, 0.5), (0.5, 0.3), (1, 0)))
save("petal", 28, 28, '<path d="M14 26C3 20 3 8 11 3L14 6L17 3C25 8 25 20 14 26Z" fill="#fff"/><path d="M14 24V9" stroke="#000" stroke-opacity=".1" fill="none"/>')
save("leaf", 20, 36, '<path d="M10 35C0 26 0 12 10 1C20 12 20 26 10 35Z" fill="#fff"/><path d="M10 34V8" stroke="#000" stroke-opacity=".18" fill="none"/>')
save("fall", 32, 200, '<rect width="32" height="200" rx="16" fill="url(#f)"/>', gradient("f", (0, "#fff", 0), (0.3, "#fff", 0.75), (0.75, "#fff", 0.6), (1, "#fff", 0)))
save("beam", 160, 320, '<path d="M24 0H136L158 292Q80 338 2 292Z" fill="url(#f)" filter="url(#b)"/>',
     gradient("f", (0, "#fff", 0), (0.5, "#fff", 0.28), (1, "#fff", 0.62)) + '<filter id="b" x="-.2" width="1.4"><feGaussianBlur stdDeviation="7 2"/></filter>')
save("slash", 260, 110, '<path d="M4 92C60 16 176 -6 256 44C176 26 78 44 4 92Z" fill="url(#f)"/>',
     gradient("f", (0, "#fff", 0.05), (0.55, "#fff", 0.9), (0.85, "#fff", 1), (1, "#fff", 0.2), across=True))
save("sweep", 90, 60, '<rect width="90" height="60" fill="url(#f)"/>', gradient("f", (0, "#fff", 0), (0.5, "#fff", 0.6), (1, "#fff", 0), across=True))
save("dome", 400, 270, '<path d="M6 232A194 194 0 0 1 394 232A194 36 0 0 1 6 232Z" fill="url(#f)"/>'
     '<path d="M6 232A194 194 0 0 1 394 232A194 36 0 0 1 6 232Z" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="2.500"/>'
     '<path d="M54 190A150 150 0 0 1 150 74" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="7" stroke-linecap="round"/>',
     '<radialGradient id="f" gradientUnits="userSpaceOnUse" cx="200" cy="236" r="200"><stop offset=".35" stop-color="#fff" stop-opacity=".04"/>'
     '<stop offset=".8" stop-color="#fff" stop-opacity=".2"/><stop offset="1" stop-color="#fff" stop-opacity=".5"/></radialGradient>')

# ---- the signal of a poor network: three bows above a dot
for i, radius in enumerate((34, 60, 86), 1):
    reach = radius * math.sin(math.radians(45))
    width, height = 2 * reach + 16, radius - reach + 16
    save(f"bow_{i}", round(width), round(height),
         f'<path d="M8 {height - 8:.1f}A{radius} {radius} 0 0 1 {width - 8:.1f} {height - 8:.1f}" fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round"/>')


# ---- a landscape in ink
def ridge(name, seed, height, colour, roughness, bottom=0, solid=0.5):
    rng = random.Random(seed)
    waves = [(rng.uniform(0.5, 1) / k ** roughness, k * rng.uniform(0.8, 1.2), rng.uniform(0, 7)) for k in range(1, 9)]
    points = [(x, sum(size * math.sin(2 * math.pi * pace * x / 1600 + shift) for size, pace, shift in waves)) for x in range(0, 1601, 20)]
    low, high = min(y for _, y in points), max(y for _, y in points)
    path = "".join(f"L{x} {8 + (high - y) / (high - low) * min(height * 0.55, 170):.1f}" for x, y in points)
    save(name, 1600, height, f'<path d="M0 {height}{path}L1600 {height}Z" fill="url(#f)"/>', down_fade("f", colour, solid, bottom))


ridge("ridge_far", 4, 300, "#a9b6b3", 0.9, solid=0.85)  # the sun rises behind it
ridge("ridge_middle", 11, 330, "#7b8d89", 1.1)
ridge("ridge_near", 23, 400, "#46564f", 1.3, 0.5)
save("mist", 900, 120, '<ellipse cx="450" cy="60" rx="450" ry="60" fill="url(#f)"/>', round_fade("f", (0, 0.85), (0.5, 0.45), (1, 0)))


def army():
    """Two rows of soldiers who march to the right between their flags."""
    rng, ranks = random.Random(7), ""
    for row, (count, size) in enumerate(((14, 1.3), (12, 1.5))):
        for i in range(count):
            x, y = 50 + i * 840 / (count - 1) + rng.uniform(-6, 6), 160 + row * 32 + rng.uniform(-3, 3)
            who = rider(RED, "flag", rng.random()) if i % 5 == 2 + row else footman(BLUE if row else RED, "spear", rng.random())
            ranks += f'<g transform="translate({x:.0f} {y:.0f})"><ellipse rx="{20 * size:.0f}" ry="{7 * size:.0f}" fill="#000" fill-opacity=".2"/>{who.draw(-28, size)}</g>'
    return ranks


save("army", 960, 200, army())


def walker(name, draw, phases):
    """One picture for each moment of a step, for walking to the upper left."""
    for i in range(phases):
        save(f"{name}_{i}", 160, 160, '<ellipse cx="80" cy="136" rx="26" ry="9" fill="#000" fill-opacity=".2"/>'
             f'<g transform="translate(80 136)">{draw(i / phases).draw(128, 1.25)}</g>')


walker("visitor", lambda phase: rider(GREEN, "flag", phase, mount=("#efe6d6", "#b9ab93")), 4)
walker("follower", lambda phase: footman(GREEN, "spear", phase), 4)
save("birds", 160, 60, f'<g fill="none" stroke="{INK}" stroke-width="2.500" stroke-linecap="round">'
     + "".join(f'<path d="M{x} {y}q{s} -{s * 0.7:.1f} {s * 1.6:.1f} 0q{s * 0.6:.1f} -{s * 0.7:.1f} {s * 1.6:.1f} 0"/>'
               for x, y, s in ((10, 40, 9), (52, 22, 11), (96, 34, 8), (126, 14, 7))) + "</g>")
