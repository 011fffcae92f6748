"""Buildings by kind and level, their places, the cards of the city buffs and every button of a ring menu."""
import rows
from city_buffs import KIND
from city_growth import FOOD, GOLD, IRON, STONE, WOOD, WORTH, gems, hourly, price, seconds, tidy
from city_menus import write as write_menus
from city_troops import SOLDIER_LEVELS, TRAP_LEVELS

TOP = 50
_LOOKS = (1, 10, 20, 35)  # levels at which a building gets a larger look; the main building changes at each of its first ten levels


class Kind:
    """share: of the main building's costs and time; opens: main building's level for the first construction; outputs: by
    level; buff, attribute, ratio: what a stationed general raises, by which attribute, how much a point."""

    def __init__(self, name, desc, share=0.0, opens=1, outputs=None, buff=0, attribute=0, ratio=0, menus=((), (), (), ()),
                 top=TOP, own=()):
        self.name, self.desc, self.share, self.opens, self.own = name, desc, share, opens, own
        self.outputs = outputs or (lambda level: [])
        self.buff, self.attribute, self.ratio, self.menus, self.top = buff, attribute, ratio, menus, top


def _menus(*idle, working=(), hall=()):
    """The four lists of buttons: idle, upgrading, boosted, working. `hall`: the building's window is available during
    an upgrade."""
    return [101, 102, *idle], [101, 104, 105, *hall], [], [101, *working]


def _camp(output, item, gem):
    def outputs(level): return [[output, 50 * level + 2 * level * level]]
    return dict(share=0.5, outputs=outputs, buff=108 + output, attribute=1, ratio=5000,
                menus=_menus(103, 107, working=(103, 107, item, gem), hall=(103,)))


def _field(output, buff, harvest, boost, good):
    def outputs(level): return [[output, tidy(hourly(level) * WORTH[output])]]
    return dict(share=0.3, outputs=outputs, buff=buff, attribute=5, ratio=20, own=(good,),
                menus=([101, 102, 103, harvest, boost, 121], [101, 103, 104, 105, harvest], [101, 102, 103, harvest, 127], []))


def _protected(level):
    gold = 40000 * 1.135 ** (level - 1)
    return [[18 + good, tidy(gold * worth)] for good, worth in WORTH.items()]


def _drill(level):
    return [[14, round(100 * 1.15 ** (level - 1)) if level <= 20 else 1423 + 150 * (level - 20)]]


KINDS = {
    1: Kind("官府", "一城政令所出。官府的等级决定其他建筑能升到几级，也决定能开放哪些建筑。", 1.0, outputs=lambda level: [[15, level]],
            menus=([101, 102, 118], [101, 104, 105, 118], [], [])),
    2: Kind("城墙", "高墙深池，拒敌于外。升级可提高城防，并容纳更多陷阱。", 0.8, outputs=lambda level: [[6, 3000 + 400 * (level - 1)], [7, 200 * level]],
            buff=108, attribute=3, ratio=20000, menus=_menus(103, 119, hall=(103, 119))),
    3: Kind("工坊", "能工巧匠在此赶制滚木、火箭与落石，布设在城墙之上。", 0.4, 5, lambda level: [[32, 100 * level]],
            120, 2, 20, _menus(103, 106, working=(103, 106, 137, 138), hall=(103,))),
    4: Kind("步兵营", "操练步兵之所。步兵持盾结阵，善挡弓弩。", **_camp(27, 129, 130)),
    5: Kind("弓兵营", "操练弓弩手之所。弓兵箭如飞蝗，善克骑兵。", opens=3, **_camp(29, 133, 134)),
    6: Kind("骑兵营", "操练骑兵之所。骑兵来去如风，善破战车。", opens=2, **_camp(28, 131, 132)),
    7: Kind("战车营", "打造战车、训练车兵之所。战车势不可当，善摧步阵，负重也最多。", opens=6, **_camp(30, 135, 136)),
    8: Kind("仓库", "城破之时，仓库里的资源不会被掠走。", 0.35, 1, _protected, 465, 2, 20, _menus(103, hall=(103,))),
    9: Kind("铁匠铺", "在此进阶、重铸武将的装备。等级越高，锻造所需的白银越少。", 0.45, 7, lambda level: [[17, 50 * level], [18, 50 * level]],
            menus=_menus(108, 109, hall=(108, 109))),
    10: Kind("学宫", "士人云集，百家争鸣。在此研究军政科技。", 0.6, 2, lambda level: [[13, level]],
             menus=_menus(110, working=(110, 139, 140), hall=(110,))),
    11: Kind("驿馆", "接待盟友的使者与援军。等级越高，可得到的帮助越多。", 0.35, 4,
             lambda level: [[10, 5 + level // 2], [11, 60 + 10 * level], [12, level // 5]],
             menus=_menus(111, 112, hall=(111, 112))),
    12: Kind("望楼", "登高远望，敌军一动便知。等级越高，看到的军情越详细。", 0.3, 4, lambda level: [[16, level]], menus=_menus(117, hall=(117,))),
    14: Kind("酒馆", "天下豪杰往来之地。集齐信物，便可请武将出山。", 0.3, 2, lambda level: [[33, 5 + 2 * level]], menus=_menus(114, hall=(114,))),
    16: Kind("金矿", "开采黄金。驻守的武将政治越高，产量越多。", **_field(1, 203, 122, 120, GOLD)),
    21: Kind("伐木场", "采伐木材。驻守的武将政治越高，产量越多。", opens=10, **_field(3, 201, 124, 144, WOOD)),
    26: Kind("农田", "出产粮食，供养军队。驻守的武将政治越高，产量越多。", **_field(2, 202, 123, 143, FOOD)),
    31: Kind("采石场", "开采石料。驻守的武将政治越高，产量越多。", opens=20, **_field(4, 204, 125, 145, STONE)),
    36: Kind("铁矿场", "开采铁矿。驻守的武将政治越高，产量越多。", opens=35, **_field(5, 205, 126, 146, IRON)),
    41: Kind("校场", "编组军团、检阅三军之所。等级越高，每名武将能带的士兵越多。", 0.55, 2, _drill, 105, 3, 5000, _menus(103, 115, hall=(103, 115))),
    42: Kind("医馆", "救治伤兵。伤兵超过医馆容量，便无法救回。", 0.45, 3, lambda level: [[8, 200 * level + 10 * level * level]],
             119, 2, 20, _menus(103, 116, working=(103, 116, 141, 142), hall=(103,))),
    43: Kind("战争大厅", "与盟友商议军机，集结出征。等级越高，集结的兵力越多。", 0.45, 6, lambda level: [[26, 2000 * level]],
    menus=_menus(128, hall=(128,))),
    44: Kind("佣兵营", "四方义士在此落脚，壮我声威。等级越高，主公的战力越高。", 0.35, 10, menus=_menus()),
    45: Kind("集市", "南北商旅汇聚，每日都有新货。", outputs=lambda level: [[24, 8]], top=1),
    46: Kind("磨坊", "加工锻造所需的材料。", outputs=lambda level: [[25, 1]], top=1),
    47: Kind("演武场", "与各地武将单挑比试，争夺名次。", top=1),
    48: Kind("神坛", "武将在此化神，神将在此培养。", top=1),
    49: Kind("观星台", "夜观天象，求得奇珍异宝。", top=1),
    50: Kind("活动台", "城中盛事，皆在此处。", top=1),
}

_UNLOCKS = {4: (1, 10000, SOLDIER_LEVELS), 6: (1, 20000, SOLDIER_LEVELS), 5: (1, 30000, SOLDIER_LEVELS),
    7: (1, 40000, SOLDIER_LEVELS),
            3: (2, 10000, TRAP_LEVELS)}

# Hint at the levels to come: highest level for which it is shown, text.
_PROMISES = {
    1: [(1, "官府升到2级：开放学宫与骑兵营"), (2, "官府升到3级：开放弓兵营与医馆"), (3, "官府升到4级：开放驿馆与望楼"),
        (4, "官府升到5级：开放工坊"), (5, "官府升到6级：开放战车营与战争大厅"), (6, "官府升到7级：开放铁匠铺"), (7, "官府升到8级：观星台与神坛启用"),
        (9, "官府升到10级：开放伐木场与佣兵营"), (11, "官府升到12级：演武场启用"), (12, "官府升到13级：神将可以升星"),
        (19, "官府升到20级：开放采石场，神将可以洗炼城战技能"), (34, "官府升到35级：开放铁矿场")],
    12: [(4, "可见来犯者的名号"), (9, "可见来犯者的出发地与抵达时间"), (14, "可见来犯军队的武将"), (19, "可见来犯军队的大致兵力"),
         (24, "可见来犯军队的兵种"), (29, "可见来犯军队的确切兵力"), (TOP, "可见来犯军队的科技与加成")],
}
# Further conditions of the main building: always the wall, and in turn one of these, a level lower.
_ALONG = [4, 26, 16, 10, 41, 14, 8, 42, 6, 5]


def _look(kind, level):
    """The level at which the present look begins, and its sprite."""
    begin = level if kind == 1 and level < _LOOKS[1] else _stage(level)
    return begin, 1100000 + kind * 100 + begin


def _stage(level): return max(look for look in _LOOKS if look <= level)


def _conditions(kind, level):
    if kind == 1:
        if level <= 2: return [2001] * (level == 2)
        other = _ALONG[(level - 3) % len(_ALONG)]
        return [2000 + level - 1, other * 1000 + level - 1]
    return [1000 + (KINDS[kind].opens if level == 1 else max(level, KINDS[kind].opens))]


def _unlock(kind, level):
    if kind in _PROMISES:
        said = [(i, text) for i, (last, text) in enumerate(_PROMISES[kind]) if level <= last]
        return [[5, 0, rows.text(1102000 + kind * 100 + said[0][0], said[0][1])]] if said else []
    if kind not in _UNLOCKS: return []
    what, base, levels = _UNLOCKS[kind]
    ahead = [need for need in levels if need > level] if level > 1 else levels
    next_level = min(ahead) if ahead else levels[-1]
    return [[what, 1, base + i] for i, need in enumerate(levels, 1) if need == next_level]


def _row(kind, level):
    it, nth = KINDS[kind], list(KINDS).index(kind) + 1
    begin, img = _look(kind, level)
    rows.sprite(img, f"build/{kind * 1000 + begin}.png")
    wall = kind == 2
    sides = [rows.sprite(img + 20000 * side, f"build/{kind * 1000 + begin}_{side}.png") if wall else 0 for side in (1, 2)]
    duration = 0 if level == 1 else int(seconds(level) * max(it.share, 0.1))
    if duration > 600: duration = duration // 60 * 60
    field = kind in (16, 21, 26, 31, 36)
    outputs = it.outputs(level)
    idle, upgrading, boosted, working = it.menus
    return dict(
        id=kind * 1000 + level, build_name=rows.text(10000 + nth, it.name), origin_build_id=kind,
        build_type=2 if field else 1, build_lv_sign=int(level == 1), build_level=level, construction_time=duration,
        pre_build_id=_conditions(kind, level),
        cost=price(level, it.share * (0.4 if level == 1 else 1), it.own) if it.share else [], cost_item_id=0, cost_item_num=0,
        gem_cost=gems(duration, it.share, level) if level > 1 else 0, description=rows.text(11000 + nth, it.desc),
        power=round(700 * level ** 2 * max(it.share, 0.1)), img=img, img_1=sides[0], img_2=sides[1],
        choose_img=_look(kind, 1)[1], build_drop=[], hammer_img=_look(kind, 1)[1], cost_general=0, cost_general_open_level=0,
        general_exp=0, output=outputs, unlock=_unlock(kind, level), x_y="0,0", general_sort=[], build_menu_1=list(idle),
        build_menu_2=list(upgrading), build_menu_101=list(boosted), build_menu_3=list(working), need_buff_id=[],
        build_zoom=1.3 if kind == 1 else 1, storage_max=outputs[0][1] * 10 if field else 0, output_buff_id=it.buff,
        need_general_attribute=it.attribute, ratio=it.ratio,
        build_lv_show=rows.sprite(1109000 + _stage(level), f"build/badge/{_stage(level)}.png"), upgrade_soldier_id=0, original_soldier_id=0)


_PLACES = {**{1001: (5, 7, 3), 1002: (6,), 1003: (4,), 1004: (5, 7, 3), 1005: (41,), 1006: (14,), 1008: (9, 10, 11),
              1009: (5, 7, 3), 1010: (12,), 1011: (9, 10, 11), 1012: (44,), 1013: (42,), 1014: (8,), 1015: (1,), 1016: (2,),
              1017: (9, 10, 11), 1018: (43,), 1019: (45,), 1020: (46,), 1021: (47,), 1022: (48,), 1023: (49,)},
           **{row * 1000 + i: (kind,) for row, kind in ((2, 21), (3, 26), (4, 31), (5, 16), (6, 36)) for i in range(1, 6)}}
_EFFECT = {1015: [-5, -5], 1016: [0, 0], 1023: [0, 0]}

# The cards of the city's buffs: timed buffs, name, text, text while active, picture, goods.
_CARDS = [
    ([9], 12001, "免战", 13001, "开启后，敌人无法侦察和攻击你的城池。", 13009, "免战生效中，敌人无法侦察和攻击你的城池。", 1010041, [2005, 2006, 2007]),
    ([1, 2, 3, 4], 12002, "攻击提升", 13002, "提升全军攻击。", 13010, "全军攻击提升%{buff_value}。", 1010043, [2009, 2010]),
    ([5, 6, 7, 8], 12003, "防御提升", 13003, "提升全军防御。", 13011, "全军防御提升%{buff_value}。", 1010044, [2011, 2012]),
    ([12], 12005, "反侦察", 13005, "敌人无法侦察你的城池和军队。", 13013, "反侦察生效中。", 1010045, [2013, 2014]),
    ([13], 12006, "疑兵", 13006, "敌人侦察时，看到的兵力翻倍。", 13014, "疑兵生效中，敌人看到的兵力翻倍。", 1010046, [2015]),
    (list(range(14, 24)), 12007, "采集提速", 13007, "提升各种资源的采集速度。", 13015, "采集速度提升%{buff_value}。", 1010047, [2021, 2022]),
    ([24], 12008, "带兵提升", 13008, "提升每名武将的带兵上限。", 13016, "带兵上限提升%{buff_value}。", 1010042, [2008]),
]


def _write_cards():
    cards = []
    for i, (buffs, name, title, dec, text, start, active, img, link) in enumerate(_CARDS, 1):
        cards.append(dict(id=i, buff_id=buffs, name=rows.text(name, title), dec=rows.text(dec, text),
                          dec_start=rows.text(start, active), res_up=1011205, res=rows.sprite(img, f"buff/{img}.png"),
                          res_down=1011005, link=link))
    rows.write("Build_buff_type", cards)


def write():
    assert all(it.buff == 0 or it.buff in KIND for it in KINDS.values())
    opens = {it.name: it.opens for it in KINDS.values()}
    for last, text in _PROMISES[1]:
        opened = text.partition("开放")[2].partition("，")[0]
        assert f"升到{last + 1}级" in text and all(opens[name] == last + 1 for name in opened.split("与") if name), text
    rows.write("Build", [_row(kind, level) for kind, it in KINDS.items() for level in range(1, it.top + 1)])
    rows.write("Build_position", [
        dict(id=place, build_id=[kind * 1000 + 1 for kind in kinds], build_type=1 if place < 2000 else 2,
             lvup_build_effect=_EFFECT.get(place, [2, 25])) for place, kinds in _PLACES.items()])
    told = {10: [rows.text(10046, "升级可研究更多科技。")], 12: [rows.text(10047, "升级可得到更多消息。")], 14: [10047]}
    rows.write("Build_info", [dict(id=i, build_type=i, description=told.get(i, [])) for i in range(1, 43) if i != 15])
    rows.write("Build_skill", [])
    _write_cards()
    write_menus()
