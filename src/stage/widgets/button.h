#pragma once
#include "stage/node.h"
#include "stage/text.h"
#include "stage/widgets/skin.h"

namespace stage {

class Label;

struct ButtonLook {
    Skin normal{};
    Skin pressed{};  // an empty one: the normal one
    Skin off{};      // an empty one: the normal one
    TextStyle caption{};
    TextStyle captionOff{};
    double zoom = 1;      // while it is pressed
    bool greyOff = true;  // switched off, all in it turns grey
};

// Calls back when a finger was set down on it and lifted from it.
class Button : public Node {
public:
    Button();

    // One callback a button: a later one takes the place of the first.
    void onClick(std::function<void(Button&)> callback) { click_ = std::move(callback); }

    // Switched off it takes touches and does nothing.
    void setEnabled(bool enabled);
    bool enabled() const { return enabled_; }
    // Whether it looks switched on, whatever it does.
    void setBright(bool bright);
    bool bright() const { return bright_; }
    bool pressed() const { return pressed_; }

    void setCaption(std::string_view text);
    std::string caption() const;
    Label* captionLabel() const;  // nothing while there is no caption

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

// A button that keeps a tick. Its mark is the child "mark", shown while it is ticked.
class CheckBox : public Button {
public:
    bool checked() const { return checked_; }
    void setChecked(bool checked);  // raises no event

    host::Signal<bool> changed;  // by a finger

protected:
    NodePtr copy() const override;
    void clicked() override;

private:
    bool checked_ = false;
};

}  // namespace stage
