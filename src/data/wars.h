#pragma once
#include <span>
#include <string>
#include <vector>

#include "data/values.h"

// Settings and places of the guild war and of the city battle, and the prices and rewards of the three camps and the
// king.
namespace data {

struct Tables;

struct Cross_map_config {  // res/data/cross_map_config.json
    int id{}, map_type{}, area{}, x{}, y{}, sides_type{}, cross_map_element_id{}, max_durability{}, next_area{},
        target_area{}, build_num{};
};

struct City_battle_map_config {  // res/data/city_battle_map_config.json
    int id{}, map_type{}, area{};
    int part{};  // 1 the map of the gates, 2 the map inside the city
    int section{}, x{}, y{}, sides_type{}, city_battle_map_element_id{}, max_durability{}, next_area{}, target_area{},
        target_map_element_id{}, build_num{};
};

struct Warfare_service_config {  // res/data/Warfare_service_config.json
    int id{};
    std::string name, data;
};

struct Country_basic_setting {  // res/data/Country_basic_setting.json
    int id{};
    std::string name, data;
};

struct Country_science {  // res/data/Country_science.json
    int id{}, name{}, description{}, science_type{};
    Ints button1_consume, button2_consume, button3_consume;  // [drop type, id, count]
    int num_type{}, num_value{};
    std::vector<Pair> buff;
    int level{}, max_level{}, levelup_exp{};
    Ints button1_drop, button2_drop, button3_drop;
    int button1_exp{}, button2_exp{}, button3_exp{};
    int icon_img{};
};

struct Country_science_exp {  // res/data/Country_science_exp.json
    int id{}, week_number{}, autoexp_per_hour{}, player_exp_rate{};
};

struct Country_battle_drop {  // res/data/Country_battle_drop.json
    int id{};
    int type{};  // 7 a step of the personal score, 8 the season's reward
    int rank_min{}, rank_max{}, drop{};
};

struct Country_battle_title {  // res/data/Country_battle_title.json
    int id{}, rank{}, title_name{}, rank_pic{}, drop{}, buff_id{};
};

struct Country_city_map {  // res/data/Country_city_map.json
    int id{};
    int city_type{};  // 1 a capital, 2 a contested city
    int ctiy_name{}, city_pic{}, city_bg_pic{};
    Ints link;
    int point{}, join_max_num{}, default_belong{}, capital{}, drop{};
    Ints shop_position;
};

struct Country_camp_list {  // res/data/Country_camp_list.json
    int id{}, camp_name{}, camp_pic{}, short_name{};
};

struct King_rank_reward {  // res/data/King_rank_reward.json
    int id{}, min_rank{}, max_rank{};
    Ints bonus;
};

struct King_appoint {  // res/data/King_appoint.json
    int id{};
    int type{};  // 1 an office, 2 a punishment
    int position_name{}, img_head{}, img_portrait{}, outline_icon{}, back_icon{};
    Ints add_buff;
    int img_normal{};
};

struct King_gift {  // res/data/King_gift.json
    int id{}, gift_name{}, gift_id{}, max_count{};
};

void indexWars(const Tables& tables);

// The value of a numbered setting; 0 if it isn't a number.
double warfareSetting(int row);
double countrySetting(int row);

// Ids of places on the guild-war map.
enum : int { kGateA = 2, kLadder = 5, kGateB = 11, kGateC = 14 };

// Settings of the battle panel in either war; times in seconds.
struct WarSettings {
    int siegeTime{};
    int meleeTime{};  // in the guild war the server gives the length of the second round
    int catapultReload{}, ramRepair{}, ladderRepair{}, ladderFull{};
    int troopCap{}, soldierRefill{}, relocation{};
    int attackerRevive{}, attackerReviveStep{}, defenderRevive{}, defenderReviveStep{}, reviveGems{};
    int honorCost{}, gemCost{};  // rows of the cost table with the prices of soldiers
};
enum class War { guild, city };
const WarSettings& warSettings(War war);

// Seconds for which defeated players wait on the battle panel.
int reviveWait(const WarSettings& war, bool attacker, int earlierDeaths);

// Price in gems for returning at once.
int revivePrice(const WarSettings& war, int secondsLeft);

bool ladderHeld(const WarSettings& war, double progress);

// A sign-up period of the city battle, in seconds of the server's local time.
struct SignUp {
    long long lordsOpen{}, open{}, close{};
};
// The sign-up that runs at that time, or else the next one.
SignUp nextSignUp(long long localTime);

// Whether a camp with these cities may attack this one.
bool canAttackCity(const Country_city_map& city, int camp, std::span<const int> held);

// The contested cities of which a camp must hold one, or start beside one, to attack this city.
std::vector<const Country_city_map*> citiesBeside(const Country_city_map& city);

// The camp science of that level. Level 0 returns the row of level 1.
const Country_science* campScience(int type, int level);

// The types of camp science, in order.
std::vector<int> campScienceTypes();

// The value that the text of a science names.
double scienceValue(const Country_science& science);

// The supplies that a city gives each day to a camp with that level of the supply science.
long long citySupplies(long long count, int scienceLevel);

// Whether that total of payments makes a player a lord.
bool isLord(double recharged);

// The city battle's rewards of one type, in order.
std::vector<const Country_battle_drop*> cityBattleRewards(int type);

// The text id of the personal title for that rank; 0 for none.
int battleTitle(int rank);

}  // namespace data
