#pragma once
#include "stage/node.h"
#include "state/map/mapRecords.h"

// The order of a ring that only looks; the others stand in doors/army.h.
namespace battleManager {
void showTown(const BuildServerData& town);  // who guards a town of the war for the throne
}

// The window of the war for the throne: when it is fought, who holds the towns, who leads.
namespace kingActivityLayer {
void open();
}

namespace kingEnthroneLayer {
void open();
}

namespace kingInfoLayer {
void open();
}

// Says that the war is over, on whichever map the player is by then.
namespace kingWarEnd {
stage::NodePtr create();
}

// The page of the activity window that counts down to the war for the throne.
namespace kingWarPage {
stage::NodePtr create();
}
