#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/guide.h"
#include "game/barracks/ArmyInfoView.h"
#include "game/generals/EquipInfo.h"
#include "game/guide/DialogueLayer.h"
#include "game/warhall/GatherView.h"
#include "kit/HelpInfoBox.h"
#include "kit/PullToRefreshControl.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/SoldierMode.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace windows_test {

std::size_t windows() { return g_sceneManager->root(SceneManager::ui)->children().size(); }

TEST(Equipment, IsChangedInItsWindow) {
    Play play(aGrownPlayer());
    constexpr int armour = 2;
    const std::vector<PlayerEquipment> idle = g_EquipmentlMode->getIdleEquipsByType(armour);
    ASSERT_GE(idle.size(), 2u);
    const int general = g_GeneralMode->GetData()->front().general_id;
    const auto worn = [general] { return g_GeneralMode->getGeneralById(general)->armor_id; };
    int refreshed = 0;
    const auto openFor = [&](int equipId) {
        openWindow<EquipInfo>(general, armour, equipId)->setUpdateFuncWhenExit([&] { ++refreshed; });
        play.wait(0.2);
    };
    if (worn()) {
        openFor(worn());
        play.tap("Button_3");
        refreshed = 0;
    }
    ASSERT_EQ(worn(), 0);

    openFor(0);
    play.tap("Button_1");  // puts on the best one, which is chosen at first
    EXPECT_GT(worn(), 0);
    EXPECT_EQ(refreshed, 1);

    openFor(worn());
    play.tap("btn_close");
    EXPECT_EQ(refreshed, 1) << "nothing was changed";

    openFor(worn());
    play.server.misbehave({.path = "equip", .kind = standin::World::Mischief::code, .number = 1});
    play.tap("Button_3");
    EXPECT_EQ(windows(), 1u) << "it stays open when the server says no";
    play.tap("Button_3");
    EXPECT_EQ(worn(), 0);
    EXPECT_EQ(refreshed, 2);
}

TEST(Soldiers, GainWholePointsFromBuffs) {
    Play play(aGrownPlayer());
    const data::Soldier& soldier = *g_data->soldier.find(10001);  // 100, 130 and 360 points
    Json buffs = Json::object();
    int v = 1290;
    for (const int buff : soldier.add_buff) buffs[g_data->buff.find(buff)->name] = {{"v", v}}, v -= 645;
    give("PlayerBuff", buffs);
    EXPECT_EQ(MilitaryCampData::getSoldierBuffValue(10001), (std::array{12, 8, 0}));
    EXPECT_FALSE(MilitaryCampData::getSoldierBuffValue(4711));
}

TEST(Soldiers, AreDismissedAfterAQuestion) {
    Play play(aGrownPlayer());
    const int kind = g_SoldierMode->GetData()->front().soldier_id;
    const long long num = g_SoldierMode->GetSoldierNumber(kind);
    ASSERT_GT(num, 0);
    int refreshed = 0;
    openWindow<ArmyInfoView>(kind, [&] { ++refreshed; });
    play.tap("Button_jianhao").wait(0.5).tap("btn_cancel");
    EXPECT_EQ(play.server.count("soldier/dismissSoldier"), 0);
    play.tap("Button_jianhao").wait(0.5).tap("btn_ok2");
    EXPECT_EQ(play.server.last("soldier/dismissSoldier")["num"], num);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(kind), 0);
    EXPECT_EQ(refreshed, 1);
    EXPECT_EQ(windows(), 0u);
}

TEST(Dialogue, IsWrittenLetterByLetterAndEndsWithTheSecondTap) {
    Play play;
    bool called = false;
    auto* speech = openWindow<DialogueLayer>(
        "甲乙|<#200,50,50#>丙丁|戊", [&] { called = true; }, DialogueLayer::Options{});
    const auto written = [&] {
        std::string text;
        for (const NodePtr& node : speech->ui("scale_node").children())
            if (auto* rich = dynamic_cast<gameTools::MarkupText*>(node.get()))
                for (const stage::RichPart& part : rich->parts()) text += part.text;
        return text;
    };
    EXPECT_EQ(written(), "");
    play.wait(0.25);
    EXPECT_EQ(written(), "甲乙");
    play.wait(0.1);
    EXPECT_EQ(written(), "甲乙丙丁") << "a coloured part comes as a whole";
    play.tap("mask");
    EXPECT_EQ(written(), "甲乙丙丁戊");
    EXPECT_TRUE(g_guideManager->isHaveDialogueOnShow && !called);
    play.tap("mask");
    EXPECT_TRUE(called);
    EXPECT_EQ(windows(), 0u);

    openWindow<DialogueLayer>("", nullptr, DialogueLayer::Options{});
    g_sceneManager->clearRoot(SceneManager::ui);
    EXPECT_FALSE(g_guideManager->isHaveDialogueOnShow) << "the tutorial may go on when it was cleared away";
}

TEST(HelpBox, ClosesWithATapBesideIt) {
    Play play;
    HelpInfoBox::show(1);
    EXPECT_TRUE(play.sees(g_tr(g_data->help_type.find(1)->title)));
    play.tapAt({640, 360});
    EXPECT_EQ(windows(), 1u);
    play.tapAt({20, 360});
    EXPECT_EQ(windows(), 0u);
    HelpInfoBox::show(4711);
    EXPECT_TRUE(play.sees(g_tr("titleTip")));
}

TEST(Rallies, OpenNoEmptyWindowWhenTheListDoesNotCome) {
    Play play(aGrownPlayer());
    play.server.misbehave({.path = "warArmyInfo", .kind = standin::World::Mischief::code, .number = 1});
    GatherView::open();
    EXPECT_EQ(windows(), 0u);
    GatherView::open();
    EXPECT_EQ(windows(), 1u);
}

TEST(Rallies, AreNotOfferedOnceTheyHaveSetOff) {
    Play play(aGrownPlayer());
    GatherView::open();
    EXPECT_TRUE(play.wait(0.2).shows("btn_join"));
    play.skip(3600).wait(1.2);
    EXPECT_TRUE(play.sees(g_tr("battleArmyGo")));
    EXPECT_FALSE(play.shows("btn_join"));
}

TEST(Rallies, AskForStaminaWhenAnArmyWouldComeTooLate) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["Player"]["x"] = 100;
        player["Player"]["y"] = 100;
        player["Player"]["move"] = 20;
        player["Player"]["move_in_time"] = 0;
    }));
    play.server.answers["map/getgototime"] = [](standin::Call& call) { call.data = {{"time", {{"7", 500}}}}; };
    play.server.answers["map/gotogather"] = [](standin::Call&) {};
    const Rally rally = {{.id = 9, .from_x = 200, .from_y = 100}};
    int joined = 0;
    const auto count = [&](const Reply& list) { joined += list.ok; };

    joinRally(500, rally, 7, false, count);
    EXPECT_EQ(play.server.last("map/gotoGather")["useMove"], 0) << "it comes in time";
    joinRally(300, rally, 7, true, count);
    EXPECT_EQ(play.server.last("map/gotoGather")["useMove"], 1) << "it marches faster already";
    EXPECT_EQ(joined, 2);

    joinRally(300, rally, 7, false, count);
    play.wait(0.5);
    EXPECT_TRUE(play.sees("29"));
    play.tap("btn_ok2").wait(0.5);
    EXPECT_TRUE(play.sees("360")) << "nine points are missing";
    EXPECT_EQ(joined, 2);
    play.tap("btn_ok");
    EXPECT_EQ(joined, 3);
}

TEST(PullToRefresh, CallsBackOnceWhenPulledFarPastAnEnd) {
    Play play;
    int up = 0, down = 0;
    auto* list = openWindow<ListView>(Size{400, 400});
    for (int i = 0; i < 10; ++i) list->append(std::make_shared<Panel>(Size{400, 100}));
    auto* control = list->content().make<PullToRefreshControl>();
    control->addListner(
        list, [&] { ++up; }, [&] { ++down; });
    const auto pull = [&](double way) {
        stage::director().touchBegin(0, {200, 200});
        for (int i = 1; i <= 20; ++i) stage::director().touchMove(0, {200, 200 + way * i / 20}), play.wait(0.02);
        const bool hint = control->visible();
        stage::director().touchEnd(0, {200, 200 + way});
        play.wait(2);
        return hint;
    };
    EXPECT_TRUE(pull(-150));
    EXPECT_EQ(up, 0) << "not far enough";
    EXPECT_TRUE(pull(-400));
    EXPECT_EQ(up, 1);
    EXPECT_FALSE(control->visible());

    list->append(std::make_shared<Panel>(Size{400, 500}));  // the top is elsewhere now
    EXPECT_TRUE(pull(-400));
    EXPECT_EQ(up, 2);

    list->setPlace(list->bottomPlace());
    EXPECT_TRUE(pull(400));
    EXPECT_EQ(std::pair(up, down), std::pair(2, 1));

    for (int click = 0; click < 4; ++click) stage::ScrollView::turnWheel({200, 200}, -1), play.wait(0.05);
    play.wait(2);
    EXPECT_EQ(std::pair(up, down), std::pair(2, 2)) << "one turn of the wheel against the end";
}

}  // namespace windows_test
