#pragma once
#include "kit/BaseLayer.h"

// A letter of thanks, shown once, when the player's payments have reached the amount that brings a personal service.
class ChargeTipOnce : public BaseLayer {
public:
    ChargeTipOnce();
    static void check();  // opens the window when it is due
};
