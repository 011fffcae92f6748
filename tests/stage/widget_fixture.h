#pragma once
#include "host/files.h"
#include "programs/checkout.h"
#include "stage/layout.h"
#include "stage/widgets.h"
#include "tests/stage/on_stage.h"

namespace stage {

// A scene with a finger for the test.
class WidgetTest : public OnStage {
protected:
    WidgetTest() {
        host::files::appendSearchPath(checkout::res());
        scene().setSize({1280, 720});
    }
    ~WidgetTest() override {
        forgetLayouts();
        host::files::removeSearchPath(checkout::res());
        forgetPictures();
    }

    void down(Vec2 place) { director().touchBegin(1, finger = place); }
    void move(Vec2 place) { director().touchMove(1, finger = place); }
    void up() { director().touchEnd(1, finger); }
    void tap(Vec2 place) {
        down(place);
        up();
    }
    void frames(int count) { steps(count, 1 / 60.0); }
    // Moves the finger from one place to the other over some frames, and leaves it down.
    void drag(Vec2 from, Vec2 to, int steps = 10) {
        down(from);
        for (int i = 1; i <= steps; ++i) {
            frames(1);
            move(from + (to - from) * (double(i) / steps));
        }
    }

    Vec2 finger;
};

}  // namespace stage
