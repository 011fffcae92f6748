"""The equipment of generals with its stars and skills, and the lord's treasures."""
import rows
from city_buffs import BUFF, KIND, NAME
from generals import GENERALS

_ARMS = ("infantry", "cavalry", "archer", "siege")
_ARM_NAMES = ("步兵", "骑兵", "弓兵", "战车")
WEAPON, ARMOUR, ACCESSORY, MOUNT = 1, 2, 3, 4
SILVER = 10600
FRAGMENT = 53000  # plus the slot: the item for the step to red quality

# Garrison skills: key, the buildings where they work, the value for each grade.
_GARRISON = [("gold_income", [16], 200), ("food_income", [26], 200), ("wood_income", [21], 200), ("stone_income", [31], 200),
             ("iron_income", [36], 200), ("training_infantry_num_plus", [4], 20), ("training_cavalry_num_plus", [6], 20),
             ("training_archer_num_plus", [5], 20), ("training_siege_num_plus", [7], 20), ("hospital_amount_plus", [42], 200)]
# Skills of treasures; the value is drawn between a minimum and a maximum.
_ROLLED = ["infantry_atk_plus", "cavalry_atk_plus", "archer_atk_plus", "siege_atk_plus", "infantry_def_plus",
           "cavalry_def_plus", "archer_def_plus", "siege_def_plus", "build_speed", "science_research_speed",
           "train_troops_speed", "march_speed", "food_income", "gold_income", "cure_speed", "weight_plus"]


def _skill(id, key, num, least, most, arm, places=()):
    share = "%" if KIND[BUFF[key]] == 1 else ""
    assert share or num < 10000
    return dict(id=id, skill_buff_id=[BUFF[key]],
                skill_description=rows.text(1120000 + BUFF[key], f"{NAME[BUFF[key]]} +%{{num}}"), num=num, min=least, max=most,
                equip_arm_type=arm,
                equip_arm_description=rows.text(1121000 + arm, f"更适合统领{_ARM_NAMES[arm - 1]}") if arm < 5 else 0,
                equipment_active_on_build=list(places))


def _skills():
    for arm, name in enumerate(_ARMS, 1):
        for place, (stat, grades, step) in enumerate((("atk", 6, 300), ("def", 4, 300), ("life", 6, 300))):
            for grade in range(1, grades + 1):
                num = step * grade
                yield _skill(100000 + arm * 100 + place * 10 + grade, f"{name}_{stat}_plus", num, num, num, arm)
    for place, (key, buildings, step) in enumerate(_GARRISON):
        for grade in range(1, 7):
            yield _skill(100500 + place * 10 + grade, key, step * grade, step * grade, step * grade, 5, buildings)
    for place, key in enumerate(_ROLLED):
        for grade in range(1, 7): yield _skill(100700 + place * 10 + grade, key, 200 * grade, 100 * grade, 300 * grade, 5)


def _materials(slot, quality, star):
    """Forge materials for the step from this star: two series for each slot, of the piece's own quality."""
    level = min(quality, 5)
    return [[30000 + series * 100 + level, 4 + 2 * star] for series in (2 * slot - 1, 2 * slot)]


def _silver(quality, star): return 500 * 3 ** (quality - 1) * (star + 1)


def _returned(slot, quality, star):
    """The materials that come back when a piece with stars is recast: those of all steps."""
    steps = [_materials(slot, quality, before) for before in range(star)]
    return [[2, line[0][0], sum(count for _, count in line)] for line in zip(*steps)]


class Drops:
    """Drops for recasting and decomposing. All pieces with the same slot, quality and star share them."""
    made = {}

    @classmethod
    def of(cls, id, triples):
        cls.made[id] = triples
        return id


def _piece(series, slot, name, desc, quality, star, stats, skills, after, red_skill=0):
    red = quality == 6
    id = series * 100 + star
    target = id + 1 if star < 5 else after
    breakthrough = star == 5 and quality == 5 and after > 0
    consume = []
    if target > 0:
        consume = [[1, item, count] for item, count in _materials(slot, quality, star)]
        if breakthrough: consume.append([1, FRAGMENT + slot, 50])
        elif red: consume.append([1, FRAGMENT + slot, 10 * (star + 1)])
        else: consume.append([2, 90000 + 100 * quality, star + 1])
        consume.append([3, _silver(quality, star), 0])
    step = 6 * (quality - 1) + star  # the first piece of a quality comes after the last one of the quality below, and is better
    force, mind, lead, charm, politics = (value * (100 + 17 * step) // 100 for value in stats)
    return dict(
        id=id, priority=10 * quality + slot, item_original_id=series, equip_name=rows.text(1200000 + series, name),
        description=desc, equip_type=slot, star_level=star, max_star_level=5, quality_id=quality, force=force,
        intelligence=mind, governing=lead, charm=charm, political=politics, min_general_level=1, equip_skill_id=skills,
        equip_icon=rows.sprite(1300000 + series, f"equip/{series}.png"),
        recast=Drops.of(3100000 + slot * 1000 + quality * 100 + star, _returned(slot, quality, star)) if 0 < star and not red else 0,
        recast_cost=10 * quality * star if not red else 0,
        decomposition=Drops.of(3106000 + slot * 100 + quality, [[2, _materials(slot, quality, 0)[0][0], 2], [1, SILVER, _silver(quality, 0) // 2]]) if not red else 0,
        consume=consume, target_equip=target if target > 0 else -1, power=100 * quality * quality + 40 * quality * star,
        get_path=[1, 5] if not red else [2], target_unlock=int(target > 0),
        combat_skill_id=red_skill if red and slot == WEAPON else 0,
        battle_skill_id=red_skill if red and slot != WEAPON else 0, skill_level=1 + star // 2 if red else 0)


def _stars(series, slot, name, quality, stats, skills, after, desc, red_skill=0):
    return [_piece(series, slot, name, desc, quality, star, stats, skills(quality, star), after, red_skill) for star in range(6)]


def _weapons():
    for n, it in GENERALS.items():
        mind = it.arm >= 3
        stats = (4, 10, 3, 2, 6) if mind else (10, 3, 6, 2, 2)
        arm = 100000 + 100 * it.arm

        def skills(quality, star, arm=arm): return [arm + quality, arm + 20 + quality][:1 + (quality >= 4)]
        desc = rows.text(1250000 + n, f"{it.name}的随身兵器。")
        red = (11000 + n) * 100 if it.quality == 5 else -1
        yield from _stars(10000 + n, WEAPON, it.weapon, it.quality, stats, skills, red, desc)
        if it.quality == 5: yield from _stars(11000 + n, WEAPON, "神·" + it.weapon, 6, stats, skills, -1, desc, 10000 + n)


# Lines of armour, accessories and mounts: slot, first series, red series, red skill, stats, skill group of a garrison or an arm, names by quality.
_LINES = [
    (ARMOUR, 20001, 21001, 10098, (5, 1, 8, 1, 1), 100110, "皮甲 札甲 合甲 犀甲 玄铁重甲 神·玄铁重甲"),
    (ARMOUR, 20006, 21002, 10105, (1, 6, 3, 4, 4), 100310, "布袍 葛袍 锦袍 貂裘 云纹朝服 神·云纹朝服"),
    (ACCESSORY, 30001, 31001, 10105, (8, 1, 3, 1, 1), 100550, "铜环 骨韘 玉韘 金带钩 错金带钩 神·错金带钩"),
    (ACCESSORY, 30006, 31002, 10110, (1, 8, 1, 1, 4), 100590, "竹简 木牍 帛书 漆砚 兵法残卷 神·兵法残卷"),
    (ACCESSORY, 30011, 31003, 10110, (1, 3, 8, 3, 1), 100560, "铜铃 令旗 角符 虎符 错金虎符 神·错金虎符"),
    (ACCESSORY, 30016, 31004, 10098, (1, 1, 3, 8, 3), 100510, "香囊 木簪 银簪 玉簪 双凤玉佩 神·双凤玉佩"),
    (ACCESSORY, 30021, 31005, 10105, (1, 4, 1, 3, 8), 100500, "算筹 铜尺 官印 银印 青绶金印 神·青绶金印"),
    (MOUNT, 40001, 41001, 10110, (6, 1, 6, 3, 1), 100210, "驽马 河曲马 代马 赤骥 乌骓 神·乌骓"),
    (MOUNT, 40006, 41002, 10098, (1, 6, 3, 6, 3), 100220, "青牛 白鹿 骊驹 盗骊 绿耳 神·绿耳"),
]
_UNIVERSAL = "青铜锭 精铜锭 熟铁锭 百炼钢锭 陨铁锭".split()


def _universal(quality, name):
    series = 900 + quality
    return dict(
        id=series * 100, priority=quality, item_original_id=series, equip_name=rows.text(1200000 + series, name),
        description=rows.text(1251000, "锻造所用的通用装备，可代替同品质的装备进阶。"), equip_type=0, star_level=0, max_star_level=0,
        quality_id=quality, force=0, intelligence=0, governing=0, charm=0, political=0, min_general_level=0,
        equip_skill_id=[], equip_icon=rows.sprite(1300000 + series, f"equip/{series}.png"), recast=0, recast_cost=0,
        decomposition=Drops.of(3106000 + quality, [[1, SILVER, _silver(quality, 0)]]), consume=[], target_equip=-1, power=0,
        get_path=[1], target_unlock=0, combat_skill_id=0, battle_skill_id=0, skill_level=0)


def _equipment():
    for quality, name in enumerate(_UNIVERSAL, 1): yield _universal(quality, name)
    yield from _weapons()
    for slot, first, red, red_skill, stats, group, names in _LINES:
        desc = rows.text(1251000 + slot, ("", "甲胄，护身保命。", "随身之物，亦可助驻守之功。", "神将的坐骑。")[slot - 1])
        for quality, name in enumerate(names.split(), 1):
            series = red if quality == 6 else first + quality - 1
            # The last piece of each quality can be raised to the next quality.
            after = {5: red * 100, 6: -1}.get(quality, (series + 1) * 100)

            def skills(quality, star, group=group): return [group + min(4, quality)]
            yield from _stars(series, slot, name, quality, stats, skills, after, desc, red_skill)


_TREASURES = """铜爵 玉璜 兽面簋 编钟 蟠螭镜 云纹尊 玉龙佩 错金壶 犀角觥 漆屏 玉琮 青铜剑匣 金银错镈 夜光杯 凤鸟漆豆 象牙笏 鎏金博山炉 九连玉环
双龙玉佩 错银铜牛灯 随侯珠 九鼎残片 昆仑玉璧 天命玄圭""".split()


def _treasure(i, name):
    quality = 1 + (i - 1) // 4
    skills = [100700 + 10 * ((i * 5 + 3 * place) % len(_ROLLED)) + quality for place in range(1 + quality // 2)]
    return dict(id=(40000 + i) * 100 + 1, priority=100 - i, item_original_id=40000 + i, equip_name=rows.text(1252000 + i, name),
                description=rows.text(1252100, "主公所藏珍宝，佩戴后可获得其中的加成。"), quality_id=quality,
                min_master_level=max(1, 8 * (quality - 1)), equip_skill_id=skills, power=200 * quality * quality,
                equip_icon=rows.sprite(1134000 + i, f"treasure/{i}.png"), type=1 + i % 4, selldrop=2000 * 3 ** (quality - 1))


def write():
    rows.write("Equip_skill", list(_skills()))
    rows.write("Equipment", sorted(_equipment(), key=lambda row: row["id"]))
    rows.write("Equip_master", [_treasure(i, name) for i, name in enumerate(_TREASURES, 1)])
    return Drops.made
