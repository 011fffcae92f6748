"""Alliances: technology, shop, flags, territory, contests and weekly tasks."""
import rows

ALLIANCE_HONOUR, HONOUR = 12, 8

# Technologies: tab, kind, number of stars (of all technologies) that unlocks it, name, buff, effect, increase for each
# star, steps. Values of buffs that count in per cent are per ten thousand.
SCIENCE = [
    (1, 11, 0, "招贤纳士", 443, "联盟成员上限增加", 1, 12), (1, 12, 0, "同舟共济", 444, "每次联盟帮助减少的秒数增加", 5, 15), (1, 13, 3, "广积粮", 465, "仓库保护量提升", 300, 15),
    (1, 14, 6, "输财助边", 450, "每日存入联盟仓库的上限提升", 300, 15), (1, 15, 9, "高筑墙", 451, "可建造的联盟要塞增加", 0.5, 12), (1, 16, 12, "鲁班遗法", 448, "联盟建筑的建造速度提升", 300, 15),
    (2, 21, 20, "开山辟矿", 447, "联盟矿场采集速度提升", 200, 15), (2, 22, 24, "驰道", 446, "联盟领地内行军速度提升", 200, 15), (2, 23, 28, "务农", 202, "粮食产量提升", 100, 15),
    (2, 24, 32, "通商", 203, "黄金产量提升", 100, 15), (2, 30, 36, "烽燧", 452, "可建造的联盟箭塔增加", 1 / 3, 6), (2, 26, 40, "营造", 106, "建造速度提升", 100, 15),
    (2, 27, 44, "劝学", 107, "研究速度提升", 100, 15), (3, 31, 60, "武卒", 306, "步兵攻击提升", 100, 15), (3, 32, 65, "胡骑", 309, "骑兵攻击提升", 100, 15),
    (3, 33, 70, "劲弩", 312, "弓兵攻击提升", 100, 15), (3, 34, 75, "革车", 315, "战车攻击提升", 100, 15), (3, 35, 80, "重甲", 304, "步兵防御提升", 100, 15),
    (3, 36, 85, "马铠", 307, "骑兵防御提升", 100, 15), (3, 37, 90, "皮弁", 310, "弓兵防御提升", 100, 15), (3, 38, 95, "戎辂", 313, "战车防御提升", 100, 15),
    (3, 39, 110, "合兵", 134, "集结兵力上限增加", 500, 15),
]


def science():
    for tab, kind, opens, name, buff, effect, rise, steps in SCIENCE:
        path = f"alliance/science/{tab}{kind}"
        icon = rows.sprite(1415000 + tab * 100 + kind, path + ".png")
        text = rows.text(1460000 + tab * 100 + kind, name), rows.text(1461000 + tab * 100 + kind, effect + "。")
        for step in range(1, steps + 1):
            shown, star = (step + 2) // 3, (step - 1) % 3 + 1
            value = int(rise * step + 1e-9)
            yield dict(
                id=int(f"{tab}{kind}{step:02}"), name=text[0], description=text[1], level_type=tab, open_task=opens, science_type=kind, button1_cost_id=[],
                button2_cost_id=[], button3_cost_id=[], buff=[[buff, value]], buff_num_type=1 if rise >= 100 and buff != 134 else 2, buff_num=value,
                next_buff_num=int(rise * min(step + 1, steps) + 1e-9), alliance_science_drop=0, star=star, max_star=3, level=step, show_lv=shown, max_level=steps,
                levelup_exp=50000 * tab * shown, button1_drop=[], button2_drop=[], button3_drop=[], button1_honor=300, button2_honor=600, button3_honor=2000,
                button1_exp=60, button2_exp=120, button3_exp=500, up_time=3600 * shown * tab if star == 3 else 0, icon_img=icon)


# Goods: id, cost of stocking one, price in tens of honour. A member's cost has the id that is lower by a hundred.
GOODS = """20701 2235 10|20702 2201 100|20806 2203 800|20906 2205 800|21006 2207 600|21106 2209 800|21200 2210 100|21300 2211 600|21400 2244 300|21500 2212 50|21600 2213 100
21701 2214 50|21702 2215 80|21802 2216 100|21803 2217 250|21804 2218 600|21900 2219 200|22001 2220 100|22002 2221 250|22101 2222 100|22102 2223 250|22201 2224 100|22202 2225 250
22300 2226 150|22401 2227 100|22402 2228 250|22403 2229 60|22404 2230 60|22405 2231 60|22406 2232 60|22407 2233 60|23601 2234 1000
40100 2240 60|40055 2241 80|40005 2242 60|51005 2243 2000|61097 2245 400|61050 2246 400"""


def shop():
    for entry in GOODS.replace("\n", "|").split("|"):
        item, cost, price = map(int, entry.split())
        yield dict(id=rows.need_item(item), item_id=item, alliance_cost=rows.cost(cost, [[ALLIANCE_HONOUR, price, 0, 0]]),
                   player_cost=rows.cost(cost - 100, [[HONOUR, price, 0, 0]]), count=1)


def flags():
    for i in range(1, 13):
        path = f"alliance/flag/{i:02}"
        yield dict(id=1000 + i, type=1, res_flag=rows.sprite(1019000 + i, path + ".png"))


# Weekly tasks: camp (0 for all), step, text, kind, number.
QUESTS = [(0, 1, 640001, 1, 25), (0, 2, 640002, 2, 2000), (1, 3, 640003, 3, 2001), (2, 3, 640004, 3, 2002), (3, 3, 640005, 3, 2003), (0, 4, 640006, 4, 10), (0, 5, 640007, 5, 15),
          (0, 6, 640008, 6, 20), (0, 7, 640009, 7, 10), (1, 8, 640010, 3, 2004), (2, 8, 640011, 3, 2004), (3, 8, 640012, 3, 2004), (0, 9, 640013, 4, 15), (0, 10, 640014, 5, 20),
          (0, 11, 640015, 6, 25), (0, 12, 640016, 7, 15), (0, 13, 640016, 7, 15)]
CITIES = {2001: "大梁", 2002: "宛城", 2003: "上党", 2004: "定陶"}
QUEST_TEXTS = {1: "击败流寇%{num}次", 2: "在城战中击败%{num}名敌军", 4: "参与集结进攻%{num}次", 5: "攻打据点%{num}次", 6: "为盟友驻守%{num}次", 7: "攻破敌方城池%{num}次"}


def quests():
    for id, (camp, step, text, kind, number) in enumerate(QUESTS, 1):
        reward = 1532000 + min(id, 16)
        gift = [[1, 10800, 500 + 100 * min(id, 16)], [1, 12000, 50 * min(id, 16)], [2, 20702, 2 + min(id, 16) // 4]]
        words = f"为本阵营夺取{CITIES[number]}" if kind == 3 else QUEST_TEXTS[kind]
        yield dict(id=id, country_id=camp, step_id=step, name=rows.text(text, words), alliance_quest_type=kind, num_value=number,
                   alliance_quest_reward=rows.drop(reward, gift, "每周战事任务"))


def places():
    forts, towers = (0, 11502, 11504, 11506, 11508, 11510), (0, 0, 0, 0, 23003, 23006)
    order = "一二三四五六"
    for first, element, needs, name, tech, effect in ((1, 101, forts, "要塞", "高筑墙", "在周围划出联盟领地。盟友在领地内行军与采集都更快。"),
                                                      (7, 201, towers, "箭塔", "烽燧", "自动射击领地内的敌军。")):
        for i, need in enumerate(needs):
            steps = need % 100
            says = f"联盟科技「{tech}」达到{(steps + 2) // 3}级{(steps - 1) % 3 + 1}星后开放第{order[i]}座{name}" if need else f"第{order[i]}座{name}，随时可以建造"
            yield dict(id=first + i, element_id=element, count=i + 1, need_alliance_science=need, open_condition=rows.text(176000 + first + i, says),
                       description=rows.text(176100 + first + i, effect))
    for i, (name, effect) in enumerate((("联盟金矿", "盟友可在此采集黄金，取之不尽。"), ("联盟农场", "盟友可在此采集粮食，取之不尽。"), ("联盟林场", "盟友可在此采集木材，取之不尽。"),
                                        ("联盟石场", "盟友可在此采集石料，取之不尽。"), ("联盟铁矿", "盟友可在此采集铁矿，取之不尽。"), ("联盟仓库", "盟友可将资源存入仓库，不会被掠夺。"))):
        yield dict(id=13 + i, element_id=301 + 100 * i, count=1, need_alliance_science=0, open_condition=rows.text(176017 + i, f"建成要塞后，可在领地内建造{name}"),
                   description=rows.text(176117 + i, effect))


def contests():
    """The four contests. Each has three rewards for points and three for ranks; the reward boxes are separate items."""
    helps = ("为联盟科技捐献，即可为联盟赢得积分。积分越高，奖励越厚。", "戎狄入侵之时，守住联盟要塞即可赢得积分。", "攻占并守住据点，时间越久，积分越多。", "夺取和氏璧并带回城中，即可为联盟赢得积分。")
    for i, (kind, time, picture) in enumerate(((1, 2, 1061001), (3, 1, 1061003), (4, 1, 1061004), (2, 1, 1061004))):
        first = {1: 1, 2: 11, 3: 21, 4: 31}[kind]
        yield dict(id=i + 1, match_type=[kind], time=time, drop_id=[first, first + 1, first + 2], rank_drop_id=[first + 3, first + 4, first + 5],
                   match_show=picture, help_desc=rows.text(375001 + i, helps[i]))


def contest_rewards():
    steps = [(1, 20000, 49999, 50000), (1, 50000, 99999, 50000), (1, 100000, 99999999, 100000), (2, 1, 1, 500000), (2, 2, 2, 300000), (2, 3, 3, 200000)]
    for block in range(4):
        for i, (type, low, high, honour) in enumerate(steps):
            step = block * 6 + i
            yield dict(id=block * 10 + i + 1, type=type, min_point=low, max_point=high, Alliance_honor_drop=honour,
                       drop=rows.drop(730001 + step, [[2, 52301 + step, 1], [1, 10800, honour // 100]], "联盟竞赛奖励"))


def leader_gifts():
    counts = {1: (3, 3, 3), 2: (2, 3, 4), 3: (1, 4, 4), 4: (1, 3, 3), 5: (1, 2, 2)}
    gifts = [(rank, 52106 + i, count) for rank, row in counts.items() for i, count in enumerate(row)]
    return [dict(id=id, rank=rank, item_id=item, max_count=count) for id, (rank, item, count) in enumerate(gifts, 1)]


KINDS = (("alliance_devote", 1, "联盟捐献"), ("treasure_fight", 1, "争夺和氏璧"), ("yellow_turbans", 1, "戎狄入侵"), ("judian_fight", 5, "争夺据点"))

for empty in ("Alliance", "Alliance_build", "Alliance_starting"): rows.write(empty, [])
rows.write("Alliance_science", sorted(science(), key=lambda row: row["id"]))
rows.write("Alliance_shop", list(shop()))
rows.write("Alliance_flag", list(flags()))
rows.write("Alliance_quest", list(quests()))
rows.write("Alliance_build_description", list(places()))
rows.write("Alliance_Match", list(contests()))
rows.write("Alliance_Match_Point_drop", [{key: row[key] for key in ("id", "type", "min_point", "max_point", "drop", "Alliance_honor_drop")} for row in contest_rewards()])
rows.write("Alliance_Match_chest_drop", leader_gifts())
rows.write("Alliance_Match_Type", [dict(id=id, type=id, name=name, point=point, language_id=rows.text(371000 + id, text), settings=[])
                                   for id, (name, point, text) in enumerate(KINDS, 1)])
for chest in (1, 2, 3):
    rows.drop(1310000 + chest, [[1, 10100, 5000 * chest], [1, 10200, 5000 * chest], [2, 20701, chest]], "联盟捐献宝箱")
