#include "kit/openWindows.h"

#include <algorithm>

#include "kit/BaseLayer.h"

bool windowIsOpen() {
    const auto isWindow = [](const NodePtr& node) { return dynamic_cast<const BaseLayer*>(node.get()) != nullptr; };
    return !g_sceneManager->root(SceneManager::ui)->children().empty() ||
           std::ranges::any_of(g_sceneManager->root(SceneManager::msgBox)->children(), isWindow);
}
