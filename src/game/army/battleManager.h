#pragma once
#include <functional>

#include "core/Consts.h"
#include "core/vhHttpEx.h"
#include "game/world/mapRecords.h"

// The orders that the player gives to armies. Most let him choose an army first.
namespace battleManager {

void gotoCollect(const BuildServerData& target, int cost = Consts::FightCostPowerType::CostCollect);
void gotoBuildGuild(const BuildServerData& target);
void gotoAttack(const BuildServerData& target);
void gotoGather(const BuildServerData& target);  // calls the alliance to a rally against it
void gotoSendArmy(const BuildServerData& target, long long player);
void gotoBattleTown(const BuildServerData& target);
void gotoGarrison(const BuildServerData& target);
void gotoAttack2GuildWar(const BuildServerData& target);  // on either battle map: attacks it, or mans it

void gotoBackQueue(const QueueServerData& march);  // one that is on its way turns back, for an item
// His march of that type leaves the element where it stays; nothing happens without one.
void gotoBackStayQueue(long long targetId, int queueType, Answered done = {});
void speedDialog(const QueueServerData& march);  // one of his own shall be faster
void showTown(const BuildServerData& town);      // who guards a town of the war for the throne

// Posts what changes the map, and has the map shown anew.
void postAndRefresh(std::string_view method, Json fields);
// The same for an order that sends an army off: it is heard leaving.
void postMarch(std::string_view method, Json fields);

// Whoever attacks loses his shield: asks first where there is one.
void battleHasAvoidMsgShow(std::function<void()> then);

}  // namespace battleManager
