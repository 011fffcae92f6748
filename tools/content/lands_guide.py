"""The tutorial: the ordered guides, a few that wait for a condition, and their steps."""
import rows
from lands_help import rich

ADVISER, NAME = 1030061, 1750000

# id, then what the step does:
#   say [callback] words        the adviser speaks; the callback runs when the words are closed
#   place P | control C         points at a place of the city, at a control
#   tile                        points at the tile that the last callback found
#   play K                      an animation of kind K
_STEPS = """
100102 say 主公，臣已恭候多时。诸侯并起，天下纷争，这座小城便是您逐鹿中原的起点。
100201 place 1015
100202 control 6000102
100203 control 1000102
100204 say 工匠已经动工。*官府*是一城之本，官府愈高，能做的事就愈多。
101702 say 民以食为天。城外尚有空地，不如开垦一片*农田*。
101703 place 3001
101704 control 1000101
101705 say 农田会不断产出粮食，记得时常来收取。
101801 say 乱世之中，无兵则无城。请主公在这里建一座*步兵营*。
101802 place 1003
101803 control 1000101
101804 say 营房已经落成，马上招募第一批士卒吧。
101805 place 1003
101806 control 6000107
101807 control 9999995
101808 say 好儿郎们已经开始操练了！
101901 say 千军易得，一将难求。听说*酒馆*里来了一位名士。
101902 place 1006
101903 control 6000114
101904 control 1000201 2005001
101905 say 恭喜主公得此良将！
101906 say 还有一位壮士也想投奔，莫要让他久等。
101907 control 1000201 2010801
101908 say 文武兼备，大事可成！
101909 say 有将有兵，接下来便要编组军队。
100401 say 请到*校场*，为将军配上士兵。
100402 place 1005
100403 control 6000115
100404 control 9999801
100405 control 1000202
100406 control 1000203
100407 control 9999901
100501 control 1000206
100502 say:3 军容整肃！城外有一伙*流寇*，正好拿来试刀。
100503 tile
100504 control 9999988
100505 control 2000101
100601 say:1 大军已经出发。城外还有一座*金矿*，派兵采集，胜过坐等。
100602 tile
100603 control 7000102
100604 control 2000201
100605 say 采满之后，军队会自己带着黄金回来。
100701 control 1000301
100702 say 主公运筹帷幄，臣佩服。城中还为您备下了一些薄礼。
100703 play 2
100704 play 3
100705 say 七日之内完成*目标*，便能得到一位名将的信物，切莫错过。
100801 say 往后的路，臣会写在*任务*里。跟着它走，城池自会兴旺。
100802 control 9999999
300101 say 官府升到四级，*研究所*可以动工了。科技一经研究，便永久生效。
300201 say 您已经是联盟的一员。盟友的*帮助*能让工匠少熬几夜，也请常常帮助他们。
300301 say 恭喜主公升级！每升一级都会得到*天赋点*。
300302 control 9999993
300303 control 9999602
300401 say 身为盟主，请尽早在地图上建起*联盟要塞*，它是联盟的根基。
300501 say 您的麾下已有五位武将。闲着的武将可以派去*驻守建筑*，产出会更高。
300601 say 官府升到八级，*观星台*与*神坛*已经开放，每天都可以免费观星一次。
300701 say 官府已达十级，*新手保护*到此为止。请留意城墙与守军，必要时打开免战。
"""
_GUIDES = {
    100101: [100102, 100201, 100202, 100203, 100204], 100201: range(101702, 101706), 100301: range(101801, 101809),
    100401: range(101901, 101907), 100501: [101901, 101902, 101903, 101907, 101908, 101909],
    100601: [*range(100401, 100408), 100501], 100701: range(100502, 100506), 100801: range(100601, 100606),
    100901: range(100701, 100706), 101001: [100801, 100802]}
# Its steps and what it waits for.
_WAITING = [([300101], {"build_ids": [1004]}), ([300201], {"join_alliance": 1}), ([300301, 300302, 300303], {"need_level": 2}),
            ([300401], {"creation_alliance": 1}), ([300501], {"need_general_num": 5}), ([300601], {"build_ids": [1008]}),
            ([300701], {"build_ids": [1010]})]


def _step(id, action, *rest):
    step = {"id": id, "guide_type": 0, "mask_type": 1, "black_bg": 1, "finger_angle": 0, "effect_id": 0, "click_node_id": 0,
            "build_origin_id": 0, "homemap_position": 0, "lightning_tip": 1, "special_callback_type": 0,
            "special_callback": 0, "params": [], "skip_game_features": [], "desc": 0, "desc_name": 0, "time_late": 0, "img": 0}
    action, _, callback = action.partition(":")
    if action == "say":
        step |= {"guide_type": 4, "params": [ADVISER, 1], "desc": rows.text(id + (1700000 if id < 200000 else 1600000), rich(" ".join(rest))),
                 "desc_name": NAME, "special_callback_type": 1 if callback else 0, "special_callback": int(callback or 0)}
    elif action == "place":
        step |= {"guide_type": 1, "homemap_position": int(rest[0])}
    elif action == "control":
        step |= {"guide_type": 2, "mask_type": 2, "click_node_id": int(rest[0]), "params": [int(general) for general in rest[1:]]}
    elif action == "tile":
        step |= {"guide_type": 3}
    else:
        step |= {"guide_type": 5, "params": [int(rest[0])]}
    return step


def write():
    rows.text(NAME, "军师")
    steps = [_step(int(id), *rest) for id, *rest in (line.split() for line in _STEPS.strip().splitlines())]
    known = {step["id"] for step in steps}
    used = {id for guide in (*_GUIDES.values(), *(steps for steps, _ in _WAITING)) for id in guide}
    assert used == known, used ^ known
    rows.write("GuideSteps", sorted(steps, key=lambda step: step["id"]))
    always = {"need_level": 0, "close_type": 0, "build_ids": [], "science_ids": []}
    rows.write("Guide", [{"id": id, "steps": list(steps)} | always for id, steps in _GUIDES.items()])
    more = {"creation_alliance": 0, "join_alliance": 0, "activity_ids": [], "item_ids": [], "general_ids": [], "need_general_num": 0}
    rows.write("Guide_tigger", [{"id": 200100 + i, "steps": steps} | always | more | conditions | {"priority": 1000 + i}
                                for i, (steps, conditions) in enumerate(_WAITING, 1)])
