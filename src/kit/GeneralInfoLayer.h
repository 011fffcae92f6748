#pragma once
#include "kit/BaseLayer.h"

// Who a general is, whether owned or not: portrait, attributes, life.
class GeneralInfoLayer : public BaseLayer {
public:
    explicit GeneralInfoLayer(int generalConfigId);  // a row of General
};
