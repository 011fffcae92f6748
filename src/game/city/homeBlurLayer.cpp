/*
 * Paints the city into one shared picture and shows that picture blurred around a clear disc.
 * Opening switches the city's ordinary drawing off, because draw() now paints it into the picture;
 * closing switches it on again. The mode remembers what the blur was opened for, so a close call
 * meant for the other use has no effect.
 */
#include "game/city/homeBlurLayer.h"

#include "core/display.h"
#include "host/fresh.h"
#include "kit/gameTools.h"

namespace {

constexpr double dimming = 0.35, radius = 220;
double strength() { return gameTools::isHighIosDevice() ? 3 : 2; }

// A picture as large as the screen, made once and shared by all later visits to the city.
struct Picture {
    std::shared_ptr<stage::RenderTexture> texture = stage::RenderTexture::create(g_display->size);
};
constinit host::Fresh<Picture> blurred;

}  // namespace

std::shared_ptr<HomeBlur> homeBlurLayer::create(HomeBlur::City city) {
    return std::make_shared<HomeBlur>(blurred->texture, std::move(city));
}

// The base is initialised before the members, so it receives its copy of the pointer before
// `picture_` takes the original.
HomeBlur::HomeBlur(std::shared_ptr<stage::RenderTexture> picture, City city)
    : BlurredSnapshot(picture), picture_(std::move(picture)), city_(std::move(city)) {
    setVisible(false);
}

void HomeBlur::open(Mode mode) {
    mode_ = mode;
    setVisible(true);
    city_.show(false);
}

// The mode is off at once, though the blur fades for `dt` seconds. The city must be drawn again
// from the start, as it shows through while the picture fades.
void HomeBlur::close(double dt) {
    mode_ = Mode::off;
    city_.show(true);
    setBlurStepAndAlphaInDuration(0, 0, dt, true);
}

void HomeBlur::open_blur_for_smallMenu() {
    if (!picture_) return;
    open(Mode::smallMenu);
    setBlurStepAndAlpha(strength(), dimming);
}

void HomeBlur::close_blur_for_smallMenu() {
    if (mode_ == Mode::smallMenu) close(0);
}

void HomeBlur::open_blur_for_buildInterface(double dt, double offset_y, double scale) {
    if (!picture_) return;
    open(Mode::buildInterface);
    // With a centre at 640, an offset of 100 and a display scale of 1.5 the disc lies at 790.
    setClippingCenterAndRadius({g_display->cx, g_display->cy + offset_y * g_display->scale}, radius);
    setScaleVar(scale);
    // Sets the start of the fade; otherwise it would begin from whatever strength the last use
    // left.
    setBlurStepAndAlpha(0, 0);
    setBlurStepAndAlphaInDuration(strength(), dimming, dt);
}

void HomeBlur::close_blur_for_buildInterface(double dt) {
    if (mode_ == Mode::buildInterface) close(dt);
}

void HomeBlur::update_blur_position(const Node* smallMenu, double scale) {
    if (!smallMenu || mode_ != Mode::smallMenu) return;
    // The menu must hang in a parent, since its position is given in the parent's coordinates.
    setClippingCenterAndRadius(smallMenu->parent()->toWorld(smallMenu->position()), radius);
    setScaleVar(scale);
}

// Cancels the parent's world transform, so the city's scrolling and zoom don't move the picture.
stage::Transform HomeBlur::transform() const {
    return parent() ? parent()->worldTransform().inverse() : stage::Transform{};
}

void HomeBlur::draw(stage::Canvas& canvas) {
    // Must come before the base draws, or the screen would show the previous frame's city.
    if (running()) picture_->draw(city_.draw, {0, 0, 0, 255});  // after the city has gone, its last picture stays
    BlurredSnapshot::draw(canvas);
}
