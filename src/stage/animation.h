#pragma once
#include <string>
#include <vector>

#include "stage/action.h"
#include "stage/picture.h"

namespace stage {

// Pictures shown one after the other: PREFIX1.png, PREFIX2.png and so on up to the first that is missing.
class FrameAnimation {
public:
    static constexpr double usual = 1.0 / 15;

    // With `restore` the node shows its former picture again at the end.
    explicit FrameAnimation(const std::string& prefix, double secondsPerFrame = usual, bool restore = false);

    int count() const { return count_; }
    double secondsPerFrame() const { return secondsPerFrame_; }
    double seconds() const { return count_ * secondsPerFrame_; }

private:
    friend struct Animate;
    std::vector<PicturePtr> frames_;  // never empty: without any frame it holds a seal
    int count_ = 0;
    double secondsPerFrame_;
    bool restore_;
};

// Base class of nodes that show one picture, such as Image.
Action animate(FrameAnimation animation);

}  // namespace stage
