/*
 * Hands player data straight to the client and reads what the top bar makes of it: power,
 * resources, gems and the VIP tip. AtTopBar keeps one record; become changes a field and hands
 * over the whole record, so fields set earlier keep their values. The waits are part of the
 * checks, because a gain in power shows with a delay.
 */
#include "core/sceneManager.h"
#include "kit/ui.h"
#include "tests/play/in_game.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace topbar_test {

// A player with a power of ten million, in the home city.
struct AtTopBar : InCity {
    AtTopBar() {
        wait(0.5);  // the city has sent its first requests
        become("power", 10000000);
        // Lets the rise to ten million finish, so that its star can't mix with those of a case.
        wait(3);
    }

    void become(const char* field, long long value) {
        lord_[field] = value;
        give("Player", lord_);
    }
    std::string text(const char* panel, const char* label) const { return find(panel)->get<Label>(label).text(); }
    std::string power() const { return text("Panel_gongji", "Text_7"); }

private:
    Json lord_ = {{"id", 1000001},  {"level", 12},        {"current_exp", 100}, {"next_exp", 900000},
                  {"avatar_id", 1}, {"rmb_gem", 1234000}, {"gift_gem", 0}};
};

TEST(TopBar, ShowsMorePowerOnceItsStarHasLanded) {
    AtTopBar play;
    EXPECT_EQ(play.power(), "10,000,000");
    play.become("power", 10000500);
    play.wait(0.5);
    EXPECT_TRUE(play.sees("+500"));
    play.become("power", 10000700);  // no second star flies
    // 2.1 seconds after the gain the old number still stands. At 2.8 seconds the bar shows
    // 10,000,700, the newest total and not the 10,000,500 the star set out with.
    play.wait(1.6);
    EXPECT_FALSE(play.sees("+500"));
    EXPECT_EQ(play.power(), "10,000,000");
    play.wait(0.7);
    EXPECT_EQ(play.power(), "10,000,700");

    play.become("power", 9000000);  // a loss shows at once
    EXPECT_EQ(play.power(), "9,000,000");
}

TEST(TopBar, CountsOnlyResourcesThatThePlayerCanMake) {
    AtTopBar play;
    give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 26001}, {"origin_build_id", 26}, {"position", 1}}}});
    play.become("gift_gem", 567);
    EXPECT_TRUE(play.shows("Panel_m2"));
    for (const char* other : {"Panel_m1", "Panel_m3", "Panel_m4", "Panel_m5"}) EXPECT_FALSE(play.shows(other)) << other;
    // Both kinds of gems are added up: 1,234,000 + 567.
    EXPECT_EQ(play.text("Panel_6", "Text_3"), "1,234,567");
}

TEST(TopBar, DoesntRepeatAVipTipThatWasTappedAway) {
    AtTopBar play;
    give("PlayerBuff", Json::object());
    ASSERT_TRUE(play.shows("Image_8"));
    play.tap("Image_8").wait(1);
    play.become("vip_level", 2);
    EXPECT_FALSE(play.shows("Image_8"));
    // One second after the tap a new level didn't bring the tip back; 5.5 seconds after it, the
    // next level does.
    play.wait(4.5);
    play.become("vip_level", 3);
    EXPECT_TRUE(play.shows("Image_8"));
}

}  // namespace topbar_test
