#pragma once
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"

// What the parts of the frame around every map share. A part is built once for each game scene and shows and hides its
// pieces as maps and windows come and go. Its timers (`every`), requests (`post`) and events (`listen`) end with it.
class OverlayNode : public Bound {
public:
    // Loads the part's layout and puts it at one of the nine places of the screen.
    OverlayNode(std::string_view layout, gameTools::Place place);

    // Shows and hides what depends on the map (changeMapScene::getCurrentMapStatus). Called once after building, and
    // whenever another map has come.
    virtual void viewChangeShow() = 0;

    Node& layout() const { return *layout_; }
    // A control of the layout; a missing one is an error that names the layout.
    template <class T = Node>
    T& ui(std::string_view name) const {
        return layout_->get<T>(name);
    }

protected:
    // Hides a node while a window shows the player's resources. Don't pass the node that `viewChangeShow` shows and
    // hides: the two would undo each other.
    void hideUnderWindows(Node& watched);
    // Whether the current map is one of these (m_MapEnum).
    static bool mapIs(std::initializer_list<int> maps);

private:
    Node* layout_;
};

// An animation that plays for ever in the middle of that control.
stage::Armature* lightUp(Node& control, std::string_view animation, std::string_view clip = "Animation1");

// The base of a part's class. The functions by which others reach a part do nothing while it isn't built:
//
//     class Menu : public OverlayPart<Menu> { public: Menu() : OverlayPart("menu", gameTools::Place::rightBottom) ...
//     };
//
//     NodePtr mainSurfaceMenu::create() { return Menu::create(); }
//     void mainSurfaceMenu::viewChangeShow() { Menu::reshow(); }
//     void mainSurfaceMenu::closeGatherIcon() {
//         if (Menu* menu = Menu::built()) menu->ui("Button_jj").setVisible(false);
//     }
template <class Part>
class OverlayPart : public OverlayNode {
public:
    static NodePtr create() {
        auto part = std::make_shared<Part>();
        built_ = part.get();
        part->viewChangeShow();
        return part;
    }
    static Part* built() { return built_; }  // the newest one, or nothing
    static void reshow() {
        if (built_) built_->viewChangeShow();
    }

    ~OverlayPart() override { forget(); }

protected:
    using OverlayNode::OverlayNode;
    void onCleanup() override { forget(); }

private:
    // An older part that goes leaves the newer one alone.
    void forget() {
        if (static_cast<OverlayNode*>(built_) == this) built_ = nullptr;
    }
    static inline constinit Part* built_ = nullptr;
};
