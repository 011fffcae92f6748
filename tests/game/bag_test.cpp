/*
 * Checks the bag window: its tabs, the marks of new things, using, selling and picking. The bag's
 * content is written into the player before the window opens, and the visible panels are then
 * compared with the client's state. A helper builds the records and another counts the panels on
 * show, so most tests state just ids and numbers. A use or sale has to be confirmed or refused by
 * the server before the window may change.
 */
#include "doors/items.h"
#include "stage/widgets.h"
#include "state/BagMode.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace bag_test {

// The record's key, its id and its item_id are all the same number, so a test can reach a record
// by the item's id as text. An empty list gives an empty object, not null.
standin::Json items(std::initializer_list<int> ids, int num = 2) {
    standin::Json bag = standin::Json::object();
    for (const int id : ids) bag[std::to_string(id)] = {{"id", id}, {"item_id", id}, {"num", num}};
    return bag;
}

// The number of things on the shown tab.
int things(Play& play) {
    int count = 0;
    // Each row has panels 1 to 7, and those without a thing are hidden. Visible ones add 1, so
    // eight things give 7 + 1 over two rows.
    for (const stage::NodePtr& row : dynamic_cast<stage::ListView&>(*play.find("ListView_1")).rows())
        for (int i = 1; i <= 7; ++i) count += row->find("Panel_" + std::to_string(i))->visible();
    return count;
}

// More items than one row holds.
const std::initializer_list<int> eight = {20101, 20201, 20202, 20203, 20204, 20205, 20206, 22501};

struct Bag : Play {
    explicit Bag(standin::Json items)
        : Play(aGrownPlayer([items = std::move(items)](standin::Player& player) {
              player["PlayerItem"] = items;
              // Starting without food makes the gain of a used item readable as an exact number.
              player["Player"]["food"] = 0;
          })) {
        BagView::open();
        wait(0.3);
    }
};

TEST(BagWindow, ShowsWhatIsLeftAfterAnItemWasUsed) {
    // With one piece of each, a single use removes the whole record and the eight things become
    // seven.
    Bag play(items(eight, 1));
    EXPECT_EQ(things(play), 8);
    play.tap("Panel_2").wait(0.1).tap("btn_use").wait(0.3);
    EXPECT_EQ(g_PlayerMode->GetData()->food, 5000);
    EXPECT_EQ(things(play), 7);
    play.tap("Button_2").wait(0.3);
    EXPECT_TRUE(play.sees("空空如也"));
}

TEST(BagWindow, LeadsFromTheEquipmentToWhereItIsDecomposed) {
    Bag play(items({20101}));
    // Button_3 leads to the equipment. Before that the button for decomposing must not be offered.
    EXPECT_FALSE(play.shows("btn_decompose"));
    play.tap("Button_3").wait(0.3).tap("btn_decompose").wait(0.3);
    EXPECT_TRUE(play.shows("btn_batch"));
}

TEST(BagWindow, MarksWhatIsNewUntilItIsClosed) {
    standin::Json drum = items({20101});
    drum["20101"]["is_new"] = 1;
    Play play(aGrownPlayer([&](standin::Player& player) { player["PlayerItem"] = drum; }));
    // Answers the client's report by clearing the marks, as the reopened window reads them from
    // the changed records.
    play.server.answers["item/setnew"] = [](standin::Call& call) {
        for (standin::Json& item : call.change("PlayerItem")) item["is_new"] = 0;
    };
    BagView::open();
    EXPECT_TRUE(play.wait(0.5).find("Panel_1")->find("new")->visible());
    play.tap("btn_close").wait(0.2);
    BagView::open();
    play.wait(0.5);
    EXPECT_FALSE(play.find("Panel_1")->find("new")->visible());
}

TEST(BagWindow, ScrollsToTheFirstNewThing) {
    Play play(aGrownPlayer([](standin::Player& player) {
        standin::Json bag = standin::Json::object();
        for (const data::Item& item : g_data->item) bag.update(items({item.id}));
        // Just one thing in a bag with every item of the table is new, so the window has to scroll
        // by itself to show it.
        for (standin::Json& item : bag) item["is_new"] = int(item["id"] == 22501);
        player["PlayerItem"] = bag;
    }));
    BagView::open();
    play.wait(1.5);
    const auto& list = dynamic_cast<stage::ListView&>(*play.find("ListView_1"));
    const auto marked = std::ranges::find_if(list.rows(), [](const stage::NodePtr& row) {
        for (int i = 1; i <= 7; ++i)
            if (row->find("Panel_" + std::to_string(i))->find("new")->visible()) return true;
        return false;
    });
    ASSERT_NE(marked, list.rows().end());
    // Height of the row's lower edge above that of the list. From 0 up to the list's height it is
    // in view, and the -1 allows for rounding.
    const double below = (*marked)->toWorld({0, 0}).y - list.toWorld({0, 0}).y;
    EXPECT_TRUE(below > -1 && below < list.height()) << below;
}

TEST(BagWindow, StaysAsItWasWhenAUseIsRefused) {
    Bag play(items({21802}));
    g_PlayerMode->GetData();  // after this fetch the server's record changes without the client's knowledge
    // The player already has this protection for a long time, so the server turns the use down.
    play.server.players.begin()->second["Player"]["fresh_avoid_battle_time"] = now() + 9999;
    play.tap("Panel_1").wait(0.1).tap("btn_use").wait(0.6).tap("btn_ok2").wait(0.3);
    EXPECT_EQ(play.server.count("Item/use"), 1);
    // The client must not count the item as used before the server agrees.
    EXPECT_EQ(g_BagMode->findItemNumberById(21802), 2);
    EXPECT_EQ(things(play), 1);
}

TEST(BagWindow, SellsATreasureOnce) {
    Bag play(items({}));
    // Treasures are kept apart from the items, so the bag itself can be empty. The number before
    // the sale shows that exactly one goes.
    const std::size_t owned = g_MasterEquipMode->GetData()->size();
    const long long silver = g_PlayerMode->GetData()->silver;
    play.tap("Button_4").wait(0.5).tap("Panel_1").wait(0.1).tap("btn_sell").wait(0.6).tap("btn_ok2").wait(0.3);
    EXPECT_EQ(g_MasterEquipMode->GetData()->size(), owned - 1);
    EXPECT_GT(g_PlayerMode->GetData()->silver, silver);
}

TEST(BagWindow, ReturnsAPickedMaterialAndCloses) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // Two forge materials among other things, so the picker has something to leave out.
        player["PlayerItem"] = items({30102, 30101, 51001, 20201});
    }));
    int picked = 0;
    BagView::pickMaterial([&](int item) { picked = item; });
    play.wait(0.3);
    EXPECT_EQ(things(play), 2) << "god armour isn't made in the forge";
    play.tap("Panel_1").wait(0.1);
    // The callback gets the item's id, and the window closes without a further tap.
    EXPECT_EQ(picked, 30101);
    EXPECT_FALSE(play.shows("ListView_1"));
}

}  // namespace bag_test
