/*
 * Checks the strip of the game's frame that shows the latest chat message, together with its
 * buttons, the task panel with its hint for an idle player, and the badge for alliance messages.
 * The fixture enters the game scene and feeds messages straight into the shared g_chatData, and
 * the tests read the result back from the nodes on the stage. Time passes through play.wait, so
 * effects that take a while are looked for after a wait. The badge test does without the fixture,
 * because its message has to be on the server before the connection is made.
 */
#include "core/clock.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "kit/richText.h"
#include "standin/controllers.h"
#include "state/ChatData.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "tests/play/in_game.h"
#include "tests/state/state.h"

namespace chat_line_test {

struct ChatLine : testing::Test {
    ChatLine() {
        g_PlayerMode->GetData();
        g_chatData->setChatType(ChatType::World);
        g_sceneManager->setScene(sceneMode::game);
        play.wait(0.2);
    }
    // The first rich text in a control.
    std::string reads(const char* name) {
        // The parts are joined in order, so a line drawn in several pieces compares as one string.
        // The cast skips children of other types, and a control without rich text gives an empty
        // string.
        std::string all;
        for (const auto& child : part()->find(name)->children())
            if (const auto* text = dynamic_cast<stage::RichText*>(child.get()))
                for (const auto& part : text->parts()) all += part.text;
        return all;
    }
    // The nick contains a colour tag, so the tests notice if markup typed by a player is taken as
    // markup. The time grows with each call, from 2000000001 on, so a later message is also the
    // newer one. A kind of 0 leaves the data out.
    void say(const char* channel, const char* content, int kind = 0) {
        Json item = {{"type", channel}, {"player_id", 7}, {"nick", "a|<#1,2,3#>"}, {"time", ++time_}};
        item["content"] = content;
        if (kind) item["data"] = {{"type", kind}};
        g_chatData->receive(toValue(item));
    }
    // Other parts of the frame have controls of the same names.
    stage::Node* part() const { return play.find("Panel_dingwei")->parent(); }
    Play play;

private:
    int time_ = 2000000000;
};

TEST_F(ChatLine, ShowsWhatWasSaidLastAsItWasTyped) {
    EXPECT_TRUE(play.sees(g_tr("chat_silence")));
    say("world_chat", "b|<#255,0,0#>c");
    EXPECT_FALSE(play.sees(g_tr("chat_silence")));
    const std::string line = "a|<#1,2,3#>：b|<#255,0,0#>c";
    EXPECT_EQ(reads("ListView_1"), line);
    // The strip shows the world channel here, so neither a guild message nor an empty one of kind
    // 99 may replace the line.
    say("guild_chat", "elsewhere");
    say("world_chat", "", 99);  // an announcement without words
    EXPECT_EQ(reads("ListView_1"), line);
    // Kind 17 comes with empty content too, yet it replaces the line, because its words are made
    // from a translation.
    say("world_chat", "", 17);
    EXPECT_EQ(reads("ListView_1"), g_tr("chat_country_changed", {{"country", "X"}}));
}

TEST_F(ChatLine, HasTheButtonsThatFitTheMap) {
    // The names come in the order of this list, not in that of the screen, and a space follows
    // each one. That is why the expected strings end in a space.
    const auto shown = [&] {
        std::string names;
        for (const char* name : {"Image_3", "Button_5", "Image_2", "Image_search", "Image_canmou"})
            if (part()->child(name)->visible()) names += std::string(name) + " ";
        return names;
    };
    Json city = {{"id", 1}, {"position", 2001}};
    // The city's level is coded in its build_id, so level 8 gives 1008 and level 21 gives 1021.
    // The strip is asked to update only after all three records are in place.
    const auto become = [&](int level, int cityLevel) {
        city["build_id"] = 1000 + cityLevel;
        give("PlayerBuild", {{"1", city}});
        give("PlayerInfo", {{"secretary_status", 1}});
        give("Player", {{"id", 1000001}, {"level", level}});
        g_sceneManager->clearRoot(SceneManager::ui);  // the feast of a new level
        mainSurfaceChat::viewChangeShow();
    };
    become(3, 8);
    EXPECT_EQ(shown(), "");
    become(4, 9);
    EXPECT_EQ(shown(), "Button_5 Image_canmou ");
    become(4, 21);
    EXPECT_EQ(shown(), "Button_5 ");
    EXPECT_FALSE(part()->find("Image_6")->visible()) << "nobody talks at home";

    changeMapScene::changeToWorld();
    play.wait(4);
    EXPECT_EQ(shown(), "Image_3 Button_5 Image_2 Image_search ");
    // The string of names says nothing about places, so the order on the screen is checked
    // separately.
    EXPECT_LT(part()->child("Image_3")->position().x, part()->child("Button_5")->position().x);

    EXPECT_FALSE(play.shows("finger"));
    mainSurfaceChat::createFindMosterHand();
    play.wait(6);
    mainSurfaceChat::createFindMosterHand();
    play.wait(9);
    EXPECT_TRUE(play.shows("finger"));
    play.tap("Image_search");
    EXPECT_FALSE(play.shows("finger"));
}

TEST_F(ChatLine, ShowsTheTaskAtHomeAndPointsAtItForTheIdle) {
    ASSERT_TRUE(g_TaskMode->GetData());
    EXPECT_TRUE(play.shows("Image_1"));
    play.wait(30);
    EXPECT_FALSE(play.shows("Panel_ti"));  // nothing was touched yet
    // The idle time counts from a touch. The 30 seconds before the first one brought no hint,
    // while 25 seconds after this one do.
    play.tapAt({640, 400}).wait(25);
    EXPECT_TRUE(play.shows("Panel_ti"));
    play.tapAt({640, 400});
    EXPECT_FALSE(play.shows("Panel_ti"));
    play.wait(25);
    ASSERT_TRUE(play.shows("Panel_ti"));
    changeMapScene::changeToWorld();  // not by a tap
    play.wait(4);
    EXPECT_FALSE(play.shows("Panel_ti"));
}

TEST(ChatLineBadge, CountsWhatTheAllianceSaidWhileThePlayerWasAway) {
    InCity play;
    const std::int64_t now = g_clock->getCurServerTime();
    // The message is stamped now and the absence starts a second earlier, so the message falls
    // inside it. Taking the pushes away leaves the connection made below as the way to learn of
    // it.
    standin::say(play.server, play.player(), ChatType::Guild, {{"content", "你去哪了？"}}, now);
    play.server.takePushes();  // nobody was there to hear it
    g_chatData->setChatType(ChatType::World);
    play.player().hidden["awaySince"] = now - 1;
    g_gameCommon->vhNetInit();
    play.wait(2);
    const stage::Node* badge = play.find("Panel_dingwei")->parent()->find("Panel_hong");
    EXPECT_TRUE(badge->visible());
    EXPECT_EQ(badge->get<stage::Label>("Text_1").text(), "1");
}

}  // namespace chat_line_test
