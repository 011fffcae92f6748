#pragma once
#include "stage/node.h"

// A plane that leans back from the viewer, like the ground of a map, and things that stand upright on it.
namespace stage {

// Everything below this node lies on a plane that is turned about the horizontal line through its middle. Things on
// that line keep their size; things above it are further away.
class TiltedPlane : public Node {
public:
    explicit TiltedPlane(double degrees);  // 0 gives a plain node

    Transform transform() const override;

protected:
    NodePtr copy() const override { return std::make_shared<TiltedPlane>(degrees_); }

private:
    friend class Standing;
    double degrees_;
    double height_;  // how much of a height remains in the middle
    double away_;    // how much further away a point gets for each point upwards, as a fraction of the eye's distance
};

// A node that stands upright at its position below a tilted plane, so that its children face the viewer. The nodes
// between the two may be moved and zoomed, but not turned.
class Standing : public Node {
public:
    Transform transform() const override;

protected:
    NodePtr copy() const override { return std::make_shared<Standing>(); }
};

}  // namespace stage
