#pragma once
#include "state/model.h"

// What a rally marches at.
struct RallyTarget {
    std::string type;  // "attackBoss", "attackTown": a map element; anything else a player
    int element_id{}, to_x{}, to_y{};
    std::string to_player_nick;
    int to_player_avatar{};
    std::string guild_name;
};

// A member whom the leader of a rally may invite.
struct RallyInvitee {
    long long player_id{};
    std::string nick;
    long long power{};
    int avatar_id{};
    long long last_online_time{};
};

// One army of a rally. The leader's stands first and tells about the whole.
struct RallyEntry {
    long long id{}, player_id{};
    std::string player_nick;
    int player_avatar{};
    std::string guild_name;
    int arrived{};  // 0 on its way to the rally point, 1 there, 2 set off
    int from_x{}, from_y{};
    long long create_time{}, end_time{};
    int maxGatherNum{};
    RallyTarget target_info;
    std::vector<RallyInvitee> invite;
};

// A march between the alliance and an enemy.
struct WarAttackEntry {
    bool isAttacker{};  // the alliance's side attacks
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

// The wars that the alliance is in. The list comes without waiting: `changed` tells when it is there.
class BattleHallData : public Model<WarArmyInfo> {
public:
    BattleHallData() : Model("", "Army/warArmyInfo") {}

    // The list that is held; without one it is asked for and arrives later.
    Ptr GetData();
    void RequestData(std::function<void()> done = {});        // `done` runs also when it failed
    void RequestSycData(std::function<void()> counted = {});  // only the count; nothing happens outside an alliance
    void setNum(int wars) { wars_ = wars; }
    bool showTip();  // the alliance has a war: red dots

    host::Signal<> failed;  // no list came: an open war hall closes

    void forget() override;

private:
    int wars_ = 0;
};

inline BattleHallData* g_battleHallData = nullptr;
