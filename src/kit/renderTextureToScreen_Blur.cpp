/*
 * Draws a snapshot of the screen through a blur shader whose disc stays clear. The setters only
 * store centre, radius, scale and strength, and draw() passes them to the shader as uniforms
 * before it draws the picture. A timed change rewrites the strength on each frame until its
 * duration has passed. An immediate change ends it first, so the two never compete for the
 * strength.
 */
#include "kit/renderTextureToScreen_Blur.h"

#include "kit/gameTools.h"
#include "stage/canvas.h"

namespace {

constexpr double unit = 0.0005;  // places and radii count in 2000ths
// Inside this part of the radius all is clear; the effect is full at the whole radius.
constexpr double innerDisc = 0.65;

void send(stage::Canvas& canvas, const char* name, double x, double y) {
    const float values[] = {static_cast<float>(x), static_cast<float>(y)};
    canvas.uniform(name, values);
}

}  // namespace

BlurredSnapshot::BlurredSnapshot(std::shared_ptr<stage::RenderTexture> snapshot) : snapshot_(std::move(snapshot)) {
    setSize(snapshot_ ? snapshot_->picture()->size : stage::designSize);
    setShader(gameTools::isHighIosDevice() ? "shader_ToScreenBlur_high" : "shader_ToScreenBlur_low");
}

void BlurredSnapshot::setClippingCenterAndRadius(Vec2 center, double radius) {
    center_ = center;
    radius_ = radius;
}

void BlurredSnapshot::setBlurStepAndAlpha(double blurVar, double alpha) {
    stop(transition_);
    strength_ = {blurVar, alpha};
}

void BlurredSnapshot::setBlurStepAndAlphaInDuration(double blurVar, double alpha, double dt, bool isHide) {
    if (dt <= 0) {
        setBlurStepAndAlpha(blurVar, alpha);
        if (isHide) setVisible(false);
        return;
    }
    stop(transition_);
    // Starts from the strength at the moment of the call, so a change that interrupts another goes
    // on without a jump. From blur 0 to 4 in 0.5 seconds, the blur is 2 after 0.25.
    transition_ =
        eachFrame([=, this, from = strength_, to = Strength{blurVar, alpha}, elapsed = 0.0](double seconds) mutable {
            elapsed += seconds;
            if (elapsed > dt) {
                setBlurStepAndAlpha(to.blur, to.alpha);
                if (isHide) setVisible(false);
                return;
            }
            const double way = elapsed / dt;
            strength_ = {std::lerp(from.blur, to.blur, way), std::lerp(from.alpha, to.alpha, way)};
        });
}

void BlurredSnapshot::draw(stage::Canvas& canvas) {
    if (!snapshot_) return;
    // Radius 400 at scale 1.5 gives an outer radius of 0.3 and a clear disc up to 0.195.
    const double outer = radius_ * scale_ * unit;
    send(canvas, "u_qtr_center", center_.x * unit, center_.y * unit);
    send(canvas, "u_qtr_vec2_1", outer, outer * innerDisc);
    send(canvas, "u_qtr_vec2_2", 1 / width(), 1 / height());
    send(canvas, "u_qtr_vec2_3", strength_.blur * scale_, strength_.alpha);
    canvas.picture(snapshot_->picture(), {0, 0, width(), height()});
}

std::shared_ptr<BlurredSnapshot> renderTextureToScreen_Blur::create(
    std::shared_ptr<stage::RenderTexture> renderTexture) {
    return std::make_shared<BlurredSnapshot>(std::move(renderTexture));
}
