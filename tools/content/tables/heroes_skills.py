"""Skills of god generals on campaign and on the battle maps, and those of soldiers."""
import rows
from formulas import formula
from heroes_gods import GODS

RATE, PLAIN = 1, 2
VALUE = "%{num}%{numnext}%%"
_SHARE = "math.floor(({0} + lv * {1} + math.max(allSxVar.force, allSxVar.intelligence) * 10) / 10) / 100"
_STRENGTH = _SHARE.format(5000, 200)
_SOLDIERS = "math.floor(300 + lv * 30 + math.max(allSxVar.governing, allSxVar.intelligence) * 2)"

# Kind: display of the value, formula, effect with its value, effect without it, line in a battle report.
MARCHES = {
    "attack": (RATE, _STRENGTH, f"出征时，全军攻击提升{VALUE}。", "出征时，大幅提升全军攻击。", "%{player}的全军攻击提升%{num}。"),
    "defend": (RATE, _STRENGTH, f"出征或守城时，全军所受伤害降低{VALUE}。", "出征或守城时，大幅降低全军所受伤害。", "%{player}的全军所受伤害降低%{num}。"),
    "speed": (RATE, _SHARE.format(8000, 300), f"出征时，骑兵抢先突击，伤害提升{VALUE}。", "出征时，骑兵抢先突击敌阵。", "%{player}的骑兵抢先突击，伤害提升%{num}。"),
    "siege": (RATE, _SHARE.format(6000, 300), f"攻打城池时，对守军的伤害提升{VALUE}。", "攻打城池时，大幅提升对守军的伤害。", "%{player}攻城有术，对守军的伤害提升%{num}。"),
    "heal": (RATE, _SHARE.format(4000, 200), f"战斗结束后，{VALUE}的阵亡士兵转为伤兵。", "战斗结束后，一部分阵亡士兵转为伤兵。", "%{player}的阵亡士兵有%{num}获救，转为伤兵。"),
    "strike": (PLAIN, _SOLDIERS, "开战时，突袭敌阵，击杀%{num}%{numnext}名敌军。", "开战时，突袭敌阵，击杀大量敌军。", "%{player}的奇兵突袭敌阵，击杀%{num}名敌军。"),
    # The battle reports of these six need further values.
    "discord": (RATE, _STRENGTH, f"开战时，游说两名敌将自相攻伐，双方兵力折损{VALUE}。", "开战时，使两名敌将自相攻伐。",
                "%{player}的神·张仪巧言离间，%{player1}的%{name}与%{player2}的%{name1}自相攻伐，兵力折损%{num}，%{ifsuccess}。"),
    "bury": (RATE, _STRENGTH, f"战斗将尽时，剩余敌军折损{VALUE}。", "战斗将尽时，剩余敌军大量折损。", "%{player}的神·白起下令坑杀，敌军折损%{num}，%{desc}。"),
    "fire": (PLAIN, _SOLDIERS, "开战时，放出火牛冲阵，每支敌军折损%{num}%{numnext}名士兵。", "开战时，放出火牛冲击所有敌军。",
             "%{player}的神·田单放出火牛，敌军共折损%{num}名士兵。"),
    "challenge": (RATE, _STRENGTH, f"开战时，向一名敌将叫阵，得胜则其所部兵力折损{VALUE}。", "开战时，向一名敌将叫阵单挑。",
                  "%{player}的神·廉颇向%{player1}的%{name}叫阵，%{ifsuccess}，败方兵力折损%{num}。"),
    "betray": (RATE, _STRENGTH, f"开战时，离间一名敌将，使其所部{VALUE}的士兵退出战斗。", "开战时，离间一名敌将，使其部分士兵退出战斗。",
               "%{player}的神·范雎离间%{player1}的%{name}，%{ifsuccess}，其所部%{num}的士兵退出战斗。"),
    "trap": (RATE, _STRENGTH, f"开战时，围困敌军前锋，使其攻击降低{VALUE}。", "开战时，围困敌军前锋，降低其攻击。",
             "%{player}的神·孙膑设伏，围困%{num1}支敌军，其攻击降低%{num}。"),
}

ALWAYS, ALLIANCE, HIDDEN = 0, 1, 2  # places where a passive skill is shown: with its generals, in the alliance's list, nowhere
# Passive battle skills: name, effect, value and its growth, place where it is shown.
PASSIVE = {
    10001: ("坚城", "城防上限提升", 4, 2, ALWAYS), 10002: ("锐士", "带兵上限提升", 2, 1, ALWAYS), 10003: ("破阵", "对敌方城池的伤害提升", 3, 2, ALWAYS),
    10004: ("铁壁", "所受伤害降低", 2, 1, ALWAYS), 10005: ("先登", "攻击城门的伤害提升", 4, 2, ALWAYS), 10006: ("冲车", "攻城锤的伤害提升", 4, 2, ALWAYS),
    10007: ("强弩", "床弩的伤害提升", 4, 2, ALWAYS), 10008: ("投石", "投石车的伤害提升", 4, 2, ALWAYS), 10009: ("归心", "复活等待时间缩短", 3, 2, ALWAYS),
    10010: ("急行", "全盟行军速度提升", 2, 1, ALLIANCE), 10011: ("伐城", "全盟攻击城池的伤害提升", 2, 1, ALLIANCE),
    10012: ("毁械", "全盟攻击器械的伤害提升", 2, 1, ALLIANCE), 10013: ("迁营", "全盟迁营冷却缩短", 3, 1, ALLIANCE),
    10014: ("惊退", "敌军被击退后，回营时间延长", 3, 1, ALLIANCE), 10054: ("伏兵", "城池被攻破时，伏兵反击，伤害提升", 5, 2, HIDDEN),
}
# Passive, too: one more use of the general's other battle skills. The rule and its exception, the general 10110, are in
# the code.
ENCORE = 1
# Skills that the player uses on a battle map: name, effect with its values, the two formulas.
ACTIVE = {
    10098: ("火攻", "以火攻袭击一处目标，造成%{num}%{numnext}点伤害。", "800 + v1.skill_lv * 100 + math.max(v1.force, v1.intelligence) * 2", ""),
    10105: ("水攻", "决河灌入指定区域，使区域内的敌营各损失%{num}%{numnext}点城防。", "400 + v1.skill_lv * 60 + v1.governing", ""),
    10110: ("围困", "困住同区域的%{num}%{numnext}名敌方主公，令其%{buff}%{buffnext}秒内无法出征。", "2 + v1.skill_lv", "10 + v1.skill_lv * 4"),
    10111: ("捭阖", "说退一名敌方主公，使其营寨损失%{num}%{numnext}点城防并退回营地。", "600 + v1.skill_lv * 80 + v1.intelligence", ""),
}
AIMED = {10098: "以火攻袭击%{value}最近的敌营，造成%{num}点伤害；若能一举烧破那里的城门或大本营，则先烧之。那里若无敌营，则烧别处最近的敌营。",
         10105: "决河灌入%{value}，使区域内的敌营各损失%{num}点城防。那里若无敌营，则灌入最近的敌营所在区域。"}

SOLDIER_SKILLS = """
坚盾 正面抵挡箭矢，所受弓兵伤害降低。|拒马 结阵御骑，所受骑兵伤害降低。|陷阵 首轮攻击伤害提升。|冲锋 冲击敌阵，对战车伤害提升。
迂回 绕过前军，有机会直取后军。|追击 击溃敌军后，追加一次攻击。|齐射 首轮可在射程之外先行攻击。|破甲 无视敌军部分防御。
火矢 对战车与城防伤害提升。|连弩 有机会连续射击两次。|攻坚 攻打城池时伤害提升。|碾压 对步兵伤害提升。
撞城 对城墙伤害大幅提升。|抛石 攻击距离提升。|负重 可携带更多资源。|轻装 行军速度提升。
死战 兵力越少，攻击越高。|严阵 防守时防御提升。|老兵 生命提升。|戍边 守城时攻击提升。|虎贲 攻击与防御同时提升。"""

# Further texts of battle reports.
REPORTS = {
    "godGenWin": "大获全胜", "godGenLost": "未能得手", "godGenTips": "%{player}的神·廉颇阵前叫战，敌军无人敢应，战力提升%{num}。",
    "godGenTips2": "%{player}的神将施展绝技，却未遇敌将，战力提升%{num}。", "godGenFailTips10072": "%{player}的神·张仪四处游说，却无人听信。",
    "godGenFailTips10109": "%{player}的神·范雎离间不成，敌将不为所动。", "godGenSoldierAllDie": "敌军全军覆没", "godGenSoldierSurvive": "敌军残部溃逃",
}


def march(n, it):
    shown, value, text, plain, report = MARCHES[it.march]
    kind = list(MARCHES).index(it.march)
    return dict(id=10000 + n, combat_skill_id=10000 + n, type=kind + 1, skill_name=rows.text(1410000 + n, it.skill), target=[],
                skill_description=rows.text(1411000 + kind, text), skill_description2=rows.text(1411100 + kind, plain), num_type=shown,
                base=5000, para1=200, para2=10, client_formula=formula("march", value), combat_info=rows.text(1411200 + kind, report))


def battle(id, name, text, first, second="", number=None, **other):
    """`number` makes the ids of the texts and the picture: the last digits of `id`, unless another skill has them."""
    number = number or id % 1000
    plain = text.replace("%{numnext}", "").replace("%{buffnext}", "")
    for mark, words in (("%{num}%%", ""), ("%{num}点", "大量"), ("%{num}名", "数名"), ("%{num}次", "一次"), ("%{buff}秒内", "一段时间内")): plain = plain.replace(mark, words)
    row = dict(id=id, battle_skill_id=id, skill_name=rows.text(1412000 + number, name), skill_description=rows.text(1413000 + number, text),
               skill_description_preview=rows.text(1414000 + number, plain), battle_type_id=1, if_active=0, battle_skill_defalut_level=1,
               skill_res=rows.sprite(1411000 + number, f"skill/battle/{number:03}.png"), num_type=PLAIN, value_max=0,
               num_type2=PLAIN, client_formula=formula("battle", first), client_formula_2=formula("battle", second), combat_info=0,
               buff_type_exclude=0, active_skill_area_desc=0, general_limit=[], refresh_weight=100)
    assert not other.keys() - row.keys()
    return row | other


def battle_skills():
    yield battle(ENCORE, "连策", "自动生效：该武将的其他城战技能可多施展%{num}次，神·孙膑可多施展两次。", "1", number=200,
                 battle_skill_defalut_level=5)  # the highest, because higher levels would bring nothing
    for id, (name, effect, base, step, shown) in PASSIVE.items():
        listed = dict(num_type=RATE, active_skill_area_desc=rows.text(1415000 + id % 1000, effect + "%{num}%%。")) if shown == ALLIANCE else {}
        yield battle(id, name, f"自动生效：{effect}{VALUE}。", f"{base} + v1.skill_lv * {step}", buff_type_exclude=shown, **listed)
    for id, (name, text, first, second) in ACTIVE.items():
        # Only one god has each of these skills. The chance is high enough to get it within a few days of free changes.
        yield battle(id, name, text, first, second, if_active=1, general_limit=[id], refresh_weight=500)


# The section that is flooded from each section, by map and side. It is where enemies are likely: in the guild war
# beyond the next wall, at a city's gates in the other side's camp. Inside the city both sides share the sections.
FLOODED = {(1, 1): {1: 3, 2: 5, 3: 4, 4: 5, 5: 5}, (1, 2): {1: 1, 2: 2, 3: 1, 4: 3, 5: 4}, (2, 1): {1: 4, 2: 4, 3: 4}, (2, 2): {1: 1, 2: 2, 3: 3}}


def targets():
    """The targets of aimed skills: fire hits the player's own section, water usually one further on."""
    sections = {1: 5, 2: 4, 3: 7}  # number on each map; the last two of the inner city are the camps outside
    for scene, count in sections.items():
        for skill in AIMED:
            for side in (1, 2):
                for section in range(1, count + 1):
                    area = section if section <= 5 else 0
                    if skill == 10105 and (scene, side) in FLOODED: area = FLOODED[scene, side].get(section, 0)
                    text = 483010 + section + 5 * (side - 1) if skill == 10098 and section <= 5 else 483003 if skill == 10105 else 483011
                    yield dict(scene_id=scene, battle_skill_id=skill, side=side, section_id=section, target=f"[[{area},[15]]]" if area else "[]",
                               client_target_area=area, client_description=rows.text(text, AIMED[skill]))


def soldier_skills():
    for i, entry in enumerate(SOLDIER_SKILLS.strip().replace("\n", "|").split("|"), 1):
        name, text = entry.split()
        yield dict(id=20000 + i, soldier_skills_name=rows.text(1416000 + i, name), soldier_skill_introduction=rows.text(1416100 + i, text),
                   soldier_skills_type=1, soldier_skill_num=2000 if i < 15 else 20000, soldier_skill_img="1002001")


def group_skills():
    """Generals who fight better together."""
    for id in range(1, 11):
        number = 2 if id <= 5 else 3
        yield dict(id=id, general_original_id=[20050, 20106, 20058], number=number, min_general_level=[1, 10, 20, 30, 40][(id - 1) % 5],
                   group_skill_type=number - 1, buff=[[306, 100 * id], [309, 100 * id]], skill_name=0)


for key, text in REPORTS.items(): rows.text(key, text)
rows.write("combat_skill", [march(n, it) for n, it in GODS.items()])
rows.write("general_skill_levelup", [dict(id=lv, general_skill_exp=0 if lv == 1 else (lv - 1) // 10 + 1) for lv in range(1, 51)])
rows.write("battle_skill", sorted(battle_skills(), key=lambda row: row["id"]))
rows.write("battle_skill_levelup", [dict(id=lv, level=1, consume=[[2, 51012, lv]] if lv > 1 else []) for lv in range(1, 6)])
rows.write("active_skill_target", [dict(id=id) | row for id, row in enumerate(targets(), 1)])
rows.write("Soldier_skills", list(soldier_skills()))
rows.write("group_skill", list(group_skills()))
rows.sprite(1002001, "skill/soldier.png")
