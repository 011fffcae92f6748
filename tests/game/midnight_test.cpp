// Windows that are open while a new day begins.
#include <set>

#include "core/clock.h"
#include "core/localization.h"
#include "doors/alliance.h"
#include "doors/arena.h"
#include "state/AllianceMode.h"
#include "state/ExpeditionData.h"
#include "tests/play/in_game.h"

namespace midnight_test {

using Mischief = standin::World::Mischief;

// The last ten seconds of the server's day.
struct LateEvening : InCity {
    explicit LateEvening(PreparedWorld world) : InCity(std::move(world)) {
        constexpr int day = 86400;
        // The remainder by 86400 is the time since the server's midnight. At 80000 seconds into
        // the day, 86400 - 10 - 80000 = 6390 seconds are skipped.
        const std::int64_t time = g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime());
        skip(static_cast<double>(day - 10 - time % day));
    }
};

struct ArenaAtMidnight : LateEvening {
    ArenaAtMidnight()
        : LateEvening(
              aGrownPlayer([](standin::Player& player) { player["PkPlayerInfo"]["current_day_match_times"] = 12; })) {
        FightPrepare::show();
        wait(0.3).tap("Button_jl").wait(0.3).tap("Button_j1_0").wait(0.3);
    }
    // The button tapped the evening before must react again, and the progress must start at 0
    // although 12 matches were played on the old day.
    void expectTheNewDay() {
        EXPECT_TRUE(dynamic_cast<Button&>(*find("Button_llq")).enabled());
        tap("Button_j1").wait(0.3);
        EXPECT_TRUE(sees(g_tr("peripheral_reward_progress") + "0/1"));
    }
};

TEST(Midnight, BringsTheArenasRewardsOfTheNewDay) {
    const Mischief troubles[] = {
        {.kind = Mischief::missingBlock, .block = "PkPlayerInfo"},  // the server doesn't tell of it unasked
        {.path = "data/index", .times = 4, .kind = Mischief::cut},
    };
    for (const Mischief& trouble : troubles) {
        ArenaAtMidnight play;
        // Opening the windows took about a second, so after these eight roughly one is left before
        // midnight. The trouble begins after the claim has been answered and meets just the change
        // of day.
        play.tap("Button_llq").wait(8);
        play.server.misbehave(trouble);
        play.wait(30);
        if (play.shows("btn_ok")) play.tap("btn_ok").wait(0.3);  // the player is told of a lost answer
        play.expectTheNewDay();
    }
}

TEST(Midnight, DoesntHideANewRewardWhenTheAnswerAboutTheLastOneIsLate) {
    ArenaAtMidnight play;
    // The claim goes out some nine seconds before midnight and is answered about two seconds after
    // it. That late answer concerns the old day's reward and mustn't mark the new one as taken.
    play.server.misbehave({.path = "getDailyAward", .seconds = 11});
    play.tap("Button_llq").wait(30);
    EXPECT_EQ(play.server.count("pk/getDailyAward"), 1);
    play.expectTheNewDay();
}

TEST(Midnight, AsksNothingAboutAnArenaThatWasNeverOpened) {
    LateEvening play(aNewPlayer());
    play.server.misbehave({.times = 1000, .kind = Mischief::missingBlock, .block = "PkPlayerInfo"});
    std::set<std::string> asked;
    play.server.answers["data/index"] = [&](standin::Call& call) {
        for (const standin::Json& block : call.fields["name"]) asked.insert(block);
    };
    play.wait(20);
    // Proves that the new day did set off requests; without it the next check would also pass if
    // nothing had been asked at all.
    EXPECT_TRUE(asked.contains("PlayerOnlineAward"));
    EXPECT_FALSE(asked.contains("PkPlayerInfo"));
}

TEST(Midnight, EmptiesTheChestsOfTheDaysDonations) {
    for (const int early : {0, 1}) {  // donations that arrive before the window is redrawn for the new day
        LateEvening play(aGrownPlayer([](standin::Player& player) { player["Guild"]["donate_counter"] = 12; }));
        AllianceTechMainLayer::open();
        play.wait(0.5).tap("chest_1").wait(0.3).tap("btn_off").wait(0.3);
        const auto chest = [&] { return play.find("chest_1")->get<Image>("picture").path(); };
        const auto donate = [](int count) {
            // Changes a copy and stores it as a new object, so the guild held until then stays
            // untouched. The date is that of the moment, which makes the donations count for the
            // new day.
            Guild guild = *g_AllianceMode->held();
            guild.donate_counter = count;
            guild.donate_date = g_clock->getCurServerTime();
            g_AllianceMode->store(std::make_shared<Guild>(guild));
            g_AllianceMode->NotificationUpdateShow();
        };
        EXPECT_EQ(play.text("donations"), "12");
        EXPECT_EQ(chest(), "alliance/chest_open.png");
        // The server keeps silent about the guild from here on, so the client itself has to drop
        // the 12 donations at midnight.
        play.server.misbehave({.times = 1000, .kind = Mischief::missingBlock, .block = "Guild"});
        play.wait(9.5);
        // Midnight passed about half a second ago. A donation that arrives now belongs to the new
        // day, so the later redraw must show 1 and not reset it to 0.
        if (early > 0) donate(early);
        play.wait(10);
        EXPECT_EQ(play.text("donations"), std::to_string(early));
        donate(10);
        EXPECT_EQ(chest(), "alliance/chest.png") << "it is another one";
    }
}

}  // namespace midnight_test
