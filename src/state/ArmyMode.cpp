/*
 * Answers how many armies, generals and soldiers the player can use, and which places are still
 * free. The limits combine table values, the player's record and buffs. The totals join units to
 * their armies by id, and only the armies tell the position and whether the soldiers are at home.
 * The two ShowPop() methods look for different gaps: one for a free general and an army with room,
 * the other for idle soldiers and a unit with room.
 */
#include "state/ArmyMode.h"

#include "data/tables.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/SoldierMode.h"

int ArmyMode::GetArmyPosition(long long armyId) {
    const Ptr armies = GetData();
    // Armies that aren't loaded give the same 0 as an unknown id; real numbers start at 1.
    if (!armies) return 0;
    const auto found = armies->find(armyId);
    return found == armies->end() ? 0 : found->second.position;
}

int ArmyMode::GetMaxArmyNum(int generalId) {
    // `max_soldier` is read from the level-1 row.
    const data::General* general = g_GeneralMode->GetBasicInfo(generalId, 1);
    if (!general) return 0;
    const auto drillGround = g_PlayerBuildMode->FindBuild_high_OriginID(m_BuildOriginType::spectacular);
    const data::Build* row = drillGround ? g_data->build.find(drillGround->build_id) : nullptr;
    const int place = drillGround ? drillGround->position : 0;
    // The fixed amounts are added up before the percentage buff is applied: 1000 from the general,
    // 200 from the buff and 300 from the building go in as 1500. Without the building its share is
    // 0 and the buffs are read for place 0.
    const double soldiers = general->max_soldier +
                            g_BuffMode->getFinalBuffValueByBuffKeyName("troop_max_plus", place).value +
                            (row && !row->output.empty() ? row->output.front().value : 0);
    return static_cast<int>(g_BuffMode->calculateFinalValueByBuffKeyName(soldiers, "troop_max_plus_percent", place));
}

int ArmyMode::maxArmies() {
    const auto player = g_PlayerMode->GetData();
    return (player ? player->army_num : 0) + static_cast<int>(g_BuffMode->valueOf("corps_in_control"));
}

int ArmyMode::generalsPerArmy() {
    // The sum is cut to a whole number, so a fraction of a general doesn't count.
    return static_cast<int>(data::setting(data::Setting::army_general_num) + g_BuffMode->valueOf("deputy_per_corp"));
}

bool ArmyMode::ShowPop() {
    const auto generals = g_GeneralMode->GetData();
    // A general with army id 0 is free. Without one, room in an army is of no use.
    if (!generals || std::ranges::find(*generals, 0, &PlayerGeneral::army_id) == generals->end()) return false;
    const Ptr armies = GetData();
    const auto units = g_ArmyUnitMode->GetData();
    if (!armies || !units) return false;

    const int full = generalsPerArmy();
    int places = maxArmies();
    // Sorted by number of the army, so that the first one with room is the lowest.
    std::map<int, const PlayerArmy*> notFull;
    for (const auto& [id, army] : *armies) {
        places = std::max(places, army.position);  // the server may allow more armies than the buffs say
        if (std::ranges::count(*units, id, &PlayerArmyUnit::army_id) != full) notFull.emplace(army.position, &army);
    }
    // Skips armies whose position is below 1.
    const auto first = notFull.lower_bound(1);
    if (first == notFull.end() || first->first > places) return false;
    // Set only on success; after a false result getCurArmy() still gives the earlier number.
    curArmy_ = first->first;
    return true;
}

std::map<int, long long> ArmyUnitMode::GetAllSodier() {
    using namespace m_SoldierOriginType;
    // The four types are entered at 0, so callers find them even when the player has no such
    // soldiers.
    std::map<int, long long> totals = {{infantry, 0}, {cavalry, 0}, {archer, 0}, {vehicles, 0}};
    const auto add = [&](int soldierId, long long count) {
        // Soldiers without a row in the tables have no known type and are left out.
        if (const data::Soldier* row = g_SoldierMode->GetBasicInfo(soldierId)) totals[row->soldier_type] += count;
    };
    const Ptr units = GetData();
    const auto armies = g_ArmyMode->GetData();
    if (units && armies)
        for (const PlayerArmyUnit& unit : *units) {
            const auto army = armies->find(unit.army_id);
            // Only units of armies at home count. Units without troops or with an unknown army are
            // passed over.
            if (unit.soldier_id != 0 && army != armies->end() && army->second.status == 0)
                add(unit.soldier_id, unit.soldier_num);
        }
    // Soldiers outside the armies are added even when units or armies aren't loaded.
    if (const auto idle = g_SoldierMode->GetData())
        for (const PlayerSoldier& soldiers : *idle) add(soldiers.soldier_id, soldiers.num);
    return totals;
}

std::map<int, long long> ArmyUnitMode::GetArmyAllSoldier() {
    std::map<int, long long> totals;
    const Ptr units = GetData();
    const auto armies = g_ArmyMode->GetData();
    if (!armies) return totals;
    // Reading the key creates it with 0, so an army without troops also appears in the result.
    for (const auto& [id, army] : *armies) totals[army.position];
    if (units)
        for (const PlayerArmyUnit& unit : *units)
            if (const auto army = armies->find(unit.army_id); unit.soldier_id != 0 && army != armies->end())
                totals[army->second.position] += unit.soldier_num;
    return totals;
}

bool ArmyUnitMode::ShowPop() {
    const Ptr units = GetData();
    return units && std::ranges::any_of(*units, [](const PlayerArmyUnit& unit) {
               // A unit without troops can take any type, so one idle soldier is enough.
               if (unit.soldier_id == 0) return g_SoldierMode->GetAllSoldierNumber() > 0;
               // A unit with troops takes only its own type. With a limit of 1500 and 1200
               // soldiers it has room, at 1500 it has none.
               return g_SoldierMode->GetSoldierNumber(unit.soldier_id) > 0 &&
                      g_ArmyMode->GetMaxArmyNum(unit.general_id) > unit.soldier_num;
           });
}
