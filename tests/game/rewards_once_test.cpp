// Each reward is taken and the answer is lost, although the server has given it. When the line is back, nothing may
// offer the reward again.
#include <algorithm>
#include <sstream>

#include "core/clock.h"
#include "doors/activity.h"
#include "state/ActivityData.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"

namespace rewards_once_test {

template <int activity>
void atActivity(Play& play) {
    g_activityData->RequestData();
    ActivityMainLayer::show(data::ActivityId{activity});
    play.wait(0.8);
}

void earnAll(standin::Player& player) {
    for (auto& award : player["PlayerOnlineAward"]) award["time_start"] = 0;
    player["PlayerInfo"]["general_star_reward"] = standin::Json::array();
    player["PkPlayerInfo"].update({{"current_day_match_times", 5}, {"current_day_gain_id", 0}});
}

// The name of a control, or "row/control" for a control inside a row.
struct Reward {
    const char* method;
    const char* screen;  // name of a SCREEN, or null
    const char* taps;    // controls that take the reward
    const char* offer;   // control that is visible, or can be pressed, only while the reward waits
    void (*open)(Play&) = [](Play&) {};
};
void PrintTo(const Reward& reward, std::ostream* out) { *out << reward.method; }

constexpr Reward rewards[] = {
    {"award/doGetOnlineAward", "activity_online_gift", "btn_claim", "btn_claim"},
    {"award/doGetSignAward", "activity_sign_in", "Panel_day7", "Effect_QianDaoBianKuang"},
    {"activity/chargeReward", "", "rung_60/btn_claim", "rung_60/btn_claim", atActivity<1018>},
    {"activity/loginReward", "", "rung_1/btn_claim", "rung_1/btn_claim", atActivity<1017>},
    {"activity/newbieLoginReward", "activity_newbie_gifts", "rung_3/btn_claim", "rung_3/btn_claim"},
    {"Pub/starReward", "tavern_stars", "step_1/btn_get", "step_1/btn_get"},
    {"pk/getTimesBonus", "arena_match_rewards", "bonus_1/Button_2", "bonus_1/Button_2"},
    {"pk/getDailyAward", "arena_rank_rewards", "Button_llq", "Button_llq"},
    {"City_Battle/playerCampScoreAward", "wars_city_rewards", "claim_6", "claim_6"},
    {"city_battle/output", "wars_own_city", "btn_collect", "btn_collect"},
    {"Mail/fetchItem", "mail_read_gift", "btn_fetch", "btn_fetch"},
};

bool offers(const Play& play, const char* name) {
    const stage::Node* node = play.control(name);
    const auto* button = dynamic_cast<const stage::Button*>(node);
    return node && node->visible() && (!button || button->enabled());
}

class RewardsOnce : public testing::TestWithParam<Reward> {};

TEST_P(RewardsOnce, ThoughTheAnswerWasLost) {
    const Reward& reward = GetParam();
    Play play(aGrownPlayer(earnAll));
    g_clock->ntpServerTime();
    g_requestManager->RequestPlayer();
    const auto screen = std::ranges::find(screens(), reward.screen, &Screen::name);
    if (screen != screens().end()) screen->show(play);
    reward.open(play);
    play.wait(0.5);
    ASSERT_TRUE(offers(play, reward.offer));

    play.server.misbehave({.path = reward.method, .kind = standin::World::Mischief::cut});
    std::istringstream taps(reward.taps);
    for (std::string name; taps >> name;) {
        const stage::Node* node = play.control(name);
        ASSERT_TRUE(node) << name;
        play.tapAt(node->toWorld({node->width() / 2, node->height() / 2})).wait(0.5);
    }
    play.tap("btn_ok").wait(5);  // closes the message about the failed line
    EXPECT_FALSE(offers(play, reward.offer));
}

INSTANTIATE_TEST_SUITE_P(From, RewardsOnce, testing::ValuesIn(rewards), [](const auto& info) {
    std::string name = info.param.method;
    std::ranges::replace(name, '/', '_');
    return name;
});

}  // namespace rewards_once_test
