#pragma once
#include <optional>

#include "state/AllianceMode.h"
#include "state/map/mapGrid.h"

// The members by rank, and the applicants.
namespace AlliancePlayerManageLayer {
void open();
// Lets the player pick a member: the one who shall move to that tile, or without a tile the one who gets a gift.
void pick(std::function<void(const GuildMember&)> inviteCallback, std::optional<Tile> tile = {});
}  // namespace AlliancePlayerManageLayer
