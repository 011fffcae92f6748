/*
 * Moves and scales one content node inside a view, for the program, for fingers and for the mouse
 * wheel. The methods set offset and zoom through put(), which raises the signal. Timed movements
 * and gliding share the one callback per frame that move() starts, so a new one ends the old. A
 * glass node above the content notes the fingers; fingerMoved() turns their steps into a drag or
 * zoom, and after the last finger has left, glide() goes on with the speed of the latest samples.
 */
#include "stage/widgets/map_view.h"

#include "stage/director.h"
#include "stage/widgets/dragging.h"

namespace stage {
namespace {
constexpr double lately = 0.1;     // seconds over which the finger's speed is measured
constexpr double friction = 3.5;   // deceleration of gliding
constexpr double wheelZoom = 1.1;  // zoom factor for one click of the wheel
constexpr double rounding = 1e-6;  // tolerance in points of a limit
}  // namespace

MapView::MapView(Size view) {
    setSize(view);
    content_ = make<Node>();
    content_->setSize(view);

    // Makes this view the answer where the map has no buttons.
    onTouch({.begin = [](const Touch&) { return Answer::refuse; }});

    // Lies over the map, so that it also sees fingers that the map's buttons take.
    glass_ = make<Node>();
    glass_->setSize(view);
    glass_->onTouch({
        .begin =
            [this](const Touch& touch) {
                if (!scrollable_ || !(fullScreen_ || contains(touch.place))) return Answer::refuse;
                // A touch alone stops a glide, but a movement by the program runs on until the
                // finger really drags.
                if (gliding_) halt();
                if (fingers_.empty()) samples_.clear();
                const Vec2 place = toNode(touch.place);
                fingers_.push_back({touch.finger, place, place});
                return Answer::watch;
            },
        .move = [this](const Touch& touch) { fingerMoved(touch); },
        .end = [this](const Touch& touch) { fingerLeft(touch.finger); },
        .cancel = [this](const Touch& touch) { fingerLeft(touch.finger); },
        .watches = true,
    });
}

void MapView::setZoomRange(double least, double most) {
    least_ = least;
    most_ = most;
    // Brings the current zoom into the new range, about the middle of the view. `least` must not
    // be greater than `most`, because std::clamp requires that.
    setZoom(zoom(), {width() / 2, height() / 2});
}

Vec2 MapView::limited(Vec2 offset, double zoom) const {
    if (limit_) {
        const Vec2 half{width() / 2, height() / 2};
        // Turns the offset into the map point in the middle of the view, limits that point, and
        // turns it back into an offset.
        return half - limit_((half - offset) * (1 / zoom)) * zoom;
    }
    // A map 300 wide at zoom 2 covers 600, so a view of 400 allows offsets from -200 to 0. A map
    // smaller than the view stays at 0.
    const double left = std::min(0.0, width() - content_->width() * zoom);
    const double down = std::min(0.0, height() - content_->height() * zoom);
    return {std::clamp(offset.x, left, 0.0), std::clamp(offset.y, down, 0.0)};
}

void MapView::put(Vec2 offset, double zoom) {
    if (offset == this->offset() && zoom == this->zoom()) return;
    content_->setPosition(offset);
    content_->setScale(zoom);
    changed();
}

// The distance from the map's corner to `about` grows with the zoom: with `about` at 100 and
// offset 0, going from zoom 1 to 2 gives an offset of -100.
Vec2 MapView::zoomedAbout(double zoom, Vec2 about) const { return about - (about - offset()) * (zoom / this->zoom()); }

// ---- movements by the program

void MapView::halt() {
    if (moving_) stop(moving_);
    moving_ = 0;
    gliding_ = false;
}

void MapView::move(std::function<bool(double)> step) {
    halt();
    moving_ = eachFrame([this, step = std::move(step)](double seconds) {
        const int me = moving_;
        // The step may have started another movement, for example in a handler of `changed`. The
        // comparison keeps this one from stopping its successor.
        if (step(seconds) && moving_ == me) halt();
    });
}

void MapView::setOffset(Vec2 offset) {
    halt();
    put(offset, zoom());
}

void MapView::moveTo(Vec2 offset, double seconds, Ease ease) {
    if (seconds <= 0) return setOffset(offset);
    move([=, this, from = this->offset(), gone = 0.0](double step) mutable {
        gone = std::min(gone + step, seconds);
        const double way = gone / seconds;
        // The last step puts the exact target, whatever the easing would return at its end.
        put(gone < seconds ? from + (offset - from) * (ease ? ease(way) : way) : offset, zoom());
        return gone >= seconds;
    });
}

void MapView::setZoom(double zoom, Vec2 about) {
    halt();
    zoom = std::clamp(zoom, least_, most_);
    put(limited(zoomedAbout(zoom, about), zoom), zoom);
}

void MapView::zoomTo(double zoom, double seconds, Vec2 about) {
    if (seconds <= 0) return setZoom(zoom, about);
    move([=, this, from = this->zoom(), to = std::clamp(zoom, least_, most_), gone = 0.0](double step) mutable {
        gone = std::min(gone + step, seconds);
        const double next = std::lerp(from, to, gone / seconds);
        // The limits win over `about`: near the edge of the map that point may slide.
        put(limited(zoomedAbout(next, about), next), next);
        return gone >= seconds;
    });
}

// ---- movements by fingers

void MapView::turnWheel(Vec2 place, double clicks) {
    for (Node* node = director().hit(place); node; node = node->parent()) {
        auto* map = dynamic_cast<MapView*>(node);
        if (!map) continue;
        // The nearest map around the hit node ends the search even if it can't zoom, so an outer
        // map doesn't react in its place.
        if (map->scrollable_ && map->zoomable_)
            map->setZoom(map->zoom() * std::pow(wheelZoom, clicks), map->toNode(place));
        return;
    }
}

void MapView::setScrollable(bool scrollable) {
    scrollable_ = scrollable;
    if (scrollable) return;
    // Later events of these fingers find no entry, so they neither drag nor start a glide. A
    // movement that is already running goes on.
    fingers_.clear();
    dragging_ = false;
}

MapView::Finger* MapView::finger(int id) {
    const auto found = std::ranges::find(fingers_, id, &Finger::id);
    return found != fingers_.end() ? &*found : nullptr;
}

void MapView::fingerMoved(const Touch& touch) {
    Finger* moved = finger(touch.finger);
    if (!moved) return;
    // The place is updated even before the drag begins, so that the map then follows the latest
    // step only and doesn't jump by the whole way from the start.
    const Vec2 before = std::exchange(moved->place, toNode(touch.place));
    if (!dragging_ && (moved->place - moved->start).length() <= dragStart) return;
    if (!dragging_) halt();
    dragging_ = true;
    // Repeated on each step, since another finger may have come down after the drag began.
    director().cancelTouches(glass_);

    double zoom = this->zoom();
    Vec2 next = offset() + moved->place - before;
    if (fingers_.size() > 1) {  // the map follows the first two fingers
        // The comparison serves as an index: 1 when the first finger moved, otherwise 0. A third
        // finger is thus paired with the first.
        const Vec2 other = fingers_[moved == &fingers_[0]].place;
        const double was = (before - other).length(), is = (moved->place - other).length();
        // Fingers that go from 100 to 150 apart make the zoom 1.5 times as large. At a distance of
        // 1 or less the ratio isn't used, which also avoids a division by zero.
        if (was > 1 && zoomable_) zoom = std::clamp(zoom * is / was, least_, most_);
        // The map point that was midway between the two fingers stays midway between them.
        next = (moved->place + other) * 0.5 - ((before + other) * 0.5 - offset()) * (zoom / this->zoom());
    }
    samples_.push_back({director().time(), next});
    const Vec2 allowed = limited(next, zoom);
    put(allowed, zoom);
    if ((next - allowed).length() > 1) atLimit(next - allowed);
}

void MapView::fingerLeft(int id) {
    const auto gone = std::erase_if(fingers_, [id](const Finger& finger) { return finger.id == id; });
    // While another finger stays down the drag goes on, but the samples are dropped, so that the
    // glide takes its speed from the last finger alone.
    if (!gone || !fingers_.empty()) return samples_.clear();
    if (std::exchange(dragging_, false)) glide();
}

void MapView::glide() {
    const double now = director().time();
    const auto first = std::ranges::find_if(samples_, [&](const Sample& s) { return now - s.time <= lately; });
    // A finger that rested before it left has no recent sample, and the map stays where it is. The
    // second test avoids a division by almost zero.
    if (first == samples_.end() || now - first->time < 1e-6) return;
    move([this, speed = (samples_.back().offset - first->offset) * (1 / (now - first->time))](double seconds) mutable {
        const Vec2 wanted = offset() + speed * seconds;
        const Vec2 next = limited(wanted, zoom());
        // A changed coordinate means that the limit was reached. Only that direction stops, so the
        // map can glide on along its edge.
        if (std::abs(next.x - wanted.x) > rounding) speed.x = 0;
        if (std::abs(next.y - wanted.y) > rounding) speed.y = 0;
        speed = speed * std::exp(-friction * seconds);
        put(next, zoom());
        return speed.length() < slowestGlide;
    });
    // Must come after move(), whose halt() clears the flag.
    gliding_ = true;
}

}  // namespace stage
