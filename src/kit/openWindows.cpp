#include "kit/openWindows.h"

#include <algorithm>

#include "kit/OverlayPart.h"

namespace {

bool holdsWindow(SceneManager::Root root) {
    const auto isWindow = [](const NodePtr& node) { return dynamic_cast<const BaseLayer*>(node.get()) != nullptr; };
    return std::ranges::any_of(g_sceneManager->root(root)->children(), isWindow);
}

}  // namespace

bool questionIsOpen() { return holdsWindow(SceneManager::msgBox); }
bool windowHoldsPlayer() { return questionIsOpen() || holdsWindow(SceneManager::ui); }

bool windowIsOpen() {
    // On the world map the scores of the war for the throne are among the windows.
    const auto isOfFrame = [](const NodePtr& node) { return dynamic_cast<const OverlayNode*>(node.get()) != nullptr; };
    return questionIsOpen() || !std::ranges::all_of(g_sceneManager->root(SceneManager::ui)->children(), isOfFrame);
}
