#pragma once
#include <functional>

#include "game/mail/battleReport.h"
#include "kit/ui.h"

// One battle of the list.
struct BattleLogEntry {
    long long id{};
    int type{};  // BattleSubType
    long long create_time{};
    int is_win{};
    data::Value a_list;  // number of the wave, in battles against an invasion
    long long attack_player_id{}, attack_guild_id{};
    std::string attack_player_name, attack_guild_name;
    int attack_avatar_id{}, attack_x{}, attack_y{};
    long long defend_player_id{}, defend_guild_id{};
    std::string defend_player_name, defend_guild_name;
    int defend_avatar_id{}, defend_x{}, defend_y{};
};

// The details of one battle. The first side is always the attacker.
struct BattleLog : BattleReportData {
    explicit BattleLog(const data::Value& record);

    int kind, wave;
    bool won;
};

namespace battleLog {

void showWave(Node& picture, int wave);

// The rows of a report. Each is made when it is needed. They and their buttons refer to `log`.
using Rows = std::vector<std::function<NodePtr()>>;
Rows rowsOf(const BattleLog& log);

}  // namespace battleLog
