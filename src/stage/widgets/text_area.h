#pragma once
#include "stage/canvas.h"
#include "stage/widgets/text_field.h"

namespace stage {

// A text field of several lines. Lines wrap, and the enter key begins a new one. It has no background of its own.
class TextArea : public TextField {
protected:
    void admit(std::u32string&) const override {}
    void press(textInput::Key key) override;
    void putCursorAt(Vec2 point) override;
    void update() override;
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Stop {  // a possible position of the cursor
        double x;
        int line;
    };

    void putCursorNear(Stop wanted);
    Stop cursorStop() const { return stops_[shownCursor()]; }

    TextBlock block_;
    std::vector<Stop> stops_{{0, 0}};  // before each visible letter, and behind the last one
    int topLine_ = 0;
};

}  // namespace stage
