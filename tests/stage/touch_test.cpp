/*
 * Sends touches and back keys to the director and checks who hears them and in what order. Squares
 * write to a common log: the bare name when asked at the begin, then the name with "> " for a
 * move, ". " for an end and "x " for a cancel. heard() returns the log and empties it, so each
 * expectation covers what has happened since the last one. The answer at the begin decides whether
 * a node hears the rest of the touch and whether nodes below it are asked.
 */
#include "stage/touch.h"

#include "tests/stage/on_stage.h"

namespace touch_test {

using namespace stage;

// Cuts its children off at its own box, for touches as well.
class Clip : public Node {
    bool clips() const override { return true; }
};

class Touches : public OnStage {
protected:
    // A square of 100 points that logs its touches.
    template <class Kind = Node>
    Node& square(Node& parent, const std::string& name, Vec2 place, Answer answer = Answer::claim) {
        Node& node = *parent.make<Kind>();
        node.setName(name);
        node.setSize({100, 100});
        node.setPosition(place);
        // The name is copied into the callbacks, because they are called long after square() has
        // returned.
        auto tell = [this, name](const char* what) { return [=, this](const Touch&) { story += name + what; }; };
        node.onTouch({[=, this, &node](const Touch& touch) {
                          // A node that isn't hit leaves no trace in the log.
                          if (!node.contains(touch.place)) return Answer::refuse;
                          story += name;
                          return answer;
                      },
                      tell("> "), tell(". "), tell("x ")});
        return node;
    }
};

TEST_F(Touches, AskTheTopmostFirst) {
    Node& low = square(scene(), "a", {0, 0});
    square(low, "b", {0, 0}, Answer::refuse);
    square(scene(), "c", {0, 0}, Answer::watch);
    square(scene(), "d", {0, 0}, Answer::watch).setVisible(false);
    square(scene(), "e", {0, 0}, Answer::watch).setTouchable(false);
    square(scene(), "f", {500, 0});

    // c is asked first and watches, then b, which lies on its parent a and refuses, then a, which
    // claims. The hidden d, the untouchable e and the distant f aren't asked. Moves go to c and a,
    // since b has refused.
    director().touchBegin(1, {50, 50});
    director().touchMove(1, {60, 60});
    EXPECT_EQ(heard(), "cbac> a> ");
    director().touchEnd(1, {900, 900});  // a touch also ends outside of the node
    director().touchMove(1, {60, 60});   // this finger is up
    EXPECT_EQ(heard(), "c. a. ");

    square(scene(), "s", {0, 0}, Answer::swallow);
    square(scene(), "w", {0, 0}, Answer::watch);
    // w only watches, so s is asked next. It swallows the touch: a is not asked, and s itself
    // hears no end.
    director().touchBegin(1, {50, 50});
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "wsw. ");  // a watcher that was asked before the touch was swallowed hears the end
}

TEST_F(Touches, RespectClips) {
    Node& list = square<Clip>(scene(), "list", {0, 0}, Answer::refuse);
    // The cell reaches from 50 to 150, but the list ends at 100. At 75 both are hit; at 125 the
    // cell is cut off.
    Node& cell = square(list, "cell", {50, 0});
    EXPECT_EQ(director().hit({75, 50}), &cell);
    EXPECT_EQ(director().hit({125, 50}), nullptr);
    EXPECT_FALSE(cell.contains({125, 50}));
    director().touchBegin(1, {125, 50});
    EXPECT_EQ(heard(), "");
}

TEST_F(Touches, FollowEachFinger) {
    square(scene(), "a", {0, 0});
    square(scene(), "b", {200, 0});
    director().touchBegin(1, {50, 50});
    director().touchBegin(2, {250, 50});
    director().touchMove(2, {251, 50});
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "abb> a. ");
    // A second begin of the same finger first cancels its old touch, here the one on b, and then
    // asks anew.
    director().touchBegin(2, {50, 50});  // the end of this finger's first touch was lost
    EXPECT_EQ(heard(), "bx a");
}

TEST_F(Touches, AskAllHandlersOfANodeBeforeAClaimCounts) {
    square(scene(), "below", {0, 0});
    Node& button = square(scene(), "button", {0, 0});
    int taps = 0;
    // This handler has no begin and so gives no answer. It hears the end all the same, because the
    // claim of the first handler holds for the node, and "below" is not asked.
    button.onTouch({.end = [&](const Touch&) { ++taps; }});
    director().touchBegin(1, {50, 50});
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "buttonbutton. ");
    EXPECT_EQ(taps, 1);
}

TEST_F(Touches, TurnEndsStillDueIntoCancels) {
    Node& scroll = square(scene(), "scroll", {0, 0});
    square(scene(), "menu", {0, 0}, Answer::watch);
    Node& top = square(scene(), "top", {0, 0}, Answer::watch);
    // The node passed to cancelTouches is the one that is spared. As top is told of the end first,
    // menu gets a cancel in place of its end, while scroll still gets the end.
    top.onTouch({[](auto&) { return Answer::watch; }, {}, [&](auto&) { director().cancelTouches(&scroll); }});
    director().touchBegin(1, {50, 50});
    heard();
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "top. menux scroll. ");
}

TEST_F(Touches, AreDroppedWhileDeaf) {
    square(scene(), "a", {0, 0});
    Node& asking = square(scene(), "b", {0, 0}, Answer::watch);
    director().touchBegin(1, {50, 50});
    heard();
    director().setDeaf(true);
    director().touchEnd(1, {50, 50});
    // This touch begins while the director is deaf, so nobody is asked and its end goes to nobody
    // either.
    director().touchBegin(2, {50, 50});
    director().setDeaf(false);
    director().touchMove(1, {50, 50});
    director().touchEnd(2, {50, 50});
    EXPECT_EQ(heard(), "") << "nobody is called while somebody waits";
    // The cancels for the first finger wait for the next step, even one of zero seconds.
    steps(1, 0);
    EXPECT_EQ(heard(), "bx ax ");

    // A handler that waits for an answer while it is asked. It hears the cancel, and the nodes below hear nothing.
    asking.onTouch({[&](auto&) {
                        // Going deaf drops the touch while it is being handed out, so the claim
                        // comes too late. Both handlers of b get a cancel at once, and a is not
                        // asked.
                        director().setDeaf(true);
                        director().setDeaf(false);
                        return Answer::claim;
                    },
                    {},
                    {},
                    [&](auto&) { story += "cancelled"; }});
    director().touchBegin(1, {50, 50});
    EXPECT_EQ(heard(), "bbx cancelled");
}

TEST_F(Touches, OfADoubleTapReachOnlyWhatTheFirstTapHit) {
    // The defaults describe a second tap that must not count: at the same place, 0.2 seconds
    // later, after the first tap has removed its control. The cases below change one or two of
    // these conditions.
    struct Case {
        const char* what;
        bool goes = true;  // the first tap removes its control, and the other one lies bare
        // Whether the upper and the lower square listen to the back key, which makes them windows
        // for this rule.
        bool closers[2] = {false, false};
        // Where the first tap is lifted, and where the later taps are made.
        Vec2 lifted{50, 50}, second{50, 50};
        double pause = 0.2;
        bool counts = false;
    };
    // A tap 20 points beside the first is dropped and one 40 points away counts; likewise 0.2
    // seconds are too soon and 0.4 are enough. Where a window closes on another window, the next
    // tap counts, so that several can be closed quickly. It is dropped where the control below is
    // no window, or where the first tap has brought up a window.
    for (const Case& c : {Case{.what = "what has come under the finger"},
                          {.what = "the same control", .goes = false, .counts = true},
                          {.what = "a little beside", .second = {70, 50}},
                          {.what = "another place", .second = {90, 50}, .counts = true},
                          {.what = "later", .pause = 0.4, .counts = true},
                          {.what = "after a drag", .lifted = {90, 50}, .second = {90, 50}, .counts = true},
                          {.what = "windows on each other", .closers = {true, true}, .counts = true},
                          {.what = "below the last window", .closers = {true, false}},
                          {.what = "a window that has opened", .closers = {false, true}}}) {
        SCOPED_TRACE(c.what);
        scene().removeChildren();
        Node &low = square(scene(), "low", {0, 0}), &top = square(scene(), "top", {0, 0});
        if (c.closers[0]) top.onBackKey([] { return true; });
        if (c.closers[1]) low.onBackKey([] { return true; });
        if (c.goes) top.onTouch({.end = [&](auto&) { top.remove(); }});
        // A second passes, so that the last tap of the former case has no effect on this one.
        steps(1, 1);
        director().touchBegin(1, {50, 50});
        director().touchEnd(1, c.lifted);
        steps(1, c.pause);
        heard();
        // Two more taps with other fingers: they must both count or both be dropped.
        for (const int finger : {2, 3}) director().touchBegin(finger, c.second), director().touchEnd(finger, c.second);
        const std::string hit = c.goes ? "lowlow. " : "toptop. ";
        EXPECT_EQ(heard(), c.counts ? hit + hit : "");
        // Now 0.4 seconds have passed since the first tap, but only 0.2 since the dropped ones. If
        // those began a new wait, the next tap would be lost.
        steps(1, 0.2);
        director().touchBegin(1, c.second);
        EXPECT_EQ(heard(), c.goes ? "low" : "top") << "a tap that didn't count holds up no later one";
        director().touchEnd(1, c.second);
    }
}

TEST_F(Touches, FollowEachOtherAtOnceWhereNothingHasChanged) {
    square(scene(), "a", {0, 0});
    // Finger -1 stands for a tap made by a key, which the handler sends from inside backKey.
    square(scene(), "b", {100, 0}).onBackKey([this] {
        director().touchBegin(-1, {105, 50});
        director().touchEnd(-1, {105, 50});
        return true;
    });
    // The taps are 10 points apart with no time between them, but on both sides of the border at
    // 100. They count, because nothing has been removed or opened since.
    for (const double x : {95, 105, 95}) director().touchBegin(1, {x, 50}), director().touchEnd(1, {x, 50});
    EXPECT_EQ(heard(), "aa. bb. aa. ");
    scene().child("a")->remove();
    // The scene has changed now, and the tap is close to the last one in place and time. From a
    // finger it would be dropped.
    director().backKey();
    EXPECT_EQ(heard(), "bb. ") << "a key follows no tap";
}

TEST_F(Touches, NeverReachTheDead) {
    Node& a = square(scene(), "a", {0, 0}, Answer::watch);
    Node& b = square(scene(), "b", {0, 0}, Answer::watch);
    // Removes the node below while the touch is still being handed out.
    b.onTouch({[&](auto&) {
        a.remove();
        return Answer::claim;
    }});
    director().touchBegin(1, {50, 50});
    EXPECT_EQ(heard(), "b");

    // The pointer keeps b alive outside of the scene, so that it can be added again below. The
    // cancel comes once, and the end that follows is not told.
    const NodePtr kept = b.detach();  // detached: it gets a cancel instead of the end
    director().touchMove(1, {50, 50});
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "bx ");
    scene().add(kept);

    // Replaces the scene from inside a callback of that scene. The second touch finds an empty
    // one, so the log holds a single begin and end.
    b.onTouch({.end = [](auto&) { director().replaceScene(std::make_shared<Node>()); }});
    director().touchBegin(1, {50, 50});
    director().touchEnd(1, {50, 50});
    director().touchBegin(1, {50, 50});
    director().touchEnd(1, {50, 50});
    EXPECT_EQ(heard(), "bb. ");
}

TEST_F(Touches, AreFoundWithoutATouch) {
    Node& button = square(scene(), "ok", {0, 0});
    Node& watcher = *scene().make<Node>();
    watcher.setSize({1280, 720});
    // The flag tells hit() that this node only watches. Though it covers the whole screen and lies
    // on top, it doesn't hide the button, and no handler is called to find out.
    watcher.onTouch({.begin = [](auto&) { return Answer::watch; }, .watches = true});
    EXPECT_EQ(director().hit({50, 50}), &button);
    EXPECT_EQ(director().hit({500, 50}), nullptr);
    EXPECT_EQ(heard(), "");
}

TEST_F(Touches, TheBackKeyGoesToTheTopmost) {
    auto listen = [&](const char* name, bool takes) {
        Node& node = *scene().make<Node>();
        node.onBackKey([=, this, &node] {
            story += name;
            if (takes) node.remove();
            return takes;
        });
    };
    listen("game", false);
    listen("dialog", true);
    listen("tip", false);
    // The tip is asked first and passes the key on. The dialog takes it and removes itself, so the
    // game is not asked until the second key.
    director().backKey();
    EXPECT_EQ(heard(), "tipdialog");
    director().backKey();
    EXPECT_EQ(heard(), "tipgame");
}

}  // namespace touch_test
