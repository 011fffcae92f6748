// The player's questions about the world map: where monsters are, who a lord is, who marches, and what scouts find.
#include <cmath>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/controllers/tutorial.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/profiles.h"
#include "standin/rallies.h"
#include "standin/rules.h"

namespace standin {
namespace {

// ---- searches

bool isContestSite(long long element) { return element == data::kJadeElement || element == data::kStrongholdElement; }

// Elements of that row around the area that the request names, the nearer areas first.
Json findAround(Call& call, long long element, std::size_t most) {
    constexpr int farthest = 8;  // areas
    const int middleX = static_cast<int>(call.number("blockId") % areas);
    const int middleY = static_cast<int>(call.number("blockId") / areas);
    Json found = Json::array();
    for (int far = 0; far <= farthest; ++far)
        for (int y = std::max(middleY - far, 0); y <= std::min(middleY + far, areas - 1); ++y)
            for (int x = std::max(middleX - far, 0); x <= std::min(middleX + far, areas - 1); ++x) {
                if (std::max(std::abs(x - middleX), std::abs(y - middleY)) != far) continue;
                const auto marks =
                    isContestSite(element) ? contestSitesOf(y * areas + x) : landmarksFor(call.player, y * areas + x);
                if (!std::ranges::count(marks, element, &Landmark::element)) continue;
                const Json block = seenIn(y * areas + x, call.player, call.now, &call.world);
                for (const Json& thing : block["Map"]) {
                    if (numberIn(thing, "map_element_id") != element) continue;
                    found.push_back({{"element_id", element},
                                     {"x", thing["x"]},
                                     {"y", thing["y"]},
                                     {"durability", thing["durability"]}});
                    if (numberIn(thing, "player_id") == call.player.id)
                        found.back().update(
                            {{"guild_id", thing["guild_id"]},
                             {"guild_name", numberIn(thing, "guild_id") ? call.player["Guild"].value("name", "") : ""},
                             {"player_nick", call.player["Player"]["nick"]}});
                    if (found.size() == most) return found;
                }
            }
    return found;
}

Json nearestFirst(Call& call, Json found) {
    const Json& lord = call.player["Player"];
    const auto distance = [&](const Json& place) {
        return std::hypot(numberIn(place, "x") - numberIn(lord, "x"), numberIn(place, "y") - numberIn(lord, "y"));
    };
    std::sort(found.begin(), found.end(), [&](const Json& a, const Json& b) { return distance(a) < distance(b); });
    return found;
}

Json monstersAround(Call& call, long long level, std::size_t most) {
    constexpr int monsters = 1400;  // element of a monster, without its level
    // Tasks ask for each level up to this one, so a monster of the next level is always near.
    constexpr int learning = 18;
    const long long next = numberIn(call.player["Player"], "monster_lv") + 1;
    const auto lure = [&] { lureMonster(call, monsters + static_cast<int>(level)); };
    if (level <= learning && level == next) lure();
    Json found = findAround(call, monsters + level, most);
    if (found.empty() && level <= next) {  // the land holds none of the strong ones
        lure();
        found = findAround(call, monsters + level, most);
    }
    return nearestFirst(call, std::move(found));
}

// The client's window stays at the level that the player has chosen. A player who has just beaten that level also sees
// some monsters of the next one. The window's last level is 26; there it also lists the strongest monsters that the
// player may fight.
void findNpc(Call& call) {
    constexpr std::size_t listed = 6, stronger = 2;
    constexpr long long lastOffered = 26, levelsBeyond = 5;
    const long long level = call.number("level", 1), beaten = numberIn(call.player["Player"], "monster_lv");
    const bool goesOn = level == beaten || (level == lastOffered && level < beaten);
    Json found = monstersAround(call, level, goesOn ? listed - stronger : listed);
    if (goesOn)
        for (long long next = std::max(level, beaten + 1 - levelsBeyond) + 1; next <= beaten + 1; ++next)
            for (Json& monster : monstersAround(call, next, stronger)) found.push_back(std::move(monster));
    call.data = {{"npc", std::move(found)}};
}

// A search for a boss costs gems only if it finds one.
void findItem(Call& call) {
    constexpr std::size_t sitesListed = 8;
    const long long element = call.number("elementId");
    const auto search = [&] { return findAround(call, element, isContestSite(element) ? sitesListed : 1); };
    Json found = nearestFirst(call, search());
    // The land holds few strong beasts. So one comes near a player who has beaten monsters of its level.
    const long long level = element - data::kBossElements;
    if (found.empty() && level > 0 && level <= numberIn(call.player["Player"], "monster_lv")) {
        lureMonster(call, static_cast<int>(element));
        found = search();
    }
    call.data = {{"npc", found}};
    if (!found.empty() && !isContestSite(element))
        pay(call, Consts::AllCurrencyType::Gem, static_cast<long long>(data::setting(data::Setting::search_boss_cost)));
}

// ---- lords

// The area in which a made-up lord lives, which is a part of the lord's id.
int areaOfLord(long long id) { return static_cast<int>((id - 1'000'000) / 100); }

Json accountProfile(Player& player) {
    return {{"Player", player["Player"]},
            {"Guild", player.blocks.value("Guild", Json::object())},
            {"PlayerEquipMaster", player.blocks.value("PlayerEquipMaster", Json::array())}};
}

Json profileById(Call& call, long long id) {
    if (Player* known = call.world.findPlayer(id)) return accountProfile(*known);
    const std::string key = std::to_string(id);
    if (const Json members = call.player.hidden.value("members", Json::object()); members.contains(key)) {
        const Json& member = members[key]["Player"];
        return {{"Player", profileOf(member, member.value("fuya_build_level", 1))}, {"Guild", call.player["Guild"]}};
    }
    Json block = seenIn(areaOfLord(id), call.player, call.now, &call.world);
    if (!block["Player"].contains(key)) throw Refused{targetGone};
    const Json& castle = block["Map"][key];
    const data::Map_Element* row = g_data->map_element.find(numberIn(castle, "map_element_id"));
    Json profile = {{"Player", profileOf(block["Player"][key], row ? row->level : 1)}};
    if (const std::string guild = std::to_string(numberIn(castle, "guild_id")); block["Guild"].contains(guild))
        profile["Guild"] = {{"name", block["Guild"][guild].value("short_name", "") + "盟"}};
    return profile;
}

void viewTargetPlayerInfo(Call& call) { call.data = profileById(call, call.number("target_player_id")); }

// ---- marches

// Only the leader of a made-up ally's army is stored; the rest is made up here.
Json alliedArmy(const Json& march) {
    const unsigned chance = mixed(static_cast<unsigned>(numberIn(march, "id")));
    const data::General& general = g_data->general.begin()[chance % g_data->general.size()];
    const Json unit = {{"general_id", general.general_original_id},
                       {"soldier_id", g_data->soldier.begin()->id},
                       {"soldier_num", 1000 + chance % 4000}};
    return {{"player_nick", march["player_nick"]}, {"army", Json::array({unit})}};
}

Json armyOn(Call& call, const Json& march) {
    Player* owner = call.world.findPlayer(numberIn(march, "player_id"));
    if (!owner) return alliedArmy(march);
    return {{"player_nick", (*owner)["Player"]["nick"]}, {"army", unitsOf(*owner, numberIn(march, "army_id"))}};
}

// The player's own marches, and the rallies of the alliance. A rally's leader march shows all its armies.
void getQueueInfo(Call& call) {
    const long long id = call.number("queueId");
    Json& armies = call.data["armyInfo"] = Json::array();
    if (const Json* march = findBy(marchesOf(call.player), "id", id)) return armies.push_back(armyOn(call, *march));
    for (const Json* rally : ralliesFor(call))
        for (const Json& march : *rally)
            if (numberIn((*rally)[0], "id") == id || numberIn(march, "id") == id) armies.push_back(armyOn(call, march));
    if (armies.empty()) throw Refused{nothingRuns};
}

// Scouts need no army. Sending them ends the player's own shield.
void spy(Call& call) {
    constexpr int scouts = 601;
    const long long x = call.number("to_x"), y = call.number("to_y");
    const Json block = seenIn(areaAt(x, y), call.player, call.now, &call.world);
    for (const Json& thing : block["Map"]) {
        if (numberIn(thing, "x") != x || numberIn(thing, "y") != y) continue;
        if (isUnderShield(block, x, y)) throw Refused{targetShielded};
        dropShield(call);
        sendOut(call.player, 0, scouts, static_cast<int>(x), static_cast<int>(y), numberIn(thing, "id"), call.now);
        return;
    }
    throw Refused{targetGone};
}

}  // namespace

void addLookouts(Methods& methods) {
    methods["Map/findNpc"] = findNpc;
    methods["Map/findItem"] = methods["map/findItem"] = findItem;
    methods["map/getQueueInfo"] = getQueueInfo;
    methods["player/viewTargetPlayerInfo"] = viewTargetPlayerInfo;
    methods["player/spy"] = spy;
}

}  // namespace standin
