/*
 * Holds the constant parameters of the maps and builds the names of requests from them.
 */
#include "state/map/mapParams.h"

#include <algorithm>

#include "state/map/mapStatus.h"

std::string MapParams::method(std::string_view name) const {
    constexpr std::string_view ofOneMarch[] = {"queueBattleRet", "acceQueue", "getQueueInfo", "callbackStayQueue",
                                               "callbackMoveQueue"};
    // On the guild war map "acceQueue" becomes "cross/acceQueue", while a name outside the list
    // gets "Cross/".
    return std::string(std::ranges::count(ofOneMarch, name) ? orders : controller) + "/" + std::string(name);
}

const MapParams& mapParams(int map) {
    // Static, because callers get a reference that must outlive the call.
    static constexpr MapParams world{m_MapEnum::world, worldGrid, worldMarches, "map", "map", 0.9, false};
    static constexpr MapParams battles[] = {
        {m_MapEnum::guildwar, battleGrid, battleMarches, "Cross", "cross", 0.65, true},
        {m_MapEnum::citybattle, battleGrid, battleMarches, "City_Battle", "City_Battle", 0.58, true}};
    for (const MapParams& battle : battles)
        if (battle.map == map) return battle;
    return world;
}
