/*
 * Opens the boards of ranks, taps their tabs and checks what is asked of the server and which rows
 * are listed. A tap on a tab sends a request, and its answer fills ListView_1. A refusal leaves
 * the old rows, which must still open the right window, and a lost answer is asked for again.
 */
#include "doors/rankings.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"

namespace rankings_test {

const ListView& listOf(const Play& play) { return dynamic_cast<const ListView&>(*play.find("ListView_1")); }

TEST(Rankings, EveryBoardHasThePlayerOnItAndOpensItsFirst) {
    InCity play;
    RankView::open();
    EXPECT_EQ(play.wait(0.2).server.last("Player/getRank")["type"], 5);
    // Tab 1 comes last, because its board, type 5, is the one shown at the start and a chosen tab
    // can't be tapped.
    for (const auto& [tab, type] : {std::pair{3, 1}, {4, 3}, {5, 4}, {6, 2}, {2, 6}, {1, 5}}) {
        play.tap("Button_h" + std::to_string(tab)).wait(2);
        EXPECT_EQ(play.server.last("Player/getRank")["type"], type);
        EXPECT_EQ(std::ranges::count_if(listOf(play).rows(), [](const auto& row) { return row->get("own").visible(); }),
                  1);
    }
    play.tap("Button_h3").wait(0.3);
    play.refuse("player/getrank");
    play.tap("Button_h1").wait(0.3);
    play.tapAt(play.find("rank_1")->get("Image_2").toWorld({20, 20})).wait(0.3);
    EXPECT_EQ(play.server.count("player/viewTargetPlayerInfo"), 1) << "the rows that stayed are still lords";
}

TEST(Rankings, WhatDidntComeIsAskedForAgain) {
    constexpr auto cut = standin::World::Mischief::cut;
    InCity play;
    RankView::open();
    play.wait(0.3);
    play.server.misbehave({.path = "getRank", .kind = cut});
    play.tap("Button_h3").wait(3);
    // One at the opening, one for the tap whose answer is cut off, and one repeat.
    EXPECT_EQ(play.server.count("Player/getRank"), 3) << "the chosen tab can't be tapped";
    g_requestManager->caughtUp();
    EXPECT_EQ(play.server.count("Player/getRank"), 3) << "the list may have been scrolled far down";
    play.tap("btn_ok").wait(0.3).tap("Button_x").wait(0.3);

    RankCrossView::open();
    play.wait(2);
    play.server.misbehave({.path = "resultList", .kind = cut});
    play.tap("Button_2").wait(3);
    EXPECT_EQ(play.server.count("cross/resultList"), 2);
}

TEST(Rankings, PairingsWaitForTheKillsToBeListed) {
    InCity play;
    play.server.answers["cross/resultlist"] = [](standin::Call& call) {
        call.data["result_list"] = std::vector<standin::Json>(5, {{"guild_1_icon_id", 1001}, {"win", 0}});
    };
    RankCrossView::open();
    play.wait(0.3).tap("Button_2").wait(1);
    EXPECT_EQ(listOf(play).count(), 50);
    // The first tap on this button came early and left the 50 rows of the other list; now the five
    // results fill three.
    play.tap("Button_2").wait(0.3);
    EXPECT_EQ(listOf(play).count(), 3);
    EXPECT_TRUE(play.shows("Image_s3"));
    EXPECT_FALSE(play.shows("Image_s1") || play.shows("side_2"));
}

}  // namespace rankings_test
