/*
 * Checks which nodes a draw of the scene reaches, in which order, and with what place, tint and
 * program. The tests build trees of Mark nodes, have the director draw them onto a fresh Paper and
 * compare the string that nodes and paper have written together. What a node hands down is read
 * from the paper's fields by a show callback while that node draws. Several tests also draw the
 * scene as it stood, from a callback that runs within a step, and compare that with the changed
 * tree.
 */
#include <sstream>

#include "stage/widgets/veil.h"
#include "tests/stage/blank_canvas.h"
#include "tests/stage/on_stage.h"

namespace draw_test {

using namespace stage;

// Logs the walk over the tree. The screen is 1000 points wide.
class Paper : public BlankCanvas {
public:
    // Each call overwrites the last, so the fields tell of the node entered most recently and have
    // to be read while it draws.
    void enter(const Transform& toScreen, Color tint, std::string_view program) override {
        place = toScreen({0, 0});
        color = tint;
        shader = program;
    }
    // Marks draw no boxes, so "dark " in a story comes from the skin of a Veil.
    void box(const Box&, const Rect&) override { story << "dark "; }
    // Looks at x alone and takes the corner at the full width as the right edge. A node that just
    // touches 0 or 1000 still counts as on screen.
    bool offScreen(const Transform& toScreen, Size size) const override {
        return toScreen({size.width, 0}).x < 0 || toScreen({0, 0}).x > 1000;
    }
    void clip(const Rect&) override { story << "[ "; }
    void unclip() override { story << "] "; }

    Vec2 place;
    Color color;
    std::string shader;
    std::ostringstream story;
};

// Logs its name and the state of the canvas that `show` selects.
class Mark : public Node {
public:
    explicit Mark(std::string_view name) { setName(name); }
    bool clipping = false;
    // Runs after the name is logged and before the clip opens, so a callback that throws leaves no
    // bracket behind.
    std::function<void(Paper&)> show;

protected:
    // Casting to a reference throws when the canvas is no Paper, so a Mark can be drawn in these
    // tests only through drawn().
    void draw(Canvas& canvas) override {
        auto& paper = dynamic_cast<Paper&>(canvas);
        paper.story << name() << ' ';
        if (show) show(paper);
        if (clipping) canvas.clip({});
    }
    // Asks the same flag as draw(), so clipping must not change during a walk or the brackets no
    // longer pair up.
    void drawAfter(Canvas& canvas) override {
        if (clipping) canvas.unclip();
    }
    bool clips() const override { return clipping; }
};

class Drawing : public OnStage {
protected:
    // The member pointer selects the way of drawing. Each call has its own Paper, so no text or
    // state is left from an earlier draw.
    std::string drawn(void (Director::*draw)(Canvas&) = &Director::draw) {
        Paper paper;
        (director().*draw)(paper);
        return paper.story.str();
    }
};

TEST_F(Drawing, GoesFromBelowToTheTop) {
    auto* list = scene().make<Mark>("list");
    list->clipping = true;
    list->make<Mark>("b");
    // Added after "b" but lower in z, so it comes first.
    list->make<Mark>("a")->setZ(-1);
    scene().make<Mark>("top");
    EXPECT_EQ(drawn(), "list [ a b ] top ");
    list->setVisible(false);
    EXPECT_EQ(drawn(), "top ");
    list->setVisible(true);
    // Like hiding, this leaves out the children as well, not just the node's own drawing.
    list->setDrawn(false);
    EXPECT_EQ(drawn(), "top ");
    list->setDrawn(true);
    list->setOpacity(0);
    EXPECT_EQ(drawn(), "top ");
    // The opacity is still 0, but the children no longer inherit it, so the walk must go into the
    // list again.
    list->setCascade(false, false);
    EXPECT_EQ(drawn(), "list [ a b ] top ");
}

TEST_F(Drawing, ShowsTheSceneAsItStoodToWhoeverWaits) {
    auto* window = scene().make<Mark>("window");
    auto* row = window->make<Mark>("row");
    window->make<Mark>("foot");
    scene().make<Mark>("top");
    const auto stood = [&] { return drawn(&Director::drawAsItStood); };
    steps(1, 0);
    // Runs within the steps below, while the locals it holds by reference are still alive.
    scene().later(0, [&] {
        // Holding the pointer lets the same row be added again two lines on.
        const NodePtr kept = row->detach();
        EXPECT_EQ(stood(), "window row foot top ");
        window->add(kept);  // above the foot now
        window->make<Mark>("half built");
        EXPECT_EQ(stood(), "window row foot top ");
        window->remove();
        EXPECT_EQ(stood(), "window row foot top ");
        director().replaceScene(std::make_shared<Mark>("next"));
        EXPECT_EQ(stood(), "window row foot top ");
        // A plain draw shows the new scene at once, even inside the callback.
        EXPECT_EQ(drawn(), "next ");
    });
    steps(2, 0.1);
    // Once the steps are over, the picture of how it stood has caught up with the new scene.
    EXPECT_EQ(stood(), "next ");
}

TEST_F(Drawing, KeepsOutWhatIsHiddenOrShownWhileItWaits) {
    auto* page = scene().make<Mark>("page");
    page->make<Mark>("row");
    auto* next = scene().make<Mark>("next");
    next->make<Mark>("field")->setVisible(false);
    next->setVisible(false);
    const auto stood = [&] { return drawn(&Director::drawAsItStood); };
    // Settles after drawing, which the plain drawn() in the callback below does not do. That one
    // therefore leaves the picture as it stood alone.
    const auto show = [&] {
        const std::string picture = drawn();
        director().settle();
        return picture;
    };
    EXPECT_EQ(show(), "page row ");
    scene().later(0, [&] {
        page->setVisible(false);
        next->setVisible(true);
        EXPECT_EQ(stood(), "page row ");
        EXPECT_EQ(drawn(), "next ");
        page->remove();
        EXPECT_EQ(stood(), "page row ") << "whatever has been drawn meanwhile";
    });
    steps(2, 0.1);
    EXPECT_EQ(show(), "next ");
    EXPECT_EQ(stood(), "next ");
}

TEST_F(Drawing, DarkensOnlyBelowTheTopmostWindow) {
    // Gives each window a Veil of its own, so a missing "dark " means that the veil was held back,
    // not that there was none.
    const auto window = [&](std::string_view name, int z) {
        auto* window = scene().make<Mark>(name);
        window->setZ(z);
        window->make<Veil>()->setSkin({.box = Box{}});
        return window;
    };
    const auto stood = [&] { return drawn(&Director::drawAsItStood); };
    window("question", 1);
    // Made last but with the lower z, so "question" is the topmost window and the one that
    // darkens.
    window("page", 0);
    EXPECT_EQ(drawn(), "page question dark ");
    steps(1, 0);
    scene().later(0, [&] {
        window("answer", 2);
        EXPECT_EQ(stood(), "page question dark ") << "while the next is being built";
        // The veil of "question" falls silent as soon as "answer" lies above it.
        EXPECT_EQ(drawn(), "page question answer dark ");
        scene().get<Node>("question").remove();
        EXPECT_EQ(stood(), "page question dark ") << "also when it has been closed";
        scene().get<Node>("answer").remove();
        EXPECT_EQ(drawn(), "page dark ");
    });
    steps(2, 0.1);
}

TEST_F(Drawing, LeavesOutWhatIsOffScreen) {
    auto* panel = scene().make<Mark>("panel");
    panel->setSize({100, 100});
    // The panel reaches from -500 to -400 and its child from -500 to -490, so both are off screen.
    panel->setPosition(-500, 0);
    auto* child = panel->make<Mark>("child");
    child->setSize({10, 10});
    EXPECT_EQ(drawn(), "");
    // The child now starts at -500 + 600 = 100. Its parent is still skipped, yet the walk has to
    // go on to the children.
    child->setPosition(600, 0);  // outside of its parent, but visible
    EXPECT_EQ(drawn(), "child ");
    // A clipping parent cuts its children to its own box, so when that is off screen they can all
    // be skipped.
    panel->clipping = true;
    EXPECT_EQ(drawn(), "");
    // Both edges now lie at -500, which the paper would call off screen, so the size has to be
    // looked at first.
    panel->setSize({});  // a panel without a size is never left out
    panel->clipping = false;
    EXPECT_EQ(drawn(), "panel child ");
}

TEST_F(Drawing, HandsDownPlaceOpacityColourAndProgram) {
    Color color;
    Vec2 place;
    std::string shader;
    auto* parent = scene().make<Mark>("parent");
    auto* child = parent->make<Mark>("child");
    child->show = [&](Paper& paper) { color = paper.color, place = paper.place, shader = paper.shader; };
    parent->setPosition(100, 50);
    parent->setScale(2);
    child->setPosition(10, 10);
    parent->setOpacity(128);
    parent->setColor({0, 0, 0});
    child->setOpacity(128);
    parent->setShader("grey");
    // The place is 100 + 2 * 10 and 50 + 2 * 10, the opacity 128 * 128 / 255, about 64. By
    // default, opacity is handed down but colour and program are not.
    drawn();
    EXPECT_EQ(place, (Vec2{120, 70}));
    EXPECT_EQ(color, (Color{255, 255, 255, 64}));
    EXPECT_EQ(shader, "");

    // Now the opacity stays with the parent and its black goes down, so the child keeps its own
    // 128 and turns black.
    parent->setCascade(false, true);
    parent->setShader("grey", true);
    drawn();
    EXPECT_EQ(color, (Color{0, 0, 0, 128}));
    EXPECT_EQ(shader, "grey");
    // A program of the child's own wins over the one handed down.
    child->setShader("blur");
    drawn();
    EXPECT_EQ(shader, "blur");
}

TEST_F(Drawing, StandsWhenNodesChangeTheTreeMeanwhile) {
    auto* first = scene().make<Mark>("first");
    scene().make<Mark>("second");
    // Takes away the node being drawn and its sibling, then throws in the middle of the walk.
    first->show = [&](Paper&) {
        scene().removeChildren();
        scene().make<Mark>("third");
        throw std::runtime_error("drawing failed");
    };
    // The error does not leave draw(), and neither the removed "second" nor the newly added
    // "third" shows up in this walk.
    EXPECT_EQ(drawn(), "first ");
    EXPECT_EQ(drawn(), "third ");
}

}  // namespace draw_test
