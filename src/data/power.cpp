/*
 * Adds up a general's power from its table row, its level and its equipment.
 */
#include "data/power.h"

#include "data/tables.h"

long long data::generalPower(int generalId, int level, const Ints& worn) {
    constexpr int perLevel = 95;
    const General* row = g_data->general.find(generalConfigId(generalId));
    // Level 1 adds nothing and level 3 adds 190. An unknown general gives 0, but its equipment
    // still counts.
    long long power = row ? row->power + (level - 1LL) * perLevel : 0;
    for (const int id : worn)
        if (const Equipment* piece = g_data->equipment.find(id)) power += piece->power;
    return power;
}
