#pragma once
#include <array>
#include <functional>
#include <span>

#include "stage/node.h"

enum class sceneMode { unknou, login, cg, clear, loading, game };

// Builds each scene on ten layers in a fixed order. So a dialog lies above every window and a toast above the tutorial,
// whichever opened first.
class SceneManager {
public:
    enum Root { map, surface, ui, msgBox, sceneEffect, topEffect, guideDisplay, guideMask, topMsgBox, webView, roots };

    void setScene(sceneMode mode);
    sceneMode getCurrentSceneMode() const { return mode_; }
    bool inGame() const { return mode_ == sceneMode::game; }
    sceneMode getLastSceneMode() const { return last_; }

    stage::Node* root(Root which) const { return roots_[which]; }  // null before the first scene
    void add(Root where, stage::NodePtr node);
    void clearRoot(Root which);

    void addNodeForMap(stage::NodePtr node) { add(map, std::move(node)); }
    void addNodeForSurface(stage::NodePtr node) { add(surface, std::move(node)); }
    void addNodeForUI(stage::NodePtr node) { add(ui, std::move(node)); }
    void addNodeForMsgBox(stage::NodePtr node) { add(msgBox, std::move(node)); }
    void addNodeForSceneEffect(stage::NodePtr node) { add(sceneEffect, std::move(node)); }
    void addNodeForTopEffect(stage::NodePtr node) { add(topEffect, std::move(node)); }
    void addNodeForGuideDisplay(stage::NodePtr node) { add(guideDisplay, std::move(node)); }
    void addNodeForGuideMask(stage::NodePtr node) { add(guideMask, std::move(node)); }
    void addNodeForTopMsgBox(stage::NodePtr node) { add(topMsgBox, std::move(node)); }
    void addNodeForWebView(stage::NodePtr node) { add(webView, std::move(node)); }

    void clearAllNodeForMap() { clearRoot(map); }
    void clearAllNodeForSurface() { clearRoot(surface); }
    void clearAllNodeForUI() { clearRoot(ui); }
    void clearAllNodeForMsgBox() { clearRoot(msgBox); }
    void clearAllNodeForSceneEffect() { clearRoot(sceneEffect); }
    void clearAllNodeForTopEffect() { clearRoot(topEffect); }
    void clearAllNodeForGuideDisplay() { clearRoot(guideDisplay); }
    void clearAllNodeForGuideMask() { clearRoot(guideMask); }
    void clearAllNodeForTopMsgBox() { clearRoot(topMsgBox); }
    void clearAllNodeForWebView() { clearRoot(webView); }

    void clearInterfaceForGuide();  // closes all windows of the player, before the tutorial or a battle map begins
    void hideMapRoot();
    void showMapRoot();

    // Puts the contents of a scene on one of the roots. app/scenes.cpp has the table, because the screens belong to
    // higher floors.
    struct Fill {
        sceneMode mode;
        Root root;
        void (*put)(sceneMode last);
    };
    std::span<const Fill> fills;
    std::function<void()> leavingForLogin = [] {};  // the state of the player who leaves is dropped here

private:
    void fill(Root root);

    sceneMode mode_ = sceneMode::unknou, last_ = sceneMode::unknou;
    std::array<stage::Node*, roots> roots_{};
    stage::Node* layer_ = nullptr;  // parent of the roots; owned by the scene
};

inline SceneManager* g_sceneManager = nullptr;
