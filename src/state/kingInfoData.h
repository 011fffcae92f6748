#pragma once
#include "state/model.h"

// The war for the throne: when it is fought, and who is king.
struct King {
    std::string start_time, end_time;  // "2026-12-26 20:00:00" on the server's clock; of the running or the last war
    int status{};                      // KingWarStatusType
    long long player_id{};             // 0: no king
    std::string nick;
    int avatar_id{};
    long long guild_id{};
    std::string guild_name;
    int guild_icon_id{};
};

class KingInfoData : public Model<King> {
public:
    KingInfoData() : Model("King", "King/getInfo") {}

    // These answer from the record that is held, and with nothing without one: they never wait for the server.
    bool isKingBattleStarted() const;
    bool isKingBtnShow() const;            // the war ends on this day
    long long kingBattleSoonTime() const;  // seconds until the next one; 0 while one runs
    long long secondsLeft() const;         // until the war's end; below 0 after it
};

inline KingInfoData* g_kingInfo = nullptr;
