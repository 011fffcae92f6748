#pragma once
#include "kit/BaseLayer.h"

// The player's recent duels, those he began and those he was drawn into; each can be watched again.
class FightReports : public BaseLayer {
public:
    FightReports();
};
