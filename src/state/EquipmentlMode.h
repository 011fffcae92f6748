#pragma once
#include "state/model.h"

// General equipment of one kind that nobody wears.
struct PlayerEquipment {
    int item_id{};  // row of Equipment
    int num{};
    int is_new{};

    // The number of cells that show these pieces. It is limited, so that a wrong `num` can't fill the memory.
    std::size_t cells() const { return static_cast<std::size_t>(std::clamp(num, 0, 200)); }
};

class EquipmentlMode : public Model<std::vector<PlayerEquipment>> {
public:
    EquipmentlMode() : Model("PlayerEquipment") {}

    Ptr GetData();
    std::shared_ptr<const PlayerEquipment> getSameEquips(int equipId);
    std::vector<PlayerEquipment> getIdleEquipsByType(int type);  // 1 weapon, 2 armour, 3 accessory, 4 mount
    bool hasIdle(int type) { return !getIdleEquipsByType(type).empty(); }
};

inline EquipmentlMode* g_EquipmentlMode = nullptr;
