#include "stage/widgets/edit_box.h"

#include <limits>

#include "stage/director.h"
#include "stage/widgets/tap.h"
#include "stage/widgets/text_area.h"

namespace stage {
namespace {
EditBox* current = nullptr;  // the one that is being edited

constexpr char32_t dot = U'\u25cf';
constexpr double blink = 0.5;

// The boxes and areas below the node that a finger would reach.
void reachable(Node& node, std::vector<Node*>& boxes) {
    if (!node.visible()) return;
    const bool takesText = dynamic_cast<EditBox*>(&node) || dynamic_cast<TextArea*>(&node);
    if (takesText && director().hit(node.toWorld({node.width() / 2, node.height() / 2})) == &node)
        boxes.push_back(&node);
    for (const NodePtr& child : node.children()) reachable(*child, boxes);
}
}  // namespace

EditBox::EditBox() {
    onTap(*this, TapHandler{.tap = [this](const Touch& touch) {
        if (!look_.enabled) return;
        beginEditing();
        putCursorAt(touch.place);
    }});
}

void EditBox::setText(std::string_view text) {
    letters_ = decode(text);
    cursor_ = letters_.size();
    update();
}

void EditBox::setPlaceholder(std::string_view text) {
    look_.placeholder = text;
    update();
}

void EditBox::setPassword(bool password) {
    look_.password = password;
    update();
}

void EditBox::setEnabled(bool enabled) {
    look_.enabled = enabled;
    if (!enabled) endEditing();
}

void EditBox::setStyle(const TextStyle& style, const TextStyle& placeholder) {
    look_.style = style;
    look_.placeholderStyle = placeholder;
    update();
}

void EditBox::setSkin(Skin skin, Skin editing, double edge) {
    look_.skin = std::move(skin);
    look_.editing = std::move(editing);
    look_.edge = edge;
}

// ---- editing

void EditBox::beginEditing() {
    if (editing_ || !running()) return;
    if (current) current->endEditing();
    current = this;
    editing_ = true;
    cursor_ = letters_.size();
    textInput::start(worldBox());
    typed_ = textInput::typed().on(life(), [this](const std::string& text) { type(text); });
    keys_ = textInput::keys().on(life(), [this](textInput::Key key) { press(key); });
    composing_ = textInput::composing().on(life(), [this](const std::string& text, int cursor) {
        composition_ = decode(text);
        cursorInComposition_ = std::min(composition_.size(), static_cast<std::size_t>(std::max(0, cursor)));
        update();
    });

    Node* outside = director().scene()->add(std::make_shared<Node>(), std::numeric_limits<int>::max());
    outside->setSize(director().scene()->size());
    outside->onTouch({
        .begin =
            [this](const Touch& touch) {
                if (!contains(touch.place)) endEditing();
                return Answer::refuse;
            },
        .watches = true,
    });
    outside_ = outside->shared_from_this();
    update();
    edited(EditEvent::began);
}

void EditBox::stopListening() {
    editing_ = false;
    if (current == this) current = nullptr;
    composition_.clear();
    textInput::typed().off(typed_);
    textInput::composing().off(composing_);
    textInput::keys().off(keys_);
    textInput::stop();
    if (const auto outside = outside_.lock()) outside->remove();
    update();
}

void EditBox::endEditing() {
    if (!editing_) return;
    stopListening();
    edited(EditEvent::ended);
    edited(EditEvent::returned);
}

// To the next box as one reads, and from the last to the first.
void EditBox::passOn() {
    std::vector<Node*> boxes;
    reachable(*director().scene(), boxes);
    std::erase_if(boxes, [](const Node* node) {
        const auto* box = dynamic_cast<const EditBox*>(node);
        return box && !box->look_.enabled;
    });
    if (boxes.empty()) return;
    const auto order = [](const Node* box) { return std::pair{-box->worldBox().top(), box->worldBox().x}; };
    std::ranges::sort(boxes, {}, order);
    const auto next = std::ranges::upper_bound(boxes, order(this), {}, order);
    Node* chosen = next == boxes.end() ? boxes.front() : *next;
    if (auto* box = dynamic_cast<EditBox*>(chosen)) return box->beginEditing();
    endEditing();
    static_cast<TextArea*>(chosen)->beginEditing();
}

void EditBox::onExit() {
    if (editing_) stopListening();
}

void EditBox::type(const std::string& text) {
    std::u32string fresh = decode(text);
    std::erase_if(fresh, [](char32_t letter) { return letter < ' '; });
    if (look_.maxLength > 0) {
        const auto room =
            static_cast<std::size_t>(look_.maxLength) - std::min<std::size_t>(look_.maxLength, letters_.size());
        fresh.resize(std::min(fresh.size(), room));
    }
    composition_.clear();
    letters_.insert(cursor_, fresh);
    cursor_ += fresh.size();
    update();
    if (!fresh.empty()) edited(EditEvent::changed);
}

void EditBox::press(textInput::Key key) {
    using Key = textInput::Key;
    const std::size_t before = letters_.size();
    switch (key) {
        case Key::enter:
            return endEditing();
        case Key::tab:
            return passOn();
        case Key::left:
            cursor_ -= cursor_ > 0;
            break;
        case Key::right:
            cursor_ += cursor_ < before;
            break;
        case Key::up:
        case Key::home:
            cursor_ = 0;
            break;
        case Key::down:
        case Key::end:
            cursor_ = before;
            break;
        case Key::backspace:
            if (cursor_ > 0) letters_.erase(--cursor_, 1);
            break;
        case Key::remove:
            if (cursor_ < before) letters_.erase(cursor_, 1);
            break;
    }
    update();
    if (letters_.size() != before) edited(EditEvent::changed);
}

// ---- drawing

void EditBox::update() {
    std::u32string shown = look_.password ? std::u32string(letters_.size(), dot) : letters_;
    shown.insert(cursor_, composition_);
    const bool empty = shown.empty() && !editing_;
    layOut(block_, empty ? look_.placeholder : encode(shown), empty ? look_.placeholderStyle : look_.style);
}

double EditBox::xOf(std::size_t letter) const {
    return letter < block_.glyphs.size() ? block_.glyphs[letter].x : block_.size.width;
}

// A text that is longer than the box moves so that the cursor is seen.
double EditBox::textStart() const {
    const double room = width() - 2 * look_.edge;
    if (block_.size.width <= room) return look_.edge + (room - block_.size.width) * look_.align;
    const double cursor = editing_ ? xOf(cursor_ + cursorInComposition_) : 0;
    return look_.edge - std::max(0.0, cursor - room);
}

void EditBox::putCursorAt(Vec2 world) {
    const double x = toNode(world).x - textStart();
    cursor_ = 0;
    while (cursor_ < letters_.size() && (xOf(cursor_) + xOf(cursor_ + 1)) / 2 < x) ++cursor_;
}

void EditBox::draw(Canvas& canvas) {
    const Rect whole{0, 0, width(), height()};
    stage::draw(canvas, editing_ && !look_.editing.empty() ? look_.editing : look_.skin, whole);

    const bool placeholder = letters_.empty() && composition_.empty() && !editing_;
    const double start = textStart(), low = (height() - block_.size.height) / 2;
    const Color ink = look_.style.color;
    canvas.clip({look_.edge - 2, 0, width() - 2 * look_.edge + 4, height()});
    canvas.text(block_, placeholder ? look_.placeholderStyle : look_.style, {start, low});
    if (!composition_.empty()) {
        const double left = xOf(cursor_), right = xOf(cursor_ + composition_.size());
        canvas.box({.top = ink, .bottom = ink}, {start + left, low, right - left, 1.5});
    }
    if (editing_ && std::fmod(director().time(), 2 * blink) < blink) {
        const double x = start + xOf(cursor_ + (composition_.empty() ? 0 : cursorInComposition_));
        canvas.box({.top = ink, .bottom = ink}, {x, low, 2, block_.size.height});
    }
    canvas.unclip();
}

NodePtr EditBox::copy() const {
    auto box = std::make_shared<EditBox>();
    box->look_ = look_;
    box->letters_ = letters_;
    box->cursor_ = letters_.size();
    box->update();
    return box;
}

}  // namespace stage
