// The bots. Each has a part by its number, acts every few seconds, and gives the same orders as a player.
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

constexpr int looksEvery = 4, raidsEvery = 60, raidsInTheCity = 40;
constexpr int cityDefenders = 4;

constexpr int atTheGate = 1, atTheLadder = 2;  // zones before the walls of the guild war
constexpr int climber = 2;                     // number of the bot that takes the ladder

// The innermost zone that the attackers of the guild war have reached.
int front(const Battle& battle) { return battle.open.empty() ? atTheGate : std::ranges::max(battle.open); }

// A gate or a ladder is useless once the zone behind it was reached another way.
bool isBypassed(const Battle& battle, const Building& way) {
    return battle.war == War::guild && way.role != SiegeRole::base && std::ranges::count(battle.open, way.opens);
}

int wantedZone(const Battle& battle, const Fighter& bot) {
    const bool attacks = battle.attacks(bot.side);
    if (battle.isInCity()) return bot.number + 1;
    if (battle.war == War::city) return attacks ? static_cast<int>(bot.side) : cityDefenders;
    if (!attacks) return std::clamp(front(battle) + 1, 3, 5);
    return front(battle) > atTheLadder || bot.number == climber ? front(battle) : atTheGate;
}

bool isHeadedFor(const Battle& battle, const Building& engine, const Fighter& bot) {
    return std::ranges::any_of(battle.marches, [&](const March& march) {
        const auto owner = std::ranges::find(battle.fighters, march.fighter, &Fighter::id);
        return march.target == engine.id && march.stretch != March::returning && owner->side == bot.side;
    });
}

// The bots leave the last crossbow or catapult of a zone to the player, whom the adviser sends there.
bool isLeftToPlayer(const Battle& battle, const Building& engine, const Fighter& bot) {
    const auto isAnother = [&](const Building& other) {
        const bool manned = std::ranges::any_of(battle.marches, [&](const March& march) {
            return march.target == other.id && march.fighter != battle.player().id;
        });
        return other.role == engine.role && other.zone == engine.zone && other.id != engine.id && !manned;
    };
    const bool forOne = engine.role == SiegeRole::crossbow || engine.role == SiegeRole::catapult;
    return forOne && bot.side == battle.player().side && std::ranges::none_of(battle.buildings, isAnother);
}

// The nearest building of that kind that is open to the bot. With `alone` nobody of the bot's side may be there or on
// the way.
const Building* nearest(Battle& battle, const Fighter& bot, SiegeRole role, bool alone) {
    const Building* best = nullptr;
    for (const Building& one : battle.buildings)
        if (one.role == role && isOpenTo(battle, one, bot) && !(alone && isHeadedFor(battle, one, bot)) &&
            !isLeftToPlayer(battle, one, bot) && (role == SiegeRole::catapult || !isBypassed(battle, one)) &&
            (!best || distance(one, bot) < distance(*best, bot)))
            best = &one;
    return best;
}

// A crossbow that has something to shoot at, now or soon.
const Building* usefulCrossbow(Battle& battle, const Fighter& bot, const Building* held = nullptr) {
    const auto threatens = [&](const Building& crossbow) {
        return std::ranges::any_of(battle.buildings, [&](const Building& way) {
            const bool bars = way.role == SiegeRole::gate || way.role == SiegeRole::ladder;
            return bars && !isDown(battle, way) && !isBypassed(battle, way) && distance(way, crossbow) < 8;
        });
    };
    if (held) return threatens(*held) ? held : nullptr;
    for (const Building& one : battle.buildings)
        if (one.role == SiegeRole::crossbow && threatens(one) && !isHeadedFor(battle, one, bot) &&
            !isLeftToPlayer(battle, one, bot))
            return &one;
    return nullptr;
}

bool isSpent(Battle& battle, const Fighter& bot, const Building& engine) {
    if (engine.role == SiegeRole::crossbow) return !usefulCrossbow(battle, bot, &engine);
    return engine.role != SiegeRole::catapult && isBypassed(battle, engine);
}

// The target of a bot's first army. The ram is left to the player for some seconds.
const Building* duty(Battle& battle, const Fighter& bot) {
    using enum SiegeRole;
    if (battle.isInCity()) return bot.number % 2 ? nearest(battle, bot, catapult, true) : nullptr;
    if (!battle.attacks(bot.side))
        return bot.number == 4 ? nearest(battle, bot, catapult, true) : usefulCrossbow(battle, bot);
    const Building* found = nullptr;
    if (bot.number == 1 && battle.fought() > 15) found = nearest(battle, bot, ram, true);
    if (bot.number == climber) found = nearest(battle, bot, ladder, false);
    for (const SiegeRole role : {base, gate, ladder})
        if (!found) found = nearest(battle, bot, role, false);
    return found;
}

// The player, or an ally with an account while the player isn't on the field.
Fighter& playerOnTheField(Battle& battle) {
    const auto found =
        std::ranges::find_if(battle.fighters, [&](const Fighter& one) { return !one.bot && battle.mayStrike(one); });
    return found == battle.fighters.end() ? battle.player() : *found;
}

// The first raider of each side attacks the player.
Fighter* prey(Battle& battle, const Fighter& bot) {
    Fighter& player = playerOnTheField(battle);
    const bool seesPlayer = bot.number == 0 && battle.mayStrike(player);
    if (seesPlayer && battle.attacks(bot.side) != battle.attacks(player.side)) return &player;
    const bool rivals = battle.war == War::city && battle.owner == 0;
    Fighter* best = nullptr;
    for (Fighter& one : battle.fighters) {
        const bool foe = battle.attacks(one.side) != battle.attacks(bot.side) || (rivals && one.side != bot.side);
        if (battle.mayStrike(one) && foe && (!best || distance(one, bot) < distance(*best, bot))) best = &one;
    }
    return seesPlayer && rivals ? &player : best;
}

void lead(Battle& battle, Fighter& bot) {
    Army &first = bot.armies[0], &second = bot.armies[1];
    for (Army& army : bot.armies)
        if (!battle.marchOf(army)) {
            bot.reserve = battle.mode().settings().troopCap / 50;  // the bots' reserve fills slowly
            refill(bot, army);
        }
    if (March* march = battle.marchOf(first)) {
        if (march->stretch == March::staying && isSpent(battle, bot, *battle.building(march->target)))
            turnBack(battle, *march);
    } else if (const Building* target = duty(battle, bot)) {
        order(battle, bot, first, target->x, target->y);
    }

    const int pause = battle.isInCity() ? raidsInTheCity : raidsEvery;
    if ((battle.fought() + pause - 12 - bot.number * 8) % pause < looksEvery && !battle.marchOf(second))
        if (const Fighter* victim = prey(battle, bot)) order(battle, bot, second, victim->x, victim->y);

    if (const Building* catapult = catapultOf(battle, bot);
        catapult && battle.now > catapult->shotAt + battle.mode().settings().catapultReload)
        if (const auto foes = inReach(battle, *catapult, bot); !foes.empty())
            shoot(battle, bot, foes.back()->x, foes.back()->y);

    // Each skill is used once, and never by two sides at the same time, because each use is shown over the middle of
    // the field.
    const Time turn = 35 * bot.number + 12 * (bot.side % 3);
    for (const Skill& skill : bot.skills)
        if (battle.fought() > turn && skill.left > !battle.isSecondRound()) useSkill(battle, bot, skill.id);
}

void think(Battle& battle, Fighter& bot) {
    if (bot.dead && battle.now >= reviveTime(battle, bot)) revive(battle, bot);
    if (bot.dead) return;
    const auto busy = [&](const March& march) { return march.fighter == bot.id && march.stretch == March::staying; };
    if (const int zone = wantedZone(battle, bot);
        zone != bot.zone && mayMove(battle, bot) && std::ranges::none_of(battle.marches, busy))
        moveHome(battle, bot, zone);
    if (battle.isFighting()) lead(battle, bot);
}

}  // namespace

void stepBots(Battle& battle) {
    int turn = 0;
    for (Fighter& bot : battle.fighters) {
        const bool looks = (battle.fought() + ++turn) % looksEvery == 0 || bot.zone == 0;
        if (!bot.bot || !looks || !battle.takesPart(bot.side)) continue;
        try {
            think(battle, bot);
        } catch (const Refused&) {  // the bot tries again at its next turn
        }
    }
}

}  // namespace standin::siege
