/*
 * Answers questions that need the map's records together with the game's tables or the player's
 * buildings: whether a march touches a stronghold, which element shows the player's castle, and
 * when work on an alliance building ends.
 */
#include "state/map/mapRecords.h"

#include <algorithm>

#include "data/tables.h"
#include "state/PlayerBuildMode.h"
#include "state/map/mapMarches.h"

bool QueueDatas::touchesStronghold(const QueueServerData& march) const {
    const auto isStronghold = [this](long long element) {
        const auto end = MapElement.find(element);
        // An end that isn't in MapElement, or whose element has no table row, counts as no
        // stronghold.
        const auto* row = end == MapElement.end() ? nullptr : g_data->map_element.find(end->second.map_element_id);
        return row && row->origin_id == data::m_MapOriginType::stronghold;
    };
    return isStronghold(march.to_map_id) || isStronghold(march.from_map_id);
}

int getMyHome_mapElementID() {
    const data::Map_Element* castle = data::castleElement(g_PlayerBuildMode->getMainCityBuilding_lv());
    return castle ? castle->id : 0;
}

std::optional<long long> getBuildOrRepairTime(const QueueDatas& marches, int x, int y, int kind) {
    using Kind = data::m_MapOriginType;
    using Q = QueueTypes;
    struct Work {
        int kind, march;
    };
    // A fort is listed twice because both building and repairing count as work on it. The types
    // are the world map's.
    constexpr Work works[] = {
        {Kind::guild_fort, Q::TYPE_GUILDBASE_BUILD},       {Kind::guild_fort, Q::TYPE_GUILDBASE_REPAIR},
        {Kind::guild_tower, Q::TYPE_GUILDTOWER_BUILD},     {Kind::guild_gold, Q::TYPE_GUILDCOLLECT_BUILD},
        {Kind::guild_food, Q::TYPE_GUILDCOLLECT_BUILD},    {Kind::guild_wood, Q::TYPE_GUILDCOLLECT_BUILD},
        {Kind::guild_stone, Q::TYPE_GUILDCOLLECT_BUILD},   {Kind::guild_iron, Q::TYPE_GUILDCOLLECT_BUILD},
        {Kind::guild_cache, Q::TYPE_GUILDWAREHOUSE_BUILD},
    };
    // The marches are ordered by id, so if several work on the same building, the lowest id
    // decides.
    for (const auto& [id, march] : marches.Queue) {
        if (march.to_x != x || march.to_y != y) continue;
        const auto does = [&](const Work& work) { return work.kind == kind && work.march == march.type; };
        if (std::ranges::any_of(works, does)) return march.end_time;
    }
    return {};
}
