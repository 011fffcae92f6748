#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/once.h"
#include "doors/chat.h"
#include "tests/play/chat_lines.h"
#include "tests/play/in_game.h"

namespace {

void lineIntoFullChat(benchmark::State& state) {
    InCity play;
    ChatLayer::openOn(ChatType::World);
    play.wait(2);
    int said = 0;
    const auto say = [&] { hear(ChatType::World, "今晚八点攻打要塞，第" + std::to_string(said++) + "队先行"); };
    while (said < 100) say();
    for (auto _ : state) say();
}
BENCHMARK(lineIntoFullChat)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(200));

const bench::Limits chatLimits{{"a new line into a full chat", "lineIntoFullChat", "", 1}};

}  // namespace
