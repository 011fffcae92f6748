#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// Shows a piece of equipment, with a button that leads to the generals' office.
class BagEquipInfoView : public BaseLayer {
public:
    BagEquipInfoView(int equipId, std::function<void()> change);
};
