/*
 * Plays a city whose bar, `cuizi`, shows two building queues, and checks its texts, its taps and
 * what they send to the server. AtQueues starts it with work in both or in none; the tests then
 * read labels, tap Image_2 and look at the last request. The second queue is hired in whole units:
 * it serves a piece of work if its time left is longer than the work, and otherwise as many units
 * as are missing are bought.
 */
#include "core/clock.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "stage/widgets/label.h"
#include "state/PlayerBuildMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace queues_test {

using namespace mainSurfaceQueue;

// Two days in seconds, 2 * 24 * 3600, the time that one purchase adds.
constexpr long long unit = 172800;

// A player with many gems, who builds in both queues or in none.
struct AtQueues : InCity {
    explicit AtQueues(bool builds)
        : InCity(aGrownPlayer([builds](standin::Player& player) {
              player["Player"]["gift_gem"] = 100000;
              if (builds) return;
              // Erasing the buff takes the hired queue away, and turning status 2 into 1 ends the
              // work in progress.
              player["PlayerBuff"].erase("build_queue");
              for (auto& building : player["PlayerBuild"])
                  if (building["status"] == 2) building["status"] = 1;
          })) {
        wait(1);
    }
    std::string text(const char* label) { return find("cuizi")->get<stage::Label>(label).text(); }
    long long bought() { return server.last("player/buyExtraBuildQueue")["itemNum"].get<long long>(); }
};

TEST(Queues, ShowTheTimeLeftAndWhichWorkCanBeFinishedFree) {
    AtQueues play(true);
    EXPECT_EQ(play.text("Text_1_0").substr(0, 3), "06:");
    EXPECT_FALSE(play.shows("Text_m1"));
    EXPECT_TRUE(play.shows("Text_m2"));
    ASSERT_TRUE(g_PlayerBuildMode->RequestData());
    // The wait comes first in the comma expression, so the label is read after every tenth of a
    // second, for 1.2 seconds: it mustn't go blank in between.
    for (int i = 0; i < 12; ++i)
        EXPECT_NE((play.wait(0.1), play.text("Text_1_0")), "") << "the records are fetched again";
    play.wait(300);
    EXPECT_EQ(play.text("Text_1"), "");  // the work is over, though the building wasn't completed yet
    changeMapScene::changeToWorld();
    play.wait(4);
    EXPECT_FALSE(play.shows("Image_2_0"));
}

TEST(Queues, FinishFreeWorkWithATap) {
    AtQueues play(true);
    const auto building = g_PlayerBuildMode->FindBuild_InCharge();
    play.tap("Image_2").wait(0.5);
    EXPECT_EQ(play.server.last("build/accelerate")["type"], 2);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(building->position)->build_level, building->build_level + 1);
}

TEST(Queues, LetTheSecondBeHiredWithATap) {
    AtQueues play(false);
    EXPECT_FALSE(haveChargeQueue());
    play.tap("Image_2").wait(0.5);
    EXPECT_TRUE(play.sees("2,000"));
    EXPECT_FALSE(play.find("cuizi")->find("Image_3")->visible());
    play.tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.bought(), 1);
    EXPECT_EQ(chargeQueueResidualTime(), unit);
    EXPECT_TRUE(play.sees("2d 00:00:00"));
    play.wait(3);
    EXPECT_FALSE(play.sees("2d 00:00:00"));
}

TEST(Queues, AreHiredForAsLongAsTheWorkTakes) {
    AtQueues play(false);
    int told = 0;
    const auto hire = [&](long long needTime) {
        EXPECT_FALSE(checkAndTipsChargeQueue(needTime, [&] { ++told; }));
        play.wait(0.5).tap("btn_ok").wait(0.5);
        return play.bought();
    };
    // No time is hired yet: 400000 / 172800 is 2.3, so three units are needed.
    EXPECT_EQ(hire(400000), 3);
    EXPECT_TRUE(checkAndTipsChargeQueue(chargeQueueResidualTime() - 1));
    EXPECT_EQ(hire(chargeQueueResidualTime()), 1);  // the exact time isn't enough, and at least one unit is bought
    EXPECT_EQ(told, 2);

    play.server.answers["player/buyextrabuildqueue"] = [](standin::Call&) { throw standin::Refused{10005}; };
    // The refusal must keep the callback from running, so `told` stays at 2.
    hire(chargeQueueResidualTime() + unit + 1);
    EXPECT_EQ(told, 2);
}

}  // namespace queues_test
