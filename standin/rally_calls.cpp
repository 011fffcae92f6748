/*
 * Chooses which made-up ally calls to a rally and which foe it goes against. callerFor looks for
 * allies near the player's castle; preyFor tries the host's party in battle against what stands
 * around that castle and keeps the foes it beats. Both sort their candidates, let the current
 * second pick among the first three, and return null when no candidate is left.
 */
#include "standin/rally_calls.h"

#include <cmath>

#include "data/worldmap.h"
#include "standin/alliances.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/records.h"

namespace standin {
namespace {

using Kind = data::m_MapOriginType;

double tilesFromHome(const Player& player, long long x, long long y) {
    const Json& lord = player.blocks.at("Player");
    return std::hypot(numberIn(lord, "x") - x, numberIn(lord, "y") - y);
}

// One of the first three, so that it isn't always the same.
template <class T>
const T& oneOfTheFirst(const std::vector<T>& list, std::int64_t now) {
    // The list must not be empty, or the remainder would be taken by zero; both callers check that
    // first.
    return list[mixed(static_cast<unsigned>(now)) % std::min<std::size_t>(list.size(), 3)];
}

long long powerOf(const Party& party) {
    long long power = 0;
    for (const Fighter& fighter : party.fighters)
        for (const Troop& troop : fighter.troops) power += troop.num * troop.power;
    return power;
}

}  // namespace

Json callerFor(Call& call) {
    std::vector<Json> allies = madeUpAllies(call.world, call.player);
    // Their leader may be away for days, so that a player can depose them.
    std::erase_if(allies, [](const Json& ally) { return numberIn(ally, "rank") == leader; });
    if (allies.empty()) return nullptr;
    std::ranges::sort(allies, {}, [&](const Json& ally) {
        return tilesFromHome(call.player, numberIn(ally["Player"], "x"), numberIn(ally["Player"], "y"));
    });
    return oneOfTheFirst(allies, call.now)["Player"];
}

Json preyFor(Call& call, const Party& host) {
    constexpr int farthest = 36;  // tiles
    const Json& lord = call.player["Player"];
    // Newcomers are called to beasts alone, because these kill no soldiers.
    const auto isNew = [&](const Player* player) {
        return numberIn(player->blocks["Player"], "fresh_avoid_battle_time") > call.now;
    };
    // One newcomer among the playing allies is enough to restrict the prey for the whole rally.
    const bool callsNewcomers =
        isNew(&call.player) || std::ranges::any_of(playingAllies(call.world, call.player), isNew);
    struct Prey {
        long long power;
        Json way;
    };
    std::vector<Prey> beaten;
    for (const Landmark& mark : landmarksAround(numberIn(lord, "x"), numberIn(lord, "y"), farthest / areaSide)) {
        const bool isOpenLord = mark.kind == Kind::player_home && !isShielded(mark);
        // A castle counts only if it has no shield and no newcomer is called; a monster_boss
        // passes either way.
        if (mark.kind != Kind::monster_boss && (callsNewcomers || !isOpenLord)) continue;
        // The search above takes its reach in units of areaSide, so the exact distance is checked
        // here.
        if (tilesFromHome(call.player, mark.x, mark.y) > farthest) continue;
        Json way = {{"to_x", mark.x}, {"to_y", mark.y}, {"to_map_id", mark.id}};
        const Party foe = foeAt(call, way);
        if (!foe.fighters.empty() && fight(host, foe).won) beaten.push_back({powerOf(foe), std::move(way)});
    }
    if (beaten.empty()) return nullptr;
    // Of foes with the powers 900, 700, 500 and 300, one of the first three is taken. Equal foes
    // keep the order in which they were found.
    std::ranges::stable_sort(beaten, std::greater(), &Prey::power);
    return oneOfTheFirst(beaten, call.now).way;
}

}  // namespace standin
