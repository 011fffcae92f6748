/*
 * Checks how the alliance state turns server records into answers for ranks, technology, shop,
 * help requests, comment board, manor and war hall. A test first creates a Play, then either puts
 * records into the state with give() or join(), or sets what play.server answers, and reads the
 * outcome through the global objects. The records deliberately mix numbers with numbers written as
 * texts, since both have to be understood. Where a request runs in the background, play.wait()
 * must pass before its result can be expected, and play.server.count() tells how often an address
 * was asked.
 */
#include "state/AllianceMode.h"

#include "core/localization.h"
#include "host/clock.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceShop.h"
#include "state/BattleHallData.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "tests/state/state.h"

namespace alliance_test {

// Makes the player a member of an alliance, with this rank.
void join(int rank, const Json& rankNames = {"新兵", "", "", "", "盟主"}) {
    // Needs a living Play. Reading the player may itself cost a data/index request, which tests
    // that count requests have to allow for.
    const long long self = g_PlayerMode->GetData()->id;
    // The player's own record has a numeric id, the other member's is a text, while
    // leader_player_id below is the number 77. Finding the leader therefore depends on both forms
    // being read as the same id.
    const Json members = {{std::to_string(self), {{"player_id", self}, {"rank", rank}}},
                          {"77", {{"player_id", "77"}, {"rank", 5}, {"Player", {{"nick", "渭水老翁"}}}}}};
    // One application, from player 9, is sent whatever the rank, so a count of 0 later comes from
    // the player's rank and not from missing data.
    g_AllianceMode->SetAllAllianceData(toValue({{"Guild",
                                                 {{"id", "88"},
                                                  {"icon_id", 5},
                                                  {"leader_player_id", 77},
                                                  {"current_season_start_date", 1000},
                                                  {"GuildRankName", rankNames}}},
                                                {"PlayerGuild", members},
                                                {"PlayerGuildRequest", {{"9", {{"player_id", 9}}}}}}));
}

TEST(Alliance, KnowsWhoMayDecide) {
    Play play;
    // Rank 4 is enough to manage and to see the one application; leading takes rank 5. Rank 3 sees
    // 0 applications although join() sends one.
    struct {
        int rank, applications;
        bool manager, leader;
    } const cases[] = {{3, 0, false, false}, {4, 1, true, false}, {5, 1, true, true}};
    for (const auto& c : cases) {
        join(c.rank);
        EXPECT_EQ(g_AllianceMode->isAllianceManager(), c.manager);
        EXPECT_EQ(g_AllianceMode->isAllianceLeader(), c.leader);
        EXPECT_EQ(g_AllianceMode->isHaveApplyedMembers(), c.applications);
    }
    // After the last case both the player and member 77 have rank 5, so the rank alone doesn't
    // tell who leads.
    EXPECT_EQ(g_AllianceMode->getLeaderInfo()->Player.nick, "渭水老翁");
    EXPECT_EQ(g_AllianceMode->getRankNameByRank(1), "新兵");
    // The names came as a list, in which rank 1 has index 0. Rank 2 has an empty text there and
    // falls back to the localized name.
    EXPECT_EQ(g_AllianceMode->getRankNameByRank(2), g_tr("allianceRankName2"));
    // Here the names are keyed by the rank itself, so "3" is rank 3 and not the fourth entry. A
    // rank without a key, such as 1, gets the localized name as an empty one does.
    join(5, {{"3", "什长"}, {"5", "宗主"}});  // some servers send only a few names
    EXPECT_EQ(g_AllianceMode->getRankNameByRank(1), g_tr("allianceRankName1"));
    EXPECT_EQ(g_AllianceMode->getRankNameByRank(3), "什长");
    // The record's icon_id of 5 comes out as 1001, whereas 1003 given as an argument comes back
    // unchanged.
    EXPECT_EQ(g_AllianceMode->getAllianceIconId(), 1001);
    EXPECT_EQ(g_AllianceMode->getAllianceIconId(1003), 1003);
}

TEST(Alliance, EndsWithAReplyThatHoldsNone) {
    Play play;
    join(4);
    // The reply succeeds but is an empty list instead of an object with Guild, PlayerGuild and
    // PlayerGuildRequest. The request still returns true, and the alliance, members and
    // applications that join() set must all be gone afterwards.
    play.server.answers["guild/comboguildmemberinfo"] = [](auto& call) { call.data = standin::Json::array(); };
    EXPECT_TRUE(g_AllianceMode->reqAllAllianceData());
    EXPECT_FALSE(g_AllianceMode->getSelfHaveAlliance());
    EXPECT_TRUE(g_AllianceMode->getGuildPlayers()->empty());
    EXPECT_EQ(g_AllianceMode->getRequestNum(), 0);
    EXPECT_EQ(g_AllianceMode->getCampWarCurrentSeasonStatTime(), 1000) << "kept when a record doesn't tell";
}

TEST(Alliance, ADeadServerDelaysTheMembersOnce) {
    Play play;
    // Gives the alliance without its members, so reading them needs a request. Both readings below
    // together may cost one request: a fruitless one must not be repeated by the next getter, or
    // each would make the caller wait again.
    give("Guild", {{"id", 88}});
    EXPECT_TRUE(g_AllianceMode->getGuildPlayers()->empty());
    EXPECT_FALSE(g_AllianceMode->isAllianceManager());
    EXPECT_EQ(play.server.count("guild/viewallmember"), 1);
}

TEST(AllianceTech, ShowsTheLevelAndItsStars) {
    Play play;
    // Three science levels make one shown level and the remainder is its stars: 2 gives level 0
    // with 2 stars, 3 gives level 1 with none. Status 1 at level 2 shows the third star already,
    // and status 2 at level 3 still shows level 0 with 3 stars. Level 12 stays at 3 with 3 stars
    // instead of turning into 4 with none.
    struct {
        int level, status, shown, stars;
    } const cases[] = {{0, 0, 0, 0}, {2, 0, 0, 2}, {3, 0, 1, 0}, {2, 1, 0, 3}, {3, 2, 0, 3}, {12, 0, 3, 3}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.level);
        // The second science has a type for which nothing may be listed; the last expectation of
        // this test looks for it under level type 8.
        give("GuildScience",
             {{{"science_level_type", 1}, {"science_type", "11"}, {"science_level", c.level}, {"status", c.status}},
              {{"science_level_type", 8}, {"science_type", 99}, {"science_level", 1}}});
        const auto techs = g_AllianceMode->techs.getAllianceTechListByScienceType(11);
        ASSERT_EQ(techs.size(), 1u);
        EXPECT_EQ(techs[0]->Level, c.shown);
        EXPECT_EQ(techs[0]->Config.star, c.stars);
        EXPECT_EQ(techs[0]->IsCanLevelUp, c.status == 1);
    }
    // Config.star went from 0 to 3 in the loop. Those stars belong to the listed technology, and
    // writing them into the shared table row would change what other readers of g_data see.
    EXPECT_EQ(g_data->alliance_science.find(11101)->star, 1) << "the table stays as it is";
    EXPECT_TRUE(g_AllianceMode->techs.getTechDataByLevelType(8).empty());
}

TEST(AllianceShop, SellsWhatIsInStock) {
    Play play;
    // Takes whatever row comes first, so the test doesn't depend on a particular good being in the
    // table.
    const data::Alliance_shop& row = *g_data->alliance_shop.begin();
    // In these records item_id is the id of the shop row, while the lookup below takes the row's
    // own item_id. Two of them offer the same good, once with a text id: both stay in the list,
    // and the lookup returns the first, with 4 in stock.
    give("GuildShop", {{{"id", 1}, {"item_id", row.id}, {"num", 4}},
                       {{"id", 2}, {"item_id", std::to_string(row.id)}, {"num", 2}},
                       {{"id", 3}, {"item_id", 999999}, {"num", 1}}});
    EXPECT_EQ(AllianceShop::getShopItemList().size(), 2u) << "an unknown good is left out";
    const auto good = AllianceShop::getShopItemDataByItemId(row.item_id);
    ASSERT_TRUE(good);
    EXPECT_EQ(good->Count, 4);
    EXPECT_EQ(good->getPrice(), data::costRows(row.player_cost).front()->cost_num * data::priceUnit);
}

TEST(AllianceHelp, CountsWhomThePlayerCanHelp) {
    Play play;
    join(1);
    const long long self = g_PlayerMode->GetData()->id;
    const auto request = [](long long guild, long long who, int helped, Json helpers) -> Json {
        return {{"guild_id", guild},
                {"player_id", who},
                {"help_num", helped},
                {"help_num_max", 5},
                {"helper_ids", helpers}};
    };
    // Nothing is known of help requests yet. The answer is then no, and asking must not start a
    // request for them, so the count stays at the one for the player.
    EXPECT_FALSE(g_PlayerHelpMode->canHelp());
    EXPECT_EQ(play.server.count("data/index"), 1) << "only the player was asked for";
    // The first two requests count: both are from alliance 88, by somebody else, below 5 helps and
    // without the player among the helpers. The others fail on one point each: another alliance,
    // the player's own request, 5 of 5 helps reached, and the player already among the helpers,
    // with the id as a text.
    give("PlayerHelp", {request(88, 7, 0, Json::array()), request(88, 7, 2, {6, 8}), request(89, 7, 0, Json::array()),
                        request(88, self, 0, Json::array()), request(88, 7, 5, Json::array()),
                        request(88, 7, 1, {std::to_string(self)})});
    EXPECT_EQ(g_PlayerHelpMode->GetHelpNum(), 2);
    EXPECT_TRUE(g_PlayerHelpMode->canHelp());
}

TEST(AllianceHelp, TheCityAsksEveryTwentySeconds) {
    Play play;
    ASSERT_TRUE(g_PlayerHelpMode->RequestData());
    // Taken after the first request, so that the loop counts just what the city's calls add.
    const int asked = play.server.count("data/index");
    // The waits add up: after 19 seconds a call sends nothing, and one second more completes the
    // 20 and lets it through. The clock is moved before the call, and the short wait after it lets
    // the request go out.
    for (const double wait : {19.0, 1.0}) {
        host::clock::advance(wait);
        g_PlayerHelpMode->RequestSycDataHome();
        play.wait(0.01);
        EXPECT_EQ(play.server.count("data/index") - asked, wait == 19 ? 0 : 1);
    }
}

TEST(AllianceBoard, FindsSlotsAndWhatIsNew) {
    Play play;
    const auto entry = [](Json slot, const char* title, std::int64_t age) -> Json {
        return {
            {"order_id", slot}, {"player_id", 7}, {"title", title}, {"content", title}, {"update_time", now() - age}};
    };
    // Player 0 with an empty title marks the greeting, which gets a default title when read. A
    // second such entry, in slot 4, keeps its empty title.
    Json greeting = entry(1, "", 0), second = entry(4, "", 0);
    greeting["player_id"] = second["player_id"] = 0;
    auto& board = *g_allianceCommentData;
    give("GuildBoard", {greeting, entry("2", "集结", 8640), entry(3, "", 5), second});
    EXPECT_EQ(board.getCommentDataByOrderId(1).title, g_tr("allianceCommentDefaultTitle"));
    EXPECT_EQ(board.getCommentDataByOrderId(2).title, "集结");
    EXPECT_EQ(board.getCommentDataByOrderId(4).title, "") << "only the first is the greeting";
    // A slot without an entry still yields a comment that carries the number asked for.
    EXPECT_EQ(board.getCommentDataByOrderId(8).order_id, 8);
    // Slot 3 has an author but no text and counts as idle. Slot 1 is empty as well, but the
    // greeting occupies it.
    EXPECT_EQ(board.getAnIdleOrderId(), 3);
    // An entry is new while it is younger than 8640 seconds: at exactly 8640 it no longer is, at
    // 8639 below it is.
    EXPECT_FALSE(board.isNew(board.getCommentDataByOrderId(2)));
    give("GuildBoard", list({entry("2", "集结", 8639)}));
    EXPECT_TRUE(board.haveNew());
    EXPECT_FALSE(board.swapComment(2, 2, 0, 0));
}

TEST(AllianceManor, BuildsAMineOfItsResource) {
    Play play;
    play.server.answers["guild/createguildbuild"] = [](auto&) {};
    // Answers the reading of the buildings that follows a successful creation. GuildBuild is a
    // list of lists, here one with a single building and an empty one.
    play.server.answers["guild/comboguildbuild"] = [](auto& call) {
        call.data = {{"GuildBuild", {{{{"map_element_id", 101}, {"x", 5}}}, standin::Json::array()}},
                     {"CanCreate", standin::Json::array()}};
    };
    int redrawn = 0;
    g_AllianceMode->updateWorldMap = [&] { ++redrawn; };
    // With resource 3, building 101 is refused and 501 accepted. The refused call must not redraw
    // the map either, as the single redraw counted below shows.
    EXPECT_FALSE(g_allianceManorData->RequestCreateGuildBuild(3, 4, 101, 3));
    EXPECT_TRUE(g_allianceManorData->RequestCreateGuildBuild(3, 4, 501, 3));
    EXPECT_EQ(play.server.last("guild/createguildbuild")["resource"], 3);
    play.wait(0.1);
    EXPECT_EQ(redrawn, 1);
    ASSERT_TRUE(g_allianceManorData->held());
    // The 5 occurs in the reply but not among the arguments of the request, so it proves that the
    // reply is what is held.
    EXPECT_EQ(g_allianceManorData->held()->GuildBuild[0][0].x, 5);
}

TEST(WarHall, TellsOfWarsAndOfFailures) {
    Play play;
    auto& hall = *g_battleHallData;
    // Without an alliance the callback must not run at all, neither at once nor during the waits
    // further down.
    give("Guild", {{"id", 0}});
    hall.RequestSycData([] { ADD_FAILURE() << "nobody to ask for"; });
    join(1);
    // One address answers in two shapes: a bare number when justCounter is 1, otherwise the lists
    // of armies.
    play.server.answers["army/wararmyinfo"] = [](auto& call) {
        if (call.number("justCounter") == 1)
            call.data = {{"num", "2"}};
        else
            call.data = {
                {"gatherArmy", {{{{"id", 5}, {"target_info", {{"type", "attackBoss"}, {"element_id", "1501"}}}}}}},
                {"attackArmy", standin::Json::array()}};
    };
    EXPECT_FALSE(hall.showTip());
    // Returns before the reply is in, so GetData() has nothing until the wait has passed.
    hall.RequestSycData();
    EXPECT_FALSE(hall.GetData()) << "it comes later";
    play.wait(0.1);
    EXPECT_TRUE(hall.showTip());
    ASSERT_TRUE(hall.held());
    EXPECT_EQ(hall.held()->gatherArmy[0][0].target_info.element_id, 1501);

    int failures = 0, done = 0;
    hall.failed.on([&] { ++failures; });
    // Makes the server answer with an error code. The failure is announced once and the caller's
    // callback runs all the same, so whoever waits for it isn't left waiting.
    play.server.misbehave({.path = "warArmyInfo", .kind = standin::World::Mischief::code, .number = 2});
    hall.RequestData([&] { ++done; });
    play.wait(0.1);
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(done, 1);
}

}  // namespace alliance_test
