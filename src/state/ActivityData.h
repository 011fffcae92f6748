#pragma once
#include <map>
#include <optional>
#include <set>

#include "data/values.h"
#include "state/model.h"

// An activity that the server runs now.
struct ActivityEntry {
    long long id{};
    int activity_id{};                         // row of the activity table
    std::string activity_name, activity_para;  // `activity_para` is JSON text
    long long show_time{}, start_time{}, end_time{};
    int calculate_reward{};
    long long create_time{};
    int status = 1;  // 0: hidden
};

struct PlayerNewbieActivityLogin {
    std::vector<int> flag;  // days whose gift was claimed
};

// The player's recharges in one period of the account's first days.
struct NewbieCharge {
    int period{};
    long long gem{};
    std::vector<int> flag;  // claimed steps, by their price
};

// The player's spending in one period.
struct NewbieConsume {
    int period{};
    long long gem{};
    std::map<int, int> flag;  // claimed steps, by their number in the period
};

struct CrossBattleMember {
    long long player_id{};
    std::string nick;
    long long power{};
    int avatar_id{};
    long long last_online_time{};
    int application_flag{}, read2join_flag{};
};

struct CrossGuildInfo {
    int round_status{};  // -1 sign-up of alliances, 0 to 2 before the battle, 3 battle, 4 and 5 after it
    int guild_status{}, cross_joined_flag{}, luck_round{};
    int current_round_id{}, joined_round{}, win_times{};
    int first_king_status = 1;  // 0: the war is closed
    std::string guild_name;
    long long wf_enroll_start_finish_time{}, wf_match_start_finish_time{}, open_time{}, wf_award_start_finish_time{},
        wf_close_time{};
};

// The war of alliances across servers, cross/basicInfo.
struct CrossBasicInfo {
    int first_king_status = 1;  // 0: the war is closed; some servers put this here, others into the alliance's record
    std::optional<CrossGuildInfo> current_guild_info;
    std::vector<CrossBattleMember> members;
    int joined_number{};
    Value top_info, history;

    bool isClosed() const {
        return first_king_status == 0 || !current_guild_info || current_guild_info->first_king_status == 0;
    }
};

// An army for the war across servers. The armies' own model holds the rest.
struct CrossArmyInfo {
    Value army;
};

class ActivityData : public Model<std::vector<ActivityEntry>> {
public:
    ActivityData() : Model("activityList", "Activity/getActivity") {}

    // The reward ladders of a new server; their steps are in data/activities.h.
    Model<PlayerNewbieActivityLogin> newbieLogin{"PlayerNewbieActivityLogin"};
    Model<std::vector<NewbieCharge>> newbieCharge{"PlayerNewbieActivityCharge"};
    Model<std::vector<NewbieConsume>> newbieConsume{"PlayerNewbieActivityConsume"};

    Model<CrossBasicInfo> crossBasicInfo{"", "cross/basicInfo"};
    Model<CrossArmyInfo> crossArmyInfo{"cross_army_info", "cross/crossArmyInfo"};

    void RequestDataAsync(Answered done = {}, Busy busy = Busy::no) { request(std::move(done), busy); }

    int ShowBanner();       // Consts::BannerType to announce; 4 for none
    bool ShowNewbieIcon();  // whether the reward ladders are open to this account
    void ShowEffect();      // raises newbieGlow when it is known whether a reward can be claimed

    bool GetCrossState();  // whether it is the time of the war across servers
    bool IsInBattle();     // whether to tell the player that the battle can be entered; true only once
    void SetInActivity(bool isOpen) { matchPageOpen_ = isOpen; }

    // The flash sale.
    void RequestPanicShow(std::function<void(const Value& goods)> done);  // `goods` is empty when the request failed
    void doPanic(int id, std::function<void(const Value& reply)> done = {});
    host::Signal<const std::vector<data::DropTriple>&> panicBought;

    host::Signal<bool> newbieGlow;  // whether the button of the reward ladders glows

    // Filled by app/wiring.cpp.
    std::function<bool()> matchRuns = [] { return false; }, missionOpen = [] { return false; };

    void forget() override;

private:
    std::optional<bool> somethingToClaim();

    bool toldOfBattle_ = false, matchPageOpen_ = false;
};

inline ActivityData* g_activityData = nullptr;
