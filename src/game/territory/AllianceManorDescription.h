#pragma once
#include "game/world/mapRecords.h"

// A building of another alliance.
namespace AllianceManorDescription {
void open(const BuildServerData& build);
}
