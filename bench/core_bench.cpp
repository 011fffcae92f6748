#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "app/client.h"
#include "bench/limits.h"
#include "bench/measure.h"
#include "bench/once.h"
#include "bench/start.h"
#include "core/json.h"
#include "core/localization.h"
#include "data/tables.h"
#include "programs/checkout.h"
#include "stage/window.h"
#include "state/requestManager.h"
#include "tests/play/network.h"
#include "tests/play/play.h"
#include "update/Updater.h"

namespace {

constexpr const char* startedAt = "BENCH_STARTED_AT";

}  // namespace

bool bench::isClient() { return std::getenv(startedAt) != nullptr; }

// Does the same steps as programs/client until the first frame, and prints the milliseconds of each. Texts and tables
// are loaded before the client starts, so that they are timed by themselves.
int bench::startClient() {
    double last = std::atof(std::getenv(startedAt));
    const auto step = [&](const char* what) {
        const double now = bench::milliseconds(CLOCK_MONOTONIC);
        std::printf("%s=%.1f\n", what, now - std::exchange(last, now));
    };
    step("process");
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    step("window");
    {
        standin::World server;
        host::http::playNetwork([&](const host::http::Post& post) { return answer(server, post); });
        update::Updater updater(server.address + "/update");
        while (updater.frame(0)) window.draw();
        host::http::playNetwork({});
    }
    step("update");
    localization::init();
    step("texts");
    data::loadTables();
    step("tables");
    Client client;
    step("modules_and_scene");
    client.frame(0);
    window.draw();
    step("first_frame");
    return 0;
}

namespace {

void startUp(benchmark::State& state) {
    for (auto _ : state) {
        // All threads share one core, as on the weakest phone.
        const std::string command = std::string(startedAt) + "=" +
                                    std::to_string(bench::milliseconds(CLOCK_MONOTONIC)) + " taskset -c 0 /proc/" +
                                    std::to_string(getpid()) + "/exe";
        FILE* said = popen(command.c_str(), "r");
        char what[64];
        double total = 0;
        for (double taken = 0; std::fscanf(said, " %63[^=]=%lf", what, &taken) == 2; total += taken)
            state.counters[std::string(what) + "_ms"] = taken;
        pclose(said);
        state.counters["all_ms"] = total;
    }
}
BENCHMARK(startUp)
    ->Name("from process start to the first frame")
    ->Iterations(bench::rounds(3))
    ->Unit(benchmark::kMillisecond);

const bench::Limits coreLimits{
    {"from process start to the first frame, on one core", "from process start to the first frame", "all_ms", 500}};

}  // namespace
