// Orders, marches and their results.
#include "standin/marches.h"

#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

// Takes an army from its order to its return home. An order that passes its checks adds a march
// that is going; stepMarches then looks for marches whose end has come, gives the going ones to
// arrive and removes the returning ones. Arriving leads to a home, a wall or an engine, where the
// army fights or strikes and then either turns back or stays as crew. One March object serves for
// the whole trip: each stretch overwrites its path and times, so whatever is needed from the old
// stretch has to be read before the next begins.
constexpr double tilesASecond = 1.5;
constexpr int shortestMarch = 6;
constexpr double fullArmy = 1000;    // soldiers; more of them hit no harder
constexpr double armysBlow = 0.042;  // share of the durability of a gate or the base
constexpr double blowAtAHome = 1100;
constexpr double deadly = 0.1;  // soldiers whom one soldier fells in a fight
constexpr std::size_t resultsKept = 40;

// The cast drops the fraction. 30 tiles take 20 seconds, while 5 tiles would take 3 and are raised
// to 6.
int secondsFor(double tiles) { return std::max(shortestMarch, static_cast<int>(tiles / tilesASecond)); }

// Called after isOpenTo has agreed, which refuses every role its own switch doesn't name, so only
// a base gets to the default.
Errand errandAt(SiegeRole role) {
    switch (role) {
        case SiegeRole::gate:
            return atGate;
        case SiegeRole::ram:
            return toRam;
        case SiegeRole::ladder:
            return toLadder;
        case SiegeRole::catapult:
            return toCatapult;
        case SiegeRole::crossbow:
            return toCrossbow;
        default:
            return atBase;
    }
}

// For the client every stretch is a march of its own.
void beginStretch(Battle& battle, March& march, March::Stretch stretch) {
    // An id kept from the previous stretch no longer finds the march, which is why arrive files
    // its result under the old id. The end isn't set here; every caller has to set it afterwards.
    march.id = march.version = ++battle.counter;
    march.stretch = stretch;
    march.start = battle.now;
    march.cuts.clear();
}

// Takes fallen soldiers out of the units, in proportion to their numbers. Returns how many have fallen.
long long fell(Army& army, double soldiers) {
    const long long before = army.soldiers();
    // Without soldiers the division below would be by zero.
    if (before == 0) return 0;
    const long long fallen = std::min(before, std::llround(soldiers));
    long long counted = 0, shared = 0;
    for (Unit& unit : army.units) {
        counted += unit.num;
        // Rounding the running total instead of each unit makes the losses add up to exactly the
        // fallen. If 5 fall from units of 5, 3 and 2, the totals are 2, 4 and 5, so the units lose
        // 2, 2 and 1.
        const long long upToHere = fallen * counted / before;
        unit.num -= upToHere - shared;
        shared = upToHere;
    }
    return fallen;
}

// Lets an army fight the armies that guard something. Returns whether it wins.
bool fight(Battle& battle, Fighter& attacker, Army& army, Fighter& defender, const std::vector<Army*>& guards) {
    const double attack = strength(battle, attacker, defender) * army.soldiers();
    double defence = 0;
    // Half of their strength counts, because they stand spread out.
    for (Army* guard : guards) defence += strength(battle, defender, attacker) * guard->soldiers() / 2;
    // A tie goes to the attacker. Without guards the defence is 0, so the attacker wins, the
    // answer is 0 as well, and the loop that divides by the number of guards doesn't run.
    const bool victory = attack >= defence;
    // The beaten side loses more. A defender who wins gains few kills, or being raided would pay.
    const double blow = attack * deadly * (victory ? 1 : 0.1);
    // With an attack of 1000 against a defence of 800, the blow is 100 and the answer 25. With 500
    // against 800 the attacker loses, the blow is 5 and the answer 10.
    const double answer = std::min(defence * deadly, blow * (victory ? 0.25 : 2));
    long long felled = 0;
    // Every guard gets an equal share of the blow. What exceeds a small army's soldiers isn't
    // passed on to the others, and only those who really fell are counted.
    for (Army* guard : guards) felled += fell(*guard, blow / guards.size());
    attacker.kills += felled;
    // Rounded down, so 9 felled soldiers give no score.
    attacker.score += felled / 10;
    defender.kills += fell(army, answer);
    (victory ? defender : attacker).streak = 0;
    // A defender's victory isn't announced and doesn't count for a streak.
    if (victory && ++attacker.streak > 1)
        battle.tell("continuekill", {{"nick", attacker.nick}, {"avatar", attacker.avatar}, {"num", attacker.streak}});
    return victory;
}

// A general's skill may slow down an army that was beaten off.
void holdUp(March& march, const Fighter& by) {
    // Must follow turnBack, so that start and end are those of the way home. If the gift adds 0.5,
    // a way of 20 seconds becomes 30.
    march.end += std::llround((march.end - march.start) * by.added(Gift::longRetreats));
}

// The army turns back before its blow is counted, because the answer to it may destroy the army's own home.
BattleResult reachHome(Battle& battle, March& march, Fighter& fighter, Army& army) {
    Fighter& victim = *battle.fighter(march.target);
    // The victim may have moved or come under protection during the march. This has to be worked
    // out before turnBack, which overwrites toX and toY with the attacker's own home.
    const bool there = battle.mayStrike(victim) && victim.x == march.toX && victim.y == march.toY;
    turnBack(battle, march);
    if (!there) return noBattle;
    std::vector<Army*> guards;
    for (Army& guard : victim.armies)
        if (!battle.marchOf(guard)) guards.push_back(&guard);
    // The fight takes soldiers out of these same armies, so the roll is called before it for the
    // report.
    const Fighter came = rollCall(fighter, {&army}), met = rollCall(victim, guards);
    const bool victory = fight(battle, fighter, army, victim, guards);
    // The force is measured only when the blow falls, after the fight, so the attacker's losses
    // weaken it.
    const double blow = blowAtAHome * fighter.raised(Gift::raids) * fighter.raised(Gift::alliedRaids);
    if (victory)
        strikeHome(battle, fighter, victim, std::llround(blow * force(fighter, army)));
    else
        holdUp(march, victim);
    report(battle, Clash::home, victory, came, met);
    if (victory) shootBack(battle, victim, fighter);
    return victory ? won : lost;
}

// Nobody guards a wall, so there is no fight and the arrival counts as won whatever the damage. At
// a base, a force of 5 gives a blow of 0.21.
BattleResult reachWall(Battle& battle, March& march, Fighter& fighter, Army& army, Building& wall) {
    turnBack(battle, march);
    const double blow = armysBlow * (wall.role == SiegeRole::gate ? fighter.raised(Gift::gateBlows) : 1);
    const long long damage = strikeBuilding(battle, fighter, wall, blow * force(fighter, army));
    reportBlow(battle, rollCall(fighter, {&army}), wall, damage);
    battle.tell(wall.role == SiegeRole::gate ? "playerAttackDoor" : "baseAttack",
                {{"nick", fighter.nick}, {"x", wall.x}, {"y", wall.y}, {"reduce", damage}, {"rest", wall.durability}});
    return won;
}

bool driveOff(Battle& battle, Fighter& fighter, Army& army, Fighter& holder, Army& crew) {
    const Fighter came = rollCall(fighter, {&army}), met = rollCall(holder, {&crew});
    const bool victory = fight(battle, fighter, army, holder, {&crew});
    report(battle, Clash::engine, victory, came, met);
    return victory;
}

// A foe's crew must be beaten first. A crew of the own side keeps the army out of a catapult or
// crossbow, but at a ram or ladder the army joins it. An engine without a holder is simply taken.
BattleResult reachEngine(Battle& battle, March& march, Fighter& fighter, Army& army, Building& engine) {
    const Json where = {{"nick", fighter.nick}, {"x", engine.x}, {"y", engine.y}};
    const auto crew = battle.crewOf(engine);
    Fighter* holder = battle.holderOf(engine);
    const bool held = holder && holder->side != fighter.side;
    const bool forOne = engine.role == SiegeRole::catapult || engine.role == SiegeRole::crossbow;
    // The fight happens inside this expression, and only if a foe holds the engine.
    const bool fails =
        held ? !driveOff(battle, fighter, army, *holder, armyOf(battle, *crew.front())) : holder && forOne;
    if (fails) {
        turnBack(battle, march);
        if (held) holdUp(march, *holder);
        return held ? lost : noBattle;
    }
    if (held) {
        // This march was staying, so turnBack also calls crewChanged for the engine, before the
        // new crew moves in.
        turnBack(battle, *crew.front());
        holdUp(*crew.front(), fighter);
        battle.tell("catapultBroken", {{"nick", holder->nick}, {"x", engine.x}, {"y", engine.y}});
    }
    beginStretch(battle, march, March::staying);
    march.fromX = march.toX;
    march.fromY = march.toY;
    // The 0 never makes the march due, because stepMarches passes over those that stay.
    march.end = 0;
    if (!holder || held) {
        const std::map<Errand, const char*> taken = {{toRam, "hammerTaken"},
                                                     {toLadder, "ladderTaken"},
                                                     {toCatapult, "catapultTaken"},
                                                     {toCrossbow, "crossbowTaken"}};
        // The map has just the errands that arrive sends here; at would throw for another one.
        battle.tell(taken.at(march.errand), where);
        if (engine.role != SiegeRole::catapult) engine.shotAt = battle.now;
    }
    crewChanged(battle, engine);
    return held ? won : noBattle;
}

void arrive(Battle& battle, March& march) {
    // The methods called below give the march a new id and path. The copy keeps the old ones for
    // the result and the news.
    const March came = march;
    Fighter& fighter = *battle.fighter(march.fighter);
    Army& army = armyOf(battle, march);
    BattleResult result = noBattle;
    // Homes are checked again in reachHome, buildings right here, since either may have closed
    // since the order. An army that finds its building closed turns back without a battle.
    if (march.errand == atHome)
        result = reachHome(battle, march, fighter, army);
    else if (Building& building = *battle.building(march.target); !isOpenTo(battle, building, fighter))
        turnBack(battle, march);
    else if (march.errand == atGate || march.errand == atBase)
        result = reachWall(battle, march, fighter, army, building);
    else
        result = reachEngine(battle, march, fighter, army, building);
    battle.results[came.id] = result;
    // One arrival adds at most one result, so removing one is enough to keep the limit.
    if (battle.results.size() > resultsKept) battle.results.erase(battle.results.begin());
    battle.tellMarch(came, result == won ? "battleWin" : result == lost ? "battleLose" : "arriveDest");
}

}  // namespace

// Half of the might counts even without soldiers. With a might of 5, 500 soldiers give 3.75, and
// 1000 or more give 5.
double force(const Fighter& fighter, const Army& army) {
    return fighter.might * (1 + std::min(1.0, army.soldiers() / fullArmy)) / 2;
}

// A country fights harder for the city that was once its own.
double strength(const Battle& battle, const Fighter& one, const Fighter& against) {
    constexpr double onOwnSoil = 1.05;
    const data::Country_city_map* city = g_data->country_city_map.find(battle.city);
    const double soil = city && city->capital == one.side ? onOwnSoil : 1;
    return one.might * soil * battle.raised(one.side, blades) /
           (battle.raised(against.side, armour) * against.raised(Gift::shields));
}

// The fighter must be in the battle and have this army; neither is checked.
Army& armyOf(Battle& battle, const March& march) {
    return *std::ranges::find(battle.fighter(march.fighter)->armies, march.army, &Army::id);
}

// The gift shortens the distance, not the time, so the shortest march still holds. Raised by 1.5,
// 45 tiles count as 30 and take 20 seconds.
int marchTime(const Fighter& from, int x, int y) {
    return secondsFor(std::hypot(x - from.x, y - from.y) / from.raised(Gift::swiftMarches));
}

bool isOpenTo(Battle& battle, const Building& building, const Fighter& fighter) {
    const bool attacks = battle.attacks(fighter.side);
    const bool taken =
        battle.war == War::guild ? std::ranges::count(battle.open, building.zone) > 0 : building.zone == fighter.side;
    const auto gateStands = [&](const Building& gate) {
        return gate.role == SiegeRole::gate && gate.zone == building.zone && !isDown(battle, gate);
    };
    switch (building.role) {
        case SiegeRole::gate:
        case SiegeRole::base:
        case SiegeRole::ladder:
            return attacks && taken && !isDown(battle, building) && building.repairedAt <= battle.now;
        case SiegeRole::ram:
            // A ram doesn't depend on its own durability but on whether a gate in its zone still
            // stands.
            return attacks && taken && building.repairedAt <= battle.now &&
                   std::ranges::any_of(battle.buildings, gateStands);
        case SiegeRole::crossbow:
            return !attacks;
        case SiegeRole::catapult:
            // In the guild war attackers may use catapults in open zones and defenders those in
            // the other zones. In the city battle they are the defenders' until the fight is in
            // the city, then everybody's.
            return battle.war == War::guild ? taken == attacks : battle.isInCity() || !attacks;
        default:
            return false;
    }
}

void needFight(const Battle& battle, const Fighter& fighter) {
    if (!battle.isFighting()) throw Refused{noFight};
    if (!fighter.stands()) throw Refused{badRequest};
}

// All checks come before the march is added, so a refused order leaves the battle as it was.
void order(Battle& battle, Fighter& fighter, Army& army, int x, int y) {
    needFight(battle, fighter);
    if (battle.now < fighter.besiegedUntil) throw Refused{surrounded};
    if (battle.marchOf(army)) throw Refused{generalMarches};
    if (army.soldiers() == 0) throw Refused{noSoldiers};
    const auto isThere = [&](const auto& thing) { return thing.x == x && thing.y == y; };
    March march{.fighter = fighter.id, .army = army.id, .fromX = fighter.x, .fromY = fighter.y, .toX = x, .toY = y};
    if (const auto building = std::ranges::find_if(battle.buildings, isThere); building != battle.buildings.end()) {
        if (!isOpenTo(battle, *building, fighter))
            throw Refused{isDown(battle, *building) ? targetGone : targetShielded};
        march.errand = errandAt(building->role);
        march.target = building->id;
    } else {
        const auto victim =
            std::ranges::find_if(battle.fighters, [&](auto& one) { return one.stands() && isThere(one); });
        if (victim == battle.fighters.end()) throw Refused{targetGone};
        if (victim->side == fighter.side) throw Refused{ownSide};
        if (!battle.mayStrike(*victim)) throw Refused{targetShielded};
        march.errand = atHome;
        march.target = victim->homeId();
    }
    beginStretch(battle, march, March::going);
    march.end = battle.now + marchTime(fighter, x, y);
    battle.marches.push_back(std::move(march));
}

void turnBack(Battle& battle, March& march) {
    if (march.stretch == March::returning) throw Refused{onItsWayHome};
    const Fighter& fighter = *battle.fighter(march.fighter);
    const bool stayed = march.stretch == March::staying;
    // A staying march has an end of 0, so it must be caught before the division. The second test
    // keeps the share from passing 1 and the divisor above zero.
    const double way =
        stayed || battle.now >= march.end ? 1 : double(battle.now - march.start) / (march.end - march.start);
    // Steps are rounded up to whole tiles. Halfway from 10 to 5, the army has gone 3 tiles and
    // turns at 7.
    march.fromX +=
        static_cast<int>(std::ceil(std::abs(march.toX - march.fromX) * way)) * (march.toX < march.fromX ? -1 : 1);
    march.fromY +=
        static_cast<int>(std::ceil(std::abs(march.toY - march.fromY) * way)) * (march.toY < march.fromY ? -1 : 1);
    // The home is looked up now, so an army returns to where its owner lives at this moment.
    march.toX = fighter.x;
    march.toY = fighter.y;
    beginStretch(battle, march, March::returning);
    march.end = battle.now + marchTime(fighter, march.fromX, march.fromY);
    if (stayed) crewChanged(battle, *battle.building(march.target));
}

// An arrival may end other marches, so each round searches all of them again.
void stepMarches(Battle& battle) {
    const auto isDue = [&](const March& march) { return march.stretch != March::staying && march.end <= battle.now; };
    // This comes to an end because a handled march is either removed, stays, or has a new end at
    // least 6 seconds ahead.
    for (;;) {
        const auto due = std::ranges::find_if(battle.marches, isDue);
        if (due == battle.marches.end()) return;
        if (due->stretch == March::going) {
            arrive(battle, *due);
        } else {
            battle.tellMarch(*due, "backHome");
            battle.marches.erase(due);
        }
    }
}

}  // namespace standin::siege
