/*
 * Moves a content node inside a clipped view by finger, by wheel and on its own. DragWatch gathers
 * the scroll views around a touched control, holds them still, and hands the finger to the first
 * one that wants its direction; when the finger lifts, that view glides on. A single frame
 * callback, glide, serves timed scrolling, running out and springing back. Every change of place
 * goes through moveContent, which raises the signals, while limited gives the nearest place within
 * the edges.
 */
#include "stage/widgets/scroll_view.h"

#include "stage/canvas.h"
#include "stage/director.h"
#include "stage/widgets/dragging.h"

namespace stage {
namespace {
constexpr double beyondEdge = 0.5;   // fraction of the finger's way by which the content moves beyond its edge
constexpr double wheelStep = 90;     // points for a click of the wheel
constexpr double wheelGives = 0.25;  // fraction of a step by which the content moves beyond an end
}  // namespace

ScrollView::ScrollView() {
    auto watch = std::make_shared<DragWatch>();
    onTouch({
        .begin =
            [this, watch](const Touch& touch) {
                if (!contains(touch.place)) return Answer::refuse;
                // The watch starts its search at this view itself, so a touch on bare content can
                // drag it too.
                watch->begin(*this, touch);
                return Answer::claim;
            },
        .move = [watch](const Touch& touch) { watch->move(touch); },
        .end = [watch](const Touch& touch) { watch->end(touch, !watch->taken()); },
        .cancel = [watch](const Touch& touch) { watch->end(touch, false); },
    });
}

Node& ScrollView::content() const {
    // The content is found by its name each time; under another name it would be missed and a
    // second one made.
    if (Node* content = child("content")) return *content;
    Node* content = const_cast<ScrollView*>(this)->make<Node>();
    content->setName("content");
    content->setSize(size());
    return *content;
}

void ScrollView::setContentSize(Size size) {
    Node& content = this->content();
    // The distance from the top is kept, not the position. In a view 100 high, a content of 300 at
    // -150 is 50 below its top place of -200; grown to 400 it goes to -250, and its upper edge
    // stays at 150.
    const double above = topPlace().y - place().y;
    content.setSize({std::max(size.width, width()), std::max(size.height, height())});
    const Vec2 held{place().x, topPlace().y - above};
    // During a drag the content may be beyond its edge, and limiting it would make it jump under
    // the finger.
    moveContent(dragging_ ? held : limited(held));
}

void ScrollView::setSize(Size size) {
    // Measured before the size changes, because topPlace depends on the height of the view.
    const double above = topPlace().y - place().y;
    Node::setSize(size);
    Node& content = this->content();
    content.setSize({std::max(content.width(), width()), std::max(content.height(), height())});
    moveContent(limited({place().x, topPlace().y - above}));
}

void ScrollView::fitContent() {
    Node& content = this->content();
    double left = 0, top = 0, right = 0, bottom = 0;
    bool first = true;
    for (const NodePtr& child : content.children()) {
        const Transform toContent = child->transform();
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{child->width(), child->height()}}) {
            const Vec2 at = toContent(corner);
            // The first corner sets the bounds, so that children far from the origin don't stretch
            // them to 0.
            left = first ? at.x : std::min(left, at.x), right = first ? at.x : std::max(right, at.x);
            bottom = first ? at.y : std::min(bottom, at.y), top = first ? at.y : std::max(top, at.y);
            first = false;
        }
    }
    setContentSize({right - left, top - bottom});
    // Uses the height after setContentSize, which may be more than the children need. Children
    // from -50 to 30 in a view 200 high move up by 170 and end at its top.
    const Vec2 shift{-left, content.height() - top};
    for (const NodePtr& child : content.children()) child->setPosition(child->position() + shift);
    setPlace(topPlace());
}

Vec2 ScrollView::topPlace() const { return {0, height() - content().height()}; }

Vec2 ScrollView::limited(Vec2 place) const {
    const Node& content = this->content();
    // A view 100 high with a content of 300 allows y from -200 to 0. setSize and setContentSize
    // keep the content at least as large as the view, so the lower bound is not above the upper
    // one, as std::clamp demands.
    return {std::clamp(place.x, width() - content.width(), 0.0), std::clamp(place.y, height() - content.height(), 0.0)};
}

void ScrollView::setPlace(Vec2 place) {
    stopGliding();
    moveContent(limited(place));
}

void ScrollView::scrollTo(Vec2 place, double seconds) {
    // Must come before the goal is set, since it clears the goal.
    stopGliding();
    // glide divides by the time, so a time of 0 must not get there.
    if (seconds <= 0) return setPlace(place);
    goal_ = limited(place);
    goalTime_ = seconds;
    startGliding();
}

bool ScrollView::turnWheel(Vec2 place, double clicks) {
    for (Node* node = director().hit(place); node; node = node->parent()) {
        auto* view = dynamic_cast<ScrollView*>(node);
        if (!view || !view->look_.scrollable || view->dragging_) continue;
        const Vec2 way = view->look_.upAndDown ? Vec2{0, -wheelStep} : Vec2{wheelStep, 0};
        // Further clicks add to a goal not yet reached: from -200, two quick clicks upwards with a
        // vertical view aim at -380, as far as the edge allows.
        const Vec2 rest = view->limited(view->place()), goal = view->goal_.value_or(rest) + way * clicks;
        if (view->goal_ || view->limited(goal) != rest) {
            view->scrollTo(goal, 0.15);
        } else {  // at its end the content moves a little further and springs back, as under a finger
            view->stopGliding();
            view->moveContent(rest + way * std::copysign(wheelGives, clicks));
            view->startGliding();
        }
        // A view at its end still uses up the wheel, so the views around it stay where they are.
        return true;
    }
    return false;
}

void ScrollView::setDirections(bool across, bool upAndDown) {
    look_.across = across;
    look_.upAndDown = upAndDown;
}

void ScrollView::moveContent(Vec2 place) {
    Node& content = this->content();
    // A content that stays in place raises no signal.
    if (content.position() == place) return;
    content.setPosition(place);
    contentMoved();
    scrolled(ScrollEvent::moved);
}

// The clip lasts until drawAfter takes it away, so the two must stay a pair.
void ScrollView::draw(Canvas& canvas) { canvas.clip({0, 0, width(), height()}); }
void ScrollView::drawAfter(Canvas& canvas) { canvas.unclip(); }

NodePtr ScrollView::copy() const {
    auto view = std::make_shared<ScrollView>();
    copyLook(*view);
    return view;
}

// ---- under the finger

void ScrollView::hold() {
    // A finger set down catches a moving content. Samples of an earlier drag would spoil the speed
    // of the next one.
    stopGliding();
    samples_.clear();
}

bool ScrollView::wants(const Touch& touch) const {
    if (!look_.scrollable || dragging_) return false;
    const Vec2 way = toNode(touch.place) - toNode(touch.start);
    // A view with one direction takes only fingers that move mostly that way, so a row inside a
    // list leaves upward drags to the list. A tie counts as upward.
    const bool mostlyUp = std::abs(way.y) >= std::abs(way.x);
    if (look_.across && look_.upAndDown) return way.length() > dragStart;
    return mostlyUp == look_.upAndDown && std::abs(mostlyUp ? way.y : way.x) > dragStart;
}

void ScrollView::drag(const Touch& touch) {
    dragging_ = true;
    Vec2 way = toNode(touch.place) - toNode(touch.before);
    if (!look_.across) way.x = 0;
    if (!look_.upAndDown) way.y = 0;
    // Measured in the view, because the content moves along with the finger.
    samples_.push_back({director().time(), toNode(touch.place)});
    const Vec2 past = place() - limited(place());
    // The same sign means further out: 20 beyond the edge, a way of 10 moves the content by 5,
    // while a way of -10 counts in full.
    if (past.x * way.x > 0) way.x *= beyondEdge;
    if (past.y * way.y > 0) way.y *= beyondEdge;
    moveContent(place() + way);
    scrolled(ScrollEvent::drag);
}

Vec2 ScrollView::fingerSpeed() const {
    if (samples_.empty()) return {};
    constexpr double lately = 0.1;
    const double now = director().time();
    const auto first = std::ranges::find_if(samples_, [&](const Sample& s) { return now - s.time <= lately; });
    if (first == samples_.end() || now - first->time < 1e-6) return {};
    // Divided by the time until now, so a finger that rests before it lifts gives less speed.
    // Samples at 0.95 s and 0.98 s that are 30 apart give 600 points per second at 1.0 s.
    const Vec2 way = samples_.back().place - first->place;
    return {look_.across ? way.x / (now - first->time) : 0, look_.upAndDown ? way.y / (now - first->time) : 0};
}

void ScrollView::letGo() {
    if (!dragging_) return;
    dragging_ = false;
    // Beyond an edge the finger's speed is dropped and the content springs back at once.
    speed_ = limited(place()) == place() ? fingerSpeed() : Vec2{};
    startGliding();
}

// ---- on its own

void ScrollView::startGliding() {
    if (!gliding_) gliding_ = eachFrame([this](double seconds) { glide(seconds); });
}

void ScrollView::stopGliding() {
    if (gliding_) stop(gliding_);
    // 0 means that no frame callback is running.
    gliding_ = 0;
    speed_ = {};
    goal_.reset();
}

void ScrollView::glide(double seconds) {
    if (goal_) {
        // The distance shrinks with the square of the time left: halfway through, a quarter of it
        // remains, and at the end none.
        const double left = std::max(0.0, goalTime_ - seconds) / goalTime_;
        const Vec2 goal = *goal_;
        goalTime_ -= seconds;
        const Vec2 next = goal + (place() - goal) * (left * left);
        // Stopped before the content moves, so that a handler of scrolled may start another scroll
        // without losing it.
        if (left <= 0) stopGliding();
        return moveContent(next);
    }

    const Vec2 past = place() - limited(place());
    const bool outside = past.length() > 0;
    if (speed_.length() > slowestGlide) {
        const Vec2 next = place() + speed_ * seconds;
        // Inside, about 5% of the speed is left after a second; beyond an edge, after a tenth of
        // one.
        speed_ = speed_ * std::exp((outside ? -30 : -3) * seconds);
        return moveContent(next);
    }
    speed_ = {};
    if (!outside) return stopGliding();
    // The exponential makes the spring independent of the frame rate; 0.05 s takes away about half
    // of the distance.
    if (past.length() > 0.5) return moveContent(place() - past * (1 - std::exp(-14 * seconds)));
    stopGliding();
    moveContent(limited(place()));
    // past still holds the distance from before the last step. Negative means that the upper edge
    // had been pulled below that of the view.
    if (past.y != 0) scrolled(past.y < 0 ? ScrollEvent::bounceTop : ScrollEvent::bounceBottom);
}

// ---- fingers on controls inside

void DragWatch::begin(Node& control, const Touch&) {
    taken_ = false;
    around_.clear();
    for (Node* node = &control; node; node = node->parent()) {
        auto* view = dynamic_cast<ScrollView*>(node);
        if (!view) continue;
        view->hold();
        // Held weakly, because a view may go away while the finger is down.
        around_.push_back(std::static_pointer_cast<ScrollView>(view->shared_from_this()));
    }
}

bool DragWatch::move(const Touch& touch) {
    if (!taken_) {
        // The order of around_ makes the innermost willing view win.
        auto taker = std::ranges::find_if(around_, [&](const auto& view) {
            const auto alive = view.lock();
            return alive && alive->running() && alive->wants(touch);
        });
        if (taker == around_.end()) return true;
        taken_ = true;
        around_ = {*taker};
    }
    if (const auto view = around_.front().lock()) view->drag(touch);
    return false;
}

void DragWatch::end(const Touch& touch, bool tapped) {
    // Emptied first, so that handlers called below find the watch ready for a new touch.
    const auto around = std::exchange(around_, {});
    for (const auto& view : around) {
        const auto alive = view.lock();
        if (!alive || !alive->running()) continue;
        if (tapped)
            alive->tapped(alive->content().toNode(touch.place));
        else if (taken_)
            alive->letGo();
        if (!taken_) alive->startGliding();  // it may have been caught during a bounce
    }
}

}  // namespace stage
