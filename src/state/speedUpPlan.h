#pragma once
#include <cstdint>
#include <map>
#include <span>

// Chooses the speed-up items for a job, and the number of each that covers the remaining time.
namespace speedUpPlan {

struct Choice {
    int item{};
    int seconds{};  // time that one item saves
    int owned{};
    bool common{};  // true: fits every kind of job
};
using Counts = std::map<int, int>;  // number of each item, by item id

// Covers the time with items of eight hours, one hour and five minutes. Items for the job's own kind are used first. If
// there are too few large items, smaller ones take their place. The result has an entry of 0 for each of these items
// that isn't needed.
Counts GetPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

// The same, but rounded up: if there are too few small items, a larger one takes their place. Smaller items cover only
// the rest that no larger item can cover.
Counts GetQuickPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

std::int64_t secondsOf(const Counts& counts, std::span<const Choice> choices);

// The largest useful number of one item, given the other items that are chosen. The last one may save more time than is
// left.
int mostUseful(int item, std::int64_t seconds, const Counts& counts, std::span<const Choice> choices);

}  // namespace speedUpPlan
