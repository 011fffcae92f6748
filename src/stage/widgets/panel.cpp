/*
 * Gives a node a background, clipping, touch blocking and a layout of its visible children.
 * arrange() measures them, fits the panel to them if asked, aligns the group in the room inside
 * the padding, and puts each child in place by its corner. Sizes include the scale of a child. A
 * new arrangement has no effect on the children until arrange() is called.
 */
#include "stage/widgets/panel.h"

#include "stage/theme.h"

namespace stage {
namespace {

using Flow = Arrangement::Flow;

std::vector<Node*> shown(const Node& parent) {
    std::vector<Node*> nodes;
    for (const NodePtr& child : parent.children())
        if (child->visible()) nodes.push_back(child.get());
    return nodes;
}

Size largest(const std::vector<Node*>& nodes) {
    Size most;
    for (const Node* node : nodes) {
        const Size size = outerSize(*node);
        most = {std::max(most.width, size.width), std::max(most.height, size.height)};
    }
    return most;
}

// Total size of the children, including the gaps.
Size extent(const std::vector<Node*>& nodes, const Arrangement& how) {
    if (nodes.empty()) return {};
    const Size field = largest(nodes);
    const int count = static_cast<int>(nodes.size());
    if (how.flow == Flow::grid) {
        // Rounds the rows up: 7 children in 3 columns need 3 rows, while 2 children take up only 2
        // columns. `columns` must be at least 1, or this divides by zero.
        const int columns = std::min(how.columns, count), rows = (count + how.columns - 1) / how.columns;
        return {columns * (field.width + how.gap.x) - how.gap.x, rows * (field.height + how.gap.y) - how.gap.y};
    }
    Size sum;
    for (const Node* node : nodes) {
        const Size size = outerSize(*node);
        sum = {sum.width + size.width, sum.height + size.height};
    }
    if (how.flow == Flow::row) return {sum.width + (count - 1) * how.gap.x, field.height};
    return {field.width, sum.height + (count - 1) * how.gap.y};
}

}  // namespace

Size outerSize(const Node& node) {
    return {node.width() * std::abs(node.scaleX()), node.height() * std::abs(node.scaleY())};
}

void putCorner(Node& node, Vec2 corner) {
    // A negative scale mirrors the node, so its far edge becomes the left or lower one in the
    // parent. That is the point to measure.
    const Vec2 now = node.transform()({node.scaleX() < 0 ? node.width() : 0, node.scaleY() < 0 ? node.height() : 0});
    // Shifting by the difference works without knowing the anchor.
    node.setPosition(node.position() + corner - now);
}

void Panel::setBox(std::string_view name) { look_.skin = {.box = theme::box(name)}; }

void Panel::setBlocking(bool blocking) {
    // Without this check a second call with true would register another handler and lose the
    // number of the first, which offTouch() needs.
    if (look_.blocking == blocking) return;
    look_.blocking = blocking;
    if (!blocking) return offTouch(blocker_);
    blocker_ = onTouch({});  // claims the touch, so that the panel's own handlers are still asked
}

void Panel::arrange() {
    const Arrangement& how = look_.arrangement;
    if (how.flow == Flow::none) return;
    const std::vector<Node*> nodes = shown(*this);
    const Size all = extent(nodes, how);
    const Insets& pad = how.padding;
    Size size = this->size();
    if (how.fitWidth) size.width = all.width + pad.left + pad.right;
    if (how.fitHeight) size.height = all.height + pad.top + pad.bottom;
    if (size != this->size()) setSize(size);

    const Size room{size.width - pad.left - pad.right, size.height - pad.top - pad.bottom};
    const double left = pad.left + (room.width - all.width) * how.align.x;
    // y grows upwards, so this is the upper edge of the group: with padding 10, room 200, a group
    // of 80 and align.y 0.5 it is 10 + 60 + 80 = 150.
    const double top = pad.bottom + (room.height - all.height) * how.align.y + all.height;
    const Size field = largest(nodes);
    Vec2 pen{left, top};
    int column = 0;
    for (Node* node : nodes) {
        const Size own = outerSize(*node);
        switch (how.flow) {
            case Flow::row:
                putCorner(*node, {pen.x, top - all.height + (all.height - own.height) * how.align.y});
                pen.x += own.width + how.gap.x;
                break;
            case Flow::column:
                putCorner(*node, {left + (all.width - own.width) * how.align.x, pen.y - own.height});
                pen.y -= own.height + how.gap.y;
                break;
            default:
                // The pen is at the upper left corner of the field. A child 30 high in a field of
                // 50 gets its corner 40 below it, which leaves 10 above and below.
                putCorner(*node, {pen.x + (field.width - own.width) / 2, pen.y - (field.height + own.height) / 2});
                pen.x += field.width + how.gap.x;
                if (++column < how.columns) break;
                column = 0;
                pen = {left, pen.y - field.height - how.gap.y};
        }
    }
}

void Panel::draw(Canvas& canvas) {
    const Rect whole{0, 0, width(), height()};
    stage::draw(canvas, look_.skin, whole);
    // The clip stays set for the children and is taken back in drawAfter(), so clipping must not
    // be switched between the two.
    if (look_.clipping) canvas.clip(whole);
}

void Panel::drawAfter(Canvas& canvas) {
    if (look_.clipping) canvas.unclip();
}

void Panel::copyLook(Panel& to) const {
    to.look_ = look_;
    // The copied flag says that touches are blocked, but the copy has no handler yet. With the
    // flag reset, setBlocking() doesn't return early and registers one.
    to.look_.blocking = false;
    to.setBlocking(look_.blocking);
}

NodePtr Panel::copy() const {
    auto panel = std::make_shared<Panel>();
    copyLook(*panel);
    return panel;
}

NodePtr ClipPanel::copy() const {
    auto panel = std::make_shared<ClipPanel>();
    copyLook(*panel);
    return panel;
}

}  // namespace stage
