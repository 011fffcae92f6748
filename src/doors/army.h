#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "core/Consts.h"
#include "core/vhHttpEx.h"
#include "data/wars.h"
#include "state/GeneralMode.h"
#include "state/map/mapRecords.h"

// The orders that the player gives to armies. Most let him choose an army first.
namespace battleManager {

void gotoCollect(const BuildServerData& target,
                 Consts::FightCostPowerType::Type cost = Consts::FightCostPowerType::CostCollect);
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

// Posts what changes the map, and has the map shown anew.
void postAndRefresh(std::string_view method, Json fields);
// The same for an order that sends an army off: it is heard leaving.
void postMarch(std::string_view method, Json fields);

// Whoever attacks loses his shield: asks first where there is one.
void battleHasAvoidMsgShow(std::function<void()> then);

}  // namespace battleManager

// The screen where the player's armies are formed.
namespace DrillView {

// On that army's tab; `closed` runs when it goes.
void open(int army = 1, std::function<void()> closed = {});
// The same for the two armies that he has in a war.
void open(data::War war, int army = 1, std::function<void()> closed = {});

}  // namespace DrillView

// The window where the player chooses an army for a march.
namespace battleSettingView {

struct March {
    int x{}, y{};
    Consts::FightType::Type fightType{};
    Consts::FightCostPowerType::Type powerType{};  // what it costs in stamina
    bool isJiJie = false;                          // he calls to a rally: no faster march
    std::function<void()> viewed{};                // he goes to see an army that is out
    std::optional<data::War> war{};                // on whose map it is, and with whose armies
    long long leavesAt = 0;                        // when the rally that the army joins sets off; 0: it joins none
};
// `sent` hears which army goes, and whether it marches faster for stamina.
void createLayer(const March& march, std::function<void(long long armyId, bool useMove)> sent);

// For whoever sent an army, once the server has let it go.
void playMarchSound();

}  // namespace battleSettingView

// Lets the player choose one of these generals, in the order given.
void chooseGeneral(std::vector<PlayerGeneral> generals, std::function<void(const PlayerGeneral&)> chosen);
