/*
 * Answers questions about research and talents from the loaded tables. Most functions look up
 * g_data at each call, but firstTalent uses an index of pointers into the talent table. So
 * indexResearch must run before it, and again whenever that table is replaced.
 */
#include "data/research.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {
std::unordered_map<int, const Talent*>& firstTalents() {
    static std::unordered_map<int, const Talent*> byKind;
    return byKind;
}
}  // namespace

const Science* scienceAt(int kind, int level) {
    // Without the limit, level 100 of kind 3 would give id 400, which is level 0 of kind 4.
    return level < 100 ? g_data->science.find(kind * 100 + level) : nullptr;
}

bool isLearnt(int scienceId, const LevelLearnt& levelOf) {
    const Science* science = g_data->science.find(scienceId);
    return science && levelOf(science->science_type_id) >= science->level_id;
}

Ints conditionsOf(const Science& science) {
    Ints ids = science.condition_science;
    std::erase_if(ids, [](int id) { return id <= 0; });
    return ids;
}

// The buff counts in ten-thousandths. With 101 and 2500, 101 * 7500 + 9999 = 767499, and the
// division gives 76 for an exact 75.75.
int scienceCost(int amount, int reduceBuff) {
    // Calculated in whole numbers, so that an exact price isn't rounded up.
    return static_cast<int>((static_cast<long long>(amount) * (10000 - std::clamp(reduceBuff, 0, 10000)) + 9999) /
                            10000);
}

// The buff divides the time: 2500 turns 100 seconds into 100 / 1.25 = 80. A negative one counts as
// 0.
int scienceSeconds(const Science& science, int speedBuff) {
    return static_cast<int>(std::ceil(science.need_time / (1 + std::max(speedBuff, 0) / 10000.0)));
}

int instantGems(const Science& science) { return science.gem_cost * 10; }

// Takes the last row as the top level, so the table must be sorted by level.
int expToTopLevel(int exp) { return g_data->master.empty() ? 0 : std::max(g_data->master.back().exp - exp, 0); }

const Talent* firstTalent(int kind) {
    const auto found = firstTalents().find(kind);
    return found == firstTalents().end() ? nullptr : found->second;
}

const Talent* nextTalent(const Talent& talent) { return g_data->talent.find(talent.next_talent); }

// A condition of 0 opens the talent at once, but an empty list of conditions never does.
bool isTalentOpen(const Talent& talent, const Ints& learntIds) {
    return std::ranges::any_of(talent.condition_talent,
                               [&](int id) { return id == 0 || std::ranges::find(learntIds, id) != learntIds.end(); });
}

void indexResearch(const Tables& tables) {
    firstTalents().clear();
    for (const Talent& talent : tables.talent)
        if (talent.level_id == 1) firstTalents().emplace(talent.talent_type_id, &talent);
}

}  // namespace data
