#include <benchmark/benchmark.h>
#include <curl/curl.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "host/http.h"
#include "tests/host/loopback.h"

namespace {

// Compares blocking posts with plain libcurl on one kept connection, both over loopback.
void posts(benchmark::State& state) {
    const std::string body(600, 'x'), answer = "HTTP/1.1 200 OK\r\nContent-Length: 600\r\n\r\n" + body;
    Loopback server([&](Loopback::Peer& peer) {
        while (peer.readTo("\r\n\r\n").size() > 4 && peer.read(body.size()) == body) peer.write(answer);
    });
    const std::string address = server.address("/build/lvUp");

    std::string text;
    CURL* plain = curl_easy_init();
    curl_easy_setopt(plain, CURLOPT_URL, address.c_str());
    curl_easy_setopt(plain, CURLOPT_POSTFIELDS, body.c_str());
    curl_easy_setopt(plain, CURLOPT_WRITEDATA, &text);
    curl_easy_setopt(
        plain, CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* to) {
            static_cast<std::string*>(to)->append(data, size);
            return size;
        });

    for (auto _ : state) {
        const auto [ours, theirs] = bench::medians(
            1000, [&] { host::http::ask({.address = address, .body = body}); },
            [&] {
                text.clear();
                curl_easy_perform(plain);
            });
        state.counters["ours_cpu_ms"] = ours.cpu;
        state.counters["ours_wall_ms"] = ours.wall;
        state.counters["curl_cpu_ms"] = theirs.cpu;
        state.counters["curl_wall_ms"] = theirs.wall;
        state.counters["times_curl"] = ours.wall / theirs.wall;
    }
    curl_easy_cleanup(plain);
}
BENCHMARK(posts)->Name("1000 blocking posts")->Iterations(1)->Unit(benchmark::kMillisecond);

const bench::Limits hostLimits{
    {"a blocking post, beside plain libcurl", "1000 blocking posts", "times_curl", 1.5, "times"}};

}  // namespace
