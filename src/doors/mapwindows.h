#pragma once
#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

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
namespace mapResGetInfoLayer {  // the player's army that gathers in that field or stronghold; without one nothing opens
void createLayer(long long fieldId);
}

// The details of a march on the world map.
namespace fightingInfoLayer {

void createLayer(long long queueId);

}  // namespace fightingInfoLayer

// Asks for the tile that the world map shall show.
namespace jumpMapLayer {
void open();
}

// The places on the maps that the player has marked.
namespace collectLayer {

void open();  // the list

// Marks a place, under a name that tells what stands there; both may be nothing.
void add(Tile tile, const data::Map_Element* row = nullptr, const BuildServerData* build = nullptr);

}  // namespace collectLayer

// Finds monsters on the world map.
namespace searchMasterView {
void open();
}

// The whole world on one page, with the player's alliance on it.
namespace smallMapLayer {
void open();
}

// The two dialogs that bring one of the player's marches to its end sooner. Both close with the march.

namespace UseOnlyPowerLayer {  // at once, for stamina
void createLayer(const QueueServerData& march);
}

namespace UseBuffItemLayer {  // with items; on the world map a march that is no rally also for stamina
void createLayer(const QueueServerData& march);
}

// What works on the player's castle for a while: a shield, more attack, faster gathering.
namespace cityBufferLayer {
void createLayer();  // the list of all kinds
}

// The windows of elements that have no ring.
namespace mapMenus {
void onClick_SmallMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_BossMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_Heshibi(const data::Map_Element& row, const BuildServerData& build);
}  // namespace mapMenus
