#include <gtest/gtest.h>

#include "host/files.h"
#include "stage/window.h"

namespace stage {
namespace {

TEST(Canvas, DrawsSomething) {
    host::files::appendSearchPath(RES);
    Window& window = Window::open();
    window.setScene([](Canvas& canvas) {
        Box box;
        box.top = {0x4a, 0x2a, 0x22};
        box.bottom = {0x2a, 0x18, 0x14};
        box.radius = 14, box.border = 2, box.borderColor = {0xb9, 0x8b, 0x4a};
        box.shadow = 20, box.shadowOffset = {0, -8}, box.shadowColor = {255, 255, 255, 128};
        canvas.box(box, {190, 64, 900, 560});
        TextStyle style{"title", 34, {0xe7, 0xc6, 0x7a}};
        canvas.text(layOut("兵 营 Hello 123", style), style, {300, 300});
        canvas.picture(picture("item/1.png"), {100, 100, 96, 96});
    });
    window.draw();
    window.savePicture("/tmp/paint.png");
    EXPECT_LE(window.drawCalls(), 3);
}

}  // namespace
}  // namespace stage
