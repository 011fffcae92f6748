#pragma once
#include "stage/node.h"

// The shop of a contested city.
namespace CityShop {
void open(int cityId);  // 2001 to 2004
}

// How a round and a battle ended. Each opens once, however often it is asked for.

namespace GuildWarRoundChangeView {
void show();
bool isOpen();
}
namespace GuildWarInfoView {
void show();
}
namespace CityDoorReport {
void Show();
}
namespace CityBattleFinish {
void Show();
}

struct PageContext;

// The wars' pages of the activity window.
namespace warPages {
stage::NodePtr guildWar(const PageContext& context);
stage::NodePtr cityBattle(const PageContext& context);
}  // namespace warPages

// The war of the camps: their capitals, and the cities between them.
namespace CityMap {
void open();
}
