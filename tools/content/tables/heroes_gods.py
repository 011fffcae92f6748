"""The god generals: role, skill, and what the skill does on campaign and in the duel (kinds in heroes_skills.py and
heroes_duel.py)."""
from collections import namedtuple

God = namedtuple("God", "intro skill march duel buff")

GODS = {
    1: God("持重善攻，久战愈强", "灭国之势", "attack", "storm", "attackAdd"),
    6: God("以法强军，令行禁止", "立木取信", "defend", "talisman", "silence"),
    17: God("铁骑北逐，疾如风雪", "却胡千里", "speed", "charge", "addMoveRange"),
    23: God("横扫六合，万军归心", "六王毕", "attack", "storm", "doubleHurt"),
    31: God("国殇一曲，士气长存", "国殇", "heal", "arrows", "suckBlood"),
    32: God("哀兵死战，三日追袭", "三日追袭", "strike", "thrust", "attackAdd"),
    48: God("巧夺天工，攻城无双", "九攻云梯", "siege", "stones", "dizzy"),
    50: God("雁门伏骑，以静制动", "雁门伏骑", "strike", "charge", "hurtSub"),
    51: God("九距守御，坚不可摧", "九距守御", "defend", "arrows", "hurtSub"),
    53: God("六国合纵，众志成城", "合纵摈秦", "heal", "talisman", "skillLess"),
    58: God("以气凌人，化险为夷", "完璧归赵", "defend", "talisman", "reflectHurt"),
    59: God("胡服骑射，来去如风", "胡服骑射", "speed", "charge", "addAtkRange"),
    64: God("武卒列阵，摧枯拉朽", "武卒方阵", "attack", "cleave", "wuliSub"),
    65: God("白虹贯日，一击必杀", "白虹贯日", "strike", "leap", "diaoXue"),
    66: God("仁义无双，一呼百应", "窃符救赵", "heal", "thrust", "backFullSp"),
    72: God("巧舌如簧，使敌自残", "连横破纵", "discord", "talisman", "confusion"),
    89: God("战无不胜，寸草不留", "长平之坑", "bury", "cleave", "doubleHurt"),
    93: God("图穷匕见，孤身夺魄", "图穷匕见", "strike", "leap", "dizzy"),
    97: God("与士同苦，武卒效死", "西河之誓", "attack", "thrust", "mianSi"),
    98: God("火牛冲阵，反败为胜", "火牛破阵", "fire", "flames", "diaoXue"),
    101: God("五国联军，势如破竹", "连下七十城", "siege", "charge", "attackAdd"),
    105: God("决河灌城，不战而下", "决水灌城", "siege", "flood", "fixed"),
    106: God("阵前叫战，老当益壮", "一饭斗米", "challenge", "cleave", "suckBlood"),
    109: God("远交近攻，离间敌将", "反间夺将", "betray", "talisman", "silence"),
    110: God("减灶诱敌，围魏救赵", "围魏救赵", "trap", "stones", "fixed"),
    111: God("纵横捭阖，洞察天机", "纵横捭阖", "attack", "thunder", "skillLess"),
}
