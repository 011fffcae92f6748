#pragma once
#include "stage/node.h"

namespace stage {

// A view of a map. A finger drags the map, and two fingers or the mouse wheel zoom it. The offset is the position of
// the map's lower left corner in the view. Fingers can't move the view beyond the map's edge, but the program can.
class MapView : public Node {
public:
    explicit MapView(Size view);

    Node& content() const { return *content_; }  // has the size of the map
    void setContentSize(Size size) { content_->setSize(size); }
    void setZoomRange(double least, double most);

    Vec2 offset() const { return content_->position(); }
    double zoom() const { return content_->scaleX(); }
    Vec2 limited(Vec2 offset, double zoom) const;  // the nearest offset at which the map fills the view
    // For a map that isn't a rectangle: returns the nearest point of the map that may be in the middle of the view.
    void setLimit(std::function<Vec2(Vec2 middle)> limit) { limit_ = std::move(limit); }
    Vec2 middle() const {
        return (Vec2{width() / 2, height() / 2} - offset()) * (1 / zoom());
    }  // the point of the map at that place

    // Each of these ends a running movement.
    void setOffset(Vec2 offset);
    void moveTo(Vec2 offset, double seconds, Ease ease = nullptr);  // without an easing the speed is constant
    // Limited to the range; `about` is the point of the view that stays in place.
    void setZoom(double zoom, Vec2 about);
    void zoomTo(double zoom, double seconds, Vec2 about);
    void halt();

    void setScrollable(bool scrollable);                       // whether fingers move the map; a running drag ends
    void setZoomable(bool zoomable) { zoomable_ = zoomable; }  // whether fingers and the wheel zoom the map
    void setFullScreenTouch(bool on) { fullScreen_ = on; }     // whether fingers beside the view also move the map
    // Whether a finger moves the map now. From its first step on, no other node takes the finger for a tap.
    bool dragging() const { return dragging_; }

    // Tells the topmost map at that place that the mouse wheel was turned upwards there. The map zooms in on that
    // place.
    static void turnWheel(Vec2 place, double clicks);

    host::Signal<Vec2> atLimit;  // a finger tries to move this far beyond the limit
    host::Signal<> changed;      // offset or zoom have changed, for whatever reason

protected:
    NodePtr copy() const override { return std::make_shared<MapView>(size()); }

private:
    struct Finger {
        int id;
        Vec2 start, place;  // position in the view
    };
    struct Sample {
        double time;
        Vec2 offset;
    };

    void put(Vec2 offset, double zoom);
    Vec2 zoomedAbout(double zoom, Vec2 about) const;
    void move(std::function<bool(double seconds)> step);  // runs `step` in each frame until it returns true
    Finger* finger(int id);
    void fingerMoved(const Touch& touch);
    void fingerLeft(int id);
    void glide();

    Node *content_, *glass_;
    std::function<Vec2(Vec2)> limit_;
    double least_ = 1, most_ = 1;
    int moving_ = 0;
    bool scrollable_ = true, zoomable_ = true, fullScreen_ = false, dragging_ = false, gliding_ = false;
    std::vector<Finger> fingers_;
    std::vector<Sample> samples_;  // the last moments of a drag
};

}  // namespace stage
