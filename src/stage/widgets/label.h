#pragma once
#include "stage/node.h"
#include "stage/text.h"

namespace stage {

// A text. Its colour is the node's own: setColor() paints the letters.
class Label : public Node {
public:
    explicit Label(std::string_view text = {}, std::string_view style = "body");  // style: a text style of the theme
    Label(std::string_view text, const TextStyle& style);

    const std::string& text() const { return look_.text; }
    void setText(std::string_view text);
    TextStyle style() const;
    void setStyle(const TextStyle& style);
    void setStyle(std::string_view name);

    // Sets the text box: lines break at its width, and the text stands inside its height. With 0 the label grows in
    // that direction.
    void setSize(Size box) override;
    Size box() const { return look_.box; }
    // Aligns the text in its box, and the lines to each other: 0 is left or bottom, 1 is right or top.
    void setAlign(Vec2 align);
    Vec2 align() const { return look_.align; }
    // Shrinks the letters when the text doesn't fit its box.
    void setShrink(bool shrink);

    Size textSize() const { return block_.size; }
    int lines() const { return block_.lines; }

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    void update();

    struct Look {
        std::string text;
        TextStyle style;
        Size box;
        Vec2 align{0, 0.5};
        bool shrink = false;
    } look_;
    double shownSize_ = 0;  // size of the letters after shrinking
    TextBlock block_;
};

}  // namespace stage
