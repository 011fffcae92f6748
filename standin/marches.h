#pragma once
#include "standin/server.h"

// The player's armies on the world map. A march is a record as the map shows it. Its events take effect when the next
// request is answered or the next second passes.
namespace standin {

enum AidMarch { goesToHelp = 401, helpsThere };                // to an ally's city
enum WorkMarch { gathersInField = 102, gathersInMine = 715 };  // a mine of the alliance
inline constexpr int plainHarvest = 120;                       // resources a minute, without buffs

Json& marchesOf(Player& player);

bool goesForBeast(const Json& march);  // a rally to hunt a beast
// The seconds that the player's armies need for a way {from_x, from_y, to_x, to_y}.
std::int64_t secondsFor(const Player& player, const Json& way, bool hunting);
// Ends the player's shield, as any march against others does.
void dropShield(Call& call);
// Sends an army out, as a march of that type, to a tile and the element on it.
Json& sendOut(Player& player, long long army, int type, int x, int y, long long element, std::int64_t now);
// Takes the stamina that the setting `costKey` names. A march that the request forces costs more and is faster.
void payForMarch(Call& call, Json& march, int costKey);
int staminaToForce(Call& call, int x, int y);  // the additional stamina for a forced march to that tile
// Sends an army home from where it stands or marches. False for one that fights or is already on its way home.
bool turnBack(Player& player, Json& march, std::int64_t now);
// Sends home all armies that are at the building or on their way to it.
void turnBackFrom(Call& call, const Json& building);
// Handles arrivals, battles, finished work and armies that are home again. The player is told and gets the reports.
void settleMarches(Call& call);
void settleMarches(Player& player, std::int64_t now);  // for an account that is being made

// Seconds for which the map shows a fight. Nothing changes hands before it is over.
inline constexpr int fightLasts = 6;

// The result of a march, which the map asks for when the march arrives.
enum BattleResult { unknown, notHandled, noBattle, won, lost };
BattleResult resultOf(const World& world, Player& player, long long march, std::int64_t now);

}  // namespace standin
