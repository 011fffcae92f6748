#include "game/army/battleManager.h"
#include "game/king/kingActivityLayer.h"
#include "game/king/kingEnthroneLayer.h"
#include "standin/alliances.h"
#include "state/AllianceMode.h"
#include "tests/play/war_steps.h"

using namespace warSteps;

namespace {

TEST(KingCourt, ATownWinsTheCrownAndTheKingHandsOutPostsAndGifts) {
    InCity play;
    takeTown(play);
    battleManager::showTown({.map_element_id = town().element,
                             .x = town().x,
                             .y = town().y,
                             .guild_id = g_AllianceMode->getGuildId(),
                             .KingTown = {}});
    play.wait(0.4);
    EXPECT_EQ(play.text("value_1"), "1/10");
    play.tap("btn_close");
    listenToPushes(play);
    play.skip(320).wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("kwar_appiontKing2")));
    play.wait(5);
    EXPECT_FALSE(play.sees(g_tr("kwar_appiontKing2")));

    kingActivityLayer::open();
    play.wait(0.4).tap("Button_2").wait(0.3);
    const auto pickSomebody = [&] {
        play.wait(0.2);
        tapFirst(play, "btn_guild");
        tapFirst(play, "btn_person");
        agree(play);
    };
    play.tap("post_2").wait(0.2).tap("btn_appoint");
    pickSomebody();
    EXPECT_TRUE(play.player().hidden["kingWar"]["Job"].contains("2"));
    play.tap("post_2").wait(0.2);
    EXPECT_FALSE(dynamic_cast<Button&>(*play.find("btn_appoint")).enabled());
    play.tap("btn_close").tap("tab_gift").wait(0.3).tap("btn_give");
    pickSomebody();
    EXPECT_EQ(play.player().hidden["kingWar"]["given"].size(), 1u);
    EXPECT_FALSE(play.shows("btn_guild"));
}

TEST(KingCourt, TheWinnersLeaderChoosesTheKing) {
    InCity play;
    ASSERT_TRUE(g_vhHttp->ask("guild/replaceGuildLeader"));
    g_AllianceMode->reqAllAllianceData();
    winCrown(play);
    g_kingInfo->RequestData();
    kingEnthroneLayer::open();
    play.wait(0.3).tap("btn_choose").wait(0.1);
    tapFirst(play, "btn_person");
    agree(play);
    EXPECT_FALSE(play.shows("btn_choose"));
    EXPECT_NE(g_kingInfo->held()->player_id, 0);
    EXPECT_EQ(play.text("king_name"), g_kingInfo->held()->nick);
}

}  // namespace
