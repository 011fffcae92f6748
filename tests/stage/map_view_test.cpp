/*
 * Checks panning, gliding and zooming of a large map seen through a view of 1280 x 720. Fingers
 * act through drag, up and the director, the program through setOffset, moveTo and zoomTo, and
 * frames lets the time pass that a movement needs. The offset says where the map's lower left
 * corner lies in the view. The house counts taps and the changed signal counts movements, which
 * tells the two apart.
 */
#include "stage/widgets/map_view.h"

#include "stage/widgets/tap.h"
#include "tests/stage/widget_fixture.h"

namespace map_view_test {

using namespace stage;

// A map of 2000 x 1500 with a house of 100 x 100 in it.
class MapViews : public WidgetTest {
protected:
    // With the offset of -200 the house covers 100 to 200 of the view. The offset is set before
    // changed is listened to, so changes starts at 0.
    MapViews() {
        view.setContentSize({2000, 1500});
        view.setZoomRange(0.75, 1.5);
        house.setSize({100, 100});
        house.setPosition(300, 300);
        onTap(house, [this](Node&) { ++taps; });
        view.setOffset({-200, -200});
        view.changed.on([this] { ++changes; });
    }

    MapView& view = *scene().make<MapView>(Size{1280, 720});
    // Made from the view's content, so it has to be declared after the view.
    Node& house = *view.content().make<Node>();
    int taps = 0, changes = 0;
};

TEST_F(MapViews, TellTapsFromDrags) {
    drag({150, 150}, {155, 152});
    up();
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(changes, 0);

    drag({150, 150}, {250, 150});
    // Goes on with the same touch, as it was not lifted. Ending where it began does not turn a
    // drag back into a tap.
    drag({250, 150}, {150, 150});  // back to its start
    up();
    EXPECT_EQ(taps, 1);
    EXPECT_GT(changes, 5);

    view.setOffset({-200, -200});
    view.setScrollable(false);
    // With scrolling off, 40 points still count as a tap, as the finger ends at 190 and so on the
    // house.
    drag({150, 150}, {190, 150});
    up();
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(view.offset(), Vec2(-200, -200));
}

TEST_F(MapViews, KeepFingersOnTheMapAndLetTheProgramLeaveIt) {
    // This would bring the offset to (600, 400), but a finger can't pull the map's corner into the
    // view.
    drag({100, 100}, {900, 700});
    EXPECT_EQ(view.offset(), Vec2(0, 0));
    up();
    frames(60);
    EXPECT_EQ(view.offset(), Vec2(0, 0));

    changes = 0;
    // The program may go to an offset that fingers can't reach.
    view.moveTo({200, 50}, 0.5, exponentialOut);
    frames(15);
    EXPECT_GT(view.offset().x, 150);
    frames(17);
    EXPECT_EQ(view.offset(), Vec2(200, 50));
    const int told = changes;
    EXPECT_GE(told, 30);
    // Setting the same offset again is no change and tells nobody.
    view.setOffset({200, 50});
    EXPECT_EQ(changes, told);
}

TEST_F(MapViews, GlideOnWhenTheFingerWasFast) {
    drag({900, 300}, {700, 300});
    // Read before the finger lifts, so what comes after is the glide alone.
    const double left = view.offset().x;
    up();
    frames(120);
    const double end = view.offset().x;
    EXPECT_LT(end, left - 100);
    frames(10);
    EXPECT_EQ(view.offset().x, end);

    drag({300, 300}, {500, 300});
    const Vec2 here = view.offset();
    frames(20);  // the finger rests before it is lifted
    up();
    frames(20);
    EXPECT_EQ(view.offset(), here);
}

TEST_F(MapViews, ZoomAboutTheFingersAndTheMouse) {
    // The point of the map midway between the fingers, which must stay under them while zooming.
    const Vec2 middle = view.content().toNode({600, 300});
    director().touchBegin(1, {500, 300});
    director().touchBegin(2, {700, 300});
    director().touchMove(1, {480, 300});
    director().touchMove(2, {720, 300});
    // The distance has grown from 200 to 240.
    EXPECT_NEAR(view.zoom(), 1.2, 1e-9);
    EXPECT_NEAR((view.content().toNode({600, 300}) - middle).length(), 0, 1e-6);
    director().touchMove(2, {1270, 300});
    // A distance of 790 would give 3.95, so the upper limit holds.
    EXPECT_EQ(view.zoom(), 1.5);
    director().touchEnd(1, {480, 300});
    director().touchEnd(2, {1270, 300});
    EXPECT_FALSE(view.dragging());

    const Vec2 there = view.content().toNode({640, 360});
    MapView::turnWheel({640, 360}, -2);
    EXPECT_LT(view.zoom(), 1.5);
    EXPECT_NEAR((view.content().toNode({640, 360}) - there).length(), 0, 1e-6);
    MapView::turnWheel({640, 360}, -100);
    EXPECT_EQ(view.zoom(), 0.75);
    // Zooming out must not leave the offset outside what the smaller map allows.
    EXPECT_EQ(view.offset(), view.limited(view.offset(), 0.75));
    view.zoomTo(1, 0.2, {0, 0});
    // Just enough frames to outlast the 0.2 seconds.
    frames(13);
    EXPECT_EQ(view.zoom(), 1);
}

}  // namespace map_view_test
