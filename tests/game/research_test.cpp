/*
 * Drives the research tree and its window with taps, from the payment to the reported end. Scholar
 * prepares a rich player without running research and opens the window of `farming`, so its tests
 * begin at the buttons. A tap on btn_update asks the server with Science/begin; when the end time
 * has come, the client reports it with science/finish and shows the new level. Time is moved with
 * wait() or skip(), reckoned from the item's end time and the server's clock.
 */
#include "doors/research.h"
#include "core/clock.h"
#include "data/tables.h"
#include "game/research/SciencePopup.h"
#include "host/clock.h"
#include "stage/widgets.h"
#include "state/Science.h"
#include "tests/play/in_game.h"
#include "tests/play/worlds.h"

namespace research_test {

constexpr int farming = 87;  // a kind of the country's tree that can be researched next

// A rich player without a running research.
struct Scholar : InCity {
    explicit Scholar(std::function<void(standin::Player&)> change = {})
        : InCity(aGrownPlayer([&](standin::Player& player) {
              for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
                  player["Player"][currency] = 90'000'000;
              for (auto& record : player["PlayerScience"]) record["status"] = record["end_time"] = 0;
              for (auto& building : player["PlayerBuild"])
                  if (building["origin_build_id"] == 10) building["status"] = 1;
              // A science id is the kind times 100 plus the level: 8702 is level 2 and 8703 the
              // next, which is why the tests expect level 3.
              for (auto& record : player["PlayerScience"])
                  if (record["id"] == farming)
                      record["science_id"] = farming * 100 + 2, record["next_id"] = farming * 100 + 3;
              player["PlayerItem"].clear();
              // Runs last, so a test can overrule any of the settings above.
              if (change) change(player);
          })) {
        ScienceLayer::open(ScienceLayer::country);
        wait(1).tap("research_" + std::to_string(farming)).wait(0.3);
    }
    static ScienceItem& item() { return Science::instance().item(farming); }
};

TEST(Research, CostsResourcesAndEndsByItself) {
    Scholar play;
    play.tap("btn_update").wait(0.5);
    EXPECT_EQ(play.server.last("Science/begin")["scienceTypeId"], farming);
    ASSERT_TRUE(play.item().isLearning());
    EXPECT_TRUE(play.shows("btn_jiasu"));
    play.wait(static_cast<double>(play.item().getEndTime() - g_clock->getCurServerTime()) + 3);
    EXPECT_FALSE(play.item().isLearning());
    EXPECT_EQ(play.item().level(), 3);
    EXPECT_TRUE(play.shows("btn_update"));
}

TEST(Research, AnswersATapOnTheSpeedUpInItsLastMinute) {
    Scholar play;
    play.tap("btn_update").wait(0.5);
    play.skip(static_cast<double>(play.item().getEndTime() - g_clock->getCurServerTime()) - 30).wait(1);
    play.tap("btn_jiasu").wait(0.1);
    // Scholar has emptied the bag, so the answer to the tap is that there is nothing to speed the
    // research up with.
    EXPECT_TRUE(play.sees("没有可用的加速道具"));
}

TEST(Research, OpensTheTreeOfTheResearchToPointOut) {
    Play play(aGrownPlayer());
    // 101 is level 1 of kind 1, so the node of that kind has to be on the opened tree.
    ScienceLayer::open(ScienceLayer::country, 101);
    EXPECT_TRUE(play.wait(1).shows("research_1"));
}

TEST(Research, OpensAtTheNextStep) {
    Play play(aGrownPlayer());
    const int running = Science::instance().getLearningScience().item->getTypeId();
    ScienceLayer::open();
    play.wait(2);
    // Both boxes are in world coordinates and can be compared: the node of the running research
    // must lie wholly within the width of the list.
    const stage::Rect view = play.find("ListView_1")->worldBox();
    const stage::Rect node = play.find("research_" + std::to_string(running))->worldBox();
    EXPECT_GE(node.x, view.x);
    EXPECT_LE(node.x + node.width, view.x + view.width);
}

TEST(Research, TakesNoGemsForTheLastSeconds) {
    constexpr int first = 1;  // takes a second
    // With gold, just a second could be bought, so the button is off. With none, gems would pay
    // for the gold as well, and it is on.
    for (const int gold : {1'000'000, 0}) {
        Play play(aGrownPlayer([&](standin::Player& player) {
            player["Player"]["gold"] = gold;
            player["PlayerScience"] = standin::Json::array();
        }));
        openWindow<SciencePopup>(first);
        play.wait(0.1);
        EXPECT_EQ(dynamic_cast<stage::Button&>(*play.find("btn_complete")).enabled(), gold == 0)
            << "gems pay for what is missing, too";
    }
}

TEST(Research, CanBeginWhenTheRequiredOneHasEnded) {
    constexpr int second = 2;  // requires the first level of `first`
    InCity play(aGrownPlayer([](standin::Player& player) {
        const auto now = static_cast<std::int64_t>(host::clock::wall());
        player["Player"]["gold"] = player["Player"]["food"] = 1'000'000;
        player["PlayerScience"] = {
            {{"id", 1}, {"science_id", 0}, {"next_id", 101}, {"status", 1}, {"end_time", now + 60}}};
    }));
    ScienceLayer::open();
    openWindow<SciencePopup>(second);
    play.wait(0.2).tap("btn_update").wait(0.2);
    // The required research is still running, so the client doesn't even ask.
    EXPECT_EQ(play.server.count("Science/begin"), 0);
    // The same window stays open over the end of the first research, and has to let the tap
    // through now.
    play.skip(60).wait(3).tap("btn_update").wait(0.5);
    EXPECT_EQ(play.server.last("Science/begin")["scienceTypeId"], second);
}

TEST(Research, IsLearntAtOnceForGems) {
    Scholar play;
    play.tap("btn_complete").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.item().level(), 3);
    EXPECT_FALSE(play.item().isLearning());
}

TEST(Research, RequiresItsConditions) {
    Scholar poor([](standin::Player& player) { player["Player"]["gold"] = player["Player"]["food"] = 0; });
    poor.tap("btn_update").wait(0.3);
    EXPECT_TRUE(poor.sees("资源不足"));
    EXPECT_TRUE(poor.server.last("Science/begin").is_null());
}

TEST(Research, LeadsToTheInstituteIfItsLevelIsTooLow) {
    Scholar play([](standin::Player& player) {
        for (auto& building : player["PlayerBuild"])
            if (building["origin_build_id"] == 10)
                building.update({{"build_id", "10001"}, {"build_level", 1}, {"need_help", 0}});
    });
    play.tap("btn_get").wait(2);
    EXPECT_FALSE(play.shows("btn_update"));
    EXPECT_FALSE(play.shows("research_" + std::to_string(farming)));
    EXPECT_TRUE(play.shows("menu_102")) << "the institute's ring is open";
}

TEST(Research, ReportsItsEndAgainAfterGrowingPauses) {
    for (const bool refuses : {false, true}) {
        Scholar play;
        play.tap("btn_update").wait(0.5);
        // Both cases leave the research unfinished at the server: an answer that does nothing, and
        // a refusal.
        play.server.answers["science/finish"] = [refuses](standin::Call&) {
            if (refuses) throw standin::Refused{10028};
        };
        play.skip(static_cast<double>(play.item().getEndTime() - g_clock->getCurServerTime())).wait(5);
        // Within five seconds the report is repeated, but there are at most four in all, so it
        // isn't sent at every frame.
        EXPECT_GE(play.server.count("science/finish"), 2);
        EXPECT_LE(play.server.count("science/finish"), 4);

        play.server.answers.clear();
        // The pause may have grown to several seconds; ten are enough for the next report to be
        // sent and accepted.
        play.skip(10).wait(1);
        EXPECT_EQ(play.item().level(), 3);
        EXPECT_TRUE(play.shows("btn_update"));
    }
}

}  // namespace research_test
