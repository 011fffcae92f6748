/*
 * Adds up the soldiers by type in an ordered map, then gives each place under "kinds" one type, in
 * rising order, and hides the places left over.
 */
#include "kit/stationedKinds.h"

#include <map>

#include "core/resManager.h"
#include "data/tables.h"
#include "state/format.h"

void showStationedKinds(Node& row, const std::vector<StationedUnit>& army) {
    constexpr int firstKindIcon = 1002003;
    std::map<int, long long> byKind;
    for (const StationedUnit& unit : army)
        if (const data::Soldier* soldier = g_data->soldier.find(unit.soldier_id); soldier && unit.soldier_num > 0)
            byKind[soldier->soldier_type] += unit.soldier_num;
    auto kind = byKind.begin();
    for (const NodePtr& place : row.get("kinds").children()) {
        place->setVisible(kind != byKind.end());
        if (!place->visible()) continue;
        // Types count from 1: type 1 gets the icon 1002003, type 3 gets 1002005.
        place->get<Image>("icon").setPath(resManager::getResPath(firstKindIcon + kind->first - 1));
        // Steps on to the next type, so it must come after the icon.
        place->get<Label>("text").setText(gameTools::groupedCount(kind++->second));
    }
}
