/*
 * Plays windows that are opened directly: a collecting queue, a shrine for generals, a window for
 * skills, a tavern and a codex. Some tests first change the player's records; withGod() does so
 * for one general and the stock of one item. The taps then lead to requests, messages or changed
 * texts. Where a button is tapped again although nothing more can be done, the server's count of
 * requests shows that the client held back.
 */
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/retired/CollectResourceLayer.h"
#include "game/retired/GeneralIllustratedLayer.h"
#include "game/retired/GeneralRecruitLayer.h"
#include "game/retired/GodGeneralGodLayer.h"
#include "game/retired/GodGeneralPlusLayer.h"
#include "kit/ui.h"
#include "standin/records.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerPubMode.h"
#include "tests/play/in_game.h"

namespace retired_test {

constexpr int god = 10023;

PreparedWorld withGod(standin::Json fields, int item, int num) {
    return aGrownPlayer([=](standin::Player& player) {
        // Changes just the given fields of a general that the player must already have; the item's
        // record is replaced whole, so `num` is the exact stock.
        standin::findBy(player["PlayerGeneral"], "general_id", god)->update(fields);
        player["PlayerItem"][std::to_string(item)] = {{"id", item}, {"item_id", item}, {"num", num}};
    });
}

TEST(Retired, TheQueueKeepsTheLastFiveThatWereDroppedOnTheBuilding) {
    InCity play;
    CollectResourceLayer::open();
    play.wait(0.2).tap("btn_1");
    EXPECT_FALSE(play.shows("ico_2"));
    const Vec2 building = play.find("pic_building")->toWorld({50, 50});
    for (int i = 1; i <= 6; ++i) {
        stage::director().touchBegin(0, play.find("btn_" + std::to_string(i))->toWorld({50, 50}));
        stage::director().touchMove(0, building);
        stage::director().touchEnd(0, building);
    }
    // Six were dropped and five stay. The tap takes one of them out and those behind it move up,
    // so ico_3 shows the next kind and ico_6 is empty.
    play.wait(0.1).tap("ico_3").wait(0.1);
    const auto iconOf = [](int item) { return resManager::getResPath(g_data->item.find(item)->res_icon); };
    EXPECT_EQ(play.find("ico_2")->get<Image>("pic_resource_2").path(), iconOf(10200));
    EXPECT_EQ(play.find("ico_3")->get<Image>("pic_resource_3").path(), iconOf(10400));
    EXPECT_FALSE(play.shows("ico_6"));
}

TEST(Retired, TheOlderShrineTurnsAGeneralOnlyWhenAllConditionsAreMet) {
    InCity play;
    GodGeneralGodLayer::open(10031);
    play.wait(0.2).tap("Button_hs").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("godGeneralConditionsError")));

    bool closed = false;
    GodGeneralGodLayer::open(50, [&closed] { closed = true; });
    play.wait(0.2).tap("Button_hs").wait(4);
    // One request in all: the shrine opened for 10031 above turned the tap down without asking the
    // server.
    EXPECT_EQ(play.server.count("Pub/turnGod"), 1);
    EXPECT_EQ(play.server.last("Pub/turnGod")["generalId"], 20050);
    EXPECT_TRUE(play.shows("btn_skill"));
    play.tap("btn_close").wait(0.2);
    EXPECT_TRUE(closed);
    EXPECT_FALSE(play.shows("god_name"));
}

TEST(Retired, TheOlderShrineLeadsToTheObservatoryForMissingTokens) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerItem"] = standin::Json::object(); }));
    GodGeneralGodLayer::open(10031);
    const stage::Node& token = play.wait(0.2).find("condition_1")->get("btn_condition");
    play.tapAt(token.toWorld({token.width() / 2, token.height() / 2})).wait(0.5);
    EXPECT_TRUE(play.shows("btn_one"));
    play.tap("btn_close").wait(0.5);
    EXPECT_FALSE(play.shows("btn_one"));
    EXPECT_TRUE(play.shows("Button_hs"));
}

TEST(Retired, ExperienceIsProposedUpToTheTopLevelAndNoFurther) {
    // One point short of the top level: one item of the 30 is enough, even after btn_plus asks for
    // more.
    InCity play(withGod({{"lv", 49}, {"exp", 1750000 - 1}}, 51021, 30));
    GodGeneralGodLayer::open(god);
    play.wait(0.2).tap("btn_feed").wait(0.2).tap("btn_plus").tap("btn_use").wait(0.2).tap("btn_use").wait(0.2);
    EXPECT_EQ(play.server.count("Pub/generalAddExp"), 1);
    EXPECT_EQ(g_BagMode->findItemNumberById(51021), 29);
    play.tap("btn_close").wait(0.2);
    EXPECT_EQ(play.text("Text_sz"), "MAX");
    EXPECT_FALSE(play.shows("btn_feed"));
}

TEST(Retired, AfterALostAnswerToAMealTheSmallestAmountIsChosen) {
    InCity play(withGod({{"lv", 1}, {"exp", 0}}, 51021, 10));
    GodGeneralGodLayer::open(god);
    // All ten are proposed at first, so two taps on btn_minus leave 8.
    play.wait(0.2).tap("btn_feed").wait(0.2).tap("btn_minus").tap("btn_minus");
    play.server.misbehave({.path = "Pub/generalAddExp", .kind = standin::World::Mischief::cut});
    play.tap("btn_use").wait(2).tap("btn_ok").wait(0.2).tap("btn_use").wait(0.2);
    EXPECT_EQ(play.server.count("Pub/generalAddExp"), 2);
    // Eight may have been eaten already, so the choice falls back to 1. The server did take them:
    // 10 - 8 - 1 leaves 1.
    EXPECT_EQ(play.server.last("Pub/generalAddExp")["num"], 1);
    EXPECT_EQ(g_BagMode->findItemNumberById(51021), 10 - 8 - 1);
}

TEST(Retired, ASkillRisesWhileTheBooksLast) {
    InCity play(withGod({{"lv", 20}, {"skill_lv", 5}}, 51011, 1));
    bool changed = false;
    GodGeneralPlusLayer::open(god, [&changed](bool raised) { changed = raised; });
    // The one book pays for the first raise, from 5 to 6; the second tap brings a message and no
    // request.
    play.wait(0.2).tap("btn_raise").wait(0.2).tap("btn_raise").wait(0.2);
    EXPECT_EQ(play.server.count("Pub/upGodSkill"), 1);
    EXPECT_EQ(play.text("level_now"), "Lv.6");
    EXPECT_TRUE(play.sees(g_tr("godGeneralUseItemError")));
    play.tap("btn_close").wait(0.2);
    EXPECT_TRUE(changed);
}

TEST(Retired, TheOlderTavernRecruitsOnceAndRenewsItsOffer) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerPub"]["next_free_time"] = 0; }));
    GeneralRecruitLayer::open(14005);
    // With next_free_time at 0 the free offer is due at once; using it puts the next one off, so
    // the second tap asks for nothing.
    play.wait(0.2).tap("btn_free").wait(0.2).tap("btn_free").wait(0.2);
    EXPECT_EQ(play.server.count("Pub/reload"), 1);

    const data::General& offered = *g_data->general.find(g_PlayerPubMode->GetData()->generals.at(0));
    // The show of the new general is given 3.5 seconds and closed through `mask`; recruiting him
    // again then brings a message, not a second purchase.
    play.tap("btn_recruit_1").wait(3.5).tap("mask").wait(0.2).tap("btn_recruit_1").wait(0.2);
    EXPECT_EQ(play.server.count("Pub/buy"), 1);
    EXPECT_TRUE(g_GeneralMode->getGeneralById(offered.general_original_id));
    EXPECT_TRUE(play.sees(g_tr("generalRecruited")));

    play.tap("btn_gems").wait(0.3).tap("btn_ok").wait(0.3);
    EXPECT_EQ(play.server.last("Pub/reload")["type"], 2);
}

TEST(Retired, TheCodexShowsAndExplainsALockedGeneralOnTheCountrysTab) {
    InCity play;
    const data::General& general = *std::ranges::find(g_data->general, 2, &data::General::general_country);
    const data::Build& tavern = *g_data->build.find(14020);
    // The general is paired with the building level that unlocks him, and the text expected below
    // is made from it: 14020 is level 20.
    GeneralIllustratedLayer::open({{&general, &tavern}});
    play.wait(0.2);
    EXPECT_FALSE(play.shows("btn_general"));
    play.tap("country_2").wait(0.1);
    EXPECT_EQ(play.text("lock"), g_tr(tavern.build_name) + "\n20级解锁");
    play.tap("btn_general").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr(general.description)));
}

}  // namespace retired_test
