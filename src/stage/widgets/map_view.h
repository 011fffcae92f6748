#pragma once
#include "stage/node.h"

namespace stage {

// A window on a map: a finger drags it about, two fingers or the mouse wheel zoom it. The offset is the place of the
// map's lower left corner in the view. Fingers can't leave the map; moves by the program may.
class MapView : public Node {
public:
    explicit MapView(Size view);

    Node& content() const { return *content_; }  // its size is that of the map
    void setContentSize(Size size) { content_->setSize(size); }
    void setZoomRange(double least, double most);

    Vec2 offset() const { return content_->position(); }
    double zoom() const { return content_->scaleX(); }
    Vec2 limited(Vec2 offset, double zoom) const;  // the nearest offset with which the map fills the view
    // Where the map isn't a rectangle: gives the nearest point of it that may be in the view's middle.
    void setLimit(std::function<Vec2(Vec2 middle)> limit) { limit_ = std::move(limit); }
    Vec2 middle() const {
        return (Vec2{width() / 2, height() / 2} - offset()) * (1 / zoom());
    }  // the map's point there

    // Each ends the movement that is going on.
    void setOffset(Vec2 offset);
    void moveTo(Vec2 offset, double seconds, Ease ease = nullptr);  // no ease: evenly
    void setZoom(double zoom, Vec2 about);  // within the range; `about` is the point of the view that stays
    void zoomTo(double zoom, double seconds, Vec2 about);
    void halt();

    void setScrollable(bool scrollable);                       // by fingers; those that drag it now let go
    void setZoomable(bool zoomable) { zoomable_ = zoomable; }  // by fingers and the wheel
    void setFullScreenTouch(bool on) { fullScreen_ = on; }     // fingers beside the view move it too
    // Whether fingers move it. From their first step on, nothing else on the stage takes them for a tap.
    bool dragging() const { return dragging_; }

    // The mouse's wheel turns there, upwards: the map on top there draws nearer to that place.
    static void turnWheel(Vec2 place, double clicks);

    host::Signal<Vec2> atLimit;  // a finger would go on beyond the limit, that far
    host::Signal<> changed;      // offset or zoom did, for whatever reason

protected:
    NodePtr copy() const override { return std::make_shared<MapView>(size()); }

private:
    struct Finger {
        int id;
        Vec2 start, place;  // in the view
    };
    struct Sample {
        double time;
        Vec2 offset;
    };

    void put(Vec2 offset, double zoom);
    Vec2 zoomedAbout(double zoom, Vec2 about) const;
    void move(std::function<bool(double seconds)> step);  // each frame, until it says that it has arrived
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
    std::vector<Sample> samples_;  // of the last moments of a drag
};

}  // namespace stage
