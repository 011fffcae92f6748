/*
 * Holds two signs of the map: the arrow towards the player's castle and the wheel for slow
 * answers. arrowUpdate finds out whether the castle is out of sight and places the arrow, while a
 * callback in each frame hides it as long as a small menu is open. A tap closes the menus and
 * scrolls to the castle.
 */
#include "game/world/mapWidgets.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/display.h"
#include "core/localization.h"
#include "game/world/MapLayer.h"
#include "kit/gameTools.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr double degree = std::numbers::pi / 180;

// A hidden node rules out everything below it, so buttons in a closed menu don't take the tap.
bool hasButtonAt(const stage::Node& node, stage::Vec2 place) {
    if (!node.visible()) return false;
    if (dynamic_cast<const stage::Button*>(&node) && node.contains(place)) return true;
    return std::ranges::any_of(node.children(), [&](const auto& child) { return hasButtonAt(*child, place); });
}

}  // namespace

HomeArrow::HomeArrow(MapLayer& map, Vec2 center, double radius_y, double radius_x)
    : Image("worldmap_image_arrow.png"), map_(map), center_(center), radius_{radius_x, radius_y} {
    setAnchor(0.85, 0.5);  // near its tip, so that it stays clear of the buttons around the map
    setVisible(false);
    distance_ = add(gameTools::createLabelDefaultFont("", 20));
    distance_->setAnchor(0.5, 0.5);
    distance_->setPosition(105, height() / 2);
    // A menu can open or close between two calls of arrowUpdate, so visibility is checked in each
    // frame.
    eachFrame([this](double) { setVisible(away_ && !map_.getSmallMenu()); });
    onTouch({.begin =
                 [this](const stage::Touch& touch) {
                     if (!visible() || !contains(touch.place)) return stage::Answer::refuse;
                     // The arrow lies above the buttons of an element that is being placed, but they get the tap.
                     const bool covers = hasButtonAt(*map_.layer(MapLayer::m_InputNode), touch.place);
                     return covers ? stage::Answer::refuse : stage::Answer::claim;
                 },
             .end =
                 [this](const stage::Touch& touch) {
                     // The finger may have left the arrow, or the arrow may have been hidden,
                     // since the touch began.
                     if (!visible() || !contains(touch.place)) return;
                     map_.closeSmallMenu();
                     map_.closeInputMenu();
                     if (const auto player = g_PlayerMode->held())
                         map_.changeBigTileIndex_Manual({player->x, player->y}, true);
                 }});
}

void HomeArrow::arrowUpdate(Tile current, Tile home, Vec2 currentPositionCenter) {
    const Vec2 castle = map_.grid.bigTileIndex_2_positionCenter(home);
    const Vec2 onScreen = map_.position_2_worldPosition(castle + Vec2{0, MapGrid::m_SingleSizeHalf.height});
    const stage::Rect screen{g_display->left, g_display->bottom, g_display->visibleSize.width,
                             g_display->visibleSize.height};
    // Without a valid home tile the arrow stays hidden, and the rest of the update is skipped.
    away_ = map_.grid.has(home) && !screen.contains(onScreen);
    setVisible(away_ && !map_.getSmallMenu());
    if (!away_) return;
    // The straight distance in tiles, rounded down: 30 across and 40 along give 50.
    const int tiles = static_cast<int>(std::hypot(home.x - current.x, home.y - current.y));
    distance_->setText(gameTools::groupedCount(tiles) + g_tr("worldmap_KM"));
    const Vec2 way = castle - currentPositionCenter;
    const double angle = std::atan2(way.y, way.x);
    setRotation(-angle / degree);
    // The arrow sits on an ellipse around center_, in the castle's direction.
    setPosition(center_.x + std::cos(angle) * radius_.x, center_.y + std::sin(angle) * radius_.y);
    // Keeps the text from standing on its head: for a castle straight to the left the arrow turns
    // by -180, and the label's 180 cancels that.
    distance_->setRotation(std::abs(angle) > std::numbers::pi / 2 ? 180 : 0);
}

MapLoading::MapLoading() : Image("worldmap_image_loading.png") {
    setAnchor(0.5, 0.5);
    setPosition(g_display->center);
    setVisible(false);
    run(stage::forEver(stage::rotateBy(0.5, 180)));
}

void MapLoading::show(bool waits) {
    constexpr double patience = 0.5;
    // visible() tells whether a wait is on, and setDrawn whether the wheel is seen. An answer
    // after 0.3 seconds stops the timer, so the wheel never appears.
    if (waits == visible()) return;  // another request doesn't restart the wait
    stop(soon_);
    setVisible(waits);
    setDrawn(false);
    if (waits) soon_ = later(patience, [this] { setDrawn(true); });
}
