#pragma once
#include <optional>

#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}

// The actions of the buttons of a ring on the world map.
namespace mapRingClick {

// The target of a ring: an element, a march or a bare tile, with its owner.
struct Target {
    const data::Map_Element* row = nullptr;
    std::optional<BuildServerData> build;
    std::optional<QueueServerData> march;
    std::optional<MapPlayer> player;
    std::optional<MapGuild> guild;
    Tile tile;
};

void onClick(int id, const Target& target);  // `id`: row of Build_menu_type

}  // namespace mapRingClick
