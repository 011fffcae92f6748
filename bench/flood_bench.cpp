#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "doors/chat.h"
#include "host/clock.h"
#include "host/http.h"
#include "host/socket.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"

// More comes in than the game can take: the frames must stay short all the same.
namespace {

std::string line(int number) {
    return Json{{"type", ChatType::World}, {"player_id", 77},
                {"nick", "廉颇"},          {"content", "第" + std::to_string(number) + "队先行"},
                {"time", number},          {"avatar_id", 3}}
        .dump();
}

// A push channel on which somebody talks without a pause. The game's own clock follows the real one here, because the
// client reads by it when to stop.
class Flood : public host::Socket {
public:
    void connect(const std::string&, int) override { answers_ = {{host::Notice::connected}}; }
    void close() override {}
    bool send(int, int id, const std::string&) override {
        if (id == Consts::NetMsg::LoginReq)
            answers_.push_back({host::Notice::message, 0, Consts::NetMsg::LoginRsp, "{}"});
        return true;
    }
    std::optional<host::Notice> pick() override {
        const double now = bench::milliseconds(CLOCK_MONOTONIC);
        host::clock::advance((now - std::exchange(last, now)) / 1000);
        if (answers_.empty())
            return host::Notice{host::Notice::message, 0, Consts::NetMsg::ServerPushRsp, line(++said)};
        host::Notice first = std::move(answers_.front());
        answers_.erase(answers_.begin());
        return first;
    }

    double last = 0;
    int said = 0;

private:
    std::vector<host::Notice> answers_;
};

void frameInAFlood(benchmark::State& state) {
    InCity play;
    ChatLayer::openOn(ChatType::World);
    play.wait(2);
    Flood* flood = nullptr;
    host::playSocket([&] {
        auto made = std::make_unique<Flood>();
        flood = made.get();
        return made;
    });
    g_gameCommon->vhNetInit();
    for (auto _ : state) {
        flood->last = bench::milliseconds(CLOCK_MONOTONIC);
        play.client().frame(1.0 / 60);
    }
    state.counters["lines_each"] = static_cast<double>(flood->said) / static_cast<double>(state.iterations());
}
BENCHMARK(frameInAFlood)->Unit(benchmark::kMillisecond)->Iterations(600);

// Nearly the longest push that the connection lets through.
void pushOfManyLines(benchmark::State& state) {
    InCity play;
    ChatLayer::openOn(ChatType::Camp);
    play.wait(2);
    std::string push = R"({"type":"camp_chat","data":[)";
    for (int i = 0; push.size() < 7'800'000; ++i) push += (i ? "," : "") + line(i);
    push += "]}";
    for (auto _ : state) g_chatData->receive(Value::parse(push).value());
}
BENCHMARK(pushOfManyLines)->Unit(benchmark::kMillisecond)->Iterations(5);

// The longest answer that is accepted, as a list of empty buildings: nothing makes more records of as few bytes.
void answerOfManyBuildings(benchmark::State& state) {
    InCity play;
    std::string answer = R"({"PlayerBuild":[{})";
    while (answer.size() < host::http::Post().mostBytes - 10) answer += ",{}";
    answer += "]}";
    for (auto _ : state) g_requestManager->onRequestAutoUpdate(Value::parse(answer).value());
}
BENCHMARK(answerOfManyBuildings)->Unit(benchmark::kMillisecond)->Iterations(3);

const bench::Limits limits{{"a frame while pushes come without a pause", "frameInAFlood", "", 8},
                           {"a push of 7.8 MB, all of it chat", "pushOfManyLines", "", 150},
                           {"the longest answer, all of it buildings", "answerOfManyBuildings", "", 250}};

}  // namespace
