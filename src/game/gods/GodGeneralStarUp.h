#pragma once
#include "game/gods/GodPage.h"

// The page on which souls raise a god step by step. Each fifth step is a new star.
class GodGeneralStarUp : public GodPage {
public:
    explicit GodGeneralStarUp(const Shrine& shrine);
    void updateInfo() override;

private:
    void onStarUp();
    void onStarUpResult(const PlayerGeneral& before);
};
