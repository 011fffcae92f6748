/*
 * Checks the node tree: the events of a node's life, order and lookup of children, copying,
 * transforms and callbacks that end with their node. Witness nodes write their events into a
 * string shared by the test, and heard() hands out what was added since it was last asked. A
 * removed node is let go at the end of a director step, so tests that wait for a destructor call
 * step first.
 */
#include "stage/node.h"

#include "tests/stage/on_stage.h"

namespace node_test {

using namespace stage;

using Tree = OnStage;

// Logs its own events.
class Witness : public Node {
public:
    // Keeps a reference to the string, which must outlive the node because the destructor still
    // writes to it.
    Witness(std::string_view name, std::string& story) : story_(story) { setName(name); }
    ~Witness() override { story_ += "~" + name() + " "; }

protected:
    void onEnter() override { tell("enter"); }
    void onEnterTransitionFinish() override { tell("finish"); }
    void onExitTransitionStart() override { tell("start"); }
    void onExit() override { tell("exit"); }
    void onCleanup() override { tell("cleanup"); }

private:
    void tell(const char* what) { story_ += name() + "." + what + " "; }
    std::string& story_;
};

// Joins the names in the order of children(), which is the order of drawing.
std::string names(const Node& node) {
    std::string all;
    for (auto& child : node.children()) all += child->name();
    return all;
}

// Turning and scaling round a little, so exact equality would be too strict.
void expectNear(Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 1e-9);
    EXPECT_NEAR(a.y, b.y, 1e-9);
}

TEST_F(Tree, TellsOfEachEventOnceParentsFirst) {
    auto window = std::make_shared<Witness>("w", story);
    window->make<Witness>("c", story);
    // Building a tree outside of the scene tells nothing.
    EXPECT_EQ(story, "");

    scene().add(window);
    EXPECT_EQ(heard(), "w.enter c.enter w.finish c.finish ");

    // No cleanup comes between leaving and entering, as detaching does not end the node's life.
    scene().add(window->detach());  // comes back complete, with its life
    EXPECT_EQ(heard(), "w.start c.start w.exit c.exit w.enter c.enter w.finish c.finish ");

    window->remove();
    // Lets go of the test's own pointer, or the destructor could not run in the step below.
    window.reset();
    EXPECT_EQ(heard(), "w.start c.start w.exit c.exit w.cleanup c.cleanup ");
    director().step(0);  // released only at the end of a step
    // The destructor of the parent runs its own body before its children are released.
    EXPECT_EQ(heard(), "~w ~c ");
}

TEST_F(Tree, CleansUpWhatWasTakenOutAndKeptByNobody) {
    // The returned pointer is dropped at once. Until the step ends the node could still be added
    // again, so its cleanup waits till then.
    scene().make<Witness>("a", story)->detach();
    EXPECT_EQ(heard(), "a.enter a.finish a.start a.exit ");
    director().step(0);
    EXPECT_EQ(story, "a.cleanup ~a ");
}

TEST_F(Tree, StandsWhenCallbacksChangeIt) {
    auto* first = scene().make<Witness>("a", story);
    auto* second = scene().make<Witness>("b", story);
    first->exited.on([&] { second->remove(); });
    first->exited.on([&] { first->remove(); });
    // The node has already entered, so this would run only if it came in again.
    first->entered.on([] { throw std::runtime_error("heard by nobody"); });
    story.clear();

    scene().removeChildren();
    // The second node is removed from inside the first one's exit and is finished before the first
    // is cleaned up. Each event comes once, although removeChildren was to take both.
    EXPECT_EQ(story, "a.start a.exit b.start b.exit b.cleanup a.cleanup ");
    EXPECT_TRUE(scene().children().empty());

    // A scene that replaces itself while it enters.
    story.clear();
    auto brief = std::make_shared<Witness>("x", story);
    brief->make<Witness>("y", story);
    auto last = std::make_shared<Node>();
    brief->entered.on([&] { director().replaceScene(last); });
    director().replaceScene(brief);
    // The scene is left before its child has entered, so "y" hears only the cleanup and nobody
    // hears a finish.
    EXPECT_EQ(story, "x.enter x.exit x.cleanup y.cleanup ");
    EXPECT_EQ(director().scene(), last.get());
    EXPECT_TRUE(last->running());
}

TEST_F(Tree, RefusesANodeBelowItself) {
    auto* child = scene().make<Node>()->make<Node>();
    // Adding the parent below its own child would close a ring, so it is refused with an
    // exception. A null pointer just gives null back.
    EXPECT_THROW(child->add(child->parent()->shared_from_this()), std::logic_error);
    EXPECT_EQ(scene().add(NodePtr()), nullptr);
}

TEST_F(Tree, DrawsByZAndThenByOrderOfAdding) {
    for (const char* name : {"a", "b", "c", "d"}) scene().make<Node>()->setName(name);
    scene().child("b")->setZ(-1);
    EXPECT_EQ(names(scene()), "bacd");
    // Back at 0 it takes its old turn before "c" instead of going to the end.
    scene().child("b")->setZ(0);
    scene().child("a")->setZ(5);
    EXPECT_EQ(names(scene()), "bcda");
    auto low = std::make_shared<Node>();
    low->setName("e");
    scene().add(low, -2);
    EXPECT_EQ(names(scene()), "ebcda");
}

TEST_F(Tree, FindsChildrenByNameAndTag) {
    for (int count : {8, 100}) {  // found by walking, and by the index
        auto* parent = scene().make<Node>();
        for (int i = 0; i < count; ++i) {
            auto* child = parent->make<Node>();
            // Children 2 and 3 are both called "n1", and 7 is called "n3".
            child->setName("n" + std::to_string(i / 2));  // each name twice
            child->setTag(i);
        }
        Node* first = parent->child("n1");
        ASSERT_TRUE(first);
        EXPECT_EQ(first->tag(), 2);
        EXPECT_EQ(parent->child(7)->name(), "n3");

        // This moves it to the end of the drawing order, but the lookup by name goes by the order
        // of adding.
        first->setZ(9);  // still the one added first
        EXPECT_EQ(parent->child("n1"), first);
        // Name and tag change after lookups have been made, so an index must follow or it would
        // find the old ones.
        first->setName("other");
        first->setTag(1000);
        EXPECT_EQ(parent->child("other"), first);
        EXPECT_EQ(parent->child(1000), first);
        EXPECT_EQ(parent->child(2), nullptr);
        // With the first one renamed, the name now leads to its twin.
        EXPECT_EQ(parent->child("n1")->tag(), 3);
        parent->child("n1")->remove();
        EXPECT_EQ(parent->child("n1"), nullptr);
    }
}

TEST_F(Tree, FindsTheNearestControlOfAKind) {
    struct Button : Node {};
    scene().setName("shop");
    auto* row = scene().make<Node>();
    auto* deep = row->make<Node>()->make<Button>();
    auto* near = row->make<Node>();
    deep->setName("ok");
    near->setName("ok");
    // It lies one level higher than the other, so it wins although the other's branch was added
    // first.
    EXPECT_EQ(scene().find("ok"), near);
    // Asks for the kind as well, so the nearer node is passed over because it is no Button.
    EXPECT_EQ(&scene().get<Button>("ok"), deep);
    try {
        row->get<Button>("cancel");
        // Reached only if get returns instead of throwing.
        FAIL();
    } catch (const std::exception& error) {
        // The row has no name of its own, so the message names the scene above it.
        EXPECT_NE(std::string(error.what()).find("\"cancel\" below \"shop\""), std::string::npos) << error.what();
    }
}

TEST_F(Tree, CopiesNamesFlagsAndChildren) {
    Node row;
    row.setName("row");
    row.setTouchable(false);
    row.setShader("grey", true);
    row.setColor({1, 2, 3});
    row.make<Node>()->setName("b");
    row.make<Node>()->setName("a");
    row.child("a")->setZ(-3);
    row.onTouch({});

    const NodePtr twin = row.clone();
    EXPECT_EQ(twin->name(), "row");
    EXPECT_FALSE(twin->touchable());
    EXPECT_EQ(twin->shader(), "grey");
    EXPECT_EQ(twin->color(), (Color{1, 2, 3}));
    // The z of "a" is copied too, or the order of adding would give "ba".
    EXPECT_EQ(names(*twin), "ab");
    EXPECT_EQ(twin->child("a")->z(), -3);
    // The children are copies, not shared with the first tree.
    EXPECT_NE(twin->child("a"), row.child("a"));
}

TEST_F(Tree, PlacesNodesByAnchorScaleAndTurn) {
    auto* node = scene().make<Node>();
    node->setSize({100, 40});
    node->setPosition(500, 300);
    expectNear(node->toWorld({0, 0}), {500, 300});
    node->setAnchor(0.5, 0.5);
    // The middle now lies on the position, so the corner moves by half the size: 500 - 50 and 300
    // - 20.
    expectNear(node->toWorld({0, 0}), {450, 280});
    node->setScale(2, 1);
    // Scaling acts about the anchor and doubles the 50 to its left, giving 500 - 100.
    expectNear(node->toWorld({0, 0}), {400, 280});
    node->setRotation(90);  // clockwise: the top points right
    // The middle of the top edge is 20 above the anchor and after the turn 20 to its right.
    expectNear(node->toWorld({50, 40}), {520, 300});
    // The turned box is 40 wide and 200 tall around (500, 300).
    expectNear({node->worldBox().x, node->worldBox().y}, {480, 200});
    expectNear({node->worldBox().width, node->worldBox().height}, {40, 200});
}

TEST_F(Tree, FindsTheWayBackThroughEveryTransform) {
    scene().setScale(0.5, 2);
    auto* node = scene().make<Node>();
    // A place far out shows whether the way back loses precision.
    node->setPosition(316000, 20);
    node->setSkew(20, 10);
    node->setRotation(33);
    const Vec2 back = node->toNode(node->toWorld({12, 34}));
    EXPECT_NEAR(back.x, 12, 1e-6);
    EXPECT_NEAR(back.y, 34, 1e-6);
    // All points now fall onto one spot and there is no way back, so contains has to answer no
    // without one.
    node->setScale(0);
    node->setSize({10, 10});
    EXPECT_FALSE(node->contains(node->toWorld({0, 0})));  // a node without a size is never hit
}

TEST_F(Tree, EndsWhatIsBoundToItsLife) {
    int calls = 0;
    auto* node = scene().make<Node>();
    auto bound = node->bound([&](int by) { calls += by; });
    host::Signal<int> signal;
    signal.on(node->life(), [&](int by) { calls += by; });
    bound(1);
    signal(10);
    node->remove();  // it still exists, but its callbacks don't run
    bound(1);
    signal(10);
    // One call of each before the removal, 1 + 10. Running again afterwards would make it 22.
    EXPECT_EQ(calls, 11);
}

TEST_F(Tree, LetsGoOfHandlersThatHoldTheirOwnNode) {
    auto node = std::make_shared<Witness>("a", story);
    scene().add(node);
    // From here on each handler holds a pointer to the node that holds the handler. Unless they
    // are all dropped at cleanup, this ring keeps the node alive for good.
    node->onTouch({.end = [node](auto&) {}});
    node->onBackKey([node] { return true; });
    node->cleaned.on([node] {});
    node->every(1, [node] {});
    node->run(call([node] { node->remove(); }));
    node.reset();
    // Runs the action, which removes the node, and then lets go of it at the end of the step.
    director().step(0);
    EXPECT_NE(story.find("~a"), std::string::npos);
}

}  // namespace node_test
