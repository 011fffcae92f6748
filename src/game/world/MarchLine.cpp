/*
 * Draws the path of a march as a strip of arrows that run from its start to its target. The node
 * sits at the start, is as long as the way and is turned towards the end, so draw() works along
 * one axis. The colour depends on how the march and its target relate to the player, and is looked
 * up again every second. The line keeps a reference to the map, which has to outlive it.
 */
#include <cmath>
#include <numbers>

#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "stage/canvas.h"
#include "stage/director.h"

using stage::Vec2;

namespace {

// The numbers are part of the picture names: white is line1.png, yellow is line5.png.
enum Colour { white = 1, green, blue, red, yellow };

const MapEnd* targetOf(const MapLayer& map, const QueueServerData& march) {
    const auto& ends = map.getCurrentQueueDatas().MapElement;
    const auto target = ends.find(march.to_map_id);
    return march.to_map_id && target != ends.end() ? &target->second : nullptr;
}

Colour colourOf(const MapLayer& map, const QueueServerData& march) {
    const MapSide us = map.side();
    const MarchKinds& kinds = map.params.marches;
    const bool rallying = kinds.is(march, isGatherType) && !kinds.is(march, isGatherReturnType);
    // The order of these tests decides: the player's own marches are never red, even when they
    // head for a friend's castle.
    if (us.owns(march)) return rallying ? yellow : green;
    if (march.player_id != 0 && us.shares(march)) return rallying ? yellow : blue;
    const MapEnd* target = targetOf(map, march);
    if ((target && us.shares(*target)) || isAboutSelfQueue(map, march)) return red;
    return rallying ? yellow : white;
}

// A strip of arrows that flow towards the target.
class MarchLine : public stage::Node {
public:
    MarchLine(const MapLayer& map, const QueueServerData& march, const MarchWay& way) : map_(map), march_(march) {
        colour();
        every(1, [this] { colour(); });  // the target's owner may become known later
        const Vec2 along = way.endPosition - way.beginPosition;
        if (along.length() > 0) direction_ = along * (1 / along.length());
        setPosition(way.beginPosition);
        setSize({std::floor(along.length()), arrow_->size.height});
        setAnchor(0, 0.5);
        setRotation(-std::atan2(along.y, along.x) * 180 / std::numbers::pi);
    }

private:
    void colour() {
        arrow_ = stage::picture("worldmap/notPlist/line" + std::to_string(colourOf(map_, march_)) + ".png");
    }

    void draw(stage::Canvas& canvas) override {
        constexpr double speed = 80, sight = 1700;  // only the part near the view is drawn: lines may be very long
        const double one = arrow_->size.width, high = arrow_->size.height;
        if (one <= 0) return;
        const Vec2 eye = map_.getPosition_CurrentLookAt() - position();
        // How far along the line the point nearest to the middle of the view lies.
        const double middle = eye.x * direction_.x + eye.y * direction_.y;
        const double first = std::max(0.0, middle - sight), last = std::min(width(), middle + sight);
        const double flow = std::fmod(stage::director().time() * speed, one) - one;
        // Starts at or before the visible part. With arrows 40 wide and `first` at 100, x begins
        // between 40 and 80.
        for (double x = flow + std::floor(first / one) * one; x < last; x += one) {
            // Arrows that stick out at either end are cut, so none is drawn beyond the march's
            // way.
            const double from = std::max(x, 0.0), to = std::min(x + one, width());
            if (to > from) canvas.part(arrow_, {from - x, 0, to - from, high}, {from, 0, to - from, high});
        }
    }

    const MapLayer& map_;
    const QueueServerData march_;
    stage::PicturePtr arrow_;
    Vec2 direction_;
};

}  // namespace

bool isAboutSelfQueue(const MapLayer& map, const QueueServerData& march) {
    const MapSide us = map.side();
    const MapEnd* target = targetOf(map, march);
    // The home tile is compared as well, because the target may not be among the known map
    // elements.
    return us.owns(march) || (target && us.owns(*target)) || Tile{march.to_x, march.to_y} == us.home;
}

stage::NodePtr worldMapLayer_line::create(const MapLayer& map, const QueueServerData& march, const MarchWay& way) {
    return std::make_shared<MarchLine>(map, march, way);
}
