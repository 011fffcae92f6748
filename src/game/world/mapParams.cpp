#include "game/world/mapParams.h"

#include "game/frame/changeMapScene.h"

const MapParams& mapParams(int map) {
    static constexpr MapParams world{m_MapEnum::world, worldGrid, worldMarches, "map"};
    static constexpr MapParams battles[] = {{m_MapEnum::guildwar, battleGrid, battleMarches, "Cross"},
                                            {m_MapEnum::citybattle, battleGrid, battleMarches, "City_Battle"}};
    for (const MapParams& battle : battles)
        if (battle.map == map) return battle;
    return world;
}
