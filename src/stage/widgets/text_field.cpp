/*
 * Holds the text, the cursor and the editing state that the concrete fields share. A tap or the
 * tab key leads to beginEditing, which subscribes to the system's input: finished text goes to
 * type, unfinished text to compose, and keys through take to the virtual press. Changes of the
 * text or cursor end in the virtual update, which arranges them anew. stopListening undoes what
 * beginEditing has set up, with events when called by endEditing and without them when the field
 * leaves the scene.
 */
#include "stage/widgets/text_field.h"

#include <limits>

#include "stage/canvas.h"
#include "stage/director.h"
#include "stage/widgets/tap.h"

namespace stage {
namespace {
TextField* current = nullptr;  // the field that is being edited

// The fields below a node in which a finger could write.
void reachable(Node& node, std::vector<TextField*>& fields) {
    if (!node.visible()) return;
    auto* field = dynamic_cast<TextField*>(&node);
    // The middle of the field has to hit the field itself, so one that is covered there by another
    // node is passed over.
    if (field && field->enabled() && director().hit(node.toWorld({node.width() / 2, node.height() / 2})) == &node)
        fields.push_back(field);
    for (const NodePtr& child : node.children()) reachable(*child, fields);
}

std::u32string printable(std::string_view text) {
    std::u32string letters = decode(text);
    std::erase_if(letters, [](char32_t letter) { return letter < ' ' && letter != '\n'; });
    return letters;
}
}  // namespace

TextField::TextField() {
    onTap(*this, TapHandler{.tap = [this](const Touch& touch) {
        if (!enabled_) return;
        beginEditing();
        marked_ = false;
        if (digitsOnly_)
            cursor_ = letters_.size(), replaces_ = true;
        else if (composition_.empty())  // otherwise the input of the system has the cursor
            putCursorAt(toNode(touch.place));
        update();
    }});
}

void TextField::setText(std::string_view text) {
    // Neither admit nor the digits filter sees this text, so a caller can set what a player
    // couldn't type.
    letters_ = printable(text);
    cursor_ = letters_.size();
    marked_ = false;
    update();
}

void TextField::setPlaceholder(std::string_view text) {
    placeholder_ = text;
    update();
}

void TextField::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled) endEditing();
}

void TextField::setStyle(const TextStyle& style, const TextStyle& placeholder) {
    style_ = style;
    placeholderStyle_ = placeholder;
    update();
}

void TextField::copyTo(TextField& field) const {
    // The size comes first and setStyle last, because setStyle calls update, which has to find
    // everything else in place. Editing isn't copied.
    field.setSize(size());
    field.enabled_ = enabled_;
    field.digitsOnly_ = digitsOnly_;
    field.placeholder_ = placeholder_;
    field.letters_ = letters_;
    field.cursor_ = letters_.size();
    field.setStyle(style_, placeholderStyle_);
}

bool TextField::cursorLit() const {
    constexpr double blink = 0.5;
    // Lit in the first half of each second: at 3.2 the remainder is 0.2, at 3.7 it is 0.7 and the
    // cursor is dark.
    return editing_ && !marked_ && std::fmod(director().time(), 2 * blink) < blink;
}

void TextField::drawMark(Canvas& canvas, const Rect& behind) const {
    constexpr int paleness = 70;
    const Color ink{style_.color.r, style_.color.g, style_.color.b, paleness};
    if (marked_) canvas.box({.top = ink, .bottom = ink}, behind);
}

// ---- beginning and ending

void TextField::beginEditing() {
    if (editing_ || !running()) return;
    // The other field must end first, because its textInput::stop would otherwise close the input
    // started below.
    if (current) current->endEditing();
    current = this;
    editing_ = true;
    cursor_ = letters_.size();
    replaces_ = digitsOnly_;

    listening_ = std::make_shared<char>();
    textInput::start(worldBox());
    textInput::typed().on(listening_, [this](const std::string& text) { type(printable(text)); });
    textInput::composing().on(listening_, [this](const std::string& text, int at) { compose(printable(text), at); });
    textInput::keys().on(listening_, [this](textInput::Key key) { take(key); });

    Node* outside = director().scene()->add(std::make_shared<Node>(), std::numeric_limits<int>::max());
    outside->setSize(director().scene()->size());
    // It refuses each touch and only watches, so a touch elsewhere closes the field and can still
    // reach what lies there.
    const auto elsewhere = [this](const Touch& touch) {
        if (!contains(touch.place)) endEditing();
        return Answer::refuse;
    };
    outside->onTouch({.begin = elsewhere, .watches = true});
    outside_ = outside->shared_from_this();
    update();
    edited(EditEvent::began);
}

void TextField::endEditing() {
    if (!editing_) return;
    stopListening();
    edited(EditEvent::ended);
    edited(EditEvent::returned);
}

void TextField::onExit() {
    // Raises neither `ended` nor `returned`.
    if (editing_) stopListening();
}

void TextField::stopListening() {
    // editing_ must be false before compose calls update, or an empty field wouldn't show its
    // placeholder again.
    editing_ = marked_ = false;
    if (current == this) current = nullptr;
    listening_.reset();
    textInput::stop();
    if (const auto outside = outside_.lock()) outside->remove();
    compose({}, 0);
}

// Goes to the next field in reading order, and from the last to the first.
void TextField::passOn() {
    std::vector<TextField*> fields;
    reachable(*director().scene(), fields);
    if (fields.empty()) return;
    // A higher top comes first, then a smaller x. Tops 600, 600 and 500 at x 10, 200 and 10 give
    // (-600, 10), (-600, 200), (-500, 10): left, right, then the lower one.
    const auto order = [](const Node* field) { return std::pair{-field->worldBox().top(), field->worldBox().x}; };
    std::ranges::sort(fields, {}, order);
    const auto next = std::ranges::upper_bound(fields, order(this), {}, order);
    (next == fields.end() ? fields.front() : *next)->beginEditing();
}

// ---- writing

void TextField::compose(std::u32string letters, int cursor) {
    composition_ = std::move(letters);
    // The cursor of the system is held within the composition: of 3 letters, 5 becomes 3 and -1
    // becomes 0.
    cursorInComposition_ = std::min(composition_.size(), static_cast<std::size_t>(std::max(0, cursor)));
    update();
}

void TextField::type(std::u32string letters) {
    const auto foreign = [](char32_t letter) { return (letter < '0' || letter > '9') && letter != ','; };
    if (digitsOnly_) std::erase_if(letters, foreign);
    // Only letters that pass the filter use up the flags. In a digits field with "50", a typed "x"
    // changes nothing, then "7" gives "7" and "5" gives "75".
    if (!letters.empty() && (replaces_ || marked_)) letters_.clear(), cursor_ = 0, replaces_ = marked_ = false;
    // Called after the clearing, so that it sees the letters that remain.
    admit(letters);
    letters_.insert(cursor_, letters);
    cursor_ += letters.size();
    compose({}, 0);
    if (!letters.empty()) edited(EditEvent::changed);
}

void TextField::erase(std::size_t letter, std::size_t count) {
    // The remove key behind the last letter ends here and raises no event.
    if (letter >= letters_.size()) return;
    letters_.erase(letter, count);
    cursor_ = letter;
    replaces_ = marked_ = false;
    update();
    edited(EditEvent::changed);
}

void TextField::take(textInput::Key key) {
    using Key = textInput::Key;
    if (key == Key::all && !composition_.empty()) return;  // the input of the system has the cursor
    if (marked_ && (key == Key::backspace || key == Key::remove)) return erase(0, letters_.size());
    press(key);
    // Set after press, because the enter key of a text area calls type, which must still see the
    // old mark to replace the text. Every key but `all` takes the mark away.
    marked_ = key == Key::all && !letters_.empty();
}

void TextField::press(textInput::Key key) {
    using Key = textInput::Key;
    switch (key) {
        case Key::enter:
            return endEditing();
        case Key::tab:
            return passOn();
        case Key::backspace:
            if (cursor_ > 0) erase(cursor_ - 1);
            return;
        case Key::remove:
            return erase(cursor_);
        case Key::left:
            // Subtracts 1 or 0, so the unsigned cursor can't wrap below 0.
            cursor_ -= cursor_ > 0;
            break;
        case Key::right:
            cursor_ += cursor_ < letters_.size();
            break;
        case Key::up:
        case Key::home:
            cursor_ = 0;
            break;
        case Key::down:
        case Key::end:
        case Key::all:
            cursor_ = letters_.size();
            break;
    }
    replaces_ = false;
    update();
}

}  // namespace stage
