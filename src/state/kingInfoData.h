#pragma once
#include "state/model.h"

// The war for the throne: its times, and the present king.
struct King {
    // "2026-12-26 20:00:00" on the server's clock; times of the running, the last or the next war.
    std::string start_time, end_time;
    int status{};           // KingWarStatusType
    long long player_id{};  // 0: no king
    std::string nick;
    int avatar_id{};
    long long guild_id{};
    std::string guild_name;
    int guild_icon_id{};
};

class KingInfoData : public Model<King> {
public:
    KingInfoData() : Model("King", "King/getInfo") {}

    // These functions use the held record and never wait for the server. Without a record they return false or 0.
    bool isKingBattleStarted() const;
    bool isKingBtnShow() const;            // whether the war ends today
    long long kingBattleSoonTime() const;  // seconds until the next war; 0 while one is running
    long long secondsLeft() const;         // seconds until the war ends; negative after its end
};

inline KingInfoData* g_kingInfo = nullptr;
