#pragma once
#include <functional>

#include "core/Consts.h"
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

void gotoBackQueue(const QueueServerData& march);  // one that is on its way turns back, for an item
void speedDialog(const QueueServerData& march);    // one of his own shall be faster
void showTown(const BuildServerData& town);        // who guards a town of the war for the throne

// Posts what changes the map, and has the map shown anew.
void postAndRefresh(std::string_view method, Json fields);

// Whoever attacks loses his shield: asks first where there is one.
void battleHasAvoidMsgShow(std::function<void()> then);

}  // namespace battleManager
