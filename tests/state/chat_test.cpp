/*
 * Checks the chat: which pushes become messages, how they are ordered, limited and kept apart, and
 * what happens to voices, the unread count and the alliance channel. Pushes enter through hear(),
 * which hands them to g_chatData, while histories come from answers set on play.server. Both ways
 * lead to one list per channel, read with held(), and a message that comes by both must appear
 * once. Channels are named by the texts that the server uses as push types.
 */
#include "state/ChatData.h"

#include <filesystem>

#include "core/saveCache.h"
#include "host/digest.h"
#include "host/files.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/voiceFiles.h"
#include "tests/state/state.h"

namespace chat_test {

Json said(const char* channel, long long who, std::int64_t time, const char* text) {
    return {{"type", channel}, {"player_id", who}, {"time", time}, {"content", text}};
}

// Time and text are the same for all voices made here, so tests tell them apart by speaker or file
// name.
Json spoken(const char* channel, long long who, const std::string& file, const std::string& data) {
    Json item = said(channel, who, 100, "");
    item["paraData"] = {{"filename", file}, {"voiceTime", 3}, {"fileData", data}};
    return item;
}

// Takes the way of a real push, so filtering, storing and announcing are all part of what is
// tested.
void hear(const Json& push) { g_chatData->receive(toValue(push)); }

TEST(Chat, KeepsWhatTwoPeopleSayInOneSecond) {
    Play play;
    int shown = 0;
    g_chatData->arrived.on([&](const ChatItemPtr&) { ++shown; });
    // Speaker, time and text together tell messages apart. Of the five pushes one repeats all
    // three and is dropped, without being announced. The last one is older, so it goes to the
    // front although it came last.
    hear(said("world_chat", 7, 100, "早"));
    hear(said("world_chat", 8, 100, "早"));
    hear(said("world_chat", 7, 100, "都早"));
    hear(said("world_chat", 7, 100, "早"));  // sent again by the server
    hear(said("world_chat", 7, 90, "来得晚"));
    const auto items = g_chatData->held(ChatType::World);
    ASSERT_EQ(items.size(), 4u);
    EXPECT_EQ(items.front()->content, "来得晚") << "oldest first";
    EXPECT_EQ(shown, 4);
    EXPECT_EQ(g_chatData->getCurChatDataTime(ChatType::World), 90) << "of the last in the list's own order";
}

TEST(Chat, TakesTheItemsOfEachKindOfPush) {
    Play play;
    // A push can carry a list under "data" or be a message itself. One with neither, and types
    // that aren't chat channels, must leave nothing behind.
    hear({{"type", "camp_chat"},
          {"data", {said("camp_chat", 7, 1, "a"), said("camp_chat", 7, 2, "b"), said("camp_chat", 8, 2, "c")}}});
    hear({{"type", "city_battle_chat"}});
    hear(said("black_name", 7, 1, "not a message"));
    hear(said("weather", 7, 1, "not a channel"));
    EXPECT_EQ(g_chatData->held(ChatType::Camp).size(), 3u);
    EXPECT_FALSE(g_chatData->hasData(ChatType::BlackName) || g_chatData->hasData("weather"));
}

TEST(Chat, KeepsOnlyTheNewestOfTooManyMessages) {
    Play play;
    // Makes messages with the times 1 to count, so the times left in a list show which ones were
    // kept.
    const auto lines = [](const char* channel, int count) {
        std::vector<Json> all;
        for (int i = 1; i <= count; ++i) all.push_back(said(channel, 7, i, "早"));
        return list(all);
    };
    play.server.answers["common/viewallworldmsg"] = [&](auto& call) {
        call.data = fromServer(lines(ChatType::World, 1000));
    };
    int shown = 0;
    g_chatData->arrived.on([&](const ChatItemPtr&) { ++shown; });
    g_chatData->GetData(ChatType::World);
    hear({{"type", ChatType::Camp}, {"data", lines(ChatType::Camp, 1000)}});
    // The history and the long push hold 2000 messages, far more than the lists keep. Announcing
    // those that are dropped at once would be wasted work for the listeners.
    EXPECT_LE(shown, 300);
    // The third way in: one push per message, so the limit must also hold when a list grows by
    // single steps.
    for (int i = 1; i <= 1000; ++i) hear(said(ChatType::Guild, 7, i, "早"));
    for (const char* channel : {ChatType::World, ChatType::Camp, ChatType::Guild}) {
        const auto items = g_chatData->held(channel);
        ASSERT_EQ(items.size(), 300u) << channel;
        // Of the times 1 to 1000 the newest 300 are kept, which are 701 to 1000.
        EXPECT_EQ(items.front()->time, 701) << channel;
    }
    // The temporary string lives to the end of the whole statement, long enough for said() to copy
    // its text.
    hear(said(ChatType::World, 7, 1001, std::string(100'000, 'x').c_str()));
    EXPECT_EQ(g_chatData->newest(ChatType::World)->time, 1000) << "nobody writes that much";
}

TEST(Chat, KeepsTheNewestLinesOfAHistoryInAnyOrder) {
    Play play;
    play.server.answers["common/viewallworldmsg"] = [](auto& call) {
        std::vector<Json> lines;
        // Newest first, so cutting the list by position would keep the wrong end. Of 400 lines the
        // times 101 to 400 must stay, and the push of 401 then drops 101.
        for (int i = 400; i >= 1; --i) lines.push_back(said(ChatType::World, 7, i, "早"));
        call.data = fromServer(list(lines));
    };
    EXPECT_EQ(g_chatData->GetData(ChatType::World).front()->time, 101);
    hear(said(ChatType::World, 7, 401, "早"));
    EXPECT_EQ(g_chatData->held(ChatType::World).front()->time, 102);
    EXPECT_EQ(g_chatData->newest(ChatType::World)->time, 401);
}

TEST(Chat, KeepsWhatIsSaidWhileAHistoryIsOnItsWay) {
    Play play;
    // Set before any talk, because a change of alliance clears the alliance's channel.
    give("Guild", {{"id", 7}});
    const Json before = said(ChatType::World, 7, 100, "早"), both = said(ChatType::World, 7, 101, "吃了吗"),
               after = said(ChatType::World, 8, 102, "吃了");
    // One reply brings the histories of both channels.
    play.server.answers["common/combochat"] = [&](auto& call) {
        call.data = {{"World", fromServer(list({before, both}))},
                     {"Guild", fromServer(list({said(ChatType::Guild, 7, 100, "同盟")}))}};
    };
    const auto lines = [](const char* channel) {
        std::string all;
        for (const ChatItemPtr& item : g_chatData->held(channel)) all += item->content + " ";
        return all;
    };
    g_chatData->RequestAllData_Async();
    // These three arrive between the request and its reply. The reply must be merged with them:
    // replacing the list would lose the later lines, and appending would show the common one
    // twice.
    hear(both);
    hear(after);
    hear(said(ChatType::Guild, 8, 102, "在"));
    play.wait(0.5);
    EXPECT_EQ(lines(ChatType::World), "早 吃了吗 吃了 ");
    EXPECT_EQ(lines(ChatType::Guild), "同盟 在 ");
}

TEST(Chat, WritesVoiceFilesOnlyUnderBareNames) {
    Play play;
    const std::string sound = "#!AMR\n...";
    // A name that isn't accepted leaves a message without voice and without file. An accepted name
    // isn't enough for a file: the data must be valid base64 and not too long. Base64 turns 4
    // characters into 3 bytes, so maxBytes * 2 characters make one and a half times the limit.
    struct {
        const char* name;
        std::string data;
        bool isVoice, isWritten;
    } const cases[] = {
        {"AR_10000011800000000.amr", host::base64(sound), true, true},
        {"AR_1.amr", "%%%", true, false},
        {"AR_2.amr", std::string(voiceFiles::maxBytes * 2, 'A'), true, false},
        {"../../game_config.amr", host::base64(sound), false, false},
        {"/tmp/x.amr", host::base64(sound), false, false},
        {"AR_../1.amr", host::base64(sound), false, false},
        {"AR_1.json", host::base64(sound), false, false},
        {"AR_.amr", host::base64(sound), false, false},
        {"", host::base64(sound), false, false},
    };
    std::size_t stored = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The growing number serves as the speaker, which keeps these messages from being taken
        // for repeats of one another.
        hear(spoken("battle_fight", static_cast<long long>(++stored), c.name, c.data));
        const auto items = g_chatData->held(ChatType::Battle);
        ASSERT_EQ(items.size(), stored) << "the message itself is kept";
        EXPECT_EQ(items.back()->paraData.has_value(), c.isVoice);
        // The sound isn't held in memory with the message, even when no file could be written.
        EXPECT_TRUE(!c.isVoice || items.back()->paraData->fileData.empty());
        const auto path = voiceFiles::getRecordFilepath(c.name);
        EXPECT_EQ(path && host::files::readFile(*path) == sound, c.isWritten);
    }
    // Looks through the whole writable directory, so a file that ended up in the wrong folder is
    // counted too.
    int files = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(host::files::writable()))
        files += file.path().extension() == ".amr";
    EXPECT_EQ(files, 1);

    // The player's own message, sent back by the server.
    hear(spoken("battle_fight", 99, cases[0].name, host::base64("other")));
    EXPECT_EQ(g_chatData->held(ChatType::Battle).size(), stored);
}

TEST(Chat, KeepsTheNewestVoices) {
    Play play;
    namespace fs = std::filesystem;
    const auto fileOf = [](int age) { return *voiceFiles::getRecordFilepath("AR_" + std::to_string(age) + ".amr"); };
    for (int age = 1; age <= 25; ++age) {
        host::files::writeWhole(fileOf(age), "#!AMR\n");
        // Has to come before the time is set, because changing the size also changes the time of
        // last writing.
        fs::resize_file(fileOf(age), 1 << 20);
        // The times run from 23 hours ahead for file 1 to one hour ago for file 25, so a higher
        // number is older.
        fs::last_write_time(fileOf(age), fs::file_time_type::clock::now() + std::chrono::hours(24 - age));
    }
    // Saving is what clears out old files. The new one is dated now and thus older than many of
    // the others, yet it must stay; beside it files 1 to 19 remain.
    ASSERT_TRUE(voiceFiles::save("AR_0.amr", host::base64("#!AMR\n")));
    for (int age = 0; age <= 25; ++age) EXPECT_EQ(fs::exists(fileOf(age)), age < 20) << age;
}

TEST(Chat, PlaysOneVoiceAPushAndNoneOfTheBlackList) {
    Play play;
    const long long self = g_PlayerMode->GetData()->id;
    give("ChatBlackList", {{{"black_player_id", "7"}, {"black_nick", "叫卖郎"}}});
    std::vector<std::string> played;
    g_chatData->playVoice = [&](const ChatVoice& voice) { played.push_back(voice.filename); };
    // Four voices in one push: the player's own and that of the blocked player 7 are passed over,
    // 8 is played, and 9 is left out because one has been played already.
    const Json push = {
        {"type", "city_battle_chat"},
        {"data",
         {spoken("city_battle_chat", self, "AR_3.amr", "AA=="), spoken("city_battle_chat", 7, "AR_7.amr", "AA=="),
          spoken("city_battle_chat", 8, "AR_8.amr", "AA=="), spoken("city_battle_chat", 9, "AR_9.amr", "AA==")}}};
    g_saveCache->set("voice_auto_play", 0);
    hear(push);
    EXPECT_TRUE(played.empty()) << "switched off";
    g_saveCache->set("voice_auto_play", 1);
    // Without this the second push would consist of repeats, which are dropped before a voice is
    // played.
    g_chatData->forget();
    hear(push);
    EXPECT_EQ(played, std::vector<std::string>{"AR_8.amr"});
    // Blocking affects the playing here; the message of player 7 is still held.
    EXPECT_EQ(g_chatData->held(ChatType::CityBattle).size(), 4u);
}

TEST(Chat, CountsAllianceMessagesThatNobodySees) {
    Play play;
    const auto window = std::make_shared<int>();
    // Alliance messages count as unread when there is no window or when it shows another channel.
    // The message for the world never counts, and switching to the alliance doesn't reset the 2
    // already counted.
    hear(said("guild_chat", 7, 1, "no window"));
    g_chatData->setChatView(window, ChatType::World);
    hear(said("guild_chat", 7, 2, "another channel"));
    hear(said("world_chat", 7, 2, "another channel's"));
    g_chatData->setChatView(window, ChatType::Guild);
    hear(said("guild_chat", 7, 3, "seen"));
    EXPECT_EQ(g_chatData->getNewCount(), 2);
}

TEST(Chat, ShowsTheWorldToWhoeverHasNoAlliance) {
    Play play;
    give("Guild", {{"id", 7}});
    g_chatData->setChatType(ChatType::Guild);
    hear(said("guild_chat", 7, 100, "早"));
    EXPECT_EQ(g_chatData->getNewCount(), 1);
    // Leaving the alliance removes its messages and the unread count, and shows the world instead.
    // The earlier choice is remembered, so joining alliance 8 brings the alliance channel back.
    give("Guild", {{"id", 0}});
    EXPECT_EQ(g_chatData->getChatType(), ChatType::World);
    EXPECT_FALSE(g_chatData->hasData(ChatType::Guild));
    EXPECT_EQ(g_chatData->getNewCount(), 0);
    give("Guild", {{"id", 8}});
    EXPECT_EQ(g_chatData->getChatType(), ChatType::Guild);
    hear(said("guild_chat", 7, 101, "早"));
    // Goes from one alliance straight to another, without an id of 0 in between that could have
    // cleared the messages.
    give("Guild", {{"id", 9}});
    EXPECT_FALSE(g_chatData->hasData(ChatType::Guild)) << "that was another alliance's talk";
}

TEST(Chat, AsksForAHistoryOnlyWhereThereIsOne) {
    Play play;
    play.server.answers["common/viewallworldmsg"] = [](auto& call) {
        call.data = fromServer(list({said("world_chat", 7, 5, "早")}));
    };
    give("Guild", {{"id", 0}});
    g_chatData->runningBattle = [] { return ""; };
    EXPECT_EQ(g_chatData->getChatType(), ChatType::World);
    EXPECT_EQ(g_chatData->GetData(ChatType::World).size(), 1u);
    // Without an alliance the channel is empty and the server isn't asked, as the count of 0
    // shows.
    EXPECT_TRUE(g_chatData->GetData(ChatType::Guild).empty());
    EXPECT_TRUE(g_chatData->GetData(ChatType::Battle).empty());
    EXPECT_EQ(play.server.count("common/viewallguildmsg"), 0);

    // The one request counted here is that of GetData() above: coming back with 3 adds none, while
    // the call without an argument below asks again.
    g_chatData->onWillEnterForeground(3);
    play.wait(0.1);
    EXPECT_EQ(play.server.count("common/viewallworldmsg"), 1);
    g_chatData->onWillEnterForeground();
    play.wait(0.1);
    EXPECT_EQ(play.server.count("common/viewallworldmsg"), 2);
}

}  // namespace chat_test
