#pragma once
#include "kit/BaseLayer.h"

// Lists the player's recent duels, begun by the player or by others. Each can be watched again.
class FightReports : public BaseLayer {
public:
    FightReports();
};
