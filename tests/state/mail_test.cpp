/*
 * Checks how mails are kept, counted and fetched. Lists go in through SetData or through scripted
 * server answers, and the tests read back conversations, unread counts and the ids that were asked
 * for. Fetching depends on whether a mail window is set, on the newest mail held and on requests
 * still under way. Answers arrive later, so the tests let time pass before they look at them.
 */
#include "state/MailMode.h"

#include "core/Consts.h"
#include "core/gameCommon.h"
#include "tests/state/state.h"

namespace mail_test {

// Ids are sent as text here, so reading them as numbers is tested along the way.
Json mail(long long id, int type = 20, long long connect = 0, int read = 0) {
    return {{"id", std::to_string(id)}, {"type", type}, {"connect_id", connect}, {"read_flag", read}};
}

int keep(int kind, const Json& mails) { return g_MailMode->SetData(toValue({{"mail", mails}}), kind); }

TEST(Mail, KeepsTheNewestInFrontWhenThePlayerReadsBack) {
    Play play;
    // Three mails make two conversations: 120 and 80 belong to talk 7, and 90 to talk 8. Mail 80
    // lies behind 120, which is why the smallest id below is 90.
    EXPECT_EQ(keep(viewType::ChatInfo, {mail(120, 2, 7), mail(80, 2, 7), mail(90, 2, 8)}), 3);
    const auto talk = g_MailMode->getMailData(viewType::ChatInfo, 0, MailType::ChatSingle, 7);
    ASSERT_TRUE(talk);
    EXPECT_EQ(talk->mail.id, 120);
    EXPECT_EQ(g_MailMode->getDataMaxMinId(viewType::ChatInfo).min, 90) << "paging goes on from the mails in front";

    keep(viewType::ChatInfo, list({mail(120, 2, 7, 1)}));
    // The pointer was fetched before the second SetData, so the held mail must be changed in place
    // and not replaced by a new object.
    EXPECT_EQ(talk->mail.read_flag, ReadFlag::read) << "the same mail, changed";
    const auto log = g_MailMode->getChatLogData(7);
    // Still two mails, because the one with the known id was updated and not added again.
    ASSERT_EQ(log.size(), 2u);
    EXPECT_EQ(log.front().id, 120);
}

TEST(Mail, AnswersForKindsWithoutMail) {
    Play play;
    EXPECT_EQ(g_MailMode->SetData(toValue(Json::object()), viewType::System), 0);
    EXPECT_EQ(g_MailMode->getDataMaxMinId(viewType::System).max, 0);
    // Without mails the smallest id is the largest 32-bit number, so an id below that would
    // replace it in a search for the minimum.
    EXPECT_EQ(g_MailMode->getDataMaxMinId(viewType::System).min, 0xffffffff);
    EXPECT_TRUE(g_MailMode->getListData(viewType::System).empty());
    EXPECT_FALSE(g_MailMode->getMailData(viewType::System, 5, MailType::System, 0));
}

TEST(Mail, AsksOnceForTheMembersOfAGroup) {
    Play play;
    play.server.answers["mail/getgroupmember"] = [](auto& call) {
        call.data = {{"groupId", 5}, {"groupMember", {{{"player_id", 7}, {"nick", "青梅"}}}}};
    };
    // Three mails of group 5 each lack the members' names, but one request has to serve them all.
    keep(viewType::ChatInfo, {mail(1, 3, 5), mail(2, 3, 5), mail(3, 3, 5)});
    play.wait(0.1);
    EXPECT_EQ(play.server.count("mail/getgroupmember"), 1);
    const auto group = g_MailMode->getMailData(viewType::ChatInfo, 0, MailType::ChatGroup, 5);
    ASSERT_EQ(group->groupMembers.size(), 1u);
    EXPECT_EQ(group->groupMembers[0].nick, "青梅");
}

TEST(Mail, FetchesWhatAnOpenWindowLacks) {
    Play play;
    play.server.answers["mail/getlist"] = [](auto& call) { call.data = fromServer({{"mail", list({mail(130)})}}); };
    keep(viewType::BattleReport, list({mail(119)}));
    // Only kind 4 has unread mails, so kind 5 adds nothing to the total and no list is fetched for
    // it.
    g_MailMode->setUnreadInfo(toValue({{"4", {{"count", "3"}}}, {"5", {{"count", 0}}}}));
    int total = 0;
    g_MailMode->unreadTotal.on([&](int count) { total = count; });
    std::vector<int> reloaded;
    g_MailMode->listChanged.on([&](int kind) { reloaded.push_back(kind); });

    g_MailMode->updateUnreadUITips();
    play.wait(0.1);
    EXPECT_EQ(total, 3);
    EXPECT_EQ(play.server.count("mail/getlist"), 0) << "no window";

    // An int serves as the window, and this variable keeps it alive until the end of the test.
    const auto window = std::make_shared<int>();
    g_MailMode->setMailView(window);
    g_MailMode->updateUnreadUITips();
    play.wait(0.1);
    ASSERT_EQ(play.server.count("mail/getlist"), 1);
    EXPECT_EQ(play.server.last("mail/getlist")["type"], 4);
    // The newest battle report held is 119, and direction 1 with that id asks for what came after
    // it.
    EXPECT_EQ(play.server.last("mail/getlist")["direction"], 1);
    EXPECT_EQ(play.server.last("mail/getlist")["id"], 119);
    EXPECT_EQ(reloaded, std::vector<int>{4});

    // Taking 5 from a smaller count stops at 0, and kind 9, which has no count, isn't added by
    // raising it.
    g_MailMode->reduceUnreadCount(4, 5);
    g_MailMode->incressUnreadCount(9, 5);
    EXPECT_EQ(g_MailMode->getUnreadInfo(), (MailMode::UnreadCounts{{4, 0}, {5, 0}}));
}

TEST(Mail, ANewOneIsFetchedWhetherOrNotTheWindowIsOpen) {
    Play play;
    play.server.answers["mail/getlist"] = [](auto& call) { call.data = fromServer({{"mail", list({mail(120)})}}); };
    play.server.answers["mail/getunread"] = [](auto& call) { call.data = {{"mailCount", {{"2", {{"count", 1}}}}}}; };
    // Announces mail 120 and returns the id that the resulting list request started from.
    const auto arrives = [&] {
        g_gameCommon->dispatchEvent(Consts::CustomEvent::NewMail, toValue({{"cata_type", "2"}, {"mail_id", 120}}));
        play.wait(0.1);
        return play.server.last("mail/getlist")["id"];
    };
    // With no window open the list is asked for from id 0, and the unread counts are fetched as
    // well.
    EXPECT_EQ(arrives(), 0);
    EXPECT_EQ(play.server.count("mail/getunread"), 1);
    EXPECT_EQ(g_MailMode->getDataCount(2).unread, 1);

    const auto window = std::make_shared<int>();
    g_MailMode->setMailView(window);
    long long inserted = 0;
    g_MailMode->newMail.on([&](int, long long id) { inserted = id; });
    // With a window open the request starts just before the announced mail: 120 - 1 = 119.
    EXPECT_EQ(arrives(), 119);
    EXPECT_EQ(inserted, 120);
}

TEST(Mail, OfTwoInARowNoneIsMissingWhicheverAnswerComesFirst) {
    Play play;
    std::vector<std::pair<long long, long long>> asked;  // kind, and the id after which mails are wanted
    play.server.answers["mail/getlist"] = [&](auto& call) {
        asked.push_back({call.number("type"), call.number("id")});
    };
    const auto window = std::make_shared<int>();
    g_MailMode->setMailView(window);
    const auto arrives = [](int kind, long long id) {
        g_gameCommon->dispatchEvent(Consts::CustomEvent::NewMail, toValue({{"cata_type", kind}, {"mail_id", id}}));
    };
    // Lets the requests go out and be answered, then hands over the list and empties it for the
    // next step. Sorting makes the comparison independent of the order of sending.
    const auto wanted = [&] {
        play.wait(0.5);
        std::ranges::sort(asked);
        return std::exchange(asked, {});
    };
    using Asked = decltype(asked);

    arrives(viewType::ChatInfo, 120);
    arrives(viewType::ChatInfo, 122);
    arrives(viewType::System, 121);
    // Mail 122 is also asked for from 119, because the answer for 120 is still out. Starting from
    // 121 would leave a gap if that answer came first. The other kind has its own start, 121 - 1 =
    // 120.
    EXPECT_EQ(wanted(), (Asked{{1, 119}, {1, 119}, {5, 120}}));
    arrives(viewType::ChatInfo, 130);
    // The earlier requests have been answered by now, so the start is 130 - 1 again and not an
    // older id.
    EXPECT_EQ(wanted(), (Asked{{1, 129}}));

    play.server.misbehave({.path = "Mail/getList", .kind = standin::World::Mischief::cut});
    arrives(viewType::ChatInfo, 140);
    EXPECT_EQ(wanted(), (Asked{{1, 139}}));
    arrives(viewType::ChatInfo, 150);
    EXPECT_EQ(wanted(), (Asked{{1, 149}})) << "the lost answer isn't awaited for ever";
}

}  // namespace mail_test
