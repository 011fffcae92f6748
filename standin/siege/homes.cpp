// The field, and the fighters' homes on it: where they stand, how they fall and come back.
#include "data/land.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

struct Spot {
    int x{}, y{};
};
struct Land {
    Spot first, last;  // opposite corners; both belong to it
};

constexpr int defendersZone = 4, attackersYard = 6, defendersYard = 7;
constexpr long long pointsForAHome = 25;
constexpr Time shieldOfTheRevived = 15;

// The middle of a zone's homes: its respawn point, or the catapult of a section. The other zones of the city have no
// such element in the table; the land leaves room at these places.
Spot middleOf(const Battle& battle, int zone) {
    constexpr Spot atTheGates[] = {{14, 27}, {40, 56}, {68, 28}, {40, 28}}, yards[] = {{27, 55}, {55, 27}};
    if (battle.war == War::city && !battle.isInCity()) return atTheGates[zone - 1];
    if (zone >= attackersYard) return yards[zone - attackersYard];
    const SiegeRole mark = battle.isInCity() ? SiegeRole::catapult : SiegeRole::respawnPoint;
    for (const Building& building : battle.buildings)
        if (building.role == mark && building.zone == zone) return {building.x, building.y};
    throw Refused{cannotMove};
}

// Whether no wall or house stands on the four tiles of a home there, or right in front of it, where it would hide the
// home.
bool isOpenLand(const Battle& battle, Spot spot) {
    constexpr int side = 12;  // tiles on the side of an area
    const char* land = battle.war == War::guild ? "guildwar" : battle.isInCity() ? "citybattle_2" : "citybattle_1";
    for (const int x : {spot.x - 1, spot.x, spot.x + 1})
        for (const int y : {spot.y - 1, spot.y, spot.y + 1})
            if (data::areaTemplate(data::areaTemplateOf(land, x / side, y / side)).takes(x % side, y % side))
                return false;
    return true;
}

// The land on which the homes of a zone stand.
Land landOf(const Battle& battle, int zone) {
    // The zones of the guild war lie between its walls, as battle_land.py draws them.
    constexpr Land fortress[] = {
        {{10, 59}, {49, 79}}, {{54, 41}, {76, 74}}, {{17, 41}, {52, 57}}, {{15, 13}, {39, 39}}, {{41, 13}, {66, 39}}};
    if (battle.war == War::guild) return fortress[zone - 1];
    constexpr int reach = 10;
    const Spot middle = middleOf(battle, zone);
    return {{middle.x - reach, middle.y - reach}, {middle.x + reach, middle.y + reach}};
}

std::optional<Spot> freeSpot(const Battle& battle, const Fighter& fighter, int zone) {
    const Spot middle = middleOf(battle, zone);
    const Land land = landOf(battle, zone);
    const auto isFree = [&](Spot spot) {
        const auto within = [&](const auto& other, int tiles) {
            return std::abs(other.x - spot.x) < tiles && std::abs(other.y - spot.y) < tiles;
        };
        return isOpenLand(battle, spot) &&
               std::ranges::none_of(battle.buildings, [&](auto& other) { return within(other, 4); }) &&
               std::ranges::none_of(battle.fighters, [&](auto& other) {
                   return other.zone > 0 && other.id != fighter.id && within(other, 3);
               });
    };
    std::optional<Spot> best;
    for (int y = land.first.y; y <= land.last.y; ++y)
        for (int x = land.first.x; x <= land.last.x; ++x)
            if (const Spot spot{x, y}; (!best || distance(spot, middle) < distance(*best, middle)) && isFree(spot))
                best = spot;
    return best;
}

// Puts the fighter's armies home at once.
void callHome(Battle& battle, const Fighter& fighter) {
    std::vector<long long> left;
    for (const March& march : battle.marches)
        if (march.fighter == fighter.id && march.stretch == March::staying) left.push_back(march.target);
    std::erase_if(battle.marches, [&](const March& march) { return march.fighter == fighter.id; });
    for (const long long engine : left) crewChanged(battle, *battle.building(engine));
}

// Puts the home into the zone, or into the nearest open one while that zone is full.
void place(Battle& battle, Fighter& fighter, int zone) {
    std::vector<int> zones = zonesOpenTo(battle, fighter);
    std::ranges::stable_sort(zones, {}, [&battle, middle = middleOf(battle, zone)](int other) {
        return distance(middleOf(battle, other), middle);
    });
    std::optional<Spot> spot;
    for (const int next : zones)
        if (!spot && (spot = freeSpot(battle, fighter, next))) zone = next;
    if (!spot) throw Refused{cannotMove};
    callHome(battle, fighter);
    fighter.x = spot->x;
    fighter.y = spot->y;
    fighter.zone = zone;
    fighter.version = ++battle.counter;
}

}  // namespace

void buildField(Battle& battle) {
    battle.buildings.clear();
    for (const SiegePlace& place : siegePlaces(battle.war))
        if (place.mapType == (battle.isInCity() ? 2 : 1))
            battle.buildings.push_back({.id = place.id,
                                        .elementId = place.elementId,
                                        .role = place.role,
                                        .x = place.x,
                                        .y = place.y,
                                        .zone = place.section ? place.section : place.area,
                                        .opens = place.next_area,
                                        .durability = place.max_durability,
                                        .most = place.max_durability,
                                        .version = ++battle.counter});
    // The attacker begins in the zones that lie behind no gate and no ladder.
    battle.open = {1, 2, 3, 4, 5};
    for (const Building& way : battle.buildings)
        if (way.role == SiegeRole::gate || way.role == SiegeRole::ladder) std::erase(battle.open, way.opens);
    for (Fighter& fighter : battle.fighters) {
        fighter.zone = fighter.deaths = fighter.streak = 0;
        fighter.movedAt = fighter.deadAt = fighter.shieldedUntil = fighter.besiegedUntil = 0;
        fighter.dead = false;
        fighter.wall = wallOf(fighter);
        rearm(battle, fighter);
    }
}

long long wallOf(const Fighter& fighter) { return std::llround(wallOfAHome * fighter.raised(Gift::strongWall)); }

std::vector<int> zonesOpenTo(const Battle& battle, const Fighter& fighter) {
    const bool attacks = battle.attacks(fighter.side);
    if (battle.war == War::guild) return attacks ? battle.open : std::vector{1, 2, 3, 4, 5};
    if (!battle.takesPart(fighter.side)) return {};
    if (battle.isInCity()) return {1, 2, 3, 4, 5, attacks ? attackersYard : defendersYard};
    return attacks ? std::vector{static_cast<int>(fighter.side)} : std::vector{1, 2, 3, defendersZone};
}

// The table's wait of two minutes would be too long for a fight of eight minutes, so a minute is taken off for
// everybody.
double quickerMoves(const Battle& battle, const Fighter& fighter) {
    return 60 + battle.science(fighter.side, moves) +
           battle.mode().settings().relocation * fighter.added(Gift::quickMoves);
}

bool mayMove(const Battle& battle, const Fighter& fighter) {
    const double wait = battle.mode().settings().relocation - quickerMoves(battle, fighter);
    return !fighter.dead && battle.now >= fighter.movedAt + wait;
}

void moveHome(Battle& battle, Fighter& fighter, int zone) {
    if (!std::ranges::count(zonesOpenTo(battle, fighter), zone)) throw Refused{cannotMove};
    if (!mayMove(battle, fighter)) throw Refused{coolingDown};
    place(battle, fighter, zone);
    // Nobody chooses the yard, so whoever is put there may leave at once.
    fighter.movedAt = battle.now - (zone >= attackersYard ? battle.mode().settings().relocation : 0);
}

void sendBack(Battle& battle, Fighter& fighter) {
    constexpr int guildDefenders = 3;
    if (!fighter.stands()) return;
    const std::vector<int> zones = zonesOpenTo(battle, fighter);
    if (battle.war == War::city) return place(battle, fighter, zones.back());
    place(battle, fighter, battle.attacks(fighter.side) ? zones.front() : guildDefenders);
}

void strikeHome(Battle& battle, Fighter& by, Fighter& victim, long long damage) {
    if (!victim.stands()) return;
    victim.wall = std::max(0LL, victim.wall - damage);
    victim.version = ++battle.counter;
    if (victim.wall > 0) return;
    callHome(battle, victim);
    victim.dead = true;
    victim.deadAt = battle.now;
    victim.streak = 0;
    ++victim.deaths;
    // The part of the wait that the fighter is spared counts as over.
    victim.deadAt -= std::llround((reviveTime(battle, victim) - battle.now) * victim.added(Gift::quickRevival));
    by.score += pointsForAHome;
    if (battle.isInCity()) (battle.attacks(by.side) ? battle.attackScore : battle.defendScore) += pointsForAHome;
    battle.tell("playerDead", {{"from_nick", by.nick}, {"to_nick", victim.nick}});
    if (!std::exchange(battle.blooded, true))
        battle.tell("firstblood", {{"fromNick", by.nick}, {"fromAvatar", by.avatar}});
    if (const double ambush = victim.added(Gift::ambush); ambush > 0)
        strikeHome(battle, victim, by, std::llround(wallOfAHome * ambush));
}

Time reviveTime(const Battle& battle, const Fighter& fighter) {
    return fighter.deadAt + data::reviveWait(battle.mode().settings(), battle.attacks(fighter.side), fighter.deaths);
}

void revive(Battle& battle, Fighter& fighter) {
    fighter.dead = false;
    fighter.wall = wallOf(fighter);
    fighter.shieldedUntil = battle.now + shieldOfTheRevived;
    fighter.version = ++battle.counter;
    rearm(battle, fighter);
}

void leaveField(Battle& battle, long long fighter) {
    if (const Fighter* gone = battle.fighter(fighter)) callHome(battle, *gone);
    std::erase_if(battle.marches, [fighter](const March& march) { return march.target == fighter; });
    std::erase_if(battle.fighters, [fighter](const Fighter& one) { return one.id == fighter; });
}

}  // namespace standin::siege
