#pragma once
#include "kit/BaseLayer.h"

// Portrait, attributes and life of a general, whether owned or not.
class GeneralInfoLayer : public BaseLayer {
public:
    explicit GeneralInfoLayer(int generalConfigId);  // id of a row of General
};
