#pragma once
#include <functional>

#include "state/map/mapRecords.h"

// The window of a monster, a boss or the jade, on any map.
namespace mapBuildInfoLayer {

// The action of its button, which runs after the window has closed.
struct Orders {
    std::function<void(const BuildServerData&)> attack{};  // attacks a monster, or fetches the jade
    std::function<void(const BuildServerData&)> rally{};   // calls a rally against a boss
};
void create(const BuildServerData& build, Orders orders);

}  // namespace mapBuildInfoLayer
