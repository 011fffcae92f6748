/*
 * Builds the soldiers of a march and lets them fight at its target. The function at the end picks
 * the kind of troop and puts units into a formation, which turns each place by the direction of
 * the march. The result holds the formation as a node, its offset and, for marches that may fight,
 * a function that sends the units to their places around the target. Units have to be placed
 * before the fade-in starts, since that works on the list of placed units.
 */
#include "game/world/MarchTroops.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/world/MapLayer.h"
#include "game/world/mapFacing.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "stage/tilt.h"

using stage::Vec2;

namespace {

constexpr double radiansADegree = std::numbers::pi / 180;

// Turns counter-clockwise around the origin, in degrees: {10, 0} turned by 90 becomes {0, 10}.
Vec2 turned(Vec2 point, double angle) {
    const double cos = std::cos(angle * radiansADegree), sin = std::sin(angle * radiansADegree);
    return {point.x * cos - point.y * sin, point.x * sin + point.y * cos};
}

// The pole that carries a general's portrait: its foot for a unit in the right and in the left file, and how it leans.
// The table is in the order of Facing::direction.
struct Pole {
    Vec2 foot[2];
    double turn;
};
constexpr Pole poles[] = {{{{-20, -5}, {-20, 5}}, -115},   {{{0, -10}, {0, 10}}, -115}, {{{15, -20}, {-15, -20}}, -115},
                          {{{0, 10}, {0, -10}}, -65},      {{{20, 5}, {20, -5}}, -65},  {{{0, 10}, {0, -10}}, -65},
                          {{{-15, -20}, {15, -20}}, -115}, {{{0, -10}, {0, 10}}, -115}};

// A general's portrait on a pole above the unit.
class Portrait : public Node {
public:
    Portrait(const data::General& general, int side) : side_(side) {
        line_->setAnchor(0, 0.5);
        auto* head = upright_->make<Image>(resManager::getResPath(general.general_icon_min));
        head->setAnchor(0.5, 0);
        head->setSize({44, 44});
    }

    void face(int direction) {
        const Pole& pole = poles[direction];
        setPosition(pole.foot[side_]);
        line_->setRotation(pole.turn);
        // The head isn't a child of the line, so its place 10 short of the line's end is worked
        // out here. The sign changes because setRotation and turned() count in opposite
        // directions.
        upright_->setPosition(turned({line_->width() - 10, 0}, -pole.turn));
    }

private:
    int side_;
    Image* line_ = make<Image>("worldmap_image_head_line.png");
    Node* upright_ = make<stage::Standing>();
};

// What sets one kind of soldier apart. `frames` is the beginning of its picture names, and `far`
// decides with which units it shares the ring around the target.
struct Role {
    const char* frames;
    bool far = false;
    // Distance from the target when the unit fights, and how much it varies. 0: it fights where it stands.
    int distance = 0, spread = 0;
    bool throws = false;
};
constexpr Role spy{"battle_spy_"}, cart{"battle_carriage_"}, spearman{"battle_spear_"}, guard{"battle_kingdom_"},
    rebel{"battle_huangjin_"}, champion{"battle_all_"};
// Indexed by the kind of soldiers minus 1, so check a kind with isArmed() first.
constexpr Role armed[] = {{"battle_infantry_", false, 110, 10},
                          {"battle_cavalry_", false, 110, 10},
                          {"battle_arrow_", true, 175, 10},
                          {"battle_throw_", true, 200, 20, true}};  // by m_SoldierOriginType

class Unit : public Node {
public:
    explicit Unit(const Role& role) : role(role) {}
    // Only a reference, so a role has to outlive its units. The constants above do.
    const Role& role;

    void playRun(Vec2 way) { play("run_", way, {}); }

    void playAttack(Vec2 way, std::function<void()> eachTime) {
        if (portrait_) portrait_->setVisible(false);
        // Only throwing units get the callback. For the others it is dropped here.
        play("atk_", way, role.throws ? std::move(eachTime) : nullptr);
    }

    // Walks to its place around the target and fights from there.
    void attackFrom(Vec2 target, double angle, std::function<void()> eachTime) {
        // A way of 120 takes one second. One of 300 would take 2.5 but is cut to 1.618, so the
        // unit walks faster.
        constexpr double speed = 120, longest = 1.618, near = 10;
        const double distance = role.distance + host::random(-role.spread, role.spread);
        const Vec2 spot = target + turned({distance, 0}, angle), way = spot - position();
        const auto fight = [this, target, eachTime = std::move(eachTime)] {
            // The direction is taken when the fight starts, from the place that the unit has
            // reached by then.
            playAttack(target - position(), eachTime);
        };
        if (way.length() < near) return fight();
        playRun(way);
        if (portrait_) portrait_->setVisible(false);
        run(stage::sequence({stage::moveTo(std::min(longest, way.length() / speed), spot), stage::call(fight)}));
    }

    void lead(const data::General& general, int side, bool own) {
        if (general.general_quality == data::godQuality) {
            const auto aura = gameTools::LoadVelaAni("Effect_ShenWuJianBuDuiBuff");
            add(aura, -1);
            aura->play("Animation1", stage::Armature::looped);
        }
        if (!own) return;
        portrait_ = add(std::make_shared<Portrait>(general, side), 1);
        // Uses the direction that playRun() has stored, so the unit has to be running already.
        // Formation::put() sees to that.
        portrait_->face(direction_);
    }

private:
    void play(const char* what, Vec2 way, std::function<void()> eachTime) {
        // The picture names are put together from role, action and facing, such as "battle_spear_"
        // + "run_" + clip + "_", and the still picture is number 1 of the same series.
        const Facing facing = facingOf(way);
        const std::string name = std::string(role.frames) + what + facing.clip + "_";
        const auto frames = stage::animate(gameTools::LoadFPSAni(name));
        direction_ = facing.direction;
        // Stops only the animation of the picture. A walk is an action of the unit itself and goes
        // on.
        figure_->stopAll();
        figure_->setPath(name + "1.png");
        figure_->setAnchor(0.5, 0.5);
        figure_->setFlip(facing.mirrored, false);
        // The callback comes first in the loop, so it runs at the start of every stroke and not
        // just once.
        figure_->run(stage::forEver(eachTime ? stage::sequence({stage::call(std::move(eachTime)), frames}) : frames));
    }

    Image* figure_ = make<Image>();
    Portrait* portrait_ = nullptr;
    int direction_ = 0;
};

class Formation : public Node {
public:
    Formation(MapLayer& map, const QueueServerData& march, const MarchWay& way)
        : map_(map), march_(march), way_(way), along_(way.endPosition - way.beginPosition), angle_(angleOf(along_)) {}

    // `at` is given as if the march went to the right: x points forwards and y to the left.
    Unit* put(const Role& role, Vec2 at) {
        const Vec2 place = turned(at, angle_);
        // Units lower on the screen are drawn in front: y = -37 gives layer 3700, y = 37 gives
        // -3700. The formation owns the unit, and the returned pointer is only borrowed.
        auto* unit = add(std::make_shared<Unit>(role), -static_cast<int>(std::floor(place.y * 100)));
        unit->setPosition(place);
        unit->playRun(along_);
        units_.push_back(unit);
        return unit;
    }

    MarchTroops done(Vec2 offset = {}) {
        MarchTroops troops{shared_from_this(), offset};
        // Without this function the figure ends its march quietly when it arrives. The lambda
        // holds a plain pointer, so it may be called only while the node beside it is alive.
        if (map_.params.marches.is(march_, isCouldPossiblyPlayAttack))
            troops.playAttack = [this](const BuildServerData& target) { attack(target); };
        return troops;
    }

    // An army that leaves the player's castle appears unit by unit.
    void fadeInAtStart() {
        constexpr double recent = 8;
        const MapSide us = map_.side();
        // A march that began at 1000 still fades in when it is first shown at 1007, but no longer
        // at 1008. This way, a map that is opened later shows it complete.
        if (!us.owns(march_) || Tile{march_.from_x, march_.from_y} != us.home ||
            march_.create_time <= g_clock->getCurServerTime() - recent)
            return;
        for (Unit* unit : units_) unit->setOpacity(0);
        fading_ = eachFrame([this](double) { fade(); });
    }

private:
    void fade() {
        constexpr double whole = 100;
        const Node* ground = map_.layer(MapLayer::m_QueueMoveNode);
        // Without a parent the units have no place on the map to measure from, so this frame is
        // skipped.
        if (!ground || !parent()) return;
        const double length = along_.length();
        bool hidden = false;
        for (Unit* unit : units_) {
            const Vec2 out = ground->toNode(unit->toWorld({})) - way_.beginPosition;
            // How far the unit has come past the start, measured along the way. Units that are
            // still behind the start stay hidden, however far back they are.
            const double ahead = length > 0 ? (out.x * along_.x + out.y * along_.y) / length : whole;
            // Past the start, opacity grows with the distance from it: 40 away gives 0.4, which is
            // 102 of 255.
            const double seen = ahead <= 0 ? 0 : std::min(1.0, out.length() / whole);
            unit->setOpacity(static_cast<int>(seen * 255));
            hidden |= seen < 1;
        }
        // Ends once each unit is fully visible. The handle is set to 0 so that attack() doesn't
        // stop it again.
        if (!hidden) stop(std::exchange(fading_, 0));
    }

    void attack(const BuildServerData& target) {
        if (fading_) stop(std::exchange(fading_, 0));
        const data::Map_Element* row = g_data->map_element.find(target.map_element_id);
        const Node* ground = map_.layer(MapLayer::m_QueueMoveNode);
        if (!row || !ground) return;
        const Vec2 middle = map_.grid.bigTileIndex_2_buildCenterPosition({target.x, target.y}, *row);
        // `middle` is a point of the map's layer, but the units move within the formation, which
        // is elsewhere. The stones are added to the map and so use `middle` itself.
        const Vec2 at = toNode(ground->toWorld(middle));
        const int z = map_.grid.bigTileIndex_2_tileZOrder({target.x, target.y});
        const auto stone = [this, middle, z] { throwStone(middle, z); };
        int left[] = {0, 0};
        // Near and far units are counted apart, so each group spreads around the target on its own
        // ring.
        for (const Unit* unit : units_) ++left[unit->role.far];
        for (Unit* unit : units_) {
            // The fade-in may have been cut short above.
            unit->setOpacity(255);
            if (!unit->role.distance) {
                unit->playAttack(along_, {});
                continue;
            }
            // The last unit fights from the side that the march came from, the others to its left and right in turn.
            const int number = left[unit->role.far]-- - 1, step = (number + 1) / 2 * 60;
            // Three units of one group get the numbers 2, 1 and 0, and so stand at +60, -60 and 0
            // degrees. Six numbers fill the circle without using a place twice, and an army has no
            // more than six units.
            unit->attackFrom(at, angle_ + 180 + (number % 2 ? -step : step), stone);
        }
    }

    void throwStone(Vec2 target, int z) {
        constexpr double high = 100, wait = 0.95, fall = 0.3;
        // Each stone lands at a slightly different point around the target.
        const Vec2 lands = target + Vec2{double(host::random(-50, 50)), double(host::random(-25, 30))};
        auto stone = std::make_shared<Image>("battle_throw_atk_stone_1.png");
        stone->setAnchor(0.5, 0.5);
        stone->setPosition(lands + Vec2{0, high});
        stone->setOpacity(0);
        // The stone hangs unseen above its landing point for 0.95 seconds, falls for 0.3, plays
        // its frames and removes itself. Without the last step a new node would stay on the map
        // with every throw.
        stone->run(
            stage::sequence({stage::delay(wait), stage::together({stage::moveTo(fall, lands), stage::fadeIn(fall)}),
                             stage::animate(gameTools::LoadFPSAni("battle_throw_atk_stone_")), stage::removeSelf()}));
        map_.addAutoEffect(std::move(stone), z);
    }

    MapLayer& map_;
    const QueueServerData march_;
    const MarchWay way_;
    const Vec2 along_;
    const double angle_;
    std::vector<Unit*> units_;
    int fading_ = 0;
};

// Distances between columns and between files, and the gap from the march's place to the first
// column.
constexpr double column = 96, row = 74, behind = 36;

// A rally: nine units without generals. Returns the distance from the first column to the last.
double rally(Formation& formation) {
    // From front to back.
    constexpr int rows[] = {m_SoldierOriginType::infantry, m_SoldierOriginType::archer, m_SoldierOriginType::vehicles};
    for (int x = 0; x < 3; ++x)
        for (int y = 1; y >= -1; --y) formation.put(armed[rows[x] - 1], {column - x * column, y * row});
    return 2 * column;
}

bool isArmed(int kind) { return kind >= 1 && kind <= static_cast<int>(std::size(armed)); }

// An army: one unit for each general, infantry in front. Returns the distance from the first column to the last.
double army(Formation& formation, const QueueServerData& march, bool own) {
    // Generals beyond the sixth aren't shown.
    constexpr std::size_t most = 6;
    std::vector<std::pair<int, int>> generals;  // kind of soldiers, general
    for (const auto& [general, kind] : march.army_type)
        if (isArmed(kind) && generals.size() < most) generals.emplace_back(kind, general);
    // Stable, so generals with the same kind of soldiers keep the order of the march's data.
    std::ranges::stable_sort(generals, {}, &std::pair<int, int>::first);
    const int count = static_cast<int>(generals.size());
    // Whole numbers up to the last step: 5 or 6 units give 2 * 96, which is three columns, and 1
    // or 2 units give 0.
    const double depth = (std::max(count, 1) - 1) / 2 * column;
    for (int i = 0; i < count; ++i) {
        // The last unit of an odd number has no neighbour and walks in the middle.
        const bool alone = i + 1 == count && count % 2;
        const double side = i % 2 ? -row / 2 : row / 2;
        // Two units share a column. With five units x is 96, 96, 0, 0 and -96.
        Unit* unit = formation.put(armed[generals[i].first - 1], {depth / 2 - i / 2 * column, alone ? 0 : side});
        if (const data::General* general = data::generalByOriginalId(generals[i].second))
            unit->lead(*general, (i + 1) % 2, own);
    }
    return depth;
}

}  // namespace

MarchTroops worldMapLayer_teamDisplay::create(MapLayer& map, const QueueServerData& march, const MarchWay& way,
                                              bool asOne) {
    const MarchKinds& kinds = map.params.marches;
    auto formation = std::make_shared<Formation>(map, march, way);
    const auto one = [&](const Role& role) {
        formation->put(role, {});
        return formation->done();
    };
    // Comes before `asOne`, so scouts look the same in either case.
    if (kinds.is(march, isDetectType) || kinds.is(march, isFetchItemType)) return one(spy);
    if (asOne) return one(champion);
    if (kinds.is(march, isKingCityOutNPC)) return one(guard);
    if (kinds.is(march, isHJNPC)) return one(rebel);

    // Carts that have to do with a stronghold go on to the code below and are shown as an army.
    if (kinds.is(march, isPlayCarriageType) && !map.getCurrentQueueDatas().touchesStronghold(march)) {
        formation->put(spearman, {0, 30});
        formation->put(cart, {0, 0});
        formation->put(spearman, {0, -30});
        return formation->done();
    }

    const double angle = angleOf(way.endPosition - way.beginPosition);
    // Also true for an empty list, so a march whose soldiers aren't known is still shown, as a
    // full rally.
    const bool together = kinds.is(march, isGatherGotoType) ||
                          std::ranges::none_of(march.army_type, [](const auto& led) { return isArmed(led.second); });
    const double depth = together ? rally(*formation) : army(*formation, march, map.side().owns(march));
    formation->fadeInAtStart();
    // Moves the middle back so that the first column stays 36 behind the march's place. With a
    // depth of 192 the middle is 132 behind, and the front is 96 ahead of that.
    return formation->done(turned({-(depth / 2 + behind), 0}, angle));
}
