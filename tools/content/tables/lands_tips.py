"""Tips, guides, announcements and the news and hints of the battle maps."""
import re

import rows
from lands_help import rich

# Lines of the soldiers who walk through the city.
_CITY = """
主公，城外的粮仓又满了，快去收一收吧！|今天的操练，我可是头一名！|听说校场新到了一批长戟，真想试试。|官府升一级，全城都跟着沾光。
站岗不困，就是有点想家。|墙头风大，正好醒酒。|昨夜烽火台亮了三次，还好是虚惊。|跟着主公，有肉吃！
铁匠铺的火，一夜都没熄。|谁把我的草鞋穿走了？|伤好了就归队，一刻也不耽误。|流寇又在城外晃悠，主公下令吧！
斥候回报：东边有一片肥田无人看守。|盟友点一下帮助，工匠就少熬一夜。|资源放在仓库里，睡得才踏实。|听说酒馆来了一位名士，出口成章。
战车走石板路，颠得牙疼。|弓弦要上油，箭羽要理顺。|加入联盟，打仗就不孤单了。|磨坊的师傅说，好材料急不得。
主公的天赋点还没用完呢。|出征之前，先看看对手有多少人。|城墙修好了没有？我昨天刚踩空一脚。|等天下太平，我就回乡种地。
阿娘托人捎来一双新鞋。|将军说，慢就是稳，稳就是快。|军令如山，可山也得吃饭呀。|多建几座农田，弟兄们才吃得饱。
别看我个子小，举盾可稳了。|谁说骑兵不用走路？马也要歇脚。|学宫的先生们又吵起来了。|今晚月色好，观星台一定热闹。
有人在集市上捡到了便宜货！|主公，任务簿上还有赏没领呢。|听说王城又要开战了。|和氏璧长什么样？我也想看一眼。
弓兵站后面，这是规矩。|敌人来了先敲锣，别光顾着跑。|城门口的大黄狗，比我还尽责。|一人一碗热汤，这仗就好打。
兵书我也读过，就是字认不全。|草料又涨价了，马都瘦了。|盟里的兄弟昨天替我们守了一夜。|医馆的药真苦，再也不想受伤了。
百战归来，还是家里的粥香。|纸上谈兵可不行，得真刀真枪地练。|今年的冬衣发得真早。|主公万岁！咳，我是说，主公威武！
"""

_LOADING = """
官府的等级限制着其他建筑，先升官府总没错。|士兵受伤会进医馆，医馆满了就救不回来了。|加入联盟之后，盟友的帮助可以缩短建造时间。
出征之前先侦察，知己知彼，百战不殆。|资源地的等级越高，储量越多，争夺也越激烈。|击败一级流寇之后，才能挑战更高一级。
把武将派去驻守建筑，产出与速度都会提升。|仓库里的资源不会被抢走。|新手保护期间主城不会遭到攻击，抓紧发展。
凶兽要集结盟友一同讨伐。|天赋点可以重置，不妨多试几种搭配。|每天可以免费占星一次。|联盟领地之内，行军与采集都更快。
行军途中可以召回，也可以用急行令加速。|主城起火时，及时灭火可以保住城防值。
"""

# Seconds since the account was made, title, text.
_MAILS = """
30|欢迎入主|主公在上，臣已在城中恭候多时。先把官府修葺起来，城中诸事便有了章法。
120|开垦农田|民以食为天。城外空地可以开垦农田、砍伐林木，产出之后记得来收取。
300|训练士卒|乱世之中，无兵则无城。兵营建成之后，请尽早训练第一批步兵。
600|武将驻守|武将闲着也是闲着，派往矿场、农田驻守，产出会更高。
900|征讨流寇|城外流寇横行，击败他们可以得到材料与武将的信物。从一级开始，量力而行。
1200|编组军队|在校场为主将配上副将与士兵，出征才能发挥全力。
1500|研究科技|学宫能够让全军受益。先研究资源产量，再研究军事，根基才稳。
1800|寻找同伴|独木难支。加入一个活跃的联盟，建造、研究与治疗都会快上许多。
2400|采集资源|城中产出有限，天下资源无穷。派兵前往资源地，一次便能带回许多。
3000|保护资源|仓库容量之外的资源会被抢走。用不完的，不妨换成士兵与建筑。
3600|酒馆名士|信物集齐之后，到酒馆请名士出山。点击武将，可以知道信物从何而来。
4200|主公天赋|主公每升一级都会获得天赋点。军事、内政、发展，三条路都通天下。
4800|打造装备|铁匠铺可以为武将的装备进阶，材料来自流寇与磨坊。
5400|治疗伤兵|伤兵也是兵。医馆治疗的花费远低于重新训练。
6000|侦察敌情|想攻打他人之前，先派斥候看一看守军与援军。
6600|盟友增援|遭到围攻时，可以请盟友派兵驻扎在驿馆，一同守城。
7200|讨伐凶兽|天下有凶兽出没，与盟友集结讨伐，人人有赏。
7800|迁往盟地|靠近盟友居住更安全。迁城令可以把主城迁到联盟领地之内。
8400|每日任务|每日任务的奖励积少成多，睡前记得清一清。
9000|观星问道|官府八级之后，观星台便会开放，每天可以免费占星一次。
9400|磨坊制材|磨坊可以同时排上数种材料，歇息之前排满最划算。
9800|城防陷阱|工坊的滚木、火箭与落石，都是守城的好帮手。
10200|逐鹿天下|根基已成，主公可以放眼天下了。王城的王座，正等着有能者居之。
"""

_FAQ = """
怎样快速发展？|跟着*主线任务*走，奖励最多。优先升级官府，空闲的工匠不要停。
资源不够怎么办？|城外多建资源建筑，派武将驻守，再派兵到*资源地*采集。背包里的资源包也可以使用。
怎样得到武将？|集齐*信物*后在酒馆招募。信物来自流寇、观星台、商店与活动。
怎样提升武将？|出征可以升级，神将还可使用武魂；装备进阶、习得技能同样重要。
士兵受伤了怎么办？|到*医馆*治疗。医馆容量不足时，多出的伤兵会阵亡，请及时升级医馆。
主城被攻击了怎么办？|打开免战，治疗伤兵，请盟友增援。仓库中的资源不会丢失。
怎样加入联盟？|点击下方的*联盟*，可以申请加入，也可以创建自己的联盟。
怎样迁移主城？|用*高级迁城令*可以迁到选定的空地，用联盟迁城令可以迁到盟主附近。
流寇打不过怎么办？|查看推荐战力，提升士兵等级，更换克敌的武将，再从低一级的流寇练起。
体力用完了怎么办？|体力每二十分钟恢复一点，也可以使用军粮。
忘记领取奖励怎么办？|限时比武与联盟任务的奖励由*邮件*送达；其他活动的奖励，请在结束之前领取。
怎样使用兑换码？|在主公页面打开*设置*，点击兑换码并输入，奖励立即发放。
"""

# Actions, the main hall's level for each, title, text.
_POWERUP = """
11|1|主线任务|战力提升最快的办法，就是跟随*主线任务*。每完成一项，都有丰厚的奖励。
1,2,3,4|1,1,2,5|训练士兵|士兵是战力的根本。让四座兵营都忙起来，优先训练*等级最高*的兵种。
6,12|1,1|招募武将|好将胜过千军。讨伐流寇得到信物，到*酒馆*招募新的武将。
9,12,13|1,1,1|提升主公|主公升级可以获得*天赋点*。完成任务、征讨流寇都能得到经验。
7,12|3,1|强化装备|到*铁匠铺*为武将的装备进阶，材料可由讨伐流寇获得。
8|4|研究科技|*学宫*的科技永久生效，一刻也不要空闲。
5|4|制造陷阱|*工坊*的陷阱也算战力，还能在守城时重创来敌。
14,15|8,8|更上层楼|官府八级之后，*观星台*与*神坛*相继开放，强大的神将正在等候。
"""
_ACTIONS = {1: "训练步兵", 2: "训练骑兵", 3: "训练弓兵", 4: "打造战车", 5: "工坊", 6: "前往酒馆", 7: "前往铁匠铺",
            8: "前往学宫", 9: "主公天赋", 10: "主公", 11: "前往任务", 12: "搜寻流寇", 13: "查看任务", 14: "观星台",
            15: "神坛"}

_NOTICES = """
1|%{playernameA} 攻破了 %{playernameB} 的主城！攻方损失战力 %{powerA}，守方损失战力 %{powerB}。
1|%{playernameB} 击退了 %{playernameA} 的进攻！攻方损失战力 %{powerA}，守方损失战力 %{powerB}。
1|%{playernameA} 在野外击败了 %{playernameB}！双方损失战力 %{powerA} 与 %{powerB}。
1|%{playernameA} 在野外败给了 %{playernameB}！双方损失战力 %{powerA} 与 %{powerB}。
1|联盟 %{guildnameA} 攻破了 %{guildnameB} 的联盟要塞！
1|联盟 %{guildnameB} 守住了要塞，击退了 %{guildnameA}！
2|恭喜 %{playername} 招募到绝世名将 %{generalname}！
3|%{playername} 出征讨伐，凶兽 %{bossname} 伏诛！
4|%{playername} 将 %{equipmentname} 由 %{startstar} 星升至 %{endstar} 星！
4|神兵出世！%{playername} 将 %{equipmentname} 由 %{startstar} 星升至 %{endstar} 星！
2|恭喜 %{playername} 招募到名将 %{generalname}！
5|天下大事，敬请留意。
6|%{playernameA} 册封 %{playernameB} 为 %{playertitle}！
6|%{playernameA} 将 %{playernameB} 贬为 %{playertitle}！
8|%{playername} 在观星台求得了 %{itemname}！
9|%{playername} 麾下的 %{generalname} 封神，天地为之变色！
4|赤光冲天！%{playername} 将 %{equipmentname} 由 %{startstar} 星升至 %{endstar} 星！
4|赤光冲天！%{playername} 的 %{equipmentname} 突破为红色神兵！
"""

# id, event, kind of display, its three text ids
_NEWS = """
1 hammerTaken 0 610001 0 0        2 hammerBroken 1 610002 610018 0  4 ladderTaken 0 610004 0 0  5 ladderBroken 1 610005 610019 0
7 ladderDone 1 610007 610020 0    8 catapultTaken 0 610008 0 0      9 catapultBroken 0 610009 0 0
11 crossbowTaken 0 610011 0 0     12 playerDead 0 610012 0 0        13 doorBroken 1 610013 610021 0
16 baseBroken 1 610016 610022 0   17 skill_10110 2 0 610023 611023  18 skill_10098 1 0 610024 610024
19 skill_10105 2 0 610025 611025  20 skill_10111 2 0 610026 611026  21 skill_10054 2 0 610027 610027
"""
_NEWS_TEXTS = {
    610001: "%{nick} 占领了%{map_id}", 610002: "%{map_id}被击毁", 610004: "%{nick} 占领了%{map_id}", 610005: "%{map_id}被击毁",
    610007: "%{map_id}已经架上城墙", 610008: "%{nick} 占领了%{map_id}", 610009: "%{nick} 失去了%{map_id}",
    610011: "%{nick} 占领了%{map_id}", 610012: "%{fromNick} 击破了 %{toNick} 的营寨", 610013: "%{map_id}被攻破",
    610016: "%{nick} 攻破了%{map_id}", 610018: "%{map_id}被击毁！", 610019: "%{map_id}被击毁！", 610020: "%{map_id}已经架上城墙！",
    610021: "%{map_id}被攻破，大军涌入城中！", 610022: "%{map_id}被攻破！", 610023: "围困得手，敌军 %{second} 秒内无法出征",
    611023: "%{fromNick} 围困了你的营寨，%{second} 秒内无法出征", 610024: "火攻！%{nick} 火烧%{map_id}，耐久减少 %{reduce}",
    610025: "水攻得手，区域%{toArea}的敌营城防大损", 611025: "%{fromNick} 决河灌入区域%{toArea}，你的营寨损失了城防",
    610026: "捭阖得手，%{toNick} 退回了营地", 611026: "%{fromNick} 以捭阖之术说退了你，营寨退回营地", 610027: "伏兵四起！"}

# id, side, line, task, conditions, main hint, action, its numbers, priority, text
_HINTS = """
111001|1|1|1|1,7|0|3|1|111016|移往区域1，攻打甲门
111002|1|1|1|1,6|0|1|37,59|111015|攻打甲门
111003|1|1|2|1|111002|1|37,63|111017|占住攻城锤
111004|1|2|1|1,12,7|0|1|55,43|111018|占领云梯
111005|1|2|1|1,12|0|3|2|111019|移往区域2，架起云梯
111006|1|2|2|12|111004|4||111020|整备军队
111007|1|1|1|2|0|3|3|111014|移往区域3，攻打乙门
111008|1|1|1|2,8|0|1|29,41|111012|攻打乙门
111009|1|1|1|5|0|3|3|111013|移往区域3，攻打乙门
111010|1|1|1|5,8|0|1|29,41|111011|攻打乙门
111011|1|1|1|2,3,9|0|1|41,25|111006|攻打丙门
111012|1|1|1|3|0|3|4|111008|移往区域4，攻打丙门
111013|1|1|1|4|0|3|5|111005|移往区域5，直取大本营
111014|1|1|1|4,10|0|1|55,22|111004|攻打大本营
111015|1|2|1|5|0|2|3,305|111021|占领投石车，轰击敌营
111016|1|1|1|11|0|4||111001|编组军队，准备进攻
111017|2|1|1|11|0|4||111002|编组军队，准备防守
111018|2|1|1|4|0|3|5|111022|退守区域5，死守大本营
111019|2|1|1|3|0|3|5|111023|退守区域5
111020|2|1|1|2|0|2|4,305|111024|占领投石车，守住乙门
111021|2|1|1|1|0|2|1,303|111025|占领床弩，守住甲门
111022|2|2|1|1,12|0|2|2,303|111031|占领床弩，射击云梯
111023|2|2|1|5|0|3|3|111029|云梯已成，回防区域3
111024|2|1|2|1|111021|3|3|111028|驻守区域3
111025|1|1|1|3,9|0|1|41,25|111007|攻打丙门
111026|2|1|1|4,10|0|4||111003|整备军队，死守大本营
111027|2|1|1|3,10|0|4||111004|整备军队，守住丙门
111028|2|2|1|5,8|0|5|34,51|111028|攻打区域3营地旁的敌营
111029|2|1|2|1,8|111021|4||111006|整备军队
111030|2|2|1|4|0|5|47,31|111026|攻打区域5营地旁的敌营
111031|2|2|1|3|0|5|25,28|111027|攻打区域4营地旁的敌营
111032|2|2|1|2|0|5|34,51|111030|攻打区域3营地旁的敌营
111033|2|2|2|1,6|111022|5|40,70|111032|攻打区域1营地旁的敌营
111034|2|2|2|1,8|111022|3|1|111033|移往区域1，袭击敌营
"""

_CITY_HINTS = """
1001|1|1|1|1|1|0|1|19,24|先占领攻城锤
1002|1|2|1|1|1|0|1|18,31|占领云梯
1003|1|1|2|1|1|1001|1|24,24|再攻打城门
1004|1|1|1|2|1|0|1|42,49|先占领攻城锤
1005|1|2|1|2|1|0|1|33,52|占领云梯
1006|1|1|2|2|1|1004|1|42,45|再攻打城门
1007|1|1|1|3|1|0|1|62,25|先占领攻城锤
1008|1|2|1|3|1|0|1|65,34|占领云梯
1009|1|1|2|3|1|1007|1|58,25|再攻打城门
1010|2|1|1|0|1|0|2|4,405|占领床弩
1011|2|2|1|0|1|0|2|4,404|占领投石车
1012|2|1|2|0|1|1010|3|1,2,3|驻守城门
1013|1|1|1|0|2|0|3|1,2,3,4,5|多扎营寨，抢占各区域
1014|1|2|1|0|2|0|2|1,404|占领投石车
1015|2|1|1|0|2|0|3|1,2,3,4,5|多扎营寨，守住各区域
1016|2|2|1|0|2|0|2|1,404|占领投石车
"""

_PUSHES = [("建造与研究", "建造、研究、训练完成时提醒我"), ("主城警报", "主城遭到侦察或攻击时提醒我"),
           ("军队动向", "军队归来或采集完成时提醒我"), ("活动", "活动与战事开始时提醒我"),
           ("联盟与邮件", "收到邮件与联盟消息时提醒我")]
_PUSH_NOTICES = [(1, "建造完成"), (1, "研究完成"), (1, "训练完成"), (2, "敌军来袭"), (2, "敌方斥候已至"), (2, "主城起火"),
                 (3, "军队归来"), (3, "采集完成"), (4, "王城开战"), (4, "活动开启"), (5, "收到新邮件"), (5, "盟友请求支援"),
                 (5, "联盟要塞遭到攻击")]
_LOCAL = [("build", 1, "工匠们已经完工，请主公验收。"), ("research", 2, "新的科技已经研究完成。"),
          ("train", 3, "新兵集结完毕，等候检阅。"), ("heal", 4, "伤兵已经痊愈。"), ("stamina", 5, "体力已经恢复，可以再次出征。")]
_RIGHTS = ["查看成员", "联盟帮助", "捐献科技", "联盟商店兑换", "联盟留言", "邀请成员", "审批申请", "群发邮件", "修改公告", "研究科技", "采购货物",
           "建造联盟建筑", "拆除联盟建筑", "驱逐成员", "升降职位", "修改简称", "修改旗帜", "修改招募条件", "开启活动", "争霸报名", "选择阵营",
           "转让盟主", "解散联盟"]


def _lines(text):
    return [line.split("|") for line in text.strip().splitlines()]


def _numbers(text):
    return [int(number) for number in text.split(",") if number]


def write():
    rows.write("City_tips", [{"id": i, "description": rows.text(143000 + i, tip)}
                             for i, tip in enumerate((tip for line in _lines(_CITY) for tip in line), 1)])
    rows.write("Loading_desc", [{"id": i, "tips": rows.text(290000 + i, tip)}
                                for i, tip in enumerate((tip for line in _lines(_LOADING) for tip in line), 1)])
    rows.write("Email_tips", [{"id": i, "time": int(time), "title": rows.text(1702000 + i * 2, title),
                               "desc": rows.text(1702001 + i * 2, text)}
                              for i, (time, title, text) in enumerate(_lines(_MAILS), 1)])
    rows.write("Title_notice", [{"id": i, "type": int(type), "desc": rows.text(390000 + i, text)}
                                for i, (type, text) in enumerate(_lines(_NOTICES), 1)])
    rows.write("Push_notice_system", [{"id": i, "title": rows.text(401000 + i, title),
                                       "desc": rows.text(402000 + i, text)}
                                      for i, (title, text) in enumerate(_PUSHES, 1)])
    rows.write("Push_notice", [{"id": i, "title": kind, "desc": rows.text(1705100 + i, text)}
                               for i, (kind, text) in enumerate(_PUSH_NOTICES, 1)])
    rows.write("Notification", [{"id": i, "name": name, "priority": priority, "text": text}
                                for i, (name, priority, text) in enumerate(_LOCAL, 1)])
    rows.write("Right", [{"id": i, "name": name} for i, name in enumerate(_RIGHTS, 1)])
    _guides()
    _battles()


def _guides():
    rows.write("Faq_Guide", [{"id": i, "name_id": rows.text(332000 + i, question),
                              "desc_id": rows.text(333000 + i, rich(answer)),
                              "redirect_type": [], "button_name_id": [], "castle_lv": []}
                             for i, (question, answer) in enumerate(_lines(_FAQ), 1)])
    rows.write("Powerup_Guide", [{"id": i, "name_id": rows.text(330000 + i + (i > 4), title),
                                  "desc_id": rows.text(331000 + i + (i > 4), rich(text)),
                                  "redirect_type": _numbers(actions),
                                  "button_name_id": [rows.text(340000 + a, _ACTIONS[a]) for a in _numbers(actions)],
                                  "castle_lv": _numbers(levels)}
                                 for i, (actions, levels, title, text) in enumerate(_lines(_POWERUP), 1)])


def _battles():
    for id, text in _NEWS_TEXTS.items():
        rows.text(id, text)
    news = re.findall(r"(\d+) (\w+) (\d) (\d+) (\d+) (\d+)", _NEWS)
    rows.write("War_info", [{"id": int(id), "type_name": event, "info_desc": int(line), "info_desc1": int(notice),
                             "info_desc2": int(target), "info_type": int(how)} for id, event, how, line, notice, target in news])
    rows.write("Recommend_tips", [
        {"id": int(id), "location": int(side), "path_type": int(line), "task_type": int(task),
         "open_type": _numbers(conditions), "desc": rows.text(1708000 + int(id) % 1000, text), "to_target": int(main),
         "skip_type": int(action), "skip_show": _numbers(numbers), "priority": int(priority)}
        for id, side, line, task, conditions, main, action, numbers, priority, text in _lines(_HINTS)])
    rows.write("Country_recommend_tips", [
        {"id": int(id), "location": int(side), "path_type": int(line), "task_type": int(task), "camp": int(camp),
         "open_type": _numbers(conditions), "desc": rows.text(650000 + int(id) - 1000, text), "to_target": int(main),
         "skip_type": int(action), "skip_show": _numbers(numbers), "priority": int(id) - 1000}
        for id, side, line, task, camp, conditions, main, action, numbers, text in _lines(_CITY_HINTS)])
