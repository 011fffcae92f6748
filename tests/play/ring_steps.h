#pragma once
#include "doors/world.h"
#include "stage/widgets.h"
#include "tests/play/play.h"

// The buttons of the open ring on a map, as a finger finds them.
namespace ringSteps {

// The buttons of which a part is covered or beyond the edge of the screen.
inline std::string covered(const Play& play, const std::string& prefix = "order_") {
    std::string names;
    for (int id = 101; id <= 192; ++id) {
        const std::string name = prefix + std::to_string(id);
        const stage::Node* button = play.find(name);
        if (!button) continue;
        for (const stage::Vec2 corner : {stage::Vec2{8, 8}, {68, 8}, {8, 68}, {68, 68}})
            if (stage::director().hit(button->toWorld(corner)) != button) {
                names += name + " ";
                break;
            }
    }
    return names;
}

// Taps the element on that tile, once from each side of the screen.
inline void tapAtEachEdge(Play& play, ArmyMap& map, Tile tile) {
    for (int x = -3; x <= 3; ++x)
        for (int y = -3; y <= 3; ++y) {
            map.closeSmallMenu();
            map.changeBigTileIndex_Manual({tile.x + x, tile.y + y}, false);
            play.wait(0.05);
            const stage::Vec2 seen = map.position_2_worldPosition(map.grid.bigTileIndex_2_positionCenter(tile));
            if (seen.x < 40 || seen.x > 1240 || seen.y < 40 || seen.y > 680) continue;
            map.onClickBigTileIndex(tile);
            play.wait(1);
            EXPECT_TRUE(play.shows("bar"));
            EXPECT_EQ(covered(play), "") << "from " << seen.x << ", " << seen.y;
        }
}

}  // namespace ringSteps
