#pragma once
#include <functional>

#include "kit/ui.h"

// Clouds that close over the screen while the map below is changed, and open again.
namespace changeCloudEffect {

enum m_EnevtEnum { close_start = 1, close_complete, open_start, open_complete };

// For the caller to add. It takes every touch as long as it is there, and goes by itself.
NodePtr create(std::function<void(m_EnevtEnum)> callback = {});

// On a slow device the pictures of the new map take longer: until they are there the old one is seen.
bool isNewMapSeen();

}  // namespace changeCloudEffect
