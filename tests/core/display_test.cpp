/*
 * Checks which part of the 1280 by 720 surface Display makes visible, first for given screen sizes
 * and then for real windows.
 */
#include "core/display.h"

#include "tests/stage/shot.h"

namespace display_test {

TEST(Display, ShowsThePartOfTheSurfaceThatFillsAScreen) {
    // For 2048 by 1536 the full height of 720 shows 720 * 4 / 3 = 960 of the width, so (1280 -
    // 960) / 2 = 160 are cut off at the left and the scale is 960 / 1280 = 0.75.
    const struct {
        stage::Size pixels, visible;
        double left, bottom, scale;
    } screens[] = {{{1920, 1080}, {1280, 720}, 0, 0, 1},
                   {{2048, 1536}, {960, 720}, 160, 0, 0.75},
                   {{2340, 1080}, {1280, 590.77}, 0, 64.62, 1}};
    for (const auto& [pixels, visible, left, bottom, scale] : screens) {
        const Display display(pixels);
        EXPECT_NEAR(display.visibleSize.width, visible.width, 0.01);
        EXPECT_NEAR(display.visibleSize.height, visible.height, 0.01);
        EXPECT_NEAR(display.left, left, 0.01);
        EXPECT_NEAR(display.bottom, bottom, 0.01);
        EXPECT_NEAR(display.scale, scale, 0.01);
    }
}

TEST(Display, UsesTheWholePictureBetweenTheBars) {
    // By the rule above, 1024 by 768 would give 0.75; between the bars the picture keeps its shape
    // and the scale stays 1.
    for (const stage::Size window : {stage::Size{1024, 768}, {1680, 720}, stage::designSize}) {
        shot::window(window);
        const Display display;
        EXPECT_NEAR(display.scale, 1, 1e-9) << window.width;
        EXPECT_NEAR(display.visibleSize.height, 720, 1e-6) << window.width;
    }
}

}  // namespace display_test
