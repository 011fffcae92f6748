#pragma once
#include <optional>

#include "state/AllianceMode.h"
#include "state/map/mapGrid.h"

// The members by rank, and the applicants.
namespace AlliancePlayerManageLayer {
void open();
// Lets the player pick a member to invite to that tile or, without a tile, to receive a gift.
void pick(std::function<void(const GuildMember&)> inviteCallback, std::optional<Tile> tile = {});
}  // namespace AlliancePlayerManageLayer
