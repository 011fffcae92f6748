"""Monsters and bosses, the tribes that invade, and what the server spawns on the world map."""
import rows
from generals import GENERALS, monster

# Five levels each, from the first to the fiftieth.
TRIBES = ["流寇", "山贼", "盐枭", "水匪", "义渠", "犬戎", "林胡", "楼烦", "东胡", "匈奴"]
_RANKS = ["游卒", "刀手", "弓手", "骑将", "首领"]
_PORTRAITS = ["", "", "_archer", "_rider", ""]  # of each rank; the others look like the leader
BEASTS = ["封豨", "猰貐", "凿齿", "大风", "修蛇", "九婴", "蛊雕", "诸怀", "狍鸮", "朱厌", "土蝼", "钦原", "狰", "蜚", "合窳", "长右", "肥遗",
          "马腹", "犀渠", "化蛇", "相柳", "饕餮", "梼杌", "穷奇", "混沌", "烛龙"]
_ABOUT_TRIBES = ["乱世之中聚啸乡野的流民。", "占山为王，专劫过往客商。", "贩运私盐，刀口舔血。", "出没于江河湖泽，来去如风。",
                 "西北的游牧部族，精于骑射。", "时常越过边墙劫掠的戎人。", "林中之胡，擅长伏击。", "楼烦骑手，百步穿杨。",
                 "称雄东北的强大部落。", "控弦之士数十万，草原上的霸主。"]

LESSER_GENERALS = sorted((g.quality, g.n) for g in GENERALS.values() if g.quality <= 3)


def grown(first, rate, steps):
    """first x rate^steps, rounded to two digits so that it is easy to read."""
    value = first * rate ** steps
    unit = 10 ** max(len(str(int(value))) - 2, 0)
    return round(value / unit) * unit


def monster_portrait(level, picture):
    """The sprite id of a robber's face."""
    tribe, rank = divmod(level - 1, 5)
    path = f"map/mail/monster_{tribe + 1}{_PORTRAITS[rank]}.png"
    return rows.sprite(1709000 + level, path) if _PORTRAITS[rank] else picture(path)


def _npc(id, name, about, level, power, number, drop, pictures, **more):
    img, mail = pictures
    return {"id": id, "monster_type": 1, "monster_name": name, "monster_desc": about, "monster_lv": level,
            "attack": power // 4, "defense": power // 5, "life": power * 2, "number": number, "drop": [drop], "img": img,
            "img_mail": mail, "precondition": 0, "power": power, "hp_ratio": 10000, "drop_show": [],
            "recommand_power": power} | more


# Equipment that the tribes wear, by the last digit of the level: the first series of each line. A line has a series for
# each quality.
_WORN = {2: [30001], 4: [30006], 5: [20001, 20006], 7: [30011], 8: [30021], 9: [40006], 0: [40001, 30016]}


def _gear(level):
    """Rewards: metal for raising equipment, and equipment of the fallen. The leader of a tribe gives armour or a horse
    instead of metal."""
    worn = [(series + (level - 1) // 10) * 100 for series in _WORN.get(level % 10, [])]
    return worn if level % 5 == 0 else [90000 + 100 * min(1 + level // 5, 5), *worn]


def _beast_goods(level):
    return [[2, 30002 + (level % 8 + 1) * 100, 2 + level // 5], [2, 20804, 1 + level // 6]]


def _books(level):
    """Books that give the lord experience. They begin with the leader of the third tribe and grow with the level."""
    return [] if level % 5 or level < 15 else [23201 + (level - 5) // 15]


def npcs(picture):
    """`picture` returns the sprite id of a path."""
    found = []
    for level in range(1, 51):
        tribe, rank = divmod(level - 1, 5)
        name = rows.text(1720000 + level, TRIBES[tribe] + _RANKS[rank])
        # The generals for whom the tavern names this monster as the source.
        kept = [n for _, n in LESSER_GENERALS if monster(GENERALS[n]) == 10000 + level] or [LESSER_GENERALS[level - 1][1]]
        material = 30001 + ((level - 1) % 8 + 1) * 100 + min((level - 1) // 15, 3)
        drop = rows.drop(3500000 + level, [
            [1, 10100, grown(500, 1.15, level)], [1, 10200, grown(1000, 1.15, level)], [1, 10300, grown(1000, 1.15, level)],
            [2, material, 1 + level // 10], *([2, 40000 + n, 1] for n in kept), *([4, id, 1] for id in _gear(level)),
            *([2, id, 1] for id in _books(level)), [2, 20801 + min(level // 15, 3), 1]], f"{level}级流寇")
        power = grown(300, 1.22, level - 1)
        found.append(_npc(10000 + level, name, rows.text(1720200 + tribe, _ABOUT_TRIBES[tribe]), level, power,
                          max(power // 3, 100), drop,
                          (picture(f"map/npc/{tribe + 1}.png"),
                           monster_portrait(level, picture)),
                          precondition=10000 + level - 1 if level > 1 else 0,
                          drop_show=[*([2, 40000 + n] for n in kept), *([4, id] for id in _gear(level)),
                                     *([2, id] for id in _books(level)), [2, material],
                                     [2, 20801 + min(level // 15, 3)], [1, 10100], [1, 10200]]))
    for level, beast in enumerate(BEASTS, 1):
        drop = rows.drop(3501000 + level, [[1, 10700, 20 + level * 5], *_beast_goods(level)], f"讨伐{beast}")
        power = grown(4 * 300, 1.22, level - 1)  # a rally of players who can beat bandits of the same level
        found.append(_npc(40000 + level, rows.text(1720100 + level, beast),
                          rows.text(1720250, "上古凶兽，非一人之力可敌，唯有集结盟友一同讨伐。"), level, power, power // 3, drop,
                          (picture(f"map/npc/boss_{level}.png"),
                           picture(f"map/mail/boss_{level}.png")),
                          monster_type=2, life=grown(100000, 1.3, level - 1),
                          drop_show=[[1, 10700], [2, 30002 + (level % 8 + 1) * 100], [2, 20804]]))
    guards = (picture("map/npc/guard.png"), picture("map/mail/guard.png"))
    for id, name, power in ((50001, "小营守军", 400000), (50002, "大营守军", 900000)):
        found.append(_npc(id, rows.text(1720300 + id % 10, name), rows.text(1720310, "拱卫王城的禁军。"), 30, power, power // 4,
                          rows.drop(3502000 + id % 10, [[1, 10700, 50]], name), guards, monster_type=3))
    found.append(_npc(60001, rows.text(1710017, "和氏璧"), rows.text(1720311, "价值连城的美玉，得之者得天下仰望。"), 1, 100, 100,
                      rows.drop(3502010, [[1, 11500, 1]], "和氏璧"),
                      (picture("map/npc/jade.png"), picture("map/mail/jade.png")),
                      monster_type=4, drop_show=[[1, 11500]]))
    rows.write("Npc", found)


def _invasion():
    waves = []
    for wave in range(1, 57):
        groups = 1 + (wave - 1) // 14
        total = 72000 * (4 * 1760250 / 72000) ** ((wave - 1) / 55)
        count = round(total / groups / 250) * 250
        rank = (wave - 1) // 14 * 2 + 1  # the odd numbers are the levels of each arm's first kind
        army = [[arm * 10000 + rank, count] for arm in (1, 2, 3, 4)[:groups]]
        waves.append({"id": wave, "type_and_count": army, "power_score_rate": 100 + wave * 5,
                      "drop": rows.drop(740000 + wave, [[1, 11200, 50 + wave * 10], [1, 10800, 20 + wave * 5]], f"戎狄第{wave}波")})
    assert waves[0]["type_and_count"] == [[10001, 72000]] and waves[-1]["type_and_count"][3][1] == 1760250
    rows.write("Huangjin_Attack_Mob", waves)


def _spawns():
    first, again = [], []
    for level in range(1, 27):
        most = grown(30000, 1.3, level - 1)
        first.append({"npc_id": 40000 + level, "damage_min": 1, "damage_max": most, "boss_drop": [3501000 + level]})
        again.append({"npc_id": 40000 + level, "damage_min": most, "damage_max": 1999999999,
                      "boss_drop": [rows.drop(3501100 + level, [[1, 10700, 30 + level * 6]], "重创凶兽"),
                                    rows.drop(3501200 + level, _beast_goods(level), "重创凶兽")]})
    rows.write("Boss_npc_drop", [{"id": i} | row for i, row in enumerate(first + again, 1)])

    def cycle(key, days):
        found = []
        for day, kinds in days:
            for kind in kinds:
                weight = 100 - (len(kinds) - 1 - kinds.index(kind)) * (27 if key == "boss_id" else 37) // max(len(kinds), 2)
                found.append({"id": len(found) + 1, "day": day, key: kind, "weight": weight, "ifrespawn": 1})
        return found

    rows.write("Boss_refresh", cycle("boss_id", [(day, range(max(1, day - 5), min(day, 26) + 1)) for day in range(1, 27)]))
    rows.write("Monster_cycle", cycle("monster_id", [
        (day, range(max(1, (day - 4) * 2), min({1: 6, 2: 8}.get(day, 6 + day), 50) + 1)) for day in range(1, 27)]))
    # Fields nearer to the middle of the world are richer.
    bands = [(50, [0, 0, 0, 0, 0, 1, 10, 10]), (150, [0, 0, 0, 5, 10, 10, 5, 1]), (350, [0, 5, 10, 10, 5, 1, 0, 0]),
             (900, [10, 10, 5, 1, 0, 0, 0, 0])]
    fields = [(distance, 901 + kind * 100 + level, weight) for distance, weights in bands for kind in range(5)
              for level, weight in enumerate(weights)]
    rows.write("Resource_refresh", [{"id": i, "distance_max": distance, "map_element_id": field, "weight": weight}
                                    for i, (distance, field, weight) in enumerate(fields, 1)])
    robots = [(id, 5 + i * 5 // 10, i) for i, id in enumerate((1, 2, 3, 4, 5, 6, 7, 9, 10, 11, 12))]
    rows.write("Robot_refresh", [{"id": id, "build_level": level,
                                  "troop": [[20000 + 26 + n, (n % 4 + 1) * 10000 + 1] for n in range(2 + i // 3)],
                                  "day_start": 1 + i // 2, "day_end": 5 + i} for id, level, i in robots])


def _gathering():
    least = [1000, 5000, 10000, 20000, 30000, 50000, 75000, 100000, 150000, 200000, 250000, 300000, 400000, 500000, 650000,
             800000, 1000000, 1300000, 1600000, 2000000, 2500000, 3500000, 5000000, 7500000, 10000000]
    rows.write("Collection_drop", [
        {"id": i, "collection_min": low, "collection_max": (least + [1000000000])[i] - 1,
         "collection_drop": [rows.drop(600000 + i, [[1, 11000, low // 10]], "采集经验"),
                             rows.drop(600100 + i, [[2, 20801 + (i - 1) // 7, 1]], "采集所得")]}
        for i, low in enumerate(least, 1)])


def write():
    _invasion()
    _spawns()
    _gathering()
