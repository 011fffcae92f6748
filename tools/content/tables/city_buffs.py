"""Buffs, timed buffs and the tiers of the jade hunt."""
import rows

RATE, FIXED = 1, 2

# id, key, kind, the value that it raises
_BUFFS = [
    (101, "avoid_battle", FIXED, "免战"), (102, "food_out_debuff", RATE, "士兵耗粮减少"),
    (103, "anti_spy", FIXED, "反侦察"), (104, "pretend_skill", FIXED, "疑兵之计"),
    (105, "troop_max_plus", FIXED, "带兵上限"), (106, "build_speed", RATE, "建造速度"),
    (107, "science_research_speed", RATE, "研究速度"), (108, "pitfall_amount_plus", FIXED, "陷阱容量"),
    (109, "help_num_plus", FIXED, "联盟帮助次数"), (110, "help_time_plus", FIXED, "联盟帮助时间"),
    (111, "help_legion", FIXED, "援军容量"), (112, "silver_reduce", RATE, "锻造耗银减少"),
    (113, "decomposition_equipment_silver_plus", RATE, "分解所得白银"), (115, "move_to_npc_speed", RATE, "讨伐行军速度"),
    (116, "march_speed", RATE, "行军速度"), (117, "move_restore_speed", RATE, "体力恢复速度"),
    (119, "hospital_amount_plus", RATE, "医馆容量"), (120, "pitfall_train_speed", RATE, "陷阱制造速度"),
    (121, "train_troops_speed", RATE, "训练速度"), (122, "cure_speed", RATE, "治疗速度"),
    (123, "cure_cost_reduce", RATE, "治疗消耗减少"), (124, "defense_minus", RATE, "城防值"),
    (126, "wall_repair_plus", RATE, "城墙修复"), (127, "fire_time_reduce", RATE, "城火时间减少"),
    (134, "aggregation_legion", FIXED, "集结兵力上限"), (135, "training_infantry_num_plus", FIXED, "步兵单次训练数"),
    (136, "training_cavalry_num_plus", FIXED, "骑兵单次训练数"), (137, "training_archer_num_plus", FIXED, "弓兵单次训练数"),
    (138, "training_siege_num_plus", FIXED, "战车单次训练数"), (139, "mercenary_amount_plus", RATE, "佣兵数量"),
    (201, "wood_income", RATE, "木材产量"), (202, "food_income", RATE, "粮食产量"), (203, "gold_income", RATE, "黄金产量"),
    (204, "stone_income", RATE, "石料产量"), (205, "iron_income", RATE, "铁矿产量"),
    (206, "collect_wood_speed", RATE, "木材采集速度"), (207, "collect_food_speed", RATE, "粮食采集速度"),
    (208, "collect_gold_speed", RATE, "黄金采集速度"), (209, "collect_stone_speed", RATE, "石料采集速度"),
    (210, "collect_iron_speed", RATE, "铁矿采集速度"), (216, "weight_plus", RATE, "部队负重"),
    (304, "infantry_def_plus", RATE, "步兵防御"), (305, "infantry_life_plus", RATE, "步兵生命"), (306, "infantry_atk_plus", RATE, "步兵攻击"),
    (307, "cavalry_def_plus", RATE, "骑兵防御"), (308, "cavalry_life_plus", RATE, "骑兵生命"), (309, "cavalry_atk_plus", RATE, "骑兵攻击"),
    (310, "archer_def_plus", RATE, "弓兵防御"), (311, "archer_life_plus", RATE, "弓兵生命"), (312, "archer_atk_plus", RATE, "弓兵攻击"),
    (313, "siege_def_plus", RATE, "战车防御"), (314, "siege_life_plus", RATE, "战车生命"), (315, "siege_atk_plus", RATE, "战车攻击"),
    (321, "rolling_damage_addition", RATE, "滚木伤害"), (322, "fire_arrow_damage_addition", RATE, "火箭伤害"),
    (323, "rockfall_damage_addition", RATE, "落石伤害"), (324, "wall_defense_plus", RATE, "守城防御"),
    (331, "infantry_restrain_plus", RATE, "步兵克制伤害"), (332, "cavalry_restrain_plus", RATE, "骑兵克制伤害"),
    (333, "archer_restrain_plus", RATE, "弓兵克制伤害"), (334, "siege_restrain_plus", RATE, "战车克制伤害"),
    (335, "hurt_rate_plus", RATE, "阵亡转伤兵"), (336, "attack_city_damage_plus", RATE, "攻城伤害"),
    (337, "attack_npc_damage_plus", RATE, "讨伐伤害"), (338, "all_damage_reduce", RATE, "所受伤害减少"),
    (341, "general_force_inc", FIXED, "武将武力"), (342, "general_intelligence_inc", FIXED, "武将智力"),
    (343, "general_governing_inc", FIXED, "武将统率"), (344, "general_charm_inc", FIXED, "武将魅力"),
    (345, "general_political_inc", FIXED, "武将政治"), (346, "general_exp_plus", RATE, "武将经验"),
    (351, "corps_in_control", FIXED, "军团数量"), (352, "deputy_per_corp", FIXED, "军团武将数"),
    (354, "move_limit_plus_exact_value", FIXED, "体力上限"),
    (361, "instant_building", FIXED, "免费完成时间"), (362, "vip_active", FIXED, "VIP特权"), (363, "build_queue", FIXED, "第二建造队列"),
    (364, "noob_protection", FIXED, "新手保护"), (371, "research_cost_reduce", RATE, "研究消耗减少"),
    (373, "build_cost_reduce", RATE, "建造消耗减少"),
    (442, "recruit_general_limit_plus", FIXED, "可招募武将数"), (443, "guild_member_plus", FIXED, "联盟成员上限"),
    (444, "guild_help_time_plus", FIXED, "联盟帮助时间"),
    (446, "guild_march_speed", RATE, "联盟领地行军速度"), (447, "guild_collect_speed", RATE, "联盟矿场采集速度"),
    (448, "guild_build_speed", RATE, "联盟建筑建造速度"), (450, "guild_day_storage_plus", RATE, "联盟仓库每日存入"),
    (451, "guild_fort_plus", FIXED, "联盟要塞数量"), (452, "guild_tower_plus", FIXED, "联盟箭塔数量"),
    (460, "troop_max_plus_percent", RATE, "带兵上限"), (465, "protect_plus", RATE, "仓库保护量"), (474, "soldier_death_reduce", RATE, "顽强斗志"),
    (480, "country_battle_soldier_revive_time_reduce", RATE, "城战士兵恢复时间减少"),
    (481, "country_battle_troop_max_plus", RATE, "城战带兵上限"), (482, "country_battle_reward_plus", RATE, "城战补给"),
]
BUFF = {key: id for id, key, *_ in _BUFFS}
KIND = {id: kind for id, _, kind, _ in _BUFFS}
NAME = {id: name for id, _, _, name in _BUFFS}

# Timed buffs of items: id -> key, amount. 14 to 23 are the two strengths of the five gathering boosts.
_TIMED = [
    (1, "infantry_atk_plus", 2000), (2, "cavalry_atk_plus", 2000), (3, "archer_atk_plus", 2000), (4, "siege_atk_plus", 2000),
    (5, "infantry_def_plus", 2000), (6, "cavalry_def_plus", 2000), (7, "archer_def_plus", 2000), (8, "siege_def_plus", 2000),
    (9, "avoid_battle", 1), (10, "food_out_debuff", 2500), (11, "food_out_debuff", 5000), (12, "anti_spy", 1),
    (13, "pretend_skill", 1),
    *((14 + i, f"collect_{kind}_speed", 2500) for i, kind in enumerate(("gold", "food", "wood", "stone", "iron"))),
    *((19 + i, f"collect_{kind}_speed", 5000) for i, kind in enumerate(("gold", "food", "wood", "stone", "iron"))),
    (24, "troop_max_plus_percent", 2500), (25, "build_queue", 1), (26, "soldier_death_reduce", 3000),
    # The king's offices and punishments.
    (101, "build_speed", 1000), (102, "science_research_speed", 1000), (103, "train_troops_speed", 2000),
    (104, "march_speed", 1000),
    (105, "infantry_atk_plus", 1000), (106, "cavalry_atk_plus", 1000), (107, "archer_atk_plus", 1000),
    (108, "siege_atk_plus", 1000),
    (109, "food_income", 2000), (110, "gold_income", 2000), (111, "cure_speed", 2000), (112, "hospital_amount_plus", 1000),
    (113, "troop_max_plus", 100), (114, "weight_plus", 1000), (115, "pitfall_train_speed", 2000), (116, "food_out_debuff", 1000),
    (117, "build_speed", -1000), (118, "science_research_speed", -1000), (119, "food_income", -1000), (120, "march_speed", -1000),
]

# The jade hunt: effect of each tier, minimum and maximum number of jades, bonus and picture.
_JADE = [
    (2, 2, "攻击提升", 1000, 1010085), (3, 4, "防御提升", 1000, 1010089), (5, 7, "采集速度提升", 2000, 1010079),
    (8, 12, "资源产量提升", 1000, 1052118), (13, 19, "训练速度提升", 5000, 1050074), (20, 24, "生命提升", 1000, 1010084),
    (25, 29, "行军速度提升", 2500, 1010082), (30, 39, "采集速度大幅提升", 3000, 1010079), (40, 49, "资源产量大幅提升", 1500, 1052118),
    (50, 999, "带兵上限提升", 1000, 1050015),
]
_ARMS = ("infantry", "cavalry", "archer", "siege")
_GOODS = ("gold", "food", "wood", "stone", "iron")
_JADE_BUFFS = [
    *((f"{arm}_atk_plus", 1000) for arm in _ARMS), *((f"{arm}_def_plus", 1000) for arm in _ARMS),
    *((f"collect_{kind}_speed", 2000) for kind in _GOODS), *((f"{kind}_income", 1000) for kind in _GOODS),
    ("train_troops_speed", 5000), ("pitfall_train_speed", 5000), *((f"{arm}_life_plus", 1000) for arm in _ARMS),
    ("march_speed", 2500), *((f"collect_{kind}_speed", 3000) for kind in _GOODS),
    *((f"{kind}_income", 1500) for kind in _GOODS), ("troop_max_plus_percent", 1000),
]
_JADE_LISTS = [range(0, 4), range(0, 8), range(0, 13), range(0, 18), range(0, 20), range(0, 24), range(0, 25),
               [*range(0, 8), *range(13, 30)], [*range(0, 8), *range(18, 35)], [*range(0, 8), *range(18, 36)]]


def _picture(img):
    if img == 1050015: return rows.sprite(img, "talent/1.png")  # the talent that raises the number of troops
    if img // 1000 == 1050: return rows.sprite(img, f"talent/{img - 1050000}.png")
    return rows.sprite(img, f"buff/{img}.png")


def write():
    rows.write("Buff", [dict(id=id, name=key, description=rows.text(1100000 + id, name), starting_num=0, buff_type=kind)
                        for id, key, kind, name in _BUFFS])
    timed = [*_TIMED, *((1000 + i, key, num) for i, (key, num) in enumerate(_JADE_BUFFS))]
    rows.write("Buff_temp", [dict(id=id, buff_id=BUFF[key], buff_num=num,
        buff_desc=rows.text(1100000 + BUFF[key], NAME[BUFF[key]]))
                             for id, key, num in timed])
    rows.write("Treasure_Buff", [
        dict(id=tier, count_min=low, count_max=high, buff_temp_id=[1000 + i for i in ids],
             language_id=rows.text(372000 + tier, text), buff_value=value, img=_picture(img))
        for tier, ((low, high, text, value, img), ids) in enumerate(zip(_JADE, _JADE_LISTS), 1)])
