/*
 * Checks everything that depends on time: the server's calendar, when the clock is fetched again,
 * the notice of a new day, and delayed callbacks. No test really waits; Play's wait and
 * host::clock::advance move the time, the first with the game running, the second in one jump. The
 * delayed callbacks are tested without a Play, so that test takes over the clock itself and hands
 * it back.
 */
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/sceneManager.h"
#include "core/timeManager.h"
#include "host/clock.h"
#include "tests/play/play.h"

namespace time_test {

constexpr std::int64_t day = 24 * 3600;

TEST(ServerClock, CountsDaysOnTheServersCalendar) {
    Play play;
    ASSERT_TRUE(g_clock->ntpServerTime());  // the time zone is eight hours east
    EXPECT_TRUE(g_clock->isTimeCollated());
    // A whole number of days is midnight in Greenwich, which is 8 in the morning here. The local
    // day therefore runs from 8 hours before it to one second short of 16 hours after it.
    EXPECT_EQ(g_clock->localFields(20 * day).hour, 8);
    EXPECT_TRUE(g_clock->isSameDay(20 * day - 8 * 3600, 20 * day + 16 * 3600 - 1));
    EXPECT_FALSE(g_clock->isSameDay(20 * day + 16 * 3600 - 1, 20 * day + 16 * 3600));
    EXPECT_FALSE(g_clock->isSameDay(20 * day, 51 * day));  // the same day of the next month
    // 90061 is 25 * 3600 + 60 + 1: the hours go on past 24 instead of turning into days. A
    // negative time shows as zero.
    const auto [hours, minutes, seconds] = Clock::formatTimeHMS(90061);
    EXPECT_EQ((std::array{hours, minutes, seconds}), (std::array{25, 1, 1}));
    EXPECT_EQ(Clock::formatTimeHMS(-5).seconds, 0);
}

TEST(ServerClock, IsSetAnewOnlyInTheGame) {
    Play play;
    const auto asked = [&] { return play.server.count("common/ntpdate"); };
    play.wait(700);
    EXPECT_EQ(asked(), 0);
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    EXPECT_EQ(asked(), 1);
    // This makes 591 seconds in the game, still too early for the second fetch, which has to come
    // by second 611.
    play.wait(590);
    EXPECT_EQ(asked(), 1);
    play.wait(20);
    EXPECT_EQ(asked(), 2);
    // About one report in 40 seconds: 611 / 40 is 15.3, so 15 or 16 pass.
    EXPECT_NEAR(play.server.count("common/setOnlineTimestamp"), 611 / 40.0, 1);
}

TEST(ServerClock, IsSetAnewWhenTheDevicesClockIsSetBack) {
    Play play;
    g_clock->ntpServerTime();
    g_sceneManager->setScene(sceneMode::game);
    play.wait(10);
    ASSERT_EQ(play.server.count("common/ntpdate"), 1);
    ASSERT_EQ(play.server.count("common/setOnlineTimestamp"), 1);
    // Two days back, every planned time lies far ahead. Both requests must nevertheless go out
    // within a second.
    host::clock::advance(-2.0 * day);
    play.wait(1);
    EXPECT_EQ(play.server.count("common/ntpdate"), 2);
    EXPECT_EQ(play.server.count("common/setOnlineTimestamp"), 2) << "others would take the player for offline";
}

TEST(NewDay, IsNoticedOnce) {
    Play play;
    g_clock->ntpServerTime();
    g_sceneManager->setScene(sceneMode::game);
    int days = 0;
    g_timeManager->onChangeDay = [&] { ++days; };
    play.wait(10);
    EXPECT_EQ(days, 0);
    const std::int64_t now = g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime());
    // Jumps to one minute before local midnight. At 10:00, for example, now % day is 36000, and
    // 86400 - 36000 - 60 = 50340 seconds lead to 23:59.
    host::clock::advance(static_cast<double>(day - now % day - 60));
    play.wait(30);
    EXPECT_EQ(days, 0);
    // Now it is half a minute past midnight. The later jump back also changes the date, but must
    // not count as a new day.
    play.wait(60);
    EXPECT_EQ(days, 1);
    host::clock::advance(-2.0 * day);  // the clock of the device is set back
    play.wait(60);
    EXPECT_EQ(days, 1);
}

TEST(DelayedCallbacks, RunOnceInTheOrderInWhichTheyCame) {
    host::clock::takeOver(1000);
    AutoCallback callbacks;
    std::string ran;
    // This list goes by the real clock, the other by the seconds handed to updateForMainLoop.
    callbacks.addRealList([&] { ran += "r"; }, 100);
    callbacks.addVelaList([&] { ran += "b"; }, 2);
    const int removed = callbacks.addVelaList([&] { ran += "x"; }, 1);
    callbacks.addVelaList(
        [&] {
            ran += "a";
            // Added while the callbacks run, so it has to wait for the next update although it has
            // no delay.
            callbacks.addVelaList([&] { ran += "c"; });
        },
        1);
    // An empty function is accepted and passed over.
    callbacks.addVelaList({}, 1);
    callbacks.removeVelaList(removed);
    callbacks.updateForMainLoop(0.5);
    EXPECT_EQ(ran, "");
    // 2.5 seconds have now passed, so b and a are both due. They run in the order in which they
    // were added, not by their delays.
    callbacks.updateForMainLoop(2);
    EXPECT_EQ(ran, "ba");
    host::clock::advance(200);  // no frame came for a long time; only real time passed
    callbacks.updateForMainLoop(0.01);
    EXPECT_EQ(ran, "bacr");

    // Clearing from inside a callback also drops the one that was due right after it in the same
    // update.
    callbacks.addVelaList([&] { callbacks.clear(); });
    callbacks.addVelaList([&] { ran += "x"; });
    callbacks.updateForMainLoop(1);
    callbacks.updateForMainLoop(1);
    EXPECT_EQ(ran, "bacr");
    host::clock::release();
}

}  // namespace time_test
