"""The lord: levels, talents with their active skills, the rows of the information window, avatars."""
import textwrap

import rows
from city_buffs import BUFF, NAME
from city_research import KINDS

TOP = 50


def _experience():
    """Total experience for each level: known values up to 13, then a curve that rises ever more slowly."""
    total = [0, 500, 1500, 3750, 7500, 13500, 22300, 34500, 50000, 71591, 103000, 148500, 214193]
    for level in range(len(total), TOP): total.append(int(total[-1] * (1.36 - 0.0085 * (level - 13))) // 100 * 100)
    return total


def _warehouse(level): return level * 1000000 if level <= 10 else 10000000 + (level - 10) * 2000000


def _level(level, exp):
    return dict(id=level, level=level, exp=exp, drop=420000 + level, talent_num=3 * level, max_general=18 + 2 * level,
                day_storage=_warehouse(level) // (8 + 2 * level), max_warehouse=_warehouse(level), power=500 * level)


_ARMS = ("infantry", "cavalry", "archer", "siege")
# Rows of talents from top to bottom. Each is a buff that is raised, or the name and effect of an active skill or of a
# buff that is given at once.
_TREES = [
    [["troop_max_plus_percent"], ["infantry_atk_plus", "cavalry_atk_plus"], [("疾行", "一段时间内，全军行军速度大幅提升。")],
     ["archer_atk_plus", "siege_atk_plus", "march_speed"], ["infantry_def_plus", "cavalry_def_plus", "archer_def_plus"],
     ["siege_def_plus", "train_troops_speed", "weight_plus"], ["attack_npc_damage_plus", "move_to_npc_speed"],
     [("鬼斧神工", "立即造出一批陷阱。")],
     ["infantry_life_plus", "cavalry_life_plus", "archer_life_plus"], ["siege_life_plus", "cure_speed", "food_out_debuff"],
     ["infantry_restrain_plus", "cavalry_restrain_plus", "archer_restrain_plus"],
     ["siege_restrain_plus", "attack_city_damage_plus"],
     [("破釜沉舟", "一段时间内，全军攻击大幅提升。")]],
    [["build_speed"], ["wall_defense_plus", "hospital_amount_plus"], ["pitfall_train_speed"], [("五谷丰登", "立即获得各资源建筑数小时的产量。")],
     ["pitfall_amount_plus", "cure_cost_reduce"], ["rolling_damage_addition", "fire_arrow_damage_addition"],
     ["rockfall_damage_addition"],
     [("妙手回春", "立即治愈一批伤兵。")], ["wall_repair_plus", "fire_time_reduce", "build_cost_reduce"],
     ["hurt_rate_plus", "help_legion", "protect_plus"], ["help_num_plus", "help_time_plus", "all_damage_reduce"],
     ["troop_max_plus"],
     [("固若金汤", "一段时间内，守城的军队防御大幅提升。")]],
    [["food_income"], ["gold_income", "science_research_speed"], ["wood_income"], [("急召", "在外的军队立即全部回城。")],
     ["collect_food_speed", "collect_gold_speed"], ["stone_income", ("开仓", "仓库保护量永久提升10%。", "protect_plus", 1000)], ["iron_income", "collect_wood_speed"],
     ["research_cost_reduce"], [("养精蓄锐", "立即恢复全部体力。")], ["collect_stone_speed", "collect_iron_speed"],
     ["move_restore_speed", "general_exp_plus"], ["silver_reduce", "decomposition_equipment_silver_plus"],
     [("风调雨顺", "一段时间内，所有资源产量大幅提升。")]],
]
_FIXED = {"pitfall_amount_plus": 100, "help_legion": 1, "help_num_plus": 1, "help_time_plus": 10, "troop_max_plus": 20}
_GREEN = "<#79,138,107#>"
_PICTURES = {15: 1050075}  # the jade hunt uses 1050015 for another picture


def _texts(key, number):
    """The text ids of a kind: one that shows the next level, and one for the top level."""
    name = NAME[BUFF[key]]
    what, change = (name[:-2], "减少") if name.endswith("减少") else (name, "提升")
    now = f"{what}{change}|{_GREEN}%{{max_num}}"
    return rows.text(number, f"{now}|，下一级{change}|{_GREEN}%{{next_max_num}}"), rows.text(number + 1, now)


def _talents():
    kind, text = 1, 41001
    for tree, lines in enumerate(_TREES, 1):
        above = [0]
        for depth, line in enumerate(lines):
            tops = []
            for place, it in enumerate(line):
                skill = isinstance(it, tuple)
                levels = 1 if skill else 5
                first, last = (rows.text(text, it[1]),) * 2 if skill else _texts(it, text)
                opened = above if len(line) == 1 else [above[min(place, len(above) - 1)]]
                number = tree * 100000 + kind * 100
                yield from _kind(tree, kind, it, levels, first, last, opened, depth)
                tops.append(number + levels)
                kind, text = kind + 1, text + (1 if skill else 2)
            above = tops


def _kind(tree, kind, it, levels, first, last, opened, depth):
    skill = isinstance(it, tuple)
    raised = _FIXED.get(it, 100) if not skill else it[3] if it[2:] else 0
    name = it[0] if skill else NAME[BUFF[it]]
    for level in range(1, levels + 1):
        id = tree * 100000 + kind * 100 + level
        yield dict(id=id, type=tree, talent_type_id=kind, level_id=level, max_level=levels,
                   buff_num_type=2 if not raised or it in _FIXED else 1, buff_num=raised, max_buff_num=raised * level,
                   talent_drop=[4010000 + kind], talent_name=rows.text(40000 + kind, name),
                   talent_text=last if level == levels else first, condition_talent=list(opened) if level == 1 else [id - 1],
                   next_talent=id + 1 if level < levels else -1, master_level=2 * depth, cost=1, power=100 * level,
                   img=rows.sprite(_PICTURES.get(kind, 1050000 + kind), f"talent/{kind}.png"))


_SKILLS = [(100401, 41007, 8, 1), (101601, 41030, 20, 0), (102801, 41053, 20, 1), (203301, 41062, 8, 0), (203901, 41073, 20, 0),
           (205001, 41094, 20, 1), (305501, 41103, 8, 0), (306301, 41117, 20, 0), (307001, 41130, 20, 1)]

# Sections of the lord window: type, first row, text ids, labels.
_SECTIONS = [
    (1, 1, [*range(160001, 160008)], "总战力 部队战力 建筑战力 科技战力 武将战力 陷阱战力 主公战力"),
    (3, 8, [*range(160018, 160021), *range(160022, 160025), *range(160026, 160047)],
     "战斗胜利 战斗失败 胜率 攻城胜利 守城胜利 侦察次数 歼敌 损失士兵 治疗士兵 步兵攻击 骑兵攻击 弓兵攻击 战车攻击 步兵防御 骑兵防御 弓兵防御 战车防御 "
     "步兵生命 骑兵生命 弓兵生命 战车生命 带兵上限 军团数量 行军速度 讨伐行军速度 部队负重 训练速度"),
    (4, 36, [*range(160047, 160058)],
     "黄金产量 粮食产量 木材产量 石料产量 铁矿产量 黄金采集速度 粮食采集速度 木材采集速度 石料采集速度 铁矿采集速度 士兵耗粮减少"),
    (5, 47, [*range(160058, 160068)], "建造速度 研究速度 建造消耗减少 研究消耗减少 治疗速度 治疗消耗减少 医馆容量 体力恢复速度 联盟帮助次数 可招募武将"),
    (6, 57, [*range(160068, 160087)],
     "城防值 陷阱容量 陷阱制造速度 滚木伤害 火箭伤害 落石伤害 守城步兵攻击 守城骑兵攻击 守城弓兵攻击 守城战车攻击 守城步兵防御 守城骑兵防御 守城弓兵防御 守城战车防御 "
     "援军容量 仓库保护量 城墙修复 城火时间减少 阵亡转伤兵"),
]


def _lines():
    for type, first, texts, labels in _SECTIONS:
        ids = [id for id in range(first, first + len(texts) + 1) if id != 11][:len(texts)]
        for id, text, label in zip(ids, texts, labels.split(), strict=True):
            yield id, type, text, label


def _attributes():
    for id, type, text, label in _lines(): yield dict(id=id, type=type, name=rows.text(text, label))


_HEADS = [143, 7, 8, 9, 17, 18, 21, 22, 26, 30, 32, 34, 39, 50, 51, 53, 59, 63, 66, 67, 72, 73, 78, 79, 80, 88, 91, 93, 95, 96,
          97, 98, 101, 102, 104, 105, 106, 108, 109, 110, 111]


def _write_lessons():
    """Only the server knows which buff a research or talent raises; the client's tables don't say it."""
    talents = [BUFF[it] if isinstance(it, str) else BUFF[it[2]] if it[2:] else 0 for lines in _TREES for line in lines for it in line]
    research = [BUFF[kind.key] for kind in KINDS]
    named = {NAME[buff]: buff for buff in sorted({*talents, *research} - {0})}
    shown = {id: named.get(label, 0) for id, _, _, label in _lines()}
    def array(name, ids):
        lines = textwrap.fill(", ".join(map(str, [0, *ids])), 116, initial_indent="    ", subsequent_indent="    ")
        return f"inline constexpr int {name}[] = {{\n{lines}}};\n"
    rows._put("standin/lessons.h", "// Written by tools/content/tables/city_lord.py.\n#pragma once\n\n"
              "// The row of Buff that each kind raises, or that each line of the lord's window shows; or 0.\nnamespace standin {\n\n// clang-format off\n"
              + array("buffOfResearch", research) + array("buffOfTalent", talents)
              + array("buffOfAttribute", [shown.get(id, 0) for id in range(1, max(shown) + 1)])
              + "// clang-format on\n\n}  // namespace standin\n")


def write():
    _write_lessons()
    rows.write("Master", [_level(level, exp) for level, exp in enumerate(_experience(), 1)])
    talents = list(_talents())
    text_of = {row["id"]: row["talent_text"] for row in talents}
    assert all(text_of[id] == text for id, text, *_ in _SKILLS)
    rows.write("Talent", talents)
    rows.sprite(1050074, "talent/74.png")
    rows.write("Master_skill", [
        dict(id=id, talent_id=id, icon=[], talent_text=text, cd=hours * 3600, cdhour=hours, duration=lasts)
        for id, text, hours, lasts in _SKILLS])
    rows.write("Master_attribute", list(_attributes()))
    rows.write("Res_head", [dict(id=i, head_icon=1020000 + head, bust_icon=1030000 + head, outline_icon=1005105,
        back_icon=1005005,
                                 min_head=1021000 + head) for i, head in enumerate(_HEADS, 1)])
