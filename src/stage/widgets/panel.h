#pragma once
#include "stage/node.h"
#include "stage/widgets/skin.h"

namespace stage {

// How a panel arranges its children when it is asked to.
struct Arrangement {
    enum class Flow { none, row, column, grid };
    Flow flow = Flow::none;
    int columns = 1;  // columns of a grid, whose fields are as large as the largest child
    Vec2 gap{};
    Insets padding{};
    Vec2 align{0, 0.5};  // position of the children in the remaining room: 0 is left or bottom, 1 is right or top
    bool fitWidth = false, fitHeight = false;  // whether the panel takes the size of its children
};

// A plain container. It can have a background, clip its children, and keep touches from the nodes below it.
class Panel : public Node {
public:
    Panel() = default;
    explicit Panel(Size size) { Node::setSize(size); }

    const Skin& skin() const { return look_.skin; }
    void setSkin(Skin skin) { look_.skin = std::move(skin); }
    void setBox(std::string_view name);  // name of a box of the theme

    void setClipping(bool clipping) { look_.clipping = clipping; }
    // Keeps touches on this panel from all nodes below it.
    void setBlocking(bool blocking);

    const Arrangement& arrangement() const { return look_.arrangement; }
    void setArrangement(const Arrangement& arrangement) { look_.arrangement = arrangement; }
    // Arranges the visible children in their order, once and now.
    void arrange();

protected:
    void draw(Canvas& canvas) override;
    void drawAfter(Canvas& canvas) override;
    bool clips() const override { return look_.clipping; }
    NodePtr copy() const override;
    void copyLook(Panel& to) const;

private:
    struct Look {
        Skin skin;
        Arrangement arrangement;
        bool clipping = false, blocking = false;
    } look_;
    int blocker_ = 0;
};

// A panel that clips its children.
class ClipPanel : public Panel {
public:
    explicit ClipPanel(Size size = {}) : Panel(size) { setClipping(true); }

protected:
    NodePtr copy() const override;
};

// Area that a node covers in its parent, with its scale.
Size outerSize(const Node& node);
// Moves a node so that its lower left corner is at that place, whatever its anchor.
void putCorner(Node& node, Vec2 corner);

}  // namespace stage
