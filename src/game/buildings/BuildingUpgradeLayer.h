#pragma once
#include "doors/buildings.h"
#include "kit/BaseLayer.h"
#include "state/PlayerBuildMode.h"

// Where the player decides to build something new or to raise a building by a level. It checks what can be checked here
// and asks the server for nothing: its opener does, when it is called back.
class BuildingUpgradeLayer : public BaseLayer {
public:
    using Callbacks = buildingUpgrade::Callbacks;

    // `configId` is what stands there now, or with upgradeMode off what is to be built. For the ui root.
    static std::shared_ptr<BuildingUpgradeLayer> create(int configId, Callbacks callbacks, bool upgradeMode = true,
                                                        PlayerBuildMode::Build record = nullptr);
    BuildingUpgradeLayer(int configId, Callbacks callbacks, bool upgradeMode, PlayerBuildMode::Build record);

    void updateView();  // conditions, prices and times as they are now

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

    const data::Build* row_ = nullptr;     // what stands there, or is to be built
    const data::Build* target_ = nullptr;  // what it will be
    Callbacks callbacks_;
    bool upgradeMode_;
    PlayerBuild record_;  // empty before it is built
    int renewal_ = 0;     // of what the window shows, in the next frame
};
