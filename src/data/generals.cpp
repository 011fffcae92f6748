/*
 * Finds generals by their various ids and computes levels, star prices and the tavern's offers and
 * order. indexGenerals has to run first: until then the lookups by root id, piece or soul find
 * null and star prices are empty. The index keeps plain pointers into the tables it was given
 * while other functions read g_data, so it must be rebuilt whenever the tables are replaced.
 */
#include "data/generals.h"

#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {
using ById = std::unordered_map<int, const General*>;

struct GeneralRows {
    ById common, god, piece, soul;
    std::unordered_map<int, const General_star*> star;  // first row of each general
};
constinit std::unique_ptr<GeneralRows> rows;

const General* find(ById GeneralRows::*index, int id) {
    if (!rows) return nullptr;
    const auto found = (*rows.*index).find(id);
    return found == (*rows.*index).end() ? nullptr : found->second;
}

// The rows of a general follow each other by rising star level.
const General_star* starRow(int originalId, int starLevel) {
    if (!rows || !rows->star.contains(originalId)) return nullptr;
    // Adds the star level to the id of the general's first row, which therefore has to be the row
    // for level 0. The check below catches a sum that runs past the last star into the rows of
    // another general.
    const General_star* row = g_data->general_star.find(rows->star[originalId]->id + starLevel);
    return row && row->general_original_id == originalId && row->star == starLevel ? row : nullptr;
}

std::optional<DropTriple> firstOf(const General_star* row) {
    return row && !row->consume.empty() ? std::optional(row->consume.front()) : std::nullopt;
}
}  // namespace

void indexGenerals(const Tables& tables) {
    rows = std::make_unique<GeneralRows>();
    // try_emplace keeps the first row for a key, so later rows with the same root id or piece item
    // don't replace it.
    for (const General& general : tables.general) {
        (general.general_quality == godQuality ? rows->god : rows->common).try_emplace(general.root_id, &general);
        if (general.piece_item_id > 0) rows->piece.try_emplace(general.piece_item_id, &general);
    }
    for (const General_star& row : tables.general_star) {
        rows->star.try_emplace(row.general_original_id, &row);
        // A soul item leads to the general's row for level 1, since that is the default level:
        // original id 12 becomes 1201.
        const General* general = tables.general.find(generalConfigId(row.general_original_id));
        if (general && !row.consume.empty()) rows->soul.try_emplace(row.consume.front().id, general);
    }
}

const General* generalByOriginalId(int originalId) { return g_data->general.find(generalConfigId(originalId)); }
const General* commonGeneral(int rootId) { return find(&GeneralRows::common, rootId); }
const General* godGeneral(int rootId) { return find(&GeneralRows::god, rootId); }
const General* generalByPiece(int itemId) { return find(&GeneralRows::piece, itemId); }
const General* generalBySoul(int itemId) { return find(&GeneralRows::soul, itemId); }

int generalLevel(long long exp) {
    int level = 1;
    for (const General_exp& row : g_data->general_exp) {
        // Stopping here requires rows sorted by rising experience. Experience below the first row
        // leaves level 1.
        if (row.general_exp > exp) break;
        level = row.general_level;
    }
    return level;
}

double generalLevelShare(long long exp) {
    const int level = generalLevel(exp);
    const General_exp* from = g_data->general_exp.find(level);
    const General_exp* to = g_data->general_exp.find(level + 1);
    // Without a following row the top level is reached. Otherwise, with thresholds of 100 and 300,
    // an experience of 150 gives 50 / 200 = 0.25.
    if (!from || !to) return 1;
    return static_cast<double>(exp - from->general_exp) / (to->general_exp - from->general_exp);
}

StarUpCost starUpCost(int originalId, int starLevel) {
    if (starLevel >= topStar) return {.shown = firstOf(starRow(originalId, topStar))};
    const auto next = firstOf(starRow(originalId, starLevel + 1));
    if (!next) return {};
    DropTriple sum{next->type, next->id, 0};
    // Level 7 shows 2 stars, so the steps 8, 9 and 10 are added up. Only the amounts are summed;
    // type and id come from the next step, so all steps must be paid in the same thing.
    for (int star = starLevel + 1; star <= shownStars(starLevel) * 5; ++star)
        if (const auto step = firstOf(starRow(originalId, star))) sum.num += step->num;
    return {next, sum, next};
}

bool starRewardDue(int totalStars, const std::function<bool(int)>& claimed) {
    return std::ranges::any_of(g_data->general_total_stars, [&](const General_total_stars& row) {
        return row.total_stars <= totalStars && !claimed(row.id);
    });
}

int conditionGoal(const General_condition_type& condition) {
    // Conditions name buildings and research by ids that end in the level, with three or two digits.
    if (condition.type == 3) return condition.para1 % 1000;
    if (condition.type == 4) return condition.para1 % 100;
    return condition.para1;
}

bool tavernOffers(const General& general, int tavernLevel, const std::function<bool(int)>& owned) {
    // A level of zero or less keeps a general out of the tavern at every tavern level.
    if (general.avaiable_level <= 0 || tavernLevel < general.avaiable_level) return false;
    // Owning the god form also hides the common one. The god form may not exist, hence the null
    // check below.
    const General* god = godGeneral(general.root_id);
    return !owned(general.general_original_id) && !(god && owned(god->general_original_id));
}

void sortForTavern(std::vector<PieceCount>& generals) {
    // stable_partition returns the second group, the incomplete generals, so the complete ones end
    // where it begins.
    const auto collecting = std::ranges::stable_partition(generals, &PieceCount::complete);
    const auto priority = [](const PieceCount& entry) { return entry.general->priority; };
    std::ranges::stable_sort(generals.begin(), collecting.begin(), std::greater(), priority);
    // The shares are compared by multiplying crosswise, which keeps equal shares equal.
    std::ranges::stable_sort(collecting, [&](const PieceCount& a, const PieceCount& b) {
        // Holding 3 of 10 against 5 of 20 compares 3 * 20 = 60 with 5 * 10 = 50, so the first
        // leads. The factor 1LL widens the product before it could overflow an int.
        const long long left = 1LL * a.held * b.general->piece_required;
        const long long right = 1LL * b.held * a.general->piece_required;
        return left != right ? left > right : priority(a) > priority(b);
    });
}

}  // namespace data
