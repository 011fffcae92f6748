// A double tap does what a single tap does, whatever the first one brings under the finger.
#include "core/sceneManager.h"
#include "doors/buildings.h"
#include "game/world/MapLayer.h"
#include "state/PlayerBuildMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/in_game.h"

namespace double_tap_test {

void openUpgrade(Play& play) {
    for (auto& building : play.player()["PlayerBuild"]) building["status"] = 1;
    g_PlayerBuildMode->RequestData();
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    const auto field = g_PlayerBuildMode->FindBuild_Place(3004);
    buildingUpgrade::open(field->build_id, {}, field);
}

struct Case {
    const char* comes;            // what the first tap brings under the finger
    const char* screen;           // name of a SCREEN, or null for the upgrade of a building
    const char* control;          // "row/control" for a control inside a row
    const char* method = "none";  // an order whose number counts
};
constexpr Case cases[] = {
    {"the button of the mail", nullptr, "btn_start"},
    {"land", "map_army_choice", "btn_march"},
    {"a purchase", "wars_shop", "buy_3001", "guild_mission/cityshopbuy"},
    {"the next draw", "observatory_sacrifice", "btn_one", "player/sacrificetoheaven"},
    {"another ally's army", "help_armies", "ListView_1/btn_home", "player_help/lethelparmybackhome"},
    {"another applicant", "alliance_applicants", "ListView_1/btn_refuse", "guild/refuse"},
    {"what a window has covered", "mapwin_self", "btn_close"},
};

// What is open, and how often the order was given.
std::string outcome(const Case& c, int taps) {
    Play play(aGrownPlayer());
    if (c.screen)
        std::ranges::find(screens(), c.screen, &Screen::name)->show(play);
    else
        openUpgrade(play);
    play.wait(1);
    const stage::Node* control = play.control(c.control);
    if (!control) return "nothing to tap";
    const stage::Vec2 place = control->toWorld({control->width() / 2, control->height() / 2});
    for (int i = 0; i < taps; ++i) play.tapAt(place).wait(0.2);
    play.wait(1);
    std::string open;
    for (const auto root : {SceneManager::ui, SceneManager::msgBox})
        for (const NodePtr& window : g_sceneManager->root(root)->children())
            open += std::string(typeid(*window).name()) + ' ';
    if (g_worldMap->getSmallMenu()) open += "a ring on the map ";
    return open + std::to_string(play.server.count(c.method));
}

TEST(DoubleTap, DoesWhatASingleTapDoes) {
    for (const Case& c : cases) EXPECT_EQ(outcome(c, 2), outcome(c, 1)) << c.comes;
}

}  // namespace double_tap_test
