#pragma once
#include <functional>

#include "kit/ui.h"

// Clouds that close over the screen while the map below changes, and then open again.
namespace changeCloudEffect {

enum m_EnevtEnum { close_start = 1, close_complete, open_start, open_complete };

// The caller adds the node. It takes every touch, and removes itself.
NodePtr create(std::function<void(m_EnevtEnum)> callback = {});

// On a slow device the pictures of the new map take longer. Until they are loaded, the old picture stays.
bool isNewMapSeen();

}  // namespace changeCloudEffect
