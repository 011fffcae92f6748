#pragma once
#include "stage/node.h"

// A plane that leans back from the viewer, as the ground of a map does, and things that stand upright on it.
namespace stage {

// Everything below it lies on a plane turned about the horizontal line through its middle. What lies on that line keeps
// its size; further up all is further away.
class TiltedPlane : public Node {
public:
    explicit TiltedPlane(double degrees);  // 0: a plain node

    Transform transform() const override;

protected:
    NodePtr copy() const override { return std::make_shared<TiltedPlane>(degrees_); }

private:
    friend class Standing;
    double degrees_;
    double height_;  // what is left of a height in the middle
    double away_;    // how much further away a point is for each point upwards, as a part of the eye's distance
};

// Stands upright at its position, somewhere below a tilted plane: what it holds faces the viewer. Between the two there
// may be moved and zoomed nodes, but no turned ones.
class Standing : public Node {
public:
    Transform transform() const override;

protected:
    NodePtr copy() const override { return std::make_shared<Standing>(); }
};

}  // namespace stage
