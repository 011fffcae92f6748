#include "bench/first_showing.h"

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <limits>
#include <map>

#include "bench/limits.h"
#include "bench/once.h"
#include "programs/checkout.h"
#include "stage/sound.h"
#include "stage/window.h"
#include "tests/pictures/gallery.h"

namespace {

constexpr double unplayed = std::numeric_limits<double>::infinity();

std::map<std::string, double (*)()>& showings() {
    static std::map<std::string, double (*)()> all;
    return all;
}

double showScreen(const std::string& name) {
    const auto screen = std::ranges::find(screens(), name, &Screen::name);
    if (screen == screens().end()) return unplayed;
    bench::Arrived play;
    play.restart();  // a screen expects an empty stage, and changes the server's data first
    const FrameWatch watch;
    screen->show(play);
    play.wait(0.5);
    return watch.slowest();
}

double playedApart(const std::string& name) {
    const std::string command =
        std::string(bench::showingVariable) + "=" + name + " /proc/" + std::to_string(getpid()) + "/exe";
    FILE* said = popen(command.c_str(), "r");
    if (!said) return unplayed;
    double slowest = unplayed;
    for (char line[512]; std::fgets(line, sizeof line, said);) std::sscanf(line, "slowest=%lf", &slowest);
    return pclose(said) == 0 ? slowest : unplayed;
}

}  // namespace

bench::Arrived::Arrived(PreparedWorld world) : Play(std::move(world)) {
    g_sceneManager->setScene(sceneMode::loading);
    while (g_sceneManager->getCurrentSceneMode() == sceneMode::loading) wait(0.01);
    wait(2);
    // Closes the notices that greet a player.
    for (const auto root : {SceneManager::ui, SceneManager::msgBox}) g_sceneManager->clearRoot(root);
    wait(0.1);
}

bench::FirstShowing::FirstShowing(const char* name, double (*play)(), const char* figure, double most) {
    showings()[name] = play;
    benchmark::RegisterBenchmark(name,
                                 [=](benchmark::State& state) {
                                     for (auto _ : state) state.counters["slowest_ms"] = slowestFrameOf(name, most);
                                 })
        ->Unit(benchmark::kMillisecond)
        ->Iterations(1);
    Limits{{figure, name, "slowest_ms", most}};
}

double bench::slowestFrameOf(const std::string& name, double most) {
    const int tries = bench::rounds(4);
    double least = unplayed;
    for (int i = 0; i < tries && least > most; ++i) least = std::min(least, playedApart(name));
    return least;
}

int bench::show(const std::string& name) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window::open();
    const auto own = showings().find(name);
    std::printf("slowest=%.2f\n", own != showings().end() ? own->second() : showScreen(name));
    stage::sound::close();
    return testing::Test::HasFailure();
}
