#pragma once
#include "stage/node.h"
#include "stage/text.h"
#include "stage/widgets/skin.h"

namespace stage {

class Label;

struct ButtonLook {
    Skin normal{};
    Skin pressed{};  // an empty one means the normal skin
    Skin off{};      // an empty one means the normal skin
    TextStyle caption{};
    TextStyle captionOff{};
    double zoom = 1;      // scale while the button is pressed
    bool greyOff = true;  // whether everything in the button turns grey while it is switched off
};

// Calls back when a finger was set down on the button and lifted from it.
class Button : public Node {
public:
    Button();

    // A button has one callback: a later one replaces it.
    void onClick(std::function<void(Button&)> callback) { click_ = std::move(callback); }

    // A button that is switched off takes touches and does nothing.
    void setEnabled(bool enabled);
    bool enabled() const { return enabled_; }
    // Whether the button looks switched on, independent of whether it is.
    void setBright(bool bright);
    bool bright() const { return bright_; }
    bool pressed() const { return pressed_; }

    void setCaption(std::string_view text);
    std::string caption() const;
    Label* captionLabel() const;  // null without a caption

    void setLook(ButtonLook look);
    const ButtonLook& look() const { return *look_; }
    void setSize(Size size) override;
    Transform transform() const override;

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;
    void copyLook(Button& to) const;
    virtual void clicked();

private:
    void showState();
    void placeCaption(Label& label) const;

    std::function<void(Button&)> click_;
    std::shared_ptr<const ButtonLook> look_;
    bool enabled_ = true, bright_ = true, pressed_ = false;
};

// A button with a tick. Its mark is the child "mark", which is visible while the box is checked.
class CheckBox : public Button {
public:
    bool checked() const { return checked_; }
    void setChecked(bool checked);  // raises no event

    host::Signal<bool> changed;  // raised by a finger only

protected:
    NodePtr copy() const override;
    void clicked() override;

private:
    bool checked_ = false;
};

}  // namespace stage
