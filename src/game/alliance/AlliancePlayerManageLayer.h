#pragma once
#include <optional>

#include "state/AllianceMode.h"
#include "state/map/mapGrid.h"

// The members by rank, and those who want to be one.
namespace AlliancePlayerManageLayer {
void open();
// To pick one: who shall move to that tile, or without one who gets a gift.
void pick(std::function<void(const GuildMember&)> inviteCallback, std::optional<Tile> tile = {});
}  // namespace AlliancePlayerManageLayer
