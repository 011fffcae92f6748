#include "core/sceneManager.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "kit/richText.h"
#include "state/ChatData.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "tests/play/play.h"

namespace {

struct ChatLine : testing::Test {
    ChatLine() {
        g_PlayerMode->GetData();
        g_chatData->setChatType(ChatType::World);
        g_sceneManager->setScene(sceneMode::game);
        play.wait(0.2);
    }
    // The first rich text in a control.
    std::string reads(const char* name) {
        std::string all;
        for (const auto& child : play.find(name)->children())
            if (const auto* text = dynamic_cast<stage::RichText*>(child.get()))
                for (const auto& part : text->parts()) all += part.text;
        return all;
    }
    void say(const char* channel, const char* content, int kind = 0) {
        Json item = {{"type", channel}, {"player_id", 7}, {"nick", "a|<#1,2,3#>"}, {"time", ++time_}};
        item["content"] = content;
        if (kind) item["data"] = {{"type", kind}};
        g_chatData->receive(toValue(item));
    }
    Play play;

private:
    int time_ = 2000000000;
};

TEST_F(ChatLine, ShowsWhatWasSaidLastAsItWasTyped) {
    say("world_chat", "b|<#255,0,0#>c");
    const std::string line = "a|<#1,2,3#>：b|<#255,0,0#>c";
    EXPECT_EQ(reads("ListView_1"), line);
    say("guild_chat", "elsewhere");
    say("world_chat", "", 2);  // an announcement is no speech
    EXPECT_EQ(reads("ListView_1"), line);
}

TEST_F(ChatLine, ShowsTheTaskAtHomeAndPointsAtItForTheIdle) {
    ASSERT_TRUE(g_TaskMode->GetData());
    EXPECT_TRUE(play.shows("Image_1"));
    play.wait(30);
    EXPECT_FALSE(play.shows("Panel_ti"));  // nothing was touched yet
    play.tapAt({640, 400}).wait(25);
    EXPECT_TRUE(play.shows("Panel_ti"));
    play.tapAt({640, 400});
    EXPECT_FALSE(play.shows("Panel_ti"));
    changeMapScene::changeToWorld();
    play.wait(4);
    EXPECT_FALSE(play.shows("Panel_ti"));
}

}  // namespace
