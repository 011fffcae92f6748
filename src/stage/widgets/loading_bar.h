#pragma once
#include "stage/node.h"
#include "stage/widgets/skin.h"

namespace stage {

// A bar that is filled to a percentage, either by a box or by a picture that is uncovered step by step.
class LoadingBar : public Node {
public:
    enum class From { left, right, bottom };

    double percent() const { return percent_; }
    void setPercent(double percent) { percent_ = std::clamp(percent, 0.0, 100.0); }

    // `edge` is the gap between the track and its filling.
    void setLook(Skin track, Skin fill, From from = From::left, double edge = 0);

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Look {
        Skin track, fill;
        From from = From::left;
        double edge = 0;
    };
    std::shared_ptr<const Look> look_ = std::make_shared<const Look>();
    double percent_ = 0;
};

}  // namespace stage
