"""Writes the animations of the tutorial: two scenes whose middle is that of the screen, and three plates."""
import json
from pathlib import Path

import icons
import icons_ink
import world_scenery
from anime_file import BRONZE, CORE, FLAME, GOLD, INK, Anime, circle, spin, wave
from anime_parts import ground, ring, twinkles
from city_art import moved
from city_art_buildings import drill_hall, main_hall, tavern, workshop
from city_art_outside import food, gold, hammer, plot
from figures import BLUE, GREEN, RED, footman, rider
from portraits import portrait
from world_monsters import BANDS, band

RES = Path(__file__).resolve().parents[3] / "res"


def medal(anime, name, words, x=0, size=170):
    part = anime.part(name, box={"fill": "#4a2a22", "bottom": INK, "radius": size / 2, "border": 5, "borderColor": GOLD, "shadow": 16,
                                 "shadowColor": "#00000090"}, size=[size, size], place=[x, 0])
    anime.part(f"{name}_words", text=words, letters=round(size / 3.4), color=CORE, parent=part)
    return part


def territory(name):
    """A fortress, and the land that spreads around it."""
    anime = Anime(name)
    loop = anime.clip("Animation1", 2.4, loop=True)
    anime.part("plate", box="lacquer", size=[640, 430])
    land = ground(anime, "land", place=[0, -10])
    loop.move(anime.light("halo", "halo", GOLD, size=[600, 600], parent=land), fade=wave(2.4, 0.5, 0.9))
    for i in range(3):
        loop.again(ring(anime, f"border_{i}", 190, GOLD, 3, parent=land), i * 0.8, 2.4, scale=[(0, 1), (1, 3)], fade=[(0, 0.9), (1, 0)])
    anime.part("fortress", picture="map/fort/1.png", scale=0.65, place=[0, 42])
    anime.part("words", text="@anime_guideFortress", letters=26, color=GOLD, place=[0, -180])
    anime.save()


def ascent(name):
    """Sparks pass from a general to the god into which the general turns."""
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


def words(x, y, size, colour, text):
    return f'<text x="{x:g}" y="{y:g}" font-size="{size:g}" fill="{colour}">{text}</text>'


def parchment(name, width, height, title, content, defs=""):
    """A plate with its title."""
    parts = [f'<rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="14" fill="#f1e6cb" stroke="{BRONZE}" stroke-width="6"/>',
             f'<rect x="16" y="16" width="{width - 32}" height="{height - 32}" rx="8" fill="none" stroke="#b79b66"/>',
             words(width / 2, height * 0.135, height * 0.08, "#2a1814", title), *content]
    (RES / "art/guide").mkdir(exist_ok=True)
    (RES / f"art/guide/{name}.svg").write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" font-family="LXGW WenKai" '
                                               f'text-anchor="middle"><defs>{defs}</defs>{"".join(parts)}</svg>\n')


def plate(name, width, height, title, stations):
    """Scenes in a row, each with its action; arrows lead from one to the next."""
    step = width / len(stations)
    radius, y = step * 0.37, height * 0.475
    parts = []
    for i, (scene, deed, gain) in enumerate(stations):
        x = step * (i + 0.5)
        parts += [f'<svg x="{x - radius:g}" y="{y - radius:g}" width="{2 * radius:g}" height="{2 * radius:g}" viewBox="-100 -100 200 200"><g clip-path="url(#round)">'
                  f'<rect x="-100" y="-100" width="200" height="200" fill="url(#air)"/><ellipse cy="60" rx="170" ry="96" fill="#b9b684"/>{scene}</g>'
                  f'<circle r="97" fill="none" stroke="{GOLD}" stroke-width="6"/></svg>',
                  words(x, height * 0.855, step * 0.105, "#2a1814", deed), words(x, height * 0.93, step * 0.075, "#7a6440", gain)]
        if i:
            parts.append(f'<path d="M{x - step / 2 - 21:g} {y - 6:g}h22v-11l22 17-22 17v-11h-22z" fill="{BRONZE}"/>')
    defs = (f'{world_scenery.DEFS}<clipPath id="round"><circle r="97"/></clipPath>'
            '<linearGradient id="air" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#b9c6c4"/><stop offset=".6" stop-color="#f3e2c0"/></linearGradient>')
    parchment(name, width, height, title, parts, defs)


def general_token(number):
    """The general's head, cut out of the portrait as in general/head, and the sign of a token."""
    sign = (RES / "art/mark/token.svg").read_text("utf8").replace("<svg ", '<svg x="16" y="-48" stroke="none" ', 1)
    return f'<svg x="-48" y="-48" width="96" height="96" viewBox="53.3 6.7 213.3 213.3">{portrait(number)}</svg>{sign}'


def spoils(name, width, height, title, drop):
    """The contents of a drop, in two rows."""
    def read(table): return {row["id"]: row for row in json.loads((RES / f"data/{table}.json").read_text("utf8"))}
    texts, equipment = read("zhcn"), 4
    things, pictures = read("Item"), dict(icons.items())
    gear, pieces = read("Equipment"), dict(icons.equipment())
    held = read("Drop")[drop]["drop_data"]
    above, parts = (len(held) + 1) // 2, []
    for i, (kind, id, count, _) in enumerate(held):
        row, place = divmod(i, above)
        x, y = width / 2 + (place - ((len(held) - above if row else above) - 1) / 2) * 148, 128 + row * 152
        name_of, shapes = (gear[id]["equip_name"], pieces[id // 100]) if kind == equipment else (things[id]["item_name"], pictures.get(id) or general_token(id % 1000))
        tile = icons_ink.picture(icons_ink.tile(shapes, icons.EARTH), 84).replace("<svg ", f'<svg x="{x - 42:g}" y="{y - 42:g}" ', 1)
        parts += [tile, words(x, y + 66, 18, "#2a1814", f'{texts[name_of]["desc"]} ×{count:,}')]
    parchment(name, width, height, title, parts)


def people(*places, size=1.0):
    """Soldiers at the given points, each with the given colours and weapon."""
    return "".join(moved(x, y, footman(colours, weapon, 0, stride=0).draw(-38, size)) for x, y, colours, weapon in places)


def founding():
    return moved(6, -8, main_hall(0), 0.5) + moved(-46, 40, food(1), 0.56) + moved(44, 48, gold(1), 0.56)


def mustering():
    return moved(8, -4, drill_hall(1), 0.82) + people(*((x, 52 + i % 2 * 12, RED, "spear") for i, x in enumerate((-62, -34, -6, 22, 50))))


def campaigning():
    return moved(22, -18, band(BANDS[0], 0, 0, False), 0.66) + moved(-40, 62, rider(RED, "lance", 0.2, True).draw(40, 1.15))


def asking():
    return moved(0, 14, plot(46, "#bda878"), 1.2) + moved(-4, -2, hammer(), 2) + people((54, 52, RED, "flag"), size=1.3)


def helping():
    return moved(0, -2, workshop(0), 0.75) + people((-56, 48, RED, "spear"), (-20, 60, BLUE, "spear"), (18, 60, GREEN, "spear"), (54, 48, BLUE, "spear"), size=1.2)


def finishing():
    return moved(0, 22, tavern(2), 0.95)


territory("Effect_LianMengLingDiJieMianXunHuan")
ascent("Effect_ShenWuJianHuaShenZhiYin")
plate("road", 1000, 500, "立城之道", [(founding(), "建造城池", "田出粮，矿出金"), (mustering(), "招兵募将", "校场成军"), (campaigning(), "出城征战", "得宝归，兴城池")])
plate("allies", 648, 408, "同舟共济", [(asking(), "求助", "点工地上的手"), (helping(), "盟友相助", "一人一把力"), (finishing(), "早日完工", "工期缩短")])
spoils("spoils", 648, 408, "首战缴获", 3500001)
