#pragma once
#include "stage/node.h"

namespace stage {

enum class ScrollEvent {
    drag,          // the finger moved the content
    moved,         // the content moved, for whatever reason
    bounceTop,     // let go past its top, the content has sprung back to it
    bounceBottom,  // the same at the bottom
};

// A window on a larger content, which a finger drags about. The content's position is that of its lower left corner in
// the view: y is 0 when its bottom is at the view's bottom, and view height - content height when its top is at the
// top.
class ScrollView : public Node {
public:
    ScrollView();
    explicit ScrollView(Size size) : ScrollView() { setSize(size); }

    Node& content() const;
    void setContentSize(Size size);  // never less than the view; the top stays where it was
    void setSize(Size size) override;
    // Makes the content as large as what is in it.
    void fitContent();

    Vec2 place() const { return content().position(); }
    void setPlace(Vec2 place);  // at once, not beyond the edges
    void scrollTo(Vec2 place, double seconds = 0.3);
    Vec2 topPlace() const;  // where the content stands when its upper left corner is seen
    Vec2 bottomPlace() const { return {0, 0}; }

    void setDirections(bool across, bool upAndDown);
    void setScrollable(bool scrollable) { look_.scrollable = scrollable; }
    bool dragging() const { return dragging_; }

    // The mouse's wheel turns there, upwards: the innermost view on top there rolls towards its begin. False where
    // there is none.
    static bool turnWheel(Vec2 place, double clicks);

    host::Signal<ScrollEvent> scrolled;

protected:
    void draw(Canvas& canvas) override;
    void drawAfter(Canvas& canvas) override;
    bool clips() const override { return true; }
    NodePtr copy() const override;
    void copyLook(ScrollView& to) const { to.look_ = look_; }

    virtual void contentMoved() {}
    virtual void tapped(Vec2) {}  // somewhere on the content, and it was no drag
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

// Follows a finger that came down on a control. The innermost scroll view around it that moves the way the finger goes
// takes it as a drag; the control has then lost its tap.
class DragWatch {
public:
    void begin(Node& control, const Touch& touch);
    bool move(const Touch& touch);  // whether it may still be a tap
    void end(const Touch& touch, bool tapped);
    bool taken() const { return taken_; }

private:
    std::vector<std::weak_ptr<ScrollView>> around_;  // innermost first; only the one that drags once it does
    bool taken_ = false;
};

}  // namespace stage
