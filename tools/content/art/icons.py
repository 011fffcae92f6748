"""Chooses the thing that each icon shows, and draws all icons: currencies, items, equipment, research, talents,
skills, titles.

Items, equipment, research and talents are read from the scripts of their tables, so a new row of a known family gets
its picture by itself.
"""
import city_equipment
import city_items
import city_lord
import city_research
import rows
from generals import GENERALS
from icons_arms import *
from icons_goods import *
from icons_ink import *

WAR, CALM, GROWTH, EARTH, NIGHT, SHAME = "#a8452f", "#3f6690", "#3f7d5c", "#8a6238", "#54427e", "#5d5852"
SWORD, SWORDS = slanted(sword()), crossed(sword())
ARMS = dict(infantry=at(10, -4, sword(), 0.8, 30) + at(-9, 7, shield(), 0.82), cavalry=horse(), archer=slanted(bow()), siege=chariot())
BUILD, STUDY, HEAL, MARCH = slanted(hammer()), slips(), gourd(), boot()


def currencies():
    """Items by name: the item that represents the name, and its picture."""
    return dict(
        **{name: (101 + i, shapes) for i, (name, shapes) in enumerate(GOODS.items())}, silver=(106, ingot(SILVER)), gem=(107, yuanbao()), alliance=(112, award(flag(PAPER), BLUE)),
        stamina=(109, at(0, 0, heart()) + at(0, 0, bolt(), 0.56)), experience=(110, star("#6fb4ee")), tech=(111, book(GREEN, star())), honor=(108, award(star(), PURPLE)),
        strategy=(113, pouch("#3f9a72")), coin=(114, coin()), jade=(115, comma()), vip=(116, crown()), merit=(120, award(SWORDS, RED)), dark_iron=(121, ore("#484660", "#a794f0")),
        seal=(122, signet()), noble=(123, tiger(GOLD)), camp=(124, book(RED, flag(GOLD))))


# ---- items
def pack(good, size):
    """One to three sacks behind their good, then three crates, each fuller than the last. The top is left to the amount written there."""
    if size <= 3:
        sacks = (((12, 4, 0.74),), ((-12, 0, 0.66), (19, 5, 0.7)), ((0, -4, 0.66), (-23, 6, 0.62), (23, 6, 0.62)))[size - 1]
        return "".join(at(x, y, sack("#e6d3a6"), s) for x, y, s in sacks) + at((-11, -8, 0)[size - 1], 17, good, 0.66)
    heap = (((0, 2, 0.74),), ((-17, 4, 0.62), (17, 3, 0.62)), ((0, -6, 0.6), (-21, 7, 0.56), (21, 7, 0.56)))[size - 4]
    return fine("".join(at(x, y, good, s) for x, y, s in heap) + crate(*((WOOD, IRON), ("#4f7a8a", SILVER), ("#b03a2e", GOLD))[size - 4]), size - 1)


def speed_up(step, what=""):
    """An hourglass. Longer times have larger glasses in finer frames, and the longest has wings."""
    glass = hourglass((CLOTH, GREEN, WATER, BLUE, PURPLE, RED)[step], (WOOD, WOOD, BRONZE, SILVER, GOLD, GOLD)[step])
    glass = both(at(27, -10, wing(), 0.42)) * (step > 3) + at(0, 0, glass, (0.72, 0.8, 0.88, 0.95, 0.86, 0.95)[step])
    return (badged(glass, what) if what else glass) + at(12, 0, pips(step + 1, -39), 0.9) * bool(what)


def winged(shapes): return at(8, 2, shapes, 0.9) + mirrored(at(17, -2, wing(), 0.6))
def lasting(shapes, grade): return fine(shapes, 3 + grade) + pips(grade, -38) * (grade > 1)


def tools():
    def move(colour, badge): return badged(scroll(house(), colour), badge)
    yield from {
        21200: move(GREEN, cloud()), 21300: move(PURPLE, target()), 21400: move(BLUE, flag()), 21500: tablet(WOOD, back()), 21600: badged(gong(), back()),
        21701: marked(MARCH, haste()), 21702: marked(winged(boot(BLUE)), haste()), 21703: marked(horse(), haste()), 21900: tablet(RED, helmet()),
        22203: marked(stones(), BUILD), 22300: flag(PURPLE, masque()), 22700: at(-6, 0, notice(), 0.95, -8) + at(14, 0, brush(), 0.85), 23601: pill(),
        51011: scroll(bolt(), PURPLE), 51012: book(RED, SWORDS), 52001: lot(star(), CALM), 52002: lot(meteor(), NIGHT), 52003: lot(fortune(), RED), 52005: lot(cauldron(GOLD), GROWTH),
        52128: slanted(arrow() + box(-11, -18, 22, 34, RED) + script(0, -12, 1, 22, GOLD)), 52129: fine(tablet(GOLD, house(RED)), 5)}.items()
    timed = {21802: [shield(c, barred(SWORDS)) for c in (PAPER, WATER, PURPLE)], 22001: [drum(), drum(PURPLE)], 22101: [tablet(c, shield(STEEL)) for c in (IRON, NIGHT)],
             22201: [barred(eye()), barred(eye(PURPLE))], 22401: [tablet(c, pick()) for c in (GROWTH, NIGHT)], 23001: [tablet(c, crown()) for c in (BLUE, PURPLE, RED)]}
    for first, grades in timed.items():
        for i, shapes in enumerate(grades): yield first + i, lasting(shapes, i + 1)
    for i, good in enumerate(GOODS.values()): yield 22403 + i, marked(good, up())
    for i, shapes in enumerate((at(0, 0, bowl(), 0.85), at(16, -10, jar(), 0.7) + at(-8, 10, bowl(), 0.78), both(at(-20, -10, jar(), 0.62)) + at(0, 12, bowl(), 0.78))): yield 22501 + i, shapes
    for i in range(4):
        yield 23101 + i, fine(at(0, 2, signet((BRONZE, SILVER, JADE, GOLD)[i], DYE[i + 2]), 0.76 + 0.08 * i), i + 2)
        yield 23201 + i, fine("".join(at(4 * (i - 2 * n), 2 * (2 * n - i), book(DYE[i + 2]), 0.92 - 0.04 * i) for n in range(i + 1)), i + 2)


def heaped(shapes, level):
    """A heap of material; finer material has a larger heap."""
    places = (((0, 3, 0.72),), ((0, 0, 0.92),), ((14, -11, 0.64), (-8, 9, 0.78)), ((0, -15, 0.6), (-18, 13, 0.58), (18, 13, 0.58)), ((0, -13, 0.68), (-18, 13, 0.6), (18, 13, 0.6)))[level - 1]
    return rays() * (level == 5) + fine("".join(at(x, y, shapes, s) for x, y, s in places), level)


def items():
    for code, shapes in currencies().values(): yield code * 100, shapes
    for family, good in enumerate(GOODS.values(), 201):
        for size in range(1, 7): yield family * 100 + size, pack(good, size)
    yield from ((20701, speed_up(1)), (20702, speed_up(4)))
    for (first, *_), what in zip(city_items._SPEEDS, (BUILD, helmet(), HEAL, STUDY, stakes()), strict=True):
        for step in range(6): yield first + step, speed_up(step, what)
    yield from tools()
    materials = (ore("#86705c", "#ee9a4a"), bar("#c2c8c4"), hide(), spool(), ore(JADE, "#dcf5e4"), paint(), beans(), saddle())
    for series, shapes in enumerate(materials, 1):
        for level in range(1, 6): yield 30000 + series * 100 + level, heaped(shapes, level)
    for i, shapes in enumerate((helmet(GOLD), pauldron(GOLD, RED), armour(GOLD, 6), bracer(GOLD, RED), skirt(GOLD, RED), boot(GOLD)), 1): yield 51000 + i, fine(shapes, 5)
    for i in range(1, 6): yield 51020 + i, fine(at(0, 0, soul(("#9fc4cc", "#5cd0a0", WATER, "#b07ae8", ORANGE)[i - 1]), 0.6 + 0.08 * i), i)
    for slot, shapes in enumerate((slanted(sword(6)), armour(GOLD, 6), pendant(), horse(WHITE, RED, 6)), 1): yield 53000 + slot, shard(shapes)
    for i, metal in enumerate((GOLD, SILVER, BRONZE)): yield 52106 + i, casket(metal)
    city_items._boxes()
    for id, row in city_items._items.items():
        if id < 52301: continue
        q = row["rank"]
        shapes = fine(chest((WOOD, "#4f8a5b", "#3f70a8", "#7e4ea8", "#c0392e")[q - 1], (IRON, BRONZE, SILVER, GOLD, GOLD)[q - 1], q), q)
        yield id, badged(shapes, flag(BLUE)) if id < 52401 else badged(shapes, cup()) if id < 52501 else shapes + pips((id - 52501) % 5 + 1, -37)


# ---- equipment
_WEAPONS = {"剑铗": sword, "戈": dagger_axe, "矛枪": spear, "戟": halberd, "弩机": crossbow, "弓": bow, "斧钺": axe, "锤": hammer, "殳": mace, "匕": dagger, "刀刃": sabre,
            "鞭": whip, "锸铲": spade, "节": staff, "箭": arrows}
_OTHER_ARMS = {"尺": lambda q: ruler(TRIM[q]), "策": lambda q: scroll("", DYE[q]), "简": lambda q: slips(CLOTH, DYE[q]), "书经": lambda q: book(DYE[q]), "印": lambda q: signet(GOLD, DYE[q]),
               "犀": lambda q: ox(STONE), "扇": lambda q: fan("#f3c4c4"), "梯": lambda q: ladder(), "璧": lambda q: disc(JADE if q > 3 else WHITE), "钥": lambda q: key(), "骨": lambda q: bone(),
               "符": lambda q: tiger(), "图": lambda q: chart(), "筑": lambda q: zither(), "簪": lambda q: hairpin(GOLD, RED), "车": lambda q: chariot()}


def weapon(name, q, variant):
    """The last character of the name tells the kind of equipment."""
    if name.endswith("长刀"): return fine(slanted(glaive(q)), q)
    for endings, kind in _WEAPONS.items():
        if name[-1] in endings: return fine(slanted(kind(q, variant)), q)
    return fine(next(kind(q) for endings, kind in _OTHER_ARMS.items() if name[-1] in endings), q)


def equipment():
    for q, colour in enumerate(("#7f9a78", "#d08a4c", IRON, STEEL, "#6a5a9a"), 1): yield 900 + q, fine(bar(colour) if q < 3 else bars(colour), q)
    for n, it in GENERALS.items():
        yield 10000 + n, weapon(it.weapon, it.quality, n)
        if it.quality == 5: yield 11000 + n, weapon(it.weapon, 6, n)
    lines = (
        [armour(c, q) for q, c in enumerate((LEATHER, "#94a0a0", "#b5553a", "#7c7466", "#59627a", GOLD), 1)],
        [robe(c, q) for q, c in enumerate(("#b8ab90", "#8aa56a", "#5f9ad8", "#7a5240", "#51407e", RED), 1)],
        [bangle(BRONZE), thumb_ring(PAPER), thumb_ring(JADE), buckle(GOLD, GOLD), buckle(GOLD, JADE), buckle(GOLD, RED)],
        [slips(), tablet(CLOTH), scroll("", BLUE), inkstone(), book(CALM, SWORDS), book(RED, SWORDS)],
        [bell(), flag(), horn(), tiger(), tiger(GOLD), tiger("#ffd977")],
        [pouch(), hairpin(WOOD, RED), hairpin(SILVER, BLUE), hairpin(JADE, GOLD), pendant(), pendant(WHITE)],
        [rods(), ruler(), signet(BRONZE), signet(SILVER), signet(GOLD, JADE), signet("#ffd977")],
        [horse(*look, q) for q, look in enumerate((("#9a8f80", "#5d5852"), ("#b98a52", BLACK), ("#80502f", BLACK), ("#c8502f", "#6a221c"), ("#4a4654", WHITE), ("#4a4654", GOLD)), 1)],
        [ox(), deer(), horse("#5a5662", BLACK, 3), horse("#6a7488", WHITE, 4), horse(WHITE, JADE, 5), horse(WHITE, JADE, 6)])
    for (_, first, red, *_), line_ in zip(city_equipment._LINES, lines, strict=True):
        for q, shapes in enumerate(line_, 1): yield red if q == 6 else first + q - 1, fine(shapes, q)


def treasures():
    patina = "#5f9c84"
    case = slanted(at(0, -8, sword(4), 0.9, 180) + box(-13, -12, 26, 60, patina, 4) + rod("M-13 -2H13M-13 36H13", GOLD, 3) + ball(0, 17, 6, GOLD))
    things = (libation(), crescent(), tureen(patina), bell(), mirror(), vase(patina, 28), comma(), vase("#70503a"), horn("#b98a52"), screen(), tube(), case, bell(SILVER), goblet("#a6e8c8"), dish(), tusk(),
              censer(), links(), pendant(), at(0, 10, ox(BRONZE), 0.8) + at(0, -24, fire(), 0.42), pearl(), cauldron(), disc("#d4f0dc"), sceptre(BLACK))
    for i, shapes in enumerate(things): yield i + 1, fine(shapes, 1 + i // 4)


# ---- research, talents and everything else that raises a buff
_STATS = dict(atk=blade(), life=heart(), restrain=burst(), **{"def": shield(BLUE)})
_BUFFS = dict(
    corps_in_control=(flags(), plus()), deputy_per_corp=(helmet(), plus()), train_troops_speed=(helmet(), haste()), march_speed=(MARCH, haste()), cure_speed=(HEAL, haste()), weight_plus=(cart(sack()), up()),
    troop_max_plus=(troop(), plus()), troop_max_plus_percent=(troop(), up()), move_to_npc_speed=(skull(), haste()), attack_npc_damage_plus=(skull(), blade()),
    pitfall_amount_plus=(stakes(), plus()), pitfall_train_speed=(stakes(), haste()), hospital_amount_plus=(tent(), HEAL), rolling_damage_addition=(log(), burst()),
    fire_arrow_damage_addition=(slanted(arrow()) + at(20, -22, fire(), 0.5), burst()), rockfall_damage_addition=(ore(STONE, STONE), burst()),
    cure_cost_reduce=(HEAL, down()), food_out_debuff=(bowl(), down()), attack_city_damage_plus=(ram(), burst()), wall_defense_plus=(wall(), shield(BLUE)), all_damage_reduce=(armour(), down()),
    hurt_rate_plus=(helmet(), HEAL), build_speed=(house(), haste()), science_research_speed=(STUDY, haste()), build_cost_reduce=(house(), down()), research_cost_reduce=(STUDY, down()),
    protect_plus=(granary(), shield(BLUE)), move_restore_speed=(heart(), haste()), wall_repair_plus=(wall(), BUILD), fire_time_reduce=(fire(), down()), help_legion=(flag(BLUE), plus()),
    help_num_plus=(hands(), plus()), help_time_plus=(hands(), hourglass()), general_exp_plus=(man(RED), star()), silver_reduce=(forge(), down()), decomposition_equipment_silver_plus=(ingot(SILVER), up()))


def buff(key):
    first, second, *_ = key.split("_")
    if key in _BUFFS: return marked(*_BUFFS[key])
    if first in ARMS: return marked(ARMS[first], _STATS[second])
    if first in GOODS: return marked(GOODS[first], up())
    assert first == "collect", key
    return marked(GOODS[second], pick())


def research():
    for kind in city_research.KINDS:
        ground = next((c for word, c in (("_atk", WAR), ("_def", CALM), ("_life", NIGHT), ("collect", CALM), ("_income", GROWTH)) if word in kind.key), EARTH)
        yield kind.number, tile(buff(kind.key), ground, (BRONZE, "#7fc07a", "#7fb0e8", "#c090ee", GOLD)[kind.age]) + at(-12, 0, pips(kind.age + 1, 38) * (kind.age > 0))


def talents():
    skills = dict(疾行=winged(MARCH), 急召=marked(gong(), back()), 破釜沉舟=fire() + at(0, 4, SWORDS, 0.9), 鬼斧神工=crossed(axe(5)), 妙手回春=HEAL, 固若金汤=shield(GOLD, wall()),
                  五谷丰登=grain(), 开仓=granary(), 养精蓄锐=buff("move_restore_speed"), 风调雨顺=at(12, -12, sun(), 0.7) + at(-4, 10, cloud(), 0.9))
    listed = [(it, ground) for tree, ground in zip(city_lord._TREES, (WAR, CALM, GROWTH)) for row in tree for it in row]
    for kind, (it, ground) in enumerate(listed, 1): yield kind, tile(rays() + skills[it[0]], NIGHT, GOLD) if isinstance(it, tuple) else tile(buff(it), ground)
    yield 74, tile(buff("train_troops_speed"), CALM)


def alliance_research():
    things = {111: marked(man(), plus()), 112: buff("help_time_plus"), 113: marked(granary(), plus()), 114: marked(cart(cakes()), up()), 115: marked(wall(), plus()), 116: marked(BUILD, haste()),
              221: marked(mountains(), pick()), 222: buff("march_speed"), 223: buff("food_income"), 224: buff("gold_income"), 226: buff("build_speed"), 227: buff("science_research_speed"),
              230: tower(fire()), 339: marked(flags(), up()), **{331 + 4 * i + n: buff(f"{arm}_{stat}") for i, stat in enumerate(("atk", "def")) for n, arm in enumerate(ARMS)}}
    return {id: tile(shapes, (GROWTH, EARTH, WAR)[id // 100 - 1]) for id, shapes in things.items()}


# ---- skills, titles, signs
def god_skills():
    return {1: marked(house(RED), blade()), 6: marked(log(), cakes()), 17: marked(wall(), slanted(spear())), 23: crown(), 31: soul(), 32: marked(horse(), sun()), 48: ladder(), 50: tower(fire()),
            51: shield(IRON, slanted(crossbow())), 53: links(), 58: disc(), 59: marked(horse(), slanted(bow())), 64: armour(), 65: rainbow() + at(0, 4, SWORD, 0.9), 66: tiger(GOLD), 72: hands(),
            89: encircled(skull()), 93: at(0, 0, chart(), 0.9) + slanted(dagger(5)), 97: marked(troop(), wave()), 98: at(0, -6, fire()) + at(0, 10, ox("#7a4630"), 0.75), 101: marked(flags(), haste()),
            105: wave(), 106: bowl(), 109: masque(), 110: encircled(house()), 111: fan()}


def battle_skills():
    return {1: marked(wall(), up()), 2: marked(helmet(), blade()), 3: burst() + slanted(spear()), 4: shield(IRON), 5: ladder(), 6: ram(), 7: slanted(crossbow(4)), 8: catapult(), 9: marked(heart(), back()),
            10: buff("march_speed"), 11: marked(wall(), burst()), 12: marked(wheel(), slanted(axe())), 13: marked(tent(), haste()), 14: gong(), 54: at(0, -10, crossed(spear()), 0.8) + at(0, 16, cloud(GREEN)),
            98: fire(), 105: wave(), 110: encircled(house()), 111: fan(), 200: marked(scroll(), plus())}


_GLYPHS = {"I": (2, "M1 -16V16"), "V": (20, "M0 -16L10 16L20 -16"), "X": (20, "M0 -16L20 16M20 -16L0 16"), "x": (14, "M0 -2L14 14M14 -2L0 14"), "1": (8, "M0 -11L7 -16V16"),
           "0": (18, "M9 -16C-3 -16 -3 16 9 16S21 -16 9 -16"), "2": (18, "M0 -9C2 -21 28 -16 12 2L0 16H18"), "3": (18, "M1 -16H17L7 -3C24 -4 22 24 0 14"),
           "5": (18, "M17 -16H3L2 -2C24 -10 24 24 0 14"), "8": (18, "M9 -2C-5 -6 2 -16 9 -16S23 -6 9 -2S0 16 9 16S23 2 9 -2")}


def numeral(text, width):
    """Text drawn in strokes of our own, no wider than `width`, because a font would slow the build."""
    gap, left, shapes = 12, 0, ""
    for wide, way in map(_GLYPHS.get, text):
        shapes, left = shapes + at(left, 0, rod(way, WHITE, 6.5)), left + wide + gap
    return at(0, 0, at((gap - left) / 2, 0, shapes), round(min(1.3, width / left), 2))


def signs():
    """For each folder: the size of its pictures, and their contents."""
    def on(ground, colour, things): return {name: ground(shapes, colour) for name, shapes in things.items()}
    def listed(prefix, things, first=1): return {f"{prefix}{i}": shapes for i, shapes in enumerate(things, first)}
    yield "skill/god", 96, {f"{n:03}": medal(rays() + shapes, WAR) for n, shapes in god_skills().items()}
    yield "skill/battle", 96, {f"{n:03}": medal(shapes, CALM) for n, shapes in battle_skills().items()}
    yield "skill", 96, dict(soldier=medal(SWORDS, EARTH))
    yield "alliance/science", 96, alliance_research()
    yield "buff", 96, {1010041: shield(WATER, barred(SWORDS)), 1010042: marked(troop(), up()), 1010043: marked(SWORDS, up()), 1010044: marked(shield(BLUE), up()), 1010045: barred(eye()),
                       1010046: flag(PURPLE, masque()), 1010047: marked(pick(), haste()),
                       **on(tile, CALM, {1010082: buff("march_speed"), 1010084: marked(heart(), up()), 1010085: marked(SWORDS, up()), 1010089: marked(shield(), up()), 1052118: marked(sack(), up())})}
    kinds = [medal(at(0, 0, shapes, 1.08), c) for shapes, c in zip(ARMS.values(), ("#b08a4a", CALM, GROWTH, "#a89060"))]
    yield "soldier/type", 40, listed("", kinds)
    yield "soldier/type", 48, dict(zip(("infantry", "cavalry", "archers", "vehicles"), kinds))
    yield "soldier/level", 36, listed("", [box(-45, -40, 90, 80, dark(DYE[2 + i // 2]), 16) + line("M-30 -34H30M-30 34H30", GOLD, 4) + numeral(text, 88)
                                           for i, text in enumerate("I II III IV V VI VII VIII IX X".split())])
    yield "card", 96, {name: solid(spikes(14, 46, 37), DYE[q]) + numeral(f"x{times}", 74)
                       for q, (name, times) in enumerate(dict(double=2, triple=3, five=5, eight=8, ten=10).items(), 2)}
    yield "general/weapon", 32, on(medal, CALM, dict(short=SWORD, middle=slanted(spear()), long=ARMS["archer"]))
    yield "way", 64, on(tile, GROWTH, dict(world=mountains(), forge=forge(), workshop=wheel(), alliance=flag(BLUE), activity=lantern(), shop=coins(), stars=stars(), meteor=meteor(), tavern=jar(),
                                           sacrifice=cauldron(BRONZE), armour=armour(), melt=at(0, -14, fire(), 0.7) + at(0, 14, bar(ORANGE), 0.9), city=wall()))
    yield "item/ticket", 96, dict(stars=lot(star(), CALM), meteor=lot(meteor(), NIGHT))
    yield "item/ticket", 40, dict(wheel=lot(fortune(), RED))
    yield "condition", 96, on(tile, EARTH, listed("", (SWORD, helmet(), house(), STUDY)))
    yield "wheel", 96, dict(card=at(-10, 0, box(-22, -33, 44, 66, BLUE, 5), 1, -16) + at(8, 0, box(-22, -33, 44, 66, RED, 5) + at(0, 0, star(), 0.42), 1, 12), gift=gift(), chest=chest(RED, GOLD, 4))
    yield "camp", 96, on(tile, CALM, listed("science_", (marked(armour(), up()), marked(SWORDS, up()), slanted(crossbow(4)), catapult(), ram(), ladder(), buff("wall_defense_plus"), buff("march_speed"),
                                                        buff("troop_max_plus"), marked(granary(), up())), 11))
    honours = (crown(), helmet(GOLD), drum(), SWORDS, tiger(GOLD), horse(), slanted(halberd(4)), shield(), star(), slanted(sword(3)))
    yield "camp", 96, listed("title_", [fine(award(shapes, DYE[max(2, 6 - (i + 1) // 2)]), 6 - i) for i, shapes in enumerate(honours)])
    yield "king", 96, {"post_1": medal(rays() + crown(), WAR), **on(medal, CALM, listed("post_", (helmet(GOLD), tiger(GOLD), horse(), ARMS["infantry"], cap(), grain(), HEAL, cakes()), 2)),
                       **{name: medal(shapes, SHAME, STONE) for name, shapes in listed("post_", (masque(), slips(STONE, BLACK), moon(), marked(MARCH, back(STONE)), slanted(dagger(1)), cage()), 10).items()},
                       **listed("portrait_", [medal(*it) for it in ((crown(), WAR), (cap(), CALM), (helmet(), EARTH), (cage(), SHAME))])}
    ranks = (slanted(spear(1)), shield(WOOD), SWORDS, helmet(), flag(), helmet(GOLD), tiger(GOLD), crown())
    events = {1002: marked(cup(), hourglass()), 1003: marked(flag(BLUE), cup()), 1007: calendar(gift()), 1008: rays() + yuanbao(), 1009: marked(chest(), up()), 1010: marked(yuanbao(), up()), 1016: hands(),
              1017: calendar(star()), 1018: marked(yuanbao(), plus()), 1019: skull(), 1021: marked(tower(), SWORDS), 1022: marked(yuanbao(), gift()), 1023: fortune(), 1025: marked(flag(BLUE), notice()),
              1026: marked(gift(), hourglass()), 1027: marked(coins(), hourglass()), 1028: cauldron(BRONZE), 1029: deer(), 1030: marked(scroll(), gift()), 1032: target(), 2001: lantern(),
              2002: marked(house(), up()), 2003: marked(sack(), yuanbao()), 2004: rays() + gift()}
    yield "activity", 96, {f"icon_{id}": tile(shapes, EARTH, GOLD) for id, shapes in events.items()}


def main():
    def save(path, shapes, size=96, reach=48): rows._put(f"res/art/{path}.svg", picture(shapes, size, reach))
    for name, (_, shapes) in currencies().items(): save(f"currency/{name}", shapes, 40, 43)
    for name, shapes in GOODS.items(): save(f"homeImage_harvest_{name.title()}", shapes, 48, 45)
    for folder, things in (("item", items()), ("equip", equipment()), ("treasure", treasures())):
        for id, shapes in things: save(f"{folder}/{id}", shapes, reach=51)  # leaves room for the frame
    for folder, things in (("science", research()), ("talent", talents())):
        for id, shapes in things: save(f"{folder}/{id}", shapes)
    for folder, size, things in signs():
        for name, shapes in things.items(): save(f"{folder}/{name}", shapes, size)


if __name__ == "__main__":
    main()
