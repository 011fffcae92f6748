#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "state/MasterMode.h"

// Shows one of the lord's treasures, with buttons to wear it and to sell it.
class BagEquipMaskInfoView : public BaseLayer {
public:
    BagEquipMaskInfoView(const PlayerEquipMaster& treasure, std::function<void()> change,
                         std::function<void(const PlayerEquipMaster&)> sell);
};
