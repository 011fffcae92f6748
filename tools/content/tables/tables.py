"""Settings, server errors, channels, sounds and duel animations."""
import rows
from chinese import traditional


# id, name, data. The rows 37 to 40 have their value in the name.
STARTING = [
    (1, "player_level", "1"), (2, "current_exp", "0"), (3, "talent_max_num", "3"), (4, "general_num", "20"),
    (5, "army_num", "1"), (6, "move_starting", "100"), (7, "move_max", "100"), (8, "gold_starting", "50000"),
    (9, "food_starting", "50000"), (10, "wood_starting", "0"), (11, "stone_starting", "0"), (12, "iron_starting", "0"),
    (13, "food_out", "0"), (14, "move_in_time", "1200"), (15, "food_out_time", "30"), (16, "gift_gem", "0"),
    (17, "power", "0"), (18, "time_cost", "20"), (19, "army_general_num", "2"), (20, "min_study_num", "2"),
    (21, "max_study_num", "5"), (22, "study_num3", "10"), (23, "study_num4", "20"), (24, "study_num5", "30"),
    (25, "pub_reset_time", "21600"), (26, "wall_hp_add_num", "80"), (27, "wall_hp_add_time", "180"),
    (28, "alliance_donate_time", "1800"), (29, "alliance_donate_cd", "14400"), (30, "alliance_donate_clean", "10"),
    (31, "silver_starting", "0"), (32, "war_house_masstime1", "300"), (33, "war_house_masstime2", "600"),
    (34, "war_house_masstime3", "1800"), (35, "war_house_masstime4", "3600"), (36, "wall_hp", "3000"),
    (37, "1,2,3,4,5", "0"), (38, "1,500", "0"), (39, "501,1000", "0"), (40, "1001,2000", "0"),
    (41, "energy_cost_spy", "0"), (42, "energy_cost_castle", "5"), (43, "energy_cost_collect", "0"),
    (44, "energy_cost_npc", "5"), (45, "energy_cost_npc_team", "5"), (46, "energy_cost_aid", "5"),
    (47, "default_general", "2010601,2005001,2010801"), (48, "default_soldier_num", "30001,10,10001,100,20001,100"),
    (49, "mission_tips_level_show", "10"), (50, "max_army_general_num", "6"), (51, "Kingdom_duration_time", "7200"),
    (52, "Kingdom_open_time", "1209600"),
    (53, "default_item", "20701,10;20702,2;20801,10;20901,10;40022,10;40103,150"),
    (54, "avoid_battle_default_lv", "10"), (55, "avoid_battle_default_time", "3600"),
    (56, "system_opentask_lv_market", "1"), (57, "default_friendly_num", "1"), (58, "market_refresh_free", "3"),
    (59, "seal_num_show", "0,50,1018017,51,110,1018018,111,9999999,1018019"), (60, "time_limit_match_interval", "7"),
    (61, "default_army_general", "20050"), (62, "default_army_soldier", "10001,50"), (63, "free_mill_num", "1"),
    (66, "change_ground", "1,999,1999998,1999997"), (68, "huangjin_time", "120"), (69, "huangjin_time_faster", "20"),
    (70, "guide_open_lv_activity", "3"), (71, "guide_open_lv_shop", "5"), (72, "guide_open_lv_online_award", "5"),
    (74, "guide_open_lv_target", "3"), (75, "guide_open_lv_talent", "4"), (76, "guide_open_lv_sign_in", "1"),
    (77, "guide_open_lv_rank", "12"), (78, "guide_open_build_line", "10002"), (79, "jion_alliance_mail_drop", "2,21400,1"),
    (80, "guide_open_lv_yuxi", "3"), (81, "guide_open_lv_huangjinqiyi", "3"), (82, "guild_donate_lv_open", "6"),
    (83, "buy_general_vip_lv_open", "4"), (84, "search_boss_cost", "100"), (85, "change_title_time_cd", "8"),
    (86, "energy_cost_yuxi", "5"), (87, "energy_cost_judian", "5"), (88, "energy_cost_npc_teamaid", "5"),
    (89, "alliance_default_member_count", "30"), (90, "astrology_free_time", "86400"), (91, "astrology_free_num", "3"),
    (92, "high_astrology_free_time", "259200"), (93, "high_astrology_free_num", "1"),
    (94, "first_high_astrology_drop", "230000"), (95, "zhanxing_open_build_line", "1008"),
    (96, "shenkan_open_build_line", "1008"), (97, "duel_open_lv", "1012"), (98, "resource_capacity_multi", "10"),
    (99, "duel_general_num", "3"), (100, "unable_protection", "2"), (101, "act_server_time", "14"),
    (102, "act_server_id", "9"), (103, "act_server_open_lv", "2"), (104, "energy_cost_rate_castle", "5"),
    (105, "newbie_golden_hammer_time", "100101"), (106, "starup_open_lv", "13"), (107, "jitian_wu_first_drop", "9040000"),
    (109, "soul_transfer_rate", "1"), (110, "activity_service_time", "5"), (111, "xilian_open_build_line", "20"),
    (112, "disturbance_protect", "30"),
]
rows.write("Starting", [dict(zip(("id", "name", "data"), row)) for row in STARTING])

# Errors with which the server refuses a request. From 10000 on they are grouped in tens by subject.
ERRORS = {
    10000: "请求有误，请稍后再试",
    10001: "登录已失效，请重新登录",
    10002: "该玩家不存在",
    10003: "操作过于频繁，请稍候",
    10004: "数据已变化，请刷新后再试",
    10005: "此功能尚未开放",
    10006: "今日次数已用完",
    10007: "输入的内容含有不当文字",
    10008: "输入的内容过长",
    10009: "名字已被使用",
    10010: "黄金不足",
    10011: "粮食不足",
    10012: "木材不足",
    10013: "石料不足",
    10014: "铁矿不足",
    10015: "白银不足",
    10016: "元宝不足",
    10017: "体力不足",
    10018: "所需货币不足",
    10019: "道具不足",
    10020: "该建筑不存在",
    10021: "前置建筑等级不足",
    10022: "建筑队列已满",
    10023: "建筑正在升级",
    10024: "建筑已达最高等级",
    10025: "此处不能建造该建筑",
    10026: "建筑正在工作，无法升级",
    10027: "该队列已经结束",
    10028: "没有可以加速的队列",
    10029: "没有可以领取的物资",
    10030: "研究条件不足",
    10031: "已有研究正在进行",
    10032: "该科技已达最高等级",
    10033: "上一项尚未完成，请稍候",
    10040: "训练数量超出上限",
    10041: "该兵种尚未解锁",
    10042: "士兵数量不足",
    10043: "没有伤兵需要治疗",
    10044: "营中已没有同兵种的预备兵：可去训练，也可点武将换一种士兵",
    10045: "军中士兵已满",
    10046: "城墙完好无损，无需修缮",
    10047: "现在使用不会有任何效果",
    10050: "该武将不存在",
    10051: "军团正在出征，回来后才能调遣",
    10052: "武将数量已达上限",
    10053: "信物不足",
    10054: "武将等级不足",
    10055: "武将正在驻守建筑",
    10056: "阵容尚未保存，请先点「布阵」，再点「完成布阵」",
    10060: "该装备不存在",
    10061: "装备已达最高等级",
    10062: "装备正在使用",
    10070: "目标已消失",
    10071: "目标处于保护状态",
    10072: "行军队列已满",
    10073: "部队中没有士兵",
    10074: "不能攻击同盟成员",
    10075: "部队已在返回途中",
    10076: "此处无法迁城",
    10077: "当前不在交战阶段",
    10078: "尚在冷却中，请稍候",
    10079: "被敌军围困，无法出征",
    10080: "您已加入联盟",
    10081: "您尚未加入联盟",
    10082: "该联盟不存在",
    10083: "联盟人数已满",
    10084: "你的权限不足",
    10085: "未达到该联盟的入盟条件",
    10086: "联盟名称已被使用",
    10087: "联盟贡献不足",
    10088: "对方已有联盟",
    10089: "对方城中的援军已满",
    10090: "该任务尚未完成",
    10091: "奖励已领取",
    10092: "活动已结束",
    10093: "领取条件不足",
    10094: "集结的军队已满",
    10095: "该集结已结束",
    10100: "该商品已售罄",
    10101: "购买次数已达上限",
    10102: "VIP等级不足",
    10103: "兑换码无效或已使用",
    10110: "那里眼下没有敌营，等敌军扎营后再用",
    10111: "备战时间已过",
    10112: "现任盟主近日上过线，不能弹劾",
    10113: "对方已加入本联盟",
}
rows.write("error_code", [{"id": id, "zhcn": text, "zhtw": other, "en": ""}
                          for (id, text), other in zip(ERRORS.items(), traditional(list(ERRORS.values())))])

CHANNELS = ("000054 huawei 000016 lenovo 000020 oppo 000084 gionee 000014 meizu 000368 vivo 000066 mi 160280 coolpad "
            "160136 tencent 000255 aligames 110000 baidu 000023 qihu 999999 test 160086 pengyouwan 000003 downjoy "
            "000247 muzhiwan 160198 x7sy 160140 6y").split()
rows.write("Android_Channel", [{"id": i + 1, "channel_id": channel, "channel_name": name}
                               for i, (channel, name) in enumerate(zip(CHANNELS[::2], CHANNELS[1::2]))])

WORDS = ["外挂", "代练", "私服", "刷元宝", "官方客服"]
rows.write("sensitive_word", [{"id": i + 1, "word": word, "type": 2} for i, word in enumerate(WORDS)])

# Sounds: names counting up from the first id; "-" is a gap.
SOUNDS = {
    5000001: "login city battle sure cancel",
    5000006: "hall infantry cavalry archers vehicles workshop store smithy institute horn bell tavern gate drum hospital horn "
             "- food wood stone",
    5000026: "infantry cavalry vehicles workshop food wood coin stone",
    5000035: "build_start build_done tile element march result order",
    5100001: "sword arrow fire battle fire horn level_up tile sword gate heal",
    5300001: "stars stars_ten ascend",
}
for first, names in SOUNDS.items():
    for i, name in enumerate(names.split()):
        if name != "-":
            rows.sound(first + i, f"sound/{name}.ogg")

FIGURES = "sword spear halberd bow strategist heroine axe rider".split()
rows.write("GeneralAnims", [{"id": 2100001 + i, "path_1": f"{name}_red", "path_2": f"{name}_blue"}
                            for i, name in enumerate(FIGURES)])

# id, name, place (1 attacker, 2 target, 3 middle, 4 flying), 2 for an action in each of eight directions
EFFECTS = [
    (3100001, "arrow", 4, 2), (3100002, "fire_ball", 4, 1), (3100003, "spear", 4, 2), (3100004, "talisman", 4, 1),
    (3100011, "slash", 2, 1), (3100012, "stab", 2, 1), (3100013, "fire", 2, 1), (3100014, "thunder", 2, 1),
    (3100015, "stones", 2, 1), (3100016, "poison", 2, 1), (3100017, "ice", 2, 1),
    (3100021, "rain_of_arrows", 3, 1), (3100022, "storm", 3, 1),
    (3199901, "soldiers_foot", 2, 1), (3199902, "soldiers_horse", 2, 1), (3199903, "soldiers_bow", 2, 1),
    (3199904, "soldiers_wheels", 2, 1),
    (3200001, "stroke", 1, 2), (3200002, "battle_cry", 1, 1), (3200003, "gathering_light", 1, 1), (3200004, "healing", 1, 1),
]
rows.write("SkillAnims", [dict(zip(("id", "path", "play_type", "anims_type"), row)) for row in EFFECTS])

# By the kind of the duel buff: a marker while it is active (4100000 + kind) and a caption when it begins (4200000 +
# kind).
BUFFS = {
    1: "attack_up", 5: "fixed", 6: "confusion", 7: "silence", 8: "dizzy", 9: "bleeding", 10: "hurt_less", 12: "force_less",
    15: "reflect", 16: "skill_less", 17: "guard", 18: "skill_points", 20: "suck_blood", 21: "double_hurt",
    22: "move_range", 23: "attack_range", 24: "undying",
}
rows.write("BuffAnims", [{"id": first + kind, "path": prefix + name}
                         for first, prefix in ((4100000, "buff_"), (4200000, "word_")) for kind, name in BUFFS.items()])

rows.write("Plist", [{"id": 2000001, "path": "worldmap/worldmap_image.plist"}])
rows.write("Frames", [{"id": 3000001 + i, "plist": 2000001, "playstates": f"worldmap_image_{name}.png"}
                      for i, name in enumerate(("loading", "flag", "fire", "smoke"))])
rows.write("ParticleAnims", [{"id": 4010001, "folder": "particle", "name": "spark.plist", "offsetx": 0, "offsety": 0,
                              "duration": 1000, "isloop": 0}])

