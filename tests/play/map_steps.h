#pragma once
#include "game/world/MapLayer.h"
#include "tests/play/not_found.h"
#include "tests/play/play.h"

// Steps on the world map that several tests and pictures share.
namespace mapSteps {

void travel(Play& play);  // opens the world map without the clouds
void openOverview(Play& play);

// The fields of the latest request of that method, without the ones that every request has.
standin::Json asked(const Play& play, std::string_view method);

// The first element near the view for which `fits` is true.
template <class Fits>
BuildServerData element(Fits fits) {
    for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map)
        if (fits(build)) return build;
    throw NotFound("no such element around the view");
}

// Opens the ring of an element and taps one of its buttons.
void order(Play& play, const BuildServerData& build, int id);

// Sends out the player's first army as a march of that type that began `since` seconds ago.
QueueServerData sendOut(Play& play, int type, Tile to, long long element = 0, int since = 0);
// Makes the same army gather since that number of seconds, and returns its field.
BuildServerData gather(Play& play, int seconds);
// The nearest tile with enough room for a castle.
Tile openLand();

}  // namespace mapSteps
