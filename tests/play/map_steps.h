#pragma once
#include "game/world/MapLayer.h"
#include "tests/play/not_found.h"
#include "tests/play/play.h"

// Steps on the world map that tests and pictures of its windows share.
namespace mapSteps {

void travel(Play& play);  // from wherever the client is, at once
void openOverview(Play& play);

// The latest request of that method, without what every request carries.
standin::Json asked(const Play& play, std::string_view method);

// The first element around the view that fits.
template <class Fits>
BuildServerData element(Fits fits) {
    for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map)
        if (fits(build)) return build;
    throw NotFound("no such element around the view");
}

// Opens the ring of what stands there and taps one of its orders.
void order(Play& play, const BuildServerData& build, int id);

// The player's first army sets out as a march of that type; `since` seconds ago.
QueueServerData sendOut(Play& play, int type, Tile to, long long element = 0, int since = 0);
// The same army has been gathering for that long, in the field that is given back.
BuildServerData gather(Play& play, int seconds);
// The nearest tile with room for a castle around it.
Tile openLand();

}  // namespace mapSteps
