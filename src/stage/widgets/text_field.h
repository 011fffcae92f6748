#pragma once
#include "stage/node.h"
#include "stage/text.h"
#include "stage/text_input.h"

namespace stage {

enum class EditEvent {
    began,
    changed,   // the player has changed the text
    ended,     // the input was closed, by its key or by a touch elsewhere
    returned,  // follows `ended` when the text is final
};

// A text that the player writes with the input of the system. Only one field is edited at a time. The tab key leads to
// the next field, and a touch elsewhere ends the writing.
class TextField : public Node {
public:
    std::string text() const { return encode(letters_); }
    void setText(std::string_view text);  // raises no event
    void setPlaceholder(std::string_view text);
    void setEnabled(bool enabled);
    bool enabled() const { return enabled_; }
    // A field for a number takes only what the number keys of a phone type. The first digits that are typed after a tap
    // replace the number that stands there.
    void setDigitsOnly(bool digitsOnly) { digitsOnly_ = digitsOnly; }

    const TextStyle& style() const { return style_; }
    void setStyle(const TextStyle& style, const TextStyle& placeholder);

    void beginEditing();
    void endEditing();
    bool editing() const { return editing_; }

    host::Signal<EditEvent> edited;

protected:
    TextField();

    virtual void admit(std::u32string& typed) const = 0;  // removes characters that the field doesn't allow
    virtual void press(textInput::Key key);               // the default is right for fields of one line
    virtual void putCursorAt(Vec2 point) = 0;
    virtual void update() = 0;  // arranges the text after a change

    void type(std::u32string letters);
    void copyTo(TextField& field) const;
    void onExit() override;

    bool showsPlaceholder() const { return letters_.empty() && !editing_; }
    std::size_t shownCursor() const { return cursor_ + cursorInComposition_; }
    bool cursorLit() const;
    void drawMark(Canvas& canvas, const Rect& behind) const;  // does nothing while the text isn't marked

    TextStyle style_, placeholderStyle_;
    std::string placeholder_;
    std::u32string letters_, composition_;  // the composition is unfinished text, shown at the cursor
    std::size_t cursor_ = 0;

private:
    void compose(std::u32string letters, int cursor);
    void erase(std::size_t letter, std::size_t count = 1);
    void take(textInput::Key key);
    void passOn();
    void stopListening();

    std::size_t cursorInComposition_ = 0;
    bool enabled_ = true, editing_ = false, digitsOnly_ = false;
    bool replaces_ = false;            // the next digits replace the whole number
    bool marked_ = false;              // the next letters replace the whole text, and backspace empties the field
    std::weak_ptr<Node> outside_;      // a node that receives touches elsewhere
    std::shared_ptr<char> listening_;  // life of the subscriptions to the system's input
};

}  // namespace stage
