#include "core/clock.h"
#include "core/localization.h"
#include "core/vhNet.h"
#include "data/worldmap.h"
#include "doors/frame.h"
#include "game/mail/MailSpyBattleReport.h"
#include "game/mail/battleReport.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/records.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_battle.h"
#include "tests/play/mail_steps.h"

namespace mail_window_test {

using namespace mailSteps;
using standin::Box;
using standin::numberIn;
using Record = standin::Json;

// A grown player with only these mails.
PreparedWorld withMails(std::vector<standin::Letter> letters) {
    // The letters are captured by value, so the preparation doesn't depend on the argument staying
    // alive.
    return aGrownPlayer([letters](standin::Player& player) {
        standin::mailsOf(player).clear();
        // Times run 1001, 1002 and so on in the order given. The list shows the newest first, so
        // the last letter given stands in row 0.
        for (std::int64_t time = 1000; const standin::Letter& letter : letters)
            standin::fileMail(player, letter, ++time);
    });
}

// A system mail without data. The item list holds what can be fetched from it, and locked goes
// into status, where 1 means locked.
standin::Letter note(ReadFlag read, Record item = Record::array(), int locked = 0) {
    return {Box::system,
            MailType::System,
            Record::object(),
            std::move(item),
            {{"msg", "告示"}, {"read_flag", read}, {"status", locked}}};
}

// Opens the push channel, which announces new mail at once.
void listen(Play& play) {
    g_gameCommon->vhNetInit();
    play.wait(1);
    // A failed ASSERT leaves only this function; the calling test runs on.
    ASSERT_TRUE(g_vhNet->isConnected());
}

// Returns a copy, so that a report can still be compared after later mails have come in. The
// mailbox must not be empty.
Record newest(Play& play) { return standin::mailsOf(play.player()).back()["mail"]; }

TEST(MailTexts, AreCutAndSplitByLettersNotBytes) {
    EXPECT_EQ(MailHelper::getTrimedTitle("abc", 20, 100), "abc");
    // The smaller last argument leaves room for two letters and the dots.
    EXPECT_EQ(MailHelper::getTrimedTitle("abc", 20, 25), "ab...");
    // In UTF-8 the first letter takes two bytes and the second four, so a cut by bytes could tear
    // them apart.
    EXPECT_EQ(MailHelper::getTrimedTitle("é😀函谷", 20, 50), "é😀...");
    // A title ends at the line break, without dots.
    EXPECT_EQ(MailHelper::getTrimedTitle("a\nb", 20, 100), "a");
    EXPECT_EQ(MailHelper::getRecvNames("é; 青梅;"), (std::vector<std::string>{"é", "青梅"}));
    // One faulty name spoils the whole list. A single semicolon at the end is allowed, as above,
    // but a blank after it counts as another, empty name.
    for (const char* faulty : {"", ";", "a;;b", "a; ", "é b"}) EXPECT_FALSE(MailHelper::getRecvNames(faulty)) << faulty;
    // 0.29 * 100 is slightly below 29 in a double, and the text drops the fraction instead of
    // rounding.
    EXPECT_EQ(battleReport::bonusText(0.29), "+28%");
}

TEST(MailWindow, GivesANewcomerTheGiftFromTheCityAndOpensOnTheMap) {
    InCity play(aNewPlayer());
    ASSERT_TRUE(play.wait(1).tap("Button_3").wait(0.5).shows("ListView_mails"));
    tapIn(play, row(play, 0), "open");
    EXPECT_TRUE(play.tap("btn_fetch").wait(0.1).sees(g_tr("isFetched")));
    EXPECT_FALSE(play.wait(3).tap("btn_close").tap("btn_close").wait(1).shows("ListView_mails"));
    // The same button has to open the list on the map too, not only in the city.
    changeMapScene::changeToWorld();
    EXPECT_TRUE(play.wait(4).tap("Button_3").wait(0.5).shows("ListView_mails"));
}

TEST(MailWindow, ReachesEveryMailPageByPageWhateverItsState) {
    std::vector<standin::Letter> letters;
    // Twelve read mails are followed by fifteen taken ones, so the pages have to run across the
    // change of state without skipping any.
    for (int i = 0; i < 27; ++i) letters.push_back(note(i < 12 ? ReadFlag::read : ReadFlag::taken));
    InCity play(withMails(letters));
    open(play, viewType::System);
    EXPECT_EQ(list(play).count(), 5);
    // A page holds five: the pulls bring the count to 10, 15, 20, 25 and, with the short last
    // page, 27.
    for (int page = 0; page < 5; ++page) pull(play, list(play), false);
    EXPECT_EQ(list(play).count(), 27);
    EXPECT_FALSE(row(play, 0).drawn()) << "the list stays where it was scrolled to";

    // Time 2000 lies after the 27 others, which end at 1027. Pulling at the other end has to fetch
    // this newer mail.
    standin::fileMail(play.player(), note(ReadFlag::unread), 2000);
    pull(play, list(play), true);
    EXPECT_EQ(row(play, 0).mail().id, newest(play)["id"]);
}

TEST(MailWindow, ListsWhatTheBadgeCountsAlsoWhenTheStoreHasMissedIt) {
    std::vector<standin::Letter> letters(8, note(ReadFlag::read));
    letters[3] = note(ReadFlag::unread);
    InCity play(withMails(letters));
    open(play, viewType::System);
    // A copy, because the row goes away with the window and the mail is still needed afterwards.
    const Mail missed = row(play, 0).mail();
    play.tap("btn_close").wait(0.5);
    g_MailMode->deleteMailData(viewType::System, missed);
    open(play, viewType::System);
    EXPECT_EQ(row(play, 0).mail().id, missed.id);
}

TEST(MailWindow, AsksAgainForAListThatDidntCome) {
    InCity play(withMails({note(ReadFlag::read)}));
    open(play, viewType::BattleReport);
    // Set only after the first category is open, so that the cut hits the request of the system
    // tab. Its one mail can appear only if the list is asked for again.
    play.server.misbehave({.path = "Mail/getList", .kind = standin::World::Mischief::cut});
    play.tap("tab_system").wait(3);
    EXPECT_EQ(list(play).count(), 1);
}

TEST(MailWindow, DeletesNothingLockedOrUnclaimed) {
    // From the top, the rows are the mail with 700 gold to fetch, the locked one and the plain
    // one.
    InCity play(withMails({note(ReadFlag::read), note(ReadFlag::read, Record::array(), 1),
                           note(ReadFlag::unread, Record::array({{1, 10100, 700}}))}));
    open(play, viewType::System);
    EXPECT_TRUE(play.tap("btn_delete").sees(g_tr("plsSelectMails")));
    tapIn(play, row(play, 0), "delete");
    EXPECT_TRUE(play.sees(g_tr("plsFetchFirst")));
    // One locked mail stops the whole selection: nothing is sent, not even for the plain mail.
    EXPECT_TRUE(play.tap("select_all").tap("btn_delete").sees(g_tr("cannotDeleteLockedMail")));
    EXPECT_EQ(play.server.count("mail/delete"), 0);

    // Tapping the lock again opens it. The selection still stands, so this deletion takes both
    // mails without gold and leaves the unclaimed one.
    tapIn(play, row(play, 1), "lock");
    play.tap("btn_delete").wait(0.4);
    ASSERT_EQ(list(play).count(), 1);

    const long long gold = g_PlayerMode->GetData()->gold;
    tapIn(play, row(play, 0), "open");
    // Opening the mail is enough to count it as read, before anything is fetched.
    EXPECT_EQ(g_MailMode->getUnreadInfo().at(viewType::System), 0);
    play.tap("btn_fetch").wait(0.1);
    EXPECT_EQ(g_PlayerMode->GetData()->gold, gold + 700);
    EXPECT_TRUE(play.sees(g_tr("isFetched")));
    // With the gold fetched, the same mail may now be deleted, from its own window.
    play.wait(3).tap("img_delete").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("mailEmpty")));
    EXPECT_TRUE(standin::mailsOf(play.player()).empty());
}

// Each deletion below runs into one cut and is sent a second time, so the count of requests rises
// by two: 2, 4, 6. The list goes from 4 mails to 3 and 2, and stays there when the server refuses.
TEST(MailWindow, DeletesOnceMoreWhenTheAnswerWasLost) {
    using Mischief = standin::World::Mischief;
    InCity play(withMails(std::vector(4, note(ReadFlag::read))));
    open(play, viewType::System);
    play.server.misbehave({.path = "Mail/delete", .kind = Mischief::cut});
    tapIn(play, row(play, 0), "delete");
    play.wait(2).tap("btn_ok").tap("btn_close").wait(0.5);
    EXPECT_EQ(play.server.count("mail/delete"), 2);
    open(play, viewType::System);
    EXPECT_EQ(list(play).count(), 3);

    // The same loss, with the mail opened: its window has to close as well, since the mail no
    // longer exists.
    tapIn(play, row(play, 0), "open");
    play.server.misbehave({.path = "Mail/delete", .kind = Mischief::cut});
    play.tap("img_delete").wait(2).tap("btn_ok");
    EXPECT_FALSE(play.shows("img_delete"));
    EXPECT_EQ(list(play).count(), 2);

    play.refuse("mail/delete");
    play.server.misbehave({.path = "Mail/delete", .kind = Mischief::cut});
    tapIn(play, row(play, 0), "delete");
    // A minute is long enough to reveal a client that keeps repeating the request.
    play.wait(60);
    EXPECT_EQ(play.server.count("mail/delete"), 6) << "once more, not for ever";
    EXPECT_EQ(list(play).count(), 2);
}

TEST(MailWindow, DeletesNothingLaterThatWasNotSent) {
    using Mischief = standin::World::Mischief;
    InCity play(withMails({note(ReadFlag::read)}));
    open(play, viewType::System);
    play.server.misbehave({.path = "Mail/setLock", .kind = Mischief::cut});
    // The state can't be fetched at once either, so the tap on delete falls into the time when the
    // client doesn't know whether the mail is locked.
    play.server.misbehave({.path = "data/index", .kind = Mischief::cut});
    tapIn(play, row(play, 0), "lock");
    play.wait(0.4).tap("btn_ok");
    tapIn(play, row(play, 0), "delete");
    // The deletion is turned down with a notice, not kept for later.
    EXPECT_TRUE(play.sees(g_tr("stateCaughtUp")));
    // A second loss makes the client catch up again. A deletion remembered from before would go
    // out during these five seconds.
    play.server.misbehave({.path = "Mail/setLock", .kind = Mischief::cut});
    tapIn(play, row(play, 0), "lock");
    play.wait(5);
    EXPECT_EQ(play.server.count("mail/delete"), 0);
}

TEST(MailWindow, AsksBeforeALetterGoesOutTwice) {
    InCity play;
    open(play, viewType::SendMail);
    // Returns how many letters have been sent so far, so an unchanged number means that the window
    // asked instead of sending.
    const auto send = [&](const char* to, const char* text) {
        play.type("Panel_recv", to).type("content_node", text).tap("btn_send").wait(0.2);
        return play.server.count("mail/chat");
    };
    play.server.misbehave({.path = "Mail/chat", .kind = standin::World::Mischief::cut});
    EXPECT_EQ(send("小满", "今夜攻城"), 1);
    play.wait(2).tap("btn_ok");
    // The semicolon makes no difference: the receivers are compared, not the typed text.
    EXPECT_EQ(send("小满;", "今夜攻城"), 1);
    EXPECT_TRUE(play.sees(g_tr("letterMayHaveArrived")));
    play.wait(0.5).tap("btn_cancel");
    // Another receiver or another text is another letter and goes out without a question. Neither
    // clears the doubt about the first, so the third attempt below is asked about again.
    EXPECT_EQ(send("青梅", "今夜攻城"), 2);
    EXPECT_EQ(send("小满", "明夜攻城"), 3);
    EXPECT_EQ(send("小满", "今夜攻城"), 3);
    play.wait(0.5).tap("btn_ok2");
    // Confirming sends the letter. This time its answer comes, which ends the doubt, and the same
    // letter then goes out unasked as the fifth.
    EXPECT_EQ(play.server.count("mail/chat"), 4);
    EXPECT_EQ(send("小满", "今夜攻城"), 5) << "the last one has certainly arrived";
}

TEST(MailWindow, OpensEveryMailOfTheGrownAccount) {
    InCity play;
    std::set<MailType> types;
    // Relies on the categories being consecutive numbers from ChatInfo to CityBattle.
    for (int category = viewType::ChatInfo; category <= viewType::CityBattle; ++category) {
        open(play, category);
        // Pulls until a pull brings nothing new, as exchange hands back the count from before the
        // last pull. With 12 mails it compares 0 and 5, 5 and 10, 10 and 12, then 12 and 12, and
        // stops. An empty category stops at once.
        for (int before = 0; std::exchange(before, list(play).count()) != list(play).count();)
            pull(play, list(play), false);
        for (int i = 0; i < list(play).count(); ++i) {
            MailListItem& item = row(play, i);
            types.insert(item.mail().type);
            // These mails have no window of their own to open, but their type still counts.
            if (MailHelper::isShownWhole(category)) continue;
            // Calls the handler directly, so the row needn't be scrolled into view.
            item.getDelegate().onTouchMailItem(item);
            if (item.mail().data.has("player1")) play.wait(1.2);
            // This word on the screen would be a missing value turned into text.
            EXPECT_FALSE(play.sees("nil")) << static_cast<int>(item.mail().type);
            play.tap("btn_back");
        }
    }
    // Counts distinct types, not mails. The number has to follow when the prepared account gains
    // or loses a type.
    EXPECT_EQ(types.size(), 79u);
}

TEST(MailWindow, AConversationGoesBackAndForth) {
    InCity play;
    listen(play);
    read(play, viewType::ChatInfo, MailType::ChatSingle);
    const auto& talk = dynamic_cast<ListView&>(*play.find("ListView_1"));
    EXPECT_EQ(talk.count(), 3);
    // The text contains a format placeholder and the signs of markup, and has to appear exactly as
    // typed.
    play.type("Panel_input", "同去 100%s|<#1,2,3#>").tap("btn_send").wait(1);
    EXPECT_TRUE(play.sees("同去 100%s|<#1,2,3#>"));
    EXPECT_EQ(talk.count(), 4) << "its push adds it no second time";
    // Within these seconds the other side answers. The message joins the open conversation and
    // counts as read at once.
    play.wait(6);
    EXPECT_EQ(talk.count(), 5);
    EXPECT_EQ(g_MailMode->getUnreadInfo().at(viewType::ChatInfo), 0);
    auto& input = dynamic_cast<stage::EditBox&>(*play.type("Panel_input", "走").find("Panel_input"));
    input.beginEditing();
    // Enter sends the message just as the button does.
    stage::textInput::keys()(stage::textInput::Key::enter);
    EXPECT_EQ(play.wait(1).server.last("Mail/chat")["msg"], "走");
    play.tap("btn_back");
    // New messages add no rows here: the list has one row for each conversation, not for each
    // message.
    EXPECT_EQ(list(play).count(), 2);
}

// The push channel isn't opened here, so the fourth message can't come from a push. It has to come
// from the state fetched after the loss.
TEST(MailWindow, AConversationShowsWhatWasSaidThoughTheAnswerWasLost) {
    InCity play;
    read(play, viewType::ChatInfo, MailType::ChatSingle);
    play.server.misbehave({.path = "Mail/chat", .kind = standin::World::Mischief::cut});
    play.type("Panel_input", "同去").tap("btn_send").wait(3);
    EXPECT_EQ(dynamic_cast<ListView&>(*play.find("ListView_1")).count(), 4);
    EXPECT_EQ(dynamic_cast<stage::EditBox&>(*play.find("Panel_input")).text(), "") << "nobody says it twice";
}

TEST(MailWindow, OlderMessagesLeaveTheNewestInView) {
    // The shared connect_id makes one conversation of all twelve messages.
    const standin::Letter message{Box::chat,
                                  MailType::ChatSingle,
                                  Record::object(),
                                  Record::array(),
                                  {{"connect_id", 77}, {"from_player_id", 77}, {"msg", "明日同去？"}}};
    InCity play(withMails(std::vector(12, message)));
    read(play, viewType::ChatInfo, MailType::ChatSingle);
    auto& talk = dynamic_cast<ListView&>(*play.find("ListView_1"));
    ASSERT_EQ(talk.count(), 5);
    // Pulling at the top puts five older messages above the others. The place has to move along
    // with the growing list, or the newest messages would slide out of view.
    pull(play, talk, true);
    EXPECT_EQ(talk.count(), 10);
    EXPECT_EQ(talk.place(), talk.bottomPlace());
}

// Types through the hooks of the host instead of setting the text, so that focus, cursor and line
// breaks are tested too.
TEST(MailWindow, ALetterIsWrittenInSeveralLines) {
    using Key = stage::textInput::Key;
    const auto press = [](std::initializer_list<Key> keys) {
        for (const Key key : keys) stage::textInput::keys()(key);
    };
    auto& typed = stage::textInput::typed();
    InCity play;
    listen(play);
    open(play, viewType::SendMail);
    play.tap("Panel_recv");
    typed("小满");
    // Neither key may add anything to the letter, which is still without content in the next step.
    press({Key::tab, Key::enter});
    EXPECT_TRUE(play.tap("btn_send").sees(g_tr("noContent")));
    // Typed when no field should be listening; the text checked at the end must not contain it.
    typed("unheard");

    play.tap("content_node");
    // Backspace in an empty field has to do nothing.
    press({Key::backspace});
    typed("明日攻城");
    press({Key::enter, Key::enter});
    typed("勿误");
    // From the third line up to the first, to its end and two letters back: the cursor stands
    // between the day and the attack.
    press({Key::up, Key::up, Key::end, Key::left, Key::left});
    // Text still being composed isn't part of the letter. The typed word takes its place.
    stage::textInput::composing()("wu", 2);
    play.wait(0.1);
    typed("午时");
    play.tap("btn_send");
    EXPECT_EQ(play.server.last("mail/chat")["msg"], "明日午时攻城\n\n勿误");
    EXPECT_FALSE(stage::textInput::active());

    MailContentWritePop::open("小满");
    play.wait(0.1).tap("content_node");
    // Removing the window while its field is being edited must end the input too, or keys would go
    // on to a field that no longer exists.
    play.find("content_node")->parent()->remove();
    EXPECT_FALSE(stage::textInput::active());
}

TEST(MailWindow, WritesToOneToSeveralAndToTheAlliance) {
    InCity play;
    listen(play);
    open(play, viewType::SendMail);
    // Both fields are empty, and the missing content is reported first.
    EXPECT_TRUE(play.tap("btn_send").sees(g_tr("noContent")));
    // The leading blanks are dropped when the letter is sent, as the check of msg shows.
    EXPECT_TRUE(play.type("content_node", "  集结").tap("btn_send").sees(g_tr("noReceiver")));
    // The content typed before is still there, so only the receivers are added. Two of them make
    // it a group conversation.
    play.type("Panel_recv", "青梅; 执戈").tap("btn_send");
    EXPECT_EQ(play.server.last("mail/chat")["toPlayer"], Record::array({"青梅", "执戈"}));
    EXPECT_EQ(newest(play)["type"], MailType::ChatGroup);
    EXPECT_EQ(newest(play)["msg"], "集结");

    MailContentWritePop::open("小满");
    play.wait(0.1).type("content_node", "在吗").tap("btn_send").wait(0.1);
    EXPECT_EQ(newest(play)["connect_nick"], "小满");
    MailContentWritePop::openToAlliance();
    play.wait(0.4).type("content_node", "诸位").tap("btn_send").wait(0.1);
    // A letter to the alliance is marked by having no receivers at all.
    EXPECT_FALSE(play.server.last("mail/chat").contains("toPlayer"));

    read(play, viewType::ChatInfo, MailType::ChatGroup);
    const auto groups = play.player().hidden["mailGroups"].size();
    // Leaving a group has to be confirmed; cancelling sends nothing.
    play.tap("img_player").wait(0.3).tap("btn_save_0").wait(0.3).tap("btn_cancel").wait(0.3);
    EXPECT_EQ(play.server.count("mail/groupquit"), 0);
    play.tap("img_player").wait(0.3).tap("btn_save_0").wait(0.3).tap("btn_ok2").wait(0.3);
    EXPECT_EQ(play.player().hidden["mailGroups"].size(), groups - 1);
    EXPECT_TRUE(play.shows("ListView_mails"));
}

TEST(MailWindow, OnlyAgreeingMovesTheCity) {
    const standin::Letter invitation{Box::alliance, MailType::AllianceMoveInvite, {{"x", 590}, {"y", 630}}};
    InCity play(withMails({invitation, invitation}));
    read(play, viewType::Alliance, MailType::AllianceMoveInvite);
    // After the refusal, accepting in the same window must have no effect.
    play.tap("btn_refuse").tap("btn_accept").tap("btn_back");
    // Fetches the list again, so that the refusal has to come from the server and not just from
    // what the window remembers.
    g_MailMode->RequestData(viewType::Alliance, MailMode::older, 0);
    tapIn(play, row(play, 0), "open");
    play.tap("btn_accept").tap("btn_back");
    EXPECT_EQ(play.server.count("guild/handlechangecastlelocation"), 0) << "it stays refused";
    // The second invitation has the same content but is independent of the refused one.
    tapIn(play, row(play, 1), "open");
    play.tap("btn_accept").wait(0.1);
    EXPECT_NEAR(g_PlayerMode->GetData()->x, 590, 3);  // the tile or the nearest free one
    EXPECT_FALSE(play.shows("content_panel"));
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);
}

TEST(MailWindow, ACallOfTheAllianceLeadsAwayFromABattle) {
    const Record place = {{"x", 590}, {"y", 630}};
    // Both types carry nothing but a place. Each gets a new world, since accepting changes the map
    // shown.
    for (const MailType type : {MailType::AllianceMoveInvite, MailType::AtkWarning}) {
        InBattle play(War::guild, StatusType::STATUS_ATTACK, InBattle::placed,
                      withMails({{Box::alliance, type, place}}));
        changeBattleScene::changeToWorld(War::guild, true);
        read(play, viewType::Alliance, type);
        play.tap("btn_accept").wait(3);
        EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);
        EXPECT_FALSE(play.shows("content_panel"));
    }
}

TEST(MailWindow, AnInvitationLeadsIntoTheAlliance) {
    // A newcomer, because for a player who already has an alliance the last check would hold
    // without the invitation.
    InCity play(aNewPlayer());
    const Record invitation = {{"from_guild", {{"id", 202}}}, {"from_player", {{"nick", "雁门客"}}}};
    standin::fileMail(play.player(), {Box::alliance, MailType::AllianceInvite, invitation}, 1000);
    read(play, viewType::Alliance, MailType::AllianceInvite);
    play.tap("btn_accept").wait(0.3);
    EXPECT_TRUE(g_AllianceMode->getSelfHaveAlliance());
}

TEST(MailReports, AreSharedOnceAMinute) {
    InCity play;
    listen(play);
    read(play, viewType::BattleReport, MailType::AtkCityWin);
    EXPECT_TRUE(play.tap("img_fenxiang").wait(0.8).sees(g_tr("chat_share_success")));
    // The second tap follows after less than a second, well within the minute.
    EXPECT_TRUE(play.tap("img_fenxiang").sees(g_tr("chat_share_frequent")));
}

TEST(MailReports, SurviveWhateverWasShared) {
    // Extreme values: 1e308 is so close to the limit of a double that multiplying it by 100 gives
    // infinity, and the general's number fits an int but is far out of the ordinary.
    const Record unit = {{"general_id", 2'000'000'000}, {"doDamage", 1e308}, {"takeDamage", -1}, {"soldier_id", 10001}};
    // Adds wrong types: a number where a unit or a player should be, and a text for the buffs. The
    // name mixes a format placeholder, markup and a line break.
    const Record side = {{"nick", "%s|<#\n#>"},
                         {"power", 1e300},
                         {"players", {{{"unit", {{"a", unit}, {"trap", 5}}}}, 7}},
                         {"godGeneralSkillArr", {{{"gid", 10072}, {"para", 1e308}, {"oppGeneralInfo", {{"gid", -4}}}}}},
                         {"buff", "x"}};
    InCity play;
    // The first record is null, so every field is missing. Nothing is compared: the test passes if
    // each report opens and closes without a crash or an exception.
    for (const Record& data : {Record(), Record{{"type", 1},
                                                {"player1", side},
                                                {"player2", side},
                                                {"troop", {{"multi_number", 1e300}, {"total_num", 9}}}}})
        for (const MailType type : {MailType::Detect, MailType::AtkCityLost}) {
            Mail mail;
            mail.type = type;
            mail.data = *Value::parse(data.dump());
            MailSpyBattleReport::open(mail);
            play.wait(1.5).tap("btn_confirm");
        }
}

TEST(MailReports, ScoutsTellMoreUnderAHigherTower) {
    InCity play;
    g_MailMode->RequestData(viewType::SpyReport, MailMode::older, 0);
    Mail mail = g_MailMode->getListData(viewType::SpyReport).back()->mail;
    // Pairs of tower level and expected number of sections. The same mail serves for all of them
    // with only build_level replaced, so nothing else can cause a difference.
    for (const auto& [level, sections] : {std::pair{3, 3}, {4, 4}, {7, 5}, {10, 6}, {44, 7}, {50, 8}}) {
        Record data = Record::parse(mail.data.dump());
        data["build_level"] = std::to_string(level);
        mail.data = *Value::parse(data.dump());
        MailSpyBattleReport::open(mail);
        EXPECT_EQ(dynamic_cast<ListView&>(*play.wait(0.05).find("ListView_1")).count(), sections) << level;
        play.tap("btn_confirm");
    }
}

// ---- what the stand-in reports

// Sends the first army to the nearest landmark of that kind without a shield, and waits until it has arrived.
Record reportOf(Play& play, int march, int kind) {
    // The return is the only way out, so the world must have a target of this kind whose report
    // isn't a system mail.
    for (int area = 50 * standin::areas + 52;; ++area)
        for (const standin::Landmark& mark : standin::landmarksOf(area)) {
            if (mark.kind != kind || standin::isShielded(mark)) continue;
            const std::int64_t now = g_clock->getCurServerTime();
            const auto before = standin::mailsOf(play.player()).size();
            // The real travel time is overwritten with one second, so the distance doesn't matter
            // and the skip below is enough.
            standin::sendOut(play.player(), 501, march, mark.x, mark.y, mark.id, now)["end_time"] = now + 1;
            play.skip(8);  // the fight lasts a while
            const bool heard = standin::mailsOf(play.player()).size() > before;
            // A system mail doesn't count as a report: the search goes on to the next landmark.
            if (heard && newest(play)["type"] != MailType::System) return newest(play);  // the target was still there
        }
}

// Counts the army that reportOf sends out, number 501; units of other armies add nothing.
long long soldiersOf(Play& play) {
    long long sum = 0;
    for (const Record& unit : play.player()["PlayerArmyUnit"])
        sum += numberIn(unit, "army_id") == 501 ? numberIn(unit, "soldier_num") : 0;
    return sum;
}

TEST(MailReports, TellWhatReallyHappened) {
    using Kind = data::m_MapOriginType;
    InCity play(withMails({}));
    const Record hunt = reportOf(play, 201, Kind::monster_small);
    EXPECT_EQ(hunt["type"], MailType::AtkNpcWin);
    // Compared before the next march, while the army still has the strength it had after this
    // fight.
    EXPECT_EQ(hunt["data"]["player1"]["live_num"], soldiersOf(play));
    EXPECT_FALSE(hunt["data"]["item"].empty());
    play.skip(6);
    EXPECT_TRUE(std::ranges::any_of(play.server.takePushes(), [&](const standin::World::Push& push) {
        // The default values let pushes without data or notice pass through as an empty text.
        const std::string notice = push.body.value("data", Record::object()).value("gm_notice", "");
        return notice.ends_with(standin::listed(hunt["data"]["item"]));
    })) << "the spoils are named on the screen";

    // Leaves two soldiers in one unit and none elsewhere, so that the next fights are certain to
    // be lost.
    for (Record& unit : play.player()["PlayerArmyUnit"]) unit["soldier_num"] = unit["id"] == 1 ? 2 : 0;
    EXPECT_EQ(reportOf(play, 201, Kind::monster_boss)["type"], MailType::AtkBossLost);

    // Declarators are initialised in order, so the scouts go before the storm. Both searches start
    // at the same place and meet the same home, which is why the two numbers have to agree.
    const Record seen = reportOf(play, 601, Kind::player_home), storm = reportOf(play, 301, Kind::player_home);
    EXPECT_EQ(storm["type"], MailType::AtkCityLost);
    EXPECT_EQ(seen["data"]["troop"]["total_num"], storm["data"]["player2"]["soldier_num"]);

    // Ends the player's own protection, as otherwise the neighbour couldn't strike back during the
    // ten minutes that follow.
    play.player()["Player"]["avoid_battle_time"] = 0;
    play.skip(610);
    EXPECT_EQ(newest(play)["type"], MailType::DefenceCityLost) << "the neighbour strikes back";
    EXPECT_TRUE(std::ranges::any_of(standin::mailsOf(play.player()), [](const Record& kept) {
        return kept["mail"]["type"] == MailType::Detected;
    })) << "the neighbour's scouts came first";
}

TEST(MailReports, AnArmyBringsHomeWhatItsReportSays) {
    InCity play(withMails({}));
    // The food is read before the army turns back, as it rises on arrival.
    const long long food = numberIn(play.player()["Player"], "food"), now = g_clock->getCurServerTime();
    standin::turnBack(play.player(), standin::marchesOf(play.player())[0], now);
    // The march is looked up again after turnBack, and its arrival is moved to two seconds from
    // now.
    standin::marchesOf(play.player())[0]["end_time"] = now + 2;
    play.skip(4);
    const long long gathered = numberIn(newest(play)["data"]["resource"], "food");
    // Without this check, an army coming home empty would satisfy the sum below.
    EXPECT_GT(gathered, 0);
    EXPECT_EQ(numberIn(play.player()["Player"], "food"), food + gathered);
}

}  // namespace mail_window_test
