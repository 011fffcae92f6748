#include "standin/towns.h"

#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/presence.h"
#include "standin/profiles.h"
#include "standin/rallies.h"
#include "standin/records.h"
#include "standin/throne.h"

namespace standin {
namespace {

constexpr int pointsASecond = 5, raids = 4;
constexpr long long none = 0;

// The war is divided into equal pauses. A raid sets out after each pause and marches for half of the next one.
std::int64_t pauseOf(const Json& war) { return (numberIn(war, "end") - numberIn(war, "start")) / (raids + 1); }
std::int64_t departureOf(const Json& war, long long raid) { return numberIn(war, "start") + raid * pauseOf(war); }

std::string nameOf(long long town) {
    constexpr const char* names[] = {"西大营", "北小营", "东大营", "南小营"};
    return names[std::ranges::find(towns(), town, &Landmark::id) - towns().begin()];
}

long long heldSince(const Json& war, const Side& side, long long town) {
    return numberIn(war[side.towns], std::to_string(town).c_str());
}

// The other side keeps the points that the town has brought it.
void capture(Call& call, Json& war, const Side& side, long long town, std::int64_t when) {
    const Side& losers = side.towns == ourSide.towns ? theirSide : ourSide;
    const std::string id = std::to_string(town);
    if (holds(war, losers, town)) {
        war[losers.earned] = numberIn(war, losers.earned) + pointsASecond * (when - heldSince(war, losers, town));
        war[losers.towns].erase(id);
    }
    war[side.towns][id] = when;
    atAllAccounts(call, [](Call& theirs) { theirs.world.push(theirs.player.id, {{"type", "kingpoint"}}); });
}

// The next town to be raided. By turns the rivals choose a free town far from the player's castle, and the town that
// the player's alliance has held longest.
const Landmark* nextAim(const Json& war, const Json& lord) {
    const auto way = [&](const Landmark& town) {
        return std::abs(town.x - numberIn(lord, "x")) + std::abs(town.y - numberIn(lord, "y"));
    };
    const Landmark *free = nullptr, *oldest = nullptr;
    for (const Landmark& town : towns()) {
        if (holds(war, theirSide, town.id)) continue;
        if (holds(war, ourSide, town.id)) {
            if (!oldest || heldSince(war, ourSide, town.id) < heldSince(war, ourSide, oldest->id)) oldest = &town;
        } else if (!free || way(town) > way(*free)) {
            free = &town;
        }
    }
    const bool wantsFree = numberIn(war, "raids") % 2 == 0;
    return free && (wantsFree || !oldest) ? free : oldest;
}

// Tells only players who see it now. Later they would take the news for new.
void report(Call& call, const std::string& news) {
    atAllAccounts(call, [&](Call& theirs) {
        if (seesCries(theirs.player, theirs.now)) proclaim(theirs, news);
    });
}

// Adds a line to the alliance's chat that leads to the town.
void callTo(Call& call, const std::string& words, long long town) {
    const Landmark& place = *std::ranges::find(towns(), town, &Landmark::id);
    allySays(call, words + ":x=" + std::to_string(place.x) + ",y=" + std::to_string(place.y));
}

void warn(Call& call, long long town) {
    report(call, "河西盟正杀向" + nameOf(town) + "，请速派兵驻守！");
    callTo(call, "河西盟杀来了，速援" + nameOf(town), town);
}

template <class Work>
void eachGuardOf(Call& call, long long town, const Work& work) {
    atAllAccounts(call, [&](Call& theirs) {
        for (Json& march : marchesOf(theirs.player))
            if (guardsATown(march) && numberIn(march, "to_map_id") == town) work(theirs, march);
    });
}

// All armies in the town, as one party. A player's armies fight as one, like those in a castle.
Party guardsOf(Call& call, long long town) {
    Party guards;
    eachGuardOf(call, town, [&](Call& theirs, const Json& march) {
        Party party = partyOn(theirs, march);
        party.x = static_cast<int>(numberIn(march, "to_x"));
        party.y = static_cast<int>(numberIn(march, "to_y"));
        if (guards.fighters.empty()) return void(guards = std::move(party));
        for (Fighter& fighter : party.fighters) {
            const auto known = std::ranges::find(guards.fighters, fighter.id, &Fighter::id);
            if (known == guards.fighters.end())
                guards.fighters.push_back(std::move(fighter));
            else
                std::ranges::copy(fighter.troops, std::back_inserter(known->troops));
        }
    });
    return guards;
}

// Whether the players' armies hold the town together. The raids grow: only two armies, or a single strong one, can stop
// the last.
bool isDefended(Call& call, const Json& war, long long town) {
    const int raids = static_cast<int>(numberIn(war, "raids"));
    Party guards = guardsOf(call, town);
    if (guards.fighters.empty()) return false;
    const Json lord = lordsOf(archRivals, 1).at(0);
    const Fighter raider{numberIn(lord, "id"), lord["nick"], static_cast<int>(numberIn(lord, "avatar_id")),
                         madeUpTroops(5 + 6 * raids, raids)};
    const bool held =
        holdOut(call, std::move(guards), {{raider}, lord["x"], lord["y"], lord["guild_name"]}, BattleSubType::King_PVP);
    if (!held) eachGuardOf(call, town, [](Call& theirs, Json& march) { turnBack(theirs.player, march, theirs.now); });
    return held;
}

// The chat line shows these words at once, while the lines across the bottom of the screen wait for each other. It only
// shows the channel that the player reads, so each channel has its own words.
void tellOfLoss(Call& call, long long town) {
    callTo(call, nameOf(town) + "失守，快夺回来", town);
    comradeSays(call.world, call.player, nameOf(town) + "失守，快夺回来！", call.now);
    lordSays(call, lordsOf(archRivals, 1).at(0), nameOf(town) + "失守，归我河西盟了！");
}

void strike(Call& call, Json& war, long long town, std::int64_t when) {
    const bool wasOurs = holds(war, ourSide, town);
    if (wasOurs && (heldSince(war, ourSide, town) > when || isDefended(call, war, town)))
        return report(call, "我盟守住了" + nameOf(town) + "！");
    capture(call, war, theirSide, town, when);
    if (wasOurs) tellOfLoss(call, town);
    report(call, "河西盟 攻占了" + nameOf(town) + "！");
}

}  // namespace

std::span<const Landmark> towns() { return std::span(thrones()).subspan(1); }

// raids: how many are over; raided: the town to which the next raid marches, once it is on its way.
void openTowns(Json& war) {
    war.update({{"raids", 0}, {"raided", none}});
    for (const Side& side : {ourSide, theirSide}) war.update({{side.towns, Json::object()}, {side.earned, 0}});
}

bool holds(const Json& war, const Side& side, long long town) {
    const auto held = war.find(side.towns);
    return held != war.end() && held->contains(std::to_string(town));
}

long long pointsOf(const Json& war, const Side& side, std::int64_t now) {
    const long long until = std::clamp<long long>(now, numberIn(war, "start"), numberIn(war, "end"));
    long long points = numberIn(war, side.earned);
    for (const Json& since : war.value(side.towns, Json::object()))
        points += pointsASecond * std::max(0LL, until - since.get<long long>());
    return points;
}

bool guardsATown(const Json& march) {
    return numberIn(march, "type") == guardsTown || numberIn(march, "type") == guardsTownTogether;
}

void raidTowns(Call& call, Json& war) {
    for (long long number = numberIn(war, "raids") + 1; number <= raids; ++number) {
        const std::int64_t setsOut = departureOf(war, number), arrives = setsOut + pauseOf(war) / 2;
        if (call.now < setsOut) return;
        if (numberIn(war, "raided") == none) {
            const Landmark* aim = nextAim(war, call.player["Player"]);
            if (!aim) return;
            war["raided"] = aim->id;
            if (holds(war, ourSide, aim->id)) warn(call, aim->id);
        }
        if (call.now < arrives) return;
        strike(call, war, numberIn(war, "raided"), arrives);
        war.update({{"raids", number}, {"raided", none}});
    }
}

Json raidOnMap(const Player& player, std::int64_t now) {
    constexpr int tiles = 7;
    constexpr long long firstId = 910'000'000'000;
    const auto war = player.hidden.find("kingWar");
    if (!kingWarRuns(player, now) || numberIn(*war, "raided") == none) return nullptr;
    const Landmark& town = *std::ranges::find(towns(), numberIn(*war, "raided"), &Landmark::id);
    const std::int64_t setsOut = departureOf(*war, numberIn(*war, "raids") + 1), way = pauseOf(*war) / 2;
    return {{"id", firstId + setsOut},
            {"type", goesToTown},
            {"player_id", lordsOf(archRivals, 1).at(0)["id"]},
            {"guild_id", archRivals},
            {"from_x", town.x + tiles},
            {"from_y", town.y - tiles},
            {"to_x", town.x},
            {"to_y", town.y},
            {"to_map_id", town.id},
            {"create_time", setsOut},
            {"end_time", setsOut + way},
            {"accelerate_info", {{"second", way}}},
            {"rowversion", 1}};
}

bool holdsTown(const Player& player, long long town) {
    const auto war = player.hidden.find("kingWar");
    return war != player.hidden.end() && holds(*war, ourSide, town);
}

void dressTown(const Player& player, Json& element) {
    element["KingTown"] = {{"npc_id", townGuard(numberIn(element, "map_element_id"))}, {"npc_num", townGuards}};
    const auto war = player.hidden.find("kingWar");
    if (war == player.hidden.end()) return;
    const long long town = numberIn(element, "id");
    if (holds(*war, theirSide, town)) element["guild_id"] = archRivals;
    if (holds(*war, ourSide, town)) element["guild_id"] = numberIn(player.blocks["Guild"], "id");
}

void takeTown(Call& call, long long town, std::int64_t when) {
    capture(call, call.player.hidden["kingWar"], ourSide, town, when);
    shareKingWar(call);
    report(call, call.player["Guild"].value("name", "") + " 攻占了" + nameOf(town) + "！");
}

void leaveKingWar(Call& call) {
    for (Json& march : marchesOf(call.player))
        if (std::ranges::count(towns(), numberIn(march, "to_map_id"), &Landmark::id))
            turnBack(call.player, march, call.now);
    if (const auto war = call.player.hidden.find("kingWar"); war != call.player.hidden.end())
        war->update({{ourSide.towns, Json::object()}, {ourSide.earned, 0}});
}

}  // namespace standin
