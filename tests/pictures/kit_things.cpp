/*
 * Lays out icons, tips, texts and small pop-ups, many of them on the page of an otherwise empty
 * window. emptyWindow builds that window and hands it to the scene, and the screen then fills the
 * page with widgets. Grids are placed from a running index, so the order of a list decides both
 * where an icon stands and which special state it gets. The tip screens tap an icon's middle to
 * bring up its tip.
 */
#include "core/Consts.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/entry/ChargeTipOnce.h"
#include "kit/DropItemView.h"
#include "kit/EquipmentIcon.h"
#include "kit/ItemAutoConvertPop.h"
#include "kit/gameTools.h"
#include "kit/itemTips.h"
#include "kit/resourcesInterface.h"
#include "kit/richText.h"
#include "state/GeneralMode.h"
#include "tests/pictures/gallery.h"

namespace kit_things_pictures {

using namespace Consts::DropType;

// A window with an empty page, and the page.
std::pair<NodePtr, Panel*> emptyWindow(const std::string& title, const std::string& style = "window") {
    // Title and style are pasted into the layout text inside single quotes, so neither may contain
    // one.
    const NodePtr root =
        stage::buildLayout("<layout><panel name='mask' style='mask'/><panel name='scale_node' style='" + style +
                           "' title='" + title + "'/></layout>");
    gameTools::ResetUIPlace(*root, gameTools::Place::center);
    root->get("scale_node").setScale(g_display->scale);
    g_sceneManager->addNodeForUI(root);
    // The layout text names no page, so the style has to bring one; a style without it cannot be
    // used here. The pointer does not own the page. Callers that keep just the second value rely
    // on the scene to hold the root.
    return {root, &root->get<Panel>("page")};
}

SCREEN(kit_drop_icons) {
    Panel* page = emptyWindow("物 品").second;
    struct Sample {
        int type, id, count;
    };
    const Sample samples[] = {
        {Props, 20101, 3},     {Props, 20203, 12},      {Props, 20304, 1500},   {Props, 20801, 5},
        {Props, 21804, 1},     {Props, 22501, 20},      {Props, 40035, 8},      {Props, 41004, 30},
        {Props, 61004, 12},    {Resource, 10100, 5000}, {Resource, 10700, 120}, {General, 1000101, 35},
        {General, 2002901, 1}, {Equipment, 3000403, 1}, {Equipment, 90100, 4},  {MasterEquipment, 4000901, 1},
        {Soldier, 10009, 800}, {Trap, 10013, 60},       {Props, 52510, 1},      {Props, 53002, 2},
        {Props, 999999, 7},
    };
    int i = 0;
    for (const Sample& sample : samples) {
        auto* icon = page->make<DropItemView>(sample.type, sample.id, sample.count);
        // Seven columns, with the integer division giving the row: index 15 is in column 1 of row
        // 2, at x 68 + 119 = 187 and y 390 - 284 = 106. The 21 samples fill three rows.
        icon->setPosition(68 + i % 7 * 119, 390 - i / 7 * 142);
        icon->setNameVisible(true);
        if (sample.type == General) icon->showGeneralServerStarLv(10);
        // Index 15 is the MasterEquipment sample; a sample put in before it would move the grey
        // state to another icon.
        if (i == 15) icon->setIconIsGray(true);
        ++i;
    }
}

SCREEN(kit_strip) {
    const auto [root, page] = emptyWindow("兵 营");
    g_resourcesInterface->installResources(*root);
    for (int i = 0; i < 10; ++i) {
        // The last icon has an id of its own. The others differ in both the last digit and the
        // hundreds: index 7 gives 3000400 + 1 + 700 = 3001101.
        auto* icon = page->make<EquipmentIcon>(i == 9 ? 90100 : 3000400 + i % 6 + i * 100);
        icon->setPosition(90 + i % 5 * 160, 350 - i / 5 * 190);
        icon->setIdx(i);
        // From here the index hands out the states, so that one picture shows selected, worn,
        // advanced and counted icons beside plain ones.
        icon->setIsSelected(i == 1);
        icon->setIsWearing(i == 2);
        icon->setAdvancedImgVisible(i == 3 || i == 5);
        if (i == 4) icon->setCount(3, true, true);
        if (i == 9) icon->setCount(1500);
    }
    gameTools::addRedPoint(&root->get("btn_close"), 12);
}

SCREEN(kit_chosen_currencies) {
    using namespace Consts::AllCurrencyType;
    // The currency names are brought in for this function alone, which keeps them apart from the
    // drop types used in the whole file.
    const auto [root, page] = emptyWindow("聚 宝 盆");
    TopTitleRes::install(*root, {Gem, PlayerHonor, XuanTie});
    int i = 0;
    for (const int currency :
         {Gold,          Food,    Wood, Stone, Iron,   Silver,  Gem,     PlayerHonor, Move, PlayerExp, AllianceTechExp,
          AllianceHonor, JinNang, Coin, Gouyu, VipExp, ZhanXun, XuanTie, JiangYin,    JunZi}) {
        auto* icon = page->make<Image>(gameTools::getCurrencyIcon(currency));
        // Two rows of ten for the twenty currencies: Gouyu, at index 14, lands at x 60 + 304 = 364
        // and y 330 - 80 = 250.
        icon->setPosition(60 + i % 10 * 76, 330 - i / 10 * 80);
        ++i;
    }
}

SCREEN(kit_tip_text) {
    Panel* page = emptyWindow("物 品").second;
    auto* icon = page->make<DropItemView>(Props, 20304, 20);
    icon->setName("icon");
    icon->setPosition(120, 360);
    // The tip has to be enabled before the tap below, which would otherwise bring up nothing.
    icon->enableTip();
    // The point 50 by 50 inside the icon is turned into window coordinates, so the tap still hits
    // if the icon is moved.
    play.tapAt(icon->toWorld({50, 50})).wait(0.1);
}

SCREEN(kit_tip_general) {
    Panel* page = emptyWindow("物 品").second;
    auto* icon = page->make<DropItemView>(General, 1000101, 20);
    icon->setPosition(120, 360);
    icon->enableTip();
    play.tapAt(icon->toWorld({50, 50})).wait(0.1);
}

SCREEN(kit_tip_equipment) {
    Panel* page = emptyWindow("物 品").second;
    auto* icon = page->make<DropItemView>(Equipment, 3000403, 1);
    // This icon stands low and to the right, unlike those of the text and general tips, so the tip
    // has to find room from another corner.
    icon->setPosition(720, 100);
    icon->enableTip();
    play.tapAt(icon->toWorld({50, 50})).wait(0.1);
}

SCREEN(kit_tip_treasure) {
    Panel* page = emptyWindow("物 品").second;
    auto* icon = page->make<DropItemView>(MasterEquipment, 4000901, 1);
    icon->setPosition(720, 100);
    icon->enableTip();
    play.tapAt(icon->toWorld({50, 50})).wait(0.1);
}

SCREEN(kit_rich_text) {
    Panel* page = emptyWindow("说 明").second;
    auto* label = page->make<Label>("", "body");
    // The width is fixed, while the height of 0 sets no room aside for the lines.
    label->setSize({700, 0});
    label->setPosition(60, 400);
    // Bars divide the pieces and a mark in front of a piece gives its colour. The middle part
    // imitates a player's text that contains such signs itself; it goes through literal so that
    // they are shown and not obeyed.
    gameTools::createRichText(*label, "需要|<#201,72,58#>官府12级|才能建造。|<#\n#>|" +
                                          gameTools::literal("玩家|<#0,0,0#>|") +
                                          "|已经派出|<#79,138,107#>1,200|名长枪兵，前往|<#51,80,107#>邯郸|"
                                          "城外驻守，预计两个时辰之后到达；沿途粮草充足，诸位不必挂念。");
}

SCREEN(kit_reward_flight) {
    const std::vector<data::DropTriple> drops = {{Props, 20203, 5}, {Props, 41004, 10}};
    dropFlyEffect::show(drops);
    play.wait(0.9);
}

SCREEN(kit_auto_convert) {
    // Keyed by the item's id, each entry gives the number it turns into: 41004 becomes 100 and
    // 61004 becomes 1500.
    ItemAutoConvertPop::showConverted(
        toValue({{"jiangyin", {{"41004", {{"toNum", 100}}}, {"61004", {{"toNum", 1500}}}}}}));
    play.wait(0.1);
}

SCREEN(kit_charge_tip) { g_sceneManager->addNodeForUI(std::make_shared<ChargeTipOnce>()); }

SCREEN(kit_map_elements) {
    Panel* page = emptyWindow("地 图", "window-large").second;
    int i = 0;
    for (const int id : {101, 901, 1401, 30201}) {
        const NodePtr element = gameTools::getWorldMapElementDisplay(id);
        // Two by two: the last, at index 3, is placed at x 290 + 560 = 850 and y 400 - 260 = 140.
        element->setPosition(290 + i % 2 * 560, 400 - i / 2 * 260);
        element->setScale(0.6);
        page->add(element);
        ++i;
    }
}

}  // namespace kit_things_pictures
