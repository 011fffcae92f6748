// The controller "map": the world map, moving the castle, and bookmarks.
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/honours.h"
#include "standin/land.h"
#include "standin/lords.h"
#include "standin/marches.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

// Answers requests about the world map: travel times, moving the castle, bookmarks, and the areas
// and marches to be drawn. Coordinates run from 0 to `edge` on both axes. A move settles on a
// place, tests it with `isFree`, takes payment, and only then writes the new coordinates. For
// drawing, `showBlockNQueue` gathers the areas into a block first, then adds the marches and looks
// up the element at each of their ends, in that block if possible. `findRoom` lets other
// controllers use the same test for a free place.
constexpr int middle = 618, edge = 1236;

void getGotoTime(Call& call) {
    const Json& lord = call.player["Player"];
    const Json way = {
        {"from_x", lord["x"]}, {"from_y", lord["y"]}, {"to_x", call.number("x")}, {"to_y", call.number("y")}};
    Json& times = call.data["time"] = Json::object();
    // The time depends on the player, the way and the type of target, not on the army, so each
    // army gets the same number.
    for (const auto& [id, army] : call.player["PlayerArmy"].items())
        times[id] = secondsFor(call.player, way, call.number("type") == Consts::FightType::Monster);
    call.data.update({{"needMove", staminaToForce(call, way["to_x"], way["to_y"])}, {"freeMove", 0}});
}

// These are the values of `type` in a request to move, and `payForMove` uses them as an index.
// Their order must fit its list of items.
enum Move { chosen = 1, anywhere, toAllianceLand };

// A move to a chosen place can also be paid with gems.
void payForMove(Call& call) {
    constexpr int items[] = {21300, 21200, 21400}, gems = 10000;
    const long long type = call.number("type");
    // Checked first, because `type - 1` is the index into `items`: 1 takes 21300, 2 takes 21200
    // and 3 takes 21400.
    if (type < chosen || type > toAllianceLand) throw Refused{badRequest};
    const Json* held = findBy(call.player["PlayerItem"], "item_id", items[type - 1]);
    // Only the chosen place falls back to gems; the other kinds need their item.
    if (type == chosen && (!held || numberIn(*held, "num") < 1)) return pay(call, Consts::AllCurrencyType::Gem, gems);
    takeItem(call, items[type - 1], 1);
}

// Whether a castle can stand there. The player's own castle isn't in the way.
bool isFree(Call& call, int x, int y) {
    if (x < 0 || y < 0 || x > edge || y > edge) return false;
    // `openPlace` may answer with another place than the one asked for. The place counts as open
    // only if it comes back unchanged.
    if (const Place open = openPlace(data::kFirstCastleElement, x, y); open.x != x || open.y != y) return false;
    Json around = {{"Map", Json::object()}};
    // The areas are collected into a block that serves only this test, so nothing reaches the
    // response.
    for (const int area : areasAround({x, y})) addArea(around, call.player, area, call.now, &call.world);
    return !takesGroundOf(around["Map"], data::kFirstCastleElement, {x, y}, call.player.id) &&
           !isSettled(call, data::kFirstCastleElement, {x, y}, call.player.id);
}

Place somewhereFree(Call& call) {
    // Tries up to 80 places in a square around the middle, beginning at a point that depends on
    // the time. Since 7 and 13 share no factor with 80, each column and each row comes up once.
    // With i = 100, x is 578 + 700 % 80 = 638 and y is 578 + 1300 % 80 = 598, before `openPlace`
    // adjusts them.
    for (std::int64_t i = call.now; i < call.now + 80; ++i) {
        const Place place = openPlace(data::kFirstCastleElement, middle - 40 + static_cast<int>(i * 7 % 80),
                                      middle - 40 + static_cast<int>(i * 13 % 80));
        if (isFree(call, place.x, place.y)) return place;
    }
    throw Refused{noRoomForCastle};
}

void changeCastleLocation(Call& call) {
    Json& lord = call.change("Player");
    const auto [x, y] = call.number("type") == anywhere
                            ? somewhereFree(call)
                            : Place{static_cast<int>(call.number("x")), static_cast<int>(call.number("y"))};
    // Comes before the payment, so a refused place costs nothing.
    if (!isFree(call, x, y)) throw Refused{noRoomForCastle};
    // A castle that isn't on the map yet is placed without payment.
    if (numberIn(lord, "is_in_map") != 0) payForMove(call);
    sendAlliesHome(call);
    lord["x"] = x;
    lord["y"] = y;
    lord["is_in_map"] = 1;
    call.player.hidden["moved"] = true;
    call.data = {{"x", x}, {"y", y}};
}

// ---- bookmarks

void dropCoordinate(Call& call) {
    Json& marks = call.change("PlayerCoordinate");
    // Runs backwards, so an erase doesn't shift the bookmarks still to be checked.
    for (std::size_t i = marks.size(); i-- > 0;)
        if (numberIn(marks[i], "x") == call.number("x") && numberIn(marks[i], "y") == call.number("y")) marks.erase(i);
}

void addCoordinate(Call& call) {
    // A place has at most one bookmark: adding it again replaces the old name and type.
    dropCoordinate(call);
    call.change("PlayerCoordinate")
        .push_back({{"name", call.text("name")},
                    {"x", call.number("x")},
                    {"y", call.number("y")},
                    {"type", call.number("type")}});
}

// ---- the map itself

// The fields that say where a march starts, and where it goes.
struct MarchEnd {
    const char *element, *x, *y;
};
// With both ends in a table, the same code handles start and target.
constexpr MarchEnd marchEnds[] = {{"from_map_id", "from_x", "from_y"}, {"to_map_id", "to_x", "to_y"}};

// The element at one end of a march, which may stand far outside the areas in `block`. A castle has the id of its
// player.
Json endOf(Call& call, const Json& block, const Json& march, const MarchEnd& end) {
    const std::string id = std::to_string(numberIn(march, end.element));
    // An id of 0 means that no element stands at this end.
    if (id == "0") return nullptr;
    const auto in = [&id](const Json& map) -> Json {
        const auto element = map.find(id);
        if (element == map.end()) return nullptr;
        return {{"map_element_id", (*element)["map_element_id"]},
                {"player_id", (*element)["player_id"]},
                {"guild_id", (*element)["guild_id"]}};
    };
    // The block is already at hand, so it is searched first. Only if the element isn't there is
    // the area around the end's coordinates built.
    if (Json near = in(block["Map"]); !near.is_null()) return near;
    const int area = areaAt(numberIn(march, end.x), numberIn(march, end.y));
    return in(seenIn(area, call.player, call.now, &call.world)["Map"]);
}

// Each account knows the results of its own marches.
void queueBattleRet(Call& call) {
    const long long march = call.number("queueId");
    BattleResult result = resultOf(call.world, call.player, march, call.now);
    // The player's own marches come first; the other accounts are asked only while the result is
    // still unknown.
    for (auto& [uuid, player] : call.world.players)
        if (result == unknown) result = resultOf(call.world, player, march, call.now);
    call.data = {{"battle", result}};
}

Json marchesOnMap(Call& call) {
    Json marches = marchesOf(call.player);
    // Either of these can be null, when there is no such march to show.
    for (Json foes : {rebelMarch(call.player, call.now), raidOnMap(call.player, call.now)})
        if (!foes.is_null()) marches.push_back(std::move(foes));
    const Json guards = guardsOnMap(call.player);
    marches.insert(marches.end(), guards.begin(), guards.end());
    for (auto& [uuid, player] : call.world.players) {
        // The player's own marches are already in the list, and other accounts count only if they
        // share land with the player.
        if (&player == &call.player || !shareLand(player, call.player)) continue;
        const Json& others = marchesOf(player);
        marches.insert(marches.end(), others.begin(), others.end());
    }
    return marches;
}

// Tells the player when the number of allied armies in their castle has changed. The castle's plate shows it.
void tellOfGuards(Call& call) {
    const std::size_t guards = armiesFromAllies(call).size() + call.player.hidden.value("allies", Json::array()).size();
    // `exchange` stores the new number and returns the old one, so each change is told once. At
    // the first call nothing is stored yet, and null differs even from 0, so a message goes out
    // then too.
    if (std::exchange(call.player.hidden["guards"], guards) != guards)
        call.world.push(call.player.id, {{"type", "send_army"}});
}

void showBlockNQueue(Call& call) {
    Json& block = call.data["block"] = {{"Map", Json::object()}, {"Player", Json::object()}, {"Guild", Json::object()}};
    std::set<long long> gone;
    // What `addArea` returns for the single areas is merged, because `addLords` below needs the
    // whole set.
    for (const Json& area : call.fields.value("blockList", Json::array()))
        gone.merge(addArea(block, call.player, area.get<int>(), call.now, &call.world));
    tellOfGuards(call);
    // Must come before `queue` is set up, which copies the players of the block together with
    // their honours.
    addHonours(call, block["Player"]);
    Json& queue = call.data["queue"] = {{"Queue", Json::object()},
                                        {"Player", block["Player"]},
                                        {"Guild", block["Guild"]},
                                        {"MapElement", Json::object()}};
    // Each number is the middle of a square of three by three areas: i = 0 gives middle - areas -
    // 1, i = 4 the middle itself, and i = 8 middle + areas + 1. Numbers outside the map are
    // skipped.
    for (const Json& middle : call.fields.value("queueList", Json::array()))
        for (int i = 0; i < 9; ++i)
            if (const int area = middle.get<int>() + (i / 3 - 1) * areas + i % 3 - 1; area >= 0 && area < areas * areas)
                addLords(queue, block, gone, area, call.now);
    for (const Json& march : marchesOnMap(call)) {
        // Keyed by the march's id, so a march that is listed twice appears once.
        queue["Queue"][std::to_string(numberIn(march, "id"))] = march;
        for (const MarchEnd& end : marchEnds)
            if (Json element = endOf(call, block, march, end); !element.is_null())
                queue["MapElement"][std::to_string(numberIn(march, end.element))] = std::move(element);
    }
}

}  // namespace

// Moves the castle to a free place near its present coordinates, so a caller who wishes for a
// certain place writes it there first. The request is empty, because the place to test is passed
// directly.
void findRoom(World& world, Player& player, std::int64_t now) {
    const Json noFields = Json::object();
    Call call{world, player, noFields, now};
    Json& lord = player["Player"];
    const Place home{static_cast<int>(numberIn(lord, "x")), static_cast<int>(numberIn(lord, "y"))};
    const auto [x, y] = nearestPlace(home, [&](Place place) { return isFree(call, place.x, place.y); });
    lord.update({{"x", x}, {"y", y}});
}

void addMap(Methods& methods) {
    methods["map/showBlockNQueue"] = showBlockNQueue;
    methods["map/queueBattleRet"] = queueBattleRet;
    methods["Map/getGotoTime"] = methods["map/getGotoTime"] = getGotoTime;
    methods["map/changeCastleLocation"] = changeCastleLocation;
    methods["map/addCoordinate"] = addCoordinate;
    methods["map/dropCoordinate"] = dropCoordinate;
}

}  // namespace standin
