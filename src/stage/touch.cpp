#include "stage/touch.h"

#include "stage/director.h"
#include "stage/inside.h"
#include "stage/running.h"
#include "stage/stillFingers.h"

namespace stage {

// A finger that is down, and the handlers that follow it.
struct Director::Finger {
    struct Follower {
        ListenerPtr listener;
        bool done = false;  // has got the end
    };
    Touch touch;
    std::vector<Follower> followers;
    bool lost = false;  // the touch was cancelled, also for the handler that is being asked: its end becomes a cancel
    std::weak_ptr<Node> control{};  // the topmost node below the finger as it came down
    bool closes = false;            // whether that node is a close button
    double handled = 0;             // when it was lifted and the handlers had ended, by Director::time()

    static bool isNear(Vec2 a, Vec2 b) { return (a - b).length() <= 30; }

    // Whether this finger may give the second tap of a double tap, and hits another control than the first one.
    bool strays(const Finger& last, double now) const {
        constexpr double doubleTap = 0.35;
        return now - last.handled < doubleTap - hair && isNear(touch.start, last.touch.start) &&
               control.lock() != last.control.lock();
    }
};

// Walks the tree from the topmost node down, without invisible nodes and, when a place is given, without nodes that are
// clipped away there.
struct Director::FromTop {
    template <class Visit>
    static void walk(Node& node, const Vec2* place, const Visit& visit) {
        if (!node.visible_ || (place && node.clips() && !node.holds(*place))) return;
        const auto& children = node.children();
        for (std::size_t i = children.size(); i-- > 0;) walk(*children[i], place, visit);
        visit(node);
    }

    static std::vector<ListenerPtr> listeners(Node* scene, Vec2 place) {
        std::vector<ListenerPtr> found;
        if (!scene) return found;
        walk(*scene, &place, [&](Node& node) {
            if (node.work_ && node.touchable_)
                found.insert(found.end(), node.work_->touches.begin(), node.work_->touches.end());
        });
        return found;
    }
};

std::shared_ptr<Director::Finger> Director::fingerOf(int id) const {
    const auto found = std::ranges::find(fingers_, id, [](auto& finger) { return finger->touch.finger; });
    return found != fingers_.end() ? *found : nullptr;
}

// All handlers that follow the finger, except those of one node.
void Director::tell(Finger& finger, std::function<void(const Touch&)> TouchHandler::*what, const Node* but) {
    const bool last = what != &TouchHandler::move;
    const Touch touch = finger.touch;
    for (std::size_t i = 0; i < finger.followers.size(); ++i) {
        const ListenerPtr listener = finger.followers[i].listener;
        const Node* node = listener->node;
        if (finger.followers[i].done || !node || node == but) continue;
        if (last) finger.followers[i].done = true;
        // A detached node can't be reached any more, but must not go on waiting.
        if (!last && (!node->running() || finger.lost)) continue;
        const bool counts = node->running() && !finger.lost;
        const auto& handler = listener->handler.*(counts ? what : &TouchHandler::cancel);
        if (handler) host::guarded("touch", [&] { handler(touch); });
    }
}

void Director::touchBegin(int id, Vec2 place) {
    if (deaf_) return;
    touchCancel(id);  // the end of this finger's former touch was lost
    const Inside inside(*this);
    const auto finger = std::make_shared<Finger>(Finger{{id, place, place, place}});
    if (Node* control = hit(place)) {
        finger->control = control->weak_from_this();
        finger->closes = control->work_->backKey != nullptr;
    }
    // A tap may open or close a window, or move the rows of a list. The second tap of a double tap would then hit what
    // has just come under the finger, so it doesn't count. Only close buttons may follow each other: a few quick taps
    // close windows that lie on each other.
    if (lastTap_ && finger->strays(*lastTap_, time_) && !(finger->closes && lastTap_->closes) &&
        hit(lastTap_->touch.start) != lastTap_->control.lock().get())
        return;
    fingers_.push_back(finger);

    const Touch touch = finger->touch;
    const Node* claimed = nullptr;
    for (const auto& listener : FromTop::listeners(scene_.get(), place)) {
        const Node* node = listener->node;
        if (!node || !node->running()) continue;
        if (claimed && claimed != node) return;

        Answer answer = Answer::refuse;
        host::guarded("touch", [&] {
            const auto& begin = listener->handler.begin;
            answer = begin ? begin(touch) : node->contains(place) ? Answer::claim : Answer::refuse;
        });
        if (answer == Answer::swallow) return;
        if (answer != Answer::refuse) finger->followers.push_back({listener});
        if (finger->lost) {
            std::erase(fingers_, finger);
            return tell(*finger, &TouchHandler::cancel);
        }
        if (answer == Answer::claim) claimed = node;
    }
}

void Director::touchMove(int id, Vec2 place) {
    const auto finger = fingerOf(id);
    if (!finger || deaf_ || finger->lost || StillFingers::any()) return;
    const Inside inside(*this);
    finger->touch.before = std::exchange(finger->touch.place, place);
    tell(*finger, &TouchHandler::move);
}

void Director::touchEnd(int id, Vec2 place) {
    const auto finger = fingerOf(id);
    if (!finger || deaf_) return;
    const Inside inside(*this);
    finger->touch.before = std::exchange(finger->touch.place, place);
    const bool tapped = !finger->lost && Finger::isNear(finger->touch.start, place);
    ++acts_;
    ++acting_;
    // The finger stays listed, because a handler may turn the remaining ends into cancels.
    tell(*finger, &TouchHandler::end);
    --acting_;
    std::erase(fingers_, finger);
    finger->followers.clear();
    finger->handled = time_;  // later than it was lifted if a handler has waited for an answer
    if (tapped) lastTap_ = finger;
}

void Director::touchCancel(int id) {
    const auto finger = fingerOf(id);
    if (!finger) return;
    const Inside inside(*this);
    finger->lost = true;
    std::erase(fingers_, finger);
    tell(*finger, &TouchHandler::cancel);
}

void Director::cancelTouches(const Node* but) {
    const Inside inside(*this);
    const auto walk = fingers_;
    for (auto& finger : walk) tell(*finger, &TouchHandler::cancel, but);
}

void Director::setDeaf(bool deaf) {
    deaf_ = deaf;
    if (deaf)
        for (const auto& finger : fingers_) finger->lost = true;
}

void Director::cancelLostTouches() {
    const auto walk = fingers_;
    for (const auto& finger : walk)
        if (finger->lost) touchCancel(finger->touch.finger);
}

Node* Director::hit(Vec2 place) {
    for (const auto& listener : FromTop::listeners(scene_.get(), place))
        if (!listener->handler.watches && listener->node->contains(place)) return listener->node;
    return nullptr;
}

void Director::backKey() {
    if (deaf_ || !scene_) return;
    const Inside inside(*this);
    std::vector<Node*> asked;
    FromTop::walk(*scene_, nullptr, [&](Node& node) {
        if (node.work_ && node.work_->backKey) asked.push_back(&node);
    });
    for (const Node* node : asked) {
        if (!node->running_) continue;
        const auto handler = node->work_->backKey;
        bool taken = false;
        lastTap_ = nullptr;  // the key may tap a close button, and follows no finger
        host::guarded("back key", [&] { taken = handler && handler(); });
        lastTap_ = nullptr;
        if (taken) return;
    }
}

}  // namespace stage
