"""Settings, places and rewards of the guild war, the camps' city battle and the king war."""
from itertools import accumulate

import rows
from lands_help import rich

# Name and value of each numbered setting, in order.
_GUILD_WAR = """
open_time 20:00:00  ready_time 3  fight_time 30  wf_gate1_hitpoint floor(20000+$lv*400)
wf_gate2_hitpoint floor(15000+$lv*300)  wf_gate3_hitpoint floor(10000+$lv*200)
wf_playercastle_hitpoint 2000+$lv*200  wf_catapult_atkpower floor(3000+pow($power,0.5)*3)
wf_catapult_atkcolddown 30  wf_warhammer_hitpoint floor(2000+$lv*40)
wf_warhammer_atkpower floor(1000+pow($power,0.7)*2)  wf_warhammer_atkcolddown 30
wf_glaivethrower_atkpower floor(1500+pow($power,0.5)*2)  wf_glaivethrower_atkcolddown 30
wf_ladder_hitpoint floor(1000+$lv*20)  wf_ladder_max_progress 10000
wf_ladder_progress floor(10+pow($power,0.5)/100)  wf_ladder_progress_colddown 30  wf_ladder_respawn_time 60
wf_basecastle_hitpoint floor(10000+$lv*200)  wf_soldier_count_start 5000  wf_soldier_count_limit 5000
wf_legion_count_limit 2  wf_march_speed_buff 50000  wf_defender_respawn_time 30  wf_playercastle_respawn_price 10
wf_playercastle_respawn_soldier_count 5000  wf_reinforcement_soldier_count 1000  wf_reinforcement_soldier_price 19
wf_castle_teleport_colddown 120  wf_march_speed_burst 100  wf_winner_reward 620001  wf_loser_reward 620002
wf_guild_winner_reward 620003  team_join_num 10  wf_warhammer_respawn_time 60  all_soldier 50001
wf_atkcastle_hitpointlost floor(1000+pow($power,0.7)/3)  wf_atkgate_hitpointlost floor(1000+pow($power,0.5)*4)
wf_atkbasecastle_hitpointlost floor(1000+pow($power,0.5)*4)  wf_reinforcement_soldier_price_gem 20
wf_enroll_start 08:00:00  wf_match_start 19:00:00  wf_award_start 21:10:00  wf_close_time 21:10:00
wf_guild_loser_reward 620004  wf_guild_city_level 20  wf_guild_num 10  wf_attacker_respawn_time 20
wf_attacker_respawn_add_time 5  wf_defender_respawn_add_time 5
"""
_CITY_BATTLE = """
button1_limit 10  button2_limit 10  button3_limit 4  exp_gain_inc_rate 1.3  cseason_duration 24  open_date 3,0
enroll_start 08:00:00  vip_enroll_start 24  match_ready 20:00:00  match_start 21:00:00  match_gate_ready 3
match_gate_duration 15  match_fight_ready 3  match_fight_duration 20  close_time 22:10:00  award_start 22:10:00
vip_sign_up_condition 5000  arrow_sign_up_condition 52128  normal_sign_up_condition 20
battle_skill_refresh_res_return_value 100  battle_skill_upgrade_res_return_value 1  get_ladder_second 1
get_ladder_score 10  damage_gate_points 100  damage_gate_score 1  kill_soldier_num 1  kill_soldier_score 1
entry_conditions_level 30  entry_conditions_score 0  wf_gate1_hitpoint floor(500000+pow($power,0.7)*2)
wf_gate2_hitpoint 3000000  wf_gate3_hitpoint floor(10000+$lv*200)
wf_playercastle_hitpoint floor(5000+pow($power,0.7)/2)  wf_catapult_atkpower floor(2000+pow($power,0.5)*3)
wf_catapult_atkcolddown 30  wf_warhammer_hitpoint floor(10000+pow($power,0.7)/5)
wf_warhammer_atkpower floor(10000+pow($power,0.7))  wf_warhammer_atkcolddown 30
wf_glaivethrower_atkpower floor(5000+pow($power,0.6)*2)  wf_glaivethrower_atkcolddown 30
wf_ladder_hitpoint floor(10000+pow($power,0.7)/10)  wf_ladder_max_progress 10000
wf_ladder_progress floor(15+pow($power,0.5)/100)  wf_ladder_progress_colddown 30  wf_ladder_respawn_time 60
wf_basecastle_hitpoint floor(10000+$lv*200)  wf_soldier_count_start 5000  wf_soldier_count_limit 5000
wf_legion_count_limit 2  wf_march_speed_buff 50000  wf_defender_respawn_time 30  wf_playercastle_respawn_price 10
wf_soldier_buy_cd 180  wf_castle_teleport_colddown 120  wf_march_speed_burst 100  team_join_num 10
wf_warhammer_respawn_time 60  all_soldier 50001  wf_atkcastle_hitpointlost floor(2000+pow($power,0.6))
wf_atkgate_hitpointlost floor(2000+pow($power,0.5)*4)  wf_atkbasecastle_hitpointlost floor(1000+pow($power,0.5)*4)
wf_reinforcement_soldier_price_gem 20  wf_attacker_respawn_time 20  wf_attacker_respawn_add_time 5
wf_defender_respawn_add_time 5  vip_sign_up_condition_item 52129  choose_camp_per 9000  choose_camp_protect_num 50
loser_add_buff_atk 3000  loser_add_buff_def 1000
"""

# battle_land.py builds its walls around these places, and the hints of lands_tips.py name some of them.
# id, area, x, y, element, serial number of its kind
_GUILD_PLACES = """
1 1 37 63 30101 1   2 1 37 59 30201 1   3 1 33 58 30301 1   4 1 40 58 30302 2   5 2 55 43 30401 1
6 2 53 40 30303 3   7 2 53 46 30304 4   8 1 30 64 30501 1   9 2 62 48 30502 2   10 3 29 45 30102 2
11 3 29 41 30202 2  12 3 44 53 30503 3  13 4 36 25 30103 3  14 4 41 25 30203 3  15 4 32 34 30504 4
16 5 55 22 30601 1  17 1 40 70 30801 1  18 2 62 57 30802 2  19 3 34 51 30803 3  20 4 25 28 30804 4
21 5 47 31 30805 5
"""
_BEHIND = {1: 3, 2: 3, 3: 4, 4: 5, 5: 5}  # the zone that each gate or ladder leads to
# id, area, map, section, x, y, element, serial number of its kind
_CITY_PLACES = """
1 1 1 0 24 24 40101 1   2 1 1 0 19 24 40201 1   3 1 1 0 18 31 40301 1
4 2 1 0 42 45 40102 2   5 2 1 0 42 49 40202 2   6 2 1 0 33 52 40302 2
7 3 1 0 58 25 40103 3   8 3 1 0 62 25 40203 3   9 3 1 0 65 34 40303 3
10 4 1 0 23 20 40501 1  11 4 1 0 19 28 40502 2  12 4 1 0 36 50 40503 3  13 4 1 0 45 44 40504 4
14 4 1 0 57 21 40505 5  15 4 1 0 63 30 40506 6  16 4 1 0 30 29 40401 1  17 4 1 0 39 38 40402 2
18 4 1 0 51 30 40403 3
19 1 2 1 41 41 40404 1  20 2 2 2 28 41 40404 2  21 3 2 3 41 28 40404 3  22 4 2 4 54 41 40404 4
23 5 2 5 41 54 40404 5
"""
_CAMPS = ["晋", "楚", "秦"]
# id, name, neighbours, value, first owner, the camp whose banner it strengthens, position on the shop's picture
_CITIES = [(1001, "邯郸", [2001, 2003], 0, 1, 0, []), (1002, "郢都", [2001, 2002], 0, 2, 0, []),
           (1003, "咸阳", [2002, 2003], 0, 3, 0, []), (2001, "大梁", [1001, 1002, 2002, 2003, 2004], 2, 0, 1, [923, 406]),
           (2002, "宛城", [1002, 1003, 2001, 2003, 2004], 2, 0, 2, [655, 480]),
           (2003, "上党", [1001, 1003, 2001, 2002, 2004], 2, 0, 3, [818, 432]), (2004, "定陶", [2001, 2002, 2003], 3, 0, 0, [817, 467])]
# Name, effect, display of its value (1: in hundredths), increase for each level
_SCIENCES = [("坚甲", "城战中全军防御提高 %{num}%", 1, 100), ("利兵", "城战中全军攻击提高 %{num}%", 1, 100),
             ("强弩", "城战中床弩伤害提高 %{num}%", 1, 200), ("砲术", "城战中投石车伤害提高 %{num}%", 1, 200),
             ("冲车", "城战中攻城锤耐久提高 %{num}%", 1, 300), ("登城", "城战中云梯架设速度提高 %{num}%", 1, 200),
             ("固垒", "城战中城门耐久提高 %{num}%", 1, 300), ("疾行", "城战中迁移营寨的等待缩短 %{num} 秒", 2, 5),
             ("征召", "城战中补充士兵的等待缩短 %{num} 秒", 2, 8), ("厚积", "占领城池的每日军资提高 %{num}%", 1, 500)]
_SCIENCE_EXP = list(accumulate(range(11), lambda exp, _: exp * 13 // 100000 * 10000, initial=500000))  # of levels 1 to 12
_TITLES = ["天下无双", "万人之敌", "威震诸侯", "百战名将", "勇冠三军", "纵横捭阖", "破阵先登", "沙场宿将", "一时人杰", "初露锋芒"]
# Name, and the timed buffs that come with it
_POSTS = [("王", [105, 106, 107, 108]), ("上将军", [105, 106, 104]), ("国尉", [105, 103]), ("骑都尉", [106, 104]),
          ("左庶长", [107, 108]), ("相国", [101, 102]), ("治粟内史", [109, 110]), ("太医令", [111, 112]),
          ("少府", [113, 114]), ("佞臣", []), ("腐儒", []), ("惰农", []), ("逃卒", []), ("奸细", []),
          ("罪囚", [])]


def _settings(text):
    return [{"id": i, "name": pair.split()[0], "data": pair.split()[1]}
            for i, pair in enumerate((pair for line in text.strip().splitlines() for pair in line.split("  ")), 1)]


def _places(text, width):
    numbers = [int(word) for word in text.split()]
    return [numbers[at:at + width] for at in range(0, len(numbers), width)]


def guild_places():
    return _places(_GUILD_PLACES, 6)


def city_places():
    return _places(_CITY_PLACES, 8)


def _battle_maps():
    rows.write("Warfare_service_config", _settings(_GUILD_WAR))
    rows.write("Country_basic_setting", _settings(_CITY_BATTLE))
    for id, name, prize in ((620001, "胜方参战奖励", 20), (620002, "败方参战奖励", 8), (620003, "胜方联盟奖励", 10),
                            (620004, "败方联盟奖励", 4)):
        rows.drop(id, [[1, 10700, prize * 10], [1, 12000, prize * 50], [2, 20804, prize // 4]], name)
    rows.write("cross_map_config", [
        {"id": id, "map_type": 1, "area": area, "x": x, "y": y, "sides_type": 0, "cross_map_element_id": element,
         "max_durability": 20000, "next_area": _BEHIND[area], "target_area": _BEHIND[area], "build_num": number}
        for id, area, x, y, element, number in guild_places()])
    rows.write("city_battle_map_config", [
        {"id": id, "map_type": 1, "area": area, "part": part, "section": section, "x": x, "y": y, "sides_type": 0,
         "city_battle_map_element_id": element, "max_durability": 500000, "next_area": 4, "target_area": 4,
         "target_map_element_id": 40100 + area if part == 1 and area < 4 else 0, "build_num": number}
        for id, area, part, section, x, y, element, number in city_places()])


def _camps(picture):
    rows.write("Country_camp_list", [
        {"id": i, "camp_name": rows.text(711000 + i, camp + "国"), "camp_pic": picture(f"camp/flag_{i}.png"),
         "short_name": rows.text(1730010 + i, camp)} for i, camp in enumerate(_CAMPS, 1)])
    rows.write("Country_city_map", [
        {"id": id, "city_type": 1 if owner else 2, "ctiy_name": rows.text(1735000 + id, name),
         "city_pic": picture(f"camp/city_{id}.png"),
         "city_bg_pic": 0 if owner else picture(f"camp/scene_{id}.png"), "link": link, "point": worth,
         "join_max_num": 0 if owner else 20, "default_belong": owner, "capital": banner,
         "drop": 0 if owner else rows.drop(1520000 + id, [[1, 12300, 500 * worth], [1, 10700, 10 * worth], [2, 20701, 2]], name + "军资"),
         "shop_position": shop}
        for id, name, link, worth, owner, banner, shop in _CITIES])
    sciences = []
    for kind, (name, effect, how, step) in enumerate(_SCIENCES, 11):
        label, text = rows.text(1732000 + kind * 2, name), rows.text(1732001 + kind * 2, rich(effect))
        for level, exp in enumerate(_SCIENCE_EXP, 1):
            sciences.append({
                "id": 10000 + (kind - 10) * 100 + level, "name": label, "description": text, "science_type": kind,
                "button1_consume": [1, 10100, 200000], "button2_consume": [1, 10400, 32000], "button3_consume": [1, 10700, 25],
                "num_type": how, "num_value": step * level, "buff": [], "level": level, "max_level": 12, "levelup_exp": exp,
                **{f"button{i}_drop": [rows.drop(3505000 + i, [[1, 12300, prize]], "捐献国家科技")]
                   for i, prize in ((1, 10), (2, 20), (3, 50))},
                "button1_exp": 10, "button2_exp": 10, "button3_exp": 50,
                "icon_img": picture(f"camp/science_{kind}.png")})
    rows.write("Country_science", sciences)
    rows.write("Country_science_exp", [{"id": week, "week_number": week, "autoexp_per_hour": 2500 + (week - 1) * 15200 // 11,
                                        "player_exp_rate": 10000 + (week - 1) * 167400 // 11} for week in range(1, 13)])
    prizes = [(1, 1, 1), (2, 1, 1), (3, 1, 1), (4, 1, 10), (5, 11, 100), (7, 2, 25), (7, 26, 71), (7, 72, 9999), (8, 1, 9999)]
    rows.write("Country_battle_drop", [
        {"id": i, "type": kind, "rank_min": low, "rank_max": high,
         "drop": rows.drop(1530000 + (i if i < 9 else 10), [[1, 12300, 200 * i], [1, 10700, 30 * i], [2, 20804, i]], "城战奖励")}
        for i, (kind, low, high) in enumerate(prizes, 1)])
    rows.write("Country_battle_title", [
        {"id": i, "rank": i, "title_name": rows.text(1730100 + i, title),
         "rank_pic": picture(f"camp/title_{i}.png"),
         "drop": rows.drop(3506100 + i, [[1, 12300, 2200 - 200 * i]], title), "buff_id": 0}
        for i, title in enumerate(_TITLES, 1)])


def _king(picture):
    for id in range(1993031, 1993035): rows.sprite(id, f"king/portrait_{id % 10}.png")
    posts = []
    for id, (name, buffs) in enumerate(_POSTS, 1):
        head = rows.sprite(1993015 + id, f"king/post_{id}.png")
        posts.append({
            "id": id, "type": 1 if id < 10 else 2, "position_name": rows.text(280000 + id, name), "img_head": head,
            "img_portrait": head, "outline_icon": 0, "back_icon": 0,
            # This drop has ids of timed buffs instead of items; no other drop has this type.
            "add_buff": [rows.drop(3030000 + id * 100 + i, [[5, buff, 1]], name) for i, buff in enumerate(buffs, 1)],
            "img_normal": 1993031 if id == 1 else 1993033 if id < 6 else 1993032 if id < 10 else 1993034})
    rows.write("King_appoint", posts)
    gifts = [("犒军之赏", 10, 200), ("慰民之赏", 20, 100), ("开国之赏", 5, 500)]
    rows.write("King_gift", [{"id": i, "gift_name": rows.text(280100 + i, name),
                              "gift_id": rows.drop(470000 + i, [[1, 10700, gems], [2, 20804, gems // 50]], name), "max_count": count}
                             for i, (name, count, gems) in enumerate(gifts, 1)])
    rows.write("King_rank_reward", [
        {"id": i, "min_rank": i, "max_rank": i if i < 10 else 9999,
         "bonus": [rows.drop(471000 + i, [[1, 10700, 1100 - 100 * i]], "王战排名奖励")]} for i in range(1, 11)])


def write(picture):
    _battle_maps()
    _camps(picture)
    _king(picture)
