#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "state/requestManager.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// A reply with every block of a mid-game account is stored and indexed, and all listeners are told.
namespace {

void routeGrownPlayer(benchmark::State& state) {
    Play play(aGrownPlayer());
    const standin::Json& account = play.server.players.begin()->second.blocks;
    const Value blocks = Value::parse(account.dump()).value();
    for (auto _ : state) g_requestManager->onRequestAutoUpdate(blocks);
}
BENCHMARK(routeGrownPlayer)->Unit(benchmark::kMillisecond);
const bench::Limits stateLimits{{"a reply with everything that a player has", "routeGrownPlayer", "", 2}};

}  // namespace
