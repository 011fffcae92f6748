// Things that the tutorial needs: something to hunt, something to gather, and soldiers.
#include "standin/controllers/tutorial.h"

#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/rules.h"

namespace standin {
namespace {

using OriginType = data::m_MapOriginType;

// Whether that tile is open land with nothing on it. A beast is wider than its tile, so it also needs the tiles around.
bool isClearing(Call& call, int element, int x, int y) {
    if (const Place open = dryPlace(element, x, y); open.x != x || open.y != y) return false;
    const int room = g_data->map_element.find(element)->origin_id == OriginType::monster_boss;
    for (int i = 0; i < 9; ++i) {
        const int area = (y / areaSide + i / 3 - 1) * areas + x / areaSide + i % 3 - 1;
        for (const auto& marks : {landmarksFor(call.player, area), contestSitesOf(area)})
            for (const Landmark& mark : marks)
                for (const data::TileOffset part : g_data->map_element.find(mark.element)->x_y)
                    if (std::max(std::abs(mark.x + part.dx - x), std::abs(mark.y + part.dy - y)) <= room) return false;
    }
    return true;
}

Place clearingNearTheCastle(Call& call, int element) {
    constexpr int nearest = 3, farthest = 12;
    const Json& lord = call.player["Player"];
    const int x = static_cast<int>(numberIn(lord, "x")), y = static_cast<int>(numberIn(lord, "y"));
    for (int far = nearest; far <= farthest; ++far)
        for (int dy = -far; dy <= far; ++dy)
            for (int dx = -far; dx <= far; ++dx)
                if (std::max(std::abs(dx), std::abs(dy)) == far && isClearing(call, element, x + dx, y + dy))
                    return {x + dx, y + dy};
    throw Refused{targetGone};
}

// Puts the weakest element of its kind near the castle, for this player alone.
void place(Call& call, int kind) {
    constexpr long long firstId = 950'000;
    const auto row = std::ranges::find(g_data->map_element, kind, &data::Map_Element::origin_id);
    if (row == g_data->map_element.end()) throw Refused{badRequest};
    const std::string id = std::to_string(firstId + kind);
    auto& hidden = call.player.hidden;
    for (const char* list : {"placed", "felled"})
        if (hidden.contains(list) && hidden[list].is_object()) hidden[list].erase(id);
    const auto [x, y] = clearingNearTheCastle(call, row->id);
    hidden["placed"][id] = {{"id", firstId + kind}, {"element", row->id}, {"kind", kind}, {"x", x}, {"y", y}};
    call.data = {{"x", x}, {"y", y}};
}

// The lesson expects a victory after some seconds, also when the player continues it days later. So the march is made
// fast.
void placePrey(Call& call) {
    constexpr int fast = 400'000, lasts = 120;
    place(call, OriginType::monster_small);
    grantFor(call, "move_to_npc_speed", fast, lasts);
}

void tutorialCheck(Call& call) {
    constexpr int firstUnit = 1, reserve = 2;  // `type` is a sum of these
    constexpr int infantry = 10001, enough = 50, few = 30;
    Json* unit = findBy(call.change("PlayerArmyUnit"), "unit", 1);
    if (unit && (call.number("type") & firstUnit) && numberIn(*unit, "soldier_num") < few) {
        if (numberIn(*unit, "soldier_id") == 0) (*unit)["soldier_id"] = infantry;
        (*unit)["soldier_num"] = enough;
        recountArmies(call);
    }
    Json& idle = call.change("PlayerSoldier");
    if ((call.number("type") & reserve) && !findBy(idle, "soldier_id", infantry))
        addCount(idle, "soldier_id", infantry, enough);
}

// Whether the element is still near the castle, which may have moved.
bool isWithinReach(Call& call, const Json& place) {
    constexpr int far = 60;
    const Json& lord = call.player["Player"];
    return std::max(std::abs(numberIn(lord, "x") - numberIn(place, "x")),
                    std::abs(numberIn(lord, "y") - numberIn(place, "y"))) <= far;
}

}  // namespace

void lureMonster(Call& call, int element) {
    constexpr long long firstId = 960'000;
    const std::string id = std::to_string(firstId + element);
    const data::Map_Element* row = g_data->map_element.find(element);
    const Json before = call.player.hidden.value("placed", Json::object()).value(id, Json());
    if (!row || (before.is_object() && isWithinReach(call, before))) return;
    const auto [x, y] = clearingNearTheCastle(call, element);
    call.player.hidden["placed"][id] = {
        {"id", firstId + element}, {"element", element}, {"kind", row->origin_id}, {"x", x}, {"y", y}};
}

void addTutorial(Methods& methods) {
    methods["Map/getResourcePosition"] = [](Call& call) { place(call, static_cast<int>(call.number("type"))); };
    methods["map/getNpcPosition"] = placePrey;
    methods["player/tutorialCheck"] = tutorialCheck;
}

}  // namespace standin
