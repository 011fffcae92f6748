// The phases of a battle, and its winner.
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

using S = StatusType;

// Seconds. `gathering` is over before the player sees the map, because the time to choose a zone is counted from the
// next phase on. `preparation` leaves time to read the first round's report, to choose a zone and to form the armies.
constexpr int gathering = 1, preparation = 50, settlement = 3;
constexpr int sections = 5;
// Seconds. The fights are shorter than in the client's tables. A second round without the player's camp is very short,
// so that nobody has to wait for it.
constexpr Time guildsAttack = 480, meleeTime = 300, unwatchedMelee = 30;
// Seconds until the fight at the gates ends once the player's camp is through, because the player has nothing left to
// do there.
constexpr Time nextOneFollows = 15;

Time fightLength(const Battle& battle) {
    if (battle.war == War::guild) return battle.isSecondRound() ? battle.guilds[0].took : guildsAttack;
    if (!battle.isSecondRound()) return battle.mode().settings().siegeTime;
    return battle.takesPart(battle.player().side) ? meleeTime : unwatchedMelee;
}

void endGuildFight(Battle& battle) {
    battle.guilds[battle.isSecondRound()].took = std::max<Time>(1, battle.fought());
    if (!battle.isSecondRound()) return;
    const Battle::Guild &first = battle.guilds[0], &second = battle.guilds[1];
    const bool even = first.through == second.through && first.took == second.took;
    const bool secondWins = even ? battle.killsOf(second.id) > battle.killsOf(first.id) : second.through;
    battle.winner = secondWins ? second.id : first.id;
}

// The camp that has come nearest to breaking its gate, apart from those that have broken theirs.
int nextThrough(const Battle& battle) {
    double least = 1;
    int next = 0;
    for (const Building& gate : battle.buildings) {
        if (gate.role != SiegeRole::gate || std::ranges::count(battle.through, gate.zone)) continue;
        const double left = double(gate.durability) / gate.most;
        if (left > least) continue;
        least = left;
        next = gate.zone;
    }
    return next;
}

// In the second round the first camp that got through meets the city's owner, or the second camp if nobody owns the
// city.
void endGateFight(Battle& battle) {
    if (!battle.owner && battle.through.size() == 1) battle.through.push_back(nextThrough(battle));
    battle.attackCamp = battle.through.empty() ? 0 : battle.through[0];
    battle.defendCamp = battle.owner || battle.through.size() < 2 ? battle.owner : battle.through[1];
    if (!battle.attackCamp || !battle.defendCamp) battle.winner = battle.attackCamp + battle.defendCamp;
}

void endFight(Battle& battle) {
    if (battle.war == War::guild)
        endGuildFight(battle);
    else if (!battle.isSecondRound())
        endGateFight(battle);
    else
        battle.winner = battle.attackScore > battle.defendScore ? battle.attackCamp : battle.defendCamp;
    battle.marches.clear();
    for (Building& building : battle.buildings) crewChanged(battle, building);
}

void nextPhase(Battle& battle) {
    if (battle.isFighting()) endFight(battle);
    const bool unopposed = battle.war == War::city && (!battle.attackCamp || !battle.defendCamp);
    battle.status = battle.status == S::STATUS_ATTACK_CLAC && unopposed ? S::STATUS_FINISH : battle.status + 1;
    switch (battle.status) {
        case S::STATUS_ATTACK_READY:
            battle.startsAt = battle.now;
            battle.phaseEnds = battle.firstFight = battle.now + preparation;
            break;
        case S::STATUS_DEFEND_READY:
            battle.phaseEnds = battle.secondFight = battle.now + preparation;
            buildField(battle);
            break;
        case S::STATUS_ATTACK:
        case S::STATUS_DEFEND:
            (battle.isSecondRound() ? battle.secondFight : battle.firstFight) = battle.now;
            battle.phaseEnds = battle.now + fightLength(battle);
            break;
        default:
            battle.phaseEnds = battle.now + settlement;
    }
}

void scoreSections(Battle& battle) {
    for (int section = 1; section <= sections; ++section) {
        const int camp = holderOfSection(battle, section);
        if (camp) ++(camp == battle.attackCamp ? battle.attackScore : battle.defendScore);
    }
}

}  // namespace

void begin(Battle& battle, Time now) {
    battle.now = now;
    battle.phaseEnds = battle.startsAt = now + gathering;
    battle.firstFight = battle.startsAt + preparation;
}

void playUntil(Battle& battle, Time now) {
    while (battle.now > 0 && battle.now < now && battle.status != S::STATUS_FINISH) {
        ++battle.now;
        stepBots(battle);
        if (battle.isFighting()) {
            stepMarches(battle);
            stepEngines(battle);
            if (battle.isInCity()) scoreSections(battle);
        }
        if (battle.now >= battle.phaseEnds) nextPhase(battle);
    }
}

Time latestEnd(Battle battle, Time now) {
    constexpr Time longest = 7200;
    battle.fighters.resize(1);  // nobody fights, so all walls hold
    battle.marches.clear();
    if (battle.now == 0) begin(battle, now);
    playUntil(battle, now + longest);
    return battle.now;
}

void leapTo(Battle& battle, int status) {
    constexpr int aRound = 300, farAhead = 1000;
    const int own = static_cast<int>(battle.player().side);
    while (battle.status < status) {
        if (battle.status == S::STATUS_ATTACK && battle.war == War::guild) {
            battle.guilds[0].through = true;
            battle.firstFight = std::min(battle.firstFight, battle.now - aRound);
        } else if (battle.status == S::STATUS_ATTACK) {
            battle.through = {own, own % 3 + 1};
            std::erase(battle.through, battle.owner);
        } else if (battle.status == S::STATUS_DEFEND && battle.war == War::city) {
            (battle.attacks(own) ? battle.attackScore : battle.defendScore) += farAhead;
        }
        nextPhase(battle);
        stepBots(battle);
    }
}

void breach(Battle& battle, const Building& way, long long side) {
    if (battle.war == War::city) {
        if (!std::ranges::count(battle.through, side)) battle.through.push_back(static_cast<int>(side));
        if (battle.through.size() >= (battle.owner ? 1 : 2))
            battle.phaseEnds = battle.now;
        else if (side == battle.player().side)
            battle.phaseEnds = std::min(battle.phaseEnds, battle.now + nextOneFollows);
    } else if (way.role == SiegeRole::base) {
        battle.guilds[battle.isSecondRound()].through = true;
        battle.phaseEnds = battle.now;
    } else if (!std::ranges::count(battle.open, way.opens)) {
        battle.open.push_back(way.opens);
    }
}

int holderOfSection(const Battle& battle, int section) {
    int lead = 0;  // of the attackers
    for (const Fighter& one : battle.fighters)
        if (one.stands() && one.zone == section) lead += battle.attacks(one.side) ? 1 : -1;
    return lead > 0 ? battle.attackCamp : lead < 0 ? battle.defendCamp : 0;
}

}  // namespace standin::siege
