/*
 * Checks what actions and timers do to nodes when the director is stepped by hand through fixed
 * stretches of time. Most results are read in two ways: from the properties of a node, or from
 * `story`, to which callbacks append a word, so that one string shows both which callbacks ran and
 * in what order. The tests rely on exact step lengths, so the expected numbers follow from adding
 * up the seconds. `heard()` hands over the story so far and starts it anew.
 */
#include "stage/action.h"

#include "tests/stage/on_stage.h"

namespace action_test {

using namespace stage;

class Actions : public OnStage {
protected:
    // The scene owns the node, so the reference holds only as long as something keeps the node
    // alive, which matters in tests that remove or detach it.
    Node& node = *scene().make<Node>();
    Action say(const char* word) {
        return call([this, word] { story += word; });
    }
};
using Timers = Actions;

TEST_F(Actions, ReachTheirAimExactly) {
    node.setOpacity(0);
    node.run(moveTo(1, {0.1, 0.7}));
    node.run(scaleTo(1, 3, 0.3));
    node.run(rotateTo(1, 350));  // the short way: ten degrees back
    node.run(fadeIn(1));
    node.run(tintTo(1, {55, 155, 255}));
    steps(5, 0.1);
    // Halfway along the short way from 0 to -10 degrees. The opacity is half of 255, 127.5,
    // rounded up, and red is halfway from 255 to 55.
    EXPECT_NEAR(node.rotation(), -5, 1e-9);
    EXPECT_EQ(node.opacity(), 128);
    EXPECT_EQ(node.color().r, 155);
    steps(5, 0.1);  // ten tenths make a whole in spite of rounding
    // Compared without tolerance: at its end an action has to set the aim itself, not the sum of
    // its small steps. So the rotation ends as 350, not as -10.
    EXPECT_EQ(node.position(), (Vec2{0.1, 0.7}));
    EXPECT_EQ(node.scaleY(), 0.3);
    EXPECT_EQ(node.rotation(), 350);
    EXPECT_EQ(node.color(), (Color{55, 155, 255, 255}));
    EXPECT_FALSE(node.isRunningTagged(0));
}

TEST_F(Actions, MovesByAddUp) {
    node.run(moveBy(0.13, {0, 66}));
    steps(1, 0.05);
    node.run(moveBy(0.13, {0, 66}));  // a second toast comes while the first one still climbs
    steps(20, 0.016);
    // Each move adds its own share to wherever the node is, so two overlapping moves of 66 give
    // 132. Moves that remembered a start and an end would overwrite each other.
    EXPECT_NEAR(node.position().y, 132, 1e-9);
}

TEST_F(Actions, HandOnTheTimeThatIsLeft) {
    node.run(sequence({moveBy(0.3, {3, 0}), say("a"), moveBy(0.3, {0, 3}), say("b")}));
    // The first move uses 0.3 of the 0.4 seconds. The 0.1 left goes to the second move, a third of
    // its way: y is 1.
    director().step(0.4);
    EXPECT_EQ(story, "a");
    EXPECT_EQ(node.position().x, 3);
    EXPECT_NEAR(node.position().y, 1, 1e-9);

    auto* second = scene().make<Node>();
    second->run(repeat(sequence({together({delay(0.1), moveBy(0.25, {1, 0})}), say("r")}), 3));
    story.clear();
    // A round lasts 0.25 seconds, the longer of its two parts. So 0.6 seconds make two rounds and
    // 0.1 of the third: 2 + 0.1 / 0.25 = 2.4. The "b" comes first because `node` stands before
    // `second` in the scene.
    director().step(0.6);
    EXPECT_EQ(story, "brr");
    EXPECT_NEAR(second->position().x, 2.4, 1e-9);
    director().step(0.2);
    EXPECT_EQ(story, "brrr");
    EXPECT_NEAR(second->position().x, 3, 1e-9);
}

TEST_F(Actions, RunOnceAFrameWhenTheyTakeNoTime) {
    // A round without length could repeat without end inside one step, so an endless action gets
    // one round per frame. A counted repeat does all its rounds at once, even in a step of 0
    // seconds.
    node.run(forEver(sequence({delay(0), say(".")})));
    steps(3, 0.5);
    EXPECT_EQ(story, "...");
    node.run(repeat(say("!"), 2));
    director().step(0);
    EXPECT_EQ(story, "....!!");
}

TEST_F(Actions, StopAtOnceFromWithin) {
    // The action stops itself from its own callback, and what follows in the sequence must not
    // run. In the second action the node leaves the scene, which also ends the third one before
    // its first call.
    const int id = node.run(sequence({say("a"), call([&] { node.stopTagged(7); }), say("never")}), 7);
    node.run(forEver(sequence({say("b"), removeSelf(), say("never")})), 8);
    node.run(say("never"));
    EXPECT_TRUE(node.isRunning(id) && node.isRunningTagged(8));
    director().step(1);
    EXPECT_EQ(story, "ab");
    EXPECT_TRUE(scene().children().empty());
}

TEST_F(Actions, GoOnAfterATimeOutsideTheTree) {
    // Holds the node while it has no parent; without an owner it would be destroyed and `node`
    // would dangle.
    NodePtr kept;
    node.run(
        sequence({moveBy(1, {10, 0}), call([&] { kept = node.detach(); }), together({say("x"), moveBy(1, {10, 0})})}));
    steps(2, 1);
    ASSERT_TRUE(kept);
    // Off the tree the node gets no time, so x stays at 10, but it keeps the rest of its sequence
    // for later.
    steps(3, 1);
    EXPECT_EQ(node.position().x, 10);
    scene().add(kept);
    steps(2, 0.5);
    EXPECT_EQ(node.position().x, 20);
    EXPECT_EQ(story, "x");
}

TEST_F(Actions, GoOnAfterAnError) {
    node.run(sequence({call([] { throw std::runtime_error("a callback failed"); }), say("a")}));
    node.every(0, [&] {
        story += "t";
        // Not a std::exception, so whatever catches it must take other types too. The timer
        // survives its own error and is called again in the second step.
        throw 1;
    });
    steps(2, 0.1);
    EXPECT_EQ(story, "att");
}

TEST_F(Actions, CanBeEased) {
    node.run(eased(scaleTo(1, 2), backOut));
    node.run(eased(together({moveBy(1, {8, 0}), fadeTo(1, 0)}), [](double t) { return t * t; }));
    // backOut overshoots before it settles, so the scale is above 2 here. The square of 0.75 is
    // 0.5625, and 8 times that is 4.5.
    steps(1, 0.75);
    EXPECT_GT(node.scaleX(), 2);
    EXPECT_EQ(node.position().x, 4.5);
    steps(1, 0.25);
    EXPECT_EQ(node.scaleX(), 2);

    for (Ease ease : {backIn, backOut, backInOut, bounceIn, bounceOut, elasticIn, elasticOut, exponentialIn,
                      exponentialOut, exponentialInOut, sineIn, sineOut, sineInOut}) {
        EXPECT_NEAR(ease(0), 0, 1e-3);
        EXPECT_NEAR(ease(1), 1, 1e-3);
    }
}

TEST_F(Timers, KeepTheirBeat) {
    node.every(1, [&] { story += "1"; });
    node.every(0, [&] { story += "."; });
    node.later(0.5, [&] { story += "L"; });
    steps(4, 0.25);
    EXPECT_EQ(heard(), "..L.1.");
    steps(1, 5.5);  // a stall counts as one call, and the next call comes in time
    // The stall ends at 6.5 seconds. The beat keeps to whole seconds, so the next call is due at
    // 7, not at 7.5.
    EXPECT_EQ(heard(), "1.");
    steps(2, 0.25);
    EXPECT_EQ(story, ".1.");
}

TEST_F(Actions, GoOnWhileACallbackWaitsUpToWhatCallsTheGame) {
    auto* wheel = scene().make<Node>();
    wheel->run(forEver(rotateBy(0.4, 90)));
    node.run(sequence({moveBy(1, {10, 0}), say("arrived "), moveBy(1, {10, 0})}));
    node.every(0.1, [&] { story += "beat "; });
    auto* waiting = scene().make<Node>();
    waiting->later(0, [&] {
        // The waits add up to 2.4 seconds: the wheel makes 6 quarter turns, 540 degrees. `node`
        // finishes its first move and then halts before `say`, and the timer does not beat,
        // because both would call the game while it waits.
        for (int i = 0; i < 3; ++i) director().live(0.8);
        story += "answered ";
    });
    steps(1, 0);
    EXPECT_EQ(heard(), "answered ");
    EXPECT_NEAR(wheel->rotation(), 540, 1e-9);
    EXPECT_EQ(node.position().x, 10);
    steps(1, 0.1);  // this time was shown already
    EXPECT_EQ(heard(), "arrived ");
    steps(1, 0.1);
    EXPECT_EQ(heard(), "beat ");
    EXPECT_NEAR(node.position().x, 11, 1e-9);
}

TEST_F(Timers, BegunWithinAFrameWaitForTheNext) {
    const double before = director().time();
    auto* other = scene().make<Node>();
    node.later(0, [&] {
        other->later(0, [&] { story += "o"; });
        node.later(0, [&] { story += "n"; });
        scene().make<Node>()->later(0, [&] { story += "new"; });
        director().step(1);  // a callback that waits: nothing moves
    });
    other->every(10, [] {});  // its turn comes after that of `node`
    director().step(0.1);
    EXPECT_EQ(story, "");
    EXPECT_DOUBLE_EQ(director().time(), before + 0.1);
    director().step(0.1);
    // Timers run in the order of the nodes in the tree: `node`, then `other`, then the new node.
    EXPECT_EQ(story, "nonew");
}

TEST_F(Timers, FollowTheTimeOfTheirAncestors) {
    scene().setTimeScale(2);
    node.setTimeScale(0.7);
    double seen = 0;
    node.make<Node>()->eachFrame([&](double seconds) { seen += seconds; });
    director().step(1);
    // Time scales multiply down the tree: 1 second x 2 x 0.7 = 1.4.
    EXPECT_DOUBLE_EQ(seen, 1.4);

    director().countNoTimeForNextStep();
    director().step(1);
    EXPECT_DOUBLE_EQ(seen, 1.4);
    director().pause();
    director().step(1);
    director().resume();
    scene().setTimeScale(0);
    director().step(1);
    EXPECT_DOUBLE_EQ(seen, 1.4);
}

TEST_F(Timers, StopById) {
    int id = 0;
    // `id` is captured by reference because `every` returns it only after the callback has been
    // made.
    id = node.every(0, [&] {
        story += "x";
        node.stop(id);
    });
    steps(3, 0.1);
    node.stop(id);  // ended before: nothing happens
    EXPECT_EQ(story, "x");
}

}  // namespace action_test
