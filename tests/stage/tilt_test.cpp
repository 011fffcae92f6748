/*
 * Checks the geometry of a plane that is tilted over the screen and of the nodes that stand on it,
 * by comparing points converted with toWorld and toNode. Nothing is drawn and no window is needed.
 * The first test takes the bare plane, the second a map that is scrolled and zoomed inside it.
 */
#include "stage/tilt.h"

#include <gtest/gtest.h>

namespace tilt_test {

using namespace stage;

// A plane over the whole screen with a map on it, scrolled and zoomed.
struct Map {
    std::shared_ptr<TiltedPlane> plane = std::make_shared<TiltedPlane>(-15);
    // Both belong to the tree under the plane and are valid as long as it lives.
    Node *scroll, *land;

    explicit Map(double zoom) {
        plane->setSize({1280, 720});
        scroll = plane->make<Node>();
        scroll->setPosition(-300, -500);
        scroll->setScale(zoom);
        land = scroll->make<Node>();
    }
};

TEST(Tilt, KeepsTheMiddleAndShrinksWhatIsFarAway) {
    TiltedPlane plane(-15);
    plane.setSize({1280, 720});
    const auto near = [](Vec2 a, Vec2 b) { return (a - b).length() < 1e-9; };
    // The line at half the height, 360 of 720, stays where it is.
    EXPECT_TRUE(near(plane.toWorld({100, 360}), {100, 360}));
    // Two stretches 1000 long on the plane, one near the upper edge and one near the lower: the
    // upper must look shorter, the lower longer.
    const double above = plane.toWorld({1140, 700}).x - plane.toWorld({140, 700}).x;
    const double below = plane.toWorld({1140, 20}).x - plane.toWorld({140, 20}).x;
    EXPECT_LT(above, 1000);
    EXPECT_GT(below, 1000);
    EXPECT_TRUE(near(plane.toNode(plane.toWorld({333, 444})), {333, 444}));
}

TEST(Tilt, LetsThingsStandUprightWhereTheyAre) {
    for (const double zoom : {0.55, 1.0, 1.4}) {
        const Map map(zoom);
        // At zoom 1 these points lie at (600, 1000) and (100, 200) on the plane, one above its
        // middle and one below.
        for (const Vec2 at : {Vec2{900, 1500}, Vec2{400, 700}}) {
            auto* sign = map.land->make<Standing>();
            sign->setPosition(at);
            const Vec2 foot = sign->toWorld({0, 0}), ground = map.land->toWorld(at);
            EXPECT_NEAR(foot.x, ground.x, 1e-6);
            EXPECT_NEAR(foot.y, ground.y, 1e-6);
            // A square on the plane is also a square on the screen.
            const Vec2 right = sign->toWorld({100, 0}) - foot, up = sign->toWorld({0, 100}) - foot;
            EXPECT_NEAR(right.y, 0, 1e-6);
            EXPECT_NEAR(up.x, 0, 1e-6);
            EXPECT_NEAR(right.x, up.y, 1e-6);
            // Distance may change the size by up to 40 percent of the zoomed size, so at zoom 1 a
            // length of 100 stays between 60 and 140.
            EXPECT_NEAR(right.x, 100 * zoom, 40 * zoom);
        }
    }
}

}  // namespace tilt_test
