/*
 * Shows numbered pictures one after the other on a node that is a PictureHolder. FrameAnimation
 * gathers the pictures when it is made, and the run of Animate picks one from the time that has
 * passed. So a slow frame skips pictures and doesn't lengthen the animation.
 */
#include "stage/animation.h"

#include <algorithm>

#include "host/log.h"
#include "stage/node.h"

namespace stage {

FrameAnimation::FrameAnimation(const std::string& prefix, double secondsPerFrame, bool restore)
    : secondsPerFrame_(std::max(secondsPerFrame, 1e-3)), restore_(restore) {
    std::string path = prefix + "1.png";
    while (pictureExists(path)) {
        frames_.push_back(picture(path));
        path = prefix + std::to_string(frames_.size() + 1) + ".png";
    }
    count_ = static_cast<int>(frames_.size());
    // count_ is taken before this, so it stays 0 although the run has a picture to show.
    if (frames_.empty()) frames_.push_back(picture(path));
}

struct Animate : ActionKind {
    explicit Animate(FrameAnimation animation) : animation(std::move(animation)) {}

    struct Run : ActionRun {
        explicit Run(const FrameAnimation& animation) : animation(animation) {}

        double step(Node& node, double seconds) override {
            auto* holder = dynamic_cast<PictureHolder*>(&node);
            if (!holder) {
                host::warnOnce("frames can't be shown by a node named \"" + node.name() + "\"");
                return seconds;
            }
            if (shown < 0) before = holder->picture();
            passed += seconds;
            const int last = static_cast<int>(animation.frames_.size()) - 1;
            // The small addend makes up for rounding: 2.9999999999 pictures' worth of time already
            // counts as 3.
            const int frame = static_cast<int>(passed / animation.secondsPerFrame_ + 1e-9);
            if (const int now = std::min(frame, last); now != std::exchange(shown, now))
                holder->setPicture(animation.frames_[static_cast<std::size_t>(now)]);
            // The last picture also keeps its full time: with three pictures, numbered 0 to 2
            // here, the run ends when frame reaches 3.
            if (frame <= last) return -1;
            if (animation.restore_) holder->setPicture(before);
            return std::max(0.0, passed - (last + 1) * animation.secondsPerFrame_);
        }

        const FrameAnimation& animation;
        PicturePtr before;
        double passed = 0;
        int shown = -1;
    };

    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(animation); }

    FrameAnimation animation;
};

Action animate(FrameAnimation animation) { return std::make_shared<Animate>(std::move(animation)); }

}  // namespace stage
