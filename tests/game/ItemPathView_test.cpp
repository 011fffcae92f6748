/*
 * Opens ItemPathView windows on small made-up tables and checks how many ways to a thing they list
 * and what a tap on a way does. WaysTest fills the item, general and npc tables before a test
 * starts, and its open() hands the view a callback that counts in left. The tests then tap
 * Button_1 and judge by that counter and by whether the view still has a parent.
 */
#include "game/items/ItemPathView.h"

#include "core/sceneManager.h"
#include "doors/guide.h"
#include "state/MapCollectMode.h"
#include "tests/data/fixture.h"
#include "tests/play/play.h"

namespace ItemPathView_test {

struct WaysTest : testing::Test {
    Play play;
    OwnTables tables;
    int left = 0;

    WaysTest() {
        tables->item.assign({{.id = 1, .get_path = {1, 7, 4}}, {.id = 2, .item_type = 4, .get_path = {1}}});
        // Item 2 is the piece_item_id of this general, so its window shows the three drop_show
        // entries here, not the one way in the item's own get_path.
        tables->general.assign({{.id = 100101, .piece_item_id = 2, .drop_show = {{4, 1007}, {5, 0}, {4, 1025}}},
                                {.id = 100102, .drop_show = {{1, 50}}}});
        tables->npc.assign({{.id = 50, .monster_lv = 3}});
        tables.ready();
    }
    std::shared_ptr<ItemPathView> open(itemPath::Kind kind, int id) {
        auto view = std::make_shared<ItemPathView>(kind, id, [this] { ++left; });
        g_sceneManager->addNodeForUI(view);
        return view;
    }
    static int ways(ItemPathView& view) { return view.ui<ListView>("ListView_1").count(); }
};

TEST_F(WaysTest, ListsWhatTheThingNames) {
    EXPECT_EQ(ways(*open(itemPath::Props, 1)), 2) << "there is no way 7";
    EXPECT_EQ(ways(*open(itemPath::Props, 2)), 3) << "a piece is had where its general is";
    EXPECT_EQ(ways(*open(itemPath::General, 100101)), 3);
    EXPECT_EQ(ways(*open(itemPath::MasterEquipment, 0)), 1);
    EXPECT_EQ(ways(*open(itemPath::Props, 99)), 0);
}

TEST_F(WaysTest, LeadsAwayAndCloses) {
    const auto view = open(itemPath::Props, 1);
    play.tap("Button_1");
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(view->parent());
}

TEST_F(WaysTest, SearchesForTheMonstersThatHaveAPiece) {
    // The general's drop_show names npc 50, whose monster_lv of 3 must arrive as the search level.
    open(itemPath::General, 100102);
    play.tap("Button_1");
    EXPECT_EQ(g_MapCollectMode->GetMonsterSearchLevel(), 3);
}

TEST_F(WaysTest, StaysOpenForWhoeverWantsToHearOfItsEnd) {
    int closed = 0;
    const auto view = open(itemPath::Props, 1);
    // With this callback set, leading away no longer closes the view.
    view->keepShowByCloseCallback([&] { ++closed; });
    play.tap("Button_1");
    EXPECT_TRUE(view->parent());
    EXPECT_EQ(closed, 0);
    g_guideManager->removeGameFeature(g_guideManager->currentFeature());  // the feature that the way has led to
    play.tapAt({5, 5});
    EXPECT_FALSE(view->parent());
    EXPECT_EQ(closed, 1);
}

TEST_F(WaysTest, KeepsTheWindowForAnActivity) {
    const auto view = open(itemPath::General, 100101);
    play.tap("Button_1");
    EXPECT_EQ(left, 0);
    EXPECT_TRUE(view->parent());
}

}  // namespace ItemPathView_test
