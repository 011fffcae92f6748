#pragma once
#include "state/model.h"

// The lord himself: what the server sends as "Player".
struct Player {
    long long id{};  // the server's number stands above its last six digits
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
    long long move_in_time{};  // stamina has been coming back since then; 0: it isn't
    int avoid_battle{};
    long long avoid_battle_time{}, fresh_avoid_battle_time{};
    long long wall_durability{}, wall_durability_max{}, durability_last_update_time{}, last_repair_time{},
        fire_end_time{};
    int x{}, y{}, is_in_map{1};
    long long attack_time{}, sign_date{};
    int sign_times{};
    int study_pay_num{};  // places bought in the study hall
    int job{};            // the office that the king gave him, a row of King_appoint
    long long kill_soldier_num{};
};

// The donations of the city battle, "PlayerCitybattleDonate".
struct PlayerCitybattleDonate {
    int button1_counter{}, button2_counter{}, button3_counter{};
};

class PlayerMode : public Model<Player> {
public:
    PlayerMode() : Model("Player") {}

    void SetData(const Value& lord) override {
        if (lord.size() > 0) Model::SetData(lord);  // [] is an empty collection, and he is none
    }

    // The block before the last store: what has risen is the difference.
    Ptr GetOldData() { return before() ? before() : GetData(); }

    long long getDiamonds();
    long long getXuanTie();

    struct Stamina {
        int points{};
        double secondsPerPoint{};
    };
    Stamina getMove();
    int getLimitMove();
    // A building that is done in less than this many seconds is finished for nothing.
    int getReduceBuildTime();
    bool EnoughResWithConfig(int costType, long long amount);
    bool hasAvoid();           // a shield keeps attackers off
    bool hasNewPlayerAvoid();  // the newcomers' shield
};

class PlayerDonateMode : public Model<PlayerCitybattleDonate> {
public:
    PlayerDonateMode() : Model("PlayerCitybattleDonate") {}
};

inline PlayerMode* g_PlayerMode = nullptr;
inline PlayerDonateMode* g_playerDonateMode = nullptr;
