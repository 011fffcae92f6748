#pragma once
#include <functional>
#include <vector>

#include "stage/node.h"

namespace stage {

// Leads the tree through time: one step a frame, touches and keys between the steps. It needs neither window nor screen.
class Director {
public:
    // Puts a scene on the stage. The one before leaves with exit and cleanup; both happen at once.
    void replaceScene(NodePtr scene);
    Node* scene() const { return scene_.get(); }

    // One frame: timers and actions by `seconds`, then whatever was removed is let go.
    void step(double seconds);
    void countNoTimeForNextStep() { skipNext_ = true; }  // after slow work, so that nothing jumps
    void pause() { paused_ = true; }
    void resume() { paused_ = false; }
    bool paused() const { return paused_; }
    double time() const { return time_; }  // all steps so far

    void touchBegin(int finger, Vec2 place);
    void touchMove(int finger, Vec2 place);
    void touchEnd(int finger, Vec2 place);
    void touchCancel(int finger);
    // Every touch in progress ends as a cancel: for what covers the screen while a finger is down.
    void cancelTouches();
    // While set, new touches and keys are dropped: nobody may act while an answer is awaited.
    void setDeaf(bool deaf);
    void backKey();
    // The topmost node under that place which would take a touch there, or nothing. Doesn't touch it.
    Node* hit(Vec2 place);

    // Draws the running scene.
    void draw(Canvas& canvas);

private:
    friend class Node;
    struct Finger;
    NodePtr scene_;
    std::vector<NodePtr> gone_;  // let go at the end of the step
    bool paused_ = false, skipNext_ = false, deaf_ = false;
    double time_ = 0;
};

Director& director();

// Draws a node and all below it, with its own position, onto a canvas.
void drawTree(Node& node, Canvas& canvas, const Transform& parent = {});

}  // namespace stage
