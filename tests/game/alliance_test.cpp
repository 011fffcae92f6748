/*
 * Follows alliances from joining and founding through ranks, posts and donations to leaving and
 * dissolving. The tests tap through the windows and then compare up to three things: the screen,
 * the state held by g_AllianceMode and g_PlayerMode, and the requests counted by the test server.
 * A second account acts directly on the server through actAs, and its deeds reach the open windows
 * as pushes, so hearPushes has to run before them. A refusal or a cut answer is set up before the
 * tap it is meant for, and skip moves the time on where a lock or a late answer is awaited.
 */
#include "doors/alliance.h"
#include "game/activity/targetWays.h"
#include "game/alliance/AllianceCommentLayer.h"
#include "game/alliance/AllianceInviteLayer.h"
#include "game/alliance/AllianceManageLayer.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "game/alliance/allianceParts.h"
#include "standin/post.h"
#include "state/PlayerMode.h"
#include "state/mailTypes.h"
#include "tests/game/taps.h"
#include "tests/play/alliance_steps.h"

namespace alliance_test {

using namespace allianceSteps;

// Takes anything that can be called, so a window that needs arguments can be opened through a
// lambda.
template <class Open>
void open(Play& play, Open window) {
    window();
    play.wait(0.5);
}

// The event bar has a button of the same name.
void tapAllianceButton(Play& play) {
    // The button is therefore looked up below its own parent and tapped by position, at a point
    // given in the button's coordinates.
    play.tapAt(play.find("zhuchengjiemian_02")->get("Button_1").toWorld({30, 30})).wait(0.5);
}

void hearPushes(Play& play) {
    g_gameCommon->vhNetInit();
    play.wait(1);
}

TEST(Alliance, ANewPlayerJoinsHelpsAndLeaves) {
    InCity play(aNewPlayer());
    tapAllianceButton(play);
    play.tap("btn_next").wait(0.5).tap("btn_next").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("searchResultMoreEmpty")));
    EXPECT_TRUE(play.shows("alliance_213")) << "the last page stays";
    play.tap("btn_prev").wait(0.5);

    tapIn(play, "alliance_207", "applyJoinAlliance");
    EXPECT_FALSE(g_AllianceMode->getSelfHaveAlliance()) << "its conditions are too high";
    tapIn(play, "alliance_201", "applyJoinAlliance").wait(0.3);
    EXPECT_EQ(play.text("name"), "河东盟");
    EXPECT_FALSE(play.shows("btn_notice") || play.shows("btn_random") || play.shows("btn_daily"));
    EXPECT_TRUE(play.shows("lock_tech") && play.shows("lock_task"));
    EXPECT_EQ(g_PlayerMode->GetData()->camp_id, 1) << "the player takes over the alliance's camp";
    play.tap("btn_help").wait(0.5).tap("btn_help").wait(0.3).tap("btn_close");
    EXPECT_EQ(play.player()["PlayerHelp"].at(1)["help_num"], 3);
    play.tap("btn_tech");
    EXPECT_TRUE(play.sees(g_tr("allianceTechCondition", {{"lv", 6}})));

    play.tap("btn_manage").wait(0.3).tap("entry_2");
    agree(play);
    EXPECT_FALSE(play.shows("entry_1"));
    EXPECT_TRUE(play.shows("applyJoinAlliance"));
    EXPECT_TRUE(play.sees(g_tr("allianceCreate")));
}

TEST(Alliance, AnApplicationIsAnsweredLater) {
    InCity play(aNewPlayer());
    hearPushes(play);
    open(play, AllianceMainLayer::open);
    tapIn(play, "alliance_202", "applyJoinAlliance");
    play.tap("btn_search").wait(0.5);
    // The search builds the list again, and the button must still be disabled there, or the player
    // could apply twice.
    EXPECT_FALSE(play.find("alliance_202")->get<Button>("applyJoinAlliance").enabled());
    // The server answers an application only after a while, so the time is moved on; the
    // alliance's name then shows that the player is in.
    play.skip(11).wait(1);
    EXPECT_EQ(play.text("name"), "大梁旧部");
}

TEST(Alliance, IsFoundedByTheRulesAndGetsApplicants) {
    InCity play(aNewPlayer());
    open(play, AllianceMainLayer::open);
    play.tap("tab_mine");
    // Each row gets one field further: a blank name, a bad name, a good name with a bad short
    // name, and at last only the description missing. In the second row the short name is wrong as
    // well, but the error is expected at the name.
    const struct {
        const char *name, *shortName, *desc, *line, *error;
    } wrong[] = {{"  ", "", "", "error_name", "inputAllianceName"},
                 {" 天下 ", "四个字的", "", "error_name", "allianceNameRule"},
                 {"天下会", "四个字的", "", "error_short_name", "allianceShortNameRule"},
                 {"天下会", "天", "", "error_desc", "inputAllianceDesc"}};
    for (const auto& one : wrong) {
        play.type("edit_name", one.name)
            .type("edit_short_name", one.shortName)
            .type("edit_desc", one.desc)
            .tap("btn_create");
        EXPECT_EQ(play.text(one.line), g_tr(one.error));
    }
    // The window has to stop all four attempts itself, before anything is sent.
    EXPECT_EQ(play.server.count("guild/createGuild"), 0);
    // The name holds characters that mean something in format strings and in rich text, and it
    // must be shown exactly as typed. The short name is still the one from the last row above.
    play.type("edit_name", "%s|<#天下").type("edit_desc", "来").tap("btn_create").wait(0.5);
    EXPECT_EQ(play.text("name"), "%s|<#天下");

    // The second tap comes too early and must send nothing. The one invitation brings one member,
    // who makes two with the founder.
    play.tap("btn_random").wait(0.2).tap("btn_random");
    EXPECT_EQ(play.server.count("guild/inviteRandPlayers"), 1);
    EXPECT_EQ(play.text("members"), "2/30");

    play.skip(10);
    open(play, AlliancePlayerManageLayer::open);
    play.tap("entry_6").wait(0.5).tap("btn_agree");
    // Three applicants have come in the ten seconds, and one of them has just been let in.
    EXPECT_EQ(g_AllianceMode->getRequestNum(), 2);
    // Set only after the first applicant is in, so that it hits the second one.
    play.refuse("guild/agree");
    play.wait(0.4).tap("btn_agree");
    EXPECT_EQ(g_AllianceMode->getRequestNum(), 2) << "a refused applicant keeps the row";
    tapTwice(play, "btn_refuse");
    EXPECT_EQ(g_AllianceMode->getRequestNum(), 1) << "a double tap answers nobody else";
    play.wait(0.4).tap("btn_refuse").tap("btn_close").wait(0.3);
    EXPECT_FALSE(play.shows("applicants"));
    // The founder, the invited player and the one applicant who was let in; those turned down
    // don't count.
    EXPECT_EQ(play.text("members"), "3/30");
}

TEST(Alliance, AFounderChoosesACampAndIsOfIt) {
    InCity play(aNewPlayer());
    tapAllianceButton(play);
    play.tap("tab_mine").type("edit_name", "天下会").type("edit_short_name", "天").type("edit_desc", "来");
    play.tap("btn_create").wait(0.5).tap("btn_manage").wait(0.3).tap("entry_5").tap("Button_d2");
    // The tap on a camp only brings up a question, so the camp stays 0 until the player agrees.
    EXPECT_EQ(g_PlayerMode->GetData()->camp_id, 0);
    agree(play);
    EXPECT_EQ(g_PlayerMode->GetData()->camp_id, 2);
}

TEST(Alliance, AWindowOutlivesNewsThatComesRightAfterJoining) {
    InCity play(aNewPlayer());
    // Joins by a bare request instead of a tap in the window for joining. The update is then
    // announced while the board is already open, and the board must still be there afterwards.
    ASSERT_TRUE(g_vhHttp->ask("guild/applyForGuild", {{"guild_id", 201}}));
    open(play, AllianceCommentLayer::open);
    g_AllianceMode->notifyUpdateView();
    EXPECT_TRUE(play.shows("slot_1"));
}

TEST(Alliance, RanksDecideWhatMayBeDoneToAMember) {
    // Holds the player's own rank, the page on which the member is listed, the member, and the
    // digits of the buttons that must be visible. So "239" for rank 1 means btn_2, btn_3 and
    // btn_9, and none of the other six.
    const struct {
        int own, page;
        const char *member, *buttons;
    } cases[] = {{1, 5, "member_1002110", "239"},  {3, 5, "member_1002110", "2359"},
                 {3, 4, "member_1002107", "2369"}, {4, 4, "member_1002107", "234569"},
                 {4, 2, "member_1000001", "8"},    {5, 2, "member_1002102", "234679"},
                 {5, 1, "member_1000001", ""}};
    InCity play;
    for (const auto& one : cases) {
        giveRank(play.player(), one.own);
        // The rank was changed on the server's side only, so the client has to fetch it, and
        // windows built for the old rank have to go first.
        g_AllianceMode->reqAllAllianceData();
        g_sceneManager->clearAllNodeForUI();
        AlliancePlayerManageLayer::open();
        play.tap("entry_" + std::to_string(one.page)).wait(0.2).tap(one.member);
        std::string shown;
        // Collects the digits in rising order, so the strings in the table must be sorted too.
        for (char slot = '1'; slot <= '9'; ++slot)
            if (play.shows(std::string("btn_") + slot)) shown += slot;
        EXPECT_EQ(shown, one.buttons) << one.own << " on " << one.member;
    }
    // Relies on the last case, which leaves the player with rank 5. btn_5 moves the member from
    // page 5 to page 4, and btn_7 there hands over the lead: the player drops to officer and the
    // leader's name changes.
    play.tap("entry_5").wait(0.2).tap("member_1002110").tap("btn_5");
    agree(play);
    EXPECT_FALSE(play.shows("member_1002110"));
    play.tap("entry_4").wait(0.2).tap("member_1002110").wait(0.4).tap("btn_7");
    agree(play);
    EXPECT_EQ(alliance::ownRank(), alliance::officer);
    EXPECT_EQ(g_AllianceMode->held()->leader_player_nick, "小满");
}

TEST(Alliance, TellsHowLongAMemberWasAway) {
    Play play;
    const std::int64_t now = g_clock->getCurServerTime();
    // Times are rounded to the nearest unit, not cut: 3570 seconds are 59.5 minutes and read as an
    // hour, and 86370 are half a minute short of a day and read as one. Days stop at 7, so ten
    // days (864000 seconds) and a last time of 0 give the same text.
    const struct {
        std::int64_t last;
        const char* key;
        int value;
    } cases[] = {{now - 60, "miniuteago", 1},
                 {now - 3570, "hourago", 1},
                 {now - 86370, "dayago", 1},
                 {now - 864000, "dayago", 7},
                 {0, "dayago", 7}};
    for (const auto& one : cases)
        EXPECT_EQ(alliance::lastOnlineText(one.last), g_tr("lastOnlineTime") + g_tr(one.key, {{"value", one.value}}));
}

TEST(Alliance, AnOfficerTakesAnIdleLeadersSeatThenCleansUpAndHandsOutGifts) {
    InCity play;
    open(play, AllianceMainLayer::open);
    // The question comes up by itself with the main window. Agreeing makes the player the leader,
    // and everything below needs that rank.
    agree(play);
    ASSERT_TRUE(g_AllianceMode->isAllianceLeader());

    play.tap("btn_daily").wait(0.3).tap("check");
    EXPECT_EQ(play.text("count"), g_tr("guildMemberCleanCntTip", {{"cnt", 2}, {"max_cnt", 3}}));
    play.tap("btn_expel");
    agree(play);
    // Two of the three have been expelled, so none is chosen now and one is left.
    EXPECT_EQ(play.text("count"), g_tr("guildMemberCleanCntTip", {{"cnt", 0}, {"max_cnt", 1}}));

    g_sceneManager->clearAllNodeForUI();
    // Puts a single gift with this id into the server's data, for the reopened window to offer.
    play.player().hidden["gifts"] = {{"52106", 1}};
    open(play, AllianceMainLayer::open);
    EXPECT_FALSE(play.shows("btn_expel")) << "offered once only";
    // Replaces the server's answer with an empty list of gifts. The key is in lower case, while
    // the request is looked up below with its capital letter.
    play.server.answers["guild/distributegift"] = [](auto& call) {
        call.data = {{"giftList", standin::Json::array()}};
    };
    play.tap("btn_give").wait(0.2).tap("btn_refuse");
    agree(play);
    EXPECT_EQ(play.server.last("guild/distributeGift")["giftId"], 52106);
    EXPECT_FALSE(dynamic_cast<Button&>(*play.find("btn_give")).enabled()) << "an empty list means none left";
}

TEST(Alliance, ItsLeadersWindowsOpenOneAfterTheOther) {
    InCity play;
    giveRank(play.player(), standin::leader);
    // With a gift to hand out as well, the leader has two windows due. The one for expelling comes
    // first, and the other must wait until it is closed.
    play.player().hidden["gifts"] = {{"52106", 1}};
    open(play, AllianceMainLayer::open);
    EXPECT_TRUE(play.shows("btn_expel") && !play.shows("btn_give"));
    play.tap("btn_close").wait(0.5);
    EXPECT_TRUE(play.shows("btn_give"));
}

TEST(Alliance, WhatAnotherAccountDoesReachesTheOpenWindows) {
    InCity play(aNewPlayer());
    hearPushes(play);
    standin::Player& other = play.server.playerOf("other", g_clock->getCurServerTime());
    // With need_check set, an application waits until somebody agrees to it, which the other
    // account does further down.
    actAs(play, other, "guild/createGuild",
          {{"create_guild_data", {{"name", "邻家盟"}, {"short_name", "邻"}, {"need_check", 1}}}});
    open(play, AllianceMainLayer::open);
    play.type("edit_search", "邻家").tap("btn_search").wait(0.3).tap("applyJoinAlliance");
    const long long self = play.player().id;
    actAs(play, other, "guild/agree", {{"apply_player_id", self}});
    // Sent right after the agreement and before the client gets any time, so joining and the new
    // rank must both have arrived after one wait.
    actAs(play, other, "guild/changePlayerRank", {{"targetPlayerId", self}, {"targetRank", 4}});
    play.wait(1.5);
    EXPECT_TRUE(play.sees(g_tr(
        "guildAcceptTip", {{"player_name", other["Player"]["nick"].get<std::string>()}, {"guild_name", "邻家盟"}})));
    play.tap("btn_ok").wait(0.2).tap("btn_notice").wait(0.2);
    ASSERT_TRUE(play.shows("btn_save"));

    // Rank 3 may not write the notice, so the open editor and the button that leads to it must
    // both go.
    actAs(play, other, "guild/changePlayerRank", {{"targetPlayerId", self}, {"targetRank", 3}});
    play.wait(1.5);
    EXPECT_FALSE(play.shows("btn_save") || play.shows("btn_notice"));
    play.tap("btn_board");
    // The board is open when the player is expelled; it must close and give way to the search for
    // alliances.
    actAs(play, other, "guild/expelPlayer", {{"targetPlayerId", self}});
    play.wait(1.5);
    EXPECT_FALSE(play.shows("slot_1"));
    EXPECT_TRUE(play.shows("btn_search"));

    actAs(play, other, "guild/inviteGuild", {{"invite_player_id", self}});
    std::vector<MailType> mails;
    for (const standin::Json& entry : standin::mailsOf(play.player()))
        if (entry["kind"] == standin::Box::alliance) mails.push_back(entry["mail"]["type"]);
    using enum MailType;
    // One mail for each of the two changes of rank, then one for the expulsion and one for the
    // invitation, in the order of the deeds. Being let in leaves no mail in this box.
    EXPECT_EQ(mails, (std::vector<MailType>{AllianceRankChange, AllianceRankChange, AllianceQuit, AllianceInvite}));
}

TEST(Alliance, WhomAnotherOfficerHasAnsweredLeavesTheListOfApplicantsAtATap) {
    InCity play(aNewPlayer());
    hearPushes(play);
    standin::Player& other = play.server.playerOf("other", g_clock->getCurServerTime());
    actAs(play, other, "guild/createGuild", {{"create_guild_data", {{"name", "邻家盟"}, {"short_name", "邻"}}}});
    // This alliance was founded without need_check, so the application makes the player a member
    // at once, and the change of rank on the next line can work.
    actAs(play, play.player(), "guild/applyForGuild", {{"guild_id", other["Guild"]["id"]}});
    actAs(play, other, "guild/changePlayerRank", {{"targetPlayerId", play.player().id}, {"targetRank", 4}});
    play.skip(10);
    open(play, AlliancePlayerManageLayer::open);
    play.tap("entry_6").wait(0.5);

    std::vector<std::string> applicants;
    for (const auto& [id, request] : other.hidden["requests"].items()) applicants.push_back(id);
    // The lines below read three entries, so the test has to stop here if there are fewer.
    ASSERT_EQ(applicants.size(), 3);
    const char* answers[] = {"guild/agree", "guild/refuse"};
    for (int i = 0; i < 2; ++i) {
        actAs(play, other, answers[i], {{"apply_player_id", applicants[i]}});
        // The player's answer is the opposite of the one already given: the first applicant was
        // let in and is refused here, the second was refused and is agreed to. Both rows must go,
        // and the third applicant's must stay.
        tapIn(play, "member_" + applicants[i], i == 0 ? "btn_refuse" : "btn_agree").wait(0.5);
        EXPECT_FALSE(play.shows("member_" + applicants[i]));
        EXPECT_TRUE(play.shows("member_" + applicants[2]));
    }
    play.tap("btn_refuse").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("allianceNobody")));
}

TEST(Alliance, InvitesWhomTheSearchFound) {
    InCity play;
    open(play, AllianceInviteLayer::open);
    play.type("edit_search", " ").tap("btn_search");
    // A search for nothing but blanks isn't sent.
    EXPECT_EQ(play.server.count("player/searchPlayer"), 0);
    // The second word is typed but not searched for, so btn_next must still turn the pages of the
    // first search.
    play.type("edit_search", "赵").tap("btn_search").wait(0.3).type("edit_search", "韩").tap("btn_next").wait(0.3);
    EXPECT_EQ(play.server.last("player/searchPlayer")["nick"], "赵");
    play.tap("player");
    agree(play);
    EXPECT_EQ(g_AllianceMode->held()->num, 14);
}

TEST(Alliance, TheLeaderWritesMovesAndDeletesPosts) {
    InCity play(ofRank(5));
    open(play, AllianceCommentLayer::open);
    // The title of 16 characters is refused, and the texts stay in their fields, so only the title
    // is typed again. The content of 45 characters is then shown in full with dots after it.
    play.tap("slot_3")
        .type("edit_title", std::string(16, 'a'))
        .type("edit_content", std::string(45, 'b'))
        .tap("btn_send");
    EXPECT_TRUE(play.sees(g_tr("allianceCommentTitleStrTooLong")));
    play.type("edit_title", "军令").tap("btn_send");
    EXPECT_TRUE(play.sees(std::string(45, 'b') + "..."));

    const auto middle = [&](const char* slot) { return play.find(slot)->toWorld({100, 100}); };
    // The 0.6 seconds make it a long press, which is what picks a post up; the finger then moves
    // and lets go.
    const auto carry = [&](Vec2 from, Vec2 to) {
        stage::director().touchBegin(0, from);
        play.wait(0.6);
        stage::director().touchMove(0, to);
        stage::director().touchEnd(0, to);
        play.wait(0.4);
    };
    stage::director().touchBegin(0, middle("slot_3"));
    play.wait(0.6);
    stage::director().touchEnd(0, middle("slot_3"));
    EXPECT_FALSE(play.shows("btn_delete")) << "a long press opens nothing";
    // Dropped outside the slots, the post goes back and nothing is sent.
    carry(middle("slot_3"), {5, 5});
    EXPECT_EQ(play.server.count("guild/swapBoard"), 0);
    carry(middle("slot_3"), middle("slot_6"));
    // orderId1 is the slot the post was dropped on, not slot 3 where it came from.
    EXPECT_EQ(play.server.last("guild/swapBoard")["orderId1"], 6);
    EXPECT_FALSE(play.shows("dragged"));
    play.tap("slot_6");
    EXPECT_EQ(play.text("heading"), "军令");
    play.tap("btn_delete");
    agree(play);
    EXPECT_FALSE(play.sees("军令"));
}

TEST(Alliance, TheLeaderChangesTheProfileAndDissolves) {
    InCity play(ofRank(5));
    open(play, [] { AllianceManageLayer::open(AllianceManageLayer::name); });
    // The present name, one of two characters, one of eight where seven are allowed, and one with
    // two dots in a row. The doubled full-width stops in the name saved below are let through.
    const std::pair<const char*, std::string> wrong[] = {{"函谷关", g_tr("allianceNameSame")},
                                                         {"函谷", g_tr("allianceNameRule")},
                                                         {"一二三四五六七八", g_tr("inputTooLongTip", {{"length", 7}})},
                                                         {"a..b", g_tr("inputRulePunctuation")}};
    for (const auto& [name, fault] : wrong) {
        play.type("edit", name).tap("btn_save");
        EXPECT_EQ(play.text("tips"), fault);
    }
    play.type("edit", "关。。外").tap("btn_save");
    // The blanks around the notice are cut before it is saved, as the comparison with the held
    // guild shows.
    play.tap("entry_3").type("edit", " 明日休整 ").tap("btn_save");
    play.tap("entry_4");
    tapIn(play, "row_level", "btn_less");
    tapIn(play, "row_level", "btn_less").tap("Panel_16").tap("btn_save");
    play.tap("entry_8").tap("flag_1005").tap("btn_save");
    // Two ranks may not share a name, and a blank at the end doesn't make a difference, so nothing
    // is sent.
    play.tap("entry_9").type("TextField_1", "兵").type("TextField_2", "兵 ").tap("btn_save");
    EXPECT_EQ(play.server.count("guild/changeRankName"), 0);
    play.type("TextField_2", "").tap("btn_save");
    EXPECT_EQ(play.text("text_level_1"), "兵");
    const Guild guild = *g_AllianceMode->held();
    EXPECT_EQ(std::tie(guild.name, guild.notice), std::tuple("关。。外", "明日休整"));
    EXPECT_EQ(std::tie(guild.condition_fuya_level, guild.need_check, guild.icon_id), std::tuple(50, 0, 1005));

    play.tap("entry_5");
    EXPECT_FALSE(play.shows("prices"));
    play.tap("Button_d3");
    agree(play);
    EXPECT_EQ(g_PlayerMode->GetData()->camp_id, 3);
    EXPECT_TRUE(play.shows("prices")) << "only the season's first change is free";

    play.tap("btn_close").tap("entry_10").tap("btn_dissolve");
    agree(play);
    EXPECT_FALSE(g_AllianceMode->getSelfHaveAlliance() || play.shows("entry_1"));
}

TEST(Alliance, PaysOnceForANameWhoseAnswerWasLost) {
    InCity play(ofRank(5));
    open(play, [] { AllianceManageLayer::open(AllianceManageLayer::name); });
    play.server.misbehave({.path = "alterGuild", .kind = standin::World::Mischief::cut});
    // The server has made the change although its answer was cut. The client must learn the new
    // name before the second tap on btn_save, so that this tap is stopped as a change to the same
    // name; otherwise a second request would go out and be paid for.
    play.type("edit", "关。。外").tap("btn_save").wait(1).tap("btn_ok").wait(2).tap("btn_save").wait(0.1);
    EXPECT_EQ(play.server.count("guild/alterGuild"), 1);
    EXPECT_EQ(play.text("tips"), g_tr("allianceNameSame"));
}

TEST(AllianceTechnology, DonationsFillChestsAndCoolDown) {
    InCity play;
    constexpr int donate = 12;
    open(play, [] { targetWays::go(donate); });
    const long long honour = g_PlayerMode->GetData()->guild_coin;
    play.tap("btn_donate_1");
    EXPECT_EQ(g_PlayerMode->GetData()->guild_coin, honour + 300);
    play.tap("btn_donate_1").tap("btn_donate_1");
    EXPECT_EQ(play.text("donations"), "9");
    play.wait(45);
    EXPECT_EQ(play.text("donations"), "18") << "allies have followed";
    play.tap("chest_1").wait(0.3).tap("btn_off").wait(0.3);
    EXPECT_EQ(play.server.last("Guild/donateReward")["id"], 1);
    EXPECT_EQ(play.find("chest_1")->get<Image>("picture").path(), "alliance/chest_open.png");

    // Writes the lock straight into the server's data: status 1 with an end that lies 600 seconds
    // ahead.
    play.player().hidden["donor"].update({{"status", 1}, {"finish_time", g_clock->getCurServerTime() + 600}});
    play.wait(3).tap("tech_14").wait(0.3).tap("btn_donate_2").wait(0.4).tap("btn_ok").wait(0.4);
    // The tap during the lock gives nothing, so the count stays at the three donations from
    // before. It leads to a question instead, and btn_ok there ends the lock with one request.
    EXPECT_EQ(play.server.count("Guild/scienceDonate"), 3);
    EXPECT_EQ(play.server.count("Guild/scienceClearTime"), 1);
    EXPECT_FALSE(play.shows("clock"));
}

TEST(AllianceTechnology, TakesDonationsAgainOnceTheCoolDownHasRunOut) {
    InCity play;
    open(play, [] { AllianceTechMainLayer::open(); });
    play.player().hidden["donor"].update({{"status", 1}, {"finish_time", g_clock->getCurServerTime() + 20}});
    play.tap("tech_14").wait(0.3);
    ASSERT_TRUE(play.shows("clock"));
    // Opening the windows may fetch this state too, so the test counts from here and expects
    // exactly one more request when the lock runs out.
    const int asked = play.server.count("Guild/getDonate");
    play.skip(20).wait(2);
    EXPECT_EQ(play.server.count("Guild/getDonate"), asked + 1) << "only the server ends the lock";
    play.tap("btn_donate_2").wait(0.4);
    EXPECT_EQ(play.server.count("Guild/scienceDonate"), 1);
}

TEST(AllianceTechnology, StaysOpenWhenTheAnswerAtTheEndOfTheCoolDownIsLost) {
    InCity play;
    open(play, [] { AllianceTechMainLayer::open(); });
    play.player().hidden["donor"].update({{"status", 1}, {"finish_time", g_clock->getCurServerTime() + 20}});
    play.tap("tech_14").wait(0.3);
    // Set only once the window is open, so it hits the request that is made when the lock ends.
    // After btn_ok the state has to be fetched anew, or the donation below would stay locked.
    play.server.misbehave({.path = "getDonate", .kind = standin::World::Mischief::cut});
    play.skip(20).wait(2).tap("btn_ok").wait(2);
    EXPECT_TRUE(play.shows("btn_donate_2"));
    play.tap("btn_donate_2").wait(0.4);
    EXPECT_EQ(play.server.count("Guild/scienceDonate"), 1) << "the state was fetched again";
}

TEST(AllianceTechnology, TellsOfANewStarAndCountsTheRestForTheNext) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        // Ten short of the next star. One donation leaves 50 for the star after it, so it was
        // worth 60: ten fill the first star and the rest isn't lost.
        const int needed = data::allianceScience(1, 11, 1)->levelup_exp;
        player["GuildScience"][0].update({{"science_level", 1}, {"science_exp", needed - 10}});
    }));
    open(play, [] { AllianceTechMainLayer::open(); });
    play.tap("tech_11").wait(0.3).tap("btn_donate_1").wait(0.3);
    EXPECT_TRUE(play.sees("又添一星"));
    EXPECT_TRUE(play.text("progress").starts_with("50/"));
}

TEST(AllianceTechnology, IsResearchedAndLockedOnlyForWantOfStars) {
    // With this level tech_12 offers btn_research in place of donations.
    InCity play(aGrownPlayer([](standin::Player& player) { player["GuildScience"][1]["science_level"] = 3; }));
    open(play, [] { AllianceTechMainLayer::open(); });
    play.tap("tech_12").wait(0.3).tap("btn_research");
    EXPECT_TRUE(play.sees(g_tr("upgradeCD")));
    // An hour and ten seconds later the research is over, and donations are taken again.
    play.skip(3610).wait(1.5);
    EXPECT_TRUE(play.shows("btn_donate_1"));

    play.tap("tab_3").wait(0.3);
    EXPECT_TRUE(play.text("lock_count").ends_with("/60"));
    // Without an answer the window can't know the state. It must then show neither the lock nor
    // the donations, since a failed request is no want of stars.
    play.refuse("guild/getdonate");
    play.tap("tab_1").wait(0.3);
    EXPECT_FALSE(play.shows("lock_count") || play.shows("btn_donate_1"));
}

}  // namespace alliance_test
