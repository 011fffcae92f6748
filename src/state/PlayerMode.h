#pragma once
#include "state/model.h"

// The lord, from the block "Player".
struct Player {
    long long id{};  // the digits above the last six are the server's number
    int server_id{};
    std::string user_code, nick;
    int avatar_id{}, camp_id{};
    long long create_time{}, levelup_time{};
    std::vector<int> push_tag;
    int level{};
    long long current_exp{}, next_exp{}, power{};
    int vip_level{};
    long long vip_exp{};
    int talent_num_total{}, talent_num_remain{}, monster_lv{}, army_num{};
    long long gold{}, food{}, wood{}, stone{}, iron{}, silver{}, rmb_gem{}, gift_gem{};
    long long guild_coin{}, point{}, feats{}, xuantie{}, jiangyin{}, junzi{}, hsb{}, total_rmb{};
    int move{}, move_max{};
    long long move_in_time{};  // time since which stamina has been recovering; 0 while it isn't
    int avoid_battle{};
    long long avoid_battle_time{}, fresh_avoid_battle_time{};
    long long wall_durability{}, wall_durability_max{}, durability_last_update_time{}, last_repair_time{},
        fire_end_time{};
    int x{}, y{}, is_in_map{1};
    long long attack_time{}, sign_date{};
    int sign_times{};
    int study_pay_num{};  // number of places bought in the study hall
    int job{};            // office given by the king, an id of King_appoint
    long long kill_soldier_num{};
};

// The player's donations in the city battle, from "PlayerCitybattleDonate".
struct PlayerCitybattleDonate {
    int button1_counter{}, button2_counter{}, button3_counter{};
};

class PlayerMode : public Model<Player> {
public:
    PlayerMode() : Model("Player") {}

    void SetData(const Value& lord) override {
        if (lord.size() > 0) Model::SetData(lord);  // the server sends [] for "no data": keep the old record
    }

    // The record before the last store; the difference shows what has risen.
    Ptr GetOldData() { return before() ? before() : GetData(); }

    long long getDiamonds();
    long long getXuanTie();

    struct Stamina {
        int points{};
        double secondsPerPoint{};
    };
    Stamina getMove();
    int getLimitMove();
    // A building whose remaining time is below this many seconds can be finished for free.
    int getReduceBuildTime();
    bool EnoughResWithConfig(int costType, long long amount);
    bool hasAvoid();           // whether a shield protects the city
    bool hasNewPlayerAvoid();  // whether it is the shield for new players
};

class PlayerDonateMode : public Model<PlayerCitybattleDonate> {
public:
    PlayerDonateMode() : Model("PlayerCitybattleDonate") {}
};

inline PlayerMode* g_PlayerMode = nullptr;
inline PlayerDonateMode* g_playerDonateMode = nullptr;
