/*
 * Steps the director by hand to check values that depend on time: the blur and alpha of a
 * snapshot, and the clock of a wave sprite. The node under test is made the scene first, so that
 * the steps reach it.
 */
#include <gtest/gtest.h>

#include "game/city/spriteWave.h"
#include "kit/renderTextureToScreen_Blur.h"
#include "stage/director.h"

namespace shown_by_shader_test {

struct BlurTest : testing::Test {
    std::shared_ptr<BlurredSnapshot> blur = renderTextureToScreen_Blur::create(nullptr);
    BlurTest() { stage::director().replaceScene(blur); }
    ~BlurTest() override { stage::director().replaceScene(nullptr); }
    void expect(double step, double alpha) const {
        EXPECT_NEAR(blur->blurStep(), step, 1e-9);
        EXPECT_NEAR(blur->alpha(), alpha, 1e-9);
    }
};

TEST_F(BlurTest, GrowsEvenlyToItsStrength) {
    blur->setBlurStepAndAlphaInDuration(2, 0.35, 0.5);
    stage::director().step(0.25);
    // Half of the 0.5 seconds has passed: 2 / 2 = 1 and 0.35 / 2 = 0.175.
    expect(1, 0.175);
    blur->setBlurStepAndAlphaInDuration(0, 0, 0.5, true);  // back, from its present state
    stage::director().step(0.25);
    expect(0.5, 0.0875);
    EXPECT_TRUE(blur->visible());
    stage::director().step(0.3);
    expect(0, 0);
    EXPECT_FALSE(blur->visible());
    EXPECT_FALSE(blur->changing());
}

TEST_F(BlurTest, StopsWhereItIsTold) {
    blur->setBlurStepAndAlphaInDuration(2, 0.35, 0.5);
    stage::director().step(0.1);
    blur->setBlurStepAndAlpha(3, 0.2);
    stage::director().step(1);
    expect(3, 0.2);
    // A duration of 0 takes effect at once, without a step of the director.
    blur->setBlurStepAndAlphaInDuration(0, 0, 0, true);
    expect(0, 0);
    EXPECT_FALSE(blur->visible());
    EXPECT_FALSE(blur->changing());
}

TEST(Wave, BeginsAnewAfterAHundredSeconds) {
    const auto wave = std::make_shared<WaveSprite>();
    stage::director().replaceScene(wave);
    stage::director().step(99.98);
    stage::director().step(0.05);
    // 99.98 + 0.05 = 100.03, and the 0.03 beyond the hundred is kept.
    EXPECT_NEAR(wave->time(), 0.03, 1e-9);
    stage::director().replaceScene(nullptr);
}

}  // namespace shown_by_shader_test
