#pragma once
#include <cstdint>
#include <map>
#include <span>

// Which speed-up items fit a job, and how many of each cover the time that it still takes.
namespace speedUpPlan {

struct Choice {
    int item{};
    int seconds{};  // that one takes off
    int owned{};
    bool common{};  // serves every kind of job
};
using Counts = std::map<int, int>;  // by item

// Covers the time with items of eight hours, one hour and five minutes, the job's own kind first. What larger ones lack
// is made up by smaller ones. Holds an entry of 0 for each such item that isn't needed.
Counts GetPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

// Rounds up instead: a larger item takes the place of smaller ones that are lacking, and only what no larger one can do
// is left to smaller ones.
Counts GetQuickPropsPlan(std::int64_t seconds, std::span<const Choice> choices);

std::int64_t secondsOf(const Counts& counts, std::span<const Choice> choices);

// How many of one item make sense beside the others that are chosen: the last may take off more than is left.
int mostUseful(int item, std::int64_t seconds, const Counts& counts, std::span<const Choice> choices);

}  // namespace speedUpPlan
