#include "core/gameCommon.h"
#include "core/localization.h"
#include "game/chat/ChatLayer.h"
#include "game/chat/ChatMode.h"
#include "game/frame/changeMapScene.h"
#include "tests/play/chat_lines.h"
#include "tests/play/in_game.h"

namespace {

struct Chatting : InCity {
    explicit Chatting(const std::string& channel, PreparedWorld world = aGrownPlayer()) : InCity(std::move(world)) {
        g_gameCommon->vhNetInit();
        ChatLayer::openOn(channel);
        wait(2);
    }
    ListView& list() const { return dynamic_cast<ListView&>(*find("list")); }
    void say(const std::string& text) { type("input", text).tap("btn_send").wait(1.1); }
};

TEST(ChatWindow, ShowsALineWhenTheServerTellsItAndKeepsTheSpacing) {
    Chatting play(ChatType::World);
    play.say("   ");
    EXPECT_TRUE(play.sees(g_tr("noContent")));
    play.say("  诸位好 😀");
    EXPECT_EQ(g_chatData->newest(ChatType::World)->content, "诸位好 😀");
    EXPECT_EQ(play.list().rows().back()->get<Label>("text").text(), "诸位好 😀");
    play.say("再说一句");
    EXPECT_TRUE(play.sees(g_tr("chat_too_frequent")));
    EXPECT_EQ(g_chatData->newest(ChatType::World)->content, "诸位好 😀");
}

TEST(ChatWindow, TellsANewcomerWhatHeLacks) {
    Chatting play(ChatType::Battle, aNewPlayer());  // no war runs
    play.say("你好");
    EXPECT_TRUE(play.sees(g_tr("chat_low_level", {{"lv", 10}})));
    EXPECT_FALSE(play.shows("tab_battle"));
    EXPECT_TRUE(play.tap("tab_guild").shows("btn_join"));
    EXPECT_FALSE(play.shows("btn_send"));
}

TEST(ChatWindow, LeavesTheReaderHisPlaceInAFullList) {
    Chatting play(ChatType::World);
    for (int i = 0; i < 110; ++i) hear(ChatType::World, "第" + std::to_string(i) + "句");
    EXPECT_EQ(play.list().count(), 100);
    EXPECT_EQ(play.list().place().y, 0);
    play.list().showRow(40);
    const Node& read = *play.list().row(40);
    const double seenAt = read.toWorld({0, 0}).y;
    hear(ChatType::World, std::string(5000, '\n') + "又一句");
    EXPECT_EQ(read.toWorld({0, 0}).y, seenAt);
    EXPECT_LT(play.list().rows().back()->height(), 500);
}

TEST(ChatWindow, LeadsToWhatTheAllianceSaidMeanwhile) {
    Chatting play(ChatType::World);
    for (int i = 0; i < 8; ++i) hear(ChatType::Guild, "军情" + std::to_string(i));
    EXPECT_TRUE(play.shows("badge"));
    play.tap("tab_guild");
    EXPECT_EQ(play.list().count(), 8);
    EXPECT_TRUE(play.sees(g_tr("chat_newCount", {{"count", 8}})));
    play.tap("unseen");
    EXPECT_NEAR(play.list().place().y, play.list().topPlace().y, 0.5);
    EXPECT_FALSE(play.shows("unseen"));
    EXPECT_EQ(g_chatData->getNewCount(), 0);
}

TEST(ChatWindow, FollowsOnlyPositionsThatAreOnTheMap) {
    Chatting play(ChatType::Guild);
    hear(ChatType::Guild, "别处:x=99999999999999999999,y=5");
    EXPECT_TRUE(play.tap("bubble").wait(0.5).shows("tab_guild"));
    ChatMode::shareToGuild("铁矿", 612, 598);
    play.wait(1.1).tap("bubble").wait(2);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);
    EXPECT_FALSE(play.shows("tab_guild"));
}

TEST(ChatWindow, BlocksASenderUntilHeIsTakenOffTheList) {
    Chatting play(ChatType::World);
    hear(ChatType::World, "买卖粮草");
    play.tap("head").tap("btn_block").wait(0.1);
    hear(ChatType::World, "买卖粮草，价格公道");
    EXPECT_FALSE(play.sees("买卖粮草"));
    play.tap("tab_black").wait(0.2).tap("btn_remove");
    EXPECT_EQ(play.server.count("Common/removeChatBlack"), 0);
    play.tap("select").tap("btn_remove").tap("tab_world");
    EXPECT_FALSE(ChatMode::isInBlackList(77));
    EXPECT_TRUE(play.sees("价格公道"));
}

}  // namespace
