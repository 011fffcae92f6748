/*
 * Finds idle equipment by row id or by kind in the list that the model holds, and has the bag
 * refreshed if stale before a held list is used again.
 */
#include "state/EquipmentlMode.h"

#include "data/tables.h"
#include "state/BagMode.h"

EquipmentlMode::Ptr EquipmentlMode::GetData() {
    if (held()) g_BagMode->refreshIfStale();
    return Model::GetData();
}

std::shared_ptr<const PlayerEquipment> EquipmentlMode::getSameEquips(int equipId) {
    const Ptr idle = GetData();
    if (!idle) return nullptr;
    const auto found = std::ranges::find(*idle, equipId, &PlayerEquipment::item_id);
    return found == idle->end() ? nullptr : part(&*found);
}

// Returns copies; a piece whose id has no Equipment row is skipped, since its kind is unknown.
std::vector<PlayerEquipment> EquipmentlMode::getIdleEquipsByType(int type) {
    std::vector<PlayerEquipment> result;
    if (const Ptr idle = GetData())
        for (const PlayerEquipment& piece : *idle)
            if (const data::Equipment* row = g_data->equipment.find(piece.item_id); row && row->equip_type == type)
                result.push_back(piece);
    return result;
}
