/*
 * Answers rule questions of the duel from its tables: the rank for a score, the next match reward
 * to claim, and whether a point is walkable.
 */
#include "data/duel.h"

#include "data/tables.h"

namespace data {

int duelRankOf(int score) {
    if (score <= 0) return 1;
    const auto rank = std::ranges::find_if(
        g_data->duel_rank, [&](const Duel_rank& row) { return row.min_point <= score && score <= row.max_point; });
    return rank == g_data->duel_rank.end() ? 1 : rank->id;
}

const Duel_times_bonus* nextDuelBonus(int matches, int lastClaimed) {
    // Relies on consecutive ids: after reward 2 only row 3 is considered, even if more matches
    // were played.
    const Duel_times_bonus* next = g_data->duel_times_bonus.find(lastClaimed + 1);
    return next && matches >= next->times ? next : nullptr;
}

bool isWalkable(const Duel_map_para& stage, double x, double y) {
    // The corners are listed counter-clockwise, so the inside is to the left of every edge.
    const Ints& corner = stage.move_range;
    // An odd last number has no partner and is dropped; the remainder by size below joins the last
    // corner to the first.
    const std::size_t size = corner.size() / 2 * 2;
    for (std::size_t i = 0; i < size; i += 2) {
        const double fromX = corner[i], fromY = corner[i + 1];
        const double toX = corner[(i + 2) % size], toY = corner[(i + 3) % size];
        // The cross product is negative to the right of an edge: from (0, 0) to (10, 0), the point
        // (5, -1) gives -10. This test only suits convex areas.
        if ((toX - fromX) * (y - fromY) - (toY - fromY) * (x - fromX) < 0) return false;
    }
    return size > 0;
}

}  // namespace data
