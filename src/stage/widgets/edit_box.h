#pragma once
#include "stage/canvas.h"
#include "stage/node.h"
#include "stage/text_input.h"
#include "stage/widgets/skin.h"

namespace stage {

enum class EditEvent {
    began,
    changed,   // by the player
    ended,     // the input was closed, by its key or by a touch elsewhere
    returned,  // right after that: the text is final
};

// One line of text that the player writes with the system's own input.
class EditBox : public Node {
public:
    EditBox();

    std::string text() const { return encode(letters_); }
    void setText(std::string_view text);  // raises no event
    void setPlaceholder(std::string_view text);
    void setPassword(bool password);
    void setMaxLength(int letters) { look_.maxLength = letters; }  // 0: no limit
    void setEnabled(bool enabled);

    void beginEditing();
    void endEditing();
    bool editing() const { return editing_; }

    const TextStyle& style() const { return look_.style; }
    void setStyle(const TextStyle& style, const TextStyle& placeholder);
    void setSkin(Skin skin, Skin editing, double edge);  // edge: between the box and its text
    void setAlign(double part) { look_.align = part; }   // 0 left, 1 right

    host::Signal<EditEvent> edited;

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;
    void onExit() override;

private:
    struct Look {
        Skin skin, editing;
        TextStyle style, placeholderStyle;
        std::string placeholder;
        double edge = 10, align = 0;
        int maxLength = 0;
        bool password = false, enabled = true;
    };

    void type(const std::string& text);
    void press(textInput::Key key);
    void passOn();
    void stopListening();
    void update();
    void putCursorAt(Vec2 world);
    double xOf(std::size_t letter) const;  // of the letter's left side in the shown text
    double textStart() const;

    Look look_;
    std::u32string letters_, composition_;
    std::size_t cursor_ = 0, cursorInComposition_ = 0;
    bool editing_ = false;
    TextBlock block_;
    int typed_ = 0, composing_ = 0, keys_ = 0;
    std::weak_ptr<Node> outside_;  // hears of touches elsewhere
};

}  // namespace stage
