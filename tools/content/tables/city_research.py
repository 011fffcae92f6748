"""The institute's two trees, 143 kinds of research. The military tree has a lane for each of four arms, the domestic
tree one for each of five resources. Each lane has the same subjects in every age, but stronger and more expensive."""
import math

import rows
from city_buffs import BUFF, KIND, NAME
from city_growth import price, seconds, spared

_AGES = "初级 中级 高级 特级 顶级".split()
_FROM = (2, 9, 18, 27, 36)  # the institute's level at which each age begins
_RAISE = (100, 150, 200, 300, 400)  # per ten thousand for each level, in each age
_ARMS = (("infantry", "步兵"), ("cavalry", "骑兵"), ("archer", "弓兵"), ("siege", "战车"))
_GOODS = (("gold", "黄金", 1), ("food", "粮食", 1), ("wood", "木材", 10), ("stone", "石料", 20), ("iron", "铁矿", 35))

# The last research of each age in the military tree, for each lane.
_CAMP = [
    ["train_troops_speed", "march_speed", "cure_speed", "deputy_per_corp"],
    ["troop_max_plus", "move_to_npc_speed", "pitfall_amount_plus", "pitfall_train_speed"],
    ["hospital_amount_plus", "rolling_damage_addition", "fire_arrow_damage_addition", "rockfall_damage_addition"],
    ["train_troops_speed", "cure_cost_reduce", "food_out_debuff", "attack_npc_damage_plus"],
    ["troop_max_plus_percent", "attack_city_damage_plus", "wall_defense_plus", "all_damage_reduce"],
]
# The first research of each age in the domestic tree.
_COURT = [("build_speed", "science_research_speed"), ("build_cost_reduce", "research_cost_reduce"),
    ("protect_plus", "move_restore_speed"),
          ("build_speed", "science_research_speed"), ("build_cost_reduce", "research_cost_reduce")]
_FIXED = {"corps_in_control": 1, "deputy_per_corp": 1, "troop_max_plus": 10, "pitfall_amount_plus": 200}  # raised by a fixed number, not by a percentage


class _Kind:
    def __init__(self, number, key, name, after, institute, age, levels=5, stride=1):
        self.stride = stride  # levels of the institute between two levels of this research
        self.number, self.key, self.name, self.after, self.institute, self.age, self.levels = number, key, name, after, institute, age, levels


def _military():
    yield _Kind(1, "corps_in_control", "军团编制", 0, 1, 0, 2)
    number, lanes = 2, [1] * 4
    for age, title in enumerate(_AGES):
        subjects = [[f"{arm}_{stat}_plus" for arm, _ in _ARMS] for stat in ("atk", "def", "life")] + [_CAMP[age]]
        for step, keys in enumerate(subjects):
            for lane, key in enumerate(keys):
                if key == "deputy_per_corp": yield _Kind(number, key, "增设副将", lanes[lane], _FROM[age] + 2 * step, age, 4, 7)
                else: yield _Kind(number, key, title + NAME[BUFF[key]], lanes[lane], _FROM[age] + 2 * step, age)
                lanes[lane], number = number, number + 1
    yield _Kind(82, "corps_in_control", "五军并进", lanes[0], 44, 4, 1)
    yield _Kind(83, "hurt_rate_plus", "绝地求生", lanes[2], 44, 4)


def _domestic():
    number, court, lanes = 84, [0, 84], [84] * 5
    for age, title in enumerate(_AGES):
        for place, key in enumerate(_COURT[age]):
            yield _Kind(number, key, title + NAME[BUFF[key]], court[place], _FROM[age] - (age == 0 and place == 0), age)
            court[place], number = number, number + 1
        for step, form in enumerate(("{}_income", "collect_{}_speed")):
            for lane, (good, _, opens) in enumerate(_GOODS):
                key = form.format(good)
                yield _Kind(number, key, title + NAME[BUFF[key]], lanes[lane], max(_FROM[age] + 2 + 3 * step, opens), age)
                lanes[lane], number = number, number + 1


def _description(buff, top):
    """The text of the top level shows no next level. A first level's text is also shown before it is learnt."""
    now = f"{NAME[buff]}：当前+%{{max_num}}"
    return rows.text(1107000 + buff, now) if top else rows.text(1106000 + buff, now + "，下一级+%{next_max_num}")


def _gems(duration, institute):
    """A tenth of the price in gems for finishing at once: the price of the time as for a running research, plus the
    resources."""
    return math.ceil(duration ** 0.911 * 0.085) + round(spared(0.51, institute))


def _levels(kind):
    fixed = _FIXED.get(kind.key)
    raised = fixed or _RAISE[kind.age]
    img = rows.sprite(1120000 + kind.number, f"science/{kind.number}.png")
    for level in range(1, kind.levels + 1):
        institute = min(kind.institute + ((level - 1) * kind.stride if kind.number > 1 else 0), 50)
        duration = max(int(seconds(institute) * 0.7) // 60 * 60, int(600 * 1.4 ** (level - 1)) // 60 * 60)
        before = [kind.number * 100 + level - 1] if level > 1 else [kind.after * 100 + min(3,
            TOPS[kind.after])] if kind.after else [0]
        if level == 1 and kind.after and (kind.after == 1 or KINDS[kind.after - 1].stride > 1): before = [kind.after * 100 + 1]
        cost = price(institute, 0.35 + 0.05 * level)
        instant = _gems(duration, institute)
        if kind.number == 1: duration, instant, cost = (1, 5, [[1, 301]]) if level == 1 else (30, 10, [[1, 602], [2, 602]])
        yield dict(
            id=kind.number * 100 + level, type=1 if kind.number <= 83 else 2, science_type_id=kind.number, level_id=level,
            max_level=kind.levels, buff_num_type=2 if fixed else 1, buff_num=raised, max_buff_num=raised * level,
            science_drop=0, name=rows.text(1105000 + kind.number, kind.name),
            description=_description(BUFF[kind.key], top=level == kind.levels > 1),
            condition_science=before, next_science=kind.number * 100 + level + 1 if level < kind.levels else 0,
            build_level=institute, cost=cost, power=100 * (kind.age + 1) * level, need_time=duration, gem_cost=instant,
            img=img, cost_bk=[[good, 0] for good in range(1, 6)])


KINDS = [*_military(), *_domestic()]
TOPS = {kind.number: kind.levels for kind in KINDS}
assert list(TOPS) == list(range(1, 144))
assert all(KIND[BUFF[key]] for key in _FIXED)


def write():
    rows.write("Science", [row for kind in KINDS for row in _levels(kind)])
