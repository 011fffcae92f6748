/*
 * Drives the map's bookmark window, the list of bookmarks and the jump-to-tile window by taps,
 * then checks the screen, the held list and the tile the map looks at. A window is opened by a
 * static call, and the tests wait before tapping in it, so that it is there to be tapped.
 */
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/mapwindows.h"
#include "game/world/MapLayer.h"
#include "stage/widgets.h"
#include "state/MapCollectMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace bookmarks_test {

TEST(Bookmarks, KeepPlacesAndLeadThere) {
    OnMap play;
    const auto before = g_MapCollectMode->GetData()->size();
    collectLayer::add({640, 650});
    play.wait(0.1);
    // A name of nothing but spaces is refused with a message, and the window stays open: the next
    // name goes into the same field.
    g_sceneManager->root(SceneManager::ui)->get<stage::EditBox>("name").setText("  ");
    play.tap("btn_save").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("MapPosNoName")));
    // The spaces around the name are cut off before it is stored.
    g_sceneManager->root(SceneManager::ui)->get<stage::EditBox>("name").setText(" 渡口 ");
    play.tap("btn_save").wait(0.5);
    ASSERT_EQ(g_MapCollectMode->GetData()->size(), before + 1);
    EXPECT_EQ(g_MapCollectMode->GetData()->back().name, "渡口");

    collectLayer::open();
    play.wait(0.1).tap("btn_remove").wait(0.3).tap("btn_ok2").wait(0.5);
    EXPECT_EQ(g_MapCollectMode->GetData()->size(), before);
    play.tap("btn_go").wait(1);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{640, 650}));
}

TEST(Bookmarks, AreRemovedFromTheListThoughTheAnswerWasLost) {
    OnMap play;
    collectLayer::open();
    play.wait(0.3);
    // Adds up the children of the rows instead of counting rows, so one entry less shows even if
    // its row remains.
    const auto cells = [&] {
        int count = 0;
        for (const auto& row : dynamic_cast<stage::ListView&>(*play.find("list")).rows())
            count += static_cast<int>(row->children().size());
        return count;
    };
    const int before = cells();
    play.server.misbehave({.path = "dropCoordinate", .kind = standin::World::Mischief::cut});
    play.tap("btn_remove").wait(0.5).tap("btn_ok2").wait(2);
    EXPECT_EQ(cells(), before - 1);
}

TEST(Bookmarks, SuggestANameForWhatStaysAndCloseAtATapBeside) {
    using Kind = data::m_MapOriginType;
    OnMap play;
    // Iron gets its translated name plus "(640,650)" as a suggestion, while the other kind leaves
    // the field empty.
    for (const auto& [kind, named] : {std::pair(Kind::world_iron, true), {Kind::heshibi, false}}) {
        const auto row = std::ranges::find(g_data->map_element, int{kind}, &data::Map_Element::origin_id);
        collectLayer::add({640, 650}, &*row);
        const auto& name = dynamic_cast<stage::EditBox&>(*play.wait(0.1).find("name"));
        EXPECT_EQ(name.text(), named ? g_tr(row->name) + "(640,650)" : "");
        play.tapAt({640, 500});  // on the window itself
        EXPECT_TRUE(play.shows("btn_save"));
        play.tapAt({200, 360}).wait(0.1);
        EXPECT_FALSE(play.shows("btn_save"));
        // The tap that closes the window must not also open the menu of the map beneath.
        EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
    }
}

TEST(Bookmarks, AreSharedOnlyOnceTheServerHasTakenThem) {
    OnMap play;
    collectLayer::add({640, 650});
    play.wait(0.1).tap("btn_share").wait(0.7);
    EXPECT_FALSE(play.sees(g_tr("MapPosShareOK"))) << "the push channel is down";
    g_gameCommon->vhNetInit();
    play.wait(1).tap("btn_share").wait(0.7);
    EXPECT_TRUE(play.sees(g_tr("MapPosShareOK")));
    EXPECT_FALSE(play.shows("btn_share"));
}

TEST(JumpToTile, TakesOnlyTilesOfTheMap) {
    OnMap play;
    jumpMapLayer::open();
    play.wait(0.1);
    const auto type = [&](const char* x, const char* y) {
        g_sceneManager->root(SceneManager::ui)->get<stage::EditBox>("x").setText(x);
        g_sceneManager->root(SceneManager::ui)->get<stage::EditBox>("y").setText(y);
        play.tap("btn_go").wait(0.8);
    };
    // A refused pair leaves the window open. "-0.5" would pass as 0 if its fraction were dropped
    // before the range check.
    for (const auto& [x, y] : {std::pair{"", "5"}, {"-0.5", "5"}, {"1236", "5"}, {"5", "abc"}}) {
        type(x, y);
        EXPECT_TRUE(play.shows("btn_go")) << x << " " << y;
    }
    // Fractions are cut, not rounded: 600.9 leads to 600.
    type("600.9", "700");
    EXPECT_FALSE(play.shows("btn_go"));
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{600, 700}));
}

}  // namespace bookmarks_test
