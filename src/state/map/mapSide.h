#pragma once
#include "state/map/mapGrid.h"

// Who "we" are on a map: the player and his alliance or camp. Records are elements, marches and their ends.
struct MapSide {
    long long player = 0, side = 0;  // 0: not known; none
    bool byCamp = false;             // sides are camps, not alliances
    Tile home;
    int homeKind = data::m_MapOriginType::player_home;
    long long shieldEnd = 0;  // of his home

    long long of(const auto& record) const { return byCamp ? record.camp_id : record.guild_id; }
    bool owns(const auto& record) const { return player != 0 && record.player_id == player; }
    bool shares(const auto& record) const { return side != 0 && of(record) == side; }
    bool concerns(const auto& record) const { return owns(record) || shares(record); }
};

MapSide worldSide();  // from what is held: it never asks the server
