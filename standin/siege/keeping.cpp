// Storing a battle with the player.
#include "standin/siege/battle.h"

namespace standin::siege {

// The default is for battles that an older server has stored without some of these fields.
#define KEPT NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT
// Turns a whole battle into JSON and back, with one list per struct of the fields to store. The
// lists nest, since Battle contains fighters, buildings and marches that are converted by their
// own lists, so a single conversion each way is enough. A field that isn't listed is not stored
// and comes back with its default value.
KEPT(Unit, place, general, star, soldier, num)
KEPT(Army, id, units, filledAt)
KEPT(Skill, id, general, left, value, seconds)
KEPT(Fighter, id, side, nick, avatar, level, honour, post, number, bot, might, x, y, zone, movedAt, deadAt, dead,
     deaths, shieldedUntil, besiegedUntil, sentBackBy, wall, version, generals, armies, reserve, skills, gifts, kills,
     score, streak)
KEPT(Building, id, elementId, role, x, y, zone, opens, durability, most, progress, rate, measuredAt, repairedAt, shotAt,
     version)
KEPT(March::Cut, time, item, seconds)
KEPT(March, id, fighter, army, errand, stretch, target, fromX, fromY, toX, toY, start, end, cuts, version)
KEPT(Battle::Guild, id, name, shortName, flag, took, through)
KEPT(Battle, war, id, status, now, phaseEnds, startsAt, firstFight, secondFight, counter, watchedAt, alarms, fighters,
     buildings, marches, results, blooded, winner, guilds, open, sciences, city, owner, through, attackCamp, defendCamp,
     attackScore, defendScore)
#undef KEPT

Json saved(const Battle& battle) { return battle; }
// A missing key is filled from a default-constructed object, but a value of the wrong type still
// makes this throw.
Battle restored(const Json& saved) { return saved.get<Battle>(); }

}  // namespace standin::siege
