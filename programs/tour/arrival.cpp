// From the first start into the game, and back into it on another day.
#include "app/registry.h"
#include "core/localization.h"
#include "core/versionConfig.h"
#include "host/http.h"
#include "programs/tour/road.h"
#include "stage/widgets.h"

namespace {

bool inScene(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

void reachTheGame(Walk& walk) {
    // Loading may take longer than other waits, hence 90 seconds of patience.
    walk.until(
        "the game", [] { return inScene(sceneMode::game); }, 90);
    const auto player = g_PlayerMode->held();
    require(g_clock->isTimeCollated() && player && player->id > 0, "time and player came with the loading");
}

// The belongings that a player would miss.
struct Belongings {
    // Shared ownership keeps the old data alive after the game has been closed, so it can be
    // compared with what the next login brings.
    std::shared_ptr<const Player> lord = g_PlayerMode->GetData();
    std::shared_ptr<const std::map<long long, PlayerBuild>> city = g_PlayerBuildMode->GetData();
    long long items = 0;

    Belongings() {
        // Adds up the pieces of all kinds: 3 of one item and 2 of another make 5.
        for (const auto& [id, item] : *g_BagMode->GetData()) items += item.num;
    }
};

}  // namespace

void takeTheUpdate(Walk& walk) {
    // Either event ends the wait, because an update may finish without ever asking.
    walk.until("the update's end or its question", [&] { return !walk.updating() || walk.sees("新版本"); });
    // Without a question there is nothing to take, and the stretch ends well. If UPDATES is set in
    // the environment, to whatever value, a missing offer is a failure.
    if (!walk.updating()) return require(!std::getenv("UPDATES"), "the server's update is offered");
    walk.picture("new-version");
    walk.tap("btn_1");
    walk.until("the update's end", [&] { return !walk.updating(); });
    walk.until("the changed text", [] { return g_tr("healthNotice").starts_with("已更新至"); });
}

void start(Walk& walk) {
    walk.until("the login scene", [] { return inScene(sceneMode::login); });
    walk.until("the notice", [&] { return walk.shows("btn_confirm"); });
    walk.wait(0.3);
}

void registerAccount(Walk& walk) {
    walk.tap("btn_confirm").wait(0.3);
    walk.picture("signed-out");
    walk.tap("btn_1").tap("btn_tab_2").await("bg_input_4");
    walk.find("Panel_1")->get<stage::EditBox>("TextField_1").setText("lord@example.org");
    walk.find("bg_input_4")->get<stage::EditBox>("TextField_4").setText("secret1");
    walk.type("TextField_3", "secret1");
    walk.picture("registration");
    walk.tap("btn_register");
    walk.until("the way in", [&] { return walk.shows("btn_login"); });
}

void chooseServer(Walk& walk) {
    walk.tap("bg_select_server");
    walk.until("the servers", [&] { return walk.shows("ListView_right"); });
    walk.wait(0.3);
    walk.picture("servers");
    walk.tap("btn_close").wait(0.2);
}

void seeTheOpening(Walk& walk) {
    walk.tap("btn_login");
    walk.until("the opening", [] { return inScene(sceneMode::cg); });
    walk.wait(1);
}

void load(Walk& walk) {
    walk.tap("Button_1");  // skips the rest of the opening
    // Loading may be over before a frame gets to see it, so the game's own scene counts too.
    // Otherwise a fast start would wait in vain.
    walk.until("the loading screen", [] { return inScene(sceneMode::loading) || inScene(sceneMode::game); });
    walk.wait(0.5);
    walk.picture("loading");
    reachTheGame(walk);
    walk.wait(1);
}

void comeBack(Walk& walk) {
    walk.closeAndStart();
    start(walk);
    // The account that played last is signed in already.
    walk.tap("btn_confirm");
    walk.until("the way in", [&] { return walk.shows("btn_login"); });
    walk.tap("btn_login");
    reachTheGame(walk);
}

void closeAndStartAgain(Walk& walk) {
    // Has to be taken before comeBack(), which destroys the running game.
    const Belongings before;
    comeBack(walk);
    const Belongings now;
    require(now.lord->id == before.lord->id && now.lord->power == before.lord->power, "the lord is still the same");
    // Gold must match to the piece, while of the diamonds it is only asked that there are some.
    require(now.lord->gold == before.lord->gold && g_PlayerMode->getDiamonds() > 0, "the lord's money is there");
    require(*now.city == *before.city, "the city stands as it was left");
    require(now.items == before.items, "the bag holds what it held");
    walk.wait(1);
}

// The wish becomes the key and the account its value: control("grown") on server 3 sends "grown"
// with "s3/" and the UUID. It needs a loaded player, whose server_id it reads.
void control(const char* wish) {
    const std::string server = "s" + std::to_string(g_PlayerMode->GetData()->server_id) + "/";
    const Json body = {{wish, server + g_vhHttp->getUUID().text}};
    require(host::http::ask({versionConfig().configHost + "/control", body.dump()}).ok, "the server obeys");
}

void growUp(Walk& walk) {
    // The account changes on the server, so the game has to start again to load it.
    control("grown");
    comeBack(walk);
    require(g_PlayerMode->GetData()->camp_id > 0, "the lord belongs to a camp");
    walk.wait(1).settle().picture("greeted");
    // Several greetings may follow each other. Which of them come depends on the day.
    for (int greeting = 0; greeting < 6; ++greeting) {
        // Runs six times whether or not a greeting is open. The 0.6 seconds after each round let
        // the next one appear before it is cleared in turn.
        g_sceneManager->clearInterfaceForGuide();
        walk.wait(0.6);
    }
}
