#include <gtest/gtest.h>

#include "host/files.h"
#include "stage/window.h"
#include "tests/stage/barracks.h"

namespace stage {
namespace {

TEST(Canvas, DrawsSomething) {
    host::files::appendSearchPath(RES);
    Window& window = Window::open();
    window.setScene(barracks::draw);
    window.draw();
    window.savePicture("/tmp/paint.png");
    EXPECT_LE(window.drawCalls(), 3);
    window.resize({1024, 768});
    window.handleEvents();
    window.savePicture("/tmp/paint43.png");
}

}  // namespace
}  // namespace stage
