/*
 * Looks up the fixed settings of a map; a number that matches neither battle map gets the world's.
 * The records are static, so the reference stays valid.
 */
#include "game/world/mapParams.h"

#include "game/frame/changeMapScene.h"

const MapParams& mapParams(int map) {
    static constexpr MapParams world{m_MapEnum::world, worldGrid, worldMarches, "map", "world", 0.9, false};
    static constexpr MapParams battles[] = {
        {m_MapEnum::guildwar, battleGrid, battleMarches, "Cross", "guildwar", 0.65, true},
        {m_MapEnum::citybattle, battleGrid, battleMarches, "City_Battle", "citybattle", 0.58, true}};
    for (const MapParams& battle : battles)
        if (battle.map == map) return battle;
    return world;
}
