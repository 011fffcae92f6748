#pragma once
#include <functional>

#include "state/map/mapGrid.h"

// The alliance: its home, members, management, technologies and message board.
//
// - Its windows derive from `alliance::Window` (src/game/alliance/allianceParts.h). Such a window closes when the
//   player has left the alliance. Most also close when the player's rank changes.
// - `AllianceMode` (src/state/) holds the alliance; `AllianceTech` holds its technologies.
// - In the stand-in all accounts of a server share their alliances, and each member holds a copy
//   (standin/alliances.h).

// The alliance's window.
namespace AllianceMainLayer {
void open();
}

// Closes the window that AllianceMainLayer opens.
namespace allianceMainView {

void close();  // does nothing when it isn't open

}  // namespace allianceMainView

// The alliance's technologies, for members only.
namespace AllianceTechMainLayer {
void open(std::function<void()> onCloseCallback = {});  // runs when the player closes the window
}

// The card of an alliance.
namespace AllianceInfoLayer {
void show(long long guildId);  // does nothing for 0
}

// The choice of the camp that the alliance fights for.
namespace AllianceManageCamp {
void show();  // only for managers, while a change is free
}

// Lets a manager choose a member, who is then invited to move their castle to that tile.
namespace AllianceMoveInvite {
void open(Tile tile);
}
