#pragma once
#include "standin/server.h"

// The player's armies on the world map. A march is a record as the map shows it; what time brings to it comes true when
// the next request is answered.
namespace standin {

enum AidMarch { goesToHelp = 401, helpsThere };                // to an ally's city
enum WorkMarch { gathersInField = 102, gathersInMine = 715 };  // a mine of the alliance
inline constexpr int plainHarvest = 120;                       // each minute, without buffs

Json& marchesOf(Player& player);

bool goesForBeast(const Json& march);  // in a rally
// How long the player's armies take for a way: {from_x, from_y, to_x, to_y}.
std::int64_t secondsFor(const Player& player, const Json& way, bool hunting);
// Whoever goes against others gives up his own shield.
void dropShield(Call& call);
// Sends an army out, as a march of that type, to a tile and what stands there.
Json& sendOut(Player& player, long long army, int type, int x, int y, long long element, std::int64_t now);
// Takes the stamina that stands in that setting, and more for a march that the request forces, which is then faster.
void payForMarch(Call& call, Json& march, int costKey);
int staminaToForce(Call& call, int x, int y);  // so much more, for a march to there
// It comes home from where it stands or walks. False for one that fights or is on its way home.
bool turnBack(Player& player, Json& march, std::int64_t now);
void turnBackFrom(Call& call, const Json& building);  // everybody's armies, there or on their way
// Arrivals, battles, work that is done, armies that are home again; the player is told, and gets the reports.
void settleMarches(Call& call);
void settleMarches(Player& player, std::int64_t now);  // for an account that is being made

// So many seconds the map shows a fight. Until it is over nothing changes hands.
inline constexpr int fightLasts = 6;

// How a march ends, as the map asks it on its arrival.
enum BattleResult { unknown, notHandled, noBattle, won, lost };
BattleResult resultOf(const World& world, Player& player, long long march, std::int64_t now);

}  // namespace standin
