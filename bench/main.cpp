/*
 * Runs the benches, keeps their figures and sets them against the declared limits in a closing
 * table. Limits objects fill one shared list from their constructors, before main uses it.
 * Reporter collects figures as results come in; printTable, called after the last run, looks up
 * each limit by bench and counter. Its answer becomes the exit code.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdio>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "bench/first_showing.h"
#include "bench/limits.h"
#include "bench/once.h"
#include "bench/start.h"
#include "tests/pictures/gallery.h"

namespace {

// Limits objects in other files call this while globals are constructed, in no fixed order between
// files. A static inside the function exists from the first call on; a plain global might not yet.
std::vector<bench::Limit>& limits() {
    static std::vector<bench::Limit> all;
    return all;
}

// Whether a bench has ended with an error. Newer versions of the library have another name for this field.
bool hasFailed(const auto& run) {
    if constexpr (requires { run.skipped; })
        return run.skipped;
    else
        return run.error_occurred;
}

// Prints each result when it is there, and keeps it for the table at the end.
class Reporter : public benchmark::ConsoleReporter {
public:
    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs) {
            failed_ += hasFailed(run);
            // With repetitions the library also reports rows such as mean and median, which would
            // overwrite the measured figures.
            if (hasFailed(run) || run.run_type != Run::RT_Iteration) continue;
            const auto& name = run.run_name;
            auto& figures = measured_[name.args.empty() ? name.function_name : name.function_name + "/" + name.args];
            // The library gives seconds for all iterations together: 0.5 s over 20 iterations
            // become 25 ms.
            figures[""] = run.cpu_accumulated_time * 1e3 / static_cast<double>(run.iterations);
            for (const auto& [counter, value] : run.counters) figures[counter] = value.value;
        }
    }

    // False when a bench has failed, or when a figure is over its limit or missing.
    bool printTable() const {
        const std::string filter = benchmark::GetBenchmarkFilter();
        const bool onlySome = !filter.empty() && filter != "." && filter != "all";
        std::printf("\n%12s %10s\n", "measured", "limit");
        int over = 0;
        for (const bench::Limit& limit : limits()) {
            const std::optional<double> figure = find(limit);
            // A filter leaves benches out on purpose, so their limits are passed over. In a full
            // run a missing figure counts like one over its limit.
            if (!figure && onlySome) continue;
            if (!figure) {
                std::printf("%12s %10.4g %-6s     %s\n", "-", limit.most, limit.unit, limit.figure);
                ++over;
                continue;
            }
            // NaN fails both ways, as it is neither finite nor at most the limit.
            const bool kept = bench::once() ? std::isfinite(*figure) : *figure <= limit.most;
            over += !kept;
            std::printf("%12.4g %10.4g %-6s %-4s%s\n", *figure, limit.most, limit.unit, kept ? "" : "!!!",
                        limit.figure);
        }
        std::printf("%d over their limits or missing, %d benches failed\n", over, failed_);
        return over == 0 && failed_ == 0;
    }

private:
    std::optional<double> find(const bench::Limit& limit) const {
        const auto bench = measured_.find(limit.bench);
        if (bench == measured_.end()) return {};
        const auto figure = bench->second.find(limit.counter);
        return figure == bench->second.end() ? std::nullopt : std::optional(figure->second);
    }

    std::map<std::string, std::map<std::string, double>> measured_;  // counters by bench
    int failed_ = 0;
};

}  // namespace

bench::Limits::Limits(std::initializer_list<Limit> own) { limits().insert(limits().end(), own.begin(), own.end()); }

int main(int argc, char** argv) {
    if (bench::isClient()) return bench::startClient();
    if (const char* name = std::getenv(bench::showingVariable)) return bench::show(name);
    std::vector<char*> words(argv, argv + argc);
    char shortest[] = "--benchmark_min_time=0.001";
    if (bench::once()) {
        // Placed right after the program's name, so that a later word from the command line can
        // still set another time.
        words.insert(words.begin() + 1, shortest);
        screens().resize(2);  // the tests open all of them
    }
    int count = static_cast<int>(words.size());
    // Like the argv of main, the list ends with a null pointer that the count leaves out.
    words.push_back(nullptr);
    benchmark::Initialize(&count, words.data());
    Reporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return reporter.printTable() ? 0 : 1;
}
