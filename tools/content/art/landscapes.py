"""Draws the ink landscape behind the loading screens: res/art/screen/loading.svg."""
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


loading()
