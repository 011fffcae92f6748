/*
 * Turns rows of the match and archery tables into reward lists, the fill of a progress bar, gauge
 * readings and winds. A match row only carries drop ids; one shared lookup resolves them to rows,
 * which the public functions then filter or sort. The lists hold pointers into g_data and own
 * nothing, so they are valid only as long as those tables.
 */
#include "data/contests.h"

#include <algorithm>
#include <cmath>

#include "data/tables.h"

namespace data {
namespace {

MatchRewards rewards(const Ints& ids) {
    MatchRewards found;
    // An id without a row is left out, so the result can be shorter than the list of ids.
    for (int id : ids)
        if (const auto* row = g_data->time_limit_match_point_drop.find(id)) found.push_back(row);
    return found;
}

}  // namespace

const Time_Limit_Match_Type* matchKind(int matchType) {
    for (const Time_Limit_Match_Type& kind : g_data->time_limit_match_type)
        if (kind.type == matchType) return &kind;
    return nullptr;
}

MatchRewards scoreTargets(const Time_Limit_Match& match) { return rewards(match.drop_id); }

MatchRewards scoreRewards(const Time_Limit_Match& match, int score) {
    MatchRewards found = rewards(match.drop_id);
    // Both limits belong to the range: for 100 to 200, a score of 200 keeps the row and 201 drops
    // it.
    std::erase_if(found, [&](const auto* row) { return score < row->min_point || score > row->max_point; });
    std::ranges::stable_sort(found, std::greater{}, &Time_Limit_Match_Point_drop::max_point);
    return found;
}

MatchRewards stageRankRewards(const Time_Limit_Match& match) {
    MatchRewards found = rewards(match.rank_drop_id);
    std::ranges::stable_sort(found, {}, &Time_Limit_Match_Point_drop::max_point);
    return found;
}

MatchRewards matchRankRewards() {
    constexpr int kWholeMatch = 3;
    MatchRewards found;
    for (const auto& row : g_data->time_limit_match_point_drop)
        if (row.type == kWholeMatch) found.push_back(&row);
    std::ranges::stable_sort(found, {}, &Time_Limit_Match_Point_drop::max_point);
    return found;
}

double scoreBar(const Time_Limit_Match& match, double score) {
    // Each target is drawn at a gap in the bar's frame, so the bar skips the gaps.
    constexpr struct { int from, length; } kStretch[] = {{0, 9}, {19, 35}, {66, 34}};
    const MatchRewards targets = scoreTargets(match);
    // The first target not yet reached picks the stretch, and the share within it is counted from
    // a score of zero. With targets of 100 and 300, a score of 150 gives 19 + 35 * 150 / 300 =
    // 36.5.
    for (std::size_t i = 0; i < targets.size() && i < std::size(kStretch); ++i)
        if (score < targets[i]->min_point) return kStretch[i].from + kStretch[i].length * score / targets[i]->min_point;
    return targets.empty() ? 0 : 100;
}

int gaugeValue(int row, double part) {
    const Shoot* gauge = g_data->shoot.find(row);
    // From 10 to 20, a part of 0.55 gives 10 + floor(5.5) = 15, so the maximum needs a part of 1.
    return gauge ? gauge->min_value + static_cast<int>(std::floor((gauge->max_value - gauge->min_value) * part)) : 0;
}

int drawnValue(int row, const Draw& draw) {
    const Shoot* range = g_data->shoot.find(row);
    return range ? draw(std::min(range->min_value, range->max_value), std::max(range->min_value, range->max_value)) : 0;
}

int otherWind(int wind, const Draw& draw) {
    if (wind < kFirstWind || wind > kLastWind) return draw(kFirstWind, kLastWind);
    // Drawing from one value fewer and shifting past the current wind avoids drawing again: for
    // wind 4, a 3 stays 3 and a 4 becomes 5.
    const int drawn = draw(kFirstWind, kLastWind - 1);
    return drawn < wind ? drawn : drawn + 1;
}

}  // namespace data
