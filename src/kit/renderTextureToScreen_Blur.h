#pragma once
#include "kit/ui.h"
#include "stage/window.h"

// A snapshot of the screen, blurred and dimmed except for a clear disc. With both strengths at 0 the snapshot is
// unchanged, so an effect that begins there appears without a jump.
class BlurredSnapshot : public Node {
public:
    explicit BlurredSnapshot(std::shared_ptr<stage::RenderTexture> snapshot);

    void setClippingCenterAndRadius(Vec2 center, double radius);  // in coordinates of the screen
    void setScaleVar(double scale) { scale_ = scale; }            // scales disc and blur with the zoom of the picture
    void setBlurStepAndAlpha(double blurVar, double alpha);       // ends a running transition
    // Changes smoothly from the present values. With isHide the node is hidden at the end.
    void setBlurStepAndAlphaInDuration(double blurVar, double alpha, double dt, bool isHide = false);

    double blurStep() const { return strength_.blur; }
    double alpha() const { return strength_.alpha; }
    bool changing() const { return isRunning(transition_); }

protected:
    void draw(stage::Canvas& canvas) override;
    void onExit() override { stop(transition_); }

private:
    struct Strength {
        double blur = 0, alpha = 0;
    };
    std::shared_ptr<stage::RenderTexture> snapshot_;
    Vec2 center_;
    double radius_ = 0, scale_ = 1;
    Strength strength_;
    int transition_ = 0;
};

namespace renderTextureToScreen_Blur {
std::shared_ptr<BlurredSnapshot> create(std::shared_ptr<stage::RenderTexture> renderTexture);
}
