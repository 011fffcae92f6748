#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/scrolling.h"
#include "core/gameManager.h"
#include "doors/frame.h"
#include "host/random.h"
#include "programs/checkout.h"
#include "state/Account.h"
#include "state/guideData.h"
#include "state/perPlayer.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/in_game.h"

// One client opens the screens of all features, and then all of them again. The second round must not leave more nodes
// or textures behind than the first.
namespace {

using Round = std::vector<const Screen*>;

struct Rounds {
    Round inOneScene;  // screens that stay in one scene, so that nodes left behind add up
    Round all;         // also screens that build a new scene, but none that starts another client
};

Rounds sortScreens() {
    Rounds rounds;
    for (const Screen& screen : screens()) {
        Play play(aGrownPlayer());
        const host::Life scene = stage::director().scene()->life();
        constexpr double mark = 1;  // tells this client from one that the screen may start
        g_gameManager->frameInterval = mark;
        screen.show(play);
        if (!scene.expired()) rounds.inOneScene.push_back(&screen);
        if (g_gameManager->frameInterval == mark) rounds.all.push_back(&screen);
    }
    return rounds;
}

// Gives the client a new server, so that what one screen did doesn't change the next.
void beginAfresh(Play& play) {
    g_sceneManager->clearInterfaceForGuide();
    for (const auto root :
         {SceneManager::guideDisplay, SceneManager::guideMask, SceneManager::topMsgBox, SceneManager::webView})
        g_sceneManager->clearRoot(root);
    play.server = standin::World();
    aGrownPlayer()(play.server);
    g_Account->getUserConfig() = {};  // the saved accounts are unknown to the new server
    host::chance().seed();
    g_guideData->forget();
    g_requestManager->forgetPlayer();
    playerVisit::end();
    g_requestManager->RequestPlayer();
}

void goHome(Play& play) {
    beginAfresh(play);
    if (g_sceneManager->getCurrentSceneMode() != sceneMode::game) g_sceneManager->setScene(sceneMode::game);
    changeMapScene::changeToHome();
    play.wait(4);
}

struct Held {
    int nodes, textures;
};

Held goRound(Play& play, stage::Window& window, const Round& round) {
    goHome(play);
    for (const Screen* screen : round) {
        beginAfresh(play);
        const testing::ScopedTrace trace(__FILE__, __LINE__, screen->name);
        screen->show(play);
        window.draw();
    }
    goHome(play);
    window.draw();
    // Nodes are counted on an empty world map, since their number in the city changes by itself. The wait lets unused
    // textures be freed.
    play.server.answers["map/showblocknqueue"] = [](standin::Call& call) { call.data = standin::Json::object(); };
    changeMapScene::changeToWorld();
    for (int second = 0; second < 70; second += 5) {
        play.wait(5);
        window.draw();
    }
    return {stage::Node::alive(), bench::liveTextures()};
}

void secondRound(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    const Rounds rounds = sortScreens();
    InCity play;
    const auto twice = [&](const Round& round, const std::string& name) {
        const Held first = goRound(play, window, round), second = goRound(play, window, round);
        state.counters[name + "_screens"] = static_cast<double>(round.size());
        state.counters[name + "_nodes"] = std::abs(second.nodes - first.nodes);
        state.counters[name + "_textures"] = std::abs(second.textures - first.textures);
    };
    for (auto _ : state) {
        twice(rounds.inOneScene, "scene");
        twice(rounds.all, "all");
    }
    if (testing::Test::HasFailure()) state.SkipWithError("a screen was not shown to its end");
}
BENCHMARK(secondRound)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits roundsLimits{
    {"nodes more or fewer after a second round through the windows", "secondRound", "scene_nodes", 0, ""},
    {"the same, textures", "secondRound", "scene_textures", 0, ""},
    {"nodes more or fewer after a second round through windows and maps", "secondRound", "all_nodes", 0, ""},
    {"the same, textures", "secondRound", "all_textures", 0, ""},
};

}  // namespace
