/*
 * Swaps the whole node tree when the mode changes and fills its layers from the rows of `fills`.
 * setScene must run first: until then the roots are null, and adding, clearing, hiding or showing
 * does nothing. roots_ and layer_ are plain pointers into a tree that the scene keeps alive, so
 * setScene has to renew them all.
 */
#include "core/sceneManager.h"

#include "core/display.h"
#include "stage/director.h"

using stage::Node;
using stage::NodePtr;

void SceneManager::setScene(sceneMode mode) {
    if (layer_) layer_->remove();
    last_ = mode_;
    mode_ = mode;
    // last_ is still unknou at the first scene, when no player can be leaving.
    if (mode == sceneMode::login && last_ != sceneMode::unknou) leavingForLogin();

    const auto centred = [] {
        auto node = std::make_shared<Node>();
        node->setAnchor(0.5, 0.5);
        node->setPosition(g_display->center);
        node->setSize(g_display->size);
        return node;
    };
    auto scene = std::make_shared<Node>();
    layer_ = scene->add(centred());
    for (int i = 0; i < roots; ++i) roots_[i] = layer_->add(centred(), i + 1);

    // The screens are built before the scene is shown, because showing it sends their enter events.
    for (int i = 0; i < roots; ++i) fill(static_cast<Root>(i));
    stage::director().replaceScene(scene);
}

void SceneManager::fill(Root root) {
    for (const Fill& row : fills)
        if (row.mode == mode_ && row.root == root) host::guarded("scene", [&] { row.put(last_); });
}

void SceneManager::add(Root where, NodePtr node) {
    if (node && roots_[where]) roots_[where]->add(std::move(node));
}

void SceneManager::clearRoot(Root which) {
    if (roots_[which]) roots_[which]->removeChildren();
}

void SceneManager::clearInterfaceForGuide() {
    for (Root which : {ui, msgBox, sceneEffect, topEffect}) clearRoot(which);
    // Puts back the contents that every scene of this mode has there.
    fill(msgBox);
    // ui and topEffect aren't refilled here, so they stay empty.
    fill(sceneEffect);
}

void SceneManager::hideMapRoot() {
    if (roots_[map]) roots_[map]->setVisible(false);
}

void SceneManager::showMapRoot() {
    if (roots_[map]) roots_[map]->setVisible(true);
}
