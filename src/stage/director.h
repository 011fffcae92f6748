#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "stage/node.h"

namespace stage {

// Runs the tree of nodes: one step for each frame, with touches and keys between the steps. It works without a window.
class Director {
public:
    // Replaces the running scene at once. The old scene gets exit and cleanup.
    void replaceScene(NodePtr scene);
    Node* scene() const { return scene_.get(); }

    // Runs one frame: timers and actions advance by `seconds`, then removed nodes are released. Does nothing when it is
    // called from within a callback that waits.
    void step(double seconds);
    void countNoTimeForNextStep() { skipNext_ = true; }  // call this after slow work, so that nothing jumps
    void pause() { paused_ = true; }
    void resume() { paused_ = false; }
    bool paused() const { return paused_; }
    double time() const { return time_; }  // seconds of all steps so far

    // Advances animations while a callback waits for an answer. No timer, call or handler of the game runs.
    void live(double seconds);
    bool onlyLiving() const { return onlyLiving_; }
    double waited() const { return waited_; }  // seconds that callbacks have waited since the last step

    void touchBegin(int finger, Vec2 place);
    void touchMove(int finger, Vec2 place);
    void touchEnd(int finger, Vec2 place);
    void touchCancel(int finger);
    // Cancels every touch in progress, except for the handlers of `but`. Call this when something covers the screen or
    // moves below a finger that is down.
    void cancelTouches(const Node* but = nullptr);
    // While the stage is deaf, touches and keys are dropped, so that the player can't act while the game waits for an
    // answer. Touches in progress are cancelled when the waiting callback has ended.
    void setDeaf(bool deaf);
    void backKey();
    // Whether the running code was started by the player's finger, and not by the game itself.
    bool touching() const { return acting_ > 0; }
    std::uint32_t acts() const { return acts_; }  // how often the player has lifted a finger so far
    // Returns the topmost node that would take a touch at that place, or nothing. Sends no touch.
    Node* hit(Vec2 place);

    // Draws the running scene.
    void draw(Canvas& canvas);
    // Draws the scene as it was at the last settle(): without nodes that came later, and with nodes that have left.
    // This hides a half-built window while a callback waits, and pictures that aren't loaded yet.
    void drawAsItStood(Canvas& canvas);
    // Sort key of a node in drawing order; empty when the node isn't drawn.
    std::vector<std::pair<int, std::uint32_t>> heightInPicture(const Node& node) const;
    bool watched() const { return unseen_ <= 1; }  // whether the scene is drawn after each step
    bool stood(const Node& node) const { return node.arrival_ <= stood_.arrivals; }
    // Takes the present scene as the one that drawAsItStood() shows. Each step ends with this, until a window calls it
    // itself after each complete picture.
    void settle();

private:
    friend class Node;
    friend class ActionRun;
    friend struct Painter;
    struct Finger;
    struct Inside;
    struct FromTop;
    struct Past;
    struct Gone {  // a removed node and its former place
        NodePtr node;
        const Node* parent;
        int z;
        std::uint32_t arrival;
    };

    void list(Node& node);
    void unlist(Node& node);
    void advance(Node& node, double seconds);
    void closeHoles();
    void letGo(bool keep);
    void stand();
    std::shared_ptr<Finger> fingerOf(int id) const;
    void cancelLostTouches();
    void tell(Finger& finger, std::function<void(const Touch&)> TouchHandler::*what, const Node* but = nullptr);

    NodePtr scene_;
    std::vector<Node*> busy_;  // nodes with actions or timers; null where one has left
    std::vector<Gone> gone_;   // released at the end of the step
    std::vector<std::shared_ptr<Finger>> fingers_;
    std::shared_ptr<Finger> lastTap_;  // a finger that was lifted where it had come down
    bool paused_ = false, skipNext_ = false, deaf_ = false, holes_ = false;
    int inside_ = 0;  // number of running callbacks, nested in each other
    int acting_ = 0;  // how many of them were started by a lifted finger
    std::uint32_t acts_ = 0;
    std::uint32_t frame_ = 0;
    double time_ = 0;

    double waited_ = 0;
    int unseen_ = 0;                           // steps since the scene was drawn
    bool onlyLiving_ = false, shown_ = false;  // shown_: a window calls settle()
    const Past* past_ = nullptr;               // set while drawAsItStood() runs
    std::uint32_t arrivals_ = 0;               // number of nodes that were given a parent
    std::vector<Gone> left_;                   // released nodes that drawAsItStood() still shows
    // The nodes that were visited while a picture was drawn, and whether each was visible.
    using Sights = std::vector<std::pair<const Node*, bool>>;
    Sights sights_;  // of the latest picture
    struct {
        std::weak_ptr<Node> scene;
        std::uint32_t arrivals = 0;
        Sights sights;
    } stood_;
};

Director& director();

// Draws a node and all its children onto a canvas. The node need not be on the stage.
void drawTree(Node& node, Canvas& canvas, const Transform& parent = {});

}  // namespace stage
