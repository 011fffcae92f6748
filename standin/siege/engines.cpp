// The engines: rams hit gates, crossbows hit rams and ladders, ladders are climbed, catapults hit homes.
#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

// Each share is multiplied by the summed force of the crew: at a force of 2, and before gifts and
// science, a ram takes 0.06 of a gate, which is 60 of 1000.
constexpr double ramsBlow = 0.03, crossbowsBlow = 0.12;  // shares of the target's durability
constexpr double climbASecond = 22;
constexpr double crossbowsReach = 13;
constexpr double stone = 1300;
// In the city battle the gates and ladders hold out longer, because each camp has only one gate to break.
constexpr double cityGate = 0.4, cityLadder = 0.8;

// An engine without a crew has a force of 0.
double forceOf(Battle& battle, const Building& engine) {
    double all = 0;
    for (const March* march : battle.crewOf(engine))
        all += force(*battle.fighter(march->fighter), armyOf(battle, *march));
    return all;
}

// The stored progress is only as fresh as measuredAt, so the climb since then is added at the
// current rate: 100 at a rate of 20 is 200 after 5 units of time. The result never passes
// ladderFull.
double climbed(const Battle& battle, const Building& ladder) {
    return std::min<double>(battle.mode().settings().ladderFull,
                            ladder.progress + ladder.rate * (battle.now - ladder.measuredAt));
}

void disband(Battle& battle, const Building& engine) {
    for (March* march : battle.crewOf(engine)) turnBack(battle, *march);
}

// A template, because the target may be a building or a fighter's home; only its x and y are read.
template <class Target>
Json shot(const Building& engine, const Target& target, long long damage) {
    return {{"from_x", engine.x}, {"from_y", engine.y}, {"to_x", target.x}, {"to_y", target.y}, {"reduce", damage}};
}

// Lets a ram or a crossbow hit the nearest thing that it can hit.
void work(Battle& battle, Building& engine, Fighter& holder) {
    const bool isRam = engine.role == SiegeRole::ram;
    Building* target = nullptr;
    for (Building& other : battle.buildings) {
        // Rams and ladders without a holder are no targets, and the science of a ram's holder is
        // looked up below without a null check.
        const bool manned = (other.role == SiegeRole::ram || other.role == SiegeRole::ladder) && battle.holderOf(other);
        const bool fits = isRam ? other.role == SiegeRole::gate && isOpenTo(battle, other, holder)
                                : manned && distance(engine, other) <= crossbowsReach;
        if (fits && (!target || distance(engine, other) < distance(engine, *target))) target = &other;
    }
    // Leaving before shotAt is set means that an idle engine spends no reload, and can strike in
    // the first step that offers a target.
    if (!target) return;
    engine.shotAt = battle.now;
    engine.version = ++battle.counter;
    double share = (isRam ? ramsBlow : crossbowsBlow) * forceOf(battle, engine);
    share *= isRam ? holder.raised(Gift::ramBlows)
                   : battle.raised(holder.side, crossbows) * holder.raised(Gift::boltBlows) *
                         holder.raised(Gift::engineBlows);
    // Only a crossbow gets here, since rams pick nothing but gates. The ram science of the
    // target's side makes the bolt weaker.
    if (target->role == SiegeRole::ram) share /= battle.raised(battle.holderOf(*target)->side, rams);
    Json event = shot(engine, *target, strikeBuilding(battle, holder, *target, share));
    event["rest"] = target->durability;
    const char* bolt = target->role == SiegeRole::ram ? "crossbowAttackHammer" : "crossbowAttackLadder";
    battle.tell(isRam ? "hammerAttackDoor" : bolt, std::move(event));
}

// The damage grows with the square root of the crew's force, so four times the force only doubles
// it. With no bonuses, a force of 4 does 2600 at a share of 1 and 1300 at a share of 0.5. The shot
// is told before the home is struck, so the news of a fallen home follows it.
void hurl(Battle& battle, const Building& catapult, Fighter& holder, Fighter& victim, const char* event, double share) {
    const double raised = battle.raised(holder.side, catapults) * holder.raised(Gift::stoneBlows);
    const long long damage = std::llround(stone * share * raised * std::sqrt(forceOf(battle, catapult)));
    Json fields = shot(catapult, victim, damage);
    fields.update({{"fromNick", holder.nick}, {"toNick", victim.nick}});
    battle.tell(event, std::move(fields));
    strikeHome(battle, holder, victim, damage);
}

}  // namespace

// For a ladder this means climbed, not broken. It reads the stored progress, without the climb
// since the last measurement.
bool isDown(const Battle& battle, const Building& way) {
    return way.role == SiegeRole::ladder ? data::ladderHeld(battle.mode().settings(), way.progress)
                                         : way.durability == 0;
}

long long strikeBuilding(Battle& battle, Fighter& by, Building& building, double share) {
    if (battle.war == War::city && building.role == SiegeRole::gate)
        share *= cityGate / battle.raised(battle.defenders(), gates);
    return damageBuilding(battle, by, building, std::llround(building.most * share));
}

long long damageBuilding(Battle& battle, Fighter& by, Building& building, long long blow) {
    // The damage is cut to what is left, so durability stops at 0: a blow of 50 on a remaining 30
    // does 30.
    const long long damage = std::min(building.durability, blow);
    building.durability -= damage;
    building.version = ++battle.counter;
    by.score += std::llround(100.0 * blow / building.most);
    // A blow on a building that already lies at 0 does no damage and ends here, so the same fall
    // isn't told, and its zone isn't breached, a second time.
    if (building.durability > 0 || damage == 0) return damage;

    const Json where = {{"nick", by.nick}, {"x", building.x}, {"y", building.y}};
    if (building.role == SiegeRole::gate || building.role == SiegeRole::base) {
        battle.tell(building.role == SiegeRole::gate ? "doorBroken" : "baseBroken", where);
        breach(battle, building, by.side);
    } else {
        const bool isRam = building.role == SiegeRole::ram;
        const data::WarSettings& settings = battle.mode().settings();
        battle.tell(isRam ? "hammerBroken" : "ladderBroken", where);
        // stepEngines gives the ram or ladder its full durability back at this time.
        building.repairedAt = battle.now + (isRam ? settings.ramRepair : settings.ladderRepair);
        disband(battle, building);
    }
    return damage;
}

// A change of the crew changes the speed of a climb. The marches on a ladder end when it is full, and the map draws the
// climb from that time.
void crewChanged(Battle& battle, Building& engine) {
    engine.version = ++battle.counter;
    if (engine.role != SiegeRole::ladder) return;
    // The climb so far must be settled with the old rate and time before both are replaced below;
    // otherwise the past seconds would be lost or counted at the new crew's speed. Callers change
    // the marches first, as callHome does, because the new rate is taken from the crew as it
    // stands now.
    engine.progress = std::floor(climbed(battle, engine));
    engine.measuredAt = battle.now;
    // Without a crew the rate is 0 and the ladder keeps its progress; the loop below then has no
    // march to divide for.
    engine.rate = climbASecond * forceOf(battle, engine) * (battle.war == War::city ? cityLadder : 1);
    if (const Fighter* holder = battle.holderOf(engine)) engine.rate *= battle.raised(holder->side, ladders);
    for (March* march : battle.crewOf(engine)) {
        const double left = battle.mode().settings().ladderFull - engine.progress;
        // Rounded up, so that the march doesn't end before the ladder is full: 100 left at a rate
        // of 22 takes 5, not 4.
        march->end = battle.now + static_cast<Time>(std::ceil(left / engine.rate));
        march->version = ++battle.counter;
    }
}

// A march still on its way, or already returning, doesn't count. Null means that the fighter mans
// no catapult.
Building* catapultOf(Battle& battle, const Fighter& fighter) {
    for (const March& march : battle.marches)
        if (march.fighter == fighter.id && march.errand == toCatapult && march.stretch == March::staying)
            return battle.building(march.target);
    return nullptr;
}

// The reach is a square around the catapult, edges included: with a range of 5, a home 5 away on
// both axes is in reach, and one 6 away on a single axis is not. Without a table row nobody is.
std::vector<Fighter*> inReach(Battle& battle, const Building& catapult, const Fighter& holder) {
    const data::Map_Element* row = g_data->map_element.find(catapult.elementId);
    std::vector<Fighter*> foes;
    for (Fighter& one : battle.fighters)
        if (row && battle.mayStrike(one) && one.side != holder.side &&
            std::max(std::abs(one.x - catapult.x), std::abs(one.y - catapult.y)) <= row->range)
            foes.push_back(&one);
    return foes;
}

void shoot(Battle& battle, Fighter& holder, int x, int y) {
    Building* catapult = catapultOf(battle, holder);
    if (!catapult) throw Refused{targetGone};
    if (battle.now < catapult->shotAt + battle.mode().settings().catapultReload) throw Refused{coolingDown};
    // The shot must name the exact place of a home in reach. If none stands there the order is
    // refused, and the reload isn't spent.
    for (Fighter* victim : inReach(battle, *catapult, holder)) {
        if (victim->x != x || victim->y != y) continue;
        catapult->shotAt = battle.now;
        catapult->version = ++battle.counter;
        hurl(battle, *catapult, holder, *victim, "catapultAttack", 1);
        // The answer comes after the blow: a victim whose home has just fallen has lost all
        // marches in strikeHome, so no longer mans a catapult and can't answer.
        return shootBack(battle, *victim, holder);
    }
    throw Refused{targetGone};
}

// A player who mans a catapult answers a blow at their home with half a stone.
void shootBack(Battle& battle, Fighter& struck, Fighter& by) {
    // Calling hurl rather than shoot keeps the answer from being answered in turn, and it neither
    // waits for the reload nor starts it.
    if (const Building* catapult = catapultOf(battle, struck))
        hurl(battle, *catapult, struck, by, "catapultCounterAttack", 0.5);
}

void stepEngines(Battle& battle) {
    for (Building& engine : battle.buildings) {
        // The repair happens only in a step at exactly this time, so the steps must not skip a
        // value of now.
        if (engine.repairedAt == battle.now) {
            engine.durability = engine.most;
            engine.version = ++battle.counter;
        }
        Fighter* holder = battle.holderOf(engine);
        if (!holder) continue;
        if (!isOpenTo(battle, engine, *holder)) {  // its gate has fallen, or its zone is lost
            if (engine.role == SiegeRole::catapult)
                battle.tell("catapultBroken", {{"nick", holder->nick}, {"x", engine.x}, {"y", engine.y}});
            disband(battle, engine);
        } else if (engine.role == SiegeRole::ladder) {
            // The live climb is checked here, because the stored progress stays unchanged while
            // the crew does.
            if (!data::ladderHeld(battle.mode().settings(), climbed(battle, engine))) continue;
            disband(battle, engine);
            battle.tell("ladderDone", {{"x", engine.x}, {"y", engine.y}});
            breach(battle, engine, holder->side);
        } else if (engine.role != SiegeRole::catapult && battle.now >= engine.shotAt + engineReload) {
            work(battle, engine, *holder);
        }
    }
}

}  // namespace standin::siege
