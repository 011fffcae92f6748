#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "data/values.h"

// The activities of the activity window, and the reward ladders on their pages.
namespace data {

// Ids of activities that have rules of their own.
enum ActivityId : int {
    limitedMatch = 1002,
    allianceMissions = 1003,
    sevenDayTargets = 1007,
    wealthDraw = 1008,
    boardWalk = 1009,
    growthFund = 1010,
    share = 1016,
    loginLadder = 1017,
    rechargeLadder = 1018,
    npcDrop = 1019,
    kingWar = 1021,
    consumeLadder = 1022,
    bigWheel = 1023,
    guildWar = 1025,
    exchange = 1026,
    flashSale = 1027,
    sacrifice = 1028,
    cityBattle = 1029,
    region = 1030,
    archery = 1032,
    newbieSign = 2001,
    newbieRecharge = 2002,
    newbieCost = 2003,
    firstRecharge = 2004,
};

struct Activity {  // res/data/Activity.json
    int id{}, activity_name{}, activity_desc{};
    int date_type{};  // 1: permanent, listed without the server
    int open_date{}, close_date{}, show_open_date{}, show_close_date{}, active_same{};
    int type_icon{};
    Ints drop;
    int interval{}, show_order{}, banner_show{};
    int path_type{};  // tab of the window: 0 normal, 1 operation, 2 server-open
};

struct Growth_Number_reward {  // res/data/Growth_Number_reward.json
    int id{}, number{}, drop{};
};

struct Growth_Level_reward {  // res/data/Growth_Level_reward.json
    int id{}, level{}, drop{};
};

struct Act_newbie_sign {  // res/data/act_newbie_sign.json
    int id{};
    Ints drop;
};

struct Act_newbie_recharge {  // res/data/act_newbie_recharge.json
    int id{};
    Ints drop;
    int recharge_price{}, open_date{}, close_date{}, period{}, desc{};
};

struct Act_newbie_cost {  // res/data/act_newbie_cost.json
    int id{};
    Ints drop;
    int cost_price{}, open_date{}, close_date{}, period{};
};

struct Fail_save_reward {  // res/data/Fail_save_reward.json
    int id{}, reward_type{}, level_max{}, power_min{}, power_max{};
    Ints drop;
    int language_id{};
};

struct Online_Award {  // res/data/Online_Award.json
    int id{}, award_count{}, get_time{};
    Ints drop;
};

struct Sign_Award {  // res/data/Sign_Award.json
    int id{}, get_day{};
    Ints drop;
};

struct Target {  // res/data/target.json
    int id{}, type{}, target_value{}, target_desc{}, time{};
    Ints drop;
    int next_target_id{}, jump{}, Level_min{}, open_time{};
    int drop_2{}, drop_3{}, drop_4{}, drop_5{}, drop_6{}, drop_7{};
};

// The facts that decide which activities are listed without the server.
struct OwnActivities {
    bool targetsRun{}, firstRechargeOpen{}, newServer{}, growthFundFinished{};
    std::string_view region;
};
std::vector<int> ownActivities(const OwnActivities& state);

// Position of an activity in the window's list. Unknown activities come last.
int showOrder(int activity);

// Day in the life of an account, starting with 1.
int accountDay(long long now, long long created);

// The steps of the recharge ladder and of the spending ladder on that day of the account.
std::vector<const Act_newbie_recharge*> rechargeSteps(int accountDay);
std::vector<const Act_newbie_cost*> costSteps(int accountDay);

// The time at which the three activities of a new server end for an account, in server time.
long long signEnd(long long created);
long long rechargeEnd(long long created, int accountDay);
long long costEnd(long long created);

// The step of the spending ladder that the player is on. `claims` says how often a step was claimed.
struct CostProgress {
    const Act_newbie_cost* step{};
    long long left{};  // gems that were spent and not yet used up by claims
    int percent{};
};
CostProgress costProgress(int accountDay, long long spent, const std::function<int(int step)>& claims);

// Whether everything in the growth fund has been claimed.
bool growthFundFinished(std::size_t levelClaims, std::size_t numberClaims);

// How far that number of players fills the fund's bar, from 0 to 1.
double growthBar(long long players);

// The reward for a seven-day target on that day of the event; 0 for none.
int targetDrop(const Target& target, int day);

// Whether there are no more targets after that day.
bool lastTargets(int day);

}  // namespace data
