#pragma once

// Finds players by their names, to invite them.
namespace AllianceInviteLayer {
void open();
}
