#pragma once
#include "state/model.h"

// The player's membership in the alliance, and the player's goods in its warehouse.
struct PlayerGuild {
    long long id{}, player_id{}, guild_id{};
    int rank{};
    long long store_gold{}, store_food{}, store_wood{}, store_stone{}, store_iron{};
    long long last_day_store{}, last_store_time{};  // amount stored on the day of `last_store_time`
    long long create_time{}, update_time{};
};

class PlayerGuildData : public Model<PlayerGuild> {
public:
    PlayerGuildData() : Model("PlayerGuild") {}
};

inline PlayerGuildData* g_playerGuildData = nullptr;
