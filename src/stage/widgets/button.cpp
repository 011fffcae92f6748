/*
 * Draws a button from a shared look and turns touches into clicks. The handlers set in the
 * constructor lead to clicked(), which CheckBox extends, and the setters for state and look end in
 * showState(), which brings shader, caption and coloured parts into line. Skin and zoom are
 * instead chosen from the flags whenever the button is drawn or its transform is asked for.
 */
#include "stage/widgets/button.h"

#include "stage/widgets/label.h"
#include "stage/widgets/tap.h"

namespace stage {
namespace {
constexpr double captionEdge = 10;  // free room beside the caption

const std::shared_ptr<const ButtonLook>& plain() {
    static const auto look = std::make_shared<const ButtonLook>();
    return look;
}

// Parts in the caption's colour, such as a price, change their colour with it.
void recolour(const Node& node, const TextStyle& from, const TextStyle& to) {
    // Parts are found by colour alone, at any depth. The rest of their style stays as it is.
    for (const NodePtr& child : node.children()) {
        auto* label = dynamic_cast<Label*>(child.get());
        if (label && label->style().color == from.color) {
            TextStyle style = label->style();
            style.color = to.color;
            style.shadowColor = to.shadowColor;
            label->setStyle(style);
        }
        recolour(*child, from, to);
    }
}
}  // namespace

Button::Button() : look_(plain()) {
    onTap(*this, TapHandler{
                     .press =
                         [this](bool pressed) {
                             pressed_ = pressed && enabled_;
                             showState();
                         },
                     .tap =
                         [this](const Touch&) {
                             if (enabled_) clicked();
                         },
                 });
}

void Button::clicked() {
    // The copy keeps the function alive while it runs, even if it calls onClick() and so replaces
    // click_.
    if (const auto callback = click_) callback(*this);
}

// Sets the brightness as well, so a setBright() that should differ from it must come afterwards.
void Button::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled) pressed_ = false;
    setBright(enabled);
}

void Button::setBright(bool bright) {
    bright_ = bright;
    showState();
}

void Button::setLook(ButtonLook look) {
    look_ = std::make_shared<const ButtonLook>(std::move(look));
    showState();
}

// The caption takes the whole style, other parts only its colours. They are recognised by the
// colour of the opposite state, so a second run in the same state changes nothing more.
void Button::showState() {
    setShader(!bright_ && look_->greyOff ? greyShader : "", true);
    const TextStyle &on = look_->caption, &off = look_->captionOff;
    if (Label* label = captionLabel()) label->setStyle(bright_ ? on : off);
    if (on != off) recolour(*this, bright_ ? off : on, bright_ ? on : off);
}

Label* Button::captionLabel() const { return dynamic_cast<Label*>(child("caption")); }

std::string Button::caption() const {
    const Label* label = captionLabel();
    return label ? label->text() : "";
}

void Button::setCaption(std::string_view text) {
    if (Label* label = captionLabel()) return label->setText(text);
    auto label = std::make_shared<Label>(text, bright_ ? look_->caption : look_->captionOff);
    label->setName("caption");
    label->setAlign({0.5, 0.5});
    label->setShrink(true);
    placeCaption(*add(std::move(label)));
}

void Button::placeCaption(Label& label) const {
    label.setAnchor(0.5, 0.5);
    label.setPosition(width() / 2, height() / 2);
    // A button 100 wide leaves 80 for its caption; one narrower than 20 gives 0, not a negative
    // width.
    label.setSize({std::max(0.0, width() - 2 * captionEdge), height()});
}

void Button::setSize(Size size) {
    Node::setSize(size);
    if (Label* label = captionLabel()) placeCaption(*label);
}

Transform Button::transform() const {
    const Transform still = Node::transform();
    if (!pressed_ || look_->zoom == 1) return still;
    const double zoom = look_->zoom;
    // The shift keeps the middle in place: at width 200 and zoom 0.9, x = 100 goes to 90 + 10.
    return still * Transform{zoom, 0, width() / 2 * (1 - zoom), 0, zoom, height() / 2 * (1 - zoom)};
}

void Button::draw(Canvas& canvas) {
    // Off goes before pressed, since a dimmed button may still be enabled and held down.
    const Skin& state = !bright_ ? look_->off : pressed_ ? look_->pressed : look_->normal;
    stage::draw(canvas, state.empty() ? look_->normal : state, {0, 0, width(), height()});
}

// Leaves out click_ and pressed_: a copy starts released and without a callback. Its tap handlers
// come from its own constructor.
void Button::copyLook(Button& to) const {
    to.look_ = look_;
    to.enabled_ = enabled_;
    to.bright_ = bright_;
}

NodePtr Button::copy() const {
    auto button = std::make_shared<Button>();
    copyLook(*button);
    return button;
}

void CheckBox::setChecked(bool checked) {
    checked_ = checked;
    if (Node* mark = child("mark")) mark->setVisible(checked);
}

void CheckBox::clicked() {
    // The new state is set first, so that listeners of both the signal and the callback read it
    // from checked().
    setChecked(!checked_);
    changed(checked_);
    Button::clicked();
}

NodePtr CheckBox::copy() const {
    auto box = std::make_shared<CheckBox>();
    copyLook(*box);
    box->checked_ = checked_;
    return box;
}

}  // namespace stage
