#pragma once
#include "stage/canvas.h"
#include "stage/widgets/text_field.h"

namespace stage {

// A field of several lines. They wrap, and the enter key begins a new one. It draws its text only: what it lies on is
// its ground.
class TextArea : public TextField {
protected:
    void admit(std::u32string&) const override {}
    void press(textInput::Key key) override;
    void putCursorAt(Vec2 point) override;
    void update() override;
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Stop {  // where the cursor may stand
        double x;
        int line;
    };

    void putCursorNear(Stop wanted);
    Stop cursorStop() const { return stops_[shownCursor()]; }

    TextBlock block_;
    std::vector<Stop> stops_{{0, 0}};  // before each letter that shows, and behind the last
    int topLine_ = 0;
};

}  // namespace stage
