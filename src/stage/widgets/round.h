#pragma once
#include "stage/widgets/image.h"

namespace stage {

// A picture cut to the ellipse that fits its size.
class RoundImage : public Image {
public:
    using Image::Image;

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;
};

// A picture that is uncovered clockwise, starting at twelve o'clock. Without a picture it is a disc in the colour of
// the node.
class RadialBar : public Image {
public:
    using Image::Image;

    double percent() const { return percent_; }
    void setPercent(double percent) { percent_ = std::clamp(percent, 0.0, 100.0); }

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    double percent_ = 0;
};

}  // namespace stage
