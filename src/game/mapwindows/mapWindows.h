#pragma once
#include "game/world/mapGrid.h"
#include "game/world/mapRecords.h"

// The windows about what stands on a map; see mapRingClick.cpp for who opens them.
namespace resInfoLayer {  // what such an element is
void createLayer(int elementId);
}
namespace mapPlayerInfoView {  // a lord, as the server tells of him
void open(long long player);
}
namespace detectLayer {  // scouts go out
void createLayer(const BuildServerData& target, const std::optional<MapPlayer>& player,
                 const std::optional<MapGuild>& guild, const data::Map_Element& row);
}
namespace mapResGetInfoLayer {  // the player's army that gathers there; without one nothing opens
void createLayer(long long fieldId, bool isStronghold = false);
}
