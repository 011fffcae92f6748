#pragma once
#include "stage/node.h"
#include "state/map/mapRecords.h"

// The war for the throne, and the court of the king (`game/king/`).
//
// At fixed times alliances fight for the towns around the royal city on the world map. `kingActivityLayer` shows the
// towns and the points; the armies march on the world map itself. The leader of the winning alliance chooses one of its
// members as king. `kingInfoLayer` shows the king. At the court, `kingEnthroneLayer`, the king gives posts, punishments
// and gifts to other players.
// `state/kingInfoData.h` holds what is known of the king.

// The action of the button that shows a town's garrison. The other functions of battleManager are in doors/army.h.
namespace battleManager {
void showTown(const BuildServerData& town);  // the armies that guard a town
}

// The window of the war for the throne, with its times, the holders of the towns and the ranking.
namespace kingActivityLayer {
void open();
}

namespace kingEnthroneLayer {
void open();
}

namespace kingInfoLayer {
void open();
}

// An invisible part of the frame around the maps. It watches for the end of the war and tells the player of it.
namespace kingWarEnd {
stage::NodePtr create();
}

// The page of the activity window with the countdown to the war for the throne.
namespace kingWarPage {
stage::NodePtr create();
}
