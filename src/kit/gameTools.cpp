#include "kit/gameTools.h"

#include <array>

#include "core/display.h"
#include "host/log.h"

namespace gameTools {

NodePtr LoadVelaUI(std::string_view name, Place place) {
    NodePtr root = stage::loadLayout(name);
    if (Node* content = root->child("scale_node"))
        content->setScale(g_display->scale);
    else
        host::warnOnce("warning : not found \"scale_node\" node in filename : " + std::string(name));
    ResetUIPlace(*root, place);
    return root;
}

void ResetUIPlace(Node& node, Place place) {
    struct Spot {
        Vec2 anchor, Display::*point;
    };
    static constexpr std::array<Spot, 9> spots = {{
        {{0, 1}, &Display::left_top},
        {{0.5, 1}, &Display::top_center},
        {{1, 1}, &Display::right_top},
        {{0, 0.5}, &Display::left_center},
        {{0.5, 0.5}, &Display::center},
        {{1, 0.5}, &Display::right_center},
        {{0, 0}, &Display::left_bottom},
        {{0.5, 0}, &Display::bottom_center},
        {{1, 0}, &Display::right_bottom},
    }};
    const Spot& spot = spots[static_cast<int>(place) - 1];
    node.setAnchor(spot.anchor);
    node.setPosition(g_display->*spot.point);
}

}  // namespace gameTools
