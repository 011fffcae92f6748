#pragma once
#include <functional>

#include "stage/node.h"
#include "state/map/mapGrid.h"

// The overlay of a step that points: veil, ring, hand and touch mask, which follow their target. There is one at a
// time.
namespace guideNodes {

enum m_MaskType { circle = 1, rect = 2 };
struct Look {
    int maskType = circle;
    bool hideVeil = false, flashes = true;
    double handAngle = 0;
    std::function<void()> click{};         // in place of a control's own action; after that of a tile
    std::function<void()> mad{};           // after seven wrong taps
    std::function<stage::Node*()> twin{};  // what does the same as the control: a bubble over its building
};

void guideNodes_create_with_needClickNode(stage::Node& target, Look look);
void guideNodes_create_with_bigTileIndex(Tile tile, Look look);  // goes to the world map when that doesn't show
void guideNodes_clear();

enum class Sight {
    none,     // there is no overlay
    shown,    // the hand is on its target
    covered,  // a window or clouds lie over the target: the overlay stands aside until they have gone
    lost,     // the target has gone, or does nothing however often it is tapped
};
Sight sight();

}  // namespace guideNodes
