#pragma once
#include "kit/BaseLayer.h"

// The page of the activity window that counts down to the war for the throne.
class ActivityKingWarLayer : public BaseWidget {
public:
    ActivityKingWarLayer();
};
