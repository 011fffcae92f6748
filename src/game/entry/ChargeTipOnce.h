#pragma once
#include "kit/BaseLayer.h"

// Thanks a player once whose payments have reached the amount that comes with a personal service.
class ChargeTipOnce : public BaseLayer {
public:
    ChargeTipOnce();
    static void check();  // opens it when it is due
};
