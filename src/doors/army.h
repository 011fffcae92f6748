#pragma once

// Armies: forming them on the drill ground, choosing one for a march, and the orders that send, call back and speed up.
//
// The screens are the same at home and in both wars. An `ArmySource` (game/army/ArmySource.h) holds the differences:
// which models hold the armies, which requests change them, and how they get new soldiers. At home idle soldiers fill
// an army, in the guild war soldiers are bought, and in the city battle armies wait for the next refill.
// `battleManager` opens the window that lists the armies (`battleSettingView`) and then sends the chosen one.
// `DrillMode` holds the requests that change an army. The models are in state/ArmyMode.h and state/SoldierMode.h.

#include <functional>
#include <optional>
#include <vector>

#include "core/Consts.h"
#include "core/vhHttpEx.h"
#include "data/wars.h"
#include "state/GeneralMode.h"
#include "state/map/mapRecords.h"

// The orders that the player gives to armies. Most of them let the player choose an army first.
namespace battleManager {

void gotoCollect(const BuildServerData& target,
                 Consts::FightCostPowerType::Type cost = Consts::FightCostPowerType::CostCollect);
void gotoBuildGuild(const BuildServerData& target);
void gotoAttack(const BuildServerData& target);
void gotoGather(const BuildServerData& target);  // calls the alliance to a rally against the target
void gotoSendArmy(const BuildServerData& target, long long player);
void gotoBattleTown(const BuildServerData& target);
void gotoGarrison(const BuildServerData& target);
void gotoAttack2GuildWar(const BuildServerData& target);  // on both battle maps: attacks the target or occupies it

void gotoBackQueue(const QueueServerData& march);  // calls back a march on its way; costs an item
// Calls back the player's march of that type that stays at this element, if there is one.
void gotoBackStayQueue(long long targetId, int queueType, Answered done = {});
void speedDialog(const QueueServerData& march);  // offers to speed up one of the player's marches

// Posts an order that changes the map, then fetches the map anew.
void postAndRefresh(std::string_view method, Json fields);
// The same for an order that sends an army, with the sound of a march.
void postMarch(std::string_view method, Json fields);

// An attack ends the player's own shield. Asks first when there is one, then calls `then`.
void battleHasAvoidMsgShow(std::function<void()> then);

}  // namespace battleManager

// The drill ground, where the player forms armies.
namespace DrillView {

// Opens the tab of that army. `closed` runs when the window closes.
void open(int army = 1, std::function<void()> closed = {});
// The same for the two armies of a war.
void open(data::War war, int army = 1, std::function<void()> closed = {});

}  // namespace DrillView

// The window where the player chooses an army for a march.
namespace battleSettingView {

struct March {
    int x{}, y{};
    Consts::FightType::Type fightType{};
    Consts::FightCostPowerType::Type powerType{};  // decides the cost in stamina
    bool isJiJie = false;                          // the army calls a rally, so a faster march isn't offered
    std::function<void()> viewed{};                // runs when the player goes to look at an army that is away
    std::optional<data::War> war{};                // the war whose map and armies are used; empty at home
    long long leavesAt = 0;                        // time at which the joined rally sets off; 0 without one
};
// `sent` gets the chosen army, and whether it marches faster for stamina.
void createLayer(const March& march, std::function<void(long long armyId, bool useMove)> sent);

// Call this when the server has accepted a march.
void playMarchSound();

}  // namespace battleSettingView

// Lets the player choose one of these generals. They are listed in the order given.
void chooseGeneral(std::vector<PlayerGeneral> generals, std::function<void(const PlayerGeneral&)> chosen);
