"""Draws the coloured things in effects: clouds, tools, flags, a ship; and the pictures of the screen effects."""
import math
import random

from anime_svg import BRONZE, GOLD, INK, VERMILION, gradient, save


# ---- clouds in the manner of old prints: round lobes, each with a curl
def curl(x, y, r, turn):
    """A line that winds inwards from the edge of a lobe."""
    points = []
    for i in range(50):
        angle, far = turn + i * 0.17, r * (0.84 - 0.7 * (i / 50) ** 0.8)
        points.append(f"{x + far * math.cos(angle):.1f} {y + far * math.sin(angle):.1f}")
    return f'<path d="M{"L".join(points)}" fill="none" stroke="#b9ad90" stroke-opacity=".5" stroke-width="{max(1.5, r / 38):.1f}" stroke-linecap="round" stroke-linejoin="round"/>'


def lobe(x, y, r, rng):
    return (f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.0f}" fill="url(#f)" stroke="#c8bc9f" stroke-opacity=".8" stroke-width="1.500"/>'
            + curl(x, y, r * 0.9, rng.uniform(2.6, 4)))


def bank(name, seed, width, height):
    """A bank of cloud with round edges everywhere."""
    rng, lobes = random.Random(seed), []
    for row in range(5):
        count = (4, 5, 6, 6, 5)[row]
        for i in range(count):
            r = height * rng.uniform(0.15, 0.19)
            way = (i + 0.5) / count
            x = r + 2 + (width - 2 * r - 4) * (way + (0.5 - way) * (0.34, 0.12, 0, 0.04, 0.2)[row])
            lobes.append((x, r + 2 + (height - 2 * r - 4) * row / 4 - 20 * math.sin(math.pi * way) * (0 < row < 4) + rng.uniform(-8, 8) * (0 < row < 4), r))
    save(name, width, height, "".join(lobe(*at, rng) for at in sorted(lobes, key=lambda at: at[1])), gradient("f", (0, "#fbf6e8", 1), (0.55, "#efe8d5", 1), (1, "#d6d5c6", 1)))


bank("bank_1", 3, 900, 620)
bank("bank_2", 8, 900, 620)

wisp = random.Random(5)
save("wisp", 260, 100, "".join(lobe(x, y, r, wisp) for x, y, r in ((58, 62, 26), (200, 64, 24), (96, 46, 32), (162, 48, 30), (130, 58, 34)))
     + '<path d="M6 84Q60 96 130 90T254 82" fill="none" stroke="#c8bc9f" stroke-width="4" stroke-linecap="round"/>',
     gradient("f", (0, "#fbf6e8", 1), (1, "#d9d6c6", 1)))

# ---- tools and signs
WOOD = gradient("w", (0, "#a8794a", 1), (1, "#6d4a2a", 1))
save("hammer", 84, 84, '<g transform="rotate(-38 42 42)"><rect x="37" y="22" width="9" height="58" rx="4" fill="url(#w)" stroke="#3a2416"/>'
     f'<path d="M19 6H60L66 12V24L60 30H19Q15 18 19 6Z" fill="url(#m)" stroke="{INK}" stroke-width="1.500"/><path d="M22 10H59" stroke="#fff" stroke-opacity=".45" stroke-width="2"/></g>',
     WOOD + gradient("m", (0, "#c9ccc8", 1), (1, "#6f7775", 1)))


def scaffold(name, width, height, posts, levels):
    """Bamboo poles bound into a frame, with planks to stand on."""
    body, step, rise = "", (width - 24) / (posts - 1), (height - 20) / levels
    for i in range(levels):
        y = height - 12 - rise * (i + 0.75)
        body += f'<rect x="4" y="{y:.0f}" width="{width - 8}" height="6" rx="2" fill="url(#w)" stroke="#3a2416" stroke-width=".8"/>'
        for k in range(posts - 1):
            x = 12 + k * step
            a, b = (x, x + step) if (k + i) % 2 else (x + step, x)
            body += f'<path d="M{a:.0f} {y + rise * 0.9:.0f}L{b:.0f} {y + 6:.0f}" stroke="#8d6a3c" stroke-width="3"/>'
    for k in range(posts):
        x = 12 + k * step
        body += f'<rect x="{x - 3:.0f}" y="{(k % 2) * 10}" width="6" height="{height - 4 - (k % 2) * 10}" rx="3" fill="url(#b)" stroke="#3a2416" stroke-width=".8"/>'
        body += "".join(f'<path d="M{x - 5:.0f} {height - 10 - rise * (i + 0.75):.0f}h10" stroke="#d8c08a" stroke-width="3"/>' for i in range(levels))
    save(name, width, height, body, WOOD + gradient("b", (0, "#d2b06a", 1), (1, "#9a7a3e", 1), across=True))


scaffold("scaffold", 190, 130, 4, 2)
scaffold("scaffold_long", 330, 120, 6, 2)

save("lantern", 60, 92, f'<path d="M30 0V12" stroke="{INK}" stroke-width="2"/><rect x="18" y="10" width="24" height="6" rx="2" fill="{GOLD}" stroke="{BRONZE}"/>'
     '<ellipse cx="30" cy="38" rx="28" ry="23" fill="url(#f)"/><path d="M30 15V61M17 18Q8 38 17 58M43 18Q52 38 43 58" fill="none" stroke="#7c1f18" stroke-opacity=".5"/>'
     f'<rect x="18" y="59" width="24" height="6" rx="2" fill="{GOLD}" stroke="{BRONZE}"/><path d="M24 65V88M30 65V92M36 65V88" stroke="{VERMILION}" stroke-width="2.500"/>',
     '<radialGradient id="f" cy=".55"><stop offset="0" stop-color="#ffd9a0"/><stop offset=".5" stop-color="#e0603a"/><stop offset="1" stop-color="#a92f26"/></radialGradient>')

sword = ('<path d="M-3.500 -52L0 -62L3.500 -52V18H-3.500Z" fill="url(#m)" stroke="#3c4442" stroke-width=".8"/><path d="M0 -54V16" stroke="#fff" stroke-opacity=".6"/>'
         f'<rect x="-12" y="18" width="24" height="5" rx="2" fill="{GOLD}" stroke="{BRONZE}"/><rect x="-3" y="23" width="6" height="16" rx="2" fill="#5b2a1e"/><circle cy="42" r="4" fill="{GOLD}" stroke="{BRONZE}"/>')
save("swords", 110, 110, f'<g transform="translate(55 55) rotate(-42) translate(0 6)">{sword}</g><g transform="translate(55 55) rotate(42) translate(0 6)">{sword}</g>',
     gradient("m", (0, "#e4e8e4", 1), (1, "#98a4a2", 1), across=True))
slips = "".join(f'<rect x="{8 + i * 11}" y="{6 + abs(3 - i) * 0.8:.1f}" width="9.500" height="62" rx="2" fill="url(#b)" stroke="#7a5a2e" stroke-width=".7"/>' for i in range(7))
save("slips", 92, 76, slips + f'<path d="M6 22H86M6 52H86" stroke="{VERMILION}" stroke-width="2"/>', gradient("b", (0, "#e9d5a0", 1), (1, "#b99a5c", 1)))
strings = "".join(f'<path d="M{x} 22V{38 + abs(6 - i) * 1.2:.0f}" stroke="#f3e6c4" stroke-width="2.800" stroke-dasharray="2.800 2.200"/>' for i, x in enumerate(range(12, 97, 7)))
save("crown", 108, 80, f'<path d="M30 34Q54 26 78 34L76 62Q54 70 32 62Z" fill="{INK}" stroke="{GOLD}" stroke-width="2"/><path d="M32 54Q54 62 76 54" fill="none" stroke="{GOLD}" stroke-width="3"/>'
     f'<path d="M16 52H92" stroke="{GOLD}" stroke-width="3" stroke-linecap="round"/><circle cx="54" cy="46" r="5" fill="{VERMILION}" stroke="{GOLD}"/>'
     f'<path d="M4 22L14 8H94L104 22Z" fill="{INK}" stroke="{GOLD}" stroke-width="2"/><path d="M6 22H102" stroke="{VERMILION}" stroke-width="3"/>{strings}')

# ---- a ship at the pier, and her sail as a part of its own
save("hull", 300, 120, '<path d="M8 34Q40 52 92 54H226Q268 50 294 16L290 50Q276 96 236 104H74Q36 96 8 34Z" fill="url(#w)" stroke="#2f1c10" stroke-width="2"/>'
     '<path d="M22 60Q60 74 100 74H224Q262 70 286 44M34 78Q70 90 104 89H226Q254 86 274 70" fill="none" stroke="#2f1c10" stroke-opacity=".55" stroke-width="1.500"/>'
     f'<path d="M8 34Q40 52 92 54H226Q268 50 294 16" fill="none" stroke="{GOLD}" stroke-width="3"/><rect x="196" y="22" width="52" height="30" fill="#8c2b22" stroke="#2f1c10"/>'
     '<path d="M186 24Q206 18 212 6H234Q240 18 260 24Z" fill="#2f4a52" stroke="#1c2c30"/>' + "".join(f'<circle cx="{x}" cy="66" r="4" fill="{VERMILION}" stroke="{GOLD}"/>' for x in range(100, 190, 22)), WOOD)
battens = "".join(f'<path d="M{12 + i * 2} {34 + i * 27}Q76 {26 + i * 27} {134 - i * 3} {38 + i * 26}" fill="none" stroke="#8c6a3a" stroke-width="2.500"/>' for i in range(6))
save("sail", 150, 210, f'<rect x="72" y="0" width="6" height="210" rx="3" fill="#5a3a20"/><path d="M18 14Q84 4 130 22Q146 100 122 190Q70 176 22 186Q2 98 18 14Z" fill="url(#c)" stroke="#8c6a3a" stroke-width="1.500"/>{battens}',
     gradient("c", (0, "#f4e9cf", 1), (1, "#d5bd8c", 1), across=True))
save("pennant", 60, 26, f'<path d="M0 1Q30 -3 60 13Q30 20 0 25Z" fill="{VERMILION}"/>')

# ---- people seen against the sky
scales = "".join(f'<path d="M{70 - i * 1.6:.0f} {150 + i * 22}Q100 {158 + i * 22} {132 + i * 1.6:.0f} {150 + i * 22}" fill="none" stroke="#6d4a35" stroke-width="2"/>' for i in range(6))
save("general", 200, 330, f'<g fill="{INK}"><path d="M88 54Q80 30 100 22Q120 30 112 54L106 60H94Z"/><path d="M98 24L96 4L101 -2L104 24Z"/><path d="M97 8Q70 0 58 26Q78 14 98 20Z" fill="#a8352b"/>'
     '<path d="M82 58Q100 50 118 58L138 74L130 92L121 88L120 130Q134 200 142 290Q100 304 58 290Q66 200 82 130L80 88L66 94L58 80Z"/>'
     '<path d="M76 60Q54 66 48 88L62 98L84 80ZM124 60Q146 66 152 88L140 98L118 80Z"/><path d="M146 88L160 122L152 128L134 96Z"/><path d="M58 88L70 132L84 126L76 92Z"/>'
     '<path d="M76 286H94V326H66L72 318ZM106 286H126L130 318L136 326H108Z"/><path d="M153 20L157 20L160 326H155Z"/><path d="M149 22Q147 6 155 -6Q164 6 161 22ZM160 24Q182 24 184 50Q170 36 159 42Z"/></g>'
     f'{scales}<path d="M81 130Q100 137 121 130" fill="none" stroke="{BRONZE}" stroke-width="5"/><path d="M90 74L100 84L110 74" fill="none" stroke="{BRONZE}" stroke-width="2.500"/>')
save("cape", 130, 240, '<path d="M118 2Q60 40 40 110Q24 170 2 214Q40 206 62 222Q84 208 112 226Q126 140 124 40Z" fill="url(#f)"/>', gradient("f", (0, "#a8352b", 1), (1, "#5a1a15", 1)))
save("cliff", 620, 360, f'<path d="M0 360V210Q40 190 96 188Q120 150 180 148Q220 108 300 104Q380 84 470 92Q520 96 560 88Q600 96 616 128Q590 150 560 158Q570 196 520 226Q528 280 470 312L448 360Z" fill="url(#f)"/>'
     '<path d="M180 148Q220 170 210 220M300 104Q330 150 312 210M470 92Q460 130 486 170M560 158Q520 166 486 170" fill="none" stroke="#ffffff" stroke-opacity=".09" stroke-width="3"/>'
     + "".join(f'<path d="M{x} {y}q-6 -26 -18 -34M{x} {y}q0 -30 4 -42M{x} {y}q8 -22 20 -28" fill="none" stroke="#2b3a33" stroke-width="2.500"/>' for x, y in ((232, 124), (404, 92), (112, 186), (530, 92))),
     gradient("f", (0, "#33413c", 1), (1, "#161b19", 1)))

# ---- screen effects: flames along an edge of the screen, the city's water
rng = random.Random(21)
heat = ""
# Low and thin, because the bar and the menu are covered by them during the whole warning of an attack.
for colour, height, opacity, count in (("#8c2b22", 52, 0.3, 26), ("#c9483a", 38, 0.36, 30), ("#e07a38", 22, 0.5, 34), ("#ffd08a", 12, 0.6, 38)):
    heat += "".join(f'<ellipse cx="{(i + rng.uniform(0.1, 0.9)) * 1280 / count:.0f}" cy="156" rx="{rng.uniform(16, 34):.0f}" ry="{height * rng.uniform(0.45, 1.15):.0f}" fill="{colour}" fill-opacity="{opacity}"/>'
                    for i in range(-1, count + 1))
save("screenFire", 1280, 150, f'<rect width="1280" height="150" fill="url(#g)"/><g filter="url(#b)">{heat}</g>',
     gradient("g", (0, "#c9483a", 0), (0.5, "#c9483a", 0.06), (1, "#d8563f", 0.3)) + '<filter id="b" x="-.1" width="1.2" y="-.5" height="2"><feGaussianBlur stdDeviation="7 11"/></filter>', "homeImage")

for i, (pace, seed) in enumerate(((0.021, 3), (0.034, 8)), 1):  # areas where light can glitter: red, from dark to bright
    save(f"mask_{i}", 256, 256, '<rect width="256" height="256" fill="#000"/><rect width="256" height="256" filter="url(#n)"/>',
         f'<filter id="n" x="0" y="0" width="1" height="1"><feTurbulence type="turbulence" baseFrequency="{pace}" numOctaves="2" seed="{seed}"/>'
         '<feColorMatrix values="-1.3 0 0 0 .3  -1.3 0 0 0 .3  -1.3 0 0 0 .3  0 0 0 0 1"/></filter>', "freeImage")
