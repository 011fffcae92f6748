#pragma once
#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

// The windows that open over the world map (src/game/mapwindows/). Rings of buttons, and the copy of an element that is
// being placed, lie on the map itself and belong to src/game/world/. There, mapRingClick.cpp is the table that says
// which button of a ring opens which window.

namespace resInfoLayer {  // describes a kind of element
void createLayer(int elementId);
}
namespace mapPlayerInfoView {  // another player's profile
void open(long long player);
}
namespace detectLayer {  // sends scouts
void createLayer(const BuildServerData& target, const std::optional<MapPlayer>& player,
                 const std::optional<MapGuild>& guild, const data::Map_Element& row);
}
// The player's army that gathers in a field or holds a stronghold. Nothing opens if there is no such army.
namespace mapResGetInfoLayer {
void createLayer(long long fieldId);
}

// The armies and units of a march, on any of the maps.
namespace fightingInfoLayer {

void createLayer(long long queueId);

}  // namespace fightingInfoLayer

// Lets the player type the tile that the map then shows.
namespace jumpMapLayer {
void open();
}

// The player's bookmarks of places on the world map.
namespace collectLayer {

void open();  // lists them

// Opens the window that saves a bookmark. It suggests a name from the element on the tile; null for open land.
void add(Tile tile, const data::Map_Element* row = nullptr, const BuildServerData* build = nullptr);

}  // namespace collectLayer

// Searches for monsters and bosses around the view.
namespace searchMasterView {
void open();
}

// The whole world on one page, with the player's alliance on it.
namespace smallMapLayer {
void open();
}

// The two dialogs that speed up one of the player's marches. Both close when the march ends.

namespace UseOnlyPowerLayer {  // ends the march at once, for stamina
void createLayer(const QueueServerData& march);
}

// Speeds the march up with items. On the world map it also offers to end it for stamina, unless it is a rally.
namespace UseBuffItemLayer {
void createLayer(const QueueServerData& march);
}

// Buffs that items put on the player's castle for a while: a shield, more attack, faster gathering.
namespace cityBufferLayer {
void createLayer();  // lists all kinds
}

// Monsters, bosses and jade have a window in place of a ring.
namespace mapMenus {
void onClick_SmallMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_BossMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_Heshibi(const data::Map_Element& row, const BuildServerData& build);
}  // namespace mapMenus
