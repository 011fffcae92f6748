#pragma once
#include "game/world/mapRecords.h"

// Its warehouse.
namespace AllianceManorResource {
enum Page { store = 1, take };
void open(Page page, const BuildServerData& build);
}  // namespace AllianceManorResource
