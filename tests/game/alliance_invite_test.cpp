/*
 * Tests the invitations to alliances that appear on the main surface, first as a short notice and
 * after a tap on Button_1 as a list. The fixture puts the view into the scene and raises
 * invitations as events, while the last test lets the server send them. Rows leave the list when
 * they are answered; the tests also check what stays after a lost answer, the back key or a change
 * of player.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "game/frame/overlay.h"
#include "kit/ui.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/state/state.h"

namespace alliance_invite_test {

struct AllianceInvites : testing::Test {
    AllianceInvites() {
        // Members are built before this body runs, so the game that play sets up is already there
        // for the globals used here.
        g_PlayerMode->GetData();
        const NodePtr part = mainSurfaceAllianceInvite::create();
        g_sceneManager->addNodeForSurface(part);
        rows_ = &part->get<ListView>("ListView_1");
    }
    // Raises the event on the client only. The server knows nothing of such an invitation, so
    // accepting one can't bring the player into an alliance.
    void invite(int guild, int camp = 0) {
        const Json push = {
            {"guild", {{"id", guild}, {"name", "盟" + std::to_string(guild)}, {"num", 3}, {"max_num", 30}}},
            {"camp_id", camp}};
        g_gameCommon->dispatchEvent(Consts::CustomEvent::GuildInvite, toValue(push));
    }
    Play play;
    // Points into the view and doesn't own it. The tests that change the scene therefore look at
    // the screen through play instead.
    ListView* rows_;
};

TEST_F(AllianceInvites, OpenFromAShortNotice) {
    invite(201, 2);
    invite(202);
    EXPECT_TRUE(mainSurfaceAllianceInvite::isViewShowing());
    // No rows are built while only the notice is up.
    EXPECT_EQ(rows_->count(), 0);
    play.tap("Button_1");
    EXPECT_EQ(rows_->count(), 2);
    EXPECT_TRUE(play.sees("盟201" + g_tr("city_battle_short_camp2")));
    for (const int guild : {203, 204}) invite(guild);
    EXPECT_EQ(rows_->count(), 4);
    // Four rows in the height of three: the list stops growing there.
    EXPECT_EQ(rows_->height(), 3 * rows_->row(0)->height());

    play.wait(0.4);
    // Each refusal takes away one row, so four invitations leave 3, 2, 1 and 0; the empty list
    // then closes the view.
    for (int left = 3; left >= 0; --left) {
        play.tap("Button_2").wait(0.4);
        EXPECT_EQ(rows_->count(), left);
    }
    EXPECT_FALSE(mainSurfaceAllianceInvite::isViewShowing());
    invite(205);
    play.tap("Button_1");
    EXPECT_EQ(rows_->count(), 1) << "refused invitations don't come back";
    play.wait(0.4).tap("Button_1").wait(0.5);
    EXPECT_EQ(rows_->count(), 0) << "the server doesn't know this invitation";
    EXPECT_FALSE(g_AllianceMode->getSelfHaveAlliance());
}

TEST_F(AllianceInvites, DontPileUpWithoutEnd) {
    for (int guild = 1; guild <= 1000; ++guild) invite(guild);
    play.tap("Button_1");
    EXPECT_EQ(rows_->count(), 50);
}

TEST_F(AllianceInvites, StayWhenTheAnswerIsLost) {
    invite(201);
    play.tap("Button_1");
    // The answer is cut off, so the client can't tell whether it has joined, and the row must stay
    // for another try.
    play.server.misbehave({.path = "agreeRandInvite", .kind = standin::World::Mischief::cut});
    play.tap("Button_1").wait(2);
    EXPECT_EQ(rows_->count(), 1);
}

TEST_F(AllianceInvites, AreForgottenWhenAnotherPlayerComes) {
    g_sceneManager->setScene(sceneMode::game);
    invite(201);
    g_sceneManager->setScene(sceneMode::login);
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    invite(202);
    play.tap("Button_1");
    EXPECT_TRUE(play.sees("盟202"));
    EXPECT_FALSE(play.sees("盟201"));
}

TEST_F(AllianceInvites, StayWhenTheBackKeyClosesTheirList) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    for (const int guild : {201, 202}) invite(guild);
    play.tap("Button_1").wait(0.4).tap("__tipsNodeName__").wait(0.1);
    const auto back = [this] {
        stage::director().backKey();
        play.wait(0.1);
    };
    EXPECT_TRUE(play.shows("ItemName_01"));
    // The back key closes one layer at a time: first the item's tips, then the list, which shrinks
    // to the notice again. It must not get as far as the question about leaving the game.
    back();
    EXPECT_FALSE(play.shows("ItemName_01"));
    EXPECT_TRUE(play.sees("盟201"));
    back();
    EXPECT_FALSE(play.sees("盟201"));
    EXPECT_TRUE(play.sees(g_tr("allianceInviteTips")));
    EXPECT_FALSE(play.sees(g_tr("exitGameAgain")));
    play.tap("Button_1");
    for (const char* guild : {"盟201", "盟202"}) EXPECT_TRUE(play.sees(guild)) << guild;
}

TEST_F(AllianceInvites, LeadIntoTheAlliance) {
    // The level is set on the server before the connection starts. These two invitations come from
    // the server itself, which is why accepting one works here.
    play.server.findPlayer(g_PlayerMode->held()->id)->blocks["Player"]["level"] = 5;
    g_gameCommon->vhNetInit();
    play.wait(60);
    ASSERT_TRUE(mainSurfaceAllianceInvite::isViewShowing());
    play.tap("Button_1");
    EXPECT_EQ(rows_->count(), 2);
    play.tap("Button_1").wait(0.5);
    EXPECT_TRUE(g_AllianceMode->getSelfHaveAlliance());
    EXPECT_FALSE(mainSurfaceAllianceInvite::isViewShowing());
}

}  // namespace alliance_invite_test
