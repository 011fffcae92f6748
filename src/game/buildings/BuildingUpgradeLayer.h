#pragma once
#include "doors/buildings.h"
#include "kit/BaseLayer.h"
#include "state/PlayerBuildMode.h"

// The window in which the player decides to build something or to raise a building by a level. It checks the conditions
// and sends nothing: the callbacks of its opener do.
class BuildingUpgradeLayer : public BaseLayer {
public:
    using Callbacks = buildingUpgrade::Callbacks;

    // `configId` is the present level, or without upgradeMode the building to be built. For the ui root.
    static std::shared_ptr<BuildingUpgradeLayer> create(int configId, Callbacks callbacks, bool upgradeMode = true,
                                                        PlayerBuildMode::Build record = nullptr);
    BuildingUpgradeLayer(int configId, Callbacks callbacks, bool upgradeMode, PlayerBuildMode::Build record);

    void updateView();  // shows conditions, prices and times anew

private:
    void onEnter() override;
    void showLevels();
    double secondsNeeded() const;
    bool endsForNothing() const;
    void fillPanle();
    void start();
    void finishNow();
    void offerChargeQueue();
    void askAboutProtection(std::function<void()> goOn);
    void leaveWith(const std::function<void()>& callback);

    const data::Build* row_ = nullptr;     // the present level, or the building to be built
    const data::Build* target_ = nullptr;  // the level after the work
    Callbacks callbacks_;
    bool upgradeMode_;
    PlayerBuild record_;  // empty before it is built
    int renewal_ = 0;     // the timer of a refresh in the next frame
};
