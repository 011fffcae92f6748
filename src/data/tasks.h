#pragma once
#include "data/values.h"

// Tasks, VIP levels, and the advisor's targets and hints.
namespace data {

struct Mission {  // res/data/Mission.json
    int id{}, mission_name{}, mission_objectives{}, mission_type{}, next_mission_id{}, min_level{}, max_level{},
        star_level{}, probability{}, probability_yb{};
    Ints drop;
    int mission_number{}, mission_target{}, mission_target2{}, description{};
};

struct Secretary {  // res/data/Secretary.json
    int id{}, target_group{}, level{}, type{}, condition{}, condition_level{}, hint_text{};
};

struct Score {  // res/data/Score.json
    int id{}, target_group{}, level{};
    double score{};
};

struct Power {  // res/data/Power.json
    int id{}, level{}, power{};
};

struct Vip {  // res/data/Vip.json
    int id{}, vip_level{}, vip_exp{};
};

struct Vip_Exp_Daily {  // res/data/Vip_Exp_Daily.json
    int id{}, vip_level{}, if_vip_actived{}, continue_sign_days{}, vipexp{};
};

struct Vip_Privilege {  // res/data/Vip_Privilege.json
    int id{}, vip_lv{}, num_type{}, buff_num{}, privilege_type{}, icon{}, buff_desc{};
};

// Values of mission_target2: the requirement of a task that isn't about a building.
inline constexpr int trainInfantry = 900001, trainCavalry = 900002, huntMonsters = 900003, doResearch = 900004;

// Kinds of main tasks (mission_type) that are done in a certain building.
inline constexpr int fillArmy = 25, postGeneral = 26, raiseArmy = 27;

// Main-line tasks come one after another. All other tasks are daily ones.
constexpr bool isMainTask(int missionType) { return missionType == 1 || (missionType >= 21 && missionType <= 28); }

inline constexpr int topVip = 12;
inline constexpr int moreArmies = 11;  // the privilege that allows further armies

struct VipPoints {
    int reached{}, needed{};
};
// The displayed points and those for the next level. At the top both are those of the last level.
VipPoints vipPoints(int vipLevel, int points);

// VIP points for signing in on that day of a streak.
std::optional<int> signInPoints(int vipLevel, bool vipActive, int streakDay);

// A level's privileges, by falling kind.
std::vector<const Vip_Privilege*> vipPrivileges(int vipLevel);
// The value of a privilege at that level; 0 without it.
int vipPrivilege(int vipLevel, int kind);

// The target for a group (1 to 5) at a level of the main building.
std::optional<double> advisorTarget(int group, int mainCityLevel);
// How much of a target is reached, from 0 to 100.
int advisorPercent(double value, double target);
// Grade from 1, the best, to 3, given by the lowest percentage of the three groups.
int advisorGrade(int lowestPercent);

// The advisor's three buttons for a group.
enum class HintKind { troops = 1, generals = 2, research = 3 };
std::vector<const Secretary*> advisorHints(int group, int mainCityLevel, HintKind kind);

// The percentage of players that the adviser claims are surpassed, by power and by today's gain: 1 to 99.
int surpassedByPower(double power, int mainCityLevel);
int surpassedToday(double gain, int mainCityLevel);

}  // namespace data
