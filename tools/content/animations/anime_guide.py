"""Writes what the tutorial shows: its two scenes, which have their middle at that of the screen, and its two plates."""
from pathlib import Path

from anime_file import BRONZE, CORE, FLAME, GOLD, INK, Anime, circle, spin, wave
from anime_parts import ring, twinkles

ART = Path(__file__).resolve().parents[3] / "res/art/guide"


def medal(anime, name, words, x=0, size=170):
    part = anime.part(name, box={"fill": "#4a2a22", "bottom": INK, "radius": size / 2, "border": 5, "borderColor": GOLD, "shadow": 16,
                                 "shadowColor": "#00000090"}, size=[size, size], place=[x, 0])
    anime.part(f"{name}_words", text=words, letters=round(size / 3.4), color=CORE, parent=part)
    return part


def territory(name):
    """A fortress, and the land that spreads around it."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    loop.move(anime.light("halo", "halo", GOLD, size=[520, 520]), fade=wave(2.4, 0.5, 0.9))
    for i in range(3):
        loop.again(ring(anime, f"border_{i}", 180, GOLD, 3), i * 0.8, 2.4, scale=[(0, 1), (1, 3)], fade=[(0, 0.9), (1, 0)])
    medal(anime, "fortress", "@anime_guideFortress")
    anime.save()


def ascent(name):
    """Sparks pass from a general to the god that he can become."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 6, loop=True)
    anime.part("plate", box="lacquer", size=[820, 400], place=[0, -20])
    loop.move(anime.light("rays", "rays", GOLD, size=[420, 420], place=[200, 0]), turn=spin(6, 1 / 3))
    anime.light("halo", "halo", FLAME, size=[380, 380], place=[200, 0])
    for i in range(6):
        loop.again(anime.light(f"spark_{i}", "halo", CORE, size=[56, 56]), i, 3, place=[(0, -150, 0), (1, 120, 0)], fade=[(0, 0), (0.3, 1), (1, 0.4)])
    medal(anime, "man", "@anime_guideGeneral", -220, 150)
    medal(anime, "god", "@anime_guideGod", 200, 200)
    twinkles(anime, loop, [(200 + x, y) for i, x, y, _ in circle(6, 135)], size=34)
    anime.part("hint", text="@anime_guideAscent", letters=26, color=GOLD, place=[0, -175])
    anime.save()


def plate(name, width, height, title, stations):
    """Medals in a row on parchment, each with what it stands for; arrows lead from one to the next."""
    step = width / len(stations)
    radius, y = step * 0.26, height * 0.46

    def words(x, y, size, colour, text):
        return f'<text x="{x:g}" y="{y:g}" font-size="{size:g}" fill="{colour}">{text}</text>'

    parts = [f'<rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="14" fill="#f1e6cb" stroke="{BRONZE}" stroke-width="6"/>',
             f'<rect x="16" y="16" width="{width - 32}" height="{height - 32}" rx="8" fill="none" stroke="#b79b66"/>',
             words(width / 2, height * 0.18, height * 0.09, "#2a1814", title)]
    for i, (sign, colour, deed, gain) in enumerate(stations):
        x = step * (i + 0.5)
        parts += [f'<circle cx="{x:g}" cy="{y:g}" r="{radius:g}" fill="{colour}" stroke="{GOLD}" stroke-width="5"/>',
                  words(x, y + radius * 0.38, radius * 1.1, "#fff4d6", sign), words(x, height * 0.76, step * 0.125, "#2a1814", deed),
                  words(x, height * 0.86, step * 0.09, "#7a6440", gain)]
        if i:
            parts.append(f'<path d="M{x - step / 2 - 26:g} {y - 7:g}h28v-13l26 20-26 20v-13h-28z" fill="{BRONZE}"/>')
    ART.mkdir(exist_ok=True)
    (ART / f"{name}.svg").write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" font-family="LXGW WenKai" '
                                     f'text-anchor="middle">{"".join(parts)}</svg>\n')


territory("Effect_LianMengLingDiJieMianXunHuan")
ascent("Effect_ShenWuJianHuaShenZhiYin")
plate("road", 1000, 500, "立城之道", [("城", "#4f8a6b", "建造城池", "田出粮，矿出金"), ("兵", "#33506b", "招兵募将", "校场成军"),
                                   ("征", "#c9483a", "出城征战", "得宝归，兴城池")])
plate("allies", 648, 408, "同舟共济", [("求", "#33506b", "求助", "点工地上的手"), ("助", "#4f8a6b", "盟友相助", "一人一把力"),
                                   ("成", "#c9483a", "早日完工", "工期缩短")])
