/*
 * Builds the moving figures of siege engines and plays their strokes. A new figure gets its
 * animation from the element's row and role, its place from the grid and a fixed node name. The
 * later search goes through the build effect layer and relies on that name, so both sides must use
 * the same constant.
 */
#include "game/battle/siegeEngines.h"

#include "data/tables.h"
#include "game/battle/BattleMap.h"
#include "state/war/WarState.h"
#include "state/war/siegeRoles.h"

namespace {

constexpr const char *figureName = "engine", *stroke = "gongji";
constexpr int raised = 34;  // first frame in which the ladder leans against the wall

// Values of `anim_reversal`. There are two figures, and each can be mirrored.
enum { mirrored = 2, other, otherMirrored };

std::string animationOf(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row) {
    // Rows with 3 or 4 name their animation themselves, whatever the role is. A 2 only mirrors the
    // usual figure.
    if (row.anim_reversal == other || row.anim_reversal == otherMirrored) return row.anim_reversal_name;
    switch (map.mode.roleOf(row.origin_id)) {
        case SiegeRole::ram:
            return "chongche";
        case SiegeRole::ladder:
            return "yunche";
        case SiegeRole::crossbow:
            return "nuche";
        default: {
            // In the guild war, catapults 1 and 2 stand outside and aim at the walls.
            const SiegePlace* place =
                map.mode.isCity() ? nullptr : map.war().getLocalSpBuildDataBy_xy(build.x, build.y);
            return place && (place->build_num == 1 || place->build_num == 2) ? "toushicheB" : "toushiche";
        }
    }
}

}  // namespace

std::shared_ptr<SiegeEngine> SiegeEngine::create(const BattleMap& map, const BuildServerData& build,
                                                 const data::Map_Element& row) {
    if (!isSiegeEngine(row.origin_id)) return nullptr;
    auto figure = std::make_shared<SiegeEngine>(animationOf(map, build, row));
    figure->setName(figureName);
    figure->setPosition(map.grid.bigTileIndex_2_buildCenterPosition({build.x, build.y}, row));
    if (row.anim_reversal == mirrored || row.anim_reversal == otherMirrored) figure->setScale(-1, 1);
    figure->showFrame(0);
    // A ladder that is already held doesn't rise again: the stroke is started, moved to frame 34
    // and goes on from there.
    if (row.origin_id == map.mode.kinds.ladder && data::ladderHeld(map.mode.settings(), build.resource)) {
        figure->play(stroke, once);
        figure->showFrame(raised);
        figure->resume();
    }
    return figure;
}

SiegeEngine* SiegeEngine::of(const BattleMap& map, long long element) {
    // The layer is asked only while the map is shown. A missing element node or figure gives null
    // as well.
    const Node* low = map.shown() ? map.layer(MapLayer::m_BuildEffectNode)->child(std::to_string(element)) : nullptr;
    return low ? dynamic_cast<SiegeEngine*>(low->child(figureName)) : nullptr;
}

void SiegeEngine::attack(std::function<void()> hit) {
    // The handler is set before the stroke starts, and it reacts to the completed movement only.
    // An empty `hit` is allowed.
    onMovement([hit = std::move(hit)](stage::Movement movement, const std::string&) {
        if (hit && movement == stage::Movement::complete) hit();
    });
    play(stroke, once);
}
