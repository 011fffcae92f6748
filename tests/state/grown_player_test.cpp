/*
 * Loads a grown account the way the loading steps do, then reads from many models and checks that
 * the loaded data was enough. The combo request and the block request come first, the reads
 * follow, and a request count taken between them shows whether a read had to fetch again. At the
 * end the player is forgotten, and the same models must be empty.
 */
#include "core/Consts.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceMode.h"
#include "state/AllianceShop.h"
#include "state/ChatData.h"
#include "state/LimitRewardData.h"
#include "state/MailMode.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerShop.h"
#include "state/TaskMode.h"
#include "state/ZhuanPanData.h"
#include "state/money.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace grown_player_test {

TEST(GrownPlayer, AnswersFromWhatTheLoadingStepsBring) {
    Play play(aGrownPlayer());
    const Json newestReports = {{"type", 4}, {"direction", 0}, {"id", 0}};
    // A failed load ends the test here, because the checks below would then fail for want of data
    // and say nothing about the models.
    ASSERT_TRUE(g_requestManager->RequestCombo({{"Guild/comboGuildMemberInfo"},
                                                {"Lottery/checkPlayerLotteryInfo"},
                                                {"Mail/getList", newestReports},
                                                {"Mail/getUnread"},
                                                {"common/lastWorldChatMsg"}}));
    ASSERT_TRUE(g_requestManager->RequestDataIndex({"Player", "PlayerBuild", "PlayerMission", "PlayerShop",
                                                    "PlayerHelp", "PlayerOnlineAward", "GuildScience", "GuildShop",
                                                    "GuildBoard", "ChatBlackList"}));
    // Taken after the loading and before the first read, so that a data/index request made by a
    // getter shows up as a difference.
    const int asked = play.server.count("data/index");

    EXPECT_TRUE(g_AllianceMode->isAllianceManager());
    // Despite its name, this returns how many applications there are and not just whether there
    // are some.
    EXPECT_EQ(g_AllianceMode->isHaveApplyedMembers(), 2);
    EXPECT_EQ(g_PlayerHelpMode->GetHelpNum(), 2);
    EXPECT_FALSE(g_AllianceMode->techs.getTechDataByLevelType(1).empty());
    EXPECT_FALSE(AllianceShop::getShopItemList().empty());
    EXPECT_TRUE(g_allianceCommentData->haveNew());
    EXPECT_GT(gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::AllianceHonor), 0);
    EXPECT_GT(gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Coin), 0);
    EXPECT_TRUE(g_TaskMode->getGuideMainTask());
    EXPECT_FALSE(g_TaskMode->getAllDailyTasks().empty());
    EXPECT_FALSE(g_playerShop->GetShopItemDataList().empty());
    EXPECT_TRUE(g_limitRewardData->current());
    EXPECT_TRUE(g_chatData->getLastWorldChatItem());
    EXPECT_EQ(play.server.count("data/index"), asked) << "nothing had to be asked for again";

    // Data of one player must not show up for the next. After this call the getters have to cope
    // with having no data, returning empty lists or nothing.
    g_requestManager->forgetPlayer();
    EXPECT_FALSE(g_AllianceMode->held() || g_TaskMode->held() || g_chatData->getLastWorldChatItem());
    EXPECT_TRUE(g_TaskMode->getAllTasks().empty() && AllianceShop::getShopItemList().empty());
}

}  // namespace grown_player_test
