"""All items, the recipes of the forge, the effects of speed-ups, the card pools, and the drops for all of them."""
import rows
from city_growth import hourly, tidy
from city_lord import TOP as TOP_LORD
from generals import GENERALS

RESOURCE, USABLE, MATERIAL, TOKEN, SOUL, FRAGMENT = 1, 2, 3, 4, 5, 6
_ALWAYS = (0, 999)

_items, _drops, _intros = {}, {}, {}


def _drop(id, triples, levels=_ALWAYS):
    """Stores a drop with the given [type, id, count] entries."""
    _drops[id] = dict(id=id, drop_type=2, min_level=levels[0], max_level=levels[1], rate=10000, drop_count=1,
                      drop_data=[[*triple, 10] for triple in triples])
    return id


def _intro(text):
    return rows.text(_intros.setdefault(text, 1370001 + len(_intros)), text)


def _item(id, name, intro, rank=1, *, type=USABLE, family=None, gives=None, show=0, one=0, announce=2, tap=1,
          level=0, speed=False, icon=None, price=0, paths=(), smelt=0):
    """gives: contents of the item; show: the item stands for an amount; one: the item is used one at a time."""
    if icon is None:
        icon = rows.sprite(1200000 + id, f"item/{id}.png")
    _items[id] = dict(
        id=id, priority=id, item_original_id=family or id // 100, item_name=rows.text(1300000 + id, name), item_num_show=show,
        item_type=type, item_show_type=announce, item_use_num=one, item_level_id=level, item_introduction=_intro(intro),
        res_icon=icon, rank=rank, cash_in=[], cash_out=0, button_type=tap, drop=[_drop(3100000 + id, gives)] if gives else [],
        item_acceleration=id if speed else 0, buff_type=0, duration=0, use_level=0, direct_price=price, get_path=list(paths),
        decomposition=_drop(3170000 + smelt, [[1, 12100, smelt]]) if smelt else 0)


_CURRENCIES = """101 黄金 1 102 粮食 1 103 木材 1 104 石料 2 105 铁矿 3 106 白银 3 107 元宝 5 108 联盟贡献 4 109 体力 3 110 主公经验 3 111 联盟科技经验 3
112 联盟荣誉 4 113 锦囊 4 114 铜币 3 115 勾玉 4 116 VIP点数 5 120 战勋 4 121 玄铁 5 122 将印 5 123 军资 4 124 阵营科技经验 3""".split()
_USES = {101: "出自金矿，建造、研究与练兵都离不开它。", 102: "出自农田，用来建造与供养士兵。", 103: "出自伐木场，用来建造与研究。", 104: "出自采石场，高级建筑所需。",
         105: "出自铁矿场，高级建筑与精兵所需。", 106: "铁匠铺进阶装备所需。", 107: "可在商城购物，也可让工程立即完成。", 108: "可在联盟商店兑换物品。",
         109: "出征所需，会随时间恢复。", 110: "积满即可提升主公等级。", 112: "联盟进货所用。", 113: "可在商城兑换信物与宝物。", 114: "掷骰子所需。",
         115: "翻牌所需。", 116: "积满即可提升VIP等级。", 120: "可在商城兑换神将所需之物。", 121: "洗炼所需。", 123: "名城商店所用。"}
_PACKS = {201: ("黄金", (5000, 10000, 30000, 50000, 150000, 500000)), 202: ("粮食", (5000, 10000, 30000, 50000, 150000, 500000)),
          203: ("木材", (2500, 5000, 15000, 25000, 75000, 250000)), 204: ("石料", (1500, 3000, 10000, 15000, 50000, 150000)),
          205: ("铁矿", (1000, 2000, 6000, 10000, 30000, 100000))}
_SIZES = "小袋 中袋 大袋 小箱 中箱 大箱".split()
_STEPS = ((300, "5分钟"), (600, "10分钟"), (1800, "30分钟"), (3600, "1小时"), (7200, "2小时"), (28800, "8小时"))
# First id, family, name, kind of job.
_SPEEDS = [(20801, 208, "建造加速", "建筑建造"), (20901, 209, "训练加速", "士兵训练"), (21001, 210, "治疗加速", "伤兵治疗"), (21101, 211, "研究加速", "科技研究"),
           (21107, 235, "制造加速", "陷阱制造")]


def _goods():
    for code, name, rank in zip(*[iter(_CURRENCIES)] * 3):
        _item(int(code) * 100, name, _USES.get(int(code), "城池经营与征战所需。"), int(rank), type=RESOURCE, announce=0, tap=0,
            paths=(14, 13) if code == "121" else ())
    for family, (name, amounts) in _PACKS.items():
        for i, amount in enumerate(amounts, 1):
            _item(family * 100 + i, _SIZES[i - 1] + name, f"使用后获得%{{num}}{name}。", min(i, 5), show=1,
                  gives=[[1, 10000 + (family - 200) * 100, amount]], paths=(1, 4))


def _speed_ups():
    speeds = [dict(id=20701, type=0, item_num=300), dict(id=20702, type=0, item_num=3600)]
    for i, (_, span) in enumerate((_STEPS[0], _STEPS[3]), 1):
        _item(20700 + i, f"{span}通用加速", f"减少任一工作的时间{span}。", 1 + i, speed=True, tap=0, paths=(4, 101))
    for type, (first, family, name, what) in enumerate(_SPEEDS, 1):
        for i, (seconds, span) in enumerate(_STEPS):
            _item(first + i, span + name, f"减少{what}时间{span}。", 1 + (i + 1) // 2, family=family, speed=True,
                tap=0, paths=(4, 101))
            speeds.append(dict(id=first + i, type=type, item_num=seconds))
    rows.write("item_acceleration", speeds)


# Tools: id, name, effect, quality, whether the bag can use it (0 no, 1 one at a time).
_TOOLS = [
    (21200, "随机迁城令", "将城池迁到随机的位置。", 2, 1), (21300, "高级迁城令", "将城池迁到指定的空地。", 4, 0), (21400, "联盟迁城令", "将城池迁到盟主城池附近。", 3, 1),
    (21500, "召回令", "召回一支行军中的军队。", 2, 0), (21600, "高级召回令", "召回一支已出发的集结军队。", 3, 0), (21701, "急行令", "使一支军队的剩余行军时间减少30%。", 2, 0),
    (21702, "高级急行令", "使一支军队的剩余行军时间减少50%。", 3, 0), (21703, "战场急行令", "使战场上的一支军队立即加速。", 3, 0),
    (21802, "8小时免战牌", "8小时内，城池不会被侦察和攻击。", 2, 1), (21803, "24小时免战牌", "24小时内，城池不会被侦察和攻击。", 3, 1),
    (21804, "3天免战牌", "3天内，城池不会被侦察和攻击。", 4, 1), (21900, "点兵令", "24小时内，武将带兵上限提升25%。", 4, 1),
    (22001, "24小时战鼓", "24小时内，全军攻击提升20%。", 3, 1), (22002, "3天战鼓", "3天内，全军攻击提升20%。", 4, 1),
    (22101, "24小时铁壁符", "24小时内，全军防御提升20%。", 3, 1), (22102, "3天铁壁符", "3天内，全军防御提升20%。", 4, 1),
    (22201, "24小时反侦察", "24小时内，敌人无法侦察你的城池和军队。", 3, 1), (22202, "3天反侦察", "3天内，敌人无法侦察你的城池和军队。", 4, 1),
    (22203, "修城石", "修复100点城防值。", 2, 0), (22300, "疑兵旗", "24小时内，敌人侦察时看到的兵力翻倍。", 3, 1),
    (22401, "24小时采集令", "24小时内，资源采集速度提升25%。", 3, 1), (22402, "3天采集令", "3天内，资源采集速度提升50%。", 4, 1),
    (22700, "改名帖", "更改主公的名字。", 4, 0), (23001, "1天VIP令", "激活VIP特权1天。", 3, 1), (23002, "7天VIP令", "激活VIP特权7天。", 4, 1),
    (23003, "30天VIP令", "激活VIP特权30天。", 5, 1), (23601, "洗髓丹", "重置所有主公天赋。", 4, 0),
]
# Potions and similar items: first id, name, effect, currency item, amounts, source.
_POTIONS = [(22501, "军粮", "体力", 10900, (10, 50, 100), 4), (23101, "VIP印信", "VIP点数", 11600, (100, 500, 1000, 5000), 4),
            (23201, "兵书", "主公经验", 11000, (1000, 10000, 100000, 1000000), 1)]


def _tools():
    for id, name, intro, rank, usable in _TOOLS:
        _item(id, name, intro, rank, one=usable, announce=3, tap=usable, paths=(4, 101) if id in (21200, 21300, 21400) else (4,))
    for i, name in enumerate(("金矿", "农田", "伐木场", "采石场", "铁矿场")):
        _item(22403 + i, name + "增产令", f"使一座{name}的产量和容量在8小时内大幅提升。", 3, announce=3, tap=0,
            price=5 + 2 * i, paths=(4, 101))
    for first, name, what, currency, amounts, path in _POTIONS:
        for i, amount in enumerate(amounts):
            _item(first + i, f"{amount:,}点{name}", f"使用后获得%{{num}}点{what}。", 2 + i, show=1,
                gives=[[1, currency, amount]], paths=(path,))


# Forge materials by series: two series each for weapons, armour, accessories and mounts.
_SERIES = "铜矿石 锡石 皮革 麻线 玉料 生漆 豆料 鞍具".split()
_GRADES = "粗糙的 普通的 上好的 精制的 极品".split()


def _materials():
    for series, name in enumerate(_SERIES, 1):
        for level, grade in enumerate(_GRADES, 1):
            _item(30000 + series * 100 + level, grade + name, "锻造装备所需的材料。四个可合成一个高一级的材料。", level, type=MATERIAL,
                announce=0, tap=0,
                  level=level, paths=[3] * (level < 5) + [2] * (level > 1) + [5, 6])
    made = [30000 + series * 100 + level for series in range(1, 9) for level in range(2, 6)]
    rows.write("Item_Combine", [dict(id=id, consume=[[1, id - 1, 4]], target_equip=id, count=1) for id in made])
    for i, name in enumerate("战神盔 战神肩甲 战神胸甲 战神护臂 战神战裙 战神战靴".split(), 1):
        _item(51000 + i, name, "集齐六件，可在观星台合成一枚神符。", 5, type=MATERIAL, announce=0, tap=0, paths=(9,), smelt=20)
    _item(51011, "神技残卷", "强化神将的神技所需。", 5, type=MATERIAL, announce=0, tap=0, paths=(9, 12))
    _item(51012, "战技图谱", "升级神将的城战技能所需。", 5, type=MATERIAL, announce=0, tap=0, paths=(9, 12))
    for i, amount in enumerate((100, 500, 2000, 10000, 50000), 1):
        _item(51020 + i, f"{amount:,}点武魂", "神将使用后获得%{num}点经验。", i, type=MATERIAL, family=512, announce=0, tap=0, show=1,
            gives=[[1, 11000, amount]], paths=((9, 12), (12,), (), (), ())[i - 1])
    for slot, name in enumerate(("神兵", "神铠", "神饰", "神驹"), 1):
        _item(53000 + slot, name + "碎片", "突破为红色装备所需的碎片，不可合成。", 6, type=FRAGMENT, announce=0, tap=0, paths=(12,))


def _box(id, name, intro, rank, contents):
    _item(id, name, intro, rank, gives=contents, announce=1, paths=(1,))


def _contents(worth):
    """The contents of a reward box with that value (1 to 10)."""
    pack, speed = min(1 + worth // 2, 6), min(1 + worth // 2, 6)
    box = [[1, 10700, 20 * worth], [2, 20100 + pack, 1 + worth], [2, 20200 + pack, 1 + worth], [2, 20800 + speed, 1 + worth // 2]]
    if worth > 3: box.append([2, 20900 + speed, 1 + worth // 3])
    if worth > 6: box.append([2, 52003, worth - 6])
    return box


def _harvests(first, hours):
    """Drops for every five levels of the main building. They hold what a mine and a farm give there in these hours, and
    some gems and speed-ups. At the shop's prices that is less than a mine gives in a day."""
    drops = []
    for i in range(10):
        amount = tidy(hourly(max(5 * i, 1)) * hours)
        box = [[1, 10100, amount], [1, 10200, amount], [1, 10700, hours * (1 + i)], [2, 20801 + i // 2, hours // 2]]
        drops.append(_drop(first + i, box, (5 * i, 5 * i + 4 if i < 9 else 999)))
    return drops


def _boxes():
    for id, name, intro in ((52001, "占星签", "占星所得的吉签，可留作纪念。"), (52002, "天陨签", "可在观星台求天陨一次。"), (52003, "转盘签", "可转动幸运转盘一次。"),
        (52005, "祭天签", "可祭天一次。")):
        _item(id, name, intro, 4, announce=0, tap=0, paths=(4,))
    for i, (name, hours) in enumerate((("联盟金匣", 6), ("联盟银匣", 4), ("联盟铜匣", 2))):
        _box(52106 + i, name, "盟主分发的奖励，打开后获得其中物品。", 5 - i, None)
        _items[52106 + i]["drop"] = _harvests(3180001 + 100 * i, hours)
    _item(52128, "令箭", "城战令箭报名所需。", 4, announce=0, tap=0, paths=(4,))
    _item(52129, "诸侯令", "城战诸侯报名所需。", 5, announce=0, tap=0, paths=(4,))
    for step in range(24):  # for each contest three boxes for scores, then three for ranks
        worth = (3, 5, 8, 10, 8, 6)[step % 6]
        _box(52301 + step, "联盟任务宝箱", "联盟任务的奖励，打开后获得其中物品。", min(1 + worth // 2, 5), _contents(worth))
    for bracket in range(75):  # ten ranks of the whole match, then three scores and ten ranks for each stage
        place = (bracket - 10) % 13 if bracket >= 10 else bracket + 3
        worth = (2, 4, 6)[place] if place < 3 else 13 - place
        _box(52401 + bracket, "限时比武宝箱", "限时比武的奖励，打开后获得其中物品。", min(1 + worth // 2, 5), _contents(max(1, min(worth, 10))))
    for worth in range(1, 11): _box(52500 + worth, f"{'一二三四五六七八九十'[worth - 1]}级宝箱", "打开后获得其中物品。", min(1 + worth // 2, 5),
        _contents(worth))


def _of_generals():
    for n, it in GENERALS.items():
        head = 1020000 + n
        _item(40000 + n, it.name + "信物", f"集齐足够的信物，可在酒馆招募{it.name}。", it.quality, family=400, type=TOKEN, announce=0, tap=0,
            icon=head)
        _item(41000 + n, it.name + "神符", f"使{it.name}在神坛化神所需的神符。", 6, family=410, type=TOKEN, announce=0, tap=0, icon=head,
            smelt=100)
        _item(61000 + n, it.name + "将魂", f"提升神将{it.name}的星级。", 6, family=610, type=SOUL, announce=0, tap=0, icon=head, smelt=10,
            paths=(13,) if it.quality == 5 else ())


def _chests():
    """Four pools of nine cards: seven rewards and two multipliers. The third and fourth pool are for higher levels.

    All pools cost the same to play, so they hold the same: together somewhat less than a throw and the jade for nine
    cards cost in the shop. The dearest card right after the greater multiplier is the great prize.
    """
    for id in range(1, 37):
        place, pool = (id - 1) % 9, (id - 1) // 9
        weight = (500, 500, 200, 100, 10, 2, 100, 1000, 100)[place]
        if place < 7:
            gifts = [[1, 11400, 50], [1, 11500, 10], [2, 20701, 3], [1, 10700, 20], [1, 10700, 100], [1, 10700, 500],
                [2, 52003, 1]]
            _drop(1200100 + id, [gifts[place]])
        value = 1200100 + id if place < 7 else (2, 8)[place - 7]
        yield dict(id=id, chest_id=pool + 1, lv_min=1 if pool < 2 else 10, lv_max=9 if pool < 2 else 50, weight=weight,
            type=1 if place < 7 else 2, value=value)


def _level_gifts():
    for level in range(1, TOP_LORD + 1):
        pack = min(1 + level // 8, 6)
        gift = [[1, 10700, 10 * level], [2, 20100 + pack, 2 + level // 5], [2, 20200 + pack, 2 + level // 5],
            [2, 20800 + min(1 + level // 8, 6), 2]]
        _drop(420000 + level, gift + ([[2, 22501, 1]] if level % 5 == 0 else []))


def write(returned):
    """returned: the drops of recast and decomposed equipment."""
    for part in (_goods, _speed_ups, _tools, _materials, _boxes, _of_generals, _level_gifts): part()
    rows.write("Chest", list(_chests()))
    for id, triples in returned.items(): _drop(id, triples)
    for kind in range(1, 71): _drop(4010000 + kind, [])  # talents only give their buff
    rows.write("Item", [_items[id] for id in sorted(_items)])
    rows.write("Drop", [_drops[id] for id in sorted(_drops)])
    rows.write("Use", [])
