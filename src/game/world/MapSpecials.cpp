#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "game/world/MapLayer.h"
#include "kit/airBox.h"
#include "state/PlayerBuildMode.h"

// Decides what a tap on an element opens.

using Kind = data::m_MapOriginType;

namespace {

constexpr int monsterSound = 5000038;

// Elements that open a window in place of a ring.
struct Special {
    int element;
    void (*open)(const data::Map_Element&, const BuildServerData&);
    bool roars;
};
constexpr Special specials[] = {{Kind::monster_small, mapMenus::onClick_SmallMonster, true},
                                {Kind::monster_boss, mapMenus::onClick_BossMonster, true},
                                {Kind::heshibi, mapMenus::onClick_Heshibi, false}};

// An army can gather in a field of the world only if the player has the same kind of field in the city.
struct Field {
    int element, building;
    const char* missing;
};
constexpr Field fields[] = {
    {Kind::world_gold, m_BuildOriginType::gold, "worldmap_not_gold"},
    {Kind::world_food, m_BuildOriginType::food, "worldmap_not_food"},
    {Kind::world_wood, m_BuildOriginType::wood, "worldmap_not_wood"},
    {Kind::world_stone, m_BuildOriginType::stone, "worldmap_not_stone"},
    {Kind::world_iron, m_BuildOriginType::iron, "worldmap_not_iron"},
};

}  // namespace

void MapLayer::onClickBuild_buildServerData(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!shown() || !row) return;
    for (const Special& special : specials) {
        if (special.element != build.map_element_origin_id) continue;
        if (special.roars) g_musicManager->playEffect(soundPath(monsterSound));
        flash({build.x, build.y}, row);
        return special.open(*row, build);
    }
    for (const Field& field : fields)
        if (field.element == build.map_element_origin_id && !g_PlayerBuildMode->FindBuild_OriginID(field.building))
            return toast(field.missing, Ctp::warning);
    openInputMenu_building(build);
}
