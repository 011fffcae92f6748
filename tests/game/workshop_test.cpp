#include "doors/workshop.h"
#include "core/localization.h"
#include "game/army/SelectGeneralView.h"
#include "game/study/CollegeView.h"
#include "host/clock.h"
#include "state/BagMode.h"
#include "state/MillData.h"
#include "state/PlayerMode.h"
#include "state/perPlayer.h"
#include "tests/play/in_game.h"
#include "tests/play/on_map.h"

namespace workshop_test {

using standin::Json;

// Buttons of the same name sit in several cells, so the search starts at the cell. The centre is
// computed in the button's own coordinates and then converted, which keeps it right wherever the
// cell lies.
void tapIn(Play& play, std::string_view cell, std::string_view button) {
    const Node& control = play.find(cell)->get(button);
    play.tapAt(control.toWorld({control.width() / 2, control.height() / 2})).wait(0.1);
}

TEST(Workshop, QueuesRemovesAndBuysPositions) {
    InCity play;  // two finished products, one in work, one waiting; five positions
    MillLayer::open();
    play.wait(0.1).tap("product_3");
    // Two finished, one in work and one waiting make four, and the new order is the fifth.
    EXPECT_EQ(play.player()["PlayerMill"]["item_ids"].size(), 5u);
    // The server counts from the front of the whole queue: two finished, one in work, then wait_1
    // and wait_2, which gives 5.
    tapIn(play, "wait_2", "btn_remove");
    EXPECT_EQ(play.server.last("mill/delItem")["num"], 5) << "finished products count, too";

    const long long gems = g_PlayerMode->getDiamonds();
    tapIn(play, "wait_6", "btn_lock");
    EXPECT_EQ(play.text("cost"), "800");
    play.wait(0.4).tap("btn_ok").wait(0.1);
    // One payment of 800 takes the count from five to seven, so it covers two positions.
    EXPECT_EQ(play.player()["PlayerMill"]["num"], 7);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 800);
}

TEST(Workshop, PaysNothingForAProductThatEndsDuringTheQuestion) {
    // The product in work takes 2401 seconds, so the answer comes with about 7 seconds left in the
    // first round and less than one in the second.
    for (const double asked : {2393, 2400}) {  // in the last seconds, the order might reach the server too late
        InCity play;
        MillLayer::open();
        play.wait(0.1).tap("btn_finish").wait(0.5);
        const long long gems = g_PlayerMode->getDiamonds();
        play.skip(asked).tap("btn_ok").wait(0.5);
        EXPECT_EQ(play.server.count("mill/acceItem"), 0);
        EXPECT_EQ(g_PlayerMode->getDiamonds(), gems);
    }
}

TEST(Workshop, SwitchesBetweenUnlockedTiers) {
    InCity play([](standin::World& world) {
        // The usual new player has to be set up first, since the next line changes that player's
        // record.
        aNewPlayer()(world);
        world.players.begin()->second["PlayerMill"]["num"] = 1;
    });
    MillLayer::open();
    play.wait(0.1).tap("btn_switch").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("millSwitchTip", {{"build_level", 18}, {"item_level", 2}})));
    play.tap("product_1").wait(0.1).tap("product_2").wait(0.1);
    // The first tap fills the single position, so the second must lead to the offer to buy and not
    // to another order.
    EXPECT_EQ(play.server.count("mill/addItem"), 1);
    EXPECT_EQ(play.server.last("mill/addItem")["itemId"], 30101);
    EXPECT_TRUE(play.sees(g_tr("millBuy"))) << "the only position is taken";
}

TEST(Workshop, OpensAtTheBestTierOfTheNextPlayer) {
    InCity play;
    // The ordered item's id tells which tier is on show, since product_1 stands for a different
    // item in each.
    const auto ordered = [&play] {
        play.wait(0.1).tap("product_1").wait(0.1);
        return play.server.last("mill/addItem")["itemId"];
    };
    MillLayer::open();
    const standin::Json best = ordered();
    play.tap("btn_switch");
    EXPECT_NE(ordered(), best);
    play.tap("btn_close").wait(0.1);
    // A tier chosen during one visit must not outlast it, or the next player would start with a
    // lower one.
    playerVisit::end();
    MillLayer::open();
    EXPECT_EQ(ordered(), best);
}

TEST(Workshop, CollectsFinishedProductsWithoutFloodingTheServer) {
    InCity play;
    const long long had = g_BagMode->findItemNumberById(30501);
    MillLayer::open();
    play.wait(0.1).skip(2401).wait(1.5);
    EXPECT_EQ(g_BagMode->findItemNumberById(30501), had + 1);

    // This answer reports a change but takes nothing from the queue, so the product still looks
    // finished and tempts the window to ask again at once. The limit of 5 includes the collection
    // above.
    play.server.answers["mill/gain"] = [](standin::Call& call) { call.change("PlayerMill"); };
    play.skip(1801).wait(5);
    EXPECT_LE(play.server.count("mill/gain"), 5);
}

TEST(Workshop, CollectsAProductWhoseEndTheCityHearsOfFirst) {
    InCity play;
    MillLayer::open();
    play.wait(0.1);
    const std::pair<int, double> queue[] = {{30501, 2401}, {30201, 1801}};  // items, and the seconds that they take
    for (int collections = 0; const auto& [item, seconds] : queue) {
        const long long had = g_BagMode->findItemNumberById(item);
        // Moving the clock and asking for data before any waiting lets the new record arrive ahead
        // of the window's own countdown. Each product must still be collected exactly once.
        host::clock::advance(seconds);
        g_millData->RequestData();
        play.wait(1.5);
        EXPECT_EQ(g_BagMode->findItemNumberById(item), had + 1);
        EXPECT_EQ(play.server.count("mill/gain"), ++collections);
    }
}

TEST(Workshop, RemovesNothingWhileACollectionMovesTheQueue) {
    using standin::World;
    for (const auto trouble : {World::Mischief::late, World::Mischief::cut}) {
        InCity play;
        MillLayer::open();
        play.wait(0.1).tap("product_3");  // the second one that waits
        play.server.misbehave({.path = "mill/gain", .kind = trouble, .seconds = 2});
        play.skip(2401).wait(1.2);
        ASSERT_EQ(play.server.count("mill/gain"), 1);
        // The collection is still unanswered here. A number sent now could point at another
        // product once the finished ones are gone.
        tapIn(play, "wait_1", "btn_remove");
        EXPECT_EQ(play.server.count("mill/delItem"), 0);
        if (trouble == World::Mischief::cut) play.tap("btn_ok");  // the player is told that the answer was lost
        play.wait(2);
        tapIn(play, "wait_1", "btn_remove");
        // The former wait_1 is now in work as number 1, and the product ordered above has moved up
        // to wait_1 as number 2.
        EXPECT_EQ(play.server.last("mill/delItem")["num"], 2) << "only the product in work is before it";
    }
}

TEST(StudyHall, OpensOnlyWhenTheServerAnswers) {
    InCity play;
    play.refuse("study/finish");
    EXPECT_EQ(CollegeView::open(), nullptr);
}

TEST(StudyHall, LetsAGeneralStudyAndSellsSlots) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerStudy"] = Json::array(); }));
    CollegeView* hall = CollegeView::open();
    hall->getData();
    auto& list = hall->ui<ListView>("list");
    EXPECT_EQ(list.count(), 6) << "two slots, three locks, one for sale";

    play.wait(0.1).tap("btn_act");
    // No general has been chosen yet, so the button must not send anything.
    EXPECT_EQ(play.server.count("Study/begin"), 0);
    const Node& slot = *list.row(0);
    // Places are given in the first row's own coordinates, because its controls are reached by
    // position.
    const auto tapSlot = [&](Vec2 place) { play.tapAt(slot.toWorld(place)).wait(0.3); };
    tapSlot({100, 100});
    const Node& general = *onMap::shownIn<GeneralCell>(g_sceneManager->root(SceneManager::ui)).at(0);
    play.tapAt(general.toWorld({general.width() - 20, general.height() / 2}));
    play.tap("Button_2").wait(0.2);
    tapSlot({600, 110});
    play.tap("btn_right").tap("btn_ok").wait(0.1);
    tapSlot({720, 40});
    ASSERT_EQ(play.server.count("Study/begin"), 1);
    EXPECT_TRUE(play.sees(g_tr("studyClearCd")));
    play.skip(12 * 3600).wait(0.2);
    EXPECT_FALSE(play.sees(g_tr("studyClearCd")));

    // The row for sale is the last one and has to be scrolled into view before it can be tapped.
    list.setPlace(list.bottomPlace());
    play.wait(0.1).tap("btn_buy");
    EXPECT_EQ(list.count(), 7);
    EXPECT_EQ(play.player()["Player"]["study_pay_num"], 1);
}

}  // namespace workshop_test
