/*
 * Turns a finger's place along the track into a value and draws the track with its filled part.
 * Fingers and setters meet in setPosition01, which limits and rounds the value and moves the ball.
 * Only follow raises changed, and only when the value differs afterwards.
 */
#include "stage/widgets/slider.h"

namespace stage {

Slider::Slider() {
    auto letGo = [this](const Touch&) {
        // Released is raised once for each hold, and not after setEnabled has ended it.
        if (std::exchange(held_, false)) released();
    };
    onTouch({
        .begin =
            [this](const Touch& touch) {
                // The ball may stick out of the slider, so it is tested as well.
                const bool onBall = child("ball") && ball().contains(touch.place);
                if (!contains(touch.place) && !onBall) return Answer::refuse;
                if (!enabled_ || held_) return Answer::swallow;
                held_ = true;
                follow(touch);
                return Answer::claim;
            },
        .move = [this](const Touch& touch) { follow(touch); },
        .end = letGo,
        .cancel = letGo,
    });
}

void Slider::follow(const Touch& touch) {
    if (!held_ || width() <= 0) return;
    const double before = position_;
    setPosition01(toNode(touch.place).x / width());
    if (position_ != before) changed();
}

void Slider::setMaximum(int maximum) {
    maximum_ = std::max(1, maximum);
    whole_ = true;
    // Divided by the new maximum, this keeps the value rather than its share: 30 stays 30 under 50
    // and becomes 20 under 20.
    setPosition01(position_ / maximum_);
}

void Slider::setPosition01(double part) {
    position_ = std::clamp(part, 0.0, 1.0) * maximum_;
    // With a maximum of 10, a part of 0.33 gives 3, and the ball stands at three tenths of the
    // width.
    if (whole_) position_ = std::round(position_);
    ball().setPosition(width() * position_ / maximum_, height() / 2);
}

void Slider::setEnabled(bool enabled) {
    enabled_ = enabled;
    held_ = held_ && enabled;
    setShader(enabled ? "" : greyShader, true);
}

Node& Slider::ball() const {
    if (Node* ball = child("ball")) return *ball;
    Node* ball = const_cast<Slider*>(this)->make<Node>();
    ball->setName("ball");
    ball->setAnchor(0.5, 0.5);
    return *ball;
}

void Slider::setLook(Skin track, Skin fill, double thickness) {
    look_ = std::make_shared<const Look>(Look{std::move(track), std::move(fill), thickness});
}

void Slider::setSize(Size size) {
    Node::setSize(size);
    setPosition01(position_ / maximum_);
}

void Slider::draw(Canvas& canvas) {
    const Look& look = *look_;
    const Rect track{0, (height() - look.thickness) / 2, width(), look.thickness};
    stage::draw(canvas, look.track, track);
    // The fill is at least as long as it is thick, and missing at 0.
    if (position_ > 0)
        stage::draw(canvas, look.fill,
                    {track.x, track.y, std::max(look.thickness, width() * position_ / maximum_), track.height});
}

NodePtr Slider::copy() const {
    auto slider = std::make_shared<Slider>();
    // The look can be shared, since it is constant and setLook replaces it whole.
    slider->look_ = look_;
    // Set directly, because setPosition01 would make a ball in the copy.
    slider->position_ = position_;
    slider->maximum_ = maximum_;
    slider->whole_ = whole_;
    slider->enabled_ = enabled_;
    return slider;
}

}  // namespace stage
