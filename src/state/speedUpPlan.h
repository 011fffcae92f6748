#pragma once
#include <cstdint>
#include <map>
#include <span>

// Suggests which speed-up items cover the remaining time of a job, and how many of each.
namespace speedUpPlan {

struct Choice {
    int item{};
    int seconds{};  // seconds that one item saves
    int owned{};
    bool common{};  // fits every kind of job
};
using Counts = std::map<int, int>;  // by item

// Covers the time with items of eight hours, one hour and five minutes, the job's own kind first. Missing large items
// are replaced by smaller ones. The result has an entry of 0 for each of these items that isn't needed.
Counts GetPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

// Rounds up instead: one larger item replaces missing smaller ones. Smaller items are used only where no larger one is
// left.
Counts GetQuickPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

std::int64_t secondsOf(const Counts& counts, std::span<const Choice> choices);

// The useful number of one item beside the others that are chosen. The last one may save more than the remaining time.
int mostUseful(int item, std::int64_t seconds, const Counts& counts, std::span<const Choice> choices);

}  // namespace speedUpPlan
