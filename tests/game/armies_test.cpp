/*
 * Checks how armies are filled, manned and listed, in the drill ground and in the window that
 * precedes a march. A prepared world fixes the units and idle soldiers, taps give the orders, and
 * the state objects or the shown texts tell the outcome. Changes made directly to the server's
 * player reach the client with its next fetch, which is why some tests ask for one. Both windows
 * share the question about other idle soldiers, and the march window leads on to the drill ground.
 */
#include "doors/army.h"
#include "stage/widgets.h"
#include "state/ArmyMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"
#include "state/requestManager.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace armies_test {

// Opens the drill ground on the third army, which is at home and has all its generals.
struct Drill : Play {
    explicit Drill(int army = 3) : Play(aGrownPlayer()) {
        DrillView::open(army);
        wait(1);
    }
    std::vector<PlayerArmyUnit> units() {
        std::vector<PlayerArmyUnit> found;
        // Units name their army by id, so the position has to be looked up. The result covers
        // position 3 whichever army the drill ground was opened on, and a unit without a general
        // drops out of it.
        for (const PlayerArmyUnit& unit : *g_ArmyUnitMode->GetData())
            if (g_ArmyMode->GetArmyPosition(unit.army_id) == 3) found.push_back(unit);
        return found;
    }
    long long soldiers() {
        long long all = 0;
        for (const PlayerArmyUnit& unit : units()) all += unit.soldier_num;
        return all;
    }
};

TEST(Armies, AGeneralWhoIsTakenOutLeavesTheirSoldiersIdle) {
    Drill play;
    // Taken before the change, because the check compares differences: what the units lose must be
    // exactly what the idle soldiers gain.
    const auto idle = g_SoldierMode->GetAllSoldierNumber();
    const long long soldiers = play.soldiers();
    const std::size_t full = play.units().size();
    play.tap("btn_general").wait(0.5).tap("Button_2").wait(0.5);
    ASSERT_EQ(play.units().size(), full - 1);
    EXPECT_EQ(g_SoldierMode->GetAllSoldierNumber() - idle, soldiers - play.soldiers());
    EXPECT_TRUE(play.sees("选择武将"));

    // A general must be picked this time before Button_2 puts them in, hence the extra tap.
    play.tap("btn_general").wait(0.5).tapAt({300, 520});
    play.tap("Button_2").wait(0.5);
    EXPECT_EQ(play.units().size(), full);
}

TEST(Armies, TheFillButtonAddsIdleSoldiers) {
    Drill play;
    const long long before = play.soldiers();
    play.tap("btn_fill").wait(0.5);
    EXPECT_GT(play.soldiers(), before);
    // The fill must respect the limit of each general, not just add soldiers.
    for (const PlayerArmyUnit& unit : play.units())
        EXPECT_LE(unit.soldier_num, g_ArmyMode->GetMaxArmyNum(unit.general_id));
}

TEST(Armies, TheGainInPowerIsShownUntilTheDrillGroundCloses) {
    Drill play;
    EXPECT_TRUE(play.tap("btn_fill").wait(0.3).shows("gain"));
    EXPECT_FALSE(play.tap("btn_close").wait(0.1).shows("gain"));
}

TEST(Armies, AnEmptyUnitIsFilledWithTheBestIdleSoldiersOfItsArm) {
    enum { recruits = 10001, veterans = 10003, guards = 10005, riders = 20005 };
    Play play(aGrownPlayer([](standin::Player& player) {
        // The units are empty but keep the id of the guards, which tells the fill which arm they
        // belong to.
        for (standin::Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", guards}, {"soldier_num", 0}});
        player["PlayerSoldier"] = {{{"soldier_id", recruits}, {"num", 9}},
                                   {{"soldier_id", veterans}, {"num", 9}},
                                   {{"soldier_id", riders}, {"num", 9}}};
    }));
    DrillView::open(3);
    play.wait(1).tap("btn_fill").wait(0.5);
    // No guards are idle, so the veterans are the best of the arm and all nine join. The riders
    // belong to another arm and stay.
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(veterans), 0);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(riders), 9);
    // The long wait lets the notice of the first fill disappear. A notice seen afterwards would
    // come from the new taps.
    play.wait(4).tap("btn_fill").tap("btn_fill").wait(0.5);
    EXPECT_FALSE(play.sees("营中预备兵已补入军团")) << "nobody was left to join";
}

TEST(Armies, AfterAFillThatLeavesRoomOtherIdleSoldiersAreOffered) {
    enum { guards = 10005, riders = 20005 };
    const auto ridersAreIdle = [](standin::Player& player) {
        // Each unit has one guard and room for many more. Nine idle guards can't fill it, so the
        // 30,000 riders are worth offering.
        for (standin::Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", guards}, {"soldier_num", 1}});
        player["PlayerSoldier"] = {{{"soldier_id", guards}, {"num", 9}}, {{"soldier_id", riders}, {"num", 30000}}};
    };
    Play play(aGrownPlayer(ridersAreIdle));
    DrillView::open(3);
    // In the first pass the nine guards join. In the second none is left and the server refuses,
    // but the same offer has to come.
    for (const char* answer : {"some joined", "the server refused"}) {
        play.wait(1).tap("btn_fill").wait(0.5);
        EXPECT_TRUE(play.sees("30,000")) << answer;
        play.tap("btn_ok2").wait(0.5);
        EXPECT_TRUE(play.shows("Slider_1")) << answer;
        play.tap("btn_close").wait(0.5);
    }
    play.tap("btn_close").wait(0.5);

    // The march window asks the same question, and accepting it leads to the drill ground.
    battleSettingView::createLayer({.x = 1, .y = 1}, [](long long, bool) {});
    play.wait(1).tap("btn_refill").wait(0.5);
    EXPECT_TRUE(play.sees("30,000"));
    EXPECT_TRUE(play.tap("btn_ok2").wait(1).shows("btn_fill"));
}

TEST(Armies, AnArmyWithoutAnyKindOfSoldiersCantBeFilled) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // Without a soldier id a unit has no arm to choose soldiers by, so the fill can only ask
        // for soldiers to be assigned first.
        for (standin::Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", 0}, {"soldier_num", 0}});
    }));
    battleSettingView::createLayer({.x = 1, .y = 1}, [](long long, bool) {});
    play.wait(1).tap("btn_refill").wait(0.5);
    EXPECT_TRUE(play.sees("请先为部队配备士兵"));
}

TEST(Armies, ArmiesAreListedOnceTheirTimeOnTheWayIsKnown) {
    Play play(aGrownPlayer());
    // The lost answer leaves the time on the way unknown, and no army may be offered for the march
    // until it is there.
    play.server.misbehave({.path = "getGotoTime", .kind = standin::World::Mischief::cut});
    battleSettingView::createLayer({.x = 1, .y = 1}, [](long long, bool) {});
    EXPECT_FALSE(play.wait(1).shows("btn_march"));
    // The list has to complete itself in the open window, without being opened again.
    g_requestManager->caughtUp();
    EXPECT_TRUE(play.wait(0.3).shows("btn_march"));
}

TEST(Armies, AnArmyWithoutGeneralsIsOfferedBelowTheList) {
    Play play(aNewPlayer());
    // Gives the new player control of one more army, which has no generals yet.
    play.player()["PlayerBuff"]["corps_in_control"]["v"] = 1;
    play.skip(1);
    battleSettingView::createLayer({.x = 1, .y = 1}, [](long long, bool) {});
    play.wait(1).tap("btn_unled").wait(1);
    EXPECT_TRUE(play.shows("btn_fill") && play.sees("选择武将"));
    // The dot marks the tab of the army that lacks generals and no other one.
    EXPECT_TRUE(play.find("tab_2")->get("dot").visible());
    EXPECT_FALSE(play.find("tab_1")->get("dot").visible());
}

TEST(Armies, AnArmyOnItsWayCanOnlyBeFilled) {
    // The second army of the grown player is on its way.
    Drill play(2);
    play.tap("btn_general").wait(0.5);
    EXPECT_TRUE(play.sees("出征中的军团不能调整"));
    play.tap("btn_ok").tap("btn_fill").wait(0.5);
    EXPECT_TRUE(play.sees("营中预备兵已补入军团")) << "only soldiers catch up with them";
    EXPECT_TRUE(play.shows("away") && play.find("tab_2")->get("out").visible());
    // Neither mark may remain for the third army, which is at home. The negated "or" demands that
    // both are gone.
    EXPECT_FALSE(play.tap("tab_3").wait(0.2).shows("away") || play.find("tab_3")->get("out").visible());
}

TEST(Armies, AnArmyThatComesHomeCanBeChangedAtOnce) {
    Drill play(2);
    // Brings all armies home on the server while the drill ground is open. After the fetch the
    // window must go by the new status, not by the one it was opened with.
    for (standin::Json& army : play.player()["PlayerArmy"]) army["status"] = 0;
    ASSERT_TRUE(g_ArmyMode->RequestData());
    play.tap("btn_general").wait(0.5);
    EXPECT_FALSE(play.sees("出征中的军团不能调整"));
    EXPECT_TRUE(play.shows("Button_2"));
}

TEST(Armies, OrdersGoToTheArmyOfTheShownTab) {
    Drill play;
    play.tap("tab_3").wait(0.2).tap("tab_6").wait(0.3).tap("btn_close").wait(0.3);  // a tap on a locked tab changes
                                                                                    // nothing
    EXPECT_FALSE(play.shows("gain"));
    play.tap("btn_fill").wait(0.5);
    // The locked tab was tapped last, but the order still names the army of the tab on show.
    EXPECT_EQ(play.server.last("Army/fullfillSoldier")["armyPosition"], 3);
}

TEST(Armies, AfterAnUpgradeOfSoldiersTheWindowBehindIsToldOfTheEnd) {
    enum { recruits = 10001, veterans = 10003, guards = 10005 };
    Play play(aGrownPlayer([](standin::Player& player) {
        // The units' guards leave the recruits and veterans idle, as soldiers that can be
        // upgraded.
        for (standin::Json& unit : player["PlayerArmyUnit"]) unit["soldier_id"] = guards;
        player["PlayerSoldier"] = {{{"soldier_id", recruits}, {"num", 9}}, {{"soldier_id", veterans}, {"num", 9}}};
    }));
    int back = 0;
    DrillView::open(3, [&] { ++back; });
    play.wait(1).tap("btn_army").wait(0.5);
    auto& kinds = dynamic_cast<stage::ListView&>(*play.find("ListView_1"));
    // The last row may lie outside the visible part of the list, where a tap would miss it.
    kinds.showRow(kinds.count() - 1);
    play.tapAt(kinds.rows().back()->get("Button_1").toWorld({10, 10})).wait(0.5);
    ASSERT_TRUE(play.shows("btn_upgrade"));
    play.tap("btn_close").wait(1);
    // Calls made up to here don't matter. Counting starts again so that just the final closing is
    // measured.
    back = 0;
    play.tap("btn_close").wait(0.3);
    EXPECT_EQ(back, 1) << "the window behind shows figures from before";
}

TEST(Armies, ALockedTabLeadsToTheResearchForMoreArmies) {
    Drill play;
    // One level is still open, so the locked tab can point to research. The fetch below makes the
    // client aware of it.
    play.player()["PlayerScience"][0]["science_id"] = 101;  // the first of two levels of research
    g_ScienceMode->RequestData();
    play.tap("tab_6").wait(0.5).tap("btn_research").wait(0.5);
    EXPECT_TRUE(play.shows("research_1"));
    // The drill ground must give way to the research window and not stay open with it.
    EXPECT_FALSE(play.shows("btn_fill"));
}

TEST(Armies, ALockedTabOffersOnlyVipWhenTheResearchIsDone) {
    Drill play;
    // The grown player has finished this research, as opposed to the test above, so VIP is the one
    // way left.
    EXPECT_TRUE(play.tap("tab_6").wait(0.5).shows("btn_vip"));
    EXPECT_FALSE(play.shows("btn_research"));
}

}  // namespace armies_test
