#pragma once
#include "stage/canvas.h"
#include "stage/node.h"
#include "stage/text_input.h"

namespace stage {

// Several lines that the player writes. They wrap, the enter key begins a new one, and a touch elsewhere ends the
// writing. It draws its text only: what it lies on is its ground.
class TextArea : public Node {
public:
    TextArea();

    std::string text() const { return encode(letters_); }
    void setText(std::string_view text);
    void setPlaceholder(std::string_view text);
    void setStyle(const TextStyle& style, const TextStyle& placeholder);

    void beginEditing();
    void endEditing();
    bool editing() const { return session_ != nullptr; }

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;
    void onExit() override { endEditing(); }

private:
    struct Stop {  // where the cursor may stand
        double x;
        int line;
    };

    void type(std::u32string letters);
    void press(textInput::Key key);
    void putCursorNear(Stop wanted);
    void update();
    Stop cursorStop() const { return stops_[cursor_ + cursorInComposition_]; }
    bool showsPlaceholder() const { return letters_.empty() && !editing(); }

    TextStyle style_, placeholderStyle_;
    std::string placeholder_;
    std::u32string letters_, composition_;
    std::size_t cursor_ = 0, cursorInComposition_ = 0;
    TextBlock block_;
    std::vector<Stop> stops_{{0, 0}};  // before each letter that shows, and behind the last
    int topLine_ = 0;
    NodePtr session_;  // lies over the scene while the player writes
};

}  // namespace stage
