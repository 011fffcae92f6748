"""Draws the ink landscapes behind whole screens: res/art/screen/{loading,home_land,world_land}.svg."""
import math, random
from pathlib import Path

W, H = 1280, 720
ART = Path(__file__).parents[3] / 'res/art/screen'


def ridge(rng, base, height, peaks):
    """The outline of a range of hills: a few waves of different length on top of each other."""
    waves = [(height / (n + 1), (n + 1) * peaks * (0.8 + 0.4 * rng.random()), rng.random() * 7) for n in range(4)]
    points = [(x, base - sum(a * (0.5 + 0.5 * math.sin(x / W * f * 2 * math.pi + p)) for a, f, p in waves) / 1.6)
              for x in range(-20, W + 21, 20)]
    return 'M' + ' L'.join(f'{x} {y:.1f}' for x, y in points)


def fade(name, top, bottom, opacity=(1, 1)):
    return (f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{top}" '
            f'stop-opacity="{opacity[0]}"/><stop offset="1" stop-color="{bottom}" stop-opacity="{opacity[1]}"/></linearGradient>')


def hills(rng, name, base, height, peaks, bottom=H):
    return f'<path d="{ridge(rng, base, height, peaks)} L{W + 20} {bottom} L-20 {bottom}Z" fill="url(#{name})"/>'


def pine(x, y, size):
    tiers = ''.join(f'<path d="M{-s} {-h} Q{-s / 3} {-h - 5} 0 {-h - 16} Q{s / 3} {-h - 5} {s} {-h} Q0 {-h + 5} {-s} {-h}Z"/>'
                    for s, h in ((15, 14), (12, 25), (8, 36)))
    return f'<g transform="translate({x:.0f} {y:.0f}) scale({size:.2f})"><path d="M-1.5 0h3v-16h-3z"/>{tiers}</g>'


def mountain(x, y, size, tone):
    """A mountain as old maps draw them: a ridge line, its shaded side, a few strokes."""
    return (f'<g transform="translate({x:.0f} {y:.0f}) scale({size:.2f})"><path d="M-60 0 Q-34 -14 -20 -44 Q-6 -78 4 -80 Q16 -70 24 -42 '
            f'Q36 -14 64 0Z" fill="{tone}" fill-opacity=".5"/><path d="M4 -80 Q16 -70 24 -42 Q36 -14 64 0 L10 0 Q18 -34 4 -80Z" '
            f'fill="#2b3a3c" fill-opacity=".28"/><path d="M-60 0 Q-34 -14 -20 -44 Q-6 -78 4 -80 Q16 -70 24 -42 Q36 -14 64 0" fill="none" '
            f'stroke="#2b2a26" stroke-opacity=".55" stroke-width="2.4"/><path d="M-4 -58 Q-12 -36 -26 -18 M8 -56 Q10 -34 4 -14" fill="none" '
            f'stroke="#2b2a26" stroke-opacity=".3" stroke-width="1.6"/></g>')


def save(name, defs, body):
    (ART / f'{name}.svg').write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{W}" height="{H}" viewBox="0 0 {W} {H}">'
        f'<defs>{"".join(defs)}</defs>\n' + '\n'.join(body) + '\n</svg>\n')


def loading():
    rng = random.Random(12)
    defs = [fade('sky', '#b9c6c4', '#f0dfbd'), fade('a', '#8fa3a4', '#dccfae', (.75, .2)),
            fade('b', '#5d7779', '#cfc5a6', (.9, .25)), fade('c', '#33506b', '#7f8f86', (.95, .5)),
            fade('d', '#22312f', '#1c1512'), fade('lake', '#bdbfa8', '#5f7f86')]
    boat = ('<g transform="translate(800 566)" fill="#1c1512"><path d="M-58 0 Q0 20 62 -6 Q48 16 -44 12Z"/>'
            '<path d="M-22 2 Q-6 -22 18 0Z" fill-opacity=".85"/><path d="M36 -2 l4 -30" stroke="#1c1512" stroke-width="2.4"/>'
            '<circle cx="40" cy="-34" r="4"/><path d="M-50 22 H54" stroke="#1c1512" stroke-opacity=".25" stroke-width="2"/></g>')
    ripples = ''.join(f'<path d="M{x} {y} h{w}" stroke="#f6ecd2" stroke-opacity=".35" stroke-width="1.6"/>'
                      for x, y, w in ((rng.randint(0, 1200), rng.randint(500, 640), rng.randint(40, 150)) for _ in range(34)))
    pines = ''.join(pine(x, 640 + abs(x - 60) * .12 + rng.randint(0, 26), 1.2 + rng.random() * 1.5)
                    for x in range(-10, 330, 34))
    save('loading', defs, [
        f'<rect width="{W}" height="{H}" fill="url(#sky)"/>', '<circle cx="965" cy="190" r="58" fill="#c9483a" fill-opacity=".75"/>',
        hills(rng, 'a', 400, 210, 1.7, 492), hills(rng, 'b', 450, 190, 1.2, 492), hills(rng, 'c', 484, 100, 1.9, 492),
        f'<rect y="490" width="{W}" height="230" fill="url(#lake)"/>', ripples, boat,
        f'<path d="M-10 610 Q150 590 300 660 T700 730 H-10Z" fill="url(#d)"/>',
        f'<g fill="#1c2a26">{pines}</g>'])


def home_land():
    rng = random.Random(5)
    defs = [fade('sky', '#c3d0cd', '#eadfc2'), fade('a', '#8ea3a3', '#c9cdb6', (.9, .5)), fade('b', '#7b938a', '#b3bb98', (.95, .6)),
            fade('field', '#b1bb98', '#7d8f5e'), fade('river', '#86aab0', '#5f8c98')]
    furrows = ''.join(f'<path d="M{-40 + i * 18} {470 + i * 9} Q{250 + i * 8} {410 + i * 10} {520 + i * 4} {470 + i * 9}" fill="none" '
                      f'stroke="#6d7d4f" stroke-opacity=".28" stroke-width="3"/>' for i in range(9))
    pines = ''.join(pine(x, y, s) for x, y, s in sorted(
        ((rng.choice([rng.randint(0, 330), rng.randint(980, 1270)]), rng.randint(330, 470), .8 + rng.random() * .7) for _ in range(30)),
        key=lambda p: p[1]))
    save('home_land', defs, [
        f'<rect width="{W}" height="{H}" fill="url(#sky)"/>', '<circle cx="852" cy="84" r="40" fill="#c9483a" fill-opacity=".45"/>',
        hills(rng, 'a', 290, 190, 1.5, 420), hills(rng, 'b', 330, 120, 1.1, 430),
        f'<path d="M0 320 Q640 262 1280 320 V720 H0Z" fill="url(#field)"/>', furrows,
        '<path d="M150 440 L640 280 L1130 440 L640 600Z" fill="#c9b88e" fill-opacity=".5" stroke="#8a7a5c" stroke-opacity=".45" stroke-width="7"/>',
        '<path d="M395 520 L885 360 M395 360 L885 520" stroke="#dccfa8" stroke-opacity=".6" stroke-width="22"/>',
        '<path d="M-20 650 Q300 580 540 655 T1000 620 T1300 680 V720 H-20Z" fill="url(#river)"/>',
        '<path d="M-20 650 Q300 580 540 655 T1000 620 T1300 680" fill="none" stroke="#e6efe9" stroke-opacity=".7" stroke-width="3.5"/>',
        f'<g fill="#4a6350">{pines}</g>'])


def world_land():
    rng = random.Random(9)
    defs = [fade('paper', '#e6d9b4', '#d3c291'), fade('river', '#7fa6ad', '#5f8c98')]
    ranges = []
    for cx, cy, count in ((230, 210, 9), (1010, 190, 10), (560, 120, 5), (1090, 540, 8), (240, 590, 7), (690, 640, 4)):
        ranges += [(cx + rng.gauss(0, 95), cy + rng.gauss(0, 34), .5 + rng.random() * .75) for _ in range(count)]
    woods = [(rng.randint(20, 1260), rng.randint(90, 700), .4 + rng.random() * .3) for _ in range(70)]
    river = 'M-20 330 Q170 430 350 350 T690 400 T960 330 T1300 420'
    branch = 'M640 -20 Q700 130 610 230 T690 400'
    save('world_land', defs, [
        f'<rect width="{W}" height="{H}" fill="url(#paper)"/>',
        ''.join(f'<ellipse cx="{rng.randint(0, W)}" cy="{rng.randint(0, H)}" rx="{rng.randint(120, 300)}" ry="{rng.randint(50, 130)}" '
                f'fill="#9fae7c" fill-opacity=".2"/>' for _ in range(16)),
        ''.join(f'<path d="{way}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>'
                for colour, extra in (('#4f6f73', 5), ('#8db0b2', 0)) for way, width in ((river, 26 + extra), (branch, 14 + extra))),
        '<path d="M120 700 Q330 520 560 520 T900 480 T1280 250" fill="none" stroke="#8a6f46" stroke-opacity=".5" stroke-width="4" stroke-dasharray="16 11"/>',
        f'<g fill="#4a6350" fill-opacity=".75">{"".join(pine(x, y, s) for x, y, s in sorted(woods, key=lambda w: w[1]))}</g>',
        ''.join(mountain(x, y, s, rng.choice(['#6f8a80', '#7d8f86', '#8b9a7d'])) for x, y, s in sorted(ranges, key=lambda m: m[1]))])


for draw in (loading, home_land, world_land):
    draw()
