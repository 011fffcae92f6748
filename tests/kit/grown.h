/*
 * Fills the global player and building modes with made-up data, so that a screen can be opened
 * without a server.
 */
#pragma once
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

// A lord of some weeks, for screens that read no more than himself and his buildings.
inline void aGrownLord(const std::vector<int>& buildings = {10, 16, 21, 26, 31, 36}, Json more = {}) {
    Json player = {{"id", 1000001},   {"nick", "青云"},   {"level", 23},      {"gold", 128400},
                   {"food", 96000},   {"wood", 1254200},  {"stone", 88000},   {"iron", 7300},
                   {"rmb_gem", 2000}, {"gift_gem", 460},  {"guild_coin", 54}, {"attack_time", 0}};
    // The default is null and changes nothing; otherwise its keys replace those above or are added
    // to them.
    if (!more.is_null()) player.update(more);
    g_PlayerMode->SetData(toValue(player));

    Json builds = Json::object();
    int id = 0;
    for (const int kind : buildings) {
        ++id;
        // Building 10 at level 12 gets build_id 10012; ids count from 1 and positions from 1001.
        builds[std::to_string(id)] = {{"id", id}, {"build_id", kind * 1000 + 12}, {"origin_build_id", kind},
                                      {"build_level", 12}, {"position", 1000 + id}};
    }
    g_PlayerBuildMode->SetData(toValue(builds));
}
