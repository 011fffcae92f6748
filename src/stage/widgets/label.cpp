/*
 * Lays out a text in a box and hands the finished block to the canvas, with smaller letters where
 * shrinking is on and the text doesn't fit. A change of the look runs update(), which redoes the
 * layout and the node's size at once, so that draw() only has to place the block.
 */
#include "stage/widgets/label.h"

#include "stage/canvas.h"
#include "stage/theme.h"

namespace stage {

Label::Label(std::string_view text, std::string_view style) : Label(text, theme::text(style)) {}

Label::Label(std::string_view text, const TextStyle& style) {
    look_.text = text;
    setStyle(style);
}

void Label::setText(std::string_view text) {
    if (text == look_.text) return;
    look_.text = text;
    update();
}

TextStyle Label::style() const {
    TextStyle style = look_.style;
    // The stored letters are white, so the visible colour is read back from the node. Only the
    // alpha is taken from the style.
    style.color = {color().r, color().g, color().b, style.color.a};
    return style;
}

void Label::setStyle(const TextStyle& style) {
    look_.style = style;
    look_.style.color = {255, 255, 255, style.color.a};
    setColor(style.color);
    update();
}

void Label::setStyle(std::string_view name) { setStyle(theme::text(name)); }

void Label::setSize(Size box) {
    look_.box = box;
    update();
}

void Label::setAlign(Vec2 align) {
    look_.align = align;
    update();
}

void Label::setShrink(bool shrink) {
    look_.shrink = shrink;
    update();
}

void Label::update() {
    const Size box = look_.box;
    const Align align = look_.align.x < 0.25 ? Align::left : look_.align.x > 0.75 ? Align::right : Align::center;
    shownSize_ = look_.style.size;
    layOut(block_, look_.text, look_.style, box.width, align);
    auto fits = [&] {
        return (box.width <= 0 || block_.size.width <= box.width) &&
               (box.height <= 0 || block_.size.height <= box.height);
    };
    constexpr double smallest = 10;
    if (look_.shrink && !fits()) {
        TextStyle smaller = look_.style;
        while (!fits() && smaller.size > smallest) {
            // Each step takes off 5 percent, but at least 1: 40 becomes 38, 12 becomes 11, and
            // 10.5 goes straight to 10. There the loop ends even if the text still doesn't fit.
            smaller.size = std::max(smallest, smaller.size - std::max(1.0, smaller.size * 0.05));
            layOut(block_, look_.text, smaller, box.width, align);
        }
        shownSize_ = smaller.size;
    }
    // The base method is needed here: the label's own setSize() would store this size as the box
    // and call update() again.
    Node::setSize({box.width > 0 ? box.width : block_.size.width, box.height > 0 ? box.height : block_.size.height});
}

void Label::draw(Canvas& canvas) {
    if (block_.glyphs.empty()) return;
    // Shares out the room that is left: a block 120 wide in a width of 200 starts at 40 when
    // align.x is 0.5.
    const Vec2 corner{(width() - block_.size.width) * look_.align.x, (height() - block_.size.height) * look_.align.y};
    if (shownSize_ == look_.style.size) return canvas.text(block_, look_.style, corner);
    TextStyle smaller = look_.style;
    smaller.size = shownSize_;
    canvas.text(block_, smaller, corner);
}

NodePtr Label::copy() const {
    auto label = std::make_shared<Label>(std::string_view(), TextStyle());
    label->look_ = look_;
    label->block_ = block_;
    label->shownSize_ = shownSize_;
    return label;
}

}  // namespace stage
