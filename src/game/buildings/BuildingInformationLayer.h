#pragma once
#include "kit/BaseLayer.h"
#include "state/PlayerBuildMode.h"

// What a building is and does at its level. While it is being raised, that can be called off here.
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

// All levels of a kind of building in one table, that of `configId` marked.
class BuildingDetailListLayer : public BaseLayer {
public:
    static std::shared_ptr<BuildingDetailListLayer> create(int configId);
    explicit BuildingDetailListLayer(int configId);

private:
    void fill(const data::Build& present);
};
