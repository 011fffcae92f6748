#pragma once
#include "game/world/mapRecords.h"

// The two dialogs that bring one of the player's marches to its end sooner. Both close with the march.

namespace UseOnlyPowerLayer {  // at once, for stamina
void createLayer(const QueueServerData& march);
}

namespace UseBuffItemLayer {  // with items; on the world map a march that is no rally also for stamina
void createLayer(const QueueServerData& march);
}

// The stamina that it takes to finish a march of that type so many tiles before its target.
int marchFinishStamina(int type, double tiles);
