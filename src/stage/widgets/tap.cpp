/*
 * Turns the touches on a node into taps. Each onTap makes one Tap, shared by the four touch
 * callbacks, which follows one finger at a time and lets a DragWatch decide whether a list around
 * the node takes that finger. The callbacks refer to the node without owning it, so it must
 * outlive them.
 */
#include "stage/widgets/tap.h"

#include "stage/director.h"
#include "stage/widgets/scroll_view.h"

namespace stage {
namespace {

class Tap {
public:
    Tap(Node& node, TapHandler handler) : node_(node), handler_(std::move(handler)) {}

    Answer begin(const Touch& touch) {
        if (!node_.contains(touch.place)) return Answer::refuse;
        // A second finger is kept from the nodes below but changes nothing here.
        if (finger_) return Answer::swallow;
        finger_ = touch.finger;
        drag_.begin(node_, touch);
        press(true);
        return Answer::claim;
    }

    void move(const Touch& touch) {
        if (!finger_) return;
        // The drag comes first in the condition: behind contains it would be skipped whenever the
        // finger leaves the node.
        press(drag_.move(touch) && node_.contains(touch.place));
    }

    void end(const Touch& touch) {
        if (!finger_) return;
        const bool tapped = !drag_.taken() && node_.contains(touch.place);
        // The control is let go before its tap is reported. The handlers called on the way may
        // remove the node, hence the test of running.
        finish(touch, tapped);
        // This copies the function, because the call may remove the handler.
        if (tapped && node_.running() && handler_.tap) std::function(handler_.tap)(touch);
    }

    void cancel(const Touch& touch) {
        if (finger_) finish(touch, false);
    }

private:
    void finish(const Touch& touch, bool tapped) {
        finger_.reset();
        press(false);
        drag_.end(touch, tapped);
    }

    void press(bool pressed) {
        // Reports changes only, so moves within the node don't repeat the call.
        if (pressed == pressed_) return;
        pressed_ = pressed;
        if (handler_.press) handler_.press(pressed);
    }

    Node& node_;
    TapHandler handler_;
    DragWatch drag_;
    std::optional<int> finger_;
    bool pressed_ = false;
};

}  // namespace

int onTap(Node& node, TapHandler handler) {
    auto tap = std::make_shared<Tap>(node, std::move(handler));
    return node.onTouch({
        .begin = [tap](const Touch& touch) { return tap->begin(touch); },
        .move = [tap](const Touch& touch) { tap->move(touch); },
        .end = [tap](const Touch& touch) { tap->end(touch); },
        .cancel = [tap](const Touch& touch) { tap->cancel(touch); },
    });
}

int onTap(Node& node, std::function<void(Node&)> callback) {
    return onTap(node, TapHandler{.tap = [&node, callback = std::move(callback)](const Touch&) { callback(node); }});
}

void tapByBackKey(Node& closer) {
    // Sends an ordinary touch through the director, so the closer reacts as it does under a
    // finger.
    closer.onBackKey([&closer] {
        constexpr int finger = -1;
        // The window covers the middle of the mask around it.
        for (const Vec2 place : {Vec2{closer.width() / 2, closer.height() / 2}, Vec2{1, 1}}) {
            const Vec2 grip = closer.toWorld(place);
            // A point counts only if the closer itself is hit there. When its middle is covered,
            // the point near its lower left corner is tried.
            if (director().hit(grip) != &closer) continue;
            director().touchBegin(finger, grip);
            director().touchEnd(finger, grip);
            break;
        }
        return true;  // if a closer is covered, the closers below it are covered, too
    });
}

}  // namespace stage
