#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "state/MasterMode.h"

// What one of the lord's treasures does, with buttons to wear or to sell it.
class BagEquipMaskInfoView : public BaseLayer {
public:
    BagEquipMaskInfoView(const PlayerEquipMaster& treasure, std::function<void()> change,
                         std::function<void(const PlayerEquipMaster&)> sell);
};
