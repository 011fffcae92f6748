#pragma once
#include "stage/node.h"
#include "stage/widgets/skin.h"

namespace stage {

// A ball on a track. Its value runs from 0 to 100, or in whole steps up to another maximum.
class Slider : public Node {
public:
    Slider();

    double percent() const { return position_ * 100 / maximum_; }
    void setPercent(double percent) { setPosition01(percent / 100); }
    double value() const { return position_; }
    void setValue(double value) { setPosition01(value / maximum_); }
    void setMaximum(int maximum);  // makes the value a whole number up to this one

    void setEnabled(bool enabled);  // a disabled slider stays where it is under a finger
    bool enabled() const { return enabled_; }

    Node& ball() const;
    void setLook(Skin track, Skin fill, double thickness);
    void setSize(Size size) override;

    // Raised by fingers only, so that a handler may set the position.
    host::Signal<> changed, released;

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    void setPosition01(double part);
    void follow(const Touch& touch);

    struct Look {
        Skin track, fill;
        double thickness = 12;
    };
    std::shared_ptr<const Look> look_ = std::make_shared<const Look>();
    double position_ = 0, maximum_ = 100;
    bool whole_ = false, enabled_ = true, held_ = false;
};

}  // namespace stage
