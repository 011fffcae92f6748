"""The duel: attacks, skills, buffs, stage, arena ranks and their rewards."""
from collections import namedtuple

import rows
from formulas import formula
from heroes_gods import GODS

# Sounds of the duel.
STROKE, ARROW, FIRE, THUNDER, CRY, PUT_ON = 5100001, 5100002, 5100003, 5100005, 5100006, 5100007

# Reach: outer and inner radius, angle. Effects: at the attacker, flying, at the target; each with its sound.
Shape = namedtuple("Shape", "far near angle source flying target sound", defaults=(STROKE,))
# Archers back away from the enemy. Their reach must still cover the floor, or a duel against somebody who stands still
# would never end.
ATTACKS = {  # in the order of the figures in heroes.py
    "剑击": Shape(150, 0, 140, 3200001, 0, 3100011), "矛刺": Shape(200, 10, 80, 3200001, 0, 3100012), "戟扫": Shape(180, 0, 110, 3200001, 0, 3100011),
    "射箭": Shape(620, 90, 30, 0, 3100001, 3100012, ARROW), "符策": Shape(620, 60, 40, 0, 3100004, 3100014, THUNDER),
    "双剑": Shape(150, 0, 160, 3200001, 0, 3100011), "斧劈": Shape(140, 0, 150, 3200001, 0, 3100011), "骑枪": Shape(190, 10, 90, 3200001, 0, 3100012),
}
SKILLS = {
    "cleave": Shape(220, 0, 150, 3200002, 0, 3100011), "thrust": Shape(280, 0, 60, 3200002, 0, 3100012), "charge": Shape(340, 20, 50, 3200002, 3100003, 3100012),
    "leap": Shape(700, 0, 60, 3200003, 0, 3100012), "talisman": Shape(420, 60, 70, 3200003, 3100004, 3100014, THUNDER),
    "arrows": Shape(500, 100, 80, 3200002, 0, 3100021, ARROW), "stones": Shape(400, 60, 80, 3200003, 0, 3100015), "flames": Shape(400, 40, 90, 3200003, 3100002, 3100013, FIRE),
    "flood": Shape(420, 0, 100, 3200003, 0, 3100022), "storm": Shape(320, 0, 360, 3200002, 0, 3100022), "thunder": Shape(460, 60, 60, 3200003, 0, 3100014, THUNDER),
}
# Skills with a wider sector do less damage. Points for each point of force and of wit, and for each level; then the
# price.
POWER = {
    "cleave": (1000, 2, 0, 50, 90), "thrust": (1200, 2, 0, 60, 90), "charge": (1100, 1, 1, 60, 90), "leap": (1300, 2, 0, 60, 100), "talisman": (1000, 0, 2, 50, 90),
    "arrows": (1000, 1, 1, 50, 90), "stones": (1050, 1, 1, 50, 90), "flames": (1000, 0, 2, 50, 90), "flood": (1000, 1, 1, 50, 90), "storm": (1000, 0, 2, 50, 100),
    "thunder": (1200, 0, 2, 60, 100),
}
WORDS = {"cleave": "横扫身前的敌将", "thrust": "全力刺向前方", "charge": "策马突击前方", "leap": "瞬间欺近敌将，全力一击", "talisman": "以言辞与符策乱敌心神",
         "arrows": "万箭齐发，覆盖前方", "stones": "落石如雨，砸向前方", "flames": "烈焰席卷前方", "flood": "洪水冲向前方", "storm": "震慑四周的敌将", "thunder": "引天雷击落前方"}

# A buff lasts for some rounds. Its value is a share or a number of points, and may grow with the level of the general
# who gives it.
SELF, ENEMY = "self", "enemy"
Buff = namedtuple("Buff", "type name base step rounds on text plain giver", defaults=("v1",))
BUFFS = {
    "attackAdd": Buff(1, "奋勇", 0.2, 0.004, 3, SELF, "自身伤害提升{}", "自身伤害提升"), "fixed": Buff(5, "受困", 0.5, 0.005, 2, ENEMY, "有{}几率令敌将无法移动", "有几率令敌将无法移动"),
    "confusion": Buff(6, "混乱", 1, 0, 2, ENEMY, "令敌将陷入混乱，无法普通攻击", "令敌将陷入混乱，无法普通攻击"), "silence": Buff(7, "封策", 0.5, 0.005, 2, ENEMY, "有{}几率令敌将无法施展绝技", "有几率令敌将无法施展绝技"),
    "dizzy": Buff(8, "眩晕", 0.3, 0.004, 2, ENEMY, "有{}几率令敌将眩晕", "有几率令敌将眩晕"), "diaoXue": Buff(9, "流血", 120, 8, 3, ENEMY, "敌将每回合流失{}点生命", "敌将每回合流失生命"),
    "hurtSub": Buff(10, "坚守", 0.2, 0.004, 3, SELF, "自身所受伤害降低{}", "自身所受伤害降低"), "wuliSub": Buff(12, "怯战", 0.3, 0, 3, ENEMY, "敌将武力降低{}", "敌将武力降低"),
    "reflectHurt": Buff(15, "反震", 0.2, 0.004, 3, SELF, "将所受伤害的{}反震给敌将", "将一部分伤害反震给敌将"), "skillLess": Buff(16, "识破", 0.3, 0.005, 3, SELF, "所受绝技伤害降低{}", "所受绝技伤害降低"),
    "backFullSp": Buff(18, "蓄势", 40, 1, 2, SELF, "绝技落空时，怒气回复至{}点", "绝技落空时，怒气仍有余"), "suckBlood": Buff(20, "嗜战", 0.2, 0.004, 3, SELF, "将所造成伤害的{}化为生命", "将一部分伤害化为生命"),
    "doubleHurt": Buff(21, "破绽", 0.2, 0.004, 3, ENEMY, "敌将所受伤害提升{}", "敌将所受伤害提升", "v2"), "addMoveRange": Buff(22, "疾行", 60, 1, 3, SELF, "移动范围扩大{}", "移动范围扩大"),
    "addAtkRange": Buff(23, "远击", 40, 1, 3, SELF, "普通攻击距离增加{}", "普通攻击距离增加"), "mianSi": Buff(24, "死战", 0.2, 0.004, 4, SELF, "倒下时以{}生命再战一次", "倒下时可再战一次"),
}
POINTS = {"diaoXue", "backFullSp", "addMoveRange", "addAtkRange"}


def line(base, step, giver): return f"{base:g} + {giver}.skill_lv * {step:g}" if step else f"{base:g}"


def attack(id, name, shape, **other):
    row = dict(id=id, duel_skill_id=id, skill_name=rows.text(1420000 + id, name), skill_description=0, skill_description_preview=0, type=1,
               long_distance=shape.far, short_distance=shape.near, range=shape.angle, damage=0, skill_src_res=shape.source, skill_src_ae=0,
               skill_orbit_res=shape.flying, skill_orbit_ae=shape.sound if shape.flying else 0, skill_dst_res=shape.target,
               skill_dst_ae=0 if shape.flying else shape.sound, skill_word_res=0, skill_need_sp=0, num_type=2, base=900, para1=1, para2=0,
               client_formula=formula("duel", "900 + math.max(v1.hero_wu, v1.hero_zhi)"), client_buff_formula="", duel_buff_self_1=[],
               duel_buff_self_2=[], duel_buff_enemy_1=[], duel_buff_enemy_2=[], combat_info=0, atk_ae=shape.sound)
    assert not other.keys() - row.keys()
    return row | other


def skill(n, it):
    """A god's skill: its damage, and a buff. The description names the buff's chance or size."""
    buff, points = BUFFS[it.buff], it.buff in POINTS
    value = "%{buff}%{buffnext}" + ("" if points else "%%")
    effect = WORDS[it.duel] + "，造成%{num}%{numnext}点伤害；" + buff.text.format(value) + "。"
    plain = WORDS[it.duel] + "，造成大量伤害；" + buff.plain + "。"
    shown = line(buff.base, buff.step, "v1") if points else line(buff.base * 100, buff.step * 100, "v1")
    path = f"skill/word/{n:03}"
    base, force, wit, level, price = POWER[it.duel]
    damage = " + ".join([str(base)] + [f"v1.{name} * {n}" for name, n in (("hero_wu", force), ("hero_zhi", wit), ("skill_lv", level)) if n])
    # Buffs that weaken the target must take effect before the hit. The others are given to the attacker.
    given = {"duel_buff_enemy_1": [buff.type]} if buff.on == ENEMY else {"duel_buff_self_1": [buff.type]}
    return attack(10000 + n, it.skill, SKILLS[it.duel], skill_description=rows.text(1440000 + n, effect),
                  skill_description_preview=rows.text(1441000 + n, plain), type=2, skill_word_res=rows.sprite(1412000 + n, path + ".png"),
                  skill_need_sp=price, client_formula=formula("duel", damage),
                  client_buff_formula=formula("duel", shown), atk_ae=CRY, **given)


def buffs():
    for key, it in BUFFS.items():
        yield dict(id=it.type, type=it.type, buff_name=rows.text(1442000 + it.type, it.name),
                   buff_description=rows.text(1442100 + it.type, it.plain + "。"), num_type=2 if key in POINTS else 1, base=0, para1=0, para2=0,
                   client_formula=formula("duel buff", line(it.base, it.step, it.giver)), buff_res=4100000 + it.type, buff_ae=PUT_ON, round_formula=it.rounds,
                   debuff_tips=4200000 + it.type if it.on == ENEMY else 0)


def ranks():
    names = ("士卒", "伍长", "百将", "都尉", "裨将", "将军", "上将军", "武安君")
    for big, name in enumerate(names, 1):
        badge = rows.sprite(1019020 + big, f"duel/rank/{big}.png")
        for step in range(1, 6):
            id = (big - 1) * 5 + step
            numeral = rows.sprite(1019034 - step, f"duel/step/{6 - step}.png")
            season = rows.drop(3420000 + id, [[1, 10700, 40 * id], [1, 12000, 100 * id], [2, 51011, 1 + id // 5]], "武斗赛季奖励")
            daily = rows.drop(3421000 + id, [[1, 12000, 20 + 5 * id], [1, 10100, 10000 + 2000 * id]], "武斗每日奖励")
            yield dict(id=id, rank=big, rank_name=rows.text(1443000 + big, name), rank_pic=badge, rank_number=numeral,
                       sub_rank=id, sub_rank_name=str(rows.text(1443100 + step, "五四三二一"[step - 1] + "阶")),
                       min_point=100 * (id - 1), max_point=100 * id - 1 if id < 40 else 99999999, drop=[season],
                       daily_drop=[daily], win_drop=[], lose_drop=[], rank_hit_rate=2480 + 20 * id)


def guide():
    """The lessons before each bout: text, and the last digit of the picture beside it."""
    pages = [[("武斗每场三局，双方各派一将，胜两局者为胜。", 4), ("每回合先选定移动的位置，再选定出手的方向，双方同时行动。", 5), ("敌将踏入你的攻击范围，才会被击中。", 3)],
             [("怒气攒满之后，可施展绝技。绝技威力惊人，切莫落空。", 2)], [("弓手与谋士射程虽远，被近身便难以还手。", 1), ("最后一局了，放手一战吧！", 6)]]
    for bout, texts in enumerate(pages, 1):
        steps = []
        for page, (text, picture) in enumerate(texts, 1):
            path = f"duel/guide/{bout}{page}"
            steps.append([rows.text(381000 + bout * 100 + page, text), rows.sprite(1993100 + picture, path + ".png")])
        yield dict(id=bout, steps=steps)


def robots():
    for id, (nick, score, generals) in enumerate((("稷下游侠", 50, (20103, 20022, 20026)), ("夷门剑客", 600, (20067, 20108, 20050))), 1):
        yield dict(id=id, count=1, duel_rank_id=score // 100 + 1, nick=rows.text(1445000 + id, nick), level=10 * id, avatar_id=id, score=score,
                   general_1=generals[0], general_2=generals[1], general_3=generals[2], lv=10 * id, star_lv=0, weapon_id=0, armor_id=0, horse_id=0,
                   zuoji_id=0, skill_lv=0)


for sprite, path in ((1999989, "duel/stage"), (1999990, "duel/stage_front")):
    rows.sprite(sprite, path + ".png")
rows.write("duel_skill", [skill(n, it) for n, it in GODS.items()] + [attack(id, name, shape) for id, (name, shape) in enumerate(ATTACKS.items(), 1)])
rows.write("duel_buff", list(buffs()))
rows.write("Duel_map_para", [dict(id=1, map_res=1999989, map_res_layer=1999990, move_range=[130, 688, 50, 126, 1244, 121, 1164, 689],
                                  position_left=[464, 440], position_right=[848, 440])])
rows.write("Duel_rank", list(ranks()))
rows.write("Duel_initdata", [dict(id=1, default_num=5, battle_cost=128, base_rank_point=60, season_time=10, duel_close_time=2, protect_score=3000, robot_count=2)])
rows.cost(128, [[7, 20, 1, 3], [7, 50, 4, 6], [7, 100, 7, 10], [7, 200, 11, 999999]])
rows.write("Duel_times_bonus", [dict(id=id, times=times, drops=[rows.drop(610000 + id, [[1, 12000, 50 * id], [1, 10700, 10 * id], [2, 20702, id]], "武斗场次奖励")])
                                for id, times in enumerate((1, 5, 10, 20, 30), 1)])
rows.write("Duel_guide", list(guide()))
rows.write("Duel_robot", list(robots()))
