#pragma once
#include "state/map/mapGrid.h"

// The player's own side on a map. The functions take any record that has an owner: an element, a march or a march's
// end.
struct MapSide {
    long long player = 0, side = 0;  // the player; the alliance or camp; each 0 if unknown or none
    bool byCamp = false;             // `side` is a camp, not an alliance
    Tile home;                       // the player's castle
    int homeKind = data::m_MapOriginType::player_home;
    long long shieldEnd = 0;  // when the castle's shield ends

    long long of(const auto& record) const { return byCamp ? record.camp_id : record.guild_id; }
    bool owns(const auto& record) const { return player != 0 && record.player_id == player; }
    bool shares(const auto& record) const { return side != 0 && of(record) == side; }
    bool concerns(const auto& record) const { return owns(record) || shares(record); }
};

MapSide worldSide();  // on the world map; it reads the models without asking the server
