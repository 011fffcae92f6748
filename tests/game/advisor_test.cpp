#include "core/localization.h"
#include "data/tables.h"
#include "game/advisor/FaqView.h"
#include "game/advisor/PowerView.h"
#include "game/advisor/RaidersMainView.h"
#include "game/advisor/advisorTargets.h"
#include "game/frame/changeMapScene.h"
#include "tests/play/in_game.h"

namespace {

PreparedWorld undecided() {
    return aGrownPlayer([](standin::Player& player) { player["PlayerInfo"]["secretary_status"] = 0; });
}

TEST(Advisor, IsChosenOnceAndThenLeadsToATarget) {
    InCity play(undecided());
    RaidersMainView::open();
    play.wait(0.1).tap("btn_help").tap("btn_internal").wait(0.4).tap("btn_ok2").wait(1.5);
    EXPECT_EQ(play.player()["PlayerInfo"]["secretary_status"], 2);
    EXPECT_TRUE(play.shows("group_5") && !play.shows("group_3"));
    EXPECT_EQ(play.shows("grade_1") + play.shows("grade_2") + play.shows("grade_3"), 1);
    EXPECT_TRUE(play.sees("%") && !play.sees("%%"));
    play.tap("btn_target3").wait(0.3).tapAt({640, 100}).wait(0.3).tapAt({640, 100}).wait(1);
    EXPECT_FALSE(play.shows("group_5"));
}

TEST(Advisor, IsSentAwayOnlyWhenTheServerAgrees) {
    InCity play(undecided());
    play.refuse("player_info/changesecretarystatus");
    RaidersMainView::open();
    play.wait(0.1).tap("btn_noHelp").wait(0.1).tap("btn_ok").wait(0.1);
    play.server.answers.clear();
    play.tap("btn_noHelp").wait(0.1).tap("btn_ok").wait(0.1);
    RaidersMainView::open();
    EXPECT_FALSE(play.wait(0.1).shows("btn_noHelp"));
}

TEST(Advisor, EveryTargetOfTheTableCanBeReached) {
    InCity play;
    for (const data::Secretary& target : g_data->secretary) {
        if (target.condition == 0) continue;
        const int what = target.condition, level = target.condition_level;
        const bool exists = target.type == advisor::building  ? data::buildAt(what, level) != nullptr
                            : target.type == advisor::general ? data::commonGeneral(what) != nullptr
                            : target.type == advisor::science
                                ? g_data->science.find(what * 100 + level) != nullptr
                                : std::ranges::any_of(g_data->talent, [&](const data::Talent& row) {
                                      return row.talent_type_id == what && row.level_id == level;
                                  });
        EXPECT_TRUE(exists) << target.id;
    }
}

TEST(Advisor, ThePowerGuideLeadsThere) {
    InCity play;
    const auto follow = [&](int chapter, int way) {
        PowerView::open();
        play.wait(0.1).tap("chapter_" + std::to_string(chapter)).wait(0.1);
        const Node* cell = play.find("way_" + std::to_string(way));
        ASSERT_TRUE(cell);
        play.tapAt(cell->toWorld({20, 20})).wait(2.5);
        EXPECT_FALSE(play.shows("chapter_1"));
    };
    follow(2, 1);
    EXPECT_TRUE(play.shows("menu_101")) << "the camp's menu";
    follow(3, 12);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);

    PowerView::open();
    EXPECT_FALSE(play.wait(0.1).tap("chapter_8").shows("Button_gn1"));
    FaqView::open();
    play.wait(0.1).tap("chapter_3");
    EXPECT_EQ(play.text("Text_title"), g_tr(332003));
}

}  // namespace
