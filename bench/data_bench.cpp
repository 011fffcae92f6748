#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "data/fields.h"
#include "data/tables.h"
#include "data/value.h"
#include "host/files.h"
#include "programs/checkout.h"

namespace {

// Reads all tables of the game and builds their indexes. A changed file time makes them load again.
void tables(benchmark::State& state) {
    host::files::appendSearchPath(checkout::res());
    const auto file = *host::files::find("data/Starting.json");
    auto written = std::filesystem::last_write_time(file);
    for (auto _ : state) {
        std::filesystem::last_write_time(file, written += std::chrono::seconds(1));
        data::loadTables();
    }
}
BENCHMARK(tables)->Unit(benchmark::kMillisecond);

struct General {
    long long id{}, player_id{};
    int general_id{}, lv{}, exp{}, star_lv{}, force_rate{}, weapon_id{}, armor_id{}, army_id{}, status{};
    std::string create_time;
    data::Ints skill_levels;
};

// Parses a reply of 1 MB and reads it into records.
void reply(benchmark::State& state) {
    std::string text = "{\"PlayerGeneral\":{";
    for (int i = 10001; text.size() < 1'000'000; ++i) {
        const std::string id = std::to_string(i);
        text +=
            (i > 10001 ? ",\"" : "\"") + id + R"(":{"id":")" + id + R"(","player_id":"100000000123456","general_id":)" +
            id +
            R"(,"lv":35,"exp":"120500","star_lv":3,"force_rate":120,"weapon_id":1000103,"armor_id":2000700,"army_id":0,)" +
            R"("status":1,"create_time":"1700000000","skill_levels":[1,5,3]})";
    }
    text += "}}";
    for (auto _ : state) {
        std::optional<data::Value> value;
        std::map<int, General> generals;
        const auto [parsing, reading, lettingGo] = bench::medians(
            50, [&] { value = data::Value::parse(text); },
            [&] { generals = (*value)["PlayerGeneral"].as<std::map<int, General>>(); },
            [&] { generals.clear(), value.reset(); });  // apart, so that neither of the others is charged for it
        state.counters["parse_ms"] = parsing.cpu;
        state.counters["read_ms"] = reading.cpu;
    }
}
BENCHMARK(reply)->Iterations(1);

const bench::Limits dataLimits{
    {"all tables of the game", "tables", "", 150},
    {"a reply of 1 MB into its records", "reply", "read_ms", 3},
};

}  // namespace
