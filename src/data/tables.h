/*
 * Gathers the configuration tables in one object, which the rest of the program reads through
 * g_data. Each table enters itself in the list `all` when it is constructed, and the loader walks
 * that list, so declaring a member is enough for its file to be looked for. The string beside a
 * member is the file's name without its extension. Code then finds rows by id with find() or loops
 * over a table, and both work on a table that stayed empty: find() gives null and the loop has no
 * steps.
 */
#pragma once
#include "data/table.h"
#include "data/settings.h"
#include "data/tips.h"
#include "data/presentation.h"
#include "data/buildings.h"
#include "data/research.h"
#include "data/generals.h"
#include "data/skills.h"
#include "data/troops.h"
#include "data/duel.h"
#include "data/worldmap.h"
#include "data/wars.h"
#include "data/items.h"
#include "data/buffs.h"
#include "data/shops.h"
#include "data/alliance.h"
#include "data/activities.h"
#include "data/tasks.h"
#include "data/guide.h"
#include "data/contests.h"

namespace data {

// All configuration tables. They are read at the start and don't change. A new table needs a line here and one in
// records/, beside the others of its group.
struct Tables {
    // Defined in tables.cpp, as is the destructor, so the code that sets up and clears the many
    // members is made in one place.
    Tables();
    // `all` holds the addresses of this object's own members, so a copied list would point into
    // the original. This also rules out moving, which is why loadTables() holds the object by
    // unique_ptr and moves just the pointer.
    Tables(const Tables&) = delete;
    ~Tables();

    // Must stay the first member. Members are constructed in the order of their declaration, and
    // each table below adds its address to this list in its constructor.
    std::vector<AnyTable*> all;  // in the order below
    // The ids are the values of the enum Setting. The value is kept as text, in `data` or for some
    // rows in `name`, and is parsed by the functions of settings.cpp.
    Table<Starting> starting{all, "Starting"};
    // The ids are the server's error codes, so errorText() finds a row directly.
    Table<Error_code> error_code{all, "error_code"};
    // The row id isn't the channel's id. channelName() therefore has to compare `channel_id` in
    // row after row.
    Table<Android_Channel> android_channel{all, "Android_Channel"};
    Table<Sensitive_word> sensitive_word{all, "sensitive_word"};
    Table<Right> right{all, "Right"};
    Table<Country_recommend_tips> country_recommend_tips{all, "Country_recommend_tips"};
    Table<Help_type> help_type{all, "Help_type"};
    Table<City_tips> city_tips{all, "City_tips"};
    Table<Email_tips> email_tips{all, "Email_tips"};
    Table<Loading_desc> loading_desc{all, "Loading_desc"};
    Table<Title_notice> title_notice{all, "Title_notice"};
    Table<Push_notice> push_notice{all, "Push_notice"};
    Table<Push_notice_system> push_notice_system{all, "Push_notice_system"};
    Table<Notification> notification{all, "Notification"};
    Table<Powerup_Guide> powerup_guide{all, "Powerup_Guide"};
    Table<Faq_Guide> faq_guide{all, "Faq_Guide"};
    Table<Recommend_tips> recommend_tips{all, "Recommend_tips"};
    Table<War_info> war_info{all, "War_info"};
    Table<Sprite> sprite{all, "Sprite"};
    Table<GeneralAnims> generalanims{all, "GeneralAnims"};
    Table<SkillAnims> skillanims{all, "SkillAnims"};
    Table<BuffAnims> buffanims{all, "BuffAnims"};
    Table<Sounds> sounds{all, "Sounds"};
    Table<ParticleAnims> particleanims{all, "ParticleAnims"};
    Table<Plist> plist{all, "Plist"};
    Table<Frames> frames{all, "Frames"};
    Table<Build> build{all, "Build"};
    Table<Build_position> build_position{all, "Build_position"};
    Table<Build_info> build_info{all, "Build_info"};
    Table<Build_buff_type> build_buff_type{all, "Build_buff_type"};
    Table<Build_skill> build_skill{all, "Build_skill"};
    Table<Build_menu> build_menu{all, "Build_menu"};
    Table<Build_menu_type> build_menu_type{all, "Build_menu_type"};
    Table<Output_type> output_type{all, "Output_type"};
    // Several rows can share one cost id, for example with prices that change with the number of
    // purchases. Goods refer to them by their `cost_id`, and shopPrice() takes the lowest and the
    // highest of them.
    Table<Cost> cost{all, "Cost"};
    Table<Embassy> embassy{all, "Embassy"};
    Table<Hoard> hoard{all, "Hoard"};
    Table<Library> library{all, "Library"};
    Table<Mill> mill{all, "Mill"};
    Table<Warehouse> warehouse{all, "Warehouse"};
    Table<Master> master{all, "Master"};
    Table<Master_attribute> master_attribute{all, "Master_attribute"};
    Table<Res_head> res_head{all, "Res_head"};
    Table<Master_skill> master_skill{all, "Master_skill"};
    Table<Science> science{all, "Science"};
    Table<Talent> talent{all, "Talent"};
    Table<Gamble_general_soul> gamble_general_soul{all, "Gamble_general_soul"};
    Table<General> general{all, "General"};
    Table<General_exp> general_exp{all, "General_exp"};
    Table<General_star> general_star{all, "General_star"};
    // The string follows the spelling of the file, here in lower case, and not that of the row
    // type. On a file system that tells upper from lower case, a different spelling would leave
    // the table empty.
    Table<General_condition_type> general_condition_type{all, "general_condition_type"};
    Table<General_total_stars> general_total_stars{all, "general_total_stars"};
    Table<Legion> legion{all, "Legion"};
    Table<Pub> pub{all, "Pub"};
    Table<General_recruit> general_recruit{all, "General_recruit"};
    Table<Combat_skill> combat_skill{all, "combat_skill"};
    Table<Group_skill> group_skill{all, "group_skill"};
    // The id is the level that the price leads to, so godSkillPrice() looks for the current level
    // plus one. The ids therefore have to follow the levels without a gap.
    Table<General_skill_levelup> general_skill_levelup{all, "general_skill_levelup"};
    // rerollSkills() reads this table from end to end, so its results come in the order of the
    // ids.
    Table<Battle_skill> battle_skill{all, "battle_skill"};
    // Uses the same scheme as general_skill_levelup: the row with id 5 holds the price of going
    // from level 4 to 5. An empty `consume` is treated like a level that doesn't exist.
    Table<Battle_skill_levelup> battle_skill_levelup{all, "battle_skill_levelup"};
    // Looked up by scene, skill, side and section together, and not by id. indexSkills() builds
    // the map for this, which has to be rebuilt whenever these rows are replaced.
    Table<Active_skill_target> active_skill_target{all, "active_skill_target"};
    Table<Soldier_skills> soldier_skills{all, "Soldier_skills"};
    Table<Equipment> equipment{all, "Equipment"};
    Table<Equip_master> equip_master{all, "Equip_master"};
    Table<Equip_skill> equip_skill{all, "Equip_skill"};
    Table<Soldier> soldier{all, "Soldier"};
    Table<Trap> trap{all, "Trap"};
    Table<Duel_map_para> duel_map_para{all, "Duel_map_para"};
    Table<Duel_initdata> duel_initdata{all, "Duel_initdata"};
    Table<Duel_rank> duel_rank{all, "Duel_rank"};
    Table<Duel_times_bonus> duel_times_bonus{all, "Duel_times_bonus"};
    Table<Duel_robot> duel_robot{all, "Duel_robot"};
    Table<Duel_guide> duel_guide{all, "Duel_guide"};
    Table<Duel_skill> duel_skill{all, "duel_skill"};
    Table<Duel_buff> duel_buff{all, "duel_buff"};
    Table<Map_Element> map_element{all, "Map_Element"};
    Table<Map_build_menu> map_build_menu{all, "Map_build_menu"};
    Table<Marching_troops_menu> marching_troops_menu{all, "Marching_troops_menu"};
    Table<Collection_drop> collection_drop{all, "Collection_drop"};
    Table<Npc> npc{all, "Npc"};
    Table<Resource_refresh> resource_refresh{all, "Resource_refresh"};
    Table<Monster_cycle> monster_cycle{all, "Monster_cycle"};
    Table<Boss_refresh> boss_refresh{all, "Boss_refresh"};
    Table<Boss_npc_drop> boss_npc_drop{all, "Boss_npc_drop"};
    Table<Robot_refresh> robot_refresh{all, "Robot_refresh"};
    Table<Huangjin_Attack_Mob> huangjin_attack_mob{all, "Huangjin_Attack_Mob"};
    Table<Cross_map_config> cross_map_config{all, "cross_map_config"};
    Table<City_battle_map_config> city_battle_map_config{all, "city_battle_map_config"};
    Table<Warfare_service_config> warfare_service_config{all, "Warfare_service_config"};
    Table<Country_science> country_science{all, "Country_science"};
    Table<Country_science_exp> country_science_exp{all, "Country_science_exp"};
    Table<Country_basic_setting> country_basic_setting{all, "Country_basic_setting"};
    Table<Country_battle_drop> country_battle_drop{all, "Country_battle_drop"};
    Table<Country_battle_title> country_battle_title{all, "Country_battle_title"};
    Table<Country_city_map> country_city_map{all, "Country_city_map"};
    Table<Country_camp_list> country_camp_list{all, "Country_camp_list"};
    Table<King_rank_reward> king_rank_reward{all, "King_rank_reward"};
    Table<King_appoint> king_appoint{all, "King_appoint"};
    Table<King_gift> king_gift{all, "King_gift"};
    Table<Drop> drop{all, "Drop"};
    Table<Item> item{all, "Item"};
    Table<Item_Combine> item_combine{all, "Item_Combine"};
    Table<Use> use{all, "Use"};
    Table<Item_acceleration> item_acceleration{all, "item_acceleration"};
    Table<Chest> chest{all, "Chest"};
    Table<Buff> buff{all, "Buff"};
    Table<Buff_temp> buff_temp{all, "Buff_temp"};
    Table<Treasure_Buff> treasure_buff{all, "Treasure_Buff"};
    Table<Quick_money> quick_money{all, "Quick_money"};
    // meteorHint() uses the rows of one draw group whose range from min_count to max_count holds
    // the counter. If ranges overlap, the row with the highest id decides.
    Table<Astrology> astrology{all, "Astrology"};
    // Several rows can stand for the same cell, each for its own range of lord levels.
    // wheelBoard() picks those for one level and puts each at grid_id - 1.
    Table<Wheel> wheel{all, "Wheel"};
    // Holds goods of several shops side by side, told apart by `shop_type`. cityShop() also
    // compares `city_id`, while isOnSale() is a separate check that callers make themselves.
    Table<Shop> shop{all, "Shop"};
    // `type` is a currency, or one of the two march numbers from shops.h. Lists for a currency are
    // chosen by level, those for marches without it.
    Table<Quick_bug> quick_bug{all, "Quick_bug"};
    // Has rows of its own type, so shopPrice() and isOnSale(), which take a Shop, can't be used on
    // them.
    Table<Market> market{all, "market"};
    Table<Alliance> alliance{all, "Alliance"};
    Table<Alliance_science> alliance_science{all, "Alliance_science"};
    Table<Alliance_build> alliance_build{all, "Alliance_build"};
    // setting() doesn't look here; it reads `starting`.
    Table<Alliance_starting> alliance_starting{all, "Alliance_starting"};
    Table<Alliance_shop> alliance_shop{all, "Alliance_shop"};
    Table<Alliance_flag> alliance_flag{all, "Alliance_flag"};
    Table<Alliance_quest> alliance_quest{all, "Alliance_quest"};
    Table<Alliance_build_description> alliance_build_description{all, "Alliance_build_description"};
    Table<Alliance_Match> alliance_match{all, "Alliance_Match"};
    Table<Alliance_Match_Type> alliance_match_type{all, "Alliance_Match_Type"};
    Table<Alliance_Match_Point_drop> alliance_match_point_drop{all, "Alliance_Match_Point_drop"};
    Table<Alliance_Match_chest_drop> alliance_match_chest_drop{all, "Alliance_Match_chest_drop"};
    Table<Activity> activity{all, "Activity"};
    Table<Growth_Number_reward> growth_number_reward{all, "Growth_Number_reward"};
    Table<Growth_Level_reward> growth_level_reward{all, "Growth_Level_reward"};
    Table<Act_newbie_sign> act_newbie_sign{all, "act_newbie_sign"};
    Table<Act_newbie_recharge> act_newbie_recharge{all, "act_newbie_recharge"};
    Table<Act_newbie_cost> act_newbie_cost{all, "act_newbie_cost"};
    Table<Fail_save_reward> fail_save_reward{all, "Fail_save_reward"};
    Table<Online_Award> online_award{all, "Online_Award"};
    Table<Sign_Award> sign_award{all, "Sign_Award"};
    // Not the table behind skillTarget(), which uses active_skill_target.
    Table<Target> target{all, "target"};
    Table<Mission> mission{all, "Mission"};
    Table<Secretary> secretary{all, "Secretary"};
    Table<Score> score{all, "Score"};
    Table<Power> power{all, "Power"};
    Table<Vip> vip{all, "Vip"};
    Table<Vip_Exp_Daily> vip_exp_daily{all, "Vip_Exp_Daily"};
    Table<Vip_Privilege> vip_privilege{all, "Vip_Privilege"};
    Table<Guide> guide{all, "Guide"};
    Table<GuideSteps> guidesteps{all, "GuideSteps"};
    Table<Guide_tigger> guide_tigger{all, "Guide_tigger"};
    Table<Shoot> shoot{all, "Shoot"};
    Table<Time_Limit_Match> time_limit_match{all, "Time_Limit_Match"};
    Table<Time_Limit_Match_Type> time_limit_match_type{all, "Time_Limit_Match_Type"};
    // Members are destroyed from here upwards, so the list `all` goes last, after the tables it
    // points to.
    Table<Time_Limit_Match_Point_drop> time_limit_match_point_drop{all, "Time_Limit_Match_Point_drop"};
};

// Reads all tables from res/data/ and makes them available through g_data. Does nothing if they are loaded and no file
// has changed. Faults in a file or row are logged, and the rest is used.
void loadTables();

// Builds the indexes of all groups for these tables. A test calls this after it has filled its tables.
void makeIndexes(const Tables& tables);

}  // namespace data

// A reload that finds a changed file makes this point to a new object and destroys the old one.
// Fetch rows anew after loadTables() instead of keeping pointers or references to them. A test can
// set it to tables of its own and must then call makeIndexes() for them, since the indexes don't
// follow this pointer.
extern data::Tables* g_data;
