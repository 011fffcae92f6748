#pragma once
#include <functional>

#include "stage/node.h"
#include "state/map/mapGrid.h"

// The overlay of a step that points at something: a veil, a ring, a hand and a touch mask, which follow their target.
// There is only one at a time.
namespace guideNodes {

enum m_MaskType { circle = 1, rect = 2 };
struct Look {
    int maskType = circle;
    bool hideVeil = false, flashes = true;
    double handAngle = 0;
    std::function<void()> click{};         // replaces a control's own action; runs after that of a tile
    std::function<void()> mad{};           // runs after seven wrong taps
    std::function<stage::Node*()> twin{};  // a second node that may be tapped, such as the bubble over a building
};

void guideNodes_create_with_needClickNode(stage::Node& target, Look look);
void guideNodes_create_with_bigTileIndex(Tile tile, Look look);  // switches to the world map when another map shows
void guideNodes_clear();

bool isInWindow(const stage::Node& control);  // false for controls of the maps and of the frame around them
bool isInReach(const stage::Node& control);   // it is on the screen, and no other window covers it

enum class Sight {
    none,     // there is no overlay
    shown,    // the hand is on its target
    covered,  // a window or the clouds cover the target: the overlay is hidden until they have gone
    lost,     // the target has gone, or does nothing however often it is tapped
};
Sight sight();

}  // namespace guideNodes
