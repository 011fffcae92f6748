/*
 * Suggests other kinds of soldiers when at least one unit still has room and some soldiers stand
 * idle, naming the largest idle groups in a question whose confirmation runs the caller's
 * callback.
 */
#include "game/army/otherSoldiers.h"

#include <algorithm>

#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "kit/msgBox.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

// The largest groups of idle soldiers, such as "弓手 3,000、轻骑 200".
std::string largestIdleGroups() {
    constexpr std::size_t named = 3;
    const auto held = g_SoldierMode->GetData();
    if (!held) return {};
    // A copy is sorted, so the order of the shared data stays as it is.
    std::vector<PlayerSoldier> idle = *held;
    std::ranges::stable_sort(idle, std::greater(), &PlayerSoldier::num);
    std::string text;
    for (const PlayerSoldier& soldiers : std::span(idle).first(std::min(named, idle.size()))) {
        const data::Soldier* row = g_data->soldier.find(soldiers.soldier_id);
        // A skipped group is not replaced by the fourth one, so fewer than three names can appear,
        // or none.
        if (!row || soldiers.num <= 0) continue;
        text += (text.empty() ? "" : "、") + g_tr(row->soldier_name) + " " + gameTools::groupedCount(soldiers.num);
    }
    return text;
}

}  // namespace

bool hasRoom(const PlayerArmyUnit& unit) { return unit.soldier_num < g_ArmyMode->GetMaxArmyNum(unit.general_id); }

void offerOtherSoldiers(const std::vector<PlayerArmyUnit>& units, std::function<void()> choose) {
    // Stays silent while the guide reports a step, or when no unit has room.
    if (g_guideManager->getLastShowStep() || std::ranges::none_of(units, hasRoom)) return;
    const std::string idle = largestIdleGroups();
    if (!idle.empty()) g_msgBox->confirm(g_tr("otherSoldiersIdle", {{"soldiers", idle}}), std::move(choose));
}
