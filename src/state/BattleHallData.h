#pragma once
#include "state/model.h"

// The target of a rally.
struct RallyTarget {
    std::string type;  // "attackBoss", "attackTown": a map element; any other value: a player
    int element_id{}, to_x{}, to_y{};
    std::string to_player_nick;
    int to_player_avatar{};
    std::string guild_name;
};

// A member whom the leader of a rally can invite.
struct RallyInvitee {
    long long player_id{};
    std::string nick;
    long long power{};
    int avatar_id{};
    long long last_online_time{};
};

// One army of a rally. The first entry is the leader's and also describes the whole rally.
struct RallyEntry {
    long long id{}, player_id{};
    std::string player_nick;
    int player_avatar{};
    std::string guild_name;
    int arrived{};  // 0 on its way to the rally point, 1 there, 2 has left with the rally
    int from_x{}, from_y{};
    long long create_time{}, end_time{};
    int maxGatherNum{};
    RallyTarget target_info;
    std::vector<RallyInvitee> invite;
};

// A march between the alliance and an enemy.
struct WarAttackEntry {
    bool isAttacker{};  // whether the alliance's side attacks
    std::string attackerGuild, attackerNick;
    int attackerAvatar{}, attackerX{}, attackerY{};
    std::string defenderGuild, defenderNick;
    int defenderAvatar{}, defenderX{}, defenderY{};
    std::string type;  // "base": an alliance fortress
    long long create_time{}, end_time{};
};

struct WarArmyInfo {
    std::vector<std::vector<RallyEntry>> gatherArmy;
    std::vector<WarAttackEntry> attackArmy;
};

// The wars of the player's alliance. The list is fetched without waiting; `changed` is raised when it has arrived.
class BattleHallData : public Model<WarArmyInfo> {
public:
    BattleHallData() : Model("", "Army/warArmyInfo") {}

    // The held list. Without one it is requested and null is returned.
    Ptr GetData();
    void RequestData(std::function<void()> done = {});  // `done` also runs after a failure
    // Fetches only the count; does nothing outside an alliance.
    void RequestSycData(std::function<void()> counted = {});
    void setNum(int wars) { wars_ = wars; }
    bool showTip();  // whether the alliance has a war: shows red dots

    host::Signal<> failed;  // no list came: an open war hall closes

    void forget() override;

private:
    int wars_ = 0;
};

inline BattleHallData* g_battleHallData = nullptr;
