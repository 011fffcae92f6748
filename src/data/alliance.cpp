/*
 * Selects alliance rows from g_data for contests, flags, technologies and the territory window.
 * The results are pointers into the tables, and a lookup without a match gives null or an empty
 * list. Both contest functions share rewardsOf and differ only in the id list that they hand to
 * it.
 */
#include "data/alliance.h"

#include "data/tables.h"

namespace data {
namespace {
using Rewards = std::vector<const Alliance_Match_Point_drop*>;

// `list` is a pointer to a member and picks the column to read. Reward ids without a row are
// skipped, so the result holds no null pointers.
Rewards rewardsOf(int kind, Ints Alliance_Match::*list) {
    Rewards rewards;
    for (const Alliance_Match& contest : g_data->alliance_match) {
        if (std::ranges::count(contest.match_type, kind) == 0) continue;
        for (int id : contest.*list)
            if (const auto* reward = g_data->alliance_match_point_drop.find(id)) rewards.push_back(reward);
    }
    return rewards;
}

}  // namespace

Rewards contestPointRewards(int kind) { return rewardsOf(kind, &Alliance_Match::drop_id); }
Rewards contestRankRewards(int kind) { return rewardsOf(kind, &Alliance_Match::rank_drop_id); }

std::vector<const Alliance_Match_chest_drop*> leaderGifts(int rank) {
    std::vector<const Alliance_Match_chest_drop*> gifts;
    for (const auto& gift : g_data->alliance_match_chest_drop)
        if (gift.rank == rank) gifts.push_back(&gift);
    return gifts;
}

const Alliance_flag* allianceFlag(int icon) { return g_data->alliance_flag.find(std::max(icon, 1001)); }

const Alliance_science* allianceScience(int levelType, int scienceType, int step) {
    // The id consists of the three numbers in a row; the step has two digits.
    const std::string id = std::to_string(levelType) + std::to_string(scienceType * 100 + std::max(step, 1));
    return g_data->alliance_science.find(std::stoll(id));
}

std::vector<const Alliance_build_description*> territoryPage(int page) {
    std::vector<const Alliance_build_description*> places;
    for (const auto& place : g_data->alliance_build_description) {
        // The id of the map element begins with its kind: fort, tower, five mines, warehouse.
        const int kind = place.element_id / 100;
        // Element 512 has kind 5 and belongs to page 3; kinds from 8 on go to page 4.
        const int itsPage = kind <= 2 ? kind : kind <= 7 ? 3 : 4;
        if (itsPage == page) places.push_back(&place);
    }
    std::ranges::stable_sort(places, {}, [](const auto* place) { return std::pair(place->element_id, place->count); });
    return places;
}

}  // namespace data
