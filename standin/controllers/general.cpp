// The controller "general": the generals' equipment.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

void equip(Call& call) {
    enum { armour = 2, accessory, mount };
    const long long type = call.number("type"), item = call.number("itemId");
    if (type < armour || type > mount) throw Refused{noEquipment};  // a weapon never leaves its general
    // Accessories are kept in horse_id and mounts in zuoji_id.
    const char* slot = type == armour ? "armor_id" : type == accessory ? "horse_id" : "zuoji_id";
    Json* general = findBy(call.change("PlayerGeneral"), "general_id", call.number("generalId"));
    if (!general) throw Refused{noGeneral};
    Json& idle = call.change("PlayerEquipment");
    // An itemId of 0 empties the slot: no table row is needed, the worn piece goes back to the
    // idle stock and the slot is set to 0.
    const data::Equipment* row = item ? g_data->equipment.find(item) : nullptr;
    // The item must exist, fit the slot asked for and lie idle. This is settled before the first
    // count moves.
    if (item && (!row || row->equip_type != type || !findBy(idle, "item_id", item))) throw Refused{noEquipment};
    if (const long long worn = numberIn(*general, slot)) addCount(idle, "item_id", worn, 1);
    if (item) addCount(idle, "item_id", item, -1);
    (*general)[slot] = item;
}

}  // namespace

void addGeneral(Methods& methods) { methods["General/equip"] = equip; }

}  // namespace standin
