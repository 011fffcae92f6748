/*
 * Answers questions about armies from one of two places: the player's own state at home, or a war
 * when war_ is set. Most methods branch on war_, and the requests also on whether the war's mode
 * is a city battle. Nothing is cached here, so each call asks anew. nextRefill, soldiersPrice and
 * soldiersForSale use war_ unchecked and must be called only for a war.
 */
#include "game/army/ArmySource.h"

#include <algorithm>
#include <cmath>

#include "data/prices.h"
#include "data/tables.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

namespace {

constexpr int armiesInAWar = 2, unitsInAWar = 6;

int withTheDrillGround(double value, const char* buff) {
    const auto ground = g_PlayerBuildMode->FindBuild_high_OriginID(m_BuildOriginType::spectacular);
    return static_cast<int>(g_BuffMode->calculateFinalValueByBuffKeyName(value, buff, ground ? ground->position : 0));
}

}  // namespace

std::string ArmySource::method(const char* name) const {
    return std::string(!war_ ? "Army/" : war_->mode.isCity() ? "City_Battle/" : "Cross/") + name;
}

void ArmySource::fetchArmies(GroundData::Done done) const {
    if (!war_) return g_groundData->RequestSycData(std::move(done), Busy::yes);
    if (war_->mode.isCity()) return g_groundData->RequestSycCityBattleBattleData(std::move(done));
    g_groundData->RequestSycCrossBattleData(std::move(done));
}

void ArmySource::fetchAll(GroundData::Done done) const {
    if (!war_) return fetchArmies(std::move(done));
    if (war_->mode.isCity()) return g_groundData->RequestSycCityBattleData(std::move(done));
    g_groundData->RequestSycCrossData(std::move(done));
}

GeneralMode::General ArmySource::general(int generalId) const {
    if (!war_) return g_GeneralMode->getGeneralById(generalId);
    // In a war the result is null as long as generals() yields nothing.
    return generals() ? war_->getGeneralById(generalId) : nullptr;
}

std::vector<PlayerArmyUnit> ArmySource::unitsOf(const PlayerArmy& army) const {
    std::vector<PlayerArmyUnit> own;
    // Without unit data the list is simply empty, which looks the same as an army without units.
    if (const auto all = units())
        std::ranges::copy_if(*all, std::back_inserter(own), [&](auto& unit) { return unit.army_id == army.id; });
    return own;
}

long long ArmySource::idleSoldiers() const {
    return war_ ? war_->GetAllSoldierNumber() : g_SoldierMode->GetAllSoldierNumber();
}

long long ArmySource::idleSoldiersFor(const PlayerArmyUnit& unit) const {
    // A war has one pool of soldiers for all units, while at home only those of the unit's own
    // kind count.
    return war_ ? idleSoldiers() : g_SoldierMode->GetSoldierNumber(unit.soldier_id);
}

int ArmySource::unitSize(int generalId) const {
    return war_ ? war_->GetMaxArmyNum(generalId) : g_ArmyMode->GetMaxArmyNum(generalId);
}

int ArmySource::armiesAllowed() const {
    if (war_) return armiesInAWar;
    const auto player = g_PlayerMode->GetData();
    return player ? withTheDrillGround(player->army_num, "corps_in_control") +
                        data::vipPrivilege(player->vip_level, data::moreArmies)
                  : 0;
}

int ArmySource::unitsAllowed() const {
    return war_ ? unitsInAWar : withTheDrillGround(data::setting(data::Setting::army_general_num), "deputy_per_corp");
}

long long ArmySource::nextRefill(const PlayerArmy& army) const {
    const auto& player = war_->player.held();
    const double sooner = player ? player->buff.country_battle_soldier_revive_time_reduce : 0;
    // For example, a last refill at 1000, a wait of 300 and a reduction of 30 give 1270.
    return army.fill_soldier_time + war_->mode.settings().soldierRefill - static_cast<long long>(sooner);
}

int ArmySource::soldiersPrice(Payment payment) const {
    const data::WarSettings& settings = war_->mode.settings();
    return static_cast<int>(data::priceOfRow(payment == gems ? settings.gemCost : settings.honorCost).num);
}

long long ArmySource::soldiersForSale() const {
    constexpr int batch = 28;  // a row of the war's settings
    const auto [now, cap] = war_->GetCurentSoldierNumber();
    // Offers no more than what is missing up to the cap, and no more than one batch: 80 of 100
    // with a batch of 50 gives 20. At or above the cap the result is 0.
    return std::clamp(cap - now, 0LL, std::llround(data::warfareSetting(batch)));
}
