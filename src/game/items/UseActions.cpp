/*
 * Turns each use of items into one request to the server and reduces the answer to a bool. The
 * speed-ups send their items as one object built by `listed`, and most pass through `done`, which
 * also demands data in the answer. Buildings and marches do more: they pass the new state on or
 * ask for it again.
 */
#include "game/items/orders.h"

#include "core/vhHttpEx.h"
#include "doors/city.h"
#include "doors/world.h"

namespace {

// The request's `type` for a speed-up with items. The number differs between the server's methods.
enum ByItems { byItemsInCamp = 2, byItemsInBuilding = 3 };

// Object keys must be strings, so item 7001 three times becomes {"7001": 3}. An empty list gives
// an empty object, not null.
Json listed(const UseActions::ItemList& items) {
    Json list = Json::object();
    for (const auto& [id, count] : items) list[std::to_string(id)] = count;
    return list;
}

// Returns whether the server did something. Only then does its answer hold data.
bool done(std::string_view method, Json fields) {
    const Reply reply = g_vhHttp->ask(method, std::move(fields));
    return reply && reply.data;
}

}  // namespace

bool UseActions::useBuildItem(const ItemList& items, int place) {
    const Reply reply = g_vhHttp->ask(
        "build/accelerate", {{"position", place}, {"type", int(byItemsInBuilding)}, {"itemList", listed(items)}});
    // The answer holds the building's new state and has to be taken in before returning, because
    // callers expect the models to be current by then. Unlike `done`, success here doesn't depend
    // on data.
    if (reply) homeBuilding::take(reply.data);
    return reply.ok;
}

bool UseActions::useSoldierItem(const ItemList& items, int place) {
    return done("soldier/accelerateRecruit",
                {{"position", place}, {"type", int(byItemsInCamp)}, {"itemList", listed(items)}});
}

bool UseActions::useTrapItem(const ItemList& items, int place) {
    return done("trap/accelerateProduce",
                {{"position", place}, {"type", int(byItemsInCamp)}, {"itemList", listed(items)}});
}

bool UseActions::useStudyItem(const ItemList& items, int scienceTypeId) {
    return done("science/accelerate",
                {{"scienceTypeId", scienceTypeId}, {"type", int(byItemsInBuilding)}, {"itemList", listed(items)}});
}

bool UseActions::useHealthItem(const ItemList& items) {
    return done("soldier/doCureInjuredSoldierWithGemOrItem", {{"itemList", listed(items)}});
}

bool UseActions::useQuickItem(long long queueId, int itemId) {
    // The map is fetched once, before the wait, so the method's name and the reload afterwards
    // belong to the same map. `withStamina` travels as an ordinary `itemId`.
    ArmyMap& map = currentMap();
    if (!g_vhHttp->ask(map.params.method("acceQueue"), {{"queueId", queueId}, {"itemId", itemId}})) return false;
    map.requestMapAllData_Manual();
    return true;
}

bool UseActions::useItem(int itemId, int count) { return done("item/use", {{"itemId", itemId}, {"itemNum", count}}); }

bool UseActions::shopBuy(int shopId, int count) {
    return g_vhHttp->ask("Player/shopBuy", {{"shopId", shopId}, {"itemNum", count}}).ok;
}
