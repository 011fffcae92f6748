#pragma once

#include "state/PlayerBuildMode.h"

// The windows that the city's buildings open.
namespace CollegeView {  // where generals study
void open();
}
namespace FightPrepare {  // the arena of duels
void show();
}
namespace BattleHallView {  // the alliance's rallies
void open();
}
namespace MillLayer {
void open();
}
namespace GodGeneralEnhance {  // the shrine
void open(int generalId = 0);  // with that general chosen
}
