#pragma once
#include "kit/BaseLayer.h"
#include "state/PlayerBuildMode.h"

// Tells what a building is and does at its level. A running upgrade can be cancelled here.
class BuildingInformationLayer : public BaseLayer {
public:
    static std::shared_ptr<BuildingInformationLayer> create(int configId, PlayerBuildMode::Build record);
    BuildingInformationLayer(int configId, PlayerBuildMode::Build record);

private:
    void changeBuilding(const data::Build& row);
    void askToCancel(int nameId);
    void cancelUpgrade();

    PlayerBuild record_;
};

// A table of all levels of a building. The level of `configId` is marked.
class BuildingDetailListLayer : public BaseLayer {
public:
    static std::shared_ptr<BuildingDetailListLayer> create(int configId);
    explicit BuildingDetailListLayer(int configId);

private:
    void fill(const data::Build& present);
};
