// The controller "map": what the client asks about the world before its map is shown, and rallies.
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int middle = 618, edge = 1236;

void getGotoTime(Call& call) {
    const Json& lord = call.player["Player"];
    const double distance = std::hypot(numberIn(lord, "x") - call.number("x"), numberIn(lord, "y") - call.number("y"));
    Json& times = call.data["time"] = Json::object();
    for (const auto& [id, army] : call.player["PlayerArmy"].items())
        times[id] = std::max(5, static_cast<int>(distance * 12));
    call.data.update({{"needMove", 5}, {"freeMove", 0}});
}

// Somewhere near the castle; the same castle gets the same answer.
void nearby(Call& call, int by) {
    const Json& lord = call.player["Player"];
    call.data = {{"x", numberIn(lord, "x") + by}, {"y", numberIn(lord, "y") + by}};
}

void changeCastleLocation(Call& call) {
    enum { chosen = 1, anywhere };
    Json& lord = call.change("Player");
    const bool random = call.number("type") == anywhere;
    // A random place lies between 578 and 657 on both axes and follows from the time: at 1001, x
    // is 578 + 7007 % 80 = 625 and y is 578 + 13013 % 80 = 631.
    const long long x = random ? middle - 40 + (call.now * 7) % 80 : call.number("x");
    const long long y = random ? middle - 40 + (call.now * 13) % 80 : call.number("y");
    // Checked before the item is taken, so a wrong place costs nothing. Both 0 and the edge itself
    // are allowed.
    if (x < 0 || y < 0 || x > edge || y > edge) throw Refused{wrongPlace};
    // The first placement is free, because a castle that isn't on the map yet needs no item.
    if (numberIn(lord, "is_in_map") != 0) takeItem(call, random ? 21200 : 21300, 1);
    lord["x"] = x;
    lord["y"] = y;
    lord["is_in_map"] = 1;
    call.data = {{"x", x}, {"y", y}};
}

// ---- bookmarks

void dropCoordinate(Call& call) {
    // Runs from the back, so that erasing an entry doesn't shift those still to be checked.
    Json& marks = call.change("PlayerCoordinate");
    for (std::size_t i = marks.size(); i-- > 0;)
        if (numberIn(marks[i], "x") == call.number("x") && numberIn(marks[i], "y") == call.number("y")) marks.erase(i);
}

void addCoordinate(Call& call) {
    // Keeps one bookmark for a tile: adding it again replaces the name and the type.
    dropCoordinate(call);
    call.change("PlayerCoordinate")
        .push_back({{"name", call.text("name")},
                    {"x", call.number("x")},
                    {"y", call.number("y")},
                    {"type", call.number("type")}});
}

// ---- rallies: each a list of marches, the leader's first

Json& rallies(Call& call) { return call.player.hidden["war"]["gatherArmy"]; }

void gotoGather(Call& call) {
    for (Json& rally : rallies(call)) {
        // A rally goes by the id of its leader's march, so a rally in the list must have at least
        // one march.
        if (numberIn(rally[0], "id") != call.number("queueId")) continue;
        // Status 0 means that the army is free. The check comes before any change, so a refused
        // request leaves the rally as it was.
        Json* army = findBy(call.change("PlayerArmy"), "id", call.number("armyId"));
        if (!army || numberIn(*army, "status") != 0) throw Refused{generalMarches};
        (*army)["status"] = 1;
        const Json& lord = call.player["Player"];
        // The id is made from the army's, for example 70003 for army 3. callbackStayQueue finds
        // the march by it.
        rally.push_back({{"id", 70000 + numberIn(*army, "id")},
                         {"player_id", call.player.id},
                         {"player_nick", lord["nick"]},
                         {"player_avatar", lord["avatar_id"]},
                         {"guild_name", call.player["Guild"]["name"]},
                         {"army_id", (*army)["id"]},
                         {"arrived", 1}});
        return;
    }
    throw Refused{nothingToTake};
}

// Frees the army for new marches. One that no longer exists is passed over.
void bringHome(Call& call, const Json& march) {
    if (Json* army = findBy(call.change("PlayerArmy"), "id", numberIn(march, "army_id"))) (*army)["status"] = 0;
}

void callbackStayQueue(Call& call) {
    for (Json& rally : rallies(call))
        if (Json* march = findBy(rally, "id", call.number("queueId"))) {
            // Must come before the erasure, which leaves `march` pointing at another element or
            // past the end.
            bringHome(call, *march);
            rally.erase(march - &rally[0]);
            return;
        }
    throw Refused{nothingRuns};
}

void cancelGather(Call& call) {
    Json& all = rallies(call);
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (numberIn(all[i][0], "id") != call.number("queueId")) continue;
        // Only the leader, whose march is the first, may call off the rally.
        if (numberIn(all[i][0], "player_id") != call.player.id) throw Refused{noRight};
        // The armies are freed while the list still names them; erasing the rally first would
        // leave them marked as marching.
        for (const Json& march : all[i]) bringHome(call, march);
        all.erase(i);
        return;
    }
    throw Refused{nothingRuns};
}

}  // namespace

void addMap(Methods& methods) {
    methods["map/getgototime"] = getGotoTime;
    methods["map/getresourceposition"] = [](Call& call) { nearby(call, 4); };
    methods["map/getnpcposition"] = [](Call& call) { nearby(call, -3); };
    methods["map/changecastlelocation"] = changeCastleLocation;
    methods["map/addcoordinate"] = addCoordinate;
    methods["map/dropcoordinate"] = dropCoordinate;
    methods["map/gotogather"] = gotoGather;
    methods["map/callbackstayqueue"] = callbackStayQueue;
    methods["map/cancelgather"] = cancelGather;
}

}  // namespace standin
