/*
 * Splits a time into needs for eight-hour, one-hour and five-minute items, then fits them to the
 * stock. Both planners work on three slots, from large to small: needsOf sets the needs, assign
 * hands out items and notes what is lacking, then needs are shifted between slots and assigned
 * again. If the stock is too small, the plan covers less than the time.
 */
#include "state/speedUpPlan.h"

#include <algorithm>
#include <cmath>

namespace speedUpPlan {
namespace {

constexpr std::int64_t hour = 3600;
constexpr int slots = 3;

struct Slot {
    std::int64_t size;
    std::int64_t need = 0, lack = 0;
    std::int64_t stock = 0;  // number of items of the job's own kind and common ones together
};

// Rounds up, so a begun item counts in full. A negative time gives zero or less, which cascade
// uses to lower a need.
std::int64_t begun(std::int64_t seconds, std::int64_t size) {
    return static_cast<std::int64_t>(std::ceil(double(seconds) / double(size)));
}

const Choice* commonOf(std::int64_t size, std::span<const Choice> choices) {
    const auto found = std::ranges::find_if(choices, [&](const Choice& c) { return c.common && c.seconds == size; });
    return found == choices.end() ? nullptr : &*found;
}

// Covers each need with the items in stock, and notes what is still missing.
Counts assign(std::span<Slot, slots> plan, std::span<const Choice> choices) {
    Counts counts;
    for (const Choice& own : choices) {
        const auto slot = std::ranges::find(plan, own.seconds, &Slot::size);
        if (own.common || slot == plan.end()) continue;
        // With a need of 5, 3 own items and 4 common ones, 3 and 2 are given.
        std::int64_t given = std::min<std::int64_t>(own.owned, slot->need);
        counts[own.item] = static_cast<int>(given);
        if (const Choice* common = commonOf(slot->size, choices); common && given < slot->need) {
            const std::int64_t more = std::min<std::int64_t>(common->owned, slot->need - given);
            counts[common->item] = static_cast<int>(more);
            given += more;
        }
        // Written only when something is missing and never reset here, so GetQuickPropsPlan clears
        // an old lack before it assigns again.
        if (given < slot->need) slot->lack = slot->need - given;
    }
    return counts;
}

// Covers the part that `from` is missing with the smaller items after it.
void cascade(std::span<Slot, slots> plan, int from, std::int64_t seconds) {
    std::int64_t uncovered = seconds;
    for (const Slot& slot : plan) uncovered -= (slot.need - slot.lack) * slot.size;
    for (Slot& slot : plan.subspan(from + 1)) {
        const std::int64_t more = begun(uncovered, slot.size);
        // The need can also fall. For 29,400 seconds with only one-hour items in stock, that slot
        // gets 9, which covers 3,000 seconds too many; the five-minute need of 2 then changes by
        // -10 and stops at 0.
        slot.need = std::max<std::int64_t>(slot.need + more, 0);
        if (uncovered <= 0) continue;
        slot.lack = std::max<std::int64_t>(slot.need - slot.stock, 0);
        uncovered -= more * slot.size;
    }
}

using Plan = std::array<Slot, slots>;
Plan needsOf(std::int64_t seconds) {
    Plan plan{{{8 * hour}, {hour}, {hour / 12}}};
    // For example, 36,721 seconds give 1 item of eight hours, 2 of one hour and 3 of five minutes,
    // the last for 721 seconds.
    plan[0].need = seconds / (8 * hour);
    plan[1].need = seconds / hour % 8;
    plan[2].need = begun(seconds % hour, plan[2].size);
    return plan;
}

}  // namespace

Counts GetPropsPlan(std::int64_t seconds, std::span<const Choice> choices) {
    seconds = std::max<std::int64_t>(seconds, 0);
    Plan plan = needsOf(seconds);
    for (Slot& slot : plan)
        for (const Choice& choice : choices)
            if (choice.seconds == slot.size) slot.stock += choice.owned;

    assign(plan, choices);
    // The eight-hour slot goes first, because its cascade can leave the one-hour slot lacking.
    // Eight hours with only 5 one-hour items need 8 of them, lack 3, and so get 36 five-minute
    // items.
    for (const int large : {0, 1})
        if (plan[large].lack > 0) cascade(plan, large, seconds);
    return assign(plan, choices);
}

Counts GetQuickPropsPlan(std::int64_t seconds, std::span<const Choice> choices) {
    Plan plan = needsOf(std::max<std::int64_t>(seconds, 0));
    Counts counts = assign(plan, choices);
    for (const std::size_t small : {2, 1}) {
        if (plan[small].lack <= 0) continue;
        plan[small].need = plan[small].lack = 0;
        ++plan[small - 1].need;
        counts = assign(plan, choices);
    }
    for (const std::size_t large : {0, 1}) {
        const std::int64_t lack = std::exchange(plan[large].lack, 0);
        if (lack <= 0) continue;
        // The need shrinks to what the stock covers, and the rest moves down: 5 missing one-hour
        // items become 60 of five minutes.
        plan[large].need -= lack;
        plan[large + 1].need += lack * plan[large].size / plan[large + 1].size;
        counts = assign(plan, choices);
    }
    return counts;
}

std::int64_t secondsOf(const Counts& counts, std::span<const Choice> choices) {
    std::int64_t sum = 0;
    for (const Choice& choice : choices)
        if (const auto count = counts.find(choice.item); count != counts.end())
            sum += std::int64_t(choice.seconds) * count->second;
    return sum;
}

int mostUseful(int item, std::int64_t seconds, const Counts& counts, std::span<const Choice> choices) {
    const auto choice = std::ranges::find(choices, item, &Choice::item);
    if (choice == choices.end() || choice->seconds <= 0) return 0;
    Counts others = counts;
    others.erase(item);
    // The item's present count is left out, so it doesn't limit itself. With 1,000 seconds to go
    // and 300 covered by others, 3 five-minute items are useful.
    const std::int64_t left = std::max<std::int64_t>(seconds, 0) - secondsOf(others, choices);
    return static_cast<int>(std::max<std::int64_t>(begun(left, choice->seconds), 0));
}

}  // namespace speedUpPlan
