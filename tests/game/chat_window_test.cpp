/*
 * Plays the chat window against a test server in the same process, from typing and sending to
 * channels, history, blocked senders, shared reports and voice. Most tests connect, open the
 * window on a channel and then act through named controls, while hear brings in messages from
 * others. What happened is checked in three places: the nodes on the stage, the shared g_chatData,
 * and the server's records or its count of requests. Answers need time to arrive, so the waits
 * between the steps are part of each scenario.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "core/vhNet.h"
#include "doors/chat.h"
#include "doors/frame.h"
#include "game/chat/ChatMode.h"
#include "game/mail/MailHelper.h"
#include "host/amr.h"
#include "host/digest.h"
#include "host/microphone.h"
#include "stage/sound.h"
#include "stage/text_input.h"
#include "standin/post.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/CityBattleMode.h"
#include "tests/play/chat_lines.h"
#include "tests/play/in_game.h"
#include "tests/play/mail_steps.h"

namespace chat_window_test {

// A player in the city with the chat window open. The connection is started before the window
// opens, and the two seconds give the first answers time to arrive.
struct Chatting : InCity {
    explicit Chatting(const std::string& channel, PreparedWorld world = aGrownPlayer()) : InCity(std::move(world)) {
        g_gameCommon->vhNetInit();
        ChatLayer::openOn(channel);
        wait(2);
    }
    ListView& list() const { return dynamic_cast<ListView&>(*find("list")); }
    // The line appears when the server tells it, hence the wait after the tap.
    void say(const std::string& text) { type("input", text).tap("btn_send").wait(1.1); }
};

// Found by its place, because the gem at the top of the screen has the same name.
Person& tapChatLine(Play& play) { return play.tapAt(play.find("Panel_anim")->parent()->toWorld({200, 18})).wait(2); }

// The spacing is the time between two messages. Three blanks count as no content, and leading
// blanks are cut off before sending. The second sentence follows the first by about 1.1 seconds,
// which is too soon, so the newest line is still the first one.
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

TEST(ChatWindow, KeepsWhatIsWrittenOnItsOwnChannel) {
    Chatting play(ChatType::World);
    const auto written = [&] { return dynamic_cast<EditBox&>(*play.find("input")).text(); };
    play.type("input", "诸位").tap("tab_guild");
    EXPECT_EQ(written(), "");
    play.type("input", "盟友").tap("tab_world");
    EXPECT_EQ(written(), "诸位");
    // The world's line is sent, but its answer arrives while the guild's page is open. It has to
    // clear the world's draft and leave the guild's alone.
    play.tap("btn_send").tap("tab_guild").wait(1.1);
    EXPECT_EQ(g_chatData->newest(ChatType::World)->content, "诸位");
    EXPECT_EQ(written(), "盟友") << "the answer was to the other line";
    // The comma makes the tap happen before the text is read.
    EXPECT_EQ((play.tap("tab_world"), written()), "");
}

TEST(ChatWindow, KeepsWhatIsWrittenOnBeforeTheAnswer) {
    Chatting play(ChatType::World);
    auto& input = dynamic_cast<EditBox&>(*play.type("input", "诸位").find("input"));
    input.beginEditing();
    stage::textInput::keys()(stage::textInput::Key::enter);
    // The text grows after it was sent and before the answer. The answer then takes away only the
    // part that was sent, so of 诸位，今夜 the end ，今夜 remains. Clearing the whole field would lose
    // what the player has just typed.
    play.type("input", "诸位，今夜").wait(1.1);
    EXPECT_EQ(g_chatData->newest(ChatType::World)->content, "诸位");
    EXPECT_EQ(input.text(), "，今夜");
}

TEST(ChatWindow, SendsAtTheReturnKey) {
    Chatting play(ChatType::World);
    auto& input = dynamic_cast<EditBox&>(*play.type("input", "诸位").find("input"));
    // The field has to be in editing before the key is pressed, because the key goes to the text
    // input and not to a named control.
    input.beginEditing();
    stage::textInput::keys()(stage::textInput::Key::enter);
    play.wait(1.1);
    EXPECT_EQ(g_chatData->newest(ChatType::World)->content, "诸位");
    EXPECT_EQ(input.text(), "");
}

// A player who went home before the end of a war doesn't know that it has ended.
TEST(ChatWindow, OpensOnTheWorldOnceTheWarIsOver) {
    using Answer = std::function<void(standin::Call&)>;
    // Each row has a channel, the request that asks about its war, a step that makes the client
    // believe the war is on, and the server's answer that it is over.
    const std::tuple<const char*, const char*, std::function<void()>, Answer> wars[] = {
        {ChatType::Battle, "cross/basicinfo",
         [] {
             g_activityData->crossBasicInfo.SetData(toValue({{"current_guild_info", {{"round_status", 3}}}}));
         },
         [](auto& call) {
             call.data = {{"current_guild_info", {{"round_status", 5}}}};
         }},
        {ChatType::CityBattle, "city_battle/getroundinfo",
         [] {
             CityBattleMode::SetSignData(CitySignUp{.city_id = 2001, .sign_type = 3, .status = CitySignUp::signedUp});
             CityBattleMode::round().SetData(toValue({{"status", int{Consts::CityBattleStatus::DOING}}}));
         },
         [](auto& call) {
             call.data = {{"status", int{Consts::CityBattleStatus::FINISH}}};
         }}};
    for (const auto& [channel, method, begin, over] : wars) {
        InCity play;
        // Both rows start with the guild war over, so in the second one the tab can come only from
        // the city battle. The first row overwrites this in begin.
        g_activityData->crossBasicInfo.SetData(toValue({{"current_guild_info", {{"round_status", 5}}}}));
        begin();
        // The answer is set before the window opens. The tab is there at first, from what the
        // client believes, and goes once the answer has come.
        play.server.answers[method] = over;
        ChatLayer::openOn(channel);
        EXPECT_TRUE(play.shows("tab_battle")) << channel;
        play.wait(2);
        EXPECT_FALSE(play.shows("tab_battle")) << channel;
        EXPECT_EQ(g_chatData->getChatType(), ChatType::World);
        EXPECT_GT(dynamic_cast<ListView&>(*play.find("list")).count(), 0) << "the world's lines";
    }
}

TEST(ChatWindow, HasTheGuildWarsChannelFromTheSignUpToTheEndOfTheBattle) {
    InCity play;
    // Statuses 0 and 3 still give the battle channel, and 4 is the first one here that gives an
    // empty name.
    for (const int status : {0, 3, 4}) {
        g_activityData->crossBasicInfo.SetData(toValue({{"current_guild_info", {{"round_status", status}}}}));
        EXPECT_EQ(g_chatData->runningBattle(), status < 4 ? std::string(ChatType::Battle) : "") << status;
    }
}

TEST(ChatWindow, TellsANewcomerWhatIsMissing) {
    // The battle channel is asked for although there is none, so the window opens without its tab.
    // Sending then fails for the player's level, and the guild's page offers to join where the
    // send button would be.
    Chatting play(ChatType::Battle, aNewPlayer());  // no war runs
    play.say("你好");
    EXPECT_TRUE(play.sees(g_tr("chat_low_level", {{"lv", 10}})));
    EXPECT_FALSE(play.shows("tab_battle"));
    EXPECT_TRUE(play.tap("tab_guild").shows("btn_join"));
    EXPECT_FALSE(play.shows("btn_send"));
}

TEST(ChatWindow, FollowsWhoLeavesAnAllianceAndWhoIsTakenIn) {
    Chatting play(ChatType::Guild);
    const auto alliance = g_AllianceMode->GetData();
    // Storing an alliance is not enough, as the window learns of it by the notification. An empty
    // Guild stands for having none, and the one kept above is put back later.
    const auto become = [&](std::shared_ptr<const Guild> guild) {
        g_AllianceMode->store(std::move(guild));
        g_AllianceMode->NotificationUpdateShow();
        play.wait(1);
    };
    become(std::make_shared<Guild>());
    EXPECT_TRUE(play.shows("btn_join"));
    EXPECT_FALSE(play.shows("btn_send"));
    EXPECT_EQ(play.list().count(), 0);
    become(alliance);
    EXPECT_FALSE(play.shows("btn_join"));
    EXPECT_TRUE(play.shows("btn_send"));
    hear(ChatType::Guild, "欢迎");
    // The row itself is kept and compared by identity. A list built anew would show the same words
    // with another node.
    const stage::NodePtr line = play.list().rows().back();
    g_AllianceMode->setRequestNum(1);
    play.wait(0.3);
    EXPECT_EQ(play.list().rows().back(), line) << "news of an applicant leave the list alone";
}

TEST(ChatWindow, KeepsItsPlaceWhenAFullListGrows) {
    Chatting play(ChatType::World);
    // Of the 110 lines the list keeps the last 100. Its place stays at 0, the end with the newest
    // line, while they come in.
    for (int i = 0; i < 110; ++i) hear(ChatType::World, "第" + std::to_string(i) + "句");
    EXPECT_EQ(play.list().count(), 100);
    EXPECT_EQ(play.list().place().y, 0);
    play.list().showRow(40);
    const Node& read = *play.list().row(40);
    const double seenAt = read.toWorld({0, 0}).y;
    // The list is full, so this line pushes out the oldest row while the player reads further up.
    // The row being read has to stay at the same height on the screen. The 5000 line breaks also
    // check that one message can't make a row of any height it likes.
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
    hear(ChatType::Guild, "又有军情");
    // Nothing on this page has been seen, so the way to the first new line ends at the top of the
    // list. Getting there also sets the count of new lines to 0.
    play.tap("unseen");
    EXPECT_NEAR(play.list().place().y, play.list().topPlace().y, 0.5);
    EXPECT_FALSE(play.shows("unseen"));
    EXPECT_EQ(g_chatData->getNewCount(), 0);
}

TEST(ChatWindow, FollowsOnlyPositionsThatAreOnTheMap) {
    Chatting play(ChatType::Guild);
    // Twenty nines don't fit into 64 bits. A tap on such a position has to leave the window open
    // and the map as it is.
    hear(ChatType::Guild, "别处:x=99999999999999999999,y=5");
    EXPECT_TRUE(play.tap("bubble").wait(0.5).shows("tab_guild"));
    // The name of the place contains "x=" itself, so the position can't be read from the first
    // match in the text. The tap has to find 612 and 598 behind it.
    ChatMode::shareToGuild("x=铁矿", 612, 598);
    play.wait(1.1).tap("bubble").wait(2);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);
    EXPECT_FALSE(play.shows("tab_guild"));
}

TEST(ChatWindow, BlocksASenderUntilTheNameIsTakenOffTheList) {
    Chatting play(ChatType::World);
    hear(ChatType::World, "买卖粮草");
    play.tap("head").tap("btn_block").wait(0.1);
    hear(ChatType::World, "买卖粮草，价格公道");
    // Both lines begin with these words, so this covers the one heard before the block and the one
    // heard after it.
    EXPECT_FALSE(play.sees("买卖粮草"));
    play.tap("tab_black").wait(0.2).tap("btn_remove");
    // Nothing is selected yet, so the button sends no request.
    EXPECT_EQ(play.server.count("Common/removeChatBlack"), 0);
    play.tap("select").tap("btn_remove").tap("tab_world");
    EXPECT_FALSE(ChatMode::isInBlackList(77));
    EXPECT_TRUE(play.sees("价格公道"));
}

TEST(ChatWindow, TakesANameOffALongBlackListAtItsPlace) {
    Chatting play(ChatType::World);
    // Twelve more names make the list longer than its window, so that it can be scrolled to the
    // end.
    for (int id = 901; id <= 912; ++id) g_vhHttp->ask("Common/addChatBlack", {{"black_player_id", id}});
    play.tap("tab_black").wait(1);
    ListView& list = play.list();
    // The number is read and not assumed, because the prepared player has blocked someone already.
    const int before = list.count();
    list.setPlace(list.bottomPlace());
    // The rows have controls of the same name, so the tap is aimed inside the last row. Taking
    // that row away shortens the list, and its place has to move to the new end instead of staying
    // beyond it.
    mailSteps::tapIn(play, *list.rows().back(), "select");
    play.tap("btn_remove");
    EXPECT_EQ(list.count(), before - 1);
    EXPECT_NEAR(list.place().y, list.bottomPlace().y, 0.5);
}

TEST(ChatWindow, FollowsTheBlackListThoughTheAnswerWasLost) {
    Chatting play(ChatType::World);
    // The server's answer is cut off on the way. The client can't learn the result from it, but
    // the window has to agree with the server's list in the end.
    const auto lose = [&](const char* method) {
        play.server.misbehave({.path = method, .kind = standin::World::Mischief::cut});
    };
    hear(ChatType::World, "买卖粮草");
    lose("addChatBlack");
    play.tap("head").tap("btn_block").wait(2).tap("btn_ok");
    EXPECT_FALSE(play.sees("买卖粮草"));
    play.tap("tab_black").wait(0.3);
    const int before = play.list().count();
    lose("removeChatBlack");
    play.tap("select").tap("btn_remove").wait(2);
    EXPECT_EQ(play.list().count(), before - 1);
}

TEST(ChatWindow, SaysWhenNobodyIsBlocked) {
    Chatting play(ChatType::World);
    const auto removing = [&] { return dynamic_cast<Button&>(*play.find("btn_remove")).enabled(); };
    // The prepared player starts with one blocked name, so the notice is absent at first and comes
    // when that name is removed. The button is disabled with it, as there is nothing left to
    // select.
    EXPECT_FALSE(play.tap("tab_black").wait(0.2).sees(g_tr("chat_nobody_blocked")));
    EXPECT_TRUE(removing());
    EXPECT_TRUE(play.tap("select").tap("btn_remove").sees(g_tr("chat_nobody_blocked")));
    EXPECT_FALSE(removing());
    EXPECT_FALSE(play.tap("tab_world").wait(0.2).sees(g_tr("chat_nobody_blocked")));
}

TEST(ChatWindow, ShowsTheHistoryThoughOnlyAPushWasHeardBefore) {
    InCity play;
    g_gameCommon->vhNetInit();
    play.wait(1);
    g_chatData->forget();
    g_chatData->setChatType(ChatType::World);
    ChatMode::sendChatMsg(ChatType::World, {{"content", "初来乍到"}});
    tapChatLine(play.wait(1.1));
    // The push alone would give one row, so five show that the history was fetched although the
    // channel already had a line.
    EXPECT_EQ(dynamic_cast<ListView&>(*play.find("list")).count(), 5);
}

TEST(ChatWindow, KnowsTheHistoryOfTheOtherPagesToo) {
    InCity play;
    g_chatData->forget();
    // The guild's page knows this one line before any history. Opening the world's page has to
    // bring the guild's history too, which is why more than one row is expected.
    hear(ChatType::Guild, "诸位");
    ChatLayer::openOn(ChatType::World);
    play.wait(2).tap("tab_guild");
    EXPECT_GT(dynamic_cast<ListView&>(*play.find("list")).count(), 1);
}

// The battle's own channel has no history, so nothing is fetched until another one is shown.
TEST(ChatWindow, KnowsTheHistoryOfTheOtherPagesAfterASilentBattle) {
    InCity play;
    g_chatData->forget();
    g_chatData->runningBattle = [] { return ChatType::Battle; };
    for (int i = 0; i < 8; ++i) {
        // Each line goes into the server's history and is also heard by the client. The sender's
        // fields are emptied for the heard copy, as the stored record has none, so that both
        // describe the same line.
        const standin::Json line = {{"content", "军情" + std::to_string(i)}, {"time", g_clock->getCurServerTime()}};
        play.player().hidden["chat"][ChatType::Guild].push_back(line);
        hear(ChatType::Guild, line["content"], {{"player_id", 0}, {"nick", ""}, {"avatar_id", 0}});
    }
    ChatLayer::openOn(ChatType::Battle);
    play.wait(2);
    EXPECT_EQ(play.server.count("common/comboChat"), 0);
    play.server.misbehave({.path = "comboChat", .kind = standin::World::Mischief::cut});
    play.tap("tab_world").wait(0.5).tap("btn_ok").wait(0.5);  // the answer is lost
    play.tap("tab_guild").wait(0.2);
    // The first fetch was lost, so this page had to ask again. Still only the eight lines that
    // were heard count as new, and the older ones from the history don't.
    EXPECT_TRUE(play.sees(g_tr("chat_newCount", {{"count", 8}})));
    auto& list = dynamic_cast<ListView&>(*play.find("list"));
    // The event of a pull beyond the top is given directly, without a drag. Afterwards the list
    // holds more than the eight heard lines.
    list.scrolled(stage::ScrollEvent::bounceTop);
    EXPECT_GT(list.count(), 8);
    play.tap("tab_world").wait(0.2);
    // One request was the lost one and the other succeeded. Going back to the world's page must
    // not make a third.
    EXPECT_EQ(play.server.count("common/comboChat"), 2) << "the history was fetched again although it is known";
}

TEST(ChatWindow, OpensTheReportsThatWereShared) {
    for (const auto& [category, type] : {std::pair<int, MailType>{viewType::BattleReport, MailType::AtkCityWin},
                                         {viewType::SpyReport, MailType::Detect}}) {
        InCity play;
        g_gameCommon->vhNetInit();
        mailSteps::read(play.wait(1), category, type);
        play.tap("img_fenxiang").wait(1.1).tap("btn_close").tap("btn_close").wait(1);
        // The shared report is reached through the chat line of the frame, and its bubble opens
        // the same report window as the mail does.
        tapChatLine(play).tap("tab_guild").tap("tab_system").tap("bubble").wait(1.5);
        EXPECT_EQ(play.text("title"), g_tr(type == MailType::Detect ? "spyReport" : "battleReport"));
        EXPECT_GT(dynamic_cast<ListView&>(*play.find("ListView_1")).count(), 3);
        EXPECT_TRUE(play.tap("btn_confirm").wait(0.5).shows("tab_guild"));

        // The chat line stays when the mail is gone, so a tap on it has to cope with a report that
        // can't be found.
        standin::mailsOf(play.player()).clear();
        EXPECT_FALSE(play.tap("bubble").wait(0.5).shows("text_time")) << "its owner has deleted it";
    }
}

TEST(ChatWindow, SendsAVoiceAgainThatFailedAndPlaysIt) {
    InCity play;
    // The sound is closed before the driver is chosen, since SDL reads the variable when audio is
    // opened. The dummy driver needs no sound card.
    stage::sound::close();
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    g_chatData->runningBattle = [] { return ChatType::Battle; };
    ChatLayer::openOn(ChatType::Battle);
    play.wait(2).tap("btn_switch");
    // Without a connection the voice can't be delivered. Its row waits at first and is marked as
    // failed after about ten seconds.
    g_vhNet->disConnect();

    const Vec2 button = play.find("talk")->toWorld({20, 20});
    host::microphone::playSpeech(std::vector<std::int16_t>(host::amr::rate, 1000));
    // The button records while it is held, so the touch is begun and ended by hand, with 2.7
    // seconds between. The microphone is fed with made samples meanwhile.
    stage::director().touchBegin(0, button);
    play.wait(2.7);
    stage::director().touchEnd(0, button);
    host::microphone::playSpeech({});
    ASSERT_TRUE(play.wait(0.2).shows("Panel_voice"));
    EXPECT_FALSE(play.find("waiting")->children().empty());
    ASSERT_TRUE(play.wait(10.2).shows("failed"));

    // The connection has to be back before the second try. The tap removes the mark at once, and
    // success shows only after the answer.
    g_gameCommon->vhNetInit();
    EXPECT_FALSE(play.wait(1.1).tap("failed").shows("failed"));
    play.wait(1.1);
    EXPECT_EQ(g_chatData->newest(ChatType::Battle)->send_flag, SendFlag::Success);
    EXPECT_TRUE(play.find("waiting")->children().empty());
    const auto& list = dynamic_cast<ListView&>(*play.find("list"));
    EXPECT_EQ(list.count(), 1) << "its echo is no second row";

    // Two seconds of samples are encoded, which agrees with the voiceTime of 2 in the message.
    host::amr::Writer speech;
    speech.add(std::vector<std::int16_t>(2 * host::amr::rate, 1000));
    hear(ChatType::Battle, "",
         {{"paraData", {{"filename", "AR_77.amr"}, {"voiceTime", 2}, {"fileData", host::base64(speech.finish())}}}});
    ASSERT_EQ(list.count(), 2);
    const Node& speaker = list.row(1)->get("speaker");
    // The waves still show 2.5 seconds after the first tap, and one second later the speaker is
    // back.
    play.tap("bubble").wait(1).tap("bubble").wait(1.5);
    EXPECT_FALSE(speaker.visible()) << "its waves stand in for it";
    play.wait(1);
    EXPECT_TRUE(speaker.visible());
}

// The other player is a plain connection to the same server.
TEST(ChatWindow, TwoPlayersHearEachOther) {
    namespace NetMsg = Consts::NetMsg;
    using Record = standin::Json;
    Chatting play(ChatType::World);
    const std::int64_t now = g_clock->getCurServerTime();
    const long long own = play.player().id, other = play.server.playerOf("88002_other", now).id;
    // The connection belongs to nobody until the login is answered. Later requests on it speak for
    // the other player.
    long long line = 0;
    const Record login = {{"player_id", other}, {"hash_code", host::md5(std::to_string(other))}};
    ASSERT_TRUE(play.server.answerPush(line, NetMsg::LoginReq, login, now));
    // Tells who gets a message, not how often, as a set drops repeated ids. Taking the pushes
    // empties the queue, so one call doesn't see those of the call before.
    const auto hearers = [&](long long speaker, const char* channel) {
        play.server.answerPush(speaker, NetMsg::ChatSendReq, {{"Type", channel}, {"Data", {{"content", "在"}}}}, now);
        std::set<long long> all;
        for (const auto& push : play.server.takePushes()) all.insert(push.player);
        return all;
    };
    EXPECT_EQ(hearers(own, ChatType::World), (std::set{own, other}));
    EXPECT_EQ(hearers(own, ChatType::Guild), std::set{own}) << "the other player is no ally";

    // The record names the wrong sender and a kind that would replace its words by a notice. The
    // window has to show the typed words, with a space for the line break, and the sender has to
    // be the player of the connection.
    const Record said = {{"player_id", own}, {"content", "久仰\n大名"}, {"data", {{"type", 17}}}};
    play.server.answerPush(line, NetMsg::ChatSendReq, {{"Type", ChatType::World}, {"Data", said}}, now);
    EXPECT_TRUE(play.wait(1.1).sees("久仰 大名"));
    EXPECT_EQ(g_chatData->newest(ChatType::World)->player_id, other);

    play.tap("head").tap("btn_mail").wait(0.3).type("content_node", "幸会").tap("btn_send").wait(0.1);
    // The letter is looked up in the other player's mails, which shows that the head led to the
    // real sender.
    const Record letter = standin::mailsOf(*play.server.findPlayer(other)).back()["mail"];
    EXPECT_EQ(letter["msg"], "幸会");
    EXPECT_EQ(letter["connect_id"], own);
}

}  // namespace chat_window_test
