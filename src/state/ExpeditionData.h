#pragma once
#include "state/model.h"

struct DuelRound {
    int status{};  // 1 while the season runs
    long long start_time{}, end_time{};
};

// The player's record in the arena, "PkPlayerInfo".
struct PkPlayerInfo {
    int score{}, duel_rank_id{};
    int prev_duel_rank_id{};  // the rank that the player saw last
    int general_1{}, general_2{}, general_3{};
    int daily_score{}, current_day_match_times{}, current_day_gain_id{}, current_day_buy_times{};
    int free_search_times_per_day{};
    long long gain_daily_award_date{}, award_exec_date{};
    int daily_award_status{};  // 1: claimed
    long long daily_reset_exec_date{};
    DuelRound round_info;
};

// The arena. It sends no request while the city is too small for it.
class ExpeditionData : public Model<PkPlayerInfo> {
public:
    ExpeditionData() : Model("PkPlayerInfo") {}

    Ptr GetData();
    bool RequestData();
    void RequestDataAsync(Answered done = {});
    void RequestAnimPlayedAsync(Answered done = {});  // tells the server that the player has seen the new rank

    host::Signal<> closed;  // sent when a request is dropped because the city is too small

    int getRankByScore(int score) const;
    bool checkIsDataRequestEnable();  // whether the arena is open to this city
    bool IsHaveDailyTimesReward();
    bool IsHaveDailyRankReward();

    bool isHaveNewReport = false;  // a challenge that the player hasn't looked at yet
    void onChallenged();           // called for a push of the server

    void forget() override;
};

inline ExpeditionData* g_expeditionData = nullptr;
