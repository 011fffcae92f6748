#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/geometry.h"

// What a node does over time, such as moving or fading. An Action is only a description: it can be stored, reused and
// run on any number of nodes. Each run has its own state.
//     toast->run(sequence({scaleTo(0.13, 1, 1), delay(2.5), removeSelf()}));
namespace stage {

class Node;

// One run of an action on one node.
class ActionRun {
public:
    virtual ~ActionRun() = default;
    // Advances by `seconds`. When the run ends, returns the seconds that it didn't need (0 or more), otherwise a
    // negative number.
    virtual double step(Node& node, double seconds) = 0;

protected:
    // Whether this run was stopped, or its node left the stage, during the present step. Then nothing more may happen.
    static bool halted(const Node& node);
};

class ActionKind {
public:
    virtual ~ActionKind() = default;
    // The run may point to this action, because it never outlives it.
    virtual std::unique_ptr<ActionRun> begin() const = 0;
    // Returns the same action with an easing, or nothing where easing makes no sense.
    virtual std::shared_ptr<const ActionKind> bent(double (*)(double)) const { return nullptr; }
};

using Action = std::shared_ptr<const ActionKind>;

Action moveTo(double seconds, Vec2 place);
Action moveBy(double seconds, Vec2 way);  // several at the same time add up
Action scaleTo(double seconds, double x, double y);
inline Action scaleTo(double seconds, double both) { return scaleTo(seconds, both, both); }
Action rotateTo(double seconds, double degrees);  // takes the shorter way round
Action rotateBy(double seconds, double degrees);
Action fadeTo(double seconds, int opacity);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action tintTo(double seconds, Color color);
Action delay(double seconds);
Action call(std::function<void()> work);
Action callWith(std::function<void(Node&)> work);
Action show();
Action hide();
Action place(Vec2 place);
Action removeSelf();

Action sequence(std::vector<Action> steps);
Action together(std::vector<Action> parts);
Action repeat(Action action, int times);
Action forEver(Action action);  // an action that takes no time runs once in each frame

// Applies an easing to an action that has a length of its own. In `together` it applies to each part.
using Ease = double (*)(double);
Action eased(Action action, Ease ease);
double backIn(double t);
double backOut(double t);
double backInOut(double t);
double bounceIn(double t);
double bounceOut(double t);
double elasticIn(double t);
double elasticOut(double t);
double exponentialIn(double t);
double exponentialOut(double t);
double exponentialInOut(double t);
double sineIn(double t);
double sineOut(double t);
double sineInOut(double t);

}  // namespace stage
