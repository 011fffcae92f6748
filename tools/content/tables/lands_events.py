"""Activities with their ladders of rewards, and the two contests."""
import rows
from lands_help import rich

# id, name, date type, tab, place in the list, banner. The first letters of the name are the icon. Tab 1 is empty,
# because it is reached through a building that no place in the city allows.
_ACTIVITIES = """
1002 限时比武 1 0 1001 0      1003 联盟任务 2 0 2001 0      1007 七日目标 3 0 9999 0      1008 财神赐福 3 0 9995 0
1009 步步为营 2 0 3001 0      1010 成长基金 1 0 3002 0      1016 分享有礼 1 0 9990 0      1017 累计登录 2 0 4001 1
1018 累计充值 2 0 4002 1      1019 流寇献宝 2 0 4003 1      1021 国王战 1 0 2002 0        1022 累计消费 2 0 4004 1
1023 幸运转盘 2 0 4005 1      1025 联盟争霸 1 0 2003 0      1026 限时兑换 2 0 4006 1      1027 限时抢购 2 0 4007 1
1028 祭天大典 2 0 4008 0      1029 逐鹿中原 1 0 2004 0      1030 区服专享 2 0 4010 0      1032 射艺大会 2 0 4009 1
2001 开服登录 3 2 5002 0      2002 开服充值 3 2 5003 0      2003 开服消费 3 2 5004 0      2004 首充豪礼 3 2 5001 0
"""
_KNOWN_ICONS = {1002: 1060002, 1003: 1060003, 1007: 1060004, 1008: 1060005}

# Seven-day targets: day, goal, the place where the player can reach it, text.
_TARGETS = """
1 3 1 官府升到 3 级            1 3 2 金矿升到 3 级            1 100 7 训练 100 名步兵        1 3 3 主公升到 3 级
1 5 5 官府升到 5 级            1 1 4 招募 1 位武将            1 3 6 击败 3 级流寇            2 2 8 研究科技 2 次
3 1 19 加入一个联盟            3 10 14 帮助盟友 10 次         3 500 7 训练 500 名士兵        3 1 9 学会 1 项主公技能
4 8 1 官府升到 8 级            4 2 10 装备进阶 2 次           4 50 15 治疗 50 名伤兵         4 8 6 击败 8 级流寇
5 5 12 捐献联盟科技 5 次       5 30 16 制造 30 个陷阱     5 10 8 研究科技 10 次          5 3 18 望楼升到 3 级
6 10 1 官府升到 10 级          6 3 13 在联盟商店兑换 3 次     6 5 11 装备进阶 5 次           6 12 6 击败 12 级流寇
7 2 17 VIP 达到 2 级           7 3000 7 训练 3,000 名士兵      7 12 3 主公升到 12 级          7 15 6 击败 15 级流寇
"""
FEATURED_PIECE = 40106  # the general whose pieces are the rewards of the targets
# Further rewards of a target, by its place: an item that helps with the next target. Item, and its number on the first
# day.
_TARGET_GIFTS = {1: (20802, 3), 2: (20102, 3), 3: (23101, 2), 4: (52002, 1), 5: (20803, 2), 6: (22501, 2), 7: (20902, 3), 8: (21102, 3),
                 9: (23102, 1), 10: (30102, 4), 11: (30103, 2), 12: (20302, 3), 13: (52003, 2), 14: (20702, 2), 15: (21002, 3),
                 16: (20402, 2), 17: (23001, 1), 18: (20202, 3), 19: (21200, 1)}
# One for each day, because the calendar has room for one.
_SIGN_GIFTS = ([2, 20701, 3], [2, 20802, 2], [1, 10700, 100], [2, 20203, 2], [2, 22501, 2], [2, 52005, 1], [1, 10700, 200])
_FUND_GEMS = (500, 1000, 1500, 2000, 2500, 3000, 4000, 5000, 6000, 7000, 8000, 9500)  # total of 50000, as the fund's page says


def _words(text):
    """Splits text into columns at two or more spaces."""
    return [cell.split() for line in text.strip().splitlines() for cell in line.split("  ") if cell.strip()]


def _list(picture):
    found = []
    share = [rows.drop(3511001, [[1, 10700, 50], [2, 20701, 5]], "分享奖励")]
    first = [rows.drop(3511002, [[2, 40101, 30], [1, 10700, 200], [2, 20804, 5], [2, 22501, 5], [1, 10100, 100000]], "首充奖励")]
    for id, name, date, tab, order, banner in _words(_ACTIVITIES):
        id, days = int(id), (0, 7) if int(date) == 3 else (-1, -1)
        icon = f"activity/icon_{id}.png"
        if id in _KNOWN_ICONS: rows.sprite(_KNOWN_ICONS[id], icon)
        found.append({
            "id": id, "activity_name": rows.text(1740000 + id, name), "activity_desc": 0, "date_type": int(date),
            "open_date": days[0], "close_date": days[1], "show_open_date": -1, "show_close_date": -1, "active_same": 0,
            "type_icon": _KNOWN_ICONS.get(id) or picture(icon),
            "drop": {1016: share, 2004: first}.get(id, []), "interval": 0, "show_order": int(order),
            "banner_show": picture(f"activity/banner_{id}.png") if int(banner) else 0,
            "path_type": int(tab)})
    rows.write("Activity", found)


def _ladders():
    speedups, packs = (20801, 20901, 21101, 20701), (20101, 20201, 20301)
    rows.write("act_newbie_sign", [
        {"id": day, "drop": [rows.drop(1500000 + day, [
            [1, 10700, 20 * day], [2, speedups[day % 4] + (day // 5 if day % 4 < 3 else 0), 3], [2, packs[day % 3] + day // 4, 2],
            *([[2, 40101, 10]] if day % 7 == 0 else [])], f"开服登录第{day}日")]} for day in range(1, 15)])
    recharge, cost = [], []
    for period, (first, last) in enumerate(((1, 4), (5, 9), (10, 14)), 1):
        for step, price in enumerate((300, 600, 1280, 3280, 6480), 1):
            id = len(recharge) + 1
            drop = rows.drop(1510000 + id, [[2, 40100 + period, 5 * step], [1, 10700, price // 5], [2, 20801 + step, 5 + period],
                                            [2, 30002 + period * 100, 4 * step]], f"开服充值{price}")
            recharge.append({"id": id, "drop": [drop], "recharge_price": price, "open_date": first, "close_date": last,
                             "period": period, "desc": rows.text(510002, "活动期间累计充值达到要求，即可领取对应奖励。")})
    rows.write("act_newbie_recharge", recharge)
    for id, price in enumerate((2000, 2000, 3000, 3000, 5000), 1):
        drop = rows.drop(1520000 + id, [[2, 40105, 5 * id], [2, 20801 + id, 5], [2, 51021 + (id - 1) // 2, 3]], f"开服消费{price}")
        cost.append({"id": id, "drop": [drop], "cost_price": price, "open_date": 1, "close_date": 14, "period": 1})
    rows.write("act_newbie_cost", cost)
    rows.write("Growth_Level_reward", [
        {"id": i, "level": level, "drop": rows.drop(1410000 + i, [[1, 10700, _FUND_GEMS[i - 1]]], f"官府{level}级")}
        for i, level in enumerate((3, 5, 8, 10, 12, 14, 16, 18, 20, 25, 30, 35), 1)])
    rows.write("Growth_Number_reward", [
        {"id": i, "number": number,
         "drop": rows.drop(1400000 + i, [[2, 40105, 20] if i == 3 else [2, 20801 + min(i, 5), i]], f"基金人数{number}")}
        for i, number in enumerate((50, 400, 700, 1000, 1500, 2000, 2500, 3000), 1)])


def _server_rewards():
    edges = [1000]
    while len(edges) < 30:
        edges.append(round(edges[-1] * 1.46, -2 if edges[-1] > 2000 else -1))
    edges = [int(edge) for edge in edges] + [100000000]
    rows.write("Fail_save_reward", [
        {"id": i, "reward_type": 1 + i % 2, "level_max": 10 + i, "power_min": low, "power_max": edges[i] - 1,
         "drop": [rows.drop(440000 + i, [[1, 10200, 1000 * i], [1, 10300, 1000 * i], [2, 20901, 1 + i // 6]], "战败抚恤")],
         "language_id": rows.text(1740100, "胜败乃兵家常事，这些物资可助主公重整旗鼓。")}
        for i, low in enumerate(edges[:-1], 1)])
    times = [30, 60, 120, 180, 300, 600, 900, 1200, 1800] + [3600] * 11
    rows.write("Online_Award", [
        {"id": i, "award_count": i, "get_time": time,
         "drop": [rows.drop(430000 + i, [[1, 10700, 10 + 2 * i] if i % 2 else [2, (20801, 20901, 20201)[i // 2 % 3], 2 + i // 3]], f"在线奖励{i}")]}
        for i, time in enumerate(times, 1)])
    rows.write("Sign_Award", [
        {"id": day, "get_day": day,
         "drop": [rows.drop(431000 + day, [_SIGN_GIFTS[day - 1]], f"签到第{day}日")]}
        for day in range(1, 8)])


def _targets():
    found = []
    for id, (day, goal, jump, *text) in enumerate(_words(_TARGETS), 1):
        gift, count = _TARGET_GIFTS[int(jump)]
        drops = [rows.drop(3510000 + id * 10 + on, [[2, gift, count + count * (on - 1) // 3], [2, FEATURED_PIECE, 6],
                                                    [1, 10700, 20 * int(day) + 10 * on]], "七日目标") for on in range(1, 8)]
        found.append({"id": id, "type": int(jump), "target_value": int(goal), "target_desc": rows.text(1745000 + id, " ".join(text)),
                      "time": 43200, "drop": drops[:1], "next_target_id": id + 4 if id <= 24 else 0, "jump": int(jump),
                      "Level_min": 1, "open_time": int(day), **{f"drop_{on}": drops[on - 1] for on in range(2, 8)}})
    rows.write("target", found)


_MATCH_HELP = {374001: "采集资源即可获得积分。\n*铁矿*、*石料*积分更高，记得在结束之前把军队召回。",
               374002: "升级建筑、研究科技即可获得积分。\n用*加速道具*完成的同样计分。",
               374003: "训练士兵、制造陷阱即可获得积分。\n*兵种等级*越高，积分越多。",
               374004: "击败流寇与凶兽即可获得积分。\n*凶兽*积分尤其丰厚，快去集结盟友吧。"}
# type, action, points, rule, help page, description, picture
_KINDS = [(1, "collect_gold", "0.5", "采集黄金每单位 %{num} 分", 3, 373001, 1061001),
          (1, "collect_food", "0.5", "采集粮食每单位 %{num} 分", 3, 373001, 1061001),
          (1, "collect_wood", "1", "采集木材每单位 %{num} 分", 3, 373001, 1061001),
          (1, "collect_stone", "1.5", "采集石料每单位 %{num} 分", 3, 373001, 1061001),
          (1, "collect_iron", "2.5", "采集铁矿每单位 %{num} 分", 3, 373001, 1061001),
          (2, "kill_mob", "100", "击败流寇，每级 %{num} 分", 6, 373002, 1061004),
          (2, "kill_boss", "2000", "击败凶兽，每级 %{num} 分", 6, 373002, 1061004),
          (3, "increase_power", "1", "战力每提升一点 %{num} 分", 3, 373003, 0),
          (4, "building_upgrade", "2", "建筑战力每提升一点 %{num} 分", 4, 373004, 1061002),
          (4, "science_research", "2", "科技战力每提升一点 %{num} 分", 4, 373004, 1061002),
          (5, "soldier_training", "2", "士兵战力每提升一点 %{num} 分", 5, 373005, 1061003),
          (5, "trap_building", "2", "陷阱战力每提升一点 %{num} 分", 5, 373005, 1061003),
          (9, "kill_soldier", "5", "击杀敌军，每点战力 %{num} 分", 7, 373009, 0),
          (10, "kill_soldier", "5", "击杀敌军，每点战力 %{num} 分", 7, 373010, 0),
          (11, "kill_soldier", "5", "击杀敌军，每点战力 %{num} 分", 7, 373011, 0)]
_KIND_NAMES = {373001: "采集资源", 373002: "讨伐流寇", 373003: "提升战力", 373004: "建造与研究", 373005: "训练军队", 373009: "消灭敌军",
               373010: "诸侯争锋", 373011: "天下争锋"}


def _match():
    for id in range(1061001, 1061005): rows.sprite(id, f"activity/match_{id % 10}.png")  # the alliance's contests use them too
    for id, text in _MATCH_HELP.items():
        rows.text(id, rich(text))
    for id, text in _KIND_NAMES.items():
        rows.text(id, text)
    matches = [(1, 1, 1), (2, 4, 14), (3, 5, 27), (4, 2, 40), (5, 4, 53), (6, 2, 53), (7, 1, 53)]
    look = {1: 1, 4: 2, 5: 3, 2: 4}
    rows.write("Time_Limit_Match", [
        {"id": id, "match_type": [kind], "time": 1, "drop_id": list(range(first, first + 3)),
         "rank_drop_id": list(range(first + 3, first + 13)), "match_show": 1061000 + look[kind], "help_desc": 374000 + look[kind]}
        for id, kind, first in matches])
    rows.write("Time_Limit_Match_Type", [
        {"id": id, "type": kind, "name": name, "point": point, "language_id": rows.text(370000 + min(id, 13), rule),
         "help_type": page, "type_desc": about, "match_show": shown}
        for id, (kind, name, point, rule, page, about, shown) in enumerate(_KINDS, 1)])
    brackets = [(901 + i, 3, low, high) for i, (low, high) in enumerate([(n, n) for n in range(1, 10)] + [(10, 50)])]
    for group in range(5):
        spans = [(1, 500, 9999), (1, 10000, 99999), (1, 100000, 99999999)]
        spans += [(2, n, n) for n in range(1, 10)] + [(2, 10, 20)]
        brackets += [(group * 13 + i, *span) for i, span in enumerate(spans, 1)]
    rows.write("Time_Limit_Match_Point_drop", [
        {"id": id, "type": kind, "min_point": low, "max_point": high,
         "drop": rows.drop(710000 + i, [[2, rows.need_item(52400 + i), 1]], "限时比武")}
        for i, (id, kind, low, high) in enumerate(brackets, 1)])


# From the third row on: event, minimum, maximum, number of times, weight, value type, name.
_SHOOT = """
1 10 20 - 1 2 角度|2 10 20 - 1 2 力道|3 -2000 -1000 - 3 1 逆风|3 0 0 - 3 1 无风|3 1000 2000 - 6 1 顺风|4 0 0 1 1 1 靶心
5 1000 1000 - 1 1 晋国优势|5 1000 1000 - 0 1 楚国优势|5 1000 1000 - 0 1 秦国优势|5 1000 1000 - 0 1 齐燕优势
6 0 0 - 1000 1 从容出箭|6 2800 3000 - 300 1 百步穿杨|6 2500 2700 - 300 1 箭无虚发|6 2200 2400 - 500 1 弓如满月
6 1900 2100 - 500 1 凝神静气|6 1500 1700 - 600 1 手稳如山|6 1200 1400 - 600 1 目光如炬|6 900 1100 - 700 1 趁手良弓
6 600 800 - 700 1 众人喝彩|6 -2800 -3000 - 600 1 弓弦崩断|6 -2500 -2700 - 600 1 脚下一滑|6 -2200 -2400 - 700 1 飞沙迷眼
6 -1900 -2100 - 700 1 飞鸟惊心|6 -1500 -1700 - 800 1 箭羽松脱|6 -1200 -1400 - 800 1 手心出汗|6 -900 -1100 - 800 1 烈日晃眼
6 -600 -800 - 800 1 心有旁骛|7 0 0 1000 1 2 总分
"""


def _archery():
    lines = [cell.split() for line in _SHOOT.strip().splitlines() for cell in line.split("|")]
    rows.write("Shoot", [
        {"id": id, "event_id": int(event), "desc": rows.text(720000 + id, name), "min_value": int(low), "max_value": int(high),
         "value_times": "" if times == "-" else times, "event_weight": int(weight), "value_type": int(kind)}
        for id, (event, low, high, times, weight, kind, name) in enumerate(lines, 1)])


def write(picture):
    _list(picture)
    _ladders()
    _server_rewards()
    _targets()
    _match()
    _archery()
