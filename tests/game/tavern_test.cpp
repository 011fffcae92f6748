#include <algorithm>

#include "core/localization.h"
#include "data/tables.h"
#include "doors/generals.h"
#include "game/generals/PubCollectionReward.h"
#include "stage/widgets.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"

namespace tavern_test {

// Returns the first general that is open at level 1, has a sell price, needs at least two pieces
// and isn't owned yet. Two pieces matter because one case hands out piece_required - 1, which must
// stay above zero. The search result is dereferenced directly, so the table has to hold such a row
// for this player.
const data::General& strangerTo(standin::Player& player) {
    const auto isOwned = [&player](const data::General& row) {
        // A player's record stores the original id under general_id, so the row's own id would not
        // match here.
        return std::ranges::any_of(player["PlayerGeneral"], [&row](const standin::Json& general) {
            return general["general_id"] == row.general_original_id;
        });
    };
    return *std::ranges::find_if(g_data->general, [&](const data::General& row) {
        return row.avaiable_level == 1 && row.piece_required > 1 && row.sell_price > 0 && !isOwned(row);
    });
}

TEST(TavernWindow, RecruitsAGeneralForTheirPieces) {
    const data::General* wanted = nullptr;
    Play play(aGrownPlayer([&wanted](standin::Player& player) {
        wanted = &strangerTo(player);
        // Two pieces more than the price, so that the bag must hold exactly (n + 2) - n = 2 after
        // the purchase.
        player["PlayerItem"][std::to_string(wanted->piece_item_id)] = {{"item_id", wanted->piece_item_id},
                                                                       {"num", wanted->piece_required + 2}};
    }));
    // The window is opened by the row's id, while the request and the owned generals go by
    // general_original_id.
    PubLayer::openPubAndPositonGeneral(wanted->id);
    play.wait(1).tap("btn_recruit").wait(1);
    EXPECT_EQ(play.server.last("Pub/buyPrisoner")["generalId"], wanted->general_original_id);
    EXPECT_TRUE(g_GeneralMode->getOwnedGeneralByOriginalId(wanted->general_original_id));
    EXPECT_EQ(g_BagMode->findItemNumberById(wanted->piece_item_id), 2);

    play.tap("mask");  // too early to close it
    EXPECT_TRUE(pubGeneralAnimation::isPubAnimOnShow());
    play.wait(2.5).tap("mask");
    EXPECT_FALSE(pubGeneralAnimation::isPubAnimOnShow());
}

TEST(TavernWindow, ShowsARecruitedGeneralThoughTheAnswerWasLost) {
    const data::General* wanted = nullptr;
    InCity play(aGrownPlayer([&wanted](standin::Player& player) {
        wanted = &strangerTo(player);
        player["PlayerItem"][std::to_string(wanted->piece_item_id)] = {{"item_id", wanted->piece_item_id},
                                                                       {"num", wanted->piece_required}};
    }));
    PubLayer::openPubAndPositonGeneral(wanted->id);
    // Set after the window is open and before the tap, so the purchase is the request that gets
    // hit.
    play.server.misbehave({.path = "buyPrisoner", .kind = standin::World::Mischief::cut});
    play.wait(1).tap("btn_recruit").wait(1).tap("btn_ok").wait(1);
    EXPECT_TRUE(g_GeneralMode->getOwnedGeneralByOriginalId(wanted->general_original_id));
    EXPECT_NE(play.text("general_name"), g_tr(wanted->general_name));
}

TEST(TavernWindow, KeepsTheChosenGeneralWhenTheStateIsFetchedAnew) {
    InCity play;
    PubLayer::open();
    play.wait(1);
    const std::string first = play.text("general_name");
    // Rows count from zero, so this is the second one. A find result of another type would throw
    // at the cast.
    const stage::Node& second = *dynamic_cast<stage::ListView&>(*play.find("list")).row(1);
    play.tapAt(second.toWorld({150, 40})).wait(0.1);
    const std::string chosen = play.text("general_name");
    // Had the tap changed nothing, the last comparison would pass without proving anything.
    ASSERT_NE(chosen, first);
    g_requestManager->caughtUp();
    EXPECT_EQ(play.text("general_name"), chosen);
}

TEST(TavernWindow, ScrollsToTheNextStarReward) {
    InCity play;  // this player has taken the first three rewards
    PubCollectionReward::open({});
    play.wait(0.3);
    // The window was opened last, so it is the last child of the UI root.
    const auto& list = g_sceneManager->root(SceneManager::ui)->children().back()->get<ListView>("list");
    // Rows 0 to 2 are already taken. The test doesn't scroll: it works out the button's place anew
    // in each round and relies on the list having brought the next row into view.
    for (int row = 3; row < 10; ++row) {
        const auto& button = list.row(row)->get<Button>("btn_get");
        ASSERT_TRUE(button.enabled());
        play.tapAt(button.toWorld({20, 20})).wait(1);
        EXPECT_FALSE(button.enabled()) << row;
    }
}

TEST(TavernWindow, RecruitsNobodyWhilePiecesAreMissing) {
    const data::General* wanted = nullptr;
    Play play(aGrownPlayer([&wanted](standin::Player& player) {
        wanted = &strangerTo(player);
        player["PlayerItem"].erase(std::to_string(wanted->piece_item_id));
    }));
    PubLayer::openPubAndPositonGeneral(wanted->id);
    play.wait(1);
    EXPECT_FALSE(play.shows("btn_recruit"));
    play.tap("btn_buy_pieces").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("generalDuijiuCondition")));
}

TEST(TavernWindow, SellsTheLastPieceToAVipOnly) {
    // The same purchase on both sides of the limit: VIP level 3 gets the vipBuy text, level 4 can
    // buy the one missing piece.
    for (const int vipLevel : {3, 4}) {
        const data::General* wanted = nullptr;
        Play play(aGrownPlayer([&](standin::Player& player) {
            wanted = &strangerTo(player);
            player["Player"]["vip_level"] = vipLevel;
            player["PlayerItem"][std::to_string(wanted->piece_item_id)] = {{"item_id", wanted->piece_item_id},
                                                                           {"num", wanted->piece_required - 1}};
        }));
        PubLayer::openPubAndPositonGeneral(wanted->id);
        play.wait(0.2).tap("btn_buy_pieces").wait(0.3);
        ASSERT_EQ(play.sees(g_tr("vipBuy")), vipLevel == 3);
        if (vipLevel == 3) continue;
        play.tap("btn_buy").wait(0.5);
        // One piece was missing, so (n - 1) + 1 = n, just enough for the recruit button to appear.
        EXPECT_EQ(g_BagMode->findItemNumberById(wanted->piece_item_id), wanted->piece_required);
        EXPECT_TRUE(play.shows("btn_recruit"));
    }
}

}  // namespace tavern_test
