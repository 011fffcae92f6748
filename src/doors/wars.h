#pragma once
#include "stage/node.h"

// The windows before and after a battle of the guild war or the city battle (`game/wars/`).
//
// In the guild war two alliances fight. Its windows begin at the page `MatchView` of the activity window: sign-up,
// choice of the fighters, formation, earlier battles. In the city battle three camps fight for the cities between their
// capitals. Its windows begin at `CityMap`, from which a player signs up for a city, collects and buys in cities that
// the camp holds, and raises the camp's science. `state/CityBattleMode.h` holds the camps' data.
//
// The battle itself is shown by `game/battle/` (see `doors/battle.h`).

// The shop of a contested city.
namespace CityShop {
void open(int cityId);  // row of Country_city_map, 2001 to 2004
}

// The reports after a round and after the whole battle: two for the guild war, then two for the city battle. Each is
// open at most once.

namespace GuildWarRoundChangeView {
void show();
bool isOpen();
}  // namespace GuildWarRoundChangeView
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

// The pages of both wars in the activity window.
namespace warPages {
stage::NodePtr guildWar(const PageContext& context);
stage::NodePtr cityBattle(const PageContext& context);
}  // namespace warPages

// The map of the three camps, with their capitals and the cities between them.
namespace CityMap {
void open();
}
