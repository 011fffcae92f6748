"""Kinds of output, every price that is not kept beside its goods, the mill, study and the old warehouse ladder."""
import rows

GEM, HONOUR, ALLIANCE_HONOUR, DARK_IRON = 7, 8, 12, 21
EVER = 999999

# id, display (1 for a percentage), buff, its name, the way in which it raises the output, the general's attribute,
# label
_OUTPUTS = [
    (1, 2, 203, "gold_income", 1, 5, "黄金产量/时"), (2, 2, 202, "food_income", 1, 5, "粮食产量/时"),
    (3, 2, 201, "wood_income", 1, 5, "木材产量/时"), (4, 2, 204, "stone_income", 1, 5, "石料产量/时"),
    (5, 2, 205, "iron_income", 1, 5, "铁矿产量/时"), (6, 2, 124, "defense_minus", 1, 3, "城防值"),
    (7, 2, 108, "pitfall_amount_plus", 3, 3, "陷阱容量"), (8, 2, 119, "hospital_amount_plus", 1, 2, "伤兵容量"),
    (9, 0, 0, "", 0, 0, "耐久"), (10, 2, 109, "help_num_plus", 3, 4, "可得帮助次数"), (11, 2, 110, "help_time_plus", 3, 4, "每次帮助减少秒数"),
    (12, 2, 111, "help_legion", 3, 4, "援军数量"), (13, 0, 0, "", 0, 0, "可研究科技等级"), (14, 2, 105, "troop_max_plus", 3, 3, "武将带兵上限"),
    (15, 0, 0, "", 0, 0, "建筑等级上限"), (16, 0, 0, "", 0, 0, "军情等级"), (17, 1, 112, "silver_reduce", 2, 0, "锻造耗银减少"),
    (18, 1, 113, "decomposition_equipment_silver_plus", 2, 0, "分解得银增加"), (19, 2, 465, "protect_gold_plus", 1, 2, "黄金保护量"),
    (20, 2, 465, "protect_food_plus", 1, 2, "粮食保护量"), (21, 2, 465, "protect_wood_plus", 1, 2, "木材保护量"),
    (22, 2, 465, "protect_stone_plus", 1, 2, "石料保护量"), (23, 2, 465, "protect_iron_plus", 1, 2, "铁矿保护量"),
    (24, 0, 0, "", 0, 0, "每日货品"), (25, 0, 0, "", 1, 0, "免费工位"), (26, 2, 134, "aggregation_legion", 3, 0, "集结兵力上限"),
    (27, 2, 135, "training_infantry_num_plus", 3, 1, "单次训练步兵"), (28, 2, 136, "training_cavalry_num_plus", 3, 1, "单次训练骑兵"),
    (29, 2, 137, "training_archer_num_plus", 3, 1, "单次训练弓兵"), (30, 2, 138, "training_siege_num_plus", 3, 1, "单次训练战车"),
    (31, 0, 139, "mercenary_amount_plus", 1, 0, "佣兵数量"), (32, 1, 120, "pitfall_train_speed", 2, 2, "陷阱制造速度"),
    (33, 2, 442, "", 3, 0, "可招募武将"),
]


def _output(id, num_type, buff, buff_name, plus, attribute, label):
    late = id > 26
    return dict(id=id, output_type=id, num_type=num_type, buff_id=buff, buff_name=buff_name, plus_type=plus,
                desc=rows.text(137000 + id - 26 if late else 110001 + id, label),
                information_title=rows.text(138000 + id - 26 if late else 111001 + id, label), need_general_attribute=attribute)


# Single prices: row id -> cost, currency, amount. Some screens use the row id, others the cost.
_SINGLE = {
    10000: (1, GEM, 10), 10002: (2, GEM, 50), 10003: (3, GEM, 200), 10004: (4, GEM, 1500), 10005: (5, GEM, 15000),
    10006: (6, GEM, 20), 10007: (7, GEM, 30), 10008: (8, GEM, 40), 10009: (9, GEM, 50), 10010: (10, GEM, 60),
    10011: (11, GEM, 70), 10012: (12, GEM, 80), 10013: (13, GEM, 90), 10014: (14, GEM, 100), 10015: (15, GEM, 120),
    10016: (16, GEM, 140), 10017: (17, GEM, 160), 10018: (18, GEM, 180), 10019: (19, HONOUR, 5000), 10020: (20, GEM, 100),
    10021: (21, GEM, 200), 10022: (22, GEM, 1500), 10023: (23, GEM, 3000), 10024: (24, GEM, 27000), 10026: (26, DARK_IRON, 500),
    10029: (29, GEM, 500), 10030: (30, ALLIANCE_HONOUR, 1000), 10301: (301, GEM, 50), 10800: (800, GEM, 200), 10900: (900, GEM, 200),
    30601: (306, GEM, 1000), 20105: (105, GEM, 500), 20106: (106, GEM, 500), 20107: (107, GEM, 200), 20110: (110, GEM, 20),
    20127: (127, GEM, 300), 60101: (601, GEM, 1000), 22063: (2063, GEM, 5),
}
# Prices that rise with the number of the purchase: cost, first row, currency, (last count, amount) ...
_LADDERS = [
    (101, 10101, GEM, [(1, 50), (2, 100), (3, 200), (4, 400), (5, 800)]),  # study slots, in order
    (308, 30801, GEM, [(1, 0), (2, 5), (3, 10), (4, 20), (5, 30), (6, 50), (7, 80), (8, 120)]),  # the mill's slots, in tens
    (4040, 40401, GEM, [(1, 10), (2, 20), (3, 30), (5, 50), (10, 80), (EVER, 100)]),  # the market's paid refreshes
    (401, 40101, GEM, [(1, 20), (2, 40), (3, 60), (5, 100), (EVER, 200)]),  # the tavern's paid refreshes
]


def _costs():
    yield from (dict(id=id, cost_id=cost, min_count=0, max_count=0, cost_type=kind, cost_num=num)
                for id, (cost, kind, num) in _SINGLE.items())
    for cost, id, kind, steps in _LADDERS:
        first = 1
        for last, num in steps:
            yield dict(id=id, cost_id=cost, min_count=first, max_count=last, cost_type=kind, cost_num=num)
            id, first = id + 1, last + 1


def _warehouse(id):
    gold = (1000 * id if id <= 10 else 10000 + 2000 * (id - 10) if id <= 20 else 30000 + 5000 * (id - 20) if id <= 30
            else 100000 + 20000 * (id - 31))
    return dict(id=id, build_id=id, gold=gold, grain=gold * 10, wood=gold * 2, iron=gold * 2 // 5, stone=gold // 5)


def write():
    rows.write("Output_type", [_output(*output) for output in _OUTPUTS])
    rows.write("Cost", sorted(_costs(), key=lambda row: row["id"]))
    rows.write("Mill", [dict(id=tier * 8 + series, item=30000 + series * 100 + tier + 1, time=time, level_min=level, level_max=50)
                        for tier, (level, time) in enumerate([(1, 1800), (18, 5400), (34, 19800),
                        (48, 72000)]) for series in range(1, 9)])
    rows.write("Library", [dict(id=i, time=time, cost=cost, rate=rate, clear_time=20) for i, (time, cost, rate) in
                           enumerate([(4, 0, 1), (8, 0, 1), (12, 0, 1), (4, 10, 2), (8, 18, 2), (12, 25, 2)], 1)])
    rows.write("Warehouse", [_warehouse(id) for id in range(1, 51)])
    rows.write("Embassy", [])
    rows.write("Hoard", [])
