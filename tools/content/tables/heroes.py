"""The generals: their records, stars and levels, what recruits them and what turns one into a god."""
import os

import rows
from generals import GENERALS, monster
from heroes_gods import GODS

HERE = os.path.dirname(os.path.abspath(__file__))
ATTRIBUTES = ("force", "intelligence", "governing", "charm", "political")
ARMS = {1: "步兵", 2: "骑兵", 3: "弓兵", 4: "战车"}
WOMEN = {24, 46, 88, 91, 104}

PIECES = {1: 40, 2: 80, 3: 150, 4: 150, 5: 150}
TAVERN = {1: 1, 2: 2, 3: 4, 4: 8, 5: 14}
FIRST = {22, 50, 101, 102, 103, 105, 106, 108}  # generals whose pieces a new player gets early
SOLD = {5, 55, 100}  # in the alliance shop
NO_TOKEN = {93}  # no draw gives this general's token
GOD_COSTS = [5, 10, 10, 15, 15, 20, 20, 25, 25, 30, 30, 35, 40, 50, 60]  # souls for the star levels 1 to 15

# The figure in the duel with its normal attack, and the reach of its weapon: 1 short, 2 middle, 3 long.
SWORD, SPEAR, HALBERD, BOW, SAGE, DANCER, AXE, RIDER = range(1, 9)
REACH = {SWORD: 1, SPEAR: 2, HALBERD: 2, BOW: 3, SAGE: 3, DANCER: 1, AXE: 1, RIDER: 2}


def biographies():
    for line in open(os.path.join(HERE, "biographies.txt"), encoding="utf8"):
        n, *values, text = line.rstrip("\n").split(" ", 6)
        yield GENERALS[int(n)], [int(value) for value in values], text


def figure(general):
    if general.n in WOMEN: return DANCER
    if general.arm != 1: return {2: RIDER, 3: BOW, 4: SAGE}[general.arm]
    weapon = general.weapon[-1]
    return SPEAR if weapon in "矛枪" else HALBERD if weapon in "戟戈殳" else AXE if weapon in "锤斧钺" else SWORD


def sources(general):
    """The source of a general's pieces, as {way, parameter}. Monsters of higher levels have the pieces of better
    generals."""
    if general.n in SOLD: return [[2, 0]]
    if general.quality == 5: return [[6, 0]]
    if general.quality == 4: return [[3, 0], [5, 0]]
    return [[1, monster(general)]]


def talent(general, values):
    """Chooses the general's role by the highest attribute."""
    arm, strongest = ARMS[general.arm], values.index(max(values))
    effect = {0: f"所率{arm}攻击提升", 1: "所率部队行军速度提升", 2: f"所率{arm}防御提升", 3: f"所率{arm}生命提升", 4: "所率部队采集速度提升"}[strongest]
    return rows.text(1403000 + strongest * 10 + general.arm, effect + "%{num}%%")


def portraits(n):
    """Head, small head and bust; returns their sprite ids in the order of the record."""
    for first, folder in ((1021000, "small"), (1020000, "head"), (1030000, "bust")): rows.sprite(first + n, f"general/{folder}/{n:03}.png")
    if n < 200: rows.sprite(1031000 + n, f"general/bust/{n:03}.png")
    return [1021000 + n, 1020000 + n, 1030000 + n]


def common(general, values, text):
    n, quality = general.n, general.quality
    small, head, bust = portraits(n)
    shape = figure(general)
    return dict(
        id=(20000 + n) * 100 + 1, general_country=general.country, root_id=n, general_name=rows.text(1400000 + n, general.name),
        description=rows.text(1401000 + n, text), general_type=1 if values[0] + 10 >= values[1] else 2,
        **{f"general_{name}": value for name, value in zip(ATTRIBUTES, values)}, general_quality=quality, general_item_id=10000 + n,
        general_level_id=1, general_original_id=20000 + n, general_icon_min=small, general_icon=head, general_big_icon=bust, skill_icon=0,
        max_soldier=80 + 20 * quality, general_skill=[], general_combat_skill=0, general_duel_atk=shape, general_duel_skill=0,
        general_duel_move=170 + 10 * (general.arm == 2) * 3, prop1=0, prop2=0, prop3=0, cost_gold=5000 * quality * quality,
        power=quality * 400 + sum(values) * 2, avaiable_level=1 if n in FIRST else TAVERN[quality], piece_item_id=40000 + n,
        piece_required=PIECES[quality], priority=quality * 1000 + 999 - n, drop_show=sources(general), portrait_xy=[0, 0], portrait_size="1",
        sell_price={1: 1, 2: 2, 3: 5, 4: 10, 5: 0}[quality], consume=[], condition=CONDITIONS[n] if quality == 5 else 0, general_intro=0,
        vela_res=2100000 + shape, vela_enemy_res=2100000 + shape, duel_hit_point="3000+v.hero_tong*3",
        duel_hero_max_sp=100, duel_hero_start_sp=0, duel_hero_restore_sp=20, weapon_type=REACH[shape], soldier_type=general.arm,
        general_talent_buff_id=[], general_talent_value_client=str(1 + quality), general_talent_description=talent(general, values),
        general_battle_skill=0, general_item_soul=0)


def god(row, general, values):
    """The god form: the same general, stronger in everything, with a skill on campaign and in the duel."""
    n, it = general.n, GODS[general.n]
    small, head, bust = portraits(200 + n)
    path = f"skill/god/{n:03}"
    return row | dict(
        id=(10000 + n) * 100 + 1, general_name=rows.text(1400200 + n, "神·" + general.name), general_quality=6, general_original_id=10000 + n,
        **{f"general_{name}": value + 20 for name, value in zip(ATTRIBUTES, values)}, general_icon_min=small, general_icon=head,
        general_big_icon=bust, skill_icon=rows.sprite(1410000 + n, path + ".png"), max_soldier=240, general_combat_skill=10000 + n,
        general_duel_skill=10000 + n, cost_gold=0, power=6000 + sum(values) * 3, avaiable_level=-1, piece_item_id=41000 + n, piece_required=1,
        priority=6999 - n, drop_show=[[4, 1028]] if n in NO_TOKEN else [[7, 0], [6, 0]], sell_price=0, consume=[[2, 41000 + n, 1]],
        general_intro=rows.text(1402000 + n, it.intro), duel_hero_start_sp=20,
        duel_hero_restore_sp=25, general_talent_value_client="8 + star", general_item_soul=61000 + n)


def stars(original, values, soul):
    """Sixteen star levels. Only god generals gain stars, so only their rows have a price."""
    for star in range(16):
        growth = {f"general_{name}_growth": 1 + value // 45 + star // 5 for name, value in zip(ATTRIBUTES, values)}
        yield dict(id=0, general_original_id=original, star=star, **growth,
                   consume=[[2, soul, GOD_COSTS[star - 1]]] if soul and star else [])


def conditions():
    """The third condition for becoming a god. For the general in the tutorial, every player meets it by then."""
    kinds = {1: (9, 108), 2: (14, 114), 3: (1, 102), 4: (10, 110)}
    wanted = [(1, 1, 1, "所佩武器达到1星"), (2, 1, 2, "所佩武器达到2星"), (3, 1, 3, "所佩武器达到3星"), (4, 1, 4, "所佩武器达到4星"),
              (5, 2, 3, "拥有3名武将"), (6, 2, 10, "拥有10名武将"), (7, 2, 20, "拥有20名武将"), (10001, 3, 1015, "官府达到15级"),
              (10002, 3, 1020, "官府达到20级"), (10003, 4, 203, "初级步兵攻击达到3级"), (10004, 4, 205, "初级步兵攻击达到5级")]
    for id, kind, para, text in wanted:
        building, menu = kinds[kind]
        path = f"condition/{kind}"
        yield dict(id=id, type=kind, desc=rows.text(1404000 + id % 1000 + id // 10000 * 100, text), para1=para,
                   condition_icon=rows.sprite(1066000 + kind, path + ".png"), get_path=building, menu_1=menu, menu_2=104)


def levels():
    steps = {2: 120, 5: 240, 6: 250, 10: 400, 11: 600, 16: 1300, 21: 2600, 26: 6100, 31: 14000, 36: 35000, 41: 90000, 46: 200000}
    total = step = 0
    for level in range(1, 51):
        step = steps.get(level, step)
        total += step
        yield dict(id=level, general_level=level, general_exp=total)


def total_stars():
    for id, stars in enumerate([*range(5, 101, 5), 110, 115, 120, *range(130, 181, 10)], 1):
        gift = [[1, 10700, 50 + 10 * id], [2, 51011, 1 + id // 4], [2, 51021 + min(id // 6, 4), 2]]
        yield dict(id=id, total_stars=stars, drop_id=rows.drop(260000 + id, gift, f"名将总星数{stars}"))


def souls():
    """The prizes of a country's draw, eight in a row: souls and tokens of its gods, materials for gods, books and
    experience."""
    for id, country in ((1, 3), (2, 2), (3, 1), (4, 4)):
        gods = [n for n in GODS if GENERALS[n].country == country]
        prizes = [[2, 61000 + n, 5] for n in gods] + [[2, 41000 + n, 1] for n in gods if n not in NO_TOKEN]
        prizes += [[1, 12100, 200], [2, 51011, 2], [2, 51012, 1], [2, 51021, 5], [2, 51022, 3], [2, 51023, 1], [1, 10700, 100]]
        yield dict(id=id, drop_id=rows.drop(9040000 + id, prizes[:len(prizes) // 8 * 8], f"祭天奖池{country}"))


def observatory():
    """The possible results of the observatory's draws."""
    mine = [g for g in GENERALS.values() if g.n not in SOLD]
    rows.drop(230001, [[2, 40000 + g.n, 5] for g in mine if g.quality == 4], "占星奖池：将令")
    rows.drop(230002, [[2, 20701, 2], [2, 20702, 1], [2, 22501, 1], [1, 10100, 50000], [1, 10200, 50000], [2, 51021, 1]], "占星奖池：杂物")
    rows.drop(230004, [[2, 40000 + g.n, 5] for g in mine if g.quality == 5], "流星奖池：将令")
    rows.drop(230005, [[2, 51001 + i, 1] for i in range(6)] + [[2, 51011, 2], [2, 51012, 1]], "流星奖池：神铠与典籍")
    rows.drop(230006, [[2, 41000 + n, 1] for n in GODS if n not in NO_TOKEN], "流星奖池：神将信物")
    rows.drop(230009, [[2, 51021, 1]], "每次流星附赠")


def pub():
    """Settings of the older tavern: each level shows better generals in advance."""
    lists = {quality: rows.drop(3410000 + quality, [[3, (20000 + g.n) * 100 + 1, 1] for g in GENERALS.values() if g.quality == quality],
                                f"酒馆名单：品质{quality}") for quality in range(1, 6)}
    for level in range(1, 51):
        plain, senior = [q for q in (1, 2, 3) if TAVERN[q] <= level], [q for q in (4, 5) if TAVERN[q] <= level]
        drops = dict(ordinary=[lists[q] for q in plain], senior=[lists[q] for q in senior])
        yield dict(id=14000 + level, first_drop=[lists[1]], ordinary_drop=drops["ordinary"], senior_drop=drops["senior"], time=3600,
                   gem_first_drop=[lists[1]], gem_ordinary_drop=drops["ordinary"], gem_senior_drop=drops["senior"], min=50, max=80, cost=401)


# The condition for each general's god form. In the tutorial, general 50 becomes a god when the player has three
# generals.
CONDITIONS = {n: (2, 3, 6, 10001, 10003)[i % 5] for i, n in enumerate(GODS)} | {50: 5, 89: 10002, 111: 7, 110: 10004, 101: 4, 1: 1}

for number, name in enumerate(("全部", "秦", "楚", "晋", "齐")): rows.text(f"short_country{number}", name)
for number, name in enumerate(("秦国", "楚国", "三晋", "齐燕"), 1): rows.text(f"country{number}", name)

records, ladder = [], []
for general, values, text in biographies():
    row = common(general, values, text)
    records.append(row)
    ladder += stars(20000 + general.n, values, 0)
    if general.quality == 5:
        records.append(god(row, general, values))
        ladder += stars(10000 + general.n, values, 61000 + general.n)
for n in range(112, 144): portraits(n)

rows.write("General", sorted(records, key=lambda row: row["id"]))
rows.write("General_star", [row | dict(id=id) for id, row in enumerate(sorted(ladder, key=lambda row: row["general_original_id"]), 1)])
rows.write("General_exp", list(levels()))
rows.write("general_condition_type", list(conditions()))
rows.write("general_total_stars", list(total_stars()))
rows.write("Gamble_general_soul", list(souls()))
rows.write("Pub", list(pub()))
rows.write("Legion", [dict(id=id, type=1 if id < 4 else 2, in_legion=0 if id < 4 else 1 + (id - 4) // 10) for id in range(1, 34)])
rows.write("General_recruit", [dict(id=id) for id in range(100101, 101002, 100)])
observatory()
