#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// What a piece of general equipment is worth, with a button to where it can be put on.
class BagEquipInfoView : public BaseLayer {
public:
    BagEquipInfoView(int equipId, std::function<void()> change);
};
