/*
 * Lays animations out on pages for their pictures. sheet() takes a list of armatures and puts four
 * still moments of each of their clips into a grid, with a name below, on a plain ground of the
 * given colour. The last screen works differently: it lets the soldiers' picture sequences run
 * side by side and waits a moment before it is taken. In both cases the finished page is added to
 * the ui root.
 */
#include "core/sceneManager.h"
#include "kit/gameTools.h"
#include "stage/armature.h"
#include "stage/window.h"
#include "tests/pictures/gallery.h"

namespace animations_pictures {

struct Shown {
    const char* name;
    double scale = 1;
    // Measured in the animation's own units, before the scale is applied.
    Vec2 middle{};  // the point of the animation that is in the middle of its picture
};

// Four moments of each clip, side by side.
void sheet(std::initializer_list<Shown> all, Color ground) {
    // Two clips fit in a row, and five rows of 144 fill the height of 720. A page therefore holds
    // ten clips, and further ones would land below the screen.
    constexpr int moments = 4, columns = 8;
    constexpr Size cell{160, 144};
    auto page = std::make_shared<Panel>(stage::designSize);
    page->setSkin({.box = stage::Box{.top = ground, .bottom = ground}});
    int at = 0;
    for (const Shown& shown : all) {
        const auto file = stage::armatureFile(shown.name);
        for (const auto& clip : file->clips) {
            for (int moment = 0; moment < moments; ++moment, ++at) {
                auto* frame = page->make<Panel>(cell);
                // Cells run from left to right and from the top down, while y grows upwards. Cell
                // 9 stands at x = 160 and y = 720 - 2 * 144 = 432.
                frame->setPosition(at % columns * cell.width, 720 - (at / columns + 1) * cell.height);
                // Keeps a large animation from covering its neighbours.
                frame->setClipping(true);
                auto* armature = frame->make<stage::Armature>(shown.name);
                armature->setScale(shown.scale);
                // With the scale 0.8 and the middle {0, 140} the origin moves 112 below the centre
                // of the cell, which brings the wanted point into the centre.
                armature->setPosition(Vec2{cell.width / 2, cell.height / 2} - shown.middle * shown.scale);
                armature->play(clip->name);
                // Takes the middle of each quarter of the clip, at 60 frames a second. A clip of 2
                // seconds shows the frames 15, 45, 75 and 105.
                armature->showFrame(static_cast<int>(clip->seconds * 60 * (moment + 0.5) / moments));
            }
            auto* name = page->make<Label>(clip->name == "Animation1" ? shown.name : clip->name, "badge");
            // By now at has moved past the clip's four cells, so its first cell is at - moments
            // and its last at - 1. After the second clip at is 8, and the name goes to x = 4 * 160
            // + 6 = 646 and y = 576.
            name->setPosition((at - moments) % columns * cell.width + 6, 720 - ((at - 1) / columns + 1) * cell.height);
        }
    }
    g_sceneManager->addNodeForUI(page);
}

constexpr Color lacquer{64, 40, 34}, grass{134, 148, 108};

SCREEN(anime_buttons) {
    sheet({{"Effect_AnNiuXunHuanOne"},
           {"Effect_AnNiuXunHuanOneDianJi"},
           {"Effect_ShiJianTiaoHeJi"},
           {"Effect_JiJieAnNiu"},
           {"Effect_FengHuoTai", 1, {0, 40}},
           {"Effect_XinShouYuanKuangXunHuan"},
           {"Effect_ZaiXianJiangLiTuBiao"},
           {"Effect_ZhuDongJiNengXuanWo"}},
          lacquer);
}

SCREEN(anime_frames) {
    sheet({{"Effect_ShangChengTuBiaoBianKuangXunHuan"},
           {"Effect_ZhuGongTouXiangBianKuangJiHuo"},
           {"Effect_ShiJianTiaoBianKuangXunHuan", 0.45},
           {"Effect_ChangKuangLiouGuang", 0.35},
           {"Effect_ChangKuangShanGuang", 0.35},
           {"Effect_ZhuYeZhanDouLiAnNiu", 0.7},
           {"Effect_MeiZiXunHuan", 0.8},
           {"Effect_StarTuoWei", 0.7, {50, -30}}},
          lacquer);
}

SCREEN(anime_research) { sheet({{"YanJiouSuo_KeJiShengJiZhong"}, {"YanJiouSuo_KeJiKaiQi"}}, lacquer); }

SCREEN(anime_buildings) {
    sheet({{"Effect_JianZhuKongXian", 1, {0, 20}},
           {"anime_build", 0.6},
           {"anime_build2", 0.28},
           {"ZiYuanJianZhuJiaSuDi", 0.6},
           {"ZiYuanJianZhuJiaSuQiPaoNewParticle", 0.7},
           {"YiGuanXunHuanParticle", 0.7},
           {"JianZhuHuiShou", 0.55, {0, 50}},
           {"Effect_JiuGuangJianZhuZhaoHuanXunHuan", 0.8}},
          grass);
}

SCREEN(anime_city) {
    sheet({{"QiZhenGeJianZaoZhong", 0.8, {0, 50}},
           {"LingQuTiShiOne", 0.45, {0, 50}},
           {"Effect_Ship", 0.4, {0, 50}},
           {"Effect_ZhuChengPuBu", 0.45},
           {"Effect_ZhuChengSunShanGuang", 0.16, {0, -320}},
           {"Effect_ZhuChengRain", 0.18, {0, -360}},
           {"anim_cg_WJXL", 0.25, {0, 60}},
           {"TongYongChengNeiHuo", 0.55, {0, 80}}},
          grass);
}

SCREEN(anime_titles) {
    sheet({{"Effect_HuangDi", 0.5, {0, 128}},
           {"Effect_GuoWangZhanWenGuangXuLie", 0.8, {0, 140}},
           {"Effect_GuoWangZhanWuJiangXuLie", 0.8, {0, 140}},
           {"Effect_WuRenZhanLin", 0.9, {0, 100}}},
          grass);
}

SCREEN(anime_map) {
    sheet({{"Effect_DeBuffTongYong", 0.8, {0, 140}},
           {"Effect_ZhuChengHuZhao", 0.36},
           {"Effect_WorldMapBuildYuXiSmoken", 0.5, {0, 60}},
           {"Effect_WorldMapBuildReborn", 0.25, {0, 80}},
           {"Effect_ShenWuJianBuDuiBuff"}},
          grass);
}

SCREEN(anime_blows) {
    sheet({{"WJQF", 0.6}, {"ZhenChaGuoChangDongHuaHeJi", 0.14}, {"Effect_RenWuLoading", 0.125}}, grass);
}

SCREEN(figures) {
    auto land = std::make_shared<Panel>(stage::designSize);
    land->setSkin({.box = stage::Box{.top = grass, .bottom = grass}});
    const auto show = [&](const std::string& clip, double x, double y) {
        auto* figure = land->make<Image>(clip + "1.png");
        // Anchored at the middle of the lower edge, figures of different heights stand on one
        // line.
        figure->setAnchor(0.5, 0);
        figure->setPosition(x, y);
        figure->run(stage::forEver(stage::animate(gameTools::LoadFPSAni(clip))));
    };
    // The sheets come first, since show() asks for single pictures by name, such as
    // battle_infantry_run_Ce_1.png.
    for (int sheet = 1; sheet <= 9; ++sheet) stage::loadSheet("animeFps/battle/battle_" + std::to_string(sheet));
    for (const char* sheet : {"animeFps/city/city", "animeFps/city/city_move"}) stage::loadSheet(sheet);
    int row = 0;
    // The type has to be std::string, because two plain literals can't be joined with a plus.
    for (const std::string kind : {"infantry", "arrow", "cavalry", "throw", "spear", "carriage"}) {
        int column = 0;
        // Two ways times five directions give ten figures a row, from x = 70 to 70 + 9 * 126 =
        // 1204. The six kinds stand at heights from 610 down to 610 - 5 * 116 = 30.
        for (const char* way : {"run_", "atk_"})
            for (const char* direction : {"Ce_", "Bei45_", "Bei_", "Zheng45_", "Zheng_"})
                show("battle_" + kind + "_" + way + direction, 70 + 126 * column++, 610 - 116 * row);
        ++row;
    }
    g_sceneManager->addNodeForUI(land);
    play.wait(0.4);
}

}  // namespace animations_pictures
