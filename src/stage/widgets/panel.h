#pragma once
#include "stage/node.h"
#include "stage/widgets/skin.h"

namespace stage {

// How a panel sets out its children when it is asked to.
struct Arrangement {
    enum class Flow { none, row, column, grid };
    Flow flow = Flow::none;
    int columns = 1;  // of a grid; its fields are as large as the largest child
    Vec2 gap{};
    Insets padding{};
    Vec2 align{0, 0.5};  // where the children stand in the room that is left: 0 left or bottom, 1 right or top
    bool fitWidth = false, fitHeight = false;  // the panel takes the size of what is in it
};

// A plain container. It may have a look, cut off what stands out, and keep touches from what lies below.
class Panel : public Node {
public:
    Panel() = default;
    explicit Panel(Size size) { Node::setSize(size); }

    const Skin& skin() const { return look_.skin; }
    void setSkin(Skin skin) { look_.skin = std::move(skin); }
    void setBox(std::string_view name);  // one of the theme

    void setClipping(bool clipping) { look_.clipping = clipping; }
    // Nobody below this panel hears of a touch that falls on it.
    void setBlocking(bool blocking);

    const Arrangement& arrangement() const { return look_.arrangement; }
    void setArrangement(const Arrangement& arrangement) { look_.arrangement = arrangement; }
    // Sets out the visible children, in their order. It acts now, not later.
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

// A panel that cuts off what stands out.
class ClipPanel : public Panel {
public:
    explicit ClipPanel(Size size = {}) : Panel(size) { setClipping(true); }

protected:
    NodePtr copy() const override;
};

// The room a node takes in its parent, its scale included.
Size outerSize(const Node& node);
// Moves a node so that its lower left corner stands there, whatever its anchor.
void putCorner(Node& node, Vec2 corner);

}  // namespace stage
