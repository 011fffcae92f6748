/*
 * Helpers that windows and map views share: they load layouts and animations, place nodes on the
 * screen, draw map elements, and handle currency hints and number badges. LoadVelaUI builds on
 * ResetUIPlace, and getWorldMapElementDisplay on loadMapSheets. Several functions read g_display
 * and g_data, so these must be set before the first call.
 */
#include "kit/gameTools.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

#include "core/Consts.h"
#include "core/display.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace gameTools {

NodePtr LoadVelaUI(std::string_view name, Place place) {
    NodePtr root = stage::loadLayout(name);
    // Only the content is scaled, not the root that gets placed. A layout without "scale_node" is
    // still placed, but keeps its own size.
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
    // The order must follow the values of Place, which count from 1: value 5 reads spots[4], the
    // centre. Each anchor matches its point, so a node at a corner or an edge lies inside the
    // screen.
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

std::shared_ptr<Label> createLabelDefaultFont(std::string_view text, double size) {
    return std::make_shared<Label>(text, stage::TextStyle{.font = "body", .size = size});
}

std::shared_ptr<stage::Armature> LoadVelaAni(std::string_view name,
                                             std::function<void(stage::Movement, const std::string&)> onMovement,
                                             stage::Armature::FrameHandler onFrame) {
    auto armature = std::make_shared<stage::Armature>(name);
    if (onMovement) armature->onMovement(std::move(onMovement));
    if (onFrame) armature->onFrameEvent(std::move(onFrame));
    return armature;
}

void preLoadVelaAni(std::string_view name) { stage::Armature armature(name); }

// Gives an empty path for an unknown place and for build types other than the two below.
std::string getFoundationImagePathWithPlace(int place) {
    const data::Build_position* row = g_data->build_position.find(place);
    if (!row) return {};
    if (row->build_type == m_BuildType::cityIn) return resManager::getResPath(1001020);
    if (row->build_type == m_BuildType::cityOut) return resManager::getResPath(1001026);
    return {};
}

void loadMapSheets() {
    // Sheets are numbered from 1 without gaps, as the first number that fails to load ends the
    // search.
    for (const std::string name : {"worldmap/map_build_", "animeFps/battle/battle_"})
        for (int n = 1; stage::loadSheet(name + std::to_string(n));) ++n;
    stage::loadSheet("worldmap/worldmap_image");
}

NodePtr getWorldMapElementDisplay(int elementId) {
    constexpr double halfWidth = 128, halfHeight = 64;  // size of a tile
    auto display = std::make_shared<Node>();
    display->setAnchor(0.5, 0.5);
    const data::Map_Element* element = g_data->map_element.find(elementId);
    // An unknown element gives an empty node of no size rather than null, so callers can add it
    // unchecked.
    if (!element) return display;
    loadMapSheets();

    // The shorter list sets the limit, so that both can be indexed by i.
    const int tiles = static_cast<int>(std::min(element->x_y.size(), element->img.size()));
    // Only 4, 9 and 16 tiles form a square, with side 2, 3 or 4. Other counts get the size of a
    // single tile.
    const int side = tiles == 4 || tiles == 9 || tiles == 16 ? static_cast<int>(std::sqrt(tiles)) : 1;
    display->setSize({side * halfWidth * 2, side * halfHeight * 2});
    using Kind = data::m_MapOriginType;
    const int kind = element->origin_id;
    const bool animated = kind == Kind::monster_small || kind == Kind::monster_boss || kind == Kind::heshibi;
    for (int i = 0; i < tiles; ++i) {
        // Offsets count back from the front tile, so with side 2 the values -1 and 0 become 0 and
        // 1.
        const int x = side - 1 + element->x_y[i].dx, y = side - 1 + element->x_y[i].dy;
        auto* tile = display->make<Image>(resManager::getResPath(element->img[i]) + (animated ? "1.png" : ""));
        // Lower left corner of the tile's box in the diamond grid. With side 2 the display is 512
        // by 256: tile (0, 0) gets (128, 128) at the back, (1, 0) gets (256, 64) on the right and
        // (1, 1) gets (128, 0) in front.
        const Vec2 corner{(x + side - y - 1) * halfWidth, display->height() - halfHeight * (2 + x + y)};
        // Pictures stand in the middle of their tile. Larger ones extend to both sides and upwards.
        const Vec2 room{halfWidth * 2 - tile->width(), halfHeight * 2 - tile->height()};
        tile->setPosition(corner + Vec2{room.x / 2, std::max(0.0, room.y / 2)});
    }
    return display;
}

std::string getCurrencyIcon(int currency) { return resManager::getResPath(Consts::CurrencyDefaultId + currency); }

void tipCostLimit(int currency) {
    using namespace Consts::AllCurrencyType;
    // The comparison relies on Gold to Iron being consecutive values. These lead to an offer
    // instead of a message, and Gem gives no hint here.
    if (currency >= Gold && currency <= Iron) return offerResource(currency);
    if (currency == Gem) return;
    const std::string name = g_tr("assets" + std::to_string(currency));
    g_airBox->show(g_tr("currencyNameLimit", {{"currency_name", name}}), Ctp::error);
}

RedPoint::RedPoint() {
    Node* badge = add(stage::loadLayout("prompt"));
    setSize(badge->size());
    // addRedPoint puts this anchor on the node's upper right corner, so a quarter of the badge's
    // width and height sticks out.
    setAnchor(0.75, 0.75);
}

void RedPoint::setString(long long number) {
    // Zero and negative numbers hide the badge, so a caller can pass any count and needn't remove
    // it.
    setVisible(number > 0);
    get<Label>("Text_1").setText(std::to_string(number));
}

RedPoint* addRedPoint(Node* node, long long number) {
    if (!node) return nullptr;
    auto* badge = node->make<RedPoint>();
    // Uses the node's size at this moment, so set that first. The node owns the badge, and the
    // returned pointer serves for later setString calls.
    badge->setPosition(node->width(), node->height());
    badge->setString(number);
    return badge;
}

void reqDeviceNameAndSystemVersion(
    const std::function<void(const std::string&, const std::string&, const std::string&)>& done) {
    // The callback runs before this function returns.
    done("windows simulator", "unknow", "WINDOWS");
}

bool isHighIosDevice(std::string_view model) {
    std::string small(model);
    std::ranges::transform(small, small.begin(), [](unsigned char letter) { return std::tolower(letter); });
    for (const auto& [family, first] : {std::pair{"iphone", 7}, {"ipad", 5}})
        if (const auto at = small.find(family); at != small.npos)
            return std::atoi(small.c_str() + at + std::strlen(family)) >= first;
    return false;
}

}  // namespace gameTools
