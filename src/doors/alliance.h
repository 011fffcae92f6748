#pragma once
#include <functional>

#include "state/map/mapGrid.h"

// The alliance's window.
namespace AllianceMainLayer {
void open();
}

// The alliance's main window.
namespace allianceMainView {

void close();  // nothing when it isn't open

}  // namespace allianceMainView

// The technologies of the alliance, for its members.
namespace AllianceTechMainLayer {
void open(std::function<void()> onCloseCallback = {});  // called when the player closes it
}

// The card of any alliance.
namespace AllianceInfoLayer {
void show(long long guildId);  // nothing for 0
}

// Which camp the alliance fights for.
namespace AllianceManageCamp {
void show();  // only for a manager whose change is free
}

// A member is to move his castle there.
namespace AllianceMoveInvite {
void open(Tile tile);
}
