/*
 * Measures how much longer the updater takes than plain downloads of the same files, and how long
 * its slowest frame is. largeUpdate publishes the files once and serves them from a thread of this
 * process. Each round then fetches them with fetchPlainly and lets takeUpdate play the real
 * update, each into a new folder. The ratio of the two times is kept, so the speed of the machine
 * largely cancels out.
 */
#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <fcntl.h>
#include <httplib.h>
#include <unistd.h>

#include <fstream>

#include "app/client.h"
#include "bench/limits.h"
#include "bench/measure.h"
#include "bench/once.h"
#include "host/clock.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "stage/window.h"
#include "tests/play/person.h"
#include "update/Updater.h"

// Compares a large update over loopback with plain downloads of the same files, both down to the disk.
namespace {

namespace fs = std::filesystem;

// Together 50 MB, fetched plainly over six connections at a time.
constexpr int fileCount = 2000, fileBytes = 25'000, atOnce = 6;

double now() { return bench::milliseconds(CLOCK_MONOTONIC); }

// Makes an old version without any assets and publishes a newer one with the bulk files, so that
// all of them are new to the player. The address is needed here, so the port must be known
// already.
void publish(const fs::path& folder, const std::string& address) {
    for (const char* name : {"package", "changed/bulk"}) fs::create_directories(folder / name);
    std::ofstream(folder / "package/project.manifest") << R"({"version":"2.1.0.0","assets":{}})";
    for (int i = 0; i < fileCount; ++i)
        std::ofstream(folder / "changed/bulk" / std::to_string(i)) << std::string(fileBytes, static_cast<char>(i));
    const std::string command = "'" + checkout::root() + "/tools/manifest.py' publish '" + (folder / "web").string() +
                                "' '" + (folder / "changed").string() + "' --version 2.1.0.1 --address " + address;
    // Without published files there would be nothing to compare, so the bench ends here.
    if (std::system(command.c_str()) != 0) throw std::runtime_error("nothing was published");
}

// The server must be running and the folder `into` must exist. The time includes the flush to the
// disk.
double fetchPlainly(const fs::path& web, const fs::path& into, const std::string& address) {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(web / "res/bulk")) names.push_back(entry.path().filename());
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        // One handle per thread, used for all its files, lets curl keep its connection open
        // between them.
        CURL* line = curl_easy_init();
        curl_easy_setopt(line, CURLOPT_PROXY, "");
        // The shared counter gives each index to one thread only, and a thread that is done with a
        // small share simply takes the next file.
        for (std::size_t i; (i = next++) < names.size();) {
            FILE* file = std::fopen((into / names[i]).c_str(), "wb");
            curl_easy_setopt(line, CURLOPT_URL, (address + "/res/bulk/" + names[i]).c_str());
            curl_easy_setopt(line, CURLOPT_WRITEDATA, file);
            curl_easy_perform(line);
            std::fclose(file);
        }
        curl_easy_cleanup(line);
    };
    const double begun = now();
    std::vector<std::jthread> threads;
    while (threads.size() < atOnce) threads.emplace_back(work);
    // Destroying the threads joins them, so all files are written and closed before the flush.
    threads.clear();
    // An update flushes its files to the disk before it counts, so these are flushed, too.
    const int folder = ::open(into.c_str(), O_RDONLY | O_DIRECTORY);
    // Flushes the whole file system that holds the folder, so there is no need to open each file
    // again.
    const bool flushed = folder >= 0 && ::syncfs(folder) == 0;
    if (folder >= 0) ::close(folder);
    if (!flushed) throw std::runtime_error("the files can't be flushed");
    return now() - begun;
}

// Waiting does nothing here, because takeUpdate runs the frames itself and must time each of them.
struct Owner : Person {
    Person& wait(double) override { return *this; }
};

// Plays the update from the player's consent to its end. Short frames keep waiting for the next one out of the result.
struct Taken {
    double milliseconds, slowestFrame;
};
Taken takeUpdate(const std::string& address) {
    update::Updater updater(address);
    Owner owner;
    while (!owner.shows("btn_1") && updater.frame(0)) host::clock::sleep(0.002);
    updater.frame(1);  // or the tap would count as the second half of a double tap that the former round began
    const double begun = now();
    owner.tap("btn_1");
    // The tap itself may start work, so it counts as the first frame.
    double slowest = now() - begun;
    // The sleep lies outside the two clock readings of a frame: it adds to the whole time but not
    // to the slowest frame.
    for (bool goesOn = true; goesOn; host::clock::sleep(0.002)) {
        if (owner.shows("btn_1")) throw std::runtime_error("the update failed");
        const double before = now();
        goesOn = updater.frame(0.002);
        slowest = std::max(slowest, now() - before);
    }
    return {now() - begun, slowest};
}

void largeUpdate(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window::open();
    const fs::path folder = fs::temp_directory_path() / ("update-bench-" + std::to_string(getpid()));
    // Kept so that the game's own folder can be set again after the rounds.
    const fs::path writable = host::files::writable();
    httplib::Server web;
    // The server closes a connection after this many requests. With a lower number, new
    // connections would be part of the measured times.
    web.set_tcp_nodelay(true).set_keep_alive_max_count(fileCount);
    const std::string address = "http://127.0.0.1:" + std::to_string(web.bind_to_any_port("127.0.0.1"));
    publish(folder, address);
    web.set_mount_point("/", folder / "web");
    // Listening starts only after the files are published and mounted. The thread ends when
    // web.stop() is called, and its destructor waits for that.
    const std::jthread serving([&] { web.listen_after_bind(); });
    host::files::prependSearchPath(folder / "package");

    // A round is short and the disk's speed varies, so the median of several rounds counts.
    std::vector<double> ratios;
    double slowest = 0;
    for (auto _ : state) {
        // The number of finished rounds names the folder: 0, 1, 2. Each update thus starts with
        // nothing fetched.
        const fs::path round = folder / std::to_string(ratios.size());
        fs::create_directories(round / "plain");
        host::files::setWritable(round / "player");
        const double plain = fetchPlainly(folder / "web", round / "plain", address);
        const Taken taken = takeUpdate(address);
        // An update of 600 ms beside 500 ms of plain fetching gives 1.2, which is under the limit
        // of 1.5.
        ratios.push_back(taken.milliseconds / plain);
        slowest = std::max(slowest, taken.slowestFrame);
    }
    std::ranges::sort(ratios);
    // Index 3 of seven rounds, or index 0 when there is only one.
    state.counters["times_plain"] = ratios[ratios.size() / 2];
    state.counters["slowest_ms"] = slowest;

    web.stop();
    host::files::removeSearchPath(folder / "package");
    // Set back before the folder is removed, so that the writable path doesn't point into it.
    host::files::setWritable(writable);
    fs::remove_all(folder);
}
BENCHMARK(largeUpdate)->Iterations(bench::rounds(7))->Unit(benchmark::kMillisecond);

const bench::Limits updateLimits{
    {"an update of 2,000 files, against plain fetching", "largeUpdate", "times_plain", 1.5, "times"},
    {"the slowest frame meanwhile, without drawing", "largeUpdate", "slowest_ms", 16}};

}  // namespace
