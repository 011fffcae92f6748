#pragma once
#include <functional>

#include "state/map/mapGrid.h"

// The alliance: its home, members, management, technologies and message board.
//
// - Its windows derive from `alliance::Window` (src/game/alliance/allianceParts.h). Such a window closes when the
//   player has left the alliance, or has lost the rank that the window was built for.
// - `AllianceMode` (src/state/) holds the alliance; `AllianceTech` holds its technologies.
// - In the stand-in all accounts of a server share their alliances, and each member holds a copy
//   (standin/alliances.h).

// The alliance's window.
namespace AllianceMainLayer {
void open();
}

// The alliance's main window.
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

// Lets a manager choose the member who shall move the castle to that place.
namespace AllianceMoveInvite {
void open(Tile tile);
}
