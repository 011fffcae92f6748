"""Main and daily tasks, VIP levels, and the advisor's targets and hints. Reads Build.json, Science.json and
Master.json, because the main tasks follow the conditions of the main building. Run this after the buildings' script.
"""
import json
import math
import os

import rows
from city_troops import SOLDIER_LEVELS

GOLD, FOOD, GEMS, LORD_EXP = 10100, 10200, 10700, 11000
BUILD, TRAIN, RIDE, HUNT, RESEARCH, MUSTER, POST, SECOND = 1, *range(21, 28)  # kinds of main tasks

# Kind of building: name, text of its first task, text of the later ones.
BUILDINGS = {
    1: ("官府", "", "官府是一城之本。官府愈高，可建的营房、可练的兵种便愈多。"), 2: ("城墙", "", "列国虎视，无一夜可以安枕。把城墙再加高几尺，百姓才睡得踏实。"),
    3: ("工坊", "守城不能只靠士卒。建一座工坊，打造滚木礌石。", "扩建工坊，陷阱造得更快、更精。"),
    4: ("步兵营", "乱世无兵，则城不可守。先在城内建起一座步兵营。", "营房愈高，步兵便愈多、愈精。"), 5: ("弓兵营", "骑兵来去如风，唯有强弓硬弩可制。", "扩建弓兵营，让箭雨更密一些。"),
    6: ("骑兵营", "赵武灵王胡服骑射，方有横行北地的铁骑。我们也该有自己的骑兵了。", "扩建骑兵营，可操练更精锐的骑兵。"), 7: ("战车营", "千乘之国，不可无车。建一座战车营，破阵运粮都用得上。", "扩建战车营，打造更坚固的战车。"),
    8: ("仓库", "城若有失，仓中之物不会被掠走。趁早建起仓库。", "存粮渐丰，仓库也该扩建了。"), 9: ("铁匠铺", "宝剑锋从磨砺出。建一座铁匠铺，为武将锻造兵刃。", "扩建铁匠铺，锻造可省下不少白银。"),
    10: ("学宫", "稷下学宫天下闻名。我们也建一座学宫，广纳百家之士。", "扩建学宫，便可研习更深的学问。"), 11: ("驿馆", "独木难支大厦。建一座驿馆，盟友的援手才到得了。", "扩建驿馆，可容更多援军。"),
    12: ("望楼", "敌军已到城下才知道，就太迟了。建一座望楼，看清来敌。", "望楼愈高，军情愈明。"), 14: ("酒馆", "市井之中多豪杰。建一座酒馆，静候贤才上门。", "酒馆愈大，慕名而来的名将愈多。"),
    16: ("金矿", "招兵买马，处处用钱。在城外开一座金矿。", "扩建金矿，财源便更广。"), 21: ("伐木场", "城池日渐宏伟，需要木材了。在城外建一座伐木场。", "扩建伐木场，多采些木材。"), 26: ("农田", "民以食为天，兵以粮为先。在城外开垦一片农田。", "扩建农田，才养得起更多兵马。"),
    31: ("采石场", "城池再高，便离不开石料了。在城外建一座采石场。", "扩建采石场，多采些石料。"), 36: ("铁矿场", "雄城坚壁，无铁不成。在城外建一座铁矿场。", "扩建铁矿场，多炼些铁。"),
    41: ("校场", "兵在精，更在编练。建一座校场，为武将配上士兵。", "扩建校场，每名武将便能多带些士兵。"), 42: ("医馆", "伤兵若得救治，便是身经百战的老兵。建一座医馆。", "扩建医馆，能救治更多伤兵。"),
    43: ("战争大厅", "与盟友合兵一处，方可图大事。建一座战争大厅。", "扩建战争大厅，可集结更多兵力。"),
    44: ("佣兵营", "四方义士慕名而来。建一座佣兵营，让他们有处落脚。", "扩建佣兵营，可壮声威。"), 45: ("集市", "南来北往的商队就要进城。辟一处集市，时有便宜货色。", ""),
    46: ("磨坊", "锻造所需的材料，都要细细加工。在城中建一座磨坊。", ""), 47: ("演武场", "天下武将，谁是敌手？搭起演武场，与各地武将单挑比试。", ""), 48: ("神坛", "名将可以封神。在城中筑一座神坛，静候其时。", ""),
}
FOUNDED = (1, 2, 4, 8, 14, 16, 26, 41)  # the kinds that a new city already has: no task asks for their construction
# Main tasks besides the buildings for each level of the main building: first constructions as soon as they are
# possible, and other things to do. (kind, number, building of the troops)
AFTER = {
    2: [("build", 26002), ("build", 16002), ("build", 4002), ("train", 30, 4001), ("build", 41002), ("muster", 160), ("hunt", 1), ("build", 10001),
        ("research", 101), ("train", 60, 4001), ("second", 50), ("build", 8002), ("post", 26001), ("build", 14002)],
    3: [("build", 6001), ("ride", 30, 6001), ("hunt", 2), ("build", 5001), ("build", 42001), ("research", 8401)],
    4: [("build", 12001), ("build", 11001), ("train", 60, 4001), ("hunt", 3), ("research", 201)],
    5: [("hunt", 5), ("build", 3001), ("ride", 80, 6001)], 6: [("build", 7001), ("build", 43001), ("build", 45001), ("research", 8501)],
    7: [("build", 9001), ("build", 46001), ("build", 4007), ("train", 300, 4001)], 8: [("build", 48001), ("hunt", 10), ("research", 301)],
    9: [("ride", 200, 6001), ("research", 102), ("second", 300)],
    10: [("build", 21001), ("build", 44001), ("build", 41010), ("build", 4010), ("train", 600, 4001), ("hunt", 13)], 11: [("research", 503)],
    12: [("build", 47001), ("train", 300, 4001), ("research", 903)], 13: [("hunt", 15), ("research", 1303)], 14: [("research", 1701)],
    16: [("build", 41016), ("build", 4015), ("train", 300, 4001), ("hunt", 17)], 19: [("hunt", 18)],
    20: [("build", 31001)], 35: [("build", 36001)],
}
SCIENCES = {1: "军团编制", 2: "初级步兵攻击", 3: "初级骑兵攻击", 5: "初级战车攻击", 9: "初级战车防御", 13: "初级战车生命", 17: "增设副将", 84: "初级建造速度", 85: "初级研究速度"}
DEPUTY = "战车之学研得深了，便可「增设副将」。"
PURPOSES = {102: "研成之后，又可多出一路人马：第三军。", 1701: "研成之后，每支军团都能多带一名武将。"} | {kind * 100 + level: DEPUTY for kind in (5, 9, 13) for level in (1, 2, 3)}

DAILY = [  # name, objective with the number, words, numbers by stars
    ("操练士卒", "训练{}名士兵", "在城中的兵营点「训练」，再练一批士卒。", (50, 100, 200, 400, 800)), ("讨伐流寇", "击败{}伙流寇", "出城后点「讨伐」，便能寻到为患的流寇。", (1, 2, 3, 5, 8)),
    ("采集物资", "采集{:,}资源", "出城占一处矿田，派兵前去采集。", (5000, 20000, 50000, 200000, 500000)), ("救死扶伤", "治疗{}名伤兵", "伤兵都在医馆，点「治疗」便能归队。", (20, 50, 100, 200, 500)),
    ("布设陷阱", "制造{}个陷阱", "官府五级便可建工坊。在工坊点「制造」，打造滚木礌石。", (5, 10, 20, 40, 80)), ("援手盟友", "帮助盟友{}次", "点「联盟」，在「联盟帮助」中助盟友一臂之力。", (2, 5, 10, 15, 20)),
    ("收取产出", "收取资源{}次", "田矿上冒出气泡时，轻点即收。", (2, 3, 5, 8, 10)), ("联盟捐献", "为联盟科技捐献{}次", "点「联盟」，在「联盟科技」中捐献。", (1, 2, 3, 5, 8)),
]

# Rewards of a daily task with one star, from a level of the main building on: gold and food, experience.
DAILY_GIFTS = {1: (5000, 100), 8: (8000, 500), 12: (20000, 2000), 16: (50000, 5000), 20: (100000, 10000), 25: (350000, 25000),
               30: (1000000, 60000), 35: (3000000, 120000), 40: (10000000, 250000), 45: (30000000, 500000)}

_tasks, _texts = [], {}


def text(words):
    """Returns the same id for the same text."""
    return rows.text(_texts.setdefault(words, 1450001 + len(_texts)), words)


def task(id, kind, name, objective, words, gifts, *, number=0, target=0, action=0, stars=0):
    """The task window shows no objective, so the description begins with it."""
    _tasks.append(dict(id=id, mission_name=text(name), mission_objectives=text(objective), mission_type=kind, next_mission_id=0, min_level=1, max_level=50, star_level=stars,
                       probability=1000, probability_yb=1000, drop=gifts, mission_number=number, mission_target=target,
                       mission_target2=action, description=text(f"{objective}。{words}")))


def experience():
    """The experience of each main task: the first two tasks raise the lord by a level, and every second level needs one
    task more."""
    needed = [row["exp"] for row in table("Master").values()]
    for level, (held, need) in enumerate(zip(needed, needed[1:])):
        tasks = 2 + level // 2
        yield from [math.ceil((need - held) / tasks / 10) * 10] * tasks


def reward(step, hall, experience):
    """Resources for the next step. They grow with the main building, and include each resource from the time when it is
    needed. Every fifth task adds gems."""
    worth = int(3000 * 1.25 ** hall) // 100 * 100
    gift = [[1, GOLD, worth], [1, FOOD, worth], [1, LORD_EXP, experience]]
    if hall >= 10: gift.append([1, 10300, worth // 2])
    if hall >= 20: gift.append([1, 10400, worth // 3])
    if hall >= 35: gift.append([1, 10500, worth // 5])
    return gift + ([[1, GEMS, 20 + 5 * hall]] if step % 5 == 0 else [[2, 20801 + min(hall // 3, 4), 2]])


def table(name): return {row["id"]: row for row in json.load(open(os.path.join(rows.ROOT, f"res/data/{name}.json"), encoding="utf8"))}


def main_line(top=50):
    build, science = table("Build"), table("Science")
    done, learnt, hall = dict.fromkeys(FOUNDED, 1), {0}, 1  # reached levels, by kind
    gains = experience()

    def add(kind, name, *rest, **more):
        id = 1001 + len(_tasks)
        gift = rows.drop(3440000 + id, reward(len(_tasks) + 1, hall, next(gains)), name)
        task(id, kind, name, *rest, [gift], **more)

    def raise_to(target):
        kind, level = divmod(target, 1000)
        if done.get(kind, 0) >= level: return
        # A long series of levels is split once, in the middle.
        reached = done.get(kind, 0)
        for step in sorted({level} | ({(reached + level + 1) // 2} if level - reached > 2 else set())):
            name, first, later = BUILDINGS[kind]
            words = ("修建" + name, f"建造{name}", first) if step == 1 else ("扩建" + name, f"{name}达到{step}级", later)
            add(BUILD, *words, number=kind * 1000 + step, target=kind * 1000 + step)
        done[kind] = level

    def research(target):
        """Adds the task after the research that it needs, and after the institute for that research."""
        if target in learnt: return
        for needed in science[target]["condition_science"]: research(needed)
        raise_to(10000 + science[target]["build_level"])
        kind, level = divmod(target, 100)
        objective = f"研究{SCIENCES[kind]}" + (f"到{level}级" if level > 1 else "")
        add(RESEARCH, "研究科技", objective, PURPOSES.get(target, "学宫已备好简册。一经研成，全城永久受益。"), number=target, action=900004)
        learnt.add(target)

    def do(what, number, camp=0):
        if what == "build": raise_to(number)
        if what == "train": add(TRAIN, "训练步兵", f"训练{number}名步兵", "兵力不足，何以自保？去步兵营操练一批士卒。", number=number, target=camp, action=900001)
        if what == "ride": add(RIDE, "训练骑兵", f"训练{number}名骑兵", "骑兵迅捷，最宜讨伐流寇。去骑兵营操练一批。", number=number, target=camp, action=900002)
        if what == "hunt":
            words = "城外流寇劫掠乡里。点齐兵马，出城讨贼。" if number < 10 else "此地流寇人多势众。先到校场，为武将换上最精锐的士兵，再出城讨贼。"
            add(HUNT, "讨伐流寇", f"击败{number}级流寇", words, number=number, action=900003)
        if what == "research": research(number)
        if what == "muster":
            add(MUSTER, "整编军团", f"军团达到{number}名士兵", "营中还有预备兵。到校场打开军团，点「补兵」补满，再去讨贼。", number=number, target=41001)
        if what == "second":
            words = "军团编制已经研成，可以多出一路人马。到校场点开第二军，选好武将，再拖动圆钮编入士兵。" if number < 100 else "第二军兵力单薄，难当一面。到校场点开第二军，多编入些士兵。"
            add(SECOND, "两军并进", f"第二军达到{number}名士兵", words, number=number, target=41001)
        if what == "post":
            name = BUILDINGS[number // 1000][0]
            add(POST, "知人善任", f"派武将驻守{name}", f"酒馆请来的良将，莫让他们闲着。派一位驻守{name}，产出更多。", target=number)

    for level in range(2, top + 1):
        for target in build[1000 + level]["pre_build_id"]: raise_to(target)
        raise_to(1000 + level)
        hall = level
        for wanted in AFTER.get(level, ()): do(*wanted)
    for row, following in zip(_tasks, _tasks[1:]): row["next_mission_id"] = following["id"]


def daily():
    for kind, (name, objective, words, numbers) in enumerate(DAILY):
        for stars, number in enumerate(numbers, 1):
            id, gifts, levels = 5001 + kind * 10 + stars, [], [*DAILY_GIFTS, 1000]
            for band, (level, end) in enumerate(zip(levels, levels[1:])):
                goods, experience = DAILY_GIFTS[level]
                gift = [[1, GOLD, goods * stars * stars], [1, FOOD, goods * stars * stars], [1, LORD_EXP, experience * stars], [1, GEMS, 5 * stars]]
                gifts.append(rows.drop(3440000 + 1000 * band + id, gift, name, levels=(level, end - 1)))
            task(id, 2 + kind, name, objective.format(number), words, gifts, number=number, stars=stars)


# VIP privileges: kind of number (1 for per ten thousand), name, values from the first level with the privilege.
PRIVILEGES = {
    1: (2, "建造免费完成（分钟）", {1: 6, 2: 7, 3: 9, 4: 11, 5: 13, 6: 15, 7: 18, 8: 21, 9: 25, 10: 30, 11: 40, 12: 60}),
    2: (1, "资源产量", {level: 200 + 200 * level for level in range(1, 13)}), 3: (1, "建造速度", {level: 500 * (level - 1) for level in range(2, 13)}),
    4: (1, "采集速度", {2: 1000, 3: 1200, 4: 1400, 5: 1700, 6: 2000, 7: 2400, 8: 2800, 9: 3300, 10: 3800, 11: 4400, 12: 5000}),
    5: (1, "训练速度", {level: 500 * (level - 3) for level in range(4, 13)}), 6: (1, "研究速度", {level: 500 * (level - 4) for level in range(5, 13)}),
    7: (1, "治疗速度", {level: 1000 * (level - 4) for level in range(5, 13)}), 8: (1, "全军攻击", {level: 300 * (level - 5) for level in range(6, 13)}),
    9: (1, "全军防御", {level: 300 * (level - 6) for level in range(7, 13)}), 10: (1, "武将带兵上限", {level: 200 * (level - 7) for level in range(8, 13)}),
    11: (2, "军团数量", {level: 1 if level < 8 else 2 if level < 11 else 3 for level in range(5, 13)}),
}


def privileges():
    for level in range(1, 13):
        for kind, (shown, name, values) in PRIVILEGES.items():
            if level not in values: continue
            if kind <= 4: icon, path = 1010077 + kind, f"buff/{1010077 + kind}"
            else: icon, path = 1414000 + kind, f"vip/{kind}"
            yield dict(vip_lv=level, num_type=shown, buff_num=values[level], privilege_type=kind, icon=rows.sprite(icon, path + ".png"), buff_desc=rows.text(350000 + kind, name))


def sign_in():
    for level in range(1, 13):
        for active in (0, 1):
            for day in range(1, 8):
                yield dict(vip_level=level, if_vip_actived=active, continue_sign_days=day, vipexp=10 * (level + 1 + day + active))


SCORES = {1: (360, 420, 500, 600, 720, 800, 850, 900, 1100, 1400, 1500, 1700), 2: (21200, 24200, 27600, 31300, 35300, 38900, 43500, 49900, 56400, 63900, 72100, 81600),
          3: (7000, 8000, 10000, 15000, 20000, 22000, 24000, 25000, 40000, 50000, 55000, 63000),
          4: (13860, 16170, 19250, 30360, 36432, 40480, 43010, 45540, 55660, 70840, 99000, 112200)}
SCORES[5] = SCORES[2]
POWERS = (302718, 462586, 504498, 561919, 636756, 731060, 851355, 996418, 1168664, 1370586, 1604751, 1883581)

# The advisor's targets for each group: kind of target, its object by the main building's level, its amount, and the
# advisor's text. The advisor names the first target of a column that isn't reached. A `gear` is a series of equipment
# that the leaders of the tribes wear.
BUILT, TROOPS, HIRED, GEAR, STARS, LEARNT, CHOSEN = range(1, 8)
SCENTS, ARMOURS = (30016, 30017), (20001, 20002)


def finer(gear): return lambda level: gear[level >= 15]
def soldier(arm): return lambda level: 10000 * arm + sum(need <= level - 2 for need in SOLDIER_LEVELS)
def stars(level): return 1 + (level - 9) % 6 // 2
def lessons(most): return lambda level: min(1 + (level - 9) // 2, most)


FARMS = (BUILT, 26, int)
SCENT = "率领山贼与水匪的首领佩有香囊木簪，击败他们便可取来。佩戴者驻守农田，粮食增产。"
FORGED_SCENT = "铁匠铺可为香囊木簪进阶。星级愈高，农田增产愈多。"
HINTS = {
    1: [(BUILT, 41, int, None), (TROOPS, 0, 0, None), (HIRED, 50, 1, "李牧善于统兵，请他出山，军力必增。"),
        (LEARNT, 2, lessons(5), "研习步兵攻击，同样的兵力也更能打。"), (CHOSEN, 1, lessons(5), "主公天赋中的带兵上限，学满为上。")],
    2: [(*FARMS, "农田该扩建了，粮草是养兵的根本。"), (HIRED, 61, 1, "李悝尽地力之教，派他驻守农田再合适不过。"), (GEAR, finer(SCENTS), 1, SCENT),
        (STARS, finer(SCENTS), stars, FORGED_SCENT), (LEARNT, 87, lessons(5), "研究粮食产量，田不加亩而粮自增。"),
        (CHOSEN, 51, lessons(5), "主公天赋可提升全城粮食产量。")],
    3: [(BUILT, 4, int, "步兵营再升几级，便能练出更精锐的步兵。"), (TROOPS, soldier(1), lambda level: 50 * level, "营中还缺精兵。去步兵营操练一批，补入军团。"),
        (HIRED, 106, 1, "廉颇老当益壮，请他领军，战力倍增。"), (GEAR, finer(ARMOURS), 1, "率领流寇与盐枭的首领身披甲胄，击败他们便可取来，给武将穿上。"),
        (STARS, finer(ARMOURS), stars, "好甲还须百炼。去铁匠铺为武将的甲胄进阶。"), (LEARNT, 6, lessons(5), "研习步兵防御，少折一个老兵便是多得一个。"),
        (CHOSEN, 2, lessons(5), "主公天赋中的步兵攻击，立竿见影。")],
    4: [(BUILT, 7, int, "战车负重最多，采集运粮都靠它。"), (TROOPS, soldier(4), lambda level: 20 * level, "一辆战车比两名步兵装得还多。去战车营操练一批，专司运粮。"),
        (HIRED, 58, 1, "蔺相如处事周全，由他押运可保无虞。"), (LEARNT, 17, lessons(4), "研究增设副将，多一队人马同行，便多装几车粮。"), (CHOSEN, 13, lessons(5), "主公天赋可提升部队负重。")],
    5: [(*FARMS, "要想富，先垦田。农田再扩建一些吧。"), (HIRED, 62, 1, "西门豹治水有方，请他来，旱涝保收。"), (GEAR, finer(SCENTS), 1, SCENT),
        (STARS, finer(SCENTS), stars, FORGED_SCENT), (LEARNT, 87, lessons(5), "研究粮食产量，仓廪实而知礼节。"),
        (CHOSEN, 51, lessons(5), "主公天赋可提升全城粮食产量。")],
}
# The drill ground, at the main building's levels 9 to 20.
DRILL = """校场每升一级，武将便能多带一队兵。兵多一分，仗便好打一分。
官府到了十级，新手保护便已结束。校场再高些，才守得住城池。
同样一位武将，校场高了，便多带一队人马。
演武场已经启用，校场也别落下。将强，兵也要多。
神将已可升星。校场再升一级，让他们多带些兵。
列国的主公都在扩军。校场再升一级，莫让人抢了先。
十五级的校场，是一支强军的起点。
出征之前先点兵。校场愈高，能点的兵愈多。
武将不少，各自带的兵却不多？先把校场升上来。
校场再升一级，每名武将又能多带一百多人。
离二十级只差一步，校场莫要停工。
校场满二十级，可称一方雄主。往后每升一级，仍能多带一百五十人。""".splitlines()


def hints():
    """Group 1 has no targets for troops, so those rows are empty."""
    def at(what, level): return what(level) if callable(what) else what

    for group, targets in HINTS.items():
        for kind, thing, much, words in targets:
            for nth, level in enumerate(range(9, 21)):
                condition = at(thing, level)
                said = text(words) if words else rows.text(520001 + nth, DRILL[nth]) if condition else 0
                yield dict(target_group=group, level=level, type=kind, condition=condition, condition_level=at(much, level), hint_text=said)


def numbered(table): return [dict(id=id) | row for id, row in enumerate(table, 1)]


main_line()
daily()
rows.write("Mission", _tasks)
rows.write("Vip", [dict(id=level, vip_level=level, vip_exp=exp) for level, exp in enumerate(
    (0, 0, 0, 1200, 20000, 40000, 100000, 200000, 600000, 1000000, 2000000, 4000000), 1)])
rows.write("Vip_Exp_Daily", numbered(sign_in()))
rows.write("Vip_Privilege", numbered(privileges()))
rows.write("Score", numbered(dict(target_group=group, level=9 + i, score=score) for group, scores in SCORES.items() for i, score in enumerate(scores)))
rows.write("Power", numbered(dict(level=9 + i, power=power) for i, power in enumerate(POWERS)))
rows.write("Secretary", numbered(hints()))
