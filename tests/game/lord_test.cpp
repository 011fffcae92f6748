/*
 * Opens the lord's pages for name, portrait, potions, treasures and talents, taps through them and
 * compares the result with the game's state and the gems that were spent. The player is prepared
 * in the server's record, either by the function given to `aGrownPlayer`, before the game has
 * loaded it, or through `player()` followed by RequestData. Prices are checked as differences from
 * the gems at the start, so the tests don't depend on how rich the player is.
 */
#include "doors/lord.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/lord/lordDialogs.h"
#include "kit/gameTools.h"
#include "state/BagMode.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace lord_test {

constexpr int renameCard = 22700;

TEST(Lord, TheDetailsShowTheBuffs) {
    // Buffs are stored in hundredths of a percent, so 3700 shows as 37%.
    Play play(aGrownPlayer([](standin::Player& player) { player["PlayerBuff"]["infantry_atk_plus"]["v"] = 3700; }));
    MasterInfoView::createLayer(0);
    EXPECT_TRUE(play.wait(0.5).sees("37%"));
}

TEST(Lord, TakesAnotherNameForFreeOnce) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // With first_nick at 0 the free change is still to be had. The rename cards are removed as
        // well, so the second change has to be paid in gems.
        player["PlayerInfo"]["first_nick"] = 0;
        player["PlayerItem"].erase(std::to_string(renameCard));
    }));
    const long long gems = g_PlayerMode->getDiamonds();
    const auto rename = [&play](const char* name) {
        MasterCNameView::createLayer([] {});
        play.wait(0.3).type("nick", name).tap("btn_save").wait(0.5);
    };
    // Eight characters, one more than allowed. The refusal must not use up the free change, which
    // the next name takes; the blanks around that name are cut off.
    rename("一二三四五六七八");
    EXPECT_TRUE(play.sees("名字最多七个字"));
    play.tap("btn_close").wait(0.3);
    rename(" 白起 ");
    EXPECT_EQ(g_PlayerMode->GetData()->nick, "白起");
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems);

    rename("王翦");
    play.tap("btn_ok").wait(0.5);
    EXPECT_EQ(g_PlayerMode->GetData()->nick, "王翦");
    EXPECT_LT(g_PlayerMode->getDiamonds(), gems);
}

TEST(Lord, PaysOnceForAPortraitWhoseAnswerWasLost) {
    InCity play;
    MasterView::createLayer();
    play.wait(0.3).tap("btn_avatar").wait(0.3);
    const long long gems = g_PlayerMode->getDiamonds();
    play.tapAt(play.find("heads")->children().front()->toWorld({40, 40}));
    const long long price = std::stoll(play.text("price"));
    ASSERT_GT(price, 0);
    // The server carries out the purchase but its answer is lost. The page must then learn that
    // the portrait is owned and show the price 0, so that saving again costs nothing.
    play.server.misbehave({.path = "alterPlayer", .kind = standin::World::Mischief::cut});
    // The first "ok" accepts the price, the second closes the message of failure.
    play.tap("btn_save").wait(0.5).tap("btn_ok").wait(1).tap("btn_ok").wait(1);
    EXPECT_EQ(play.text("price"), "0");
    play.tap("btn_save").wait(0.5);
    EXPECT_FALSE(play.shows("btn_save") || play.shows("btn_ok"));
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - price);
}

TEST(Lord, UsesPotionsAndOpensHelpFromThePage) {
    InCity play;
    MasterView::createLayer();
    play.wait(0.3);
    for (const auto& [button, figure] : {std::pair("btn_exp", "level_text"), {"btn_move", "move_text"}}) {
        const std::string before = play.text(figure);
        play.tap(button).wait(0.3).tap("btn_use").wait(0.5).tap("btn_close").wait(0.3);
        EXPECT_NE(play.text(figure), before) << button;
    }
    play.tap("btn_help").wait(0.3);
    EXPECT_TRUE(play.shows("Image_adviser"));
}

TEST(Lord, PutsOnATreasureAndTakesItOff) {
    Play play(aGrownPlayer());
    // Gives the id of the treasure worn at a place, or 0 when the place is empty. The zero is
    // written as 0LL because both returns of a lambda without a stated type must have the same
    // type.
    const auto wornAt = [](int place) {
        for (const PlayerEquipMaster& treasure : *g_MasterEquipMode->GetData())
            if (treasure.status == 1 && treasure.position == place) return treasure.id;
        return 0LL;
    };
    MasterView::createLayer();
    const long long before = wornAt(1);
    play.wait(0.5).tap("place_1").wait(0.5).tap("btn_wear").wait(0.5);
    EXPECT_NE(wornAt(1), before);
    play.tap("place_1").wait(0.5).tap("btn_off").wait(0.5);
    EXPECT_EQ(wornAt(1), 0);
}

TEST(Lord, TheBadgeShowsOnlyWhileTalentPointsAreLeft) {
    InCity play;
    MasterView::createLayer();
    // The page stays open while the points change, so the badge has to follow the data both ways.
    for (const int points : {2, 0}) {
        play.player()["Player"]["talent_num_remain"] = points;
        g_PlayerMode->RequestData();
        // The badge may remain among the children while hidden, so finding it isn't enough.
        const auto isShownBadge = [](const NodePtr& node) {
            return node->visible() && dynamic_cast<const gameTools::RedPoint*>(node.get());
        };
        EXPECT_EQ(std::ranges::any_of(play.wait(0.3).find("btn_talent")->children(), isShownBadge), points > 0);
    }
}

TEST(Lord, LearnsTalentsAndGetsThePointsBackByAReset) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerTalent"] = standin::Json::array();
        // All talents are taken away and their points given back, so that the reset at the end can
        // be compared with the full total.
        player["Player"]["talent_num_remain"] = player["Player"]["talent_num_total"];
    }));
    const int points = g_PlayerMode->GetData()->talent_num_total;
    MasterTalentView::createLayer();
    play.wait(0.5).tap("talent_1").wait(0.3).tap("btn_learn").wait(0.3).tap("btn_learn").wait(0.3);
    ASSERT_TRUE(g_MasterTalentMode->GetTalentByOriginID(1));
    // The learned talent is found by its origin id, and the table entry of its talent_id tells the
    // level: two taps on btn_learn make level 2.
    EXPECT_EQ(g_data->talent.find(g_MasterTalentMode->GetTalentByOriginID(1)->talent_id)->level_id, 2);
    EXPECT_LT(g_PlayerMode->GetData()->talent_num_remain, points);
    play.tap("btn_close").wait(0.3).tap("btn_reset").wait(0.3).tap("btn_ok2").wait(0.5);
    EXPECT_FALSE(g_MasterTalentMode->GetTalentByOriginID(1));
    EXPECT_EQ(g_PlayerMode->GetData()->talent_num_remain, points);
}

}  // namespace lord_test
