/*
 * Checks the camps that train soldiers and build traps, the upgrade and dismissal of soldiers, and
 * the hospital. A city with ample resources is prepared, then windows are opened directly or
 * through the map and worked by taps and typed numbers. Records given to the client in mid-test
 * imitate a refresh, so the windows must keep the player's choice or drop it when its ground is
 * gone. Checks compare the shown text, the last request and the client's state. Several tests cut
 * an answer, after which the window must follow what the server did.
 */
#include "doors/barracks.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/barracks/ArmyInfoView.h"
#include "game/barracks/MilitaryCampData.h"
#include "game/city/homeMapLayer.h"
#include "stage/director.h"
#include "stage/text_input.h"
#include "stage/widgets.h"
#include "standin/records.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace barracks_test {

constexpr int archers = 1001, workshop = 1009;  // places of the grown player's city
enum Menu { train = 107 };

// A player with resources and food for any army.
PreparedWorld aPlentifulCity(std::function<void(standin::Player&)> change = {}) {
    // The change of the test runs last and so wins over the values set here, for example when a
    // test wants no resources at all. Without army units, the forty soldiers of kind 30001 are the
    // ones that eat.
    return aGrownPlayer([change](standin::Player& player) {
        for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
            player["Player"][currency] = 50'000'000;
        player["PlayerArmyUnit"] = standin::Json::array();
        player["PlayerSoldier"] = {{{"soldier_id", 30001}, {"num", 40}}};
        if (change) change(player);
    });
}

// The place must have a building, since the result is used without a check.
int kindAt(int place) { return g_PlayerBuildMode->FindBuild_Place(place)->build_id; }

// A number is corrected when the editing ends, not while it is typed. The returned event ends it,
// so entered gives the corrected text afterwards.
void enter(Play& play, std::string_view text) {
    play.type("TextField_1", text);
    dynamic_cast<stage::EditBox&>(*play.find("TextField_1")).edited(stage::EditEvent::returned);
}
std::string entered(Play& play) { return dynamic_cast<stage::EditBox&>(*play.find("TextField_1")).text(); }

// Whether a figure with such a picture is in the scene.
bool walks(const stage::Node& node, std::string_view figure) {
    // Searches the node and everything below it. Comparing just the start of the path accepts any
    // picture of a walking animation.
    const auto* image = dynamic_cast<const stage::Image*>(&node);
    return (image && image->path().starts_with(figure)) ||
           std::ranges::any_of(node.children(), [&](auto& child) { return walks(*child, figure); });
}

TEST(Training, LeadsFromTheRingToTheDrillGround) {
    Play play(aPlentifulCity());
    g_sceneManager->setScene(sceneMode::game);
    homeMapLayer::moveToCenterForGuide(archers);
    // The building's node bears its place as a name, and the ring's entry the menu number, here
    // menu_107.
    play.wait(1).tap(std::to_string(archers)).wait(1).tap("menu_" + std::to_string(train)).wait(0.3);

    const auto newest = MilitaryCampData::getDataByType(m_SoldierOriginType::archer);
    // highest is the index of the best sort that can be trained, which the window shows first.
    const MilitaryCampData::SoldierTrap soldier = newest.all[static_cast<std::size_t>(newest.highest)];
    EXPECT_TRUE(play.sees(g_tr(soldier.name)));
    enter(play, "30");
    // Kept for comparison, as the test asks for some cost and not for an exact price.
    const long long gold = g_PlayerMode->GetData()->gold;
    play.tap("btn_start").wait(0.3);
    EXPECT_EQ(play.server.last("soldier/recruit")["soldierId"], soldier.id);
    EXPECT_EQ(play.server.last("soldier/recruit")["num"], 30);
    EXPECT_LT(g_PlayerMode->GetData()->gold, gold);
    EXPECT_FALSE(play.shows("btn_start"));
    if (play.shows("btn_close")) play.tap("btn_close");  // the offer to speed up the work

    // Gems end the training, but the soldiers still have to be collected.
    SoldierTraningLayer::createLayer(kindAt(archers));
    play.wait(0.3);
    EXPECT_FALSE(play.shows("btn_fetch"));
    play.tap("btn_accelerate").wait(0.5).tap("btn_ok").wait(0.5);
    // Read after the training has ended and before the soldiers are collected. The rise seen later
    // therefore comes from collecting them.
    const long long power = g_PlayerMode->GetData()->power;
    play.tap("btn_fetch").wait(0.2);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(soldier.id), 30);
    EXPECT_GT(g_PlayerMode->GetData()->power, power);
    EXPECT_TRUE(play.shows("btn_start"));  // the camp is free again
    // Gives the new soldiers time to appear in the city as walking figures.
    play.wait(1);
    EXPECT_TRUE(walks(*stage::director().scene(), "city_archer_walk_"));
}

TEST(Training, TakesNoMoreThanTheCampHoldsAndTheFarmsFeed) {
    Play play(aPlentifulCity());
    const auto sorts = MilitaryCampData::getDataByType(m_SoldierOriginType::archer);
    const auto& soldier = sorts.all[static_cast<std::size_t>(sorts.highest)];
    constexpr const char* most = "1428";                    // at the camp's level
    SoldierTraningLayer::createLayer(kindAt(archers), 50);  // the number that a task asks for
    play.wait(0.3);
    EXPECT_EQ(entered(play), "50");
    // Too large a number falls to the camp's limit, "99999" to 1428, and a text without a number
    // becomes 0.
    for (const auto& [typed, taken] : {std::pair("99999", most), {"lots", "0"}}) {
        enter(play, typed);
        EXPECT_EQ(entered(play), taken);
    }
    // The number is 0 after the last entry, so the start is refused with a request to choose one.
    play.tap("btn_start").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("plsSelectBuildCount")));

    // So many mouths use up all the food, and the limit drops to 0 for any further soldier.
    give("PlayerSoldier", list({{{"soldier_id", 30001}, {"num", 90'000'000}}}));
    EXPECT_EQ(MilitaryCampData::getBuildCountMax(soldier, archers).count, 0);
    // The plus can't raise the number above 0. The message must name the food as the reason and
    // not ask for a number again.
    play.tap("btn_plus").tap("btn_start").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("noEnoughFood")));
    EXPECT_EQ(play.server.count("soldier/recruit"), 0);

    // The rest of the food is too little for another soldier.
    play.wait(5);
    const Json few = {{"soldier_id", 30001}, {"num", 1}};
    give("PlayerSoldier", list({few}));
    // The number that the food still allows. Adding exactly so many soldiers leaves a rest that is
    // smaller than one soldier's need, so the limit has to be 0 and not round up.
    const int fed = MilitaryCampData::getBuildCountMax(soldier, archers).byFood;
    give("PlayerSoldier", list({few, {{"soldier_id", soldier.id}, {"num", fed}}}));
    EXPECT_EQ(MilitaryCampData::getBuildCountMax(soldier, archers).count, 0);
    play.tap("btn_start").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("noEnoughFood")));
}

TEST(Training, LeavesANumberAloneWhileItIsTyped) {
    InCity play(aPlentifulCity());
    SoldierTraningLayer::createLayer(kindAt(archers));
    play.wait(0.3).tap("TextField_1");
    // Types into the open field without ending the editing. The refresh between the two parts must
    // not touch the text, so "10" and "0" make 100.
    stage::textInput::typed()("10");
    g_BuffMode->NotificationUpdateShow();
    stage::textInput::typed()("0");
    play.tap("btn_start").wait(0.3);
    EXPECT_EQ(play.server.last("soldier/recruit")["num"], 100);
}

TEST(Training, TellsHowManySoldiersServeInArmies) {
    InCity play(aPlentifulCity());
    const auto sorts = MilitaryCampData::getDataByType(m_SoldierOriginType::archer);
    const int best = sorts.all[static_cast<std::size_t>(sorts.highest)].id;
    // Gives one unit 97 of the best archers, the sort that the window opens on.
    give("PlayerArmyUnit", {{{"id", 1}, {"army_id", 1}, {"unit", 1}, {"soldier_id", best}, {"soldier_num", 97}}});
    SoldierTraningLayer::createLayer(kindAt(archers));
    EXPECT_TRUE(play.wait(0.2).sees(g_tr("soldiersServing", {{"num", 97}})));
}

TEST(Training, TellsOfATimedBoostUntilItEnds) {
    InCity play(aPlentifulCity());
    const Json part = {{"expire_time", g_clock->getCurServerTime() + 60}};
    // The boost has a part that expires after 60 seconds, as a buff from an item would.
    give("PlayerBuff", {{"train_troops_speed", {{"v", 10'000'000}, {"tmp", list({part})}}}});
    SoldierTraningLayer::createLayer(kindAt(archers));
    play.wait(2.5);
    // After 2.5 seconds 57.5 are left, shown as 57. The time below it is that of the training
    // while the boost lasts.
    EXPECT_EQ(play.text("faster"), g_tr("campAtOnce", {{"time", "00:00:57"}}));
    EXPECT_EQ(play.text("time"), "00:00:34");
    // 61.5 seconds have passed now, so the boost is over and the notice must come.
    play.wait(59);
    EXPECT_TRUE(play.sees(g_tr("campSlower")));
    play.wait(2);
    EXPECT_EQ(play.text("faster"), "");
    // The full time without the boost, against 34 seconds with it. The open window has to work it
    // out again by itself.
    EXPECT_EQ(play.text("time"), "05:32:05");
}

TEST(Training, TellsAtTheNextVisitOfABoostThatEndedOnTheWorldMap) {
    InCity play(aPlentifulCity());
    const Json part = {{"expire_time", g_clock->getCurServerTime() + 20}};
    give("PlayerBuff", {{"train_troops_speed", {{"v", 10'000'000}, {"tmp", list({part})}}}});
    play.wait(3);
    changeMapScene::changeToWorld(true);
    // The boost of 20 seconds ends while the world map is open. The notice has to be kept until
    // the player is home.
    play.wait(30);
    EXPECT_FALSE(play.sees(g_tr("campSlower")));
    changeMapScene::changeToHome();
    play.wait(3);
    EXPECT_TRUE(play.sees(g_tr("campSlower")));
}

TEST(Training, IsFinishedAtOnceForGems) {
    Play play(aPlentifulCity([](standin::Player& player) {
        // Frees the workshop from its job, so that it can take a new one.
        for (auto& building : player["PlayerBuild"])
            if (building["position"] == workshop) building.update({{"status", 1}, {"work_finish_time", 0}});
        // With no traps at the start, the seven built here are the only record.
        player["PlayerTrap"] = standin::Json::array();
    }));
    SoldierTraningLayer::createLayer(kindAt(workshop));
    play.wait(0.3);
    enter(play, "7");
    play.tap("completeImmediately").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.server.last("trap/produce")["useGem"], 1);
    ASSERT_EQ(g_TrapMode->GetData()->size(), 1u);
    EXPECT_EQ(g_TrapMode->GetData()->front().num, 7);

    // Removing all traps of the kind also closes the window that showed them.
    play.tap("btn_detail").wait(0.2).tap("btn_remove").wait(0.5).tap("btn_ok2").wait(0.3);
    EXPECT_TRUE(g_TrapMode->GetData()->empty());
    EXPECT_FALSE(play.shows("btn_remove"));
}

TEST(Training, TakesGemsForTheSoldiersInTheQuestion) {
    Play play(aPlentifulCity());
    SoldierTraningLayer::createLayer(kindAt(archers));
    play.wait(0.3);
    enter(play, "50");
    const auto sorts = MilitaryCampData::getDataByType(m_SoldierOriginType::archer);
    auto& wheel = dynamic_cast<stage::ScrollView&>(*play.find("PageView_1"));
    // The pages of the wheel are equally high, so one page's height is the distance between two
    // sorts.
    const double step = wheel.content().children().front()->height();
    // The wheel is let go 20 off the page of the sort below and comes to rest there while the
    // question is open. The purchase must still be for the sort that the question was asked about.
    wheel.setPlace({0, wheel.topPlace().y + step * (sorts.highest - 1) + 20});  // the wheel turns to another sort
    play.tap("completeImmediately").wait(1.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.server.last("soldier/recruit")["soldierId"], sorts.all[static_cast<std::size_t>(sorts.highest)].id);
    EXPECT_EQ(play.server.last("soldier/recruit")["num"], 50);
}

TEST(Training, IsOpenForTheBestSoldiersOfEachLine) {
    Play play(aPlentifulCity());
    SoldierTraningLayer::createLayer(kindAt(archers));
    play.wait(0.3);
    const auto sorts = MilitaryCampData::getDataByType(m_SoldierOriginType::archer);
    const auto turnTo = [&](int page) {
        auto& wheel = dynamic_cast<stage::ScrollView&>(*play.find("PageView_1"));
        const double step = wheel.content().children().front()->height();
        // Stops 20 beside the page on purpose, so the wheel's own way of settling is part of the
        // test.
        wheel.setPlace({0, wheel.topPlace().y + step * page + 20});  // the wheel comes to rest by itself
        play.wait(1);
    };
    turnTo(0);
    // The lowest sort is outdated, and the window offers to upgrade such soldiers.
    EXPECT_TRUE(play.sees(g_tr("SelLvUpStr")));
    EXPECT_TRUE(play.shows("SoldierLvUp"));
    // The sort after the highest is still locked: it can't be trained, and the hint for outdated
    // sorts must not appear either.
    turnTo(sorts.highest + 1);
    EXPECT_FALSE(play.shows("btn_start"));
    EXPECT_FALSE(play.sees(g_tr("SelLvUpStr")));
    // Not being the highest doesn't close a sort. The one just below it can still be trained.
    turnTo(sorts.highest - 1);
    EXPECT_TRUE(play.shows("btn_start"));
}

TEST(Training, FollowsItsCampAfterLostAnswersAndClosesWithIt) {
    InCity play(aPlentifulCity());
    const auto lose = [&](const char* method, const char* button) {
        // The server does the work but its answer is lost, so the client has to find out the
        // camp's state by itself.
        play.server.misbehave({.path = method, .kind = standin::World::Mischief::cut});
        play.tap(button).wait(1).tap("btn_ok").wait(1);  // closes the notice about the failure
    };
    SoldierTraningLayer::createLayer(kindAt(archers), 10);
    play.wait(0.3);
    lose("recruit", "btn_start");
    EXPECT_TRUE(play.shows("btn_accelerate"));
    // An hour is enough to finish the ten soldiers, so they wait to be collected.
    play.skip(3600);
    lose("finishRecruit", "btn_fetch");
    // The camp counts as free although the answer to the collecting never came.
    EXPECT_TRUE(play.shows("btn_start"));
    play.tap("btn_close");

    SoldierTraningLayer::createLayer(kindAt(workshop));
    play.wait(0.3);
    ASSERT_TRUE(play.shows("job_time"));
    // Takes all buildings from the client's records. The window has lost its camp and must close
    // rather than show a job of nothing.
    give("PlayerBuild", Json::array());
    play.wait(0.1);
    EXPECT_FALSE(play.shows("job_time"));
}

TEST(Training, CountsSoldiersPaidWithGemsAfterALostAnswer) {
    InCity play(aPlentifulCity());
    SoldierTraningLayer::createLayer(kindAt(archers), 50);
    play.server.misbehave({.path = "recruit", .kind = standin::World::Mischief::cut});
    // The first btn_ok agrees to the price, the second closes the notice about the lost answer.
    play.wait(0.3).tap("completeImmediately").wait(0.5).tap("btn_ok").wait(1).tap("btn_ok").wait(1);
    // The soldiers were paid for and trained, so the window must show them without a successful
    // answer.
    EXPECT_EQ(play.find("Panel_own")->get<stage::Label>("value").text(), "50");
}

TEST(Soldiers, BecomeTheNextBetterKind) {
    Play play(aPlentifulCity());
    const int better = SoldierMode::GetBasicInfo(30001)->upgrade_id;
    int raised = 0, closed = 0;
    const auto ask = [&] {
        // The two callbacks are counted separately, as the window reports the upgrade and its
        // closing to different receivers.
        SoldierUpgrade::createLayer(
            30001, [&] { ++raised; }, [&] { ++closed; });
        play.wait(0.2);
    };
    ask();
    enter(play, "0");
    // One soldier is the least that can be upgraded, so 0 is raised to 1.
    EXPECT_EQ(entered(play), "1");
    enter(play, "15");
    play.tap("btn_upgrade").wait(0.3);
    // 15 of the 40 soldiers change their kind, which leaves 25.
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(30001), 25);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(better), 15);
    EXPECT_EQ(std::pair(raised, closed), std::pair(1, 1));
    EXPECT_FALSE(play.shows("btn_upgrade"));

    give("PlayerSoldier", list({{{"soldier_id", 30001}, {"num", 90'000'000}}}));  // more than the farms can feed
    ask();
    play.tap("btn_upgrade").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("FoodOututNotEnough")));
    // The count is still that of the first upgrade, so the refusal was made without asking the
    // server.
    EXPECT_EQ(play.server.count("soldier/lvUpSoldier"), 1);
}

TEST(Soldiers, GainWholePointsFromBuffs) {
    Play play(aGrownPlayer());
    const data::Soldier& soldier = *g_data->soldier.find(10001);  // 100, 130 and 360 points
    Json buffs = Json::object();
    int v = 1290;
    // The buffs get 1290, 645 and 0, read as parts of ten thousand. 100 points gain 12.9, 130 gain
    // 8.4 and 360 gain nothing, and cutting off the fractions gives 12, 8 and 0.
    for (const int buff : soldier.add_buff) buffs[g_data->buff.find(buff)->name] = {{"v", v}}, v -= 645;
    give("PlayerBuff", buffs);
    EXPECT_EQ(MilitaryCampData::getSoldierBuffValue(10001), (std::array{12, 8, 0}));
    // A kind that isn't in the table gives no value at all, not three zeros.
    EXPECT_FALSE(MilitaryCampData::getSoldierBuffValue(4711));
}

TEST(Soldiers, AreDismissedAfterAQuestion) {
    Play play(aGrownPlayer());
    const int kind = g_SoldierMode->GetData()->front().soldier_id;
    const long long num = g_SoldierMode->GetSoldierNumber(kind);
    // The dismissal of nobody would prove nothing, so the player must have soldiers of this kind.
    ASSERT_GT(num, 0);
    int refreshed = 0;
    openWindow<ArmyInfoView>(kind, [&] { ++refreshed; });
    play.tap("Button_jianhao").wait(0.5).tap("btn_cancel");
    // Cancelling the question must not reach the server.
    EXPECT_EQ(play.server.count("soldier/dismissSoldier"), 0);
    play.tap("Button_jianhao").wait(0.5).tap("btn_ok2");
    // All soldiers of the kind go at once, not a chosen part.
    EXPECT_EQ(play.server.last("soldier/dismissSoldier")["num"], num);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(kind), 0);
    EXPECT_EQ(refreshed, 1);
    EXPECT_FALSE(play.shows("Button_jianhao"));
}

TEST(Hospital, HealsAsManyAsThereAreBedsFor) {
    Play play(aPlentifulCity([](standin::Player& player) {
        for (auto& building : player["PlayerBuild"])
            if (building["origin_build_id"] == m_BuildOriginType::hospital)
                building.update({{"status", 1}, {"build_id", 42001}, {"general_id_1", 0}, {"work_finish_time", 0}});
        // The first kind alone has more wounded than there are beds, so a choice of all must stop
        // at the beds.
        player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 90'000}},
                                          {{"id", 2}, {"soldier_id", 20001}, {"num", 80}}};
        player["PlayerBuff"] = standin::Json::object();
    }));
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    const int beds = data::outputOf(*g_data->build.find(hospital->build_id), 8);
    HospitalLayer::open(hospital->build_id, hospital);
    play.wait(0.2).tap("btn_cure").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("hospitalSelectTip")));
    play.tap("btn_all").wait(0.1);
    EXPECT_TRUE(play.sees(gameTools::groupedCount(beds) + "/" + gameTools::groupedCount(beds)));
    // With all beds chosen the same button clears the choice.
    play.tap("btn_all").wait(0.1);
    EXPECT_TRUE(play.sees("0/" + gameTools::groupedCount(beds)));

    // The second kind is dismissed. The choice of the first one stays.
    play.tap("btn_all").tap("btn_dismiss").wait(0.3).tap("btn_dismiss").wait(0.3);
    EXPECT_EQ(g_PlayerSoldierInjuredMode->GetData()->size(), 1u);
    EXPECT_TRUE(play.sees(gameTools::groupedCount(beds) + "/" + gameTools::groupedCount(beds)));
    play.tap("btn_fast").wait(0.5).tap("btn_ok").wait(0.5);
    // The cure names the number of beds and not the 90,000 wounded of the record.
    EXPECT_EQ(play.server.last("soldier/cureInjuredSoldier")["soldier_injured"][0]["num"], beds);
    EXPECT_EQ(g_SoldierMode->GetSoldierNumber(10001), beds);
    EXPECT_FALSE(play.shows("btn_cure"));
}

TEST(Hospital, KeepsTheChoiceOfEachRecordAndSendsNoSoldiersWhoAreGone) {
    InCity play(aPlentifulCity());
    // All records have the same kind of soldiers, so the choice can be kept by the record's id
    // alone.
    const auto wounded = [](int id, int num) { return Json{{"id", id}, {"soldier_id", 10001}, {"num", num}}; };
    const auto refresh = [&](std::vector<Json> records) {
        give("PlayerSoldierInjured", list(std::move(records)));
        play.wait(0.1);
    };
    refresh({wounded(1, 300), wounded(2, 200)});
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    HospitalLayer::open(hospital->build_id, hospital);
    play.wait(0.2);
    // The field found first is that of the second record, which has 200 wounded.
    enter(play, "200");  // of the last record
    const std::string beds = play.text("beds"), price = play.text("gems");
    ASSERT_TRUE(beds.starts_with("200/"));
    // First the same records come again, then record 1 disappears and 3 is new. Record 2 moves to
    // another row, but its 200 must stay chosen and the price must not change.
    for (const auto& records : {std::vector{wounded(1, 300), wounded(2, 200)}, {wounded(2, 200), wounded(3, 50)}}) {
        refresh(records);
        EXPECT_EQ(play.text("beds"), beds);
        EXPECT_EQ(play.text("gems"), price);
    }

    play.tap("btn_fast").wait(0.5);
    // The chosen record goes while the question is open. Agreeing must then send nothing instead
    // of wounded who no longer exist.
    refresh({wounded(3, 50), wounded(4, 50)});
    play.tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.server.count("soldier/cureInjuredSoldier"), 0);
}

TEST(Hospital, KeepsTheChoiceWhenTheSameWoundedAreFetchedAgain) {
    InCity play(aPlentifulCity([](standin::Player& player) {
        // Runs after the city's defaults, so the resources really are 0 and the cure has to be
        // paid with gems.
        for (const char* currency : {"gold", "food", "wood", "stone", "iron"}) player["Player"][currency] = 0;
        player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 300}}};
    }));
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    HospitalLayer::open(hospital->build_id, hospital);
    play.wait(0.2);
    enter(play, "200");
    play.tap("btn_fast").wait(0.5);
    g_PlayerSoldierInjuredMode->RequestData_Async();  // the city does so regularly
    play.wait(0.3).tap("btn_ok").wait(0.5);
    // The refresh during the question brought the same wounded, so the answer still counts for the
    // 200 chosen.
    EXPECT_EQ(play.server.last("soldier/cureInjuredSoldier")["soldier_injured"][0]["num"], 200);
}

TEST(Hospital, ShowsTheFirstOfManyKinds) {
    Play play(aPlentifulCity([](standin::Player& player) {
        player["PlayerSoldierInjured"] = standin::Json::array();
        for (int id = 1; id <= 12; ++id)
            player["PlayerSoldierInjured"].push_back({{"id", id}, {"soldier_id", 10001}, {"num", 5}});
    }));
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    HospitalLayer::open(hospital->build_id, hospital);
    play.wait(0.2);
    const auto& wounded = dynamic_cast<const stage::ListView&>(*play.find("ListView_1"));
    // The list's top place lies below zero only when the content is higher than the window.
    // Otherwise the check of the starting place would say nothing.
    ASSERT_LT(wounded.topPlace().y, 0) << "all fit into the window";
    EXPECT_EQ(wounded.place().y, wounded.topPlace().y);
}

TEST(Camps, TellTheirJobAndFinishItForGems) {
    Play play(aGrownPlayer([](standin::Player& player) { player["Player"]["gift_gem"] = 100'000; }));
    // The grown player has 600 infantry and 120 traps in work. A camp without a job answers with
    // an empty name.
    EXPECT_EQ(SoldierTraningLayer::getInfantryInfo().num, 600);
    EXPECT_EQ(SoldierTraningLayer::getTrapInfo().num, 120);
    EXPECT_EQ(SoldierTraningLayer::getArcherInfo().name, "");

    constexpr int infantryCamp = 1003;
    int told = 0;
    // Asks to finish the job of the infantry camp. The building is looked up again for each call,
    // so the second one sees the finished job.
    const auto finish = [&] {
        SoldierTraningLayer::quickBuild(*g_PlayerBuildMode->FindBuild_Place(infantryCamp), "soldier/accelerateRecruit",
                                        [&] { ++told; });
        play.wait(0.5);
    };
    finish();
    play.tap("btn_ok").wait(0.5);
    EXPECT_EQ(told, 1);
    finish();  // the job is finished
    // Without a job there is nothing to pay for, so no question may come.
    EXPECT_FALSE(play.shows("btn_ok"));
}

TEST(Camps, RememberTheNewestOfEachKind) {
    Play play(aGrownPlayer());
    // The saved keys end with the account's code, which keeps the accounts on one device apart.
    const std::string account = g_PlayerMode->GetData()->user_code;
    MilitaryCampData::saveUnlockSolider(4003);
    EXPECT_EQ(g_saveCache->number("sloider_infantry" + account), data::soldierOpenedBy(4003)->id);
    MilitaryCampData::saveUnlockSolider(4002);  // unlocks no soldiers
    MilitaryCampData::saveUnlockSolider(3001);
    EXPECT_EQ(g_saveCache->number("sloider_infantry" + account), data::soldierOpenedBy(4003)->id);
    // Traps have a key of their own, so unlocking them leaves the newest infantry as it was.
    EXPECT_EQ(g_saveCache->number("sloider_trap" + account), data::trapOpenedBy(3001)->id);
}

}  // namespace barracks_test
