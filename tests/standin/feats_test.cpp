#include <set>

#include "core/clock.h"
#include "data/tables.h"
#include "game/chat/ChatMode.h"
#include "kit/announcements.h"
#include "standin/controllers.h"
#include "standin/records.h"
#include "tests/play/in_game.h"

namespace feats_test {

using standin::Feat;
using standin::Json;

struct Heard {
    int onScreen = 0, inChat = 0;
};

// Goes by way of text because the server's Json and the client's Value are separate types.
Value valueOf(const Json& json) { return Value::parse(json.dump()).value(); }

// Counts the feats that were announced on the screen and in the chat. Each must have a text.
Heard readNews(Play& play) {
    Heard heard;
    for (const standin::World::Push& push : play.server.takePushes()) {
        const bool runs = push.body["type"] == "round_message";
        // A missing data field gives null here, which isn't an object either.
        if (!runs && !push.body.value("data", Json()).is_object()) continue;  // an ordinary line of the chat
        const auto words =
            runs ? foramtStr(valueOf(push.body["data"])) : ChatMode::getSysInfo(valueOf(push.body).as<ChatItem>());
        EXPECT_NE(words.value_or(""), "") << push.body;
        if (!runs) {
            EXPECT_EQ(push.body["player_id"], 0) << "the line is from the system, not from the lord";
        }
        ++(runs ? heard.onScreen : heard.inChat);
    }
    return heard;
}

TEST(Feats, AreToldOnTheScreenAndInTheChat) {
    InCity play;
    const Json noFields = Json::object();
    standin::Call call{play.server, play.player(), noFields, g_clock->getCurServerTime()};
    const struct {
        Feat feat;
        int id;
        bool worthIt;
    } feats[] = {{Feat::recruited, 20001, true},  {Feat::recruited, 20003, true},  {Feat::recruited, 20022, false},
                 {Feat::killedBoss, 40001, true}, {Feat::advanced, 1000103, true}, {Feat::won, 41001, true},
                 {Feat::turnedGod, 10001, true}};
    for (const auto& [feat, id, worthIt] : feats) {
        SCOPED_TRACE(id);
        play.server.takePushes();
        boast(call, feat, id);
        const Heard heard = readNews(play);
        // worthIt turns into 1 or 0, so a feat that is told twice fails just like one that isn't
        // told.
        EXPECT_EQ(heard.onScreen, worthIt);
        EXPECT_EQ(heard.inChat, worthIt);
    }
}

TEST(Feats, ACardThatWonSeveralTimesOverIsToldInTheChat) {
    InCity play;
    play.player()["PlayerLotteryInfo"] = {{"draw_card_id", 1}, {"jade_num", 1000}};
    play.player()["PlayerDrawCard"] = {{"chest_type_id", 1}, {"is_start", 1}, {"data", Json::object()}};
    play.player().hidden["cardTimes"] = 8;
    const Json noFields = Json::object();
    standin::Call call{play.server, play.player(), noFields, g_clock->getCurServerTime()};
    play.server.takePushes();
    for (int card = 1; card <= 9; ++card) play.server.run("Lottery/playerDraw", {{"position", card}}, call);
    EXPECT_GE(readNews(play).inChat, 1);
}

TEST(Feats, OfNeighboursAreToldNowAndThen) {
    InCity play;
    play.player()["Guild"] = {{"id", 0}};
    play.server.takePushes();
    // The calls lie 90 seconds apart, so a hundred of them cover 99 * 90 = 8910 seconds, about two
    // and a half hours.
    for (int i = 0; i < 100; ++i) chatter(play.server, play.player(), g_clock->getCurServerTime() + i * 90);
    EXPECT_GE(readNews(play).onScreen, 15);
}

TEST(Chatter, IsHeardInEachChannelOfPeace) {
    InCity play;
    std::set<std::string> channels;
    for (int i = 0; i < 300; ++i) chatter(play.server, play.player(), g_clock->getCurServerTime() + i * 90);
    Json last;
    for (const standin::World::Push& push : play.server.takePushes()) {
        channels.insert(push.body.value("type", ""));
        const Json said = push.body.value("content", Json());
        if (said.is_string() && said != "") {
            // exchange returns the previous text while it stores this one, so neighbours are
            // compared across the channels. The null at the start lets the first text pass.
            EXPECT_NE(said, std::exchange(last, said)) << "it has just been said";
        }
    }
    for (const char* channel : {"world_chat", "guild_chat", "camp_chat"}) EXPECT_TRUE(channels.contains(channel));
}

}  // namespace feats_test
