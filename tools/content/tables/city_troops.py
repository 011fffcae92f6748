"""Soldiers and traps. Soldier type t has two lines that take turns: t*10000 + 1, 3, 5 ... and + 2, 4, 6 ..., ten levels each."""
import rows
from city_buffs import BUFF
from city_growth import FROM, WORTH, tidy

# The camp's level that unlocks the i-th soldier of a type, and the workshop's level that unlocks the i-th trap.
SOLDIER_LEVELS = [1, 3, 5, 7, 10, 12, 15, 17, 20, 22, 25, 27, 30, 32, 35, 37, 40, 43, 46, 50]
TRAP_LEVELS = [level for level in (1, 5, 10, 15, 20, 25, 30, 36, 42, 48) for _ in range(3)]


class _Type:
    def __init__(self, name, buff, stats, intros, *lines):
        self.name, self.buff, self.stats, self.intros = name, buff, stats, intros
        self.lines = [line.split() for line in lines]


# stats: attack, defence, life, distance, speed, load
_TYPES = [
    _Type("步兵", "infantry", (100, 130, 120, 10, 60, 8), ("持盾列阵，坚守不退。", "长兵如林，进退如一。"),
          "民勇 盾卒 刀盾手 重盾手 甲士 精甲士 铁甲士 武卒 锐士 虎贲盾士", "矛卒 戈兵 戟兵 长戟兵 重戟兵 精戟士 铁戟士 技击士 陷阵士 虎贲戟士"),
    _Type("骑兵", "cavalry", (130, 100, 110, 10, 100, 7), ("弓马娴熟，来去如风。", "人马披甲，一冲破阵。"),
          "斥候骑 轻骑 胡服骑 弯刀骑 突骑 精突骑 飞骑 骁骑 龙骑 虎贲飞骑", "枪骑 长枪骑 甲骑 重甲骑 铁骑 精铁骑 玄甲骑 重装骑 破阵骑 虎贲铁骑"),
    _Type("弓兵", "archer", (140, 80, 90, 60, 55, 7), ("引弓齐射，箭落如雨。", "强弩劲发，可透重甲。"),
          "猎弓手 短弓手 长弓手 强弓手 角弓手 神射手 穿云手 落雕手 百步士 虎贲弓士", "弩手 臂张弩手 蹶张弩手 连弩手 重弩手 精弩士 劲弩士 破甲弩士 神机弩士 虎贲弩士"),
    _Type("战车", "siege", (120, 110, 130, 40, 35, 20), ("驷马并驱，碾碎步阵。", "飞石裂城，无坚不摧。"),
          "轻车 驷车 甲车 戎车 冲车 重戎车 铁轮车 破阵车 雷霆车 虎贲战车", "投石车 大投石车 飞石车 裂石车 火石车 重砲车 连砲车 裂地车 震天车 虎贲砲车"),
]


def _cost(need, gold):
    """A soldier's price. It includes a resource from the level at which the city produces it."""
    return [[kind, max(1, tidy(gold * WORTH[kind]))] for kind in WORTH if need >= FROM[kind]]


def _all_five(cost):
    """The window for upgrades has one place for each resource."""
    return [[kind, dict(cost).get(kind, 0)] for kind in WORTH]


def _badge(level):
    return rows.sprite(1130000 + level, f"soldier/level/{level}.png")


def _price(i): return 30 * 1.24 ** i


def _soldier(t, i):
    it, id, level = _TYPES[t - 1], t * 10000 + i, (i + 1) // 2
    line, need = (i - 1) % 2, SOLDIER_LEVELS[i - 1]
    name = it.lines[line][level - 1]
    grown = 1.22 ** (level - 1) * (1.05 if line else 1)
    attack, defence, life, distance, speed, load = it.stats
    step = _cost(need, _price(i))
    above = _cost(SOLDIER_LEVELS[i + 1], (_price(i + 2) - _price(i)) * 1.1) if i <= 18 else []
    return dict(
        id=id, soldier_name=rows.text(1110000 + t * 100 + i, name), type_name=rows.text(1110000 + t, it.name),
        arm_type=2 * t - 1 + line, soldier_level=level, soldier_type=t, img_level=_badge(level),
        img_head=rows.sprite(1131000 + t * 100 + i, f"soldier/head/{id}.png"),
        img_portrait=rows.sprite(1132000 + t * 100 + i, f"soldier/full/{id}.png"),
        img_type=rows.sprite(1130020 + t, f"soldier/type/{t}.png"),
        soldier_introduction=rows.text(1111000 + 10 * t + line, it.intros[line]), soldier_intro=1111000 + 10 * t + line,
        attack=int(attack * grown), defense=int(defence * grown), life=int(life * grown * 3), distance=distance, speed=speed,
        weight=int(load * (1 + 0.1 * (level - 1))),
        add_buff=[BUFF[f"{it.buff}_{stat}_plus"] for stat in ("atk", "def", "life")], cost=step,
        rescue_cost=[[kind, max(1, num * 3 // 10)] for kind, num in step], upgrade_id=id + 2 if i <= 18 else 0,
        upgrade_cost=_all_five(above) if above else [], consumption=int(3750 * 1.1 ** (i - 1)),
        power=int(20000 * 1.25 ** (i - 1)) // 1000 * 1000,
        train_time=int(8 * 1.17 ** (i - 1)), rescue_time=max(1, int(3 * 1.13 ** (i - 1))), skill_1=20000 + 5 * (t - 1) + 1,
        skill_2=20000 + 5 * (t - 1) + 2 + line if level >= 4 else 0,
        skill_3=20000 + 5 * (t - 1) + 4 + line * (t < 4) if level >= 7 else 0,
        need_build_id={1: 4000, 2: 6000, 3: 5000, 4: 7000}[t] + need, gem_cost=int(23052 * 1.15 ** (i - 1)),
        rescue_gem_cost=11526)


_TRAPS = [("滚木", "沉重的圆木顺墙滚下，专撞骑兵。"), ("火箭", "箭头裹油点火，专射弓兵。"), ("落石", "巨石从城头落下，专砸步兵。")]
_TRAP_RANKS = "粗制 简易 常备 精制 加固 铁骨 连环 机关 神工 鬼斧".split()


def _trap(i):
    kind, level = (i - 1) % 3, (i + 2) // 3
    name, desc = _TRAPS[kind]
    id = 10000 + i
    return dict(
        id=id, trap_type=kind + 1, trap_name=rows.text(1112000 + i, _TRAP_RANKS[level - 1] + name),
        description=rows.text(1112100 + kind, desc), img_level=_badge(level),
        img_head=rows.sprite(1133000 + i, f"trap/head/{id}.png"),
        img_portrait=rows.sprite(1133100 + i, f"trap/full/{id}.png"), need_build_id=3000 + TRAP_LEVELS[i - 1], level=level,
        atk=int((150 + 20 * kind) * 1.22 ** (level - 1)), distance=(20, 60, 30)[kind],
        cost=_cost(TRAP_LEVELS[i - 1], 50 * 1.5 ** (level - 1)), cost_gem=int(15000 * 1.3 ** (level - 1)),
        train_time=int(20 * 1.25 ** (level - 1)), power=int(2 * 1.5 ** (level - 1)))


def write():
    rows.write("Soldier", [_soldier(t, i) for t in range(1, 5) for i in range(1, 21)])
    rows.write("Trap", [_trap(i) for i in range(1, 31)])
