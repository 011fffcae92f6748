#pragma once
#include "stage/node.h"

namespace stage {

enum class ScrollEvent {
    drag,          // the finger moved the content
    moved,         // the content moved, for whatever reason
    bounceTop,     // pulled beyond its top and released, the content has sprung back
    bounceBottom,  // the same at the bottom
};

// A view of a larger content that a finger drags. The position of the content is that of its lower left corner in the
// view: y is 0 when the bottom of the content is at the bottom of the view, and view height - content height when the
// tops meet.
class ScrollView : public Node {
public:
    ScrollView();
    explicit ScrollView(Size size) : ScrollView() { setSize(size); }

    Node& content() const;
    void setContentSize(Size size);  // at least as large as the view; the top stays in place
    void setSize(Size size) override;
    // Makes the content as large as its children.
    void fitContent();

    Vec2 place() const { return content().position(); }
    void setPlace(Vec2 place);  // moves at once, and not beyond the edges
    void scrollTo(Vec2 place, double seconds = 0.3);
    Vec2 topPlace() const;  // position of the content when its upper left corner is visible
    Vec2 bottomPlace() const { return {0, 0}; }

    void setDirections(bool across, bool upAndDown);
    void setScrollable(bool scrollable) { look_.scrollable = scrollable; }
    bool dragging() const { return dragging_; }

    // Tells the innermost scroll view at that place that the mouse wheel was turned upwards there. It scrolls towards
    // its beginning. Returns false when there is no scroll view.
    static bool turnWheel(Vec2 place, double clicks);

    host::Signal<ScrollEvent> scrolled;

protected:
    void draw(Canvas& canvas) override;
    void drawAfter(Canvas& canvas) override;
    bool clips() const override { return true; }
    NodePtr copy() const override;
    void copyLook(ScrollView& to) const { to.look_ = look_; }

    virtual void contentMoved() {}
    virtual void tapped(Vec2) {}  // called for a touch on the content that was no drag
    void moveContent(Vec2 place);
    Vec2 limited(Vec2 place) const;

private:
    friend class DragWatch;
    struct Sample {
        double time;
        Vec2 place;
    };

    void hold();
    bool wants(const Touch& touch) const;
    void drag(const Touch& touch);
    void letGo();
    void glide(double seconds);
    void startGliding();
    void stopGliding();
    Vec2 fingerSpeed() const;

    struct Look {
        bool across = false, upAndDown = true, scrollable = true;
    } look_;
    bool dragging_ = false;
    int gliding_ = 0;
    Vec2 speed_;
    std::optional<Vec2> goal_;
    double goalTime_ = 0;
    std::vector<Sample> samples_;
};

// Follows a finger that came down on a control. When the finger moves in the direction of a scroll view around the
// control, the innermost such view takes it as a drag, and the control loses its tap.
class DragWatch {
public:
    void begin(Node& control, const Touch& touch);
    bool move(const Touch& touch);  // returns whether the touch may still be a tap
    void end(const Touch& touch, bool tapped);
    bool taken() const { return taken_; }

private:
    std::vector<std::weak_ptr<ScrollView>> around_;  // innermost first; during a drag only the view that is dragged
    bool taken_ = false;
};

}  // namespace stage
