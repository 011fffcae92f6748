#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "stage/node.h"

namespace stage {

// Leads the tree through time: one step a frame, touches and keys between the steps. It needs neither window nor
// screen.
class Director {
public:
    // Puts a scene on the stage. The one before leaves with exit and cleanup; both happen at once.
    void replaceScene(NodePtr scene);
    Node* scene() const { return scene_.get(); }

    // One frame: timers and actions by `seconds`, then whatever was removed is let go. Called from within a callback
    // (one that waits for something) it does nothing.
    void step(double seconds);
    void countNoTimeForNextStep() { skipNext_ = true; }  // after slow work, so that nothing jumps
    void pause() { paused_ = true; }
    void resume() { paused_ = false; }
    bool paused() const { return paused_; }
    double time() const { return time_; }  // all steps so far

    // While a callback waits for something: moves on what is only to be seen. No timer, call or handler of the game
    // runs.
    void live(double seconds);
    bool onlyLiving() const { return onlyLiving_; }
    double waited() const { return waited_; }  // by all callbacks since the last step

    void touchBegin(int finger, Vec2 place);
    void touchMove(int finger, Vec2 place);
    void touchEnd(int finger, Vec2 place);
    void touchCancel(int finger);
    // Every touch in progress ends as a cancel now, also for those who would hear of its end only after the caller; the
    // handlers of `but` go on. For what covers the screen or moves below a finger that is down.
    void cancelTouches(const Node* but = nullptr);
    // While set, touches and keys are dropped: nobody may act while an answer is awaited. Touches in progress hear a
    // cancel once the callback that waits has ended.
    void setDeaf(bool deaf);
    void backKey();
    // Whether what runs just now is the answer to a finger of the player's, and not the game's own doing.
    bool touching() const { return acting_ > 0; }
    std::uint32_t acts() const { return acts_; }  // how often the player has lifted a finger so far
    // The topmost node under that place which would take a touch there, or nothing. Doesn't touch it.
    Node* hit(Vec2 place);

    // Draws the running scene.
    void draw(Canvas& canvas);
    // Draws it as it stood before: without what has come since, and with what has left. So nobody sees what a callback
    // that waits has half built, or what can't be drawn yet.
    void drawAsItStood(Canvas& canvas);
    // Where a node lies in the picture that is just being drawn: whoever is drawn later has the greater one, and nodes
    // that aren't in it have none.
    std::vector<std::pair<int, std::uint32_t>> heightInPicture(const Node& node) const;
    bool watched() const { return unseen_ <= 1; }  // somebody draws the scene after each step
    bool stood(const Node& node) const { return node.arrival_ <= stood_.arrivals; }
    // The scene as it is now is what stood from here on. Each step ends with this, until somebody who shows pictures
    // calls it after each whole one.
    void settle();

private:
    friend class Node;
    friend class ActionRun;
    friend struct Painter;
    struct Finger;
    struct Inside;
    struct FromTop;
    struct Past;
    struct Gone {  // a node that was taken out, and where it stood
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
    std::vector<Node*> busy_;  // those on the stage with actions or timers; a hole where one has left
    std::vector<Gone> gone_;   // let go at the end of the step
    std::vector<std::shared_ptr<Finger>> fingers_;
    bool paused_ = false, skipNext_ = false, deaf_ = false, holes_ = false;
    int inside_ = 0;  // callbacks that are going on, each within the one before
    int acting_ = 0;  // those among them that a lifted finger began
    std::uint32_t acts_ = 0;
    std::uint32_t frame_ = 0;
    double time_ = 0;

    double waited_ = 0;
    int unseen_ = 0;                           // steps since the scene was drawn
    bool onlyLiving_ = false, shown_ = false;  // shown: by somebody who calls settle()
    const Past* past_ = nullptr;               // while the scene as it stood is drawn
    std::uint32_t arrivals_ = 0;               // nodes that were given a parent
    std::vector<Gone> left_;                   // let go, but still a part of what stood
    // The nodes that a picture came by, and whether each was to be seen.
    using Sights = std::vector<std::pair<const Node*, bool>>;
    Sights sights_;  // of the latest picture
    struct {
        std::weak_ptr<Node> scene;
        std::uint32_t arrivals = 0;
        Sights sights;
    } stood_;
};

Director& director();

// Draws a node and all below it, with its own position, onto a canvas; it need not be on the stage.
void drawTree(Node& node, Canvas& canvas, const Transform& parent = {});

}  // namespace stage
