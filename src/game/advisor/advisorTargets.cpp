/*
 * Answers how far the player is in a group of targets, whether a single target is reached, and
 * where it can be worked on. measureOf picks a measure by group, while isDone and goTo both choose
 * by the target's type, so a new type needs a case in each. currentTarget uses isDone to find the
 * target to offer next. Where the player's data is missing, the helpers count it as nothing
 * achieved.
 */
#include "game/advisor/advisorTargets.h"

#include "core/Consts.h"
#include "data/tables.h"
#include "doors/buildings.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/lord.h"
#include "state/ArmyMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"

namespace advisor {
namespace {

double getScienceSoldier() {
    constexpr int soldiersOfAGeneral = 14;
    return BuildingUIHelper::getJiaoChangInfo().value[soldiersOfAGeneral];
}

double getFoodYield() { return BuildingUIHelper::getResourceBuildOutPut(m_BuildOriginType::food).total; }

// The power of the strongest single army, not of all together: armies with units of 300 and 200
// and with one unit of 400 give 500.
double getArmyPower() {
    const auto armies = g_ArmyMode->GetData();
    const auto units = g_ArmyUnitMode->GetData();
    if (!armies || !units) return 0;
    long long best = 0;
    for (const auto& [key, army] : *armies) {
        long long power = 0;
        for (const PlayerArmyUnit& unit : *units)
            if (unit.army_id == army.id) power += unit.power;
        best = std::max(best, power);
    }
    return static_cast<double>(best);
}

double getArmyLoad() {
    long long best = 0;
    // Armies without a leading general are left out; with none left the result is 0.
    if (const auto armies = g_ArmyMode->GetData())
        for (const auto& [key, army] : *armies)
            if (army.leader_general_id != 0) best = std::max(best, army.weight);
    return static_cast<double>(best);
}

bool isBuildLvCom(int kind, int level) {
    const auto best = g_PlayerBuildMode->FindBuild_high_OriginID(kind);
    // Without such a building the target isn't reached, whatever level it asks for.
    return best && best->build_level >= level;
}

// Compares the root id, so each general whose row has that root counts, not just one exact id.
bool isGeneralCom(int rootId) {
    const auto owned = g_GeneralMode->GetData();
    return owned && std::ranges::any_of(*owned, [rootId](const PlayerGeneral& one) {
               const data::General* row = data::generalByOriginalId(one.general_id);
               return row && row->root_id == rootId;
           });
}

// Whether the player owns such a piece of equipment, worn by a general or not.
bool isEqumentUpCom(int series, int stars) {
    // `stars` is a minimum. An id without a row in the equipment table, as a slot may hold, fits
    // nothing.
    const auto fits = [=](int id) {
        const data::Equipment* row = g_data->equipment.find(id);
        return row && row->item_original_id == series && row->star_level >= stars;
    };
    // Worn pieces are found through the four slots of each general, the others through the
    // equipment list below. If the generals' data is missing, that list is still searched.
    if (const auto owned = g_GeneralMode->GetData())
        for (const PlayerGeneral& one : *owned)
            if (std::ranges::any_of(std::array{one.weapon_id, one.horse_id, one.armor_id, one.zuoji_id}, fits))
                return true;
    const auto idle = g_EquipmentlMode->GetData();
    return idle && std::ranges::any_of(*idle, fits, &PlayerEquipment::item_id);
}

// Goes from the soldier to the building it needs, and from there to the kind of that building.
// Returns 0 when either row is missing.
int campOf(int soldier) {
    const data::Soldier* row = g_data->soldier.find(soldier);
    const data::Build* camp = row ? g_data->build.find(row->need_build_id) : nullptr;
    return camp ? camp->origin_build_id : 0;
}

// The ring button for the work of a building of that kind. Buildings without work get the upgrade button.
int workIn(int kind) {
    using namespace m_BuildOriginType;
    // The four kinds that train troops share one button.
    switch (kind) {
        case infantry:
        case archers:
        case cavalry:
        case car:
            return 107;
        case workshop:
            return 106;
        case smithy:
            return 108;
        case institute:
            return 110;
        case thePlace:
            return 111;
        case bar:
            return 114;
        case hospital:
            return 116;
        default:
            return 102;
    }
}

}  // namespace

double measureOf(int group) {
    // Ordered by group, starting with group 1. Groups 2 and 5 both measure the yield of food.
    constexpr double (*measures[])() = {getScienceSoldier, getFoodYield, getArmyPower, getArmyLoad, getFoodYield};
    // Groups outside the table, such as 0 or 6, measure 0.
    return group >= 1 && group <= std::ssize(measures) ? measures[group - 1]() : 0;
}

bool isDone(const data::Secretary& target) {
    const int what = target.condition, level = target.condition_level;
    switch (target.type) {
        case building:
            return isBuildLvCom(what, level);
        case soldiers:
            return g_SoldierMode->GetSoldierNumber(what) >= level;
        case general:
            return isGeneralCom(what);
        case equipment:
            // Here any piece of the series will do, so the minimum of stars is 0.
            return isEqumentUpCom(what, 0);
        case equipmentStars:
            return isEqumentUpCom(what, level);
        case science:
            // At least level 1 is required. With a target level of 0, a science not yet studied
            // would otherwise count as done.
            return ScienceMode::levelOfKind(what) >= std::max(level, 1);
        case talent:
            return talents::shownOf(what).level >= std::max(level, 1);
        // A type without a case, treasure among them, counts as not reached, so currentTarget can
        // return it.
        default:
            return false;
    }
}

const data::Secretary* currentTarget(int group, int mainCityLevel, data::HintKind column) {
    auto targets = data::advisorHints(group, mainCityLevel, column);
    // The lowest id comes first: with ids 12, 10 and 11, of which 10 is done, the result is 11.
    std::ranges::sort(targets, {}, &data::Secretary::id);
    const auto open = std::ranges::find_if(targets, [](const data::Secretary* target) { return !isDone(*target); });
    return open == targets.end() ? nullptr : *open;
}

void findBuild(int kind) {
    const auto own = g_PlayerBuildMode->FindBuild_OriginID(kind);
    // Without a building of that kind, the player is led to a plot where the first one can be
    // built.
    if (!own) return homeBuilding::leadToPlotFor(PlayerBuildMode::FindBuildConfig_firstBuilding_OriginID(kind));
    // Position and button are copied into the callback, because it may run after `own` is gone.
    changeMapScene::gotoHomeAndOpenInterface_Place(own->position, [place = own->position, button = workIn(kind)] {
        // A bubble over the building has to be tapped first, so the button isn't marked then.
        if (!homeMapLayer::getBubbleWithPlace(place)) homeMapLayer::setTipMenuID(button);
    });
}

bool goTo(const data::Secretary& target) {
    switch (target.type) {
        case building:
            if (const data::Build* wanted = data::buildAt(target.condition, target.condition_level))
                homeBuilding::leadTo(wanted->id);
            return true;
        case soldiers:
            // The target names a soldier, so the camp that trains it has to be looked up first.
            findBuild(campOf(target.condition));
            return true;
        case general:
            findBuild(m_BuildOriginType::bar);
            return true;
        case equipment:
            // A missing piece is sought out in the world, while more stars for a piece are gained
            // at the smithy.
            changeMapScene::changeToWorld(false, mainSurfaceChat::createFindMosterHand);
            return true;
        case equipmentStars:
            findBuild(m_BuildOriginType::smithy);
            return true;
        case science:
            findBuild(m_BuildOriginType::institute);
            return true;
        case talent:
            MasterTalentView::createLayer();
            return true;
        default:
            // RaidersView keeps its report open on false.
            return false;
    }
}

}  // namespace advisor
