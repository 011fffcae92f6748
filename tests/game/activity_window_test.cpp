#include "core/localization.h"
#include "data/tables.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/openList.h"
#include "state/ActivityData.h"
#include "tests/play/in_game.h"

namespace activity_window_test {

using standin::Json;

// Copies the entries into the answer, which outlives this call, and makes the client fetch the
// list at once.
void listOnly(InCity& play, Json entries) {
    play.server.answers["activity/getactivity"] = [=](auto& call) { call.data = {{"activityList", entries}}; };
    g_activityData->RequestData();
}

TEST(ActivityWindow, ListsEachActivityOnceAndInOrder) {
    InCity play;
    // Mixes the cases: an id sent as text, 2002, which is valid but belongs to no Normal entry,
    // and 7, which is dropped.
    listOnly(play, {{{"activity_id", 1007}}, {{"activity_id", "1009"}}, {{"activity_id", 2002}}, {{"activity_id", 7}}});
    std::vector<int> ids;
    for (const auto& entry : ActivityMainLayer::getOpenListByActivityType(ActivityMainLayer::Normal))
        ids.push_back(entry.activity_id);
    // The expected list also holds activities that the server did not name, and its order is not
    // that of the ids.
    EXPECT_EQ(ids, (std::vector{1002, 1021, 1025, 1029, 1009, 1010, 1007}));
    EXPECT_TRUE(ActivityMainLayer::checkIsVaildActivity(2002));

    ActivityMainLayer::show(data::ActivityId::loginLadder);
    EXPECT_TRUE(play.wait(0.2).sees("该活动暂未开放"));
    EXPECT_FALSE(play.shows("ActivityMainLayer"));
}

TEST(ActivityWindow, EveryActivityIsBehindAButtonOfTheCity) {
    InCity play;
    for (const data::Activity& row : g_data->activity)
        EXPECT_NE(row.path_type, ActivityMainLayer::Operation) << row.id << ": no place admits that tab's building";
}

TEST(ActivityWindow, OpensAtItsTargetEvenIfTheListFails) {
    InCity play;
    listOnly(play, {{{"activity_id", 2002}, {"status", 0}}, {{"activity_id", 1030}}});
    ActivityMainLayer::show(data::ActivityId::newbieRecharge);
    play.wait(0.3);
    EXPECT_FALSE(play.shows("tab_2002")) << "open, but hidden";
    EXPECT_FALSE(play.shows("Text_title"));

    // The list can no longer be fetched, yet the window must open at the activity asked for.
    play.refuse("activity/getactivity");
    ActivityMainLayer::show(data::ActivityId::region);
    play.wait(0.3);
    EXPECT_EQ(play.text("Text_title"), "区服专享");
    play.tap("btn_close").wait(0.1);
    EXPECT_FALSE(play.shows("ActivityMainLayer")) << "the second window took the place of the first";
}

TEST(ActivityRequests, OneMethodReadsAndSetsTheArmiesOfAWar) {
    const struct {
        int battleType;
        // The first name is compared with what the client sent, the lower-case one is the key for
        // the server's answers.
        const char *method, *known;
    } wars[] = {{0, "cross/crossArmyInfo", "cross/crossarmyinfo"},
                {7, "city_battle/setGeneral/", "city_battle/setgeneral/"}};
    for (const auto& war : wars) {
        InCity play;
        play.server.answers[war.known] = [](auto& call) { call.data = {{"seen", 1}}; };
        int answers = 0;
        const ActivityMode::Done count = [&](const Value& data) { answers += data["seen"].integer() == 1; };

        ActivityMode::reqArmyInfoByType(war.battleType, count);
        // Without a callback the change is still sent, but no message of success appears.
        ActivityMode::changeBattleSkill(war.battleType, std::vector{3});
        EXPECT_FALSE(play.wait(0.2).sees(g_tr("selSkillSuc"))) << "nobody listens";
        ActivityMode::changeBattleSkill(war.battleType, std::vector{4}, count);
        EXPECT_EQ(play.server.last(war.method)["skill"], Json({4}));
        EXPECT_TRUE(play.wait(0.2).sees(g_tr("selSkillSuc")));
        ActivityMode::changeArmyGeneral(war.battleType, std::vector{20106, 20107}, 1, count);
        EXPECT_EQ(play.server.last(war.method)["army"], Json({{"index", 1}, {"general_ids", {20106, 20107}}}));

        play.refuse(war.known);
        ActivityMode::reqArmyInfoByType(war.battleType, count);
        play.wait(0.3);
        // The first read, the second skill change and the change of generals count. The change
        // without a callback and the refused read add nothing.
        EXPECT_EQ(answers, 3);
    }
}

}  // namespace activity_window_test
