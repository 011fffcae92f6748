// Walks the main road by itself against a server that runs beside it, and leaves a picture of each stretch.
// usage: tour FOLDER
#include <gtest/gtest.h>

#include <cstdio>

#include "app/registry.h"
#include "core/Consts.h"
#include "game/frame/changeMapScene.h"
#include "programs/tour/walk.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "stage/window.h"

namespace {

void require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(std::string("not so: ") + what);
}

// ---- the road; a new stretch is a function of a few lines and a row below

bool inScene(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

void start(Walk& walk) {
    walk.until("the login scene", [] { return inScene(sceneMode::login); });
    walk.until("the notice", [&] { return walk.shows("btn_confirm"); });
    walk.wait(0.5);
}

void registerAccount(Walk& walk) {
    walk.tap("btn_confirm").wait(0.5);
    walk.picture("signed-out");
    walk.tap("btn_1").wait(0.5).tap("btn_tab_2");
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
    walk.wait(0.5);
    walk.picture("servers");
    walk.tap("btn_close").wait(0.2);
}

void seeTheOpening(Walk& walk) {
    walk.tap("btn_login");
    walk.until("the opening", [] { return inScene(sceneMode::cg); });
    walk.wait(4);
}

void load(Walk& walk) {
    walk.tap("Button_1");  // skips the rest of the opening
    walk.until("the loading screen", [] { return inScene(sceneMode::loading); });
    walk.wait(0.5);
    walk.picture("loading");
    walk.until(
        "the game", [] { return inScene(sceneMode::game); }, 30);
    const auto player = g_PlayerMode->held();
    require(g_clock->isTimeCollated() && player && player->id > 0, "time and player came with the loading");
    walk.wait(2);
}

void travel(Walk& walk) {
    walk.tap("Button_dituanniu");
    walk.until("the world", [&] { return walk.shows("Button_dituanniu1") && !changeMapScene::isChanging(); });
    walk.picture("world");
    walk.tap("Button_dituanniu1");
    walk.until("the city", [&] { return walk.shows("Button_dituanniu") && !changeMapScene::isChanging(); });
}

void hearPushes(Walk& walk) {
    walk.until("the push channel", [] { return g_vhNet->isConnected(); });
    std::string heard;
    g_gameCommon->addEventHandler(
        Consts::CustomEvent::Chat, [&](const Value& line) { heard = line["content"].text(); }, &heard);
    g_vhNet->sendMessage(Consts::NetMsg::ChatSendReq, {{"Type", "world_chat"}, {"Data", {{"content", "有人在吗？"}}}});
    walk.until("a line of the chat", [&] { return heard == "有人在吗？"; });
    g_gameCommon->removeAllEventHandlers(&heard);
}

void answerDialogs(Walk& walk) {
    bool agreed = false;
    g_msgBox->show("是否出发？", {.callback = [&](int event) { agreed = event == MsgBox::ok; }, .cancellable = true});
    walk.wait(0.5);
    require(walk.sees("是否出发？"), "the dialog shows its question");
    walk.picture("dialog");
    walk.tap("btn_ok2");
    walk.until("the dialog's answer", [&] { return agreed; });
}

void beginAnew(Walk& walk) {
    const auto before = g_PlayerMode->GetData()->id;
    g_gameManager->reStartGame();
    walk.beginAnew();
    start(walk);
    // The account is known: four taps, and nothing to type.
    walk.tap("btn_confirm").wait(0.3).tap("btn_1").wait(0.3).tap("btn_2");
    walk.until("the way in", [&] { return walk.shows("btn_login"); });
    walk.tap("btn_login");
    walk.until(
        "the game", [] { return inScene(sceneMode::game); }, 30);
    require(g_PlayerMode->GetData()->id == before, "the same player after a restart");
}

constexpr Step road[] = {
    {"start", start},         {"register", registerAccount},
    {"server", chooseServer}, {"opening", seeTheOpening},
    {"game", load},           {"travel", travel},
    {"pushes", hearPushes},   {"dialogs", answerDialogs},
    {"restart", beginAnew},
};

}  // namespace

int main(int count, char** words) {
    prepareProcess({ART, RES});
    stage::Window::open();
    bool arrived = true;
    {
        Walk walk(count > 1 ? words[1] : "pictures");
        for (const Step& step : road) {
            std::printf("%s ...\n", step.name);
            std::fflush(stdout);
            try {
                step.go(walk);
            } catch (const std::exception& fault) {
                std::printf("The tour ended at \"%s\", %s\n", step.name, fault.what());
                arrived = false;
            }
            walk.picture(step.name);
            if (!arrived || testing::Test::HasFailure()) break;
        }
    }
    stage::sound::close();
    return arrived && !testing::Test::HasFailure() ? 0 : 1;
}
