"""The tutorial: the ordered guides, a few that wait for a condition, and their steps."""
import rows
from lands_help import rich

ADVISER, NAME = 1030061, 1750000
GOLD = "255,208,96"  # colour of stressed words, readable on the dark ground of a speech
_PICTURES = {"guide/road.png": 1750001, "guide/allies.png": 1750002, "guide/spoils.png": 1750003}

# id, then what the step does:
#   say words                   the adviser speaks
#   place P | kind K            points at a place of the city, at the highest building of a kind
#   control C | tile            points at a control, at the tile that the last callback found
#   play K | picture PATH       an animation of kind K, a picture over the whole screen
# Options follow, in any place: the number of a callback that runs on the step's tap=, after= the step or at its show=;
# wait= seconds before a speech; skip= a feature whose open window makes the step needless; img= a picture for a speech;
# angle= of the hand.
#
# After a restart a guide begins again with its first step, unless a request has saved it. So a guide has at most one
# step that changes the player's state, and it doesn't depend on the screen that the guide before it has left.
_STEPS = """
100102 say 主公，这座小城便是您逐鹿中原的起点。民以食为天，先在城外开垦一片*农田*吧。
100201 place 3002 angle=70
100202 control 1000101 angle=-70
100203 control 1000102 angle=-70
100204 say wait=2 农田会不断产出粮食。接下来请扩建*官府*：五分钟之内的工程，再点一下便能*免费*完工。
101702 place 1015
101703 control 6000102
101704 control 1000102 angle=-70
101705 place 1015
101801 say wait=2.5 官府愈高，能做的事就愈多。乱世之中，无兵则无城，请到*步兵营*训练第一批士卒。
101802 kind 4
101803 control 6000107
101804 control 9999995 angle=-70
101805 say 好儿郎们已经开始操练了！臣画了一幅图，请主公过目。
101806 picture guide/road.png
101807 play 1
101808 say 报！方才进城的是一位将才，正在*酒馆*里等候，指名要见主公。
101901 kind 14
101902 control 6000114
101903 control 1000201 angle=-70
101904 say show=2 恭喜主公得此良将！
101905 say 集齐一位武将的*信物*，便能在酒馆招募他。
101906 say 消息一传开，又有一位贤士慕名而来，也请主公见上一见。
101907 say show=2 文武兼备，大事可成！
101908 say 城外正有一伙*流寇*，可以拿来试刀。
101909 say 出兵之前，先到*校场*为军团添一位将军，给他配上士兵。然后我们便*出城*。
100401 kind 41
100402 control 6000115
100403 control 9999902
100404 control 1000202
100405 control 1000203 angle=-70
100406 control 9999802 show=5
100407 control 1000205
100501 control 1000206 angle=-70 after=2
100502 control 1000301 angle=-160 tap=3
100503 tile after=4
100504 control 9999988 angle=-70
100505 control 2000201
100601 say img=guide/spoils.png tap=1 wait=11 旗开得胜！这些*缴获*全归主公。城外还有一座*金矿*，派兵采集，采满之后，他们会自己带着黄金回来。
100602 tile show=6
100603 control 7000102
100604 control 2000201
100605 control 1000301 angle=-160
100701 say wait=1 军队在外，城中也不可闲着。自家的*金矿*时时都有产出，请点一下看看。
100702 kind 16
100703 say tap=2 wait=1.5 矿上与田间冒出*气泡*时，点一下便能收取。
100704 say 扩建官府的*任务*已经完成，请主公领赏。
100705 control 9999999 angle=-70
100801 say wait=4 往后的路，臣都写在*任务*里。点一下便带您前去，跟着它走，城池自会兴旺。
100802 control 9999999 angle=-70
300101 say tap=2 官府已是四级，城池初具规模。别的建筑都高不过*官府*，请主公常来扩建；若还缺哪座建筑，点*前往*便到。
300102 place 1015
300103 control 6000102
300201 say img=guide/allies.png 您已经是联盟的一员。盟友的*帮助*能让工匠少熬几夜，也请常常帮助他们。
300202 play 6 wait=2.5
300203 say 联盟的要塞周围便是*领地*，盟友住得近，彼此才好照应。
300301 say tap=2 恭喜主公升级！每升一级都会得到*天赋点*。
300302 control 9999993 skip=6
300303 control 9999602 angle=-70
300401 say 身为盟主，请尽早在地图上建起*联盟要塞*，它是联盟的根基。
300402 play 6 wait=2.5
300403 control 9999503
300501 say tap=2 您的麾下已有六位武将。闲着的武将可以派去*驻守建筑*，成效会更高。
300502 kind 41
300503 control 6000103
300601 say 官府升到八级，*观星台*与*神坛*已经开放，每天都可以免费占星一次。
300602 play 7
300701 say tap=2 官府已达十级，*新手保护*到此为止。请留意城墙与守军，必要时打开免战。
300702 kind 2
300801 say 新城初立，四方来贺。*开服活动*里每天都有一份礼物。
300802 play 8
300901 say 七日之内完成*目标*，便能得到一位名将的信物；各种*活动*也已开放，切莫错过。
300902 play 3
301001 say 天赋之中有几项是*主公技能*，学会之后可以随时施展。
301002 play 5
301101 say *商城*开张了。另有一份*在线奖励*，隔一会儿便能领一次。
301102 play 2
301201 say wait=2 城中诸事渐多。兵营、学宫在忙些什么，*右侧*一看便知。
301202 play 4 wait=2.5
"""
_GUIDES = {
    100101: [100102, 100201, 100202, 100203, 100204], 100201: range(101702, 101706), 100301: range(101801, 101809),
    100401: range(101901, 101907), 100501: [101901, 101902, 101903, *range(101907, 101910)],
    100601: [*range(100401, 100408), 100501], 100701: range(100502, 100506), 100801: range(100601, 100606),
    100901: range(100701, 100706), 101001: [100801, 100802]}
# The condition of the n-th guide that waits for one. The ids of its steps start at 300001 + 100 n.
_WAITING = [{"build_ids": [1004]}, {"join_alliance": 1}, {"need_level": 2}, {"creation_alliance": 1}, {"need_general_num": 6},
            {"build_ids": [1008]}, {"build_ids": [1010]}, {"need_level": 2}, {"need_level": 3}, {"need_level": 4}, {"need_level": 5},
            {"build_ids": [10002]}]


def _step(id, action, *rest):
    has = dict(word.split("=") for word in rest if "=" in word)
    what = " ".join(word for word in rest if "=" not in word)
    step = {"id": id, "guide_type": 0, "mask_type": 1, "black_bg": 1, "finger_angle": int(has.get("angle", 0)),
            "effect_id": 0, "click_node_id": 0, "build_origin_id": 0, "homemap_position": 0, "lightning_tip": 1,
            "special_callback_type": 0, "special_callback": 0, "params": [],
            "skip_game_features": [int(has["skip"])] if "skip" in has else [], "desc": 0, "desc_name": 0,
            "time_late": float(has["wait"]) if "wait" in has else 0, "img": _PICTURES[has["img"]] if "img" in has else 0}
    for number, when in enumerate(("tap", "after", "show"), 1):
        if when in has:
            step |= {"special_callback_type": number, "special_callback": int(has[when])}
    if action == "say":
        return step | {"guide_type": 4, "params": [ADVISER, 1], "desc_name": NAME,
                       "desc": rows.text(id + (1700000 if id < 200000 else 1600000), rich(what, GOLD))}
    if action == "place":
        return step | {"guide_type": 1, "homemap_position": int(what)}
    if action == "kind":
        return step | {"guide_type": 1, "build_origin_id": int(what)}
    if action == "control":
        in_a_ring = 6000000 <= int(what) < 8000000
        return step | {"guide_type": 2, "mask_type": 1 if in_a_ring else 2, "click_node_id": int(what)}
    if action == "tile":
        return step | {"guide_type": 3}
    if action == "picture":
        return step | {"guide_type": 6, "desc": _PICTURES[what]}
    return step | {"guide_type": 5, "params": [int(what)]}


def write():
    rows.text(NAME, "军师")
    for path, id in _PICTURES.items():
        rows.sprite(id, path)
    steps = [_step(int(id), *rest) for id, *rest in (line.split() for line in _STEPS.strip().splitlines())]
    known = {step["id"] for step in steps}
    waiting = [sorted(id for id in known if id // 100 == 3000 + n) for n in range(1, len(_WAITING) + 1)]
    used = {id for guide in (*_GUIDES.values(), *waiting) for id in guide}
    assert used == known, used ^ known
    rows.write("GuideSteps", sorted(steps, key=lambda step: step["id"]))
    always = {"need_level": 0, "close_type": 0, "build_ids": [], "science_ids": []}
    rows.write("Guide", [{"id": id, "steps": list(steps)} | always for id, steps in _GUIDES.items()])
    more = {"close_type": 1, "creation_alliance": 0, "join_alliance": 0, "activity_ids": [], "item_ids": [], "general_ids": [], "need_general_num": 0}
    rows.write("Guide_tigger", [{"id": 200100 + i, "steps": steps} | always | more | conditions | {"priority": 1000 + i}
                                for i, (steps, conditions) in enumerate(zip(waiting, _WAITING), 1)])
