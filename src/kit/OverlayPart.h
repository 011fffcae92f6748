#pragma once
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"

// Base of the parts of the frame around every map. A part is built once for each game scene, and shows and hides its
// pieces as maps and windows come and go. Its timers (`every`), requests (`post`) and events (`listen`) end with it.
class OverlayNode : public Bound {
public:
    // Loads the part's layout and puts it at one of nine places on the screen.
    OverlayNode(std::string_view layout, gameTools::Place place);

    // Shows and hides the pieces that depend on the map (changeMapScene::getCurrentMapStatus). Called once after
    // building, and whenever the map has changed.
    virtual void viewChangeShow() = 0;

    Node& layout() const { return *layout_; }
    // Returns a control of the layout. A missing control is an error that names the layout.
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

// Plays an animation in the middle of a control, without end.
stage::Armature* lightUp(Node& control, std::string_view animation, std::string_view clip = "Animation1");

// The base of a part's class. The functions by which other files reach the part do nothing while it isn't built:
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
    // An older part that ends must not unregister the newer one.
    void forget() {
        if (static_cast<OverlayNode*>(built_) == this) built_ = nullptr;
    }
    static inline constinit Part* built_ = nullptr;
};
