#pragma once
#include <optional>

#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}

// What the buttons of the rings on a map do.
namespace mapRingClick {

// What the ring stands around: an element, a march or a bare tile, and whose it is.
struct Target {
    const data::Map_Element* row = nullptr;
    std::optional<BuildServerData> build;
    std::optional<QueueServerData> march;
    std::optional<MapPlayer> player;
    std::optional<MapGuild> guild;
    Tile tile;
};

void onClick(int id, const Target& target);  // a row of Build_menu_type

}  // namespace mapRingClick
