#pragma once
#include <functional>

#include "state/map/mapRecords.h"

// What a monster, a boss or a treasure is and leaves behind, on any map.
namespace mapBuildInfoLayer {

// The window is gone when one of them runs.
struct Orders {
    std::function<void(const BuildServerData&)> attack{};  // of a treasure: fetch it
    std::function<void(const BuildServerData&)> rally{};   // against a boss
};
void create(const BuildServerData& build, Orders orders);

}  // namespace mapBuildInfoLayer
