#pragma once
#include <optional>

#include "state/GroundData.h"
#include "state/war/WarState.h"

// Whose armies a screen shows and changes: those at home, or those that the player has in one of the two wars.
class ArmySource {
public:
    ArmySource() = default;
    explicit ArmySource(War war) : war_(&warState(war)) {}

    bool isHome() const { return !war_; }
    bool buysSoldiers() const { return war_ && war_->mode.buysSoldiers; }
    // In the city battle armies wait for refills and keep their generals.
    bool waitsForRefill() const { return war_ && !war_->mode.buysSoldiers; }

    std::string method(const char* name) const;  // the full name of a request, such as "Army/setUnit"
    const char* getGotoTime() const { return war_ ? war_->mode.methods.getGotoTime : "map/getGotoTime"; }

    // Both ask the server anew, under the spinner. The first fetches armies and units, the second also generals and
    // soldiers.
    void fetchArmies(GroundData::Done done) const;
    void fetchAll(GroundData::Done done) const;

    GeneralMode::Ptr generals() const { return war_ ? war_->generals.GetData() : g_GeneralMode->GetData(); }
    ArmyMode::Ptr armies() const { return war_ ? war_->armies.GetData() : g_ArmyMode->GetData(); }
    ArmyUnitMode::Ptr units() const { return war_ ? war_->units.GetData() : g_ArmyUnitMode->GetData(); }
    SoldierMode::Ptr idle() const { return war_ ? war_->soldiers.GetData() : g_SoldierMode->GetData(); }

    GeneralMode::General general(int generalId) const;
    std::vector<PlayerArmyUnit> unitsOf(const PlayerArmy& army) const;
    long long idleSoldiers() const;
    long long idleSoldiersFor(const PlayerArmyUnit& unit) const;  // in a war idle soldiers fit every unit
    int unitSize(int generalId) const;
    int armiesAllowed() const;
    int unitsAllowed() const;  // in each army

    long long nextRefill(const PlayerArmy& army) const;  // server time in seconds; only where armies wait for a refill

    // The ways to pay for soldiers.
    enum Payment { gems = 1, honour };
    int soldiersPrice(Payment payment) const;
    long long soldiersForSale() const;  // a full batch, or as many as are missing

private:
    WarState* war_ = nullptr;
};
