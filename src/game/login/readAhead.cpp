/*
 * Warms up sounds, layouts, animations and map sheets before the game scene needs them. The sound
 * effects are handed over in one go by sounds(), while the rest is cut into portions that the node
 * from create() works through, one per frame. The portions are ordered by when the player meets
 * their content: the city, its frame, the windows after the login, then the maps.
 */
#include "game/login/readAhead.h"

#include "core/musicManager.h"
#include "host/files.h"
#include "kit/gameTools.h"
#include "stage/layout.h"
#include "stage/sound.h"

namespace {

constexpr int loginMusic = 5000001, cityMusic = 5000002, mapMusic = 5000003;

void layouts(std::initializer_list<const char*> names) {
    for (const char* name : names) stage::loadLayout(name);
}

void animations(std::initializer_list<const char*> names) {
    for (const char* name : names) gameTools::preLoadVelaAni(name);
}

// Each function takes a few milliseconds, so that one fits into a frame.
constexpr void (*portions[])() = {
    // The city.
    [] { layouts({"map_1"}); },
    [] {
        animations({"Effect_ZhuChengSunShanGuang", "Effect_ZhuChengRain", "Effect_Ship", "Effect_ZhuChengPuBu"});
    },
    [] {
        layouts({"upgrade2"});
        animations(
            {"Effect_JianZhuKongXian", "JianZhuHuiShou", "Effect_AnNiuXunHuanOne", "anime_build", "anime_build2"});
    },
    [] { stage::sound::preloadMusic(soundPath(cityMusic)); },
    // The frame.
    [] {
        layouts({"zhuchengjiemian_01", "cuizi", "RightButton"});
    },
    [] {
        layouts({"zhuchengjiemian_02", "zhuchengjiemian_03", "zhuchengjiemian_05"});
    },
    [] {
        layouts(
            {"worldmap_show_position", "worldmap_02_collection", "worldmap_02_collection_arrow", "ItemName_union3"});
    },
    [] {
        animations({"Effect_JiJieAnNiu", "Effect_FengHuoTai", "Effect_ChangKuangShanGuang",
                    "Effect_ChangKuangLiouGuang", "Effect_MeiZiXunHuan", "Effect_ShangChengTuBiaoBianKuangXunHuan",
                    "Effect_ZaiXianJiangLiTuBiao", "Effect_ZhuYeZhanDouLiAnNiu", "Effect_ZhuGongTouXiangBianKuangJiHuo",
                    "Effect_ShiJianTiaoHeJi"});
    },
    // The windows that open after the login.
    [] {
        layouts({"AdvertisingGifts_main2", "system_message_popup"});
    },
    // The world and the battle maps.
    gameTools::loadMapSheets,
    [] { stage::sound::preloadMusic(soundPath(mapMusic)); },
    [] {
        layouts({"map_level", "worldmap_Upgrade", "monster_Grade1", "worldMap_blood", "baohutime", "siege_title",
                 "siege_status", "fog_05"});
        animations({"ZhenChaGuoChangDongHuaHeJi", "Effect_ZhuChengHuZhao", "TongYongChengNeiHuo"});
    },
};

}  // namespace

// Passes on each .ogg file in the sound folder except the three pieces of music. The city and map
// music have portions of their own below. The listed names lack the folder, so it is put in front
// before they are compared with the paths from soundPath.
void readAhead::sounds() {
    std::vector<std::string> effects;
    const std::string musics[] = {soundPath(loginMusic), soundPath(cityMusic), soundPath(mapMusic)};
    for (const std::string& file : host::files::list("sound", ".ogg"))
        if (std::ranges::count(musics, "sound/" + file) == 0) effects.push_back("sound/" + file);
    stage::sound::preloadEffects(effects);
}

stage::NodePtr readAhead::create() {
    auto reader = std::make_shared<stage::Node>();
    // The closure owns its position in the table, so each reader starts at the first portion.
    // After the last one the callback still runs in each frame but does nothing.
    reader->eachFrame([next = std::begin(portions)](double) mutable {
        if (next != std::end(portions)) (*next++)();
    });
    return reader;
}
